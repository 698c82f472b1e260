// Lists, trees, the combo with a table, and the controls that show a value between two bounds.

#include "base/buffers/buffer_variants.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/properties/anchoring_values.h"
#include "modifications/common/selected_elements.h"
#include "module/services/text_ids.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/inner_zones.h"
#include "tests/modifications/fenetre_garnie.h"

namespace {
constexpr int LISTE = 7, JAUGE = 10, ASCENSEUR = 18, POTAR = 12, ROTATIF = 13, SPIN = 11, ARBRE = 19, LISTEIMAGE = 27,
              COMBOTABLE = 70, INTERVALLE = 72, NOTATION = 85, JAUGEINFINIE = 113;

// Counts the items of the top level only: those of a tree that lie under another item are asked of
// that item. The cast is unchecked, so the element must be a CEChamp.
int nNbItems(const CEBase& cl) { return static_cast<const CEChamp&>(cl).pGetChampVivant()->nNb(eListeVivante::ITEMS); }
} // namespace

using CListesEtJauges = CFenetreGarnie;

TEST_F(CListesEtJauges, EachLivesAsOtherControlsDo)
{
    for (const int nType : {LISTE, LISTEIMAGE, COMBOTABLE, ARBRE, JAUGE, JAUGEINFINIE, POTAR, ROTATIF, INTERVALLE,
                            ASCENSEUR, SPIN, NOTATION})
    {
        SCOPED_TRACE(nType);
        CEBase& cl = clCree(nType, {20, 30, 220, 130});
        EXPECT_EQ(cl.nGetTypeElement(), nType);
        VerifieVie(cl);
    }
}

TEST_F(CListesEtJauges, EverySwitchAndNumberOfATypeIsUndone)
{
    for (const int nType : {LISTE, LISTEIMAGE, COMBOTABLE, ARBRE, JAUGE, JAUGEINFINIE, POTAR, ROTATIF, INTERVALLE,
                            ASCENSEUR, SPIN, NOTATION})
    {
        CEBase& cl = clCree(nType, {20, 30, 220, 130});
        int nChanges = 0;
        // The type itself lists the properties to try, so one that is added to it later is tested
        // without a change here.
        for (const int nId : cl.pGetListePropType()) {
            SCOPED_TRACE(testing::Message() << nType << " " << nId);
            int n;
            // Texts, pictures and other values that do not read as an integer are left out. n is
            // set only when the reading succeeds.
            if (cl.LitPropValeur(nId).nGetEntier(&n) != ANY_OK) continue;
            // The state is taken for each property just before its change, so a difference after
            // the undo belongs to that property.
            const CEtat tabAvant = tabEtat();
            // The new value must differ from the old one: 1 becomes 0, and anything else, such as
            // 0 or 5, becomes 1. A property that refuses it is passed over.
            if (!bExecute(pCreeModifPropChamp(cl, nId, CAny(n == 1 ? 0 : 1), 0))) continue;
            m_pclDoc->Annule(1);
            Compare(tabAvant, "undone");
            ++nChanges;
        }
        // Without a minimum, a type whose changes were all refused would pass without having
        // tested anything.
        EXPECT_GE(nChanges, 3) << nType;
    }
}

TEST_F(CListesEtJauges, WhatFitsItsContentNeedsNoScrollBar)
{
    constexpr int PLANNING = 80, ORGANIGRAMME = 86;
    for (const int nType : {LISTE, ARBRE, PLANNING, ORGANIGRAMME}) {
        auto& cl = static_cast<CEChamp&>(clCree(nType, {20, 30, 220, 110}));
        SIZE taille;
        RECT rc;
        // At 80 pixels high the content must overflow first, otherwise the absence of a bar at the
        // end would prove nothing.
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << nType;
        // The fitted rectangle comes back in rc, which held the zone of the bar until then. The
        // size is not used.
        ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
        cl.ModifieRect(rc);
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << nType;
    }
}

TEST_F(CListesEtJauges, AListShowsItsContentOrSamples)
{
    for (const int nType : {LISTE, LISTEIMAGE}) {
        CEBase& cl = clCree(nType, {20, 30, 220, 230});
        // An empty list is filled with 20 samples and selects the second.
        EXPECT_EQ(nNbItems(cl), 20);
        EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 2);
        CAny clContenu;
        // The empty line between the two others counts as an item, hence three.
        clContenu.AffecteChaine(u"un\r\n\r\ntrois");
        ASSERT_TRUE(bChange(cl, PROP_CONTENUINITIAL, clContenu));
        EXPECT_EQ(nNbItems(cl), 3);
        ASSERT_TRUE(bChange(cl, PROP_VALEURINITIALE, CAny(3)));
        EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 3);
        // One past the last of the three items: the value falls back to 2, not to the nearest
        // item.
        ASSERT_TRUE(bChange(cl, PROP_VALEURINITIALE, CAny(4)));
        EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 2) << "there is no such item";
        // With a filling source, the items come from the data, so the typed content no longer
        // shows either.
        ASSERT_TRUE(bChange(cl, PROP_ATTSOURCEREMPLISSAGE, CAny(1)));
        EXPECT_EQ(nNbItems(cl), 0);
    }
    const auto& clArbre = static_cast<CEChamp&>(clCree(ARBRE, {20, 30, 220, 230}));
    ASSERT_GT(nNbItems(clArbre), 0);
    // One level is not enough for a tree: its first sample must have items of its own.
    EXPECT_GT(clArbre.pGetChampVivant()->pGet(eListeVivante::ITEMS, 0)->nNb(eListeVivante::ITEMS), 0);
}

TEST_F(CListesEtJauges, ABarStandsUpWhenItIsMadeTall)
{
    for (const int nType : {JAUGE, ASCENSEUR, POTAR, INTERVALLE, SPIN}) {
        SCOPED_TRACE(nType);
        CEBase& cl = clCree(nType, {20, 30, 220, 60});
        EXPECT_EQ(cl.nLitProp(PROP_VERTICAL), 0);
        // From 200 by 30 to 30 by 200, the longer side changes and the direction follows.
        ASSERT_TRUE(bVerifie(pCreeChangePosTailleChamp(cl, {20, 30, 50, 230}, nullptr, 0)));
        EXPECT_EQ(cl.nLitProp(PROP_VERTICAL), 1);
        ASSERT_TRUE(bChange(cl, PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEUR)));
        // The window grows by 300, which stretches the bar to 330 by 200. It is now wider than
        // tall, and its direction must hold all the same.
        cl.AppliqueAncrage(300, 0);
        EXPECT_EQ(cl.nLitProp(PROP_VERTICAL), 1) << "only its user turns it";
        // The opposite offset gives the bar its width of 30 back, so the steps below start from a
        // tall one.
        cl.AppliqueAncrage(-300, 0);
        // A direction that was chosen against the shape comes back too.
        ASSERT_TRUE(bChange(cl, PROP_VERTICAL, CAny(0)));
        EXPECT_TRUE(bVerifie(pCreeChangePosTailleChamp(cl, {20, 30, 260, 60}, nullptr, 0)));
        // A square has no longer side, so the direction written next is a plain choice of the
        // user.
        ASSERT_TRUE(bVerifie(pCreeChangePosTailleChamp(cl, {20, 30, 70, 80}, nullptr, 0)));
        ASSERT_TRUE(bChange(cl, PROP_VERTICAL, CAny(1)));
        EXPECT_TRUE(bVerifie(pCreeChangePosTailleChamp(cl, {20, 30, 50, 230}, nullptr, 0)));
    }
}

TEST_F(CListesEtJauges, LooksArePassedOnToAnotherOfTheType)
{
    const struct
    {
        int nType, nId, nValeur;
    } tabCas[] = {{JAUGE, PROP_TYPEJAUGE, 1},
                  {JAUGE, PROP_ATTJAUGECIRCULAIRELCD, 1},
                  {JAUGEINFINIE, PROP_ATTNBETAPEANIMATION, 12},
                  {POTAR, PROP_ATTDESSINEREGLEINF, 1}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nId);
        // The two sizes differ, 200 by 30 and 100 by 20, so a size carried over with the look
        // would show.
        auto& clSource = static_cast<CEChamp&>(clCree(st.nType, {20, 30, 220, 60}));
        auto& clCible = static_cast<CEChamp&>(clCree(st.nType, {20, 80, 120, 100}));
        clSource.bEcritProp(st.nId, st.nValeur);
        OnStack<CKXBuffer> clBuffer;
        clSource.bEcritDonneesChamp(clBuffer, u"");
        // Writing leaves the position at the end, so it goes back to the start before the reading.
        clBuffer.Deplace(0);
        EXPECT_EQ(clCible.nLitDonneesChamp(clBuffer, u"", u"", CEChamp::LECTURE_TOUT), CEChamp::LECTURE_OK);
        // The reading must use exactly the bytes written. One field too few or too many would
        // shift whatever follows in the same buffer.
        EXPECT_EQ(clBuffer.nGetPosition(), clBuffer.nGetTailleActuelle());
        EXPECT_EQ(clCible.nLitProp(st.nId), st.nValeur);
        EXPECT_EQ(clCible.GetTaille(), (SIZE{100, 20})) << "a size only comes with a picture";
    }
}

TEST_F(CListesEtJauges, OnAPhoneTheOpenTableOfAComboEndsWithTheScreen)
{
    const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    // The platform is set before the combo is created, so the combo is on a phone from the start.
    m_pclDoc->pGetElementRacine()->SetPlateforme(pCreeFenPlateforme(clTelephone.pclGet()).pclGet());
    auto& cl = static_cast<CEChampComboTable&>(clCree(COMBOTABLE, {20, 30, 220, 54}));
    // The custom width of 3000 counts only once this switch is on. It exceeds the screen by far,
    // which leaves the screen as the only limit.
    cl.bEcritProp(PROP_ATTLARGDEROULEPERSO, 1);
    cl.bEcritProp(PROP_ATTLARGEURDEROULE, 3000);
    RECT rcBouton, rcEcran;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_BOUTON, -1, rcBouton) && clFenetre().bGetRectClient(rcEcran));
    std::unique_ptr<CFoncUtil> pclModif;
    // A click two pixels inside the button opens the table, as the user would.
    cl.bGereClicInterne(nullptr, {rcBouton.left + 2, rcBouton.top + 2}, 0, 100, true, pclModif);
    ASSERT_TRUE(cl.bListeOuverte());
    // Ten pixels below the closed part of the combo, the point falls on the titles of the open
    // table.
    const LONG yTitre = cl.GetRectInterne().bottom + 10;
    CEBase* const pclColonne = cl.pGetEnfantBase(0);
    // The column itself reaches well beyond the screen, so a miss on the far side can only come
    // from the table being cut there.
    pclColonne->bEcritProp(PROP_LARGEURINITIALE, 3000);
    EXPECT_EQ(cl.pGetSousElementSousPoint({rcEcran.right - 10, yTitre}), pclColonne);
    EXPECT_NE(cl.pGetSousElementSousPoint({rcEcran.right + 10, yTitre}), pclColonne);
}

TEST_F(CListesEtJauges, AComboHasTheColumnsAndSettingsOfItsTable)
{
    auto& cl = static_cast<CEChampComboTable&>(clCree(COMBOTABLE, {20, 30, 220, 54}));
    ASSERT_EQ(cl.nGetNbEnfants(), 1);
    EXPECT_FALSE(cl.sLitProp(PROP_ATTNOMCOLRETOUR).bEstVide());
    EXPECT_TRUE(cl.sLitProp(PROP_ATTNOMCOLRETOUR) == cl.pGetEnfantBase(0)->sGetNom());
    EXPECT_EQ(cl.nLitProp(PROP_ATTCOLONNEVARIABLE), 1);
    // The script names no control, so it works on the selection.
    Selectionne({&cl});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"InsereColonne(1,2,0)"), false));
    // A number beyond the columns is brought back: 9 reads as 2.
    ASSERT_TRUE(bChange(cl, PROP_ATTCOLONNEVARIABLE, CAny(9)));
    EXPECT_EQ(cl.nLitProp(PROP_ATTCOLONNEVARIABLE), 2);
    // The filter is written on the inner table and read on the combo, which have one value between
    // them.
    ASSERT_TRUE(bChange(cl.clGetTable(), PROP_FILTRE, CAny(u"Ville = 'Metz'")));
    EXPECT_TRUE(cl.sLitProp(PROP_FILTRE) == u"Ville = 'Metz'");
    // The file comes first, since the item is then joined to it: "Client" and "Nom" make the link
    // "Client.Nom" of the first column, from which the combo gives back "Nom" alone.
    ASSERT_TRUE(bChange(cl, PROP_FICHIERPARCOURU, CAny(u"Client")));
    ASSERT_TRUE(bChange(cl, PROP_RUBRIQUEAFFICHEE, CAny(u"Nom")));
    EXPECT_TRUE(cl.pGetEnfantBase(0)->sLitProp(PROP_LIENOB) == u"Client.Nom");
    EXPECT_TRUE(cl.sLitProp(PROP_RUBRIQUEAFFICHEE) == u"Nom");
    ASSERT_TRUE(bChange(cl, PROP_ATTHAUTEURDEROULE, CAny(120)));
    EXPECT_EQ(cl.clGetTable().GetTaille().cy, 120);
    CXYString sTexte;
    // The inner table is described under the name of its combo, the only one of the two that the
    // user has named.
    DecritElement(TEXTE_MODIFICATIONDE, cl.clGetTable(), sTexte);
    EXPECT_EQ(std::u16string(sTexte.sGetChaine()),
              u"modification de '" + std::u16string(cl.sGetNom().sGetChaine()) + u"'");
    ASSERT_TRUE(bChange(cl, PROP_ATTMENUCONTEXTUEL, CAny(u"<NO CONTEXT MENU>")));
    // Choosing to have no menu also turns off the default menu of the table, while the text that
    // says so is kept as written.
    EXPECT_EQ(cl.nLitProp(PROP_ATTMENUDEFAUTTABLE), 0);
    EXPECT_TRUE(cl.sLitProp(PROP_ATTMENUCONTEXTUEL) == u"<NO CONTEXT MENU>");
    VerifieVie(cl);
}
