#include "view/frame/layout_title_bar.h"

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/image_component.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"

IMPLEMENT_DYNAMIC(CWndSupportVueAgencement, CWnd)

BEGIN_MESSAGE_MAP(CWndSupportVueAgencement, CWnd)
ON_WM_SIZE()
END_MESSAGE_MAP()

CWndSupportVueAgencement* CWndSupportVueAgencement::pCree(CWnd& clParent, UINT nId)
{
    auto* pcl = new CWndSupportVueAgencement;
    if (pcl->bCree(clParent, nId)) return pcl;
    delete pcl;
    return nullptr;
}

bool CWndSupportVueAgencement::bCree(CWnd& clParent, UINT nId)
{
    m_pclDialogue = std::make_unique<CFSupportVueAgencement>(*this, clParent.m_hWnd);
    const HWND hFocus = ::GetFocus();
    if (m_pclDialogue->nOuvreIntegre() != 0 || !SubclassWindow(m_pclDialogue->pHandleFenetre())) return false;
    SetDlgCtrlID(nId);
    if (::IsWindow(hFocus)) ::SetFocus(hFocus);
    return true;
}

// ---- The view -------------------------------------------------------------------------------------------------------

void CWndSupportVueAgencement::AttacheVue(CVueFenetre& clVue, std::uint64_t qwAgencement)
{
    m_pclVue = &clVue;
    m_qwAgencement = qwAgencement;
    clVue.SetParent(this);
    clVue.ModifyStyleEx(WS_EX_CLIENTEDGE, 0);
    PlaceVue();
    DemandeMiseAJourTitre();
}

void CWndSupportVueAgencement::DetacheVue(CWnd& clCadre)
{
    CVueFenetre* pclVue = std::exchange(m_pclVue, nullptr);
    pclVue->SetParent(&clCadre);
    pclVue->SetDlgCtrlID(AFX_IDW_PANE_FIRST);
    pclVue->ModifyStyleEx(0, WS_EX_CLIENTEDGE, SWP_FRAMECHANGED);
}

std::uint64_t CWndSupportVueAgencement::qwGetAgencement() const
{
    const bool bCourante = m_pclVue && m_pclVue->bVueCourante();
    return bCourante ? m_pclVue->pGetElementFenetre()->clGetAgencements().qwGetCourant() : m_qwAgencement;
}

// It is asked for after each change of the window: one that is there already only stays above the title's ground.
void CWndSupportVueAgencement::PlaceVue()
{
    if (!m_pclVue) return;
    RECT rc, rcAvant;
    GetClientRect(&rc);
    rc.top = m_pclDialogue->nGetHauteurBarre();
    rc.bottom = std::max(rc.top, rc.bottom);
    m_pclVue->GetWindowRect(&rcAvant);
    ScreenToClient(&rcAvant);
    const UINT uOptions = EqualRect(&rc, &rcAvant) ? SWP_NOMOVE | SWP_NOSIZE : SWP_FRAMECHANGED;
    ::SetWindowPos(m_pclVue->m_hWnd, HWND_TOP, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(),
                   SWP_NOACTIVATE | uOptions);
}

void CWndSupportVueAgencement::OnSize(UINT, int, int)
{
    Default();
    PlaceVue();
}

void CWndSupportVueAgencement::DemandeMiseAJourTitre()
{
    PostMessage(WM_ACTIONFENETRE, reinterpret_cast<WPARAM>(u"OnUpdateTitre"));
}

IImagePeinture* pGetImageAutreAgencement(const CVueFenetre& clVue)
{
    const CEFenetre* pclFenetre = clVue.pGetElementFenetre();
    if (!pclFenetre || !pclFenetre->clGetAgencements().bAAgencements()) return nullptr;
    const CAgencementEdManager& clManager = pclFenetre->clGetAgencements();
    const auto* pclSupport = pGetSupportVue(&clVue);
    const CAgencementEd* pcl = pclSupport ? clManager.pChercheAgencement(pclSupport->qwGetAgencement()) : nullptr;
    return pcl && pcl != clManager.pGetCourant() ? pcl->pGetVignette() : nullptr;
}

// The picture shows the frame, too.
RECT GetRectImageAgencement(const CVueFenetre& clVue, const IImagePeinture& clImage)
{
    const RECT rc = clVue.pGetElementFenetre()->GetRect();
    return {rc.left, rc.top, rc.left + clImage.nGetLargeur(), rc.top + clImage.nGetHauteur()};
}
