#pragma once
// The base that nearly every dialog has: the host is told of it, and scripts can run it.

#include "base/containers/reference_counting.h"
#include "dialogs/runtime/dialog_window_base.h"

class CPiloteEditeur;

// A script steers the editor: nobody sees its dialogs.
bool bSousPilotage();

// While a script runs the program, its next lines fill the dialog; without any, the dialog accepts itself.
class CKXDialogPilot : public CKXDialog
{
public:
    CKXDialogPilot(const CXYString& sFenetre, HWND hParent);
    ~CKXDialogPilot() override;

    void TraiteEvenement(const char16_t* pszEvenement) override;
    void nFinDialogue() override;

protected:
    void nInitDialogue() override;
    bool OnCreationFenetre() override;
    bool bFinParEvenement() override { return !m_bBouclePilote; }
    virtual const char16_t* pszCommandeParDefaut() { return u"RET"; }

    bool m_bPilotage;
    bool m_bBouclePilote = false; // the dialog is accepting itself
    CTReference<CPiloteEditeur> m_pclPilote;

private:
    void Trace(const char16_t* pszFormat);
    void AccepteSansPersonne();

    bool m_bAnnonce = false; // to the host
};
