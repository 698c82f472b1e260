#include "features/arrange/shared_growth.h"

#include "elements/base/element.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/reading_order.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <utility>
#include <vector>

namespace {
constexpr LONG BORD = 1; // neighbours may have their borders in common
struct stCHAMP
{
    const CEBase* pcl;
    RECT rc; // without its border; with both axes exchanged for a growth down, which then is one across
    std::size_t nACote = 0, nEnPile = 0; // a line may pass between any two
};
using CChamps = std::vector<stCHAMP>;

// Columns get parts by their widths. Where there are none, the rows with the widest controls hide them: those share by
// themselves, then the others.
void Partage(CChamps tab, stPARTCROISSANCE st, CPartsCroissance& tabParts)
{
    while (!tab.empty()) {
        if (const auto tabColonnes = tabCoupe(std::span(tab), eCOUPE::COLONNES, false); tabColonnes.size() > 1) {
            const auto nEtendue = [](std::span<const stCHAMP> tabColonne) {
                const auto nFin = [](const stCHAMP& stChamp) { return stChamp.rc.right; };
                return std::max(1, std::ranges::max(std::views::transform(tabColonne, nFin)) - tabColonne[0].rc.left +
                                       2 * BORD);
            };
            int nTotal = 0;
            for (const auto& tabColonne : tabColonnes) nTotal += nEtendue(tabColonne);
            for (const auto& tabColonne : tabColonnes) {
                const int nPart = st.nPropre * nEtendue(tabColonne) / nTotal;
                Partage({tabColonne.begin(), tabColonne.end()}, {st.nAvant, nPart}, tabParts);
                st.nAvant += nPart;
            }
            return;
        }
        const auto nLargeur = [](const stCHAMP& stChamp) { return stChamp.rc.nLargeur(); };
        const auto bLarge = [=, nMax = nLargeur(std::ranges::max(tab, {}, nLargeur))](const stCHAMP& stChamp) {
            return nLargeur(stChamp) == nMax;
        };
        const auto tabRangees = tabCoupe(std::span(tab), eCOUPE::RANGS, false);
        if (tabRangees.size() == 1) { // they lie on each other, as a frame and what it surrounds
            for (const stCHAMP& stChamp : tab)
                if (bLarge(stChamp)) tabParts[stChamp.pcl] = st;
            std::erase_if(tab, bLarge);
            continue;
        }
        CChamps tabLarges, tabAutres;
        for (const auto& tabRangee : tabRangees) {
            CChamps& tabOu = std::ranges::any_of(tabRangee, bLarge) ? tabLarges : tabAutres;
            tabOu.insert(tabOu.end(), tabRangee.begin(), tabRangee.end());
        }
        if (tabAutres.empty()) {
            for (const auto& tabRangee : tabRangees) Partage({tabRangee.begin(), tabRangee.end()}, st, tabParts);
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
        RECT rc = pcl->GetRect();
        InflateRect(&rc, -BORD, -BORD);
        tabConteneurs[pcl->pGetParentBase()].push_back(
            {pcl, bEnLargeur ? rc : RECT{rc.top, rc.left, rc.bottom, rc.right}});
    }
    CPartsCroissance tabParts;
    for (const auto& [pclConteneur, tab] : tabConteneurs) Partage(tab, {0, TAUX_ENTIER}, tabParts);
    return tabParts;
}
