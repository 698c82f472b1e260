/*
 * Moves anchoring values between an element's properties and a structure. One table pairs each
 * property with its field, and reading, writing and setting a single value all walk it, so a new
 * field needs only its row there.
 */
#include "elements/properties/anchoring_values.h"

#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <utility>

static constexpr std::pair<int, int stANCRAGE::*> s_tabProprietes[] = {
    {PROP_AUTOEXTENSION, &stANCRAGE::nBits},
    {PROP_TAUXANCRAGEDROITE, &stANCRAGE::nTauxDroite},
    {PROP_TAUXANCRAGEBAS, &stANCRAGE::nTauxBas},
    {PROP_TAUXANCRAGELARGEUR, &stANCRAGE::nTauxLargeur},
    {PROP_TAUXANCRAGEHAUTEUR, &stANCRAGE::nTauxHauteur},
};

stANCRAGE stANCRAGE::stLit(const CEBase& clElement)
{
    stANCRAGE st;
    for (const auto& [nId, pn] : s_tabProprietes) st.*pn = clElement.nLitProp(nId);
    return st;
}

void stANCRAGE::Ecrit(CEBase& clElement) const
{
    for (const auto& [nId, pn] : s_tabProprietes) clElement.bEcritProp(nId, this->*pn);
}

bool stANCRAGE::bFixe(int nPropriete, int nValeur)
{
    for (const auto& [nId, pn] : s_tabProprietes)
        if (nId == nPropriete) {
            // Changes this structure alone; an element gets the value through Ecrit.
            this->*pn = nValeur;
            return true;
        }
    return false;
}
