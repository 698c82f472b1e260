// The queries that a window keeps: who uses them, and how they go.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/host/host_services.h"
#include "editing/layers/window_handle_layer.h"
#include "modifications/clipboard/copy.h"
#include "modifications/controls/deleting_controls.h"
#include "module/entry/module_object.h"
#include "module/services/static_registrations.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "tests/description/description_essai.h"
#include "tests/support/projet.h"
#include "view/editview/window_view.h"

namespace {
// Gere sends this command to the document as a CN_COMMAND, and handling it opens the dialog
// RequeteIntegree.
constexpr UINT CMD_REQUETES = 35570;
// A query is named after its window, then a number, then $Requête. The number follows the order of
// the Ecrit calls: in FEN_A the first one written is FEN_A_1$Requête and the second
// FEN_A_2$Requête. FollowTheNameOfTheirWindow binds a list to INUTILE as well, so there the two
// constants tell the order, not the use.
const std::u16string TABLE = u"THRequete", SUPPRIME = u"BTN_SupprimeRequete", UTILISEE = u"FEN_A_1$Requête",
                     INUTILE = u"FEN_A_2$Requête";

// Tests write queries into the edited window with Ecrit, bind controls to them by name, then
// delete, copy, paste or rename. They look at the result from two sides: bExiste asks the window
// for the query, and sLu reads what a control still holds of its name.
class RequetesIntegrees : public CDescriptionEssai
{
protected:
    RequetesIntegrees()
    {
        // This runs in the constructor, so the files are in place before a test body asks for its
        // first query.
        std::filesystem::copy_file(sFichierProjet("/data/projet/exemple.sql"), m_clDossier / "projet/exemple.sql");
        // The project file has one setting on each line, its name and its value separated by a
        // tab.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\texemple.db\n");
    }
    // Fetched again on each call, so the helpers below follow clDoc() when a test creates, reopens
    // or copies a window.
    CObjetFenetre& clObjet() { return *clDoc().pGetObjetFenetre(); }

    // Creates a query from its text, as the user would by typing it, and adds it to the current
    // window under the next free name.
    void Ecrit(const std::u16string& sSql)
    {
        // The answer is prepared before pCree is called, because the dialog opens and closes
        // inside that call.
        AttendDialogue(u"SaisieTexteLong", [&](CFenetrePilotee& f) {
            f.Saisit(u"SAI_TEXTE", sSql);
            f.Clique(u"BTN_1");
        });
        // Starting from the failure value means that a call which never sets the state is caught
        // by the assertion below.
        int nEtat = REQUETE_IMPOSSIBLE;
        const auto clRequete = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES)
                                   ->pCree(&clProjet(), clObjet().sGetNouveauNomPartie(), nullptr, nEtat);
        // A failed ASSERT leaves only this function, and the test goes on without its query. That
        // is why some tests check bExiste before they rely on it.
        ASSERT_EQ(nEtat, REQUETE_CREEE);
        clObjet().AjoutePartie(clRequete.pclGet());
    }
    // Runs pfn on the dialog of the window's queries. It has been played by the time OnCmdMsg
    // returns, so callers can check the document right after Gere.
    void Gere(std::function<void(CFenetrePilotee&)> pfn)
    {
        AttendDialogue(u"RequeteIntegree", std::move(pfn));
        EXPECT_TRUE(clDoc().OnCmdMsg(CMD_REQUETES, CN_COMMAND, nullptr, nullptr));
    }
    bool bExiste(const std::u16string& s) { return bool(clObjet().pGetPartieAvecReference(s.c_str())); }
    // Finds the control by its name at each call, which still works after the window was closed
    // and reopened, when a CEBase& taken earlier no longer serves.
    std::string sLu(const char16_t* pszChamp, int nPropriete)
    {
        return s8Bits(clElement(pszChamp).sLitProp(nPropriete).sGetChaine());
    }
};
} // namespace

TEST_F(RequetesIntegrees, AQueryOfTheProjectOpensAsText)
{
    Pose("projet/REQ_A.sql", "SELECT Nom FROM Client\n");
    ASSERT_TRUE(clProjet().bAjouteElement(u"REQ_A", u"C:\\projet\\REQ_A.sql", TYPEELEMENT_REQUETE));
    // Only prepares an answer; nothing is typed until the query is opened. Answers are used in the
    // order in which they were prepared.
    const auto Saisit = [](const char16_t* psz) {
        AttendDialogue(u"SaisieTexteLong", [=](CFenetrePilotee& f) {
            f.Saisit(u"SAI_TEXTE", psz);
            f.Clique(u"BTN_1");
        });
    };
    // The sequence is a text that can't be read, the message that refuses it, then a correct text
    // in the same dialog name. Opening succeeds only after the second one.
    Saisit(u"SELECT");
    bureau::RepondMessage(IDOK, u"ne peut pas être lue");
    Saisit(u"SELECT Ville\nFROM Client\n");
    EXPECT_TRUE(m_pclProgramme->bOuvreElement(u"REQ_A"));
    std::string sSql;
    EXPECT_TRUE(bLitFichierEntier(u"C:\\projet\\REQ_A.sql", sSql));
    // The file holds exactly what was typed, line break in the middle and at the end included.
    EXPECT_EQ(sSql, "SELECT Ville\nFROM Client\n");
}

TEST_F(RequetesIntegrees, MarkedOnesGoForGoodWithWhatIsBoundToThem)
{
    Ecrit(u"SELECT Nom, Ville FROM Client");
    Ecrit(u"SELECT Libelle FROM Produit");
    ASSERT_TRUE(bExiste(UTILISEE) && bExiste(INUTILE));
    // Lower case, capitals and a missing accent on purpose: this must count as a use of
    // FEN_A_1$Requête, as the table checked below shows.
    clAjoute(TYPE_SAISIE, "SAI_Nom").bEcritProp(PROP_LIENOB, u"fen_a_1$REQUETE.Nom");
    CEBase& clListe = clAjoute(TYPE_LISTE, "LST_Clients");
    clListe.bEcritProp(PROP_FICHIERPARCOURU, UTILISEE.c_str());
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    // Bound to the file Client itself and not to a query, so it must neither be listed nor lose
    // its binding.
    clAjoute(TYPE_SAISIE, "SAI_Autre").bEcritProp(PROP_LIENOB, u"Client.Nom");
    // Saved here so that IsModified() further down speaks only of what the dialog did.
    ASSERT_EQ(sLance("SauveFenetre()"), "");

    Gere([&](CFenetrePilotee& f) {
        Photographie(f, "requetes");
        ASSERT_EQ(f.nLignes(TABLE), 4);
        // A query is followed by the controls that use it. For a query the second column counts
        // those controls, for a control the properties that name the query: LST_Clients has two,
        // the file it browses and the item it displays.
        constexpr std::pair<const char*, const char*> LIGNES[] = {{"FEN_A_1$Requête", "2 champs"},
                                                                  {"SAI_Nom", "1 propriété"},
                                                                  {"LST_Clients", "2 propriétés"},
                                                                  {"FEN_A_2$Requête", "0 champ"}};
        // Rows count from 1, and n moves on only in the second check, so both read the same row.
        for (int n = 1; const auto& [pszNom, pszUtilisation] : LIGNES) {
            EXPECT_EQ(s8Bits(f.sCellule(TABLE, n)), pszNom);
            EXPECT_EQ(s8Bits(f.sCellule(TABLE, n++, 2)), pszUtilisation);
        }
        EXPECT_EQ(f.sTexte(TABLE), INUTILE) << "nobody uses it";
        f.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(bExiste(INUTILE)) << "nothing was marked";
    EXPECT_FALSE(clDoc().IsModified());

    Gere([&](CFenetrePilotee& f) {
        // Row 2 is SAI_Nom, not a query: marking a control's row marks the query above it. Row 3
        // therefore shows the mark too, while row 4, the other query, doesn't.
        f.Choisit(TABLE, 2);
        f.Clique(SUPPRIME);
        f.Choisit(TABLE, 4);
        EXPECT_EQ(f.sValeur(SUPPRIME), u"0");
        f.Choisit(TABLE, 3); // another control of the marked query
        EXPECT_EQ(f.sValeur(SUPPRIME), u"1");
        // Answer 2 to the warning leaves the dialog open with its mark; answer 1 lets the deletion
        // through.
        bureau::RepondMessage(2, u"pas annulable");
        f.Clique(u"BTN_OK");
        ASSERT_TRUE(f.bOuverte());
        Photographie(f, "requetes-marquees");
        bureau::RepondMessage(1, u"pas annulable");
        f.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clDoc().IsModified());
    // Deleting a query empties the undo list, as the warning said.
    EXPECT_FALSE(clDoc().clGetContremaitre().bAnnulationPossible());
    // Reopened from the saved file, so the checks below see what was stored and not what was left
    // in memory.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    EXPECT_FALSE(bExiste(UTILISEE));
    EXPECT_TRUE(bExiste(INUTILE));
    EXPECT_EQ(sLu(u"SAI_Nom", PROP_LIENOB), "");
    // Joined, the two are empty only if both properties were cleared.
    EXPECT_EQ(sLu(u"LST_Clients", PROP_FICHIERPARCOURU) + sLu(u"LST_Clients", PROP_RUBRIQUEAFFICHEE), "");
    EXPECT_EQ(sLu(u"SAI_Autre", PROP_LIENOB), "Client.Nom");
}

TEST_F(RequetesIntegrees, GoWithTheLastControlThatShowedThemIfTheUserWants)
{
    Ecrit(u"SELECT Nom, Ville FROM Client");
    for (const char* pszNom : {"LST_A", "LST_B"})
        clAjoute(TYPE_LISTE, pszNom).bEcritProp(PROP_FICHIERPARCOURU, UTILISEE.c_str());
    // Deletes a control through the document's undoable functions, which lets Annule(1) bring it
    // back.
    const auto Supprime = [&](const char16_t* pszNom) {
        EXPECT_EQ(clDoc().bExecuteFoncUtil(std::make_unique<CSuppChamp>(clElement(pszNom)), nullptr), eEXECUTION::FAIT);
    };
    Supprime(u"LST_A"); // nobody is asked: the other one shows it still
    // Refusing keeps the query although its last list is gone. The undo then restores LST_B, so
    // that the same deletion asks again and can be accepted.
    bureau::RepondMessage(IDNO, u"'FEN_A_1$Requête' n'est plus utilisée");
    Supprime(u"LST_B");
    EXPECT_TRUE(bExiste(UTILISEE));
    clDoc().Annule(1);
    bureau::RepondMessage(IDYES, u"n'est plus utilisée");
    Supprime(u"LST_B");
    EXPECT_FALSE(bExiste(UTILISEE));
    // The list comes back with this undo, its query doesn't.
    clDoc().Annule(1);
    EXPECT_FALSE(bExiste(UTILISEE)) << "no undo brings it back";
}

TEST_F(RequetesIntegrees, GoWithTheirControlsToAnotherWindow)
{
    Ecrit(u"SELECT Nom, Ville FROM Client");
    CEBase& clListe = clAjoute(TYPE_LISTE, "LST_Clients");
    clListe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clListe.bEcritProp(PROP_FICHIERPARCOURU, UTILISEE.c_str());
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    // Only the list is selected; its query has to travel along without being named.
    ASSERT_TRUE(CopieSelectionDansPressePapier(clDoc(), CListeElementsBase{&clListe}));
    // Pasting where the query already exists must reuse it. A second copy would have taken the
    // name INUTILE.
    ASSERT_EQ(sLance("CollePressePapier()"), "");
    EXPECT_FALSE(bExiste(INUTILE)) << "the window has it";
    // CreeFenetre makes FEN_B the current window, so from here on clDoc(), bExiste and sLu speak
    // of it. The query is renamed after it and the list's binding follows.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nCollePressePapier()"), "");
    EXPECT_EQ(sLu(u"LST_Clients", PROP_FICHIERPARCOURU), "FEN_B_1$Requête");
    EXPECT_TRUE(bExiste(u"FEN_B_1$Requête"));
    EXPECT_EQ(clElement(u"LST_Clients").pGetObjetAssocie()->nNb(eListeVivante::ITEMS), 7) << "it reads its rows";
}

TEST_F(RequetesIntegrees, AreOfferedByTheDescriptionOfASelectionThatTurnsToTheirWindow)
{
    // Adds two controls of the same names to whichever window is current, and selects them.
    const auto Selectionne = [&] {
        clAjoute(TYPE_SAISIE, "SAI_A");
        clAjoute(TYPE_SAISIE, "SAI_B");
        constexpr int PAUSE = 600; // the description follows once the selection stays
        clDoc().pGetVueFenetre()->SelectionneChampsParNom({u"SAI_A", u"SAI_B"});
        bureau::Travaille(PAUSE);
    };
    constexpr int LIAISON = 4;
    const std::u16string ARBRE = u"TVANALYSE", RACINE = u"Requêtes intégrées";
    Selectionne();
    clDoc().OuvreOngletSelectionMultiple(clDoc().pGetVueFenetre()->pGetCalquePoignee()->GetSelection());
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"ONGLETMULTISEL");
    cl.Choisit(u"ONGINFO", LIAISON);
    // The description opened for FEN_A stays open while another window is created. It must then
    // offer the queries of FEN_B, once the selection there has settled.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    Ecrit(u"SELECT Nom, Ville FROM Client");
    Selectionne();
    // A row of the tree is given by its path, with tabs between the levels, and a parent is
    // unfolded before its child.
    cl.Deplie(ARBRE, RACINE);
    cl.Deplie(ARBRE, RACINE + u"\tFEN_B_1$Requête");
    cl.Choisit(ARBRE, RACINE + u"\tFEN_B_1$Requête\tNom");
    cl.Clique(u"BTN_OK");
    // SAI_B is the second of the selection, so this fails if only the first control is bound.
    EXPECT_EQ(sLu(u"SAI_B", PROP_LIENOB), "FEN_B_1$Requête.Nom");
}

TEST_F(RequetesIntegrees, GoWithACopyOfTheirWindow)
{
    Ecrit(u"SELECT Nom, Ville FROM Client");
    clAjoute(TYPE_SAISIE, "SAI_Nom").bEcritProp(PROP_LIENOB, u"FEN_A_1$Requête.Nom");
    // An empty list stands for the whole window.
    ASSERT_TRUE(CopieSelectionDansPressePapier(clDoc(), {}));
    COleDataObject clDonnees;
    const HGLOBAL hBloc = clDonnees.AttachClipboard() ? clDonnees.GetGlobalData(g_cfKXGroup) : nullptr;
    ASSERT_TRUE(hBloc);
    const auto pclGroupe = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pLitGroupe(hBloc);
    // Freed before the assertion, which could leave the test; the group must have taken what it
    // needs by then.
    GlobalFree(hBloc);
    // A null group stops the condition before it is dereferenced.
    ASSERT_TRUE(pclGroupe && pGetDocTemplateParType(FENETRE_NORMALE)->pCreeDocumentDepuisObjetHote(*pclGroupe));
    // The current window is now the copy, and its name isn't known beforehand, so the expected
    // query name is built from it.
    const std::u16string sRequete = std::u16string(clObjet().sGetNom().sGetChaine()) + u"_1$Requête";
    EXPECT_NE(sRequete, UTILISEE) << "the copy has another name";
    EXPECT_TRUE(bExiste(sRequete));
    EXPECT_EQ(sLu(u"SAI_Nom", PROP_LIENOB), s8Bits(sRequete.c_str()) + ".Nom");
}

TEST_F(RequetesIntegrees, FollowTheNameOfTheirWindow)
{
    Ecrit(u"SELECT Nom, Ville FROM Client");
    Ecrit(u"SELECT Libelle FROM Produit");
    clAjoute(TYPE_SAISIE, "SAI_Nom").bEcritProp(PROP_LIENOB, u"FEN_A_1$Requête.Nom");
    CEBase& clListe = clAjoute(TYPE_LISTE, "LST_Produits");
    clListe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clListe.bEcritProp(PROP_FICHIERPARCOURU, INUTILE.c_str());
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Libelle");
    ASSERT_EQ(sLance("SauveFenetre()"), "");

    // The new name ends in a number itself. FEN_A_1$Requête must become FEN_Ventes_2_1$Requête,
    // the window's own _2 staying apart from the number of the query.
    clDoc().RenommeObjet(u"FEN_Ventes_2");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_Ventes_2\", 1)"), "");
    EXPECT_EQ(sLu(u"SAI_Nom", PROP_LIENOB), "FEN_Ventes_2_1$Requête.Nom");
    EXPECT_EQ(sLu(u"LST_Produits", PROP_FICHIERPARCOURU), "FEN_Ventes_2_2$Requête");
    EXPECT_TRUE(bExiste(u"FEN_Ventes_2_1$Requête") && bExiste(u"FEN_Ventes_2_2$Requête"));
    // The old names must be gone, or the window would hold its queries twice.
    EXPECT_FALSE(bExiste(UTILISEE) || bExiste(INUTILE));
}
