#include "elements/controls/input/calendar_control_element.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/looks/calendar_part_tables.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clType(CEChampCalendrier::TYPE, pNouvelElement<CEChampCalendrier>);

constexpr stPARTIESTYLE stJours(int nGenre, DWORD dwOptions = 0)
{
    constexpr int PREMIERE_PARTIE = 38;
    return stPartieParGenre(STYLECALENDRIER_LIBELLE, PREMIERE_PARTIE + nGenre, nGenre, 0, dwOptions);
}
constexpr stPARTIESTYLE PARTIES[] = {
    stJours(0),  stJours(1),         stJours(2),          stJours(3),
    stJours(4),  stJours(5),         stJours(6),          stJours(7),
    stJours(8),  stJours(9, 0x2000), stJours(10, 0x2000), stPartieParGenre(STYLECALENDRIER_BOUTONS, 49, 11),
    stJours(12), stJours(13),        stJours(14),         {u"CStyleElementAnimation", 0, true},
};
} // namespace

CEChampCalendrier::CEChampCalendrier(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampCalendrier::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

void CEChampCalendrier::InitialiseTextesNouvelElement()
{
    constexpr UINT AUJOURDHUI = 17010, FORMAT_MOIS = 21076;
    if (nGetNbAgencements() == 0) return;
    // The usual text, which the live object says in the language that is shown.
    bEcritPropTousAgencements(PROP_ATTLIBELLEAUJORDHUI, CAny(u"Aujourd'hui"));
    if (bPlateformeMobile()) EcritTexteParLangue(*this, PROP_ATTLIBELLEAUJORDHUI, AUJOURDHUI);
    bEcritPropTousAgencements(PROP_AFFFORMATAFFICHAGEMOIS, CAny(sTexteRessource(FORMAT_MOIS).sGetChaine()));
    NotifieAgencementCourant(nGetAgencementCourant());
}

CStyleElement* CEChampCalendrier::pCreeElementStyle(int nIndice) { return pCreePartieStyle(*this, PARTIES, nIndice); }
