#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>

class IEdDocumentObjet;
class ILienSourceControle;
class IProjetHote;

// The host's own dialog for the file and the name of an element.
class IDialogueEnregistrement
{
public:
    virtual ~IDialogueEnregistrement() = default;

    virtual bool bOuvreModal() = 0;     // false: the user gave up
    virtual CXYString sGetChemin() = 0; // what he chose
    virtual CXYString sGetNomElement() = 0;
    virtual bool bAjouteAuProjet() = 0;
};

// The environment (service 2), when it has such a dialog.
class IDialoguesHote
{
public:
    // The link, which may be null, is informed of what happens to the file.
    virtual std::unique_ptr<IDialogueEnregistrement>
    pCreeDialogueEnregistrement(HWND hParent, ILienSourceControle* pclLien, IProjetHote* pclProjet,
                                IEdDocumentObjet& clDocument, const CXYString& sChemin) = 0;

protected:
    virtual ~IDialoguesHote() = default;
};
