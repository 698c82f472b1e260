#include "dialogs/runtime/wizard_base.h"

#include "dialogs/runtime/named_control_access.h"

CChangementPlan::CChangementPlan() { nAppelleKSE(1, 90, 1, true); }
CChangementPlan::~CChangementPlan() { nAppelleKSE(1, 90, 1, false); }

CKXAssist::tACTIONS CKXAssist::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"PRE", &CKXAssist::Precedent}, {u"SUI", &CKXAssist::Suivant}});
    return s_cl;
}

void CKXAssist::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    m_tabHistorique.clear();
    bAvantEntreePlan(0, true);
    ApresEntreePlan(0, true);
    bAvantEntreePlan(m_nPremierPlan, true);
    AllerAuPlan(m_nPremierPlan);
    ApresEntreePlan(m_nPremierPlan, true);
}

void CKXAssist::AllerAuPlan(int nPlan)
{
    const bool bDernier = nPlan == m_nDernierPlan;
    const bool bSuiteTermine = bChampExiste(u"SUITERMINER"); // a single button goes on, and finishes on the last plane
    ActiveDesactiveChamp(u"PRECEDENT", nPlan != m_nPremierPlan || m_bPrecedentAuPremier);
    ActiveDesactiveChampSiExiste(u"BTN_FERME", true);
    ActiveDesactiveChampSiExiste(u"FERME", true);
    ActiveDesactiveChamp(u"TERMINER", bDernier);
    if (bSuiteTermine) {
        AfficheMasqueChamp(u"SUITERMINER", bDernier);
        AfficheMasqueChamp(u"TERMINER", !bDernier);
    }
    ActiveDesactiveChamp(u"SUIVANT", !bDernier);
    AfficheMasqueChamp(u"SUIVANT", !bDernier);
    m_bTerminerActif = bDernier;
    ChangePlanFenetre(nPlan);
    m_nPlan = nPlan;
}

void CKXAssist::Suivant()
{
    const bool bValide = bPlanValide(m_nPlan);
    int nSuivant = PLAN_RESTE;
    bool bQuitte = false;
    {
        const CChangementPlan clChangement;
        bQuitte = bValide && bPeutQuitterPlan(m_nPlan);
        if (bQuitte) nSuivant = nPlanSuivant(m_nPlan);
        if (nSuivant >= 0 && bAvantEntreePlan(nSuivant, true)) {
            EmpileHistorique(m_nPlan);
            AllerAuPlan(nSuivant);
            ApresEntreePlan(nSuivant, true);
        }
    }
    if (nSuivant == PLAN_TERMINE && bPeutTerminer()) CKXDialog::Valide();
    if (!bQuitte && m_bBouclePilote) Annule(); // nobody could mend it
}

void CKXAssist::Precedent()
{
    if (m_tabHistorique.empty()) {
        if (m_bPrecedentAuPremier) PrecedentAuPremier();
        return;
    }
    const CChangementPlan clChangement;
    const int nIndice = static_cast<int>(m_tabHistorique.size()) - 1;
    const int nPlan = m_tabHistorique[nIndice];
    m_nPlanQuitte = m_nPlan;
    bAvantEntreePlan(nPlan, false);
    AllerAuPlan(nPlan);
    ApresEntreePlan(nPlan, false);
    RetireHistorique(nIndice);
}

void CKXAssist::Valide()
{
    const bool bQuitte = bPlanValide(m_nPlan) && (m_nPlan == m_nDernierPlan || bPeutQuitterPlan(m_nPlan));
    if (bQuitte && bPeutTerminer())
        CKXDialog::Valide();
    else if (m_bBouclePilote)
        Annule();
}
