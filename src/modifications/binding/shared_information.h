#pragma once
// What all controls of an item have in common: the description that the analysis keeps for them, or else what the item
// itself tells: its caption, its type, its mask and its note.

#include "modifications/binding/control_synchronisation.h"

class IAnalyseGenerique;
class IRubriqueGenerique;

// A control by that description; null when the analysis keeps none. Type -1: the described one.
std::unique_ptr<CEBase> pCreeElementInfoPartagee(IAnalyseGenerique& clAnalyse, IRubriqueGenerique& clRubrique,
                                                 int nType, CEBase* pclParent);

// Without a model when there is no such item.
stInfosPartagees stGetInfosPartagees(IAnalyseGenerique& clAnalyse, const CXYString& sRubrique, const CEBase& clElement);
