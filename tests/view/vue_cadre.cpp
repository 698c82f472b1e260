// What is around the editing view: its frame, columns beside it, windows that no view shows.

#include "elements/window/support_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "tests/mfc/bureau.h"
#include "tests/view/vue_fenetre.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/frame/frame_splitter.h"

// ---- Frame ----------------------------------------------------------------------------------------------------------

TEST_F(CVues, ABannerTakesItsRoomFromTheView)
{
    // Both rectangles are measured against the frame, so what the banner costs shows as a shift:
    // 20 pixels down and 2 to the right.
    RECT rcAvant = rcDans(*m_pclVue, clCadre());
    clCadre().FixeBandeau(11592, RGB(255, 120, 120));
    const RECT rc = rcDans(*m_pclVue, clCadre());
    EXPECT_EQ(rc.top, rcAvant.top + 20);
    EXPECT_EQ(rc.left, rcAvant.left + 2);
    EXPECT_EQ(rc.nHauteur(), rcAvant.nHauteur()); // the whole window is still seen
    // The banner's pixel is read only after the pending work has run, painting included.
    bureau::Travaille();
    EXPECT_EQ(bureau::nPixel(clCadre().m_hWnd, 5, 5), RGB(255, 120, 120));
    Photographie("bandeau.png");
}

TEST_F(CVues, AButtonAtTheEndOfABannerRunsItsCommand)
{
    constexpr UINT BULLE = 44111;
    clCadre().CreeBoutonBandeau(ID_REGLES, BULLE);
    // Looks 10 pixels in from the right edge and 10 down, halfway into a banner 20 high.
    // ChildWindowFromPoint returns the parent itself when no child covers the point, so the frame
    // as result means that there is no button.
    const auto hBout = [this] {
        RECT rc;
        clCadre().GetClientRect(&rc);
        return ::ChildWindowFromPoint(clCadre().m_hWnd, {rc.right - 10, 10});
    };
    const HWND hSans = hBout();
    clCadre().FixeBandeau(11592, RGB(255, 120, 120));
    EXPECT_EQ(hBout(), clCadre().m_hWnd) << "it needed a banner";
    clCadre().CreeBoutonBandeau(ID_REGLES, BULLE);
    ASSERT_NE(hBout(), clCadre().m_hWnd);
    // Without this, the child found could be the one that lay at that point before the banner
    // came.
    EXPECT_NE(hBout(), hSans);
    // The state is compared before and after, so the test holds whichever way the rulers start.
    const bool bAvant = clCadre().bReglesAffichees();
    Photographie("bouton_bandeau.png");
    for (const auto eAction : {bureau::enSOURIS::Appuie, bureau::enSOURIS::Relache})
        bureau::Souris(hBout(), eAction, 5, 5);
    bureau::Travaille();
    EXPECT_NE(clCadre().bReglesAffichees(), bAvant);
}

TEST_F(CVues, TheHostGetsAPictureOfTheWindow)
{
    SIZE taille{};
    ASSERT_TRUE(clCadre().bGetTailleApercu(taille, 0));
    EXPECT_EQ(taille.cx, clFenetre().GetTailleFenetre().cx);
    EXPECT_FALSE(clCadre().bGetTailleApercu(taille, 1));
    CDC clImage;
    clImage.CreateCompatibleDC(nullptr);
    CBitmap clBitmap;
    // The bitmap takes the size just reported and must be selected before the drawing: a new
    // memory DC holds a single monochrome pixel.
    clBitmap.CreateBitmap(taille.cx, taille.cy, 1, 32, nullptr);
    clImage.SelectObject(&clBitmap);
    ASSERT_TRUE(clCadre().bDessineApercu(clImage, 0));
    EXPECT_EQ(clImage.GetPixel(taille.cx / 2, 10), RGB(255, 255, 255)); // the caption
}

TEST_F(CVues, LongWritesDontDrawTheLiveWindow)
{
    clCadre().SuspendRedessinLive();
    EXPECT_FALSE(clFenetre().nLitProp(PROP_AFFICHAGEACTIF));
    // No call ends the suspension. The property comes back on once the pending work has run.
    bureau::Travaille();
    EXPECT_TRUE(clFenetre().nLitProp(PROP_AFFICHAGEACTIF));
}

// ---- Windows that no view shows -------------------------------------------------------------------------------------

TEST_F(CVues, WindowsWithoutAViewGetLiveWindowsForAWhile)
{
    {
        CXAutoCreateSCSupport clSupport(&clFenetre()); // shown already
        EXPECT_TRUE(clSupport.bCree());
        EXPECT_FALSE(clSupport.bEstCree());
    }
    // The support made nothing, so its end at the brace above must leave the window alone.
    EXPECT_TRUE(clFenetre().bFenetreExiste());

    // Declared before its support, so it is destroyed after it.
    CEFenetre clAutre(nullptr);
    CXAutoCreateSCSupport clSupport(&clAutre);
    EXPECT_FALSE(clSupport.bEstCree());
    EXPECT_TRUE(clSupport.bCree());
    EXPECT_TRUE(clSupport.bEstCree() && clAutre.bFenetreExiste());
    EXPECT_FALSE(IsWindowVisible(clAutre.pGetHwnd()));
    // A second call makes nothing and says so, whereas for a window shown already the first call
    // returned true.
    EXPECT_FALSE(clSupport.bCree());
    clSupport.Detache();
    EXPECT_FALSE(clAutre.bFenetreExiste());
}

// ---- Columns --------------------------------------------------------------------------------------------------------

namespace {
class CColonnes : public CSplitterFrameFenetre
{
public:
    // Joins the current widths with blanks, as in "190 180". GetColumnInfo also hands back a
    // minimum, which is dropped.
    std::string sLargeurs() const
    {
        std::string s;
        for (int i = 0; i < GetColumnCount(); ++i) {
            int nLargeur, nMin;
            GetColumnInfo(i, nLargeur, nMin);
            s += (i ? " " : "") + std::to_string(nLargeur);
        }
        return s;
    }
};
} // namespace

TEST_F(CVues, ColumnsShareTheWidth)
{
    CFrameWnd& clParent = *new CFrameWnd;
    ASSERT_TRUE(clParent.Create(nullptr, u"", WS_POPUP, {0, 0, 410, 200}));
    auto& clColonnes = *new CColonnes;
    ASSERT_TRUE(clColonnes.CreateStatic(&clParent, 1, 1));
    // The id from IdFromRowCol is how the splitter finds its pane again. The returned pointer owns
    // the C++ object, while the window goes with its parent.
    const auto Panneau = [&](int nColonne) {
        auto* pcl = new CStatic;
        pcl->Create(u"", WS_CHILD | WS_VISIBLE, {}, &clColonnes, clColonnes.IdFromRowCol(0, nColonne));
        return std::unique_ptr<CStatic>(pcl);
    };
    auto pclA = Panneau(0);
    clColonnes.SetWindowPos(nullptr, 0, 0, 410, 200, SWP_NOZORDER);
    clColonnes.RecalcLayout();
    const int nSeule = std::stoi(clColonnes.sLargeurs());
    SIZE taille;
    ASSERT_TRUE(clColonnes.bAjouteColonne(&taille));
    // Ten pixels go off first and the rest is halved: a single column of 400 would offer 195.
    EXPECT_EQ(taille.cx, (nSeule - 10) / 2);
    auto pclB = Panneau(1);
    clColonnes.bAjouteColonne(&taille); // the second becomes the third
    EXPECT_EQ(clColonnes.GetPane(0, 2), pclB.get());
    // Fills the gap left at index 1 before the next layout, which needs a pane in every column.
    // The order is now A, C, B.
    auto pclC = Panneau(1);
    clColonnes.RecalcLayout();

    int n1, n2, nMin;
    clColonnes.GetColumnInfo(0, n1, nMin);
    clColonnes.GetColumnInfo(1, n2, nMin);
    // The position counts from the splitter's edge, so the pane's left is added to the wanted
    // width.
    clColonnes.TrackColumnSize(n1 - 20 + rcDans(*pclA, clColonnes).left, 0);
    clColonnes.RecalcLayout();
    // Cutting at the last blank leaves the third column out: the 20 pixels move between the first
    // two.
    EXPECT_EQ(clColonnes.sLargeurs().substr(0, clColonnes.sLargeurs().rfind(' ')),
              std::to_string(n1 - 20) + " " + std::to_string(n2 + 20));

    clColonnes.RetireColonne(0); // its room goes to the next one
    EXPECT_FALSE(IsWindow(pclA->m_hWnd));
    EXPECT_EQ(clColonnes.GetPane(0, 0), pclC.get());
    // The drag cancels out, since (n1 - 20) + (n2 + 20) is n1 + n2. Comparing three characters
    // needs a sum from 100 to 999.
    EXPECT_EQ(clColonnes.sLargeurs().substr(0, 3), std::to_string(n1 + n2));
    // The MFC frame deletes itself with its window, but the splitter does not, hence the delete
    // that follows.
    clParent.DestroyWindow();
    delete &clColonnes;
}
