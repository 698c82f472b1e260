#pragma once

#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"

class CEChampTableOLAP;

// A measure or a dimension of a pivot table, which draws them.
class CEPartieOLAP : public CTAvecBlocReserve<CEPartieVivante>
{
public:
    using CEPartieVivante::AdopteVivant;
    CEChampTableOLAP* pGetTable() const; // null under any other parent
    void CreeTracker() override {}       // a part is never selected: the frames are its table's

    // The items that it computes, and the procedures that it calls.
    virtual void AjouteNomsSources(std::vector<CXYString>& tabNoms) const = 0;

protected:
    CEPartieOLAP(CElementSelection* pclTable, IObjetVivant* pclVivant, int nType);
    void RafraichitTable() const;
};
