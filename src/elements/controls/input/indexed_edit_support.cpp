/*
 * Registers an internal control type with the element factory, and hides each instance as it is
 * built.
 */
#include "elements/controls/input/indexed_edit_support.h"

#include "elements/base/element_factory.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clType(CESupportChampIndice::TYPE, pNouvelElement<CESupportChampIndice>);
} // namespace

CESupportChampIndice::CESupportChampIndice(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChamp(pclParent, pclVivant)
{
    Construit();
    // Clears the bits of the mask first, so old ones don't mix with these two.
    nSetEtat((dwGetEtat() & ~ETAT_MASQUE_SETETAT) | ETAT_INTERNE | ETAT_CACHE);
    bEcritPropBase(PROP_VISIBLE, CAny(0));
}
