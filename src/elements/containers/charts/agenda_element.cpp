#include "elements/containers/charts/agenda_element.h"

#include "binding/model/complex_binding_attributes.h"
#include "elements/base/element_factory.h"
#include "elements/looks/calendar_part_tables.h"
#include "objects/platforms/time_control_defaults.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 38, 0, 1),
    stPartieParGenre(STYLECALENDRIER_EPAISSEUR, 39, 1, 12),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 40, 2, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 41, 3, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 42, 4, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 43, 5, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 44, 6, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 113, 7, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 46, 8, 3),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 47, 9, 3),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 114, 10, 3),
    stSurBureau(stPartieParGenre(STYLECALENDRIER_BOUTONS, 49, 11, 4)),
    stPartieParGenre(STYLECALENDRIER_JOURS, 51, 13, 11),
    stPartieParGenre(STYLECALENDRIER_SEMAINES, 163, 24, 7),
    stPartieParGenre(u"CSECalendrierJourEnModeMois", 164, 19, 1),
    stPartieParGenre(STYLECALENDRIER_EVENEMENT, 115, 16, 5),
    stPartieParGenre(STYLECALENDRIER_CHOISI, 116, 17, 6),
    stPartieParGenre(STYLE_COULEURSERIES, 167, 0, 14),
    stPartieParGenre(STYLECALENDRIER_HEURES, 117, 18, 13),
    {u"CStyleElementAscenseurTableT", 17, true},
    {u"CStyleElementAnimation", 18, true},
};
const CTypeFabrique s_clType(CEChampAgenda::TYPE, pNouvelElement<CEChampAgenda>, PARTIES);
} // namespace

CEChampAgenda::CEChampAgenda(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampAgendaBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampAgenda::InitialiseNouvelElement()
{
    InitialiseNouvelAgenda(*this);
    CEChampAgendaBase::InitialiseNouvelElement();
}

void CEChampAgenda::LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const
{
    CAttBindingComplexe_Agenda().LitPourPropriete(clVivant, clValeur);
}

bool CEChampAgenda::EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur)
{
    return CAttBindingComplexe_Agenda().EcritDepuisPropriete(clVivant, clValeur);
}
