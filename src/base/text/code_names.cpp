#include "base/text/code_names.h"

#include <algorithm>

namespace {
bool bDansNom(char16_t c)
{
    constexpr char16_t PREMIER_ACCENTUE = 0xC0;
    return c == u'_' || (c >= u'0' && c <= u'9') || (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z') ||
           c >= PREMIER_ACCENTUE;
}

// Up to the quote that ends the text, or the end of the line that is a comment.
std::size_t nFinTexte(const std::u16string& s, std::size_t n)
{
    if (s[n] == u'"') return std::min(s.find(u'"', n + 1), s.size() - 1) + 1;
    return s.compare(n, 2, u"//") == 0 ? std::min(s.find(u'\n', n), s.size()) : n;
}
} // namespace

std::u16string sRemplaceNoms(const std::u16string& s, const CNouveauNom& fNouveau)
{
    std::u16string sRemplace;
    for (std::size_t n = 0, nFin; n < s.size(); n = nFin) {
        nFin = nFinTexte(s, n);
        const bool bTexte = nFin > n;
        while (!bTexte && nFin < s.size() && bDansNom(s[nFin])) ++nFin;
        nFin = std::max(nFin, n + 1);
        const std::u16string sMot = s.substr(n, nFin - n);
        const CXYString* psNouveau = !bTexte && bDansNom(s[n]) ? fNouveau(sMot.c_str()) : nullptr;
        sRemplace += psNouveau ? std::u16string(psNouveau->sGetChaine()) : sMot;
    }
    return sRemplace;
}
