#include "elements/containers/indexed_edit_support.h"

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
