// What new windows are made from: ready-made ones, and the choices of the dialogs.

#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/live_data.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "modifications/controls/adding_control.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/editor_options.h"
#include "platform/host/code/stored_click_actions.h"
#include "platform/host/project/project.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "wizards/new_window/predefined_window_catalogue.h"

// Holds no state of its own. The tests read their results from the documents that the template for
// ordinary windows has open, and the derived fixtures only change the edition or the project's
// files.
class NouvelleFenetre : public CProgrammeEssai
{
protected:
    explicit NouvelleFenetre(int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(false, nEdition) {}

    static CDocFenTemplate& clModele()
    {
        return static_cast<CDocFenTemplate&>(*pGetDocTemplateParType(FENETRE_NORMALE));
    }
    // Opens a document by way of the choice dialog, so the answers must be queued with
    // AttendDialogue beforehand; they run inside this call. A cancelled dialog gives null. Tests
    // that go on to GenereFenetre ignore the result and take the document from the template's list
    // instead.
    static CDocFenetre* pNouvelle() { return clModele().pOuvreDocument(OUVERTURE_CHOIX); }
    static int nDocuments()
    {
        int n = 0;
        // GetNextDoc moves pos on and sets it to null after the last document, so n counts the
        // steps; an empty list gives 0.
        for (POSITION pos = clModele().GetFirstDocPosition(); pos; ++n) clModele().GetNextDoc(pos);
        return n;
    }
};

class NouvelleFenetreMobile : public NouvelleFenetre
{
protected:
    NouvelleFenetreMobile() : NouvelleFenetre(EDITIONHOTE_MOBILE) {}
};

// With a database, built for desktops or for .NET.
class NouvelleFenetreNet : public NouvelleFenetre
{
protected:
    NouvelleFenetreNet()
    {
        // The base constructor has run by now, so the project folder is there to copy into.
        // copy_file throws if the target already exists.
        std::filesystem::copy_file(sFichierProjet("/data/projet/exemple.sql"), m_clDossier / "projet/exemple.sql");
        // Tests refer to these entries by position: configuration 0 is PC and 1 is Net, language 0
        // is French and 1 is English. Another order here would change what they check.
        Pose("projet/projet.tsv",
             "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nanalyse\texemple.db\nconfiguration\tPC\twindows\n"
             "configuration\tNet\tnet\n");
    }
};

class NouvelleFenetreCleComposee : public NouvelleFenetreNet
{
protected:
    NouvelleFenetreCleComposee()
    {
        // Takes the place of the script that the base fixture copied. REFERENCES names no columns,
        // so the foreign key refers to the primary key in its own order: D goes with Depot and A
        // with Article.
        Pose("projet/exemple.sql",
             "CREATE TABLE Stock (Depot TEXT, Article TEXT, PRIMARY KEY (Depot, Article)); CREATE "
             "TABLE Mouvement (D TEXT, A TEXT, FOREIGN KEY (D, A) REFERENCES Stock);");
    }
};

// Built for desktops and for phones.
class NouvelleFenetrePourTous : public NouvelleFenetre
{
protected:
    NouvelleFenetrePourTous()
    {
        // Configuration 0 is for Windows and 1 for Android; the test sets and checks a template
        // for each by that index.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tPC\twindows\n"
                                  "configuration\tTel\tandroid\n");
    }
};

TEST_F(NouvelleFenetreNet, OnlyDesktopsHaveTheModelsOfFormerVersions)
{
    std::vector<std::vector<std::u16string>> tabPatterns;
    for (const int nConfiguration : {0, 1}) {
        // Set before the dialog opens, so that its list is filled for this configuration.
        static_cast<CProjetHote&>(clProjet()).bFixeConfigurationCourante(nConfiguration);
        AttendDialogue(u"NouvFen", [&](CFenetrePilotee& f) {
            f.Choisit(u"ONGLETSEL", 1);
            std::vector<std::u16string>& tab = tabPatterns.emplace_back();
            for (int i = 1; i <= f.nLignes(u"COMBO_PATTERNRAD"); ++i) tab.push_back(f.sCellule(u"COMBO_PATTERNRAD", i));
            // Rows count from 1, so the number of entries read is also the row of the last one.
            f.Choisit(u"COMBO_PATTERNRAD", static_cast<int>(tab.size()));
            EXPECT_GT(f.nLignes(u"CFI_ListeRAD.ZRListe"), 1) << "what the last one offers";
            f.Clique(u"BTN_ANNULE");
        });
        EXPECT_FALSE(pNouvelle());
    }
    // The desktop list must be the other one plus a single entry at its end: once that is taken
    // off, both must match in content and order. The ASSERT stops the test before pop_back could
    // meet an empty list.
    ASSERT_EQ(tabPatterns[0].size(), tabPatterns[1].size() + 1);
    EXPECT_EQ(tabPatterns[0].back(), u"RAD compatible 11");
    tabPatterns[0].pop_back();
    EXPECT_EQ(tabPatterns[0], tabPatterns[1]);
}

TEST_F(NouvelleFenetre, DescriptionsOfReadyMadeWindowsOnlyReachTheirOwnFolder)
{
    const std::string sRacine = "predef/Nouveau/ZT/";
    // These three files really exist, outside the folder of Un. If the catalogue leaves them out,
    // it is because of where they lie and not because they are missing.
    Pose("dehors.kmw", "x");
    Pose("predef/Nouveau/ZT/FEN_Dehors.kmw", "x");
    Pose("predef/Nouveau/ZT/secret.png", "x");
    Pose(sRacine + "Un/FEN_Un.kmw", "x");
    // One usable entry among several that must be dropped: a path to the parent folder, an
    // absolute path and a file that doesn't exist. The image leads out of the folder too, and the
    // dependencies hold an empty and an unknown ID beside DEUX.
    Pose(sRacine + "Un/exuinfos.ex",
         "[INFOS]\r\ntitle=Premier\r\nID=UN\r\nimage=..\\secret.png\r\ndependsID=DEUX;;ABSENT\r\n"
         "[OBJECT]\r\n..\\FEN_Dehors.kmw=64\r\nC:\\dehors.kmw=64\r\nFEN_Absente.kmw=64\r\n"
         "FEN_Un.kmw=0\r\n[FEN_Un.kmw]\r\nimagemateriel_4=montre.png\r\n");
    Pose(sRacine + "Deux/FEN_Deux.kmw", "x");
    // Has neither a title nor an ID, so the folder's name has to serve for both: the test finds it
    // as "deux" and reads the title "Deux".
    Pose(sRacine + "Deux/exuinfos.ex", "[OBJECT]\r\nFEN_Deux.kmw=192\r\n[FEN_Deux.kmw]\r\nmateriel=1\r\n");
    // A title without any object makes no window: this folder must be listed as damaged and not
    // among the items.
    Pose(sRacine + "Vide/exuinfos.ex", "[INFOS]\r\ntitle=Vide\r\n");
    m_pclProgramme->clGetReglages().FixeRepertoire(u"PredefinedWindow", u"C:\\predef");

    CListeFenetrePredefini clListe;
    ASSERT_TRUE(clListe.Recharge());
    ASSERT_EQ(clListe.tabGetItems().size(), 2u);
    ASSERT_EQ(clListe.tabGetEndommages().size(), 1u);
    EXPECT_EQ(clListe.tabGetEndommages()[0], u"Vide");
    // The file says ID=UN, so the search doesn't depend on case.
    const CFenetrePredefiniItem* pclUn = clListe.pChercheParID(u"un");
    ASSERT_TRUE(pclUn);
    EXPECT_EQ(pclUn->dwGetCibles(), 4u) << "a window without targets is for the first mobile one, and no other came in";
    // FEN_Un has no materiel line, unlike FEN_Deux, and then gets all four low bits: 1 + 2 + 4 + 8
    // = 15.
    EXPECT_EQ(pclUn->dwGetMateriels(), 15u);
    EXPECT_TRUE(pclUn->sGetImage().bEstVide());
    // montre.png is never created here, so the path is given without a look at the disk; what
    // counts is that it stays inside the folder Un.
    EXPECT_TRUE(std::u16string(pclUn->pChercheObjetPourMateriel(0)->GetImage(0)).ends_with(u"\\Un\\montre.png"));
    // Of "DEUX;;ABSENT" only DEUX remains: the empty part and the ID that no folder has are
    // dropped.
    EXPECT_EQ(pclUn->GetDependances(0).size(), 1u);
    EXPECT_TRUE(pclUn->GetDependances(1).empty()) << "the other one is for phones";
    EXPECT_EQ(clListe.pChercheParID(u"deux")->sGetTitre(), u"Deux");
}

// In the template's looks, the user's captions, a field for each element of an array, and an order for the keyboard.
TEST_F(NouvelleFenetreNet, AFormForAFileIsReadyForUse)
{
    m_pclProgramme->clGetEnvironnement().FixeGabaritProjet(u"Azur"); // as the lists call it
    // Both dialogs are queued before pNouvelle and answered in this order: first the choice of the
    // model, then the settings for generating it. In this list, row 2 makes a table, row 3 a form
    // and row 4 a form with tables of linked records.
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 1);
        f.Choisit(u"CFI_ListeRAD.ZRListe", 3);
        f.Clique(u"BTN_OK");
    });
    AttendDialogue(u"GenereFenetre", [](CFenetrePilotee& f) {
        f.EcritCellule(u"TABLE_RUBRIQUES", 2, 3, u"Raison sociale");
        f.Clique(u"BTN_OK");
    });
    pNouvelle();
    POSITION pos = clModele().GetFirstDocPosition();
    ASSERT_TRUE(pos);
    const CEFenetre& clFenetre = *static_cast<CDocFenetre*>(clModele().GetNextDoc(pos))->pGetElementRacine();
    // Sorted by the keyboard order, so that walking through it gives the path of the Tab key. Two
    // elements with the same number would share one entry, and the string compared below would
    // lack a name.
    std::map<int, std::string> tabOrdre;
    int nDroite = 0; // of a check box: its caption may be longer in another language
    for (int i = 0; const CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
        const std::string sLien = s8Bits(pcl->sLitProp(PROP_LIENOB).sGetChaine());
        if (pcl->sGetNom().bCommenceParSouple(u"LIB_")) continue; // the template's band
        // Fields go by the item they are linked to; what has no link, such as the buttons, goes by
        // its own name.
        tabOrdre[pcl->nLitProp(PROP_ORDRE)] = sLien.empty() ? s8Bits(pcl->sGetNom().sGetChaine()) : sLien;
        if (sLien == "Client.Nom") {
            EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), u"Raison sociale");
        }
        // Relies on Client.Fidele coming before Client.Notes among the children; otherwise nDroite
        // would still be 0 when the notes are compared with it.
        if (sLien == "Client.Fidele") nDroite = pcl->GetRect().right;
        if (sLien == "Client.Notes") {
            EXPECT_EQ(pcl->GetRect().right, nDroite);
            EXPECT_TRUE(pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_LARGEUR) << "texts follow the window";
            EXPECT_LT(clFenetre.GetRect().nHauteur() - pcl->GetRect().bottom, 60) << "nothing empty is left below";
        }
        if (pcl->sGetNom() == u"BTN_Annuler") {
            CTStringPL clTextes;
            pcl->LitPropTousAgencementsTexte(PROP_LIBELLE, clTextes);
            // Layout 0 belongs to the first language of projet.tsv and layout 1 to the second,
            // hence French and then English.
            EXPECT_EQ(CXYString(clTextes.sGetTexteLangue(clFenetre.nGetNumeroAgencement(0))), u"Annuler");
            EXPECT_EQ(CXYString(clTextes.sGetTexteLangue(clFenetre.nGetNumeroAgencement(1))), u"Cancel");
        }
        if (pcl->nGetTypeElement() == TYPE_BOUTON) {
            EXPECT_NE(const_cast<CEBase*>(pcl)->clGetSurchargesStyle().GetGabarit().dwA, 0u) << "it follows a style";
        }
    }
    std::string s;
    for (const auto& [n, sNom] : tabOrdre) s += sNom + " ";
    EXPECT_EQ(s, "Client.NumClient Client.Nom Client.Adresse Client.CodePostal Client.Ville Client.DateInscription "
                 "Client.Fidele Client.Telephones[1] Client.Telephones[2] Client.Telephones[3] Client.Notes "
                 "BTN_Valider BTN_Annuler ");
    EXPECT_FALSE(clFenetre.nLitProp(PROP_ATTORDREAUTO)) << "the next change leaves it so";
}

// A long caption makes it wider, and tables that the user doesn't want leave nothing empty.
TEST_F(NouvelleFenetreNet, AFormIsAsLargeAsItsFieldsNeed)
{
    // The caption is changed before the dialog opens, so that the form is generated with it.
    // Writing 0 to COL_LIE in rows 1 and 2 takes both linked tables out. sLance returns what the
    // script displays, so "" is right for a script without Affiche.
    ASSERT_EQ(sLance("Analyse(\"libelle\",\"Client.Adresse\",\"Adresse de livraison habituelle\")\nMenu(57600)\n"
                     "EcritChamp(\"ONGLETSEL\",1)\nEcritChamp(\"CFI_ListeRAD.ZRListe\",4)\nCliqueChamp(\"BTN_OK\")\n"
                     "EcritChamp(\"TABLE_LIES\",1)\nEcritChamp(\"TABLE_LIES.COL_LIE\",0)\n"
                     "EcritChamp(\"TABLE_LIES\",2)\nEcritChamp(\"TABLE_LIES.COL_LIE\",0)\nCliqueChamp(\"BTN_OK\")\n"),
              "");
    POSITION pos = clModele().GetFirstDocPosition();
    ASSERT_TRUE(pos);
    const CObjetFenetre& clObjet = *static_cast<CDocFenetre*>(clModele().GetNextDoc(pos))->pGetObjetFenetre();
    const auto rcChamp = [&](const char16_t* psz) { return clObjet.pChercheElementParNom(psz)->GetRect(); };
    // The long caption must not eat up the input area: that alone has to keep 130. The next lines
    // check that fields, notes and buttons stand side by side from left to right without
    // overlapping.
    EXPECT_GE(clObjet.pChercheElementParNom(u"SAI_Nom")->GetRectInterne().nLargeur(), 130);
    EXPECT_LT(rcChamp(u"SAI_Nom").right, rcChamp(u"SAI_Notes").left);
    EXPECT_LT(rcChamp(u"SAI_Notes").right, rcChamp(u"BTN_Valider").left);
    EXPECT_LT(clObjet.pGetFenetre()->GetRect().nHauteur() - rcChamp(u"SAI_Notes").bottom, 60);
}

TEST_F(NouvelleFenetreNet, ColumnsFollowTheirItems)
{
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 1);
        f.Choisit(u"CFI_ListeRAD.ZRListe", 2);
        f.Clique(u"BTN_OK");
    });
    AttendDialogue(u"GenereFenetre", [](CFenetrePilotee& f) {
        // Typed before the file is switched to 2 and back to 1, to show that a change of file
        // doesn't replace a title the user has entered.
        f.Saisit(u"SAI_TITRE", u"Le carnet");
        for (const int nFichier : {2, 1}) f.Choisit(u"COMBO_FICHIER", nFichier);
        EXPECT_EQ(f.sTexte(u"SAI_TITRE"), u"Le carnet") << "the user's own";
        f.EcritCellule(u"TABLE_RUBRIQUES", 3, 3, u"Rue");
        f.Clique(u"BTN_OK");
    });
    pNouvelle();
    // The captions in the analysis change after the window was made. COL_Nom was left alone and
    // follows to "Raison"; COL_Adresse was given "Rue" in the dialog and keeps it instead of
    // taking "Lieu".
    EXPECT_EQ(
        sLance("Analyse(\"libelle\",\"Client.Nom\",\"Raison\")\nAnalyse(\"libelle\",\"Client.Adresse\",\"Lieu\")\n"
               "ValeurPropriete(\"TITRE\",s,\"COL_Nom\")\nAffiche(s)\n"
               "ValeurPropriete(\"TITRE\",s,\"COL_Adresse\")\nAffiche(s)\n"),
        "Raison\nRue\n");
}

TEST_F(NouvelleFenetreNet, TheButtonsOfATableOpenTheFormThatIsMadeForItsFile)
{
    CAny clAction;
    // Queues both dialogs and then runs them through pNouvelle before returning, so pfn may
    // capture the test's variables by reference.
    const auto Genere = [](int nModele, std::function<void(CFenetrePilotee&)> pfn) {
        AttendDialogue(u"NouvFen", [=](CFenetrePilotee& f) {
            f.Choisit(u"ONGLETSEL", 1);
            f.Choisit(u"CFI_ListeRAD.ZRListe", nModele);
            f.Clique(u"BTN_OK");
        });
        AttendDialogue(u"GenereFenetre", std::move(pfn));
        pNouvelle();
    };
    Genere(2, [](CFenetrePilotee& f) { f.Clique(u"BTN_OK"); });
    POSITION pos = clModele().GetFirstDocPosition();
    ASSERT_TRUE(pos);
    const CDocFenetre& clTable = *static_cast<CDocFenetre*>(clModele().GetNextDoc(pos));
    ASSERT_TRUE(clTable.pGetObjetFenetre()
                    ->pChercheElementParNom(u"BTN_Nouveau")
                    ->LitPropElement(PROP_ATTACTIONCLIC, clAction));
    // The table was made first, so its button already holds the name of a form that is generated
    // only later. The name proposed for that form must be the same one, or the button would open
    // nothing; cancelling is enough, as only the proposal is compared.
    Genere(3, [&](CFenetrePilotee& f) {
        EXPECT_EQ(f.sTexte(u"SAI_NOM"), stLitAction(clAction).sElement);
        f.Clique(u"BTN_ANNULE");
    });
}

TEST_F(NouvelleFenetreCleComposee, LinesMayBelongToTheirRecordBySeveralItems)
{
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 1);
        f.Choisit(u"CFI_ListeRAD.ZRListe", 4);
        f.Clique(u"BTN_OK");
    });
    AttendDialogue(u"GenereFenetre", [](CFenetrePilotee& f) { f.Clique(u"BTN_OK"); });
    pNouvelle();
    POSITION pos = clModele().GetFirstDocPosition();
    ASSERT_TRUE(pos);
    const CEBase* pclTable = static_cast<CDocFenetre*>(clModele().GetNextDoc(pos))
                                 ->pGetObjetFenetre()
                                 ->pChercheElementParNom(u"TABLE_Stock");
    ASSERT_TRUE(pclTable);
    // Each part of the key gives one comparison, joined by AND. On the left stands the table's own
    // column, after the colon the item of the form's record: Depot with D, Article with A.
    EXPECT_EQ(pclTable->sLitProp(PROP_FILTRE),
              u"\"Depot\" = :\"Mouvement\".\"D\" AND \"Article\" = :\"Mouvement\".\"A\"");
}

TEST_F(NouvelleFenetreNet, TheLinesOfAFormBelongToItsRecord)
{
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 1);
        f.Choisit(u"CFI_ListeRAD.ZRListe", 4);
        f.Clique(u"BTN_OK");
    });
    AttendDialogue(u"GenereFenetre", [](CFenetrePilotee& f) {
        f.EcritCellule(u"TABLE_LIES", 1, 3, u"Ses lignes");
        f.Clique(u"BTN_OK");
    });
    pNouvelle();
    POSITION pos = clModele().GetFirstDocPosition();
    ASSERT_TRUE(pos);
    CEFenetre& clFenetre = *static_cast<CDocFenetre*>(clModele().GetNextDoc(pos))->pGetElementRacine();
    int nTables = 0, nBouge = 0; // what lies below a table makes room as it grows with the window
    for (int i = 0; const CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
        // Only tables have a file to go through; the other children don't count for the sums
        // below.
        if (pcl->sLitProp(PROP_FICHIERPARCOURU).bEstVide()) continue;
        const stANCRAGE st = stANCRAGE::stLit(*pcl);
        // A table must move down by as much as all the tables before it grow. With height rates of
        // 50 and 50, the first would have to move by 0 and the second by 50. This needs the
        // children in order from top to bottom.
        EXPECT_EQ(st.nBits & ANCRAGE_BAS ? st.nTauxBas : 0, nBouge);
        // True on both sides for the first table, false on both for the second: the caption typed
        // in row 1 reaches that table alone.
        EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE) == u"Ses lignes", nTables == 0);
        nBouge += st.nTauxHauteur;
        ++nTables;
    }
    EXPECT_EQ(nTables, 2);
    // Reads the keys that the table of Commande shows, after writing pszFiltre into it unless that
    // is null. The filter stays written, so the call with null and the renaming must come before
    // the users' conditions. In those, ':Client.Nom' within quotes is plain text and matches no
    // line, while without quotes it stands for the value in the record.
    const auto sCles = [&](const char16_t* pszFiltre) {
        std::string s;
        for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
            if (pcl->sLitProp(PROP_FICHIERPARCOURU) != u"Commande") continue;
            if (pszFiltre) pcl->bEcritProp(PROP_FILTRE, CAny(pszFiltre));
            // The table comes together with its first column, since the keys are in that column.
            CEBase* const tabElements[] = {pcl, pcl->pGetEnfantBase(0)};
            std::vector<IServiceDonneesReelles::CTextes> tabColonnes;
            g_pclLiveData->bLitDonnees(tabElements, tabColonnes);
            for (const CXYString& sCle : tabColonnes.at(0)) s += s8Bits(sCle.sGetChaine()) + " ";
        }
        return s;
    };
    EXPECT_EQ(sCles(nullptr), "1001 1003 ");
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i)
        if (pcl->sLitProp(PROP_FICHIERPARCOURU) == u"Commande") { // items that get other names
            // Traced on the generated filter: :"Client"."NumClient" becomes :"Client"."Numero",
            // then :"Personne"."Numero"; the third call changes the column on the left to "Qui".
            // The item goes first, because its full name still begins with Client, which the
            // second call replaces.
            EXPECT_TRUE(bRenommeDansLiaisons(*pcl, u"Client.NumClient", u"Client.Numero"));
            EXPECT_TRUE(bRenommeDansLiaisons(*pcl, u"Client", u"Personne"));
            bRenommeDansLiaisons(*pcl, u"Commande.NumClient", u"Commande.Qui");
            EXPECT_EQ(pcl->sLitProp(PROP_FILTRE), u"\"Qui\" = :\"Personne\".\"Numero\"");
        }
    // Users write such conditions, too. What the database doesn't know leaves all lines.
    for (const auto& [pszFiltre, pszCles] :
         {std::pair(u"NumClient > :Client.NumClient", "1002 1004 "), std::pair(u"':Client.Nom' = 'x'", ""),
          std::pair(u":Client.Nom = 'Aubert Frères'", "1001 1002 1003 1004 "),
          std::pair(u"NumClient = :Absent.Nom", "1001 1002 1003 1004 ")})
        EXPECT_EQ(sCles(pszFiltre), pszCles);
}

TEST_F(NouvelleFenetre, TheTemplateDecidesHowABlankWindowBegins)
{
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) { f.Clique(u"BTN_ANNULE"); });
    EXPECT_FALSE(pNouvelle());
    EXPECT_EQ(nDocuments(), 0);

    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.nValeur(u"ONGLETSEL"), 3) << "without a database there is nothing to generate windows for";
        EXPECT_EQ(f.nLignes(u"CFI_Standard.ZRListe"), 3);
        f.Clique(u"BTN_Precedent"); // the first is none
        f.Clique(u"BTN_OK");
    });
    // Stays open, because its background is compared below with that of the window that has a
    // template.
    const CDocFenetre* pclVierge = pNouvelle();
    ASSERT_TRUE(pclVierge);
    EXPECT_TRUE(pclVierge->pGetElementRacine()->sLitProp(PROP_ATTGABARIT).bEstVide());

    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Clique(u"BTN_Suivant");
        EXPECT_TRUE(f.bVisible(u"ZONEAPERCU")) << "the window as it will be";
        f.Clique(u"BTN_OK");
    });
    CDocFenetre* pclGabarit = pNouvelle();
    ASSERT_TRUE(pclGabarit);
    EXPECT_FALSE(pclGabarit->pGetElementRacine()->sLitProp(PROP_ATTGABARIT).bEstVide());
    EXPECT_NE(pclGabarit->pGetElementRacine()->nLitProp(PROP_COULEURFOND),
              pclVierge->pGetElementRacine()->nLitProp(PROP_COULEURFOND));
    // The template is part of how the window begins: it counts as a change to be saved, but there
    // is no step to undo that would take it away again.
    EXPECT_TRUE(pclGabarit->IsModified());
    EXPECT_FALSE(pclGabarit->clGetContremaitre().bAnnulationPossible());
    EXPECT_TRUE(pclGabarit->DoSave(u"C:\\projet\\FEN_Gabarit.kxw"));

    AttendDialogue(u"NouvModele", [](CFenetrePilotee& f) {
        f.Choisit(u"ZR_VIERGE", 2); // the first is none
        f.Clique(u"BTN_OK");
    });
    CDocFenetre* pclModele =
        static_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE))->pOuvreDocument(OUVERTURE_CHOIX);
    ASSERT_TRUE(pclModele);
    EXPECT_GT(pclModele->pGetElementRacine()->nGetNbEnfants(), 0) << "the template's decor";
    EXPECT_FALSE(pclModele->clGetContremaitre().bAnnulationPossible());

    // What follows the model looks like it: also what has another style than new controls.
    CEFenetre& clRacine = *pclModele->pGetElementRacine();
    ASSERT_TRUE(pclModele->bExecuteFoncUtilSansContexte(
        std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = TYPE_BOUTON, .taille = {100, 24}}, &clRacine,
                                       POINT{200, 200}),
        nullptr));
    // A control that was just added is the last child.
    CEBase& clBouton = *clRacine.pGetEnfantBase(clRacine.nGetNbEnfants() - 1);
    // A style other than the one a new button gets; otherwise the check on the window that follows
    // the model would also pass if the style were lost on the way.
    ASSERT_TRUE(bAppliqueGabaritParNom(clBouton, u"BTN_Danger"));
    // Saved before the dialog opens, which is then to offer the model in tab 5.
    ASSERT_TRUE(pclModele->DoSave(u"C:\\projet\\FENMOD_A.kxw"));
    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 5);
        f.Choisit(u"CFI_Modele.ZRListe", 2);
        f.Clique(u"BTN_Suivant"); // the model's template
        f.Clique(u"BTN_OK");
    });
    CDocFenetre* pclSuit = pNouvelle();
    ASSERT_TRUE(pclSuit);
    auto* pclSuivi =
        static_cast<CEBase*>(pclSuit->pGetElementRacine()->pChercheElementParNom(clBouton.sGetNom(), true));
    ASSERT_TRUE(pclSuivi);
    EXPECT_EQ(pclSuivi->sGetNomObjetChamp(), CXYString(u"BTN_Danger"));
    const CEFenetre& clSuit = *pclSuit->pGetElementRacine();
    const int nEnfants = clSuit.nGetNbEnfants();
    // Puts another template in place of the present one. Without APPLIQUE_RETIREDECOR the old
    // decor would stay beside the new one and the number of children would grow.
    pclSuit->bExecuteFoncUtil(
        pCreeFoncGabarit(*pclSuit->pGetObjetFenetre(), {u"250 Terre"}, APPLIQUE_DECOR | APPLIQUE_RETIREDECOR), nullptr);
    EXPECT_EQ(clSuit.nGetNbEnfants(), nEnfants) << "the decor of one template";

    AttendDialogue(u"NouvFen", [](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 3);
        f.Choisit(u"CFI_Standard.ZRListe", 3);
        f.Clique(u"BTN_OK");
    });
    EXPECT_EQ(pNouvelle()->pGetElementRacine()->GetTailleFenetre().cx, 150);
    EXPECT_EQ(nGetNouvFen(), 3);
}

TEST_F(NouvelleFenetre, AWindowTakesTheLooksOfTheProjectAsItOpens)
{
    CDocFenetre* pclDoc = clModele().pOuvreDocument(OUVERTURE_NOMMEE, u"FEN_A");
    ASSERT_TRUE(pclDoc && pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
    // Copied while the document is open: pclDoc must not be used after OnCloseDocument and is set
    // anew in the loop.
    const int nFond = pclDoc->pGetElementRacine()->nLitProp(PROP_COULEURFOND);
    pclDoc->OnCloseDocument();
    // Set after FEN_A was saved and closed, so the file still has the old looks and only opening
    // it can bring the new ones.
    m_pclProgramme->clGetEnvironnement().FixeGabaritProjet(u"250 Azur#KX");
    for (const int nOuverture : {OUVERTURE_NOMGABARIT, OUVERTURE_NOMGARDE}) {
        pclDoc = clModele().pOuvreDocument(nOuverture, u"FEN_A");
        ASSERT_TRUE(pclDoc);
        EXPECT_NE(pclDoc->pGetElementRacine()->nLitProp(PROP_COULEURFOND), nFond) << nOuverture;
        EXPECT_TRUE(pclDoc->IsModified());
        // Closed without DoSave, so the second way of opening starts from the same old file as the
        // first.
        pclDoc->OnCloseDocument();
    }
}

// Templates for the desktop don't suit phones: each kind of configuration has its own, also when the project opens
// again.
TEST_F(NouvelleFenetrePourTous, NewWindowsBeginWithTheTemplateOfTheCurrentConfiguration)
{
    const char16_t* const s_tabGabarits[] = {u"250 Azur#KX", u"250 Corail#ZT"};
    // Switches the configuration and looks at the template of a new internal window; no dialog is
    // queued for it. ASSERT_TRUE can stand in this lambda because it returns nothing, and a
    // failure leaves only the lambda, not the test.
    const auto Verifie = [&](int nConfiguration, const char16_t* pszGabarit) {
        static_cast<CProjetHote&>(clProjet()).bFixeConfigurationCourante(nConfiguration);
        auto& clInternes = static_cast<CDocFenTemplate&>(*pGetDocTemplateParType(FENETRE_INTERNE));
        CDocFenetre* pclDoc = clInternes.pOuvreDocument(OUVERTURE_CHOIX);
        ASSERT_TRUE(pclDoc);
        EXPECT_EQ(pclDoc->pGetElementRacine()->sLitProp(PROP_ATTGABARIT), CXYString(pszGabarit));
        pclDoc->OnCloseDocument();
    };
    // FixeGabaritProjet applies to the current configuration, so that has to be switched before
    // each call.
    for (int i = 0; i < 2; ++i) {
        static_cast<CProjetHote&>(clProjet()).bFixeConfigurationCourante(i);
        m_pclProgramme->clGetEnvironnement().FixeGabaritProjet(s_tabGabarits[i]);
    }
    // The loop ends with configuration 1 current. Going back to 0 shows that the second template
    // didn't overwrite the first; after the project is opened again, both must still be there.
    Verifie(0, s_tabGabarits[0]);
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    Verifie(0, s_tabGabarits[0]);
    Verifie(1, s_tabGabarits[1]);
}

// Without a question the ready-made window comes alone; with a yes, what it uses comes along.
TEST_F(NouvelleFenetreMobile, AReadyMadeWindowBringsThoseThatItUses)
{
    // The inner function takes nReponse by value because it runs only in pNouvelle, when Choisit
    // has already returned; a reference would no longer be valid.
    const auto Choisit = [](int nReponse) {
        AttendDialogue(u"FNouvelleFenetreMobile", [=](CFenetrePilotee& f) {
            EXPECT_FALSE(f.bVisible(u"LIB_Endommagees"));
            f.Choisit(u"ZRListeSTD", u"Inscription");
            // The answer must be ready before the click, as the question comes up while BTN_OK is
            // being handled.
            bureau::RepondMessage(nReponse, u"utilise une autre fenêtre prédéfinie");
            f.Clique(u"BTN_OK");
        });
    };
    Choisit(IDNO);
    const CDocFenetre* pclSeule = pNouvelle();
    ASSERT_TRUE(pclSeule);
    EXPECT_EQ(pclSeule->pGetObjetFenetre()->sGetNom(), u"FEN_Inscription");
    EXPECT_EQ(nDocuments(), 1);
    Choisit(IDYES);
    EXPECT_TRUE(pNouvelle());
    // One from the first round, plus the chosen window and the one it uses: 1 + 2 = 3.
    EXPECT_EQ(nDocuments(), 3);
}

TEST_F(NouvelleFenetreMobile, WithATemplateTheyAreForTheChosenDeviceToo)
{
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tTel\tandroid\t2029,2092\n");
    // The project has to be opened again, since the fixture opened it before its file was
    // replaced.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    for (const int nAppareil : {2029, 2092}) {
        // Held for the whole pass, because pCreeObjetDepuisGabarit gets only the bare pointer from
        // it.
        const auto clAppareil =
            nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT)->pGetPlateforme(nAppareil);
        const auto clNeuve = pGetEditeurParType(FENETRE_NORMALE)
                                 ->pCreeObjetDepuisGabarit(u"FEN_Neuve", u"250 Corail#ZT", 0, clAppareil.pclGet());
        ASSERT_TRUE(clNeuve && clNeuve->pGetFenetre()->qwGetIdentifiantGabarit());
        // Checked for two devices, so a fixed default could not pass both times: applying the
        // template must not replace the device that was asked for.
        EXPECT_EQ(clNeuve->pGetPlateforme()->nGetIdentifiant(), clAppareil->nGetIdentifiant());
    }
}

TEST_F(NouvelleFenetreMobile, WindowsOfReadyMadeControlsFitThePhone)
{
    // The script never creates FEN_MotDePasseOublie: it has to come along with the pasted control
    // for OuvreFenetre to find it. The width is then read from that window, not from FEN_A.
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nColleChampMetier(\"Identification\",Point(20,20))\n"
                     "OuvreFenetre(\"FEN_MotDePasseOublie\",1)\nValeurPropriete(\"LARGEURINITIALE\",n)\nAffiche(n)\n"),
              "360\n");
}
