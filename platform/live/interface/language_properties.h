/*
 * Translates property numbers between the editor and the language through one table of pairs,
 * searched by first number in one direction and by second in the other.
 */
#pragma once
// What the editor keeps as an initial value has another number in the language, that of the present value. All other
// properties have one number.

#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <utility>

// Both searches stop at the first match, so a pair that repeats a number in the same column is
// never reached by that column's search.
constexpr std::pair<int, int> PROPRIETES_INITIALES[] = {{PROP_ETATINITIAL, PROP_ETAT},
                                                        {PROP_XINITIAL, PROP_XVIVANT},
                                                        {PROP_YINITIAL, PROP_YVIVANT},
                                                        {PROP_LARGEURINITIALE, PROP_LARGEURVIVANTE},
                                                        {PROP_HAUTEURINITIALE, PROP_HAUTEURVIVANTE},
                                                        {PROP_VALEURINITIALE, PROP_VALEUR},
                                                        {PROP_CONTENUINITIAL, PROP_CONTENU},
                                                        {PROP_VISIBLEINITIAL, PROP_VISIBLE},
                                                        {PROP_ANIMATIONINITIAL, PROP_ANIMATION}};

// PROP_XINITIAL and PROP_XVIVANT both give PROP_XVIVANT, so the result doesn't tell which one came
// in.
inline int nIdProprieteLangage(int nId)
{
    const auto* p = std::ranges::find(PROPRIETES_INITIALES, nId, &std::pair<int, int>::first);
    return p == std::end(PROPRIETES_INITIALES) ? nId : p->second;
}

inline int nIdProprieteEditeur(int nPropriete)
{
    // Searches the second numbers: PROP_VALEUR gives PROP_VALEURINITIALE, while a number found
    // only among the first comes back unchanged.
    const auto* p = std::ranges::find(PROPRIETES_INITIALES, nPropriete, &std::pair<int, int>::second);
    return p == std::end(PROPRIETES_INITIALES) ? nPropriete : p->first;
}
