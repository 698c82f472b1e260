/*
 * Makes the element type known to the factory and prepares its control, with a caption object for
 * old and new ones alike.
 */
#include "elements/containers/panels/native_container_element.h"

#include "elements/base/element_factory.h"
#include "elements/containers/panels/plane_container.h"

namespace {
const CTypeFabrique s_clType(CEChampConteneurNatif::TYPE, pNouvelElement<CEChampConteneurNatif>);
}

CEChampConteneurNatif::CEChampConteneurNatif(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChamp(pclParent, pclVivant)
{
    Construit();
}

void CEChampConteneurNatif::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // The hidden caption and the state are starting values; an existing control keeps its own.
    if (!bNouveau) return;
    CacheLibelle(*this);
    bModifieEtat(ETAT_CALQUE_4, true);
}
