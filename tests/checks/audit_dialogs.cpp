// The windows in which the findings of the audit are corrected, or switched off.
#include "base/files/paths.h"
#include "checks/audit/spelling_check.h"
#include "editing/layers/layers.h"
#include "features/arrange/group_features.h"
#include "objects/window/window_object.h"
#include "platform/host/application/main_window.h"
#include "platform/host/tools/window_improvement.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "tests/description/description_essai.h"
#include "view/editview/template_view.h"

namespace {
constexpr int ORTHOGRAPHE = 24, GROUPES = 4, HAUTEUR = 43, GRANDEPOLICE = 72, STYLES = 51, STYLESINUTILISES = 7;

// Drives the dialogues as a user would. AuditeProjet fills the checks, clOuvre shows the results
// of one of them and returns a handle to its window, and the tests click in it, then compare the
// window's elements with what was chosen.
class DialoguesAudit : public CDescriptionEssai
{
protected:
    // The save comes first so that the audit starts from a window whose file is up to date.
    void AuditeProjet()
    {
        EXPECT_EQ(sLance("SauveFenetre()"), "");
        m_pclProgramme->clGetAudit().AuditeProjet();
    }
    // A number that no check has throws, which ends the test before a dialogue is looked for.
    IInfoAuditStatique& clControle(int nIdentifiant)
    {
        for (const auto& cl : m_pclProgramme->clGetAudit().tabGetControles())
            if (cl->nGetIdentifiant() == nIdentifiant) return *cl;
        throw std::runtime_error("no check " + std::to_string(nIdentifiant));
    }
    // Returns the open dialogue under the name that the check is expected to use. Pending work is
    // done before looking for it, as the window has to be up by then, and a picture of it is taken
    // at once.
    CFenetrePilotee clOuvre(int nIdentifiant, const std::u16string& sFenetre)
    {
        clControle(nIdentifiant).AfficheResultats(nullptr);
        bureau::Travaille();
        CFenetrePilotee cl = clDialogueOuvert(sFenetre);
        Photographie(cl, s8Bits(cl.sNom().c_str()));
        return cl;
    }
};
} // namespace

// Two combos with the same finding: one is corrected, the other ignored. A second audit then shows
// that the ignored one was remembered and can be taken back.
TEST_F(DialoguesAudit, AFindingIsCorrectedOrIgnoredAndStaysSo)
{
    for (const char* psz : {"COMBO_A", "COMBO_B"}) clAjoute(TYPE_COMBO, psz).bEcritProp(PROP_ATTHAUTEURDEROULE, 100);
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(HAUTEUR, u"AuditStatiqueAmeliorationIHM");
    // The window has a row of its own above its findings: 1 for FEN_A and 2 for the combos. The
    // findings therefore start at row 2.
    ASSERT_EQ(cl.nLignes(u"Table"), 3);
    // Nothing is ticked yet, so there is nothing to apply.
    EXPECT_FALSE(cl.bActif(u"BTN_AppliqueModifs"));
    // Column 2 asks for the correction and column 3 for ignoring. COMBO_B gets both in turn, and
    // the last click has to win.
    cl.CliqueCellule(u"Table", 2, 2);
    cl.CliqueCellule(u"Table", 3, 2);
    cl.CliqueCellule(u"Table", 3, 3); // one excludes the other
    Photographie(cl, s8Bits(cl.sNom().c_str()));
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_FALSE(cl.bOuverte()) << "nothing is left";
    EXPECT_EQ(clElement(u"COMBO_A").nLitProp(PROP_ATTHAUTEURDEROULE), 0);
    // Still 100, so ticking column 3 did clear the correction asked for just before.
    EXPECT_EQ(clElement(u"COMBO_B").nLitProp(PROP_ATTHAUTEURDEROULE), 100);

    // COMBO_A is corrected by now, so the one finding left is the ignored one of COMBO_B: its row
    // and that of the window make 2.
    AuditeProjet();
    cl = clOuvre(HAUTEUR, u"AuditStatiqueAmeliorationIHM");
    EXPECT_EQ(cl.nValeur(u"SEL_Active"), 2) << "what is ignored is all that there is";
    ASSERT_EQ(cl.nLignes(u"Table"), 2);
    // Unticks "ignore". Applying this moves the finding back among the active ones, and the
    // selector goes from 2 to 1 to show it there.
    cl.CliqueCellule(u"Table", 2, 3);
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(cl.nValeur(u"SEL_Active"), 1);
    EXPECT_EQ(cl.nLignes(u"Table"), 2);
    cl.Clique(u"BTN_FERMER");
    EXPECT_FALSE(cl.bOuverte());
}

TEST_F(DialoguesAudit, GroupsWithoutControlsAreDeletedUnlessTheCodeNamesThem)
{
    AjouteGroupe(clDoc(), u"Vide");
    AjouteGroupe(clDoc(), u"Code");
    clDoc().pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A", 18, u"Code..Visible = Faux");
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(GROUPES, u"AuditStatiqueGroupe");
    ASSERT_EQ(cl.nLignes(u"Table"), 3);
    // The order of the two groups isn't assumed: the row is 2 if that cell begins with "Code",
    // otherwise 3. Clicking the cell lists the places in the code that name the group.
    cl.CliqueCellule(u"Table", cl.sCellule(u"Table", 2).starts_with(u"Code") ? 2 : 3, 2);
    const auto& tabResultats =
        static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats().tabGetResultats();
    ASSERT_EQ(tabResultats.size(), 1u) << "the line that names it";
    // Ticks the groups that no code names. "Vide" is deleted when this is applied, and "Code"
    // stays, although it has no control either.
    cl.Clique(u"BTN_SansCode");
    cl.Clique(u"BTN_AppliqueModifs");
    // The row of the window and that of "Code" are left, so the dialogue stays open and has to be
    // closed by hand below.
    EXPECT_EQ(cl.nLignes(u"Table"), 2);
    const auto tabGroupes = tabGetGroupesFenetre(*clDoc().pGetObjetFenetre());
    // ASSERT, as the next line reads the first entry.
    ASSERT_EQ(tabGroupes.size(), 1u);
    EXPECT_EQ(tabGroupes[0], u"Code");
    cl.Clique(u"BTN_FERMER");
}

// Four faults are handled in different ways: confirmed with Enter, confirmed with Tab, given up
// with Escape and then ignored, and corrected inside formatted text.
TEST_F(DialoguesAudit, TextsAreCorrectedInTheirRowsOneAfterTheOther)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    clAjoute(TYPE_BOUTON, "BTN_B").bEcritProp(PROP_LIBELLE, u"&Supprimer le fichié");
    clAjoute(TYPE_BOUTON, "BTN_C").bEcritProp(PROP_LIBELLE, u"Ouvrir le fichié");
    // In this RTF text the faulty word is in bold and its last letter is written as \'e9, an é.
    // The check has to find it in the plain text, and the correction has to keep the formatting.
    clAjoute(TYPE_LIBELLE, "LIB_D")
        .bEcritProp(PROP_LIBELLE,
                    u"{\\rtf1\\ansi{\\fonttbl{\\f0 Arial;}}\\pard\\f0\\fs20 Le {\\b fichi\\'e9} du client\\par}");
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(ORTHOGRAPHE, u"AuditStatiqueOrtho");
    ASSERT_EQ(cl.nLignes(u"TableOrtho"), 5);
    EXPECT_EQ(cl.sCellule(u"TableOrtho", 1), u"FEN_A (4 fautes)");
    // There is nothing to refresh until a text has been changed; the button appears after the
    // first correction.
    EXPECT_FALSE(cl.bVisible(u"BTN_Rafraichir"));

    // As a person does it: a click on the text, the new one, Enter; the next row is being edited then.
    const auto Tape = [](const char16_t* psz, const char* pszTouche) {
        bureau::Travaille();
        bureau::bTouche("Ctrl+A");
        bureau::Frappe(psz);
        bureau::bTouche(pszTouche);
        bureau::Travaille();
    };
    cl.CliqueCellule(u"TableOrtho", 2, 3);
    Tape(u"Enregistrer le fichier", "Enter");
    // Enter has taken the text of row 2 and moved on to row 3, which is why the next text is typed
    // without a click.
    EXPECT_EQ(cl.nValeur(u"TableOrtho"), 3);
    EXPECT_TRUE(cl.bVisible(u"BTN_Rafraichir"));
    Photographie(cl, s8Bits(cl.sNom().c_str()));
    Tape(u"&Supprimer le fichier", "Tab");
    // Tab moved on to row 4 in the same way. Escape there has to drop "rien" and leave the old
    // text.
    Tape(u"rien", "Escape");
    EXPECT_EQ(cl.sCellule(u"TableOrtho", 4, 3), u"Ouvrir le fichié");
    cl.CliqueCellule(u"TableOrtho", 5, 3);
    Tape(u"Le fichier du client", "Enter");
    // Ignoring BTN_C takes its row away, which brings the table from 5 rows to 4.
    cl.CliqueCellule(u"TableOrtho", 4, 4); // not to be shown any more
    EXPECT_EQ(cl.nLignes(u"TableOrtho"), 4);
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(clElement(u"BTN_A").sLitProp(PROP_LIBELLE), u"Enregistrer le fichier");
    EXPECT_EQ(clElement(u"BTN_B").sLitProp(PROP_LIBELLE), u"&Supprimer le fichier");
    // Ignored and not corrected, so the fault is still in the label.
    EXPECT_EQ(clElement(u"BTN_C").sLitProp(PROP_LIBELLE), u"Ouvrir le fichié");
    EXPECT_GE(clElement(u"LIB_D").sLitProp(PROP_LIBELLE).nCherche(u"\\b"), 0) << "still in bold";
    EXPECT_FALSE(cl.bOuverte());
}

TEST_F(DialoguesAudit, WindowsTakeTheLargeFontsThatAreTickedAndUnusedStylesGo)
{
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    // The button serves as the pattern for the style but isn't given it, so "Rare" stays unused.
    pAjouteStyle(*clFeuille, *clAjoute(TYPE_BOUTON, "BTN_A").pCastCEChamp(), u"Rare");
    const int nAvant = clDoc().pGetElementRacine()->nLitProp(PROP_ATTGRANDEPOLICE);
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(GRANDEPOLICE, u"AuditStatiqueGrandePolice");
    // FEN_A can be in any row, so the loop below goes down until it finds it. Its assertion ends
    // the test if the table has no more rows, instead of searching on forever.
    int nLigne = 1;
    while (cl.sCellule(u"TBL_Audit", nLigne) != u"FEN_A") ASSERT_LT(nLigne++, cl.nLignes(u"TBL_Audit"));
    cl.Choisit(u"TBL_Audit", nLigne);
    // Columns 2 and 3 stand for the two settings. The one ticked is the opposite of what the
    // window has: 3 if it uses large fonts now, otherwise 2.
    cl.EcritCellule(u"TBL_Audit", nLigne, nAvant ? 3 : 2, u"1");
    // The star marks a change that is waiting, and has to go once it is applied.
    EXPECT_EQ(cl.sCellule(u"TBL_Audit", nLigne), u"FEN_A*");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(cl.sCellule(u"TBL_Audit", nLigne), u"FEN_A");
    EXPECT_NE(clDoc().pGetElementRacine()->nLitProp(PROP_ATTGRANDEPOLICE), nAvant);
    cl.Clique(u"BTN_FERMER");

    cl = clOuvre(STYLESINUTILISES, u"AuditStatiqueStyle");
    ASSERT_GE(cl.nLignes(u"TableStyle"), 1);
    // A double click shows the style where it is changed.
    cl.DoubleClique(u"TableStyle", 1);
    // Null if another kind of view is active, which would mean that the double click didn't open
    // the style sheet.
    auto* pclVue = DYNAMIC_DOWNCAST(CVueGabarit, m_pclProgramme->pGetVueActive());
    ASSERT_TRUE(pclVue);
    EXPECT_TRUE(bMemeChemin(pclVue->GetDocument()->GetPathName(), clFeuille->sGetChemin()));
    const auto* pclMontre = dynamic_cast<const CEBase*>(pclVue->pGetCalqueSelection()->pGetPrincipal());
    ASSERT_TRUE(pclMontre);
    // The right sheet isn't enough: the element selected in it has to carry the identifier of
    // "Rare".
    EXPECT_EQ(pclMontre->clGetSurchargesStyle().GetGabarit().dwA, clFeuille->pGetGabaritParNom(u"Rare")->dwIdentifiant);
    cl.EcritCellule(u"TableStyle", 1, 4, u"1");
    // The answer to the question is prepared before the click that brings it up.
    bureau::RepondMessage(1, u"style"); // yes
    cl.Clique(u"BtnApplique");
    EXPECT_FALSE(clFeuille->pGetGabaritParNom(u"Rare"));
    // The dialogue closes by itself when nothing is left, so it is closed here only if it is still
    // there.
    if (cl.bOuverte()) cl.Clique(u"BTN_FERMER");
}

// The same improvements, started from the host for a list of windows. The first part applies one
// of them to an open window and undoes it, the second meets a file that is read-only.
TEST_F(DialoguesAudit, TheHostBettersChosenWindowsWithTheListOfTheEditor)
{
    clAjoute(TYPE_COMBO, "COMBO_A").bEcritProp(PROP_ATTHAUTEURDEROULE, 30);
    EXPECT_EQ(sLance("SauveFenetre()"), "");
    // What to do in the dialogue is handed over beforehand, because AmelioreFenetres opens it and
    // the lines after that call already read the outcome.
    AttendDialogue(u"AmelioreFenetres", [](CFenetrePilotee& cl) {
        Photographie(cl, s8Bits(cl.sNom().c_str()));
        ASSERT_EQ(cl.sCellule(u"TABLE_FENETRES", 1, 2), u"FEN_A");
        ASSERT_EQ(cl.nLignes(u"FENINT_ANALYSERFENETRE.TABLEMODIF_P"), 5);
        // Sets the box of all five proposals, so that the test doesn't depend on which ones are
        // ticked at first.
        const auto Coche = [&](const char16_t* psz) {
            for (int i = 1; i <= 5; ++i) cl.EcritCellule(u"FENINT_ANALYSERFENETRE.TABLEMODIF_P", i, 1, psz);
        };
        Coche(u"0");
        cl.Clique(u"BTN_OK");
        EXPECT_TRUE(cl.bOuverte()) << "nothing is chosen";
        cl.EcritCellule(u"FENINT_ANALYSERFENETRE.TABLEMODIF_P", 1, 1, u"1"); // the height of combos
        cl.Clique(u"BTN_OK");
    });
    AmelioreFenetres(*m_pclProgramme, u"FEN_A");
    // From 30 to more than 100: this improvement gives a larger height, whereas the correction of
    // the HAUTEUR check writes 0.
    EXPECT_GT(clElement(u"COMBO_A").nLitProp(PROP_ATTHAUTEURDEROULE), 100);
    // One step must be enough to take the improvement back.
    EXPECT_TRUE(clDoc().clGetContremaitre().bAnnuleDernier(nullptr, 1));
    EXPECT_EQ(clElement(u"COMBO_A").nLitProp(PROP_ATTHAUTEURDEROULE), 30);

    // Read while the window is still open, as the path is needed after it has been closed.
    const CString clChemin = clDoc().GetPathName();
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    ASSERT_TRUE(SetFileAttributesW(clChemin, FILE_ATTRIBUTE_READONLY));
    AttendDialogue(u"AmelioreFenetres", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    // The message has to name the window that was left as it was. Its answer is prepared before
    // the call, like the steps in the dialogue.
    bureau::RepondMessage(IDOK, u"lecture seule et restent comme elles étaient :\r\nFEN_A");
    AmelioreFenetres(*m_pclProgramme, u"FEN_A");
}
