// Moving and resizing controls and windows.

#include "base/drawing/nested_rectangles.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/alignment_feature.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/resizing_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "tests/modifications/fenetre_modifiee.h"

// Moves and resizes controls and the window through commands, then checks rectangles, parents,
// descriptions and the number of entries in the history. Most tests select what they work on, run
// a command on it and read the controls again, and several undo it to start afresh. Commands that
// change nothing are expected to be refused, and repeated small ones to merge. The container tests
// add what follows from a move or a new size: another parent, another pane that is shown, or
// contents that grow by their anchoring.
class CGeometrieModifiee : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        // The base sets up the window that the three controls are put into, so it has to come
        // first.
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"BTN_A", {20, 20, 100, 44});
        m_pclB = &clBouton(u"BTN_B", {20, 60, 100, 84});
        m_pclSaisie = &clAjoute(2, u"SAI_Nom", {120, 20, 320, 44});
    }

    // Addresses only: the fixture doesn't delete them, and they are good while the controls are in
    // the window.
    CEBase *m_pclA, *m_pclB, *m_pclSaisie;
};

TEST_F(CGeometrieModifiee, OneControlTakesAnotherPlaceOrSize)
{
    struct stCAS
    {
        RECT rc;
        const char16_t* pszDescription;
    };
    // Each case starts where the one before it ended. The first keeps the size of 80 by 24 and
    // counts as a move. The others change the size, and the third the place as well, which is
    // still described as a change of size.
    const stCAS tabCas[] = {
        {{30, 25, 110, 49}, u"déplacement 'BTN_A'"},
        {{30, 25, 150, 60}, u"changement de taille de 'BTN_A'"},
        {{10, 10, 170, 90}, u"changement de taille de 'BTN_A'"},
    };
    Selectionne({m_pclA});
    for (const stCAS& st : tabCas) {
        ASSERT_TRUE(bVerifie(pCreeChangePosTailleChamp(*m_pclA, st.rc, nullptr, 0)));
        EXPECT_EQ(m_pclA->GetRect(), st.rc);
        EXPECT_EQ(sDescription(), st.pszDescription);
    }
}

TEST_F(CGeometrieModifiee, TheInnerFrameMovesWithItsControlOrAlone)
{
    const RECT rcInterne = m_pclSaisie->GetRectInterne();
    RECT rcNouveau = rcInterne;
    // Only the left side goes in by 30, so the outer rectangle has no reason to change.
    rcNouveau.left += 30;
    Selectionne({m_pclSaisie});
    ASSERT_TRUE(bVerifie(pCreeChangeTailleInterne(*m_pclSaisie, rcNouveau)));
    EXPECT_EQ(m_pclSaisie->GetRectInterne(), rcNouveau);
    EXPECT_EQ(m_pclSaisie->GetRect(), (RECT{120, 20, 320, 44}));

    constexpr bool SANS_SCRIPT = false; // which only gives the outer rectangle
    // The inner rectangle that is passed along is taken as it is: the outer one grows by 60, but
    // the inner one goes back to what it was at first. A null there, as in the test above, gives
    // none.
    ASSERT_TRUE(bVerifie(pCreeChangePosTailleChamp(*m_pclSaisie, {120, 20, 380, 44}, &rcInterne, 0), SANS_SCRIPT));
    EXPECT_EQ(m_pclSaisie->GetRectInterne(), rcInterne);
}

TEST_F(CGeometrieModifiee, TabHeadersFollowTheirCaptionsAgainOnceUndone)
{
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"ONG_A", {20, 100, 320, 300});
    RECT rc = clOnglet.GetRectInterne();
    rc.top += 15;
    Selectionne({&clOnglet});
    ASSERT_TRUE(bVerifie(pCreeChangeTailleInterne(clOnglet, rc)));
    EXPECT_EQ(clOnglet.GetRectInterne(), rc);
    m_pclDoc->Annule(1);
    // Comparing rectangles wouldn't be enough here. The height setting has to be 0 again, because
    // the measured height, if it were stored, would keep the headers from following their
    // captions.
    EXPECT_EQ(clOnglet.pGetObjetAssocie()->nReglage(REGLAGE_HAUTEURVOLET), 0);
}

TEST_F(CGeometrieModifiee, TheSelectionMovesAndNudgesAreOneStep)
{
    Selectionne({m_pclA, m_pclB});
    // Counted before the first move, so that move is entry 1 in the numbers below.
    const int nAvant = nEntrees();
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA, m_pclB}, 12, 0)));
    EXPECT_EQ(sDescription(), u"déplacement de la sélection");
    const CEtat tabAvant = tabEtat();
    const auto Pousse = [&](int dx, int dy) {
        EXPECT_TRUE(bExecute(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA, m_pclB}, dx, dy)));
        return nEntrees() - nAvant;
    };
    // A nudge merges with the entry before it as long as it goes the same way along the same axis:
    // 12, 3 and 3 are one entry. Going back, going both ways at once and going along the other
    // axis each begin another.
    EXPECT_EQ(Pousse(3, 0), 1);
    EXPECT_EQ(Pousse(3, 0), 1);
    EXPECT_EQ(Pousse(-3, 0), 2) << "back";
    EXPECT_EQ(Pousse(-3, -3), 3) << "both ways at once";
    EXPECT_EQ(Pousse(0, -3), 4);
    EXPECT_EQ(Pousse(0, -3), 4);
    // From the left of 20: 12 + 3 + 3 - 3 - 3 gives 32. From the top of 60: three times -3 gives
    // 51.
    EXPECT_EQ(m_pclB->GetRect(), (RECT{32, 51, 112, 75}));
    // Takes back the three entries after the first. What is left is the merged move of 18, from 20
    // to 38, and the next undo takes that back in one go.
    m_pclDoc->Annule(3);
    EXPECT_EQ(m_pclB->GetRect(), (RECT{38, 60, 118, 84}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclB->GetRect(), (RECT{20, 60, 100, 84}));
    Selectionne({m_pclA});
    // Neither a distance of 0,0 nor the place where the control already is makes a step.
    EXPECT_FALSE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA}, 0, 0)));
    EXPECT_FALSE(bVerifie(std::make_unique<CDeplaceSelection>(*m_pclA, POINT{20, 20})));
    EXPECT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(*m_pclA, POINT{25, 27})));
    EXPECT_EQ(m_pclA->GetPosition().y, 27);
}

// Undone and redone controls become the selection: on a pane that isn't shown, the next key would change them unseen.
TEST_F(CGeometrieModifiee, WhatIsUndoneOnAnotherPaneIsShown)
{
    CEChampAvecVolet& clOnglet =
        *m_pclDoc->bCreeChamp(nullptr, {.nType = 16, .taille = {300, 200}}, {})->pCastCEChampAvecVolet();
    // Tells whether that pane is shown and then goes to the second one, so each undo below starts
    // from a pane that doesn't hold the button. Panes count from 1 here but from 0 as children.
    const auto bMontre = [&](int nNumero) {
        const bool bBon = clOnglet.nLitProp(PROP_VALEUR) == nNumero;
        clOnglet.SelectionneVolet(2); // where the user goes on
        return bBon;
    };
    CEBase& clBouton = *m_pclDoc->bCreeChamp(clOnglet.pGetEnfantBase(0), {.nType = 4, .taille = {80, 24}}, {});
    ASSERT_TRUE(bExecute(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clBouton}, 12, 0)));
    ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(CListeElementsBase{&clBouton}, 0)));
    // The first undo needs the other pane in front too. Without this it could succeed simply
    // because the first pane had never been left.
    clOnglet.SelectionneVolet(2);
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bMontre(1)) << "deleted";
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bMontre(1)) << "moved";
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bMontre(2)) << "added: nothing is left to show";
    m_pclDoc->Refait(1);
    EXPECT_TRUE(bMontre(1)) << "added again";

    // The button is fetched from the pane again, since undoing and redoing its creation came in
    // between.
    Selectionne({clOnglet.pGetEnfantBase(0)->pGetEnfantBase(0)});
    clOnglet.SelectionneVolet(2);
    // The update is what drops the button from the selection, because its pane isn't shown.
    m_pclDoc->UpdateAllViews(nullptr);
    EXPECT_TRUE(tabGetSelection(m_pclVue).empty()) << "keys don't reach what another pane hides";
}

TEST_F(CGeometrieModifiee, AControlGoesToThePaneThatOpensWhileItIsDragged)
{
    CEChampAvecVolet& clOnglet =
        *m_pclDoc->bCreeChamp(nullptr, {.nType = 16, .taille = {300, 200}}, {})->pCastCEChampAvecVolet();
    CEBase& clBouton = *m_pclDoc->bCreeChamp(clOnglet.pGetEnfantBase(0), {.nType = 4, .taille = {80, 24}}, {});
    Selectionne({&clBouton});
    // The second pane opens while the button is still on the first. The command is given the whole
    // tab control, and the pane that is open decides the parent.
    clOnglet.SelectionneVolet(2);
    auto pclDeplace =
        std::make_unique<CDeplaceSelection>(CListeElementsBase{&clBouton}, 12, 0, DEPLACE_PARENTIMPOSE, &clOnglet);
    // Read before the command runs, since bExecute takes it away.
    CXYString sParametres;
    ASSERT_TRUE(pclDeplace->bGetParametres(sParametres));
    ASSERT_TRUE(bExecute(std::move(pclDeplace)));
    EXPECT_EQ(clBouton.pGetParentBase(), clOnglet.pGetEnfantBase(1));
    m_pclDoc->Annule(1);
    EXPECT_EQ(clBouton.pGetParentBase(), clOnglet.pGetEnfantBase(0));
    // The button is back on the first pane now. The macro has only its parameters to go by, so
    // they have to say which pane is meant.
    Selectionne({&clBouton});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"DeplaceSelection(" + std::u16string(sParametres.sGetChaine()) + u")")));
    EXPECT_EQ(clBouton.pGetParentBase(), clOnglet.pGetEnfantBase(1)) << "from a macro, while the first one is shown";
}

TEST_F(CGeometrieModifiee, AControlThatSticksOutOfItsPaneIsSeenWhereItIsDraggedTo)
{
    CEBase& clOnglet = *m_pclDoc->bCreeChamp(nullptr, {.nType = 16, .taille = {300, 200}}, {});
    CEBase& clBouton = *m_pclDoc->bCreeChamp(clOnglet.pGetEnfantBase(0), {.nType = 4, .taille = {80, 24}}, {});
    // With its top 4 above the lower side of the tab control, most of the button hangs out below.
    clBouton.Deplace({20, clOnglet.GetRect().bottom - 4});
    Selectionne({&clBouton});
    // 400 to the right is past the tab control, which is 300 wide. No container is passed with the
    // flag, and the button ends up in the window.
    ASSERT_TRUE(
        bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clBouton}, 400, 0, DEPLACE_PARENTIMPOSE)));
    EXPECT_EQ(clBouton.pGetParentBase(), &clFenetre());
}

TEST_F(CGeometrieModifiee, AControlLeavesTheSuperControlThatItIsDraggedOutOf)
{
    CEBase& clSuper = *m_pclDoc->bCreeChamp(nullptr, {.nType = TYPE_SUPERCHAMP, .taille = {200, 150}}, {20, 120});
    CEBase& clBouton = *m_pclDoc->bCreeChamp(&clSuper, {.nType = TYPE_BOUTON, .taille = {80, 24}}, {30, 130});
    ASSERT_EQ(clBouton.pGetParentBase(), &clSuper);
    Selectionne({&clBouton});
    // From 30 the button goes to 330, clear of the super control, which ends at 220.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clBouton}, 300, 0)));
    EXPECT_EQ(clBouton.pGetParentBase(), &clFenetre());

    // It would be cut off outside. What lies in it has a namesake there, or it has itself.
    CEBase& clDedans = *m_pclDoc->bCreeChamp(&clSuper, {.nType = TYPE_ONGLET, .taille = {80, 60}}, {30, 130});
    CEBase& clPlusBas = *m_pclDoc->bCreeChamp(clDedans.pGetEnfantBase(0), {.nType = TYPE_BOUTON}, {40, 150});
    // First the button inside the tab control gets a name that the window already has, then the
    // tab control itself does. Either one is enough to hold the move back.
    for (CEBase* pcl : {&clPlusBas, &clDedans}) {
        m_pclDoc->RenommeElement(*pcl, clBouton.sGetNom());
        const RECT rc = clDedans.GetRect();
        auto pclDeplace = std::make_unique<CDeplaceSelection>(CListeElementsBase{&clDedans}, 300, 0);
        // The message is read after the command was handed over, hence the reference. The command
        // counts as executed even though it moves nothing: the message is how it tells.
        const CDeplaceSelection& clDeplace = *pclDeplace;
        ASSERT_TRUE(bExecute(std::move(pclDeplace)));
        EXPECT_NE(clDeplace.nGetMessage(), 0u);
        EXPECT_EQ(clDedans.GetRect(), rc);
        EXPECT_EQ(clDedans.pGetParentBase(), &clSuper);
    }
}

// The mouse holds the lower one over the container: the upper one doesn't go to a corner alone.
TEST_F(CGeometrieModifiee, SeveralControlsThatAreDroppedPartlyBesideAContainerKeepTheirArrangement)
{
    for (const int nType : {16, 40}) {
        CEBase& clConteneur = *m_pclDoc->bCreeChamp(nullptr, {.nType = nType, .taille = {300, 200}}, {20, 300});
        CEBase& clHaut = *m_pclDoc->bCreeChamp(nullptr, {.nType = 4, .taille = {80, 24}}, {400, 20});
        CEBase& clBas = *m_pclDoc->bCreeChamp(nullptr, {.nType = 4, .taille = {80, 24}}, {440, 60});
        // Brings the top of the lower button 5 below the top of the container. With the container
        // at 300 that is 245 down, which would leave the upper button at 265, above it.
        const LONG nDescente = clConteneur.GetRect().top + 5 - clBas.GetRect().top;
        Selectionne({&clHaut, &clBas});
        ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clHaut, &clBas}, -350, nDescente,
                                                                 DEPLACE_PARENTIMPOSE, &clConteneur)));
        // Both have to get the same parent and stay 40 apart in both directions. The upper one has
        // to come down to the container's top, so the lower one goes down with it.
        EXPECT_EQ(clHaut.pGetParentBase(), clBas.pGetParentBase()) << nType;
        EXPECT_EQ(clBas.GetRect().left - clHaut.GetRect().left, 40) << nType;
        EXPECT_EQ(clBas.GetRect().top - clHaut.GetRect().top, 40) << nType;
        EXPECT_GE(clHaut.GetRect().top, clConteneur.GetRect().top) << nType;
    }
}

TEST_F(CGeometrieModifiee, AllOfTheSelectionGrowsByTheSame)
{
    Selectionne({m_pclA, m_pclB, m_pclSaisie});
    const CListeElementsBase tab{m_pclA, m_pclB, m_pclSaisie};
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleSelection>(tab, 10, 4)));
    EXPECT_EQ(m_pclB->GetRect(), (RECT{20, 60, 110, 88}));
    // None becomes smaller than it can, and those that can't shrink any more stay out of it.
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleSelection>(tab, -10000, 0)));
    EXPECT_GT(m_pclA->GetTaille().cx, 0);
    // The button was 90 wide and the input 210. The difference of 120 is kept, so the button,
    // which reaches its limit first, stops the other one too.
    EXPECT_EQ(m_pclSaisie->GetTaille().cx - m_pclA->GetTaille().cx, 120);

    // Three steps of 2 make a single entry. They don't merge with the shrinking before them, which
    // went the other way.
    const int nAvant = nEntrees();
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(bExecute(std::make_unique<CChangeTailleSelection>(tab, 2, 0)));
    EXPECT_EQ(nEntrees(), nAvant + 1);
    EXPECT_FALSE(bVerifie(std::make_unique<CChangeTailleSelection>(tab, 0, 0)));
}

// With Shift they stay.
TEST_F(CGeometrieModifiee, WhatIsAnchoredInAContainerFollowsItsSize)
{
    for (const int nType : {TYPE_ONGLET, TYPE_SUPERCHAMP, TYPE_ZONEREPETEE}) {
        CEBase& clConteneur = clAjoute(nType, u"Conteneur", {20, 100, 320, 300});
        // A tab control holds its controls in panes, so the button goes into the first pane there,
        // and into the container itself for the other types.
        CEBase& clDedans = clBouton(u"BTN_Dedans", {40, 130, 140, 154},
                                    nType == TYPE_ONGLET ? clConteneur.pGetEnfantBase(0) : &clConteneur);
        // 8 anchors the width, and a rate of 1000 passes on all of the change.
        clDedans.bEcritProp(PROP_AUTOEXTENSION, 8);
        clDedans.bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
        Selectionne({&clConteneur});
        const int nLargeur = clDedans.GetTaille().cx;
        // The left side moves from 20 to 70, so the container loses 50 and the button loses the
        // same.
        ASSERT_TRUE(bVerifie(clConteneur.pCreeModifPosTaille({70, 100, 320, 300}, true))) << nType;
        EXPECT_EQ(clDedans.GetTaille().cx, nLargeur - 50) << nType;
        // Without the contents the container goes back to 300, but the button keeps its smaller
        // width.
        ASSERT_TRUE(bVerifie(clConteneur.pCreeModifPosTaille({20, 100, 320, 300}, false))) << nType;
        EXPECT_EQ(clDedans.GetTaille().cx, nLargeur - 50) << nType;
        // A width that is set as a property takes the contents along as well: from 300 to 350
        // gives the button its 50 back.
        ASSERT_TRUE(bVerifie(pCreeModifProp(clConteneur, PROP_LARGEURINITIALE, CAny(350), 0))) << nType;
        EXPECT_EQ(clDedans.GetTaille().cx, nLargeur) << nType;
        // The next type uses the same name and the same place.
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(CListeElementsBase{&clConteneur}, 0)));
    }
}

TEST_F(CGeometrieModifiee, WhatIsAnchoredInADrawerFollowsItsHeight)
{
    CEBase& clTiroir = clAjoute(TYPE_TIROIR, u"Tiroir", {20, 100, 320, 300});
    CEBase& clDedans = clBouton(u"BTN_Dedans", {40, 180, 140, 240}, &clTiroir);
    clDedans.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_HAUTEUR);
    clDedans.bEcritProp(PROP_TAUXANCRAGEHAUTEUR, 1000);
    ASSERT_TRUE(bVerifie(clTiroir.pCreeModifPosTaille({20, 100, 320, 340}, true)));
    // The drawer grows from 200 to 240, and with the full rate the button goes from 60 to 100.
    EXPECT_EQ(clDedans.GetTaille().cy, 100);
}

TEST_F(CGeometrieModifiee, WhatIsSelectedWithItsContainerGetsItsOwnSize)
{
    CEBase& clConteneur = clSuperChamp(u"Conteneur", {20, 100, 320, 300});
    CEBase& clDedans = clBouton(u"BTN_Dedans", {40, 130, 140, 154}, &clConteneur);
    clDedans.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEUR);
    clDedans.bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    // Both orders, because the result mustn't depend on whether the container or its contents come
    // first.
    for (const CListeElementsBase& tab : {CListeElementsBase{&clConteneur, &clDedans}, {&clDedans, &clConteneur}}) {
        Selectionne(tab);
        ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleSelection>(tab, 10, 0, RETAILLE_CONTENU)));
        EXPECT_EQ(clConteneur.GetTaille().cx, 310);
        // The button grows by its own 10 and not by another 10 through its anchoring, which would
        // make 120.
        EXPECT_EQ(clDedans.GetTaille().cx, 110);
        ASSERT_TRUE(bExecute(std::make_unique<CFoncAlign>(ALIGNE_LARGEUR, REFERENCE_PREMIER, tab, false)));
        EXPECT_EQ(clConteneur.GetTaille().cx, clDedans.GetTaille().cx);
        // Takes back both the change of size and the alignment, so the second order starts from
        // 300 and 100 again.
        m_pclDoc->Annule(2);
    }
}

TEST_F(CGeometrieModifiee, TheWindowChangesSizeWithWhatIsAnchoredInIt)
{
    constexpr int DROITE = 4, LARGEUR = 8;
    m_pclA->bEcritProp(PROP_AUTOEXTENSION, DROITE);
    m_pclA->bEcritProp(PROP_TAUXANCRAGEDROITE, 1000);
    m_pclSaisie->bEcritProp(PROP_AUTOEXTENSION, LARGEUR);
    // About a third of the change, beside the full rate of the button that is anchored to the
    // right.
    m_pclSaisie->bEcritProp(PROP_TAUXANCRAGELARGEUR, 333);
    const SIZE taille = clFenetre().GetTaille();
    const RECT rcMarges = clFenetre().GetMargesCadre();
    Selectionne({});

    ASSERT_TRUE(
        bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + 101, taille.cy}, TAILLEFENETRE_ANCRE)));
    // The full rate moves the button by all of the 101, from 20 to 121, and leaves its width
    // alone. The second button has no anchoring and stays.
    EXPECT_EQ(m_pclA->GetRect(), (RECT{121, 20, 201, 44}));
    EXPECT_EQ(m_pclB->GetRect(), (RECT{20, 60, 100, 84}));
    EXPECT_EQ(sDescription(), u"changement de taille de la fenêtre");
    EXPECT_FALSE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + 101, taille.cy}, 0))) << "the same";

    // The size is meant for the inside this time, so the window becomes higher by its upper and
    // lower margins. The other flag pushes the controls down by as much.
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx, taille.cy},
                                                                TAILLEFENETRE_CLIENT | TAILLEFENETRE_DECALE)));
    EXPECT_EQ(clFenetre().GetTaille().cy, taille.cy + rcMarges.top + rcMarges.bottom);
    EXPECT_EQ(m_pclB->GetRect().top, 60 + rcMarges.top + rcMarges.bottom);

    const CEBase& clBarre = clAjoute(TYPE_BARREOUTIL, u"BAR", {0, 0, clFenetre().GetRectLocal().right, 30});
    // The flags are 0, so nothing asks for anchoring, and the bar still has to reach the right
    // side.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleFenetre(Size(400,300),0)")));
    EXPECT_EQ(clFenetre().GetTaille().cx, 400);
    EXPECT_EQ(clBarre.GetRect().right, clFenetre().GetRectLocal().right) << "it always follows";
    // The size has to be written as Size(...). Two plain numbers give no command at all.
    EXPECT_FALSE(pclDepuisScript(u"ChangeTailleFenetre(400,300)"));
}
