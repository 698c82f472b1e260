#include "platform/live/objects/bar_code_values.h"

#include "base/values/variant_value.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/live_object.h"

#include <algorithm>
#include <string_view>

namespace {

constexpr int VALEUR_INITIALE = 34, GENRE = 10152, OPTION_ETENDU = 1 << 30;
constexpr const char16_t *CHIFFRES = u"0123456789", *ALPHANUMERIQUE = u"0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ-. $/+%";

// Kinds that aren't here take any text.
struct stREGLE
{
    int nGenre;
    const char16_t* pszCaracteres;
    std::size_t nLongueur = 0; // without the check digit, which may be given; 0 for any
};
constexpr stREGLE REGLES[] = {{1, CHIFFRES, 11},   {2, CHIFFRES, 11},   {3, CHIFFRES, 12},
                              {4, CHIFFRES, 7},    {6, ALPHANUMERIQUE}, {10, ALPHANUMERIQUE},
                              {14, CHIFFRES},      {15, CHIFFRES},      {17, u"0123456789-$:/.+ABCD"},
                              {19, u"0123456789-"}};

} // namespace

CXYString sErreurCodeBarre(const IObjetVivant& clCode)
{
    const auto* pst = std::ranges::find(REGLES, clCode.nReglage(GENRE), &stREGLE::nGenre);
    CAny clValeur;
    CXYString sValeur;
    if (clCode.bLitPropriete(VALEUR_INITIALE, clValeur)) clValeur.nLitChaineW(&sValeur);
    if (pst == std::end(REGLES) || sValeur.bEstVide()) return {};

    const std::u16string_view s(sValeur.sGetChaine());
    const bool bEtendu = pst->pszCaracteres == ALPHANUMERIQUE && (clCode.nReglage(CODEBARRE_OPTIONS) & OPTION_ETENDU);
    if (const std::size_t n = s.find_first_not_of(pst->pszCaracteres); n != s.npos && !bEtendu)
        return sChaineFormatee(u"Le caractère '%c' ne peut pas être codé par ce type de code-barres.", s[n]);
    const int nChiffres = static_cast<int>(pst->nLongueur);
    if (pst->nLongueur && s.size() != pst->nLongueur && s.size() != pst->nLongueur + 1)
        return sChaineFormatee(u"La valeur doit avoir %d chiffres, ou %d avec sa clé.", nChiffres, nChiffres + 1);
    return {};
}
