#pragma once
// What the host's status line tells of the view, and what the user types there.

#include "platform/windows/types.h"

class CXYString;

// Two numbers with any character between them: 1 when the first was read, 2 for the second.
int nLitDeuxEntiers(const CXYString& sTexte, int& nPremier, int& nSecond);
