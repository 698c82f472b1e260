/*
 * Animates a control from its old look to its new one out of two pictures of the window. pPrepare
 * takes the first picture before the click; after it, bCommence compares the control's state with
 * the one noted then, chooses the animation and starts the clock. While bEnCours holds, Dessine
 * copies or blends both pictures over the window by the time elapsed. Nothing here sets a timer,
 * so the owner has to keep repainting for the animation to advance. The order is fixed: once the
 * click has been handled, the old look can no longer be photographed.
 */
#include "platform/host/running/running_transitions.h"

#include "platform/host/application/application.h"
#include "platform/host/application/environment.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"
#include "styles/values/control_animations.h"
#include "styles/values/style_access.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

namespace {
constexpr int DEROULE = -2; // none of the animations that can be chosen

// Of data/animations.tsv: the new look pushes the other one away, or covers it. All others fade.
enum eANIMATION : int
{
    BALAYAGE_DROITE = 2,
    BALAYAGE_GAUCHE,
    BALAYAGE_HAUT,
    BALAYAGE_BAS,
    RECOUVREMENT_DROITE,
    RECOUVREMENT_GAUCHE,
    RECOUVREMENT_HAUT,
    RECOUVREMENT_BAS,
    BALAYAGE_AUTO_VERTICAL = 1000,
    BALAYAGE_AUTO_HORIZONTAL
};

// The one of a tab control that goes so many panes further.
stANIMATIONEVENEMENT stGetAnimation(IObjetVivant& cl, int nPas)
{
    constexpr int VERTICAL = 5, HORIZONTAL = 9; // the next one, the one before, one behind, one further before
    const int nPremier = CObjetVivant::pDepuis(&cl)->nReglage(PROP_ATTPOSVOLET) >= BORD_GAUCHE ? VERTICAL : HORIZONTAL;
    // Two panes back with HORIZONTAL gives 9 + 1 + 2 = 12, one pane on gives 9.
    const int nEvenement = nPremier + (nPas < 0) + 2 * (std::abs(nPas) > 1);
    // An event missing from the list counts as ANIMEVE_AUCUNE, for which bCommence starts nothing.
    const auto stCherche = [=](const CAnimationsChamp& tab) {
        const auto it = std::ranges::find(tab, nEvenement, &stANIMATIONEVENEMENT::nEvenement);
        return it == tab.end() ? stANIMATIONEVENEMENT{nEvenement, ANIMEVE_AUCUNE} : *it;
    };
    const auto clApparence = CTReference<IApparence>::Adopte(cl.pGetApparence());
    const stANIMATIONEVENEMENT st =
        stCherche(tabLitAnimationsChamp(cl.nGetType(), clLitStyle(*clApparence, {PARTIE_DIVERS, ATTRIBUT_ANIMATION})));
    // The control's own choice stands unless it defers to the project, whose animations count only
    // while they are active.
    if (st.nAnimation != ANIMEVE_PROJET) return st;
    CEnvironnementHote& clEnvironnement = CApplicationHote::clGet().clGetEnvironnement();
    const stANIMATIONSPROJET stProjet(
        clEnvironnement.pGetProjetCourant() ? clEnvironnement.clLitReglagesProjet(REGLAGES_ANIMATIONS) : CAny());
    return stProjet.bActives ? stCherche(stProjet.tabAnimations) : stANIMATIONEVENEMENT{nEvenement, ANIMEVE_AUCUNE};
}

// Where the new look comes from: -1 the left or upper side, 1 the opposite one.
POINT ptDepuis(int nAnimation, bool bSuivant)
{
    // Screen y grows downwards, so a look that moves up comes from 1, the lower side. The zero
    // point of the default case makes Dessine fade.
    switch (nAnimation) {
    case BALAYAGE_DROITE:
    case RECOUVREMENT_DROITE:
        return {-1, 0};
    case BALAYAGE_GAUCHE:
    case RECOUVREMENT_GAUCHE:
        return {1, 0};
    case BALAYAGE_HAUT:
    case RECOUVREMENT_HAUT:
        return {0, 1};
    case BALAYAGE_BAS:
    case RECOUVREMENT_BAS:
        return {0, -1};
    case BALAYAGE_AUTO_VERTICAL:
        return {0, bSuivant ? 1 : -1};
    case BALAYAGE_AUTO_HORIZONTAL:
        return {bSuivant ? 1 : -1, 0};
    default:
        return {};
    }
}
} // namespace

// nGetEtat and tabGetDessous read m_clChamp and m_clFenetre while the members are being
// initialised, so these two must stay declared before m_nEtatAvant and m_tabDessousAvant.
CTransitionExecution::CTransitionExecution(const IFenetreVivante& clFenetre, IObjetVivant& cl, const RECT& rc)
    : m_clFenetre(clFenetre), m_clChamp(&cl), m_rc(rc), m_nEtatAvant(nGetEtat()), m_tabDessousAvant(tabGetDessous())
{
    Photographie(m_stAvant);
}

std::unique_ptr<CTransitionExecution> CTransitionExecution::pPrepare(const IFenetreVivante& clFenetre,
                                                                     IObjetVivant* pclTouche)
{
    IObjetVivant* pclParent = pclTouche ? pclTouche->pGetParent() : nullptr;
    if (pclParent && pclParent->nGetType() == TYPE_TIROIR) pclTouche = pclParent; // the drawer's button
    const CObjetVivant* pcl = pclTouche ? CObjetVivant::pDepuis(pclTouche) : nullptr;
    const int nType = pcl ? pcl->nGetType() : 0;
    // Tab controls go on in any case, since bCommence looks up their animation; drawers and
    // toolboxes need their own setting. A click on nothing has to return here, as pcl is read from
    // here on.
    if (nType != TYPE_ONGLET &&
        ((nType != TYPE_TIROIR && nType != TYPE_BOITEAOUTILS) || !pcl->nReglage(PROP_ATTMODEANIMATION)))
        return nullptr;
    // The pictures must cover all that may move. A tab control needs just its pane; a drawer may
    // push what lies below it, so its area goes down to the window's lower edge and further by the
    // drawer's other height.
    RECT rc = GetRectVu(*pcl);
    if (nType == TYPE_ONGLET) { // tabs change at once
        const RECT rcVolet = pcl->GetRectClient();
        // The client rectangle counts from the control's corner: a control at 100,50 whose pane
        // starts at 5,25 gives an area from 105,75.
        rc = {rc.left + rcVolet.left, rc.top + rcVolet.top, rc.left + rcVolet.right, rc.top + rcVolet.bottom};
    } else if (nType == TYPE_TIROIR)
        rc.bottom = std::max(rc.bottom, clFenetre.GetTailleClient().cy) + pcl->nReglage(REGLAGE_AUTREHAUTEUR);
    return std::unique_ptr<CTransitionExecution>(new CTransitionExecution(clFenetre, *pclTouche, rc));
}

// An open drawer is 1 and a folded one 0, so that the difference taken in bCommence is positive
// when it opens, as when a tab control goes to a later pane.
int CTransitionExecution::nGetEtat() const
{
    const CObjetVivant& cl = *CObjetVivant::pDepuis(m_clChamp.pclGet());
    return cl.nGetType() == TYPE_TIROIR ? !cl.nReglage(REGLAGE_TIROIRFERME) : cl.nGetNumeroVolet();
}

std::vector<LONG> CTransitionExecution::tabGetDessous() const
{
    std::vector<LONG> tab;
    const RECT rc = CObjetVivant::pDepuis(m_clChamp.pclGet())->GetRect();
    const IObjetVivant* pclChamp;
    // Distances from the control's lower edge are kept, not positions. With that edge at 100 and a
    // control at 110 the entry is 10; if the drawer grows to 180 and the control moves to 190 it
    // is still 10, which tells bCommence that it was pushed.
    for (int i = 0; (pclChamp = m_clFenetre.pGet(eListeVivante::CHAMPS, i)); ++i)
        if (const RECT rcChamp = CObjetVivant::pDepuis(pclChamp)->GetRect();
            rcChamp.top >= rc.bottom && rcChamp.left < rc.right && rcChamp.right > rc.left)
            tab.push_back(rcChamp.top - rc.bottom);
    return tab;
}

void CTransitionExecution::Photographie(STDCMemoire& st) const
{
    CClientDC clEcran(nullptr);
    if (!st.bCreeDCMemoire(clEcran, m_rc.nLargeur(), m_rc.nHauteur())) return;
    CDC::FromHandle(st.hDC)->FillSolidRect(0, 0, st.nLargeur, st.nHauteur, GetSysColor(COLOR_BTNFACE));
    // The negative offset brings the corner of m_rc to 0,0 of the picture.
    m_clFenetre.DessineFenetre(st.hDC, {-m_rc.left, -m_rc.top}, DESSINEVIVANT_SANSCADRE);
}

bool CTransitionExecution::bCommence()
{
    const int nPas = nGetEtat() - m_nEtatAvant;
    // Without a change of state or a first picture there is nothing to animate.
    if (!nPas || !m_stAvant.hDC) return false;
    const stANIMATIONEVENEMENT st =
        m_clChamp->nGetType() == TYPE_ONGLET ? stGetAnimation(*m_clChamp, nPas) : stANIMATIONEVENEMENT{0, DEROULE};
    if (st.nAnimation == ANIMEVE_AUCUNE) return false;
    m_nAnimation = st.nAnimation;
    m_nDeplie = m_rc.nHauteur();
    if (m_clChamp->nGetType() == TYPE_TIROIR) {
        // The drawer has already changed, so its present height may be either one: 200 now and 30
        // as the other height give 30 folded and 200 unrolled. A toolbox keeps 0 and the height of
        // the whole area.
        std::tie(m_nReplie, m_nDeplie) = std::minmax<LONG>(
            {m_clChamp->GetTaille().cy, CObjetVivant::pDepuis(m_clChamp.pclGet())->nReglage(REGLAGE_AUTREHAUTEUR)});
        m_bPousse = !m_tabDessousAvant.empty() && tabGetDessous() == m_tabDessousAvant;
    }
    m_bSuivant = nPas > 0;
    m_dwDuree = static_cast<DWORD>(st.nGetDuree());
    m_dwDebut = GetTickCount();
    return true;
}

// The unsigned difference stays right when the tick count wraps to 0. A duration of 0 is over at
// once.
bool CTransitionExecution::bEnCours() const { return m_dwDuree && GetTickCount() - m_dwDebut < m_dwDuree; }

void CTransitionExecution::Dessine(HDC hdc)
{
    if (!bEnCours()) return;
    if (!m_stApres.hDC) Photographie(m_stApres); // by now its pane holds all that it shows
    const int cx = m_rc.nLargeur(), cy = m_rc.nHauteur();
    // The clock may pass the end after bEnCours was asked, hence the limit of 1.
    const double dPasse = std::min(1.0, static_cast<double>(GetTickCount() - m_dwDebut) / m_dwDuree);
    const int nSauve = SaveDC(hdc);
    IntersectClipRect(hdc, m_rc.left, m_rc.top, m_rc.right, m_rc.bottom);
    // Copies the rows from nHaut to nBas of a picture to the same place in the area, shifted by
    // pt.
    const auto Pose = [&](const STDCMemoire& st, POINT pt, int nHaut, int nBas) {
        BitBlt(hdc, m_rc.left + pt.x, m_rc.top + pt.y + nHaut, cx, nBas - nHaut, st.hDC, 0, nHaut, SRCCOPY);
    };
    if (m_nAnimation == DEROULE) { // down to the edge that moves, the unrolled look
        // With heights 30 and 200, halfway nPlus is 85: the unrolled look shows down to 115. If
        // the rest is pushed, the folded look's rows from 30 on are drawn 85 lower; else its rows
        // 115 to 200 stay where they are until covered.
        const int nPlus = static_cast<int>((m_nDeplie - m_nReplie) * (m_bSuivant ? dPasse : 1 - dPasse));
        const STDCMemoire &stReplie = m_bSuivant ? m_stAvant : m_stApres,
                          &stDeplie = m_bSuivant ? m_stApres : m_stAvant;
        Pose(stDeplie, {}, 0, m_nReplie + nPlus);
        if (m_bPousse)
            Pose(stReplie, {0, nPlus}, m_nReplie, cy);
        else
            Pose(stReplie, {}, m_nReplie + nPlus, m_nDeplie);
    } else if (const POINT pt = ptDepuis(m_nAnimation, m_bSuivant); pt != POINT{}) {
        // Relies on the four RECOUVREMENT values following one another in the enumeration.
        const bool bRecouvre = m_nAnimation >= RECOUVREMENT_DROITE && m_nAnimation <= RECOUVREMENT_BAS;
        // From the left with a width of 200, at a quarter of the time, the new look stands at -150
        // and the old one, if pushed, at -150 + 200 = 50, so that they touch.
        const POINT ptReste{static_cast<LONG>(pt.x * cx * (1 - dPasse)), static_cast<LONG>(pt.y * cy * (1 - dPasse))};
        Pose(m_stAvant, bRecouvre ? POINT{} : POINT{ptReste.x - pt.x * cx, ptReste.y - pt.y * cy}, 0, cy);
        Pose(m_stApres, ptReste, 0, cy);
    } else {
        Pose(m_stAvant, {}, 0, cy);
        // The old look is drawn opaque first, and the new one over it at 127 of 255 halfway.
        const BLENDFUNCTION stMelange{AC_SRC_OVER, 0, static_cast<BYTE>(255 * dPasse), 0};
        AlphaBlend(hdc, m_rc.left, m_rc.top, cx, cy, m_stApres.hDC, 0, 0, cx, cy, stMelange);
    }
    RestoreDC(hdc, nSauve);
}
