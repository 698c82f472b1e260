// The audit: what each check finds in a small window, what is done about it, and what stays switched off.

#include "checks/analysis/improvement_rules.h"
#include "checks/audit/disabled_finding_kinds.h"
#include "checks/audit/unused_groups_check.h"
#include "checks/audit/window_checks.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "features/arrange/group_features.h"
#include "features/templates/template_update_feature.h"
#include "objects/project/storage_point.h"
#include "objects/window/window_object.h"
#include "platform/host/application/main_window.h"
#include "platform/host/tools/spelling_engine.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "templates/model/default_look.h"
#include "tests/description/description_essai.h"

#include <fstream>

namespace {
// These numbers are compared with nGetIdentifiant() in clControle, so they have to stay equal to
// those the checks themselves give. A number that no check has ends the test with an exception.
constexpr int ORTHOGRAPHE = 24, GROUPES = 4, HAUTEUR = 43, REDIMENSIONNABLE = 44, POSITIONFENETRE = 45, CHEMINS = 56,
              GRANDEPOLICE = 72, STYLES = 51, STYLESINUTILISES = 7, MODELES = 18;

// Gives the tests short ways to the audit of the running program. AuditeProjet fills the checks,
// clControle picks one by its number, clItem goes on to its list of findings, and sTrouves and
// clTrouve read that list. Nothing is kept here between calls: a test that corrects something can
// ask again at once and gets the present state.
class Audit : public CDescriptionEssai
{
protected:
    // Saves before auditing, so the file of the active window and the window itself say the same.
    // Tests that want the audit to meet unsaved changes call clGetAudit().AuditeProjet() directly
    // instead.
    void AuditeProjet()
    {
        // EXPECT rather than ASSERT: a save that fails is recorded, and the audit still runs.
        EXPECT_EQ(sLance("SauveFenetre()"), "");
        m_pclProgramme->clGetAudit().AuditeProjet();
    }
    // Throws when nothing matches, so the callers can use the reference without a test for null.
    IInfoAuditStatique& clControle(int nIdentifiant)
    {
        for (const auto& cl : m_pclProgramme->clGetAudit().tabGetControles())
            if (cl->nGetIdentifiant() == nIdentifiant) return *cl;
        throw std::runtime_error("no check " + std::to_string(nIdentifiant));
    }
    std::string sResume(int nIdentifiant) { return s8Bits(clControle(nIdentifiant).GetResume().sGetChaine()); }
    // The cast isn't checked at run time: the number has to be that of a check whose class derives
    // from CInfoAuditStatiqueFenBase.
    CConcentrateurAuditStatiqueItem& clItem(int nIdentifiant)
    {
        return *static_cast<CInfoAuditStatiqueFenBase&>(clControle(nIdentifiant)).pGetItemAudit();
    }
    // The findings that the window has, as "BTN_A CHP_B".
    std::string sTrouves(int nIdentifiant)
    {
        // An empty answer means that FEN_A has nothing left to act on, not that the list is empty:
        // findings that are no longer valid, are switched off or belong to other windows are
        // skipped. The names are full ones, such as FEN_A.COMBO_A, in the order of the list.
        std::string s;
        for (const auto& cl : clItem(nIdentifiant).tabGetElements())
            if (cl->bEstValide() && cl->sGetNomObjet() == u"FEN_A" && !cl->bEstDesactive(false))
                s += (s.empty() ? "" : " ") + s8Bits(cl->sGetNomComplet().sGetChaine());
        return s;
    }
    // Applies none of the filters of sTrouves, so it can also return a finding that is switched
    // off. The first one with that full name wins, which isn't enough to tell two groups of one
    // window apart, as both are named FEN_A.
    CElemAuditStatiqueBase& clTrouve(int nIdentifiant, const char16_t* pszNom)
    {
        for (const auto& cl : clItem(nIdentifiant).tabGetElements())
            if (cl->sGetNomComplet() == pszNom) return *cl;
        throw std::runtime_error("nothing found in " + s8Bits(pszNom));
    }
};
} // namespace

TEST_F(Audit, FindsWhatEachCheckLooksForAndCorrectsItInOneStep)
{
    // One window gets something for five checks at once. The height of 100 is a fixed one; the
    // correction is expected to bring it to 0, which makes it automatic.
    clAjoute(TYPE_COMBO, "COMBO_A").bEcritProp(PROP_ATTHAUTEURDEROULE, 100);
    clElement(u"COMBO_A").bEcritProp(PROP_ATTTABLEREDIM, 0);
    clElement(u"COMBO_A").bEcritProp(PROP_CONTENUINITIAL, u"");
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    clSaisie.bEcritProp(PROP_TYPESAISIE, 0);
    clSaisie.bEcritProp(PROP_MASQUESAISIE, 10);
    // Switched off explicitly, as the CHEMINS row expects the correction to bring this property
    // from 0 to 1.
    clSaisie.bEcritProp(PROP_ATTCOMPLETIONFILESYS, 0);
    clDoc().pGetElementRacine()->bEcritProp(PROP_ATTSAUVEPOSITIONFEN, 0);
    AjouteGroupe(clDoc(), u"Vide");
    // The code names the group once. VideFichier merely begins with the same letters and must not
    // count, hence "Référencé 1 fois" in the summary expected below.
    clDoc().pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A.SAI_A", 18, u"Vide..Visible = Faux\nVideFichier()");

    // A row holds the check, the finding and summary it must give, and the property that its
    // correction changes with the value it gets. A property of 0 marks the row without one: there
    // the existence of the group is watched, so its corrected value 0 means that the group is
    // gone.
    static constexpr struct
    {
        int nControle;
        const char *pszTrouve, *pszResume;
        int nPropriete, nCorrigee;
    } s_tab[] = {
        {HAUTEUR, "FEN_A.COMBO_A", "1 combo dont la hauteur déroulée peut être automatique dans 1 fenêtre ou modèle.",
         PROP_ATTHAUTEURDEROULE, 0},
        {REDIMENSIONNABLE, "FEN_A.COMBO_A",
         "1 combo dont la zone déroulée peut être redimensionnable dans 1 fenêtre ou modèle.", PROP_ATTTABLEREDIM, 1},
        {CHEMINS, "FEN_A.SAI_A",
         "1 champ de saisie 'chemin de fichiers' dont l'aide à la saisie du chemin n'est pas activée dans 1 fenêtre ou "
         "modèle.",
         PROP_ATTCOMPLETIONFILESYS, 1},
        {POSITIONFENETRE, "FEN_A", "1 fenêtre dont la sauvegarde de la taille/position peut être activée.",
         PROP_ATTSAUVEPOSITIONFEN, 1},
        {GROUPES, "FEN_A",
         "1 groupe ne contenant aucun champ dans 1 fenêtre ou modèle \x1BPI+(Référencé 1 fois dans le code)\x1BPI-", 0,
         0},
    };
    // One audit serves all the rows. This works because each pass of the loop ends by undoing its
    // correction, which leaves the window as the next row's finding describes it.
    AuditeProjet();
    for (const auto& st : s_tab) {
        SCOPED_TRACE(st.nControle);
        // ASSERT, because the lines below look the finding up by this name, and clTrouve would
        // throw without it.
        ASSERT_EQ(sTrouves(st.nControle), st.pszTrouve);
        EXPECT_EQ(sResume(st.nControle), st.pszResume);
        // The element is resolved while the finding still holds, and the reference is kept to read
        // the value after the correction and again after the undo.
        CEBase& clCible =
            *clTrouve(st.nControle, sLarge(st.pszTrouve).c_str()).pChercheElement(*clDoc().pGetObjetFenetre());
        // The group exists before its correction, so its row starts from 1, the value that
        // bGroupeExiste gives as a number.
        const int nAvant = st.nPropriete ? clCible.nLitProp(st.nPropriete) : 1;
        // This only notes the wish. The window changes when bAppliqueModifications is called, and
        // until then the check reports that changes are waiting.
        clTrouve(st.nControle, sLarge(st.pszTrouve).c_str()).DemandeAction();
        EXPECT_TRUE(clItem(st.nControle).bModificationsEnAttente());
        EXPECT_TRUE(clItem(st.nControle).bAppliqueModifications());
        EXPECT_EQ(sTrouves(st.nControle), "");
        EXPECT_TRUE(clControle(st.nControle).bGetAucunResultat());
        EXPECT_TRUE(clDoc().IsModified()) << "an open window is left to be saved";
        // A lambda, so that the value is read anew at each use: for COMBO_A, 0 after the
        // correction and 100 after the undo.
        const auto nValeur = [&] {
            return st.nPropriete ? clCible.nLitProp(st.nPropriete)
                                 : bGroupeExiste(*clDoc().pGetObjetFenetre(), u"Vide");
        };
        EXPECT_EQ(nValeur(), st.nCorrigee);
        // A single step has to take the whole correction back; it also restores the window for the
        // next row.
        clDoc().Annule(1);
        EXPECT_EQ(nValeur(), nAvant);
    }
}

// The label holds a misspelt word, a tab and a shortcut. The finding is switched off, must stay
// off in a second audit, and must come back once the text is another one.
TEST_F(Audit, LeavesTheShortcutOfAMenuOptionOutOfItsSpelling)
{
    ASSERT_EQ(sLance("Menu(33198)\nAjouteOptionMenu(\"_Menu\", , \"Edition\")"), "");
    CEBase& clOption = clElement(u"OPT_Edition");
    clOption.bEcritProp(PROP_LIBELLE, u"Fichié\tCtrl+O");
    AuditeProjet();
    // The full name is taken from the element instead of being written out. Equality also shows
    // that the option is found once and that nothing else in the window is.
    ASSERT_EQ(sTrouves(ORTHOGRAPHE), s8Bits(clOption.NomComplet().sGetChaine()));
    // As with a correction, switching off is a request that takes effect with
    // bAppliqueModifications.
    clTrouve(ORTHOGRAPHE, clOption.NomComplet()).DemandeDesactivation();
    EXPECT_TRUE(clItem(ORTHOGRAPHE).bAppliqueModifications());
    // The second audit finds the same text again, and has to recognize it by what was stored when
    // it was switched off.
    AuditeProjet();
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "") << "it stays switched off";
    clOption.bEcritProp(PROP_LIBELLE, u"Fermé la fenètre\tCtrl+O");
    AuditeProjet();
    EXPECT_NE(sTrouves(ORTHOGRAPHE), "") << "another text";
}

// Two languages in one label show that each is spelt on its own, then the correction is made while
// the window is closed and read back after opening it again.
TEST_F(Audit, SpellsEachLanguageAndCorrectsTheTextOfAClosedWindow)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    CTStringPL clTextes;
    // Language 1 has the fault, language 2 has none in English. Spelling both as French would make
    // more of it than the single fault expected below.
    clTextes.AjouteLangue(1, u"&Enregistrer le fichié");
    clTextes.AjouteLangue(2, u"Save the file");
    ASSERT_TRUE(clBouton.bEcritPropTousAgencementsTexte(PROP_LIBELLE, clTextes));
    AuditeProjet();
    ASSERT_EQ(sTrouves(ORTHOGRAPHE), "FEN_A.BTN_A");
    auto& clFaute = static_cast<CElemAuditStatiqueOrtho&>(clTrouve(ORTHOGRAPHE, u"FEN_A.BTN_A"));
    EXPECT_EQ(clFaute.nGetLangue(), 1);
    // The faulty word stands between two marks, a vertical tab with D before it and a vertical tab
    // with F after it. The & of the label isn't part of the text shown.
    EXPECT_EQ(clFaute.stGetInitiale().sMarque, u"Enregistrer le \vDfichié\vF");
    EXPECT_EQ(sResume(ORTHOGRAPHE), "1 faute d'orthographe détectée dans 1 fenêtre ou modèle.");

    // From here on there is no open window to change, so the correction has to reach the stored
    // one.
    ASSERT_EQ(sLance("FermeFenetre()"), "");
    CCorrectionOrtho st;
    // Returns the number of faults, 0 for the new text, and fills st with the correction that the
    // finding is given next. The text is passed with its &, as it has to be written back with it.
    EXPECT_EQ(static_cast<CIAS_FautesOrthographe&>(clControle(ORTHOGRAPHE))
                  .nVerifieOrthographe(u"&Enregistrer le fichier", 1, st),
              0);
    clFaute.FixeCorrection(st);
    EXPECT_TRUE(clItem(ORTHOGRAPHE).bAppliqueModifications());
    EXPECT_EQ(sResume(ORTHOGRAPHE), "");
    // The window is opened again because the result has to be read from what was stored.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
    CXYString sTexte;
    ASSERT_TRUE(bLitTexteLangue(clElement(u"BTN_A"), PROP_LIBELLE, 1, sTexte));
    EXPECT_EQ(sTexte, u"&Enregistrer le fichier");
    // Correcting language 1 must leave the text of language 2 as it was.
    ASSERT_TRUE(bLitTexteLangue(clElement(u"BTN_A"), PROP_LIBELLE, 2, sTexte));
    EXPECT_EQ(sTexte, u"Save the file");
}

// Follows switched-off findings through a save and a reopening, a change of what they were about,
// a window that can't be changed, and an undo.
TEST_F(Audit, FindingsThatAreSwitchedOffStaySoWhileTheyHold)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Fichié");
    AjouteGroupe(clDoc(), u"Vide");
    AuditeProjet();
    // DesactiveTout returns how many findings it switched off, here one for each check. No call to
    // bAppliqueModifications is needed after it.
    for (const int nControle : {ORTHOGRAPHE, GROUPES}) EXPECT_EQ(clControle(nControle).DesactiveTout(), 1);
    EXPECT_EQ(sResume(ORTHOGRAPHE), "1 faute d'orthographe désactivée dans les fenêtres.");
    // What is switched off still counts as a result: the check has a summary for it, and isn't
    // treated as one that found nothing.
    EXPECT_FALSE(clControle(ORTHOGRAPHE).bGetAucunResultat());
    // Closing and reopening drops what was only in memory, so the next audit depends on what was
    // saved with the window.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");

    m_pclProgramme->clGetAudit().AuditeProjet();
    EXPECT_EQ(sTrouves(ORTHOGRAPHE) + sTrouves(GROUPES), "");
    // Both changes stay unsaved, and the audit below has to see them in the open window.
    clElement(u"BTN_A").bEcritProp(PROP_LIBELLE, u"Dossié");
    // The group was added as "Vide". Written in lower case it is still the same group, which now
    // has a control, so the check has nothing left to report, not even something switched off.
    clElement(u"BTN_A").bEcritProp(PROP_GROUPE, u"vide");
    m_pclProgramme->clGetAudit().AuditeProjet();
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "FEN_A.BTN_A") << "another text is another finding";
    EXPECT_TRUE(clControle(GROUPES).bGetAucunResultat());

    // What holds no more goes with the next change of the window; one step brings it back.
    clTrouve(ORTHOGRAPHE, u"FEN_A.BTN_A").DemandeDesactivation();
    constexpr const char *LECTURE = "Menu(33722)", *ECRITURE = "Menu(33723)";
    ASSERT_EQ(sLance(LECTURE), "");
    // The answer is prepared before the call that shows the message.
    bureau::RepondMessage(IDOK, u"FEN_A est en lecture seule");
    // A refusal must not lose the request: the same one is applied further down, once the window
    // can be written again, without being asked for anew.
    EXPECT_FALSE(clItem(ORTHOGRAPHE).bAppliqueModifications()) << "it can't be changed now";
    ASSERT_EQ(sLance(ECRITURE), "");
    EXPECT_TRUE(clItem(ORTHOGRAPHE).bAppliqueModifications());
    // Counts the entries of kind 0 stored for the button, the kind that CDesactivationOrtho
    // writes. The entry for "Fichié" must have made room for the one for "Dossié", so there is 1
    // and not 2.
    const auto nEntrees = [this] { return clElement(u"BTN_A").pGetPointStockage(true)->pGetEntrees(0).size(); };
    EXPECT_EQ(nEntrees(), 1u);
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "");
    // Undoing takes the new entry away, so the next audit reports "Dossié" again.
    clDoc().Annule(1);
    m_pclProgramme->clGetAudit().AuditeProjet();
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "FEN_A.BTN_A");
}

// Three windows are needed for a majority: FEN_B and FEN_C keep the setting they were created
// with, and FEN_A gets the opposite one.
TEST_F(Audit, TellsWindowsWhoseFontsDifferFromMost)
{
    for (const char* psz : {"FEN_B", "FEN_C"})
        ASSERT_EQ(sLance("CreeFenetre(\"" + std::string(psz) + "\")\nSauveFenetre()\nFermeFenetre()"), "");
    CEBase& clFenetre = *clDoc().pGetElementRacine();
    // Inverts the present value rather than writing a fixed one, so the test doesn't depend on the
    // setting of a new window.
    clFenetre.bEcritProp(PROP_ATTGRANDEPOLICE, !clFenetre.nLitProp(PROP_ATTGRANDEPOLICE));
    AuditeProjet();
    // Both texts are cut at 60 bytes, so the end of the summary isn't compared. They are bytes,
    // not letters: an accented letter can take two.
    EXPECT_EQ(sResume(GRANDEPOLICE).substr(0, 60),
              std::string("1 fenêtre a un affichage en grande police différent de la majorité").substr(0, 60));
    auto& cl = static_cast<CElemAuditStatiqueIncoherenceGrandePolice&>(clTrouve(GRANDEPOLICE, u"FEN_A"));
    // Asks for the opposite of what the window has now, which is the setting of the other two.
    cl.FixeVoulue(!cl.bGetActive());
    EXPECT_TRUE(clItem(GRANDEPOLICE).bAppliqueModifications());
    EXPECT_EQ(sResume(GRANDEPOLICE), "");
}

// Four controls and two styles, of which one control and one style must be reported: BTN_B, which
// follows no style, and "Rare", which nothing uses.
TEST_F(Audit, ListsStylesWithoutControlsAndControlsWithoutStyle)
{
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    CEChamp& clSuit = *clAjoute(TYPE_BOUTON, "BTN_A").pCastCEChamp();
    clAjoute(TYPE_BOUTON, "BTN_B");
    // Neither the image nor the label below may appear among the findings of STYLES, though no
    // style is applied to them.
    clAjoute(TYPE_IMAGE, "IMG_A");
    clAjoute(TYPE_LIBELLE, "LIB_Bande").nFixeDrapeaux(5); // the template brought it
    const CGabaritChamp* pclAccent = pAjouteStyle(*clFeuille, clSuit, u"Accent");
    pAjouteStyle(*clFeuille, clSuit, u"Rare");
    clDoc().pGetElementRacine()->FixeIdentifiantGabaritFenetre(clFeuille->qwGetIdentifiant());
    // This makes "Accent" a used style and BTN_A a control with a style, which takes both out of
    // the results.
    ASSERT_TRUE(bAppliqueGabaritChamp(clSuit, clFeuille.pclGet(), *pclAccent));
    AuditeProjet();
    EXPECT_EQ(sTrouves(STYLES), "FEN_A.BTN_B");
    EXPECT_EQ(sResume(STYLES), "1 champ dont le style est dissocié dans 1 fenêtre ou modèle");
    EXPECT_EQ(sResume(STYLESINUTILISES), "1 style inutilisé dans la feuille de styles du projet");

    EXPECT_EQ(clControle(STYLES).DesactiveTout(), 1);
    EXPECT_EQ(sTrouves(STYLES), "");
    // -1 tells that this check has nothing that can be switched off. It differs from 0, which is
    // returned when findings exist but none could be switched off.
    EXPECT_EQ(clControle(STYLESINUTILISES).DesactiveTout(), -1);

    // Looks for a line of the main window's results that begins with the title. The list is
    // fetched at each call, since the second audit changes it.
    const auto bListe = [&](const char16_t* pszTitre) {
        const auto& tab = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats().tabGetResultats();
        return std::ranges::any_of(tab, [&](const stRESULTAT& st) { return st.sTexte.starts_with(pszTitre); });
    };
    EXPECT_TRUE(bListe(u"Styles inutilisés"));
    m_pclProgramme->clGetAudit().AuditeFenetre();
    // The title is still listed although its one finding was switched off above.
    EXPECT_TRUE(bListe(u"Champs dont le style est dissocié"));
    EXPECT_FALSE(bListe(u"Styles inutilisés")) << "other windows may use them";
}

// Auditing a window that was never saved must not change the folder from which it resolves what it
// depends on.
TEST_F(Audit, AWindowThatHasNoFileYetStillFindsItsPictures)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    const CObjetFenetre& clFenetre = *clDoc().pGetObjetFenetre();
    const CXYString sDossier = clFenetre.sGetRepertoireDependance();
    // Without this, the comparison at the end would also hold between two empty paths.
    ASSERT_FALSE(sDossier.bEstVide());
    m_pclProgramme->clGetAudit().AuditeFenetre();
    EXPECT_EQ(clFenetre.sGetRepertoireDependance(), sDossier);
}

// Three groups without controls, one unused, one named in code and one switched off, and an unused
// style must come out in the report in a fixed order.
TEST_F(Audit, ReportTellsGroupsWithTheirUsesAndUnusedStyles)
{
    CEChamp& clBouton = *clAjoute(TYPE_BOUTON, "BTN_A").pCastCEChamp();
    pAjouteStyle(*pGetFeuilleStyleProjet(), clBouton, u"Rare");
    for (const char16_t* psz : {u"Vide", u"Cité", u"Ignoré"}) AjouteGroupe(clDoc(), psz);
    clDoc().pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", 18, u"Cité..Visible = Faux");
    AuditeProjet();
    // The three findings share the full name FEN_A, so clTrouve couldn't tell them apart; the
    // group's own name has to be compared.
    for (const auto& cl : clItem(GROUPES).tabGetElements())
        if (static_cast<CElemAuditStatiqueGroupe&>(*cl).sGetGroupe() == u"Ignoré") cl->DemandeDesactivation();
    EXPECT_TRUE(clItem(GROUPES).bAppliqueModifications());
    // The file name is given first, as an answer to the dialogue that the command opens. C:\projet
    // is the projet folder below m_clDossier, where the report is read back.
    ASSERT_EQ(sLance("Repond(\"fichier\",\"C:\\projet\\audit.html\")\nMenu(57866)"), "");

    std::ifstream clFichier(m_clDossier / "projet/audit.html");
    const std::string sRapport{std::istreambuf_iterator<char>(clFichier), {}};
    // Each search starts where the last text was found, so the loop checks the order too: an
    // "Ignoré" placed before "Groupes désactivés" wouldn't be found.
    std::size_t n = 0;
    for (const char* psz : {"Vide", "Cité", "Référencé 1 fois dans le code", "Groupes désactivés", "Ignoré",
                            "Styles inutilisés", "Bouton", "Rare"})
    {
        n = sRapport.find(psz, n);
        // ASSERT, since n is npos after a failure and the searches that follow would mean nothing.
        ASSERT_NE(n, std::string::npos) << psz << " in its place in\n" << sRapport;
    }
}

// FEN_B is brought up to date with a template, which must give no finding. Then only the template
// changes, and the same window has to be reported.
TEST_F(Audit, CountsWindowsThatAreBehindTheirTemplate)
{
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, 34708); // a template that begins as the window
    // Taken now, while the template is the active document: after FEN_B is created, clDoc()
    // returns that window instead.
    CDocFenetre& clModele = clDoc();
    ASSERT_TRUE(clModele.DoFileSave());
    const CXYString sModele = clModele.pGetObjetFenetre()->sGetNom();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    ASSERT_TRUE(clDoc().bExecuteFoncUtilSansContexte(
        std::make_unique<CFoncTemplateMaj>(sModele, nullptr, MAJMODELE_PRINCIPAL), nullptr))
        << s8Bits(clDoc().clGetErreur().sGetMessage());
    AuditeProjet();
    EXPECT_EQ(sResume(MODELES), "");
    clModele.pGetElementRacine()->bEcritProp(PROP_TITRE, u"Autre");
    // Marked as changed by hand before saving, so that the stored template differs from the one
    // FEN_B was updated with.
    clModele.SetModifiedFlag(TRUE);
    ASSERT_TRUE(clModele.DoFileSave());
    m_pclProgramme->clGetAudit().AuditeProjet();
    EXPECT_FALSE(clControle(MODELES).bGetAucunResultat());
    EXPECT_NE(sResume(MODELES), "");
}

// Without a dictionary the misspelt label can't be judged: the check must count no fault, but the
// results must say why.
TEST_F(Audit, SaysWhichLanguagesHaveNoDictionary)
{
    // Points the search for dictionaries at the test's own folder, replacing a value that may
    // already be set. It is removed right after the audit so that later tests in the same process
    // aren't affected.
    setenv("DICPATH", m_clDossier.c_str(), 1);
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Fichié");
    AuditeProjet();
    unsetenv("DICPATH");
    EXPECT_EQ(sResume(ORTHOGRAPHE), "");
    const auto& tab = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats().tabGetResultats();
    EXPECT_NE(s8Bits(tab.back().sTexte).find("Pas de dictionnaire"), std::string::npos);
}

// The file of FEN_Z holds a single letter, which is no window. The audit has to go on to its end
// and name it in the last line of the results.
TEST_F(Audit, NamesTheWindowsThatCantBeRead)
{
    Pose("projet/FEN_Z.kxw", "x");
    ASSERT_TRUE(clProjet().bAjouteElement(u"FEN_Z", u"C:\\projet\\FEN_Z.kxw", 2));
    AuditeProjet();
    const auto& tab = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats().tabGetResultats();
    EXPECT_EQ(s8Bits(tab.back().sElement), "FEN_Z");
}

// Stored with the window: files of others must stay readable.
TEST(DisabledFindingKinds, KeepTheirStoredForm)
{
    const auto clOrtho = clCreeCompte<CDesactivationOrtho>();
    clOrtho->Initialise(5, 1, u"ab");
    stEntreeDesactivation stEntree;
    clOrtho->VersEntree(stEntree);
    EXPECT_EQ(stEntree.nGenre, 0);
    // Five values of 4 bytes make 20, which is also the first value. The last one is a hash of the
    // text: it starts at 5381 and is multiplied by 33 before each letter is added, so "ab" gives
    // 177670 after 'a' and 5863208 after 'b'. The text itself isn't stored, so another hash would
    // no longer match the entries already saved.
    const DWORD tabAttendus[] = {20, 1, 5, 1, (5381u * 33 + 'a') * 33 + 'b'};
    ASSERT_EQ(stEntree.clBloc.nGetTaille(), sizeof tabAttendus);
    EXPECT_EQ(std::memcmp(stEntree.clBloc.pGetDonnees(), tabAttendus, sizeof tabAttendus), 0);

    // Two entries with different numbers, and one made with 0 whose number must come from the data
    // it reads.
    const auto clTrois = clCreeCompte<CDesactivationAmeliorationIHM>(3),
               clUn = clCreeCompte<CDesactivationAmeliorationIHM>(1),
               clLue = clCreeCompte<CDesactivationAmeliorationIHM>(0);
    // The entry still holds the spelling data from above, which this call has to replace.
    clTrois->VersEntree(stEntree);
    clLue->DepuisDonnees(stEntree.clBloc);
    // Two entries are the same if both their kind and their data agree; the next two lines vary
    // one of them at a time.
    EXPECT_TRUE(clLue->bIdentique(*clTrois));
    EXPECT_FALSE(clLue->bIdentique(*clUn));
    EXPECT_FALSE(clLue->bIdentique(*clOrtho));
}

// The window is audited where it is, without being saved, and switching off has to work on it as
// well.
TEST_F(Audit, CorrectsAWindowThatHasNoFileYet)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    m_pclProgramme->clGetAudit().AuditeFenetre();
    ASSERT_EQ(sTrouves(ORTHOGRAPHE), "FEN_A.BTN_A");
    EXPECT_EQ(clControle(ORTHOGRAPHE).DesactiveTout(), 1);
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "");
}

// At the time of the audit the window had no file. It gets one and is closed before the finding is
// used, so the finding has to look for the window again instead of relying on what it knew.
TEST_F(Audit, FindsTheFileOfAWindowThatGotItLater)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    m_pclProgramme->clGetAudit().AuditeFenetre();
    ASSERT_EQ(sTrouves(ORTHOGRAPHE), "FEN_A.BTN_A");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    EXPECT_EQ(clControle(ORTHOGRAPHE).DesactiveTout(), 1);
    EXPECT_EQ(sTrouves(ORTHOGRAPHE), "");
}

TEST_F(Audit, TellsThatAWindowIsGone)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    m_pclProgramme->clGetAudit().AuditeFenetre();
    // Declining to save leaves neither an open window nor a file behind. Switching off then has to
    // return 0 rather than fail.
    ASSERT_EQ(sLance("Repond(\"non\", \"enregistrer\")\nFermeFenetre()"), "");
    EXPECT_EQ(clControle(ORTHOGRAPHE).DesactiveTout(), 0);
}

// Puts a database description into the project folder before the test body runs. Its Photo column
// is the one that can hold pictures, which the rule under test looks for.
class FichierAvecPhotos : public CDescriptionDonneesEssai
{
protected:
    FichierAvecPhotos()
    {
        Pose("projet/exemple.sql",
             "CREATE TABLE Produit (Reference VARCHAR(20) PRIMARY KEY, Libelle VARCHAR(80), Photo BLOB);\n");
    }
};

TEST_F(FichierAvecPhotos, ItsCombosCanShowThem)
{
    constexpr int COMBO_AVECIMAGES = 8;
    CEBase& clCombo = clAjoute(TYPE_COMBO);
    // Filling from a file, with Produit as that file, is what gives the rule a Photo item to
    // offer.
    clCombo.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    const stRegleAmeliorationIHM& stRegle = *pGetRegleAmeliorationIHM(COMBO_AVECIMAGES);
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    ASSERT_TRUE(stRegle.pfnTeste(clObjet, clCombo, -1, nullptr));
    // Read before the rule is applied, because VerifieUnPas needs the earlier state to compare
    // with.
    const std::string sAvant = sOctets();
    ASSERT_TRUE(stRegle.pfnApplique(clDoc(), m_pclProgramme->pGetVueActive(), clCombo));
    VerifieUnPas(sAvant);
    // Fetched again by name, so that what is checked is the control as the window holds it now.
    CESupportListView* pclListe = clElement(u"CHP_A").pCastCEChampCombo()->pGetSupportListView();
    ASSERT_TRUE(pclListe);
    EXPECT_EQ(pclListe->sLitProp(PROP_RUBRIQUEAFFICHEEIMAGE), u"Photo");
    // Once applied, the rule must not be offered for the same combo again.
    EXPECT_FALSE(stRegle.pfnTeste(clObjet, clElement(u"CHP_A"), -1, nullptr));
}
