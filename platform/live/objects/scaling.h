#pragma once
// Live objects whose texts were drawn at one percentage, and are at another now: they keep their proportions.

#include "base/values/variant_value.h"
#include "platform/live/interface/anchored_places.h"

#include <map>
#include <tuple>

// What lengths were before rounding took something from them, by object, property and new percentage.
using CArrondisVivants = std::map<std::tuple<std::uint64_t, int, int>, std::pair<CAny, CAny>>;

struct stECHELLEVIVANTE
{
    int nDe, nVers;
    // Of a window that goes back and forth; else null.
    CAncresVivantes* pclAncres = nullptr;
    CArrondisVivants* ptabArrondis = nullptr;

    // A length, or margins on four sides. What isn't above 0 stands for something else.
    CAny clMet(std::uint64_t qwObjet, int nId, const CAny& clValeur) const;
};
