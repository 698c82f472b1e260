/*
 * Keeps the surroundings of an edited window's views in step: menu bar, rulers, layout and an
 * optional banner. FixeBandeau stores the banner's state, which RecalcLayout reads to reserve the
 * strip, OnEraseBkgnd to paint it and PlaceBoutonBandeau to put a button at its right end. Changes
 * of the rulers or the banner go through ChangePlace, so that a view that showed its whole window
 * still does afterwards. FixeBandeau has to run before CreeBoutonBandeau, which makes a button
 * only while a banner is set.
 */
#include "view/frame/editor_frame.h"

#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "editing/layers/suspended_redraw.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <string>

IMPLEMENT_DYNCREATE(CFrameFenetre, CMDIRulerChildFrame)

namespace {
constexpr UINT TEXTE_MODELE = 14192;
constexpr int BORD_BANDEAU = 2, HAUTEUR_BANDEAU = 20;
} // namespace

BEGIN_MESSAGE_MAP(CFrameFenetre, CMDIRulerChildFrame)
ON_WM_MDIACTIVATE()
ON_WM_MOVE()
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_COMMAND(ID_REGLES, &CFrameFenetre::OnBasculeRegles)
ON_MESSAGE(CFrameFenetre::WM_CHANGEDPI, &CFrameFenetre::OnChangeDPI)
ON_MESSAGE(WM_REPRENDREDESSIN, &CFrameFenetre::OnReprendRedessin)
ON_MESSAGE(CFrameFenetre::WM_DONNEESLIVE, &CFrameFenetre::OnDonneesLive)
END_MESSAGE_MAP()

CVueMenu* CFrameFenetre::pGetVueMenuActive() const { return DYNAMIC_DOWNCAST(CVueMenu, GetActiveView()); }

CDocFenetre* CFrameFenetre::pGetDocFenetre() { return DYNAMIC_DOWNCAST(CDocFenetre, GetActiveDocument()); }

// Scales by the display value that the host gives for this window. Without a host the value comes
// back as it is.
int CFrameFenetre::nEchelle(int nValeur) const
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nMetAEchelle(pclAffichage->nGetValeurAffichage(m_hWnd), nValeur) : nValeur;
}

// ---- The active view follows the frame ------------------------------------------------------------------------------

void CFrameFenetre::OnMDIActivate(BOOL bActive, CWnd* pclActivee, CWnd* pclDesactivee)
{
    // When the frame loses activation, its view is told which view takes over, before the base
    // handler runs. That other view is null when the window activated isn't an MDI child.
    if (CView* pclVue = bActive ? nullptr : GetActiveView()) {
        const auto* pclCadre = DYNAMIC_DOWNCAST(CMDIChildWnd, pclActivee);
        pclVue->OnActivateView(FALSE, pclCadre ? pclCadre->GetActiveView() : nullptr, pclVue);
    }
    CMDIRulerChildFrame::OnMDIActivate(bActive, pclActivee, pclDesactivee);
}

void CFrameFenetre::OnMove(int, int)
{
    Default();
    if (CVueMenu* pclVue = pGetVueMenuActive()) pclVue->ReplaceBarreMenu();
}

void CFrameFenetre::OnSize(UINT nType, int cx, int cy)
{
    CMDIRulerChildFrame::OnSize(nType, cx, cy);
    PlaceBoutonBandeau();
    CVueMenu* pclVue = pGetVueMenuActive();
    if (!pclVue || nType == SIZE_MINIMIZED) return;
    pclVue->RecalculeDisposition(nType);
    pclVue->ReplaceBarreMenu();
    RecalculeRegles();
}

// What is around the view takes another room. A window that was seen as a whole stays so.
template <class F>
void CFrameFenetre::ChangePlace(const F& f)
{
    // The question has to be asked before f runs, for f changes the room on which the answer
    // depends.
    auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, GetActiveView());
    const bool bEntiere = pclVue && pclVue->bMontreEntiere();
    f();
    if (bEntiere) pclVue->ResteEntiere();
}

void CFrameFenetre::OnBasculeRegles()
{
    ChangePlace([this] { CMDIRulerChildFrame::OnBasculeRegles(); });
    // Rulers change the view's place without a move or a new size of the frame, so neither OnMove
    // nor OnSize does this.
    if (CVueMenu* pclVue = pGetVueMenuActive()) pclVue->ReplaceBarreMenu();
}

void CFrameFenetre::SuspendRedessinLive()
{
    CDocFenetre* pclDoc = pGetDocFenetre();
    CEFenetre* pclFenetre = pclDoc ? pclDoc->pGetElementRacine() : nullptr;
    // The global function of the same name does the work and gets this frame; OnReprendRedessin is
    // the handler that turns the display on again.
    if (!pclFenetre) return;
    ::SuspendRedessinLive(*pclFenetre, *this);
}

LRESULT CFrameFenetre::OnChangeDPI(WPARAM wParam, LPARAM)
{
    ChangeDPI(wParam);
    return Default();
}

LRESULT CFrameFenetre::OnReprendRedessin(WPARAM, LPARAM)
{
    CDocFenetre* pclDoc = pGetDocFenetre();
    if (CEFenetre* pclFenetre = pclDoc ? pclDoc->pGetElementRacine() : nullptr)
        pclFenetre->bEcritProp(PROP_AFFICHAGEACTIF, CAny(1));
    return 0;
}

LRESULT CFrameFenetre::OnDonneesLive(WPARAM wParam, LPARAM)
{
    if (CDocFenetre* pclDoc = pGetDocFenetre()) pclDoc->ActiveDonneesLive(wParam != 0);
    return 0;
}

// ---- Title and pictures ---------------------------------------------------------------------------------------------

CEBase* CFrameFenetre::pGetMenuAffiche(const CVueMenu& clVue)
{
    const CObjetFenetre* pclObjet = clVue.pGetObjetFenetre();
    const CEFenetre* pclFenetre = pclObjet ? pclObjet->pGetFenetre() : nullptr;
    if (!pclFenetre) return nullptr;
    const std::vector<CEBase*> tabMenus = pclFenetre->tabGetMenusEtBarre();
    // The table has the main menu first, if there is one, then the contextual menus. So contextual
    // menu 2 is at 3 with a main menu and at 2 without; a negative number asks for the main menu,
    // at 0.
    const int nIndice = clVue.nGetMenu() >= 0 ? clVue.nGetMenu() + (pclFenetre->pGetElementMenu() != nullptr) : 0;
    // Tested against the count of contextual menus alone, so a number that is too high gives null
    // and not a read past the table.
    const bool bExiste = clVue.nGetMenu() >= 0 ? clVue.nGetMenu() < pclFenetre->nGetNbMenusContextuels()
                                               : pclFenetre->pGetElementMenu() != nullptr;
    return bExiste ? tabMenus[static_cast<std::size_t>(nIndice)] : nullptr;
}

void CFrameFenetre::FormateTitre(CDocumentObjetKX& clDoc, CXYString& sTitre)
{
    const CVueMenu* pclVue = pGetVueMenuActive();
    if (pclVue && pclVue->nGetMenu() >= 0)
        if (const CEBase* pclMenu = pGetMenuAffiche(*pclVue)) sTitre += pclMenu->sGetNom(), sTitre += u" ";
    const auto* pclDocFenetre = DYNAMIC_DOWNCAST(CDocFenetre, &clDoc);
    const CObjetFenetre* pclObjet = pclDocFenetre ? pclDocFenetre->pGetObjetFenetre() : nullptr;
    CXYString sModele;
    if (pclObjet && pclObjet->bEstModele() && ChargeChaineDansXYString(TEXTE_MODELE, sModele))
        sTitre += sModele, sTitre += u" ";
    CMDIRulerChildFrame::FormateTitre(clDoc, sTitre);
}

bool CFrameFenetre::bGetTailleApercu(SIZE& taille, int nGenre)
{
    CVueMenu* pclVue = pGetVueMenuActive();
    return nGenre == 0 && pclVue && pclVue->bGetTailleFenetre(taille);
}

bool CFrameFenetre::bDessineApercu(HDC hdc, int nGenre)
{
    CVueMenu* pclVue = pGetVueMenuActive();
    return nGenre == 0 && pclVue && pclVue->bDessineDansDC(hdc);
}

// ---- Banner ---------------------------------------------------------------------------------------------------------

void CFrameFenetre::FixeBandeau(UINT nIdTexte, COLORREF clFond, COLORREF clTexte)
{
    // The flag and the text have to be in place before the layout below, as RecalcLayout picks its
    // path by m_bBandeau.
    m_bBandeau = nIdTexte != 0;
    m_clFondBandeau = clFond;
    m_clTexteBandeau = clTexte == TEXTE_INFO ? GetSysColor(COLOR_INFOTEXT) : clTexte;
    m_sBandeau = CXYString();
    if (m_bBandeau) ChargeChaineDansXYString(nIdTexte, m_sBandeau);
    ChangePlace([this] { RecalcLayout(); });
    Invalidate();
}

void CFrameFenetre::CreeBoutonBandeau(UINT nCommande, UINT nIdBulle)
{
    m_pclBoutonBandeau.reset();
    if (m_bBandeau) m_pclBoutonBandeau = pCreeServiceApplicationHote<IBoutonCommande>(FABRIQUE_BOUTONCOMMANDE);
    if (m_pclBoutonBandeau && !m_pclBoutonBandeau->bCree(m_hWnd, nCommande, sTexteRessource(nIdBulle)))
        m_pclBoutonBandeau.reset();
    PlaceBoutonBandeau();
}

void CFrameFenetre::PlaceBoutonBandeau()
{
    if (!m_pclBoutonBandeau) return;
    RECT rc;
    GetClientRect(&rc);
    const int nCote = nEchelle(HAUTEUR_BANDEAU);
    // At 96 dots per inch and a client width of 800 the button takes 778 to 798, a square as high
    // as the banner.
    rc.right -= nEchelle(BORD_BANDEAU);
    m_pclBoutonBandeau->Place({rc.right - nCote, 0, rc.right, nCote});
}

void CFrameFenetre::RecalcLayout(BOOL bNotify)
{
    if (!m_bBandeau) return CMDIRulerChildFrame::RecalcLayout(bNotify);
    // This path bypasses the base method, so it keeps the guard itself: RepositionBars moves
    // children, and that can lead back here.
    if (m_bInRecalcLayout) return;
    m_bInRecalcLayout = TRUE;
    RECT rc;
    GetClientRect(&rc);
    const int nBord = nEchelle(BORD_BANDEAU);
    // A client area of 800 by 600 at 96 dots per inch leaves 2, 20, 798, 598.
    rc = {rc.left + nBord, rc.top + nEchelle(HAUTEUR_BANDEAU), rc.right - nBord, rc.bottom - nBord};
    RepositionBars(0, 0xFFFF, AFX_IDW_PANE_FIRST, reposExtra, &m_rectBorder, &rc);
    m_bInRecalcLayout = FALSE;
}

BOOL CFrameFenetre::OnEraseBkgnd(CDC* pDC)
{
    if (m_bBandeau) DessineBandeau(*pDC);
    // With a banner the background is already painted; the base would paint over it.
    return m_bBandeau || CMDIRulerChildFrame::OnEraseBkgnd(pDC);
}

void CFrameFenetre::DessineBandeau(CDC& clDC)
{
    RECT rc;
    GetClientRect(&rc);
    // The whole client area is filled, so the borders that RecalcLayout leaves free get the
    // banner's colour too.
    clDC.FillSolidRect(&rc, m_clFondBandeau);
    LOGFONTW stPolice{};
    stPolice.lfHeight = -nEchelle(12);
    stPolice.lfWeight = FW_BOLD;
    std::ranges::copy(std::u16string_view(u"Trebuchet MS"), stPolice.lfFaceName);
    CFont clPolice;
    clPolice.CreateFontIndirect(&stPolice);
    // Declared after clPolice and therefore ended first: the font mustn't be selected any more
    // when it is deleted.
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPolice);
    clDC.SetTextColor(m_clTexteBandeau);
    clDC.SetBkMode(TRANSPARENT);
    rc.bottom = nEchelle(HAUTEUR_BANDEAU);
    clDC.DrawText(m_sBandeau, -1, &rc, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}
