/*
 * Drives input fields with simulated mouse, keys and window messages, then checks their text,
 * value, selection, focus and events. The fixture's hChamp stacks the fields in one parent window
 * and notes the kind of each event in m_tabEvts, where nCompte counts them. Input may wait in the
 * message queue, so a test lets the pending work run with bureau::Travaille before it compares.
 * Tab and default buttons need a loop through IsDialogMessageW instead. Events pile up during a
 * test, which is why some tests clear the list before the step they count.
 */
#include "platform/windows/fields.h"
#include "platform/windows/dialog_focus.h"
#include "tests/windows/user_fixture.h"

#include <QApplication>
#include <QClipboard>
#include <QLineEdit>
#include <QMimeData>

namespace {
class Champs : public CEssaiFenetres
{
protected:
    void SetUp() override
    {
        CEssaiFenetres::SetUp();
        m_h = hCree(nullptr, {0, 0, 600, 400}, {}, WS_CLIPCHILDREN);
    }
    // Fields are 200 wide and 80 high, one every 90 pixels: the first from 10 to 90, the second
    // from 100 to 180. A fifth would start at 370 and run past the parent's 400.
    HWND hChamp(enCHAMP eGenre, UINT uOptions = 0)
    {
        const HWND h = hCreeChamp(eGenre, m_h, 0, {10, m_y, 210, m_y + 80}, uOptions);
        EcouteChamp(h, [this](const stEVTCHAMP& evt) { m_tabEvts.push_back(evt.eGenre); });
        m_y += 90;
        return h;
    }
    int nCompte(enEVTCHAMP e) const { return static_cast<int>(std::count(m_tabEvts.begin(), m_tabEvts.end(), e)); }

    HWND m_h = nullptr;
    int m_y = 10;
    std::vector<enEVTCHAMP> m_tabEvts;
};

// Text beyond 99 characters is cut, as the buffer also holds the closing null.
std::u16string sTexte(HWND h)
{
    char16_t sz[100];
    GetWindowTextW(h, sz, 100);
    return sz;
}
} // namespace

TEST_F(Champs, SaisieParLaFileEtParLEcran)
{
    const HWND h = hChamp(enCHAMP::Saisie);
    SetWindowTextW(h, u"début ");
    bureau::Travaille();
    EXPECT_TRUE(m_tabEvts.empty()) << "only the user makes events";
    // The click falls to the right of the text, which puts the caret at its end, so the letters
    // are appended.
    bureau::Clique(h, 180, 40);
    bureau::Frappe(u"été");
    bureau::bTouche("Back");
    bureau::Travaille();
    EXPECT_EQ(sTexte(h), u"début ét");
    EXPECT_EQ(GetFocus(), h);
    EXPECT_EQ(m_tabEvts.front(), enEVTCHAMP::Entree);
    // Three letters and one Back make four changes; SetWindowTextW added none.
    EXPECT_EQ(nCompte(enEVTCHAMP::Modification), 4);

    bureau::bToucheEcran(h, "Home");
    bureau::FrappeEcran(h, u"X");
    bureau::Travaille();
    EXPECT_EQ(sTexte(h), u"Xdébut ét");
    int nDebut = 0, nFin = 0;
    EXPECT_TRUE(bSelectionneTexte(h, 1, 4));
    EXPECT_TRUE(bLitSelectionTexte(h, nDebut, nFin));
    EXPECT_EQ(std::pair(nDebut, nFin), std::pair(1, 4));
    // What is selected in a field stays so when its window becomes active, whatever Qt's own focus is.
    const HWND hAutre = hChamp(enCHAMP::Saisie);
    SetWindowTextW(hAutre, u"titre");
    bSelectionneTexte(hAutre, 0, 5);
    // The event goes to every line edit of the application, so the one behind hAutre gets it too.
    for (QWidget* p : QApplication::allWidgets()) {
        QEvent evt(QEvent::WindowActivate);
        if (qobject_cast<QLineEdit*>(p)) QCoreApplication::sendEvent(p, &evt);
    }
    bureau::Travaille();
    EXPECT_TRUE(bLitSelectionTexte(hAutre, nDebut, nFin));
    EXPECT_EQ(std::pair(nDebut, nFin), std::pair(0, 5));
    // A listener before the field may keep a key for itself.
    static WNDPROC s_pfnAvant = nullptr;
    // Only a lambda that captures nothing converts to a WNDPROC, so the former procedure is kept
    // in a static.
    s_pfnAvant = reinterpret_cast<WNDPROC>(SetWindowLongPtrW(
        h, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(static_cast<WNDPROC>([](HWND hWnd, UINT u, WPARAM w, LPARAM l) {
            return u == WM_CHAR && w == 'q' ? 0 : CallWindowProcW(s_pfnAvant, hWnd, u, w, l);
        }))));
    bureau::Frappe(u"qr");
    bureau::Travaille();
    // The q never reached the field. The r replaced the selection from 1 to 4, "déb", so "Xdébut
    // ét" became "Xrut ét".
    EXPECT_EQ(sTexte(h), u"Xrut ét");
}

TEST_F(Champs, CasesRadiosEtBoutons)
{
    const HWND hCase = hChamp(enCHAMP::Case, CHAMP_TROISETATS), hRadio1 = hChamp(enCHAMP::Radio),
               hRadio2 = hChamp(enCHAMP::Radio);
    // The third state is -1. A box made with CHAMP_TROISETATS takes it, a radio button refuses it.
    EXPECT_TRUE(bFixeValeurChamp(hCase, -1));
    EXPECT_FALSE(bFixeValeurChamp(hRadio1, -1));
    bFixeValeurChamp(hRadio1, 1);
    bureau::CliqueEcran(hCase, 8, 40);
    bureau::Clique(hRadio2, 8, 40);
    bureau::Travaille();
    // A click leads from the third state to checked.
    EXPECT_EQ(nValeurChamp(hCase), 1);
    // Choosing the second radio button released the first, though no code here links them.
    EXPECT_EQ(nValeurChamp(hRadio1), 0);
    EXPECT_EQ(nValeurChamp(hRadio2), 1);
    // Only the two mouse clicks count; values set by bFixeValeurChamp report no click.
    EXPECT_EQ(nCompte(enEVTCHAMP::Clic), 2);
    bureau::bTouche("Down"); // round to the first
    bureau::Travaille();
    EXPECT_EQ(nValeurChamp(hRadio1), 1);
    EXPECT_EQ(GetFocus(), hRadio1);

    const HWND hBouton = hChamp(enCHAMP::Bouton);
    // The listener destroys the button's parent while the button is still reporting its click, so
    // the field's code must survive its own end.
    EcouteChamp(hBouton, [this](const stEVTCHAMP& evt) {
        if (evt.eGenre == enEVTCHAMP::Clic) DestroyWindow(m_h);
    });
    bureau::Clique(hBouton, 20, 20);
    bureau::Travaille();
    EXPECT_FALSE(IsWindow(hBouton)) << "a button may close its dialog";
}

TEST_F(Champs, AMessageTakesTheReleaseOfAButton)
{
    const HWND h = hChamp(enCHAMP::Bouton);
    bureau::Souris(h, bureau::enSOURIS::Appuie, 20, 10);
    bureau::Travaille();
    // The answer is arranged beforehand, because MessageBoxW returns only when the box is closed.
    bureau::RepondMessage(IDOK, u"refusé");
    MessageBoxW(m_h, u"refusé", u"", MB_OK);
    bureau::Souris(h, bureau::enSOURIS::Bouge, 22, 10); // still held, as far as it knows
    bureau::Souris(h, bureau::enSOURIS::Relache, 22, 10);
    bureau::Travaille();
    // The release falls inside the button, yet makes no click, because the message box came
    // between press and release.
    EXPECT_EQ(nCompte(enEVTCHAMP::Clic), 0);
}

TEST_F(Champs, LignesDUneTableEtDUnArbre)
{
    const HWND hTable = hChamp(enCHAMP::Table, CHAMP_MULTISELECTION);
    EXPECT_TRUE(bFixeColonnes(hTable, {{u"Nom", 80}, {u"Note", 80, true, true}}));
    for (const char16_t* psz : {u"a", u"b", u"c"}) nAjouteLigne(hTable, {psz, u"1"});
    bureau::Travaille();
    RECT rc;
    ASSERT_TRUE(bRectLigne(hTable, 1, rc));
    // Goes from row to rectangle and back to the row, which shows that both calls use the same
    // coordinates.
    EXPECT_EQ(nLigneSousPoint(hTable, {rc.left + 5, rc.top + 2}), 1);
    bureau::Clique(hTable, rc.left + 5, rc.top + 2);
    bureau::bTouche("Shift+Down");
    bureau::Travaille();
    // The click chose row 1 and Shift+Down extended the choice to row 2.
    EXPECT_EQ(tabLignesSelectionnees(hTable), (std::vector<int>{1, 2}));
    EXPECT_FALSE(bEditeCellule(hTable, 1, 0));
    // The first column refuses editing; the second, made with its two flags set, accepts it.
    EXPECT_TRUE(bEditeCellule(hTable, 1, 1));
    bureau::Frappe(u"42");
    bureau::bTouche("Enter");
    bureau::Travaille();
    // Typing replaced the old "1" rather than adding to it.
    EXPECT_EQ(sCellule(hTable, 1, 1), u"42");
    EXPECT_EQ(nCompte(enEVTCHAMP::Cellule), 1);

    const HWND hArbre = hChamp(enCHAMP::Arbre);
    // A tree is a flat list of rows with a depth as last argument: A, A1, A11 and B stand at 0 to
    // 3 with depths 0, 1, 2 and 0.
    nAjouteLigne(hArbre, {u"A"});
    nAjouteLigne(hArbre, {u"A1"}, 1);
    nAjouteLigne(hArbre, {u"A11"}, 2);
    nAjouteLigne(hArbre, {u"B"});
    EXPECT_EQ(nInsereLigne(hArbre, 1, {u"A0"}, 1), 1);
    // The list is now A, A0, A1, A11, B. A row of depth 0 at place 2 would cut A's branch in two,
    // so it goes behind the branch, to 4.
    EXPECT_EQ(nInsereLigne(hArbre, 2, {u"Z"}, 0), 4) << "not inside a branch";
    EXPECT_EQ(sCellule(hArbre, 4), u"Z");

    const HWND hCombo = hChamp(enCHAMP::Combo);
    for (const char16_t* psz : {u"un", u"deux"}) nAjouteLigne(hCombo, {psz});
    for (const char16_t* pszIndice : {u"indice", u""}) bFixeIndiceChamp(hCombo, pszIndice);
    // Neither setting the text nor clearing it chooses a row.
    EXPECT_EQ(nLigneCourante(hCombo), -1);
    m_tabEvts.clear();
    bureau::Clique(hCombo, 50, 10);
    // Each key is a step of its own, after the click on the field.
    bureau::Etape([=] { bureau::bToucheEcran(hCombo, "Down"); });
    bureau::Etape([=] { bureau::bToucheEcran(hCombo, "Enter"); });
    bureau::Travaille();
    // Which row gets chosen is left open; the test asks only that there is one and that it was
    // reported once.
    EXPECT_GE(nLigneCourante(hCombo), 0);
    EXPECT_EQ(nCompte(enEVTCHAMP::Modification), 1);
    nAjouteLigne(hCombo, {u"trois"});
    // Greys row 1 of "un", "deux" and "trois", so that Down from row 0 has to land on row 2.
    bFixeAspectCellules(hCombo, [](int nLigne, int) {
        stASPECTCELLULE st;
        st.bGrisee = nLigne == 1;
        return st;
    });
    bFixeLigneCourante(hCombo, 0);
    bureau::Clique(hCombo, 50, 10);
    bureau::Etape([=] { bureau::bToucheEcran(hCombo, "Down"); });
    bureau::Etape([=] { bureau::bToucheEcran(hCombo, "Enter"); });
    bureau::Travaille();
    EXPECT_EQ(nLigneCourante(hCombo), 2) << "a greyed row can't be chosen";

    // A null handle, a window that is no field and a combo without columns must all answer
    // quietly: empty text, -1 or false.
    for (const HWND h : {HWND(nullptr), m_h, hCombo}) {
        EXPECT_EQ(sCellule(h, 99), u"");
        EXPECT_EQ(nInsereLigne(h, -5, {u"x"}), -1);
        EXPECT_FALSE(bFixeColonnes(h, {}));
    }
}

TEST_F(Champs, AMenuThatTookTheFirstClickLeavesADoubleClick)
{
    const HWND h = hChamp(enCHAMP::Arbre);
    for (const char16_t* psz : {u"A", u"B"}) nAjouteLigne(h, {psz});
    RECT rc;
    ASSERT_TRUE(bRectLigne(h, 1, rc));
    const LPARAM lPoint = MAKELPARAM(rc.left + 30, rc.top + 3);
    // The messages go straight to the tree, a double click without the press that normally comes
    // before it.
    SendMessageW(h, WM_MOUSEMOVE, MK_LBUTTON, lPoint);
    SendMessageW(h, WM_LBUTTONDBLCLK, MK_LBUTTON, lPoint);
    SendMessageW(h, WM_LBUTTONUP, 0, lPoint);
    bureau::Travaille();
    EXPECT_EQ(nCompte(enEVTCHAMP::DoubleClic), 1);
}

TEST_F(Champs, NothingIsPastedFromAnEmptyClipboard)
{
    // The clipboard takes ownership of the empty object.
    QGuiApplication::clipboard()->setMimeData(new QMimeData);
    for (const UINT uOptions : {UINT{CHAMP_MULTILIGNE}, UINT{CHAMP_MULTILIGNE | CHAMP_RICHE}}) {
        const HWND h = hChamp(enCHAMP::Saisie, uOptions);
        SetFocus(h);
        bureau::bToucheEcran(h, "Ctrl+V");
        bureau::Travaille();
        EXPECT_EQ(sTexte(h), u"");
    }
}

TEST_F(Champs, PaleLettersOfARichTextHaveADarkerGround)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    const HWND h = hChamp(enCHAMP::Saisie, CHAMP_RICHE);
    // The same word comes first in white, by entry 1 of the RTF colour table, then in the default
    // colour. The second round shows that the ground turns white again.
    for (const auto& [psz, bBlanc] :
         {std::pair(u"{\\rtf1{\\colortbl;\\red255\\green255\\blue255;}{\\cf1 Oui}}", false), {u"Oui", true}})
    {
        SetWindowTextW(h, psz);
        // The point lies to the right of the short word, so it shows the ground and not a letter.
        EXPECT_EQ(bureau::nPixel(h, 150, 40) == BLANC, bBlanc);
    }
}

TEST_F(Champs, LinesArePastedIntoASingleOneWithBlanks)
{
    const HWND h = hChamp(enCHAMP::Saisie);
    SetWindowTextW(h, u"Ni  Non");
    DonneFocusChamp(h);
    // Puts the caret between the two blanks, once the field has the focus.
    SendMessageW(h, EM_SETSEL, 3, 3);
    QGuiApplication::clipboard()->setText(" Oui\r\nPeut-être  pas\n");
    bureau::bToucheEcran(h, "Ctrl+V");
    bureau::Travaille();
    // The line break inside became one blank and the last one vanished, while the leading blank
    // and the double one stayed.
    EXPECT_EQ(sTexte(h), u"Ni  Oui Peut-être  pas Non") << "blanks of its own stay";
    // The whole paste is one change, so one undo brings the old text back.
    EXPECT_EQ(nCompte(enEVTCHAMP::Modification), 1);
    SendMessageW(h, WM_UNDO, 0, 0);
    EXPECT_EQ(sTexte(h), u"Ni  Non");
}

TEST_F(Champs, TabStopsAtTheChosenRadioAndSelectsTheTextOfACombo)
{
    const HWND hSaisie = hChamp(enCHAMP::Saisie), hRadio1 = hChamp(enCHAMP::Radio), hRadio2 = hChamp(enCHAMP::Radio),
               hCombo = hChamp(enCHAMP::Combo, CHAMP_SAISIE);
    bFixeValeurChamp(hRadio2, 1);
    // The order of creation is the tab order, but a group of radio buttons is entered at the
    // chosen one, from either side.
    EXPECT_EQ(GetNextDlgTabItem(m_h, hSaisie, FALSE), hRadio2);
    EXPECT_EQ(GetNextDlgTabItem(m_h, hCombo, TRUE), hRadio2);
    EXPECT_EQ(GetNextDlgTabItem(m_h, hRadio1, TRUE), hSaisie) << "one that has the focus all the same";

    const HWND hLecture = hChamp(enCHAMP::Combo, CHAMP_SAISIE | CHAMP_LECTURE);
    for (const HWND h : {hCombo, hLecture}) {
        SetWindowTextW(h, u"Automatique");
        DonneFocusChamp(h);
        bureau::FrappeEcran(h, u"10");
        bureau::Travaille();
        // The focus selects the text, so "10" replaces all of it; the read-only combo ignores the
        // typing.
        EXPECT_EQ(sTexte(h), h == hCombo ? u"10" : u"Automatique");
    }
}

TEST_F(Champs, WhatIsTypedTakesThePlaceOfARowThatStandsForNothing)
{
    // The text in angle brackets gives way to what is typed, while the ordinary row keeps its text
    // and gets the digits behind it.
    for (const auto& [pszLigne, pszApres] : {std::pair{u"<Aucun>", u"99"}, {u"Nom", u"Nom99"}}) {
        const HWND h = hChamp(enCHAMP::Combo, CHAMP_SAISIE);
        nAjouteLigne(h, {pszLigne});
        bFixeLigneCourante(h, 0);
        bureau::Clique(h, 80, 10);
        bureau::FrappeEcran(h, u"99");
        bureau::Travaille();
        EXPECT_EQ(sTexte(h), pszApres);
    }
}

TEST_F(Champs, TabulationMasqueEtCapture)
{
    const HWND h1 = hChamp(enCHAMP::Saisie), hCache = hChamp(enCHAMP::Saisie),
               h2 = hChamp(enCHAMP::Saisie, CHAMP_MULTILIGNE | CHAMP_TABULATIONS);
    ShowWindow(hCache, SW_HIDE);
    SetWindowTextW(h1, u"abc");
    SetFocus(h1);
    MSG msg;
    // Empties the queue as a dialog does. A message that IsDialogMessageW has handled must not be
    // dispatched a second time.
    const auto Dialogue = [&] {
        while (PeekMessageW(&msg, nullptr, 0, 0, PM_REMOVE))
            if (!IsDialogMessageW(m_h, &msg)) DispatchMessageW(&msg);
    };
    bureau::bTouche("Tab");
    Dialogue();
    EXPECT_EQ(GetFocus(), h2) << "hidden fields are passed over";
    bureau::Frappe(u"a");
    bureau::bTouche("Enter");
    bureau::Frappe(u"b");
    bureau::bTouche("Tab");
    bureau::bTouche("Shift+Tab");
    Dialogue();
    // With these options the field keeps Enter as a line break and Tab as a character; Shift+Tab
    // still leaves it.
    EXPECT_EQ(sTexte(h2), u"a\r\nb\t");
    EXPECT_EQ(GetFocus(), h1);
    // EM_GETSEL packs the start low and the end high, so 0 and 3 mean all of "abc".
    EXPECT_EQ(SendMessageW(h1, EM_GETSEL, 0, 0), MAKELONG(0, 3)) << "typing replaces the text";

    // Enter presses the default button, wherever the focus is.
    const HWND hDefaut = hChamp(enCHAMP::Bouton, CHAMP_DEFAUT);
    m_tabEvts.clear();
    bureau::bTouche("Enter");
    Dialogue();
    EXPECT_EQ(nCompte(enEVTCHAMP::Clic), 1);
    EnableWindow(hDefaut, FALSE);
    bureau::bTouche("Enter");
    Dialogue();
    // The count stays at 1: Enter doesn't press a disabled button.
    EXPECT_EQ(nCompte(enEVTCHAMP::Clic), 1);
    DestroyWindow(hDefaut);

    // A window of ours that lies over a field hides it, and takes the mouse there.
    const HWND hDevant = hCree(m_h, {10, 10, 60, 90});
    BringWindowToTop(hDevant);
    bureau::Travaille();
    EXPECT_EQ(bureau::nPixel(m_h, 30, 50), RGB(255, 255, 255));
    // The window covers x from 10 to 60 of the first field, so 30 hits the window and 100 the
    // field. The parent lies at the screen's origin, which makes screen and parent points the
    // same.
    EXPECT_EQ(WindowFromPoint({30, 50}), hDevant);
    EXPECT_EQ(WindowFromPoint({100, 50}), h1);
    const std::string sFichier = testing::TempDir() + "champs.png";
    EXPECT_TRUE(bureau::bCapture(m_h, sFichier.c_str()));
    EXPECT_TRUE(bureau::bCapture(nullptr, sFichier.c_str()));
    // A folder that doesn't exist makes the capture fail instead of passing unnoticed.
    EXPECT_FALSE(bureau::bCapture(m_h, "/nulle/part/x.png"));
    std::remove(sFichier.c_str());
}

TEST_F(Champs, FenetreDeSaisieDuSysteme)
{
    // Fields print before anybody saw them.
    const HWND hCachee =
        CreateWindowExW(0, u"ESSAI", nullptr, WS_POPUP, 0, 0, 50, 50, nullptr, nullptr, nullptr, nullptr);
    bFixeCouleursChamp(hCreeChamp(enCHAMP::Libelle, hCachee, 0, {10, 10, 50, 50}), CLR_INVALID, RGB(255, 0, 0));
    const HDC hEcran = GetDC(nullptr), hMemoire = CreateCompatibleDC(hEcran);
    // Made from the screen's DC, because a bitmap compatible with a new memory DC would be
    // monochrome.
    const HBITMAP hImage = CreateCompatibleBitmap(hEcran, 50, 50);
    SelectObject(hMemoire, hImage);
    SendMessageW(hCachee, WM_PRINT, reinterpret_cast<WPARAM>(hMemoire), PRF_CLIENT | PRF_CHILDREN);
    EXPECT_EQ(GetPixel(hMemoire, 12, 12), RGB(255, 0, 0));
    // Outside the label nothing was painted, as no background was asked for, and the bitmap stays
    // black.
    EXPECT_EQ(GetPixel(hMemoire, 5, 5), RGB(0, 0, 0));
    // The DC goes first: a bitmap can't be deleted while it is selected in one.
    DeleteDC(hMemoire);
    DeleteObject(hImage);
    ReleaseDC(nullptr, hEcran);

    const HWND h = CreateWindowExW(0, u"EDIT", u"abc", 0, 0, 0, 1000, 1000, m_h, nullptr, nullptr, nullptr);
    ASSERT_TRUE(h);
    const auto n = static_cast<DWORD>(SendMessageW(h, EM_GETMARGINS, 0, 0));
    // The left margin is in the low word and the right one in the high word; together they make 6.
    EXPECT_EQ(LOWORD(n) + HIWORD(n), 6);
    EXPECT_EQ(sTexte(h), u"abc");
    EXPECT_TRUE(DestroyWindow(h));
}
