/*
 * Formats dates as ISO text, converts between local time and UTC, and resolves, names, reads and
 * alters colours. Both time conversions share one path: the time becomes a FILETIME, the zone's
 * rules decide which period it falls in, the period gives an offset in minutes, and the shifted
 * instant becomes a SYSTEMTIME again. Colour codes are looked up in two constant tables, and a
 * code of the system has to be resolved before its bytes mean red, green and blue. Lightness and
 * saturation are changed by a round trip through hue, saturation and lightness packed into bytes.
 * No function here keeps state between calls.
 */
#include "base/text/dates_and_colours.h"

#include "base/text/date_time_records.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

// ---------------------------------------------------------------------------------------------
// Dates and times

bool bDateVersISO(const char* pszDate, char szSortie[11])
{
    // The fixed 8 characters also guarantee that the result is 10 characters and a zero, which
    // just fills szSortie.
    if (std::strlen(pszDate) != 8) pszDate = "00000000";
    std::strcpy(szSortie, sFormate("%.4s-%.2s-%.2s", pszDate, pszDate + 4, pszDate + 6).c_str());
    return true;
}

bool bDateHeureVersISO(const stDateHeure& stValeur, char szSortie[DATEHEUREISO_MAX])
{
    // Values aren't checked, but the buffer holds even the largest fields: a year of 5 digits,
    // month and day of 3 and an hour of 4 give 28 characters with the decimals.
    std::string s = sFormate("%04d-%02d-%02dT%02d:%02d:%02d", stValeur.nAnnee, stValeur.nMois, stValeur.nJour,
                             stValeur.nHeure(), stValeur.nMinute(), stValeur.nSeconde());
    // The test also protects the trimming: with a digit other than 0 after the point, the erasing
    // stops there. 500 ms gives ".500", then ".5"; ".000" would leave a lone point.
    if (stValeur.nMilliseconde() != 0) {
        s += sFormate(".%03d", stValeur.nMilliseconde());
        s.erase(s.find_last_not_of('0') + 1);
    }
    std::strcpy(szSortie, s.c_str());
    return true;
}

namespace {
// 64 bits wide so that the product with a count of minutes is too: 4 minutes already exceed 32
// bits.
constexpr std::int64_t UNITESMINUTE = 600'000'000; // of 100 ns

FILETIME stDecale(const FILETIME& st, int nMinutes)
{
    const std::int64_t n = (std::int64_t{st.dwHighDateTime} << 32 | st.dwLowDateTime) + nMinutes * UNITESMINUTE;
    return {static_cast<DWORD>(n), static_cast<DWORD>(n >> 32)};
}

// The day of the instant's month on which the rule falls: its first to fourth, or last, given weekday.
int nJourRegle(const SYSTEMTIME& stRegle, const SYSTEMTIME& stInstant)
{
    // Weekday of the rule less weekday of the 1st, not yet brought into 0 to 6. For Wednesday 16
    // October 2019 and a rule for the last Sunday: 0 - (3 - 15) = 12.
    const int nDepuisPremier = stRegle.wDayOfWeek - (stInstant.wDayOfWeek - (stInstant.wDay - 1));
    // The remainder is taken twice because it is negative for a negative operand. Continuing the
    // example, 12 gives 5, so the first Sunday is the 6th; week 5 gives 34, and the loop steps
    // back to the 27th.
    int nJour = 1 + ((nDepuisPremier % 7) + 7) % 7 + 7 * (stRegle.wDay - 1);
    while (nJour > nJoursDansMois(stInstant.wMonth, stInstant.wYear)) nJour -= 7;
    return nJour;
}

// Below 0 before the transition, above 0 after it.
int nCompareRegleFuseau(const SYSTEMTIME& stRegle, const SYSTEMTIME& stInstant)
{
    // The result is a difference in months here and in seconds below, so only its sign can be
    // used. The year plays no part, as the rule recurs each year.
    if (stInstant.wMonth != stRegle.wMonth) return stInstant.wMonth - stRegle.wMonth;
    const int nJours = stInstant.wDay - nJourRegle(stRegle, stInstant);
    // Hours and minutes may be negative on their own; the sum stays right. The day before at 23:00
    // against a rule at 2:00 gives (-24 + 23 - 2) * 60 = -180 minutes.
    const int nMinutes = (nJours * 24 + stInstant.wHour - stRegle.wHour) * 60 + stInstant.wMinute - stRegle.wMinute;
    return nMinutes * 60 + stInstant.wSecond;
}

// With wYear at 0, wDay is the week within the month, 5 meaning the last; with a year it would be
// an absolute date, which nJourRegle can't work out.
bool bJourDansMois(const SYSTEMTIME& stRegle)
{
    return stRegle.wMonth != 0 && stRegle.wYear == 0 && stRegle.wDay >= 1 && stRegle.wDay <= 5;
}

// On these two days a shift of some hours can change the year, and the month comparison would then
// jump from 12 to 1.
bool bAutourNouvelAn(const SYSTEMTIME& st)
{
    return (st.wMonth == 12 && st.wDay == 31) || (st.wMonth == 1 && st.wDay == 1);
}

bool bConvertitHeure(const SYSTEMTIME& stSource, SYSTEMTIME* pstDest, bool bDepuisLocal)
{
    // The zone's present rules are applied whatever the year of the source.
    TIME_ZONE_INFORMATION stFuseau{};
    FILETIME stInstant{};
    int nMinutes = 0;
    if (GetTimeZoneInformation(&stFuseau) == TIME_ZONE_ID_INVALID || !SystemTimeToFileTime(&stSource, &stInstant) ||
        !bDecalageFuseau(stFuseau, stInstant, bDepuisLocal, &nMinutes))
        return false;
    // The offset leads from local time to UTC, hence the opposite sign on the way back. With -120
    // minutes, 12:00 local becomes 10:00 UTC. The destination is written only after the source has
    // been read, so both may be the same object.
    stInstant = stDecale(stInstant, bDepuisLocal ? nMinutes : -nMinutes);
    return FileTimeToSystemTime(&stInstant, pstDest);
}
} // namespace

int nPeriodeFuseau(const TIME_ZONE_INFORMATION& stFuseau, const FILETIME& stInstant, bool bLocal)
{
    constexpr int SANS = 0, NORMALE = 1, ETE = 2, ERREUR = -1;
    const SYSTEMTIME &stVersNormale = stFuseau.StandardDate, &stVersEte = stFuseau.DaylightDate;

    // Tested before the rules are checked: a zone without daylight saving needs no valid
    // transition dates.
    if (stVersEte.wMonth == 0) return SANS;
    SYSTEMTIME st{};
    if (!bJourDansMois(stVersNormale) || !bJourDansMois(stVersEte) || !FileTimeToSystemTime(&stInstant, &st)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return ERREUR;
    }

    // Each transition is told in the time that ends with it.
    SYSTEMTIME stEnEte = st, stEnNormale = st;
    // A local time is compared as it stands, so an hour repeated in autumn counts as daylight
    // time. Near the new year the shift would mislead: at 22:30 UTC on 31 December, in a zone one
    // hour ahead, summer time reads 1 January and standard time 31 December. Neither "after
    // summer" nor "before summer" would hold, and a northern winter would pass for summer.
    if (!bLocal && !bAutourNouvelAn(st)) {
        const FILETIME stEte = stDecale(stInstant, -(stFuseau.Bias + stFuseau.DaylightBias));
        const FILETIME stNormale = stDecale(stInstant, -(stFuseau.Bias + stFuseau.StandardBias));
        FileTimeToSystemTime(&stEte, &stEnEte);
        FileTimeToSystemTime(&stNormale, &stEnNormale);
    }
    const bool bApresEte = nCompareRegleFuseau(stVersNormale, stEnEte) >= 0;
    const bool bAvantEte = nCompareRegleFuseau(stVersEte, stEnNormale) < 0;
    // In the north standard time lies on both sides of summer, so one condition is enough. In the
    // south it lies between the two transitions, so both must hold: with April and October, July
    // meets both and January fails the first.
    if (stVersEte.wMonth < stVersNormale.wMonth) return bApresEte || bAvantEte ? NORMALE : ETE;
    return bApresEte && bAvantEte ? NORMALE : ETE; // south: summer spans the new year
}

bool bDecalageFuseau(const TIME_ZONE_INFORMATION& stFuseau, const FILETIME& stInstant, bool bLocal, int* pnMinutes)
{
    const int nPeriode = nPeriodeFuseau(stFuseau, stInstant, bLocal);
    // Must come before the period serves as an index; *pnMinutes is left alone on failure.
    if (nPeriode < 0) return false;
    // Indexed by the period: 0, 1 or 2. A Bias of -60 and a DaylightBias of -60 give -120 in
    // summer.
    const std::array tabBiais = {LONG{0}, stFuseau.StandardBias, stFuseau.DaylightBias};
    *pnMinutes = stFuseau.Bias + tabBiais[static_cast<std::size_t>(nPeriode)];
    return true;
}

bool bHeureLocaleVersUTC(const SYSTEMTIME& stLocale, SYSTEMTIME* pstUTC)
{
    return bConvertitHeure(stLocale, pstUTC, true);
}

bool bHeureUTCVersLocale(const SYSTEMTIME& stUTC, SYSTEMTIME* pstLocale)
{
    return bConvertitHeure(stUTC, pstLocale, false);
}

// ---------------------------------------------------------------------------------------------
// Colour codes

namespace {
constexpr COLORREF SANSCOULEUR = 0xFFFFFFFF;
// Negative, because 0 is a valid index of the system. ELLEMEME marks codes that resolve to
// themselves and are listed for their names.
constexpr int AUCUNE = -1, ELLEMEME = -2; // in place of a colour of the system

constexpr struct
{
    COLORREF nCode;
    int nSysteme; // index of the system's colour
    // Null for a code that can be resolved but neither named nor read by name.
    const char16_t* pszNom;
} s_tabCodes[] = {
    {COULEUR_CLAIR, 20, u"Clair <Système>"},
    {COULEUR_TRESCLAIR, 20, u"Très clair <Système>"},
    {COULEUR_BOUTON, 15, u"Bouton <Système>"},
    {COULEUR_FONCE, 16, u"Foncé <Système>"},
    {COULEUR_TRESFONCE, 21, u"Très foncé <Système>"},
    {0xF4000000, 18, u"Texte"},
    {0xF4800000, 5, u"Fond de fenêtre Windows"},
    {0xF5000000, 13, u"Sélection"},
    {0xF5800000, 14, u"Texte sélectionné"},
    {0xF6000000, 8, u"Texte de fenêtre Windows"},
    {0xF6800000, 0, u"Fond ascenseur Windows"},
    {0xF7000000, 7, u"Texte de menu Windows"},
    {0xF7000001, 4, u"Fond de menu Windows"},
    {0xF7800000, 12, nullptr},
    {0xF7900001, 24, nullptr},
    {0xF7900002, 23, nullptr},
    {COULEUR_TRANSPARENT, AUCUNE, u"Transparent"},
    {COULEUR_AUTOMATIQUE, AUCUNE, u"Automatique"},
    {COULEUR_INVALIDE, AUCUNE, u"Invalide"},
    {0xFFFFFFFF, ELLEMEME, u"Transparent"},
    {0xFFFFFFFE, ELLEMEME, u"Système"},
};

constexpr struct
{
    // Red is in the low byte, so 0x0000FF is red and 0xFF0000 blue.
    COLORREF nCode;
    const char16_t* pszNom;
} s_tabNoms[] = {
    {0xFFFFFF, u"Blanc"},
    {0x000000, u"Noir"},
    {0xE0E0E0, u"Gris clair"},
    {0xC0C0C0, u"Gris"},
    {0x808080, u"Gris foncé"},
    {0xE8FFFF, u"Jaune bulle"},
    {0x99FFFF, u"Jaune pastel"},
    {0x00FFFF, u"Jaune"},
    {0x80C0FF, u"Orange clair"},
    {0x40C0FF, u"Orange"},
    {0x0080FF, u"Orange foncé"},
    {0x9999FF, u"Rouge pastel"},
    {0x0000FF, u"Rouge"},
    {0x0000C0, u"Rouge demi-teinte"},
    {0x000080, u"Rouge foncé"},
    {0xFF99FF, u"Magenta pastel"},
    {0xFF00FF, u"Magenta"},
    {0xC000C0, u"Magenta demi-teinte"},
    {0x800080, u"Magenta foncé"},
    {0xFF80C0, u"Violet clair"},
    {0xFF40C0, u"Violet"},
    {0xFF0080, u"Violet foncé"},
    {0xFF9999, u"Bleu pastel"},
    {0xFF0000, u"Bleu"},
    {0xC00000, u"Bleu demi-teinte"},
    {0x800000, u"Bleu foncé"},
    {0xFFFF99, u"Cyan pastel"},
    {0xFFFF00, u"Cyan"},
    {0xC0C000, u"Cyan demi-teinte"},
    {0x808000, u"Cyan foncé"},
    {0x99FF99, u"Vert pastel"},
    {0x00FF00, u"Vert"},
    {0x00C000, u"Vert demi-teinte"},
    {0x008000, u"Vert foncé"},
    {0x00C0C0, u"Jaune demi-teinte"},
    {0x008080, u"Jaune foncé"},
};

// Clamping keeps a value from spilling into the neighbouring byte when it is packed; the fraction
// is cut, so 153.5 gives 153.
int nBorneOctet(double d) { return static_cast<int>(std::clamp(d, 0.0, 255.0)); }

// Changes one byte of the packed form by a part of its range.
COLORREF nModifieOctetTSL(COLORREF nCouleur, int nDecalage, double dQuantite)
{
    // Takes plain colours only: a code of the system would be read by its three low bytes,
    // COULEUR_CLAIR as black. Even an amount of 0 may alter the colour, since the packed form
    // rounds: pure red has lightness 127.5, stored as 127, and comes back with red below 255.
    const DWORD nTSL = nCouleurVersTSLCompacte(nCouleur);
    const int nOctet = nBorneOctet((nTSL >> nDecalage & 0xFF) + dQuantite * 255);
    return nTSLCompacteVersCouleur((nTSL & ~(DWORD{0xFF} << nDecalage)) | static_cast<DWORD>(nOctet) << nDecalage);
}
} // namespace

COLORREF nResoutCouleur(COLORREF nCode)
{
    for (const auto& st : s_tabCodes) {
        if (st.nCode != nCode || st.nSysteme == ELLEMEME) continue;
        return st.nSysteme == AUCUNE ? SANSCOULEUR : GetSysColor(st.nSysteme);
    }
    // Plain colours, codes marked ELLEMEME and codes not in the table come back unchanged.
    return nCode;
}

COLORREF nResoutCouleurDefaut(COLORREF nCode, COLORREF nDefaut, bool* pbResolue)
{
    const bool bResolue = nCode != COULEUR_INVALIDE && nCode != COULEUR_TRANSPARENT && nCode != COULEUR_AUTOMATIQUE;
    if (pbResolue) *pbResolue = bResolue;
    return bResolue ? nResoutCouleur(nCode) : nDefaut;
}

COLORREF nCouleurPlusFoncee(COLORREF nCode)
{
    // The named shades step down as codes, not as values, so the result still follows the system's
    // colours when it is resolved later.
    switch (nCode) {
    case COULEUR_TRESCLAIR:
        return COULEUR_CLAIR;
    case COULEUR_CLAIR:
        return COULEUR_BOUTON;
    case COULEUR_BOUTON:
        return COULEUR_FONCE;
    case COULEUR_FONCE:
        return COULEUR_TRESFONCE;
    case COULEUR_TRESFONCE:
        return 0;
    case COULEUR_TRANSPARENT:
        return nCode;
    default:
        break;
    }
    // Resolved first, because the bytes of a code aren't components. Each component then loses 64
    // and stops at 0: (200, 100, 30) becomes (136, 36, 0).
    const COLORREF n = nResoutCouleur(nCode);
    const auto nFonce = [](int nComposante) { return std::max(nComposante - 64, 0); };
    return RGB(nFonce(GetRValue(n)), nFonce(GetGValue(n)), nFonce(GetBValue(n)));
}

bool bNomCouleur(COLORREF nCode, CTString& clNom)
{
    // Generic because the two tables have different unnamed types; an entry without a name counts
    // as not found.
    const auto bCherche = [&](const auto& tab) {
        const auto it = std::find_if(std::begin(tab), std::end(tab), [&](const auto& st) { return st.nCode == nCode; });
        if (it == std::end(tab) || !it->pszNom) return false;
        clNom = it->pszNom;
        return true;
    };
    return bCherche(s_tabCodes) || bCherche(s_tabNoms);
}

bool bLitCouleur(const std::u16string& sTexte, COLORREF& nCode)
{
    constexpr DWORD SANS_CASSE_NI_ACCENTS = 3;
    const auto bCherche = [&](const auto& tab) {
        const auto it = std::find_if(std::begin(tab), std::end(tab), [&](const auto& st) {
            return st.pszNom && nCompareChaine(st.pszNom, sTexte.c_str(), SANS_CASSE_NI_ACCENTS) == 0;
        });
        if (it == std::end(tab)) return false;
        nCode = it->nCode;
        return true;
    };
    // The first match wins. "Transparent" stands twice in s_tabCodes and reads as
    // COULEUR_TRANSPARENT, so the name given for 0xFFFFFFFF doesn't lead back to that code.
    return bLitCouleurHexa(sTexte, nCode) || bCherche(s_tabNoms) || bCherche(s_tabCodes);
}

stTSL CouleurVersTSL(COLORREF nCouleur)
{
    const double r = GetRValue(nCouleur) / 255.0, g = GetGValue(nCouleur) / 255.0, b = GetBValue(nCouleur) / 255.0;
    const double dMax = std::max({r, g, b}), dMin = std::min({r, g, b}), d = dMax - dMin;
    stTSL st{0, 0, (dMax + dMin) / 2};
    // Greys keep hue and saturation 0; going on would divide by 0.
    if (d == 0) return st;

    st.dSaturation = d / (st.dLuminosite < 0.5 ? dMax + dMin : 2 - dMax - dMin);
    // The halves cancel in the differences below, leaving the gap between two components over 6d.
    // For (255, 128, 0) the hue is 0.502 / 6 = 0.084.
    const auto dEcart = [&](double dComposante) { return ((dMax - dComposante) / 6 + d / 2) / d; };
    if (r == dMax)
        st.dTeinte = dEcart(b) - dEcart(g);
    else if (g == dMax)
        st.dTeinte = 1.0 / 3 + dEcart(r) - dEcart(b);
    else
        st.dTeinte = 2.0 / 3 + dEcart(g) - dEcart(r);
    // Happens when red is the largest and blue exceeds green: (255, 0, 128) gives -0.084, then
    // 0.916.
    if (st.dTeinte < 0) st.dTeinte += 1;
    if (st.dTeinte > 1) st.dTeinte -= 1;
    return st;
}

DWORD nCouleurVersTSLCompacte(COLORREF nCouleur)
{
    const stTSL st = CouleurVersTSL(nCouleur);
    // Saturation is cut, while hue and lightness are rounded. (255, 128, 0) has hue 21.3,
    // saturation 255 and lightness 127.5, packed as 0x7FFF15.
    return static_cast<DWORD>(nArrondi(st.dTeinte * 255) | static_cast<int>(st.dSaturation * 255) << 8 |
                              nArrondi(st.dLuminosite * 255) << 16);
}

double dTeinteVersComposante(double dT1, double dT2, double dTeinte)
{
    // One turn is added or removed at most, enough for a hue from 0 to 1 moved by a third.
    if (dTeinte < 0) dTeinte += 1;
    if (dTeinte > 1) dTeinte -= 1;
    // Over the turn a component rises from dT1 to dT2 in the first sixth, stays there until one
    // half, falls back until two thirds, then rests at dT1.
    if (6 * dTeinte < 1) return dT1 + (dT2 - dT1) * 6 * dTeinte;
    if (2 * dTeinte < 1) return dT2;
    if (3 * dTeinte < 2) return dT1 + (dT2 - dT1) * (2.0 / 3 - dTeinte) * 6;
    return dT1;
}

COLORREF nTSLVersCouleur(const stTSL& st)
{
    const double l = st.dLuminosite, s = st.dSaturation;
    if (s == 0) return RGB(nBorneOctet(l * 255), nBorneOctet(l * 255), nBorneOctet(l * 255));
    // dT2 is the largest component and dT1 the smallest, with the lightness as their mean.
    // Lightness 0.5 and saturation 1 give 1 and 0; at hue 0.084 red is then 1, green about 0.5 and
    // blue 0.
    const double dT2 = l < 0.5 ? l * (1 + s) : l + s - s * l, dT1 = 2 * l - dT2;
    const auto nComposante = [&](double dDecalage) {
        return nBorneOctet(255 * dTeinteVersComposante(dT1, dT2, st.dTeinte + dDecalage));
    };
    return RGB(nComposante(1.0 / 3), nComposante(0), nComposante(-1.0 / 3));
}

COLORREF nTSLCompacteVersCouleur(DWORD nTSL)
{
    return nTSLVersCouleur({(nTSL & 0xFF) / 255.0, (nTSL >> 8 & 0xFF) / 255.0, (nTSL >> 16 & 0xFF) / 255.0});
}

COLORREF nModifieLuminosite(COLORREF nCouleur, double dQuantite) { return nModifieOctetTSL(nCouleur, 16, dQuantite); }

COLORREF nModifieSaturation(COLORREF nCouleur, double dQuantite) { return nModifieOctetTSL(nCouleur, 8, dQuantite); }

int nArrondi(double d)
{
    // Rounding down rather than towards zero makes the rule hold below 0 too: -1.5 gives -2.
    const double dBas = std::floor(d);
    return static_cast<int>(dBas) + (d - dBas > 0.5);
}

// ---------------------------------------------------------------------------------------------

const COLORREF* stREFCOULEUR::pResoutPar(const COLORREF* (IEntreePalette::*pfn)(const stREFCOULEUR&)) const
{
    // One position other than -1 is enough to ask the palette.
    if (m_pclPalette && !bSansPosition()) {
        // pGetEntree hands over a reference, which Adopte takes without adding another; it is
        // released on leaving the block.
        const auto pclEntree =
            CTReference<IEntreePalette>::Adopte(m_pclPalette->pGetEntree(m_nPosition1, m_nPosition2));
        // pfn selects the plain or the variant colour. Its answer is returned as it is, with no
        // fallback to m_nCouleur once an entry exists.
        if (pclEntree) return (pclEntree.pclGet()->*pfn)(*this);
    }
    // Points into this object, so it is valid only as long as the object is, and shows later
    // changes of m_nCouleur.
    return &m_nCouleur;
}
