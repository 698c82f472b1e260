#include "base/text/plurals.h"

#include <string_view>

void AccordeAvecNombres(std::u16string& s)
{
    constexpr std::u16string_view MARQUE = u"(s)", CHIFFRES = u"0123456789";
    for (std::size_t n = s.find(MARQUE); n != s.npos; n = s.find(MARQUE, n + 1)) {
        const std::size_t nFin = s.find_last_of(CHIFFRES, n);
        if (nFin == s.npos || s.find_first_of(u".,:;\r\n", nFin) < n) continue;
        const std::size_t nDebut = s.find_last_not_of(CHIFFRES, nFin) + 1; // npos + 1 is 0
        const bool bUn = nFin == nDebut && (s[nFin] == u'0' || s[nFin] == u'1');
        s.erase(n, MARQUE.size());
        if (!bUn) s.insert(n, 1, u's');
    }
}
