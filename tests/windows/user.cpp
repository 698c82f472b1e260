/*
 * Checks windows, painting and messages through the Windows calls themselves, on a desk where a
 * script plays the user. A test makes windows with hCree, often with a lambda that notes or
 * answers their messages, scripts mouse and keys through bureau, lets bureau::Travaille or a loop
 * of its own take what is waiting, and then compares notes and state. Scripted input waits until
 * messages are taken, so moving a check across Travaille changes what it means. The lambdas refer
 * to locals of the test, which have to be declared before the windows that use them.
 */
#include "platform/windows/kernel.h"
#include "tests/windows/user_fixture.h"

#include <thread>

using enum bureau::enSOURIS;

namespace {
// The three fixtures add nothing to their base. They give each group of tests a suite name, by
// which it can be run alone.
class Fenetres : public CEssaiFenetres
{
};
class Messages : public CEssaiFenetres
{
};
class Dessin : public CEssaiFenetres
{
};

// Lets a noting lambda keep just the messages its test compares, so that others a window happens
// to get don't upset an exact list.
bool bDans(UINT uMsg, std::initializer_list<UINT> tab) { return std::find(tab.begin(), tab.end(), uMsg) != tab.end(); }
// BLANC is also the background brush of the test classes: a white pixel was erased and not drawn
// on since.
constexpr COLORREF ROUGE = RGB(255, 0, 0), BLANC = RGB(255, 255, 255);

// Fills in the coordinates of the given DC, so the same call serves a window, a paint and a memory
// bitmap. What really shows depends on the clipping of that DC, which several tests rely on.
void Remplit(HDC hDC, const RECT& rc, COLORREF cr)
{
    const HBRUSH hBrosse = CreateSolidBrush(cr);
    FillRect(hDC, &rc, hBrosse);
    DeleteObject(hBrosse);
}
} // namespace

// ---- Windows ----------------------------------------------------------------------------------------

TEST_F(Fenetres, NaitEtMeurtDansLOrdre)
{
    std::vector<UINT> tabVus;
    const auto Note = [&](HWND, const MSG& msg, LRESULT&) {
        if (bDans(msg.message, {WM_NCCREATE, WM_CREATE, WM_SIZE, WM_MOVE, WM_DESTROY, WM_NCDESTROY}))
            tabVus.push_back(msg.message);
        // False passes the message on to DefWindowProcW. Here that matters, since WM_NCCREATE
        // answered with 0 would stop the creation.
        return false;
    };
    const HWND h = hCree(nullptr, {10, 20, 110, 120}, Note);
    const HWND hFils = hCree(h, {0, 0, 10, 10});
    // The child was made without a lambda, so its own creation adds nothing to the list, which
    // stays that of h.
    EXPECT_EQ(tabVus, (std::vector<UINT>{WM_NCCREATE, WM_CREATE, WM_SIZE, WM_MOVE}));
    EXPECT_EQ(GetParent(hFils), h);
    EXPECT_TRUE(IsWindowVisible(hFils));
    tabVus.clear();
    EXPECT_TRUE(DestroyWindow(h));
    EXPECT_EQ(tabVus, (std::vector<UINT>{WM_DESTROY, WM_NCDESTROY}));
    EXPECT_FALSE(IsWindow(h));
    // The child goes with its parent, though just the parent was named in DestroyWindow.
    EXPECT_FALSE(IsWindow(hFils));
}

TEST_F(Fenetres, UneProcedurePeutRefuserOuDetruireSaFenetre)
{
    // Builds a lambda that gives one message a fixed answer. The comma sets l for other messages
    // as well, which does no harm: the fixture uses it only when the lambda returns true.
    const auto Refuse = [](UINT uMsg, LRESULT lReponse) {
        return [=](HWND, const MSG& msg, LRESULT& l) { return l = lReponse, msg.message == uMsg; };
    };
    // The two messages refuse in different ways: WM_NCCREATE with 0, WM_CREATE with -1. Either way
    // the caller gets no window.
    EXPECT_EQ(hCree(nullptr, {}, Refuse(WM_NCCREATE, 0)), nullptr);
    EXPECT_EQ(hCree(nullptr, {}, Refuse(WM_CREATE, -1)), nullptr);
    const HWND h = hCree(nullptr, {0, 0, 50, 50}, [](HWND hWnd, const MSG& msg, LRESULT& l) {
        if (msg.message != WM_USER) return false;
        DestroyWindow(hWnd);
        // The answer 7 shows two things at once: the handle is already dead inside the handler,
        // and the result still reaches the sender after its window is gone.
        l = IsWindow(hWnd) ? 0 : 7;
        return true;
    });
    EXPECT_EQ(SendMessageW(h, WM_USER, 0, 0), 7);
    const HWND hListe = hCree(nullptr, {0, 0, 50, 50}, [](HWND hWnd, const MSG& msg, LRESULT&) {
        return msg.message == WM_CANCELMODE && DestroyWindow(hWnd);
    });
    // Disabling a window sends it WM_CANCELMODE, and this one destroys itself on it. EnableWindow
    // thus finds its window gone halfway through and has to come back all the same.
    EnableWindow(hListe, FALSE);
    EXPECT_FALSE(IsWindow(hListe));
}

TEST_F(Fenetres, MauvaisesPoignees)
{
    const HWND hMorte = hCree(nullptr, {0, 0, 5, 5});
    DestroyWindow(hMorte);
    RECT rc;
    POINT pt{};
    MSG msg;
    PAINTSTRUCT ps;
    // Three kinds of bad handle: null, one that was good once, and a number that was no window.
    // The calls have to report failure in their own manner, be it FALSE, 0 or nullptr, and not
    // touch the window.
    for (const HWND h : {HWND(nullptr), hMorte, reinterpret_cast<HWND>(uintptr_t{0x12345678})}) {
        EXPECT_FALSE(IsWindow(h));
        EXPECT_FALSE(DestroyWindow(h));
        EXPECT_FALSE(GetWindowRect(h, &rc));
        EXPECT_FALSE(GetClientRect(h, &rc));
        EXPECT_FALSE(SetWindowPos(h, nullptr, 0, 0, 1, 1, 0));
        EXPECT_FALSE(ShowWindow(h, SW_SHOW));
        EXPECT_FALSE(UpdateWindow(h));
        EXPECT_EQ(SendMessageW(h, WM_USER, 0, 0), 0);
        EXPECT_EQ(BeginPaint(h, &ps), nullptr);
        EXPECT_EQ(SetWindowLongPtrW(h, GWLP_USERDATA, 1), 0);
        EXPECT_EQ(SetScrollPos(h, SB_VERT, 3, TRUE), 0);
        EXPECT_EQ(GetPropW(h, u"x"), nullptr);
    }
    // Null isn't tried here, because a post to no window goes to the queue of the thread and is
    // allowed. SetTimer below leaves null out for a like reason.
    EXPECT_FALSE(PostMessageW(hMorte, WM_USER, 0, 0));
    // The error is -1 and not 0, so a loop that merely tests for non-zero would go on for ever
    // with a dead handle.
    EXPECT_EQ(GetMessageW(&msg, hMorte, 0, 0), -1);
    EXPECT_EQ(GetMessageW(nullptr, nullptr, 0, 0), -1);
    EXPECT_EQ(SetTimer(hMorte, 1, 10, nullptr), 0u);
    EXPECT_EQ(CreateWindowExW(0, u"INCONNUE", u"", 0, 0, 0, 0, 0, nullptr, nullptr, nullptr, nullptr), nullptr);
    EXPECT_EQ(hCree(hMorte, {}), nullptr);
    EXPECT_EQ(CreateWindowExW(0, nullptr, nullptr, 0, 0, 0, 0, 0, nullptr, nullptr, nullptr, nullptr), nullptr);
    // Now the other way round: the window is good and the pointer for the answer is null.
    const HWND h = hCree(nullptr, {0, 0, 5, 5});
    EXPECT_FALSE(GetWindowRect(h, nullptr));
    EXPECT_FALSE(ClientToScreen(h, nullptr));
    EXPECT_FALSE(ClientToScreen(hMorte, &pt));
    EXPECT_EQ(GetWindowTextW(h, nullptr, 5), 0);
    EXPECT_EQ(RegisterClassW(nullptr), 0);
}

TEST_F(Fenetres, CadresTitresEtOrdre)
{
    const HWND h = hCree(nullptr, {100, 100, 400, 300}, {}, WS_CAPTION | WS_THICKFRAME | WS_SYSMENU | WS_VSCROLL);
    RECT rc;
    GetClientRect(h, &rc);
    // The window is 300 by 200 outside. Both side frames and the scroll bar come off the width,
    // both frames and the caption off the height.
    EXPECT_EQ(rc.right, 300 - 2 * GetSystemMetrics(SM_CXFRAME) - GetSystemMetrics(SM_CXVSCROLL));
    EXPECT_EQ(rc.bottom, 200 - 2 * GetSystemMetrics(SM_CYFRAME) - GetSystemMetrics(SM_CYCAPTION));
    // AdjustWindowRectEx knows nothing of scroll bars, so the width of the bar is added by hand
    // before the way back to 300 by 200.
    RECT rcDehors{0, 0, rc.right + GetSystemMetrics(SM_CXVSCROLL), rc.bottom};
    AdjustWindowRectEx(&rcDehors, WS_CAPTION | WS_THICKFRAME, FALSE, 0);
    EXPECT_EQ(rcDehors.nLargeur(), 300);
    EXPECT_EQ(rcDehors.nHauteur(), 200);

    // WM_NCHITTEST takes screen coordinates. The points are given from the corner of the window,
    // which stands at 100, 100: (150, 15) is sent as (250, 115).
    const auto nZone = [h](int x, int y) { return SendMessageW(h, WM_NCHITTEST, 0, MAKELPARAM(100 + x, 100 + y)); };
    EXPECT_EQ(nZone(150, 15), HTCAPTION);
    // Two pixels from the right and bottom edges, so within both frames at once, which makes it
    // the corner.
    EXPECT_EQ(nZone(298, 198), HTBOTTOMRIGHT);
    EXPECT_EQ(nZone(1, 100), HTLEFT);
    EXPECT_EQ(nZone(290, 100), HTVSCROLL);
    EXPECT_EQ(nZone(100, 100), HTCLIENT);

    const HWND h1 = hCree(h, {0, 0, 10, 10}), h2 = hCree(h, {0, 0, 10, 10});
    EXPECT_EQ(GetWindow(h, GW_CHILD), h1) << "the first child made is the first in the order";
    BringWindowToTop(h2);
    EXPECT_EQ(GetWindow(h2, GW_HWNDNEXT), h1);
    SetWindowLongW(h, GWL_STYLE, static_cast<LONG>(WS_POPUP | WS_VISIBLE));
    // A new style alone leaves the old frame in place; SWP_FRAMECHANGED has the client area worked
    // out again. The zeros for place and size are ignored because of the other flags. Without
    // frame and bar the client is the full 300 wide.
    SetWindowPos(h, nullptr, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_FRAMECHANGED);
    GetClientRect(h, &rc);
    EXPECT_EQ(rc.right, 300);
}

TEST_F(Fenetres, TitreEtBordSuiventLaSouris)
{
    const HWND h = hCree(
        nullptr, {100, 100, 300, 250},
        [](HWND, const MSG& msg, LRESULT&) {
            // The structure is filled in place, so the limit counts although the lambda returns
            // false.
            if (msg.message == WM_GETMINMAXINFO) reinterpret_cast<MINMAXINFO*>(msg.lParam)->ptMinTrackSize = {150, 120};
            return false;
        },
        WS_CAPTION | WS_THICKFRAME);
    // Points are in client coordinates, so y = -10 lies in the caption. The pointer goes 30 right
    // and 40 down, which takes {100, 100, 300, 250} to {130, 140, 330, 290}.
    bureau::Glisse(h, {40, -10}, {70, 30});
    bureau::Travaille();
    RECT rc;
    GetWindowRect(h, &rc);
    EXPECT_EQ(rc, (RECT{130, 140, 330, 290}));
    const int nBord = GetSystemMetrics(SM_CXFRAME);
    RECT rcClient;
    GetClientRect(h, &rcClient);
    // The last pixel of the frame at bottom right, seen from the client area: past its edge by the
    // frame's width, less one.
    const POINT ptCoin{rcClient.right + nBord - 1, rcClient.bottom + nBord - 1};
    // Pulling 120 to the left would leave 200 - 120 = 80, but the window asks for 150, so the
    // right edge stops at 130 + 150 = 280. The height grows from 150 to 160, which puts the bottom
    // at 300.
    bureau::Glisse(h, ptCoin, {ptCoin.x - 120, ptCoin.y + 10});
    bureau::Travaille();
    GetWindowRect(h, &rc);
    EXPECT_EQ(rc, (RECT{130, 140, 280, 300})) << "no narrower than the window allows";
}

TEST_F(Fenetres, AMinimisedWindowComesBackAsItWas)
{
    const HWND hWnd = hCree(nullptr, {10, 10, 210, 210}, {}, WS_OVERLAPPEDWINDOW);
    // Both turns use the same window. The second one shows that SW_SHOWNORMAL makes it forget the
    // maximised state of the first, so SW_RESTORE has to go by the state just before the
    // minimising.
    for (const bool bMaximisee : {true, false}) {
        ShowWindow(hWnd, bMaximisee ? SW_SHOWMAXIMIZED : SW_SHOWNORMAL);
        ShowWindow(hWnd, SW_SHOWMINNOACTIVE);
        ShowWindow(hWnd, SW_RESTORE);
        EXPECT_EQ(IsZoomed(hWnd) != FALSE, bMaximisee);
    }
    DestroyWindow(hWnd);
}

TEST_F(Fenetres, BarreDeDefilement)
{
    std::vector<int> tabCodes;
    const HWND h = hCree(nullptr, {0, 0, 200, 200}, [&](HWND, const MSG& msg, LRESULT&) {
        if (msg.message == WM_VSCROLL) tabCodes.push_back(LOWORD(msg.wParam));
        return msg.message == WM_VSCROLL;
    });
    SCROLLINFO info{sizeof(info), SIF_ALL, 0, 99, 10, 500, 0};
    EXPECT_EQ(SetScrollInfo(h, SB_VERT, &info, TRUE), 90) << "the last page ends at the last line";
    EXPECT_TRUE(GetWindowLongW(h, GWL_STYLE) & WS_VSCROLL);
    // The window was made without WS_VSCROLL; setting the range added the bar. At 190, 195 in a
    // window of 200 the click meets its lower arrow: the press gives SB_LINEDOWN, the release
    // SB_ENDSCROLL.
    bureau::Clique(h, 190, 195);
    bureau::Travaille();
    EXPECT_EQ(tabCodes, (std::vector<int>{SB_LINEDOWN, SB_ENDSCROLL}));
    info.nPage = 100;
    SetScrollInfo(h, SB_VERT, &info, TRUE);
    EXPECT_FALSE(GetWindowLongW(h, GWL_STYLE) & WS_VSCROLL) << "everything is visible";
}

// ---- Painting ---------------------------------------------------------------------------------------

TEST_F(Dessin, PartieARepeindreEtFenetresDevant)
{
    std::vector<RECT> tabPeints;
    RECT rcEcran{};
    const HWND h = hCree(nullptr, {300, 0, 500, 100}, [&](HWND hWnd, const MSG& msg, LRESULT&) {
        if (msg.message != WM_PAINT) return false;
        PAINTSTRUCT ps;
        const HDC hDC = BeginPaint(hWnd, &ps);
        tabPeints.push_back(ps.rcPaint);
        // GetRandomRgn fills a region that exists already, hence the empty one made first. With
        // SYSRGN it is what can be seen, in screen coordinates.
        const HRGN hRgn = CreateRectRgn(0, 0, 0, 0);
        EXPECT_EQ(GetRandomRgn(hDC, hRgn, SYSRGN), 1);
        GetRgnBox(hRgn, &rcEcran);
        DeleteObject(hRgn);
        // Asks for the full window each time; the clipping of BeginPaint cuts it down to the part
        // to repaint. Without WS_CLIPCHILDREN this also runs over the children.
        Remplit(hDC, {0, 0, 200, 100}, ROUGE);
        EndPaint(hWnd, &ps);
        return true;
    });
    const HWND hFils = hCree(h, {50, 0, 100, 50});
    const HWND hDevant = hCree(h, {80, 0, 120, 50});
    // A new child goes behind its older siblings, so hDevant has to be raised to cover hFils. They
    // share x = 80 to 100 of the parent.
    SetWindowPos(hDevant, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    bureau::Travaille();
    EXPECT_EQ(bureau::nPixel(h, 10, 10), ROUGE);
    EXPECT_EQ(bureau::nPixel(hFils, 10, 10), BLANC) << "a child is repainted after the parent that drew over it";

    tabPeints.clear();
    const RECT rc{10, 10, 20, 20};
    // This merely marks the area. The painting comes with UpdateWindow, which doesn't wait for the
    // queue, and it covers that rectangle alone.
    InvalidateRect(h, &rc, TRUE);
    EXPECT_TRUE(tabPeints.empty());
    UpdateWindow(h);
    EXPECT_EQ(tabPeints, std::vector<RECT>{rc});
    // The window stands at 300, 0, so 10, 10 of its client area is 310, 10.
    EXPECT_EQ(rcEcran, (RECT{310, 10, 320, 20})) << "on the screen";

    const HDC hDC = GetDC(hFils);
    Remplit(hDC, {0, 0, 50, 50}, ROUGE);
    ReleaseDC(hFils, hDC);
    EXPECT_EQ(bureau::nPixel(hFils, 10, 10), ROUGE) << "outside painting too";
    // Point 5, 5 of hDevant is 85, 5 of the parent and lies inside the area just filled through
    // hFils. It stays white because the window in front is spared.
    EXPECT_EQ(bureau::nPixel(hDevant, 5, 5), BLANC);
    ShowWindow(hDevant, SW_HIDE);
    bureau::Travaille();
    // Point 35, 10 of hFils is 85, 10 of the parent, which hDevant covered until now.
    EXPECT_EQ(bureau::nPixel(hFils, 35, 10), BLANC) << "what lay bare was painted again";
}

TEST_F(Dessin, CalqueTransparentEtEtatDuDC)
{
    const HWND h = hCree(nullptr, {0, 0, 100, 100}, {}, WS_CLIPCHILDREN);
    // It covers the whole parent, which clips its children. Two separate things make it
    // transparent: WS_EX_TRANSPARENT for drawing, the answer HTTRANSPARENT for the mouse.
    const HWND hCalque = hCree(
        h, {0, 0, 100, 100},
        [](HWND, const MSG& msg, LRESULT& l) { return l = HTTRANSPARENT, msg.message == WM_NCHITTEST; },
        WS_CLIPSIBLINGS, WS_EX_TRANSPARENT | WS_EX_TOPMOST, u"ESSAI_DC");
    HDC hDC = GetDC(hCalque);
    // The class has CS_OWNDC, so this origin has to outlast ReleaseDC. A DC from the common stock
    // would come back with its defaults.
    SetWindowOrgEx(hDC, -7, -9, nullptr);
    ReleaseDC(hCalque, hDC);
    hDC = GetDC(hCalque);
    POINT pt;
    GetWindowOrgEx(hDC, &pt);
    EXPECT_EQ(pt, (POINT{-7, -9})) << "an own DC keeps its state";
    ReleaseDC(hCalque, hDC);
    bureau::Travaille();

    hDC = GetDC(h);
    Remplit(hDC, {0, 0, 100, 100}, ROUGE);
    ReleaseDC(h, hDC);
    EXPECT_EQ(bureau::nPixel(h, 50, 50), ROUGE) << "a transparent child covers nothing";
    // The search meets hCalque first, is told HTTRANSPARENT and goes on to the window below.
    EXPECT_EQ(WindowFromPoint({50, 50}), h);
}

TEST_F(Dessin, VerrouDefilementEtImpression)
{
    int nPeints = 0;
    const HWND h = hCree(nullptr, {0, 0, 100, 100},
                         [&](HWND, const MSG& msg, LRESULT&) { return nPeints += msg.message == WM_PAINT, false; });
    bureau::Travaille();
    HDC hDC = GetDC(h);
    Remplit(hDC, {0, 0, 10, 10}, ROUGE);
    // The DC was fetched before the lock, yet what is drawn through it from here on must not show.
    EXPECT_TRUE(LockWindowUpdate(h));
    EXPECT_FALSE(LockWindowUpdate(h)) << "one at a time";
    Remplit(hDC, {20, 20, 30, 30}, ROUGE);
    EXPECT_EQ(bureau::nPixel(h, 25, 25), BLANC);
    ReleaseDC(h, hDC);
    nPeints = 0;
    // A scroll by nothing under the lock mustn't cost a paint of its own: after the unlocking
    // exactly one WM_PAINT arrives.
    ScrollWindow(h, 0, 0, nullptr, nullptr);
    EXPECT_TRUE(LockWindowUpdate(nullptr));
    bureau::Travaille();
    EXPECT_EQ(nPeints, 1);

    hDC = GetDC(h);
    Remplit(hDC, {0, 0, 10, 10}, ROUGE);
    ReleaseDC(h, hDC);
    ScrollWindow(h, 0, 40, nullptr, nullptr);
    RECT rc;
    GetUpdateRect(h, &rc, FALSE);
    // Moving the contents down by 40 lays bare a strip of that height at the top. The red from 5,
    // 5 is then found at 5, 45, and the strip is erased to white.
    EXPECT_EQ(rc, (RECT{0, 0, 100, 40}));
    bureau::Travaille();
    EXPECT_EQ(bureau::nPixel(h, 5, 45), ROUGE);
    EXPECT_EQ(bureau::nPixel(h, 5, 5), BLANC);

    // A window that was never shown prints itself and its children.
    const HWND hCachee = hCree(nullptr, {0, 0, 40, 40}, {}, 0);
    // hCree makes its windows visible. This one is hidden before any messages are taken, so it has
    // not been painted yet.
    ShowWindow(hCachee, SW_HIDE);
    hCree(hCachee, {20, 20, 40, 40}, [](HWND, const MSG& msg, LRESULT&) {
        // The child draws from its own 0, 0, and the printing has to shift the origin: its red
        // lands at 20 to 40 in the picture, where 30, 30 is read. At 10, 10 there is just the
        // erased background of the parent.
        if (msg.message == WM_PRINTCLIENT) Remplit(reinterpret_cast<HDC>(msg.wParam), {0, 0, 20, 20}, ROUGE);
        return msg.message == WM_PRINTCLIENT;
    });
    const HDC hEcran = GetDC(nullptr), hMemoire = CreateCompatibleDC(hEcran);
    // Made to match the screen and not hMemoire, whose first bitmap has one colour bit.
    const HBITMAP hImage = CreateCompatibleBitmap(hEcran, 40, 40);
    SelectObject(hMemoire, hImage);
    SendMessageW(hCachee, WM_PRINT, reinterpret_cast<WPARAM>(hMemoire), PRF_CLIENT | PRF_CHILDREN | PRF_ERASEBKGND);
    EXPECT_EQ(GetPixel(hMemoire, 30, 30), ROUGE);
    EXPECT_EQ(GetPixel(hMemoire, 10, 10), BLANC);
    // The DC goes first, since a bitmap can't be deleted while it is selected.
    DeleteDC(hMemoire);
    DeleteObject(hImage);
    ReleaseDC(nullptr, hEcran);
}

// ---- Messages ---------------------------------------------------------------------------------------

TEST_F(Messages, PostesPuisPeinturePuisTimers)
{
    std::vector<UINT> tabVus;
    const HWND h = hCree(nullptr, {0, 0, 50, 50}, [&](HWND, const MSG& msg, LRESULT&) {
        if (bDans(msg.message, {WM_USER, WM_PAINT, WM_TIMER, WM_LBUTTONDOWN})) tabVus.push_back(msg.message);
        return false;
    });
    bureau::Travaille();
    tabVus.clear();
    // The four are set up in the reverse of the order in which they have to arrive. The clock is
    // moved 5 ms so that the timer is already due and still comes last.
    SetTimer(h, 3, 1, nullptr);
    CHorloge::clGet().Avance(5);
    InvalidateRect(h, nullptr, TRUE);
    bureau::Souris(h, Appuie, 5, 5);
    PostMessageW(h, WM_USER, 0, 0);
    bureau::Travaille();
    EXPECT_EQ(tabVus, (std::vector<UINT>{WM_USER, WM_LBUTTONDOWN, WM_PAINT, WM_TIMER}));

    tabVus.clear();
    KillTimer(h, 3);
    SetTimer(h, 4, 100, nullptr);
    bureau::Travaille(50);
    // 50 + 90 = 140 ms have passed since the first call, but only 90 since this one, so nothing
    // has come. Another 110 make 200, which is two ticks.
    SetTimer(h, 4, 100, nullptr); // starts again
    bureau::Travaille(90);
    EXPECT_TRUE(tabVus.empty());
    bureau::Travaille(110);
    EXPECT_EQ(tabVus.size(), 2u);
    KillTimer(h, 4);

    // Static, because a timer procedure is a plain function and can't capture. Adding the result
    // of KillTimer counts the call and checks the killing in one go.
    static int s_nAppels = 0;
    const UINT_PTR nId =
        SetTimer(nullptr, 0, 10, [](HWND, UINT, UINT_PTR n, DWORD) { s_nAppels += KillTimer(nullptr, n); });
    EXPECT_NE(nId, SetTimer(nullptr, 0, 1000, nullptr));
    // Five ticks would fit in 50 ms; one comes, as the timer ends itself. The other timer isn't
    // due before 1000.
    bureau::Travaille(50);
    EXPECT_EQ(s_nAppels, 1);
}

TEST_F(Messages, GlisserDansUneBoucleDeLaProcedure)
{
    // As the tracking loops do: capture, own loop, end with the button; a quit message is left for others.
    std::vector<POINT> tabPoints;
    const HWND h = hCree(nullptr, {10, 10, 210, 210}, [&](HWND hWnd, const MSG& msg, LRESULT&) {
        if (msg.message != WM_LBUTTONDOWN) return false;
        SetCapture(hWnd);
        MSG m;
        // Ends when the button gives the capture back, and also on 0 or -1 from GetMessageW.
        // Dispatching the rest keeps the timer of the other window going meanwhile.
        while (GetCapture() == hWnd && GetMessageW(&m, nullptr, 0, 0) > 0) {
            if (m.message == WM_MOUSEMOVE)
                tabPoints.push_back({GET_X_LPARAM(m.lParam), GET_Y_LPARAM(m.lParam)});
            else if (m.message == WM_LBUTTONUP)
                ReleaseCapture();
            else
                DispatchMessageW(&m);
        }
        return true;
    });
    int nTimers = 0;
    const HWND hAutre = hCree(nullptr, {300, 0, 400, 100}, [&](HWND, const MSG& msg, LRESULT&) {
        return nTimers += msg.message == WM_TIMER, false;
    });
    SetTimer(hAutre, 1, 10, nullptr);
    bureau::Glisse(h, {20, 20}, {320, 40}); // ends over the other window
    bureau::Etape([] { CHorloge::clGet().Avance(30); });
    bureau::Travaille();
    // The drag gives a move halfway and one at the end. Both are in coordinates of h, although the
    // end lies over hAutre, since the capture keeps the mouse with h.
    EXPECT_EQ(tabPoints, (std::vector<POINT>{{170, 30}, {320, 40}}));
    EXPECT_EQ(GetCapture(), nullptr);
    EXPECT_GE(nTimers, 1);
}

TEST_F(Messages, SourisSelonFenetres)
{
    std::vector<std::pair<char, UINT>> tabVus;
    const auto Note = [&](char c) {
        // The letter is captured by value, as it is a parameter that is gone when the lambda runs.
        return [&tabVus, c](HWND, const MSG& msg, LRESULT&) {
            if (bDans(msg.message, {WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, WM_CONTEXTMENU}))
                tabVus.emplace_back(c, msg.message);
            return false;
        };
    };
    const HWND h = hCree(nullptr, {0, 0, 100, 100}, Note('P'));
    const HWND hFils = hCree(h, {0, 0, 50, 50}, Note('F'));
    bureau::Clique(hFils, 5, 5);
    bureau::Souris(hFils, Double, 5, 5);
    bureau::Souris(hFils, Relache, 5, 5);
    bureau::Clique(hFils, 5, 5, MK_RBUTTON);
    // The clicks above were scripted for the child but not yet taken. Disabled now, it is passed
    // over and its parent gets the press.
    EnableWindow(hFils, FALSE);
    bureau::Travaille();
    EXPECT_EQ(tabVus[0], std::pair('P', WM_LBUTTONDOWN)) << "the target is chosen when the message is taken";
    EnableWindow(hFils, TRUE);
    tabVus.clear();
    bureau::Clique(hFils, 5, 5);
    bureau::Souris(hFils, Double, 5, 5);
    bureau::Souris(hFils, Relache, 5, 5);
    bureau::Clique(hFils, 5, 5, MK_RBUTTON);
    bureau::Travaille();
    // Left clicks stay with the child. WM_CONTEXTMENU appears twice because the default handling
    // hands it on to the parent.
    EXPECT_EQ(tabVus,
              (std::vector<std::pair<char, UINT>>{
                  {'F', WM_LBUTTONDOWN}, {'F', WM_LBUTTONDBLCLK}, {'F', WM_CONTEXTMENU}, {'P', WM_CONTEXTMENU}}));

    tabVus.clear();
    // Lies exactly over hFils and goes away with the first press. The double click that follows
    // would meet hFils, which notes it.
    const HWND hDevant = hCree(nullptr, {0, 0, 50, 50}, [](HWND hWnd, const MSG& msg, LRESULT&) {
        return msg.message == WM_LBUTTONDOWN && DestroyWindow(hWnd);
    });
    bureau::Clique(hDevant, 5, 5);
    bureau::Souris(hDevant, Double, 5, 5);
    bureau::Souris(hDevant, Relache, 5, 5);
    bureau::Travaille();
    EXPECT_TRUE(tabVus.empty()) << "the second press isn't for what the first one uncovered";

    LPARAM lPoint = 0;
    const HWND hClavier = hCree(nullptr, {0, 0, 9, 9}, [&](HWND, const MSG& msg, LRESULT&) {
        if (msg.message == WM_CONTEXTMENU) lPoint = msg.lParam;
        return false;
    });
    bureau::bTouche("Shift+F10");
    bureau::Travaille();
    EXPECT_EQ(lPoint, MAKELPARAM(-1, -1)) << "from the keyboard";
    DestroyWindow(hClavier);

    // Taking every mouse message leaves the keys.
    bureau::Clique(h, 80, 80);
    bureau::Touche('A', true);
    MSG msg;
    while (PeekMessageW(&msg, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE)) EXPECT_EQ(msg.pt, (POINT{80, 80}));
    // The filtered loop has left the key in the queue. It is found as soon as the filter is
    // dropped.
    EXPECT_TRUE(PeekMessageW(&msg, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(msg.message, WM_KEYDOWN);
}

TEST_F(Messages, UnHookAvaleLeClic)
{
    int nClics = 0;
    const HWND h = hCree(nullptr, {0, 0, 100, 100}, [&](HWND, const MSG& msg, LRESULT&) {
        return nClics += msg.message == WM_LBUTTONDOWN, false;
    });
    // Static for the hook, which is a plain function without captures.
    static bool s_bAvale = true;
    const HHOOK hHook = SetWindowsHookExW(
        WH_MOUSE,
        [](int n, WPARAM w, LPARAM l) -> LRESULT {
            // Any result but 0 swallows the message. Just the press is held back; the release goes
            // on to the next hook.
            return w == WM_LBUTTONDOWN && s_bAvale ? 1 : CallNextHookEx(nullptr, n, w, l);
        },
        nullptr, GetCurrentThreadId());
    bureau::Clique(h, 5, 5);
    bureau::Travaille();
    s_bAvale = false;
    bureau::Clique(h, 5, 5);
    bureau::Travaille();
    EXPECT_EQ(nClics, 1);
    EXPECT_TRUE(UnhookWindowsHookEx(hHook));
    EXPECT_FALSE(UnhookWindowsHookEx(hHook));
}

TEST_F(Messages, FocusActivationEtTouches)
{
    std::u16string sTape;
    std::vector<std::pair<HWND, UINT>> tabVus;
    const auto Note = [&](HWND hWnd, const MSG& msg, LRESULT&) {
        if (bDans(msg.message, {WM_SETFOCUS, WM_KILLFOCUS, WM_ACTIVATE})) tabVus.emplace_back(hWnd, msg.message);
        if (msg.message == WM_CHAR) sTape += static_cast<char16_t>(msg.wParam);
        return false;
    };
    const HWND h1 = hCree(nullptr, {0, 0, 100, 100}, Note), h2 = hCree(nullptr, {200, 0, 300, 100}, Note);
    const HWND hFils = hCree(h1, {0, 0, 50, 50}, Note);
    bureau::Travaille();
    EXPECT_EQ(GetActiveWindow(), h2);
    tabVus.clear();
    // Focus to a child brings its top window to the front: h2 first hears that it is no longer
    // active, and WM_SETFOCUS for the child comes last. What happens in between is left open.
    SetFocus(hFils);
    EXPECT_EQ(GetActiveWindow(), h1);
    EXPECT_EQ(GetFocus(), hFils);
    EXPECT_EQ(tabVus.front(), std::pair(h2, WM_ACTIVATE));
    EXPECT_EQ(tabVus.back(), std::pair(hFils, WM_SETFOCUS));

    bureau::Frappe(u"aÉ1");
    bureau::Touche(VK_SHIFT, true);
    // Both keys are pressed and not released. The capital comes from Shift, and the state read
    // below still has it down.
    bureau::Touche('B', true);
    bureau::Travaille();
    EXPECT_EQ(sTape, u"aÉ1B");
    EXPECT_LT(GetKeyState(VK_SHIFT), 0);
    EXPECT_EQ(GetKeyState(VK_CONTROL), 0);
    EXPECT_EQ(GetAsyncKeyState('B') & 1, 1) << "pressed since last asked";
    EXPECT_EQ(GetAsyncKeyState('B') & 1, 0);
    bureau::FrappeEcran(h1, u"c"); // a menu took the release of Shift
    bureau::Travaille();
    EXPECT_GE(GetKeyState(VK_SHIFT), 0);
    DestroyWindow(hFils);
    EXPECT_EQ(GetFocus(), h1);
    EnableWindow(h1, FALSE);
    // A disabled window can't have the focus.
    EXPECT_EQ(SetFocus(h1), nullptr);
}

TEST_F(Messages, PostesEtSignauxDAutresThreads)
{
    int nRecus = 0;
    const HWND h = hCree(nullptr, {0, 0, 10, 10},
                         [&](HWND, const MSG& msg, LRESULT&) { return nRecus += msg.message == WM_USER, false; });
    std::vector<std::thread> tab;
    for (int i = 0; i < 4; ++i)
        tab.emplace_back([h] {
            for (int n = 0; n < 500; ++n) PostMessageW(h, WM_USER, 0, 0);
        });
    // The threads are joined before any message is taken, so 4 times 500 posts wait in the queue
    // together and none may be lost. The counter needs no lock: the procedure runs in the thread
    // that made the window.
    for (std::thread& t : tab) t.join();
    bureau::Travaille();
    EXPECT_EQ(nRecus, 2000);

    const HANDLE hEvt = CreateEventW(nullptr, FALSE, FALSE, nullptr);
    const HANDLE hThread = CreateThread(
        nullptr, 0,
        [](void* p) -> DWORD {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            SetEvent(p);
            return 0;
        },
        hEvt, 0, nullptr);
    // The event resets itself, so this wait uses up the signal and the next one runs out of time.
    // A message is reported as the number after the last handle, here WAIT_OBJECT_0 + 1.
    EXPECT_EQ(MsgWaitForMultipleObjects(1, &hEvt, FALSE, INFINITE, QS_ALLINPUT), WAIT_OBJECT_0);
    EXPECT_EQ(MsgWaitForMultipleObjects(1, &hEvt, FALSE, 1000, QS_ALLINPUT), WAIT_TIMEOUT);
    PostMessageW(h, WM_USER, 0, 0);
    EXPECT_EQ(MsgWaitForMultipleObjects(1, &hEvt, FALSE, INFINITE, QS_ALLINPUT), WAIT_OBJECT_0 + 1);
    WaitForSingleObject(hThread, INFINITE);
    CloseHandle(hThread);
    CloseHandle(hEvt);
}

TEST_F(Messages, QuitterPasseLesBouclesInterieures)
{
    MSG msg;
    // Asked for first but delivered last: WM_QUIT waits until the queue is empty. It ends the loop
    // with 0 and stays in msg, where its exit code is read.
    PostQuitMessage(5);
    const HWND h = hCree(nullptr, {0, 0, 10, 10});
    PostMessageW(h, WM_USER, 0, 0);
    while (GetMessageW(&msg, nullptr, 0, 0)) EXPECT_NE(msg.message, WM_QUIT);
    EXPECT_EQ(msg.wParam, 5u);
}
