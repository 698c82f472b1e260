// What is typed over the window, below it, and as its code.

#include "base/text/multilingual_string_lists.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view_status.h"

// Types text where the program shows it and reads the result back from the element, the view or
// the code object. For the status line, bTape finds the pane through nVolet, clicks it, types and
// presses Enter, and returns false when the click moved no focus. Over a control, a test selects
// it, opens the caption with Space and types into whatever window then has the focus. nEntrees
// counts undo entries before and after, so that a test can tell that one gesture makes one entry.
class CSaisieSurPlace : public CVues
{
protected:
    CStatutHote& clStatut() { return static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetStatut(); }
    // Pane 0 holds the message, so the listed ones start at 1: STATUT_LANGUE gives 1 and
    // ID_STATUT_ZOOM gives 6. The order must be that of the panes on the line; a command that
    // isn't listed gives 7.
    int nVolet(UINT nCommande)
    {
        constexpr UINT ORDRE[] = {STATUT_LANGUE,    ID_STATUT_NOM,  ID_STATUT_POSITION,
                                  ID_STATUT_TAILLE, ID_STATUT_PLAN, ID_STATUT_ZOOM};
        return 1 + static_cast<int>(std::ranges::find(ORDRE, nCommande) - ORDRE);
    }
    // False when the pane can't be edited now.
    bool bTape(UINT nCommande, const char16_t* pszTexte)
    {
        // The panes follow the selection at idle time, so this has to run before a pane is
        // measured and clicked.
        m_pclProgramme->OnIdle(0);
        Travaille();
        const RECT& rc = clStatut().GetRectVolet(nVolet(nCommande));
        const HWND hAvant = ::GetFocus();
        // Near the left edge the click falls on the text; in the zoom pane the right end opens the
        // list instead.
        bureau::Clique(clStatut().m_hWnd, rc.left + 4, (rc.top + rc.bottom) / 2);
        Travaille();
        // An edit that opens takes the focus, so an unchanged focus means that the pane refused.
        if (::GetFocus() == hAvant) return false;
        bureau::FrappeEcran(::GetFocus(), pszTexte);
        Photographie("statut_saisie.png");
        Touche("Enter");
        EXPECT_EQ(::GetFocus(), m_pclVue->m_hWnd);
        m_pclProgramme->OnIdle(0);
        return true;
    }
    int nEntrees()
    {
        // Entries are asked for by rising index until one is missing; that index is then the
        // count, 0 for an empty history.
        int n = 0;
        for (CXYString s; m_pclDoc->clGetContremaitre().bGetTexteAnnuler(n, s);) ++n;
        return n;
    }
};

TEST_F(CSaisieSurPlace, TwoNumbersAreReadWhateverStandsBetweenThem)
{
    // nLus adds 1 for the first number and 2 for the second, so u",40" gives 2 and both give 3. A
    // minus belongs to its number, and one too large for an int counts as not read without hiding
    // the one after it.
    const struct
    {
        const char16_t* pszTexte;
        int nLus, nPremier, nSecond;
    } tabCas[] = {{u"120, 40", 3, 120, 40}, {u"200x100", 3, 200, 100},   {u"120", 1, 120, -1},
                  {u",40", 2, -1, 40},      {u" -5 -7", 3, -5, -7},      {u"abc", 0, -1, -1},
                  {u"", 0, -1, -1},         {u"99999999999,4", 2, -1, 4}};
    for (const auto& st : tabCas) {
        // What isn't read must be left untouched, which shows as the -1 set here.
        int nPremier = -1, nSecond = -1;
        EXPECT_EQ(nLitDeuxEntiers(st.pszTexte, nPremier, nSecond), st.nLus) << s8Bits(st.pszTexte);
        EXPECT_EQ(nPremier, st.nPremier);
        EXPECT_EQ(nSecond, st.nSecond);
    }
}

TEST_F(CSaisieSurPlace, ThePanesOfTheStatusLineChangeWhatTheyTell)
{
    CEBase *pclA = pPose(4, u"A", 40, 40), *pclB = pPose(4, u"B", 60, 100);
    Selectionne({pclA});
    ASSERT_TRUE(bTape(ID_STATUT_POSITION, u"120, 50"));
    EXPECT_EQ(pclA->GetPosition(), (POINT{120, 50}));
    // A number left out keeps its old value: (120, 50) becomes (120, 70).
    ASSERT_TRUE(bTape(ID_STATUT_POSITION, u",70"));
    EXPECT_EQ(pclA->GetPosition(), (POINT{120, 70}));
    ASSERT_TRUE(bTape(ID_STATUT_NOM, u"BTN_C"));
    EXPECT_EQ(pclA->sGetNom(), u"BTN_C");
    // The pane opens and takes the text, so bTape is true; only the unchanged name tells of the
    // refusal.
    ASSERT_TRUE(bTape(ID_STATUT_NOM, u"B"));
    EXPECT_EQ(pclA->sGetNom(), u"BTN_C") << "the name is taken";

    Selectionne({pclA, pclB});
    // A name can't be given to two controls at once, whereas a size goes to both, in one undo
    // entry.
    EXPECT_FALSE(bTape(ID_STATUT_NOM, u"D"));
    const int nAvant = nEntrees();
    ASSERT_TRUE(bTape(ID_STATUT_TAILLE, u"200x60"));
    EXPECT_EQ(pclB->GetTaille(), (SIZE{200, 60}));
    EXPECT_EQ(pclA->GetTaille(), (SIZE{200, 60}));
    EXPECT_EQ(nEntrees(), nAvant + 1);

    Selectionne({});
    EXPECT_FALSE(bTape(ID_STATUT_POSITION, u"1,1"));
    // With nothing selected the size is that of the window itself, while a position has no meaning
    // there.
    ASSERT_TRUE(bTape(ID_STATUT_TAILLE, u"500x400"));
    const RECT rc = clFenetre().LitRectFenetre();
    EXPECT_EQ((rc.GetTaille()), (SIZE{500, 400}));
    ASSERT_TRUE(bTape(ID_STATUT_ZOOM, u"150"));
    EXPECT_EQ(m_pclVue->nGetZoom(), 150);
    ASSERT_TRUE(bTape(ID_STATUT_PLAN, u"3"));
    EXPECT_EQ(m_pclVue->nGetPlan(), 3);
}

TEST_F(CSaisieSurPlace, TheLinkOfTheSelectedControlStandsWhereNothingElseIsSaid)
{
    const auto sLigne = [&] {
        m_pclProgramme->OnIdle(0);
        return s8Bits(clStatut().sGetTexte(0).c_str());
    };
    CEBase* pcl = pPose(2, u"SAI_A", 40, 40);
    ASSERT_TRUE(pcl->bEcritProp(PROP_LIENOB, u"Client.Nom"));
    Selectionne({pcl});
    EXPECT_EQ(sLigne(), "Lié à : Client.Nom");
    // A text set by a command goes before the link until nullptr takes it away.
    clStatut().FixeTexte(0, u"38 textes");
    EXPECT_EQ(sLigne(), "38 textes") << "what a command says stays";
    clStatut().FixeTexte(0, nullptr);
    EXPECT_EQ(sLigne(), "Lié à : Client.Nom") << "as after a menu or a drag";
    Selectionne({});
    EXPECT_EQ(sLigne(), "Prêt");
}

TEST_F(CSaisieSurPlace, ACaptionIsTakenWhenTheWindowMovesAwayBelowIt)
{
    CEBase* pcl = pPose(4, u"BTN_A", 100, 100);
    Selectionne({pcl});
    Touche("Space");
    bureau::FrappeEcran(::GetFocus(), u"Valider");
    Touche("Ctrl+A");
    Touche("Ctrl+V"); // no text to paste: what is selected stays
    Travaille();
    // The view moves while the caption is still being typed. The focus must come back to the view
    // and the text be kept, though Enter was never pressed.
    m_pclVue->DecaleOrigineFenetre(30, 0, true);
    Travaille();
    EXPECT_EQ(::GetFocus(), m_pclVue->m_hWnd);
    EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), u"Valider");
}

TEST_F(CSaisieSurPlace, ANoteTakesSeveralLines)
{
    CEBase* pcl = pPose(119, u"NOTE_A", 100, 100);
    Selectionne({pcl});
    Touche("Space");
    bureau::FrappeEcran(::GetFocus(), u"Lundi");
    // Shift+Enter breaks the line and Enter alone ends the typing; the break is stored as \r\n.
    Touche("Shift+Enter");
    bureau::FrappeEcran(::GetFocus(), u"Mardi");
    Touche("Enter");
    EXPECT_EQ(pcl->sLitProp(PROP_VALEURINITIALE), u"Lundi\r\nMardi");
}

TEST_F(CSaisieSurPlace, TabTakesWhatWasTypedAndGoesOn)
{
    CEBase *pclA = pPose(4, u"BTN_A", 100, 100), *pclB = pPose(4, u"BTN_B", 100, 150);
    Selectionne({pclA});
    Touche("Space");
    bureau::FrappeEcran(::GetFocus(), u"Valider");
    Touche("Tab");
    Travaille();
    EXPECT_EQ(pclA->sLitProp(PROP_LIBELLE), u"Valider");
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{pclB});
}

TEST_F(CSaisieSurPlace, AKeyBehindAClickOpensNoCaption)
{
    CEBase* pcl = pPose(4, u"BTN_A", 100, 100);
    Selectionne({pcl});
    const LONG nAvant = pcl->GetPosition().x;
    Clique(ptMilieu(*pcl));
    Touche("Right");
    // Waits beyond the double-click time, so that a caption opened late by the click would be
    // there by now.
    Travaille(static_cast<int>(GetDoubleClickTime()) + 200);
    EXPECT_EQ(::GetFocus(), m_pclVue->m_hWnd);
    EXPECT_GT(pcl->GetPosition().x, nAvant);
}

TEST_F(CSaisieSurPlace, AKeyBehindAClickIsForTheControlThatWasClickedInAContainer)
{
    CEBase* pclOnglet = pPose(16, u"ONG_A", 60, 60);
    // Makes room for the button at (100, 120) and for a click at (200, 180) that still falls in
    // the container.
    pclOnglet->ModifieTaille({300, 200}, true);
    CEBase* pcl = pAjoute(*m_pclDoc, 4, pclOnglet->pGetEnfantBase(0), u"BTN_A");
    pcl->Deplace({100, 120});
    Selectionne({pclOnglet});
    Clique(ptMilieu(*pcl));
    // The key follows with no wait. It must move the button just clicked, not the container that
    // was selected before the click.
    Touche("Right");
    EXPECT_EQ(pclOnglet->GetPosition().x, 60);
    EXPECT_GT(pcl->GetPosition().x, 100);

    Selectionne({pclOnglet});
    Clique(ptVue(200, 180)); // beside its controls
    Touche("Right");
    EXPECT_GT(pclOnglet->GetPosition().x, 60);
}

TEST_F(CSaisieSurPlace, ACaptionIsTypedInEveryLanguageAtOnce)
{
    CEBase* pcl = pPose(4, u"BTN_A", 100, 100);
    Selectionne({pcl});
    const CXYString sAvant = pcl->sLitProp(PROP_LIBELLE);
    const int nAvant = nEntrees();
    Touche("Space");
    bureau::FrappeEcran(::GetFocus(), u"Valider");
    // Goes on to the next language in the same edit; a single Enter then takes both texts as one
    // undo entry.
    Touche("PageDown");
    bureau::FrappeEcran(::GetFocus(), u"Accept");
    Photographie("langues_saisie.png");
    Touche("Enter");
    EXPECT_EQ(nEntrees(), nAvant + 1);
    CTStringPL clTextes;
    ASSERT_TRUE(pcl->LitPropTousAgencementsTexte(PROP_LIBELLE, clTextes));
    std::vector<std::u16string> tab;
    for (int i = 0; i < clTextes.nGetNb(); ++i) tab.emplace_back(clTextes.clGetElement(i).m_clTexte.pszGetChaine());
    EXPECT_EQ(tab, (std::vector<std::u16string>{u"Valider", u"Accept"}));
    // Emptied so that the undo has to select the control again.
    Selectionne({});
    m_pclDoc->clGetContremaitre().bAnnuleDernier(m_pclVue, 1);
    EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), sAvant);
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{pcl}); // its pane may have been hidden

    // Who translates leaves a name alone that comes from the main language.
    pcl->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"&Valider"));
    pcl->FixeNom(u"BTN_Valider");
    // Typing now goes to the second language, whose caption must change without renaming the
    // control.
    m_pclDoc->FixeLangueCourante(pcl->nGetNumeroAgencement(1));
    Selectionne({pcl});
    Touche("Space");
    bureau::FrappeEcran(::GetFocus(), u"Accept");
    Touche("Enter");
    EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), u"Accept");
    EXPECT_EQ(pcl->sGetNom(), u"BTN_Valider");
}

TEST_F(CSaisieSurPlace, TheCodeOfAControlIsOneTextWithATitleForEachEvent)
{
    constexpr int INITIALISATION = 14, SORTIE = 16, CLIC = 18;
    CEBase* pcl = pPose(4, u"BTN_A", 100, 100);
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    clCode.FixeCode(pcl->NomComplet(), INITIALISATION, u"Commence()");
    Selectionne({pcl});
    // Has to be in place before F2, since the answer is given while the dialog is open.
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        std::u16string sTexte = f.sTexte(u"SAI_TEXTE");
        const std::size_t nTitre = sTexte.find(u"Clic sur BTN_A");
        ASSERT_NE(nTitre, sTexte.npos);
        // The text goes in from the end towards the start, so nTitre still points to its title for
        // the next insertion.
        sTexte.insert(sTexte.find(u'\n', nTitre) + 1, u"Info(1)\nInfo(2)\n");
        sTexte.insert(sTexte.rfind(u'\n', nTitre) + 1, u"Sort()"); // on the line of the title
        sTexte.insert(sTexte.find(u"Sortie de") + 4, u"Fin()");    // and within one
        f.Saisit(u"SAI_TEXTE", sTexte);
        f.Clique(u"BTN_1");
    });
    Touche("F2");
    CXYString s;
    EXPECT_TRUE(clCode.bGetCode(pcl->NomComplet(), CLIC, s));
    EXPECT_EQ(s, u"Info(1)\r\nInfo(2)");
    EXPECT_TRUE(clCode.bGetCode(pcl->NomComplet(), SORTIE, s));
    // Code typed on a title's line or inside a title belongs to the event above it. Fin() split
    // the title of SORTIE yet counts as its code, and Sort() stood before the next title.
    EXPECT_EQ(s, u"Fin()\r\n\r\nSort()");
    EXPECT_TRUE(clCode.bGetCode(pcl->NomComplet(), INITIALISATION, s));
    EXPECT_EQ(s, u"Commence()");
    // One undo takes back the whole text, for all the events changed in it.
    m_pclDoc->Annule(1);
    EXPECT_FALSE(clCode.bGetCode(pcl->NomComplet(), CLIC, s));
}

TEST_F(CSaisieSurPlace, TheZoomIsTypedOrChosenInItsList)
{
    const auto Choisit = [this](UINT nZoom) {
        m_pclProgramme->OnIdle(0);
        Travaille();
        const RECT& rc = clStatut().GetRectVolet(nVolet(ID_STATUT_ZOOM));
        // The menu entry is the zoom plus one, 151 for 150 and 1 for 0. The answer is prepared
        // first because the click opens the menu.
        bureau::RepondMenu(nZoom + 1);
        bureau::Clique(clStatut().m_hWnd, rc.right - 6, (rc.top + rc.bottom) / 2);
        Travaille();
        return m_pclVue->nGetZoom();
    };
    EXPECT_EQ(Choisit(150), 150);
    ASSERT_TRUE(bTape(ID_STATUT_ZOOM, u"80"));
    EXPECT_EQ(m_pclVue->nGetZoom(), 80);
    Photographie("statut_zoom.png");
    // 0 stands for no percentage but asks for a fitted zoom, which comes out as a multiple of ten.
    const int nAjuste = Choisit(0);
    EXPECT_EQ(nAjuste % 10, 0);
    EXPECT_NE(nAjuste, 80);
}
