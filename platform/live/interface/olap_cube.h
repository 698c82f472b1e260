#pragma once
// What a live pivot table and its dimensions have beyond their properties.

enum eAXEOLAP : int
{
    AXE_COLONNES,
    AXE_LIGNES,
    AXE_FILTRES,
    NB_AXES
};

enum eREGLAGEOLAP
{
    REGLAGE_HIERARCHIES = 20800, // of the table, as bytes
    REGLAGE_SANSMENU = 20801,
    // Of a dimension: where it stands, and which level of which hierarchy it shows.
    REGLAGE_AXE = 20810,
    REGLAGE_HIERARCHIE = 20811,
    REGLAGE_NIVEAU = 20812,
    // The headers that are shown of it, a line each; samples without. An empty line stands before those of the next
    // member above.
    REGLAGE_MEMBRES = 30600,
    // Of a measure: its cells, with tabs between them and a line for each row; samples without. On both axes each
    // member is followed by those below it, and totals are last.
    REGLAGE_VALEURSMESURE = 30601,
    // Of the table, + axis: the members that its user folded or unfolded, a "1" in the place of each.
    REGLAGE_BASCULES = 30602,
    REGLAGE_TITREENTETE = 30603, // of a dimension: what its item is called; its own name without
    // Of the table: the row that its user clicked, ZONE_LIGNE's index and 1.
    REGLAGE_LIGNECHOISIE = 30604,
};

// What a measure computes (PROP_ATTTYPECALCULEMESUREOLAP).
enum eCALCULMESURE
{
    MESURE_SOMME = 0,
    MESURE_MOYENNE = 1,
    MESURE_NOMBRE = 2, // of records: it needs no item
    MESURE_MINIMUM = 3,
    MESURE_MAXIMUM = 4,
    MESURE_NOMBRENONNUL = 6,
    MESURE_MOYENNENONNULLE = 7,
};
constexpr bool bMesureCompte(int nCalcul) { return nCalcul == MESURE_NOMBRE || nCalcul == MESURE_NOMBRENONNUL; }

// Bits of the position of the totals.
constexpr int TOTAUX_EN_BAS = 1, TOTAUX_A_DROITE = 2;

constexpr int ZONE_MESURE = 160;  // the first cell of the measure of that index
constexpr int ZONE_ENTETES = 161; // + axis; the header of that member, while its user may fold it
