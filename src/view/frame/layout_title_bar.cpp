#include "view/frame/layout_title_bar.h"

#include "base/drawing/saved_dc.h"
#include "objects/layouts/layout_manager.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

IMPLEMENT_DYNAMIC(CWndSupportVueAgencement, CWnd)

BEGIN_MESSAGE_MAP(CWndSupportVueAgencement, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_SIZE()
ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

namespace {
constexpr int HAUTEUR_BARRE = 22, LARGEUR_AUTO = 150, ECART = 6;
constexpr COLORREF CL_TEXTE = RGB(255, 255, 255);
} // namespace

CXYString sGetTitreAgencement(const CAgencementEd& clAgencement)
{
    CXYString sLibelle;
    clAgencement.GetLibelle(sLibelle);
    return sChaineFormatee(u"[%d] %s", clAgencement.nGetIndice() + 1, sLibelle);
}

COLORREF clGetCouleurAgencement(bool bActif) { return bActif ? RGB(50, 120, 215) : RGB(120, 130, 145); }

void EcritTitreAgencement(CDC& clDC, const CXYString& sTexte, RECT rc, COLORREF cl, UINT nAlignement)
{
    const CEtatDC clEtat(&clDC);
    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetTextColor(cl);
    clDC.SetBkMode(TRANSPARENT);
    clDC.DrawText(sTexte, -1, &rc, nAlignement | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS);
}

CWndSupportVueAgencement* CWndSupportVueAgencement::pCree(CWnd& clParent, UINT nId)
{
    auto* pcl = new CWndSupportVueAgencement;
    const LPCWSTR pszClasse = AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
    return pcl->Create(pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, {}, &clParent, nId) ? pcl : nullptr;
}

// ---- The view -------------------------------------------------------------------------------------------------------

void CWndSupportVueAgencement::AttacheVue(CVueFenetre& clVue, std::uint64_t qwAgencement)
{
    m_pclVue = &clVue;
    m_qwAgencement = qwAgencement;
    clVue.SetParent(this);
    clVue.ModifyStyleEx(WS_EX_CLIENTEDGE, 0);
    PlaceVue();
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

void CWndSupportVueAgencement::PlaceVue()
{
    RECT rc;
    GetClientRect(&rc);
    if (m_pclVue)
        m_pclVue->SetWindowPos(nullptr, 0, HAUTEUR_BARRE, rc.right, std::max<LONG>(rc.bottom - HAUTEUR_BARRE, 0),
                               SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

void CWndSupportVueAgencement::OnSize(UINT, int, int)
{
    PlaceVue();
    DemandeMiseAJourTitre();
}

// ---- The bar --------------------------------------------------------------------------------------------------------

RECT CWndSupportVueAgencement::rcGetBarre() const
{
    RECT rc;
    GetClientRect(&rc);
    return {0, 0, rc.right, HAUTEUR_BARRE};
}

RECT CWndSupportVueAgencement::rcGetBoutonFerme() const
{
    const CFrameFenetre* pclCadre = m_pclVue ? m_pclVue->pGetFrameFenetre() : nullptr;
    RECT rc = rcGetBarre();
    rc.left = rc.right - (pclCadre && pclCadre->tabGetSupports().size() > 1 ? HAUTEUR_BARRE : 0);
    return rc;
}

RECT CWndSupportVueAgencement::rcGetBoutonAuto() const
{
    const LONG nDroite = rcGetBoutonFerme().left - ECART;
    return {nDroite - LARGEUR_AUTO, 2, nDroite, HAUTEUR_BARRE - 2};
}

void CWndSupportVueAgencement::DemandeMiseAJourTitre()
{
    const RECT rc = rcGetBarre();
    InvalidateRect(&rc);
}

void CWndSupportVueAgencement::OnPaint()
{
    CPaintDC clDC(this);
    const CEFenetre* pclFenetre = m_pclVue ? m_pclVue->pGetElementFenetre() : nullptr;
    const COLORREF clFond = clGetCouleurAgencement(pclFenetre && GetParentFrame()->GetActiveView() == m_pclVue);
    const RECT rcBarre = rcGetBarre(), rcAuto = rcGetBoutonAuto();
    clDC.FillSolidRect(&rcBarre, clFond);
    if (!pclFenetre) return;
    const CAgencementEdManager& clManager = pclFenetre->clGetAgencements();
    if (const CAgencementEd* pcl = clManager.pChercheAgencement(qwGetAgencement()))
        EcritTitreAgencement(clDC, sGetTitreAgencement(*pcl), {ECART, 0, rcAuto.left - ECART, HAUTEUR_BARRE}, CL_TEXTE);

    const bool bAuto = clManager.bModeAuto();
    if (bAuto) clDC.FillSolidRect(&rcAuto, CL_TEXTE);
    clDC.Draw3dRect(&rcAuto, CL_TEXTE, CL_TEXTE);
    EcritTitreAgencement(clDC, CXYString(bAuto ? u"Positions propres" : u"Positions communes"), rcAuto, bAuto ? clFond : CL_TEXTE, DT_CENTER);
    if (const RECT rcFerme = rcGetBoutonFerme(); !IsRectEmpty(&rcFerme))
        EcritTitreAgencement(clDC, CXYString(u"×"), rcFerme, CL_TEXTE, DT_CENTER);
}

void CWndSupportVueAgencement::OnLButtonDown(UINT, POINT pt)
{
    CFrameFenetre* pclCadre = m_pclVue ? m_pclVue->pGetFrameFenetre() : nullptr;
    CAgencementEdManager* pclManager = pclCadre ? pclCadre->pGetAgencements() : nullptr;
    if (!pclManager) return;
    const RECT rcFerme = rcGetBoutonFerme(), rcAuto = rcGetBoutonAuto();
    if (PtInRect(&rcFerme, pt)) return pclCadre->FermeVueCote(this); // the end of this window
    if (PtInRect(&rcAuto, pt)) pclManager->FixeModeAuto(!pclManager->bModeAuto());
    pclCadre->AfficheVue(qwGetAgencement());
    m_pclVue->SetFocus();
}
