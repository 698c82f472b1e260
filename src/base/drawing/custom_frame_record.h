#pragma once
// A frame whose four lines and four corners each have a look of their own, as looks keep it.

#include "platform/windows/types.h"

#include <algorithm>
#include <array>
#include <cmath>

enum eTYPETRAIT : int
{
    TRAIT_CONTINU = 1,
    TRAIT_TIRETS,
    TRAIT_POINTILLE,
    TRAIT_MIXTE
};

struct STTraitCadre
{
    int nType = TRAIT_CONTINU;
    int nReserve = 0;
    double dEpaisseur = 1;
    COLORREF cl = 0;
    int bVisible = 1;
    bool operator==(const STTraitCadre&) const = default;
};

struct STCoinCadre
{
    int bArrondi = 0;
    int nReserve = 0;
    double dHauteur = 0, dLargeur = 0; // radii
    bool operator==(const STCoinCadre&) const = default;
};

enum eCOTECADRE : int
{
    COTECADRE_GAUCHE,
    COTECADRE_HAUT,
    COTECADRE_DROITE,
    COTECADRE_BAS
};
// Corners are numbered by these two bits.
constexpr int COINCADRE_DROITE = 1, COINCADRE_BAS = 2;

struct stCADREPERSO
{
    std::array<STTraitCadre, 4> tabTraits; // by eCOTECADRE
    std::array<STCoinCadre, 4> tabCoins;   // top left, top right, bottom left, bottom right
    bool operator==(const stCADREPERSO&) const = default;
};

// A stored length as one that can be drawn, whatever the file held.
constexpr double dLongueurCadre(double d) { return d > 0 ? (d < 10000 ? d : 10000) : 0; }

// What a side takes: a hair line is still seen.
constexpr double dEpaisseurTrait(const STTraitCadre& st)
{
    const double d = st.bVisible ? dLongueurCadre(st.dEpaisseur) : 0;
    return d > 0 && d < 1 ? 1 : d;
}

// What the frame takes on each side: its widest line.
inline int nGetEpaisseurCadre(const stCADREPERSO& st)
{
    const STTraitCadre& stLarge = *std::ranges::max_element(st.tabTraits, {}, dEpaisseurTrait);
    return static_cast<int>(std::ceil(dEpaisseurTrait(stLarge)));
}
