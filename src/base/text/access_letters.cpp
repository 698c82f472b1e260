#include "base/text/access_letters.h"

#include <string>

CXYString sSansLettreAppel(const CXYString& sLibelle)
{
    std::u16string s = sLibelle.sGetChaine();
    for (std::size_t n = s.find(u'&'); n != s.npos; n = s.find(u'&', n + 1)) s.erase(n, 1); // "&&" is one "&"
    return s.c_str();
}
