/*
 * Describes item types by constant tables: size, digits, flags and the matching type of the
 * language. pGetInfoTypeRubrique is the base lookup, from which come the default mask and, where
 * no more specific rule applies, the icon. Separate tables lead from types of the language to item
 * types and from item types to icons.
 */
#include "binding/model/item_types.h"

#include "binding/model/item_control_types.h"
#include "platform/host/interface/project/database.h"

#include <algorithm>
#include <iterator>

namespace {
// Values follow the field order of CInfoType. Row 17 reads 10 bytes, 17 whole digits, 6 decimals,
// real and monetary flags (0x802), language type 10.
constexpr CInfoType TYPES[] = {
    {2, 28097, 50, 0, 0, 0x2041, 18},    {3, 28107, 2, 4, 0, 0x4, 7},         {4, 28050, 1, 2, 0, 0x4, 6},
    {5, 28051, 4, 9, 0, 0x4, 8},         {6, 28073, 4, 5, 2, 0x2, 11},        {7, 28074, 8, 13, 2, 0x2, 12},
    {8, 28047, 2, 5, 0, 0x304, 3},       {33, 28048, 4, 10, 0, 0x304, 8},     {9, 28099, 2, 4, 0, 0x1004, 3},
    {10, 28045, 6, 0, 0, 0x1, 23},       {11, 28049, 4, 0, 0, 0x41, 129},     {12, 28109, 1, 0, 0, 0x1, 17},
    {13, 28075, 8, 10, 2, 0x2, 12},      {14, 28046, 8, 0, 0, 0x1, 128},      {15, 28108, 4, 0, 0, 0x308, 19},
    {16, 28057, 4, 0, 0, 0x308, 29},     {17, 28065, 10, 17, 6, 0x802, 10},   {18, 28058, 4, 0, 0, 0x310, 29},
    {23, 28054, 260, 0, 0, 0x2241, 23},  {24, 28053, 8, 19, 0, 0x684, 9},     {38, 28404, 4, 9, 0, 0x684, 8},
    {25, 28052, 8, 19, 0, 0x4, 9},       {26, 28100, 4, 9, 0, 0x1004, 4},     {27, 28101, 8, 19, 0, 0x1004, 5},
    {28, 28043, 50, 0, 0, 0x2060, 28},   {29, 28064, 8, 0, 0, 0x208, 19},     {30, 28059, 8, 0, 0, 0x310, 29},
    {34, 28105, 8, 0, 0, 0x84, 26},      {35, 28106, 8, 0, 0, 0x84, 27},      {36, 28098, 1, 2, 0, 0x1004, 2},
    {37, 28110, 1, 1, 0, 0x4, 1},        {39, 25564, 50, 0, 0, 0x6041, 110},  {40, 25549, 8, 0, 0, 0x4208, 16},
    {41, 25550, 16, 32, 6, 0x2, 13},     {42, 25909, 4, 0, 0, 0x8000, 135},   {43, 25910, 4, 0, 0, 0x8040, 136},
    {44, 25972, 16, 0, 0, 0x10000, 154}, {46, 25974, 16, 0, 0, 0x10600, 154}, {45, 25973, 32, 0, 0, 0x10000, 155},
    {47, 25975, 32, 0, 0, 0x10600, 155}, {48, 25979, 8, 0, 0, 0x200, 19},
};

// Types of the language that aren't stored as a whole number of 4 bytes.
constexpr std::pair<int, int> TYPESLANGAGE[] = {
    {0, 0},   {1, 37},   {2, 36},   {3, 9},    {4, 26},   {5, 27},   {6, 4},    {7, 3},   {9, 25},  {10, 17},
    {11, 6},  {12, 7},   {13, 41},  {16, 39},  {17, 12},  {18, 2},   {19, 2},   {21, 2},  {22, 2},  {23, 2},
    {24, 14}, {25, 11},  {26, 34},  {27, 35},  {28, 28},  {29, 30},  {75, 39},  {76, 39}, {77, 39}, {78, 39},
    {79, 39}, {110, 39}, {128, 14}, {129, 11}, {135, 42}, {136, 43}, {154, 44}, {155, 45}};

// Looked up before the flags, which would answer otherwise: type 24 has the integer flag but shows
// IDENTIFIANT.
constexpr std::pair<int, int> IMAGES[] = {
    {24, IOBIcon::IDENTIFIANT}, {38, IOBIcon::IDENTIFIANT}, {34, IOBIcon::DATE},
    {23, IOBIcon::IMAGE},       {0, IOBIcon::AUCUNE},       {10, IOBIcon::DATE},
    {14, IOBIcon::DATE},        {11, IOBIcon::HEURE},       {17, IOBIcon::MONETAIRE}};
constexpr int TYPE_CHAINEBINAIRE = 28, TYPE_ENTIER = 5;
constexpr int TYPES_MEMO[] = {18, 30},
              IMAGES_MEMO[] = {IOBIcon::IMAGE, IOBIcon::SON, IOBIcon::DOCUMENT, IOBIcon::BINAIRE};

// Returns a pointer into the table, so that a missing key differs from a stored 0.
template <std::size_t N>
const int* pCherche(const std::pair<int, int> (&tab)[N], int n)
{
    const auto* p = std::ranges::find(tab, n, &std::pair<int, int>::first);
    return p == std::end(tab) ? nullptr : &p->second;
}
} // namespace

const CInfoType* pGetInfoTypeRubrique(int nType)
{
    const CInfoType* p = std::ranges::find(TYPES, nType, &CInfoType::nType);
    return p == std::end(TYPES) ? nullptr : p;
}

CXYString CInfoType::sMasqueDefaut() const
{
    // nChiffres counts whole digits only. Type 3, signed with 4 digits, gives "±9 999"; type 36,
    // unsigned with 2, gives "99".
    return sMasqueNumerique(nChiffres, nDecimales, !(dwDrapeaux & TYPERUBRIQUE_SANSSIGNE));
}

CXYString sMasqueNumerique(int nChiffres, int nDecimales, bool bSigne)
{
    std::u16string s = bSigne ? u"\u00B1" : u"";
    // k is the place of the digit from the right, and a space follows places 4, 7, 10 and so on.
    for (int k = nChiffres; k >= 1; --k) s += k >= 4 && k % 3 == 1 ? u"9 " : u"9";
    if (nDecimales > 0) s += u',' + std::u16string(nDecimales, u'9');
    return CXYString(s.c_str());
}

int nTypeRubriqueDeTypeLangage(int nTypeLangage)
{
    const int* p = pCherche(TYPESLANGAGE, nTypeLangage);
    // Tests the pointer, not the value: type 0 is listed and gives 0, while type 8 isn't and gives
    // TYPE_ENTIER.
    return p ? *p : TYPE_ENTIER;
}

int IOBIcon::nGetIconeType(int nType, int nGenreMemo, bool bCleComposee)
{
    if (nType == TYPE_CHAINEBINAIRE) return bCleComposee ? BINAIRE_CLE : BINAIRE;
    // The kind is also an index, from 1, so the bounds protect the array. A memo of kind 0 passes
    // on and ends as TEXTE, since its flags name no text, real or integer.
    if (std::ranges::count(TYPES_MEMO, nType) && nGenreMemo >= 1 && nGenreMemo <= std::ssize(IMAGES_MEMO))
        return IMAGES_MEMO[nGenreMemo - 1];
    if (const int* p = pCherche(IMAGES, nType)) return *p;
    const CInfoType* pst = pGetInfoTypeRubrique(nType);
    if (!pst) return AUCUNE;
    if (pst->dwDrapeaux & (TYPERUBRIQUE_TEXTE | TYPERUBRIQUE_MEMOTEXTE)) return TEXTE;
    return pst->dwDrapeaux & TYPERUBRIQUE_REEL ? REEL : pst->dwDrapeaux & TYPERUBRIQUE_ENTIER ? ENTIER : TEXTE;
}

int IOBIcon::nGetIconeRubrique(IRubriqueGenerique* pclRubrique)
{
    // The memo kind of an item that isn't a memo is ignored by nGetIconeType, so it can be passed
    // for any item.
    return pclRubrique
               ? nGetIconeType(pclRubrique->nGetType(), nGetGenreMemo(*pclRubrique), pclRubrique->bCleComposee())
               : AUCUNE;
}
