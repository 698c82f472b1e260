#include "elements/containers/charts/chart_types.h"

#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <iterator>

namespace {

// Plane of the properties, that of the axes, then: size of points, zoom, null values, labels, relief in space, scales,
// animation.
constexpr stTYPEGRAPHEDESC GROUPES[] = {
    {GRAPHE_SECTEUR, 11960, u"grSecteur.png", true, 2, AXES_AUCUNS, false, false, false, true, true, false, true, 0},
    {GRAPHE_BEIGNET, 17212, u"grDonut.png", true, 2, AXES_AUCUNS, false, false, false, true, true, false, true, 23},
    {GRAPHE_HEMICYCLE, 17214, u"grHemicycle.png", false, 2, AXES_AUCUNS, false, false, false, true, true, false, false,
     26},
    {GRAPHE_SECTEURMULTI, 24632, u"grSecteurMultiN.png", true, 2, AXES_AUCUNS, false, false, false, true, false, false,
     true, 36},
    {GRAPHE_HISTOGRAMME, 11961, u"grHisto.png", true, 4, AXES_2D, false, true, false, false, true, true, true, 1},
    {GRAPHE_HISTOHORIZONTAL, 17414, u"grHisto_Horizontal.png", true, 4, AXES_2D, false, true, false, false, false, true,
     true, 27},
    {GRAPHE_COURBE, 11962, u"grCourbe.png", true, 1, AXES_2D, true, true, true, false, true, true, true, 2},
    {GRAPHE_AIRE, 11964, u"grAire.png", true, 1, AXES_2D, true, true, true, false, true, true, true, 24},
    {GRAPHE_NUAGE, 11963, u"grNuage.png", true, 1, AXES_2D, true, true, true, false, true, true, false, 5},
    {GRAPHE_BULLES, 19594, u"grBulle.png", true, 5, AXES_2D, false, true, false, true, false, false, true, 32},
    {GRAPHE_SURFACE, 22563, u"grSurface.png", false, 7, AXES_3D, false, false, false, false, false, false, false, 34},
    {GRAPHE_NUAGE3D, 42676, u"grNuage3D.png", false, 7, AXES_3D, false, false, false, false, false, false, false, 38},
    {GRAPHE_RADAR, 17213, u"grRadar.png", true, 3, AXES_AUCUNS, true, false, false, true, false, false, true, 25},
    {GRAPHE_ENTONNOIR, 21797, u"grEntonnoir.png", true, 6, AXES_AUCUNS, false, false, false, true, false, false, false,
     33},
    {GRAPHE_CHANDELIER, 11965, u"grChandelier.png", true, 4, AXES_2D, false, true, false, false, false, false, false,
     6},
    {GRAPHE_BARCHART, 11966, u"grBarCharts.png", true, 4, AXES_2D, false, true, false, false, false, false, false, 7},
    {GRAPHE_MINMAX, 11967, u"grMinMax.png", true, 4, AXES_2D, false, true, false, false, true, false, false, 8},
    {GRAPHE_WATERFALL, 23666, u"grWaterfall.png", true, 4, AXES_2D, false, true, false, false, false, false, true, 35},
    {GRAPHE_HEATMAP, 40263, u"grHeatMap.png", true, 8, AXES_2D, false, true, false, false, false, false, false, 37},
    {GRAPHE_PYRAMIDE, 43069, u"gr3DPyramide.png", true, 6, AXES_AUCUNS, false, false, false, true, false, false, false,
     39},
    {GRAPHE_HISTOCOMPARATIF, 44095, u"grHistoComparatif.png", true, 9, AXES_2D, false, true, false, false, false, false,
     false, 40},
};

// By the group: the number that it is stored as, flat and in space.
constexpr struct
{
    int nPlat, n3D;
} COMPOSES[] = {{0, 17}, {23, 29}, {26, 30}, {1, 11},  {27, 27}, {2, 20},  {24, 19},
                {5, 22}, {32, 32}, {25, 25}, {33, 33}, {34, 34}, {6, 6},   {7, 7},
                {8, 21}, {35, 35}, {36, 36}, {37, 37}, {38, 38}, {39, 39}, {40, 40}};
// Histograms in space, by their arrangement; then the same with cylinders.
constexpr int HISTOGRAMMES3D[2][3] = {{11, 12, 13}, {14, 16, 15}};
constexpr int HISTOGRAMME_EMPILE = 9, HORIZONTAL_EMPILE = 28, AIRE3D_EMPILEE = 18;

} // namespace

std::span<const stTYPEGRAPHEDESC> tabGetDescTypesGraphe() { return GROUPES; }

const stTYPEGRAPHEDESC* pGetDescTypeGraphe(int nGroupe)
{
    const auto* pst = std::ranges::find(GROUPES, nGroupe, &stTYPEGRAPHEDESC::nGroupe);
    return pst == std::end(GROUPES) ? nullptr : pst;
}

bool bSansEffetGraphe(int nTypeGraphe, int nId)
{
    const eGROUPEGRAPHE eGroupe = stGetGenreGraphe(nTypeGraphe).eGroupe;
    const stTYPEGRAPHEDESC& st = *pGetDescTypeGraphe(eGroupe);
    const bool bToile = eGroupe == GRAPHE_RADAR; // its lines are graduations, too
    switch (nId) {
    case PROP_ATTETIQUETTES:
        return !st.bEtiquettes;
    case PROP_ATTETIQUETTESSECTEUREXTERIEURES:
    case PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES:
        return eGroupe != GRAPHE_SECTEUR && eGroupe != GRAPHE_BEIGNET && eGroupe != GRAPHE_HEMICYCLE;
    case PROP_ATTFORMATVALEURS:
        return bToile || st.nPlanAxes == AXES_3D || eGroupe == GRAPHE_CHANDELIER || eGroupe == GRAPHE_BARCHART ||
               eGroupe == GRAPHE_MINMAX;
    case PROP_ATTFORMATPOURCENTAGE: // shares of the whole
        return st.nPlanAxes != AXES_AUCUNS || bToile;
    case PROP_ATTTITREAXEX:
    case PROP_ATTTITREAXEY:
    case PROP_ATTFORMATGRADUATIONS:
    case PROP_ATTGRADUATIONX:
    case PROP_ATTORIGINEXMIN:
    case PROP_ATTORIGINEXMAX:
        return st.nPlanAxes == AXES_AUCUNS;
    case PROP_ATTGRADUATIONY:
    case PROP_ATTORIGINEYMIN:
    case PROP_ATTORIGINEYMAX:
        return st.nPlanAxes == AXES_AUCUNS && !bToile;
    case PROP_ATTORIENTATIONGRADUATIONX:
    case PROP_ATTORIENTATIONGRADUATIONY:
    case PROP_ATTQUADRILLAGEX:
        return st.nPlanAxes != AXES_2D;
    case PROP_ATTQUADRILLAGEY:
        return st.nPlanAxes != AXES_2D && !bToile;
    default:
        return false;
    }
}

bool bTourneQuadrillage(int nTypeAvant, int nType)
{
    return stGetGenreGraphe(nTypeAvant).bCouche() != stGetGenreGraphe(nType).bCouche();
}

int nPositionTypeGraphe(std::span<const stTYPEGRAPHEDESC* const> tabOfferts, int nGroupe)
{
    const auto it = std::ranges::find(tabOfferts, nGroupe, &stTYPEGRAPHEDESC::nGroupe);
    return it == tabOfferts.end() ? 1 : static_cast<int>(it - tabOfferts.begin()) + 1;
}

stTYPEGRAPHE DecomposeTypeGraphe(int nType, int nProfondeur, bool bSimplifie)
{
    const stGENREGRAPHE& st = stGetGenreGraphe(nType);
    const bool bPlat = nProfondeur == 0 || (bSimplifie && st.eGroupe == GRAPHE_SECTEUR);
    return {st.eGroupe, st.b3D ? RELIEF_3D : bPlat ? RELIEF_AUCUN : RELIEF_PROFONDEUR, st.eDisposition, st.bCylindres};
}

int ComposeTypeGraphe(const stTYPEGRAPHE& st, int& nProfondeur)
{
    if (st.nRelief != RELIEF_PROFONDEUR) nProfondeur = 0;
    const int nGroupe = st.nGroupe >= 0 && st.nGroupe < std::ssize(COMPOSES) ? st.nGroupe : 0;
    const bool b3D = st.nRelief == RELIEF_3D;
    if (nGroupe == GRAPHE_HISTOGRAMME && b3D)
        return HISTOGRAMMES3D[st.bCylindres][std::clamp(st.nDisposition, 1, 3) - 1];
    if (nGroupe == GRAPHE_HISTOGRAMME && st.nDisposition != 1) return HISTOGRAMME_EMPILE;
    if (nGroupe == GRAPHE_HISTOHORIZONTAL && st.nDisposition != 1) return HORIZONTAL_EMPILE;
    if (nGroupe == GRAPHE_AIRE && b3D && st.nDisposition == 2) return AIRE3D_EMPILEE;
    return b3D ? COMPOSES[nGroupe].n3D : COMPOSES[nGroupe].nPlat;
}
