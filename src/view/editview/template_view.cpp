// The view of a style sheet's document: made, shown, arranged and drawn.
#include "view/editview/template_view.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/template_information_layer.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/command_pictures.h"
#include "platform/host/interface/application/active_editor.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/template_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/frame/ruler_frame.h"

#include <algorithm>
#include <map>
#include <unordered_map>

IMPLEMENT_DYNCREATE(CVueGabarit, CScrollView)

namespace {
constexpr DWORD REDESSINE = RDW_INVALIDATE | RDW_INTERNALPAINT | RDW_ERASE | RDW_ALLCHILDREN;
constexpr int ECART = 14, LARGEUR_COLONNE = 100;
constexpr WORD BOITE_CHOIX = 1; // the zoom box tells that a row of its list was chosen

// Macros tell what was selected, as in a window.
class CCalquePoigneeGabarit final : public CCalquePoignee
{
public:
    explicit CCalquePoigneeGabarit(CVueGabarit& clVue) : CCalquePoignee(false, nullptr, 0, &clVue), m_clVue(clVue) {}

private:
    void SurChangementSelection() override { EnregistreSelection(*m_clVue.pGetDocGabarit(), GetSelection()); }

    CVueGabarit& m_clVue;
};
} // namespace

BEGIN_MESSAGE_MAP(CVueGabarit, CScrollView)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_WM_MOUSEMOVE()
ON_WM_SETCURSOR()
ON_WM_LBUTTONDBLCLK()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_RBUTTONDOWN()
ON_WM_RBUTTONUP()
ON_WM_TIMER()
ON_WM_CONTEXTMENU()
ON_WM_KEYDOWN()
ON_COMMAND(ID_COUPER, &CVueGabarit::OnCouper)
ON_UPDATE_COMMAND_UI(ID_COUPER, &CVueGabarit::OnUpdateSelection)
ON_COMMAND(ID_COPIER, &CVueGabarit::OnCopier)
ON_UPDATE_COMMAND_UI(ID_COPIER, &CVueGabarit::OnUpdateSelection)
ON_COMMAND(ID_DUPLIQUER, &CVueGabarit::OnDupliquer)
ON_UPDATE_COMMAND_UI(ID_DUPLIQUER, &CVueGabarit::OnUpdateDupliquer)
ON_COMMAND(ID_COLLER, &CVueGabarit::OnColler)
ON_UPDATE_COMMAND_UI(ID_COLLER, &CVueGabarit::OnUpdateColler)
ON_COMMAND(ID_COLLER_ICI, &CVueGabarit::OnColler)
ON_UPDATE_COMMAND_UI(ID_COLLER_ICI, &CVueGabarit::OnUpdateColler)
ON_COMMAND(ID_COLLAGE_SPECIAL, &CVueGabarit::OnCollageSpecial)
ON_UPDATE_COMMAND_UI(ID_COLLAGE_SPECIAL, &CVueGabarit::OnUpdateCollageSpecial)
ON_COMMAND(ID_COLLAGE_SPECIAL_ICI, &CVueGabarit::OnCollageSpecial)
ON_UPDATE_COMMAND_UI(ID_COLLAGE_SPECIAL_ICI, &CVueGabarit::OnUpdateCollageSpecial)
ON_COMMAND(ID_SUPPRIMER, &CVueGabarit::OnSupprimer)
ON_UPDATE_COMMAND_UI(ID_SUPPRIMER, &CVueGabarit::OnUpdateSelection)
ON_COMMAND(ID_SELECTIONNE_TOUT, &CVueGabarit::OnSelectionneTout)
ON_UPDATE_COMMAND_UI(ID_SELECTIONNE_TOUT, &CVueGabarit::OnUpdateNonVide)
ON_COMMAND(ID_DESCRIPTION, &CVueGabarit::OnDescription)
ON_UPDATE_COMMAND_UI(ID_DESCRIPTION, &CVueGabarit::OnUpdateDescription)
ON_COMMAND(33374, &CVueGabarit::OnDescriptionGabarit)
ON_UPDATE_COMMAND_UI(33374, &CVueGabarit::OnUpdateNonVide)
ON_COMMAND(ID_VOIR_NOMS, &CVueGabarit::OnVoirNoms)
ON_UPDATE_COMMAND_UI(ID_VOIR_NOMS, &CVueGabarit::OnUpdateVoirNoms)
ON_COMMAND_RANGE(33463, 33464, &CVueGabarit::OnDecritPartie)
ON_UPDATE_COMMAND_UI_RANGE(33463, 33464, &CVueGabarit::OnUpdateDecritPartie)
ON_COMMAND(24246, &CVueGabarit::OnDecritPartie)
ON_UPDATE_COMMAND_UI(24246, &CVueGabarit::OnUpdateDecritPartie)
ON_COMMAND_RANGE(ID_DEPOT_DEPLACE, ID_DEPOT_ANNULE, &CVueGabarit::OnDepot)
ON_UPDATE_COMMAND_UI_RANGE(ID_DEPOT_DEPLACE, ID_DEPOT_ANNULE, &CVueGabarit::OnUpdateDepot)
ON_COMMAND(ID_DEPOT_CREE, &CVueGabarit::OnDepot)
ON_UPDATE_COMMAND_UI(ID_DEPOT_CREE, &CVueGabarit::OnUpdateDepot)
ON_UPDATE_COMMAND_UI(ID_DEPOT_GABARIT, &CVueGabarit::OnUpdateDepot)
ON_COMMAND(ID_ECHAPPE, &CVueGabarit::OnEchappe)
ON_COMMAND(ID_ZOOM_200, &CVueGabarit::OnZoom)
ON_COMMAND(ID_ZOOM_150, &CVueGabarit::OnZoom)
ON_COMMAND(ID_ZOOM_100, &CVueGabarit::OnZoom)
ON_COMMAND(ID_ZOOM_75, &CVueGabarit::OnZoom)
ON_COMMAND(ID_ZOOM_50, &CVueGabarit::OnZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_200, &CVueGabarit::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_150, &CVueGabarit::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_100, &CVueGabarit::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_75, &CVueGabarit::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_50, &CVueGabarit::OnUpdateZoom)
ON_COMMAND(ID_ZOOM_PERSO, &CVueGabarit::OnZoomPerso)
ON_COMMAND(ID_ZOOM_BASCULE, &CVueGabarit::OnZoomBascule)
ON_COMMAND(ID_BOITEZOOM, &CVueGabarit::OnBoiteZoom)
ON_CONTROL(BOITE_CHOIX, ID_BOITEZOOM, &CVueGabarit::OnBoiteZoom)
ON_COMMAND(ID_BOITEZOOM_ACTUALISE, &CVueGabarit::SynchroniseBoiteZoom)
ON_UPDATE_COMMAND_UI(ID_STATUT_NOM, &CVueGabarit::OnUpdateIndicateur)
ON_UPDATE_COMMAND_UI(ID_FILE_CLOSE, &CVueGabarit::OnUpdateToujours)
ON_UPDATE_COMMAND_UI(ID_FILE_SAVE_AS, &CVueGabarit::OnUpdateToujours)
END_MESSAGE_MAP()

CVueGabarit::CVueGabarit() = default;
CVueGabarit::~CVueGabarit() = default;

CDocGabaritChamp* CVueGabarit::pGetDocGabarit() const { return DYNAMIC_DOWNCAST(CDocGabaritChamp, GetDocument()); }

CDocFenetre* CVueGabarit::pGetDocFenetre() const { return pGetElementFenetre() ? pGetDocGabarit() : nullptr; }

CEFenetre* CVueGabarit::pGetElementFenetre() const
{
    const CDocGabaritChamp* pclDoc = pGetDocGabarit();
    return pclDoc ? pclDoc->pGetElementRacine() : nullptr;
}

// ---- Points ---------------------------------------------------------------------------------------------------------

POINT CVueGabarit::GetOrigineClient() const
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    const RECT rcMarges = pclFenetre ? pclFenetre->GetMargesCadre() : RECT{};
    return {m_ptOrigine.x + rcMarges.left, m_ptOrigine.y + rcMarges.top};
}

void CVueGabarit::ConvertitPoint(POINT ptEcran, POINT& ptVue, POINT& ptFenetre) const
{
    ptVue = ptEcran;
    DezoomPoint(ptVue, m_nZoom);
    POINT ptCoin = GetOrigineClient();
    ZoomPoint(ptCoin, m_nZoom);
    const POINT ptDefile = GetDeviceScrollPosition();
    ptFenetre = {ptEcran.x + ptDefile.x - ptCoin.x, ptEcran.y + ptDefile.y - ptCoin.y};
    DezoomPoint(ptFenetre, m_nZoom);
}

POINT CVueGabarit::ptFenetre(POINT ptEcran) const
{
    POINT ptVue, pt;
    ConvertitPoint(ptEcran, ptVue, pt);
    return pt;
}

// ---- Life -----------------------------------------------------------------------------------------------------------

BOOL CVueGabarit::PreCreateWindow(CREATESTRUCTW& cs)
{
    if (!CScrollView::PreCreateWindow(cs)) return FALSE;
    WNDCLASSW st{};
    if (GetClassInfoW(AfxGetInstanceHandle(), cs.lpszClass, &st))
        cs.lpszClass =
            AfxRegisterWndClass(st.style & ~(CS_HREDRAW | CS_VREDRAW), st.hCursor, st.hbrBackground, st.hIcon);
    cs.style |= WS_CLIPCHILDREN;
    return TRUE;
}

int CVueGabarit::OnCreate(CREATESTRUCTW* pstCreation)
{
    if (CScrollView::OnCreate(pstCreation) == -1) return -1;
    SetScrollSizes(MM_TEXT, {10, 10});
    m_clCibleDepot.Register(this);
    return 0;
}

void CVueGabarit::OnInitialUpdate()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return;
    if (!pclFenetre->pGetVueCourante()) {
        const CWaitCursor clAttente;
        pclFenetre->CreeFenetreLive(this, m_ptOrigine.x, m_ptOrigine.y);
        pclFenetre->pGetFenetreVivante()->FixeModeSupport(true); // no caption: what counts is inside
        pclFenetre->bEcritProp(PROP_COULEURFOND, static_cast<int>(RGB(255, 255, 255)));
        pclFenetre->MajMargesCadre();
        pclFenetre->AppliquePosition(false);
        pclFenetre->AfficheFenetreLive(this, false); // the view draws it
    }
    CreeCalques();
    if (auto* pclCadre = DYNAMIC_DOWNCAST(CMDIRulerChildFrame, GetParentFrame())) pclCadre->AfficheRegles(false);
    CScrollView::OnInitialUpdate();
}

void CVueGabarit::CreeCalques()
{
    RECT rc;
    GetClientRect(&rc);
    m_pclCalquePoignee = std::make_unique<CCalquePoigneeGabarit>(*this);
    m_pclCalquePoignee->FixeGuidesVisibles(false);
    m_pclCalqueInfo = std::make_unique<CCalqueInfoGab>(this);
    const auto Cree = [&](CCalque& clCalque, LPCWSTR pszNom, UINT nId) {
        clCalque.SetZoom(m_nZoom);
        clCalque.bCree(pszNom, rc, this, nId);
        clCalque.BringWindowToTop();
    };
    Cree(*m_pclCalquePoignee, u"Calque Poignee", 0xFFFF);
    Cree(*m_pclCalqueInfo, u"Calque Info", 0);
    m_pclCalquePoignee->FixeRacine(pGetElementFenetre());
    m_pclCalqueInfo->SetElement(pGetElementFenetre());
    m_pclCalqueInfo->AjouteInfo(INFO_NOMS);
}

void CVueGabarit::OnDestroy()
{
    AbandonneClic();
    if (CEFenetre* pclFenetre = pGetElementFenetre(); pclFenetre && pclFenetre->pGetVueCourante() == this) {
        CVueGabarit* pclAutre = nullptr;
        for (POSITION pos = GetDocument()->GetFirstViewPosition(); pos;)
            if (auto* pcl = DYNAMIC_DOWNCAST(CVueGabarit, GetDocument()->GetNextView(pos)); pcl && pcl != this)
                pclAutre = pcl;
        if (pclAutre)
            pclFenetre->FixeVueCourante(pclAutre);
        else
            pclFenetre->OublieVue(this);
    }
    m_clCibleDepot.Revoke();
    CScrollView::OnDestroy();
}

void CVueGabarit::OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView)
{
    CScrollView::OnActivateView(bActivate, pActivateView, pDeactiveView);
    if (!bActivate || pActivateView != pDeactiveView || !pGetElementFenetre()) return;
    if (auto* pclHote = dynamic_cast<IEditeurActifHote*>(pGetApplicationHote()))
        pclHote->FixeEditeurActif({.pclVue = GetRuntimeClass(), .nBoutons = TEXTE_CHAMPSEDITEUR});
    SynchroniseBoiteZoom();
    pGetDocGabarit()->MajPanneauxHote();
}

// ---- Arrangement ----------------------------------------------------------------------------------------------------

// A row for each kind, and a band for each run of rows of one type.
void CVueGabarit::OrganiseChamps()
{
    constexpr int PREMIERE_LIGNE = 10, SOUS_NOM = 24, HAUTEUR_LIGNE = 44, AVANT_LIGNE = 10;
    const CEFenetre& clFenetre = *pGetElementFenetre();
    std::unordered_map<int, std::vector<CEBase*>> tabLignes;
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        if (CEBase* pcl = clFenetre.pGetEnfantBase(i); pcl->bEstChamp() && !pcl->bTesteEtat(ETAT_INTERNE))
            tabLignes[pcl->nCodeTypeCorrespondant(true)].push_back(pcl);

    std::vector<int> tabPositions;
    std::vector<UINT> tabLibelles;
    int y = PREMIERE_LIGNE, nDernierType = -1;
    const auto Place = [&](const std::vector<CEBase*>& tabChamps) {
        int x = ECART, nHauteur = 0;
        for (CEBase* pcl : tabChamps) {
            const SIZE taille = pcl->GetTaille();
            const int nLargeur = static_cast<int>(taille.cx), nColonne = std::max(LARGEUR_COLONNE, nLargeur);
            const POINT pt{x + (nLargeur < LARGEUR_COLONNE ? (LARGEUR_COLONNE - nLargeur) / 2 : 0), y + SOUS_NOM};
            if (pcl->GetPosition() != pt) pcl->Deplace(pt);
            x += ECART + nColonne;
            nHauteur = std::max(nHauteur, static_cast<int>(taille.cy) + HAUTEUR_LIGNE);
            if (const int nType = pcl->nGetTypeElement(); nType != std::exchange(nDernierType, nType)) {
                tabPositions.push_back(y - AVANT_LIGNE);
                tabLibelles.push_back(static_cast<UINT>(pcl->nGetIdNomType()));
            }
        }
        y += nHauteur;
    };
    for (const int nGenre : tabGetOrdreGenres())
        if (const auto it = tabLignes.find(nGenre); it != tabLignes.end()) {
            Place(it->second);
            tabLignes.erase(it);
        }
    for (const auto& [nGenre, tabChamps] : std::map(tabLignes.begin(), tabLignes.end())) Place(tabChamps); // of no kind
    if (!tabPositions.empty()) tabPositions.push_back(y - AVANT_LIGNE);
    m_pclCalqueInfo->FixePositionsBandes(std::move(tabPositions));
    m_pclCalqueInfo->FixeLibellesBandes(std::move(tabLibelles));
}

// The window is as large as its controls need.
void CVueGabarit::MajTailleScrollGabarit()
{
    constexpr int BAS = 10, TAILLE_MAX = 0x7FFF, BORD = 5;
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return;
    SIZE taille{};
    for (int i = 0; i < pclFenetre->nGetNbEnfants(); ++i) {
        const CEBase& cl = *pclFenetre->pGetEnfantBase(i);
        if (!cl.bEstChamp() || cl.bTesteEtat(ETAT_INTERNE)) continue;
        const RECT rc = cl.GetRect();
        taille = {std::max(taille.cx, rc.right), std::max(taille.cy, rc.bottom)};
    }
    if (taille.cx) taille = {taille.cx + ECART, taille.cy + BAS};
    if (pclFenetre->GetTailleFenetre() != taille) pclFenetre->ModifieTaille(taille, false);
    const POINT ptCoin = GetOrigineClient();
    SIZE total{std::min<LONG>(ptCoin.x + taille.cx, TAILLE_MAX), std::min<LONG>(ptCoin.y + taille.cy, TAILLE_MAX)};
    ZoomPoint(total, m_nZoom);
    SetScrollSizes(MM_TEXT, {total.cx + BORD, total.cy + BORD});
}

void CVueGabarit::PositionneCalques()
{
    if (!m_pclCalquePoignee || !::IsWindow(m_pclCalquePoignee->m_hWnd)) return;
    POINT ptCoin = GetOrigineClient();
    ZoomPoint(ptCoin, m_nZoom);
    const POINT ptDefile = GetDeviceScrollPosition();
    const SIZE total = GetTotalSize();
    RECT rc;
    GetClientRect(&rc);
    for (CCalque* pclCalque :
         {static_cast<CCalque*>(m_pclCalquePoignee.get()), static_cast<CCalque*>(m_pclCalqueInfo.get())})
    {
        pclCalque->FixeOrigine(-ptCoin.x, -ptCoin.y);
        pclCalque->MoveWindow(-ptDefile.x, -ptDefile.y, std::max(rc.right + ptDefile.x, total.cx),
                              std::max(rc.bottom + ptDefile.y, total.cy), FALSE);
        pclCalque->BringWindowToTop();
    }
}

void CVueGabarit::OnSize(UINT nType, int cx, int cy)
{
    PositionneCalques();
    CScrollView::OnSize(nType, cx, cy);
}

void CVueGabarit::Defile(POINT pt)
{
    CScrollView::Defile(pt);
    PositionneCalques();
    RedrawWindow(nullptr, nullptr, REDESSINE);
}

void CVueGabarit::OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    // While the mouse sizes a control, the others wait.
    if (!::GetCapture()) {
        OrganiseChamps();
        MajTailleScrollGabarit();
    }
    if (lHint & MAJ_ELEMENTS) {
        m_pclCalquePoignee->Invalide(pSender, lHint, pHint);
        m_pclCalqueInfo->Invalide(pSender, lHint, pHint);
    }
    // What was added stands at the end of its row.
    if (const CEBase* pcl = lHint & (MAJ_SELECTIONNE | MAJ_SELECTIONNETOUS) ? pGetPremier() : nullptr)
        RendVisible(pcl->GetPosition());
    PositionneCalques();
    RedrawWindow(nullptr, nullptr, REDESSINE);
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CVueGabarit::OnPrepareDC(CDC* pDC, void* pInfo)
{
    CScrollView::OnPrepareDC(pDC, pInfo);
    pDC->SetMapMode(MM_ISOTROPIC);
    pDC->SetWindowExt(100, 100);
    pDC->SetViewportExt(m_nZoom, m_nZoom);
}

RECT CVueGabarit::rcFenetreEcran() const
{
    RECT rc = pGetElementFenetre()->GetRect();
    POINT ptCoin = GetOrigineClient();
    ZoomPoint(ptCoin, m_nZoom);
    const POINT ptDefile = GetDeviceScrollPosition();
    ZoomRect(rc, m_nZoom);
    OffsetRect(&rc, ptCoin.x - ptDefile.x, ptCoin.y - ptDefile.y);
    return rc;
}

void CVueGabarit::OnDraw(CDC* pDC)
{
    constexpr COLORREF FOND = RGB(230, 230, 255);
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre || !m_pclCalquePoignee) return;
    const CEtatDC clEtatCible(pDC);
    pDC->SetMapMode(MM_TEXT); // the image is copied point for point
    pDC->SetViewportOrg(0, 0);
    CDCDoubleBufferWnd clImage(pDC, this);
    {
        const CEtatDC clEtat(&clImage);
        const RECT rcFenetre = rcFenetreEcran();
        RECT rc;
        GetClientRect(&rc);
        clImage.ExcludeClipRect(&rcFenetre);
        clImage.FillSolidRect(&rc, FOND);
    }
    const POINT ptDefile = GetDeviceScrollPosition();
    {
        const CEtatDC clEtat(&clImage);
        OnPrepareDC(&clImage);
        POINT ptCoin = GetOrigineClient();
        ZoomPoint(ptCoin, m_nZoom);
        const RECT rcMarges = pclFenetre->GetMargesCadre();
        clImage.SetViewportOrg(ptCoin.x - ptDefile.x, ptCoin.y - ptDefile.y);
        pclFenetre->DessineDans(&clImage, {-rcMarges.left, -rcMarges.top}, 0);
    }
    m_pclCalqueInfo->DessineSur(&clImage, ptDefile.x, ptDefile.y);
    m_pclCalquePoignee->DessineSur(&clImage, ptDefile.x, ptDefile.y);
    clImage.Recopie();
}

bool CVueGabarit::pCreeImage(CDCBitmapIO& clImage) const
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre || !m_pclCalqueInfo || !clImage.bCree(pclFenetre->GetTailleFenetre())) return false;
    pclFenetre->DessineDans(&clImage, {}, 0);
    m_pclCalqueInfo->SetZoom(100);
    m_pclCalqueInfo->DessineCalque(&clImage, true);
    m_pclCalqueInfo->SetZoom(m_nZoom);
    return true;
}
