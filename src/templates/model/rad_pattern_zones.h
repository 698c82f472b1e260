#pragma once
// The zones into which a pattern divides a generated window.

#include "platform/windows/types.h"

#include <array>
#include <vector>

struct CZoneGabarit
{
    static constexpr int NB_VARIANTES = 3;

    int nNumero = -1; // its own in the pattern
    int nNumeroLie = -1;
    std::array<RECT, NB_VARIANTES> tabRect{};
    std::array<int, NB_VARIANTES> tabValeur{};
};

struct CGabarit
{
    int nIdentifiant = -1; // of the pattern
    std::vector<CZoneGabarit> tabZones;
};
