// The description of a pivot table: its measures, its headers and their places. However much changes, OK is one step.

#include "binding/model/binding_source.h"
#include "binding/model/live_data.h"
#include "description/framework/tab_property_access.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/olap_table_element.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"

#include <random>
#include <tuple>

namespace {

// Each round goes on from the table that the one before left, so a failure in round 3 depends on
// rounds 0 to 2 as well.
constexpr int NB_TOURS = 8;
// The last three are the lists of one axis each in the general view. MESURES and ENTETES are the
// lists of the detail views, where a single measure or header is edited.
const std::u16string MESURES = u"ZRMesureDetails", ENTETES = u"TBL_EnteteDetail", COLONNES = u"TBL_EnteteColonne",
                     LIGNES = u"TBL_EnteteLigne", FILTRES = u"TBL_EnteteFiltre";

// Holds one pivot table in a document and its bytes before the edit. A test drives the dialog,
// then compares bytes, so that a leftover which no getter shows is found too.
class OngletOlap : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        m_pclTable = pCastCEChampTableOLAP(&clAjoute(CEChampTableOLAP::TYPE));
        // Taken after the table is added, so that one undo is compared with a document that still
        // has its table.
        m_sAvant = sOctets();
    }
    CFenetrePilotee clOuvre() { return clDecrit(*m_pclTable); }

    // The names of its parts, a dimension's behind the number of its axis.
    std::string sParties()
    {
        std::string s;
        for (int i = 0; const CEMesureOLAP* pcl = m_pclTable->pGetMesure(i); ++i) s += sNom(*pcl) + " ";
        // Axis 0 is the columns, 1 the rows and 2 the filters: a new table gives two headers with
        // 0 and three with 1.
        for (int i = 0; const CEDimensionOLAP* pcl = m_pclTable->pGetDimension(i); ++i)
            s += std::to_string(pcl->stGetEntreeAxe().nAxe) + sNom(*pcl) + " ";
        return s;
    }
    static std::string sNom(const CEBase& cl) { return s8Bits(cl.sGetNom().sGetChaine()); }

    // Expects m_sAvant to hold the bytes from just before the step. It undoes once, compares,
    // redoes once and compares again, so the document is left as edited and the test can go on
    // from there.
    void VerifieUnPas()
    {
        const std::string sApres = sOctets();
        // Without this check, a dialog that wrote nothing would pass the comparisons below.
        EXPECT_TRUE(sApres != m_sAvant);
        clDoc().Annule(1);
        EXPECT_EQ(sEcart(m_sAvant, sOctets()), "") << "one step isn't enough, or leaves something";
        clDoc().Refait(1);
        EXPECT_EQ(sEcart(sApres, sOctets()), "");
    }

    // The tests go on using this pointer after an undo and a redo, so these must not replace the
    // table object.
    CEChampTableOLAP* m_pclTable = nullptr;
    std::string m_sAvant;
};

// Adds a project with a database, for tests which need real items, links and records. The files
// are laid down in the constructor because GoogleTest runs it before SetUp, where the document is
// made.
class OngletOlapDonnees : public OngletOlap
{
protected:
    OngletOlapDonnees()
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nanalyse\tventes.db\n");
        // Customer 1 lives in Colmar, customers 2 and 3 in Epinal, and order 5 has an amount of 0.
        // Achat is filled with its latest day first, so the order of insertion can't pass for a
        // sorted one. Ticket has 21000 records with x from 0 to 20999: the price is 2 except for x
        // = 7, where it is null, and x % 730 spreads them over 730 customer numbers. The totals
        // expected below depend on these values.
        Pose("projet/ventes.sql",
             "CREATE TABLE Client (NumClient INTEGER PRIMARY KEY, Nom VARCHAR(40), Ville VARCHAR(40));\n"
             "CREATE TABLE Commande (NumCommande INTEGER PRIMARY KEY, NumClient INTEGER NOT NULL REFERENCES Client,\n"
             "  DateCommande DATE NOT NULL, Montant DECIMAL(8,2) NOT NULL);\n"
             "CREATE INDEX CommandeClient ON Commande (NumClient);\n"
             "INSERT INTO Client VALUES (1,'Aubert','Colmar'),(2,'Colin','Epinal'),(3,'Denis','Epinal');\n"
             "INSERT INTO Commande VALUES (1,1,'2025-01-10',10),(2,1,'2025-03-02',20.5),(3,2,'2025-01-20',40),\n"
             "  (4,2,'2026-02-01',80),(5,3,'2025-01-31',0);\n"
             "CREATE TABLE Achat (Jour DATE, Vu DATETIME, Offert BOOLEAN, Heure TIME, Lot VARCHAR(9), Prix "
             "DECIMAL(8,2), An INTEGER);\n"
             "INSERT INTO Achat VALUES ('2020-11-30','2020-09-30 10:00',0,'09:30:00','10',9.5,2020),\n"
             "  ('2020-10-30','2020-09-30 08:00',1,'08:30:00','1a',10,2021),"
             "('2020-09-30',NULL,1,'09:30:00','2',10,2021);\n"
             "CREATE TABLE Ticket (Prix INTEGER, NumClient INTEGER);\n"
             "WITH RECURSIVE c(x) AS (SELECT 0 UNION ALL SELECT x + 1 FROM c WHERE x < 20999)\n"
             "INSERT INTO Ticket SELECT CASE x WHEN 7 THEN NULL ELSE 2 END, x % 730 FROM c;\n");
        Pose("projet/declarations.tsv", "procedure\tFEN_A\tFiltre\tbooléen\trMontant\n");
    }
    // Binds the first measure to an item by writing the property directly, without the dialog. The
    // table must still have a measure, as the pointer isn't tested. What else the measure has,
    // such as its calculation and mask, stays from the earlier calls.
    CEMesureOLAP& clMesureDe(const char16_t* pszRubrique)
    {
        CAttSourceRubVarProc_SourceMesure clSource;
        clSource.AffecteNom(pszRubrique);
        CAny clValeur;
        clSource.bVersAny(clValeur);
        CEMesureOLAP& clMesure = *m_pclTable->pGetMesure(0);
        clMesure.bEcritProp(PROP_ATTRUBRIQUEMESUREOLAP, clValeur);
        return clMesure;
    }
    // Takes the first header until none is left. Each is detached from the table before the
    // unique_ptr destroys it at the end of the round, so the table never holds a destroyed child.
    void RetireDimensions()
    {
        while (const std::unique_ptr<CEBase> pcl{m_pclTable->pGetDimension(0)}) m_pclTable->RetireEnfant(pcl.get());
    }
};

} // namespace

TEST_F(OngletOlapDonnees, MeasuresAreAddedEditedMovedAndRemoved)
{
    CFenetrePilotee cl = clOuvre();
    ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tCommande");
    Photographie(cl, "olap-general");
    // The double click opens the detail view on the measure of that row, hence Valeur2 and not the
    // first one.
    cl.DoubleClique(u"ZRMesure", 2);
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_MESURE")), "Valeur2");
    cl.Clique(u"BTN_AJOUTEMESURE");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_MESURE")), "VAL_Valeur1");
    // The new measure is the last one, so it can't go further down.
    EXPECT_FALSE(cl.bActif(u"Btn_MesureDPPlus"));
    cl.Saisit(u"NOM_MESURE", u"Chiffre d'affaires");
    // Typing alone doesn't check the name. Leaving the field does: the space and the apostrophe
    // each become an underscore.
    cl.Action(u"OnSortieNomMesure");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_MESURE")), "Chiffre_d_affaires");
    ChoisitSource(cl, u"BtnRubriqueMesureOlap", u"<Elément courant> (Commande)\tMontant");
    cl.Choisit(u"ATTTYPECALCULEMESUREOLAP_", u"Moyenne");
    EXPECT_EQ(s8Bits(cl.sCellule(MESURES, 3, 2)), "La moyenne de Montant");
    Photographie(cl, "olap-mesures");
    // Moves the new measure from row 3 to row 2, so Valeur2 is now in row 3.
    cl.Clique(u"Btn_MesureDPMoins");

    // A name of a header is taken.
    cl.Saisit(u"NOM_MESURE", u"$$Dim1");
    // The answer is prepared before the action, because the message comes up while the action
    // runs. The refused name is then replaced by the last valid one.
    bureau::RepondMessage(IDOK, u"Impossible");
    cl.Action(u"OnSortieNomMesure");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_MESURE")), "Chiffre_d_affaires");

    // A count of records takes no item.
    cl.Choisit(MESURES, 1);
    cl.Choisit(u"ATTTYPECALCULEMESUREOLAP_", u"Comptage");
    EXPECT_FALSE(cl.bActif(u"BtnRubriqueMesureOlap"));
    // Row 3 is Valeur2 since the move, so this removes a measure that the table had from the
    // start, not the one just added.
    cl.Choisit(MESURES, 3);
    cl.Clique(u"BTN_SUPPRIMEMESURE");
    cl.Clique(u"BTN_RetourMesure");
    EXPECT_EQ(cl.nLignes(u"ZRMesure"), 2);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sParties(), "Valeur1 Chiffre_d_affaires 0$$Dim1 0$$Dim2 1$$Dim3 1$$Dim4 1$$Dim5 ");
    // 1 is the average that was chosen as Moyenne. It has followed its measure to index 1.
    EXPECT_EQ(m_pclTable->pGetMesure(1)->nLitProp(PROP_ATTTYPECALCULEMESUREOLAP), 1);
    VerifieUnPas();
}

TEST_F(OngletOlap, HeadersMoveBetweenAxesAndWithinThem)
{
    CFenetrePilotee cl = clOuvre();
    EXPECT_EQ(cl.nLignes(COLONNES), 2);
    // One row is chosen, but its three headers belong to one hierarchy and move together: 2 + 3
    // makes 5 columns.
    cl.Choisit(LIGNES, 2);
    cl.Action(u"OnDeplaceHVersColonne");
    EXPECT_EQ(cl.nLignes(COLONNES), 5) << "the whole hierarchy";
    EXPECT_EQ(cl.nLignes(LIGNES), 0);
    // The two axes change places. The filters were empty, so the columns are empty afterwards.
    cl.Action(u"OnEchangeColonneVersAutreDim");
    EXPECT_EQ(cl.nLignes(FILTRES), 5);
    cl.Clique(u"BTN_EditeFiltres");
    cl.Choisit(ENTETES, 1);
    EXPECT_FALSE(cl.bActif(u"Btn_EnteteDPMoins"));
    Photographie(cl, "olap-hierarchie");
    // The first header takes its hierarchy along: $$Dim1 and $$Dim2 go behind $$Dim3 to $$Dim5.
    // That hierarchy is then the last, so the button is greyed although the chosen header isn't in
    // the last row.
    cl.Clique(u"Btn_EnteteDPPlus");
    EXPECT_FALSE(cl.bActif(u"Btn_EnteteDPPlus"));
    bureau::RepondMessage(IDYES, u"Les liaisons"); // the sample has no keys
    cl.Clique(u"BTN_RetourEntete");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sParties(), "Valeur1 Valeur2 2$$Dim3 2$$Dim4 2$$Dim5 2$$Dim1 2$$Dim2 ");
    VerifieUnPas();
}

TEST_F(OngletOlap, ARightClickOffersTheOtherAxes)
{
    CFenetrePilotee cl = clOuvre();
    HWND hLignes = nullptr;
    {
        // The field is looked up by its name within the context of the tab that describes this
        // table. The braces end this context before the click.
        const CContexteElementTemporaire clContexte(const_cast<CFOngletBase*>(pChercheOngletNonModal(m_pclTable)));
        hLignes = pHandleChamp(LIGNES.c_str());
    }
    constexpr int VERS_COLONNES = 2, SECONDE_LIGNE = 50;
    // The menu's answer is set before the click that opens it.
    bureau::RepondMenu(VERS_COLONNES);
    bureau::CliqueEcran(hLignes, 40, SECONDE_LIGNE, MK_RBUTTON);
    bureau::Travaille();
    EXPECT_EQ(cl.nLignes(LIGNES), 0);
    EXPECT_EQ(cl.nLignes(COLONNES), 5);
    // The menu was opened on the rows, so it has no entry for moving there.
    EXPECT_FALSE(cl.bVisible(u"OptCtx_DeplacerHVersLignes"));
    cl.Clique(u"ESC");
}

TEST_F(OngletOlapDonnees, AHeaderIsNamedSortedAndRemoved)
{
    // Describing a header opens the tab of its table, with the detail view already on this header.
    // The window is therefore fetched as one that is open, not through clOuvre.
    clDoc().OuvreDescription(*m_pclTable->pGetDimension(1));
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"OngletTableOlap");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_DIMENSION")), "$$Dim2") << "it is shown at once";
    Photographie(cl, "olap-entete");
    cl.Saisit(u"NOM_DIMENSION", u"Ville de livraison");
    cl.Action(u"OnSortieNomDimension");
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_DIMENSION")), "Ville_de_livraison");
    // The second name replaces the first before anything is applied, so only Ville may reach the
    // table.
    cl.Saisit(u"NOM_DIMENSION", u"Ville");
    cl.Action(u"OnSortieNomDimension");
    cl.Coche(u"ATTREPLIEDEFAUT_", false);
    ChoisitSource(cl, u"BtnRubFiltreDetailEntete", u"Procédures\tFiltre");
    cl.Clique(u"BTN_RetourEntete");
    cl.Clique(u"BTN_EditeLignes");
    cl.Choisit(ENTETES, 1);
    // Removing one header of the rows removes its whole hierarchy: three headers go and the list
    // is empty.
    cl.Clique(u"BTN_SUPPRIMEDIMENSION");
    EXPECT_EQ(cl.nLignes(ENTETES), 0);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sParties(), "Valeur1 Valeur2 0$$Dim1 0Ville ");
    EXPECT_FALSE(m_pclTable->pGetDimension(1)->nLitProp(PROP_ATTREPLIEDEFAUT));
    // The filter's procedure is the one source that this test chooses.
    EXPECT_EQ(m_pclTable->pGetNomsSources().size(), 1U);
    VerifieUnPas();
}

TEST_F(OngletOlap, MeasuresTakeEachOthersNames)
{
    CFenetrePilotee cl = clOuvre();
    cl.Clique(u"BTN_EditeMesures");
    // A name in use is refused, so an exchange needs a third one: the first measure becomes Entre,
    // the second takes Valeur1, then the first takes Valeur2. The field isn't left by its own
    // action here, so choosing another row, and at the end applying, must take the name over.
    for (const auto& [nMesure, pszNom] : {std::pair{1, u"Entre"}, {2, u"Valeur1"}, {1, u"Valeur2"}}) {
        cl.Choisit(MESURES, nMesure);
        cl.Saisit(u"NOM_MESURE", pszNom);
    }
    cl.Clique(u"BTN_APPLIQUE");
    // Whichever measure is written first gets a name that the other still has in the table.
    // Applying must get past this without refusing or changing a name.
    EXPECT_EQ(sParties(), "Valeur2 Valeur1 0$$Dim1 0$$Dim2 1$$Dim3 1$$Dim4 1$$Dim5 ");
    EXPECT_TRUE(cl.bVisible(u"ZRMesure")) << "it shows all again";
    // Applying and then confirming must together still be one step.
    cl.Clique(u"BTN_OK");
    VerifieUnPas();
}

TEST_F(OngletOlap, WhatIsUndoneWhileItIsDescribedIsAppliedAgain)
{
    CFenetrePilotee cl = clOuvre();
    cl.DoubleClique(u"ZRMesure", 1);
    cl.Clique(u"BTN_SUPPRIMEMESURE");
    cl.Clique(u"BTN_RetourMesure");
    cl.Clique(u"BTN_EditeLignes");
    cl.Choisit(ENTETES, 1);
    cl.Clique(u"BTN_SUPPRIMEDIMENSION");
    cl.Clique(u"BTN_RetourEntete");
    // Both removals are only in the dialog so far. The table still has all its parts, and this is
    // the state which the undo must bring back.
    const std::string sAvant = sParties();
    cl.Clique(u"BTN_APPLIQUE");
    const std::string sApplique = sParties();
    clDoc().Annule(1);
    EXPECT_EQ(sParties(), sAvant);
    // The dialog has applied these edits once already. It must compare with the table as it is
    // now, not with what it last wrote, or OK would do nothing here.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sParties(), sApplique);
    // If the removals had never worked, both texts would be equal and the checks above would pass
    // for nothing.
    EXPECT_NE(sApplique, sAvant);
}

TEST_F(OngletOlapDonnees, CancelLeavesNothing)
{
    CFenetrePilotee cl = clOuvre();
    // One edit of each kind, the axes, the source and the measures, is pending when the dialog is
    // cancelled.
    cl.Action(u"OnEchangeLigneVersColonne");
    ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tClient");
    cl.Clique(u"BTN_EditeMesures");
    cl.Clique(u"BTN_AJOUTEMESURE");
    cl.Clique(u"ESC");
    EXPECT_EQ(sEcart(m_sAvant, sOctets()), "");
}

TEST_F(OngletOlapDonnees, ADateIsShownByItsParts)
{
    CFenetrePilotee cl = clOuvre();
    ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tCommande");
    cl.DoubleClique(COLONNES, 2);
    ChoisitSource(cl, u"BtnRubAfficheDetailEntete", u"<Elément courant> (Commande)\tDateCommande");
    // Stops here if the list of parts isn't shown, as the next steps need it.
    ASSERT_TRUE(cl.bVisible(u"INT_PourDate")) << "its link is selected";
    cl.Coche(u"INT_PourDate", true, 6);
    cl.Coche(u"INT_PourDate", false, 3);
    Photographie(cl, "olap-date");
    // The row is found by its text because its number depends on which parts are ticked.
    for (int i = 1; i <= cl.nLignes(ENTETES); ++i)
        if (cl.sCellule(ENTETES, i) == u"Mois") cl.Choisit(ENTETES, i);
    EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_DIMENSION")), "COL_DateCommande_Mois");
    Photographie(cl, "olap-mois");
    cl.Saisit(u"MASQUEDIMENSION", u"MMMM AAAA");
    cl.Clique(u"BTN_RetourEntete");
    // A date's header comes apart into one row for each part, the year first, so row 2 is now the
    // year and no longer the whole date.
    EXPECT_EQ(s8Bits(cl.sCellule(COLONNES, 2)), "Commande.DateCommande  (Année)");
    Photographie(cl, "olap-dates-general");
    cl.Clique(u"BTN_OK");
    // $$Dim2 has given way to three headers, for year, month and week. Its neighbour $$Dim1 and
    // the rows stay as they were.
    EXPECT_EQ(sParties(),
              "Valeur1 Valeur2 0$$Dim1 0COL_DateCommande_Annee 0COL_DateCommande_Mois 0COL_DateCommande_Semaine "
              "1$$Dim3 1$$Dim4 1$$Dim5 ");
    EXPECT_EQ(s8Bits(m_pclTable->pGetDimension(2)->sLitProp(PROP_MASQUEAFFICHAGE).sGetChaine()), "MMMM AAAA");
    VerifieUnPas();

    // It is read as it was written: nothing has changed. Then without a part of it.
    m_sAvant = sOctets();
    clOuvre().Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(m_sAvant, sOctets()), "");
    // Had the unchanged OK recorded a step, this undo would take back just that one and the bytes
    // would stay equal. Instead it must reach the date edit, which the redo then restores.
    clDoc().Annule(1);
    EXPECT_TRUE(sOctets() != m_sAvant) << "an empty step";
    clDoc().Refait(1);
    CFenetrePilotee clEncore = clOuvre();
    clEncore.DoubleClique(COLONNES, 3);
    clEncore.Coche(u"INT_AfficherDate", false);
    clEncore.Clique(u"BTN_OK");
    // There were seven headers, one plus the three date parts in the columns and three in the
    // rows. Only the month is gone, the other parts remain.
    EXPECT_EQ(m_pclTable->nGetNbDimensions(), 6);
    VerifieUnPas();
}

TEST_F(OngletOlapDonnees, AKeyLeadsToTheFileOfANewHeader)
{
    CFenetrePilotee cl = clOuvre();
    ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tCommande");
    cl.Clique(u"BTN_EditeFiltres");
    // Adds one header to the filters through the dialog for a new one. The handler is registered
    // before the click that opens this dialog, and it captures its values by copy. With bEncore
    // the header is expected to exist already: a message comes, the dialog stays open and has to
    // be cancelled.
    const auto Ajoute = [&](const char16_t* pszRubrique, bool bEncore = false) {
        AttendDialogue(u"AjouteDimension", [=, this](CFenetrePilotee& clAjout) {
            EXPECT_FALSE(clAjout.bActif(u"BTN_OK")) << "it shows nothing yet";
            // Choosing the foreign key in the first cell makes a second one, which fills in the
            // linked file and its key by itself.
            ChoisitLiaison(clAjout, u"SCCellule_1.CleRelDest", u"Commande\tNumClient");
            EXPECT_EQ(s8Bits(clAjout.sTexte(u"SCCellule_2.FicRel")), "Client");
            EXPECT_EQ(s8Bits(clAjout.sTexte(u"SCCellule_2.CleRelSrc")), "Client.NumClient");
            ChoisitSource(clAjout, u"SCCellule_2.BtnRubAffiche",
                          std::u16string(u"<Elément courant> (Client)\t") + pszRubrique);
            Photographie(clAjout, "olap-ajout-lie");
            if (bEncore) bureau::RepondMessage(IDOK, u"existe déjà");
            clAjout.Clique(u"BTN_OK");
            EXPECT_EQ(clAjout.bOuverte(), bEncore);
            if (bEncore) clAjout.Clique(u"BTN_ANNULE");
        });
        cl.Clique(u"OPT_AJOUTERHIERACHIE");
    };
    Ajoute(u"Ville");
    Ajoute(u"Ville", true);
    // The refused second Ville has added no row.
    EXPECT_EQ(cl.nLignes(ENTETES), 3);
    Ajoute(u"Nom"); // on the same way
    EXPECT_EQ(cl.nLignes(ENTETES), 4);
    cl.Choisit(ENTETES, 4);
    EXPECT_EQ(cl.nValeur(u"ATTUSERPEUTDEPLIER_"), 1);
    EXPECT_EQ(cl.nValeur(u"ATTUSERPEUTMASQUER_"), 0) << "not undecided";
    Photographie(cl, "olap-filtres");
    cl.Choisit(ENTETES, 2);
    cl.Coche(u"ATTUSERPEUTMASQUER_", true);
    cl.Choisit(ENTETES, 4); // which showed nothing yet
    ChoisitSource(cl, u"BtnRubAfficheDetailEntete", u"<Elément courant> (Commande)\tMontant");
    EXPECT_EQ(cl.nValeur(u"ATTUSERPEUTMASQUER_"), 0) << "that of another header";
    cl.Clique(u"BTN_OK");
    // The list had four rows but three headers are made: a row that shows nothing gives none.
    EXPECT_EQ(sParties(), "Valeur1 Valeur2 0$$Dim1 0$$Dim2 1$$Dim3 1$$Dim4 1$$Dim5 2COL_Nom 2COL_Ville 2COL_Montant ");
    VerifieUnPas();
}

TEST_F(OngletOlapDonnees, AnotherSourceKeepsWhatItHasToo)
{
    // Commande has a NumClient of its own, so the first header can show that item for the new
    // source. It has no Ville, so the second must say that it shows nothing there.
    for (const auto& [pszHierarchie, pszMontre] :
         {std::pair{u"Client.NumClient...", u"NumClient"}, {u"Client.Ville...", u"<Aucun>"}})
    {
        CHierarchieOlap clClients;
        ASSERT_TRUE(clClients.bCharge(pszHierarchie));
        m_pclTable->FixeHierarchies({clClients});
        while (const std::unique_ptr<CEBase> pclAutre{m_pclTable->pGetDimension(0)}) {
            // The header is taken off the window before it leaves the table, and only then
            // destroyed at the end of the round.
            clDoc().pGetObjetFenetre()->RetireElementRecursif(pclAutre.get());
            m_pclTable->RetireEnfant(pclAutre.get());
        }
        // The braces hold the axis, the index of the hierarchy and the level in it. The hierarchy
        // must therefore be set before the header is made.
        CEBase* pclClients = m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, 0}, u"Clients");
        clDoc().pGetObjetFenetre()->AjouteElementRecursif(pclClients);

        CFenetrePilotee cl = clOuvre();
        ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tCommande");
        cl.Clique(u"BTN_EditeLignes");
        cl.Choisit(ENTETES, 1);
        // Character 10 is the digit of the name. The loop counts it up until a cell of that name
        // exists, and stops at 9 at the latest.
        std::u16string sCellule = u"SCCellule_1."; // the numbers go on with each time that it is shown
        while (sCellule[10] < u'9' && !cl.bExiste(sCellule + u"FicRel")) ++sCellule[10];
        ChoisitLiaison(cl, sCellule + u"FicRel", u"Analyse\tCommande");
        EXPECT_NE(cl.sTexte(sCellule + u"BtnRubAffiche.BtnSourceRubVarProc").find(pszMontre), std::u16string::npos)
            << s8Bits(cl.sTexte(sCellule + u"BtnRubAffiche.BtnSourceRubVarProc"));
        EXPECT_EQ(s8Bits(cl.sTexte(sCellule + u"CleRelSrc")).find("Commande."), std::string::npos) << "its own key";
        cl.Clique(u"ESC");
    }
}

// Whatever is done in whatever order, one step undoes it, and the table is read back as it was left.
TEST_F(OngletOlapDonnees, AnyEditsAreOneStep)
{
    // With a fixed seed the draws repeat from run to run, so a failing round can be played again.
    std::mt19937 clHasard(7);
    // Gives 0 to nBorne - 1. The bound must not be 0, as that would divide by zero, which is why
    // the loops below look at the number of rows first.
    const auto n = [&](int nBorne) { return static_cast<int>(clHasard() % nBorne); };
    constexpr const char16_t* ENTREES[] = {u"BTN_EditeColonnes", u"BTN_EditeLignes", u"BTN_EditeFiltres"};
    constexpr const char16_t* ECHANGES[] = {u"OnEchangeLigneVersColonne", u"OnEchangeLigneVersAutreDim",
                                            u"OnEchangeColonneVersAutreDim"};
    constexpr const char16_t* BOUTONS[] = {u"BTN_SUPPRIMEDIMENSION", u"Btn_EnteteDPPlus", u"Btn_EnteteDPMoins"};
    constexpr const char16_t* RUBRIQUES[] = {u"<Elément courant> (Commande)\tNumCommande",
                                             u"<Elément courant> (Commande)\tDateCommande",
                                             u"<Elément courant> (Commande)\tMontant", u"<Aucun>"};
    constexpr const char16_t* MOUVEMENTS[] = {u"BTN_AJOUTEMESURE", u"BTN_SUPPRIMEMESURE", u"Btn_MesureDPPlus",
                                              u"Btn_MesureDPMoins"};
    // A drawn button may be greyed or hidden at that moment, as for a user. The draw is then
    // simply without effect.
    const auto CliqueSiActif = [](CFenetrePilotee& cl, const char16_t* psz) {
        if (cl.bVisible(psz) && cl.bActif(psz)) cl.Clique(psz);
    };
    for (int nTour = 0; nTour < NB_TOURS; ++nTour) {
        SCOPED_TRACE(nTour);
        m_sAvant = sOctets();
        CFenetrePilotee cl = clOuvre();
        ChoisitLiaison(cl, u"CbxFichierSource", u"Analyse\tCommande");
        for (int i = n(3); i > 0; --i) cl.Action(ECHANGES[n(3)]);
        cl.Clique(ENTREES[n(3)]);
        for (int i = n(5); i > 0 && cl.nLignes(ENTETES) > 0; --i) {
            // The sample's hierarchies have no keys: leaving one asks whether that is meant.
            const int nLigne = 1 + n(cl.nLignes(ENTETES));
            // The question comes only when the choice leaves a header for another one. An answer
            // prepared without a question would be left over for a later message, so the same row
            // is excluded.
            if (cl.bActif(u"BTN_SUPPRIMEDIMENSION") && cl.nValeur(ENTETES) != nLigne)
                bureau::RepondMessage(IDYES, u"Les liaisons");
            cl.Choisit(ENTETES, nLigne);
            CliqueSiActif(cl, BOUTONS[n(3)]);
            if (cl.bVisible(u"BtnRubAfficheDetailEntete") && cl.bActif(u"BtnRubAfficheDetailEntete"))
                ChoisitSource(cl, u"BtnRubAfficheDetailEntete", RUBRIQUES[n(4)]);
            if (cl.bVisible(u"INT_PourDate")) cl.Coche(u"INT_PourDate", n(2), 1 + n(7));
        }
        cl.Clique(u"BTN_OK");
        ASSERT_FALSE(cl.bOuverte());
        const std::string sApres = sOctets();
        // The draws may cancel each other out, such as the same exchange made twice. There is then
        // no step to undo, and an undo would take back the round before.
        if (sApres != m_sAvant) VerifieUnPas();
        CFenetrePilotee clMesures = clOuvre();
        clMesures.Clique(u"BTN_EditeMesures");
        for (int i = n(4); i > 0; --i) {
            if (const int nNb = clMesures.nLignes(MESURES)) clMesures.Choisit(MESURES, 1 + n(nNb));
            CliqueSiActif(clMesures, MOUVEMENTS[n(4)]);
        }
        // The measures were changed in the dialog only, so this is still the table before OK.
        m_sAvant = sOctets();
        clMesures.Clique(u"BTN_OK");
        if (sOctets() != m_sAvant) VerifieUnPas();
        // Later rounds build on this table and would only repeat the failure.
        if (HasFailure()) return;
    }
}

// They read as people write them, in the order of their values; all records count, those without a value for nothing.
TEST_F(OngletOlapDonnees, HeadersFollowTheirValuesAndTotalsHaveAllRecords)
{
    // Most cases tell an order by value from one by text: as text, 10/2020 would come before
    // 9/2020, and 10,00 before 9,50. The lots put the numbers 2 and 10 before 1a. Two times of the
    // same day in Vu make one member, and the record without a date makes a blank one.
    const struct
    {
        const char16_t* pszRubrique;
        // For these dates level 0 is the day, 1 the week and 3 the month: 30/09/2020 lies in week
        // 40.
        int nNiveau;
        const char* pszMembres;
    } CAS[] = {{u"Achat.Jour:14...", 3, "9/2020\n10/2020\n11/2020"},
               {u"Achat.Jour:14...", 0, "30/09/2020\n30/10/2020\n30/11/2020"},
               {u"Achat.Jour:14...", 1, "40/2020\n44/2020\n49/2020"},
               {u"Achat.Jour...", 0, "30/09/2020\n30/10/2020\n30/11/2020"},
               {u"Achat.Vu:14...", 0, "30/09/2020\n "},
               {u"Achat.Offert...", 0, "Non\nOui"},
               {u"Achat.Heure...", 0, "08:30\n09:30"},
               {u"Achat.Lot...", 0, "2\n10\n1a"},
               {u"Achat.An...", 0, "2020\n2021"},
               {u"Achat.Prix...", 0, "9,50\n10,00"}};
    const auto sLu = [](const CEBase& cl, int nId) {
        return s8Bits(cl.pGetObjetAssocie()->sReglage(nId).sGetChaine());
    };
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Achat");
    for (const auto& st : CAS) {
        CHierarchieOlap clHierarchie;
        ASSERT_TRUE(clHierarchie.bCharge(st.pszRubrique));
        m_pclTable->FixeHierarchies({clHierarchie});
        RetireDimensions();
        const CEDimensionOLAP& cl = *m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, st.nNiveau}, u"D");
        m_pclTable->RafraichitContenuInitial();
        EXPECT_EQ(sLu(cl, REGLAGE_MEMBRES), st.pszMembres) << s8Bits(st.pszRubrique) << st.nNiveau;
    }
    // The header of the last case, the prices, is still in place and is now sorted downwards.
    m_pclTable->pGetDimension(0)->bEcritProp(PROP_ATTTRICROISSANT, 0);
    EXPECT_EQ(sLu(*m_pclTable->pGetDimension(0), REGLAGE_MEMBRES), "10,00\n9,50");
    m_pclTable->pGetDimension(0)->bEcritProp(PROP_MASQUEAFFICHAGE, u"9,9 kg");
    m_pclTable->RafraichitContenuInitial();
    EXPECT_EQ(sLu(*m_pclTable->pGetDimension(0), REGLAGE_MEMBRES), "10,0 kg\n9,5 kg");
    // Without headers the only cell left is the total of all records.
    RetireDimensions();
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Ticket");
    CEMesureOLAP& clMesure = clMesureDe(u"Prix");
    // 0 is the sum, 2 the number of records, 3 the minimum and 6 the number of records with a
    // value. One of the 21000 prices is null, so the sum is 20999 * 2 = 41998, while the count
    // still has all 21000.
    for (const auto& [nCalcul, pszTotal] : {std::pair{0, "41 998"}, {2, "21000"}, {3, "2"}, {6, "20999"}}) {
        clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, nCalcul);
        const std::string s = sLu(clMesure, REGLAGE_VALEURSMESURE);
        // Takes what follows the last tab. Without a tab, rfind gives npos, and adding 1 wraps to
        // 0, so the whole text is compared.
        EXPECT_EQ(s.substr(s.rfind('\t') + 1), pszTotal) << nCalcul;
    }
    clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, 1);
    clMesureDe(u"NumClient");
    // 28 full runs of 0 to 729 give 7450380 and the last 560 records 156520. The sum 7606900
    // divided by 21000 is 362.23: the average keeps its decimals although the item is an integer.
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE), "362.23") << "of whole numbers";
    CHierarchieOlap clClients;
    ASSERT_TRUE(clClients.bCharge(u"Ticket.NumClient..."));
    m_pclTable->FixeHierarchies({clClients});
    const CEDimensionOLAP& clClient = *m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, 0}, u"D");
    m_pclTable->RafraichitContenuInitial();
    // Members are separated by line feeds, so 730 of them have 729 separators.
    EXPECT_EQ(std::ranges::count(sLu(clClient, REGLAGE_MEMBRES), '\n') + 1, 730) << "each has its row";
}

TEST_F(OngletOlapDonnees, DatesInHeadersAreNamedInTheLanguageThatIsShown)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2;
    CHierarchieOlap clDates;
    ASSERT_TRUE(clDates.bCharge(u"Achat.Jour:14..."));
    m_pclTable->FixeHierarchies({clDates});
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Achat");
    const auto sMembres = [&](int nPartie, const char16_t* pszMasque) {
        RetireDimensions();
        // Finds the level by its date part, so the test doesn't depend on the order of the levels.
        // The part must be in the hierarchy, otherwise the index would be one past the last level.
        const auto it = std::ranges::find(clDates.m_tabNiveaux, nPartie, &stNIVEAUOLAP::nPartieDate);
        const int nNiveau = static_cast<int>(it - clDates.m_tabNiveaux.begin());
        CEDimensionOLAP& cl = *m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, nNiveau}, u"D");
        cl.bEcritProp(PROP_MASQUEAFFICHAGE, pszMasque);
        m_pclTable->RafraichitContenuInitial();
        return s8Bits(cl.pGetObjetAssocie()->sReglage(REGLAGE_MEMBRES).sGetChaine());
    };
    for (const auto& [nLangue, pszMois, pszTrimestres] :
         {std::tuple{FRANCAIS, "Septembre 20\nOctobre 20\nNovembre 20", "T3 2020\nT4 2020"},
          {ANGLAIS, "September 20\nOctober 20\nNovember 20", "Q3 2020\nQ4 2020"}})
    {
        m_pclTable->nSelectionneAgencement(nLangue);
        EXPECT_EQ(sMembres(PARTIEDATE_MOIS, u"Mmmm AA"), pszMois);
        // September is in the third quarter, October and November are both in the fourth: three
        // records give two members.
        EXPECT_EQ(sMembres(PARTIEDATE_TRIMESTRE, u""), pszTrimestres);
    }
}

// Cities stand in the rows, years in the columns. The last cells are those of the totals.
TEST_F(OngletOlapDonnees, CellsComputeTheRecordsOfTheSource)
{
    CHierarchieOlap clVilles, clDates;
    // The city is reached in two stages: an order's NumClient leads to the customer, whose Ville
    // makes the header.
    ASSERT_TRUE(clVilles.bCharge(u"Client.Ville...\tCommande.NumClient..."));
    ASSERT_TRUE(clDates.bCharge(u"Commande.DateCommande:14..."));
    m_pclTable->FixeHierarchies({clVilles, clDates});
    RetireDimensions();
    const int nAnnee = clDates.nGetNbNiveaux() - 1;
    const CEDimensionOLAP& clVille = *m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, 0}, u"Ville");
    CEDimensionOLAP& clAnnee = *m_pclTable->pCreeDimension(-1, {AXE_COLONNES, 1, nAnnee}, u"Annee");
    CEMesureOLAP& clMesure = clMesureDe(u"Montant");
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Commande");

    const auto sLu = [](const CEBase& cl, int nId) {
        return s8Bits(cl.pGetObjetAssocie()->sReglage(nId).sGetChaine());
    };
    EXPECT_EQ(sLu(clVille, REGLAGE_MEMBRES), "Colmar\nEpinal");
    EXPECT_EQ(sLu(clVille, REGLAGE_TITREENTETE), "Ville");
    EXPECT_EQ(sLu(clAnnee, REGLAGE_TITREENTETE), "Année (DateCommande)");
    const std::string sAnnees = sLu(clAnnee, REGLAGE_MEMBRES);
    clAnnee.bEcritProp(PROP_MASQUEAFFICHAGE, CAny(u"Année AA"));
    // The text is UTF-8, where é takes two bytes: "Année " has seven, and the two digits from
    // places 2 and 3 of the full year make nine.
    EXPECT_EQ(sLu(clAnnee, REGLAGE_MEMBRES).substr(0, 9), "Année " + sAnnees.substr(2, 2));
    // Rows are Colmar, Epinal and the total, columns 2025, 2026 and the total. Colmar's sum for
    // 2025 is 10 + 20,50 = 30,50; it has no order in 2026, so that cell is empty. Calculations 6
    // and 7 leave out the amount of 0: 2025 counts 3 instead of 4 and averages 70,50 / 3 = 23,50,
    // where calculation 1 gives 70,50 / 4 = 17,63.
    const struct
    {
        int nCalcul;
        const char* pszCellules;
    } CAS[] = {{0, "30,50\t\t30,50\n40,00\t80,00\t120,00\n70,50\t80,00\t150,50"},
               {1, "15,25\t\t15,25\n20,00\t80,00\t40,00\n17,63\t80,00\t30,10"},
               {2, "2\t\t2\n2\t1\t3\n4\t1\t5"},
               {3, "10,00\t\t10,00\n0,00\t80,00\t0,00\n0,00\t80,00\t0,00"},
               {4, "20,50\t\t20,50\n40,00\t80,00\t80,00\n40,00\t80,00\t80,00"},
               {6, "2\t\t2\n1\t1\t2\n3\t1\t4"},
               {7, "15,25\t\t15,25\n40,00\t80,00\t60,00\n23,50\t80,00\t37,63"}};
    clMesure.bEcritProp(PROP_ATTMISEABLANC, 0);
    for (const auto& st : CAS) {
        clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, st.nCalcul);
        EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE), st.pszCellules) << st.nCalcul;
    }
    // Dates have the measure's mask here, numbers where they are drawn.
    clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, 3);
    // The minimum of a date is the earliest one: Colmar's first order is of 10 January 2025.
    clMesureDe(u"DateCommande").bEcritProp(PROP_MASQUEAFFICHAGE, u"JJ.MM.AA");
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE).substr(0, 8), "10.01.25");
    clMesureDe(u"Montant").bEcritProp(PROP_MASQUEAFFICHAGE, u"MoneySystemMask$");
    // Only the digits of Colmar's smallest order are compared, not how the rest of the mask is
    // written.
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE).substr(0, 2), "10");
    clMesure.bEcritProp(PROP_MASQUEAFFICHAGE, u"");
    clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, 0);
    EXPECT_TRUE(g_pclLiveData->bAtteintEntetes(*m_pclTable));
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Ticket");
    // Ticket has a NumClient too, but no declared reference to Client. The same name alone must
    // not make a link.
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE), " ") << "no link leads from there to these headers";
    EXPECT_FALSE(g_pclLiveData->bAtteintEntetes(*m_pclTable));
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"");
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE), "") << "samples again";

    // A customer counts once in each year and month of his orders, and once in all.
    CHierarchieOlap clMois;
    ASSERT_TRUE(clMois.bCharge(u"Commande.DateCommande:14..."));
    m_pclTable->FixeHierarchies({clMois});
    RetireDimensions();
    // Both headers are levels of the same hierarchy, placed on different axes.
    m_pclTable->pCreeDimension(-1, {AXE_LIGNES, 0, 3}, u"Mois");
    m_pclTable->pCreeDimension(-1, {AXE_COLONNES, 0, nAnnee}, u"Annee");
    clMesure.bEcritProp(PROP_ATTTYPECALCULEMESUREOLAP, 2);
    m_pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    // The rows are January 2025, March 2025, February 2026 and the total. Aubert ordered in
    // January and in March, so he is in both rows but once in the 3 of 2025. Colin ordered in both
    // years, yet the last cell is 3 and not 3 + 1.
    EXPECT_EQ(sLu(clMesure, REGLAGE_VALEURSMESURE), "3\t\t3\n1\t\t1\n\t1\t1\n3\t1\t3");
}
