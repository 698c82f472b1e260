#pragma once
// Code that a tool changes in an element of the project.

#include "base/text/shared_text.h"

#include <functional>
#include <optional>

class CDocumentObjetKX;
class CObjetKX;
class ICodeObjet;

CDocumentObjetKX*
pChercheDocument(const std::function<bool(CObjetKX&)>& fVoulu); // the first that shows such an element
CDocumentObjetKX* pGetDocumentDuCode(ICodeObjet& clCode);       // the document that shows the element; null without
// Undoable in an open element. Without code the event, or the procedure, loses what it has.
bool bChangeCode(ICodeObjet& clCode, const CXYString& sPartie, int nEvenement, const std::optional<CXYString>& sCode);
