#include "platform/language/runtime/rich_text.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

namespace {
class CLecteurRiche
{
public:
    explicit CLecteurRiche(const std::u16string& s) : m_s(s) {}

    std::u16string sLit()
    {
        while (m_n < m_s.size()) {
            const char16_t c = m_s[m_n++];
            if (c == u'{')
                m_tabMuet.push_back(m_tabMuet.back());
            else if (c == u'}' && m_tabMuet.size() > 1)
                m_tabMuet.pop_back();
            else if (c == u'\\')
                Mot();
            else if (c != u'\r' && c != u'\n')
                Ajoute(c);
        }
        return std::move(m_sSortie);
    }

private:
    void Ajoute(char16_t c)
    {
        if (!m_tabMuet.back()) m_sSortie += c;
    }

    void Mot()
    {
        if (m_n >= m_s.size()) return;
        const char16_t c = m_s[m_n];
        if (c == u'\'') {
            const std::string sHexa = s8Bits(m_s.substr(m_n + 1, 2));
            m_n = std::min(m_n + 3, m_s.size());
            const char cOctet = static_cast<char>(std::strtol(sHexa.c_str(), nullptr, 16));
            for (const char16_t cLu : sLarge(std::string_view(&cOctet, 1), 1252)) Ajoute(cLu);
            return;
        }
        if (!bLettre(c)) {
            ++m_n;
            if (c == u'*') m_tabMuet.back() = true; // a part that older readers don't know
            if (c == u'\\' || c == u'{' || c == u'}') Ajoute(c);
            if (c == u'~') Ajoute(u'\u00A0');
            return;
        }
        std::string sMot, sNombre;
        while (m_n < m_s.size() && bLettre(m_s[m_n])) sMot += static_cast<char>(m_s[m_n++]);
        while (m_n < m_s.size() && (m_s[m_n] == u'-' || (m_s[m_n] >= u'0' && m_s[m_n] <= u'9')))
            sNombre += static_cast<char>(m_s[m_n++]);
        if (m_n < m_s.size() && m_s[m_n] == u' ') ++m_n;
        Applique(sMot, std::atoi(sNombre.c_str()));
    }

    void Applique(const std::string& sMot, int n)
    {
        static constexpr const char* s_tabMuets[] = {"fonttbl", "colortbl", "stylesheet", "info", "pict"};
        if (sMot == "par" || sMot == "line") Ajoute(u'\n');
        if (sMot == "tab") Ajoute(u'\t');
        if (sMot == "u") {
            Ajoute(static_cast<char16_t>(n));
            if (m_n < m_s.size() && m_s[m_n] == u'?') ++m_n; // for readers without that character
        }
        if (std::find(std::begin(s_tabMuets), std::end(s_tabMuets), sMot) != std::end(s_tabMuets))
            m_tabMuet.back() = true;
    }

    static bool bLettre(char16_t c) { return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z'); }

    const std::u16string& m_s;
    std::size_t m_n = 0;
    std::vector<bool> m_tabMuet{false}; // whether the group, and those around it, are no text
    std::u16string m_sSortie;
};
} // namespace

std::u16string sTexteSimple(const std::u16string& sRiche)
{
    return sRiche.starts_with(u"{\\rtf") ? CLecteurRiche(sRiche).sLit() : sRiche;
}
