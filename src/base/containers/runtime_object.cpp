#include "base/containers/runtime_object.h"

CKXRuntimeObject::~CKXRuntimeObject() = default;

bool CKXRuntimeObject::bIsKindOf(const stCLASSERUNTIME* pstClasse) const
{
    for (const stCLASSERUNTIME* pst = pGetClasseRuntime(); pst; pst = pst->pstBase)
        if (pst == pstClasse) return true;
    return false;
}
