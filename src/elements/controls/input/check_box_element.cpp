#include "elements/controls/input/check_box_element.h"

#include "base/text/dates_and_colours.h"
#include "elements/base/element_factory.h"
#include "objects/platforms/mobile_platform_rules.h"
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

// Phones have a switch for it.
void CEChampInterrupteur::InitialiseNouvelElement()
{
    CEChampSelecteurInterrupteurBase::InitialiseNouvelElement();
    const CFenPlateformeBase* pclRegles = pGetPlateformeElement();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (SIZE taille; pclMobile && pclMobile->bGetTailleDefautSpecifique(taille)) bEcritProp(PROP_ATTCHAMPNATIF, 1);
}

// The first option is ticked, whichever it is now.
void CEChampInterrupteur::RemplitContenuExemple(const CAny&)
{
    constexpr int VIDE = 0, COCHEE = 1, INDETERMINEE = 3;
    const int nPremiere = nLitProp(PROP_TROISETAT) ? INDETERMINEE : COCHEE;
    IObjetVivant* pclVivant = pGetChampVivant();
    for (int i = 0; pclVivant && i < pclVivant->nNb(eListeVivante::OPTIONS); ++i)
        pclVivant->pGet(eListeVivante::OPTIONS, i)->bEcritPropriete(PROP_VALEUR, CAny(i ? VIDE : nPremiere));
}

bool CEChampInterrupteur::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampSelecteurInterrupteurBase::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTCHAMPNATIF) ReappliqueStyle();
    if (nId == PROP_ATTCHAMPNATIF || nId == PROP_TROISETAT) RafraichitContenuInitial();
    return true;
}
