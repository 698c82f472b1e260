#pragma once
// The zones into which a pattern divides a generated window.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <array>
#include <vector>

enum eTYPEZONE
{
    ZONE_FICHE = 1,
    ZONE_TABLE = 2,
    ZONE_BOUTONS = 3,
    ZONE_AUTRE = 4,
    ZONE_REPETEE = 5,
};

// What describes a zone, its numbers apart. In pairs: for the zone, then for the one that is linked to it.
struct stATTRIBUTSZONE
{
    static constexpr int NB_VARIANTES = 3;

    CXYString sNom;
    int nType = 0;
    std::array<CXYString, 2> tabLibelle;
    std::array<int, NB_VARIANTES> tabValeur{}; // the anchoring, as bits
    std::array<RECT, NB_VARIANTES> tabRect{};  // in the window
    std::array<int, 2> tabFichier{};
    std::array<CXYString, 2> tabZoneAssociee;
    std::array<int, 2> tabTypeFichier{};
    CXYString sGroupe, sZoneRepetee;
    int nRechercheRapide = 0;
    int nBoutonsRecherche = 0;

    bool operator==(const stATTRIBUTSZONE&) const = default;
};

struct CZoneGabarit : stATTRIBUTSZONE
{
    int nNumero = -1; // the zone's own number in the pattern
    int nNumeroLie = -1;

    bool operator==(const CZoneGabarit&) const = default;
};

// How descriptions tell the kinds apart: the type, but another number for buttons that search.
constexpr int GENREZONE_RECHERCHE = 6;
int nGetGenreAffiche(const stATTRIBUTSZONE& stZone);
int nGetTypeDepuisGenre(int nGenre);

struct CGabarit
{
    static constexpr int AUCUN = -1, VIERGE = 0; // identifiers that are no pattern's

    int nIdentifiant = AUCUN;
    int nVariante = 1; // to 3
    std::vector<CZoneGabarit> tabZones;
    SIZE tailleFenetre{}; // of the template's window, when the zones were asked of that

    bool operator==(const CGabarit&) const = default;
    bool bNumeroLibre(int n) const; // no zone has it, nor the one that is linked to it
    int nGetNumeroLibre() const;
    int nGetZoneSousPoint(POINT pt) const; // the number of the first one; -1 beside all
};

// ---- Patterns of the host

struct stMODELERAD;
const std::vector<stMODELERAD>& tabGetModelesRAD(); // empty without that service
const stMODELERAD* pGetModeleRAD(int nIdentifiant); // null for a stranger

// Zones in a window of that size: smaller ones are scaled down. The place in the window, which comes first of each
// zone's three, is that of the variant. False for a stranger.
bool bChargeModele(int nIdentifiant, int nVariante, SIZE taille, CGabarit& clGabarit);
