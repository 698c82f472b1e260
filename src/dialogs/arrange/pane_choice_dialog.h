#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/containers/panels/multi_pane_controls.h"

class CDocFenetre;
class CObjetFenetre;

// Asks on which panes of a tab control, or on which one of a side bar, the selected controls are to be.
// DIALOGUE_VALIDE: on others than now.
class CFVersOngletMulti : public CKXDialogPilot
{
public:
    CFVersOngletMulti(bool bOnglet, CObjetFenetre& clObjet, const std::vector<CEBase*>& tabSelection, HWND hParent);

    void AppliqueAssociation(CDocFenetre& clDoc, const std::vector<CEBase*>& tabSelection) const;
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    CDecodeurPropVolet clGetVolets(const CEBase& clElement) const;
    // With the picture of that element's kind, below another row or 0.
    int nAjouteLigne(const CXYString& sTexte, const CEBase* pclImage, int nParent, CEBase* pclVolet);

    const int m_nType;
    const bool m_bPlusieurs;
    std::vector<CEBase*> m_tabChamps; // the controls that the selection may go into
    std::vector<CEBase*> m_tabLignes; // the pane of each row; null for the row of a control
    CDecodeurPropVolet m_clVolets;
    bool m_bMemesVolets = true; // for the whole selection
};
