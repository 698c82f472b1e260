// What happens to a dragged rectangle at each step: snapping, steps, limits, proportions; and what the user is told.

#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/tracking_bubble.h"
#include "elements/selection/selection_base.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/frames.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {

// A side of the rectangle, and what moves it.
struct stCOTE
{
    LONG RECT::*pBouge;
    LONG RECT::*pFixe; // the side across
    bool bDebut;       // left or top
    bool bHorizontal;
    UINT nPoignees; // bit n: handle n moves it
    int nCoinFin;   // the handle for which the point lies at the far end of the side
    DWORD dwAimant, dwAimants;
};
constexpr DWORD AIMANTS_X = TRACKER_AIMANT_GAUCHE | TRACKER_AIMANT_DROITE;
constexpr DWORD AIMANTS_Y = TRACKER_AIMANT_HAUT | TRACKER_AIMANT_BAS;
constexpr stCOTE s_tabCotes[] = {
    {&RECT::left, &RECT::right, true, true, 0x89, 3, TRACKER_AIMANT_GAUCHE, AIMANTS_X},
    {&RECT::right, &RECT::left, false, true, 0x26, 2, TRACKER_AIMANT_DROITE, AIMANTS_X},
    {&RECT::top, &RECT::bottom, true, false, 0x13, 1, TRACKER_AIMANT_HAUT, AIMANTS_Y},
    {&RECT::bottom, &RECT::top, false, false, 0x4C, 2, TRACKER_AIMANT_BAS, AIMANTS_Y},
};

// A size is caught from up to that much above.
constexpr int ATTRACTION = 15;
bool bAttire(int nTaille, int nCible) { return nCible > nTaille - ATTRACTION && nCible < nTaille; }

// In pixels of the edited window. Below 100 %, several of them are one of the view: sides that the mouse hasn't moved
// stay where the frame has them.
RECT rcDezoome(RECT rc, const RECT& rcCadre, int nZoom)
{
    for (LONG RECT::*const pCote : {&RECT::left, &RECT::top, &RECT::right, &RECT::bottom})
        rc.*pCote = rc.*pCote == nZoomValeur(rcCadre.*pCote, nZoom) ? rcCadre.*pCote : nDezoomValeur(rc.*pCote, nZoom);
    return rc;
}
} // namespace

RECT CCadreTracker::GetRectSuivi() const { return rcDezoome(m_rect, m_rcLogique, m_nZoom); }

bool CCadreTracker::bPasActif(DWORD dwTouches) const
{
    const bool bTouche = dwTouches & (SUIVI_MAJ | SUIVI_ALT);
    const bool bSurTouche = m_dwOptions & TRACKER_PAS_SUR_TOUCHE;
    return bTouche == bSurTouche && (m_taillePas.cx != 1 || m_taillePas.cy != 1);
}

UINT CCadreTracker::nGetIdConseil(int nPoignee, bool bRegles, bool bPas) const
{
    constexpr UINT PAS = 3848, PAS_SUR_TOUCHE = 3849, SANS_REGLES = 3850, REGLES = 3851, PAS_SAUF_TOUCHE = 5883;
    constexpr UINT DEPLACE_SANS_REGLES = 3852, DEPLACE = 3853;
    if (nPoignee == hitMiddle) return bRegles ? DEPLACE : DEPLACE_SANS_REGLES;
    if (m_taillePas.cx != 1 || m_taillePas.cy != 1) {
        if (m_dwOptions & TRACKER_PAS_SUR_TOUCHE) return bPas ? PAS : PAS_SUR_TOUCHE;
        return bPas ? PAS_SAUF_TOUCHE : SANS_REGLES;
    }
    return bRegles ? REGLES : SANS_REGLES;
}

void CCadreTracker::AdjustRect(int nPoignee, RECT* prc)
{
    const DWORD dwTouches = dwGetTouchesSuivi();
    const bool bPas = bPasActif(dwTouches);
    bool bRegles;
    if (nPoignee == hitMiddle) {
        bRegles = bReglesActivesDeplacement(dwTouches);
        if (bRegles) AjusteDeplacement(*prc);
        if (!(m_dwOptions & TRACKER_BOUGE_X)) prc->left = m_rcDebut.left, prc->right = m_rcDebut.right;
        if (!(m_dwOptions & TRACKER_BOUGE_Y)) prc->top = m_rcDebut.top, prc->bottom = m_rcDebut.bottom;
    } else {
        bRegles = !m_pclSaisie && bReglesActives(dwTouches);
        for (int i = 0; i < 4; ++i)
            if (s_tabCotes[i].nPoignees >> nPoignee & 1) AjusteCote(i, nPoignee, *prc, bRegles, bPas);
    }
    AfficheMessageStatut(nGetIdConseil(nPoignee, bRegles, bPas));

    const bool bTouche = dwTouches & (SUIVI_MAJ | SUIVI_ALT);
    const bool bCoin = nPoignee <= hitBottomLeft && !m_pclSaisie;
    if ((m_dwOptions & TRACKER_PROPORTIONNEL) ||
        (bCoin && (m_dwOptions & (bTouche ? TRACKER_COINS_PROP_TOUCHE : TRACKER_COINS_PROP))))
        GardeProportions(nPoignee, *prc);
    if (m_pclClient) {
        RECT rc = *prc;
        DezoomRect(rc, m_nZoom);
        const RECT rcAvant = rc;
        m_pclClient->ContraintRectTracker(this, rc, nPoignee);
        if (rc != rcAvant) { // else what lies between two pixels of the window would jump
            ZoomRect(rc, m_nZoom);
            *prc = rc;
        }
    }
    AfficheTailleStatut(*prc);
}

void CCadreTracker::AjusteCote(int nCote, int nPoignee, RECT& rc, bool bRegles, bool bPas)
{
    const stCOTE& st = s_tabCotes[nCote];
    if (bRegles) {
        const bool bFin = nPoignee == st.nCoinFin;
        POINT pt = st.bHorizontal ? POINT{rc.*st.pBouge, bFin ? rc.bottom : rc.top}
                                  : POINT{bFin ? rc.right : rc.left, rc.*st.pBouge};
        AjustePoint(pt);
        rc.*st.pBouge = st.bHorizontal ? pt.x : pt.y;
    }
    const auto nSelonAxe = [&](SIZE taille) { return st.bHorizontal ? taille.cx : taille.cy; };
    int nTaille = st.bDebut ? rc.*st.pFixe - rc.*st.pBouge : rc.*st.pBouge - rc.*st.pFixe;
    if (bPas) nTaille -= (nTaille - nSelonAxe(m_taillePasBase)) % std::max(1, int(nSelonAxe(m_taillePas)));
    nTaille = std::max(nTaille, int(nSelonAxe(m_sizeMin)));

    const int nMaxLogique = nSelonAxe(m_tailleMax);
    const int nMax = nMaxLogique == INT_MAX ? INT_MAX : nZoomValeur(nMaxLogique, m_nZoom);
    if (!(m_dwOptions & st.dwAimants))
        nTaille = std::min(nTaille, nMax);
    else if ((m_dwOptions & st.dwAimant) && bRegles) {
        if (bAttire(nTaille, nMax))
            nTaille = nMax;
        else
            for (const STInfoMagnetisme& stCible : m_tabMagnetisme) {
                const int cx = nZoomValeur(stCible.nLargeur, m_nZoom), cy = nZoomValeur(stCible.nHauteur, m_nZoom);
                if (!bAttire(nTaille, st.bHorizontal ? cx : cy)) continue;
                nTaille = st.bHorizontal ? cx : cy;
                if (stCible.bEnsemble && st.bHorizontal) rc.bottom = rc.top + cy;
                if (stCible.bEnsemble && !st.bHorizontal) rc.right = rc.left + cx;
                break;
            }
    }
    rc.*st.pBouge = st.bDebut ? rc.*st.pFixe - nTaille : rc.*st.pFixe + nTaille;
}

// Width or height follows the other one. At a corner the side that grew more leads.
void CCadreTracker::GardeProportions(int nPoignee, RECT& rc) const
{
    enum eMENEUR
    {
        PLUS_GRAND,
        LARGEUR,
        HAUTEUR
    };
    static constexpr struct
    {
        bool bGauche, bHaut;
        eMENEUR eMeneur;
    } COTES[] = {{true, true, PLUS_GRAND},  {false, true, PLUS_GRAND}, {false, false, PLUS_GRAND},
                 {true, false, PLUS_GRAND}, {true, true, HAUTEUR},     {false, false, LARGEUR},
                 {false, false, HAUTEUR},   {true, true, LARGEUR}};
    const int cx = m_rcDebut.nLargeur(), cy = m_rcDebut.nHauteur();
    if (nPoignee < 0 || nPoignee >= hitMiddle || cx == 0 || cy == 0) return;
    const int nRapportX = MulDiv(cx, 100, cy), nRapportY = MulDiv(cy, 100, cx);
    if (nRapportX == 0 || nRapportY == 0) return; // too narrow or too flat to keep any

    const auto& st = COTES[nPoignee];
    const int nPlusX = st.bGauche ? m_rcDebut.left - rc.left : rc.right - m_rcDebut.right;
    const int nPlusY = st.bHaut ? m_rcDebut.top - rc.top : rc.bottom - m_rcDebut.bottom;
    if (st.eMeneur == LARGEUR || (st.eMeneur == PLUS_GRAND && nPlusX > nPlusY)) {
        const int nPlus = nPlusX * 100 / nRapportX;
        if (st.bHaut)
            rc.top = m_rcDebut.top - nPlus;
        else
            rc.bottom = m_rcDebut.bottom + nPlus;
    } else {
        const int nPlus = nPlusY * 100 / nRapportY;
        if (st.bGauche)
            rc.left = m_rcDebut.left - nPlus;
        else
            rc.right = m_rcDebut.right + nPlus;
    }
}

// ---- What the user reads -------------------------------------------------------------------------------------------

void AfficheTexteStatut(int nVolet, LPCWSTR pszTexte)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    if (ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr) pclCadres->AfficheStatut(nVolet, pszTexte);
}

void AfficheMessageStatut(UINT nIdTexte)
{
    CString sTexte;
    if (nIdTexte) bChargeChaine(nIdTexte, sTexte);
    AfficheTexteStatut(0, sTexte);
}

void CCadreTracker::AfficheTailleStatut(const RECT& rcZoom)
{
    const RECT rc = rcDezoome(rcZoom, m_rcLogique, m_nZoom), rcDebut = rcDezoome(m_rcDebut, m_rcLogique, m_nZoom);
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    CString sTexte;
    sTexte.Format(u"<%dx%d> %+dx%+d", cx + m_tailleAffichee.cx, cy + m_tailleAffichee.cy, cx - rcDebut.nLargeur(),
                  cy - rcDebut.nHauteur());
    AfficheTexteStatut(1, sTexte);
}

void CCadreTracker::AfficheBulle(CWnd* pclFenetre, CDC* pclDC)
{
    if (m_pclSaisie) return;
    const RECT rcDebut = rcDezoome(m_rcDebut, m_rcLogique, m_nZoom);
    RECT rc = GetRectSuivi(), rcEcran = m_rect;
    const SIZE tailleDeplace{rc.left - rcDebut.left, rc.top - rcDebut.top};
    const SIZE tailleChange{rc.nLargeur() - rcDebut.nLargeur(), rc.nHauteur() - rcDebut.nHauteur()};
    OffsetRect(&rc, m_tailleAffichee.cx, m_tailleAffichee.cy);
    const POINT ptOrigine = pclDC->GetWindowOrg();
    OffsetRect(&rcEcran, -ptOrigine.x, -ptOrigine.y);
    pclFenetre->ClientToScreen(&rcEcran);
    if (m_nPoignee == hitMiddle)
        CBullePourTracker::AfficheDeplacement(rcEcran, rc, tailleDeplace);
    else
        CBullePourTracker::AfficheRedim(m_nPoignee, rcEcran, rc, tailleChange, nGetInfoBulle());
}
