#include "features/layouts/kept_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/former_places.h"
#include "features/layouts/inserted_rows.h"
#include "features/layouts/reading_order.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <functional>
#include <map>
#include <ranges>
#include <span>
#include <unordered_map>
#include <utility>

// Of each row that is gone, with the room below it.
static std::vector<stPARTI> tabGetTrous(const std::vector<stRANG>& tabRangs, std::vector<stPARTI> tabPartis)
{
    std::vector<stPARTI> tabTrous;
    std::ranges::sort(tabPartis, {}, [](const stPARTI& st) { return st.rc.top; });
    for (stPARTI stTrou : tabPartis) {
        RECT& rc = stTrou.rc;
        if (!tabTrous.empty() && rc.top < tabTrous.back().rc.bottom) continue; // of the same row
        if (std::ranges::any_of(tabRangs, [&](const stRANG& st) {
                return st.rcLaAvant.top < rc.bottom && st.rcLaAvant.bottom > rc.top;
            }))
            continue;
        LONG yFin = rc.bottom + MARGE;
        const auto Approche = [&](const RECT& rcAutre) {
            if (rcAutre.top >= rc.bottom) yFin = std::min(yFin, rcAutre.top);
        };
        for (const stPARTI& st : tabPartis) Approche(st.rc);
        for (const stRANG& st : tabRangs) Approche(st.rcLaAvant);
        rc.bottom = yFin;
        tabTrous.push_back(stTrou);
    }
    return tabTrous;
}

// What lies below goes up. What follows the height of the container has the room that is left, also above.
static void FermeTrous(std::vector<stRANG>& tabRangs, std::vector<stPARTI> tabPartis)
{
    struct stMONTEE
    {
        LONG nMontee = 0, nReste = 0;
    };
    std::vector<stMONTEE> tabMontees(tabRangs.size());
    for (const stPARTI& stTrou : tabGetTrous(tabRangs, std::move(tabPartis))) {
        LONG yFin = SANS_LIMITE;
        for (const stRANG& st : tabRangs)
            if (!stTrou.bRangReste && st.rcLaAvant.top >= stTrou.rc.bottom &&
                st.rcIciAvant.top >= stTrou.rcIci.bottom && st.rcIci.top >= st.rcIciAvant.top)
                yFin = std::min(yFin, st.rcLaAvant.top);
        const auto bMonte = [&](const stRANG& st) {
            return st.rcLaAvant.top >= stTrou.rc.bottom && st.rcLaAvant.top < yFin;
        };
        if (std::ranges::none_of(tabRangs, bMonte)) continue;
        for (std::size_t i = 0; i < tabRangs.size(); i++) {
            if (bMonte(tabRangs[i])) tabMontees[i].nMontee += stTrou.rc.nHauteur();
            if (tabRangs[i].rcLaAvant.top < yFin) tabMontees[i].nReste += stTrou.rc.nHauteur();
        }
    }
    for (std::size_t i = 0; i < tabRangs.size(); i++) {
        const auto [nVoulue, nReste] = tabMontees[i];
        if (!nReste) continue;
        CEBase& cl = *tabRangs[i].pcl;
        RECT rc = cl.GetRect(), &rcVoulue = tabRangs[i].rcLaAvant;
        OffsetRect(&rcVoulue, 0, -nVoulue);
        const LONG nMontee = nVoulue ? std::max<LONG>(rc.top - rcVoulue.top, 0) : 0,
                   nDeja = nVoulue ? nVoulue - nMontee : std::max<LONG>(rc.bottom - rcVoulue.bottom, 0);
        OffsetRect(&rc, 0, -nMontee);
        cl.Deplace({rc.left, rc.top});
        cl.AppliqueAncrage(0, std::max<LONG>(nReste - nDeja, 0));
        rcVoulue.top += cl.GetRect().top - rc.top;
        rcVoulue.bottom += cl.GetRect().bottom - rc.bottom;
    }
}

namespace {
struct stLU
{
    stRANG* pst;
    RECT rc;
    std::array<std::size_t, 2> tabNumeros; // in the order of reading here, before the change and after
    std::size_t nACote = 0, nEnPile = 0;
};
using CLigne = std::span<stLU>;

std::size_t nGetPremier(CLigne ligne, int n)
{
    std::size_t nPremier = ligne.front().tabNumeros[n];
    for (const stLU& st : ligne) nPremier = std::min(nPremier, st.tabNumeros[n]);
    return nPremier;
}

bool bLueDUnTrait(CLigne ligne, int n)
{
    return std::ranges::all_of(
        ligne, [nFin = nGetPremier(ligne, n) + ligne.size(), n](const stLU& st) { return st.tabNumeros[n] < nFin; });
}

// Rows that were read there as here still are: unless they have followed the change already, they change places.
void Reordonne(std::vector<stRANG>& tabRangs)
{
    if (std::ranges::all_of(tabRangs, [](const stRANG& st) { return st.rcIci == st.rcIciAvant; })) return;
    std::ranges::sort(tabRangs, {}, &stRANG::nLecture);
    const auto tabLit = [&](RECT stRANG::*prc) {
        std::vector<std::pair<CEBase*, RECT>> tabIci;
        for (const stRANG& st : tabRangs) tabIci.emplace_back(st.pcl, st.*prc);
        return tabGetOrdreLecture(tabIci);
    };
    const std::vector<CEBase*> tabLusAvant = tabLit(&stRANG::rcIciAvant);
    if (tabLit(&stRANG::rcIci) == tabLusAvant) return; // what is new beside them doesn't change their order
    std::unordered_map<const CEBase*, std::size_t> tabNumeros;
    for (const CEBase* pcl : tabLusAvant) tabNumeros.emplace(pcl, tabNumeros.size());
    std::vector<stLU> tab;
    for (stRANG& st : tabRangs) tab.push_back({&st, st.rcLaAvant, {tabNumeros.at(st.pcl), tab.size()}});
    if (std::ranges::all_of(tab, [](const stLU& st) { return st.tabNumeros[0] == st.tabNumeros[1]; })) return;
    const std::vector<CLigne> tabAvant = tabCoupe(CLigne(tab), eCOUPE::RANGS, false);
    std::vector<CLigne> tabApres = tabAvant;
    std::ranges::sort(tabApres, {}, [](CLigne ligne) { return nGetPremier(ligne, 1); });
    const auto yLa = [](CLigne ligne) { return ligne.front().pst->pcl->GetPosition().y; };
    if (!std::ranges::is_sorted(tabAvant, {}, [](CLigne ligne) { return nGetPremier(ligne, 0); }) ||
        !std::ranges::all_of(tabAvant, [](CLigne ligne) { return bLueDUnTrait(ligne, 0) && bLueDUnTrait(ligne, 1); }) ||
        std::ranges::adjacent_find(tabApres, std::greater_equal(), yLa) == tabApres.end())
        return;
    LONG dy = 0; // by how much those below are further down than before
    for (std::size_t i = 0; i < tabApres.size(); ++i) {
        const RECT rcPlace = rcGetUnion(tabAvant[i]), rc = rcGetUnion(tabApres[i]);
        for (const stLU& st : tabApres[i]) {
            OffsetRect(&st.pst->rcLaAvant, 0, rcPlace.top + dy - rc.top);
            st.pst->pcl->Deplace({st.pst->rcLaAvant.left, st.pst->rcLaAvant.top});
        }
        dy += rc.nHauteur() - rcPlace.nHauteur();
    }
}
} // namespace

// What the change moved to the left, out of the way of its neighbour, does so there, too, if it has the room.
static void Ecarte(std::vector<stRANG>& tabRangs)
{
    std::ranges::sort(tabRangs, std::greater(), [](const stRANG& st) { return st.rcLaAvant.left; });
    for (const stRANG& st : tabRangs) {
        if (st.rcIci.left >= st.rcIciAvant.left) continue;
        for (const stRANG& stDroite : tabRangs) {
            const RECT rc = st.pcl->GetRect(), rcDroite = stDroite.pcl->GetRect();
            const LONG nEcart = stDroite.rcLaAvant.left - st.rcLaAvant.right,
                       x = rcDroite.left - std::min(nEcart, MARGE) - rc.nLargeur();
            if (nEcart >= 0 && bSeCroisent(rc, rcDroite) && x >= rcGetClient(*st.pcl->pGetParentBase()).left)
                st.pcl->Deplace({x, rc.top});
        }
    }
}

static bool bPrecede(const RECT& rc, const RECT& rcAutre)
{
    return rc.bottom <= rcAutre.top || (rc.right <= rcAutre.left && rc.top < rcAutre.bottom);
}

// Buttons belong to what they stand beside.
static bool bPlusBasACote(const stRANG& st, const stRANG& stHaut)
{
    const RECT &rc = st.rcLaAvant, &rcHaut = stHaut.rcLaAvant;
    return rc.top > rcHaut.top + ECART_RANG && (rc.right <= rcHaut.left || rc.left >= rcHaut.right) &&
           st.pcl->nGetTypeElement() != TYPE_BOUTON;
}

void GardeRangs(std::vector<stRANG> tabRangs, std::vector<stPARTI> tabPartis)
{
    FermeTrous(tabRangs, std::move(tabPartis));
    Reordonne(tabRangs);
    Ecarte(tabRangs);
    std::ranges::sort(tabRangs, {}, [](const stRANG& st) { return st.rcLaAvant.top; });
    for (stRANG& st : tabRangs) st.rcLa = st.pcl->GetRect();
    const auto nManque = [&](const stRANG& st) { // how much further down it has to go
        const RECT& rc = st.rcLa;
        LONG n = 0;
        for (const stRANG& stHaut : tabRangs) {
            const LONG nEcart = st.rcLaAvant.top - stHaut.rcLaAvant.bottom;
            const RECT& rcHaut = stHaut.rcLa;
            if (nEcart < 0 || rcHaut.left >= rc.right || rcHaut.right <= rc.left ||
                (bPrecede(st.rcIci, stHaut.rcIci) && !bPrecede(st.rcIciAvant, stHaut.rcIciAvant)))
                continue;
            if (nEcart <= MARGE || rc.top - rcHaut.bottom < ECART_RANG) // else there is enough left
                n = std::max(n, rcHaut.bottom + std::min(nEcart, MARGE) - rc.top);
        }
        return n;
    };
    const auto nDescend = [](const stRANG& st) { return st.rcIci.top - st.rcIciAvant.top; };
    const auto yAvant = [](const stRANG& st) { return st.rcLaAvant.top; };
    for (const stRANG& st : tabRangs) {
        const LONG nPlus = std::max<LONG>(nManque(st), 0), nDescente = st.rcLa.top + nPlus - st.rcLaAvant.top;
        for (stRANG& stVoisin : std::ranges::subrange( // which begin beside it
                 std::ranges::lower_bound(tabRangs, st.rcLaAvant.top - ECART_RANG, {}, yAvant),
                 std::ranges::lower_bound(tabRangs, st.rcLaAvant.bottom, {}, yAvant)))
        {
            const LONG y = stVoisin.rcLaAvant.top + nDescente;
            const bool bTenu = stVoisin.bTenu ||
                               (st.bSeul && stVoisin.rcLa.top == stVoisin.rcLaAvant.top && bPlusBasACote(stVoisin, st));
            if (bTenu || y <= stVoisin.rcLa.top || (!nPlus && nDescend(stVoisin) != nDescend(st)))
                continue; // it moved alone
            stVoisin.pcl->Deplace({stVoisin.rcLa.left, y});
            stVoisin.rcLa = stVoisin.pcl->GetRect();
        }
    }
}

CRangsGardes::CRangsGardes(const CEBase& clConteneur, const CPlacesAvant& clAvant, const CRangsInseres& clOrdre)
    : m_clConteneur(clConteneur), m_clAvant(clAvant), m_tabPartis(clAvant.tabGetPartis(clConteneur))
{
    const auto nGetPanneau = [tabPanneaux = tabGetPanneaux(clConteneur)](const RECT& rc) {
        return std::ranges::find_if(tabPanneaux, [&](const RECT& rcPanneau) { return bDedans(rc, rcPanneau); }) -
               tabPanneaux.begin();
    };
    for (CEBase* pcl : tabGetEnfants(clConteneur))
        if (const RECT* prc = clAvant.pCherche(*pcl), rc = pcl->GetRect(); prc && bAPlace(*pcl))
            m_tab.push_back({pcl, *prc, rc, {}, {}, clOrdre.nGetRang(*pcl), nGetPanneau(rc)});
    for (stPARTI& st : m_tabPartis) {
        st.nPanneau = nGetPanneau(st.rc);
        const auto bCommun = [&](const RECT& rc) { return rc.top < st.rc.bottom && rc.bottom > st.rc.top; };
        st.bRangReste =
            std::ranges::any_of(m_tab,
                                [&](const stRANG& stReste) { // from the same row, or from above
                                    return stReste.nPanneau == st.nPanneau && stReste.rcIciAvant.top < st.rc.bottom &&
                                           bCommun(stReste.rcIci);
                                }) ||
            std::ranges::any_of(m_tabPartis, [&](const stPARTI& stGauche) { // which leaves the hole for both
                return bCommun(stGauche.rc) && stGauche.rc.left < st.rc.left;
            });
        st.rcIci = st.rc;
    }
}

void CRangsGardes::MetAEchelle(int nDe, int nVers)
{
    for (stRANG& st : m_tab)
        for (RECT* prc : {&st.rcIciAvant, &st.rcIci}) *prc = rcAEchelle(*prc, nDe, nVers);
    for (stPARTI& st : m_tabPartis) st.rcIci = rcAEchelle(st.rcIci, nDe, nVers);
}

void CRangsGardes::Garde() const
{
    std::map<std::ptrdiff_t, std::pair<std::vector<stRANG>, std::vector<stPARTI>>> tabParPanneau;
    for (stRANG st : m_tab) {
        const RECT* prc = st.pcl->bTesteEtat(ETAT_VISIBLE) ? m_clAvant.pCherche(*st.pcl) : nullptr;
        if (!prc) continue;
        st.rcLaAvant = *prc;
        tabParPanneau[st.nPanneau].first.push_back(st);
    }
    for (stPARTI st : m_clAvant.tabGetPartis(m_clConteneur)) {
        if (const auto it = std::ranges::find(m_tabPartis, st.qwElement, &stPARTI::qwElement); it != m_tabPartis.end())
            st = {st.qwElement, st.rc, it->rcIci, it->bRangReste, it->nPanneau};
        tabParPanneau[st.nPanneau].second.push_back(st);
    }
    for (auto& [nPanneau, rangs] : tabParPanneau) GardeRangs(std::move(rangs.first), std::move(rangs.second));
}
