#include "features/layouts/kept_rows.h"

#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_layouts.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

CPlacesAvant::CPlacesAvant(CEFenetre& clFenetre)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CAgencementTemporaire clBascule(clFenetre);
    for (const auto& cl : clManager.tabGetAgencements()) {
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        auto& tab = m_tab[cl->qwGetIdentifiant()];
        for (int i = 0; const CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i)
            if (pcl->bEstChamp() && pcl->pGetObjetAssocie() && pcl->bTesteEtat(ETAT_VISIBLE))
                tab.emplace(qwCleVivante(*pcl->pGetObjetAssocie()), pcl->GetRect());
    }
}

const RECT* CPlacesAvant::pCherche(const CEBase& clElement) const
{
    const auto it = m_tab.find(clElement.pGetFenetre()->clGetAgencements().qwGetCourant());
    if (it == m_tab.end() || !clElement.pGetObjetAssocie()) return nullptr;
    const auto itPlace = it->second.find(qwCleVivante(*clElement.pGetObjetAssocie()));
    return itPlace == it->second.end() ? nullptr : &itPlace->second;
}

static bool bPrecede(const RECT& rc, const RECT& rcAutre)
{
    return rc.bottom <= rcAutre.top || (rc.right <= rcAutre.left && rc.top < rcAutre.bottom);
}

void GardeRangs(std::vector<stRANG> tabRangs)
{
    constexpr LONG ECART_RANG = MARGE / 2;
    std::ranges::sort(tabRangs, {}, [](const stRANG& st) { return st.rcLaAvant.top; });
    const auto nManque = [&](const stRANG& st) { // how much further down it has to go
        const RECT rc = st.pcl->GetRect();
        LONG n = 0;
        for (const stRANG& stHaut : tabRangs) {
            const LONG nEcart = st.rcLaAvant.top - stHaut.rcLaAvant.bottom;
            const RECT rcHaut = stHaut.pcl->GetRect();
            if (nEcart < 0 || rcHaut.left >= rc.right || rcHaut.right <= rc.left ||
                (bPrecede(st.rcIci, stHaut.rcIci) && !bPrecede(st.rcIciAvant, stHaut.rcIciAvant)))
                continue;
            n = std::max(n, rcHaut.bottom + std::min(nEcart, MARGE) - rc.top);
        }
        return n;
    };
    for (auto it = tabRangs.begin(); it != tabRangs.end();) {
        const auto itFin = std::find_if(
            it, tabRangs.end(), [&](const stRANG& st) { return st.rcLaAvant.top > it->rcLaAvant.top + ECART_RANG; });
        const std::ranges::subrange tabRang(it, itFin);
        for (const stRANG& st : tabRang) {
            const LONG nPlus = nManque(st);
            if (nPlus <= 0) continue;
            const LONG nDescente = st.pcl->GetRect().top + nPlus - st.rcLaAvant.top;
            for (const stRANG& stVoisin : tabRang) {
                const POINT pt = stVoisin.pcl->GetPosition();
                const LONG y = stVoisin.rcLaAvant.top + nDescente;
                if (y > pt.y) stVoisin.pcl->Deplace({pt.x, y});
            }
        }
        it = itFin;
    }
}
