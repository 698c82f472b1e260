/*
 * Walks the chain of base classes behind the framework's runtime type checks, and throws two of
 * its exceptions.
 */
#include "platform/mfc/object.h"

constinit CRuntimeClass CObject::classCObject{"CObject", nullptr, nullptr};

bool CRuntimeClass::IsDerivedFrom(const CRuntimeClass* pBaseClass) const
{
    // A class counts as derived from itself.
    for (const CRuntimeClass* p = this; p; p = p->m_pBaseClass)
        if (p == pBaseClass) return true;
    return false;
}

void AfxThrowInvalidArgException() { throw CInvalidArgException(); }
void AfxThrowResourceException() { throw CResourceException(); }
