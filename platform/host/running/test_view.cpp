/*
 * Shows a running window inside a scrolling MFC view, and handles its animations, its size, and
 * the tips and cursors below the mouse. While an animation plays, the real window is hidden and
 * OnDraw paints a picture of it; OnTimer drives this and then shows the window or closes the
 * frame. Size changes go through Dimensionne, after which the scroll range and the frame are
 * adapted to the size the window really took. m_tailleAvant tells whether the window fills the
 * work area. Questions about the mouse go to the window in front, which may be one lying over this
 * one.
 */
#include "platform/host/running/test_view.h"

#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/splitter_sides.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/window_opening.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/cursor_place.h"
#include "platform/windows/drawn_menus.h"
#include "platform/windows/tracking_tooltips.h"

IMPLEMENT_DYNCREATE(CVueTest, CVueExecution)

BEGIN_MESSAGE_MAP(CVueTest, CVueExecution)
ON_WM_SIZE()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONUP()
ON_WM_CAPTURECHANGED()
ON_WM_MOUSEWHEEL()
ON_WM_SETCURSOR()
ON_WM_CONTEXTMENU()
ON_WM_KEYDOWN()
ON_WM_SYSCHAR()
ON_WM_TIMER()
ON_WM_MENUSELECT()
ON_MESSAGE(WM_MEASUREITEM, &CVueTest::OnMesureOption)
ON_MESSAGE(WM_DRAWITEM, &CVueTest::OnDessineOption)
END_MESSAGE_MAP()

void CVueTest::OnInitialUpdate()
{
    CVueExecution::OnInitialUpdate();
    // The inner windows come first and the animation after the sizing below: its picture is taken
    // once, and must show the window complete and in its final size.
    if (pGetFenetre()) m_clInternes.Montre(*pGetFenetre(), clGetDoc().clGetSource(), clGetDoc().nGetLangue());
    if (pGetEdition()) pGetEdition()->Commence();
    if (const IFenetreVivante* pcl = pGetEdition() ? pGetFenetre() : nullptr; pcl && !pcl->nGetPlateforme())
        if (CObjetVivant::pDepuis(pcl)->nReglage(PROP_ATTMODEOUVREDESKTOP) >= OUVERTURE_MAXIMISEE) Agrandit();
    if (pGetFenetre()) bAnime(true);
    DecompteValidation();
    EnableToolTips();
}

// ---- Its animations -------------------------------------------------------------------------------------------------

namespace {
struct stANIMATIONFENETRE
{
    int nType = ANIMATION_AUCUNE, nDuree = 0; // in hundredths of a second
};

// Phones have a few of their own, and go back the same way.
stANIMATIONFENETRE stGetAnimation(const CEFenetre& cl, bool bOuverture)
{
    // The property is an index into this table: 2 gives EFFET_VERSDROITE, while 0, 4 or a negative
    // number gives no animation. On a device bOuverture plays no part.
    constexpr int TELEPHONE[] = {ANIMATION_AUCUNE, ANIMATION_FONDU, EFFET_VERSDROITE, EFFET_VERSGAUCHE};
    constexpr int DUREE_TELEPHONE = 30;
    if (!cl.pGetFenetreVivante()->nGetPlateforme())
        return {cl.nLitProp(bOuverture ? PROP_ATTANIMFENTYPEOPEN : PROP_ATTANIMFENTYPECLOSE),
                cl.nLitProp(bOuverture ? PROP_ATTANIMFENDUREEOPEN : PROP_ATTANIMFENDUREECLOSE)};
    const int n = cl.nLitProp(PROP_ATTANIMFENMOBILE);
    return {n > 0 && n < std::ssize(TELEPHONE) ? TELEPHONE[n] : ANIMATION_AUCUNE, DUREE_TELEPHONE};
}
} // namespace

// A picture stands for the window meanwhile.
bool CVueTest::bAnime(bool bOuverture)
{
    constexpr UINT PAS = 40; // milliseconds
    const CEFenetre* pclElement = pGetSource() ? pGetSource()->pGetFenetre() : nullptr;
    const auto [nType, nDuree] = pclElement ? stGetAnimation(*pclElement, bOuverture) : stANIMATIONFENETRE{};
    CClientDC clEcran(this);
    // Without a type no picture is asked for. False then tells the caller to go on at once, as
    // nothing was hidden and no timer was started.
    CDC* pclImage = nType ? m_clAnimation.pCreeImage(clEcran, GetCadre().GetTaille()) : nullptr;
    if (!pclImage) return false;
    // The window prints itself, with its border and its children, before it is hidden. After that
    // the view can paint in its place.
    const HWND hFenetre = pGetFenetre()->hGetFenetre();
    ::SendMessageW(hFenetre, WM_PRINT, reinterpret_cast<WPARAM>(pclImage->m_hDC),
                   PRF_NONCLIENT | PRF_CLIENT | PRF_CHILDREN);
    m_clAnimation.Joue(nType, nDuree, bOuverture);
    ::ShowWindow(hFenetre, SW_HIDE);
    // The timer just asks for repaints. A phone's 30 hundredths of a second give about 7 of them,
    // 300 / 40.
    SetTimer(bOuverture ? TIMER_OUVERTURE : TIMER_FERMETURE, PAS);
    return true;
}

void CVueTest::OnTimer(UINT_PTR nId)
{
    if (nId == TIMER_VALIDATION) return DecompteValidation();
    if (nId == TIMER_SORTIE) return SuitSortie();
    if (nId != TIMER_OUVERTURE && nId != TIMER_FERMETURE) return void(Default());
    // While the animation plays, a tick only repaints. The first tick after its end stops the
    // timer and finishes the work.
    if (m_clAnimation.bEnCours()) return Invalidate();
    KillTimer(nId);
    if (nId == TIMER_OUVERTURE)
        ::ShowWindow(pGetFenetre()->hGetFenetre(), SW_SHOWNA);
    else
        GetParentFrame()->PostMessage(WM_CLOSE);
}

void CVueTest::OnDraw(CDC* pDC)
{
    if (!m_clAnimation.bEnCours()) return;
    const RECT rc = GetCadre();
    // GetCadre counts from the visible corner of the view, but the scrolling view has already
    // shifted the origin. Adding the scroll position cancels that: scrolled by 50, a window at -50
    // is drawn at -50 and not at -100.
    const POINT ptDefile = GetDeviceScrollPosition();
    const int nSauve = pDC->SaveDC();
    pDC->OffsetViewportOrg(rc.left + ptDefile.x, rc.top + ptDefile.y);
    m_clAnimation.Dessine(*pDC);
    pDC->RestoreDC(nSauve);
}

// Once the message is over: the view goes with its frame. Who asks again won't wait for the animation.
void CVueTest::Ferme()
{
    // If the closing animation starts, nothing is posted here: OnTimer closes the frame when it is
    // over.
    if (m_clAnimation.bEnCours() || !bAnime(false)) GetParentFrame()->PostMessage(WM_CLOSE);
}

// ---- Its size -------------------------------------------------------------------------------------------------------

RECT CVueTest::GetZoneCadre(int nZone, int nIndice) const
{
    RECT rcFenetre, rc;
    if (!pGetFenetre()->bGetRectZone(nZone, nIndice, rc)) return {};
    ::GetWindowRect(pGetFenetre()->hGetFenetre(), &rcFenetre);
    // The zone counts from the outer corner of the window, so the place of the window on the
    // screen is added.
    OffsetRect(&rc, rcFenetre.left, rcFenetre.top);
    return rc;
}

RECT CVueTest::GetCadre() const
{
    // The running window must exist; callers check that first. The rectangle is converted from the
    // screen to the view as two points.
    RECT rc;
    ::GetWindowRect(pGetFenetre()->hGetFenetre(), &rc);
    ::MapWindowPoints(nullptr, m_hWnd, reinterpret_cast<POINT*>(&rc), 2);
    return rc;
}

POINT CVueTest::GetBord(POINT pt) const
{
    constexpr LONG DEHORS = 5, DEDANS = 2; // how far the mouse may be from the edge
    constexpr LONG POIGNEE = 16;
    const IFenetreVivante* pclFenetre = pGetFenetre();
    const CObjetVivant* pcl = pclFenetre ? CObjetVivant::pDepuis(pclFenetre) : nullptr;
    // Windows on a device keep its size, and others need the property that lets them be sized. 0,0
    // means that no edge is there.
    if (!pcl || pclFenetre->nGetPlateforme() || !pcl->nReglage(PROP_ATTREDIMEN)) return {};
    const RECT rc = GetCadre();
    RECT rcAutour = rc;
    InflateRect(&rcAutour, DEHORS, DEHORS);
    if (!PtInRect(&rcAutour, pt)) return {};
    // With a grip, the last 16 pixels towards the lower right corner count as both edges at once.
    if (pcl->nReglage(PROP_ATTGRIP) && pt.x >= rc.right - POIGNEE && pt.y >= rc.bottom - POIGNEE) return {1, 1};
    // For a window from 100 to 300, 95 to 101 is the near edge (-1), 298 to 304 the far one (1),
    // and 102 to 297 neither (0). Farther out, the test above has already returned.
    const auto nCote = [](LONG n, LONG nDebut, LONG nFin) {
        return n < nDebut + DEDANS ? -1 : n >= nFin - DEDANS ? 1 : 0;
    };
    return {nCote(pt.x, rc.left, rc.right), nCote(pt.y, rc.top, rc.bottom)};
}

// The window takes the size as far as its limits let it.
void CVueTest::Dimensionne(SIZE taille)
{
    // Needs a window and an edition. The limits apply to the outer size, while the edition gets
    // the inner one: 300 with margins of 8 on both sides becomes 284, and at least 1 remains.
    // Since limits may change the request, callers read the size again afterwards.
    const CObjetVivant& cl = *CObjetVivant::pDepuis(pGetFenetre());
    const RECT rcMarges = pGetFenetre()->GetMargesCadre();
    pGetEdition()->FixeTailleFenetre(
        {std::max<LONG>(1, nDansLimites(cl, false, taille.cx) - rcMarges.left - rcMarges.right),
         std::max<LONG>(1, nDansLimites(cl, true, taille.cy) - rcMarges.top - rcMarges.bottom)});
}

// The edge follows the mouse, the opposite one stays. There is always enough left to take hold of.
void CVueTest::Etire(POINT pt)
{
    // Works from the rectangle at the start of the drag and not from the last step, so limits
    // reached on the way leave no error behind. At the left edge, a move from 100 to 80 gives -1 *
    // (80 - 100), 20 pixels more; a side with 0 keeps its size.
    const auto& [ptBord, ptDebut, rc] = *m_stEtire;
    Dimensionne({std::max<LONG>(::GetSystemMetrics(SM_CXMIN), rc.nLargeur() + ptBord.x * (pt.x - ptDebut.x)),
                 std::max<LONG>(::GetSystemMetrics(SM_CYMIN), rc.nHauteur() + ptBord.y * (pt.y - ptDebut.y))});
    // The size really taken decides the place. If 400 was asked for and 350 allowed, the left edge
    // goes to right - 350, and the right edge stays where it was.
    const SIZE taille = pGetFenetre()->GetTaille();
    ::SetWindowPos(pGetFenetre()->hGetFenetre(), nullptr, ptBord.x < 0 ? rc.right - taille.cx : rc.left,
                   ptBord.y < 0 ? rc.bottom - taille.cy : rc.top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// The window fills the whole work area, or goes back to its place.
void CVueTest::Agrandit()
{
    CFrameWnd& clCadre = *GetParentFrame();
    RECT rc;
    // A size other than zero means that the window is maximised, so this call restores it. It is
    // cleared before SuitTaille, which otherwise would leave the frame as it is and let OnSize
    // fill the view again.
    if (m_tailleAvant != SIZE{}) {
        Dimensionne(std::exchange(m_tailleAvant, {}));
        if (!clCadre.IsZoomed())
            clCadre.SetWindowPos(nullptr, m_ptAvant.x, m_ptAvant.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        return SuitTaille();
    }
    WINDOWPLACEMENT stPlace;
    clCadre.GetWindowPlacement(&stPlace);
    // The normal position is the restored one even while the frame is maximised, and counts from
    // the work area, as SetWindowPos expects.
    m_ptAvant = {stPlace.rcNormalPosition.left, stPlace.rcNormalPosition.top};
    // Has to be set before the frame moves: OnSize fills the view only when it finds a size here.
    m_tailleAvant = pGetFenetre()->GetTaille();
    clCadre.GetParent()->GetClientRect(&rc);
    if (!clCadre.IsZoomed()) clCadre.MoveWindow(&rc);
    GetClientRect(&rc);
    // Called directly, because a frame that is already maximised isn't moved and so brings no size
    // message.
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
    Invalidate();
}

// The frame around the window follows it, as far as there is room.
void CVueTest::SuitTaille()
{
    // Nothing to do when the scroll range already matches the window; this also ends the
    // repetition when the resizing below leads back here.
    if (pGetFenetre()->GetTaille() == GetTotalSize()) return;
    SetScrollSizes(MM_TEXT, pGetFenetre()->GetTaille());
    // A frame that fills the work area keeps its size. In the normal state it may grow as well as
    // shrink, which is what FALSE allows.
    if (m_tailleAvant == SIZE{} && !GetParentFrame()->IsZoomed()) {
        ResizeParentToFit(FALSE);
        GetParentFrame()->ActivateFrame();
    }
    RECT rc;
    GetClientRect(&rc);
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
    Invalidate();
}

// A maximised window goes on filling the view.
void CVueTest::OnSize(UINT nType, int cx, int cy)
{
    // Before the scroll range is set, so that the range follows the new size. A size in
    // m_tailleAvant implies a window, as Agrandit stores it from one.
    if (m_tailleAvant != SIZE{}) Dimensionne({cx, cy});
    if (pGetFenetre() && pGetFenetre()->GetTaille() != GetTotalSize())
        SetScrollSizes(MM_TEXT, pGetFenetre()->GetTaille());
    CVueExecution::OnSize(nType, cx, cy);
}

// ---- What lies below the mouse --------------------------------------------------------------------------------------

CVueTest::stDEVANT CVueTest::stGetDevant() const
{
    if (m_pclDessus) return {&m_pclDessus->clGetFenetre(), m_pclDessus->pGetSource()};
    return {pGetFenetre(), pGetSource()};
}

// There must be a window in front: its handle is used unchecked. The result counts from its client
// area, not from the view.
POINT CVueTest::ptDansFenetre(POINT pt) const
{
    ::MapWindowPoints(m_hWnd, stGetDevant().pclFenetre->hGetFenetre(), &pt, 1);
    return pt;
}

const CObjetVivant* CVueTest::pGetSousSouris(POINT pt, int nTexte) const
{
    const IFenetreVivante* pclFenetre = stGetDevant().pclFenetre;
    const CObjetFenetre* pclSource = nullptr;
    const stTOUCHE st = pclFenetre ? stGetToucheDedans(*pclFenetre, ptDansFenetre(pt), pclSource) : stTOUCHE{};
    const CObjetVivant* pcl = CObjetVivant::pDepuis(st.pcl);
    if (!pcl || nTexte < 0) return pcl;
    const POINT ptChamp = pcl->GetPosition();
    // Zones count from the control's own corner: a touch at 130,55 on a control at 100,40 is
    // looked up at 30,15.
    const stZONEVIVANTE stZone = pcl->stZoneSousPoint({st.pt.x - ptChamp.x, st.pt.y - ptChamp.y});
    // Headers of panes and column titles come first; elsewhere an item is looked for, if the
    // control has a binding for its tips.
    const CObjetVivant* pclTitre =
        stZone.nZone == ZONE_VOLET          ? CObjetVivant::pDepuis(pcl->pGet(eListeVivante::VOLETS, stZone.nIndice))
        : stZone.nZone == ZONE_TITRECOLONNE ? CObjetVivant::pDepuis(pcl->pGet(eListeVivante::COLONNES, stZone.nIndice))
        : !pcl->sReglage(REGLAGE_LIAISONBULLE).bEstVide()
            ? CObjetVivant::pDepuis(pGetItemSousPoint(*pcl, {st.pt.x - ptChamp.x, st.pt.y - ptChamp.y}))
            : nullptr;
    // A header or item without a text of its own leaves the control to answer.
    return pclTitre && !pclTitre->sProp(nTexte).bEstVide() ? pclTitre : pcl;
}

INT_PTR CVueTest::OnToolHitTest(POINT pt, TOOLINFOW* pTI) const
{
    const CObjetVivant* pcl = pGetSousSouris(pt, PROP_BULLE);
    CXYString sBulle = pcl ? sGetTexteVu(*pcl, PROP_BULLE) : CXYString();
    // Rich text is converted to HTML, with a prefix in front that marks the tip as formatted.
    if (bEstRTF(sBulle)) sBulle = (std::u16string(BULLE_MISEENFORME) + sHTMLDepuisRTF(sBulle).toStdU16String()).c_str();
    if (pcl) sBulle = sAvecBornes(*pcl, sBulle, PROP_ATTAFFBORNEBULLE);
    // -1 tells MFC that there is no tip here.
    if (sBulle.bEstVide()) return -1;
    if (pTI) {
        m_sBulle = sBulle;
        GetClientRect(&pTI->rect);
        pTI->uId = 1;
        pTI->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
    }
    // The control's address serves as the number of the hit. Moving to another control changes it,
    // and MFC replaces the tip although the rectangle is the whole view.
    return reinterpret_cast<INT_PTR>(pcl);
}

BOOL CVueTest::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    const POINT ptBord = GetBord(pt);
    const CObjetVivant* pcl = pGetSousSouris(pt);
    // Beside the controls, the window itself may set the cursor, but only inside its client area
    // and not on its border.
    if (const IFenetreVivante* pclVue = stGetDevant().pclFenetre; !pcl && pclVue) { // the window's ground
        const SIZE taille = pclVue->GetRectClient().GetTaille();
        const RECT rcFond{0, 0, taille.cx, taille.cy};
        if (PtInRect(&rcFond, ptDansFenetre(pt))) pcl = CObjetVivant::pDepuis(pclVue);
    }
    // A positive number is a system cursor, a negative one means that the property holds a file
    // name, and 0 means no cursor of its own.
    const int nPropre = pcl ? pcl->nProp(PROP_CURSEURSOURIS) : 0;
    // An edge goes before the cursor of a control. If the file can't be loaded, the number is
    // still negative and the base class chooses below.
    if (const CXYString sFichier = pcl && nPropre < 0 ? pcl->sProp(PROP_CURSEURSOURIS) : CXYString();
        ptBord == POINT{} && !sFichier.bEstVide())
        if (const HCURSOR h = LoadCursorFromFileW(sCheminImageObjet(*pcl, sFichier))) {
            ::SetCursor(h);
            return TRUE;
        }
    if (ptBord == POINT{} && nPropre <= 0) return CVueExecution::OnSetCursor(pclFenetre, nZone, nMessage);
    // Edges with equal signs, 1,1 or -1,-1, lie on the diagonal from upper left to lower right;
    // -1,1 lies on the other one. A zero on one axis leaves the straight arrow of the other.
    const UINT nCurseur = ptBord == POINT{}      ? static_cast<UINT>(nPropre)
                          : !ptBord.x            ? IDC_SIZENS
                          : !ptBord.y            ? IDC_SIZEWE
                          : ptBord.x == ptBord.y ? IDC_SIZENWSE
                                                 : IDC_SIZENESW;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(nCurseur)));
    return TRUE;
}
