/*
 * Represents one line of the zone: a container for controls whose height lives in its live object.
 * A written height makes the zone apply its position again, since the zone is as high as its lines
 * together. Dragging the lower edge takes the same path, through a property change instead of a
 * new rectangle. The line depends on its parent zone for drawing, for its smallest height and for
 * what it accepts, so it must have one.
 */
#include "elements/containers/panels/multi_line_zone_row.h"

#include "base/ui/zoom.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/zone_settings.h"

#include <algorithm>

CELigneZoneMultiligne::CELigneZoneMultiligne(CEBase& clZone, IObjetVivant* pclLigne)
    : CTElementConteneur(&clZone, pclLigne, TYPE)
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CONTENEUR_SIGNALE | ETAT_SOUSELEMENT);
    CopieAgencementsDe(clZone);
    ConstruitEnfants(*this);
    // The last argument is true only for a line made without a live object, that is, a new one.
    InitialiseValeursAgencement(true, !pclLigne);
}

void CELigneZoneMultiligne::RemplaceLigne(IObjetVivant& clLigne)
{
    // The controls are put into the new live line before this element adopts it; the children are
    // then built from the line it now stands for.
    RemetChampsDans(*this, clLigne);
    AdopteVivant(&clLigne);
    ConstruitEnfants(*this);
}

// The zone itself takes nothing but lines.
bool CELigneZoneMultiligne::bAccepteEnfantType(int nType) const
{
    // The question skips the zone and goes to its container, so a control that is refused there is
    // refused in the line too. With nothing around the zone, everything but another line is
    // accepted.
    const CEBase* pclAutour = pGetParentBase()->pGetParentBase();
    return nType != TYPE && (!pclAutour || pclAutour->bAccepteEnfantType(nType));
}

void CELigneZoneMultiligne::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    // The line declares nothing of its own: its controls appear under the prefix it was given.
    for (CEBase* pclFils : m_tabFils) pclFils->DeclareElement(clCollecteur, sPrefixe);
}

// What the zone shows there.
void CELigneZoneMultiligne::Dessine(CDC* pclDC, DWORD dwOptions)
{
    CEBase& clZone = *pGetParentBase();
    const RECT rc = GetRect(), rcZone = clZone.GetRect();
    const int nEtat = pclDC->SaveDC();
    pclDC->FillSolidRect(0, 0, rc.nLargeur(), rc.nHauteur(), static_cast<COLORREF>(clZone.nLitProp(PROP_COULEURFOND)));
    // The clip is set before the origin moves, because it is given in the coordinates of the line.
    // It keeps the rest of the zone out of the picture.
    pclDC->IntersectClipRect(0, 0, rc.nLargeur(), rc.nHauteur());
    // Shifts the zone so that this line falls at the origin. For a zone with its top at 100 and a
    // line at 148 the shift is -48.
    pclDC->OffsetViewportOrg(rcZone.left - rc.left, rcZone.top - rc.top);
    clZone.Dessine(pclDC, dwOptions);
    pclDC->RestoreDC(nEtat);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

bool CELigneZoneMultiligne::LitPropBase(int nId, CAny& clValeur) const
{
    if (nId != PROP_HAUTEURINITIALE) return CEBase::LitPropBase(nId, clValeur);
    clValeur.AffecteEntier(pGetObjetAssocie()->nReglage(REGLAGE_HAUTEURLIGNEZML));
    return true;
}

bool CELigneZoneMultiligne::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (nId != PROP_HAUTEURINITIALE) return CEBase::bEcritPropBase(nId, clValeur);
    // A negative height is stored as 0. This direct write leaves the zone as it is;
    // bEcritPropElement is the one that makes it follow.
    pGetObjetAssocie()->FixeReglage(REGLAGE_HAUTEURLIGNEZML, std::max(0, clValeur.nVersEntier()));
    return true;
}

bool CELigneZoneMultiligne::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEBase::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_HAUTEURINITIALE) pGetParentBase()->AppliquePosition(true);
    return true;
}

bool CELigneZoneMultiligne::bGetRectClient(RECT& rc, int) const
{
    rc = GetRect();
    return true;
}

std::unique_ptr<CCadreTracker> CELigneZoneMultiligne::pCreeTrackerCadre()
{
    return pCreeCadrePartie(GetRect(), CRectTracker::dottedLine | CRectTracker::resizeOutside, 0);
}

// The handle of its lower edge.
DWORD CELigneZoneMultiligne::dwGetEtatTracker() const { return TRACKER_COTES_ACTIFS | TRACKER_AIMANT_BAS | 0x401; }

int CELigneZoneMultiligne::nTestePoigneeElement(CWnd*, POINT pt, int, int nZoom)
{
    return bSurCadrePartie(pGetTracker(), pt, nZoom);
}

// Never lower than the zone wants its lines.
bool CELigneZoneMultiligne::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                         std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!pGetTracker()) return false;
    // Set before each drag, in zoomed units like the mouse positions, so that a changed zoom or
    // line height takes effect.
    pGetTracker()->m_sizeMin = {nZoomValeur(GetTaille().cx, nZoom),
                                nZoomValeur(pGetParentBase()->nLitProp(PROP_HAUTEURLIGNE), nZoom)};
    return CEBase::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

std::unique_ptr<CFoncUtil> CELigneZoneMultiligne::pCreeModifPosTaille(const RECT& rc, bool)
{
    constexpr int HAUTEUR_RETOURNEE = 20;
    // Only the height of the rectangle counts. An edge dragged above the top, say from 100 to 90,
    // gives -10 and is replaced by 20.
    const int nHauteur = rc.nHauteur();
    return pCreeModifPropChamp(*this, PROP_HAUTEURINITIALE, CAny(nHauteur < 0 ? HAUTEUR_RETOURNEE : nHauteur), 0);
}
