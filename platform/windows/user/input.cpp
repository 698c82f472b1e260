/*
 * Carries Windows mouse, keyboard, focus, activation and cursor calls on top of Qt. Events from Qt
 * or from the program pass through the Entre functions into one numbered queue, and bPrendEntree
 * later turns the entries into MSG structures for whoever fetches messages. Two key tables follow
 * the same input at different times: one changes on arrival and answers GetAsyncKeyState, the
 * other changes on taking and answers GetKeyState. Capture, focus and the active window sit in the
 * same single state. Changing them sends messages at once, so handlers can come back in here, and
 * the code looks again at the state and at the window after sending.
 */
#include "platform/windows/cursor_place.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user/canvas.h"

#include <algorithm>
#include <deque>
#include <map>
#include <QApplication>
#include <QCursor>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPixmap>
#include <QWheelEvent>

// Input waits here as it came; which window gets it is decided when it is taken, since a handler may
// have moved the capture, the focus or a window meanwhile.

namespace {
// One waiting input. Souris fills pt, uTouches and nRoue; the two key kinds fill nVk and sTexte,
// with WM_KEYDOWN or WM_KEYUP in uMsg; Activation and Place fill hWnd alone. Ajoute sets the time
// and the number.
struct stENTREE
{
    enum eGENRE
    {
        Souris,
        Touche,
        Modificateur, // changed while the keyboard was elsewhere: no window is told
        Activation,
        Place
    };
    eGENRE eGenre = Souris;
    UINT uMsg = 0;
    // On the screen, even for input that came through a window; bMessageSouris converts it once
    // the target is known.
    QPoint pt;
    UINT uTouches = 0; // MK_ values
    int nRoue = 0;
    int nVk = 0;
    std::u16string sTexte{};
    HWND hWnd = nullptr;
    DWORD dwTemps = 0;
    // Rises with each entry added, which lets bPrendEntree find its place again after a handler
    // has changed the queue.
    quint64 nNumero = 0;
};

// VideEntrees replaces the whole structure, so a new field is lost there unless it is carried over
// by hand.
struct stETATENTREE
{
    std::deque<stENTREE> tab;
    quint64 nDernier = 0;
    BYTE tabTouches[256] = {};    // as of the message taken last: 0x80 down, 1 toggled
    BYTE tabMaintenant[256] = {}; // as of now: 0x80 down, 1 pressed since last asked
    // Written by key input alone. A Shift or Ctrl that is reported with the mouse changes the two
    // tables above but not this one.
    bool tabTenues[256] = {};     // keys that went down and not up again
    UINT uBoutonsTenus = 0;
    QPoint ptCurseur;
    HWND hCapture = nullptr, hFocus = nullptr, hActive = nullptr;
    HWND hAppuyee = nullptr; // by the mouse, last
    // What WM_ACTIVATEAPP announced last, kept so that a move between two windows of the program
    // announces nothing.
    bool bProgrammeActif = false;
    HCURSOR hCurseur = nullptr;
    // A std::map leaves its elements in place when others are inserted. A container that moves
    // them would break the handles already given out.
    std::map<QString, QCursor> tabDessines; // by their files; their places there are their handles
    int nVkTexte = 0;                       // the key taken last, and what it types
    std::u16string sTexte;
};
stETATENTREE& Etat()
{
    static stETATENTREE s_etat;
    return s_etat;
}

// Ties the MK_ bits of a mouse message to virtual keys. The mask updates both key tables through
// it, and EntreDeplacement builds a mask back from a table.
constexpr struct
{
    UINT uMk;
    int nVk;
} MODIFICATEURS[] = {{MK_LBUTTON, VK_LBUTTON}, {MK_RBUTTON, VK_RBUTTON}, {MK_MBUTTON, VK_MBUTTON},
                     {MK_SHIFT, VK_SHIFT},     {MK_CONTROL, VK_CONTROL}, {MK_ALT, VK_MENU}};

// The mark flips only when the key goes from up to down, so auto-repeat leaves it alone. With mark
// 1, from 0: press gives 0x81, repeat 0x81, release 0x01, next press 0x80.
void NoteTouche(BYTE& octet, bool bEnfonce, BYTE nMarque)
{
    if (bEnfonce && !(octet & 0x80)) octet = static_cast<BYTE>(octet ^ nMarque);
    octet = static_cast<BYTE>(bEnfonce ? octet | 0x80 : octet & ~0x80);
}

// Stamps the entry and puts it last. Moves are merged only with the entry at the very end, so a
// move before a click stays before it. The merged move has a new number, and a scan that had
// passed over the old one still meets it.
void Ajoute(stENTREE entree)
{
    stETATENTREE& etat = Etat();
    entree.dwTemps = GetTickCount();
    entree.nNumero = ++etat.nDernier;
    // A move that nobody took yet gives way to the next one.
    if (entree.uMsg == WM_MOUSEMOVE && !etat.tab.empty() && etat.tab.back().uMsg == WM_MOUSEMOVE) etat.tab.pop_back();
    etat.tab.push_back(std::move(entree));
}
} // namespace

// ---- What comes in ----------------------------------------------------------------------------------

void EntreSouris(UINT uMsg, QPoint ptEcran, UINT uTouches, int nRoue)
{
    stETATENTREE& etat = Etat();
    // The position changes on arrival, so GetCursorPos can be ahead of the mouse messages that
    // were taken.
    etat.ptCurseur = ptEcran;
    // The mask counts as the full state of these six keys: a bit that is missing releases its key.
    for (const auto& m : MODIFICATEURS) {
        BYTE& octet = etat.tabMaintenant[m.nVk];
        const bool bEnfonce = uTouches & m.uMk;
        // The low bit outlives the release, so a press and release between two calls of
        // GetAsyncKeyState still shows.
        if (bEnfonce && !(octet & 0x80)) octet |= 1;
        octet = static_cast<BYTE>(bEnfonce ? octet | 0x80 : octet & ~0x80);
    }
    stENTREE entree;
    entree.uMsg = uMsg;
    entree.pt = ptEcran;
    entree.uTouches = uTouches;
    entree.nRoue = nRoue;
    Ajoute(std::move(entree));
}

namespace {
// Changes the tables of the present at once; tabTouches waits until NotePrise sees the entry
// taken. Codes are cut to 8 bits because the tables have 256 places.
void AjouteTouche(stENTREE::eGENRE eGenre, int nVk, bool bEnfonce, const std::u16string& sTexte)
{
    BYTE& octet = Etat().tabMaintenant[nVk & 0xFF];
    if (bEnfonce && !(octet & 0x80)) octet |= 1;
    octet = static_cast<BYTE>(bEnfonce ? octet | 0x80 : octet & ~0x80);
    Etat().tabTenues[nVk & 0xFF] = bEnfonce;
    stENTREE entree;
    entree.eGenre = eGenre;
    entree.uMsg = bEnfonce ? WM_KEYDOWN : WM_KEYUP;
    entree.nVk = nVk & 0xFF;
    entree.sTexte = sTexte;
    Ajoute(std::move(entree));
}

// A menu, a message box or another program may have taken the release of a key that was pressed here.
void AccordeModificateurs(Qt::KeyboardModifiers eModificateurs, int nVkEnCours)
{
    constexpr std::pair<int, Qt::KeyboardModifier> TOUCHES[] = {
        {VK_SHIFT, Qt::ShiftModifier}, {VK_CONTROL, Qt::ControlModifier}, {VK_MENU, Qt::AltModifier}};
    for (const auto& [nVk, eQt] : TOUCHES) {
        const bool bEnfonce = eModificateurs & eQt, bConnu = Etat().tabMaintenant[nVk] & 0x80;
        // The key of the event in hand is left out, as its own entry follows. If Shift was
        // released inside a menu and A is pressed next, a silent Shift release is queued before
        // the A, which then types in lower case.
        if (nVk != nVkEnCours && bEnfonce != bConnu) AjouteTouche(stENTREE::Modificateur, nVk, bEnfonce, {});
    }
}
} // namespace

// Takes a virtual key directly, without the check of the modifiers that EntreToucheQt makes first.
void EntreTouche(int nVk, bool bEnfonce, const std::u16string& sTexte)
{
    AjouteTouche(stENTREE::Touche, nVk, bEnfonce, sTexte);
}

void EntreActivation(HWND hWnd)
{
    if (bureau::bEnCours()) return; // on the desk of a script the program alone decides
    stENTREE entree;
    entree.eGenre = stENTREE::Activation;
    entree.hWnd = hWnd;
    Ajoute(std::move(entree));
}

// Carries no geometry: SuitPlace reads it when the entry is taken, so a series of these ends at
// the latest place.
void EntrePlace(HWND hWnd)
{
    stENTREE entree;
    entree.eGenre = stENTREE::Place;
    entree.hWnd = hWnd;
    Ajoute(std::move(entree));
}

// The event must be a QKeyEvent, since it is cast unchecked; a type other than KeyPress counts as
// a release.
void EntreToucheQt(QEvent& evt)
{
    const auto& touche = static_cast<const QKeyEvent&>(evt);
    const int nVk = nVkDeQt(touche.key(), touche.modifiers() & Qt::KeypadModifier);
    // Qt gives the Delete key the text 0x7F, while in Windows that key types nothing. sTexteVk has
    // no text for it either, so it stays silent.
    const QString sTexte = touche.text() == u"\x7f" ? QString() : touche.text();
    // Must come before EntreTouche: the corrected modifiers have to be taken ahead of the key they
    // apply to.
    AccordeModificateurs(touche.modifiers(), nVk);
    EntreTouche(nVk, evt.type() == QEvent::KeyPress, sTexte.toStdU16String());
}

void EntreSourisQt(QEvent& evt, QPoint ptOrigine)
{
    // QSinglePointEvent is the common base of mouse and wheel events, so buttons, modifiers and
    // position are read the same way for both.
    const auto& souris = static_cast<const QSinglePointEvent&>(evt);
    UINT uTouches = 0;
    if (souris.buttons() & Qt::LeftButton) uTouches |= MK_LBUTTON;
    if (souris.buttons() & Qt::RightButton) uTouches |= MK_RBUTTON;
    if (souris.buttons() & Qt::MiddleButton) uTouches |= MK_MBUTTON;
    if (souris.modifiers() & Qt::ShiftModifier) uTouches |= MK_SHIFT;
    if (souris.modifiers() & Qt::ControlModifier) uTouches |= MK_CONTROL;
    if (souris.modifiers() & Qt::AltModifier) uTouches |= MK_ALT;

    // The event's position is local to its widget; ptOrigine is that widget's corner on the
    // screen.
    const QPoint pt = ptOrigine + souris.position().toPoint();
    // Qt counts 120 for one notch of an ordinary wheel, the same as WHEEL_DELTA, so the angle
    // needs no scaling.
    if (evt.type() == QEvent::Wheel)
        return EntreSouris(WM_MOUSEWHEEL, pt, uTouches, static_cast<QWheelEvent&>(evt).angleDelta().y());
    if (evt.type() == QEvent::MouseMove) return EntreSouris(WM_MOUSEMOVE, pt, uTouches);
    const Qt::MouseButton eBouton = souris.button();
    // Other buttons queue nothing, and ptCurseur keeps its value too.
    if (eBouton != Qt::LeftButton && eBouton != Qt::RightButton && eBouton != Qt::MiddleButton) return;
    const UINT uBase = eBouton == Qt::LeftButton    ? WM_LBUTTONDOWN
                       : eBouton == Qt::RightButton ? WM_RBUTTONDOWN
                                                    : WM_MBUTTONDOWN;
    // Down, up and double click follow one another in number for each button: a right double click
    // is 0x204 + 2 = 0x206, WM_RBUTTONDBLCLK.
    const UINT uPas = evt.type() == QEvent::MouseButtonRelease ? 1 : evt.type() == QEvent::MouseButtonDblClick ? 2 : 0;
    EntreSouris(uBase + uPas, pt, uTouches);
}

// Lets go of a window in the shared state. Focus and activation are dropped without a message,
// while ReleaseCapture still sends WM_CAPTURECHANGED. Queued mouse and key input stays, as it
// isn't bound to a window yet.
void OublieEntrees(HWND hWnd)
{
    stETATENTREE& etat = Etat();
    if (etat.hCapture == hWnd) ReleaseCapture();
    if (etat.hFocus == hWnd) etat.hFocus = nullptr;
    if (etat.hActive == hWnd) etat.hActive = nullptr;
}

// Drops the queue, the key states and the capture without telling a window; cursor position,
// active window and focus survive. The drawn cursors go as well, so handles from
// LoadCursorFromFileW end here.
void VideEntrees()
{
    stETATENTREE& etat = Etat();
    const QPoint pt = etat.ptCurseur;
    const HWND hActive = etat.hActive, hFocus = etat.hFocus;
    etat = {};
    etat.ptCurseur = pt;
    etat.hActive = hActive;
    etat.hFocus = hFocus;
}

// ---- What is taken ----------------------------------------------------------------------------------

namespace {
// The distance between a client mouse message and its non-client twin, equal for moves and
// buttons: WM_LBUTTONDOWN 0x201 - 0x160 = 0xA1, WM_NCLBUTTONDOWN.
constexpr UINT NC = WM_MOUSEMOVE - WM_NCMOUSEMOVE;

bool bAppui(UINT uMsg) { return uMsg == WM_LBUTTONDOWN || uMsg == WM_RBUTTONDOWN || uMsg == WM_MBUTTONDOWN; }
bool bDouble(UINT uMsg) { return uMsg == WM_LBUTTONDBLCLK || uMsg == WM_RBUTTONDBLCLK || uMsg == WM_MBUTTONDBLCLK; }

// The window that the mouse speaks to, in which part of it; null over nothing and over a window that
// is disabled as a whole.
HWND hCibleSouris(QPoint pt, int& nZone)
{
    nZone = HTCLIENT;
    // A capture takes the mouse wherever it is, and the zone then stays HTCLIENT, so no non-client
    // message arises.
    if (HWND hCapture = GetCapture()) return hCapture;
    // Walks a copy of the list, so a change to tabEnfants during hSousPoint doesn't upset the
    // loop. The first window that accepts the point wins, which makes the order of the list
    // matter.
    for (CFenetre* p : std::vector(pBureau()->tabEnfants)) {
        if (!p->bMontree() || (p->dwStyle & WS_MINIMIZE) || !p->rc.contains(pt)) continue;
        // Ends the search instead of passing on, or a click on a disabled window would reach the
        // one beneath it.
        if (p->dwStyle & WS_DISABLED) return nullptr;
        if (const HWND h = hSousPoint(*p, pt, &nZone)) return h;
    }
    return nullptr;
}

// Leaves msg untouched when it returns false, which means that nothing lies under the point.
bool bMessageSouris(const stENTREE& entree, MSG& msg, int& nZone)
{
    const HWND hCible = hCibleSouris(entree.pt, nZone);
    const CFenetre* pCible = pFenetre(hCible);
    if (!pCible) return false;
    UINT uMsg = entree.uMsg;
    // Without CS_DBLCLKS the second press must look like a plain one: 0x203 - 2 = 0x201,
    // WM_LBUTTONDOWN. Outside the client area the double click is kept whatever the class says.
    if (bDouble(uMsg) && nZone == HTCLIENT && !(pCible->pClasse->wc.style & CS_DBLCLKS)) uMsg -= 2;
    POINT pt = Point(entree.pt);
    WPARAM wParam = entree.uTouches;
    // The wheel keeps screen coordinates, as Windows has it: keys go in the low word and the turn
    // in the high word.
    if (uMsg == WM_MOUSEWHEEL) {
        wParam = MAKEWPARAM(static_cast<int>(entree.uTouches), entree.nRoue);
    } else if (nZone == HTCLIENT) {
        ScreenToClient(hCible, &pt);
    } else {
        uMsg -= NC;
        wParam = static_cast<WPARAM>(nZone);
    }
    msg = {hCible, uMsg, wParam, MAKELPARAM(pt.x, pt.y), entree.dwTemps, {}};
    return true;
}

bool bMessageTouche(const stENTREE& entree, MSG& msg)
{
    const stETATENTREE& etat = Etat();
    // With no focus the keys go to the active window, so an active window without a focused child
    // still hears them.
    const HWND hCible = etat.hFocus ? etat.hFocus : etat.hActive;
    if (!IsWindow(hCible)) return false;
    const bool bHaut = entree.uMsg == WM_KEYUP;
    // Alt together with Ctrl, which is how AltGr appears, types characters and so must not make a
    // system key.
    const bool bAlt = (etat.tabTouches[VK_MENU] & 0x80) && !(etat.tabTouches[VK_CONTROL] & 0x80);
    const bool bSysteme = (bAlt || entree.nVk == VK_MENU || entree.nVk == VK_F10) && entree.nVk != VK_CONTROL;
    // Repeat count 1, then bit 29 for Alt, bit 30 for a key already down and bit 31 for a release.
    // This needs tabTouches from before this key, so NotePrise must run later. For A: first press
    // 1, repeat 0x40000001, release 0xC0000001.
    LPARAM lParam = 1;
    if (etat.tabTouches[VK_MENU] & 0x80) lParam |= 1 << 29; // also with Ctrl
    if (etat.tabTouches[entree.nVk] & 0x80) lParam |= 1 << 30;
    if (bHaut) lParam |= LPARAM{1} << 31;
    // The system messages lie 4 above the plain ones, for press and release alike: WM_KEYUP 0x101
    // becomes WM_SYSKEYUP 0x105.
    const UINT uMsg = entree.uMsg + (bSysteme ? WM_SYSKEYDOWN - WM_KEYDOWN : 0);
    msg = {hCible, uMsg, static_cast<WPARAM>(entree.nVk), lParam, entree.dwTemps, {}};
    return true;
}

// The window may refuse the click after all: a hook, or the window itself, swallows it.
bool bAvantSouris(const MSG& msg, const stENTREE& entree, int nZone)
{
    const MOUSEHOOKSTRUCT souris{Point(entree.pt), msg.hwnd, static_cast<UINT>(nZone), 0};
    if (bHookSouris(msg.message, souris) || !IsWindow(msg.hwnd)) return false;
    // The wheel neither activates a window nor asks for a cursor.
    if (entree.uMsg == WM_MOUSEWHEEL) return true;
    const LPARAM lParam = MAKELPARAM(nZone, static_cast<int>(entree.uMsg));
    if (bAppui(entree.uMsg) || bDouble(entree.uMsg)) {
        // The first press of a double click may have closed its window: the second isn't for what lay below.
        const HWND hAvant = std::exchange(Etat().hAppuyee, msg.hwnd);
        if (bDouble(entree.uMsg) && hAvant && !IsWindow(hAvant)) return false;
        const HWND hRacine = GetAncestor(msg.hwnd, GA_ROOT);
        const LRESULT n = SendMessageW(msg.hwnd, WM_MOUSEACTIVATE, reinterpret_cast<WPARAM>(hRacine), lParam);
        CFenetre* pRacine = pFenetre(hRacine);
        // MA_NOACTIVATE lets the click through without activation. The two ANDEAT answers swallow
        // it, one of them after the window has been activated.
        if (pRacine && (n == MA_ACTIVATE || n == MA_ACTIVATEANDEAT) && bFenetreActivable(*pRacine))
            Active(pRacine, WA_CLICKACTIVE);
        if (n == MA_ACTIVATEANDEAT || n == MA_NOACTIVATEANDEAT) return false;
    }
    // While the mouse is captured no cursor is asked for, and the window that holds it keeps the
    // shape it chose.
    if (!GetCapture() && IsWindow(msg.hwnd))
        SendMessageW(msg.hwnd, WM_SETCURSOR, reinterpret_cast<WPARAM>(msg.hwnd), lParam);
    // The handlers above may have destroyed the window, and the caller must not get a message for
    // it.
    return IsWindow(msg.hwnd);
}

// Brings tabTouches up to the input just taken. It also runs for input that found no window, or a
// key released meanwhile would seem down for good.
void NotePrise(const stENTREE& entree)
{
    stETATENTREE& etat = Etat();
    if (entree.eGenre == stENTREE::Souris) {
        for (const auto& m : MODIFICATEURS) NoteTouche(etat.tabTouches[m.nVk], entree.uTouches & m.uMk, 1);
        return;
    }
    NoteTouche(etat.tabTouches[entree.nVk], entree.uMsg == WM_KEYDOWN, 1);
    if (entree.uMsg == WM_KEYDOWN) {
        // Kept for bTexteTouche, since an MSG has no room for the text that came with the key.
        etat.nVkTexte = entree.nVk;
        etat.sTexte = entree.sTexte;
    }
}

void SuitActivation(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) {
        // Losing one window isn't enough: the program goes inactive only if Qt has neither an
        // active window nor an open popup.
        if (!QApplication::activeWindow() && !QApplication::activePopupWidget()) Active(nullptr, WA_INACTIVE);
        return;
    }
    // The screen may be a few steps behind: only what still holds counts.
    if (QApplication::activeWindow() != pFen->pToile.get() || GetActiveWindow() == hWnd) return;
    // A window that can't be activated, such as one disabled behind a dialog, hands over to its
    // last active popup.
    if (!bFenetreActivable(*pFen)) pFen = pFenetre(GetLastActivePopup(hWnd));
    if (pFen && bFenetreActivable(*pFen)) Active(pFen, WA_ACTIVE);
}

// While the program moves the window itself the screen only follows.
void SuitPlace(HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || !pFen->pToile || GetCapture()) return;
    const CToile& toile = *pFen->pToile;
    if (toile.isMinimized()) return;
    // The window was restored from the screen while its style still says minimized. ShowWindow
    // catches up, and the rest is left out.
    if (pFen->dwStyle & WS_MINIMIZE) return void(ShowWindow(hWnd, SW_RESTORE));
    const bool bMaximisee = toile.isMaximized();
    // Compared only for windows with a system frame, where the user can maximize without the
    // program knowing.
    if (bCadreSysteme(pFen->dwStyle, pFen->dwExStyle) && bMaximisee != ((pFen->dwStyle & WS_MAXIMIZE) != 0))
        ShowWindow(hWnd, bMaximisee ? SW_SHOWMAXIMIZED : SW_RESTORE);
    // ShowWindow may have run handlers that destroyed the window, so the pointer is fetched anew.
    pFen = pFenetre(hWnd);
    if (!pFen || !pFen->pToile) return;
    // A rectangle that already agrees changes nothing, so a place that the program set itself
    // doesn't come back as a second move.
    if (const QRect rc = pFen->pToile->geometry(); rc != pFen->rc)
        SetWindowPos(hWnd, nullptr, rc.x(), rc.y(), rc.width(), rc.height(), SWP_NOZORDER | SWP_NOACTIVATE);
}

// Both ends count, and there is no special case for 0 and 0: a caller that wants all messages must
// pass the full range. A filter window lets its children through too.
bool bDansFiltre(const MSG& msg, HWND hFiltre, UINT uMin, UINT uMax)
{
    return msg.message >= uMin && msg.message <= uMax &&
           (!hFiltre || hFiltre == msg.hwnd || IsChild(hFiltre, msg.hwnd));
}
} // namespace

// Finds the first input that makes a message within the filter. With bRetire false the entry
// stays, and neither key state, hook nor mouse activation is touched; activation and place entries
// are carried out even then. On false, *pMsg may still hold a message that the filter turned down.
bool bPrendEntree(MSG* pMsg, HWND hFiltre, UINT uMin, UINT uMax, bool bRetire)
{
    stETATENTREE& etat = Etat();
    // The number of the entry looked at last. With 5, 6 and 7 waiting and 5 filtered out, the
    // search goes on at 6, even if a handler removed 5 or added 8.
    quint64 nVu = 0;
    for (;;) {
        // Handlers run below, and may take or add input themselves.
        const auto it =
            std::find_if(etat.tab.begin(), etat.tab.end(), [=](const stENTREE& e) { return e.nNumero > nVu; });
        if (it == etat.tab.end()) return false;
        // A copy, because handlers may change the queue and leave the iterator pointing nowhere.
        const stENTREE entree = *it;
        nVu = entree.nNumero;
        const auto Retire = [&] { std::erase_if(etat.tab, [&](const stENTREE& e) { return e.nNumero == nVu; }); };

        if (entree.eGenre == stENTREE::Activation || entree.eGenre == stENTREE::Place) {
            // Removed before it is carried out: a handler that fetches messages itself would
            // otherwise meet the same entry again.
            Retire();
            entree.eGenre == stENTREE::Place ? SuitPlace(entree.hWnd) : SuitActivation(entree.hWnd);
            continue;
        }
        int nZone = HTNOWHERE;
        const bool bSouris = entree.eGenre == stENTREE::Souris;
        // A silent modifier, or input without a target, is used up here and leaves its trace in
        // the key state only.
        if (entree.eGenre == stENTREE::Modificateur ||
            !(bSouris ? bMessageSouris(entree, *pMsg, nZone) : bMessageTouche(entree, *pMsg)))
        {
            Retire();
            NotePrise(entree);
            continue;
        }
        // Stays queued for a later call with another filter, and its key state isn't noted yet.
        if (!bDansFiltre(*pMsg, hFiltre, uMin, uMax)) continue;
        if (!bRetire) return true;
        Retire();
        NotePrise(entree);
        // A mouse message that was refused is already gone from the queue, so the loop goes on to
        // the next input.
        if (!bSouris || bAvantSouris(*pMsg, entree, nZone)) return true;
    }
}

// ---- Keys -------------------------------------------------------------------------------------------

bool bTexteTouche(const MSG& msg, std::u16string& sTexte)
{
    const stETATENTREE& etat = Etat();
    const int nVk = static_cast<int>(msg.wParam);
    // The stored text belongs to the key taken last. For another key, or one that came without
    // text, the table in sTexteVk answers, using the modifiers as of the taken messages.
    sTexte = etat.nVkTexte == nVk ? etat.sTexte : std::u16string();
    if (sTexte.empty()) sTexte = sTexteVk(nVk, GetKeyState(VK_SHIFT) < 0, GetKeyState(VK_CONTROL) < 0);
    return !sTexte.empty();
}

SHORT GetKeyState(int nKey)
{
    const BYTE octet = Etat().tabTouches[nKey & 0xFF];
    // Callers test for a negative value: 0x81, down and toggled, becomes 0xFF81, which is -127. A
    // toggled key that is up gives 1.
    return static_cast<SHORT>((octet & 0x80 ? 0xFF80 : 0) | (octet & 1));
}

SHORT GetAsyncKeyState(int nKey)
{
    BYTE& octet = Etat().tabMaintenant[nKey & 0xFF];
    // Fields take the mouse themselves, and no message tells of its button there.
    const bool bSouris = nKey == VK_LBUTTON && (QGuiApplication::mouseButtons() & Qt::LeftButton);
    const auto n = static_cast<SHORT>((octet & 0x80 || bSouris ? 0x8000 : 0) | (octet & 1));
    // Asking uses up the press mark: after a quick tap the first call returns 1 and the next one
    // 0.
    octet &= 0x80;
    return n;
}

bool bToucheTenue(int nVk) { return Etat().tabTenues[nVk & 0xFF]; }
// Hands out the field itself, so callers change the mask through it.
UINT& uBoutonsTenus() { return Etat().uBoutonsTenus; }

// One keyboard layout, never switched: callers find nothing to restore.
int GetKeyboardLayoutList(int, HKL*) { return 0; }
HKL ActivateKeyboardLayout(HKL, UINT) { return nullptr; }

// ---- Capture, focus, activation ---------------------------------------------------------------------

HWND GetCapture() { return Etat().hCapture; }

HWND SetCapture(HWND hWnd)
{
    stETATENTREE& etat = Etat();
    if (hWnd && !IsWindow(hWnd)) return SetLastError(ERROR_INVALID_WINDOW_HANDLE), nullptr;
    // The new capture is in force before any message goes out, so a handler that calls GetCapture
    // sees the new owner.
    const HWND hAvant = std::exchange(etat.hCapture, hWnd);
    // Setting the same window again sends nothing.
    if (hAvant == hWnd) return hAvant;
    CaptureToile(hWnd);
    if (hAvant) SendMessageW(hAvant, WM_CAPTURECHANGED, 0, reinterpret_cast<LPARAM>(hWnd));
    return hAvant;
}

BOOL ReleaseCapture()
{
    SetCapture(nullptr);
    return TRUE;
}

HWND GetFocus() { return Etat().hFocus; }
HWND GetActiveWindow() { return Etat().hActive; }
HWND GetForegroundWindow() { return Etat().hActive; }

namespace {
// A disabled or minimized window anywhere up the chain of parents bars the focus; so do null and
// the desk.
bool bPeutAvoirFocus(const CFenetre* pFen)
{
    for (const CFenetre* p = pFen; p; p = p->pParent)
        if (p->dwStyle & (WS_DISABLED | WS_MINIMIZE)) return false;
    return pFen && pFen != pBureau();
}
} // namespace

// Returns the focus as it was on entry, or null on refusal. A null window only takes the focus
// away.
HWND SetFocus(HWND hWnd)
{
    stETATENTREE& etat = Etat();
    CFenetre* pFen = pFenetre(hWnd);
    if (hWnd && !bPeutAvoirFocus(pFen)) return nullptr;
    const HWND hRendu = etat.hFocus;
    if (hRendu == hWnd) return hRendu;
    if (pFen) {
        CFenetre& racine = pFen->clRacine();
        // The root is activated first, and its WM_ACTIVATE handler may set the focus itself or
        // destroy the window. The next line checks for both.
        if (etat.hActive != racine.hWnd && racine.bMontree()) Active(&racine, WA_ACTIVE);
        if (!IsWindow(hWnd) || etat.hFocus == hWnd) return hRendu;
    }
    const HWND hAvant = std::exchange(etat.hFocus, hWnd);
    if (hAvant) SendMessageW(hAvant, WM_KILLFOCUS, reinterpret_cast<WPARAM>(hWnd), 0);
    // The handler of WM_KILLFOCUS may have moved the focus on; then WM_SETFOCUS must not go to a
    // window that no longer has it.
    if (!hWnd || etat.hFocus != hWnd || !IsWindow(hWnd)) return hRendu;
    FocusToile(*pFen);
    SendMessageW(hWnd, WM_SETFOCUS, reinterpret_cast<WPARAM>(hAvant), 0);
    return hRendu;
}

namespace {
void AnnonceProgramme(bool bActif)
{
    stETATENTREE& etat = Etat();
    if (std::exchange(etat.bProgrammeActif, bActif) == bActif) return;
    // The lambda returns TRUE after the comma, which keeps EnumWindows going to the last window.
    EnumWindows([](HWND h, LPARAM l) { return SendMessageW(h, WM_ACTIVATEAPP, static_cast<WPARAM>(l), 0), TRUE; },
                bActif);
}
} // namespace

// Makes a root window active, or none for null. The old one hears of it first, then the program as
// a whole, then the new one; uComment reaches its WM_ACTIVATE as the reason. hActive changes
// before the messages, so a nested call for the same window returns at once.
void Active(CFenetre* pFen, UINT uComment)
{
    stETATENTREE& etat = Etat();
    const HWND hWnd = pFen ? pFen->hWnd : nullptr;
    if (etat.hActive == hWnd) return;
    const HWND hAvant = std::exchange(etat.hActive, hWnd);
    if (hAvant) {
        SendMessageW(hAvant, WM_NCACTIVATE, FALSE, 0);
        SendMessageW(hAvant, WM_ACTIVATE, WA_INACTIVE, reinterpret_cast<LPARAM>(hWnd));
    }
    AnnonceProgramme(hWnd != nullptr);
    if (!hWnd) {
        SetFocus(nullptr);
        return;
    }
    if (etat.hActive != hWnd || !IsWindow(hWnd)) return; // a handler chose another one
    // SWP_NOACTIVATE, because activation is already under way here and only the order of windows
    // should change.
    SetWindowPos(hWnd, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    ActiveToile(*pFen);
    SendMessageW(hWnd, WM_NCACTIVATE, TRUE, 0);
    SendMessageW(hWnd, WM_ACTIVATE, uComment, reinterpret_cast<LPARAM>(hAvant));
}

// Null means a refusal, but also that no window was active before.
HWND SetActiveWindow(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || pFen == pBureau() || pFen->bEnfant() || (pFen->dwStyle & WS_DISABLED)) return nullptr;
    const HWND hAvant = GetActiveWindow();
    Active(pFen, WA_ACTIVE);
    return hAvant;
}

// Accepts a child and activates its root. TRUE doesn't promise that the window stayed active, as a
// handler may have chosen another.
BOOL SetForegroundWindow(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || pFen == pBureau()) return FALSE;
    Active(&pFen->clRacine(), WA_ACTIVE);
    return TRUE;
}

// ---- Cursors: a handle is the number of the shape, or leads to a picture ----------------------------

HCURSOR LoadCursorW(HINSTANCE, LPCWSTR pszName)
{
    // The resource number itself becomes the handle, which SetCursor looks up in its table; a
    // cursor named by a string gives null.
    return IS_INTRESOURCE(pszName) ? reinterpret_cast<HCURSOR>(const_cast<LPWSTR>(pszName)) : nullptr;
}

HCURSOR LoadCursorFromFileW(LPCWSTR pszFile)
{
    constexpr int COTE_MAX = 32;
    const QString sFichier = QString::fromStdString(sCheminReel(pszFile));
    auto& tab = Etat().tabDessines;
    // A file is read once, and asking for it again gives the same handle.
    if (const auto it = tab.find(sFichier); it != tab.end()) return reinterpret_cast<HCURSOR>(&it->second);
    QPixmap clImage(sFichier);
    if (clImage.isNull()) return nullptr;
    // Larger pictures shrink and keep their proportions: 64 x 48 becomes 32 x 24. Smaller ones
    // stay as they are.
    if (std::max(clImage.width(), clImage.height()) > COTE_MAX)
        clImage = clImage.scaled(COTE_MAX, COTE_MAX, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    return reinterpret_cast<HCURSOR>(&tab.emplace(sFichier, QCursor(clImage, 0, 0)).first->second);
}

HCURSOR GetCursor() { return Etat().hCurseur; }

HCURSOR SetCursor(HCURSOR hCursor)
{
    // Cursors of the module have the same sense as a shape of the system.
    static constexpr struct
    {
        UINT nNumero;
        Qt::CursorShape eForme;
    } s_tabFormes[] = {{IDC_IBEAM, Qt::IBeamCursor},
                       {IDC_WAIT, Qt::WaitCursor},
                       {IDC_CROSS, Qt::CrossCursor},
                       {IDC_UPARROW, Qt::UpArrowCursor},
                       {IDC_SIZENWSE, Qt::SizeFDiagCursor},
                       {IDC_SIZENESW, Qt::SizeBDiagCursor},
                       {IDC_SIZEWE, Qt::SizeHorCursor},
                       {IDC_SIZENS, Qt::SizeVerCursor},
                       {IDC_SIZEALL, Qt::SizeAllCursor},
                       {IDC_NO, Qt::ForbiddenCursor},
                       {IDC_HAND, Qt::PointingHandCursor},
                       {IDC_APPSTARTING, Qt::BusyCursor},
                       {IDC_HELP, Qt::WhatsThisCursor},
                       {17004, Qt::DragCopyCursor},
                       {17005, Qt::CrossCursor},
                       {17006, Qt::BusyCursor},
                       {17007, Qt::BusyCursor},
                       {17011, Qt::PointingHandCursor},
                       {17034, Qt::PointingHandCursor},
                       {17035, Qt::PointingHandCursor},
                       {17037, Qt::ForbiddenCursor},
                       {17038, Qt::DragCopyCursor},
                       {17040, Qt::SplitHCursor},
                       {17041, Qt::SplitHCursor},
                       {17042, Qt::SplitHCursor},
                       {17069, Qt::OpenHandCursor},
                       {17080, Qt::PointingHandCursor},
                       {30983, Qt::SizeFDiagCursor},
                       {30984, Qt::SizeBDiagCursor},
                       {30985, Qt::SizeVerCursor},
                       {30986, Qt::SizeHorCursor},
                       {30987, Qt::SizeAllCursor},
                       {30988, Qt::SizeAllCursor},
                       {31000, Qt::PointingHandCursor}};
    const HCURSOR hAvant = std::exchange(Etat().hCurseur, hCursor);
    // Before the desk exists the handle is only remembered; no window is there to show it.
    if (hAvant == hCursor || !pBureau()) return hAvant;
    // Null hides the cursor. A handle that neither the table nor the drawn cursors know leaves the
    // arrow.
    QCursor clCurseur(hCursor ? Qt::ArrowCursor : Qt::BlankCursor);
    for (const auto& forme : s_tabFormes)
        if (forme.nNumero == reinterpret_cast<uintptr_t>(hCursor)) clCurseur = forme.eForme;
    for (auto& [sFichier, clDessine] : Etat().tabDessines)
        if (reinterpret_cast<HCURSOR>(&clDessine) == hCursor) clCurseur = clDessine;
    // The shape goes to the Qt surfaces of the top windows, and to those that exist now.
    for (const CFenetre* p : pBureau()->tabEnfants)
        if (p->pToile) p->pToile->setCursor(clCurseur);
    return hAvant;
}

BOOL GetCursorPos(POINT* pPoint)
{
    if (!pPoint) return FALSE;
    *pPoint = Point(Etat().ptCurseur);
    return TRUE;
}

void EntreDeplacement(QPoint ptEcran)
{
    UINT uTouches = 0;
    // EntreSouris takes its mask as the full state, so held keys must be put in, or this move
    // would release them.
    for (const auto& m : MODIFICATEURS)
        if (Etat().tabMaintenant[m.nVk] & 0x80) uTouches |= m.uMk;
    EntreSouris(WM_MOUSEMOVE, ptEcran, uTouches);
}

BOOL SetCursorPos(int x, int y)
{
    const QPoint pt(x, y);
    if (!bureau::bEnCours() && pBureau()) {
        const auto& tab = pBureau()->tabEnfants;
        // Windows coordinates needn't match those of the real screen, so the point goes through
        // the window under it: with its corner at (100, 50), (130, 70) becomes (30, 20) inside it,
        // which mapToGlobal converts.
        const auto it = std::ranges::find_if(tab, [&](const CFenetre* p) { return p->pToile && p->rc.contains(pt); });
        QCursor::setPos(it == tab.end() ? pt : (*it)->pToile->mapToGlobal(pt - (*it)->rc.topLeft()));
    }
    // The move is queued in both cases, so the program sees the new place without waiting for Qt
    // to report it.
    EntreDeplacement(pt);
    return TRUE;
}
