/*
 * Answers from constant tables what each group of charts offers and which properties it has, and
 * translates between the number that a chart stores and the choices behind it. DecomposeTypeGraphe
 * splits a number by way of stGetGenreGraphe, and ComposeTypeGraphe builds one again from COMPOSES
 * and the special numbers for arrangements. The depth travels beside the number, as it alone tells
 * a flat chart from one with depth. Nothing is kept between calls.
 */
#include "elements/containers/charts/chart_types.h"

#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <iterator>

namespace {

// Plane of the properties, that of the axes, then: size of points, zoom, null values, relief in space, scales,
// animation.
constexpr stTYPEGRAPHEDESC GROUPES[] = {
    {GRAPHE_SECTEUR, 11960, u"grSecteur.png", true, 2, AXES_AUCUNS, false, false, false, true, false, true, 0},
    {GRAPHE_BEIGNET, 17212, u"grDonut.png", true, 2, AXES_AUCUNS, false, false, false, true, false, true, 23},
    {GRAPHE_HEMICYCLE, 17214, u"grHemicycle.png", false, 2, AXES_AUCUNS, false, false, false, true, false, false, 26},
    {GRAPHE_SECTEURMULTI, 24632, u"grSecteurMultiN.png", true, 2, AXES_AUCUNS, false, false, false, false, false, true,
     36},
    {GRAPHE_HISTOGRAMME, 11961, u"grHisto.png", true, 4, AXES_2D, false, true, false, true, true, true, 1},
    {GRAPHE_HISTOHORIZONTAL, 17414, u"grHisto_Horizontal.png", true, 4, AXES_2D, false, true, false, false, true, true,
     27},
    {GRAPHE_COURBE, 11962, u"grCourbe.png", true, 1, AXES_2D, true, true, true, true, true, true, 2},
    {GRAPHE_AIRE, 11964, u"grAire.png", true, 1, AXES_2D, true, true, true, true, true, true, 24},
    {GRAPHE_NUAGE, 11963, u"grNuage.png", true, 1, AXES_2D, true, true, true, true, true, false, 5},
    {GRAPHE_BULLES, 19594, u"grBulle.png", true, 5, AXES_2D, false, true, false, false, false, true, 32},
    {GRAPHE_SURFACE, 22563, u"grSurface.png", false, 7, AXES_3D, false, false, false, false, false, false, 34},
    {GRAPHE_NUAGE3D, 42676, u"grNuage3D.png", false, 7, AXES_3D, false, false, false, false, false, false, 38},
    {GRAPHE_RADAR, 17213, u"grRadar.png", true, 3, AXES_AUCUNS, true, false, false, false, false, true, 25},
    {GRAPHE_ENTONNOIR, 21797, u"grEntonnoir.png", true, 6, AXES_AUCUNS, false, false, false, false, false, false, 33},
    {GRAPHE_CHANDELIER, 11965, u"grChandelier.png", true, 4, AXES_2D, false, true, false, false, false, false, 6},
    {GRAPHE_BARCHART, 11966, u"grBarCharts.png", true, 4, AXES_2D, false, true, false, false, false, false, 7},
    {GRAPHE_MINMAX, 11967, u"grMinMax.png", true, 4, AXES_2D, false, true, false, true, false, false, 8},
    {GRAPHE_WATERFALL, 23666, u"grWaterfall.png", true, 4, AXES_2D, false, true, false, false, false, true, 35},
    {GRAPHE_HEATMAP, 40263, u"grHeatMap.png", true, 8, AXES_2D, false, true, false, false, false, false, 37},
    {GRAPHE_PYRAMIDE, 43069, u"gr3DPyramide.png", true, 6, AXES_AUCUNS, false, false, false, false, false, false, 39},
    {GRAPHE_HISTOCOMPARATIF, 44095, u"grHistoComparatif.png", true, 9, AXES_2D, false, true, false, false, false, false,
     40},
};

// By the group: the number that it is stored as, flat and in space.
constexpr struct
{
    // ComposeTypeGraphe uses the group as the index, so the rows must follow the values of the
    // groups and not the order of GROUPES. Two equal numbers mean that the group is stored the
    // same way flat and in space, as with {27, 27}.
    int nPlat, n3D;
} COMPOSES[] = {{0, 17}, {23, 29}, {26, 30}, {1, 11},  {27, 27}, {2, 20},  {24, 19},
                {5, 22}, {32, 32}, {25, 25}, {33, 33}, {34, 34}, {6, 6},   {7, 7},
                {8, 21}, {35, 35}, {36, 36}, {37, 37}, {38, 38}, {39, 39}, {40, 40}};
// Histograms in space, by their arrangement; then the same with cylinders.
constexpr int HISTOGRAMMES3D[2][3] = {{11, 12, 13}, {14, 16, 15}};
// Numbers for arrangements that COMPOSES has no room for, as it holds one flat and one spatial
// number for each group.
constexpr int HISTOGRAMME_EMPILE = 9, HORIZONTAL_EMPILE = 28, AIRE3D_EMPILEE = 18;

// Makes a set of groups with one bit for each: values 0 and 2 give 1 | 4 = 5. Values must stay
// below the width of unsigned, as a longer shift is undefined.
template <class... E>
constexpr unsigned nBits(E... e)
{
    return ((1U << e) | ...);
}
// Series of bars may be drawn as lines, and the other way round.
constexpr unsigned DISQUES = nBits(GRAPHE_SECTEUR, GRAPHE_BEIGNET, GRAPHE_HEMICYCLE),
                   BARRES = nBits(GRAPHE_HISTOGRAMME, GRAPHE_HISTOHORIZONTAL, GRAPHE_WATERFALL, GRAPHE_HISTOCOMPARATIF),
                   LIGNES = nBits(GRAPHE_COURBE, GRAPHE_AIRE, GRAPHE_NUAGE, GRAPHE_BULLES),
                   ETAGES = nBits(GRAPHE_ENTONNOIR, GRAPHE_PYRAMIDE), RADAR = nBits(GRAPHE_RADAR),
                   PARTS = DISQUES | ETAGES | nBits(GRAPHE_SECTEURMULTI),
                   COTATIONS = nBits(GRAPHE_CHANDELIER, GRAPHE_BARCHART, GRAPHE_MINMAX),
                   EN_ESPACE = nBits(GRAPHE_SURFACE, GRAPHE_NUAGE3D),
                   A_PLAT = BARRES | LIGNES | COTATIONS | nBits(GRAPHE_HEATMAP), AVEC_AXES = A_PLAT | EN_ESPACE;

// Properties that only some groups have.
constexpr struct stPORTEE
{
    // The search stops at the first match, so a second row for the same id would have no effect.
    int nId;
    // A set made with nBits. A new group has to be added to the sets above or to single rows here,
    // or else each property listed counts as meaningless for it.
    unsigned nGroupes;
} PORTEES[] = {{PROP_ATTETIQUETTES, PARTS | RADAR | nBits(GRAPHE_BULLES)},
               {PROP_ATTETIQUETTESSECTEUREXTERIEURES, DISQUES},
               {PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES, DISQUES},
               {PROP_ATTFORMATVALEURS, PARTS | BARRES | LIGNES | nBits(GRAPHE_HEATMAP)},
               {PROP_ATTFORMATPOURCENTAGE, PARTS}, // shares of the whole
               {PROP_ATTANGLEBASE, nBits(GRAPHE_SECTEUR, GRAPHE_BEIGNET, GRAPHE_SECTEURMULTI)},
               {PROP_ATTEXCENTRAGE, DISQUES},
               {PROP_ATTPOURCENTAGETROU, nBits(GRAPHE_BEIGNET, GRAPHE_HEMICYCLE, GRAPHE_SECTEURMULTI)},
               {PROP_ATTPHONG, DISQUES},
               {PROP_ATTPOURCENTAGEBISEAU, DISQUES},
               {PROP_ATTPOURCENTAGELARGEUREMBOUT, nBits(GRAPHE_ENTONNOIR)},
               {PROP_ATTPOURCENTAGEHAUTEUREMBOUT, nBits(GRAPHE_ENTONNOIR)},
               {PROP_ATTALGOENTONNOIR, ETAGES},
               {PROP_ATTDEGRADE, DISQUES | ETAGES | BARRES | LIGNES | RADAR | nBits(GRAPHE_CHANDELIER)},
               {PROP_ATTDEGRADEHORIZONTAL, DISQUES | ETAGES | BARRES | LIGNES | RADAR | nBits(GRAPHE_CHANDELIER)},
               {PROP_ATTCOULEURBORDUREAUTO, DISQUES | ETAGES | BARRES | LIGNES},
               {PROP_ATTESPACEMENT, BARRES | LIGNES | COTATIONS | ETAGES},
               {PROP_ATTPROFONDEUR, DISQUES | BARRES | nBits(GRAPHE_COURBE, GRAPHE_AIRE)},
               {PROP_ATTTAILLEPOINTS, BARRES | LIGNES | RADAR | nBits(GRAPHE_NUAGE3D)},
               {PROP_ATTLISSAGE, BARRES | LIGNES},
               {PROP_ATTDESSINVALEURSNULLES, BARRES | LIGNES | RADAR},
               {PROP_ATTPREMIEREVALEURNONDESSINEE, BARRES | LIGNES},
               {PROP_ATTECHELLEBULLE, nBits(GRAPHE_BULLES)},
               {PROP_ATTALGOBULLE, nBits(GRAPHE_BULLES)},
               {PROP_ATTTITREAXEX, AVEC_AXES},
               {PROP_ATTTITREAXEY, AVEC_AXES},
               {PROP_ATTFORMATGRADUATIONS, AVEC_AXES},
               {PROP_ATTGRADUATIONX, AVEC_AXES & ~nBits(GRAPHE_WATERFALL)}, // a waterfall shows all its bars
               {PROP_ATTORIGINEXMIN, AVEC_AXES & ~nBits(GRAPHE_WATERFALL)},
               {PROP_ATTORIGINEXMAX, AVEC_AXES & ~nBits(GRAPHE_WATERFALL)},
               {PROP_ATTGRADUATIONY, AVEC_AXES | RADAR}, // the lines of a radar are graduations, too
               {PROP_ATTORIGINEYMIN, (AVEC_AXES | RADAR) & ~nBits(GRAPHE_HISTOCOMPARATIF)},
               {PROP_ATTORIGINEYMAX, AVEC_AXES | RADAR},
               {PROP_ATTORIENTATIONGRADUATIONX, A_PLAT},
               {PROP_ATTORIENTATIONGRADUATIONY, A_PLAT},
               {PROP_ATTQUADRILLAGEX, A_PLAT},
               {PROP_ATTQUADRILLAGEY, A_PLAT | RADAR},
               {PROP_ATTGRADUATIONZ, EN_ESPACE},
               {PROP_ATTORIGINEZMIN, EN_ESPACE},
               {PROP_ATTORIGINEZMAX, EN_ESPACE},
               {PROP_ATTROTATIONX, EN_ESPACE},
               {PROP_ATTROTATIONY, EN_ESPACE},
               {PROP_ATTROTATIONZ, EN_ESPACE},
               {PROP_ATTQUADRILLAGEXY, EN_ESPACE},
               {PROP_ATTQUADRILLAGEXZ, EN_ESPACE},
               {PROP_ATTQUADRILLAGEYZ, EN_ESPACE},
               {PROP_ATTREPEREDIRECT, EN_ESPACE},
               {PROP_ATTREPEREGRAPHEORTHONORME, EN_ESPACE},
               {PROP_ATTMAILLAGESURFACE, nBits(GRAPHE_SURFACE)}};
} // namespace

// The span and the pointers handed out below refer to the constant table itself, so they stay
// valid and nobody frees them.
std::span<const stTYPEGRAPHEDESC> tabGetDescTypesGraphe() { return GROUPES; }

const stTYPEGRAPHEDESC* pGetDescTypeGraphe(int nGroupe)
{
    const auto* pst = std::ranges::find(GROUPES, nGroupe, &stTYPEGRAPHEDESC::nGroupe);
    return pst == std::end(GROUPES) ? nullptr : pst;
}

bool bSansEffetGraphe(int nTypeGraphe, int nId)
{
    const auto* pst = std::ranges::find(PORTEES, nId, &stPORTEE::nId);
    // A property that isn't listed is taken to matter to every chart. PROP_ATTFORMATPOURCENTAGE is
    // listed for PARTS only, so for a curve the bit is missing and the answer is true.
    return pst != std::end(PORTEES) && !(pst->nGroupes & nBits(stGetGenreGraphe(nTypeGraphe).eGroupe));
}

std::vector<std::pair<int, int>> tabSuiteTypeGraphe(int nTypeAvant, int nType, const std::function<int(int)>& nLit)
{
    const stGENREGRAPHE &stAvant = stGetGenreGraphe(nTypeAvant), &st = stGetGenreGraphe(nType);
    std::vector<std::pair<int, int>> tab;
    // Both old values are read before the caller writes either, so the swap loses none: a grid of
    // 1 on X and 0 on Y becomes 0 on X and 1 on Y. Between two types that both lie down, or both
    // stand, the grid isn't touched.
    if (stAvant.bCouche() != st.bCouche())
        tab = {{PROP_ATTQUADRILLAGEX, nLit(PROP_ATTQUADRILLAGEY)}, {PROP_ATTQUADRILLAGEY, nLit(PROP_ATTQUADRILLAGEX)}};
    // Only on the way into a radar. From one radar type to another, labels that were switched off
    // stay off.
    if (st.eGroupe == GRAPHE_RADAR && stAvant.eGroupe != GRAPHE_RADAR) tab.emplace_back(PROP_ATTETIQUETTES, 1);
    return tab;
}

int nPositionTypeGraphe(std::span<const stTYPEGRAPHEDESC* const> tabOfferts, int nGroupe)
{
    const auto it = std::ranges::find(tabOfferts, nGroupe, &stTYPEGRAPHEDESC::nGroupe);
    // The third one offered has index 2 and gives 3. The 1 for a missing group is also the
    // position of the first, so callers can't tell the two apart by the result.
    return it == tabOfferts.end() ? 1 : static_cast<int>(it - tabOfferts.begin()) + 1;
}

stTYPEGRAPHE DecomposeTypeGraphe(int nType, int nProfondeur, bool bSimplifie)
{
    const stGENREGRAPHE& st = stGetGenreGraphe(nType);
    // Counts only when the number itself isn't one in space, since b3D is tested first below. Such
    // a number with depth 0 gives RELIEF_AUCUN, and with depth 10 RELIEF_PROFONDEUR, except for a
    // pie when bSimplifie is set.
    const bool bPlat = nProfondeur == 0 || (bSimplifie && st.eGroupe == GRAPHE_SECTEUR);
    return {st.eGroupe, st.b3D ? RELIEF_3D : bPlat ? RELIEF_AUCUN : RELIEF_PROFONDEUR, st.eDisposition, st.bCylindres};
}

int ComposeTypeGraphe(const stTYPEGRAPHE& st, int& nProfondeur)
{
    // The depth is cleared for a flat chart, as DecomposeTypeGraphe would otherwise read the same
    // number back as one with depth. Callers have to store both results together.
    if (st.nRelief != RELIEF_PROFONDEUR) nProfondeur = 0;
    // Keeps the index within COMPOSES; a group outside it becomes group 0.
    const int nGroupe = st.nGroupe >= 0 && st.nGroupe < std::ssize(COMPOSES) ? st.nGroupe : 0;
    const bool b3D = st.nRelief == RELIEF_3D;
    // The only place where cylinders count. The arrangement is held to 1 to 3 and moved to an
    // index from 0: cylinders with arrangement 2 take row 1, column 1, which is 16. Without
    // cylinders the same choice gives 12.
    if (nGroupe == GRAPHE_HISTOGRAMME && b3D)
        return HISTOGRAMMES3D[st.bCylindres][std::clamp(st.nDisposition, 1, 3) - 1];
    // Histograms in space have already returned, so this one is flat or has depth. Any arrangement
    // other than 1 shares the one number 9.
    if (nGroupe == GRAPHE_HISTOGRAMME && st.nDisposition != 1) return HISTOGRAMME_EMPILE;
    // Relief isn't asked here: bars that lie down have the same number in space, 27 or 28 by their
    // arrangement.
    if (nGroupe == GRAPHE_HISTOHORIZONTAL && st.nDisposition != 1) return HORIZONTAL_EMPILE;
    // Only arrangement 2 in space has its own number. Any other area goes on to COMPOSES, with 24
    // when flat and 19 in space.
    if (nGroupe == GRAPHE_AIRE && b3D && st.nDisposition == 2) return AIRE3D_EMPILEE;
    // RELIEF_PROFONDEUR takes the flat number, and the depth left in nProfondeur makes the
    // difference. A curve is 2 when flat or with depth, and 20 in space.
    return b3D ? COMPOSES[nGroupe].n3D : COMPOSES[nGroupe].nPlat;
}
