/*
 * Reads the RTF that fields hold, gives back its plain characters, and lets the words be changed
 * while the marks around them stay. One reader walks the source once and produces two things side
 * by side: the plain text, and a list of runs, each with the source marks that precede its words.
 * The numbered form joins the words of the runs with {1}, {2} and so on between them. The way back
 * splits the changed text at the same numbers and sets each piece behind the marks of its run.
 * Both directions count runs with the same reader, so a change in how it splits them changes both
 * alike.
 */
#include "platform/language/runtime/rich_text.h"

#include "base/text/rich_text.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

namespace {
bool bRiche(const std::u16string& s) { return s.starts_with(u"{\\rtf"); }

struct stMOTSRICHES
{
    std::u16string sMarques, sMots; // what stands before them, and they
};

// Holds a reference to the source, which must outlive the reader. Its results are moved out, so
// one object serves for one reading.
class CLecteurRiche
{
public:
    explicit CLecteurRiche(const std::u16string& s) : m_s(s) {}

    std::u16string sLit()
    {
        // Each turn consumes one element: a character, a brace or a whole control word. What it
        // added to the output tells whether it was words or a mark.
        while (m_n < m_s.size()) {
            const std::size_t nDebut = m_n, nSortie = m_sSortie.size();
            LitSuivant();
            const std::u16string sLu = m_sSortie.substr(nSortie);
            // A raw line break in the source is no text. Directly behind words it is passed over,
            // so that it doesn't split the run; it is then kept neither in the marks nor in the
            // words.
            if ((m_s[nDebut] == u'\r' || m_s[nDebut] == u'\n') && nDebut == m_nFinMots && nDebut) m_nFinMots = m_n;
            // A paragraph, line or tab mark does yield a character, yet counts as a mark here:
            // "A\par B" gives two runs, numbered "A{1}B".
            if (sLu.empty() || sLu == u"\n" || sLu == u"\t") continue;
            // A gap between the end of the last words and this element means that marks stood
            // there, so a new run begins with them. In "{\rtf1 Hi \b all}" the second run gets the
            // marks "\b ".
            if (m_tabMots.empty() || nDebut != m_nFinMots)
                m_tabMots.push_back({m_s.substr(m_nFinMots, nDebut - m_nFinMots), {}});
            m_tabMots.back().sMots += sLu;
            m_nFinMots = m_n;
        }
        return std::move(m_sSortie);
    }
    // The last ones are the marks at the end, without words.
    std::vector<stMOTSRICHES> tabLitMots()
    {
        sLit();
        // Added even when empty, so the list has at least one entry and callers stop one before
        // its end.
        m_tabMots.push_back({m_s.substr(m_nFinMots), {}});
        return std::move(m_tabMots);
    }

private:
    void LitSuivant()
    {
        const char16_t c = m_s[m_n++];
        // A group inherits the silence of the one around it, and its end brings back the earlier
        // state. The bottom entry is never removed, because back() needs one.
        if (c == u'{')
            m_tabMuet.push_back(m_tabMuet.back());
        else if (c == u'}' && m_tabMuet.size() > 1)
            m_tabMuet.pop_back();
        else if (c == u'\\')
            Mot();
        else if (c != u'\r' && c != u'\n')
            Ajoute(c);
    }

    void Ajoute(char16_t c)
    {
        if (!m_tabMuet.back()) m_sSortie += c;
    }

    void Mot()
    {
        if (m_n >= m_s.size()) return;
        const char16_t c = m_s[m_n];
        if (c == u'\'') {
            // Two hexadecimal digits give one byte of code page 1252: \'e9 is é. Near the end of
            // the source, substr takes what is left and the position stops at the size.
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
        // A control word is letters, then an optional signed number, then at most one space that
        // belongs to it: "\fs24 Lake" gives "fs", 24 and leaves "Lake". A second space would be
        // text. Without a number the value is 0.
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
            // The number may be negative, as RTF writes units above 32767 that way; the cast wraps
            // it, so -4096 becomes 61440.
            Ajoute(static_cast<char16_t>(n));
            if (m_n < m_s.size() && m_s[m_n] == u'?') ++m_n; // for readers without that character
        }
        // These groups hold tables, properties or picture data. They stay silent until their
        // closing brace.
        if (std::find(std::begin(s_tabMuets), std::end(s_tabMuets), sMot) != std::end(s_tabMuets))
            m_tabMuet.back() = true;
    }

    static bool bLettre(char16_t c) { return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z'); }

    const std::u16string& m_s;
    std::size_t m_n = 0;
    std::vector<bool> m_tabMuet{false}; // whether the group, and those around it, are no text
    std::u16string m_sSortie;
    std::vector<stMOTSRICHES> m_tabMots;
    std::size_t m_nFinMots = 0;
};

// A space then ends the word, and is none of the text.
bool bFinitParMot(const std::u16string& s)
{
    // Finds the backslash of a control word that runs up to the very end: true for "\b", false for
    // "\b ". Without a space, "\b" before "Lake" would be read as the word "bLake".
    const std::size_t n = s.find_last_not_of(u"-0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");
    return n != s.npos && n + 1 < s.size() && s[n] == u'\\';
}

std::u16string sNumero(std::size_t n) { return u'{' + sLarge(std::to_string(n)) + u'}'; }
} // namespace

std::u16string sTexteSimple(const std::u16string& sRiche)
{
    return bRiche(sRiche) ? CLecteurRiche(sRiche).sLit() : sRiche;
}

std::u16string sTexteNumerote(const std::u16string& sRiche)
{
    // Runs are joined with the number of each run from the second on; the marks before the first
    // run and after the last get none.
    if (!bRiche(sRiche)) return sRiche;
    std::u16string s;
    const std::vector<stMOTSRICHES> tab = CLecteurRiche(sRiche).tabLitMots();
    for (std::size_t i = 0; i + 1 < tab.size(); ++i) {
        if (tab[i].sMots.find(u'{') != std::u16string::npos) return sRiche; // a brace could be taken for a number
        s += (i ? sNumero(i) : u"") + tab[i].sMots;
    }
    return s;
}

std::optional<std::u16string> sAvecMarques(const std::u16string& sRiche, const std::u16string& sNumerote)
{
    // Unchanged words return the source itself, byte for byte, rather than a rebuilt one.
    if (sNumerote == sTexteNumerote(sRiche)) return sRiche;
    // With no marks to keep, or with a complete rich text given in their place, the new text
    // simply replaces the old.
    if (!bRiche(sRiche) || bRiche(sNumerote)) return sNumerote;
    const std::vector<stMOTSRICHES> tab = CLecteurRiche(sRiche).tabLitMots();
    // The rich text has no words, so there is no run that could take the new ones.
    if (tab.size() == 1) return std::nullopt;
    std::u16string s;
    for (std::size_t i = 0, nDebut = 0; i + 1 < tab.size(); ++i) {
        s += tab[i].sMarques;
        const bool bDernier = i + 2 == tab.size();
        // The search starts behind the previous number, which enforces their order. The last run
        // takes the rest of the text.
        const std::size_t nFin = bDernier ? sNumerote.size() : sNumerote.find(sNumero(i + 1), nDebut);
        if (nFin == std::u16string::npos) return std::nullopt;
        const std::u16string sMots = sNumerote.substr(nDebut, nFin - nDebut);
        // A brace left inside a piece is a number out of place: "a{2}b{1}c" finds {1} first and
        // leaves "a{2}b", which is refused.
        if (sMots.find(u'{') != std::u16string::npos) return std::nullopt;
        if (bFinitParMot(tab[i].sMarques)) s += u' ';
        s += sEchappeRTF(sMots, u"\\line ");
        nDebut = nFin + sNumero(i + 1).size();
    }
    return s + tab.back().sMarques;
}
