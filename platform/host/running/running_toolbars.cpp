/*
 * Drags a toolbar between the sides of its window and a floating place. The constructor notes the
 * grip, the starting place and the margin around the controls; Va then moves the bar with each
 * point, and Lache settles it and has the neighbours make or take room. GetPlace lays out the
 * controls for a side and derives the bar's rectangle from them. The side reached lives in the
 * bar's own dock setting, where Va writes it and Lache reads it back.
 */
#include "platform/host/running/running_toolbars.h"

#include "base/drawing/nested_rectangles.h"
#include "platform/host/running/running_controls.h"
#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <bit>

namespace {
// Sides index this table, so they must be numbered from 0 in this order; nCote ^ 1 then turns top
// into bottom and left into right.
constexpr LONG RECT::*BORDS[] = {&RECT::top, &RECT::bottom, &RECT::left, &RECT::right}; // the opposite one is next

// Must hold before a side is used as an index into BORDS.
constexpr bool bAncre(int nCote) { return nCote >= BORD_HAUT && nCote <= BORD_DROITE; }

// Ribbons are docked at the top.
stBARREANCREE stGetBarre(const CObjetVivant& cl)
{
    const int nType = cl.nGetType();
    return {nType == TYPE_BARREOUTIL ? cl.nReglage(PROP_ATTPOSITIONDOCK)
            : nType == TYPE_RUBAN    ? BORD_HAUT
                                     : BORD_LIBRE,
            cl.GetRect()};
}

// What lies inside of the bar.
RECT rcDerriere(RECT rc, const stBARREANCREE& stBarre)
{
    // A bar at the top that reaches from 0 to 30 moves the top of the rectangle to 30.
    rc.*BORDS[stBarre.nCote] = stBarre.rc.*BORDS[stBarre.nCote ^ 1];
    return rc;
}
} // namespace

bool bBarreAncree(const CObjetVivant& cl) { return bAncre(stGetBarre(cl).nCote); }

CGlisseBarre::CGlisseBarre(CObjetVivant& clBarre, POINT pt)
    : m_pclBarre(&clBarre), m_clFenetre(*clBarre.pGetParentVivant()), m_ptPrise(pt), m_stDebut(stGetBarre(clBarre))
{
    const SIZE taille = clBarre.GetTaille();
    m_bLibreDebout = !bAncre(m_stDebut.nCote) && taille.cy > taille.cx;
    const SIZE champs = DisposeChamps(bDebout(m_stDebut.nCote));
    // Measured across the bar in its starting direction: 40 high with controls of 32 leaves 8.
    // Controls that stick out give 0, not a negative margin.
    m_nMarge = std::max<LONG>(bDebout(m_stDebut.nCote) ? taille.cx - champs.cx : taille.cy - champs.cy, 0);
}

int CGlisseBarre::nGetCote(POINT pt) const
{
    const int nPermis = m_pclBarre->nReglage(PROP_ATTPOSDOCKVALIDE);
    // Over its old place the bar stays docked there, whatever lies nearer.
    if (bAncre(m_stDebut.nCote) && PtInRect(&m_stDebut.rc, pt)) return m_stDebut.nCote;
    RECT rcLibre = rcEntrePanneaux(m_clFenetre); // and what the other bars leave of it
    for (const stBARREANCREE& st : tabGetAutres()) {
        const RECT rcAutre = rcDerriere(rcLibre, st);
        // The intersection lets a bar only shrink the area: a top already at 60 isn't brought back
        // to 30 by a smaller bar.
        IntersectRect(&rcLibre, &rcLibre, &rcAutre);
    }
    // A point outside counts as one on the nearest edge.
    const POINT ptDedans{std::clamp(pt.x, rcLibre.left, rcLibre.right), std::clamp(pt.y, rcLibre.top, rcLibre.bottom)};
    // Dock flags have one bit for each side, and the bit's position is the side: 4 gives 2.
    if (const int nCote = nCoteDockSousPoint(ptDedans, rcLibre, nPermis))
        return std::countr_zero(static_cast<unsigned>(nCote));
    return nPermis & DOCK_FLOTTANT ? BORD_LIBRE : m_stDebut.nCote;
}

std::vector<stBARREANCREE> CGlisseBarre::tabGetAutres() const
{
    std::vector<stBARREANCREE> tab;
    // The dragged bar is left out, or it would make way for itself; hidden ones take no room.
    for (const auto& cl : m_clFenetre.tabGet(eListeVivante::CHAMPS))
        if (cl.pclGet() != m_pclBarre && cl->bVisible() && bBarreAncree(*cl)) tab.push_back(stGetBarre(*cl));
    return tab;
}

// Controls one behind the other, and the lines between them across the bar.
SIZE CGlisseBarre::DisposeChamps(bool bVertical) const
{
    constexpr int FORME_LIGNE = 2;
    POINT pt{};
    SIZE champs{};
    for (const auto& cl : m_pclBarre->tabGet(eListeVivante::CHAMPS)) {
        if (!cl->bVisible()) continue;
        SIZE taille = cl->GetTaille();
        // A line that runs along the bar is turned across it, from 2 by 20 to 20 by 2. Asked again
        // for the same direction, it stays as it is.
        if (cl->nGetType() == TYPE_FORME && cl->nReglage(PROP_ATTTYPEFORME) == FORME_LIGNE &&
            (cl->nReglage(PROP_ATTVERTICAL) != 0) == bVertical)
        {
            cl->FixeReglage(PROP_ATTVERTICAL, bVertical ? 0 : 1);
            taille = {taille.cy, taille.cx};
            cl->FixeTaille(taille);
        }
        cl->FixePosition(pt);
        // Side by side, controls of 30 by 20 and 50 by 24 need 80 by 24.
        champs = {std::max(champs.cx, pt.x + taille.cx), std::max(champs.cy, pt.y + taille.cy)};
        (bVertical ? pt.y : pt.x) += bVertical ? taille.cy : taille.cx;
    }
    return champs;
}

// Docked at another side it takes the whole of it; one that floats is as long as its controls.
RECT CGlisseBarre::GetPlace(int nCote) const
{
    // Comes before the early return, since the controls must be laid out again when the bar goes
    // back to its old side.
    const SIZE champs = DisposeChamps(bDebout(nCote));
    if (nCote == m_stDebut.nCote) return m_stDebut.rc;
    RECT rc{0, 0, champs.cx + m_nMarge, champs.cy + m_nMarge};
    if (nCote == BORD_LIBRE) return rc;
    const RECT rcLibre = rcEntrePanneaux(m_clFenetre);
    (bBordDebout(nCote) ? rc.bottom : rc.right) = bBordDebout(nCote) ? rcLibre.nHauteur() : rcLibre.nLargeur();
    return rcBarreAncree({nCote, rc}, rcLibre, tabGetAutres());
}

void CGlisseBarre::Va(POINT pt)
{
    const int nCote = nGetCote(pt);
    RECT rc = GetPlace(nCote);
    if (nCote == BORD_LIBRE) {
        const SIZE taille = rc.GetTaille();
        // Keeps the grip below the mouse. A long bar held at 300 that floats with a width of 120
        // is held at 119, its last point.
        OffsetRect(&rc, pt.x - std::min(m_ptPrise.x - m_stDebut.rc.left, taille.cx - 1) - rc.left,
                   pt.y - std::min(m_ptPrise.y - m_stDebut.rc.top, taille.cy - 1) - rc.top);
        bRameneDans(rc, rcEntrePanneaux(m_clFenetre));
    }
    m_pclBarre->FixeReglage(PROP_ATTPOSITIONDOCK, nCote);
    Pose(*m_pclBarre, rc);
}

// What lies beside it keeps the strip at its old side.
void CGlisseBarre::Lache(const std::function<void(const RECT&, const RECT&)>& fFaitPlace) const
{
    const auto [nCote, rcFin] = stGetBarre(*m_pclBarre);
    if (nCote == m_stDebut.nCote) return;
    if (const int n = m_stDebut.nCote; bAncre(n)) {
        RECT rcSans = rcEntrePanneaux(m_clFenetre);
        rcSans.*BORDS[n] = m_stDebut.rc.*BORDS[n];
        RECT rcBande = rcSans;
        rcBande.*BORDS[n ^ 1] = m_stDebut.rc.*BORDS[n ^ 1];
        // Another control within the strip keeps it in use, and then nothing moves up.
        if (std::ranges::none_of(m_clFenetre.tabGet(eListeVivante::CHAMPS), [&](const auto& cl) {
                return cl.pclGet() != m_pclBarre && bDedans(cl->GetRect(), rcBande);
            }))
            fFaitPlace(rcDerriere(rcSans, m_stDebut), rcSans);
    }
    RECT rc = rcFin;
    if (bAncre(nCote)) {
        const stBARREANCREE st{nCote, GetPlace(nCote)};
        // The area that the bar will take its strip from, from its outer edge to the opposite
        // side.
        RECT rcSans = st.rc;
        rcSans.*BORDS[nCote ^ 1] = rcEntrePanneaux(m_clFenetre).*BORDS[nCote ^ 1];
        fFaitPlace(rcSans, rcDerriere(rcSans, st));
        // Asked again, because the callback may have changed the sizes that the first answer
        // rested on.
        rc = GetPlace(nCote);
    }
    bRameneDans(rc, rcEntrePanneaux(m_clFenetre)); // the window may be smaller now
    Pose(*m_pclBarre, rc);
}
