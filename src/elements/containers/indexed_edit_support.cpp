#include "elements/containers/indexed_edit_support.h"

#include "elements/base/property_ids.h"
#include "objects/element_factory.h"

namespace {
const CTypeFabrique s_clType(CESupportChampIndice::TYPE, pNouvelElement<CESupportChampIndice>);
} // namespace

CESupportChampIndice::CESupportChampIndice(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChamp(pclParent, pclVivant)
{
    Construit();
    nSetEtat((dwGetEtat() & ~ETAT_MASQUE_SETETAT) | ETAT_INTERNE | ETAT_CACHE);
    bEcritPropBase(PROP_VISIBLE, CAny(0));
}

CESupportCalendrier::CESupportCalendrier(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChamp(pclParent, pclVivant)
{
    bModifieEtat(ETAT_SOUSELEMENT, true);
    Construit();
}

void CESupportCalendrier::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

void CESupportCalendrier::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    if (pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false); // whatever the style says
}
