#include "binding/model/binding_paths.h"

#include "base/text/text_helpers.h"

namespace {
// Digits after "[", 0 without any.
int nLitIndice(std::u16string_view s)
{
    int n = 0;
    for (const char16_t c : s) {
        if (c < u'0' || c > u'9' || n > 100'000'000) break;
        n = n * 10 + (c - u'0');
    }
    return n;
}
} // namespace

stCHEMINLIAISON SepareCheminLiaison(std::u16string_view sChemin)
{
    const std::size_t n = sChemin.find_first_of(u".:");
    if (n == sChemin.npos) return {sChemin, {}, SEPARATEUR_AUCUN};
    if (sChemin.substr(n).starts_with(u".."))
        return {sChemin.substr(0, n), sChemin.substr(n + 2), SEPARATEUR_PROPRIETE};
    return {sChemin.substr(0, n), sChemin.substr(n + 1), sChemin[n] == u'.' ? SEPARATEUR_POINT : SEPARATEUR_MEMBRE};
}

stCHEMINLIAISON DecoupeDernier(std::u16string_view sChemin)
{
    const std::size_t n = sChemin.find_last_of(u".:");
    if (n == sChemin.npos) return {{}, sChemin, SEPARATEUR_AUCUN};
    const std::u16string_view sDernier = sChemin.substr(n + 1);
    if (n > 0 && sChemin[n] == u'.' && sChemin[n - 1] == u'.')
        return {sChemin.substr(0, n - 1), sDernier, SEPARATEUR_PROPRIETE};
    return {sChemin.substr(0, n), sDernier, sChemin[n] == u'.' ? SEPARATEUR_POINT : SEPARATEUR_MEMBRE};
}

bool bAAuMoinsComposants(std::u16string_view sChemin, int nNombre)
{
    for (; nNombre > 1; --nNombre) {
        const stCHEMINLIAISON st = SepareCheminLiaison(sChemin);
        if (st.eSeparateur == SEPARATEUR_AUCUN) return false;
        sChemin = st.sReste;
    }
    return !sChemin.empty();
}

bool bDernierComposantIndice(std::u16string_view sChemin, int* pnIndice)
{
    const std::u16string_view sDernier = DecoupeDernier(sChemin).sReste;
    const std::size_t n = sDernier.find(u'[');
    if (n == sDernier.npos) return false;
    if (pnIndice) *pnIndice = nLitIndice(sDernier.substr(n + 1));
    return true;
}

// An index that isn't closed ends with the next separator.
bool bExtraitIndice(std::size_t& nPosition, std::u16string& sChemin, int* pnIndice, std::u16string* psGauche)
{
    const std::size_t nDebut = nPosition == sChemin.npos ? nPosition : sChemin.find(u'[', nPosition);
    if (nDebut == sChemin.npos) return false;
    if (pnIndice) *pnIndice = nLitIndice(std::u16string_view(sChemin).substr(nDebut + 1));
    if (psGauche) *psGauche = sChemin.substr(0, nDebut);
    const std::size_t nCrochet = sChemin.find(u']', nDebut);
    const std::size_t nFin =
        nCrochet != sChemin.npos
            ? nCrochet + 1
            : sChemin.size() - SepareCheminLiaison(std::u16string_view(sChemin).substr(nDebut)).sReste.size();
    sChemin.erase(nDebut, nFin - nDebut);
    nPosition = nDebut;
    return true;
}

std::u16string SupprimeIndices(std::u16string_view sChemin)
{
    std::u16string s(sChemin);
    for (std::size_t n = 0; bExtraitIndice(n, s);) {
    }
    return s;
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

std::u16string RemplaceSeparateurs(std::u16string_view sChemin, std::u16string_view sSeparateur)
{
    std::u16string s;
    for (;;) {
        const stCHEMINLIAISON st = SepareCheminLiaison(sChemin);
        s += st.sTete;
        if (st.eSeparateur == SEPARATEUR_AUCUN) return s;
        s += sSeparateur;
        sChemin = st.sReste;
    }
}

bool bEstValeurFixe(std::u16string_view sChemin, std::u16string* psValeur)
{
    const std::u16string_view sPrefixe = PREFIXE_VALEURFIXE;
    if (!sChemin.starts_with(sPrefixe)) return false;
    if (psValeur) *psValeur = sChemin.substr(sPrefixe.size());
    return true;
}

bool bEstLiaisonRequete(std::u16string_view sChemin)
{
    const std::u16string s(sChemin);
    for (std::size_t n = 0; (n = s.find(u'$', n)) != s.npos;) {
        const std::u16string sMot(SepareCheminLiaison(std::u16string_view(s).substr(++n)).sTete);
        for (const char16_t* pszMot : {u"REQUETE", u"QUERY"})
            if (nCompareChaine(sMot.c_str(), pszMot, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0) return true;
    }
    return false;
}
