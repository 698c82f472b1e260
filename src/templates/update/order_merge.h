#pragma once
// Merges what a template and a window each changed in one order.

#include <vector>

class CISynchoTmplOrderItem
{
public:
    // Items of different orders that stand for the same thing have one identity; never null.
    virtual const void* pGetIdentite() const = 0;

protected:
    ~CISynchoTmplOrderItem() = default;
};

class CISynchroTmplOrderArray
{
public:
    virtual int nGetNbItems() const = 0;
    virtual CISynchoTmplOrderItem* pGetItem(int nIndice) const = 0;

protected:
    ~CISynchroTmplOrderArray() = default;
};

using CSynchOrderResult = std::vector<CISynchoTmplOrderItem*>; // borrowed from the orders that were merged

// The reference is the template's order when the window last followed it. What is new in the template comes behind the
// item that it follows there, and the window keeps what it changed itself. True when the window's order changes.
bool bSynchroniseOrdre(CSynchOrderResult& tabResultat, const CISynchroTmplOrderArray& clReference,
                       const CISynchroTmplOrderArray& clGabarit, const CISynchroTmplOrderArray& clFenetre);
