// Commands of the edited window: when they may run, and what they do to the selection.

#include "features/arrange/grouping_ungrouping.h"
#include "modifications/common/selected_elements.h"
#include "tests/view/vue_fenetre.h"

#include <functional>

namespace {
// Runs the commands of the edited window by their numbers and checks when they are permitted, what
// they do to the selected controls and how undo takes them back. The fixture puts three controls
// in the window, and each test selects some of them before asking for a command's state or running
// it. The last two tests look at the menus themselves: whether their items have handlers, and
// whether the list of languages is rebuilt.
constexpr UINT SUPPRIME = 32770, SELECTIONNE_TOUT = 32834, GROUPE = 33062, DEGROUPE = 33061, BORD_GAUCHE = 33064,
               CENTRE = 33070, DERNIER = 33087, DEVANT = 33366, VERROUILLE = 33092, ENCADRE = 33093,
               ORDRE_SELECTION = 33226, ORDRE_AUTO = 33229, HAUT = 32841;
} // namespace

// The base class must set up the window before the controls are placed. Left edges at 40, 60 and
// 80 and tops at 40, 100 and 160 make each alignment or move visible in the numbers.
class CCommandesVue : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        m_pclA = pPose(4, u"A", 40, 40);
        m_pclB = pPose(4, u"B", 60, 100);
        m_pclC = pPose(4, u"C", 80, 160);
    }

    CEBase *m_pclA = nullptr, *m_pclB = nullptr, *m_pclC = nullptr;
};

TEST_F(CCommandesVue, RunOnlyOnWhatTheyCanChange)
{
    struct stCAS
    {
        const char* pszSituation;
        std::function<void()> fPrepare;
        std::vector<UINT> tabPermises;
    };
    // The cases run in this order on the same window, and each builds on the one before. The
    // fourth fixes C and the fifth frees it again; reading only comes last because nothing takes
    // it back.
    const stCAS tabCas[] = {
        {"nothing selected", [&] { Selectionne({}); }, {SELECTIONNE_TOUT, ORDRE_AUTO}},
        {"one",
         [&] { Selectionne({m_pclA}); },
         {SELECTIONNE_TOUT, SUPPRIME, CENTRE, DERNIER, DEVANT, VERROUILLE, ORDRE_AUTO}},
        {"two",
         [&] {
             Selectionne({m_pclA, m_pclB});
         },
         {SELECTIONNE_TOUT, SUPPRIME, GROUPE, BORD_GAUCHE, CENTRE, DERNIER, DEVANT, VERROUILLE, ORDRE_SELECTION,
          ORDRE_AUTO}},
        {"one that may not be changed",
         [&] {
             Selectionne({m_pclA, m_pclC});
             // One fixed control in the selection is enough to stop deleting, aligning and moving
             // for both, while grouping and locking remain.
             m_pclC->bModifieEtat(ETAT_FIXE_PAR_MODELE, true);
         },
         {SELECTIONNE_TOUT, GROUPE, VERROUILLE, ORDRE_AUTO}},
        {"the window may only be read",
         [&] {
             m_pclC->bModifieEtat(ETAT_FIXE_PAR_MODELE, false);
             m_pclDoc->PasseEnLectureSeule();
         },
         {SELECTIONNE_TOUT, VERROUILLE}},
    };
    for (const stCAS& st : tabCas) {
        st.fPrepare();
        std::vector<UINT> tabPermises;
        // The lists are compared in order, so the permitted commands of each case must be written
        // in the order of this loop.
        for (const UINT nId : {SELECTIONNE_TOUT, SUPPRIME, GROUPE, DEGROUPE, BORD_GAUCHE, CENTRE, DERNIER, DEVANT,
                               VERROUILLE, ORDRE_SELECTION, ORDRE_AUTO})
            if (clEtat(nId).m_bPermis) tabPermises.push_back(nId);
        EXPECT_EQ(tabPermises, st.tabPermises) << st.pszSituation;
    }
}

TEST_F(CCommandesVue, SelectAllLeavesPartsOfControlsOut)
{
    CEBase* pclTable = pPose(9, u"TABLE", 40, 220);
    // A column is a child of the table, not of the window. Select all must replace it with the
    // three controls and the table itself, four in all.
    CEBase* pclColonne = pclTable->pGetEnfantBase(0);
    ASSERT_NE(pclColonne, nullptr);
    Selectionne({pclColonne});
    Commande(SELECTIONNE_TOUT);
    EXPECT_EQ(std::ranges::count(tabGetSelection(m_pclVue), pclColonne), 0);
    EXPECT_EQ(tabGetSelection(m_pclVue).size(), 4u);
}

TEST_F(CCommandesVue, WorkOnTheWholeSelection)
{
    Commande(SELECTIONNE_TOUT);
    EXPECT_EQ(tabGetSelection(m_pclVue).size(), 3u);
    // B is selected first and sets the edge: A goes from 40 to 60 and C from 80 to 60, their tops
    // unchanged.
    Selectionne({m_pclB, m_pclA, m_pclC});
    Commande(BORD_GAUCHE);
    EXPECT_EQ(m_pclA->GetPosition(), (POINT{60, 40})) << "the first one selected stays";
    EXPECT_EQ(m_pclC->GetPosition(), (POINT{60, 160}));
    Commande(HAUT);
    EXPECT_EQ(m_pclB->GetPosition(), (POINT{60, 99}));
    // Takes back two entries, the move up by one pixel and the alignment, so C is at 80 again.
    m_pclDoc->Annule(2);
    EXPECT_EQ(m_pclC->GetPosition(), (POINT{80, 160}));

    Commande(GROUPE);
    EXPECT_TRUE(m_pclA->bDansGroupe(m_pclC));
    EXPECT_TRUE(clEtat(DEGROUPE).m_bPermis);
    Commande(DEGROUPE);
    EXPECT_FALSE(m_pclA->bEstGroupe());

    Selectionne({m_pclA});
    Commande(DEVANT);
    // Coming to the front means becoming the last child, index 2 of 3.
    EXPECT_EQ(clFenetre().pGetEnfant(2), m_pclA);
    Selectionne({m_pclC, m_pclB});
    Commande(SUPPRIME);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 1);
    // Both controls were deleted in one entry, so a single undo brings them back.
    m_pclDoc->Annule(1);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 3);
}

TEST_F(CCommandesVue, StatesOfTheFirstDecideForAll)
{
    constexpr int MELANGE = 2;
    m_pclA->bModifieEtat(ETAT_CALQUE_4, true);
    Selectionne({m_pclA, m_pclB});
    EXPECT_EQ(clEtat(ENCADRE).m_nCoche, MELANGE);
    m_pclDoc->SetModifiedFlag(FALSE);
    // A is framed and B is not. The first one decides, so the command turns both off; the second
    // time it turns both on. C is not selected and stays as it was.
    Commande(ENCADRE);
    EXPECT_TRUE(m_pclDoc->IsModified()); // it is saved with the window
    EXPECT_EQ(clEtat(ENCADRE).m_nCoche, 0);
    Commande(ENCADRE);
    EXPECT_EQ(clEtat(ENCADRE).m_nCoche, 1);
    EXPECT_FALSE(m_pclC->bTesteEtat(ETAT_CALQUE_4));
}

TEST_F(CCommandesVue, MakeControls)
{
    constexpr UINT BOUTON_MENU = 32913, BOUTON_BARRE = 32839;
    Commande(BOUTON_MENU);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 4);

    POINT pt = ptVue(300, 200);
    m_pclVue->ClientToScreen(&pt);
    // The drop is prepared before the command starts dragging, and in screen coordinates, hence
    // the conversion above.
    bureau::RepondGlisser(DROPEFFECT_COPY, pt);
    Commande(BOUTON_BARRE);
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 5);
    EXPECT_TRUE(clFenetre().pGetEnfant(4)->bPointDans({300, 200}));

    EXPECT_TRUE(clEtat(BOUTON_MENU).m_bPermis);
    m_pclDoc->PasseEnLectureSeule();
    EXPECT_FALSE(clEtat(BOUTON_MENU).m_bPermis);
}

// An item that nobody runs would stay grey for ever.
TEST_F(CCommandesVue, EveryItemOfTheMenuIsSomebodysCommand)
{
    constexpr UINT PREMIERE_HOTE = 0xE100, DERNIERE_HOTE = 0xE2FF;
    CMenu clMenu;
    ASSERT_TRUE(clMenu.LoadMenu(190));
    std::vector<UINT> tabInconnues;
    // Held in a std::function because it calls itself for submenus, which a lambda kept in auto
    // could not do by its name.
    const std::function<void(const CMenu&)> Verifie = [&](const CMenu& cl) {
        for (UINT i = 0; i < cl.GetMenuItemCount(); ++i) {
            const CMenu* pclSous = cl.GetSubMenu(static_cast<int>(i));
            const UINT nId = cl.GetMenuItemID(static_cast<int>(i));
            AFX_CMDHANDLERINFO stInfo;
            // A separator has the number 0 and is skipped. Given a handler structure, OnCmdMsg
            // only looks for the handler and does not run the command.
            if (pclSous)
                Verifie(*pclSous);
            else if (nId && (nId < PREMIERE_HOTE || nId > DERNIERE_HOTE) &&
                     !clCadre().OnCmdMsg(nId, CN_COMMAND, nullptr, &stInfo))
                tabInconnues.push_back(nId);
        }
    };
    Verifie(clMenu);
    EXPECT_EQ(tabInconnues, std::vector<UINT>());
}

TEST_F(CCommandesVue, TheMenuOfLanguagesFollowsTheChoiceEachTimeItOpens)
{
    constexpr UINT LANGUE = 40101, FRANCAIS = LANGUE + 1, ANGLAIS = LANGUE + 2;
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    clMenu.AppendMenu(MF_STRING, LANGUE, u"Fr");
    // The menu starts with one placeholder, which opening replaces by the two languages. The
    // second round shows that the items are replaced, not added again, and that the check mark
    // moves.
    for (const UINT nChoisie : {ANGLAIS, FRANCAIS}) {
        Commande(nChoisie);
        clCadre().SendMessage(WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(clMenu.m_hMenu), 0);
        ASSERT_EQ(clMenu.GetMenuItemCount(), 2u);
        for (const UINT nId : {FRANCAIS, ANGLAIS})
            EXPECT_EQ(clMenu.GetMenuState(nId, MF_BYCOMMAND) & (MF_CHECKED | MF_GRAYED),
                      nId == nChoisie ? MF_CHECKED : 0u);
    }
}
