#include "base/text/local_dates.h"

#include <ctime>
#include <langinfo.h>
#include <locale.h>
#include <string_view>

namespace {
// The user's locale, apart from the program's: that one, which numbers are read with, stays as it is.
class CLocaleUtilisateur
{
public:
    CLocaleUtilisateur() : m_h(newlocale(LC_ALL_MASK, "", nullptr))
    {
        if (!m_h) m_h = newlocale(LC_ALL_MASK, "C", nullptr);
    }
    ~CLocaleUtilisateur() { freelocale(m_h); }
    CLocaleUtilisateur(const CLocaleUtilisateur&) = delete;
    CLocaleUtilisateur& operator=(const CLocaleUtilisateur&) = delete;
    operator locale_t() const { return m_h; }

private:
    locale_t m_h;
};
} // namespace

CXYString sFormateDateLocale(long long nHeure, const char16_t* pszMotif)
{
    const time_t t = nHeure;
    tm stHeure;
    if (!pszMotif || !localtime_r(&t, &stHeure)) return {};

    const CLocaleUtilisateur hLocale;
    char szDate[512];
    CXYStringA sMotif;
    sMotif.nAffecteUTF8(pszMotif);
    const std::size_t nLongueur = strftime_l(szDate, sizeof szDate, sMotif, &stHeure, hLocale);
    return sXYStringDepuisUTF8Longueur(szDate, static_cast<int>(nLongueur));
}

// Without a country, that of the program's own language.
CXYString sDateEtHeureLocales(long long nHeure, bool bSecondes)
{
    const bool bSansPays = std::string_view(nl_langinfo_l(D_FMT, CLocaleUtilisateur())) == "%m/%d/%y";
    const char16_t* pszMotif = bSansPays ? u"%d/%m/%Y %H:%M:%S" : u"%x %X";
    if (!bSecondes) pszMotif = bSansPays ? u"%d/%m/%Y %H:%M" : u"%x %R";
    return sFormateDateLocale(nHeure, pszMotif);
}
