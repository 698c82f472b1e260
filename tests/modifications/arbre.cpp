// What changes the tree: deleting, other containers, order, groups, arrays.

#include "elements/controls/input/edit_control_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/arrange/grouping_ungrouping.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

// Changes the tree of a window through commands and checks parents, order, groups, arrays and
// code, often once more after an undo. SetUp builds three buttons and a container that holds a
// fourth one, and sOrdre and sAnneau turn the children of a parent or the members of a group into
// a string to compare. Commands take effect on the document one after the other, so a later step
// in a test starts from what the earlier ones left.
class CArbreModifie : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"BTN_A", {20, 20, 100, 44});
        // Comes second, between the buttons, so the children of the window begin in the order A,
        // SC_Boite, B, C. The expected strings below count on this.
        m_pclSuper = &clSuperChamp(u"SC_Boite", {200, 100, 400, 250});
        m_pclB = &clBouton(u"BTN_B", {20, 60, 100, 84});
        m_pclDedans = &clBouton(u"BTN_Dedans", {220, 120, 300, 144}, m_pclSuper);
        m_pclC = &clBouton(u"BTN_C", {20, 100, 100, 124});
    }
    std::u16string sOrdre(const CEBase& clParent)
    {
        std::u16string s;
        for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
            const CXYString sNom = clParent.pGetEnfantBase(i)->sGetNom();
            // Drops the first four characters: BTN_A gives A, but SC_Boite, with its shorter
            // prefix, gives oite. A name of fewer than four characters would make substr throw.
            s += std::u16string(sNom.sGetChaine()).substr(4) + u" ";
        }
        return s;
    }
    std::u16string sAnneau(CEBase& clElement)
    {
        CElementSelection::CListeElements tab;
        // The members come in the order in which the group lists them, so comparing two of these
        // strings also finds a group that came back in another order.
        clElement.ListeGroupe(tab);
        std::u16string s;
        for (int i = 0; i < tab.GetSize(); ++i) s += std::u16string(tab[i]->sGetNom().sGetChaine()).substr(4) + u" ";
        return s;
    }

    CEBase *m_pclA, *m_pclB, *m_pclC, *m_pclSuper, *m_pclDedans;
};

// Code that already said the new name means something else by it.
TEST_F(CArbreModifie, AnUndoneNameLeavesOtherCodeAsItWas)
{
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    // This code says Total before any control has that name. The code below says BTN_B and has to
    // follow the new name.
    clCode.FixeCode(m_pclA->NomComplet(), 18, u"Total = 1");
    clCode.FixeCode(m_pclC->NomComplet(), 18, u"BTN_B = 2");
    const auto sCode = [&](const CEBase& cl) {
        CXYString s;
        clCode.bGetCode(cl.NomComplet(), 18, s);
        return s8Bits(s.sGetChaine());
    };
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclB, PROP_NOM, CAny(u"Total"), 0), false));
    EXPECT_EQ(sCode(*m_pclC), "Total = 2");
    // Replacing Total by BTN_B everywhere would undo the name but also turn Total = 1 into BTN_B =
    // 1. The code has to come back as it was, not be renamed backwards.
    m_pclDoc->Annule(1);
    EXPECT_EQ(sCode(*m_pclA), "Total = 1");
    EXPECT_EQ(sCode(*m_pclC), "BTN_B = 2");
}

TEST_F(CArbreModifie, DeletedControlsComeBackWithTheirCodeAndTheirPlace)
{
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    clCode.FixeCode(m_pclB->NomComplet(), 18, u"Info(1)");
    clCode.FixeCode(m_pclDedans->NomComplet(), 18, u"Info(2)");
    // Written in small letters on purpose of the check below: the reference is emptied with the
    // control it names, so case doesn't count.
    m_pclA->bEcritProp(PROP_CLICDROIT, u"btn_b");
    CGroupeSelection({m_pclA, m_pclB, m_pclC}).bExecute(m_pclDoc, nullptr);
    // Kept as a string, since the deletion takes a member out of the group and the undo has to
    // bring back the same order.
    const std::u16string sGroupe = sAnneau(*m_pclA);

    Selectionne({m_pclSuper, m_pclDedans, m_pclB});
    // The list holds the container and also the button inside it, which must be deleted and
    // brought back only once.
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(CListeElementsBase{m_pclSuper, m_pclDedans, m_pclB})));
    EXPECT_EQ(sOrdre(clFenetre()), u"A C ");
    EXPECT_EQ(sDescription(), u"suppression de la sélection");
    EXPECT_EQ(m_pclA->sLitProp(PROP_CLICDROIT), u"");
    EXPECT_EQ(sAnneau(*m_pclA), u"A C ");
    m_pclDoc->Annule(1);
    EXPECT_EQ(sAnneau(*m_pclA), sGroupe);
    EXPECT_EQ(tabGetSelection(m_pclVue).size(), 3u);

    // A container may go as it is, and what the history forgets is destroyed.
    ASSERT_TRUE(
        bVerifie(std::make_unique<CSuppChamp>(*m_pclSuper, SUPPRESSION_COUPE | SUPPRESSION_SANSENFANTS), false));
    EXPECT_EQ(sDescription(), u"couper superchamp 'SC_Boite'");
    // The deleted container goes with the history, so m_pclSuper must not be used from here on.
    m_pclDoc->clGetContremaitre().VideHistorique();
    EXPECT_FALSE(pclDepuisScript(u"SupprimeSelection(1)"));
    Selectionne({});
    EXPECT_FALSE(pclDepuisScript(u"SupprimeSelection()"));
}

TEST_F(CArbreModifie, ControlsGoIntoContainersAndKeepTheirPlace)
{
    Selectionne({m_pclB, m_pclC});
    // Both buttons lie outside the container, which begins at 200, so they have to be given a new
    // place in it. They must overlap neither the button that is already there nor each other.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(CListeElementsBase{m_pclB, m_pclC}, m_pclSuper)));
    EXPECT_EQ(sOrdre(*m_pclSuper), u"Dedans B C ");
    EXPECT_EQ(sDescription(), u"association de la sélection au superchamp 'SC_Boite'");
    for (CEBase* pcl : {m_pclB, m_pclC}) {
        const RECT rc = pcl->GetRect(), rcDedans = m_pclDedans->GetRect(), rcBoite = m_pclSuper->GetRect();
        RECT rcCommun;
        EXPECT_FALSE(IntersectRect(&rcCommun, &rc, &rcDedans));
        // The common part equals the control only where the control lies wholly inside the
        // container.
        EXPECT_TRUE(IntersectRect(&rcCommun, &rc, &rcBoite) && rcCommun == rc) << "it was outside";
    }
    // Their tops were at 60 and 100, and the distance of 40 has to survive the move.
    EXPECT_EQ(m_pclC->GetPosition().y - m_pclB->GetPosition().y, 40) << "neither covers the other";
    const auto sNumeros = [](const CEBase& clParent) {
        std::string s;
        for (int i = 0; i < clParent.nGetNbEnfants(); ++i)
            s += std::to_string(clParent.pGetEnfantBase(i)->nLitProp(PROP_ORDRE)) + " ";
        return s;
    };
    // The numbers are those of PROP_ORDRE, not positions: the two that left were 3 and 4 in the
    // window and still are, behind the 1 that the container had already given.
    EXPECT_EQ(sNumeros(clFenetre()), "1 2 ");
    EXPECT_EQ(sNumeros(*m_pclSuper), "1 3 4 ") << "they keep theirs";

    Selectionne({m_pclDedans});
    // A null parent stands for the window. The button fits there where it is, so its rectangle
    // doesn't change.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclDedans, nullptr)));
    EXPECT_EQ(sDescription(), u"association de 'BTN_Dedans' à la fenêtre");
    EXPECT_EQ(m_pclDedans->GetRect(), (RECT{220, 120, 300, 144}));

    EXPECT_FALSE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclSuper, m_pclSuper))) << "into itself";
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclA, m_pclC))) << "no container";
    // No control has this name, so the script gives no command at all.
    EXPECT_FALSE(pclDepuisScript(u"AssocieSelection('SC_Autre')"));
}

TEST_F(CArbreModifie, WhatIsMovedOntoAContainerGoesIntoIt)
{
    const auto Deplace = [&](CEBase& cl, int dx, int dy, DWORD dwOptions = 0) {
        Selectionne({&cl});
        return bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&cl}, dx, dy, dwOptions), !dwOptions);
    };
    // From (20,20) the button comes to (220,170) and lies wholly over the container, which spans
    // 200 to 400 and 100 to 250. Its parent changes, but its rectangle is still counted from the
    // window.
    ASSERT_TRUE(Deplace(*m_pclA, 200, 150));
    EXPECT_EQ(m_pclA->pGetParentBase(), m_pclSuper);
    EXPECT_EQ(m_pclA->GetRect(), (RECT{220, 170, 300, 194}));
    ASSERT_TRUE(Deplace(*m_pclA, 5, 0));
    // After the step of 5 it begins at 225, so this brings it back to 20, outside the container,
    // and it belongs to the window again.
    ASSERT_TRUE(Deplace(*m_pclA, -205, 0));
    EXPECT_EQ(m_pclA->pGetParentBase(), &clFenetre());
    // It comes to (220,160), over the container as well, and only the option keeps it a child of
    // the window.
    ASSERT_TRUE(Deplace(*m_pclB, 200, 100, DEPLACE_GARDEPARENT));
    EXPECT_EQ(m_pclB->pGetParentBase(), &clFenetre());
    // What lies in a moved container moves with it, once.
    Selectionne({m_pclSuper, m_pclDedans});
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclSuper, m_pclDedans}, 10, 10)));
    // From 220 by 10, not by 20: the button is in the list and is also carried along by its
    // container.
    EXPECT_EQ(m_pclDedans->GetPosition().x, 230);
    // It leaves its container from above another one there, too, but doesn't go into that one by a nudge.
    clAjoute(9, u"TABLE", m_pclDedans->GetRect(), m_pclSuper);
    ASSERT_TRUE(Deplace(*m_pclDedans, 2, 0));
    EXPECT_EQ(m_pclDedans->pGetParentBase(), m_pclSuper);
    ASSERT_TRUE(Deplace(*m_pclDedans, -220, 0));
    EXPECT_EQ(m_pclDedans->pGetParentBase(), &clFenetre());
}

TEST_F(CArbreModifie, ABarKeepsItsControlsInTheOrderInWhichTheyArePut)
{
    CEBase& clBarre = clAjoute(22, u"BAR_Outils", {0, 300, 400, 330});
    CEBase& clX = clBouton(u"BTN_X", {0, 300, 50, 324}, &clBarre);
    CEBase& clZ = clBouton(u"BTN_Z", {0, 300, 50, 324}, &clBarre);
    // All three are put at 0. The third lands behind X, which begins there, and before Z, which
    // had been pushed along, so the order isn't that of creation.
    CEBase& clY = clBouton(u"BTN_Y", {0, 300, 50, 324}, &clBarre); // behind the one that begins where it is put
    const RECT rcX = clX.GetRect();
    ASSERT_EQ(sOrdre(clBarre), u"X Y Z ");
    ASSERT_EQ(clY.GetRect().left, rcX.right);
    Selectionne({&clX});
    // X begins at 60 after the move, past the 50 where Y began, so the two change places and Y
    // takes over the rectangle of X.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clX}, 60, 0)));
    EXPECT_EQ(sOrdre(clBarre), u"Y X Z ");
    EXPECT_EQ(clY.GetRect(), rcX);
    Selectionne({&clZ});
    // Z comes from 100 to 40, past the start of X at 50 but not past Y at 0.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clZ}, -60, 0)));
    EXPECT_EQ(sOrdre(clBarre), u"Y Z X ");
}

TEST_F(CArbreModifie, TheDrawingOrderChanges)
{
    struct stCAS
    {
        eORDREDESSIN eMode;
        CListeElementsBase tab;
        const char16_t* pszOrdre;
    };
    // Gives A and C the same rectangle, so these two overlap while B and the container lie
    // elsewhere. One step forward or back is counted by this.
    m_pclC->ModifieRect(m_pclA->GetRect());
    ASSERT_EQ(sOrdre(clFenetre()), u"A oite B C ");
    // Each case starts from the order that the one before left, so they can't be rearranged. In
    // the first two, A stays before B although the list names B first. In the third, A passes B
    // and the container, which it doesn't touch, and stops in front of C. The last puts the listed
    // ones at the start, in the order of the list.
    const stCAS tabCas[] = {
        {ORDRE_DEVANT, {m_pclB, m_pclA}, u"oite C A B "},  {ORDRE_DERRIERE, {m_pclB, m_pclA}, u"A B oite C "},
        {ORDRE_AVANCE, {m_pclA}, u"B oite C A "},          {ORDRE_RECULE, {m_pclA}, u"B oite A C "},
        {ORDRE_ECHANGE, {m_pclA, m_pclB}, u"A oite B C "}, {ORDRE_LISTE, {m_pclC, m_pclB}, u"C B A oite "},
    };
    for (const stCAS& st : tabCas) {
        Selectionne(st.tab);
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncZOrder>(st.tab, st.eMode), st.eMode <= ORDRE_AVANCE));
        EXPECT_EQ(sOrdre(clFenetre()), st.pszOrdre) << st.eMode;
    }
    // Those at the edge neither move nor pass each other.
    const CFoncUtil* pclAvant = m_pclDoc->clGetContremaitre().pGetDerniereEntree();
    EXPECT_TRUE(bExecute(std::make_unique<CFoncZOrder>(CListeElementsBase{m_pclC, m_pclB}, ORDRE_RECULE)));
    EXPECT_TRUE(bExecute(std::make_unique<CFoncZOrder>(CListeElementsBase{m_pclC, m_pclB}, ORDRE_DERRIERE)));
    EXPECT_EQ(sOrdre(clFenetre()), u"C B A oite ");
    EXPECT_EQ(m_pclDoc->clGetContremaitre().pGetDerniereEntree(), pclAvant);
}

TEST_F(CArbreModifie, GroupsAreMadeAndDissolvedAsTheyWere)
{
    bExecute(std::make_unique<CGroupeSelection>(CListeElementsBase{m_pclB, m_pclSuper, m_pclC}));
    const std::u16string sAvant = sAnneau(*m_pclB);
    // A is named twice but joins once. B leaves its earlier group for this one, and the two others
    // stay together there.
    ASSERT_TRUE(bExecute(std::make_unique<CGroupeSelection>(CListeElementsBase{m_pclA, m_pclB, m_pclA})));
    EXPECT_EQ(sAnneau(*m_pclA), u"A B ");
    EXPECT_FALSE(m_pclSuper->bDansGroupe(m_pclB));
    EXPECT_TRUE(m_pclSuper->bDansGroupe(m_pclC));
    m_pclDoc->Annule(1);
    EXPECT_EQ(sAnneau(*m_pclB), sAvant);
    EXPECT_FALSE(m_pclA->bEstGroupe());

    Selectionne({m_pclA, m_pclC});
    // A is in no group by now, which doesn't hinder C from leaving its own. The other two are
    // still enough for a group.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"DegroupeSelection()")));
    EXPECT_FALSE(m_pclC->bEstGroupe());
    EXPECT_TRUE(m_pclB->bEstGroupe());
    m_pclDoc->Annule(1);
    EXPECT_EQ(sAnneau(*m_pclB), sAvant);
    EXPECT_FALSE(bExecute(std::make_unique<CDegroupeSelection>(CListeElementsBase{m_pclA}))) << "in no group";
}

TEST_F(CArbreModifie, EditsJoinAnArrayAndLeaveIt)
{
    CEBase& clUn = clAjoute(2, u"SAI_Un", {20, 140, 120, 164});
    CEBase& clDeux = clAjoute(2, u"SAI_Deux", {20, 170, 120, 194});
    CEBase& clAilleurs = clAjoute(2, u"SAI_Ailleurs", {210, 170, 300, 194}, m_pclSuper);
    Selectionne({});
    ASSERT_TRUE(bVerifie(std::make_unique<CModifChampIndice>(clDeux, true, &clUn)));
    EXPECT_EQ(clDeux.sGetNomChemin(), u"SAI_Un[2]");
    EXPECT_EQ(clUn.sGetNomChemin(), u"SAI_Un[1]");
    EXPECT_EQ(sDescription(), u"modification de l'indice de 'SAI_Un'");

    // Its array follows into a container, and keeps its distance.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clUn}, 190, 10, 0)));
    // The first member goes from (20,140) to (210,150), inside the container. The second isn't in
    // the list but moves by the same 190 and 10, from (20,170) to (210,180).
    EXPECT_EQ(clDeux.pGetParentBase(), m_pclSuper);
    EXPECT_EQ(clDeux.GetPosition(), (POINT{210, 180}));

    ASSERT_TRUE(bVerifie(std::make_unique<CModifChampIndice>(clDeux, false)));
    // An index of 0 means that the edit is in no array; the members of one count from 1.
    EXPECT_EQ(clDeux.pCastCEChampSaisie()->nGetIndice(), 0);
    EXPECT_FALSE(bVerifie(std::make_unique<CModifChampIndice>(*m_pclA, true))) << "no edit";
    // Takes back leaving, moving and joining. The refused command made no entry, so three steps
    // put the first edit back in the window, while the third one is in the container.
    m_pclDoc->Annule(3);
    EXPECT_FALSE(bVerifie(std::make_unique<CModifChampIndice>(clAilleurs, true, &clUn))) << "another parent";
}

TEST_F(CArbreModifie, TheCodeOfAnArrayStaysWithTheMembersThatOutliveATab)
{
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    const auto sCode = [&](const CEBase& clElement, int nEvenement) {
        CXYString s;
        clCode.bGetCode(clElement.NomComplet(), nEvenement, s);
        return s;
    };
    const auto clOnglet = [&](int x) -> CEBase& {
        const stCREATIONCHAMP st{.nType = 16, .taille = {150, 100}};
        EXPECT_TRUE(bExecute(std::make_unique<CAjouteChamp>(st, nullptr, POINT{x, 260}, false)));
        // The new control is taken to be the last child of the window, so it has to be fetched
        // right after the command.
        return *clFenetre().pGetEnfantBase(clFenetre().nGetNbEnfants() - 1);
    };
    CEBase &clPremier = clOnglet(0), &clSecond = clOnglet(200);
    CEBase& clUn = clAjoute(2, u"SAI_Un", {210, 300, 300, 324}, clSecond.pGetEnfantBase(0));
    CEBase& clDeux = clAjoute(2, u"SAI_Deux", {210, 330, 300, 354}, clSecond.pGetEnfantBase(0));
    ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(clDeux, true, &clUn)));
    clCode.FixeCode(clUn.NomComplet(), 14, u"Debut()");
    // The array now has one member on each tab. Its code is kept with the first one, so asking the
    // second for it gives nothing.
    ASSERT_TRUE(m_pclDoc->bChangeParentElement(clUn, clPremier.pGetEnfantBase(0))); // alone, as the host may
    ASSERT_EQ(sCode(clDeux, 14), u"");

    for (const bool bCodePropre : {false, true}) {
        if (bCodePropre) clCode.FixeCode(clDeux.NomComplet(), 17, u"Change()");
        Selectionne({&clPremier});
        // The first member goes with its tab, and the code of the array has to pass to the member
        // that is left.
        ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clPremier)));
        EXPECT_EQ(sCode(clDeux, 14), u"Debut()");
        // In the second round the remaining member has code of its own for another event, which
        // must stay beside what it takes over. The undo gives both rounds the same start.
        EXPECT_EQ(sCode(clDeux, 17), bCodePropre ? u"Change()" : u"");
        m_pclDoc->Annule(1);
    }
    // Here no member is left to take the code over, and the deletion still has to succeed.
    EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(CListeElementsBase{&clPremier, &clSecond}), false));
}
