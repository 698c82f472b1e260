#pragma once
// The colours and gradients that are offered to choose from, and the records in which a colour list keeps them.

#include "base/drawing/gradient_records.h"
#include "base/text/dates_and_colours.h"
#include "base/text/shared_text.h"

#include <span>
#include <vector>

constexpr COLORREF COULEUR_FONDFENETRE = 0xF4800000, COULEUR_FONDMDI = 0xF7800000;
constexpr COLORREF COULEUR_COCHESYSTEME = 0xFFFFFFFE; // follows the system's choice
constexpr COLORREF COULEUR_SANS = 0xFFFFFFFF;         // counts as transparent
constexpr ULONGLONG CLE_SANSPALETTE = ~0ull;

using CCouleurPalette = stREFCOULEUR;

// A single colour is twice the same.
struct stDOUBLECOULEUR
{
    COLORREF cl1 = 0, cl2 = 0;
    bool operator==(const stDOUBLECOULEUR&) const = default;
};

struct stDOUBLECOULEUREx : stDOUBLECOULEUR
{
    ULONGLONG ullCle = CLE_SANSPALETTE; // of both colours
    DWORD dwGenre = 0;                  // the option of a colour list that offers it
    int nLigne = -1;                    // in its looper of the popup, once shown
    CXYString sNom{};
};

struct stCOULDEGRADEDESC : stDESCDEGRADE
{
    CXYString sNom{}; // in the language of the interface
    int nLigne = -1;
};

inline bool bMemeDegradeDesc(const stCOULDEGRADEDESC& a, const stCOULDEGRADEDESC& b) { return bMemeDegrade(a, b); }
inline bool bDegradeDescEgalValeur(const stCOULDEGRADEDESC& a, const stDESCDEGRADE& b) { return bMemeDegrade(a, b); }

// In the order in which they are offered; bNomCouleur names those that have a name.
std::span<const COLORREF> tabCouleursStandard();
std::span<const COLORREF> tabCouleursSysteme();
std::span<const stDOUBLECOULEUR> tabCouleursDoubles(); // light, then dark
std::vector<stCOULDEGRADEDESC> tabDegradesPredefinis();

// ---- Colours of a template's palette

constexpr DWORD GROUPEPALETTE_TEXTE = 0x1400, GROUPEPALETTE_FOND = 0x2400, GROUPEPALETTE_CADRE = 0x3400,
                GROUPEPALETTE_SERIE = 0x4400;

DWORD nGetGroupePaletteCouleur(ULONGLONG ullCle); // 0 for a key without role
// The key of its role's first shade, its own shade from 1, and the role's row. Unchanged for a key without role.
void GetRolePaletteCouleur(ULONGLONG ullCle, int& nCleBase, int& nNuance, int& nLigneRole);
