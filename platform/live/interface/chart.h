#pragma once
// The chart engine, which the host hands out as "GrfGate". What the bytes of a series mean is its own business.

#include "base/containers/reference_counting.h"
#include "base/drawing/nine_image_record.h"
#include "base/text/shared_text.h"

#include <span>
#include <vector>

enum eSOURCESERIE
{
    SOURCESERIE_PROGRAMME = 0, // the first text holds the values: "10;15;16"
    SOURCESERIE_FICHIER = 2,   // file or query, item, and the item that orders them
    SOURCESERIE_TABLEAU = 3,
    SOURCESERIE_LISTE = 4,
    SOURCESERIE_COLONNE = 5,
    SOURCESERIE_TENDANCE = 7, // calculated from another series
};

// What a trend curve is. Its value is the constant, or the number (from 1) of the series that it follows.
enum eCALCULSERIE
{
    CALCUL_AUCUN = -1,
    CALCUL_CONSTANTE = -100,
    CALCUL_MOYENNE = -101,
    CALCUL_REGRESSIONLINEAIRE = -102,
    CALCUL_REGRESSIONQUADRATIQUE = -103,
};

// -1 leaves a setting to the chart.
struct stSERIE
{
    CXYString sNom;
    int nTypeSource = SOURCESERIE_PROGRAMME;
    CXYString tabSources[3];
    int nType = -1; // as charts number theirs
    int nCouleur = -1;
    CXYString sImage;

    bool bMajAuto = false;
    int nEpaisseur = 2;
    int nTypePoint = 0; // -1 none, 0 circle, diamond, triangle, square, cross
    bool bEchelleSecondaire = false;
    int nOpacite = -1;  // to 255
    int nTypeTrait = 0; // solid, dashes, dots, both
    int nTaillePoints = -1;
    int nLissage = -1;       // 0 none, 1 smoothed
    int nValeursNulles = -1; // 0 not drawn, 1 passed over, 2 back to zero
    int nCalcul = CALCUL_AUCUN;
    double dCalcul = 0;
    stDECOR9IMAGE stDecor = DECOR9IMAGE_DEFAUT; // of its image
    int nTransparence = 0;                      // of its image: its own, magenta, top left pixel
};

class ISerie : public IInterfaceAddRefRelease
{
public:
    virtual stSERIE& stGetReglages() = 0;
    virtual std::vector<std::uint8_t> tabSerialise() const = 0;
};

// The labels of the categories are a series, too.
class IObjetGraphe : public IInterfaceAddRefRelease
{
public:
    virtual CTReference<ISerie> pCreeSerie() = 0;
    virtual CTReference<ISerie> pCreeSerieDepuisBloc(std::span<const std::uint8_t> tabOctets) = 0; // null: no series
};
