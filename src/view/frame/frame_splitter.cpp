/*
 * Lays out views side by side in numbered panes, with their widths in m_pColInfo. Adding or
 * removing a column has to keep three things in step: the widths, the control identifiers by which
 * GetPane finds a pane, and m_nCols. After bAjouteColonne column 1 has no pane until the caller
 * makes one, and RecalcLayout does nothing while a pane is missing. TrackColumnSize records only
 * wished widths, which the next RecalcLayout shares out.
 */
#include "view/frame/frame_splitter.h"

#include "platform/mfc/gdi.h"
#include "view/frame/editor_frame.h"
#include "view/menus/menu_view.h"

#include <utility>

IMPLEMENT_DYNCREATE(CSplitterFrameFenetre, CSplitterWnd)

namespace {
constexpr int EPAISSEUR = 4;
constexpr COLORREF CL_BARRE = RGB(227, 227, 227);
} // namespace

CSplitterFrameFenetre::CSplitterFrameFenetre() { m_cxSplitterGap = m_cySplitterGap = EPAISSEUR; }

CFrameFenetre* CSplitterFrameFenetre::pGetCadreFenetre() const
{
    for (HWND hWnd = ::GetParent(m_hWnd); hWnd; hWnd = ::GetParent(hWnd))
        if (auto* pclCadre = DYNAMIC_DOWNCAST(CFrameFenetre, CWnd::FromHandlePermanent(hWnd))) return pclCadre;
    return nullptr;
}

CView* CSplitterFrameFenetre::pGetVueColonne(int nColonne) const
{
    CWnd* pclPanneau = GetPane(0, nColonne);
    if (!pclPanneau) return nullptr;
    if (auto* pclVue = DYNAMIC_DOWNCAST(CView, pclPanneau)) return pclVue;
    // The pane may be a wrapper around the view; only its direct children are searched.
    for (HWND hWnd = ::GetWindow(*pclPanneau, GW_CHILD); hWnd; hWnd = ::GetWindow(hWnd, GW_HWNDNEXT))
        if (auto* pclVue = DYNAMIC_DOWNCAST(CView, CWnd::FromHandlePermanent(hWnd))) return pclVue;
    return nullptr;
}

// ---- Columns that come and go ---------------------------------------------------------------------------------------

void CSplitterFrameFenetre::RenumerotePanneau(int nAncienne, int nNouvelle)
{
    CWnd* pclPanneau = GetPane(0, nAncienne);
    if (!pclPanneau) return;
    pclPanneau->SetDlgCtrlID(IdFromRowCol(0, nNouvelle));
    pclPanneau->SendMessage(WM_COLONNECHANGEE);
}

bool CSplitterFrameFenetre::bAjouteColonne(SIZE* pTaille)
{
    constexpr int PLACE_BARRE = 10;
    // The first column gives half its width: 810 becomes (810 - 10) / 2 = 400 for each of the two.
    const int nLargeur = (m_pColInfo[0].nCurSize - PLACE_BARRE) / 2;
    *pTaille = {nLargeur, m_pRowInfo[0].nCurSize};
    m_pColInfo[0] = {0, nLargeur, nLargeur};
    m_pColInfo.insert(m_pColInfo.begin() + 1, m_pColInfo[0]);
    // From the last to the first, so that no two panes have the same number: with 3 columns, 2
    // becomes 3, then 1 becomes 2.
    for (int i = m_nCols - 1; i >= 1; --i) RenumerotePanneau(i, i + 1);
    ++m_nCols;
    return true;
}

void CSplitterFrameFenetre::RetireColonne(int nColonne)
{
    if (m_nCols < 2 || nColonne < 0 || nColonne >= m_nCols) return;
    const int nLargeur = m_pColInfo[nColonne].nCurSize;
    m_pColInfo.erase(m_pColInfo.begin() + nColonne);
    // The left neighbour gets the width. Column 0 has none, so the next column gets it, which the
    // erasure has just moved to 0.
    CRowColInfo& stVoisine = m_pColInfo[nColonne ? nColonne - 1 : 0];
    stVoisine = {0, stVoisine.nIdealSize + nLargeur, stVoisine.nCurSize + nLargeur};
    if (CWnd* pclPanneau = GetPane(0, nColonne)) pclPanneau->DestroyWindow();
    // Upwards this time, since the destroyed pane has left its number free for the next one.
    for (int i = nColonne; i < m_nCols - 1; ++i) RenumerotePanneau(i + 1, i);
    --m_nCols;
}

// ---- Layout ---------------------------------------------------------------------------------------------------------

void CSplitterFrameFenetre::RecalcLayout()
{
    for (int i = 0; i < m_nCols; ++i)
        if (!GetPane(0, i)) return; // still being made
    int nLigne, nActive = m_nCols - 1;
    if (!GetActivePane(&nLigne, &nActive)) nActive = m_nCols - 1;
    RECT rc;
    GetRectInterieur(rc);
    Repartit(m_pColInfo, rc.nLargeur(), m_cxSplitterGap, nActive);
    Repartit(m_pRowInfo, rc.nHauteur(), m_cySplitterGap, m_nRows - 1);
    PlacePanneaux();

    CFrameFenetre* pclCadre = pGetCadreFenetre();
    const UINT nEtat = !pclCadre || pclCadre->IsZoomed() ? SIZE_MAXIMIZED
                       : pclCadre->IsIconic()            ? SIZE_MINIMIZED
                                                         : SIZE_RESTORED;
    for (int i = 0; i < m_nCols; ++i)
        if (auto* pclVue = DYNAMIC_DOWNCAST(CVueMenu, pGetVueColonne(i))) pclVue->RecalculeDisposition(nEtat);
    if (pclCadre) pclCadre->MemoriseLargeurVignettes();
}

void CSplitterFrameFenetre::OnDrawSplitter(CDC* pDC, ESplitType nType, const RECT& rect)
{
    if (!pDC) {
        RedrawWindow(&rect, nullptr, RDW_INVALIDATE | RDW_NOCHILDREN);
        return;
    }
    if (nType != splitBorder) return pDC->FillSolidRect(&rect, CL_BARRE);
    RECT rc = rect;
    pDC->Draw3dRect(&rc, CL_BARRE, CL_BARRE);
    InflateRect(&rc, -1, -1);
    pDC->Draw3dRect(&rc, CL_BARRE, CL_BARRE);
}

void CSplitterFrameFenetre::TrackColumnSize(int x, int nColonne)
{
    POINT pt{x, 0};
    MapWindowPoints(GetPane(0, nColonne), &pt, 1);
    CRowColInfo& st = m_pColInfo[nColonne];
    st.nIdealSize = pt.x < st.nMinSize ? 0 : pt.x;
    if (nColonne + 1 == m_nCols) return;
    CRowColInfo& stSuivante = m_pColInfo[nColonne + 1];
    // What one column gains the next loses: with 300 and 200, a bar moved to 340 asks for 340 and
    // 160.
    stSuivante.nIdealSize = std::max(0, stSuivante.nCurSize - (pt.x - st.nCurSize));
}
