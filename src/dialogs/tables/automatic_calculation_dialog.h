#pragma once
// The calculation that a control in a break shows: its dialog, and the button of a description that opens it.

#include "binding/dialogs/binding_tree.h"
#include "binding/model/automatic_calculation.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

class IFOngletBase;

// DIALOGUE_VALIDE: it is another one than before.
class CFAttBinCalculeAuto final : public CKXDialogPilot
{
public:
    CFAttBinCalculeAuto(const CEBase& clChamp, const stAttBinCalculeAuto& stCalcul, HWND hParent);
    const stAttBinCalculeAuto& stGetCalcul() const { return m_stCalcul; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void RemplitCalculs();
    void RemplitArbre();
    void RemplitDonnees();
    bool bDansConteneur() const; // what is selected in the tree
    void AjouteElements(const CEBase& clElement, const std::u16string& sChemin);
    const CEBase* pGetChoisi() const; // null for what can't be calculated
    CXYString sGetRubriqueChoisie();
    stAttBinCalculeAuto stLit();
    void MajDialogue();
    void OnSelection();
    void OnModifIndice();
    void OnDeroulement()
    {
        if (!bDansConteneur()) m_clArbre.OnDeroulement();
    }
    static void MajEtatArbre(void* pDialogue, CKXDialUICmd& clCommande);
    static void MajEtatOK(void* pDialogue, CKXDialUICmd& clCommande);

    stAttBinCalculeAuto m_stCalcul;
    const CEBase* const m_pclConteneur; // null outside tables and loopers
    CXYString m_sRacine;                // the container's branch
    CGestionElementLiaison m_clGestion;
    CArbreElementLiaison m_clArbre; // the items of the database, beside those of the container
    CKXDialUpdateUI m_clUpdateUI{this};
};

// "BTN_CalculeAuto" tells the calculation of the described control. Nothing in a window without it.
class CGestionBoutonCalculeAuto
{
public:
    explicit CGestionBoutonCalculeAuto(IFOngletBase& clOnglet) : m_clOnglet(clOnglet) {}

    void Initialise();
    bool bEdite();
    int nGetTypeResultat() const;         // the input type that suits what is calculated; -1 without a calculation
    CXYString sGetMasqueResultat() const; // whole numbers stay whole; empty: as usual

private:
    stAttBinCalculeAuto stLit() const;
    void MajBouton(const stAttBinCalculeAuto& st) const;

    IFOngletBase& m_clOnglet;
};
