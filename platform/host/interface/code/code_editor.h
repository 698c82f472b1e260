#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CSimpleBuffer;
class IKXGroup;

// The host's code editor, as far as elements need it. Elements are named by their full names; the reference tells the
// kind of window that they belong to.
class IEdServiceCode
{
public:
    // Adds the element's code to its entry; of a grouping element also that of everything inside.
    virtual void DeclareCode(int nReference, const CXYString& sNom, IKXGroup& clGroupe, int nEntree,
                             bool bGroupant) = 0;
    virtual void TransmetCode(int nReference, const CXYString& sNom, const CSimpleBuffer& clCode, WORD wType,
                              bool bOption) = 0;
    virtual void Actualise(int nReference, const CXYString& sNom) = 0;

protected:
    virtual ~IEdServiceCode() = default;
};

// Lends a code service of its own to whoever declares or reads elements.
class IContexteCode
{
public:
    virtual IEdServiceCode* pGetServiceCode() = 0; // null: the host's

protected:
    virtual ~IContexteCode() = default;
};
