#include "base/text/local_dates.h"

#include <ctime>
#include <locale.h>

CXYString sFormateDateLocale(long long nHeure, const char16_t* pszMotif)
{
    const time_t t = nHeure;
    tm stHeure;
    if (!pszMotif || !localtime_r(&t, &stHeure)) return {};

    // Its own locale object: the program's, which numbers are read with, stays as it is.
    locale_t hLocale = newlocale(LC_ALL_MASK, "", nullptr);
    if (!hLocale) hLocale = newlocale(LC_ALL_MASK, "C", nullptr);
    char szDate[512];
    CXYStringA sMotif;
    sMotif.nAffecteUTF8(pszMotif);
    const std::size_t nLongueur = strftime_l(szDate, sizeof szDate, sMotif, &stHeure, hLocale);
    freelocale(hLocale);
    return sXYStringDepuisUTF8Longueur(szDate, static_cast<int>(nLongueur));
}
