/*
 * Offers fixed lists of colours and gradients, and tells for a palette key which group, shade and
 * row it belongs to. The plain colours are handed out as views of constant tables, while the
 * gradients are built anew at each call because their names depend on the language. Both questions
 * about a key go through stChercheRole, so they agree on which keys have a role.
 */
#include "styles/values/colour_tables.h"

#include "base/text/interface_language.h"

#include <algorithm>
#include <array>

namespace {

// A COLORREF has red in its lowest byte: 0x0000FF is red and 0xFF0000 is blue.
constexpr COLORREF s_tabStandard[] = {
    0xFFFFFF, 0xDCDCDC, 0x303030, 0x000000, 0xE0E0E0, 0xC0C0C0, 0x808080, 0x505050, 0xE8FFFF, 0x99FFFF, 0x00FFFF,
    0x00AAC0, 0x80C0FF, 0x40C0FF, 0x0080FF, 0x004FD7, 0x9999FF, 0x0000FF, 0x0000C0, 0x000080, 0xFF99FF, 0xFF00FF,
    0xC000C0, 0x800080, 0xFF80C0, 0xFF40C0, 0xFF00A8, 0xFF0080, 0xFF9999, 0xFF0000, 0xC00000, 0x800000, 0xFFBF81,
    0xFF8000, 0xA04F00, 0x803F00, 0xFFFF99, 0xFFFF00, 0xC0C000, 0x808000, 0x99FF99, 0x00FF00, 0x00C000, 0x008000,
    0x40FFC0, 0x00DC90, 0x00A66D, 0x00784F, 0x00FFE1, 0x00E6E6, 0x00C0C0, 0x008080};

// These have their top byte set, which keeps them apart from RGB values. The order is that of the
// choice and not numeric, so the table must not be sorted.
constexpr COLORREF s_tabSysteme[] = {0xF1000000, 0xF1800000, 0xF2000000, 0xF3000000, 0xF3800000, 0xF4000000, 0xF4800000,
                                     0xF6000000, 0xF5000000, 0xF5800000, 0xF6800000, 0xF7000000, 0xF7000001};

constexpr stDOUBLECOULEUR s_tabDoubles[] = {{0xC0C0C0, 0x000000}, {0xFFFF00, 0x808000}, {0x0000FF, 0x000080},
                                            {0x00FF00, 0x008000}, {0xFF0000, 0x800000}, {0x00FFFF, 0x008080},
                                            {0xFF00FF, 0x800080}};

constexpr struct
{
    const char16_t *pszNom, *pszSecondNom;
    COLORREF cl1, cl2;
} s_tabDegrades[] = {
    {u"Rouge clair", u"Light red", 0x435BF4, 0x4933EB},
    {u"Orange clair", u"Light orange", 0x1995F0, 0x2F52FF},
    {u"Jaune clair", u"Light yellow", 0xE3FFFF, 0x00FCFF},
    {u"Vert clair", u"Light green", 0x62DFA6, 0x2FAB57},
    {u"Vert/bleu clair", u"Light green/blue", 0x68EB00, 0xE57605},
    {u"Bleu clair", u"Light blue", 0xF2C955, 0xED802F},
    {u"Rose", u"Pink", 0x5A09F6, 0x9A4BBD},
    {u"Violet", u"Purple", 0xFC449F, 0x94316B},
    {u"Gris foncé", u"Dark Gray", 0x444240, 0x262523},
    {u"Gris 1", u"Gray 1", 0xFEFEFE, 0xBEB3A6},
    {u"Rouge", u"Red", 0x272CE4, 0x1712B3},
    {u"Orange", u"Orange", 0x008AFE, 0x0036F8},
    {u"Jauge", u"Yellow", 0xB7E9FC, 0x02B6F8},
    {u"Vert", u"Green", 0x32BD50, 0x083212},
    {u"Vert/bleu", u"Green/blue", 0xA1C740, 0x9D5B18},
    {u"Bleu", u"Blue", 0xCA8515, 0xB2332B},
    {u"Rose foncé", u"Dark pink", 0x8200FA, 0x2C0055},
    {u"Violet foncé", u"Dark purple", 0x5A2841, 0x440930},
    {u"Gris/noir", u"Gray/Black", 0x424242, 0x000000},
    {u"Gris 2", u"Gray 2", 0xFEFEFE, 0xACBBAC},
};

// The keys of a role's three shades. Each shade of a series has a row of its own, from the role's on.
struct stROLEPALETTE
{
    DWORD dwGroupe;
    // -1 stands for a shade that the role doesn't have.
    std::array<int, 3> tabCles;
    // For a series this is the row of the first shade.
    int nLigne;
};
constexpr DWORD FOND = GROUPEPALETTE_FOND, TEXTE = GROUPEPALETTE_TEXTE, CADRE = GROUPEPALETTE_CADRE,
                SERIE = GROUPEPALETTE_SERIE;
// The 45 roles hold each key from 0 to 133 once: 45 * 3 = 135 places, less the -1 of the last
// series. A key entered a second time would be found only at its first place.
constexpr stROLEPALETTE s_tabRoles[] = {
    {FOND, {0, 21, 22}, 1},       {FOND, {1, 23, 24}, 2},       {FOND, {29, 30, 31}, 3},
    {FOND, {32, 33, 34}, 4},      {FOND, {6, 7, 27}, 5},        {FOND, {2, 4, 25}, 7},
    {FOND, {35, 36, 37}, 8},      {FOND, {41, 42, 43}, 8},      {FOND, {38, 39, 40}, 9},
    {FOND, {3, 5, 26}, 10},       {FOND, {8, 9, 28}, 11},       {FOND, {108, 109, 110}, 12},
    {FOND, {99, 100, 101}, 13},   {FOND, {102, 103, 104}, 14},  {FOND, {105, 106, 107}, 15},
    {TEXTE, {10, 19, 44}, 1},     {TEXTE, {18, 45, 46}, 2},     {TEXTE, {11, 47, 48}, 3},
    {TEXTE, {12, 49, 50}, 4},     {TEXTE, {14, 51, 52}, 5},     {TEXTE, {53, 54, 55}, 6},
    {TEXTE, {20, 56, 57}, 7},     {TEXTE, {58, 59, 60}, 8},     {TEXTE, {61, 62, 63}, 9},
    {TEXTE, {13, 15, 64}, 10},    {TEXTE, {65, 66, 67}, 11},    {TEXTE, {96, 97, 98}, 12},
    {TEXTE, {87, 88, 89}, 13},    {TEXTE, {90, 91, 92}, 14},    {TEXTE, {93, 94, 95}, 15},
    {CADRE, {16, 17, 68}, 1},     {CADRE, {69, 70, 71}, 2},     {CADRE, {72, 73, 74}, 3},
    {CADRE, {75, 76, 77}, 4},     {CADRE, {78, 79, 80}, 5},     {CADRE, {81, 82, 83}, 6},
    {CADRE, {84, 85, 86}, 7},     {CADRE, {120, 121, 122}, 8},  {CADRE, {111, 112, 113}, 9},
    {CADRE, {114, 115, 116}, 10}, {CADRE, {117, 118, 119}, 11}, {SERIE, {123, 124, 125}, 1},
    {SERIE, {126, 127, 128}, 4},  {SERIE, {129, 130, 131}, 7},  {SERIE, {132, 133, -1}, 10},
};

// The role that a key of the palette stands for, and which of its shades, from 0.
std::pair<const stROLEPALETTE*, int> stChercheRole(ULONGLONG ullCle)
{
    // The test for a negative entry has to come before the cast. As an ULONGLONG, -1 equals
    // CLE_SANSPALETTE, so a colour without a palette would otherwise pass for the third shade of
    // the last series.
    for (const stROLEPALETTE& st : s_tabRoles)
        for (int i = 0; i < 3; ++i)
            if (st.tabCles[i] >= 0 && static_cast<ULONGLONG>(st.tabCles[i]) == ullCle) return {&st, i};
    // No role: a null pointer and shade 0.
    return {};
}

} // namespace

// The views point to static storage and stay valid for the whole run.
std::span<const COLORREF> tabCouleursStandard() { return s_tabStandard; }
std::span<const COLORREF> tabCouleursSysteme() { return s_tabSysteme; }
std::span<const stDOUBLECOULEUR> tabCouleursDoubles() { return s_tabDoubles; }

std::vector<stCOULDEGRADEDESC> tabDegradesPredefinis()
{
    constexpr int ANGLE_VERTICAL = 90;
    // Asked at each call, so the names follow the language in force at that moment.
    const bool bPremierNom = nExtraitNombreChaineRessource() == 0;
    std::vector<stCOULDEGRADEDESC> tab;
    for (const auto& st : s_tabDegrades)
        tab.push_back({{st.cl1, st.cl2, COULEUR_TRANSPARENT, COULEUR_TRANSPARENT, ANGLE_VERTICAL, 2, -1, -1},
                       bPremierNom ? st.pszNom : st.pszSecondNom});
    return tab;
}

DWORD nGetGroupePaletteCouleur(ULONGLONG ullCle)
{
    // Key 24 is in the role {1, 23, 24} and gives GROUPEPALETTE_FOND; key 200 is in none and gives
    // 0.
    const stROLEPALETTE* pst = stChercheRole(ullCle).first;
    return pst ? pst->dwGroupe : 0;
}

void GetRolePaletteCouleur(ULONGLONG ullCle, int& nCleBase, int& nNuance, int& nLigneRole)
{
    const auto [pst, nIndice] = stChercheRole(ullCle);
    // The three results keep what the caller put in them, so they need a value before the call.
    if (!pst) return;
    nCleBase = pst->tabCles[0];
    nNuance = nIndice + 1;
    // Only a series moves down with its shade. Key 24 gives base 1, shade 3 and row 2; key 128, in
    // the series {126, 127, 128} from row 4, gives base 126, shade 3 and row 4 + 2 = 6.
    nLigneRole = pst->nLigne + (pst->dwGroupe == SERIE ? nIndice : 0);
}
