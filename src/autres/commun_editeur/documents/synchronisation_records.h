#pragma once
// A change of one element of the project, with the changes that it calls for in others, which may call for more.

#include "platform/windows/types.h"

#include <memory>

class CDocument;
class CFoncUtil;

class ISynModification
{
public:
    virtual ISynModification* pGetModification(int nIndice) = 0; // one that it calls for, lent; null past the last
    virtual DWORD nGetTypeCible() const = 0;                     // the kind of document that it changes
    virtual bool bAssocieDocument(CDocument& clDoc) = 0;         // false when that hasn't its element
    virtual std::unique_ptr<CFoncUtil> pCreeFonc() = 0;          // null when there is nothing to do

protected:
    virtual ~ISynModification() = default;
};

class IListeSynModification
{
public:
    virtual ISynModification* pGetModification(int nIndice) = 0; // lent; null past the last

protected:
    virtual ~IListeSynModification() = default;
};
