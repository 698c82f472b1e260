#include "base/text/code_names.h"

#include "base/containers/name_tables.h"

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

using CNouveauChemin = std::function<const std::u16string*(const CCheminNom& tabNom, std::size_t nDebut)>;

// Asks for each name with the names before it, which leave out what stands in brackets.
std::u16string sRemplaceChemins(const std::u16string& s, const CNouveauChemin& fNouveau)
{
    std::u16string sRemplace;
    std::vector<CCheminNom> tabOuverts(1); // what is being named, one for each bracket around it
    bool bSuite = false;                   // behind a dot
    for (std::size_t n = 0, nFin; n < s.size(); n = nFin) {
        const char16_t c = s[n];
        CCheminNom& tabNom = tabOuverts.back();
        nFin = std::max(nFinTexte(s, n), n + 1);
        if (!bDansNom(c)) {
            if (c == u'[' || c == u'(')
                tabOuverts.emplace_back();
            else if ((c == u']' || c == u')') && tabOuverts.size() > 1) {
                tabOuverts.pop_back();
                if (c == u')') tabOuverts.back() = {u""};
            } else if (c == u'.' && !bSuite)
                ;
            else if (c == u'.')
                tabNom = {u""}; // what follows two of them is a property
            else
                tabNom.clear();
            bSuite = c == u'.';
            sRemplace.append(s, n, nFin - n);
            continue;
        }
        while (nFin < s.size() && bDansNom(s[nFin])) ++nFin;
        if (!std::exchange(bSuite, false)) tabNom.clear();
        tabNom.push_back(s.substr(n, nFin - n));
        const std::u16string* psNouveau = fNouveau(tabNom, n);
        sRemplace += psNouveau ? *psNouveau : tabNom.back();
    }
    return sRemplace;
}

bool bMeme(const std::u16string& a, const std::u16string& b) { return bMemeNom(a.c_str(), b.c_str()); }

// Containers may be left out.
bool bMeneA(std::span<const std::u16string> tabDits, std::span<const std::u16string> tabVrais)
{
    auto it = tabVrais.begin();
    return std::ranges::all_of(tabDits, [&](const std::u16string& sDit) {
        while (it != tabVrais.end() && !bMeme(*it, sDit)) ++it;
        return it != tabVrais.end() && (++it, true);
    });
}
} // namespace

std::u16string sRemplaceNoms(const std::u16string& s, const CNouveauNom& fNouveau)
{
    std::u16string sNouveau;
    return sRemplaceChemins(s, [&](const CCheminNom& tabNom, std::size_t) {
        const CXYString* ps = fNouveau(tabNom.back().c_str());
        if (ps) sNouveau = ps->sGetChaine();
        return ps ? &sNouveau : nullptr;
    });
}

void ParcourtNoms(const std::u16string& sCode,
                  const std::function<void(const CCheminNom& tabNom, std::size_t nDebut)>& f)
{
    sRemplaceChemins(sCode, [&](const CCheminNom& tabNom, std::size_t nDebut) { return f(tabNom, nDebut), nullptr; });
}

CCheminNom tabDecoupeChemin(const std::u16string& sNom)
{
    CCheminNom tab;
    for (std::size_t n = 0, nFin; n <= sNom.size(); n = nFin + 1) {
        nFin = std::min(sNom.find(u'.', n), sNom.size());
        tab.push_back(sNom.substr(n, std::min(sNom.find(u'[', n), nFin) - n));
    }
    return tab;
}

std::u16string sJointChemin(const CCheminNom& tabNoms)
{
    std::u16string s;
    for (const std::u16string& sNom : tabNoms) (s.empty() ? s : s += u'.') += sNom;
    return s;
}

std::u16string stPARTIERENOMMEE::sAncienComplet() const { return sJointChemin(tabAncien); }

std::u16string stPARTIERENOMMEE::sNouveauComplet() const
{
    CCheminNom tab = tabAncien;
    tab.back() = sNouveau;
    return sJointChemin(tab);
}

std::u16string sRenommePartie(const std::u16string& sCode, const stPARTIERENOMMEE& st, const CCheminNom& tabIci,
                              std::span<const std::u16string> tabMontrePar)
{
    const std::span<const std::u16string> tabPorteurs(st.tabAncien.data(), st.tabAncien.size() - 1);
    if (tabPorteurs.empty())
        return sRemplaceChemins(sCode, [&](const CCheminNom& tabNom, std::size_t) {
            return tabNom.size() == 1 && bMeme(tabNom[0], st.tabAncien[0]) ? &st.sNouveau : nullptr;
        });
    const bool bSienne = !tabIci.empty() && bMeme(tabIci[0], tabPorteurs[0]);
    const bool bCourt =
        bSienne && (st.bSeule || (tabIci.size() >= tabPorteurs.size() &&
                                  std::ranges::equal(tabPorteurs, std::span(tabIci).first(tabPorteurs.size()), bMeme)));
    return sRemplaceChemins(sCode, [&](const CCheminNom& tabNom, std::size_t) -> const std::u16string* {
        if (!bMeme(tabNom.back(), st.tabAncien.back())) return nullptr;
        const std::span<const std::u16string> tabAvant(tabNom.data(), tabNom.size() - 1);
        bool bLa = tabAvant.empty() ? bCourt
                                    : bMeneA(tabAvant, tabPorteurs) && (bSienne || bMeme(tabAvant[0], tabPorteurs[0]));
        // ... behind what shows the element there
        for (std::size_t i = 0; !bLa && i < tabAvant.size(); ++i)
            bLa = std::ranges::any_of(tabMontrePar, [&](const std::u16string& s) { return bMeme(s, tabAvant[i]); }) &&
                  bMeneA(tabAvant.subspan(i + 1), tabPorteurs.subspan(1));
        return bLa ? &st.sNouveau : nullptr;
    });
}
