#include "features/arrange/plane_features.h"

#include "base/values/plane_numbers.h"
#include "editing/layers/layers.h"
#include "editing/layers/selection_view.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CInserePlan> s_clInsere(u"InserePlan");
const CDeclareFoncUtil<CSupprimePlan> s_clSupprime(u"SupprimePlan");

using CNomsPlans = std::map<int, CXYString>;

IFenetreVivante& clGetVivante(CDocument& clDoc)
{
    return *static_cast<CDocEdite&>(clDoc).pGetElementRacine()->pGetFenetreVivante();
}

CNomsPlans tabGetNoms(const IFenetreVivante& clFenetre)
{
    CNomsPlans tabNoms;
    for (int i = 1; std::ssize(tabNoms) < clFenetre.nGetNbNomsPlan(); ++i)
        if (const CXYString sNom = clFenetre.sGetNomPlan(i); !sNom.bEstVide()) tabNoms[i] = sNom;
    return tabNoms;
}

void FixeNoms(IFenetreVivante& clFenetre, const CNomsPlans& tabNoms)
{
    for (const auto& [nPlan, sNom] : tabGetNoms(clFenetre)) clFenetre.FixeNomPlan(nPlan, {});
    for (const auto& [nPlan, sNom] : tabNoms) clFenetre.FixeNomPlan(nPlan, sNom);
}
} // namespace

bool CRenumerotePlans::bExecute(CDocument* pclDoc, CView* pclVue)
{
    m_tabAvant.clear();
    CObjetFenetre* pclObjet = static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre();
    for (int i = 0; i < pclObjet->nGetNbElements(); ++i) {
        CEBase* pclElement = pclObjet->pGetElement(i);
        if (!pclElement->bEstChamp()) continue;
        CAny clAvant = pclElement->LitPropValeur(PROP_PLAN);
        std::vector<int> tabPlans = tabLitPlans(clAvant);
        const std::vector<int> tabPlansAvant = tabPlans;
        std::ranges::transform(tabPlans, tabPlans.begin(), [this](int n) { return nNouveauPlan(n); });
        if (tabPlans == tabPlansAvant) continue;
        std::ranges::sort(tabPlans);
        const auto clDoublons = std::ranges::unique(tabPlans);
        tabPlans.erase(clDoublons.begin(), clDoublons.end());
        pclElement->bEcritProp(PROP_PLAN, clEcritPlans(tabPlans));
        m_tabAvant.push_back({pclElement, std::move(clAvant)});
    }
    m_tabNomsAvant = tabGetNoms(clGetVivante(*pclDoc));
    CNomsPlans tabNoms;
    for (const auto& [nPlan, sNom] : m_tabNomsAvant)
        if (nNouveauPlan(nPlan) != nNouveauPlan(nPlan - 1)) tabNoms[nNouveauPlan(nPlan)] = sNom; // else it is gone
    FixeNoms(clGetVivante(*pclDoc), tabNoms);
    Montre(*pclDoc, pclVue);
    return true;
}

bool CRenumerotePlans::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    for (const stPLANS& st : m_tabAvant) st.pclElement->bEcritProp(PROP_PLAN, st.clPlans);
    FixeNoms(clGetVivante(*pclDoc), m_tabNomsAvant);
    Montre(*pclDoc, pclVue);
    return true;
}

void CRenumerotePlans::Montre(CDocument& clDoc, CView* pclVue) const
{
    if (auto* pclVueFenetre = dynamic_cast<IVueFenetre*>(pclVue)) pclVueFenetre->FixePlan(m_nPlan, false);
    clDoc.UpdateAllViews(nullptr);
}

void CRenumerotePlans::sGetDescription(CXYString& sTexte) { bFormateRessourceXY(nGetIdDescription(), sTexte, m_nPlan); }

bool CRenumerotePlans::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nPlan);
    return true;
}

bool CRenumerotePlans::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    m_nPlan = clParametres.nGetParametreEntier(0);
    return m_nPlan > 0;
}

bool CInserePlan::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    if (!CRenumerotePlans::bInitialiseDepuisPilote(clParametres, pclDoc, pclVue)) return false;
    if (auto* pclVueFenetre = dynamic_cast<IVueFenetre*>(pclVue)) pclVueFenetre->bModifieSelection({}, SELECTION_LISTE);
    return true;
}

// ---- Another order --------------------------------------------------------------------------------------------------

bool CFoncModifieOrdrePlans::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = *clObjet.pGetElement(i);
        const std::vector<int> tabAvant = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
        std::vector<int> tabPlans = tabAvant;
        std::ranges::transform(tabPlans, tabPlans.begin(), [this](int n) {
            const auto it = std::ranges::find(m_tabActions, n, &STActionOrdrePlan::nAncien);
            return it == m_tabActions.end() ? n : it->nNouveau;
        });
        std::ranges::sort(tabPlans);
        const auto clDoublons = std::ranges::unique(tabPlans);
        tabPlans.erase(clDoublons.begin(), clDoublons.end());
        if (tabPlans != tabAvant)
            clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clElement, PROP_PLAN, clEcritPlans(tabPlans), 0),
                                               pclVue);
    }
    const bool bFait = CGroupeFoncUtil::bExecute(pclDoc, pclVue);
    clDoc.UpdateAllViews(nullptr);
    return bFait;
}
