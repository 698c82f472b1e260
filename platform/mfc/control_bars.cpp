/*
 * Lets bars share out the area of a frame: each cuts its strip from the rectangle that
 * WM_SIZEPARENT brings and leaves the rest in it. A bar enters the frame's list through Rattache
 * and leaves it when its window or the object goes, so that the list keeps no pointer to a dead
 * bar. The bits in m_dwStyle decide which side it takes and which edges it draws.
 */
#include "platform/mfc/frame.h"
#include "platform/mfc/gdi.h"

IMPLEMENT_DYNAMIC(CControlBar, CWnd)
IMPLEMENT_DYNAMIC(CDialogBar, CControlBar)

BEGIN_MESSAGE_MAP(CControlBar, CWnd)
ON_WM_PAINT()
ON_WM_DESTROY()
ON_MESSAGE(WM_SIZEPARENT, &CControlBar::OnSizeParent)
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CControlBar::OnIdleUpdateCmdUI)
END_MESSAGE_MAP()

CControlBar::~CControlBar() { Detache(); }

void CControlBar::Rattache(CWnd* pParent)
{
    // Leaving first keeps the bar from standing in two lists, or twice in one. With a parent that
    // isn't a frame it stays in none.
    Detache();
    m_pDockSite = DYNAMIC_DOWNCAST(CFrameWnd, pParent);
    if (m_pDockSite) m_pDockSite->m_tabBarres.push_back(this);
}

void CControlBar::Detache()
{
    if (m_pDockSite) std::erase(m_pDockSite->m_tabBarres, this);
    m_pDockSite = nullptr;
}

void CControlBar::OnDestroy()
{
    Detache();
    Default();
}

SIZE CControlBar::CalcFixedLayout(BOOL bStretch, BOOL bHorz)
{
    RECT rc;
    GetWindowRect(&rc);
    SIZE sz = rc.GetTaille();
    // A length meant to exceed the room there is; OnSizeParent cuts it down to what the rectangle
    // has left.
    if (bStretch) (bHorz ? sz.cx : sz.cy) = 32767;
    return sz;
}

LRESULT CControlBar::OnSizeParent(WPARAM, LPARAM lParam)
{
    auto& stReste = *reinterpret_cast<AFX_SIZEPARENTPARAMS*>(lParam);
    if (!IsVisible() || !(m_dwStyle & CBRS_ALIGN_ANY)) return 0;

    RECT& rc = stReste.rect;
    const bool bHorz = m_dwStyle & (CBRS_ALIGN_TOP | CBRS_ALIGN_BOTTOM);
    const SIZE szVoulue = CalcFixedLayout(stReste.bStretch, bHorz);
    // The inner max matters when the rectangle is already used up: std::clamp needs an upper bound
    // that isn't below the lower one.
    const SIZE sz{std::clamp(szVoulue.cx, 0, std::max(0, rc.nLargeur())),
                  std::clamp(szVoulue.cy, 0, std::max(0, rc.nHauteur()))};
    POINT pt{rc.left, rc.top};
    if (m_dwStyle & CBRS_ALIGN_TOP) rc.top += sz.cy;
    if (m_dwStyle & CBRS_ALIGN_LEFT) rc.left += sz.cx;
    // If the rest runs from 0 to 600, a bottom bar 20 high moves its end to 580 and starts there.
    // A top bar starts at 0 and the rest then begins at 20.
    if (m_dwStyle & CBRS_ALIGN_BOTTOM) pt.y = rc.bottom -= sz.cy;
    if (m_dwStyle & CBRS_ALIGN_RIGHT) pt.x = rc.right -= sz.cx;
    SIZE& szTotale = stReste.sizeTotal;
    szTotale = bHorz ? SIZE{std::max(szTotale.cx, sz.cx), szTotale.cy + sz.cy}
                     : SIZE{szTotale.cx + sz.cx, std::max(szTotale.cy, sz.cy)};
    // A query wants the sizes alone: the rectangle and the total are brought up to date, but no
    // window moves.
    if (!stReste.bQuery) SetWindowPos(nullptr, pt.x, pt.y, sz.cx, sz.cy, SWP_NOZORDER | SWP_NOACTIVATE);
    return 0;
}

void CControlBar::OnPaint()
{
    CPaintDC clDC(this);
    DoPaint(&clDC);
}

void CControlBar::DoPaint(CDC* pDC)
{
    RECT rc;
    GetClientRect(&rc);
    const COLORREF nOmbre = ::GetSysColor(COLOR_BTNSHADOW);
    if (m_dwStyle & CBRS_BORDER_LEFT) pDC->FillSolidRect(rc.left, rc.top, 1, rc.bottom, nOmbre);
    if (m_dwStyle & CBRS_BORDER_TOP) pDC->FillSolidRect(rc.left, rc.top, rc.right, 1, nOmbre);
    if (m_dwStyle & CBRS_BORDER_RIGHT) pDC->FillSolidRect(rc.right - 1, rc.top, 1, rc.bottom, nOmbre);
    if (m_dwStyle & CBRS_BORDER_BOTTOM) pDC->FillSolidRect(rc.left, rc.bottom - 1, rc.right, 1, nOmbre);
}

void CControlBar::OnUpdateCmdUI(CFrameWnd*, BOOL) {}

LRESULT CControlBar::OnIdleUpdateCmdUI(WPARAM wParam, LPARAM)
{
    CFrameWnd* pFrame = GetParentFrame();
    if (pFrame && IsVisible()) OnUpdateCmdUI(pFrame, static_cast<BOOL>(wParam));
    return 0;
}

BOOL CDialogBar::Create(CWnd* pParentWnd, LPCWSTR, UINT nStyle, UINT nID)
{
    m_dwStyle = nStyle & (CBRS_ALIGN_ANY | CBRS_BORDER_ANY);
    const LPCWSTR pszClasse = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                                  ::GetSysColorBrush(COLOR_3DFACE));
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, RECT{}, pParentWnd, nID))
        return FALSE;
    Rattache(pParentWnd);
    return TRUE;
}
