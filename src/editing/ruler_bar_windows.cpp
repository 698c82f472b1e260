/*
 * Paints a ruler along the top or left side of the view. The same code serves both directions:
 * positions are calculated along the axis, and rcBande turns them into rectangles. FixeDebut gives
 * the origin and zoom, FixeCouleurFond derives the other colours from the background, and the
 * length, margins and guides are read from the shared CRegleBar at each painting. A change in that
 * object therefore shows only once the bar is invalidated. Sizes across the axis follow the
 * screen's scaling, those along it the zoom.
 */
#include "editing/ruler_bar_windows.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/saved_dc.h"
#include "base/ui/host_services.h"
#include "base/ui/zoom.h"
#include "platform/host/interface/interface_application.h"

#include <algorithm>
#include <string>

namespace {
constexpr UINT ID_REGLE_H = 17032, ID_REGLE_V = 17033;
constexpr int EPAISSEUR = 15, RETRAIT = 2;
constexpr int PAS = 6, PAS_PAR_NOMBRE = 5; // in pixels of the edited window, and in steps

COLORREF clDecale(COLORREF cl, int n)
{
    // Clamping keeps a channel from wrapping around: 240 + 30 gives 255 and not 14.
    const auto Canal = [n](int nCanal) { return static_cast<BYTE>(std::clamp(nCanal + n, 0, 255)); };
    return RGB(Canal(GetRValue(cl)), Canal(GetGValue(cl)), Canal(GetBValue(cl)));
}

int nGetLigne(const CDC& clDC) { return clDC.GetTextExtent(u"0", 1).cy - 3; } // of digits one under the other

// The usual weights for perceived brightness, with green counting most; the limit is the middle of
// the range.
bool bClaire(COLORREF cl) { return 0.299 * GetRValue(cl) + 0.587 * GetGValue(cl) + 0.114 * GetBValue(cl) > 128; }
} // namespace

BEGIN_MESSAGE_MAP(CRegleBarFenetre, CDialogBar)
ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

BOOL CRegleBarFenetre::bCree(CFrameWnd* pclCadre)
{
    // The colours are set before the window exists, so the first painting has them;
    // FixeCouleurFond skips Invalidate until there is a handle.
    FixeCouleurFond(GetSysColor(COLOR_BTNFACE));
    const UINT nId = m_bHorizontale ? ID_REGLE_H : ID_REGLE_V;
    return Create(pclCadre, nId, m_bHorizontale ? CBRS_ALIGN_TOP : CBRS_ALIGN_LEFT, nId);
}

void CRegleBarFenetre::FixeCouleurFond(COLORREF cl)
{
    m_clFond = cl;
    m_clClair = clDecale(cl, 30);
    // On a light background the shade is stronger: a grey of 240 gives 190 here, a grey of 60
    // gives 30.
    m_clOmbre = clDecale(cl, bClaire(cl) ? -50 : -30);
    m_clTrait = bClaire(cl) ? RGB(20, 20, 20) : RGB(235, 235, 235);
    if (m_hWnd) Invalidate();
}

void CRegleBarFenetre::FixeDebut(int nDebut, int nZoom)
{
    // Called with unchanged values, it causes no repainting.
    if (nDebut == m_nDebut && nZoom == m_nZoom) return;
    m_nDebut = nDebut;
    m_nZoom = nZoom;
    Invalidate();
}

int CRegleBarFenetre::nEchelle(int nValeur) const
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    // Without a host the value stays unscaled.
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetValeurAffichage(m_hWnd), nValeur) : nValeur;
}

SIZE CRegleBarFenetre::CalcFixedLayout(BOOL bStretch, BOOL bHorz)
{
    constexpr int TOUT = 32767;
    const int n = nEchelle(EPAISSEUR);
    // Stretched, the bar asks for more than any frame has along its axis, and the frame cuts it to
    // what there is.
    if (!bStretch) return {n, n};
    return bHorz ? SIZE{TOUT, n} : SIZE{n, TOUT};
}

// ---- Painting -------------------------------------------------------------------------------------------------------

RECT CRegleBarFenetre::rcBande(int nDebut, int nFin, int nHaut, int nBas) const
{
    return m_bHorizontale ? RECT{nDebut, nHaut, nFin, nBas} : RECT{nHaut, nDebut, nBas, nFin};
}

// m_nDebut is negative once the view is scrolled: at -40 and zoom 100, pixel 50 of the window lies
// at 10 in the bar.
int CRegleBarFenetre::nPosition(int nPixel) const { return m_nDebut + nZoomValeur(nPixel, m_nZoom); }

void CRegleBarFenetre::DoPaint(CDC* pDC)
{
    CDCDoubleBufferWnd clImage(pDC, this);
    const RECT& rcClient = clImage.GetRectClient();
    const int nLongueurBarre = m_bHorizontale ? rcClient.right : rcClient.bottom;
    const int nHaut = nEchelle(RETRAIT), nBas = nEchelle(EPAISSEUR);
    const auto Remplit = [&](int nDebut, int nFin, COLORREF cl) {
        // Cut to the bar, since at a high zoom the window can reach far beyond both ends. A band
        // wholly outside becomes empty and is skipped.
        const RECT rc = rcBande(std::max(nDebut, 0), std::min(nFin, nLongueurBarre), nHaut, nBas);
        if (!IsRectEmpty(&rc)) clImage.FillSolidRect(&rc, cl);
    };
    clImage.FillSolidRect(&rcClient, m_clFond);
    const int nLongueur = m_clRegle.nGetLongueur();
    Remplit(m_nDebut, nPosition(nLongueur), m_clOmbre);
    // Painted over the shade of the full length, so only the margins at both ends stay dark.
    Remplit(nPosition(m_clRegle.nGetMargeDebut()), nPosition(nLongueur - m_clRegle.nGetMargeFin()), m_clClair);
    DessineGraduations(clImage, nLongueurBarre);
    for (const int nGuide : m_clRegle.GetGuides()) DessineRepere(clImage, nPosition(nGuide));
    // All drawing so far went into the image; this brings it to the screen in one go, without
    // flicker.
    clImage.Recopie();
}

void CRegleBarFenetre::DessineGraduations(CDC& clDC, int nLongueurBarre)
{
    LOGFONTW stPolice{};
    // A negative height asks for the height of the characters without the internal leading. The
    // zeroed structure also ends the face name copied below.
    stPolice.lfHeight = -nEchelle(9);
    const std::u16string_view sPolice = u"Small Fonts";
    std::ranges::copy(sPolice, stPolice.lfFaceName);
    CFont clPolice;
    clPolice.CreateFontIndirect(&stPolice);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPolice);
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(m_clTrait);

    // Numbers don't touch, even the longest one that is seen.
    const int nPas = std::max(nZoomValeur(PAS, m_nZoom), 1);
    // The number at the far end of the bar stands for the longest one; its width, or its height in
    // stacked digits, sets the least distance.
    const CXYString sPlusLong = sChaineFormatee(u"%d", nDezoomValeur(nLongueurBarre - m_nDebut, m_nZoom));
    const int nEcartMin = m_bHorizontale
                              ? std::max<int>(20, clDC.GetTextExtent(sPlusLong, sPlusLong.nGetLongueur()).cx + 5)
                              : std::max(25, sPlusLong.nGetLongueur() * nGetLigne(clDC) + 3);
    int nPasParNombre = PAS_PAR_NOMBRE;
    // With steps of 6 pixels, 5 steps make 30. If 35 are needed, 35 / 30 + 1 = 2 doubles this to
    // 10 steps, or 60 pixels. The count stays a multiple of 5.
    if (nPasParNombre * nPas <= nEcartMin) nPasParNombre *= nEcartMin / (nPasParNombre * nPas) + 1;

    const int nBas = nEchelle(EPAISSEUR);
    if (m_bHorizontale) clDC.IntersectClipRect(nBas, 0, nLongueurBarre, nBas); // not above the vertical ruler
    // From the first step that may be seen, or a number that reaches into the bar.
    int nRang = nDezoomValeur(-m_nDebut, m_nZoom) / PAS - nPasParNombre;
    // Each position is calculated anew from its rank, so rounding at odd zooms doesn't add up.
    // Left of the window the ranks are negative and so are the numbers.
    for (int n = nPosition(nRang * PAS); n < nLongueurBarre; n = nPosition(++nRang * PAS)) {
        const bool bNombre = nRang % nPasParNombre == 0;
        // Lines no more than 2 pixels apart would merge into a solid band, so only those with a
        // number remain.
        if (!bNombre && nPas <= 2) continue;
        // Both kinds end at the inner edge, and a line with a number begins further out, so it is
        // longer.
        const RECT rc = rcBande(n, n + 1, nEchelle(bNombre ? 6 : 12), nBas);
        clDC.FillSolidRect(&rc, m_clTrait);
        if (bNombre) DessineNombre(clDC, n, nRang * PAS);
    }
}

// Beside its line; down the vertical ruler, one digit under the other.
void CRegleBarFenetre::DessineNombre(CDC& clDC, int nAxe, int nNombre)
{
    constexpr UINT FORMAT = DT_NOCLIP | DT_SINGLELINE | DT_NOPREFIX;
    const CXYString sNombre = sChaineFormatee(u"%d", nNombre);
    const std::u16string_view sTexte = sNombre.sGetChaine();
    const int nHaut = nEchelle(1);
    if (m_bHorizontale) {
        // An empty rectangle is enough: DT_NOCLIP lets the text run out of it, down and to the
        // right.
        RECT rc{nAxe + 2, nHaut, nAxe + 2, nHaut};
        clDC.DrawText(sTexte.data(), static_cast<int>(sTexte.size()), &rc, FORMAT);
        return;
    }
    const int nLigne = nGetLigne(clDC);
    for (std::size_t i = 0; i < sTexte.size(); ++i) {
        // Each digit is centred in the same narrow column, one line height below the last; a minus
        // sign takes a line too.
        RECT rc{0, nAxe + static_cast<int>(i) * nLigne, nEchelle(EPAISSEUR) - 4, 0};
        rc.bottom = rc.top;
        clDC.DrawText(&sTexte[i], 1, &rc, FORMAT | DT_CENTER);
    }
}

// A small mark that hangs from the outer edge and points at the guide.
void CRegleBarFenetre::DessineRepere(CDC& clDC, int nAxe)
{
    // Drawn for the horizontal ruler, with the tip at 5; swapping x and y turns it for the
    // vertical one. The side at -1 lies outside the bar, so its border isn't seen.
    POINT tabPoints[] = {{nAxe - 3, -1}, {nAxe + 3, -1}, {nAxe + 3, 2}, {nAxe, 5}, {nAxe - 3, 2}};
    if (!m_bHorizontale)
        for (POINT& pt : tabPoints) std::swap(pt.x, pt.y);
    CBrush clFond(GetSysColor(COLOR_BTNFACE));
    CPen clBord(PS_SOLID, 1, m_clTrait);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clFond);
    clDC.SelectObject(&clBord);
    clDC.Polygon(tabPoints, static_cast<int>(std::size(tabPoints)));
}
