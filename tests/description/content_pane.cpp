// The pane "Contenu": the rows of a control come from the project's data, its variables or its code.

#include "binding/model/complex_binding_attributes.h"
#include "elements/containers/tables/table_column_element.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"

namespace {
// The numbers of the pane aren't those that are stored. PROP_ATTSOURCEREMPLISSAGE holds 0 for
// PROGRAMME, 1 for FICHIER with DIRECT, 2 for FICHIER with MEMOIRE and 3 for VARIABLE.
// Expectations on the fields use the first numbering, and those on sChoix the second.
constexpr int CONTENU = 5, PROGRAMME = 1, VARIABLE = 2, FICHIER = 3, MEMOIRE = 1, DIRECT = 2;
const std::u16string SOURCE = u"SEL_ATTSOURCEREMPLISSAGE", MODE = u"SEL_MODEFICHIER",
                     PARCOURU = u"COMBO_FICHIERPARCOURU";

// Opens the pane, picks in its trees and sums up the stored source as one string, for the tests
// below.
class VoletContenu : public CDescriptionDonneesEssai
{
protected:
    CFenetrePilotee clMontre(CEBase& clChamp)
    {
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.Choisit(u"ONGINFO", CONTENU);
        return cl;
    }
    static std::string sLit(const CEBase& cl, int nId) { return s8Bits(cl.sLitProp(nId).sGetChaine()); }
    // Joins the stored source number and four names with one space before each name. An empty name
    // leaves its space: "1 Client NumClient Nom " ends with one because nothing is memorised, and
    // two spaces in a row mean an empty name between them.
    static std::string sChoix(const CEBase& cl)
    {
        std::string s = std::to_string(cl.nLitProp(PROP_ATTSOURCEREMPLISSAGE));
        for (const int nId :
             {PROP_FICHIERPARCOURU, PROP_RUBRIQUEPARCOURUE, PROP_RUBRIQUEAFFICHEE, PROP_RUBRIQUEMEMORISEE})
            s += " " + sLit(cl, nId);
        return s;
    }
    // From the tree that a combo drops.
    static void Prend(CFenetrePilotee& cl, const std::u16string& sCombo, const std::u16string& sChemin)
    {
        AttendDialogue(u"PopupElementLiaison", [&](CFenetrePilotee& f) {
            // Unfolds each ancestor before the leaf is chosen. For "Analyse\tRendezVous" the tab
            // is found at 7, "Analyse" is unfolded, and the next search finds nothing and ends the
            // loop. A path without a tab unfolds nothing.
            for (std::size_t n = 0; (n = sChemin.find(u'\t', n + 1)) != sChemin.npos;)
                f.Deplie(u"TV_VARIABLES", sChemin.substr(0, n));
            f.Choisit(u"TV_VARIABLES", sChemin);
            f.Clique(u"BTN_SelectVariable");
        });
        // The click comes after the handler is registered, because it is what opens the tree.
        cl.Clique(sCombo);
    }
};
} // namespace

TEST_F(VoletContenu, AFileFillsAListAndItsItemsFollow)
{
    CEBase& clListe = clAjoute(TYPE_LISTE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clMontre(clListe);
    Photographie(cl, "contenu-programme");
    EXPECT_EQ(cl.nValeur(SOURCE), PROGRAMME);
    cl.Choisit(SOURCE, FICHIER);
    cl.Choisit(MODE, DIRECT);
    // Entries of this combo are the name followed by the caption, while the property keeps the
    // name alone.
    cl.Choisit(PARCOURU, u"Client, Clients");
    Photographie(cl, "contenu-fichier");
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_RUBRIQUEMEMORISEEI")), "<Indice de la sélection>") << "what <Défaut> means";
    cl.Choisit(u"COMBO_RUBRIQUEAFFICHEE", u"Nom");
    cl.Clique(u"BTN_APPLIQUE");
    // NumClient wasn't chosen: it comes with the file. The memorised item stays empty in the
    // property although the pane shows a text for it.
    EXPECT_EQ(sChoix(clListe), "1 Client NumClient Nom ");
    VerifieUnPas(sAvant);

    // The dialog stays open after the apply, and the displayed item has to be valid for each new
    // source: Reference for Produit, Nom for the query, Reference again. What is stored in the end
    // depends on the last source and mode, with no trace of the query.
    cl.Choisit(PARCOURU, u"Produit, Produits");
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_RUBRIQUEAFFICHEE")), "Reference") << "it has no such item";
    cl.Choisit(PARCOURU, u"REQ_ClientsVille, Les clients d'une ville, ou tous");
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_RUBRIQUEAFFICHEE")), "Nom") << "a query has no key, either";
    cl.Choisit(PARCOURU, u"Produit, Produits");
    cl.Choisit(MODE, MEMOIRE);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sChoix(clListe), "2 Produit Reference Reference ");

    // After the reopening the control is looked up again, and an OK without a change must write
    // the same choice as before.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    CFenetrePilotee clRelu = clMontre(clElement(u"CHP_A"));
    EXPECT_EQ(clRelu.nValeur(MODE), MEMOIRE);
    EXPECT_EQ(s8Bits(clRelu.sTexte(PARCOURU)), "Produit, Produits");
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sChoix(clElement(u"CHP_A")), "2 Produit Reference Reference ");
}

TEST_F(VoletContenu, AFileThatIsGoneIsNamedAndKept)
{
    // The properties are written directly because the pane couldn't offer a file that the project
    // doesn't have. The suffix shown beside the names is for display and must not reach the
    // properties on OK.
    CEBase& clListe = clAjoute(TYPE_LISTE);
    clListe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 2);
    clListe.bEcritProp(PROP_FICHIERPARCOURU, u"Disparu");
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    const std::string sAvant = sChoix(clListe);
    CFenetrePilotee cl = clMontre(clListe);
    EXPECT_EQ(s8Bits(cl.sTexte(PARCOURU)), "Disparu (non trouvé)");
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_RUBRIQUEAFFICHEE")), "Nom (non trouvé)");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sChoix(clListe), sAvant);
}

// The binding and the file can come in either order. The combo is bound first and gets its file in
// the pane; the list has its file first and is bound by a script. Both must memorise NumClient,
// the key of Client that the binding names.
TEST_F(VoletContenu, WhatIsBoundToAKeyOfTheFileReturnsIt)
{
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    clCombo.bEcritProp(PROP_LIENOB, u"Commande.NumClient");
    CFenetrePilotee cl = clMontre(clCombo);
    cl.Choisit(SOURCE, FICHIER);
    cl.Choisit(PARCOURU, u"Client, Clients");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLit(clCombo, PROP_RUBRIQUEMEMORISEE), "NumClient");

    CEBase& clListe = clAjoute(TYPE_LISTE, "LISTE_B");
    clListe.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    ASSERT_EQ(sLance("Propriete(\"LIENOB\", \"Commande.NumClient\", \"LISTE_B\")"), "");
    EXPECT_EQ(sLit(clListe, PROP_RUBRIQUEMEMORISEE), "NumClient") << "bound once it has its file";
    // One undo must take back the memorised item together with the binding that brought it, so
    // both belong to one step.
    ASSERT_EQ(sLance("Undo()"), "");
    EXPECT_EQ(sLit(clListe, PROP_RUBRIQUEMEMORISEE), "");
}

TEST_F(VoletContenu, AnArrayFillsACombo)
{
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    CFenetrePilotee cl = clMontre(clCombo);
    cl.Choisit(SOURCE, VARIABLE);
    // The array has to be chosen first, because the tree of the displayed member has a root named
    // after it, "<Elément courant> (gtabLignes)". In the property that root becomes the array's
    // name, which gives ":gtabLignes.sReference".
    Prend(cl, u"COMBO_VARIABLEPARCOURUE", u"Variables\tgtabLignes");
    Photographie(cl, "contenu-variable");
    Prend(cl, u"COMBO_VARIABLEAFFICHEE", u"<Elément courant> (gtabLignes)\tsReference");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sChoix(clCombo), "3 :gtabLignes  :gtabLignes.sReference ");
    Photographie(cl, "contenu-variable-membre");
    cl.Clique(u"ESC");
    // Reopening and confirming tests the way back: the stored names have to be found again in the
    // trees, or this OK would alter them.
    clMontre(clCombo).Clique(u"BTN_OK");
    EXPECT_EQ(sChoix(clCombo), "3 :gtabLignes  :gtabLignes.sReference ");
}

// Declares a structure whose member Nom has the same name as an item of Client, and an array of
// it. That shared name is what the test needs to see a file's item and a variable's member being
// confused.
class VoletContenuClients : public VoletContenu
{
protected:
    VoletContenuClients()
    {
        Pose("projet/declarations.tsv", "structure\tST_Client\nmembre\tST_Client\tNom\tchaîne\n"
                                        "variable\tFEN_A\tgtabClients\tST_Client[]\n");
    }
};

TEST_F(VoletContenuClients, AnItemTakesThePlaceOfAMemberWithTheSameName)
{
    CEBase& clListe = clAjoute(TYPE_LISTE);
    CFenetrePilotee cl = clMontre(clListe);
    cl.Choisit(SOURCE, FICHIER);
    cl.Choisit(MODE, DIRECT);
    cl.Choisit(PARCOURU, u"Client, Clients");
    cl.Choisit(u"COMBO_RUBRIQUEAFFICHEE", u"Nom");
    cl.Choisit(SOURCE, VARIABLE);
    Prend(cl, u"COMBO_VARIABLEPARCOURUE", u"Variables\tgtabClients");
    Prend(cl, u"COMBO_VARIABLEAFFICHEE", u"<Elément courant> (gtabClients)\tNom");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sChoix(clListe), "3 :gtabClients  :gtabClients.Nom ");
    // Going back to the file chooses nothing again. The file, its direct mode and the item Nom
    // have to return, with no prefix left from ":gtabClients.Nom".
    cl.Choisit(SOURCE, FICHIER);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sChoix(clListe), "1 Client NumClient Nom ");
}

// Follows the binding of a planning through three changes: a file chosen for the first time, a
// passage through another source and back, and a piece set by hand before the file changes.
TEST_F(VoletContenu, AppointmentsTakeTheItemsThatAreNamedLikeTheirPieces)
{
    constexpr int TITRE = 0, DEBUT = 3;
    CEBase& clAgenda = clAjoute(TYPE_PLANNING);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clMontre(clAgenda);
    cl.Choisit(SOURCE, FICHIER);
    // For this type of control the same field opens a tree, so the file is picked by its path and
    // not by name and caption.
    Prend(cl, PARCOURU, u"Analyse\tRendezVous");
    Photographie(cl, "contenu-planning");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sLit(clAgenda, PROP_FICHIERPARCOURU), "RendezVous");
    // Reads the property again at each call, so it shows the state after the latest apply or OK.
    const auto sPiece = [&](int nPiece) {
        CAttBindingComplexeGenerique clLiaison;
        CAny clValeur;
        clLiaison.bDepuisAny(clAgenda.LitPropValeur(PROP_ATTBINDINGCOMPLEXE));
        clLiaison.bGetValeur(nPiece, clValeur);
        CXYString s = clValeur.sVersTexte();
        return s8Bits(s.sGetChaine());
    };
    EXPECT_EQ(sPiece(DEBUT), "RendezVous.Debut");
    VerifieUnPas(sAvant);

    cl.Choisit(SOURCE, VARIABLE);
    EXPECT_EQ(s8Bits(cl.sTexte(PARCOURU)), "<Aucun>");
    cl.Choisit(SOURCE, FICHIER);
    EXPECT_EQ(s8Bits(cl.sTexte(PARCOURU)), "RendezVous") << "it comes back";
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sPiece(DEBUT), "RendezVous.Debut");

    // What was chosen by hand follows to an item of the same name.
    CAttBindingComplexeGenerique clLiaison;
    CAny clValeur;
    // This binding holds just the title and replaces the former one as a whole. Client.Ville is
    // then expected as REQ_ClientsVille.Ville, since the query has an item Ville too. The dialog
    // is opened after the writing so that it starts from this value.
    clLiaison.bFixeValeur(TITRE, CAny(u"Client.Ville"));
    clLiaison.bVersAny(clValeur);
    clAgenda.bEcritProp(PROP_ATTBINDINGCOMPLEXE, clValeur);
    CFenetrePilotee clRelu = clMontre(clAgenda);
    Prend(clRelu, PARCOURU, u"Requêtes\tREQ_ClientsVille");
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sPiece(TITRE), "REQ_ClientsVille.Ville");
}

TEST_F(VoletContenu, TheFileOfAppointmentsIsShownAgain)
{
    // The controls stay together in one window, so their names are made from their type. Each
    // dialog is opened a second time because the source has to be recognised from what was stored.
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE, TYPE_GANTT}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        CFenetrePilotee cl = clMontre(clChamp);
        cl.Choisit(SOURCE, FICHIER);
        Prend(cl, PARCOURU, u"Analyse\tRendezVous");
        cl.Clique(u"BTN_OK");
        CFenetrePilotee clRelu = clMontre(clChamp);
        EXPECT_EQ(clRelu.nValeur(SOURCE), FICHIER) << nType;
        EXPECT_EQ(s8Bits(clRelu.sTexte(PARCOURU)), "RendezVous") << nType;
        clRelu.Clique(u"ESC");
    }
}

TEST_F(VoletContenu, ALinkOfAFileWithItselfMakesAnOrganisationChart)
{
    CEBase& clOrganigramme = clAjoute(TYPE_ORGANIGRAMME);
    CFenetrePilotee cl = clMontre(clOrganigramme);
    cl.Choisit(SOURCE, FICHIER);
    Prend(cl, u"FICHIERPARCOURUNIV", u"Analyse\tEmploye");
    Photographie(cl, "contenu-organigramme");
    cl.Clique(u"BTN_APPLIQUE");
    // The fields are separated by semicolons. The leading @ marks a file linked with itself, as
    // the tree's test shows when INT_REFLEXIVE is ticked. The fourth field is the item that leads
    // to the previous level, read back below as Employe.Responsable, and the fifth is the key it
    // points to.
    const std::string sTexte = "@Employe;NumEmploye;;Responsable;NumEmploye";
    EXPECT_EQ(sLit(clOrganigramme, PROP_FICHIERPARCOURU), sTexte);
    cl.Choisit(SOURCE, VARIABLE);
    cl.Choisit(SOURCE, FICHIER);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLit(clOrganigramme, PROP_FICHIERPARCOURU), sTexte);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    CFenetrePilotee clRelu = clMontre(clElement(u"CHP_A"));
    EXPECT_EQ(s8Bits(clRelu.sTexte(u"RUBRIQUELIAISONPRECEDENT")), "Employe.Responsable");
    clRelu.Clique(u"BTN_OK");
    EXPECT_EQ(sLit(clElement(u"CHP_A"), PROP_FICHIERPARCOURU), sTexte);
}

TEST_F(VoletContenu, EachLevelOfATreeHasItsFile)
{
    const std::u16string FICHIERS = u"FICHIERPARCOURUNIV", NIVEAUX = u"TV_FICHIERNIVEAU";
    // Renaming the item gives the two ends of the link different names, NumClient and Patient. A
    // link made by comparing names would then fail, and only the one in the analysis gives the
    // expected text.
    ASSERT_EQ(sLance("Analyse(\"renomme\", \"RendezVous.NumClient\", \"Patient\")\n"), "");
    CEBase& clArbre = clAjoute(TYPE_ARBRE);
    CFenetrePilotee cl = clMontre(clArbre);
    // Applies before it reads, so each call also writes the pane's state into the control.
    const auto sTexte = [&] {
        cl.Clique(u"BTN_APPLIQUE");
        return sLit(clArbre, PROP_FICHIERPARCOURU);
    };
    cl.Choisit(SOURCE, FICHIER);
    Prend(cl, FICHIERS, u"Analyse\tClient");
    EXPECT_FALSE(cl.bActif(u"RUBRIQUELIAISONSUIVANT"));
    cl.Clique(u"BTN_ADDTVLIAISON");
    EXPECT_FALSE(cl.bActif(u"BTN_ADDTVLIAISON")) << "this one needs its file first";
    Prend(cl, FICHIERS, u"Analyse\tRendezVous");
    Photographie(cl, "contenu-arbre");
    // Levels are separated by a tab. The last field of Client, NumClient, is its end of the link
    // to the next level, and the fourth field of RendezVous, Patient, is the other end. Once the
    // second level is deleted, that last field of Client must be empty again.
    EXPECT_EQ(sTexte(), "Client;NumClient;NumClient;;NumClient\tRendezVous;NumRendezVous;NumRendezVous;Patient;")
        << "as the analysis links them";

    cl.Clique(u"BTN_ADDTVLIAISON");
    cl.Choisit(NIVEAUX, u"Client");
    EXPECT_FALSE(cl.bActif(u"INT_REFLEXIVE"));
    EXPECT_EQ(cl.nLignes(NIVEAUX), 2) << "a level without a file goes";
    cl.Choisit(NIVEAUX, u"Client\tRendezVous");
    cl.Clique(u"BTN_DELTVLIAISON");
    EXPECT_EQ(sTexte(), "Client;NumClient;NumClient;;");
    Prend(cl, FICHIERS, u"Analyse\tEmploye");
    cl.Coche(u"INT_REFLEXIVE", true);
    EXPECT_EQ(sTexte(), "@Employe;NumEmploye;NumEmploye;Responsable;NumEmploye") << "as the analysis links it";
    // The levels are hidden under another source but kept by the dialog: VARIABLE shows none and
    // FICHIER brings them back. Passing by PROGRAMME on the way to VARIABLE mustn't bring them
    // into view either.
    cl.Choisit(SOURCE, VARIABLE);
    EXPECT_EQ(cl.nLignes(NIVEAUX), 0);
    cl.Choisit(SOURCE, FICHIER);
    EXPECT_EQ(sTexte(), "@Employe;NumEmploye;NumEmploye;Responsable;NumEmploye");
    cl.Choisit(SOURCE, PROGRAMME);
    cl.Choisit(SOURCE, VARIABLE);
    EXPECT_EQ(cl.nLignes(NIVEAUX), 0) << "a file isn't a variable";
    cl.Choisit(SOURCE, PROGRAMME);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clArbre.nLitProp(PROP_ATTSOURCEREMPLISSAGE), 0);
}

// One page shows the table, and each of its columns.
TEST_F(VoletContenu, ATableAndItsComboColumnsHaveASourceEach)
{
    const std::u16string COLONNES = u"TABLE_SELCOL", TABLE = u"NOM_TABLE_ACTIF";
    for (const int nType : {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE}) {
        CEBase& clTable = clAjoute(nType, "CHP_" + std::to_string(nType));
        // The column is inserted before the bytes are taken, so that the undo step checked later
        // covers the pane's changes alone.
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, -1, CONTENU_COMBO, 0), nullptr);
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clMontre(clTable);
        cl.Choisit(SOURCE, FICHIER);
        // A plain table has one file and picks it in a combo. A hierarchical one picks in a tree
        // and stores a level with its fields, hence the two expected texts below.
        if (nType == TYPE_TABLE)
            cl.Choisit(PARCOURU, u"Client, Clients");
        else
            Prend(cl, u"FICHIERPARCOURUNIV", u"Analyse\tClient");
        Photographie(cl, "contenu-table-" + std::to_string(nType));
        // The inserted column is the last row, so the number of rows is also its position counted
        // from 1. Children count from 0: with four rows, row 4 is child 3, which is why 1 is taken
        // off below.
        const int nCombo = cl.nLignes(COLONNES);
        cl.Choisit(COLONNES, nCombo);
        // The column must not take over the file that was just chosen for the table.
        EXPECT_EQ(cl.nValeur(SOURCE), PROGRAMME);
        cl.Choisit(SOURCE, FICHIER);
        cl.Choisit(PARCOURU, u"Produit, Produits");
        cl.Choisit(u"COMBO_RUBRIQUEAFFICHEE", u"Libelle");
        Photographie(cl, "contenu-colonne-" + std::to_string(nType));
        // Returns to the table before applying. The choices for the column have to be kept while
        // another row is shown, and be written with those of the table in a single step.
        cl.Clique(TABLE);
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_EQ(sLit(clTable, PROP_FICHIERPARCOURU), nType == TYPE_TABLE ? "Client" : "Client;NumClient;NumClient;;");
        EXPECT_EQ(sChoix(*clTable.pGetEnfantBase(nCombo - 1)), "2 Produit Reference Libelle ");
        VerifieUnPas(sAvant);
        cl.Clique(u"BTN_OK");
    }
}

// What has an item of the same name in the new source, or can't be reached from there, goes with it.
TEST_F(VoletContenu, ColumnsAndRepeatedControlsFollowAnotherSource)
{
    CEBase &clTable = clAjoute(TYPE_TABLE, "TBL"), &clZone = clAjoute(TYPE_ZONEREPETEE, "ZR");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(30,30,150,52),\"SAI_Nom\",0,\"ZR\")"), "");
    // Pairs each container with what it repeats, a column for the table and a control for the
    // zone, so that the same checks run on both.
    const std::pair<CEBase*, CEBase*> tabRepetes[] = {{&clTable, clTable.pGetEnfantBase(0)},
                                                      {&clZone, &clElement(u"SAI_Nom")}};
    for (const auto& [pclConteneur, pclRepete] : tabRepetes) {
        pclConteneur->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        pclConteneur->bEcritProp(PROP_FICHIERPARCOURU, u"Client");
        pclRepete->bEcritProp(PROP_LIENOB, u"Client.Nom");
        const std::string sAvant = sOctets(), sNom = s8Bits(pclConteneur->sGetNom().sGetChaine());
        // The sources follow one another on the same control. Commande leaves Client.Nom alone, as
        // Client can be reached from it. Employe has a Nom of its own and takes the binding over.
        // Produit has no such item, but Client can't be reached from it, so the binding still
        // becomes Produit.Nom.
        for (const auto& [pszSource, pszLiaison] : {std::pair("REQ_ClientsVille", "REQ_ClientsVille.Nom"),
                                                    {"Client", "Client.Nom"},
                                                    {"Commande", "Client.Nom"},
                                                    {"Employe", "Employe.Nom"},
                                                    {"Produit", "Produit.Nom"}})
        {
            ASSERT_EQ(sLance("Propriete(\"FICHIERPARCOURU\",\"" + std::string(pszSource) + "\",\"" + sNom + "\")"), "");
            EXPECT_EQ(sLit(*pclRepete, PROP_LIENOB), pszLiaison);
        }
        // One undo for each of the five sources above, so this count has to change with that list.
        // It also shows that a new source and the binding that follows it are one step.
        for (int i = 0; i < 5; ++i) ASSERT_EQ(sLance("Undo()"), "");
        EXPECT_EQ(sOctets(), sAvant);

        // The same change through the pane. sAvant still serves because the undos have brought the
        // document back to it.
        CFenetrePilotee cl = clMontre(*pclConteneur);
        cl.Choisit(PARCOURU, u"REQ_ClientsVille, Les clients d'une ville, ou tous");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(sLit(*pclRepete, PROP_LIENOB), "REQ_ClientsVille.Nom");
        VerifieUnPas(sAvant);
    }
}

// Queries that the window keeps are made beside the source that they become.
TEST_F(VoletContenu, AQueryIsMadeChangedAndDeletedThere)
{
    // Commands of the menu that BTN_REQUETE opens, given to RepondMenu as the user's choice.
    constexpr UINT MODIFIE = 34259, SUPPRIME = 34372, AJOUTE = 34373;
    CEBase& clListe = clAjoute(TYPE_LISTE);
    CFenetrePilotee cl = clMontre(clListe);
    // Prepares the answer to the menu and then to the SQL editor before the click that opens them
    // in turn.
    const auto Ecrit = [&](UINT nCommande, const std::u16string& sSql) {
        bureau::RepondMenu(nCommande);
        AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
            f.Saisit(u"SAI_TEXTE", sSql);
            f.Clique(u"BTN_1");
        });
        cl.Clique(u"BTN_REQUETE");
    };
    cl.Choisit(SOURCE, FICHIER);
    Ecrit(AJOUTE, u"SELECT Nom, Ville FROM Client");
    EXPECT_EQ(s8Bits(cl.sTexte(PARCOURU)), "FEN_A_1$Requête");
    EXPECT_EQ(s8Bits(cl.sTexte(u"COMBO_RUBRIQUEPARCOURUE")), "<Automatique>");
    // Ville is chosen and then disappears from the query's new text, so another item has to be
    // chosen before applying.
    cl.Choisit(u"COMBO_RUBRIQUEAFFICHEE", u"Ville");
    Ecrit(MODIFIE, u"SELECT Nom, Adresse FROM Client");
    cl.Choisit(u"COMBO_RUBRIQUEAFFICHEE", u"Adresse");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sChoix(clListe), "2 FEN_A_1$Requête  Adresse ");
    // Looks the query up in the window at each call, so it sees the effect of undo and redo. It
    // follows the pointers without a test and can be used just while the query exists; the last
    // expectation therefore looks for the query itself.
    const auto bLit = [&](const char16_t* pszRubrique) {
        return bool(clDoc()
                        .pGetObjetFenetre()
                        ->pGetPartieAvecReference(u"FEN_A_1$Requête")
                        ->pGetFichier()
                        ->pGetRubrique(pszRubrique));
    };
    // One step back returns to the first text of the query and doesn't remove the query.
    clDoc().Annule(1);
    EXPECT_TRUE(bLit(u"Ville") && !bLit(u"Adresse")) << "with the choices of the control";
    clDoc().Refait(1);
    EXPECT_TRUE(bLit(u"Adresse") && !bLit(u"Ville"));

    bureau::RepondMenu(SUPPRIME);
    // Answering no must keep the query and leave it as the source. The second attempt answers yes.
    bureau::RepondMessage(IDNO, u"requête intégrée");
    cl.Clique(u"BTN_REQUETE");
    EXPECT_EQ(s8Bits(cl.sTexte(PARCOURU)), "FEN_A_1$Requête");
    bureau::RepondMenu(SUPPRIME);
    bureau::RepondMessage(IDYES);
    cl.Clique(u"BTN_REQUETE");
    cl.Clique(u"BTN_OK");
    // The source stays a file in memory, 2, but its four names are emptied, which leaves four
    // spaces.
    EXPECT_EQ(sChoix(clListe), "2    ");
    EXPECT_FALSE(clDoc().pGetObjetFenetre()->pGetPartieAvecReference(u"FEN_A_1$Requête"));
}

// One record is shown at a time.
TEST_F(VoletContenu, AnInternalWindowTakesNoVariable)
{
    for (const int nType : {TYPE_FENETREINTERNE, TYPE_SUPERCHAMP}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        // Set before the dialog opens, since the pane is built from the control as it is then.
        if (nType == TYPE_FENETREINTERNE) clChamp.bEcritProp(PROP_ATTAVECSWIPE, 1); // from one record to the next
        CFenetrePilotee cl = clMontre(clChamp);
        Photographie(cl, "contenu-" + std::to_string(nType));
        // Moves the source on from its current value. From PROGRAMME it has to land on FICHIER, 3,
        // because VARIABLE, 2, can't be chosen here.
        ASSERT_TRUE(cl.bChangeValeur(SOURCE));
        EXPECT_EQ(cl.nValeur(SOURCE), FICHIER) << "what stands between is greyed";
        EXPECT_FALSE(cl.bMontre(MODE));
        cl.Choisit(PARCOURU, u"Client, Clients");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(sLit(clChamp, PROP_FICHIERPARCOURU), "Client");
        // The mode can't be chosen for these controls, so the stored number comes from the type:
        // direct, 1, for the internal window and in memory, 2, for the other.
        EXPECT_EQ(clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE), nType == TYPE_FENETREINTERNE ? 1 : 2);
    }
}
