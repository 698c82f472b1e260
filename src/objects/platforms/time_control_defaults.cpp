/*
 * Writes the first property values of new agendas and plannings from tables that have one column
 * for each kind of screen. eGetEcran picks the column from the element's platform, and Ecrit then
 * writes the rows in table order. The usual number of days is read from the very row that the
 * agenda table includes, so the two can't disagree.
 */
#include "objects/platforms/time_control_defaults.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"

namespace {
// These index tabValeurs: a change of order means reordering the columns of both tables.
enum eECRAN
{
    TELEPHONE,
    TABLETTE,
    BUREAU,
    NB_ECRANS
};

// Leaves the property as it is. It has no such meaning for the date mask, which Ecrit handles
// before this test.
constexpr int RIEN = -1;
struct stDEFAUT
{
    int nPropriete;
    int tabValeurs[NB_ECRANS]; // of the date mask: its string, 0 for an empty one
};

constexpr stDEFAUT JOURS_AGENDA{PROP_ATTNBJOURAFFICHAGEAGENDA, {7, 5, 5}};
constexpr stDEFAUT AGENDA[] = {
    {PROP_ATTMODEAFFAGENDA, {0, 1, 1}},        JOURS_AGENDA,
    {PROP_GRANULARITEDUREE, {60, 60, 30}},     {PROP_GRANULARITEDEPLACEMENT, {15, 30, 30}},
    {PROP_MASQUETITREDATE, {0, 20814, 20814}}, {PROP_ATTAVECNUMEROSEMAINE, {0, 1, 0}},
};
constexpr stDEFAUT PLANNING[] = {
    {PROP_ATTMODENBJOURSPLANNING, {0, 1, 3}},         {PROP_ATTDIMZONERESSOURCEMIN, {40, 80, 80}},
    {PROP_ATTLARGEURZONERESAUTO, {0, 0, 0}},          {PROP_GRANULARITEDUREE, {720, 1440, 1440}},
    {PROP_GRANULARITEDEPLACEMENT, {720, 1440, 1440}}, {PROP_MASQUETITREDATE, {7389, 20834, 20834}},
    {PROP_ATTAVECNUMEROSEMAINE, {0, RIEN, RIEN}},     {PROP_ATTLARGEURZONERESINITIALE, {RIEN, 150, RIEN}},
};

// Anything not mobile is a desktop, and a mobile element without a platform counts as a phone.
// Devices without a screen share the tablet column.
eECRAN eGetEcran(const CEBase& clElement)
{
    if (!clElement.bPlateformeMobile()) return BUREAU;
    const CFenPlateformeBase* pclPlateforme = clElement.pGetPlateformeElement();
    const int nAppareil = pclPlateforme ? pclPlateforme->clGetDescription().nGetAppareil() : APPAREIL_TELEPHONE;
    return nAppareil == APPAREIL_TABLETTE || nAppareil == APPAREIL_SANSECRAN ? TABLETTE : TELEPHONE;
}

void Ecrit(CEBase& clElement, std::span<const stDEFAUT> tabDefauts)
{
    const eECRAN eEcran = eGetEcran(clElement);
    for (const auto& [nPropriete, tabValeurs] : tabDefauts) {
        const int n = tabValeurs[eEcran];
        // The mask is stored as text, so its number is first turned into a resource string. Here 0
        // is written as an empty string and not skipped: a new agenda on a phone gets an empty
        // mask, one on a tablet string 20814.
        if (nPropriete == PROP_MASQUETITREDATE)
            clElement.bEcritPropTousAgencements(nPropriete, CAny(n ? sTexteRessource(n).sGetChaine() : u""));
        else if (n != RIEN)
            clElement.bEcritProp(nPropriete, n);
    }
}
} // namespace

void InitialiseNouvelAgenda(CEBase& clAgenda) { Ecrit(clAgenda, AGENDA); }
int nGetJoursUsuels(const CEBase& clAgenda) { return JOURS_AGENDA.tabValeurs[eGetEcran(clAgenda)]; }
void InitialiseNouveauPlanning(CEBase& clPlanning) { Ecrit(clPlanning, PLANNING); }
