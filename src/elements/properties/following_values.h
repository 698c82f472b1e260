#pragma once
// The other properties that a value takes along when it changes, and what is still to be translated.

#include "elements/properties/property_languages.h"

#include <utility>
#include <vector>

class CEBase;

// The languages that the element keeps the property in; 0 for what all languages share.
std::vector<int> tabGetLangues(const CEBase& clElement, int nPropriete);
// With a type of input, a picture, a kind of chart, the days of a planning...: in each language that it is kept for.
// Empty for most.
std::vector<std::pair<int, stANYMULTI>> tabSuitePropriete(const CEBase& clElement, int nPropriete,
                                                          const CAny& clValeur);
// Whether another language goes on showing a picture of so many states, a number that all share, once one gets that.
bool bAutreLangueGardeEtats(const CEBase& clElement, int nPropriete, const stANYMULTI& stImage, int nEtats);
// Whether a new control, pane, column or option of that type is called so in any language, such as "Pane 2".
bool bTexteDeNouveau(int nType, const CXYString& sTexte);
// Whether another language has the value of the main one, or a caption or title has no name yet in either.
bool bNonTraduit(int nType, int nPropriete, const CAny& clPrincipale, const CAny& clAutre);
