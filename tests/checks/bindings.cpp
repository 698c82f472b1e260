// What controls name: windows, buttons, files, items and variables. Each case has a control that names what exists, and
// the change after which it doesn't.

#include "binding/model/automatic_calculation.h"
#include "binding/model/complex_binding_attributes.h"
#include "checks/compile/compile_error_kinds.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "platform/host/application/main_window.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/live/interface/property_ids.h"
#include "tests/checks/compile_essai.h"

#include <functional>

namespace {
using CValeurs = std::vector<std::pair<int, CAny>>;

// Writes the values in the order given. A value that is refused stops this function and records a
// failure with the number of its property, but the test that called it goes on.
void Ecrit(CEBase& cl, const CValeurs& tab)
{
    for (const auto& [nId, clValeur] : tab) ASSERT_TRUE(cl.bEcritProp(nId, clValeur)) << nId;
}

// Sets up a small project whose files, query and variables are known, so that a control can name
// something that exists or something that doesn't. Ecrit writes such names, and Verifie compiles
// before and after the change to see the error appear.
class CompileBindings : public CCompileEssai
{
protected:
    explicit CompileBindings(int nEdition = EDITIONHOTE_BUREAU) : CCompileEssai(nEdition)
    {
        // Both files go into the project folder: the database description and the query that
        // projet.tsv declares.
        for (const char* psz : {"exemple.sql", "REQ_ClientsVille.sql"})
            std::filesystem::copy_file(sFichierProjet("/data/projet/") + psz, m_clDossier / "projet" / psz);
        // The access is set to "code", which makes reading the database directly from a control an
        // error. Temporaire is declared as a source that exists only while the program runs, so
        // its items can't be known here.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\texemple.db\nacces\tcode\nsource\tTemporaire\n"
                                  "element\t5\tREQ_ClientsVille\tREQ_ClientsVille.sql\n");
        // gsSociete belongs to the whole project and the array gtabNoms to FEN_A. The two
        // renamings form a chain, from gsFirme to gsEntreprise to gsSociete, so a control with the
        // oldest name has to be led to the last one.
        Pose("projet/declarations.tsv", "variable\t\tgsSociete\tchaîne\nvariable\tFEN_A\tgtabNoms\tchaîne[]\n"
                                        "renommee\t\tgsFirme\tgsEntreprise\nrenommee\t\tgsEntreprise\tgsSociete\n");
    }
    // The error comes with the second values, and wasn't there with the first ones.
    void Verifie(CEBase& cl, DWORD nCode, const CValeurs& tabBonnes, const CValeurs& tabFausses)
    {
        SCOPED_TRACE(nCode);
        Ecrit(cl, tabBonnes);
        EXPECT_EQ(nErreurs(nCode), 0);
        Ecrit(cl, tabFausses);
        EXPECT_EQ(nErreurs(nCode), 1);
        // The right values are put back because nErreurs counts over the whole window: an error
        // left here would add to the count of the next case with the same code.
        Ecrit(cl, tabBonnes);
    }
};

// The same project in the mobile edition, for properties that are tested there.
class CompileBindingsMobile : public CompileBindings
{
protected:
    CompileBindingsMobile() : CompileBindings(EDITIONHOTE_MOBILE) {}
};

// Builds the value of a chart's series property as the chart would store it: one series that reads
// an item of a file or query.
CAny clSerie(const char16_t* pszSource, const char16_t* pszRubrique)
{
    CSeriesGraphe clSeries;
    // The new series is moved into the list first and its settings are taken from there, so the
    // lines below write into the series that will be stored.
    stSERIE& st = clSeries.m_tabSeries.emplace_back(pGetComposantGraphe()->pCreeSerie())->stGetReglages();
    st.nTypeSource = SOURCESERIE_FICHIER;
    // The first source is the file or query, the second the item in it.
    st.tabSources[0] = pszSource;
    st.tabSources[1] = pszRubrique;
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    return clValeur;
}

// Builds the value of a complex binding from pairs of a role number and the item bound to it.
// Roles that aren't given stay unset.
CAny clRoles(const std::vector<std::pair<int, const char16_t*>>& tab)
{
    CAttBindingComplexeGenerique cl;
    for (const auto& [nRole, psz] : tab) cl.bFixeValeur(nRole, CAny(psz));
    CAny clValeur;
    cl.bVersAny(clValeur);
    return clValeur;
}
} // namespace

// Dropping the item makes one input and the command copies it three times, which gives four. The
// first three are bound to Client.Telephones[1] to [3], and the fourth must get no binding instead
// of an index that doesn't exist.
TEST_F(CompileBindings, OfIndexedCopiesGoOnWithTheNextValue)
{
    ASSERT_EQ(sLance("Analyse(\"glisse\", \"Client.Telephones\", 20, 300)\nMenu(33793)\nMenu(33793)\nMenu(33793)"), "");
    for (const char16_t* psz : {u"[1]", u"[2]", u"[3]"})
        EXPECT_EQ(clElement(sChaineFormatee(u"SAI_Telephones%s", psz)).sLitProp(PROP_LIENOB),
                  sChaineFormatee(u"Client.Telephones%s", psz));
    EXPECT_EQ(clElement(u"SAI_Telephones[4]").sLitProp(PROP_LIENOB), u"") << "there are no more";
}

// Runs through pairs of right and wrong values, one pair for each way in which a control can name
// something. Each control is new, and all of them stay in the window to the end.
TEST_F(CompileBindings, NameWhatExists)
{
    constexpr int FICHIER = 1, VARIABLE = 3;
    struct stCAS
    {
        int nType;
        DWORD nCode;
        // The second list holds only what changes. It is written over the first, so properties it
        // doesn't mention keep their right values.
        CValeurs tabBonnes, tabFausses;
    };
    // Some wrong values name something that exists but doesn't fit. FEN_A is a window but not an
    // internal one, gsSociete is a variable but not an array, and Client.Ville is accepted in a
    // filter on LigneCommande and not in one on Produit. An index is no fault: gtabNoms[2] is
    // right because gtabNoms exists.
    const stCAS CAS[] = {
        {TYPE_FENETREINTERNE,
         ERRIHM_FENETREINTERNE_ABSENTE,
         {{PROP_ATTFENETREINTERNE, CAny(u"FI_A")}},
         {{PROP_ATTFENETREINTERNE, CAny(u"FEN_A")}}},
        {TYPE_BOUTON,
         ERRIHM_POPUP_ABSENTE,
         {{PROP_ATTFENETREPOPUP, CAny(u"FEN_A")}},
         {{PROP_ATTFENETREPOPUP, CAny(u"Composant.FEN_A")}}},
        {TYPE_SAISIE, ERRIHM_BOUTONCLIC_ABSENT, {{PROP_CLICDROIT, CAny(u"CHP_1")}}, {{PROP_CLICDROIT, CAny(u"BTN_X")}}},
        {TYPE_SAISIE,
         ERRIHM_LIAISON_FICHIERABSENT,
         {{PROP_LIENOB, CAny(u"Client.Nom")}},
         {{PROP_LIENOB, CAny(u"Client.Prénom")}}},
        {TYPE_SAISIE,
         ERRIHM_LIAISON_VARIABLEABSENTE,
         {{PROP_LIENOB, CAny(u":gtabNoms[2]")}},
         {{PROP_LIENOB, CAny(u":gsAutre")}}},
        {TYPE_INTERRUPTEUR,
         ERRIHM_INTERRUPTEUR_SANSTABLEAU,
         {{PROP_LIENOB, CAny(u":gtabNoms")}},
         {{PROP_LIENOB, CAny(u":gsSociete")}}},
        {TYPE_COMBO,
         ERRIHM_PARCOURU_FICHIERABSENT,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)}, {PROP_FICHIERPARCOURU, CAny(u"REQ_ClientsVille")}},
         {{PROP_FICHIERPARCOURU, CAny(u"Rien")}}},
        {TYPE_COMBO,
         ERRIHM_AFFICHEE_FICHIERABSENT,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"Client")},
          {PROP_RUBRIQUEAFFICHEE, CAny(u"Nom|Ville")}},
         {{PROP_RUBRIQUEAFFICHEE, CAny(u"Nom|Rien")}}},
        {TYPE_LISTE,
         ERRIHM_MEMORISEE_FICHIERABSENT,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"Client")},
          {PROP_RUBRIQUEMEMORISEE, CAny(u"Client.NumClient")}},
         {{PROP_RUBRIQUEMEMORISEE, CAny(u"Rien")}}},
        {TYPE_TABLE,
         ERRIHM_REFERENCES_ABSENTES,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"Produit")},
          {PROP_FILTRE, CAny(u"PrixHT > 50 AND lower(Libelle) <> gsSociete")}},
         {{PROP_FILTRE, CAny(u"Prix > 50")}}},
        {TYPE_TABLE,
         ERRIHM_REFERENCES_ABSENTES,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"LigneCommande")},
          {PROP_FILTRE, CAny(u"LigneCommande.Quantite > 1 AND Client.Ville = 'Metz'")}},
         {{PROP_FICHIERPARCOURU, CAny(u"Produit")}, {PROP_FILTRE, CAny(u"Client.Ville = 'Metz'")}}},
        {TYPE_GRAPHE,
         ERRIHM_REFERENCES_ABSENTES,
         {{PROP_ATTSERIES, clSerie(u"REQ_ClientsVille", u"NumClient")}},
         {{PROP_ATTSERIES, clSerie(u"REQ_ClientsVille", u"Total")}}},
        {TYPE_TABLE,
         ERRIHM_TEXTE_HOTE,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"Produit")},
          {PROP_FILTRE, CAny(u"PrixHT > :\"Produit\".\"PrixHT\"")}},
         {{PROP_FILTRE, CAny(u"PrixHT >")}}},
        {TYPE_TABLE,
         ERRIHM_PARCOURU_VARIABLEABSENTE,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(VARIABLE)}, {PROP_FICHIERPARCOURU, CAny(u":gtabNoms")}},
         {{PROP_FICHIERPARCOURU, CAny(u":gtabAutres")}}},
        {TYPE_ORGANIGRAMME,
         ERRIHM_REMPLISSAGE_RUBRIQUEABSENTE,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"Employe")},
          {PROP_ATTBINDINGCOMPLEXE, clRoles({{0, u"Employe.Nom"}})}},
         {{PROP_ATTBINDINGCOMPLEXE, clRoles({{0, u"Employe.Prénom"}})}}},
        {TYPE_AGENDA,
         ERRIHM_REMPLISSAGE_VIDE,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"RendezVous")},
          {PROP_ATTBINDINGCOMPLEXE,
           clRoles({{0, u"RendezVous.Objet"}, {3, u"RendezVous.Debut"}, {4, u"RendezVous.Fin"}})}},
         {{PROP_ATTBINDINGCOMPLEXE, clRoles({{0, u""}})}}},
        {TYPE_AGENDA,
         ERRIHM_JOURNEE_SANSLIAISON,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(FICHIER)},
          {PROP_FICHIERPARCOURU, CAny(u"RendezVous")},
          {PROP_ATTJOURNEEENTIERE, CAny(0)}},
         {{PROP_ATTJOURNEEENTIERE, CAny(1)}}},
    };
    // The button that the right-click case names, so it has to exist before the loop. This is why
    // the controls of the loop start at CHP_2.
    clAjoute(TYPE_BOUTON, "CHP_1");
    ASSERT_EQ(sLance("SauveFenetre()"), "") << "the project knows it then";
    for (int n = 2; const stCAS& st : CAS) {
        CEBase& cl = clAjoute(st.nType, "CHP_" + std::to_string(n++));
        // A switch bound to an array needs an option, so one is added before the binding is
        // written.
        if (st.nType == TYPE_INTERRUPTEUR) cl.pCastCEChampSelecteurInterrupteurBase()->pInsereOption(1);
        Verifie(cl, st.nCode, st.tabBonnes, st.tabFausses);
    }
}

// The binding goes from an item of the browsed file, after the tab, through Client.NumClient to
// another item of Client. The two cases differ in that last part alone: Nom exists and gives no
// error, Rien doesn't and gives one.
TEST_F(CompileBindings, ThroughLinksOfTheDatabaseAreFollowed)
{
    CEBase& clAgenda = clAjoute(TYPE_AGENDA);
    // The right path comes first, so the single error of the second pass comes from its own path.
    for (const auto& [pszLien, nAbsentes] : {std::pair{u"RendezVous.NumClient\tClient.NumClient.Nom", 0},
                                             {u"RendezVous.NumClient\tClient.NumClient.Rien", 1}})
    {
        Ecrit(clAgenda, {{PROP_ATTSOURCEREMPLISSAGE, CAny(1)},
                         {PROP_FICHIERPARCOURU, CAny(u"RendezVous")},
                         {PROP_ATTBINDINGCOMPLEXE, clRoles({{0, pszLien}})}});
        EXPECT_EQ(nErreurs(ERRIHM_REMPLISSAGE_RUBRIQUEABSENTE), nAbsentes) << s8Bits(pszLien);
    }
}

// Temporaire is declared as a source of the running program. Neither its name nor the item "Rien"
// may be reported, although the same item is an error for a combo that shows Client.
TEST_F(CompileBindings, OfWhatOnlyTheRunningProgramHasAreLeftAlone)
{
    Ecrit(clAjoute(TYPE_COMBO), {{PROP_ATTSOURCEREMPLISSAGE, CAny(1)},
                                 {PROP_FICHIERPARCOURU, CAny(u"Temporaire")},
                                 {PROP_RUBRIQUEAFFICHEE, CAny(u"Rien")}});
    EXPECT_EQ(nErreurs(ERRIHM_PARCOURU_FICHIERABSENT) + nErreurs(ERRIHM_AFFICHEE_FICHIERABSENT), 0);
}

// A variable that was renamed isn't reported as absent but under a code of its own, with an action
// that writes the new name.
TEST_F(CompileBindings, ToRenamedVariablesAreCorrected)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    clSaisie.bEcritProp(PROP_LIENOB, u":gsFirme");
    EXPECT_EQ(nErreurs(ERRIHM_LIAISON_VARIABLEABSENTE), 0);
    // gsFirme was renamed twice. The message must give gsSociete, the end of the chain, and not
    // gsEntreprise in the middle.
    EXPECT_NE(sMessage(ERRIHM_VARIABLE_RENOMMEE).find("renommée en <gsSociete>"), std::string::npos);
    // The action is run on the errors with this code, and the others are passed over. The binding
    // then has to hold the last name with its colon kept.
    for (const auto& cl : tabCompile()) {
        if (cl->nGetCode() != ERRIHM_VARIABLE_RENOMMEE) continue;
        EXPECT_TRUE(cl->bExecuteAction(0));
    }
    EXPECT_EQ(clSaisie.sLitProp(PROP_LIENOB), u":gsSociete");
    EXPECT_EQ(nErreurs(ERRIHM_VARIABLE_RENOMMEE), 0);
}

TEST_F(CompileBindings, OfTwoControlsDiffer)
{
    for (const char* psz : {"SAI_A", "SAI_B", "SAI_C"})
        clAjoute(TYPE_SAISIE, psz).bEcritProp(PROP_LIENOB, u"Client.Nom");
    // Written in other letters, it is still the same item: case doesn't count, so the three
    // controls still share one binding.
    clElement(u"SAI_B").bEcritProp(PROP_LIENOB, u"CLIENT.nom");
    EXPECT_EQ(nErreurs(ERRIHM_LIAISON_DOUBLE), 3);
    // SAI_A leaves the set, and the message has to name the two that are left.
    clElement(u"SAI_A").bEcritProp(PROP_LIENOB, u"Client.Ville");
    EXPECT_EQ(sMessage(ERRIHM_LIAISON_DOUBLE),
              "Les champs 'FEN_A.SAI_B' et 'FEN_A.SAI_C' utilisent la même liaison sur les données (..LiaisonFichier)");
}

// The project of these tests wants code to read the database.
TEST_F(CompileBindings, ThatReadTheDatabaseAreToldOnceForEachControl)
{
    // Two properties of this combo name the database, but the control must be reported once.
    // SAI_A, bound to a variable, doesn't read the database and adds nothing.
    Ecrit(clAjoute(TYPE_COMBO, "COMBO_A"), {{PROP_ATTSOURCEREMPLISSAGE, CAny(1)},
                                            {PROP_FICHIERPARCOURU, CAny(u"Client")},
                                            {PROP_RUBRIQUEAFFICHEE, CAny(u"Client.Nom")}});
    clAjoute(TYPE_SAISIE, "SAI_A").bEcritProp(PROP_LIENOB, u":gsSociete");
    EXPECT_EQ(nErreurs(ERRIHM_ACCES_BASE), 1);
    // The names stay written in the combo, but without a file as its source they are no longer
    // read, so the error goes.
    clElement(u"COMBO_A").bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 0);
    EXPECT_EQ(nErreurs(ERRIHM_ACCES_BASE), 0);
}

// Goes from a looper's attributes to its breaks, then to a calculation over an item of the
// database. The looper shows Client, so the items of its breaks are looked for there.
TEST_F(CompileBindings, OfLoopersAndTheirBreaks)
{
    auto& clZone = dynamic_cast<CEChampZoneRepete&>(clAjoute(TYPE_ZONEREPETEE, "ZR_A"));
    Ecrit(clZone, {{PROP_ATTSOURCEREMPLISSAGE, CAny(1)}, {PROP_FICHIERPARCOURU, CAny(u"Client")}});
    // The raw pointer is released because the looper takes the attribute as its child on the next
    // line; the document is told of it after that.
    CEBase* pclAttribut = pCreeAttributZone(clZone, u"ATT_A").release();
    clZone.AjouteEnfant(pclAttribut, -1);
    clDoc().bAttacheElement(*pclAttribut);
    // An attribute linked to no control is allowed. One that names a control that doesn't exist is
    // the error.
    Verifie(*pclAttribut, ERRIHM_ATTRIBUT_SANSCHAMP, {{PROP_ATTCHAMPASSOCIE, CAny(u"")}},
            {{PROP_ATTCHAMPASSOCIE, CAny(u"SAI_X")}});

    // A break comes as a pair, a header and a footer. Both are inserted into the looper and then
    // attached to the document, and the errors below are counted for each.
    auto st = pCreeRupturesZone(clZone, u"HAUT", u"BAS", clZone.clGetGestionRupture(), 0);
    clZone.InsereRupture(*st.pclHaut, *st.pclBas, 0);
    clDoc().bAttacheElement(*st.pclHaut.release());
    clDoc().bAttacheElement(*st.pclBas.release());
    IGestionRuptureExec& clRuptures = clZone.clGetGestionRupture();
    // Attribute 0 is ATT_A, the one just added. The looper has no attribute 3, so the next binding
    // points to nothing.
    clRuptures.FixeAttribut(0, 0);
    EXPECT_EQ(nErreurs(ERRIHM_RUPTURE_ELEMENTABSENT), 0);
    clRuptures.FixeAttribut(0, 3);
    EXPECT_EQ(nErreurs(ERRIHM_RUPTURE_ELEMENTABSENT), 2) << "header and footer";
    // Binding the break to an item replaces its link to the missing attribute, so that error has
    // to go as well. Client has Ville, which gives no new one.
    clRuptures.FixeRubrique(0, u"Ville");
    EXPECT_EQ(nErreurs(ERRIHM_RUPTURE_ELEMENTABSENT) + nErreurs(ERRIHM_RUPTURE_RUBRIQUEABSENTE), 0);
    // Client has no item Pays, and the error comes twice, for the header and for the footer.
    clRuptures.FixeRubrique(0, u"Pays");
    EXPECT_EQ(nErreurs(ERRIHM_RUPTURE_RUBRIQUEABSENTE), 2);

    CEBase& clLibelle = clAjoute(TYPE_LIBELLE, "LIB_A");
    // Gives the stored form of an automatic calculation: the sum over the item of that name.
    const auto clCalcul = [](const char16_t* pszRubrique) {
        stAttBinCalculeAuto stCalcul;
        stCalcul.Fixe(stAttBinCalculeAuto::CALCUL_SOMME, stAttBinCalculeAuto::SOURCE_RUBRIQUE, pszRubrique);
        CAny clValeur;
        stCalcul.VersAny(clValeur);
        return clValeur;
    };
    Verifie(clLibelle, ERRIHM_CALCUL_ABSENT, {{PROP_ATTBINCALCULEAUTO, clCalcul(u"Client.NumClient")}},
            {{PROP_ATTBINCALCULEAUTO, clCalcul(u"Client.Solde")}});
}

// Counts the errors of a new pivot table before changing it, then corrects one property and
// expects one error less.
TEST_F(CompileBindings, OfPivotTablesAreToldOnceForEachProperty)
{
    CEBase& clTable = clAjoute(TYPE_TABLEOLAP, "TCD_A");
    const int nExemple = nErreurs(ERRIHM_REFERENCES_ABSENTES);
    EXPECT_EQ(nExemple, 7) << "a new one shows the files of an example: two properties, and its five dimensions";
    EXPECT_NE(sMessage(ERRIHM_REFERENCES_ABSENTES).find("'Fichier parcouru' du champ 'FEN_A.TCD_A'"),
              std::string::npos);
    // Client exists in this project, so the browsed file is right now and 6 of the 7 errors are
    // left.
    clTable.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
    EXPECT_EQ(nErreurs(ERRIHM_REFERENCES_ABSENTES), nExemple - 1);
}

// The property belongs to the window and not to a control, so Verifie is given the root element.
// FI_A exists in the project and FI_X doesn't.
TEST_F(CompileBindingsMobile, WindowsThatSlideInExist)
{
    CEBase& clFenetre = *clDoc().pGetElementRacine();
    Verifie(clFenetre, ERRIHM_FENETREINTERNE_ABSENTE, {{PROP_ATTFISWIPEMENUGAUCHE, CAny(u"FI_A")}},
            {{PROP_ATTFISWIPEMENUGAUCHE, CAny(u"FI_X")}});
}
