// What descriptions offer to choose from: pictures that come with the program, and the colours of series.

#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "elements/properties/following_values.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/tools/image_catalogue.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_palette.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

#include <fstream>

namespace {
using Choix = CDescriptionEssai;

// Drives descriptions, dialogs and menu commands whose choices come from the catalogue or from
// files of the project, and checks the element as well as the files left on disk. Answers to file
// pickers, messages and menus are prepared with the bureau functions, and those to dialogs with
// AttendDialogue, before the action that asks for them. Undo, a second opening or a fresh read
// then shows that the choice was really kept. EcritPhoto makes a picture of one colour for the
// tests where only the size counts; a failed ASSERT in it returns to the caller, which goes on.
void EcritPhoto(const char16_t* pszChemin, SIZE taille)
{
    const CTReference<IImagePeinture> clImage = pCreeImageVide();
    const std::vector<DWORD> tabPixels(taille.cx * taille.cy, 0xFF336699);
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), taille));
    ASSERT_TRUE(clImage->bSauve(pszChemin, FORMATIMAGE_PNG));
}
} // namespace

TEST_F(Choix, APictureOfTheCatalogueComesIntoTheProjectWithItsStates)
{
    CEBase& clBouton = clAjoute(4);
    CFenetrePilotee cl = clDecrit(clBouton);
    bureau::RepondFichier({sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\home.png"});
    cl.bMontre(u"BTN_GOODIES");
    cl.Clique(u"BTN_GOODIES");
    Photographie(cl, "catalogue");
    cl.Clique(u"BTN_OK");
    // Only the end of the path matters here, so the name is searched for and not compared whole.
    EXPECT_NE(std::u16string(clBouton.sLitProp(PROP_IMAGE).sGetChaine()).find(u"home.png"), std::u16string::npos);
    EXPECT_EQ(clBouton.nLitProp(PROP_IMAGE_ETAT), 5);
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "projet" / "home.png"));

    CEBase& clAutre = clAjoute(4, "BTN_Autre");
    CFenetrePilotee clTapee = clDecrit(clAutre);
    // The path is typed without going through the catalogue button, and the five states must still
    // follow from the picture.
    clTapee.Saisit(u"IMAGE_", clBouton.sLitProp(PROP_IMAGE).sGetChaine());
    clTapee.Clique(u"BTN_OK");
    EXPECT_EQ(clAutre.nLitProp(PROP_IMAGE_ETAT), 5) << "its path may be typed";

    constexpr UINT REJOUE_DERNIERE = 35075;
    const CEBase& clRejouee = clAjoute(4, "BTN_Rejouee");
    CVueFenetre& clVue = *clDoc().pGetVueFenetre();
    const std::u16string sCloche = sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\bell.png";
    // Written through the view so that this becomes the last action, the one the command below
    // repeats on the selected button. BTN_Rejouee gets no picture from the test itself, so its
    // five states can only come from that repetition.
    ASSERT_TRUE(clVue.bEcritProprieteElements({&clAutre}, PROP_IMAGE, CAny(sCloche.c_str())));
    clVue.SelectionneChampsParNom({u"BTN_Rejouee"});
    SendMessageW(clVue.m_hWnd, WM_COMMAND, REJOUE_DERNIERE, 0);
    EXPECT_EQ(clRejouee.nLitProp(PROP_IMAGE_ETAT), 5) << "given again elsewhere";
}

TEST_F(Choix, APictureOfOneLanguageLeavesTheStatesThatAnotherOneShows)
{
    constexpr int ANGLAIS = 3;
    const std::u16string sCatalogue = sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\";
    bureau::RepondFichier({sCatalogue + u"home.png"});
    // The limit of one state makes bChoisit leave a single-state picture in the project and put
    // its name in sImage. The loop below uses that file as the new picture.
    ICatalogueImagesHote::stCHOIX stUnEtat{.sRepertoire = u"C:\\projet", .sImage = {}, .nEtatsMax = 1};
    ASSERT_TRUE(CCatalogueImagesHote().bChoisit(nullptr, stUnEtat));
    for (const bool bTraduite : {false, true}) {
        CEBase& clBouton = clAjoute(TYPE_BOUTON, bTraduite ? "BTN_A" : "BTN_B");
        clBouton.pGetObjetFenetre()->bAjouteLangue(ANGLAIS);
        clBouton.bEcritProp(PROP_IMAGE, CAny((sCatalogue + u"home.png").c_str()));
        // Only in the second round does English have a picture of its own, which still needs the
        // five states when the main one is replaced.
        if (bTraduite) clBouton.bEcritPropAgencement(PROP_IMAGE, {ANGLAIS, CAny((sCatalogue + u"bell.png").c_str())});
        clBouton.bEcritProp(PROP_IMAGE_ETAT, 5);
        // The values that should change along with the picture. Without a translation there is
        // something to follow, and the description brings the states from 5 to 1; with one the
        // list is empty and 5 stays.
        const auto tabSuite = tabSuitePropriete(clBouton, PROP_IMAGE, CAny(stUnEtat.sImage));
        EXPECT_EQ(tabSuite.empty(), bTraduite);
        CFenetrePilotee cl = clDecrit(clBouton);
        bureau::RepondFichier({u"C:\\projet\\" + std::u16string(stUnEtat.sImage.sGetChaine())});
        cl.Clique(u"BTN_GOODIES");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clBouton.nLitProp(PROP_IMAGE_ETAT), bTraduite ? 5 : 1);
    }
}

TEST_F(Choix, WhereNoStatesAreShownAPictureOfTheCatalogueHasOne)
{
    bureau::RepondFichier({sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\home.png"});
    // The same home.png gives five states to a button; a caller that shows none asks for one at
    // most.
    ICatalogueImagesHote::stCHOIX stChoix{.sRepertoire = u"C:\\projet", .sImage = {}, .nEtatsMax = 1};
    ASSERT_TRUE(CCatalogueImagesHote().bChoisit(nullptr, stChoix));
    EXPECT_EQ(stChoix.nNbEtats, 1);
    stSourceImage stImage(CXYString((std::u16string(u"C:\\projet\\") + stChoix.sImage.sGetChaine()).c_str()));
    ASSERT_TRUE(stImage.pGetImage());
    // As wide as it is high: the file holds one state and not a row of them.
    EXPECT_EQ(stImage.pGetImage()->nGetLargeur(), stImage.pGetImage()->nGetHauteur());
}

TEST_F(Choix, AWidePictureFromElsewhereIsShownWhole)
{
    EcritPhoto(u"C:\\projet\\fond.png", {96, 28});
    // The count held before the choice must not carry over to the new picture: both 1 and 5 have
    // to end as 1.
    for (const int nAvant : {1, 5}) {
        bureau::RepondFichier({u"C:\\projet\\fond.png"});
        ICatalogueImagesHote::stCHOIX stChoix{.sRepertoire = u"C:\\projet", .sImage = {}, .nNbEtats = nAvant};
        ASSERT_TRUE(CCatalogueImagesHote().bChoisit(nullptr, stChoix));
        EXPECT_EQ(stChoix.nNbEtats, 1) << nAvant;
    }
}

TEST_F(Choix, APhotographBehindTheWordsIsStretchedUnlessOneChoosesOtherwise)
{
    EcritPhoto(u"C:\\projet\\photo.png", {600, 400});
    for (const bool bAutrement : {false, true}) {
        CEBase& clBouton = clAjoute(TYPE_BOUTON, bAutrement ? "BTN_A" : "BTN_B");
        CFenetrePilotee cl = clDecrit(clBouton);
        cl.Saisit(u"IMAGEFOND_", u"photo.png");
        // The combo counts from 1 and the property from 0, hence the added 1 here and its absence
        // in the last check. Stretching is proposed as soon as the path is typed, before anything
        // is validated.
        EXPECT_EQ(cl.nValeur(u"ATTMODEETIREMENTIMAGE_"), ETIREMENT_TOUT + 1);
        // Chosen after the picture, so that validating must keep it and not put the proposal back.
        if (bAutrement) cl.Choisit(u"ATTMODEETIREMENTIMAGE_", ETIREMENT_AUCUN + 1);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clBouton.nLitProp(PROP_ATTMODEETIREMENTIMAGE), bAutrement ? ETIREMENT_AUCUN : ETIREMENT_TOUT);
    }
}

TEST_F(Choix, APictureForAnOptionHasTheSizeThatOptionsShow)
{
    CEBase& clInterrupteur = clAjoute(TYPE_INTERRUPTEUR);
    const std::u16string sSource = sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\home.png";
    // The project has the picture as it is already, for a button say: both are kept.
    for (const bool bDejaLa : {false, true}) {
        // The first round has left a picture 64 high under this name. The catalogue's own file is
        // now put there, so the resized one has to take another name, home_64.png.
        if (bDejaLa) bCopieFichier(u"C:\\projet\\home.png", sSource.c_str(), nullptr);
        CFenetrePilotee cl = clDecrit(clInterrupteur);
        constexpr int PRESENTATION_IMAGES = 2;
        cl.Choisit(u"ZRModeAffichage", PRESENTATION_IMAGES);
        ASSERT_TRUE(cl.bMontre(u"ZROption"));
        // The catalogue action below works on the chosen row, so the first option is selected
        // beforehand.
        cl.Choisit(u"ZROption", 1);
        bureau::RepondFichier({sSource});
        cl.Action(u"__OnCatalogueOption"); // the button of that row
        cl.Clique(u"BTN_OK");
        stSourceImage stImage(bDejaLa ? u"C:\\projet\\home_64.png" : u"C:\\projet\\home.png");
        ASSERT_TRUE(stImage.pGetImage());
        EXPECT_EQ(stImage.pGetImage()->nGetHauteur(), 64);
    }
}

TEST_F(Choix, TheColoursOfSeriesAreChangedAndUndone)
{
    CEBase& clGraphe = clAjoute(TYPE_GRAPHE);
    const std::vector<COLORREF> tabAvant = tabLitCouleursSerie(clGraphe);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clGraphe);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", u"Couleurs des séries/catégories");
    AttendDialogue(u"FEditCouleurSerie", [&](CFenetrePilotee& f) {
        // Own colours are switched on but none is edited, so the series must end up with the
        // default ones.
        f.Coche(u"INT_USECOLOR", true);
        Photographie(f, "couleurs_series");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_COULEURSSERIE");
    Photographie(cl, "partie_series");
    cl.Clique(u"BTN_OK");
    const std::vector<COLORREF> tab = tabLitCouleursSerie(clGraphe);
    EXPECT_TRUE(std::ranges::equal(tab, tabGetCouleursSerieDefaut()));
    // A single step back must restore the colours and the rest of the document, which is why its
    // bytes were kept before the description was opened.
    clDoc().Annule(1);
    EXPECT_EQ(tabLitCouleursSerie(clGraphe), tabAvant);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

// ---- What the host offers -------------------------------------------------------------------------------------------

TEST_F(Choix, AClickClosesOrOpensWindowsWithoutCode)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    clAjoute(TYPE_FENETREINTERNE, "FI_ZONE");
    // Reads the stored action as raw bytes with their length. The fields are joined by tabs: the
    // number of the action, then the window and the control if it needs them, as in
    // "3\tFI_A\tFI_ZONE".
    const auto sAction = [&] {
        CXYBuffer clOctets;
        clBouton.LitPropValeur(PROP_ATTACTIONCLIC).nLitBinaire(&clOctets);
        return std::string(reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetLongueur());
    };
    CFenetrePilotee cl = clDecrit(clBouton);
    EXPECT_FALSE(cl.bVisible(u"CBX_ACTIONFENETRE")) << "needed by no action";
    // The project has no report to print, so the choice is met by a message and the combo falls
    // back to "Aucune".
    bureau::RepondMessage(IDOK, u"rien à choisir");
    cl.Choisit(u"CBX_ACTIONCLIC", u"Imprimer un état");
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONCLIC"), u"Aucune") << "there is no report";
    cl.Choisit(u"CBX_ACTIONCLIC", u"Changer une fenêtre interne");
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONFENETRE"), u"FI_A") << "the first of the project";
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONCHAMP"), u"FI_ZONE");
    Photographie(cl, "action_clic");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sAction(), "3\tFI_A\tFI_ZONE");
    clDoc().Annule(1);
    EXPECT_EQ(sAction(), "");
    // Redone because the next part starts from a button that already has an action.
    clDoc().Refait(1);

    // The second way to the same choice, by a menu command. The command works on the selection, so
    // the button is selected first, and SendMessage returns only when the command has been
    // handled, so the result can be read at once.
    const auto Edite = [&](const std::function<void(CFenetrePilotee&)>& pfn) {
        constexpr UINT ACTION_PREDEFINIE = 34755;
        SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&clBouton});
        AttendDialogue(u"ACTIONPREDEFINIE", pfn);
        AfxGetMainWnd()->SendMessage(WM_COMMAND, ACTION_PREDEFINIE);
    };
    Edite([](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"CBX_ACTIONCHAMP"), u"FI_ZONE");
        f.Choisit(u"CBX_ACTIONCLIC", u"Fermer la fenêtre");
        EXPECT_FALSE(f.bVisible(u"CBX_ACTIONFENETRE"));
        Photographie(f, "action_predefinie");
        f.Clique(u"BTN_OK");
    });
    // The window and the control go away with the action that needed them.
    EXPECT_EQ(sAction(), "1");
    Edite([](CFenetrePilotee& f) {
        f.Choisit(u"CBX_ACTIONCLIC", u"Aucune");
        f.Clique(u"BTN_OK");
    });
    // Choosing "Aucune" is stored as 0, unlike a button never given an action, which has no bytes
    // at all.
    EXPECT_EQ(sAction(), "0");
}

TEST_F(Choix, TablesArePrintedByReportsOfTheProject)
{
    constexpr UINT ETAT_TABLE = 33454, BOUTON_ETAT = 33457, BOUTON_ZONE = 35774;
    const auto Commande = [](UINT nId) { AfxGetMainWnd()->SendMessage(WM_COMMAND, nId); };
    // A report that does not exist reads as an empty text, and the checks below rely on that to
    // tell whether one was made.
    const auto sEtat = [&](const std::string& sNom) {
        std::ifstream cl(m_clDossier / "projet" / (sNom + ".kxe"));
        return std::string(std::istreambuf_iterator<char>(cl), {});
    };
    CEBase& clTable = clAjoute(TYPE_TABLE, "TABLE_Clients");
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_TITRE, u"Nom");
    SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&clTable});
    Commande(ETAT_TABLE);
    // The report takes its name from the table, TABLE_Clients giving ETAT_Clients, and its column
    // from the title set above. The comparison stops at the first digit of the last number, so the
    // rest of it is left open.
    EXPECT_TRUE(sEtat("ETAT_Clients").starts_with("fenetre\tFEN_A\nchamp\tTABLE_Clients\ncolonne\tNom\t2"));

    // With no other table in the window, nobody is asked.
    SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{});
    const int nAvant = clDoc().pGetElementRacine()->nGetNbEnfants();
    Commande(BOUTON_ETAT);
    // The command adds a button as well as a report. ETAT_Clients is taken already, so the new
    // report gets a 1 after its name, and the button is the last child, at index nAvant.
    ASSERT_EQ(clDoc().pGetElementRacine()->nGetNbEnfants(), nAvant + 1);
    EXPECT_NE(sEtat("ETAT_Clients1"), "");
    CEBase& clBouton = *clDoc().pGetElementRacine()->pGetEnfantBase(nAvant);
    CFenetrePilotee cl = clDecrit(clBouton);
    ASSERT_TRUE(cl.bMontre(u"CBX_ACTIONETAT"));
    EXPECT_EQ(cl.sTexte(u"CBX_ACTIONETAT"), u"ETAT_Clients1");
    Photographie(cl, "action_etat");
    cl.Clique(u"ESC");

    clAjoute(TYPE_TABLE, "TABLE_Produits");
    SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{});
    // With two tables and nothing selected, the command has to ask which one. Leaving with ESC
    // must not write a report, which the empty ETAT_Produits confirms.
    AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& f) { f.Action(u"ESC"); });
    Commande(BOUTON_ETAT);
    AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& f) { f.Action(u"ESC"); });
    Commande(BOUTON_ZONE); // there is no looper
    EXPECT_EQ(sEtat("ETAT_Produits"), "");

    // The user may change its lines, but it stays a report.
    const std::string sAvant = sEtat("ETAT_Clients");
    // The first text lacks the lines of the table and its column, so it is refused with a message
    // and the editor comes back for the second handler. All three answers are prepared in that
    // order before the report is opened.
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"fenetre\tFEN_A");
        f.Clique(u"BTN_1");
    });
    bureau::RepondMessage(IDOK, u"ETAT_Clients");
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"fenetre\tFEN_A\nchamp\tTABLE_Clients\ncolonne\tClient\t90");
        f.Clique(u"BTN_1");
    });
    EXPECT_TRUE(m_pclProgramme->bOuvreElement(u"ETAT_Clients"));
    EXPECT_NE(sEtat("ETAT_Clients"), sAvant);
    EXPECT_NE(sEtat("ETAT_Clients").find("colonne\tClient\t90"), std::string::npos);
}

TEST_F(Choix, ControlsWithABusinessRuleAreMarkedAndShowIt)
{
    constexpr UINT AFFICHE_REGLE = 35981;
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_Un");
    // A rule for a window whose name merely begins like FEN_A; the button of FEN_A must be matched
    // by its full name.
    Pose("projet/regles.tsv", "FEN_AB.BTN_Un\tAutre\n");
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        // The new rule is put in front of the text already there, so that the existing one is kept
        // when the list is written back.
        f.Saisit(u"SAI_TEXTE", u"FEN_A.BTN_Un : Toujours en bas\r\n" + f.sTexte(u"SAI_TEXTE"));
        f.Clique(u"BTN_1");
    });
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, ID_HOTE_REGLES);
    auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    // A point inside the mark, above the top right corner of the button: a rectangle with right
    // 100 and top 40 gives (92, 36). It is worked out at each call from the current place of the
    // button.
    const auto ptPicto = [&] {
        RECT rc;
        clVue.bGetRectElement(&clBouton, rc);
        return POINT{rc.right - 8, rc.top - 4};
    };
    // The view has to be repainted before its pixel is read, so waiting messages are handled
    // between the two.
    const auto clPicto = [&] {
        clVue.Invalidate();
        bureau::Travaille();
        return bureau::nPixel(clVue.m_hWnd, ptPicto().x, ptPicto().y);
    };
    // The colour while the rule exists, kept to be compared with the same point once the rule is
    // gone.
    const COLORREF clMarque = clPicto();

    // Its menu leads to the rule, and so does a button of the description.
    POINT ptEcran = ptPicto();
    // The context menu handler takes a point of the screen, while the mark is known in the
    // coordinates of the view.
    clVue.ClientToScreen(&ptEcran);
    bureau::RepondMenu(AFFICHE_REGLE);
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"SAI_TEXTE"), u"Toujours en bas");
        // Tabs separate the columns of the rules file, so one typed inside a rule must come back
        // as a space, as the next opening checks.
        f.Saisit(u"SAI_TEXTE", u"Toujours\ten haut");
        f.Clique(u"BTN_1");
    });
    clVue.OnContextMenu(&clVue, ptEcran);
    bureau::Travaille();
    CFenetrePilotee cl = clDecrit(clBouton);
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"SAI_TEXTE"), u"Toujours en haut");
        // An empty text removes the rule. The description is then left with ESC, and the rule is
        // gone all the same.
        f.Saisit(u"SAI_TEXTE", u"");
        f.Clique(u"BTN_1");
    });
    cl.Clique(u"FI_BtnRefRegle.BTN_REGLE");
    cl.Clique(u"ESC");
    EXPECT_NE(clPicto(), clMarque) << "without a rule there is no mark";
}

TEST_F(Choix, AHelpNumberComesFromTheListOfTheProject)
{
    Pose("projet/aide.tsv", "7\tAccueil\n");
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    CFenetrePilotee cl = clDecrit(clBouton);
    ASSERT_TRUE(cl.bMontre(u"BTN_NUMEROAIDE"));
    AttendDialogue(u"NumerosAide", [](CFenetrePilotee& f) {
        f.Clique(u"BTN_AJOUTE");
        // The table starts with the one line of the file, so the added line is row 2, and its text
        // is in column 2. Its number is given by the dialog: 8, after 7.
        f.EcritCellule(u"TABLE_AIDE", 2, 2, u"Commandes");
        Photographie(f, "numeros_aide");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_NUMEROAIDE");
    // OK in the list writes the file and fills the field at once, but the button itself gets the
    // number only when its description is validated.
    EXPECT_EQ(cl.nValeur(u"NUMEROAIDE_"), 8);
    std::ifstream clFichier(m_clDossier / "projet" / "aide.tsv");
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(clFichier), {}), "7\tAccueil\n8\tCommandes\n");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clBouton.nLitProp(PROP_NUMEROAIDE), 8);
}

TEST_F(Choix, TheCodeThatNamesAControlIsFoundFromItsDescription)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_Nom");
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_Vide");
    constexpr int CLIC = 18;
    // Opens a new description at each call, so that it takes account of the code set since. When
    // the button is offered it is also clicked, which fills the results read at the end.
    const auto bProposee = [&] {
        CFenetrePilotee cl = clDecrit(clSaisie);
        const bool bOffert = cl.bExiste(u"BTN_REFERENCES") && cl.bVisible(u"BTN_REFERENCES");
        if (bOffert) cl.Clique(u"BTN_REFERENCES");
        cl.Clique(u"ESC");
        return bOffert;
    };
    ICodeObjet& clCode = *clDoc().pGetObjetFenetre()->pGetObjetCode();
    clCode.FixeCode(clSaisie.NomComplet(), CLIC, u"SAI_Nom = \"\"");
    // SAI_Nom2 begins with the name looked for, so the search has to compare whole names.
    clCode.FixeCode(clBouton.NomComplet(), CLIC, u"// Vide\n  SAI_Nom2 = \"\"");
    EXPECT_FALSE(bProposee()) << "its own code, and another name";
    clCode.FixeCode(clBouton.NomComplet(), CLIC, u"// Vide\n  SAI_Nom = \"\"\nFerme()");
    EXPECT_TRUE(bProposee());
    const auto& tab = dynamic_cast<CFenetreHote*>(AfxGetMainWnd())->clGetResultats().tabGetResultats();
    // One result only: the control's own code names it too, but is not counted.
    ASSERT_EQ(tab.size(), 1u);
    // Just the matching line is shown, without its indentation or the lines around it.
    EXPECT_EQ(tab[0].sTexte, u"SAI_Nom = \"\"");
    EXPECT_EQ(tab[0].sElement, u"BTN_Vide");
}
