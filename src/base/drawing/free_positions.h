#pragma once
// Where the caption and the picture of a button stand when they are placed by hand, and how they follow its size.

#include "platform/windows/types.h"

#include <array>

class CAny;

// In a request for a change, these leave a coordinate, the anchoring or a rate as it is.
constexpr int POSITION_INDETERMINEE = static_cast<int>(0xFEEFFEEF), ANCRAGE_INDETERMINE = -1;
// What follows the size of the button.
constexpr int LIBRE_SUIT_Y = 0x1, LIBRE_SUIT_HAUTEUR = 0x2, LIBRE_SUIT_X = 0x4, LIBRE_SUIT_LARGEUR = 0x8;
constexpr SIZE TAILLE_POSITIONS_LIBRES{1000, 1000}; // for which a button keeps them

struct stPositionLibre
{
    int nVersion = 1;
    int x = 0, y = 0, nLargeur = 0, nHauteur = 0;
    SIZE reference{}; // the size of the button for which they hold
    int nAncrage = 0;
    std::array<int, 4> tabTaux{}; // thousandths of the growth that x, y, width and height take

    RECT GetRect() const { return {x, y, x + nLargeur, y + nHauteur}; }
    void FixeRect(const RECT& rc);
    stPositionLibre stPour(SIZE taille) const;        // this position, for a button of another size
    void Applique(const stPositionLibre& stDemande);  // the position then holds for TAILLE_POSITIONS_LIBRES
    bool operator==(const stPositionLibre& st) const; // whatever sizes the positions hold for
};
using stInfoPositionLibre = stPositionLibre;

struct stPairePositionLibre
{
    int nVersion = 1;
    stPositionLibre stLibelle, stImage;

    bool bPlacee() const { return *this != stPairePositionLibre(); }
    bool operator==(const stPairePositionLibre&) const = default;

    CAny clVersValeur() const;
    // False for an empty value, which changes nothing. Throws CErreurLectureBuffer for one that is cut short.
    bool bDepuisValeur(const CAny& clValeur);
};
