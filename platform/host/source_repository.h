#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <string>
#include <vector>

// The repository of a project: a folder that holds its files as everybody has them. Files that lie there are read-only
// in the project until they are checked out.
class CDepotSources
{
public:
    CDepotSources(const CXYString& sProjet, const std::u16string& sDepot) : m_sProjet(sProjet), m_sDepot(sDepot) {}

    const std::u16string& sGetRepertoire() const { return m_sDepot; }
    DWORD dwGetEtat(const CXYString& sChemin) const; // as IControleModification tells it

    // From then on they are this project's alone, in their latest version. False: somebody has one of them, or can't be
    // asked, and none of them changed.
    bool bExtrait(std::span<const CXYString> tabChemins) const;
    CXYString sGetDetenteur(const CXYString& sChemin) const; // who has it; empty: nobody
    bool bAUnAutre(const CXYString& sChemin) const;          // that is somebody else, or another project of his

    bool bReintegre(const CXYString& sChemin) const; // everybody has it as it is now
    bool bPublie(const CXYString& sChemin) const;    // the same, and the user keeps it
    bool bPerime(const CXYString& sChemin) const;    // somebody has handed in another version since
    // The latest version of a file that isn't checked out. False when it was that already.
    bool bMetAJour(const CXYString& sChemin) const;
    std::vector<CXYString> tabMetToutAJour() const; // and the files that only others had so far, which it gives

    // What was checked out here and isn't handed in yet. A file that somebody else has handed in meanwhile stays out:
    // his changes aren't in it.
    enum class enRETOUR
    {
        Rendu,
        ChangeParAutre,
        Echec
    };
    std::vector<CXYString> tabGetExtraits() const;
    enRETOUR eRend(const CXYString& sChemin, const CXYString& sCommentaire) const;

    bool bRepertoireDansBase(const CXYString& sRepertoire) const;
    bool bValide(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                 std::span<const CXYString> tabRepertoires, const CXYString& sCommentaire) const;

private:
    std::u16string sDansProjet(const CXYString& sChemin) const; // from the project's folder; empty outside
    CXYString sDansDepot(const CXYString& sChemin) const; // empty for what isn't the project's
    std::vector<std::vector<std::u16string>> tabLitExtraits() const; // path, and a sum of what it was
    bool bEcritExtraits(const std::vector<std::vector<std::u16string>>& tab) const;
    bool bNoteExtrait(const CXYString& sChemin) const; // as it is in the repository
    bool bReserve(const CXYString& sChemin) const;
    void Libere(const CXYString& sChemin) const;
    CXYString sReservation(const CXYString& sChemin) const;
    bool bNoteHistorique(const char16_t* pszQuoi, std::span<const CXYString> tab, const CXYString& sCommentaire) const;

    const CXYString m_sProjet;
    const std::u16string m_sDepot;
};
