/*
 * Lists the places where a text occurs, whatever its case. The search goes on behind each hit, so
 * hits don't overlap.
 */
#include "platform/host/tools/text_search.h"

#include "base/text/text_helpers.h"

namespace {

class CComparateurTexte : public IComparateurTexteHote
{
public:
    CTableauPositionTexte pCompare(const char16_t* pszTexte, const char16_t* pszCherche) override
    {
        CTableauPositionTexte tab;
        const std::size_t nLongueur = std::u16string_view(pszCherche).size();
        // An empty text would match without moving on, and the loop wouldn't end.
        if (nLongueur == 0) return tab;
        // "aa" in "AAAA" gives 0 and 2.
        for (const char16_t* psz = pszTexte; (psz = pChercheSousChaineSansCasse(psz, pszCherche)); psz += nLongueur)
            tab.push_back({static_cast<std::size_t>(psz - pszTexte), nLongueur});
        return tab;
    }
};

} // namespace

std::unique_ptr<IComparateurTexteHote> CRechercheHote::pGetComparateur()
{
    return std::make_unique<CComparateurTexte>();
}
