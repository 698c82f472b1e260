/*
 * Looks for the spot where a rectangle covers nothing, or as little as possible. ptPlaceLibre
 * answers at once when the wanted place is free. Otherwise it collects candidate rows from the
 * edges of the obstacles, tries a few x positions in each, and keeps the candidate with the
 * smallest tuple of covered share, wrong order and distances. nPartCouverte gives that share.
 */
#include "features/layouts/free_place.h"

#include "base/drawing/nested_rectangles.h"
#include "module/services/static_registrations.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <optional>
#include <set>
#include <tuple>
#include <vector>

namespace {
bool bMemeRang(const RECT& rc1, const RECT& rc2) { return rc1.top < rc2.bottom && rc1.bottom > rc2.top; }

// In thousandths: of all of it, or of where it has its title, headers or tabs.
std::int64_t nPartCouverte(const RECT& rc, const RECT& rcDessus)
{
    constexpr LONG TETE = 48;
    std::int64_t nPart = 0;
    for (const RECT& rcPartie : {rc, RECT{rc.left, rc.top, rc.right, std::min(rc.bottom, rc.top + TETE)}}) {
        RECT rcCommun;
        if (!IntersectRect(&rcCommun, &rcPartie, &rcDessus)) continue;
        const auto nAire = [](const RECT& rcDe) { return std::int64_t{rcDe.nLargeur()} * rcDe.nHauteur(); };
        // The 1 keeps a sliver from counting as nothing. If the upper 24 of a height of 480 are
        // covered over the whole width, that gives 51 for all of it but 501 for its head, and the
        // larger one counts.
        nPart = std::max(nPart, 1 + nAire(rcCommun) * 1000 / nAire(rcPartie));
    }
    return nPart;
}
} // namespace

POINT ptPlaceLibre(const RECT& rcIci, RECT rcLa, std::span<const stOBSTACLE> tabObstacles, const RECT& rcLimite,
                   bool bMobile)
{
    const STEspacementPlateforme& stEcart = stGetEspacement(bMobile);
    bRameneDans(rcLa, rcLimite);
    const LONG nLargeur = rcLa.nLargeur(), nHauteur = rcLa.nHauteur();
    std::set<LONG> tabRangs;
    std::optional<LONG> xAligne; // with one that it covers
    for (const stOBSTACLE& st : tabObstacles) {
        const LONG nDessous = st.rcLa.bottom, nDessus = st.rcLa.top - nHauteur;
        // With a lower end at 200, a usual space of 10 and room for a top of up to 205, the row
        // begins at 205: the space shrinks rather than the row being lost.
        tabRangs.insert({st.rcLa.top, std::clamp(rcLimite.bottom - nHauteur, nDessous, nDessous + stEcart.nEcartY),
                         std::clamp(rcLimite.top, nDessus - stEcart.nEcartY, nDessus), nDessous - nHauteur});
        if (!nPartCouverte(st.rcLa, rcLa)) continue;
        if (!xAligne || std::abs(st.rcLa.left - rcLa.left) < std::abs(*xAligne - rcLa.left)) xAligne = st.rcLa.left;
        if (bMemeRang(st.rcIci, rcIci)) tabRangs.insert(rcLa.top);
    }
    POINT ptMieux{rcLa.left, rcLa.top};
    if (!xAligne) return ptMieux;
    auto clMieux = std::tuple(std::numeric_limits<std::int64_t>::max(), false, LONG{}, LONG{});
    for (const LONG y : tabRangs) {
        const LONG nLoin = std::abs(y - rcLa.top);
        if (y < rcLimite.top || y + nHauteur > rcLimite.bottom) continue;
        // Even uncovered and at the best x this row couldn't win, so its places needn't be tried.
        if (std::tuple(0, y < rcLa.top, nLoin, 0) >= clMieux) continue;
        const LONG xVoulu =
            std::max(std::min(y == rcLa.top ? rcLa.left : *xAligne, rcLimite.right - nLargeur), rcLimite.left);
        std::vector<LONG> tabX{xVoulu, rcLa.left};
        std::vector<stOBSTACLE> tabACote;
        for (const stOBSTACLE& st : tabObstacles) {
            if (!bMemeRang(st.rcLa, {0, y, 0, y + nHauteur})) continue;
            tabACote.push_back(st);
            // With a usual 8, a distance of 3 here becomes 8, 12 stays and 40 becomes 16.
            const LONG nEcartIci = std::max(st.rcIci.left - rcIci.right, rcIci.left - st.rcIci.right),
                       nEcart = std::clamp<LONG>(nEcartIci, stEcart.nEcartX, 2 * stEcart.nEcartX);
            const LONG nDroite = st.rcLa.right, nGauche = st.rcLa.left - nLargeur;
            for (const LONG x : {std::clamp(rcLimite.right - nLargeur, nDroite + stEcart.nEcartX, nDroite + nEcart),
                                 std::clamp(rcLimite.left, nGauche - nEcart, nGauche - stEcart.nEcartX)})
                if (x >= rcLimite.left && x + nLargeur <= rcLimite.right) tabX.push_back(x);
        }
        for (const LONG x : tabX) {
            std::int64_t nCouvert = 0;
            bool bDesordre = y < rcLa.top;
            for (const stOBSTACLE& st : tabACote) {
                nCouvert = std::max(nCouvert, nPartCouverte(st.rcLa, {x, y, x + nLargeur, y + nHauteur}));
                bDesordre |= (st.rcIci.right <= rcIci.left && x < st.rcLa.left) ||
                             (st.rcIci.left >= rcIci.right && x > st.rcLa.left);
            }
            // Covering less comes before order, and order before being near. On a tie the earlier
            // candidate stays, so xVoulu, the first in tabX, goes before the others of its row.
            const auto cl =
                std::tuple(nCouvert, bDesordre, nLoin, std::min(std::abs(x - xVoulu), std::abs(x - rcLa.left)));
            if (cl >= clMieux) continue;
            clMieux = cl;
            ptMieux = {x, y};
        }
    }
    return ptMieux;
}
