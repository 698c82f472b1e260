/*
 * Registers the radio button under type 6 and finishes its construction; its behaviour comes from
 * the shared selector base.
 */
#include "elements/controls/input/radio_button_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"

namespace {
const CTypeFabrique s_clType(CEChampSelecteur::TYPE, pNouvelElement<CEChampSelecteur>);
}

CEChampSelecteur::CEChampSelecteur(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}
