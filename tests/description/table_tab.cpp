/*
 * Drives the description window of a table through its controls and checks what the document holds
 * afterwards. A test places a table, opens it with clDecrit(), works on the list of columns and
 * leaves with OK, apply or ESC. Edits stay in the window until they are applied, and one apply is
 * meant to be one step of the history, which nAnnulables() counts and sOctets() compares by
 * content. Handlers for inner dialogues and replies to messages have to be set up before the click
 * that brings them up. Rows of the list count from 1, columns of the element from 0.
 */
#include "base/values/column_header_grid.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/column_types.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "tests/description/description_essai.h"

#include <random>

namespace {

const std::u16string LISTE = u"TABLE_SELCOL";
constexpr int COL_NOM = 2, COL_TYPE = 3;

class OngletTable : public CDescriptionEssai
{
protected:
    using CNoms = std::vector<std::u16string>;

    // The cast is dereferenced unchecked, so nType has to be a kind of table; a combo with a table
    // inside is fetched in another way by its own test.
    CEChampTableBase& clPose(int nType = TYPE_TABLE) { return *clAjoute(nType).pCastCEChampTableBase(); }

    // Names in the order of the element's columns. The other overload reads them from the list on
    // the screen, so comparing the two shows whether the table became what the window said.
    static CNoms tabNoms(const CEChampTableBase& clTable)
    {
        CNoms tab;
        for (const CEColonneDeTable* pcl : clTable.tabGetColonnes()) tab.push_back(pcl->sGetNom().sGetChaine());
        return tab;
    }
    static CNoms tabNoms(const CFenetrePilotee& cl)
    {
        CNoms tab;
        for (int i = 1; i <= cl.nLignes(LISTE); ++i) tab.push_back(cl.sCellule(LISTE, i, COL_NOM));
        return tab;
    }
    // Asks for the text of undo step 0, 1, 2 and so on until there is none; the first refused
    // index is the number of steps. The text itself is not used.
    int nAnnulables()
    {
        CXYString s;
        int n = 0;
        while (clDoc().clGetContremaitre().bGetTexteAnnuler(n, s)) ++n;
        return n;
    }
};

TEST_F(OngletTable, ColumnsAreEditedInOneStepAndLeavingKeepsNothing)
{
    CEChampTableBase& clTable = clPose();
    const CNoms tabAvant = tabNoms(clTable);
    const std::string sAvant = sOctets();
    const int nAvant = nAnnulables();
    // Shared by the cancelled round and the applied one. The new column and the copy add two rows
    // and the deletion takes one away, hence one column more than before. Row 1 is chosen again
    // before BTN_SUPPRIMER, so the original goes and its copy stays.
    const auto Edite = [&](CFenetrePilotee& cl) {
        cl.Clique(u"BTN_NOUVEAU");
        cl.EcritCellule(LISTE, cl.nLignes(LISTE), COL_NOM, u"COL_Prix");
        cl.EcritCellule(LISTE, cl.nLignes(LISTE), COL_TYPE, u"Monétaire");
        // The column is named and typed while it is last; the copy and the deletion then happen at
        // the top, so the last row is still COL_Prix when it is moved left.
        cl.Choisit(LISTE, 1);
        cl.Clique(u"BTN_DUP");
        cl.Choisit(LISTE, 1);
        cl.Clique(u"BTN_SUPPRIMER");
        cl.Choisit(LISTE, cl.nLignes(LISTE));
        cl.Clique(u"BTN_DEPLACERGAUCHE");
    };
    CFenetrePilotee cl = clDecrit(clTable);
    Edite(cl);
    cl.Clique(u"ESC");
    // Leaving with ESC must give back the same bytes, not just the same names.
    EXPECT_TRUE(sOctets() == sAvant);

    CFenetrePilotee clEncore = clDecrit(clTable);
    Edite(clEncore);
    // Read before the click, as the window and its list are gone after OK.
    const CNoms tabVoulus = tabNoms(clEncore);
    clEncore.Clique(u"BTN_OK");
    EXPECT_EQ(tabNoms(clTable), tabVoulus);
    EXPECT_EQ(tabVoulus.size(), tabAvant.size() + 1);
    const CEBase& clPrix = clElement(u"COL_Prix");
    EXPECT_EQ(clPrix.nLitProp(PROP_TYPESAISIE), 4);
    // Adding, copying, deleting, moving and changing the type count as one step together.
    EXPECT_EQ(nAnnulables(), nAvant + 1);
    clDoc().Annule(1);
    EXPECT_TRUE(sOctets() == sAvant);
}

TEST_F(OngletTable, AColumnHasItsColoursInACopyAndWithAnotherContent)
{
    constexpr int JAUNE = RGB(255, 255, 0);
    CEChampTableBase& clTable = clPose();
    clTable.pGetColonneDeTable(0)->bEcritProp(PROP_COULEURFOND, CAny(JAUNE));
    const CListeElementsBase tabChoisie{clTable.pGetColonneDeTable(0)};
    // The column itself is selected, not its table. The selection has to survive the change of
    // content, or the next colour chosen would go elsewhere.
    SelectionneElements(m_pclProgramme->pGetVueActive(), tabChoisie);
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    cl.Clique(u"BTN_DUP");
    // Back to the original after the copy was made, so that only column 0 becomes a gauge. Both
    // must still be yellow: the copy because colours are copied, the original because they outlive
    // its change of type.
    cl.Choisit(LISTE, 1);
    cl.Choisit(u"TYPECOLONNE", u"Jauge");
    cl.Clique(u"BTN_OK");
    for (const int i : {0, 1}) EXPECT_EQ(clTable.pGetColonneDeTable(i)->nLitProp(PROP_COULEURFOND), JAUNE) << i;
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetTypeContenu(), CONTENU_JAUGE);
    EXPECT_EQ(tabGetSelection(m_pclProgramme->pGetVueActive()), tabChoisie) << "the next colour is meant for it";
}

TEST_F(OngletTable, ANameThatIsTakenIsRefusedWhereverItIsTyped)
{
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    const std::u16string sPremiere = cl.sCellule(LISTE, 1, COL_NOM);
    cl.Clique(u"BTN_NOUVEAU");
    const int nNouvelle = cl.nLignes(LISTE);
    const std::u16string sNouvelle = cl.sCellule(LISTE, nNouvelle, COL_NOM);
    // Two messages come up in this order: whether an indexed name is meant, answered with no, then
    // the refusal that quotes the name. Declining the array is what makes the name a duplicate.
    bureau::RepondMessage(IDNO, u"indicé"); // an array
    bureau::RepondMessage(IDOK, sPremiere);
    cl.Saisit(u"NOM_", sPremiere);
    // Typing alone checks nothing; the check runs when the field is left. The refused text is then
    // replaced in the field and in the list by the name the column had.
    cl.Action(u"NOM"); // the field is left
    EXPECT_EQ(cl.sCellule(LISTE, nNouvelle, COL_NOM), sNouvelle);
    EXPECT_EQ(cl.sTexte(u"NOM_"), sNouvelle);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabNoms(clTable).back(), sNouvelle);
}

TEST_F(OngletTable, TheButtonAddsColumnsAsTheLastTime)
{
    CEChampTableBase& clTable = clPose();
    // The property counts columns from 1, pGetColonneDeTable() from 0. The table must have an
    // anchored column, since 0 would become index -1 here.
    const CEColonneDeTable& clAncree = *clTable.pGetColonneDeTable(clTable.nLitProp(PROP_ATTCOLONNEVARIABLE) - 1);
    const int nLargeur = clAncree.nGetLargeur();
    CFenetrePilotee cl = clDecrit(clTable);
    const int nAvant = cl.nLignes(LISTE);
    // Adds one column the usual way. BTN_INSERER then puts one above row 1, and from then on
    // BTN_ACTION inserts too: the count is nAvant + 3, and the column that was in row 1 is found
    // in row 2.
    cl.Clique(u"BTN_ACTION");
    cl.Choisit(LISTE, 1);
    cl.Clique(u"BTN_INSERER");
    const std::u16string sPremiere = cl.sCellule(LISTE, 1, COL_NOM);
    cl.Choisit(LISTE, 1);
    cl.Clique(u"BTN_ACTION");
    EXPECT_EQ(cl.nLignes(LISTE), nAvant + 3);
    EXPECT_EQ(cl.sCellule(LISTE, 2, COL_NOM), sPremiere);
    Photographie(cl, "Table-action");
    cl.Clique(u"BTN_OK");
    // The anchored column pays for the new ones with its own width.
    EXPECT_LT(clAncree.nGetLargeur(), nLargeur) << "it makes no room for the others";
}

TEST_F(OngletTable, TheRoomOfAHiddenColumnGoesToTheAnchoredOne)
{
    constexpr int INTERFACE = 2;
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    // A second column is needed, as one column has to keep the place that the other gives up.
    cl.Clique(u"BTN_NOUVEAU");
    cl.Clique(u"BTN_OK");
    const int nAncree = clTable.nLitProp(PROP_ATTCOLONNEVARIABLE);
    const CEColonneDeTable& clAncree = *clTable.pGetColonneDeTable(nAncree - 1);
    // The other one of the first two columns: 2 if the first is anchored, otherwise 1.
    const int nLargeur = clAncree.nGetLargeur(), nAutre = nAncree == 1 ? 2 : 1;
    const int nPlace = nLargeur + clTable.pGetColonneDeTable(nAutre - 1)->nGetLargeur();
    // Taken after the column was added and applied, so the two undos at the end cover just the
    // hiding and the showing.
    const std::string sAvant = sOctets();
    // With widths of 100 for the anchored column and 60 for the other, hiding the other gives 160
    // and showing it again gives 100.
    for (const auto& [bVisible, nVoulue] : {std::pair(false, nPlace), std::pair(true, nLargeur)}) {
        CFenetrePilotee clEncore = clDecrit(clTable);
        // The anchored column is chosen first and the other last, so the visibility set next is
        // that of the other.
        for (const int n : {nAncree, nAutre}) clEncore.Choisit(LISTE, n);
        clEncore.Choisit(u"ONGINFO", INTERFACE);
        clEncore.Coche(u"VISIBLEINITIAL_", bVisible);
        clEncore.Clique(u"BTN_OK");
        EXPECT_EQ(clAncree.nGetLargeur(), nVoulue);
    }
    clDoc().Annule(2);
    EXPECT_TRUE(sOctets() == sAvant);
}

TEST_F(OngletTable, WhatIsLeftInATableGoesToTextsNotToPictures)
{
    CEChampTableBase& clTable = clPose();
    // A width of 250 on the anchored column makes it plain whether the room really changes hands
    // when it turns into a picture.
    clTable.pGetColonneDeTable(0)->bEcritProp(PROP_LARGEURINITIALE, 250);
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Clique(u"BTN_NOUVEAU");
    // Applied without closing, so that the widths below are those of a table with two columns, and
    // the change of type becomes a separate apply.
    cl.Clique(u"BTN_APPLIQUE");
    const auto nPlace = [&] {
        return clTable.pGetColonneDeTable(0)->nGetLargeur() + clTable.pGetColonneDeTable(1)->nGetLargeur();
    };
    const int nAvant = nPlace();
    cl.Choisit(LISTE, 1);
    cl.Choisit(u"TYPECOLONNE", u"Image");
    cl.Clique(u"BTN_OK");
    // The anchor moves from column 1 to column 2, because a picture has no use for spare room. The
    // picture becomes the narrower one, while the sum of both widths stays the same.
    EXPECT_EQ(clTable.nLitProp(PROP_ATTCOLONNEVARIABLE), 2);
    EXPECT_LT(clTable.pGetColonneDeTable(0)->nGetLargeur(), clTable.pGetColonneDeTable(1)->nGetLargeur());
    EXPECT_EQ(nPlace(), nAvant);
}

TEST_F(OngletTable, ThePreviewHasTheColumnsThatThereWillBe)
{
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    // Walks the columns of the first control in the preview until pGet() returns null, and joins
    // their titles with a space after each. It reads the preview and not the element, which has
    // none of these edits before they are applied.
    const auto sTitres = [&] {
        std::string s;
        IObjetVivant* pcl =
            pChercheOngletNonModal(&clTable)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
        for (int i = 0; const IObjetVivant* pclColonne = pcl->pGet(eListeVivante::COLONNES, i); ++i) {
            CAny clTitre;
            pclColonne->bLitPropriete(PROP_TITRE, clTitre);
            s += s8Bits(clTitre.sVersTexte().sGetChaine()) + " ";
        }
        return s;
    };
    const std::string sAvant = sTitres();
    cl.Clique(u"BTN_NOUVEAU");
    cl.Saisit(u"TITRE_", u"Prix");
    ASSERT_TRUE(cl.bMontre(u"Element"));
    // The column isn't applied yet, but the preview must already show it at the end with the title
    // typed. The trailing space is the one that sTitres() adds.
    EXPECT_EQ(sTitres(), sAvant + "Prix ");
    // Moved left, the new title can no longer be last, so the order shown has to differ.
    cl.Clique(u"BTN_DEPLACERGAUCHE");
    EXPECT_NE(sTitres(), sAvant + "Prix ");
    cl.Clique(u"BTN_SUPPRIMER");
    EXPECT_EQ(sTitres(), sAvant);
    cl.Clique(u"BTN_NOUVEAU");
    cl.Clique(u"BTN_APPLIQUE");
    const std::string sDeux = sTitres();
    cl.Choisit(LISTE, 1);
    cl.Clique(u"BTN_SUPPRIMER");
    cl.Clique(u"BTN_APPLIQUE");
    // If the table had "A" and the new column is "B", sAvant is "A " and sDeux "A B "; cutting off
    // the first two characters leaves "B ". This relies on the table starting with a single
    // column.
    EXPECT_EQ(sTitres(), sDeux.substr(sAvant.size())) << "the other one has another place now";
    cl.Clique(u"ESC");
}

TEST_F(OngletTable, WhatIsUndoneWhileItIsDescribedIsAppliedAgain)
{
    CEChampTableBase& clTable = clPose();
    // The addition has to come first: it leaves two columns, so that deleting row 1 in the second
    // round still leaves one for the rest of the test.
    for (const char16_t* pszBouton : {u"BTN_NOUVEAU", u"BTN_SUPPRIMER"}) {
        const CNoms tabAvant = tabNoms(clTable);
        CFenetrePilotee cl = clDecrit(clTable);
        cl.Choisit(LISTE, 1);
        cl.Clique(pszBouton);
        cl.Clique(u"BTN_APPLIQUE");
        const CNoms tabApplique = tabNoms(clTable);
        EXPECT_NE(tabApplique, tabAvant);
        // Takes back what the open window has just applied. The window keeps its own state, and OK
        // has to compare it with the table as it is now rather than with its last apply, or
        // nothing would be written.
        clDoc().Annule(1);
        EXPECT_EQ(tabNoms(clTable), tabAvant);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(tabNoms(clTable), tabApplique);
    }
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    cl.Choisit(u"TYPECOLONNE", u"Image");
    cl.Clique(u"BTN_APPLIQUE");
    // The same for a change of content: the undo brings back the input column, and OK makes it a
    // picture once more, centred as pictures are instead of keeping the alignment of its text.
    clDoc().Annule(1);
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetTypeContenu(), CONTENU_SAISIE);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetTypeContenu(), CONTENU_IMAGE);
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nLitProp(PROP_CADRAGEH), int{CADRAGE_CENTRE}) << "not as its text was";
}

TEST_F(OngletTable, TurnedRoundItCanStillBeRead)
{
    CEChampTableBase& clTable = clPose();
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clTable);
    ASSERT_TRUE(cl.bMontre(u"VERTICAL_"));
    // Choice 1 lays the table on its side: bSensVertical() is false after OK.
    cl.Choisit(u"VERTICAL_", 1);
    // rfind() with position 0 only tests the beginning, so the name of the column that follows
    // doesn't matter.
    EXPECT_EQ(cl.sTexte(u"CBX_COLONNESANCREETBL").rfind(u"Ligne ancrée : ", 0), 0u);
    cl.Choisit(LISTE, 1);
    // One field serves both the column and the table. For the column its width now means the
    // height of a line, while for the table it is still a width.
    EXPECT_EQ(cl.sLibelle(u"LARGEURINITIALE_"), u"Hauteur") << "of the line that this column has become";
    cl.Clique(u"NOM_TABLE_ACTIF");
    EXPECT_EQ(cl.sLibelle(u"LARGEURINITIALE_"), u"Largeur") << "the table's";
    cl.Clique(u"BTN_OK");
    ASSERT_FALSE(clTable.bSensVertical());
    // Widths and heights swap their roles, so both get values that suit the new one: a column
    // width of 40 and at least 60 for the titles.
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetLargeur(), 40) << "now the height of a line";
    EXPECT_GE(clTable.nGetHauteurTitre(), 60) << "now the width of the titles";
    // Must leave the table turned, as the window opened next describes it that way.
    VerifieUnPas(sAvant);
    CFenetrePilotee clTournee = clDecrit(clTable);
    EXPECT_FALSE(clTournee.bActif(u"BTN_MODIFIERRUPTURE")) << "records don't lie below each other";
    clTournee.Clique(u"ESC");

    const std::string sTournee = sOctets();
    // Undone, then turned again by a script that writes 0 to VERTICAL. The bytes must equal those
    // of the description, which shows that both ways adapt the sizes alike.
    clDoc().Annule(1);
    EXPECT_EQ(sLance("Propriete(\"VERTICAL\",0,\"" + s8Bits(clTable.sGetNom().sGetChaine()) + "\")"), "");
    EXPECT_EQ(sEcart(sTournee, sOctets()), "") << "the pane of properties turns it as the description does";
    VerifieUnPas(sAvant);
}

TEST_F(OngletTable, TurnedBackItsColumnsAreAsWideAsTheyWere)
{
    CEChampTableBase& clTable = clPose();
    // An unusual width, so that finding 137 again can't come from a default. Turning the table
    // replaces it with 40, and turning it back has to restore it rather than leave 40.
    clTable.pGetColonneDeTable(0)->EcritLargeur(137);
    for (const int nSens : {1, 2}) {
        CFenetrePilotee cl = clDecrit(clTable);
        ASSERT_TRUE(cl.bMontre(u"VERTICAL_"));
        cl.Choisit(u"VERTICAL_", nSens);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetLargeur(), nSens == 1 ? 40 : 137);
    }
}

TEST_F(OngletTable, AColumnOpensTheDescriptionOfItsTable)
{
    for (const int nType : {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE}) {
        // The type is part of the name, as both tables end up in the same document.
        CEChampTableBase& clTable = *clAjoute(nType, "TAB_" + std::to_string(nType)).pCastCEChampTableBase();
        CEColonneDeTable& clColonne = *clTable.tabGetColonnes().back();
        clDoc().OuvreDescription(clColonne);
        // Lets the pending messages run before the tab is looked up.
        bureau::Travaille();
        CFOngletBase* pclOnglet = pChercheOngletNonModal(&clTable);
        ASSERT_TRUE(pclOnglet);
        // The name is asked of the tab, since the two kinds of table need not use the same
        // dialogue.
        CFenetrePilotee cl = clDialogueOuvert(pclOnglet->sGetNom().sGetChaine());
        EXPECT_EQ(cl.sTexte(u"NOM_"), clColonne.sGetNom().sGetChaine());
        // The last column was opened, so its row number equals the number of columns.
        EXPECT_EQ(cl.nValeur(LISTE), clTable.nGetNbColonnes());
        cl.Clique(u"ESC");
    }
}

TEST_F(OngletTable, TheTypeOfAColumnIsChosenOnItsPage)
{
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    cl.Choisit(u"TYPECOLONNE", u"Date");
    cl.Clique(u"BTN_OK");
    // The choice by its label has to arrive as type 2 in the column, along with a sample value for
    // the cells.
    EXPECT_EQ(clTable.tabGetColonnes()[0]->nLitProp(PROP_TYPESAISIE), 2);
    EXPECT_EQ(clTable.tabGetColonnes()[0]->sLitProp(PROP_VALEUR), CXYString(u"20180629")); // a date to look at
}

// Whatever it was before: a box stands in the middle, a text left, a number right.
TEST_F(OngletTable, CellsStandAsTheirTypeDoes)
{
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    // Switch and number each come twice, after different types. A type that kept the alignment of
    // the one before would fail: the second switch follows a number, which stands on the right.
    for (const auto& [pszType, nCadrage] : {std::pair{u"Interrupteur", CADRAGE_CENTRE},
                                            {u"Texte", CADRAGE_GAUCHE},
                                            {u"Image", CADRAGE_CENTRE},
                                            {u"Numérique", CADRAGE_DROITE},
                                            {u"Interrupteur", CADRAGE_CENTRE},
                                            {u"Numérique", CADRAGE_DROITE}})
    {
        cl.Choisit(u"TYPECOLONNE", pszType);
        // Applied at every step, so the alignment is worked out from what the column was just
        // before.
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_EQ(clTable.pGetColonneDeTable(0)->nLitProp(PROP_CADRAGEH), int{nCadrage}) << s8Bits(pszType);
    }
    cl.Clique(u"BTN_OK");
}

TEST_F(OngletTable, ARatingHasFiveStarsWhateverAFullBarWas)
{
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    // Going back to the gauge shows that the 5 of the rating doesn't stay either: the maximum goes
    // 100, 5, 100.
    for (const auto& [pszType, nMaximum] : {std::pair{u"Jauge", 100}, {u"Notation", 5}, {u"Jauge", 100}}) {
        cl.Choisit(u"TYPECOLONNE", pszType);
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_EQ(clTable.pGetColonneDeTable(0)->nLitProp(PROP_BORNEMAX), nMaximum);
    }
    cl.Clique(u"BTN_OK");
}

TEST_F(OngletTable, AnImageStandsApartFromTheLineWithoutMargins)
{
    CEChampTableBase& clTable = clPose();
    for (const int nMarge : {0, 3}) {
        clTable.bEcritProp(PROP_ATTMARGEGENERIQUEHAUT, nMarge);
        clTable.bEcritProp(PROP_ATTMARGEGENERIQUEBAS, nMarge);
        CFenetrePilotee cl = clDecrit(clTable);
        cl.Choisit(LISTE, 1);
        // Text comes in between because the column is already a picture in the second round, and
        // choosing the same type again would change nothing.
        cl.Choisit(u"TYPECOLONNE", u"Texte");
        cl.Choisit(u"TYPECOLONNE", u"Image");
        cl.Clique(u"BTN_OK");
        // Without margins the picture gets 4 of its own on the left; with margins of 3 it gets 0,
        // as the gap is there already.
        EXPECT_EQ(clTable.tabGetColonnes()[0]->nLitProp(PROP_RETRAITGAUCHE), nMarge ? 0 : 4);
    }
}

TEST_F(OngletTable, TheCalendarOfADateIsDescribed)
{
    CEChampTableBase& clTable = clPose();
    constexpr int SAMEDI = 7;
    int nLu = 0;
    // Opens the calendar window, notes the first day it shows in nLu, then sets nJour. Because it
    // reads before it writes, nLu tells what an earlier round has saved.
    const auto Calendrier = [&](CFenetrePilotee& cl, int nJour) {
        AttendDialogue(u"OngletCalendrier", [&, nJour](CFenetrePilotee& f) {
            EXPECT_TRUE(f.bMontre(u"ATTDIMANCHEPREMIER_"));
            nLu = f.nValeur(u"ATTDIMANCHEPREMIER_");
            f.Choisit(u"ATTDIMANCHEPREMIER_", nJour);
            f.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_CALENDRIER");
    };
    const int nAvant = nAnnulables();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    cl.Choisit(u"TYPECOLONNE", u"Date");
    ASSERT_TRUE(cl.bMontre(u"BTN_CALENDRIER"));
    // A date has the button at once, but it is of use only when the column opens a calendar, so it
    // stays inactive until that box is ticked.
    EXPECT_FALSE(cl.bActif(u"BTN_CALENDRIER"));
    cl.Coche(u"BOUTONCALENDRIER_", true);
    EXPECT_TRUE(cl.bActif(u"BTN_CALENDRIER"));
    Photographie(cl, "Table-date");
    Calendrier(cl, SAMEDI);
    cl.Clique(u"BTN_OK");
    // The type, the box and the settings made in the inner window are one step of the table.
    EXPECT_EQ(nAnnulables(), nAvant + 1);

    CFenetrePilotee clRelu = clDecrit(clTable);
    clRelu.Choisit(LISTE, 1);
    ASSERT_TRUE(clRelu.bMontre(u"BTN_CALENDRIER"));
    // Reopened, the window must show the Saturday chosen before. The 1 set now is dropped by the
    // ESC that follows.
    Calendrier(clRelu, 1);
    EXPECT_EQ(nLu, SAMEDI);
    clRelu.Clique(u"ESC");
}

// The chart of a column is described in a window of its own, and counts once the table's description is applied.
TEST_F(OngletTable, TheGanttChartOfAColumnIsDescribed)
{
    CEChampTableBase& clTable = clPose();
    int nDebut = 0, nPas = 0;
    // Notes the two boxes as they are found, then sets both according to nMode. nFin decides
    // between OK and ESC. The handler runs inside the click, so it may refer to cl.
    const auto Decrit = [&](CFenetrePilotee& cl, int nMode, int nFin = 1) {
        AttendDialogue(u"OngletGanttPourColonne", [&, nMode, nFin](CFenetrePilotee& f) {
            EXPECT_FALSE(f.bMontre(u"BTN_APPLIQUE"));
            EXPECT_EQ(f.sTexte(u"NOM_"), cl.sTexte(u"NOM_"));
            nDebut = f.nValeur(u"ATTREDIMEVENEMENTUSER_");
            nPas = f.nValeur(u"ATTAVECNUMEROSEMAINE_");
            Photographie(f, "Gantt-colonne");
            f.Coche(u"ATTREDIMEVENEMENTUSER_", nMode != 0);
            f.Coche(u"ATTAVECNUMEROSEMAINE_", nMode != 0);
            f.Clique(nFin ? u"BTN_OK" : u"ESC");
        });
        cl.Clique(u"BTN_OPTIONGANTT");
    };
    const int nAvant = nAnnulables();
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(LISTE, 1);
    // Shown only once the table has a column with a chart.
    EXPECT_FALSE(cl.bMontre(u"BTN_EDITSTYLECOLONNEGANTT"));
    ASSERT_TRUE(cl.bMontre(u"TYPECOLONNE"));
    cl.Choisit(u"TYPECOLONNE", u"Diagramme de Gantt");
    ASSERT_TRUE(cl.bMontre(u"BTN_OPTIONGANTT"));
    // The first call clears both boxes and the second ticks them, so the two zeros checked below
    // are what the second one found. The third clears them again but leaves with ESC, so the ticks
    // stay.
    Decrit(cl, 0);
    Decrit(cl, 1);
    EXPECT_EQ(nDebut, 0);
    EXPECT_EQ(nPas, 0);
    Decrit(cl, 0, 0);
    // Copied before anything is applied: the copy has to take the settings still waiting in the
    // window, and both columns must end up with 1.
    cl.Clique(u"BTN_DUP");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(nAnnulables(), nAvant + 1);
    for (const int i : {0, 1}) {
        const CEColonneDeTable& clColonne = *clTable.tabGetColonnes()[i];
        EXPECT_EQ(clColonne.nGetTypeContenu(), CONTENU_GANTT);
        EXPECT_EQ(clColonne.nLitProp(PROP_ATTREDIMEVENEMENTUSER), 1);
        EXPECT_EQ(clColonne.nLitProp(PROP_ATTAVECNUMEROSEMAINE), 1);
    }

    // Its looks are the table's, and are chosen on sample tasks.
    const std::string sApres = sOctets();
    CFenetrePilotee clEncore = clDecrit(clTable);
    clEncore.Choisit(u"ONGINFO", 8);
    ASSERT_TRUE(clEncore.bMontre(u"BTN_EDITSTYLECOLONNEGANTT"));
    AttendDialogue(u"GabaritPlanning", [&](CFenetrePilotee& f) {
        EXPECT_EQ(f.tabVolets(u"ONGINFO").size(), 1u);
        Photographie(f, "Gantt-style");
        f.Choisit(u"Element", 1);
        // Inverts the box instead of setting it, which makes sure that there is something to
        // apply.
        f.Coche(u"PoliceGras", !f.nValeur(u"PoliceGras"));
        f.Clique(u"BTN_OK");
    });
    clEncore.Clique(u"BTN_EDITSTYLECOLONNEGANTT");
    clEncore.Clique(u"BTN_OK");
    VerifieUnPas(sApres);
}

// What only trees have isn't in those looks, and stays.
TEST_F(OngletTable, TheLooksOfATreesGanttChartLeaveItsSigns)
{
    constexpr stPLACESTYLE SIGNES{PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINS};
    CEChampTableBase& clTable = clPose(TYPE_TABLEHIERARCHIQUE);
    clTable.pAjouteNouvelleColonne(-1, u"COL_G", CONTENU_GANTT);
    // Gives the tree a picture for its signs before the description opens. The inner window has no
    // place for it, so writing the looks back could drop it.
    EcritStyle(*clTable.pGetObjetChamp(), SIGNES, CAny(u"signes.png"));
    CFenetrePilotee cl = clDecrit(clTable);
    ASSERT_TRUE(cl.bMontre(u"BTN_EDITSTYLECOLONNEGANTT"));
    const std::string sAvant = sOctets();
    AttendDialogue(u"GabaritPlanning", [&](CFenetrePilotee& f) {
        f.Choisit(u"Element", 1);
        f.Coche(u"PoliceGras", !f.nValeur(u"PoliceGras"));
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_EDITSTYLECOLONNEGANTT");
    cl.Clique(u"BTN_OK");
    // Shows that the bold type was really written; otherwise the signs would be unchanged simply
    // because nothing happened.
    EXPECT_TRUE(sOctets() != sAvant);
    EXPECT_EQ(clLitStyle(*clTable.pGetObjetChamp(), SIGNES).sVersTexte(), u"signes.png");
}

// Headers above the titles are cut and merged in a window of their own; nothing changes where nothing was done.
TEST_F(OngletTable, TheCellsAboveTheTitlesAreEdited)
{
    CEChampTableBase& clTable = clPose();
    CGrilleSurEntete clGrille;
    // One entry of 1 for each column, so the grid fits the table as it is and no cell spans
    // several columns yet.
    clGrille.InitGrilleSurEntete(2, std::vector<int>(static_cast<std::size_t>(clTable.nGetNbColonnes()), 1));
    clGrille.GetCellule(0, 0).clTextes.ModifieTexteLangue(u"Client", 1);
    CAny clValeur;
    clGrille.EcritGrilleSurEnteteValeur(clValeur);
    clTable.bEcritProp(PROP_ATTSURENTETE, clValeur);
    // The texts are read from another property than the one written, and kept to compare with
    // those after the description.
    const CAny clTextes = clTable.LitPropValeur(PROP_ATTSURENTETES);
    // Set by the handler. Without it, a window that never opened would pass for one that changed
    // nothing.
    bool bOuverte = false;
    const int nAvant = nAnnulables();
    CFenetrePilotee cl = clDecrit(clTable);
    ASSERT_TRUE(cl.bMontre(u"BTN_SURENTETES"));
    AttendDialogue(u"EditSurEntete", [&](CFenetrePilotee& clCellules) {
        bOuverte = true;
        Photographie(clCellules, "SurEntetes");
        clCellules.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_SURENTETES");
    EXPECT_TRUE(bOuverte);
    cl.Clique(u"BTN_OK");
    // Both windows were closed with OK, yet no step may appear, as nothing was edited in either.
    EXPECT_EQ(nAnnulables(), nAvant);
    CGrilleTextes clAvant, clApres;
    EXPECT_TRUE(clAvant.bLitGrilleTextesValeur(clTextes));
    EXPECT_TRUE(clApres.bLitGrilleTextesValeur(clTable.LitPropValeur(PROP_ATTSURENTETES)));
    EXPECT_EQ(s8Bits(clApres.sGetTexte(0, 0)), "Client");
    EXPECT_EQ(s8Bits(clAvant.sGetTexte(0, 0)), "Client");
}

TEST_F(OngletTable, TheListOfColumnsIsAsWideAsLongNamesNeed)
{
    const std::u16string NOMS = LISTE + u".COL_Nom";
    constexpr int CHOISIE = 150;
    CEChampTableBase& clTable = clPose();
    CEBase& clColonne = *clTable.tabGetColonnes()[0];
    // Measures the column of names in the open list, not a column of the table. It needs a
    // description window to be open.
    const auto nLargeur = [&] { return nLitPropEntierChamp(NOMS.c_str(), PROP_LARGEURVIVANTE); };
    CFenetrePilotee cl = clDecrit(clTable);
    const int nCourte = nLargeur();
    cl.Choisit(LISTE, 1);
    cl.EcritCellule(LISTE, 1, COL_NOM, u"COL_DateDeLaPremiereCommande");
    EXPECT_GT(nLargeur(), nCourte);
    EcritPropChamp(NOMS.c_str(), PROP_LARGEURVIVANTE, CHOISIE); // as if its title was dragged
    cl.Clique(u"BTN_OK");
    // The dragged width belongs to the first column's element, so OK writes it there and not in a
    // setting of the window.
    EXPECT_EQ(clColonne.nLitProp(PROP_ATTLARGEURATTEDITION), CHOISIE);

    CEBase& clSeconde = *clTable.pAjouteNouvelleColonne(-1, u"COL_B", CONTENU_SAISIE);
    // 75, different from the 150 of the first column. OK without dragging must leave it alone
    // instead of levelling both to the width shown.
    clSeconde.bEcritProp(PROP_ATTLARGEURATTEDITION, CHOISIE / 2);
    clDecrit(clTable).Clique(u"BTN_OK");
    EXPECT_EQ(clSeconde.nLitProp(PROP_ATTLARGEURATTEDITION), CHOISIE / 2) << "nobody chose another";

    CFenetrePilotee clRelue = clDecrit(clTable);
    // The list opens with the 150 of the first column, even though the second one has 75.
    EXPECT_EQ(nLargeur(), CHOISIE);
    clRelue.Clique(u"OPT_ADAPTELARGEURCOLONNE");
    // Fitting the list to the long name makes it wider than 150 and gives up the chosen width,
    // which is then stored as 0.
    EXPECT_GT(nLargeur(), CHOISIE);
    clRelue.Clique(u"BTN_OK");
    EXPECT_EQ(clColonne.nLitProp(PROP_ATTLARGEURATTEDITION), 0);
}

// A magnifier that the list doesn't name is kept until another one is chosen.
TEST_F(OngletTable, TheMagnifierOfTheTitlesIsChosen)
{
    constexpr int INCONNUE = 1234, RECHERCHE = 236;
    CEChampTableBase& clTable = clPose();
    clTable.bEcritProp(PROP_MODELOUPE, INCONNUE);
    CFenetrePilotee cl = clDecrit(clTable);
    // An unrelated change, so that OK has something to apply while the magnifier is untouched. Its
    // number must pass through even though the list has no row for it.
    cl.Coche(u"ATTREDIMLIGNE_", true);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clTable.nLitProp(PROP_MODELOUPE), INCONNUE);
    cl = clDecrit(clTable);
    cl.Choisit(u"ONGINFO", 3);
    cl.Choisit(u"MODELOUPE_", u"Recherche seule");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clTable.nLitProp(PROP_MODELOUPE), RECHERCHE);
}

// Described again, a table keeps what it lets people select.
TEST_F(OngletTable, SeveralRowsCanBeSelected)
{
    constexpr int MULTIPLE = 4;
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"ATTMODESAISIE_", u"Sélection multiple");
    cl.Clique(u"BTN_OK");
    // Nothing is chosen this time. A mode that was shown wrongly in the field would be written
    // back wrongly here.
    clDecrit(clTable).Clique(u"BTN_OK");
    EXPECT_EQ(clTable.nLitProp(PROP_ATTMODESAISIE), MULTIPLE);
}

// Only a finger pulls a list, or looks for a letter at its side.
TEST_F(OngletTable, OnAPhoneTheListIsPulledToRefresh)
{
    CEChampTableBase& clTable = clPose();
    {
        // This window is left before the switch to the phone: describing the same table again
        // would otherwise find it still open, with its fields as they were.
        CFenetrePilotee cl = clDecrit(clTable);
        EXPECT_FALSE(cl.bMontre(u"ATTPULLTOREFRESH_"));
        cl.Clique(u"ESC");
    }
    PasseSurTelephone();
    CFenetrePilotee cl = clDecrit(clTable);
    ASSERT_TRUE(cl.bMontre(u"ATTPULLTOREFRESH_"));
    Photographie(cl, "Table-mobile");
    EXPECT_EQ(cl.sValeur(u"COULEURPULLTOREFRESH"), u" Système");
    cl.Coche(u"ATTPULLTOREFRESH_", true);
    cl.Clique(u"BTN_OK");
    EXPECT_TRUE(clTable.nLitProp(PROP_ATTPULLTOREFRESH));
}

// The product has windows for it, which join the project.
TEST_F(OngletTable, AWindowShowsThatRowsAreRead)
{
    constexpr int DETAIL = 3, PREDEFINIE = 2;
    CEChampTableBase& clTable = clPose();
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"ONGINFO", DETAIL);
    cl.Coche(u"ATTAJOUTELEMSUPPL_", true);
    // Both lists of windows are filled from the same project and offer the same number of rows.
    EXPECT_EQ(cl.nLignes(u"ATTFIAJOUTELEMSUPPL_"), cl.nLignes(u"ATTFIETATCHARGEMENT_"));
    cl.Coche(u"ATTETATCHARGEMENT_", true);
    // Choosing the ready-made window asks first and then wants a file name, so both answers are
    // prepared. The new window takes its name from that file.
    bureau::RepondMessage(IDYES, u"fenêtre prédéfinie");
    bureau::RepondFichier({u"C:\\projet\\FI_Chargement.kxw"});
    cl.Choisit(u"ATTFIETATCHARGEMENT_", PREDEFINIE);
    // The choice applies the description and closes it by itself. The box ticked earlier is
    // therefore written too, without a click on OK.
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(clTable.sLitProp(PROP_ATTFIETATCHARGEMENT), u"FI_Chargement");
    EXPECT_TRUE(clTable.nLitProp(PROP_ATTAJOUTELEMSUPPL));
}

TEST_F(OngletTable, NoPictureIsChosenForTheRowsOfATable)
{
    CFenetrePilotee cl = clDecrit(clPose());
    // The row's picture fields of the dialogue are told apart by existence, not visibility: one
    // has to be there and the other must not have been created.
    EXPECT_TRUE(bChampExiste(u"COMBO_FICHIERPARCOURU"));
    EXPECT_FALSE(bChampExiste(u"COMBO_RUBRIQUEAFFICHEEIMAGE"));
    cl.Clique(u"ESC");
}

TEST_F(OngletTable, TheListOfAComboIsDescribedLikeATable)
{
    // The table belongs to the combo, so it is reached through it. The cast is to a reference and
    // throws if the element is something else.
    auto& clCombo = dynamic_cast<CEChampComboTable&>(clAjoute(CEChampComboTable::TYPE));
    CESupportTable& clTable = clCombo.clGetTable();
    const std::string sAvant = sOctets();
    const int nColonnes = clTable.nGetNbColonnes();
    CFenetrePilotee cl = clDecrit(clTable);
    const IObjetVivant* pclApercu =
        pChercheOngletNonModal(&clTable)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
    // The table has no height as long as the list is closed; the preview has to give it one.
    EXPECT_GT(pclApercu->GetTaille().cy, 0) << "it has no height of its own, and is seen";
    cl.Clique(u"BTN_NOUVEAU");
    cl.EcritCellule(LISTE, cl.nLignes(LISTE), COL_NOM, u"COL_Ville");
    cl.Clique(u"BTN_OK");
    ASSERT_EQ(clTable.nGetNbColonnes(), nColonnes + 1);
    EXPECT_EQ(tabNoms(clTable).back(), u"COL_Ville");

    // A column of the inner table has to lead to the description of that table, with the column
    // selected. ESC adds nothing, so one undo below removes the column added before.
    clDoc().OuvreDescription(*clTable.tabGetColonnes().back());
    bureau::Travaille();
    CFOngletBase* pclOnglet = pChercheOngletNonModal(&clTable);
    ASSERT_TRUE(pclOnglet);
    cl = clDialogueOuvert(pclOnglet->sGetNom().sGetChaine());
    EXPECT_EQ(cl.sTexte(u"NOM_"), u"COL_Ville");
    cl.Clique(u"ESC");
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

// However the columns are edited, the table becomes what the list said, in one step that can be undone to the byte.
TEST_F(OngletTable, RandomEditsAreOneExactStep)
{
    constexpr int NB_ESSAIS = 12, NB_GESTES = 14, NB_COLONNES = 9;
    CEChampTableBase& clTable = clPose();
    // The fixed seed gives the same gestures on every run, so a failing attempt can be repeated.
    std::mt19937 clHasard(20261227);
    // Draws from 1 to n, which suits rows directly; arrays take away 1. A remainder of 0 with n =
    // 10 gives 1. n may not be 0, so the list must have a row.
    const auto nTire = [&](int n) { return static_cast<int>(clHasard() % n) + 1; };
    const std::vector<std::u16string> CHAMPS = {
        u"TITRE_",        u"LARGEURINITIALE_", u"VISIBLEINITIAL_", u"CADRAGEH_",   u"TRIABLE_",
        u"ATTAJUSTABLE_", u"BULLE_",           u"MESSAGE_",        u"DEPLACABLE_", u"NOTE_"};
    for (int nEssai = 0; nEssai < NB_ESSAIS; ++nEssai) {
        SCOPED_TRACE(nEssai);
        const std::string sAvant = sOctets();
        const int nAvant = nAnnulables();
        CFenetrePilotee cl = clDecrit(clTable);
        std::string sGestes;
        for (int i = 0; i < NB_GESTES; ++i) {
            const int nNb = cl.nLignes(LISTE);
            cl.Choisit(LISTE, nTire(nNb));
            static const std::u16string BOUTONS[] = {u"BTN_INSERER",        u"BTN_DUP",
                                                     u"BTN_NOUVEAU",        u"BTN_SUPPRIMER",
                                                     u"BTN_DEPLACERGAUCHE", u"BTN_DEPLACERDROITE"};
            // 1 to 6 are the buttons, 7 changes the type, 8 the name, and 9 or 10 some property
            // from CHAMPS.
            const int nGeste = nTire(10);
            sGestes += " " + std::to_string(nGeste);
            if (nGeste <= 6) {
                // With more than 9 columns, any draw of a button becomes index 3, BTN_SUPPRIMER,
                // so the table can't keep growing from one attempt to the next.
                const std::u16string& sBouton = BOUTONS[nNb > NB_COLONNES ? 3 : nGeste - 1];
                // A button can be inactive at either end of the list, for instance when moving the
                // first column left; the gesture is then skipped but still listed in sGestes.
                if (cl.bActif(sBouton)) cl.Clique(sBouton);
            } else if (nGeste == 7) {
                const auto tabTypes = tabGetTypesColonne();
                // Indexes 0 to 12, so there have to be at least 13 types.
                const stTYPECOLONNE& st = tabTypes[nTire(13) - 1];
                const CXYString sType = sTexteRessource(st.nIdLibelle);
                cl.EcritCellule(LISTE, cl.nValeur(LISTE), COL_TYPE, sType.sGetChaine());
            } else if (nGeste == 8) {
                // Attempt and gesture make the name unique, as in COL_3_7, so this gesture never
                // types a name that an earlier one used.
                const std::string sNom = "COL_" + std::to_string(nEssai) + "_" + std::to_string(i);
                cl.EcritCellule(LISTE, cl.nValeur(LISTE), COL_NOM, sLarge(sNom));
            } else if (const std::u16string& sChamp = CHAMPS[nTire(static_cast<int>(CHAMPS.size())) - 1];
                       cl.bPrepare(sChamp))
                cl.bChangeValeur(sChamp);
        }
        // Placed after the loop, when the list of gestures is complete; a failure below then
        // prints it along with the attempt.
        SCOPED_TRACE(sGestes);
        const CNoms tabVoulus = tabNoms(cl);
        cl.Clique(u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
        EXPECT_EQ(tabNoms(clTable), tabVoulus);
        const std::string sApres = sOctets();
        ASSERT_LE(nAnnulables(), nAvant + 1);
        // The gestures may cancel each other out, and then there is no step. An undo here would
        // take back the attempt before.
        if (nAnnulables() == nAvant) continue;
        clDoc().Annule(1);
        ASSERT_TRUE(sOctets() == sAvant);
        clDoc().Refait(1);
        // Undo has to restore the bytes from before and redo those from after; names that match
        // would not be enough.
        ASSERT_TRUE(sOctets() == sApres);

        // What is shown afterwards is what the table has.
        CFenetrePilotee clRelue = clDecrit(clTable);
        // OK without an edit: if a field showed something other than what the column has, writing
        // it back would change the bytes.
        clRelue.Clique(u"BTN_OK");
        ASSERT_TRUE(sOctets() == sApres);
    }
}

} // namespace
