#include "view/frame/layout_thumbnails_pane.h"

#include "base/drawing/double_buffered_painting.h"
#include "dialogs/runtime/menus.h"
#include "view/frame/layout_title_bar.h"
#include "objects/layouts/layout_manager.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_deletion.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/image_component.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"
#include "view/document/window_document.h"

#include <algorithm>

IMPLEMENT_DYNAMIC(CWndSupportVignetteAgencementEd, CWnd)

BEGIN_MESSAGE_MAP(CWndSupportVignetteAgencementEd, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_SIZE()
ON_WM_VSCROLL()
ON_WM_MOUSEWHEEL()
ON_WM_LBUTTONDOWN()
ON_WM_CONTEXTMENU()
ON_WM_TIMER()
END_MESSAGE_MAP()

namespace {
constexpr UINT_PTR TIMER_VIGNETTES = 321;
constexpr UINT DELAI = 250;
constexpr int HAUTEUR_TITRE = 22, MARGE = 6, PAS = 40, HAUTEUR_MIN = 2 * HAUTEUR_TITRE, HAUTEUR_MAX = 1000;
constexpr COLORREF CL_FOND = RGB(236, 238, 242), CL_TEXTE = RGB(40, 40, 40), CL_TEXTEMARQUE = RGB(255, 255, 255);
constexpr COLORREF CL_BORD = RGB(150, 155, 165);
constexpr UINT TEXTE_AGENCEMENTS = 23953, MENU_CONTEXTUEL = 2599;
constexpr int SOUSMENU_VIGNETTE = 21;
constexpr UINT ID_CREE = 35501, ID_DECRIT = 35502, ID_ACTIVE = 35504, ID_ACTIVE_COTE = 35505, ID_SUPPRIME = 35511,
               ID_AUTO = 35736, ID_RAFRAICHIT = 35737, ID_RAFRAICHIT_TOUT = 35738, ID_PROPORTIONNELLES = 35830;

SIZE GetTailleVignette(const CAgencementEd& cl)
{
    return cl.pGetVignette() ? SIZE{cl.pGetVignette()->nGetLargeur(), cl.pGetVignette()->nGetHauteur()} : SIZE{};
}
} // namespace

CWndSupportVignetteAgencementEd* CWndSupportVignetteAgencementEd::pCree(CDocFenetre& clDoc, CWnd& clParent, UINT nId)
{
    auto* pcl = new CWndSupportVignetteAgencementEd(clDoc);
    const LPCWSTR pszClasse = AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
    return pcl->Create(pszClasse, nullptr, WS_CHILD | WS_VISIBLE, {}, &clParent, nId) ? pcl : nullptr;
}

CAgencementEdManager* CWndSupportVignetteAgencementEd::pGetManager() const
{
    return m_clDoc.pGetElementRacine() ? &m_clDoc.pGetElementRacine()->clGetAgencements() : nullptr;
}

CFrameFenetre& CWndSupportVignetteAgencementEd::clGetCadre() const
{
    return *static_cast<CFrameFenetre*>(GetParentFrame());
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

bool CWndSupportVignetteAgencementEd::bRafraichissementAuto() const
{
    constexpr int LIMITE = 3000; // elements times layouts
    const int nOption = nGetAgencement_LimiteMAJVignette();
    const int nCharge = pGetManager()->nGetNb() * m_clDoc.pGetObjetFenetre()->nGetNbElements();
    return m_bAutoChoisi.value_or(nOption < 0 || nCharge <= (nOption ? nOption : LIMITE));
}

void CWndSupportVignetteAgencementEd::MetAJourVignettes(std::uint64_t qwSeul, bool bForce)
{
    CAgencementEdManager* pclManager = pGetManager();
    if (!pclManager) return;
    const bool bToutes = bForce || bRafraichissementAuto();
    for (const auto& cl : pclManager->tabGetAgencements()) {
        const std::uint64_t qw = cl->qwGetIdentifiant();
        if (qwSeul && qw != qwSeul) continue;
        CVueFenetre* pclVue = clGetCadre().pChercheVue(qw);
        m_tabPerimees.insert(qw);
        if (!bToutes && !pclVue) continue;
        cl->pCreeVignette(pclManager->clGetFenetre());
        m_tabPerimees.erase(qw);
        if (pclVue && !pclVue->bVueCourante()) pclVue->Invalidate(); // it shows the same picture
    }
    Invalidate();
}

void CWndSupportVignetteAgencementEd::DemandeMiseAJourTout()
{
    KillTimer(TIMER_VIGNETTES);
    Defile(m_nDefile);
    MetAJourVignettes(0, false);
}

void CWndSupportVignetteAgencementEd::DemandeMiseAJourVignettes() { SetTimer(TIMER_VIGNETTES, DELAI); }

void CWndSupportVignetteAgencementEd::OnTimer(UINT_PTR nId)
{
    if (nId == TIMER_VIGNETTES && GetKeyState(VK_LBUTTON) >= 0) DemandeMiseAJourTout();
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

RECT CWndSupportVignetteAgencementEd::rcGetLigne(int nIndice) const
{
    RECT rc;
    GetClientRect(&rc);
    rc.bottom = HAUTEUR_TITRE - m_nDefile;
    for (int i = 0; pGetManager() && i <= nIndice && i < pGetManager()->nGetNb(); ++i) {
        rc.top = rc.bottom;
        rc.bottom += std::clamp(pGetManager()->pGetAgencement(i)->nGetHauteurVignette(), HAUTEUR_MIN, HAUTEUR_MAX);
    }
    return rc;
}

std::uint64_t CWndSupportVignetteAgencementEd::qwSousPoint(POINT pt) const
{
    for (int i = 0; pGetManager() && i < pGetManager()->nGetNb(); ++i)
        if (const RECT rc = rcGetLigne(i); PtInRect(&rc, pt))
            return pGetManager()->pGetAgencement(i)->qwGetIdentifiant();
    return 0;
}

void CWndSupportVignetteAgencementEd::OnPaint()
{
    CPaintDC clEcran(this);
    CDCDoubleBufferWnd clDC(&clEcran, this);
    RECT rc;
    GetClientRect(&rc);
    clDC.FillSolidRect(&rc, CL_FOND);
    CXYString sTitre;
    ChargeChaineDansXYString(TEXTE_AGENCEMENTS, sTitre);
    EcritTitreAgencement(clDC, sTitre, {MARGE, -m_nDefile, rc.right, HAUTEUR_TITRE - m_nDefile}, CL_TEXTE);
    if (const CAgencementEdManager* pclManager = pGetManager()) {
        SIZE tailleMax{};
        for (const auto& cl : pclManager->tabGetAgencements()) {
            const SIZE taille = GetTailleVignette(*cl);
            tailleMax = {std::max(tailleMax.cx, taille.cx), std::max(tailleMax.cy, taille.cy)};
        }
        for (const auto& cl : pclManager->tabGetAgencements())
            DessineLigne(clDC, *cl, rcGetLigne(cl->nGetIndice()),
                         m_bProportionnelles ? tailleMax : GetTailleVignette(*cl));
    }
    clDC.Recopie();
}

void CWndSupportVignetteAgencementEd::DessineLigne(CDC& clDC, const CAgencementEd& clAgencement, RECT rc,
                                                   SIZE tailleMax) const
{
    const CVueFenetre* pclVue = clGetCadre().pChercheVue(clAgencement.qwGetIdentifiant());
    RECT rcTitre{rc.left, rc.top, rc.right, rc.top + HAUTEUR_TITRE};
    if (pclVue) clDC.FillSolidRect(&rcTitre, clGetCouleurAgencement(pclVue == clGetCadre().GetActiveView()));
    InflateRect(&rcTitre, -MARGE, 0);
    EcritTitreAgencement(clDC, sGetTitreAgencement(clAgencement), rcTitre, pclVue ? CL_TEXTEMARQUE : CL_TEXTE);

    rc.top = rcTitre.bottom;
    InflateRect(&rc, -MARGE, -MARGE);
    if (IImagePeinture* pclImage = clAgencement.pGetVignette(); pclImage && !IsRectEmpty(&rc)) {
        const double dEchelle = std::min({1.0, static_cast<double>(rc.right - rc.left) / tailleMax.cx,
                                          static_cast<double>(rc.bottom - rc.top) / tailleMax.cy});
        const SIZE taille{static_cast<LONG>(pclImage->nGetLargeur() * dEchelle),
                          static_cast<LONG>(pclImage->nGetHauteur() * dEchelle)};
        const LONG x = (rc.left + rc.right - taille.cx) / 2;
        const RECT rcImage{x, rc.top, x + taille.cx, rc.top + taille.cy};
        if (const auto clReduite = CTReference<IImagePeinture>::Adopte(pclImage->pCopieTaille(taille))) {
            clReduite->FixeRectangle(rcImage);
            clReduite->Dessine(clDC);
        }
        clDC.Draw3dRect(&rcImage, CL_BORD, CL_BORD);
    }
    if (m_tabPerimees.contains(clAgencement.qwGetIdentifiant()))
        EcritTitreAgencement(clDC, CXYString(u"↻"), {rc.left, rc.top, rc.right, rc.top + HAUTEUR_TITRE}, CL_TEXTE,
                             DT_RIGHT);
}

// ---- Scrolling ------------------------------------------------------------------------------------------------------

void CWndSupportVignetteAgencementEd::Defile(int nVers)
{
    RECT rc;
    GetClientRect(&rc);
    const int nTotal = rcGetLigne(INT_MAX).bottom + m_nDefile;
    m_nDefile = std::clamp(nVers, 0, std::max<int>(nTotal - rc.bottom, 0));
    SCROLLINFO st{};
    st.cbSize = sizeof st;
    st.fMask = SIF_RANGE | SIF_PAGE | SIF_POS;
    st.nMax = nTotal - 1;
    st.nPage = static_cast<UINT>(rc.bottom);
    st.nPos = m_nDefile;
    SetScrollInfo(SB_VERT, &st);
    Invalidate();
}

void CWndSupportVignetteAgencementEd::OnSize(UINT, int, int) { Defile(m_nDefile); }

void CWndSupportVignetteAgencementEd::OnVScroll(UINT nCode, UINT nPosition, CWnd*)
{
    if (nCode == SB_THUMBTRACK || nCode == SB_THUMBPOSITION) return Defile(static_cast<int>(nPosition));
    if (nCode == SB_LINEUP || nCode == SB_LINEDOWN) return Defile(m_nDefile + (nCode == SB_LINEUP ? -PAS : PAS));
    if (nCode == SB_PAGEUP || nCode == SB_PAGEDOWN) Defile(m_nDefile + (nCode == SB_PAGEUP ? -1 : 1) * TAILLE_VIGNETTE);
}

BOOL CWndSupportVignetteAgencementEd::OnMouseWheel(UINT, short zDelta, POINT)
{
    Defile(m_nDefile - MulDiv(zDelta, PAS, WHEEL_DELTA));
    return TRUE;
}

// ---- Commands -------------------------------------------------------------------------------------------------------

void CWndSupportVignetteAgencementEd::OnLButtonDown(UINT, POINT pt) { clGetCadre().AfficheVue(qwSousPoint(pt)); }

void CWndSupportVignetteAgencementEd::OnContextMenu(CWnd*, POINT ptEcran)
{
    POINT pt = ptEcran;
    ScreenToClient(&pt);
    CSubMenuEx clMenu;
    if (!pGetManager() || !clMenu.LoadMenu(MENU_CONTEXTUEL) || !clMenu.bSelectionneSousMenu(SOUSMENU_VIGNETTE)) return;
    const std::uint64_t qwCourant = pGetManager()->qwGetCourant(), qw = qwSousPoint(pt) ? qwSousPoint(pt) : qwCourant;
    for (const UINT nId : {ID_ACTIVE, ID_ACTIVE_COTE})
        clMenu.EnableMenuItem(nId, qw == qwCourant ? MF_GRAYED : MF_ENABLED);
    for (const UINT nId : {ID_CREE, ID_SUPPRIME})
        clMenu.EnableMenuItem(nId, m_clDoc.bEstModifiable() ? MF_ENABLED : MF_GRAYED);
    clMenu.CheckMenuItem(ID_PROPORTIONNELLES, m_bProportionnelles ? MF_CHECKED : MF_UNCHECKED);
    clMenu.CheckMenuItem(ID_AUTO, bRafraichissementAuto() ? MF_CHECKED : MF_UNCHECKED);
    ExecuteCommande(nAfficheMenuContextuel(clMenu.m_hMenu, TPM_RIGHTBUTTON | TPM_RETURNCMD, ptEcran.x, ptEcran.y, this),
                    qw);
}

void CWndSupportVignetteAgencementEd::ExecuteCommande(UINT nCommande, std::uint64_t qwAgencement)
{
    CFrameFenetre& clCadre = clGetCadre();
    switch (nCommande) {
    case ID_CREE:
    case ID_DECRIT:
        clCadre.AfficheVue(qwAgencement);
        clCadre.PostMessage(WM_COMMAND, nCommande);
        return;
    case ID_ACTIVE:
        return clCadre.AfficheVue(qwAgencement);
    case ID_ACTIVE_COTE:
        return clCadre.AfficheVueCote(qwAgencement);
    case ID_SUPPRIME: // may be the end of this window
        m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>(qwAgencement), nullptr);
        return;
    case ID_PROPORTIONNELLES:
        m_bProportionnelles = !m_bProportionnelles;
        return Invalidate();
    case ID_AUTO:
        m_bAutoChoisi = !bRafraichissementAuto();
        return MetAJourVignettes(0, false);
    case ID_RAFRAICHIT:
    case ID_RAFRAICHIT_TOUT:
        return MetAJourVignettes(nCommande == ID_RAFRAICHIT ? qwAgencement : 0, true);
    default:
        return;
    }
}
