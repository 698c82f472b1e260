// Rulers under the mouse: guides come, go and are dragged, margins too, and elements with a side on them follow.

#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "tests/view/vue_fenetre.h"

namespace {

constexpr UINT ID_AJOUTEGUIDE = 33177, ID_SUPPRIMEGUIDE = 33178, ID_SUPPRIMETOUT = 33179;

// Plays the mouse on the two rulers of the frame. Positions are in window units, and ptRegle turns
// them into ruler pixels, so the same numbers serve at several zooms. A drag is written backwards:
// PuisBouge and PuisRelache queue the steps, then Appuie starts the press during which they run.
class CRegles : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        clFenetre().ModifieTaille({500, 300}, false);
        m_pclDoc->UpdateAllViews(nullptr);
        clCadre().AfficheRegles(true);
        bureau::Travaille();
    }
    CRegleBar& clRegle(bool bHorizontale) { return clCadre().clGetRegles().clGetBarre(bHorizontale); }
    const std::vector<int>& tabGuides(bool bHorizontale) { return clRegle(bHorizontale).GetGuides(); }

    // On a ruler, where the window has a position; across it in the middle.
    POINT ptRegle(bool bHorizontale, int nPosition)
    {
        // The position serves for both axes, and the one that doesn't belong to the ruler is
        // dropped after the change from view to ruler pixels: the horizontal ruler keeps pt.x and
        // takes 7 for y.
        POINT pt = ptVue(nPosition, nPosition);
        m_pclVue->MapWindowPoints(&clCadre().clGetBarreFenetre(bHorizontale), &pt, 1);
        return bHorizontale ? POINT{pt.x, 7} : POINT{7, pt.y};
    }
    void Appuie(bool bHorizontale, int nPosition)
    {
        const POINT pt = ptRegle(bHorizontale, nPosition);
        bureau::Souris(clCadre().clGetBarreFenetre(bHorizontale).m_hWnd, bureau::enSOURIS::Appuie, pt.x, pt.y);
    }
    // To be called before the press, which only comes back when the button is up.
    void PuisBouge(bool bHorizontale, int nPosition)
    {
        bureau::Etape([=, this] {
            // Worked out when the step runs, not when it is queued. The arguments are captured by
            // value because PuisBouge has returned by then.
            const POINT pt = ptRegle(bHorizontale, nPosition);
            bureau::Souris(clCadre().clGetBarreFenetre(bHorizontale).m_hWnd, bureau::enSOURIS::Bouge, pt.x, pt.y);
        });
    }
    void PuisRelache()
    {
        // The release goes to the view at 0, 0, whatever the last move was. The tests still expect
        // the guide where that move put it, so the drop must not take its place from the release.
        bureau::Etape([=, this] { bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Relache, 0, 0); });
    }
    void Glisse(bool bHorizontale, int nDe, int nA)
    {
        PuisBouge(bHorizontale, nA);
        PuisRelache();
        Appuie(bHorizontale, nDe);
        bureau::Travaille();
    }
    CEBase* pPose(const RECT& rc)
    {
        CEBase* pclChamp = pAjoute(*m_pclDoc, 4);
        pclChamp->ModifieRect(rc);
        return pclChamp;
    }
};

} // namespace

TEST_F(CRegles, GuidesAreDrawnFromARulerDraggedAndDeleted)
{
    PuisRelache();
    Appuie(true, 47);
    bureau::Travaille();
    EXPECT_EQ(tabGuides(true), std::vector{48}); // keeps to the graduations
    Glisse(true, 48, 100);
    EXPECT_EQ(tabGuides(true), std::vector{100});
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabGuides(true), std::vector{48});
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabGuides(true).empty());
    m_pclDoc->Refait(2);
    EXPECT_EQ(tabGuides(true), std::vector{100});
    Photographie("regles.png");
}

TEST_F(CRegles, ANewGuideBelongsToTheRulerBesideWhichItIsDropped)
{
    bureau::Etape([this] {
        const POINT pt = ptVue(200, 90); // over the window: the line lies across it
        bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Bouge, pt.x, pt.y);
    });
    PuisRelache();
    Appuie(true, 60);
    bureau::Travaille();
    EXPECT_TRUE(tabGuides(true).empty());
    EXPECT_EQ(tabGuides(false), std::vector{90});
    // The press at 30 makes another guide on the vertical ruler, and dropping it on 90 must not
    // leave 90 in the list twice.
    Glisse(false, 30, 90); // there is one already
    EXPECT_EQ(tabGuides(false), std::vector{90});
}

TEST_F(CRegles, ElementsFollowTheGuideOnWhichTheyLie)
{
    for (const int nZoom : {100, 200}) {
        m_pclVue->FixeZoom(nZoom);
        for (const int nGuide : {48, 150, 180}) clRegle(true).nAjouteGuide(nGuide);
        // Its left side lies on the guide at 48 and its right side, at 128, on none, so it moves
        // whole by 30, to 78 and 158. The next one also has its right side on the guide at 150,
        // which stays, so it shrinks from 102 to 72 wide.
        CEBase* const pclLibre = pPose({48, 20, 128, 44});
        CEBase* const pclTenu = pPose({48, 60, 150, 84}); // from one guide to another
        const auto EstEn = [&](RECT rcLibre, RECT rcTenu) {
            EXPECT_EQ(pclLibre->GetRect(), rcLibre) << nZoom;
            EXPECT_EQ(pclTenu->GetRect(), rcTenu) << nZoom;
        };
        PuisBouge(true, 78);
        bureau::Etape([] {
            if (const char* pszDossier = std::getenv("IMAGES"))
                bureau::bCapture(nullptr, (std::string(pszDossier) + "/regles_accroches.png").c_str());
        });
        PuisRelache();
        Appuie(true, 48);
        bureau::Travaille();
        EstEn({78, 20, 158, 44}, {78, 60, 150, 84});
        m_pclDoc->Annule(1);
        EXPECT_EQ(tabGuides(true).front(), 48);
        EstEn({48, 20, 128, 44}, {48, 60, 150, 84});

        // With Shift down the guide moves alone. The key must stay down until Glisse comes back,
        // as the whole drag runs inside it.
        bureau::Touche(VK_SHIFT, true);
        Glisse(true, 48, 78);
        bureau::Touche(VK_SHIFT, false);
        EXPECT_EQ(tabGuides(true).front(), 78);
        EstEn({48, 20, 128, 44}, {48, 60, 150, 84});
        m_pclDoc->Annule(3);
        // The guides put in by nAjouteGuide would otherwise still be there when the next zoom adds
        // its own three.
        clRegle(true) = CRegleBar();
        m_pclVue->FixeZoom(100);
    }
}

TEST_F(CRegles, MarginsGoTogetherWhileTheyAreEqual)
{
    const auto stMarges = [this] { return clRegle(true).stGetMarges(); };
    using MARGES = CRegleBar::stMARGES;
    Glisse(true, 6, 30);
    EXPECT_EQ(stMarges(), (MARGES{30, 30}));
    Glisse(true, 30, 400);
    // Margins that move together stop at the middle of the ruler: with a length of 500, a drop at
    // 400 would give 250 for both.
    const int nMoitie = clRegle(true).nGetLongueur() / 2;
    EXPECT_EQ(stMarges(), (MARGES{nMoitie, nMoitie}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(stMarges(), (MARGES{30, 30}));

    // Control parts the margins, and the end one moves alone. It is counted from the far end, so
    // on a ruler of 500 a drop at 400 would make it 100.
    bureau::Touche(VK_CONTROL, true);
    Glisse(true, clRegle(true).nGetPosition(REPERE_MARGEFIN), 400);
    bureau::Touche(VK_CONTROL, false);
    EXPECT_EQ(stMarges(), (MARGES{30, clRegle(true).nGetLongueur() - 400}));
    Glisse(true, 30, 12);
    EXPECT_EQ(stMarges(), (MARGES{12, clRegle(true).nGetLongueur() - 400}));
    // Three drags are left to undo: the one to 30, the one with Control and the one to 12. The
    // first drop at 400 was undone above.
    m_pclDoc->Annule(3);
    EXPECT_EQ(stMarges(), (MARGES{6, 6}));
}

TEST_F(CRegles, TheMenuAddsAndDeletes)
{
    const auto Choisit = [this](int nPosition, UINT nCommande) {
        bureau::RepondMenu(nCommande);
        const POINT pt = ptRegle(true, nPosition);
        bureau::Clique(clCadre().clGetBarreFenetre(true).m_hWnd, pt.x, pt.y, MK_RBUTTON);
        bureau::Travaille();
    };
    // The menu takes the place as it is, 47, where a plain press on the ruler goes to 48.
    Choisit(47, ID_AJOUTEGUIDE);
    EXPECT_EQ(tabGuides(true), std::vector{47});
    for (const int nGuide : {100, 200}) clRegle(true).nAjouteGuide(nGuide);
    Choisit(100, ID_SUPPRIMEGUIDE);
    EXPECT_EQ(tabGuides(true), (std::vector{47, 200}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabGuides(true), (std::vector{47, 100, 200})); // where it was
    Choisit(300, ID_SUPPRIMETOUT);
    EXPECT_TRUE(tabGuides(true).empty());
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabGuides(true), (std::vector{47, 100, 200}));

    // A click leaves a guide where it is; the second of a double click deletes it.
    const POINT pt = ptRegle(true, 200);
    const HWND hRegle = clCadre().clGetBarreFenetre(true).m_hWnd;
    bureau::Clique(hRegle, pt.x, pt.y);
    bureau::Souris(hRegle, bureau::enSOURIS::Double, pt.x, pt.y);
    bureau::Travaille();
    EXPECT_EQ(tabGuides(true), (std::vector{47, 100}));
}

TEST_F(CRegles, EveryFrameAroundAWindowHasItsGuides)
{
    // A second frame on the same document, with rulers of its own. The first is brought back to
    // the top for the press, and the guide must reach both.
    CFrameWnd* pclCadre = m_pclVues->CreateNewFrame(m_pclDoc, &clCadre());
    m_pclVues->InitialUpdateFrame(pclCadre, m_pclDoc);
    clCadre().BringWindowToTop();
    bureau::Travaille();
    PuisRelache();
    Appuie(true, 48);
    bureau::Travaille();
    EXPECT_EQ(tabGuides(true), std::vector{48});
    CRegle& clAutre = static_cast<CFrameFenetre*>(pclCadre)->clGetRegles();
    EXPECT_EQ(clAutre.clGetBarreH().GetGuides(), std::vector{48});
    pclCadre->DestroyWindow();
    bureau::Travaille();
    // The second frame is gone by now, so the undo has to work with the rulers that remain.
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabGuides(true).empty());
}

TEST_F(CRegles, TheyFollowTheSizeOfTheWindow)
{
    const auto clSur = [this](int nPosition) { // between two graduations
        const POINT pt = ptRegle(true, nPosition);
        bureau::Travaille();
        return bureau::nPixel(clCadre().clGetBarreFenetre(true).m_hWnd, pt.x, 13);
    };
    const COLORREF clDedans = clSur(303), clDehors = clSur(603);
    EXPECT_NE(clDedans, clDehors);
    clFenetre().ModifieTaille({250, 300}, false);
    m_pclDoc->UpdateAllViews(nullptr);
    EXPECT_EQ(clSur(303), clDehors);
}

TEST_F(CRegles, TheirCornerShowsAndHidesTheGuides)
{
    constexpr UINT ID_AFFICHEGUIDES = 28429;
    const HWND hBouton = ::GetWindow(clCadre().clGetBarreFenetre(true).m_hWnd, GW_CHILD);
    ASSERT_TRUE(hBouton);
    clRegle(true).nAjouteGuide(150);
    clCadre().RedessineRegles();
    const POINT pt = ptVue(150, 100);
    const COLORREF clGuide = clPoint(pt);
    // The guides are shown at first: one click hides them and clears the check mark, the next
    // brings both back. The point lies on the guide at 150, so its colour tells whether the guide
    // is drawn.
    for (const int nCoche : {0, 1}) {
        bureau::Clique(hBouton, 7, 7);
        bureau::Travaille();
        EXPECT_EQ(clEtat(ID_AFFICHEGUIDES).m_nCoche, nCoche);
        EXPECT_EQ(clPoint(pt) == clGuide, nCoche == 1);
    }
}
