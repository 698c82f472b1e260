#pragma once
// How a control shows an image, as properties and looks keep it: 40 bytes.

#include "platform/windows/types.h"

#include <array>

class CAny;
class IBlocStyle;

// Parts of the display word.
constexpr DWORD AFFIMAGE_MODE = 0xFFFF, AFFIMAGE_POSITION = 0xF0000, AFFIMAGE_HAUTEQUALITE = 0x200000;

struct stOPTIONAFFIMAGE
{
    DWORD dwAffichage = 0;
    int nTransparence = 0; // 1 the image's own, 2 magenta, 3 the colour of the upper left pixel
    std::array<int, 2> tabReserve{};
    int nValeurGardee = 0; // the live object's own, like tabReserve: only carried along
    int nRotation = 0;     // degrees
    std::array<int, 2> tabPaireGardee{};
    int nSymetrieHorizontale = 0, nSymetrieVerticale = 0;

    bool operator==(const stOPTIONAFFIMAGE&) const = default;
};

using IOptionAffImageObjet = IBlocStyle;
void LitOptionAffImage(const IOptionAffImageObjet& clObjet, stOPTIONAFFIMAGE& stOptions);
void EcritOptionAffImage(const stOPTIONAFFIMAGE& stOptions, IOptionAffImageObjet& clObjet);
void LitOptionAffImageDansAny(const IOptionAffImageObjet& clObjet, CAny& clValeur);
void EcritOptionAffImageDepuisAny(IOptionAffImageObjet& clObjet, const CAny& clValeur);
stOPTIONAFFIMAGE stOptionAffImageDepuisAny(const CAny& clValeur); // zeros for what the value lacks
