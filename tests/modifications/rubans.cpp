// Ribbons and side bars: their panes, their groups, and the main menu that becomes a ribbon.

#include "editing/trackers/frame_tracker.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/pane_association.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/menus/menu_options.h"
#include "modifications/menus/menu_to_ribbon.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "tests/modifications/fenetre_collee.h"

namespace {
// "Accueil(Regroupement1(BTN_A))": panes by their captions, all else by its name.
std::u16string sArbre(const CEBase& clParent)
{
    // Goes through the children until pGetEnfantBase returns null and calls itself for panes and
    // groups. Controls are listed but not entered, except the one passed in, whose children are
    // always walked.
    std::u16string s;
    for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i) {
        if (i) s += u' ';
        s += (pcl->pCastCEVoletBase() ? pcl->sLitProp(PROP_LIBELLE) : pcl->sGetNom()).sGetChaine();
        if (pcl->nGetNbEnfants() && !pcl->bEstChamp()) s += u'(' + sArbre(*pcl) + u')';
    }
    return s;
}
} // namespace

// Builds controls through the same change objects that the tests examine, so each ribbon or button
// has already passed bVerifie before a test begins. Most tests then run a change, check the tree
// with sArbre, and look at parents, positions or event code. The three constants are element types
// passed to clCree.
class CRubans : public CFenetreCollee
{
protected:
    static constexpr int ONGLET = 16, BOITE = 29, RUBAN = 87;

    CEBase& clCree(int nType, const char16_t* pszNom, const RECT& rc, CEBase* pclParent = nullptr)
    {
        Selectionne({});
        auto pclAjout = std::make_unique<CAjouteChamp>(stCREATIONCHAMP{nType, -1, rc.GetTaille()}, pclParent,
                                                       POINT{rc.left, rc.top}, false);
        pclAjout->FixeNom(pszNom);
        // Taken before the change is moved away, because the element it made can be reached only
        // through it afterwards. Moving the unique_ptr changes the owner, not the address.
        const CAjouteChamp& clAjout = *pclAjout;
        // ASSERT macros need a function that returns void, so a refusal is thrown; it also keeps
        // the line below from using a change that wasn't done.
        if (!bVerifie(std::move(pclAjout))) throw std::runtime_error("refused");
        return *clAjout.pGetElement();
    }
    // The cast holds only because RUBAN is the type created here.
    CEChampRuban& clCreeRuban() { return static_cast<CEChampRuban&>(clCree(RUBAN, u"RUB", {0, 0, 600, 110})); }
    static CEBase& clGroupe(CEChampRuban& clRuban, int nVolet, int n)
    {
        return *clRuban.pGetVolet(nVolet)->pGetFils(n);
    }
    bool bEdite(CEChampRuban& clRuban, std::vector<stVOLETRUBANVOULU> tabVolets)
    {
        return bVerifie(std::make_unique<CFoncVoletRuban>(clRuban, std::move(tabVolets)));
    }
    CEOptionMenu& clOption(CEOptionMenu* pclParent, const char16_t* pszNom)
    {
        // The first top-level option has to create the main menu itself. That is also the case
        // when the menu element exists but is empty, as after its transformation into a ribbon.
        if (!pclParent && !(clFenetre().pGetElementMenu() && clFenetre().pGetElementMenu()->nGetNbEnfants()))
            EXPECT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuPrincipal>(pszNom)));
        else
            EXPECT_TRUE(bExecute(std::make_unique<CFoncAjoutOptionMenu>(
                pclParent ? pclParent : clFenetre().pGetElementMenu(), -1, pszNom)));
        // Read again after the change, since the main menu may not have existed before it. The new
        // option is then the last child, which is why options are added with index -1.
        if (!pclParent) pclParent = clFenetre().pGetElementMenu();
        CEOptionMenu& cl = *pclParent->pGetOption(pclParent->nGetNbEnfants() - 1);
        m_pclDoc->RenommeElement(cl, pszNom);
        return cl;
    }
};

TEST_F(CRubans, ARibbonFromTheMenuSpansItsWindowWithTwoPanes)
{
    Commande(35240);
    const CEBase& cl = *clFenetre().pGetEnfantBase(0);
    // As wide as the inside of the window, with a fixed height of 110.
    EXPECT_EQ(cl.GetRect(), (RECT{0, 0, clFenetre().GetRectLocal().right, 110}));
    EXPECT_EQ(sArbre(cl), u"Accueil(GRPRUB_Regroupement1) Affichage(GRPRUB_Regroupement2)");
    // Only the name carries the prefix GRPRUB_; the caption is the bare Regroupement1.
    EXPECT_EQ(cl.pGetEnfantBase(0)->pGetEnfantBase(0)->sLitProp(PROP_LIBELLE), u"Regroupement1");
}

TEST_F(CRubans, PanesComeMoveAndGoWithWhatTheyHold)
{
    for (const int nType : {ONGLET, BOITE, RUBAN}) {
        SCOPED_TRACE(nType);
        CEChampAvecVolet& cl = *clCree(nType, u"C", {0, 0, 400, 200}).pCastCEChampAvecVolet();
        CEBase& clB = clCree(4, u"BTN_A", {10, 60, 90, 84}, &cl);
        // The button was given the whole control as its parent and lands on the first pane, the
        // current one.
        EXPECT_TRUE(clB.bEstDescendantDe(cl.pGetVolet(0)));
        EcritCodeEvenement(*m_pclDoc, clB, EVENEMENT_CLIC, u"Bip()");
        Selectionne({&cl});
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncVoletBaseDeplace>(*cl.pGetVolet(0), true)));
        // In a side bar the headers are stacked, so a button on the second pane lies one header of
        // 24 lower: 60 + 24 = 84. The other two kinds keep it at 60.
        EXPECT_EQ(clB.GetPosition().y, nType == BOITE ? 84 : 60) << "under one more header";

        Commande(ID_EDIT_COPY);
        ASSERT_TRUE(bVerifie(pclColle({20, 220}), false));
        CEBase& clCopie = *tabGetSelection(m_pclVue).at(0);
        // Index 1, because the pane with the button was moved there before the copy was made.
        EXPECT_EQ(clCopie.pGetEnfantBase(1)->nGetNbEnfants(), 1);
        ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clCopie), false));

        Selectionne({&cl});
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncVoletBaseSupprime>(*cl.pGetVolet(1)), false));
        // A pane takes the controls it holds with it.
        EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->bContientElement(&clB));
        Selectionne({&cl});
        // For a pane that doesn't exist the script yields no change at all, only the error text.
        EXPECT_FALSE(pclDepuisScript(u"SupprimeVolet(9)"));
        EXPECT_EQ(m_sErreur, u"Volet introuvable");
        cl.SelectionneVolet(1);
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncVoletBaseInsere>(cl, 0), false));
        // A pane inserted in front is captioned by its place, also in the ribbon, whose own panes
        // have other captions.
        EXPECT_EQ(cl.pGetVolet(0)->sLitProp(PROP_LIBELLE), u"Volet 1");
        ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(cl), false));
    }
}

TEST_F(CRubans, WhatIsMovedOutOfARibbonBelongsToTheWindow)
{
    CEChampRuban& clRuban = clCreeRuban();
    CEBase& cl = clCree(4, u"BTN_A", {5, 40, 85, 64}, &clGroupe(clRuban, 0, 0));
    ASSERT_EQ(cl.pGetParentBase(), &clGroupe(clRuban, 0, 0));
    Selectionne({&cl});
    // The top goes from 40 to 160, below the ribbon's bottom edge at 110.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&cl}, 100, 120, 0)));
    EXPECT_EQ(cl.pGetParentBase(), &clFenetre());
}

TEST_F(CRubans, ADuplicateInAToolbarStandsBehindItsOriginal)
{
    CEBase& clBarre = clCree(22, u"BAR", {0, 0, 600, 34});
    CEBase& cl = clCree(4, u"BTN_A", {0, 0, 34, 34}, &clBarre);
    clCree(4, u"BTN_Z", {60, 0, 94, 34}, &clBarre);
    Selectionne({&cl});
    Commande(33219);
    // BTN_Z was there first, so a duplicate simply added at the end would stand after it.
    EXPECT_EQ(sArbre(clBarre), u"BTN_A BTN_A1 BTN_Z");
}

TEST_F(CRubans, AnEditedListOfPanesKeepsSharedControlsAndTheCurrentPane)
{
    CEChampAvecVolet& cl = *clCree(ONGLET, u"ONG", {0, 0, 400, 200}).pCastCEChampAvecVolet();
    // Each entry is the index of a pane to keep, in the new order, and -1 stands for a new pane.
    // {0, 1, -1} keeps both panes and adds a third.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncVoletBase>(cl, std::vector{0, 1, -1})));
    CEBase& clPartage = clCree(4, u"BTN_Partage", {10, 60, 90, 84}, &cl);
    clCree(4, u"BTN_Seul", {10, 90, 90, 114}, &cl);
    CDecodeurPropVolet clVolets;
    // The shared button is put on the first and third panes, the other stays on the first only.
    for (const int n : {0, 2}) clVolets.AjouteVoletDe(cl.pGetVolet(n));
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoVoletMulti>(CListeElementsBase{&clPartage}, clVolets)));
    // The second pane becomes current, counted from 1.
    cl.SelectionneVolet(2);
    // Index 0 is missing from the list, so the first pane goes, and BTN_Seul with it. BTN_Partage
    // survives on the third pane. What was the second pane is now last and still current, hence
    // the value 3.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncVoletBase>(cl, std::vector{-1, 2, 1})));
    EXPECT_EQ(sArbre(cl), u"Volet 1 Volet 3(BTN_Partage) Volet 2");
    EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 3);
    // A control can't be left without panes.
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncVoletBase>(cl, std::vector<int>{})));
}

TEST_F(CRubans, AControlLiesOnOnePaneOfASideBarOnly)
{
    CEChampAvecVolet& cl = *clCree(BOITE, u"BAO", {0, 0, 200, 200}).pCastCEChampAvecVolet();
    CEBase& clB = clBouton(u"BTN_A", {10, 60, 90, 84});
    CDecodeurPropVolet clVolets;
    // Both panes are asked for, the second one first; the button ends up on that one alone.
    for (const int n : {1, 0}) clVolets.AjouteVoletDe(cl.pGetVolet(n));
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoVoletMulti>(CListeElementsBase{&clB}, clVolets)));
    EXPECT_EQ(sArbre(cl), u"Volet 1 Volet 2(BTN_A)");
    EXPECT_FALSE(CDecodeurPropVolet::bAfficheDansVolet(clB, *cl.pGetVolet(0)));
}

// Else the group would reach as far.
TEST_F(CRubans, WhatLiesFarFromAGroupComesIntoIt)
{
    CEBase& clRegroupement = clGroupe(clCreeRuban(), 0, 0);
    CEBase& clLoin = clBouton(u"BTN_A", {900, 300, 980, 324});
    // The button lies at x = 900. Had the group stretched to include it, its right edge would have
    // moved much further than 200; the button has to come to the group instead.
    const LONG nAvant = clRegroupement.GetRect().right;
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(clLoin, &clRegroupement)));
    EXPECT_LT(clRegroupement.GetRect().right, nAvant + 200);
}

TEST_F(CRubans, AnEmptyPaneGetsAGroupForWhatIsPutThere)
{
    CEChampRuban& cl = clCreeRuban();
    Selectionne({&clGroupe(cl, 0, 0)});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeRegroupement()")));
    // Placed at y = 160, below the ribbon, so that it starts out as a child of the window.
    CEBase& clB = clBouton(u"BTN_A", {10, 160, 90, 184});
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(clB, cl.pGetVolet(0)), false));
    // The pane's only group was deleted above, so finding one at index 0 again means that it was
    // created for the button.
    EXPECT_EQ(clB.pGetParentBase(), &clGroupe(cl, 0, 0));
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncAssoParent>(cl, cl.pGetVolet(0)))) << "into itself";
}

TEST_F(CRubans, GroupsChangePaneOrderAndNameInOneStep)
{
    CEChampRuban& cl = clCreeRuban();
    CEBase &clUn = clGroupe(cl, 0, 0), &clDeux = clGroupe(cl, 1, 0);
    CEBase& clB = clCree(4, u"BTN_A", {10, 30, 90, 54}, &clUn);
    EcritCodeEvenement(*m_pclDoc, clB, EVENEMENT_CLIC, u"Bip()");

    // Each entry is a pane index with its groups in order; -1 makes a new pane and a null element
    // a new group. Pane 0 isn't listed and disappears, but its group is listed under pane 1 and
    // moves there with its button.
    ASSERT_TRUE(bEdite(cl, {{1, {{nullptr, u"Neuf"}, {&clUn, u"Regroupement2"}, {&clDeux, u"Regroupement1"}}},
                            {-1, {{nullptr, u"Autre"}}}}));
    // The new pane is captioned by its place, Volet 2, although the pane before it is called
    // Affichage.
    EXPECT_EQ(sArbre(cl), u"Affichage(Neuf Regroupement2(BTN_A) Regroupement1) Volet 2(Autre)");
    EXPECT_EQ(sCode(clB), u"Bip()");
    // The button moves along with its group and stays 9 from the group's left edge.
    EXPECT_EQ(clB.GetPosition().x - clUn.GetPosition().x, 9);

    // Refused, in this order: no panes at all, the same pane twice, an index beyond the last pane,
    // the same group twice, two names that differ only in case, a name that a control already has,
    // an element that isn't a group, and an empty name.
    const std::vector<stVOLETRUBANVOULU> tabRefuses[] = {{},
                                                         {{0}, {0}},
                                                         {{5}},
                                                         {{0, {{&clUn, u"A"}, {&clUn, u"B"}}}},
                                                         {{0, {{&clUn, u"A"}, {nullptr, u"a"}}}},
                                                         {{0, {{&clUn, u"BTN_A"}}}},
                                                         {{0, {{&clB, u"A"}}}},
                                                         {{0, {{nullptr, u""}}}}};
    // The pointer difference prints the index of the case that failed.
    for (const auto& tab : tabRefuses) EXPECT_FALSE(bEdite(cl, tab)) << &tab - tabRefuses;

    // What isn't listed is deleted: the second pane with its group Autre, and from this pane the
    // group that held BTN_A.
    ASSERT_TRUE(bEdite(cl, {{0, {{&clDeux, u"Regroupement1"}, {&clGroupe(cl, 0, 0), u"Neuf"}}}}));
    EXPECT_EQ(sArbre(cl), u"Affichage(Regroupement1 Neuf)");
    Selectionne({&clDeux});
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppRegroupement>(CListeElementsBase{&clDeux})));
    EXPECT_EQ(sDescription(), u"suppression regroupement 'Regroupement1'");

    ASSERT_TRUE(bVerifie(std::make_unique<CSuppRegroupement>(CListeElementsBase{&clGroupe(cl, 0, 0)})));
    // The pane has no group left when the button is added to the ribbon, so one is made for it,
    // and the number 1 is free again for its name.
    clCree(4, u"BTN_Seul", {10, 30, 90, 54}, &cl);
    EXPECT_EQ(sArbre(cl), u"Affichage(GRPRUB_Regroupement1(BTN_Seul))");
}

TEST_F(CRubans, AGroupGrowsWithItsControlsAndPushesTheNextOne)
{
    CEChampRuban& cl = clCreeRuban();
    CEBase& clUn = clGroupe(cl, 0, 0);
    // Only pane 0 is listed, which leaves a single pane with two groups side by side.
    ASSERT_TRUE(bEdite(cl, {{0, {{&clUn, u"Regroupement1"}, {nullptr, u"Suivant"}}}}));
    CEBase& clDeux = clGroupe(cl, 0, 1);
    CEBase& clA = clCree(4, u"BTN_A", {10, 30, 210, 54}, &clUn);
    const LONG x = clDeux.GetPosition().x;
    // The button reaches to x = 210, so its group grows at least that far and the next one starts
    // behind it.
    EXPECT_GE(x, 210);
    CEBase& clB = clCree(4, u"BTN_B", {x + 5, 30, x + 85, 54}, &cl);
    EXPECT_EQ(clB.pGetParent(), &clDeux) << "the last group stands for the ribbon";

    Selectionne({&clA});
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clA}, 20, 0, DEPLACE_SEUL), false));
    // B was created at x + 5. The first group grows by the 20 that its button moved, and the
    // second is pushed as far with all it holds.
    EXPECT_EQ(clB.GetPosition().x, x + 25);
    const auto VerifieCadres = [&](std::unique_ptr<CFoncUtil> pclFonc) { // they follow at once
        ASSERT_TRUE(bExecute(std::move(pclFonc)));
        for (const CEBase* pcl : {&clUn, &clDeux, &clB}) EXPECT_EQ(pcl->pGetTracker()->GetRect(), pcl->GetRect());
        // Undone each time, so the rectangle read once below still describes the button on the
        // second call.
        m_pclDoc->Annule(1);
    };
    RECT rc = clA.GetRect();
    // A POINT is the position to reach, not an offset as in the other calls.
    VerifieCadres(std::make_unique<CDeplaceSelection>(clA, POINT{rc.left - 10, rc.top}));
    rc.right -= 50;
    VerifieCadres(clA.pCreeModifPosTaille(rc, false));
    Clique(ptMilieu(clB));
    EXPECT_EQ(tabNomsSelection(), std::vector<std::u16string>{u"BTN_B"});
    EXPECT_TRUE(
        bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clA, &clB}, 0, 8, DEPLACE_SEUL), false));
    EXPECT_TRUE(
        bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clA, &clB}, 8, 0, DEPLACE_SEUL), false));
    // Controls go from one group to the other, first one alone, then both together, although B is
    // already the last group's child when that one is emptied.
    EXPECT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(clA, &clDeux), false));
    EXPECT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(CListeElementsBase{&clA, &clB}, &clUn), false));

    // A button of the window that is dragged onto a group goes into it.
    CEBase& clC = clCree(4, u"BTN_C", {20, 200, 60, 224});
    Selectionne({&clC});
    // Dragged up by 140, from y = 200 to 60, which is inside the ribbon.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clC}, 0, -140)));
    EXPECT_EQ(clC.pGetParent(), &clUn);
}

TEST_F(CRubans, ASelectedGroupStaysOnItsPaneWhateverIsDoneToTheSelection)
{
    CEChampRuban& cl = clCreeRuban();
    CEBase& clUn = clGroupe(cl, 0, 0);
    const CEtat tabAvant = tabEtat();
    const POINT pt = ptMilieu(clUn);
    Selectionne({});
    Clique(pt);
    ASSERT_EQ(tabSelection(), CListeElementsBase{&clUn});
    // None of what follows, whether drag, move, change of parent, arrow keys, copy or cut, may
    // alter the window; the state recorded at the start is compared at the end.
    Glisse(pt, {pt.x + 30, pt.y + 200});
    Selectionne({&clUn});
    // The results are ignored: it doesn't matter whether the change is refused or does nothing, as
    // long as the state stays the same.
    bExecute(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clUn}, 30, 200));
    bExecute(std::make_unique<CFoncAssoParent>(clUn, nullptr));
    for (const char* pszTouche : {"Right", "Shift+Right", "Ctrl+C", "Ctrl+X"}) {
        // Selected anew for each key, so that no key depends on what the one before left selected.
        Selectionne({&clUn});
        Touche(pszTouche);
    }
    Compare(tabAvant, "afterwards");

    Selectionne({&clUn});
    // Deleting is the exception: it does work on a selected group, and one undo restores
    // everything.
    Touche("Del");
    EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->bContientElement(&clUn));
    m_pclDoc->Annule(1);
    Compare(tabAvant, "deleted and back");
}

TEST_F(CRubans, HeadersAreClickedAndTheirFramesDragged)
{
    CEChampAvecVolet& clBoite = *clCree(BOITE, u"BAO", {20, 150, 220, 350}).pCastCEChampAvecVolet();
    ASSERT_TRUE(bExecute(std::make_unique<CFoncVoletBase>(clBoite, std::vector{0, 1, -1})));
    clBoite.bEcritProp(PROP_ATTMODEANIMATION, 2);
    Selectionne({&clBoite});
    // The bar ends at y = 350, so a click at 340 hits the header of the third pane at the bottom.
    Clique(ptVue(60, 340));
    EXPECT_EQ(clBoite.nLitProp(PROP_VALEUR), 3);
    // Opening a pane by a click must not disturb this property.
    EXPECT_EQ(clBoite.nLitProp(PROP_ATTMODEANIMATION), 2);
    clBoite.SelectionneVolet(1);
    Glisse(ptVue(120, 172), ptVue(120, 230));
    // The bar is 200 high and has three panes: 200 / 3 gives 66, less 6 is 60.
    EXPECT_EQ(clBoite.nLitProp(PROP_ATTHAUTEURVOLET), 60) << "a third, less 6";

    CEChampRuban& clRuban = clCreeRuban();
    clRuban.bEcritProp(PROP_ATTDECALAGEVOLET, 60);
    Selectionne({&clRuban});
    // A drag of 68 to the left would bring the offset from 60 to -8; it stops at 2.
    Glisse(ptVue(58, 12), ptVue(-10, 12));
    EXPECT_EQ(clRuban.nLitProp(PROP_ATTDECALAGEVOLET), 2);
}

TEST_F(CRubans, LooksGoWithTheirPictureAndNumbers)
{
    // Each type is tested with a numeric property of its own besides the picture and its number of
    // states.
    for (const auto& [nType, nId] : {std::pair(RUBAN, PROP_ATTNBETAPEANIMATION), {BOITE, PROP_ATTIMAGE3IMAGES}}) {
        CEChamp &clSource = *clAjoute(nType, u"", {}).pCastCEChamp(),
                &clCible = *clAjoute(nType, u"", {}).pCastCEChamp();
        // The picture lies in the folder given when writing. Reading with another folder has to
        // yield the same file name under that one.
        clSource.bEcritProp(PROP_IMAGE, u"C:\\a\\entete.png");
        clSource.bEcritProp(PROP_IMAGE_ETAT, 3);
        clSource.bEcritProp(nId, 1);
        OnStack<CKXBuffer> clBuffer;
        clSource.bEcritDonneesChamp(clBuffer, u"C:\\a");
        // Back to the start: writing left the position behind the data that is to be read.
        clBuffer.Deplace(0);
        EXPECT_EQ(clCible.nLitDonneesChamp(clBuffer, u"C:\\a", u"C:\\b", 0), CEChamp::LECTURE_OK);
        EXPECT_EQ(clCible.sLitProp(PROP_IMAGE), u"C:\\b\\entete.png");
        EXPECT_EQ(clCible.nLitProp(PROP_IMAGE_ETAT), 3);
        EXPECT_EQ(clCible.nLitProp(nId), 1);
    }
}

TEST_F(CRubans, AMainMenuBecomesARibbon)
{
    constexpr int CHOIX = 32, VERS_RUBAN = 35319;
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncTransMenuRuban>())) << "no menu";
    CEBase& clDessous = clBouton(u"BTN_Dessous", {20, 20, 100, 44});
    CEOptionMenu& clFichier = clOption(nullptr, u"Fichier");
    CEOptionMenu& clOuvrir = clOption(&clFichier, u"Ouvrir");
    EcritCodeEvenement(*m_pclDoc, clOuvrir, CHOIX, u"Ouvre()");
    // The caption has a mnemonic, dots and a shortcut after a tab. The button keeps all but the
    // tab and the shortcut, and its tooltip loses the & as well.
    clOuvrir.bEcritProp(PROP_LIBELLE, CAny(u"&Ouvrir...\tCtrl+O"));
    clOuvrir.bEcritProp(PROP_IMAGE, (sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\home.png").c_str());
    // Two separators in a row must make one break between groups, not an empty group in between.
    for (const char16_t* psz : {u"S1", u"S2"}) clOption(&clFichier, psz).bEcritProp(PROP_ATTMENUSEPARATEUR, 1);
    clOption(&clFichier, u"Grille").bEcritProp(PROP_ATTMENUCOCHE, 1);
    EcritCodeEvenement(*m_pclDoc, clOption(&clOption(&clFichier, u"Recents"), u"Hier"), CHOIX, u"Rouvre()");
    CEOptionMenu& clLong = clOption(nullptr, u"Outils");
    // Enough options to overflow the ribbon if each became a large button.
    for (int i = 0; i < 10; ++i) clOption(&clLong, sChaineFormatee(u"Outil%d", i));
    clOption(nullptr, u"korvexhelp");
    EcritCodeEvenement(*m_pclDoc, clOption(nullptr, u"Quitter"), CHOIX, u"Ferme()");
    // Measured while the menu is there, to compare with the inner height once the ribbon has
    // replaced it.
    const LONG nDedans = clFenetre().GetRectLocal().nHauteur();
    clLong.pGetOption(0)->bEcritProp(PROP_ATTACTIONCLIC, u"2");

    ASSERT_TRUE(bVerifie(std::make_unique<CFoncTransMenuRuban>(), false));
    EXPECT_EQ(sDescription(), u"transformation de 'Option de menu' en Ruban");
    auto& cl = static_cast<CEChampRuban&>(*tabGetSelection(m_pclVue).at(0));
    EXPECT_EQ(sArbre(*cl.pGetVolet(0)), u"GRPRUB_Regroupement1(Ouvrir) GRPRUB_Regroupement2(Grille Recents)");
    EXPECT_EQ(sCode(*clGroupe(cl, 0, 0).pGetEnfantBase(0)), u"Ouvre()");
    EXPECT_EQ(clGroupe(cl, 0, 0).pGetEnfantBase(0)->sLitProp(PROP_LIBELLE), u"&Ouvrir...");
    EXPECT_EQ(clGroupe(cl, 0, 0).pGetEnfantBase(0)->nLitProp(PROP_IMAGE_ETAT), 5) << "as many as its picture has";
    EXPECT_EQ(clGroupe(cl, 0, 0).pGetEnfantBase(0)->sLitProp(PROP_BULLE), u"Ouvrir...");
    EXPECT_EQ(clGroupe(cl, 0, 1).pGetEnfantBase(0)->nGetTypeElement(), 5);
    EXPECT_EQ(clGroupe(cl, 0, 1).pGetEnfantBase(1)->sLitProp(PROP_ATTMENUPOPUPFLECHE), u"MENU_MenuCtxRuban_Recents");
    // An option with a submenu becomes a button that refers to a context menu, named after the
    // option. The suboptions move there with their code.
    const CEBase* pclMenu = clFenetre().pChercheMenuContextuel(u"MENU_MenuCtxRuban_Recents");
    ASSERT_TRUE(pclMenu);
    EXPECT_EQ(sCode(*pclMenu->pGetEnfantBase(0), CHOIX), u"Rouvre()");
    // The numbers of groups don't follow the order of panes: the third pane holds Regroupement5,
    // the fourth Regroupement4.
    EXPECT_EQ(sArbre(*cl.pGetVolet(2)), u"GRPRUB_Regroupement5(CFI_FenêtreInterne KorvexHelp)");
    EXPECT_EQ(sArbre(*cl.pGetVolet(3)), u"GRPRUB_Regroupement4(Quitter)") << "it opens nothing";
    EXPECT_EQ(sCode(*clGroupe(cl, 3, 0).pGetEnfantBase(0)), u"Ferme()");

    // Ten large buttons don't fit; four of them beside two columns of small ones do.
    const CEBase& clOutils = clGroupe(cl, 1, 0);
    EXPECT_EQ(clOutils.pGetEnfantBase(0)->sLitProp(PROP_ATTACTIONCLIC), u"2") << "it does what the option did";
    EXPECT_LT(clOutils.GetRect().right, cl.GetRect().right);
    // Indices 0 to 3 are the large buttons. The other six fill two columns of three, so index 9 is
    // the bottom one of the last column, 80 wide and 24 high.
    EXPECT_EQ(clOutils.pGetEnfantBase(3)->GetTaille(), (SIZE{80, 78}));
    const POINT pt = clOutils.GetPosition();
    EXPECT_EQ(clOutils.pGetEnfantBase(9)->GetRect(), (RECT{pt.x + 430, pt.y + 57, pt.x + 510, pt.y + 81}));

    // The window grows by the height of the ribbon and its controls go down by as much, so nothing
    // ends up beneath it.
    EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nDedans + cl.GetTaille().cy);
    EXPECT_EQ(clDessous.GetPosition().y, 20 + cl.GetTaille().cy);
    EXPECT_FALSE(clEtat(VERS_RUBAN).m_bPermis);
    Photographie("ruban.png");
    cl.SelectionneVolet(2);
    m_pclDoc->UpdateAllViews(nullptr);
    Photographie("ruban2.png");

    m_pclDoc->Annule(1);
    m_pclVue->OnCmdSelectionnerTout();
    EXPECT_EQ(std::ranges::count(tabGetSelection(m_pclVue), &clFenetre()), 0) << "the controls without their window";
    Commande(VERS_RUBAN);
    // The menu element stays, without options; this is the empty menu that clOption provides for.
    EXPECT_EQ(clFenetre().pGetElementMenu()->nGetNbEnfants(), 0);
    clOption(nullptr, u"Encore");
    // With the new option there is a menu to transform again, so it is the ribbon already present
    // that causes the refusal.
    EXPECT_FALSE(bExecute(pclDepuisScript(u"TransformeMenuRuban()"))) << "it has one";
}

TEST_F(CRubans, ARibbonLeavesDockedPanelsInSight)
{
    CEBase& clPanneau = clAjoute(CEChampPanneauDockable::TYPE, u"PADO_A", {20, 20, 140, 110});
    IFenetreVivante& clVivante = *clFenetre().pGetFenetreVivante();
    // The docking state is exchanged as one string, so the test reads it, replaces a part and
    // gives it back.
    CXYString sDock = clVivante.sGetConfigurationDock();
    sDock.Remplace(u" 0 0 0 0 ", u" 8 1 0 100 "); // at the right
    clVivante.FixeConfigurationDock(sDock);
    clOption(nullptr, u"Fichier");
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncTransMenuRuban>(), false));
    const RECT rc = tabGetSelection(m_pclVue).at(0)->GetRect();
    // The ribbon ends where the docked panel begins instead of running beneath it.
    EXPECT_EQ(rc.right, clPanneau.GetRect().left);
    EXPECT_EQ(rc.top, 0);
    const CEBase& clBarre = clAjoute(TYPE_BARREOUTIL, u"BAR", {0, rc.bottom, rc.right, rc.bottom + 30});
    const SIZE taille = clFenetre().GetTailleFenetre();
    for (const int nPlus : {-100, 50}) {
        // Both widths are counted from the original size: first 100 narrower, then 50 wider than
        // at the start.
        clFenetre().ModifieTaille({taille.cx + nPlus, taille.cy}, true);
        EXPECT_EQ(clBarre.GetRect().right, clPanneau.GetRect().left) << "a toolbar ends there, too";
    }
}

TEST_F(CRubans, PanelsOfOneGroupHaveTheirTabsAtOneSide)
{
    CEBase& clUn = clAjoute(CEChampPanneauDockable::TYPE, u"PADO_A", {20, 20, 140, 110});
    CEBase& clDeux = clAjoute(CEChampPanneauDockable::TYPE, u"PADO_B", {200, 20, 320, 110});
    IFenetreVivante& clVivante = *clFenetre().pGetFenetreVivante();
    CXYString sDock = clVivante.sGetConfigurationDock();
    sDock.Remplace(u" 0 0 0 0 ", u" 8 1 0 100 "); // both at the right
    clVivante.FixeConfigurationDock(sDock);
    // Switches between 0 and 1, the two values this relies on.
    const int nAvant = clUn.nLitProp(PROP_ATTPOSVOLET), nApres = 1 - nAvant;
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(clDeux, PROP_ATTPOSVOLET, CAny(nApres), 0)));
    // Only the second panel was changed, but the first one follows, and the single undo below
    // takes it back as well.
    EXPECT_EQ(clUn.nLitProp(PROP_ATTPOSVOLET), nApres);
    m_pclDoc->Annule(1);
    EXPECT_EQ(clUn.nLitProp(PROP_ATTPOSVOLET), nAvant);
}
