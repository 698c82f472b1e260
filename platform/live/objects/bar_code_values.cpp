#include "platform/live/objects/bar_code_values.h"

#include "base/values/variant_value.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

#include <string_view>

CXYString sErreurCodeBarre(const IObjetVivant& clCode)
{
    const auto* pst = stGENRECODEBARRE::pstGet(clCode.nReglage(PROP_ATTTYPECODEBARRE));
    CAny clValeur;
    CXYString sValeur;
    if (clCode.bLitPropriete(PROP_VALEURINITIALE, clValeur)) clValeur.nLitChaineW(&sValeur);
    if (!pst || !pst->pszCaracteres || sValeur.bEstVide()) return {};

    const std::u16string_view s(sValeur.sGetChaine());
    constexpr std::size_t ETENDU = 1;
    const bool bEtendu = !pst->bFigee(ETENDU) && (clCode.nReglage(PROP_ATTOPTIONCODEBARRE) & OPTIONS_CODEBARRE[ETENDU]);
    if (const std::size_t n = s.find_first_not_of(pst->pszCaracteres); n != s.npos && !bEtendu)
        return sChaineFormatee(u"Le caractère '%c' ne peut pas être codé par ce type de code-barres.", s[n]);
    const int nChiffres = static_cast<int>(pst->nLongueur);
    if (pst->nLongueur && s.size() != pst->nLongueur && s.size() != pst->nLongueur + 1)
        return sChaineFormatee(u"La valeur doit avoir %d chiffres, ou %d avec sa clé.", nChiffres, nChiffres + 1);
    return {};
}
