// Named groups of a window's controls.

#include "features/arrange/group_features.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

using CGroupesFenetre = CFenetreModifiee;

TEST_F(CGroupesFenetre, ExchangeTheirNames)
{
    CEBase &clA = clBouton(u"A", {20, 20, 100, 44}), &clB = clBouton(u"B", {20, 60, 100, 84});
    for (const char16_t* psz : {u"Gauche", u"Droite"}) AjouteGroupe(*m_pclDoc, psz);
    clA.bEcritProp(PROP_GROUPE, u"Gauche");
    clB.bEcritProp(PROP_GROUPE, u"Droite");

    CGroupeArrayState clEtat;
    clEtat.m_tabGroupes = {{u"Gauche", u"Droite"}, {u"Droite", u"Gauche"}};
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncGroupe>(clEtat)));
    EXPECT_EQ(clA.sLitProp(PROP_GROUPE), u"Droite");
    EXPECT_EQ(clB.sLitProp(PROP_GROUPE), u"Gauche");
    EXPECT_EQ(tabGetGroupesFenetre(*m_pclDoc->pGetObjetFenetre()), (std::vector<CXYString>{u"Droite", u"Gauche"}));
}

TEST_F(CGroupesFenetre, WhoComesAndGoesIsShownAlsoWhenThatIsUndone)
{
    CEBase &clA = clBouton(u"A", {20, 20, 100, 44}), &clB = clBouton(u"B", {20, 60, 100, 84});
    AjouteGroupe(*m_pclDoc, u"Gauche");
    ASSERT_TRUE(bExecute(std::make_unique<CBasculeGroupe>(CListeElementsBase{&clA}, u"Gauche")));
    for (const bool bAnnule : {true, false}) {
        Selectionne({&clB});
        bAnnule ? m_pclDoc->Annule(1) : m_pclDoc->Refait(1);
        EXPECT_EQ(clA.sLitProp(PROP_GROUPE), bAnnule ? u"" : u"Gauche");
        EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{&clA});
    }
}
