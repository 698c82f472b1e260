#include "features/arrange/shared_growth.h"

#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"

#include <algorithm>
#include <limits>
#include <map>
#include <ranges>
#include <utility>
#include <vector>

namespace {
struct stCHAMP
{
    const CEBase* pcl;
    RECT rc; // with both axes exchanged for a growth down, which then is one across
};
using CChamps = std::vector<stCHAMP>;

// Apart wherever a straight line passes between them. Neighbours may have their borders in common.
std::vector<CChamps> tabSepare(CChamps tab, LONG RECT::*pDebut, LONG RECT::*pFin)
{
    constexpr LONG BORD = 2;
    std::ranges::sort(tab, {}, [=](const stCHAMP& st) { return st.rc.*pDebut; });
    std::vector<CChamps> tabGroupes;
    LONG nFin = std::numeric_limits<LONG>::min();
    for (const stCHAMP& st : tab) {
        if (tabGroupes.empty() || (st.rc.*pDebut >= nFin - BORD && st.rc.*pFin > nFin)) tabGroupes.emplace_back();
        nFin = std::max(nFin, st.rc.*pFin);
        tabGroupes.back().push_back(st);
    }
    return tabGroupes;
}

// Columns get parts by their widths. Where there are none, the rows with the widest controls hide them: those share by
// themselves, then the others.
void Partage(CChamps tab, stPARTCROISSANCE st, CPartsCroissance& tabParts)
{
    while (!tab.empty()) {
        if (const auto tabColonnes = tabSepare(tab, &RECT::left, &RECT::right); tabColonnes.size() > 1) {
            const auto nEtendue = [](const CChamps& tabColonne) {
                const auto nFin = [](const stCHAMP& stChamp) { return stChamp.rc.right; };
                return std::max(1, std::ranges::max(std::views::transform(tabColonne, nFin)) - tabColonne[0].rc.left);
            };
            int nTotal = 0;
            for (const CChamps& tabColonne : tabColonnes) nTotal += nEtendue(tabColonne);
            for (const CChamps& tabColonne : tabColonnes) {
                const int nPart = st.nPropre * nEtendue(tabColonne) / nTotal;
                Partage(tabColonne, {st.nAvant, nPart}, tabParts);
                st.nAvant += nPart;
            }
            return;
        }
        const auto nLargeur = [](const stCHAMP& stChamp) { return stChamp.rc.nLargeur(); };
        const auto bLarge = [=, nMax = nLargeur(std::ranges::max(tab, {}, nLargeur))](const stCHAMP& stChamp) {
            return nLargeur(stChamp) == nMax;
        };
        const auto tabRangees = tabSepare(tab, &RECT::top, &RECT::bottom);
        if (tabRangees.size() == 1) { // they lie on each other, as a frame and what it surrounds
            for (const stCHAMP& stChamp : tab)
                if (bLarge(stChamp)) tabParts[stChamp.pcl] = st;
            std::erase_if(tab, bLarge);
            continue;
        }
        CChamps tabLarges, tabAutres;
        for (const CChamps& tabRangee : tabRangees) {
            CChamps& tabOu = std::ranges::any_of(tabRangee, bLarge) ? tabLarges : tabAutres;
            tabOu.insert(tabOu.end(), tabRangee.begin(), tabRangee.end());
        }
        if (tabAutres.empty()) {
            for (const CChamps& tabRangee : tabRangees) Partage(tabRangee, st, tabParts);
            return;
        }
        Partage(std::move(tabLarges), st, tabParts);
        tab = std::move(tabAutres);
    }
}
} // namespace

CPartsCroissance tabPartageCroissance(std::span<CEBase* const> tabElements, bool bEnLargeur)
{
    std::map<const CEBase*, CChamps> tabConteneurs;
    for (const CEBase* pcl : tabElements) {
        const RECT rc = pcl->GetRect();
        tabConteneurs[pcl->pGetParentBase()].push_back(
            {pcl, bEnLargeur ? rc : RECT{rc.top, rc.left, rc.bottom, rc.right}});
    }
    CPartsCroissance tabParts;
    for (const auto& [pclConteneur, tab] : tabConteneurs) Partage(tab, {0, TAUX_ENTIER}, tabParts);
    return tabParts;
}
