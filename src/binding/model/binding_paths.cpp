#include "binding/model/binding_paths.h"

stCHEMINLIAISON SepareCheminLiaison(std::u16string_view sChemin)
{
    const std::size_t n = sChemin.find_first_of(u".:");
    if (n == sChemin.npos) return {sChemin, {}, SEPARATEUR_AUCUN};
    if (sChemin.substr(n).starts_with(u".."))
        return {sChemin.substr(0, n), sChemin.substr(n + 2), SEPARATEUR_PROPRIETE};
    return {sChemin.substr(0, n), sChemin.substr(n + 1), sChemin[n] == u'.' ? SEPARATEUR_POINT : SEPARATEUR_MEMBRE};
}

// One that isn't closed ends with the next separator.
std::u16string SupprimeIndices(std::u16string_view sChemin)
{
    std::u16string s;
    for (std::size_t n; (n = sChemin.find(u'[')) != sChemin.npos;) {
        s += sChemin.substr(0, n);
        const std::size_t nFin = sChemin.find(u']', n);
        sChemin = nFin != sChemin.npos ? sChemin.substr(nFin + 1) : SepareCheminLiaison(sChemin.substr(n)).sReste;
    }
    return s += sChemin;
}

std::u16string_view pszSansDeuxPoints(std::u16string_view sChemin)
{
    return sChemin.substr(bCommenceParDeuxPoints(sChemin));
}

std::vector<std::u16string_view> tabDecoupe(std::u16string_view s, char16_t cSeparateur)
{
    std::vector<std::u16string_view> tab;
    for (std::size_t n; (n = s.find(cSeparateur)) != s.npos; s.remove_prefix(n + 1)) tab.push_back(s.substr(0, n));
    tab.push_back(s);
    return tab;
}
