// What is dragged over a window is attracted to its elements, and the guides that did it are shown.

#include "editing/guides/magnetism_positioner.h"
#include "editing/layers/window_handle_layer.h"
#include "tests/view/vue_fenetre.h"

namespace {

// Moves rectangles near other controls and checks where they come to rest and which guides explain
// it. The fixture holds one positioner, which is initialised after the controls are placed, and
// the result of the latest attempt, which rcAttire replaces and Dessine paints. Most tests call
// the positioner directly; the last one drags a real control with the mouse and goes through the
// view.
class CMagnetisme : public CVues
{
public:
    // In the colours of guides, over the window.
    void Dessine(CDC& clDC)
    {
        // m_pclResultat must be set whenever the view repaints with this drawing added, as it is
        // used here unchecked.
        CMagnetisme_ContextDessinFenPage clContexte(*m_pclVue, &clDC);
        m_pclResultat->Dessine(clContexte);
        // The result is in the units of the window; the context converts it, so the frame also
        // fits at a zoom of 200.
        const RECT rc = clContexte.rcVersEcran(m_pclResultat->GetRect());
        clDC.DrawFocusRect(&rc);
    }

protected:
    void SetUp() override
    {
        CVues::SetUp();
        clFenetre().ModifieTaille({500, 330}, false);
        m_pclDoc->UpdateAllViews(nullptr);
        m_pclPositionneur = std::make_unique<CMagnetisme_Positionneur>(clFenetre());
    }
    CEBase* pPose(const RECT& rc, int nType = 4)
    {
        CEBase* pclChamp = pAjoute(*m_pclDoc, nType);
        pclChamp->ModifieRect(rc);
        return pclChamp;
    }
    // The rectangle is a copy that bCalcule moves in place. What isn't attracted comes back as it
    // was, and then m_pclResultat stays null.
    RECT rcAttire(RECT rc, DWORD dwAxes = CMagnetisme_Positionneur::AXE_X | CMagnetisme_Positionneur::AXE_Y)
    {
        // A result left from the call before would contradict a false answer in the check below.
        m_pclResultat.reset();
        const bool bAttire = m_pclPositionneur->bCalcule(&clFenetre(), rc, m_pclResultat, dwAxes);
        EXPECT_EQ(bAttire, m_pclResultat != nullptr);
        return rc;
    }
    std::unique_ptr<CMagnetisme_Positionneur> m_pclPositionneur;
    std::unique_ptr<CMagnetisme_Resultat> m_pclResultat;
};

} // namespace

TEST_F(CMagnetisme, SidesMiddlesGapsAndMarginsAttract)
{
    CEBase* const pclDeplace = pPose({0, 0, 40, 20});
    pPose({100, 100, 200, 124});
    m_pclPositionneur->bInitialise(pclDeplace);
    constexpr DWORD X = CMagnetisme_Positionneur::AXE_X, Y = CMagnetisme_Positionneur::AXE_Y;
    const SIZE taille{clFenetre().GetRectLocal().right, clFenetre().GetRectLocal().bottom};
    RECT rcDedans;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    const struct
    {
        // Three pixels attract and four don't: 97 goes to 100, 96 stays. Right sides compare x +
        // 40, so 161 gives 201 and goes back to 200; middles compare x + 20, so 132 gives 152 and
        // goes to 150. The usual gap is 6: behind the control that is 200 + 6 = 206, before it 100
        // - 6 - 40 = 54.
        int x, y; // of a rectangle of 40 by 20
        DWORD dwAxes;
        int xApres, yApres;
        const char* pszQuoi;
    } tabCas[] = {
        {97, 200, X | Y, 100, 200, "left sides"},
        {96, 200, X | Y, 96, 200, "too far away"},
        {97, 200, Y, 97, 200, "not asked for"},
        {161, 200, X, 160, 200, "right sides"},
        {132, 200, X, 130, 200, "middles"},
        {208, 100, X | Y, 206, 100, "the gap behind"},
        {52, 105, X | Y, 54, 104, "the gap before, and bottoms"},
        {300, 132, X | Y, 300, 130, "the gap below"},
        {rcDedans.right - 44, 200, X, rcDedans.right - 46, 200, "the margin of the window"},
        {300, 4, Y, 300, 6, "the margin above"},
    };
    for (const auto& st : tabCas) {
        const RECT rc = rcAttire({st.x, st.y, st.x + 40, st.y + 20}, st.dwAxes);
        EXPECT_EQ((POINT{rc.left, rc.top}), (POINT{st.xApres, st.yApres})) << st.pszQuoi;
    }
    EXPECT_GT(taille.cx, 0);
}

TEST_F(CMagnetisme, EqualGapsAttractAndAreShown)
{
    CEBase* const pclDeplace = pPose({0, 250, 40, 274});
    pPose({20, 40, 70, 64});
    pPose({90, 40, 150, 64});
    pPose({300, 150, 400, 174});
    m_pclPositionneur->bInitialise(pclDeplace);
    // The first two controls leave 70 to 90 free between them, a gap of 20. The same gap behind
    // the second begins at 150 + 20 = 170, two pixels from where the rectangle is.
    EXPECT_EQ(rcAttire({172, 45, 212, 69}).left, 170); // 20 behind the second
    ASSERT_TRUE(m_pclResultat);
    const auto& tabGuides = m_pclResultat->tabGetGuides();
    const auto it = std::ranges::find(tabGuides, CMagnetisme_Guide::enGENRE::Distance,
                                      [](const auto& pcl) { return pcl->eGetGenre(); });
    // The casts below rely on this: the kind that was found is what tells the class of the guide.
    ASSERT_NE(it, tabGuides.end());
    EXPECT_EQ(static_cast<const CMagnetisme_GuideDistance&>(**it).nGetEcart(), 20);
    EXPECT_EQ(static_cast<const CMagnetisme_GuideDistance&>(**it).tabGetEcarts().size(), 1U);

    const auto clDessin = clCreeCompte<CImplSimpleCallBack_1Param<CMagnetisme, CDC&>>(this, &CMagnetisme::Dessine);
    m_pclVue->pGetCalquePoignee()->AjouteDessin(clDessin.pclGet());
    const auto Montre = [this](const char* pszNom, const RECT& rc) {
        rcAttire(rc);
        // A failed ASSERT leaves just this lambda, so the remaining pictures are still taken.
        ASSERT_TRUE(m_pclResultat) << pszNom;
        m_pclVue->Invalidate();
        Photographie(pszNom);
    };
    Montre("magnetisme_ecarts.png", {172, 45, 212, 69});
    Montre("magnetisme_bords.png", {298, 120, 340, 142});
    m_pclVue->FixeZoom(200);
    Montre("magnetisme_centres.png", {101, 100, 141, 124});
    // The layer was given a plain pointer, so the drawing is taken out before clDessin is
    // destroyed.
    m_pclVue->pGetCalquePoignee()->RetireDessin(clDessin.pclGet());
}

TEST_F(CMagnetisme, ResultsAreComparedByWhatTheyShow)
{
    pPose({100, 100, 200, 124});
    m_pclPositionneur->bInitialise(nullptr);
    const auto pclResultat = [this](int x) {
        rcAttire({x, 200, x + 40, 220});
        // Moved out of the fixture, otherwise the reset in the next rcAttire would destroy the
        // result.
        return std::move(m_pclResultat);
    };
    // 99 and 101 both end at 100 by the same left side, while 161 is drawn to the right side. 50
    // is near nothing and gives null, which equals null but no real result.
    const auto pcl1 = pclResultat(99), pcl2 = pclResultat(101), pcl3 = pclResultat(161), pcl4 = pclResultat(50);
    EXPECT_TRUE(CMagnetisme_Resultat::bEgal(pcl1.get(), pcl2.get()));
    EXPECT_FALSE(CMagnetisme_Resultat::bEgal(pcl1.get(), pcl3.get()));
    EXPECT_FALSE(CMagnetisme_Resultat::bEgal(pcl1.get(), pcl4.get()));
    EXPECT_TRUE(CMagnetisme_Resultat::bEgal(pcl4.get(), nullptr));
}

TEST_F(CMagnetisme, ADraggedControlIsAttractedWhileTheGuidesAreSeen)
{
    CEBase* const pclDeplace = pPose({40, 40, 120, 64});
    pPose({40, 100, 120, 124});
    m_pclVue->SetFocus();
    bureau::Travaille();
    const HWND hVue = m_pclVue->m_hWnd;
    // The control is held by its middle, so the pointer at 300,110 would put its corner at 260,98.
    // The top of the other control then draws it down to 100.
    const POINT ptDebut = ptVue(80, 52), ptFin = ptVue(300, 110); // two pixels higher than the other one
    bureau::Souris(hVue, bureau::enSOURIS::Appuie, ptDebut.x, ptDebut.y);
    for (const POINT pt : {POINT{ptDebut.x + 9, ptDebut.y}, ptFin, ptFin})
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, pt.x, pt.y); });
    // This step stands before the release, while the guides are still on the screen. Without
    // IMAGES in the environment it does nothing.
    bureau::Etape([] {
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/magnetisme_glisser.png").c_str());
    });
    bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Relache, ptFin.x, ptFin.y); });
    bureau::Travaille();
    EXPECT_EQ(pclDeplace->GetPosition(), (POINT{260, 100}));
}
