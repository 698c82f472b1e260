// Gauges, sliders, scroll bars, spins, notes, shapes and links.

#include "module/services/text_ids.h"
#include "styles/parts/part_positions.h"
#include "styles/parts/text_colour_parts.h"
#include "styles/parts/text_frame_parts.h"

namespace {
using enum eSaisieStyle;
constexpr UINT IDS_COULEUR = 6846, IDS_COULEURTRAIT = 11770, IDS_SECONDAIRE = 72226;

// ---- Bars -----------------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE TEXTE_JAUGE[] = {
    {u"POURCENTAGESURJAUGE", OPTION, {PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE}},
    {u"POURCENTAGEXOR", OPTION, {PARTIE_JAUGE, ATTRIBUT_POURCENTAGEINVERSE}, 53},
};
// Both gauge entries share the two text options and the two colour places, so a change here
// reaches identifiers 57 and 26 alike; only class name, identifier and options differ between
// them.
constexpr stELEMENTSTYLE stCouleurJauge(const char16_t* pszClasse, int nIdentifiant, DWORD dwOptions)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .pszControle = u"GR_JAUGE",
            .tabValeurs = TEXTE_JAUGE,
            .stCouleur = {PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE},
            .stCouleur2 = {PARTIE_JAUGE, ATTRIBUT_COULEURTEXTE},
            .nIdCouleur = IDS_COULEUR,
            .nIdCouleur2 = TEXTE_COULEURPOLICE};
}
// Fills in a single colour place and leaves the control, the values and the second colour at their
// defaults. Callers that give no options get ELTSTYLE_COULEURPOLICE alone.
constexpr stELEMENTSTYLE stUneCouleur(const char16_t* pszClasse, int nIdentifiant, stPLACESTYLE stPlace,
                                      DWORD dwOptions = ELTSTYLE_COULEURPOLICE)
{
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = dwOptions,
            .stCouleur = stPlace};
}

constexpr stVALEURPROPRE GRADUATIONLIEE[] = {{u"GraduationLie", OPTION, {PARTIE_DIVERS, ATTRIBUT_GRADUATIONLIEE}, 33}};
// Starts from the one-colour descriptor with the same identifier and colour place as
// CStyleElementGraduation, then adds a control and an option row, which stUneCouleur has no
// parameters for.
constexpr stELEMENTSTYLE stGraduationLiee()
{
    // The explicit 0xC replaces the default option of stUneCouleur rather than adding to it.
    stELEMENTSTYLE st =
        stUneCouleur(u"CStyleElementGraduationLie", 75, {PARTIE_DIVERS, ATTRIBUT_COULEURGRADUATION}, 0xC);
    st.pszControle = u"GraduationLie";
    st.tabValeurs = GRADUATIONLIEE;
    return st;
}

// One factory serves all these descriptors. Identifier 75 occurs twice in the same category, for
// CStyleElementGraduation and CStyleElementGraduationLie, so category and identifier don't single
// out an entry here; the class name does.
const CElementsStyle s_clCouleurs(
    pNouvelElementStyle<CStyleElementCouleurSimple>,
    {stCouleurJauge(u"CStyleElementCouleurJauge", 57, 0x8024D),
     stCouleurJauge(u"CStyleElementCouleurJaugeTable", 26, 0x8020C),
     stUneCouleur(u"CStyleElementCouleurJaugeNeg", 58, {PARTIE_JAUGE, ATTRIBUT_COULEURNEGATIVE}),
     stUneCouleur(u"CStyleElementCouleurJaugeOrigine", 59, {PARTIE_JAUGE, ATTRIBUT_COULEURORIGINE}),
     stUneCouleur(u"CStyleElementGraduation", 75, {PARTIE_DIVERS, ATTRIBUT_COULEURGRADUATION}), stGraduationLiee(),
     stUneCouleur(u"CStyleElementFlecheSpin", 77, {PARTIE_DIVERS, ATTRIBUT_COULEURFLECHE})});

// ---- Dials: lengths are percentages of the radius, angles degrees from the top --------------------------------------

constexpr stIMAGEVOULUE IMAGE_JAUGE = {21};
// Differs from IMAGE_JAUGE only by the vector flag. The centre and the border of the dial use this
// one, the needle and the dial background the other.
constexpr stIMAGEVOULUE DESSIN_JAUGE = {.nGenre = 21, .bVectorielle = true};
// The second number of a pair isn't its row: it runs from 0 to 4, then the row at index 5 holds
// -2. Code that takes the row index for it would go wrong on that last choice.
constexpr stCHOIXSTYLE AIGUILLES[] = {{6594, 0}, {76177, 1}, {76178, 2}, {76179, 3}, {76180, 4}, {76181, -2}};
// The picture row names its fields because it leaves out the number and the list of choices that
// stand between the place and later fields in the other rows.
constexpr stVALEURPROPRE AIGUILLE[] = {
    {u"TYPEAIGUILLE", CACHEE, {PARTIE_AIGUILLE, ATTRIBUT_TYPEAIGUILLE}, 64, AIGUILLES},
    {u"INTAIGUILLEDEGRADEE", OPTION, {PARTIE_AIGUILLE, ATTRIBUT_MODEDEGRADE}, 65},
    {u"EpaisseurAiguille", VALEUR, {PARTIE_AIGUILLE, ATTRIBUT_EPAISSEURTRAIT}, 66},
    {.pszControle = u"SAI_StyleImageAiguille",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_AIGUILLE, ATTRIBUT_IMAGEAIGUILLE},
     .stImage = IMAGE_JAUGE},
};
// Both places are also rows of AIGUILLE, so moving one of these attributes means changing it in
// both tables.
constexpr stPLACESTYLE VOILES_AIGUILLE[] = {{PARTIE_AIGUILLE, ATTRIBUT_TYPEAIGUILLE},
                                            {PARTIE_AIGUILLE, ATTRIBUT_IMAGEAIGUILLE}};
// The two positions are entered as MILLIEMES, while the radii and angles above them are plain
// VALEUR; a row copied from one group to the other would change its unit.
constexpr stVALEURPROPRE PLACE_AIGUILLE[] = {
    {u"RayonAiguille", VALEUR, {PARTIE_AIGUILLE, ATTRIBUT_RAYONAIGUILLE}, 67},
    {u"RayonAntiAiguille", VALEUR, {PARTIE_AIGUILLE, ATTRIBUT_RAYONOPPOSE}, 68},
    {u"AngleMinAiguille", VALEUR, {PARTIE_AIGUILLE, ATTRIBUT_ANGLEMIN}, 69},
    {u"AngleMaxAiguille", VALEUR, {PARTIE_AIGUILLE, ATTRIBUT_ANGLEMAX}, 70},
    {u"PosXAiguille", MILLIEMES, {PARTIE_AIGUILLE, ATTRIBUT_POSITIONX}, 71},
    {u"PosYAiguille", MILLIEMES, {PARTIE_AIGUILLE, ATTRIBUT_POSITIONY}, 72},
};

// The descriptor's two colours are already taken by the text and by ATTRIBUT_COULEURGRADUATION2,
// so the remaining graduation colour has to be a value row.
constexpr stVALEURPROPRE GRADUATION[] = {
    {u"TailleGraduationJauge", VALEUR, {PARTIE_GRADUATION, ATTRIBUT_TAILLEGRADUATION}, 73},
    {u"StyleGraduation", LIGNENOTE, {PARTIE_GRADUATION, ATTRIBUT_STYLEGRADUATION}, 74}, // traits, as bits
    {u"COULEUR3", COULEUR, {PARTIE_GRADUATION, ATTRIBUT_COULEURGRADUATION}, 75},
};

constexpr stVALEURPROPRE CENTRE[] = {
    {.pszControle = u"SAI_ImgCentreJauge",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_IMAGESUPPORT},
     .stImage = DESSIN_JAUGE},
    {u"RayonCentre", VALEUR, {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_TAILLESUPPORT}, 76},
};
// Repeats the picture place of CENTRE; the two must stay the same.
constexpr stPLACESTYLE VOILES_CENTRE[] = {{PARTIE_JAUGECIRCULAIRE, ATTRIBUT_IMAGESUPPORT}};
// Identifiers 97, 99 and 100 are here because each has a colour of its own. Number 98, the placing
// of the needle, has none and is built from CStyleElementValeurs below.
const CElementsStyle s_clCadran(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                {{.pszClasse = u"CStyleElementJaugeCirculaireStyleAiguille",
                                  .nCategorie = CATEGORIESTYLE_AUTRE,
                                  .nIdentifiant = 97,
                                  .dwOptions = 0xC,
                                  .pszControle = u"GR_AIGUILLE",
                                  .tabValeurs = AIGUILLE,
                                  .stCouleur = {PARTIE_AIGUILLE, ATTRIBUT_COULEURAIGUILLE},
                                  .tabVoiles = VOILES_AIGUILLE},
                                 {.pszClasse = u"CStyleElementJaugeCirculaireGraduation",
                                  .nCategorie = CATEGORIESTYLE_AUTRE,
                                  .nIdentifiant = 99,
                                  .dwOptions = 0x4D,
                                  .pszControle = u"GR_GRADUATION",
                                  .tabValeurs = GRADUATION,
                                  .stCouleur = {PARTIE_GRADUATION, ATTRIBUT_COULEURTEXTE},
                                  .stCouleur2 = {PARTIE_GRADUATION, ATTRIBUT_COULEURGRADUATION2},
                                  .nIdCouleur2 = IDS_SECONDAIRE},
                                 {.pszClasse = u"CStyleElementJaugeCirculaireCentre",
                                  .nCategorie = CATEGORIESTYLE_AUTRE,
                                  .nIdentifiant = 100,
                                  .dwOptions = 0xC,
                                  .pszControle = u"GR_CENTREJAUGE",
                                  .tabValeurs = CENTRE,
                                  .stCouleur = {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_COULEURSUPPORT},
                                  .tabVoiles = VOILES_CENTRE}});

const CElementsStyle s_clPlaceAiguille(pNouvelElementStyle<CStyleElementValeurs>,
                                       {{u"CStyleElementJaugeCirculairePosTailleAiguille", CATEGORIESTYLE_AUTRE, 98,
                                         ELTSTYLE_VOLET, u"GR_PLACEAIGUILLE", PLACE_AIGUILLE}});

// The segments of a dial that shows them: a gradient from the first to the last.
class CStyleElementSegments final : public CStyleElementValeurs
{
public:
    using CStyleElementValeurs::CStyleElementValeurs;

    // The whole gradient is kept as one record in a single attribute. Without a gradient an empty
    // value is written, which is what bLitDegradeCouleur recognises as absent.
    void EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade) override
    {
        // The template argument makes the stored record a stDESCDEGRADE, not a stVALEURDEGRADEE;
        // presence is expressed by whether there is a value at all.
        EcritStyle(clCible, PLACE, stDegrade.bPresent ? clValeurRecord<stDESCDEGRADE>(stDegrade) : CAny());
    }
    // Returns true with or without a gradient, so a caller must look at bPresent to know whether
    // there is one.
    bool bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade) override
    {
        const CAny clDegrade = clLitStyle(clSource, PLACE);
        // Presence depends on the length of the stored value, not on its content: a record whose
        // bytes are all zero still counts as a gradient, and only a value of no bytes doesn't.
        stDegrade = {stRecordValeur<stDESCDEGRADE>(clDegrade), !clOctetsValeur(clDegrade).bEstVide()};
        return true;
    }

private:
    // Shared by the writer and the reader, so that both keep to the same attribute.
    static constexpr stPLACESTYLE PLACE{PARTIE_JAUGECIRCULAIRE, ATTRIBUT_DEGRADELCD};
};
// The attribute is the same as for TailleGraduationJauge, but on PARTIE_JAUGECIRCULAIRE instead of
// PARTIE_GRADUATION, so the two sizes are separate settings.
constexpr stVALEURPROPRE SEGMENTS[] = {
    {u"TailleSegments", VALEUR, {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_TAILLEGRADUATION}, 73}};
// The factory has to name CStyleElementSegments: with plain CStyleElementValeurs the two overrides
// above would not run and the gradient would not go to PLACE.
const CElementsStyle
    s_clSegments(pNouvelElementStyle<CStyleElementSegments>,
                 {{u"CStyleElementCouleurJaugeLCD", CATEGORIESTYLE_AUTRE, 102, 0x480004, u"TailleSegments", SEGMENTS}});

// ---- Frames ---------------------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE FOND_CADRAN[] = {
    {.pszControle = u"SAI_ImgBordureJauge",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_IMAGEBORDURE},
     .stImage = DESSIN_JAUGE},
    {.pszControle = u"SAI_ImgFondJauge",
     .eSaisie = IMAGE,
     .stPlace = {PARTIE_JAUGECIRCULAIRE, ATTRIBUT_IMAGEFONDJAUGE},
     .stImage = IMAGE_JAUGE},
};
// Belongs to CStyleElementCadreSupportRot only; CStyleElementCadreSupport has the same identifier
// but no values.
constexpr stVALEURPROPRE SUPPORT[] = {
    {u"EpaisseurSupport", VALEUR, {PARTIE_SUPPORT, ATTRIBUT_EPAISSEURTRAIT}, 31},
    {u"AvecCreux", OPTION, {PARTIE_SUPPORT, ATTRIBUT_AVECCREUX}, 32},
};
constexpr stVALEURPROPRE BOUTON_SPIN[] = {
    {u"SAI_ImgBoutonMoins", IMAGE, {PARTIE_CADREINTERNE, ATTRIBUT_IMAGEMOINS}, 80}};
// Sets bOptionsDuChamp instead of giving dwOptions. The two ids label the background and the line
// colour, in that order: CStyleElementCadreForme passes 0 and IDS_COULEURTRAIT to label only its
// lines, the other two callers label only the background.
constexpr stELEMENTSTYLE stTraitEtFond(const char16_t* pszClasse, int nCategorie, int nIdentifiant, UINT nIdCouleur,
                                       UINT nIdCouleur2 = 0)
{
    return {.pszClasse = pszClasse,
            .nCategorie = nCategorie,
            .nIdentifiant = nIdentifiant,
            .bOptionsDuChamp = true,
            .nIdCouleur = nIdCouleur,
            .nIdCouleur2 = nIdCouleur2};
}
// Identifiers repeat across categories: 73 stands for CStyleElementCadreSupport as
// CATEGORIESTYLE_CADRE and for CStyleElementCadreSupportRot as CATEGORIESTYLE_CADREINTERNE, and 1
// is used twice in the same way. A new entry must therefore differ in the pair, not just in one of
// the numbers.
const CElementsStyle s_clCadres(
    pNouvelElementStyle<CStyleElementCadre>,
    {{u"CStyleElementCadreInterneJauge", CATEGORIESTYLE_CADRE, 2, 0xB0078},
     {u"CStyleElementCadreFondJaugeCirculaire", 23, 101, 0x54, u"GR_FONDJAUGE", FOND_CADRAN},
     {u"CStyleElementCadreSupport", CATEGORIESTYLE_CADRE, 73, 0x30078},
     {u"CStyleElementCadreCurseur", CATEGORIESTYLE_CADRE, 74, 0x30078},
     {u"CStyleElementCadreSupportRot", CATEGORIESTYLE_CADREINTERNE, 73, 0x6C, u"Gr_Support", SUPPORT},
     {u"CStyleElementBoutonSpin", CATEGORIESTYLE_CADREINTERNE, 76, 0xB087C, u"SAI_ImgBoutonMoins", BOUTON_SPIN},
     stTraitEtFond(u"CStyleElementCadreForme", CATEGORIESTYLE_AUTRE, 78, 0, IDS_COULEURTRAIT),
     stTraitEtFond(u"CStyleElementCadreLienGraphique", CATEGORIESTYLE_CADRE, 1, TEXTE_COULEURFOND),
     stTraitEtFond(u"CStyleElementCadrePostIt", CATEGORIESTYLE_AUTRE, 1, TEXTE_COULEURFOND)});

const CElementsStyle s_clAujourdhui(pNouvelElementStyle<CStyleElementILibelle>,
                                    {{u"CStyleElementPostItLibelleAujourdhui", CATEGORIESTYLE_AUTRE, 47, 0x10000}});

// ---- The scroll-bar control -----------------------------------------------------------------------------------------

// Either all parts of the scroll bar have a picture, or none.
class CStyleElementPartieAscenseur final : public CStyleElementBaseAscenseur
{
public:
    // Takes the descriptor alone, which leaves the extra options of the base at 0.
    explicit CStyleElementPartieAscenseur(const stCREATIONELEMENTSTYLE& st) : CStyleElementBaseAscenseur(st) {}

    // Choosing a picture gives the picture type to the background, both button states and the
    // thumb. Leaving it resets them all to plain types first, then the base handles the type asked
    // for. Example: with pictures everywhere, type 5 for the thumb sets the background to
    // TYPECADRE_AUCUN and the buttons and thumb to 14, adds 1 to m_nSorties, and then passes 5 to
    // the base.
    void EcritTypeCadre(IApparence& clCible, int nType) override
    {
        constexpr int RELIEF = 14;
        // The background stands for the whole bar: since the parts have pictures together or not
        // at all, its type tells whether they have them now.
        constexpr stPLACESTYLE FOND{PARTIE_FONDASCENSEUR, ATTRIBUT_TYPECADRE};
        const bool bImage = nType == TYPECADRE_IMAGE;
        // A change from one plain type to another skips this block, so the other parts keep their
        // frames. The background must be read before the next line overwrites it.
        if (bImage || nLitStyle(clCible, FOND) == TYPECADRE_IMAGE) {
            EcritStyle(clCible, FOND, bImage ? TYPECADRE_IMAGE : TYPECADRE_AUCUN);
            // The last number of a place picks the state: the buttons have two, 0 and 1, matching
            // nNbEtats of CStyleElementSpinAsc below.
            for (const stPLACESTYLE& st : {stPLACESTYLE{PARTIE_BOUTONSASCENSEUR, ATTRIBUT_TYPECADRE, 0},
                                           {PARTIE_BOUTONSASCENSEUR, ATTRIBUT_TYPECADRE, 1},
                                           {PARTIE_CURSEURASCENSEUR, ATTRIBUT_TYPECADRE, 0}})
                EcritStyle(clCible, st, bImage ? TYPECADRE_IMAGE : RELIEF);
            // Adds 1 when pictures are given up and 0 when they are chosen.
            m_nSorties += !bImage;
        }
        // Has to come last: before the loop, the type chosen for this part would be replaced by
        // the common one.
        CStyleElementBaseAscenseur::EcritTypeCadre(clCible, nType);
    }

    // Back at its former frame, it has still taken the picture from the others.
    bool bRelitEtat() override
    {
        // Example: a part memorised at type 5 goes to a picture and back to 5. The base may see no
        // difference, but the other parts were reset on the way and the count went from 0 to 1, so
        // the result is true.
        return CStyleElementBaseAscenseur::bRelitEtat() || m_nSorties != m_nSortiesMemorisees;
    }
    // Both baselines are taken together; if the count were left out, bRelitEtat would go on
    // returning true after a single exit from pictures.
    void MemoriseEtat() override
    {
        CStyleElementBaseAscenseur::MemoriseEtat();
        m_nSortiesMemorisees = m_nSorties;
    }

private:
    // The count only grows, so no later choice can cancel an exit; just its difference from the
    // memorised one matters. Each element counts the exits made through itself.
    int m_nSorties = 0, m_nSortiesMemorisees = 0; // from pictures to plain frames
};

// The control name INTASCAVECFLECHE also serves the scroll bars inside controls, but there the
// attribute is on PARTIE_ASCENSEUR, here on PARTIE_BOUTONSASCENSEUR.
constexpr stVALEURPROPRE FLECHES[] = {
    {u"COULEURFLECHE", COULEUR, {PARTIE_BOUTONSASCENSEUR, ATTRIBUT_COULEURFLECHE}, 21},
    {u"INTASCAVECFLECHE", OPTION, {PARTIE_BOUTONSASCENSEUR, ATTRIBUT_AVECFLECHES}},
};
// These are the three parts that EcritTypeCadre keeps in step. All of them carry
// ELTSTYLE_CADREIMAGE in dwOptionsBureau, as a picture chosen for one is given to the others too.
const CElementsStyle s_clAscenseur(pNouvelElementStyle<CStyleElementPartieAscenseur>,
                                   {{.pszClasse = u"CStyleElementFondAscenseur",
                                     .nCategorie = CATEGORIESTYLE_ASCENSEUR,
                                     .nIdentifiant = 33,
                                     .dwOptions = 0x878,
                                     .nIdCouleur = TEXTE_COULEURFOND,
                                     .dwOptionsBureau = ELTSTYLE_CADREIMAGE},
                                    {.pszClasse = u"CStyleElementSpinAsc",
                                     .nCategorie = CATEGORIESTYLE_ASCENSEUR,
                                     .nIdentifiant = 34,
                                     .dwOptions = 0x80A7C,
                                     .pszControle = u"GR_FLECHESASCENSEUR",
                                     .tabValeurs = FLECHES,
                                     .nNbEtats = 2,
                                     .dwOptionsBureau = ELTSTYLE_CADREIMAGE},
                                    {.pszClasse = u"CStyleElementScrollBox",
                                     .nCategorie = CATEGORIESTYLE_ASCENSEUR,
                                     .nIdentifiant = 35,
                                     .dwOptions = 0x878,
                                     .dwOptionsBureau = ELTSTYLE_CADREIMAGE}});

// Both directions use the control name TaillePerso, so it is the place that keeps the horizontal
// and the vertical gap apart.
constexpr stVALEURPROPRE ESPACE_H[] = {{u"TaillePerso", VALEUR, {PARTIE_DIVERS, ATTRIBUT_INTERCADREH}, 22}};
constexpr stVALEURPROPRE ESPACE_V[] = {{u"TaillePerso", VALEUR, {PARTIE_DIVERS, ATTRIBUT_INTERCADREV}, 23}};
const CElementsStyle
    s_clEspaces(pNouvelElementStyle<CStyleElementValeurs>,
                {{u"CStyleElementIntCadreAsc", CATEGORIESTYLE_AUTRE, 36, ELTSTYLE_VOLET, u"TaillePerso", ESPACE_H},
                 {u"CStyleElementIntCadreAscY", CATEGORIESTYLE_AUTRE, 37, ELTSTYLE_VOLET, u"TaillePerso", ESPACE_V}});

} // namespace
