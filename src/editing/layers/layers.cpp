/*
 * Creates layer windows over a view and lets the view draw them. A layer's own device context
 * serves as storage for its origin and extent; DessineSur copies both to the context it is given,
 * runs the layer's drawing and then the added callbacks, and puts the old values back. Requests to
 * redraw go the other way: InvalideRect converts a rectangle of the layer into one of the view and
 * has the view draw it again.
 */
#include "editing/layers/layers.h"

#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {

constexpr LPCWSTR CLASSE_CALQUE = u"CALQUE KXFEN";

// Called for each layer: the system refuses a class that it has.
void EnregistreClasse()
{
    WNDCLASSW st{};
    st.style = CS_OWNDC; // the origin of the layer is that of its own device context
    st.lpfnWndProc = DefWindowProcW;
    st.hInstance = AfxGetInstanceHandle();
    st.lpszClassName = CLASSE_CALQUE;
    RegisterClassW(&st);
}

} // namespace

BEGIN_MESSAGE_MAP(CCalque, CWnd)
ON_WM_ERASEBKGND()
ON_WM_PAINT()
ON_WM_NCHITTEST()
END_MESSAGE_MAP()

CCalque::CCalque(CWnd* pclVue) : m_pclVue(pclVue) { EnregistreClasse(); }

bool CCalque::bCree(LPCWSTR pszNom, const RECT& rc, CWnd* pclParent, UINT nId)
{
    return CreateEx(WS_EX_TOPMOST | WS_EX_TRANSPARENT, CLASSE_CALQUE, pszNom, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS,
                    rc, pclParent, nId);
}

// At 400 percent both coordinates get 400 / 200 = 2 more, at 150 percent nothing.
void CCalque::FixeOrigine(int x, int y) { CClientDC(this).SetWindowOrg(x + nGetDecalage(), y + nGetDecalage()); }

POINT CCalque::GetOrigine() { return CClientDC(this).GetWindowOrg(); }

void CCalque::DessineSur(CDC* pclDC, int dx, int dy)
{
    const POINT ptOrigine = GetOrigine();
    const SIZE szEtendue = CClientDC(this).GetWindowExt();
    const POINT ptAvant = pclDC->SetWindowOrg(ptOrigine.x + dx, ptOrigine.y + dy);
    const SIZE szAvant = pclDC->SetWindowExt(szEtendue.cx, szEtendue.cy);

    DessineCalque(pclDC, false);
    const auto tabDessins = m_tabDessins; // a drawing may take itself out
    for (const auto& pclDessin : tabDessins) pclDessin->Appelle(*pclDC);

    pclDC->SetWindowOrg(ptAvant);
    pclDC->SetWindowExt(szAvant.cx, szAvant.cy);
}

void CCalque::RetireDessin(const IDessin* pclDessin)
{
    std::erase_if(m_tabDessins, [&](const auto& pcl) { return pcl.pclGet() == pclDessin; });
}

void CCalque::InvalideRect(const RECT* prc)
{
    RECT rc{};
    if (prc) {
        const POINT ptOrigine = GetOrigine();
        rc = *prc;
        // From content to client coordinates: with an origin of 100, a left side of 150 becomes
        // 50, which is then mapped to the view.
        OffsetRect(&rc, -ptOrigine.x, -ptOrigine.y);
        MapWindowPoints(m_pclVue, &rc);
    }
    m_pclVue->RedrawWindow(prc ? &rc : nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

void CCalque::Invalide(CWnd*, LPARAM, CObject*) { Invalidate(); }

void CCalque::OnPaint()
{
    {
        // Its constructor validates the update region; without that the system would keep sending
        // WM_PAINT.
        CPaintDC clDC(this); // nothing to draw: it only answers the system
    }
    MetAJourVue();
}
