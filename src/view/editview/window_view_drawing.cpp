// How the edited window is drawn, and what changes make it drawn again.
#include "view/editview/view_3d.h"
#include "view/editview/window_view.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/saved_dc.h"
#include "base/text/dates_and_colours.h"
#include "base/ui/zoom.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/foreground_control.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "modifications/common/selected_elements.h"
#include "module/services/editor_options.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "view/commands/window_document_models.h"
#include "view/document/background_colour.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"
#include "view/editview/commands/improvements.h"
#include "view/editview/commands/rules.h"
#include "view/editview/property_pane_client.h"
#include "view/editview/selection_frame_editor.h"
#include "view/frame/editor_frame.h"
#include "view/frame/work_area.h"
#include "view/panes/telemetry_results_overlay.h"

#include <algorithm>

namespace {
constexpr LPARAM MAJ_PREMIERPLAN = 0x10000; // the elements of the object are brought into view
constexpr DWORD REDESSINE = RDW_INVALIDATE | RDW_INTERNALPAINT | RDW_ERASE | RDW_ALLCHILDREN;
} // namespace

// ---- Points and rectangles ------------------------------------------------------------------------------------------

POINT CVueFenetre::ConvertitFenetreVersVue() const
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    const RECT rcMarges = pclFenetre ? pclFenetre->GetMargesCadre() : RECT{};
    return {m_ptOrigine.x + rcMarges.left, m_ptOrigine.y + rcMarges.top};
}

POINT CVueFenetre::ConvertitFenetreVersEcranVue() const
{
    POINT pt = ConvertitFenetreVersVue();
    ZoomPoint(pt, m_nZoom);
    return pt;
}

void CVueFenetre::ConvertitPointVue(POINT ptEcran, POINT& ptVue, POINT& ptFenetre) const
{
    ptVue = ptEcran;
    DezoomPoint(ptVue, m_nZoom);
    const POINT ptDefile = GetDeviceScrollPosition(), ptCoin = ConvertitFenetreVersEcranVue();
    ptFenetre = {ptEcran.x + ptDefile.x - ptCoin.x, ptEcran.y + ptDefile.y - ptCoin.y};
    DezoomPoint(ptFenetre, m_nZoom);
}

POINT CVueFenetre::ptFenetre(POINT ptEcran) const
{
    POINT ptVue, ptFenetre;
    ConvertitPointVue(ptEcran, ptVue, ptFenetre);
    return ptFenetre;
}

void CVueFenetre::ConvertitRectClient(RECT& rc) const
{
    const POINT ptCoin = ConvertitFenetreVersEcranVue(), ptDefile = GetDeviceScrollPosition();
    ZoomRect(rc, m_nZoom);
    OffsetRect(&rc, ptCoin.x - ptDefile.x, ptCoin.y - ptDefile.y);
}

bool CVueFenetre::bGetRectElement(CElementSelection* pclElement, RECT& rc) const
{
    rc = {};
    if (!pclElement->bTesteEtat(ETAT_VISIBLE)) return false;
    rc = pclElement->GetRect();
    ConvertitRectClient(rc);
    return true;
}

RECT CVueFenetre::rcFenetreEcran() const
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    RECT rc = pclFenetre ? pclFenetre->GetRect() : RECT{};
    ConvertitRectClient(rc);
    return rc;
}

void CVueFenetre::Redessine(const RECT* prc) { RedrawWindow(prc, nullptr, REDESSINE); }

void CVueFenetre::RedessineZoneAvecEnfants(RECT rc)
{
    ConvertitRectClient(rc);
    Redessine(&rc);
}

void CVueFenetre::ModifieEtatEtRedessine(CElementSelection& clElement, DWORD dwMasque, bool bActive)
{
    if (clElement.bModifieEtat(dwMasque, bActive) == bActive) return;
    constexpr DWORD PASSAGERS = ETAT_SURVOL | ETAT_CALQUE_8; // all other states are saved with the window
    CDocFenetre* pclDoc = pGetDocFenetre();
    if (!(dwMasque & PASSAGERS) && pclDoc && pclDoc->bEstModifiable()) pclDoc->SetModifiedFlag();
    // Hidden elements can have marks too.
    RECT rc = clElement.GetRect();
    ConvertitRectClient(rc);
    if (dwMasque != ETAT_SURVOL) InflateRect(&rc, 1, 1); // the region of corner marks is as much wider
    CRgn clRegion;
    clRegion.CreateRectRgn(0, 0, 0, 0);
    CElementSelection::CreeRegionSelection(rc, dwMasque, clRegion, m_nZoom);
    RedrawWindow(nullptr, clRegion, REDESSINE);
}

// Where its points would run into one another there is none.
bool CVueFenetre::bGrilleVisible(const CEFenetre& clFenetre) const
{
    constexpr int ECART_MIN = 5;
    return (m_dwGrille & GRILLE_AIMANTE) && (m_dwGrille & GRILLE_DESSINEE) &&
           nZoomValeur(std::min(clFenetre.nGetPasGrilleX(), clFenetre.nGetPasGrilleY()), m_nZoom) >= ECART_MIN;
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

// Controls beside the window aren't seen when it runs, but somebody must find them again: their outlines and names.
static void DessineChampsDehors(const CVueFenetre& clVue, const CEFenetre& clFenetre, CDC& clDC)
{
    const CEBase* pclParent = &clFenetre; // or what stands for it in internal windows and templates of controls
    if (CEBase* pcl = clFenetre.pGetEnfantBase(0);
        pcl && (pcl->pCastCESupportFenetreInterne() || pcl->pCastCESupportModeleChamps()))
        pclParent = pcl;
    constexpr COLORREF GRIS = RGB(120, 120, 120);
    constexpr int MARGE = 3;
    const RECT rcDedans = clFenetre.GetRect();
    RECT rcFenetre = rcDedans;
    clVue.ConvertitRectClient(rcFenetre);
    CPen clPlume(PS_DOT, 1, GRIS);
    const CEtatDC clEtat(&clDC);
    clDC.ExcludeClipRect(&rcFenetre);
    if (RECT rcDehors; clDC.GetClipBox(&rcDehors) == NULLREGION) return; // the window is all there is to see
    clDC.SelectObject(&clPlume);
    clDC.SelectStockObject(NULL_BRUSH);
    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(GRIS);
    const auto Dessine = [&](CElementSelection& clElement, const RECT& rcEntier, bool) {
        RECT rc;
        if (IntersectRect(&rc, &rcEntier, &rcDedans) && rc == rcEntier) return;
        auto& clChamp = static_cast<CEBase&>(clElement);
        if (!clChamp.bEstChamp() || !clVue.bGetRectElement(&clChamp, rc) || !clDC.RectVisible(&rc)) return;
        clDC.Rectangle(&rc);
        if (RECT rcCouvert; IntersectRect(&rcCouvert, &rc, &rcFenetre)) { // the name stands in what is seen
            if (rc.right > rcCouvert.right)
                rc.left = rcCouvert.right;
            else if (rc.left < rcCouvert.left)
                rc.right = rcCouvert.left;
            else
                rc.top = rcCouvert.bottom;
        }
        InflateRect(&rc, -MARGE, 0);
        clDC.DrawText(clChamp.sGetNom().sGetChaine(), -1, &rc,
                      DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
    };
    if (!clFenetre.nGetPlanCourant()) return clVue.pGetCalqueInfo()->PourChaqueEnfant(*pclParent, Dessine);
    for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) // there, all planes are seen
        Dessine(*pclParent->pGetEnfant(i), pclParent->pGetEnfant(i)->GetRect(), false);
}

void CVueFenetre::OnDraw(CDC* pDC)
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre || !m_pclCalquePoignee) return;
    const CEtatDC clEtatCible(pDC);
    pDC->SetMapMode(MM_TEXT); // the image is copied point for point
    pDC->SetViewportOrg(0, 0);
    CDCDoubleBufferWnd clImage(pDC, this);
    if (bMode3DActif()) {
        DessineFondEspaceTravail(clImage, GetRectVisible(), GetDocument()->GetDocTemplate());
        m_pclVue3D->Dessine(clImage);
        return clImage.Recopie();
    }
    if (bDessineAutreAgencement(clImage)) return clImage.Recopie();
    DessineFond(clImage);
    DessineChampsDehors(*this, *pclFenetre, clImage);
    const POINT ptDefile = GetDeviceScrollPosition();
    {
        const CEtatDC clEtat(&clImage);
        OnPrepareDC(&clImage);
        // From the corner of the client area, as the layers: both round alike, and meet at every zoom.
        const POINT ptCoin = ConvertitFenetreVersEcranVue();
        const RECT rcMarges = pclFenetre->GetMargesCadre();
        clImage.SetViewportOrg(ptCoin.x - ptDefile.x, ptCoin.y - ptDefile.y);
        pclFenetre->DessineDans(&clImage, {-rcMarges.left, -rcMarges.top},
                                bGrilleVisible(*pclFenetre) ? DESSINEVIVANT_GRILLE : 0);
        if (bAffiche(INFO_TELEMETRIE)) {
            const SIZE taille = pclFenetre->GetTailleFenetre();
            const POINT pt{-rcMarges.left, -rcMarges.top};
            clGetAffichageTlm(*this).DessineTlm({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}, clImage);
        }
    }
    DessinePictosRegles(*this, clImage);
    DessineAmeliorations(*this, clImage);
    m_pclCalqueInfo->FixeFiltreFonc(pGetFiltreFoncObjet(pGetObjetFenetre())); // the project's targets may change
    m_pclCalqueInfo->DessineSur(&clImage, ptDefile.x, ptDefile.y);
    m_pclCalquePoignee->DessineSur(&clImage, ptDefile.x, ptDefile.y);
    clImage.Recopie();
}

// Only what the window doesn't cover: all, below a transparent one.
void CVueFenetre::DessineFond(CDC& clDC)
{
    const RECT rcFenetre = rcFenetreEcran(), rcVisible = GetRectVisible();
    const CEBase* pclPrincipal = pGetObjetFenetre()->pGetElementPrincipal();
    const CEtatDC clEtat(&clDC);
    if (static_cast<COLORREF>(pclPrincipal->nLitProp(PROP_COULEURFOND)) != COULEUR_TRANSPARENT)
        clDC.ExcludeClipRect(&rcFenetre);
    DessineFondEspaceTravail(clDC, rcVisible, GetDocument()->GetDocTemplate());
    if (bOmbreAffichee()) DessineOmbreFenetre(clDC, rcFenetre);
}

void CVueFenetre::DessineOmbreFenetre(CDC& clDC, const RECT& rc)
{
    constexpr int DECALAGE = 4, EPAISSEUR = 2;
    if (bDessineOmbreImage(clDC, rc)) return;
    clDC.SetBkColor(clGetCouleurFond(GetDocument()->GetDocTemplate()));
    clDC.SetTextColor(GetSysColor(COLOR_3DSHADOW));
    clDC.SetBrushOrg(rc.left, rc.top); // the pattern moves with the window
    RECT rcOmbre{rc.left + DECALAGE, rc.top + DECALAGE, rc.right + EPAISSEUR, rc.bottom + EPAISSEUR};
    if (pGetElementFenetre()->bPlateformeMobile()) { // nothing else frames it
        rcOmbre = rc;
        InflateRect(&rcOmbre, EPAISSEUR, EPAISSEUR);
    }
    clDC.FillRect(&rcOmbre, CDC::GetHalftoneBrush()); // the window itself is clipped out
}

bool CVueFenetre::bOmbreAffichee() { return nGetAfficheOmbreSousFenetre() != 0; }

bool CVueFenetre::bGetTailleFenetre(SIZE& taille)
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return false;
    taille = pclFenetre->GetTailleFenetre();
    return true;
}

bool CVueFenetre::bDessineDansDC(HDC hdc)
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre || !hdc) return false;
    pclFenetre->DessineDans(CDC::FromHandle(hdc), {}, 0);
    return true;
}

POINT CVueFenetre::GetMargeMenu()
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return m_ptOrigine;
    POINT pt = pclFenetre->pGetFenetreVivante()->GetPositionMenu();
    const CFenPlateformeBase* pclRegles = pclFenetre->pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (RECT rc; pclMobile && !pclFenetre->pGetObjetAssocie()->bGetRectZone(HTMENU, -1, rc)) {
        const stPlacement st = pclMobile->CalculePlacementSousFenetre(*pclFenetre, pclFenetre->LitRectFenetre());
        pt = {st.nCode, st.nDecalage};
    }
    return {m_ptOrigine.x + pt.x, m_ptOrigine.y + pt.y};
}

// ---- What the document tells ----------------------------------------------------------------------------------------

void CVueFenetre::OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    m_pclCalqueInfo->OubliePlaces();
    if (bMode3DActif()) m_pclVue3D->ContenuChange();
    CVueMenu::OnUpdate(pSender, lHint | MAJ_GARDEDISPOSITION, pHint); // sizes follow below
    OublieElementsPartis();
    SignaleProprietesChangees();
    if (m_pclEditionCadre) m_pclEditionCadre->SuitSelection();
    if (lHint & MAJ_GUIDES) SuitGuides();
    if (lHint & MAJ_ELEMENTS) m_pclCalqueInfo->Invalide(pSender, lHint, pHint);
    if (lHint & MAJ_CALQUES) m_pclCalquePoignee->Invalide(pSender, lHint, pHint);
    if (m_bActive) DemarreTimerRafraichissement(true);
    if (lHint & MAJ_ENREGISTRE) return;
    if (bVueCourante()) AnnonceSuiveurs(&CSuiveurFenetres::ContenuChange, *pGetDocFenetre());

    if (auto* pclElements = DYNAMIC_DOWNCAST(CIndicationElements, pHint);
        pclElements && (lHint & (MAJ_PREMIERPLAN | MAJ_SELECTIONNE | MAJ_SELECTIONNETOUS)))
        for (CEBase* pclElement : tabGetElements(pclElements->m_tabElements))
            lHint& MAJ_PREMIERPLAN ? AmeneAuPremierPlan(*pclElement) : MontreVoletsDe(*pclElement);
    DeselectionneCaches(false);
    // Undoing and redoing select what they change, whichever plane is shown.
    if (const CListeElementsBase tab = m_nPlan ? tabGetSelection(this) : CListeElementsBase(); !tab.empty())
        if (const std::vector<int> tabPlans = tabGetPlansCommuns(*tab.front());
            !tabPlans.empty() && !std::ranges::count(tabPlans, m_nPlan))
            FixePlan(tabPlans.front(), false);
    if (lHint & MAJ_DISPOSITION) {
        DisposeFenetre();
        PostMessage(WM_PLACEMENT, true); // what is undone in this layout may still change the window's size
    }
    // Once for many changes in a row: it looks at all the elements.
    if (!(lHint & MAJ_GARDEDISPOSITION) && !m_bPlacementDemande) m_bPlacementDemande = PostMessage(WM_PLACEMENT);
    const RECT rc = rcADessiner(lHint, pHint);
    Redessine(&rc);
    if (m_clBulle.m_hWnd) m_clBulle.Update();
    if (CFrameFenetre* pclCadre = pGetFrameFenetre(); pclCadre && pclCadre->bPartage()) {
        pclCadre->Rafraichit();
        pclCadre->RafraichitVignettes();
    }
}

// What was deleted, or whose making was undone, still lives in the history: it may be touched, for the last time.
void CVueFenetre::OublieElementsPartis()
{
    const auto bParti = [this](const CEBase* pcl) {
        return pcl && pcl != pGetElementRacine() && pcl != pGetElementFenetre() &&
               !pGetObjetFenetre()->bContientElement(pcl);
    };
    if (bParti(m_pclElementBulle)) std::exchange(m_pclElementBulle, nullptr)->bModifieEtat(ETAT_SURVOL, false);
    if (CEBase* pclCourant = pGetElementCourant(); bParti(pclCourant)) {
        RevientALaFenetre();
        pclCourant->FixeModeEditionInterne(false);
        MasqueFreresEditionSpecifique(*pclCourant, true);
    }
}

// The frame in which the user works has the guides that count: the window takes them, and its other frames.
void CVueFenetre::SuitGuides()
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    if (!pclCadre || !bVueCourante()) return;
    pGetObjetFenetre()->CopieReglesDepuis(pclCadre->clGetRegles());
    for (POSITION pos = GetDocument()->GetFirstViewPosition(); pos;) {
        const auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, GetDocument()->GetNextView(pos));
        CFrameFenetre* pclAutre = pclVue ? pclVue->pGetFrameFenetre() : nullptr;
        if (!pclAutre || pclAutre == pclCadre) continue;
        const bool bAffichees = pclAutre->bReglesAffichees();
        pGetObjetFenetre()->CopieReglesVers(pclAutre->clGetRegles());
        pclAutre->AfficheRegles(bAffichees);
    }
}

LRESULT CVueFenetre::OnPlacement(WPARAM bDispose, LPARAM)
{
    if (!bDispose) m_bPlacementDemande = false;
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return 0;
    const bool bEntiere = bMontreEntiere();
    if (bDispose) DisposeFenetre();
    DecaleOrigineFenetre(0, 0, false); // the window may reach further to the left, or no longer
    bEntiere ? ResteEntiere() : MajDefilementVue();
    PlaceCalques();
    return 0;
}

RECT CVueFenetre::rcADessiner(LPARAM lHint, const CObject* pHint)
{
    constexpr int BORD_FENETRE = 20, BORD_ECRAN = 2; // captions, handles and marks around what changed
    RECT rc;
    GetClientRect(&rc);
    const auto* pclRect = DYNAMIC_DOWNCAST(CIndicationRect, const_cast<CObject*>(pHint));
    const auto* pclElements = DYNAMIC_DOWNCAST(CIndicationElements, const_cast<CObject*>(pHint));
    // Other controls may have other numbers, and names reach beyond theirs.
    const bool bAilleurs = bAffiche(INFO_ORDRENAVIGATION | INFO_NOMS | INFO_GROUPES);
    if (bAilleurs || !(lHint & MAJ_RECT) || (!pclRect && !pclElements)) return rc;
    rc = pclRect ? pclRect->m_rc : RECT{};
    for (const CEBase* pcl : pclElements ? tabGetElements(pclElements->m_tabElements) : CListeElementsBase()) {
        const RECT rcElement = rcGetVisible(*pcl);
        UnionRect(&rc, &rc, &rcElement);
    }
    InflateRect(&rc, BORD_FENETRE, BORD_FENETRE);
    ConvertitRectClient(rc);
    InflateRect(&rc, BORD_ECRAN, BORD_ECRAN);
    return rc;
}
