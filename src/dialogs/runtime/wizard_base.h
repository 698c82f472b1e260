#pragma once
// Wizards: dialogs that show one plane at a time, with buttons for the next one and the one before.

#include "dialogs/runtime/dialog_pilot.h"

constexpr int PLAN_RESTE = -1, PLAN_TERMINE = -2; // answers of nPlanSuivant

// While one goes on to the next plane, whose first field then gets the focus.
class CChangementPlan
{
public:
    CChangementPlan();
    ~CChangementPlan();
    CChangementPlan(const CChangementPlan&) = delete;
    CChangementPlan& operator=(const CChangementPlan&) = delete;
};

class CKXAssist : public CKXDialogPilot
{
public:
    CKXAssist(const CXYString& sFenetre, HWND hParent) : CKXDialogPilot(sFenetre, hParent) {}

    void Valide() override;
    virtual void AllerAuPlan(int nPlan);
    virtual void Precedent(); // the plane that was visited before
    virtual void Suivant();

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    const char16_t* pszCommandeParDefaut() override { return m_nPlan == m_nDernierPlan ? u"RET" : u"SUI"; }

    virtual bool bAvantEntreePlan(int /*nPlan*/, bool /*bEnAvant*/) { return true; } // false: it isn't shown
    virtual void ApresEntreePlan(int /*nPlan*/, bool /*bEnAvant*/) {}
    virtual bool bPlanValide(int /*nPlan*/) { return true; }
    virtual bool bPeutQuitterPlan(int /*nPlan*/) { return true; }
    virtual int nPlanSuivant(int nPlan) { return nPlan + 1; } // or one of the two above
    virtual bool bPeutTerminer() { return true; }
    virtual void PrecedentAuPremier() {} // where that is allowed

    virtual void EmpileHistorique(int nPlan) { m_tabHistorique.push_back(nPlan); }
    virtual void RetireHistorique(int nIndice) { m_tabHistorique.erase(m_tabHistorique.begin() + nIndice); }

    int m_nPlan = 0;
    int m_nPremierPlan = 1;
    int m_nDernierPlan = 20;
    int m_nPlanQuitte = -3; // by the last step back
    bool m_bTerminerActif = false;
    bool m_bPrecedentAuPremier = false;
    std::vector<int> m_tabHistorique;
};
