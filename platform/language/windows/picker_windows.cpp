// The own code of the windows in which colours, gradients, planes, durations and the place of a caption are chosen.

#include "platform/language/windows/picker_windows.h"

#include "base/text/dates_and_colours.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
using A = CAppelLangage;

CElementDialogue& clElement(const std::u16string& sNom) { return *CExecuteur::clGet().stTrouve(sNom).pcl; }
CChampDialogue& clChamp(const std::u16string& sNom) { return dynamic_cast<CChampDialogue&>(clElement(sNom)); }
int nLit(const std::u16string& sNom, int nPropriete = VALEUR_CHAMP)
{
    return nEntier32De(clElement(sNom).clLit(nPropriete, 0));
}

void Ecrit(const std::u16string& sNom, int nValeur, int nPropriete = VALEUR_CHAMP)
{
    clElement(sNom).Ecrit(nPropriete, 0, std::int64_t{nValeur});
}

std::u16string sRectangle(const RECT& rc, COLORREF cl, const char16_t* pszCadre)
{
    return sFormate(u"\033R(%d,%d,%d,%d,RVB(%d,%d,%d),%s)", rc.left, rc.top, rc.right, rc.bottom, cl & 0xFF,
                    cl >> 8 & 0xFF, cl >> 16 & 0xFF, pszCadre);
}

// ---- Swatches: a row holds how it looks, then the index of what it stands for ---------------------------------------

int nAjoutePastille(CChampDialogue& clZone, const std::u16string& sAspect, int nIndice, const std::u16string& sBulle)
{
    const int nLigne = clZone.clGetLignes().nInsere({sAspect, std::int64_t{nIndice}});
    clZone.Ecrit(PROP_BULLE, nLigne, sBulle);
    return nLigne;
}

constexpr const char16_t* BORD = u"RVB(128,128,128)";

// (looper, name, colour, second colour, index)
tVALEUR clAjouteCouleur(const A& a)
{
    const auto cl1 = static_cast<COLORREF>(a.nGet(2)), cl2 = static_cast<COLORREF>(a.nGet(3));
    const std::u16string sAspect = cl1 == cl2
                                       ? sRectangle({2, 2, 17, 17}, cl1, BORD)
                                       : sRectangle({2, 2, 10, 17}, cl1, BORD) + sRectangle({10, 2, 17, 17}, cl2, BORD);
    const std::u16string sCode = sFormate(u"RVB(%d,%d,%d)", cl1 & 0xFF, cl1 >> 8 & 0xFF, cl1 >> 16 & 0xFF);
    return std::int64_t{nAjoutePastille(a.clChamp(0), sAspect, a.nGet(4), a.sGet(1).empty() ? sCode : a.sGet(1))};
}

// (looper, role, colour, index, key of the first shade, shade, row of the role) -> its row
tVALEUR clAjouteCouleurPalette(const A& a)
{
    const std::u16string sAspect = sRectangle({2, 2, 33, 19}, static_cast<COLORREF>(a.nGet(2)), BORD);
    return std::int64_t{
        nAjoutePastille(a.clChamp(0), sAspect, a.nGet(3), sFormate(u"%s%d", a.sGet(1).c_str(), a.nGet(5)))};
}

// Gathers the palette's loopers in one, which tells whether there is a palette to show.
tVALEUR clRassemblePalette(const A&)
{
    CMagasinLignes& clToutes = clChamp(u"ZR_CoulPaletteRupture").clGetLignes();
    for (const char16_t* pszGroupe : {u"Texte", u"Fond", u"Cadre", u"Serie"}) {
        const CMagasinLignes& clLignes = clChamp(std::u16string(u"ZR_CoulPalette") + pszGroupe).clGetLignes();
        for (int i = 1; i <= clLignes.nNombre(); ++i) clToutes.nInsere({clLignes.pstLigne(i)->clCellule(1)});
    }
    return {};
}

void Choisit(int nIndice)
{
    Ecrit(u"gnIndiceElementSelectionne", nIndice);
    CExecuteur::clGet().bAction(clElement(u"MoiMeme"), u"PopCoulFerme");
}

tVALEUR clChoisitPastille(const A&)
{
    const CMagasinLignes& clLignes = clChamp(u"MoiMeme").clGetLignes();
    if (const stLIGNEMAGASIN* pst = clLignes.pstLigne(clLignes.nCourante())) Choisit(nEntier32De(pst->clCellule(1)));
    return {};
}

// The note of a check box names the variable that holds its index.
tVALEUR clChoisitCoche(const A&)
{
    Choisit(nLit(sTexteDe(clElement(u"MoiMeme").clLit(PROP_NOTE, 0))));
    return {};
}

// ---- Gradients -----------------------------------------------------------------------------------------------------

// In the order of their mark: the two ends, the angle, how many colours, then each stop with its position.
using tDEGRADE = std::array<int, 8>;
constexpr int NOMBRE = 3;
constexpr struct
{
    const char16_t* pszChamp;
    int nPropriete;
} s_tabReglages[] = {{u"IMG_Image1", PROP_COULEURFOND}, {u"IMG_Image2", PROP_COULEURFOND},
                     {u"SAI_ANGLE", VALEUR_CHAMP},      {u"POT_Potentiomètre1", VALEUR_CHAMP},
                     {u"IMG_Image3", PROP_COULEURFOND}, {u"SAI_DistanceCoul1A2", VALEUR_CHAMP},
                     {u"IMG_Image4", PROP_COULEURFOND}, {u"SAI_DistanceCoul1A3", VALEUR_CHAMP}};

int nNbValeurs(const tDEGRADE& tab) { return 2 * std::clamp(tab[NOMBRE], 2, 4); }

std::u16string sMarqueDegrade(const tDEGRADE& tab)
{
    std::u16string s = u"\033A";
    for (int i = 0; i < nNbValeurs(tab); ++i) s += sFormate(i ? u",%d" : u"(%d", tab[i]);
    return s + u")";
}

// (name, colour, second colour, angle, stop, its position, second stop, its position, index)
tVALEUR clAjouteDegrade(const A& a)
{
    const int nCouleurs = a.nGet(5) < 0 ? 2 : a.nGet(7) < 0 ? 3 : 4;
    const tDEGRADE tab{a.nGet(1), a.nGet(2), a.nGet(3), nCouleurs, a.nGet(4), a.nGet(5), a.nGet(6), a.nGet(7)};
    return std::int64_t{nAjoutePastille(clChamp(u"ZR_Degrade"), sMarqueDegrade(tab), a.nGet(8), a.sGet(0))};
}

tVALEUR clMontreDegrade(const A&)
{
    tDEGRADE tab;
    std::ranges::transform(s_tabReglages, tab.begin(), [](const auto& st) { return nLit(st.pszChamp, st.nPropriete); });
    Ecrit(u"gnModeXCouleurs", tab[NOMBRE]);
    Ecrit(u"GR_Couleur3", tab[NOMBRE] > 2 ? ETAT_ACTIF : ETAT_GRISE, PROP_ETAT);
    Ecrit(u"GR_Couleur4", tab[NOMBRE] > 3 ? ETAT_ACTIF : ETAT_GRISE, PROP_ETAT);
    CMagasinLignes& clApercu = clChamp(u"ZR_Apercu").clGetLignes();
    clApercu.Vide();
    clApercu.nInsere({sMarqueDegrade(tab)});
    return {};
}

tVALEUR clReprendDegrade(const A& a)
{
    const CMagasinLignes& clLignes = clChamp(u"ZR_Degrade").clGetLignes();
    const stLIGNEMAGASIN* pst = clLignes.pstLigne(clLignes.nCourante());
    if (!pst) return {};
    tDEGRADE tab{};
    swscanf(sTexteDe(pst->clCellule(0)).c_str(), u"\033A(%d,%d,%d,%d,%d,%d,%d,%d", &tab[0], &tab[1], &tab[2], &tab[3],
            &tab[4], &tab[5], &tab[6], &tab[7]);
    for (int i = 0; i < nNbValeurs(tab); ++i) Ecrit(s_tabReglages[i].pszChamp, tab[i], s_tabReglages[i].nPropriete);
    return clMontreDegrade(a);
}

// ---- A frame with its caption where the three combos put it --------------------------------------------------------

tVALEUR clMontreLibelle(const A&)
{
    constexpr RECT CADRE{4, 22, 236, 68};
    constexpr SIZE LIBELLE{44, 16};
    constexpr int s_tabDehors[] = {LIBELLE.cy / 2, -2, LIBELLE.cy + 2}; // across, inside, outside
    const int nDehors = s_tabDehors[std::clamp(nLit(u"POSITION"), 1, 3) - 1];
    const int x = CADRE.left + 6 + (std::clamp(nLit(u"HALIGN"), 1, 3) - 1) * (CADRE.nLargeur() - 12 - LIBELLE.cx) / 2;
    const int y = nLit(u"VALIGN") == 1 ? CADRE.top - nDehors : CADRE.bottom + nDehors - LIBELLE.cy;
    clElement(u"LIB_Apercu")
        .Ecrit(VALEUR_CHAMP, 0,
               sRectangle(CADRE, 0xFFFFFF, BORD) + sRectangle({x, y, x + LIBELLE.cx, y + LIBELLE.cy}, 0xD77800, BORD));
    return {};
}

// ---- The planes of a control, as a list of their numbers ------------------------------------------------------------

tVALEUR clRecoitPlans(const A&)
{
    clElement(u"gsPlanInitiale").Ecrit(VALEUR_CHAMP, 0, clElement(u"MonChampPopup").clLit(VALEUR_CHAMP, 0));
    return {};
}

tVALEUR clChoisitPlans(const A&)
{
    std::u16string sPlans;
    for (const int nLigne : clChamp(u"ZRListePlan").clGetLignes().tabSelection())
        if (const int nPlan = nEntier32De(clElement(u"ATTNumPlan").clLit(VALEUR_CHAMP, nLigne)))
            sPlans += sFormate(sPlans.empty() ? u"%d" : u",%d", nPlan);
    clElement(u"gsPlanInitiale").Ecrit(VALEUR_CHAMP, 0, sPlans.empty() ? std::u16string(u"0") : sPlans);
    return {};
}

// ---- The controls that a combo offers -------------------------------------------------------------------------------

tVALEUR clRecoitChamps(const A&)
{
    CChampDialogue& clZone = clChamp(u"ZRChamp");
    CMagasinLignes& clCombo = clChamp(u"MonChampPopup").clGetLignes();
    for (int i = 1; i <= clCombo.nNombre(); ++i) {
        const std::u16string sNom = stLitLigne(clCombo.pstLigne(i)->sTexte()).sTexte;
        clZone.clGetLignes().nInsere({sNom, std::u16string(), sNom});
    }
    clZone.SelectionneLigne(clCombo.nCourante());
    return {};
}

// ---- The list of planes: where the mouse is, and over which one -----------------------------------------------------

tVALEUR clNoteSouris(const A&)
{
    const int x = nLit(u"gnPosH"), y = nLit(u"gnPosV");
    CChampDialogue& clZone = clChamp(u"ZRListeDnd");
    Ecrit(u"gnX", x);
    Ecrit(u"gnY", y);
    Ecrit(u"gnIndiceZRSurvol", nLigneAuPoint(clZone.clGetFenetre().clGetVue().hGetChamp(clZone), {x, y}));
    return {};
}

// Only while the program asks for it.
tVALEUR clSuitSouris(const A& a)
{
    if (!nLit(u"gbSendMouseMove")) return {};
    clNoteSouris(a);
    return CExecuteur::clGet().bAction(clElement(u"MoiMeme"), u"OnMouseMove"), tVALEUR();
}

tVALEUR clNoteLigne(const A&)
{
    Ecrit(u"gnIndiceZRSurvol", clChamp(u"ZRListeDnd").clGetLignes().nCourante());
    return {};
}

// ---- A pivot table's lists: on which row of which one clicked last. A button's note names its list
// -------------------

tVALEUR clNoteLigneCliquee(const A&)
{
    const std::u16string sNote = sTexteDe(clElement(u"MoiMeme").clLit(PROP_NOTE, 0));
    CChampDialogue& clListe = clChamp(sNote.empty() ? u"MoiMeme" : sNote);
    Ecrit(u"gnIndiceClic", clListe.clGetLignes().nCourante());
    clElement(u"gsNomTablePourMenu").Ecrit(VALEUR_CHAMP, 0, clListe.sNom());
    return {};
}

// ---- The columns of a new table: the one that was clicked in the grid becomes the current one -----------------------

tVALEUR clChoisitColonne(const A&)
{
    CChampDialogue& clGrille = clChamp(u"MoiMeme");
    const int nColonne =
        nColonneSousPoint(clGrille.clGetFenetre().clGetVue().hGetChamp(clGrille), {nLit(u"gnPosH"), nLit(u"gnPosV")});
    if (nColonne < 0 || nColonne >= std::ssize(clGrille.tabGetFils()) || !clGrille.tabGetFils()[nColonne]->bVisible())
        return {};
    Ecrit(u"nColCourante", nColonne + 1);
    return CExecuteur::clGet().bAction(clElement(u"MoiMeme"), u"SELCOL"), tVALEUR();
}

// ---- Usual durations: the minutes that the popup of a button gave, else those that there are ------------------------

tVALEUR clDureeChoisie(const A& a)
{
    const int nMinutes = nLit(u"MoiMeme");
    return std::int64_t{nMinutes > 0 ? nMinutes : a.nGet(0)};
}

// ---- The buttons beside a value that is typed: their note tells how far they go -------------------------------------

tVALEUR clPasValeur(const A&)
{
    Ecrit(u"SAI_VAL", nLit(u"SAI_VAL") + nLit(u"MoiMeme", PROP_NOTE));
    return {};
}

} // namespace

void DeclareProceduresChoix(CExecuteur& cl)
{
    cl.DeclareProcedure(u"OngletTableOlap.NoteLigneCliquee", clNoteLigneCliquee);
    cl.DeclareProcedure(u"ChoisitColonneGrille", clChoisitColonne);
    cl.DeclareProcedure(u"AjouteCouleurPrédéfini", clAjouteCouleur);
    cl.DeclareProcedure(u"AjouteCouleurPalette", clAjouteCouleurPalette);
    cl.DeclareProcedure(u"AjouteDégradéPredefini", clAjouteDegrade);
    cl.DeclareProcedure(u"TransfertCouleurPaletteVersPaletteRupture", clRassemblePalette);
    cl.DeclareProcedure(u"PopupChoixCouleurAvecDegrade.ChoisitPastille", clChoisitPastille);
    cl.DeclareProcedure(u"PopupChoixCouleurAvecDegrade.ChoisitCoche", clChoisitCoche);
    cl.DeclareProcedure(u"FondDegrade.OnChangeCouleurs", clMontreDegrade);
    cl.DeclareProcedure(u"FondDegrade.OnSelDegrade", clReprendDegrade);
    cl.DeclareProcedure(u"OPTIONPOSITION.UpdateLib", clMontreLibelle);
    cl.DeclareProcedure(u"PopupPlanInitial.RecoitPlans", clRecoitPlans);
    cl.DeclareProcedure(u"PopupPlanInitial.ChoisitPlans", clChoisitPlans);
    cl.DeclareProcedure(u"PopupChoixChamp.RecoitChamps", clRecoitChamps);
    cl.DeclareProcedure(u"EditeListePlan.NoteSouris", clNoteSouris);
    cl.DeclareProcedure(u"EditeListePlan.SuitSouris", clSuitSouris);
    cl.DeclareProcedure(u"EditeListePlan.NoteLigne", clNoteLigne);
    cl.DeclareProcedure(u"_nPopupGranularite", clDureeChoisie);
    cl.DeclareProcedure(u"PasValeurTracker", clPasValeur);
}
