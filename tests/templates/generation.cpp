// A template is generated from the master that comes with the program.

#include "base/drawing/painting_service_access.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/style_replacement.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "templates/generation/colour_markers.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_images.h"
#include "templates/generation/generation_run.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/state_strips.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace fs = std::filesystem;

namespace {
// A template, that is a style sheet with its pictures, is generated from a master sheet, a folder
// of source pictures and a parameter file. SetUp() copies both folders into the test's own
// directory, so they may be altered, and fills m_st. A test changes m_st or the files, calls
// bGenereGabarit(), and then looks at the result as a shared sheet through clFeuille() or as bytes
// through tabFichiers(). Some tests skip the full run and try single steps of it with a state
// built from m_st.
class Generation : public CProgrammeEssai
{
protected:
    explicit Generation(int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(true, nEdition) {}

    // The base has to run first, since the folders are chosen by g_bModeMobile and copied below
    // the directory it provides. A failed assertion here keeps the test itself from running.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        const fs::path clModele = sFichierProjet("/data/Patterns/Gabarits") / fs::path(g_bModeMobile ? "ZT" : "KX");
        fs::copy(clModele / "Source", m_clDossier / "source", fs::copy_options::recursive);
        fs::copy(clModele / "Maitre", m_clDossier / "maitre", fs::copy_options::recursive);
        ASSERT_TRUE(bLitParametres(u"C:\\source\\My Project.kmg", m_st, nullptr, {}));
        // These values replace those of the parameter file, so they have to come after it was
        // read. The prefix goes before the names of the pictures: Btn_Image.png becomes
        // Essai_Btn_Image.png.
        m_st.sNom = m_st.sPrefixe = u"Essai";
        m_st.sMaitre = u"C:\\maitre\\Projet_Maitre.sty";
        m_st.sDestination = sColle({u"C:\\projet\\Gabarits\\", g_bModeMobile ? u"ZT" : u"KX", u"\\250 Essai"});
    }
    // Fixed to the desktop folder and the usual name. It doesn't follow m_st.sDestination, so a
    // test may point the run elsewhere and still look at the first template.
    fs::path clDestination() const { return m_clDossier / "projet/Gabarits/KX/250 Essai"; }
    // Asks the manager, so it gets the sheet that windows share. The folder follows
    // m_st.sDestination, but the file name stays Essai.sty even if sNom is changed.
    CTReference<CGabaritFile> clFeuille()
    {
        return pGetGabaritManager()->pGetFeuilleLue(sCheminDans(m_st.sDestination, u"Essai.sty"));
    }
    using CFichiers = std::map<std::string, std::string>;
    // Maps the path of each file, relative to the template's folder, to its bytes. Comparing two
    // such maps therefore finds files that were added, lost or altered; empty folders don't show.
    CFichiers tabFichiers() const
    {
        CFichiers tab;
        for (const auto& cl : fs::recursive_directory_iterator(clDestination()))
            if (cl.is_regular_file()) {
                std::ifstream clFlux(cl.path(), std::ios::binary);
                tab[fs::relative(cl.path(), clDestination())] = {std::istreambuf_iterator<char>(clFlux), {}};
            }
        return tab;
    }

    // The path is relative to the test's directory, and missing folders are made. The text is
    // written as bytes without conversion, so UTF-16 can be passed as well.
    void Ecrit(const fs::path& clChemin, const std::string& sTexte) const
    {
        fs::create_directories((m_clDossier / clChemin).parent_path());
        std::ofstream(m_clDossier / clChemin, std::ios::binary) << sTexte;
    }
    // Of a picture of the template; nothing for a file that is none.
    SIZE tailleImage(const char16_t* pszNom) const
    {
        SIZE taille{};
        bGetTailleImage(sCheminDans(m_st.sDestination, pszNom), taille);
        return taille;
    }
    // Tells a style without a picture, which gives an empty text, from a style that is missing or
    // makes no control. A test for the empty text can thus not succeed because the style is gone.
    CXYString sImageDe(const char16_t* pszStyle)
    {
        const auto clSienne = clFeuille();
        const CGabaritChamp* pcl = clSienne->pGetGabaritParNom(pszStyle);
        const auto pclChamp = pcl ? pcl->pCreeChamp() : nullptr;
        return pclChamp ? pclChamp->sLitProp(PROP_IMAGEFOND) : u"no such style";
    }

    // Styles that still have a colour of the master, with its name.
    std::string sMarqueursRestants()
    {
        std::string sRestants;
        const auto clSienne = clFeuille();
        for (const CGabaritChamp& clStyle : clSienne->tabGetChamps()) {
            const auto pclChamp = clStyle.pCreeChamp();
            // Some styles make no control; they have no colours to look at.
            if (!pclChamp) continue;
            CEBase* tab[] = {pclChamp.get()};
            for (const COLORREF cl : tabGetCouleursUtilisees(tab)) {
                if (cl == 0) continue; // the marker of one text, but also what was never painted
                const int n = nIndiceMarqueurCouleur(cl);
                // A marker that is also among the chosen colours is no remainder: it may stand
                // there because the user picked just that colour.
                if (n >= 0 && std::ranges::count(m_st.tabCouleurs, cl) == 0)
                    sRestants += s8Bits(clStyle.sNom.sGetChaine()) + ": " + TabMarqueursCouleur[n].pszCle + "\n";
            }
        }
        return sRestants;
    }

    // What the next run is given. SetUp() fills it, and a change counts only for the runs after
    // it.
    stPARAMETRESGENERATION m_st;
};

// The same fixture in the mobile edition. Tests here must not use clDestination() or
// tabFichiers(), which look into the desktop folder.
class GenerationMobile : public Generation
{
protected:
    GenerationMobile() : Generation(EDITIONHOTE_MOBILE) {}
};
} // namespace

TEST_F(Generation, MakesATemplateWithoutAnyColourOfTheMaster)
{
    std::vector<DWORD> tabAvis;
    const int nAbonnement = g_pclComposante17->nAbonneClasse(
        [&](const stEVENEMENTHOTE& st) { tabAvis.push_back(st.dwSousCode); }, CLASSE_ETAT);
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    g_pclComposante17->Desabonne(nAbonnement);
    // Exactly one notice of the beginning and one of the end, in this order. Loading sheets or
    // writing pictures must not send further ones of this class.
    EXPECT_EQ(tabAvis, (std::vector{ETAT_DEBUTGENERATION, ETAT_FINGENERATION}));
    const auto clSienne = clFeuille();
    ASSERT_TRUE(clSienne);
    const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(m_st.sMaitre);
    // No style of the master may be lost, and none may be added; the colours are looked at only
    // after that.
    ASSERT_EQ(std::ranges::distance(clSienne->tabGetChamps()), std::ranges::distance(clMaitre->tabGetChamps()));
    EXPECT_EQ(sMarqueursRestants(), "");
}

// Each family of looks adapts the styles in its own way.
TEST_F(Generation, WorksForAllSystems)
{
    // The runs share one destination, so each of them also replaces the template of the one
    // before.
    for (const int nMode : {GENERATION_SYSTEME, GENERATION_WINDOWSRT, GENERATION_ANDROIDMATERIALBUREAU}) {
        m_st.nMode = nMode;
        ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE) << nMode;
        EXPECT_EQ(sMarqueursRestants(), "") << nMode;
    }
}

TEST_F(GenerationMobile, WorksForAllSystems)
{
    // Counts through the modes, so it relies on their values being consecutive from
    // GENERATION_STANDARD to GENERATION_ANDROIDMATERIAL, both included.
    for (int nMode = GENERATION_STANDARD; nMode <= GENERATION_ANDROIDMATERIAL; ++nMode) {
        m_st.nMode = nMode;
        ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE) << nMode;
        EXPECT_EQ(sMarqueursRestants(), "") << nMode;
    }
}

// The user may keep the master's.
TEST_F(Generation, GivesMenusTheirOwnColours)
{
    const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(m_st.sMaitre);
    for (const bool bPatch : {true, false}) {
        m_st.bPatchMenu = bPatch;
        ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
        const auto clSienne = clFeuille();
        CEOptionMenu clMenu(nullptr), clAvant(nullptr);
        // Both looks are put on empty menu options, so that the parts of the new sheet and of the
        // master can be read in the same way.
        ASSERT_TRUE(bDonneAspectPartie(*clSienne->pGetChampParDefaut(RAD_MENUPRINCIPAL), clMenu));
        ASSERT_TRUE(bDonneAspectPartie(*clMaitre->pGetChampParDefaut(RAD_MENUPRINCIPAL), clAvant));
        // The colours for menus lie in pairs, text and then ground, in the order of the parts in
        // the loop. The third part, PARTIE_ELEMENT, thus uses MARQUEUR_MENU + 4 and + 5. Another
        // order of the parts would compare the wrong colours.
        int nMarqueur = MARQUEUR_MENU;
        for (const int nPartie : {PARTIE_MENU, PARTIE_MENUSELECTION, PARTIE_ELEMENT, PARTIE_SELECTION}) {
            const auto clTexte = clTexteStyle(*clMenu.pGetObjetChamp(), nPartie),
                       clTexteAvant = clTexteStyle(*clAvant.pGetObjetChamp(), nPartie);
            EXPECT_EQ(clTexte->nGetCouleurTexte(),
                      bPatch ? m_st.tabCouleurs[nMarqueur] : clTexteAvant->nGetCouleurTexte());
            EXPECT_EQ(clTexte->nGetCouleurFondTexte(),
                      bPatch ? m_st.tabCouleurs[nMarqueur + 1] : clTexteAvant->nGetCouleurFondTexte());
            // Index 0 is let through because its colour may be a real one; a higher index would
            // mean that the master has a marker here, which would stay in the menu if the user
            // keeps the master's colours.
            EXPECT_LE(nIndiceMarqueurCouleur(clTexteAvant->nGetCouleurFondTexte()), 0) << "real, as white is";
            nMarqueur += 2;
            LOGFONTW stPolice{};
            // The font changes in both passes: bPatchMenu decides about the colours alone.
            clTexte->GetPolice(stPolice);
            EXPECT_EQ(s8Bits(stPolice.lfFaceName), "Arial");
            clTexteAvant->GetPolice(stPolice);
            EXPECT_EQ(s8Bits(stPolice.lfFaceName), "Trebuchet MS");
        }
    }
}

// That of edges is lost on the ground of dark templates.
TEST_F(Generation, WritesSectionsLinksAndTheOpenPaneInTheColourOfTitles)
{
    constexpr COLORREF TITRES = 0x003399, CIEL = RGB(120, 190, 250);
    // The chosen colours lie at the index of their marker, so replacing this one alone changes
    // what is written in the colour of titles. CIEL differs from the other choices enough to be
    // recognised.
    m_st.tabCouleurs[nIndiceMarqueurCouleur(TITRES)] = CIEL;
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    const auto clSienne = clFeuille();
    for (const auto& [pszStyle, nPartie] : {std::pair{u"LIB_Section", PARTIE_LIBELLE},
                                            {u"BTN_Lien_Simple", PARTIE_LIBELLE},
                                            {u"ONG_Appuye", PARTIE_VOLETACTIF}})
    {
        const CGabaritChamp* pclStyle = clSienne->pGetGabaritParNom(pszStyle);
        ASSERT_TRUE(pclStyle) << s8Bits(pszStyle);
        // The control made from the style is a temporary that lives to the end of this statement,
        // so nothing of it may be kept.
        EXPECT_EQ(clTexteStyle(*pclStyle->pCreeChamp()->pGetObjetChamp(), nPartie)->nGetCouleurTexte(), CIEL)
            << s8Bits(pszStyle);
    }
}

TEST_F(Generation, TakesOnlyThePlaceOfWhatItMadeBefore)
{
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    const CFichiers tabPremiers = tabFichiers();
    const std::string sDossier = "projet/Gabarits/KX/250 Essai/";
    // Two files the run didn't make, the second with the template's own prefix. Both have to
    // survive, so the prefix alone doesn't make a file one of the template's.
    Ecrit(sDossier + "notes.txt", "mine");
    Ecrit(sDossier + "Essai_mine.png", "mine too");
    // Taken from the source and from the master, as the picture would otherwise be found in the
    // other folder.
    fs::remove(m_clDossier / "source/Pict_Aide.png");
    fs::remove(m_clDossier / "maitre/Pict_Aide.png");
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    CFichiers tab = tabFichiers();
    // The operator adds an empty text for a missing file, so the comparison fails if it was
    // removed.
    EXPECT_EQ(tab["notes.txt"], "mine");
    EXPECT_EQ(tab["Essai_mine.png"], "mine too");
    // Makes sure that the first run had made the picture; its absence below would prove nothing
    // otherwise.
    EXPECT_TRUE(tabPremiers.contains("Essai_Pict_Aide.png"));
    EXPECT_FALSE(tab.contains("Essai_Pict_Aide.png")) << "nothing names it any more";
}

TEST_F(Generation, ThatFailsLeavesTheTemplateAsItWas)
{
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    const CFichiers tabAvant = tabFichiers();
    // Held over the failures below, as an open window would hold it.
    const auto clSienne = clFeuille();
    const auto nStyles = std::ranges::distance(clSienne->tabGetChamps());

    Ecrit("abime/Projet_Maitre.sty", "not a style sheet");
    Ecrit("abime/Essai_Surcharge.sty", "");
    m_st.sMaitre = u"C:\\abime\\Projet_Maitre.sty";
    bureau::RepondMessage(IDOK, u"Erreur à l'ouverture de la feuille de style");
    // ABANDONNEE is the result of a run that began and couldn't be finished, REFUSEE further down
    // that of a place or name that isn't accepted.
    EXPECT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::ABANDONNEE);
    EXPECT_EQ(tabFichiers(), tabAvant);
    EXPECT_EQ(std::ranges::distance(clSienne->tabGetChamps()), nStyles) << "a window that holds the sheet still has it";

    // The sheet that betters the master can't be the master; that is only seen once the new sheet is begun.
    m_st.sSource = u"C:\\maitre";
    // With the folder of the master as the source, Essai_Surcharge.sty is found there as the sheet
    // with the improvements. As the same file is named as the master, both have one path.
    fs::rename(m_clDossier / "maitre/Projet_Maitre.sty", m_clDossier / "maitre/Essai_Surcharge.sty");
    m_st.sMaitre = u"C:\\maitre\\Essai_Surcharge.sty";
    bureau::RepondMessage(IDOK, u"ont le même chemin");
    EXPECT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::ABANDONNEE);
    EXPECT_EQ(tabFichiers(), tabAvant);

    // A run that never came to its end left the former files aside.
    fs::create_directory(clDestination() / "~Ancien");
    fs::rename(clDestination() / "Essai.sty", clDestination() / "~Ancien/Essai.sty");
    Ecrit("projet/Gabarits/KX/250 Essai/Essai.sty", "half a sheet");

    // My Project.kmg is a file, so no folder can be made below it.
    m_st.sDestination = u"C:\\source\\My Project.kmg\\dedans";
    bureau::RepondMessage(IDOK, u"Impossible de sauvegarder à l'endroit spécifié");
    EXPECT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::REFUSEE);
    m_st.sDestination = u"C:\\projet\\Gabarits\\KX\\250 Essai";
    // An empty name, two that lead to another folder and one with a separator. The name becomes
    // part of file names, so none of them may be used.
    for (const char16_t* psz : {u"", u"..\\Ailleurs", u"..", u"a/b"}) {
        m_st.sNom = psz;
        bureau::RepondMessage(IDOK, u"Impossible de sauvegarder à l'endroit spécifié");
        EXPECT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::REFUSEE);
        // The first pass also shows the repair: although the run is refused, the sheet is back
        // from "~Ancien", the unfinished one is gone, and the files are those from before the
        // failures.
        EXPECT_EQ(tabFichiers(), tabAvant);
    }
}

// "Exclusion.txt" takes styles away, and a sheet beside the pictures betters others.
TEST_F(Generation, FollowsWhatTheAuthorPutsBesideThePictures)
{
    constexpr int MARQUEUR_NEGATIF = 20;
    const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(m_st.sMaitre);
    // One name per line, in UTF-16. "lib_note" is written in small letters on purpose, as it has
    // to take LIB_Note away all the same.
    const std::u16string sExclus = u"BTN_Mince\r\nlib_note\r\n";
    Ecrit("source/Exclusion.txt", {reinterpret_cast<const char*>(sExclus.data()), sExclus.size() * 2});
    {
        // The block ends the life of this sheet before the template is generated, so the run reads
        // the saved file.
        const auto clSurcharges = clCreeCompte<CGabaritFile>(u"C:\\source\\Essai_Surcharge.sty");
        // The look of BTN_Danger under the name of BTN_Simple. Size and look should reach the
        // template, while the other name and the identifier have to remain those of the master's
        // BTN_Simple.
        CGabaritChamp clStyle = *clMaitre->pGetGabaritParNom(u"BTN_Danger");
        clStyle.sNom = u"BTN_Simple";
        clStyle.sAutreNom = u"other";
        clStyle.taille = {90, 40};
        clSurcharges->AjouteChamp(clStyle);
        _CXErrorModule355 clErreur;
        ASSERT_TRUE(clSurcharges->bEnregistre(clErreur));
    }
    for (const bool bPatch : {true, false}) {
        // Decides whether the markers in the improving sheet are replaced like those of the master
        // or kept as they are; the size is taken over either way.
        m_st.bPatchStyleSurcharge = bPatch;
        ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
        const auto clSienne = clFeuille();
        EXPECT_EQ(clSienne->pGetGabaritParNom(u"BTN_Mince"), nullptr);
        EXPECT_EQ(clSienne->pGetGabaritParNom(u"LIB_Note"), nullptr);
        const CGabaritChamp *pcl = clSienne->pGetGabaritParNom(u"BTN_Simple"),
                            *pclMaitre = clMaitre->pGetGabaritParNom(u"BTN_Simple");
        ASSERT_TRUE(pcl && pclMaitre);
        EXPECT_EQ(pcl->taille, (SIZE{90, 40}));
        EXPECT_TRUE(pcl->sAutreNom == pclMaitre->sAutreNom);
        EXPECT_EQ(pcl->dwIdentifiant, pclMaitre->dwIdentifiant) << "windows know it by that";
        const auto pclChamp = pcl->pCreeChamp();
        CEBase* tab[] = {pclChamp.get()};
        const std::vector<COLORREF> tabCouleurs = tabGetCouleursUtilisees(tab);
        // Both sides are truth values: with bPatch the marker must not occur at all, without it at
        // least once.
        EXPECT_EQ(std::ranges::count(tabCouleurs, TabMarqueursCouleur[MARQUEUR_NEGATIF].clMarqueur) == 0, bPatch);
    }
}

// The pictures of each kind of control have a layout of their own.
TEST_F(Generation, LaysOutTheStatesOfEachKindOfControl)
{
    // Each row gives a name, the size of the source and the size expected after the states are
    // laid out. Box is 30 wide for three pictures of 10; twelve of them make 120, and six steps of
    // 10 make the height 60. For Radio 31 / 3 is 10 as well, and the last column is dropped.
    // Box_Combo is laid out like Box, not like Combo.
    constexpr struct
    {
        const char16_t* pszNom;
        SIZE source, resultat;
    } CAS[] = {
        {u"Scroll_V", {12, 80}, {48, 78}},  // 10, 20, 20 and 10 high, then three of 6
        {u"Scroll_H", {60, 28}, {240, 28}}, // four bars of 60, then three rows of 6
        {u"Box", {30, 10}, {120, 60}},      // twelve, fading in six steps
        {u"Radio", {31, 10}, {120, 60}},    // what is left over isn't used
        {u"Combo", {40, 10}, {100, 10}},    {u"Cursor", {10, 8}, {20, 8}},       {u"Edt", {10, 8}, {50, 8}},
        {u"Btn_Tool", {10, 8}, {50, 8}},    {u"Pict_Detail", {10, 8}, {20, 8}},  {u"ColPict", {11, 53}, {33, 53}},
        {u"Spin", {10, 8}, {10, 8}},        {u"Box_Combo", {30, 10}, {120, 60}}, {u"combo", {30, 10}, {30, 10}}};
    const stETATGENERATION st(m_st);
    for (const auto& stCas : CAS) {
        // One opaque colour throughout, because only the sizes are compared here.
        const std::vector<DWORD> tabPixels(stCas.source.cx * stCas.source.cy, 0xFF8040C0);
        const auto clImage = pCreeImageVide();
        ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), stCas.source));
        const CXYString sFichier = sColle({u"C:\\source\\Special\\", stCas.pszNom, u".png"});
        // The category may be missing for a name that has none, so a null pointer can be passed on
        // to the next call.
        const auto clCategorie = pGetCategorieEffet(st, IMAGE_SPECIALE, sFichier);
        const auto clEtats = pCreeImageSpeciale(clImage, sFichier, clCategorie.pclGet());
        ASSERT_TRUE(clEtats) << s8Bits(stCas.pszNom);
        EXPECT_EQ((SIZE{clEtats->nGetLargeur(), clEtats->nGetHauteur()}), stCas.resultat) << s8Bits(stCas.pszNom);
    }
    // The category depends on the type of the picture and on its path, not on the name alone:
    // Spin.png counts as a button, but as a small sign inside a folder "Combo". Box.png has none
    // when it is a picture of one state.
    constexpr struct
    {
        eTYPEIMAGE eType;
        const char16_t* pszChemin;
        int nCategorie; // -1: none
    } CATEGORIES[] = {{IMAGE_5ETATS, u"a\\Spin.png", CATEGORIE_BOUTON},
                      {IMAGE_5ETATS, u"Combo\\Spin.png", CATEGORIE_PICTO},
                      {IMAGE_5ETATSANIM, u"Btn_Media_x.png", CATEGORIE_BOUTON},
                      {IMAGE_SPECIALE, u"Scroll_V.png", CATEGORIE_ASCENSEURH},
                      {IMAGE_SPECIALE, u"Scroll_H.png", CATEGORIE_ASCENSEURV},
                      {IMAGE_SPECIALE, u"x.png", -1},
                      {IMAGE_UNETAT, u"Box.png", -1}};
    for (const auto& stCas : CATEGORIES) {
        const auto cl = pGetCategorieEffet(st, stCas.eType, stCas.pszChemin);
        EXPECT_EQ(cl ? cl->nGetCategorie() : -1, stCas.nCategorie) << s8Bits(stCas.pszChemin);
    }
}

TEST_F(GenerationMobile, ColoursTheActionBar)
{
    m_st.nMode = GENERATION_ANDROIDMATERIAL;
    m_st.bActionBarCouleurPoliceIcone = true;
    // A colour that differs from the chosen ones, so it can be recognised below as the third
    // value.
    m_st.clActionBarIOS7 = CAny(0x123456);
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    COLORREF clTexte = 0, clFond = 0;
    // The template is asked for by its folder's name and its edition, not by the path of the
    // sheet.
    ASSERT_TRUE(pGetGabaritManager()->bGetCouleursBoutonDefaut({u"250 Essai", CNomEdition::MOBILE}, clTexte, clFond));
    EXPECT_EQ(clTexte, m_st.tabCouleurs[MARQUEUR_ACTIONBAR_TEXTE]);
    EXPECT_EQ(clFond, m_st.tabCouleurs[MARQUEUR_ACTIONBAR_FOND]);
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Barre\")\nProprieteFenetre(\"ATTACTIONBAR\", 1)\n"), "");
    auto* pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    CEBase& clBarre = *pclDoc->pGetObjetFenetre()->pGetFenetre()->pGetActionBar();
    // The order is that of the expected values below: text, ground, colour of the system's text,
    // and the switch for icons in one colour.
    constexpr int PROPRIETES[] = {PROP_COULEUR, PROP_COULEURFOND, PROP_ATTCOULEURTEXTESYSTEME,
                                  PROP_ATTICONEMENUMONOCHROME};
    // The switch is read as a colour like the others, so that all four values can be compared at
    // once.
    const auto tabValeurs = [&] {
        std::vector<COLORREF> tab;
        for (const int n : PROPRIETES) tab.push_back(static_cast<COLORREF>(clBarre.nLitProp(n)));
        return tab;
    };
    const std::vector<COLORREF> tabAvant = tabValeurs();
    ASSERT_EQ(sLance("AppliqueGabarit(31, \"250 Essai\")\n"), "");
    // 0x123456 comes from clActionBarIOS7, and the final 1 from bActionBarCouleurPoliceIcone.
    EXPECT_EQ(tabValeurs(), (std::vector<COLORREF>{m_st.tabCouleurs[MARQUEUR_ACTIONBAR_TEXTE],
                                                   m_st.tabCouleurs[MARQUEUR_ACTIONBAR_FOND], 0x123456, 1}));
    // Applying the template is one step: undoing once has to bring back all four values.
    pclDoc->Annule(1);
    EXPECT_EQ(tabValeurs(), tabAvant);
}

TEST_F(Generation, GivesPicturesTheirStatesAndColours)
{
    constexpr const char* DESSIN = "<svg xmlns='http://www.w3.org/2000/svg' width='8' height='8'/>";
    // Two files with the same content under different names, for the search for doubles below.
    Ecrit("source/a.svg", DESSIN);
    Ecrit("source/b.svg", DESSIN);
    m_st.bAppliqueTSL = true;
    m_st.nTeinte = 120;
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    // 500 by 30 for five states side by side means 100 for each. Here the single picture was
    // repeated, below the source had the states already.
    EXPECT_EQ(tailleImage(u"Essai_Btn_Image.png"), (SIZE{500, 30})) << "of one state, in a folder for five";
    EXPECT_EQ(tailleImage(u"Essai_Btn_Decoupe.png"), (SIZE{500, 30})) << "it has them, as its description tells";
    const CFichiers tab = tabFichiers();
    const auto sSource = [&](const char* pszNom) {
        std::ifstream clFlux(m_clDossier / "source" / pszNom, std::ios::binary);
        return std::string{std::istreambuf_iterator<char>(clFlux), {}};
    };
    // Compares the bytes, although a hue is set for this run: the picture has to be passed on
    // untouched.
    EXPECT_EQ(tab.at("Essai_Pict_Aide.png"), sSource("Pict_Aide.png")) << "small signs keep their colours";

    // The same state is used for the three calls, because it remembers the drawings met so far.
    stETATGENERATION st(m_st);
    CXYString sPremier = u"C:\\source\\a.svg", sSecond = u"C:\\source\\b.svg";
    EXPECT_FALSE(bDedoublonneSVG(st, sPremier));
    EXPECT_FALSE(bDedoublonneSVG(st, sPremier)) << "it isn't its own double";
    // The content was met under another name, so the path, passed by reference, now names the
    // first file, and the second one is deleted from the disk.
    EXPECT_TRUE(bDedoublonneSVG(st, sSecond));
    EXPECT_TRUE(sSecond == sPremier);
    EXPECT_TRUE(fs::exists(m_clDossier / "source/a.svg"));
    EXPECT_FALSE(fs::exists(m_clDossier / "source/b.svg"));

    // A picture of one pixel takes the picture away from the style.
    EXPECT_STREQ(s8Bits(pGetNomFichier(sImageDe(u"BTN_Image"))).c_str(), "Essai_Btn_Image.png");
    const auto clPixel = pCreeImageVide();
    const DWORD nBlanc = 0xFFFFFFFF;
    ASSERT_TRUE(clPixel->ChargePixels(&nBlanc, {1, 1}));
    // Replaces the source of the picture whose name was checked just before, so that only the
    // second run sees the single pixel.
    ASSERT_TRUE(clPixel->bSauve(u"C:\\source\\5 etats\\Btn_Image.png", FORMATIMAGE_PNG));
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    EXPECT_TRUE(sImageDe(u"BTN_Image").bEstVide());
}

TEST_F(Generation, WritesWithTheChosenFonts)
{
    m_st.stGenerale.sNom = u"Generale";
    m_st.stAnnotation.sNom = u"Annotation";
    m_st.stLegere.sNom = u"Legere";
    // Each row gives the font and height before and after. Names are matched without regard to
    // case, and a target of "produit" turns Verdana into the general font instead of the one for
    // notes. A negative height is that of the characters. Mobile modes may shrink it, from -20 to
    // -9 for Android, but only together with the font: Arial stays at -20 in the Material mode. In
    // the IOS mode -11 becomes -8, while -12 stays.
    constexpr struct
    {
        int nMode;
        bool bMobile;
        const char16_t *pszCible, *pszAvant;
        LONG nAvant;
        const char16_t* pszApres;
        LONG nApres;
    } CAS[] = {{GENERATION_STANDARD, false, u"", u"Trebuchet MS", -11, u"Generale", -11},
               {GENERATION_STANDARD, false, u"", u"verdana", -11, u"Annotation", -11},
               {GENERATION_STANDARD, false, u"", u"Open Sans Light", -11, u"Legere", -11},
               {GENERATION_STANDARD, false, u"", u"Arial", -11, u"Arial", -11},
               {GENERATION_STANDARD, false, u"produit", u"Verdana", -11, u"Generale", -11},
               {GENERATION_STANDARD, false, u"Produit", u"Open Sans Light", -11, u"Legere", -11},
               {GENERATION_ANDROID, true, u"", u"Arial", -20, u"Droid Sans", -9},
               {GENERATION_ANDROIDMATERIAL, true, u"", u"Verdana", -20, u"Annotation", -9},
               {GENERATION_ANDROIDMATERIAL, true, u"", u"Arial", -20, u"Arial", -20},
               {GENERATION_IOS, true, u"", u"Verdana", -11, u"Annotation", -8},
               {GENERATION_IOS, true, u"", u"Verdana", -12, u"Annotation", -12},
               {GENERATION_WINDOWSRT, false, u"", u"Verdana", -20, u"Annotation", -20},
               {GENERATION_WINDOWSRT, true, u"", u"Verdana", -20, u"Annotation", -8}};
    // The loop switches this global for each row, so its value has to be put back for what runs
    // afterwards.
    const bool bAvant = g_bModeMobile;
    for (const auto& st : CAS) {
        g_bModeMobile = st.bMobile;
        m_st.nMode = st.nMode;
        m_st.sCible = st.pszCible;
        LOGFONTW stPolice{};
        stPolice.lfHeight = st.nAvant;
        // At most LF_FACESIZE - 1 characters are copied into the zeroed structure, so the name
        // always ends with a zero.
        std::u16string_view(st.pszAvant).copy(stPolice.lfFaceName, LF_FACESIZE - 1);
        // The state is built anew for each row, after the mode and the target were set in m_st.
        SubstituePolice(stETATGENERATION(m_st), stPolice);
        EXPECT_EQ(s8Bits(stPolice.lfFaceName), s8Bits(st.pszApres)) << s8Bits(st.pszAvant) << ", " << st.nMode;
        EXPECT_EQ(stPolice.lfHeight, st.nApres) << s8Bits(st.pszAvant) << ", " << st.nMode;
    }
    g_bModeMobile = bAvant;
}

TEST_F(Generation, DressesTheSampleForm)
{
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    std::ifstream clFichier(sFichierProjet("/data/projet/client.script"));
    std::string sScript{std::istreambuf_iterator<char>(clFichier), {}};
    // Cut off before the window is closed, since the template has to be applied while it is still
    // open. The script must contain that word: resize() would throw without it.
    sScript.resize(sScript.find("FermeFenetre"));
    ASSERT_EQ(sLance(sScript + "AppliqueGabarit(31, \"250 Essai\")\n"), "");
    auto* pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    // The window keeps the name of the template's folder, not that of the sheet inside it.
    EXPECT_EQ(s8Bits(clObjet.pGetFenetre()->sLitProp(PROP_ATTGABARIT).sGetChaine()), "250 Essai");
}
