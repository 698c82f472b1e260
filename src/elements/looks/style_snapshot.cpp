/*
 * Records the looks of an element as override entries and finds which of them another snapshot has
 * otherwise. Entries are matched by key, and nListeSurchargesStyle does this for two elements by
 * capturing both on the spot.
 */
#include "elements/looks/style_snapshot.h"

#include "elements/base/element.h"
#include "elements/looks/style_values.h"

#include <algorithm>

void CCopieStyleElement::Capture(const CEBase& clElement)
{
    Vide();
    for (const DWORD dw : tabGetProprietesStyle(clElement.nGetTypeElement())) {
        CAny clValeur;
        // A look that can't be read keeps an empty entry, whereas a property that can't be read,
        // further down, gets none.
        if (!bLitProprieteStyleChamp(clElement, dw, clValeur)) clValeur.Vide();
        m_tabEntrees.emplace_back().FixeAttribut(dw, clValeur);
    }
    for (const int nId : tabGetProprietesDuStyle(clElement.nGetTypeElement()))
        if (CAny clValeur; clElement.LitPropElement(nId, clValeur))
            m_tabEntrees.emplace_back().FixeIndice(nId, clValeur);
}

// Types that can take each other's looks list them in different orders.
bool CCopieStyleElement::bDiffere(const CStyleSurchargeElem& clAspect) const
{
    const auto it = std::ranges::find_if(m_tabEntrees, [&](auto& cl) { return cl.bMemeCle(clAspect); });
    return it != m_tabEntrees.end() && !clAspect.bEquivalent(*it);
}

int CCopieStyleElement::nDifferences(const CCopieStyleElement& clAutre, CListeSurcharges* ptabDifferences) const
{
    int nNombre = 0;
    for (const CStyleSurchargeElem& clEntree : m_tabEntrees) {
        // Only this snapshot's entries are walked, so a look that just the other one has isn't
        // counted. The copies hold this side's values.
        if (!clAutre.bDiffere(clEntree)) continue;
        ++nNombre;
        if (ptabDifferences) ptabDifferences->push_back(clCreeCompte<CStyleSurchargeElem>(clEntree));
    }
    return nNombre;
}

int nListeSurchargesStyle(const CEBase& clElement, const CEBase& clAutre, CListeSurcharges& tabDifferences)
{
    CCopieStyleElement(clElement).nDifferences(CCopieStyleElement(clAutre), &tabDifferences);
    return static_cast<int>(tabDifferences.size());
}
