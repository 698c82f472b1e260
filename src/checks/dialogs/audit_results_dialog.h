#pragma once
// What a check of the audit found, in a window that stays open beside the others. The user corrects findings, or
// switches them off, and then applies that.

#include "checks/audit/audit_item_base.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "objects/window/window_object.h"

// Belongs to itself once it is open; its check is told when it closes.
class CFAuditStatiqueFenBase : public CKXDialogPilot
{
public:
    CFAuditStatiqueFenBase(CInfoAuditStatiqueFenBase& clControle, const CXYString& sFenetre);
    void nFinDialogue() override;

protected:
    CInfoAuditStatiqueFenBase& clGetControle() const { return *m_clControle; }

private:
    const CTReference<CInfoAuditStatiqueFenBase> m_clControle;
};

// Asks whether what is pending is to be applied: the end of the dialog.
enum class enFINAUDIT
{
    Applique,
    Abandonne,
    Reste,
    Ferme // nothing was pending, or nobody answered
};
enFINAUDIT eDemandeFinAudit();

void MontreElementAudit(const CElemAuditStatiqueBase& clElement); // in its window
CXYString sImageTypeObjet(int nTypeObjet);

// The selected rows, in their order.
std::vector<int> tabGetSelectionTable(const char16_t* pszTable);

// Findings with a correction and a switch, each a button in its row; what is pressed is applied later.
class CFAuditStatiqueDesactiveBase : public CFAuditStatiqueFenBase
{
public:
    CFAuditStatiqueDesactiveBase(CInfoAuditStatiqueFenBase& clControle, const CXYString& sFenetre);
    void Annule() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    virtual void MarqueAction(CElemAuditStatiqueBase& clElement, bool bDemande);
    virtual void AfficheElement(const CElemAuditStatiqueBase& clElement) { MontreElementAudit(clElement); }
    virtual void RemplitTable() = 0;
    virtual void LitContexteFenetre() {}
    virtual UINT nGetLibelleAction() const { return 0; } // 0: there is none
    virtual bool bAccepteElement(const CElemAuditStatiqueBase&) const { return true; }

    CConcentrateurAuditStatiqueItem& clGetItem() const { return *clGetControle().pGetItemAudit(); }
    CElemAuditStatiqueBase* pGetElement(int nLigne) const; // null for a row that only groups others
    bool bEstAffiche(const CElemAuditStatiqueBase& clElement) const;
    template <class F>
    void PourElementsAffiches(F&& f) const // with their places in the list
    {
        const auto& tab = clGetItem().tabGetElements();
        for (int i = 0; i < std::ssize(tab); ++i)
            if (bEstAffiche(*tab[i])) f(*tab[i], i);
    }
    int nAjouteObjet(const CElemAuditStatiqueBase& clElement); // the row of its window, without a finding
    void AttribueElement(int nLigne, int nElement);            // the row stands for that finding
    void FixeActionLignes(const std::vector<int>& tabLignes, bool bDemande);
    std::vector<int> tabGetToutesLignes() const;

private:
    void EcritCellules(int nLigne, const CElemAuditStatiqueBase& clElement) const;
    std::vector<int> tabGetLignesCliquees() const;
    void FixeDesactivationLignes(const std::vector<int>& tabLignes, bool bDemande);
    void MajBoutonApplique() const;
    void ChangeTypeAffichage();
    void OnDoubleClic();
    void OnCliqueAction();
    void OnCliqueDesactive();
    void OnTousAmelioration() { FixeActionLignes(tabGetToutesLignes(), true); }
    void OnAucunAmelioration() { FixeActionLignes(tabGetToutesLignes(), false); }
    void OnTousDesactivation() { FixeDesactivationLignes(tabGetToutesLignes(), true); }
    void OnAucunDesactivation() { FixeDesactivationLignes(tabGetToutesLignes(), false); }
    void AppliqueModifs();
    bool bApplique();

    bool m_bActifs = true; // shows the findings that aren't switched off, else the others
};

// A window above its controls.
class CFAuditStatiqueDesactiveFenChampBase : public CFAuditStatiqueDesactiveBase
{
public:
    using CFAuditStatiqueDesactiveBase::CFAuditStatiqueDesactiveBase;

protected:
    void RemplitTable() override;
};
