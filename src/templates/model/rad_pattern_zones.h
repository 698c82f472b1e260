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
    int nNumero = -1; // its own in the pattern
    int nNumeroLie = -1;
};

struct CGabarit
{
    int nIdentifiant = -1; // of the pattern
    std::vector<CZoneGabarit> tabZones;
};
