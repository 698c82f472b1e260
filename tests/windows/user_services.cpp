/*
 * Checks menus, shortcuts, message boxes, clipboard, dropped files and a few controls through the
 * Windows calls, with Qt underneath. Most tests script the user's answer before the call that
 * needs it, because a menu or message box returns only once it is answered. The tests of
 * MenuDUnePersonne script no answer: the window's own procedure, woken by a timer, closes the open
 * menu or sends it keys. Static variables carry results out of procedures that are plain
 * functions, and the manual clock and the exception handler are shared by the program, so the
 * tests that change them put them back.
 */
#include "platform/windows/cursor_place.h"
#include "platform/windows/drawn_menus.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "platform/windows/text.h"
#include "tests/windows/user_fixture.h"

#include <cstring>
#include <QApplication>
#include <QDropEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QPixmap>
#include <QTemporaryDir>
#include <QUrl>
#include <QWidget>

namespace {
class Menus : public CEssaiFenetres
{
};
class Controles : public CEssaiFenetres
{
};
class PressePapiers : public CEssaiFenetres
{
};

// Makes a text available as a resource of the given type and number, so that LoadMenuW and
// LoadAcceleratorsW find it. The bytes go without the closing zero.
void DeclareTexte(UINT uType, UINT nId, const char* psz)
{
    DeclareRessource(nullptr, MAKEINTRESOURCEW(uType), MAKEINTRESOURCEW(nId), {psz, psz + std::strlen(psz)});
}
} // namespace

// ---- Menus ------------------------------------------------------------------------------------------

TEST_F(Menus, RessourceLectureEtModification)
{
    // Indentation gives the level, a number before the text makes a command, a text without a
    // number opens a submenu and a dash is a separator. So the top level has two entries, &Champ
    // and Douze.
    DeclareTexte(RT_MENU, 4711,
                 "# menu\n\"&Champ\"\n  10 \"&Couper\\tCtrl+X\"\n  -\n  \"Autres\"\n    11 \"Onze\"\n12 \"Douze\"\n");
    const HMENU hMenu = LoadMenuW(nullptr, MAKEINTRESOURCEW(4711));
    ASSERT_TRUE(hMenu);
    ASSERT_EQ(GetMenuItemCount(hMenu), 2);
    // Position 2, because the separator counts as an entry.
    const HMENU hChamp = GetSubMenu(hMenu, 0), hAutres = GetSubMenu(hChamp, 2);
    EXPECT_EQ(GetMenuItemCount(hChamp), 3);
    // A submenu has no command number and reports ~0 instead.
    EXPECT_EQ(GetMenuItemID(hMenu, 0), ~0u);
    EXPECT_EQ(GetMenuItemID(hMenu, 1), 12u);
    char16_t szTexte[32];
    // Seven characters for &Couper, one tab and six for Ctrl+X make 14. The backslash and t of the
    // resource text have become a real tab.
    EXPECT_EQ(GetMenuStringW(hMenu, 10, szTexte, 32, MF_BYCOMMAND), 14);
    EXPECT_EQ(std::u16string(szTexte), u"&Couper\tCtrl+X");

    // The result is the former state, and 0 means enabled.
    EXPECT_EQ(EnableMenuItem(hMenu, 11, MF_GRAYED), 0) << "a command is found in the submenus";
    EXPECT_TRUE(GetMenuState(hAutres, 0, MF_BYPOSITION) & MF_GRAYED);
    AppendMenuW(hAutres, MF_STRING, 13, u"Treize");
    // Gives the mark to 13 and takes it from the rest of the range 11 to 13.
    EXPECT_TRUE(CheckMenuRadioItem(hAutres, 11, 13, 13, MF_BYCOMMAND));
    MENUITEMINFOW info{};
    info.cbSize = sizeof(info);
    info.fMask = MIIM_TYPE | MIIM_STATE | MIIM_ID;
    info.dwTypeData = szTexte;
    // The room includes the closing zero, so Treize is cut to three letters.
    info.cch = 4;
    EXPECT_TRUE(GetMenuItemInfoW(hAutres, 1, TRUE, &info));
    EXPECT_EQ(std::u16string(szTexte), u"Tre");
    EXPECT_TRUE((info.fType & MFT_RADIOCHECK) && (info.fState & MFS_CHECKED) && info.wID == 13);
    // The rest of info stays as it was read, so the new entry is a copy of 13 under another
    // number. It is inserted through the top menu, but lands in the submenu that holds 11.
    info.wID = 14;
    EXPECT_TRUE(InsertMenuItemW(hMenu, 11, FALSE, &info));
    EXPECT_EQ(GetMenuItemID(hAutres, 0), 14u) << "before the command named, wherever it is";

    EXPECT_TRUE(RemoveMenu(hChamp, 2, MF_BYPOSITION));
    EXPECT_TRUE(IsMenu(hAutres)) << "let go, not destroyed";
    // Destroys the submenus still attached, hence hChamp. hAutres was taken out before, so it
    // lives on and has to be destroyed by itself.
    EXPECT_TRUE(DestroyMenu(hMenu));
    EXPECT_FALSE(IsMenu(hChamp));
    EXPECT_TRUE(DestroyMenu(hAutres));
    EXPECT_EQ(GetMenuItemCount(hMenu), -1);
    EXPECT_EQ(LoadMenuW(nullptr, MAKEINTRESOURCEW(4712)), nullptr);
    EXPECT_FALSE(AppendMenuW(nullptr, MF_STRING, 1, u"x"));
}

TEST_F(Menus, SurgissantBarreEtRaccourcis)
{
    std::vector<UINT> tabCommandes;
    const HWND h = hCree(nullptr, {0, 0, 300, 200}, [&](HWND, const MSG& msg, LRESULT&) {
        // State and contents of a menu are brought up to date when it opens.
        if (msg.message == WM_INITMENUPOPUP) EnableMenuItem(reinterpret_cast<HMENU>(msg.wParam), 21, MF_ENABLED);
        if (msg.message == WM_COMMAND) tabCommandes.push_back(LOWORD(msg.wParam));
        return false;
    });
    // Both entries start greyed. The scripted choice of 21 can work only because WM_INITMENUPOPUP
    // enables it as the menu opens.
    const HMENU hPopup = CreatePopupMenu();
    AppendMenuW(hPopup, MF_STRING | MF_GRAYED, 21, u"&Un");
    AppendMenuW(hPopup, MF_STRING | MF_GRAYED, 22, u"Deux");
    // The answer has to be ready before the call, which doesn't return until the menu is closed.
    bureau::RepondMenu(21);
    EXPECT_EQ(TrackPopupMenuEx(hPopup, TPM_RETURNCMD, 0, 0, h, nullptr), 21);
    bureau::RepondMenu(21);
    // Without TPM_RETURNCMD the result just tells of success and the choice comes as WM_COMMAND.
    // The first call returned its choice directly, so the list holds a single 21.
    EXPECT_EQ(TrackPopupMenuEx(hPopup, 0, 0, 0, h, nullptr), TRUE);
    bureau::Travaille();
    EXPECT_EQ(tabCommandes, std::vector<UINT>{21});

    const HMENU hBarre = CreateMenu();
    AppendMenuW(hBarre, MF_POPUP, reinterpret_cast<UINT_PTR>(hPopup), u"&Menu");
    RECT rcAvant, rcApres;
    GetClientRect(h, &rcAvant);
    EXPECT_TRUE(SetMenu(h, hBarre));
    GetClientRect(h, &rcApres);
    // The window keeps its outer size; the bar takes its height from the client area.
    EXPECT_EQ(rcAvant.bottom - rcApres.bottom, GetSystemMetrics(SM_CYMENU));
    bureau::RepondMenu(21);
    // A negative y lies above the client area, which is where the bar is.
    bureau::Clique(h, 10, -5);
    bureau::RepondMenu(21);
    bureau::bTouche("Alt+M");
    bureau::Travaille();
    // One from the popup, one from the click on the bar and one from Alt+M, the letter marked in
    // &Menu.
    EXPECT_EQ(tabCommandes, (std::vector<UINT>{21, 21, 21}));

    // Each line is a command number and its key. Zut names no key, and that line must not spoil
    // the others.
    DeclareTexte(RT_ACCELERATOR, 4711, "31 Ctrl+Z\n32 Ctrl+Shift+Z\n33 F5\n34 Zut\n");
    const HACCEL hAccel = LoadAcceleratorsW(nullptr, MAKEINTRESOURCEW(4711));
    tabCommandes.clear();
    // Z and Ctrl+F5 belong to no line: a shortcut counts only with exactly its own modifiers. That
    // leaves 31, 32 and 33.
    for (const char* psz : {"Ctrl+Z", "Z", "Ctrl+Shift+Z", "F5", "Ctrl+F5"}) EXPECT_TRUE(bureau::bTouche(psz));
    MSG msg;
    // A key that was translated must not be dispatched as well. TranslateAcceleratorW sends the
    // command at once, so the list is complete when the loop ends.
    while (PeekMessageW(&msg, nullptr, 0, 0, PM_REMOVE))
        if (!TranslateAcceleratorW(h, hAccel, &msg)) DispatchMessageW(&msg);
    EXPECT_EQ(tabCommandes, (std::vector<UINT>{31, 32, 33}));
    EXPECT_TRUE(DestroyAcceleratorTable(hAccel));
    EXPECT_FALSE(DestroyAcceleratorTable(hAccel));
}

// An open menu runs a loop of the windowing system: messages and timers go on, exceptions don't pass it.
TEST(MenuDUnePersonne, LaisseVivreLesMessages)
{
    static int s_nTimers = 0, s_nExceptions = 0;
    // Takes the exceptions that come out of a window procedure while the loop of the menu runs.
    // The empty handler at the end of the test puts this back.
    FixeTraiteException([](std::exception_ptr) { ++s_nExceptions; });
    WNDCLASSW wc{};
    wc.lpszClassName = u"ESSAI_MENU";
    wc.lpfnWndProc = [](HWND h, UINT u, WPARAM w, LPARAM l) -> LRESULT {
        if (u == WM_USER) throw std::runtime_error("fault of a handler");
        // The third tick closes the menu from inside. That it closes at all shows that timers go
        // on while TrackPopupMenuEx hasn't returned.
        if (u == WM_TIMER && ++s_nTimers == 3) EndMenu();
        return DefWindowProcW(h, u, w, l);
    };
    RegisterClassW(&wc);
    const HWND h = CreateWindowExW(0, wc.lpszClassName, u"", WS_POPUP | WS_VISIBLE, 0, 0, 50, 50, nullptr, nullptr,
                                   nullptr, nullptr);
    const HMENU hMenu = CreatePopupMenu();
    AppendMenuW(hMenu, MF_STRING, 5, u"Cinq");
    SetTimer(h, 1, 5, nullptr);
    // Waits in the queue until the menu is open and then throws. One exception is counted, the
    // ticks go on after it, and the result is 0 since nothing was chosen.
    PostMessageW(h, WM_USER, 0, 0);
    EXPECT_EQ(TrackPopupMenuEx(hMenu, TPM_RETURNCMD, 10, 10, h, nullptr), 0);
    EXPECT_EQ(s_nTimers, 3);
    EXPECT_EQ(s_nExceptions, 1);
    DestroyMenu(hMenu);
    DestroyWindow(h);
    FixeTraiteException({});
}

TEST(MenuDUnePersonne, LaFenetreDessineSesElements)
{
    static std::vector<std::u16string> s_tabDessines;
    WNDCLASSW wc{};
    wc.lpszClassName = u"ESSAI_DESSIN";
    wc.lpfnWndProc = [](HWND h, UINT u, WPARAM w, LPARAM l) -> LRESULT {
        // Asked for the size of an entry, the window takes its item data as the height, so 40 and
        // 25 can be told apart in the results.
        if (u == WM_MEASUREITEM) {
            auto& st = *reinterpret_cast<MEASUREITEMSTRUCT*>(l);
            st.itemWidth = 90, st.itemHeight = static_cast<UINT>(st.itemData);
        }
        if (u == WM_DRAWITEM) {
            const auto& st = *reinterpret_cast<const DRAWITEMSTRUCT*>(l);
            s_tabDessines.push_back(
                sFormate(u"%d: %dx%d", int(st.itemData), int{st.rcItem.right}, int{st.rcItem.bottom}));
        }
        // Not before something was drawn, or the menu could close with the list still empty.
        if (u == WM_TIMER && !s_tabDessines.empty()) EndMenu();
        return DefWindowProcW(h, u, w, l);
    };
    RegisterClassW(&wc);
    const HWND h = CreateWindowExW(0, wc.lpszClassName, u"", WS_POPUP | WS_VISIBLE, 0, 0, 50, 50, nullptr, nullptr,
                                   nullptr, nullptr);
    const HMENU hMenu = CreatePopupMenu();
    // For an entry drawn by its owner the text argument is free data and not a string. It comes
    // back as itemData.
    AppendMenuW(hMenu, MF_OWNERDRAW, 5, reinterpret_cast<LPCWSTR>(40));
    AppendMenuW(hMenu, MF_OWNERDRAW, 6, reinterpret_cast<LPCWSTR>(25));
    SetTimer(h, 1, 5, nullptr);
    EXPECT_EQ(TrackPopupMenuEx(hMenu, TPM_RETURNCMD, 10, 10, h, nullptr), 0);
    // At least two, as entries may be drawn more than once. It also guards the two accesses below.
    ASSERT_GE(s_tabDessines.size(), 2u);
    EXPECT_EQ(s_tabDessines[0], u"40: 90x40");
    // The bottom is 25 and not 40 + 25 = 65: each entry is drawn from an origin of its own.
    EXPECT_EQ(s_tabDessines[1], u"25: 90x25");
    DestroyMenu(hMenu);
    DestroyWindow(h);
}

TEST(MenuDUnePersonne, LesFlechesMenentAuxVoisins)
{
    static UINT s_nCommande = 0;
    WNDCLASSW wc{};
    wc.lpszClassName = u"ESSAI_BARRE";
    wc.lpfnWndProc = [](HWND h, UINT u, WPARAM w, LPARAM l) -> LRESULT {
        // From A the first Left goes round to C, the second to B, and Right returns to C. Down
        // reaches its entry and Return chooses it, which is command 3.
        static constexpr Qt::Key s_tab[] = {Qt::Key_Left, Qt::Key_Left, Qt::Key_Right, Qt::Key_Down, Qt::Key_Return};
        static size_t s_n = 0;
        // One key for each tick, sent to the popup that is open at that moment, because moving to
        // a neighbour brings up another one.
        if (QWidget* pMenu = QApplication::activePopupWidget(); pMenu && u == WM_TIMER) {
            // If the keys are used up and a menu is still open, it is closed, so that a mistake
            // fails the test and doesn't hang it.
            if (s_n == std::size(s_tab)) return EndMenu();
            QKeyEvent evt(QEvent::KeyPress, s_tab[s_n++], Qt::NoModifier);
            QApplication::sendEvent(pMenu, &evt);
        }
        if (u == WM_COMMAND) s_nCommande = LOWORD(w);
        return DefWindowProcW(h, u, w, l);
    };
    RegisterClassW(&wc);
    const HMENU hBarre = CreateMenu();
    UINT nId = 0;
    for (const char16_t* psz : {u"&A", u"&B", u"&C"}) {
        const HMENU hMenu = CreatePopupMenu();
        AppendMenuW(hMenu, MF_STRING, ++nId, u"Choix");
        AppendMenuW(hBarre, MF_POPUP, reinterpret_cast<UINT_PTR>(hMenu), psz);
    }
    const HWND h = CreateWindowExW(0, wc.lpszClassName, u"", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 0, 0, 300, 200, nullptr,
                                   hBarre, nullptr, nullptr);
    SetTimer(h, 1, 5, nullptr);
    // Bit 29 says that Alt is held down, so this is Alt+A and opens the first menu.
    SendMessageW(h, WM_SYSCHAR, 'a', 1 << 29);
    KillTimer(h, 1);
    // The command was posted, so it has to be fetched. The filter leaves the other messages alone.
    for (MSG msg; PeekMessageW(&msg, h, WM_COMMAND, WM_COMMAND, PM_REMOVE);) DispatchMessageW(&msg);
    EXPECT_EQ(s_nCommande, 3u);
    // The bar belongs to the window and is destroyed with it, along with its submenus.
    DestroyWindow(h);
}

// ---- What a script has to answer --------------------------------------------------------------------

TEST(Bureau, ReponsesManquantesEtAttentesSansFin)
{
    // Runs a step that has to fail and returns the text of the failure. Without a failure the text
    // is empty, nothing is found in it and the check reports that.
    const auto sEchec = [](auto Fait) -> std::string {
        try {
            Fait();
        } catch (const bureau::CEchec& echec) {
            return echec.what();
        }
        return {};
    };
    bureau::Commence();
    // No answer was scripted, so the failure has to name the question that was asked.
    EXPECT_NE(sEchec([] { MessageBoxW(nullptr, u"Enregistrer ?", u"Essai", MB_YESNO); }).find("Enregistrer ?"),
              std::string::npos);
    // IDOK is 1, a button that a Yes/No box doesn't have.
    bureau::RepondMessage(IDOK);
    EXPECT_NE(sEchec([] { MessageBoxW(nullptr, u"Enregistrer ?", u"Essai", MB_YESNO); }).find("no button 1"),
              std::string::npos);
    // The second argument is part of the text of the question, which ties the answer to it.
    bureau::RepondMessage(IDNO, u"Enregistrer");
    EXPECT_EQ(MessageBoxW(nullptr, u"Enregistrer ?", u"Essai", MB_YESNO), IDNO);
    const HWND h =
        CreateWindowExW(0, u"STATIC", u"Attente", WS_POPUP, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    MSG msg;
    while (PeekMessageW(&msg, h, 0, 0, PM_REMOVE)) DispatchMessageW(&msg);
    // The loop above has emptied the queue and nothing is scripted, so no message could end this
    // wait. The desk reports that and doesn't block.
    EXPECT_NE(sEchec([&] { GetMessageW(&msg, nullptr, 0, 0); }).find("wait for ever"), std::string::npos);
    // An answer that no menu will ask for, left over on purpose for the report.
    bureau::RepondMenu(3);
    const std::string sBilan = bureau::sBilan();
    EXPECT_EQ(std::count(sBilan.begin(), sBilan.end(), '\n'), 4) << sBilan;
    // Asking for the report also clears up: the window left behind is gone, and the second report
    // is empty.
    EXPECT_FALSE(IsWindow(h));
    EXPECT_EQ(bureau::sBilan(), "");
}

// A painter, which may be another thread's, resolves what it is given against the font of the screen.
TEST(Bureau, NoPainterSharesTheFontOfTheScreen)
{
    bureau::Commence();
    const QFont police = policeDeHandle(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT))),
                ecran = QApplication::font();
    EXPECT_EQ(police, ecran);
    // The two are equal in value, but isCopyOf looks at the data behind them, which Qt shares
    // between copies. The resolved font has to have its own.
    EXPECT_FALSE(police.resolve(ecran).isCopyOf(ecran));
}

TEST(Bureau, PeintureSansBeginPaint)
{
    bureau::Commence();
    WNDCLASSW wc{};
    wc.lpszClassName = u"ESSAI_SANS_PAINT";
    wc.lpfnWndProc = [](HWND h, UINT u, WPARAM w, LPARAM l) -> LRESULT {
        // Claims to have painted without BeginPaint, so the area stays invalid and WM_PAINT would
        // return for ever. The desk has to throw instead of going round.
        return u == WM_PAINT ? 0 : DefWindowProcW(h, u, w, l);
    };
    RegisterClassW(&wc);
    CreateWindowExW(0, wc.lpszClassName, u"", WS_POPUP | WS_VISIBLE, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    EXPECT_THROW(bureau::Travaille(), bureau::CEchec);
    EXPECT_NE(bureau::sBilan(), "");
}

// ---- Clipboard --------------------------------------------------------------------------------------

TEST_F(PressePapiers, FormatsDansLOrdreEtRendusALaDemande)
{
    const UINT uPrive = RegisterClipboardFormatW(u"Format d'essai");
    // Names are compared without regard to case, so this is the same format.
    EXPECT_EQ(RegisterClipboardFormatW(u"FORMAT D'ESSAI"), uPrive);
    EXPECT_NE(RegisterWindowMessageW(u"Autre"), uPrive);
    // Makes a block of one byte. After SetClipboardData it belongs to the clipboard and must not
    // be freed here.
    const auto hBloc = [](char c) {
        const HGLOBAL h = GlobalAlloc(GMEM_MOVEABLE, 1);
        *static_cast<char*>(GlobalLock(h)) = c;
        GlobalUnlock(h);
        return h;
    };
    const HWND h = hCree(nullptr, {0, 0, 9, 9}, [&](HWND, const MSG& msg, LRESULT&) {
        // The clipboard isn't opened here, since the reader who asks for the data has it open
        // already.
        if (msg.message == WM_RENDERFORMAT) SetClipboardData(static_cast<UINT>(msg.wParam), hBloc('r'));
        return false;
    });
    EXPECT_FALSE(EmptyClipboard()) << "not open";
    ASSERT_TRUE(OpenClipboard(h));
    EXPECT_FALSE(OpenClipboard(nullptr)) << "somebody has it";
    // This is what makes h the owner, and the owner is the one asked to render later.
    EmptyClipboard();
    // Null is a promise: the format is listed at once, and its data is made when somebody asks.
    SetClipboardData(uPrive, nullptr);
    SetClipboardData(CF_UNICODETEXT, hBloc('t'));
    CloseClipboard();
    EXPECT_EQ(GetClipboardOwner(), h);
    EXPECT_TRUE(IsClipboardFormatAvailable(uPrive));
    EXPECT_FALSE(IsClipboardFormatAvailable(CF_DIB));
    ASSERT_TRUE(OpenClipboard(nullptr));
    // The walk starts from 0, follows the order in which the formats were set and ends with 0.
    EXPECT_EQ(EnumClipboardFormats(0), uPrive);
    EXPECT_EQ(EnumClipboardFormats(uPrive), CF_UNICODETEXT);
    EXPECT_EQ(EnumClipboardFormats(CF_UNICODETEXT), 0u);
    // Keeps the promise: h gets WM_RENDERFORMAT and supplies the block with r in it.
    const HANDLE hRendu = GetClipboardData(uPrive);
    ASSERT_TRUE(hRendu);
    EXPECT_EQ(*static_cast<char*>(GlobalLock(hRendu)), 'r');
    GlobalUnlock(hRendu);
    EmptyClipboard();
    CloseClipboard();
    // By now the clipboard is both empty and closed.
    EXPECT_EQ(GetClipboardData(CF_UNICODETEXT), nullptr);
}

// One that waits for the end of a dialog takes nothing.
TEST_F(PressePapiers, FichiersDeposesParUnAutreProgramme)
{
    int nDepots = 0;
    const HWND hWnd = hCree(
        nullptr, {100, 100, 300, 200},
        [&](HWND, const MSG& msg, LRESULT&) {
            if (msg.message != WM_DROPFILES) return false;
            // The block with the file names belongs to the receiver, who has to free it.
            GlobalFree(reinterpret_cast<HGLOBAL>(msg.wParam));
            return ++nDepots > 0;
        },
        0, WS_EX_ACCEPTFILES);
    QMimeData donnees;
    donnees.setUrls({QUrl::fromLocalFile("/tmp/photo.png")});
    // Plays another program: enters and drops on the top windows that accept drops, lets the
    // messages run, and tells whether the drop was taken.
    const auto bDepose = [&] {
        QDragEnterEvent evtEntree({20, 20}, Qt::CopyAction, &donnees, Qt::LeftButton, Qt::NoModifier);
        QDropEvent evt({20, 20}, Qt::CopyAction, &donnees, Qt::LeftButton, Qt::NoModifier);
        // Starts as refused, so that accepted at the end means a window said so.
        evt.ignore();
        for (QWidget* p : QApplication::topLevelWidgets()) {
            if (!p->acceptDrops()) continue;
            QApplication::sendEvent(p, &evtEntree);
            QApplication::sendEvent(p, &evt);
        }
        bureau::Travaille();
        return evt.isAccepted();
    };
    EXPECT_TRUE(bDepose());
    EnableWindow(hWnd, FALSE);
    // The disabled window must refuse the drop itself, so that the other program learns of it. The
    // count stays at one.
    EXPECT_FALSE(bDepose());
    EXPECT_EQ(nDepots, 1);
    DestroyWindow(hWnd);
}

// ---- Controls ---------------------------------------------------------------------------------------

// The desktop's frame has its cross even around a window that waits for the end of a dialog.
TEST_F(Controles, OnlyAWindowThatWaitsForNoDialogCanBeClosedByItsFrame)
{
    int nFermetures = 0;
    const HWND hWnd = hCree(nullptr, {0, 0, 50, 50}, [&](HWND, const MSG& msg, LRESULT&) {
        // Handled here, so WM_CLOSE doesn't destroy the window and the second turn can use it
        // again.
        return msg.message == WM_CLOSE && ++nFermetures > 0;
    });
    for (const BOOL bActive : {FALSE, TRUE}) {
        EnableWindow(hWnd, bActive);
        for (QWidget* p : QApplication::topLevelWidgets()) p->close();
        bureau::Travaille();
        // The count runs over both turns: 0 while disabled, then 1 when enabled.
        EXPECT_EQ(nFermetures, bActive);
    }
}

TEST_F(Controles, ListeASelectionMultiple)
{
    std::vector<int> tabNotifs;
    const HWND h = hCree(nullptr, {0, 0, 200, 200}, [&](HWND, const MSG& msg, LRESULT&) {
        if (msg.message == WM_COMMAND) tabNotifs.push_back(HIWORD(msg.wParam));
        return false;
    });
    const HWND hListe =
        CreateWindowExW(0, u"LISTBOX", nullptr, WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NOTIFY | LBS_EXTENDEDSEL, 0, 0,
                        100, 100, h, nullptr, nullptr, nullptr);
    for (const char16_t* psz :
         {u"zéro", u"un", u"deux", u"trois", u"quatre", u"cinq", u"six", u"sept", u"huit", u"neuf"})
        SendMessageW(hListe, LB_ADDSTRING, 0, reinterpret_cast<LPARAM>(psz));
    // Ten rows of 20 in a list 100 high, so five are in view. The points and positions below all
    // rest on this.
    SendMessageW(hListe, LB_SETITEMHEIGHT, 0, 20);

    const auto tabSelection = [hListe] {
        std::vector<int> tab;
        for (int i = 0; i < 10; ++i)
            if (SendMessageW(hListe, LB_GETSEL, i, 0) == TRUE) tab.push_back(i);
        return tab;
    };
    // At 20 a row, y = 25 is row 1 and y = 65 is row 3; the drag selects what lies between.
    bureau::Glisse(hListe, {10, 25}, {10, 65});
    bureau::Travaille();
    EXPECT_EQ(tabSelection(), (std::vector<int>{1, 2, 3}));
    EXPECT_FALSE(tabNotifs.empty());
    // With Ctrl the click turns row 2 off and leaves the others. It also puts the caret there, and
    // five times Down leads from 2 to 7.
    bureau::Clique(hListe, 10, 45, MK_CONTROL);
    bureau::Travaille();
    EXPECT_EQ(tabSelection(), (std::vector<int>{1, 3}));
    for (int i = 0; i < 5; ++i) bureau::bTouche("Down");
    bureau::Travaille();
    EXPECT_EQ(tabSelection(), std::vector<int>{7});
    EXPECT_EQ(SendMessageW(hListe, LB_GETCARETINDEX, 0, 0), 7);
    // With five rows in view, row 7 is the last one when the top is 7 - 5 + 1 = 3. Its upper edge
    // is then (7 - 3) * 20 = 80.
    EXPECT_EQ(SendMessageW(hListe, LB_GETTOPINDEX, 0, 0), 3) << "the caret stays in view";
    RECT rc;
    SendMessageW(hListe, LB_GETITEMRECT, 7, reinterpret_cast<LPARAM>(&rc));
    EXPECT_EQ(rc.top, 80);
}

TEST_F(Controles, BulleAuTexteDemande)
{
    CHorloge::clGet().Manuelle(); // a busy machine doesn't make the bubble come early
    int nDemandes = 0;
    const HWND h = hCree(nullptr, {0, 0, 200, 200}, [&](HWND, const MSG& msg, LRESULT&) {
        if (msg.message != WM_NOTIFY) return false;
        auto& info = *reinterpret_cast<NMTTDISPINFOW*>(msg.lParam);
        // Counts how often the text is asked for, which happens when a bubble is to appear.
        nDemandes += info.hdr.code == TTN_NEEDTEXTW;
        wcscpy(info.szText, u"Une bulle");
        return true;
    });
    const HWND hBulle = CreateWindowExW(0, u"tooltips_class32", nullptr, WS_POPUP | TTS_NOPREFIX, 0, 0, 0, 0, h,
                                        nullptr, nullptr, nullptr);
    TOOLINFOW outil{};
    outil.cbSize = sizeof(outil);
    outil.hwnd = h;
    outil.uId = 1;
    outil.rect = {0, 0, 100, 100};
    // No text is given here; the window is asked through WM_NOTIFY each time.
    outil.lpszText = LPSTR_TEXTCALLBACKW;
    EXPECT_TRUE(SendMessageW(hBulle, TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&outil)));
    SendMessageW(hBulle, TTM_SETDELAYTIME, TTDT_INITIAL, 200);
    // Does what the message loop of a program does: each mouse message is relayed to the bubble,
    // which learns of the movement in no other way here.
    const auto Bouge = [&](int x, int y, UINT uTouches = 0) {
        bureau::Souris(h, bureau::enSOURIS::Bouge, x, y, uTouches);
        MSG msg;
        while (PeekMessageW(&msg, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE))
            SendMessageW(hBulle, TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&msg));
    };
    Bouge(50, 50);
    // The delay is 200 ms. After 190 there is nothing yet, after 190 + 20 = 210 the bubble is
    // there.
    bureau::Travaille(190);
    EXPECT_FALSE(IsWindowVisible(hBulle));
    bureau::Travaille(20);
    EXPECT_TRUE(IsWindowVisible(hBulle));
    EXPECT_EQ(nDemandes, 1);
    EXPECT_NE(GetActiveWindow(), hBulle);
    Bouge(150, 50);
    EXPECT_FALSE(IsWindowVisible(hBulle)) << "outside the tool";
    Bouge(50, 50);
    bureau::Travaille(300);
    EXPECT_TRUE(IsWindowVisible(hBulle));
    EnableWindow(h, FALSE);
    // The mouse doesn't move in this time, so the bubble has to notice by itself that its window
    // was disabled.
    bureau::Travaille(150);
    EXPECT_FALSE(IsWindowVisible(hBulle)) << "behind a dialog";
    EnableWindow(h, TRUE);
    const HWND hListe = hCree(nullptr, {0, 100, 200, 200});
    // The window under the mouse is enabled but another one is active, and that alone has to hold
    // the bubble back.
    SetActiveWindow(hListe);
    Bouge(50, 50);
    bureau::Travaille(300);
    EXPECT_FALSE(IsWindowVisible(hBulle)) << "over an open list";
    SetActiveWindow(h);
    bureau::Souris(h, bureau::enSOURIS::Appuie, 50, 50);
    Bouge(60, 50, MK_LBUTTON);
    bureau::Travaille(300);
    EXPECT_FALSE(IsWindowVisible(hBulle)) << "while something is dragged";
    bureau::Souris(h, bureau::enSOURIS::Relache, 60, 50);
    SendMessageW(hBulle, TTM_ACTIVATE, FALSE, 0);
    Bouge(50, 50);
    bureau::Travaille(1000);
    // Two for the two times it appeared. The attempts that were held back didn't even ask for the
    // text.
    EXPECT_EQ(nDemandes, 2);
    // The clock is shared by the program, and later tests expect it to run by itself.
    CHorloge::clGet().Reelle();
}

// Of those that users choose in the editor, only the first is the usual arrow.
TEST_F(Controles, EveryCursorHasItsShape)
{
    hCree(nullptr, {0, 0, 200, 200});
    // Sets a cursor and reads its shape back from the first top window, which is why a window is
    // made beforehand.
    const auto eForme = [](UINT nCurseur) {
        SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(nCurseur)));
        return QApplication::topLevelWidgets().front()->cursor().shape();
    };
    for (const UINT n :
         {32513u, 32514u, 32515u, 32516u, 32642u, 32643u, 32644u, 32645u, 32646u, 32648u, 32649u, 32651u, 31000u})
        EXPECT_NE(eForme(n), Qt::ArrowCursor) << n;
    EXPECT_EQ(eForme(IDC_ARROW), Qt::ArrowCursor);

    const QTemporaryDir clDossier;
    const QString sFichier = clDossier.filePath("main.png");
    // Wider than high, so that exchanged sides would show in the comparison of sizes.
    QPixmap clImage(24, 16);
    clImage.fill(Qt::red);
    ASSERT_TRUE(clImage.save(sFichier));
    // The path is turned into the form the Windows calls take before the file is loaded.
    SetCursor(LoadCursorFromFileW(sCheminSysteme(sFichier.toStdString()).c_str()));
    EXPECT_EQ(QApplication::topLevelWidgets().front()->cursor().pixmap().size(), clImage.size());
    EXPECT_FALSE(LoadCursorFromFileW(u"absent.png"));
}
