#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <string>

// The repository of a project: a folder that holds its files as everybody has them. Files that lie there are read-only
// in the project until they are checked out.
class CDepotSources
{
public:
    CDepotSources(const CXYString& sProjet, const std::u16string& sDepot) : m_sProjet(sProjet), m_sDepot(sDepot) {}

    DWORD dwGetEtat(const CXYString& sChemin) const;            // as IControleModification tells it
    bool bExtrait(std::span<const CXYString> tabChemins) const; // false: none of them changed
    bool bReintegre(const CXYString& sChemin) const;            // everybody has it as it is now

    bool bRepertoireDansBase(const CXYString& sRepertoire) const;
    bool bValide(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                 std::span<const CXYString> tabRepertoires, const CXYString& sCommentaire) const;

private:
    CXYString sDansDepot(const CXYString& sChemin) const; // empty for what isn't the project's

    const CXYString m_sProjet;
    const std::u16string m_sDepot;
};
