#pragma once
// Names of the columns, attributes and breaks that a tab edits together.

#include "base/text/shared_text.h"

#include <functional>
#include <vector>

class CEBase;
class IFOngletBase;

// The base followed by the first number that gives a free name: from the one that it ends with, else from 1.
CXYString sNomNumerote(const CXYString& sBase, const std::function<bool(const CXYString&)>& fPris);

// Each element gets its new name, also when two exchange theirs. False when a modification fails.
bool bRenommeEnsemble(IFOngletBase& clOnglet, std::vector<std::pair<CEBase*, CXYString>> tabNoms);

// Before controls enter a container, where they meet other names: they and what they hold get free ones. False when a
// modification fails.
bool bRenommeEntrants(IFOngletBase& clOnglet, const std::vector<CEBase*>& tabChamps,
                      const std::function<bool(const CXYString&)>& fPris);

// Whether the window has something else of that name in the scope of the element than one of its parts of a type.
bool bNomPrisAilleurs(CEBase& clElement, int nTypePartie, const CXYString& sNom);
