#include "editing/frame_rulers.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/ui/zoom.h"
#include "elements/base/selection_base.h"
#include "elements/base/view_hints.h"
#include "module/editor_options.h"
#include "module/static_registrations.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"

#include <cstring>

IMPLEMENT_DYNCREATE(CMDIRulerChildFrame, CFrameObjetKX)

namespace {
constexpr UINT ID_AFFICHEGUIDES = 28429, ID_REGLES = 33181, ID_COLLEREPERES = 28305, ID_COPIEREPERES = 28556;
} // namespace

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
    : m_clBarreH(m_clRegles.clGetBarreH(), true), m_clBarreV(m_clRegles.clGetBarreV(), false)
{
}

// The frame opens without rulers when they can't be made.
BOOL CMDIRulerChildFrame::OnCreateClient(CREATESTRUCTW* pstCreation, CCreateContext* pclContexte)
{
    if (!CFrameObjetKX::OnCreateClient(pstCreation, pclContexte)) return FALSE;
    m_clRegles.FixeCouleurGuides(static_cast<COLORREF>(nGetRegleCouleur()));
    if (m_clBarreH.bCree(this) && m_clBarreV.bCree(this)) AfficheRegles((nGetRegleOption() & 1) != 0);
    return TRUE;
}

// ---- Showing them ---------------------------------------------------------------------------------------------------

void CMDIRulerChildFrame::AfficheRegles(bool bAffiche)
{
    m_clRegles.FixeAffichee(bAffiche);
    for (CRegleBarFenetre* pclBarre : {&m_clBarreH, &m_clBarreV})
        if (pclBarre->m_hWnd) pclBarre->ShowWindow(bAffiche ? SW_SHOW : SW_HIDE);
    RecalcLayout();
    RecalculeRegles();
    if (m_pclCalque) m_pclCalque->InvalideRect();
}

void CMDIRulerChildFrame::FixeCalque(CCalquePoignee* pclCalque)
{
    if (m_pclCalque) m_pclCalque->FixeRegles(nullptr);
    m_pclCalque = pclCalque;
    if (pclCalque) pclCalque->FixeRegles(this);
}

void CMDIRulerChildFrame::RecalculeRegles()
{
    const CElementSelection* pclFenetre = m_pclCalque ? m_pclCalque->pGetRacine() : nullptr;
    if (!pclFenetre || !m_clBarreH.m_hWnd || !m_clBarreV.m_hWnd) return;
    m_clRegles.RecalculeDepuisElement(*pclFenetre);
    POINT ptCoin{};
    const POINT ptOrigine = m_pclCalque->GetOrigine();
    ptCoin = {-ptOrigine.x, -ptOrigine.y};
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

void CMDIRulerChildFrame::DessineGuides(CDC& clDC)
{
    if (!m_bGuides || !bReglesAffichees() || !m_pclCalque) return;
    const int nZoom = m_pclCalque->nGetZoom();
    const int nLargeur = nZoomValeur(m_clRegles.clGetBarreH().nGetLongueur(), nZoom);
    const int nHauteur = nZoomValeur(m_clRegles.clGetBarreV().nGetLongueur(), nZoom);
    const COLORREF cl = m_clRegles.GetCouleurGuides();
    for (const int nGuide : m_clRegles.clGetBarreH().GetGuides())
        clDC.FillSolidRect(nZoomValeur(nGuide, nZoom), 0, 1, nHauteur, cl);
    for (const int nGuide : m_clRegles.clGetBarreV().GetGuides())
        clDC.FillSolidRect(0, nZoomValeur(nGuide, nZoom), nLargeur, 1, cl);
}

void CMDIRulerChildFrame::OnAfficheGuides()
{
    m_bGuides = !m_bGuides;
    if (m_pclCalque) m_pclCalque->InvalideRect();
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
    const HGLOBAL hDonnees = GlobalAlloc(GMEM_MOVEABLE, clBuffer.nGetTaille());
    if (!hDonnees) return;
    std::memcpy(GlobalLock(hDonnees), clBuffer.pGetDonnees(), clBuffer.nGetTaille());
    GlobalUnlock(hDonnees);
    auto* pclSource = new COleDataSource;
    pclSource->CacheGlobalData(g_cfRegle, hDonnees);
    pclSource->SetClipboard();
    COleDataSource::FlushClipboard();
}

void CMDIRulerChildFrame::OnColleReperes()
{
    COleDataObject clDonnees;
    const HGLOBAL hDonnees = clDonnees.AttachClipboard() ? clDonnees.GetGlobalData(g_cfRegle) : nullptr;
    if (!hDonnees) return;
    CKXBuffer clBuffer;
    clBuffer.Remplace(GlobalLock(hDonnees), static_cast<DWORD>(GlobalSize(hDonnees)));
    GlobalUnlock(hDonnees);
    GlobalFree(hDonnees);
    clBuffer.SePositionne(0);
    LitRegles(clBuffer);
}

void CMDIRulerChildFrame::OnUpdateColleReperes(CCmdUI* pCmdUI)
{
    COleDataObject clDonnees;
    pCmdUI->Enable(clDonnees.AttachClipboard() && clDonnees.IsDataAvailable(g_cfRegle));
}

// What is read doesn't show or hide the rulers.
void CMDIRulerChildFrame::LitRegles(CKXBuffer& clBuffer)
{
    const bool bAffichee = bReglesAffichees();
    try {
        m_clRegles.Lit(clBuffer);
    } catch (const CErreurLectureBuffer&) {
        return; // cut short: the rulers stay as they were
    }
    m_clRegles.FixeAffichee(bAffichee);
    RecalcLayout();
    RecalculeRegles();
    if (CDocument* pclDoc = GetActiveDocument()) pclDoc->UpdateAllViews(nullptr, MAJ_GUIDES);
}
