// Layers over a view, drawn through its off-screen image, and the selection that the handle layer holds.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/selection/view_hints.h"
#include "tests/mfc/bureau.h"

#include <algorithm>

namespace {

// Writes the look into the blue channel so that a pixel read back tells which look was drawn: look
// 1 gives blue 255, look 3 gives 253. It serves looks from 1 to 255, since 0 would need 256, more
// than a byte holds.
constexpr COLORREF clCouleur(int nAspect) { return RGB(0, 0, 256 - nAspect); }

// A frame of which only the rectangle shows, in the colour of its look.
class CCadreEssai : public CCadreTracker
{
public:
    explicit CCadreEssai(const RECT& rc) : CCadreTracker(rc, solidLine | resizeOutside) {}
    // In MFC's terms 8 is the middle and -1 is nothing, so the whole rectangle counts as inside
    // and no handle is ever hit. PtInRect leaves out the right and bottom edges.
    int nHitTest(POINT pt) const override { return PtInRect(&GetRect(), pt) ? 8 : -1; }
    bool bFixeCurseur(CWnd*, UINT, POINT) const override { return false; }
    void Dessine(CDC* pclDC, int nAspect) override
    {
        // Kept so that CElementEssai::nAspect can tell the look even where another frame is
        // painted over this one.
        m_nAspect = nAspect;
        RECT rc = m_rect;
        // One pixel larger on each side puts the line just outside the element: A begins at x = 10
        // and its left line is at x = 9, where the tests read it.
        InflateRect(&rc, 1, 1);
        pclDC->Draw3dRect(&rc, clCouleur(nAspect), clCouleur(nAspect));
    }
    int nTrack(CWnd*, POINT, UINT, CElementSelection*) override { return 2; }

    int m_nAspect = 0;
};

// An element with a fixed name, rectangle and type. Each one enters itself in its parent's list on
// construction, and nothing here takes it out again: after FixeParent(nullptr) the old parent
// still lists it, and only the child's own link to its parent has changed.
class CElementEssai : public CElementSelection
{
public:
    CElementEssai(CElementEssai* pclParent, const char16_t* pszNom, const RECT& rc, int nType = 4)
        : CElementSelection(pclParent), m_sNom(pszNom), m_rc(rc), m_nType(nType)
    {
        FixeTracker(std::make_unique<CCadreEssai>(rc), 5);
        if (pclParent) pclParent->m_tabEnfants.push_back(this);
    }
    int nGetType() const override { return m_nType; }
    bool bEstConteneur() const override { return !m_tabEnfants.empty(); }
    CElementSelection* pGetEnfant(int n) const override
    {
        // An index out of range, a negative one included, gives null rather than reading past the
        // list.
        return n >= 0 && n < nGetNbEnfants() ? m_tabEnfants[n] : nullptr;
    }
    int nGetNbEnfants() const override { return static_cast<int>(m_tabEnfants.size()); }
    CXYString sGetNom() const override { return m_sNom; }
    RECT GetRect() const override { return m_rc; }
    // Changes the element's own rectangle; the frame was built with a copy and isn't told here.
    void ModifieRect(const RECT& rc) override { m_rc = rc; }
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }
    // The cast holds because the constructor installs a CCadreEssai. An element given another kind
    // of tracker must not be asked.
    int nAspect() const { return static_cast<CCadreEssai*>(pGetTracker())->m_nAspect; }

    // Plain pointers that own nothing: the elements are members of the fixture.
    std::vector<CElementSelection*> m_tabEnfants;
    CXYString m_sNom;
    RECT m_rc;
    int m_nType;
};

class CVueEssai : public CView
{
public:
    void OnDraw(CDC* pclDC) override
    {
        CDCDoubleBufferWnd clImage(pclDC, this);
        // White is the ground against which the tests tell a drawn pixel from an untouched one.
        clImage.FillSolidRect(&clImage.GetRectClient(), RGB(255, 255, 255));
        // The view can be painted before it has a layer, while the fixture is being built, and
        // after the layer has been taken away.
        if (m_pclCalque) m_pclCalque->DessineSur(&clImage, 0, 0);
        EXPECT_TRUE(clImage.bBufferActif());
        // Until this copy the drawing exists in the off-screen image alone, and clPoint reads the
        // window.
        clImage.Recopie();
        ++m_nDessins;
    }

    CCalque* m_pclCalque = nullptr;
    int m_nDessins = 0;
};

} // namespace

// A view of 300 by 200 with a handle layer over a small tree of elements. The tests change the
// selection through the layer, let the messages run so that the view paints, then read pixels,
// looks or the names that sSelection joins.
class CCalques : public CSurBureau
{
protected:
    CCalques()
    {
        CFrameWnd* pclCadre = pOuvreCadre();
        // Held by a plain pointer and not deleted here, as an MFC view frees itself when its
        // window is destroyed.
        m_pclVue = new CVueEssai;
        m_pclVue->Create(nullptr, u"", WS_CHILD | WS_VISIBLE, {0, 0, 300, 200}, pclCadre, 100);
        m_clPoignees = std::make_unique<CCalquePoignee>(true, nullptr, 0, m_pclVue);
        m_clPoignees->bCree(u"Calque Poignee", {0, 0, 300, 200}, m_pclVue, 1);
        // The elements are members with initializers, so they are all built before this body runs
        // and the tree is complete when the layer receives its root.
        m_clPoignees->FixeRacine(&m_clFenetre);
        m_pclVue->m_pclCalque = m_clPoignees.get();
        bureau::Travaille();
    }
    ~CCalques() override
    {
        // Detached first, so that a late paint finds null and not a freed layer. The layer then
        // goes before the view it was made on, and the elements go last, as members, after this
        // body.
        m_pclVue->m_pclCalque = nullptr;
        m_clPoignees.reset();
        m_pApp->m_pMainWnd->DestroyWindow();
    }
    // Joins the names in the order of the selection: "CA" means that C was selected first, then A.
    std::u16string sSelection() const
    {
        std::u16string s;
        for (int i = 0; i < m_clPoignees->nGetNbSelection(); ++i)
            s += m_clPoignees->pGetSelection(i)->sGetNom().sGetChaine();
        return s;
    }
    COLORREF clPoint(int x, int y) { return CClientDC(m_pclVue).GetPixel(x, y); }

    CVueEssai* m_pclVue;
    std::unique_ptr<CCalquePoignee> m_clPoignees;
    // The children below take the address of their parent and enter themselves in its list, so a
    // parent has to be declared before them.
    CElementEssai m_clFenetre{nullptr, u"FEN", {0, 0, 250, 150}, 1};
    // A, B and C overlap, and (35, 35) lies in all three, while (12, 12) lies in A alone. The zone
    // stands apart on the right with D inside it.
    CElementEssai m_clA{&m_clFenetre, u"A", {10, 10, 60, 40}};
    CElementEssai m_clB{&m_clFenetre, u"B", {20, 20, 80, 60}};
    CElementEssai m_clC{&m_clFenetre, u"C", {30, 30, 100, 80}};
    CElementEssai m_clZone{&m_clFenetre, u"Z", {120, 20, 220, 120}, 30};
    CElementEssai m_clDedans{&m_clZone, u"D", {130, 30, 160, 50}};
};

TEST_F(CCalques, TheViewDrawsThemAndGetsTheMouse)
{
    m_clPoignees->bAjouteElement(&m_clA, false); // as a rectangle does while it is drawn
    bureau::Travaille();
    EXPECT_EQ(clPoint(9, 25), RGB(0, 0, 255));
    // The window ends at 250, so the right line of its frame would fall exactly on this column.
    EXPECT_EQ(clPoint(250, 50), RGB(255, 255, 255)); // the window's own frame has gone

    const int nDessins = m_pclVue->m_nDessins;
    m_clPoignees->SetZoom(300);
    m_clPoignees->FixeOrigine(10, 20);
    m_clPoignees->InvalideRect();
    bureau::Travaille();
    // Greater and not one more: how many paints the messages bring isn't fixed.
    EXPECT_GT(m_pclVue->m_nDessins, nDessins);
    const POINT ptOrigine = m_clPoignees->GetOrigine();
    EXPECT_EQ(ptOrigine.x, 11);
    EXPECT_EQ(ptOrigine.y, 21);
    // At 300 % A begins at 30 and its line is at 29; less the origin of 11, that is column 18. Row
    // 60 plus 21 is 81, or 27 in the window, well within A's height.
    EXPECT_EQ(clPoint(29 - 11, 60), RGB(0, 0, 255));

    POINT pt{50, 60};
    m_pclVue->ClientToScreen(&pt);
    // The point lies over A, yet the window found there is the view: the layer puts none of its
    // own in the way of the mouse.
    EXPECT_EQ(WindowFromPoint(pt), m_pclVue->m_hWnd);
}

TEST_F(CCalques, CallbacksDrawAfterTheLayer)
{
    struct stDessinateur
    {
        // Red can't come from a frame, as clCouleur leaves that channel at 0.
        void Dessine(CDC& clDC) { clDC.SetPixel(5, 5, RGB(255, 0, 0)); }
    } clDessinateur;
    auto clDessin =
        clCreeCompte<CImplSimpleCallBack_1Param<stDessinateur, CDC&>>(&clDessinateur, &stDessinateur::Dessine);
    m_clPoignees->AjouteDessin(clDessin.pclGet());
    m_clPoignees->InvalideRect();
    bureau::Travaille();
    EXPECT_EQ(clPoint(5, 5), RGB(255, 0, 0));
    m_clPoignees->RetireDessin(clDessin.pclGet());
    // Back to one, the test's own reference: the layer has let go of the callback.
    EXPECT_EQ(clDessin->nGetReferences(), 1);
}

TEST_F(CCalques, ClicksCycleToggleAndClear)
{
    const POINT ptPile{35, 35}, ptVide{240, 140};
    // One click with the given keys, giving the selection it leaves, so that the lines below read
    // as a sequence. Each depends on what the one before left selected.
    const auto Clique = [&](UINT nTouches, POINT pt) {
        m_clPoignees->SelectionneAuPoint(nTouches, pt, SELECTION_CYCLE);
        return sSelection();
    };
    // With no element selected, the window itself counts as the selection.
    EXPECT_TRUE(m_clPoignees->bFenetreSelectionnee());
    // The last of the pile comes first. Further clicks at the same point go down through B and A,
    // then start again at C.
    EXPECT_EQ(Clique(0, ptPile), u"C");
    EXPECT_FALSE(m_clPoignees->bFenetreSelectionnee());
    EXPECT_EQ(Clique(0, ptPile), u"B");
    EXPECT_EQ(Clique(0, ptPile), u"A");
    EXPECT_EQ(Clique(0, ptPile), u"C");
    // With Ctrl the element is added behind C, and the same click again takes it out.
    EXPECT_EQ(Clique(MK_CONTROL, {12, 12}), u"CA");
    EXPECT_EQ(Clique(MK_CONTROL, {12, 12}), u"C");
    // Ctrl on an empty place keeps the selection; the plain click that follows clears it.
    EXPECT_EQ(Clique(MK_CONTROL, ptVide), u"C");
    EXPECT_EQ(Clique(0, ptVide), u"");
    EXPECT_TRUE(m_clPoignees->bFenetreSelectionnee());

    // A drag takes hold of one element of the pile, or of what is selected there, with Ctrl too.
    for (const UINT nTouches : {0u, static_cast<UINT>(MK_CONTROL)}) {
        // The first pass starts with nothing selected and takes C. B is then selected by hand, and
        // the second pass must hold B rather than cycle on to A.
        for (const char16_t* psz : {u"C", u"B"}) {
            m_clPoignees->SelectionneAuPoint(nTouches, ptPile, SELECTION_CYCLE | SELECTION_LISTE | SELECTION_GARDE);
            EXPECT_EQ(sSelection(), psz);
            m_clPoignees->SelectionneElement(&m_clB, SELECTION_SEUL);
        }
        // Empties the selection, so that the round with Ctrl starts like the one without.
        Clique(0, ptVide);
    }

    m_clA.FusionneGroupe(&m_clB);
    // A click on A brings the other member of its group along.
    EXPECT_EQ(Clique(0, {12, 12}), u"AB");
    m_clPoignees->SelectionneElement(&m_clA, SELECTION_SEUL);
    m_clPoignees->SelectionneElement(&m_clC, SELECTION_SEUL);
    EXPECT_EQ(sSelection(), u"C");
    // SELECTION_SEUL leaves the group aside: "A" and not "AB".
    m_clPoignees->SelectionneElement(&m_clA, SELECTION_SEUL);
    EXPECT_EQ(sSelection(), u"A");
    m_clA.QuitteGroupe();
}

TEST_F(CCalques, RectanglesEverythingAndWhatLeavesTheTree)
{
    // With true, elements must lie wholly inside. A ends at (60, 40) and B at (80, 60), within
    // (85, 65), but C reaches (100, 80) and is left out. With false, being touched is enough and C
    // joins them.
    m_clPoignees->SelectionneDansRect({0, 0, 85, 65}, true, false);
    EXPECT_EQ(sSelection(), u"AB");
    m_clPoignees->SelectionneDansRect({0, 0, 85, 65}, false, false);
    EXPECT_EQ(sSelection(), u"ABC");
    m_clPoignees->SelectionneTout();
    // The window itself isn't among them, and D follows the zone that contains it.
    EXPECT_EQ(sSelection(), u"ABCZD");

    m_clB.FixeParent(nullptr);
    // The update compares the selection with the tree: B no longer leads up to the root, so it is
    // dropped and the others keep their order.
    m_clPoignees->Invalide(nullptr, MAJ_ELEMENTS, nullptr);
    EXPECT_EQ(sSelection(), u"ACZD");
    EXPECT_FALSE(m_clPoignees->bContientElement(&m_clB));
    m_clB.FixeParent(&m_clFenetre);

    CIndicationElements clColles(&m_clB);
    // The hint names the elements to select, and B alone replaces the four that were selected.
    m_clPoignees->Invalide(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clColles);
    EXPECT_EQ(sSelection(), u"B");
    m_clPoignees->RetireElement(&m_clB, true, true);
    m_clPoignees->Invalide(nullptr, 0, nullptr);
    EXPECT_TRUE(m_clPoignees->bFenetreSelectionnee());
    // Index 0 is already out of range when nothing is selected, and that throws instead of giving
    // null.
    EXPECT_THROW(m_clPoignees->pGetSelection(0), CInvalidArgException);
}

TEST_F(CCalques, LooksTellThePrincipalElementAndLocksStopTheMouse)
{
    const auto nAspectVu = [&] { // of A, on its left
        bureau::Travaille();
        // The reverse of clCouleur: blue 253 gives back look 3.
        return 256 - GetBValue(clPoint(9, 25));
    };
    m_clPoignees->SelectionneElement(&m_clA, 0);
    EXPECT_EQ(nAspectVu(), 1);
    m_clPoignees->SelectionneTout();
    // Alone A has look 1. Among several it has 3, the principal one's, and B below has 2.
    EXPECT_EQ(nAspectVu(), 3);

    CElementSelectionArrayEx tab;
    for (CElementSelection* pcl : {&m_clA, &m_clB, &m_clC}) tab.Add(pcl);
    m_clPoignees->bModifieSelection(tab, SELECTION_LISTE);
    bureau::Travaille();
    // Asked of the frames and not read from the pixels, since these three elements overlap.
    EXPECT_EQ(m_clA.nAspect(), 3);
    EXPECT_EQ(m_clB.nAspect(), 2);

    m_clPoignees->SelectionneElement(&m_clDedans, 0);
    bureau::Travaille();
    EXPECT_EQ(m_clDedans.nAspect(), 1);
    const auto nPoints = [&] { // of the dotted line around the zone, on its left
        int n = 0;
        // Counts 80 rows of the zone's left edge. More than 10 marked and fewer than 80 means a
        // line that is there but has gaps.
        for (int y = 30; y < 110; ++y) n += clPoint(120, y) != RGB(255, 255, 255);
        return n;
    };
    EXPECT_GT(nPoints(), 10);
    EXPECT_LT(nPoints(), 80);
    EXPECT_EQ(m_clPoignees->pElementSurCadre({135, 35}), &m_clDedans);
    // The point lies in A, but A isn't selected any more and has no frame to be found.
    EXPECT_EQ(m_clPoignees->pElementSurCadre({12, 12}), nullptr);
}
