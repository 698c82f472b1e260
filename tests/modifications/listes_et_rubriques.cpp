// What items give to new controls; lists of options; single values; the order of initialisation.

#include "binding/model/item_defaults.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "features/arrange/initialisation_order.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/value_replacement.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/modifications/fenetre_garnie.h"

namespace {
std::u16string s(const CXYString& sTexte) { return sTexte.sGetChaine(); }

// Joins the captions of the options, with a bar after each one, so options without a caption can
// still be counted: "|B||" is three options of which only the middle one is named.
std::u16string sLibelles(const CEBase& clChamp)
{
    std::u16string sTexte;
    for (int i = 0; const CEBase* pcl = clChamp.pGetEnfantBase(i); ++i) sTexte += s(pcl->sLitProp(PROP_LIBELLE)) + u"|";
    return sTexte;
}
} // namespace

using CListesEtRubriques = CFenetreGarnie;

// Replaces the application of the base fixture by one built with default conditions, for the tests
// that drive the real dialogue.
class COrdreInitialisation : public CFenetreGarnie
{
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
};

TEST_F(CListesEtRubriques, AnEditOrAColumnTakesTheMaskOfItsItem)
{
    // A row describes an item and what its control must then hold. Digits before and after the
    // decimal sign shape the mask: 7 and 2 give "+9 999 999,99", while 3 and 0 give "999". A mask
    // carried by the item itself, such as "999,99 €", wins over the computed one.
    const struct
    {
        stDescriptionRubrique stRubrique;
        int nSaisie;
        const char16_t *pszMasque, *pszFormat;
        int nTaille;
    } tabCas[] = {
        {{2, 50}, 0, u"0", u"", 50},
        {{36, 1, {}, 3, 0}, 1, u"999", u"", 0},
        {{41, 8, {}, 7, 2}, 7, u"+9 999 999,99", u"", 0},
        {{41, 8, {}, 7, 2, 1, 1, u"999,99 €"}, 7, u"999,99 €", u"", 0},
        {{6}, 1, u"+99 999,99", u"", 0},
        {{17, 0, {}, 5, 2}, 4, u"MoneySystemMask$", u"", 0},
        {{11}, 3, u"HH:MM", u"HHMM", 0},
        {{14}, 2, u"UseSystemMask", u"AAAAMMJJ", 0},
        {{44, 9}, 0, u"79", u"", 0},
    };
    // The edit control is new for each row but the column is the same throughout, so a description
    // must also clear what the previous one left: the size of 50 from the first row has to be 0 in
    // the second.
    CEChampTableBase& clTable = *clCree(9, {0, 100, 300, 200}).pCastCEChampTableBase();
    for (const auto& st : tabCas)
        for (CEBase* pcl : {&clCree(2, {0, 0, 200, 24}), static_cast<CEBase*>(clTable.pGetColonneDeTable(0))}) {
            SCOPED_TRACE(st.stRubrique.nType);
            AppliqueDescriptionRubrique(st.stRubrique, *pcl);
            EXPECT_EQ(pcl->nLitProp(PROP_TYPESAISIE), st.nSaisie);
            EXPECT_EQ(s(pcl->sLitProp(PROP_MASQUESAISIE)), st.pszMasque);
            EXPECT_EQ(s(pcl->sLitProp(PROP_FORMATMEMORISE)), st.pszFormat);
            EXPECT_EQ(pcl->nLitProp(PROP_TAILLE), st.nTaille);
            // Every kind of entry other than 0 is aligned with the value 2.
            EXPECT_EQ(pcl->nLitProp(PROP_CADRAGEH), st.nSaisie ? 2 : 0);
            // Only dates get the calendar button, and only in an edit control: the column fails
            // bEstChamp and must stay without.
            EXPECT_EQ(pcl->nLitProp(PROP_BOUTONCALENDRIER), st.nSaisie == 2 && pcl->bEstChamp());
        }
}

TEST_F(CListesEtRubriques, OtherItemsShapeTheirControls)
{
    CEBase& clMemo = clCree(2, {0, 0, 200, 24});
    // Taken before any description is applied, since the memo will grow to six times this height.
    const int nHauteur = clMemo.GetTaille().cy;
    // A mark to recognise: if the unknown type reset the mask, the A would be gone.
    clMemo.bEcritProp(PROP_MASQUESAISIE, u"A");
    AppliqueDescriptionRubrique({1000, 0, u"Autre"}, clMemo);
    EXPECT_EQ(s(clMemo.sLitProp(PROP_MASQUESAISIE)), u"A") << "a type without defaults";
    AppliqueDescriptionRubrique({40, 0, u"Notes"}, clMemo);
    EXPECT_EQ(clMemo.GetTaille().cy, 6 * nHauteur);
    EXPECT_TRUE(clMemo.nLitProp(PROP_MULTILIGNE) && clMemo.nLitProp(PROP_PROPUNICODE));

    CEBase& clCases = clCree(5, {0, 200, 200, 224});
    // A dimension of 3 makes three options numbered from 1. The label moves into their captions,
    // so the control's own caption is emptied.
    AppliqueDescriptionRubrique({.nType = 37, .sLibelle = u"Jour", .nDimension = 3}, clCases);
    EXPECT_EQ(sLibelles(clCases), u"Jour (1)|Jour (2)|Jour (3)|");
    EXPECT_TRUE(clCases.sLitProp(PROP_LIBELLE).bEstVide());

    CEBase& clImage = clCree(8, {300, 0, 400, 100});
    AppliqueDescriptionRubrique({30}, clImage);
    CXYBuffer clOptions;
    clImage.LitPropValeur(PROP_ATTOPTIONIMAGE).nLitBinaire(&clOptions);
    // The length is asserted before the first byte is read, which would not exist in an empty
    // buffer.
    ASSERT_EQ(clOptions.nGetLongueur(), 40);
    EXPECT_EQ(clOptions.pGetDonnees()[0], 10);
}

TEST_F(CListesEtRubriques, OptionsComeGoAndMoveWithWhatIsStackedOnThem)
{
    auto& cl = *clCree(6, {0, 0, 200, 100}).pCastCEChampSelecteurInterrupteurBase();
    constexpr int NOUVEAU = CFoncOptionSelInt::NOUVEAU;
    // The first list is the new order, where a number is the old index of an option that stays and
    // NOUVEAU makes one. The second list holds the old indices that go. Here old option 1 ends up
    // between two new ones and old option 0 disappears.
    auto pclFonc = std::make_unique<CFoncOptionSelInt>(cl, std::vector{NOUVEAU, 1, NOUVEAU}, std::vector{0});
    // The option is looked up before anything is applied, so index 1 still means the old order.
    // The change is bound to the element and follows it to its new place.
    pclFonc->Empile(pCreeModifPropChamp(*cl.pGetEnfantBase(1), PROP_LIBELLE, CAny(u"B"), 0));
    const int nAvant = nEntrees();
    ASSERT_TRUE(bVerifie(std::move(pclFonc), false));
    EXPECT_EQ(sLibelles(cl), u"|B||");
    // The caption change is stacked on the other modification, so both share one entry and one
    // undo.
    EXPECT_EQ(nEntrees(), nAvant + 1);

    // Applied directly, the change leaves no entry. Option 1 of "|B||" is kept and moves to the
    // front, 0 and 2 go, and a new one without caption follows.
    EXPECT_TRUE(CFoncOptionSelInt(cl, {1, NOUVEAU}, {0, 2}).bAppliqueDirect());
    EXPECT_EQ(sLibelles(cl), u"B||");
    EXPECT_EQ(nEntrees(), nAvant + 1);
    Relit([&](CObjetFenetre& clLue) { EXPECT_EQ(sLibelles(*clLue.pChercheElementParNom(cl.sGetNom())), u"B||"); });
}

TEST_F(CListesEtRubriques, AValueIsReplacedInOneLanguage)
{
    constexpr int AUTRE = 3, ABSENTE = 7;
    CEBase& cl = clBouton(u"BTN_A", {0, 0, 80, 24});
    cl.bEcritProp(PROP_LIBELLE, u"Oui");
    cl.AjouteAgencement(AUTRE, true);
    // The description gives the language, the property and the text expected there now, and the
    // new value is always "Ja".
    const auto bRemplace = [&](const stDEPMULTI& st) {
        return bVerifie(std::make_unique<CFoncPropDepMulti>(cl, st, CAny(u"Ja")), false);
    };
    ASSERT_TRUE(bRemplace({AUTRE, PROP_LIBELLE, u"Oui"}));
    EXPECT_EQ(sDescription(), u"modification libellé de 'BTN_A'");
    CAny clValeur;
    cl.LitPropAgencement(PROP_LIBELLE, AUTRE, clValeur);
    EXPECT_TRUE(clValeur.bEgal(CAny(u"Ja")));
    // The text of the current language must not follow the change made in the other one.
    EXPECT_EQ(s(cl.sLitProp(PROP_LIBELLE)), u"Oui");

    // This language was never added to the control, so there is nothing to replace and the change
    // is refused.
    EXPECT_FALSE(bRemplace({ABSENTE, PROP_LIBELLE, u"Oui"}));
    // A callback that answers true is not enough to have this replacement accepted.
    EXPECT_FALSE(bRemplace({AUTRE, PROP_IMAGE, u"a.png", [](CEBaseCommun&, const stDEPMULTI&) { return true; }}));
}

TEST_F(COrdreInitialisation, PanesOfTheSameCaptionHaveTheirOwnOrders)
{
    CEBase& clOnglet = clCree(16, {0, 0, 300, 200});
    CEBase& clSecond = *clOnglet.pGetEnfantBase(1);
    // With the same caption on both panes, the dialogue has to tell them apart by something other
    // than their text.
    for (const int i : {0, 1}) clOnglet.pGetEnfantBase(i)->bEcritProp(PROP_LIBELLE, u"Volet");
    CEBase &clX = clBouton(u"X", {10, 30, 90, 54}, &clSecond), &clY = clBouton(u"Y", {10, 60, 90, 84}, &clSecond);
    Relit([](CObjetFenetre&) {});
    // The answers are set up before the command, which opens the dialogue they apply to.
    AttendDialogue(u"OrdreInitialisation", [](CFenetrePilotee& cl) {
        cl.Choisit(u"TVPARENT", 4);
        // Finding Y here shows that the fourth line of the tree leads to the second pane, the one
        // that holds the buttons.
        EXPECT_EQ(cl.sCellule(u"LISTECHAMP", 2), u"2  Y");
        cl.Choisit(u"LISTECHAMP", 1);
        cl.Clique(u"BTN_BAS");
        cl.Clique(u"BTN_OK");
    });
    Commande(33906);
    EXPECT_EQ(tabGetOrdreInitialisation(clSecond), (CListeElementsBase{&clY, &clX}));
}

TEST_F(COrdreInitialisation, TheUserOrdersTheControlsOfEachContainer)
{
    CEBase& clBoite = clCree(40, {200, 0, 400, 200});
    CEBase &clA = clBouton(u"A", {0, 0, 80, 24}), &clB = clBouton(u"B", {0, 30, 80, 54});
    CEBase &clX = clBouton(u"X", {210, 30, 290, 54}, &clBoite), &clY = clBouton(u"Y", {210, 60, 290, 84}, &clBoite);
    Relit([](CObjetFenetre&) {}); // storing numbers the elements
    // The state is taken after the storing, so the numbers it gives are not seen as a difference
    // once the order is undone.
    const CEtat tabAvant = tabEtat();
    const int nAvant = nEntrees();
    AttendDialogue(u"OrdreInitialisation", [](CFenetrePilotee& cl) {
        cl.Choisit(u"LISTECHAMP", 3);
        // The third line is the last one and cannot go lower, so the dialogue is confirmed without
        // a change and must leave no entry.
        cl.Clique(u"BTN_DESCENDRE");
        cl.Clique(u"BTN_OK");
    });
    Commande(33906);
    EXPECT_EQ(nEntrees(), nAvant);

    AttendDialogue(u"OrdreInitialisation", [&](CFenetrePilotee& cl) {
        cl.Choisit(u"LISTECHAMP", 3);
        // This button goes to the very top and the next one goes down by a single line: B passes
        // from third to first, then to second, which gives box, B, A.
        cl.Clique(u"BTN_HAUT");
        cl.Clique(u"BTN_DESCENDRE");
        EXPECT_EQ(cl.sCellule(u"LISTECHAMP", 2), u"2  B");
        Photographie("ordre.png");
        // The second container is ordered in the same dialogue, so one confirmation has to store
        // both orders.
        cl.Choisit(u"TVPARENT", 2);
        cl.Choisit(u"LISTECHAMP", 1);
        // X goes from the first line to the last, which puts Y before it.
        cl.Clique(u"BTN_BAS");
        cl.Clique(u"BTN_OK");
    });
    Commande(33906);
    EXPECT_EQ(tabGetOrdreInitialisation(clFenetre()), (CListeElementsBase{&clBoite, &clB, &clA}));
    EXPECT_EQ(tabGetOrdreInitialisation(clBoite), (CListeElementsBase{&clY, &clX}));
    // A window is not part of its own order, and -1 says so.
    EXPECT_EQ(nIndiceOrdreInitialisation(clFenetre(), clFenetre()), -1);
    EXPECT_EQ(sDescription(), u"modification de l'ordre d'initialisation");
    Relit([&](CObjetFenetre& clLue) {
        // Indices count from zero: A is the last of the three in the window, and Y the first in
        // the box. Both must survive a storing and a new reading.
        for (const auto& [pszNom, nIndice] : {std::pair{u"A", 2}, {u"Y", 0}}) {
            const CEBase& cl = *clLue.pChercheElementParNom(pszNom);
            EXPECT_EQ(nIndiceOrdreInitialisation(cl, *cl.pGetParentBase()), nIndice);
        }
    });
    // One undo must bring back the orders of both containers.
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
}
