/*
 * Checks the window classes from the message map up: commands and their states, the tie between
 * handle and object, subclassing, modal loops, controls, threads, cursors, resources and tips.
 * Many tests use one target window whose handlers write into a journal; by comparing it they show
 * which handlers ran, in what order, and that merely asking runs none. Windows belong to a frame
 * from the fixture, and input reaches them once the desk runs. Steps for modal loops are queued
 * first, since these don't return until they end.
 */
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"
#include "tests/mfc/bureau.h"

#include <atomic>

namespace {

constexpr UINT ID_PREMIERE = 40001, ID_DERNIERE = 40005, ID_SEULE = 40010, ID_PROPRE = 40011;
// Lies in the range from 0xC000 up that Windows keeps for registered messages.
const UINT g_nMessageNomme = 0xC123;

class CCible : public CWnd
{
    DECLARE_DYNCREATE(CCible)
public:
    void OnSeule() { m_clJournal += u"seule "; }
    BOOL OnPlage(UINT nID)
    {
        m_clJournal.AppendFormat(u"%d ", nID - ID_PREMIERE);
        // FALSE means "not handled" although the handler has run and written: the last command
        // appears in the journal, but OnCmdMsg still reports failure.
        return nID != ID_DERNIERE; // the last one is left to others
    }
    // Allows the whole range except its second command, so that the state test sees both answers
    // come from a handler.
    void OnUpdatePlage(CCmdUI* pCmdUI) { pCmdUI->Enable(pCmdUI->m_nID != ID_PREMIERE + 1); }
    LRESULT OnNomme(WPARAM wParam, LPARAM lParam) { return static_cast<LRESULT>(wParam) + lParam; }
    void OnNotifie(NMHDR* pNMHDR, LRESULT* pResult) { *pResult = static_cast<LRESULT>(pNMHDR->code) * 2; }
    void OnLButtonDown(UINT nFlags, POINT pt) { m_clJournal.AppendFormat(u"clic %d,%d,%x ", pt.x, pt.y, nFlags); }
    void OnSize(UINT nType, int cx, int cy)
    {
        CWnd::OnSize(nType, cx, cy);
        m_szClient = {cx, cy};
    }
    // Doesn't delete the object, so it can be a local variable and its journal can be read after
    // the window is gone. "fin" must be the last entry.
    void PostNcDestroy() override { m_clJournal += u"fin"; }
    DECLARE_MESSAGE_MAP()

    CString m_clJournal;
    SIZE m_szClient{};
};
IMPLEMENT_DYNCREATE(CCible, CWnd)

BEGIN_MESSAGE_MAP(CCible, CWnd)
ON_WM_LBUTTONDOWN()
ON_WM_SIZE()
ON_COMMAND(ID_SEULE, &CCible::OnSeule)
ON_COMMAND_RANGE(ID_PREMIERE, ID_DERNIERE, &CCible::OnPlage)
ON_UPDATE_COMMAND_UI_RANGE(ID_PREMIERE, ID_DERNIERE, &CCible::OnUpdatePlage)
ON_NOTIFY(TTN_NEEDTEXTW, ID_SEULE, &CCible::OnNotifie)
ON_REGISTERED_MESSAGE(g_nMessageNomme, &CCible::OnNomme)
END_MESSAGE_MAP()

} // namespace

class CFenetres : public CSurBureau
{
};

// ---- Classes and commands -------------------------------------------------------------------------------------------

TEST_F(CFenetres, ClassesAreKnownAndMakeObjects)
{
    const std::unique_ptr<CObject> pObjet(RUNTIME_CLASS(CCible)->CreateObject());
    EXPECT_TRUE(pObjet->IsKindOf(RUNTIME_CLASS(CWnd)));
    EXPECT_FALSE(pObjet->IsKindOf(RUNTIME_CLASS(CFrameWnd)));
    EXPECT_EQ(DYNAMIC_DOWNCAST(CView, pObjet.get()), nullptr);
    EXPECT_STREQ(pObjet->GetRuntimeClass()->m_lpszClassName, "CCible");
    // A view can't be made by itself, as its OnDraw is left to derived classes; the result is
    // null, not an exception.
    EXPECT_EQ(RUNTIME_CLASS(CView)->CreateObject(), nullptr);
}

TEST_F(CFenetres, CommandsFindTheirHandlers)
{
    CCible cl;
    EXPECT_TRUE(cl.OnCmdMsg(ID_SEULE, CN_COMMAND, nullptr, nullptr));
    EXPECT_TRUE(cl.OnCmdMsg(ID_PREMIERE + 2, CN_COMMAND, nullptr, nullptr));
    // The handler runs, hence the 4 in the journal (40005 - 40001), but hands the command on, and
    // nobody else takes it.
    EXPECT_FALSE(cl.OnCmdMsg(ID_DERNIERE, CN_COMMAND, nullptr, nullptr));
    EXPECT_FALSE(cl.OnCmdMsg(ID_PROPRE, CN_COMMAND, nullptr, nullptr));
    EXPECT_EQ(cl.m_clJournal, CString(u"seule 2 4 "));

    // Asked who would answer, nobody runs.
    AFX_CMDHANDLERINFO stInfo;
    // With a record to fill in, the lookup stops before the call: the journal compared at the end
    // of the test is still the same.
    EXPECT_TRUE(cl.OnCmdMsg(ID_SEULE, CN_COMMAND, nullptr, &stInfo));
    EXPECT_EQ(stInfo.pTarget, &cl);
    EXPECT_TRUE(stInfo.pEntree->bAppelle(AfxMarque<&CCible::OnSeule>()));
    EXPECT_FALSE(stInfo.pEntree->bAppelle(AfxMarque<&CCible::OnPlage>()));

    NMHDR stEntete{nullptr, 0, 21};
    LRESULT lResult = 0;
    AFX_NOTIFY stNotify{&lResult, &stEntete};
    // Notifications travel as one number, the message in the high word and the notification's code
    // in the low one. The code is negative; MAKELONG keeps its lower 16 bits.
    const int nCode = static_cast<int>(MAKELONG(static_cast<int>(TTN_NEEDTEXTW), WM_NOTIFY));
    EXPECT_TRUE(cl.OnCmdMsg(ID_SEULE, nCode, &stNotify, nullptr));
    // The handler doubles the code in the record, 21, which is independent of the code used to
    // find it.
    EXPECT_EQ(lResult, 42);
    EXPECT_FALSE(cl.OnCmdMsg(ID_SEULE, nCode, nullptr, nullptr)); // a notification without its record
    EXPECT_EQ(cl.m_clJournal, CString(u"seule 2 4 "));
}

TEST_F(CFenetres, CommandStatesFollowHandlers)
{
    class CEtat : public CCmdUI
    {
    public:
        // Records the answer instead of changing a menu. The flag must be set as well: DoUpdate
        // reads it to see whether a handler has decided, and would otherwise decide itself.
        void Enable(BOOL bOn) override { m_nPermis = bOn, m_bEnableChanged = TRUE; }
        int m_nPermis = -1;
    };
    CCible cl;
    struct stCAS
    {
        UINT nID;
        BOOL bDesactive;
        int nPermis; // -1: nobody said
    };
    // The first two are decided by their update handler. ID_SEULE has none, so having a command
    // handler allows it, but only if DoUpdate may decide; with FALSE nobody speaks. ID_PROPRE has
    // no handler at all and is turned off. Id 0 isn't asked.
    for (const stCAS& st : {stCAS{ID_PREMIERE, TRUE, 1}, stCAS{ID_PREMIERE + 1, TRUE, 0}, stCAS{ID_SEULE, TRUE, 1},
                            stCAS{ID_SEULE, FALSE, -1}, stCAS{ID_PROPRE, TRUE, 0}, stCAS{0, TRUE, -1}})
    {
        CEtat clEtat;
        clEtat.m_nID = st.nID;
        clEtat.DoUpdate(&cl, st.bDesactive);
        EXPECT_EQ(clEtat.m_nPermis, st.nPermis) << st.nID << " " << st.bDesactive;
    }
    EXPECT_TRUE(cl.m_clJournal.IsEmpty()); // asking runs nothing
}

// A list takes the place of its item, and an item goes, while the menu opens.
TEST_F(CFenetres, MenusChangeWhileTheyAreAsked)
{
    class CCadreMenu : public CFrameWnd
    {
    public:
        BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO*) override
        {
            // State requests also come from elsewhere without a menu; those have no index to work
            // with.
            if (nCode != CN_UPDATE_COMMAND_UI || !static_cast<CCmdUI*>(pExtra)->m_pMenu) return FALSE;
            auto& clEtat = *static_cast<CCmdUI*>(pExtra);
            m_clJournal.AppendFormat(u"%d ", nID);
            if (nID == 2) {
                // Item 2 at index 1 goes and three items take places 1 to 3. The index is then 4
                // and is set back to 3, the last one inserted, because the caller moves on by one
                // itself and so finds item 3 next.
                clEtat.m_pMenu->DeleteMenu(clEtat.m_nIndex, MF_BYPOSITION);
                for (UINT i = 0; i < 3; i++)
                    clEtat.m_pMenu->InsertMenu(clEtat.m_nIndex++, MF_BYPOSITION, 20 + i, u"liste");
                clEtat.m_nIndex--;
                // The caller compares this number with the menu's count to notice removed items.
                // It is now 5 - 1 + 3 = 7, so nothing seems to be missing.
                clEtat.m_nIndexMax = clEtat.m_pMenu->GetMenuItemCount();
                // Marks the item as decided, or the framework would go on to turn off the item at
                // the current index.
                clEtat.m_bEnableChanged = TRUE;
            } else if (nID == 3)
                clEtat.m_pMenu->DeleteMenu(clEtat.m_nIndex, MF_BYPOSITION);
            else
                clEtat.Enable(nID != 4);
            return TRUE;
        }
        CString m_clJournal;
    };
    auto* pCadre = pOuvreCadre<CCadreMenu>();
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    for (UINT i = 1; i <= 5; i++) clMenu.AppendMenu(MF_STRING, i, u"option");
    // Requests made while the frame was opened don't count.
    pCadre->m_clJournal.Empty();
    pCadre->SendMessage(WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(clMenu.m_hMenu), 0);
    EXPECT_EQ(pCadre->m_clJournal, CString(u"1 2 3 4 5 "));
    ASSERT_EQ(clMenu.GetMenuItemCount(), 6u);
    // The menu is now 1, 20, 21, 22, 4, 5.
    EXPECT_EQ(clMenu.GetMenuItemID(3), 22u);
    EXPECT_TRUE(clMenu.GetMenuState(4, MF_BYCOMMAND) & MF_GRAYED);
    EXPECT_FALSE(clMenu.GetMenuState(5, MF_BYCOMMAND) & MF_GRAYED);
}

// ---- Windows and their objects --------------------------------------------------------------------------------------

TEST_F(CFenetres, HandlesAndObjectsBelongTogether)
{
    auto* pCadre = pOuvreCadre();
    CCible cl;
    ASSERT_TRUE(cl.Create(nullptr, u"texte", WS_VISIBLE, RECT{10, 10, 110, 60}, pCadre, 7));
    // Kept because the object forgets its handle on destruction, and the lookup at the end needs
    // it.
    const HWND hWnd = cl.m_hWnd;
    EXPECT_EQ(CWnd::FromHandlePermanent(hWnd), &cl);
    // 110 - 10 by 60 - 10; without a border the client area is the whole window.
    EXPECT_EQ(cl.m_szClient, (SIZE{100, 50}));
    EXPECT_EQ(cl.GetParentFrame(), pCadre);
    CString clTexte;
    cl.GetWindowText(clTexte);
    EXPECT_EQ(clTexte, CString(u"texte"));
    bureau::Clique(hWnd, 5, 6);
    bureau::Travaille();
    EXPECT_EQ(cl.SendMessage(g_nMessageNomme, 40, 2), 42);

    // A window without an object gets a temporary one, always the same.
    const HWND hAutre =
        ::CreateWindowExW(0, u"STATIC", u"", WS_CHILD, 0, 0, 5, 5, pCadre->m_hWnd, nullptr, nullptr, nullptr);
    EXPECT_EQ(CWnd::FromHandlePermanent(hAutre), nullptr);
    EXPECT_EQ(CWnd::FromHandle(hAutre), CWnd::FromHandle(hAutre));

    cl.DestroyWindow();
    // The last figure of the click is MK_LBUTTON, the button held at that moment.
    EXPECT_EQ(cl.m_clJournal, CString(u"clic 5,6,1 fin"));
    EXPECT_EQ(cl.m_hWnd, nullptr);
    EXPECT_EQ(CWnd::FromHandlePermanent(hWnd), nullptr);
}

TEST_F(CFenetres, DeadWindowsAnswerFailure)
{
    CCible cl;
    CString clTexte(u"avant");
    // The old text must not stay, or a caller would take it for the window's.
    cl.GetWindowText(clTexte);
    EXPECT_TRUE(clTexte.IsEmpty());
    EXPECT_FALSE(cl.DestroyWindow());
    EXPECT_FALSE(cl.SubclassWindow(nullptr));
    EXPECT_FALSE(cl.ModifyStyle(0, WS_VISIBLE));
    EXPECT_EQ(cl.RunModalLoop(), -1);
    EXPECT_EQ(cl.GetParentFrame(), nullptr);
    EXPECT_EQ(cl.GetScrollLimit(SB_VERT), 0);
    EXPECT_EQ(CWnd::FromHandle(nullptr), nullptr);
    // Without a parent a child can't be made; the object is told that it is over.
    EXPECT_FALSE(cl.Create(nullptr, u"", WS_CHILD, RECT{}, nullptr, 1));
    // PostNcDestroy is called even though no window ever existed, so classes that free themselves
    // there do so after a failed Create as well.
    EXPECT_EQ(cl.m_clJournal, CString(u"fin"));
}

TEST_F(CFenetres, SubclassesForeignWindowsAndLetsGo)
{
    auto* pCadre = pOuvreCadre();
    // A static control lets the mouse through to its parent unless it has SS_NOTIFY; without it
    // the click below would miss it.
    const HWND hWnd = ::CreateWindowExW(0, u"STATIC", u"", WS_CHILD | WS_VISIBLE | SS_NOTIFY, 0, 0, 50, 50,
                                        pCadre->m_hWnd, nullptr, nullptr, nullptr);
    const LONG_PTR pfnAvant = ::GetWindowLongPtrW(hWnd, GWLP_WNDPROC);
    {
        CCible cl;
        ASSERT_TRUE(cl.SubclassWindow(hWnd));
        CCible clAutre;
        EXPECT_FALSE(clAutre.SubclassWindow(hWnd)); // one object at a time
        bureau::Clique(hWnd, 1, 2);
        bureau::Travaille();
        EXPECT_EQ(cl.m_clJournal, CString(u"clic 1,2,1 "));
        ::SetWindowTextW(hWnd, u"traité par l'ancienne procédure");
        // The object has no handler for the text, so the message has to reach the control's own
        // procedure.
        EXPECT_GT(cl.GetWindowTextLength(), 0);
    }
    // Leaving the block destroyed the object, which lets go of a window it only subclassed and
    // puts the old procedure back.
    EXPECT_TRUE(::IsWindow(hWnd)); // it was there before the object
    EXPECT_EQ(::GetWindowLongPtrW(hWnd, GWLP_WNDPROC), pfnAvant);

    // Somebody subclassed it once more in between: his calls still reach the first procedure.
    static WNDPROC s_pfnDessous;
    CCible cl;
    cl.SubclassWindow(hWnd);
    const WNDPROC pfnDessus = [](HWND h, UINT n, WPARAM w, LPARAM l) {
        return ::CallWindowProcW(s_pfnDessous, h, n, w, l);
    };
    // The lambda has to be a plain function pointer and can't capture, so the procedure beneath it
    // is kept in a static variable.
    s_pfnDessous =
        reinterpret_cast<WNDPROC>(::SetWindowLongPtrW(hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(pfnDessus)));
    // The object's procedure is no longer the topmost and can't simply be replaced, since the one
    // above would be cut off or go on calling it. Messages must still get through to the control:
    // "encore" has 6 letters.
    cl.UnsubclassWindow();
    ::SetWindowTextW(hWnd, u"encore");
    EXPECT_EQ(::GetWindowTextLengthW(hWnd), 6);
}

TEST_F(CFenetres, ModalLoopsEndWithTheirResult)
{
    auto* pCadre = pOuvreCadre();
    CCible cl;
    const auto Cree = [&] { cl.CreateEx(0, nullptr, nullptr, WS_POPUP | WS_VISIBLE, RECT{0, 0, 50, 50}, pCadre, 0); };
    Cree();
    // Queued beforehand, as RunModalLoop returns only once somebody ends it.
    bureau::Etape([&] { cl.EndModalLoop(12); });
    EXPECT_EQ(cl.RunModalLoop(), 12);
    // The result given first must survive the destruction that follows in the same step.
    bureau::Etape([&] { cl.EndModalLoop(1), cl.DestroyWindow(); });
    EXPECT_EQ(cl.RunModalLoop(), 1);
    // The previous step destroyed the window, so the same object gets a new one.
    Cree();
    bureau::Etape([&] { cl.DestroyWindow(); }); // gone without an answer
    EXPECT_EQ(cl.RunModalLoop(), -1);
    EXPECT_FALSE(cl.ContinueModal());
}

TEST_F(CFenetres, HandlersThatThrowDontBreakTheirCallers)
{
    class CFautive : public CWnd
    {
    public:
        BOOL OnWndMsg(UINT message, WPARAM w, LPARAM l, LRESULT* p) override
        {
            // The array is empty, so index 3 throws in the middle of handling the message.
            if (message == WM_USER) CPtrArray()[3] = nullptr;
            return CWnd::OnWndMsg(message, w, l, p);
        }
    };
    class CAppTolerante : public CWinApp
    {
    public:
        void ProcessException(std::exception_ptr) override { m_nExceptions++; }
        int m_nExceptions = 0;
    };
    auto* pCadre = pOuvreCadre();
    CFautive cl;
    cl.Create(nullptr, u"", WS_CHILD, RECT{}, pCadre, 1);
    EXPECT_THROW(cl.SendMessage(WM_USER), CInvalidArgException); // whoever drives the program sees it
    // From its construction on, this application is the one asked about exceptions. It only counts
    // them, so the sender gets 0 instead of an exception.
    CAppTolerante clApp;
    EXPECT_EQ(cl.SendMessage(WM_USER), 0);
    EXPECT_EQ(clApp.m_nExceptions, 1);
}

// ---- Controls and dialogs -------------------------------------------------------------------------------------------

TEST_F(CFenetres, ListBoxKeepsRowsAndSelection)
{
    auto* pCadre = pOuvreCadre();
    CListBox cl;
    ASSERT_TRUE(
        cl.Create(WS_VISIBLE | LBS_EXTENDEDSEL | LBS_NOTIFY | LBS_NOINTEGRALHEIGHT, RECT{0, 0, 100, 90}, pCadre, 3));
    for (const char16_t* psz : {u"un", u"deux", u"trois"}) cl.AddString(psz);
    CString clTexte;
    cl.GetText(2, clTexte);
    EXPECT_EQ(clTexte, CString(u"trois"));
    RECT rc;
    cl.GetItemRect(1, &rc);
    BOOL bDehors;
    // One pixel inside the rectangle of row 1 must lead back to row 1, and not count as outside.
    EXPECT_EQ(cl.ItemFromPoint({rc.left + 1, rc.top + 1}, bDehors), 1u);
    EXPECT_FALSE(bDehors);
    // There is no row 9; the text is emptied rather than left at "trois".
    cl.GetText(9, clTexte);
    EXPECT_TRUE(clTexte.IsEmpty());
}

TEST_F(CFenetres, FileDialogStaysOpenUntilItsNameIsAccepted)
{
    class CDialogue : public CFileDialog
    {
    public:
        CDialogue() : CFileDialog(FALSE, u"txt", u"proposé", OFN_OVERWRITEPROMPT, u"Textes|*.txt|Tout|*.*|") {}
        // TRUE means that the name is refused and the dialog stays open, the reverse of what the
        // method's name suggests.
        BOOL OnFileNameOK() override { return GetFileTitle() == CString(u"pris"); }
    };
    CDialogue cl;
    EXPECT_EQ(cl.GetPathName(), CString(u"proposé"));
    // Three answers for one DoModal: "pris" is refused by OnFileNameOK, the name with a colon
    // brings up the message confirmed below, and only "libre" passes.
    bureau::RepondFichier({u"C:\\dossier\\pris"});
    bureau::RepondFichier({u"C:\\dossier\\mars: neuf"});
    bureau::RepondMessage(IDOK, u"aucun de ces caractères");
    bureau::RepondFichier({u"C:\\dossier.v2\\libre"});
    EXPECT_EQ(cl.DoModal(), IDOK);
    // The default extension is added because the name has none; the dot in the folder "dossier.v2"
    // must not be mistaken for one.
    EXPECT_EQ(cl.GetPathName(), CString(u"C:\\dossier.v2\\libre.txt"));
    // The structure's buffer has to be up to date too, including the added extension.
    EXPECT_EQ(CString(cl.m_ofn.lpstrFile), cl.GetPathName());
    // An empty list of files stands for cancelling.
    bureau::RepondFichier({});
    EXPECT_EQ(cl.DoModal(), IDCANCEL);
}

// ---- Threads, cursors, modules --------------------------------------------------------------------------------------

TEST_F(CFenetres, ThreadsEndAndTheirObjectsWithThem)
{
    // Static, because the thread function must be a plain function pointer and can't capture.
    static std::atomic<int> s_nPassages;
    s_nPassages = 0;
    const AFX_THREADPROC pfn = [](LPVOID pEvenement) -> UINT {
        s_nPassages++;
        ::WaitForSingleObject(pEvenement, 5000);
        return 3;
    };
    // Resets only by hand, so one SetEvent lets both threads go on.
    const HANDLE hFin = ::CreateEventW(nullptr, TRUE, FALSE, nullptr);
    AfxBeginThread(pfn, hFin); // goes by itself
    CWinThread* pGarde = AfxBeginThread(pfn, hFin, THREAD_PRIORITY_IDLE);
    // Must be set before the thread ends, or its object would delete itself. The event that holds
    // the thread back is set only afterwards.
    pGarde->m_bAutoDelete = FALSE;
    ::SetEvent(hFin);
    EXPECT_EQ(::WaitForSingleObject(pGarde->m_hThread, 5000), WAIT_OBJECT_0);
    DWORD nCode = 0;
    ::GetExitCodeThread(pGarde->m_hThread, &nCode);
    EXPECT_EQ(nCode, 3u);
    // Since it no longer deletes itself, the object belongs to the test, which needed it until the
    // exit code was read.
    delete pGarde;
    while (s_nPassages < 2) ::Sleep(1);
    ::CloseHandle(hFin);
}

TEST_F(CFenetres, WaitCursorsNest)
{
    const HCURSOR hAvant = ::GetCursor(), hAttente = m_pApp->LoadStandardCursor(IDC_WAIT);
    {
        CWaitCursor clUn;
        {
            CWaitCursor clDeux;
        }
        // The inner object has ended, but the outer one still waits, so the cursor must not have
        // been put back.
        EXPECT_EQ(::GetCursor(), hAttente);
    }
    EXPECT_EQ(::GetCursor(), hAvant);
    // The surplus call must not push the count below zero, or the next Begin would only bring it
    // back to zero and show no waiting cursor.
    m_pApp->EndWaitCursor(); // one too many
    m_pApp->BeginWaitCursor();
    EXPECT_EQ(::GetCursor(), hAttente);
    m_pApp->EndWaitCursor();
}

TEST_F(CFenetres, ExtensionsComeBeforeTheProgramInTheResourceChain)
{
    const HMODULE hExtension = ::DeclareModule({u"extension.dll"});
    const LPCWSTR pszNom = MAKEINTRESOURCEW(77), pszType = MAKEINTRESOURCEW(RT_RCDATA);
    ::DeclareRessource(hExtension, pszNom, pszNom, {1});
    ::DeclareRessource(hExtension, pszType, pszNom, {1});
    ::DeclareRessource(nullptr, pszType, pszNom, {2});
    AFX_EXTENSION_MODULE stModule;
    EXPECT_FALSE(AfxInitExtensionModule(stModule, nullptr));
    ASSERT_TRUE(AfxInitExtensionModule(stModule, hExtension));
    // The object enters itself into the chain, so no pointer is kept. AfxTermExtensionModule takes
    // it out again, after which the program's own resource is found.
    new CDynLinkLibrary(stModule);
    EXPECT_EQ(AfxFindResourceHandle(pszNom, pszType), hExtension);
    AfxTermExtensionModule(stModule);
    EXPECT_EQ(AfxFindResourceHandle(pszNom, pszType), AfxGetInstanceHandle());
}

TEST_F(CFenetres, TipsFollowWhatLiesUnderTheMouse)
{
    class CCadreBulles : public CFrameWnd
    {
    public:
        INT_PTR OnToolHitTest(POINT point, TOOLINFOW* pTI) const override
        {
            // Areas 100 wide: x 50 gives 0, 150 gives 1, while 250 gives 2 and has no tip.
            const int nCase = point.x / 100;
            if (nCase > 1) return -1;
            // Tells the framework how far the area reaches, so it knows when the mouse has left
            // it.
            pTI->rect = {nCase * 100, 0, nCase * 100 + 100, 200};
            return nCase;
        }
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            auto& stInfo = *reinterpret_cast<NMTTDISPINFOW*>(lParam);
            if (stInfo.hdr.code != TTN_NEEDTEXTW) return FALSE;
            // Only the pointer is passed on, so the text must outlive the call; it is a member of
            // the frame.
            stInfo.lpszText = m_sTexte.data();
            m_hBulle = stInfo.hdr.hwndFrom;
            m_nDemandes++;
            return TRUE;
        }
        int m_nDemandes = 0;
        std::u16string m_sTexte;
        HWND m_hBulle = nullptr;
    };
    auto* pCadre = pOuvreCadre<CCadreBulles>();
    // 40 times 13 characters make 520, far too many for one line of the width allowed below.
    for (int i = 0; i < 40; i++) pCadre->m_sTexte += u"longue bulle ";
    pCadre->EnableToolTips();
    struct stCAS
    {
        int x;
        bool bMontree;
    };
    // The place without a tip comes second, so the handle remembered from the first is still there
    // to measure.
    for (const stCAS& st : {stCAS{50, true}, stCAS{250, false}, stCAS{150, true}}) {
        pCadre->m_nDemandes = 0;
        bureau::Souris(pCadre->m_hWnd, bureau::enSOURIS::Bouge, st.x, 50);
        // Lets enough time pass for the delay before a tip appears.
        bureau::Travaille(2000);
        EXPECT_EQ(pCadre->m_nDemandes > 0, st.bMontree) << st.x; // asked when it shows
        RECT rc;
        ASSERT_TRUE(GetWindowRect(pCadre->m_hBulle, &rc));
        EXPECT_LT(rc.nLargeur(), 450) << "in several lines";
    }
}
