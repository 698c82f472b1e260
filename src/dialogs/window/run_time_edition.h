#pragma once
// What the people who use a window may change in it while the program runs: its controls, links and notes.

#include "dialogs/runtime/dialog_pilot.h"

class IFOngletBase;

// Drives the internal window of the boxes, one for each permission.
class CFDCOptionPersoEditionAExec : public CKXDialChamp
{
public:
    explicit CFDCOptionPersoEditionAExec(IKXDialChamp* pclParent) : CKXDialChamp(u"FenInt_OptionPerso", pclParent) {}

    void Affiche(int nDroits);
    void Active(bool bActive);
    int nLit() const;

protected:
    tACTIONS pGetTableActions() override;

private:
    template <int nGroupe, bool bCoche>
    void OnGroupe();
    void OnPostIt();
    void OnSelection();
    void OnBesoinSelection();
    void MajSelection() const;

    bool m_bSelectionAuto = false; // an option that needs the selection also ticks it
};

class CFEditionAExec : public CKXDialogPilot
{
public:
    // The host names the default another way.
    CFEditionAExec(int nDroits, bool bPourHote, HWND hParent);
    int nGetDroits() const { return m_nDroits; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnMode();
    void OnParDefaut();

    int m_nDroits;
    const bool m_bPourHote;
    CFDCOptionPersoEditionAExec m_clOptions;
};

// Shows what the default stands for: for a project that chooses its own, the usual permissions.
class CFPopupEditionAExec : public CKXDialogPilot
{
public:
    CFPopupEditionAExec(bool bUsuelle, HWND hParent);

protected:
    void nInitDialogue() override;

private:
    const bool m_bUsuelle;
    CFDCOptionPersoEditionAExec m_clOptions;
};

// The property in a description tab: a box, and a button for the dialog.
class CFDCProp_FENEDITIONMODE : public CKXDialChamp
{
public:
    CFDCProp_FENEDITIONMODE(IFOngletBase& clOnglet, IKXDialChamp* pclParent)
        : CKXDialChamp(u"FI_Prop_FENEDITIONMODE", pclParent), m_clOnglet(clOnglet)
    {
    }
    void Remplit(); // nothing in a window without it

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnCoche();
    void OnEdite() { bEdite(); }
    bool bEdite();

    IFOngletBase& m_clOnglet;
};
