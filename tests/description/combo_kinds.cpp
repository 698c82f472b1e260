/*
 * Works the description dialog of combo and carousel controls as a user would and reads the result
 * from the document. A test adds a control, opens its dialog, sets fields by their names and
 * confirms, then looks at properties, at the bytes of the document or at the dialog that opened
 * next. Choosing another kind of drop-down replaces the control by one of another type and its
 * dialog by a new one, so after such a change both are fetched again, the control by its name
 * CHP_A. Answers to menus, messages and secondary dialogs have to be registered before the click
 * that raises them.
 */
#include "elements/controls/embedded/xaml_elements.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/properties/property_languages.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

using OngletComboGenres = CDescriptionEssai;
// These are the values that the field TYPEDEROULE takes: 1, 2 and 3. The enum is unscoped so that
// they pass as plain int. A window as drop-down is the value 4, which its test writes directly.
enum eDEROULE
{
    LISTE = 1,
    LISTE_IMAGE,
    TABLE
};

// The control that takes the place of the former one keeps its name, place, texts and looks; one step undoes it.
TEST_F(OngletComboGenres, AComboDropsAnotherKind)
{
    // Both lists are a TYPE_COMBO, so the type alone can't tell them apart and bImages does. Each
    // row starts from the control that the row before left: the combo becomes a table, then a list
    // with images, then a plain list.
    struct
    {
        int nDeroule, nType;
        bool bImages;
    } constexpr GENRES[] = {
        {TABLE, TYPE_COMBOTABLE, false}, {LISTE_IMAGE, TYPE_COMBO, true}, {LISTE, TYPE_COMBO, false}};
    CEBase& clPremiere = clAjoute(TYPE_COMBO);
    // Copied before the loop, because the control that clPremiere refers to is replaced in the
    // first pass. The left and right edges are what is compared later.
    const RECT rc = clPremiere.GetRect();
    clPremiere.bEcritProp(PROP_LIBELLE, CAny(u"Pays"));
    for (const auto& st : GENRES) {
        SCOPED_TRACE(st.nDeroule);
        // Taken again in each pass, since one undo step goes back to the previous kind and not to
        // the first combo.
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clDecrit(clElement(u"CHP_A"));
        cl.Choisit(u"TYPEDEROULE", st.nDeroule);
        EXPECT_TRUE(cl.bVisible(u"LIB_AUTRECHAMP"));
        Photographie(cl, "combo_" + std::to_string(st.nDeroule));
        cl.Clique(u"BTN_OK");
        bureau::Travaille();
        // The expectations below read the new control, so this check has to leave the change in
        // place.
        VerifieUnPas(sAvant);

        const CEBase& clNouvelle = clElement(u"CHP_A");
        EXPECT_EQ(clNouvelle.nGetTypeElement(), st.nType);
        EXPECT_EQ(clNouvelle.nLitProp(PROP_ATTCOMBOLISTEIMAGE) != 0, st.bImages);
        EXPECT_EQ(s8Bits(clNouvelle.sLitProp(PROP_LIBELLE).sGetChaine()), "Pays");
        EXPECT_EQ(clNouvelle.GetRect().left, rc.left);
        EXPECT_EQ(clNouvelle.GetRect().right, rc.right);
    }
}

// The combo becomes a table and then a list again, with an apply each time. Its rows in two
// languages and its drop-down settings have to survive both replacements, including the settings
// of a list while it is a table.
TEST_F(OngletComboGenres, AListThatWasATableMeanwhileHasItsRowsInEachLanguageAndItsWidth)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2;
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    clCombo.bEcritPropAgencement(PROP_CONTENUINITIAL, {FRANCAIS, CAny(u"Chien\r\nChat")});
    clCombo.bEcritPropAgencement(PROP_CONTENUINITIAL, {ANGLAIS, CAny(u"Dog\r\nCat")});
    // Numbers and texts are mixed here. They are compared as text at the end, so 333 is expected
    // back as "333".
    const std::pair<int, CAny> tabReglages[] = {{PROP_VALEURINITIALE, CAny(2)},
                                                {PROP_ATT1LIGNEPERSO, CAny(1)},
                                                {PROP_ATT1LIGNEAFF, CAny(u"Tous")},
                                                {PROP_ATTLARGDEROULEPERSO, CAny(1)},
                                                {PROP_ATTLARGEURDEROULE, CAny(333)}};
    for (const auto& [nId, clValeur] : tabReglages) clCombo.bEcritProp(nId, clValeur);
    CFenetrePilotee cl = clDecrit(clCombo);
    for (const int nDeroule : {TABLE, LISTE}) {
        cl.Choisit(u"TYPEDEROULE", nDeroule);
        cl.Clique(u"BTN_APPLIQUE");
        bureau::Travaille();
        // Applying another kind closes the dialog being driven and opens one for the new control.
        // Without this assignment the second pass would work on a closed window.
        cl = clDialogueOuvert(u"OngletCombo");
    }
    cl.Clique(u"BTN_OK");
    for (const auto& [nLangue, pszListe] : {std::pair(FRANCAIS, u"Chien"), {ANGLAIS, u"Dog"}}) {
        CAny clListe;
        clElement(u"CHP_A").LitPropAgencement(PROP_CONTENUINITIAL, nLangue, clListe);
        EXPECT_EQ(clListe.sVersTexte().nCherche(pszListe), 0);
    }
    for (const auto& [nId, clValeur] : tabReglages)
        EXPECT_EQ(clElement(u"CHP_A").sLitProp(nId), clValeur.sVersTexte()) << nId;
}

// The initial value is a row number that counts from 1, so 1 means Paris. Metz is put before it,
// which makes Paris row 2, and sorting gives Aix, Lyon, Metz, Paris, which makes it row 4. A
// result of 1 or 2 would mean that the insertion or the sort had been ignored.
TEST_F(OngletComboGenres, WithAnotherRowAndSortedItBeginsWithTheOneThatWasChosen)
{
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    clCombo.bEcritProp(PROP_CONTENUINITIAL, u"Paris\r\nLyon\r\nAix");
    clCombo.bEcritProp(PROP_VALEURINITIALE, 1);
    CFenetrePilotee cl = clDecrit(clCombo);
    ASSERT_TRUE(cl.bMontre(u"TRIEE_"));
    cl.Coche(u"TRIEE_", true);
    ASSERT_TRUE(cl.bMontre(u"CONTENUINITIAL_"));
    cl.Saisit(u"CONTENUINITIAL_", u"Metz\r\nParis\r\nLyon\r\nAix");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clCombo.sLitProp(PROP_VALEURINITIALE), u"4");
}

// A width of 300 is typed and its option is then unticked. Comparing bytes rather than the option
// also catches a 300 that stays stored behind an option that is off.
TEST_F(OngletComboGenres, AWidthThatWasGivenUpLeavesNothing)
{
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clCombo);
    ASSERT_TRUE(cl.bMontre(u"ATTLARGDEROULEPERSO_"));
    cl.Coche(u"ATTLARGDEROULEPERSO_", true);
    cl.Saisit(u"ATTLARGEURDEROULE_", u"300");
    cl.Coche(u"ATTLARGDEROULEPERSO_", false);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(OngletComboGenres, ApplyingOpensTheDescriptionOfTheNewCombo)
{
    // Looks the control and its tab up at each call, because applying replaces both. The same
    // lambda thus gives the former window before the click and the new one after it.
    const auto hGetOnglet = [&] {
        return const_cast<CFOngletBase*>(pChercheOngletNonModal(&clElement(u"CHP_A")))->pHandleFenetre();
    };
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_COMBO));
    cl.Choisit(u"TYPEDEROULE", TABLE);
    // The flags make the call ignore the zero size and the null window order, so it just moves the
    // dialog. The new dialog has to open at the same 31,47.
    SetWindowPos(hGetOnglet(), nullptr, 31, 47, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    cl.Clique(u"BTN_APPLIQUE");
    bureau::Travaille();
    EXPECT_FALSE(cl.bOuverte());
    CFenetrePilotee clNouvelle = clDialogueOuvert(u"OngletCombo");
    RECT rc;
    EXPECT_TRUE(GetWindowRect(hGetOnglet(), &rc) && rc.left == 31 && rc.top == 47) << rc.left << "," << rc.top;
    EXPECT_TRUE(clNouvelle.bVisible(u"ATTNOMCOLRETOUR_"));
    EXPECT_EQ(clNouvelle.nLignes(u"ATTNOMCOLRETOUR_"), 1);
    Photographie(clNouvelle, "combo_table");
    clNouvelle.Clique(u"BTN_OK");
}

// The button for the table is used while the change of kind is still pending, so the click itself
// has to make the combo a table before its description can open.
TEST_F(OngletComboGenres, TheTableOfANewComboIsDescribedAtOnce)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_COMBO));
    cl.Choisit(u"TYPEDEROULE", TABLE);
    ASSERT_TRUE(cl.bVisible(u"BTN_TABLE"));
    // A handler that isn't called would go unnoticed, hence this flag. Leaving the table's
    // description with ESC doesn't take back the change of kind.
    bool bDecrite = false;
    AttendDialogue(u"OngletTable", [&](CFenetrePilotee& f) {
        bDecrite = true;
        f.Clique(u"ESC");
    });
    cl.Clique(u"BTN_TABLE");
    bureau::Travaille();
    EXPECT_TRUE(bDecrite);
    EXPECT_EQ(clElement(u"CHP_A").nGetTypeElement(), TYPE_COMBOTABLE);
    clDialogueOuvert(u"OngletCombo").Clique(u"BTN_OK");
}

// Going to the style pane is enough to replace the control, with neither OK nor apply. The new
// dialog has to open on that same pane.
TEST_F(OngletComboGenres, TheStylePaneShowsTheLooksOfTheNewCombo)
{
    constexpr int VOLET_STYLE = 8;
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_COMBO));
    cl.Choisit(u"TYPEDEROULE", TABLE);
    cl.Choisit(u"ONGINFO", VOLET_STYLE);
    bureau::Travaille();
    EXPECT_EQ(clElement(u"CHP_A").nGetTypeElement(), TYPE_COMBOTABLE);
    CFenetrePilotee clNouvelle = clDialogueOuvert(u"OngletCombo");
    EXPECT_EQ(clNouvelle.nValeur(u"ONGINFO"), VOLET_STYLE);
    EXPECT_TRUE(clNouvelle.bVisible(u"Element"));
    clNouvelle.Clique(u"BTN_OK");
}

TEST_F(OngletComboGenres, AWindowTakesThePlaceOfATable)
{
    CEBase& clTable = clAjoute(TYPE_COMBOTABLE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"TYPEDEROULE", 4);
    // The first OK is refused with this message as no window is chosen yet, and the dialog stays
    // open. The refusal must add no undo step, since one step is expected for the whole exchange.
    bureau::RepondMessage(IDOK, u"Choisissez la fenêtre");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    cl.Choisit(u"ATTFENETREPOPUP_", u"FI_A");
    cl.Clique(u"BTN_OK");
    bureau::Travaille();
    EXPECT_EQ(s8Bits(clElement(u"CHP_A").sLitProp(PROP_ATTFENETREPOPUP).sGetChaine()), "FI_A");
    VerifieUnPas(sAvant);
}

// The list of images that a carousel becomes where nothing can turn is a control of its own, and saved with it.
TEST_F(OngletComboGenres, ACarouselHasAListOfImagesInReserve)
{
    clAjoute(TYPE_CARROUSEL);
    // Opens the list's own dialog from the carousel's. What pfn confirms there is followed by an
    // OK on the carousel. An ASSERT in here returns from the lambda and doesn't end the test.
    const auto DecritListe = [&](const std::function<void(CFenetrePilotee&)>& pfn) {
        CFenetrePilotee cl = clDecrit(clElement(u"CHP_A"));
        ASSERT_TRUE(cl.bMontre(u"BTN_LISTEIMAGES"));
        AttendDialogue(u"OngletListView", pfn);
        cl.Clique(u"BTN_LISTEIMAGES");
        cl.Clique(u"BTN_OK");
    };
    const std::string sAvant = sOctets();
    DecritListe([&](CFenetrePilotee& f) {
        ASSERT_TRUE(f.bMontre(u"ATTLARGEURIMAGE_"));
        f.Saisit(u"ATTLARGEURIMAGE_", u"77");
        Photographie(f, "carrousel-liste");
        f.Clique(u"BTN_OK");
    });
    EXPECT_NE(sOctets(), sAvant);
    // The window is closed and read again from what was saved, so the 77 found below can't come
    // from memory. References taken before this line no longer hold.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    DecritListe([&](CFenetrePilotee& f) {
        EXPECT_EQ(s8Bits(f.sTexte(u"ATTLARGEURIMAGE_")), "77");
        f.Clique(u"ESC");
    });

    // Its pictures are among the files of the window, and follow them.
    auto& clCarrousel = static_cast<CEChampXamlCarrousel&>(clElement(u"CHP_A"));
    CEBase& clListe = *clCarrousel.pGetSupportListView();
    clListe.bEcritProp(PROP_ATTIMAGEDEFAUT, CAny(u"a.png"));
    CListeDepMulti tabFichiers;
    const int nFichiers = clCarrousel.nListeProprietesFichiers(0, tabFichiers);
    EXPECT_EQ(nFichiers, std::ssize(tabFichiers));
    const auto it = std::ranges::find(tabFichiers, PROP_ATTIMAGEDEFAUT, &stDEPMULTI::nIdPropriete);
    ASSERT_NE(it, tabFichiers.end());
    // This changes the entry of the list of files and not yet the control. The entry's callback is
    // given the carousel, and has to find the list in reserve from it to write the picture there.
    it->sValeur = u"b.png";
    EXPECT_TRUE(it->pfnApplique && it->pfnApplique(clCarrousel, *it));
    EXPECT_EQ(s8Bits(clListe.sLitProp(PROP_ATTIMAGEDEFAUT).sGetChaine()), "b.png");
}

} // namespace
