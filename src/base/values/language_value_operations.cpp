/*
 * Binds functions of the language runtime by name and uses them to convert, compare and divide
 * cells. The host calls the two bInit functions first; they fill static pointers that the
 * operations read, and an operation whose pointer is still null answers ANY_INCOMPATIBLE. Cells go
 * to the runtime as an address and a type, and results come back in a raw buffer. The caller of
 * nConvertitValeur has to take that result over or give it to LibereConversion, while nDiviseAny
 * puts its quotient into a cell itself.
 */
#include "base/values/language_value_operations.h"

#include "base/values/variant_value.h"
#include "platform/windows/kernel.h"

#include <array>
#include <cstring>

namespace {
constexpr int VERSION = 2;

// The runtime must offer all of these, though only the two below are called.
constexpr std::array s_tabCalculs = {
    "bCanCompareEx",
    "wAjouteEx",
    "wSoustraitEx",
    "wMultiplieEx",
    "wDiviseEx",
    "wModuloEx",
    "nComparaisonEx",
    "nEgaliteEx",
    "nSuperieurEx",
    "nInferieurEx",
    "nPresqueEgalEx",
    "nSoupleEgalEx",
    "nCommenceParEx",
    "nCommenceParSoupleEx",
    "nCommenceParTresSoupleEx",
    "nContientEx",
    "nContientSoupleEx",
    "nContientTresSoupleEx",
    "nTermineParEx",
    "nTermineParSoupleEx",
    "nTermineParTresSoupleEx",
    "nETLogiqueEx",
    "nOULogiqueEx",
    "nNONLogiqueEx",
    "nNegationEx",
    "nAdditionEx",
    "nSoustractionEx",
    "nMultiplicationEx",
    "nDivisionEx",
    "nModuloEx",
};
// Positions in the list above, counted from 0: "nEgaliteEx" is the eighth name, hence 7. A name
// inserted before them must move these numbers too, or another function is called through the
// wrong signature.
constexpr std::size_t CALCUL_EGALITE = 7, CALCUL_DIVISION = 28;

PFNCONVERSION s_pfnConversion = nullptr;
PFNFINCONVERSION s_pfnFinConversion = nullptr;
std::array<FARPROC, s_tabCalculs.size()> s_tabpfnCalculs{};

template <class PFN>
bool bCherche(HMODULE hModule, const char* pszNom, PFN* ppfn)
{
    *ppfn = reinterpret_cast<PFN>(GetProcAddress(hModule, pszNom));
    return *ppfn != nullptr;
}

bool bParleVersion(int nVersionMin, int nVersionMax) { return nVersionMin >= VERSION && nVersionMax <= VERSION; }

const void* pAdresseValeur(const CAny& clValeur)
{
    // Starts as null, so a cell that sets no address passes null to the runtime.
    const void* pValeur = nullptr;
    clValeur.Interne().nGetAdresse(&pValeur);
    return pValeur;
}
} // namespace

BOOL bInitKSConvFromVM(HMODULE hModule, int nVersionMin, int nVersionMax)
{
    // The chain stops at the first failure: a refused version leaves both pointers as they were.
    return bParleVersion(nVersionMin, nVersionMax) &&
           bCherche(hModule, "nConversionDepassementExt", &s_pfnConversion) &&
           bCherche(hModule, "FinConversion", &s_pfnFinConversion);
}

BOOL bInitKSCalcFromVM(HMODULE hModule, int nVersionMin, int nVersionMax)
{
    if (!bParleVersion(nVersionMin, nVersionMax)) return FALSE;
    for (std::size_t i = 0; i < s_tabCalculs.size(); i++) {
        // Each address is stored at the index of its name, so one constant serves both arrays.
        if (!bCherche(hModule, s_tabCalculs[i], &s_tabpfnCalculs[i])) return FALSE;
    }
    return TRUE;
}

int nConvertitValeur(const CAny& clValeur, int nType, bool bEnPlace, stVALEURBRUTE* pstResultat)
{
    if (!s_pfnConversion) return ANY_INCOMPATIBLE;
    return s_pfnConversion(pAdresseValeur(clValeur), clValeur.nGetType(), pstResultat, nType, bEnPlace, 0);
}

void LibereConversion(stVALEURBRUTE* pstResultat, int nType)
{
    // Does nothing without a runtime, as no result can have been made then.
    if (s_pfnFinConversion) s_pfnFinConversion(pstResultat, nType);
}

int nCompareAny(const CAny& clA, const CAny& clB, int* pnEgal)
{
    // Comes before the search for the function, so a null operand answers 103 in either case.
    if (clA.bEstNul() || clB.bEstNul()) return ANY_VALEURNULLE;
    const auto pfnEgalite = reinterpret_cast<PFNEGALITE>(s_tabpfnCalculs[CALCUL_EGALITE]);
    if (!pfnEgalite) return ANY_INCOMPATIBLE;
    // Equality takes the type words of wGetMotType, where conversion and division take the plain
    // type of nGetType.
    return pfnEgalite(pAdresseValeur(clA), clA.wGetMotType(), pAdresseValeur(clB), clB.wGetMotType(), pnEgal, 0, 0);
}

int nDiviseAny(const CAny& clA, const CAny& clB, CAny* pclResultat)
{
    const auto pfnDivision = reinterpret_cast<PFNDIVISION>(s_tabpfnCalculs[CALCUL_DIVISION]);
    if (!pfnDivision) return ANY_INCOMPATIBLE;

    // Noted before the result is written, because pclResultat may be one of the operands.
    const bool bNul = clA.bEstNul() || clB.bEstNul();
    stVALEURBRUTE stQuotient;
    int nType = TYPEANY_VIDE;
    const int nCode = pfnDivision(pAdresseValeur(clA), clA.nGetType(), pAdresseValeur(clB), clB.nGetType(), &stQuotient,
                                  &nType, 0, 0);
    // Returns before the result is touched, which keeps its old value on failure.
    if (nCode >= ANY_ERREUR) return nCode;
    // The cell takes over what the quotient holds, so no LibereConversion follows. Null operands
    // were divided too, and the result gets the type reported by the runtime before it is marked
    // as null.
    pclResultat->AffecteValeurBrute(nType, &stQuotient);
    if (bNul) pclResultat->FixeNul();
    return nCode;
}
