#include "elements/containers/panels/drawer_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/geometry/frame_sizes.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampTiroir::TYPE, pNouvelElement<CEChampTiroir>);

constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"}};
} // namespace

CEChampTiroir::CEChampTiroir(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

CEChampTiroir::~CEChampTiroir() = default;

void CEChampTiroir::InitialiseChamp(bool bNouveau)
{
    constexpr int HAUTEUR_FERME = 50;
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_CONTENEUR_SIGNALE | ETAT_CONTENEUR_DECOUPE);
    PrendObjetLibelle();
    if (!bNouveau) return;
    CacheLibelle(*this);
    pGetChampVivant()->FixeReglage(REGLAGE_AUTREHAUTEUR, HAUTEUR_FERME);
    bModifieEtat(ETAT_CALQUE_4, true);
}

CStyleElement* CEChampTiroir::pCreeElementStyle(int nIndice) { return pCreePartieStyle(*this, PARTIES, nIndice); }

// ---- Open and closed ------------------------------------------------------------------------------------------------

bool CEChampTiroir::bOuvert() const { return !pGetChampVivant()->nReglage(REGLAGE_TIROIRFERME); }

void CEChampTiroir::Ouvre(bool bOuvre)
{
    if (bOuvre != bOuvert()) ModifieTaille({GetTaille().cx, nBasculeTiroir(*pGetChampVivant())}, false);
}

void CEChampTiroir::FixeValeurApercu(const CAny& clValeur)
{
    Ouvre(clValeur.nVersEntier() != 0);
    CEChamp::FixeValeurApercu(clValeur);
}

CElementSelection* CEChampTiroir::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    const RECT rcTiroir = GetRect();
    while (CElementSelection* pclEnfant = pEnfantSuivantSurPlan(*this, stPosition))
        if (RECT rc = pclEnfant->GetRect(); IntersectRect(&rc, &rc, &rcTiroir)) return pclEnfant;
    return nullptr;
}

// ---- The band -------------------------------------------------------------------------------------------------------

RECT CEChampTiroir::GetRectInterne() const
{
    RECT rc = GetRect();
    if (bOuvert()) rc.bottom = rc.top + pGetChampVivant()->nReglage(REGLAGE_AUTREHAUTEUR);
    return rc;
}

void CEChampTiroir::ModifieRectInterne(const RECT& rc)
{
    if (bOuvert()) pGetChampVivant()->FixeReglage(REGLAGE_AUTREHAUTEUR, std::max<int>(1, rc.nHauteur()));
    AppliquePosition(false);
}

void CEChampTiroir::ModifieRect(const RECT& rc)
{
    CEChampConteneur::ModifieRect(rc);
    MajTrackerBande();
}

void CEChampTiroir::AppliquePosition(bool bTransmet)
{
    CEChampConteneur::AppliquePosition(bTransmet);
    MajTrackerBande();
}

void CEChampTiroir::MajTrackerBande()
{
    constexpr DWORD POIGNEE_BAS = 0x400;
    if (!m_pclTrackerBande || m_pclTrackerBande->bEnSuivi()) return;
    m_pclTrackerBande->FixeRect(GetRectInterne());
    m_pclTrackerBande->nModifieDrapeauxEtat(POIGNEE_BAS | bOuvert(), ~0U);
}

void CEChampTiroir::CreeTracker()
{
    CEChamp::CreeTracker();
    m_pclTrackerBande = pCreeCadrePartie({}, CRectTracker::dottedLine | CRectTracker::resizeInside, 0);
    MajTrackerBande();
}

void CEChampTiroir::DetruitTracker()
{
    CEChamp::DetruitTracker();
    m_pclTrackerBande.reset();
}

void CEChampTiroir::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChamp::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    if (bOuvert()) DessineCadrePartie(pGetTrackerBande(), pclDC, nAspect, nZoom, nDPI);
}

void CEChampTiroir::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    AjouteRegionCadrePartie(pGetTrackerBande(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampTiroir::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    return CEChamp::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom) ||
           bCurseurCadrePartie(pGetTrackerBande(), pclCalque, nZoneTouchee, ptOrigine, nZoom);
}

int CEChampTiroir::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    return CEChamp::nTestePoigneeElement(pclCalque, pt, nOption, nZoom) ||
           bSurCadrePartie(pGetTrackerBande(), pt, nZoom);
}

void CEChampTiroir::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    if (pclTracker != pGetTrackerBande()) return CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
    rc.top = std::max(rc.top, GetRect().top);
    rc.bottom = std::min(rc.bottom, GetRect().bottom);
}

bool CEChampTiroir::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                 std::unique_ptr<CFoncUtil>& pclModif)
{
    if (CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    const eSUIVICADRE eSuivi = eSuitCadrePartie(pGetTrackerBande(), pclCalque, pt, nOptions, nZoom, *this);
    if (eSuivi == SUIVI_CHANGE) pclModif = pCreeChangeTailleInterne(*this, m_pclTrackerBande->GetRect());
    return eSuivi != SUIVI_AILLEURS;
}
