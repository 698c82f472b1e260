// The commands and services of a window's document, and windows that come from elsewhere.

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/text/text_helpers.h"
#include "base/ui/command_state_probe.h"
#include "dialogs/window/context_menu_editor.h"
#include "dialogs/window/preview_remote_control.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/break_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/context_menus.h"
#include "module/automation/pilot_recording.h"
#include "module/entry/module_object.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "templates/patches/internal_patches.h"
#include "tests/module/editeur/held_window.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/post_it_editor.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"
#include "view/menus/menu_view.h"

#include <set>
#include <tuple>

// Works on a window's document through the commands of the main window, through scripts and by
// direct calls, and checks its elements, menus, templates and files, often with an undo afterwards
// to see what counts as one step. The tests start from a saved window FEN_A with the button BTN_A.
// The helpers look up the current document at each call, so once a script makes or opens another
// window they speak of that one. Dialogues and message boxes are answered by handlers and replies
// that are set up before the command that raises them.
class CDocumentEssai : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(12,12,92,36),\"BTN_A\")\nSauveFenetre()"), "");
    }
    // Looked up anew at each call. A reference kept from an earlier call stays with the earlier
    // window, so it must not be used after that one is closed.
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    // Gives null when no element has the name, which the tests use to check that something is
    // gone.
    CEBase* pElement(const char16_t* pszNom) { return clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    static CDocFenTemplate& clModele(int nType = 2)
    {
        // The cast is unchecked, so nType must be a type whose template is a CDocFenTemplate; the
        // tests pass those of windows, inner windows and window models.
        return static_cast<CDocFenTemplate&>(*pGetDocTemplateParType(nType));
    }
    void Commande(UINT nId)
    {
        // The command is handled before SendMessage returns; the desk then works off what it left
        // waiting, so callers can check the result at once.
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, nId);
        bureau::Travaille();
    }
    int nVues()
    {
        int n = 0;
        // GetNextView moves pos on to the next view and sets it to null after the last one, which
        // ends the loop.
        for (POSITION pos = clDoc().GetFirstViewPosition(); pos; ++n) clDoc().GetNextView(pos);
        return n;
    }
    // The menu as the user sees it when it opens.
    std::u16string sOuvre(CMenu& clMenu)
    {
        // This message is what makes the programme bring the entries up to date, so it has to come
        // before they are read.
        m_pclProgramme->m_pMainWnd->SendMessage(WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(clMenu.GetSafeHmenu()));
        std::u16string s;
        for (UINT n = 0; n < clMenu.GetMenuItemCount(); ++n) {
            CString sTexte;
            clMenu.GetMenuString(n, sTexte, MF_BYPOSITION);
            // A separator has no text and is shown as a dash. Each entry is followed by a space,
            // so the expected strings end with one, too.
            s += (sTexte.IsEmpty() ? u"-" : sTexte.GetString()) + std::u16string(u" ");
        }
        return s;
    }
};

TEST_F(CDocumentEssai, TheCustomerFormIsWhatItsScriptMakes)
{
    std::ifstream clScript(sFichierProjet("/data/projet/client.script"));
    std::string sScript{std::istreambuf_iterator<char>(clScript), {}};
    // Puts the drive before the first mention of each picture. Both names have to occur in the
    // script, since insert throws when find has found nothing.
    for (const std::string sImage : {"client.png", "atelier.png"}) sScript.insert(sScript.find(sImage), "C:\\");
    ASSERT_EQ(sLance(sScript), "");
    // A PNG file has these letters in its second to fourth byte, so the picture can be recognised
    // without being decoded.
    EXPECT_EQ(sOctets("client.png").substr(1, 3), "PNG");
    EXPECT_FALSE(clDoc().IsModified());
    EXPECT_EQ(pElement(u"TABLE_Commandes")->pGetEnfantBase(2)->sLitProp(PROP_TITRE), u"Montant");
    EXPECT_EQ(pElement(u"SAI_Ville")->pGetParentBase()->sLitProp(PROP_LIBELLE), u"Adresse");
    EXPECT_EQ(pElement(u"BTN_Annuler")->GetRect().bottom, pElement(u"BTN_Valider")->GetRect().bottom);

    // Describes a window by name and upper left corner of each element. A multiset ignores the
    // order of the elements but not how often a description occurs; the loop ends at the first
    // index that has no element.
    const auto sDecrit = [](const CDocFenetre& cl) {
        std::multiset<std::u16string> tab;
        for (int i = 0; const CEBase* pcl = cl.pGetObjetFenetre()->pGetElement(i); ++i)
            tab.insert(sFormate(u"%s %d %d", pcl->sGetNom(), pcl->GetRect().left, pcl->GetRect().top));
        return tab;
    };
    // Taken before the import below, which opens another document.
    const auto tabFaite = sDecrit(clDoc());
    if (std::getenv("REFAIRE_CLIENT")) { // the sample names no folder, so that it is at home in any
        clDoc().pGetObjetFenetre()->bChangeRepertoireDependances(u".");
        ASSERT_TRUE(clDoc().pGetObjetFenetre()->bEcritCopie(u"P:\\data\\projet\\FEN_Client.kxw"));
    }
    // When the variable above is set, the sample was written anew just before and is now read
    // back; otherwise the file that is delivered has to match the script.
    const CDocFenetre* pclLivree = clModele().pImporteFichierFenetre(u"P:\\data\\projet\\FEN_Client.kxw");
    ASSERT_TRUE(pclLivree);
    EXPECT_TRUE(sDecrit(*pclLivree) == tabFaite)
        << "the sample project is to be made again: run this with REFAIRE_CLIENT=1";
}

TEST_F(CDocumentEssai, MenusPutControlsWhereTheyAreSeen)
{
    constexpr UINT SAISIE = 32914, TABLE = 32927;
    // Elements are numbered in the order in which they were made, and the window is not among
    // them: after one field the table is number 1.
    const auto rcDe = [&](int i) { return clDoc().pGetObjetFenetre()->pGetElement(i)->GetRect(); };
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_T\")\nChangeTailleFenetre(Size(640,470),0)\n"
                     "AjouteChamp(2,Rect(20,20,260,172),\"SAI_A\")"),
              "");
    Commande(TABLE);
    // The table gets its 500 in the window of 640 even though the field already takes up much of
    // the upper part.
    EXPECT_EQ(rcDe(1).nLargeur(), 500);

    ASSERT_EQ(sLance("CreeFenetre(\"FEN_P\")\nChangeTailleFenetre(Size(300,100),0)"), "");
    std::set<std::pair<LONG, LONG>> tabCoins;
    // Twelve fields go into a window of 300 by 100. The emplace fails when a corner is already
    // taken, so fields may overlap but none may lie exactly on another.
    for (int i = 0; i < 12; ++i) {
        Commande(SAISIE);
        EXPECT_TRUE(tabCoins.emplace(rcDe(i).left, rcDe(i).top).second) << i << ": hidden by another one";
    }
}

TEST_F(CDocumentEssai, CommandsOfTheMenusRunOrSayWhyNot)
{
    Commande(32913);
    // The same command makes both buttons; the first is moved out of the way in between.
    ASSERT_EQ(sLance("DeplaceSelection(200,0)"), "");
    Commande(32913);
    EXPECT_EQ(pElement(u"BTN_1")->sLitProp(PROP_LIBELLE), u"&Bouton");
    // The ampersand marks the access key. The first button has B, so the second goes on to the
    // next letter of its caption, the o.
    EXPECT_EQ(pElement(u"BTN_2")->sLitProp(PROP_LIBELLE), u"B&outon") << "B is taken";

    EXPECT_FALSE(CCmdUIGetEnabled(34164).bActive());
    Commande(34165);
    EXPECT_EQ(CCmdUIGetEnabled(34165).nGetCoche(), 1);
    // One step takes back what the command switched on, here the message bar.
    clDoc().Annule(1);
    EXPECT_EQ(clFenetre().nLitProp(PROP_BARREDEMESSAGE), 0);

    for (const UINT nId : {34223u, 35320u, 35270u, 35675u, 35999u, 35718u, 34571u})
        EXPECT_FALSE(CCmdUIGetEnabled(nId).bActive()) << nId;
    // Set up before the command that opens the dialogue, because the command returns only after it
    // was closed. The handler checks the text and closes it with BTN_2.
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        EXPECT_NE(f.sTexte(u"SAI_TEXTE").find(u"Initialisation de"), std::u16string::npos);
        f.Clique(u"BTN_2");
    });
    Commande(33126);
    // Each reply belongs to the command after it, and its text must be part of the message that
    // appears.
    bureau::RepondMessage(IDOK, u"n'est pas disponible dans cette version");
    Commande(34823);
    bureau::RepondMessage(IDOK, u"déjà à jour du gabarit");
    Commande(24364);

    CMenu clMenu;
    clMenu.CreatePopupMenu();
    // A 0 stands for a separator. Of the six commands and two separators only two entries are left
    // when the menu opens: the three commands found inactive above are gone, and so are the
    // separators that would have stood around nothing.
    for (const UINT nId : {33126u, 0u, 35270u, 35320u, 0u, 33627u, 34571u, 33326u})
        clMenu.AppendMenu(nId ? MF_STRING : MF_SEPARATOR, nId, u"x");
    EXPECT_EQ(sOuvre(clMenu), u"x Tester la fenêtre ");

    // The router gets the document's message map and the mark of the handler that creates
    // controls. The command that made the buttons above counts as routed, 34776 does not.
    const auto clRouteur = CTReference<CPiloteRecordEditeurFen>::Adopte(
        new CPiloteRecordEditeurFen(*CDocFenetre::GetThisMessageMap(), AfxMarque<&CDocFenetre::OnCmdCreeChamp>()));
    EXPECT_TRUE(clRouteur->bEstCommandeRoutee(32913));
    EXPECT_FALSE(clRouteur->bEstCommandeRoutee(34776));

    Commande(32942);
    ASSERT_TRUE(clDoc().pGetTelecommande());
    // The handle is kept because the remote control will be gone when IsWindow has to show that
    // its preview was destroyed with it.
    const HWND hApercu = clDoc().pGetTelecommande()->hGetApercu();
    if (const char* pszDossier = std::getenv("IMAGES"))
        bureau::bCapture(nullptr, (pszDossier + std::string("/apercu.png")).c_str());
    EXPECT_EQ(bureau::nPixel(hApercu, 300, 200), GetSysColor(COLOR_BTNFACE));
    // The same command opens and closes the preview, so the third call leaves it open for the end
    // of the test.
    Commande(32942);
    EXPECT_FALSE(clDoc().pGetTelecommande() || IsWindow(hApercu));
    Commande(32942); // it goes with its window
}

TEST_F(CDocumentEssai, ContextMenusComeAndGoWithTheirViews)
{
    CDocFenetre& cl = clDoc();
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    clMenu.AppendMenu(MF_STRING, 33605, u"Editer");
    clMenu.AppendMenu(MF_SEPARATOR);
    EXPECT_EQ(sOuvre(clMenu), u"Editer ");
    // Adds twelve menus from L down to A. The menu shows them sorted, the first ten by name, and K
    // and L are behind the entry for the others. The length is passed because a single character
    // has no end mark.
    for (char16_t c = u'L'; c >= u'A'; --c)
        cl.bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(CXYString(&c, 1)), nullptr);
    EXPECT_EQ(sOuvre(clMenu), u"Editer - A B C D E F G H I J Autres menus contextuels... ");
    EXPECT_EQ(clFenetre().pGetElementListe(0)->pGetOption(0)->sLitProp(PROP_LIBELLE), u"Option de menu");

    Commande(33606);
    Commande(33606);
    // The window's view and one for the menu: the second command goes to the view that is already
    // open instead of making another.
    ASSERT_EQ(nVues(), 2);
    auto* pclVue = static_cast<CVueMenu*>(m_pclProgramme->pGetVueActive());
    // The command opens the first entry shown, A. It was added last, so it has index 11 in the
    // window's own list, which keeps the order of adding.
    EXPECT_EQ(pclVue->nGetMenu(), 11);
    // Written in lower case to show that the reference is matched without regard to it: removing L
    // clears it, and undoing that brings it back as L.
    pElement(u"BTN_A")->bEcritProp(PROP_ATTMENUCONTEXTUEL, u"l");
    cl.bExecuteFoncUtil(std::make_unique<CFoncSupprimeMenuContextuel>(u"L"), nullptr);
    // L was added first and has index 0. Without it A moves from 11 to 10, the view follows, and
    // undoing the removal takes both back to 11.
    EXPECT_EQ(pclVue->nGetMenu(), 10);
    EXPECT_EQ(pElement(u"BTN_A")->sLitProp(PROP_ATTMENUCONTEXTUEL), u"");
    cl.Annule(1);
    EXPECT_EQ(pclVue->nGetMenu(), 11);
    EXPECT_EQ(pElement(u"BTN_A")->sLitProp(PROP_ATTMENUCONTEXTUEL), u"L");
    // This step takes back the adding of A itself, and the view that showed it closes with it.
    cl.Annule(1);
    EXPECT_EQ(nVues(), 1);

    AttendDialogue(u"EditeMenuContextuel", [](CFenetrePilotee& clDialogue) {
        // The rows are not in a known order, so L is searched for. The loop has no other end, so L
        // must be there.
        int nLigne = 1;
        while (clDialogue.sCellule(u"TableMenuCtx", nLigne) != u"L") ++nLigne;
        clDialogue.Choisit(u"TableMenuCtx", u"L");
        // An empty name is refused and the cell keeps L, so the next line still works on the right
        // row.
        clDialogue.EcritCellule(u"TableMenuCtx", nLigne, 1, u"");
        EXPECT_EQ(clDialogue.sCellule(u"TableMenuCtx", nLigne), u"L");
        clDialogue.EcritCellule(u"TableMenuCtx", nLigne, 1, u"Mon menu");
        clDialogue.Choisit(u"TableMenuCtx", u"K");
        clDialogue.Clique(u"BTN_SUPPRIMER");
        clDialogue.Clique(u"BTN_AJOUTER");
        clDialogue.Clique(u"BTN_OK");
    });
    struct CDevantUtilisateur : CFMenuContextuel
    {
        // Switches off the flag for piloting that the dialogue inherits, so that it runs as it
        // does in front of a user.
        explicit CDevantUtilisateur(CDocFenetre& cl) : CFMenuContextuel(cl, nullptr) { m_bPilotage = false; }
    };
    CDevantUtilisateur(clDoc()).nOuvreModal();
    // The blank in the typed name becomes an underscore in the name of the element, and the menu
    // added without a name gets one made up from a prefix and a number.
    EXPECT_TRUE(pElement(u"Mon_menu") && pElement(u"MENU_MenuContextuel1") && !pElement(u"K"));
    // All that was done in the dialogue, a new name, a removal and an addition, is taken back in
    // one step.
    cl.Annule(1);
    EXPECT_TRUE(pElement(u"L") && pElement(u"K") && !pElement(u"MENU_MenuContextuel1"));

    // A copy has a name of its own, and all options.
    const int nMenus = clFenetre().nGetNbMenusContextuels();
    AttendDialogue(u"EditeMenuContextuel", [](CFenetrePilotee& clDialogue) {
        // Nothing was copied yet in this dialogue, so there is nothing to paste.
        EXPECT_FALSE(clDialogue.bActif(u"BTN_COLLER"));
        clDialogue.Choisit(u"TableMenuCtx", u"L");
        clDialogue.Clique(u"BTN_COPIER");
        clDialogue.Clique(u"BTN_COLLER");
    });
    CDevantUtilisateur(clDoc()).nOuvreModal();
    ASSERT_EQ(clFenetre().nGetNbMenusContextuels(), nMenus + 1);
    // The copy is put at the end of the list, so its index is the number of menus there were
    // before.
    const CEOptionMenu &clCopie = *clFenetre().pGetElementListe(nMenus),
                       &clCopiee = *clFenetre().pChercheElementListe(u"L");
    EXPECT_NE(clCopie.sGetNom(), u"L");
    EXPECT_EQ(clCopie.nGetNbEnfants(), clCopiee.nGetNbEnfants());
    cl.Annule(1);
    EXPECT_EQ(clFenetre().nGetNbMenusContextuels(), nMenus);

    // The frame of the window asks, and takes that of the menu with it.
    cl.OuvreMenuContextuel(u"k");
    bureau::RepondMessage(IDYES, u"enregistrer les modifications");
    cl.OuvreVueMenu(CVueMenu::MENU_PRINCIPAL);
    EXPECT_EQ(nVues(), 2);
    // It is the menu's frame that is closed, yet the question about saving comes and the whole
    // document goes, as the next check shows.
    m_pclProgramme->pGetVueActive()->GetParentFrame()->SendMessage(WM_CLOSE);
    bureau::Travaille();
    EXPECT_FALSE(clModele().GetFirstDocPosition());
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
    // Read back from the file: the twelve menus without A, whose adding was undone.
    EXPECT_EQ(clFenetre().nGetNbMenusContextuels(), 11);
}

TEST_F(CDocumentEssai, TheMainMenuIsAnElementWhileItHasOptions)
{
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    const int nHaut = clFenetre().GetRectLocal().bottom; // a menu without options takes no room
    // The window takes ownership of the menu. As it has no options yet, it is not counted among
    // the elements.
    clFenetre().FixeMenu(std::make_unique<CEOptionMenu>(&clFenetre()));
    CEOptionMenu& clMenu = *clFenetre().pGetElementMenu();
    const CEOptionMenu* pclOption = clDoc().nInsereNouvelleOptionMenu(clMenu, 0, u"&Fichier");
    // The first option makes an element of itself and of the menu above it.
    EXPECT_TRUE(clObjet.bContientElement(&clMenu) && clObjet.bContientElement(pclOption));
    EXPECT_TRUE(pChercheChaineSansCasse(pclOption->sGetNom(), u"Fichier"));
    // The caller now owns the option. With it the menu leaves the elements, too, and only the
    // button is counted.
    std::unique_ptr<CEOptionMenu> pclRetiree = clDoc().SupprimeOptionMenu(clMenu, 0);
    EXPECT_EQ(clObjet.nGetNbElements(), 1);
    EXPECT_EQ(clFenetre().GetRectLocal().bottom, nHaut);
    clDoc().nInsereOptionMenu(clMenu, 0, std::move(pclRetiree));
    // Button, menu and option. Ownership went back with the move, so pclRetiree is empty from here
    // on.
    EXPECT_EQ(clObjet.nGetNbElements(), 3);
    // There is one option, at index 0, so index 1 gives null and changes nothing.
    EXPECT_FALSE(clDoc().SupprimeOptionMenu(clMenu, 1));
}

TEST_F(CDocumentEssai, NewMenusLookAsTheTemplateHasThem)
{
    const auto clTexte = [](CEBase& cl, int nPartie = PARTIE_MENU) {
        // Adopte takes over the reference that pGetTexte hands out, so the text is released with
        // the returned object.
        return CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(nPartie));
    };
    // Replaces the window's main menu by a new one with a single option and gives that option, so
    // an earlier option must not be used after another call.
    const auto clAjoute = [&]() -> CEBase& {
        clFenetre().FixeMenu(std::make_unique<CEOptionMenu>(&clFenetre()));
        return *clDoc().nInsereNouvelleOptionMenu(*clFenetre().pGetElementMenu(), 0, u"&Fichier");
    };
    CEBase& clPremiere = clAjoute();
    LOGFONTW stPolice, stChoisie;
    clTexte(clPremiere)->GetPolice(stPolice);
    // Doubling keeps the sign of lfHeight, which may be negative, and is sure to give a height
    // other than the one before.
    stPolice.lfHeight *= 2;
    clTexte(clPremiere)->FixePolice(stPolice);
    clTexte(clPremiere, PARTIE_MENUSELECTION)->GetPolice(stChoisie);
    EXPECT_EQ(stChoisie.lfHeight, stPolice.lfHeight) << "also while it is chosen";
    // Changes the menu itself and not the option, so that the checks below can tell whether new
    // options get the look as well.
    clTexte(*clFenetre().pGetElementMenu())->FixeCouleurTexte(255);
    ASSERT_TRUE(clDoc().EcraseGabarit(u"Rouge"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    clDoc().AppliqueGabaritParNom(u"Rouge");
    // This call makes the menu that the next line looks at, so the order of the two checks
    // matters.
    EXPECT_EQ(clTexte(clAjoute())->nGetCouleurTexte(), 255);
    EXPECT_EQ(clTexte(*clFenetre().pGetElementMenu())->nGetCouleurTexte(), 255);
}

TEST_F(CDocumentEssai, BreaksComeAndGoInPairsAndBindingsFollowNames)
{
    ASSERT_EQ(sLance("AjouteChamp(9,Rect(12,48,312,248),\"Client\")\nAjouteChamp(2,Rect(108,12,312,36),\"SAI\")"), "");
    CEBase& clTable = *pElement(u"Client");
    const int nEnfants = clTable.nGetNbEnfants();
    // Makes the upper and the lower break without putting them into the document; they become
    // elements only when bInsereRupture is called.
    const auto [pclHaut, pclBas] =
        pCreeRupturesZone(clTable, u"HAUT", u"BAS", clTable.pCastCGestionERuptureZone()->clGetGestionRupture(), 0);
    ASSERT_TRUE(clDoc().bInsereRupture(*pclHaut, *pclBas, 0));
    EXPECT_TRUE(pElement(u"HAUT") == pclHaut.get() && pElement(u"BAS") == pclBas.get());
    int nIndice = -1;
    // nIndice gets the place that the pair had, so that it could be put back there.
    EXPECT_TRUE(clDoc().bRetireRupture(*pclHaut, *pclBas, &nIndice));
    EXPECT_TRUE(nIndice == 0 && !pElement(u"BAS") && clTable.nGetNbEnfants() == nEnfants);
    // The pair is no longer in the table, so taking it out again fails.
    EXPECT_FALSE(clDoc().bRetireRupture(*pclHaut, *pclBas));

    // Control and data file have the same name on purpose. Renaming the control changes the middle
    // part of the binding but must leave the property that names the file.
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    pElement(u"SAI")->bEcritProp(PROP_LIENOB, u":FEN_A.Client.Nom");
    clDoc().RenommeElement(clTable, u"Clients", false);
    EXPECT_EQ(pElement(u"SAI")->sLitProp(PROP_LIENOB), u":FEN_A.Clients.Nom");
    EXPECT_EQ(clTable.sLitProp(PROP_FICHIERPARCOURU), u"Client") << "a data file";
}

TEST_F(CDocumentEssai, ALayoutIsMadeForAScreen)
{
    // Without a format there is nothing to make a layout for: the answer is 0, which stands for
    // none.
    EXPECT_EQ(clDoc().CreeAgencementPourFormat(nullptr, ORIENTATION_PAYSAGE), 0u);
    const SIZE tailleAvant = clFenetre().GetTaille();
    stAPPAREIL stEcran;
    stEcran.nAppareil = APPAREIL_TABLETTE;
    // The sides are given upright, 600 by 800. For the lying layout the longer one becomes the
    // width, so the room between the margins is expected to be 800.
    stEcran.taille = {600, 800};
    const auto clEcran = pGetCataloguePlateformes()->pCree(stEcran);
    const ULONGLONG qwAgencement = clDoc().CreeAgencementPourFormat(clEcran.pclGet(), ORIENTATION_PAYSAGE);
    ASSERT_NE(qwAgencement, 0u);
    EXPECT_EQ(clFenetre().clGetAgencements().qwGetCourant(), qwAgencement);
    const RECT rcMarges = clFenetre().GetMargesCadre();
    EXPECT_EQ(clFenetre().GetTaille().cx - rcMarges.left - rcMarges.right, 800);
    // One step removes the layout and brings back the former width.
    clDoc().Annule(1);
    EXPECT_FALSE(clFenetre().clGetAgencements().bAAgencements());
    EXPECT_EQ(clFenetre().GetTaille().cx, tailleAvant.cx);

    constexpr int POPUP = 5;
    clFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE, POPUP);
    // A layout is made for a popup, too, though the window then keeps the size it had.
    EXPECT_NE(clDoc().CreeAgencementPourFormat(clEcran.pclGet(), ORIENTATION_PAYSAGE), 0u);
    EXPECT_EQ(clFenetre().GetTaille(), tailleAvant) << "a popup keeps its size";
}

TEST_F(CDocumentEssai, KeysChooseTheEffectOfADrop)
{
    // The 7 is copy, move and link together, 1 | 2 | 4.
    constexpr DWORD COPIE = DROPEFFECT_COPY, DEPLACE = DROPEFFECT_MOVE, TOUS = 7;
    // Each row gives the state of the drag, the keys held, the effects allowed and the default,
    // then the effect expected. Inside the window a drag without keys moves, although copying is
    // the default, and does nothing when the selection cannot be moved. Control copies and Shift
    // moves; both together ask for a link, which gives 0 where only copy and move are allowed.
    const struct
    {
        bool bInterne, bDeplacable;
        DWORD dwTouches, dwPermis, dwDefaut, dwEffet;
    } s_tab[] = {
        {true, true, 0, TOUS, COPIE, DEPLACE},          {true, false, 0, TOUS, COPIE, 0},
        {true, true, MK_CONTROL, TOUS, DEPLACE, COPIE}, {false, true, MK_CONTROL | MK_SHIFT, COPIE | DEPLACE, COPIE, 0},
        {false, true, MK_SHIFT, TOUS, COPIE, DEPLACE},  {false, true, 0, TOUS, TOUS, DROPEFFECT_LINK}};
    for (const auto& st : s_tab) {
        clDoc().FixeEtatGlisser(st.bInterne, nullptr, st.bDeplacable);
        // The difference of the pointers is the number of the row, so that a failure tells which
        // case it was.
        EXPECT_EQ(clDoc().nCalculeEffetDepot(st.dwTouches, st.dwPermis, st.dwDefaut), st.dwEffet) << &st - s_tab;
    }
}

// Gives part 1 of the control's texts, the one whose colour the template tests change and read.
static CTReference<ITexteStyle> clTexte(CEBase& cl)
{
    return CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(1));
}

TEST_F(CDocumentEssai, AWindowBecomesATemplateWhoseStylesControlsTake)
{
    // Property 21 is read back further down from another window, to show that the template carries
    // what belongs to the window itself.
    ASSERT_EQ(sLance("ProprieteFenetre(21,65280)"), "");
    clTexte(*pElement(u"BTN_A"))->FixeCouleurTexte(255);
    // The picture must be in the project's folder before the command runs, since the template gets
    // a copy of it beside its sheet.
    Pose("projet/fond.png", "a");
    pElement(u"BTN_A")->bEcritProp(PROP_IMAGEFOND, u"fond.png");
    pElement(u"BTN_A")->bEcritProp(PROP_IMAGE, u"coche.png");
    clDoc().pGetObjetFenetre()->pGetGabaritInfo()->bChoisitGabarit(CGabaritInfo::VIERGE, 1);
    Commande(33217);
    EXPECT_TRUE(bExiste("projet/Gabarits/KX/Gabarit/Gabarit.sty") &&
                bExiste("projet/Gabarits/KX/Gabarit/Gabarit_0_D.kxw"));
    // The first name is in use now, so the proposal gets a number.
    EXPECT_EQ(CDocFenetre::ProposeNomGabarit(), u"Gabarit1");
    // One style for controls of type 4, which is what the single button of the window gives.
    EXPECT_EQ(sLance("NbStyleParGabarit(\"Gabarit\",0)\nAffiche(Resultat)"), "4\tBouton\t1\n");
    EXPECT_EQ(sLance("ListeGabarit(0)\nAffiche(Resultat)").substr(0, 8), "Gabarit\t");
    const std::string sAvant = sOctets("projet/Gabarits/KX/Gabarit/Gabarit.sty");
    // The name is found although its case differs. After the refusal the sheet must be the same
    // byte for byte.
    bureau::RepondMessage(IDCANCEL, u"Le gabarit 'gabarit' existe déjà");
    EXPECT_FALSE(clDoc().EcraseGabarit(u"gabarit"));
    EXPECT_EQ(sOctets("projet/Gabarits/KX/Gabarit/Gabarit.sty"), sAvant);
    bureau::RepondMessage(IDOK, u"lors de la sauvegarde");
    // A name that would lead out of the folder of the templates is met with a message and no
    // template.
    EXPECT_FALSE(clDoc().EcraseGabarit(u"..\\..\\Ailleurs"));

    const auto clFeuille = pGetGabaritManager()->pChercheElementParNom({u"Gabarit"});
    ASSERT_TRUE(clFeuille);
    EXPECT_TRUE(bExiste("projet/Gabarits/KX/Gabarit/fond.png"));
    EXPECT_EQ(clFeuille->tabGetChamps().front().pCreeChamp()->sLitProp(PROP_IMAGE), u"") << "what one button does";
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(12,12,132,48),\"BTN_B\")"), "");
    clDoc().AppliqueGabaritParNom(u"Gabarit#KX");
    EXPECT_EQ(clFenetre().nLitProp(21), 65280);
    CEBase& clBouton = *pElement(u"BTN_B");
    const auto nCouleurTexte = [&]() -> int { return clTexte(clBouton)->nGetCouleurTexte(); };
    const int nCouleur = nCouleurTexte();
    // Gives the button a reference to style 2 of template 1, neither of which exists, so that the
    // script below has a known pair to replace.
    clBouton.clGetSurchargesStyle().FixeGabarit(1, 2, u"Ancien");
    // The first two arguments name the old template and style, the other two the new ones, all
    // written as text.
    ASSERT_EQ(sLance("RemplaceStyleChamps(\"1\",\"2\",\"" + std::to_string(clFeuille->qwGetIdentifiant()) + "\",\"" +
                     std::to_string(clFeuille->tabGetChamps().front().dwIdentifiant) + "\")"),
              "");
    EXPECT_EQ(nCouleurTexte(), 255);
    // Only the look is taken over; the width stays 132 - 12 = 120.
    EXPECT_EQ(clBouton.GetTaille().cx, 120);
    // The first patch exchanges the colour 255 for 128, the second cuts the tie to the style and
    // leaves the look as it is.
    ASSERT_EQ(sLance("Patch(2,255,128)\nPatch(4)"), "");
    EXPECT_EQ(nCouleurTexte(), 128);
    EXPECT_EQ(clBouton.clGetSurchargesStyle().GetGabarit().dwA, 0u);
    // Two steps go back past all three calls, to the first colour and to the reference set by
    // hand.
    clDoc().Annule(2);
    EXPECT_EQ(nCouleurTexte(), nCouleur);
    EXPECT_EQ(clBouton.clGetSurchargesStyle().GetGabarit().dwA, 2u);

    // Cuts the sheet at every seventh length, beginning with an empty file; loading must fail for
    // each. This overwrites the sheet and therefore comes last.
    for (std::size_t n = 0; n < sAvant.size(); n += 7) {
        Pose("projet/Gabarits/KX/Gabarit/Gabarit.sty", sAvant.substr(0, n));
        EXPECT_FALSE(CGabaritFile(clFeuille->sGetChemin()).bCharge()) << n;
    }
}

TEST_F(CDocumentEssai, TheProductsOwnWindowsAreCorrectedOnce)
{
    ASSERT_EQ(sLance("AjouteChamp(14,Rect(12,48,212,72),\"C42\")\nAjouteChamp(14,Rect(12,96,212,120),\"C45\")\n"
                     "AjouteChamp(16,Rect(12,156,212,216),\"ONG\")\nPropriete(52,\"a24_5.png\",\"ONG,0\")"),
              "");
    const std::tuple<const char16_t*, DWORD, int> s_tab[] = {
        {u"C42", 0x489BE888, 42}, {u"C45", 0x489BE888, 45}, {u"ONG", 0x890F30A6, 60}};
    for (const auto& [pszNom, dwStyle, nHauteur] : s_tab) {
        pElement(pszNom)->clGetSurchargesStyle().FixeGabarit(GABARIT_EDITEUR, dwStyle, u"");
        // The heights are what the patch looks at: 42 is brought down to 38, whereas 45 is only
        // reported as one to be checked.
        pElement(pszNom)->ModifieTaille({200, nHauteur}, true);
    }
    EXPECT_EQ(sLance("Patch(52)"), "\tATTENTION: FEN_A.C42 : la hauteur du champ a été 'corrigée' 42 -> 38\n"
                                   "\tATTENTION: FEN_A.C45 : Combo à vérifier (h>=45)\n");
    // Sets the window back to an earlier level, so that patch 50 finds something to do.
    clDoc().pGetObjetFenetre()->FixeNiveauMigration(15);
    // The patch runs twice before the places are read, so a second shift would show in them. The
    // picture was set on page 0 and is reported as page 1, as the report counts from 1.
    EXPECT_NE(sLance("Patch(50)\nPatch(50)").find("FEN_A.ONG[1] : Image a16_5.png introuvable"), std::string::npos);
    const CEBase& clOnglet = *pElement(u"ONG");
    EXPECT_EQ(clOnglet.GetRect().left, 26);
    EXPECT_EQ(clOnglet.GetTaille().cx, 244);
    // The height depends on the number of pages, 52 for each.
    EXPECT_EQ(clOnglet.GetTaille().cy, 52 * clOnglet.nGetNbEnfants());

    clFenetre().bEcritPropTousAgencements(PROP_IMAGEFOND, CAny(u"C:\\KX\\Assistant\\ASSISTANT_01_BG.png"));
    // Style 1 has no counterpart, so the patch reports the button. It still goes on to the
    // background, which is changed to a picture in the folder of the other template.
    pElement(u"BTN_A")->clGetSurchargesStyle().FixeGabarit(GABARIT_ASSISTANT, 1, u"");
    EXPECT_EQ(sLance("Patch(40)"), "\tERREUR: FEN_A.BTN_A : Style sans équivalent dans le gabarit Editeur\n");
    EXPECT_EQ(clFenetre().sLitProp(PROP_IMAGEFOND),
              sCheminDans(pGetGabaritManager()->GetRepertoireGabarit({u"Editeur"}), u"Editeur_01_Assist_Bg.png"));
    EXPECT_EQ(sLance("PatchInterneEditeur(41)"), "\tDEBUT: ### Patch Interne 41 ###\n\t### FIN Patch Interne 41 ###\n");
    // This test makes no sheet for that template, so the patch stops with a message of its own.
    EXPECT_NE(sLance("PatchInterneEditeur(40)").find("Gabarit Editeur non trouvé"), std::string::npos);
}

TEST_F(CDocumentEssai, TheProductsOwnWindowsMoveToTheTemplateOfTheEditor)
{
    constexpr DWORD STYLE_ASSISTANT = 0x74459BA1, STYLE_EDITEUR = 0xD266E48F;
    const CXYString sChemin = pGetGabaritManager()->sGetCheminPourEcrire({u"Editeur"});
    const auto clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*pElement(u"BTN_A")->pCastCEChamp(), {});
    // Set after the look was taken from the button, so that the style has the number the patch
    // will look for.
    clStyle.dwIdentifiant = STYLE_EDITEUR;
    clFeuille->AjouteChamp(std::move(clStyle));
    // The sheet gets the identity by which controls refer to it. Without it the references checked
    // below would lead to no template.
    clFeuille->ReprendIdentite(sChemin, GABARIT_EDITEUR);
    _CXErrorModule355 clErreur;
    // The folder has to exist before the sheet can be written into it.
    ASSERT_TRUE(bCreeRepertoire(clFeuille->GetRepertoireFichier(), &clErreur) && clFeuille->bEnregistre(clErreur));

    pElement(u"BTN_A")->clGetSurchargesStyle().FixeGabarit(GABARIT_ASSISTANT, STYLE_ASSISTANT, u"");
    clFenetre().FixeIdentifiantGabaritFenetre(GABARIT_ASSISTANT);
    // This style has a counterpart and is moved to it; the line in the report only asks for a look
    // at the result.
    EXPECT_EQ(sLance("Patch(40)"), "\tERREUR: FEN_A.BTN_A : Style Lib_Annotation utilisé : IHM à verifier\n");
    EXPECT_EQ(pElement(u"BTN_A")->clGetSurchargesStyle().GetGabarit().qwStyle, GABARIT_EDITEUR);
    EXPECT_EQ(pElement(u"BTN_A")->clGetSurchargesStyle().GetGabarit().dwA, STYLE_EDITEUR);
    EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"Editeur");
    EXPECT_EQ(clFenetre().qwGetIdentifiantGabarit(), GABARIT_EDITEUR);

    constexpr int SORTIE_LIGNE = 20, TRADUCTION = 0x10202;
    ASSERT_EQ(sLance("AjouteChamp(9,Rect(12,48,312,248),\"TABLE_A\")\n"
                     "AjouteChamp(9,Rect(12,260,312,400),\"TABLE_B\")"),
              "");
    ICodeObjet& clCode = *clDoc().pGetObjetFenetre()->pGetObjetCode();
    // This call in the code of the first table is what patch 30 goes by. The second table has none
    // and does not appear in the report.
    clCode.FixeCode(u"FEN_A.TABLE_A", SORTIE_LIGNE, u"verifsortieligne()");
    // The replies are used in turn: the first run is refused and reports nothing, the second adds
    // the code, and the third finds it there and does not ask.
    bureau::RepondMessage(IDNO, u"Appliquer sur FEN_A.TABLE_A");
    bureau::RepondMessage(IDYES, u"Appliquer sur FEN_A.TABLE_A");
    EXPECT_EQ(sLance("Patch(30)\nPatch(30)\nPatch(30)"), "FEN_A.TABLE_A : ajouté\nFEN_A.TABLE_A : déjà présent\n");
    CXYString sCode;
    EXPECT_TRUE(clCode.bGetCode(u"FEN_A.TABLE_A", TRADUCTION, sCode) &&
                pChercheChaineSansCasse(sCode, u"DerouleMenuTraductionInstantanee"));

    // Reports: styles that are gone, or another control's; margins of the background; all windows at once.
    constexpr DWORD STYLE_PERDU = 77;
    // The sheet has no style 77, so the reference leads to the template but to no style in it.
    pElement(u"BTN_A")->clGetSurchargesStyle().FixeGabarit(GABARIT_EDITEUR, STYLE_PERDU, u"");
    // The style was taken from a button, type 4, and is now given to a table, type 9.
    pElement(u"TABLE_A")->clGetSurchargesStyle().FixeGabarit(GABARIT_EDITEUR, STYLE_EDITEUR, u"");
    const std::string sStyles = sLance("Patch(26)");
    EXPECT_NE(sStyles.find("FEN_A : FEN_A.BTN_A : Associé au gabarit Editeur mais pas d'ID de champ\n"), sStyles.npos);
    EXPECT_NE(sStyles.find("FEN_A : FEN_A.TABLE_A : Gabarit Editeur type champ=9  Style= (type 4)\n"), sStyles.npos);
    EXPECT_EQ(sLance("Patch(31)"), "");
    clFenetre().bEcritPropTousAgencements(PROP_IMAGEFOND, CAny(u"C:\\KX\\Editeur\\Editeur_01_bg.png"));
    ASSERT_EQ(sLance("Patch(27)"), "");
    const CRegleBar::stMARGES st =
        clDoc().pGetVueFenetre()->pGetFrameFenetre()->clGetRegles().clGetBarreH().stGetMarges();
    // The guide starts at 24 counted from the frame, so the left margin of the window is taken
    // off.
    EXPECT_EQ(st.nDebut, 24 - clFenetre().GetMargesCadre().left);

    // The template exists in this test but is not the expected one, so the message is another than
    // for a missing template.
    EXPECT_NE(sLance("PatchInterneEditeur(40)").find("Le Gabarit Editeur n'est pas dans la bonne version"),
              std::string::npos);
    // The level is set back and saved, and the window is then closed, so that the patch has to
    // open it from the project. The second run finds the new level in the file and changes
    // nothing.
    clDoc().pGetObjetFenetre()->FixeNiveauMigration(15);
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nPatchInterneEditeur(50)"),
              "\tDEBUT: ### Patch Interne 50 ###\n\tINFO: L'element FEN_A à été modifié\n"
              "\t### FIN Patch Interne 50 ###\n");
    EXPECT_EQ(sLance("PatchInterneEditeur(50)"), "\tDEBUT: ### Patch Interne 50 ###\n\t### FIN Patch Interne 50 ###\n")
        << "once is enough";
}

TEST_F(CDocumentEssai, DictionariesKeepControlsAndWindows)
{
    // Placing a file creates the folder, and the folder is the dictionary. A name without a folder
    // gives an error.
    Pose("dico/Boutons/lisez-moi", "");
    EXPECT_NE(sLance("AjouteDico(\"C:\\dico\",\"Autre\")"), "");
    // With the button selected the control is added under the given name; with nothing selected it
    // is the window, under its own. The name of the dictionary may differ in case.
    ASSERT_EQ(sLance("Selection(\"BTN_A\")\nAjouteDico(\"C:\\dico\",\"boutons\",\"Valider\")\n"
                     "Selection(0)\nAjouteDico(\"C:\\dico\",\"boutons\")"),
              "");
    // A name that leads out of the dictionary's folder is refused.
    EXPECT_NE(sLance("AjouteDico(\"C:\\dico\",\"boutons\",\"..\\Dehors\")"), "");
    EXPECT_NE(sLance("OuvreFenetreDico(\"C:\\dico\",\"Boutons\",\"Valider\")"), "") << "a control";
    ASSERT_EQ(sLance("OuvreFenetreDico(\"C:\\dico\",\"Boutons\",\"fen_a\")\n"
                     "ColleDepuisDico(\"C:\\dico\",\"Boutons\",\"valider\")\nSauveFenetre()"),
              "");
    // Both names were taken: the window becomes FEN_A1 beside the project's FEN_A, and the pasted
    // button BTN_A1 beside the BTN_A that came with the window.
    EXPECT_EQ(clDoc().pGetObjetFenetre()->sGetNom(), u"FEN_A1");
    EXPECT_TRUE(pElement(u"BTN_A") && pElement(u"BTN_A1") && bExiste("projet/FEN_A1.kxw"));
}

TEST_F(CDocumentEssai, AnImportedWindowHasAFreeNameAndTheLanguagesOfTheProject)
{
    constexpr int ANGLAIS = 2, ALLEMAND = 3;
    // The copy gets one language more and one less than the project has, so that the import has to
    // correct it both ways.
    clDoc().pGetObjetFenetre()->bAjouteLangue(ALLEMAND);
    clDoc().pGetObjetFenetre()->bSupprimeLangue(ANGLAIS);
    ASSERT_TRUE(clDoc().pGetObjetFenetre()->bSauveCopie(u"C:\\Dehors.kxw"));
    const std::string sAvant = sOctets("Dehors.kxw");
    // The same file is imported twice; the first copy takes FEN_A1, so the second has to go on to
    // FEN_A2.
    for (const char16_t* pszNom : {u"FEN_A1", u"FEN_A2"}) {
        CDocFenetre* pclDoc = clModele().pOuvreDocument(OUVERTURE_IMPORT, u"C:\\Dehors.kxw");
        ASSERT_TRUE(pclDoc);
        EXPECT_EQ(pclDoc->pGetObjetFenetre()->sGetNom(), pszNom);
        EXPECT_TRUE(clFenetre().bAgencementExiste(ANGLAIS) && !clFenetre().bAgencementExiste(ALLEMAND));
        EXPECT_TRUE(pclDoc->IsModified() && pElement(u"BTN_A"));
    }
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A2\",1)"), "");
    // Importing and saving must leave the file that was imported as it was.
    EXPECT_EQ(sOctets("Dehors.kxw"), sAvant);
    // A file that is no window gives null.
    EXPECT_FALSE(clModele().pImporteFichierFenetre(u"C:\\projet\\projet.tsv"));

    // With a template its controls take the looks that this has for them; its background stays.
    const auto nCouleurTexte = [&] {
        return CTReference<ITexteStyle>::Adopte(pElement(u"BTN_A")->pGetObjetChamp()->pGetTexte(1))->nGetCouleurTexte();
    };
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
    CTReference<ITexteStyle>::Adopte(pElement(u"BTN_A")->pGetObjetChamp()->pGetTexte(1))->FixeCouleurTexte(255);
    ASSERT_TRUE(clDoc().EcraseGabarit(u"Rouge"));
    // The list names the template whose styles the import gives to the controls. The file itself
    // has a button with another text colour, so 255 can only come from there.
    ASSERT_TRUE(clModele().pImporteFichierFenetre(u"C:\\Dehors.kxw", {u"Rouge"}));
    EXPECT_EQ(nCouleurTexte(), 255);
    EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"Rouge#KX");
    // The look comes from the template, the place from the imported file.
    EXPECT_EQ(pElement(u"BTN_A")->GetRect(), (RECT{12, 12, 92, 36}));
}

TEST_F(CDocumentEssai, WindowsThatAreHeldOrTooNewSaySoAndTheEditorGoesOn)
{
    ASSERT_EQ(sLance("FermeFenetre()"), "");
    {
        // Keeps the window's file held until the end of this block, so the document has to be
        // closed inside it.
        const CFenetreTenue clTenue;
        bureau::RepondMessage(IDOK, u"est bloqué par 'Zoé'");
        ASSERT_TRUE(clModele().pOuvreDocument(OUVERTURE_NOM, u"FEN_A"));
        // The window opens all the same, but the command that makes a button is not available
        // while somebody else holds it.
        EXPECT_FALSE(CCmdUIGetEnabled(32913).bActive());
        clDoc().OnCloseDocument();
    }
    const std::string sBon = sOctets("projet/FEN_A.kxw");
    // The changes go into a copy of the bytes; the good ones are needed again at the end.
    std::string sRecent = sBon;
    sRecent[14] = 26;                   // the generation of the product that wrote it
    sRecent[0x26] = sRecent[0x3A] = 30; // the version of its block, and the first one that reads it
    Pose("projet/FEN_A.kxw", sRecent);
    bureau::RepondMessage(IDOK, u"est en version 26");
    EXPECT_FALSE(clModele().pOuvreDocument(OUVERTURE_NOM, u"FEN_A"));
    // A refused file must not be touched.
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sRecent);
    Pose("projet/FEN_A.kxw", sBon);
    // Opening the good file again shows that the refusal left nothing behind that would be in the
    // way.
    EXPECT_TRUE(clModele().pOuvreDocument(OUVERTURE_NOM, u"FEN_A"));
}

TEST_F(CDocumentEssai, TheHelpMenuOpensInTheWindowThatKeepsIt)
{
    constexpr UINT MENU_PRINCIPAL = 33198, OUVRE_AIDE = 34611;
    // The inner window gets the name under which the command below looks for it, and is saved in
    // the project's folder before it is closed.
    CDocFenetre* pclAide = clModele(FENETRE_INTERNE).pOuvreDocument(OUVERTURE_NOMMEE, u"FI_MenuHKorvexHelp");
    ASSERT_TRUE(pclAide);
    pclAide->bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_KorvexHelp"), nullptr);
    ASSERT_TRUE(pclAide->DoSave(u"C:\\projet\\FI_MenuHKorvexHelp.kxw"));
    pclAide->OnCloseDocument();
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    // Gives the window a main menu with a first option, which then gets the name and the caption
    // of the help entry by hand.
    Commande(MENU_PRINCIPAL);
    CEOptionMenu& clOption = *clFenetre().pGetElementMenu()->pGetOption(0);
    clDoc().pGetObjetFenetre()->NommeElementUnique(clOption, u"KorvexHelp");
    clOption.bEcritProp(PROP_LIBELLE, CAny(u"?"));
    Commande(OUVRE_AIDE);
    EXPECT_EQ(clDoc().pGetObjetFenetre()->sGetNom(), u"FI_MenuHKorvexHelp");
    // The view of the menu is in front and shows the first one, index 0, and not the window around
    // it.
    EXPECT_EQ(static_cast<CVueMenu*>(m_pclProgramme->pGetVueActive())->nGetMenu(), 0);
}

TEST_F(CDocumentEssai, TheHelpMenuIsWrittenLineByLine)
{
    constexpr UINT MENU_PRINCIPAL = 33198, ASSISTANT_AIDE = 34610;
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    Commande(MENU_PRINCIPAL);
    CEOptionMenu& clOption = *clFenetre().pGetElementMenu()->pGetOption(0);
    clDoc().pGetObjetFenetre()->NommeElementUnique(clOption, u"KorvexHelp");
    clOption.bEcritProp(PROP_LIBELLE, CAny(u"?"));
    CVueMenu& clVue = *static_cast<CVueMenu*>(m_pclProgramme->pGetVueActive());
    // Types the text into the dialogue and gives the captions of the first context menu, each
    // followed by a bar, or an empty text if there is no such menu. Each line of the text makes
    // one option: two lines give two captions.
    const auto Ecrit = [&](const char16_t* pszTexte) {
        // The handler refers to locals of this call, which is sound as the command below returns
        // only after the dialogue was closed.
        AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
            f.Saisit(u"SAI_TEXTE", pszTexte);
            f.Clique(u"BTN_1");
        });
        clVue.SendMessage(WM_COMMAND, ASSISTANT_AIDE);
        bureau::Travaille();
        const CEOptionMenu* pclMenu = clFenetre().pGetElementListe(0);
        std::u16string s;
        for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i)
            s += pclMenu->pGetOption(i)->sLitProp(PROP_LIBELLE).sGetChaine() + std::u16string(u"|");
        return s;
    };
    EXPECT_EQ(Ecrit(u"Aide\r\nNous écrire"), u"Aide|Nous écrire|");
    CXYString sCode;
    ICodeObjet& clCode = *clDoc().pGetObjetFenetre()->pGetObjetCode();
    // The full name is kept before the second call, because code is stored under it.
    const CXYString sAide = clFenetre().pGetElementListe(0)->pGetOption(0)->NomComplet();
    EXPECT_TRUE(clCode.bGetCode(sAide, EVENEMENT_MENU, sCode)) << "the host has some for it";
    // The option that stays moves from first to second place and the other one is dropped. Its
    // code is looked up under the old name, so the option must not be made anew under another.
    EXPECT_EQ(Ecrit(u"Nouveautés\r\nAide"), u"Nouveautés|Aide|");
    EXPECT_TRUE(clCode.bGetCode(sAide, EVENEMENT_MENU, sCode)) << "what stays keeps its code";
    // The entries are also in the menu of the open window. The number is checked first because the
    // next line reads one of them.
    ASSERT_EQ(clOption.nGetNbEnfants(), 2) << "the window's own has them, too";
    EXPECT_EQ(clOption.pGetOption(0)->sLitProp(PROP_LIBELLE), u"Nouveautés");
}

TEST_F(CDocumentEssai, EachTypeOfWindowHasItsBackgroundNotesAndFiles)
{
    // For each type of window: its number, the kind of its notes and the name proposed for a new
    // file.
    constexpr std::tuple<int, int, const char16_t*> TYPES[] = {
        {2, 3, u"Fenetre.Korvex"}, {8, 12, u"FenetreInterne.Korvex"}, {18, 15, u"ModeleFenetre.Korvex"}};
    // A set drops colours that are equal, so its size reaches the number of types only if the
    // three backgrounds differ.
    std::set<COLORREF> tabFonds;
    for (const auto& [nType, nGenre, pszFichier] : TYPES) {
        CString sType;
        clModele(nType).GetNomNouveauFichier(sType);
        // Both sides are turned into 8-bit text because EXPECT_STREQ does not take strings of
        // char16_t.
        EXPECT_STREQ(s8Bits(sType.GetString()).c_str(), s8Bits(pszFichier).c_str());
        ASSERT_TRUE(clModele(nType).pGetPostIt());
        EXPECT_EQ(clModele(nType).pGetPostIt()->nGetGenre(), nGenre);
        tabFonds.insert(clModele(nType).tabGetCouleursType()[COULEURTYPE_FOND]);
    }
    EXPECT_EQ(tabFonds.size(), std::size(TYPES));
    m_pclProgramme->m_pMainWnd->SendMessage(WM_SYSCOLORCHANGE); // they are read again
    // After the colours were read again, the background for windows must still be one of the three
    // found before.
    EXPECT_TRUE(tabFonds.contains(clModele().tabGetCouleursType()[COULEURTYPE_FOND]));
}
