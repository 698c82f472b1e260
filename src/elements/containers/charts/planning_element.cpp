/*
 * Handles the geometry that planning and time line share, then adds what is particular to the
 * planning. Four frames can be dragged: stGetCadre derives each from the live zones, and
 * pCreeModifCadre turns the result into one property change. Which side of a day counts depends on
 * the orientation, so both go through bEnColonnes and nGetTailleJour. ModifieRect keeps days that
 * filled the control filling it after a resize, which means measuring before the base class moves
 * anything. CEChampPlanning converts some values on their way in and out and supplies the
 * defaults, the sample and the binding.
 */
#include "elements/containers/charts/planning_element.h"

#include "binding/model/complex_binding_attributes.h"
#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/looks/calendar_part_tables.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/time_control_defaults.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 38, 0, 1),
    stPartieParGenre(STYLECALENDRIER_EPAISSEUR, 39, 1, 12),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 118, 3, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 113, 7, 3),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 47, 9, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 42, 4, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 43, 5, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 44, 6, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 114, 10, 3),
    stSurBureau(stPartieParGenre(STYLECALENDRIER_BOUTONS, 49, 11, 4)),
    stPartieParGenre(STYLECALENDRIER_JOURS, 51, 13, 11),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 162, 23, 7),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 163, 24, 7),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 121, 20, 7),
    stPartieParGenre(STYLECALENDRIER_EVENEMENT, 115, 16, 5),
    stPartieParGenre(STYLECALENDRIER_CHOISI, 116, 17, 6),
    stPartieParGenre(STYLE_COULEURSERIES, 167, 0, 14),
    stPartieParGenre(STYLECALENDRIER_HEURES, 120, 18, 13),
    {u"CStyleElementAscenseurTableT", 17, true},
    {u"CStyleElementAnimation", 18, true},
};
// PARTIES is constexpr, so it is ready for this constructor whatever the order in which statics
// are initialised.
const CTypeFabrique s_clType(CEChampPlanning::TYPE, pNouvelElement<CEChampPlanning>, PARTIES);

// Frames with one handle, and only that side drawn.
constexpr DWORD PAR_LA_DROITE = TRACKER_COTES_ACTIFS | 0x201, PAR_LE_BAS = TRACKER_COTES_ACTIFS | 0x401;
constexpr int COTE_MIN = 4; // a thinner frame couldn't be taken again
} // namespace

// ---- Days that fill the control -------------------------------------------------------------------------------------

int CEChampARessources::nGetNbJoursAjustes() const
{
    const int nMode = nLitProp(PROP_ATTMODENBJOURSPLANNING);
    // Months, and plannings with a band above the days, are never fitted. Since the band rules out
    // fitting, nGetPlaceJours can divide the view alone, without counting the band.
    if (RECT rc; nMode == PLANNING_MOIS || bGetRectZone(ZONE_RUPTUREJOUR, -1, rc)) return 0;
    return std::max(0, nGetJoursPlanning(nMode, nLitProp(PROP_ATTNBJOURSPLANNINGLIBRE)));
}

int CEChampARessources::nGetPlaceJours() const
{
    // Zeroed because the result of the call below isn't checked.
    RECT rcGrille{};
    bGetRectZone(ZONE_VUE, -1, rcGrille);
    return bEnColonnes() ? rcGrille.nHauteur() : rcGrille.nLargeur();
}

void CEChampARessources::ModifieRect(const RECT& rc)
{
    constexpr double TOLERANCE = 0.08;
    // Has to be measured before the base class resizes the control. With no days to fit, both
    // numbers are 0.
    const int nJours = nGetNbJoursAjustes(), nAvant = nJours ? nGetPlaceJours() : 0;
    const double dVoulue = nJours * dLitReel(LitPropValeur(PROP_ATTDIMZONEJOURSMIN));
    CEChampPlanningTimelineBase::ModifieRect(rc);
    // Days count as filling the view when their total is less than 8 % off. Seven days of 100 make
    // 700 in a view of 720; the gap of 20 is below 57.6, so they are fitted again. The comparison
    // must stay >=: with no days or no view it reads 0 >= 0 or more and returns, which also keeps
    // the division below from dividing by 0.
    if (std::abs(dVoulue - nAvant) >= nAvant * TOLERANCE) return;
    // At least one pixel must remain for each day. The division rounds down: 845 pixels for 7 days
    // give 120 and leave 5 over, which the tolerance absorbs at the next resize.
    if (const int nApres = nGetPlaceJours(); nApres != nAvant && nApres >= nJours)
        bEcritProp(PROP_ATTDIMZONEJOURSMIN, nApres / nJours);
}

int CEChampARessources::nGetTailleJour(const RECT& rcJour) const
{
    if (!bEnColonnes()) return rcJour.nLargeur();
    RECT rcRupture{};
    bGetRectZone(ZONE_RUPTUREJOUR, -1, rcRupture);
    // In columns the size of a day includes the band above it, so a cell of 80 under a band of 20
    // counts as 100.
    return rcJour.nHauteur() + rcRupture.nHauteur();
}

void CEChampARessources::RemplitRessources(UINT nIdNom)
{
    constexpr int NB_RESSOURCES = 20;
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    pclVivant->Vide(eListeVivante::ITEMS);
    for (int i = 1; i <= NB_RESSOURCES; ++i) {
        CXYString sNom;
        bFormateRessourceXY(nIdNom, sNom, i);
        pclVivant->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(sNom.sGetChaine()));
    }
}

// ---- Frames of the zones --------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampARessources::pCreeCadre(int)
{
    auto pclCadre = pCreeCadrePartie(GetRect(), CRectTracker::dottedLine | CRectTracker::resizeInside, 0, false);
    // Applies to all four frames, as the frame number is ignored here.
    pclCadre->m_sizeMin = {COTE_MIN, COTE_MIN};
    return pclCadre;
}

// The size at which the days fill the control attracts it.
CEChampACadres::stCADRE CEChampARessources::stGetCadreJour() const
{
    stCADRE st{.dwOptions = bEnColonnes() ? PAR_LE_BAS : PAR_LA_DROITE};
    // stGetCadre has already made sure that this zone exists.
    bGetRectZone(ZONE_PREMIERJOUR, -1, st.rc);
    const int nJours = nGetNbJoursAjustes();
    // A view of 700 with 7 days gives a magnet at 100. If nothing can be fitted, or a day would
    // get less than a pixel, the frame has neither magnet nor maximum.
    if (const int nTaille = nJours ? nGetPlaceJours() / nJours : 0; nTaille > 0) {
        st.dwOptions |=
            bEnColonnes() ? TRACKER_AIMANT_HAUT | TRACKER_AIMANT_BAS : TRACKER_AIMANT_GAUCHE | TRACKER_AIMANT_DROITE;
        st.tailleMax = {nTaille, nTaille};
    }
    return st;
}

CEChampACadres::stCADRE CEChampARessources::stGetCadre(int nCadre) const
{
    const RECT rc = GetRectCorps();
    RECT rcGrille, rcJour, rcRupture;
    if (!bGetRectZone(ZONE_VUE, -1, rcGrille) || !bGetRectZone(ZONE_PREMIERJOUR, -1, rcJour)) return {};
    switch (nCadre) {
    case CADRE_ENTETE:
        // Only resources in rows have a header whose width can be set, and only while that width
        // isn't automatic.
        if (bEnColonnes() || nLitProp(PROP_ATTLARGEURZONERESAUTO)) return {};
        // The maximum is never below the present width, even if the header is already wider than
        // the body.
        return {{rc.left, rc.top, rcGrille.left, rc.bottom},
                PAR_LA_DROITE,
                {std::max<int>(rc.nLargeur(), rcGrille.left - rc.left), rc.nHauteur()}};
    case CADRE_JOUR:
        return stGetCadreJour();
    case CADRE_RUPTURE:
        if (!bEnColonnes() || !bGetRectZone(ZONE_RUPTUREJOUR, -1, rcRupture)) return {};
        // Leaves the day cell at least COTE_MIN: with a band of 20 and a cell of 80, the band can
        // grow to 96.
        return {rcRupture, PAR_LE_BAS, {INT_MAX, nGetTailleJour(rcJour) - COTE_MIN}};
    default:
        // The frame of a resource follows the first day across the resources and spans the whole
        // body the other way.
        if (bEnColonnes()) return {{rcJour.left, rc.top, rcJour.right, rc.bottom}, PAR_LA_DROITE};
        return {{rc.left, rcJour.top, rc.right, rcJour.bottom}, PAR_LE_BAS};
    }
}

std::unique_ptr<CFoncUtil> CEChampARessources::pCreeModifCadre(int nCadre, const RECT& rc)
{
    // The rows follow the order of eCADRE, because nCadre is the index; a new frame needs its row
    // at the same place. All four values are worked out, but only the one for nCadre is used. For
    // a day in columns the band is added back, so a cell dragged to 90 under a band of 20 writes
    // 110.
    const std::pair<int, int> tabValeurs[NB_CADRES] = {
        {PROP_ATTLARGEURZONERESINITIALE, rc.nLargeur()},
        {PROP_ATTDIMZONEJOURSMIN, nGetTailleJour(rc)},
        {PROP_ATTHAUTEURRUPTUREJOURS, rc.nHauteur()},
        {PROP_ATTDIMZONERESSOURCEMIN, bEnColonnes() ? rc.nLargeur() : rc.nHauteur()}};
    return pCreeModifPropChamp(*this, tabValeurs[nCadre].first, CAny(tabValeurs[nCadre].second), 0);
}

// ---- The planning ---------------------------------------------------------------------------------------------------

CEChampPlanning::CEChampPlanning(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampARessources(pclParent, pclVivant)
{
    Construit();
}

void CEChampPlanning::InitialiseNouvelElement()
{
    InitialiseNouveauPlanning(*this);
    EcritValeurs({{PROP_ATTMODEAFFPLANNING, RESSOURCES_EN_LIGNES},
                  {PROP_ATTDIMZONEJOURSMIN, 40},
                  {PROP_ATTLARGEURZONERESINITIALE, 100},
                  {PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER, 0}});
    // The base class runs last, so it finds these values already set; CEChampTimeLine does it the
    // other way round.
    CEChampARessources::InitialiseNouvelElement();
}

bool CEChampPlanning::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampAgendaBase::LitPropEtendue(nId, clValeur)) return false;
    // Stored as a number but handed out as a boolean; bEcritPropType makes the opposite
    // conversion.
    if (nId == PROP_ATTAVECBOUTONCHANGEPERIODE) clValeur.AffecteBooleen(clValeur.nVersEntier());
    return true;
}

bool CEChampPlanning::bEcritPropType(int nId, const CAny& clValeur)
{
    // A copy, since the value given is const. The day size is passed on as a float whatever type
    // it came in, and any non-zero button value becomes 1.
    CAny clConvertie(clValeur);
    if (nId == PROP_ATTDIMZONEJOURSMIN) clConvertie.AffecteReel(static_cast<float>(dLitReel(clValeur)));
    if (nId == PROP_ATTAVECBOUTONCHANGEPERIODE) clConvertie.AffecteEntier(clValeur.nVersEntier() ? 1 : 0);
    return CEChampAgendaBase::bEcritPropType(nId, clConvertie);
}

double CEChampPlanning::rGetTailleJourCourante() const
{
    RECT rcJour;
    return bGetRectZone(ZONE_PREMIERJOUR, -1, rcJour) ? nGetTailleJour(rcJour) : 0;
}

// A mobile device sizes the days itself.
CEChampACadres::stCADRE CEChampPlanning::stGetCadre(int nCadre) const
{
    // Only the day frame is dropped; the other three stay available on a mobile device.
    return nCadre == CADRE_JOUR && bPlateformeMobile() ? stCADRE() : CEChampARessources::stGetCadre(nCadre);
}

void CEChampPlanning::RemplitDonneesExemple()
{
    constexpr UINT RESSOURCE = 20465;
    RemplitRessources(RESSOURCE);
}

void CEChampPlanning::LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const
{
    CAttBindingComplexe_Planning().LitPourPropriete(clVivant, clValeur);
}

bool CEChampPlanning::EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur)
{
    return CAttBindingComplexe_Planning().EcritDepuisPropriete(clVivant, clValeur);
}
