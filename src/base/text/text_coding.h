#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// Bytes, code points and numbers as text, and back. New blocks come from the C heap: free them with LibereMemoire.

// ---- Base64 ----------------------------------------------------------------------------------

void EncodeGroupeBase64(const unsigned char* pOctets, char* pszTexte); // 3 bytes, 4 characters
void DecodeGroupeBase64(const char* pszTexte, unsigned char* pOctets);
// 0 to 63; any other character gives its own code.
int nValeurCaractereBase64(char c);
// A new text with a line end after every 72 characters.
void EncodeBase64(const void* pOctets, int n, char*& pszTexte, int& nLongueur);
// The buffer's own bytes, as one line; its length then counts the final zero.
void EncodeBase64DansTampon(CXYBuffer& clTampon);
int nTailleDecodeeBase64(int nLongueur);
// New bytes with a zero after them. White space is skipped, other characters aren't checked.
void DecodeBase64(const char* pszTexte, int nLongueur, unsigned char*& pOctets, int& n);
// Into a place of nTailleDecodeeBase64 + 1 bytes.
void DecodeBase64Vers(const char* pszTexte, int nLongueur, unsigned char* pOctets, int& n);

// ---- Hexadecimal -----------------------------------------------------------------------------

// Two digits for each byte.
std::u16string sOctetsEnHexa(std::span<const std::byte> tabOctets);
// False where there is anything else: a character that is no digit then counts as 0.
bool bLitOctetsHexa(std::u16string_view sHexa, std::vector<BYTE>& tabOctets);
// A plain colour, as "#RRGGBB".
std::u16string sCouleurEnHexa(COLORREF cl);
bool bLitCouleurHexa(std::u16string_view sTexte, COLORREF& cl); // the colour stays when it is anything else

// ---- Unicode ---------------------------------------------------------------------------------

// Up to 4 bytes and a zero; answers their count. A code beyond Unicode gives "?".
int nCodeVersUTF8(std::uint32_t dwCode, char* pszDest);
// The code point at the pointer, which moves behind it. It stops at a zero, and at pFin when one is given.
std::uint32_t nLitCodeUTF8(const char*& pszTexte, const char* pFin = nullptr);
int nTailleUTF16DepuisUTF8(const char* pOctets, int n);
// Answers the units written. With n -1 the text is taken up to and with its zero, else no zero is added.
int nUTF8VersUTF16(char16_t* pszDest, int nCapacite, const char* pOctets, int n);
// A new text; n -1 measures it.
char16_t* pConvertitEnUnicode(const char* pszTexte, int n, unsigned nCodePage);
int nCopieCaractereW(const char16_t* pszSource, char16_t* pszDest);
int nCopieUnCaractereW(const char16_t* pszTexte, int n, char16_t* pszDest);

// ---- Numbers ---------------------------------------------------------------------------------

constexpr int TAILLE_TEXTE_ENTIER = 66; // room for any integer in any radix
void EntierVersTexteA(char* pszDest, int nBase, std::uint64_t qwValeur);
void EntierVersTexteW(char16_t* pszDest, std::uint64_t qwValeur);
void EntierSigneVersTexteA(char* pszDest, std::int64_t nValeur);

// The text to read as a real number: itself, or a copy whose exponent letter d is an E. Null when it is no number.
const char* PrepareTexteReelA(const char* pszTexte, CXYStringA& clTravail);
const char16_t* PrepareTexteReelW(const char16_t* pszTexte, CXYString& clTravail);
// 0 when it is no number. The end is told in the caller's text.
double rTexteVersReelA(const char* pszTexte);
double rTexteVersReelW(const char16_t* pszTexte, const char16_t** ppszFin = nullptr);

// ---- Others ----------------------------------------------------------------------------------

// Into a place of nCapacite characters. Answers the characters written, -1 when they don't fit.
template <class... A>
int nFormateW(char16_t* pszDest, int nCapacite, const char16_t* pszFormat, const A&... arg)
{
    return vswprintf(pszDest, nCapacite, pszFormat, Arguments(arg...));
}
// Order of a version text against that of today's object format.
int nCompareVersionObjet(const char16_t* pszVersion);
void AffecteChaineA(CXYStringA& clTexte, const char* pszTexte);
