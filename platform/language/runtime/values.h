#pragma once

#include "base/values/variant_value.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Values of the dialogs' controls, and texts of their rows.

// Nothing, truth, integer, real, text, bytes; a CAny only for what is none of these, such as an image in memory.
using tVALEUR = std::variant<std::monostate, bool, std::int64_t, double, std::u16string, std::string, CAny>;

inline bool bSansValeur(const tVALEUR& clValeur) { return std::holds_alternative<std::monostate>(clValeur); }

// Every value has every form: a text that starts with a number is that number, else 0.
std::int64_t nEntierDe(const tVALEUR& clValeur);
double dReelDe(const tVALEUR& clValeur);
std::u16string sTexteDe(const tVALEUR& clValeur);
std::u16string sTexteLu(const tVALEUR& clValeur); // as people read it: a real number has its decimals behind a comma
inline int nEntier32De(const tVALEUR& clValeur) { return static_cast<int>(nEntierDe(clValeur)); }
bool bNombreDe(const tVALEUR& clValeur); // a number, or a text that is wholly one

tVALEUR clDepuisAny(const CAny& clAny);
void VersAny(const tVALEUR& clValeur, CAny& clAny);

// Row texts carry marks after the character ESC: a value that isn't shown, an image, and how the text looks.
struct stTEXTELIGNE
{
    std::u16string sTexte; // what people read
    std::u16string sCache; // the hidden value
    std::u16string sImage; // "12[3]" or "Nname[]"
    bool bCache = false;   // there is a hidden value, if only an empty one
    std::u16string sValeur() const { return bCache ? sCache : sTexte; }
};
stTEXTELIGNE stLitLigne(std::u16string_view sBrut);

// Names of windows, controls and variables don't tell upper from lower case.
std::u16string sCle(std::u16string_view sNom);
std::vector<std::u16string> tabDecoupe(std::u16string_view s, char16_t cSeparateur); // never empty
