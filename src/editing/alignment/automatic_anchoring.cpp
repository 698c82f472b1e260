#include "editing/alignment/automatic_anchoring.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "base/values/variant_value.h"
#include "editing/alignment/containment_tree.h"
#include "editing/alignment/plan_neighbours.h"
#include "elements/base/element.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

namespace {

constexpr int TOUT = 1000;
constexpr int CHEVAUCHEMENT_H = 0x10000000, CHEVAUCHEMENT_V = 0x20000000, BORDS = 0xFFFF;

// What differs between the directions: bits, rates, and where the sides stand among four.
struct stSENS
{
    int nBouge, nEtire;
    int stANCRAGE::*pTauxBouge;
    int stANCRAGE::*pTauxEtire;
    LONG RECT::*pDebut;
    LONG RECT::*pFin;
    std::size_t nDebut, nFin;
    int nChevauchement;
};
constexpr stSENS HORIZONTAL{
    ANCRAGE_DROITE, ANCRAGE_LARGEUR, &stANCRAGE::nTauxDroite, &stANCRAGE::nTauxLargeur, &RECT::left, &RECT::right, 0, 2,
    CHEVAUCHEMENT_H},
    VERTICAL{ANCRAGE_BAS, ANCRAGE_HAUTEUR, &stANCRAGE::nTauxBas, &stANCRAGE::nTauxHauteur, &RECT::top, &RECT::bottom, 1,
             3,           CHEVAUCHEMENT_V};

// Docked panels and toolbars keep to their side by themselves.
bool bAncrable(const CEBase& clElement)
{
    if (bPanneauDocke(clElement)) return false;
    if (clElement.nGetTypeElement() == TYPE_BARREOUTIL && clElement.nLitProp(PROP_ATTPOSITIONDOCK) < BORD_LIBRE)
        return false;
    bool bTrouve = false;
    clElement.nLitProp(PROP_AUTOEXTENSION, &bTrouve);
    return bTrouve;
}

bool bSeTouchent(const RECT& rc, const RECT& rcAutre, const stSENS& st)
{
    return rc.*st.pFin >= rcAutre.*st.pDebut && rc.*st.pDebut <= rcAutre.*st.pFin;
}

bool bSeCouvrent(const RECT& rc, const RECT& rcAutre, const stSENS& st)
{
    return rc.*st.pFin > rcAutre.*st.pDebut && rc.*st.pDebut < rcAutre.*st.pFin;
}

// The direction of a splitter's bar.
const stSENS& stSensBarre(const CEBase& clSplitter)
{
    return clSplitter.nLitProp(PROP_VERTICAL) ? VERTICAL : HORIZONTAL;
}

// Which bits make one control run into another in a direction.
int nRelationSens(const RECT& rc, const RECT& rcAutre, const std::array<int, 4>& tabTaux,
                  const std::array<int, 4>& tabAutre, bool bFils, const stSENS& st, const stSENS& stTravers)
{
    if (rc.*st.pFin >= rcAutre.*st.pFin && !bFils) return 0;
    const auto bRejoint = [&](const auto& tab, const auto& tabFixe, const RECT& rcBouge, const RECT& rcFixe) {
        return std::max(tab[stTravers.nDebut], tab[stTravers.nFin]) > tabFixe[stTravers.nDebut] &&
               rcBouge.*stTravers.pDebut < rcFixe.*stTravers.pFin;
    };
    const bool bCouvre = bSeCouvrent(rc, rcAutre, stTravers);
    if (!bCouvre && !bRejoint(tabTaux, tabAutre, rc, rcAutre) && !bRejoint(tabAutre, tabTaux, rcAutre, rc)) return 0;

    const int nDebut = tabTaux[st.nDebut], nFin = tabTaux[st.nFin];
    const int nDebutAutre = tabAutre[st.nDebut], nFinAutre = tabAutre[st.nFin];
    int nBits = 0;
    if (rc.*st.pFin < rcAutre.*st.pDebut) // wholly before it
        nBits = nDebut > nDebutAutre ? st.nBouge : nFin > nDebutAutre ? st.nEtire : 0;
    else if (nDebut > nFinAutre)
        nBits = st.nBouge;
    else if (RECT rcCommun; nFin > nFinAutre && IntersectRect(&rcCommun, &rc, &rcAutre) && rcCommun == rc)
        nBits = st.nEtire;
    else if (nDebut > nDebutAutre && bFils)
        nBits = st.nBouge;
    return nBits && bCouvre ? nBits | st.nChevauchement : nBits;
}

} // namespace

std::unique_ptr<CNoeudPlan> CNoeudPlan::pDetache()
{
    if (!m_pclParent) return nullptr;
    auto& tabFreres = m_pclParent->m_tabEnfants;
    const auto it = std::ranges::find(tabFreres, this, [](const auto& pcl) { return pcl.get(); });
    std::unique_ptr<CNoeudPlan> pclNoeud = std::move(*it);
    tabFreres.erase(it);
    m_pclParent = nullptr;
    return pclNoeud;
}

namespace {
CNoeudPlan::stPLACE stLitPlace(const CEBase& clElement)
{
    return {clElement.GetRect(), tabLitPlans(clElement.LitPropValeur(PROP_PLAN)), bAncrable(clElement),
            clElement.nGetTypeElement() == TYPE_SPLITTER};
}

// Of a control, or of what a plan says of it.
template <class E>
RECT rcDe(const E& st)
{
    return st.pclNoeud ? st.pclNoeud->stGetPlace().rc : st.pclElement->GetRect();
}

// The controls beside a control that is anchored so. None where everything keeps its place, as in most windows: nothing
// is in the way of anything there. What waits beyond the right edge of the window has no place yet.
template <class F>
void PourChaqueVoisin(const CEBase& clElement, const stANCRAGE& stAncrage, const F& f)
{
    const CEBase& clParent = *clElement.pGetParentBase();
    const auto bAncre = [&] {
        for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
            if (pcl->nLitProp(PROP_AUTOEXTENSION)) return true;
        return false;
    };
    if (!stAncrage.nBits && !bAncre()) return;
    RECT rcDedans;
    const bool bFenetre = clParent.nGetTypeElement() == TYPE_FENETRE && clParent.bGetRectClient(rcDedans);
    for (int i = 0; CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
        if (!bFenetre || pcl->GetRect().left < rcDedans.right) f(*pcl);
}
} // namespace

const CNoeudPlan::stPLACE& CNoeudPlan::stGetPlace() const
{
    if (!m_pstPlace) m_pstPlace = std::make_unique<const stPLACE>(stLitPlace(m_clElement));
    return *m_pstPlace;
}

// ---- Who may be in the way -----------------------------------------------------------------------------------------

void CAncrageAuto::Vide()
{
    Commence({}, {});
    m_tabConflits.RemoveAll();
    m_tabInfos.clear();
    m_tabTauxConflits.clear();
}

CElementSelection* CAncrageAuto::pGetElement() const { return m_stExamine.pclElement; }

void CAncrageAuto::Commence(const stENTREE& st, const stANCRAGE& stAncrage)
{
    m_bInchange = st.pclElement == m_stExamine.pclElement;
    m_stExamine = st;
    m_stAncrage = stAncrage;
    m_tabPlans = st.pclElement ? tabLitPlans(st.pclElement->LitPropValeur(PROP_PLAN)) : std::vector<int>();
    OublieVoisins();
}

void CAncrageAuto::OublieVoisins()
{
    m_tabVoisins.clear();
    m_tabSeparateurs.clear();
}

void CAncrageAuto::AjouteCandidat(const stENTREE& st)
{
    CEBase& clElement = *st.pclElement;
    const CEBase& clExamine = *m_stExamine.pclElement;
    if (&clElement == &clExamine) return;
    const CNoeudPlan::stPLACE stLue = st.pclNoeud ? CNoeudPlan::stPLACE() : stLitPlace(clElement);
    const CNoeudPlan::stPLACE& stPlace = st.pclNoeud ? st.pclNoeud->stGetPlace() : stLue;
    if (!stPlace.bAncrable || !bPlansCommuns(m_tabPlans, stPlace.tabPlans)) return;
    const RECT &rc = stPlace.rc, rcExamine = rcDe(m_stExamine);
    const bool bSplitterExamine = clExamine.nGetTypeElement() == TYPE_SPLITTER;
    if (stPlace.bSplitter) {
        if (bSeTouchent(rc, rcExamine, stSensBarre(clElement)))
            m_tabSeparateurs.push_back(&clElement);
        else if (!bSplitterExamine)
            m_tabVoisins.push_back(st);
    } else if (!bSplitterExamine || !bSeTouchent(rc, rcExamine, stSensBarre(clExamine)))
        m_tabVoisins.push_back(st);
}

bool CAncrageAuto::bCalcule(CElementSelection* pclElement)
{
    auto* pclChamp =
        CElementSelectionArrayEx::bEstChampFenetre(pclElement) ? static_cast<CEBase*>(pclElement) : nullptr;
    if (!pclChamp || !pclChamp->pGetParent() || !bAncrable(*pclChamp)) {
        Vide();
        return false;
    }
    Commence({pclChamp}, stANCRAGE::stLit(*pclChamp));
    PourChaqueVoisin(*pclChamp, m_stAncrage, [this](CEBase& cl) { AjouteCandidat({&cl}); });
    return bDetecteConflits();
}

bool CAncrageAutoRef::bCalculeNoeud(const CNoeudPlan& clNoeud)
{
    CEBase& clElement = clNoeud.clGetElement();
    const CNoeudPlan* pclParent = clNoeud.pGetParent();
    if (!clElement.bEstChamp() || !pclParent || !bAncrable(clElement)) {
        Vide();
        return false;
    }
    Commence({&clElement, &clNoeud}, clNoeud.m_stAncrage);
    m_pclNoeud = &clNoeud;
    m_nMouvements = -1;
    return bDetecteConflits();
}

void CAncrageAutoRef::RassembleVoisins(const stANCRAGE& stAncrage)
{
    const int nMouvements = m_pclVoisins ? CVoisinsPlan::nMouvements(stAncrage) : 0;
    if (std::exchange(m_nMouvements, nMouvements) == nMouvements) return;
    OublieVoisins();
    const CNoeudPlan& clParent = *m_pclNoeud->pGetParent();
    if (!clParent.clGetElement().bEstConteneur()) AjouteCandidat({&clParent.clGetElement(), &clParent});
    if (!m_pclVoisins) return AjouteEnfants(clParent, *m_pclNoeud);
    for (const CNoeudPlan* pcl : m_pclVoisins->tabVoisins(*m_pclNoeud, nMouvements))
        AjouteCandidat({&pcl->clGetElement(), pcl});
}

// What lies on another control is no child of it in the window, and may be in the way as well.
void CAncrageAutoRef::AjouteEnfants(const CNoeudPlan& clParent, const CNoeudPlan& clExamine)
{
    for (const auto& pclNoeud : clParent.tabGetEnfants()) {
        AjouteCandidat({&pclNoeud->clGetElement(), pclNoeud.get()});
        if (pclNoeud.get() != &clExamine && !pclNoeud->clGetElement().bEstConteneur())
            AjouteEnfants(*pclNoeud, clExamine);
    }
}

// ---- Conflicts -----------------------------------------------------------------------------------------------------

bool CAncrageAuto::bEstFilsDe(const stENTREE& st, const stENTREE& stAutre)
{
    return st.pclNoeud && stAutre.pclNoeud && st.pclNoeud->pGetParent() == stAutre.pclNoeud;
}

CAncrageAuto::CTaux CAncrageAuto::GetTauxBords(const stENTREE& st) const
{
    CTaux tabTaux{};
    const bool bExamine = st.pclElement == m_stExamine.pclElement;
    if (!bExamine && !st.pclNoeud && !st.pclElement->nLitProp(PROP_AUTOEXTENSION)) return tabTaux; // as most controls
    const stANCRAGE stAncrage = bExamine      ? m_stAncrage
                                : st.pclNoeud ? st.pclNoeud->m_stAncrage
                                              : stANCRAGE::stLit(*st.pclElement);
    for (const stSENS& stSens : {HORIZONTAL, VERTICAL}) {
        if (stAncrage.nBits & stSens.nBouge)
            tabTaux[stSens.nDebut] = tabTaux[stSens.nFin] = stAncrage.*stSens.pTauxBouge;
        if (stAncrage.nBits & stSens.nEtire) tabTaux[stSens.nFin] += stAncrage.*stSens.pTauxEtire;
    }
    return tabTaux;
}

int CAncrageAuto::nRelation(const stENTREE& st, const CTaux& tabTaux, const stENTREE& stAutre, const CTaux& tabAutre)
{
    const RECT rc = rcDe(st), rcAutre = rcDe(stAutre);
    const bool bFils = bEstFilsDe(st, stAutre);
    return nRelationSens(rc, rcAutre, tabTaux, tabAutre, bFils, HORIZONTAL, VERTICAL) |
           nRelationSens(rc, rcAutre, tabTaux, tabAutre, bFils, VERTICAL, HORIZONTAL);
}

bool CAncrageAuto::bSepares(const RECT& rc, const RECT& rcAutre) const
{
    return std::ranges::any_of(m_tabSeparateurs, [&](const CEBase* pclSplitter) {
        const stSENS& stBarre = stSensBarre(*pclSplitter);
        const stSENS& stTravers = &stBarre == &VERTICAL ? HORIZONTAL : VERTICAL;
        const RECT rcBarre = pclSplitter->GetRect();
        const int nBarre = rcBarre.*stTravers.pDebut;
        return bSeTouchent(rcBarre, rcAutre, stBarre) &&
               (nBarre >= rc.*stTravers.pFin) != (nBarre >= rcAutre.*stTravers.pFin);
    });
}

bool CAncrageAuto::bDetecteConflits()
{
    RassembleVoisins(m_stAncrage);
    const std::unordered_set<const CElementSelection*> tabAvant(m_tabConflits.begin(), m_tabConflits.end());
    m_tabConflits.RemoveAll();
    m_tabInfos.clear();
    m_tabTauxConflits.clear();
    const RECT rcExamine = m_tabVoisins.empty() ? RECT{} : rcDe(m_stExamine);
    const CTaux tabExamine = m_tabVoisins.empty() ? CTaux{} : GetTauxBords(m_stExamine);
    for (const stENTREE& stVoisin : m_tabVoisins) {
        const CTaux tabVoisin = GetTauxBords(stVoisin);
        if (tabVoisin == CTaux{} && tabExamine == CTaux{}) continue; // neither control moves
        if (!m_tabSeparateurs.empty() && bSepares(rcExamine, rcDe(stVoisin))) continue;
        const int nVoisin = nRelation(stVoisin, tabVoisin, m_stExamine, tabExamine);
        const int nExamine = nRelation(m_stExamine, tabExamine, stVoisin, tabVoisin);
        if (!nVoisin && !nExamine) continue;
        const int n = nExamine ? nExamine : nVoisin;
        m_tabInfos.push_back({nExamine ? 0 : 1, n & BORDS, (n & CHEVAUCHEMENT_H) != 0, (n & CHEVAUCHEMENT_V) != 0});
        m_tabTauxConflits.push_back(tabVoisin);
        m_tabConflits.Add(stVoisin.pclElement);
    }
    m_bInchange = m_bInchange && tabAvant.size() == m_tabInfos.size() &&
                  std::ranges::all_of(m_tabConflits, [&](const auto* pcl) { return tabAvant.contains(pcl); });
    return !m_tabInfos.empty();
}

bool CAncrageAuto::bEssaie(const stANCRAGE& stAncrage)
{
    m_stAncrage = stAncrage;
    m_bInchange = true;
    if (m_tabVoisins.empty() && m_stExamine.pclElement && !m_stExamine.pclNoeud) { // nothing moved until now
        OublieVoisins();
        PourChaqueVoisin(*m_stExamine.pclElement, m_stAncrage, [this](CEBase& cl) { AjouteCandidat({&cl}); });
    }
    return bDetecteConflits();
}

// ---- Another anchoring ---------------------------------------------------------------------------------------------

// What the conflicts ask for: bits to add with the least rates, and bits to hold back with the highest ones.
struct CAncrageAuto::stCHANGEMENTS
{
    int nAjoute = 0, nBaisse = 0;
    stANCRAGE stMin{0, 0, 0, 0, 0}, stMax{0, TOUT, TOUT, TOUT, TOUT};

    void Ajoute(int nBit, int stANCRAGE::*pTaux, int nTaux)
    {
        nAjoute |= nBit;
        stMin.*pTaux = std::max(stMin.*pTaux, nTaux);
    }
    void Baisse(int nBit, int stANCRAGE::*pTaux, int nTaux)
    {
        nBaisse |= nBit;
        stMax.*pTaux = std::min(stMax.*pTaux, nTaux);
    }
};

void CAncrageAuto::AnalyseConflit(std::size_t nConflit, stCHANGEMENTS& stChangements) const
{
    const stINFOCONFLIT& stInfo = m_tabInfos[nConflit];
    const RECT rcAutre = m_tabConflits.GetAt(static_cast<int>(nConflit))->GetRect();
    const RECT rc = m_stExamine.pclElement->GetRect();
    for (const stSENS& st : {HORIZONTAL, VERTICAL}) {
        const bool bEtire = stInfo.nBords & st.nEtire, bBouge = stInfo.nBords & st.nBouge;
        const int nTauxDebut = m_tabTauxConflits[nConflit][st.nDebut];
        const int nTauxTaille = m_tabTauxConflits[nConflit][st.nFin] - nTauxDebut;
        if (stInfo.nSens == 0) { // the examined control runs into the other: it is held back; else it gets away
            if (bEtire)
                stChangements.Baisse(st.nEtire, st.pTauxEtire, nTauxDebut);
            else if (bBouge)
                stChangements.Baisse(st.nBouge, st.pTauxBouge, nTauxDebut);
            continue;
        }
        const int nDebut = rc.*st.pDebut, nDebutAutre = rcAutre.*st.pDebut, nFinAutre = rcAutre.*st.pFin;
        RECT rcCommun;
        if (bEtire && IntersectRect(&rcCommun, &rc, &rcAutre) && nFinAutre > nDebut &&
            nDebut < nDebutAutre + (nFinAutre - nDebutAutre) / 2)
        {
            stChangements.Ajoute(st.nEtire, st.pTauxEtire, nTauxTaille);
            continue;
        }
        // What doesn't meet yet may do so only because of another conflict: the second pass sees.
        if (!m_bSecondePasse && !(st.nBouge == HORIZONTAL.nBouge ? stInfo.bChevauchementH : stInfo.bChevauchementV))
            continue;
        if (bEtire)
            stChangements.Ajoute(st.nBouge, st.pTauxBouge, nTauxTaille);
        else if (bBouge && nDebutAutre > nDebut && nFinAutre > rc.*st.pFin)
            stChangements.Ajoute(st.nEtire, st.pTauxEtire, nTauxDebut);
        else if (bBouge)
            stChangements.Ajoute(st.nBouge, st.pTauxBouge, nTauxDebut);
    }
}

bool CAncrageAuto::bAppliqueChangements(const stCHANGEMENTS& stChangements, stANCRAGE& stAncrage) const
{
    const int nAjoute = stChangements.nAjoute, nBaisse = stChangements.nBaisse;
    if (!(nAjoute | nBaisse) || (nAjoute & nBaisse)) return false;
    stANCRAGE stNouveau = m_stAncrage;
    for (const stSENS& st : {HORIZONTAL, VERTICAL}) {
        int& nBits = stNouveau.nBits;
        int &nBouge = stNouveau.*st.pTauxBouge, &nEtire = stNouveau.*st.pTauxEtire;
        if (!(nBits & st.nBouge)) nBouge = 0;
        if (!(nBits & st.nEtire)) nEtire = 0;
        nBits |= nAjoute & (st.nBouge | st.nEtire);
        if (nAjoute & st.nBouge) nBouge = stChangements.stMin.*st.pTauxBouge;
        if (nAjoute & st.nEtire) nEtire = stChangements.stMin.*st.pTauxEtire;
        // What the control moves and what it grows together never go beyond the change itself.
        const bool bLesDeux = (nBits & st.nBouge) && (nBits & st.nEtire);
        if (bLesDeux && (nAjoute & (st.nBouge | st.nEtire)) && nBouge + nEtire > TOUT) {
            nEtire = std::max(0, nEtire - nBouge);
            if (!nEtire) nBits &= ~st.nEtire;
        }
        const auto Baisse = [&](int nBit, int& nTaux, int nMax) {
            if (!(nBaisse & nBit)) return;
            nTaux = nMax;
            if (!nTaux) nBits &= ~nBit;
        };
        Baisse(st.nBouge, nBouge, stChangements.stMax.*st.pTauxBouge);
        Baisse(st.nEtire, nEtire, stChangements.stMax.*st.pTauxEtire);
        if (!(nBits & st.nBouge)) nBouge = TOUT;
        if (!(nBits & st.nEtire)) nEtire = TOUT;
    }
    stAncrage = stNouveau;
    return true;
}

// A frame that something inside would leave: its sides move with the outermost ones of all that lies inside.
bool CAncrageAuto::bSuitContenu(stANCRAGE& stAncrage) const
{
    if (m_stExamine.pclNoeud) return false; // in a plan that isn't beside it, but below
    const RECT rc = m_stExamine.pclElement->GetRect();
    int nBords = 0;
    for (std::size_t i = 0; i < m_tabInfos.size(); ++i)
        if (m_tabInfos[i].nSens && bDedans(m_tabConflits.GetAt(static_cast<int>(i))->GetRect(), rc))
            nBords |= m_tabInfos[i].nBords;
    if (!nBords) return false;
    CTaux tabTaux{TOUT, TOUT, 0, 0};
    for (const stENTREE& st : m_tabVoisins) {
        if (!bDedans(rcDe(st), rc)) continue;
        const CTaux tabSien = GetTauxBords(st);
        for (const stSENS& stSens : {HORIZONTAL, VERTICAL}) {
            tabTaux[stSens.nDebut] = std::min(tabTaux[stSens.nDebut], tabSien[stSens.nDebut]);
            tabTaux[stSens.nFin] = std::max(tabTaux[stSens.nFin], tabSien[stSens.nFin]);
        }
    }
    stAncrage = m_stAncrage;
    for (const stSENS& st : {HORIZONTAL, VERTICAL}) {
        if (!(nBords & (st.nBouge | st.nEtire))) continue;
        const int nBouge = tabTaux[st.nDebut], nEtire = tabTaux[st.nFin] - nBouge;
        stAncrage.nBits &= ~(st.nBouge | st.nEtire);
        stAncrage.nBits |= (nBouge ? st.nBouge : 0) | (nEtire ? st.nEtire : 0);
        stAncrage.*st.pTauxBouge = nBouge ? nBouge : TOUT;
        stAncrage.*st.pTauxEtire = nEtire ? nEtire : TOUT;
    }
    return true;
}

bool CAncrageAuto::bProposeSelonConflits(stANCRAGE& stAncrage)
{
    stCHANGEMENTS stChangements;
    for (std::size_t i = 0; i < m_tabInfos.size(); ++i) AnalyseConflit(i, stChangements);
    return bAppliqueChangements(stChangements, stAncrage) && !bEssaie(stAncrage);
}

bool CAncrageAuto::bPropose(stANCRAGE& stAncrage)
{
    CElementSelectionArrayEx tabConflits;
    tabConflits.Copy(m_tabConflits);
    const auto tabInfos = m_tabInfos;
    const auto tabTaux = m_tabTauxConflits;
    bool bSansConflit = (bSuitContenu(stAncrage) && !bEssaie(stAncrage)) || bProposeSelonConflits(stAncrage);
    if (!bSansConflit) {
        m_bSecondePasse = true;
        bSansConflit = bProposeSelonConflits(stAncrage);
        m_bSecondePasse = false;
    }
    m_tabConflits.Copy(tabConflits);
    m_tabInfos = tabInfos;
    m_tabTauxConflits = tabTaux;
    return bSansConflit;
}

// A band keeps to its edge. Others begin as their type does, unless they would run into another control then.
void AncreNouveau(CEBase& clElement, bool bNeuf)
{
    stANCRAGE st = stANCRAGE::stLit(clElement);
    if (const int nBord = nGetAncrageBande(clElement)) {
        if ((st.nBits & nBord) != nBord) st = {nBord};
    } else {
        CAncrageAuto clAncrage;
        clAncrage.bCalcule(&clElement);
        if (clAncrage.bEssaie(st) && !clAncrage.bPropose(st)) st = {};
    }
    if (bNeuf || st.nBits) st.Ecrit(clElement);
}
