// Windows of a project take the styles again that changed, and templates of the project those that came with the
// product.

#include "base/drawing/gradient_records.h"
#include "base/drawing/lightness.h"
#include "checks/compile/compile_error_kinds.h"
#include "elements/base/control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/templates/style_replacement.h"
#include "features/templates/template_style_commands.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor.h"
#include "module/services/module_state.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/application/main_window.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/part_style.h"
#include "templates/model/rad_pattern_zones.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/template_document.h"

#include <algorithm>

namespace {
// A COLORREF has red in its lowest byte, so 0x0102FE is red 254, green 2, blue 1. The uneven
// values keep these apart from ordinary colours that a control may already use.
constexpr COLORREF ROUGE = 0x0102FE, VERT = 0x01FE02;

// ColoreStyle changes the style in the sheet and leaves the windows as they were. The tests then
// bring the change to the windows by one route or another and look at the button with bColore.
class Reactualisation : public CProgrammeEssai
{
protected:
    // Three windows with a button that follows a style of the project; the first is open.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
        // Stays null until the first window has a button to take the style from. The later windows
        // reuse it, so the three buttons follow the same style.
        const CGabaritChamp* pclStyle = nullptr;
        // FEN_A comes last because it is the one that stays open, and clDoc() works on the active
        // document.
        for (const char* pszNom : {"FEN_C", "FEN_B", "FEN_A"}) {
            const std::string sNom = pszNom;
            // BTN_Libre never gets a style. It is there so that a refresh which touched too much
            // would count two controls in a window instead of one.
            ASSERT_EQ(sLance("CreeFenetre(\"" + sNom +
                             "\")\nAjouteChamp(4, Rect(20,20,100,44), \"BTN_Un\")\nAjouteChamp(4, Rect(20,60,100,84), "
                             "\"BTN_Libre\")"),
                      "");
            if (!pclStyle) pclStyle = pAjouteStyle(*clFeuille, clBouton(), u"Accent");
            ASSERT_TRUE(pclStyle);
            // The function links the button to the style. It has to run before the save below, or
            // the closed windows would have no link in their files.
            ASSERT_EQ(clDoc().bExecuteFoncUtil(
                          std::make_unique<CFoncChangeGabaritChamp>(clBouton(), *clFeuille, *pclStyle), nullptr),
                      eEXECUTION::FAIT);
            ASSERT_EQ(sLance(sNom == "FEN_A" ? "SauveFenetre()" : "SauveFenetre()\nFermeFenetre()"), "");
        }
    }
    // Looks in the active document at each call, so the result changes when another window is
    // opened or activated. The button must exist there: neither pointer is checked.
    CEChamp& clBouton() { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_Un")->pCastCEChamp(); }
    // Its first colour becomes this one.
    void ColoreStyle(COLORREF cl)
    {
        const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
        CGabaritChamp& clStyle = *clFeuille->tabGetChamps().begin();
        // A style is not coloured directly. A temporary control is made from it, its parts are
        // recoloured, and the style is then replaced by what that control looks like.
        const std::unique_ptr<CEChamp> pclChamp = clStyle.pCreeChamp();
        CEBase* pcl = pclChamp.get();
        // The colour to replace is read before the loop, while the control still has the former
        // look.
        const PFNREMPLACEASPECT fn = fnRemplaceCouleur(tabGetCouleursUtilisees({&pcl, 1}).front(), cl);
        // The parts have no count to ask for: they are fetched by rising index until a null one
        // comes. Each reference is let go at the end of its turn.
        for (int i = 0;; ++i) {
            const CTReference<CStyleElement> clPartie(pcl->pCreeElementStyle(i));
            if (!clPartie) break;
            fn(*clPartie, *pcl->pGetObjetChamp(), false);
        }
        ASSERT_TRUE(bRemplaceStyle(*clFeuille, clStyle, *pclChamp));
    }
    // Looks through the colours in use on the button, whichever part has them, so true does not
    // mean that the background has this one.
    bool bColore(COLORREF cl)
    {
        CEBase* pcl = &clBouton();
        return std::ranges::count(tabGetCouleursUtilisees({&pcl, 1}), cl) != 0;
    }
    // For windows that are closed: it ends by closing what it opened, and FEN_A would be lost to
    // the rest of a test. It uses EXPECT because ASSERT can't be used in a function that returns a
    // value.
    bool bColore(const char* pszFenetre, COLORREF cl)
    {
        EXPECT_EQ(sLance("OuvreFenetre(\"" + std::string(pszFenetre) + "\", 1)"), "");
        const bool bOui = bColore(cl);
        EXPECT_EQ(sLance("FermeFenetre()"), "");
        return bOui;
    }
    bool bCompileCommePerimee() // the open one
    {
        m_pclProgramme->clGetCompilation().CompileElement(FENETRE_NORMALE, u"FEN_A");
        const auto tabErreurs = m_pclProgramme->clGetCompilation().clGetErreurs().tabGetErreurs(u"FEN_A");
        // Other compile errors are ignored, so true means just that the styles of FEN_A are out of
        // date.
        return std::ranges::any_of(tabErreurs, [](const auto& cl) { return cl->nGetCode() == ERRIHM_GABARIT_PERIME; });
    }
    // Without an argument the closed windows are refreshed as well as the open one. The list is
    // returned by value, since cl ends with the function.
    static std::vector<CReacAspect::STFenetre> tabReactualise(const STReacAspectParam& st = {
                                                                  .nMode = REAC_GABARITSPRODUIT})
    {
        CReacAspect cl(st);
        cl.Reactualise();
        return cl.tabGetFenetres();
    }
};
} // namespace

struct ReactualisationModeles : Reactualisation
{
    // The constructor runs before SetUp, so the project file is already in place when the windows
    // are created.
    ReactualisationModeles() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nmodeles\tauto\n"); }
};

TEST_F(ReactualisationModeles, NoTemplateBringsBackWhatAStyleWasBefore)
{
    const auto Lance = [&](const char* psz) { ASSERT_EQ(sLance(psz), ""); };
    // The new control takes in the selected button, which is from then on found as CMOD.BTN_Un.
    Lance("Selection(\"BTN_Un\")\nAjouteChamp(43, Rect(0,0,10,10), \"CMOD\", -12)");
    // Finds the button by name at each call, so no pointer is kept while a refresh may rebuild the
    // controls.
    const auto bRouge = [&] {
        CEBase* pcl = clDoc().pGetObjetFenetre()->pChercheElementParNom(u"CMOD.BTN_Un");
        return std::ranges::count(tabGetCouleursUtilisees({&pcl, 1}), ROUGE) != 0;
    };
    // The style changes after CMOD was made, so the control template still holds the button with
    // its former colour.
    ColoreStyle(ROUGE);
    tabReactualise({.bDocumentsOuverts = true});
    ASSERT_TRUE(bRouge());
    Lance("SauveFenetre()\nOuvreFenetre(\"MDLC_ModeleChamps1\", 1)\nAjouteChamp(4, Rect(5,40,85,64), \"BTN_Deux\")\n"
          "SauveFenetre()\nActiveDocument(\"FEN_A\")");
    // Proves that the saved template did reach FEN_A. Without it, a refresh that did nothing would
    // leave the button red too and pass.
    ASSERT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"CMOD.BTN_Deux"));
    EXPECT_TRUE(bRouge()) << "of controls";
    // FEN_B was closed during the refresh, so its red has to come from the style when the look is
    // applied, and must not lose to the colours of that look.
    Lance("OuvreFenetre(\"FEN_B\", 1)\nAppliqueGabarit(799, \"250 Azur\")");
    EXPECT_TRUE(bColore(ROUGE)) << "of looks";
}

TEST_F(Reactualisation, EveryWindowTakesTheChangedStyleOnce)
{
    EXPECT_TRUE(tabReactualise().empty());
    EXPECT_FALSE(bCompileCommePerimee());
    ColoreStyle(ROUGE);
    EXPECT_TRUE(bCompileCommePerimee());
    // This mark silences the compile error although the style still differs. It is taken off again
    // before the refresh, which is to find FEN_A in its ordinary state.
    clDoc().pGetElementRacine()->FixeMarqueMajGabarit(true, false);
    EXPECT_FALSE(bCompileCommePerimee()) << "the user wants it as it is";
    clDoc().pGetElementRacine()->FixeMarqueMajGabarit(false, false);
    // Closed windows are changed in their files, while the open one is changed in its document and
    // stays unsaved, hence IsModified further down.
    const auto tabFenetres = tabReactualise();
    EXPECT_FALSE(bCompileCommePerimee());
    ASSERT_EQ(tabFenetres.size(), 3u);
    for (const auto& st : tabFenetres) {
        // BTN_Un is counted, BTN_Libre is not.
        EXPECT_EQ(st.nNbChamps, 1);
        EXPECT_EQ(st.bOuverte, st.sNom == u"FEN_A");
        EXPECT_TRUE(st.sEchec.bEstVide());
    }
    EXPECT_TRUE(bColore(ROUGE));
    EXPECT_TRUE(clDoc().IsModified());
    // One step back undoes the whole refresh of the window.
    clDoc().Annule(1);
    EXPECT_FALSE(bColore(ROUGE));
    // Brings the new look back, so that the second refresh starts from an up-to-date FEN_A and has
    // nothing to report.
    clDoc().Refait(1);

    // Equal bytes show that a window which is up to date is left unchanged on disk.
    const std::string sAvant = sOctets("projet/FEN_B.kxw");
    EXPECT_TRUE(tabReactualise().empty());
    EXPECT_EQ(sOctets("projet/FEN_B.kxw"), sAvant);
    EXPECT_TRUE(bColore("FEN_B", ROUGE));
    EXPECT_TRUE(bColore("FEN_C", ROUGE));
}

// The button still has the former look when it gets a green background. Updating the style from it
// must add that green, but not carry the outdated colour over the red that the style has
// meanwhile.
TEST_F(Reactualisation, AControlThatKnowsAFormerStyleAddsOnlyItsOwnChoicesToIt)
{
    ColoreStyle(ROUGE);
    ASSERT_FALSE(bColore(ROUGE));
    // Repond stands before Menu because the question comes up while the command runs.
    ASSERT_EQ(sLance("Selection(\"BTN_Un\")\nPropriete(\"COULEURFOND\", " + std::to_string(VERT) +
                     ")\nRepond(1, \"mettre à jour\")\nMenu(35667)"),
              "");
    EXPECT_TRUE(bColore(ROUGE) && bColore(VERT));
}

TEST_F(Reactualisation, AStyleThatSomebodyElseChangedReachesTheWindows)
{
    const std::u16string sChemin = pGetFeuilleStyleProjet()->sGetChemin().sGetChaine();
    // Takes what follows the last backslash. Each UTF-16 unit is cut to one char, which holds for
    // ASCII file names and would spoil others.
    const std::string sFichier = "projet/" + std::string(sChemin.begin() + sChemin.rfind(u'\\') + 1, sChemin.end());
    const std::string sAvant = sOctets(sFichier);
    ColoreStyle(ROUGE);
    EXPECT_EQ(tabReactualise().size(), 3u);
    // The earlier bytes are put back without telling the program, as another person's save would
    // do. The refresh must therefore look at the file again and not rely on the sheet in memory.
    Pose(sFichier, sAvant);
    // Going back to an earlier look counts as a change like any other: what matters is that the
    // windows differ from the sheet.
    EXPECT_EQ(tabReactualise().size(), 3u);
    EXPECT_FALSE(bColore(ROUGE));
}

TEST_F(Reactualisation, WhatCannotBeReadOrWrittenIsToldAndTheOthersGoOn)
{
    ColoreStyle(VERT);
    // FEN_B can't be read and FEN_C can be read but not written, so the two failures come at
    // different stages. FEN_A is open and needs no file.
    Pose("projet/FEN_B.kxw", "damaged");
    const std::string sC = sOctets("projet/FEN_C.kxw");
    std::filesystem::permissions(m_clDossier / "projet/FEN_C.kxw", std::filesystem::perms::owner_read);
    // The object is kept here, unlike in tabReactualise, because the report is asked of it later.
    CReacAspect cl({.nMode = REAC_GABARITSPRODUIT});
    cl.Reactualise();
    const auto& tab = cl.tabGetFenetres();
    ASSERT_EQ(tab.size(), 3u);
    // The one window without a failure text is FEN_A. The others are still in the list, each with
    // its reason.
    EXPECT_EQ(std::ranges::count_if(tab, [](const auto& st) { return st.sEchec.bEstVide(); }), 1);
    EXPECT_TRUE(bColore(VERT));
    // A window that failed keeps its file byte for byte, even a damaged one.
    EXPECT_EQ(sOctets("projet/FEN_B.kxw"), "damaged");
    EXPECT_EQ(sOctets("projet/FEN_C.kxw"), sC);

    cl.MontreRapport(true);
    const std::string sRapport = sLance("Resultats()");
    // This also protects the comparison below: a missing FEN_A would give npos, the greatest
    // position, and would seem to come last.
    for (const char* pszFenetre : {"FEN_A", "FEN_B", "FEN_C"}) EXPECT_NE(sRapport.find(pszFenetre), sRapport.npos);
    EXPECT_GT(sRapport.find("FEN_A"), sRapport.find("FEN_C")) << "failures come first";
}

TEST_F(Reactualisation, OpenWindowsAloneLeaveTheClosedOnes)
{
    ColoreStyle(ROUGE);
    // This run has to come first: the next one brings FEN_A up to date, and an empty list would
    // then prove nothing about the exclusion.
    EXPECT_TRUE(tabReactualise({.bDocumentsOuverts = true, .pDocExclu = &clDoc()}).empty());
    EXPECT_EQ(tabReactualise({.bDocumentsOuverts = true, .nMode = REAC_STYLEPROJETSEUL}).size(), 1u);
    EXPECT_FALSE(bColore("FEN_B", ROUGE));
}

TEST_F(Reactualisation, ASheetThatIsSavedReachesTheOpenWindows)
{
    ColoreStyle(ROUGE);
    auto* pclFeuille = static_cast<CDocGabaritChamp*>(
        m_pclProgramme->OpenDocumentFile(pGetFeuilleStyleProjet()->sGetChemin().sGetChaine()));
    // The cast is made before the test for null, which is allowed: a null pointer stays null.
    ASSERT_TRUE(pclFeuille && pclFeuille->DoFileSave());
    // Closing the sheet makes FEN_A the active document again, which clBouton() relies on. The
    // refresh itself comes from the save, as nothing here asks for one.
    pclFeuille->OnCloseDocument();
    EXPECT_TRUE(bColore(ROUGE));
}

TEST_F(Reactualisation, AColourGivesWayToAnotherInOneStep)
{
    // The pointer is used again after undo and redo, so the replacement has to change the control
    // in place and not put a new one there.
    CEBase* pcl = &clBouton();
    const std::vector<COLORREF> tabAvant = tabGetCouleursUtilisees({&pcl, 1});
    const COLORREF clSource = tabAvant.front();
    const auto Remplace = [&](COLORREF clApres) {
        return clDoc().bExecuteFoncUtil(std::make_unique<CFoncRemplaceAspect>(
                                            CListeElementsBase{pcl}, fnRemplaceCouleur(clSource, clApres), u"essai"),
                                        nullptr) == eEXECUTION::FAIT;
    };
    ASSERT_TRUE(Remplace(ROUGE));
    // What is expected is the former list with each occurrence of the source colour exchanged, in
    // the same order, so a colour used elsewhere on the button must not move.
    std::vector<COLORREF> tabVoulues = tabAvant;
    std::ranges::replace(tabVoulues, clSource, ROUGE);
    EXPECT_EQ(tabGetCouleursUtilisees({&pcl, 1}), tabVoulues);
    // Asks where the function would still find something to change. It must not alter the button
    // or leave a step behind, or the undo that follows would not lead back to tabAvant.
    EXPECT_TRUE(tabGetUsages({&pcl, 1}, fnRemplaceCouleur(clSource, VERT)).empty());
    clDoc().Annule(1);
    EXPECT_EQ(tabGetCouleursUtilisees({&pcl, 1}), tabAvant);
    clDoc().Refait(1);
    EXPECT_EQ(tabGetCouleursUtilisees({&pcl, 1}), tabVoulues);
}

TEST_F(Reactualisation, OtherModulesReachItThroughTheEditor)
{
    // The interface code and the type of the cast belong together, as static_cast checks nothing
    // at run time.
    auto& clEditeur = *static_cast<IEditeurFenetre*>(g_pclEditFenetre->GetInterfaceParCode(1));
    ColoreStyle(ROUGE);
    // The first call refreshes a single object, here the open window. The one without an object
    // also reaches the closed FEN_C.
    EXPECT_TRUE(clEditeur.ReactualiseStylesObjet(*clDoc().pGetObjetFenetre()));
    EXPECT_TRUE(bColore(ROUGE));
    EXPECT_TRUE(clEditeur.ReactualiseStylesFenetres());
    EXPECT_TRUE(bColore("FEN_C", ROUGE));

    ColoreStyle(VERT);
    EXPECT_TRUE(clEditeur.ReactualiseModeles());
    EXPECT_TRUE(bColore(VERT));

    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    const stDESCDEGRADE stDegrade{.cl1 = ROUGE, .cl2 = VERT, .nAngle = 90, .nGenre = 2};
    stDESCDEGRADE stLu;
    // The names take the editor's side: Lit reads the caller's gradient into the window, Ecrit
    // writes the window's one into the caller's structure. A property without a gradient gives
    // false.
    EXPECT_FALSE(clEditeur.EcritCouleurDegradee(clObjet, nullptr, PROP_COULEURFOND, stLu)) << "a plain colour";
    EXPECT_TRUE(clEditeur.LitCouleurDegradee(clObjet, nullptr, PROP_ATTFONDDEGARDEFEN, stDegrade));
    EXPECT_TRUE(clEditeur.EcritCouleurDegradee(clObjet, nullptr, PROP_ATTFONDDEGARDEFEN, stLu));
    EXPECT_TRUE(stLu.cl1 == ROUGE && stLu.cl2 == VERT && stLu.nAngle == 90);

    // The part after # is the folder that holds the template: "250 Azur#KX" lies in KX/250 Azur.
    const CTReference<CObjetFenetre> clNouvelle =
        clEditeur.pCreeObjetDepuisGabarit(u"FEN_D", u"250 Azur#KX", 0, nullptr);
    ASSERT_TRUE(clNouvelle);
    EXPECT_EQ(clNouvelle->sGetNom(), u"FEN_D");
    // A nonzero identifier shows that the new window is tied to its template and did not just copy
    // its colours.
    EXPECT_NE(clNouvelle->pGetFenetre()->qwGetIdentifiantGabarit(), 0u);
    EXPECT_GT(clNouvelle->nGetNbElements(), 0);
    EXPECT_TRUE(clEditeur.pGetGabaritModele(u"250 Azur#KX", 0));
    EXPECT_FALSE(clEditeur.pGetGabaritModele(u"Aucun#KX", 0));
    EXPECT_TRUE(clEditeur.AppliqueGabaritAnnulable(*clDoc().pGetObjetFenetre(), u"250 Terre#KX", 0, 0x1F));
    // Takes the other look off FEN_A again in one step, which is what sets this call apart from a
    // plain application.
    clDoc().Annule(1);
    EXPECT_FALSE(clEditeur.AppliqueGabaritAnnulable(*clDoc().pGetObjetFenetre(), u"Aucun#KX", 0, 0x1F));

    { // one that somebody only reads, and that no document has open
        // The block ends the reference before the script opens the same window. What is read
        // afterwards therefore comes from what the call stored, not from this object.
        const CTReference<CObjetFenetre> clFermee = clEditeur.pOuvreObjet(u"FEN_B", {});
        ASSERT_TRUE(clFermee);
        EXPECT_TRUE(clEditeur.AppliqueGabaritAnnulable(*clFermee, u"250 Terre#KX", 0, 0x1F));
    }
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\", 1)"), "");
    EXPECT_EQ(clDoc().pGetElementRacine()->sLitProp(PROP_ATTGABARIT), u"250 Terre#KX");
    // FEN_A has to be active again, because clBouton() below looks for its button there.
    ASSERT_EQ(sLance("FermeFenetre()"), "");

    CXYString sTexte;
    EXPECT_TRUE(clEditeur.bGetTexteValeurPropriete(CAny(1), PROP_ETATINITIAL, clBouton(), sTexte));
    EXPECT_FALSE(sTexte.bEstVide());
    // An unknown property is told by the return value. sTexte was filled by the call before and
    // says nothing here.
    EXPECT_FALSE(clEditeur.bGetTexteValeurPropriete(CAny(1), 999999, clBouton(), sTexte));
}

// ---- Templates ------------------------------------------------------------------------------------------------------

class GabaritsProjet : public CProgrammeEssai
{
protected:
    // The tests change, age and delete template files, so they work on a copy of the product's
    // folder. The setting can be redirected only once the base class has started the program, and
    // the list is emptied so that templates are looked for in the new folder.
    void SetUp() override
    {
        std::filesystem::copy(sFichierProjet("/data/Templates"), m_clDossier / "produit",
                              std::filesystem::copy_options::recursive);
        CProgrammeEssai::SetUp();
        m_pclProgramme->clGetReglages().FixeRepertoire(u"Templates", u"C:\\produit");
        pGetGabaritManager()->VideListeGabarits();
    }
    // Sets a file back by 48 hours, which makes its counterpart clearly newer without waiting or
    // depending on how finely the disk keeps times.
    void Vieillit(const std::string& sNom)
    {
        std::filesystem::last_write_time(m_clDossier / sNom,
                                         std::filesystem::file_time_type::clock::now() - std::chrono::hours(48));
    }
    // Gives the half of the result that concerns files: the templates copied and those deleted.
    // The windows are refreshed in the same run.
    static const STReacAspectFichiers stReactualise()
    {
        CReacAspect cl({.nMode = REAC_GABARITSPRODUIT});
        cl.Reactualise();
        return cl.stGetFichiers();
    }
    static constexpr const char *AZUR = "projet/Gabarits/KX/250 Azur/", *PRODUIT = "produit/KX/250 Azur/";
};

TEST_F(GabaritsProjet, OfTwoFoldersTheOneInTheProductsLanguageCounts)
{
    // The folders add up: the first round has Templates alone, which is then used, and the second
    // has both, where Gabarits wins. Opening the project again makes the program choose anew.
    for (const std::string sNom : {"Templates", "Gabarits"}) {
        std::filesystem::create_directories(m_clDossier / "projet" / sNom);
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
        CXYString sDossier;
        ASSERT_TRUE(pGetGabaritManager()->bGetRepertoireGabaritsProjet(sDossier));
        EXPECT_EQ(s8Bits(sDossier.sGetChaine()), "C:\\projet\\" + sNom);
    }
}

TEST_F(GabaritsProjet, TheProjectsCopyFollowsTheProductAndGoesWhenUnused)
{
    const std::string sAzur = AZUR, sProduit = PRODUIT;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAppliqueGabarit(31, \"250 Azur\")\nSauveFenetre()\nFermeFenetre()"), "");
    // The window still names its template, so the refresh has to bring the folder back. 250 Terre
    // is used by no window and is not copied.
    std::filesystem::remove_all(m_clDossier / "projet/Gabarits");
    EXPECT_EQ(stReactualise().tabGabarits.size(), 1u);
    ASSERT_TRUE(bExiste(sAzur + "Azur.sty"));
    EXPECT_FALSE(bExiste("projet/Gabarits/KX/250 Terre"));
    EXPECT_TRUE(stReactualise().tabGabarits.empty()) << "a second time there is nothing to do";

    // Each file stands for one case: note.txt is older than the product's and gets replaced,
    // sous/plus.png is new in a subfolder, Thumbs.db is never copied, reste.png has no counterpart
    // and goes, and the source control folder is left alone.
    Pose(sAzur + "note.txt", "old");
    Pose(sProduit + "note.txt", "new");
    Pose(sProduit + "sous/plus.png", "more");
    Pose(sProduit + "Thumbs.db", "not this");
    Pose(sAzur + "reste.png", "gone from the product");
    Pose(sAzur + "cache.gestion de sources/x", "kept");
    Vieillit(sAzur + "note.txt");
    // The count is of templates, not of files, so several changed files still give one.
    EXPECT_EQ(stReactualise().tabGabarits.size(), 1u);
    EXPECT_EQ(sOctets(sAzur + "note.txt"), "new");
    EXPECT_EQ(sOctets(sAzur + "sous/plus.png"), "more");
    EXPECT_FALSE(bExiste(sAzur + "Thumbs.db"));
    EXPECT_FALSE(bExiste(sAzur + "reste.png"));
    EXPECT_TRUE(bExiste(sAzur + "cache.gestion de sources/x"));

    // What the project changed stays: neither replaced, nor deleted with its window.
    Pose(sAzur + "note.txt", "ours");
    // Now the project's copy is the newer one and differs, which marks it as the project's own
    // work.
    Vieillit(sProduit + "note.txt");
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A2\")\nSauveFenetre()\nFermeFenetre()"), "");
    ASSERT_TRUE(clProjet().bRetireElement(u"FEN_A"));
    EXPECT_TRUE(stReactualise().tabSupprimes.empty());
    EXPECT_EQ(sOctets(sAzur + "note.txt"), "ours");
    // The content is the product's again although the date is newer. Equal content means that
    // there is no work to lose, so the unused template is now deleted.
    Pose(sAzur + "note.txt", "new");
    EXPECT_EQ(stReactualise().tabSupprimes.size(), 1u);
    EXPECT_FALSE(bExiste(sAzur + "Azur.sty"));
}

TEST_F(GabaritsProjet, WindowsTakeTheNewLooksOfTheirTemplateUnlessTheUserChoseOthers)
{
    // AVANT is the look that the template and FEN_A share at first, APRES the template's next one,
    // and CHOISIE what the user gave FEN_B.
    constexpr int AVANT = 0x102030, APRES = 0x405060, CHOISIE = 0x708090;
    const auto clRacine = [&]() -> CEFenetre& {
        return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument())->pGetElementRacine();
    };
    const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    // The order counts: the platform and the two bar properties are set first, because
    // pGetActionBar() is used without a check and the bar has to exist by then.
    const auto Colore = [&](int nCouleur) {
        clRacine().SetPlateforme(pCreeFenPlateforme(clTelephone.pclGet()).pclGet());
        for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) clRacine().bEcritProp(nId, 1);
        clRacine().bEcritProp(PROP_COULEURFOND, nCouleur);
        clRacine().pGetActionBar()->bEcritProp(PROP_COULEURFOND, nCouleur);
    };
    const auto Verifie = [&](int nCouleur) {
        EXPECT_EQ(clRacine().nLitProp(PROP_COULEURFOND), nCouleur);
        EXPECT_EQ(clRacine().pGetActionBar()->nLitProp(PROP_COULEURFOND), nCouleur) << "its action bar";
    };
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAppliqueGabarit(31, \"250 Azur\")"), "");
    Colore(CHOISIE);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nCreeFenetre(\"FEN_A\")\nAppliqueGabarit(31, \"250 Azur\")"), "");
    Colore(AVANT);
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    // The first round makes AVANT the look of the template, the second APRES. A window in AVANT
    // thus still follows its template, while one in CHOISIE has left it.
    for (const int nCouleur : {AVANT, APRES}) { // the template is generated twice
        CGabaritFile clFeuille(u"C:\\produit\\KX\\250 Azur\\Azur.sty");
        ASSERT_TRUE(clFeuille.bCharge());
        // FEN_A serves as the pattern for the sheet in each round and is put back to AVANT
        // afterwards, so that the refresh finds it with the earlier look.
        Colore(nCouleur);
        clFeuille.LitProprietesElement(clRacine());
        // The former default bar goes first, so that the new preferred one has no rival when the
        // default is looked up.
        if (const CGabaritChamp* pclBarre = clFeuille.pGetChampParDefaut(RAD_ACTIONBAR))
            clFeuille.SupprimeChamp(*pclBarre);
        CGabaritChamp clBarre;
        PrendAspectPartie(clBarre, *clRacine().pGetActionBar());
        clBarre.nTypeRAD = RAD_ACTIONBAR;
        clBarre.bPrefere = true;
        clFeuille.AjouteChamp(std::move(clBarre));
        Colore(AVANT);
        _CXErrorModule355 clErreur;
        ASSERT_TRUE(clFeuille.bEnregistre(clErreur));
    }
    // The project's copy has to be older than the sheet just saved, or it would count as changed
    // by the project and be kept. Emptying the list makes the sheets be read again.
    Vieillit(std::string(AZUR) + "Azur.sty");
    pGetGabaritManager()->VideListeGabarits();
    stReactualise();
    Verifie(APRES);
    // A single undo takes back the window and its action bar together.
    ASSERT_EQ(sLance("Undo()"), "");
    Verifie(AVANT);
    // FEN_B was closed and went through the same refresh on disk, yet keeps its colour.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\", 1)"), "");
    Verifie(CHOISIE);
}

TEST_F(GabaritsProjet, ASharedProjectChecksFilesOutAndHandsThemIn)
{
    std::filesystem::create_directory(m_clDossier / "depot");
    // The depot path is relative to the project folder, so ../depot is the folder created above.
    // Opening such a project asks for confirmation, and the answer has to be ready before.
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\ndepot\t../depot\n");
    bureau::RepondMessage(IDYES, u"confiance en ce projet");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAppliqueGabarit(31, \"250 Azur\")\nSauveFenetre()\nFermeFenetre()"), "");
    const std::string sCopie = std::string(AZUR) + "Azur.sty", sDepot = "depot/Gabarits/KX/250 Azur/";
    stReactualise();
    EXPECT_EQ(sOctets(sDepot + "Azur.sty"), sOctets(sCopie)) << "new files are handed in";

    Pose(std::string(PRODUIT) + "RADFEN.png", "new");
    std::filesystem::remove(m_clDossier / PRODUIT / "FEN_ExempleGabarit.png");
    // An addition and a removal reach the depot within the refresh, with no question to the user.
    stReactualise();
    EXPECT_EQ(sOctets(sDepot + "RADFEN.png"), "new");
    EXPECT_FALSE(bExiste(sDepot + "FEN_ExempleGabarit.png"));
    EXPECT_TRUE(stReactualise().tabGabarits.empty());

    // A changed file is checked out, and stays so until the user hands it in. What others changed meanwhile is kept.
    const auto Rend = [&] {
        m_pclProgramme->clGetModules().LiberePilote();
        bureau::RepondMessage(IDYES, u"Réintégrer ces fichiers");
        // SendMessage returns after the command has run, so the depot can be looked at straight
        // away.
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_REINTEGRE);
    };
    const std::string sImage = std::string(AZUR) + "RADFEN.png";
    // In the first round nobody else touches the file and it is handed in. In the second the depot
    // changes after the check-out, so its version stays and the results say why.
    for (const char* pszAutre : {"newer", "somebody else's"}) {
        Pose(std::string(PRODUIT) + "RADFEN.png", std::string("newer for ") + pszAutre);
        Vieillit(sImage);
        EXPECT_EQ(stReactualise().tabGabarits.size(), 1u);
        const std::string sRendu = sOctets(sImage);
        EXPECT_EQ(sRendu, std::string("newer for ") + pszAutre);
        const bool bAutre = *pszAutre == 's';
        // This has to lie between the refresh, which checks the file out, and handing it in;
        // earlier, it would not be a conflict.
        if (bAutre) Pose(sDepot + "RADFEN.png", pszAutre);
        Rend();
        EXPECT_EQ(sOctets(sDepot + "RADFEN.png"), bAutre ? pszAutre : sRendu);
        EXPECT_NE(sLance("Resultats()").find(bAutre ? "depuis son extraction" : "Réintégré"), std::string::npos);
    }
    EXPECT_NE(sOctets("depot/historique.tsv").find("modification\tGabarits/KX/250 Azur/RADFEN.png"), std::string::npos);

    ASSERT_TRUE(clProjet().bRetireElement(u"FEN_A"));
    EXPECT_EQ(stReactualise().tabSupprimes.size(), 1u);
    // Deleting the unused template empties its place in the depot too, not just in the project.
    EXPECT_FALSE(bExiste(sDepot));
}

TEST_F(GabaritsProjet, TheSheetOfAProjectKeepsTheStylesOfWhoeverMadeItFirst)
{
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    // The sheet is fetched while it has no file yet. The project is called Essai, so Essai.sty,
    // which appears next as if from somebody else, is its file.
    const auto clFeuille = pGetFeuilleStyleProjet();
    ASSERT_TRUE(clFeuille && !clFeuille->bLue());
    Pose("projet/Essai.sty", sOctets(std::string(PRODUIT) + "Azur.sty"));
    // Asking for leave to change the sheet must read the new file first. Otherwise a later save
    // would write the empty sheet over those styles.
    EXPECT_TRUE(bPeutModifierFeuille(*clFeuille));
    EXPECT_FALSE(std::ranges::empty(clFeuille->tabGetChamps()));
}

TEST_F(GabaritsProjet, AStyleIsNotReplacedInASheetThatSomebodyElseChanged)
{
    std::filesystem::create_directory(m_clDossier / "depot");
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\ndepot\t../depot\n");
    bureau::RepondMessage(IDYES, u"confiance en ce projet");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAppliqueGabarit(31, \"250 Azur\")\nSauveFenetre()\nFermeFenetre()"), "");
    stReactualise();

    // The sheet is in memory before the depot changes, so what is held here is the outdated state.
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleLue(u"C:\\projet\\Gabarits\\KX\\250 Azur\\Azur.sty");
    ASSERT_TRUE(clFeuille);
    // One more line end is enough: the depot's file differs from the project's copy while its
    // styles stay the same.
    Pose("depot/Gabarits/KX/250 Azur/Azur.sty", sOctets(std::string(AZUR) + "Azur.sty") + "\n");
    bureau::RepondMessage(IDOK, u"Quelqu'un d'autre");
    // With true the question is about replacing a style, which could undo the other person's work,
    // so it is refused with a message. Without it, adding is allowed and no message is expected.
    EXPECT_FALSE(bPeutModifierFeuille(*clFeuille, true));
    EXPECT_TRUE(bPeutModifierFeuille(*clFeuille)) << "a new style harms nobody";
}
