/*
 * Gives a window new margins while the room for its controls keeps its size. The constructor
 * records the window, its room and its margins, so it must run before anything changes. bApplique
 * then writes the margins, grows or shrinks the window by what the room lost or gained, and moves
 * each control according to where its centre lay in the recorded geometry.
 */
#include "templates/update/client_zone_margins.h"

#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"

#include <utility>
#include <vector>

namespace {
// The window and the room in it, in one direction.
struct stAXE
{
    LONG nDebut, nFin;             // of the window
    LONG nDebutZone, nFinZone;     // of the room
    LONG nMargeAvant, nMargeApres; // the first margin
    LONG nFinAvant, nFinApres;     // the last one
};

// Outside the window nothing moves before it, and what lies behind it follows its edge.
LONG nNouveauCentre(LONG n, const stAXE& st)
{
    // Window 0 to 100, room 20 to 90, margins 20 to 30 and 10 to 15: 10 becomes 15, 50 becomes 60,
    // 95 becomes 107 and 120 becomes 135.
    const LONG nDecalage = st.nMargeApres - st.nMargeAvant;
    if (n < st.nDebut) return n;
    if (n > st.nFin) return n + nDecalage + st.nFinApres - st.nFinAvant;
    if (n >= st.nDebutZone && n <= st.nFinZone) return n + nDecalage;
    // The old margin can't be zero here: n lies between the window's edge and the room. The same
    // holds for the last margin below.
    if (n < st.nDebutZone) return st.nDebut + MulDiv(n - st.nDebut, st.nMargeApres, st.nMargeAvant);
    return st.nFinZone + 1 + nDecalage + MulDiv(n - st.nFinZone - 1, st.nFinApres, st.nFinAvant);
}
} // namespace

// Margins that are all zero count as none. When the property can't be read, rcMarges keeps what
// the caller put there.
bool CZoneClienteChamp::bLitMarges(const CEBase& clElement, RECT& rcMarges)
{
    CAny clMarges;
    if (!clElement.LitPropElement(PROP_ATTMARGEZONECLIENTECHP, clMarges)) return false;
    rcMarges = stLitEnregistrement<RECT>(clMarges);
    return rcMarges != RECT{};
}

RECT CZoneClienteChamp::GetZone(const CEBase& clElement)
{
    RECT rc = clElement.GetRectLocal(), rcMarges{};
    // The result isn't needed: without margins rcMarges stays zero and the zone is the whole local
    // rectangle.
    bLitMarges(clElement, rcMarges);
    return {rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right, rc.bottom - rcMarges.bottom};
}

// The margins are computed from m_rcZone, so that member must stay declared before m_rcMarges.
CZoneClienteChamp::CZoneClienteChamp(CEBase& clFenetre)
    : m_clFenetre(clFenetre),
      m_rcFenetre(clFenetre.GetRect()),
      m_rcZone(GetZone(clFenetre)),
      m_rcMarges(GetMarges(m_rcZone))
{
}

RECT CZoneClienteChamp::GetMarges(const RECT& rcZone) const
{
    const RECT rc = m_clFenetre.GetRect();
    return {rcZone.left - rc.left, rcZone.top - rc.top, rc.right - rcZone.right, rc.bottom - rcZone.bottom};
}

bool CZoneClienteChamp::bApplique(const RECT& rcMarges)
{
    if (!m_clFenetre.bEcritProp(PROP_ATTMARGEZONECLIENTECHP, clEcritEnregistrement(rcMarges))) return false;
    const RECT rcZone = GetZone(m_clFenetre);
    const SIZE taille = m_clFenetre.GetTaille();
    // A room that was 300 wide and would now be 280 makes the window 20 wider.
    const SIZE ecart{m_rcZone.nLargeur() - rcZone.nLargeur(), m_rcZone.nHauteur() - rcZone.nHauteur()};
    if (ecart != SIZE{}) m_clFenetre.ModifieTaille({taille.cx + ecart.cx, taille.cy + ecart.cy}, false);

    // Measured after the resizing, from the outer edges like the recorded margins, so that both
    // can be compared.
    const RECT rcApres = GetMarges(GetZone(m_clFenetre));
    const stAXE stX{m_rcFenetre.left, m_rcFenetre.right, m_rcZone.left,    m_rcZone.right,
                    m_rcMarges.left,  rcApres.left,      m_rcMarges.right, rcApres.right};
    const stAXE stY{m_rcFenetre.top, m_rcFenetre.bottom, m_rcZone.top,      m_rcZone.bottom,
                    m_rcMarges.top,  rcApres.top,        m_rcMarges.bottom, rcApres.bottom};
    for (int i = 0; CEBase* pcl = m_clFenetre.pGetEnfantBase(i); ++i) {
        if (!pcl->bEstChamp() || pcl->bACalque()) continue; // the template places its own
        const RECT rc = pcl->GetRect();
        // The centre decides in which part a control lies, even if it straddles an edge. The
        // control moves by the shift of its centre and keeps its size.
        const POINT ptCentre{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
        const POINT pt{rc.left + nNouveauCentre(ptCentre.x, stX) - ptCentre.x,
                       rc.top + nNouveauCentre(ptCentre.y, stY) - ptCentre.y};
        if (pt != POINT{rc.left, rc.top}) pcl->Deplace(pt);
    }
    return true;
}
