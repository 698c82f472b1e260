// The window on the devices that its project is made for.

#include "description/framework/tab_property_access.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/basic/shape_element.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/layouts/adding_layout.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/menus/menu_options.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/simulation_information.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"
#include "view/panes/device_preview_pane.h"
#include "view/panes/device_skins.h"
#include "wizards/windows/mobile_top_bar.h"

#include <thread>

namespace {
// Opens the preview panel through a command of the main window, works it with a dialogue driver
// and checks its list, its pictures and the windows drawn for each device. The fixture starts each
// test with a mobile project whose window holds one button. The first tests go through the panel,
// and wait by turns on a worker thread and on the desk's clock. The later ones leave it out: they
// take a snapshot of the window, make a live copy from it, draw that on a device and then read
// rectangles and pixels, while the edited window serves as the measure.
const std::u16string LISTE = u"ZRPanelView";
// Cells of both columns are compared with the text 0: Attend waits for it in the first, and the
// layout test expects anything else in the second once a layout was made for the row.
constexpr int COLONNE_REFRESH = 2, COLONNE_AGENCEMENT = 4;

class CApercuAppareils : public CProgrammeEssai
{
protected:
    CApercuAppareils() : CProgrammeEssai(true, EDITIONHOTE_MOBILE) {}
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        // The button reaches from 16 to 344 across and from 16 to 64 down. The test on anchoring
        // counts on the right edge of 344, so a change here must be carried over there.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(16,16,344,64),\"BTN_A\")"), "");
    }
    CFenetrePilotee clOuvre()
    {
        // SendMessage returns once the command was handled, so the panel can be looked up by name
        // on the next line without a wait.
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, 35675, 0);
        return clDialogueOuvert(u"PanelVisuDevice");
    }
    // Timers go by the desk's clock, the worker by the real one.
    static void Patiente()
    {
        // One call takes at least 10 ms of real time and gives the desk 100 of its own. A loop of
        // 300 calls therefore lets the worker run for 3 seconds or more before it gives up.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        bureau::Travaille(100);
    }
    // Gives the picture of row 1. Callers keep it as the state before a change and compare later
    // ones with it by bEgal. The panel must be open, since the field is read in its context, which
    // has to stay alive until the value is there.
    static CAny clVignette()
    {
        const CContexteElementTemporaire clContexte(pGetPanelVisu());
        CAny cl;
        LitValeurChampIndAny(u"AttVignette", 1, cl);
        return cl;
    }
    // Pictures come one by one.
    static void Attend(CFenetrePilotee& cl)
    {
        // Done means that the refresh cell of each row reads 0. A list without rows counts as done
        // at once, so a test that needs rows has to check their number itself.
        const auto bFait = [&] {
            for (int i = 1; i <= cl.nLignes(LISTE); ++i)
                if (cl.sCellule(LISTE, i, COLONNE_REFRESH) != u"0") return false;
            return true;
        };
        // When the 300 rounds are used up the loop simply ends. The condition is then checked once
        // more, so that a timeout is reported as a failure of the test and not taken for success.
        for (int i = 0; i < 300 && !bFait(); ++i) Patiente();
        EXPECT_TRUE(bFait());
    }
};
} // namespace

// The number of rows at the start is the measure for the whole test: it falls by one when a device
// is removed, must still be lower after the panel was closed and opened again, and returns when
// the device is added in its other orientation.
TEST_F(CApercuAppareils, DevicesAreTurnedAddedAndTakenAwayAndTheProjectRemembersThem)
{
    CFenetrePilotee cl = clOuvre();
    Attend(cl);
    const int nLignes = cl.nLignes(LISTE);
    ASSERT_GE(nLignes, 2);
    EXPECT_EQ(cl.sTexte(u"LIB_FenetreEnCours"), u"FEN_A");

    // One alone, and back.
    cl.DoubleClique(LISTE, 1);
    // Plan 2 shows a single device, plan 1 the list. Row 1 has none before it, so the button for
    // the previous one wakes only after a step forward.
    EXPECT_EQ(cl.nPlan(), 2);
    EXPECT_FALSE(cl.bActif(u"BTN_Precedent"));
    cl.Clique(u"BTN_Suivant");
    EXPECT_TRUE(cl.bActif(u"BTN_Precedent"));
    // From plan 2 the Escape key leads back to the list and leaves the panel open, unlike the
    // WM_CLOSE at the end of this test.
    cl.Action(u"ESC");
    EXPECT_EQ(cl.nPlan(), 1);
    EXPECT_TRUE(cl.bOuverte());

    cl.Choisit(LISTE, 1);
    cl.Action(u"OnInverseOrientation");
    cl.Action(u"OnSupprimePlateforme");
    EXPECT_EQ(cl.nLignes(LISTE), nLignes - 1);
    // Closing and opening anew proves that the removal is kept outside the panel: the second one
    // must start with nLignes - 1 rows.
    FermePanelVisu();
    cl = clOuvre();
    Attend(cl);
    ASSERT_EQ(cl.nLignes(LISTE), nLignes - 1);
    cl.Choisit(LISTE, 1);
    cl.Action(u"OnAjoutePlateformeInverseOrientation");
    EXPECT_EQ(cl.nLignes(LISTE), nLignes);

    cl.DoubleClique(LISTE, 1);
    EXPECT_EQ(cl.nPlan(), 2);
    // Sent while plan 2 is showing, the very state in which Escape would only change the plan.
    SendMessageW(pGetPanelVisu()->pHandleFenetre(), WM_CLOSE, 0, 0);
    EXPECT_FALSE(pGetPanelVisu()) << "its frame closes it, the Escape key only leads back";
}

TEST_F(CApercuAppareils, ItFollowsTheWindowAndItsLayouts)
{
    // Set before the panel opens. The value is the rest that has to pass after a change before the
    // pictures are drawn again.
    FixePanelV_Refresh(1000);
    CFenetrePilotee cl = clOuvre();
    Attend(cl);
    const CAny clAvant = clVignette();
    EXPECT_EQ(
        sLance(
            "Selection(\"BTN_A\")\nPropriete(\"COULEURFOND\", 255)\nChangeTailleChamp(Rect(16,100,344,400),\"BTN_A\")"),
        "");
    // Attend would not do here: just after the change the refresh cells may still read 0, and it
    // would return with the old picture. So the loop waits until the picture itself differs.
    for (int i = 0; i < 300 && clVignette().bEgal(clAvant); ++i) Patiente();
    EXPECT_FALSE(clVignette().bEgal(clAvant));

    cl.Choisit(LISTE, 1);
    cl.Action(u"OnCreeAgencement");
    Attend(cl);
    // A single creation gives a count of 2, so this is not the number of layouts that were added.
    EXPECT_EQ(clDoc().pGetElementRacine()->clGetAgencements().nGetNb(), 2);
    EXPECT_NE(cl.sCellule(LISTE, 1, COLONNE_AGENCEMENT), u"0");

    // The test's folder is the drive C: of the programme, which is why the file copied here is
    // opened as C:\Corail.sty on the next line.
    std::filesystem::copy_file(sFichierProjet("/data/Templates/ZT/250 Corail/Corail.sty"), m_clDossier / "Corail.sty");
    CDocument* pclFeuille = AfxGetApp()->OpenDocumentFile(u"C:\\Corail.sty");
    ASSERT_TRUE(pclFeuille);
    // The desk works for a while before the text is read, so that the panel can notice which
    // document is in front.
    bureau::Travaille(1500);
    EXPECT_EQ(cl.sTexte(u"LIB_FenetreEnCours"), u"") << "styles are no window";
    pclFeuille->OnCloseDocument();
    bureau::Travaille(1500);
    EXPECT_EQ(cl.sTexte(u"LIB_FenetreEnCours"), u"FEN_A");
    clDoc().SetModifiedFlag(FALSE);
    clDoc().OnCloseDocument();
    // Once the window's document is closed the panel has neither a name nor rows, but can still be
    // read.
    bureau::Travaille(500);
    EXPECT_EQ(cl.sTexte(u"LIB_FenetreEnCours"), u"");
    EXPECT_EQ(cl.nLignes(LISTE), 0);
}

// Drawing the window for ten devices takes a while: it never comes between two changes, nor unasked.
TEST_F(CApercuAppareils, PicturesWaitUntilTheUserRestsOrAsks)
{
    // Callers pass a new number each time, since writing the colour that the button already has
    // might not count as a change.
    const auto Colore = [&](int nCouleur) {
        EXPECT_EQ(sLance("Selection(\"BTN_A\")\nPropriete(\"COULEURFOND\", " + std::to_string(nCouleur) + ")"), "");
    };
    FixePanelV_Refresh(1000);
    CFenetrePilotee cl = clOuvre();
    Attend(cl);
    CAny clAvant = clVignette();
    // A change comes in every fourth round, with the values 1, 5, 9 and so on. Between two of them
    // 400 of the desk's time go by, less than the 1000 set above, so the rest is never long
    // enough, though the loop as a whole lasts 6000.
    for (int i = 0; i < 60; ++i) {
        if (i % 4 == 0) Colore(i + 1);
        Patiente();
        ASSERT_TRUE(clVignette().bEgal(clAvant)) << i;
    }
    // Starts typing a caption and leaves it open. The 60 rounds that follow are six times the set
    // delay, yet the picture has to wait until Enter ends the typing.
    EXPECT_EQ(sLance("Menu(33225)\nFrappe(\"Valider\")"), "");
    for (int i = 0; i < 60; ++i) Patiente();
    EXPECT_TRUE(clVignette().bEgal(clAvant)) << "a caption is being typed";
    EXPECT_EQ(sLance("Touche(\"Enter\")"), "");
    for (int i = 0; i < 300 && clVignette().bEgal(clAvant); ++i) Patiente();
    EXPECT_FALSE(clVignette().bEgal(clAvant));
    Attend(cl);
    FermePanelVisu();

    // With both at 0, neither the passing of time nor saving renews a picture. The panel is closed
    // before the change and opened after it, so that it starts with these settings.
    FixePanelV_Refresh(0);
    FixePanelV_RefreshOnSave(0);
    cl = clOuvre();
    Attend(cl);
    clAvant = clVignette();
    Colore(255);
    EXPECT_EQ(sLance("SauveFenetre()"), "");
    for (int i = 0; i < 40; ++i) Patiente();
    EXPECT_TRUE(clVignette().bEgal(clAvant));
    // Attend is enough here only if the action marks the rows before it returns; otherwise it
    // would find zeros at once and the old picture would still be there.
    cl.Action(u"OnRafraichir");
    Attend(cl);
    EXPECT_FALSE(clVignette().bEgal(clAvant));
}

TEST_F(CApercuAppareils, ItSpeaksTheLanguageThatTheWindowShows)
{
    constexpr int ALLEMAND = 3;
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    // Taken before the language is added, so that bMemeVue has an older state to compare with the
    // object as it is afterwards.
    CInfoFenetrePanelVisu clAvant(clObjet);
    ASSERT_TRUE(clObjet.bAjouteLangue(ALLEMAND));
    clObjet.SelectionneLangueTous(ALLEMAND);
    EXPECT_FALSE(clAvant.bMemeVue(clObjet));
    CInfoFenetrePanelVisu clInstantane(clObjet);
    const CEFenetre* pclCopie = clInstantane.CreeFenetreVivante();
    ASSERT_TRUE(pclCopie);
    // The layout that is current in the copy bears the number of the language, 3, which shows that
    // the snapshot carries the choice made on the object.
    EXPECT_EQ(pclCopie->nGetAgencementCourant(), ALLEMAND);
}

TEST_F(CApercuAppareils, AnchoredControlsFollowTheScreen)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    CEBase& clBouton = *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A");
    clBouton.bEcritProp(PROP_AUTOEXTENSION, 8 | 2);
    // At 1000 the edge follows the whole of the extra room: the right edge is expected below at
    // 344 plus the full difference between the two sides of the screen.
    for (const int nTaux : {PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR}) clBouton.bEcritProp(nTaux, 1000);
    CInfoFenetrePanelVisu clInstantane(*clDoc().pGetObjetFenetre());
    CEFenetre* pclCopie = clInstantane.CreeFenetreVivante();
    ASSERT_TRUE(pclCopie);
    // The device is the window's own platform, so what changes in the copy comes from turning it
    // and not from another screen.
    const CTReference<IPlateforme> clAppareil(&clFenetre.pGetPlateforme()->clGetDescription());
    const SIZE ecran = clAppareil->GetTaille();
    pclCopie->bEcritPropBase(PROP_COULEURBARRESYSTEME, CAny(int{RGB(255, 0, 0)}));
    const auto clImage = pDessineSurAppareil(*pclCopie, {clAppareil, false});
    ASSERT_TRUE(clImage);
    // One DWORD per pixel. Turning swaps the sides but not their product, so the size of the
    // upright screen serves for the lying picture, too.
    std::vector<DWORD> tabPixels(static_cast<std::size_t>(ecran.cx) * ecran.cy);
    ASSERT_TRUE(clImage->bLitPixels(tabPixels.data(), static_cast<DWORD>(tabPixels.size() * sizeof(DWORD))));
    // RGB keeps red in its lowest byte, so the colour written above is 0x000000FF. A pixel holds
    // alpha, red, green and blue from the top down, and the same red reads 0xFFFF0000.
    EXPECT_EQ(tabPixels.front(), 0xFFFF0000) << "the bar above it has the colour that it chose";
    // The false passed with the device asks for the lying screen, so width and height have changed
    // places.
    EXPECT_EQ(clImage->nGetLargeur(), ecran.cy);
    EXPECT_EQ(clImage->nGetHauteur(), ecran.cx);
    EXPECT_EQ(pclCopie->pGetEnfantBase(0)->GetRect().right, 344 + ecran.cy - ecran.cx);
    EXPECT_EQ(pclCopie->pGetEnfantBase(0)->GetTaille().cy, clBouton.GetTaille().cy) << "a window that needs it scrolls";
    EXPECT_EQ(clBouton.GetRect().right, 344) << "the edited window stays";
}

TEST_F(CApercuAppareils, ATurnedPhoneShowsAWindowWithLayoutsAsOneWithout)
{
    // Makes the button 484 high, enough for it to have to shrink when the phone is turned.
    EXPECT_EQ(sLance("ChangeTailleChamp(Rect(16,16,344,500),\"BTN_A\")\nPropriete(\"AUTOEXTENSION\", 2)"), "");
    const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    const CTReference<IPlateforme> clAppareil(&clFenetre.pGetPlateforme()->clGetDescription());
    // Each call takes a new snapshot, draws it lying and gives the height that the button has got
    // in that copy. Drawing is what lays the copy out, so the height is read after it. An ASSERT
    // cannot stand here, as it may only be used in functions that return nothing.
    const auto nHauteurTourne = [&] {
        CInfoFenetrePanelVisu clInstantane(*clDoc().pGetObjetFenetre());
        CEFenetre& clCopie = *clInstantane.CreeFenetreVivante();
        EXPECT_TRUE(pDessineSurAppareil(clCopie, {clAppareil, false}));
        return clCopie.pGetEnfantBase(0)->GetTaille().cy;
    };
    const LONG nSans = nHauteurTourne();
    // Makes sure that the button does shrink; without this the equality at the end could hold for
    // two heights that were never adapted.
    EXPECT_LT(nSans, clFenetre.pGetEnfantBase(0)->GetTaille().cy);
    ASSERT_EQ(clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjouteAgencementEd>(), nullptr), eEXECUTION::FAIT);
    EXPECT_EQ(nHauteurTourne(), nSans);
}

TEST_F(CApercuAppareils, ALyingLayoutKeepsTheButtonBelowTheList)
{
    EXPECT_EQ(sLance("AjouteChamp(30,Rect(16,80,344,280),\"ZR_A\")\nAjouteChamp(4,Rect(16,300,176,340),\"BTN_B\")"),
              "");
    const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    const CEBase &clZone = *clFenetre.pGetEnfantBase(1), &clBouton = *clFenetre.pGetEnfantBase(2);
    // These are copies of the places before the layout exists, while clZone and clBouton are
    // references whose GetRect gives the places of the moment.
    const RECT rcZone = clZone.GetRect(), rcBouton = clBouton.GetRect();
    ASSERT_NE(clDoc().CreeAgencementPourFormat(&clFenetre.pGetPlateforme()->clGetDescription(), ORIENTATION_PAYSAGE),
              0u);
    EXPECT_LE(clBouton.GetRect().bottom, clFenetre.GetRectLocal().nHauteur());
    // The list ends at 280 and the button starts at 300, so the gap of 20 has to survive the lower
    // screen.
    EXPECT_EQ(clBouton.GetRect().top - clZone.GetRect().bottom, rcBouton.top - rcZone.bottom);
    // One step takes back the layout together with the places it gave to both controls.
    clDoc().Annule(1);
    EXPECT_EQ(clZone.GetRect(), rcZone);
    EXPECT_EQ(clBouton.GetRect(), rcBouton);
}

// The colours down the left side of the screen, and how high each is.
static std::vector<std::pair<COLORREF, int>> tabBordGauche(IImagePeinture& clImage)
{
    const int nLargeur = clImage.nGetLargeur(), nHauteur = clImage.nGetHauteur();
    std::vector<DWORD> tabPixels(static_cast<std::size_t>(nLargeur) * nHauteur);
    EXPECT_TRUE(clImage.bLitPixels(tabPixels.data(), static_cast<DWORD>(tabPixels.size() * sizeof(DWORD))));
    std::vector<std::pair<COLORREF, int>> tab;
    for (int y = 0; y < nHauteur; ++y) {
        // Reads the fourth pixel of each row, x = 3, so the picture must be at least 4 pixels
        // wide.
        const DWORD dw = tabPixels[static_cast<std::size_t>(y) * nLargeur + 3];
        const COLORREF cl = RGB(dw >> 16 & 0xFF, dw >> 8 & 0xFF, dw & 0xFF);
        // A new entry begins only where the colour changes: 20 rows of one and 48 of the next give
        // two pairs. The heights add up to that of the picture, and a colour that comes back
        // further down gets an entry of its own.
        if (tab.empty() || tab.back().first != cl) tab.emplace_back(cl, 0);
        ++tab.back().second;
    }
    return tab;
}

// Numbers by which the host finds a device. The tests below count on the first being 375 high when
// it lies, and on the second having 34 more rows under the buttons when it stands.
constexpr int IPHONE = 4003, BORDABORD = 4012;

// Takes a new snapshot at each call, so that edits made in between are seen. The live copy is used
// only while the snapshot it came from still exists.
static CTReference<IImagePeinture> pDessine(const CEFenetre& clFenetre, int nAppareil, bool bPortrait)
{
    CInfoFenetrePanelVisu clInstantane(*clFenetre.pGetObjetFenetre());
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pDessineSurAppareil(*clInstantane.CreeFenetreVivante(), {pclHote->pGetPlateforme(nAppareil), bPortrait});
}

TEST_F(CApercuAppareils, ALyingPhoneHasTheWholeActionBarOrTheControlsBelowIt)
{
    constexpr COLORREF SYSTEME = RGB(1, 2, 3), BARRE = RGB(200, 0, 0), INTERNE = RGB(0, 0, 200);
    constexpr int HAUTEUR = 48, HAUTEURSYSTEME = 20, HAUTEURINTERNE = 150;
    // The background 13107200 is 200 * 65536, which is RGB(0, 0, 200), the colour INTERNE. The
    // inner window is saved before the second one refers to it by name.
    EXPECT_EQ(sLance("CreeFenetre(\"FI_A\", 1)\nProprieteFenetre(\"COULEURFOND\", 13107200)\nSauveFenetre()\n"
                     "CreeFenetre(\"FEN_B\")\nProprieteFenetre(\"ATTBARREDETITRE\", 1)\n"
                     "ProprieteFenetre(\"ATTACTIONBAR\", 1)\nProprieteFenetre(\"ATTMODEOUVREMOBILE\", 2)\n"
                     "AjouteChamp(31,Rect(0,0,300,150),\"FI_B\")\nPropriete(\"ATTFENETREINTERNE\", \"FI_A\")\n"
                     "Propriete(\"AUTOEXTENSION\", 0)"),
              "");
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    CEActionBar& clBarre = *clFenetre.pGetActionBar();
    clFenetre.bEcritProp(PROP_COULEURBARRESYSTEME, int{SYSTEME});
    clBarre.bEcritProp(PROP_COULEURFOND, int{BARRE});
    const auto tabVues = [&](std::size_t n) {
        auto tab = tabBordGauche(*pDessine(clFenetre, IPHONE, false));
        // Keeps the topmost runs only. Should there be fewer than n, resize adds empty pairs, and
        // the comparison fails instead of reading past the end.
        tab.resize(n);
        return tab;
    };
    using CVues = std::vector<std::pair<COLORREF, int>>;
    EXPECT_EQ(clFenetre.GetMargesCadre().top, HAUTEUR);
    // With the bar in its own place the runs stack up: 20 rows of the system, 48 of the bar, then
    // the 150 of the inner window.
    EXPECT_EQ(tabVues(3), (CVues{{SYSTEME, HAUTEURSYSTEME}, {BARRE, HAUTEUR}, {INTERNE, HAUTEURINTERNE}}));
    clBarre.bEcritProp(PROP_ATTACTIONBARSURCHAMPS, 1);
    EXPECT_EQ(clFenetre.GetMargesCadre().top, 0);
    EXPECT_EQ(clBarre.GetRect().top, 0);
    // The bar now lies on the controls and takes no margin: the inner window follows the system's
    // 20 rows directly and is what the left edge shows.
    EXPECT_EQ(tabVues(2), (CVues{{SYSTEME, HAUTEURSYSTEME}, {INTERNE, HAUTEURINTERNE}}));
    clBarre.bEcritProp(PROP_ATTACTIONBARSURCHAMPS, 2);
    // With 2 the system's bar is gone from the edge as well, and the inner window begins in the
    // first row.
    EXPECT_EQ(tabVues(1), (CVues{{INTERNE, HAUTEURINTERNE}}));

    // The buttons below a window that is higher than the screen, without their line; and their ground beneath them.
    clBarre.pCreeBouton(0);
    clFenetre.ModifieTaille({375, 900}, true);
    // The last run is the lowest. On the first device the buttons take 49 rows; on the second the
    // 34 rows beneath them have the same colour, so both melt into one run of 83.
    for (const auto& [nAppareil, nHauteur] : {std::pair{IPHONE, 49}, {BORDABORD, 49 + 34}}) {
        const auto clImage = pDessine(clFenetre, nAppareil, true);
        EXPECT_EQ(tabBordGauche(*clImage).back(), (std::pair{BARRE, nHauteur}));
    }
}

TEST_F(CApercuAppareils, WhatIsAnchoredToTheBottomStaysAboveTheOptionsThatLieThereOnAnotherSystem)
{
    EXPECT_EQ(sLance("ProprieteFenetre(\"ATTBARREDETITRE\", 1)\nProprieteFenetre(\"ATTACTIONBAR\", 1)\n"
                     "ChangeTailleChamp(Rect(16,440,344,480),\"BTN_A\")\nPropriete(\"AUTOEXTENSION\", 1)"),
              "");
    const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuPrincipal>(u"Horaires"), nullptr);
    // The distance from the bottom of the first control to the bottom of the room for controls.
    // Each window is measured against its own room, so the two results can be compared although
    // their sizes differ.
    const auto nReste = [](const CEFenetre& cl) {
        return cl.GetRectLocal().bottom - cl.pGetEnfantBase(0)->GetRect().bottom;
    };
    CInfoFenetrePanelVisu clInstantane(*clDoc().pGetObjetFenetre());
    CEFenetre& clCopie = *clInstantane.CreeFenetreVivante();
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    ASSERT_TRUE(pDessineSurAppareil(clCopie, {pclHote->pGetPlateforme(IPHONE), true}));
    // The larger margin proves that the options do lie at the bottom on this device; otherwise the
    // equal distances would say nothing.
    EXPECT_GT(clCopie.GetMargesCadre().bottom, clFenetre.GetMargesCadre().bottom);
    EXPECT_EQ(nReste(clCopie), nReste(clFenetre));
}

TEST_F(CApercuAppareils, AWindowForADenserScreenHasItsTextsAndTheBarsOfEachDevice)
{
    constexpr int DOUBLE = 2092, TABLETTE = 2030, MONTRE = 7001, RESERVE = 48;
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    for (const int nAppareil : {IPHONE, TABLETTE, MONTRE}) {
        CInfoFenetrePanelVisu clInstantane(*clDoc().pGetObjetFenetre());
        CEFenetre& clCopie = *clInstantane.CreeFenetreVivante();
        // The platform is changed on the copy before it is drawn, and the edited window keeps its
        // own. Each device thus starts from a new snapshot.
        ChangePlateforme(*clCopie.pGetObjetFenetre(), pclHote->pGetPlateforme(DOUBLE));
        const auto clImage = pDessineSurAppareil(clCopie, {pclHote->pGetPlateforme(nAppareil), true});
        EXPECT_EQ(nGetPourcentageTextes(&clCopie), 200);
        // Compares two truths: the lowest run must be black and 2 * 48 = 96 rows high on the
        // tablet, and must not be so on the other two.
        EXPECT_EQ(tabBordGauche(*clImage).back() == std::pair(RGB(0, 0, 0), 2 * RESERVE), nAppareil == TABLETTE);
    }
}

TEST_F(CApercuAppareils, APopupLiesBelowTheBarOfTheSystem)
{
    constexpr COLORREF FOND = RGB(0, 0, 200);
    // Lying, the screen leaves 375 - 20 = 355 rows under the system's bar. The popup is 365 high,
    // more than that, so its colour has to fill exactly these 355 rows.
    constexpr int POPUP = 5, HAUTEUR = 365, VUE = 375 - 20;
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, POPUP);
    clFenetre.bEcritProp(PROP_COULEURFOND, int{FOND});
    clFenetre.ModifieTaille({667, HAUTEUR}, true);
    EXPECT_EQ(tabBordGauche(*pDessine(clFenetre, IPHONE, false)).back(), (std::pair{FOND, VUE}));
}

TEST_F(CApercuAppareils, ANewWindowGetsABarAcrossItsTop)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    const CFenPlateformeBase& clRegles = *clFenetre.pGetPlateforme();
    const int nBarre = clRegles.clGetDescription().nGetHauteurBarre(1, {false, BARRESECRAN_TITRE});
    // A platform that gives no height for a title bar gets 22 instead.
    const int nHauteur = nBarre ? nBarre : 22;
    RECT rc{0, 0, 360, 500};
    // Called twice on purpose: rc is changed by each call, so the second bar starts below the
    // first and rc.top ends at twice nHauteur + 1, which is 46 for a height of 22.
    AjouteBarreSuperieure(clObjet, clRegles, rc);
    AjouteBarreSuperieure(clObjet, clRegles, rc);
    const CEBase* pclBarre = clObjet.pChercheElementParNom(u"BarreSupérieure");
    ASSERT_TRUE(pclBarre);
    EXPECT_EQ(pclBarre->nGetTypeElement(), CEForme::TYPE);
    // The bar sticks out by one on the left, at the top and on the right: the width of 360 gives
    // edges at -1 and 361.
    EXPECT_EQ(pclBarre->GetRect(), (RECT{-1, -1, 361, nHauteur + 1}));
    EXPECT_EQ(rc.top, 2 * (nHauteur + 1));
    // The button of the fixture and the two bars.
    EXPECT_EQ(clFenetre.nGetNbEnfants(), 3);
    // The cast gives null when the live window is not a simulated one, hence the check before it
    // is used.
    const auto* pclSimulee = dynamic_cast<const IFenetreSimulee*>(clFenetre.pGetFenetreVivante());
    ASSERT_TRUE(pclSimulee);
    EXPECT_GE(pclSimulee->nGetSimulation(), 0);
}
