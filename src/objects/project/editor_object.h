#pragma once

#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"

#include <memory>

class CListeErreurDesactiveFenPageCommun;
class CSimpleBuffer;
class ICodeObjet;
class IEdEditeurObjet;
class IServiceCodeHote;
class IGenereHCObjet;
class IObjetForTraduction;
class ICollecteurDeclaration;
class IXStream;

// A project element, as the host sees it. What an element doesn't have is null, 0 or empty.
class IEdObjet : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 44; }
    int nGetIdentifiantInterface() override { return 2; }

    virtual IEdEditeurObjet* pGetEditeurType() = 0; // the editor of its kind
    virtual int nGetType() = 0;
    virtual IObjetForTraduction* pCreeObjetTraduction() { return nullptr; } // with a reference
    virtual IGenereHCObjet* pCreeGenerateurHC() { return nullptr; }         // of its pictures; with a reference
    virtual ULONGLONG nGetIdentifiant() = 0;                                // all bits set for none
    virtual const CXYString& sGetNom() const = 0;
    virtual IProjetHote* pGetProjet() const = 0;
    virtual CXYString sGetNomFichier() = 0;

    virtual bool bFermeFichier() = 0;
    virtual bool Sauve() = 0; // opens the file again after bFermeFichier; saving is bEnregistre
    virtual int nGetModeWidget() { return -1; }
    virtual bool bRienACompiler() { return false; }
    virtual void ActiveIndicateur() = 0;
    virtual void DesactiveIndicateur() = 0;

    virtual void Declare(ICollecteurDeclaration* pclCollecteur, int nOption, bool bComplet) = 0;
    virtual void Compile(IServiceCodeHote* pclService) = 0;
    virtual bool bDeclareExplorateur(ICollecteurDeclaration* pclCollecteur) = 0;
    virtual bool bEstSelectionne() = 0;
    virtual bool bSerialise(IXStream& clFlux) = 0;
    virtual bool bEnregistre(int nMode) = 0; // keeps the mode and saves the element to its file

    // The next three give the code of the element, or null when there can't be any.
    virtual ICodeObjet* Ouvre() = 0;
    virtual ICodeObjet* OuvreAvec(IServiceCodeHote* pclService) = 0;
    virtual ICodeObjet* pOuvreObjetCode(IServiceCodeHote* pclService) = 0;

    virtual void RemplitInfoExplorateur(STInfoExplorateur& stInfo) = 0;
    virtual CListeErreurDesactiveFenPageCommun* pGetErreursDesactivees() { return nullptr; }
    virtual int nCompileIHM() { return 0; } // the user interface; errors go to the host's list. 0: nothing was done
    virtual bool bCopieDonneesFenetre(CSimpleBuffer&) { return false; }
};

// Holds the reference that an element was handed out with.
struct stRendObjet
{
    void operator()(IEdObjet* pclObjet) const { pclObjet->nRelease(); }
};
using CPtrEdObjet = std::unique_ptr<IEdObjet, stRendObjet>;
