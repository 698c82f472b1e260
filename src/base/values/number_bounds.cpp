/*
 * Checks numbers against optional bounds, words the refusal in French, and finds the bounds of
 * properties in a data table. stBORNESNOMBRE does the check and the wording. sBornePropriete
 * answers with a text, since a bound may be a name as well as a number. dBorneStricte turns a list
 * of such bounds into one number, asking its caller for the value of names.
 */
#include "base/values/number_bounds.h"

#include "base/files/data_table.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <climits>
#include <cmath>
#include <unordered_map>

namespace {
std::u16string sNombre(double d)
{
    char sz[400]; // the largest has 309 digits
    // Fixed notation without a precision writes the fewest digits that read back as the same
    // number, and no exponent.
    const char* pszFin = std::to_chars(sz, std::end(sz), d, std::chars_format::fixed).ptr;
    std::u16string s = sLarge(std::string_view(sz, static_cast<std::size_t>(pszFin - sz)));
    std::ranges::replace(s, u'.', u',');
    return s;
}

// What is stored as a whole number has 32 bits.
bool bEstEntier(double d) { return d == std::floor(d) && d >= INT_MIN && d <= INT_MAX; }
} // namespace

bool stBORNESNOMBRE::bPrend(double d) const
{
    // Both bounds are inclusive and a missing one lets everything pass. NaN fails each comparison,
    // so it is taken only when there is no bound and no whole number is asked for.
    return (!bEntier || bEstEntier(d)) && (!dMini || d >= *dMini) && (!dMaxi || d <= *dMaxi);
}

std::u16string stBORNESNOMBRE::sRefus(double d) const
{
    // A whole number without a maximum still ends at 32 bits, so that limit is named: 3000000000
    // with a minimum of 0 is told "compris entre 0 et 2147483647". The new bounds have a maximum,
    // so this line is not taken again.
    if (bEntier && !dMaxi && d > INT_MAX) return stBORNESNOMBRE{dMini, INT_MAX, true, cSeparateur}.sRefus();
    // No number can satisfy crossed bounds, so the text names the bounds instead of asking for a
    // value.
    if (dMini && dMaxi && *dMini > *dMaxi) // as other fields have them
        return u"Le minimum (" + sNombre(*dMini) + u") dépasse le maximum (" + sNombre(*dMaxi) + u").";
    std::u16string s = !cSeparateur          ? u"La valeur doit être un nombre"
                       : cSeparateur == u',' ? u"Entre les virgules, chaque valeur doit être un nombre"
                                             : u"Entre les points-virgules, chaque valeur doit être un nombre";
    if (bEntier) s += u" entier";
    if (dMini && dMaxi)
        s += u" compris entre " + sNombre(*dMini) + u" et " + sNombre(*dMaxi);
    else if (dMini || dMaxi)
        s += dMini ? u" supérieur ou égal à " + sNombre(*dMini) : u" inférieur ou égal à " + sNombre(*dMaxi);
    return s + u".";
}

std::u16string sSansEspaces(std::u16string sNombre)
{
    // The ordinary, the no-break and the narrow no-break space, which French uses to group digits:
    // "1 234" becomes "1234".
    constexpr std::u16string_view ESPACES = u" \u00A0\u202F";
    std::erase_if(sNombre, [&](char16_t c) { return ESPACES.find(c) != ESPACES.npos; });
    return sNombre;
}

namespace {
// "1;0@20,118": for all types, but those behind the "@".
std::string sPourType(std::string_view sBornes, int nType)
{
    std::string_view sTrouvee;
    // A part that lists the type wins at once; one without "@" is only kept in case none does. In
    // the example type 20 gets "0" and type 5 gets "1". Types are compared as text, so a space
    // behind a comma would prevent a match.
    for (const std::string_view s : tabCoupe(sBornes, ';')) {
        const std::size_t n = s.find('@');
        if (n == s.npos)
            sTrouvee = s;
        else if (std::ranges::count(tabCoupe(s.substr(n + 1), ','), std::to_string(nType)))
            return std::string(s.substr(0, n));
    }
    return std::string(sTrouvee);
}
} // namespace

std::string sBornePropriete(int nId, eBORNE eBorne, int nType)
{
    // The table is read once, at the first call, and kept until the program ends. The texts are
    // copied because clTable is gone when the lambda returns.
    static const auto s_tab = [] {
        std::unordered_map<int, std::pair<std::string, std::string>> tab;
        const CTableDonnees clTable("proprietes.tsv");
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            if (const auto sMini = clTable.sGet(i, "mini"), sMaxi = clTable.sGet(i, "maxi");
                !(sMini.empty() && sMaxi.empty()))
                tab[clTable.nGet(i, "id")] = {std::string(sMini), std::string(sMaxi)};
        return tab;
    }();
    const auto it = s_tab.find(nId);
    // An unknown property looks the same as one without a bound: an empty text.
    if (it == s_tab.end()) return {};
    return sPourType(eBorne == eBORNE::Mini ? it->second.first : it->second.second, nType);
}

std::optional<double> dBorneStricte(std::u16string_view sBornes, eBORNE eBorne,
                                    const std::function<std::optional<double>(const std::u16string&)>& fNommee)
{
    std::optional<double> dStricte;
    const std::string sEtroites = s8Bits(sBornes);
    for (const std::string_view s : tabCoupe(sEtroites, ',')) {
        double d = 0;
        // A piece is a number only when it is read to its end; otherwise the whole piece goes to
        // fNommee, "10a" for instance.
        const bool bNombre = std::from_chars(s.data(), s.data() + s.size(), d).ptr == s.data() + s.size();
        const std::optional<double> dBorne = bNombre ? std::optional(d) : fNommee(sLarge(s));
        // The strictest is the highest minimum or the lowest maximum: "0,5" gives 5 for Mini and 0
        // for the other side. Names without a value are skipped, and when no piece has one the
        // answer stays empty.
        if (dBorne && (!dStricte || (eBorne == eBORNE::Mini ? *dBorne > *dStricte : *dBorne < *dStricte)))
            dStricte = dBorne;
    }
    return dStricte;
}
