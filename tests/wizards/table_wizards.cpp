// What the wizards of tables, combos, loopers and pivot tables make of the choices.

#include "base/buffers/serialisation_buffer.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/data_sources.h"
#include "editing/transfer/drag_outlines.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/adding_control.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"
#include "wizards/base/creation_wizard.h"

namespace {
// Runs the creation wizards of tables, combos, loopers and pivot tables through their dialogs and
// checks the controls that come out. A test first registers a callback for the dialog, then
// creates the control or drops data; the callback walks from page to page, makes its choices and
// finishes. The test then reads names, bindings and properties from the result. Where undo
// matters, the bytes of the document are taken beforehand and compared at the end. The two paths
// here name the tree of files and the grid of columns that many tests work on.
const std::u16string FICHIERS = u"ArbreFICHIERPARCOURU.TV_ArbreSource", COLONNES = u"TableCOLONNEAFFICHE";

class AssistantTables : public CDescriptionDonneesEssai
{
protected:
    // The callback must be registered before the control is created, because the wizard opens
    // inside bCreeChamp. It therefore runs during this call, and locals that it captures by
    // reference are still alive. The result is null when nothing was created, so callers assert it
    // first.
    CEBase* pPlace(int nType, const char16_t* pszFenetre, std::function<void(CFenetrePilotee&)> pfn,
                   POINT pt = {20, 20}, SIZE taille = {300, 200})
    {
        AttendDialogue(pszFenetre, std::move(pfn));
        return clDoc().bCreeChamp(nullptr, {.nType = nType, .taille = taille}, pt);
    }
    // Pages are checked by their number, which isn't a running count: a table goes from 4 to 8,
    // then 17, then 20. A failed ASSERT leaves only this function, so the callback carries on with
    // its next step.
    static void Suit(CFenetrePilotee& cl, int nPlan)
    {
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), nPlan);
    }
    // An item that comes from the pane of the database.
    void Depose(CEBase& clTable, const std::vector<std::string>& tabNoms)
    {
        OnStack<CKXBuffer> cl;
        HGLOBAL hBloc = nullptr;
        cl.Ecrit16(WORD{3}).EcritEntier(1).Ecrit16(WORD{2});
        // The terminating zero of a name is written too, hence size() + 1. Callers end their list
        // with an empty name, which adds one lone zero byte as the end mark.
        for (const std::string& s : tabNoms) cl.Ecrit(s.c_str(), static_cast<DWORD>(s.size() + 1));
        ASSERT_TRUE(bCopieDansGlobal(hBloc, cl.pGetDonnees(), cl.nGetTailleActuelle()));
        const CSourcePtr<COleDataSource> pclSource(new COleDataSource);
        // The data source takes over the memory block here, so it isn't freed by hand.
        pclSource->CacheGlobalData(g_cfAnalyse, hBloc);
        COleDataObject clDonnees;
        clDonnees.Attach(pclSource.get());
        auto pclColle =
            std::make_unique<CFoncColleDataObjetCreation>(&clTable, clDonnees, nullptr, g_cfAnalyse, POINT{});
        // The document takes ownership of the paste operation and runs it as an ordinary
        // modification, which lets a drop be undone like any other.
        ASSERT_EQ(clDoc().bExecuteFoncUtil(std::move(pclColle), nullptr), eEXECUTION::FAIT);
    }
    static std::string sEntetes(const CEChampTableOLAP& cl)
    {
        // Gives the axis number and name of each header with a space after it, such as
        // "0COL_NumCommande 1COL_Libelle ". The last space stays, so expected texts end with one.
        // A null dimension ends the loop.
        std::string s;
        for (int i = 0; const CEDimensionOLAP* pcl = cl.pGetDimension(i); ++i)
            s += std::to_string(pcl->stGetEntreeAxe().nAxe) + s8Bits(pcl->sGetNom().sGetChaine()) + " ";
        return s;
    }
    static std::string sTexte(const CEBase& cl, int nId) { return s8Bits(cl.sLitProp(nId).sGetChaine()); }
    // "name=binding" of each column or control.
    static std::string sContenu(const CEBase& cl)
    {
        // The space goes in front of each entry but the first, so this text has none at its end,
        // unlike sEntetes.
        std::string s;
        for (int i = 0; const CEBase* pcl = cl.pGetEnfantBase(i); ++i)
            s += (i ? " " : "") + s8Bits(pcl->sGetNom().sGetChaine()) + "=" + sTexte(*pcl, PROP_LIENOB);
        return s;
    }
};
} // namespace

TEST_F(AssistantTables, ATableShowsTheTickedItemsOfAFile)
{
    // Taken before the wizard opens, so that VerifieUnPas can compare against the document without
    // the table.
    const std::string sAvant = sOctets();
    CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [](CFenetrePilotee& cl) {
        Suit(cl, 2);
        // A tab separates the levels of a path in the tree.
        cl.Choisit(FICHIERS, u"Analyse\tProduit");
        Suit(cl, 3);
        // Cell 1 of a row is its tick and cell 4 its title. The file has five items, so clearing
        // rows 4 and 5 leaves the first three.
        for (const int n : {4, 5}) cl.EcritCellule(COLONNES, n, 1, u"0");
        cl.EcritCellule(COLONNES, 1, 4, u"Réf.");
        Suit(cl, 4);
        // Goes back and forward once, which would tick row 4 again if the page were simply filled
        // anew from the file.
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(s8Bits(cl.sCellule(COLONNES, 4, 1)), "0") << "going back keeps what was chosen";
        Suit(cl, 4);
        Suit(cl, 8);
        cl.Choisit(u"MODESAISIE", 2);
        Suit(cl, 17);
        Suit(cl, 20);
        cl.Clique(u"SUITERMINER");
    });
    ASSERT_TRUE(pcl);
    // Names are made of a prefix and the item's name, while the binding is the file and the item.
    ASSERT_EQ(sContenu(*pcl), "COL_Reference=Produit.Reference COL_Libelle=Produit.Libelle COL_PrixHT=Produit.PrixHT");
    // The title typed in the grid wins for the first column; the third keeps the one from the
    // description.
    EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(0), PROP_TITRE), "Réf.");
    EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(2), PROP_TITRE), "Prix HT");
    EXPECT_EQ(pcl->nLitProp(PROP_ETATINITIAL), 0) << "the user may type";
    EXPECT_EQ(pcl->nLitProp(PROP_ATTCOLONNEVARIABLE), 1);
    VerifieUnPas(sAvant);
}

TEST_F(AssistantTables, TheProposedNameFollowsTheDataAndWhatWasTypedStays)
{
    // The same walk is done twice, without and with a typed caption, to tell a proposed text from
    // one the user owns.
    for (const bool bTape : {false, true}) {
        const CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [&](CFenetrePilotee& cl) {
            Suit(cl, 2);
            cl.Choisit(FICHIERS, u"Analyse\tClient");
            // The walk goes as far as page 20, where the caption is, so that a proposal for Client
            // already exists when the file is changed.
            for (const int nPlan : {3, 4, 8, 17, 20}) Suit(cl, nPlan);
            if (bTape) cl.Saisit(u"LIBELLE_", u"Au choix");
            while (cl.nPlan() != 2) cl.Clique(u"PRECEDENT");
            cl.Choisit(FICHIERS, u"Analyse\tProduit");
            Suit(cl, 3);
            // Finishing from page 3 skips the later pages, so the caption has to be right without
            // page 20 being shown again.
            cl.Clique(u"TERMINER");
        });
        ASSERT_TRUE(pcl);
        // Compares only the beginning, because the table of the first round is still in the
        // document and the second may need another name.
        EXPECT_TRUE(s8Bits(pcl->sGetNom().sGetChaine()).starts_with("TABLE_Produit"));
        EXPECT_EQ(sTexte(*pcl, PROP_LIBELLE), bTape ? "Au choix" : "Table Produits");
    }
}

TEST_F(AssistantTables, TextsTakeTheRoomThatTheColumnsLeave)
{
    const std::string sAvant = sOctets();
    CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [](CFenetrePilotee& cl) {
        Suit(cl, 2);
        cl.Choisit(FICHIERS, u"Analyse\tProduit");
        Suit(cl, 3);
        // Keeps rows 2 and 4, which are a text and a number: Libelle and Stock.
        for (const int n : {1, 2, 3, 4, 5}) cl.EcritCellule(COLONNES, n, 1, n == 2 || n == 4 ? u"1" : u"0");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    int cx = 0, cy = 0;
    EXPECT_TRUE(pcl->pCastCEChamp()->bGetTailleContenu(cx, cy));
    EXPECT_EQ(cx, 0) << "together they are as wide as the table";
    // Child 1 is the number. It stays narrow, and the text beside it takes the rest of the 300.
    EXPECT_LT(pcl->pGetEnfantBase(1)->GetTaille().cx, 100) << "numbers have what they need";
    VerifieUnPas(sAvant);
}

// The analysis keeps a description for the controls of the item.
TEST_F(AssistantTables, ColumnsAndRowsTakeWhatTheControlsOfAnItemShare)
{
    // Serves as the model: its multi-line setting and its tooltip are what the new columns and
    // controls should pick up later.
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_Modele");
    clSaisie.bEcritProp(PROP_MULTILIGNE, 1);
    // Written in all layouts, so the tooltip doesn't depend on the language that is read.
    clSaisie.bEcritPropTousAgencements(PROP_BULLE, CAny(u"Comme au catalogue"));
    auto* pclPartage = nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT);
    IAnalyseGenerique& clAnalyse = *clDoc().pGetDescriptionDonnees();
    const auto pclFiche =
        pclPartage->pOuvreFiche(clAnalyse, *clAnalyse.pGetFichier(u"Produit")->pGetRubrique(u"Libelle"));
    // A negative number means that the model was not declared.
    ASSERT_GE(clSaisie.nDeclareElement(pclFiche->clGetGroupe(), false, false, nullptr, nullptr), 0);
    // The description must be stored before the wizards run, as they look it up through the
    // analysis and know nothing of clSaisie.
    ASSERT_TRUE(pclFiche->bEnregistre());

    // Both wizards share these pages, so one callback serves the table and the looper. Row 2 alone
    // is ticked, which is Libelle.
    const auto Choisit = [](CFenetrePilotee& cl) {
        Suit(cl, 2);
        cl.Choisit(FICHIERS, u"Analyse\tProduit");
        Suit(cl, 3);
        for (const int n : {1, 2, 3, 4, 5}) cl.EcritCellule(COLONNES, n, 1, n == 2 ? u"1" : u"0");
        cl.Clique(u"TERMINER");
    };
    for (const auto& [nType, pszFenetre] : {std::pair(TYPE_TABLE, u"AssTable"), {TYPE_ZONEREPETEE, u"AssZoneRepete"}}) {
        CEBase* pcl = pPlace(nType, pszFenetre, Choisit);
        ASSERT_TRUE(pcl);
        // The prefix shows what was made: a column in the table, an input control in the looper.
        ASSERT_EQ(sContenu(*pcl), nType == TYPE_TABLE ? "COL_Libelle=Produit.Libelle" : "SAI_Libelle=Produit.Libelle");
        const CEBase& clContenu = *pcl->pGetEnfantBase(0);
        EXPECT_EQ(clContenu.nLitProp(PROP_MULTILIGNE), 1);
        EXPECT_EQ(sTexte(clContenu, PROP_BULLE), "Comme au catalogue");
        EXPECT_GT(clContenu.GetTaille().cx, 20);
        EXPECT_EQ(clContenu.nLitProp(PROP_PLAN), 0);
        // The rest concerns a column dropped on a table that exists already, so the looper stops
        // here.
        if (nType != TYPE_TABLE) continue;
        // The path goes from the analysis to the file to the item, and the empty name closes it.
        Depose(*pcl, {s8Bits(clAnalyse.sGetNom().sGetChaine()), "Produit", "Libelle", ""});
        // COL_Libelle is taken by the wizard's column, so the dropped one gets a number, although
        // both show the same item.
        EXPECT_EQ(sContenu(*pcl), "COL_Libelle=Produit.Libelle COL_Libelle1=Produit.Libelle");
        EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(1), PROP_BULLE), "Comme au catalogue");
        EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(1), PROP_TITRE), sTexte(clContenu, PROP_TITRE));
    }
}

TEST_F(AssistantTables, AFileThatIsDroppedLeavesOnlyItsColumnsToChoose)
{
    // This table isn't in the document yet; the test owns it and hands it to the wizard itself.
    std::unique_ptr<CEBase> pclTable(CreeEChampSelonType(TYPE_TABLE, clDoc().pGetElementRacine(), nullptr, true));
    // File and source have to be set before the wizard is made, since they are what leaves it with
    // just the columns to ask about.
    pclTable->bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    pclTable->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    const std::unique_ptr<CFAssCreation> pclAssistant(pclTable->pCreeAssistantCreation(&clDoc(), nullptr, -1));
    ASSERT_TRUE(pclAssistant);
    // Makes the wizard open on page 3, the page of the columns, as the callback checks.
    pclAssistant->SetParametreCreation(3);
    AttendDialogue(u"AssTable", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.nPlan(), 3);
        // There is no way back to the choice of the file, because it was settled by the drop.
        EXPECT_FALSE(cl.bActif(u"PRECEDENT"));
        EXPECT_EQ(cl.nLignes(COLONNES), 5);
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pclAssistant->bChoisit(pclTable));
    EXPECT_EQ(sTexte(*pclTable, PROP_FICHIERPARCOURU), "Produit");
}

TEST_F(AssistantTables, ColumnsAreLaidOutForRowsOfTheCode)
{
    CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [](CFenetrePilotee& cl) {
        // With rows filled by code there is no file to choose, so the wizard goes straight to page
        // 8 and later to page 12, where columns are laid out by hand.
        cl.Choisit(u"SELTYPEMEMOIRE", 1);
        Suit(cl, 8);
        Suit(cl, 17);
        Suit(cl, 12);
        EXPECT_EQ(cl.nValeur(u"NombreCol"), 2);
        cl.Regle(u"NombreCol", 5);
        // Columns are counted from 1 here, whereas the children of the finished table are counted
        // from 0.
        cl.Regle(u"nColCourante", 5);
        cl.Saisit(u"TitreCol", u"Total dû");
        cl.Choisit(u"TYPECOL", u"Numérique");
        // Takes away the column that is being edited. The current one must then fall back from 5
        // to 3, the last that is left, and the title shown must follow it.
        cl.Regle(u"NombreCol", 3);
        EXPECT_EQ(cl.nValeur(u"nColCourante"), 3);
        EXPECT_EQ(s8Bits(cl.sTexte(u"TitreCol")), "Colonne 3");
        // Going up to five again has to bring back the title and type of column 5, not a fresh
        // default.
        cl.Regle(u"NombreCol", 5);
        cl.Regle(u"nColCourante", 5);
        EXPECT_EQ(s8Bits(cl.sTexte(u"TitreCol")), "Total dû") << "hidden columns keep their settings";
        EXPECT_EQ(s8Bits(cl.sTexte(u"TYPECOL")), "Numérique");
        Photographie(cl, "table-colonnes");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    ASSERT_EQ(pcl->nGetNbEnfants(), 5);
    // Child 4 is column 5, the one that was hidden for a while.
    EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(4), PROP_TITRE), "Total dû");
    // A title isn't a valid name as it stands: the space becomes an underscore and the accent is
    // dropped, so "Total dû" gives COL_Total_du.
    EXPECT_EQ(s8Bits(pcl->pGetEnfantBase(4)->sGetNom().sGetChaine()), "COL_Total_du") << "code can name it";
    EXPECT_EQ(pcl->pGetEnfantBase(4)->nLitProp(PROP_TYPESAISIE), 1);
}

TEST_F(AssistantTables, LaidOutColumnsFollowTheOrientation)
{
    CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 1);
        Suit(cl, 8);
        Suit(cl, 17);
        // Starts with the other orientation, so that the widths proposed on page 12 belong to a
        // layout that is abandoned afterwards.
        cl.Choisit(u"VERTICAL_INV", 2);
        Suit(cl, 12);
        cl.Regle(u"NombreCol", 3);
        cl.Regle(u"nColCourante", 2);
        cl.Regle(u"LargeurCol", 70);
        // Goes back to the page of the orientation after column 2 was sized by hand. The proposed
        // widths must be worked out again, while the 70 must stay.
        cl.Clique(u"PRECEDENT");
        cl.Choisit(u"VERTICAL_INV", 1);
        Suit(cl, 12);
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    ASSERT_EQ(pcl->nGetNbEnfants(), 3);
    // The three widths make 128 + 70 + 100 = 298, which fits in the table's 300.
    EXPECT_EQ(pcl->pGetEnfantBase(0)->nLitProp(PROP_LARGEURINITIALE), 128) << "anchored, it takes the rest";
    EXPECT_EQ(pcl->pGetEnfantBase(1)->nLitProp(PROP_LARGEURINITIALE), 70) << "the user sized it";
    EXPECT_EQ(pcl->pGetEnfantBase(2)->nLitProp(PROP_LARGEURINITIALE), 100);
}

TEST_F(AssistantTables, ColumnsThatAreTooWideTogetherAllGiveWay)
{
    // Makes the window narrower than the table that is asked for below, 360 against 500, so the
    // table can't keep its width.
    clDoc().pGetObjetFenetre()->ModifieTailleFenetre({360, 400});
    AttendDialogue(u"AssTable", [](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 1);
        Suit(cl, 8);
        Suit(cl, 17);
        Suit(cl, 12);
        cl.Regle(u"NombreCol", 4);
        for (int i = 0; const int nLarge : {100, 200, 80, 100}) {
            // Columns are numbered from 1, so the counter is raised before it is used.
            cl.Regle(u"nColCourante", ++i);
            cl.Regle(u"LargeurCol", nLarge);
        }
        cl.Clique(u"TERMINER");
    });
    const CEBase* pcl = clDoc().bCreeChamp(nullptr, {.nType = TYPE_TABLE, .taille = {500, 200}}, {20, 20});
    ASSERT_TRUE(pcl);
    std::string s;
    for (int i = 0; i < 4; ++i) s += std::to_string(pcl->pGetEnfantBase(i)->nLitProp(PROP_LARGEURINITIALE)) + " ";
    // The table starts at 20 in a window of 360, which leaves 340 for columns that ask for 480.
    // Scaled by 340/480 and rounded down they get 70, 141, 56 and 70, which makes 337. The 3 that
    // are left go to the first, hence 73.
    EXPECT_EQ(s, "73 141 56 70 ");
}

class AssistantDeuxTableaux : public AssistantTables
{
protected:
    // The arrays are declared in the constructor, so they are there before the body of the test
    // runs.
    AssistantDeuxTableaux()
    {
        // One array's name begins with the whole of the other's. Comparing bindings by their
        // beginning would take a column of gtabLignesAvant for one of gtabLignes.
        Pose("projet/declarations.tsv", "structure\tST_Ligne\nmembre\tST_Ligne\tsReference\tchaîne\n"
                                        "variable\tFEN_A\tgtabLignes\tST_Ligne[]\n"
                                        "variable\tFEN_A\tgtabLignesAvant\tST_Ligne[]\n");
    }
};

TEST_F(AssistantDeuxTableaux, ColumnsOfAnotherArrayDontStay)
{
    CEBase* pcl = pPlace(TYPE_TABLE, u"AssTable", [](CFenetrePilotee& cl) {
        const auto Ajoute = [&](const std::u16string& sTableau) {
            cl.Choisit(u"TV_Source", u"Variables\t" + sTableau);
            Suit(cl, 15);
            // On the second call this is the real check: the column added for the first array must
            // be gone once another array is chosen.
            EXPECT_FALSE(cl.bActif(u"SUIVANT")) << "no column yet";
            cl.Choisit(u"TV_ColonneAffiche", u"<Elément courant> (" + sTableau + u")\tsReference");
            cl.Clique(u"BTN_AJOUTER");
            EXPECT_TRUE(cl.bActif(u"SUIVANT"));
            // Adds, removes and adds again, which shows that the button for the next page follows
            // the list both ways. The second addition relies on the tree keeping its selection.
            cl.Choisit(u"LST_ColonneAffiche", 1);
            cl.Clique(u"BTN_RETIRERCOLONNE");
            EXPECT_FALSE(cl.bActif(u"SUIVANT"));
            cl.Clique(u"BTN_AJOUTER");
        };
        cl.Choisit(u"SELTYPEMEMOIRE", 4);
        Suit(cl, 14);
        Ajoute(u"gtabLignesAvant");
        // Returns to the page of the source, where the second call chooses the other array.
        cl.Clique(u"PRECEDENT");
        Ajoute(u"gtabLignes");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    // A variable is written with a leading colon, which sets it apart from a file of the analysis.
    EXPECT_EQ(sTexte(*pcl, PROP_FICHIERPARCOURU), ":gtabLignes");
    ASSERT_EQ(pcl->nGetNbEnfants(), 1);
    EXPECT_EQ(sTexte(*pcl->pGetEnfantBase(0), PROP_LIENOB), ":gtabLignes.sReference");
}

TEST_F(AssistantTables, AComboDropsAListOrATable)
{
    // One ticked item can be shown in a plain list; two need columns, so the wizard makes another
    // type of control.
    for (const int nCoches : {1, 2}) {
        CEBase* pcl = pPlace(TYPE_COMBO, u"AssCombo", [&](CFenetrePilotee& cl) {
            Suit(cl, 2);
            cl.Choisit(FICHIERS, u"Analyse\tClient");
            Suit(cl, 3);
            for (int i = 1; i <= cl.nLignes(COLONNES); ++i)
                cl.EcritCellule(COLONNES, i, 1, i > 1 && i < 2 + nCoches ? u"1" : u"0");
            cl.Clique(u"TERMINER");
        });
        ASSERT_TRUE(pcl);
        // The type asked for is a plain combo in both rounds, so the test looks at the type that
        // was really created.
        EXPECT_EQ(pcl->nGetTypeElement(), nCoches == 1 ? TYPE_COMBO : TYPE_COMBOTABLE);
        EXPECT_EQ(sTexte(*pcl, PROP_FICHIERPARCOURU), "Client");
        if (nCoches == 1) {
            EXPECT_EQ(sTexte(*pcl, PROP_RUBRIQUEAFFICHEE), "Nom");
            continue;
        }
        EXPECT_EQ(sContenu(*pcl), "COL_Nom=Client.Nom COL_Adresse=Client.Adresse");
        // The value that the combo gives back comes from the first of its columns.
        EXPECT_EQ(sTexte(*pcl, PROP_ATTNOMCOLRETOUR), "COL_Nom");
        EXPECT_EQ(pcl->nLitProp(PROP_ATTLARGDEROULEPERSO), 1) << "all columns are seen";
    }
}

TEST_F(AssistantTables, AComboWithoutDataDropsATableOrAWindow)
{
    const CEBase* pcl = pPlace(TYPE_COMBO, u"AssCombo", [](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 1);
        Suit(cl, 6);
        Suit(cl, 8);
        // Dropping a table instead of a list is what brings up the page of the columns.
        cl.Choisit(u"TYPEDEROULE_MEM", 2);
        Suit(cl, 12);
        Photographie(cl, "combo-colonnes");
        // A click in the grid chooses its column.
        bureau::CliqueEcran(pHandleChamp(u"TABLEV"), 150, 30);
        // The click has to be handled before the title is read, or the text would still be that of
        // the former column.
        bureau::Travaille();
        EXPECT_EQ(s8Bits(cl.sTexte(u"TitreCol")), "Colonne 2");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->nGetTypeElement(), TYPE_COMBOTABLE);
    EXPECT_EQ(pcl->nGetNbEnfants(), 2);

    // The same start leads elsewhere with another source: page 13 asks for a window instead of
    // columns, and the control remains a plain combo.
    pcl = pPlace(TYPE_COMBO, u"AssCombo", [](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 5);
        Suit(cl, 6);
        Suit(cl, 8);
        Photographie(cl, "combo-options");
        Suit(cl, 13);
        Photographie(cl, "combo-fenetre");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->nGetTypeElement(), TYPE_COMBO);
    // The callback chooses no window, so this is the one that page 13 proposes.
    EXPECT_EQ(sTexte(*pcl, PROP_ATTFENETREPOPUP), "FI_A");
}

TEST_F(AssistantTables, ALooperGetsAControlForEachItem)
{
    // With a width of 300 this leaves 10 between the looper and the right edge of the window, so
    // growing sideways would soon show.
    const LONG x = clDoc().pGetObjetFenetre()->pGetFenetre()->GetRect().right - 310;
    CEBase& clDessous = clAjoute(TYPE_BOUTON);
    // The button starts at 230 and the looper would end at 220, so there are just 10 to grow
    // downwards.
    clDessous.ModifieRect({x, 230, x + 80, 254});
    // Taken after the button was added, so that the step checked at the end is the looper alone.
    const std::string sAvant = sOctets();
    CEBase* pcl = pPlace(TYPE_ZONEREPETEE, u"AssZoneRepete",
                         [](CFenetrePilotee& cl) {
                             Suit(cl, 2);
                             cl.Choisit(FICHIERS, u"Analyse\tProduit");
                             Suit(cl, 3);
                             // Ticks rows 2 to 4, one long text and two short values, which are
                             // laid out differently.
                             for (int i = 1; i <= cl.nLignes(COLONNES); ++i)
                                 cl.EcritCellule(COLONNES, i, 1, i >= 2 && i <= 4 ? u"1" : u"0");
                             Suit(cl, 4);
                             Suit(cl, 8);
                             cl.Clique(u"TERMINER");
                         },
                         {x, 20});
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sContenu(*pcl), "SAI_Libelle=Produit.Libelle SAI_PrixHT=Produit.PrixHT SAI_Stock=Produit.Stock");
    const RECT rcPremier = pcl->pGetEnfantBase(0)->GetRect(), rcSecond = pcl->pGetEnfantBase(1)->GetRect();
    EXPECT_GE(rcSecond.top, rcPremier.bottom) << "one below the other";
    // Children 1 and 2 are the price and the stock; lining up their right edges lines up their
    // ends.
    EXPECT_EQ(rcSecond.right, pcl->pGetEnfantBase(2)->GetRect().right) << "short ones end together";
    EXPECT_LE(rcPremier.right, pcl->GetRectInterne().right) << "inside their row, beside its scroll bar";
    // The long text may widen with its row, while the short values keep their width.
    EXPECT_TRUE(pcl->pGetEnfantBase(0)->nLitProp(PROP_AUTOEXTENSION));
    EXPECT_FALSE(pcl->pGetEnfantBase(1)->nLitProp(PROP_AUTOEXTENSION)) << "nothing would be left of it in a narrow one";
    EXPECT_LE(pcl->GetRect().right, pcl->pGetParentBase()->GetRect().right) << "inside the window";
    EXPECT_LE(pcl->GetRect().bottom, clDessous.GetRect().top) << "higher rows are scrolled";
    VerifieUnPas(sAvant);
}

TEST_F(AssistantTables, APivotTableFindsTheWayToItsHeaders)
{
    const std::string sAvant = sOctets();
    // The names of the tree and of the button end in the kind of header, so one helper serves rows
    // and columns.
    const auto Ajoute = [](CFenetrePilotee& cl, const std::u16string& sGenre, const std::u16string& sBranche) {
        ChoisitBranche(cl, u"TV_Entete" + sGenre, sBranche);
        cl.Clique(u"BTN_AJOUTERENTETE" + sGenre);
    };
    CEBase* pcl = pPlace(CEChampTableOLAP::TYPE, u"AssTableOLAP", [&](CFenetrePilotee& cl) {
        const std::u16string MESURES = u"FITableMesureOLAP.";
        Suit(cl, 3);
        EXPECT_FALSE(cl.bActif(u"SUIVANT")) << "nothing to compute yet";
        // The file that is added up comes first; the headers chosen later are reached from it
        // through the links of the analysis.
        ChoisitLiaison(cl, MESURES + u"CbxFichierSourceMesure", u"Analyse\tLigneCommande");
        cl.Clique(MESURES + u"BTN_AJOUTEMESURE");
        // Changes the second measure alone. The first keeps its sum, which the captions "somme"
        // and "moyenne" confirm below.
        cl.Choisit(MESURES + u"SCMesure_2.CBXCalcul", std::u16string(u"La moyenne de"));
        for (const char16_t* psz : {u"SCMesure_1.BtnRubriqueMesureOlap", u"SCMesure_2.BtnRubriqueMesureOlap"})
            ChoisitSource(cl, MESURES + psz, u"<Elément courant> (LigneCommande)\tQuantite");
        Suit(cl, 5);
        EXPECT_FALSE(cl.bActif(u"SUIVANT"));
        // The same item is added twice, and the list must still hold a single entry.
        Ajoute(cl, u"Colonne", u"Analyse\tCommande\tDateCommande");
        Ajoute(cl, u"Colonne", u"Analyse\tCommande\tDateCommande");
        EXPECT_EQ(cl.nLignes(u"LST_EnteteColonne"), 1);
        Suit(cl, 6);
        // Clears the three parts of the date, then ticks them again. With none the wizard can't go
        // on; with three the finished table gets three headers, for year, quarter and month.
        for (const bool bCoche : {false, true}) {
            for (const int nPartie : {1, 3, 4}) cl.Coche(u"FIChainage.SCCellule_2.INT_Date", bCoche, nPartie);
            EXPECT_EQ(cl.bActif(u"SUIVANT"), bCoche) << "of a date, the parts that are ticked are shown";
        }
        Suit(cl, 4);
        Ajoute(cl, u"Ligne", u"Analyse\tClient\tVille");
        Ajoute(cl, u"Ligne", u"Analyse\tProduit\tStock");
        // Removes Stock, which was added last, and leaves Ville in place.
        cl.Clique(u"BTN_SUPPRIMERENTETELigne");
        Ajoute(cl, u"Ligne", u"Analyse\tProduit\tLibelle");
        Ajoute(cl, u"Ligne", u"Analyse\tCommande\tLivree"); // on the way to the town: it needs no page
        // Livree was added last and moves up one place, so the order becomes Ville, Livree,
        // Libelle, as the headers of axis 1 show at the end.
        cl.Clique(u"BTN_MONTERENTETELigne");
        Suit(cl, 6);
        Photographie(cl, "olap-chemin");
        // From the first of these pages, going back leads to the rows on page 4, not to an earlier
        // page 6.
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 4);
        Suit(cl, 6);
        // Page 6 appears twice in a row, since Ville and Libelle need a page each while Livree
        // needs none.
        Suit(cl, 6);
        Suit(cl, 20);
        cl.Clique(u"SUITERMINER");
    });
    const CEChampTableOLAP* pclTable = pCastCEChampTableOLAP(pcl);
    ASSERT_TRUE(pclTable);
    EXPECT_EQ(sTexte(*pcl, PROP_FICHIERPARCOURU), "LigneCommande");
    ASSERT_EQ(pclTable->nGetNbMesures(), 2);
    EXPECT_EQ(sTexte(*pclTable->pGetMesure(0), PROP_LIBELLE), "Quantité (somme)");
    EXPECT_EQ(sTexte(*pclTable->pGetMesure(1), PROP_LIBELLE), "Quantité (moyenne)");
    // Axis 0 holds the columns and axis 1 the rows.
    EXPECT_EQ(sEntetes(*pclTable), "0COL_DateCommande_Annee 0COL_DateCommande_Trimestre 0COL_DateCommande_Mois "
                                   "1COL_Ville 1COL_Livree 1COL_Libelle ");
    const CHierarchiesOlap tab = pclTable->tabGetHierarchies();
    // There are fewer hierarchies than headers, because headers on the same way through the files
    // share one.
    ASSERT_EQ(tab.size(), 3u);
    ASSERT_EQ(tab[1].nGetNbNiveaux(), 3);
    // The town isn't in the file that is added up. The way passes through the orders, with
    // NumClient as the link to the customers and NumCommande as the link to the order lines.
    EXPECT_EQ(s8Bits(tab[1].m_tabNiveaux[1].sFichier.sGetChaine()), "Commande");
    EXPECT_EQ(s8Bits(tab[1].m_tabNiveaux[1].sClePrecedente.sGetChaine()), "NumClient");
    EXPECT_EQ(s8Bits(tab[1].m_tabNiveaux[1].sCleSuivante.sGetChaine()), "NumCommande");
    VerifieUnPas(sAvant);
}

// A file, or what is to be added up, comes from the pane of the database; one step gives the former table back.
TEST_F(AssistantTables, DataDroppedOnAPivotTableIsWhatItComputes)
{
    CEBase& clTable = clAjoute(CEChampTableOLAP::TYPE, "TCD_Ventes");
    const CEChampTableOLAP& clOlap = *pCastCEChampTableOLAP(&clTable);
    // Taken while the table still has the headers it was created with, so that undoing can be
    // compared with them.
    const std::string sAnalyse = s8Bits(clDoc().pGetDescriptionDonnees()->sGetNom().sGetChaine()), sAvant = sOctets(),
                      sExemple = sEntetes(clOlap);
    const auto Ajoute = [](CFenetrePilotee& cl, const std::u16string& sGenre, const std::u16string& sBranche) {
        ChoisitBranche(cl, u"TV_Entete" + sGenre, sBranche);
        cl.Clique(u"BTN_AJOUTERENTETE" + sGenre);
    };
    // Has to be registered before Depose, as the drop itself opens the wizard.
    AttendDialogue(u"AssTableOLAP", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.nPlan(), 3);
        Photographie(cl, "olap-depot");
        // Page 3 can be left at once, unlike in the test above, because the dropped item already
        // is something to compute.
        Suit(cl, 5);
        Ajoute(cl, u"Colonne", u"Analyse\tLigneCommande\tNumCommande");
        Suit(cl, 6);
        Suit(cl, 4);
        Ajoute(cl, u"Ligne", u"Analyse\tProduit\tLibelle");
        Suit(cl, 6);
        Suit(cl, 20);
        cl.Clique(u"SUITERMINER");
    });
    Depose(clTable, {sAnalyse, "LigneCommande", "Quantite", ""});
    EXPECT_EQ(sTexte(clTable, PROP_FICHIERPARCOURU), "LigneCommande");
    EXPECT_EQ(sEntetes(clOlap), "0COL_NumCommande 1COL_Libelle ");
    ASSERT_EQ(clOlap.nGetNbMesures(), 1);
    EXPECT_EQ(clOlap.pGetMesure(0)->nLitProp(PROP_ATTTYPECALCULEMESUREOLAP), 0);
    // The table is rebuilt inside, but code may refer to it by name, so that name must stay.
    EXPECT_EQ(s8Bits(clTable.sGetNom().sGetChaine()), "TCD_Ventes");
    ASSERT_EQ(clOlap.pGetNomsSources().size(), 1u);
    EXPECT_EQ(s8Bits(clOlap.pGetNomsSources()[0].sGetChaine()), "LigneCommande.Quantite");
    VerifieUnPas(sAvant);
    // The new contents are still in place at this point, so a single undo has to bring the former
    // headers back. They are read through the reference taken at the start.
    clDoc().Annule(1);
    EXPECT_EQ(sEntetes(clOlap), sExemple);
}
