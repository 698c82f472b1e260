// Elements that go, or grow, as far as the other controls of their container let them.
#include "base/values/plane_numbers.h"
#include "base/values/variant_value.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/alignment/group_resize.h"
#include "elements/base/element.h"
#include "elements/base/surroundings.h"

#include <algorithm>
#include <climits>
#include <unordered_set>

namespace {

long long nSurface(const RECT& rc) { return static_cast<long long>(rc.nLargeur()) * rc.nHauteur(); }

} // namespace

// Controls of one container, with what they have to keep to there.
struct CAligne::stGROUPE
{
    CElementSelectionArrayEx tabElements;
    std::vector<RECT> tabObstacles; // other controls that may be seen with them
    RECT rc;                        // around the controls
    RECT rcPlace;                   // inside the container and its margins
    SIZE tailleEspace;              // to leave between controls
};

void CAligne::ReduitGroupe(const stSENS* pstSens, stGROUPE& stGroupe) const
{
    CElementSelectionArrayEx& tab = stGroupe.tabElements;
    tab.Copy(m_tabElements);
    tab.SupprimeDescendants();
    tab.FiltreTableauPtr(&CElementSelectionArrayEx::bEstChampFenetre);
    if (tab.IsEmpty()) return;
    // The one that goes first decides in which container.
    CElementSelection* pclMeneur = tab.GetAt(0);
    for (CElementSelection* pclElement : tab) {
        if (!pstSens) break;
        const COTE pCote = pstSens->bVersDebut ? pstSens->stAxe.pDebut : pstSens->stAxe.pFin;
        const int n = pclElement->GetRect().*pCote, nMeneur = pclMeneur->GetRect().*pCote;
        if (pstSens->bVersDebut ? n < nMeneur : n > nMeneur) pclMeneur = pclElement;
    }
    const CElementSelection* pclParent = pclMeneur->pGetParent();
    if (!pclParent) return tab.RemoveAll();
    tab.GardeFreres(pclMeneur);
    stGroupe.rc = tab.GetRectEnglobant();

    RECT rcMarges;
    GetMargesEspacement(*pclMeneur, rcMarges, stGroupe.tailleEspace);
    RECT rc = GetRectConteneur(*pclParent);
    stGroupe.rcPlace = {rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right,
                        rc.bottom - rcMarges.bottom};

    const std::vector<int> tabPlans = tabGetPlans(static_cast<const CEBase&>(*pclMeneur));
    const std::unordered_set<const CElementSelection*> tabGroupe(tab.begin(), tab.end());
    for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) {
        const CElementSelection* pclEnfant = pclParent->pGetEnfant(i);
        if (CElementSelectionArrayEx::bEstChampFenetre(pclEnfant) && !tabGroupe.contains(pclEnfant) &&
            bPlansCommuns(tabPlans, tabGetPlans(static_cast<const CEBase&>(*pclEnfant))))
            stGroupe.tabObstacles.push_back(pclEnfant->GetRect());
    }
}

// ---- Towards one side ----------------------------------------------------------------------------------------------

int CAligne::nDistanceLibre(const stGROUPE& stGroupe, const stSENS& stSens) const
{
    const auto& [stAxe, stTravers, bVersDebut] = stSens;
    const RECT& rcGroupe = stGroupe.rc;
    int nDistance = INT_MAX;
    for (const RECT& rc : stGroupe.tabObstacles) {
        const int n = bVersDebut ? rcGroupe.*stAxe.pDebut - rc.*stAxe.pFin : rc.*stAxe.pDebut - rcGroupe.*stAxe.pFin;
        const bool bEnFace =
            rc.*stTravers.pFin >= rcGroupe.*stTravers.pDebut && rc.*stTravers.pDebut <= rcGroupe.*stTravers.pFin;
        if (n >= 0 && bEnFace) nDistance = std::min(nDistance, n);
    }
    if (nDistance != INT_MAX)
        nDistance -= stAxe.pDebut == AXE_X.pDebut ? stGroupe.tailleEspace.cx : stGroupe.tailleEspace.cy;
    const RECT& rcPlace = stGroupe.rcPlace;
    return std::min<int>(nDistance, bVersDebut ? rcGroupe.*stAxe.pDebut - rcPlace.*stAxe.pDebut
                                               : rcPlace.*stAxe.pFin - rcGroupe.*stAxe.pFin);
}

void CAligne::Positionne(const stSENS& stSens)
{
    stGROUPE stGroupe;
    ReduitGroupe(&stSens, stGroupe);
    if (stGroupe.tabElements.IsEmpty()) return;
    const int nDistance = nDistanceLibre(stGroupe, stSens);
    for (CElementSelection* pclElement : stGroupe.tabElements)
        DeplaceAxe(*pclElement, stSens.stAxe, stSens.bVersDebut ? -nDistance : nDistance);
}

void CAligne::Etend(const stSENS& stSens)
{
    stGROUPE stGroupe;
    ReduitGroupe(&stSens, stGroupe);
    if (stGroupe.tabElements.IsEmpty()) return;
    const int nDistance = nDistanceLibre(stGroupe, stSens);
    const bool bHorizontal = stSens.stAxe.pDebut == AXE_X.pDebut;
    SIZE taille = stGroupe.rc.GetTaille();
    (bHorizontal ? taille.cx : taille.cy) += nDistance;
    const int nDecalage = stSens.bVersDebut ? -nDistance : 0;
    if (nDistance) Redimensionne(stGroupe, taille, {bHorizontal ? nDecalage : 0, bHorizontal ? 0 : nDecalage});
}

// Each control of the group follows the size of the whole group as its anchoring tells.
void CAligne::Redimensionne(const stGROUPE& stGroupe, SIZE taille, POINT ptDecalage)
{
    CRedimGroupe clRedim;
    clRedim.Initialise(stGroupe.tabElements, nullptr);
    if (!clRedim.bRedimensionne(taille.cx, taille.cy)) return;
    int nIndice = 0;
    RECT rc, rcAvant;
    while (CElementSelection* pclElement = clRedim.pGetElementSuivant(nIndice, rc, rcAvant)) {
        OffsetRect(&rc, ptDecalage.x, ptDecalage.y);
        auto& clElement = static_cast<CEBase&>(*pclElement);
        if (rc.left != rcAvant.left || rc.top != rcAvant.top) clElement.Deplace({rc.left, rc.top});
        const SIZE tailleElement = rc.GetTaille();
        if (tailleElement != clElement.GetTaille()) clElement.ModifieTaille(tailleElement, true);
    }
}

// ---- The largest free room around them -----------------------------------------------------------------------------

void CAligne::RemplitZoneLibre()
{
    constexpr int COTE_MIN = 20; // less is no room
    stGROUPE stGroupe;
    ReduitGroupe(nullptr, stGroupe);
    const POINT ptCentre{(stGroupe.rc.left + stGroupe.rc.right) / 2, (stGroupe.rc.top + stGroupe.rc.bottom) / 2};
    if (stGroupe.tabElements.IsEmpty() || !PtInRect(&stGroupe.rcPlace, ptCentre)) return;

    // The nearest obstacles first; what lies under the centre is a background.
    std::vector<std::pair<long long, RECT>> tabObstacles;
    for (const RECT& rc : stGroupe.tabObstacles) {
        RECT rcVu;
        if (PtInRect(&rc, ptCentre) || !IntersectRect(&rcVu, &rc, &stGroupe.rcPlace)) continue;
        const long long dx = (rcVu.left + rcVu.right) / 2 - ptCentre.x, dy = (rcVu.top + rcVu.bottom) / 2 - ptCentre.y;
        tabObstacles.emplace_back(dx * dx + dy * dy, rc);
    }
    std::ranges::stable_sort(tabObstacles, {}, [](const auto& obstacle) { return obstacle.first; });

    std::vector<RECT> tabLibres{stGroupe.rcPlace};
    for (auto& [nDistance, rcObstacle] : tabObstacles) {
        InflateRect(&rcObstacle, stGroupe.tailleEspace.cx, stGroupe.tailleEspace.cy);
        std::vector<RECT> tabRestes;
        for (const RECT& rc : tabLibres) {
            RECT rcCommun;
            if (!IntersectRect(&rcCommun, &rc, &rcObstacle)) {
                tabRestes.push_back(rc);
                continue;
            }
            const RECT tabMorceaux[] = {{rc.left, rc.top, rc.right, rcCommun.top},
                                        {rc.left, rc.top, rcCommun.left, rc.bottom},
                                        {rcCommun.right, rc.top, rc.right, rc.bottom},
                                        {rc.left, rcCommun.bottom, rc.right, rc.bottom}};
            for (const RECT& rcMorceau : tabMorceaux)
                if (PtInRect(&rcMorceau, ptCentre) && rcMorceau.nLargeur() > COTE_MIN &&
                    rcMorceau.nHauteur() > COTE_MIN)
                    tabRestes.push_back(rcMorceau);
        }
        tabLibres = std::move(tabRestes);
    }
    if (tabLibres.empty()) return;
    const RECT rcLibre = *std::ranges::max_element(tabLibres, {}, nSurface);
    for (CElementSelection* pclElement : stGroupe.tabElements)
        Deplace(*pclElement, rcLibre.left - stGroupe.rc.left, rcLibre.top - stGroupe.rc.top);
    Redimensionne(stGroupe, rcLibre.GetTaille(), {});
}
