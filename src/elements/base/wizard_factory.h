#pragma once
// The wizards that run when a control is created. Each joins from its own source, for the types that it serves.

#include "platform/windows/types.h"

class CDocument;
class CEBase;
class CFAssCreation;

// A new wizard, the caller's; null when this element needs none.
using PFNASSISTANT = CFAssCreation* (*)(CEBase& clElement, CDocument* pclDoc, HWND hParent, int nSousType);

//   static const CClasseAssistant s_clClasse(TYPE_FORME, [](CEBase& cl, CDocument* pclDoc, HWND h, int n) ...);
class CClasseAssistant
{
public:
    CClasseAssistant(int nType, PFNASSISTANT pfnNouveau);
};
