/*
 * Replaces names inside scripts without parsing them fully. One function renames an element
 * wherever its name directly follows a quote; the other renames a part, going line by line and
 * following which window is in front, since scripts may leave it out. Text outside quotes and
 * recorded selections is copied as it is.
 */
#include "platform/host/automation/names_in_scripts.h"

#include "base/containers/name_tables.h"

#include <algorithm>
#include <iterator>

std::u16string sRenommeDansTests(const std::u16string& sTests, const CXYString& sAncien, const CXYString& sNouveau)
{
    std::u16string s;
    for (std::size_t n = 0; n < sTests.size(); ++n) {
        s += sTests[n];
        if (sTests[n] != u'"' && sTests[n] != u'\'') continue;
        // A point ends the name too: with FEN_A becoming FEN_B, "FEN_A.BTN_OK" turns into
        // "FEN_B.BTN_OK", while "FEN_AB" stays. Reaching the line's end first means that the quote
        // opens nothing.
        const std::size_t nFin = sTests.find_first_of(u".\"'\n", n + 1);
        if (nFin == sTests.npos || sTests[nFin] == u'\n' ||
            !bMemeNom(sTests.substr(n + 1, nFin - n - 1).c_str(), sAncien))
            continue;
        s += sNouveau.sGetChaine();
        // The loop's increment then lands on the delimiter, which is still to be copied.
        n = nFin - 1;
    }
    return s;
}

namespace {
// What users read or type is no name, whatever it says.
struct stTEXTELIBRE
{
    std::u16string_view sCommande;
    int nParametre = -1; // -1: all parameters
};
constexpr stTEXTELIBRE s_tabTextesLibres[] = {
    {u"Propriete", 1}, {u"ProprieteFenetre"}, {u"Affiche"},  {u"Frappe"},      {u"Touche"},
    {u"Repond"},       {u"EcritChamp"},       {u"LitChamp"}, {u"CliqueChamp"},
};
constexpr std::u16string_view s_tabOuvertures[] = {u"OuvreFenetre", u"CreeFenetre"};

bool bTexteLibre(std::u16string_view sCommande, int nParametre)
{
    return std::ranges::any_of(s_tabTextesLibres, [&](const stTEXTELIBRE& st) {
        return st.sCommande == sCommande && (st.nParametre < 0 || st.nParametre == nParametre);
    });
}
} // namespace

std::u16string sRenommeDansScript(const std::u16string& sScript, const stPARTIERENOMMEE& st,
                                  std::u16string sFenetreAuDebut)
{
    std::u16string s, sFenetre = std::move(sFenetreAuDebut);
    for (std::size_t n = 0, nFin; n < sScript.size(); n = nFin) {
        // A last line without a break gives npos: in a script of 10 characters, the smaller value
        // is 9 and nFin becomes 10.
        nFin = std::min(sScript.find(u'\n', n), sScript.size() - 1) + 1;
        const std::u16string sLigne = sScript.substr(n, nFin - n);
        const std::size_t nNom = sLigne.find_first_not_of(u" \t"), nParenthese = sLigne.find(u'(');
        // The parenthesis is tested first because a blank line has none, and compare would throw
        // if nNom were npos.
        if (nParenthese == sLigne.npos || sLigne.compare(nNom, 2, u"//") == 0) {
            s += sLigne;
            continue;
        }
        const std::u16string sCommande = sLigne.substr(nNom, nParenthese - nNom);
        s.append(sLigne, 0, nParenthese + 1);
        int nParametre = 0;
        for (std::size_t i = nParenthese + 1, nSuite; i < sLigne.size(); i = nSuite) {
            constexpr std::u16string_view SELECTION = u"TEXT(";
            const char16_t c = sLigne[i];
            const bool bSelection = sLigne.compare(i, SELECTION.size(), SELECTION) == 0;
            nSuite = i + 1;
            // Commas within quotes or TEXT() are not counted, as nSuite jumps over the whole text.
            nParametre += c == u',';
            if (!bSelection && c != u'"' && c != u'\'') {
                s += c;
                continue;
            }
            const std::size_t nDebut = i + (bSelection ? SELECTION.size() : 1);
            // A text left open runs to the end of the line, and the append of its closing
            // character then adds nothing.
            const std::size_t nFinTexte = std::min(sLigne.find(bSelection ? u')' : c, nDebut), sLigne.size());
            const std::u16string sTexte = sLigne.substr(nDebut, nFinTexte - nDebut);
            nSuite = nFinTexte + 1;
            s.append(sLigne, i, nDebut - i);
            s += bTexteLibre(sCommande, nParametre) ? sTexte : sRenommePartie(sTexte, st, {sFenetre});
            s.append(sLigne, nFinTexte, 1);
            // Keeps the name as the script had it, before renaming, for the lines that follow.
            if (std::ranges::count(s_tabOuvertures, sCommande) && nParametre == 0) sFenetre = sTexte;
        }
    }
    return s;
}
