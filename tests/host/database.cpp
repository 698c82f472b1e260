// The project's database: what it offers to controls, what it refuses, and how it says that it can't be used.
#include "platform/host/analysis/live_rows_provider.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/queries_service.h"
#include "platform/host/analysis/query_renaming.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/settings.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/project/item_captions.h"
#include "platform/host/project/window_generation.h"
#include "tests/host/hote.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"

#include <chrono>
#include <sqlite3.h>

namespace {
// Drives a project's SQLite database through the host and compares its answers with what a sample
// project, or a script given by the test, should yield. The tests start with OuvreProjet, since
// the helpers go through the current project of the shared environment. The database file is made
// from exemple.sql at the first question, so a test that changes it from outside asks something
// first. Such changes go through a second connection; then Rouvre or a new question shows what the
// host has noticed. Rows are flattened to one line of text, which keeps the expected values short.
class CBase : public CDossierEssai
{
protected:
    // The sample project, or one over another script.
    void OuvreProjet(const std::string& sScript = {})
    {
        namespace fs = std::filesystem;
        // The tests rewrite, lock and delete files in this folder, so they work on a copy and the
        // sample stays as it is.
        fs::copy(sFichierProjet("/data/projet"), m_sDossier + "/projet", fs::copy_options::recursive);
        // Without a database in the folder, exemple.sql is what the tables come from. A leftover
        // file would hide a script passed by the test. Removing a file that isn't there is no
        // error.
        fs::remove(m_sDossier + "/projet/exemple.db"); // of somebody who has opened the sample in its place
        // Has to come after the copy, which would bring the sample's script back, and before the
        // opening, so that the base is built from this text. An empty argument means the sample's
        // own script.
        if (!sScript.empty()) Pose("projet/exemple.sql", sScript);
        Rouvre();
    }
    void Rouvre()
    {
        // The path is the one the project sees; on disk it is the folder projet under m_sDossier.
        // A failed ASSERT leaves this helper alone, so the test that called it goes on.
        OnStack<CXError> clErreur;
        ASSERT_TRUE(m_clEnvironnement.bOuvreProjet(u"C:\\projet", clErreur)) << s8Bits(clErreur.sGetMessage());
    }
    CProjetHote& clProjet() { return *m_clEnvironnement.pGetProjetCourant(); }
    // Needs an open project that has an analysis. Where there may be none, a test asks clProjet()
    // for the pointer and compares it with nullptr.
    CAnalyseSqlite& clAnalyse() { return *clProjet().pGetAnalyseSqlite(); }
    CTReference<IRubriqueGenerique> pRubrique(const char16_t* pszFichier, const char16_t* pszRubrique)
    {
        // An unknown file and an unknown item both give a null reference, so a test can check with
        // one call that something is gone.
        const auto clFichier = clAnalyse().pGetFichier(pszFichier);
        return clFichier ? clFichier->pGetRubrique(pszRubrique) : nullptr;
    }
    // "1 Aubert|2 Colin"
    std::u16string sLignes(const char16_t* pszSource, const std::vector<CXYString>& tabRubriques,
                           const stPARCOURSLIGNES& stParcours = {})
    {
        std::u16string s;
        // A new provider for each call, so no rows are kept from one question to the next. The
        // base must be usable: for a broken one pCreeFournisseurDonnees gives nothing that could
        // be cast.
        const auto clFournisseur = clProjet().pCreeFournisseurDonnees();
        auto& clLignes = dynamic_cast<IFournisseurLignes&>(*clFournisseur);
        for (const auto& tab : clLignes.tabGetLignes(pszSource, tabRubriques, stParcours)) {
            // The separator depends on the text so far, not on the row's number. The rows "01000"
            // and "" give "01000|", but an empty first row leaves no mark.
            if (!s.empty()) s += u"|";
            // An empty value still gets its space: a name followed by an item without a value
            // reads "Claire Martin " with a blank at its end, which expected texts have to
            // include.
            for (std::size_t i = 0; i < tab.size(); i++) s += (i ? u" " : u"") + std::u16string(tab[i].sGetChaine());
        }
        return s;
    }
    void ExecuteDehors(const char* pszSql) const // as another program does
    {
        // Opens and closes its own connection, so no lock outlives the call. sqlite3_open would
        // create a missing file, therefore the project must have made its database before this is
        // used.
        sqlite3* pcl = nullptr;
        sqlite3_open((m_sDossier + "/projet/exemple.db").c_str(), &pcl);
        // EXPECT rather than ASSERT, so that a failing statement still reaches the close below and
        // doesn't leave the file open for the rest of the test.
        EXPECT_EQ(sqlite3_exec(pcl, pszSql, nullptr, nullptr, nullptr), SQLITE_OK) << sqlite3_errmsg(pcl);
        sqlite3_close(pcl);
    }

    CReglagesHote m_clReglages{u""};
    CNotificationsHote m_clNotifications;
    // Built from the two members above, which therefore have to stay declared before it: members
    // are constructed in this order and destroyed in the reverse one.
    CEnvironnementHote m_clEnvironnement{m_clReglages, m_clNotifications};
};
} // namespace

TEST_F(CBase, TablesAreFilesWithTypedItemsKeysAndLinks)
{
    OuvreProjet();
    // Stops here if the sample's script fails, with the base's own message, instead of letting the
    // counts below fail without a reason.
    ASSERT_TRUE(clAnalyse().bValide()) << s8Bits(clAnalyse().sGetErreur().sGetChaine());
    EXPECT_EQ(clAnalyse().nGetNbFichiers(), 6) << "the table of captions isn't one of them";
    EXPECT_EQ(clAnalyse().nGetNbVues(), 1);
    EXPECT_EQ(clAnalyse().pGetFichier(u"client")->sGetLibelle(), CXYString(u"Clients")) << "case doesn't count";

    // An empty caption means that the item has none. Telephones is one item with three values,
    // hence its dimension. A key over several columns is offered as an item of its own, as
    // NumCommande_NumLigne is.
    const struct
    {
        const char16_t *pszFichier, *pszRubrique, *pszLibelle;
        int nType, nCle, nDimension;
    } tabCas[] = {{u"Client", u"NumClient", u"Numéro", 24, CLE_UNIQUE, 1},
                  {u"Client", u"Nom", u"", 39, CLE_DOUBLONS, 1},
                  {u"Client", u"Telephones", u"Téléphone", 48, CLE_AUCUNE, 3},
                  {u"Client", u"Fidele", u"Client fidèle", 37, CLE_AUCUNE, 1},
                  {u"Produit", u"Reference", u"", 39, CLE_UNIQUE, 1},
                  {u"Produit", u"PrixHT", u"Prix HT", 41, CLE_AUCUNE, 1},
                  {u"RendezVous", u"Debut", u"", 34, CLE_AUCUNE, 1},
                  {u"RendezVous", u"NumClient", u"", 5, CLE_DOUBLONS, 1}, // a link without an index
                  {u"Client", u"VilleNom", u"", 28, CLE_DOUBLONS, 1},
                  {u"LigneCommande", u"NumCommande_NumLigne", u"", 28, CLE_UNIQUE, 1}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszRubrique));
        const auto cl = pRubrique(st.pszFichier, st.pszRubrique);
        // Must stop the test, because the next lines dereference the item.
        ASSERT_TRUE(cl);
        EXPECT_EQ(cl->sGetLibelle(), CXYString(st.pszLibelle));
        EXPECT_EQ(cl->nGetType(), st.nType);
        EXPECT_EQ(cl->nGetGenreCle(), st.nCle);
        EXPECT_EQ(cl->nGetDimension(), st.nDimension);
    }
    // The parts of a composed key are given as ranks in the file, counted from 0: here the first
    // and the second item of LigneCommande.
    EXPECT_EQ(pRubrique(u"LigneCommande", u"NumCommande_NumLigne")->tabGetComposantes(), (std::vector<WORD>{0, 1}));
    EXPECT_EQ(pRubrique(u"Produit", u"PrixHT")->stGetFormat().nEntiers, 6);

    // Both ends know a link, and a table may be linked to itself.
    for (const auto& [pszFichier, pszRubrique, nNb] : {std::tuple{u"Client", u"NumClient", 2u},
                                                       {u"Commande", u"NumClient", 1u},
                                                       {u"Client", u"Nom", 0u},
                                                       {u"Employe", u"NumEmploye", 2u}})
        EXPECT_EQ(clAnalyse()
                      .pGetFichier(pszFichier)
                      ->tabGetLiens(pRubrique(pszFichier, pszRubrique)->nGetIdentifiant())
                      .size(),
                  nNb)
            << s8Bits(pszFichier) << "." << s8Bits(pszRubrique);
    // The second end of a link is the file that is referred to. The name is checked because the
    // host has to look it up in the other file's primary key.
    EXPECT_EQ(clAnalyse()
                  .pGetFichier(u"Commande")
                  ->tabGetLiens(pRubrique(u"Commande", u"NumClient")->nGetIdentifiant())[0]
                  .tabBouts[1]
                  .sRubrique,
              CXYString(u"NumClient"))
        << "a key that names no column means the primary one";
}

TEST_F(CBase, FilesAreLinkedThroughSeveralItemsWithoutAnIndex)
{
    // The foreign key names no columns of Stock, so SQLite takes its primary key, in the order
    // Depot, Article. No index on (D, A) exists, yet the link needs an item to hang on.
    OuvreProjet("CREATE TABLE Stock (Depot TEXT, Article TEXT, PRIMARY KEY (Depot, Article)); CREATE TABLE Mouvement ("
                "D TEXT, A TEXT, FOREIGN KEY (D, A) REFERENCES Stock); INSERT INTO Mouvement VALUES ('Nord', 'L1');");
    const auto clFichier = clAnalyse().pGetFichier(u"Mouvement");
    // The columns D and A, and the item D_A that is made up for the link.
    EXPECT_EQ(clFichier->nGetNbRubriques(), 3);
    const auto clCle = clFichier->pGetRubrique(u"D_A");
    ASSERT_TRUE(clCle);
    const auto tabLiens = clFichier->tabGetLiens(clCle->nGetIdentifiant());
    ASSERT_EQ(tabLiens.size(), 1u);
    EXPECT_EQ(tabLiens[0].tabBouts[1].sRubrique, CXYString(u"Depot_Article"));
    // The value of a composed key is that of its parts joined by a no-break space: 'Nord' and 'L1'
    // become one text, equal to that of Depot_Article in the matching record of Stock.
    EXPECT_EQ(s8Bits(sLignes(u"Mouvement", {u"D_A"})), "Nord\u00A0L1") << "which the record of the other file has, too";
}

TEST_F(CBase, ANewProjectChoosesOne)
{
    OuvreProjet();
    clAnalyse(); // makes the database of the sample
    OnStack<CXError> clErreur;
    // The && keeps the opening from being tried when the creation has failed. A new project starts
    // without an analysis, which the next line checks.
    ASSERT_TRUE(CProjetHote::bCree(u"C:\\neuf", clErreur) && m_clEnvironnement.bOuvreProjet(u"C:\\neuf", clErreur));
    ASSERT_EQ(clProjet().pGetAnalyseSqlite(), nullptr);
    CXYString sErreur;
    // A refused choice has to give a reason and leave the project as it was, still without an
    // analysis.
    EXPECT_FALSE(clProjet().bChoisitAnalyse(u"C:\\neuf\\projet.tsv", sErreur)) << "that is no database";
    EXPECT_FALSE(sErreur.bEstVide());
    ASSERT_EQ(clProjet().pGetAnalyseSqlite(), nullptr);
    ASSERT_TRUE(clProjet().bChoisitAnalyse(u"C:\\projet\\exemple.db", sErreur));
    EXPECT_EQ(clAnalyse().nGetNbFichiers(), 6);
    // Opening the project again shows that the choice was stored with it and didn't live in memory
    // alone.
    ASSERT_TRUE(m_clEnvironnement.bOuvreProjet(u"C:\\neuf", clErreur));
    EXPECT_EQ(clAnalyse().nGetNbFichiers(), 6);

    // Another one takes its place; what showed the first asks again.
    const auto clFournisseur = clProjet().pCreeFournisseurDonnees();
    // The copy holds the same tables, so only the path can tell the two bases apart. A provider
    // made for the first one must become invalid even though its rows would be the same.
    std::filesystem::copy_file(sCheminReel(u"C:\\projet\\exemple.db"), sCheminReel(u"C:\\neuf\\autre.db"));
    ASSERT_TRUE(clProjet().bChoisitAnalyse(u"C:\\neuf\\autre.db", sErreur));
    EXPECT_TRUE(clAnalyse().sGetChemin().ends_with("autre.db"));
    EXPECT_FALSE(clFournisseur->bValide());
}

TEST_F(CBase, ItemsMayHaveCaptionsInSeveralLanguages)
{
    // The numbers that stand before the texts in the captions below: 001 for French and 004 for
    // English.
    constexpr int FRANCAIS = 1, ANGLAIS = 4;
    OuvreProjet();
    ASSERT_TRUE(pRubrique(u"Client", u"NumClient")); // the first question makes the file
    // Each part is three digits and then the text, with a bar between parts: "004Number|001Numéro"
    // gives Number for language 4 and Numéro for language 1.
    ExecuteDehors("UPDATE analyse_infos SET libelle = '004Number|001Numéro' WHERE rubrique = 'NumClient'");
    // Starts with three digits too, but is an ordinary caption. It must come back whole, digits
    // included, and count no languages.
    ExecuteDehors("UPDATE analyse_infos SET libelle = '100 lettres' WHERE rubrique = 'CodePostal'");
    Rouvre();
    // The lambda returns a copy of the captions, since the reference to the item ends with the
    // statement. An item that doesn't offer several languages would make the cast throw.
    const auto clLibelles = [&](const char16_t* pszRubrique) {
        return dynamic_cast<IRubriqueMultilingue&>(*pRubrique(u"Client", pszRubrique)).clGetLibelles();
    };
    EXPECT_EQ(pRubrique(u"Client", u"NumClient")->sGetLibelle(), CXYString(u"Number"));
    EXPECT_STREQ(s8Bits(clLibelles(u"NumClient").sGetTexteLangue(FRANCAIS)).c_str(), "Numéro");
    EXPECT_STREQ(s8Bits(clLibelles(u"NumClient").sGetTexteLangue(ANGLAIS)).c_str(), "Number");
    EXPECT_EQ(pRubrique(u"Client", u"CodePostal")->sGetLibelle(), CXYString(u"100 lettres"));
    EXPECT_EQ(clLibelles(u"CodePostal").nGetNb(), 0);
}

TEST_F(CBase, AViewShowsItemsAsTheirFileDescribesThem)
{
    OuvreProjet();
    ASSERT_TRUE(pRubrique(u"Client", u"NumClient"));
    // Three kinds of columns: one taken over as it is, one under another name with a caption of
    // its own, and one computed. The first two can be traced back to an item of Client, the third
    // can't.
    ExecuteDehors("CREATE VIEW Recents AS SELECT DateInscription, CodePostal AS CP, Nom || '!' AS Cri FROM Client;"
                  "INSERT INTO analyse_infos (fichier, rubrique, libelle) VALUES ('Recents', 'CP', 'Code')");
    Rouvre();
    EXPECT_EQ(pRubrique(u"Recents", u"DateInscription")->sGetLibelle(), CXYString(u"Inscrit le"));
    EXPECT_EQ(pRubrique(u"Recents", u"CP")->sGetLibelle(), CXYString(u"Code")) << "the view's own";
    // The description is merged piece by piece: CP has the view's caption but still the mask of
    // CodePostal.
    EXPECT_EQ(RemplitDepuisRubrique(*pRubrique(u"Recents", u"CP")).sMasque, CXYString(u"99999"));
    // An expression over Nom is not the item Nom, so it inherits no caption from it.
    EXPECT_EQ(pRubrique(u"Recents", u"Cri")->sGetLibelle(), CXYString());
}

TEST_F(CBase, FirstRowsAreThoseOfNow)
{
    OuvreProjet();
    // Disparue is no item of the file. Its value is empty and the record still shows, so a control
    // that names a lost item keeps its other columns.
    EXPECT_EQ(sLignes(u"Employe", {u"Nom", u"Disparue"}), u"Claire Martin |Hugo Weber |Inès Petit |Louis Klein ");
    // An index in brackets picks one value out of an item that has several.
    EXPECT_TRUE(sLignes(u"Client", {u"Telephones[2]"}).starts_with(u"06 11 22 33 44|"));
    EXPECT_TRUE(sLignes(u"REQ_ClientsVille", {u"Nom"}).starts_with(u"Aubert Frères|"));
    // An unknown source gives no rows and doesn't throw.
    EXPECT_EQ(sLignes(u"Inconnue", {u"Nom"}), u"");
    const auto clFournisseur = clProjet().pCreeFournisseurDonnees();
    EXPECT_TRUE(clFournisseur->bValide());
    // A query is a source of the project and not a file of the analysis, so it is counted by the
    // second call and not by the first.
    EXPECT_EQ(clFournisseur->nChargeSource(u"REQ_ClientsVille"), 0) << "no file of the analysis";
    EXPECT_EQ(clFournisseur->nChargeSourceProjet(), 1);
    // Nobody tells the provider about this change; it has to find out from the database that what
    // it read is out of date.
    ExecuteDehors("DELETE FROM Employe WHERE NumEmploye > 2");
    EXPECT_FALSE(clFournisseur->bValide());
    EXPECT_EQ(sLignes(u"Employe", {u"Nom"}), u"Claire Martin|Hugo Weber");
    const std::string sBase = m_sDossier + "/projet/exemple.db";
    // The copy keeps two employees. The original is then emptied and the copy renamed over it, so
    // the same path leads to another file. A connection that stayed with the replaced file would
    // show no employees.
    std::filesystem::copy_file(sBase, sBase + ".copie");
    ExecuteDehors("DELETE FROM Employe");
    std::filesystem::rename(sBase + ".copie", sBase);
    EXPECT_EQ(sLignes(u"Employe", {u"Nom"}), u"Claire Martin|Hugo Weber") << "from the copy that came back";
}

TEST_F(CBase, RowsAreChosenBeforeTheyAreCounted)
{
    OuvreProjet();
    // Order and filter apply to the whole source, and nNombre cuts afterwards. A comment at the
    // end of a filter mustn't swallow what follows it. A filter with a parameter, or one that
    // closes the bracket and adds a statement, is left out, so the first record shows; the later
    // cases still find their records.
    const struct
    {
        const char16_t* pszSource;
        stPARCOURSLIGNES stParcours;
        const char16_t* pszNoms;
    } tabCas[] = {
        {u"Client",
         {.sOrdre = u"VilleNom", .nNombre = 4},
         u"Boulangerie Colin|Hôtel du Lac|Cabinet Durand|Aubert Frères"},
        {u"Client", {.sOrdre = u"Nom", .bDescendant = true, .nNombre = 2}, u"Hôtel du Lac|Garage Humbert"},
        {u"Client",
         {.sOrdre = u"Nom", .sFiltre = u"Ville = 'Strasbourg'"},
         u"Aubert Frères|École du Parc|Fleurs d'Alsace"},
        {u"Client", {.sFiltre = u"Ville = 'Toul' -- only"}, u"Garage Humbert"},
        {u"Client",
         {.sFiltre = u"DateInscription BETWEEN '20190304' AND '20210630' AND CodePostal <> '67000000'"},
         u"Aubert Frères|Boulangerie Colin|Cabinet Durand"},
        {u"Client", {.sFiltre = u"strftime('%Y%m%d', DateInscription) = '20201118'"}, u"Boulangerie Colin"},
        {u"Client", {.sFiltre = u"Ville = :sVille", .nNombre = 1}, u"Aubert Frères"}, // the code's own
        {u"Client", {.sFiltre = u"1); DELETE FROM Client; --", .nNombre = 1}, u"Aubert Frères"},
        {u"REQ_ClientsVille",
         {.sOrdre = u"Ville", .sFiltre = u"NumClient > 3", .nNombre = 2},
         u"Hôtel du Lac|École du Parc"},
        {u"REQ_ClientsVille", {.sFiltre = u"REQ_ClientsVille.NumClient = 6"}, u"Garage Humbert"},
    };
    // Only Nom is asked for, while the orders and filters name VilleNom, Ville or DateInscription:
    // what sorts or selects needn't be among the items shown.
    for (const auto& st : tabCas) EXPECT_EQ(s8Bits(sLignes(st.pszSource, {u"Nom"}, st.stParcours)), s8Bits(st.pszNoms));
}

// Sorting by a name puts É beside E, so École comes between Durand and Fleurs. COLLATE BINARY in
// the query overrules that: É then lies beyond the plain letters and École comes first in
// descending order.
TEST_F(CBase, QueriesSortAsListsDoAndOfferBreaksOnWhatTheySortBy)
{
    OuvreProjet();
    const struct
    {
        // The keys are the columns that the query itself sorts by. ORDER BY 1 means the first
        // column, here Ville. Sorting by length(Nom) first offers no key, not even Nom, whose
        // equal values needn't be neighbours. The ORDER BY within OVER doesn't count.
        const char16_t *pszSql, *pszCles, *pszNoms;
        // Four rows unless a case sets its own. The case with sOrdre sorts by Fidele first and
        // keeps the query's descending Nom within equal values: Garage, École, Boulangerie, and
        // then Hôtel, where the names start again.
        stPARCOURSLIGNES stParcours{.nNombre = 4};
    } tabCas[] = {
        {u"SELECT * FROM Client ORDER BY Nom LIMIT 4", u"Nom ",
         u"Aubert Frères|Boulangerie Colin|Cabinet Durand|École du Parc"},
        {u"SELECT Ville, c.Nom FROM Client c ORDER BY 1, c.Nom DESC -- end", u"Ville Nom ",
         u"Boulangerie Colin|Hôtel du Lac|Cabinet Durand|Fleurs d'Alsace"},
        {u"SELECT Nom, Fidele FROM Client ORDER BY Nom COLLATE BINARY DESC;", u"Nom ",
         u"École du Parc|Hôtel du Lac|Garage Humbert|Fleurs d'Alsace"},
        {u"SELECT Nom, Fidele FROM Client ORDER BY Nom DESC",
         u"Nom ",
         u"Garage Humbert|École du Parc|Boulangerie Colin|Hôtel du Lac",
         {.sOrdre = u"Fidele", .nNombre = 4}}, // and within it as before
        {u"SELECT Nom FROM Client UNION SELECT 'Ébène' ORDER BY Nom", u"Nom ",
         u"Aubert Frères|Boulangerie Colin|Cabinet Durand|Ébène"},
        {u"SELECT Nom, row_number() OVER (ORDER BY Ville) AS n FROM Client ORDER BY length(Nom), Nom", u"",
         u"Hôtel du Lac|Aubert Frères|École du Parc|Cabinet Durand"},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszSql));
        CXYString sErreur;
        const auto cl = pCreeRequeteDonnees(clProjet(), u"REQ_Essai", st.pszSql, sErreur);
        ASSERT_TRUE(cl);
        std::u16string sCles, sNoms;
        // A space follows each name, so two keys read "Ville Nom " and an empty text means that
        // there are none.
        for (WORD i = 0; i < cl->nGetNbCles(); ++i) (sCles += cl->pGetCle(i)->sGetNom().sGetChaine()) += u' ';
        // The query is read directly through ILecteurLignes, with the same settings for order and
        // number that a provider would pass on.
        for (const auto& tab : dynamic_cast<ILecteurLignes&>(*cl).tabGetLignes({u"Nom"}, st.stParcours))
            (sNoms += sNoms.empty() ? u"" : u"|") += tab[0].sGetChaine();
        EXPECT_EQ(s8Bits(sCles), s8Bits(st.pszCles));
        EXPECT_EQ(s8Bits(sNoms), s8Bits(st.pszNoms));
    }
}

TEST_F(CBase, PicturesThatItHoldsAreShownFromFiles)
{
    // Twenty hexadecimal digits make the ten bytes counted below. Neither the table nor the column
    // names a format, so the ending .png can come from the bytes alone.
    OuvreProjet("CREATE TABLE T (I BLOB); INSERT INTO T VALUES (x'89504E470D0A1A0A00FF');");
    const std::u16string sValeur = sLignes(u"T", {u"I"});
    ASSERT_TRUE(sValeur.starts_with(MARQUE_OCTETS));
    std::string sOctets;
    // The value is a mark of one character followed by the path of the file, so the path starts at
    // index 1.
    EXPECT_TRUE(bLitFichierEntier(CXYString(sValeur.c_str() + 1), sOctets));
    EXPECT_EQ(sOctets.size(), 10u);
    EXPECT_TRUE(sValeur.ends_with(u".png"));
}

TEST_F(CBase, WhatAMemoHoldsDecidesWhichControlShowsIt)
{
    constexpr int IMAGE = 8, OLE = 15;
    // The table stays empty, so the declared type alone decides. SQLite accepts these made-up type
    // names; the plain BLOB gets a picture, and the others get the OLE control, even the unknown
    // OTHERBLOB.
    OuvreProjet("CREATE TABLE T (P BLOB, S SOUNDBLOB, D OLEBLOB, A OTHERBLOB);");
    const auto clFichier = clAnalyse().pGetFichier(u"T");
    for (const auto& [pszNom, nType] : {std::pair{u"P", IMAGE}, {u"S", OLE}, {u"D", OLE}, {u"A", OLE}})
        EXPECT_EQ(nTypeChampDefaut(*clFichier->pGetRubrique(pszNom)), nType) << s8Bits(pszNom);
}

TEST_F(CBase, QueriesOnlyRead)
{
    OuvreProjet();
    // One statement that reads is accepted, also with a semicolon and a comment after it. A second
    // statement is refused, and so is one that returns rows but writes, such as INSERT with
    // RETURNING. Named and numbered parameters count alike: ?1 and :n make two.
    const struct
    {
        const char16_t* pszSql;
        int nRubriques, nParametres; // -1: refused
        // Part of the expected message. The default is empty and is found in whatever text there
        // is, so cases without it leave the wording open.
        const char16_t* pszDit = u"";
    } tabCas[] = {{u"SELECT Nom, count(*) AS Nb FROM Client WHERE Ville = ?1 OR Nom LIKE :n; -- end", 2, 2},
                  {u"WITH v AS (SELECT 1 AS a) SELECT a FROM v", 1, 0},
                  {u"SELECT Nom, j.value FROM Client, json_each(Client.Telephones) j", 2, 0},
                  {u"DELETE FROM Client", -1, 0},
                  {u"UPDATE sqlite_master SET sql = ''", -1, 0},
                  {u"SELECT 1; DELETE FROM Client", -1, 0},
                  {u"WITH v AS (SELECT 1) INSERT INTO Employe (Nom) SELECT 'x' RETURNING Nom", -1, 0},
                  {u"ATTACH 'autre.db' AS autre", -1, 0},
                  {u"PRAGMA writable_schema = 1", -1, 0},
                  {u"SELECT Inconnue FROM Client", -1, 0, u"la rubrique <Inconnue> n'existe pas"},
                  {u"SELECT Nom FRM Client", -1, 0, u"erreur de syntaxe à <Client>"},
                  {u"SELECT Nom FROM", -1, 0, u"il manque la fin"},
                  {u"", -1, 0}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszSql));
        CXYString sErreur;
        const auto cl = pCreeRequeteDonnees(clProjet(), u"REQ_Essai", st.pszSql, sErreur);
        ASSERT_EQ(bool(cl), st.nRubriques >= 0);
        // The error is filled exactly when the query is refused, so callers can rely on either
        // sign.
        EXPECT_EQ(sErreur.bEstVide(), bool(cl));
        EXPECT_NE(std::u16string_view(sErreur.sGetChaine()).find(st.pszDit), std::u16string_view::npos);
        if (!cl) continue;
        EXPECT_EQ(cl->nGetNbRubriques(), st.nRubriques);
        EXPECT_EQ(cl->nGetNbParametres(), st.nParametres);
    }
    EXPECT_TRUE(sLignes(u"Client", {u"Nom"}).starts_with(u"Aubert")) << "nothing was deleted";
    const auto cl = clProjet().clGetDonnees().pGetRequete(u"REQ_ClientsVille");
    EXPECT_EQ(cl->pGetRubrique(u"DateInscription")->sGetLibelle(), CXYString(u"Inscrit le"));
    // The column of the view follows the item of Client it comes from, so renaming Client.Nom
    // reaches a query that doesn't mention Client. The new name is put in quotes; the same word in
    // the comment stays.
    EXPECT_EQ(
        stRenommeDansRequete(clAnalyse(), "SELECT Nom FROM TotalCommande; -- Nom", u"Client.Nom", u"Client.Raison")
            .sSql,
        "SELECT \"Raison\" FROM TotalCommande; -- Nom")
        << "a view passes the new name on";
}

TEST_F(CBase, WhatIsComputedHasItsTypeAndEachColumnItsOwnName)
{
    // The same text serves as a view and as a query, which have to give the same names and types.
    // Two of its columns are called id; the second is reached as id:1.
    constexpr const char* SQL = "SELECT a.id, b.id, count(*) AS Nb, sum(b.id * 1.1) AS Total, b.id / 3.0 AS Tiers, "
                                "CASE b.id WHEN 7 THEN 149 ELSE 850.5 END AS Prix "
                                "FROM a JOIN b ON b.a = a.id GROUP BY b.id";
    OuvreProjet(std::string("CREATE TABLE a(id INTEGER PRIMARY KEY); CREATE TABLE b(id INTEGER PRIMARY KEY, a INT);"
                            "INSERT INTO a VALUES (1); INSERT INTO b VALUES (7, 1), (8, 1); CREATE VIEW v AS ") +
                SQL + ";");
    // Replaces the text of the sample's query after the project was opened, which is early enough
    // because the query hasn't been asked for yet.
    Pose("projet/REQ_ClientsVille.sql", SQL);
    constexpr WORD ENTIER = 5, REEL = 7, TEXTE = 39;
    for (const char16_t* pszSource : {u"v", u"REQ_ClientsVille"}) {
        SCOPED_TRACE(s8Bits(pszSource));
        // Table b has the records 7 and 8, both linked to record 1 of a, and grouping by b.id
        // gives one row for each: "1 7 1" and "1 8 1".
        EXPECT_EQ(s8Bits(sLignes(pszSource, {u"id", u"id:1", u"Nb"})), "1 7 1|1 8 1");
        const auto clVue = clAnalyse().pGetFichier(pszSource);
        // A view is a file of the analysis and a query isn't, so the second is looked up among the
        // project's data when the first search finds nothing.
        const auto cl = clVue ? clVue : clProjet().clGetDonnees().pGetRequete(pszSource);
        EXPECT_EQ(cl->pGetRubrique(u"Nb")->nGetType(), ENTIER);
        // Totals of about 7.7 and 8.8 and prices of 149 and 850.5 are shown with two decimals. A
        // third such as 2.333... has no end that could be shown, so it gets no number of its own.
        for (const auto& [pszNom, nDecimales] : {std::pair{u"Total", 2}, {u"Tiers", 0}, {u"Prix", 2}})
        { // 0: the type's own
            EXPECT_EQ(cl->pGetRubrique(pszNom)->nGetType(), REEL);
            EXPECT_EQ(cl->pGetRubrique(pszNom)->stGetFormat().nDecimales, nDecimales) << s8Bits(pszNom);
        }
    }
    // Without a row, as long as nobody gives the parameter
    CXYString sErreur;
    // Without a value for :A no record matches, so the types have to come from the expressions:
    // text from ||, an integer from count, a real from avg. Two of these columns have no name and
    // are reached by their rank.
    const auto cl = pCreeRequeteDonnees(
        clProjet(), u"REQ_Essai", u"SELECT a, count(*) || '', count(*) AS Nb, avg(id) FROM b WHERE a = :A GROUP BY a",
        sErreur);
    for (const auto& [nIndice, nType] : {std::pair{WORD{1}, TEXTE}, {2, ENTIER}, {3, REEL}})
        EXPECT_EQ(cl->pGetRubrique(nIndice)->nGetType(), nType) << nIndice;
}

TEST_F(CBase, WhatIsComputedOfAmountsIsAnAmountWhateverTheFirstRowsAre)
{
    // Sums, averages and products of an amount stay amounts with its two decimals, and max keeps
    // the date. Counting, or adding up 1 and 0 depending on a price, gives integers although Prix
    // occurs in it.
    constexpr const char* SQL =
        "SELECT SUM(l.Prix) Somme, Prix * Nombre AS Ligne, avg(Prix) AS Moyenne, count(Prix) AS Nb, max(Jour) AS "
        "Dernier, sum(CASE WHEN Prix > 100 THEN 1 ELSE 0 END) AS Chers, sum(Nombre) AS Pieces, max(Nom) || '!' AS Fin "
        "FROM Ligne l";
    constexpr WORD ENTIER = 5, DATE = 14, TEXTE = 39, DECIMAL = 41;
    constexpr struct
    {
        const char16_t* pszNom;
        WORD nType;
        int nDecimales;
    } CAS[] = {{u"Somme", DECIMAL, 2}, {u"Ligne", DECIMAL, 2}, {u"Moyenne", DECIMAL, 2}, {u"Nb", ENTIER, 0},
               {u"Dernier", DATE, 0},  {u"Chers", ENTIER, 0},  {u"Pieces", ENTIER, 0},   {u"Fin", TEXTE, 0}};
    // The price of the single record is a whole 410, so a guess from the values would miss the
    // decimals. The view vide has no rows at all, and w reads it through SELECT *, so the types
    // must pass through one more level.
    OuvreProjet(std::string("CREATE TABLE Ligne(Prix DECIMAL(8,2), Nombre INT, Jour DATE, Nom VARCHAR(9));"
                            "INSERT INTO Ligne VALUES (410, 2, '2026-03-04', 'a'); CREATE VIEW v AS ") +
                SQL + "; CREATE VIEW vide AS " + SQL +
                " WHERE Nom = '' GROUP BY Nom; CREATE VIEW w AS SELECT * FROM vide;");
    std::vector<CTReference<IFichierGenerique>> tabSources;
    for (const char16_t* psz : {u"v", u"vide", u"w"}) tabSources.push_back(clAnalyse().pGetFichier(psz));
    // GROUP BY is what makes the result empty: without it an aggregate query returns one row even
    // if no record matches.
    const std::string sVide = std::string(SQL) + " WHERE Nom = :Nom GROUP BY Nom";
    for (const std::string& sSql :
         {std::string(SQL), sVide, "SELECT * FROM (" + sVide + ")", "WITH q AS (" + sVide + ") SELECT * FROM q",
          std::string("SELECT sum(Somme) AS Somme, Ligne, avg(Moyenne) AS Moyenne, Nb, Dernier, Chers, Pieces, Fin "
                      "FROM vide")})
    {
        CXYString sErreur;
        tabSources.push_back(pCreeRequeteDonnees(clProjet(), u"REQ_Essai", sLarge(sSql).c_str(), sErreur));
    }
    for (std::size_t n = 0; n < tabSources.size(); ++n)
        for (const auto& st : CAS) {
            // The sources are numbered from 0: three views first, then the five queries, 3 being
            // the plain one and 7 the one that reads the view vide.
            SCOPED_TRACE(s8Bits(st.pszNom) + " of source " + std::to_string(n));
            EXPECT_EQ(tabSources[n]->pGetRubrique(st.pszNom)->nGetType(), st.nType);
            EXPECT_EQ(tabSources[n]->pGetRubrique(st.pszNom)->stGetFormat().nDecimales, st.nDecimales);
        }
}

TEST_F(CBase, NamesThatAPathCannotHoldGetAnother)
{
    // Points, brackets and colons have a meaning in a path, so they become underscores in the name
    // that is offered. Spaces, apostrophes and accents can stay in the name of a file.
    OuvreProjet(
        "CREATE TABLE \"v1.t\" (\"a.b\" TEXT, \"x[1]\" TEXT); INSERT INTO \"v1.t\" VALUES ('point', 'crochet');"
        "CREATE TABLE t (\"a.b\" TEXT, a_b TEXT, \"a:b\" TEXT); INSERT INTO t VALUES ('point', 'trait', 'deux');"
        "CREATE TABLE \"Vente d'été-soldes\" (a TEXT);");
    stMODELERAD stModele;
    stModele.sNom = u"Table";
    // The name of a window is stricter: blanks, apostrophe and hyphen turn into underscores and é
    // into e.
    EXPECT_EQ(s8Bits(sNomPropose(stModele, *clAnalyse().pGetFichier(u"Vente d'été-soldes")).sGetChaine()),
              "FEN_Table_Vente_d_ete_soldes");
    EXPECT_EQ(clAnalyse().pGetFichier(WORD{1})->sGetNom(), CXYString(u"v1_t"));
    const auto cl = pRubrique(u"v1_t", u"x_1_");
    ASSERT_TRUE(cl);
    EXPECT_EQ(cl->sGetNom(), CXYString(u"x_1_"));
    // Where the name had to change, the real one is shown as the caption.
    EXPECT_EQ(cl->sGetLibelle(), CXYString(u"x[1]"));
    EXPECT_EQ(s8Bits(sLignes(u"v1_t", {u"a_b", u"x_1_"})), "point crochet");
    // Paths use the replaced names, while the SQL has the real ones. The renaming has to match
    // "a.b" of "v1.t" with v1_t.a_b and write back real names.
    EXPECT_EQ(stRenommeDansRequete(clAnalyse(), "SELECT \"a.b\" FROM \"v1.t\"", u"v1_t.a_b", u"v1_t.ab").sSql,
              "SELECT \"ab\" FROM \"v1.t\"");
    CXYString sErreur;
    EXPECT_TRUE(clAnalyse().bRenomme(u"v1_t.a_b", u"ab", sErreur)) << s8Bits(sErreur.sGetChaine());
    EXPECT_EQ(s8Bits(sLignes(u"v1_t", {u"ab"})), "point");
    // The column that is really called a_b keeps its name; "a.b" and "a:b" get a_b2 and a_b3, so
    // that no two are the same. The real name "a.b" is understood as well, hence "point" twice.
    EXPECT_EQ(s8Bits(sLignes(u"t", {u"a_b", u"a_b2", u"a_b3", u"a.b"})), "trait point deux point");
}

TEST_F(CBase, TextsHaveSeveralLinesWhereTheTableMeansIt)
{
    // In Tout no column has a length, so TEXT may be no more than the usual word for a text, and
    // one line is assumed. In Mixte it stands beside a VARCHAR(40), so the choice of TEXT means
    // something longer. CLOB means that in either case.
    OuvreProjet("CREATE TABLE Tout (Nom TEXT, Prenom text, Corps CLOB);\n"
                "CREATE TABLE Mixte (Nom VARCHAR(40), Notes TEXT);");
    constexpr int CHAINE = 39, MEMO = 40;
    for (const auto& [pszFichier, pszRubrique, nType] : {std::tuple{u"Tout", u"Nom", CHAINE},
                                                         {u"Tout", u"Prenom", CHAINE},
                                                         {u"Tout", u"Corps", MEMO},
                                                         {u"Mixte", u"Notes", MEMO}})
        EXPECT_EQ(pRubrique(pszFichier, pszRubrique)->nGetType(), nType) << s8Bits(pszRubrique);
}

// Views and queries come with the project, whoever made it.
TEST_F(CBase, WhatNeverEndsIsGivenUp)
{
    // The first view counts without end and never gets to a row. The second yields rows without
    // end, each with a text of 60 million characters.
    OuvreProjet("CREATE TABLE t(a TEXT); INSERT INTO t VALUES ('x');\n"
                "CREATE VIEW sans_fin AS WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x+1 FROM c) "
                "SELECT count(*) AS n FROM c;\n"
                "CREATE VIEW enorme AS WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x+1 FROM c) "
                "SELECT printf('%.*c', 60000000, 'x') AS n FROM c;\n");
    EXPECT_EQ(sLignes(u"sans_fin", {u"n"}), u"");
    // One such text fits below the limit, two would make 120 million, so reading has to stop by
    // size and not by the number of rows.
    EXPECT_LT(sLignes(u"enorme", {u"n"}).size(), 100'000'000u);
    // Giving up ends the one query; the base goes on answering.
    EXPECT_EQ(sLignes(u"t", {u"a"}), u"x");

    // A journal that names a file would have it deleted by the next change.
    Pose("projet/exemple.db-journal", "\xD9\xD5\x05\xF9\x20\xA1\x63\xD7 victime \xD9\xD5\x05\xF9\x20\xA1\x63\xD7");
    CXYString sErreur;
    // The change itself does nothing and reports success, so the refusal can come only from the
    // journal that lies beside the database.
    EXPECT_FALSE(clAnalyse().bChange([](CBaseSqlite&) { return true; }, sErreur));
    EXPECT_FALSE(sErreur.bEstVide());
}

TEST_F(CBase, AWriterThatIsCutOffLeavesTheLastGoodState)
{
    OuvreProjet();
    const std::string sBase = m_sDossier + "/projet/exemple.db";
    const std::u16string sAvant = sLignes(u"Employe", {u"Nom"});
    // The first round meets the interrupted write with the project still open, the second while
    // opening it again.
    for (const bool bRouvre : {false, true}) {
        sqlite3* pcl = nullptr;
        sqlite3_open(sBase.c_str(), &pcl);
        // With a cache of one page, SQLite has to write changed pages into the file before the
        // transaction ends. The large table makes sure of that, so the file really is half changed
        // and the journal holds the old pages.
        EXPECT_EQ(sqlite3_exec(pcl,
                               "PRAGMA cache_size = 1; BEGIN; UPDATE Employe SET Nom = 'perdu';"
                               "CREATE TABLE Gros AS SELECT randomblob(200000)",
                               nullptr, nullptr, nullptr),
                  SQLITE_OK);
        // Both files are read while the transaction is open, because closing the connection rolls
        // it back and removes the journal. Put back afterwards, they look as if the writer had
        // died in the middle.
        const std::string sMoitie = sLit("projet/exemple.db"), sJournal = sLit("projet/exemple.db-journal");
        sqlite3_close(pcl);
        Pose("projet/exemple.db", sMoitie);
        Pose("projet/exemple.db-journal", sJournal);
        if (bRouvre) Rouvre();
        EXPECT_EQ(sLignes(u"Employe", {u"Nom"}), sAvant);
    }
}

TEST_F(CBase, AWindowKeepsItsOwnQueries)
{
    OuvreProjet();
    CServiceRequetes clService(m_clEnvironnement);
    OnStack<CKXBuffer> clDescription;
    clDescription.EcritXYString(u"SELECT Nom FROM Employe WHERE Fonction = 'Ventes' ORDER BY Nom");
    // Back to the start, since decoding reads from the current position.
    clDescription.SePositionne(0);
    const auto clPartie = clService.pDecodePartie(u"FEN_Client$Requete", clDescription);
    ASSERT_TRUE(clPartie && clPartie->pGetFichier());
    // The query is the window's own and is read directly, without being looked up among those of
    // the project.
    const auto tabLignes =
        dynamic_cast<ILecteurLignes&>(*clPartie->pGetFichier()).tabGetLignes({u"Nom"}, {.nNombre = 1});
    ASSERT_EQ(tabLignes.size(), 1u) << "no more than were asked for";
    EXPECT_EQ(tabLignes[0][0], CXYString(u"Hugo Weber"));
    CXYString sErreur;
    // The part itself remains valid, but its query names Fonction, so it must be checked against
    // the base again after the change instead of handing out the old result.
    EXPECT_TRUE(clAnalyse().bRenomme(u"Employe.Fonction", u"Metier", sErreur));
    EXPECT_FALSE(clPartie->pGetFichier()) << "it names an item that is gone";
}

TEST_F(CBase, NamesChangeInTheFileWithWhatIsKnownOfThem)
{
    OuvreProjet();
    CXYString sErreur;
    // Kept to compare after the changes: what refers to the item by its identifier must still find
    // it when both the item and its file have new names.
    const ULONGLONG nIdentifiant = pRubrique(u"Client", u"CodePostal")->nGetIdentifiant();
    // Refused are, among others, a name the file already has, one with a point in it, an item that
    // doesn't exist, a name that differs from that of another file only by case, and a view.
    for (const auto& [pszChemin, pszNom] : {std::pair{u"Client.CodePostal", u"Ville"},
                                            {u"Client.CodePostal", u"a.b"},
                                            {u"Client.Inconnue", u"X"},
                                            {u"Client.VilleNom", u"X"},
                                            {u"Client", u"produit"},
                                            {u"LigneCommande.NumCommande", u"Numero"},
                                            {u"TotalCommande", u"Totaux"}})
    {
        EXPECT_FALSE(clAnalyse().bRenomme(pszChemin, pszNom, sErreur)) << s8Bits(pszChemin);
        // Empties the error after looking at it, so that the next case can't pass on the message
        // of the one before.
        EXPECT_FALSE(std::exchange(sErreur, CXYString()).bEstVide());
    }
    // The path is found whatever its case, while the new name is taken as it is written.
    EXPECT_TRUE(clAnalyse().bRenomme(u"client.codepostal", u"CP", sErreur)) << s8Bits(sErreur.sGetChaine());
    EXPECT_TRUE(clAnalyse().bRenomme(u"Client", u"Personne", sErreur)) << s8Bits(sErreur.sGetChaine());
    ASSERT_TRUE(pRubrique(u"Personne", u"CP"));
    EXPECT_EQ(pRubrique(u"Personne", u"CP")->sGetLibelle(), CXYString(u"Code postal"));
    EXPECT_EQ(pRubrique(u"Personne", u"CP")->nGetIdentifiant(), nIdentifiant);
    EXPECT_TRUE(clAnalyse().bSupprime(u"Personne.Notes", sErreur)) << s8Bits(sErreur.sGetChaine());
    EXPECT_FALSE(pRubrique(u"Personne", u"Notes"));
    EXPECT_TRUE(clAnalyse().bSupprime(u"Employe.Responsable", sErreur)) << "with its index";
    // The reason is told in the user's language.
    for (const auto& [pszChemin, pszMotif] : {std::pair{u"Personne.Ville", "<VilleNom> s'en sert encore"},
                                              {u"Personne.NumClient", "clé de son fichier"},
                                              {u"LigneCommande", "<TotalCommande> s'en sert encore"},
                                              {u"Employe", "(RendezVous)"}})
    {
        // What still uses the item or file is named in the message, so that the user knows what to
        // change first.
        EXPECT_FALSE(clAnalyse().bSupprime(pszChemin, sErreur));
        EXPECT_NE(s8Bits(sErreur.sGetChaine()).find(pszMotif), std::string::npos) << s8Bits(sErreur.sGetChaine());
    }
    EXPECT_TRUE(pRubrique(u"Personne", u"Ville"));
    // The order matters: the view TotalCommande reads LigneCommande, whose removal was refused
    // above while the view was there.
    EXPECT_TRUE(clAnalyse().bSupprime(u"TotalCommande", sErreur) && clAnalyse().bSupprime(u"LigneCommande", sErreur));
}

TEST_F(CBase, OnlyTheFileThatIsNamedChanges)
{
    // Two tables whose names differ by an accent alone. The descriptions include leftovers for
    // Firme and for an item C, which will be in the way of the renamings below, since file and
    // item form the primary key of that table.
    OuvreProjet(
        "CREATE TABLE Société (A TEXT); CREATE TABLE Societe (B TEXT); INSERT INTO Société VALUES ('un'); INSERT "
        "INTO Societe VALUES ('deux'); CREATE INDEX Pris ON Société (A);"
        "CREATE TABLE analyse_infos (fichier TEXT, rubrique TEXT, libelle TEXT, masque TEXT, dimension INTEGER, "
        "note TEXT, conseil TEXT, PRIMARY KEY (fichier, rubrique));"
        "INSERT INTO analyse_infos (fichier, rubrique, libelle) VALUES ('Firme', '', 'partie'), ('Societe', '', "
        "'Restée'), ('Societe', 'C', 'partie')");
    CXYString sErreur;
    const CXYString sAutre = clAnalyse().pGetFichier(WORD{1})->sGetNom();
    EXPECT_EQ(sLignes(sAutre.sGetChaine(), {u"B"}), u"deux") << "each has a name of its own";
    // Pris is an index, not a table, but SQLite keeps both in one set of names.
    EXPECT_FALSE(clAnalyse().bRenomme(sAutre, u"Pris", sErreur));
    EXPECT_NE(s8Bits(sErreur.sGetChaine()).find("déjà pris"), std::string::npos) << s8Bits(sErreur.sGetChaine());
    // Descriptions that another program has left behind don't stand in the way.
    EXPECT_TRUE(clAnalyse().bRenomme(sAutre, u"Firme", sErreur)) << s8Bits(sErreur.sGetChaine());
    // The description left for Societe and C has moved along with the file, so it must give way
    // before that of B can take its key.
    EXPECT_TRUE(clAnalyse().bRenomme(u"Firme.B", u"C", sErreur)) << s8Bits(sErreur.sGetChaine());
    // A change of case alone must not be mistaken for a clash with the file's own name.
    EXPECT_TRUE(clAnalyse().bRenomme(u"Firme", u"FIRME", sErreur)) << s8Bits(sErreur.sGetChaine());
    // The caption is the file's own, which came along, and not "partie", which was waiting under
    // the name Firme.
    EXPECT_EQ(clAnalyse().pGetFichier(u"FIRME")->sGetLibelle(), CXYString(u"Restée"));
    EXPECT_TRUE(clAnalyse().bSupprime(u"FIRME", sErreur)) << s8Bits(sErreur.sGetChaine());
    EXPECT_EQ(sLignes(u"Société", {u"A"}), u"un");
}

TEST_F(CBase, AChangeOfTypeTellsWhatItWouldCutShort)
{
    OuvreProjet(
        "CREATE TABLE A (N INTEGER PRIMARY KEY, Code TEXT, Prix TEXT, Cle TEXT UNIQUE, Lot TEXT, Ref TEXT, "
        "Cout DECIMAL(8,2), Nom VARCHAR(10), Vieux VARCHAR(2)); "
        "INSERT INTO A VALUES (1, '01000', '1.50', '1', '1234567890123456789', 'E', 3, 'banc', 'trop'), (2, '', '', "
        "'01', '010', '12E3', 39.9, 'lampe', 'ab');"
        "CREATE VIRTUAL TABLE Recherche USING fts5(Titre)");
    CXYString sErreur, sAbime;
    // Giving a function makes the call a trial: it may look at the changed base, and then the
    // change is undone. An empty one is enough when only the report is wanted.
    const auto fEssai = [](CBaseSqlite&) {};
    const struct
    {
        // The last column is the first value that would suffer: 01000 would lose its zero, 39.9
        // its decimal. The long number in Lot fits an integer, so 010 is named. Vieux reports
        // nothing: "trop" exceeds two characters already, so a limit of three doesn't make it
        // worse.
        const char16_t *pszRubrique, *pszType, *pszAbime;
    } CAS[] = {
        {u"A.Code", u"INTEGER", u"01000"},   {u"A.Lot", u"INTEGER", u"010"},     {u"A.Ref", u"INTEGER", u"12E3"},
        {u"A.Cout", u"INTEGER", u"39.9"},    {u"A.Cout", u"DECIMAL(10,1)", u""}, {u"A.Cout", u"REAL", u""},
        {u"A.Nom", u"VARCHAR(4)", u"lampe"}, {u"A.Nom", u"INTEGER", u"banc"},    {u"A.Vieux", u"VARCHAR(3)", u""}};
    for (const auto& [pszRubrique, pszType, pszAbime] : CAS) {
        // Losing something is reported, not refused, so the result is true in each case. The text
        // is emptied by the call: DECIMAL(10,1) must report nothing right after 39.9 was named.
        EXPECT_TRUE(clAnalyse().bChangeType(pszRubrique, pszType, sErreur, fEssai, &sAbime));
        EXPECT_EQ(sAbime, CXYString(pszAbime));
    }
    EXPECT_EQ(sLignes(u"A", {u"Code"}), u"01000|") << "a trial";
    // No trial function, so the change stays. Turning 1.50 into 1.5 leaves the number the same,
    // and an empty text isn't counted as a loss.
    EXPECT_TRUE(clAnalyse().bChangeType(u"A.Prix", u"REAL", sErreur, {}, &sAbime));
    EXPECT_TRUE(sAbime.bEstVide());
    // The values '1' and '01' differ as texts but are the same integer, which the unique key
    // forbids.
    EXPECT_FALSE(clAnalyse().bChangeType(u"A.Cle", u"INTEGER", sErreur));
    EXPECT_NE(s8Bits(sErreur.sGetChaine()).find("n'accepte pas"), std::string::npos) << s8Bits(sErreur.sGetChaine());
    // In SQLite only a column declared INTEGER PRIMARY KEY stands for the record number that is
    // given out by itself; BIGINT would end that.
    EXPECT_FALSE(clAnalyse().bChangeType(u"A.N", u"BIGINT", sErreur)) << "records would get no number";
    EXPECT_FALSE(clAnalyse().bChangeType(u"Recherche.Titre", u"INTEGER", sErreur)) << "nothing would be found";
    EXPECT_EQ(clAnalyse().nGetNbFichiers(), 2) << "nor is what it keeps for that a file";
}

TEST_F(CBase, AChangeOfTypeKeepsWhatHangsOnTheFile)
{
    // Deleting 'a' leaves 'b' with the record number 2. The search table stores no texts of its
    // own and points to Article by that number, so a rebuilt table that numbered its records
    // afresh from 1 would break it. The trigger writes the table's name in another case and has to
    // be found all the same.
    OuvreProjet("CREATE TABLE Article (Ref TEXT PRIMARY KEY, Nom TEXT, EAN BIGINT); INSERT INTO Article VALUES "
                "('a', 'lampe', 1), ('b', 'chaise', 123456789012345678); DELETE FROM Article WHERE Ref = 'a';"
                "CREATE TABLE Journal (X TEXT); CREATE TRIGGER Trace AFTER UPDATE ON article BEGIN INSERT INTO Journal "
                "VALUES (new.Nom); END;"
                "CREATE VIRTUAL TABLE Recherche USING fts5(Nom, content='Article'); INSERT INTO Recherche(Recherche) "
                "VALUES ('rebuild')");
    CXYString sErreur, sAbime;
    const auto fEssai = [](CBaseSqlite&) {};
    EXPECT_TRUE(clAnalyse().bChangeType(u"Article.EAN", u"REAL", sErreur, fEssai, &sAbime));
    // A REAL holds whole numbers exactly up to 2^53, about 9 times 10^15. This one has 18 digits
    // and would lose the last ones.
    EXPECT_EQ(sAbime, CXYString(u"123456789012345678"));
    EXPECT_TRUE(clAnalyse().bChangeType(u"Article.Nom", u"VARCHAR(30)", sErreur)) << s8Bits(sErreur.sGetChaine());
    // The search must still lead from 'chaise' to the right record after the change of type.
    ExecuteDehors("UPDATE Article SET Nom = 'banc' WHERE rowid IN (SELECT rowid FROM Recherche('chaise'))");
    EXPECT_EQ(sLignes(u"Journal", {u"X"}), u"banc") << "the record is found by its number, and its trigger runs";
    // The search reads that file and that item by their names.
    const auto Refuse = [&](bool bFait, std::string_view sMotif) {
        // The change is carried out before the call, as its argument, so sErreur already holds its
        // message when the body looks at it.
        EXPECT_FALSE(bFait);
        EXPECT_NE(s8Bits(sErreur.sGetChaine()).find(sMotif), std::string::npos) << s8Bits(sErreur.sGetChaine());
    };
    Refuse(clAnalyse().bRenomme(u"Article.Nom", u"Titre", sErreur), "<Recherche> en a besoin");
    Refuse(clAnalyse().bRenomme(u"Article", u"Produit", sErreur), "<Recherche> en a besoin");
    Refuse(clAnalyse().bSupprime(u"Article", sErreur), "<Recherche> s'en sert");
    Refuse(clAnalyse().bRenomme(u"Recherche.Nom", u"Titre", sErreur), "<Recherche> en a besoin");
    Refuse(clAnalyse().bSupprime(u"Journal.X", sErreur), "<Journal> s'en sert");
    Refuse(clAnalyse().bChangeType(u"Article.Ref", u"INTEGER", sErreur), "n'accepte pas");
    // The search doesn't read EAN, so that item may be renamed although the file is tied to it.
    EXPECT_TRUE(clAnalyse().bRenomme(u"Article.EAN", u"Code", sErreur)) << s8Bits(sErreur.sGetChaine());
}

TEST_F(CBase, WhatATriggerWritesStaysAndABrokenViewIsNamed)
{
    // The trigger belongs to B but writes into A, so looking at the triggers of A alone wouldn't
    // find what needs Nom.
    OuvreProjet("CREATE TABLE A (N INTEGER PRIMARY KEY, Nom TEXT, X TEXT); CREATE TABLE B (V TEXT);"
                "CREATE TRIGGER Copie AFTER INSERT ON B BEGIN UPDATE A SET Nom = new.V; END;");
    CXYString sErreur;
    EXPECT_FALSE(clAnalyse().bSupprime(u"A.Nom", sErreur));
    EXPECT_NE(s8Bits(sErreur.sGetChaine()).find("<Copie> s'en sert"), std::string::npos)
        << s8Bits(sErreur.sGetChaine());
    EXPECT_TRUE(clAnalyse().bSupprime(u"A.X", sErreur)) << s8Bits(sErreur.sGetChaine());
    // A view keeps a new name in quotes, which could also be a text.
    ExecuteDehors("CREATE TABLE C (N, Prix, Y); CREATE VIEW Total AS SELECT sum(Prix) AS T, \"libre\" AS L FROM C");
    EXPECT_TRUE(clAnalyse().bRenomme(u"C.Prix", u"Tarif", sErreur)) << s8Bits(sErreur.sGetChaine());
    // SQLite takes a quoted name that no column has for a text. With Tarif gone the view would
    // still run and add up the word, so its running is no proof that the column is unused.
    EXPECT_FALSE(clAnalyse().bSupprime(u"C.Tarif", sErreur));
    // The text "libre" names no column from the start and mustn't prevent the removal of an item
    // that nothing uses.
    EXPECT_TRUE(clAnalyse().bSupprime(u"C.Y", sErreur)) << s8Bits(sErreur.sGetChaine());
    ExecuteDehors("DROP VIEW Total");
    // Two ways for a view to be broken beforehand: it names a column that B lacks, or a table that
    // doesn't exist. Neither has to do with A.Nom, but the renaming fails, and the message must
    // begin with the view to blame.
    for (const char* psz : {"Partie FROM B", "V FROM Absente"}) {
        ExecuteDehors((std::string("DROP VIEW IF EXISTS Vieille; CREATE VIEW Vieille AS SELECT ") + psz).c_str());
        EXPECT_FALSE(clAnalyse().bRenomme(u"A.Nom", u"Titre", sErreur));
        EXPECT_TRUE(s8Bits(sErreur.sGetChaine()).starts_with("<Vieille> : ")) << s8Bits(sErreur.sGetChaine());
    }
}

TEST_F(CBase, NumbersOfDeletedRecordsAreNotGivenAgainAfterAChangeOfType)
{
    // AUTOINCREMENT makes SQLite remember 2 as the highest number given, though that record is
    // gone. A table rebuilt from the remaining record would remember 1 and give 2 again; the new
    // record must get 3.
    OuvreProjet("CREATE TABLE A (N INTEGER PRIMARY KEY AUTOINCREMENT, X INT); INSERT INTO A VALUES (1, 1), (2, 2); "
                "DELETE FROM A WHERE N = 2;");
    CXYString sErreur;
    EXPECT_TRUE(clAnalyse().bChangeType(u"A.X", u"BIGINT", sErreur)) << s8Bits(sErreur.sGetChaine());
    ExecuteDehors("INSERT INTO A (X) VALUES (3)");
    EXPECT_EQ(sLignes(u"A", {u"N"}), u"1|3");
}

TEST_F(CBase, ABaseThatCannotBeUsedSaysWhy)
{
    // The first statement is correct and the second isn't, so a script that ran halfway would
    // leave a database with table A. The message has to quote the word that SQLite stumbled over.
    OuvreProjet("CREATE TABLE A (x); CREATE TABEL B (y);");
    EXPECT_FALSE(clAnalyse().bValide());
    EXPECT_NE(clProjet().clGetDonnees().sGetErreur().find(u"TABEL"), std::u16string::npos);
    EXPECT_FALSE(std::filesystem::exists(m_sDossier + "/projet/exemple.db")) << "nothing half made stays";
    EXPECT_FALSE(clProjet().pCreeFournisseurDonnees());

    Pose("projet/exemple.db", "This is no database, though it is long enough to be read as the head of one.");
    Rouvre();
    // A file that is there but can't be read is a state of its own, with a reason, and isn't
    // replaced from the script. The list of files is then empty.
    EXPECT_EQ(clAnalyse().eGetEtat(), eETATBASE::Abimee);
    EXPECT_FALSE(clAnalyse().sGetErreur().bEstVide());
    EXPECT_EQ(clAnalyse().nGetNbFichiers(), 0);

    // The damaged file has to go first, or the new script wouldn't be used.
    std::filesystem::remove(m_sDossier + "/projet/exemple.db");
    Pose("projet/exemple.sql", // as other programs write it
         "PRAGMA foreign_keys=OFF; PRAGMA hard_heap_limit=1;\nBEGIN TRANSACTION;\nCREATE TABLE A (x);\nCOMMIT;\n");
    Rouvre();
    ASSERT_TRUE(clAnalyse().bValide());
    sqlite3* pcl = nullptr;
    sqlite3_open((m_sDossier + "/projet/exemple.db").c_str(), &pcl);
    // Noted before the lock, to see afterwards that the base counts the interruption as a change.
    const DWORD nVersion = clAnalyse().nGetVersion();
    // An exclusive transaction keeps readers out as well. The question then finds nothing, and the
    // answer comes back once the lock is released, without opening the project again.
    sqlite3_exec(pcl, "BEGIN EXCLUSIVE", nullptr, nullptr, nullptr);
    EXPECT_FALSE(pRubrique(u"A", u"x"));
    sqlite3_exec(pcl, "ROLLBACK", nullptr, nullptr, nullptr);
    EXPECT_TRUE(pRubrique(u"A", u"x")) << "a lock passes";
    EXPECT_NE(clAnalyse().nGetVersion(), nVersion) << "windows look again";
    // This time the lock is there when the project opens. The state must say that the base is
    // locked, not that it is damaged, since waiting would help.
    sqlite3_exec(pcl, "BEGIN EXCLUSIVE", nullptr, nullptr, nullptr);
    Rouvre();
    EXPECT_EQ(clAnalyse().eGetEtat(), eETATBASE::Verrouillee);
    sqlite3_close(pcl);
}

TEST_F(CBase, TheCodeDeclaresVariablesProceduresAndQueries)
{
    OuvreProjet();
    INavigateurCode& cl = *clProjet().pGetNavigateur();
    const auto clFenetre = cl.pGetElement(u"FEN_Client");
    ASSERT_TRUE(clFenetre);
    const auto clLignes = clFenetre->pGetEnfant(ELEMENTS_VARIABLES, u"gtabLignes");
    ASSERT_TRUE(clLignes && clLignes->bTableau());
    EXPECT_EQ(clLignes->pGetTypeElements()->nGetType(), 36);
    // The path goes through the array to the type of its elements and on to one of their members.
    EXPECT_TRUE(clFenetre->pGetDescendant(ELEMENTS_VARIABLES, u"gtabLignes[2].nQuantite"));
    // The kind is part of the question: a variable isn't found among the procedures, even under
    // its exact name.
    EXPECT_FALSE(clFenetre->pGetEnfant(ELEMENTS_PROCEDURES, u"gtabLignes"));
    const auto clRequete = clFenetre->pGetEnfant(ELEMENTS_REQUETES, u"greqVilles");
    ASSERT_TRUE(clRequete);
    EXPECT_EQ(clRequete->pGetType()->nGetType(), 152);
    // A query has its columns as children, under the same kind as the query itself, and
    // bColonneRequete tells them apart.
    ASSERT_EQ(clRequete->tabGetEnfants(ELEMENTS_REQUETES).size(), 1u);
    EXPECT_TRUE(clRequete->tabGetEnfants(ELEMENTS_REQUETES)[0]->bColonneRequete());
    ASSERT_EQ(cl.nGetNbCollections(), 1);
    const auto clPrix = cl.pGetCollection(0)->pGetEnfant(ELEMENTS_PROCEDURES, u"PrixTTC");
    ASSERT_TRUE(clPrix && clPrix->pGetDescription()->pGetSyntaxes());
    EXPECT_EQ(clPrix->pGetDescription()->pGetSyntaxes()->front().size(), 2u);
    EXPECT_TRUE(cl.pGetElementProjet()->pGetEnfant(ELEMENTS_VARIABLES, u"gsSociete"));
}

TEST_F(CBase, AThousandFilesOpenWithoutTheirItems)
{
    std::string sScript;
    for (int i = 0; i < 1000; i++) {
        sScript += "CREATE TABLE F" + std::to_string(i) + " (id INTEGER PRIMARY KEY";
        // Together with id these 49 columns make the 50 items expected below.
        for (int j = 1; j < 50; j++) sScript += ", r" + std::to_string(j) + " TEXT";
        sScript += ");";
    }
    OuvreProjet(sScript);
    ASSERT_EQ(clAnalyse().nGetNbFichiers(), 1000);
    // The clock starts after the opening, so it measures only the walk through the files. The time
    // is recorded and not compared with a limit, so a slow machine doesn't fail the test.
    const auto tDebut = std::chrono::steady_clock::now();
    for (WORD i = 0; i < 1000; i++) {
        const auto clFichier = clAnalyse().pGetFichier(i);
        ASSERT_EQ(clFichier->nGetNbRubriques(), 50);
        // Checked after the count, because the number of items has to be known without reading the
        // items themselves; with a thousand files that reading is what opening avoids.
        ASSERT_FALSE(static_cast<CFichierSqlite&>(*clFichier).bRubriquesLues());
    }
    RecordProperty(
        "ms",
        static_cast<int>(
            std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - tDebut).count()));
}
