// Tables, trees, loopers, spreadsheets and multi-line zones: titles, rows, and the lines and signs between them.

#include "dialogs/fields/colour_choices.h"
#include "module/services/text_ids.h"
#include "styles/parts/part_positions.h"
#include "styles/parts/text_colour_parts.h"
#include "styles/parts/text_frame_parts.h"

namespace {
using enum eSaisieStyle;
constexpr UINT IDS_PREMIERFOND = 24698;
constexpr int IMAGE_TITRE = 18, IMAGE_LIGNE = 17;

// ---- Colours of rows ------------------------------------------------------------------------------------------------

constexpr stELEMENTSTYLE stLignes(const char16_t* pszClasse, int nCategorie, int nIdentifiant, int nPartie)
{
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0x20048,
            .stCouleur = {nPartie, ATTRIBUT_COULEUR},
            .stCouleur2 = {nPartie, ATTRIBUT_COULEURFOND}};
}
constexpr stELEMENTSTYLE stUneCouleur(const char16_t* pszClasse, int nIdentifiant, stPLACESTYLE stPlace,
                                      DWORD dwOptions = 0x10008)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .stCouleur = stPlace};
}

// "Continu" and "Pointillé" are bits: a line, and dots in place of it.
constexpr stCHOIXSTYLE TRAITS_V[] = {{3094, 0}, {3881, 1}};
constexpr stCHOIXSTYLE TRAITS_H[] = {{3094, 0}, {3882, 3}, {3881, 1}};
constexpr stVALEURPROPRE TRAIT_V[] = {{u"TypeTrait", CACHEE, {PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV}, 44, TRAITS_V}};
constexpr stVALEURPROPRE TRAIT_H[] = {{u"TypeTrait", CACHEE, {PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH}, 45, TRAITS_H}};
constexpr stELEMENTSTYLE stSeparateur(const char16_t* pszClasse, int nIdentifiant, int nAttribut,
                                      std::span<const stVALEURPROPRE> tabValeurs)
{
    stELEMENTSTYLE st = stUneCouleur(pszClasse, nIdentifiant, {PARTIE_DIVERS, nAttribut}, 0x1000C);
    st.pszControle = u"TypeTrait";
    st.tabValeurs = tabValeurs;
    return st;
}
const CElementsStyle s_clCouleurs(
    pNouvelElementStyle<CStyleElementCouleurSimple>,
    {stLignes(u"CStyleElementLignePair", CATEGORIESTYLE_LIGNEPAIRE, 19, PARTIE_LIGNEPAIRE),
     stLignes(u"CStyleElementLigneImpair", CATEGORIESTYLE_LIGNEIMPAIRE, 20, PARTIE_LIGNEIMPAIRE),
     {.pszClasse = u"CStyleElementLigneTable",
      .nCategorie = CATEGORIESTYLE_LIGNE,
      .nIdentifiant = 137,
      .dwOptions = ELTSTYLE_POLICE},
     {.pszClasse = u"CStyleElementLigneTreeView",
      .nCategorie = CATEGORIESTYLE_LIGNE,
      .nIdentifiant = 137,
      .dwOptions = ELTSTYLE_POLICE},
     {.pszClasse = u"CStyleElementLigneTBLR",
      .nCategorie = CATEGORIESTYLE_LIGNE,
      .nIdentifiant = 153,
      .dwOptions = ELTSTYLE_POLICE | ELTSTYLE_COULEURPOLICE},
     stSeparateur(u"CStyleElementSeparationVert", 23, ATTRIBUT_COULEURSEPARATEURV, TRAIT_V),
     stSeparateur(u"CStyleElementSeparationHorz", 24, ATTRIBUT_COULEURSEPARATEURH, TRAIT_H),
     stUneCouleur(u"CStyleElementCouleurSplitterTBLR", 161, {PARTIE_DIVERS, ATTRIBUT_COULEURFEUILLES}, 0x100008),
     stUneCouleur(u"CStyleElementCouleurPopupGalerieZR", 180, {PARTIE_POPUP, ATTRIBUT_COULEURFOND})});

// Which of the two kinds of rows they are is the control's affair.
class CStyleElementLignesAlternees final : public CStyleElementCouleurSimple
{
public:
    explicit CStyleElementLignesAlternees(const stCREATIONELEMENTSTYLE& st) : CStyleElementCouleurSimple(stSelon(st)) {}

private:
    static stCREATIONELEMENTSTYLE stSelon(stCREATIONELEMENTSTYLE st)
    {
        const bool bPaires = st.stPartie.nEtat;
        const int nPartie = bPaires ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE;
        st.nIdentifiant = bPaires ? 19 : 20;
        st.nPartie = nPartie;
        st.stCouleur.nPartie = st.stCouleur2.nPartie = nPartie;
        if (st.nCategorie == CATEGORIESTYLE_LIGNEPAIRE && !bPaires) st.nCategorie = CATEGORIESTYLE_LIGNEIMPAIRE;
        return st;
    }
};
const CElementsStyle
    s_clAlternees(pNouvelElementStyle<CStyleElementLignesAlternees>,
                  {stLignes(u"CStyleElementLignePairImpairTV", CATEGORIESTYLE_LIGNEPAIRE, 19, PARTIE_LIGNEPAIRE),
                   stUneCouleur(u"CStyleElementCouleurColZR", 19, {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND})});

// ---- Titles ---------------------------------------------------------------------------------------------------------

// Places around the title, row after row.
constexpr stCHOIXSTYLE PLACES[] = {{3898, 1}, {3174, 2},  {42797, 3}, {3122, 4},
                                   {3176, 5}, {42798, 6}, {3175, 7},  {42799, 8}};
constexpr stVALEURPROPRE TITRE[] = {
    {u"HauteurLigne", VALEUR, {PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR}, 41, {}, 1},
    {u"INT_PICTOTRI", OPTION, {PARTIE_TITRECOLONNE, ATTRIBUT_AVECPICTOTRI}, 42},
    {.pszControle = u"SAI_ImgPictoTri",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_TITRECOLONNE, ATTRIBUT_IMAGEPICTOTITRE},
     .stImage = {24}},
    {u"BTN_MargePictoTri", MARGES, {PARTIE_TITRECOLONNE, ATTRIBUT_MARGESPICTOS}},
    {u"SAI_PosPictoTriable", CACHEE, {PARTIE_TITRECOLONNE, ATTRIBUT_POSITIONTRIABLE}, 0, PLACES},
    {u"SAI_PosPictoTri", CACHEE, {PARTIE_TITRECOLONNE, ATTRIBUT_POSITIONTRIE}, 0, PLACES},
    {u"SAI_PosPictoLoupe", CACHEE, {PARTIE_TITRECOLONNE, ATTRIBUT_POSITIONLOUPE}, 0, PLACES},
};

// ---- Frames ---------------------------------------------------------------------------------------------------------

constexpr stCHOIXSTYLE SELECTEURS[] = {{3094, 0}, {3883, 1}};
constexpr stVALEURPROPRE SELECTEUR[] = {
    {u"FlecheAGauche", CACHEE, {PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR}, 47, SELECTEURS}};
constexpr stVALEURPROPRE LIGNES_VIDES[] = {{u"DessineLigneVide", OPTION, {PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES}, 48}};
constexpr stVALEURPROPRE PICTO_RUPTURE[] = {
    {u"SAI_ImgPictoPlusMoinsRupture", IMAGE, {PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINSRUPTURE}, 51}};
constexpr LONG COTE_BOUTON = 32;
constexpr stIMAGEVOULUE BOUTON_SUIVANT = {1, u"NbEtatsGalerieSuivant", COTE_BOUTON};
constexpr stVALEURPROPRE GALERIE_SUIVANT[] = {
    {.pszControle = u"SAI_ImgGaleriePrecedent",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGEPRECEDENT},
     .stImage = BOUTON_SUIVANT},
    {.pszControle = u"SAI_ImgGalerieSuivant",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGESUIVANT},
     .stImage = BOUTON_SUIVANT},
    {u"NbEtatsGalerieSuivant", VALEUR, {PARTIE_SUIVANTPRECEDENT, ATTRIBUT_NBETATS}, 0, {}, 1},
};
constexpr stVALEURPROPRE GALERIE_FERMER[] = {
    {.pszControle = u"SAI_ImgGalerieFermer",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGEFERMER},
     .stImage = {1, u"NbEtatsGalerieFermer", COTE_BOUTON}},
    {u"NbEtatsGalerieFermer", VALEUR, {PARTIE_NOUVEAUFERMER, ATTRIBUT_NBETATS2}, 0, {}, 1},
};
constexpr stVALEURPROPRE SELECTION_TABLEUR[] = {{.pszControle = u"COULEURPERSO",
                                                 .eSaisie = COULEUR,
                                                 .stPlace = {PARTIE_SELECTION, ATTRIBUT_COULEURFOND2},
                                                 .dwListe = OPTCOULEUR_TRANSPARENT}};
constexpr stVALEURPROPRE LIGNE_ZONE[] = {{.pszControle = u"COULEURPERSO",
                                          .eSaisie = COULEUR,
                                          .stPlace = {PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURH},
                                          .dwListe = OPTCOULEUR_TRANSPARENT}};
const CElementsStyle s_clCadres(
    pNouvelElementStyle<CStyleElementCadre>,
    {{.pszClasse = u"CStyleElementCadreTitreColonnePictoTriTable",
      .nCategorie = CATEGORIESTYLE_AUTRE,
      .nIdentifiant = 16,
      .dwOptions = 0xB4A7C,
      .pszControle = u"GR_STYLETITRECOL",
      .tabValeurs = TITRE,
      .nTypeImageCadre = IMAGE_TITRE},
     {u"CStyleElementCadreTitreColonneTBLR", CATEGORIESTYLE_AUTRE, 149, 0xB0878},
     {.pszClasse = u"CStyleElementCadreGaucheLigne",
      .nCategorie = CATEGORIESTYLE_AUTRE,
      .nIdentifiant = 25,
      .dwOptions = 0x6C,
      .pszControle = u"FlecheAGauche",
      .tabValeurs = SELECTEUR,
      .nIdCouleur = TEXTE_COULEURFOND,
      .nIdCouleur2 = IDS_COULEURFLECHE},
     {u"CStyleElementCadreInterneTable", CATEGORIESTYLE_CADREINTERNE, 2, 0x9087C, u"DessineLigneVide", LIGNES_VIDES},
     {u"CStyleElementCadreInterneTBLR", CATEGORIESTYLE_CADREINTERNE, 2, 0xB0878},
     {.pszClasse = u"CStyleElementCadreInterneTreeView",
      .nCategorie = CATEGORIESTYLE_CADREINTERNE,
      .nIdentifiant = 2,
      .dwOptions = 0x10078,
      .dwOptionsBureau = 0x10008},
     {u"CStyleElementFondRupture", CATEGORIESTYLE_AUTRE, 9, 0xB0878},
     {u"CStyleElementFondRuptureZR", CATEGORIESTYLE_AUTRE, 89, 0xB0A78},
     {u"CStyleElementFondRuptureTable", CATEGORIESTYLE_AUTRE, 89, 0xB0A7C, u"GR_STYLEPICTORUPTURE", PICTO_RUPTURE},
     {u"CStyleElementBtnSuivantPrecedentGalerieZR", CATEGORIESTYLE_AUTRE, 174, 0x3087C, u"GR_GALERIESUIVANT",
      GALERIE_SUIVANT},
     {u"CStyleElementBtnFermeGalerieZR", CATEGORIESTYLE_AUTRE, 175, 0x3087C, u"GR_GALERIEFERMER", GALERIE_FERMER},
     {.pszClasse = u"CStyleElementCadreLigneSelTBLR",
      .nCategorie = CATEGORIESTYLE_CADREELEMENT,
      .nIdentifiant = 154,
      .dwOptions = 0x3007C,
      .pszControle = u"COULEURPERSO",
      .tabValeurs = SELECTION_TABLEUR,
      .nIdCouleur = IDS_PREMIERFOND},
     {u"CStyleElementCadreLigneZML", CATEGORIESTYLE_CADREELEMENT, 2, 0x3087C, u"COULEURPERSO", LIGNE_ZONE},
     {u"CStyleElementCadreLigneSelectZML", CATEGORIESTYLE_CADRESELECTION, 21, 0xB0878},
     {.pszClasse = u"CStyleElementCadreLigneSurvolTV",
      .nCategorie = 4,
      .nIdentifiant = 22,
      .dwOptions = 0x40A10,
      .nTypeImageCadre = IMAGE_LIGNE}});

const CElementsStyle s_clEntetes(pNouvelElementStyle<CStyleElementLibelleICadreLibelleBase>,
                                 {{.pszClasse = u"CStyleElementLibelleTitreColonneTBLR",
                                   .nCategorie = CATEGORIESTYLE_AUTRE,
                                   .nIdentifiant = 150,
                                   .dwOptions = 0,
                                   .pfnPositions = tabPositionsTitre}});

// ---- The chosen row -------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE BANDEAU[] = {
    {u"INTBANDEAUSURLIBELLE", OPTION, {PARTIE_SELECTION, ATTRIBUT_BANDEAUSURLIBELLE}, 78}};
const CElementsStyle s_clChoisies(pNouvelElementStyle<CStyleElementLigneChoisie>,
                                  {{.pszClasse = u"CStyleElementCadreLigneSelect",
                                    .nCategorie = CATEGORIESTYLE_LIBELLE,
                                    .nIdentifiant = 21,
                                    .dwOptions = 0x70859,
                                    .nTypeImageCadre = IMAGE_LIGNE},
                                   {.pszClasse = u"CStyleElementLigneTreeViewSelect",
                                    .nCategorie = CATEGORIESTYLE_LIBELLE,
                                    .nIdentifiant = 21,
                                    .dwOptions = 0x4085D,
                                    .pszControle = u"INTBANDEAUSURLIBELLE",
                                    .tabValeurs = BANDEAU,
                                    .nTypeImageCadre = IMAGE_LIGNE}});

// ---- Signs: of branches and details, and check marks ----------------------------------------------------------------

constexpr stCHOIXSTYLE TRAITS_HIERARCHIE[] = {{3094, 1}, {3882, 0}};
constexpr stVALEURPROPRE HIERARCHIE[] = {
    {.pszControle = u"SAI_ImgPictoPlusMoins",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINS},
     .nCode = 50,
     .stImage = {25}},
    {.pszControle = u"SAI_ImgPictoEnroule",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_DIVERS, ATTRIBUT_IMAGEENROULEE},
     .stImage = {25}},
    {.pszControle = u"SAI_ImgPictoDeroule",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_DIVERS, ATTRIBUT_IMAGEDEROULEE},
     .stImage = {25}},
    {u"TraitHierarchie", CACHEE, {PARTIE_DIVERS, ATTRIBUT_TRAITHIERARCHIE}, 0, TRAITS_HIERARCHIE},
};
constexpr stVALEURPROPRE HIERARCHIE_ARBRE[] = {
    HIERARCHIE[0],
    HIERARCHIE[1],
    HIERARCHIE[2],
    HIERARCHIE[3],
    {u"INTLIGNERACINE", OPTION, {PARTIE_ELEMENT, ATTRIBUT_PLUSMOINSRACINE}, 34},
};
constexpr stVALEURPROPRE DETAIL[] = {
    {u"SAI_ImgPlusMoinsDetail", IMAGE, {PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINSDETAIL}}};
const CElementsStyle s_clSignes(
    pNouvelElementStyle<CStyleElementValeurs>,
    {{u"CStyleElementPictoPlusMoinsT", CATEGORIESTYLE_AUTRE, 31, 0x304, u"GR_STYLEPICTOTV", HIERARCHIE},
     {u"CStyleElementPictoPlusMoinsTV", CATEGORIESTYLE_AUTRE, 31, 0x304, u"GR_STYLEPICTOARBRE", HIERARCHIE_ARBRE},
     {u"CStyleElementPictoPlusMoinsFIDetail", CATEGORIESTYLE_AUTRE, 159, 0x304, u"SAI_ImgPlusMoinsDetail", DETAIL}});

// A picture takes the place of the marks that there are. The colours are those of the box.
constexpr stCHOIXSTYLE COCHES[] = {{6417, 2}, {6840, 14}, {6416, 1},  {6420, 6},
                                   {6418, 3}, {6841, 15}, {6421, 13}, {6419, 4}};
constexpr stVALEURPROPRE COCHE[] = {
    {u"STYLECOCHE", CACHEE, {PARTIE_COCHE, ATTRIBUT_TYPECOCHE}, 0, COCHES},
    {u"COULEURCOCHE", COULEUR, {PARTIE_COCHE, ATTRIBUT_COULEUR}},
    {.pszControle = u"SAI_ImgCoche", .eSaisie = IMAGE, .stPlace = {PARTIE_COCHE, ATTRIBUT_IMAGECOCHE}, .stImage = {28}},
};
constexpr stELEMENTSTYLE stInterrupteur(const char16_t* pszClasse)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = 27,
            .dwOptions = 0x2C,
            .pszControle = u"GR_STYLEINTERRUPTEUR",
            .tabValeurs = COCHE,
            .stCouleur = {PARTIE_CADRECOCHE, ATTRIBUT_COULEURFOND},
            .stCouleur2 = {PARTIE_CADRECOCHE, ATTRIBUT_COULEUR},
            .nIdCouleur = TEXTE_COULEURFOND,
            .nIdCouleur2 = TEXTE_COULEURCADRE};
}
const CElementsStyle s_clInterrupteurs(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                       {stInterrupteur(u"CStyleElementInterrupteurTable"),
                                        stInterrupteur(u"CStyleElementInterrupteurTV")});

// ---- Scroll bars ----------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE ASCENSEUR[] = {
    CStyleElementAscenseur::PISTE,
    CStyleElementAscenseur::FLECHES,
    {u"LARGEURASCENCEUR", VALEUR, {PARTIE_ASCENSEUR, ATTRIBUT_LARGEUR}, 49, {}, 0},
};
const CElementsStyle s_clAscenseur(pNouvelElementStyle<CStyleElementAscenseur>,
                                   {{u"CStyleElementAscenseurTableT", CATEGORIESTYLE_ASCENSEUR, 29, 0,
                                     u"GR_COULEURPERSOASCENCEURTABLE", ASCENSEUR}});

} // namespace
