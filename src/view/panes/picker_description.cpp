/*
 * Splits a text into pairs of key and value, then answers lookups by searching them from the end.
 */
#include "view/panes/picker_description.h"

#include "platform/windows/text.h"

#include <string_view>

int CDescriptionTexteSC::nAnalyse(const CXYString& sTexte)
{
    m_tab.clear();
    const std::u16string_view s = sTexte.sGetChaine();
    for (std::size_t nDebut = 0; nDebut < s.size();) {
        const std::size_t nFin = std::min(s.find(u"\r\n", nDebut), s.size());
        const std::u16string sLigne(s.substr(nDebut, nFin - nDebut));
        // Skips the line break; after a last line without one, this passes the end and stops the
        // loop.
        nDebut = nFin + 2;
        if (sLigne.starts_with(u";") || sLigne.starts_with(u"//")) continue;
        const std::size_t nEgal = std::min(sLigne.find(u'='), sLigne.size());
        if (nEgal == 0) continue;
        // A key alone gets an empty value. The value stops at a second equals sign: "A=b=c" gives
        // "b".
        const std::size_t nSuite = std::min(nEgal + 1, sLigne.size());
        m_tab.emplace_back(sLigne.substr(0, nEgal).c_str(),
                           sLigne.substr(nSuite, sLigne.find(u'=', nSuite) - nSuite).c_str());
    }
    return static_cast<int>(m_tab.size());
}

bool CDescriptionTexteSC::bGetValeur(const char16_t* pszCle, CXYString* psValeur) const
{
    // Emptied first, so a missing key leaves no old value behind.
    if (psValeur) *psValeur = CXYString();
    for (auto it = m_tab.rbegin(); it != m_tab.rend(); ++it) {
        if (_wcsicmp(it->first, pszCle) != 0) continue;
        if (psValeur) *psValeur = it->second;
        return true;
    }
    return false;
}
