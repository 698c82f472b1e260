#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "platform/windows/types.h"
#include "view/document/window_document_factory.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CVueFenetre;

// For the authors of templates: which controls of a window have not the sizes and places that they should, and the
// means to correct them one by one. Stays open beside the window.
class CFCorrecteurGabarit : public CKXDialogPilot
{
public:
    CFCorrecteurGabarit(HWND hParent, const CXYString& sFenetre);
    static void Ouvre(HWND hParent, const CXYString& sFenetre); // in place of the one that is open

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    enum ePROPRIETE // the choices of the column, in their order
    {
        POSITION_X = 1,
        POSITION_Y,
        LARGEUR,
        HAUTEUR,
        LARGEUR_INT,
        HAUTEUR_INT,
        LARGEUR_SAISIE_INT,
        PREMIER_PLAN
    };

    void Charger();
    void RemplitEcarts();
    void MesureContenu(CEBase& clElement);
    void MesureSpin(CEBase& clSpin);
    void MesureBouton(CEBase& clSaisie);
    void AjouteEcart(CEBase& clElement, ePROPRIETE ePropriete, int nActuel, int nAttendu);

    bool bBonDocVue() const;               // the user has the window in front
    CEBase* pGetElement(int nLigne) const; // null when it is gone
    bool bAffiche();                       // true when a row's control is shown and selected
    void Afficher() { bAffiche(); }
    void Modifier();
    void Adapter();

    const CXYString m_sFenetre;
    CDocFenetre* pGetDoc() const; // null once it was closed
    CVueFenetre* pGetVue() const;

    stRefDocument m_stDocument;
};
