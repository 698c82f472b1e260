// What the user has shown over the edited window, its grid and its planes.
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "base/values/plane_numbers.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "features/arrange/plane_features.h"
#include "module/services/editor_options.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/property_pane_client.h"
#include "view/frame/editor_frame.h"

#include <algorithm>
#include <array>

namespace {
struct stCOMMANDEINFO
{
    UINT nId;
    DWORD dwInfo;
};
constexpr stCOMMANDEINFO s_tabInfos[] = {
    {ID_VOIR_NOMS, INFO_NOMS},     {ID_VOIR_ORDRE, INFO_ORDRENAVIGATION}, {ID_VOIR_ANCRAGES, INFO_ANCRAGES},
    {ID_VOIR_CADRES, INFO_CADRES}, {ID_VOIR_SURFACES, INFO_SURFACES},     {ID_VOIR_GROUPES, INFO_GROUPES},
};
DWORD dwInfoDeCommande(UINT nId) { return std::ranges::find(s_tabInfos, nId, &stCOMMANDEINFO::nId)->dwInfo; }

constexpr std::array CYCLE_CADRES{INFO_SURFACES, INFO_CADRES};
constexpr std::array CYCLE_NOMS{INFO_ANCRAGES, INFO_NOMS, INFO_GROUPES};

constexpr int PLAN_MAX = 999;

// In the macro that the user records, if he does.
void EnregistrePas(const char16_t* pszCommande, int nValeur)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    if (pclEnregistreur && pclEnregistreur->bEnregistre())
        pclEnregistreur->AjoutePas(u"KXFEN", pszCommande, u"%d", Arguments(nValeur));
}
} // namespace

// ---- What is shown --------------------------------------------------------------------------------------------------

bool CVueFenetre::bAffiche(DWORD dwInfos) const { return m_pclCalqueInfo && (m_pclCalqueInfo->dwGetInfos() & dwInfos); }

void CVueFenetre::BasculeAffichage(DWORD dwInfos)
{
    if (!m_pclCalqueInfo) return;
    if (bAffiche(dwInfos))
        m_pclCalqueInfo->RetireInfo(dwInfos);
    else
        m_pclCalqueInfo->AjouteInfo(dwInfos);
}

BOOL CVueFenetre::OnCmdAffichage(UINT nId)
{
    BasculeAffichage(dwInfoDeCommande(nId));
    return TRUE;
}

void CVueFenetre::OnUpdateAffichage(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(bAffiche(dwInfoDeCommande(pCmdUI->m_nID)));
}

// The first that is shown gives way to the next; after the last comes nothing.
BOOL CVueFenetre::OnCycleAffichage(UINT nId)
{
    const auto Avance = [this](const auto& tab) {
        const auto it = std::ranges::find_if(tab, [this](DWORD dw) { return bAffiche(dw); });
        if (it == tab.end()) return BasculeAffichage(tab.front());
        BasculeAffichage(*it);
        if (const auto itSuivant = std::next(it); itSuivant != tab.end() && !bAffiche(*itSuivant))
            BasculeAffichage(*itSuivant);
    };
    if (nId == ID_CYCLE_CADRES)
        Avance(CYCLE_CADRES);
    else
        Avance(CYCLE_NOMS);
    return TRUE;
}

// ---- Grid and snapping ----------------------------------------------------------------------------------------------

int CVueFenetre::nGetPositionAuto() const { return m_nPositionAuto < 0 ? nGetOptionPosAuto() : m_nPositionAuto; }

void CVueFenetre::FixeEtatGrille(DWORD dwEtat)
{
    m_dwGrille = dwEtat;
    const bool bDessinee = (dwEtat & GRILLE_AIMANTE) && (dwEtat & GRILLE_DESSINEE);
    if (CEFenetre* pcl = pGetElementFenetre(); bVueCourante())
        pcl->FixeGrille(pcl->nGetPasGrilleX(), pcl->nGetPasGrilleY(), pcl->nGetCouleurGrille(), bDessinee);
    const bool bDessus = bDessinee && (dwEtat & GRILLE_DESSUS);
    if (bDessus != bAffiche(INFO_GRILLE)) BasculeAffichage(INFO_GRILLE);
}

void CVueFenetre::OnGrille()
{
    FixeEtatGrille(m_dwGrille ^ GRILLE_AIMANTE);
    Redessine();
}

void CVueFenetre::OnUpdateGrille(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck((m_dwGrille & GRILLE_AIMANTE) != 0);
}

void CVueFenetre::MagnetisePoint(POINT& ptSortie, POINT pt, bool bGuides)
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    ptSortie = pt;
    if (bGuides && pclCadre && pclCadre->bReglesAffichees() && pclCadre->clGetRegles().bAimantePoint(pt, ptSortie))
        return;
    if (!pclFenetre || !(m_dwGrille & GRILLE_AIMANTE)) return;
    ptSortie = {pt.x - pt.x % pclFenetre->nGetPasGrilleX(), pt.y - pt.y % pclFenetre->nGetPasGrilleY()};
}

void CVueFenetre::MagnetiseRect(RECT& rcSortie, const RECT& rc, bool bGuides)
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    rcSortie = rc;
    if (bGuides && pclCadre && pclCadre->bReglesAffichees() && pclCadre->clGetRegles().bAimanteRect(rc, rcSortie))
        return;
    POINT ptCoin;
    MagnetisePoint(ptCoin, {rc.left, rc.top}, false);
    OffsetRect(&rcSortie, ptCoin.x - rc.left, ptCoin.y - rc.top);
}

// ---- Planes ---------------------------------------------------------------------------------------------------------

void CVueFenetre::FixePlan(int nPlan, bool bRafraichit)
{
    nPlan = std::clamp(nPlan, 0, PLAN_MAX);
    CEBase* pclRacine = pGetElementRacine();
    if (nPlan == m_nPlan || !pclRacine) return;
    EnregistrePas(u"ActivePlan", nPlan);
    if (bRafraichit) m_pclCalquePoignee->RafraichitEtatCommandes();
    m_nPlan = nPlan;
    pclRacine->bEcritProp(PROP_PLAN, CAny(nPlan));
    SignaleProprietesChangees();
    Redessine();
    PostMessage(WM_IDLEUPDATECMDUI);
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->RafraichitVignettes();
}

bool CVueFenetre::bCompteDansPlans(CEBase& clElement)
{
    if (!clElement.bACalque() || nGetPlanUtilChampNonSurcharge()) return true;
    const CHeritage* pclHeritage = clElement.pGetHeritage(false);
    return pclHeritage && pclHeritage->nGetNb() > 0;
}

// The nearest plane above or below the present one on which a control is; the present one when there is none.
int CVueFenetre::nPlanUtilise(bool bSuivant) const
{
    int nMieux = m_nPlan;
    CEBase* pclRacine = pGetElementRacine();
    for (int i = 0; pclRacine && i < pclRacine->nGetNbEnfants(); ++i) {
        CEBase* pclEnfant = pclRacine->pGetEnfantBase(i);
        if (!bCompteDansPlans(*pclEnfant)) continue;
        for (const int nPlan : tabLitPlans(pclEnfant->LitPropValeur(PROP_PLAN))) {
            const bool bDuBonCote = bSuivant ? nPlan > m_nPlan : nPlan < m_nPlan;
            if (bDuBonCote && (nMieux == m_nPlan || (bSuivant ? nPlan < nMieux : nPlan > nMieux))) nMieux = nPlan;
        }
    }
    return nMieux;
}

int CVueFenetre::nDernierPlanUtilise() const
{
    int nDernier = 0;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    for (int i = 0; pclObjet && i < pclObjet->nGetNbElements(); ++i)
        if (CEBase* pclElement = pclObjet->pGetElement(i); bCompteDansPlans(*pclElement))
            for (const int nPlan : tabLitPlans(pclElement->LitPropValeur(PROP_PLAN)))
                nDernier = std::max(nDernier, nPlan);
    return nDernier;
}

BOOL CVueFenetre::OnCmdPlan(UINT nId)
{
    int nPlan = 0;
    switch (nId) {
    case ID_PLAN_SUIVANT:
        nPlan = m_nPlan + 1;
        break;
    case ID_PLAN_PRECEDENT:
        nPlan = m_nPlan - 1;
        break;
    case ID_PLAN_SUIVANTUTILISE:
    case ID_PLAN_PRECEDENTUTILISE:
        nPlan = nPlanUtilise(nId == ID_PLAN_SUIVANTUTILISE);
        break;
    case ID_PLAN_DERNIER:
        nPlan = nDernierPlanUtilise();
        break;
    default:
        break;
    }
    FixePlan(nPlan, true);
    return TRUE;
}

BOOL CVueFenetre::OnRenumerotePlans(UINT nId)
{
    if (m_nPlan == 0) return TRUE;
    m_pclCalquePoignee->RafraichitEtatCommandes(); // what was selected moves to a plane that isn't shown
    std::unique_ptr<CFoncUtil> pclFonc;
    if (nId == ID_PLAN_INSERE)
        pclFonc = std::make_unique<CInserePlan>(m_nPlan);
    else
        pclFonc = std::make_unique<CSupprimePlan>(m_nPlan);
    pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
    return TRUE;
}

void CVueFenetre::OnPlansVidesModeles() { FixePlanUtilChampNonSurcharge(!nGetPlanUtilChampNonSurcharge()); }

void CVueFenetre::OnUpdatePlansVidesModeles(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(!nGetPlanUtilChampNonSurcharge());
}
