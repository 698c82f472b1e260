// Dates as ISO texts, time zones, and the product's colour codes.
#pragma once

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CTString;

// ---------------------------------------------------------------------------------------------
// Dates and times

struct stDateHeure;

// "20191202" becomes "2019-12-02"; a text of another length counts as a date of zeros.
bool bDateVersISO(const char* pszDate, char szSortie[11]);
// "2019-12-02T13:05:09.5", decimals only when there are any.
constexpr int DATEHEUREISO_MAX = 32;
bool bDateHeureVersISO(const stDateHeure& stValeur, char szSortie[DATEHEUREISO_MAX]);

// By the current time zone. False when its rules can't be applied.
bool bHeureLocaleVersUTC(const SYSTEMTIME& stLocale, SYSTEMTIME* pstUTC);
bool bHeureUTCVersLocale(const SYSTEMTIME& stUTC, SYSTEMTIME* pstLocale);

// 0 without daylight saving, 1 standard time, 2 daylight time, -1 for rules that aren't days of the month.
int nPeriodeFuseau(const TIME_ZONE_INFORMATION& stFuseau, const FILETIME& stInstant, bool bLocal);
// Minutes from local time to UTC.
bool bDecalageFuseau(const TIME_ZONE_INFORMATION& stFuseau, const FILETIME& stInstant, bool bLocal, int* pnMinutes);

// ---------------------------------------------------------------------------------------------
// Colour codes: plain colours below COULEUR_RVBMAX, above it colours of the system or none

constexpr COLORREF COULEUR_RVBMAX = 0x1000000;
constexpr COLORREF COULEUR_CLAIR = 0xF1000000;
constexpr COLORREF COULEUR_TRESCLAIR = 0xF1800000;
constexpr COLORREF COULEUR_BOUTON = 0xF2000000;
constexpr COLORREF COULEUR_FONCE = 0xF3000000;
constexpr COLORREF COULEUR_TRESFONCE = 0xF3800000;
constexpr COLORREF COULEUR_TRANSPARENT = 0xFF000000;
constexpr COLORREF COULEUR_AUTOMATIQUE = 0xFF000001;
constexpr COLORREF COULEUR_INVALIDE = 0xFBADC0DE;

constexpr bool bEstCouleurRGB(COLORREF nCode) { return nCode < COULEUR_RVBMAX; }
constexpr COLORREF nCouleurOuBlanc(COLORREF nCode) { return bEstCouleurRGB(nCode) ? nCode : 0xFFFFFF; }

// The colour to paint with; all bits set when there is none.
COLORREF nResoutCouleur(COLORREF nCode);
// The default when there is none; the flag then says false.
COLORREF nResoutCouleurDefaut(COLORREF nCode, COLORREF nDefaut, bool* pbResolue = nullptr);
COLORREF nCouleurPlusFoncee(COLORREF nCode);
// False, and the text unchanged, for a colour without a name.
bool bNomCouleur(COLORREF nCode, CTString& clNom);
// By its name, or as "#RRGGBB". The colour stays when it is anything else.
bool bLitCouleur(const std::u16string& sTexte, COLORREF& nCode);

// Hue, saturation and lightness, from 0 to 1; packed in this order from the low byte, from 0 to 255.
struct stTSL
{
    double dTeinte = 0;
    double dSaturation = 0;
    double dLuminosite = 0;
};
stTSL CouleurVersTSL(COLORREF nCouleur);
DWORD nCouleurVersTSLCompacte(COLORREF nCouleur);
COLORREF nTSLVersCouleur(const stTSL& st);
COLORREF nTSLCompacteVersCouleur(DWORD nTSL);
double dTeinteVersComposante(double dT1, double dT2, double dTeinte);
// The amount is a part of the whole range, from -1 to 1.
COLORREF nModifieLuminosite(COLORREF nCouleur, double dQuantite);
COLORREF nModifieSaturation(COLORREF nCouleur, double dQuantite);
// Halves go down.
int nArrondi(double d);

// ---------------------------------------------------------------------------------------------
// A colour that may stand in a palette

struct stREFCOULEUR;

// What a reference asks of the palettes that it can point into.
class IEntreePalette : public IInterfaceAddRefRelease
{
public:
    virtual const COLORREF* pGetCouleur(const stREFCOULEUR& stReference) = 0;
    virtual const COLORREF* pGetCouleurVariante(const stREFCOULEUR& stReference) = 0;
};
class ISourcePalette : public IInterfaceAddRefRelease
{
public:
    // With a reference for the caller, or null.
    virtual IEntreePalette* pGetEntree(int nPosition1, int nPosition2) = 0;
};

struct stREFCOULEUR
{
    explicit stREFCOULEUR(COLORREF nCouleur = COULEUR_INVALIDE) : m_nCouleur(nCouleur) {}
    explicit stREFCOULEUR(ISourcePalette* pclPalette) : m_pclPalette(pclPalette) {}

    void FixePalette(ISourcePalette* pclPalette) { m_pclPalette = CTReference<ISourcePalette>(pclPalette); }
    bool bSansPosition() const { return m_nPosition1 == -1 && m_nPosition2 == -1; }
    // The palette's colour, or without one there the reference's own.
    const COLORREF* pResout() const { return pResoutPar(&IEntreePalette::pGetCouleur); }
    const COLORREF* pResoutVariante() const { return pResoutPar(&IEntreePalette::pGetCouleurVariante); }

    CTReference<ISourcePalette> m_pclPalette;
    COLORREF m_nCouleur = COULEUR_INVALIDE;
    int m_nPosition1 = -1;
    int m_nPosition2 = -1;
    int m_nIndice = -1; // where the palette last found the colour

private:
    const COLORREF* pResoutPar(const COLORREF* (IEntreePalette::*pfn)(const stREFCOULEUR&)) const;
};
