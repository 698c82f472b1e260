// The descriptions of windows, of menus and of a selection: their own rules.

#include "base/host/host_services.h"
#include "description/tabs/window/window_mobile_modes.h"
#include "description/tabs/window/window_preview.h"
#include "dialogs/animation/window_animation_dialog.h"
#include "dialogs/window/run_time_edition.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_records.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_supports.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/menu_options.h"
#include "objects/files/object_files.h"
#include "platform/host/application/notifications.h"
#include "platform/host/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

namespace {

// Drives the description dialogs of windows, menus, streams and selections as a user would, then
// reads the written properties back from the document. A test opens a dialog, types or chooses in
// it, and leaves with OK, Apply or Escape. Whatever opens during a click (a nested dialog, a
// message, a file request) needs its answer registered before that click. The helpers here serve
// the derived fixtures too: several tests compare the undo count from before and after, to show
// that one validation makes one step and that an untouched dialog makes none.
class OngletFenetre : public CDescriptionEssai
{
protected:
    // Looks the root element up at each call and dereferences it without a check, so a window has
    // to be open.
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    CFenetrePilotee clDecritFenetre() { return clDecrit(clFenetre()); }
    // Finds the number of undo steps by asking for the text of step 0, 1, 2 and so on until one is
    // refused. With three steps the indexes 0 to 2 answer and 3 stops the loop, so n ends at 3.
    int nAnnulables()
    {
        CXYString s;
        int n = 0;
        while (clDoc().clGetContremaitre().bGetTexteAnnuler(n, s)) ++n;
        return n;
    }
};

TEST_F(OngletFenetre, OpensFromTheGroundOfTheWindowAndIsOneStep)
{
    // Forgets the pane remembered for windows: the handler below reaches its fields without
    // choosing a pane first.
    CFOngletBase::OublieOngletMemorise(TYPE_FENETRE);
    const int nAvant = nAnnulables();
    AttendDialogue(u"OngletFenetre", [](CFenetrePilotee& cl) {
        cl.Saisit(u"TITRE_", u"Clients");
        cl.Choisit(u"SELTAILLE", u"Taille 800x600");
        cl.Clique(u"BTN_OK");
    });
    const HWND hVue = clDoc().pGetVueFenetre()->m_hWnd;
    // Windows reports a double click as press, release, double click, release. The plain click
    // gives the first pair, the two calls after it the second.
    bureau::Clique(hVue, 200, 200);
    bureau::Souris(hVue, bureau::enSOURIS::Double, 200, 200);
    bureau::Souris(hVue, bureau::enSOURIS::Relache, 200, 200);
    bureau::Travaille();
    EXPECT_EQ(clFenetre().sLitProp(PROP_TITRE), u"Clients");
    EXPECT_EQ(clFenetre().nLitProp(PROP_LARGEURINITIALE), 800);
    EXPECT_EQ(clFenetre().nLitProp(PROP_HAUTEURINITIALE), 600);
    // Title, width and height all changed, yet one OK may add one step and no more.
    EXPECT_EQ(nAnnulables(), nAvant + 1);
    CXYString sModif;
    clDoc().clGetContremaitre().sGetTexteAnnuler(sModif);
    EXPECT_NE(std::u16string(sModif.sGetChaine()).find(u"modification de la fenêtre"), std::u16string::npos);
}

// What a switch does to the others: title, menu, minimise, maximise, context help; -1 for greyed.
TEST_F(OngletFenetre, SwitchesOfTheCaptionStayInStep)
{
    const std::u16string TITRE = u"ATTBARREDETITRE_", MENU = u"ATTMENUSYSTEME_", REDUIT = u"ATTICONEREDUCTION_",
                         AGRANDIT = u"ATTICONEAGRAND_", AIDE = u"ATTBTNAIDECTX_";
    struct stCAS
    {
        std::u16string sChamp;
        bool bCoche;
        std::string sAttendu;
    };
    // The dialog isn't reset between rows, so each expected text follows from the row before.
    // After "1 1 1 0 0" the help switch is ticked and minimise drops out, giving "1 1 0 0 1";
    // ticking maximise then clears help again. The last row starts with everything off, and
    // ticking the menu brings the title back with it. Moving a row changes what the later ones
    // must expect.
    const stCAS tabCas[] = {{MENU, false, "1 0 0 0 0"},    {REDUIT, true, "1 1 1 0 0"}, {AIDE, true, "1 1 0 0 1"},
                            {AGRANDIT, true, "1 1 0 1 0"}, {TITRE, false, "0 0 0 0 0"}, {MENU, true, "1 1 0 0 0"}};
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"ONGINFO", 2);
    for (const stCAS& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.sChamp));
        cl.Coche(st.sChamp, st.bCoche);
        std::string s;
        for (const std::u16string& sAutre : {TITRE, MENU, REDUIT, AGRANDIT, AIDE})
            s += (s.empty() ? "" : " ") + std::to_string(cl.nValeur(sAutre));
        EXPECT_EQ(s, st.sAttendu);
    }
    cl.Choisit(u"ONGINFO", 1);
    // This third choice forces the four switches on and locks them, whatever the last row of the
    // table left. Help isn't among those checked.
    cl.Choisit(u"ATTGENREMDI_", 3);
    cl.Choisit(u"ONGINFO", 2);
    for (const std::u16string& sChamp : {TITRE, MENU, REDUIT, AGRANDIT}) {
        EXPECT_EQ(cl.nValeur(sChamp), 1) << s8Bits(sChamp);
        EXPECT_FALSE(cl.bActif(sChamp)) << s8Bits(sChamp);
    }
    cl.Clique(u"ESC");
}

TEST_F(OngletFenetre, ItsSizeKeepsWithinItsLimits)
{
    CFenetrePilotee cl = clDecritFenetre();
    // Goes 200 over the width shown, so that the minimum set further down is larger than the width
    // the window still has. The limits must be judged against what is typed in the dialog, not
    // against what is stored.
    const int nLargeur = cl.nValeur(u"LARGEURINITIALE_") + 200;
    cl.Saisit(u"LARGEURINITIALE_", sLarge(std::to_string(nLargeur)));
    cl.Saisit(u"HAUTEURINITIALE_", sLarge(std::to_string(cl.nValeur(u"HAUTEURINITIALE_") + 10)));
    AttendDialogue(u"PopupTailleMinMax", [&](CFenetrePilotee& clLimites) {
        clLimites.Saisit(u"LARGEURMIN_", sLarge(std::to_string(nLargeur)));
        clLimites.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_MINMAX");
    // One less than the minimum just set, then 20001: both are refused with a message that names
    // the range. The answer is registered anew for each refusal, and the dialog must stay open, as
    // the next round types into it again.
    for (const int nRefusee : {nLargeur - 1, 20001}) {
        cl.Saisit(u"LARGEURINITIALE_", sLarge(std::to_string(nRefusee)));
        bureau::RepondMessage(IDOK, u"compris entre");
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte());
    }
    // A width equal to the minimum is accepted, so the bound itself belongs to the range.
    cl.Saisit(u"LARGEURINITIALE_", sLarge(std::to_string(nLargeur)));
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clFenetre().nLitProp(PROP_LARGEURMIN), nLargeur) << "more than it was wide before";
}

TEST_F(OngletFenetre, ARefusedNameLeavesTheLooksInSight)
{
    // Both windows are saved, so the first one's name is taken when the second is described. The
    // name typed below differs from FEN_A only in case and is still refused.
    ASSERT_EQ(sLance("SauveFenetre()\nCreeFenetre(\"FEN_B\")\nSauveFenetre()"), "");
    CFenetrePilotee cl = clDecritFenetre();
    cl.Saisit(u"NOM_", u"fen_a");
    cl.Choisit(u"ONGINFO", 2);
    const int nPlan = cl.nValeur(u"SELPLANSTYLE");
    bureau::RepondMessage(IDOK, u"existe déjà");
    // No OK is clicked here: choosing a style is enough to have the pending name checked. The
    // refusal must leave the dialog open and the selector at the value read before.
    cl.Choisit(u"SELPLANSTYLE", 1);
    ASSERT_TRUE(cl.bOuverte());
    EXPECT_EQ(cl.nValeur(u"SELPLANSTYLE"), nPlan);
    cl.Clique(u"ESC");
}

// A new one has the texts of the only one before, with those that were typed meanwhile.
TEST_F(OngletFenetre, LanguagesComeAndGo)
{
    // Brings the window down to one layout. Index 1 is deleted each time because the following
    // ones move up into its place; its number is read first, since after the deletion the index
    // stands for another layout. The document's own list of languages must lose it as well.
    while (clFenetre().nGetNbAgencements() > 1) {
        const int nAutre = clFenetre().nGetNumeroAgencement(1);
        ASSERT_TRUE(clDoc().pGetObjetFenetre()->bSupprimeLangue(nAutre));
        clDoc().pGetListeLangues()->SupprimeLangue(nAutre);
    }
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"ONGINFO", 5);
    const int nAvant = cl.nLignes(u"TABLE_LANGUES");
    cl.Choisit(u"COMBO_LANGUE", 1);
    cl.Clique(u"BTN_AJOUTELANGUE");
    EXPECT_EQ(cl.nLignes(u"TABLE_LANGUES"), nAvant + 1);
    cl.Choisit(u"ONGINFO", 1);
    // Typed after the language was added and before anything is applied, so the new layout has to
    // receive this title too.
    cl.Saisit(u"TITRE_", u"Clients");
    cl.Clique(u"BTN_OK");
    ASSERT_EQ(clFenetre().nGetNbAgencements(), nAvant + 1);
    // Runs up to nAvant inclusive, because there are now nAvant + 1 layouts, as the assertion
    // above ensures.
    for (int i = 0; i <= nAvant; ++i) {
        CAny clTitre;
        EXPECT_TRUE(clFenetre().LitPropAgencement(PROP_TITRE, clFenetre().nGetNumeroAgencement(i), clTitre));
        EXPECT_EQ(clTitre.sVersTexte(), u"Clients") << i;
    }
}

TEST_F(OngletFenetre, ApplyingAlsoTakesTheLanguages)
{
    const int nAvant = clFenetre().nGetNbAgencements();
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"ONGINFO", 5);
    cl.Clique(u"BTN_AJOUTELANGUE");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clFenetre().nGetNbAgencements(), nAvant + 1);
    EXPECT_EQ(cl.nLignes(u"TABLE_LANGUES"), nAvant + 1);
    cl.Clique(u"BTN_AJOUTELANGUE"); // the code is asked for before they are applied
    // The message asks whether to apply before the code is edited. Answering yes applies the
    // second language, and then the code dialog opens, which the handler below closes.
    bureau::RepondMessage(IDYES, u"avant d'éditer le code");
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) { f.Clique(u"BTN_1"); });
    cl.Clique(u"BTN_CODE");
    // One language came with Apply, the other with the yes given before the code was opened.
    EXPECT_EQ(clFenetre().nGetNbAgencements(), nAvant + 2);
}

TEST_F(OngletFenetre, WhatTheWindowKeepsBesideItsPropertiesIsUndone)
{
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"ONGINFO", 6);
    cl.Saisit(u"SZLIBELLE", u"Saisie des clients");
    cl.Coche(u"PCODEINTEGRE", !clObjet.bGetInformation());
    // Read after the tick and still the old value, since the dialog writes to the object when it
    // is validated. The same goes for nMode below. If a control wrote at once, the comparisons
    // after OK would fail.
    const bool bIntegre = clObjet.bGetInformation();
    // Takes whichever of the two forms isn't chosen at present, so that OK has a change to write.
    cl.Choisit(u"ModeFichier", cl.nValeur(u"ModeFichier") == 1 ? 2 : 1);
    const DWORD nMode = clObjet.nModeStockage();
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clObjet.sGetTexte(), u"Saisie des clients");
    EXPECT_NE(clObjet.bGetInformation(), bIntegre);
    EXPECT_NE(clObjet.nModeStockage(), nMode);
    // A single undo must bring back the label, the flag and the storage form together, although
    // none of them is read as a property of the window.
    clDoc().Annule(1);
    EXPECT_EQ(clObjet.sGetTexte(), u"");
    EXPECT_EQ(clObjet.bGetInformation(), bIntegre);
    EXPECT_EQ(clObjet.nModeStockage(), nMode);

    clObjet.nFixeIndicateur(FORME_TEXTE);
    // Written in text form, the window must show row 2 even when its indicator is set back to 0,
    // so the dialog can't rely on that indicator alone.
    ASSERT_TRUE(clObjet.bEcritFichier(u"C:\\FEN_A.kxw"));
    clObjet.nFixeIndicateur(0); // as once it is opened again
    EXPECT_EQ(clDecritFenetre().nValeur(u"ModeFichier"), 2);
}

// Such as those before the choice: one form is right for all of their elements.
class CAncienProjet final : public CProjetHote
{
public:
    using CProjetHote::CProjetHote;
    // The version is all that sets this project apart; the rest is inherited.
    int nGetVersion() override { return 20; }
};

TEST_F(OngletFenetre, AnOlderHostHasNoChoiceOfForm)
{
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    // Holds a reference to the first project while the object points at another one, so that it is
    // still there to be put back.
    const CTReference<IProjetHote> clProjetAvant(clObjet.pGetProjet());
    CNotificationsHote clNotifications;
    const auto clAncien = clCreeCompte<CAncienProjet>(clNotifications, u"C:\\projet");
    for (const bool bAncien : {false, true}) {
        clObjet.FixeProjet(bAncien ? clAncien.pclGet() : clProjetAvant.pclGet());
        const DWORD nMode = clObjet.nModeStockage();
        CFenetrePilotee cl = clDecritFenetre();
        cl.Choisit(u"ONGINFO", 6);
        EXPECT_TRUE(cl.bVisible(u"SAI_NomPhysique"));
        EXPECT_EQ(cl.bVisible(u"ModeFichier"), !bAncien);
        cl.Saisit(u"SZLIBELLE", u"Clients");
        cl.Clique(u"BTN_OK");
        // OK with just a new label must leave the storage form alone, also when its choice is
        // hidden and there is no row to read it from.
        EXPECT_EQ(clObjet.nModeStockage(), nMode);
    }
    // Put back before the older project and its notifications go out of scope, so that the window
    // isn't left pointing at them.
    clObjet.FixeProjet(clProjetAvant.pclGet());
}

// ---- Internal windows and control templates -------------------------------------------------------------------------

class OngletSupport : public OngletFenetre
{
protected:
    // Both are made from a control, and then opened as windows of their own.
    CEBase& clOuvre(int nType)
    {
        CEBase& clFond = clAjoute(3, "LIB_Fond");
        SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&clFond});
        const bool bInterne = nType == CESupportFenetreInterne::TYPE;
        bureau::RepondFichier({bInterne ? u"C:\\projet\\FI_B.kxw" : u"C:\\projet\\MDLC_A.kxt"});
        EXPECT_EQ(sLance(bInterne ? "Menu(34642)" : "AjouteChamp(43,Rect(0,0,10,10),\"CMOD_A\",-12)"), "");
        const std::string sNom = bInterne ? "FI_B" : "MDLC_A";
        EXPECT_EQ(sLance("OuvreFenetre(\"" + sNom + "\",1)"), "");
        return *clDoc().pGetObjetFenetre()->pGetElement(0);
    }
};

TEST_F(OngletSupport, TheSupportAndItsWindowHaveTheirOwnColours)
{
    constexpr int UNE_COULEUR = 24;
    for (const int nType : {CESupportFenetreInterne::TYPE, CESupportModeleChamps::TYPE}) {
        SCOPED_TRACE(nType);
        CEBase& clSupport = clOuvre(nType);
        const bool bInterne = nType == CESupportFenetreInterne::TYPE;
        const int nFond = clSupport.nLitProp(PROP_COULEURFOND), nAvant = nAnnulables();
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clDecrit(clSupport);
        // Apply on an untouched dialog must add no undo step and leave the same bytes.
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_EQ(nAnnulables(), nAvant);
        // Compared inside EXPECT_TRUE, which keeps the two byte strings out of the message when
        // they differ.
        EXPECT_TRUE(sOctets() == sAvant);
        // An internal window has a separate field for the colour of its window, next to the one of
        // the support. A template offers the one field.
        cl.Choisit(bInterne ? u"COULEURFONDFEN" : u"COULEURFOND", UNE_COULEUR);
        cl.Clique(u"BTN_OK");
        EXPECT_NE(clFenetre().nLitProp(PROP_COULEURFOND), nFond);
        // Checked for the internal window alone: there the support has to keep its colour while
        // the window around it changes.
        if (bInterne) {
            EXPECT_EQ(clSupport.nLitProp(PROP_COULEURFOND), nFond);
        }
        EXPECT_EQ(nAnnulables(), nAvant + 1);
        // Saves and closes the support's window, so that the next type starts without it.
        // clSupport must not be used after this.
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    }
}

// ---- Devices --------------------------------------------------------------------------------------------------------

TEST(FenetreMobile, BarsAndOpeningModeStandForEachOther)
{
    struct stCAS
    {
        stMODEMOBILE st;
        int nLigne;
    };
    const stCAS tabCas[] = {{{3, false, false, 0}, BARRES_AUCUNE},      {{1, false, false, 0}, BARRES_SYSTEME},
                            {{2, true, true, 0}, BARRES_SYSTEMEACTION}, {{3, true, true, 0}, BARRES_ACTION},
                            {{3, true, false, 1}, BARRES_SYSTEMETITRE}, {{3, true, false, 0}, BARRES_TITRE}};
    for (const stCAS& st : tabCas) {
        EXPECT_EQ(nLigneBarres(st.st), st.nLigne);
        // The row is handed over together with the transparency and whether the mode was 1, and
        // the complete structure must come back from these three.
        EXPECT_EQ(stModeBarres(st.nLigne, st.st.nTransparence, st.st.nMode == 1), st.st) << st.nLigne;
    }
    // 214 pixels still make three cells and 222 make four, so the step lies between them. A width
    // of 0 counts as one cell, not as none.
    for (const auto& [nPixels, nCellules] : {std::pair(222, 4), {214, 3}, {0, 1}, {3619, 49}})
        EXPECT_EQ(nCellulesPixels(nPixels), nCellules) << nPixels;
}

TEST_F(OngletFenetre, AWindowOfADeviceOpensAsAPopupOrAWidget)
{
    PasseSurTelephone();
    // Both rounds tick the transparency of the system bar, while the colour field must show just
    // when there is an action bar. The second round leaves an action bar on the window, which the
    // check after the loop reads from.
    for (const int nBarres : {BARRES_SYSTEME, BARRES_SYSTEMEACTION}) {
        CFenetrePilotee cl = clDecritFenetre();
        cl.Choisit(u"CHOIXBARREMOBILE", nBarres);
        AttendDialogue(u"StyleBarresMobile", [&](CFenetrePilotee& f) {
            EXPECT_EQ(f.bVisible(u"COULEURFOND"), nBarres == BARRES_SYSTEMEACTION);
            EXPECT_EQ(f.nValeur(u"SEL_CouleurBarreSysteme"), 2) << "its colour is the system's until one is chosen";
            f.Coche(u"INT_TransparenceBS", true);
            f.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_OuvreStyleBarreMobile");
        cl.Clique(u"BTN_OK");
    }
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTTRANSPBARRESYSTEME), 1);
    EXPECT_EQ(clFenetre().pGetActionBar()->nLitProp(PROP_ATTACTIONBARSURCHAMPS), 2);
    // Written directly to the window, past the dialog: an OK that follows with nothing chosen must
    // not replace the opening mode by one worked out from the rows on screen.
    clFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE, OUVERTURE_PLEINECRAN);
    clDecritFenetre().Clique(u"BTN_OK");
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), OUVERTURE_PLEINECRAN) << "nothing was chosen";
    for (const int nBarres : {BARRES_TITRE, BARRES_SYSTEMETITRE, BARRES_ACTION, BARRES_AUCUNE}) {
        // Set again in each round, so that every choice of bars starts with a transparent system
        // bar. The row must then come back unchanged in a newly opened dialog.
        clFenetre().bEcritProp(PROP_ATTTRANSPBARRESYSTEME, 1);
        {
            CFenetrePilotee cl = clDecritFenetre();
            cl.Choisit(u"CHOIXBARREMOBILE", nBarres);
            cl.Clique(u"BTN_OK");
        }
        CFenetrePilotee cl = clDecritFenetre();
        EXPECT_EQ(cl.nValeur(u"CHOIXBARREMOBILE"), nBarres);
        cl.Clique(u"ESC");
    }
    // Opens a new description, chooses the opening mode first and then the field that goes with
    // it, and validates. The dialog's name is checked because a device has a description other
    // than the usual one.
    const auto Ouvre = [&](int nMode, const std::u16string& sChamp, int nChoix) {
        CFenetrePilotee cl = clDecritFenetre();
        EXPECT_EQ(s8Bits(cl.sNom()), "OngletFenetre_06");
        cl.Choisit(u"SEL_MAXI1", nMode);
        cl.Choisit(sChamp, nChoix);
        cl.Clique(u"BTN_OK");
    };
    Ouvre(2, u"SEL_POSITION", 2);
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), OUVERTURE_POSITION);
    // Mode 3 is written as a centred window with the widget flag set. Row 4 of the widget widths
    // gives an initial width of 288.
    Ouvre(3, u"CBX_LARGEURWIDGET", 4);
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), OUVERTURE_CENTREE);
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEWIDGETANDROID), 1);
    EXPECT_EQ(clFenetre().nLitProp(PROP_LARGEURINITIALE), 288);
}

TEST_F(OngletFenetre, ABarThatIsToBeTransparentLeavesItsRoomAtOnce)
{
    PasseSurTelephone();
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"CHOIXBARREMOBILE", BARRES_SYSTEMETITRE);
    cl.Coche(u"INT_TAILLEBARRESIP", true);
    // The available height is read from its label. It must grow as soon as the nested dialog is
    // validated, before the window itself has changed.
    const int nHauteur = std::stoi(s8Bits(cl.sLibelle(u"LIB_HAUTEUR")));
    AttendDialogue(u"StyleBarresMobile", [](CFenetrePilotee& f) {
        f.Coche(u"INT_TransparenceBS", true);
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_OuvreStyleBarreMobile");
    EXPECT_GT(std::stoi(s8Bits(cl.sLibelle(u"LIB_HAUTEUR"))), nHauteur);

    // The window gets the height that it was promised.
    cl.Choisit(u"CHOIXBARREMOBILE", BARRES_ACTION);
    cl.Saisit(u"HAUTEURINITIALE_1", cl.sLibelle(u"LIB_HAUTEUR"));
    cl.Clique(u"BTN_OK");
    // The first dialog was closed by OK, so the same variable can take over a new one.
    cl = clDecritFenetre();
    AttendDialogue(u"StyleBarresMobile", [](CFenetrePilotee& f) {
        f.Coche(u"INT_TransparenceAB", true);
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_OuvreStyleBarreMobile");
    // Read after the action bar became transparent and before OK: the window must then have
    // exactly this height, with no margin left at the top.
    const int nPromise = std::stoi(s8Bits(cl.sLibelle(u"LIB_HAUTEUR")));
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clFenetre().GetTailleFenetre().cy, nPromise);
    EXPECT_EQ(clFenetre().GetMargesCadre().top, 0);
}

TEST_F(OngletFenetre, TheTitleAndTheSizeOfADeviceFollowItsBars)
{
    PasseSurTelephone();
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"CHOIXBARREMOBILE", BARRES_AUCUNE);
    EXPECT_FALSE(cl.bActif(u"CBX_BTNSysteme")) << "they stand in the title";
    cl.Choisit(u"ONGINFO", 2);
    // The switch on this pane and the choice of bars on the other are two views of one state: with
    // no bar chosen, ticking the title selects the row with the title.
    cl.Coche(u"ATTBARREDETITRE_", true);
    EXPECT_EQ(cl.nValeur(u"CHOIXBARREMOBILE"), BARRES_TITRE);
    EXPECT_TRUE(cl.bActif(u"CBX_BTNSysteme"));

    // Without title there is no action bar either.
    clFenetre().bEcritProp(PROP_ATTACTIONBAR, 1);
    cl.Choisit(u"ONGINFO", 1);
    cl.Choisit(u"CHOIXBARREMOBILE", BARRES_ACTION);
    cl.Choisit(u"ONGINFO", 2);
    // Off gives no bars, and on again gives the action bar, not the plain title that the same
    // switch gave earlier. Which one comes back depends on the action bar property written above.
    for (const auto& [bTitre, nBarres] : {std::pair(false, BARRES_AUCUNE), {true, BARRES_ACTION}}) {
        cl.Coche(u"ATTBARREDETITRE_", bTitre);
        EXPECT_EQ(cl.nValeur(u"CHOIXBARREMOBILE"), nBarres);
    }

    const std::u16string sLargeur = cl.sLibelle(u"LIB_LARGEUR"), sHauteur = cl.sLibelle(u"LIB_HAUTEUR");
    cl.Choisit(u"ONGINFO", 1);
    // Types the available width and height into the size fields, so that the size matches the
    // screen when the orientation changes. Landscape then has to replace both, and the width
    // becomes the larger one.
    cl.Saisit(u"LARGEURINITIALE_1", sLargeur);
    cl.Saisit(u"HAUTEURINITIALE_1", sHauteur);
    cl.Choisit(u"ONGINFO", 3);
    cl.Choisit(u"ATTORIENTATIONFENMOBILE_", u"Paysage seulement");
    EXPECT_EQ(cl.sTexte(u"LARGEURINITIALE_1"), cl.sLibelle(u"LIB_LARGEUR"));
    EXPECT_GT(cl.nValeur(u"LARGEURINITIALE_1"), cl.nValeur(u"HAUTEURINITIALE_1"));

    cl.Choisit(u"ONGINFO", 1);
    cl.Choisit(u"SEL_MAXI1", 2);
    cl.Coche(u"ATTREDIMEN_", true);
    cl.Choisit(u"ATTTYPECADRE_", 2);
    EXPECT_FALSE(cl.nValeur(u"ATTREDIMEN_")) << "only the standard frame can be drawn larger";
    // Goes back to the first opening mode before OK, since the checks on the saved size are about
    // the landscape size taken from the screen.
    cl.Choisit(u"SEL_MAXI1", 1);
    cl.Clique(u"BTN_OK");
    EXPECT_TRUE(clFenetre().nLitProp(PROP_ATTBARREDETITRE));
    EXPECT_GT(clFenetre().nLitProp(PROP_LARGEURINITIALE), clFenetre().nLitProp(PROP_HAUTEURINITIALE));
}

TEST_F(OngletFenetre, InThePictureWhatIsAnchoredFollowsTheSize)
{
    // The button starts at 300 and is anchored to the bottom at 1000, which passes on the whole
    // change in height: 100 more puts it at 400, 50 more at 350.
    PasseSurTelephone();
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(20,300,140,340), \"BTN_Bas\")\nPropriete(\"AUTOEXTENSION\", 1)\n"
                     "Propriete(\"TAUXANCRAGEBAS\", 1000)"),
              "");
    CApercuFenetre clApercu(clFenetre());
    // Fetched once and read after each change of size, so stretching has to move this same object
    // and not build another.
    const IObjetVivant* pclBouton = clApercu.clGetVivante().pGet(eListeVivante::CHAMPS, 0);
    const SIZE taille = clFenetre().GetTaille();
    // Each height is counted from the window's size, not from the round before. Ending with 0
    // shows that the control returns to 300 without drifting.
    for (const LONG n : {100, 50, 0}) {
        clApercu.Etire({taille.cx, taille.cy + n});
        EXPECT_EQ(pclBouton->GetPosition().y, 300 + n);
    }
}

TEST_F(OngletFenetre, AGripOfItsOwnAsksForItsPicture)
{
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"ONGINFO", 2);
    cl.Coche(u"BARREDEMESSAGE_", false);
    // Choosing row 2 asks for a file at once, so the answer has to be ready before it.
    bureau::RepondFichier({u"C:\\projet\\poignee.png"});
    cl.Choisit(u"SELGRIP", 2);
    cl.Clique(u"BTN_OK");
    // Just the end of the path is compared, so the folder may be stored or left out.
    EXPECT_TRUE(s8Bits(clFenetre().sLitProp(PROP_ATTIMAGEGRIP).sGetChaine()).ends_with("poignee.png"));
}

TEST_F(OngletFenetre, WhatADeviceCantShowIsGreyed)
{
    PasseSurTelephone();
    CFenetrePilotee cl = clDecritFenetre();
    cl.Choisit(u"CHOIXBARREMOBILE", BARRES_TITRE);
    cl.Choisit(u"ONGINFO", 3);
    EXPECT_FALSE(cl.bActif(u"ATTANIMFENMOBILE_")) << "it moves below an action bar";
    // Full screen there is nothing behind the window.
    const int nCouleurs = cl.nLignes(u"COULEURFOND");
    cl.Choisit(u"ONGINFO", 1);
    cl.Choisit(u"SEL_MAXI1", 2);
    EXPECT_EQ(cl.nLignes(u"COULEURFOND"), nCouleurs + 1);
    cl.Choisit(u"ONGINFO", 2);
    // Looks for the row from 1 up to the last one. If none is transparent the search ends on the
    // last row, and the assertion after the choice stops the test.
    int nTransparent = 1;
    while (nTransparent < cl.nLignes(u"COULEURFOND") &&
           !cl.sCellule(u"COULEURFOND", nTransparent).ends_with(u"Transparent"))
        ++nTransparent;
    cl.Choisit(u"COULEURFOND", nTransparent);
    ASSERT_TRUE(cl.sTexte(u"COULEURFOND").ends_with(u"Transparent"));
    cl.Choisit(u"ONGINFO", 1);
    // Going back to the first mode removes the extra row. The colour chosen a moment ago goes with
    // it, as a list without that row can't keep it.
    cl.Choisit(u"SEL_MAXI1", 1);
    EXPECT_EQ(cl.nLignes(u"COULEURFOND"), nCouleurs);
    EXPECT_FALSE(cl.sTexte(u"COULEURFOND").ends_with(u"Transparent"));
    cl.Clique(u"ESC");
}

class FenetreSansProjet : public OngletFenetre
{
protected:
    // Takes the place of the inherited preparation without calling it: it starts the program and
    // makes one window, and opens no project.
    void SetUp() override
    {
        ASSERT_TRUE(m_pclProgramme->InitInstance());
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    }
};

TEST_F(FenetreSansProjet, IsMadeForWhateverDeviceTheUserNames)
{
    CFenetrePilotee cl = clDecritFenetre();
    AttendDialogue(u"AjoutePlateformeConfigPrj", [](CFenetrePilotee& f) {
        Photographie(f, "AutrePlateforme");
        EXPECT_EQ(s8Bits(f.sTexte(u"RADTitre")), "Plateforme de la fenêtre");
        f.Choisit(u"LST_Appareils", 1);
        f.Clique(u"BTN_OK");
    });
    bureau::RepondMessage(IDOK, u"incompatible");
    // The choice alone sets everything off: the device is asked for, the message about
    // incompatibility is answered, and the dialog closes. The window is already one for a mobile
    // device, although no OK was clicked in its description.
    cl.Choisit(u"CBX_Plateforme", u"Autre plateforme...");
    EXPECT_FALSE(cl.bOuverte()) << "devices have a description of their own";
    EXPECT_TRUE(clFenetre().bPlateformeMobile());
}

TEST_F(OngletFenetre, WhatTheDefaultPermitsCanOnlyBeRead)
{
    AttendDialogue(u"PopupDefautEditionAExec", [](CFenetrePilotee& cl) {
        Photographie(cl, "permis-defaut");
        // The switch shows what is permitted, being on, but can't be changed here.
        EXPECT_EQ(cl.nValeur(u"INT_ChampDeplacement"), 1);
        EXPECT_FALSE(cl.bActif(u"INT_ChampDeplacement"));
        cl.Clique(u"BTN_OK");
    });
    CFPopupEditionAExec(false, hGetFenetrePrincipale()).nOuvrePopup();

    constexpr int DEPLACEMENT = 8;
    // Given the flag for moving and nothing else. Selection can be switched on, while multiple
    // selection stays greyed as long as plain selection is off.
    AttendDialogue(u"EditionAExec", [](CFenetrePilotee& cl) {
        EXPECT_TRUE(cl.bActif(u"INT_ChampSelection"));
        EXPECT_FALSE(cl.bActif(u"INT_ChampSelectionMultiple")) << "nothing can be selected";
        cl.Clique(u"BTN_ANNULE");
    });
    CFEditionAExec(DEPLACEMENT, false, hGetFenetrePrincipale()).nOuvreModal();
}

// ---- Animations -----------------------------------------------------------------------------------------------------

TEST_F(OngletFenetre, AnimationsAreToldInWords)
{
    // The first number decides which words are used. 0x1111 is told with its duration and four
    // effects, 2 is random and keeps its duration, and 0 is none, where the duration of 8 is left
    // out.
    EXPECT_EQ(s8Bits(sDecritAnimationFenetre(0x1111, 50).sGetChaine()),
              "Personnalisée\r\nDurée: 50 centièmes\r\nZoom\r\nRotation : Tous les axes\r\n"
              "Transparence : Variable (30% à 80%)\r\nEffet : Mappage Cylindrique");
    EXPECT_EQ(s8Bits(sDecritAnimationFenetre(2, 8).sGetChaine()), "Aléatoire\r\nDurée: 8 centièmes");
    EXPECT_EQ(s8Bits(sDecritAnimationFenetre(0, 8).sGetChaine()), "Aucune");
}

TEST_F(OngletFenetre, AnimationsKeepTheChoicesOfASideThatIsOff)
{
    constexpr int EFFETSYSTEME = 0xA000;
    // Two animations go in: the first has type 0 and is off, the second has 0x2001. Ticking the
    // first must give 0x1111. On the second pane the chosen effect replaces the whole type by
    // 0xA000, which is why its zoom reads 0.
    CFParamAnimationFenetre clDialogue(*clDoc().pGetObjetFenetre(), {{{0, 20}, {0x2001, 30}}}, hGetFenetrePrincipale(),
                                       true);
    AttendDialogue(u"PARAMANIMATIONFenetre", [](CFenetrePilotee& cl) {
        cl.Coche(u"INT_ACTIVEANIMATION", true);
        Photographie(cl, "animations");
        cl.Choisit(u"ONG_TYPE", 2);
        cl.Choisit(u"CBX_EFFET", u"Ouverture Vista");
        EXPECT_EQ(cl.nValeur(u"INT_ZOOMIN"), 0);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clDialogue.tabGetAnimations()[0].nType, 0x1111);
    EXPECT_EQ(clDialogue.tabGetAnimations()[1].nType, EFFETSYSTEME);
}

// ---- Several controls -----------------------------------------------------------------------------------------------

class OngletSelection : public OngletFenetre
{
protected:
    // Returns after the pause, so an open description has already followed the new selection when
    // a test reads it.
    void Selectionne(const std::vector<CXYString>& tabNoms)
    {
        constexpr int PAUSE = 600; // the description follows once the selection stays
        clDoc().pGetVueFenetre()->SelectionneChampsParNom(tabNoms);
        bureau::Travaille(PAUSE);
    }
    // This dialog stays open beside the editor, so it is looked up after it was opened instead of
    // being awaited by a handler. It is opened with the selection of the handle layer, which the
    // names must have filled first.
    CFenetrePilotee clDecritSelection(const std::vector<CXYString>& tabNoms)
    {
        Selectionne(tabNoms);
        clDoc().OuvreOngletSelectionMultiple(clDoc().pGetVueFenetre()->pGetCalquePoignee()->GetSelection());
        bureau::Travaille();
        return clDialogueOuvert(u"ONGLETMULTISEL");
    }
};

TEST_F(OngletSelection, WhatIsAnchoredInAContainerGetsTheSameWidthAsThat)
{
    // The button is 100 wide in a container of 300 and is anchored to its width at the full rate.
    ASSERT_EQ(
        sLance(
            "AjouteChamp(40, Rect(20,20,320,220), \"SC\")\nAjouteChamp(4, Rect(40,100,140,124), \"BTN\", 1, \"SC\")\n"
            "Propriete(\"AUTOEXTENSION\", 8)\nPropriete(\"TAUXANCRAGELARGEUR\", 1000)"),
        "");
    const auto Verifie = [&](int nLargeur) {
        for (const char16_t* psz : {u"SC", u"BTN"})
            EXPECT_EQ(clElement(psz).nLitProp(PROP_LARGEURINITIALE), nLargeur) << s8Bits(psz);
    };
    // Narrowing the container from 300 to 250 would take 50 from the anchored button as well.
    // Written one after the other without care, the button would miss the width asked for. The
    // script and the dialog must both leave the two at the same width.
    EXPECT_EQ(sLance("Selection(\"SC.BTN\", \"SC\")\nEcritChamp(\"Largeur\", \"250\")"), "");
    Verifie(250);
    CFenetrePilotee cl = clDecritSelection({u"SC.BTN", u"SC"});
    cl.Saisit(u"LARGEURINITIALE_", u"200");
    cl.Clique(u"BTN_OK");
    Verifie(200);
}

TEST_F(OngletSelection, OnlyTextsHaveSeveralLines)
{
    CEBase& cl = clAjoute(TYPE_SAISIE, "SAI_A");
    cl.bEcritProp(PROP_MULTILIGNE, CAny(1));
    // Several lines were on before. Changing the type to a date must clear them, not just hide the
    // switch.
    EXPECT_EQ(sLance("Selection(\"SAI_A\")\nEcritChamp(\"Type saisie\", \"Date\")"), "");
    EXPECT_EQ(cl.nLitProp(PROP_MULTILIGNE), 0);
}

TEST_F(OngletSelection, WhatTheirTypeIgnoresIsNotOffered)
{
    // Each row gives a type, the pane to look at, a control that must be shown there and one that
    // must be hidden.
    static constexpr struct
    {
        int nType, nVolet;
        const char16_t *pszOffert, *pszIgnore;
    } CAS[] = {{TYPE_TIMELINE, 6, u"FINETENDUEVISIBLE_", u"ATTHEUREMINVISIBLE_"},
               {TYPE_SELECTEUR, 3, u"ATTVALEURPERSISTANTE_", u"CONTENUINITIAL_"},
               {TYPE_COMBO, 3, u"CONTENUINITIAL_", u"ATTHEUREMINVISIBLE_"}};
    for (const auto& [nType, nVolet, pszOffert, pszIgnore] : CAS) {
        const std::string sNom = "CH_" + std::to_string(nType);
        const CXYString sA = clAjoute(nType, sNom + "A").sGetNom(), sB = clAjoute(nType, sNom + "B").sGetNom();
        CFenetrePilotee cl = clDecritSelection({sA, sB});
        cl.Choisit(u"ONGINFO", nVolet);
        EXPECT_TRUE(cl.bVisible(pszOffert)) << nType;
        EXPECT_FALSE(cl.bVisible(pszIgnore)) << nType;
        cl.Clique(u"ESC");
    }
}

TEST_F(OngletSelection, ShowsWhatIsCommonAndChangesAllInOneStep)
{
    CEBase &clA = clAjoute(2, "SAI_A"), &clB = clAjoute(2, "SAI_B");
    // Makes the widths differ on purpose: the dialog then shows an empty width, while the shared
    // left position of 20 is shown as it is.
    clB.bEcritProp(PROP_LARGEURINITIALE, CAny(77));
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"SAI_B"});
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_")), "SAI_A, SAI_B");
    EXPECT_EQ(s8Bits(cl.sTexte(u"LARGEURINITIALE_")), "");
    EXPECT_EQ(cl.nValeur(u"XINITIAL_"), 20);
    // The three changes below lie on three panes and reach two controls, and still have to count
    // as one step from here.
    const int nAvant = nAnnulables();
    cl.Saisit(u"HAUTEURINITIALE_", u"33");
    cl.Choisit(u"ONGINFO", 2);
    cl.Saisit(u"BULLE_", u"Aide");
    cl.Choisit(u"ONGINFO", 3);
    cl.Choisit(u"TYPESAISIE_", u"Date");
    cl.Clique(u"BTN_APPLIQUE");
    for (const CEBase* pcl : {&clA, &clB}) {
        EXPECT_EQ(pcl->sLitProp(PROP_MASQUESAISIE), u"UseSystemMask") << "it comes with the type";
        EXPECT_EQ(pcl->nLitProp(PROP_HAUTEURINITIALE), 33);
        EXPECT_EQ(pcl->sLitProp(PROP_BULLE), u"Aide");
    }
    // The empty width stood for differing values. It wasn't typed in, so it must not be written
    // over the 77.
    EXPECT_EQ(clB.nLitProp(PROP_LARGEURINITIALE), 77);
    EXPECT_EQ(nAnnulables(), nAvant + 1);
    cl.Clique(u"ESC");
}

TEST_F(OngletSelection, WritesWhatDependsOnAnotherChoiceAfterThat)
{
    const CEBase* const tabCombos[] = {&clAjoute(TYPE_COMBO, "CBO_A"), &clAjoute(TYPE_COMBO, "CBO_B")};
    CFenetrePilotee cl = clDecritSelection({u"CBO_A", u"CBO_B"});
    cl.Choisit(u"ONGINFO", u"Présentation");
    // The width of the list depends on this switch. Both are written by the same OK, so the switch
    // has to reach each control before the width, or 260 wouldn't be kept.
    cl.Coche(u"ATTLARGDEROULEPERSO_", true);
    cl.Saisit(u"ATTLARGEURDEROULE_", u"260");
    cl.Clique(u"BTN_OK");
    for (const CEBase* pcl : tabCombos) EXPECT_EQ(pcl->nLitProp(PROP_ATTLARGEURDEROULE), 260);
}

TEST_F(OngletSelection, RefusesWhatADescriptionOfOneRefuses)
{
    for (const char* psz : {"SAI_A", "SAI_B"}) clAjoute(TYPE_SAISIE, psz).bEcritProp(PROP_TYPESAISIE, SAISIE_NUMERIQUE);
    // This control is 77 wide, and the largest minimum width that the message allows below is this
    // same 77.
    clElement(u"SAI_B").bEcritProp(PROP_LARGEURINITIALE, 77);
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"SAI_B"});
    // Brings the field into sight before typing. A failed assertion in here leaves just the
    // lambda, so the test itself would go on.
    const auto Saisit = [&](const char16_t* pszChamp, const char16_t* pszValeur) {
        ASSERT_TRUE(cl.bMontre(pszChamp));
        cl.Saisit(pszChamp, pszValeur);
    };
    Saisit(u"BORNEMIN_", u"20");
    // With a minimum of 20, three inputs are refused in turn: a maximum that is no number, one of
    // 10 that lies below the minimum, and an initial value of 60 outside 20 to 50.
    for (const auto& [pszMaxi, pszInitiale, pszRaison] : {std::tuple(u"abc", u"", u"doit être un nombre"),
                                                          {u"10", u"", u"vient après"},
                                                          {u"50", u"60", u"entre 20 et 50"}})
    {
        Saisit(u"BORNEMAX_", pszMaxi);
        Saisit(u"VALEURINITIALE_", pszInitiale);
        bureau::RepondMessage(IDOK, pszRaison);
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte());
    }
    // The maximum of 50 is still there from the last round, so 30 is valid. The next refusal is
    // therefore due to the minimum width alone: 100 exceeds 77, and 50 passes.
    Saisit(u"VALEURINITIALE_", u"30");
    Saisit(u"LARGEURMIN_", u"100");
    bureau::RepondMessage(IDOK, u"entre 0 et 77");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    Saisit(u"LARGEURMIN_", u"50");
    cl.Clique(u"BTN_OK");
    ASSERT_FALSE(cl.bOuverte());
    EXPECT_EQ(clElement(u"SAI_B").sLitProp(PROP_BORNEMAX), u"50");
}

TEST_F(OngletSelection, GivesAllAnInitialValueOfTheirKind)
{
    struct stCAS
    {
        int nType, nSaisie;
        // A null pszRefusee means that this kind has no input to be refused, and that step is
        // skipped.
        const char16_t *pszRefusee, *pszRaison, *pszPrise;
        const char16_t* pszEcrite = nullptr; // else as it was typed
    };
    // The refused texts fail for a reason of their kind: 12 characters where the size is 10, a day
    // that February lacks, a colour that isn't in the list. For the combo, Vert is stored as its
    // row: Rouge is 1, so Vert is 2.
    constexpr stCAS CAS[] = {
        {TYPE_SAISIE, SAISIE_TEXTE, u"Saint-Brieuc", u"plus longue", u"Brest"},
        {TYPE_SAISIE, SAISIE_DATE, u"31/02/2026", u"n'existe pas", u"05/03/2026"},
        {TYPE_COMBO, 0, u"Jaune", u"Aucune ligne", u"Vert", u"2"},
        {TYPE_SELECTEUR, 0, u"abc", u"doit être un nombre", u"2"},
        {TYPE_ONGLET, 0, u"abc", u"doit être un nombre", u"1"},
        {TYPE_IMAGE, 0, nullptr, nullptr, u"/photo.png"},
    };
    // The counter runs on through all the cases, because the controls of earlier cases stay in the
    // window and the names must not repeat.
    for (int i = 0; const stCAS& st : CAS) {
        SCOPED_TRACE(s8Bits(st.pszPrise));
        std::vector<CXYString> tabNoms;
        for (int n = 0; n < 2; ++n) {
            CEBase& cl = clAjoute(st.nType, "CHP_" + std::to_string(i++));
            cl.bEcritProp(PROP_CONTENUINITIAL, u"Rouge\r\nVert\r\nBleu");
            if (st.nType == TYPE_SAISIE) cl.bEcritProp(PROP_TYPESAISIE, st.nSaisie);
            if (st.nSaisie == SAISIE_TEXTE) cl.bEcritProp(PROP_TAILLE, 10);
            tabNoms.push_back(cl.sGetNom());
        }
        CFenetrePilotee cl = clDecritSelection(tabNoms);
        if (st.pszRefusee) {
            cl.Saisit(u"VALEURINITIALE_", st.pszRefusee);
            bureau::RepondMessage(IDOK, st.pszRaison);
            cl.Clique(u"BTN_OK");
            ASSERT_TRUE(cl.bOuverte());
        }
        cl.Saisit(u"VALEURINITIALE_", st.pszPrise);
        cl.Clique(u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
        for (const CXYString& sNom : tabNoms)
            EXPECT_EQ(clElement(sNom).sLitProp(PROP_VALEURINITIALE), st.pszEcrite ? st.pszEcrite : st.pszPrise);
    }
}

TEST_F(OngletSelection, KeepsWhatIsTypedWhileItsElementsChange)
{
    constexpr int PAUSE = 600;
    clAjoute(2, "SAI_A");
    CEBase& clB = clAjoute(2, "SAI_B");
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"SAI_B"});
    cl.Saisit(u"LIBELLE_", u"Nom");
    // Changes the controls from outside while a caption is typed but not applied. After the pause
    // the height must show 41, and the caption must still be there.
    ASSERT_EQ(sLance("Propriete(\"HAUTEURINITIALE\", 41)"), "");
    bureau::Travaille(PAUSE);
    EXPECT_EQ(cl.nValeur(u"HAUTEURINITIALE_"), 41);
    EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_")), "Nom");

    bureau::RepondMessage(IDOK, u"20000");
    // Far more than the limit, and more than 32 bits hold. The first Apply brings the message and
    // puts 20000 into the field; the caption is checked after a second one.
    cl.Saisit(u"LARGEURMAX_", u"99999999999");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(cl.nValeur(u"LARGEURMAX_"), 20000);
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(s8Bits(clB.sLitProp(PROP_LIBELLE).sGetChaine()), "Nom");
    cl.Clique(u"ESC");
}

TEST_F(OngletSelection, OneSideIsAnchoredAndTheOthersStay)
{
    // The sides are bits, so they can be combined. Ticking the right side must add 4 to what each
    // control has: 8 becomes 12 for the first and 1 becomes 5 for the second. Writing one common
    // value to both would lose the sides on which they differ.
    constexpr int BAS = 1, DROITE = 4, LARGEUR = 8;
    CEBase &clA = clAjoute(2, "SAI_A"), &clB = clAjoute(2, "SAI_B");
    clA.bEcritProp(PROP_AUTOEXTENSION, CAny(LARGEUR));
    clB.bEcritProp(PROP_AUTOEXTENSION, CAny(BAS));
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"SAI_B"});
    EXPECT_EQ(s8Bits(cl.sTexte(u"LIB_ANCRAGE")), "Ancrage :\r\n(Sélection multiple, sans ancrage commun)");
    AttendDialogue(u"SelAncrage75", [](CFenetrePilotee& clAncrage) {
        clAncrage.Clique(u"BTN_DETAIL");
        clAncrage.Coche(u"INT_ANCRAGE_1", true);
        clAncrage.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_ANCRAGE");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clA.nLitProp(PROP_AUTOEXTENSION), LARGEUR | DROITE);
    EXPECT_EQ(clB.nLitProp(PROP_AUTOEXTENSION), BAS | DROITE);
    // A side that is newly anchored also gets its rate, here 1000, without anyone typing it.
    EXPECT_EQ(clB.nLitProp(PROP_TAUXANCRAGEDROITE), 1000);
    cl.Clique(u"ESC");
}

TEST_F(OngletSelection, TheButtonOfADescriptionKeepsTheSideThatFollowsTheContent)
{
    CEBase& clA = clAjoute(2, "SAI_A");
    CFenetrePilotee cl = clDecrit(clA);
    cl.Choisit(u"ONGINFO", 2);
    AttendDialogue(u"PopupSelAncrage", [](CFenetrePilotee& clAncrage) {
        // Row 3 of the types is stored as 2. Apply must keep this value, which is held in a
        // property other than the one for the anchored sides.
        clAncrage.Choisit(u"COMBO_TYPEANCRAGE", 3);
        clAncrage.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_ANCRAGE");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clA.nLitProp(PROP_ANCRAGEAUCONTENU), 2);
    cl.Clique(u"ESC");
}

// Pictures, lists, panes, numbers, times and texts each have their own way to show a value.
TEST_F(OngletSelection, ShowingTwoOfATypeChangesNothing)
{
    for (const int nType : {4, 6, 9, 10, 12, 14, 16, 20, 33, 76, 80, 87, 99, 110, 131}) {
        SCOPED_TRACE(nType);
        const std::string sA = "A_" + std::to_string(nType), sB = "B_" + std::to_string(nType);
        clAjoute(nType, sA);
        clAjoute(nType, sB);
        // Taken once both controls exist, so that any difference later comes from the dialog
        // alone.
        const std::string sAvant = sOctets();
        const int nAvant = nAnnulables();
        CFenetrePilotee cl = clDecritSelection({sLarge(sA).c_str(), sLarge(sB).c_str()});
        // Goes through the known properties with more than two choices, as far as this dialog has
        // and shows their control. An empty list there would mean that the choices weren't filled
        // in for this type.
        for (const stPROPCONNUE& st : tabGetProprietesConnues())
            if (st.tabChoix.size() > 2 && cl.bExiste(st.sControle) && cl.bMontre(st.sControle)) {
                EXPECT_GT(cl.nLignes(st.sControle), 0) << s8Bits(st.sControle) << " has choices";
            }
        cl.Clique(u"BTN_OK");
        EXPECT_TRUE(sOctets() == sAvant);
        EXPECT_EQ(nAnnulables(), nAvant);
        // Removes both controls, which are still selected, so that the next type starts without
        // them.
        ASSERT_EQ(sLance("SupprimeSelection()"), "");
    }
}

TEST_F(OngletSelection, FollowsTheSelection)
{
    clAjoute(2, "SAI_A");
    clAjoute(3, "LIB_B");
    clAjoute(4, "BTN_C");
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"LIB_B"});
    bureau::Touche(VK_CONTROL, true); // held, as for one more control
    Selectionne({u"LIB_B", u"BTN_C"});
    bureau::Touche(VK_CONTROL, false);
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_")), "LIB_B, BTN_C");
    // With nothing selected the dialog stays open, but shows its notice and greys OK, as there is
    // no control to write to.
    Selectionne({});
    EXPECT_TRUE(cl.bVisible(u"GR_SANSSELECTION"));
    EXPECT_FALSE(cl.bActif(u"BTN_OK"));
    cl.Clique(u"ESC");
}

// The window becomes an internal one: its controls are gone, and nobody selects any in another window.
TEST_F(OngletSelection, LetsGoOfAWindowThatCloses)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    clAjoute(2, "SAI_A");
    clAjoute(3, "LIB_B");
    CFenetrePilotee cl = clDecritSelection({u"SAI_A", u"LIB_B"});
    // The menu command makes the change while the description is open. The dialog must drop the
    // two controls without any new selection being reported.
    ASSERT_EQ(sLance("SauveFenetre()\nMenu(34643)"), "");
    EXPECT_TRUE(cl.bVisible(u"GR_SANSSELECTION"));
    EXPECT_FALSE(cl.bActif(u"BTN_OK"));

    // It goes on with another window.
    ASSERT_EQ(sLance("ActiveDocument(\"FEN_A\")"), "");
    clAjoute(2, "SAI_C");
    clAjoute(2, "SAI_D");
    // The dialog opened for the other window is used again here, so it must take its controls from
    // the window that is active now.
    Selectionne({u"SAI_C", u"SAI_D"});
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_")), "SAI_C, SAI_D");
    cl.Clique(u"ESC");
}

// ---- Menus ----------------------------------------------------------------------------------------------------------

class OngletMenu : public OngletFenetre
{
protected:
    // Adds a main menu through the document's own command and returns its first option. The
    // reference belongs to the menu of the window.
    CEOptionMenu& clCree()
    {
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuPrincipal>(u"Menu"), nullptr);
        return *clFenetre().pGetElementMenu()->pGetOption(0);
    }
};

TEST_F(OngletMenu, TheShortcutIsKeptBehindTheCaption)
{
    CEOptionMenu& clOption = clCree();
    CFenetrePilotee cl = clDecrit(clOption);
    cl.Saisit(u"LIBELLE_", u"Fichier");
    cl.Choisit(u"ACCELERATEUR", u"F5");
    cl.Clique(u"BTN_APPLIQUE");
    // Caption and shortcut share one property, with a tab between them. The dialog has to join
    // them when applying and separate them again for display, or the tab would turn up in the
    // caption field.
    EXPECT_EQ(s8Bits(clOption.sLitProp(PROP_LIBELLE).sGetChaine()), "Fichier\tF5");
    EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_")), "Fichier");
    cl.Clique(u"ESC");
}

TEST_F(OngletMenu, AHigherBarLeavesTheInsideOfTheWindowAsItIs)
{
    CEOptionMenu& clOption = clCree();
    // Asks the live window anew at each call, so that the second reading gives the height after
    // the change.
    const auto nDedans = [&] { return clFenetre().pGetFenetreVivante()->GetTailleClient().cy; };
    const LONG nAvant = nDedans(), nFenetre = clFenetre().GetTaille().cy;
    CFenetrePilotee cl = clDecrit(clOption);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", 1);
    cl.Saisit(u"PoliceTaille", u"28");
    cl.Clique(u"BTN_OK");
    // The larger font makes the menu bar higher. The window has to grow to make up for it, so that
    // the height inside stays the same and the controls keep their room.
    EXPECT_EQ(nDedans(), nAvant);
    EXPECT_GT(clFenetre().GetTaille().cy, nFenetre);
}

TEST_F(OngletMenu, NumbersSkipThoseThatTheProgramKeeps)
{
    CFenetrePilotee cl = clDecrit(clCree());
    cl.Saisit(u"ATTMENUID_", u"999");
    cl.Clique(u"BTN_PLUS");
    // The button goes from 999 straight to 1201, so the numbers 1000 to 1200 are skipped. A 1050
    // can be typed, but Apply moves it on to 1201.
    EXPECT_EQ(cl.nValeur(u"ATTMENUID_"), 1201);
    cl.Saisit(u"ATTMENUID_", u"1050");
    EXPECT_EQ(cl.nValeur(u"ATTMENUID_"), 1050) << "more may be typed";
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(cl.nValeur(u"ATTMENUID_"), 1201);
    // This switch sets the number itself, to 1000 from within the skipped range, and locks the
    // field.
    cl.Coche(u"MENUMDI", true);
    EXPECT_EQ(cl.nValeur(u"ATTMENUID_"), 1000);
    EXPECT_FALSE(cl.bActif(u"ATTMENUID_"));
    cl.Clique(u"ESC");
}

// ---- Streams --------------------------------------------------------------------------------------------------------

TEST_F(OngletFenetre, StreamsAreAddedSetAndLeftTogether)
{
    // Two new controls of this type share one stream from the start, as the assertion below
    // confirms. The test relies on it to split them.
    CEBase &clA = clAjoute(25, "CONF_A"), &clB = clAjoute(25, "CONF_B");
    const CXYString sFlux = clA.sLitProp(PROP_ATTFLUX);
    ASSERT_EQ(clB.sLitProp(PROP_ATTFLUX), sFlux);
    const int nAvant = nAnnulables();
    AttendDialogue(u"OptionStream", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"SAI_NOMFLUX"), sFlux.sGetChaine());
        cl.Saisit(u"SAI_NOMFLUX", u"CONF_B"); // a control has that name
        // The renaming is refused because a control already has that name, and the field returns
        // to the stream's name.
        cl.Clique(u"BTN_RENOMME");
        EXPECT_EQ(cl.sTexte(u"SAI_NOMFLUX"), sFlux.sGetChaine());
        cl.Saisit(u"FLUXADRESSE_", u"10.0.0.1");
        // The added stream starts with the settings of the one shown, so the address typed just
        // before is still in its field.
        cl.Clique(u"BTN_AJOUTE");
        EXPECT_EQ(s8Bits(cl.sTexte(u"FLUXADRESSE_")), "10.0.0.1");
        // Puts the second control into the new stream. This takes it out of the first, so the two
        // end up apart.
        cl.EcritCellule(u"TABLECHAMP", 2, 1, u"1");
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(sLance("Menu(33935)"), "");
    EXPECT_EQ(clA.sLitProp(PROP_ATTFLUX), sFlux);
    EXPECT_EQ(clA.sLitProp(PROP_FLUXADRESSE), u"10.0.0.1");
    EXPECT_FALSE(clB.sLitProp(PROP_ATTFLUX) == sFlux);
    EXPECT_EQ(nAnnulables(), nAvant + 1);
}

// The settings of a stream stand in its first control. A name is free again only once the window has lost it.
TEST_F(OngletFenetre, AStreamKeepsItsSettingsWhenItsFirstControlLeaves)
{
    CEBase &clA = clAjoute(25, "CONF_A"), &clB = clAjoute(25, "CONF_B");
    const CXYString sFlux = clA.sLitProp(PROP_ATTFLUX);
    clA.bEcritProp(PROP_FLUXADRESSE, u"10.0.0.1");
    AttendDialogue(u"OptionStream", [&](CFenetrePilotee& cl) {
        cl.Saisit(u"SAI_NOMFLUX", u"Camera");
        cl.Clique(u"BTN_RENOMME");
        // Takes the first control, which holds the address, out of the renamed stream. The second
        // one must receive the settings, or the stream would lose them.
        cl.EcritCellule(u"TABLECHAMP", 1, 1, u"0");
        cl.Clique(u"BTN_AJOUTE");
        // The old name was given up by the renaming, but the window still has it until OK, so the
        // added stream must get another.
        EXPECT_FALSE(cl.sTexte(u"SAI_NOMFLUX") == sFlux.sGetChaine());
        cl.EcritCellule(u"TABLECHAMP", 1, 1, u"1");
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(sLance("Menu(33935)"), "");
    EXPECT_EQ(clB.sLitProp(PROP_ATTFLUX), u"Camera");
    EXPECT_EQ(clB.sLitProp(PROP_FLUXADRESSE), u"10.0.0.1");
    EXPECT_FALSE(clA.sLitProp(PROP_ATTFLUX) == u"Camera");
}

} // namespace
