/*
 * Works out from the clock which step of an animation is due and draws it: a frame cut from a
 * picture, a picture or text that scrolls, or a text that blinks or changes colour. Joue stores
 * the type and its parameters and notes the start time. No step is ever counted: Avance just has
 * the preview window repaint itself, the window calls back GetTaille and Dessine, and nEtape turns
 * the elapsed time into a step. DessineMoment takes the same path without needing that window.
 */
#include "dialogs/fields/control_animation_preview.h"

#include "base/drawing/saved_dc.h"
#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "module/services/module_state.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
// The minimum also keeps the modulo in nEtape from dividing by 0 when the duration is absent and
// reads as 0.
constexpr int DUREE_MIN = 50, NB_MAX = 1000;
// The first parameters of each kind.
constexpr int BOUCLE = 0, SENS = 1, ALLERRETOUR = 2, DUREE_IMAGE = 3, PROPRE1 = 4, PROPRE2 = 5;
constexpr int DUREE_TEXTE = 0, DIRECTION_OU_COULEUR = 1, DEPLACEMENT = 2;
constexpr int DEFILEMENT = 1, CHANGEMENTCOULEUR = 2; // types
constexpr int VERS_DROITE = 1, VERS_GAUCHE = 2, VERS_HAUT = 4, VERS_BAS = 8;

// Opposite bits cancel out and y grows downwards: 1 | 8 gives {1, 1}, while 1 | 2 gives x = 0.
POINT ptDirection(int nBits)
{
    return {((nBits & VERS_DROITE) != 0) - ((nBits & VERS_GAUCHE) != 0),
            ((nBits & VERS_BAS) != 0) - ((nBits & VERS_HAUT) != 0)};
}
} // namespace

CApercuAnimation::CApercuAnimation(bool bTexte) : m_bTexte(bTexte) {}

CApercuAnimation::~CApercuAnimation()
{
    // The window holds a bare pointer to this object and calls it to paint, so it has to go first.
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
}

void CApercuAnimation::Montre(HWND hZone)
{
    if (!hZone) return;
    // Set before the window exists, so that the first painting already has this colour and not the
    // button face chosen by the base constructor.
    m_clStatique.FixeFond(GetSysColor(COLOR_WINDOW));
    m_clStatique.bCree(this, CWnd::FromHandle(hZone));
}

void CApercuAnimation::FixeContenu(const CXYString& sContenu)
{
    m_sTexte = sContenu;
    // Dropped first, so that an empty path or a missing g_pclImageMain leads to numbered frames
    // and not to the previous picture.
    m_clImage = nullptr;
    if (!m_bTexte && g_pclImageMain && !sContenu.bEstVide())
        m_clImage = CTReference<IImagePeinture>::Adopte(g_pclImageMain->pChargeFichier(sContenu, nullptr));
}

void CApercuAnimation::FixeTexte(COLORREF clTexte, const LOGFONTW& stPolice, UINT uCadrage)
{
    m_uCadrage = uCadrage;
    m_clTexte = bEstCouleurRGB(clTexte) ? clTexte : 0;
    // CreateFontIndirect attaches a handle to the CFont, which must be empty by then; a second
    // call depends on this.
    m_clPolice.DeleteObject();
    m_clPolice.CreateFontIndirect(&stPolice);
}

void CApercuAnimation::Joue(int nType, std::vector<int> tabParametres)
{
    m_nType = nType;
    m_tabParametres = std::move(tabParametres);
    m_dwDebut = GetTickCount();
    Avance();
}

void CApercuAnimation::Avance()
{
    if (m_clStatique.m_hWnd) m_clStatique.Redimensionne(); // the dialog may have laid itself out since
}

// Claims the whole client area as the subject's size, so the window finds zoom 100 and offset 0,
// and Dessine works in its pixels.
SIZE CApercuAnimation::GetTaille(HDC)
{
    RECT rc{};
    if (m_clStatique.m_hWnd) m_clStatique.GetClientRect(&rc);
    return {rc.right, rc.bottom};
}

void CApercuAnimation::Dessine(HDC hdc, const RECT& rc) { m_bTexte ? DessineTexte(hdc, rc) : DessineImage(hdc, rc); }

// Without a loop a picture stays at its last step.
int CApercuAnimation::nEtape(int nNombre) const
{
    const int nDuree = std::max(nParametre(m_bTexte ? DUREE_TEXTE : DUREE_IMAGE), DUREE_MIN);
    const bool bRetour = !m_bTexte && nParametre(ALLERRETOUR) && nNombre > 1;
    const int nPasses = bRetour ? 2 * nNombre - 2 : nNombre;
    // Unsigned subtraction, which stays right when the tick count wraps round to 0.
    const DWORD dwPasse = GetTickCount() - m_dwDebut;
    const bool bFini = !m_bTexte && !nParametre(BOUCLE) && dwPasse >= static_cast<DWORD>(nDuree);
    int n = bFini ? nPasses - 1 : static_cast<int>(static_cast<double>(dwPasse % nDuree) * nPasses / nDuree);
    // Folds the way back: 4 frames make 6 passes, and passes 4 and 5 become frames 2 and 1. The
    // order is 0 1 2 3 2 1, with neither end shown twice.
    if (n >= nNombre) n = nPasses - n;
    return !m_bTexte && nParametre(SENS) ? nNombre - 1 - n : n;
}

int CApercuAnimation::nImageMoment() const
{
    if (m_bTexte || m_nType == DEFILEMENT) return -1;
    return nEtape(std::clamp(nParametre(PROPRE1), 1, NB_MAX) * std::clamp(nParametre(PROPRE2), 1, NB_MAX));
}

void CApercuAnimation::DessineVignette(HDC hdc, const RECT& rc, const RECT& rcSource, int nNumero) const
{
    if (m_clImage) {
        const auto clPartie = CTReference<IImagePeinture>::Adopte(m_clImage->pCoupe(rcSource));
        if (!clPartie) return;
        clPartie->FixeRectangle(rc);
        clPartie->Dessine(hdc);
        return;
    }
    RECT rcTexte = rc;
    FrameRect(hdc, &rcTexte, GetSysColorBrush(COLOR_BTNSHADOW));
    DrawTextW(hdc, sChaineFormatee(u"%d", nNumero), -1, &rcTexte, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}

void CApercuAnimation::DessineImage(HDC hdc, const RECT& rc) const
{
    constexpr int COTE = 64;
    const bool bDefile = m_nType == DEFILEMENT;
    const int nEnLargeur = bDefile ? 1 : std::clamp(nParametre(PROPRE1), 1, NB_MAX),
              nEnHauteur = bDefile ? 1 : std::clamp(nParametre(PROPRE2), 1, NB_MAX);
    // The frame size is rounded down; more columns than pixels give 0, which ends the drawing
    // below.
    const int cx = m_clImage ? m_clImage->nGetLargeur() / nEnLargeur : COTE,
              cy = m_clImage ? m_clImage->nGetHauteur() / nEnHauteur : COTE;
    if (cx <= 0 || cy <= 0 || rc.right <= 0 || rc.bottom <= 0) return;
    // Whole, in the middle.
    const double dZoom = std::min({1.0, static_cast<double>(rc.right) / cx, static_cast<double>(rc.bottom) / cy});
    const int cxVue = std::max(1, static_cast<int>(cx * dZoom)), cyVue = std::max(1, static_cast<int>(cy * dZoom));
    RECT rcVue{(rc.right - cxVue) / 2, (rc.bottom - cyVue) / 2, 0, 0};
    rcVue.right = rcVue.left + cxVue;
    rcVue.bottom = rcVue.top + cyVue;
    if (!bDefile) {
        // Frames run left to right, then down: with 4 columns, n = 5 is column 1 of row 1, and is
        // labelled 6.
        const int n = nImageMoment(), x = n % nEnLargeur * cx, y = n / nEnLargeur * cy;
        return DessineVignette(hdc, rcVue, {x, y, x + cx, y + cy}, n + 1);
    }
    // What leaves on one side comes back on the other.
    const int nEtapes = std::clamp(nParametre(PROPRE2), 1, NB_MAX), n = nEtape(nEtapes);
    // When scrolling, PROPRE1 holds the direction bits and PROPRE2 the number of steps, not
    // columns and rows.
    const POINT pt = ptDirection(nParametre(PROPRE1));
    const int nSauve = SaveDC(hdc);
    IntersectClipRect(hdc, rcVue.left, rcVue.top, rcVue.right, rcVue.bottom);
    // One copy when still, two along one axis, four on a diagonal. At step 3 of 10, a view 100
    // wide moving right has copies at +30 and -70, which together fill the clipped view.
    for (int xTour = 0; xTour <= std::abs(pt.x); ++xTour)
        for (int yTour = 0; yTour <= std::abs(pt.y); ++yTour) {
            RECT rcPartie = rcVue;
            OffsetRect(&rcPartie, pt.x * (MulDiv(n, cxVue, nEtapes) - xTour * cxVue),
                       pt.y * (MulDiv(n, cyVue, nEtapes) - yTour * cyVue));
            DessineVignette(hdc, rcPartie, {0, 0, cx, cy}, 1);
        }
    RestoreDC(hdc, nSauve);
}

void CApercuAnimation::DessineTexte(HDC hdc, const RECT& rc) const
{
    constexpr int PAS_MAX = 1000, ECART = 24; // from the end of a long text to its beginning, which follows
    UINT uFormat = m_uCadrage | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX;
    RECT rcTexte = rc;
    const CEtatDC clEtat(CDC::FromHandle(hdc));
    SetBkMode(hdc, TRANSPARENT);
    SetTextColor(hdc, m_clTexte);
    if (m_clPolice.GetSafeHandle()) SelectObject(hdc, m_clPolice.GetSafeHandle());
    if (m_nType == DEFILEMENT) {
        const POINT pt = ptDirection(nParametre(DIRECTION_OU_COULEUR));
        RECT rcMots{}, rcTour = rc;
        DrawTextW(hdc, m_sTexte, -1, &rcMots, uFormat | DT_CALCRECT);
        // A text too long for the width gets a longer tour, and must then start at its left edge:
        // 300 wide in 200 gives a tour of 324.
        if (pt.x && rcMots.nLargeur() + ECART > rc.nLargeur()) {
            rcTour.right = rc.left + rcMots.nLargeur() + ECART;
            uFormat &= ~(DT_CENTER | DT_RIGHT);
        }
        const int nLongueur = std::max<int>(1, pt.x ? rcTour.right : rc.bottom),
                  nPas = std::clamp(nParametre(DEPLACEMENT), 1, PAS_MAX);
        // A tour of 324 moved by 4 has 81 steps, so n runs from 0 to 320 before it starts again. A
        // move longer than the tour leaves a single step, at 0.
        const int n = nEtape(std::max(1, nLongueur / nPas)) * nPas;
        for (const int nTour : {0, 1}) {
            rcTexte = rcTour;
            OffsetRect(&rcTexte, pt.x * (n - nTour * nLongueur), pt.y * (n - nTour * nLongueur));
            DrawTextW(hdc, m_sTexte, -1, &rcTexte, uFormat);
        }
        return;
    }
    // The duration is split into two halves. In the second one a colour change uses the other
    // colour, and other types hide the text.
    const bool bSeconde = nEtape(2) != 0;
    if (m_nType == CHANGEMENTCOULEUR && bSeconde)
        SetTextColor(hdc, static_cast<COLORREF>(nParametre(DIRECTION_OU_COULEUR)) & 0xFFFFFF);
    if (m_nType == CHANGEMENTCOULEUR || !bSeconde) DrawTextW(hdc, m_sTexte, -1, &rcTexte, uFormat);
}
