// Dialogs opened, filled, used and closed; their controllers, update rules and wizards.

#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "dialogs/runtime/wizard_base.h"
#include "tests/dialogs/dialogues_essai.h"

namespace {

// ---- A dialog with one value ---------------------------------------------------------------------------------------

class CFEssai : public CKXDialogPilot
{
public:
    explicit CFEssai(const CXYString& sFenetre = u"FEN_Essai") : CKXDialogPilot(sFenetre, nullptr) {}
    // Called here because pGetTableEchange is virtual: in a base destructor the call would no
    // longer reach this class's table, and Libere would not run.
    ~CFEssai() override { LibereDonnees(); }

    std::string m_sJournal; // one letter for each thing that happened
    CXYString m_sNom = u"avant";
    std::function<void()> m_pfnInit;

protected:
    tACTIONS pGetTableActions() override
    {
        // The base's table comes first and this class's own actions are added to it. The qualified
        // call matters: a plain one would be virtual and come back here while s_cl is still being
        // initialised.
        static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                                   {{u"ACTION", &CFEssai::OnAction}, {u"DOUBLE", &CFEssai::OnDouble}});
        return s_cl;
    }
    tECHANGES pGetTableEchange() override
    {
        // One row groups the four steps for the data: Initialise before the first use, Lit from
        // the controls into the members, Ecrit from the members into the controls, and Libere at
        // the end.
        static const stECHANGEDIALOGUE s_tab[] = {
            {&CFEssai::Initialise, &CFEssai::Lit, &CFEssai::Ecrit, &CFEssai::Libere}};
        return s_tab;
    }
    void nInitDialogue() override
    {
        CKXDialogPilot::nInitDialogue();
        // Runs after the base's own initialisation, so that a test can act, or even close the
        // dialog, while nOuvreModal is still opening it.
        if (m_pfnInit) m_pfnInit();
    }
    void OnAction() { m_sJournal += 'a'; }
    virtual void OnDouble() { m_sJournal += 'd'; }
    void Initialise() { m_sJournal += 'i'; }
    void Lit() { m_sNom = sLitValeurChamp(u"SAI_NOM"); }
    void Ecrit() { EcritValeurChamp(u"SAI_NOM", m_sNom); }
    void Libere() { m_sJournal += 'l'; }
};

class CFEssaiDerive : public CFEssai
{
protected:
    tACTIONS pGetTableActions() override
    {
        // The name differs from the base's "DOUBLE" in case and must still replace it.
        // OnDoubleDerive isn't an override of OnDouble, so it is reached through this table and
        // not through the virtual function.
        static const CActions s_cl(CFEssai::pGetTableActions(), {{u"double", &CFEssaiDerive::OnDoubleDerive}});
        return s_cl;
    }
    void OnDoubleDerive() { m_sJournal += 'D'; }
};

} // namespace

TEST_F(DialoguesEditeur, AreFilledUsedAndClosed)
{
    CFEssai cl;
    // The steps are given before nOuvreModal, which doesn't return until the dialog is closed.
    // They run while it is open, so cl still holds the old value until OK is accepted.
    AttendDialogue(u"FEN_Essai", [&](CFenetrePilotee& clFenetre) {
        EXPECT_EQ(clFenetre.sTexte(u"SAI_NOM"), u"avant");
        clFenetre.Saisit(u"SAI_NOM", u"après");
        clFenetre.Clique(u"BTN_ACTION");
        clFenetre.Clique(u"BTN_OK");
        EXPECT_FALSE(clFenetre.bOuverte());
    });
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(cl.m_sNom, u"après");

    // A second time it isn't initialised again, and what is given up isn't taken over.
    AttendDialogue(u"FEN_Essai", [&](CFenetrePilotee& clFenetre) {
        clFenetre.Saisit(u"SAI_NOM", u"perdu");
        clFenetre.Clique(u"BTN_ANNULE");
    });
    // Cancelling skips Lit, so "perdu" stays in the control and the member keeps "après". The
    // journal has one i for both openings and the a of the first click; there is no l, since cl is
    // still alive.
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_ANNULE);
    EXPECT_EQ(cl.m_sNom, u"après");
    EXPECT_EQ(cl.m_sJournal, "ia");
}

TEST_F(DialoguesEditeur, TheNearestClassHandlesAnAction)
{
    const CDialoguesTolerants clTolerants;
    CFEssaiDerive cl;
    AttendDialogue(u"FEN_Essai", [&](CFenetrePilotee& clFenetre) {
        clFenetre.Clique(u"BTN_DOUBLE");
        clFenetre.Clique(u"BTN_ACTION");
        clFenetre.Action(u"INCONNUE");
        clFenetre.Ferme();
    });
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_ANNULE);
    // DOUBLE goes to the derived class alone (D and no d), ACTION is found in the base's table,
    // and the unknown action leaves no letter.
    EXPECT_EQ(cl.m_sJournal, "iDa");
}

TEST_F(DialoguesEditeur, MayEndWhileTheyAreMade)
{
    const CDialoguesTolerants clTolerants;
    CFEssai cl;
    // No steps are awaited for this window: it closes itself during initialisation, and its own
    // result, 7, must come back through nOuvreModal.
    cl.m_pfnInit = [&] { cl.nFermeAvecResultat(7); };
    EXPECT_EQ(cl.nOuvreModal(), 7);

    CFEssai clAbsente(u"FEN_Absente");
    // A window that doesn't exist gives a result of its own, apart from a cancelled dialog, and
    // the reason is left in the error code.
    EXPECT_EQ(clAbsente.nOuvreModal(), DIALOGUE_SANSRESULTAT);
    EXPECT_EQ(nCodeErreurKSE(), KSE_ERREUR_FENETRE);
    nAppelHoteReprise();
}

TEST_F(DialoguesEditeur, RowsAreAddedAndFoundByTheNamesOfTheirControls)
{
    const CDialoguesTolerants clTolerants;
    CKXDialog cl(u"FEN_Lignes", nullptr);
    ASSERT_EQ(cl.nOuvreNonModal(), 0);
    const CXYString tabCellules[] = {u"a", u"1.5"};
    // Rows count from 1 and equal rows are allowed: the same cells give row 1, then row 2. The
    // search from row 2 returns 2 and not the equal row 1, so it includes its starting row.
    EXPECT_EQ(nTableAjouteLigne(u"TABLE_A", tabCellules), 1);
    EXPECT_EQ(nTableAjouteLigne(u"TABLE_A", tabCellules), 2);
    EXPECT_EQ(nTableCherche(u"COL_Nom", u"a", 2), 2);

    // The number is the parent row, with 0 for the top level, and the result is the new row. Cells
    // are separated by tabs, so "cadette" lands in row 2 under "mère".
    EXPECT_EQ(nTableAjouteFils(u"TABLEH_A", 0, u"mère\t1"), 1);
    EXPECT_EQ(nTableAjouteFils(u"TABLEH_A", 1, u"cadette\t2"), 2);
    EXPECT_EQ(nLitValeurChampInd2(u"TABLEH_A", 2), 2);
    EXPECT_EQ(sLitValeurChampInd(u"COL_Branche", 2), u"cadette");

    // The path is also separated by tabs and the leaf is given apart: "haut\tbas" with "feuille".
    // The identifier is found again by a path that ends in that leaf.
    EXPECT_EQ(nArbreAjoute(u"ARBRE_A", u"haut\tbas", nullptr, u"ouvert.png", u"id", 0, u"feuille"), 0);
    EXPECT_EQ(sArbreIdentifiant(u"ARBRE_A", u"haut\tfeuille"), u"id");

    // Both variables start with other values, to show that having no selection overwrites them
    // with an empty text and -1 instead of leaving them alone.
    CXYString sValeur = u"avant";
    int nLigne = 0;
    CopieSelectionListe(u"LISTE_A", &sValeur, &nLigne);
    EXPECT_TRUE(sValeur.bEstVide() && nLigne == -1);
    nListeSelectionne(u"LISTE_A", 2);
    CopieSelectionListe(u"LISTE_A", &sValeur, &nLigne);
    EXPECT_TRUE(sValeur == u"deux" && nLigne == 2);

    // A call that fails doesn't answer what the one before it left.
    EXPECT_EQ(nTableNombre(u"TABLE_A"), 2);
    EXPECT_EQ(nTableNombre(u"TABLE_ABSENTE"), 0);
    nAppelHoteReprise();
}

TEST_F(DialoguesEditeur, ThatDontWaitCloseWithTheirObject)
{
    // The third argument is the name under which each copy is open. Both show the same window, so
    // without separate names they could not be told apart in the calls below.
    auto pclUn = std::make_unique<CKXDialog>(u"FEN_Essai", nullptr, u"Un");
    auto pclDeux = std::make_unique<CKXDialog>(u"FEN_Essai", nullptr, u"Deux");
    EXPECT_EQ(pclUn->nOuvreNonModal(), 0);
    EXPECT_EQ(pclDeux->nOuvreNonModal(), 0);
    EXPECT_NE(pclUn->pHandleFenetre(), pclDeux->pHandleFenetre());
    clDialogueOuvert(u"Un").Clique(u"BTN_OK");
    EXPECT_FALSE(pHandleChamp(u"Un"));
    EXPECT_TRUE(pHandleChamp(u"Deux"));
    pclDeux.reset();
    EXPECT_FALSE(pHandleChamp(u"Deux"));
    // The object outlives its window and still knows how it was closed.
    EXPECT_EQ(pclUn->nGetResultat(), DIALOGUE_VALIDE);
}

TEST_F(DialoguesEditeur, CanStandInAnotherWindow)
{
    CWnd clParent;
    ASSERT_TRUE(clParent.CreateEx(0, nullptr, u"", WS_POPUP | WS_VISIBLE, 10, 10, 600, 500, nullptr, nullptr));
    CKXDialogPilot clIntegre(u"FEN_Essai", clParent);
    EXPECT_EQ(clIntegre.nOuvreIntegre(), 0);
    EXPECT_EQ(GetParent(clIntegre.pHandleFenetre()), clParent.m_hWnd);
    // GetParent also returns the owner of a popup, so the style is checked too: the dialog must be
    // a real child of clParent.
    EXPECT_TRUE(GetWindowLongPtrW(clIntegre.pHandleFenetre(), GWL_STYLE) & WS_CHILD);
    clIntegre.Termine();
    clParent.DestroyWindow();
}

TEST_F(DialoguesEditeur, CanDriveAWindowInsideAnother)
{
    class CFInterne : public CKXDialogPilot
    {
    public:
        CFInterne() : CKXDialogPilot(u"FEN_Dedans", nullptr) {}
        CXYString m_sValeur;

    protected:
        tACTIONS pGetTableActions() override
        {
            static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"VALEUR", &CFInterne::OnValeur}});
            return s_cl;
        }
        void nInitDialogue() override
        {
            CKXDialogPilot::nInitDialogue();
            // From inside, the control has its short name; from the outer dialog it is reached as
            // FI_DEDANS.SAI_VALEUR.
            EcritValeurChamp(u"SAI_VALEUR", u"dedans");
        }
        // MOIMEME stands for the control whose action is being handled, so the handler doesn't
        // need its name.
        void OnValeur() { m_sValeur = sLitValeurChamp(MOIMEME); }
    } clInterne;
    CFEssai cl;
    cl.m_pfnInit = [&] {
        // The controller is attached first, then the control is switched to FEN_Dedans, whose
        // opening runs the controller's nInitDialogue. That is why "dedans" is already there when
        // the steps begin.
        clInterne.nAttacheFenetreInterne();
        nFenetreInterneChange(u"FI_DEDANS", u"FEN_Dedans");
    };
    AttendDialogue(u"FEN_Essai", [&](CFenetrePilotee& clFenetre) {
        EXPECT_EQ(clFenetre.sTexte(u"FI_DEDANS.SAI_VALEUR"), u"dedans");
        clFenetre.Saisit(u"FI_DEDANS.SAI_VALEUR", u"x");
        clFenetre.Clique(u"BTN_OK");
    });
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clInterne.m_sValeur, u"x");
}

// ---- Controllers ---------------------------------------------------------------------------------------------------

namespace {

class CFDCEssai : public CKXDialChamp
{
public:
    CFDCEssai(const char16_t* pszNom, IKXDialChamp& clParent, std::string& sJournal)
        : CKXDialChamp(pszNom, &clParent), m_sJournal(sJournal)
    {
    }

protected:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                                   {{u"VALEUR", &CFDCEssai::OnValeur, &CKXDialChamp::bConcerneContexte}});
        return s_cl;
    }
    // A controller whose control isn't in the window stays out: it gets no parent, and neither its
    // start nor its end is noted.
    bool bActif() override { return bElementExiste(sGetNom()); }
    void OnInitChamps() override
    {
        m_sJournal += "init ";
        EcritValeurChamp(u"SAI_VALEUR", u"x"); // the one inside this control
    }
    void OnFinDialogue(int nResultat) override { m_sJournal += "fin" + std::to_string(nResultat); }
    void OnValeur()
    {
        // Each value is noted as name=value with a space after it, so the journal also shows the
        // order in which the controllers were called.
        m_sJournal += s8Bits(sGetNom().sGetChaine()) + "=" + s8Bits(sLitValeurChamp(MOIMEME).sGetChaine()) + " ";
    }

private:
    std::string& m_sJournal;
};

} // namespace

TEST_F(DialoguesEditeur, ControllersHandleWhatHappensInTheirControls)
{
    std::string sJournal;
    // The dialog is declared after the journal and before the controllers. They are destroyed
    // first, while both the parent and the text they refer to still exist.
    CFEssai cl;
    CFDCEssai clAbsent(u"FI_ABSENTE", cl.clGetChamps(), sJournal);
    CFDCEssai clDedans(u"FI_DEDANS", cl.clGetChamps(), sJournal);
    CFDCEssai clPopup(u"BTN_POPUP", cl.clGetChamps(), sJournal);
    AttendDialogue(u"FEN_Essai", [&](CFenetrePilotee& clFenetre) {
        EXPECT_FALSE(clAbsent.bAParent()); // its control isn't there
        EXPECT_EQ(clFenetre.sTexte(u"FI_DEDANS.SAI_VALEUR"), u"x");
        clFenetre.Saisit(u"FI_DEDANS.SAI_VALEUR", u"1");
        // The steps for the popup must be waiting before the click that opens it, since the click
        // is made from inside the steps of the outer dialog.
        AttendDialogue(u"FEN_Popup", [](CFenetrePilotee& clOuverte) {
            clOuverte.Saisit(u"SAI_POPUP", u"2");
            clOuverte.Ferme();
        });
        clFenetre.Clique(u"BTN_POPUP");
        clFenetre.Saisit(u"FI_DEDANS.SAI_VALEUR", u"3");
        clFenetre.Clique(u"BTN_OK");
    });
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
    // Two inits and two ends for three controllers, since clAbsent takes no part. The popup's
    // value belongs to BTN_POPUP, the control that opened it, although it was typed in another
    // window.
    EXPECT_EQ(sJournal, "init init FI_DEDANS=1 BTN_POPUP=2 FI_DEDANS=3 fin1fin1");
}

// ---- Update rules --------------------------------------------------------------------------------------------------

namespace {

// What the rules should answer, and what they reported. A test changes the fields between updates,
// and the rules reach them through the void pointer. By default nothing is asked for.
struct stREGLES
{
    CKXDialUICmd::eETAT eEtat = CKXDialUICmd::eETAT::INCHANGE;
    CKXDialUICmd::eCHOIX eCoche = CKXDialUICmd::eCHOIX::INCHANGE;
    std::u16string sChanges;
    void Note(const char16_t* psz) { (sChanges += psz) += u' '; }
};

void RegleEtat(void* p, CKXDialUICmd& clCommande)
{
    auto* pst = static_cast<stREGLES*>(p);
    clCommande.m_eEtat = pst->eEtat;
    // The reason is set whatever the state is; it is shown for a control made GRISE and must be
    // gone again for an INACTIF one.
    clCommande.m_sRaison = u"en lecture";
    clCommande.m_clSurChangement.Fixe(new CImplSimpleCallBack_1Param<stREGLES, const char16_t*>(pst, &stREGLES::Note));
}
void RegleCoche(void* p, CKXDialUICmd& clCommande) { clCommande.m_eCoche = static_cast<stREGLES*>(p)->eCoche; }

} // namespace

TEST_F(DialoguesEditeur, ControlsFollowTheirUpdateRules)
{
    CKXDialog clDialogue(u"FEN_Essai", nullptr);
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    EcritPropChamp(u"SAI_NOM", PROP_BULLE, u"Le nom");

    stREGLES st;
    CKXDialUpdateUI cl(&st);
    cl.AjouteProc(u"SAI_NOM", RegleEtat);
    cl.AjouteProc(u"SAI_ABSENTE", RegleEtat);
    cl.AjouteProcInd(u"LISTE_A", 3, RegleEtat);
    cl.AjouteProcInd(u"LISTE_A", 4, RegleEtat);
    cl.AjouteProc(u"BTN_BASCULE", RegleCoche);
    cl.AjouteProc(u"INT_SUITE", RegleCoche);

    cl.nMetAJour(); // nothing is asked for
    // The rule gave a reason but left the state unchanged, so the bubble keeps its text.
    EXPECT_EQ(sLitPropChaineChamp(u"SAI_NOM", PROP_BULLE), u"Le nom");

    st = {CKXDialUICmd::eETAT::GRISE, CKXDialUICmd::eCHOIX::OUI, {}};
    cl.nMetAJour();
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_NOM", PROP_ETAT), ETATCHAMP_GRISE);
    EXPECT_EQ(nLitPropEntierChampInd(u"LISTE_A", 3, PROP_ETAT), ETATCHAMP_GRISE);
    EXPECT_TRUE(bContientBulleTag(sLitPropChaineChamp(u"SAI_NOM", PROP_BULLE), u"100_UpdateUIGrisee"));
    EXPECT_TRUE(nLitPropEntierChamp(u"BTN_BASCULE", PROP_ENFONCE));
    EXPECT_EQ(nLitValeurChamp(u"INT_SUITE"), 1);
    // SAI_ABSENTE adds nothing, and LISTE_A is noted once although two of its rows have a rule.
    // The two controls under RegleCoche are missing because that rule sets no callback.
    EXPECT_EQ(st.sChanges, u"SAI_NOM LISTE_A ");

    st.eEtat = CKXDialUICmd::eETAT::INACTIF;
    CKXDialUICmd clCommande;
    // Updates one control, found whatever the case of its name. Row 3 of the list keeps its old
    // state although the rule would now answer otherwise.
    cl.MetAJourChamp(u"sai_nom", clCommande);
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_NOM", PROP_ETAT), ETATCHAMP_INACTIF);
    EXPECT_EQ(nLitPropEntierChampInd(u"LISTE_A", 3, PROP_ETAT), ETATCHAMP_GRISE);
    EXPECT_FALSE(bContientBulleTag(sLitPropChaineChamp(u"SAI_NOM", PROP_BULLE), u"100_UpdateUIGrisee"));

    st.eEtat = CKXDialUICmd::eETAT::ACTIF;
    cl.nMetAJour();
    // Once active again, the control must have exactly the bubble it had before, without the
    // section that gave the reason.
    EXPECT_EQ(sLitPropChaineChamp(u"SAI_NOM", PROP_BULLE), u"Le nom");
    clDialogue.Termine();
}

TEST(BulleTag, SectionsKeepTheirOrderAndTheTextBefore)
{
    CXYString s = u"Aide";
    EXPECT_TRUE(bFixeBulleTag(s, u"100_UpdateUIGrisee", u"pas ici", u"Grisé :"));
    // The result tells whether the text changed. The name is compared without regard to case, so
    // this is the same section with the same content.
    EXPECT_FALSE(bFixeBulleTag(s, u"100_updateuigrisee", u"pas ici", u"Grisé :")); // as it was
    EXPECT_TRUE(bFixeBulleTag(s, u"50_Couleur", u"rouge", u""));
    // Sections are ordered by their number and not by letters or by time: 50 comes before 100,
    // though it was added later and "100" sorts before "50" as text.
    EXPECT_LT(s.nCherche(u"rouge"), s.nCherche(u"pas ici"));
    EXPECT_EQ(s.nCherche(u"Aide\x1BK"), 0);
    EXPECT_TRUE(bSupprimeBulleTag(s, u"100_UpdateUIGrisee"));
    // What remains is the text before, then the one section, whose blank line separates it from
    // that text. In sSeule nothing comes before, so there is no blank line.
    EXPECT_EQ(s, u"Aide\x1BK$§$BT StartTag$50_Couleur$§$\x1BK\r\n\r\nrouge\x1BK$§$BT EndTag$\x1BK");
    EXPECT_FALSE(bSupprimeBulleTag(s, u"10_FI"));

    CXYString sSeule;
    bFixeBulleTag(sSeule, u"10_FI", u"x", u"");
    EXPECT_EQ(sSeule, u"\x1BK$§$BT StartTag$10_FI$§$\x1BKx\x1BK$§$BT EndTag$\x1BK");
    // A section that starts and never ends, as in a text cut short: adding another must still work
    // and keep the "a" in front.
    CXYString sCoupee = u"a\x1BK$§$BT StartTag$10_FI$§$\x1BKsans fin";
    EXPECT_TRUE(bFixeBulleTag(sCoupee, u"20_EnKorScript", u"y", u""));
    EXPECT_EQ(sCoupee.nCherche(u"a\x1BK"), 0);
}

// ---- Wizards -------------------------------------------------------------------------------------------------------

namespace {

class CAssEssai : public CKXAssist
{
public:
    CAssEssai() : CKXAssist(u"FEN_Assistant", nullptr) { m_nDernierPlan = 5; }

protected:
    // Plane 2 leads straight to 5, the last one, so planes 3 and 4 are passed over. Plane 1 can be
    // left once SAI_UN is filled.
    int nPlanSuivant(int nPlan) override { return nPlan == 2 ? 5 : nPlan + 1; }
    bool bPlanValide(int nPlan) override { return nPlan != 1 || !sLitValeurChamp(u"SAI_UN").bEstVide(); }
};

} // namespace

TEST_F(DialoguesEditeur, WizardsGoFromPlaneToPlaneAndBack)
{
    CAssEssai cl;
    AttendDialogue(u"FEN_Assistant", [](CFenetrePilotee& clFenetre) {
        EXPECT_FALSE(clFenetre.bActif(u"PRECEDENT"));
        clFenetre.Clique(u"SUIVANT");
        EXPECT_EQ(clFenetre.nPlan(), 1); // something is missing
        clFenetre.Saisit(u"SAI_UN", u"x");
        clFenetre.Clique(u"SUIVANT");
        clFenetre.Clique(u"SUIVANT");
        EXPECT_EQ(clFenetre.nPlan(), 5);
        EXPECT_FALSE(clFenetre.bVisible(u"SUIVANT"));
        EXPECT_TRUE(clFenetre.bVisible(u"SUITERMINER"));
        clFenetre.Clique(u"PRECEDENT");
        // Going back follows the planes that were visited: from 5 to 2, and not to 4.
        EXPECT_EQ(clFenetre.nPlan(), 2);
        clFenetre.Clique(u"PRECEDENT");
        EXPECT_EQ(clFenetre.nPlan(), 1);
        clFenetre.Clique(u"SUIVANT");
        clFenetre.Clique(u"SUIVANT");
        clFenetre.Clique(u"SUITERMINER");
    });
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
}

// ---- Without anybody -----------------------------------------------------------------------------------------------

namespace {
class DialoguesSansPersonne : public DialoguesEditeur
{
protected:
    DialoguesSansPersonne() : DialoguesEditeur(true) {}
};

class CAssRempli : public CAssEssai
{
    void nInitDialogue() override
    {
        CAssEssai::nInitDialogue();
        // Filled after the base's initialisation, so that bPlanValide accepts plane 1 without
        // anybody typing.
        EcritValeurChamp(u"SAI_UN", u"x");
    }
};
} // namespace

TEST_F(DialoguesSansPersonne, AcceptThemselves)
{
    CFEssai cl;
    // No steps are given here: with bAutomate set, nOuvreModal must end by itself, accepting what
    // is valid and giving up a wizard that can't advance.
    EXPECT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
    CAssRempli clAssistant;
    EXPECT_EQ(clAssistant.nOuvreModal(), DIALOGUE_VALIDE);
    CAssEssai clIncomplet; // never gets past its first plane
    EXPECT_EQ(clIncomplet.nOuvreModal(), DIALOGUE_ANNULE);
}
