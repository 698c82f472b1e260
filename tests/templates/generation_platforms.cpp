// Every system gives the controls of a generated template its own sizes, fonts, colours and frames.

#include "base/drawing/nine_image_record.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/button_free_positions.h"
#include "styles/values/style_access.h"
#include "templates/generation/platform_patches.h"
#include "templates/model/control_style_record.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"

namespace {
// LIEN and NORMAL are easily recognised values that the fixture puts in the palette. A style that
// reads back as one of them took its colour from the palette, while BLANC and the RGB values in
// the tables are expected whatever the palette holds.
constexpr int BLANC = 0xFFFFFF, LIEN = 0x123456, NORMAL = 0x654321;
constexpr stPLACESTYLE TEXTE{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE},
    TEXTEENFONCE{PARTIE_BOUTONENFONCE, ATTRIBUT_COULEURTEXTE};

class SystemesGeneration : public CProgrammeEssai
{
protected:
    // The palette is already value-initialised when this body runs. Entries 19 and 8 are the ones
    // that the expectations for LIEN and NORMAL rest on, so moving an index here changes what
    // those rows test.
    SystemesGeneration()
    {
        m_tabPalette[19] = LIEN;
        m_tabPalette[8] = NORMAL;
    }
    // Builds a control, describes it in a style record and lets the generator for nMode patch it.
    // The caller gets the control to inspect and finds the result of bAppliquePatch in m_bPatche,
    // which the next call overwrites. The size goes into both the control and the record, so the
    // two agree before the patch.
    std::unique_ptr<CEBase> pPatche(int nMode, int nType, const CXYString& sNom, SIZE taille,
                                    const char16_t* pszImage = u"")
    {
        // The unique_ptr takes ownership at once, so a caller that ignores the returned control
        // frees it at the end of that statement.
        std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, nullptr, nullptr, true));
        pcl->ModifieTaille(taille, false);
        // The default empty string leaves the picture property unwritten.
        if (*pszImage) pcl->bEcritProp(PROP_IMAGE, pszImage);
        CGabaritChamp clStyle;
        clStyle.nType = nType;
        clStyle.sNom = sNom;
        clStyle.taille = taille;
        CGenerationGabaritPlateforme cl(m_tabPalette);
        cl.FixeModeGeneration(nMode);
        m_bPatche = cl.bAppliquePatch(clStyle, *pcl);
        return pcl;
    }
    CPALETTEGENERATION m_tabPalette{};
    bool m_bPatche = false;
};

// One case: the mode, type, name and size that go in, then the size and values that must come out.
// The two lists default to empty, so a row that tests the size alone can leave them out. tabLooks
// is read from the control's styles, tabProprietes from its properties.
struct stATTENDU
{
    int nMode, nType;
    const char16_t* pszNom;
    SIZE taille, tailleAttendue;
    std::vector<std::pair<stPLACESTYLE, int>> tabLooks{};
    std::vector<std::pair<int, int>> tabProprietes{};
};
} // namespace

TEST_F(SystemesGeneration, EachAdaptsItsControls)
{
    constexpr int ETAPES = PROP_ATTNBETAPEANIMATION, ETIREMENT = PROP_ATTMODEETIREMENTIMAGE,
                  LIGNE = PROP_ATTHAUTEURLIGNESANSMARGE;
    // Rows often differ in one input to show what decides the result. Under GENERATION_ANDROID an
    // 80 by 24 button becomes 48 wide as BTN_Standard but 20 wide as BTN_Ok, and a 30 high entry
    // field becomes 22 high as SAI_Simple but 38 as SAI_Interne. Where both sizes are equal, the
    // row checks that the patch leaves the size alone.
    const stATTENDU tab[] = {
        // Android, and what its two successors make of the same controls
        {GENERATION_ANDROID, TYPE_BOUTON, u"BTN_Standard", {80, 24}, {48, 24}, {}, {{ETAPES, 1}, {ETIREMENT, 3}}},
        {GENERATION_ANDROID, TYPE_BOUTON, u"BTN_Ok", {80, 24}, {20, 24}, {}, {{ETAPES, 1}}},
        {GENERATION_ANDROID, TYPE_BOUTON, u"BTN_UN_MENU", {80, 24}, {20, 24}},
        {GENERATION_ANDROID, TYPE_BOUTON, u"BTN_BoiteOutil_Lib_bas", {50, 50}, {38, 38}},
        {GENERATION_ANDROID, TYPE_BOUTON, u"BTN_Syst_Fermer", {30, 30}, {30, 30}},
        {GENERATION_ANDROID,
         TYPE_SAISIE,
         u"SAI_Simple",
         {200, 30},
         {200, 22},
         {{{PARTIE_CADREINTERNE, ATTRIBUT_NBETATSIMAGE}, 5}}},
        {GENERATION_ANDROID, TYPE_SAISIE, u"SAI_Interne", {200, 30}, {200, 38}},
        {GENERATION_ANDROID,
         TYPE_LISTE,
         u"LISTE_Simple",
         {120, 90},
         {260, 90},
         {{{PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, 20}}},
        {GENERATION_ANDROID, TYPE_TABLE, u"TABLE_Simple", {120, 90}, {260, 90}, {}, {{LIGNE, 20}}},
        {GENERATION_WINDOWSPHONE, TYPE_TABLE, u"TABLE_Simple", {120, 90}, {120, 90}, {}, {{LIGNE, 24}}},
        {GENERATION_ANDROIDHOLO, TYPE_BOUTON, u"BTN_Ok", {80, 24}, {56, 24}},
        {GENERATION_ANDROIDHOLO, TYPE_BOUTON, u"BTN_Ok_SansLib", {80, 24}, {20, 24}},
        {GENERATION_ANDROIDHOLO, TYPE_BOUTON, u"BTN_Standard", {80, 24}, {56, 24}},
        {GENERATION_ANDROIDHOLO,
         TYPE_SAISIE,
         u"SAI_Simple",
         {200, 30},
         {200, 22},
         {{{PARTIE_CADREINTERNE, ATTRIBUT_NBETATSIMAGE}, 3}}},
        {GENERATION_ANDROIDMATERIAL, TYPE_BOUTON, u"BTN_Ok", {80, 24}, {80, 24}, {}, {{ETAPES, 1}}},
        {GENERATION_ANDROIDMATERIAL,
         TYPE_BOUTON,
         u"BTN_Supprimer",
         {80, 24},
         {80, 24},
         {{TEXTE, BLANC}},
         {{ETIREMENT, 3}}},
        {GENERATION_ANDROIDMATERIAL, TYPE_SAISIE, u"SAI_Simple", {200, 30}, {200, 22}, {}, {{PROP_RETRAITGAUCHE, 0}}},
        {GENERATION_ANDROIDMATERIAL,
         TYPE_CALENDRIER,
         u"CAL_Simple",
         {200, 200},
         {200, 200},
         {{{PARTIE_BOUTON, ATTRIBUT_COULEURTEXTE}, LIEN}, {{PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE}, BLANC}}},
        {GENERATION_ANDROIDMATERIAL,
         TYPE_TABLE,
         u"TABLE_Simple",
         {120, 90},
         {260, 90},
         {{{PARTIE_TITRECOLONNE, ATTRIBUT_COULEURTEXTE}, BLANC},
          {{PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR}, RGB(51, 51, 51)}}},
        // For computers
        {GENERATION_ANDROIDMATERIALBUREAU, TYPE_BOUTON, u"BTN_MCU", {30, 30}, {30, 30}, {}, {{ETAPES, 12}}},
        {GENERATION_ANDROIDMATERIALBUREAU, TYPE_LIBELLE, u"LIB_Lien", {90, 20}, {90, 20}, {{TEXTE, LIEN}}},
        {GENERATION_ANDROIDMATERIALBUREAU,
         TYPE_RUBAN,
         u"RUBAN_Simple",
         {500, 90},
         {500, 90},
         {{{PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE}, NORMAL}}},
        {GENERATION_WINDOWSRT, TYPE_BOUTON, u"BTN_Standard", {80, 24}, {60, 20}, {{TEXTEENFONCE, BLANC}}},
        {GENERATION_WINDOWSRT, TYPE_BOUTON, u"BTN_Un_Menu3", {80, 24}, {80, 24}, {{TEXTE, RGB(33, 33, 33)}}},
        {GENERATION_WINDOWSRT,
         TYPE_SPIN,
         u"SPIN_Simple",
         {20, 24},
         {20, 24},
         {{{PARTIE_CADREINTERNE, ATTRIBUT_TYPECADRE}, TYPECADRE_SIMPLE}}},
        // Phones of other makers
        {GENERATION_IOS, TYPE_BOUTON, u"BTN_Petit", {20, 24}, {20, 24}, {{TEXTE, BLANC}}, {{ETAPES, 1}}},
        {GENERATION_IOS,
         TYPE_ONGLET,
         u"ONG_Simple",
         {300, 200},
         {300, 200},
         {{{PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE}, BLANC}}},
        {GENERATION_IOS7, TYPE_BOUTON, u"BTN_App_Retour", {60, 24}, {60, 24}, {{TEXTE, RGB(0, 122, 255)}}},
        {GENERATION_IOS7,
         TYPE_IMAGE,
         u"img_couleur",
         {20, 20},
         {20, 20},
         {{{PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}, RGB(21, 126, 251)}}},
        {GENERATION_IOS7,
         TYPE_CALENDRIER,
         u"CAL_Simple",
         {200, 200},
         {200, 200},
         {{{PARTIE_AUJOURDHUI, ATTRIBUT_COULEURFOND}, RGB(252, 63, 41)}}},
        {GENERATION_WINDOWSPHONE, TYPE_BOUTON, u"BTN_Standard", {80, 24}, {65, 32}},
        {GENERATION_WINDOWSPHONE, TYPE_BOUTON, u"BTN_Un_Menu", {80, 24}, {32, 32}},
        {GENERATION_WINDOWSPHONE,
         TYPE_LISTE,
         u"LISTE_Simple",
         {120, 90},
         {120, 90},
         {{{PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, 24}}},
    };
    for (const stATTENDU& st : tab) {
        // The EXPECT checks don't end the loop, so the trace names the mode and control that a
        // failure belongs to.
        SCOPED_TRACE(std::to_string(st.nMode) + " " + std::string(s8Bits(st.pszNom)));
        const auto pcl = pPatche(st.nMode, st.nType, st.pszNom, st.taille);
        // Must be read before the next pass, as pPatche stores the result for the latest control.
        EXPECT_TRUE(m_bPatche);
        EXPECT_EQ(pcl->GetTaille().cx, st.tailleAttendue.cx);
        EXPECT_EQ(pcl->GetTaille().cy, st.tailleAttendue.cy);
        for (const auto& [stPlace, n] : st.tabLooks) EXPECT_EQ(nLitStyle(*pcl->pGetObjetChamp(), stPlace), n);
        for (const auto& [nId, n] : st.tabProprietes) EXPECT_EQ(pcl->nLitProp(nId), n) << nId;
    }
}

TEST_F(SystemesGeneration, PicturesSizesAndOptionsCount)
{
    // A picture makes a button larger
    EXPECT_EQ(pPatche(GENERATION_WINDOWSRT, TYPE_BOUTON, u"BTN_Image", {80, 24}, u"image.png")->GetTaille().cx, 42);
    // or says enough
    for (const char16_t* pszImage : {u"", u"fleche.png"}) {
        // The same button is patched twice, first without and then with a picture, so a difference
        // in its caption comes from the picture alone.
        const auto pcl = pPatche(GENERATION_WINDOWSRT, TYPE_BOUTON, u"BTN_App_Retour", {60, 32}, pszImage);
        // The expected value is 1 for the empty string and 0 for the picture: the caption is shown
        // when there is no picture and hidden when there is one.
        EXPECT_EQ(nLitStyle(*pcl->pGetObjetChamp(), {PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE}), !*pszImage);
    }
    // A caption of a button with a shadow in its picture stands higher, and keeps its room
    const auto pclBouton = pPatche(GENERATION_ANDROIDMATERIAL, TYPE_BOUTON, u"BTN_Un_Menu", {80, 40});
    // The free positions are read from the PARTIE_BOUTONSURVOL part and worked out for a button of
    // 80 by 40, so the limits below are measured against those numbers: the caption starts at the
    // top and is more than 60 of the 80 wide.
    const stPositionLibre st =
        stLitPositionsLibres(*pclBouton->pGetObjetChamp(), PARTIE_BOUTONSURVOL).stLibelle.stPour({80, 40});
    EXPECT_EQ(st.y, 0);
    EXPECT_GT(st.nLargeur, 60);
    // Options lie below each other
    const auto pclSelecteur = pPatche(GENERATION_ANDROID, TYPE_SELECTEUR, u"SEL_Simple", {100, 60});
    // The height must be a whole number of steps of 38. The 60 given here would leave a remainder
    // of 22, so the check fails if the patch keeps the original height.
    EXPECT_EQ(pclSelecteur->GetTaille().cy % 38, 0);
    // The vertical margins of a gauge are those of its direction
    const auto pclJauge = pPatche(GENERATION_IOS7, TYPE_JAUGE, u"JAUGE_Simple", {100, 20});
    // The margins are packed in one property value and have to be unpacked into the record first.
    // For this gauge of 100 by 20 the margin lies at the left, 4, and none at the top.
    const auto stDecor = stRecordValeur<stDECOR9IMAGE>(pclJauge->LitPropValeur(PROP_ATTOPTION9IMAGES));
    EXPECT_EQ(stDecor.rcMarges.left, 4);
    EXPECT_EQ(stDecor.rcMarges.top, 0);
}

// Whatever the master has: the rows of Android's lists begin at the left, in the middle of their height.
TEST_F(SystemesGeneration, RowsOfListsAreAligned)
{
    // FixeAlignement is given the vertical value first and the horizontal one second. Both are 2
    // here, so the order of the names is what tells them apart.
    constexpr int A_DROITE = 2, EN_BAS = 2;
    // Draws the control and returns the bytes of the image as a string, so two drawings can be
    // compared with a plain equality.
    const auto tabPixels = [](CEBase& cl) {
        CAny clImage;
        EXPECT_TRUE(cl.ImageElement(clImage));
        const CSimpleBuffer clOctets = clOctetsValeur(clImage);
        return std::string(clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetTaille());
    };
    // The control is built here and not by pPatche, because the same list has to be drawn before
    // its alignment is changed, after that, and again after the patch.
    const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(TYPE_LISTE, nullptr, nullptr, true));
    // 260 is the width that the first test expects an Android list of 120 to grow to. Starting
    // there keeps a change of width out of the comparison of images.
    pcl->ModifieTaille({260, 90}, false);
    // Without a row there would be no text whose place could show the alignment.
    pcl->pGetObjetAssocie()->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(u"Nom"));
    // Vertical alignment can show only in a row higher than its text. The height is set before the
    // first drawing so that the reference includes it.
    EcritStyle(*pcl->pGetObjetChamp(), {PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE}, 30);
    const std::string sGauche = tabPixels(*pcl);
    // Both the plain and the selected look are moved, so the image changes whichever of them the
    // row is drawn with.
    for (const int nPartie : {PARTIE_ELEMENT, PARTIE_SELECTION})
        clTexteStyle(*pcl->pGetObjetChamp(), nPartie)->FixeAlignement(EN_BAS, A_DROITE);
    // Proves that alignment reaches the image. Without this, the equality after the patch could
    // hold even if the patch did nothing.
    EXPECT_NE(tabPixels(*pcl), sGauche) << "a list shows it";

    CGabaritChamp clStyle;
    clStyle.nType = TYPE_LISTE;
    clStyle.sNom = u"LISTE_Simple";
    clStyle.taille = {260, 90};
    CGenerationGabaritPlateforme cl(m_tabPalette);
    cl.FixeModeGeneration(GENERATION_ANDROID);
    ASSERT_TRUE(cl.bAppliquePatch(clStyle, *pcl));
    // Byte for byte the first drawing again: the patch has undone the alignment set above.
    EXPECT_EQ(tabPixels(*pcl), sGauche);

    // and the styles of the template carry it to new lists.
    clTexteStyle(*pcl->pGetObjetChamp(), PARTIE_ELEMENT)->FixeAlignement(EN_BAS, A_DROITE);
    // The record copies from the control, so this has to follow the change of alignment. The
    // control made from the record below must then have the same alignment.
    clStyle.PrendChamp(*pcl->pCastCEChamp(), {});
    const auto pclNouveau = clStyle.pCreeChamp();
    ASSERT_TRUE(pclNouveau);
    EXPECT_EQ(clTexteStyle(*pclNouveau->pGetObjetChamp(), PARTIE_ELEMENT)->nGetAlignementH(), A_DROITE);
}

TEST_F(SystemesGeneration, OtherControlsAndModesKeepTheMastersLooks)
{
    // The int{} conversions give the braced list a single element type, which the loop needs to
    // deduce it.
    for (const int nMode : {int{GENERATION_STANDARD}, int{GENERATION_SYSTEME}, 10}) {
        // The returned control is dropped at once; the test needs just the flag that the call
        // leaves behind.
        pPatche(nMode, TYPE_BOUTON, u"BTN_Ok", {80, 24});
        EXPECT_FALSE(m_bPatche) << nMode;
    }
    pPatche(GENERATION_ANDROID, TYPE_WEBCAM, u"CAM_Simple", {80, 60});
    EXPECT_FALSE(m_bPatche);
}

TEST_F(SystemesGeneration, NamesAndSizesTellWhatAStyleIsFor)
{
    // Case and surrounding spaces don't matter, as " btn_ok " shows, but BTN_Ok2 is no match for
    // BTN_Ok and falls back on its size, 80 by 24. At 100 by 30 the name decides again: BTN_VIERGE
    // gives BOUTON80X20, BTN_Autre gives BOUTONAUTRE.
    const struct
    {
        int nType;
        const char16_t* pszNom;
        SIZE taille;
        ePatch eAttendu;
    } tab[] = {
        {TYPE_BOUTON, u" btn_ok ", {80, 24}, ePatch::BOUTONOK},
        {TYPE_BOUTON, u"BTN_Ok2", {80, 24}, ePatch::BOUTON80X24},
        {TYPE_BOUTON, u"btn_vierge", {80, 24}, ePatch::BOUTON80X24},
        {TYPE_BOUTON, u"BTN_VIERGE", {100, 30}, ePatch::BOUTON80X20},
        {TYPE_BOUTON, u"BTN_Autre", {100, 30}, ePatch::BOUTONAUTRE},
        {TYPE_LIBELLE, u"LIB_TITRE_ESTAMPÉ", {100, 30}, ePatch::LIBELLETITREESTAMPE},
        {TYPE_LIBELLE, u"LIB_Estampé", {100, 30}, ePatch::LIBELLEESTAMPE},
        {TYPE_IMAGE, u"IMG_Overflow", {20, 20}, ePatch::IMAGEOVERFLOW},
        {TYPE_CALENDRIER, u"CAL_Negatif_Petit", {200, 200}, ePatch::CALENDRIERNEGATIF},
        {TYPE_WEBCAM, u"CAM", {20, 20}, ePatch::AUCUN},
    };
    // The control is not resized and the record gets no type: the type comes from the control, the
    // name and size from the record.
    for (const auto& st : tab) {
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(st.nType, nullptr, nullptr, true));
        CGabaritChamp clStyle;
        clStyle.sNom = st.pszNom;
        clStyle.taille = st.taille;
        EXPECT_EQ(nGetTypePatch(clStyle, *pcl), st.eAttendu) << s8Bits(st.pszNom);
    }
    const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(TYPE_LIBELLE, nullptr, nullptr, true));
    LOGFONTW stPolice{};
    // The sign of lfHeight tells character height from cell height, and the result must not depend
    // on it: -19 and 19 both give LIBELLE14, while -12 matches no patch.
    for (const auto& [nHauteur, eAttendu] :
         {std::pair{-19, ePatch::LIBELLE14}, {19, ePatch::LIBELLE14}, {-12, ePatch::AUCUN}})
    {
        const auto clTexte = clTexteStyle(*pcl->pGetObjetChamp(), PARTIE_LIBELLE);
        // Reads the whole font first, so that changing the height keeps its other attributes.
        clTexte->GetPolice(stPolice);
        stPolice.lfHeight = nHauteur;
        clTexte->FixePolice(stPolice);
        // The empty record offers neither name nor size, which leaves the font of the label to
        // decide.
        EXPECT_EQ(nGetTypePatch({}, *pcl), eAttendu) << nHauteur;
    }
}

// The master's styles have no pictures for most systems: what those would lie under must stay readable.
TEST_F(SystemesGeneration, NoTextVanishesInItsBackground)
{
    // The sheet is copied to the test's own folder, where the manager then finds it as
    // C:\maitre.sty. copy_file throws if the source is absent, which ends the test here.
    std::filesystem::copy_file(sFichierProjet("/data/Patterns/Gabarits/KX/Maitre/Projet_Maitre.sty"),
                               m_clDossier / "maitre.sty");
    const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(u"C:\\maitre.sty");
    ASSERT_TRUE(clMaitre);
    // Walks the modes by number, so it relies on their values being consecutive between these two
    // ends.
    for (int nMode = GENERATION_ANDROID; nMode <= GENERATION_ANDROIDMATERIALBUREAU; ++nMode) {
        CGenerationGabaritPlateforme cl(m_tabPalette);
        cl.FixeModeGeneration(nMode);
        int nPatches = 0;
        for (const CGabaritChamp& clStyle : clMaitre->tabGetChamps()) {
            // A new control for each style and mode keeps one patch from showing through in the
            // next. Styles that yield no control, or that the mode doesn't patch, are neither
            // checked nor counted.
            const auto pcl = clStyle.pCreeChamp();
            if (!pcl || !cl.bAppliquePatch(clStyle, *pcl)) continue;
            ++nPatches;
            for (const int nPartie : {PARTIE_LIBELLE, PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE, PARTIE_TITRECOLONNE}) {
                const IApparence& clLooks = *pcl->pGetObjetChamp();
                const int clTexte = nLitStyle(clLooks, {nPartie, ATTRIBUT_COULEURTEXTE}),
                          clFond = nLitStyle(clLooks, {nPartie, ATTRIBUT_COULEURFOND});
                // White text is fine on another ground, and so is a white ground under other text;
                // only both together in the same part fail.
                EXPECT_FALSE(clTexte == BLANC && clFond == BLANC) << nMode << s8Bits(clStyle.sNom.sGetChaine());
            }
        }
        // Keeps the loop from passing because nothing was patched: more than 60 styles must have
        // been, except under GENERATION_SYSTEME, where the count must not exceed 60.
        EXPECT_EQ(nPatches > 60, nMode != GENERATION_SYSTEME) << nMode;
    }
}
