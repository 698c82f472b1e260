#include "elements/looks/caption_positions.h"

#include "elements/looks/style_element_base.h"

namespace {
constexpr stENTREEVALEUR SANS_LIBELLE{.nCode = -1, .nIdTexte = 3147, .nImage = 1};
constexpr int GAUCHE = 0, HAUT = 0, CENTRE = 1, DROITE = 2, BAS = 2;

constexpr stENTREEVALEUR stAligne(int nCode, UINT nIdTexte, int nH, int nV, int nImage)
{
    return {nCode, nIdTexte, true, nH, nV, true, nImage};
}
// The picture has a side of its own.
constexpr stENTREEVALEUR stAvecPicto(UINT nIdTexte, int nH, int nImage, int nCotePicto)
{
    return {0, nIdTexte, true, nH, CENTRE, true, nImage, true, nCotePicto, CENTRE};
}

constexpr stENTREEVALEUR CADRE[] = {
    SANS_LIBELLE,
    {.nCode = 0, .nIdTexte = 3117, .nImage = 2},
    stAligne(2, 3118, GAUCHE, HAUT, 14),
    {.nCode = 3, .nIdTexte = 3119, .nImage = 20},
};

constexpr stENTREEVALEUR JAUGE[] = {CADRE[0], CADRE[1], CADRE[3], stAligne(4, 3122, GAUCHE, CENTRE, 8), CADRE[2]};

constexpr int JUXTAPOSE = -6, LIBRE = -5;
constexpr stENTREEVALEUR BOUTON[] = {
    SANS_LIBELLE,
    stAligne(0, 3174, CENTRE, HAUT, 21),
    stAligne(0, 3175, CENTRE, BAS, 12),
    stAligne(0, 3122, GAUCHE, CENTRE, 8),
    stAligne(0, 3176, DROITE, CENTRE, 10),
    stAligne(0, 3177, CENTRE, CENTRE, 9),
    stAligne(JUXTAPOSE, 72200, CENTRE, CENTRE, 9),
    stAvecPicto(72201, CENTRE, 23, GAUCHE),
    stAvecPicto(72202, CENTRE, 24, DROITE),
    stAvecPicto(72203, GAUCHE, 25, GAUCHE),
    stAvecPicto(72204, DROITE, 26, DROITE),
    {.nCode = LIBRE, .nIdTexte = 72205, .nImage = 30}, // not on mobile platforms
};
} // namespace

std::span<const stENTREEVALEUR> tabPositionsLibelleCadre(bool) { return CADRE; }

std::span<const stENTREEVALEUR> tabPositionsLibelleDehors(bool) { return std::span(CADRE).first(2); }

std::span<const stENTREEVALEUR> tabPositionsLibelleJauge(bool) { return JAUGE; }

std::span<const stENTREEVALEUR> tabPositionsLibelleBouton(bool bMobile)
{
    return std::span(BOUTON).first(std::size(BOUTON) - bMobile);
}
