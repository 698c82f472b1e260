// The native windows of live objects. All are of one class, and are drawn whether they are shown or not.
#include "platform/live/objects/live_window_impl.h"

#include "platform/live/drawing/canvas.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <exception>

namespace {
constexpr const char16_t* pszCLASSE = u"KX_ObjetVivant";
constexpr const char16_t* pszPROPRIETE = u"kx_vivant"; // in lower case, it is found fastest

// The property is set in WM_NCCREATE and removed in WM_NCDESTROY. A window outside that span, or
// of another class, gives null, and the callers here test for it.
CObjetVivant* pDeFenetre(HWND hWnd) { return static_cast<CObjetVivant*>(GetPropW(hWnd, pszPROPRIETE)); }

// The lookup, the registration and CreateWindowExW must agree on the class name and on the null
// instance. From the second window on, the lookup succeeds and nothing more is registered.
void EnregistreClasse(WNDPROC pfnProcedure)
{
    WNDCLASSW st;
    if (GetClassInfoW(nullptr, pszCLASSE, &st)) return;
    st = {};
    st.style = CS_DBLCLKS;
    st.lpfnWndProc = pfnProcedure;
    st.lpszClassName = pszCLASSE;
    RegisterClassW(&st);
}
} // namespace

DWORD CObjetVivant::dwGetStyleFenetre() const { return WS_CHILD | WS_CLIPCHILDREN | WS_CLIPSIBLINGS; }

// A window inside that of another live object lies where that one shows it. A live window's own position is on the
// screen of the user, and says nothing about its place in a view.
RECT CObjetVivant::GetRectFenetre(HWND hwndParent) const
{
    if (pCastFenetreConst()) return {0, 0, m_taille.cx, m_taille.cy};
    RECT rc = GetRect();
    const CObjetVivant* pclHote = pDeFenetre(hwndParent);
    if (!pclHote || pclHote->pCastFenetreConst()) return rc;
    const RECT rcHote = pclHote->GetRect();
    // An object at 110, 60 inside a host at 100, 40 gets its window at 10, 20, because a child
    // window counts from its parent's corner. The size stays the same.
    OffsetRect(&rc, -rcHote.left, -rcHote.top);
    return rc;
}

bool CObjetVivant::bCreeFenetre(HWND hwndParent, bool bApercu)
{
    if (m_hFenetre) return true;
    if (!IsWindow(hwndParent)) return false;
    EnregistreClasse(Procedure);
    const RECT rc = GetRectFenetre(hwndParent);
    DWORD dwStyle = dwGetStyleFenetre();
    if (bApercu) dwStyle |= WS_VISIBLE;
    // The handle isn't taken from the result. `this` travels as the creation parameter, and
    // Procedure fills in m_hFenetre during the call, so messages sent while the window is being
    // created already find their object.
    CreateWindowExW(0, pszCLASSE, m_sNom, dwStyle, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), hwndParent, nullptr,
                    nullptr, this);
    return m_hFenetre != nullptr;
}

void CObjetVivant::DetruitFenetre()
{
    // The member is emptied before DestroyWindow sends its messages, so a second call from one of
    // them finds nothing left to destroy.
    if (const HWND hFenetre = std::exchange(m_hFenetre, nullptr)) DestroyWindow(hFenetre);
}

bool CObjetVivant::bFenetreAffichee() const { return m_hFenetre && IsWindowVisible(m_hFenetre); }

void CObjetVivant::PlaceFenetre()
{
    if (m_hFenetre) {
        const RECT rc = GetRectFenetre(GetParent(m_hFenetre));
        // GetRectFenetre gives a live window the origin 0, 0 only for want of a place, so it
        // mustn't be moved there. SWP_FRAMECHANGED brings a WM_NCCALCSIZE even at an unchanged
        // size, and with it a new client area.
        const UINT uOptions = pCastFenetreConst() ? SWP_NOMOVE | SWP_FRAMECHANGED : 0;
        SetWindowPos(m_hFenetre, nullptr, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(),
                     SWP_NOZORDER | SWP_NOACTIVATE | uOptions);
    }
    // The objects inside are placed even if this one has no window itself, after it and
    // recursively.
    for (const TabVivants& tab : tabGetListes())
        for (const auto& clObjet : tab)
            if (clObjet->m_stType.bPlace) clObjet->PlaceFenetre();
}

// A part may change what its control looks like, and an option of a menu its window. Groups of a ribbon are as wide as
// their controls need, and rows may be as high.
bool CObjetVivant::bCompteAutour() const
{
    constexpr int SELON_CHAMPS[] = {TYPE_REGROUPEMENT, TYPE_ZONEREPETEE, TYPE_SUPERCHAMP};
    return m_pclParent &&
           (m_eListe != eListeVivante::CHAMPS || std::ranges::count(SELON_CHAMPS, m_pclParent->nGetType()));
}

void CObjetVivant::OnChange()
{
    OublieDisposition();
    // Each level is asked before its parent is touched. The first object that doesn't count for
    // its surroundings still loses its own layout, but the climb ends there.
    for (const CObjetVivant* pcl = this; pcl->bCompteAutour(); pcl = pcl->m_pclParent)
        pcl->m_pclParent->OublieDisposition();
    if (m_hFenetre && m_nEtat && nProp(131)) RedrawWindow(m_hFenetre, nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME);
}

void CObjetVivant::Rafraichit() { OnChange(); }

// Through a window that runs one may see what lies behind it: the plain ground of its view.
void CObjetVivant::Peint(HDC hdc, DWORD dwOptions, POINT ptClient) const
{
    const SIZE taille = GetTaille();
    const RECT rcClient = pCastFenetreConst() ? GetRectClient() : RECT{0, 0, taille.cx, taille.cy};
    const int nOpacite = pCastFenetreConst() && nReglage(REGLAGE_ENCOURS) ? nProp(PROP_OPACITE) : 100;
    // The ground must be filled before clTransparence exists, and that object must live until
    // pfnDessine has returned, since it covers the drawing in between.
    const auto Dessine = [&](const RECT& rc, const auto& pfnDessine) {
        if (nOpacite < 100) CToile(hdc).Remplit(rc, GetSysColor(COLOR_APPWORKSPACE));
        const CTransparence clTransparence(hdc, rc, nOpacite);
        pfnDessine(rc);
    };
    if (dwOptions & PRF_NONCLIENT) {
        // Filling the ground for the frame would also cover the client area, so that is cut out of
        // the clip region. Restoring the context lifts the cut before the client part is drawn.
        const int nSauve = SaveDC(hdc);
        if (nOpacite < 100) ExcludeClipRect(hdc, rcClient.left, rcClient.top, rcClient.right, rcClient.bottom);
        Dessine({0, 0, taille.cx, taille.cy}, [&](const RECT& rc) { DessineCadreVivant(*this, hdc, rc); });
        RestoreDC(hdc, nSauve);
    }
    // ptClient says where the client area begins in this context. With a client area of {8, 31,
    // 408, 331}, the point 8, 31 draws into just that rectangle, and 0, 0 into {0, 0, 400, 300}.
    if (dwOptions & PRF_CLIENT)
        Dessine({ptClient.x, ptClient.y, ptClient.x + rcClient.nLargeur(), ptClient.y + rcClient.nHauteur()},
                [&](const RECT& rc) { DessineVivant(*this, hdc, rc, dwOptions & PRF_CHILDREN); });
}

LRESULT CObjetVivant::Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // Messages that come before this one find no property and get the default treatment.
    // WM_NCCREATE itself goes on to OnMessage, whose default branch must return TRUE for the
    // creation to continue.
    if (uMsg == WM_NCCREATE) {
        auto* pclObjet = static_cast<CObjetVivant*>(reinterpret_cast<CREATESTRUCTW*>(lParam)->lpCreateParams);
        pclObjet->m_hFenetre = hWnd;
        SetPropW(hWnd, pszPROPRIETE, pclObjet);
    }
    CObjetVivant* pclObjet = pDeFenetre(hWnd);
    if (!pclObjet) return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    // This is the last message of a window, also when its parent took it along. The object may
    // live on, so it must forget the handle; bCreeFenetre can then make a new window.
    if (uMsg == WM_NCDESTROY) {
        RemovePropW(hWnd, pszPROPRIETE);
        pclObjet->m_hFenetre = nullptr;
        pclObjet->m_pclPeintre = nullptr;
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
    return pclObjet->OnMessage(hWnd, uMsg, wParam, lParam);
}

LRESULT CObjetVivant::OnMessage(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    switch (uMsg) {
    case WM_NCCALCSIZE:
        if (pCastFenetreConst()) {
            const RECT rcClient = GetRectClient();
            // lParam points to a RECT or to an NCCALCSIZE_PARAMS, which begins with one, so the
            // cast fits both. A window at {100, 100, 500, 400} with the client area {8, 31, 392,
            // 292} gets {108, 131, 492, 392}. Other objects leave the rectangle alone and have no
            // frame.
            RECT& rc = *reinterpret_cast<RECT*>(lParam);
            rc = {rc.left + rcClient.left, rc.top + rcClient.top, rc.left + rcClient.right, rc.top + rcClient.bottom};
        }
        return 0;
    case WM_NCPAINT:
        if (!pCastFenetreConst()) return 0;
        if (const HDC hdc = GetWindowDC(hWnd)) {
            Peint(hdc, PRF_NONCLIENT, {});
            ReleaseDC(hWnd, hdc);
        }
        return 0;
    case WM_ERASEBKGND:
        return 1; // painting covers everything
    case WM_PAINT: {
        PAINTSTRUCT st;
        if (const HDC hdc = BeginPaint(hWnd, &st)) Peint(hdc, PRF_CLIENT | PRF_CHILDREN, {});
        EndPaint(hWnd, &st);
        return 0;
    }
    case WM_PRINTCLIENT:
    case WM_PRINT: {
        const RECT rcClient = pCastFenetreConst() ? GetRectClient() : RECT{};
        Peint(reinterpret_cast<HDC>(wParam), static_cast<DWORD>(lParam), {rcClient.left, rcClient.top});
        return 0;
    }
    case WM_VIVANT_PEINTRE:
        m_pclPeintre = reinterpret_cast<ICallBackPaintEd*>(wParam);
        InvalidateRect(hWnd, nullptr, FALSE);
        return 0;
    case WM_VIVANT_PORTEUR:
        // The cast to the interface comes before the one to a number, because it may shift the
        // address. The receiver must turn the number back into an IPorteurVivant pointer and no
        // other type.
        return reinterpret_cast<LRESULT>(static_cast<IPorteurVivant*>(this));
    case WM_VIVANT_COMMANDE:
        return 0; // windows of live objects hold no native controls
    default:
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
}
