#include "dialogs/fields/drawing_surface.h"

#include "base/drawing/double_buffered_painting.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
template <class T>
void Appelle(const CWndSubMereEditInPlace::tLISTE<T>& tab, T st)
{
    for (const auto& pcl : std::vector(tab)) pcl->Appelle(st);
}
} // namespace

void CWndSubMereEditInPlace::Prend(const char16_t* pszChamp)
{
    if (m_hWnd) UnsubclassWindow();
    if (const HWND hWnd = pHandleChamp(pszChamp)) SubclassWindow(hWnd);
    Redessine();
}

void CWndSubMereEditInPlace::Relache()
{
    if (m_hWnd) UnsubclassWindow();
    m_tabPaint.clear();
    m_tabSize.clear();
    for (auto* ptab : {&m_tabMouseMove, &m_tabLButtonDown, &m_tabLButtonUp, &m_tabLButtonDblClk}) ptab->clear();
}

void CWndSubMereEditInPlace::Redessine()
{
    if (m_hWnd) Invalidate(FALSE);
}

void CWndSubMereEditInPlace::Peint()
{
    CPaintDC clCible(this);
    CDCDoubleBufferWnd clDC(&clCible, this);
    clDC.FillSolidRect(&clDC.GetRectClient(), GetSysColor(COLOR_BTNFACE));
    Appelle(m_tabPaint, {clDC, clDC.GetRectClient()});
    clDC.Recopie();
}

// A pressed button keeps the mouse, so that a drag goes on outside.
LRESULT CWndSubMereEditInPlace::WindowProc(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    const STCallbackMouseEvent stSouris{static_cast<UINT>(wParam),
                                        {static_cast<short>(LOWORD(lParam)), static_cast<short>(HIWORD(lParam))}};
    switch (uMsg) {
    case WM_PAINT:
        if (m_tabPaint.empty()) break;
        return Peint(), 0;
    case WM_MOUSEMOVE:
        return Appelle(m_tabMouseMove, stSouris), 0;
    case WM_LBUTTONDOWN:
        SetCapture();
        return Appelle(m_tabLButtonDown, stSouris), 0;
    case WM_LBUTTONUP:
        if (::GetCapture() == m_hWnd) ReleaseCapture();
        return Appelle(m_tabLButtonUp, stSouris), 0;
    case WM_LBUTTONDBLCLK:
        return Appelle(m_tabLButtonDblClk, stSouris), 0;
    case WM_SIZE:
        Appelle(m_tabSize, {static_cast<UINT>(wParam), LOWORD(lParam), HIWORD(lParam)});
        Redessine();
        break;
    default:
        break;
    }
    return CWnd::WindowProc(uMsg, wParam, lParam);
}
