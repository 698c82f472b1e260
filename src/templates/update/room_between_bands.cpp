#include "templates/update/room_between_bands.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_parameters.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/update/own_bars.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <optional>
#include <set>
#include <utility>
#include <vector>

// The side that something of the template takes from end to end, or as a panel that has room around it, or that ends
// above the buttons: the greater part of the height, within the outer third of the width, where it stays when the
// window becomes wider.
static int nGetBordModele(const CEBase& cl)
{
    if (!cl.bACalque()) return BORD_LIBRE;
    if (nGetAncrageBande(cl)) return nGetBordBande(cl);
    if (const int nBord = nGetBordPanneau(cl); nBord != BORD_LIBRE) return nBord;
    const RECT rc = cl.GetRect(), rcAutour = rcGetClient(*cl.pGetParentBase());
    const LONG nTiers = rcAutour.nLargeur() / 3;
    if (!cl.bEstChamp() || 2 * rc.nHauteur() <= rcAutour.nHauteur()) return BORD_LIBRE;
    const int nAncrage = stANCRAGE::stLit(cl).nBits & ANCRAGES_H;
    if (rc.right <= rcAutour.left + nTiers && !nAncrage) return BORD_GAUCHE;
    const bool bADroite = nAncrage == ANCRAGE_DROITE || (!nAncrage && rc.right >= rcAutour.right);
    return rc.left >= rcAutour.right - nTiers && bADroite ? BORD_DROITE : BORD_LIBRE;
}

static RECT rcEntreBandesModele(const CEBase& clRacine)
{
    const RECT rcFormes = rcEntreBandes(clRacine, nGetBordModele),
               rcBarres = rcEntreBarresSans(*clRacine.pGetFenetre(), tabGetBarresPropres(*clRacine.pGetFenetre()));
    return {std::max(rcFormes.left, rcBarres.left), std::max(rcFormes.top, rcBarres.top),
            std::min(rcFormes.right, rcBarres.right), std::min(rcFormes.bottom, rcBarres.bottom)};
}

static RECT rcEpaisseurs(const RECT& rcAutour, const RECT& rcLibre)
{
    return {rcLibre.left - rcAutour.left, rcLibre.top - rcAutour.top, rcAutour.right - rcLibre.right,
            rcAutour.bottom - rcLibre.bottom};
}

// The window has it for itself, or this layout has what its template brought somewhere else, or in another width.
static bool bPlaceIciPropre(const CEBase& cl)
{
    const auto rcModele = rcDuModele(cl);
    const CPlaceRelative tab = tabGetPlace(cl);
    return bPlacePropre(cl) ||
           (rcModele && (std::abs(rcModele->left - tab[0]) > ALIGNES || std::abs(rcModele->top - tab[1]) > ALIGNES ||
                         std::abs(rcModele->nLargeur() - tab[2]) > ALIGNES));
}

CPlaceEntreBandes::CPlaceEntreBandes(CEBase& clRacine) : m_clRacine(clRacine)
{
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [this](std::uint64_t qw) { m_tab.emplace(qw, stLit()); });
}

const RECT* CPlaceEntreBandes::stPLACES::pGetRect(const CEBase& cl) const
{
    const auto it = tab.find(cl.qwGetIdentifiantUnique());
    return it == tab.end() ? nullptr : &it->second;
}

CPlaceEntreBandes::stPLACES CPlaceEntreBandes::stLit() const
{
    stPLACES st{.cede = {},
                .rcAutour = rcGetClient(m_clRacine),
                .rcLibre = rcEntreBandesModele(m_clRacine),
                .tab = {},
                .stListes = {}};
    st.stListes = stGetListesPied(m_clRacine, st.rcLibre, false);
    st.cede = {SANS_LIMITE, st.stListes.nJeu};
    std::vector<const CEBase*> tabPropres;
    std::set<LONG> tabRangs; // of the template: what the window has in these goes up and down with them
    for (const CEBase* pcl : tabGetEnfants(m_clRacine)) {
        if (!bAPlace(*pcl)) continue;
        st.tab.emplace(pcl->qwGetIdentifiantUnique(), pcl->GetRect());
        if (!bPlaceIciPropre(*pcl))
            tabRangs.insert(pcl->GetPosition().y);
        else if (bDedans(pcl->GetRect(), st.rcLibre))
            tabPropres.push_back(pcl);
    }
    std::vector<const IObjetVivant*> tabEnLargeur, tabEnHauteur;
    for (const CEBase* pcl : tabPropres) {
        const LONG y = pcl->GetPosition().y;
        tabEnLargeur.push_back(pcl->pGetObjetAssocie());
        if (tabRangs.lower_bound(y - ALIGNES) == tabRangs.upper_bound(y + ALIGNES) && y < st.stListes.y &&
            !st.stListes.tab.contains(pcl->qwGetIdentifiantUnique()))
            tabEnHauteur.push_back(pcl->pGetObjetAssocie());
    }
    const IObjetVivant& clVivant = *m_clRacine.pGetObjetAssocie();
    const RECT rcPropres = rcGetUnion(tabPropres, std::mem_fn(&CEBase::GetRect)); // the margins beside them stay
    const LONG xFin = st.rcLibre.right - nMargeBas(st.rcLibre.right - rcPropres.right),
               yFin = st.rcLibre.bottom - nMargeBas(st.rcLibre.bottom - rcPropres.bottom);
    if (!tabEnLargeur.empty()) st.cede.cx = xFin - nGetLargeurNecessaire(clVivant, xFin, tabEnLargeur);
    if (!tabEnHauteur.empty())
        st.cede.cy = std::min(st.cede.cy, yFin - nGetHauteurNecessaire(clVivant, yFin, tabEnHauteur));
    return st;
}

// The window becomes larger in all its layouts or in none.
void CPlaceEntreBandes::Suit(CTemplateBase& clNouveau) const
{
    SIZE cede{SANS_LIMITE, SANS_LIMITE}, grandit{};
    for (const auto& [qw, st] : m_tab) cede = {std::min(cede.cx, st.cede.cx), std::min(cede.cy, st.cede.cy)};
    DansChaqueAgencement(*m_clRacine.pGetFenetre(), [&](std::uint64_t qw) {
        if (const auto it = m_tab.find(qw); it != m_tab.end()) grandit = Suit(it->second, clNouveau.m_plus, cede);
    });
    clNouveau.m_plus = {clNouveau.m_plus.cx + grandit.cx, clNouveau.m_plus.cy + grandit.cy};
}

// Its lower band goes with the lower side, and what lies on it, also where that isn't anchored.
static void ModifieTailleAvecPied(CEBase& clRacine, SIZE taille)
{
    const LONG nPlus = taille.cy - clRacine.GetTaille().cy;
    const std::vector<CEBase*> tab = tabGetEnfants(clRacine);
    std::vector<std::pair<CEBase*, LONG>> tabPied;
    for (const CEBase* pclBande : tab) {
        if (nGetBordModele(*pclBande) != BORD_BAS) continue;
        for (CEBase* pcl : tab)
            if (bDedans(pcl->GetRect(), pclBande->GetRect())) tabPied.emplace_back(pcl, pcl->GetPosition().y);
    }
    clRacine.ModifieTaille(taille, true);
    for (const auto& [pcl, y] : tabPied)
        if (pcl->GetPosition().y == y) pcl->Deplace({pcl->GetPosition().x, y + nPlus});
}

// The room that there was between the bands of now. One that reaches further was there already, and a new one takes
// nothing from the window where that had nothing of its own, or only what it has in the row of buttons before the band.
RECT CPlaceEntreBandes::rcGetAvant(const stPLACES& st) const
{
    const RECT rcClient = rcGetClient(m_clRacine);
    RECT rcAvant = st.rcLibre;
    for (const CEBase* pcl : tabGetEnfants(m_clRacine)) {
        const int nBord = nGetBordModele(*pcl);
        if (nBord == BORD_LIBRE) continue;
        RECT rcBande = pcl->GetRect();
        if (const RECT* prc = st.pGetRect(*pcl)) {
            if (bDedans(*prc, rcBande)) rcAvant = rcSansBarre(rcAvant, {nBord, *prc});
            continue;
        }
        OffsetRect(&rcBande, nBord == BORD_DROITE ? st.rcAutour.right - rcClient.right : 0,
                   nBord == BORD_BAS ? st.rcAutour.bottom - rcClient.bottom : 0);
        std::vector<RECT> tabPropres, tabRangee;
        for (const CEBase* pclAutre : tabGetEnfants(m_clRacine))
            if (const RECT* prc = st.pGetRect(*pclAutre); prc && bSeCroisent(*prc, rcBande))
                (bPlaceIciPropre(*pclAutre) ? tabPropres : tabRangee).push_back(*prc);
        const bool bDerriereRangee = !tabRangee.empty() && nBord == BORD_BAS;
        if (!bDerriereRangee && !tabPropres.empty()) continue;
        for (const RECT& rc : tabPropres) // what stands above the row needs its room above the band
            if (std::ranges::all_of(tabRangee, [&](const RECT& rcRang) { return rc.bottom <= rcRang.top; }))
                rcBande.top = std::max(rcBande.top, rc.bottom + stGetEspacement(false).nEcartY);
        rcAvant = rcSansBarre(rcAvant, {nBord, rcBande});
    }
    return rcAvant;
}

SIZE CPlaceEntreBandes::Suit(const stPLACES& st, SIZE plus, SIZE cede) const
{
    const RECT rcAvant = rcGetAvant(st);
    std::vector<std::pair<CEBase*, RECT>> tabPropres, tabSurBandes;
    for (CEBase* pcl : tabGetEnfants(m_clRacine)) {
        const RECT* prc = st.pGetRect(*pcl);
        const bool bPropre = bPlaceIciPropre(*pcl), bSurBande = prc && !bDedans(*prc, rcAvant);
        if (!prc || (!bPropre && (!bSurBande || nGetBordModele(*pcl) != BORD_LIBRE))) continue;
        RECT rc = bPropre ? *prc : pcl->GetRect();
        if (pcl->bACalque()) rc = {rc.left, rc.top, rc.left + pcl->GetTaille().cx, rc.top + pcl->GetTaille().cy};
        (bSurBande ? tabSurBandes : tabPropres).emplace_back(pcl, rc);
    }
    const auto rcGetLibre = [&] { // what lay on a band that is gone keeps its room
        RECT rcLibre = rcEntreBandesModele(m_clRacine);
        for (const auto& [pcl, rcAvantIci] : tabSurBandes) {
            const RECT& rcAlors = *st.pGetRect(*pcl); // what follows the window may have gone beyond its former room
            RECT rc = rcAvantIci;
            if (rc.top >= rcAvant.bottom) OffsetRect(&rc, 0, pcl->GetPosition().y - rc.top); // on the lower band
            if (std::max(rcAlors.right, rc.right) <= rcAvant.left && rc.left >= rcLibre.left)
                rcLibre.left = rcAvant.left;
            if (std::max(rcAlors.bottom, rc.bottom) <= rcAvant.top && rc.bottom > rcLibre.top)
                rcLibre.top = rcAvant.top;
            if (std::min(rcAlors.left, rc.left) >= rcAvant.right && rc.right <= rcLibre.right)
                rcLibre.right = rcAvant.right;
            if (std::min(rcAlors.top, rc.top) >= rcAvant.bottom && rc.top < rcLibre.bottom)
                rcLibre.bottom = rcAvant.bottom;
        }
        return rcLibre;
    };
    RECT rcLibre = rcGetLibre();
    const RECT rcBandes = rcEpaisseurs(rcGetClient(m_clRacine), rcLibre),
               rcBandesAvant = rcEpaisseurs(st.rcAutour, rcAvant);
    if (tabPropres.empty() || rcBandes == rcBandesAvant) return {};
    const SIZE manque{rcAvant.nLargeur() - rcLibre.nLargeur(), rcAvant.nHauteur() - rcLibre.nHauteur()},
        epaissi{rcBandes.left + rcBandes.right - rcBandesAvant.left - rcBandesAvant.right,
                rcBandes.top + rcBandes.bottom - rcBandesAvant.top - rcBandesAvant.bottom},
        taille = m_clRacine.GetTaille();
    SIZE grandit{};
    if (std::ranges::any_of(tabPropres, [](const auto& paire) { return bPlacePropre(*paire.first); }))
        for (LONG SIZE::*pn : {&SIZE::cx, &SIZE::cy}) {
            if (manque.*pn < 0)
                grandit.*pn = std::max(manque.*pn, -(plus.*pn));
            else if (manque.*pn > cede.*pn) // its own controls can't give way
                grandit.*pn = std::clamp<LONG>(epaissi.*pn, 0, manque.*pn);
        }
    ModifieTailleAvecPied(m_clRacine, {taille.cx + grandit.cx, taille.cy + grandit.cy});
    rcLibre = rcGetLibre();
    for (const auto& [pcl, rc] : tabPropres) {
        pcl->ModifieTaille(rc.GetTaille(), true); // as before the window was sized
        pcl->Deplace({rc.left + rcLibre.left - rcAvant.left, rc.top + rcLibre.top - rcAvant.top});
        const LONG nPlusHaut = rcLibre.nHauteur() - rcAvant.nHauteur();
        pcl->AppliqueAncrage(rcLibre.nLargeur() - rcAvant.nLargeur(), nPlusHaut);
        if (rc.top >= st.stListes.y && !bSuitHauteur(*pcl))
            pcl->Deplace({pcl->GetPosition().x, pcl->GetPosition().y + nPlusHaut});
        else if (st.stListes.tab.contains(pcl->qwGetIdentifiantUnique()))
            pcl->ModifieTaille({pcl->GetTaille().cx, rc.nHauteur() + nPlusHaut}, true);
    }
    return grandit;
}
