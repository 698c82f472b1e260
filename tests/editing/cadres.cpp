// The frame of an element by itself: where its handles lie, how a drag is adjusted, and what is typed instead.

#include "editing/trackers/element_trackers.h"
#include "editing/trackers/inner_frame_tracker.h"
#include "tests/mfc/bureau.h"

#include <algorithm>

namespace {

// Drags the handles of a frame in a bare window, with no document behind it, and compares the
// rectangle and the answer of nTrack. nTrack returns only when the drag is over, so nGlisse queues
// the moves and the ending before calling it. For typed values CCadreEssai supplies CSaisieEssai,
// which answers with set mouse points and notes each push. The last tests drag nothing: they ask
// the frames where their handles, borders and repeat lines lie.
constexpr DWORD TOUTES = TRACKER_POIGNEES | 1;

// Types what the test wants, then lets the user click elsewhere.
class CSaisieEssai : public ISaisieTracker
{
public:
    // The list belongs to the frame, so it can still be read when this object is gone.
    CSaisieEssai(HWND hFenetre, POINT ptVise, std::vector<int>& tabPousses)
        : m_hFenetre(hFenetre), m_ptVise(ptVise), m_tabPousses(tabPousses)
    {
    }
    HWND hGetFenetre() const override { return m_hFenetre; }
    void Place(CWnd&, POINT, bool) override {}
    void AfficheValeurs() override {}
    POINT ptGetSouris(int nPousse) override
    {
        m_tabPousses.push_back(nPousse);
        // Pushes 0 and 1 answer with the same point, as if the value changed nothing yet; from 2
        // on it is the point aimed at.
        return nPousse < 2 ? POINT{100, 100} : m_ptVise;
    }

private:
    HWND m_hFenetre;
    POINT m_ptVise;
    std::vector<int>& m_tabPousses;
};

class CCadreEssai : public CCadreTracker
{
public:
    explicit CCadreEssai(const RECT& rc, UINT nStyle = STYLE_TRACKER, DWORD dwOptions = TOUTES)
        : CCadreTracker(rc, nStyle)
    {
        nModifieDrapeauxEtat(dwOptions, ~0U);
    }
    std::unique_ptr<ISaisieTracker> pCreeSaisie(POINT) override
    {
        return std::make_unique<CSaisieEssai>(m_hSaisie, POINT{110, 100}, m_tabPousses);
    }

    HWND m_hSaisie = nullptr;
    std::vector<int> m_tabPousses;
};

} // namespace

class CCadresElements : public CSurBureau
{
protected:
    // From the handle at a corner or side to a point; answers what nTrack does.
    int nGlisse(CCadreTracker& clCadre, CWnd* pclFenetre, int nPoignee, std::initializer_list<POINT> tabPoints,
                bool bEchappe = false, std::function<void()> pfnAvantFin = {})
    {
        using enum bureau::enSOURIS;
        RECT rc;
        clCadre.GetRectPoignee(nPoignee, rc);
        // Moves count from the middle of the handle, which is also the point given to nTrack.
        const POINT pt{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
        const HWND hFenetre = pclFenetre->m_hWnd;
        bureau::Souris(hFenetre, Appuie, pt.x, pt.y);
        bureau::Travaille();
        POINT ptFin = pt;
        for (const POINT ptDelta : tabPoints) {
            ptFin = {pt.x + ptDelta.x, pt.y + ptDelta.y};
            // Copied, not referenced: the steps run later, when ptFin already holds the last
            // point.
            bureau::Etape([=] { bureau::Souris(hFenetre, Bouge, ptFin.x, ptFin.y); });
        }
        if (pfnAvantFin) bureau::Etape(std::move(pfnAvantFin));
        if (bEchappe) bureau::Etape([] { bureau::bTouche("Escape"); });
        if (!bEchappe) bureau::Etape([=] { bureau::Souris(hFenetre, Relache, ptFin.x, ptFin.y); });
        const int nResultat = clCadre.nTrack(pclFenetre, pt, SUIVI_DEPLACE, nullptr);
        // Escape ends the drag with the button still down; it is released so that the next drag
        // starts with it up.
        if (bEchappe) bureau::Souris(hFenetre, Relache, ptFin.x, ptFin.y);
        bureau::Travaille();
        return nResultat;
    }
};

TEST_F(CCadresElements, DragsAreAdjusted)
{
    CWnd* pclFenetre = pOuvreCadre(600, 500);
    const RECT rcDebut{100, 100, 140, 140};
    struct stCAS
    {
        const char* pszQuoi;
        DWORD dwOptions;
        int nPoignee;
        POINT ptDelta;
        RECT rcVoulu;
        int nTouche = 0;
    };
    constexpr DWORD AIMANTS = TRACKER_AIMANT_DROITE | TRACKER_AIMANT_BAS;
    // With a greatest width of 200 the right edge stops at 300. With the magnets on, that width
    // attracts instead of limiting: +172 gives 312, which is drawn to 300, while +190 gives 330
    // and stays. Likewise +130 makes a width of 170, close enough to 160 x 90 to take both its
    // sizes; Shift leaves it at 270. Under TRACKER_PROPORTIONNEL the square stays a square, so 20
    // across and 10 down give 60 x 60.
    const stCAS tabCas[] = {
        {"free", TOUTES, 2, {13, 7}, {100, 100, 153, 147}},
        {"greatest size", TOUTES, 5, {270, 0}, {100, 100, 300, 140}},
        {"least size", TOUTES, 7, {90, 0}, {132, 100, 140, 140}},
        {"attracts", TOUTES | AIMANTS, 5, {172, 0}, {100, 100, 300, 140}},
        {"too far to attract", TOUTES | AIMANTS, 5, {190, 0}, {100, 100, 330, 140}},
        {"a known size, both ways", TOUTES | AIMANTS, 5, {130, 0}, {100, 100, 260, 190}},
        {"not with Shift", TOUTES | AIMANTS, 5, {130, 0}, {100, 100, 270, 140}, VK_SHIFT},
        {"in proportion", TOUTES | TRACKER_PROPORTIONNEL, 2, {20, 10}, {100, 100, 160, 160}},
        {"from the top the left side follows", TOUTES | TRACKER_PROPORTIONNEL, 4, {0, -20}, {80, 80, 140, 140}},
        {"corners that move", TOUTES | TRACKER_COINS_DEPLACENT | TRACKER_BOUGE_X, 0, {20, 30}, {120, 100, 160, 140}},
    };
    for (const stCAS& st : tabCas) {
        CCadreEssai clCadre(rcDebut, STYLE_TRACKER, st.dwOptions);
        clCadre.FixeTailleMax({200, 300});
        clCadre.AjouteTailleMagnetique({160, 90, true});
        if (st.nTouche) bureau::Touche(st.nTouche, true);
        // The first small move must leave no trace in the result, as each point is reckoned from
        // the start. 1 is the answer when the rectangle has changed.
        EXPECT_EQ(nGlisse(clCadre, pclFenetre, st.nPoignee, {{1, 1}, st.ptDelta}), 1) << st.pszQuoi;
        // Released before the next case, which would otherwise lose its magnets too.
        if (st.nTouche) bureau::Touche(st.nTouche, false);
        EXPECT_EQ(clCadre.GetRect(), st.rcVoulu) << st.pszQuoi;
    }

    CCadreEssai clPas(rcDebut);
    clPas.FixePas({10, 10}, {4, 0});
    EXPECT_EQ(nGlisse(clPas, pclFenetre, 5, {{-3, 0}}), 1);
    // Edges fall on multiples of 10 shifted by 4: 140 - 3 = 137 goes to 134, the nearer of 134 and
    // 144. Only the side that is dragged is adjusted.
    EXPECT_EQ(clPas.GetRect(), (RECT{100, 100, 134, 140}));

    for (const bool bEchappe : {false, true}) { // back where it was, and given up
        CCadreEssai clCadre(rcDebut);
        // 3 says that nothing changed, whether the handle came back to its start or Escape cut the
        // drag short.
        EXPECT_EQ(nGlisse(clCadre, pclFenetre, 2, {{30, 30}, {bEchappe ? 40 : 0, 0}}, bEchappe), 3);
        EXPECT_EQ(clCadre.GetRect(), rcDebut);
        EXPECT_EQ(::GetCapture(), nullptr);
    }
    pclFenetre->DestroyWindow();
}

TEST_F(CCadresElements, ADragLeavesNothingBehind)
{
    CWnd* pclFenetre = pOuvreCadre(600, 500);
    const auto nTraces = [&] { // where all frames of the drag cross; every other pixel is theirs
        CClientDC clDC(pclFenetre);
        int n = 0;
        for (int i = 90; i < 240; ++i) n += clDC.GetPixel(i, i + 1) != clDC.GetPixel(5, 5);
        return n;
    };
    CCadreEssai clCadre({100, 100, 140, 140});
    int nPendant = 0;
    EXPECT_EQ(nGlisse(clCadre, pclFenetre, 2, {{20, 20}, {60, 50}, {90, 80}}, false, [&] { nPendant = nTraces(); }), 1);
    // Shows that nTraces does see a frame; without this the 0 after the drag would prove nothing.
    EXPECT_GT(nPendant, 0);
    EXPECT_EQ(nTraces(), 0);
    pclFenetre->DestroyWindow();
}

TEST_F(CCadresElements, AValueTypedIsPushedOnUntilSomethingChanges)
{
    CWnd* pclFenetre = pOuvreCadre();
    CWnd clSaisie;
    clSaisie.CreateEx(0, AfxRegisterWndClass(0), u"", WS_CHILD | WS_VISIBLE, RECT{200, 10, 260, 40}, pclFenetre, 5);
    CCadreEssai clCadre({40, 40, 60, 60});
    clCadre.FixeZoom(250);
    clCadre.m_hSaisie = clSaisie.m_hWnd;
    bureau::Souris(pclFenetre->m_hWnd, bureau::enSOURIS::Bouge, 100, 100);
    bureau::Travaille();
    bureau::Etape([&] { clSaisie.PostMessage(ISaisieTracker::WM_SAISIE); });
    bureau::Etape([&] { bureau::Clique(pclFenetre->m_hWnd, 10, 10); });
    EXPECT_EQ(clCadre.nTrack(pclFenetre, {40, 40}, SUIVI_SAISIE, nullptr), 1);
    // The value is pushed again while the rectangle stays the same, and no further once push 2 has
    // moved it.
    EXPECT_EQ(clCadre.m_tabPousses, (std::vector{0, 1, 2}));
    // From 100 to 110 is 10 pixels, or 4 units at a zoom of 250, so the left side goes from 40 to
    // 44.
    EXPECT_EQ(clCadre.GetRect(), (RECT{44, 40, 60, 60}));
    pclFenetre->DestroyWindow();
}

TEST_F(CCadresElements, PartsAreFoundWhereTheyAreDrawn)
{
    CCadreEssai clBord({100, 100, 200, 160}, STYLE_TRACKER, TOUTES | TRACKER_BORD_DEPLACE);
    EXPECT_EQ(clBord.nHitTest({150, 130}), -1); // the inside belongs to what lies there
    // 8 stands for the border between the handles, hit 2 pixels above the top edge; at a corner
    // the handle wins.
    EXPECT_EQ(clBord.nHitTest({120, 98}), 8);
    EXPECT_EQ(clBord.nHitTest({98, 98}), 0);

    const auto ptCentre = [](const CCadreTracker& cl, int nPoignee) {
        RECT rc;
        cl.GetRectPoignee(nPoignee, rc);
        return POINT{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    };
    const CCadreTrackerExterne clExterne({0, 0, 200, 100});
    // The handles of the sides sit 10 from a corner instead of in the middle, which would be 100.
    // The margin of 1 allows for halves lost in the division.
    EXPECT_NEAR(ptCentre(clExterne, 4).x, 10, 1); // near the left corner
    EXPECT_NEAR(ptCentre(clExterne, 5).y, 90, 1); // near the lower one
    const CCadreTrackerInterne clInterne({0, 0, 100, 40});
    EXPECT_NEAR(ptCentre(clInterne, 4).x, 90, 1);
    EXPECT_NEAR(ptCentre(clInterne, 7).y, 30, 1);
}

TEST_F(CCadresElements, LoopersShowWhereTheirPatternComesBack)
{
    CCadreTrackerPourZR clCadre({10, 20, 60, 40});
    clCadre.InitDepuisZoneRepetee({.nLargeurTotale = 120, .nHauteurTotale = 45, .bChevauche = false});
    // Two widths of 50 fit in 120 and two heights of 20 in 45, so the lines stand at x = 10 + 50 -
    // 1 = 59 and 109, and at y = 40 and 60. The remainder gets no line.
    EXPECT_EQ(clCadre.tabConstruitLignes(),
              (std::vector<RECT>{{59, 20, 59, 61}, {109, 20, 109, 61}, {10, 40, 111, 40}, {10, 60, 111, 60}}));
    clCadre.FixeRect({10, 20, 10, 40});
    // A pattern of no width never advances, yet the call must come to an end, with a single line
    // at 10 + 0 - 1 = 9.
    EXPECT_EQ(std::ranges::count(clCadre.tabConstruitLignes(), 9, &RECT::left), 1);
}
