// What is seen of a drag over an edited window: outlines and picture of the controls, their container, texts.
#include "base/text/shared_text.h"
#include "base/ui/zoom.h"
#include "editing/transfer/view_drop_state.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "editing/trackers/tracking_bubble.h"
#include "modifications/geometry/moving_selection.h"
#include "view/editview/window_view.h"
#include "view/document/window_document.h"

#include <cstring>

namespace {
constexpr int SURFACE_APERCU_MAX = 256'000;

bool s_bApercu = true;

// A packed picture from outside as a bitmap; null for what is none.
HBITMAP hCreeBitmap(HDC hDC, const std::vector<BYTE>& tab)
{
    constexpr int COTE_MAX = 32767;
    constexpr std::size_t MASQUES = 12; // behind the header, when there is room for them
    BITMAPINFOHEADER st;
    if (tab.size() < sizeof st + MASQUES) return nullptr;
    std::memcpy(&st, tab.data(), sizeof st);
    const bool bVrai = st.biSize == sizeof st && (st.biBitCount == 24 || st.biBitCount == 32);
    if (!bVrai || st.biWidth <= 0 || st.biHeight <= 0 || st.biWidth > COTE_MAX || st.biHeight > COTE_MAX)
        return nullptr;
    const std::size_t nImage = (std::size_t{st.biBitCount} * st.biWidth + 31) / 32 * 4 * st.biHeight;
    if (tab.size() - sizeof st < nImage) return nullptr;
    const std::size_t nEntreDeux = tab.size() - sizeof st - nImage >= MASQUES ? MASQUES : 0;
    const HBITMAP hBitmap = CreateCompatibleBitmap(hDC, st.biWidth, st.biHeight);
    SetDIBits(hDC, hBitmap, 0, st.biHeight, tab.data() + sizeof st + nEntreDeux,
              reinterpret_cast<const BITMAPINFO*>(tab.data()), DIB_RGB_COLORS);
    return hBitmap;
}

RECT rcZoomAutour(RECT rc, int nZoom, int nBord)
{
    ZoomRect(rc, nZoom);
    InflateRect(&rc, nBord, nBord);
    return rc;
}

// A line along the middle, with a bar across each end.
void DessineMarqueSplitter(CDC& clDC, const RECT& rc)
{
    constexpr int BARRE = 3;
    const bool bDebout = rc.bottom - rc.top > rc.right - rc.left;
    const int nMilieu = (bDebout ? rc.left + rc.right : rc.top + rc.bottom) / 2;
    const int nDebut = bDebout ? rc.top : rc.left, nFin = (bDebout ? rc.bottom : rc.right) - 1;
    const auto Trait = [&](POINT ptDe, POINT ptVers) { // along, across
        clDC.MoveTo(bDebout ? POINT{ptDe.y, ptDe.x} : ptDe);
        clDC.LineTo(bDebout ? POINT{ptVers.y, ptVers.x} : ptVers);
    };
    clDC.SelectStockObject(BLACK_PEN);
    Trait({nDebut, nMilieu}, {nFin, nMilieu});
    for (const int n : {nDebut, nFin}) Trait({n, nMilieu - BARRE}, {n, nMilieu + BARRE});
}
} // namespace

bool bApercuGlisser() { return s_bApercu; }
void FixeApercuGlisser(bool bAffiche) { s_bApercu = bAffiche; }

// ---- Keys -----------------------------------------------------------------------------------------------------------

void CFenetreDropTarget::TraiteTouches()
{
    const auto bPressee = [](int nTouche) { return (GetAsyncKeyState(nTouche) & 1) != 0; };
    if (bPressee(VK_SPACE)) FixeApercuGlisser(!bApercuGlisser());
    if (bPressee('P')) FixeGardeParent(!bGardeParent());
    if (bPressee('C')) ChangeAccroche();
}

// The mouse holds the controls by the next corner, by the middle, or where it took them.
void CFenetreDropTarget::ChangeAccroche()
{
    constexpr int ACCROCHES = 6;
    const RECT rc = m_pst->clInfo.GetRectEnglobant();
    if (m_pst->nAccroche == 0) m_pst->ptPremiereAccroche = {rc.left, rc.top};
    m_pst->nAccroche = (m_pst->nAccroche + 1) % ACCROCHES;
    const int cx = rc.right - rc.left, cy = rc.bottom - rc.top;
    const POINT tabCoins[ACCROCHES] = {m_pst->ptPremiereAccroche, {0, 0}, {-cx, 0}, {-cx, -cy}, {0, -cy},
                                       {-cx / 2, -cy / 2}};
    const POINT ptCoin = tabCoins[m_pst->nAccroche];
    m_pst->clInfo.Decale(ptCoin.x - rc.left, ptCoin.y - rc.top);
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

// Inverted, as it is drawn by exclusive or: on white it looks like itself.
void CFenetreDropTarget::PrendApercu(COleDataObject& clDonnees)
{
    if (m_pst->clInfo.bFenetre() || !clDonnees.IsDataAvailable(CF_DIB)) return;
    const RECT rc = rcZoomAutour(m_pst->clInfo.GetRectEnglobant(), m_clVue.nGetZoom(), 0);
    const int cx = rc.right - rc.left, cy = rc.bottom - rc.top;
    if (cx <= 0 || cy <= 0 || std::int64_t{cx} * cy > SURFACE_APERCU_MAX) return;
    CClientDC clDC(&m_clVue);
    CBitmap clImage;
    if (!clImage.Attach(hCreeBitmap(clDC, tabLitDonnees(clDonnees, CF_DIB)))) return;
    BITMAP st;
    clImage.GetBitmap(&st);
    CDC clSource;
    clSource.CreateCompatibleDC(&clDC);
    const HGDIOBJ hAvant = ::SelectObject(clSource, clImage);
    if (m_pst->stApercu.bCreeDCMemoire(clDC, cx, cy))
        StretchBlt(m_pst->stApercu.hDC, 0, 0, cx, cy, clSource, 0, 0, st.bmWidth, st.bmHeight, NOTSRCCOPY);
    ::SelectObject(clSource, hAvant);
}

void CFenetreDropTarget::InvalideRetour() const
{
    if (!IsRectEmpty(&m_pst->rcMontre)) m_clVue.pGetCalquePoignee()->InvalideRect(&m_pst->rcMontre);
    CMagnetisme_ContextDessinFenPage clContexte(m_clVue, nullptr);
    if (m_pst->pclGuides) m_pst->pclGuides->Invalide(clContexte);
}

// Only when something changed: what was shown goes, what is shown now comes, in one painting.
void CFenetreDropTarget::MajRetour(POINT pt)
{
    constexpr int BORD = 3;
    std::unique_ptr<CMagnetisme_Resultat> pclGuides = std::move(m_pst->pclGuides); // those that are seen
    const POINT ptNouveau = ptAjuste(pt);
    m_pst->ptSouris = pt;
    m_pst->pt = ptNouveau;
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, ptNouveau.x, ptNouveau.y);
    rc = rcZoomAutour(IsRectEmpty(&m_pst->rcSplitter) ? rc : m_pst->rcSplitter, m_clVue.nGetZoom(), BORD);
    if (m_pst->pclCible && m_pst->pclCible != m_clVue.pGetElementRacine()) {
        const RECT rcCible = rcZoomAutour(m_pst->pclCible->GetRect(), m_clVue.nGetZoom(), BORD);
        UnionRect(&rc, &rc, &rcCible);
    }
    const DWORD dwAspect = bApercuGlisser() | m_pst->nAccroche << 1;
    if (rc == m_pst->rcMontre && dwAspect == m_pst->dwAspectMontre &&
        CMagnetisme_Resultat::bEgal(pclGuides.get(), m_pst->pclGuides.get()))
        return;
    pclGuides.swap(m_pst->pclGuides);
    InvalideRetour();
    pclGuides.swap(m_pst->pclGuides);
    m_pst->rcMontre = rc;
    m_pst->dwAspectMontre = dwAspect;
    InvalideRetour();
    m_clVue.UpdateWindow();
}

void CFenetreDropTarget::Dessine(CDC& clDC)
{
    const int nZoom = m_clVue.nGetZoom();
    const int nEtat = clDC.SaveDC();
    clDC.SetMapMode(MM_TEXT);
    const auto Place = [&](RECT rc) {
        OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
        return rcZoomAutour(rc, nZoom, 0);
    };
    if (m_pst->pclCible && m_pst->pclCible != m_clVue.pGetElementRacine()) {
        CPen clStylo(PS_SOLID, 2, GetSysColor(COLOR_HIGHLIGHT));
        clDC.SelectObject(&clStylo);
        clDC.SelectStockObject(NULL_BRUSH);
        const RECT rc = rcZoomAutour(m_pst->pclCible->GetRect(), nZoom, 1);
        clDC.Rectangle(&rc);
    }
    if (!IsRectEmpty(&m_pst->rcSplitter)) {
        DessineMarqueSplitter(clDC, rcZoomAutour(m_pst->rcSplitter, nZoom, 0));
        clDC.RestoreDC(nEtat);
        return;
    }
    const RECT rcTout = Place(m_pst->clInfo.GetRectEnglobant());
    if (bApercuGlisser() && m_pst->stApercu.hDC)
        ::BitBlt(clDC, rcTout.left, rcTout.top, m_pst->stApercu.nLargeur, m_pst->stApercu.nHauteur, m_pst->stApercu.hDC,
                 0, 0, SRCINVERT);
    const auto Contour = [&](RECT rc) {
        if (!clDC.RectVisible(&rc)) return;
        clDC.LPtoDP(&rc);
        clDC.DrawDragRect(&rc, {1, 1}, nullptr, {});
    };
    for (int i = 0; i < m_pst->clInfo.GetSize(); ++i) Contour(Place(m_pst->clInfo.GetAt(i)));
    if (m_pst->clInfo.GetSize() > 1) Contour(rcZoomAutour(rcTout, 100, 1));
    CMagnetisme_ContextDessinFenPage clContexte(m_clVue, &clDC);
    if (m_pst->pclGuides) m_pst->pclGuides->Dessine(clContexte);
    clDC.RestoreDC(nEtat);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CFenetreDropTarget::AfficheEtat(DROPEFFECT dwEffet) const
{
    constexpr UINT IMPOSSIBLE = 3835, DEPLACE_ICI = 3836, COPIE = 3837, CREE = 3838, DEPLACE = 3839, COPIE_MAJ = 3840;
    UINT nTexte = IMPOSSIBLE;
    if (m_pst->stCreation)
        nTexte = CREE;
    else if (dwEffet == DROPEFFECT_MOVE)
        nTexte = m_pst->bInterne ? DEPLACE_ICI : DEPLACE;
    else if (dwEffet == DROPEFFECT_COPY)
        nTexte = m_pst->bInterne ? COPIE : COPIE_MAJ;
    AfficheMessageStatut(nTexte);

    const RECT rcPremier = m_pst->clInfo.GetAt(0);
    const POINT pt{m_pst->pt.x + rcPremier.left, m_pst->pt.y + rcPremier.top};
    SIZE decalage{};
    CXYString sPosition;
    if (dwEffet) sPosition.nFormate(u"<%d, %d>", pt.x, pt.y);
    if (dwEffet && !m_pst->tabElements.empty()) {
        const RECT rcAvant = m_pst->tabElements.front()->GetRect();
        decalage = {pt.x - rcAvant.left, pt.y - rcAvant.top};
        sPosition.nAjouteFormate(u" %+d, %+d", decalage.cx, decalage.cy);
    }
    AfficheTexteStatut(1, sPosition);

    if (!dwEffet) return CBullePourTracker::Cache();
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
    RECT rcEcran = rc;
    m_clVue.ConvertitRectClient(rcEcran);
    m_clVue.ClientToScreen(&rcEcran);
    CBullePourTracker::AfficheDeplacement(rcEcran, rc, decalage);
}
