/*
 * Keeps a fixed table of the kinds of charts, with picture, description and group, and hands out
 * the rows that suit the platform. The table is constant, so callers share its rows instead of
 * copying them.
 */
#include "description/tabs/charts/chart_list.h"

namespace {
// Texts that name the groups. Rows of one group stand together in the table, so a reader can start
// a new heading when the number changes.
constexpr unsigned COURBES = 23601, SECTEURS = 23602, BARRES = 23603, BOURSIERS = 23604, AUTRES = 23605;

// The order is the one in which the kinds are offered, not that of their numbers: the first row
// has type 2, and type 0 comes sixth. Look a type up by `nType`, never by its index.
constexpr stTYPEGRAPHELISTE TYPES[] = {
    {2, u"grCourbe.png", 13260, COURBES, true},
    {24, u"grAire.png", 16952, COURBES, true},
    {20, u"gr3DSCourbe.png", 13256, COURBES, false},
    {19, u"gr3DSAireProfondeur.png", 13255, COURBES, false},
    {18, u"gr3DSAireEmpile.png", 13254, COURBES, false},
    {0, u"grSecteur.png", 13246, SECTEURS, true},
    {23, u"grDonut.png", 16951, SECTEURS, true},
    {26, u"grHemicycle.png", 16954, SECTEURS, false},
    {36, u"grSecteurMultiN.png", 24631, SECTEURS, true},
    {17, u"gr3DSSecteur.png", 13253, SECTEURS, false},
    {29, u"gr3DSDonut.png", 17663, SECTEURS, false},
    {30, u"gr3DSemicycle.png", 17664, SECTEURS, false},
    {1, u"grHisto.png", 13259, BARRES, true},
    {9, u"grHistoEmpile.png", 13265, BARRES, true},
    {27, u"grHisto_Horizontal.png", 17412, BARRES, true},
    {28, u"grHistoEmpile_Horizontal.png", 17413, BARRES, true},
    {35, u"grWaterfall.png", 23667, BARRES, true},
    {40, u"grHistoComparatif.png", 44094, BARRES, false},
    {11, u"gr3DSHistoGroupe.png", 13247, BARRES, false},
    {13, u"gr3DSHistoProfondeur.png", 13249, BARRES, false},
    {12, u"gr3DSHistoEmpile.png", 13248, BARRES, false},
    {14, u"gr3DSHistoCylGroupe.png", 13250, BARRES, false},
    {15, u"gr3DSHistoCylProfondeur.png", 13251, BARRES, false},
    {16, u"gr3DSHistoCylEmpile.png", 13252, BARRES, false},
    {6, u"grChandelier.png", 13262, BOURSIERS, true},
    {7, u"grBarCharts.png", 13263, BOURSIERS, true},
    {8, u"grMinMax.png", 13264, BOURSIERS, true},
    {21, u"gr3DSMinMax.png", 13257, BOURSIERS, false},
    {5, u"grNuage.png", 13261, AUTRES, true},
    {32, u"grBulle.png", 19610, AUTRES, true},
    {34, u"grSurface.png", 22562, AUTRES, false},
    {38, u"grNuage3D.png", 42675, AUTRES, false},
    {25, u"grRadar.png", 16953, AUTRES, true},
    {33, u"grEntonnoir.png", 21796, AUTRES, true},
    {39, u"gr3DPyramide.png", 43070, AUTRES, false},
    {37, u"grHeatMap.png", 40264, AUTRES, true},
    {22, u"gr3DSNuage.png", 13258, AUTRES, false},
};
} // namespace

// The pointers lead into the table above, stay valid for the whole run and must not be deleted.
std::vector<const stTYPEGRAPHELISTE*> tabGetTypesGraphe(bool bMobile)
{
    std::vector<const stTYPEGRAPHELISTE*> tab;
    // With `bMobile` false each row passes; with true, type 20 is left out and type 2 stays.
    for (const stTYPEGRAPHELISTE& st : TYPES)
        if (st.bMobile || !bMobile) tab.push_back(&st);
    return tab;
}
