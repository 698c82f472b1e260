// Exact decimal numbers with six decimal places, the language's currency values.
#pragma once

#include <array>
#include <cstdint>
#include <string>

// One signed 80-bit integer, lowest word first: the number times 1,000,000.
struct stDecimal6
{
    std::array<std::uint16_t, 5> tabMots{};

    bool bNegatif() const { return (tabMots[4] & 0x8000) != 0; }
    bool operator==(const stDecimal6&) const = default;
};
static_assert(sizeof(stDecimal6) == 10);

// Room for every text of sDecimal6VersTexte.
constexpr int DECIMAL6_TEXTEMAX = 32;

void NegueDecimal6(stDecimal6* pstValeur);

// Puts one more digit after those of a positive value; false when it no longer fits.
bool bAjouteChiffreDecimal6(stDecimal6* pstValeur, char16_t cChiffre);

// Adds whole units; false, and the value wrapped, when the sum no longer fits.
bool bAjouteUnitesDecimal6(stDecimal6* pstValeur, int nUnites);

// The conversions answer the value, or null when the number doesn't fit. A text counts up to its first unknown
// character, with at most six decimals; a float is rounded to six.
stDecimal6* pTexteVersDecimal6(stDecimal6* pstValeur, const char16_t* pszTexte);
stDecimal6* pReelVersDecimal6(stDecimal6* pstValeur, double dValeur);

double rDecimal6VersReel(const stDecimal6& stValeur);

// Shortest text: no zeros at the end of the decimals.
void sDecimal6VersTexte(char16_t* pszTexte, const stDecimal6& stValeur);

// Numbers of millionths, with a wider range than stDecimal6. False when a value needs that range.
using tMILLIONIEMES = __int128;
constexpr tMILLIONIEMES MILLIONIEMES_UNITE = 1'000'000;

tMILLIONIEMES nDecimal6VersMillioniemes(const stDecimal6& stValeur);
bool bMillioniemesVersDecimal6(stDecimal6* pstValeur, tMILLIONIEMES nValeur);
std::string sMillioniemesVersTexte(tMILLIONIEMES nValeur);
