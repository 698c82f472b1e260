#pragma once

#include "dialogs/runtime/dialog_pilot.h"

class CObjetFenetre;

// Lets the user choose one of the project's templates of a kind, for that window.
class CFSelTemplate : public CKXDialogPilot
{
public:
    CFSelTemplate(CObjetFenetre& clObjet, int nType, HWND hParent)
        : CKXDialogPilot(u"SelTemplate", hParent), m_clObjet(clObjet), m_nType(nType)
    {
    }

    const CXYString& sGetModele() const { return m_sModele; } // the chosen model's name, once the dialog is accepted
    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnSelection();

    CObjetFenetre& m_clObjet;
    const int m_nType;
    CXYString m_sModele;
};
