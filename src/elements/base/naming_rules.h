#pragma once

#include "base/text/shared_text.h"

class CEBase;

// The name of a control of that type, with the prefix that the project's rules want; as it is without rules.
CXYString sNomSelonCharte(int nType, const CXYString& sNom);

// With what the names of new elements of its type begin: "BTN_".
CXYString sGetPrefixeNom(const CEBase& clElement);
