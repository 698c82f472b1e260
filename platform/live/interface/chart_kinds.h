#pragma once
// The kinds of charts, and what each number that a chart or a series stores says of it.

#include <iterator>

enum eGROUPEGRAPHE
{
    GRAPHE_SECTEUR,
    GRAPHE_BEIGNET,
    GRAPHE_HEMICYCLE,
    GRAPHE_HISTOGRAMME,
    GRAPHE_HISTOHORIZONTAL,
    GRAPHE_COURBE,
    GRAPHE_AIRE,
    GRAPHE_NUAGE,
    GRAPHE_BULLES,
    GRAPHE_RADAR,
    GRAPHE_ENTONNOIR,
    GRAPHE_SURFACE,
    GRAPHE_CHANDELIER,
    GRAPHE_BARCHART,
    GRAPHE_MINMAX,
    GRAPHE_WATERFALL,
    GRAPHE_SECTEURMULTI,
    GRAPHE_HEATMAP,
    GRAPHE_NUAGE3D,
    GRAPHE_PYRAMIDE,
    GRAPHE_HISTOCOMPARATIF,
};

enum eDISPOSITIONBARRES
{
    BARRES_COTEACOTE = 1,
    BARRES_EMPILEES,
    BARRES_ENFILE // bars one behind the other
};

struct stGENREGRAPHE
{
    eGROUPEGRAPHE eGroupe;
    eDISPOSITIONBARRES eDisposition = BARRES_COTEACOTE;
    bool b3D = false; // in space; others are flat, or as deep as the chart says
    bool bCylindres = false;

    constexpr bool bCouche() const { return eGroupe == GRAPHE_HISTOHORIZONTAL || eGroupe == GRAPHE_HISTOCOMPARATIF; }
    constexpr bool bBarresEmpilees() const { return eGroupe == GRAPHE_HISTOGRAMME && eDisposition == BARRES_EMPILEES; }
    // As a kind of series: these know no space.
    constexpr bool bMemeSerie(const stGENREGRAPHE& st) const
    {
        return eGroupe == st.eGroupe && bBarresEmpilees() == st.bBarresEmpilees();
    }
};

// By the stored number. New charts never have 3, 4, 10 and 31.
inline constexpr stGENREGRAPHE GENRES_GRAPHES[] = {
    {GRAPHE_SECTEUR},                                   // 0
    {GRAPHE_HISTOGRAMME},                               // 1
    {GRAPHE_COURBE},                                    // 2
    {GRAPHE_SECTEUR},                                   // 3
    {GRAPHE_HISTOGRAMME},                               // 4
    {GRAPHE_NUAGE},                                     // 5
    {GRAPHE_CHANDELIER},                                // 6
    {GRAPHE_BARCHART},                                  // 7
    {GRAPHE_MINMAX},                                    // 8
    {GRAPHE_HISTOGRAMME, BARRES_EMPILEES},              // 9
    {GRAPHE_SECTEUR},                                   // 10
    {GRAPHE_HISTOGRAMME, BARRES_COTEACOTE, true},       // 11
    {GRAPHE_HISTOGRAMME, BARRES_EMPILEES, true},        // 12
    {GRAPHE_HISTOGRAMME, BARRES_ENFILE, true},          // 13
    {GRAPHE_HISTOGRAMME, BARRES_COTEACOTE, true, true}, // 14
    {GRAPHE_HISTOGRAMME, BARRES_ENFILE, true, true},    // 15
    {GRAPHE_HISTOGRAMME, BARRES_EMPILEES, true, true},  // 16
    {GRAPHE_SECTEUR, BARRES_COTEACOTE, true},           // 17
    {GRAPHE_AIRE, BARRES_EMPILEES, true},               // 18
    {GRAPHE_AIRE, BARRES_ENFILE, true},                 // 19
    {GRAPHE_COURBE, BARRES_COTEACOTE, true},            // 20
    {GRAPHE_MINMAX, BARRES_COTEACOTE, true},            // 21
    {GRAPHE_NUAGE, BARRES_COTEACOTE, true},             // 22
    {GRAPHE_BEIGNET},                                   // 23
    {GRAPHE_AIRE},                                      // 24
    {GRAPHE_RADAR},                                     // 25
    {GRAPHE_HEMICYCLE},                                 // 26
    {GRAPHE_HISTOHORIZONTAL},                           // 27
    {GRAPHE_HISTOHORIZONTAL, BARRES_EMPILEES},          // 28
    {GRAPHE_BEIGNET, BARRES_COTEACOTE, true},           // 29
    {GRAPHE_HEMICYCLE, BARRES_COTEACOTE, true},         // 30
    {GRAPHE_SECTEUR, BARRES_COTEACOTE, true},           // 31
    {GRAPHE_BULLES},                                    // 32
    {GRAPHE_ENTONNOIR},                                 // 33
    {GRAPHE_SURFACE},                                   // 34
    {GRAPHE_WATERFALL},                                 // 35
    {GRAPHE_SECTEURMULTI},                              // 36
    {GRAPHE_HEATMAP},                                   // 37
    {GRAPHE_NUAGE3D},                                   // 38
    {GRAPHE_PYRAMIDE},                                  // 39
    {GRAPHE_HISTOCOMPARATIF},                           // 40
};

constexpr int NB_VALEURS_SERIE = 10'000; // years of days

constexpr bool bGenreGrapheConnu(int nType) { return nType >= 0 && nType < std::ssize(GENRES_GRAPHES); }
// An unknown number is read as a pie.
constexpr const stGENREGRAPHE& stGetGenreGraphe(int nType)
{
    return GENRES_GRAPHES[bGenreGrapheConnu(nType) ? nType : 0];
}

// Semicolons part the labels that a chart gets from elsewhere. This stands for one within a label.
constexpr char16_t POINTVIRGULE_ETIQUETTE = u'\x1E';
