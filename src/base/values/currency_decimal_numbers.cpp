/*
 * Converts numbers with six decimals between their 80-bit form, text and double. Sums and
 * conversions go through a 128-bit count of millionths: nDecimal6VersMillioniemes widens the
 * words, the arithmetic is done there, and bMillioniemesVersDecimal6 stores the low 80 bits and
 * tells whether they hold the whole value. Doubles take the way through decimal text in both
 * directions, so the text routines settle how they are cut and scaled.
 */
#include "base/values/currency_decimal_numbers.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace {
constexpr int DECIMALES = 6;
constexpr tMILLIONIEMES LIMITE = tMILLIONIEMES{1} << 79; // first value that no longer fits
} // namespace

tMILLIONIEMES nDecimal6VersMillioniemes(const stDecimal6& stValeur)
{
    // Only the top word carries the sign; the others are unsigned digits in base 65536. With all
    // words 0xFFFF each step gives -1 * 65536 + 65535 = -1.
    tMILLIONIEMES n = static_cast<std::int16_t>(stValeur.tabMots[4]);
    for (std::size_t i = 4; i-- > 0;) n = n * 0x10000 + stValeur.tabMots[i];
    return n;
}

bool bMillioniemesVersDecimal6(stDecimal6* pstValeur, tMILLIONIEMES nValeur)
{
    // Tested before the loop shifts the value away. The words are written in either case, so a
    // number that is too large leaves its wrapped low 80 bits.
    const bool bTient = nValeur >= -LIMITE && nValeur < LIMITE;
    for (auto& wMot : pstValeur->tabMots) {
        wMot = static_cast<std::uint16_t>(nValeur);
        nValeur >>= 16;
    }
    return bTient;
}

std::string sMillioniemesVersTexte(tMILLIONIEMES nValeur)
{
    const bool bNegatif = nValeur < 0;
    std::string s; // from its end
    // Goes on until six decimals, the point and one whole digit are there, so 500000 gives
    // "0.500000" and then "0.5".
    for (; nValeur != 0 || s.size() <= DECIMALES + 1; nValeur /= 10) {
        if (s.size() == DECIMALES) s += '.';
        // The remainder of a negative number is negative or zero, hence the absolute value of each
        // digit.
        s += static_cast<char>('0' + std::abs(static_cast<int>(nValeur % 10)));
    }
    if (bNegatif) s += '-';
    std::reverse(s.begin(), s.end());
    // The point stops the erasing, so "10.000000" becomes "10." and keeps the zero of its whole
    // part.
    s.erase(s.find_last_not_of('0') + 1);
    if (s.back() == '.') s.pop_back();
    return s;
}

void NegueDecimal6(stDecimal6* pstValeur)
{
    bMillioniemesVersDecimal6(pstValeur, -nDecimal6VersMillioniemes(*pstValeur));
}

bool bAjouteChiffreDecimal6(stDecimal6* pstValeur, char16_t cChiffre)
{
    return bMillioniemesVersDecimal6(pstValeur, nDecimal6VersMillioniemes(*pstValeur) * 10 + (cChiffre - u'0'));
}

bool bAjouteUnitesDecimal6(stDecimal6* pstValeur, int nUnites)
{
    // The product is computed in 128 bits, so no int can overflow it.
    return bMillioniemesVersDecimal6(pstValeur, nDecimal6VersMillioniemes(*pstValeur) + nUnites * MILLIONIEMES_UNITE);
}

stDecimal6* pTexteVersDecimal6(stDecimal6* pstValeur, const char16_t* pszTexte)
{
    constexpr char16_t PLUSLARGE = 0xFF0B, MOINSLARGE = 0xFF0D;

    *pstValeur = {};
    while (*pszTexte == u' ') pszTexte++;
    const bool bNegatif = *pszTexte == u'-' || *pszTexte == MOINSLARGE;
    if (bNegatif || *pszTexte == u'+' || *pszTexte == PLUSLARGE) pszTexte++;

    int nDecimales = -1; // before the point
    // The digits are gathered as one whole number: "1.25" gives 125 with nDecimales at 2, and the
    // loop below adds four zeros for 1250000. Reading ends after the sixth decimal, so further
    // ones are cut off, not rounded.
    for (; nDecimales < DECIMALES; pszTexte++) {
        if (*pszTexte == u'.' && nDecimales < 0) {
            nDecimales = 0;
            continue;
        }
        if (*pszTexte < u'0' || *pszTexte > u'9') break;
        if (!bAjouteChiffreDecimal6(pstValeur, *pszTexte)) return nullptr;
        if (nDecimales >= 0) nDecimales++;
    }
    for (nDecimales = std::max(nDecimales, 0); nDecimales < DECIMALES; nDecimales++) {
        if (!bAjouteChiffreDecimal6(pstValeur, u'0')) return nullptr;
    }
    // The sign comes last, because digits can only be added to a positive value.
    if (bNegatif) NegueDecimal6(pstValeur);
    return pstValeur;
}

stDecimal6* pReelVersDecimal6(stDecimal6* pstValeur, double dValeur)
{
    // Written with a negation so that NaN, which fails every comparison, is refused too.
    if (!(std::fabs(dValeur) < 1e18)) return nullptr; // 80 bits end near 6e17
    int nPoint = 0, nSigne = 0;
    std::string s = _fcvt(dValeur, DECIMALES, &nPoint, &nSigne);
    // _fcvt gives bare digits and the place of the point. For 0.00123 these are "1230" and -2,
    // which become "001230" and then ".001230".
    if (nPoint < 0) s.insert(0, static_cast<std::size_t>(-nPoint), '0');
    s.insert(static_cast<std::size_t>(std::max(nPoint, 0)), 1, '.');
    return pTexteVersDecimal6(pstValeur, sLarge((nSigne ? "-" : "") + s).c_str());
}

double rDecimal6VersReel(const stDecimal6& stValeur)
{
    const std::string s = sMillioniemesVersTexte(nDecimal6VersMillioniemes(stValeur));
    double d = 0;
    // Reading the exact decimal text rounds once, to the nearest double; converting the integer
    // and then dividing could round twice.
    std::from_chars(s.data(), s.data() + s.size(), d);
    return d;
}

void sDecimal6VersTexte(char16_t* pszTexte, const stDecimal6& stValeur)
{
    const std::string s = sMillioniemesVersTexte(nDecimal6VersMillioniemes(stValeur));
    *std::copy(s.begin(), s.end(), pszTexte) = 0;
}
