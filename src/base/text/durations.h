#pragma once
// Durations as databases keep them: "25:10:00", with as many hours as there are; seconds may be missing.

#include <cmath>
#include <string>
#include <string_view>

inline bool bLitDuree(std::u16string_view s, double& dSecondes)
{
    const bool bMoins = s.starts_with(u'-');
    if (bMoins) s.remove_prefix(1);
    double tabParts[3] = {};
    int n = 0;
    bool bChiffre = false;
    for (const char16_t c : s) {
        const bool bSepare = c == u':' && bChiffre && n < 2;
        if (!bSepare && (c < u'0' || c > u'9')) return false;
        n += bSepare;
        bChiffre = !bSepare;
        if (bChiffre) tabParts[n] = tabParts[n] * 10 + (c - u'0');
    }
    if (!n || !bChiffre) return false;
    dSecondes = (tabParts[0] * 60 + tabParts[1]) * 60 + tabParts[2];
    if (bMoins) dSecondes = -dSecondes;
    return true;
}

inline std::u16string sDuree(double dSecondes)
{
    const long long n = std::llround(std::fabs(dSecondes));
    std::u16string s;
    for (const long long nPart : {n / 3600, n / 60 % 60, n % 60}) {
        const std::string sPart = std::to_string(nPart);
        s += s.empty() ? u"" : u":";
        if (sPart.size() < 2) s += u'0';
        s.append(sPart.begin(), sPart.end());
    }
    return dSecondes < 0 && n ? u'-' + s : s;
}
