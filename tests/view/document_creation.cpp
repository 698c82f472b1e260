// What the create-a-control commands create, and how it is put in place.

#include "elements/base/element_factory.h"
#include "elements/selection/selection_array.h"
#include "modifications/controls/control_creation_table.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"
#include "view/document/window_document_factory.h"

// Looks rows up by command number, then by index, and ends with the choice kept between two
// commands.
TEST(CreationTable, CommandsAreFoundByTheirMenuOrTheirButton)
{
    struct stCAS
    {
        UINT nCommande;
        int nIndice;
        bool bMenu;
    };
    // Two commands may share a row and differ only in bMenu: 32772 and 32914 both give row 0,
    // 35851 and 35852 both give row 73. Command 1 is in no row and gives -1.
    constexpr stCAS s_tabCas[] = {
        {32772, 0, false}, {32914, 0, true}, {35851, 73, false}, {35852, 73, true}, {1, -1, false}};
    for (const stCAS& st : s_tabCas) {
        // Starts from false for each case, so a true left by the case before can't make the next
        // one pass. For command 1 the test accepts a lookup that leaves the flag alone as well as
        // one that writes false.
        bool bMenu = false;
        EXPECT_EQ(nChercheCommandeCreation(st.nCommande, &bMenu), st.nIndice) << st.nCommande;
        EXPECT_EQ(bMenu, st.bMenu) << st.nCommande;
    }
    EXPECT_EQ(pGetLigneCreation(73)->nSousType, 1) << "a vertical layout";
    EXPECT_EQ(pGetLigneCreation(81)->nType, 22);
    // Row 81 still exists and 82 gives null, so a caller has to test the pointer before reading a
    // row.
    EXPECT_EQ(pGetLigneCreation(82), nullptr);

    stLIGNECREATION st;
    ASSERT_TRUE(bCopieLigneCreation(0, st, nullptr));
    EXPECT_EQ(st.taille.cx, 200);
    EXPECT_EQ(GetTailleDefautTypeCreation(20, 2, nullptr).cy, 12);
    EXPECT_EQ(GetTailleDefautTypeCreation(22, -1, nullptr).cx, 10);

    int nValeur = 0;
    // A remembered choice is dropped by the first request, even one for another command: 7 is kept
    // for 35930, 35931 asks and gets nothing, and then 35930 gets nothing either. That is why it
    // is memorised a second time below.
    MemoriseChoixCreation(35930, 7);
    EXPECT_FALSE(bPrendChoixCreation(35931, nValeur));
    EXPECT_FALSE(bPrendChoixCreation(35930, nValeur)) << "forgotten";
    MemoriseChoixCreation(35930, 7);
    EXPECT_TRUE(bPrendChoixCreation(35930, nValeur));
    EXPECT_EQ(nValeur, 7);
}

// Tables fill the place where they are put; what layouts do to that depends on how they are arranged.
TEST_F(CProgrammeFenetres, NewControlsAreAlignedByTypeAndPlace)
{
    // A control whose type, direction and rectangle are chosen by the test, so that the alignment
    // can be asked for without creating real tables or layouts.
    struct CElement : CTElementConteneur<CEChamp>
    {
        // The base constructor is done when ModifieRect is called, so the override here runs and
        // gives m_rc its first value, a square of 50 pixels.
        CElement(CEBase* pclParent, int nType, int nDisposition)
            : CTElementConteneur(pclParent, nullptr), m_nType(nType), m_nDisposition(nDisposition)
        {
            ModifieRect({10, 10, 60, 60});
        }
        int nGetTypeElement() const override { return m_nType; }
        RECT GetRect() const override { return m_rc; }
        void ModifieRect(const RECT& rc) override { m_rc = rc; }
        bool LitPropEtendue(int, CAny&) const override { return false; }
        // Answers for the direction alone. For other properties it returns false and leaves
        // clValeur as it was.
        bool LitPropBase(int nId, CAny& clValeur) const override
        {
            if (nId == PROP_DISPOSITION) clValeur = CAny(m_nDisposition);
            return nId == PROP_DISPOSITION;
        }
        const int m_nType, m_nDisposition;
        RECT m_rc;
    };
    constexpr int TABLE = 9, LAYOUT = 126, BOUTON = 4;
    CDocFenetre* pclDoc = pNouvelle();
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    CEBase* pclFenetre = pclDoc->pGetElementRacine();
    CElement clHorizontal(pclFenetre, LAYOUT, 0), clVertical(pclFenetre, LAYOUT, 1);
    struct stCAS
    {
        int nType, nDisposition;
        CEBase* pclParent;
        DWORD dwMode;
        INT_PTR nGardes; // of two
    };
    // The mode depends on the first element and on its parent: the same table gets 0x10000000 in
    // the window, 0x2500000 in a layout of direction 0 and 0x8500000 in one of direction 1. A
    // layout in first place also cuts the array down to itself, even where its mode is 0.
    const stCAS tabCas[] = {
        {BOUTON, 0, pclFenetre, 0, 2},           {TABLE, 0, pclFenetre, 0x10000000, 2},
        {TABLE, 0, &clHorizontal, 0x2500000, 2}, {TABLE, 0, &clVertical, 0x8500000, 2},
        {LAYOUT, 0, pclFenetre, 0x8400000, 1},   {LAYOUT, 1, pclFenetre, 0x2100000, 1},
        {LAYOUT, 0, &clHorizontal, 0, 1},
    };
    for (const stCAS& st : tabCas) {
        // Declared before the array that points to them, so they outlive it. Elements and array
        // are new for each case because the call may take elements out of the array.
        CElement clPremier(st.pclParent, st.nType, st.nDisposition), clSecond(st.pclParent, BOUTON, 0);
        CElementSelectionArrayEx tabElements;
        tabElements.Add(&clPremier);
        tabElements.Add(&clSecond);
        EXPECT_EQ(nGetModeAlignementCreation(tabElements, clObjet), st.dwMode) << st.nType << " " << st.nDisposition;
        EXPECT_EQ(tabElements.GetSize(), st.nGardes) << st.nType << " " << st.nDisposition;
    }
    CElement clDehors(pclFenetre, LAYOUT, 0);
    // Wholly to the left of the window, from x -200 to -100. The same layout at 10, 10 had
    // 0x8400000 in the cases above; here it gets no alignment.
    clDehors.ModifieRect({-200, 0, -100, 50});
    CElementSelectionArrayEx tabElements;
    tabElements.Add(&clDehors);
    EXPECT_EQ(nGetModeAlignementCreation(tabElements, clObjet), 0u);

    // A second large one doesn't hide the first.
    pclDoc->bExecuteFoncUtil(
        std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = TABLE, .taille = {400, 300}}, nullptr, POINT{10, 10}),
        nullptr);
    // The table just added was asked for at x 10 with a width of 400, so up to 410. A second one
    // at 100 to 150 falls on it and isn't aligned, while one at 500 to 550 is clear of it and gets
    // the mode of a table alone.
    for (const LONG x : {100, 500}) {
        CElement clTable(pclFenetre, TABLE, 0);
        clTable.ModifieRect({x, 100, x + 50, 150});
        CElementSelectionArrayEx tabSecond;
        tabSecond.Add(&clTable);
        EXPECT_EQ(nGetModeAlignementCreation(tabSecond, clObjet), x == 100 ? 0u : 0x10000000u);
    }
}

TEST_F(CVues, NewControlsKeepToTheGridAndThePlaneOfTheView)
{
    // Grid and plane are set on the view before the command runs, and the view is handed to
    // bExecuteFoncUtil so that the new control can follow them.
    m_pclVue->FixeEtatGrille(GRILLE_AIMANTE);
    m_pclVue->FixePlan(2, false);
    auto pclAjout =
        std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = 4, .taille = {50, 20}}, nullptr, POINT{29, 15});
    ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(std::move(pclAjout), m_pclVue), eEXECUTION::FAIT);
    const CEBase& clBouton = *m_pclDoc->pGetObjetFenetre()->pGetElement(0);
    const RECT rc = clBouton.GetRect();
    // Only the remainder is tested, so this holds for whatever step the window has. The width
    // stays the 50 that was asked for: the grid moves the control and doesn't stretch it.
    EXPECT_EQ(rc.left % clFenetre().nGetPasGrilleX(), 0);
    EXPECT_EQ(rc.top % clFenetre().nGetPasGrilleY(), 0);
    EXPECT_EQ(rc.nLargeur(), 50);
    EXPECT_EQ(clBouton.nLitProp(PROP_PLAN), 2);
}

TEST_F(CVues, ControlsFromTheMenuComeAStepOfTheGridFromTheCornerAndFromEachOther)
{
    constexpr UINT BOUTON = 32913;
    RECT rcClient;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcClient));
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    // n is both the number of the control and its distance in steps: the first lies one step from
    // the corner of the client area on each axis, the second two steps. The newest control is the
    // last in the table.
    for (const int n : {1, 2}) {
        ASSERT_TRUE(m_pclDoc->bCreeChampCommande(BOUTON, false));
        EXPECT_EQ(
            clObjet.pGetElement(clObjet.nGetNbElements() - 1)->GetPosition(),
            (POINT{rcClient.left + n * clFenetre().nGetPasGrilleX(), rcClient.top + n * clFenetre().nGetPasGrilleY()}));
    }
}

TEST_F(CVues, AGalleryFillsTheRoomWhereItIsPutDown)
{
    constexpr UINT GALERIE = 35930;
    // The drop is given in screen coordinates, so the point of the view is converted first.
    POINT pt = ptVue(100, 100);
    ::ClientToScreen(m_pclVue->m_hWnd, &pt);
    // The answer has to be ready before the command, which asks for the place while it runs.
    bureau::RepondGlisser(DROPEFFECT_COPY, pt);
    ASSERT_TRUE(m_pclDoc->bCreeChampCommande(GALERIE, false));
    bureau::Travaille();
    RECT rcClient;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcClient));
    ASSERT_GT(m_pclDoc->pGetObjetFenetre()->nGetNbElements(), 0);
    const RECT rc = m_pclDoc->pGetObjetFenetre()->pGetElement(0)->GetRect();
    // More than half the width of the window is enough here, without touching either side; the
    // exact size is left open.
    EXPECT_GT(2 * rc.nLargeur(), rcClient.nLargeur());
    EXPECT_TRUE(rc.left > rcClient.left && rc.right < rcClient.right) << rc.left << ' ' << rc.right;
}

TEST_F(CVues, ANewPopOverHasHalfTheScreenOfItsTablet)
{
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    // The platform comes first, since the size of the pop-over is worked out from its screen. The
    // halves are whole numbers: a side of 1025 would give 512.
    clObjet.FixePlateforme(CCatalogueAppareils().pGetEntree(PLATEFORME_IOS, APPAREIL_TABLETTE));
    const SIZE ecran = clFenetre().pGetPlateforme()->clGetDescription().GetTaille();
    Preselectionne(clObjet, OUVERTURE_POPOVER);
    EXPECT_EQ(clFenetre().nLitProp(PROP_LARGEURINITIALE), ecran.cx / 2);
    EXPECT_EQ(clFenetre().nLitProp(PROP_HAUTEURINITIALE), ecran.cy / 2);
}
