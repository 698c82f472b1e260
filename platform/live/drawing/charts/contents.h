#pragma once
// What a chart shows: its series with their values, the categories that these belong to, and their scales.

#include "platform/live/drawing/charts/scales.h"
#include "platform/live/interface/chart_kinds.h"
#include "platform/live/objects/chart_series.h"
#include "platform/live/objects/live_object_impl.h"

#include <cmath>
#include <limits>
#include <QColor>
#include <QStringList>

enum class eTRACE
{
    BARRES,
    COTATIONS, // the series are opening, highest, lowest and closing values
    SECTEURS,
    COURBES,
    AIRES,
    POINTS,
    RADAR,
    ENTONNOIR,
    ESPACE
};

constexpr double SANS_VALEUR = std::numeric_limits<double>::quiet_NaN();

// A number in a format that may be a mask, or else a unit to stand behind it.
CXYString sFormate(const CXYString& sFormat, double d);

// Values that only the program knows are samples, until the window runs: then there are none. A series without any
// isn't drawn.
struct stGRAPHE
{
    struct stENTREE
    {
        CXYString sTitre;
        COLORREF clCouleur;
        eTRACE eTrace;
        stGENREGRAPHE stGenre; // the series' own, or that of the chart
        stSERIE stSerie;
        std::vector<double> tabValeurs;

        // The opacity of the series, or that of the chart.
        int nOpacite(int nDuGraphe = 255) const
        {
            return stSerie.nOpacite < 0 ? nDuGraphe : std::min(stSerie.nOpacite, 255);
        }
        QColor clPeinte() const;
    };

    explicit stGRAPHE(const CObjetVivant& cl);

    bool bEst(eGROUPEGRAPHE eGroupe) const { return stGenre.eGroupe == eGroupe; }
    bool bSerieEst(int nSerie, eGROUPEGRAPHE eGroupe) const { return tabEntrees[nSerie].stGenre.eGroupe == eGroupe; }
    bool bCotations() const { return eTrace == eTRACE::COTATIONS; }
    // The scale of quotations and heat maps begins near the least value: it is about small differences.
    bool bSerre() const { return bCotations() || bEst(GRAPHE_HEATMAP); }
    bool bEmpile() const { return stGenre.eDisposition == BARRES_EMPILEES; }
    bool bEnFile() const { return stGenre.eDisposition == BARRES_ENFILE; }
    // In pixels, towards the top right; those in space always have some.
    int nGetProfondeur(const CObjetVivant& cl) const;
    int nGetProfondeurTotale(const CObjetVivant& cl) const { return nGetProfondeur(cl) * (bEnFile() ? nGetNb() : 1); }
    bool bCouche() const { return stGenre.bCouche(); } // the chart's bars lie down
    bool bAvecAxes() const { return eTrace != eTRACE::SECTEURS && eTrace < eTRACE::RADAR; }
    int nGetNb() const { return static_cast<int>(tabEntrees.size()); }
    // The colour of a cell of a heat map: the greater its value, the stronger.
    QColor clCellule(double dPlace) const;
    CXYString sGetCategorie(int i) const;
    bool bNoms() const; // and not only dates or numbers
    const stECHELLE& stGetEchelle(int nSerie) const
    {
        return tabEchelles[bAvecSecondaire && tabEntrees[nSerie].stSerie.bEchelleSecondaire];
    }
    double dGetValeur(int nSerie, int i) const { return bNulle(nSerie, i) ? 0 : tabEntrees[nSerie].tabValeurs[i]; }
    bool bNulle(int nSerie, int i) const;
    double dGetTaille(int i) const { return std::abs(dGetValeur(i, 0)); } // of a sector, or a level
    bool bEmpilee(int nSerie) const { return tabEntrees[nSerie].stGenre.eDisposition == BARRES_EMPILEES; }
    // Where it stands among the others: with those that it is stacked with, at the place of the first one.
    int nGetPile(int nSerie) const;
    // Where a stacked value begins. Bars above zero stand on each other, and those below hang from each other.
    double dGetBase(int nSerie, int i) const;

    const stGENREGRAPHE& stGenre;
    eTRACE eTrace;
    std::vector<stENTREE> tabEntrees; // of the legend: series, or else categories
    std::vector<stENTREE> tabNiveaux; // the rings of a pie that has several
    QStringList tabCategories;
    int nNbCategories = 0, nPremiere = 0;  // the categories that are seen, and how many come before them
    int nPasAbscisses = 1, nPasSeries = 1; // from one that is named to the next
    std::vector<double> tabAbscisses;      // the middle of each, from 0 to 1
    double dLargeCategorie = 1;
    bool bTemps = false;      // categories lie as far from each other as their dates
    stECHELLE tabEchelles[2]; // the second one for the series that ask for it
    bool bAvecSecondaire = false;

private:
    void LitSeries(const CObjetVivant& cl, std::vector<stSERIE> tabSeries, const QStringList& tabDonnees);
    // Values without a date have no place.
    void RangeParMoments(const CObjetVivant& cl);
    // Of those that are seen. On a time scale bars are as wide as the closest of them allow.
    void PlaceAbscisses();
    // Charts may show a part of their values only. The abscissa of the first one is 1.
    void LimiteAbscisses(const CObjetVivant& cl);
    void InventeValeurs(const QStringList& tabDonnees, double dPlusGrand);
    void CalculeTendance(stENTREE& st) const;
    // For the values that are written at the ends of bars, and above the middle of the largest bubble.
    void LaissePlace(const CObjetVivant& cl);
    // Only the first scale has bounds and steps of its own.
    void CalculeBornes(const CObjetVivant& cl);
};
