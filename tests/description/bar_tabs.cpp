// Message bars and toolbars: what they hold is edited as a list, and applied in one step.

#include "editing/layers/window_handle_layer.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/window/message_bar_element.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "styles/values/style_access.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

namespace {

const std::u16string ARBRE = u"ArbreChamp";

// Fixture for message bars and toolbars. A test makes a bar, opens its description, acts on it
// through the returned window and then compares the names of the children or the bytes of the
// document with what it noted before.
class OngletsBarres : public CDescriptionEssai
{
protected:
    // Walks the children by index until the pointer is null and puts one space between the names,
    // in child order. Tests of order therefore compare a single string, such as "CBM_Case1 Total
    // CBM_Case2"; a bar without children gives an empty one.
    static std::string sNoms(const CEBase& clBarre)
    {
        std::string s;
        for (int i = 0; const CEBase* pcl = clBarre.pGetEnfantBase(i); ++i)
            s += (i ? " " : "") + s8Bits(pcl->sGetNom().sGetChaine());
        return s;
    }
    CEBarreMessage* pAjouteBarreMessage()
    {
        CEFenetre& clFenetre = *clDoc().pGetElementRacine();
        const auto& clCalque = *clDoc().pGetVueFenetre()->pGetCalquePoignee();
        // A copy, since a reference would follow the selection and compare it with itself. Adding
        // the bar must leave the selection as it was.
        const std::vector tabAvant(clCalque.GetSelection().begin(), clCalque.GetSelection().end());
        clDoc().bExecuteFoncUtil(pCreeModifProp(clFenetre, PROP_BARREDEMESSAGE, CAny(1), 0), nullptr);
        EXPECT_TRUE(std::ranges::equal(clCalque.GetSelection(), tabAvant));
        return clFenetre.pGetBarreMessage();
    }
    // From 0 up, nCase is a child index and must name an existing cell, as its pointer is
    // dereferenced. The desk works between the request and the search for the window, so that the
    // dialog can be found open.
    CFenetrePilotee clDecritCase(CEBarreMessage& clBarre, int nCase) // -1: the bar itself
    {
        clDoc().OuvreDescription(nCase < 0 ? clBarre : *clBarre.pGetEnfantBase(nCase));
        bureau::Travaille();
        return clDialogueOuvert(u"OngletBarreMessage");
    }
    // The cells share the room when they are seen next.
    std::string sOctetsDessines()
    {
        // The rectangles are dropped: they are asked for so that the cells settle their widths
        // before the bytes are taken. Without this, two snapshots could differ just because one
        // was taken before that sharing and the other after it.
        for (int i = 0; const CEBase* pcl = clDoc().pGetElementRacine()->pGetBarreMessage()->pGetEnfantBase(i); ++i)
            pcl->GetRect();
        bureau::Travaille();
        return sOctets();
    }
};

// Two new cells, a new name, a move and a width are confirmed together, so one Annule must give
// back sAvant and one Refait must give back sApres.
TEST_F(OngletsBarres, CellsAreNamedOrderedAndRemovedInOneStep)
{
    CEBarreMessage* pclBarre = pAjouteBarreMessage();
    ASSERT_TRUE(pclBarre);
    ASSERT_EQ(sNoms(*pclBarre), "CBM_Case1");
    const std::string sAvant = sOctetsDessines();
    const auto Ouvre = [&](int nCase) { return clDecritCase(*pclBarre, nCase); };
    CFenetrePilotee cl = Ouvre(-1);
    Photographie(cl, "OngletBarreMessage");
    EXPECT_FALSE(cl.bActif(u"Supprimer")) << "a bar keeps one cell";
    cl.Clique(u"Nouveau");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOMCASE_2")), "CBM_Case2");
    cl.Saisit(u"VALEURINITIALE_CASE", u"Prêt");
    cl.Clique(u"Nouveau");
    cl.Saisit(u"NOMCASE_3", u"Total");
    cl.Action(u"FNO");
    // The third cell, just named Total, goes up one place: Case1, Case2, Total becomes Case1,
    // Total, Case2. That is why its properties are read from child 1 further down, and the text
    // "Prêt" of CBM_Case2 from child 2.
    cl.Clique(u"DPMoins");
    // The rate can't be entered before a kind of width that uses it is chosen, so the choice has
    // to come before the entry.
    EXPECT_FALSE(cl.bActif(u"TAUXANCRAGELARGEUR_AFF"));
    cl.Choisit(u"ATTTYPELARGEUR_CASE", 4);
    cl.Saisit(u"TAUXANCRAGELARGEUR_AFF", u"12.5");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(sNoms(*pclBarre), "CBM_Case1 Total CBM_Case2");
    // Rows of the combo count from 1 and the property from 0, so row 4 is stored as 3. The rate is
    // stored in tenths: 12.5 becomes 125.
    EXPECT_EQ(pclBarre->pGetEnfantBase(1)->nLitProp(PROP_ATTTYPELARGEUR), 3);
    EXPECT_EQ(pclBarre->pGetEnfantBase(1)->nLitProp(PROP_TAUXANCRAGELARGEUR), 125);
    EXPECT_EQ(s8Bits(pclBarre->pGetEnfantBase(2)->sLitProp(PROP_VALEURINITIALE).sGetChaine()), "Prêt");
    const std::string sApres = sOctetsDessines();
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctetsDessines()), "");
    clDoc().Refait(1);
    EXPECT_EQ(sEcart(sApres, sOctetsDessines()), "");

    // State with three cells, to which the second session must return: it renames, deletes, adds
    // and scrolls, but leaves with ESC.
    const std::string sTrois = sOctets();
    // Child 2 is the third cell, whose fields end in _3, as the fields count from 1.
    CFenetrePilotee clEncore = Ouvre(2);
    EXPECT_TRUE(clEncore.bVisible(u"TITRECASE_A_3")) << "the described cell is the current one";
    bureau::RepondMessage(IDOK, u"pour cette case");
    // This differs from the name of the first cell by its case alone, which is enough to clash.
    // The message is answered and the field goes back to CBM_Case2.
    clEncore.Saisit(u"NOMCASE_3", u"CBM_case1");
    clEncore.Action(u"FNO");
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"NOMCASE_3")), "CBM_Case2");
    // No further message is prepared, so these entries must be settled silently. "total" clashes
    // with Total and gets a number, giving total1; Tôtal1 clashes with nothing and stays;
    // CBM_Case2 is free, since this very cell had it.
    for (const auto& [pszSaisi, pszNom] :
         {std::pair(u"total", "total1"), {u"Tôtal1", "Tôtal1"}, {u"CBM_Case2", "CBM_Case2"}})
    {
        clEncore.Saisit(u"NOMCASE_3", pszSaisi);
        clEncore.Action(u"FNO");
        EXPECT_EQ(s8Bits(clEncore.sTexte(u"NOMCASE_3")), pszNom);
    }
    clEncore.Clique(u"TITRECASE_1");
    clEncore.Clique(u"Supprimer");
    EXPECT_FALSE(clEncore.bVisible(u"GRP_CASE3"));

    // The page has room for four; the others are scrolled to.
    for (int i = 0; i < 4; ++i) clEncore.Clique(u"Nouveau");
    // The numbers in field names are places on the page, not cells. Total and CBM_Case2 were left
    // and four cells were added, so the page now shows cells 3 to 6. Place 1 holds the first new
    // cell, which took the freed name CBM_Case1, and place 4 holds cell 6 of 6.
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"NOMCASE_1")), "CBM_Case1");
    EXPECT_EQ(s8Bits(clEncore.sLibelle(u"TITRECASE_A_4")), "6/6");
    Photographie(clEncore, "OngletBarreMessage-page");
    clEncore.Saisit(u"VALEURINITIALE_CASE", u"Fin");
    // Scrolling to 0 shows cells 1 to 4, so cell 6, which was current and has just received "Fin",
    // leaves the page. Cell 4 becomes current in place 4, and its own empty value must be shown
    // instead of "Fin".
    clEncore.Regle(u"OFSET", 0);
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"NOMCASE_1")), "Total");
    EXPECT_TRUE(clEncore.bVisible(u"TITRECASE_A_4")) << "the nearest cell takes the place of the one that left";
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"VALEURINITIALE_CASE")), "");
    clEncore.Regle(u"OFSET", 2);
    // Place 4 is cell 6 again at this offset. Clicking its title makes it current, which proves
    // that "Fin" was stored with the cell and not with the place.
    clEncore.Clique(u"TITRECASE_4");
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"VALEURINITIALE_CASE")), "Fin");
    clEncore.Clique(u"ESC");
    EXPECT_EQ(sEcart(sTrois, sOctets()), "");
}

TEST_F(OngletsBarres, CellsThatAreUndoneWhileTheyAreDescribedAreAppliedAgain)
{
    CEBarreMessage* pclBarre = pAjouteBarreMessage();
    CFenetrePilotee cl = clDecritCase(*pclBarre, -1);
    for (int i = 0; i < 2; ++i) cl.Clique(u"Nouveau");
    cl.Clique(u"BTN_APPLIQUE");
    // The cell added last is the current one. Two moves take CBM_Case3 from third to first, and
    // Supprimer removes it, which leaves CBM_Case1 and CBM_Case2.
    cl.Clique(u"DPMoins");
    cl.Clique(u"DPMoins");
    cl.Clique(u"Supprimer");
    cl.Clique(u"BTN_APPLIQUE");
    const std::string sApplique = sNoms(*pclBarre);
    clDoc().Annule(1);
    EXPECT_EQ(sNoms(*pclBarre), "CBM_Case1 CBM_Case2 CBM_Case3");
    // Nothing was entered since the last apply, but the undo gave the bar its third cell back.
    // Confirming must compare with the bar as it is now, otherwise the deletion would be skipped.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sNoms(*pclBarre), sApplique);
    EXPECT_EQ(sApplique, "CBM_Case1 CBM_Case2");
}

TEST_F(OngletsBarres, CodeIsOpenedForCellsThatTheBarHas)
{
    CEBarreMessage* pclBarre = pAjouteBarreMessage();
    ASSERT_TRUE(pclBarre);
    int nEditeurs = 0;
    // Must be called before the click that opens the editor, as the answer has to be ready by
    // then. The count shows that the editor did open, and how often.
    const auto AttendCode = [&] {
        AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
            ++nEditeurs;
            f.Clique(u"BTN_2");
        });
    };
    CFenetrePilotee cl = clDecritCase(*pclBarre, 0);
    cl.Clique(u"Nouveau");
    // The new cell isn't in the bar yet, so there is a question before its code can be edited.
    // With No the dialog closes, the cell is given up and no editor opens.
    bureau::RepondMessage(IDNO, u"avant d'éditer le code");
    cl.Clique(u"BTN_CODE"); // an editor that nobody awaits fails the test
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(sNoms(*pclBarre), "CBM_Case1");

    AttendCode();
    // Nothing is pending in this dialog, so the editor opens without a question.
    clDecritCase(*pclBarre, 0).Clique(u"BTN_CODE");
    EXPECT_EQ(nEditeurs, 1);

    CFenetrePilotee clAutre = clDecritCase(*pclBarre, 0);
    clAutre.Clique(u"Nouveau");
    // With Yes the new cell is applied first, and the editor then opens on a bar that has it.
    bureau::RepondMessage(IDYES, u"avant d'éditer le code");
    AttendCode();
    clAutre.Clique(u"BTN_CODE");
    EXPECT_EQ(sNoms(*pclBarre), "CBM_Case1 CBM_Case2");
    EXPECT_EQ(nEditeurs, 2);
}

// The looks that people give to a cell stay with it, whichever cell they look at next.
TEST_F(OngletsBarres, EachCellHasLooksOfItsOwn)
{
    CEBarreMessage* pclBarre = pAjouteBarreMessage();
    ASSERT_TRUE(pclBarre);
    const std::string sAvant = sOctetsDessines();
    CFenetrePilotee cl = clDecritCase(*pclBarre, 0);
    cl.Clique(u"Nouveau");
    ASSERT_TRUE(cl.bMontre(u"Element"));
    for (int i = 1; i <= cl.nLignes(u"Element"); ++i) {
        cl.Choisit(u"Element", i);
        Photographie(cl, "OngletBarreMessage-2-" + std::to_string(i));
    }
    cl.Choisit(u"Element", 1);
    // Nouveau made the second cell current, so the colour is read and changed there. Afterwards
    // the first cell must still show sCouleur and the second must show something else.
    const std::u16string sCouleur = cl.sValeur(u"CouleurPolice");
    ASSERT_TRUE(cl.bChangeValeur(u"CouleurPolice"));
    ASSERT_TRUE(cl.bMontre(u"TITRECASE_1"));
    cl.Clique(u"TITRECASE_1");
    EXPECT_EQ(cl.sValeur(u"CouleurPolice"), sCouleur);
    cl.Clique(u"TITRECASE_2");
    EXPECT_NE(cl.sValeur(u"CouleurPolice"), sCouleur);
    cl.Clique(u"BTN_OK");
    // Reads the text colour from the control inside the cell, so the result is checked in the
    // document and not through the dialog that wrote it.
    const auto clTexte = [&](int i) {
        return clLitCouleurStyle(*pclBarre->pGetEnfantBase(i)->pGetObjetChamp(),
                                 {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
    };
    EXPECT_NE(clTexte(0), clTexte(1));
    // The new cell and its colour were confirmed together, so one step takes both away.
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctetsDessines()), "");
}

TEST_F(OngletsBarres, ControlsOfAToolbarAreMadeBroughtInAndTakenOut)
{
    constexpr UINT COMMANDE_BOUTON = 32913, COMMANDE_SAISIE = 32914;
    CEBase& clBarre = clAjoute(CEBarreOutil::TYPE);
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(300,200,380,224),\"BTN_Dehors\")"), "");
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBarre);
    EXPECT_FALSE(cl.bActif(u"BTN_ENLEVE"));
    // An answer to the menu is set before each click, because the click is what opens the menu.
    bureau::RepondMenu(COMMANDE_BOUTON);
    cl.Clique(u"BTN_Creer");
    bureau::RepondMenu(COMMANDE_SAISIE);
    cl.Clique(u"BTN_Creer");
    AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& clChoix) {
        clChoix.Choisit(u"ArbreChamp", u"FEN_A\tBTN_Dehors");
        clChoix.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_AJOUTE");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(cl.bOuverte());
    ASSERT_EQ(clBarre.nGetNbEnfants(), 3) << sNoms(clBarre);
    // The control from outside is moved and not copied: its parent is now the bar. With the two
    // that were created, the bar has three children.
    EXPECT_EQ(clElement(u"BTN_Dehors").pGetParentBase(), &clBarre);
    VerifieUnPas(sAvant);

    const std::string sTrois = sOctets(), sPremier = s8Bits(clBarre.pGetEnfantBase(0)->sGetNom().sGetChaine());
    EXPECT_EQ(sPremier, "BTN_1");
    CFenetrePilotee clEncore = clDecrit(clBarre);
    // The first control goes to the end, so the order 1, 2, BTN_Dehors becomes 2, BTN_Dehors, 1.
    // Taking BTN_Dehors out leaves 2, 1, and the control that was first is found at index 1.
    clEncore.Choisit(ARBRE, sLarge("CHP_A\t" + sPremier));
    clEncore.Clique(u"BTN_DERNIER");
    clEncore.Choisit(ARBRE, u"CHP_A\tBTN_Dehors");
    clEncore.Clique(u"BTN_ENLEVE");
    clEncore.Clique(u"BTN_OK");
    ASSERT_EQ(clBarre.nGetNbEnfants(), 2);
    EXPECT_EQ(s8Bits(clBarre.pGetEnfantBase(1)->sGetNom().sGetChaine()), sPremier);
    VerifieUnPas(sTrois);
}

// The place where it docks is always an allowed one.
TEST_F(OngletsBarres, AToolbarMovesToAPlaceThatIsAllowed)
{
    CEBase& clBarre = clAjoute(CEBarreOutil::TYPE);
    CFenetrePilotee cl = clDecrit(clBarre);
    // Leaves the fifth place as the sole allowed one; the next line then tries to clear that one
    // too. It must stay: the mask is 16, the bit 1 << 4 of option 5, and the docking place is 4,
    // the same option counted from 0.
    for (int i = 1; i <= 5; ++i) cl.Coche(u"INTPOSVALIDE", i == 5, i);
    cl.Coche(u"INTPOSVALIDE", false, 5);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clBarre.nLitProp(PROP_ATTPOSDOCKVALIDE), 16);
    EXPECT_EQ(clBarre.nLitProp(PROP_ATTPOSITIONDOCK), 4);
}

// Wherever controls are grouped, one is described next, with what was entered before.
TEST_F(OngletsBarres, AControlOfAGroupIsDescribedNext)
{
    // A toolbar names its two buttons differently from the other groups, so each case brings the
    // names along with the type.
    struct stCAS
    {
        int nType;
        std::u16string sAjoute, sDecrit;
    };
    const stCAS tabCas[] = {{CEBarreOutil::TYPE, u"BTN_AJOUTE", u"BTN_DECRIT"},
                            {TYPE_SUPERCHAMP, u"BTN_AjouteChamp", u"BTN_DecritChamp"},
                            {TYPE_ZONEREPETEE, u"BTN_AjouteChamp", u"BTN_DecritChamp"}};
    for (const stCAS& st : tabCas) {
        SCOPED_TRACE(st.nType);
        // The controls of earlier rounds stay in the window, so the type number in the names keeps
        // a search by name from finding one of them.
        const std::string sGroupe = "CHP_" + std::to_string(st.nType), sBouton = "BTN_" + std::to_string(st.nType);
        CEBase& clGroupe = clAjoute(st.nType, sGroupe);
        ASSERT_EQ(sLance("AjouteChamp(4,Rect(300,200,380,224),\"" + sBouton + "\")"), "");
        CFenetrePilotee cl = clDecrit(clGroupe);
        AttendDialogue(u"SELECTEURCHAMP", [&](CFenetrePilotee& clChoix) {
            clChoix.Choisit(u"ArbreChamp", sLarge("FEN_A\t" + sBouton));
            clChoix.Clique(u"BTN_OK");
        });
        cl.Clique(st.sAjoute);
        cl.Clique(u"BTN_APPLIQUE");
        ASSERT_EQ(clElement(sLarge(sBouton).c_str()).pGetParentBase(), &clGroupe);
        ASSERT_TRUE(cl.bMontre(u"NOTE_"));
        // Entered after the apply and so still pending. That is what raises the question when the
        // next control is asked for; answering Yes must write the note to the group before its
        // dialog closes.
        cl.Saisit(u"NOTE_", u"Groupe");
        ASSERT_TRUE(cl.bMontre(ARBRE));
        cl.Choisit(ARBRE, sLarge(sGroupe + "\t" + sBouton));
        bureau::RepondMessage(IDYES, u"appliquer");
        cl.Clique(st.sDecrit);
        bureau::Travaille();
        EXPECT_FALSE(cl.bOuverte());
        EXPECT_EQ(clGroupe.sLitProp(PROP_NOTE), u"Groupe");
        CFenetrePilotee clSuite = clDialogueOuvert(u"OngletBouton");
        EXPECT_EQ(s8Bits(clSuite.sTexte(u"NOM_")), sBouton);
        clSuite.Clique(u"ESC");
    }
}

TEST_F(OngletsBarres, AControlThatLeavesAToolbarCanStay)
{
    CEBase& clBarre = clAjoute(CEBarreOutil::TYPE);
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(300,200,380,224),\"BTN_Dehors\")"), "");
    CFenetrePilotee cl = clDecrit(clBarre);
    AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& clChoix) {
        clChoix.Choisit(u"ArbreChamp", u"FEN_A\tBTN_Dehors");
        clChoix.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_AJOUTE");
    cl.Clique(u"BTN_APPLIQUE");
    // Taken after the button was brought in and applied, so removing it and putting it back must
    // add up to no change at all.
    const std::string sAvant = sOctets();
    cl.Choisit(ARBRE, u"CHP_A\tBTN_Dehors");
    cl.Clique(u"BTN_ENLEVE");
    // The button is no longer at its former path in the tree, so its row is searched for by text.
    // The search ends as soon as a chosen row makes BTN_RESTAURER active.
    for (int i = 1; i <= cl.nLignes(ARBRE) && !cl.bActif(u"BTN_RESTAURER"); ++i)
        if (cl.sCellule(ARBRE, i).find(u"BTN_Dehors") != std::u16string::npos) cl.Choisit(ARBRE, i);
    ASSERT_TRUE(cl.bActif(u"BTN_RESTAURER"));
    cl.Clique(u"BTN_RESTAURER");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

} // namespace
