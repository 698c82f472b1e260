/*
 * Provides the windows that show a control, a menu-like subject or a list view inside a
 * placeholder of a dialog. Each bCree makes the window once and then keeps the subject; painting
 * asks the subject for its size, picks a zoom and an offset, and lets the subject draw itself
 * through a scaled device context. stPlaceApercu does the arithmetic and Place applies it for the
 * first two kinds, while the list view works out its own zoom and adds numbered arrows. The zoom
 * and origin of the last painting are kept, so that points can be converted back afterwards.
 */
#include "dialogs/fields/control_previews.h"

#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int BORD = 2, BORD_MENU = 5;
constexpr UINT ID_STATIQUE = 0xFFFF;

// In client coordinates of the parent: 100 x 40 with a border of 5 gives 5, 5, 95, 35.
RECT GetRectPlace(const CWnd& clParent, int nBord)
{
    RECT rc;
    clParent.GetClientRect(&rc);
    InflateRect(&rc, -nBord, -nBord);
    return rc;
}

// A window that already exists is kept and pclParent is then ignored, so bCree can be called again
// just to change the subject. False means there was no parent or Create failed.
bool bCreeStatique(CStatic& clStatique, CWnd* pclParent, int nBord, DWORD dwStyle)
{
    return clStatique.m_hWnd ||
           (pclParent && clStatique.Create(u"", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | dwStyle,
                                           GetRectPlace(*pclParent, nBord), pclParent, ID_STATIQUE));
}

void SuitParent(CWnd& clStatique)
{
    const CWnd* pclParent = clStatique.m_hWnd ? clStatique.GetParent() : nullptr;
    if (!pclParent) return;
    const RECT rc = GetRectPlace(*pclParent, BORD);
    // Only the size follows the parent; the position given at creation stays.
    clStatique.SetWindowPos(nullptr, 0, 0, rc.nLargeur(), rc.nHauteur(), SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

int nCentPourCentAffiche(HWND hWnd)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetValeurAffichage(hWnd), 100) : 100;
}

// A window in a hidden host draws nothing: the host is shown, unseen, while the object lives.
class CHoteMontre
{
public:
    CHoteMontre(HWND hApercu, HWND hStatique) : m_hHote(GetParent(hApercu))
    {
        // The control then lives in the preview itself, and hiding that host at the end would hide
        // the preview.
        if (m_hHote == hStatique) m_hHote = nullptr;
        Montre(SWP_SHOWWINDOW);
    }
    // A copy would hide the host when it died, while the first object still needs it shown.
    CHoteMontre(const CHoteMontre&) = delete;
    CHoteMontre& operator=(const CHoteMontre&) = delete;
    ~CHoteMontre() { Montre(SWP_HIDEWINDOW); }

private:
    void Montre(UINT nOption)
    {
        // HWND_BOTTOM has no effect with SWP_NOZORDER; the call changes nothing but the
        // visibility, without redrawing or activating.
        constexpr UINT SANS_RIEN =
            SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOREDRAW | SWP_NOACTIVATE | SWP_NOSENDCHANGING;
        if (m_hHote) SetWindowPos(m_hHote, HWND_BOTTOM, 0, 0, 0, 0, SANS_RIEN | nOption);
    }

    HWND m_hHote;
};

using PFNMELANGE = BOOL (*)(HDC, int, int, int, int, HDC, int, int, int, int, BLENDFUNCTION);

} // namespace

// A request of 100 means the display's own percentage, ZOOM_AUTOMATIQUE fits the object in,
// ZOOM_ADAPTE keeps the default 100 of the structure, and another value is used as it is. The
// returned size is already zoomed.
stPLACEAPERCU stPlaceApercu(SIZE tailleClient, SIZE tailleObjet, int nZoomDemande, int nCentPourCent)
{
    stPLACEAPERCU st;
    if (nZoomDemande == 100)
        st.nZoom = nCentPourCent;
    else if (nZoomDemande == ZOOM_AUTOMATIQUE) {
        const auto nAdapte = [&](int nClient, int nObjet) {
            return nObjet > 0 ? nCentPourCent * nClient / nObjet : nCentPourCent; // a larger one would be cut
        };
        constexpr int PAS = 5;
        // The tighter side decides. An object of 300 x 120 in 200 x 100 at 100 % gives 66 and 83,
        // so 66, lowered to 65; it is then shown as 195 x 78 at offset 2, 11.
        int nZoom = std::min(nAdapte(tailleClient.cx, tailleObjet.cx), nAdapte(tailleClient.cy, tailleObjet.cy));
        nZoom -= nZoom % PAS;
        if (nZoomValeur(tailleObjet.cx, nZoom) > tailleClient.cx ||
            nZoomValeur(tailleObjet.cy, nZoom) > tailleClient.cy)
            nZoom -= PAS; // the zoom had been rounded up
        // Rounding down can reach 0, for instance from 3, and a zoom of 0 would leave nothing to
        // draw or convert back. The upper bound stops small objects from being enlarged, and must
        // itself be at least 1.
        st.nZoom = std::clamp(nZoom, 1, nCentPourCent);
    } else if (nZoomDemande != ZOOM_ADAPTE)
        st.nZoom = nZoomDemande;
    st.taille = {nZoomValeur(tailleObjet.cx, st.nZoom), nZoomValeur(tailleObjet.cy, st.nZoom)};
    // An object larger than the preview starts at the top left corner, so its beginning is what
    // remains visible.
    st.ptDecalage = {std::max((tailleClient.cx - st.taille.cx) / 2, 0),
                     std::max((tailleClient.cy - st.taille.cy) / 2, 0)};
    return st;
}

// ---- Any control ---------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CStaticAcceuil, CStatic)
ON_WM_PAINT()
END_MESSAGE_MAP()

CStaticAcceuil::CStaticAcceuil(UINT nOptionsImpression, int nZoom)
    : m_clFond(GetSysColor(COLOR_BTNFACE)),
      m_nZoom(nZoom),
      m_nZoomDemande(nZoom),
      m_nOptionsImpression(nOptionsImpression)
{
}

bool CStaticAcceuil::bCree(IObjetApercu* pclObjet, HWND hHote, CWnd* pclParent)
{
    // The old object is told before the new one is attached. The pointer is not owned: the object
    // must live as long as this window may paint it.
    if (m_hWnd && m_pclObjet) m_pclObjet->Detache();
    if (!bCreeStatique(*this, pclParent, BORD, WS_CLIPCHILDREN)) return false;
    m_pclObjet = pclObjet;
    return !pclObjet || pclObjet->bAttache(hHote ? hHote : m_hWnd, hHote != nullptr);
}

void CStaticAcceuil::Redimensionne()
{
    if (!m_hWnd) return;
    // OnPaint reuses an existing memory context without checking its size, so the old one has to
    // go before the window changes size.
    LibereCache();
    SuitParent(*this);
    RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
}

void CStaticAcceuil::LibereCache() { m_stCache.ReinitialiseDCMemoire(); }

// The inverse of Place, with the values of the last painting: at zoom 50 and origin 10, 20, the
// point 60, 70 becomes 100, 100.
POINT CStaticAcceuil::ptDansObjet(POINT pt) const
{
    return {nDezoomValeur(pt.x - m_ptOrigine.x, m_nZoom), nDezoomValeur(pt.y - m_ptOrigine.y, m_nZoom)};
}

void CStaticAcceuil::Place(CDC* pclDC, const stPLACEAPERCU& stPlace)
{
    m_nZoom = stPlace.nZoom;
    m_ptOrigine = stPlace.ptDecalage;
    pclDC->SetViewportOrg(stPlace.ptDecalage);
    // The mode comes before the extents, which a fixed mode would ignore, and in MM_ISOTROPIC the
    // window extent has to be set before the viewport extent. 100 units of the object then cover
    // m_nZoom pixels.
    pclDC->SetMapMode(MM_ISOTROPIC);
    pclDC->SetWindowExt(100, 100);
    pclDC->SetViewportExt(m_nZoom, m_nZoom);
}

void CStaticAcceuil::OnPaint()
{
    CPaintDC clPeinture(this);
    RECT rc;
    GetClientRect(&rc);
    // The memory context is kept between paintings, but its content is drawn anew each time. If it
    // can't be created, the painting goes straight to the window.
    const bool bCache = m_stCache.hDC || m_stCache.bCreeDCMemoire(clPeinture, rc.right, rc.bottom);
    CDC* pclDC = bCache ? CDC::FromHandle(m_stCache.hDC) : &clPeinture;
    {
        // This scope ends before the BitBlt below, which counts in pixels: the mapping set by
        // Place must no longer apply to its source.
        const CEtatDC clEtat(pclDC);
        RemplitRectangle(pclDC, rc, m_clFond);
        if (m_pclObjet) DessineObjet(pclDC, rc);
    }
    if (bCache) clPeinture.BitBlt(0, 0, rc.right, rc.bottom, pclDC, 0, 0, SRCCOPY);
}

void CStaticAcceuil::DessineObjet(CDC* pclDC, const RECT& rcClient)
{
    // Must come before GetTaille, since the size of the object changes here.
    if (m_nZoomDemande == ZOOM_ADAPTE) m_pclObjet->Redimensionne(rcClient.right, rcClient.bottom);
    const stPLACEAPERCU stPlace = stPlaceApercu({rcClient.right, rcClient.bottom}, m_pclObjet->GetTaille(),
                                                m_nZoomDemande, nCentPourCentAffiche(m_hWnd));
    const HWND hApercu = m_pclObjet->hGetFenetre();
    // Lives until the end of the method, so that the host is shown for both ways of drawing.
    const CHoteMontre clHote(hApercu, m_hWnd);
    // Done before Place because the blend receives its target in pixels, already zoomed; under the
    // mapping it would be scaled twice. When it fails, the control is drawn opaque.
    const bool bTranslucide = m_nOpacite < 100 && bDessineTranslucide(pclDC, stPlace);
    Place(pclDC, stPlace);
    // SendMessageW returns once the control has drawn, so the pixels can be examined next.
    if (!bTranslucide)
        SendMessageW(hApercu, WM_PRINTCLIENT, reinterpret_cast<WPARAM>(pclDC->GetSafeHdc()), m_nOptionsImpression);
    if (bRienDeVisible(*pclDC)) {
        CPen clPointille(PS_DOT, 1, GetSysColor(COLOR_GRAYTEXT));
        const CEtatDC clEtat(pclDC);
        pclDC->SelectObject(&clPointille);
        pclDC->SelectStockObject(NULL_BRUSH);
        const SIZE taille = m_pclObjet->GetTaille();
        pclDC->Rectangle(0, 0, taille.cx, taille.cy);
    }
    // The mapping is still in place, so the callback draws in the object's own coordinates.
    if (m_pfnDessin) m_pfnDessin(this, m_pDonneeDessin, pclDC);
}

// A container without a frame or content: only its outline tells where it is.
bool CStaticAcceuil::bRienDeVisible(CDC& clDC) const
{
    // The coordinates are those of the object, so below 100 % several of them read the same pixel.
    // Points outside the clipping area give CLR_INVALID and don't count. The search ends at the
    // first pixel that differs from the background; an empty object counts as invisible.
    const SIZE taille = m_pclObjet->GetTaille();
    for (int y = 0; y < taille.cy; ++y)
        for (int x = 0; x < taille.cx; ++x)
            if (const COLORREF cl = clDC.GetPixel(x, y); cl != m_clFond && cl != CLR_INVALID) return false;
    return true;
}

// False where the system can't blend, or has no memory for the picture.
bool CStaticAcceuil::bDessineTranslucide(CDC* pclDC, const stPLACEAPERCU& stPlace)
{
    // Finds the library only if the process has already loaded it; it is not loaded here.
    const HMODULE hModule = GetModuleHandleW(u"MSIMG32");
    const auto pfnMelange = hModule ? reinterpret_cast<PFNMELANGE>(GetProcAddress(hModule, "AlphaBlend")) : nullptr;
    const SIZE taille = m_pclObjet->GetTaille();
    STDCMemoire stImage;
    if (!pfnMelange || !stImage.bCreeDCMemoire(*pclDC, taille.cx, taille.cy)) return false;
    // The control draws at 100 % into the memory context, and the blend then stretches the result
    // to the zoomed size.
    SendMessageW(m_pclObjet->hGetFenetre(), WM_PRINTCLIENT, reinterpret_cast<WPARAM>(stImage.hDC),
                 m_nOptionsImpression);
    // Per cent become 0 to 255: 50 gives 128 after rounding. The last 0 means that the pixels
    // carry no transparency of their own.
    const BLENDFUNCTION stMelange{AC_SRC_OVER, 0, static_cast<BYTE>(MulDiv(m_nOpacite, 255, 100)), 0};
    return pfnMelange(*pclDC, stPlace.ptDecalage.x, stPlace.ptDecalage.y, stPlace.taille.cx, stPlace.taille.cy,
                      stImage.hDC, 0, 0, taille.cx, taille.cy, stMelange);
}

// ---- Menus ---------------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CStaticAcceuilMenu, CStaticAcceuil)
ON_WM_PAINT()
END_MESSAGE_MAP()

CStaticAcceuilMenu::CStaticAcceuilMenu()
    : CStaticAcceuil(PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN | PRF_OWNED, ZOOM_AUTOMATIQUE)
{
}

bool CStaticAcceuilMenu::bCree(IMenuApercu* pclMenu, CWnd* pclParent)
{
    // The menu is stored only once there is a window, and is not owned. It must outlive the
    // window, or be replaced by another call.
    if (!bCreeStatique(*this, pclParent, BORD_MENU, 0)) return false;
    m_pclMenu = pclMenu;
    return true;
}

void CStaticAcceuilMenu::OnPaint()
{
    CPaintDC clDC(this);
    RECT rc;
    GetClientRect(&rc);
    // Filled before Place, while the coordinates are still pixels; afterwards rc would be scaled
    // and shifted.
    RemplitRectangle(&clDC, rc, m_clFond);
    if (!m_pclMenu) return;
    const SIZE taille = m_pclMenu->GetTaille(clDC);
    // A fixed 100 here: unlike the controls above, this subject isn't enlarged by the display's
    // scale.
    Place(&clDC, stPlaceApercu({rc.right, rc.bottom}, taille, m_nZoomDemande, 100));
    m_pclMenu->Dessine(clDC, {0, 0, taille.cx, taille.cy});
}

// ---- List views ----------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CStaticAcceuilListView, CStatic)
ON_WM_PAINT()
END_MESSAGE_MAP()

bool CStaticAcceuilListView::bCree(IListViewApercu* pclListe, CWnd* pclParent)
{
    if (!bCreeStatique(*this, pclParent, BORD, 0)) return false;
    m_clListe = CTReference<IListViewApercu>(pclListe);
    return true;
}

void CStaticAcceuilListView::Redimensionne() { SuitParent(*this); }

void CStaticAcceuilListView::OnPaint()
{
    constexpr double COTE_LISIBLE = 60;
    constexpr COLORREF FOND = 0xFFFFFF;
    // Comes before the test for a list, because constructing it validates the window; otherwise
    // WM_PAINT would keep arriving.
    CPaintDC clDC(this);
    if (!m_clListe) return;
    RECT rcClient, rcTout, rcCellule;
    GetClientRect(&rcClient);
    // Already needed for the measuring below, not just for the drawing.
    const CHoteMontre clHote(m_clListe->hGetFenetre(), m_hWnd);
    m_clListe->GetRectangles(rcTout, rcCellule);

    // The smaller side of the cell decides, and the zoom never falls below 100: a cell of 40 x 20
    // asks for 150 and 300, so 300 is used. An empty side is skipped, as it would divide by 0.
    m_nZoom = 100;
    for (const int nCote : {rcCellule.nLargeur(), rcCellule.nHauteur()})
        if (nCote > 0 && nCote < COTE_LISIBLE)
            m_nZoom = std::max(m_nZoom, static_cast<int>(COTE_LISIBLE / nCote * 100));
    POINT ptDecalage;
    // From here on both rectangles are in pixels of the preview; the list itself is scaled by the
    // mapping further down.
    for (RECT* prc : {&rcTout, &rcCellule})
        for (LONG* pn : {&prc->left, &prc->top, &prc->right, &prc->bottom}) *pn = *pn * m_nZoom / 100;
    ptDecalage.x = std::max((rcClient.right - rcTout.nLargeur()) / 2, 0);
    ptDecalage.y = std::max((rcClient.bottom - rcTout.nHauteur()) / 2, 0);
    OffsetRect(&rcTout, ptDecalage.x, ptDecalage.y);
    OffsetRect(&rcCellule, ptDecalage.x, ptDecalage.y);

    {
        const CEtatDC clEtat(&clDC);
        // Only the surroundings are filled, so the list's area isn't painted white first and
        // doesn't flicker.
        clDC.ExcludeClipRect(&rcTout);
        RemplitRectangle(&clDC, rcClient, FOND);
    }
    {
        const CEtatDC clEtat(&clDC);
        clDC.SetViewportOrg(ptDecalage);
        clDC.SetMapMode(MM_ISOTROPIC);
        clDC.SetWindowExt(100, 100);
        clDC.SetViewportExt(m_nZoom, m_nZoom);
        m_clListe->DessineVignette(clDC);
    }
    // Called once the scope of the mapping has ended, so that lines, heads and labels keep their
    // size whatever the zoom.
    DessineCotesListView(&clDC, rcTout, rcCellule);
}

// ---- Arrows that tell a size ---------------------------------------------------------------------------------------

namespace {

// Draws a line with a head at both ends, and expects it to be horizontal or vertical. From 10, 5
// to 50, 5 the heads have their bases at x = 18 and 42, with strokes to y = 1 and 9.
void DessineTraits(CDC* pclDC, POINT ptDebut, POINT ptFin, COLORREF cl)
{
    constexpr int LONGUEUR_POINTE = 8, LARGEUR_POINTE = 4;
    const bool bVerticale = ptDebut.x == ptFin.x;
    const auto nSens = [](int n) { return (n > 0) - (n < 0); };
    const POINT ptPas{nSens(ptFin.x - ptDebut.x) * LONGUEUR_POINTE, nSens(ptFin.y - ptDebut.y) * LONGUEUR_POINTE};

    // Declared before clEtat and so destroyed after it: a pen must not be deleted while it is
    // selected.
    CPen clStylo(PS_SOLID, 0, cl);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectObject(&clStylo);
    pclDC->MoveTo(ptDebut);
    pclDC->LineTo(ptFin);
    const POINT tabBouts[2][2] = {{ptDebut, {ptDebut.x + ptPas.x, ptDebut.y + ptPas.y}},
                                  {ptFin, {ptFin.x - ptPas.x, ptFin.y - ptPas.y}}};
    for (const auto& [pt, ptBase] : tabBouts)
        for (const int nCote : {-LARGEUR_POINTE, LARGEUR_POINTE}) {
            pclDC->MoveTo(pt);
            pclDC->LineTo(ptBase.x + (bVerticale ? nCote : 0), ptBase.y + (bVerticale ? 0 : nCote));
        }
}

void DessineFlecheCote(CDC* pclDC, POINT ptDebut, POINT ptFin, int nNumero, COLORREF cl)
{
    constexpr int COTE_ETIQUETTE = 15, ECART_ETIQUETTE = 7;
    constexpr COLORREF OMBRE = 0, BORD_ETIQUETTE = 0x141414;
    const int dx = ptFin.x - ptDebut.x, dy = ptFin.y - ptDebut.y;
    // An arrow without length gets no label either, for example where there is no margin.
    if (dx == 0 && dy == 0) return;
    // The shadow lies one pixel to the right and below, and is drawn first so that the coloured
    // arrow covers it.
    DessineTraits(pclDC, {ptDebut.x + 1, ptDebut.y + 1}, {ptFin.x + 1, ptFin.y + 1}, OMBRE);
    DessineTraits(pclDC, ptDebut, ptFin, cl);

    // The label sits a quarter of the way along, beside the line: for an arrow from 10, 5 to 50, 5
    // its corner is at 20, 12.
    const POINT pt = dx == 0 ? POINT{ptDebut.x + ECART_ETIQUETTE, ptDebut.y + dy / 4}
                             : POINT{ptDebut.x + dx / 4, ptDebut.y + ECART_ETIQUETTE};
    RECT rc{pt.x, pt.y, pt.x + COTE_ETIQUETTE, pt.y + COTE_ETIQUETTE};
    RemplitRectangle(pclDC, rc, BORD_ETIQUETTE);
    // Leaves one pixel of the darker square visible as a border.
    InflateRect(&rc, -1, -1);
    RemplitRectangle(pclDC, rc, cl);
    const CEtatDC clEtat(pclDC);
    pclDC->SetTextColor(RGB(0, 0, 0));
    pclDC->SetBkMode(TRANSPARENT);
    pclDC->SelectStockObject(DEFAULT_GUI_FONT);
    pclDC->DrawText(sFormate(u"%d", nNumero).c_str(), -1, &rc, DT_SINGLELINE | DT_WORDBREAK | DT_CENTER);
}

} // namespace

// Expects both rectangles in final pixels. The first two arrows lie just outside the cell, above
// and to its left; the others run from the cell's right and bottom edges to those of the whole.
void DessineCotesListView(CDC* pclDC, const RECT& rcTout, const RECT& rcCellule)
{
    constexpr int ECART = 5;
    const int nMilieu = rcTout.top + rcTout.nHauteur() / 2;
    const struct
    {
        POINT ptDebut, ptFin;
        // A COLORREF runs blue, green, red: 0x32FF00 has no red, full green and a little blue.
        COLORREF cl;
    } tabFleches[] = {
        {{rcCellule.left, rcCellule.top - ECART}, {rcCellule.right, rcCellule.top - ECART}, 0x4AC1F2},
        {{rcCellule.left - ECART, rcCellule.top}, {rcCellule.left - ECART, rcCellule.bottom}, 0xFF00FF},
        {{rcCellule.right, nMilieu}, {rcTout.right, nMilieu}, 0x32FF00},
        {{rcCellule.right, rcCellule.bottom}, {rcCellule.right, rcTout.bottom}, 0xFFB04D},
    };
    int nNumero = 0;
    // The number goes up even when an arrow is too short to be drawn, so each number keeps its
    // meaning.
    for (const auto& st : tabFleches) DessineFlecheCote(pclDC, st.ptDebut, st.ptFin, ++nNumero, st.cl);
}
