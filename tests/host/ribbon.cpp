// The ribbon of the main window, by the names of its buttons.

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "features/arrange/group_features.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/window_property_change.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/ribbon/ribbon_list.h"
#include "platform/host/shell/command_icons.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "platform/windows/fields.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/panes/picker_description.h"
#include "view/ribbon/creation_galleries.h"

namespace {
// Runs the editor with a window open, drives its ribbon by script lines, direct commands and
// simulated mouse and keys, and checks what becomes of controls, menus and the undo history. A
// test that needs a document calls Ouvre first, since the accessors for the view, the window
// object and its controls dereference what that script creates. Input is queued, so an action is
// followed by bureau::Travaille, which lets it be handled before anything is checked. Answers to
// menus and nested clicks are queued before the action that will need them.
class Ruban : public CProgrammeEssai
{
protected:
    explicit Ruban(int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(false, nEdition) {}

    void Ouvre(const std::string& sLignes = {})
    {
        // The script answers an empty text when it ran without an error. A failed ASSERT leaves
        // only this helper, which must return void for it; the test that called it goes on.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + sLignes), "");
        m_pclProgramme->clGetModules().LiberePilote();
        bureau::Travaille();
    }
    CBarreRuban& clRuban() { return static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetRuban(); }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    CObjetFenetre& clObjet() { return *clVue().pGetDocFenetre()->pGetObjetFenetre(); }
    CEBase& clChamp(const char16_t* pszNom) { return *clObjet().pChercheElementParNom(pszNom); }
    // The order matters: the selection is made, its messages are handled, and only then is the
    // ribbon told to update, so that the state of its buttons belongs to the new selection.
    void Selectionne(std::vector<CEBase*> tab)
    {
        SelectionneElements(&clVue(), tab);
        bureau::Travaille();
        clRuban().Actualise();
    }
    bool bExecute(const char16_t* pszBouton)
    {
        // The answer is kept from before the pump, so it tells whether the ribbon accepted the
        // command, while the caller sees the effects once the messages are handled.
        const bool bFait = clRuban().bExecute(pszBouton);
        bureau::Travaille();
        return bFait;
    }
    // A control that a button of the ribbon creates, put down with the mouse.
    static std::string sPose(const std::string& sBouton, int y)
    {
        // The text closes the quote that each mouse action opens: with y = 60, "bouge" becomes
        // Souris("bouge",60,60). sBouton brings its own quotes, so a caller can add a second
        // argument, the entry of a gallery.
        const std::string sOu = "\",60," + std::to_string(y) + ")\n";
        return "Ruban(" + sBouton + ")\nSouris(\"bouge" + sOu + "Souris(\"appuie" + sOu + "Souris(\"relache" + sOu;
    }
    // Answers the first group of that name in any pane, as a pointer into the model of the ribbon
    // and not a copy, or null when no pane has it.
    stGROUPERUBAN* pGroupe(const char16_t* pszNom)
    {
        for (CVoletRubanHote& clVolet : clRuban().clGetModele().tabGetVolets())
            for (stGROUPERUBAN& st : clVolet.m_tabGroupes)
                if (st.sNom == pszNom) return &st;
        return nullptr;
    }
};

// The same steps in the mobile edition; the edition has to be chosen in the constructor, before
// the programme starts.
class RubanMobile : public Ruban
{
protected:
    RubanMobile() : Ruban(EDITIONHOTE_MOBILE) {}
};

// What other parts of the editor bring along.
constexpr const char16_t* VENUS_D_AILLEURS[] = {u"WMCOMMAND_IDC_FEN_PANELVISUDEVICE_35675",
                                                u"WMCOMMAND_IDC_FEN_TESTEXTERNEPV_35652"};

// Goes through the panes by their titles and checks each button found in them. It returns void
// because ASSERT_TRUE leaves the function on failure.
void VerifieBoutons(CBarreRuban& clRuban)
{
    const std::vector<std::u16string> tabVolets = clRuban.tabGetVolets();
    EXPECT_EQ(tabVolets.size(), 6u);
    int nNombre = 0;
    for (const std::u16string& sVolet : tabVolets) {
        ASSERT_TRUE(clRuban.bActiveVolet(sVolet));
        for (CVoletRubanHote& clVolet : clRuban.clGetModele().tabGetVolets()) {
            // The groups are read only from a pane that is initialised, hence the activation
            // above. Comparing titles keeps a pane that was initialised in an earlier round from
            // being counted again.
            if (!clVolet.m_bInitialise || clVolet.m_sTitre != sVolet) continue;
            for (const stGROUPERUBAN& stGroupe : clVolet.m_tabGroupes)
                for (const stBOUTONRUBAN& st : stGroupe.tabBoutons) {
                    nNombre++;
                    // A button passes if the ribbon knows its name, or if it is one of the names
                    // listed above as brought by others.
                    EXPECT_TRUE(st.bConnu || std::ranges::count(VENUS_D_AILLEURS, st.sNom)) << s8Bits(st.sNom);
                    // A gallery is exempt from having an icon; any other button needs one of its
                    // own or one that belongs to its command.
                    EXPECT_TRUE(st.bGalerie || !st.sIcone.empty() || bIconeCommande(st.nCommande)) << s8Bits(st.sNom);
                }
        }
    }
    // Without this the checks above would pass just as well over panes that turned out empty.
    EXPECT_GT(nNombre, 100);
}
} // namespace

TEST_F(Ruban, HasSomethingBehindEachOfItsButtons)
{
    Ouvre();
    VerifieBoutons(clRuban());
}

TEST_F(RubanMobile, HasSomethingBehindEachOfItsButtons)
{
    Ouvre();
    VerifieBoutons(clRuban());
}

TEST_F(Ruban, CreatesAlignsAndStylesControls)
{
    // The order of the script fixes the indexes used below: the button is child 0, the entry field
    // child 1 and the table child 2. Different heights keep them from landing on each other.
    Ouvre(sPose("\"WMCOMMAND_IDC_CHAMP_NOUVEAU_BOUTON_32839\"", 60) +
          sPose("\"WMCOMMAND_IDC_CHAMP_NOUVEAU_SAISIE_32772\"", 140) +
          sPose("\"KXFEN_Btn_TableAssocie\",\"Table hiérarchique\"", 220));
    ASSERT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 3);
    CEBase &clA = *clObjet().pGetFenetre()->pGetEnfantBase(0), &clB = *clObjet().pGetFenetre()->pGetEnfantBase(1);
    EXPECT_EQ(clObjet().pGetFenetre()->pGetEnfantBase(2)->nGetTypeElement(), 35);

    Selectionne({&clA, &clB});
    // The widths must differ to begin with, or their being equal afterwards would prove nothing.
    ASSERT_NE(clA.GetRectLocal().nLargeur(), clB.GetRectLocal().nLargeur());
    EXPECT_TRUE(bExecute(u"WMCOMMAND_IDC_FEN_MEMELARGEUR_33066"));
    EXPECT_EQ(clA.GetRectLocal().nLargeur(), clB.GetRectLocal().nLargeur());

    // A style of the gallery, by a click on its picture.
    Selectionne({&clA});
    ASSERT_TRUE(clRuban().bActiveVolet(u"Styles"));
    bureau::Travaille();
    CFenetrePilotee f = clDialogueOuvert(u"FEN_GalerieRuban");
    constexpr const char16_t* ZONE = u"FI_ListeStyleRuban.ZRListeStyle";
    ASSERT_GT(f.nLignes(ZONE), 2);
    // Read afresh at each call, because clicks, arrows and undo change it between the checks. Zero
    // is what remains once the style is taken off, as the end of this test shows.
    const auto dwStyle = [&] { return clA.clGetSurchargesStyle().GetGabarit().dwA; };
    const DWORD dwAvant = dwStyle();
    f.Choisit(ZONE, f.nLignes(ZONE));
    f.Clique(ZONE);
    EXPECT_NE(dwStyle(), dwAvant);
    EXPECT_NE(dwStyle(), 0u);

    // The arrows go on from the clicked one, and what they stop at stays once the list is left.
    const auto hClique = [&](WPARAM wBouton) { // answers what had the keyboard meanwhile
        HWND hPressee = nullptr;
        for (const auto eAction : {bureau::enSOURIS::Appuie, bureau::enSOURIS::Relache}) {
            bureau::SourisEcran(clRuban().m_hWnd, eAction, 200, 60, wBouton);
            bureau::Travaille();
            // Set after the press has been handled. The release finds it filled and leaves it
            // alone, so a focus that goes back to the view meanwhile does not overwrite it.
            if (!hPressee) hPressee = GetFocus();
        }
        return hPressee;
    };
    const HWND hListe = hClique(MK_LBUTTON);
    const DWORD dwClique = dwStyle();
    EXPECT_EQ(GetFocus(), clVue().m_hWnd) << "what was clicked is chosen";
    // The click gave the keyboard back to the view, so the list must get it again or the arrow
    // would go to the selected control.
    SetFocus(hListe);
    // Posted, not sent: the key is handled in the pump that follows, in turn with whatever else is
    // waiting.
    PostMessageW(GetFocus(), WM_KEYDOWN, VK_RIGHT, 0);
    bureau::Travaille(600);
    const DWORD dwEssaye = dwStyle();
    EXPECT_NE(dwEssaye, dwClique);
    clVue().SetFocus();
    EXPECT_EQ(dwStyle(), dwEssaye);
    // One step back leads to the style that was clicked and not to the one before it, so the
    // choice by arrow is an undo step of its own.
    clVue().pGetDocFenetre()->Annule(1);
    EXPECT_EQ(dwStyle(), dwClique);

    // The menu of the gallery works on the selected control.
    constexpr UINT DISSOCIE_STYLE = 35584;
    // Queued before the right click, because the menu asks for its answer while that click is
    // still being handled.
    bureau::RepondMenu(DISSOCIE_STYLE);
    hClique(MK_RBUTTON);
    EXPECT_EQ(dwStyle(), 0u);
}

TEST_F(Ruban, ShowsWhatAnAlignmentWouldDoWhileTheMouseRestsOnIt)
{
    constexpr const char16_t* MEME_LARGEUR = u"WMCOMMAND_IDC_FEN_MEMELARGEUR_33066";
    // The widths are 120 - 20 = 100 and 200 - 30 = 170. The first control selected gives the
    // width, so a trial or a command makes BTN_B 100 wide.
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")\nAjouteChamp(4,Rect(30,60,200,90),\"BTN_B\")");
    CEBase &clA = clChamp(u"BTN_A"), &clB = clChamp(u"BTN_B");
    Selectionne({&clA});
    for (const std::u16string& sVolet : clRuban().tabGetVolets()) { // the one that has the button
        clRuban().bActiveVolet(sVolet);
        EXPECT_FALSE(clRuban().bEssaie(MEME_LARGEUR)) << "one control has nothing to be aligned with";
    }
    Selectionne({&clA, &clB});
    const RECT rcAvant = clB.GetRect();
    // The last entry of the undo history, kept to prove that a trial leaves no entry there,
    // neither while it lasts nor when it ends.
    const CFoncUtil* pclDernier = clVue().pGetDocFenetre()->clGetContremaitre().pGetDerniereEntree();
    bool bEssaye = false;
    // Once a pane has accepted the trial no other is activated, so the pane with the button stays
    // in front for the mouse further down.
    for (const std::u16string& sVolet : clRuban().tabGetVolets())
        if (!bEssaye && clRuban().bActiveVolet(sVolet)) bEssaye = clRuban().bEssaie(MEME_LARGEUR);
    ASSERT_TRUE(bEssaye);
    EXPECT_EQ(clB.GetTaille().cx, 100);
    // Shift changes nothing by itself, so the old rectangle can only come back because the trial
    // was ended.
    clVue().PostMessage(WM_KEYDOWN, VK_SHIFT);
    bureau::Travaille();
    EXPECT_EQ(clB.GetRect(), rcAvant) << "any key ends it";
    EXPECT_EQ(clVue().pGetDocFenetre()->clGetContremaitre().pGetDerniereEntree(), pclDernier);

    // The mouse itself, over the buttons of the pane.
    RECT rcRuban;
    clRuban().GetClientRect(&rcRuban);
    int nEssais = 0;
    // The place of the button is not assumed: the mouse tries a spot every 20 pixels and stops at
    // the first that changes BTN_B. The count is therefore 1 if a button was found and 0 if none
    // was.
    for (LONG x = 10; x < rcRuban.right && nEssais == 0; x += 20) {
        bureau::Souris(clRuban().m_hWnd, bureau::enSOURIS::Bouge, x, 45, 0);
        bureau::Travaille(1000);
        nEssais += clB.GetRect() != rcAvant;
    }
    EXPECT_EQ(nEssais, 1);
    bureau::Souris(clVue().m_hWnd, bureau::enSOURIS::Bouge, 5, 5, 0);
    bureau::Travaille(1000);
    EXPECT_EQ(clB.GetRect(), rcAvant);

    // The command is run while its own trial is still shown. A single undo must then lead back to
    // the first rectangle, so the trial may not count as the starting state.
    EXPECT_TRUE(clRuban().bEssaie(MEME_LARGEUR));
    EXPECT_TRUE(bExecute(MEME_LARGEUR));
    EXPECT_EQ(clB.GetTaille().cx, 100);
    CDocFenetre& clDoc = *clVue().pGetDocFenetre();
    clDoc.Annule(1);
    EXPECT_EQ(clB.GetRect(), rcAvant);

    // What is only tried is neither saved nor built upon, whoever does it meanwhile.
    const std::function<void()> tabAutres[] = {
        [&] { EXPECT_TRUE(clDoc.DoSave(u"C:\\projet\\FEN_A.kxw")); },
        [&] { clDoc.bExecuteFoncUtil(pCreeModifProp(clA, PROP_LIBELLE, CAny(u"Autre"), 0), &clVue()); },
        [&] { clDoc.Annule(1); }};
    // Each round needs a new trial, since the one before was ended by the action. The order counts
    // too: the second action changes the caption, and the third undoes just that change.
    for (const auto& fAutre : tabAutres) {
        ASSERT_TRUE(clRuban().bEssaie(MEME_LARGEUR));
        ASSERT_NE(clB.GetRect(), rcAvant);
        fAutre();
        EXPECT_EQ(clB.GetRect(), rcAvant);
    }
    // Had the undo of the third round taken back the trial instead of the earlier change, the
    // caption would still be the new one.
    EXPECT_NE(clA.sLitProp(PROP_LIBELLE), u"Autre");
}

TEST_F(Ruban, IsUsedWithTheMouse)
{
    Ouvre();
    // A button with a list has two halves: a click on the picture runs it, a click on the arrow
    // below opens the list.
    constexpr int BOUTON_X = 34, IMAGE_Y = 45, FLECHE_Y = 87, ONGLET_Y = 10;
    const auto Clique = [](HWND hWnd, int x, int y) {
        bureau::Clique(hWnd, x, y);
        bureau::Travaille();
    };
    // A command that creates a control waits for the place where it goes.
    int nChamps = clObjet().pGetFenetre()->nGetNbEnfants();
    const auto Pose = [&](HWND hWnd, int x, int y) {
        // The command waits for this click while it runs, so the step is queued before the button
        // is pressed. The height grows with the count: 60 for the first control, 120 for the
        // second.
        bureau::Etape([&] { bureau::Clique(clVue().m_hWnd, 100, 60 * (nChamps + 1)); });
        Clique(hWnd, x, y);
        // The count is raised here for the next call too, so each use of Pose expects exactly one
        // more control than the last.
        EXPECT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), ++nChamps);
        // A step left over would mean that the command never waited for a place, and it would
        // disturb the next action.
        EXPECT_EQ(bureau::nEtapes(), 0);
    };
    ASSERT_TRUE(clRuban().bActiveVolet(u"Création"));
    Pose(clRuban().m_hWnd, BOUTON_X, IMAGE_Y);
    // These steps are queued ahead of the one that Pose adds: first the arrow, then Return, then
    // the click that puts the control down.
    for (const int nTouche : {VK_DOWN, VK_RETURN}) // in the list that drops down
        bureau::Etape([=] {
            bureau::Touche(nTouche, true);
            bureau::Touche(nTouche, false);
        });
    Pose(clRuban().m_hWnd, BOUTON_X, FLECHE_Y);

    // Folded, it shows a pane for one click.
    const auto nHauteur = [&] {
        RECT rc;
        clRuban().GetClientRect(&rc);
        return rc.bottom;
    };
    RECT rc;
    clRuban().GetClientRect(&rc);
    // The button at the right end of the row of tabs folds the ribbon. rc keeps the full height,
    // against which the later heights are measured.
    Clique(clRuban().m_hWnd, rc.right - 8, ONGLET_Y);
    EXPECT_LT(nHauteur(), rc.bottom / 2);
    Clique(clRuban().m_hWnd, BOUTON_X, ONGLET_Y);
    EXPECT_EQ(nHauteur(), rc.bottom);
    // The tab that was clicked to unfold the ribbon was found by its place alone, so the pane with
    // the button is brought forward by name.
    clRuban().bActiveVolet(u"Création");
    Pose(clRuban().m_hWnd, BOUTON_X, IMAGE_Y);
    // Using a button is what folds it again, without another click on the fold button.
    EXPECT_LT(nHauteur(), rc.bottom / 2);

    // The list of all controls beside the window: its first row is a family.
    constexpr int DEUXIEME_LIGNE = 30;
    auto& clPrincipale = static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd);
    for (int i = 0; i < 2; i++) clPrincipale.SendMessage(WM_COMMAND, ID_HOTE_CHAMPS); // away, and back in front
    bureau::Souris(clPrincipale.clGetChamps().m_hWnd, bureau::enSOURIS::Bouge, 40,
                   DEUXIEME_LIGNE); // it fills when idle
    bureau::Travaille();
    // A row of this list creates a control in the same way as a button does, so the same queued
    // click serves it.
    Pose(clPrincipale.clGetChamps().m_hWnd, 40, DEUXIEME_LIGNE);
}

TEST_F(Ruban, FollowsTheSelection)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")\nAjouteChamp(4,Rect(20,60,120,90),\"BTN_B\")\n"
          "AjouteChamp(8,Rect(20,100,120,190),\"IMG_A\")");
    ASSERT_TRUE(clRuban().bActiveVolet(u"Modification"));
    // One digit for each group in the order of the list, 1 if shown: "101" means the first and the
    // last are visible and the one for images is not.
    const auto sGroupes = [&] {
        std::string s;
        for (const char16_t* psz : {u"FEN_Rgp_ContextuelEx", u"FEN_Rgp_ContextuelImage", u"FEN_Rgp_ContextuelMultiSel"})
            s += pGroupe(psz)->bVisible() ? '1' : '0';
        return s;
    };
    Selectionne({});
    EXPECT_EQ(sGroupes(), "000");
    Selectionne({&clChamp(u"BTN_A")});
    EXPECT_EQ(sGroupes(), "100");
    Selectionne({&clChamp(u"BTN_A"), &clChamp(u"BTN_B")});
    EXPECT_EQ(sGroupes(), "101");

    // A button that has nothing to run opens its menu; an unknown one does nothing.
    EXPECT_FALSE(bExecute(u"WMCOMMAND_IDC_INCONNUE_99"));
    EXPECT_TRUE(bExecute(u"FEN_Btn_GrouperSelection"));
    EXPECT_EQ(clVue().pGetDocFenetre()->IsModified(), TRUE);
}

TEST_F(Ruban, ListsWhatCanBeCreated)
{
    Ouvre(sPose("\"WMCOMMAND_IDC_CHAMP_NOUVEAU_CODEBARRE_34043\",\"EAN 8\"", 60));
    // Answers -1 where there is no gallery for that name, which keeps it apart from a gallery
    // whose list is empty.
    const auto nEntrees = [](int nGalerie, const char16_t* pszBouton) {
        const auto cl = clCreeGalerie(nGalerie, pszBouton);
        return cl ? static_cast<int>(static_cast<CListeRuban&>(*cl).tabGetEntrees().size()) : -1;
    };
    EXPECT_EQ(nEntrees(GALERIE_BUREAU, u"KXFEN_Btn_TableAssocie"), 8);
    // The part before the point and the case of the letters make no difference to the search.
    EXPECT_EQ(nEntrees(GALERIE_BUREAU, u"kxfen_rubanediteur.KXFEN_BTN_TEMPS"), 6);
    EXPECT_EQ(nEntrees(GALERIE_MOBILE, u"KXFEN_Btn_Temps06"), 3);
    // The names belong to an edition: the desktop has a gallery for this one, and the mobile
    // edition has none.
    EXPECT_EQ(nEntrees(GALERIE_MOBILE, u"KXFEN_Btn_Temps"), -1);
    EXPECT_EQ(nEntrees(GALERIE_BUREAU, u"KXFEN_Btn_Disposition_06"), 2);
    EXPECT_EQ(nEntrees(7, u"KXFEN_Btn_Potentiometre"), 2); // an unknown number is the desktop's
    EXPECT_EQ(nEntrees(GALERIE_BUREAU, u"KXFEN_Btn_Autre"), -1);

    // Bar codes are told apart by their dimensions; the choice is what the next one becomes.
    const auto clCodes = clCreeGalerie(GALERIE_BUREAU, u"WMCOMMAND_IDC_CHAMP_NOUVEAU_CODEBARRE_34043");
    // Both directions are checked at once: a value from 21 to 25 must be in a group with "2D" in
    // its name, and a value such as 20 or 26 must not.
    for (const auto& st : static_cast<CListeRuban&>(*clCodes).tabGetEntrees())
        EXPECT_EQ(st.sGroupe.find(u"2D") != st.sGroupe.npos, st.nValeur >= 21 && st.nValeur <= 25) << st.nValeur;
    ASSERT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 1);
    // The control was created by the script above with the entry "EAN 8", so this reads back what
    // that choice wrote.
    EXPECT_EQ(clObjet().pGetFenetre()->pGetEnfantBase(0)->LitPropValeur(10152).nVersEntier(), 4);
}

TEST_F(Ruban, CreatesGalleriesOfPictures)
{
    Ouvre(sPose("\"KXFEN_Btn_ZoneRepetee\",\"Galerie en lignes\"", 60));
    ASSERT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 1);
    CEBase& clGalerie = *clObjet().pGetFenetre()->pGetEnfantBase(0);
    EXPECT_EQ(clGalerie.nGetTypeElement(), 30);
    EXPECT_EQ(clGalerie.nGetNbEnfants(), 1); // its picture
    // Taken as a number before the property is written, because the same control is measured again
    // afterwards.
    const LONG nAutant = clGalerie.GetRectInterne().nLargeur();
    ASSERT_TRUE(clGalerie.nLitProp(PROP_ATTMODEANCRAGECOLZR)) << "as many as fit";
    clGalerie.bEcritProp(PROP_ATTMODEANCRAGECOLZR, 0);
    EXPECT_GT(clGalerie.GetRectInterne().nLargeur(), 2 * nAutant) << "one column";
}

TEST_F(Ruban, PanesMoveFromTheLibraryIntoIt)
{
    void* pManip = m_pclProgramme->clGetModules().tabGetModules()[0]->pGetModule()->pGetObjetParCode(24);
    // The module hands out an untyped pointer, so the cast is right only as long as this code
    // number stands for exactly this interface; the compiler cannot check it.
    const auto clManip = CTReference<IManipRubanEditeur>::Adopte(static_cast<IManipRubanEditeur*>(pManip));
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    auto& clPasserelle = *pclComposantes->pInterroge<IPasserelleLangage>(u"ObjGate", 1, nullptr);
    const std::string sFenetre =
        "window W \"\"\n  ribbon R\n  pane R 1 \"Un\"\n    group G \"Groupe\"\n"
        "      button B \"Bouton\" height=66 keywords=Table\n      button C \"Caché\" hidden\n";
    const IObjetLangage::CRef clFenetre = clPasserelle.clCree(GENREOBJET_FENETRE);
    ASSERT_TRUE(clPasserelle.bCharge(*clFenetre, sFenetre.data(), static_cast<int>(sFenetre.size())));
    // This local name hides the method of the fixture, which is why the ribbon of the editor is
    // reached through this-> further down.
    const IObjetLangage::CRef clRuban = clFenetre->clGetEnfant(0);
    IObjetLangage* pcl = clRuban.pclGet();

    // The two calls report failure differently: the one for several panes answers 0, the one for a
    // single pane answers -1.
    EXPECT_EQ(clManip->nInsereVoletsVMData(pcl, 0, 9999), 0);  // nothing has that number
    EXPECT_EQ(clManip->nInsereVoletVMData(pcl, 0, 2, 99), -1); // nor that pane
    EXPECT_EQ(clManip->nInsereVoletVMData(pcl, -5, 2, 3), 1);  // at the end
    // The ribbon starts with "Un" at index 0. The pane added at the end took index 1; this one is
    // put in at 1 and pushes it to 2, so the order becomes "Un", "Accueil", "Alignement".
    EXPECT_EQ(clManip->nInsereVoletsVMData(pcl, 1, 1), 1);     // in between
    ASSERT_EQ(clManip->nGetNbVolets(pcl), 3);
    EXPECT_EQ(clRuban->clGetVolet(1)->sGetNom(), u"Accueil");
    EXPECT_EQ(clRuban->clGetVolet(2)->sGetNom(), u"Alignement");
    CAny clTitre;
    EXPECT_TRUE(clManip->bLitPropriete(*clRuban->clGetVolet(2), 5, clTitre)); // a row of the ribbon that it is in now
    CXYString sTitre = clTitre.sVersTexte();
    EXPECT_EQ(sTitre, u"Alignement");

    std::string sNoms;
    // The address of sNoms travels through the void pointer to the callback, which has no captures
    // and casts it back to add "name:type ". The group comes before its buttons, and the hidden
    // button is visited as well.
    clManip->ParcourtVolet(
        pcl, 0,
        [](void* p, const CXYString& sNom, int nType, IObjetLangage&) {
            *static_cast<std::string*>(p) += s8Bits(sNom.sGetChaine()) + ":" + std::to_string(nType) + " ";
        },
        &sNoms, true);
    EXPECT_EQ(sNoms, "W.G:88 W.B:4 W.C:4 ");
    const IObjetLangage::CRef clGroupe = clRuban->clGetVolet(0)->clGetGroupe(0);
    EXPECT_EQ(clGroupe->clGetEnfant(0)->stGetStyle().nForme, 100);
    EXPECT_EQ(clGroupe->clGetEnfant(1)->stGetStyle().nForme, 10);
    EXPECT_TRUE(clManip->bEstVisible(*clGroupe->clGetEnfant(0)));
    EXPECT_FALSE(clManip->bEstVisible(*clGroupe->clGetEnfant(1)));
    // Written to the group and not to the button: a button counts as visible only if what contains
    // it is visible too.
    clPasserelle.EcritPropriete(clGroupe->nGetIdentifiant(), 73, 0);
    EXPECT_FALSE(clManip->bEstVisible(*clGroupe->clGetEnfant(0)));
    // The answer is the state from before the call, so the 3 set here is what the next call
    // answers.
    EXPECT_EQ(clManip->nFixeEtatImage(*clGroupe->clGetEnfant(0), 3), 1);
    EXPECT_EQ(clManip->nFixeEtatImage(*clGroupe->clGetEnfant(0), -1), 3);

    // The window of the main ribbon knows it. A button is shown by its name, or by a keyword as a whole.
    const HWND hBarre = this->clRuban().m_hWnd;
    EXPECT_EQ(clManip->clGetRubanDeFenetre(hBarre)->nGetNbVolets(), 7);
    EXPECT_FALSE(clManip->clGetRubanDeFenetre(m_pclProgramme->m_pMainWnd->m_hWnd));
    EXPECT_FALSE(clManip->bMontreChampRuban(hBarre, u"BTN_Nulle_Part", u"Tables,Zones"));
}

TEST_F(Ruban, OffersReadyMadeLooksOfAControl)
{
    // With "*" the button opens the whole catalogue instead of creating at once. The script picks
    // a row, confirms it by a click, and then puts the control down with the mouse.
    Ouvre("Ruban(\"WMCOMMAND_IDC_CHAMP_NOUVEAU_BOUTON_32839\",\"*\")\nEcritChamp(\"ZRSelecteur\",3)\n"
          "CliqueChamp(\"ZRSelecteur\")\nSouris(\"bouge\",90,90)\nSouris(\"appuie\",90,90)\nSouris(\"relache\",90,90)");
    ASSERT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 1);
    CEBase& cl = *clObjet().pGetFenetre()->pGetEnfantBase(0);
    EXPECT_EQ(cl.sLitProp(5), u"Modifier");
    // The looks and the caption come from the catalogue, but the control gets a name of its own,
    // so that several can be created from one model.
    EXPECT_NE(cl.sGetNom(), u"BTN_Contour"); // that of the catalogue
    EXPECT_NE(cl.clGetSurchargesStyle().GetGabarit().dwA, 0u);
}

namespace {
// As wide as the longest caption is.
LONG nTexte(const CEBase& cl)
{
    std::vector<stTAILLETEXTE> tab;
    cl.pCastCEChamp()->CalculeTaillesTexte(tab);
    // at() throws if no text was measured, so the test fails there instead of comparing with a
    // meaningless width.
    return tab.at(0).taille.cx;
}
// The space between the outer left edge and the left edge of the inner part, which is where an
// entry field has its caption.
LONG nPlaceLibelle(const CEBase& cl) { return cl.GetRectInterne().left - cl.GetRect().left; }
} // namespace

TEST_F(Ruban, ReadyMadeLooksHaveRoomForTheirTexts)
{
    // sBouton is only the end of the command's name. SAISIE_32772 with row 2 and y = 60 gives the
    // script that opens that catalogue, picks row 2 and puts the control down at 60,60.
    const auto sPrend = [](const std::string& sBouton, int nLigne, int y) {
        const std::string sOu = "\",60," + std::to_string(y) + ")\n";
        return "Ruban(\"WMCOMMAND_IDC_CHAMP_NOUVEAU_" + sBouton + "\",\"*\")\nEcritChamp(\"ZRSelecteur\"," +
               std::to_string(nLigne) + ")\nCliqueChamp(\"ZRSelecteur\")\nSouris(\"bouge" + sOu + "Souris(\"appuie" +
               sOu + "Souris(\"relache" + sOu;
    };
    Ouvre(sPrend("SAISIE_32772", 2, 60) + sPrend("LIBELLE_32773", 6, 140));
    ASSERT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 2);
    const CEBase &clSaisie = *clObjet().pGetFenetre()->pGetEnfantBase(0),
                 &clLibelle = *clObjet().pGetFenetre()->pGetEnfantBase(1);
    ASSERT_EQ(clSaisie.sLitProp(PROP_LIBELLE), u"Saisie carrée");
    EXPECT_GT(nPlaceLibelle(clSaisie), nTexte(clSaisie));
    // The caption may not get its room at the cost of the part that is typed into.
    EXPECT_GT(clSaisie.GetRectInterne().nLargeur(), 40);
    ASSERT_EQ(clLibelle.sLitProp(PROP_LIBELLE), u"Attention"); // in a frame
    // The frame takes 1 + 3 = 4 on each side, 8 in all: a text 50 wide needs a control at least 58
    // wide.
    EXPECT_GE(clLibelle.GetTaille().cx, nTexte(clLibelle) + 2 * (1 + 3));
}

TEST_F(Ruban, MenusListWhatTheWindowHasNow)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")");
    Selectionne({&clChamp(u"BTN_A")});
    const auto sOffre = [&] {
        std::u16string s;
        // The answer is queued before the button is run. It copies the text of the menu and
        // returns an empty reply, so the menu is read without any command being chosen.
        bureau::Repond(bureau::enQUESTION::Menu, [&](const bureau::stQUESTION& st) {
            s = st.sQuoi;
            return bureau::stREPONSE{};
        });
        EXPECT_TRUE(clRuban().bExecute(u"FEN_Btn_GroupeModification", u"*"));
        return s;
    };
    EXPECT_EQ(sOffre().find(u"existant"), std::u16string::npos) << "a heading without anything below";
    CDocFenetre& clDoc = *clVue().pGetDocFenetre();
    AjouteGroupe(clDoc, u"GR_Un");
    EXPECT_NE(sOffre().find(u"GR_Un"), std::u16string::npos);
    // One group goes and another comes between two openings, so a list kept from the first opening
    // would show the wrong name.
    SupprimeGroupe(clDoc, u"GR_Un");
    AjouteGroupe(clDoc, u"GR_Deux");
    const std::u16string s = sOffre();
    EXPECT_TRUE(s.find(u"GR_Deux") != s.npos && s.find(u"GR_Un") == s.npos) << s8Bits(s);
}

TEST_F(Ruban, TheCaptionThatIsTypedIsDoneBeforeMenusOpenAndCommandsRun)
{
    constexpr int BOUTON_X = 34, FLECHE_Y = 87;
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")");
    ASSERT_TRUE(clRuban().bActiveVolet(u"Création"));
    CEBase& clBouton = clChamp(u"BTN_A");
    const CXYString sAvant = clBouton.sLitProp(PROP_LIBELLE);
    // Opens the caption for typing and puts the text into the edit window without confirming it,
    // so the control still has its old caption when this returns.
    const auto Tape = [&](const char16_t* psz) {
        Selectionne({&clBouton});
        clVue().EditeLibelle(nullptr);
        // If the focus were elsewhere, the text would be written into some other window.
        ASSERT_TRUE(::IsChild(clVue().m_hWnd, ::GetFocus()));
        ::SetWindowTextW(::GetFocus(), psz);
    };
    Tape(u"Imprimer");
    CXYString sLibelle;
    // This runs while the menu is open, the only moment that shows whether the typed caption was
    // taken over before it opened. Escape then closes the menu, so that the click can return.
    bureau::Etape([&] {
        sLibelle = clBouton.sLitProp(PROP_LIBELLE);
        bureau::Touche(VK_ESCAPE, true);
    });
    bureau::Clique(clRuban().m_hWnd, BOUTON_X, FLECHE_Y);
    bureau::Travaille();
    EXPECT_EQ(sLibelle, u"Imprimer");

    Tape(u"Envoyer");
    // The typed "Envoyer" must first become a change of its own. The first undo then takes back
    // just that and gives "Imprimer"; the second gives the caption from before the test typed
    // anything.
    for (const CXYString& s : {sLibelle, sAvant}) {
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, ID_EDIT_UNDO);
        bureau::Travaille();
        EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), s);
    }
}

TEST_F(Ruban, AFormattedCaptionIsTypedWithItsLooks)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")");
    // A caption in RTF needs an edit window that can show its formatting; a plain one would offer
    // the codes themselves as text.
    clChamp(u"BTN_A").bEcritProp(PROP_LIBELLE, u"{\\rtf1{\\b Envoyer}}");
    clVue().EditeLibelle(nullptr);
    EXPECT_TRUE(uOptionsChamp(::GetFocus()) & CHAMP_RICHE);
}

TEST(Catalogue, DescriptionsAreKeysWithValues)
{
    CDescriptionTexteSC cl;
    CXYString sValeur;
    // NOUS, GAB and gab are counted, the repeated key included. The empty line, the two lines that
    // begin with a comment sign and the line without a key before "=" are not.
    EXPECT_EQ(cl.nAnalyse(u"NOUS\r\n\r\n;GAB=a\r\n//X\r\n=vide\r\nGAB= b =c\r\ngab=d"), 3);
    // Keys are found whatever their case, and a line without "=" is a key with an empty value.
    EXPECT_TRUE(cl.bGetValeur(u"nous", &sValeur));
    EXPECT_TRUE(sValeur.bEstVide());
    EXPECT_TRUE(cl.bGetValeur(u"GAB", &sValeur)); // the last one counts
    EXPECT_EQ(sValeur, u"d");
    EXPECT_FALSE(cl.bGetValeur(u"X"));
    // The value stops at the second "=" and keeps its spaces, hence " b ".
    EXPECT_EQ(cl.nAnalyse(u"A= b =c"), 1);
    EXPECT_TRUE(cl.bGetValeur(u"A", &sValeur));
    EXPECT_EQ(sValeur, u" b ");
    // Each analysis replaces the result of the one before, so an empty text also removes the key
    // A.
    EXPECT_EQ(cl.nAnalyse({}), 0);
    EXPECT_FALSE(cl.bGetValeur(u"A"));
}
