#pragma once
// What the parts of open windows were called when these were saved last: so the rest of the project knows them.

#include "base/text/code_names.h"

#include <utility>
#include <vector>

class CDocFenetre;
class CEBase;

CXYString sGetNomEnregistre(const CDocFenetre& clDoc,
                            const CEBase& clElement); // behind the window's present name; empty for a new element

struct stNOMSCHANGES
{
    std::vector<stPARTIERENOMMEE> tabParties;                 // renamed parts, step after step
    std::vector<std::pair<CXYString, CXYString>> tabComplets; // all at once: parts of what was renamed, too
};
stNOMSCHANGES stPrendNomsChanges(const CDocFenetre& clDoc); // now it is saved
