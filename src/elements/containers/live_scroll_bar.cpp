#include "elements/containers/live_scroll_bar.h"

#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/windows/kernel.h"

#include <algorithm>

int CAscenseurVivant::nGetZone() const { return m_bVertical ? ZONE_ASCENSEURV : ZONE_ASCENSEURH; }

bool CAscenseurVivant::bGetRect(RECT& rc) const { return m_clVivant.bGetRectZone(nGetZone(), -1, rc); }

int CAscenseurVivant::nGetEpaisseur() const { return EPAISSEUR_ASCENSEUR; }

RECT CAscenseurVivant::rcGetPartie(int nPartie) const
{
    RECT rc;
    m_clVivant.bGetRectZone(nGetZone(), nPartie, rc);
    return rc;
}

int CAscenseurVivant::nGetPage() const
{
    RECT rc;
    m_clVivant.bGetRectZone(ZONE_VUE, -1, rc);
    return nLongueur(rc);
}

int CAscenseurVivant::nGetMax() const
{
    SIZE taille{};
    m_clVivant.bGetTailleContenu(taille);
    return std::max(0, nLong({taille.cx, taille.cy}) - nGetPage());
}

int CAscenseurVivant::nGetPosition() const
{
    const int nReglage = m_bVertical ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH;
    RECT rcVue, rcJours; // plannings begin with the day that they are to show
    const bool bDepart = m_clVivant.sReglage(nReglage).bEstVide() && m_clVivant.bGetRectZone(ZONE_VUE, -1, rcVue) &&
                         m_clVivant.bGetRectZone(ZONE_GRILLE, -1, rcJours);
    const int nPosition = !bDepart      ? m_clVivant.nReglage(nReglage)
                          : m_bVertical ? rcVue.top - rcJours.top
                                        : rcVue.left - rcJours.left;
    return std::clamp(nPosition, 0, nGetMax());
}

void CAscenseurVivant::FixePosition(int nPosition)
{
    m_clVivant.FixeReglage(m_bVertical ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH,
                           std::clamp(nPosition, 0, nGetMax()));
}

int CAscenseurVivant::nPartieSousPoint(POINT pt) const
{
    const stZONEVIVANTE stZone = m_clVivant.stZoneSousPoint(pt);
    return stZone.nZone == nGetZone() ? stZone.nIndice : -1;
}

int CAscenseurVivant::nPositionApresGlisse(int nDepart, POINT ptDe, POINT ptA) const
{
    const int nCourse = nLongueur(rcGetPartie(ASCENSEUR_PAGEAVANT)) + nLongueur(rcGetPartie(ASCENSEUR_PAGEAPRES));
    return nCourse > 0 ? nDepart + MulDiv(nLong(ptA) - nLong(ptDe), nGetMax(), nCourse) : nDepart;
}

void CAscenseurVivant::Clique(POINT pt)
{
    RECT rc;
    if (!bGetRect(rc)) return;
    const int nPosition = nGetPosition(), nLigne = std::max(1, nGetMax() / (nLongueur(rc) + 1));
    const RECT rcCurseur = rcGetPartie(ASCENSEUR_CURSEUR);
    const POINT ptMilieu{(rcCurseur.left + rcCurseur.right) / 2, (rcCurseur.top + rcCurseur.bottom) / 2};
    const int tabPositions[] = {nPosition - nLigne, nPosition - nGetPage(),
                                nPositionApresGlisse(nPosition, ptMilieu, pt), nPosition + nGetPage(),
                                nPosition + nLigne};
    if (const int nPartie = nPartieSousPoint(pt); nPartie >= 0) FixePosition(tabPositions[nPartie]);
}
