/*
 * Ties a window's device context to an object's life: the constructor obtains it or throws, the
 * destructor returns it.
 */
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

IMPLEMENT_DYNAMIC(CPaintDC, CDC)
IMPLEMENT_DYNAMIC(CClientDC, CDC)

namespace {
[[gnu::no_sanitize("vptr")]] HWND hFenetre(const CWnd* pWnd) { return pWnd ? pWnd->m_hWnd : nullptr; }

void Exige(BOOL bReussi)
{
    if (!bReussi) AfxThrowResourceException();
}
} // namespace

CPaintDC::CPaintDC(CWnd* pWnd) : m_hWnd(hFenetre(pWnd)) { Exige(Attach(::BeginPaint(m_hWnd, &m_ps))); }
CPaintDC::~CPaintDC()
{
    // Emptied first, or the base destructor would call DeleteDC on it.
    Detach();
    ::EndPaint(m_hWnd, &m_ps);
}

CClientDC::CClientDC(CWnd* pWnd) : m_hWnd(hFenetre(pWnd)) { Exige(Attach(::GetDC(m_hWnd))); }
CClientDC::~CClientDC() { ::ReleaseDC(m_hWnd, Detach()); }
