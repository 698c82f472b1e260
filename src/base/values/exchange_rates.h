#pragma once
// Currencies and what they are worth. The table belongs to the objects runtime; a currency's number is its index there.

#include "platform/windows/types.h"

#include <string_view>

struct stTAUXDECHANGE
{
    double rPourUnEuro = 0; // 0: unknown
    WORD wDecimales = 0;
    char16_t tabSigne[3] = {}; // a shorter one ends with 0

    std::u16string_view sGetSigne() const { return std::u16string_view(tabSigne, 3).substr(0, nGetLongueurSigne()); }

private:
    std::size_t nGetLongueurSigne() const { return std::u16string_view(tabSigne, 3).find(u'\0'); } // npos: all of it
};
static_assert(sizeof(stTAUXDECHANGE) == 16);

struct stTABLETAUXDECHANGE
{
    DWORD dwReserve;
    const stTAUXDECHANGE* pstTaux;
    WORD wNombre;
    WORD wDefaut; // the project's
};

constexpr WORD DEVISE_PROJET = 0xFFFF;

const stTABLETAUXDECHANGE* pGetTableTauxDeChange(HMODULE hObjets); // null when the runtime has none
int nGetNbTauxDeChange(const stTABLETAUXDECHANGE& stTable);
// A number beyond the end gives an empty rate. Null for an empty table.
const stTAUXDECHANGE* pGetTauxDeChange(const stTABLETAUXDECHANGE& stTable, WORD wDevise);
// The amount in the other currency; as it is when one of the two is unknown.
double rConvertitMontant(double rMontant, const stTAUXDECHANGE& stDe, const stTAUXDECHANGE& stVers);
