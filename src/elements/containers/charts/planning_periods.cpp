/*
 * Works out which time steps and day size suit a number of days. A table gives the step and, for
 * some ranges, a divisor; tabPeriode combines them with the length measured on the element into a
 * list of property values. tabSuitePeriode decides whether a property change affects the days at
 * all and builds on that list. Nothing is written to the element: the lists go back to the caller.
 */
#include "elements/containers/charts/planning_periods.h"

#include "elements/base/control_element.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <climits>

namespace {
constexpr int HEURE = 60, JOUR = 24 * HEURE;

struct stPAS
{
    int nJours; // up to
    int nMinutes;
    double dDiviseur; // of the length of the control, for the size of a day; 0: the number of days
};
// Rows must stay in ascending order, as the first one that reaches the number of days is taken: 10
// days fall in the row of 29 and get steps of an hour. INT_MAX in the last row guarantees a match,
// which stPasPour relies on when it dereferences the result.
constexpr stPAS TABLE_PAS[] = {{3, 15, 0},     {6, 30, 0},          {29, HEURE, 7},           {59, 12 * HEURE, 15},
                               {89, JOUR, 30}, {180, 15 * JOUR, 0}, {INT_MAX, 30 * JOUR, 365}};

const stPAS& stPasPour(int nJours)
{
    return *std::ranges::find_if(TABLE_PAS, [=](const stPAS& st) { return nJours <= st.nJours; });
}
} // namespace

int nGetMinutesPas(int nJours) { return stPasPour(nJours).nMinutes; }

int nGetMinutesPasMinimal(const CEBase& clElement) { return clElement.bPlateformeMobile() ? HEURE : 15; }

int nGetLongueurPlanning(const CEBase& clPlanning, bool bEnColonnes, int nTailleRessource)
{
    RECT rc, rcRupture{};
    const CEChamp* pclChamp = const_cast<CEBase&>(clPlanning).pCastCEChamp();
    const bool bTelQuel = bEnColonnes == (clPlanning.nLitProp(PROP_ATTMODEAFFPLANNING) == 1);
    // The live zones can be used only if the orientation asked for is the one now in place.
    if (pclChamp && bTelQuel && pclChamp->bGetRectZone(ZONE_VUE, -1, rc)) {
        pclChamp->bGetRectZone(ZONE_RUPTUREJOUR, -1, rcRupture);
        return std::max<int>(bEnColonnes ? rcRupture.nHauteur() + rc.nHauteur() : rc.nLargeur(), 1);
    }
    // Before the headers stand where they will, a resource tells their size.
    rc = clPlanning.GetRect();
    if (pclChamp && pclChamp->pGetObjetLibelle()) rc = pclChamp->pGetObjetLibelle()->GetRectCorps(rc);
    // Never below 1, so that a tiny control still gives a positive length.
    return std::max<int>((bEnColonnes ? rc.nHauteur() : rc.nLargeur()) - nTailleRessource, 1);
}

double dGetTailleJour(int nJours, int nLongueur)
{
    const double dDiviseur = stPasPour(nJours).dDiviseur;
    // 14 days on 700 pixels use the divisor 7 and get 100 each; 5 days on 600 have none and get
    // 120.
    return nLongueur / (dDiviseur > 0 ? dDiviseur : std::max(nJours, 1));
}

std::vector<std::pair<int, CAny>> tabPeriode(const CEBase& clPlanning, int nJours)
{
    if (nJours <= 0) return {};
    const int nPas = nGetMinutesPas(nJours), nDeplacement = clPlanning.nLitProp(PROP_GRANULARITEDEPLACEMENT);
    // Steps that are equal now stay equal. Otherwise the duration has a minimum: on a mobile
    // device, 3 days give 15 minutes for moving but 60 for the duration.
    const bool bMemePas = nDeplacement == clPlanning.nLitProp(PROP_GRANULARITEDUREE);
    const int nLongueur = nGetLongueurPlanning(clPlanning, clPlanning.nLitProp(PROP_ATTMODEAFFPLANNING) == 1,
                                               clPlanning.nLitProp(PROP_ATTDIMZONERESSOURCEMIN));
    CAny clTaille;
    clTaille.AffecteReel(static_cast<float>(dGetTailleJour(nJours, nLongueur)));
    return {{PROP_GRANULARITEDEPLACEMENT, CAny(nPas)},
            {PROP_GRANULARITEDUREE, CAny(bMemePas ? nPas : std::max(nPas, nGetMinutesPasMinimal(clPlanning)))},
            {PROP_ATTDIMZONEJOURSMIN, clTaille}};
}

std::vector<std::pair<int, CAny>> tabSuitePeriode(const CEBase& clPlanning, int nPropriete, int nValeur)
{
    // Reads the element as if the new value were already in place.
    const auto nGet = [&](int nId) { return nId == nPropriete ? nValeur : clPlanning.nLitProp(nId); };
    const int nMode = nGet(PROP_ATTMODENBJOURSPLANNING);
    const bool bConcerne = nPropriete == PROP_ATTMODENBJOURSPLANNING ||
                           (nPropriete == PROP_ATTNBJOURSPLANNINGLIBRE && nMode == PLANNING_JOURSLIBRES);
    auto tab = tabPeriode(clPlanning, bConcerne ? nGetJoursPlanning(nMode, nGet(PROP_ATTNBJOURSPLANNINGLIBRE)) : 0);
    const bool bUnJour = nMode == PLANNING_JOUR;
    // The mode on the element is still the old one, so this must run before the change is written.
    // Going to a single day adds 1, leaving it adds 0.
    if (bUnJour != (clPlanning.nLitProp(PROP_ATTMODENBJOURSPLANNING) == PLANNING_JOUR))
        tab.emplace_back(PROP_ATTAVECHEURE, CAny(int{bUnJour})); // a single day is read by its hours
    return tab;
}
