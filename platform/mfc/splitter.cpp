/*
 * Divides a window into a grid of child panes, with bars between them that the mouse can move.
 * Each row and column has an ideal and a minimum size; RecalcLayout turns these into current sizes
 * through Repartit, and PlacePanneaux moves the panes to match. Painting and hit testing both walk
 * the bars through PourChaqueBarre, so they agree on where a bar lies. A finished drag changes an
 * ideal size and lays everything out again. Panes are found by their control ids alone, so the ids
 * must follow the grid.
 */
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <utility>

IMPLEMENT_DYNCREATE(CSplitterWnd, CWnd)

BEGIN_MESSAGE_MAP(CSplitterWnd, CWnd)
ON_WM_PAINT()
ON_WM_SIZE()
ON_WM_SETCURSOR()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_CANCELMODE()
END_MESSAGE_MAP()

// ---- Panes ----------------------------------------------------------------------------------------------------------

BOOL CSplitterWnd::CreateStatic(CWnd* pParentWnd, int nRows, int nCols, DWORD dwStyle, UINT nID)
{
    // At most 16 each way, because IsChildPane splits a pane's number by 16: with more columns,
    // column 16 of row 0 would read as column 0 of row 1.
    if (nRows < 1 || nCols < 1 || nRows > 16 || nCols > 16) return FALSE;
    m_nRows = nRows;
    m_nCols = nCols;
    m_pRowInfo.assign(nRows, {});
    m_pColInfo.assign(nCols, {});
    const LPCWSTR pszClasse = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
    return CreateEx(0, pszClasse, nullptr, dwStyle | WS_CHILD, RECT{}, pParentWnd, nID);
}

BOOL CSplitterWnd::CreateView(int row, int col, CRuntimeClass* pViewClass, SIZE sizeInit, CCreateContext* pContext)
{
    if (GetPane(row, col)) return FALSE;
    CCreateContext stContexte;
    // Without a context from the caller, the new view takes the document and template of the
    // active view, so that both show the same document.
    if (pContext)
        stContexte = *pContext;
    else if (CView* pVue = DYNAMIC_DOWNCAST(CView, GetActivePane())) {
        stContexte.m_pLastView = pVue;
        stContexte.m_pCurrentDoc = pVue->GetDocument();
        if (stContexte.m_pCurrentDoc) stContexte.m_pNewDocTemplate = stContexte.m_pCurrentDoc->GetDocTemplate();
    }
    CObject* pObjet = pViewClass->CreateObject();
    CWnd* pWnd = DYNAMIC_DOWNCAST(CWnd, pObjet);
    if (!pWnd) {
        delete pObjet;
        return FALSE;
    }
    const RECT rc{0, 0, sizeInit.cx, sizeInit.cy};
    if (!pWnd->Create(nullptr, nullptr, WS_CHILD | WS_VISIBLE, rc, this, IdFromRowCol(row, col), &stContexte))
        return FALSE;
    // A zero width or height leaves the sizes of that column or row as they were. Nothing is laid
    // out here; new sizes take effect at the next RecalcLayout.
    if (sizeInit.cx) SetColumnInfo(col, sizeInit.cx, m_pColInfo[col].nMinSize);
    if (sizeInit.cy) SetRowInfo(row, sizeInit.cy, m_pRowInfo[row].nMinSize);
    if (!pContext) pWnd->SendMessage(WM_INITIALUPDATE); // nobody else will
    return TRUE;
}

CWnd* CSplitterWnd::GetPane(int row, int col) const
{
    const HWND hWnd = ::GetDlgItem(m_hWnd, IdFromRowCol(row, col));
    return FromHandle(hWnd);
}

BOOL CSplitterWnd::IsChildPane(CWnd* pWnd, int* pRow, int* pCol) const
{
    if (!pWnd || ::GetParent(pWnd->m_hWnd) != m_hWnd) return FALSE;
    // Number 18 is row 1, column 2. A child whose number falls outside the grid is no pane, and
    // pRow and pCol are then left untouched.
    const int nNumero = pWnd->GetDlgCtrlID() - static_cast<int>(AFX_IDW_PANE_FIRST);
    if (nNumero < 0 || nNumero / 16 >= m_nRows || nNumero % 16 >= m_nCols) return FALSE;
    if (pRow) *pRow = nNumero / 16;
    if (pCol) *pCol = nNumero % 16;
    return TRUE;
}

CWnd* CSplitterWnd::GetActivePane(int* pRow, int* pCol)
{
    // The active view, or the pane around it; else whatever has the focus.
    const CFrameWnd* pFrame = GetParentFrame();
    const HWND hWndVue = pFrame ? hDe(pFrame->GetActiveView()) : nullptr;
    // Climbs from each window towards the splitter, since the view or the focus may lie deep
    // inside a pane.
    for (HWND hWnd : {hWndVue, ::GetFocus()})
        for (; hWnd && hWnd != m_hWnd; hWnd = ::GetParent(hWnd))
            if (CWnd* pWnd = FromHandle(hWnd); IsChildPane(pWnd, pRow, pCol)) return pWnd;
    return nullptr;
}

void CSplitterWnd::SetActivePane(int row, int col, CWnd* pWnd)
{
    // A window given by the caller wins over row and col.
    if (!pWnd) pWnd = GetPane(row, col);
    CFrameWnd* pFrame = GetParentFrame();
    CView* pVue = DYNAMIC_DOWNCAST(CView, pWnd);
    if (pFrame && pVue)
        pFrame->SetActiveView(pVue);
    else if (pWnd)
        pWnd->SetFocus();
}

void CSplitterWnd::DeleteView(int row, int col)
{
    CWnd* pWnd = GetPane(row, col);
    if (!pWnd) return;
    if (GetActivePane() == pWnd) {
        // Another pane takes over first.
        for (int i = 0; i < m_nRows * m_nCols; i++) {
            // Cells are counted row by row: in a grid of 2 rows and 3 columns, i = 4 is row 1,
            // column 1. Empty cells are skipped, and with no other pane nothing is activated.
            CWnd* pAutre = GetPane(i / m_nCols, i % m_nCols);
            if (!pAutre || pAutre == pWnd) continue;
            SetActivePane(i / m_nCols, i % m_nCols);
            break;
        }
    }
    pWnd->DestroyWindow();
}

void CSplitterWnd::DeleteColumn(int colDelete)
{
    if (m_nCols < 2 || colDelete < 0 || colDelete >= m_nCols) return;
    for (int row = 0; row < m_nRows; row++) {
        DeleteView(row, colDelete);
        // Renumbered from left to right, so that the id a pane moves to is already free: with
        // column 0 gone, 1 becomes 0 before 2 becomes 1. In the other order two panes would share
        // an id for a while, and GetPane could find the wrong one.
        for (int col = colDelete + 1; col < m_nCols; col++)
            if (CWnd* pWnd = GetPane(row, col)) pWnd->SetDlgCtrlID(IdFromRowCol(row, col - 1));
    }
    // The table and the count shrink together, since layout and drawing index the one by the
    // other.
    m_pColInfo.erase(m_pColInfo.begin() + colDelete);
    m_nCols--;
    RecalcLayout();
}

// ---- Sizes ----------------------------------------------------------------------------------------------------------

void CSplitterWnd::GetColumnInfo(int col, int& cxCur, int& cxMin) const
{
    // A folded column has a current size of -1, which is reported as 0.
    cxCur = std::max(m_pColInfo.at(col).nCurSize, 0);
    cxMin = m_pColInfo.at(col).nMinSize;
}

void CSplitterWnd::SetColumnInfo(int col, int cxIdeal, int cxMin)
{
    m_pColInfo.at(col).nIdealSize = cxIdeal;
    m_pColInfo.at(col).nMinSize = cxMin;
}

void CSplitterWnd::SetRowInfo(int row, int cyIdeal, int cyMin)
{
    m_pRowInfo.at(row).nIdealSize = cyIdeal;
    m_pRowInfo.at(row).nMinSize = cyMin;
}

// Gives the entries other than nReste their ideal sizes, in order, as far as there is room; nReste
// takes what is left. With nTotal 300, nEcart 5 and ideals of 100 and 250 before the last, 290 is
// free and the sizes are 100, 190 and 0. If the last has a minimum of 10, it folds to -1 and the
// second grows by 0 + 5 to 195, so 100 + 5 + 195 fills the 300 again.
void CSplitterWnd::Repartit(std::vector<CRowColInfo>& tab, int nTotal, int nEcart, int nReste)
{
    const int nNombre = static_cast<int>(tab.size());
    // Never below zero, or the clamp in the loop would get a range with its ends reversed.
    int nLibre = std::max(0, nTotal - nEcart * (nNombre - 1));
    for (int i = 0; i < nNombre; i++) {
        if (i == nReste) continue;
        tab[i].nCurSize = std::clamp(tab[i].nIdealSize, 0, nLibre);
        nLibre -= tab[i].nCurSize;
    }
    tab[nReste].nCurSize = nLibre;

    // A row or column that is too small goes, bar included, to the one before it; the first to the one after.
    for (int i = 0; i < nNombre && nNombre > 1; i++) {
        if (tab[i].nCurSize >= tab[i].nMinSize) continue;
        int nVoisin = i - 1;
        while (nVoisin >= 0 && tab[nVoisin].nCurSize < 0) nVoisin--;
        // The entry after this one has not been tested yet, so it is judged with the room it gains
        // here.
        if (nVoisin < 0) nVoisin = i + 1;
        // The last entry still visible has no neighbour to go to and stays, however small it is.
        if (nVoisin >= nNombre) continue;
        tab[nVoisin].nCurSize += tab[i].nCurSize + nEcart;
        tab[i].nCurSize = -1;
    }
}

void CSplitterWnd::GetRectInterieur(RECT& rc) const
{
    GetClientRect(&rc);
    ::InflateRect(&rc, -m_cxBorder, -m_cyBorder);
}

void CSplitterWnd::PlacePanneaux()
{
    RECT rc;
    GetRectInterieur(rc);
    int y = rc.top;
    for (int row = 0; row < m_nRows; row++) {
        const int cy = m_pRowInfo[row].nCurSize;
        int x = rc.left;
        for (int col = 0; col < m_nCols; col++) {
            const int cx = m_pColInfo[col].nCurSize;
            if (CWnd* pWnd = GetPane(row, col))
                pWnd->SetWindowPos(nullptr, x, y, std::max(cx, 0), std::max(cy, 0), SWP_NOZORDER | SWP_NOACTIVATE);
            // A folded column takes neither width nor bar; its panes stay as windows of no size,
            // ready to be widened again.
            if (cx >= 0) x += cx + m_cxSplitterGap;
        }
        if (cy >= 0) y += cy + m_cySplitterGap;
    }
    // Without a device context this only invalidates, so that the bars are painted at their new
    // places.
    DessineTout(nullptr);
}

void CSplitterWnd::RecalcLayout()
{
    if (!m_hWnd || m_nCols == 0) return;
    RECT rc;
    GetRectInterieur(rc);
    Repartit(m_pRowInfo, rc.nHauteur(), m_cySplitterGap, m_nRows - 1);
    Repartit(m_pColInfo, rc.nLargeur(), m_cxSplitterGap, m_nCols - 1);
    PlacePanneaux();
}

void CSplitterWnd::OnSize(UINT nType, int cx, int cy)
{
    Default();
    // Minimised or without area, the window keeps the sizes it had.
    if (nType != SIZE_MINIMIZED && cx > 0 && cy > 0) RecalcLayout();
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CSplitterWnd::PourChaqueBarre(const std::function<void(int nCode, const RECT& rc)>& fn) const
{
    // Bar n lies after column or row n. Upright bars have codes from hSplitterBar1 on, level ones
    // from vSplitterBar1 on.
    RECT rc;
    GetRectInterieur(rc);
    int x = rc.left, y = rc.top;
    for (int col = 0; col < m_nCols - 1; col++) {
        if (m_pColInfo[col].nCurSize < 0) continue;
        x += m_pColInfo[col].nCurSize;
        // No bar where everything after it is folded: with widths 100, 195 and -1, a gap of 5 and
        // an inner width of 300, the second bar would start at 300 and is left out.
        if (x + m_cxSplitterGap <= rc.right) fn(hSplitterBar1 + col, {x, rc.top, x + m_cxSplitterGap, rc.bottom});
        x += m_cxSplitterGap;
    }
    for (int row = 0; row < m_nRows - 1; row++) {
        if (m_pRowInfo[row].nCurSize < 0) continue;
        y += m_pRowInfo[row].nCurSize;
        if (y + m_cySplitterGap <= rc.bottom) fn(vSplitterBar1 + row, {rc.left, y, rc.right, y + m_cySplitterGap});
        y += m_cySplitterGap;
    }
}

void CSplitterWnd::DessineTout(CDC* pDC)
{
    RECT rc;
    GetClientRect(&rc);
    if (m_cxBorder || m_cyBorder) OnDrawSplitter(pDC, splitBorder, rc);
    PourChaqueBarre([&](int, const RECT& rcBarre) { OnDrawSplitter(pDC, splitBar, rcBarre); });
}

void CSplitterWnd::OnPaint()
{
    CPaintDC clDC(this);
    DessineTout(&clDC);
}

void CSplitterWnd::OnDrawSplitter(CDC* pDC, ESplitType nType, const RECT& rect)
{
    // No device context means a request to paint later; RDW_NOCHILDREN leaves the panes out of it.
    if (!pDC) {
        RedrawWindow(&rect, nullptr, RDW_INVALIDATE | RDW_NOCHILDREN);
        return;
    }
    const COLORREF nFace = ::GetSysColor(COLOR_BTNFACE);
    if (nType == splitBorder) {
        RECT rc = rect;
        pDC->Draw3dRect(&rc, ::GetSysColor(COLOR_BTNSHADOW), ::GetSysColor(COLOR_BTNHIGHLIGHT));
        ::InflateRect(&rc, -1, -1);
        pDC->Draw3dRect(&rc, nFace, nFace);
    } else
        pDC->FillSolidRect(&rect, nFace);
}

// ---- Moving the bars ------------------------------------------------------------------------------------------------

int CSplitterWnd::HitTest(POINT pt) const
{
    int nTrouve = noHit;
    PourChaqueBarre([&](int nCode, const RECT& rc) {
        // Level bars are visited last, so where two bars cross the level one wins.
        if (::PtInRect(&rc, pt)) nTrouve = nCode;
    });
    return nTrouve;
}

BOOL CSplitterWnd::OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    // Windows passes WM_SETCURSOR up from child windows, so pWnd may be a pane; its cursor is left
    // to the default handling.
    const int ht = pWnd == this && nHitTest == static_cast<UINT>(HTCLIENT) ? HitTest(pt) : noHit;
    if (ht == noHit) return static_cast<BOOL>(Default());
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(ht >= hSplitterBar1 ? IDC_SIZEWE : IDC_SIZENS)));
    return TRUE;
}

void CSplitterWnd::OnLButtonDown(UINT, POINT pt)
{
    if (m_htTrack == noHit) StartTracking(HitTest(pt));
}

void CSplitterWnd::StartTracking(int ht)
{
    if (ht == noHit || ::GetCapture()) return;
    PourChaqueBarre([&](int nCode, const RECT& rc) {
        if (nCode == ht) m_rectTracker = rc;
    });
    SetCapture();
    m_htTrack = ht;
    OnInvertTracker(m_rectTracker);
}

void CSplitterWnd::OnMouseMove(UINT, POINT pt)
{
    if (m_htTrack == noHit) return;
    RECT rcLimites;
    GetRectInterieur(rcLimites);
    RECT rc = m_rectTracker;
    // The bar's leading edge goes to the mouse, held within the inner rectangle: with limits of 0
    // and 300, a mouse at 340 puts it at 300.
    if (m_htTrack >= hSplitterBar1)
        ::OffsetRect(&rc, std::clamp(pt.x, rcLimites.left, rcLimites.right) - rc.left, 0);
    else
        ::OffsetRect(&rc, 0, std::clamp(pt.y, rcLimites.top, rcLimites.bottom) - rc.top);
    // Inverting the same place twice restores it, so this wipes the old bar before the new one is
    // drawn. Without its partner, a call would leave a stripe on the panes.
    OnInvertTracker(m_rectTracker);
    m_rectTracker = rc;
    OnInvertTracker(m_rectTracker);
}

void CSplitterWnd::OnLButtonUp(UINT, POINT) { StopTracking(TRUE); }

void CSplitterWnd::OnCancelMode()
{
    StopTracking(FALSE);
    Default();
}

void CSplitterWnd::StopTracking(BOOL bAccept)
{
    // Cleared first, so that a further call finds no drag and does nothing.
    const int ht = std::exchange(m_htTrack, static_cast<int>(noHit));
    if (ht == noHit) return;
    if (::GetCapture() == m_hWnd) ::ReleaseCapture();
    // Wipes the bar while the panes are still where they were when it was drawn; after
    // RecalcLayout the pixels below would no longer match.
    OnInvertTracker(m_rectTracker);
    if (!bAccept) return;
    if (ht >= hSplitterBar1)
        TrackColumnSize(m_rectTracker.left, ht - hSplitterBar1);
    else
        TrackRowSize(m_rectTracker.top, ht - vSplitterBar1);
    RecalcLayout();
}

void CSplitterWnd::OnInvertTracker(const RECT& rect)
{
    // The bar is drawn over the panes too.
    const bool bDecoupe = ModifyStyle(WS_CLIPCHILDREN, 0);
    {
        // Taken after WS_CLIPCHILDREN has gone, since that style would cut the panes out of the
        // drawing; the block gives the context back before the style returns. The style is only
        // put back if it was there.
        CClientDC clDC(this);
        CBrush* pAvant = clDC.SelectObject(CDC::GetHalftoneBrush());
        clDC.PatBlt(rect.left, rect.top, rect.nLargeur(), rect.nHauteur(), PATINVERT);
        clDC.SelectObject(pAvant);
    }
    if (bDecoupe) ModifyStyle(0, WS_CLIPCHILDREN);
}

void CSplitterWnd::TrackColumnSize(int x, int col)
{
    CWnd* pWnd = GetPane(0, col);
    if (!pWnd) return;
    RECT rc;
    pWnd->GetWindowRect(&rc);
    ScreenToClient(&rc);
    // Both are client coordinates: a pane that begins at 105, with the bar dropped at 185, gets an
    // ideal width of 80.
    m_pColInfo[col].nIdealSize = x - rc.left;
    // Below a positive minimum the ideal becomes 0, which makes Repartit fold the column. A bar
    // dropped to the left of the pane gives a negative width and is brought to 0 too.
    if (m_pColInfo[col].nIdealSize < m_pColInfo[col].nMinSize) m_pColInfo[col].nIdealSize = 0;
}

void CSplitterWnd::TrackRowSize(int y, int row)
{
    // Rows are measured on the pane in column 0; if that cell is empty, the drag changes nothing.
    CWnd* pWnd = GetPane(row, 0);
    if (!pWnd) return;
    RECT rc;
    pWnd->GetWindowRect(&rc);
    ScreenToClient(&rc);
    m_pRowInfo[row].nIdealSize = y - rc.top;
    if (m_pRowInfo[row].nIdealSize < m_pRowInfo[row].nMinSize) m_pRowInfo[row].nIdealSize = 0;
}

// ---- Notifications go on to the frame -------------------------------------------------------------------------------

BOOL CSplitterWnd::OnCommand(WPARAM wParam, LPARAM lParam)
{
    // What is not handled here goes to the parent, which gets the panes' commands as if they came
    // from its own children.
    return CWnd::OnCommand(wParam, lParam) || ::SendMessageW(::GetParent(m_hWnd), WM_COMMAND, wParam, lParam) != 0;
}

BOOL CSplitterWnd::OnNotify(WPARAM wParam, LPARAM lParam, LRESULT* pResult)
{
    // Counts as handled whatever the parent does with it; the parent's answer goes back through
    // pResult.
    if (CWnd::OnNotify(wParam, lParam, pResult)) return TRUE;
    *pResult = ::SendMessageW(::GetParent(m_hWnd), WM_NOTIFY, wParam, lParam);
    return TRUE;
}
