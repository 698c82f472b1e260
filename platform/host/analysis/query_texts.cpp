/*
 * Takes the text of an SQL statement apart without a database: into words, then into the columns
 * of its SELECT lists and what it sorts by. Both readers work on the words of tabGetMots, whose
 * depth of parentheses tells a comma, FROM or ORDER of the query itself from one inside a function
 * or a subquery. The text isn't checked against a grammar, and nothing is kept between calls.
 */
#include "platform/host/analysis/query_texts.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <functional>
#include <map>

bool bMemeMot(std::string_view a, std::string_view b)
{
    return _wcsicmp(sLarge(std::string(a)).c_str(), sLarge(std::string(b)).c_str()) == 0;
}

std::vector<stMOT> tabGetMots(const std::string& s)
{
    std::vector<stMOT> tab;
    const auto bLettre = [&](std::size_t n) {
        const auto c = static_cast<unsigned char>(s[n]);
        return isalnum(c) || c == '_' || c >= 0x80;
    };
    int nProfondeur = 0;
    for (std::size_t n = 0; n < s.size();) {
        if (isspace(static_cast<unsigned char>(s[n]))) {
            ++n;
            continue;
        }
        const bool bLigne = s.compare(n, 2, "--") == 0, bBloc = s.compare(n, 2, "/*") == 0;
        if (bLigne || bBloc) {
            const std::size_t nFin = s.find(bLigne ? "\n" : "*/", n + 2);
            n = nFin == s.npos ? s.size() : nFin + (bLigne ? 1 : 2);
            continue;
        }
        std::size_t nFin = n + 1;
        std::string sTexte;
        // The quotes go, and a doubled one counts once: 'it''s' becomes it's, while nDebut and
        // nFin still span the quotes. Brackets know no doubling. Without an end sign the word runs
        // to the end of s, hence the min behind the loop.
        if (const char c = s[n]; c == '"' || c == '`' || c == '[' || c == '\'') {
            const char cFin = c == '[' ? ']' : c;
            for (; nFin < s.size(); ++nFin) {
                if (s[nFin] == cFin && (cFin == ']' || nFin + 1 >= s.size() || s[nFin + 1] != cFin)) break;
                if (s[nFin] == cFin) ++nFin; // doubled: the sign itself
                sTexte += s[nFin];
            }
            nFin = std::min(nFin + 1, s.size());
        } else {
            while (bLettre(n) && nFin < s.size() && bLettre(nFin)) ++nFin;
            sTexte = s.substr(n, nFin - n);
        }
        // Both parentheses get the depth outside them: in sum(x), only x is one deeper. The test
        // reads s, not sTexte, so a quoted parenthesis changes nothing.
        if (s[n] == ')') --nProfondeur;
        tab.push_back({n, nFin, nProfondeur, sTexte});
        if (s[n] == '(') ++nProfondeur;
        n = nFin;
    }
    return tab;
}

namespace {
auto bMot(std::string_view s, int nProfondeur = 0)
{
    return [=](const stMOT& st) { return st.nProfondeur == nProfondeur && bMemeMot(st.sTexte, s); };
}
} // namespace

std::vector<std::vector<stCOLONNEREQUETE>> tabGetColonnes(const std::string& sSql)
{
    const auto tabMots = tabGetMots(sSql);
    // Deepest first, so the lists of subqueries precede that of the text itself; lists of one
    // depth keep their order.
    std::multimap<int, std::vector<stCOLONNEREQUETE>, std::greater<>> tabListes; // by depth
    for (auto itListe = tabMots.begin(); itListe != tabMots.end(); ++itListe) {
        const int nProfondeur = itListe->nProfondeur;
        if (!bMot("SELECT", nProfondeur)(*itListe) || (!nProfondeur && tabListes.contains(0))) continue; // of a union
        // The closing parenthesis of a subquery has a smaller depth, and ends a list without FROM.
        const auto itFin = std::find_if(itListe, tabMots.end(), [=](const stMOT& st) {
            return st.nProfondeur < nProfondeur || bMot("FROM", nProfondeur)(st);
        });
        std::vector<stCOLONNEREQUETE> tab;
        for (auto it = itListe; it != itFin;) {
            const auto itSuivante = std::find_if(++it, itFin, bMot(",", nProfondeur));
            // The AS in cast(x AS int) lies one level deeper and names nothing.
            auto itNom = std::find_if(it, itSuivante, bMot("AS", nProfondeur));
            // A name may follow a call without AS: in sum(x) total, the word before the last is a
            // parenthesis, so total is the name and leaves the column's words.
            if (itNom == itSuivante && itNom - it > 1 && itNom[-2].sTexte == ")" && itNom[-1].sTexte != ")") --itNom;
            tab.push_back({itNom == itSuivante ? std::string() : itSuivante[-1].sTexte, {it, itNom}});
            it = itSuivante;
        }
        tabListes.emplace(nProfondeur, std::move(tab));
    }
    std::vector<std::vector<stCOLONNEREQUETE>> tab;
    for (auto& [nProfondeur, tabListe] : tabListes) tab.push_back(std::move(tabListe));
    return tab;
}

std::vector<stTRIREQUETE> tabGetTri(const std::string& sSql)
{
    const auto tabMots = tabGetMots(sSql);
    // An ORDER BY in a subquery or a window lies deeper and isn't found.
    const auto bTri = [](const stMOT& a, const stMOT& b) { return bMot("ORDER")(a) && bMot("BY")(b); };
    auto it = std::ranges::adjacent_find(tabMots, bTri);
    std::vector<stTRIREQUETE> tab;
    if (it == tabMots.end()) return tab;
    const auto itFin =
        std::find_if(++it, tabMots.end(), [](const stMOT& st) { return bMot("LIMIT")(st) || bMot(";")(st); });
    while (it != itFin) {
        const auto itSuivant = std::find_if(++it, itFin, bMot(","));
        const auto itValeur = std::find_if(it, itSuivant, [](const stMOT& st) {
            return bMot("COLLATE")(st) || bMot("ASC")(st) || bMot("DESC")(st) || bMot("NULLS")(st);
        });
        if (it == itValeur) return {}; // no database reads that
        const bool bColonne = it + 1 == itValeur || (it + 3 == itValeur && it[1].sTexte == ".");
        // For SELECT a FROM t ORDER BY t.a DESC this gives 25 to 28, the column a, no collation,
        // descending.
        tab.push_back({it->nDebut, itValeur[-1].nFin, bColonne ? itValeur[-1].sTexte : std::string(),
                       std::any_of(itValeur, itSuivant, bMot("COLLATE")),
                       std::any_of(itValeur, itSuivant, bMot("DESC"))});
        it = itSuivant;
    }
    return tab;
}
