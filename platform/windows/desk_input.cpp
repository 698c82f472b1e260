/*
 * Feeds mouse and keyboard input to windows by two roads. The plain functions turn client points
 * into screen points, keep the shared state of held buttons up to date and hand the input to the
 * program's own queue. Those ending in Ecran send Qt test events to the native window, or to an
 * open popup instead. A mouse target that isn't a window fails through Echoue, which throws.
 */
#include "platform/windows/desk.h"
#include "platform/windows/text.h"
#include "platform/windows/user/canvas.h"

#include <iterator>
#include <QApplication>
#include <QTest>
#include <QWindow>

// Injected mouse and keys, straight into the queue or through the windowing system.

namespace bureau {

namespace {
constexpr UINT BOUTONS = MK_LBUTTON | MK_RBUTTON | MK_MBUTTON;

UINT uBouton(UINT uTouches) { return uTouches & BOUTONS ? uTouches & BOUTONS : MK_LBUTTON; }

UINT uMessage(enSOURIS eAction, UINT uBouton)
{
    if (eAction == enSOURIS::Bouge) return WM_MOUSEMOVE;
    if (eAction == enSOURIS::Roule) return WM_MOUSEWHEEL;
    const UINT uBase = uBouton & MK_LBUTTON ? WM_LBUTTONDOWN : uBouton & MK_RBUTTON ? WM_RBUTTONDOWN : WM_MBUTTONDOWN;
    // Each button's messages run down, up, double: a right release is 0x204 + 1 = 0x205,
    // WM_RBUTTONUP.
    return uBase + (eAction == enSOURIS::Relache ? 1 : eAction == enSOURIS::Double ? 2 : 0);
}

void SourisA(QPoint ptEcran, enSOURIS eAction, UINT uTouches)
{
    const UINT uIci = uBouton(uTouches);
    // A reference: held buttons outlast this call, so that a later move still reports them. They
    // change before the message goes out, so a press includes its button and a release no longer
    // does.
    UINT& uTenus = uBoutonsTenus();
    if (eAction == enSOURIS::Appuie || eAction == enSOURIS::Double) uTenus |= uIci;
    if (eAction == enSOURIS::Relache) uTenus &= ~uIci;
    UINT uModif = uTouches & (MK_SHIFT | MK_CONTROL | MK_ALT);
    for (const auto& [uMk, nVk] : {std::pair{MK_SHIFT, VK_SHIFT}, {MK_CONTROL, VK_CONTROL}, {MK_ALT, VK_MENU}})
        if (bToucheTenue(nVk)) uModif |= uMk;
    // A move may name a button that nobody pressed; it goes into this message without counting as
    // held.
    const UINT uBoutons = eAction == enSOURIS::Bouge ? uTenus | (uTouches & BOUTONS) : uTenus;
    // Signed, so that 0xFF88 in the high word is a turn of -120, one notch back.
    const int nRoue = eAction == enSOURIS::Roule ? static_cast<int16_t>(HIWORD(uTouches)) : 0;
    EntreSouris(uMessage(eAction, uIci), ptEcran, uBoutons | uModif, nRoue);
    if (eAction != enSOURIS::Relache) return;
    // Keys that were only held for the mouse go up with its button.
    if (uTouches & MK_SHIFT) EntreTouche(VK_SHIFT, false);
    if (uTouches & MK_CONTROL) EntreTouche(VK_CONTROL, false);
}

QPoint ptEcranDe(HWND hWnd, int x, int y)
{
    if (!IsWindow(hWnd)) Echoue("injected input for a window that doesn't exist");
    POINT pt{x, y};
    ClientToScreen(hWnd, &pt);
    return Point(pt);
}
} // namespace

void Souris(HWND hWnd, enSOURIS eAction, int x, int y, UINT uTouches)
{
    SourisA(ptEcranDe(hWnd, x, y), eAction, uTouches);
}

void Clique(HWND hWnd, int x, int y, UINT uTouches)
{
    Souris(hWnd, enSOURIS::Appuie, x, y, uTouches);
    Souris(hWnd, enSOURIS::Relache, x, y, uTouches);
}

void Glisse(HWND hWnd, POINT ptDebut, POINT ptFin, UINT uTouches)
{
    // Converted once, now: the steps keep these screen points even if the window moves meanwhile.
    // The press goes out at once, the rest only as a message loop falls idle, so the gesture is
    // unfinished when this returns. From (10, 10) to (50, 30) the middle move is at (30, 20).
    const QPoint pt1 = ptEcranDe(hWnd, ptDebut.x, ptDebut.y), pt2 = ptEcranDe(hWnd, ptFin.x, ptFin.y);
    SourisA(pt1, enSOURIS::Appuie, uTouches);
    // Each move is a step of its own, so that whoever tracks the mouse sees it.
    Etape([=] { SourisA((pt1 + pt2) / 2, enSOURIS::Bouge, uTouches); });
    Etape([=] { SourisA(pt2, enSOURIS::Bouge, uTouches); });
    Etape([=] { SourisA(pt2, enSOURIS::Relache, uTouches); });
}

void Touche(int nVk, bool bEnfonce) { EntreTouche(nVk, bEnfonce); }

namespace {
constexpr struct
{
    UINT uAccel;
    int nVk;
    Qt::KeyboardModifier eQt;
} MODIFICATEURS[] = {{FCONTROL, VK_CONTROL, Qt::ControlModifier},
                     {FSHIFT, VK_SHIFT, Qt::ShiftModifier},
                     {FALT, VK_MENU, Qt::AltModifier}};
} // namespace

bool bTouche(const char* pszTouche)
{
    int nVk = 0;
    const UINT uModif = pszTouche ? uModificateurs(pszTouche, nVk) : 0;
    if (!nVk) return false;
    for (const auto& m : MODIFICATEURS)
        if (uModif & m.uAccel) Touche(m.nVk, true);
    Touche(nVk, true);
    Touche(nVk, false);
    // Backwards, so that modifiers nest: Ctrl+Shift+Z sends Ctrl, Shift, Z down, then Z, Shift,
    // Ctrl up.
    for (auto it = std::rbegin(MODIFICATEURS); it != std::rend(MODIFICATEURS); ++it)
        if (uModif & it->uAccel) Touche(it->nVk, false);
    return true;
}

void Frappe(const char16_t* pszTexte)
{
    for (; pszTexte && *pszTexte; ++pszTexte) {
        // The key comes from the capital, the text stays as given: 'a' is sent as the key A with
        // the character a. Shift isn't pressed for a capital.
        const int nVk = nVkDeQt(towupper(*pszTexte), false);
        EntreTouche(nVk, true, {*pszTexte});
        EntreTouche(nVk, false);
    }
}

// ---- Through the windowing system -------------------------------------------------------------------

namespace {
QWindow* pEcranDe(HWND hWnd)
{
    // An open popup gets the input, whatever window was named.
    if (QWidget* pPopup = QApplication::activePopupWidget()) return pPopup->windowHandle();
    CFenetre* pFen = pFenetre(hWnd);
    CToile* pToile = pFen ? pFen->clRacine().pToile.get() : nullptr;
    if (!pToile) Echoue("injected input for a window that isn't on the screen");
    MontreToiles();
    return pToile->windowHandle();
}
} // namespace

void SourisEcran(HWND hWnd, enSOURIS eAction, int x, int y, UINT uTouches)
{
    const QPoint ptEcran = ptEcranDe(hWnd, x, y);
    QWindow* pFenetreQt = pEcranDe(hWnd);
    // Relative to the window that really receives it: screen point (120, 80) over a popup at (100,
    // 50) becomes (20, 30).
    const QPoint pt = ptEcran - pFenetreQt->position();
    const UINT uIci = uBouton(uTouches);
    const Qt::MouseButton eBouton = uIci & MK_LBUTTON   ? Qt::LeftButton
                                    : uIci & MK_RBUTTON ? Qt::RightButton
                                                        : Qt::MiddleButton;
    Qt::KeyboardModifiers eModif;
    if (uTouches & MK_SHIFT) eModif |= Qt::ShiftModifier;
    if (uTouches & MK_CONTROL) eModif |= Qt::ControlModifier;
    if (uTouches & MK_ALT) eModif |= Qt::AltModifier;
    switch (eAction) {
    case enSOURIS::Appuie:
        QTest::mousePress(pFenetreQt, eBouton, eModif, pt);
        break;
    case enSOURIS::Relache:
        QTest::mouseRelease(pFenetreQt, eBouton, eModif, pt);
        break;
    case enSOURIS::Double:
        QTest::mouseDClick(pFenetreQt, eBouton, eModif, pt);
        break;
    case enSOURIS::Bouge:
        QTest::mouseMove(pFenetreQt, pt);
        break;
    case enSOURIS::Roule:
        // The wheel takes the direct road instead, which expects client coordinates again.
        Souris(hWnd, eAction, x, y, uTouches);
        break;
    }
}

void CliqueEcran(HWND hWnd, int x, int y, UINT uTouches)
{
    // Each half looks up its target anew: when the press opens a popup, the release goes there.
    SourisEcran(hWnd, enSOURIS::Appuie, x, y, uTouches);
    SourisEcran(hWnd, enSOURIS::Relache, x, y, uTouches);
}

bool bToucheEcran(HWND hWnd, const char* pszTouche)
{
    int nVk = 0;
    const UINT uModif = pszTouche ? uModificateurs(pszTouche, nVk) : 0;
    if (!nVk) return false;
    Qt::KeyboardModifiers eModif;
    for (const auto& m : MODIFICATEURS)
        if (uModif & m.uAccel) eModif |= m.eQt;
    const QString sTexte = QString::fromStdU16String(sTexteVk(nVk, uModif & FSHIFT, uModif & FCONTROL));
    QTest::sendKeyEvent(QTest::Click, pEcranDe(hWnd), static_cast<Qt::Key>(nQtDeVk(nVk)), sTexte, eModif);
    return true;
}

void FrappeEcran(HWND hWnd, const char16_t* pszTexte)
{
    // The target is looked up for each character, so a popup opened by one gets the next.
    for (; pszTexte && *pszTexte; ++pszTexte)
        QTest::sendKeyEvent(QTest::Click, pEcranDe(hWnd), static_cast<Qt::Key>(towupper(*pszTexte)),
                            QString(QChar(*pszTexte)), Qt::NoModifier);
}

} // namespace bureau
