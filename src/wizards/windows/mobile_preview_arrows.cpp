/*
 * Paints a scaled device screen over a control of the dialog, with the window being designed on it
 * and coloured arrows from the options to the places they affect. bPrend subclasses the control,
 * after which WindowProc sends each WM_PAINT to Peint. The setters store the screen, zoom,
 * position and arrows in device pixels without zoom; apart from FixeObjetFenetre they don't
 * repaint, so callers finish with Redessine. Relache has to run before the borrowed window object
 * goes away.
 */
#include "wizards/windows/mobile_preview_arrows.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/saved_dc.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {
// As the system of the device draws it around a window that doesn't fill the screen.
void DessineCadreSysteme(CDC& dc, const CEFenetre& clFenetre, POINT pt)
{
    constexpr int SANS_CADRE = 2, HAUTEUR_TITRE = 22, MARGE = 6, BOUTON = 16, BOUTON_FERMER = 1, BOUTON_OK = 2;
    constexpr COLORREF BLEU = 0x00BD6C0F, GRIS = 0x0056463B, BLANC = 0x00FFFFFF;
    // A window without frame gets no title either, whatever its title property says.
    if (clFenetre.nLitProp(PROP_ATTTYPECADRE) == SANS_CADRE) return;
    const SIZE taille = clFenetre.GetTailleFenetre();
    // One pixel larger on each side, so the frame surrounds the window without covering it.
    const RECT rc{pt.x - 1, pt.y - 1, pt.x + taille.cx + 1, pt.y + taille.cy + 1};
    for (const RECT& rcTrait :
         {RECT{rc.left, rc.top, rc.right, rc.top + 1}, RECT{rc.left, rc.bottom - 1, rc.right, rc.bottom},
          RECT{rc.left, rc.top, rc.left + 1, rc.bottom}, RECT{rc.right - 1, rc.top, rc.right, rc.bottom}})
        dc.FillSolidRect(&rcTrait, GRIS);
    if (!clFenetre.nLitProp(PROP_ATTBARREDETITRE)) return;
    // The title lies above the window, outside its height, and hides the upper edge of the frame.
    RECT rcTitre{rc.left, pt.y - HAUTEUR_TITRE, rc.right, pt.y};
    dc.FillSolidRect(&rcTitre, BLEU);
    dc.SetBkMode(TRANSPARENT);
    dc.SetTextColor(BLANC);
    const int nBoutons = clFenetre.nLitProp(PROP_ATTTYPEBOUTONFEN);
    for (const auto& [nBit, pszTexte] : {std::pair{BOUTON_FERMER, u"x"}, std::pair{BOUTON_OK, u"ok"}}) {
        if (!(nBoutons & nBit)) continue;
        // Buttons are placed from the right, and each takes 19 pixels off the title. With a right
        // edge at 200, close covers 181 to 197 and OK covers 162 to 178; the text then gets what
        // is left.
        RECT rcBouton{rcTitre.right - BOUTON - 3, rcTitre.top + 3, rcTitre.right - 3, rcTitre.bottom - 3};
        dc.FillSolidRect(&rcBouton, GRIS);
        dc.DrawText(pszTexte, -1, &rcBouton, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
        rcTitre.right -= BOUTON + 3;
    }
    rcTitre.left += MARGE;
    dc.DrawText(clFenetre.sLitProp(PROP_TITRE), -1, &rcTitre, DT_LEFT | DT_VCENTER | DT_SINGLELINE);
}
} // namespace

bool CWndSupportSimpleApercuFleche::bPrend(const char16_t* pszChamp)
{
    const HWND hWnd = pHandleChamp(pszChamp);
    return hWnd && SubclassWindow(hWnd);
}

void CWndSupportSimpleApercuFleche::Relache()
{
    // The object is forgotten first, so a late paint can't reach it. A second call finds no window
    // and does nothing, which lets the destructor call this too.
    m_pclObjet = nullptr;
    if (m_hWnd) UnsubclassWindow();
}

void CWndSupportSimpleApercuFleche::FixeObjetFenetre(CObjetFenetre* pclObjet)
{
    m_pclObjet = pclObjet;
    Redessine();
}

void CWndSupportSimpleApercuFleche::Redessine()
{
    if (m_hWnd) Invalidate(TRUE);
}

void CWndSupportSimpleApercuFleche::AjouteFleche(COLORREF nCouleur, HWND hChamp, POINT ptEcran)
{
    // The colour is the key: a new position replaces the old arrow in its place, so updates at
    // each change of size don't pile up arrows.
    const auto it = std::ranges::find(m_tabFleches, nCouleur, &stFLECHE::nCouleur);
    const stFLECHE st{nCouleur, hChamp, ptEcran};
    if (it == m_tabFleches.end())
        m_tabFleches.push_back(st);
    else
        *it = st;
}

LRESULT CWndSupportSimpleApercuFleche::WindowProc(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg != WM_PAINT) return CWnd::WindowProc(uMsg, wParam, lParam);
    // The control's own painting is bypassed. CPaintDC in Peint validates the region, without
    // which WM_PAINT would keep coming back.
    Peint();
    return 0;
}

void CWndSupportSimpleApercuFleche::Peint()
{
    constexpr COLORREF FOND_ECRAN = 0x00E9E2DB, BORD_ECRAN = 0x00A89C8F;
    constexpr int ENTIER = 100;
    CPaintDC clCible(this);
    CDCDoubleBufferWnd dc(&clCible, this);
    dc.FillSolidRect(&dc.GetRectClient(), GetSysColor(COLOR_BTNFACE));
    // The screen is drawn from the top left corner: 240 pixels at a zoom of 65 become 156.
    const RECT rcEcran{0, 0, MulDiv(m_tailleEcran.cx, m_nZoom, ENTIER), MulDiv(m_tailleEcran.cy, m_nZoom, ENTIER)};
    dc.FillSolidRect(&rcEcran, BORD_ECRAN);
    const RECT rcFond{1, 1, rcEcran.right - 1, rcEcran.bottom - 1};
    dc.FillSolidRect(&rcFond, FOND_ECRAN);
    if (m_pclObjet) {
        // The scaled mapping is meant for the window alone. DessineFleche applies the zoom itself,
        // so clEtat ends with this block, before the arrows.
        const CEtatDC clEtat(&dc);
        dc.SetMapMode(MM_ISOTROPIC);
        // In MM_ISOTROPIC the window extent must be set before the viewport extent. Here 100 units
        // become m_nZoom pixels, so the window and its frame draw in device pixels.
        dc.SetWindowExt(ENTIER, ENTIER);
        dc.SetViewportExt(m_nZoom, m_nZoom);
        m_pclObjet->pGetFenetre()->DessineDans(&dc, m_ptFenetre, 0);
        DessineCadreSysteme(dc, *m_pclObjet->pGetFenetre(), m_ptFenetre);
    }
    if (m_bFleches)
        for (const stFLECHE& st : m_tabFleches) DessineFleche(dc, st);
    dc.Recopie();
}

// An arrow leaves its option level, and bends where it comes near.
void CWndSupportSimpleApercuFleche::DessineFleche(CDC& dc, const stFLECHE& st) const
{
    constexpr int EPAISSEUR = 3, RAYON = 4, ECART = 4, ENTIER = 100;
    RECT rc;
    // The control may be absent or already destroyed; its arrow is then left out.
    if (!IsWindow(st.hChamp) || !::GetWindowRect(st.hChamp, &rc)) return;
    POINT ptDepart{rc.left - ECART, (rc.top + rc.bottom) / 2};
    ::ScreenToClient(m_hWnd, &ptDepart);
    const int x1 = ptDepart.x, y1 = ptDepart.y;
    const int x2 = MulDiv(st.ptEcran.x, m_nZoom, ENTIER), y2 = MulDiv(st.ptEcran.y, m_nZoom, ENTIER);
    CPen clPlume(PS_SOLID, EPAISSEUR, st.nCouleur);
    CBrush clBrosse(st.nCouleur);
    CPen* pclPlumeAvant = dc.SelectObject(&clPlume);
    CBrush* pclBrosseAvant = dc.SelectObject(&clBrosse);
    dc.Ellipse(x2 - RAYON, y2 - RAYON, x2 + RAYON, y2 + RAYON);
    const int dx = x2 - x1, dy = y2 - y1;
    dc.MoveTo(x1, y1);
    // With a start at (200,50), a target at (100,90) is nearer in height, so the line runs level
    // to (120,50) and then slants down. A target at (170,150) gives a slant to (170,65) and then a
    // vertical line.
    if (std::abs(dy) < std::abs(dx))
        dc.LineTo(x2 + std::abs(dy) / 2, y1);
    else
        dc.LineTo(x2, y1 < y2 ? y1 - dx / 2 : y1 + dx / 2);
    dc.LineTo(x2, y2);
    // The old pen and brush go back before the local ones are destroyed, as a GDI object must not
    // be deleted while it is selected.
    dc.SelectObject(pclPlumeAvant);
    dc.SelectObject(pclBrosseAvant);
}
