#include "elements/controls/input/check_box_element.h"

#include "base/text/dates_and_colours.h"
#include "elements/base/element_factory.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clType(CEChampInterrupteur::TYPE, pNouvelElement<CEChampInterrupteur>);
}

CEChampInterrupteur::CEChampInterrupteur(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSelecteurInterrupteurBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampInterrupteur::InitialiseChamp(bool bNouveau)
{
    CEChampSelecteurInterrupteurBase::InitialiseChamp(bNouveau);
    if (bNouveau && pGetObjetChamp())
        CTReference<ILibelle>::Adopte(pGetObjetChamp()->pGetCadreLibelle())->FixeCouleurFond(COULEUR_BOUTON);
}

void CEChampInterrupteur::RemplitContenuExemple(const CAny&)
{
    constexpr int COCHEE = 1, INDETERMINEE = 3;
    IObjetVivant* pclOption = pGetChampVivant() ? pGetChampVivant()->pGet(eListeVivante::OPTIONS, 0) : nullptr;
    if (pclOption) pclOption->bEcritPropriete(PROP_VALEUR, CAny(nLitProp(PROP_TROISETAT) ? INDETERMINEE : COCHEE));
}

bool CEChampInterrupteur::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampSelecteurInterrupteurBase::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTCHAMPNATIF) ReappliqueStyle();
    if (nId == PROP_ATTCHAMPNATIF || nId == PROP_TROISETAT) RafraichitContenuInitial();
    return true;
}
