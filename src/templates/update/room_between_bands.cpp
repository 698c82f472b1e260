#include "templates/update/room_between_bands.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/model/template_places.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <utility>
#include <vector>

static bool bBandeModele(const CEBase& cl) { return cl.bACalque() && nGetAncrageBande(cl) != 0; }

static RECT rcEntreBandesModele(const CEBase& clRacine)
{
    const RECT rcFormes = rcEntreBandes(clRacine, bBandeModele),
               rcBarres = clRacine.pGetFenetre()->GetZoneEntreBarres();
    return {std::max(rcFormes.left, rcBarres.left), std::max(rcFormes.top, rcBarres.top),
            std::min(rcFormes.right, rcBarres.right), std::min(rcFormes.bottom, rcBarres.bottom)};
}

static RECT rcEpaisseurs(const RECT& rcAutour, const RECT& rcLibre)
{
    return {rcLibre.left - rcAutour.left, rcLibre.top - rcAutour.top, rcAutour.right - rcLibre.right,
            rcAutour.bottom - rcLibre.bottom};
}

// The window has it for itself, or this layout has what its template brought somewhere else.
static bool bPlaceIciPropre(const CEBase& cl)
{
    const auto rcModele = rcDuModele(cl);
    const CPlaceRelative tab = tabGetPlace(cl);
    return bPlacePropre(cl) ||
           (rcModele && (std::abs(rcModele->left - tab[0]) > ALIGNES || std::abs(rcModele->top - tab[1]) > ALIGNES));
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

const RECT* CPlaceEntreBandes::stPLACES::pGetRect(const CEBase& cl) const
{
    const auto it = tab.find(cl.qwGetIdentifiantUnique());
    return it == tab.end() ? nullptr : &it->second;
}

CPlaceEntreBandes::stPLACES CPlaceEntreBandes::stLit() const
{
    stPLACES st{m_clRacine.GetTaille(), rcGetClient(m_clRacine), rcEntreBandesModele(m_clRacine), {}};
    for (const CEBase* pcl : tabGetEnfants(m_clRacine))
        if (bAPlace(*pcl)) st.tab.emplace(pcl->qwGetIdentifiantUnique(), pcl->GetRect());
    return st;
}

// Where the window was as large as its template is now, that has use for the room: it becomes smaller in no layout.
void CPlaceEntreBandes::Suit(SIZE tailleModele) const
{
    const auto nGetJeu = [&](LONG SIZE::*pn) {
        std::optional<LONG> nJeu;
        for (const auto& [qw, st] : m_tab)
            if (const LONG n = st.taille.*pn - tailleModele.*pn; n >= 0) nJeu = std::min(n, nJeu.value_or(n));
        return nJeu.value_or(-SANS_LIMITE); // none: it only becomes larger
    };
    const SIZE jeu{nGetJeu(&SIZE::cx), nGetJeu(&SIZE::cy)};
    DansChaqueAgencement([&](std::uint64_t qw) {
        if (const auto it = m_tab.find(qw); it != m_tab.end())
            Suit(it->second, {it->second.taille.cx - jeu.cx, it->second.taille.cy - jeu.cy});
    });
}

// Its lower band goes with the lower side, and what lies on it, also where that isn't anchored.
static void ModifieTailleAvecPied(CEBase& clRacine, SIZE taille)
{
    const LONG nPlus = taille.cy - clRacine.GetTaille().cy;
    const std::vector<CEBase*> tab = tabGetEnfants(clRacine);
    std::vector<std::pair<CEBase*, LONG>> tabPied;
    for (const CEBase* pclBande : tab) {
        if (!bBandeModele(*pclBande) || nGetBordBande(*pclBande) != BORD_BAS) continue;
        for (CEBase* pcl : tab)
            if (bDedans(pcl->GetRect(), pclBande->GetRect())) tabPied.emplace_back(pcl, pcl->GetPosition().y);
    }
    clRacine.ModifieTaille(taille, true);
    for (const auto& [pcl, y] : tabPied)
        if (pcl->GetPosition().y == y) pcl->Deplace({pcl->GetPosition().x, y + nPlus});
}

// The room that there was between the bands of now. One that reaches further was there already, and a new one takes
// nothing from the window where that had nothing of its own, or where it comes behind the row of buttons.
RECT CPlaceEntreBandes::rcGetAvant(const stPLACES& st) const
{
    const RECT rcClient = rcGetClient(m_clRacine);
    RECT rcAvant = st.rcLibre;
    for (const CEBase* pcl : tabGetEnfants(m_clRacine)) {
        if (!bBandeModele(*pcl)) continue;
        const int nBord = nGetBordBande(*pcl);
        RECT rcBande = pcl->GetRect();
        if (const RECT* prc = st.pGetRect(*pcl)) {
            if (bDedans(*prc, rcBande)) rcAvant = rcSansBarre(rcAvant, {nBord, *prc});
            continue;
        }
        OffsetRect(&rcBande, nBord == BORD_DROITE ? st.rcAutour.right - rcClient.right : 0,
                   nBord == BORD_BAS ? st.rcAutour.bottom - rcClient.bottom : 0);
        bool bPropres = false, bRangee = false;
        for (const CEBase* pclAutre : tabGetEnfants(m_clRacine))
            if (const RECT* prc = st.pGetRect(*pclAutre); prc && bSeCroisent(*prc, rcBande))
                (bPlaceIciPropre(*pclAutre) ? bPropres : bRangee) = true;
        if (!bPropres || (bRangee && nBord == BORD_BAS)) rcAvant = rcSansBarre(rcAvant, {nBord, rcBande});
    }
    return rcAvant;
}

void CPlaceEntreBandes::Suit(const stPLACES& st, SIZE moindre) const
{
    const RECT rcAvant = rcGetAvant(st);
    std::vector<std::pair<CEBase*, RECT>> tabPropres, tabSurBandes;
    for (CEBase* pcl : tabGetEnfants(m_clRacine))
        if (const RECT* prc = st.pGetRect(*pcl); prc && bPlaceIciPropre(*pcl)) {
            RECT rc = *prc;
            const bool bDedansAvant = bDedans(rc, rcAvant);
            if (pcl->bACalque()) rc = {rc.left, rc.top, rc.left + pcl->GetTaille().cx, rc.top + pcl->GetTaille().cy};
            (bDedansAvant ? tabPropres : tabSurBandes).emplace_back(pcl, rc);
        }
    const auto rcGetLibre = [&] { // what lay on a band that is gone keeps its room
        RECT rcLibre = rcEntreBandesModele(m_clRacine);
        for (const auto& [pcl, rcAvantIci] : tabSurBandes) {
            RECT rc = rcAvantIci;
            if (rc.top >= rcAvant.bottom) OffsetRect(&rc, 0, pcl->GetPosition().y - rc.top); // on the lower band
            if (rc.right <= rcAvant.left && rc.left >= rcLibre.left) rcLibre.left = rcAvant.left;
            if (rc.bottom <= rcAvant.top && rc.bottom > rcLibre.top) rcLibre.top = rcAvant.top;
            if (rc.left >= rcAvant.right && rc.right <= rcLibre.right) rcLibre.right = rcAvant.right;
            if (rc.top >= rcAvant.bottom && rc.top < rcLibre.bottom) rcLibre.bottom = rcAvant.bottom;
        }
        return rcLibre;
    };
    RECT rcLibre = rcGetLibre();
    if (tabPropres.empty() || rcEpaisseurs(rcGetClient(m_clRacine), rcLibre) == rcEpaisseurs(st.rcAutour, rcAvant))
        return;
    const SIZE taille = m_clRacine.GetTaille();
    if (std::ranges::any_of(tabPropres, [](const auto& paire) { return bPlacePropre(*paire.first); }))
        ModifieTailleAvecPied(
            m_clRacine,
            {std::max(taille.cx + rcAvant.nLargeur() - rcLibre.nLargeur(), std::min(taille.cx, moindre.cx)),
             std::max(taille.cy + rcAvant.nHauteur() - rcLibre.nHauteur(), std::min(taille.cy, moindre.cy))});
    rcLibre = rcGetLibre();
    for (const auto& [pcl, rc] : tabPropres) {
        pcl->ModifieTaille(rc.GetTaille(), true); // as before the window was sized
        pcl->Deplace({rc.left + rcLibre.left - rcAvant.left, rc.top + rcLibre.top - rcAvant.top});
        pcl->AppliqueAncrage(rcLibre.nLargeur() - rcAvant.nLargeur(), rcLibre.nHauteur() - rcAvant.nHauteur());
    }
}
