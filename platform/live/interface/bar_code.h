#pragma once
// The kinds of bar codes, and the option word of a live one.

#include <algorithm>
#include <array>
#include <cstddef>
#include <iterator>

constexpr int CODEBARRE_QUART = 0x100000, CODEBARRE_DEMI = 0x80000;

// By how many degrees the code is turned.
constexpr int nGetAngleCodeBarre(int nOptions)
{
    return (nOptions & CODEBARRE_QUART ? 90 : 0) + (nOptions & CODEBARRE_DEMI ? 180 : 0);
}

// A check digit, more characters than usual, longer guard bars, the value in clear.
constexpr int CODEBARRE_CLE = 1 << 29, CODEBARRE_ETENDU = 1 << 30, CODEBARRE_GARDES = 1 << 21,
              CODEBARRE_VALEUR = 1 << 28;
inline constexpr int OPTIONS_CODEBARRE[] = {CODEBARRE_CLE, CODEBARRE_ETENDU, CODEBARRE_GARDES, CODEBARRE_VALEUR};

enum class eOPTIONCB
{
    Libre,
    Cochee,  // in a new code
    Figee,   // the option stays as it is
    Absente, // not set, and can't be
};

struct stGENRECODEBARRE
{
    int nGenre;
    eOPTIONCB tabOptions[std::size(OPTIONS_CODEBARRE)];
    const char16_t* pszExemple;              // for codes without a value
    const char16_t* pszCaracteres = nullptr; // what the code can hold; null for any
    std::size_t nLongueur = 0;               // without the check digit, which may be given; 0 for any
    std::size_t nAvant = 0;                  // digits that longer guard bars leave before them

    // Of the option in a new code: 1 set, 0 cleared, -1 as it is.
    constexpr int nGetDefaut(std::size_t nOption) const
    {
        return tabOptions[nOption] == eOPTIONCB::Cochee ? 1 : tabOptions[nOption] == eOPTIONCB::Absente ? 0 : -1;
    }
    constexpr bool bFigee(std::size_t nOption) const { return tabOptions[nOption] >= eOPTIONCB::Figee; }

    static const stGENRECODEBARRE* pstGet(int nGenre); // null for an unknown one
};

inline constexpr char16_t CHIFFRES_CODEBARRE[] = u"0123456789",
                          ALPHANUMERIQUE_CODEBARRE[] = u"0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ-. $/+%";
inline constexpr auto GENRES_CODESBARRES = [] {
    using enum eOPTIONCB;
    return std::to_array<stGENRECODEBARRE>({
        {1, {Absente, Absente, Libre, Cochee}, u"01234567890", CHIFFRES_CODEBARRE, 11, 1},  // UPC-A
        {2, {Absente, Absente, Libre, Cochee}, u"01234500005", CHIFFRES_CODEBARRE, 11, 1},  // UPC-E
        {20, {Absente, Absente, Figee, Libre}, u"0123456789"},                              // EAN 128
        {3, {Absente, Absente, Libre, Cochee}, u"012345678901", CHIFFRES_CODEBARRE, 12, 1}, // EAN 13
        {4, {Absente, Absente, Libre, Cochee}, u"0123456", CHIFFRES_CODEBARRE, 7},          // EAN 8
        {5, {Absente, Absente, Figee, Libre}, u"0123456789"},                               // Code 128
        {6, {Libre, Libre, Absente, Libre}, u"01234", ALPHANUMERIQUE_CODEBARRE},            // Code 39
        {10, {Libre, Libre, Absente, Libre}, u"0123456789", ALPHANUMERIQUE_CODEBARRE},      // Code 93
        {14, {Absente, Absente, Absente, Libre}, u"01234", CHIFFRES_CODEBARRE},             // Entrelacé 2 parmi 5
        {15, {Libre, Absente, Absente, Libre}, u"1234567890", CHIFFRES_CODEBARRE},          // MSI
        {17, {Libre, Absente, Absente, Libre}, u"A0123456-A", u"0123456789-$:/.+ABCD"},     // Codabar
        {19, {Absente, Absente, Absente, Libre}, u"12345678", u"0123456789-"},              // Code 11
        {21, {Absente, Absente, Figee, Figee}, u"0123456789"},                              // PDF417
        {22, {Absente, Absente, Figee, Figee}, u"0123456789"},                              // Data Matrix
        {23, {Absente, Absente, Figee, Figee}, u"0123456789"},                              // QR Code
        {24, {Absente, Absente, Figee, Figee}, u"0123456789"},                              // Aztec
        {25, {Absente, Absente, Figee, Figee}, u"0123456789"},                              // MaxiCode
    });
}();

inline const stGENRECODEBARRE* stGENRECODEBARRE::pstGet(int nGenre)
{
    const auto pst = std::ranges::find(GENRES_CODESBARRES, nGenre, &stGENRECODEBARRE::nGenre);
    return pst == GENRES_CODESBARRES.end() ? nullptr : &*pst;
}
