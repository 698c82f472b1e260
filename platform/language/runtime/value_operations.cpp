/*
 * Converts, compares and divides values that arrive as an untyped address and a type code. Each
 * operand is first read into one variant, as a number, a text, raw bytes or nothing, so the
 * operations deal with four kinds instead of every pair of types. Results are written back in the
 * wanted type, or refused with ANY_INCOMPATIBLE. The operations are listed by name as the exports
 * of a declared module, whose handle is then given to the conversion and calculation layers. A
 * text result belongs to the caller, who gives it back through the matching release operation.
 */
#include "platform/language/runtime/value_operations.h"

#include "base/text/date_time_records.h"
#include "base/text/text_helpers.h"
#include "base/values/currency_decimal_numbers.h"
#include "base/values/language_value_operations.h"
#include "base/values/reference_values.h"
#include "platform/windows/kernel.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <optional>
#include <string>
#include <variant>

namespace {
// ---------------------------------------------------------------------------------------------
// A value as the operations see it: a number, a text, or bytes that only compare

// Whatever is exact is held in millionths: all 64-bit integers and currency values fit.
using tNOMBRE = std::variant<tMILLIONIEMES, double>;
using tVALEUR = std::variant<std::monostate, tNOMBRE, std::u16string, std::string_view>;

// Copies the bytes instead of casting the pointer, so the value needs no alignment.
template <class T>
T Lit(const void* pValeur)
{
    T Valeur;
    std::memcpy(&Valeur, pValeur, sizeof(T));
    return Valeur;
}

// Scales to millionths: 5 is held as 5000000.
template <class T>
tVALEUR clEntier(const void* pValeur)
{
    return tNOMBRE(Lit<T>(pValeur) * MILLIONIEMES_UNITE);
}

// The decimals that a float shows, so that 0.1 stays 0.1 in a wider one.
double dDepuisFlottant(float f)
{
    char sz[64];
    double d = f;
    // The shortest text of the float 0.1 is "0.1", which read as a double is 0.1 and not
    // 0.10000000149. Infinities and NaN skip the detour and keep the directly widened value.
    if (std::isfinite(f)) std::from_chars(sz, std::to_chars(sz, std::end(sz), f).ptr, d);
    return d;
}

// Copies the characters, so the source may go away afterwards. A null pointer reads as an empty
// text.
tVALEUR clTexte(const char16_t* psz) { return std::u16string(psz ? psz : u""); }
tVALEUR clTexte(const char* psz) { return sLarge(psz ? psz : "", 1252); }

// Borrows the memory instead of copying it: the result is valid as long as the caller's value is.
// Never pass it the address of a local variable.
tVALEUR clOctets(const void* pDonnees, int nTaille)
{
    return std::string_view(static_cast<const char*>(pDonnees), static_cast<std::size_t>(nTaille));
}

// The address means different things by type: the value itself, a pointer to characters, or an
// object. A type added here must be read the way its values are stored.
tVALEUR clLit(const void* pValeur, int nType)
{
    switch (nType) {
    case TYPEANY_VIDE:
        return {};
    case TYPEANY_BOOL:
        // Whatever isn't zero counts as one, so two true values with different bits are equal.
        return tNOMBRE((Lit<std::uint32_t>(pValeur) != 0) * MILLIONIEMES_UNITE);
    case TYPEANY_UI1:
        return clEntier<std::uint8_t>(pValeur);
    case TYPEANY_UI2:
        return clEntier<std::uint16_t>(pValeur);
    case TYPEANY_UI4:
        return clEntier<std::uint32_t>(pValeur);
    case TYPEANY_UI8:
        return clEntier<std::uint64_t>(pValeur);
    case TYPEANY_UIX:
        return clEntier<std::uintptr_t>(pValeur);
    case TYPEANY_I1:
        return clEntier<std::int8_t>(pValeur);
    case TYPEANY_I2:
        return clEntier<std::int16_t>(pValeur);
    case TYPEANY_I4:
        return clEntier<std::int32_t>(pValeur);
    case TYPEANY_I8:
    case TYPEANY_DUREE:
        return clEntier<std::int64_t>(pValeur);
    case TYPEANY_CY:
        return tNOMBRE(nDecimal6VersMillioniemes(Lit<stDecimal6>(pValeur)));
    case TYPEANY_R4:
        return tNOMBRE(dDepuisFlottant(Lit<float>(pValeur)));
    case TYPEANY_R8:
        return tNOMBRE(Lit<double>(pValeur));
    case TYPEANY_DSTRW:
    case TYPEANY_DSTRW_148:
    case TYPEANY_DSTRW_149:
    case TYPEANY_PSTRW:
        // The value is a pointer to the characters, so that pointer is read first. For the date
        // and time types further down, the characters stand in the value itself.
        return clTexte(Lit<const char16_t*>(pValeur));
    case TYPEANY_PSTRA:
    case TYPEANY_DSTRA:
        return clTexte(Lit<const char*>(pValeur));
    case TYPEANY_CARW:
        return std::u16string(1, Lit<char16_t>(pValeur));
    case TYPEANY_CARA:
        return sLarge(std::string(1, Lit<char>(pValeur)), 1252);
    case TYPEANY_DATEW:
    case TYPEANY_TIMEW:
        return clTexte(static_cast<const char16_t*>(pValeur));
    case TYPEANY_DATEA:
    case TYPEANY_TIMEA:
        return clTexte(static_cast<const char*>(pValeur));
    case TYPEANY_BIN:
    case TYPEANY_UUID_256: {
        // Taken by reference, because the bytes returned belong to the buffer and a copy would die
        // with this block.
        const auto& clDonnees = *static_cast<const CXYBuffer*>(pValeur);
        return clOctets(clDonnees.pGetDonnees(), clDonnees.nGetLongueur());
    }
    case TYPEANY_BUFFER: {
        // Copying the small descriptor is fine, since the bytes it points to remain the caller's.
        const auto st = Lit<stANYBUFFER>(pValeur);
        return clOctets(st.pDonnees, st.nTaille);
    }
    case TYPEANY_DATETIME: {
        char16_t sz[18];
        Lit<stDateHeure>(pValeur).DateEnTexte(sz);
        // The text is copied out of the local array before it goes. From here on such a value is a
        // text, and compares with other texts.
        return clTexte(sz);
    }
    case TYPEANY_POINT:
        return clOctets(pValeur, 8);
    case TYPEANY_RECTANGLE:
    case TYPEANY_UUID_128:
        return clOctets(pValeur, 16);
    default:
        return clOctets(pValeur, sizeof(void*)); // an object is equal to itself
    }
}

// ---------------------------------------------------------------------------------------------
// Numbers and texts into each other

double dReel(const tNOMBRE& clNombre)
{
    if (const auto* pd = std::get_if<double>(&clNombre)) return *pd;
    const tMILLIONIEMES n = std::get<tMILLIONIEMES>(clNombre);
    // Whole numbers are divided as integers first, so that just one rounding takes place, in the
    // conversion to double. Fractions go through long double: 2500000 gives 2.5.
    if (n % MILLIONIEMES_UNITE == 0) return static_cast<double>(n / MILLIONIEMES_UNITE);
    return static_cast<double>(static_cast<long double>(n) / static_cast<long double>(MILLIONIEMES_UNITE));
}

template <class T>
bool bLitTout(const std::string& s, T* pValeur)
{
    // Success needs the whole text to be used: "12a" stops at the letter and fails. The target may
    // have been written even then, so read it only after true.
    const char* pszFin = s.data() + s.size();
    const auto [psz, eErreur] = std::from_chars(s.data(), pszFin, *pValeur);
    return eErreur == std::errc() && psz == pszFin;
}

// Nothing when the text holds anything but one number, with spaces around it.
std::optional<tNOMBRE> clNombreDuTexte(const std::u16string& sTexte)
{
    std::string s = s8Bits(sTexte);
    // A text of nothing but spaces becomes empty here, and then fails as every kind of number.
    s.erase(0, s.find_first_not_of(' '));
    s.erase(s.find_last_not_of(' ') + 1);
    // from_chars accepts no plus sign, so one is removed. It stays before a minus, so that "+-5"
    // is refused instead of read as -5.
    if (s.size() > 1 && s[0] == '+' && s[1] != '-') s.erase(0, 1);

    std::int64_t n = 0;
    std::uint64_t qw = 0;
    double d = 0;
    // Integers come first because they stay exact. The unsigned attempt serves those above the
    // signed range, such as 9223372036854775808, and "12.5" fails both and becomes a double.
    if (bLitTout(s, &n)) return tNOMBRE(n * MILLIONIEMES_UNITE);
    if (bLitTout(s, &qw)) return tNOMBRE(qw * MILLIONIEMES_UNITE);
    // from_chars also reads "inf" and "nan", which are not numbers here.
    if (bLitTout(s, &d) && std::isfinite(d)) return tNOMBRE(d);
    return {};
}

// Empty values and bytes have no number. Callers take that as incompatible, not as zero.
std::optional<tNOMBRE> clNombre(const tVALEUR& clValeur)
{
    if (const auto* pclNombre = std::get_if<tNOMBRE>(&clValeur)) return *pclNombre;
    if (const auto* psTexte = std::get_if<std::u16string>(&clValeur)) return clNombreDuTexte(*psTexte);
    return {};
}

std::optional<std::u16string> sTexteDe(const tVALEUR& clValeur)
{
    if (const auto* psTexte = std::get_if<std::u16string>(&clValeur)) return *psTexte;
    const auto* pclNombre = std::get_if<tNOMBRE>(&clValeur);
    if (!pclNombre) return {};
    // Exact numbers are written from their millionths, without passing through a double.
    if (const auto* pn = std::get_if<tMILLIONIEMES>(pclNombre)) return sLarge(sMillioniemesVersTexte(*pn));

    char sz[400]; // the largest float has 309 digits
    // Fixed notation never shows an exponent. Very small numbers fit as well: 5e-324 takes 326
    // characters. No terminator is written, so the length comes from the returned pointer.
    const char* pszFin = std::to_chars(sz, std::end(sz), std::get<double>(*pclNombre), std::chars_format::fixed).ptr;
    return sLarge(std::string_view(sz, static_cast<std::size_t>(pszFin - sz)));
}

// ---------------------------------------------------------------------------------------------
// Results

template <class T>
int nRend(const T& Valeur, void* pResultat)
{
    // Writes exactly the size of T, so the caller's room must suit the type that was asked for.
    std::memcpy(pResultat, &Valeur, sizeof(T));
    return ANY_OK;
}

// Decimals are cut off; a number out of range is refused.
template <class T>
int nRendEntier(const tNOMBRE& clNombre, void* pResultat)
{
    using tLIMITES = std::numeric_limits<T>;
    if (const auto* pd = std::get_if<double>(&clNombre)) {
        // Cutting comes before the range test, so 255.9 still fits a byte as 255, and -0.5 fits an
        // unsigned type as 0. The negated form of the test also refuses NaN, for which both
        // comparisons are false.
        const double d = std::trunc(*pd);
        // One above the upper limit is a power of two, which a float holds exactly.
        if (!(d >= static_cast<double>(tLIMITES::min()) && d < std::ldexp(1.0, tLIMITES::digits)))
            return ANY_INCOMPATIBLE;
        return nRend(static_cast<T>(d), pResultat);
    }
    // Integer division cuts towards zero, like the branch for floats. The range is tested before
    // the cast narrows the number.
    const tMILLIONIEMES n = std::get<tMILLIONIEMES>(clNombre) / MILLIONIEMES_UNITE;
    if (n < tLIMITES::min() || n > tLIMITES::max()) return ANY_INCOMPATIBLE;
    return nRend(static_cast<T>(n), pResultat);
}

int nRendDecimal(const tNOMBRE& clNombre, void* pResultat)
{
    stDecimal6 st;
    const auto* pn = std::get_if<tMILLIONIEMES>(&clNombre);
    // Both helpers say whether the number fits, one with a bool and the other with a null pointer.
    // The result is written just when it does.
    const bool bTient = pn ? bMillioniemesVersDecimal6(&st, *pn) : pReelVersDecimal6(&st, dReel(clNombre)) != nullptr;
    return bTient ? nRend(st, pResultat) : ANY_INCOMPATIBLE;
}

int nRendNombre(const tNOMBRE& clNombre, int nType, void* pResultat)
{
    switch (nType) {
    case TYPEANY_BOOL:
        // Tests the number before any decimals are cut, so 0.5 is true. As an integer it would
        // have become 0.
        return nRend(std::uint32_t{dReel(clNombre) != 0}, pResultat);
    case TYPEANY_UI1:
        return nRendEntier<std::uint8_t>(clNombre, pResultat);
    case TYPEANY_UI2:
        return nRendEntier<std::uint16_t>(clNombre, pResultat);
    case TYPEANY_UI4:
        return nRendEntier<std::uint32_t>(clNombre, pResultat);
    case TYPEANY_UI8:
        return nRendEntier<std::uint64_t>(clNombre, pResultat);
    case TYPEANY_UIX:
        return nRendEntier<std::uintptr_t>(clNombre, pResultat);
    case TYPEANY_I1:
        return nRendEntier<std::int8_t>(clNombre, pResultat);
    case TYPEANY_I2:
        return nRendEntier<std::int16_t>(clNombre, pResultat);
    case TYPEANY_INT:
    case TYPEANY_I4:
        return nRendEntier<std::int32_t>(clNombre, pResultat);
    case TYPEANY_I8:
    case TYPEANY_DUREE:
        return nRendEntier<std::int64_t>(clNombre, pResultat);
    case TYPEANY_CY:
        return nRendDecimal(clNombre, pResultat);
    case TYPEANY_R4:
        return nRend(static_cast<float>(dReel(clNombre)), pResultat);
    case TYPEANY_R8:
        return nRend(dReel(clNombre), pResultat);
    default:
        return ANY_INCOMPATIBLE;
    }
}

// Names the targets whose results own memory. Conversion and release both ask here, so a type
// added to it also needs the right allocation in nRendTexte and the matching release in
// FinConversion.
bool bEstTexte(int nType)
{
    switch (nType) {
    case TYPEANY_DSTRW:
    case TYPEANY_DSTRW_148:
    case TYPEANY_DSTRW_149:
    case TYPEANY_DSTRA:
    case TYPEANY_PSTRW:
    case TYPEANY_PSTRA:
        return true;
    default:
        return false;
    }
}

int nRendTexte(const std::u16string& sTexte, int nType, void* pResultat)
{
    // The caller gets ownership of a new block, and the type decides which allocator made it.
    // Going through c_str() ends the text at its first null character.
    switch (nType) {
    case TYPEANY_PSTRW:
        return nRend(pDupliqueChaine(sTexte.c_str()), pResultat);
    case TYPEANY_PSTRA:
        return nRend(pDupliqueChaineA(s8Bits(sTexte, 1252).c_str()), pResultat);
    case TYPEANY_DSTRA:
        return nRend(CXYStringA(s8Bits(sTexte, 1252).c_str()).pDetache(), pResultat);
    default:
        // Detaching takes the buffer from the temporary, whose destructor would otherwise release
        // it. The remaining wide types share this path.
        return nRend(CXYString(sTexte.c_str()).pDetache(), pResultat);
    }
}

// ---------------------------------------------------------------------------------------------
// Exports

int nConversionDepassementExt(const void* pValeur, int nType, void* pResultat, int nTypeVoulu, int, int)
{
    // The type is in the low byte of the word; the bits above it are masked off.
    const tVALEUR clValeur = clLit(pValeur, nType & 0xFF);
    if (bEstTexte(nTypeVoulu)) {
        const auto sTexte = sTexteDe(clValeur);
        return sTexte ? nRendTexte(*sTexte, nTypeVoulu, pResultat) : ANY_INCOMPATIBLE;
    }
    // Other targets go through a number, even from a text: " 12.9" asked for as a 32-bit integer
    // gives 12, while "abc" is refused. The result stays untouched on refusal.
    const auto clResultat = clNombre(clValeur);
    return clResultat ? nRendNombre(*clResultat, nTypeVoulu, pResultat) : ANY_INCOMPATIBLE;
}

void FinConversion(void* pResultat, int nType)
{
    // Other types own nothing, so their value is left as it is.
    if (!bEstTexte(nType)) return;
    // Must mirror nRendTexte: duplicated strings go back to the memory functions, detached buffers
    // to the string class.
    if (nType == TYPEANY_PSTRA || nType == TYPEANY_PSTRW)
        LibereMemoire(Lit<void*>(pResultat));
    else
        CXYString::LibereTampon(Lit<void*>(pResultat));
    // The slot no longer holds the address of freed memory.
    nRend<void*>(nullptr, pResultat);
}

int nEgaliteEx(const void* pA, int nMotTypeA, const void* pB, int nMotTypeB, int* pnEgal, int, int)
{
    const int nTypeA = nMotTypeA & 0xFF, nTypeB = nMotTypeB & 0xFF;
    const tVALEUR clA = clLit(pA, nTypeA), clB = clLit(pB, nTypeB);
    // One number makes it a comparison of numbers: the text "12" equals 12. Where the other side
    // can't be read as a number, the answer is incompatible, not unequal.
    if (std::holds_alternative<tNOMBRE>(clA) || std::holds_alternative<tNOMBRE>(clB)) {
        const auto clNombreA = clNombre(clA), clNombreB = clNombre(clB);
        if (!clNombreA || !clNombreB) return ANY_INCOMPATIBLE;
        // Two exact numbers are compared as such, so 9007199254740993 and 9007199254740992 differ,
        // though they are the same double. A mixed pair, such as 1 and the text "1.0", meets as
        // doubles.
        const bool bMemeGenre = clNombreA->index() == clNombreB->index();
        *pnEgal = bMemeGenre ? *clNombreA == *clNombreB : dReel(*clNombreA) == dReel(*clNombreB);
        return ANY_OK;
    }
    const bool bTextes = std::holds_alternative<std::u16string>(clA) && std::holds_alternative<std::u16string>(clB);
    // Texts compare whatever types they came from, since both are wide by now. Anything else needs
    // the same type on both sides, as equal bytes of different types mean nothing.
    if (!bTextes && nTypeA != nTypeB) return ANY_INCOMPATIBLE;
    *pnEgal = clA == clB;
    return ANY_OK;
}

int nDivisionEx(const void* pA, int nTypeA, const void* pB, int nTypeB, void* pResultat, int* pnType, int, int)
{
    const auto clNombreA = clNombre(clLit(pA, nTypeA & 0xFF)), clNombreB = clNombre(clLit(pB, nTypeB & 0xFF));
    // A zero divisor is refused before anything is written.
    if (!clNombreA || !clNombreB || dReel(*clNombreB) == 0) return ANY_INCOMPATIBLE;
    *pnType = TYPEANY_R8;
    // The quotient is a double even for two integers: 7 by 2 gives 3.5, and 6 by 2 gives 3.0. The
    // type written above tells the caller so.
    return nRend(dReel(*clNombreA) / dReel(*clNombreB), pResultat);
}

// Looked up with the others, and called by nobody.
int nIndisponible() { return ANY_INDISPONIBLE; }

std::vector<stEXPORT> tabExports()
{
    std::vector<stEXPORT> tab = {
        {"nConversionDepassementExt", pfnExport(nConversionDepassementExt)},
        {"FinConversion", pfnExport(FinConversion)},
        {"nEgaliteEx", pfnExport(nEgaliteEx)},
        {"nDivisionEx", pfnExport(nDivisionEx)},
    };
    // Each of these names gets the same function, so looking it up still finds an address.
    for (const char* pszNom : {"bCanCompareEx",
                               "wAjouteEx",
                               "wSoustraitEx",
                               "wMultiplieEx",
                               "wDiviseEx",
                               "wModuloEx",
                               "nComparaisonEx",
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
                               "nModuloEx"})
        tab.push_back({pszNom, pfnExport(nIndisponible)});
    return tab;
}
} // namespace

HMODULE DeclareModuleLangage()
{
    return DeclareModule({u"kx250vm.dll", tabExports(), "libenvironnement.so", nullptr, true});
}

// The module has to be declared first, because both layers take their functions from its handle.
void InstalleOperationsValeurs()
{
    constexpr int VERSION = 2;
    const HMODULE hModule = DeclareModuleLangage();
    bInitKSConvFromVM(hModule, VERSION, VERSION);
    bInitKSCalcFromVM(hModule, VERSION, VERSION);
}
