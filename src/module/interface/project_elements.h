#pragma once
// Which elements the project of a window has, and who uses one of them.

#include "base/text/shared_text.h"

#include <span>
#include <vector>

class CDocumentObjetKX;
class CObjetKX;
class IProjetHote;

// The document's, else the element's, else the current one; null without any.
IProjetHote* pGetProjetElement(CDocumentObjetKX* pclDoc, CObjetKX* pclObjet);
// Windows of the project that use an element, as the host knows them: nothing while it is still looking.
void ListeFenetresDependantes(std::vector<CXYString>& tabFenetres, const CXYString& sElement);

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes);
bool bProjetContientTypes(IProjetHote* pclProjet); // windows or models of any kind; false without a project
