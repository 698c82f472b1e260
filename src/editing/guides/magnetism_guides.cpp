/*
 * Measures how far a dragged rectangle lies from each kind of guide, and paints and invalidates
 * the guides that attracted it. Coordinates stay in unzoomed pixels of the edited window until
 * just before drawing, when the context converts them to those of its device context. Distances
 * are signed: moving the rectangle by the result puts the matching side or middle on the guide.
 * Drawing and invalidating both take the attracted rectangle, because the length of a guide
 * depends on it as well as on the guide's elements.
 */
#include "editing/guides/magnetism_guides.h"

#include "base/drawing/hatched_frame_painter.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "elements/selection/selection_base.h"
#include "platform/host/interface/application/display_scaling.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr COLORREF ORANGE = RGB(255, 128, 0);
constexpr DWORD COTES_FIN = COTE_DROITE | COTE_BAS;

// The sign survives, so 3 and -2 give -2. A tie keeps n1, which lets a caller pass the preferred
// distance first.
int nPlusProche(int n1, int n2) { return std::abs(n1) > std::abs(n2) ? n2 : n1; }
int nMilieu(int nDebut, int nFin) { return nDebut + (nFin - nDebut) / 2; }

// A small cross where a guide meets a side.
void DessineCroix(IMagnetisme_ContextDessin& clContexte, POINT pt)
{
    CDC& clDC = clContexte.clGetDC();
    pt = clContexte.ptVersEcran(pt);
    // The arms follow the density of the screen, not the zoom: 2 at 96 points per inch, 3 at 144.
    // LineTo leaves out its end point, hence the extra pixel at each end below.
    const int n = clContexte.nEchelle(2);
    clDC.MoveTo(pt.x - n, pt.y - n);
    clDC.LineTo(pt.x + n + 1, pt.y + n + 1);
    clDC.MoveTo(pt.x - n, pt.y + n);
    clDC.LineTo(pt.x + n + 1, pt.y - n - 1);
}

} // namespace

// ---- Where they are shown ------------------------------------------------------------------------------------------

POINT IMagnetisme_ContextDessin::ptVersEcran(POINT pt) const
{
    ZoomPoint(pt, nGetZoom());
    return pt;
}

RECT IMagnetisme_ContextDessin::rcVersEcran(RECT rc) const
{
    ZoomRect(rc, nGetZoom());
    return rc;
}

int CMagnetisme_ContextDessinFenPage::nGetZoom() const { return m_clVue.nGetZoom(); }

int CMagnetisme_ContextDessinFenPage::nGetPointsParPouce() const
{
    constexpr int DEFAUT = 96;
    IApplicationHote* pclHote = pGetApplicationHote();
    IInterfaceApplication* pclAffichage = pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
    // No host, no interface and an answer of 0 all lead to the default; a 0 would make nEchelle
    // return 0.
    const int nPoints = pclAffichage ? pclAffichage->nGetPointsParPouce(m_clVue.m_hWnd) : 0;
    return nPoints ? nPoints : DEFAUT;
}

void CMagnetisme_ContextDessinFenPage::Invalide(const RECT& rc) { m_clVue.RedessineZoneAvecEnfants(rc); }

void RemplitMotifGuide(IMagnetisme_ContextDessin& clContexte, const RECT& rc, COLORREF cl)
{
    static constexpr WORD MOTIF[8] = {0x77, 0xFF, 0xDD, 0xFF, 0x77, 0xFF, 0xDD, 0xFF};
    CDC& clDC = clContexte.clGetDC();
    RECT rcVu, rcEcran = clContexte.rcVersEcran(rc);
    clDC.GetClipBox(&rcVu);
    // The clip box is in device context coordinates, so the rectangle is zoomed before the two are
    // compared. Nothing is created when they don't meet.
    if (!IntersectRect(&rcEcran, &rcEcran, &rcVu)) return;
    CBitmap clMotif;
    clMotif.CreateBitmap(8, 8, 1, 1, MOTIF);
    CBrush clBrosse;
    clBrosse.CreatePatternBrush(&clMotif);
    CDessinCadreHachure::DessineMotif(&clDC, rcEcran, clBrosse, cl);
}

// ---- All guides ----------------------------------------------------------------------------------------------------

RECT CMagnetisme_Guide::rcBande(int nDebut, int nFin, int nDebutLong, int nFinLong) const
{
    // The first pair lies across the line, the second along it: 10, 14, 0, 50 becomes x 10 to 14
    // for a vertical guide and y 10 to 14 for a horizontal one.
    return bVertical() ? RECT{nDebut, nDebutLong, nFin, nFinLong} : RECT{nDebutLong, nDebut, nFinLong, nFin};
}

void CMagnetisme_Guide::GetSegment(const RECT& rc, int& nDebutSegment, int& nFinSegment) const
{
    // A rectangle from 50 to 80 and an element from 10 to 30 give 10 to 80, including the empty
    // space between them.
    nDebutSegment = nDebutLong(rc);
    nFinSegment = nFinLong(rc);
    for (const IElemGuide* pclElement : m_tabElements) {
        const RECT rcElement = pclElement->GetRect();
        nDebutSegment = std::min(nDebutSegment, nDebutLong(rcElement));
        nFinSegment = std::max(nFinSegment, nFinLong(rcElement));
    }
}

// ---- Alignment -----------------------------------------------------------------------------------------------------

int CMagnetisme_GuideAlignement::nDistance(const RECT& rc) const
{
    // At position 100, a rectangle from 97 to 140 has the distances 3 and -40, so its start side
    // is attracted and the result is 3.
    return nPlusProche(nGetPosition() - nDebut(rc), nGetPosition() - nFin(rc));
}

void CMagnetisme_GuideAlignement::DessineLigne(IMagnetisme_ContextDessin& clContexte, const RECT& rc, int nStyle) const
{
    CDC& clDC = clContexte.clGetDC();
    CPen clStylo(nStyle, 1, ORANGE);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clStylo);
    clDC.SetBkMode(TRANSPARENT);

    // A right side at 100 is drawn at 99, the last column that the element covers.
    const int nLigne = nGetPosition() - (dwGetCote() & COTES_FIN ? 1 : 0); // right, bottom: outside the element
    int nDebutSegment, nFinSegment;
    GetSegment(rc, nDebutSegment, nFinSegment);
    const auto ptSur = [&](int nLong) { return bVertical() ? POINT{nLigne, nLong} : POINT{nLong, nLigne}; };
    const POINT ptDebut = clContexte.ptVersEcran(ptSur(nDebutSegment));
    const POINT ptFin = clContexte.ptVersEcran(ptSur(nFinSegment));
    clDC.MoveTo(ptDebut.x, ptDebut.y);
    clDC.LineTo(ptFin.x, ptFin.y);
    const auto Croix = [&](const RECT& rcElement) {
        DessineCroix(clContexte, ptSur(nDebutLong(rcElement)));
        // The end of a RECT is exclusive, so the second cross sits on the last pixel inside.
        DessineCroix(clContexte, ptSur(nFinLong(rcElement) - 1));
    };
    Croix(rc);
    for (const IElemGuide* pclElement : tabGetElements()) Croix(pclElement->GetRect());
}

void CMagnetisme_GuideAlignement::Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    DessineLigne(clContexte, rc, PS_SOLID);
}

void CMagnetisme_GuideAlignement::Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    constexpr int BORD = 4;
    int nDebutSegment, nFinSegment;
    GetSegment(rc, nDebutSegment, nFinSegment);
    // The margin takes in the crosses, which stick out across the line and past both ends of the
    // segment.
    clContexte.Invalide(
        rcBande(nGetPosition() - BORD, nGetPosition() + BORD, nDebutSegment - BORD, nFinSegment + BORD));
}

int CMagnetisme_GuideAlignementCentre::nDistance(const RECT& rc) const
{
    // The middle comes first, so it wins when a side is equally near.
    return nPlusProche(nGetPosition() - nMilieu(nDebut(rc), nFin(rc)), CMagnetisme_GuideAlignement::nDistance(rc));
}

void CMagnetisme_GuideAlignementCentre::Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    DessineLigne(clContexte, rc, PS_DASHDOTDOT);
}

// ---- Margins and gaps ----------------------------------------------------------------------------------------------

int CMagnetisme_GuideMarge::nDistance(const RECT& rc) const
{
    const bool bDebut = dwGetCote() & COTES_DEBUT;
    if (eGetGenre() == enGENRE::Ecart) // beside the element: the opposite side goes there
        return nGetPosition() - (bDebut ? nFin(rc) : nDebut(rc));
    // Only a container's margin has an extent to respect. HORS_PORTEE is larger than any reach, so
    // the search drops the guide.
    if (nFinLong(rc) < m_nDebutPortee || nDebutLong(rc) > m_nFinPortee) return HORS_PORTEE;
    return nGetPosition() - (bDebut ? nDebut(rc) : nFin(rc));
}

int CMagnetisme_GuideMarge::nGetReference() const
{
    // Needs at least one element; the positioner adds one as soon as it creates a guide. When
    // several share a gap, the first stands for all.
    const RECT rc = tabGetElements().front()->GetRect();
    return dwGetCote() & COTES_DEBUT ? nDebut(rc) : nFin(rc);
}

void CMagnetisme_GuideMarge::Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    int nDebutSegment, nFinSegment;
    GetSegment(rc, nDebutSegment, nFinSegment);
    // The guide may lie on either side of its reference, so the two are put in order. The braces
    // matter: with a list, minmax returns values, not references to temporaries that are already
    // gone.
    const auto [nDebutBande, nFinBande] = std::minmax({nGetPosition(), nGetReference()});
    // One pixel more on both sides keeps the band visible even for a gap of 0. Position 94 and
    // reference 100 give 93 to 101.
    RemplitMotifGuide(clContexte, rcBande(nDebutBande - 1, nFinBande + 1, nDebutSegment, nFinSegment), ORANGE);
}

void CMagnetisme_GuideMarge::Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const
{
    constexpr int BORD = 2;
    int nDebutSegment, nFinSegment;
    GetSegment(rc, nDebutSegment, nFinSegment);
    const auto [nDebutBande, nFinBande] = std::minmax({nGetPosition(), nGetReference()});
    clContexte.Invalide(rcBande(nDebutBande - BORD, nFinBande + BORD, nDebutSegment - BORD, nFinSegment + BORD));
}
