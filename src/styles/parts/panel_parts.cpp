// Tabs, side bars, ribbons, dockable panels and dashboards: their panes, with captions, backgrounds and pictures.

#include "module/services/text_ids.h"
#include "styles/parts/frame_caption_parts.h"
#include "styles/parts/part_positions.h"
#include "styles/parts/text_colour_parts.h"

namespace {
using enum eSaisieStyle;

// ---- Captions of panes ----------------------------------------------------------------------------------------------

constexpr stCHOIXSTYLE COTES_IMAGE[] = {{3122, 0}, {3176, 1}, {3174, 2}, {3175, 3}};
// Both values lie in PARTIE_DIVERS and not in the part of an active or inactive pane. The captions
// of both states therefore edit the same two attributes.
constexpr stVALEURPROPRE IMAGE_VOLET[] = {
    {u"POSITIONIMAGE", CACHEE, {PARTIE_DIVERS, ATTRIBUT_POSITIONIMAGE}, 30, COTES_IMAGE},
    {u"INT_POSIMGINDEP", OPTION, {PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE}, 52},
};
constexpr stELEMENTSTYLE stVolet(const char16_t* pszClasse, int nIdentifiant, DWORD dwOptions)
{
    // The identifier decides which part holds the second colour: 69 stands for the active pane,
    // and any other number falls to the inactive one. A new identifier for an active pane would
    // have to be added to this test.
    const int nPartie = nIdentifiant == 69 ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF;
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .tabValeurs = IMAGE_VOLET,
            .pfnPositions = tabPositionsVolet,
            .stCouleur2 = {nPartie, ATTRIBUT_COULEURTEXTE},
            .nIdCouleur2 = TEXTE_COULEURPOLICE,
            .pszGroupe = u"GR_IMAGEVOLET"};
}
constexpr stELEMENTSTYLE stVoletBoite(const char16_t* pszClasse, int nIdentifiant)
{
    // These captions name no place for a colour and have no values of their own, unlike those of
    // stVolet. Active and inactive differ by identifier alone.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0xD,
            .pfnPositions = tabPositionsVoletBoite};
}

// ---- Backgrounds of panes -------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE LISERET[] = {{u"AVECLISERET", OPTION, {PARTIE_DIVERS, ATTRIBUT_AVECLISERET}, 24}};
constexpr stELEMENTSTYLE stFond(const char16_t* pszClasse, int nIdentifiant, int nPartie)
{
    // The option for a font colour is what offers the single colour here, but its place and its
    // label are those of the background.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = ELTSTYLE_COULEURPOLICE,
            .stCouleur = {nPartie, ATTRIBUT_COULEURFOND},
            .nIdCouleur = TEXTE_COULEURFOND};
}
// Starts from the plain background of an active pane and adds the value for the border. The option
// is joined with |=, because a plain assignment would take away the colour that stFond offers.
constexpr stELEMENTSTYLE stFondAvecLiseret()
{
    stELEMENTSTYLE st = stFond(u"CStyleElementFondVoletActifLiseret", 71, PARTIE_VOLETACTIF);
    st.dwOptions |= ELTSTYLE_VOLET;
    st.pszControle = u"AVECLISERET";
    st.tabValeurs = LISERET;
    return st;
}

// The popup of a button edits several values, which are the lines of its note.
constexpr stVALEURPROPRE stLigneNote(const char16_t* pszBouton, int nLigne, int nPartie, int nAttribut,
                                     int nMinimum = INT_MIN)
{
    return {.pszControle = pszBouton,
            .eSaisie = LIGNENOTE,
            .stPlace = {nPartie, nAttribut},
            .nMinimum = nMinimum,
            .nMasque = nLigne};
}
// Each name is needed twice, in the lines of the note and in the table entry that owns them. The
// shared constants keep the two in step.
constexpr const char16_t *BTN_DEFILEMENT = u"BTN_IMAGEBTNPM", *BTN_VOLETS = u"BTN_IMAGEVOLET",
                         *BTN_NOUVEAUFERMER = u"BTN_IMAGEBTNNEWCLOSE";
constexpr stVALEURPROPRE SUIVANT_PRECEDENT[] = {
    stLigneNote(BTN_DEFILEMENT, 0, PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGEPRECEDENT),
    stLigneNote(BTN_DEFILEMENT, 1, PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGESUIVANT),
    stLigneNote(BTN_DEFILEMENT, 2, PARTIE_SUIVANTPRECEDENT, ATTRIBUT_NBETATS, 1),
};
// The captions for ribbons repeat identifiers 69 and 70, and with them the parts. Their options
// 0x145 lack just the bit 0x80 of 0x1C5. Two of the three backgrounds, 173 and 71, edit the same
// colour of the active pane, and only the latter adds the border.
const CElementsStyle s_clCouleurs(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                  {stVolet(u"CStyleElementLibelleVoletActif", 69, 0x1C5),
                                   stVolet(u"CStyleElementLibelleVoletInactif", 70, 0x1C5),
                                   stVolet(u"CStyleElementLibelleVoletActifRuban", 69, 0x145),
                                   stVolet(u"CStyleElementLibelleVoletInactifRuban", 70, 0x145),
                                   stVoletBoite(u"CStyleElementLibelleVoletSideBarActif", 85),
                                   stVoletBoite(u"CStyleElementLibelleVoletSideBarInactif", 86),
                                   stFond(u"CStyleElementFondVolet", 72, PARTIE_VOLETINACTIF),
                                   stFond(u"CStyleElementFondVoletActif", 173, PARTIE_VOLETACTIF),
                                   stFondAvecLiseret(),
                                   {.pszClasse = u"CStyleElementBoutonPMOnglet",
                                    .nCategorie = CATEGORIESTYLE_AUTRE,
                                    .nIdentifiant = 49,
                                    .dwOptions = 0x11020C,
                                    .pszControle = BTN_DEFILEMENT,
                                    .tabValeurs = SUIVANT_PRECEDENT,
                                    .stCouleur = {PARTIE_SUIVANTPRECEDENT, ATTRIBUT_COULEURFLECHE},
                                    .nIdCouleur = IDS_COULEURFLECHE},
                                   {.pszClasse = u"CStyleElementTDBCouleurBarreBouton",
                                    .nCategorie = CATEGORIESTYLE_AUTRE,
                                    .nIdentifiant = 160,
                                    .dwOptions = 0x20048,
                                    .stCouleur = {PARTIE_BARREOUTILS, ATTRIBUT_COULEUR},
                                    .stCouleur2 = {PARTIE_BARREOUTILS, ATTRIBUT_COULEURFOND},
                                    .nIdCouleur2 = TEXTE_COULEURFOND}});

// ---- Frames ---------------------------------------------------------------------------------------------------------

constexpr stELEMENTSTYLE stCadre(const char16_t* pszClasse, int nCategorie, int nIdentifiant, DWORD dwOptions = 0xB0878)
{
    // The default options suit most of the frames below, and an entry passes its own only where it
    // differs. Values, controls and desktop options have no parameter here.
    return {.pszClasse = pszClasse, .nCategorie = nCategorie, .nIdentifiant = nIdentifiant, .dwOptions = dwOptions};
}
// The first entry is written out because stCadre cannot set dwOptionsBureau, and the side bar's
// because it brings a control and values. That one reuses LISERET, so it edits the same attribute
// as the bordered background of an active pane.
const CElementsStyle
    s_clCadres(pNouvelElementStyle<CStyleElementCadre>,
               {{.pszClasse = u"CStyleElementCadreInterneOnglet",
                 .nCategorie = CATEGORIESTYLE_CADREINTERNE,
                 .nIdentifiant = 2,
                 .dwOptions = 0xB0878,
                 .dwOptionsBureau = 0x30000},
                stCadre(u"CStyleElementCadreRegroupement", CATEGORIESTYLE_AUTRE, 128),
                stCadre(u"CStyleElementCadreDuLibelleRegroupement", CATEGORIESTYLE_CADREELEMENT, 130),
                {u"CStyleElementCadreInterneSideBar", CATEGORIESTYLE_CADREINTERNE, 2, 0x8007C, u"AVECLISERET", LISERET},
                stCadre(u"CStyleElementFondVoletSideBar", CATEGORIESTYLE_AUTRE, 88, 0x80078),
                stCadre(u"CStyleElementFondVoletSideBarActif", CATEGORIESTYLE_AUTRE, 87, 0x80078),
                stCadre(u"CStyleElementCadreSplitterPanneauDockable", CATEGORIESTYLE_AUTRE, 178),
                stCadre(u"CStyleElementCadreCelluleTdb", CATEGORIESTYLE_CADREELEMENT, 139),
                stCadre(u"CStyleElementCadreCelluleTdbModif", CATEGORIESTYLE_CADRESELECTION, 141)});

// A title may take the colours of the project and of the palette.
class CStyleElementCadreTitrePanneauDockable final : public CStyleElementCadre
{
public:
    explicit CStyleElementCadreTitrePanneauDockable(const stCREATIONELEMENTSTYLE& st) : CStyleElementCadre(st) {}
    int nGetOptionsPremiereCouleur() const override { return 0xC15; }
};
// The title needs a table of its own, since a table creates one class. Its options are the default
// ones of stCadre plus the bit 0x100000.
const CElementsStyle
    s_clCadreTitre(pNouvelElementStyle<CStyleElementCadreTitrePanneauDockable>,
                   {stCadre(u"CStyleElementCadreTitrePanneauDockable", CATEGORIESTYLE_CADREELEMENT, 177, 0x1B0878)});

constexpr stELEMENTSTYLE stLibelle(const char16_t* pszClasse, int nCategorie, int nIdentifiant,
                                   std::span<const stENTREEVALEUR> (*pfnPositions)(bool))
{
    // The options are 0 for all these captions. What varies is the category, the identifier and
    // the positions offered.
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0,
            .pfnPositions = pfnPositions};
}
// A dashboard cell has one caption at rest and one while it is modified. Both offer the same
// positions and are kept apart by category and identifier.
const CElementsStyle s_clLibelles(
    pNouvelElementStyle<CStyleElementLibelleICadreLibelleBase>,
    {stLibelle(u"CStyleElementLibelleRegroupement", CATEGORIESTYLE_LIGNE, 129, tabPositionsLigneCentree),
     stLibelle(u"CStyleElementLibelleTitrePanneauDockable", CATEGORIESTYLE_LIGNE, 176, tabPositionsTitrePanneau),
     stLibelle(u"CStyleElementLibelleCelluleTdb", CATEGORIESTYLE_LIGNE, 138, tabPositionsWidget),
     stLibelle(u"CStyleElementLibelleCelluleTdbModif", CATEGORIESTYLE_LIBELLE, 140, tabPositionsWidget)});

// ---- Panes of a dockable panel --------------------------------------------------------------------------------------

class CStyleElementLibelleVoletPanneauDockable final : public CStyleElementCouleurSimple
{
public:
    // The adjusted copy goes to the base constructor, so the base sees the right identifier and
    // part from the start and needs no correction later.
    explicit CStyleElementLibelleVoletPanneauDockable(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCouleurSimple(stSelonVolet(st))
    {
    }

private:
    // Static and working on a copy, because it runs before the base is constructed.
    static stCREATIONELEMENTSTYLE stSelonVolet(stCREATIONELEMENTSTYLE st)
    {
        // A single table entry serves both states: 0 gives identifier 70 and the inactive part,
        // any other value gives 69 and the active part. Identifier and part have to change
        // together, or a pane would show the label of one state and edit the colours of the other.
        const bool bActif = st.stPartie.nEtat;
        st.nIdentifiant = bActif ? 69 : 70;
        st.nPartie = bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF;
        return st;
    }
};
// The 69 is just a starting value, since stSelonVolet sets the identifier in both cases. No place
// is given for the colours, which leaves them to the part chosen there.
const CElementsStyle s_clVoletPanneau(pNouvelElementStyle<CStyleElementLibelleVoletPanneauDockable>,
                                      {{.pszClasse = u"CStyleElementLibelleVoletPanneauDockable",
                                        .nCategorie = CATEGORIESTYLE_AUTRE,
                                        .nIdentifiant = 69,
                                        .dwOptions = 0x49,
                                        .nIdCouleur2 = TEXTE_COULEURFOND}});

// ---- Pictures -------------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE stImage(const char16_t* pszControle, int nPartie, int nAttribut)
{
    // The members after the place keep their defaults, so a picture has no minimum given here.
    return {pszControle, IMAGE, {nPartie, nAttribut}};
}
constexpr stVALEURPROPRE stNombre(const char16_t* pszControle, int nPartie, int nAttribut, int nMinimum)
{
    // The 0 and the empty braces fill the two members between the place and the minimum. They are
    // needed only because the members are given by position.
    return {pszControle, VALEUR, {nPartie, nAttribut}, 0, {}, nMinimum};
}
// The numbers 0 to 7 are lines of the button's note, so an entry put in the middle means
// renumbering those after it. The number of steps may be 0, unlike the numbers of states
// elsewhere, which start at 1.
constexpr stVALEURPROPRE IMAGES_VOLETS[] = {
    stLigneNote(BTN_VOLETS, 0, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETHAUT),
    stLigneNote(BTN_VOLETS, 1, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETBAS),
    stLigneNote(BTN_VOLETS, 2, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETGAUCHE),
    stLigneNote(BTN_VOLETS, 3, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETDROITE),
    stLigneNote(BTN_VOLETS, 4, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEBOUTONSHAUT),
    stLigneNote(BTN_VOLETS, 5, PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEBOUTONSBAS),
    stLigneNote(BTN_VOLETS, 6, PARTIE_IMAGESVOLETS, ATTRIBUT_TROISIMAGES),
    stLigneNote(BTN_VOLETS, 7, PARTIE_IMAGESVOLETS, ATTRIBUT_NBETAPES, 0),
};
// Edits the same four pane pictures, three-picture flag and number of steps as IMAGES_VOLETS, but
// each in a control of its own instead of a line in a note. The two button pictures are absent and
// the height is added.
constexpr stVALEURPROPRE IMAGES_PANNEAU[] = {
    stImage(u"SAI_ImageOngletHaut", PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETHAUT),
    stImage(u"SAI_ImageOngletBas", PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETBAS),
    stImage(u"SAI_ImageOngletGauche", PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETGAUCHE),
    stImage(u"SAI_ImageOngletDroite", PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETDROITE),
    {u"Int_Image3Image", OPTION, {PARTIE_IMAGESVOLETS, ATTRIBUT_TROISIMAGES}},
    stNombre(u"NbEtapeAnimation", PARTIE_IMAGESVOLETS, ATTRIBUT_NBETAPES, 0),
    stNombre(u"HauteurVolet", PARTIE_IMAGESVOLETS, ATTRIBUT_HAUTEUR, 0),
};
constexpr stVALEURPROPRE NOUVEAU_FERMER[] = {
    stLigneNote(BTN_NOUVEAUFERMER, 0, PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGENOUVEAU),
    stLigneNote(BTN_NOUVEAUFERMER, 1, PARTIE_NOUVEAUFERMER, ATTRIBUT_NBETATS, 1),
    stLigneNote(BTN_NOUVEAUFERMER, 2, PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGEFERMER),
    stLigneNote(BTN_NOUVEAUFERMER, 3, PARTIE_NOUVEAUFERMER, ATTRIBUT_NBETATS2, 1),
    stLigneNote(BTN_NOUVEAUFERMER, 4, PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGECADRENOUVEAU),
    stLigneNote(BTN_NOUVEAUFERMER, 5, PARTIE_NOUVEAUFERMER, ATTRIBUT_NBETATS3, 1),
};
// One number of states, at least 1, stands beside all these pictures, in contrast to
// NOUVEAU_FERMER, where each picture has its own.
constexpr stVALEURPROPRE FLECHES_PANNEAU[] = {
    stImage(u"SAI_ImgFlechesPanneau", PARTIE_DIVERS, ATTRIBUT_IMAGEFLECHES),
    stImage(u"SAI_ImgFermePanneau", PARTIE_DIVERS, ATTRIBUT_IMAGEFERMER),
    stImage(u"SAI_ImgPanneauHaut", PARTIE_DIVERS, ATTRIBUT_IMAGEHAUT),
    stImage(u"SAI_ImgPanneauBas", PARTIE_DIVERS, ATTRIBUT_IMAGEBAS),
    stImage(u"SAI_ImgPanneauGauche", PARTIE_DIVERS, ATTRIBUT_IMAGEGAUCHE),
    stImage(u"SAI_ImgPanneauDroite", PARTIE_DIVERS, ATTRIBUT_IMAGEDROITE),
    stNombre(u"NbEtatsBoutonsPanneau", PARTIE_DIVERS, ATTRIBUT_NBETATS, 1),
    stImage(u"PLANCHEDOCKAGEPADO", PARTIE_DIVERS, ATTRIBUT_IMAGE), // where the panel may be dropped
};
// The first two entries name the button whose note holds their values. The other two name a group,
// because their values have separate controls. Identifier 136 serves both the tabs and the
// dockable panel, which share attributes but not their way of editing them.
const CElementsStyle s_clImages(
    pNouvelElementStyle<CStyleElementValeurs>,
    {{u"CStyleElementImageVoletOnglet", CATEGORIESTYLE_AUTRE, 136, 0x204, BTN_VOLETS, IMAGES_VOLETS},
     {u"CStyleElementImageNewCloseOngletDyn", CATEGORIESTYLE_AUTRE, 155, 0x204, BTN_NOUVEAUFERMER, NOUVEAU_FERMER},
     {u"CStyleElementImageVoletPanneauDockable", CATEGORIESTYLE_AUTRE, 136, 0x204, u"GR_IMAGESPANNEAU", IMAGES_PANNEAU},
     {u"CStyleElementImageFlechePanneauDockable", CATEGORIESTYLE_AUTRE, 179, 0x204, u"GR_FLECHESPANNEAU",
      FLECHES_PANNEAU}});

} // namespace
