// What changes in the project's analysis reaches the controls of its windows, in every way that they are bound.
#include "platform/host/analysis/analysis_changes.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/date_time_records.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/item_defaults.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "binding/tree/item_search.h"
#include "conversion/controls/type_change.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "platform/host/analysis/analysis_pane.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/query_renaming.h"
#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/live_object_impl.h"
#include "tests/description/description_essai.h"
#include "tests/support/projet.h"
#include "view/document/propagation_records.h"
#include "view/panes/device_preview_pane.h"

namespace {
// Controls of the dialog SynchroAnalyse: the table has a row for each thing that a change would
// affect, and the combo sets the action of the selected row.
const std::u16string TABLE = u"TBL_Consequences", ACTION = u"COMBO_Action";

// Binds controls to a sample project and changes its analysis underneath them. A control has two
// sides here: its properties, which are stored and undone, and the live object from
// pGetObjetAssocie, whose items are filled from the records. The tests compare one with the other,
// and sOctets with itself where records must not leak into what is stored.
class ChangementsAnalyse : public CDescriptionDonneesEssai
{
protected:
    CEBase& clLie(int nType, const std::string& sNom, const char16_t* pszLiaison)
    {
        CEBase& cl = clAjoute(nType, sNom);
        cl.bEcritProp(PROP_LIENOB, pszLiaison);
        return cl;
    }
    static std::string sLu(const CEBase& cl, int nPropriete) { return s8Bits(cl.sLitProp(nPropriete).sGetChaine()); }
    // Has to be called before the change that opens the dialog. The handler runs later, so it
    // captures pfn by copy. A hook may answer the dialog itself; BTN_OK is clicked just when the
    // hook has left it open, and an empty pfn means plain acceptance.
    void Accepte(std::function<void(CFenetrePilotee&)> pfn = {})
    {
        AttendDialogue(u"SynchroAnalyse", [=](CFenetrePilotee& f) {
            if (pfn) pfn(f);
            if (f.bOuverte()) f.Clique(u"BTN_OK");
        });
    }
    // Collects the roles in an object of its own and writes them as one property value, so the
    // control takes them in together instead of refreshing from a half-filled binding.
    static void FixeRoles(CEBase& cl, std::initializer_list<std::pair<int, const char16_t*>> tabRoles)
    {
        CAttBindingComplexeGenerique clRoles;
        for (const auto& [nRole, psz] : tabRoles) clRoles.bFixeValeur(nRole, CAny(psz));
        CAny clValeur;
        clRoles.bVersAny(clValeur);
        EXPECT_TRUE(cl.bEcritProp(PROP_ATTBINDINGCOMPLEXE, clValeur));
    }

    // Gives "none" when there is no first item or its caption can't be read, which keeps that case
    // apart from a first record whose value is an empty text.
    static std::string sPremierDe(const CEBase& cl) // of its items
    {
        const IObjetVivant* pcl = cl.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, 0);
        CAny clValeur;
        return pcl && pcl->bLitPropriete(PROP_LIBELLE, clValeur) ? s8Bits(clValeur.sVersTexte().sGetChaine()) : "none";
    }
};
} // namespace

TEST_F(ChangementsAnalyse, AccessorsListRenameAndClearEachKindOfBinding)
{
    constexpr int LISTE = 7, ARBRE = 19, AGENDA = 76;
    CEBase &clListe = clAjoute(LISTE, "LST"), &clArbre = clAjoute(ARBRE, "ARB"), &clAgenda = clAjoute(AGENDA, "AGD");
    // The file that the list browses gives bare names their owner: in its filter Ville is reported
    // as Client.Ville, and -Nom as Client.Nom.
    clListe.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    // The roles are written as 3, 4, 0, but the accessor lists them by number, so Objet.Nom comes
    // first in the names expected below.
    FixeRoles(clAgenda, {{3, u"Client.Debut"}, {4, u"Client.Fin"}, {0, u"Objet.Nom"}});
    // Each case gives a value, the names that the accessor finds in it and the result of renaming
    // Client to Personne. In the filter with lower("Nom"), the quoted text 'Client' and the bare
    // names stay, and just :Client.Nom becomes :Personne.Nom.
    const struct
    {
        CEBase& cl;
        int nPropriete;
        const char16_t* pszValeur; // null: as it is
        // A star in pszNoms marks a name for which the accessor sets bDernier. In pszRenommee,
        // null means that there is nothing to rename and bRenomme returns false; an empty text
        // means that it returns true but the new value isn't compared.
        const char *pszNoms, *pszRenommee;
    } CAS[] = {
        {clListe, PROP_LIENOB, u"Commande.Num\tClient.Cle.Nom", "Commande.Num Client.Cle Client.Nom*",
         "Commande.Num\tPersonne.Cle.Nom"},
        {clListe, PROP_LIENOB, u":Client", ":Client*", nullptr},
        {clListe, PROP_RUBRIQUEPARCOURUE, u"-Nom", "Client.Nom", nullptr},
        {clListe, PROP_FILTRE, u"Ville = 'Client' AND lower(\"Nom\") LIKE :Client.Nom",
         "Client.Ville Client.Nom Client Client.Nom", "Ville = 'Client' AND lower(\"Nom\") LIKE :Personne.Nom"},
        {clListe, PROP_FILTRE, u"Client.Ville = 'Lyon' AND \"client\".Nom > ''",
         "Client Client.Ville client Client.Nom", "Personne.Ville = 'Lyon' AND \"Personne\".Nom > ''"},
        {clListe, PROP_FILTRE, u"Ville > '' AND Commande.Date > ''", "Client.Ville Commande Commande.Date", nullptr},
        {clListe, PROP_RUBRIQUEAFFICHEE, u"Nom|Client.Ville|:Var", "Client.Nom Client.Ville :Var",
         "Nom|Personne.Ville|:Var"},
        {clArbre, PROP_FICHIERPARCOURU, u"Client;Nom;Nom;;Cle\tCommande;Date;Num;Client;",
         "Client Client.Nom Client.Cle Commande Commande.Date Commande.Num Commande.Client",
         "Personne;Nom;Nom;;Cle\tCommande;Date;Num;Client;"},
        {clAgenda, PROP_ATTBINDINGCOMPLEXE, nullptr, "Objet.Nom Client.Debut Client.Fin", ""},
    };
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.pszNoms);
        ASSERT_TRUE(!st.pszValeur || st.cl.bEcritProp(st.nPropriete, st.pszValeur));
        const auto clLiaison = pGetGetSetPropLiaison(st.nPropriete, &st.cl);
        ASSERT_TRUE(clLiaison);
        std::string sNoms;
        std::u16string sNom;
        bool bDernier = false;
        // The loop has no increment of its own: bGetIdentifiantSuivant moves n on to the next name
        // and ends the loop by returning false.
        for (int n = 0; clLiaison->bGetIdentifiantSuivant(n, sNom, true, &bDernier);)
            sNoms += (sNoms.empty() ? "" : " ") + s8Bits(sNom) + (bDernier ? "*" : "");
        EXPECT_EQ(sNoms, st.pszNoms);
        CAny clValeur;
        // The new value comes back in clValeur and isn't written to the control, so the cases that
        // follow still find Client in what they set.
        EXPECT_EQ(clLiaison->bRenomme(u"Client", u"Personne", clValeur), st.pszRenommee != nullptr);
        CXYString s;
        if (st.pszRenommee && *st.pszRenommee) {
            clValeur.nLitChaineW(&s);
            EXPECT_EQ(s8Bits(s.sGetChaine()), st.pszRenommee);
        }
        // Clien is the beginning of Client and not a name in the binding. Names have to match
        // whole, or deleting one item would cut others that start alike.
        EXPECT_FALSE(clLiaison->bSupprime(std::array{CXYString(u"Clien")}, clValeur));
    }
    clListe.bEcritProp(PROP_FILTRE, u"Ville = 'Lyon' AND \"Ville\" > 'A'");
    // Index has to be quoted in SQL, so the bare Ville gains quotes as it is renamed, while the
    // one that was quoted doesn't get a second pair.
    EXPECT_TRUE(bRenommeDansLiaisons(clListe, u"Client.Ville", u"Client.Index"));
    EXPECT_EQ(sLu(clListe, PROP_FILTRE), "\"Index\" = 'Lyon' AND \"Index\" > 'A'") << "a word of SQL";
    auto& clTable = *clAjoute(TYPE_TABLE, "TBL").pCastCEChampTableBase();
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    stELEMENTSRUPTURE stRupture = pCreeRupturesZone(clTable, u"HAUT", u"BAS", clTable.clGetGestionRupture(), 0);
    clTable.InsereRupture(*stRupture.pclHaut, *stRupture.pclBas, 0);
    // The break is in the table by now. Releasing the pointers keeps the structure from deleting
    // both elements when the test ends.
    CEBase &clHaut = *stRupture.pclHaut.release(), &clBas = *stRupture.pclBas.release();
    clDoc().bAttacheElement(clHaut);
    clDoc().bAttacheElement(clBas);
    // The item is written to the upper row and renamed there, but read back from the lower one, so
    // the two rows have to share it.
    clHaut.bEcritProp(PROP_ATTRUBRIQUERUPTURE, u"Ville");
    EXPECT_TRUE(bRenommeDansLiaisons(clHaut, u"Client.Ville", u"Client.Commune"));
    EXPECT_EQ(sLu(clBas, PROP_ATTRUBRIQUERUPTURE), "Commune") << "both rows of a break";
    // What a list shows besides stays.
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom|Client.Ville|Tel");
    CAny clReste;
    ASSERT_TRUE(pGetGetSetPropLiaison(PROP_RUBRIQUEAFFICHEE, &clListe)
                    ->bSupprime(std::array{CXYString(u"Client.Ville")}, clReste));
    EXPECT_EQ(s8Bits(clReste.sVersTexte().sGetChaine()), "Nom|Tel");
    // A level has five fields parted by semicolons, and levels are parted by tabs. Without
    // Commande, the last field of Client goes as well, since it is the key that the level below
    // was joined by. Without Client.Nom one field is emptied. Without Client no level is left,
    // because Commande hangs below it.
    clArbre.bEcritProp(PROP_FICHIERPARCOURU, u"Client;Cle;Nom;;Cle\tCommande;;Num;Client;");
    for (const auto& [pszNom, sReste] : {std::pair{u"Commande", "Client;Cle;Nom;;"},
                                         {u"Client.Nom", "Client;Cle;;;Cle\tCommande;;Num;Client;"},
                                         {u"Client", ""}})
    {
        ASSERT_TRUE(
            pGetGetSetPropLiaison(PROP_FICHIERPARCOURU, &clArbre)->bSupprime(std::array{CXYString(pszNom)}, clReste));
        EXPECT_EQ(s8Bits(clReste.sVersTexte().sGetChaine()), sReste);
    }
    // Only the roles that name what is gone are cleared.
    const CXYString sFichier(u"client");
    for (const auto& [nPropriete, clValeur] : tabSupprimeLiaisons(clAgenda, {&sFichier, 1}))
        EXPECT_TRUE(clAgenda.bEcritProp(nPropriete, clValeur));
    ASSERT_EQ(tabGetLiaisonsElement(clAgenda).size(), 1u);
    EXPECT_EQ(tabGetLiaisonsElement(clAgenda)[0].tabNoms, std::vector<std::u16string>{u"Objet.Nom"});
    // A property that holds no binding has no accessor, so callers have to test the pointer before
    // they use it.
    EXPECT_FALSE(pGetGetSetPropLiaison(PROP_LIBELLE, &clListe));
}

TEST_F(ChangementsAnalyse, TheUserSaysWhatBecomesOfEachControl)
{
    // Both controls are bound to the same item, so that one rename can have two outcomes in one
    // dialog.
    CEBase &clNom = clLie(TYPE_SAISIE, "SAI_Nom", u"Client.Nom"),
           &clVille = clLie(TYPE_SAISIE, "SAI_Ville", u"Client.Nom");
    const std::string sAvant = sOctets();

    // Cancelling has to stop the change before either side is touched: the call returns false, the
    // window keeps its bytes and the analysis still has Nom.
    AttendDialogue(u"SynchroAnalyse", [](CFenetrePilotee& f) { f.Clique(u"BTN_ANNULE"); });
    EXPECT_FALSE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    EXPECT_EQ(sOctets(), sAvant);
    EXPECT_TRUE(clProjet().pGetAnalyse()->pGetFichier(u"Client")->pGetRubrique(u"Nom")) << "nothing has changed";

    clDecrit(clNom); // left open, it would take the old name back
    Accepte([&](CFenetrePilotee& f) {
        ASSERT_EQ(f.nLignes(TABLE), 2);
        EXPECT_EQ(s8Bits(f.sCellule(TABLE, 2, 2)), "SAI_Ville");
        // Row 1 keeps the action that it was offered, so SAI_Nom follows to Client.Raison; row 2
        // is told to drop its link, so SAI_Ville ends up with an empty binding.
        f.Choisit(TABLE, 2);
        f.Choisit(ACTION, u"Supprimer le lien");
        EXPECT_EQ(s8Bits(f.sCellule(TABLE, 2, 4)), "Supprimer le lien");
        Photographie(f, "repercute");
    });
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    EXPECT_EQ(sLu(clNom, PROP_LIENOB), "Client.Raison");
    EXPECT_EQ(sLu(clVille, PROP_LIENOB), "");
    // The followed link and the dropped one must make up a single step, or an undo would leave the
    // two controls in different states.
    VerifieUnPas(sAvant);

    bureau::RepondMessage(IDOK, u"déjà pris"); // before anybody is asked
    EXPECT_FALSE(bRenommeAnalyse(*m_pclProgramme, u"Client.Raison", u"Ville"));
}

TEST_F(ChangementsAnalyse, SeveralChangesMayBeAskedAboutOneWindow)
{
    clLie(TYPE_SAISIE, "SAI_Nom", u"Client.Nom");
    const CXYString sFenetre = clDoc().pGetObjetFenetre()->sGetNom();
    // With two changes in the list, a window is concerned when both its type and its name are
    // those designated: the same name with FENETRE_INTERNE doesn't count, nor does FEN_Autre.
    const struct
    {
        DWORD dwType;
        CXYString sNom;
        int nChangements;
        bool bConcernee;
    } CAS[] = {{FENETRE_NORMALE, sFenetre, 2, true},
               {FENETRE_NORMALE, u"FEN_Autre", 2, false},
               {FENETRE_INTERNE, sFenetre, 2, false},
               {FENETRE_NORMALE, u"FEN_Autre", 1, true}}; // a single change is looked for everywhere
    for (const auto& st : CAS) {
        const auto clListe = clCreeCompte<CListeSynModification>();
        // Adds names until the wanted number is reached. With one change that is Client.Nom, the
        // item that SAI_Nom is bound to, so the last case has something to find.
        for (const char16_t* psz : {u"Client.Nom", u"Client.Ville"})
            if (clListe->nGetNb() < st.nChangements)
                clListe->Ajoute(
                    clCreeCompte<CModificationAnalyse>(CModificationAnalyse::SUPPRESSION, psz, CXYString()));
        clListe->Designe({st.dwType, st.sNom});
        EXPECT_EQ(pGetEditeurParType(FENETRE_NORMALE)->ReactualiseDocumentsListe(*clListe, true), st.bConcernee);
    }
}

TEST_F(ChangementsAnalyse, ControlsFollowTheTypeAndTheSharedDescriptionOfTheirItem)
{
    CEBase& clStock = clLie(TYPE_SAISIE, "SAI_Stock", u"Produit.Stock");
    // Gives the control the input settings of a numeric item first, so that the change to DATE has
    // something to replace.
    AppliqueMasqueSaisie({5, 0, u"Stock"}, clStock);
    // The second layout gets a mask that differs from the first. As sAvant is taken afterwards,
    // undoing the change of type has to bring back the masks of both layouts.
    if (!clStock.bAgencementExiste(2)) clStock.AjouteAgencement(2, true);
    clStock.bEcritPropAgencement(PROP_MASQUESAISIE, {2, CAny(u"999,999")});
    const std::string sAvant = sOctets();
    Accepte();
    EXPECT_TRUE(bChangeTypeAnalyse(*m_pclProgramme, u"Produit.Stock", u"DATE"));
    EXPECT_EQ(clStock.nLitProp(PROP_TYPESAISIE), 2);
    EXPECT_EQ(clStock.nLitProp(PROP_CADRAGEH), CADRAGE_DROITE);
    EXPECT_EQ(sLu(clStock, PROP_FORMATMEMORISE), "AAAAMMJJ");
    VerifieUnPas(sAvant);
    // The analysis is fetched again after the change, so these checks read the changed file and
    // not a description kept from before.
    const auto clFichier = clProjet().pGetAnalyse()->pGetFichier(u"Produit");
    EXPECT_EQ(clFichier->pGetRubrique(u"Stock")->nGetType(), 14);
    EXPECT_EQ(clFichier->pGetRubrique(u"Reference")->nGetGenreCle(), CLE_UNIQUE) << "keys stay";
    bureau::RepondMessage(IDOK, u"comme type");
    // The type goes into the definition of the column, so a text that holds more than a type is
    // refused with a message and nothing is changed.
    EXPECT_FALSE(bChangeTypeAnalyse(*m_pclProgramme, u"Produit.Stock", u"INT); DROP TABLE Client; --"));

    // This control is bound to a column of a query. Changing Client.DateInscription has to reach
    // it through the query that reads the item.
    CEBase& clDate = clLie(TYPE_SAISIE, "SAI_Date", u"REQ_ClientsVille.DateInscription"); // of a query
    AppliqueMasqueSaisie({14, 0, u""}, clDate);
    Accepte();
    EXPECT_TRUE(bChangeTypeAnalyse(*m_pclProgramme, u"Client.DateInscription", u"VARCHAR(20)"));
    EXPECT_EQ(clDate.nLitProp(PROP_TYPESAISIE), SAISIE_TEXTE);
    EXPECT_EQ(clDate.nLitProp(PROP_CADRAGEH), CADRAGE_GAUCHE);

    // Makes a control that shares the description of its item and starts out equal to it. That
    // start matters: later changes follow where the control still has what the item said, and stay
    // away where it has something else.
    const auto clPartage = [&](int nType, const char* pszNom, const char16_t* pszRubrique) -> CEBase& {
        CEBase& cl = clLie(nType, pszNom, (std::u16string(u"Client.") + pszRubrique).c_str());
        cl.bEcritProp(PROP_ATTSYNCHROINFORAD, 1);
        const auto clRubrique = clProjet().pGetAnalyse()->pGetFichier(u"Client")->pGetRubrique(pszRubrique);
        AppliqueDescriptionRubrique(RemplitDepuisRubrique(*clRubrique), cl);
        return cl;
    };
    CEBase& clNom = clPartage(TYPE_SAISIE, "SAI_Nom", u"Nom");
    bureau::RepondMessage(IDOK, u"aucun chiffre");
    EXPECT_FALSE(bDecritAnalyse(*m_pclProgramme, u"Produit.PrixHT", CAnalyseSqlite::eTEXTE::MASQUE, u"0,00 EUR"));
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Nom", CAnalyseSqlite::eTEXTE::LIBELLE, u"Raison sociale"));
    const CFenetrePilotee clDescription = clDecrit(clNom);
    // Changes of caption or note reach the sharing controls without the dialog SynchroAnalyse, so
    // no answer is prepared for them. The open description is closed, since confirming it later
    // would write its older tip.
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Nom", CAnalyseSqlite::eTEXTE::NOTE, u"Du registre"));
    EXPECT_FALSE(clDescription.bOuverte()) << "it would bring the former tip back";
    EXPECT_EQ(sLu(clNom, PROP_LIBELLE), "Raison sociale");
    EXPECT_EQ(sLu(clNom, PROP_BULLE), "Du registre");
    clDoc().Annule(1);
    EXPECT_EQ(sLu(clNom, PROP_BULLE), "");
    // The undo left the control with an empty tip while the item says Du registre. As the two no
    // longer agree, the new note doesn't reach the control.
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Nom", CAnalyseSqlite::eTEXTE::NOTE, u"Autre"));
    EXPECT_EQ(sLu(clNom, PROP_BULLE), "") << "what was undone is the user's own";

    CEBase& clCase = clPartage(TYPE_INTERRUPTEUR, "INT_Fidele", u"Fidele");
    // The long caption belongs to the option, which is child 0, and must not stretch the field
    // around it. The same rectangle is expected after the undo, so the geometry isn't touched in
    // either direction.
    const RECT rcCase = clCase.GetRect();
    constexpr const char16_t* HABITUE = u"Habitué de la maison depuis plus de vingt ans";
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Fidele", CAnalyseSqlite::eTEXTE::LIBELLE, HABITUE));
    EXPECT_EQ(clCase.pGetEnfantBase(0)->sLitProp(PROP_LIBELLE), HABITUE);
    EXPECT_EQ(clCase.GetRect(), rcCase);
    clDoc().Annule(1);
    EXPECT_NE(clCase.pGetEnfantBase(0)->sLitProp(PROP_LIBELLE), HABITUE);
    EXPECT_EQ(clCase.GetRect(), rcCase);

    // A translation stays, whatever the item's only caption becomes; what nobody has translated follows.
    CEBase& clVille = clPartage(TYPE_SAISIE, "SAI_Ville", u"Ville");
    for (const int nLangue : {1, 2, 3})
        if (!clVille.bAgencementExiste(nLangue)) clVille.AjouteAgencement(nLangue, true);
    // Layouts 1 and 3 still have the item's caption and follow to Commune. Layout 2 says Town,
    // which isn't the item's text, and is left alone.
    clVille.bEcritPropAgencement(PROP_LIBELLE, {2, CAny(u"Town")});
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Ville", CAnalyseSqlite::eTEXTE::LIBELLE, u"Commune"));
    for (const auto& [nLangue, pszLibelle] : {std::pair{1, u"Commune"}, {2, u"Town"}, {3, u"Commune"}}) {
        CAny clLibelle;
        clVille.LitPropAgencement(PROP_LIBELLE, nLangue, clLibelle);
        EXPECT_EQ(clLibelle.sVersTexte(), CXYString(pszLibelle)) << nLangue;
    }
    // Now no layout has the item's caption any more, so Localité reaches none of them and the
    // current one still reads Livrer à.
    clVille.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Livrer à"));
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Ville", CAnalyseSqlite::eTEXTE::LIBELLE, u"Localité"));
    EXPECT_EQ(sLu(clVille, PROP_LIBELLE), "Livrer à");

    // The name that an item had isn't the user's own.
    CEBase& clAdresse = clPartage(TYPE_SAISIE, "SAI_Adresse", u"Adresse");
    // The rename is answered with a dialog, unlike the changes of caption. Afterwards the caption
    // that came from the name Adresse must still count as the item's, or Domicile wouldn't reach
    // the control.
    Accepte();
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Client.Adresse", u"Rue"));
    EXPECT_TRUE(bDecritAnalyse(*m_pclProgramme, u"Client.Rue", CAnalyseSqlite::eTEXTE::LIBELLE, u"Domicile"));
    EXPECT_EQ(sLu(clAdresse, PROP_LIBELLE), "Domicile");
}

TEST_F(ChangementsAnalyse, QueriesReadTheNewName)
{
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        // Nom stands here as a column, inside a text, as a parameter and in a comment. Just the
        // column is the item; the later checks expect one parameter and the column Quoi to be
        // there still.
        f.Saisit(u"SAI_TEXTE", u"SELECT Nom, Notes, 'Nom' AS Quoi FROM Client WHERE Ville = :Nom -- Nom");
        f.Clique(u"BTN_1");
    });
    int nEtat = REQUETE_IMPOSSIBLE;
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    auto* pclService = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    const auto clRequete = pclService->pCree(&clProjet(), clObjet.sGetNouveauNomPartie(), nullptr, nEtat);
    ASSERT_TRUE(clRequete);
    // The name is kept because the part is looked up by it after the rename, when its text has
    // been replaced.
    const CXYString sRequete = clRequete->sGetNom();
    clObjet.AjoutePartie(clRequete.pclGet());
    // No control is bound to the item, so the single row is that of the query itself.
    Accepte([](CFenetrePilotee& f) { EXPECT_EQ(f.nLignes(TABLE), 1); });
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    const auto clFichier = clObjet.pGetPartieAvecReference(sRequete)->pGetFichier();
    ASSERT_TRUE(clFichier);
    EXPECT_EQ(clFichier->nGetNbParametres(), 1);
    EXPECT_TRUE(clFichier->pGetRubrique(u"Quoi"));
    // Undo brings back the text of the query but not the item in the database. The former text
    // reads Nom, which is gone, so the query has no columns to offer until the redo.
    clDoc().Annule(1);
    EXPECT_FALSE(clObjet.pGetPartieAvecReference(sRequete)->pGetFichier()) << "the former one";
    clDoc().Refait(1);
    // Who would lose one is asked: that of a window that was never saved, and that of the project. There the new name
    // stands in quotes, which the database would take for a text.
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Client.DateInscription", u"Depuis"));
    for (const auto& [pszItem, sPerdue] :
         {std::pair{u"Client.Notes", sRequete}, {u"Client.Depuis", CXYString(u"REQ_ClientsVille")}})
        for (const bool bAccepte : {false, true}) {
            // Refusing comes first: it must leave the item in place, or the second pass would have
            // nothing to delete when it accepts. The message has to name the query that would stop
            // working.
            bureau::RepondMessage(bAccepte ? IDYES : IDNO, sPerdue.sGetChaine());
            EXPECT_EQ(bSupprimeAnalyse(*m_pclProgramme, pszItem), bAccepte);
        }
}

TEST_F(ChangementsAnalyse, AFirstValueGivesWayToTheRecord)
{
    CEBase& clJauge = clLie(TYPE_JAUGE, "JAUGE_A", u"Produit.Stock");
    const std::string sStock = sLu(clJauge, PROP_VALEUR);
    // Makes sure that the record doesn't happen to hold 90, in which case the last check would
    // pass even if the first value had won.
    EXPECT_NE(sStock, "90");
    clJauge.bEcritProp(PROP_VALEURINITIALE, 90);
    EXPECT_EQ(sLu(clJauge, PROP_VALEUR), sStock);
}

TEST_F(ChangementsAnalyse, AKeyOnSeveralItemsGoesBeforeThem)
{
    // Ville is part of the key VilleNom, so it can't go while that key exists. Deleting the key
    // leaves both items, and then deleting Ville is just a matter of confirming the loss for
    // REQ_ClientsVille.
    bureau::RepondMessage(IDOK, u"VilleNom");
    EXPECT_FALSE(bSupprimeAnalyse(*m_pclProgramme, u"Client.Ville"));
    EXPECT_TRUE(bSupprimeAnalyse(*m_pclProgramme, u"Client.VilleNom"));
    const auto clFichier = clProjet().pGetAnalyse()->pGetFichier(u"Client");
    EXPECT_FALSE(clFichier->pGetRubrique(u"VilleNom"));
    EXPECT_TRUE(clFichier->pGetRubrique(u"Ville"));
    bureau::RepondMessage(IDYES, u"REQ_ClientsVille");
    EXPECT_TRUE(bSupprimeAnalyse(*m_pclProgramme, u"Client.Ville"));
    // The key of the file itself is refused too, with another message, since its records are
    // identified by it.
    bureau::RepondMessage(IDOK, u"clé de son fichier");
    EXPECT_FALSE(bSupprimeAnalyse(*m_pclProgramme, u"LigneCommande.NumCommande_NumLigne"));
}

// Queries and views show what they read under its name.
TEST_F(ChangementsAnalyse, ControlsOfAQueryFollowTheItemsThatItReads)
{
    const CEBase &clRequete = clLie(TYPE_SAISIE, "SAI_Req", u"REQ_ClientsVille.Nom"),
                 &clVue = clLie(TYPE_SAISIE, "SAI_Vue", u"TotalCommande.Nom");
    // These names are refused: client differs from an existing file by case alone,
    // REQ_ClientsVille is taken by a query, and v.1 contains the dot that parts file and item in a
    // binding.
    for (const auto& [pszDe, pszVers] : {std::pair{u"REQ_ClientsVille", u"client"}, // a binding couldn't tell them
                                         {u"Produit", u"REQ_ClientsVille"},
                                         {u"REQ_ClientsVille", u"v.1"}})
    {
        bureau::RepondMessage(IDOK, pszVers);
        EXPECT_FALSE(bRenommeAnalyse(*m_pclProgramme, pszDe, pszVers));
    }
    {
        // A second connection holds the lock. The braces matter: the connection closes at their
        // end and gives the database free for the renames that follow.
        CBaseSqlite clAutre;
        ASSERT_EQ(clAutre.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
        ASSERT_TRUE(clAutre.bExecute("BEGIN EXCLUSIVE"));
        bureau::RepondMessage(IDOK, u"verrouillée par un autre programme");
        EXPECT_FALSE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    }
    const CXYString sFichier = clProjet().sGetCheminElement(u"REQ_ClientsVille");
    // The file of the query can't be written, so the rename has to fail as a whole even though the
    // dialog was accepted. That the same rename from Nom succeeds further down shows that the item
    // had kept its name.
    bFixeAttributsFichier(sFichier, FILE_ATTRIBUTE_READONLY, nullptr);
    Accepte();
    bureau::RepondMessage(IDOK, u"REQ_ClientsVille.sql"); // it would go on reading what is gone
    EXPECT_FALSE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    bFixeAttributsFichier(sFichier, FILE_ATTRIBUTE_NORMAL, nullptr);
    // The two rows are the controls, one bound through the query and one through the view. Their
    // first part stays and the column name changes.
    Accepte([](CFenetrePilotee& f) { EXPECT_EQ(f.nLignes(TABLE), 2); });
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Client.Nom", u"Raison"));
    EXPECT_EQ(sLu(clRequete, PROP_LIENOB), "REQ_ClientsVille.Raison");
    EXPECT_EQ(sLu(clVue, PROP_LIENOB), "TotalCommande.Raison");
    EXPECT_EQ(clRequete.pGetObjetAssocie()->nNb(eListeVivante::ITEMS), 1);
    std::string sSql; // a colleague who hears of the new name has it there already
    ASSERT_TRUE(bLitFichierEntier(sFichier, sSql));
    // Renaming in a text that already reads Raison has to report no change: an empty text and no
    // columns. The cast to a reference throws if the analysis is of another kind.
    const auto st = stRenommeDansRequete(dynamic_cast<CAnalyseSqlite&>(*clProjet().pGetAnalyse()), sSql, u"Client.Nom",
                                         u"Client.Raison");
    EXPECT_EQ(st.sSql, "") << sSql;
    EXPECT_TRUE(st.tabColonnes.empty());
}

TEST_F(ChangementsAnalyse, ControlsFollowTheColumnsOfAQueryThatGetsAnotherText)
{
    const CEBase &clNom = clLie(TYPE_SAISIE, "SAI_Nom", u"REQ_ClientsVille.Nom"),
                 &clVille = clLie(TYPE_SAISIE, "SAI_Ville", u"REQ_ClientsVille.Ville");
    CEBase& clNumero = clLie(TYPE_SAISIE, "SAI_Numero", u"REQ_ClientsVille.NumClient");
    AppliqueMasqueSaisie({5, 0, u""}, clNumero);
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        // Three outcomes in one text: Nom now comes out as Raison, so SAI_Nom follows; Ville is no
        // longer read, so SAI_Ville loses its link; NumClient is now a date under the old name, so
        // SAI_Numero keeps the link and takes the stored format of dates.
        f.Saisit(u"SAI_TEXTE", u"SELECT Nom AS Raison, CodePostal, DateInscription AS NumClient FROM Client");
        f.Clique(u"BTN_1");
    });
    Accepte([](CFenetrePilotee& f) { EXPECT_EQ(f.nLignes(TABLE), 3); });
    // Opening the query shows the editor for its text and then the dialog about its controls, so
    // both handlers have to be ready before this call.
    EXPECT_TRUE(m_pclProgramme->bOuvreElement(u"REQ_ClientsVille"));
    EXPECT_EQ(sLu(clNom, PROP_LIENOB), "REQ_ClientsVille.Raison");
    EXPECT_EQ(sLu(clVille, PROP_LIENOB), "");
    EXPECT_EQ(sLu(clNumero, PROP_FORMATMEMORISE), "AAAAMMJJ");
}

TEST_F(ChangementsAnalyse, TablesShowWhatTheirColumnsAreBoundTo)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, "TBL");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    // With 1 the rows come from the file that is browsed; with 0 they are left to the project's
    // code. Without it the column would have no records to show.
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    CEColonneDeTable& clColonne = *clTable.pGetEnfantBase(0)->pCastCEColonneDeTable();
    const auto Verifie = [&](int nPropriete, const char16_t* pszValeur, const std::string& sPremier) {
        clColonne.bEcritProp(nPropriete, pszValeur);
        EXPECT_EQ(sPremierDe(clColonne), sPremier);
    };
    Verifie(PROP_LIENOB, u"Client.Ville", "Strasbourg");
    Verifie(PROP_LIENOB, u"Client.Nom", "Aubert Frères");

    // By a column of a linked file, too, rows are sorted.
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Commande");
    Verifie(PROP_LIENOB, u"Client.Ville", "Strasbourg");
    // Unsorted, the first order leads to Strasbourg. Sorted, Metz comes first although Ville isn't
    // an item of Commande, so the order has to be taken from the linked file.
    Verifie(PROP_TRIEE, u"1", "Metz");
    Verifie(PROP_LIENOB, u"Client.Notes", ""); // nothing comes first, as in a column of the file itself

    // So do the controls of its breaks, whichever rows are left.
    const auto [pclHaut, pclBas] =
        pCreeRupturesZone(clTable, u"HAUT", u"BAS", clTable.pCastCEChampTableBase()->clGetGestionRupture(), 0);
    // pclHaut and pclBas go on holding the two elements, unlike in a break whose pointers are
    // released. The break is therefore taken out again before they leave their scope.
    ASSERT_TRUE(clDoc().bInsereRupture(*pclHaut, *pclBas, 0));
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(0,0,80,16),\"SAI_Ville\",0,\"HAUT\")"), "");
    clElement(u"SAI_Ville").bEcritProp(PROP_LIENOB, u"Client.Ville");
    for (const char* psz : {"Metz", "Strasbourg"}) {
        // With Metz as the only town left, the break has to show Metz, and the same for
        // Strasbourg: its value is that of the first remaining row, not of the first record in the
        // file.
        clTable.bEcritProp(PROP_FILTRE, sLarge("Client.Ville = '" + std::string(psz) + "'").c_str());
        EXPECT_EQ(sPremierDe(clElement(u"SAI_Ville")), psz);
    }
    clTable.bEcritProp(PROP_FILTRE, u"");

    // What one computes is an item of the source, whichever that is.
    stAttBinCalculeAuto stCalcul;
    // The calculation names its item with the file in front. When the table browses Client
    // instead, Commande.NumClient has to become Client.NumClient, and undoing the change of file
    // has to turn it back in the same step.
    stCalcul.Fixe(stAttBinCalculeAuto::CALCUL_NOMBRE, stAttBinCalculeAuto::SOURCE_RUBRIQUE, u"Commande.NumClient");
    CAny clCalcul;
    stCalcul.VersAny(clCalcul);
    clElement(u"SAI_Ville").bEcritProp(PROP_ATTBINCALCULEAUTO, clCalcul);
    ASSERT_EQ(sLance("Propriete(\"FICHIERPARCOURU\",\"Client\",\"TBL\")"), "");
    EXPECT_TRUE(pGetGetSetPropLiaison(PROP_ATTBINCALCULEAUTO, &clElement(u"SAI_Ville"))
                    ->bReferenceIdentifiant(u"Client.NumClient"));
    ASSERT_EQ(sLance("Undo()"), "");
    EXPECT_TRUE(pGetGetSetPropLiaison(PROP_ATTBINCALCULEAUTO, &clElement(u"SAI_Ville"))
                    ->bReferenceIdentifiant(u"Commande.NumClient"));
    ASSERT_TRUE(clDoc().bRetireRupture(*pclHaut, *pclBas));

    // Dates read the same, whatever form the project's code gets them in.
    clColonne.bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_DATE}));
    clColonne.bEcritProp(PROP_LIENOB, u"Commande.DateCommande");
    IObjetVivant& clContenu = *clColonne.pGetObjetAssocie()->pGet(eListeVivante::CONTENU, 0);
    for (const char16_t* psz : {u"", u"AAMMJJ", u"JJMMAAAA", u"AAAA-MM-JJ", u"JJ/MM/AAAA"}) {
        clColonne.bEcritProp(PROP_FORMATMEMORISE, psz);
        // The content gets the text that the first row has under this stored format, and has to
        // show 08/01/2025 for each of the five, the empty one included.
        clContenu.bEcritPropriete(PROP_VALEUR, CAny(sLarge(sPremierDe(clColonne)).c_str()));
        CAny clAffiche;
        clContenu.bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        EXPECT_EQ(clAffiche.sVersTexte(), u"08/01/2025") << s8Bits(psz);
    }

    // One that becomes a label reads as labels do elsewhere.
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    clColonne.bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_MONETAIRE}));
    clColonne.pChangeTypeContenu(CONTENU_LIBELLE);
    // The column is still sorted from above, so 24,50 € leads here although the first record of
    // Produit costs 39,90 €.
    Verifie(PROP_LIENOB, u"Produit.PrixHT", "24,50 €");
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Commande");
    Verifie(PROP_LIENOB, u"Commande.DateCommande", "08/01/2025");

    // In one of combos, the line that the value chooses: by its number, or else the one that stands for it.
    clColonne.pChangeTypeContenu(CONTENU_COMBO);
    clColonne.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clColonne.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    clColonne.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"-Nom");
    // The first order has client 1. With no item to compare, 1 is taken as a line number, and the
    // first line by descending name is Hôtel du Lac. Once NumClient is the stored item, the line
    // that stands for client 1 is found, Aubert Frères.
    clColonne.bEcritProp(PROP_LIENOB, u"Commande.NumClient");
    Verifie(PROP_RUBRIQUEAFFICHEE, u"Nom", "Hôtel du Lac");
    Verifie(PROP_RUBRIQUEMEMORISEE, u"NumClient", "Aubert Frères");
    CSeriesGraphe clSeries; // a chart that is labelled by the column reads the same
    stSERIE& stNoms = (clSeries.m_pEtiquettes = pGetComposantGraphe()->pCreeSerie())->stGetReglages();
    stNoms.nTypeSource = SOURCESERIE_COLONNE;
    // A column is named by its table, a dot and its own name. The series then has one label for
    // each order, so Aubert Frères appears twice.
    stNoms.tabSources[0] = sChaineFormatee(u"TBL.%s", clColonne.sGetNom().sGetChaine());
    CAny clSerie;
    clSeries.EcritSeries(clSerie);
    CEBase& clGraphe = clAjoute(TYPE_GRAPHE, "GRF");
    ASSERT_TRUE(clGraphe.bEcritProp(PROP_ATTSERIES, clSerie));
    EXPECT_EQ(s8Bits(clGraphe.pGetObjetAssocie()->sReglage(REGLAGE_VALEURSSERIES).sGetChaine()),
              "Aubert Frères;Cabinet Durand;Aubert Frères;Fleurs d'Alsace");
    // The rows now start with the last order, whose client is number 5, Fleurs d'Alsace. Filtering
    // that client out of the combo leaves the value without a line, so nothing is shown for it.
    clTable.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"-NumCommande");
    Verifie(PROP_TRIEE, u"1", "Fleurs d'Alsace"); // the lines of the combo are sorted, not the rows
    Verifie(PROP_FILTRE, u"NumClient <> 5", "");
}

// The client of each order, in a column and in a looper.
TEST_F(ChangementsAnalyse, RowsShowTheRecordsToWhichTheyLead)
{
    CEBase &clTable = clAjoute(TYPE_TABLE, "TBL"), &clZone = clAjoute(TYPE_ZONEREPETEE, "ZR");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(30,30,150,52),\"SAI_Nom\",0,\"ZR\")"), "");
    // The column and the looper are set up alike, so that both must follow the link from an order
    // to its client in the same way.
    for (CEBase* pcl : {&clTable, &clZone}) {
        pcl->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        pcl->bEcritProp(PROP_FICHIERPARCOURU, u"Commande");
    }
    // Gives an empty text for a row that doesn't exist as well as for an unreadable caption, so it
    // can also check that a list ends where it should.
    const auto sMontre = [](const CEBase& cl, int nLigne) {
        const IObjetVivant* pclLigne = cl.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, nLigne);
        CAny clValeur;
        return pclLigne && pclLigne->bLitPropriete(PROP_LIBELLE, clValeur) ? s8Bits(clValeur.sVersTexte().sGetChaine())
                                                                           : "";
    };
    CEBase& clColonne = *clTable.pGetEnfantBase(0);
    // Row 1 is the second order, whose client is another than that of the first. A control that
    // repeated the first linked record would fail here.
    for (CEBase* pcl : {&clColonne, &clElement(u"SAI_Nom")}) {
        pcl->bEcritProp(PROP_LIENOB, u"Client.Nom");
        EXPECT_EQ(sMontre(*pcl, 1), "Cabinet Durand");
    }
    for (const auto& [nSource, pszMontre] : {std::pair{0, ""}, {1, "Cabinet Durand"}}) { // by the project's code first
        clZone.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, nSource);
        EXPECT_EQ(sMontre(clElement(u"SAI_Nom"), 1), pszMontre);
    }

    // A condition may name them, and they may be several links away.
    for (const char16_t* psz : {u"Client.Ville = 'Metz'", u"Commande.NumClient > 1 AND \"Client\".\"Ville\" LIKE 'M%'"})
    {
        // Of the orders, one belongs to a client in Metz, so row 0 has its name and row 1 is
        // empty. The second condition says the same with quoted names and mixes items of both
        // files.
        clTable.bEcritProp(PROP_FILTRE, psz);
        EXPECT_EQ(sMontre(clColonne, 0), "Cabinet Durand") << s8Bits(psz);
        EXPECT_EQ(sMontre(clColonne, 1), "");
    }
    clTable.bEcritProp(PROP_FILTRE, u"");
    // Lines lead to their order and from there to the client. Row 1 still belongs to Aubert Frères
    // and row 2 is the first of Cabinet Durand.
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"LigneCommande");
    EXPECT_EQ(sMontre(clColonne, 1), "Aubert Frères");
    EXPECT_EQ(sMontre(clColonne, 2), "Cabinet Durand");

    // Controls that stand by themselves show records that belong together, whichever was there first.
    const CEBase& clEmploye = clLie(TYPE_SAISIE, "SAI_Employe", u"Employe.Nom");
    EXPECT_EQ(sMontre(clEmploye, 0), "Claire Martin");
    // Alone, the control shows the first employee. Once an appointment is shown in the window, it
    // shows the employee of that appointment, although it was there before.
    clLie(TYPE_SAISIE, "SAI_Objet", u"RendezVous.Objet");
    EXPECT_EQ(sMontre(clEmploye, 0), "Hugo Weber");
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"RendezVous");
    // The parameter takes the number of the employee shown in the window, Hugo Weber, so the first
    // row is an appointment of somebody else.
    clTable.bEcritProp(PROP_FILTRE, u"NumEmploye <> :Employe.NumEmploye");
    EXPECT_EQ(sMontre(clColonne, 0), "Fleurs d'Alsace");
    // Deleting the control takes away the appointment that led to Hugo Weber, and the undo brings
    // it back. The other control has to be refreshed both times, though it wasn't changed itself.
    for (const auto& [pszFait, pszMontre] :
         {std::pair{"Selection('SAI_Objet')\nTouche('Delete')", "Claire Martin"}, {"Undo()", "Hugo Weber"}})
    {
        EXPECT_EQ(sLance(pszFait), "");
        EXPECT_EQ(sMontre(clEmploye, 0), pszMontre);
    }

    // Rows that the project's code adds aren't known here.
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"");
    EXPECT_EQ(sMontre(clElement(u"SAI_Nom"), 0), "");
}

TEST_F(ChangementsAnalyse, ListsOfPicturesShowThoseOfTheirRecords)
{
    for (const int nType : {TYPE_LISTEIMAGE, TYPE_COMBO}) { // which drops one
        CEBase& clListe = clAjoute(nType, "LSI_" + std::to_string(nType));
        clListe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        clListe.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
        clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
        // A plain text item is enough here: what is checked is that the picture of a line is the
        // value of its own record, Colmar for the second client.
        clListe.bEcritProp(PROP_RUBRIQUEAFFICHEEIMAGE, u"Ville");
        const IObjetVivant* pcl = clListe.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, 1);
        ASSERT_TRUE(pcl);
        EXPECT_EQ(s8Bits(pcl->sReglage(REGLAGE_ITEMIMAGE).sGetChaine()), "Colmar");
    }
}

TEST_F(ChangementsAnalyse, ChartsFollowTheirFile)
{
    constexpr int GRAPHE = 33;
    CEBase& clGraphe = clAjoute(GRAPHE, "GRF");
    CSeriesGraphe clSeries;
    const auto clMoteur = pGetComposantGraphe();
    ASSERT_TRUE(clMoteur);
    // The engine makes the series and clSeries holds it; st refers to its settings, so they can be
    // filled in before EcritSeries turns the lot into a property value.
    stSERIE& st = clSeries.m_tabSeries.emplace_back(clMoteur->pCreeSerie())->stGetReglages();
    st.nTypeSource = SOURCESERIE_FICHIER;
    st.tabSources[0] = u"Produit";
    st.tabSources[1] = u"Stock";
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    ASSERT_TRUE(clGraphe.bEcritProp(PROP_ATTSERIES, clValeur));
    clGraphe.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    CXYString sValeurs = clValeur.sVersTexte();
    // The first line is for the labels and is empty here; each series then has a line of its own,
    // with its values parted by semicolons.
    EXPECT_EQ(s8Bits(sValeurs.sGetChaine()), "\n24;60;7;12;3");
    CSeriesGraphe clCreuse; // the first record has no value, but its place
    stSERIE& stCreuse = clCreuse.m_tabSeries.emplace_back(clMoteur->pCreeSerie())->stGetReglages();
    stCreuse.nTypeSource = SOURCESERIE_FICHIER;
    stCreuse.tabSources[0] = u"Employe";
    // The first employee has nobody above, so the line starts with a semicolon. Skipping that
    // value would move the others one place to the left.
    stCreuse.tabSources[1] = u"Responsable";
    CEBase& clEmployes = clAjoute(GRAPHE, "GRF_Employes");
    clCreuse.EcritSeries(clValeur);
    ASSERT_TRUE(clEmployes.bEcritProp(PROP_ATTSERIES, clValeur));
    clEmployes.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    sValeurs = clValeur.sVersTexte();
    EXPECT_EQ(s8Bits(sValeurs.sGetChaine()), "\n;1;2;1");

    // Each value stands under its label, whichever of them has an order.
    CSeriesGraphe clTriee;
    clTriee.m_tabSeries = clSeries.m_tabSeries;
    stSERIE& stReference = (clTriee.m_pEtiquettes = clMoteur->pCreeSerie())->stGetReglages();
    stReference.nTypeSource = SOURCESERIE_FICHIER;
    stReference.tabSources[0] = u"Produit";
    // The third source gives the order. Sorting the labels moves the stocks with them: CHA-02 has
    // 60 and ETA-04 has 12, although the file itself starts with 24.
    stReference.tabSources[1] = stReference.tabSources[2] = u"Reference";
    clTriee.EcritSeries(clValeur);
    ASSERT_TRUE(clEmployes.bEcritProp(PROP_ATTSERIES, clValeur));
    EXPECT_EQ(s8Bits(clEmployes.pGetObjetAssocie()->sReglage(REGLAGE_VALEURSSERIES).sGetChaine()),
              "CHA-02;ETA-04;LAM-01;TAB-03;TAP-05\n60;12;24;7;3");

    // Labels read as elsewhere.
    stSERIE& stLivree = (clCreuse.m_pEtiquettes = clMoteur->pCreeSerie())->stGetReglages();
    stLivree.nTypeSource = SOURCESERIE_FICHIER;
    stLivree.tabSources[0] = u"Commande";
    stLivree.tabSources[1] = u"Livree";
    // Without series just the line of labels is left, with no line break in front or behind. The
    // yes-or-no item reads as words there.
    clCreuse.m_tabSeries.clear();
    clCreuse.EcritSeries(clValeur);
    ASSERT_TRUE(clEmployes.bEcritProp(PROP_ATTSERIES, clValeur));
    clEmployes.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    sValeurs = clValeur.sVersTexte();
    EXPECT_EQ(s8Bits(sValeurs.sGetChaine()), "Oui;Oui;Non;Non");

    // Those that are dates have their place on a time scale, also where they are written in the chart.
    for (const auto& [nSource, pszLu, pszRubrique, pszMoments] :
         {std::tuple{SOURCESERIE_FICHIER, u"Commande", u"DateCommande", "1736294400;1736899200;1738540800;1740009600;"},
          {SOURCESERIE_PROGRAMME, u"08/01/2025;?;15/01/2025", u"", "1736294400;;1736899200;"}})
    {
        // Moments are seconds since the start of 1970: 08/01/2025 gives 1736294400, and a week
        // later is 604800 more. The question mark isn't a date; its place stays empty so that the
        // next one keeps its position.
        stLivree.nTypeSource = nSource;
        stLivree.tabSources[0] = pszLu;
        stLivree.tabSources[1] = pszRubrique;
        // stLivree refers to settings that clCreuse still holds, so changing them and writing
        // again is enough to give the chart another source.
        clCreuse.EcritSeries(clValeur);
        ASSERT_TRUE(clEmployes.bEcritProp(PROP_ATTSERIES, clValeur));
        EXPECT_EQ(s8Bits(clEmployes.pGetObjetAssocie()->sReglage(REGLAGE_MOMENTSSERIES).sGetChaine()), pszMoments);
    }

    // So do those that show what a table or a list has of it.
    CEBase &clTable = clAjoute(TYPE_TABLE, "TBL"), &clListe = clAjoute(TYPE_LISTE, "LST");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    for (CEBase* pcl : {&clTable, &clListe}) {
        pcl->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        pcl->bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    }
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Produit.Stock");
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Stock|Reference"); // the first one counts
    CSeriesGraphe clAutres;
    const CXYString sColonne = sChaineFormatee(u"TBL.%s", clTable.pGetEnfantBase(0)->sGetNom().sGetChaine());
    for (const auto& [nSource, sQui] : {std::pair{SOURCESERIE_COLONNE, sColonne}, {SOURCESERIE_LISTE, u"LST"}}) {
        stSERIE& stAutre = clAutres.m_tabSeries.emplace_back(clMoteur->pCreeSerie())->stGetReglages();
        stAutre.nTypeSource = nSource;
        stAutre.tabSources[0] = sQui;
    }
    clAutres.EcritSeries(clValeur);
    CEBase& clAutre = clAjoute(GRAPHE, "GRF2");
    ASSERT_TRUE(clAutre.bEcritProp(PROP_ATTSERIES, clValeur));
    clAutre.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    EXPECT_EQ(s8Bits(clValeur.sVersTexte().sGetChaine()), "\n24;60;7;12;3\n24;60;7;12;3");
    // Filtering the table drops 7 and 3 from the series of the column. The list reads the same
    // file by itself and keeps five values. The chart isn't written in between, so it has to hear
    // of the change.
    clTable.bEcritProp(PROP_FILTRE, u"Stock > 10");
    clAutre.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    EXPECT_EQ(s8Bits(clValeur.sVersTexte().sGetChaine()), "\n24;60;12\n24;60;7;12;3");
    ASSERT_EQ(sLance("Selection('TBL')\nPropriete('NOM','TBL_Stock')\nSelection('LST')\nPropriete('NOM','LST_Stock')"),
              "");
    clAutre.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    EXPECT_EQ(s8Bits(clValeur.sVersTexte().sGetChaine()), "\n24;60;12\n24;60;7;12;3") << "they have other names";
    // The test's own copy still has the former names, so they are set anew. Skipping three
    // characters of sColonne drops TBL and keeps the dot and the column's name.
    clAutres.m_tabSeries[0]->stGetReglages().tabSources[0] = sChaineFormatee(u"TBL_Stock%s", sColonne.sGetChaine() + 3);
    // No control has this name. The chart must show no values for it while the other series stays
    // as it is.
    clAutres.m_tabSeries[1]->stGetReglages().tabSources[0] = u"LST_Partie";
    clAutres.EcritSeries(clValeur);
    ASSERT_TRUE(clAutre.bEcritProp(PROP_ATTSERIES, clValeur));
    clAutre.pGetObjetAssocie()->LitReglage(REGLAGE_VALEURSSERIES, clValeur);
    EXPECT_EQ(s8Bits(clValeur.sVersTexte().sGetChaine()), "\n24;60;12\n;") << "nothing is shown for what is gone";
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Produit.PrixHT");
    clTable.pGetEnfantBase(0)->pGetObjetAssocie()->pGet(eListeVivante::ITEMS, 0)->bLitPropriete(PROP_LIBELLE, clValeur);
    EXPECT_EQ(s8Bits(clValeur.sVersTexte().sGetChaine()), "39,90 €") << "in a column of texts";
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Produit.Stock");
    Accepte();
    // The chart names its file apart from the item, so renaming the file has to change both the
    // source itself and the prefix of Stock.
    EXPECT_TRUE(bRenommeAnalyse(*m_pclProgramme, u"Produit", u"Article"));
    EXPECT_EQ(tabGetLiaisonsElement(clGraphe).at(0).tabNoms,
              (std::vector<std::u16string>{u"Article", u"Article.Stock"}));
}

TEST_F(ChangementsAnalyse, AgendasAndOrganisationChartsShowTheirRecords)
{
    constexpr int AGENDA = 76, PLANNING = 80, ORGANIGRAMME = 86, GANTT = 110;
    const auto clVivant = [](CEBase& cl) -> IObjetVivant& { return *cl.pGetObjetAssocie(); };
    const auto sLibelle = [](IObjetVivant* pcl) {
        CAny clValeur;
        CXYString s;
        if (pcl) pcl->bLitPropriete(PROP_LIBELLE, clValeur);
        clValeur.nLitChaineW(&s);
        return s8Bits(s.sGetChaine());
    };
    CEBase& clAgenda = clAjoute(AGENDA, "AGD");
    const std::string sAvant = sOctets();
    // The checks below show where the roles go: 0 is the caption, 7 and 5 together the content, 12
    // the picture and 13 the tip. Several are items of other files, reached from the appointment.
    FixeRoles(clAgenda, {{0, u"RendezVous.Objet"},
                         {3, u"RendezVous.Debut"},
                         {4, u"RendezVous.Fin"},
                         {5, u"Client.Nom"},
                         {7, u"Client.Ville"},
                         {12, u"RendezVous.NumClient"},
                         {13, u"Employe.Nom"}});
    ASSERT_EQ(clVivant(clAgenda).nNb(eListeVivante::ITEMS), 3);
    IObjetVivant& clPremier = *clVivant(clAgenda).pGet(eListeVivante::ITEMS, 0);
    EXPECT_EQ(sLibelle(&clPremier), "Nouveau catalogue");
    // The content is put together in a fixed order, Client.Ville before Client.Nom, with a line
    // break between them.
    EXPECT_EQ(s8Bits(clPremier.sReglage(REGLAGE_CONTENUITEM).sGetChaine()), "Strasbourg\nAubert Frères");
    EXPECT_EQ(clPremier.sReglage(REGLAGE_ITEMIMAGE), u"1");
    EXPECT_EQ(clPremier.sReglage(PROP_BULLE), u"Hugo Weber");
    // Formatted text loses its markup and keeps its words, including those inside a nested group.
    EXPECT_EQ(CTexteRubrique(clAgenda, nullptr)(u"{\\rtf1 Salle {\\b 2}}"), u"Salle 2");
    FixeRoles(clAgenda, {{0, u""}, {3, u""}, {4, u""}, {5, u""}, {7, u""}, {12, u""}, {13, u""}});
    EXPECT_EQ(clVivant(clAgenda).nNb(eListeVivante::ITEMS), 0);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "records aren't stored";

    // The people are in another file, to which appointments lead.
    CEBase& clPlanning = clAjoute(PLANNING, "PLN");
    // The appointments are grouped by the role 100, the employee. Of three appointments, two are
    // Hugo Weber's, so there are two people, with the appointments below them.
    FixeRoles(clPlanning, {{0, u"RendezVous.Objet"}, {3, u"RendezVous.Debut"}, {100, u"Employe.Nom"}});
    ASSERT_EQ(clVivant(clPlanning).nNb(eListeVivante::ITEMS), 2);
    IObjetVivant* pclHugo = clVivant(clPlanning).pGet(eListeVivante::ITEMS, 0);
    EXPECT_EQ(sLibelle(pclHugo), "Hugo Weber");
    EXPECT_EQ(pclHugo->nNb(eListeVivante::ITEMS), 2);
    clPlanning.bEcritProp(PROP_FICHIERPARCOURU, u"RendezVous");
    // People stand in the order in which their first appointment is read. Browsing by Objet
    // changes that order and brings Inès Petit to the front.
    clPlanning.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"Objet");
    EXPECT_EQ(sLibelle(clVivant(clPlanning).pGet(eListeVivante::ITEMS, 0)), "Inès Petit") << "in the records' order";
    // The role may spell out the link: the item that leads away, a tab, then the file, its key and
    // the item to show. That way the groups are made by Fonction instead of the name.
    FixeRoles(clPlanning, {{0, u"RendezVous.Objet"},
                           {3, u"RendezVous.Debut"},
                           {100, u"RendezVous.NumEmploye\tEmploye.NumEmploye.Fonction"}});
    EXPECT_EQ(sLibelle(clVivant(clPlanning).pGet(eListeVivante::ITEMS, 0)), "Ventes") << "by a link that was chosen";

    CEBase& clGantt = clAjoute(GANTT, "GAN");
    FixeRoles(clGantt, {{0, u"RendezVous.Objet"}, {3, u"RendezVous.Debut"}, {4, u"RendezVous.Fin"}});
    EXPECT_EQ(clVivant(clGantt).nNb(eListeVivante::ITEMS), 3);
    EXPECT_EQ(sLibelle(clVivant(clGantt).pGet(eListeVivante::ITEMS, 0)), "Nouveau catalogue");

    CEBase& clEquipe = clAjoute(ORGANIGRAMME, "ORG");
    clEquipe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    // The level joins Employe to itself through Responsable and NumEmploye. Claire Martin has
    // nobody above and is the one root; two of the others name her directly, and the third stands
    // below one of these two.
    clEquipe.bEcritProp(PROP_FICHIERPARCOURU, u"@Employe;Nom;Nom;Responsable;NumEmploye");
    FixeRoles(clEquipe,
              {{0, u"Employe.Nom"}, {5, u"Employe.Fonction"}, {12, u"Employe.NumEmploye"}, {2, u"Employe.NumEmploye"}});
    ASSERT_EQ(clVivant(clEquipe).nNb(eListeVivante::ITEMS), 1);
    IObjetVivant* pclClaire = clVivant(clEquipe).pGet(eListeVivante::ITEMS, 0);
    EXPECT_EQ(sLibelle(pclClaire), "Claire Martin");
    EXPECT_EQ(pclClaire->sReglage(REGLAGE_ITEMIMAGE), u"1") << "the file of the picture";
    EXPECT_EQ(pclClaire->sReglage(REGLAGE_COULEURITEM), u"1");
    EXPECT_EQ(pclClaire->nNb(eListeVivante::ITEMS), 2);
    // Without the records the chart goes back to its sample people, so nothing read from the file
    // may be left over.
    clEquipe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 0);
    EXPECT_EQ(sLibelle(clVivant(clEquipe).pGet(eListeVivante::ITEMS, 0)), "Claire Morel") << "the sample";
}

// Also for months; the day that is kept as the last one belongs to it.
TEST_F(ChangementsAnalyse, AppointmentsLastAsLongAsTheirRecordSays)
{
    constexpr int PLANNING = 80, HEURE = 1, JOUR = 24;
    const struct
    {
        const char *pszDebut, *pszFin;
        // An end without a time counts to the close of its day, so 1 December to 15 February makes
        // 31 + 31 + 15 = 77 days, and 22:00 until the same date makes 2 hours. An end at midnight
        // adds no day: 4 to 5 December is one. With no end, a day lasts a day and a time lasts an
        // hour; an end before the start gives 0.
        int nHeures;
        // Set to 1, the times of the record are disregarded: 09:00 on one day to 17:00 on the next
        // is two whole days.
        const char* pszJournee = "0";
    } CAS[] = {{"'2026-12-01'", "'2027-02-15'", 77 * JOUR},
               {"'2026-12-02 09:00:00'", "'2026-12-03 17:00:00'", 2 * JOUR, "1"},
               {"'2026-12-04 00:00:00'", "'2026-12-05 00:00:00'", JOUR, "1"},
               {"'2026-12-10'", "'2026-12-10'", JOUR},
               {"'2026-12-11'", "NULL", JOUR},
               {"'2026-12-12 08:00:00'", "'2027-01-31 08:00:00'", 50 * JOUR},
               {"'2026-12-13 22:00:00'", "'2026-12-13'", 2 * HEURE},
               {"'2026-12-14 08:00:00'", "NULL", HEURE},
               {"'2026-12-15 08:00:00'", "'2026-12-14 08:00:00'", 0}};
    CBaseSqlite clBase;
    ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
    EXPECT_TRUE(clBase.bExecute("CREATE TABLE Chantier (Debut DATETIME, Fin DATETIME, Journee BOOLEAN)"));
    for (const auto& st : CAS)
        EXPECT_TRUE(clBase.bExecute(std::string("INSERT INTO Chantier VALUES (") + st.pszDebut + "," + st.pszFin + "," +
                                    st.pszJournee + ")"));
    // The 600 added rows would reveal a limit on how many records are read.
    EXPECT_TRUE(clBase.bExecute("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 600) "
                                "INSERT INTO Chantier SELECT '2027-03-01', NULL, 0 FROM n"));
    // Closed before the planning is bound, so that the project's own reading finds the finished
    // table.
    clBase.Ferme();
    CEBase& clPlanning = clAjoute(PLANNING, "PLN");
    FixeRoles(clPlanning, {{3, u"Chantier.Debut"}, {4, u"Chantier.Fin"}, {101, u"Chantier.Journee"}});
    // No role names the people, so the appointments are gathered below a single resource.
    const IObjetVivant* pclRessource = clPlanning.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, 0);
    ASSERT_EQ(pclRessource->nNb(eListeVivante::ITEMS), std::ssize(CAS) + 600);
    // The index runs beside the cases because the records come in the order in which they were
    // inserted. Durations are milliseconds, 3,600,000 to the hour.
    for (int i = 0; const auto& st : CAS)
        EXPECT_EQ(pclRessource->pGet(eListeVivante::ITEMS, i++)->dReglage(REGLAGE_DUREETACHE), st.nHeures * 3'600'000.)
            << st.pszDebut;

    CSeriesGraphe clSeries; // charts have all of them, too
    stSERIE& st = clSeries.m_tabSeries.emplace_back(pGetComposantGraphe()->pCreeSerie())->stGetReglages();
    st.nTypeSource = SOURCESERIE_FICHIER;
    st.tabSources[0] = u"Chantier";
    st.tabSources[1] = u"Debut";
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    CEBase& clGraphe = clAjoute(TYPE_GRAPHE, "GRF");
    clGraphe.bEcritProp(PROP_ATTSERIES, clValeur);
    const std::u16string sValeurs = clGraphe.pGetObjetAssocie()->sReglage(REGLAGE_VALEURSSERIES).sGetChaine();
    // Between n values there are n - 1 semicolons. The line for the labels is empty and adds none.
    EXPECT_EQ(std::ranges::count(sValeurs, u';') + 1, std::ssize(CAS) + 600);
    CEBase& clTable = clAjoute(TYPE_TABLE, "TBL"); // whose column gives them as well
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Chantier");
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Chantier.Debut");
    // The chart first read the file and now reads the column bound to the same item. The two texts
    // have to be equal, so the column can't cut its rows short either.
    st.nTypeSource = SOURCESERIE_COLONNE;
    st.tabSources[0] = sChaineFormatee(u"TBL.%s", clTable.pGetEnfantBase(0)->sGetNom().sGetChaine());
    clSeries.EcritSeries(clValeur);
    clGraphe.bEcritProp(PROP_ATTSERIES, clValeur);
    EXPECT_EQ(clGraphe.pGetObjetAssocie()->sReglage(REGLAGE_VALEURSSERIES).sGetChaine(), sValeurs);
}

TEST_F(ChangementsAnalyse, ATableThatAComboUnrollsHasItsRecords)
{
    CEBase& clCombo = clAjoute(TYPE_COMBOTABLE, "CMB");
    clCombo.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Employe.Nom");
    clCombo.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"Employe");
    EXPECT_GT(clCombo.pGetEnfantBase(0)->pGetObjetAssocie()->nNb(eListeVivante::ITEMS), 1);

    // One made of a plain combo shows the line that its record chooses, also once it is made again.
    CEBase& clSimple = clLie(TYPE_COMBO, "CMB_Client", u"Commande.NumClient");
    clSimple.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clSimple.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    clSimple.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    clSimple.bEcritProp(PROP_RUBRIQUEMEMORISEE, u"NumClient");
    // The change of type is undone and made again before anything is read, and the control is then
    // fetched by name, since clSimple may no longer be the one in the window.
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncTransforme>(clSimple, int{TYPE_COMBOTABLE}), nullptr);
    ASSERT_EQ(sLance("Undo()\nRedo()"), "");
    EXPECT_EQ(sLu(clElement(u"CMB_Client"), PROP_VALEUR), "Aubert Frères");
    clElement(u"CMB_Client").bEcritProp(PROP_RUBRIQUEMEMORISEE, u""); // by its number
    EXPECT_EQ(sLu(clElement(u"CMB_Client"), PROP_VALEUR), "Aubert Frères");
}

// Whatever the order in which they are read. Times without a day count from zero. A week of five days hides Sundays.
TEST_F(ChangementsAnalyse, EventsChooseTheDayThatIsShownFirst)
{
    // The first timeline reads December before November: the view starts at the earlier event
    // while item 0 stays the one read first. The time 00:01:30 becomes a moment on 1 January 1970.
    // In the agenda, 20 December 2020 is a Sunday, so the view starts at the 15th.
    const struct
    {
        int nType;
        const char *pszValeurs, *pszDepart, *pszPremier;
    } CAS[] = {{TYPE_TIMELINE, "('02/12/2026 10:00'), ('10/11/2026 09:00')", "20261110090000000", "20261202100000000"},
               {TYPE_TIMELINE, "('00:01:30'), ('5')", "19700101000000000", "19700101000130000"},
               {TYPE_AGENDA, "('2020-12-15'), ('2020-12-20')", "20201215000000000", "20201215000000000"}};
    for (int i = 0; const auto& st : CAS) {
        // The cases share one database, so each has a table of its own name.
        const std::string sFichier = "Etape" + std::to_string(i++);
        CBaseSqlite clBase;
        ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
        EXPECT_TRUE(clBase.bExecute("CREATE TABLE " + sFichier + " (Debut TEXT)"));
        EXPECT_TRUE(clBase.bExecute("INSERT INTO " + sFichier + " VALUES " + st.pszValeurs));
        clBase.Ferme();
        CEBase& cl = clAjoute(st.nType, "TL_" + sFichier);
        // Bound with seven days and then reduced to five, so the first day has to be chosen again
        // when the hidden day is the one that was shown.
        if (st.nType == TYPE_AGENDA) cl.bEcritProp(PROP_ATTNBJOURAFFICHAGEAGENDA, 7);
        FixeRoles(cl, {{3, (sLarge(sFichier) + u".Debut").c_str()}});
        if (st.nType == TYPE_AGENDA) cl.bEcritProp(PROP_ATTNBJOURAFFICHAGEAGENDA, 5);
        const IObjetVivant& clVivant = *cl.pGetObjetAssocie();
        EXPECT_EQ(s8Bits(clVivant.sReglage(REGLAGE_JOURDEPART).sGetChaine()), st.pszDepart);
        const IObjetVivant* pclPremier = clVivant.pGet(eListeVivante::ITEMS, 0);
        if (st.nType == TYPE_TIMELINE) pclPremier = pclPremier->pGet(eListeVivante::ITEMS, 0); // below a resource
        EXPECT_EQ(s8Bits(pclPremier->sReglage(REGLAGE_DEBUTTACHE).sGetChaine()), st.pszPremier);
    }
}

TEST_F(ChangementsAnalyse, APlanningBeginsTodayWhileAnEventGoesOnThoughAllBeganBefore)
{
    CBaseSqlite clBase;
    ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
    EXPECT_TRUE(clBase.bExecute("CREATE TABLE Location (Debut TEXT, Fin TEXT)"));
    EXPECT_TRUE(
        clBase.bExecute("INSERT INTO Location VALUES ('2020-12-15', '2999-12-31'), ('2020-12-20', '2020-12-21')"));
    clBase.Ferme();
    CEBase& cl = clAjoute(TYPE_PLANNING, "PLN");
    const auto sDepart = [&] { return cl.pGetObjetAssocie()->sReglage(REGLAGE_JOURDEPART).Gauche(8); };
    FixeRoles(cl, {{3, u"Location.Debut"}});
    // With starts alone both events are over, and the planning opens at the later start. Once the
    // ends are known, the first one lasts until 2999, so the view moves to the current day.
    EXPECT_EQ(sDepart(), u"20201220");
    FixeRoles(cl, {{3, u"Location.Debut"}, {4, u"Location.Fin"}});
    stDateHeure st;
    CXYString sJour;
    st.FixeDateCourante();
    st.DateEnTexte(sJour);
    EXPECT_EQ(sDepart(), sJour.Gauche(8));
}

TEST_F(ChangementsAnalyse, StoredValuesChooseTheOptionThatReturnsThem)
{
    constexpr int SELECTEUR = 6, BASCULE = 132;
    // The first employee has number 1 and is Directrice. Selectors count options from 1 and give 0
    // when none matches, as with 10 and 20; switches give 0 or 1 for their first or second value.
    // With empty return values the record's own value decides.
    const struct
    {
        int nType;
        const char16_t *pszPremiere, *pszSeconde, *pszLiaison;
        int nValeur;
    } CAS[] = {{SELECTEUR, u"2", u"1", u"Employe.NumEmploye", 2},
               {SELECTEUR, u"Ventes", u"Directrice", u"Employe.Fonction", 2},
               {SELECTEUR, u"10", u"20", u"Employe.NumEmploye", 0},
               {SELECTEUR, u"", u"", u"Employe.NumEmploye", 1},
               {BASCULE, u"Ventes", u"Directrice", u"Employe.Fonction", 1},
               {BASCULE, u"Directrice", u"Ventes", u"Employe.Fonction", 0},
               {BASCULE, u"", u"", u"Client.Fidele", 1}};
    for (int i = 0; const auto& st : CAS) {
        CEBase& cl = clAjoute(st.nType, "OPT_" + std::to_string(i++));
        cl.bEcritProp(PROP_ATTVALEURPAROPTION, 1);
        cl.pGetEnfantBase(0)->bEcritProp(PROP_VALEURRENVOYEE, st.pszPremiere);
        cl.pGetEnfantBase(1)->bEcritProp(PROP_VALEURRENVOYEE, st.pszSeconde);
        cl.bEcritProp(PROP_LIENOB, st.pszLiaison);
        EXPECT_EQ(cl.nLitProp(PROP_VALEUR), st.nValeur) << st.nType << s8Bits(st.pszPremiere);
    }
    CEBase& clNumeros = clElement(u"OPT_3"); // whose record is the first one
    // The record holds 1. With an empty caption it is taken as the option's number; with the
    // caption 1 on the second option, the text that reads like it wins over the number.
    for (const auto& [pszLibelle, nValeur] : {std::pair{u"", 1}, {u"1", 2}}) {
        clNumeros.pGetEnfantBase(1)->bEcritProp(PROP_LIBELLE, pszLibelle);
        EXPECT_EQ(clNumeros.nLitProp(PROP_VALEUR), nValeur) << "reads like it";
    }
}

TEST_F(ChangementsAnalyse, ColumnsOfDroppedItemsFitIntoTheirTable)
{
    EXPECT_EQ(sLance("AjouteChamp(9,Rect(10,10,610,300),\"TBL\")\nAnalyse(\"glisse\",\"Produit.PrixHT\",100,100)\n"
                     "Analyse(\"glisse\",\"Produit.Stock\",100,100)"),
              "");
    // Starts at 1, so that the 0 expected below can't be there just because the call wrote
    // nothing.
    int nManque = 1, nHauteur;
    clElement(u"TBL").pCastCEChampTableBase()->bGetTailleContenu(nManque, nHauteur);
    EXPECT_EQ(nManque, 0);
}

TEST_F(ChangementsAnalyse, TheLongTextsOfADroppedFileGrowWithItsTable)
{
    EXPECT_EQ(sLance("ChangeTailleFenetre(Size(900,400),0)\nAnalyse(\"glisse\",\"Client\",20,20)"), "");
    const CEBase& clNotes = clElement(u"COL_Notes");
    // The property counts columns from 1 and nIndiceDansParent from 0, hence the added one.
    EXPECT_EQ(clNotes.pGetParentBase()->nLitProp(PROP_ATTCOLONNEVARIABLE), clNotes.nIndiceDansParent() + 1);
}

TEST_F(ChangementsAnalyse, ColumnsOfADroppedFileAreMeasuredInTheLettersOfItsTemplate)
{
    // The template has to be set before the file is dropped, since the widths are worked out when
    // the columns are made.
    EXPECT_EQ(sLance("ProprieteFenetre(\"ATTGABARIT\",\"250 Terre#KX\")\nAnalyse(\"glisse\",\"Client\",20,20)"), "");
    const CEBase& clNom = clElement(u"COL_Nom");
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(clNom.bGetTailleAjustee(taille, rc, false));
    EXPECT_EQ(clNom.GetTaille().cx, taille.cx);
}

TEST_F(ChangementsAnalyse, LoopersFollowTheirOrderAndKnowTheirGroups)
{
    constexpr int ZONE = 30, SAISIE = 2, EN_MEMOIRE = 2;
    auto& clZone = *pCastCEChampZoneRepete(&clAjoute(ZONE, "ZR"));
    clZone.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, EN_MEMOIRE);
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Employe");
    ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(SAISIE) + ",Rect(30,30,200,50),\"SAI_Nom\",0,\"ZR\")"), "");
    CEBase& clNom = clElement(u"SAI_Nom");
    clNom.bEcritProp(PROP_LIENOB, u"Employe.Nom");
    // Joins the captions of the repeated control with a bar behind each, and stops at the first
    // index without an item, so a missing or extra row shows up in the comparison.
    const auto sNoms = [&] {
        std::string s;
        for (int i = 0; IObjetVivant* pcl = clNom.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, i); ++i) {
            CAny clValeur;
            pcl->bLitPropriete(PROP_LIBELLE, clValeur);
            CXYString sNom = clValeur.sVersTexte();
            s += s8Bits(sNom.sGetChaine()) + "|";
        }
        return s;
    };
    EXPECT_EQ(sNoms(), "Claire Martin|Hugo Weber|Inès Petit|Louis Klein|");
    // The minus sign asks for descending order. Claire Martin is Directrice and goes last.
    clZone.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"-Fonction");
    EXPECT_EQ(sNoms(), "Hugo Weber|Inès Petit|Louis Klein|Claire Martin|");
    // The limit counts after sorting: in the file's order the first two would be Claire Martin and
    // Hugo Weber. Writing 0 lifts it again.
    clZone.bEcritProp(PROP_ATTSRCFICMEMNBENRMAX, 2);
    EXPECT_EQ(sNoms(), "Hugo Weber|Inès Petit|") << "the first of that order";
    clZone.bEcritProp(PROP_ATTSRCFICMEMNBENRMAX, 0);

    // A combo shows the line that stands for the value of its row.
    constexpr int COMBO = 14;
    ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(COMBO) + ",Rect(30,52,200,72),\"COMBO\",0,\"ZR\")"), "");
    CEBase& clCombo = clElement(u"COMBO");
    clCombo.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, EN_MEMOIRE);
    clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    clCombo.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    clCombo.bEcritProp(PROP_RUBRIQUEMEMORISEE, u"NumClient");
    clCombo.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"-Nom");
    clCombo.bEcritProp(PROP_LIENOB, u"Employe.NumEmploye");
    EXPECT_EQ(clCombo.nLitProp(PROP_VALEUR), 6);
    EXPECT_EQ(s8Bits(clCombo.pGetObjetAssocie()->sReglage(REGLAGE_VALEURSRANGEES).sGetChaine()), "6\x1F"
                                                                                                 "5\x1F"
                                                                                                 "4\x1F"
                                                                                                 "7\x1F");

    // Also one that stands far behind in its file.
    CBaseSqlite clBase;
    ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
    EXPECT_TRUE(clBase.bExecute("WITH RECURSIVE n(i) AS (SELECT 8 UNION ALL SELECT i + 1 FROM n WHERE i < 99) "
                                "INSERT INTO Client (NumClient, Nom) SELECT i, 'Client ' || i FROM n"));
    // Hugo Weber is in the first row, so the value of the combo itself has to find client 99, far
    // behind the seven that the file had.
    EXPECT_TRUE(clBase.bExecute("UPDATE Employe SET Responsable = 99 WHERE NumEmploye = 2"));
    clBase.Ferme();
    clCombo.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"NumClient");
    clCombo.bEcritProp(PROP_LIENOB, u"Employe.Responsable");
    // PROP_VALEUR counts lines from 1 and items count from 0.
    IObjetVivant* pclLoin = clCombo.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, clCombo.nLitProp(PROP_VALEUR) - 1);
    CAny clLoin;
    EXPECT_TRUE(pclLoin && pclLoin->bLitPropriete(PROP_LIBELLE, clLoin) && clLoin.sVersTexte() == u"Client 99");

    // Prices read as people write them.
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    clNom.bEcritProp(PROP_LIENOB, u"Produit.PrixHT");
    EXPECT_TRUE(sNoms().starts_with("39,90 €|24,50 €|149,00 €|"));
    // The breaks below are made on Fonction and NumEmploye, which are items of Employe.
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Employe");

    IGestionRuptureExec& clRuptures = clZone.clGetGestionRupture();
    const auto [pclHaut, pclBas] = pCreeRupturesZone(clZone, u"HAUT", u"BAS", clRuptures, 0);
    ASSERT_TRUE(clDoc().bInsereRupture(*pclHaut, *pclBas, 0));
    clRuptures.FixeRubrique(0, u"Fonction");
    // The preview for devices builds a copy of the window. The looper in the copy needs its four
    // rows as well, with the break in place.
    CInfoFenetrePanelVisu clAppareil(*clDoc().pGetObjetFenetre());
    const CEFenetre* pclCopie = clAppareil.CreeFenetreVivante();
    ASSERT_TRUE(pclCopie);
    const CEBase& clSurAppareil = *pclCopie->pGetObjetFenetre()->pChercheElementParNom(clZone.sGetNom());
    EXPECT_EQ(CObjetVivant::pDepuis(clSurAppareil.pGetObjetAssocie())->stGetDisposition().tabRangees.size(), 4U);
    clRuptures.FixeRubrique(clRuptures.nAjouteRupture(-1), u"NumEmploye");
    clZone.RafraichitContenuInitial();
    // Each digit is the outermost break that starts anew in its row. The second row has the same
    // Fonction as the first, so just break 1 changes there; in the others Fonction changes, which
    // is break 0.
    EXPECT_EQ(s8Bits(clZone.pGetObjetAssocie()->sReglage(REGLAGE_GROUPESLIGNES).sGetChaine()), "0100");

    // What a control of a break computes is that of each group.
    ASSERT_EQ(sLance("AjouteChamp(3,Rect(0,0,80,16),\"LIB_Nombre\",0,\"HAUT\")"), "");
    stAttBinCalculeAuto stCalcul;
    stCalcul.Fixe(stAttBinCalculeAuto::CALCUL_NOMBRE, stAttBinCalculeAuto::SOURCE_RUBRIQUE, u"Employe.NumEmploye");
    CAny clCalcul;
    stCalcul.VersAny(clCalcul);
    CEBase& clNombre = clElement(u"LIB_Nombre");
    const auto sNombres = [&] {
        std::string s;
        for (int i = 0; i < 4; ++i) {
            CAny clLibelle;
            if (IObjetVivant* pcl = clNombre.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, i))
                pcl->bLitPropriete(PROP_LIBELLE, clLibelle);
            s += s8Bits(clLibelle.sVersTexte().sGetChaine()) + "|";
        }
        return s;
    };
    clNombre.bEcritProp(PROP_ATTBINCALCULEAUTO, clCalcul);
    // The count belongs to the group and is repeated in each of its rows: two people share the
    // first Fonction, the other two have one each.
    EXPECT_EQ(sNombres(), "2|2|1|1|");
    // Counts through a control this time, named by its name. Renaming that control has to carry
    // over into the calculation, and the undo has to bring the former name back with the result
    // unchanged.
    stCalcul.Fixe(stAttBinCalculeAuto::CALCUL_NOMBRE, stAttBinCalculeAuto::SOURCE_CHAMP, clNom.sGetNom());
    CAny clDeNom;
    stCalcul.VersAny(clDeNom);
    clNombre.bEcritProp(PROP_ATTBINCALCULEAUTO, clDeNom);
    for (const std::string& sCommande :
         {"Propriete('NOM','SAI_Autre','" + s8Bits(clNom.sGetNom().sGetChaine()) + "')", std::string("Undo()")})
    {
        ASSERT_EQ(sLance(sCommande), "");
        EXPECT_EQ(sNombres(), "2|2|1|1|") << sCommande;
    }

    // Also when it has more records than are shown, and its text isn't written alike everywhere.
    ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
    // The numbers 5 to 704 add 700 people whose Fonction is in lower case. Together with the two
    // who are written Ventes they make 702, so the count has to cover the whole file and ignore
    // case.
    EXPECT_TRUE(clBase.bExecute("WITH RECURSIVE n(i) AS (SELECT 5 UNION ALL SELECT i + 1 FROM n WHERE i < 704) "
                                "INSERT INTO Employe (NumEmploye, Nom, Fonction) SELECT i, 'E', 'ventes' FROM n"));
    clBase.Ferme();
    clNombre.bEcritProp(PROP_ATTBINCALCULEAUTO, clCalcul);
    EXPECT_EQ(sNombres(), "702|702|702|702|");

    // No decimal of the values is lost.
    ASSERT_EQ(clBase.eOuvre((m_clDossier / "projet/exemple.db").string(), true), eETATBASE::Ouverte);
    EXPECT_TRUE(clBase.bExecute("ALTER TABLE Employe ADD COLUMN Poids DECIMAL(10,3) DEFAULT 1.486"));
    clBase.Ferme();
    stCalcul.Fixe(stAttBinCalculeAuto::CALCUL_SOMME, stAttBinCalculeAuto::SOURCE_RUBRIQUE, u"Employe.Poids");
    stCalcul.VersAny(clCalcul);
    clNombre.bEcritProp(PROP_ATTBINCALCULEAUTO, clCalcul);
    // 702 records of 1.486 add up to 1043.172. Rounding the values to two places before adding
    // would give another sum.
    EXPECT_TRUE(sNombres().starts_with("1043.172|")) << sNombres();
    // Both elements are still held by the local pointers, so the break leaves the document before
    // the test ends.
    EXPECT_TRUE(clDoc().bRetireRupture(*pclHaut, *pclBas));
}

// A list and a table of a looper that name its record have other lines in each row.
TEST_F(ChangementsAnalyse, ListsOfALooperShowTheRecordsOfTheirRow)
{
    constexpr int EN_MEMOIRE = 2;
    const auto Parcourt = [](CEBase& cl, const char16_t* pszFichier) {
        cl.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, EN_MEMOIRE);
        cl.bEcritProp(PROP_FICHIERPARCOURU, pszFichier);
    };
    const auto clAjouteDedans = [&](int nType, const std::string& sNom, const char* pszZone = "ZR") -> CEBase& {
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(30,30,200,90),\"" + sNom + "\",0,\"" +
                         pszZone + "\")"),
                  "");
        return clElement(std::u16string(sNom.begin(), sNom.end()).c_str());
    };
    // The texts of its lines there; "none" where it has none of its own.
    const auto sLignesDe = [](const CEBase& cl, const std::string& sRangee) {
        CAny clContenu;
        CXYBuffer clOctets;
        IObjetVivant& clVivant = *cl.pGetObjetAssocie();
        const std::string sRangees = s8Bits(clVivant.sReglage(REGLAGE_RANGEESCONTENU).sGetChaine());
        auto clAutre = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(clVivant.nGetType()));
        if (const std::size_t n = sRangees.find(";" + sRangee + ";"); sRangee != "0") {
            // A row that isn't in the list has no contents of its own, which is something else
            // than contents without lines; the latter give an empty text.
            if (n == sRangees.npos) return std::string("none");
            const auto nNumero =
                std::count(sRangees.begin(), sRangees.begin() + static_cast<std::ptrdiff_t>(n) + 1, ';');
            clVivant.LitReglage(REGLAGE_CONTENURANGEE + static_cast<int>(nNumero), clContenu);
            EXPECT_EQ(clContenu.nLitBinaire(&clOctets), ANY_OK);
            OnStack<CKXBuffer> clBuffer;
            // The buffer reads from the memory of clOctets, which therefore has to stay alive
            // until the object has been loaded.
            clBuffer.AttacheMemoire(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
            clAutre->Lit(clBuffer);
        }
        const IObjetVivant* pclLu = sRangee == "0" ? &clVivant : clAutre.pclGet();
        // A table keeps its texts in the columns, so the first column is read in its place.
        if (cl.nGetTypeElement() == TYPE_TABLE) pclLu = pclLu->pGet(eListeVivante::COLONNES, 0);
        std::string s;
        for (int i = 0; const IObjetVivant* pclItem = pclLu->pGet(eListeVivante::ITEMS, i); ++i) {
            CAny clValeur;
            pclItem->bLitPropriete(PROP_LIBELLE, clValeur);
            s += s8Bits(clValeur.sVersTexte().sGetChaine()) + "|";
        }
        return s;
    };
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, "ZR");
    Parcourt(clZone, u"Client");
    CEBase& clListe = clAjouteDedans(TYPE_LISTE, "LISTE");
    Parcourt(clListe, u"Commande");
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"DateCommande");
    CEBase& clTable = clAjouteDedans(TYPE_TABLE, "TBL");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
    Parcourt(clTable, u"Commande");
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, u"Commande.DateCommande");

    for (CEBase* pcl : {&clListe, &clTable}) {
        const auto sLignes = [&](int nRangee) { return sLignesDe(*pcl, std::to_string(nRangee)); };
        EXPECT_EQ(sLignes(1), "none") << "the same everywhere";
        // The parameter refers to the record of the looper's row, so from here on the lines differ
        // from row to row. Without it no row needs contents of its own.
        pcl->bEcritProp(PROP_FILTRE, u"NumClient = :Client.NumClient");
        // One entry for each of the first five clients: the first has two orders, the third and
        // fifth one each, the second and fourth none.
        const char* const COMMANDES[] = {"08/01/2025|03/02/2025|", "", "15/01/2025|", "", "20/02/2025|"};
        for (int i = 0; const char* psz : COMMANDES) EXPECT_EQ(sLignes(i++), psz);
        // With seven clients in descending order, row 2 is client 5, whose order is that of
        // 20/02/2025.
        clZone.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"-NumClient");
        EXPECT_EQ(sLignes(2), "20/02/2025|") << "rows go where the order of the looper has their record";
        clZone.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"");
        pcl->bEcritProp(PROP_FILTRE, u"");
        EXPECT_EQ(sLignes(1), "none");
    }

    // So has a looper, with what stands in it, and with the lists that follow its own rows.
    CEBase& clDedans = clAjouteDedans(TYPE_ZONEREPETEE, "ZR2");
    Parcourt(clDedans, u"Commande");
    CEBase &clDate = clAjouteDedans(TYPE_SAISIE, "SAI_Date", "ZR2"),
           &clLignes = clAjouteDedans(TYPE_LISTE, "LST", "ZR2");
    clDate.bEcritProp(PROP_LIENOB, u"Commande.DateCommande");
    Parcourt(clLignes, u"LigneCommande");
    clLignes.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Reference");
    // The list depends on the inner looper, which in turn depends on the outer one once its own
    // filter is set below. Its rows therefore need two numbers.
    clLignes.bEcritProp(PROP_FILTRE, u"NumCommande = :Commande.NumCommande");
    CEBase& clCombo = clAjouteDedans(TYPE_COMBO, "COMBO", "ZR2");
    clCombo.bEcritProp(PROP_LIENOB, u"Commande.NumClient");
    Parcourt(clCombo, u"Client");
    clCombo.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    clCombo.bEcritProp(PROP_RUBRIQUEMEMORISEE, u"NumClient");
    clDedans.bEcritProp(PROP_FILTRE, u"NumClient = :Client.NumClient");
    // A pair such as 0.1 is the row of the outer looper and that of the inner one: the second
    // order of the first client has two lines. Client 3 has a single order, so 2.0 exists and 2.1
    // doesn't. The inner looper has no caption, so its rows give bare bars.
    const struct
    {
        const CEBase& cl;
        const char *pszRangee, *pszLignes;
    } CAS[] = {{clDedans, "0", "||"},        {clDedans, "1", ""},
               {clDedans, "2", "|"},         {clDate, "0", "08/01/2025|03/02/2025|"},
               {clDate, "2", "15/01/2025|"}, {clLignes, "0.1", "ETA-04|LAM-01|"},
               {clLignes, "2.0", "TAB-03|"}, {clLignes, "2.1", "none"}};
    for (const auto& st : CAS) EXPECT_EQ(sLignesDe(st.cl, st.pszRangee), st.pszLignes) << st.pszRangee;
    // The combo does have an entry for the row, but without lines, because its seven lines are
    // kept once in the control itself.
    EXPECT_EQ(sLignesDe(clCombo, "2"), "") << "it has the same lines everywhere";
    EXPECT_EQ(clCombo.pGetObjetAssocie()->nNb(eListeVivante::ITEMS), 7);
}

TEST_F(ChangementsAnalyse, ValuesReadInTheLanguageOfTheirWindow)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2;
    CListeLangue clLangues;
    for (const int n : {FRANCAIS, ANGLAIS}) clLangues.nAjouteLangue(n);
    // Creates both layouts before writing to them, so that a control ends up with a separate text
    // in each language.
    const auto Traduit = [&](CEBase& cl, int nId, const char16_t* pszAnglais, const char16_t* pszFrancais) {
        cl.SynchroniseAgencements(clLangues, false);
        cl.bEcritPropAgencement(nId, {ANGLAIS, CAny(pszAnglais)});
        cl.bEcritPropAgencement(nId, {FRANCAIS, CAny(pszFrancais)});
    };
    CEBase& clCombo = clAjoute(TYPE_COMBO, "COMBO");
    Traduit(clCombo, PROP_CONTENUINITIAL, u"Paris\r\nStrasbourg", u"La capitale\r\nChez nous");
    clCombo.bEcritProp(PROP_LIENOB, u"Client.Ville");
    EXPECT_EQ(clCombo.nLitProp(PROP_VALEUR), 2);

    CEBase& clSelecteur = clAjoute(TYPE_SELECTEUR, "SEL");
    Traduit(clSelecteur, PROP_LIBELLE, u"City", u"Ville");
    Traduit(*clSelecteur.pGetEnfantBase(0), PROP_LIBELLE, u"Paris", u"La capitale");
    Traduit(*clSelecteur.pGetEnfantBase(1), PROP_LIBELLE, u"Strasbourg", u"Chez nous");
    clSelecteur.bEcritProp(PROP_LIENOB, u"Client.Ville");
    EXPECT_EQ(clSelecteur.nLitProp(PROP_VALEUR), 2);

    CEBase& clTable = clAjoute(TYPE_TABLE, "TBL");
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_COMBO, 0), nullptr);
    CEBase& clColonne = *clTable.pGetEnfantBase(0);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    clColonne.bEcritProp(PROP_LIENOB, u"Client.Ville");
    Traduit(clColonne, PROP_CONTENUINITIAL, u"Paris\r\nStrasbourg", u"La capitale\r\nChez nous");
    // Found by the English text and shown in the French one. A number that matches no text is
    // taken as the line's position, so client 1 gives the first line.
    EXPECT_EQ(sPremierDe(clColonne), "Chez nous");
    clColonne.bEcritProp(PROP_LIENOB, u"Client.NumClient");
    EXPECT_EQ(sPremierDe(clColonne), "La capitale") << "by its number";

    CEBase& clLibelle = clAjoute(TYPE_LIBELLE, "LIB");
    Traduit(clLibelle, PROP_LIBELLE, u"Faithful", u"Fidèle");
    // English is selected before the binding is written, so the yes-or-no value has to be put into
    // words of that layout.
    clLibelle.nSelectionneAgencement(ANGLAIS);
    clLibelle.bEcritProp(PROP_LIENOB, u"Client.Fidele");
    EXPECT_EQ(sPremierDe(clLibelle), "Yes");
    for (const auto& [nType, psz] : {std::pair(TYPE_ARBRE, "ARBRE"), {TYPE_LISTE, "LISTE"}}) {
        CEBase& cl = clAjoute(nType, psz);
        cl.SynchroniseAgencements(clLangues, false);
        cl.nSelectionneAgencement(ANGLAIS);
        cl.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        cl.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Client.Fidele");
        // A tree gets its file as a level with five fields, a list just by its name. Both read the
        // same item, so they have to give the same word.
        cl.bEcritProp(PROP_FICHIERPARCOURU, nType == TYPE_ARBRE ? u"Client;NumClient;Fidele;;NumClient" : u"Client");
        EXPECT_EQ(sPremierDe(cl), "Yes") << psz;
    }
}

TEST_F(ChangementsAnalyse, TreesAndPivotTablesShowTheirRecords)
{
    constexpr int ARBRE = 19, HIERARCHIQUE = 35, OLAP = 102, EN_MEMOIRE = 2;
    const auto sItem = [](IObjetVivant& clParent, int i) {
        IObjetVivant* pcl = clParent.pGet(eListeVivante::ITEMS, i);
        CAny clValeur;
        CXYString s;
        if (pcl) pcl->bLitPropriete(PROP_LIBELLE, clValeur);
        clValeur.nLitChaineW(&s);
        return s8Bits(s.sGetChaine());
    };
    // Two levels: the fourth field of Commande, NumClient, is matched with the last field of the
    // level above, and the third is what a node shows. Clients are therefore the roots, with the
    // dates of their orders below.
    const char16_t* pszNiveaux =
        u"Client;NumClient;Nom;;NumClient\tCommande;NumCommande;DateCommande;NumClient;NumCommande";
    CEBase& clArbre = clAjoute(ARBRE, "ARB");
    IObjetVivant& clVivant = *clArbre.pGetObjetAssocie();
    clArbre.bEcritProp(PROP_FICHIERPARCOURU, u"");
    // The sample and the bytes are taken without records, so that the end can show that both come
    // back once the tree is emptied.
    const std::string sExemple = sItem(clVivant, 0), sAvant = sOctets();
    clArbre.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, EN_MEMOIRE);
    clArbre.bEcritProp(PROP_FICHIERPARCOURU, pszNiveaux);
    EXPECT_EQ(clVivant.nNb(eListeVivante::ITEMS), 7);
    EXPECT_EQ(sItem(clVivant, 0), "Aubert Frères");
    EXPECT_EQ(sItem(*clVivant.pGet(eListeVivante::ITEMS, 0), 1), "03/02/2025");
    clArbre.bEcritProp(PROP_FICHIERPARCOURU, u"");
    clArbre.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 0);
    EXPECT_EQ(sItem(clVivant, 0), sExemple);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "records aren't stored";

    CEBase& clTable = clAjoute(HIERARCHIQUE, "TBLH");
    for (const char16_t* psz : {u"Client.Ville", u"Client.Nom"}) {
        // Each column is inserted at index 0, so Client.Nom ends up in front of Client.Ville.
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SAISIE, 0), nullptr);
        clTable.pGetEnfantBase(0)->bEcritProp(PROP_LIENOB, psz);
    }
    clTable.bEcritProp(PROP_ATTCOLONNETV, 1);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, EN_MEMOIRE);
    clTable.bEcritProp(PROP_FICHIERPARCOURU, pszNiveaux);
    // One digit for each row, 0 for a client and 1 for an order below it. The seven zeros and four
    // ones show two orders for the first client and one each for the third and fifth.
    EXPECT_EQ(s8Bits(clTable.pGetObjetAssocie()->sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine()), "01100100100");
    EXPECT_EQ(sItem(*clTable.pGetEnfantBase(0)->pGetObjetAssocie(), 1), "08/01/2025") << "what the level shows";
    EXPECT_EQ(sItem(*clTable.pGetEnfantBase(1)->pGetObjetAssocie(), 0), "Strasbourg");
    EXPECT_EQ(sItem(*clTable.pGetEnfantBase(1)->pGetObjetAssocie(), 1), "") << "of another level";

    CEChampTableOLAP& clOlap = *pCastCEChampTableOLAP(&clAjoute(OLAP, "TCD"));
    CHierarchieOlap clHierarchie;
    ASSERT_TRUE(clHierarchie.bCharge(u"Client.Ville...\tClient.Nom..."));
    clOlap.FixeHierarchies({clHierarchie});
    while (const std::unique_ptr<CEBase> pclAutre{clOlap.pGetDimension(0)}) clOlap.RetireEnfant(pclAutre.get());
    // Both dimensions lie on the rows, Ville at position 0 and Nom at position 1 inside it.
    const CEDimensionOLAP &clVille = *clOlap.pCreeDimension(-1, {AXE_LIGNES, 0, 0}, u"Ville"),
                          &clNom = *clOlap.pCreeDimension(-1, {AXE_LIGNES, 0, 1}, u"Nom");
    clOlap.RafraichitContenuInitial();
    EXPECT_EQ(s8Bits(clVille.pGetObjetAssocie()->sReglage(REGLAGE_MEMBRES).sGetChaine()),
              "Colmar\nGérardmer\nMetz\nStrasbourg\nToul");
    // The inner dimension has the members below the first town alone: Colmar has one client,
    // Boulangerie Colin. The towns themselves are sorted and named once.
    EXPECT_EQ(s8Bits(clNom.pGetObjetAssocie()->sReglage(REGLAGE_MEMBRES).sGetChaine()), "Boulangerie Colin");
}

TEST_F(ChangementsAnalyse, ControlsOfALooperShowWhatTheirAttributeIsBoundTo)
{
    constexpr int ZONE = 30, SAISIE = 2;
    CEBase& clZone = clAjoute(ZONE, "ZR");
    clZone.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clZone.bEcritProp(PROP_FICHIERPARCOURU, u"Employe");
    ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(SAISIE) + ",Rect(30,30,200,50),\"SAI\",0,\"ZR\")"), "");
    CEBase& clSaisie = clElement(u"SAI");
    // Released because the looper takes the attribute as its child; a local owner would delete it
    // a second time.
    CEBase& clAttribut = *pCreeAttributZone(clZone, u"ATT").release();
    clZone.AjouteEnfant(&clAttribut, -1);
    clDoc().bAttacheElement(clAttribut);
    // The attribute says which property it feeds and what it is bound to, but the control has no
    // rows until the attribute also names the control.
    clAttribut.bEcritProp(PROP_ATTPROPASSOCIE, PROP_VALEUR);
    clAttribut.bEcritProp(PROP_LIENOB, u"Employe.Nom");
    IObjetVivant& clVivant = *clSaisie.pGetObjetAssocie();
    EXPECT_EQ(clVivant.nNb(eListeVivante::ITEMS), 0) << "not its attribute yet";
    clAttribut.bEcritProp(PROP_ATTCHAMPASSOCIE, u"SAI");
    EXPECT_GT(clVivant.nNb(eListeVivante::ITEMS), 1) << "one for each row";
    const CTReference<IFenetreVivante> clExecution =
        clDoc().pGetObjetFenetre()->pCreeObjetLangue(clDoc().nGetLangueCourante());
    ASSERT_EQ(clExecution->nNb(eListeVivante::CHAMPS), 1);
    EXPECT_EQ(clExecution->pGet(eListeVivante::CHAMPS, 0)->nNb(eListeVivante::ITEMS),
              clZone.pGetObjetAssocie()->nNb(eListeVivante::ITEMS))
        << "a run doesn't repeat them";
    // Taking the attribute out doesn't destroy it, so the same object goes back in below. The
    // control has to lose its rows and get them again without being changed itself.
    clZone.RetireEnfant(&clAttribut);
    EXPECT_EQ(clVivant.nNb(eListeVivante::ITEMS), 0) << "without it";
    clZone.AjouteEnfant(&clAttribut, -1);
    EXPECT_GT(clVivant.nNb(eListeVivante::ITEMS), 1);
    clAttribut.bEcritProp(PROP_LIENOB, u"");
    EXPECT_EQ(clVivant.nNb(eListeVivante::ITEMS), 0);
}

// What one control shares of its item, others get when they are made from it.
TEST_F(ChangementsAnalyse, ADroppedItemTakesWhatItsControlsShare)
{
    CEBase& clNom = clLie(TYPE_SAISIE, "SAI_Raison", u"Client.Nom");
    ASSERT_EQ(sLance("SauveFenetre()"), ""); // only windows of the project share
    // The changes go through the dialog because confirming it is what passes the shared settings
    // on to the item.
    CFenetrePilotee cl = clDecrit(clNom);
    cl.Coche(u"ATTSYNCHROINFORAD_", true);
    cl.Saisit(u"LIBELLE_", u"Raison sociale");
    cl.Saisit(u"TAILLE_", u"33");
    cl.Clique(u"BTN_OK");
    ASSERT_EQ(sLu(clNom, PROP_TAILLE), "33");
    // The dropped control takes its name from the item, SAI_Nom, and must start with the caption
    // and size set above, not with the defaults.
    ASSERT_EQ(sLance("Analyse(\"glisse\", \"Client.Nom\", 24, 200)"), "");
    const CEBase& clDepose = clElement(u"SAI_Nom");
    EXPECT_EQ(sLu(clDepose, PROP_LIBELLE), "Raison sociale");
    EXPECT_EQ(sLu(clDepose, PROP_TAILLE), "33");
    EXPECT_EQ(sLu(clDepose, PROP_LIENOB), "Client.Nom");

    // The button beside the option lists them all, those of closed windows too.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nCreeFenetre(\"FEN_B\")"), "");
    CEBase& clAutre = clLie(TYPE_SAISIE, "SAI_Autre", u"Client.Nom");
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    CFenetrePilotee clAutreOnglet = clDecrit(clAutre);
    AttendDialogue(u"PopupSynchroRAD", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.nValeur(u"nNbImpacteChamp"), 1);
        f.Clique(u"BTN_Analyse");
        f.Ferme();
    });
    clAutreOnglet.Clique(u"ATTSYNCHROINFORAD");
    clAutreOnglet.Clique(u"ESC");
    const auto& tab = dynamic_cast<CFenetreHote*>(AfxGetMainWnd())->clGetResultats().tabGetResultats();
    // Two of the three results are the controls in the closed FEN_A, the third is the one in
    // FEN_B.
    ASSERT_EQ(tab.size(), 3u);
    const auto it = std::ranges::find(tab, u"FEN_A", &stRESULTAT::sElement);
    ASSERT_NE(it, tab.end());
    it->pfnOuvre();
    EXPECT_EQ(clDoc().pGetObjetFenetre()->sGetNom(), CXYString(u"FEN_A")) << "it is opened";
}

// Without any control yet: in the pane of the analysis. Who gives up shares nothing.
TEST_F(ChangementsAnalyse, WhatTheControlsOfAnItemShareIsDescribedInTheAnalysis)
{
    const auto clNom = clProjet().pGetAnalyse()->pGetFichier(u"Client")->pGetRubrique(u"Nom");
    // The first pass is given up, so the second must not show 21. The second is confirmed, so the
    // third starts from 22. Afterwards a dropped control gets 23.
    const struct
    {
        const char16_t *pszTaille, *pszFin;
        bool bGardee; // of the one before
    } CAS[] = {{u"21", u"ESC", false}, {u"22", u"BTN_OK", false}, {u"23", u"BTN_OK", true}};
    const char16_t* pszAvant = u"";
    for (const auto& st : CAS) {
        AttendDialogue(u"OngletSaisie", [&](CFenetrePilotee& cl) {
            EXPECT_EQ(cl.sTexte(u"TAILLE_") == pszAvant, st.bGardee);
            // Stores the size typed in this pass as it is entered, which the next pass compares
            // with what the tab shows. Capturing by reference works because the dialog is answered
            // while DecritChampAnalyse is still running.
            cl.Saisit(u"TAILLE_", pszAvant = st.pszTaille);
            cl.Clique(st.pszFin);
        });
        DecritChampAnalyse(*m_pclProgramme, *clNom);
    }
    ASSERT_EQ(sLance("Analyse(\"glisse\", \"Client.Nom\", 424, 260)\nSauveFenetre()"), "");
    EXPECT_EQ(sLu(clElement(u"SAI_Nom"), PROP_TAILLE), "23");

    // Those that there are follow, but stay in line with their neighbours, in the colours of their style.
    CEBase& clSaisie = clElement(u"SAI_Nom");
    // Position and colour are set apart from the item, so that the check can tell the shared
    // settings that follow from those that belong to this control.
    clSaisie.bEcritProp(PROP_ATTXINTERNE, 90);
    clSaisie.bEcritProp(PROP_COULEUR, 0x402010);
    CEBase& clPropre = clLie(TYPE_SAISIE, "SAI_Propre", u"Client.Nom");
    clPropre.bEcritProp(PROP_ATTSYNCHROINFORAD, 1);
    clPropre.bEcritProp(PROP_LIBELLE, u"Livrer à");
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        cl.Saisit(u"LIBELLE_", u"N");
        cl.Clique(u"BTN_OK");
    });
    DecritChampAnalyse(*m_pclProgramme, *clNom);
    Accepte();
    // Describing the item doesn't touch the controls by itself; this call passes the description
    // on and asks through the dialog first. The control with its own caption shares the item but
    // keeps Livrer à.
    RepercuteInfosPartagees(*m_pclProgramme);
    EXPECT_EQ(sLu(clSaisie, PROP_LIBELLE), "N");
    EXPECT_EQ(sLu(clSaisie, PROP_ATTXINTERNE), "90");
    EXPECT_EQ(clSaisie.nLitProp(PROP_COULEUR), 0x402010);
    EXPECT_EQ(clPropre.sLitProp(PROP_LIBELLE), u"Livrer à");

    // Other modules make forms and tables of it.
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    // Controls and columns made through the editor's interface must take the same shared size as
    // those dropped by hand.
    EXPECT_EQ(sLu(*clEditeur.pCreeChampPourRubrique(clObjet, *clNom, u"SAI_DeFiche"), PROP_TAILLE), "23");
    CEBase& clTable = *clEditeur.pCreeChampType(clObjet, TYPE_TABLE, u"TABLE_DeFiche");
    EXPECT_EQ(sLu(*clEditeur.pCreeColonneDepuisRubrique(clObjet, clTable, *clNom, {}), PROP_TAILLE), "23");
}

// Whatever lies between a control and the item that it shows.
TEST_F(ChangementsAnalyse, ABindingIsFollowedToItsItemAndItsSource)
{
    CEBase &clNom = clLie(TYPE_SAISIE, "SAI_Nom", u"Client.Nom"),
           &clCopie = clLie(TYPE_SAISIE, "SAI_Copie", u":SAI_Nom");
    // The search starts at SAI_Copie, goes through its binding to SAI_Nom and from there to the
    // file. It reads the bindings anew at each bChercheElement, so one object serves for the
    // changes below.
    CRechercheRubriqueFen clRecherche(*clDoc().pGetObjetFenetre(), clCopie);
    ASSERT_TRUE(clRecherche.bChercheElement());
    EXPECT_EQ(clRecherche.pGetRubrique()->sGetNom(), CXYString(u"SAI_Nom")) << "it has the control's name";
    EXPECT_EQ(clRecherche.pGetFichier()->sGetNom(), CXYString(u"Client"));
    // The binding starts in Commande, but its link ends at an item of Client. The source is the
    // file at the end, not the one where it starts.
    clNom.bEcritProp(PROP_LIENOB, u"Commande.NumClient\tClient.NumClient.Ville");
    ASSERT_TRUE(clRecherche.bChercheElement());
    EXPECT_EQ(clRecherche.pGetFichier()->sGetNom(), CXYString(u"Client")) << "where the link leads";
    // SAI_Nom now leads to SAI_Copie and back. The search has to notice this and stop with false,
    // and it must not leave the item of the previous search behind.
    clNom.bEcritProp(PROP_LIENOB, u":SAI_Copie");
    EXPECT_FALSE(clRecherche.bChercheElement()) << "they are bound in a ring";
    EXPECT_FALSE(clRecherche.pGetRubrique());

    // Notes the sources that it is offered. Returning 0 lets the walk go on, while the 7 for the
    // project's source is there to be recognised in the final result.
    struct CConsommateur : IConsommateurSources
    {
        int nChargeSource(const CXYString& sNom) override
        {
            sNoms += s8Bits(sNom.sGetChaine()) + " ";
            return 0;
        }
        int nChargeSourceProjet() override { return 7; }
        std::string sNoms;
    } clSources;
    // Breaks the ring made above, so that the bindings lead to a file again.
    clNom.bEcritProp(PROP_LIENOB, u"Client.Nom");
    CEBase &clVille = clLie(TYPE_SAISIE, "SAI_Ville", u"client.Ville"),
           &clRequete = clLie(TYPE_SAISIE, "SAI_Requete", u"REQ_ClientsVille.Nom");
    // The list has an empty place, a control bound through another one and a binding that writes
    // client in lower case. The empty place is skipped, and the three that lead to Client report
    // it once.
    CEBase* const tab[] = {&clNom, nullptr, &clCopie, &clVille, &clRequete};
    EXPECT_EQ(g_pclLiveData->nParcourtSources(tab, &clSources), 7) << "what the project answers for its query";
    EXPECT_EQ(clSources.sNoms, "Client REQ_ClientsVille ");
    EXPECT_TRUE(g_pclLiveData->bSourceProjet());
}
