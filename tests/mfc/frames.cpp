/*
 * Checks how frames lay out their bars, panes and scroll bars, and how documents, views and child
 * windows come and go. Most tests open a main window through the fixture, act on it by calls or
 * scripted input, let the desk run, and compare rectangles, titles or the journal. The view writes
 * what it is told into a static journal, and the document counts its living instances and can be
 * told to fail. The template joins both to MDI child frames. As journal, count and failure flag
 * are static, they outlast a test: the journal is emptied on opening, and whoever sets the flag
 * must put it back.
 */
#include "platform/mfc/gdi.h"
#include "tests/mfc/bureau.h"

namespace {

// Says what the framework tells it.
class CVueTemoin : public CScrollView
{
    DECLARE_DYNCREATE(CVueTemoin)
public:
    void OnDraw(CDC* pDC) override
    {
        pDC->FillSolidRect(0, 0, 2000, 2000, RGB(255, 255, 255));
        // The scrolling test looks for this square: at scroll position 0,60 its top lies at 100 -
        // 60 = 40 in the window, so the pixel in row 41 is red and the one in row 39 still white.
        pDC->FillSolidRect(100, 100, 50, 50, RGB(200, 0, 0));
    }
    void OnInitialUpdate() override
    {
        // The base method isn't called. In MFC it would call OnUpdate, which would put a "maj0 "
        // between this word and "active ".
        s_clJournal += u"début ";
        SetScrollSizes(MM_TEXT, {1000, 800});
    }
    void OnUpdate(CView* pSender, LPARAM lHint, CObject*) override
    {
        // Hint 5 without a sender gives "maj5 ", with one "maj5* ". The third argument isn't
        // recorded.
        s_clJournal.AppendFormat(u"maj%d%s ", static_cast<int>(lHint), pSender ? u"*" : u"");
    }
    void OnActivateView(BOOL bActivate, CView* pActivee, CView* pDesactivee) override
    {
        CScrollView::OnActivateView(bActivate, pActivee, pDesactivee);
        s_clJournal += bActivate ? u"active " : u"inactive ";
    }
    // Hands the journal over and leaves it empty, so each comparison sees only what came after the
    // previous one.
    static CString s_clJournalPris() { return std::exchange(s_clJournal, CString()); }

    inline static CString s_clJournal;
};
IMPLEMENT_DYNCREATE(CVueTemoin, CScrollView)

class CDocTemoin : public CDocument
{
    DECLARE_DYNCREATE(CDocTemoin)
public:
    // Constructor and destructor keep the count in step, so a test can tell that a document is
    // gone without touching a pointer that may be dangling.
    ~CDocTemoin() override { s_nVivants--; }
    CDocTemoin() { s_nVivants++; }
    // On failure the base method isn't reached, so the template gets its refusal from a document
    // that was never set up.
    BOOL OnNewDocument() override { return s_bEchoue ? FALSE : CDocument::OnNewDocument(); }
    // Reads no file; the paths used in the tests need not exist.
    BOOL OnOpenDocument(LPCWSTR) override { return !s_bEchoue; }
    BOOL OnSaveDocument(LPCWSTR) override
    {
        // Nothing is written, but the flag has to go as after a real save, or the document would
        // still count as modified when it closes.
        SetModifiedFlag(FALSE);
        return TRUE;
    }
    inline static int s_nVivants = 0;
    inline static bool s_bEchoue = false;
};
IMPLEMENT_DYNCREATE(CDocTemoin, CDocument)

class CModele : public CMultiDocTemplate
{
public:
    CModele() : CMultiDocTemplate(0, RUNTIME_CLASS(CDocTemoin), RUNTIME_CLASS(CMDIChildWnd), RUNTIME_CLASS(CVueTemoin))
    {
        // Seven fields parted by line feeds, the last two empty. The second is the base of the
        // titles "Fiche1", "Fiche2"; the fifth is the extension that GetDocString returns and
        // MatchDocType compares.
        m_strDocStrings = u"Titre\nFiche\nFiche\nFiches (*.fic)\n.fic\n\n";
    }
};

// Gives the frame around the document's first view. The document must have a view, since the
// position is used without a check.
CFrameWnd* pCadreDe(const CDocument* pDoc)
{
    POSITION pos = pDoc->GetFirstViewPosition();
    return pDoc->GetNextView(pos)->GetParentFrame();
}

} // namespace

// ---- Bars and layout ------------------------------------------------------------------------------------------------

class CCadres : public CSurBureau
{
protected:
    // A main window for many documents, with a template for them.
    CMDIFrameWnd* pOuvreMDI()
    {
        // Drops what an earlier test left in the static journal.
        CVueTemoin::s_clJournalPris();
        // The application gets the template; the member only remembers it for the tests, which
        // never delete it.
        m_pApp->AddDocTemplate(m_pModele = new CModele);
        // FWS_ADDTOTITLE makes the main window add the document's name to its own, as in "Cadre -
        // Fiche1".
        return pOuvreCadre<CMDIFrameWnd>(800, 600, WS_OVERLAPPEDWINDOW | FWS_ADDTOTITLE);
    }
    CDocument* pNouveau()
    {
        // Without a path the template makes a new document and calls OnNewDocument instead of
        // OnOpenDocument.
        CDocument* pDoc = m_pModele->OpenDocumentFile(nullptr);
        bureau::Travaille();
        return pDoc;
    }
    CModele* m_pModele = nullptr;
};

TEST_F(CCadres, BarsTakeTheirSidesAndTheViewTheRest)
{
    class CRegle : public CDialogBar
    {
    public:
        SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override
        {
            // Stretched, a bar asks for 32767 along its side and relies on the layout to cut that
            // to the room there is. Across, it is 15 thick.
            return !bStretch ? SIZE{15, 15} : bHorz ? SIZE{32767, 15} : SIZE{15, 32767};
        }
    };
    auto* pCadre = pOuvreCadre();
    CRegle clHaut, clGauche;
    ASSERT_TRUE(clHaut.Create(pCadre, 17032, CBRS_ALIGN_TOP | CBRS_BORDER_BOTTOM, 17032));
    // Made second, the left bar gets only what the top one leaves: it begins at y 15, while the
    // top one spans the whole width.
    ASSERT_TRUE(clGauche.Create(pCadre, 17033, CBRS_ALIGN_LEFT | CBRS_BORDER_RIGHT, 17033));
    CWnd clPanneau;
    // The id marks the window that gets the rest, so its empty rectangle doesn't matter.
    clPanneau.Create(nullptr, nullptr, WS_VISIBLE, RECT{}, pCadre, AFX_IDW_PANE_FIRST);
    pCadre->RecalcLayout();

    RECT rc;
    pCadre->GetClientRect(&rc);
    EXPECT_EQ(rcDans(clHaut, *pCadre), (RECT{0, 0, rc.right, 15}));
    EXPECT_EQ(rcDans(clGauche, *pCadre), (RECT{0, 15, 15, rc.bottom}));
    EXPECT_EQ(rcDans(clPanneau, *pCadre), (RECT{15, 15, rc.right, rc.bottom}));
    // A hidden bar takes no room: the pane's top goes from 15 to 0, its left edge stays at 15
    // because of the other bar.
    clHaut.ShowWindow(SW_HIDE);
    pCadre->RecalcLayout();
    EXPECT_EQ(rcDans(clPanneau, *pCadre), (RECT{15, 0, rc.right, rc.bottom}));

    // A frame that follows its bars has the size of bars and view together.
    clHaut.ShowWindow(SW_SHOWNA);
    RECT rcReste{0, 0, 300, 200};
    // reposQuery only calculates and moves no window. Of 300 by 200 the bars take 15 at the top
    // and 15 at the left, which is why the top one had to be shown again first.
    pCadre->RepositionBars(0, 0xFFFF, AFX_IDW_PANE_FIRST, CWnd::reposQuery, &rcReste, &rcReste);
    EXPECT_EQ(rcReste, (RECT{15, 15, 300, 200}));
}

TEST_F(CCadres, SplitterSharesOutItsWidth)
{
    class CSeparation : public CSplitterWnd
    {
    public:
        // Without borders and with gaps of 4 the places are easy to add up: column 0 from 0 to
        // 100, column 1 from 104 to 184, column 2 from 188 to the end.
        CSeparation() { m_cxSplitterGap = m_cySplitterGap = 4, m_cxBorder = m_cyBorder = 0; }
    };
    auto* pCadre = pOuvreCadre();
    CSeparation cl;
    ASSERT_TRUE(cl.CreateStatic(pCadre, 1, 3));
    CWnd tabPanneaux[3];
    // The splitter knows a pane's row and column by its id alone, so the ids must come from
    // IdFromRowCol.
    for (int i = 0; i < 3; i++) tabPanneaux[i].Create(nullptr, nullptr, WS_VISIBLE, RECT{}, &cl, cl.IdFromRowCol(0, i));
    // Wanted width 100, least width 20. The third column gets no figures, as the last one takes
    // what is left.
    cl.SetColumnInfo(0, 100, 20);
    cl.SetColumnInfo(1, 80, 20);
    pCadre->RecalcLayout();
    RECT rc;
    cl.GetClientRect(&rc);
    EXPECT_EQ(rcDans(tabPanneaux[1], cl), (RECT{104, 0, 184, rc.bottom}));
    EXPECT_EQ(rcDans(tabPanneaux[2], cl), (RECT{188, 0, rc.right, rc.bottom}));

    // The bar after the first column follows the mouse; too narrow a column goes.
    const auto Glisse = [&](int xDe, int xA) {
        bureau::Glisse(cl.m_hWnd, {xDe, 20}, {xA, 20});
        bureau::Travaille();
    };
    // 102 lies in the gap from 100 to 104. The column's edge goes to where the mouse lets go, 150,
    // without allowing for the 2 pixels inside the gap.
    Glisse(102, 150);
    EXPECT_EQ(rcDans(tabPanneaux[0], cl).right, 150);
    // The gap now runs from 150 to 154. A width of 5 is below the least width of 20, so the column
    // closes to 0 and its gap goes with it: the next pane begins at 0.
    Glisse(152, 5);
    int nActuelle, nMin;
    cl.GetColumnInfo(0, nActuelle, nMin);
    EXPECT_EQ(nActuelle, 0);
    EXPECT_EQ(rcDans(tabPanneaux[1], cl).left, 0);
    // The column behind moves up, so the third pane now answers for column 1.
    cl.DeleteColumn(1);
    EXPECT_EQ(cl.GetColumnCount(), 2);
    EXPECT_EQ(cl.GetPane(0, 1), &tabPanneaux[2]);
}

// ---- Tracker --------------------------------------------------------------------------------------------------------

TEST_F(CCadres, TrackerMovesSizesAndCancels)
{
    auto* pCadre = pOuvreCadre();
    const HWND hWnd = pCadre->m_hWnd;
    struct stCAS
    {
        POINT ptDebut, ptFin;
        bool bEchappe;
        RECT rc; // afterwards; the same: nothing changed
    };
    const RECT rcDebut{100, 100, 200, 160};
    // Moving adds the mouse's way to all edges: 20,-10 makes 120,90,220,150. A corner moves two
    // edges, a side one, whatever the mouse does across it. Pulled to 20, the right edge would
    // land at 19, but stops at 108, a width of 8. The last case begins outside and hits nothing.
    for (const stCAS& st :
         {stCAS{{150, 130}, {170, 120}, false, {120, 90, 220, 150}},  // middle
          stCAS{{98, 98}, {88, 108}, false, {90, 110, 200, 160}},     // corner
          stCAS{{201, 130}, {251, 400}, false, {100, 100, 250, 160}}, // side: one direction only
          stCAS{{201, 130}, {20, 130}, false, {100, 100, 108, 160}},  // least size
          stCAS{{150, 130}, {250, 230}, true, rcDebut}, stCAS{{300, 300}, {310, 310}, false, rcDebut}})
    {
        CRectTracker cl(&rcDebut, CRectTracker::solidLine | CRectTracker::resizeOutside);
        // Steps are queued beforehand because Track runs its own loop and returns only when the
        // button is let go or Escape is pressed.
        bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Bouge, st.ptFin.x, st.ptFin.y); });
        if (st.bEchappe) bureau::Etape([] { bureau::bTouche("Escape"); });
        bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Relache, st.ptFin.x, st.ptFin.y); });
        // Track reports whether the rectangle changed, so cancelling and missing both give FALSE.
        EXPECT_EQ(cl.Track(pCadre, st.ptDebut), st.rc != rcDebut);
        EXPECT_EQ(cl.m_rect, st.rc) << st.ptDebut.x << "," << st.ptDebut.y;
        // Lets steps run that Track had no use for, such as the release after Escape, so that they
        // don't reach the next case.
        bureau::Travaille();
        EXPECT_EQ(::GetCapture(), nullptr);
    }
    pCadre->SetCapture();
    CRectTracker cl(&rcDebut, CRectTracker::resizeInside);
    // No step is queued here: Track must refuse at once, even though the point lies in the middle
    // of the rectangle.
    EXPECT_FALSE(cl.Track(pCadre, {150, 130})); // somebody holds the mouse
    ::ReleaseCapture();
}

TEST_F(CCadres, TrackerHandlesFollowAnInvertedRectangle)
{
    const RECT rc{200, 160, 100, 100};
    CRectTracker cl(&rc, CRectTracker::resizeOutside);
    // Left and right are swapped, as are top and bottom. The hit is named after the rectangle's
    // own members: near 100,100 lie its right and bottom. NormalizeHit turns that into the corner
    // seen on the screen.
    EXPECT_EQ(cl.HitTest({98, 98}), CRectTracker::hitBottomRight);
    EXPECT_EQ(cl.NormalizeHit(CRectTracker::hitBottomRight), CRectTracker::hitTopLeft);
    EXPECT_EQ(cl.NormalizeHit(CRectTracker::hitTop), CRectTracker::hitBottom);
    EXPECT_EQ(cl.HitTest({150, 130}), CRectTracker::hitMiddle);
    EXPECT_EQ(cl.HitTest({90, 90}), CRectTracker::hitNothing);
}

// ---- Documents, views and their frames ------------------------------------------------------------------------------

TEST_F(CCadres, ViewsLearnWhatHappensInOrder)
{
    pOuvreMDI();
    CDocument* pUn = pNouveau();
    EXPECT_EQ(pUn->GetTitle(), CString(u"Fiche1"));
    // Only the first 13 characters are compared, the length of the two words with their spaces;
    // more may follow.
    EXPECT_EQ(CVueTemoin::s_clJournalPris().Left(13), CString(u"début active "));

    CDocument* pDeux = pNouveau();
    // The old view must hear of its end before the new one of its start.
    EXPECT_EQ(CVueTemoin::s_clJournalPris().Left(22), CString(u"début inactive active "));
    EXPECT_EQ(m_pApp->m_pMainWnd, AfxGetMainWnd());
    EXPECT_EQ(static_cast<CMDIFrameWnd*>(AfxGetMainWnd())->GetActiveDocument(), pDeux);

    POSITION pos = pUn->GetFirstViewPosition();
    CView* pVue = pUn->GetNextView(pos);
    pUn->UpdateAllViews(nullptr, 5);
    // The sender is the document's only view and is left out, so hint 6 appears nowhere in the
    // journal.
    pUn->UpdateAllViews(pVue, 6); // the sender knows
    EXPECT_EQ(CVueTemoin::s_clJournalPris(), CString(u"maj5 "));

    // A click brings the other frame to the front.
    RECT rc;
    pVue->GetWindowRect(&rc);
    // Moves the second frame away from the corner of the first view, where the click goes.
    pCadreDe(pDeux)->SetWindowPos(nullptr, 300, 200, 300, 200, SWP_NOZORDER);
    bureau::Clique(pVue->m_hWnd, 5, 5);
    bureau::Travaille();
    EXPECT_EQ(static_cast<CMDIFrameWnd*>(AfxGetMainWnd())->GetActiveDocument(), pUn);
    EXPECT_EQ(::GetFocus(), pVue->m_hWnd);

    // So does Ctrl+Tab, but not in a dialog, which turns its own panes.
    const HWND hDialogue =
        CreateWindowExW(0, u"STATIC", u"", WS_POPUP, 0, 0, 50, 50, AfxGetMainWnd()->m_hWnd, nullptr, nullptr, nullptr);
    bureau::Touche(VK_CONTROL, true);
    bureau::Travaille();
    // The order matters: the dialog's message must leave the first document active, then the same
    // key in the view moves on to the second.
    for (const auto& [hWnd, pActif] : {std::pair(hDialogue, pUn), {pVue->m_hWnd, pDeux}}) {
        MSG msg{hWnd, WM_KEYDOWN, VK_TAB, 0, 0, {}};
        AfxGetMainWnd()->PreTranslateMessage(&msg);
        EXPECT_EQ(static_cast<CMDIFrameWnd*>(AfxGetMainWnd())->GetActiveDocument(), pActif);
    }
    // The key's state belongs to the desk and would stay down for whatever follows.
    bureau::Touche(VK_CONTROL, false);
    ::DestroyWindow(hDialogue);
}

TEST_F(CCadres, DocumentsEndWithTheirLastView)
{
    pOuvreMDI();
    CDocument* pDoc = pNouveau();
    CFrameWnd* pPremier = pCadreDe(pDoc);
    // A second frame and view for the same document, not a second document. InitialUpdateFrame
    // then completes what opening a document does by itself.
    CFrameWnd* pSecond = m_pModele->CreateNewFrame(pDoc, pPremier);
    m_pModele->InitialUpdateFrame(pSecond, pDoc);
    CString clTitre;
    pSecond->GetWindowText(clTitre);
    // Frames are numbered only while a document has several; below, the last one is "Fiche1"
    // again.
    EXPECT_EQ(clTitre, CString(u"Fiche1:2"));

    pDoc->SetModifiedFlag();
    pSecond->SendMessage(WM_CLOSE); // another one still shows it: no question
    pPremier->GetWindowText(clTitre);
    EXPECT_EQ(clTitre, CString(u"Fiche1"));
    // The answer has to be ready before WM_CLOSE, since the question is asked within SendMessage.
    // Cancelling keeps frame and document.
    bureau::RepondMessage(IDCANCEL, u"Fiche1");
    pPremier->SendMessage(WM_CLOSE);
    EXPECT_EQ(CDocTemoin::s_nVivants, 1);
    bureau::RepondMessage(IDYES);
    // The document has no path yet, so saving asks for one. After that OnSaveDocument agrees and
    // the document goes with its frame.
    bureau::RepondFichier({u"C:\\fiche"});
    pPremier->SendMessage(WM_CLOSE);
    EXPECT_EQ(CDocTemoin::s_nVivants, 0);
    EXPECT_EQ(m_pModele->GetFirstDocPosition(), nullptr);
}

TEST_F(CCadres, OpeningFailsWithoutATrace)
{
    pOuvreMDI();
    CDocTemoin::s_bEchoue = true;
    EXPECT_EQ(m_pModele->OpenDocumentFile(nullptr), nullptr);
    EXPECT_EQ(m_pModele->OpenDocumentFile(u"C:\\a.fic"), nullptr);
    // Set back before the checks, as the flag is static and would make every later document fail.
    CDocTemoin::s_bEchoue = false;
    EXPECT_EQ(CDocTemoin::s_nVivants, 0);
    EXPECT_EQ(static_cast<CMDIFrameWnd*>(AfxGetMainWnd())->MDIGetActive(), nullptr);
}

TEST_F(CCadres, OpensAFileOnceAndKnowsItsKind)
{
    pOuvreMDI();
    CDocument* pDoc = m_pApp->OpenDocumentFile(u"C:\\dossier\\a.fic");
    ASSERT_NE(pDoc, nullptr);
    // Both paths must be brought to the same form first: the "autre\.." falls away and case
    // doesn't count. The document already open is returned, not a second one.
    EXPECT_EQ(m_pApp->OpenDocumentFile(u"c:\\DOSSIER\\autre\\..\\A.fic"), pDoc);
    CDocument* pTrouve = nullptr;
    EXPECT_EQ(m_pModele->MatchDocType(u"C:\\dossier\\a.fic", pTrouve), CDocTemplate::yesAlreadyOpen);
    EXPECT_EQ(pTrouve, pDoc);
    EXPECT_EQ(m_pModele->MatchDocType(u"C:\\b.FIC", pTrouve), CDocTemplate::yesAttemptNative);
    // A strange extension isn't refused, only ranked lower than the template's own.
    EXPECT_EQ(m_pModele->MatchDocType(u"C:\\b.txt", pTrouve), CDocTemplate::yesAttemptForeign);
    CString clTexte;
    EXPECT_TRUE(m_pModele->GetDocString(clTexte, CDocTemplate::filterExt));
    EXPECT_EQ(clTexte, CString(u".fic"));
}

TEST_F(CCadres, MaximisedFramesPassTheirStateOn)
{
    CMDIFrameWnd* pPrincipale = pOuvreMDI();
    CFrameWnd* pUn = pCadreDe(pNouveau());
    pUn->ShowWindow(SW_SHOWMAXIMIZED);
    CString clTitre;
    pPrincipale->GetWindowText(clTitre);
    EXPECT_EQ(clTitre, CString(u"Cadre - Fiche1"));
    RECT rcZone, rcVue = rcDans(*pUn->GetActiveView(), *CWnd::FromHandle(pPrincipale->m_hWndMDIClient));
    ::GetClientRect(pPrincipale->m_hWndMDIClient, &rcZone);
    EXPECT_EQ(rcVue, rcZone); // its own frame lies outside

    CFrameWnd* pDeux = pCadreDe(pNouveau());
    // A new child takes over the maximised state of the one active before it.
    EXPECT_TRUE(pDeux->IsZoomed());
    static_cast<CMDIChildWnd*>(pDeux)->MDIRestore();
    // Restoring counts for the siblings too: the first frame was maximised when it was left, but
    // comes back at normal size.
    pPrincipale->MDINext();
    EXPECT_FALSE(pUn->IsZoomed());
    pUn->DestroyWindow();
    EXPECT_EQ(pPrincipale->MDIGetActive(), pDeux);
}

TEST_F(CCadres, AFrameHasThePlaceThatItsUserGaveItAsSoonAsThereIsRoom)
{
    CMDIFrameWnd* pPrincipale = pOuvreMDI();
    CFrameWnd* pCadre = pCadreDe(pNouveau());
    const CWnd& clZone = *CWnd::FromHandle(pPrincipale->m_hWndMDIClient);
    // Resizes the main window and returns where the child then lies within the client area.
    const auto Taille = [&](int cx, int cy) {
        pPrincipale->SetWindowPos(nullptr, 0, 0, cx, cy, SWP_NOZORDER | SWP_NOMOVE);
        return rcDans(*pCadre, clZone);
    };
    const RECT rcAvant = rcDans(*pCadre, clZone);
    EXPECT_LT(Taille(400, 200).nHauteur(), rcAvant.nHauteur());
    // The smaller size was forced by lack of room, so it isn't remembered as the frame's place.
    EXPECT_EQ(Taille(800, 600), rcAvant);
    Taille(400, 200);
    // Set while the main window is small, this becomes the new place: 5 + 150 = 155 and 5 + 90 =
    // 95, and growing no longer brings back the old one.
    pCadre->SetWindowPos(nullptr, 5, 5, 150, 90, SWP_NOZORDER);
    EXPECT_EQ(Taille(800, 600), (RECT{5, 5, 155, 95}));
}

// ---- Scrolling ------------------------------------------------------------------------------------------------------

TEST_F(CCadres, ScrollBarsComeAndGoWithTheSizes)
{
    pOuvreMDI();
    CFrameWnd* pCadre = pCadreDe(pNouveau());
    auto* pVue = static_cast<CVueTemoin*>(pCadre->GetActiveView());
    pCadre->SetWindowPos(nullptr, 0, 0, 400, 300, SWP_NOZORDER);
    BOOL bHorz, bVert;
    pVue->CheckScrollBars(bHorz, bVert);
    EXPECT_TRUE(bHorz && bVert);

    RECT rc;
    pVue->GetClientRect(&rc);
    pVue->ScrollToPosition({5000, 60});
    // 5000 is cut to the last position that still fills the window, 1000 less its width; 60 is
    // within range and stays.
    EXPECT_EQ(pVue->GetScrollPosition(), (POINT{1000 - rc.right, 60}));
    EXPECT_FALSE(pVue->OnScrollBy({10, 0}, FALSE)); // nothing left on that side
    // With FALSE as second argument the view only says whether it could scroll.
    EXPECT_TRUE(pVue->OnScrollBy({0, 10}, FALSE));
    EXPECT_EQ(pVue->GetScrollPosition().y, 60); // asked only
    // SB_TOP has the same value as SB_LEFT, so the horizontal position goes to 0.
    pVue->SendMessage(WM_HSCROLL, SB_TOP);
    EXPECT_EQ(pVue->GetScrollPosition(), (POINT{0, 60}));
    bureau::Travaille();
    EXPECT_EQ(bureau::nPixel(pVue->m_hWnd, 101, 41), RGB(200, 0, 0));
    EXPECT_EQ(bureau::nPixel(pVue->m_hWnd, 101, 39), RGB(255, 255, 255));

    // 50 units fit into the window, so the vertical bar goes, and the position must fall from 60
    // to 0 with it.
    pVue->SetScrollSizes(MM_TEXT, {1000, 50});
    pVue->CheckScrollBars(bHorz, bVert);
    EXPECT_TRUE(bHorz && !bVert);
    EXPECT_EQ(pVue->GetScrollPosition().y, 0);
    pVue->SetScrollSizes(MM_TEXT, {200, 100});
    // FALSE allows the parent to grow as well as shrink, so the client area ends up at exactly the
    // scroll size.
    pVue->ResizeParentToFit(FALSE);
    pVue->GetClientRect(&rc);
    EXPECT_EQ(rc, (RECT{0, 0, 200, 100}));
}
