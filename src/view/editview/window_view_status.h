#pragma once
// What the user types in the panes of the host's status line.

#include "platform/windows/types.h"

class CVueFenetre;
class CXYString;

// Two numbers with any character between them: 1 when the first was read, 2 for the second.
int nLitDeuxEntiers(const CXYString& sTexte, int& nPremier, int& nSecond);