#include "view/frame/multi_view_frame.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "base/host/host_services.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"
#include "view/frame/frame_splitter.h"
#include "view/frame/layout_thumbnails_pane.h"
#include "view/frame/layout_title_bar.h"

#include <algorithm>
#include <set>

namespace {
constexpr int DPI_NORMAL = 96, BARRE = 8; // the stored width of the thumbnails counts the bar before them
constexpr int LARGEUR_MAX = 2000;
constexpr LPARAM MAJ_AGENCEMENT = MAJ_ELEMENTS | MAJ_POSITION | MAJ_DISPOSITION;

// Nothing of the frame is painted meanwhile.
class CSansDessin
{
public:
    explicit CSansDessin(const CWnd& clCadre) : m_bVerrou(::LockWindowUpdate(clCadre.m_hWnd)) {}
    CSansDessin(const CSansDessin&) = delete;
    ~CSansDessin()
    {
        if (m_bVerrou) ::LockWindowUpdate(nullptr);
    }

private:
    const bool m_bVerrou;
};

int nGetDPI(const CWnd& clFenetre)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    return pclAffichage ? pclAffichage->nGetPointsParPouce(clFenetre.m_hWnd) : DPI_NORMAL;
}

CFrameFenetre* pGetCadre(CView* pclVue)
{
    const auto* pclVueFenetre = DYNAMIC_DOWNCAST(CVueFenetre, pclVue);
    return pclVueFenetre ? pclVueFenetre->pGetFrameFenetre() : nullptr;
}
} // namespace

CMultiViewFrame::CMultiViewFrame() = default;
CMultiViewFrame::~CMultiViewFrame() = default;

// ---- What is in it --------------------------------------------------------------------------------------------------

CVueFenetre* CMultiViewFrame::pGetVueActive() { return DYNAMIC_DOWNCAST(CVueFenetre, clGetCadre().GetActiveView()); }

CAgencementEdManager* CMultiViewFrame::pGetAgencements()
{
    const CEFenetre* pclFenetre = pGetVueActive() ? pGetVueActive()->pGetElementFenetre() : nullptr;
    return pclFenetre && bFenetreAvecAgencements(*pclFenetre) ? &pclFenetre->clGetAgencements() : nullptr;
}

std::vector<CWndSupportVueAgencement*> CMultiViewFrame::tabGetSupports() const
{
    std::vector<CWndSupportVueAgencement*> tab;
    for (int i = 0; m_pclSplitter && i < m_pclSplitter->GetColumnCount(); ++i)
        if (auto* pcl = DYNAMIC_DOWNCAST(CWndSupportVueAgencement, m_pclSplitter->GetPane(0, i))) tab.push_back(pcl);
    return tab;
}

CWndSupportVignetteAgencementEd* CMultiViewFrame::pGetVignettes() const
{
    CWnd* pclDernier = m_pclSplitter ? m_pclSplitter->GetPane(0, m_pclSplitter->GetColumnCount() - 1) : nullptr;
    return DYNAMIC_DOWNCAST(CWndSupportVignetteAgencementEd, pclDernier);
}

CVueFenetre* CMultiViewFrame::pChercheVue(std::uint64_t qwAgencement) const
{
    for (const auto* pclSupport : tabGetSupports())
        if (pclSupport->qwGetAgencement() == qwAgencement) return pclSupport->pGetVue();
    return nullptr;
}

CWndSupportVueAgencement* pGetSupportVue(const CWnd* pclFenetre)
{
    for (HWND hWnd = pclFenetre ? pclFenetre->m_hWnd : nullptr; hWnd; hWnd = ::GetParent(hWnd))
        if (auto* pcl = DYNAMIC_DOWNCAST(CWndSupportVueAgencement, CWnd::FromHandlePermanent(hWnd))) return pcl;
    return nullptr;
}

// ---- Split or not ---------------------------------------------------------------------------------------------------

void CMultiViewFrame::MetAJourModeVues(bool bMemorisees)
{
    CAgencementEdManager* pclManager = pGetAgencements();
    if (!pclManager) return;
    if (!pclManager->bAAgencements()) return Reunit();
    const CSansDessin clSansDessin(clGetCadre());
    bool bAJour = false;
    if (!m_pclSplitter) {
        std::uint64_t qwVue1 = pclManager->qwGetCourant(), qwVue2 = qwVue1;
        if (bMemorisees) pclManager->GetAgencementsVues(true, qwVue1, qwVue2);
        Partage(*pclManager);
        if (!m_pclSplitter) return;
        AfficheVue(qwVue1);
        AfficheVueCote(qwVue2);
        AfficheVue(qwVue1);
        bAJour = qwVue1 == qwVue2; // the thumbnails have just been drawn
    }
    RetireVuesPerimees(*pclManager);
    if (!bAJour) pGetVignettes()->DemandeMiseAJourTout();
    Rafraichit();
}

void CMultiViewFrame::Partage(CAgencementEdManager& clManager)
{
    CMDIChildWnd& clCadre = clGetCadre();
    CVueFenetre& clVue = *pGetVueActive();
    auto pclSplitter = std::make_unique<CSplitterFrameFenetre>();
    if (!pclSplitter->CreateStatic(&clCadre, 1, 2, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN)) return;
    auto* pclSupport = CWndSupportVueAgencement::pCree(*pclSplitter, pclSplitter->IdFromRowCol(0, 0));
    if (!pclSupport ||
        !CWndSupportVignetteAgencementEd::pCree(*clVue.pGetDocFenetre(), *pclSplitter, pclSplitter->IdFromRowCol(0, 1)))
    {
        pclSplitter->DestroyWindow();
        return;
    }
    pclSupport->AttacheVue(clVue, clManager.qwGetCourant());
    m_pclSplitter = std::move(pclSplitter);
    m_nDPI = nGetDPI(clCadre);
    PlaceColonnes(clManager);
    clVue.AdapteFenetre();
}

void CMultiViewFrame::PlaceColonnes(const CAgencementEdManager& clManager)
{
    const int nVoulue = clManager.nGetLargeurVignettes();
    const int nNormale = nVoulue > 0 ? nVoulue : CWndSupportVignetteAgencementEd::GetTailleBase().cx;
    const int nLargeur = MulDiv(std::min(nNormale, LARGEUR_MAX), m_nDPI, DPI_NORMAL);
    m_pclSplitter->SetColumnInfo(m_pclSplitter->GetColumnCount() - 1, std::max(nLargeur - BARRE, 0), 0);
    clGetCadre().RecalcLayout();
    m_pclSplitter->RecalcLayout();
}

void CMultiViewFrame::Reunit()
{
    if (!m_pclSplitter) return;
    CVueFenetre& clVue = *pGetVueActive();
    pGetSupportVue(&clVue)->DetacheVue(clGetCadre());
    std::exchange(m_pclSplitter, nullptr)->DestroyWindow();
    clGetCadre().RecalcLayout();
    clVue.AdapteFenetre();
    clVue.OnUpdate(nullptr, MAJ_AGENCEMENT, nullptr);
}

// The view with the live window has followed the current layout; another is closed when its layout is gone, or is now
// that one's.
void CMultiViewFrame::RetireVuesPerimees(const CAgencementEdManager& clManager)
{
    const auto tabSupports = tabGetSupports();
    const CWndSupportVueAgencement* pclActif = pGetSupportVue(pGetVueActive());
    for (const auto* pclSupport : tabSupports) {
        const std::uint64_t qw = pclSupport->qwGetAgencement();
        if (pclSupport != pclActif && (!clManager.pChercheAgencement(qw) || qw == pclActif->qwGetAgencement()))
            return FermeVueCote(pclSupport);
    }
}

// ---- Views ----------------------------------------------------------------------------------------------------------

void CMultiViewFrame::AfficheVue(std::uint64_t qwAgencement)
{
    CAgencementEdManager* pclManager = m_pclSplitter ? pGetAgencements() : nullptr;
    if (!pclManager || !pclManager->pChercheAgencement(qwAgencement)) return;
    if (CVueFenetre* pclVue = pChercheVue(qwAgencement)) clGetCadre().SetActiveView(pclVue);
    CVueFenetre& clVue = *pGetVueActive();
    if (!clVue.bVueCourante()) clVue.OnActivateView(TRUE, &clVue, nullptr); // another frame had the live window
    if (pclManager->qwGetCourant() != qwAgencement) {
        pclManager->bSelectionneAgencement(qwAgencement);
        EnregistreAgencement(*clVue.pGetDocFenetre());
        clVue.DeselectionneCaches(true);
        clVue.OnUpdate(nullptr, MAJ_AGENCEMENT, nullptr);
    }
    Rafraichit();
}

void CMultiViewFrame::AfficheVueCote(std::uint64_t qwAgencement)
{
    const CAgencementEdManager* pclManager = m_pclSplitter ? pGetAgencements() : nullptr;
    if (!pclManager || !pclManager->pChercheAgencement(qwAgencement)) return;
    if (pChercheVue(qwAgencement) || tabGetSupports().size() > 1) return AfficheVue(qwAgencement);

    CMDIChildWnd& clCadre = clGetCadre();
    const CSansDessin clSansDessin(clCadre);
    CCreateContext stContexte;
    stContexte.m_pNewViewClass = RUNTIME_CLASS(CVueFenetre);
    stContexte.m_pCurrentDoc = clCadre.GetActiveDocument();
    stContexte.m_pNewDocTemplate = stContexte.m_pCurrentDoc->GetDocTemplate();
    stContexte.m_pLastView = pGetVueActive();
    stContexte.m_pCurrentFrame = &clCadre;
    SIZE taille;
    m_pclSplitter->bAjouteColonne(&taille);
    auto* pclSupport = CWndSupportVueAgencement::pCree(*m_pclSplitter, m_pclSplitter->IdFromRowCol(0, 1));
    auto* pclVue = pclSupport ? static_cast<CVueFenetre*>(clCadre.CreateView(&stContexte)) : nullptr;
    if (!pclVue) return m_pclSplitter->RetireColonne(1);
    pclSupport->AttacheVue(*pclVue, qwAgencement);
    m_pclSplitter->RecalcLayout();
    pclVue->SendMessage(WM_INITIALUPDATE);
    clCadre.SetActiveView(pclVue);
    m_pclSplitter->RecalcLayout();
    Rafraichit();
}

void CMultiViewFrame::FermeVueCote(const CWnd* pclPanneau)
{
    const auto tabSupports = tabGetSupports();
    const auto it = std::ranges::find(tabSupports, pGetSupportVue(pclPanneau ? pclPanneau : pGetVueActive()));
    if (tabSupports.size() < 2 || it == tabSupports.end()) return;
    const int nColonne = static_cast<int>(it - tabSupports.begin());
    clGetCadre().SetActiveView(tabSupports[1 - nColonne]->pGetVue());
    m_pclSplitter->RetireColonne(nColonne);
    m_pclSplitter->RecalcLayout();
    Rafraichit();
}

// ---- Keeping up -----------------------------------------------------------------------------------------------------

void CMultiViewFrame::Rafraichit()
{
    CAgencementEdManager* pclManager = pGetAgencements();
    const auto tabSupports = tabGetSupports();
    if (!pclManager || tabSupports.empty() || !pGetVignettes()) return;
    for (auto* pclSupport : tabSupports) pclSupport->DemandeMiseAJourTitre();
    pGetVignettes()->DemandeMiseAJourEntete();
    pclManager->SetAgencementsVues(tabSupports.front()->qwGetAgencement(), tabSupports.back()->qwGetAgencement());
}

void CMultiViewFrame::RafraichitVignettes()
{
    if (auto* pclVignettes = pGetVignettes()) pclVignettes->DemandeMiseAJourVignettes();
}

// What the user asked for, not what a frame that is too small leaves of it.
void CMultiViewFrame::MemoriseLargeurVignettes()
{
    CAgencementEdManager* pclManager = pGetVignettes() ? pGetAgencements() : nullptr;
    if (pclManager)
        pclManager->FixeLargeurVignettes(MulDiv(m_pclSplitter->nGetLargeurDerniere() + BARRE, DPI_NORMAL, m_nDPI));
}

void CMultiViewFrame::ChangeDPI(WPARAM nDPI)
{
    const CAgencementEdManager* pclManager = m_pclSplitter ? pGetAgencements() : nullptr;
    if (!pclManager || LOWORD(nDPI) == 0) return;
    m_nDPI = LOWORD(nDPI);
    PlaceColonnes(*pclManager);
}

// ---- For changes of the document ------------------------------------------------------------------------------------

void EnregistreAgencement(CDocFenetre& clDoc)
{
    IEnregistreurMacro* pclMacro = pGetEnregistreurPour(clDoc);
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (pclMacro && clManager.nGetNb() > 1 && clDoc.clGetContremaitre().bAuRepos())
        pclMacro->AjoutePas(u"KXFEN", u"ActiveAgencement", u"%d", Arguments(clManager.nGetIndiceCourant()));
}

void AfficheAgencement(CDocEdite& clDoc, std::uint64_t qwAgencement)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (CFrameFenetre* pclCadre = pGetCadre(clFenetre.pGetVueCourante())) pclCadre->AfficheVue(qwAgencement);
    if (clFenetre.clGetAgencements().qwGetCourant() != qwAgencement &&
        clFenetre.clGetAgencements().bSelectionneAgencement(qwAgencement))
        clDoc.UpdateAllViews(nullptr, MAJ_AGENCEMENT);
}

void RafraichitVuesAgencements(CDocEdite& clDoc, std::uint64_t qwAgencement)
{
    std::set<CFrameFenetre*> tabCadres;
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;)
        if (CFrameFenetre* pclCadre = pGetCadre(clDoc.GetNextView(pos))) tabCadres.insert(pclCadre);
    for (CFrameFenetre* pclCadre : tabCadres) pclCadre->MetAJourModeVues();
    if (qwAgencement) AfficheAgencement(clDoc, qwAgencement);
    clDoc.UpdateAllViews(nullptr, MAJ_AGENCEMENT);
}
