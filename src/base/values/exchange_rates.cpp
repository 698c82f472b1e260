/*
 * Finds the runtime's table of currencies through an exported function, picks entries from it by
 * number, and converts amounts between two entries by way of the euro.
 */
#include "base/values/exchange_rates.h"

#include "platform/windows/kernel.h"

const stTABLETAUXDECHANGE* pGetTableTauxDeChange(HMODULE hObjets)
{
    using PFNTABLE = const stTABLETAUXDECHANGE* (*)();
    const auto pfnTable = reinterpret_cast<PFNTABLE>(GetProcAddress(hObjets, "OBJ_pclGetTauxDeChange"));
    return pfnTable ? pfnTable() : nullptr;
}

int nGetNbTauxDeChange(const stTABLETAUXDECHANGE& stTable) { return stTable.wNombre; }

const stTAUXDECHANGE* pGetTauxDeChange(const stTABLETAUXDECHANGE& stTable, WORD wDevise)
{
    static constexpr stTAUXDECHANGE s_stVide{};
    if (!stTable.pstTaux || stTable.wNombre == 0) return nullptr;
    // Replaced before the range check, so a default beyond the end gives the empty rate too.
    if (wDevise == DEVISE_PROJET) wDevise = stTable.wDefaut;
    return wDevise < stTable.wNombre ? &stTable.pstTaux[wDevise] : &s_stVide;
}

double rConvertitMontant(double rMontant, const stTAUXDECHANGE& stDe, const stTAUXDECHANGE& stVers)
{
    const bool bConnues = stDe.rPourUnEuro > 0 && stVers.rPourUnEuro > 0;
    // The same entry on both sides returns the amount untouched by rounding. With rates 2 and 3,
    // an amount of 10 becomes 10 / 2 * 3 = 15.
    return bConnues && &stDe != &stVers ? rMontant / stDe.rPourUnEuro * stVers.rPourUnEuro : rMontant;
}
