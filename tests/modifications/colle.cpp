// Copying and pasting: controls of this editor, and what other programs put on the clipboard.

#include "conversion/controls/type_change.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/clipboard/copy.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/pasting_menu_options.h"
#include "module/services/module_state.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/dialogs/style_operations.h"
#include "templates/model/style_sheet_file.h"
#include "tests/modifications/fenetre_collee.h"

using CColle = CFenetreCollee;

// Pastes a group of three controls and checks that the references between them lead to the copies
// while the originals keep theirs. The controls come with new names because the old ones are still
// in use.
TEST_F(CColle, CopiedControlsKeepTheirPlacesToEachOtherWithTheirTextsAndCode)
{
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 40, 30});
    CEBase& clB = clBouton(u"BTN_B", {50, 10, 90, 30});
    CEBase& clC = clAjoute(2, u"SAI_C", {10, 40, 110, 64});
    clA.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Premier"));
    clC.bEcritProp(PROP_CLICDROIT, u"BTN_A");
    // This reference also names a window. In the copy only the last part may change, to BTN_A1.
    clC.bEcritProp(PROP_LIENOB, u":FEN_Vue1.BTN_A");
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    clCode.FixeCode(clB.NomComplet(), 18, u"Info()");
    clA.FusionneGroupe(&clC);

    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB, &clC}));
    ASSERT_TRUE(bVerifie(pclColle({100, 100}), false));
    EXPECT_EQ(tabNomsSelection(), (std::vector<std::u16string>{u"BTN_A1", u"BTN_B1", u"SAI_C1"}));
    // The first control goes from (10,10) to the point (100,100), and the others move by the same
    // 90: the second from 50 to 140, the third from 40 to 130 in height.
    EXPECT_EQ(clElement(u"BTN_A1").GetRect(), (RECT{100, 100, 130, 120}));
    EXPECT_EQ(clElement(u"BTN_B1").GetRect(), (RECT{140, 100, 180, 120}));
    EXPECT_EQ(clElement(u"SAI_C1").GetRect(), (RECT{100, 130, 200, 154}));
    EXPECT_EQ(clElement(u"BTN_A1").sLitProp(PROP_LIBELLE), u"Premier");
    EXPECT_EQ(clElement(u"SAI_C1").sLitProp(PROP_CLICDROIT), u"BTN_A1") << "the copy";
    EXPECT_EQ(clC.sLitProp(PROP_CLICDROIT), u"BTN_A");
    EXPECT_EQ(clElement(u"SAI_C1").sLitProp(PROP_LIENOB), u":FEN_Vue1.BTN_A1");
    EXPECT_EQ(clC.sLitProp(PROP_LIENOB), u":FEN_Vue1.BTN_A");
    EXPECT_EQ(sCode(clElement(u"BTN_B1")), u"Info()");
    // The copies form a group of their own, with neither the third copy nor an original in it.
    EXPECT_TRUE(clElement(u"BTN_A1").bDansGroupe(&clElement(u"SAI_C1")));
    EXPECT_FALSE(clElement(u"BTN_B1").bEstGroupe());
    EXPECT_FALSE(clElement(u"BTN_A1").bDansGroupe(&clA));
    EXPECT_EQ(sDescription(), u"coller au format Sélection de l'éditeur de fenêtres");
}

TEST_F(CColle, CopiesAreAnchoredForTheirOwnPlace)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, u"TABLE_A", {20, 100, 320, 200});
    CEBase& clSous = clBouton(u"BTN_Sous", {20, 240, 100, 264});
    // The table grows in both directions, which is why a control below it has to be anchored to
    // the bottom.
    stANCRAGE{.nBits = ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    AncreNouveau(clSous, true);
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, {{&clSous}}));
    // At 60 the copy ends above the table, which begins at 100, and needs no anchor. At 300 it
    // lies below it. The anchors are worked out for the new place instead of being taken from the
    // original.
    for (const auto& [nHaut, nAttendu] : {std::pair(60, 0), {300, ANCRAGE_BAS}}) {
        ASSERT_TRUE(bVerifie(pclColle({20, nHaut}), false));
        EXPECT_EQ(tabSelection().front()->nLitProp(PROP_AUTOEXTENSION), nAttendu) << nHaut;
    }
}

TEST_F(CColle, InAnotherProjectCopiesKeepTheLooksOfStylesThatItLacks)
{
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 90, 34});
    const auto clFeuille = pGetFeuilleStyleProjet();
    const DWORD dwStyle = pAjouteStyle(*clFeuille, *clA.pCastCEChamp(), u"Accent")->dwIdentifiant;
    clA.clGetSurchargesStyle().FixeGabarit(clFeuille->qwGetIdentifiant(), dwStyle, u"Accent");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, {{&clA}}));
    // Kept to be put back at the end, since the project is global and outlives this test.
    const CXYString sFeuille = g_pclProjet->sGetFeuilleStyle();
    // With the same style sheet the copy keeps the identifier of its style. With another one,
    // where that identifier would mean nothing, it has to be 0.
    for (const auto& [sLaBas, dwAttendu] : {std::pair(sFeuille, dwStyle), {CXYString(u"C:\\autre\\autre.sty"), 0U}}) {
        g_pclProjet->FixeFeuilleStyle(sLaBas);
        ASSERT_TRUE(bVerifie(pclColle({100, 100}), false));
        EXPECT_EQ(tabSelection().front()->clGetSurchargesStyle().GetGabarit().dwA, dwAttendu);
    }
    g_pclProjet->FixeFeuilleStyle(sFeuille);
}

TEST_F(CColle, WhatWasCutIsStillOnTheClipboard)
{
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 40, 30});
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, {{&clA}}));
    ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clA, SUPPRESSION_COUPE)));
    // Nothing holds the deleted button any more, so the paste can live only on what the clipboard
    // keeps by itself. Its name is free again and comes back without a number.
    m_pclDoc->clGetContremaitre().VideHistorique();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CollePressePapier()")));
    EXPECT_EQ(clElement(u"BTN_A").GetRect(), (RECT{10, 10, 40, 30})) << "without a point, where it was";
}

TEST_F(CColle, AContainerComesWithWhatIsInIt)
{
    CEBase& clBarre = clAjoute(22, u"BARRE", {0, 0, 300, 40});
    ASSERT_TRUE(pAjoute(*m_pclDoc, 4, &clBarre, u"BTN_DEDANS"));
    CEBase& clSaisie = clAjoute(2, u"SAI_A", {10, 240, 110, 264});
    // This field isn't copied, but it names a control that is. It has to go on naming the original
    // after the paste.
    clSaisie.bEcritProp(PROP_CLICDROIT, u"BTN_DEDANS");
    clSaisie.bEcritProp(PROP_LIENOB, u":BTN_DEDANS");
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clBarre));
    ASSERT_TRUE(bVerifie(pclColle({0, 100}), false));
    CEBase& clCopie = clElement(u"BARRE1");
    ASSERT_EQ(clCopie.nGetNbEnfants(), 1);
    EXPECT_EQ(clCopie.pGetEnfantBase(0)->sGetNom(), u"BTN_DEDANS1");
    EXPECT_EQ(clSaisie.sLitProp(PROP_CLICDROIT), u"BTN_DEDANS") << "the original";
    EXPECT_EQ(clSaisie.sLitProp(PROP_LIENOB), u":BTN_DEDANS");

    clBouton(u"BTN_SEUL", {200, 200, 240, 220});
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clElement(u"BTN_SEUL")));
    // The container is given with the point, and the copy of the button becomes its child.
    ASSERT_TRUE(bVerifie(pclColle({200, 105}, &clCopie), false));
    EXPECT_EQ(clElement(u"BTN_SEUL1").pGetParent(), &clCopie);
}

TEST_F(CColle, OnScreensOfAnotherDensityAllKeepsItsProportions)
{
    constexpr int SIMPLE = 2029, DOUBLE = 2092;
    const auto Appareil = [&](int nId) {
        ChangePlateforme(*m_pclDoc->pGetObjetFenetre(), CCatalogueAppareils().pGetParIdentifiant(nId));
    };
    Appareil(SIMPLE);
    CEBase& clBoite = clAjoute(40, u"SC_Boite", {20, 40, 220, 140});
    CEBase& clSaisie = clAjoute(2, u"SAI_Nom", {30, 60, 210, 100}, &clBoite);
    // The height asked for is 60 to 100 and the result is 62 to 98: the control keeps 2 pixels
    // above and below, which count in the scaled values further on.
    clSaisie.ModifieRectInterne({110, 60, 200, 100});
    ASSERT_EQ(clSaisie.GetRectInterne(), (RECT{110, 62, 200, 98}));
    // Copied before the device changes, so the clipboard holds the sizes of the first density.
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clBoite));

    Appareil(DOUBLE);
    EXPECT_EQ(clBoite.GetRect(), (RECT{40, 80, 440, 280})) << "with its window";
    EXPECT_EQ(clSaisie.GetRectInterne(), (RECT{220, 124, 400, 196}));
    // The box grows from 200 by 100 to 400 by 200. Inside it the inner rectangle began at 90 and
    // 22 from the corner, which gives 180 and 44 here, so 444 from the top of the window.
    ASSERT_TRUE(bVerifie(pclColle({0, 400}), false));
    EXPECT_EQ(clElement(u"SC_Boite1").GetRect(), (RECT{0, 400, 400, 600}));
    EXPECT_EQ(clElement(u"SC_Boite1").pGetEnfantBase(0)->GetRectInterne(), (RECT{180, 444, 360, 516}));
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clElement(u"SC_Boite1")));
    // This one was copied at the present density and must not be doubled again.
    ASSERT_TRUE(bVerifie(pclColle({0, 600}), false));
    EXPECT_EQ(clElement(u"SC_Boite2").GetRect(), (RECT{0, 600, 400, 800})) << "as it is here";

    Appareil(SIMPLE);
    // The same data are halved on the way back, and the original has returned to exactly the
    // numbers it began with.
    ASSERT_TRUE(bVerifie(pclColle({0, 0}), false));
    EXPECT_EQ(clElement(u"SC_Boite3").GetRect(), (RECT{0, 0, 200, 100}));
    EXPECT_EQ(clSaisie.GetRectInterne(), (RECT{110, 62, 200, 98}));
}

TEST_F(CColle, AnArrayComesAlongWithWhatHoldsIt)
{
    constexpr int LIBELLE = 3;
    CEBase& clSuper = clAjoute(40, u"SC_Boite", {200, 100, 400, 250});
    CEBase& clUn = clAjoute(2, u"SAI_Un", {210, 140, 300, 164}, &clSuper);
    CEBase& clDeux = clAjoute(2, u"SAI_Deux", {210, 170, 300, 194}, &clSuper);
    ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(clDeux, true, &clUn)));
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clSuper));
    ASSERT_TRUE(bVerifie(pclColle({0, 300}), false));
    // The copied edits form an array of their own below the new container, and the original array
    // still counts two.
    const CEBase& clCopie = clElement(u"SC_Boite1");
    ASSERT_EQ(clCopie.nGetNbEnfants(), 2);
    EXPECT_EQ(&clElement(u"SC_Boite1.SAI_Un[2]"), clCopie.pGetEnfantBase(1));
    EXPECT_EQ(clUn.pCastCEChampSaisie()->tabGetMembres().size(), 2u);

    CEBase& clBarre = clAjoute(22, u"BARRE", {0, 0, 300, 40});
    CEBase& clTrois = *pAjoute(*m_pclDoc, 2, &clBarre, u"SAI_Trois");
    CEBase& clQuatre = *pAjoute(*m_pclDoc, 2, &clBarre, u"SAI_Quatre");
    ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(clQuatre, true, &clTrois)));
    EcritCodeEvenement(*m_pclDoc, clTrois, EVENEMENT_CLIC, u"Bip()");
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clBarre));
    // The names become free with the bar, so the array comes back as SAI_Trois, with the code of
    // its first member.
    ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clBarre)));
    ASSERT_TRUE(bVerifie(pclColle({0, 100}), false)); // as in another window
    const CEBase& clPremier = clElement(u"SAI_Trois");
    EXPECT_EQ(sCode(clPremier), u"Bip()");
    EXPECT_EQ(clPremier.nIndiceDansParent(), 0);
    // Now the name is in use. Both members have to get the same new one, SAI_Trois1, and stay on
    // the same bar.
    ASSERT_TRUE(bVerifie(pclColle({0, 200}), false)); // beside its namesake
    EXPECT_EQ(clElement(u"SAI_Trois1[2]").pGetParent(), clElement(u"SAI_Trois1[1]").pGetParent());
    EXPECT_EQ(sCode(clElement(u"SAI_Trois1[1]")), u"Bip()");

    Selectionne({&clDeux});
    // As a label the second member can't stay in the array. No child of the container other than
    // the first may be left with the array's name.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncTransforme>(clDeux, LIBELLE), false));
    for (int i = 0; i < clSuper.nGetNbEnfants(); ++i)
        EXPECT_TRUE(clSuper.pGetEnfantBase(i) == &clUn || !(clSuper.pGetEnfantBase(i)->sGetNom() == u"SAI_Un"));
}

// The edge that a template brings stays behind where another one is: the rest comes to where its outlines were.
TEST_F(CColle, WhatIsPastedLandsWhereItsOutlinesAre)
{
    CEBase &clBord = clBouton(u"BORD", {0, 0, 6, 400}), &clBas = clBouton(u"BTN_BAS", {200, 120, 300, 148});
    clBord.nFixeDrapeaux(5);
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clBord, &clBas}));
    ASSERT_TRUE(bVerifie(pclColle({30, 20}), false));
    // The offset is counted from the corner of the flagged control, which is at (0,0), even though
    // it isn't the one looked for: 200 + 30 and 120 + 20.
    EXPECT_EQ(clElement(u"BTN_BAS1").GetRect(), (RECT{230, 140, 330, 168}));
}

TEST_F(CColle, MembersOfAnArrayStayTogetherOrGoBack)
{
    CListeElementsBase tab;
    for (const char16_t* psz : {u"SAI_A", u"SAI_B", u"SAI_C"}) {
        const int y = 20 + 30 * static_cast<int>(tab.size());
        tab.push_back(&clAjoute(2, psz, {10, y, 200, y + 24}));
        // The first edit has no array to join. From the second on each one joins that of the
        // first, so the indices are 1, 2 and 3.
        if (tab.size() > 1) {
            ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(*tab.back(), true, tab.front())));
        }
    }
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{tab[1], tab[2]}));
    // Two members without their first make a new array, yet keep their indices 2 and 3 and the
    // distance of 30 between them.
    ASSERT_TRUE(bVerifie(pclColle({300, 20}), false));
    EXPECT_EQ(clElement(u"SAI_A1[2]").GetRect().top, 20);
    EXPECT_EQ(clElement(u"SAI_A1[3]").GetRect().top, 50);

    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, tab[1]));
    ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(*tab[1])));
    // Index 2 is free in the original array after the deletion, so the copy goes back to it.
    ASSERT_TRUE(bVerifie(pclColle({10, 200}), false));
    EXPECT_EQ(clElement(u"SAI_A[2]").GetRect().top, 200);
    // The same data once more: the index is taken by now, so the copy becomes a control of its
    // own. SAI_A1 is already the array from above, hence SAI_A2.
    ASSERT_TRUE(bVerifie(pclColle({10, 300}), false));
    EXPECT_EQ(clElement(u"SAI_A2").GetRect().top, 300) << "its place is taken";
}

TEST_F(CColle, ControlsOnATabLieOnTheSamePaneOfItsCopy)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {0, 0, 300, 200});
    ASSERT_EQ(clOnglet.nGetNbEnfants(), 2);
    // The button of the second pane is created first, so putting the children back in order of
    // creation alone wouldn't give the right panes.
    clBouton(u"BTN_B", {20, 60, 100, 84}, clOnglet.pGetEnfantBase(1));
    clBouton(u"BTN_A", {20, 60, 100, 84}, clOnglet.pGetEnfantBase(0));
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clOnglet));
    ASSERT_TRUE(bVerifie(pclColle({0, 300}), false));
    const CEBase& clCopie = clElement(u"ONG1");
    EXPECT_EQ(clElement(u"BTN_A1").pGetParent(), clCopie.pGetEnfantBase(0));
    EXPECT_EQ(clElement(u"BTN_B1").pGetParent(), clCopie.pGetEnfantBase(1));
    EXPECT_EQ(clElement(u"BTN_B1").GetRect(), (RECT{20, 360, 100, 384}));
}

TEST_F(CColle, WhatIsPastedAgainOnAHiddenPaneIsSeen)
{
    CEBase &clOnglet = clAjoute(16, u"ONG", {0, 0, 300, 200}), &clB = clBouton(u"BTN_B", {10, 300, 90, 324});
    CEBase &clUn = *clOnglet.pGetEnfantBase(0), &clDeux = *clOnglet.pGetEnfantBase(1);
    const CEBase& clC = clBouton(u"BTN_C", {20, 60, 100, 84}, &clUn);
    // Shows the second pane, which is where a paste on the tab control goes.
    MontreVoletsDe(clBouton(u"BTN_A", {20, 60, 100, 84}, &clDeux));
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clB));
    // Run without bVerifie, because the undo and the redo are done by hand with another pane shown
    // in between.
    ASSERT_TRUE(bExecute(pclColle({20, 100}, &clOnglet)));
    m_pclDoc->Annule(1);
    MontreVoletsDe(clC);
    // The redo has to show the pane that the copy lies on, and not the one that is visible at this
    // moment, and to select the copy.
    m_pclDoc->Refait(1);
    EXPECT_EQ(pGetConteneurMontre(&clOnglet), &clDeux);
    EXPECT_EQ(tabNomsSelection(), std::vector<std::u16string>{u"BTN_B1"});
}

TEST_F(CColle, WhatWouldLieBesideAPaneComesInBelowTheRest)
{
    CEBase &clA = clBouton(u"BTN_A", {10, 10, 90, 34}), &clB = clBouton(u"BTN_B", {10, 310, 90, 334});
    clAjoute(16, u"ONG", {200, 0, 500, 200});
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB}));
    // The first button goes from (10,10) to (220,60). By the same offset the second would come to
    // 360, far below the pane that ends before 200, so only its left edge follows the offset.
    ASSERT_TRUE(bVerifie(pclColle({220, 60}, clElement(u"ONG").pGetEnfantBase(0)), false));
    EXPECT_EQ(clElement(u"BTN_A1").GetRect(), (RECT{220, 60, 300, 84}));
    EXPECT_EQ(clElement(u"BTN_B1").GetRect().left, 220);
    EXPECT_LT(clElement(u"BTN_B1").GetRect().bottom, 200);
}

TEST_F(CColle, CopiesLieOverEachOtherAsTheirOriginalsDo)
{
    CEBase &clDessous = clBouton(u"BTN_A", {10, 10, 90, 34}), &clDessus = clBouton(u"BTN_B", {20, 15, 60, 30});
    // The upper button is named first, though it lies later among the children. The copies have to
    // follow the order of the children, not that of the list.
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clDessus, &clDessous}));
    ASSERT_TRUE(bVerifie(pclColle({100, 100}), false));
    EXPECT_LT(clElement(u"BTN_A1").nIndiceDansParent(), clElement(u"BTN_B1").nIndiceDansParent());
    // The point is for the first of the list, which began at 20, and not for the leftmost one,
    // which began at 10.
    EXPECT_EQ(clElement(u"BTN_B1").GetRect().left, 100) << "the first selected one comes to the place";
}

TEST_F(CColle, TheRowsOfALooperGrowForWhatIsPastedThere)
{
    CEBase &clA = clBouton(u"BTN_A", {410, 10, 490, 34}), &clB = clBouton(u"BTN_B", {410, 60, 490, 84});
    CEBase& clZone = clAjoute(30, u"ZR", {0, 0, 400, 300});
    // The height of a row is read, since the test gives only the outer size of the looper.
    const LONG nAvant = clZone.GetRectInterne().nHauteur();
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB}));
    ASSERT_TRUE(bVerifie(pclColle({20, 10}, &clZone), false));
    ASSERT_EQ(clZone.nGetNbEnfants(), 2);
    // The second button comes to 60 and ends at 84, and the row must reach beyond that. The undo
    // has to give back the height along with the controls.
    EXPECT_LT(clZone.pGetEnfantBase(1)->GetRect().bottom, clZone.GetRectInterne().bottom);
    m_pclDoc->Annule(1);
    EXPECT_EQ(clZone.GetRectInterne().nHauteur(), nAvant);
}

TEST_F(CColle, ControlsPastedOnATableBecomeItsLastColumns)
{
    CEBase& clTable = clAjoute(9, u"TABLE_A", {200, 10, 500, 200});
    const int nAvant = clTable.nGetNbEnfants();
    const CListeElementsBase tab{&clAjoute(2, u"Nom", {10, 10, 110, 34}), &clAjoute(6, u"Choix", {10, 40, 110, 90}),
                                 &clBouton(u"BTN_A", {10, 100, 90, 124})};
    // The ampersand marks an access key in the caption of a control; a column title has none, so
    // it is dropped there.
    tab[0]->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Son &nom"));
    m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->FixeCode(tab[0]->NomComplet(), 18, u"Info()");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, tab));
    ASSERT_TRUE(bVerifie(pclColle({}, &clTable), false));
    // The edit and the combo box each make a column, and the button is passed over without failing
    // the paste.
    ASSERT_EQ(clTable.nGetNbEnfants(), nAvant + 2) << "no column shows a button";
    const CEColonneDeTable& clNom = *clTable.pGetEnfantBase(nAvant)->pCastCEColonneDeTable();
    EXPECT_EQ(clNom.sLitProp(PROP_TITRE), u"Son nom");
    EXPECT_EQ(sCode(clNom), u"Info()");
    EXPECT_EQ(clTable.pGetEnfantBase(nAvant + 1)->pCastCEColonneDeTable()->nGetTypeContenu(), CONTENU_COMBO);

    // A column can be copied too. It keeps its title, but the new one needs a name of its own in
    // the same table.
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{clTable.pGetEnfantBase(nAvant)}));
    ASSERT_TRUE(bVerifie(pclColle({}, &clTable), false));
    EXPECT_EQ(clTable.pGetEnfantBase(nAvant + 2)->sLitProp(PROP_TITRE), u"Son nom");
    EXPECT_FALSE(clTable.pGetEnfantBase(nAvant + 2)->sGetNom() == clNom.sGetNom());
    EXPECT_FALSE(bVerifie(pclColle({}), false)) << "a column can't stand in the window";

    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    tab[0]->bEcritProp(PROP_ATTMENUCONTEXTUEL, u"MENU_A");
    // The menu is removed only after the copy, so the column can get it from the clipboard alone.
    // It comes back although the control turns into a column.
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{tab[0]}));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(u"MENU_A")));
    ASSERT_TRUE(bVerifie(pclColle({}, &clTable), false));
    EXPECT_TRUE(clFenetre().pChercheMenuContextuel(u"MENU_A"));
}

TEST_F(CColle, ASuperControlBringsWhatIsInItIntoTheCellsOfATable)
{
    CEBase &clTable = clAjoute(9, u"TABLE_A", {200, 10, 500, 200}), &clBoite = clAjoute(40, u"SC_A", {10, 10, 110, 90});
    CEBase& clDedans = clBouton(u"BTN_A", {20, 30, 80, 50}, &clBoite);
    m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->FixeCode(clDedans.NomComplet(), 18, u"Info()");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clBoite}));
    // The box becomes one new column at the end, and its content a child of that column.
    ASSERT_TRUE(bVerifie(pclColle({}, &clTable), false));
    const CEBase& clColonne = *clTable.pGetEnfantBase(clTable.nGetNbEnfants() - 1);
    ASSERT_EQ(clColonne.nGetNbEnfants(), 1);
    const CEBase& clCopie = *clColonne.pGetEnfantBase(0);
    EXPECT_EQ(sCode(clCopie), u"Info()");
    // Original and copy are in the same window, so a shared identifier would stand for two
    // controls.
    EXPECT_NE(clCopie.nGetIdentifiantObjet(), clDedans.nGetIdentifiantObjet()) << "layouts would mix them up";
    RECT rcCellule;
    ASSERT_TRUE(clColonne.bGetRectClient(rcCellule));
    // The button lay 10 to the right of the corner of its box and 20 below it, and keeps this
    // distance from the corner of the cell.
    EXPECT_EQ(clCopie.GetPosition(), (POINT{rcCellule.left + 10, rcCellule.top + 20}));
}

TEST_F(CColle, AContextMenuComesAlongWhereItIsMissing)
{
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 40, 30});
    clA.bEcritProp(PROP_ATTMENUCONTEXTUEL, u"MENU_A");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA}));
    const CEBase* pclMenu = clFenetre().pChercheMenuContextuel(u"MENU_A");
    // The menu still exists unchanged, so the copy uses it. The same pointer shows that it wasn't
    // replaced.
    ASSERT_TRUE(bVerifie(pclColle({50, 50}), false));
    EXPECT_EQ(clFenetre().pChercheMenuContextuel(u"MENU_A"), pclMenu);

    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(u"MENU_A")));
    ASSERT_TRUE(bVerifie(pclColle({90, 90}), false));
    EXPECT_EQ(clElement(u"BTN_A2").sLitProp(PROP_ATTMENUCONTEXTUEL), u"MENU_A");
    ASSERT_TRUE(clFenetre().pChercheMenuContextuel(u"MENU_A"));
    EXPECT_EQ(clFenetre().pChercheMenuContextuel(u"MENU_A")->nGetNbEnfants(), 1);
    // One step takes back the menu together with the control that brought it.
    m_pclDoc->Annule(1);
    EXPECT_FALSE(clFenetre().pChercheMenuContextuel(u"MENU_A"));

    // One name is taken, and two controls have the menu: it comes once, and both follow it.
    CEBase& clB = clBouton(u"BTN_B", {50, 10, 80, 30});
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    for (CEBase* pcl : {&clA, &clB}) pcl->bEcritProp(PROP_ATTMENUCONTEXTUEL, u"MENU_A");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB}));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(u"MENU_A")));
    // Takes the name of the menu once that is gone, so the pasted menu has to be called MENU_A1.
    // Both copies have to be led to the new name.
    clBouton(u"MENU_A", {10, 90, 40, 110});
    ASSERT_TRUE(bVerifie(pclColle({90, 90}), false));
    EXPECT_EQ(clFenetre().nGetNbMenusContextuels(), 1);
    for (const char16_t* pszNom : {u"BTN_A2", u"BTN_B1"})
        EXPECT_EQ(clElement(pszNom).sLitProp(PROP_ATTMENUCONTEXTUEL), u"MENU_A1");
}

TEST_F(CColle, AnotherContextMenuOfTheSameNameIsLeftAlone)
{
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 40, 30});
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_1")));
    clA.bEcritProp(PROP_ATTMENUCONTEXTUEL, u"MENU_1");
    // Kept while the option still has this name. After the renaming below it is free, and the
    // pasted menu gets it.
    const CXYString sOption = clFenetre().pGetElementListe(0)->pGetEnfantBase(0)->sGetNom();
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA}));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(u"MENU_1")));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_1")));
    // Makes the new menu differ from the one copied, although both are called MENU_1. The paste
    // must not take it for the same.
    m_pclDoc->RenommeElement(*clFenetre().pGetElementListe(0)->pGetEnfantBase(0), u"OPT_Autre");
    for (const POINT pt : {POINT{50, 50}, POINT{90, 90}}) { // the second copy finds the menu of the first
        ASSERT_TRUE(bVerifie(pclColle(pt), false));
        // Still two after the second round: the menu that the first copy brought is found again
        // and no third one is added.
        ASSERT_EQ(clFenetre().nGetNbMenusContextuels(), 2);
        const CEBase& clMenu = *clFenetre().pGetElementListe(1);
        EXPECT_EQ(tabSelection().front()->sLitProp(PROP_ATTMENUCONTEXTUEL), clMenu.sGetNom());
        EXPECT_EQ(clMenu.sGetNom(), sOption) << "the next free name";
        // The name of the option in the clipboard now belongs to its own menu, so the option needs
        // another.
        EXPECT_NE(clMenu.pGetEnfantBase(0)->sGetNom(), sOption);
    }
}

TEST_F(CColle, TheMenuOfAnArrowComesAlongWithTheTabsThatItsButtonLiesOn)
{
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"ONG_A", {10, 10, 210, 210});
    CEBase& clA = clAjoute(TYPE_BOUTON, u"BTN_A", {30, 60, 120, 84}, clOnglet.pGetEnfantBase(0));
    // The button refers to its menu by another property than in the tests above and isn't copied
    // itself but lies within the tab control. References have to be searched for at that depth.
    clA.bEcritProp(PROP_ATTMENUPOPUPFLECHE, u"MENU_A");
    ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clOnglet));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(u"MENU_A")));
    ASSERT_TRUE(bVerifie(pclColle({0, 300}), false)); // as in another window
    EXPECT_TRUE(clFenetre().pChercheMenuContextuel(u"MENU_A"));
}

TEST_F(CColle, MenusBringTheirPicturesAndCode)
{
    Pose("ailleurs.png", "a picture");
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    CEOptionMenu& clMenu = *clFenetre().pChercheElementListe(u"MENU_A");
    // The picture lies outside the folder of the window. After the paste its name leads into that
    // folder.
    clMenu.pGetOption(0)->bEcritProp(PROP_IMAGE, u"C:\\ailleurs.png");
    m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->FixeCode(clMenu.pGetOption(0)->NomComplet(), EVENEMENT_MENU,
                                                            u"Info()");
    // Checks the two ways of pasting alike: a menu as a whole, and its option put into a menu that
    // exists. A null pointer or the original menu itself counts as a failure.
    const auto Verifie = [&](const CEOptionMenu* pclCopie) {
        ASSERT_TRUE(pclCopie && pclCopie != &clMenu);
        const CEOptionMenu& cl = *pclCopie->pGetOption(0);
        EXPECT_EQ(cl.sLitProp(PROP_IMAGE), u".\\ailleurs.png");
        EXPECT_EQ(sCode(cl, EVENEMENT_MENU), u"Info()");
    };
    // The data source takes an array of element pointers, so the one pointer needs a variable
    // whose address can be given.
    CEBase* pclCopie = &clMenu;
    ASSERT_TRUE(bMetDansPressePapier(new COleMenuDataSource({&pclCopie, 1})));
    Verifie(CMenuCopie(*m_pclDoc).pColle());
    COleDataObject clDonnees;
    ASSERT_TRUE(clDonnees.AttachClipboard());
    // Inserts at index 1, behind the option that the menu already has, which is where the next
    // line looks.
    ASSERT_TRUE(bVerifie(std::make_unique<CMenuColleDataObjet>(clMenu, clDonnees, 1), false));
    Verifie(clMenu.pGetOption(1));
}

TEST_F(CColle, CopiesNameTheirPicturesRelativeToTheWindow)
{
    Pose("projet/x.png", "a picture");
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 90, 34});
    // A name without a folder stays as it is. A full path into the folder of the window becomes
    // relative to it.
    for (const auto& [sAvant, sApres] : {std::pair{u"x.png", u"x.png"}, std::pair{u"C:\\projet\\x.png", u".\\x.png"}}) {
        clA.bEcritProp(PROP_IMAGE, sAvant);
        ASSERT_TRUE(CopieElementDansPressePapier(*m_pclDoc, &clA));
        ASSERT_TRUE(bVerifie(pclColle({10, 100}), false));
        EXPECT_EQ(tabGetSelection(m_pclVue)[0]->sLitProp(PROP_IMAGE), sApres);
    }
}

TEST_F(CColle, TextsOfOtherProgramsBecomeLabels)
{
    struct stCAS
    {
        CLIPFORMAT cfFormat;
        std::string sDonnees;
        const char16_t* pszLibelle;
        int nRTF;
        const char16_t* pszDescription;
    };
    const auto sLarge = [](std::u16string s) {
        // Takes the closing zero along, as text on the clipboard usually has it: one character
        // more than the string, two bytes each.
        return std::string(reinterpret_cast<const char*>(s.c_str()), (s.size() + 1) * 2);
    };
    // The second case keeps 16 bytes, just the eight characters without the closing zero, so the
    // end has to come from the size of the data. In the third each é is a single byte, and the
    // label holds the marked-up text itself.
    const stCAS tabCas[] = {
        {CF_UNICODETEXT, sLarge(u"Nom\r\nPrénom"), u"Nom\r\nPrénom", 0, u"coller au format Texte"},
        {CF_UNICODETEXT, sLarge(u"sans fin").substr(0, 16), u"sans fin", 0, u"coller au format Texte"},
        {g_cfTexteRTF, "{\\rtf1 \xE9t\xE9}", u"{\\rtf1 été}", 1, u"coller au format Texte au format RTF"},
    };
    for (const stCAS& st : tabCas) {
        PoseDonnees(st.cfFormat, st.sDonnees.data(), st.sDonnees.size());
        ASSERT_TRUE(bVerifie(pclColle({30, 40}), false));
        const CEBase& clLibelle = *tabGetSelection(m_pclVue).at(0);
        EXPECT_EQ(clLibelle.nGetTypeElement(), 3);
        EXPECT_EQ(clLibelle.sLitProp(PROP_LIBELLE), st.pszLibelle);
        EXPECT_EQ(clLibelle.nLitProp(PROP_RICHEDIT), st.nRTF);
        EXPECT_EQ((POINT{clLibelle.GetRect().left, clLibelle.GetRect().top}), (POINT{30, 40}));
        EXPECT_EQ(sDescription(), st.pszDescription);
    }
}

TEST_F(CColle, DamagedDataChangeNothing)
{
    CEBase& clA = clBouton(u"BTN_A", {10, 10, 40, 30});
    clBouton(u"BTN_B", {50, 10, 90, 30});
    // The real data are read straight from their source, to be cut short afterwards.
    const CSourcePtr<COleChampFenetreDataSource> pclSource =
        pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clA, &clElement(u"BTN_B")});
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    const std::vector<BYTE> tabGroupe = tabLitDonnees(clDonnees, g_cfKXGroup);
    // Also keeps the step of the loop below above zero: with fewer than 50 bytes the division
    // would give 0 and the loop wouldn't end.
    ASSERT_GT(tabGroupe.size(), 100u);
    m_pclDoc->bFixeAffichageErreurs(false);
    // Starts at 1 and stays below the full size, so each piece is incomplete. The step gives about
    // 50 of them, spread over the whole length.
    for (std::size_t n = 1; n < tabGroupe.size(); n += tabGroupe.size() / 50) {
        PoseDonnees(g_cfKXGroup, tabGroupe.data(), n);
        EXPECT_FALSE(bVerifie(pclColle({0, 0}), false)) << n << " bytes";
    }
    // Each of these formats gets a very short and a longer block that hold no valid content, and
    // the paste has to refuse both.
    for (const CLIPFORMAT cf : {g_cfAnalyse, g_cfGroupExp, g_cfVariable, CLIPFORMAT{CF_DIB}})
        for (const std::string& s : {std::string("\xFF\xFF\xFF\x7F"), std::string(600, '\xFF')}) {
            PoseDonnees(cf, s.data(), s.size());
            EXPECT_FALSE(bVerifie(pclColle({0, 0}), false)) << cf;
        }
}

// Counts how often the views are told to draw again.
class CCompteMaj : public CView
{
public:
    void OnDraw(CDC*) override {}
    // Adds 1 or 0. An update whose hint has MAJ_ENREGISTRE set isn't counted as a drawing.
    void OnUpdate(CView*, LPARAM lHint, CObject*) override { m_nNombre += !(lHint & MAJ_ENREGISTRE); }
    int m_nNombre = 0;
};

TEST_F(CColle, ManyControlsAreMovedDeletedAndPastedWithOneDrawing)
{
    clAjoute(16, u"ONG", {0, 100, 300, 300});
    CListeElementsBase tab;
    // Each button is 9 wide in steps of 10. The tab control ends at 300, so after the move by 150
    // the first thirty lie over it and the rest beside it.
    for (int i = 0; i < 50; ++i) tab.push_back(&clBouton(u"", {i * 10, 0, i * 10 + 9, 20}));
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, tab));
    CCompteMaj clCompte;
    m_pclDoc->AddView(&clCompte);
    // The commands are made in advance with pointers to the same controls. Each one is undone
    // before the next runs, also the deletion, so the pointers have to hold after it.
    std::unique_ptr<CFoncUtil> tabFoncs[] = {std::make_unique<CDeplaceSelection>(tab, 0, 5),
                                             std::make_unique<CDeplaceSelection>(tab, 0, 150), // some go into the tab
                                             std::make_unique<CSuppChamp>(tab), pclColle({0, 100})};
    for (auto& pclFonc : tabFoncs) {
        SCOPED_TRACE(&pclFonc - tabFoncs);
        Selectionne(tab);
        // Set to zero after the selection, whose own updates must not be counted.
        clCompte.m_nNombre = 0;
        EXPECT_TRUE(bExecute(std::move(pclFonc)));
        EXPECT_EQ(clCompte.m_nNombre, 1);
        m_pclDoc->Annule(1);
        // One drawing for the command and one for its undo, however many controls there are.
        EXPECT_EQ(clCompte.m_nNombre, 2);
    }
    m_pclDoc->RemoveView(&clCompte);
}
