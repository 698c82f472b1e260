// Compile errors on their whole road: found in a window, listed, shown, corrected, switched off and on.

#include "base/buffers/serialisation_buffer.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/window_compilation.h"
#include "objects/window/window_object.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/live/interface/property_ids.h"
#include "tests/checks/compile_essai.h"
#include "view/editview/window_view.h"

namespace {
// Takes compile errors through the program, from the check that finds one to its row in the
// results pane and the actions behind that row. The fixture leaves FEN_A with two buttons that
// share a shortcut letter, so a compilation has an error to work with. Tests either read the
// compiler's own list after a fresh compilation or find a row by a piece of its text and call its
// functions. State lies in the open document, its list of switched-off errors and the project
// folder, so some tests save, close and reopen to see what lasts.
class CompileErrors : public CCompileEssai
{
protected:
    void SetUp() override
    {
        CCompileEssai::SetUp();
        // Both captions mark V as their letter, so FEN_A starts with one ERRIHM_RACCOURCI_DOUBLE.
        clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"&Valider");
        clAjoute(TYPE_BOUTON, "BTN_B").bEcritProp(PROP_LIBELLE, u"&Vider");
        clElement(u"BTN_B").ModifieRect({20, 200, 100, 224}); // those that overlap may share a letter
    }
    CVoletResultats& clVolet() { return static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats(); }
    // Gives the first row that contains sDans. Having no row to refer to, it throws, which fails
    // the test with the text that was sought.
    const stRESULTAT& stLigne(const std::u16string& sDans)
    {
        for (const stRESULTAT& st : clVolet().tabGetResultats())
            if (st.sTexte.find(sDans) != std::u16string::npos) return st;
        throw std::runtime_error("no row with " + s8Bits(sDans.c_str()));
    }
    void Agit(const std::u16string& sDans, const std::u16string& sAction)
    {
        // The iterator points into this copy, so the function it calls stays alive even when the
        // action compiles again and replaces the rows.
        const auto tabActions = stLigne(sDans).tabActions; // the row goes meanwhile
        const auto it = std::ranges::find(tabActions, sAction, &stRESULTAT::stACTION::sTexte);
        // ASSERT_NE leaves only Agit; the calling test goes on and fails at its next check.
        ASSERT_NE(it, tabActions.end());
        it->pfn();
    }
    CListeErreurDesactiveFenPageCommun& clDesactivees()
    {
        // Looked up at each call, so after closing and reopening FEN_A it gives the list of the
        // window that is open now.
        return *clDoc().pGetObjetFenetre()->pGetErreursDesactivees();
    }
};
} // namespace

TEST_F(CompileErrors, AreListedOnceWithTheirTextsAndLeadToTheirControls)
{
    // A second compilation has to replace what the first one found; if it added to it, the second
    // pass would count 2.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 1) << i;
    const auto tab = tabCompile();
    EXPECT_EQ(tab, tabCompile()) << "the errors of the former compilation serve again";
    EXPECT_EQ(sMessage(ERRIHM_RACCOURCI_DOUBLE),
              "Les champs 'FEN_A.BTN_A' et 'FEN_A.BTN_B' ont le même raccourci en Français");
    m_pclProgramme->OnCmdMsg(33118, CN_COMMAND, nullptr, nullptr);
    stLigne(u"raccourci").pfnOuvre();
    EXPECT_EQ(tabGetSelection(clDoc().pGetVueFenetre()).size(), 2u) << "both controls";

    // The mark moves from V to D, which leaves V to BTN_A alone.
    clElement(u"BTN_B").bEcritProp(PROP_LIBELLE, u"Vi&der");
    EXPECT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 0);
}

TEST_F(CompileErrors, OfACopiedFileAreNotThoseOfTheFirst)
{
    // The copy below is made from the file on disk, which holds the two buttons only once the
    // window is saved.
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    std::filesystem::copy(m_clDossier / "projet/FEN_A.kxw", m_clDossier / "projet/FEN_B.kxw"); // with its identifiers
    ASSERT_TRUE(pGetProjetCourant()->bAjouteElement(u"FEN_B", u"C:\\projet\\FEN_B.kxw", TYPEELEMENT_FENETRE));
    // In the first pass both windows have the double letter, which gives 2 rows. In the second
    // FEN_A is corrected in the editor without being saved and only the copy's row is left, which
    // must open FEN_B although the identifiers are the same.
    for (const bool bPremiere : {true, false}) {
        clElement(u"BTN_B").bEcritProp(PROP_LIBELLE, bPremiere ? u"&Vider" : u"Vi&der");
        m_pclProgramme->OnCompileProjet();
        EXPECT_EQ(std::ranges::count_if(clVolet().tabGetResultats(),
                                        [](const auto& st) { return st.sTexte.find(u"raccourci") != st.sTexte.npos; }),
                  bPremiere ? 2 : 1);
        stLigne(bPremiere ? u"'FEN_A.BTN_A'" : u"'FEN_B.BTN_A'").pfnOuvre();
        EXPECT_EQ(m_pclProgramme->pGetVueActive()->GetDocument()->GetTitle(), bPremiere ? u"FEN_A" : u"FEN_B");
    }
}

TEST_F(CompileErrors, TellControlsThatOnlyTheCodeStillNames)
{
    // SAI_Cache and COL_Calculs begin like names of controls but are a variable and a set of
    // procedures, so the code below may use them without a row.
    Pose("projet/declarations.tsv", "variable\tFEN_A\tSAI_Cache\tchaîne\nprocedure\tCOL_Calculs\tPrix\tréel\t\n");
    // FEN_B is closed again before the compilation, and its SAI_Nom must be found all the same.
    ASSERT_EQ(
        sLance("AjouteChamp(16, Rect(20,260,300,400), \"ONG_A\")\nAjouteChamp(9, Rect(20,420,300,500), \"TABLE_A\")\n"
               "SauveFenetre()\nCreeFenetre(\"FEN_B\")\nAjouteChamp(2, Rect(20,20,300,44), \"SAI_Nom\")\n"
               "SauveFenetre()\nFermeFenetre()"),
        "");
    ICodeObjet& clCode = *clDoc().pGetObjetFenetre()->pGetObjetCode();
    // Comments, strings, declared names and names in other letter case must give no row.
    // SAI_Partie is used alone and as FEN_A.SAI_Partie, yet is told once.
    clCode.FixeCode(u"FEN_A.BTN_A", 18,
                    u"BTN_B..Visible = Faux // SAI_Commente\nSAI_Partie = \"SAI_Texte\"\nFEN_A.SAI_Partie = 1\n"
                    u"FEN_B.SAI_Nom = SAI_Cache\nFEN_B.SAI_Autre = COL_Calculs.Prix()\nTABLE_A.COL_Perdue = "
                    u"1\\nBTN_B.SAI_Interne = 1\nfen_b = btn_b");
    m_pclProgramme->OnCompileProjet();
    // Made with an empty name, the text up to '<' is the same for whichever name is lost, so it
    // picks out the rows of this kind.
    const std::u16string sTexte = sTexteHote(TEXTESHELL_CODENOMMEPERDU, u"");
    std::string sPerdus;
    for (const stRESULTAT& st : clVolet().tabGetResultats())
        if (st.sTexte.starts_with(sTexte.substr(0, sTexte.find(u'<'))))
            sPerdus += s8Bits(st.sTexte.substr(sTexte.find(u'<')).c_str()) + " " + s8Bits(st.sElement.c_str()) + "\n";
    EXPECT_EQ(sPerdus, "<SAI_Partie>, qui n'existe pas. FEN_A.BTN_A\n<FEN_B.SAI_Autre>, qui n'existe pas. FEN_A.BTN_A\n"
                       "<COL_Perdue>, qui n'existe pas. FEN_A.BTN_A\n");
}

TEST_F(CompileErrors, ThatAreSwitchedOffStaySoInTheFileUntilTheyAreGone)
{
    ASSERT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 1);
    // Saved first, so that IsModified below can only come from switching the error off.
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    Agit(u"raccourci", sTexteHote(TEXTESHELL_DESACTIVER));
    EXPECT_TRUE(clDoc().IsModified());
    EXPECT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 0);
    clDoc().RenommeElement(clElement(u"BTN_B"), u"BTN_C");
    // Closing drops what is in memory; the one entry counted next has come back from the file, and
    // still fits the button after its renaming.
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    EXPECT_EQ(clDesactivees().nGetNb(), 1);
    EXPECT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 0) << "under its new name, too";

    // A switched-off error isn't counted by nErreurs but keeps its row, which now offers the way
    // back.
    Agit(u"raccourci", sTexteHote(TEXTESHELL_REACTIVER));
    EXPECT_EQ(nErreurs(ERRIHM_RACCOURCI_DOUBLE), 1);
    Agit(u"FEN_A (", sTexteHote(TEXTESHELL_DESACTIVERTOUT));
    // The action takes in whatever errors the window has, so only a lower bound is sure.
    EXPECT_GE(clDesactivees().nGetNb(), 1);
    clElement(u"BTN_A").bEcritProp(PROP_LIBELLE, u"Valider");
    // Compiling also clears the list: without the mark in BTN_A the double letter is gone, and its
    // entry must go too. Entries for other errors may stay.
    tabCompile();
    for (const auto& cl : clDesactivees().pGetListe()) EXPECT_NE(cl->nGetCode(), DWORD{ERRIHM_RACCOURCI_DOUBLE});
}

TEST_F(CompileErrors, OfTwoAlikeOneIsSilencedAtATime)
{
    const auto tab = tabCompile();
    const auto it =
        std::ranges::find(tab, DWORD{ERRIHM_RACCOURCI_DOUBLE}, [](const auto& cl) { return cl->nGetCode(); });
    ASSERT_NE(it, tab.end());
    (*it)->bDesactive();
    CListeErreurDesactiveFenPageCommun& cl = clDesactivees();
    const CEBase &clA = clElement(u"BTN_A"), &clB = clElement(u"BTN_B");
    // PrepareCompilation names the element whose entries count next. The entry was made for BTN_A
    // with BTN_B as the other one, so it doesn't answer for BTN_B.
    cl.PrepareCompilation(clB);
    EXPECT_FALSE(cl.bConsommeDesactivation(ERRIHM_RACCOURCI_DOUBLE, nullptr, (*it)->nGetLangue()))
        << "of another element";
    cl.PrepareCompilation(clA);
    EXPECT_FALSE(cl.bConsommeDesactivation(ERRIHM_BULLE_DOUBLE, &clB, (*it)->nGetLangue()));
    // An entry is used up by the first error that fits in code, other element and language; a
    // second one alike, on the next line, is told again.
    EXPECT_TRUE(cl.bConsommeDesactivation(ERRIHM_RACCOURCI_DOUBLE, &clB, (*it)->nGetLangue()));
    EXPECT_FALSE(cl.bConsommeDesactivation(ERRIHM_RACCOURCI_DOUBLE, &clB, (*it)->nGetLangue()));
    // The entry has served since PrepareCompilation, so there is nothing to purge.
    EXPECT_FALSE(cl.bPurgeNonUtilisees());
}

TEST_F(CompileErrors, KeepEverythingInTheirStoredForm)
{
    CCplErreurFenPageCommun* pclErreur = nullptr;
    // pclErreur is a plain pointer; tab holds the reference that keeps its error alive to the end
    // of the test.
    const auto tab = tabCompile();
    for (const auto& cl : tab)
        if (cl->nGetCode() == ERRIHM_RACCOURCI_DOUBLE) pclErreur = dynamic_cast<CCplErreurFenPageCommun*>(cl.pclGet());
    ASSERT_TRUE(pclErreur);
    pclErreur->AjouteFiltre(3, 0);
    pclErreur->AjouteFiltre(12, 5);
    EXPECT_EQ(pclErreur->sDecritFiltres(), u"3, 12 (5)");
    auto* pclActions = dynamic_cast<IActionsErreurHote*>(m_pclProgramme->pGetService(SERVICE_ACTIONSERREUR));
    pclErreur->AjouteAction(pclActions->pCreeRemplacementNom(u":gsAncien", u":gsNouveau"));

    OnStack<CKXBuffer> clOctets;
    pclErreur->Ecrit(clOctets);
    const DWORD nFin = clOctets.nGetTailleActuelle();
    // Something follows the error in the buffer, so reading too far wouldn't fail by itself; the
    // position has to stop at nFin.
    clOctets.EcritEntier(77);
    clOctets.Deplace(0);
    const CTReference<ICplErreur> clLue = g_pclGestionErreur->pLitErreur(clOctets);
    ASSERT_TRUE(clLue);
    EXPECT_EQ(clOctets.nGetPosition(), nFin);
    EXPECT_EQ(clLue->sGetMessage(), pclErreur->sGetMessage()) << "the other element is found by its identifier";
    EXPECT_EQ(clLue->nGetFamilleErreur(), 5);
    EXPECT_EQ(clLue->sDecritFiltres(), u"3, 12 (5)");
    EXPECT_EQ(clLue->sGetLibelleAction(0), u"Remplacer <:gsAncien> par <:gsNouveau>");
    // The result tells whether no filter is left: after (3, 0) goes, (12, 5) remains.
    EXPECT_FALSE(clLue->bRetireFiltre(3, 0));
    EXPECT_TRUE(clLue->bRetireFiltre(12, 5)) << "the last key";
    // Cut off after 0, 7, 14 and so on bytes, the stored form must give no error object at all,
    // never a half-filled one.
    for (DWORD n = 0; n < nFin; n += 7) {
        OnStack<CKXBuffer> clCoupee;
        clCoupee.Ecrit(clOctets.pGetDonnees(), n);
        clCoupee.Deplace(0);
        EXPECT_FALSE(g_pclGestionErreur->pLitErreur(clCoupee)) << n;
    }
}

TEST_F(CompileErrors, OfferACorrectionThatIsOneStep)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    clSaisie.bEcritProp(PROP_LIENOB, u":gsAncien");
    auto* pclActions = dynamic_cast<IActionsErreurHote*>(m_pclProgramme->pGetService(SERVICE_ACTIONSERREUR));
    // The check below is a lambda without captures, which can still reach a static.
    static CTReference<CActionErreur> s_clAction;
    s_clAction = pclActions->pCreeRemplacementNom(u":gsAncien", u":gsNouveau");
    // Kept because the next line puts another check in this place; it is put back at the end for
    // the tests that follow.
    const CVerifChamp::PFN pfnAvant = CVerifChamp::pfnGet(enVERIFCHAMP::VuesActionBar);
    const CVerifChamp clVerif(enVERIFCHAMP::VuesActionBar, [](CCompileChampFenBase& cl) {
        if (cl.clGetElement().sLitProp(PROP_LIENOB) == u":gsAncien")
            cl.clGetCompileIHM().AjouteErreurInfo(
                {.nCode = ERRIHM_VARIABLE_RENOMMEE, .sTexte2 = u":gsNouveau", .clAction = s_clAction});
    });
    EXPECT_EQ(nErreurs(ERRIHM_VARIABLE_RENOMMEE), 1);
    Agit(u"qui a été renommée", sTexteHote(TEXTESHELL_REMPLACERNOM, u":gsAncien", u":gsNouveau"));
    EXPECT_EQ(nErreurs(ERRIHM_VARIABLE_RENOMMEE), 0);
    EXPECT_EQ(clSaisie.sLitProp(PROP_LIENOB), u":gsNouveau");
    // A single step back restores the old name, so the whole correction was one step.
    clDoc().Annule(1);
    EXPECT_EQ(clSaisie.sLitProp(PROP_LIENOB), u":gsAncien");
    const CVerifChamp clApres(enVERIFCHAMP::VuesActionBar, pfnAvant);
    s_clAction = nullptr;
}

// Names and identifiers lead the code to its elements; one fault of them is told at a time.
TEST_F(CompileErrors, TellNamesAndIdentifiersThatLeadElsewhere)
{
    CEBase& clB = clElement(u"BTN_B");
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE) + nErreurs(ERRIHM_ERREUR_INTERNE), 0);
    clB.FixeNom(u"BTN_A");
    // BTN_B's new name doesn't fit the code either, but only the double name is told.
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE), 1);
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 0);
    EXPECT_NE(sMessage(ERRIHM_NOM_DOUBLE).find("( FEN_A.BTN_A [Bouton])"), std::string::npos)
        << sMessage(ERRIHM_NOM_DOUBLE);
    clB.FixeNom(u"BTN_C"); // unknown to the code
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE), 0);
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 1);
    clB.FixeNom(u"BTN_B");
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 0);
    // Here the name is known to the code but leads to BTN_A's identifier, which counts like an
    // unknown name.
    clDoc().pGetObjetFenetre()->pGetObjetCode()->DeclareNoeud(u"FEN_A.BTN_B",
                                                              clElement(u"BTN_A").nGetIdentifiantObjet());
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 1);
}

// Members of an array share their name and their identifier.
TEST_F(CompileErrors, TellMembersOfAnArrayApart)
{
    ASSERT_EQ(sLance("AjouteChamp(2, Rect(20,300,320,324), \"SAI_M\")\nMenu(33793)\nMenu(33793)\n"), "");
    // Members 1 and 3 are grouped and 2 is left out, so after reopening the group must find its
    // members by more than the name and identifier they share.
    clElement(u"SAI_M[1]").FusionneGroupe(&clElement(u"SAI_M[3]"));
    clElement(u"SAI_M[2]").bEcritProp(PROP_LIBELLE, u"&Mesure");
    clElement(u"SAI_M[3]").bEcritProp(PROP_LIBELLE, u"&Mesure");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    EXPECT_TRUE(clElement(u"SAI_M[1]").bDansGroupe(&clElement(u"SAI_M[3]")));
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE) + nErreurs(ERRIHM_ERREUR_INTERNE), 0);
    const auto tab = tabCompile();
    const auto it = std::ranges::find_if(tab, [](const auto& cl) {
        return cl->sGetMessage() ==
               u"Les champs 'FEN_A.SAI_M[2]' et 'FEN_A.SAI_M[3]' ont le même raccourci en Français";
    });
    ASSERT_NE(it, tab.end());
    (*it)->AtteintErreur();
    // Exactly members 2 and 3 are selected, although member 1 has the same identifier.
    EXPECT_EQ(tabGetSelection(clDoc().pGetVueFenetre()),
              (CListeElementsBase{&clElement(u"SAI_M[2]"), &clElement(u"SAI_M[3]")}));
}

TEST_F(CompileErrors, OfTheWholeProjectTellWindowsThatCantBeRead)
{
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    Pose("projet/FEN_X.kxw", "no window");
    clProjet().bAjouteElement(u"FEN_X", u"C:\\projet\\FEN_X.kxw", 2);
    ASSERT_EQ(sLance("Menu(57863)"), "");
    // The file that can't be read gets a row of its own as an error, while FEN_A still gets its
    // warning.
    EXPECT_EQ(stLigne(u"<FEN_X>").eGenre, enRESULTAT::Erreur);
    EXPECT_EQ(stLigne(u"raccourci").eGenre, enRESULTAT::Avertissement);
}
