#pragma once
// Dates, times and durations as people type them.

#include <string>

// In full: "09:30" for "9:30" and "9h30", "03/02/2025" for "3/2/2025". Other texts stay as they are.
inline std::u16string sInstantComplet(std::u16string s)
{
    const auto bChiffre = [&](std::size_t n) { return n < s.size() && s[n] >= u'0' && s[n] <= u'9'; };
    const std::size_t nHeures = s.find(u'h');
    if (nHeures != s.npos && s.find_first_not_of(u"0123456789h") == s.npos && bChiffre(nHeures + 1)) s[nHeures] = u':';
    if (s.find_first_of(u"/:") == s.npos) return s;
    for (std::size_t i = 0; i < s.size(); ++i)
        if (bChiffre(i) && !bChiffre(i - 1) && !bChiffre(i + 1)) s.insert(i++, 1, u'0');
    return s;
}
