#include "view/frame/layout_thumbnails_pane.h"

IMPLEMENT_DYNAMIC(CWndSupportVignetteAgencementEd, CWnd)

BEGIN_MESSAGE_MAP(CWndSupportVignetteAgencementEd, CWnd)
ON_WM_TIMER()
END_MESSAGE_MAP()

namespace {
constexpr const char16_t *TOUT = u"OnUpdateAll", *VIGNETTES = u"OnUpdateVignette", *ENTETE = u"OnUpdateEntete";

WPARAM wAction(const char16_t* pszAction) { return reinterpret_cast<WPARAM>(pszAction); }
} // namespace

CWndSupportVignetteAgencementEd* CWndSupportVignetteAgencementEd::pCree(CDocFenetre& clDoc, CWnd& clParent, UINT nId)
{
    auto* pcl = new CWndSupportVignetteAgencementEd;
    if (pcl->bCree(clDoc, clParent, nId)) return pcl;
    delete pcl;
    return nullptr;
}

bool CWndSupportVignetteAgencementEd::bCree(CDocFenetre& clDoc, CWnd& clParent, UINT nId)
{
    m_pclDialogue = std::make_unique<CFSupportVignetteAgencementEd>(clDoc, clParent.m_hWnd);
    const HWND hFocus = ::GetFocus();
    if (m_pclDialogue->nOuvreIntegre() != 0 || !SubclassWindow(m_pclDialogue->pHandleFenetre())) return false;
    SetDlgCtrlID(nId);
    if (::IsWindow(hFocus)) ::SetFocus(hFocus);
    return true;
}

void CWndSupportVignetteAgencementEd::ArreteTimer()
{
    if (const UINT_PTR nId = std::exchange(m_nTimer, 0)) KillTimer(nId);
}

// The next request finds it there, and fills the pane once more: what was drawn meanwhile may be out of date.
void CWndSupportVignetteAgencementEd::DemandeMiseAJourTout()
{
    ArreteTimer();
    m_pszAction = TOUT;
    SendMessage(WM_ACTIONFENETRE, wAction(TOUT));
}

void CWndSupportVignetteAgencementEd::DemandeMiseAJourVignettes()
{
    constexpr UINT_PTR TIMER = 321;
    constexpr UINT DELAI = 250;
    ArreteTimer();
    if (m_pszAction != TOUT) m_pszAction = VIGNETTES;
    m_nTimer = SetTimer(TIMER, DELAI);
}

void CWndSupportVignetteAgencementEd::DemandeMiseAJourEntete() { PostMessage(WM_ACTIONFENETRE, wAction(ENTETE)); }

void CWndSupportVignetteAgencementEd::OnTimer(UINT_PTR nId)
{
    if (nId != m_nTimer) return void(Default());
    if (GetKeyState(VK_LBUTTON) < 0) return;
    ArreteTimer();
    if (const char16_t* pszAction = std::exchange(m_pszAction, nullptr))
        PostMessage(WM_ACTIONFENETRE, wAction(pszAction));
}
