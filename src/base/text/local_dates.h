#pragma once

#include "base/text/shared_text.h"

// A time in seconds since 1970, in local time and in the words of the user's language; the pattern is strftime's.
CXYString sFormateDateLocale(long long nHeure, const char16_t* pszMotif);
CXYString sDateEtHeureLocales(long long nHeure, bool bSecondes = true); // as people write them in the user's country
