/*
 * Holds the tables of caption positions offered for framed controls, outside captions, gauges and
 * buttons. The functions return spans over these constant arrays, so nothing is copied and the
 * views stay valid. Entry order matters, since some lists are built or cut by index.
 */
#include "elements/looks/caption_positions.h"

#include "elements/looks/style_element_base.h"
#include "platform/live/interface/style_places.h"

namespace {
constexpr stENTREEVALEUR SANS_LIBELLE{.nCode = -1, .nIdTexte = 3147, .nImage = 1};

constexpr stENTREEVALEUR stAligne(int nCode, UINT nIdTexte, int nH, int nV, int nImage)
{
    return {nCode, nIdTexte, true, nH, nV, true, nImage};
}
// The picture has a side of its own.
constexpr stENTREEVALEUR stAvecPicto(UINT nIdTexte, int nH, int nImage, int nCotePicto)
{
    // The code is fixed at 0, so caption side and picture side tell these entries apart: 72201
    // centres the caption with the picture on the left, 72203 puts both on the left.
    return {0, nIdTexte, true, nH, CADRAGE_CENTRE, true, nImage, true, nCotePicto, CADRAGE_CENTRE};
}

constexpr stENTREEVALEUR CADRE[] = {
    SANS_LIBELLE,
    {.nCode = 0, .nIdTexte = 3117, .nImage = 2},
    stAligne(2, 3118, CADRAGE_GAUCHE, CADRAGE_HAUT, 14),
    {.nCode = 3, .nIdTexte = 3119, .nImage = 20},
};

// Picks entries of CADRE by index, so reordering that table changes this one.
constexpr stENTREEVALEUR JAUGE[] = {CADRE[0], CADRE[1], CADRE[3], stAligne(4, 3122, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
                                    CADRE[2]};

constexpr int JUXTAPOSE = -6, LIBRE = -5;
constexpr stENTREEVALEUR BOUTON[] = {
    SANS_LIBELLE,
    stAligne(0, 3174, CADRAGE_CENTRE, CADRAGE_HAUT, 21),
    stAligne(0, 3175, CADRAGE_CENTRE, CADRAGE_BAS, 12),
    stAligne(0, 3122, CADRAGE_GAUCHE, CADRAGE_CENTRE, 8),
    stAligne(0, 3176, CADRAGE_DROITE, CADRAGE_CENTRE, 10),
    stAligne(0, 3177, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
    stAligne(JUXTAPOSE, 72200, CADRAGE_CENTRE, CADRAGE_CENTRE, 9),
    stAvecPicto(72201, CADRAGE_CENTRE, 23, CADRAGE_GAUCHE),
    stAvecPicto(72202, CADRAGE_CENTRE, 24, CADRAGE_DROITE),
    stAvecPicto(72203, CADRAGE_GAUCHE, 25, CADRAGE_GAUCHE),
    stAvecPicto(72204, CADRAGE_DROITE, 26, CADRAGE_DROITE),
    {.nCode = LIBRE, .nIdTexte = 72205, .nImage = 30}, // not on mobile platforms
};
} // namespace

std::span<const stENTREEVALEUR> tabPositionsLibelleCadre(bool) { return CADRE; }

// Keeps SANS_LIBELLE and code 0, which must stay the first two entries of CADRE.
std::span<const stENTREEVALEUR> tabPositionsLibelleDehors(bool) { return std::span(CADRE).first(2); }

std::span<const stENTREEVALEUR> tabPositionsLibelleJauge(bool) { return JAUGE; }

std::span<const stENTREEVALEUR> tabPositionsLibelleBouton(bool bMobile)
{
    // The bool counts as 0 or 1: 12 entries, or 11 on mobile. The LIBRE entry must therefore stay
    // last.
    return std::span(BOUTON).first(std::size(BOUTON) - bMobile);
}
