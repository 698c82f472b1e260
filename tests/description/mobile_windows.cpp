// Windows for phones: their layouts, their bars and the rows of their lists, as a person makes them.

#include "dialogs/layouts/window_layouts_dialog.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "features/layouts/adding_layout.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/mobile_bars.h"
#include "modifications/menus/menu_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/window_filters.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "styles/values/style_access.h"
#include "styles/values/style_attribute_vocabulary.h"
#include "templates/model/template_manager.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"
#include "wizards/content/content_row_placement.h"

#include <map>

namespace {

// CMD_BARRES is also the first of three commands in a row; the test of the bars sends the two that
// follow it as CMD_BARRES + 1 and + 2.
constexpr UINT CMD_AGENCEMENT = 35501, CMD_DECRIT = 35502, CMD_BARRES = 35270;

// A project for phones and tablets of two systems; the first configuration is the current one.
class FenetresMobiles : public CDescriptionEssai
{
protected:
    // A derived fixture writes the same project file again in its own constructor. That one runs
    // after this one, so its project is the one that stays.
    FenetresMobiles() : CDescriptionEssai(EDITIONHOTE_MOBILE)
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\n"
                                  "configuration\tAndroid\tandroid\t2029,2030\n"
                                  "configuration\tiOS\tios\t4003,4005\n");
    }
    // SendMessage comes back when the command has been handled, including any modal dialog it
    // opens. The steps for such a dialog must therefore be registered before this is called. What
    // is still waiting is then worked off, so that a test sees the result.
    void Commande(UINT nId)
    {
        m_pclProgramme->pGetVueActive()->GetParentFrame()->SendMessage(WM_COMMAND, nId, 0);
        bureau::Travaille();
    }
    // Asks the active view as a menu would, with a menu of one item. The command counts as
    // possible if the item is still there and isn't greyed. TRUE greys a command that has no
    // handler, so that one counts as impossible too.
    bool bPossible(UINT nId)
    {
        CCmdUI cl;
        cl.m_nID = nId;
        CMenu clMenu;
        clMenu.CreatePopupMenu();
        clMenu.AppendMenu(0, nId, u"x");
        cl.m_pMenu = &clMenu;
        cl.DoUpdate(m_pclProgramme->pGetVueActive(), TRUE);
        return clMenu.GetMenuItemCount() == 1 && !(clMenu.GetMenuState(0, MF_BYPOSITION) & MF_GRAYED);
    }
    CAgencementEdManager& clManager() { return clDoc().pGetElementRacine()->clGetAgencements(); }
    std::vector<std::string> tabTitres()
    {
        std::vector<std::string> tab;
        for (const auto& cl : clManager().tabGetAgencements()) {
            CXYString s;
            cl->GetLibelle(s);
            tab.push_back(s8Bits(s.sGetChaine()));
        }
        return tab;
    }
    // As a file would hold it: the layout that is shown keeps what the window has when that is written.
    std::string sOctetsAgencements()
    {
        clManager().MemoriseEtSynchronise();
        return sOctets();
    }
    // Doing it again shows what was added.
    void VerifieUnPasAgencements(const std::string& sAvant)
    {
        // The layout on show is noted before anything is undone, since undoing and redoing may
        // leave another one shown. It is shown again before the second comparison. The document
        // ends as it was on entry, with the step done.
        const std::uint64_t qwCourant = clManager().qwGetCourant();
        const std::string sApres = sOctetsAgencements();
        clDoc().Annule(1);
        EXPECT_EQ(sEcart(sAvant, sOctetsAgencements()), "") << "one step isn't enough, or leaves something";
        clDoc().Refait(1);
        AfficheAgencement(clDoc(), qwCourant);
        EXPECT_EQ(sEcart(sApres, sOctetsAgencements()), "");
    }
    // A failure here leaves this helper but not the test that called it.
    void SurIOS() { ASSERT_EQ(sLance("Menu(57873)"), ""); }
};

TEST_F(FenetresMobiles, AWidgetLacksWhatOtherWindowsHave)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    CFenetrePilotee cl = clDecrit(clFenetre);
    CFOngletBase& clOnglet = *pChercheOngletNonModal(&clFenetre);
    // The verdict comes from the filter of the open tab, so it follows a choice that hasn't been
    // applied yet.
    const auto dwVerdict = [&](int nPropriete) {
        return stFiltrePropChamp(*clOnglet.pGetFiltreFonc(), nPropriete, TYPE_FENETRE, clDoc().pGetObjetFenetre())
            .dwVerdict;
    };
    EXPECT_EQ(dwVerdict(PROP_ATTPULLTOREFRESH), DISPO_OUI);
    EXPECT_EQ(dwVerdict(PROP_ATTFREQUENCEREFRESHWIDGET), DISPO_MIXTE) << "one of the systems has no widgets";
    cl.Choisit(u"SEL_MAXI1", 3);
    Photographie(cl, "widget");
    EXPECT_EQ(dwVerdict(PROP_ATTPULLTOREFRESH), DISPO_NON);
    // Going back to the former kind must bring the property back, which shows that the verdict is
    // worked out anew and not just narrowed.
    cl.Choisit(u"SEL_MAXI1", 2);
    EXPECT_EQ(dwVerdict(PROP_ATTPULLTOREFRESH), DISPO_OUI);
    cl.Choisit(u"SEL_MAXI1", 3);
    cl.Clique(u"BTN_OK");
    // This time the filter is taken from the window itself after OK, so the answer depends on what
    // was saved and no longer on the tab.
    const auto clFiltre = pGetFiltreFoncObjet(clDoc().pGetObjetFenetre());
    EXPECT_EQ(stFiltrePropChamp(*clFiltre, PROP_ATTPULLTOREFRESH, TYPE_FENETRE, nullptr).dwVerdict, DISPO_NON);
}

struct FenetresMobilesParmiDAutres : FenetresMobiles
{
    FenetresMobilesParmiDAutres()
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\n"
                                  "configuration\tAndroid\tandroid\t2029\nconfiguration\tPC\twindows\t6\n");
    }
};

TEST_F(FenetresMobilesParmiDAutres, WhatDesktopsLackIsOfNoAccount)
{
    CObjetFenetre* pclObjet = clDoc().pGetObjetFenetre();
    CFilterFoncGenContextFen clContexte(pclObjet);
    // Two phone systems that differ give DISPO_MIXTE, as the test of the widget shows. Here the
    // desktop configuration has no say, and the verdict is a plain DISPO_OUI.
    EXPECT_EQ(stChampDispoCibles(*pGetFiltreFoncObjet(pclObjet), TYPE_ACTIONBAR, &clContexte).dwVerdict, DISPO_OUI);
}

TEST_F(FenetresMobiles, AnOptionThatSomePhonesHideSaysSo)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    // One option may be seen in the bar. Option 0 fits, while option 1, added below, is past that
    // limit and its tab has to show the notice.
    clFenetre.bEcritProp(PROP_ATTNBOPTIONSMENU, 1);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuPrincipal>(u"Menu"), nullptr);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutOptionMenu>(clFenetre.pGetElementMenu(), -1, u"Suite"),
                             nullptr);
    for (const int nOption : {0, 1}) {
        CFenetrePilotee cl = clDecrit(*clFenetre.pGetElementMenu()->pGetOption(nOption));
        if (nOption) Photographie(cl, "option-cachee");
        EXPECT_EQ(cl.bVisible(u"MDL_ATTNBOPTIONVISIBLEMENUPRINCIPAL"), nOption == 1);
        cl.Clique(u"ESC");
    }
}

TEST_F(FenetresMobiles, FontsTellTheSystemsThatHaveThem)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_BOUTON));
    cl.bMontre(u"Police.COMBO_Police");
    AttendDialogue(u"PopupChoixPolice", [](CFenetrePilotee& clPopup) {
        Photographie(clPopup, "polices-telephone");
        // The number of fonts is taken while the filter stands as the popup opened, with Android
        // ticked. Ticking Windows as well must add to the list, so the second count is compared
        // with this one.
        const int nTelephones = clPopup.nLignes(u"TABLE_Police");
        EXPECT_GT(nTelephones, 20) << "those of two systems";
        EXPECT_TRUE(clPopup.bVisible(u"SC_FiltrePlateformeAndroid"));
        EXPECT_EQ(clPopup.nValeur(u"SC_FiltrePlateformeAndroid"), 1);
        clPopup.Coche(u"SC_FiltrePlateformeWindows", true);
        EXPECT_GT(clPopup.nLignes(u"TABLE_Police"), nTelephones);
        Photographie(clPopup, "polices-toutes");
        clPopup.Clique(u"BTN_ANNULE");
    });
    cl.Clique(u"Police.COMBO_Police");
    cl.Clique(u"ESC");
}

// Android shows the picture of an option in its action bar only.
TEST_F(FenetresMobiles, APictureThatOnlyTheActionBarShowsIsTold)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuPrincipal>(u"Menu"), nullptr);
    for (const bool bBarre : {false, true}) {
        // The title bar is on in both turns, so the action bar alone makes the difference. The tab
        // is opened again each time, after the properties are written.
        clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 1);
        clFenetre.bEcritProp(PROP_ATTACTIONBAR, bBarre);
        CFenetrePilotee cl = clDecrit(*clFenetre.pGetElementMenu()->pGetOption(0));
        EXPECT_EQ(cl.bVisible(u"MDL_ANDROIDIMAGE"), bBarre);
        if (bBarre) Photographie(cl, "option-image");
        cl.Clique(u"ESC");
    }
}

// A window that slides in from the left can be opened by the action bar's icon, which is seen then.
TEST_F(FenetresMobiles, TheIconOfTheActionBarIsOffered)
{
    constexpr int OUVRE_FENETRE = 3;
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTACTIONBAR, 1);
    // The bar comes into being when its property is set. The checks at the end go through this
    // pointer, so the test stops here if there is none.
    ASSERT_TRUE(clFenetre.pGetActionBar());
    // The refusal has to come first. Agreeing changes the bar's icon, and nothing in the loop puts
    // it back, so a refusal after it would find the icon already set.
    for (const int nReponse : {IDNO, IDYES}) {
        // Emptied in each turn so that choosing a window in the tab is a change again.
        clFenetre.bEcritProp(PROP_ATTFISWIPEMENUGAUCHE, u"");
        CFenetrePilotee cl = clDecrit(clFenetre);
        ASSERT_TRUE(cl.bMontre(u"CBX_FIGAUCHE"));
        // The number of rows is also the number of the last one, as rows count from 1.
        cl.Choisit(u"CBX_FIGAUCHE", cl.nLignes(u"CBX_FIGAUCHE"));
        bureau::RepondMessage(nReponse, u"Action Bar");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clFenetre.pGetActionBar()->nLitProp(PROP_ATTACTIONICONEACTIONBAR) == OUVRE_FENETRE,
                  nReponse == IDYES);
        EXPECT_EQ(clFenetre.pGetActionBar()->nLitProp(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE), nReponse == IDYES);
    }
}

// The only devices whose title has both buttons.
class FenetresCE : public FenetresMobiles
{
protected:
    FenetresCE() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tCE\twindows-ce\t1002\n"); }
};

TEST_F(FenetresCE, ATitleMayHaveBothButtons)
{
    // What the property holds once the row "Fermer et OK" has been applied.
    constexpr int LES_DEUX = 3;
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    CFenetrePilotee cl = clDecrit(clFenetre);
    cl.bMontre(u"CBX_BTNSysteme");
    Photographie(cl, "boutons-titre");
    cl.Choisit(u"CBX_BTNSysteme", u"Fermer et OK");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clFenetre.nLitProp(PROP_ATTTYPEBOUTONFEN), LES_DEUX);
}

// Some templates have a style for what is typed on phones, beside those that everything of a type gets.
TEST_F(FenetresMobiles, NewEditsTakeTheStyleForTyping)
{
    constexpr COLORREF FOND = RGB(12, 34, 56);
    // Makes an edit control of the same size at the same place each time, so two of them can
    // differ in nothing but the style they were given.
    const auto clCree = [&]() -> CEBase& {
        return *clDoc().bCreeChamp(nullptr, {.nType = TYPE_SAISIE, .taille = {200, 40}, .nGenre = GENRE_SIMPLE},
                                   {10, 10});
    };
    constexpr stPLACESTYLE PLACE{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND};
    const auto clFond = [&](CEBase& cl) { return clLitCouleurStyle(*cl.pGetObjetChamp(), PLACE); };
    // This control serves twice as the model for a style. With the colour FOND it becomes
    // SAI_Interne, and with colour 0 it becomes SAI_Autre. The second keeps the model's size, so
    // it would win if size decided; the test wants the first one to be taken.
    CEBase& clModele = clCree();
    EcritCouleurStyle(*clModele.pGetObjetChamp(), PLACE, FOND);
    const CNomEdition clNom{u"Sobre"};
    // The folder of the template must exist before the file is created in it.
    std::filesystem::create_directories(m_clDossier / "projet/Gabarits" / s8Bits(clNom.sGetCodeEdition()) / "Sobre");
    const auto clFeuille = clCreeCompte<CGabaritFile>(pGetGabaritManager()->sGetCheminPourEcrire(clNom));
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*clModele.pCastCEChamp(), clFeuille->GetRepertoireFichier());
    clStyle.sNom = u"SAI_Interne";
    clStyle.taille = {20, 10}; // another one suits the control better
    clFeuille->AjouteChamp(clStyle);
    // The first style has been taken from the control by now, so changing the model's colour no
    // longer touches it.
    EcritCouleurStyle(*clModele.pGetObjetChamp(), PLACE, 0);
    CGabaritChamp clAutre;
    clAutre.PrendChamp(*clModele.pCastCEChamp(), clFeuille->GetRepertoireFichier());
    clAutre.sNom = u"SAI_Autre";
    clFeuille->AjouteChamp(clAutre);
    // The window refers to the template by this identifier, so it has to be given before the file
    // is saved.
    clFeuille->NouvelIdentifiant();
    ASSERT_TRUE(clFeuille->bEnregistre(clDoc().clGetErreur()));
    // The template exists but the window doesn't use it yet, so a new control stays without the
    // colour. Once the window has the identifier, the same call gives FOND.
    EXPECT_NE(clFond(clCree()), FOND);
    clDoc().pGetElementRacine()->FixeIdentifiantGabaritFenetre(clFeuille->qwGetIdentifiant());
    EXPECT_EQ(clFond(clCree()), FOND);
}

TEST_F(FenetresMobiles, NewControlsSuitAFinger)
{
    const auto clCree = [&](int nType) -> CEBase& {
        return *clDoc().bCreeChamp(nullptr, {.nType = nType, .taille = {100, 60}, .nGenre = GENRE_SIMPLE}, {10, 10});
    };
    EXPECT_EQ(clCree(TYPE_SAISIE).pGetObjetAssocie()->nReglage(REGLAGE_MODESAISIE), 3);
    EXPECT_EQ(clCree(TYPE_BOUTON).sLitProp(PROP_LIBELLE), u"Bouton") << "without a letter for keys";

    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, 1);
    clFenetre.bEcritProp(PROP_ATTASCENSEURAUTO, 0);
    clCree(TYPE_LISTE); // nobody is asked
    clFenetre.bEcritProp(PROP_ATTASCENSEURAUTO, 1);
    // Keeping the scrolling is tried first. BTN_1 switches it off, and after that a new list would
    // ask nothing and the second answer would be left waiting.
    for (const auto& [pszReponse, bReste] : {std::pair{u"BTN_2", true}, {u"BTN_1", false}}) {
        AttendDialogue(u"Question", [=](CFenetrePilotee& f) { f.Clique(pszReponse); });
        clCree(TYPE_LISTE);
        EXPECT_EQ(clFenetre.nLitProp(PROP_ATTASCENSEURAUTO) != 0, bReste);
    }
    // The answer that switched the scrolling off belongs to the same step as the list, so one undo
    // takes back both.
    clDoc().Annule(1); // with the list
    EXPECT_TRUE(clFenetre.nLitProp(PROP_ATTASCENSEURAUTO));
}

TEST_F(FenetresMobiles, TheWizardMakesOneLayoutForEachDeviceAndEachWayToHoldIt)
{
    const std::string sAvant = sOctetsAgencements();
    AttendDialogue(u"AssCreationFirstAgencement", [](CFenetrePilotee& cl) {
        Photographie(cl, "premiers-1");
        EXPECT_FALSE(cl.bActif(u"PRECEDENT"));
        cl.Clique(u"SUIVANT");
        Photographie(cl, "premiers-2");
        cl.Clique(u"SUIVANT");
        Photographie(cl, "premiers-3");
        cl.Clique(u"SUIVANT");
        Photographie(cl, "premiers-4");
        // With the other system included, the wizard has a plane for each: 5 for Android, then 6.
        cl.Choisit(u"SEL_AgtOS", 1);
        cl.Clique(u"SUIVANT");
        // Choice 2 makes the table of devices available, which is needed before one can be added
        // to it.
        cl.Choisit(u"FI_PlanAndroid.SEL_Plateforme", 2);
        EXPECT_TRUE(cl.bActif(u"FI_PlanAndroid.TABLE_PLATEFORME"));
        AttendDialogue(u"AjoutePlateformeConfigPrj", [](CFenetrePilotee& clChoix) {
            Photographie(clChoix, "premiers-appareil");
            EXPECT_EQ(s8Bits(clChoix.sTexte(u"RADTitre")), "Ajouter un appareil");
            clChoix.Choisit(u"LST_Appareils", 1);
            clChoix.Clique(u"BTN_OK");
        });
        cl.Clique(u"FI_PlanAndroid.BTN_Ajoute");
        EXPECT_EQ(cl.nLignes(u"FI_PlanAndroid.TABLE_PLATEFORME"), 3);
        Photographie(cl, "premiers-5");
        cl.Clique(u"SUIVANT");
        EXPECT_EQ(cl.nPlan(), 6);
        // Going back and forth must not lose the added device; the number announced at the end
        // depends on it.
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 5);
        cl.Clique(u"SUIVANT");
        cl.Clique(u"SUIVANT");
        Photographie(cl, "premiers-20");
        // Each device gets a layout for both ways to hold it. Three Android devices make six, and
        // the other four come from the plane of the second system.
        EXPECT_EQ(s8Bits(cl.sTexte(u"LIB_Termine")), "10 agencements vont être créés.");
        cl.Clique(u"TERMINER");
    });
    Commande(CMD_AGENCEMENT);
    const auto tab = tabTitres();
    ASSERT_EQ(tab.size(), 10u) << testing::PrintToString(tab);
    // The two ways of one device stand next to each other, upright first, with width and height
    // exchanged.
    EXPECT_TRUE(tab[0].starts_with("360x640 - Portrait") && tab[1].starts_with("640x360 - Paysage"))
        << testing::PrintToString(tab);
    VerifieUnPasAgencements(sAvant);
}

TEST_F(FenetresMobiles, LayoutsAreAddedAndRemovedInOneStep)
{
    // Registers the steps for the list of layouts and then sends the command that opens it.
    const auto Ouvre = [&](auto pfn) {
        AttendDialogue(u"AjouteAgencement", pfn);
        Commande(CMD_AGENCEMENT);
    };
    // Adds a layout through the window of parameters. nDoublon is the number of an existing layout
    // that the new one would repeat; the question that names it is answered with no, after which
    // the window is still open and has to be cancelled.
    const auto Ajoute = [](CFenetrePilotee& cl, int nAppareil, int nOrientation, int nDoublon = 0) {
        AttendDialogue(u"ParametreAgencement", [=](CFenetrePilotee& clChoix) {
            clChoix.Choisit(u"CFIParametreAgencement.POT_Resolution", nAppareil);
            clChoix.Choisit(u"CFIParametreAgencement.SELOrientation", nOrientation);
            Photographie(clChoix, "agencement-parametres");
            if (nDoublon) bureau::RepondMessage(IDNO, u"n°" + sLarge(std::to_string(nDoublon)));
            clChoix.Clique(u"BTN_OK");
            if (nDoublon) clChoix.Clique(u"BTN_ANNULE");
        });
        cl.Clique(u"BTNAjouter");
    };
    // While there is a single layout the command begins with the wizard. Declining it leads on to
    // the list, whose steps Ouvre registers before it sends the command.
    AttendDialogue(u"AssCreationFirstAgencement", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_PASASSISTANT"); });
    const std::string sAvant = sOctetsAgencements();
    Ouvre([&](CFenetrePilotee& cl) {
        ASSERT_EQ(cl.nLignes(u"TableAgencement"), 1);
        EXPECT_FALSE(cl.bActif(u"BTNSupprimer")) << "the current one stays";
        // The window's own layout is number 1, so these become 2 and 3. The third call asks for
        // the same device and orientation as number 3, is refused, and leaves three rows.
        Ajoute(cl, 2, 2);
        Ajoute(cl, 1, 2);
        Ajoute(cl, 1, 2, 3);
        Photographie(cl, "agencements");
        EXPECT_EQ(cl.nLignes(u"TableAgencement"), 3);
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clManager().nGetNb(), 3) << testing::PrintToString(tabTitres());
    EXPECT_EQ(clManager().nGetIndiceCourant(), 0);
    EXPECT_EQ(clManager().pGetAgencement(2)->nGetOrientation(), ORIENTATION_PAYSAGE);
    EXPECT_GT(clManager().pGetAgencement(2)->clGetExec().GetTaille().cx, 600);
    VerifieUnPasAgencements(sAvant);

    const std::string sTrois = sOctetsAgencements();
    Ouvre([&](CFenetrePilotee& cl) {
        // Rows count from 1 but pGetAgencement counts from 0, so row 2 is the layout at index 1.
        // When it is gone, the one at index 2 moves up, and the new one goes to the end.
        cl.Choisit(u"TableAgencement", 2);
        cl.Clique(u"BTNSupprimer");
        Ajoute(cl, 2, 1);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clManager().nGetNb(), 3);
    EXPECT_EQ(clManager().pGetAgencement(1)->nGetOrientation(), ORIENTATION_PAYSAGE)
        << "that of the phone is second now";
    // A removal and an addition made in one visit to the list are undone together.
    VerifieUnPasAgencements(sTrois);

    // Confirming the list without a change must leave the document as it was, byte for byte.
    const std::string sRien = sOctetsAgencements();
    Ouvre([](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    EXPECT_EQ(sEcart(sRien, sOctetsAgencements()), "");

    // A window that is locked upright isn't any more once a layout is for the other way.
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTORIENTATIONFENMOBILE, 2);
    Ouvre([&](CFenetrePilotee& cl) {
        Ajoute(cl, 3, 2);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE), 0);
    // The new layout and the unlocked orientation go back together, leaving the three layouts from
    // before.
    clDoc().Annule(1);
    EXPECT_EQ(clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE), 2);
    EXPECT_EQ(clManager().nGetNb(), 3);
}

// A window for tablets alone gets no layout for phones, nor the other way round.
class FenetresTablettes : public FenetresMobiles
{
protected:
    FenetresTablettes()
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tA\tandroid\t2030,2031\n");
    }
};

TEST_F(FenetresTablettes, OnlyWhatTheProjectIsMadeForIsOffered)
{
    AttendDialogue(u"AssCreationFirstAgencement", [](CFenetrePilotee& cl) {
        // With two systems the third click leads to plane 4, which asks about the systems. Here
        // the same three clicks pass over it and end on plane 5.
        for (int i = 0; i < 3; ++i) cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), 5) << "one system: nothing to ask about others";
        cl.Choisit(u"FI_PlanAndroid.SEL_Plateforme", 2);
        cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    });
    Commande(CMD_AGENCEMENT);
    // One device is held two ways, and the first of the two layouts has the size of a tablet.
    ASSERT_EQ(clManager().nGetNb(), 2) << testing::PrintToString(tabTitres());
    EXPECT_TRUE(tabTitres()[0].starts_with("600x960 - Portrait")) << tabTitres()[0];
    AttendDialogue(u"ParametreAgencement", [](CFenetrePilotee& cl) {
        const std::u16string s = u"CFIParametreAgencement.";
        cl.Choisit(s + u"POT_Resolution", 3);
        EXPECT_EQ(cl.nLignes(s + u"CBX_Plateforme"), 1) << "any size, on that system";
        cl.Clique(u"BTN_ANNULE");
    });
    Commande(CMD_DECRIT);
}

TEST_F(FenetresMobiles, SeveralControlsAreNotOfferedWhatPhonesLack)
{
    constexpr int EURO = 4;
    // Both are currency fields, so the euro properties would have a meaning for them. If they are
    // missing, it is because of the phones.
    for (const char* psz : {"SAI_A", "SAI_B"}) clAjoute(TYPE_SAISIE, psz).bEcritProp(PROP_TYPESAISIE, EURO);
    clDoc().pGetVueFenetre()->SelectionneChampsParNom({u"SAI_A", u"SAI_B"});
    clDoc().OuvreOngletSelectionMultiple(clDoc().pGetVueFenetre()->pGetCalquePoignee()->GetSelection());
    // Lets the tab for several controls finish opening before it is looked for by name.
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"ONGLETMULTISEL");
    // A property that phones do have is looked for first. Without this, the refusals below would
    // also pass on a tab that shows nothing.
    EXPECT_TRUE(cl.bMontre(u"BORNEMIN_"));
    for (const char16_t* psz : {u"ATTEURO_", u"ATTBULLEEURO_", u"ATTCHAMPNATIFDOTNET_"})
        EXPECT_FALSE(cl.bMontre(psz)) << s8Bits(psz);
}

TEST_F(FenetresMobiles, APlatformThatIsChosenStays)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    const auto nPlateforme = [&] { return clFenetre.pGetPlateforme()->clGetDescription().nGetIdentifiant(); };
    const auto nPremiere = nPlateforme();
    const SIZE taille = clFenetre.GetTaille();
    // Each platform is first cancelled, then applied and undone. Both ways must end with the first
    // platform, the same size and an empty history: ESC leaves no step, and OK leaves exactly one.
    for (int i = 4; i > 0; --i)
        for (const bool bApplique : {false, true}) { // in one step
            CFenetrePilotee cl = clDecrit(clFenetre);
            cl.Choisit(u"CBX_Plateforme", i);
            cl.Clique(bApplique ? u"BTN_OK" : u"ESC");
            if (bApplique) clDoc().Annule(1);
            EXPECT_EQ(nPlateforme(), nPremiere) << i;
            EXPECT_EQ(clFenetre.GetTaille(), taille) << i;
            EXPECT_FALSE(clDoc().clGetContremaitre().bAnnulationPossible()) << i;
        }
    for (int i = 4; i > 0; --i) { // those of other configurations, too
        CFenetrePilotee cl = clDecrit(clFenetre);
        cl.Choisit(u"CBX_Plateforme", i);
        // Choosing a row changes the window at once, while the tab is still open. The value is
        // read before OK so that applying can be seen to keep it.
        const auto nChoisie = nPlateforme();
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(nPlateforme(), nChoisie) << i;
    }
    while (clDoc().clGetContremaitre().bAnnulationPossible()) clDoc().Annule(1);
    EXPECT_EQ(nPlateforme(), nPremiere) << "denser screens can be undone, too";

    // Of several layouts only the shown one turns to another device.
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr);
    const auto& tabAgencements = clFenetre.clGetAgencements().tabGetAgencements();
    // Size and percentage of the second layout, read anew at each call. They are compared with
    // those taken before the loop, to show that changing the platform leaves this layout alone.
    const auto GetAutre = [&] {
        return std::pair(tabAgencements[1]->clGetExec().GetTaille(), tabAgencements[1]->nGetPourcentage());
    };
    const auto stAutre = GetAutre();
    const auto nAvant = nPlateforme();
    for (int i = 4; i > 0; --i) {
        CFenetrePilotee cl = clDecrit(clFenetre);
        cl.Choisit(u"CBX_Plateforme", i);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(GetAutre(), stAutre) << i;
        while (clDoc().clGetContremaitre().bAnnulationPossible() && nPlateforme() != nAvant) clDoc().Annule(1);
        EXPECT_EQ(nPlateforme(), nAvant) << i;
    }
}

TEST_F(FenetresMobiles, AWindowThatFilledItsScreenFillsTheNextOne)
{
    AttendDialogue(u"AssCreationFirstAgencement", [](CFenetrePilotee& cl) {
        for (int i = 0; i < 4; ++i) cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    });
    Commande(CMD_AGENCEMENT);
    ASSERT_GE(clManager().nGetNb(), 2);
    const std::string sAvant = sOctetsAgencements();
    const RECT rcAvant = clDoc().pGetElementRacine()->GetRectLocal();
    AttendDialogue(u"ParametreAgencement", [](CFenetrePilotee& cl) {
        cl.Choisit(u"CFIParametreAgencement.SEL_MULTIOS", 2);
        // With several systems chosen, one of them is taken out again. Devices must still be on
        // offer for what remains.
        cl.Coche(u"CFIParametreAgencement.INT_OS", false, 2);
        EXPECT_GT(cl.nLignes(u"CFIParametreAgencement.CBX_Plateforme"), 0);
        cl.Choisit(u"CFIParametreAgencement.SELOrientation", 2);
        // The layout would now repeat one that the wizard made, and the question about it is
        // answered with yes.
        bureau::RepondMessage(IDYES, u"n°");
        cl.Clique(u"BTN_OK");
    });
    Commande(CMD_DECRIT);
    const RECT rc = clDoc().pGetElementRacine()->GetRectLocal();
    // The window was as large as an upright screen. On the same kind of screen held sideways it
    // has to become wider and less high, not keep its old size.
    EXPECT_GT(rc.right, rcAvant.right);
    EXPECT_LT(rc.bottom, rcAvant.bottom);
    VerifieUnPasAgencements(sAvant);
}

// ---- Bars -----------------------------------------------------------------------------------------------------------

TEST_F(FenetresMobiles, BarsAreMadeOfControlsAndOnlyOnce)
{
    EXPECT_FALSE(bPossible(CMD_BARRES)) << "they are those of another system";
    SurIOS();
    // Taken after the change of system, so that the comparison covers the bar alone.
    std::string sAvant = sOctets();
    ASSERT_TRUE(bPossible(CMD_BARRES));
    Commande(CMD_BARRES);
    EXPECT_FALSE(bPossible(CMD_BARRES));
    EXPECT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"RADTITRE"));
    VerifieUnPas(sAvant);

    // Either of these two bars rules out both commands. The first is therefore undone at the end
    // of its turn, or the second couldn't be made.
    for (const UINT nId : {CMD_BARRES + 1, CMD_BARRES + 2}) {
        sAvant = sOctets();
        const int nAvant = clDoc().pGetElementRacine()->nGetNbEnfants();
        const bool bNoire = nId == CMD_BARRES + 1;
        AttendDialogue(u"InsertNavTabToolBar_IOS", [&](CFenetrePilotee& cl) {
            const std::u16string s = u"FENINT_TabToolBarIOS.";
            for (const int i : {1, 2, 3}) {
                cl.Choisit(s + u"ZRSrcTabBarre", i);
                cl.Clique(s + u"BTN_Ajoute");
            }
            // Three buttons are added and one is removed, which leaves the two rows counted below.
            // The window gains three controls: one for each row and one more.
            cl.Clique(s + u"BTN_Supprime");
            bureau::Repond(bureau::enQUESTION::Couleur, [](const bureau::stQUESTION&) {
                return bureau::stREPONSE{0x563412, {}, {}};
            });
            cl.Clique(s + u"BTN_CouleurAutre");
            // Several colours are chosen in a row and the last click decides. In the first turn
            // that is black, in the second grey.
            cl.Clique(s + u"BTN_Gris");
            cl.Clique(s + (bNoire ? u"BTN_Noir" : u"BTN_Gris"));
            EXPECT_EQ(cl.nLignes(s + u"ZRTabBarre"), 2);
            Photographie(cl, "barre");
            cl.Clique(u"BTN_OK");
        });
        Commande(nId);
        EXPECT_EQ(clDoc().pGetElementRacine()->nGetNbEnfants(), nAvant + 3);
        // The last control added carries a picture. On the black bar its name has to contain
        // "Claire", on the grey one it must not.
        const CXYString sImage = clDoc().pGetElementRacine()->pGetEnfantBase(nAvant + 2)->sLitProp(PROP_IMAGE);
        EXPECT_EQ(bNoire, sImage.nCherche(u"Claire") >= 0) << "its pictures are seen on the bar";
        EXPECT_FALSE(bPossible(CMD_BARRES + 1) || bPossible(CMD_BARRES + 2));
        VerifieUnPas(sAvant);
        if (nId == CMD_BARRES + 1) clDoc().Annule(1);
    }
}

TEST_F(FenetresMobiles, ABoxIsTheSwitchOfItsSystem)
{
    const std::string sAvant = sOctets();
    CEBase& cl = clAjoute(TYPE_INTERRUPTEUR);
    // The control is native from the moment it is made and has a size of its own, without anything
    // being set by the test.
    EXPECT_EQ(cl.nLitProp(PROP_ATTCHAMPNATIF), 1);
    EXPECT_EQ(cl.GetTaille(), (SIZE{113, 37}));
    VerifieUnPas(sAvant);
}

TEST(BarresMobiles, ButtonsStandAtEqualDistances)
{
    const auto tabX = [](int nNb, int nLargeur) {
        std::vector<int> tab;
        for (int i = 0; i < nNb; ++i) tab.push_back(CInsertionBarreIOS::stPositionBouton(i, nNb, nLargeur, false).nX);
        return tab;
    };
    // The values fit buttons 76 wide. Three of them leave 320 - 228 = 92 for four gaps of 23, so
    // they start at 23, 122 and 221. A single one is centred at (320 - 76) / 2 = 122. Six of that
    // width wouldn't fit, and theirs start 53 apart.
    EXPECT_EQ(tabX(3, 320), (std::vector{23, 122, 221}));
    EXPECT_EQ(tabX(6, 320), (std::vector{1, 54, 107, 160, 213, 266}));
    EXPECT_EQ(tabX(1, 320), std::vector{122});
}

// ---- Rows of lists --------------------------------------------------------------------------------------------------

class CPlacementEssai final : public CIZoneContenuIOSPlacement
{
public:
    // Stands in for real controls. It is given the size of the line and of its parts, and notes
    // where the placement puts each part, so the arithmetic can be checked without a window.
    CPlacementEssai(SIZE taille, std::map<int, SIZE> tabTailles)
        : m_tailleInitiale(taille), m_tabTailles(std::move(tabTailles))
    {
    }
    std::map<int, RECT> m_tabPlaces;
    SIZE m_taille{};

private:
    void Initialise(const STDescriptionZoneContenu&) override {}
    SIZE GetTailleInitiale() const override { return m_tailleInitiale; }
    SIZE GetTailleZone() const override { return m_taille; }
    void FixeTailleZone(SIZE taille) override { m_taille = taille; }
    void PlacePartie(ePARTIEZONE e, const RECT& rc) override { m_tabPlaces[e] = rc; }
    SIZE GetTaillePartie(ePARTIEZONE e) const override
    {
        // A part that the test gave no size counts as empty.
        return m_tabTailles.contains(e) ? m_tabTailles.at(e) : SIZE{};
    }
    void AffichePartie(ePARTIEZONE e, bool bVisible) override
    {
        // A hidden part is forgotten, so the map ends with the parts that are placed and shown,
        // and its size can be checked.
        if (!bVisible) m_tabPlaces.erase(e);
    }

    const SIZE m_tailleInitiale;
    const std::map<int, SIZE> m_tabTailles;
};

TEST(LignesMobiles, PartsStandSideBySide)
{
    CPlacementEssai clGrille({300, 70}, {{PARTIEZONE_LIBELLEGRILLE, {60, 16}}});
    clGrille.PlaceContenu({TYPE_ZONEREPETEE, 0, 1, 0, 0, 1});
    // In a grid the zone takes its size from its content and not from the 300 by 70 it had. The
    // label keeps its height of 16 but is widened from 60 to 70, with 2 left on each side of 74.
    // It ends at 90, which with 2 below makes 92.
    EXPECT_EQ(clGrille.m_taille, (SIZE{74, 92}));
    EXPECT_EQ(clGrille.m_tabPlaces[PARTIEZONE_VIGNETTE], (RECT{3, 3, 70, 71}));
    EXPECT_EQ(clGrille.m_tabPlaces[PARTIEZONE_LIBELLEGRILLE], (RECT{2, 74, 72, 90}));

    const std::map<int, SIZE> tabTailles{{PARTIEZONE_TEXTE, {80, 16}},
                                         {PARTIEZONE_SOUSTEXTE, {60, 12}},
                                         {PARTIEZONE_COCHE, {20, 20}},
                                         {PARTIEZONE_PUCE, {10, 14}}};
    CPlacementEssai clTout({320, 55}, tabTailles);
    clTout.PlaceContenu({TYPE_ZONEREPETEE, 6, 1, SOUSTEXTE_DROITE, PUCE_FLECHE, 0});
    // From left to right: the box ends at 24 and the thumbnail starts 6 further on. With 4 above
    // and below it is 55 - 8 = 47 high, and as wide. The arrow has the full height of the line.
    EXPECT_EQ(clTout.m_tabPlaces[PARTIEZONE_COCHE], (RECT{4, 19, 24, 35}));
    EXPECT_EQ(clTout.m_tabPlaces[PARTIEZONE_VIGNETTE], (RECT{30, 4, 77, 51}));
    EXPECT_EQ(clTout.m_tabPlaces[PARTIEZONE_PUCE], (RECT{299, 0, 309, 55}));
    // The two texts share what lies between 83 and 297, which is 214. The first takes half, 107,
    // and ends at 190; the second starts 2 further on. Each is centred by its own height: (55 -
    // 16) / 2 = 19 and (55 - 12) / 2 = 21 when rounded down.
    EXPECT_EQ(clTout.m_tabPlaces[PARTIEZONE_TEXTE], (RECT{83, 19, 190, 35}));
    EXPECT_EQ(clTout.m_tabPlaces[PARTIEZONE_SOUSTEXTE], (RECT{192, 21, 297, 33}));

    CPlacementEssai clSimple({320, 45}, tabTailles);
    clSimple.PlaceContenu({TYPE_ZONEREPETEE, 4, 0, 0, 0, 0});
    // Here the box stands at the right: 320 - 4 - 20 = 296. Reading a missing part this way would
    // add it to the map, so the count below means something only if this comparison holds.
    EXPECT_EQ(clSimple.m_tabPlaces[PARTIEZONE_COCHE], (RECT{296, 14, 316, 30}));
    EXPECT_EQ(clSimple.m_tabPlaces.size(), 1u) << "without a text neither is shown";
}

TEST_F(FenetresMobiles, ALineGetsWhatIsChosenForIt)
{
    CEBase& clZone = clAjoute(TYPE_ZONEMULTILIGNE);
    const int nAvant = clZone.nGetNbEnfants();
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clZone);
    AttendDialogue(u"AssLigneZoneMultiligne", [](CFenetrePilotee& clAssistant) {
        Photographie(clAssistant, "ligne-1");
        EXPECT_EQ(clAssistant.nLignes(u"ZR_ChoixLigne"), 11) << "with the switches of phones";
        // The last row is the line with a switch. A thumbnail and a second text are then asked
        // for, and together with the first text and the arrow these make the four controls counted
        // at the end.
        clAssistant.Choisit(u"ZR_ChoixLigne", 11);
        clAssistant.Clique(u"SUIVANT");
        const std::u16string s = u"FENINT_ZoneContenuIOS.";
        clAssistant.Coche(s + u"INT_ZRContenu_AvecVignette", true);
        clAssistant.Choisit(s + u"SEL_ZRContenu_SousLibelle", 2);
        Photographie(clAssistant, "ligne-2");
        clAssistant.Clique(u"TERMINER");
    });
    cl.Clique(u"Nouveau");
    // The existing first line is selected and changed, not the new one. The wizard opens a second
    // time for this, so its steps are registered again.
    cl.Choisit(u"ZR_LIGNE", 1);
    AttendDialogue(u"AssLigneZoneMultiligne", [](CFenetrePilotee& clAssistant) {
        clAssistant.Choisit(u"ZR_ChoixLigne", 8);
        clAssistant.Clique(u"TERMINER");
    });
    cl.Clique(u"BTN_MODIFLIGNE");
    Photographie(cl, "lignes");
    cl.Clique(u"BTN_OK");
    // Changing a line replaces its content and adds no line, so only the new one counts.
    ASSERT_EQ(clZone.nGetNbEnfants(), nAvant + 1);
    EXPECT_EQ(clZone.pGetEnfantBase(0)->nGetNbEnfants(), 2) << "a text and a switch";
    EXPECT_EQ(clZone.pGetEnfantBase(nAvant)->nGetNbEnfants(), 4) << "two texts, a thumbnail and an arrow";
    VerifieUnPas(sAvant);
    // A picture is written only when the environment variable is set, so an ordinary run does
    // without it.
    if (std::getenv("IMAGES_ONGLETS")) sLance("Capture(\"C:\\\\projet\\\\lignes.png\")");
}

TEST_F(FenetresMobiles, ListsOfEachSystemAreMadeByScripts)
{
    for (const bool bIOS : {false, true}) {
        if (bIOS) SurIOS();
        // Taken again for each system, because changing the system may itself alter what is
        // stored.
        std::string sAvant = sOctets();
        // The first argument decides the kind of list: 1 makes a repeated zone, 2 a zone of
        // several lines. An empty result means that the script ran without an error.
        ASSERT_EQ(sLance("ZoneContenu(1,Rect(0,0,320,300),1,1)"), "");
        CEBase& clListe = clElement(u"ZR_Contenu");
        EXPECT_EQ(clListe.nGetTypeElement(), TYPE_ZONEREPETEE);
        EXPECT_EQ(clListe.nGetNbEnfants(), 7) << "text, sub-text, thumbnail and their attributes; an arrow";
        VerifieUnPas(sAvant);
        // The check before this ends with the step done again. It is undone here so that the
        // second list starts from the same state and can be compared with the same bytes.
        clDoc().Annule(1);
        ASSERT_EQ(sLance("ZoneContenu(2,Rect(0,0,320,300),3)"), "");
        // The last argument of the script is the number of lines, and each line is a child of the
        // list.
        EXPECT_EQ(clElement(u"ZM_Contenu").nGetNbEnfants(), 3);
        VerifieUnPas(sAvant);
        clDoc().Annule(1);
    }
}

} // namespace
