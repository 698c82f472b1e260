/*
 * Checks action, message and tool bars against the live objects that they stand for. The first two
 * tests wrap a live bar of the window in an element, hand that element to the root, then add, move
 * or exchange children and expect the live ITEMS in the same order as the elements. The third
 * looks at the places that a toolbar gives its buttons and at the search for a button under a
 * point.
 */
#include "base/buffers/growable_buffer.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/message_bar_element.h"
#include "platform/live/interface/property_ids.h"
#include "tests/elements/base_vivants.h"

TEST_F(Elements, AnActionBarHasItsButtonsInTheLiveOne)
{
    IObjetVivant* pclVivant = clRacine().pGetFenetreVivante()->pGetActionBar();
    auto pclBarre = std::make_unique<CEActionBar>(&clRacine(), pclVivant);
    // Taken before the bar is handed over, as pclBarre can't be used once it has been moved from.
    CEActionBar& clBarre = *pclBarre;
    clRacine().FixeActionBar(std::move(pclBarre));
    EXPECT_EQ(clRacine().pGetActionBar(), &clBarre);

    CEBoutonActionBar& clUn = clBarre.pCreeBouton(0);
    // Also put in at 0, so it pushes clUn to 1. DeplaceEnfant turns the order round again below.
    CEBoutonActionBar& clZero = clBarre.pCreeBouton(0);
    EXPECT_EQ(clBarre.nGetNbBoutons(), 2);
    EXPECT_EQ(pclVivant->pGet(eListeVivante::ITEMS, 0), clZero.pGetObjetAssocie());
    clZero.bEcritProp(PROP_LIBELLE, u"Zéro");
    clBarre.DeplaceEnfant(&clZero, 1);
    EXPECT_EQ(clBarre.pGetBouton(0), &clUn);
    EXPECT_EQ(pclVivant->pGet(eListeVivante::ITEMS, 1), clZero.pGetObjetAssocie());
    clBarre.SelectionneBouton(2);
    EXPECT_EQ(clBarre.nLitProp(PROP_VALEUR), 2);

    CSimpleBuffer clEtat;
    clBarre.SauveEtat(clEtat);
    clBarre.ReinitialiseEtat();
    EXPECT_EQ(clBarre.nGetNbBoutons(), 0);
    // Four bytes that are no saved state must throw, and the good state must still load
    // afterwards.
    EXPECT_THROW(clBarre.RestaureEtat(CSimpleBuffer("rien", 4)), CXError);
    clBarre.RestaureEtat(clEtat);
    ASSERT_EQ(clBarre.nGetNbBoutons(), 2);
    EXPECT_EQ(clBarre.pGetBouton(1)->sLitProp(PROP_LIBELLE), u"Zéro");
    EXPECT_EQ(CEActionBar(nullptr, pclVivant).nGetNbBoutons(), 2) << "elements around the same live items";
}

TEST_F(Elements, AMessageBarHasItsCellsInTheLiveOne)
{
    IObjetVivant* pclVivant = clRacine().pGetFenetreVivante()->pGetBarreMessage();
    auto pclBarre = std::make_unique<CEBarreMessage>(&clRacine(), pclVivant);
    CEBarreMessage& clBarre = *pclBarre;
    clRacine().FixeBarreMessage(std::move(pclBarre));
    CECaseBarre* tabCases[2];
    for (int i = 0; i < 2; ++i) {
        // release() gives up ownership, as AjouteEnfant takes a plain pointer. Its -1 puts the
        // cell at the end, so A comes before B.
        tabCases[i] = clBarre.pCreeCase(i ? u"B" : u"A").release();
        EXPECT_EQ(clBarre.nGetNbEnfants(), i) << "the caller puts it in";
        clBarre.AjouteEnfant(tabCases[i], -1);
    }
    EXPECT_EQ(pclVivant->pGet(eListeVivante::ITEMS, 1)->sGetNom(), u"B");
    tabCases[0]->pGetObjetAssocie()->FixeTaille({60, 20}); // while the bar that would place it is hidden
    EXPECT_EQ(clBarre.GetRectCase(0), (RECT{0, 0, 60, 20}));
    const RECT rc = tabCases[0]->GetRect();
    EXPECT_EQ(clBarre.nCaseSousPoint({rc.left + 1, rc.top + 1}), 0);
    EXPECT_EQ(clBarre.nCaseSousPoint({rc.left - 5, rc.top}), -1);

    clBarre.EchangeCases(0, 1);
    EXPECT_EQ(clBarre.pGetEnfant(0), tabCases[1]);
    EXPECT_EQ(pclVivant->pGet(eListeVivante::ITEMS, 0), tabCases[1]->pGetObjetAssocie());
    EXPECT_EQ(CXYString(clBarre.pszGetNomClasse()), u"CEBarreMessage");
}

TEST_F(Elements, AToolbarPutsItsChildrenSideBySide)
{
    auto& clBarre = Ajoute<CEBarreOutil>(clRacine(), u"BAR", {0, 0, 300, 30});
    EXPECT_FALSE(clBarre.bAccepteEnfantType(CEBarreOutil::TYPE));
    CBoutonEssai* tabBoutons[3];
    // The three get the same rectangle, 40 by 24, and the bar has to part them: they begin at 0,
    // 40 and 80.
    for (CBoutonEssai*& pcl : tabBoutons) pcl = &Ajoute(clBarre, u"B", {150, 90, 190, 114});
    clBarre.AppliquePosition(false);
    RECT rcClient;
    ASSERT_TRUE(clBarre.bGetRectClient(rcClient));
    const auto x = [&](int i) { return tabBoutons[i]->GetRect().left - rcClient.left; };
    EXPECT_EQ(x(0), 0);
    EXPECT_EQ(x(2), 80);
    EXPECT_EQ(tabBoutons[2]->GetRect().top - rcClient.top, (rcClient.nHauteur() - 24) / 2);

    tabBoutons[0]->ModifieRect({200, 0, 250, 24});
    clBarre.ReagenceApres(tabBoutons[0]);
    EXPECT_EQ(x(0), 0) << "its place isn't its own";
    EXPECT_EQ(x(1), 50) << "its size is";

    bool bApres = true;
    // Button 1 now spans 50 to 90, so 60 is in its first half and counts as before it. 290 is past
    // the last button and counts as after it.
    EXPECT_EQ(clBarre.nIndiceElementSousPoint({rcClient.left + 60, rcClient.top + 1}, bApres), 1);
    EXPECT_FALSE(bApres);
    EXPECT_EQ(clBarre.nIndiceElementSousPoint({rcClient.left + 290, rcClient.top + 1}, bApres), 2);
    EXPECT_TRUE(bApres);
    EXPECT_EQ(clBarre.nIndiceElementSousPoint({rcClient.left - 5, rcClient.top}, bApres), -1);

    // With 2 the buttons stand under one another: the second begins at 24, the height of the
    // first.
    clBarre.bEcritProp(PROP_ATTPOSITIONDOCK, 2);
    clBarre.AppliquePosition(false);
    EXPECT_EQ(x(1), 0);
    EXPECT_EQ(tabBoutons[1]->GetRect().top - rcClient.top, 24);
}
