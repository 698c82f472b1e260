// The pane "Liaison": a control is bound to the project's data and variables, and keeps what doesn't exist any more.

#include "base/host/host_services.h"
#include "binding/dialogs/external_link_combo.h"
#include "binding/model/binding_accessors.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/tables/automatic_calculation_dialog.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/controls/input/edit_control_element.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"
#include "tests/support/projet.h"
#include "view/editview/window_view.h"

#include <fstream>

namespace {
const std::u16string ARBRE = u"TVANALYSE", TYPE = u"TYPELIAISON", INDICES = u"TABLE_IndiceEnumerateurs";
// LIAISON is the row of the pane in ONGINFO, and PAR_LIENS the choice in TYPELIAISON that goes
// through linked files instead of the tree. Both count from 1.
constexpr int LIAISON = 4, PAR_LIENS = 2;

// Fixture for the binding pane. Tests open it with clMontre, choose in its tree with Choisit and
// read the result with sLiaison, which looks at the property of the control and not at the dialog.
class VoletLiaison : public CDescriptionDonneesEssai
{
protected:
    CFenetrePilotee clMontre(CEBase& clChamp)
    {
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.Choisit(u"ONGINFO", LIAISON);
        return cl;
    }
    static void Choisit(CFenetrePilotee& cl, const std::u16string& sChemin)
    {
        // Unfolds the ancestors from the root down before the item is chosen. For
        // "Analyse\tClient\tNom" the tabs at 7 and 14 give "Analyse", then "Analyse\tClient".
        // Searching from n + 1 steps past the tab just found; a path without a tab unfolds
        // nothing.
        for (std::size_t n = 0; (n = sChemin.find(u'\t', n + 1)) != sChemin.npos;)
            cl.Deplie(ARBRE, sChemin.substr(0, n));
        cl.Choisit(ARBRE, sChemin);
    }
    // The link is kept as text: "Client.Nom" for an item, ":gnNumero" for a variable,
    // ":gtabLignes[3].sReference" for a member of an array element. Steps through linked files are
    // separated by a tab, and an empty text means that nothing is bound.
    static std::string sLiaison(const CEBase& cl) { return s8Bits(cl.sLitProp(PROP_LIENOB).sGetChaine()); }
};
} // namespace

TEST_F(VoletLiaison, ItemChosenInTheTreeIsAppliedUndoneAndSaved)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    CFenetrePilotee cl = clMontre(clChamp);
    Photographie(cl, "liaison-vide");
    Choisit(cl, u"Analyse\tClient");
    EXPECT_FALSE(cl.bActif(u"BTN_OK")) << "an edit can't show a whole file";
    Photographie(cl, "liaison-refusee");
    Choisit(cl, u"Analyse\tClient\tNom");
    EXPECT_TRUE(cl.bActif(u"BTN_OK"));
    EXPECT_TRUE(cl.bVisible(u"TYPE_RUBRIQUE"));
    Photographie(cl, "liaison-rubrique");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clChamp), "Client.Nom");
    clDoc().Annule(1);
    EXPECT_EQ(sLiaison(clChamp), "");
    clDoc().Refait(1);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");

    // The window was closed and opened again, so the control is looked up by name; clChamp
    // belonged to the window that is gone.
    CFenetrePilotee clRelu = clMontre(clElement(u"CHP_A"));
    EXPECT_EQ(s8Bits(clRelu.sTexte(ARBRE)), "Nom");
    // The pane shows the caption of the file, Clients, while the link is written with its name,
    // Client.
    EXPECT_EQ(s8Bits(clRelu.sTexte(u"LIB_FICHIER")), "Clients");
    // The first row stands for no link: confirming it must write an empty text, not the words
    // shown.
    clRelu.Choisit(ARBRE, u"<Aucun>");
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clElement(u"CHP_A")), "");
}

TEST_F(VoletLiaison, WhatIsGoneIsShownAndKept)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    // Written straight to the property, as the tree has no such item to choose. The pane then
    // shows a text of its own around the link, and confirming without a choice must neither write
    // that text nor empty the link.
    clChamp.bEcritProp(PROP_LIENOB, u"Client.Disparue");
    CFenetrePilotee cl = clMontre(clChamp);
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "<Non trouvée ou incompatible> (Client.Disparue)");
    Photographie(cl, "liaison-perdue");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clChamp), "Client.Disparue");
}

TEST_F(VoletLiaison, VariablesAndElementsOfArraysAreBound)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    CFenetrePilotee cl = clMontre(clChamp);
    Choisit(cl, u"Variables\tgtabLignes\tsReference");
    ASSERT_TRUE(cl.bVisible(INDICES));
    // The index belongs to the array and not to the end of the path: 3 gives
    // ":gtabLignes[3].sReference".
    cl.EcritCellule(INDICES, 1, 2, u"3");
    Photographie(cl, "liaison-tableau");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sLiaison(clChamp), ":gtabLignes[3].sReference");
    // The dialog stayed open after the apply. A plain variable hides the table of indices, and the
    // 3 entered before must not find its way into the new link.
    Choisit(cl, u"Variables\tTypes simples\tgnNumero");
    EXPECT_FALSE(cl.bVisible(INDICES));
    Photographie(cl, "liaison-variable");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clChamp), ":gnNumero");
}

TEST_F(VoletLiaison, LinksLeadToItemsOfOtherFiles)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    CFenetrePilotee cl = clMontre(clChamp);
    cl.Choisit(TYPE, PAR_LIENS);
    cl.Choisit(u"FICBASE", u"Commande, Commandes");
    cl.Choisit(u"RUBBASE", u"NumClient");
    // Adds the step to a linked file. The file at the other end is filled in from the link that
    // the analysis has on NumClient, so only the item to show is left to choose.
    cl.Clique(u"BASE2REL");
    EXPECT_EQ(s8Bits(cl.sTexte(u"FICREL1")), "Client, Clients") << "the analysis links them";
    cl.Choisit(u"RUBREL1", u"Nom");
    Photographie(cl, "liaison-liens");
    cl.Clique(u"BTN_OK");
    // The first part is where the path starts, Commande.NumClient. After the tab comes the file
    // reached, the item it is joined by and the item shown: Client, NumClient, Nom.
    EXPECT_EQ(sLiaison(clChamp), "Commande.NumClient\tClient.NumClient.Nom");

    CFenetrePilotee clRelu = clMontre(clChamp);
    // The kind of binding isn't chosen again here: the pane must recognise a path of links by the
    // text of the property.
    EXPECT_EQ(clRelu.nValeur(TYPE), PAR_LIENS);
    EXPECT_EQ(s8Bits(clRelu.sTexte(u"RUBREL1")), "Nom");
    clRelu.Clique(u"BASE2REL"); // takes it away again
    clRelu.Clique(u"BTN_OK");
    // Without the step, what is left is the start of the path, which is an ordinary link to one
    // item.
    EXPECT_EQ(sLiaison(clChamp), "Commande.NumClient");
}

TEST_F(VoletLiaison, EachColumnHasItsOwn)
{
    CEBase& clTable = clAjoute(TYPE_TABLE);
    for (int i = 0; i < 2; ++i)
        clDoc().bExecuteFoncUtil(
            std::make_unique<CFoncColonneInsere>(clTable, -1, CFoncColonneInsere::CONTENU_SAISIE, 0), nullptr);
    CFenetrePilotee cl = clDecrit(clTable);
    // The two new columns are the last two rows. With three rows, for example, nPremiere is 2, and
    // the column is child 1, as children count from 0. Hence the - 1 where the links are read
    // below.
    const int nPremiere = cl.nLignes(u"TABLE_SELCOL") - 1;
    cl.Choisit(u"TABLE_SELCOL", nPremiere);
    cl.Choisit(u"ONGINFO", LIAISON);
    Choisit(cl, u"Analyse\tClient\tNom");
    // Going to another column must store what was chosen for the one that is left, though nothing
    // is applied yet, and show the link of the new one. Otherwise both columns would end up with
    // one link.
    cl.Choisit(u"TABLE_SELCOL", nPremiere + 1);
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "<Aucun>");
    Choisit(cl, u"Analyse\tClient\tVille");
    cl.Choisit(u"TABLE_SELCOL", nPremiere);
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "Nom");
    Photographie(cl, "liaison-colonne");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(*clTable.pGetEnfantBase(nPremiere - 1)), "Client.Nom");
    EXPECT_EQ(sLiaison(*clTable.pGetEnfantBase(nPremiere)), "Client.Ville");
}

// The pane belongs to the selected attribute, and gives back what it showed of it.
TEST_F(VoletLiaison, EachAttributeOfALooperHasItsOwn)
{
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE);
    // 3 fills the looper from a variable, here an array, which is what makes its current element
    // appear in the tree.
    clZone.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(3));
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u":gtabLignes");
    CFenetrePilotee cl = clDecrit(clZone);
    // The attribute added last is the selected one, so the pane that opens next works on the
    // second attribute.
    for (int i = 0; i < 2; ++i) cl.Clique(u"BTN_NOUVEAU");
    cl.Choisit(u"ONGINFO", LIAISON);
    Photographie(cl, "liaison-attribut");
    Choisit(cl, u"Variables\t<Elément courant> (gtabLignes)\tsReference");
    EXPECT_FALSE(cl.bVisible(INDICES)) << "that is one element of the array already";
    Choisit(cl, u"Analyse\tClient\tNom");
    cl.Choisit(u"ONGINFO", 1);
    // The attribute is changed while another pane is shown. Client.Nom must already have been
    // given back to the second attribute by then, and the first one starts without a link.
    cl.Choisit(u"TABLE_SELCOL", 1);
    cl.Choisit(u"ONGINFO", LIAISON);
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "<Aucun>");
    // A whole file can't be bound to an attribute, so BTN_OK is blocked while the pane shows that
    // choice. Leaving the pane drops it, and the first attribute keeps its empty link.
    Choisit(cl, u"Analyse\tClient");
    EXPECT_FALSE(cl.bActif(u"BTN_OK"));
    cl.Choisit(u"ONGINFO", 1);
    EXPECT_TRUE(cl.bActif(u"BTN_OK")) << "what can't be taken was only looked at";
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(*clZone.pGetEnfantBase(0)), "");
    EXPECT_EQ(sLiaison(*clZone.pGetEnfantBase(1)), "Client.Nom");
    EXPECT_EQ(sLiaison(clZone), "");

    clZone.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(0)); // the pane can't be opened
    CFenetrePilotee clRelu = clDecrit(clZone);
    clRelu.Choisit(u"ONGINFO", 1);
    // Both attributes are selected in turn while the pane has never shown them. Confirming must
    // leave their links alone; taking the content of a pane that wasn't filled would wipe out
    // Client.Nom.
    clRelu.Choisit(u"TABLE_SELCOL", 2);
    clRelu.Choisit(u"TABLE_SELCOL", 1);
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(*clZone.pGetEnfantBase(0)), "");
    EXPECT_EQ(sLiaison(*clZone.pGetEnfantBase(1)), "Client.Nom");
}

TEST_F(VoletLiaison, ColumnsFollowTheQueryOfTheirTable)
{
    CEBase& clTable = clAjoute(TYPE_TABLE);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, -1, CFoncColonneInsere::CONTENU_SAISIE, 0),
                             nullptr);
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Client.Nom");
    // Bound to a variable, which has no file part to replace: it must come through both rounds
    // unchanged.
    clTable.pGetEnfantBase(1)->bEcritProp(PROP_LIENOB, u":gsSociete");
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(2));
    // The first round confirms with the file that the link already names, the second with a query.
    // Only the part before the point follows, so "Client.Nom" becomes "REQ_ClientsVille.Nom", and
    // BTN_OK does this without the user touching a column.
    for (const char16_t* pszFichier : {u"Client", u"REQ_ClientsVille"}) {
        clTable.bEcritProp(PROP_FICHIERPARCOURU, pszFichier);
        clDecrit(clTable).Clique(u"BTN_OK");
        EXPECT_EQ(sLiaison(*clTable.pGetEnfantBase(0)), s8Bits(pszFichier) + ".Nom");
        EXPECT_EQ(sLiaison(*clTable.pGetEnfantBase(1)), ":gsSociete");
    }
}

TEST_F(VoletLiaison, ATableShowsLinkedRecordsBelowItsRows)
{
    CEBase& clTable = clAjoute(TYPE_TABLE);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(2));
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    const auto sDetail = [&] { return s8Bits(clTable.sLitProp(PROP_LIAISONSDETAILLIGNE).sGetChaine()); };
    // The answer for the popup is set before the click on the combo that opens it. It holds
    // references to the arguments, so the popup has to be over before this lambda returns.
    const auto Prend = [](CFenetrePilotee& cl, const std::u16string& sCombo, const std::u16string& sFichier,
                          const std::u16string& sRubrique) {
        AttendDialogue(u"PopupElementLiaison", [&](CFenetrePilotee& f) {
            f.Deplie(u"TV_VARIABLES", sFichier);
            f.Choisit(u"TV_VARIABLES", sFichier + u'\t' + sRubrique);
            f.Clique(u"BTN_SelectVariable");
        });
        cl.Clique(sCombo);
    };
    CFenetrePilotee cl = clDecrit(clTable);
    ASSERT_TRUE(cl.bMontre(u"LIAISONDETAILLIGNE_ACTIF"));
    EXPECT_FALSE(cl.bActif(u"BTN_ParametreLiaisonsDetailLigne"));
    Photographie(cl, "table-detail");
    // Runs when the option is checked further down, since that is what opens this dialog. The
    // answers for its own popups are prepared inside it in the same way, each before its click.
    AttendDialogue(u"LiaisonDetailLigne", [&](CFenetrePilotee& f) {
        EXPECT_FALSE(f.bActif(u"COMBO_RUBSRC")) << "the analysis has a link";
        // The second mode lets the two items be chosen by hand. The destination stays inactive
        // until there is a source, so the order of the two choices matters.
        f.Choisit(u"SEL_MODELIAISON", 2);
        EXPECT_FALSE(f.bActif(u"COMBO_RUBDEST"));
        Prend(f, u"COMBO_RUBSRC", u"Client", u"NumClient");
        Prend(f, u"COMBO_RUBDEST", u"Analyse\tCommande", u"NumClient");
        f.Choisit(u"SEL_RUBAAFFICHER", 2);
        ASSERT_EQ(f.nLignes(u"TBL_RUBRIQUE"), 4);
        // The four items start as NumCommande, NumClient, DateCommande, Livree. Deleting row 1
        // leaves three, and moving the new row 3 to the top gives Livree, NumClient, DateCommande.
        // NumCommande is then added again at the end.
        f.Choisit(u"TBL_RUBRIQUE", 1);
        f.Clique(u"BTN_DELETE");
        f.Choisit(u"TBL_RUBRIQUE", 3);
        f.Clique(u"BTN_TOP");
        AttendDialogue(u"SelectionPopupChainette", [](CFenetrePilotee& p) {
            ChoisitLiaison(p, u"COMBO_RUBSRC", u"<Elément courant> (Commande)\tNumCommande", u"PopupChainette");
            Photographie(p, "detail-lie-ajout");
            p.Clique(u"BTN_OK");
        });
        f.Clique(u"BTN_ADD");
        Photographie(f, "detail-lie");
        f.Clique(u"BTN_OK");
    });
    cl.Coche(u"LIAISONDETAILLIGNE_ACTIF", true);
    EXPECT_TRUE(cl.bActif(u"BTN_ParametreLiaisonsDetailLigne"));
    cl.Clique(u"BTN_APPLIQUE");
    // The source item comes first, then a tab, the linked item with its file, a colon and the
    // items to show, separated by commas and without their file.
    EXPECT_EQ(sDetail(), "NumClient\tCommande.NumClient:Livree,NumClient,DateCommande,NumCommande");
    // The items after the colon don't name their file, so a renamed item has to be matched through
    // the file of the link: DateCommande of Commande becomes Jour, and its place in the list is
    // kept.
    EXPECT_TRUE(bRenommeDansLiaisons(clTable, u"Commande.DateCommande", u"Commande.Jour"));
    EXPECT_EQ(sDetail(), "NumClient\tCommande.NumClient:Livree,NumClient,Jour,NumCommande");
    cl.Clique(u"ESC");

    CFenetrePilotee clRelu = clDecrit(clTable);
    ASSERT_TRUE(clRelu.bMontre(u"COMBO_FICHIERPARCOURU"));
    // NumClient was the source item and Produit has none, so the option must be cleared and the
    // whole property emptied, not just its source.
    clRelu.Choisit(u"COMBO_FICHIERPARCOURU", u"Produit, Produits");
    ASSERT_TRUE(clRelu.bMontre(u"LIAISONDETAILLIGNE_ACTIF"));
    EXPECT_EQ(clRelu.nValeur(u"LIAISONDETAILLIGNE_ACTIF"), 0) << "the new file has no such item";
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sDetail(), "");
}

// The rows come in the order of an item: only that one makes groups of them.
TEST_F(VoletLiaison, BreaksAreBoundToTheItemThatOrdersTheRows)
{
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        clChamp.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(2));
        clChamp.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
        // The rows are browsed in the order of Ville, and that is the item which must come back in
        // the table of breaks.
        clChamp.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"Ville");
        clChamp.bEcritProp(PROP_PARCOURTAUTO, CAny(1));
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(u"BTN_MODIFIERRUPTURE"));
        AttendDialogue(u"FenModifRupture", [](CFenetrePilotee& f) {
            // A failed ASSERT leaves this lambda and not the test, so the steps after it in the
            // dialog would be skipped while the test goes on.
            ASSERT_GE(f.nLignes(u"TABLE_RUPTURE_POSSIBLE"), 1);
            f.Choisit(u"TABLE_RUPTURE_POSSIBLE", 1);
            Photographie(f, "ruptures-rubrique");
            f.Clique(u"BTN_AJOUTE");
            f.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_MODIFIERRUPTURE");
        ASSERT_EQ(cl.nLignes(u"TABLE_RUPTURE"), 1);
        EXPECT_EQ(s8Bits(cl.sCellule(u"TABLE_RUPTURE", 1, 5)), "Ville");
        cl.Clique(u"BTN_OK");
    }
}

TEST_F(VoletLiaison, ACalculationRunsOnAnItemOfTheRowsFile)
{
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE);
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    // What the first dialog must return: row 2 of CBXCalcul is calculation 1, as rows count from
    // 1. The second dialog is then opened on the same value.
    const stAttBinCalculeAuto stSomme{1, stAttBinCalculeAuto::SOURCE_RUBRIQUE, u"Client.NumClient"};
    AttendDialogue(u"AttBinCalculeAuto", [](CFenetrePilotee& cl) {
        cl.Choisit(u"CBXCalcul", 2);
        cl.Choisit(u"TVAnalyse", u"Client");
        // A file alone can't be calculated on; the button waits for one of its items.
        EXPECT_FALSE(cl.bActif(u"BTN_OK"));
        cl.Choisit(u"TVAnalyse", u"Client\tNumClient");
        Photographie(cl, "calcul-rubrique");
        cl.Clique(u"BTN_OK");
    });
    // Built without a calculation, and opened only after its answers are registered, since
    // nOuvreModal doesn't return before the dialog is closed.
    CFAttBinCalculeAuto clDialogue(clZone, {}, hGetFenetrePrincipale());
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_TRUE(clDialogue.stGetCalcul() == stSomme);
    AttendDialogue(u"AttBinCalculeAuto", [](CFenetrePilotee& cl) {
        EXPECT_EQ(s8Bits(cl.sTexte(u"TVAnalyse")), "NumClient");
        cl.Clique(u"BTN_OK");
    });
    CFAttBinCalculeAuto clRelu(clZone, stSomme, hGetFenetrePrincipale());
    // Although BTN_OK was clicked, the result is the same as for a cancelled dialog. A caller can
    // therefore take DIALOGUE_VALIDE to mean that there is something to store.
    EXPECT_EQ(clRelu.nOuvreModal(), DIALOGUE_ANNULE) << "nothing has changed";

    // Of an array, one element.
    AttendDialogue(u"AttBinCalculeAuto", [](CFenetrePilotee& cl) {
        cl.Choisit(u"CBXCalcul", 2);
        // No item is chosen yet, so no index is asked for. The table comes with an array item, and
        // the 3 entered there is written after the name: "Client.Telephones[3]".
        EXPECT_FALSE(cl.bMontre(u"TABLE_IndiceEnumerateurs"));
        cl.Choisit(u"TVAnalyse", u"Client\tTelephones");
        ASSERT_TRUE(cl.bMontre(u"TABLE_IndiceEnumerateurs"));
        cl.EcritCellule(u"TABLE_IndiceEnumerateurs", 1, 2, u"3");
        Photographie(cl, "calcul-tableau");
        cl.Clique(u"BTN_OK");
    });
    CFAttBinCalculeAuto clTableau(clZone, {}, hGetFenetrePrincipale());
    EXPECT_EQ(clTableau.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(s8Bits(clTableau.stGetCalcul().sColonne.sGetChaine()), "Client.Telephones[3]");

    // A hierarchical table has a file for each level.
    CEBase& clArbre = clAjoute(TYPE_TABLEHIERARCHIQUE, "CHP_Arbre");
    // Levels are separated by tabs and their parts by semicolons, with the file first. The second
    // level is Commande, and one of its items must be accepted just like one of the first level.
    clArbre.bEcritProp(PROP_FICHIERPARCOURU,
                       u"Client;NumClient;NumClient;;NumClient\tCommande;NumCommande;NumCommande;NumClient;");
    AttendDialogue(u"AttBinCalculeAuto", [](CFenetrePilotee& cl) {
        cl.Choisit(u"CBXCalcul", 2);
        cl.Choisit(u"TVAnalyse", u"Commande\tNumCommande");
        cl.Clique(u"BTN_OK");
    });
    CFAttBinCalculeAuto clNiveaux(clArbre, {}, hGetFenetrePrincipale());
    EXPECT_EQ(clNiveaux.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(s8Bits(clNiveaux.stGetCalcul().sColonne.sGetChaine()), "Commande.NumCommande");
}

// A filter takes the place of any other on the same file: the user is told once.
TEST_F(VoletLiaison, ANewFilterOfATableIsAnnouncedOnce)
{
    CEBase& clTable = clAjoute(TYPE_TABLE);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(2));
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    clTable.bEcritProp(PROP_PARCOURTAUTO, CAny(1));
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"ONGINFO", 5);
    cl.Saisit(u"FILTRE_", u"V");            // a message would interrupt who types
    bureau::RepondMessage(IDOK, u"filtre"); // another one would fail
    // Both texts are filters on the same file and the field is left after each, but one answer is
    // prepared: leaving it the second time must be silent. The text entered last is the one that
    // is stored.
    for (const char16_t* psz : {u"Ville = 'Lyon'", u"Ville = 'Nice'"}) {
        cl.Saisit(u"FILTRE_", psz);
        cl.Action(u"INFOFILTRE"); // the field is left
    }
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(clTable.sLitProp(PROP_FILTRE).sGetChaine()), "Ville = 'Nice'");
}

TEST_F(VoletLiaison, TheRecordsChosenForTheTableOfAComboAreThoseOfTheCombo)
{
    constexpr int CONTENU = 5;
    CEBase& clCombo = clAjoute(TYPE_COMBOTABLE);
    clCombo.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(2));
    clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    // The last filter comes twice. The combo's own filter is emptied before each round, so even
    // when the same text is entered again for the table, confirming must bring it back to the
    // combo.
    for (const std::u16string sFiltre : {u"Ville = 'Lyon'", u"Ville = 'Nice'", u"Ville = 'Nice'"}) {
        clCombo.bEcritProp(PROP_FILTRE, u"");
        CFenetrePilotee cl = clDecrit(clCombo);
        AttendDialogue(u"OngletTable", [&](CFenetrePilotee& clTable) {
            clTable.Choisit(u"ONGINFO", CONTENU);
            clTable.Saisit(u"FILTRE_", sFiltre);
            clTable.Clique(u"BTN_OK");
        });
        // Opens the description of the table inside that of the combo. The filter has to pass
        // through both confirmations before it is read from the combo.
        cl.Clique(u"BTN_TABLE");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clCombo.sLitProp(PROP_FILTRE).sGetChaine(), sFiltre);
    }
}

// Only the elements of an array can be added and deleted with the rows.
TEST_F(VoletLiaison, RowsAreAddedToAnArrayOnly)
{
    // An array is the one source that allows it. The others are a simple variable, a variable that
    // doesn't exist and a file.
    const std::pair<const char16_t*, bool> SOURCES[] = {
        {u":gtabLignes", true}, {u":gsSociete", false}, {u":Absente", false}, {u"Client", false}};
    constexpr int FICHIER_EN_MEMOIRE = 2, VARIABLE = 3;
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        for (const auto& [pszSource, bPermis] : SOURCES) {
            // The leading colon marks a variable, in a source as in a link, and decides which kind
            // of filling goes with it.
            clChamp.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, CAny(*pszSource == u':' ? VARIABLE : FICHIER_EN_MEMOIRE));
            clChamp.bEcritProp(PROP_FICHIERPARCOURU, pszSource);
            CFenetrePilotee cl = clDecrit(clChamp);
            EXPECT_EQ(cl.bActif(u"ATTADDSUPPDANSTABBINDING_"), bPermis) << nType << " " << s8Bits(pszSource);
            cl.Clique(u"ESC");
        }
    }
}

namespace {
// A small dialog around one popup combo. The two counters tell a validated choice from a closing
// that is reported, and the test reads them after each use of the popup. The callbacks keep this,
// which holds because the combo is a member of the same dialog.
class CFLiaison : public CKXDialog
{
public:
    explicit CFLiaison(CGestionElementLiaison& cl)
        : CKXDialog(u"FEN_Liaison", nullptr), m_clPopup(u"COMBO_Liaison", cl, &clGetChamps())
    {
        InstalleRemplissageToutesRacines(m_clPopup);
        m_clPopup.FixeChainetteAutorisee(true);
        m_clPopup.AjouteSurValidation([this](CComboPopupElementLiaison&) { ++m_nValidations; });
        m_clPopup.AjouteSurFermeture([this](CComboPopupElementLiaison&) { ++m_nFermetures; });
    }
    CComboPopupChainette m_clPopup;
    int m_nValidations = 0, m_nFermetures = 0;
};
} // namespace

TEST_F(VoletLiaison, PopupsGiveItemsAndLinks)
{
    // The project's dialogs are copied and the test's own window is added beside them before the
    // library is opened and the dialog is built from that description.
    std::filesystem::copy(sFichierProjet("/data/dialogues"), m_clDossier / "dialogues",
                          std::filesystem::copy_options::recursive);
    Pose("dialogues/FEN_Liaison.txt",
         "window FEN_Liaison \"Liaison\"\n  combo COMBO_Liaison \"Rubrique\" popup=PopupChainette change=CLOSECBVAR\n");
    ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), KSE_SUCCES);
    CGestionElementLiaison clGestion;
    clGestion.Initialise({}, &clProjet(), nullptr);
    CFLiaison clDialogue(clGestion);
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    CFenetrePilotee cl = clDialogueOuvert(u"FEN_Liaison");

    // False says that the item wasn't found, yet the combo still shows it with a remark, so the
    // user can see what the link was.
    EXPECT_FALSE(clDialogue.m_clPopup.bAfficheValeur(u"Client.Disparue"));
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_Liaison")), "Client.Disparue (non trouvé)");
    AttendDialogue(u"PopupChainette", [](CFenetrePilotee& f) {
        f.Choisit(u"TV_VARIABLES", u"Analyse");
        EXPECT_FALSE(f.bActif(u"BTN_SelectVariable")) << "it only holds what can be chosen";
        f.Deplie(u"TV_VARIABLES", u"Analyse\tCommande");
        f.Choisit(u"TV_VARIABLES", u"Analyse\tCommande\tNumClient");
        Photographie(f, "liaison-popup");
        // Goes on from the item chosen in the tree: NumClient of Commande becomes the start of the
        // path, and only the item of the linked file is left to choose.
        f.Clique(u"BTN_Multi");
        f.Choisit(u"RUBREL1", u"Nom");
        Photographie(f, "liaison-popup-liens");
        f.Clique(u"BTN_SelectVariable");
    });
    cl.Clique(u"COMBO_Liaison");
    CXYString sLien = clDialogue.m_clPopup.sGetValeur();
    EXPECT_EQ(s8Bits(sLien.sGetChaine()), "Commande.NumClient\tClient.NumClient.Nom");
    // The same string is read and written, so the path is gone after this call and has to be
    // checked before it. From the path to Client through NumClient, what remains is "Client.Nom".
    sConstruitTexteChainette(sLien, &sLien);
    EXPECT_EQ(s8Bits(sLien.sGetChaine()), "Client.Nom") << "the item that is shown";
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_Liaison")), "Commande.NumClient -> Client.Nom (NumClient)");
    // One choice reports one validation and one closing. Opening the popup again and leaving it
    // must not add to the closings, so that callback can be used to store a value.
    EXPECT_EQ(clDialogue.m_nValidations, 1);
    EXPECT_EQ(clDialogue.m_nFermetures, 1);
    AttendDialogue(u"PopupChainette", [](CFenetrePilotee& f) {
        EXPECT_EQ(s8Bits(f.sTexte(u"RUBREL1")), "Nom") << "it opens on the present value";
        f.Ferme();
    });
    cl.Clique(u"COMBO_Liaison");
    EXPECT_EQ(clDialogue.m_nFermetures, 1) << "leaving the popup changes nothing";
    cl.Ferme();
}

namespace {
// Uses the combo through the interface that the window editor gives out, as a component that
// doesn't share its classes would. It supplies a filter for the items and counts the changes it is
// told of.
class CFComposante : public CKXDialog // of somebody else
{
public:
    CFComposante()
        : CKXDialog(u"FEN_Composante", nullptr),
          m_pclCombo(pGetEditeurParType(2)->pCreeComboPopupChainetteExterne(u"FI_Rubrique", &clGetChamps()))
    {
    }
    // The combo came from a creating call and is counted, so this dialog gives its reference back
    // when it goes.
    ~CFComposante() override { m_pclCombo->Release(); }
    // Zero refuses an item, anything else accepts it. Here Client.Ville alone is refused, both in
    // the tree and when the path is asked about directly.
    int nFiltre(IFIComboPopupChainetteExterne::STFiltreLienOB* pst)
    {
        return std::u16string_view(pst->pszTexte) != u"Client.Ville";
    }
    void OnChange(IFIComboPopupChainetteExterne*) { ++m_nChangements; }

    IFIComboPopupChainetteExterne* const m_pclCombo;
    int m_nChangements = 0;
};
} // namespace

TEST_F(VoletLiaison, OtherComponentsBorrowTheCombo)
{
    std::filesystem::copy(sFichierProjet("/data/dialogues"), m_clDossier / "dialogues",
                          std::filesystem::copy_options::recursive);
    Pose("dialogues/FEN_Composante.txt",
         "window FEN_Composante \"Composante\"\n  internal FI_Rubrique window=FIExterne_ComboPopupChainette\n");
    ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), KSE_SUCCES);
    CFComposante clDialogue;
    IFIComboPopupChainetteExterne& clCombo = *clDialogue.m_pclCombo;
    // With the file fixed, the tree starts at Client: the path chosen below is "Client\tNom",
    // without "Analyse" in front.
    clCombo.FixeFichier(u"Client");
    clCombo.pGetCallBackFiltre()->Fixe(
        clCreeCompte<CImplSimpleCallBackRet_1Param<CFComposante, IFIComboPopupChainetteExterne::STFiltreLienOB*, int>>(
            &clDialogue, &CFComposante::nFiltre)
            .pclGet());
    clCombo.pGetTableauCallBack()->push_back(
        clCreeCompte<CImplSimpleCallBack_1Param<CFComposante, IFIComboPopupChainetteExterne*>>(
            &clDialogue, &CFComposante::OnChange));
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    CFenetrePilotee cl = clDialogueOuvert(u"FEN_Composante");
    CXYString sLiaison;
    // Nothing has been chosen yet, which the result tells; after the choice the same call returns
    // true and fills the string.
    EXPECT_FALSE(clCombo.bGetLiaison(sLiaison));
    AttendDialogue(u"PopupChainette", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.nLignes(u"TV_VARIABLES"), 10) << "all items but the one that the component refuses";
        f.Choisit(u"TV_VARIABLES", u"Client\tNom");
        f.Clique(u"BTN_SelectVariable");
    });
    // The combo lives in an inner window, so its name is preceded by that of the inner field,
    // FI_Rubrique.
    cl.Clique(u"FI_Rubrique.CBXBaselien");
    EXPECT_TRUE(clCombo.bGetLiaison(sLiaison));
    EXPECT_EQ(s8Bits(sLiaison.sGetChaine()), "Client.Nom");
    EXPECT_EQ(clDialogue.m_nChangements, 1);
    EXPECT_FALSE(clCombo.bAccepteChemin(u"Client.Ville"));
    cl.Ferme();
}

TEST_F(VoletLiaison, WaitsWhileTheHostLooksThroughTheProject)
{
    constexpr DWORD DEBUT = 0x43, FIN = 0x45;
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    clChamp.bEcritProp(PROP_LIENOB, u"Client.Nom");
    CFenetrePilotee cl = clMontre(clChamp);
    const auto Annonce = [](DWORD dwCode) {
        g_pclComposante17->DiffuseEvenement({.ullCode = EVENEMENT_MODIFIE, .dwSousCode = dwCode});
    };
    // From this event until the closing one, the pane shows a waiting text in place of the tree.
    // The second event must bring the tree back with the present link selected.
    Annonce(DEBUT);
    EXPECT_TRUE(cl.bVisible(u"LIB_AttenteLiaison"));
    EXPECT_FALSE(cl.bVisible(ARBRE));
    Annonce(FIN);
    EXPECT_TRUE(cl.bVisible(ARBRE));
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "Nom");
    // Nothing was chosen, so confirming must keep the link, although the tree was hidden in
    // between.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clChamp), "Client.Nom");
}

TEST_F(VoletLiaison, InsideALooperItsFileIsOffered)
{
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE);
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    // The last argument names the parent, so the edit is made inside the looper, which has the
    // fixture's usual name CHP_A.
    EXPECT_EQ(sLance("AjouteChamp(2,Rect(30,30,150,52),\"SAI_Nom\",0,\"CHP_A\")"), "");
    CEBase& clChamp = clElement(u"SAI_Nom");
    CFenetrePilotee cl = clMontre(clChamp);
    Photographie(cl, "liaison-zone");
    // The file of the looper is a root of its own, so the path has no "Analyse" in front. The
    // window's own Choisit is used, without unfolding: the items of that file must be within reach
    // at once.
    cl.Choisit(ARBRE, u"Client\tVille");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLiaison(clChamp), "Client.Ville");
}

TEST_F(VoletLiaison, BoundControlsShowTheFirstRow)
{
    constexpr int LISTE = 7, NOTATION = 85, LECTEUR = 128;
    CEBase &clListe = clAjoute(LISTE, "LISTE_A"), &clNotation = clAjoute(NOTATION, "NOTE_A"),
           &clLecteur = clAjoute(LECTEUR, "DOC_A");
    clListe.bEcritProp(PROP_CONTENUINITIAL, u"Metz\r\nColmar\r\nStrasbourg");
    clListe.bEcritProp(PROP_LIENOB, u"Client.Ville");
    // The first record has Strasbourg as its Ville, the third line of the list, so the value is 3.
    // Bound to NumClient instead, the number 1 is taken as the line itself.
    EXPECT_EQ(clListe.nLitProp(PROP_VALEUR), 3) << "by its text";
    clListe.bEcritProp(PROP_LIENOB, u"Client.NumClient");
    EXPECT_EQ(clListe.nLitProp(PROP_VALEUR), 1) << "by its number";
    clNotation.bEcritProp(PROP_LIENOB, u"Client.Fidele");
    // The initial value is set after the link but doesn't win: the control shows the 1 of the
    // first record, not 4.
    clNotation.bEcritProp(PROP_VALEURINITIALE, 4);
    EXPECT_EQ(clNotation.nLitProp(PROP_VALEUR), 1);
    clLecteur.bEcritProp(PROP_LIENOB, u"Client.Notes");
    EXPECT_EQ(s8Bits(clLecteur.sLitProp(PROP_VALEUR).sGetChaine()), "Livrer le matin.");
}

TEST_F(VoletLiaison, SeveralControlsAreBoundAtOnce)
{
    CEBase &clA = clAjoute(TYPE_SAISIE, "SAI_A"), &clB = clAjoute(TYPE_SAISIE, "SAI_B");
    clB.bEcritProp(PROP_LIENOB, u"Client.Nom");
    // The selection has to be made first, as the dialog for several controls is opened on the
    // present selection and not on a list of names.
    clDoc().pGetVueFenetre()->SelectionneChampsParNom({u"SAI_A", u"SAI_B"});
    clDoc().OuvreOngletSelectionMultiple(clDoc().pGetVueFenetre()->pGetCalquePoignee()->GetSelection());
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"ONGLETMULTISEL");
    cl.Choisit(u"ONGINFO", LIAISON);
    EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "") << "they differ";
    Photographie(cl, "liaison-selection");
    cl.Clique(u"BTN_APPLIQUE");
    // SAI_A has no link and SAI_B has Client.Nom, so the two texts joined are "Client.Nom". The
    // empty text that stands for "they differ" must not be written to either.
    EXPECT_EQ(sLiaison(clA) + sLiaison(clB), "Client.Nom") << "each keeps its own";
    // A real choice, on the other hand, goes to both controls, including the one that had a link
    // already.
    Choisit(cl, u"Analyse\tClient\tVille");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sLiaison(clA), "Client.Ville");
    EXPECT_EQ(sLiaison(clB), "Client.Ville");
    cl.Clique(u"ESC");
}

TEST_F(VoletLiaison, NumbersAreShownAsTheirItemSays)
{
    constexpr const char16_t* STOCK = u"Analyse\tProduit\tStock";
    // The cases run in order on one control, and nullptr keeps the mask that the case before it
    // made. Stock turns the system mask into whole numbers, PrixHT brings two decimals and the
    // currency, and a mask that was chosen, "99,9", stays although the item would give another.
    constexpr struct
    {
        const char16_t *pszAvant, *pszRubrique;
        const char* pszMasque;
    } CAS[] = {{u"MoneySystemMask", STOCK, "+9 999 999 999"},
               {nullptr, u"Analyse\tProduit\tPrixHT", "999 999,99 €"},
               {u"99,9", STOCK, "99,9"}}; // chosen
    CEBase &clSaisie = clAjoute(TYPE_SAISIE, "SAI_A"), &clTable = clAjoute(TYPE_TABLE, "TBL_A");
    // The same cases run on an edit and on the first column of a table. The column has no dialog
    // of its own, so the table is described and the column selected in it.
    for (CEBase* pcl : {&clSaisie, clTable.pGetEnfantBase(0)}) {
        const bool bColonne = pcl != &clSaisie;
        const auto clDecritLe = [&] {
            CFenetrePilotee cl = clDecrit(bColonne ? clTable : clSaisie);
            if (bColonne) cl.Choisit(u"TABLE_SELCOL", 1);
            return cl;
        };
        const auto sMasque = [&] { return s8Bits(pcl->sLitProp(PROP_MASQUESAISIE).sGetChaine()); };
        pcl->bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_NUMERIQUE}));
        for (const auto& st : CAS) {
            if (st.pszAvant) pcl->bEcritPropTousAgencements(PROP_MASQUESAISIE, CAny(st.pszAvant));
            const std::string sAvant = sOctets();
            CFenetrePilotee cl = clDecritLe();
            cl.Choisit(u"ONGINFO", LIAISON);
            Choisit(cl, st.pszRubrique);
            cl.Clique(u"BTN_OK");
            EXPECT_EQ(sMasque(), st.pszMasque) << bColonne;
            // The link and the mask that follows from it must be one step in the history.
            VerifieUnPas(sAvant);
        }
        // The cases end with "99,9" on Stock. Changing to text and back to numeric doesn't bring
        // that mask back: Stock decides again, which gives the mask of the first case. A column
        // passes through Jauge as well, where an edit passes through text once more.
        for (const char16_t* pszType : {u"Texte", u"Numérique", bColonne ? u"Jauge" : u"Texte", u"Numérique"}) {
            CFenetrePilotee cl = clDecritLe();
            cl.Choisit(bColonne ? u"TYPECOLONNE" : u"CBX_SOUSTYPESAISIE", pszType);
            cl.Clique(u"BTN_OK");
        }
        EXPECT_EQ(sMasque(), CAS[0].pszMasque) << "with the type that it had";
    }
}

TEST_F(VoletLiaison, CompositeKeysAreRefusedAndTheDescriptionStays)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    clChamp.bEcritProp(PROP_LIENOB, u"Client.Nom");
    CFenetrePilotee cl = clMontre(clChamp);
    cl.Choisit(TYPE, PAR_LIENS);
    EXPECT_EQ(s8Bits(cl.sTexte(u"RUBBASE")), "Nom") << "it begins with what was chosen in the tree";
    // A key made of two items. BTN_OK can still be clicked, unlike for a whole file in the tree;
    // the refusal comes as a message, the dialog stays open and the link of the control isn't
    // touched.
    cl.Choisit(u"RUBBASE", u"VilleNom");
    bureau::RepondMessage(IDOK, u"clé composée");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    EXPECT_EQ(sLiaison(clChamp), "Client.Nom");
    cl.Clique(u"ESC");
}

TEST_F(VoletLiaison, FurtherPropertiesFollowItems)
{
    const auto sLignes = [](const CEBase& cl) { return s8Bits(cl.sLitProp(PROP_LIENSPROPRIETES).sGetChaine()); };
    // Builds the name of a field in one row of the list. Rows count from 1, so row 3 and "CBXlien"
    // give "SCElementLien_3.CBXlien".
    const auto sChamp = [](int n, const char16_t* psz) {
        return u"SCElementLien_" + sLarge(std::to_string(n)) + u"." + psz;
    };
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clMontre(clChamp);
    AttendDialogue(u"FEditBindingProp", [&](CFenetrePilotee& f) {
        EXPECT_FALSE(f.bActif(sChamp(1, u"BTN_SUPPRIME"))) << "there is nothing to delete yet";
        f.Choisit(sChamp(1, u"CBXPropriete"), u"Bulle d'aide");
        ChoisitLiaison(f, sChamp(1, u"CBXlien"), u"Analyse\tClient\tVille", u"PopupChainette");
        EXPECT_NE(s8Bits(f.sTexte(sChamp(1, u"LibTypeLien"))), "");
        // Adds rows 2 and 3. Row 3 is filled and row 2 deleted while still empty, so the gap must
        // close without disturbing what row 3 holds.
        f.Clique(u"BTN_AJOUTE");
        f.Clique(u"BTN_AJOUTE");
        f.Choisit(sChamp(3, u"CBXPropriete"), u"Couleur fond");
        ChoisitLiaison(f, sChamp(3, u"CBXlien"), u"Analyse\tClient\tNom", u"PopupChainette");
        Photographie(f, "proprietes-liees");
        f.Clique(sChamp(2, u"BTN_SUPPRIME"));
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_BindingProp");
    // Confirming the inner dialog isn't enough: the properties are written with the description of
    // the control, in one step.
    cl.Clique(u"BTN_OK");
    // One property on each line, its name and its link separated by an equals sign.
    EXPECT_EQ(sLignes(clChamp), "BULLE=Client.Ville\nCOULEURFOND=Client.Nom");
    VerifieUnPas(sAvant);

    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    CEBase& clRelu = clElement(u"CHP_A");
    // Given a file alone, the renaming changes that part of both links and leaves the items as
    // they are.
    EXPECT_TRUE(bRenommeDansLiaisons(clRelu, u"Client", u"Tiers"));
    EXPECT_EQ(sLignes(clRelu), "BULLE=Tiers.Ville\nCOULEURFOND=Tiers.Nom");
    const CXYString tabOtes[] = {u"Tiers.Nom"};
    // The call only works out new values for the properties concerned; this loop is what writes
    // them. The line bound to Tiers.Nom goes as a whole, and the one bound to Tiers.Ville stays.
    for (const auto& [nId, clValeur] : tabSupprimeLiaisons(clRelu, tabOtes)) clRelu.bEcritProp(nId, clValeur);
    EXPECT_EQ(sLignes(clRelu), "BULLE=Tiers.Ville");
}
