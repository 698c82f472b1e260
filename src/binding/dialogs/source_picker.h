#pragma once
// The dialog in which a source is chosen: an item, a variable, or a procedure with its parameters.

#include "binding/dialogs/procedure_parameters.h"
#include "binding/model/binding_source.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"

class IProceduresHote;

class CFSelRubVarProcParametres final : public CKXDialogPilot
{
public:
    CFSelRubVarProcParametres(CGestionElementLiaison& clGestion, HWND hParent);
    ~CFSelRubVarProcParametres() override;

    // ---- Before it opens
    void SetSource(const CAttSourceRubVarProcBase& clSource) { m_clSource.Copie(clSource); }
    void FixeElementCourant(const CXYString& sElement) { m_sElement = sElement; } // the file, or else the variable
    void InterditProcedures(bool bInterdites) { m_bSansProcedure = bInterdites; }

    // ---- After DIALOGUE_VALIDE
    void GetSource(CAttSourceRubVarProcBase& clSource) const { clSource.Copie(m_clSource); }

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stPORTEUR // of procedures
    {
        CXYString sNom;
        int nGenre = 0;
        bool bConteneur = false; // the code is in one of the project's collections, not in the window
    };

    void OnDeroulement() { m_clArbre.OnDeroulement(); }
    void OnModifIndice() { m_clArbre.OnModifIndice(); }
    void OnSelection();
    void OnCreerProcedure();
    void OnEditerProcedure();
    void OnRafraichir() { Rafraichit({}); }

    void RemplitArbre();
    void SelectionneSource();
    void RemplitParametres();
    void MontreParametres(bool bMontre);
    void Rafraichit(const CXYString& sProcedure); // the procedures may have changed; selects that one
    void CompleteProcedure();
    void MontreCode(const stPORTEUR& st, const CXYString& sProcedure) const; // in the host's editor, if it has one
    bool bSelectionAcceptable();
    CPtrElementLiaison pGetProcedureChoisie(); // null for anything else
    stPORTEUR stGetPorteur();                  // of what is selected
    IProceduresHote* pGetProcedures() const;

    static void MajEtatOK(void* pDialogue, CKXDialUICmd& clCommande);
    static void MajEtatCreer(void* pDialogue, CKXDialUICmd& clCommande);
    static void MajEtatEditer(void* pDialogue, CKXDialUICmd& clCommande);

    CGestionElementLiaison& m_clGestion;
    const bool m_bTousAvant; // as the manager had them
    const std::vector<CGestionElementLiaison::eType> m_tabRacinesAvant;
    CArbreElementLiaison m_clArbre;
    CFSCSupportParametreProcedure m_clParametres;
    CAttSourceRubVarProcGenerique m_clSource;
    CXYString m_sElement;
    bool m_bParametres = true; // are shown
    bool m_bSansProcedure = false;
    CKXDialUpdateUI m_clUpdateUI{this};
};
