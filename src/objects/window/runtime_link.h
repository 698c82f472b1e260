#pragma once
// The link to the objects runtime, whose live objects stand behind every element. Counted: the first link loads the
// runtime and makes the gateway (g_pclPasserelle) known, the last one to go ends that.

#include "platform/windows/types.h"

class CXError;

// Without the runtime, or with one that doesn't go with this module, false; the error, if any, says why.
bool nLieRuntimeObjets(void* pclHote, CXError* pclErreur, const char16_t* pszRepertoire);
void DelieRuntimeObjets();
