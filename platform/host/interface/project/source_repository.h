#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

// Changes of the repository that belong together, for what an editor does to many files. The environment (service 2)
// offers it beside IControleModification, which tells the state of a file and checks files out.
class IDepotSourcesHote
{
public:
    virtual bool bRepertoireDansBase(const CXYString& sRepertoire) = 0;
    // Files and folders that went have to be gone from the project already. False: nothing changed.
    virtual bool bValideModifications(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                                      std::span<const CXYString> tabRepertoires, DWORD dwOptions,
                                      const CXYString& sCommentaire) = 0;
    // The project's file has another name, which the others get too.
    virtual void FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau) = 0;

protected:
    virtual ~IDepotSourcesHote() = default;
};
