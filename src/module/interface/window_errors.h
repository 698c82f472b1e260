#pragma once
// The compile errors of the window editor: what opens their windows, and shows their places.

#include "checks/compile/error_manager_base.h"

class CCplErreurFenBase : public CCplErreurFenPageCommun
{
public:
    int nGetTypeEditeur() override { return CGestionErreurFenPageCommun::EDITEUR_FENETRE; }
    IGestionErreur* pGetGestionErreur() override; // null outside the module's life
    void AtteintErreur() override; // the window, and the elements selected; nothing when it can't be opened

protected:
    CXYString sChercheElement(int nIdentifiant, const CXYString& sAncien) override;
};

class CGestionErreurFen : public CGestionErreurFenPageCommun
{
public:
    // The document that shows the window has changed; without one the window is saved.
    void NotifieObjetModifie(IEdObjet& clObjet) override;

protected:
    CTReference<CCplErreurFenPageCommun> pCreeErreurGenre(DWORD nGenre) override;
    CTReference<CObjetFenetre> pOuvreObjetErreur(ICplErreur& clErreur) override;
    CXYString sDecritElement(IEdObjet& clObjet, const CXYString& sElement) override;
};

// Gives what the element in error is bound to its other name, in one step that can be undone. False, and nothing
// changed, when it isn't bound to that, or may not be changed.
bool bRemplaceNomLie(ICplErreur& clErreur, const CXYString& sAncien, const CXYString& sNouveau);

// Shows an element by its full name, in its window, which is opened if need be; then a second one with it.
bool bAtteintElement(int nType, const CXYString& sNomComplet, const CXYString& sAutre = {});
