#include "templates/update/own_controls.h"

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/free_place.h"
#include "features/layouts/kept_rows.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_inheritance.h"

#include <algorithm>
#include <map>
#include <tuple>
#include <utility>

namespace {
constexpr LONG HAUTEUR_LISTE = 5 * MARGE; // at least: its title and some lines

using CElements = std::vector<CEBase*>;

// Those of the template in one container, from top to bottom: what lies near another control is soon found.
class CVoisins
{
public:
    explicit CVoisins(CElements tab) : m_tab(std::move(tab))
    {
        std::ranges::sort(m_tab, {}, yHaut);
        for (const CEBase* pcl : m_tab) m_nHauteur = std::max(m_nHauteur, pcl->GetRect().nHauteur());
    }
    // One that lies across it, and isn't the picture or frame on which it lies.
    CEBase* pCouvrant(const CEBase& cl) const { return pCouvrant(cl, cl.GetRect()); }
    CEBase* pCouvrant(const CEBase& cl, const RECT& rc) const
    {
        for (auto it = itDepuis(rc.top); it != m_tab.end() && yHaut(*it) < rc.bottom; ++it)
            if (const RECT rcAutre = (*it)->GetRect();
                bSeCroisent(rcAutre, rc) && !(bDecor(**it) && bDedans(rc, rcAutre)) &&
                bPlansCommuns(tabLitPlans(cl.LitPropValeur(PROP_PLAN)), tabLitPlans((*it)->LitPropValeur(PROP_PLAN))))
                return *it;
        return nullptr;
    }
    LONG nGetEcartDessus(const RECT& rc) const
    {
        LONG nEcart = MARGE;
        for (auto it = itDepuis(rc.top - MARGE); it != m_tab.end() && yHaut(*it) < rc.top; ++it)
            if (const RECT rcAutre = (*it)->GetRect();
                rcAutre.bottom <= rc.top && rcAutre.left < rc.right && rcAutre.right > rc.left)
                nEcart = std::min(nEcart, rc.top - rcAutre.bottom);
        return std::max<LONG>(nEcart, stGetEspacement(false).nEcartY);
    }

private:
    static LONG yHaut(const CEBase* pcl) { return pcl->GetRect().top; }
    CElements::const_iterator itDepuis(LONG y) const // that reach so far down
    {
        return std::ranges::upper_bound(m_tab, y - m_nHauteur, {}, yHaut);
    }

    CElements m_tab;
    LONG m_nHauteur = 0; // of the highest
};

// For each container that has both the window's own controls and others, the inner ones first: they may grow.
template <class B, class F>
void PourChaqueConteneur(const CObjetFenetre& clObjet, const B& bPropre, const F& f)
{
    std::map<std::pair<int, CEBase*>, std::pair<CElements, CElements>, std::greater<>> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        if (!pcl->bEstChamp() || !pcl->bTesteEtat(ETAT_VISIBLE)) continue;
        auto& [tabPropres, tabAutres] = tab[{pcl->nGetNiveau(), pcl->pGetParentBase()}];
        if (!bPropre(*pcl))
            tabAutres.push_back(pcl);
        else if (bAPlace(*pcl))
            tabPropres.push_back(pcl);
    }
    for (const auto& [cle, paire] : tab)
        if (!paire.first.empty() && !paire.second.empty()) f(paire.first, CVoisins(paire.second));
}

// What lies on a picture or frame of the window's own goes with it.
struct stPORTE
{
    CEBase *pcl, *pclDecor;
    SIZE decalage;
};

// Leaves those that lie on no other one.
std::vector<stPORTE> tabSepare(CElements& tabPropres)
{
    std::vector<std::pair<RECT, CEBase*>> tabDecors; // the outermost first
    for (CEBase* pcl : tabPropres)
        if (bDecor(*pcl)) tabDecors.emplace_back(pcl->GetRect(), pcl);
    std::ranges::sort(tabDecors, std::greater(),
                      [](const auto& st) { return st.first.nLargeur() * st.first.nHauteur(); });
    std::vector<stPORTE> tab;
    std::erase_if(tabPropres, [&](CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        for (const auto& [rcDecor, pclDecor] : tabDecors) {
            if (rc == rcDecor || !bDedans(rc, rcDecor)) continue;
            tab.push_back({pcl, pclDecor, {rc.left - rcDecor.left, rc.top - rcDecor.top}});
            return true;
        }
        return false;
    });
    return tab;
}

// Nobody sized it by hand: it goes on following its template.
void Agrandit(CEBase& cl, LONG nPlus)
{
    cl.ModifieTaille({cl.GetTaille().cx, cl.GetTaille().cy + nPlus}, true);
    if (CHeritage* pclHeritage = cl.pGetLienModele()) {
        const RECT& rc = pclHeritage->GetRectSauve();
        pclHeritage->FixeRectSauve({rc.left, rc.top, rc.right, rc.bottom + nPlus});
    }
}

// What is covered, with its row and what lies below it. Answers how much room they lack.
LONG nDescendent(const CElements& tabPropres, const CVoisins& clAutres,
                 const std::unordered_map<const CEBase*, LONG>& tabEcarts)
{
    std::vector<stRANG> tabRangs;
    for (CEBase* pcl : tabPropres) {
        const RECT rc = pcl->GetRect();
        tabRangs.push_back({pcl, rc, rc, rc});
    }
    for (bool bEncore = true; bEncore;) {
        bEncore = false;
        for (CEBase* pcl : tabPropres)
            while (const CEBase* pclAutre = clAutres.pCouvrant(*pcl)) {
                const LONG y = pclAutre->GetRect().bottom + tabEcarts.at(pcl);
                pcl->Deplace({pcl->GetPosition().x, y});
                if (pcl->GetPosition().y != y) break; // its container places it
                bEncore = true;
            }
        if (bEncore) GardeRangs(tabRangs, {});
    }
    const LONG yFin = rcGetClient(*tabPropres.front()->pGetParentBase()).bottom;
    LONG nManque = 0;
    for (const stRANG& st : tabRangs)
        if (st.rcLaAvant.bottom <= yFin) nManque = std::max(nManque, st.pcl->GetRect().bottom - yFin);
    return nManque;
}

LONG nGetJeu(const CEBase& cl);

// What a container or pane holds stays whole when it becomes so much lower. Its lists follow it where they are
// anchored.
LONG nGetJeuDedans(const CEBase& clConteneur)
{
    const std::vector<CEBase*> tab = tabGetEnfants(clConteneur);
    const auto nBits = [](const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & (ANCRAGE_BAS | ANCRAGE_HAUTEUR); };
    LONG yBas = rcGetClient(clConteneur).bottom, nJeu = SANS_LIMITE;
    for (const CEBase* pcl : tab)
        if (pcl->bEstChamp() && nBits(*pcl) == ANCRAGE_BAS) yBas = std::min(yBas, pcl->GetPosition().y);
    for (const CEBase* pcl : tab)
        if (!pcl->bEstChamp())
            nJeu = std::min(nJeu, nGetJeuDedans(*pcl));
        else if (const int n = nBits(*pcl); n != ANCRAGE_BAS)
            nJeu = std::min(nJeu, n == ANCRAGE_HAUTEUR ? nGetJeu(*pcl)
                                                       : yBas - pcl->GetRect().bottom - stGetEspacement(false).nEcartY);
    return nJeu;
}

// By how much it may be lower: a list goes on below its edge, as long as some of its lines are seen.
LONG nGetJeu(const CEBase& cl)
{
    const LONG nJeu = std::max<LONG>(cl.GetTaille().cy - HAUTEUR_LISTE, 0);
    if (!nJeu || !bFond(cl) || cl.pCastCEChampTableBase()) return nJeu;
    const int nType = cl.nGetTypeElement();
    return nType == TYPE_ONGLET || nType == TYPE_SUPERCHAMP ? std::clamp<LONG>(nGetJeuDedans(cl), 0, nJeu) : 0;
}

void EtendVersBas(CEBase& cl, LONG yFin, const CVoisins& clAutres)
{
    RECT rc = cl.GetRect();
    rc.bottom = std::max(rc.bottom, yFin);
    while (const CEBase* pcl = clAutres.pCouvrant(cl, rc))
        rc.bottom = pcl->GetRect().top - stGetEspacement(false).nEcartY;
    cl.ModifieTaille(rc.GetTaille(), true);
}

// So does one of the template that reaches down to it.
void RaccourcitAuDessus(const CEBase& cl, LONG nEcart, const CVoisins& clAutres)
{
    const LONG yFin = cl.GetPosition().y - nEcart;
    while (CEBase* pcl = clAutres.pCouvrant(cl)) {
        const RECT rc = pcl->GetRect();
        if (yFin < rc.bottom - nGetJeu(*pcl) || yFin >= rc.bottom) return;
        Agrandit(*pcl, yFin - rc.bottom);
        if (pcl->GetRect().bottom > yFin) return; // it can't be as low
    }
}

// A high one becomes lower, any other one goes beside.
void CedeSurPlace(CEBase& cl, const CVoisins& clAutres, const std::vector<stPORTE>& tabPortes)
{
    const RECT rc = cl.GetRect();
    RECT rcReste = rc;
    while (const CEBase* pcl = clAutres.pCouvrant(cl, rcReste))
        rcReste.top = pcl->GetRect().bottom + stGetEspacement(false).nEcartY;
    if (!bDecor(cl) && (rcReste.top - rc.top) * RESTE < rc.nHauteur()) return cl.ModifieRect(rcReste);
    const CEBase& clConteneur = *cl.pGetParentBase();
    std::vector<stOBSTACLE> tabObstacles;
    for (const CEBase* pcl : tabGetEnfants(clConteneur))
        if (pcl != &cl && pcl->bTesteEtat(ETAT_VISIBLE) && !std::ranges::count(tabPortes, pcl, &stPORTE::pcl))
            tabObstacles.push_back({pcl->GetRect(), pcl->GetRect()});
    cl.Deplace(ptPlaceLibre(rc, rc, tabObstacles, rcGetClient(clConteneur), clConteneur.bPlateformeMobile()));
}
} // namespace

CChampsPropres::CChampsPropres(const CObjetFenetre& clObjet, const std::function<bool(const CEBase&)>& bPropre)
{
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (bPropre(*pcl)) m_tab.emplace(pcl, MARGE);
    PourChaqueConteneur(clObjet, bPropre, [this](const CElements& tabPropres, const CVoisins& clAutres) {
        for (const CEBase* pcl : tabPropres)
            m_tab[pcl] = clAutres.pCouvrant(*pcl) ? 0 : clAutres.nGetEcartDessus(pcl->GetRect());
    });
}

void CChampsPropres::Cedent(const CObjetFenetre& clObjet) const
{
    const auto bPropre = [this](const CEBase& cl) { return m_tab.contains(&cl); };
    PourChaqueConteneur(clObjet, bPropre, [this](CElements tabPropres, const CVoisins& clAutres) {
        std::erase_if(tabPropres, [this](const CEBase* pcl) { return !m_tab.at(pcl); });
        const auto bCouvert = [&](const CEBase* pcl) { return clAutres.pCouvrant(*pcl) != nullptr; };
        if (std::ranges::none_of(tabPropres, bCouvert)) return;
        CEBase& clConteneur = *tabPropres.front()->pGetParentBase();
        const std::vector<stPORTE> tabPortes = tabSepare(tabPropres);
        std::vector<std::tuple<CEBase*, RECT, LONG>> tabAvant;
        for (CEBase* pcl : tabPropres) tabAvant.emplace_back(pcl, pcl->GetRect(), nGetJeu(*pcl));
        const LONG nManque = nDescendent(tabPropres, clAutres, m_tab);
        if (clConteneur.nGetTypeElement() == TYPE_MODELECHAMPS)
            Agrandit(clConteneur, nManque);
        else if (nManque) {
            for (const auto& [pcl, rc, nJeu] : tabAvant) {
                pcl->ModifieRect(rc);
                if (nJeu) pcl->ModifieTaille({rc.nLargeur(), rc.nHauteur() - nJeu}, true);
            }
            const bool bTiennent = !nDescendent(tabPropres, clAutres, m_tab);
            for (const auto& [pcl, rc, nJeu] : tabAvant) {
                if (!bTiennent) pcl->Deplace({rc.left, rc.top});
                if (nJeu)
                    bTiennent ? EtendVersBas(*pcl, rc.bottom, clAutres) : pcl->ModifieTaille(rc.GetTaille(), true);
            }
            for (const CEBase* pcl : tabPropres) RaccourcitAuDessus(*pcl, m_tab.at(pcl), clAutres);
            for (CEBase* pcl : tabPropres)
                if (bCouvert(pcl)) CedeSurPlace(*pcl, clAutres, tabPortes);
        }
        for (const auto& [pcl, pclDecor, decalage] : tabPortes) {
            const POINT pt = pclDecor->GetPosition();
            pcl->Deplace({pt.x + decalage.cx, pt.y + decalage.cy});
        }
    });
}
