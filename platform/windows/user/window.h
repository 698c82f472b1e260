#pragma once

#include "platform/windows/gdi/surface.h"
#include "platform/windows/user.h"

#include <memory>
#include <QMargins>
#include <QPointer>
#include <QUrl>
#include <QWidget>
#include <string>
#include <vector>

// What the sources of the windows share. Names Qt: only for platform/windows.

class CToile;

struct stCLASSEFENETRE
{
    WNDCLASSW wc = {};
    std::u16string sNom, sMenu;
    ATOM nAtome = 0;
};

struct stBARRE
{
    int nMin = 0, nMax = 100, nPos = 0, nSuivi = 0;
    UINT nPage = 0;
    bool bInactive = false;

    int nPosMax() const { return nMax - (nPage ? static_cast<int>(nPage) - 1 : 0); }
};

// A window. Its handle is a number that dies with it; the object itself lives on until the last
// procedure that runs for it has returned.
struct CFenetre
{
    HWND hWnd = nullptr;
    std::shared_ptr<stCLASSEFENETRE> pClasse;
    WNDPROC pfn = nullptr;
    HINSTANCE hInstance = nullptr;
    DWORD dwStyle = 0, dwExStyle = 0;
    LONG_PTR nId = 0;
    LONG_PTR nDonnee = 0;
    std::vector<BYTE> tabExtra;
    std::u16string sTexte;
    std::vector<std::pair<const std::u16string*, HANDLE>> tabProprietes; // all windows share the names

    CFenetre* pParent = nullptr;       // the desktop for a top-level window
    HWND hProprietaire = nullptr;      // owner of a top-level window
    std::vector<CFenetre*> tabEnfants; // the one in front first

    QRect rc;                    // in the parent's client coordinates
    QRect rcClient;              // in the window's own, whose (0, 0) is the corner of its frame
    QRect rcNormal;              // where a minimised or maximised window goes back to
    bool bRendMaximisee = false; // a minimised one
    HMENU hMenu = nullptr;
    BYTE nOpacite = 255;
    stBARRE tabBarres[2]; // SB_HORZ, SB_VERT

    QRegion rgnMaj; // to repaint, in the window's own coordinates
    bool bMajInterne = false, bEfface = false, bCadre = false;
    bool bSansDessin = false; // WM_SETREDRAW
    bool bActive = false;     // look of the caption
    quint64 nOrdreMaj = 0;    // place in the list of windows to paint, 0 outside
    QRegion rgnPeinture;      // what the running BeginPaint lets through
    bool bPeint = false;
    HDC hDCPropre = nullptr;          // CS_OWNDC
    mutable QRegion rgnVisibleConnue; // as of nAgencement
    mutable quint64 nAgencement = 0;

    std::unique_ptr<CToile> pToile; // a top-level window that was shown
    std::shared_ptr<CSurface> pSurface;
    QPointer<QWidget> pChamp; // the widget that a field carries

    std::shared_ptr<void> pEtat; // what one of the system's own controls keeps
    int nAppels = 0;
    bool bDetruite = false, bEnDestruction = false;

    bool bHautNiveau() const;
    bool bMontree() const { return dwStyle & WS_VISIBLE; }
    bool bEnfant() const { return (dwStyle & (WS_CHILD | WS_POPUP)) == WS_CHILD; }
    CFenetre& clRacine();
};

// ---- Handles and the tree (user_windows.cpp) ----------------------------------------------------

CFenetre* pFenetre(HWND hWnd); // null for a dead one; interface thread only
CFenetre* pBureau();           // the desktop, parent of all top-level windows; null without an interface
bool bFilInterface();
void LibereSiMorte(CFenetre* pFen); // after a procedure has returned
void OuvreFenetres();
void FermeFenetres(); // destroys all that are left
bool bFenetreActivable(const CFenetre& fen);

// ---- Place (user_place.cpp) ---------------------------------------------------------------------

constexpr UINT SWP_NOCLIENTSIZE = 0x800, SWP_NOCLIENTMOVE = 0x1000, SWP_STATECHANGED = 0x8000;

void AgencementChange(); // after any change of place, size, order, visibility, style or parent
bool bSansEcran();       // headless
QRect rcEcran();
QPoint ptOrigineEcran(const CFenetre& fen);   // of the window's corner
QPoint ptOrigineSurface(const CFenetre& fen); // of that corner, in pixels of the surface
bool bVisible(const CFenetre& fen);           // with all its parents
void CalculeClient(CFenetre& fen);            // asks WM_NCCALCSIZE
void MontreCache(CFenetre& fen, bool bMontre);
void RetireDeLOrdre(CFenetre& fen);
void PlaceDansLOrdre(CFenetre& fen, HWND hApres);
HWND hSousPoint(CFenetre& fen, QPoint ptEcran, int* pnZone); // asks WM_NCHITTEST; pnZone may be null
inline QPoint Point(POINT pt) { return {pt.x, pt.y}; }
inline POINT Point(QPoint pt) { return {pt.x(), pt.y()}; }
inline RECT Rect(const QRect& rc) { return {rc.left(), rc.top(), rc.left() + rc.width(), rc.top() + rc.height()}; }
inline QRect Rect(const RECT& rc) { return {rc.left, rc.top, rc.nLargeur(), rc.nHauteur()}; }

// ---- Painting (user_paint.cpp) ------------------------------------------------------------------

QRegion rgnVisible(const CFenetre& fen);                       // with frame, in pixels of the surface
QRegion rgnClient(const CFenetre& fen);                        // client area, without the children that it leaves out
void Invalide(CFenetre& fen, const QRegion& rgn, UINT uFlags); // RDW_ flags; region in the window's own coordinates
void InvalideSous(CFenetre& parent, const QRegion& rgn);       // client coordinates: what a child uncovered
void OublieMaj(CFenetre& fen);
HWND hFenetreAPeindre(HWND hFiltre);
void PeintMaintenant(CFenetre& fen, bool bEnfants);
void MontreToiles(); // hands to the screen what was drawn since the last call

// ---- Frames (user_frame.cpp, user_scroll.cpp) ---------------------------------------------------

bool bCadreSysteme(DWORD dwStyle, DWORD dwExStyle); // the desktop draws the frame around the window, and moves it
QMargins margesCadre(DWORD dwStyle, DWORD dwExStyle, bool bMenu);
QRect rcClientCadre(const CFenetre& fen); // what frame, menu and scroll bars leave
void PeintCadre(CFenetre& fen, HDC hDC);  // (0, 0) of the DC is the window's corner
int nZoneCadre(const CFenetre& fen, QPoint ptEcran);
void BoutonCadre(HWND hWnd, int nZone, QPoint ptEcran); // a press there, until its release
bool bOuvreMenuBarre(HWND hWnd, char16_t c);            // by its underlined letter

QRect rcBarre(const CFenetre& fen, int nBarre); // empty without that bar
void PeintBarre(const CFenetre& fen, int nBarre, QPainter& peintre);
void BoutonBarre(HWND hWnd, int nBarre, QPoint ptEcran);

// Holds the capture until the left button is released: true, or the capture or the window lost. The
// timer, when there is one, calls with the last point.
bool bSuitSouris(HWND hWnd, const std::function<void(QPoint)>& pfnBouge, UINT uPeriode = 0);

// ---- Surfaces (user_toile.cpp) ------------------------------------------------------------------

void AccordeToile(CFenetre& fen); // place, size, visibility and order of the window on the screen
void AccordeChamps();             // likewise for all fields, when the arrangement changed
void ActiveToile(CFenetre& fen);
void FocusToile(CFenetre& fen);
void CaptureToile(HWND hWnd); // null: none

// ---- Queue and pump (user_messages.cpp) ---------------------------------------------------------

void OuvreMessages();
void FermeMessages();
void OublieMessages(HWND hWnd);
void VideMessages();
bool bResteMessages();
void ServitBoucleQt();  // from loops that aren't ours: dispatches what waits
void TraiteException(); // of a handler that was called from such a loop

// ---- Timers (user_timers.cpp) -------------------------------------------------------------------

constexpr UINT_PTR TIMER_INTERNE = 0xFFF0; // identifiers from here on are the windows' own
bool bPrendTimer(MSG* pMsg, HWND hFiltre, bool bRetire);
bool bProchainTimer(unsigned long long& nInstant);
void OublieTimers(HWND hWnd); // null: those without a window

// ---- Input (user_input.cpp, user_keys.cpp) ------------------------------------------------------

// Raw input, in the order in which it came; its target is chosen when it is taken.
void EntreDeplacement(QPoint ptEcran);                                     // with the buttons and keys as they are
void EntreSouris(UINT uMsg, QPoint ptEcran, UINT uTouches, int nRoue = 0); // WM_LBUTTONDOWN and so on
void EntreTouche(int nVk, bool bEnfonce, const std::u16string& sTexte = {});
void EntrePlace(HWND hWnd);                        // the screen moved, sized or restored the window by itself
void EntreActivation(HWND hWnd);                   // the screen gave the focus to that window, null: to another program
void EntreSourisQt(QEvent& evt, QPoint ptOrigine); // screen point of the widget's corner
void EntreToucheQt(QEvent& evt);
bool bPrendEntree(MSG* pMsg, HWND hFiltre, UINT uMin, UINT uMax, bool bRetire);
void OublieEntrees(HWND hWnd);
void VideEntrees(); // and no key is down any more
void Active(CFenetre* pFen, UINT uComment);
bool bToucheTenue(int nVk); // by a key event, not by what a mouse event said
UINT& uBoutonsTenus();      // MK_ of the buttons that injected input holds down

bool bTexteTouche(const MSG& msg, std::u16string& sTexte); // what a key types
std::u16string sTexteVk(int nVk, bool bShift, bool bCtrl);
int nVkDeQt(int nTouche, bool bPave);
int nQtDeVk(int nVk);

bool bHookSouris(UINT uMsg, const MOUSEHOOKSTRUCT& souris); // true: swallowed

// ---- Menus (user_menus.cpp) ---------------------------------------------------------------------

void FermeMenus();
void FermePressePapiers();
HGLOBAL hFichiers(const QList<QUrl>& tabUrls, POINT ptDepot = {});    // null without a local file
int nCommandeMenu(HMENU hMenu, UINT uFlags, int x, int y, HWND hWnd); // shows it and waits for the choice
std::u16string sTexteMenu(HMENU hMenu, int nPos);
bool bMenuGrise(HMENU hMenu, int nPos);

// ---- Controls -----------------------------------------------------------------------------------

void DeclareControles(); // STATIC, LISTBOX, tooltips
void DeclareBulles();
void DeclareControlesPeints(); // buttons, combo boxes, tabs, bars...
void DeclareChamps();          // fields and EDIT
constexpr UINT DLGC_DEFPUSHBUTTON = 0x10, BM_CLICK = 0xF5;
bool bRejoueChamp(); // an event of ours is on its way to a field: what it leaves over isn't input
void RelacheChamp(); // a pressed button springs back: what opens over its window gets the release

// ---- Tests (desk.cpp) ---------------------------------------------------------------------------

bool bFaitEtape(); // runs the next step, if any
