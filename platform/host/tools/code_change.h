#pragma once
// Code that a tool changes in an element of the project.

#include "base/text/shared_text.h"

class CDocumentObjetKX;
class ICodeObjet;

CDocumentObjetKX* pGetDocumentDuCode(ICodeObjet& clCode); // that shows the element; null without
// Undoable in an open element.
bool bChangeCode(ICodeObjet& clCode, const CXYString& sPartie, int nEvenement, const CXYString& sCode);
