// Previews in dialogs: as large as fits, drawn by what they show.

#include "dialogs/fields/control_previews.h"
#include "dialogs/fields/preview_support.h"
#include "platform/windows/kernel.h"
#include "tests/mfc/bureau.h"

namespace {

constexpr COLORREF ROUGE = RGB(255, 0, 0);

// A red window of its own.
class CFenetreRouge : public CWnd
{
public:
    // The DC to draw into comes in wParam. No WM_PAINT handler is mapped, so red appears when the
    // window is asked to print its client area, not when it paints itself.
    LRESULT OnImprime(WPARAM wParam, LPARAM)
    {
        RECT rc;
        GetClientRect(&rc);
        CDC::FromHandle(reinterpret_cast<HDC>(wParam))->FillSolidRect(&rc, ROUGE);
        return 0;
    }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(CFenetreRouge, CWnd)
ON_MESSAGE(WM_PRINTCLIENT, &CFenetreRouge::OnImprime)
END_MESSAGE_MAP()

class CObjetEssai : public IObjetApercu
{
public:
    explicit CObjetEssai(SIZE taille) : m_taille(taille) {}
    void Detache() override { m_clFenetre.DestroyWindow(); }
    HWND hGetFenetre() override { return m_clFenetre.m_hWnd; }
    // The window is made without WS_VISIBLE, so it doesn't show by itself under the host.
    // hGetFenetre has a handle from here until Detache.
    bool bAttache(HWND hHote, bool) override
    {
        return m_clFenetre.Create(nullptr, u"", WS_CHILD, {0, 0, m_taille.cx, m_taille.cy}, CWnd::FromHandle(hHote), 1);
    }
    void Redimensionne(int nLargeur, int nHauteur) override { m_taille = {nLargeur, nHauteur}; }
    SIZE GetTaille() override { return m_taille; }

    CFenetreRouge m_clFenetre;
    SIZE m_taille;
};

class CListeEssai : public CImplInterfaceAddRefRelease<IListViewApercu>
{
public:
    explicit CListeEssai(HWND hWnd) : m_hWnd(hWnd) {}
    HWND hGetFenetre() override { return m_hWnd; }
    void GetRectangles(RECT& rcTout, RECT& rcCellule) override
    {
        // The whole is 100 by 60 and the cell a 30 by 30 square inside it. DessineVignette fills
        // that same 100 by 60, so the enlargement is left to the preview.
        rcTout = {0, 0, 100, 60};
        rcCellule = {10, 10, 40, 40};
    }
    void DessineVignette(HDC hDC) override { CDC::FromHandle(hDC)->FillSolidRect(0, 0, 100, 60, RGB(230, 230, 230)); }

private:
    HWND m_hWnd;
};

} // namespace

class CApercus : public CSurBureau
{
protected:
    // The frame is destroyed in the destructor body, while m_clPlace, its child window, is still a
    // whole object.
    ~CApercus() override { m_pApp->m_pMainWnd->DestroyWindow(); }
    CFrameWnd* m_pclCadre = pOuvreCadre();
    CWnd* pclPlace(int cx, int cy)
    {
        m_clPlace.Create(nullptr, u"", WS_CHILD | WS_VISIBLE, {0, 0, cx, cy}, m_pclCadre, 1);
        return &m_clPlace;
    }
    CWnd m_clPlace;
};

TEST(Apercus, ControlsShrinkToFitAndNeverGrow)
{
    // 230 / 400 allows 57 %, taken down to a step of 5: 55 %, thus 220 by 165. The 10 and 35
    // pixels left over are halved, giving 5 and 17.
    const stPLACEAPERCU st = stPlaceApercu({230, 200}, {400, 300}, ZOOM_AUTOMATIQUE, 100);
    EXPECT_EQ(st.nZoom, 55);
    EXPECT_EQ(st.taille.cx, 220);
    EXPECT_EQ(st.ptDecalage.x, 5);
    EXPECT_EQ(st.ptDecalage.y, 17);
    EXPECT_EQ(stPlaceApercu({203, 200}, {240, 180}, ZOOM_AUTOMATIQUE, 100).taille.cx, 192) << "204 would be cut";
    // A small control stops at the last argument, 150, though 40 by 30 would fit five times over.
    // A fixed zoom of 100 is multiplied by that argument.
    EXPECT_EQ(stPlaceApercu({230, 200}, {40, 30}, ZOOM_AUTOMATIQUE, 150).nZoom, 150);
    EXPECT_EQ(stPlaceApercu({230, 200}, {400, 300}, 100, 150).nZoom, 150);
    EXPECT_EQ(stPlaceApercu({230, 200}, {400, 300}, ZOOM_ADAPTE, 150).nZoom, 100);
    EXPECT_EQ(stPlaceApercu({203, 296}, {240, 200}, ZOOM_AUTOMATIQUE, 100).nZoom, 80) << "85 would cut its right edge";
}

TEST_F(CApercus, TheControlDrawsItselfInThePreview)
{
    // Declared before clApercu, so the preview is destroyed first, while the objects it was given
    // still exist.
    CObjetEssai clGrand({400, 100}), clPetit({20, 10});
    CStaticAcceuil clApercu(PRF_CLIENT, ZOOM_AUTOMATIQUE);
    clApercu.FixeFond(RGB(255, 255, 255));
    EXPECT_FALSE(clApercu.bCree(&clGrand, nullptr, nullptr));
    ASSERT_TRUE(clApercu.bCree(&clGrand, nullptr, pclPlace(204, 104)));
    bureau::Travaille();
    // 204 / 400 allows 50 %, so the object becomes 200 by 50. Centred, it covers about rows 25 to
    // 75, and row 20 shows the background.
    EXPECT_EQ(clApercu.nGetZoom(), 50);
    EXPECT_EQ(bureau::nPixel(clApercu, 5, 50), ROUGE);
    EXPECT_EQ(bureau::nPixel(clApercu, 5, 20), RGB(255, 255, 255));

    ASSERT_TRUE(clApercu.bCree(&clPetit, nullptr, nullptr)); // in its place
    EXPECT_EQ(clGrand.hGetFenetre(), nullptr);
    LoadLibraryW(u"MSIMG32");
    clApercu.FixeOpacite(50);
    m_clPlace.SetWindowPos(nullptr, 0, 0, 104, 54, SWP_NOMOVE | SWP_NOZORDER);
    clApercu.Redimensionne();
    EXPECT_EQ(clApercu.nGetZoom(), 100);
    // At half opacity the white background gives green about 255 / 2. The object is 20 wide in the
    // middle of 104, so x = 62 is already beside it.
    EXPECT_NEAR(GetGValue(bureau::nPixel(clApercu, 50, 25)), 127, 2);
    EXPECT_EQ(bureau::nPixel(clApercu, 62, 25), RGB(255, 255, 255));
}

TEST_F(CApercus, SmallCellsAreEnlargedUnderTheirArrows)
{
    CStaticAcceuilListView clApercu;
    const auto clListe = clCreeCompte<CListeEssai>(m_pclCadre->m_hWnd);
    ASSERT_TRUE(clApercu.bCree(clListe.pclGet(), pclPlace(304, 204)));
    bureau::Travaille();
    // The picture takes 200 by 120 and leaves a margin. 300 % would still fit the place, so the
    // zoom stops before the largest size possible.
    EXPECT_EQ(clApercu.nGetZoom(), 200);
    EXPECT_EQ(bureau::nPixel(clApercu, 20, 100), RGB(255, 255, 255));
    EXPECT_EQ(bureau::nPixel(clApercu, 55, 45), RGB(230, 230, 230));
    const auto bFleche = [&](int x, int y) { return bureau::nPixel(clApercu, x, y) == 0x4AC1F2; };
    ASSERT_TRUE(bFleche(100, 55)); // the cell's width
    // The row is followed both ways from the middle to find the tips. Four pixels in from each tip
    // the arrow must also cover a row two higher, as a head does that narrows towards its tip.
    int nGauche = 100, nDroite = 100;
    while (bFleche(nGauche - 1, 55)) --nGauche;
    while (bFleche(nDroite + 1, 55)) ++nDroite;
    EXPECT_TRUE(bFleche(nGauche + 4, 53));
    EXPECT_TRUE(bFleche(nDroite - 4, 53)) << "both heads point outwards";
    if (const char* pszDossier = getenv("IMAGES"))
        bureau::bCapture(*m_pclCadre, (pszDossier + std::string("/liste.png")).c_str());
}

TEST_F(CApercus, AControlThatIsTakenOverShowsFrameAfterFrame)
{
    struct CImages : CImplAddRefRelease<IApercuAnime> // each of its own red
    {
        explicit CImages(int nNombre) { m_clStyle.FixeColonnesLignes(nNombre, 1); }
        IStyleImage& clGetStyle() override { return m_clStyle; }
        void Dessine(HDC hDC, const RECT& rc) override
        {
            CDC::FromHandle(hDC)->FillSolidRect(&rc, RGB(100 + m_clStyle.nGetImageCourante(), 0, 0));
        }
        void PrepareAnimation(int) override {}
        void Demarre(HWND, UINT_PTR n) override { m_nMinuterie = n; }
        void Avance(HWND hWnd) override
        {
            // The current image counts from 0 and the selection from 1, so + 2 means the next one:
            // index 0 selects number 2, which is index 1 and gives red 101.
            m_clStyle.nSelectionneImage(m_clStyle.nGetImageCourante() + 2);
            InvalidateRect(hWnd, nullptr, TRUE);
        }
        void Arrete() override { m_nMinuterie = 0; }
        CStyleImageLocal m_clStyle;
        UINT_PTR m_nMinuterie = 0;
    };
    pclPlace(60, 40);
    CWndSupportSimpleApercu clSupport;
    ASSERT_TRUE(clSupport.Create(nullptr, u"", WS_CHILD | WS_VISIBLE, {0, 0, 60, 40}, &m_clPlace, 1));
    const auto clTrois = clCreeCompte<CImages>(3), clSeule = clCreeCompte<CImages>(1);
    const auto nRouge = [&] {
        bureau::Travaille();
        return bureau::nPixel(clSupport, 30, 20);
    };
    clSupport.FixeApercu(clTrois);
    EXPECT_EQ(nRouge(), RGB(100, 0, 0));
    ASSERT_NE(clTrois->m_nMinuterie, 0u);
    // Sent by hand with the id that Demarre was given; a message with another id must leave the
    // image as it is.
    clSupport.SendMessage(WM_TIMER, clTrois->m_nMinuterie);
    EXPECT_EQ(nRouge(), RGB(101, 0, 0));
    clSupport.SendMessage(WM_TIMER, clTrois->m_nMinuterie + 1); // somebody else's
    EXPECT_EQ(nRouge(), RGB(101, 0, 0));

    clSupport.FixeApercu(clSeule);
    // Replacing a preview calls Arrete on the old one. One with a single image isn't started, so
    // its id is still 0.
    EXPECT_EQ(clTrois->m_nMinuterie, 0u);
    EXPECT_EQ(clSeule->m_nMinuterie, 0u); // nothing to run
    EXPECT_EQ(nRouge(), RGB(100, 0, 0));
    clSupport.FixeApercu(nullptr);
    EXPECT_NE(nRouge(), RGB(100, 0, 0));
    clSupport.DestroyWindow();
}
