/*
 * Adds the untouchable, hidden and internal flags to a part's state, and finds its table through
 * its parent; a refresh without a table does nothing.
 */
#include "elements/containers/tables/olap_part_element.h"

#include "elements/containers/tables/olap_table_element.h"

CEPartieOLAP::CEPartieOLAP(CElementSelection* pclTable, IObjetVivant* pclVivant, int nType)
    : CTAvecBlocReserve(pclTable, pclVivant, nType)
{
    nSetEtat(dwGetEtat() | ETAT_INTOUCHABLE | ETAT_CACHE | ETAT_INTERNE);
}

CEChampTableOLAP* CEPartieOLAP::pGetTable() const { return pCastCEChampTableOLAP(pGetParentBase()); }

void CEPartieOLAP::RafraichitTable() const
{
    if (CEChampTableOLAP* pclTable = pGetTable()) pclTable->RafraichitContenuInitial();
}
