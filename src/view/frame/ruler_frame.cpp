/*
 * Keeps rulers, guides and margins around a document's view. The two ruler bars and the layer over
 * the view share one rulers object, and the layer holds a pointer to this frame. Positions can be
 * worked out and guides drawn over the view only once a layer is set. Copying puts the rulers on
 * the clipboard as a block of bytes; pasting wraps such a block in a command, which gives it to
 * the ruler frames of the document and can be undone.
 */
#include "view/frame/ruler_frame.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/hatched_frame_painter.h"
#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "elements/selection/selection_base.h"
#include "elements/selection/view_hints.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>
#include <cstring>

IMPLEMENT_DYNCREATE(CMDIRulerChildFrame, CFrameObjetKX)

namespace {
constexpr UINT ID_AFFICHEGUIDES = 28429, ID_COLLEREPERES = 28305, ID_COPIEREPERES = 28556;

// Guides, margins and colour of another window. Doing and undoing it exchange them with those that are there.
class CFoncColleReperes final : public CFoncUtil
{
public:
    explicit CFoncColleReperes(const CKXBuffer& clRegles) : m_clRegles(clRegles) {}

    // Every ruler frame of the document reads the same bytes, so they end up with equal rulers. On
    // success the buffer takes the former state, so running the command again brings it back,
    // which is all that undoing does.
    bool bExecute(CDocument* pclDoc, CView*) override
    {
        CKXBuffer clAvant;
        for (ICadreAvecRegles* pcl : tabGetCadresAvecRegles(*pclDoc)) {
            auto* pclCadre = dynamic_cast<CMDIRulerChildFrame*>(pcl);
            // Only the first frame is saved: once something is written, the size is no longer 0.
            // This has to come before that frame reads the new state.
            if (clAvant.nGetTaille() == 0) pcl->clGetRegles().Ecrit(clAvant);
            // Reading moves the position in the buffer, so it goes back to the start for each
            // frame.
            m_clRegles.SePositionne(0);
            if (pclCadre && !pclCadre->bLitRegles(m_clRegles)) return false;
        }
        m_clRegles = clAvant;
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override
    {
        constexpr UINT TEXTE_COLLAGE = 90064;
        ChargeChaineDansXYString(TEXTE_COLLAGE, sTexte);
    }

private:
    // What the next run applies: the pasted rulers at first, then by turns those that were
    // replaced.
    CKXBuffer m_clRegles;
};
} // namespace

// Commands that have an update handler are greyed by it; copying has none, so MFC enables it
// because a handler exists.
BEGIN_MESSAGE_MAP(CMDIRulerChildFrame, CFrameObjetKX)
ON_COMMAND(ID_AFFICHEGUIDES, &CMDIRulerChildFrame::OnAfficheGuides)
ON_UPDATE_COMMAND_UI(ID_AFFICHEGUIDES, &CMDIRulerChildFrame::OnUpdateGuides)
ON_COMMAND(ID_REGLES, &CMDIRulerChildFrame::OnBasculeRegles)
ON_UPDATE_COMMAND_UI(ID_REGLES, &CMDIRulerChildFrame::OnUpdateRegles)
ON_COMMAND(ID_COPIEREPERES, &CMDIRulerChildFrame::OnCopieReperes)
ON_COMMAND(ID_COLLEREPERES, &CMDIRulerChildFrame::OnColleReperes)
ON_UPDATE_COMMAND_UI(ID_COLLEREPERES, &CMDIRulerChildFrame::OnUpdateColleReperes)
END_MESSAGE_MAP()

CMDIRulerChildFrame::CMDIRulerChildFrame()
    : m_clBarreH(*this, m_clRegles.clGetBarreH(), true), m_clBarreV(*this, m_clRegles.clGetBarreV(), false)
{
}

// The frame opens without rulers when they can't be made.
BOOL CMDIRulerChildFrame::OnCreateClient(CREATESTRUCTW* pstCreation, CCreateContext* pclContexte)
{
    if (!CFrameObjetKX::OnCreateClient(pstCreation, pclContexte)) return FALSE;
    m_clRegles.FixeCouleurGuides(static_cast<COLORREF>(nGetRegleCouleur()));
    // This bit is a negative one: with an option of 1 the rulers open with guides, with 3 without
    // them.
    m_bGuides = !(nGetRegleOption() & REGLES_SANSGUIDES);
    if (m_clBarreH.bCree(this) && m_clBarreV.bCree(this)) AfficheRegles((nGetRegleOption() & REGLES_AFFICHEES) != 0);
    return TRUE;
}

// ---- Showing them ---------------------------------------------------------------------------------------------------

void CMDIRulerChildFrame::AfficheRegles(bool bAffiche)
{
    m_clRegles.FixeAffichee(bAffiche);
    for (CRegleBarFenetre* pclBarre : {&m_clBarreH, &m_clBarreV})
        if (pclBarre->m_hWnd) pclBarre->ShowWindow(bAffiche ? SW_SHOW : SW_HIDE);
    // The layout comes before the start of the rulers is worked out, because that depends on where
    // the bars and the layer lie once the bars have come or gone.
    RecalcLayout();
    RecalculeRegles();
    // Guides are drawn only while the rulers are shown, so the view changes as well.
    if (m_pclCalque) m_pclCalque->InvalideRect();
}

// The old layer loses its pointer to this frame before the new one gets it. Passing the same layer
// again also works: it gets null, then this frame.
void CMDIRulerChildFrame::FixeCalque(CCalquePoignee* pclCalque)
{
    if (m_pclCalque) m_pclCalque->FixeRegles(nullptr);
    m_pclCalque = pclCalque;
    if (pclCalque) pclCalque->FixeRegles(this);
}

// Fits both bars to the element, zoom and origin of the layer. It does nothing until there are a
// layer with a root element and both bar windows, so it may be called early.
void CMDIRulerChildFrame::RecalculeRegles()
{
    const CElementSelection* pclFenetre = m_pclCalque ? m_pclCalque->pGetRacine() : nullptr;
    if (!pclFenetre || !m_clBarreH.m_hWnd || !m_clBarreV.m_hWnd) return;
    m_clRegles.RecalculeDepuisElement(*pclFenetre, m_pclCalque->nGetZoom());
    const POINT ptOrigine = m_pclCalque->GetOrigine();
    const int nDecalage = m_pclCalque->nGetDecalage();
    // Where the zero of the rulers lies in the layer's client area: with a shift of 10 and an
    // origin of 30 it is at -20, outside the visible part. MapWindowPoints changes the point in
    // place, so each bar needs its own copy.
    POINT ptCoin{nDecalage - ptOrigine.x, nDecalage - ptOrigine.y};
    POINT ptV = ptCoin;
    m_pclCalque->MapWindowPoints(&m_clBarreH, &ptCoin, 1);
    m_pclCalque->MapWindowPoints(&m_clBarreV, &ptV, 1);
    m_clBarreH.FixeDebut(ptCoin.x, m_pclCalque->nGetZoom());
    m_clBarreV.FixeDebut(ptV.y, m_pclCalque->nGetZoom());
}

void CMDIRulerChildFrame::OnUpdateRegles(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(m_pclCalque != nullptr);
    pCmdUI->SetCheck(bReglesAffichees());
}

// ---- Guides ---------------------------------------------------------------------------------------------------------

void CMDIRulerChildFrame::RedessineRegles()
{
    for (CRegleBarFenetre* pclBarre : {&m_clBarreH, &m_clBarreV})
        if (pclBarre->m_hWnd) pclBarre->Invalidate();
    if (m_pclCalque) m_pclCalque->InvalideRect();
}

// The two positions may come in either order. The view is redrawn only in the strip between them,
// over its full height or width, but the ruler is redrawn whole.
void CMDIRulerChildFrame::InvalideEntre(bool bHorizontale, int n1, int n2)
{
    // Wider than the dragged mark, which DessineSuivi makes 2 thick from its position on. At a
    // zoom that changes nothing, 50 and 20 give a strip from 17 to 53.
    constexpr int BORD = 3;
    clGetBarreFenetre(bHorizontale).Invalidate();
    if (!m_pclCalque) return;
    RECT rc;
    m_pclCalque->GetClientRect(&rc);
    const POINT ptOrigine = m_pclCalque->GetOrigine();
    OffsetRect(&rc, ptOrigine.x, ptOrigine.y);
    const auto [nDebut, nFin] = std::minmax(n1, n2);
    (bHorizontale ? rc.left : rc.top) = nZoomValeur(nDebut, m_pclCalque->nGetZoom()) - BORD;
    (bHorizontale ? rc.right : rc.bottom) = nZoomValeur(nFin, m_pclCalque->nGetZoom()) + BORD;
    m_pclCalque->InvalideRect(&rc);
}

// Lines go on beyond the window, where elements may be dragged; margins lie inside it.
void CMDIRulerChildFrame::DessineGuides(CDC& clDC)
{
    if (!m_bGuides || !bReglesAffichees() || !m_pclCalque) return;
    RECT rcVue;
    if (clDC.GetClipBox(&rcVue) == NULLREGION) return;
    for (const bool bHorizontale : {true, false}) {
        // Margins come first, so that guides are drawn over the hatching.
        DessineMarges(clDC, bHorizontale);
        const CRegleBar& clRegle = m_clRegles.clGetBarre(bHorizontale);
        // A copy, in which the dragged guide goes back to its starting place: with guides at 40
        // and 120, the second dragged from 100, full lines appear at 40 and 100 and the dotted one
        // at 120.
        std::vector<int> tabGuides = clRegle.GetGuides();
        if (m_stSuivi && m_stSuivi->bHorizontale == bHorizontale && m_stSuivi->nRepere >= 0)
            tabGuides.at(m_stSuivi->nRepere) = m_stSuivi->nDepart;
        for (const int nGuide : tabGuides) {
            // This also drops a new guide that is being dragged, since its starting place is -1.
            if (nGuide < 0 || nGuide > clRegle.nGetLongueur()) continue;
            const int n = nZoomValeur(nGuide, m_pclCalque->nGetZoom());
            const RECT rc =
                bHorizontale ? RECT{n, rcVue.top, n + 1, rcVue.bottom} : RECT{rcVue.left, n, rcVue.right, n + 1};
            clDC.FillSolidRect(&rc, m_clRegles.GetCouleurGuides());
        }
    }
    if (m_stSuivi) DessineSuivi(clDC, rcVue);
}

// Needs a tracking state and a layer; DessineGuides checks both. The names in the first line
// follow the order of the fields of stSUIVI, so the two must change together.
void CMDIRulerChildFrame::DessineSuivi(CDC& clDC, const RECT& rcVue)
{
    const auto [bHorizontale, nRepere, bLesDeux, nDepart] = *m_stSuivi;
    const CRegleBar& clRegle = m_clRegles.clGetBarre(bHorizontale);
    std::vector<int> tabReperes{nRepere};
    if (bLesDeux) tabReperes = {REPERE_MARGEDEBUT, REPERE_MARGEFIN};
    for (const int n : tabReperes) {
        const int nPlace = nZoomValeur(clRegle.nGetPosition(n), m_pclCalque->nGetZoom());
        const RECT rc = bHorizontale ? RECT{nPlace, rcVue.top, nPlace + 2, rcVue.bottom}
                                     : RECT{rcVue.left, nPlace, rcVue.right, nPlace + 2};
        // DrawFocusRect inverts pixels by XOR, so drawing it twice in the same place would erase
        // the mark.
        clDC.DrawFocusRect(&rc);
    }
}

// Hatches what lies outside each margin, with a narrow edge along it. With margins at 20 and 380
// on a length of 400, the strips cover 0 to 20 and 380 to 400, the edges 20 to 21 and 379 to 380,
// ends included. A margin at the very end of the ruler draws nothing.
void CMDIRulerChildFrame::DessineMarges(CDC& clDC, bool bHorizontale)
{
    // One WORD for each row, because CreateBitmap wants the rows of a monochrome bitmap aligned on
    // 16 bits.
    static constexpr WORD MOTIF_BANDE[8] = {0xFE, 0xFD, 0xFB, 0xF7, 0xEF, 0xDF, 0xBF, 0x7F},
                          MOTIF_LIMITE[8] = {0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA};
    const CEtatDC clEtat(&clDC);
    const POINT ptOrigine = clDC.GetWindowOrg();
    clDC.SetBrushOrg(-ptOrigine.x, -ptOrigine.y); // the pattern moves with the window
    const CRegleBar& clRegle = m_clRegles.clGetBarre(bHorizontale);
    const int nZoom = m_pclCalque->nGetZoom();
    const int nFin = nZoomValeur(clRegle.nGetLongueur(), nZoom);
    const int nTravers = nZoomValeur(m_clRegles.clGetBarre(!bHorizontale).nGetLongueur(), nZoom);
    const int nDebutMarge = clRegle.nGetMargeZoom(true), nFinMarge = clRegle.nGetMargeZoom(false);
    const auto Remplit = [&](const WORD(&tabMotif)[8], int n1, int n2) {
        CBitmap clMotif;
        clMotif.CreateBitmap(8, 8, 1, 1, tabMotif);
        CBrush clBrosse;
        clBrosse.CreatePatternBrush(&clMotif);
        // A RECT leaves out its right and bottom edges, hence the 1 added to fill n2 itself.
        const RECT rc = bHorizontale ? RECT{n1, 0, n2 + 1, nTravers + 1} : RECT{0, n1, nTravers + 1, n2 + 1};
        CDessinCadreHachure::DessineMotif(&clDC, rc, clBrosse, m_clRegles.GetCouleurGuides());
    };
    if (nDebutMarge > 0) Remplit(MOTIF_BANDE, 0, nDebutMarge), Remplit(MOTIF_LIMITE, nDebutMarge, nDebutMarge + 1);
    if (nFinMarge < nFin) Remplit(MOTIF_BANDE, nFinMarge, nFin), Remplit(MOTIF_LIMITE, nFinMarge - 1, nFinMarge);
}

// Changes this frame alone; the option read in OnCreateClient isn't written back.
void CMDIRulerChildFrame::OnAfficheGuides()
{
    m_bGuides = !m_bGuides;
    RedessineRegles();
}

void CMDIRulerChildFrame::OnUpdateGuides(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(bReglesAffichees());
    pCmdUI->SetCheck(m_bGuides);
}

void CMDIRulerChildFrame::OnCopieReperes()
{
    CKXBuffer clBuffer;
    m_clRegles.Ecrit(clBuffer);
    // Clipboard data has to be in movable memory, and is unlocked before it is handed on.
    const HGLOBAL hDonnees = GlobalAlloc(GMEM_MOVEABLE, clBuffer.nGetTaille());
    if (!hDonnees) return;
    std::memcpy(GlobalLock(hDonnees), clBuffer.pGetDonnees(), clBuffer.nGetTaille());
    GlobalUnlock(hDonnees);
    auto* pclSource = new COleDataSource;
    // From here on the data source owns the block, and after SetClipboard the clipboard holds the
    // data source, so neither is freed here.
    pclSource->CacheGlobalData(g_cfRegle, hDonnees);
    pclSource->SetClipboard();
    // Leaves the data itself on the clipboard, so that it can still be pasted after the program
    // ends.
    COleDataSource::FlushClipboard();
}

// Pasting goes through the document and not straight to this frame, so that its other ruler frames
// change too and the paste can be undone.
void CMDIRulerChildFrame::OnColleReperes()
{
    COleDataObject clDonnees;
    const HGLOBAL hDonnees = clDonnees.AttachClipboard() ? clDonnees.GetGlobalData(g_cfRegle) : nullptr;
    if (!hDonnees) return;
    CKXBuffer clBuffer;
    // GlobalSize may exceed what was asked for when copying, so the buffer can end with extra
    // bytes that don't belong to the rulers. The handle from GetGlobalData is the caller's to
    // free.
    clBuffer.Remplace(GlobalLock(hDonnees), static_cast<DWORD>(GlobalSize(hDonnees)));
    GlobalUnlock(hDonnees);
    GlobalFree(hDonnees);
    if (auto* pclDoc = DYNAMIC_DOWNCAST(CDocumentObjetKX, GetActiveDocument()))
        pclDoc->bExecuteFoncUtil(std::make_unique<CFoncColleReperes>(clBuffer), GetActiveView());
}

void CMDIRulerChildFrame::OnUpdateColleReperes(CCmdUI* pCmdUI)
{
    COleDataObject clDonnees;
    auto* pclDoc = DYNAMIC_DOWNCAST(CDocumentObjetKX, GetActiveDocument());
    pCmdUI->Enable(pclDoc && pclDoc->bEstModifiable() && clDonnees.AttachClipboard() &&
                   clDonnees.IsDataAvailable(g_cfRegle));
}

// What is read doesn't show or hide the rulers.
bool CMDIRulerChildFrame::bLitRegles(CKXBuffer& clBuffer)
{
    const bool bAffichee = bReglesAffichees();
    try {
        m_clRegles.Lit(clBuffer);
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
    m_clRegles.FixeAffichee(bAffichee);
    // Layout first, then the start of the rulers, then painting. The views are told last, when
    // everything is settled, and a null sender means that none is left out.
    RecalcLayout();
    RecalculeRegles();
    RedessineRegles();
    if (CDocument* pclDoc = GetActiveDocument()) pclDoc->UpdateAllViews(nullptr, MAJ_GUIDES);
    return true;
}
