#include "templates/update/risen_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <functional>
#include <span>

namespace {
struct stDESSOUS
{
    const stMONTEE* pst;
    LONG yRang; // where its row begins now
};

// By how much that has to go up, so that it keeps its distance to those that stood below it.
LONG nGetManque(const stMONTEE& st, const std::vector<stDESSOUS>& tabDessous, bool bPasses)
{
    const LONG nEspace = stGetEspacement(false).nEcartY; // enough above one that goes up with its row
    LONG nManque = 0;
    for (const auto& [pst, yRang] : tabDessous) {
        const LONG nEcart = pst->rcAvant.top - st.rcAvant.bottom;
        if (nEcart >= 0 && (bPasses || yRang > st.rc.top) && pst->rc.left < st.rc.right && pst->rc.right > st.rc.left)
            nManque =
                std::max(nManque, st.rc.bottom + std::min(nEcart, pst->nVersRang ? nEspace : MARGE) - pst->rc.top);
    }
    return nManque;
}

// From the lowest row to the highest.
bool bMontent(std::vector<stMONTEE>& tab, const RECT& rcClient, bool bPasses)
{
    LONG nDescente = 0;
    for (const stMONTEE& st : tab)
        if (st.bPropre) nDescente = std::max(nDescente, st.rc.bottom - st.rcAvant.bottom);
    std::vector<stDESSOUS> tabDessous; // that come nearer to what is above them
    for (auto it = tab.begin(), itFin = it; it != tab.end(); it = itFin) {
        itFin = std::find_if(it, tab.end(),
                             [y = it->rcAvant.top - ALIGNES](const stMONTEE& st) { return st.rcAvant.top < y; });
        LONG nMontee = 0;
        for (stMONTEE& st : std::span(it, itFin)) {
            const LONG nManque = st.bPropre ? nGetManque(st, tabDessous, bPasses) : 0;
            if (nManque > 0 && nGetJeu(*st.pcl) >= nManque)
                st.rc.bottom -= nManque;
            else
                nMontee = std::max(nMontee, nManque);
        }
        LONG yRang = rcClient.bottom;
        for (stMONTEE& st : std::span(it, itFin)) {
            if (st.bPropre) OffsetRect(&st.rc, 0, -nMontee);
            yRang = std::min(yRang, st.rc.top);
        }
        for (const stMONTEE& st : std::span(it, itFin))
            if (st.rc.top - st.rcAvant.top < nDescente) tabDessous.push_back({&st, yRang});
    }
    const auto rcAvecEspace = [](RECT rc) {
        rc.top -= stGetEspacement(false).nEcartY;
        return rc;
    };
    return std::ranges::all_of(tab, [&](const stMONTEE& st) {
        const auto bCouvre = [&](const stMONTEE& stAutre) { // or comes too near to what is above it
            return &stAutre != &st && bSeCroisent(rcAvecEspace(st.rc), stAutre.rc) &&
                   !bSeCroisent(rcAvecEspace(st.rcIci), stAutre.rcIci);
        };
        return st.rc == st.rcIci || (st.rc.top >= rcClient.top && std::ranges::none_of(tab, bCouvre));
    });
}
} // namespace

void MonteAvecRangs(std::vector<stMONTEE> tab, const RECT& rcClient)
{
    std::ranges::sort(tab, std::greater(), [](const stMONTEE& st) { return st.rcAvant.top; });
    enum eSUIVENT
    {
        TOUS,
        BOUTONS,
        AUCUN
    };
    for (const eSUIVENT eSuivent : {TOUS, BOUTONS, AUCUN}) {
        for (stMONTEE& st : tab) {
            st.rc = st.rcIci;
            if (eSuivent == TOUS || (eSuivent == BOUTONS && st.pcl->nGetTypeElement() == TYPE_BOUTON))
                OffsetRect(&st.rc, 0, -st.nVersRang);
        }
        if (!bMontent(tab, rcClient, eSuivent == TOUS)) continue;
        for (const stMONTEE& st : tab) {
            if (st.rc == st.rcIci) continue;
            st.pcl->Deplace({st.rc.left, st.rc.top});
            st.pcl->ModifieTaille(st.rc.GetTaille(), true);
        }
        return;
    }
}
