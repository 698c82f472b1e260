#include "templates/update/room_between_bands.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/model/template_places.h"

#include <algorithm>

static RECT rcEntreBandesModele(const CEBase& clRacine)
{
    return rcEntreBandes(clRacine, [](const CEBase& cl) { return cl.bACalque() && nGetAncrageBande(cl) != 0; });
}

static RECT rcGetBandes(const CEBase& clRacine, const RECT& rcLibre)
{
    const RECT rc = rcGetClient(clRacine);
    return {rcLibre.left - rc.left, rcLibre.top - rc.top, rc.right - rcLibre.right, rc.bottom - rcLibre.bottom};
}

template <class F>
void CPlaceEntreBandes::DansChaqueAgencement(const F& f) const
{
    CEFenetre& clFenetre = *m_clRacine.pGetFenetre();
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    f(qwIci); // first, as the others give its places back
    if (!clManager.bAAgencements()) return;
    const CAgencementTemporaire clBascule(clFenetre);
    for (const auto& cl : clManager.tabGetAgencements())
        if (const std::uint64_t qw = cl->qwGetIdentifiant(); qw != qwIci) {
            clManager.bSelectionneAgencement(qw);
            f(qw);
        }
}

CPlaceEntreBandes::CPlaceEntreBandes(CEBase& clRacine) : m_clRacine(clRacine)
{
    DansChaqueAgencement([this](std::uint64_t qw) { m_tab.emplace(qw, stLit()); });
}

CPlaceEntreBandes::stPLACES CPlaceEntreBandes::stLit() const
{
    const RECT rcLibre = rcEntreBandesModele(m_clRacine);
    stPLACES st{rcLibre, rcGetBandes(m_clRacine, rcLibre), {}};
    for (const CEBase* pcl : tabGetEnfants(m_clRacine))
        if (const RECT rc = pcl->GetRect(); bAPlace(*pcl) && bPlacePropre(*pcl) && bDedans(rc, rcLibre))
            st.tab.emplace(pcl->qwGetIdentifiantUnique(), rc);
    return st;
}

void CPlaceEntreBandes::Suit(SIZE tailleModele) const
{
    DansChaqueAgencement([&](std::uint64_t qw) {
        if (const auto it = m_tab.find(qw); it != m_tab.end()) Suit(it->second, tailleModele);
    });
}

void CPlaceEntreBandes::Suit(const stPLACES& st, SIZE tailleModele) const
{
    RECT rcLibre = rcEntreBandesModele(m_clRacine);
    if (st.tab.empty() || rcGetBandes(m_clRacine, rcLibre) == st.rcBandes) return;
    const SIZE taille = m_clRacine.GetTaille();
    m_clRacine.ModifieTaille(
        {std::max(taille.cx + st.rcLibre.nLargeur() - rcLibre.nLargeur(), std::min(taille.cx, tailleModele.cx)),
         std::max(taille.cy + st.rcLibre.nHauteur() - rcLibre.nHauteur(), std::min(taille.cy, tailleModele.cy))},
        true);
    rcLibre = rcEntreBandesModele(m_clRacine);
    for (CEBase* pcl : tabGetEnfants(m_clRacine)) {
        const auto it = st.tab.find(pcl->qwGetIdentifiantUnique());
        if (it == st.tab.end()) continue;
        const RECT& rc = it->second;
        pcl->ModifieTaille(rc.GetTaille(), true); // as before the window was sized
        pcl->Deplace({rc.left + rcLibre.left - st.rcLibre.left, rc.top + rcLibre.top - st.rcLibre.top});
        pcl->AppliqueAncrage(rcLibre.nLargeur() - st.rcLibre.nLargeur(), rcLibre.nHauteur() - st.rcLibre.nHauteur());
    }
}
