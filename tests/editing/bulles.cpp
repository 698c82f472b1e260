// The small windows that tell where a drag stands, and the one in which place and size are typed.

#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/position_bubble_window.h"
#include "editing/trackers/tracking_bubble.h"
#include "tests/view/vue_fenetre.h"

using enum bureau::enSOURIS;

namespace {
// Plays mouse and keys on one selected control and reads back the text and place of the bubbles,
// then the rectangle the control ends with. What must happen during a drag, or while a value is
// typed, is queued with bureau::Etape and carried out by the Travaille that follows, so checks of
// a bubble that goes away sit inside a step. The drag bubbles are reached through static functions
// and not through the fixture, which therefore hides them after each test.
class CBullesDuGlisser : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        m_pclChamp = pAjoute(*m_pclDoc, 4);
        // 200 wide and 120 high. The later points are its handles: {300, 220} the lower right
        // corner, {200, 100} the middle of the top, {100, 160} the middle of the left side.
        m_pclChamp->ModifieRect({100, 100, 300, 220});
        Selectionne({m_pclChamp});
        m_pclDoc->UpdateAllViews(nullptr, 0);
        Travaille();
    }
    void TearDown() override
    {
        CBullePourTracker::Cache();
        CVues::TearDown();
    }
    void Souris(bureau::enSOURIS eAction, POINT pt, UINT nTouches = MK_LBUTTON)
    {
        // Callers give points in the coordinates of the control's rectangle; ptVue turns them into
        // those of the view, so the same points serve at a zoom of 150.
        const POINT ptDansVue = ptVue(pt.x, pt.y);
        bureau::Souris(m_pclVue->m_hWnd, eAction, ptDansVue.x, ptDansVue.y, nTouches);
    }
    // A line as it is read, without the marks of its place and colours.
    static std::u16string sLigne(const char16_t* pszBulle, const char16_t* pszLigne)
    {
        const CXYString sChamp = sChaineFormatee(u"%s.%s", pszBulle, pszLigne);
        // A hidden line reads as empty, whatever text it still holds.
        if (!nLitPropEntierChamp(sChamp, PROP_VISIBLE)) return u"";
        std::u16string s = sLitValeurChamp(sChamp).sGetChaine(), sPur;
        for (std::size_t i = 0; i < s.size(); ++i) {
            // A mark runs from \x1B to the next closing parenthesis, except that one whose "(" is
            // followed at once by \x1E ends on that \x1E. i is left on the last character of the
            // mark and ++i steps past it: \x1B followed by "F(3)12" gives "12". A \x1E outside a
            // mark ends the text.
            if (s[i] == u'\x1B')
                i = s.find_first_of(u"(\x1E", i), i = s.compare(i, 2, u"(\x1E") ? s.find(u')', i) : i + 1;
            else if (s[i] == u'\x1E')
                break;
            else
                sPur += s[i];
        }
        return sPur;
    }
    void Photo(const char* pszNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/" + pszNom).c_str());
    }
    static RECT rcBulle(const char16_t* pszBulle)
    {
        RECT rc{};
        ::GetWindowRect(pHandleChamp(pszBulle), &rc);
        return rc;
    }

    CEBase* m_pclChamp = nullptr;
};

constexpr const char16_t *REDIM = u"BullePositionTracker", *SEULE = u"BulleLeftOrAlone", *DROITE = u"BulleRight";
} // namespace

TEST_F(CBullesDuGlisser, PointsOfARectangleAndWhatStandsThere)
{
    const RECT rc{100, 200, 301, 401};
    const SIZE taille{50, 31};
    // Points 0 to 3 are the corners, clockwise from the top left, and 4 to 7 the sides, clockwise
    // from the top. The gap is 20: at point 0, x = 100 - 20 - 50 = 30 and y = 200 - 20 - 31 = 149.
    // Along a side the window is centred, rounding down: 100 + (201 - 50) / 2 = 175.
    const POINT tabDehors[] = {{30, 149},  {321, 149}, {321, 421}, {30, 421},
                               {175, 149}, {321, 285}, {175, 421}, {30, 285}};
    // Inside, the size comes off at the far edges instead: 301 - 20 - 50 = 231 and 401 - 20 - 31 =
    // 350.
    const POINT tabDedans[] = {{120, 220}, {231, 220}, {231, 350}, {120, 350},
                               {175, 220}, {231, 285}, {175, 350}, {120, 285}};
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(ptFenetreAuPoint(rc, i, taille, false), tabDehors[i]) << i;
        EXPECT_EQ(ptFenetreAuPoint(rc, i, taille, true), tabDedans[i]) << i;
        EXPECT_EQ(nPointOppose(nPointOppose(i)), i);
    }
    // Point 8 is the centre itself, (100 + 301) / 2 = 200, and the size of the window plays no
    // part.
    EXPECT_EQ(ptFenetreAuPoint(rc, 8, taille, false), (POINT{200, 300}));

    // The diagonal whose corners belong to controls.
    EXPECT_EQ(CBullePourTracker::nChoisitDiagonale({{0, 0, 10, 10}}), 0u);
    EXPECT_EQ(CBullePourTracker::nChoisitDiagonale({{0, 0, 10, 10}, {50, 50, 60, 60}}), 0u);
    // These two lie at the lower left and upper right, so the other diagonal would end at corners
    // where no control stands.
    EXPECT_EQ(CBullePourTracker::nChoisitDiagonale({{0, 50, 10, 60}, {50, 0, 60, 10}}), BULLE_DEPUISBAS);
}

TEST_F(CBullesDuGlisser, AResizeTellsWhatTheHandleChanges)
{
    Souris(Appuie, {300, 220});
    bureau::Etape([this] { Souris(Bouge, {310, 225}); });
    // A second move shows that the difference counts from where the drag began: +31 x +21, not the
    // +21 x +16 since the last point.
    bureau::Etape([this] { Souris(Bouge, {331, 241}); });
    bureau::Etape([this] {
        EXPECT_EQ(sLigne(REDIM, u"LIB_COORD1"), u""); // that corner moves nothing else
        EXPECT_EQ(sLigne(REDIM, u"LIB_COORD2"), u"231 x 141");
        EXPECT_EQ(sLigne(REDIM, u"LIB_COORD3"), u"\u0394: +31 x +21");
        Photo("bulle_redim.png");
    });
    bureau::Etape([this] { Souris(Relache, {331, 241}); });
    Travaille();
    EXPECT_FALSE(bChampExiste(REDIM)); // gone with the drag
    EXPECT_EQ(m_pclChamp->GetRect(), (RECT{100, 100, 331, 241}));
}

TEST_F(CBullesDuGlisser, KeysTakeItElsewhereAndFadeIt)
{
    const RECT rcEcran{400, 400, 700, 650}, rc{100, 100, 400, 350};
    // The pointer has a say in where the bubble goes, so it is put out of the way before the first
    // place is checked.
    bureau::Souris(m_pclVue->m_hWnd, Bouge, 5, 5);
    Travaille();
    // The first rectangle says where on the screen the bubble stands, the second gives the numbers
    // it shows.
    ASSERT_TRUE(CBullePourTracker::AfficheDeplacement(rcEcran, rc, {4, -3}));
    EXPECT_EQ(sLigne(SEULE, u"LIB_COORD1"), u"100 , 100");
    EXPECT_EQ(sLigne(SEULE, u"LIB_COORD2"), u"");
    EXPECT_EQ(sLigne(SEULE, u"LIB_COORD3"), u"\u0394: +4 , -3");
    const RECT rcPremier = rcBulle(SEULE);
    EXPECT_EQ((POINT{rcPremier.left, rcPremier.top}), (POINT{420, 420})); // inside, where there is room
    EXPECT_NE(::GetAncestor(::WindowFromPoint({430, 430}), GA_ROOT), ::GetAncestor(pHandleChamp(SEULE), GA_ROOT))
        << "a drag goes on to what lies below";

    // B takes it to the upper right corner: the text becomes that corner of rc, and its right edge
    // stands at 700 - 20 = 680.
    EXPECT_TRUE(CBullePourTracker::bGereTouche('B'));
    Travaille(1000);
    EXPECT_EQ(sLigne(SEULE, u"LIB_COORD1"), u"400 , 100");
    EXPECT_EQ(rcBulle(SEULE).right, 680);
    EXPECT_TRUE(CBullePourTracker::bGereTouche('E'));
    Travaille(1000);
    // E puts it outside, 20 beyond the right edge: 700 + 20.
    EXPECT_EQ(rcBulle(SEULE).left, 720);
    // Escape is refused, which leaves the key to the caller.
    EXPECT_FALSE(CBullePourTracker::bGereTouche(VK_ESCAPE));

    // Without a key the hints go; any key brings them back.
    const int nPleine = rcPremier.nHauteur();
    Travaille(4000);
    EXPECT_LT(rcBulle(SEULE).nHauteur(), nPleine);
    CBullePourTracker::bGereTouche('X');
    Travaille(1000);
    EXPECT_EQ(rcBulle(SEULE).nHauteur(), nPleine);

    // The order counts: each press goes one step further, and after 5 the third goes up to 90.
    for (const int nPourcent : {20, 5, 90}) {
        EXPECT_TRUE(CBullePourTracker::bGereTouche('O'));
        EXPECT_EQ(nLitPropEntierChamp(SEULE, 135), nPourcent);
    }

    // It never covers the pointer, also where that lies beside what it drags.
    for (const POINT pt : {POINT{390, 390}, POINT{430, 430}}) {
        // Hidden first, so that the bubble is placed anew with the pointer already there. Both
        // points lie 10 pixels off rcPetit, one above its left corner and one below it.
        CBullePourTracker::Cache();
        const RECT rcPetit{400, 400, 440, 420};
        POINT ptVue = pt;
        ::ScreenToClient(m_pclVue->m_hWnd, &ptVue);
        bureau::Souris(m_pclVue->m_hWnd, Bouge, ptVue.x, ptVue.y);
        Travaille();
        ASSERT_TRUE(CBullePourTracker::AfficheDeplacement(rcPetit, rc, {}));
        const RECT rcElle = rcBulle(SEULE);
        EXPECT_FALSE(PtInRect(&rcElle, pt));
    }

    // Several controls have one at both ends of a diagonal.
    CBullePourTracker::Cache();
    ASSERT_TRUE(CBullePourTracker::AfficheDeplacement(rcEcran, rc, {}, BULLE_DOUBLE));
    EXPECT_EQ(sLigne(SEULE, u"LIB_COORD1"), u"100 , 100");
    EXPECT_EQ(sLigne(DROITE, u"LIB_COORD1"), u"400 , 350");
    // The second bubble carries the lower right corner of rc and starts 20 beyond the right edge
    // of rcEcran.
    EXPECT_EQ(rcBulle(DROITE).left, 720);
    Travaille();
    Photo("bulles.png");
}

TEST_F(CBullesDuGlisser, EnterKeepsTheTypedSize)
{
    Souris(Appuie, {300, 220}, MK_RBUTTON);
    // A right button pressed and released without a move opens the window to type in.
    bureau::Etape([this] { Souris(Relache, {300, 220}, MK_RBUTTON); });
    bureau::Etape([] {
        EcritValeurChamp(u"PopupPositionTracker.SC_VALL.SAI_VAL", u"250");
        ::PostMessageW(::GetFocus(), WM_KEYDOWN, VK_RETURN, 0);
    });
    Travaille();
    EXPECT_EQ(m_pclChamp->GetRect(), (RECT{100, 100, 350, 220}));
}

TEST_F(CBullesDuGlisser, ARightClickOnAHandleLetsOneTypeTheSize)
{
    Souris(Appuie, {300, 220}, MK_RBUTTON);
    bureau::Etape([this] { Souris(Relache, {300, 220}, MK_RBUTTON); });
    bureau::Etape([this] {
        EXPECT_EQ(nLitValeurChamp(u"PopupPositionTracker.SC_VALL.SAI_VAL"), 200);
        EXPECT_TRUE(::IsChild(pHandleChamp(u"PopupPositionTracker"), ::GetFocus())) << "one can type at once";
        Photo("saisie_taille.png");
        EcritValeurChamp(u"PopupPositionTracker.SC_VALL.SAI_VAL", u"250");
        ::PostMessageW(pHandleChamp(u"PopupPositionTracker"), WM_USER + 25, 0, 0);
    });
    // The new width, 100 + 250 = 350, is on the control while the window is still open; the click
    // at {20, 20} only ends the typing.
    bureau::Etape([this] { EXPECT_EQ(m_pclChamp->GetRect().right, 350); });
    bureau::Etape([this] { Souris(Appuie, {20, 20}); });
    bureau::Etape([this] { Souris(Relache, {20, 20}); });
    Travaille();
    EXPECT_EQ(m_pclChamp->GetRect(), (RECT{100, 100, 350, 220}));
    // A single step back restores the first rectangle, so the whole typing counts as one action.
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclChamp->GetRect(), (RECT{100, 100, 300, 220}));
}

TEST_F(CBullesDuGlisser, TheButtonsBesideATypedValueStayUnderTheMouse)
{
    constexpr const char16_t* LARGEUR = u"PopupPositionTracker.SC_VALL.SAI_VAL";
    RECT rcAvant{};
    POINT ptAvant{};
    const auto Clique = [&] {
        const HWND hPlus = pHandleChamp(u"PopupPositionTracker.SC_VALL.BTN_Plus");
        RECT rc;
        ::GetClientRect(hPlus, &rc);
        // Both places are noted before the click, since Verifie measures how far window and
        // pointer have gone since then.
        rcAvant = rcBulle(u"PopupPositionTracker");
        bureau::Souris(hPlus, Bouge, rc.right / 2, rc.bottom / 2);
        ::GetCursorPos(&ptAvant);
        bureau::Clique(hPlus, rc.right / 2, rc.bottom / 2);
    };
    const auto Verifie = [&](int nLargeur) {
        EXPECT_EQ(nLitValeurChamp(LARGEUR), nLargeur);
        EXPECT_EQ(m_pclChamp->GetRect().right, 100 + nLargeur);
        const RECT rc = rcBulle(u"PopupPositionTracker");
        POINT pt;
        ::GetCursorPos(&pt);
        EXPECT_NE(rc.left, rcAvant.left) << "it follows the handle";
        // Window and pointer must shift by the same amount, which keeps the button under the mouse
        // for the next click.
        EXPECT_EQ(pt.x - ptAvant.x, rc.left - rcAvant.left);
        EXPECT_EQ(pt.y - ptAvant.y, rc.top - rcAvant.top);
    };
    Souris(Appuie, {300, 220}, MK_RBUTTON);
    bureau::Etape([this] { Souris(Relache, {300, 220}, MK_RBUTTON); });
    bureau::Etape(Clique);
    // Verifie has to come first: Clique overwrites rcAvant and ptAvant.
    bureau::Etape([&] { Verifie(201), Clique(); });
    bureau::Etape([&] { Verifie(202), Photo("saisie_boutons.png"); });
    bureau::Etape([this] { Souris(Appuie, {20, 20}); });
    bureau::Etape([this] { Souris(Relache, {20, 20}); });
    Travaille();
    EXPECT_EQ(m_pclChamp->GetRect().right, 302);
}

// Each handle offers what it changes; another size moves the side that is held.
TEST_F(CBullesDuGlisser, TypedSizesMoveTheSideThatIsHeld)
{
    // The side opposite the handle stays: from the top, 220 - 150 = 70; from the left, 300 - 230 =
    // 70. In the last row 203 would be 304.5 pixels at a zoom of 150, so a size rounded to whole
    // pixels on its way could come back changed.
    const struct
    {
        const char* pszPhoto;
        POINT ptPoignee;
        const char16_t *pszMontree, *pszCachee;
        int nValeur;
        RECT rcAttendu;
        int nZoom = 100;
    } tabCas[] = {
        {"saisie_haut.png", {200, 100}, u"SC_VALH", u"SC_VALL", 150, {100, 70, 300, 220}},
        {"saisie_gauche.png", {100, 160}, u"SC_VALL", u"SC_VALH", 230, {70, 100, 300, 220}},
        {"saisie_zoom.png", {100, 160}, u"SC_VALL", u"SC_VALH", 203, {97, 100, 300, 220}, 150},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.pszPhoto);
        m_pclVue->FixeZoom(st.nZoom);
        Travaille();
        const auto sChamp = [](const char16_t* psz) { return sChaineFormatee(u"PopupPositionTracker.%s", psz); };
        const CXYString sSaisie = sChaineFormatee(u"PopupPositionTracker.%s.SAI_VAL", st.pszMontree);
        Souris(Appuie, st.ptPoignee, MK_RBUTTON);
        bureau::Etape([&] { Souris(Relache, st.ptPoignee, MK_RBUTTON); });
        bureau::Etape([&] {
            EXPECT_TRUE(nLitPropEntierChamp(sChamp(st.pszMontree), PROP_VISIBLE));
            EXPECT_FALSE(nLitPropEntierChamp(sChamp(st.pszCachee), PROP_VISIBLE));
            Photo(st.pszPhoto);
            EcritValeurChampEntier(sSaisie, st.nValeur);
            ::PostMessageW(pHandleChamp(u"PopupPositionTracker"), WM_USER + 25, 0, 0);
        });
        bureau::Etape([&] { EXPECT_EQ(nLitValeurChamp(sSaisie), st.nValeur); });
        bureau::Etape([this] { Souris(Appuie, {20, 20}); });
        bureau::Etape([this] { Souris(Relache, {20, 20}); });
        Travaille();
        EXPECT_EQ(m_pclChamp->GetRect(), st.rcAttendu);
        // Puts the control back at its first rectangle, on which the next row's handle and result
        // are reckoned.
        m_pclDoc->Annule(1);
    }
}

// At the corner of the view it stands inside a control that has room for it.
TEST_F(CBullesDuGlisser, ThePlaceToTypeInStaysInTheView)
{
    RECT rcVue, rc{};
    m_pclVue->GetWindowRect(&rcVue);
    m_pclChamp->ModifieRect({10, 10, 610, 430});
    m_pclDoc->UpdateAllViews(nullptr, 0);
    Travaille();
    Souris(Appuie, {610, 430}, MK_RBUTTON);
    bureau::Etape([this] { Souris(Relache, {610, 430}, MK_RBUTTON); });
    // Kept during the step, because the window is gone once Travaille returns.
    bureau::Etape([&] { rc = rcBulle(u"PopupPositionTracker"), Photo("saisie_dedans.png"); });
    bureau::Etape([this] { Souris(Appuie, {5, 5}); });
    bureau::Etape([this] { Souris(Relache, {5, 5}); });
    Travaille();
    // Two opposite corners are enough for a rectangle. PtInRect leaves out the right and bottom
    // edges, so the window may not even touch those of the view.
    EXPECT_TRUE(PtInRect(&rcVue, {rc.left, rc.top}) && PtInRect(&rcVue, {rc.right, rc.bottom}));
}
