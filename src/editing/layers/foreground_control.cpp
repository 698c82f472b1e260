/*
 * Brings to the front the panes and the plane that let a control be seen. CollecteChaine climbs
 * from the control to the window and notes what each step needs; the result is applied at once or
 * written as a text, which AnalyseTextePremierPlan turns back into such a list. Both lists run
 * from the innermost step to the outermost, and AppliqueListePremierPlan reads them backwards, so
 * that an outer container is set before what it holds.
 */
#include "editing/layers/foreground_control.h"

#include "base/containers/name_tables.h"
#include "base/values/plane_numbers.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
using STChampProp = CChampPremierPlan::STChampProp;

bool bEstVolet(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return pclParent && pclParent->pCastCEChampAvecVolet();
}

// Names are compared for ordinary children only, and those aren't entered. Sub-elements are
// searched through instead, since bDecritPremierPlan leaves them out of the text when they carry
// no setting.
CEBase* pChercheDans(const CEBase& clParent, const CXYString& sNom)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase* pcl = clParent.pGetEnfantBase(i);
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT)) {
            if (bMemeNom(pcl->sGetNom(), sNom)) return pcl;
        } else if (CEBase* pclDedans = pChercheDans(*pcl, sNom))
            return pclDedans;
    }
    return nullptr;
}
} // namespace

std::vector<int> tabGetPlansCommuns(const CEBase& clElement)
{
    std::vector<int> tabCommuns;
    for (const CEBase* pcl = &clElement; pcl && !pcl->pCastCEFenetre(); pcl = pcl->pGetParentBase()) {
        bool bTrouve = false;
        const CAny clPlans = pcl->LitPropValeur(PROP_PLAN, &bTrouve);
        std::vector<int> tabPlans = bTrouve ? tabLitPlans(clPlans) : std::vector<int>();
        std::erase(tabPlans, 0); // every plane
        if (tabPlans.empty()) continue;
        // An element on planes 2 and 3 in a container on 3 and 4 leaves 3. On plane 2 in a
        // container on 3, nothing is left and the container's 3 takes over.
        std::erase_if(tabCommuns, [&](int n) { return !std::ranges::count(tabPlans, n); });
        if (tabCommuns.empty()) tabCommuns = std::move(tabPlans);
    }
    // nPlanCommun takes the first, so the lowest common plane wins.
    std::ranges::sort(tabCommuns);
    return tabCommuns;
}

CChampPremierPlan::CListe CChampPremierPlan::CollecteChaine(CEBase& clElement) const
{
    CListe tab;
    const int nPlan = nPlanCommun(clElement);
    for (CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase()) {
        if (bEstVolet(*pcl)) {
            const int nVolet = pcl->nIndiceDansParent() + 1;
            // The pane gets no entry of its own: its control stands for it, with the pane's
            // number. The loop then goes on above that control.
            pcl = pcl->pGetParentBase();
            tab.push_back({pcl, PROP_VALEUR, nVolet});
        } else if (pcl->pCastCEFenetre() && nPlan > 0)
            tab.push_back({pcl, PROP_PLAN, nPlan});
        else
            tab.push_back({pcl});
    }
    return tab;
}

bool CChampPremierPlan::bDecritPremierPlan(CEBase& clElement, CXYString& sTexte) const
{
    const CListe tab = CollecteChaine(clElement);
    // Names wait here until a setting follows. What comes after the last setting is dropped: a
    // field in pane 2 of ONG_1 gives "FEN_A.ONG_1[1=2]", without the field.
    CXYString sAttente;
    sTexte = CXYString();
    for (auto it = tab.rbegin(); it != tab.rend(); ++it) {
        if (it->pclElement->bTesteEtat(ETAT_SOUSELEMENT) && it->nPropriete < 0) continue;
        if (!sAttente.bEstVide()) sAttente.nAjoute(u".");
        sAttente += it->pclElement->sGetNom();
        if (it->nPropriete < 0) continue;
        sAttente.nAjouteFormate(u"[%d=%d]", it->nPropriete, it->nValeur);
        if (!sTexte.bEstVide()) sTexte.nAjoute(u".");
        sTexte += sAttente;
        sAttente = CXYString();
    }
    return !sTexte.bEstVide();
}

CChampPremierPlan::CListe CChampPremierPlan::AnalyseTextePremierPlan(const CXYString& sTexte) const
{
    CListe tab;
    CEBase* pclElement = nullptr;
    CXYString sPartie;
    for (int i = 0; sTexte.bChamp(i, u".", sPartie); ++i) {
        const int nReglages = sPartie.nCherche(u"[");
        const CXYString sNom = nReglages < 0 ? sPartie : sPartie.Gauche(nReglages);
        // The first part stands for the window of m_clObjet, whatever name is written there.
        pclElement = i == 0 ? m_clObjet.pGetFenetre() : pChercheDans(*pclElement, sNom);
        if (!pclElement) break;
        if (nReglages < 0) {
            tab.push_back({pclElement});
            continue;
        }
        CEBase* pclVolet = nullptr;
        CXYString sReglage;
        const CXYString sReglages = sPartie.Milieu(nReglages + 1);
        for (int n = 0; sReglages.bChamp(n, u"[", sReglage); ++n) {
            STChampProp st{pclElement};
            if (swscanf(sReglage, u"%d=%d", &st.nPropriete, &st.nValeur) != 2) continue;
            const bool bVolet = st.nPropriete == PROP_VALEUR && pclElement->pCastCEChampAvecVolet();
            if (!bVolet && st.nPropriete != PROP_PLAN) continue; // nothing else is a matter of what is in front
            tab.push_back(st);
            // Pane 2 is child 1. A number out of range stays in the list, but the next name is
            // then sought in the control itself.
            if (bVolet && st.nValeur > 0 && st.nValeur <= pclElement->nGetNbEnfants())
                pclVolet = pclElement->pGetEnfantBase(st.nValeur - 1);
        }
        if (pclVolet) pclElement = pclVolet;
    }
    std::ranges::reverse(tab);
    return tab;
}

void CChampPremierPlan::AppliqueTextePremierPlan(const CXYString& sTexte, CListe* ptabAvant) const
{
    const CListe tab = AnalyseTextePremierPlan(sTexte);
    // The old values must be read before anything is applied. The order is the same, so
    // AppliqueListePremierPlan can bring them back.
    if (ptabAvant) {
        *ptabAvant = tab;
        for (STChampProp& st : *ptabAvant)
            if (st.nPropriete >= 0) st.nValeur = st.pclElement->nLitProp(st.nPropriete);
    }
    AppliqueListePremierPlan(tab);
}

void CChampPremierPlan::AppliqueListePremierPlan(const CListe& tab) const
{
    for (auto it = tab.rbegin(); it != tab.rend(); ++it)
        if (it->nPropriete >= 0 && !(m_pfnApplique && m_pfnApplique(*it)))
            it->pclElement->bEcritProp(it->nPropriete, it->nValeur);
}
