#pragma once
// A dialog with planes in the looper "ZRListeDnd": they are dragged to other places, and a menu opens and closes gaps
// in their numbers. The derived class fills the list and takes its changes.

#include "dialogs/arrange/plane_rows.h"
#include "dialogs/runtime/dialog_pilot.h"

void PositionneChamp(const char16_t* pszChamp, POINT pt);

// Asks for one number within bounds.
class CFSelectionUnPlan final : public CKXDialogPilot
{
public:
    CFSelectionUnPlan(int nValeur, HWND hParent) : CKXDialogPilot(u"SelectionUnPlan", hParent), m_nValeur(nValeur) {}
    void Valide() override;

    int m_nValeur, m_nMinimum = 1, m_nMaximum = 1000;

private:
    void nInitDialogue() override;
};

class CFEditeListePlan_Common : public CKXDialogPilot
{
public:
    static constexpr int PLAN_MAX = 999; // the last plane that a view can show

    void Annule() override;                                    // what is going on first: a drag, then a name
    int nGetPlanAAfficher() const { return m_nPlanAAfficher; } // -1: none

protected:
    CFEditeListePlan_Common(const CXYString& sFenetre, HWND hParent) : CKXDialogPilot(sFenetre, hParent) {}
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    virtual void ChargePlans(CVignettes& tabPlans) = 0; // in order, planes only
    virtual void RemplitNom(const CPlanVignette& cl, int nLigne);
    virtual bool bTermineSaisieNom() { return true; }    // false: the name can't be taken
    virtual bool bAbandonneSaisieNom() { return false; } // true: one was being typed

    const CVignettes& tabGetListe() const { return m_tabListe; }
    CVignette pGetLigne(int nLigne) const;            // null outside
    int nChercheLigne(const CPlanVignette& cl) const; // 0 without
    void RemplitLigne(const CPlanVignette& cl, int nLigne);
    void Synchronise();       // free numbers and rows, with the planes
    CAny m_clImageIntervalle; // of rows that are no plane

private:
    void OnLButtonDown();
    void OnMouseMove();
    void OnLButtonUp();
    void OnDoubleClic();
    void CommenceGlisse();
    void TermineGlisse();
    void DeplaceCible();
    void Depose();

    void OnUpdateMenuCtx();
    void OnTermineMenuCtx();
    void OnInserePlan();
    void OnSupprimePlan();
    void OnCommenceA();
    void OnEchangePlans();
    CVignettes tabPlansSelectionnes() const;

    CVignettes m_tabListe, m_tabGlissees;
    POINT m_ptAppui{};
    int m_nLigneSource = 0, m_nLigneCible = 0; // 0: nothing is held, or dragged
    int m_nPlanAAfficher = -1;
};
