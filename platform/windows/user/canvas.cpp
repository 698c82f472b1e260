#include "platform/windows/user/canvas.h"

#include "platform/windows/kernel.h"
#include "platform/windows/layered_windows.h"

#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QCloseEvent>
#include <QLibraryInfo>
#include <QMimeData>
#include <QPainter>
#include <QStyle>
#include <QStyleHints>
#include <QTranslator>
#include <QWindow>

#include <algorithm>

// Top-level windows on the screen, and the life of the interface.

// ---- The widget that shows a surface ----------------------------------------------------------------

namespace {
Qt::WindowFlags uFlagsToile(const CFenetre& fen)
{
    const Qt::WindowFlags uCadre = Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint;
    if (fen.dwExStyle & WS_EX_NOACTIVATE)
        return Qt::ToolTip | uCadre |
               (fen.dwExStyle & WS_EX_TRANSPARENT ? Qt::WindowTransparentForInput : Qt::WindowFlags());
    Qt::WindowFlags u = fen.hProprietaire ? Qt::Dialog : Qt::Window;
    if (!bCadreSysteme(fen.dwStyle, fen.dwExStyle)) return u | uCadre;
    u |= Qt::CustomizeWindowHint | Qt::WindowTitleHint;
    if (fen.dwStyle & WS_SYSMENU) u |= Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint;
    if (fen.dwStyle & WS_MINIMIZEBOX) u |= Qt::WindowMinimizeButtonHint;
    if (fen.dwStyle & WS_MAXIMIZEBOX) u |= Qt::WindowMaximizeButtonHint;
    return u;
}

// What the desktop has to know of a window that it frames.
void AccordeCadre(const CFenetre& fen, CToile& toile)
{
    if (!bCadreSysteme(fen.dwStyle, fen.dwExStyle)) return;
    toile.setWindowTitle(QString::fromStdU16String(fen.sTexte));
    const bool bFixe = !(fen.dwStyle & WS_THICKFRAME);
    toile.setMinimumSize(bFixe ? fen.rc.size() : QSize(1, 1));
    toile.setMaximumSize(bFixe ? fen.rc.size() : QSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX));
}
} // namespace

CToile::CToile(const CFenetre& fen, std::shared_ptr<CSurface> pSurface)
    : QWidget(nullptr, uFlagsToile(fen)), m_hWnd(fen.hWnd), m_pSurface(std::move(pSurface))
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_NoSystemBackground);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_InputMethodEnabled, false);
    setMouseTracking(true);
    setAcceptDrops(true);
    setMinimumSize(1, 1);
}

CToile::~CToile()
{
    // Fields belong to their own windows.
    for (QObject* p : QObjectList(children()))
        if (p->isWidgetType()) static_cast<QWidget*>(p)->setParent(nullptr);
}

QPoint CToile::ptEcran() const
{
    const CFenetre* pFen = pFenetre(m_hWnd);
    return pFen ? pFen->rc.topLeft() : QPoint();
}

void CToile::paintEvent(QPaintEvent* pEvt)
{
    QPainter peintre(this);
    const QImage image = m_pSurface->image();
    for (const QRect& rc : pEvt->region()) {
        peintre.setClipRect(rc); // around windows inside, Qt draws lines of pixels one by one, and in several threads
        peintre.drawImage(rc, image, rc);
    }
}

// Files from outside go to the innermost window there that accepts them. Whoever refuses them as they come in hears no
// more of them.
void CToile::Depose(QDropEvent& evt)
{
    if (evt.type() == QEvent::DragEnter) return evt.setAccepted(evt.mimeData()->hasUrls());
    const QPoint pt = ptEcran() + evt.position().toPoint();
    CFenetre* pCible = pFenetre(WindowFromPoint(Point(pt)));
    while (pCible && !(pCible->dwExStyle & WS_EX_ACCEPTFILES)) pCible = pCible->pParent;
    const bool bAttend = pCible && !IsWindowEnabled(GetAncestor(pCible->hWnd, GA_ROOT)); // for the end of a dialog
    if (!pCible || bAttend || !evt.mimeData()->hasUrls()) return evt.ignore();
    evt.setDropAction(Qt::CopyAction); // the other program keeps its files
    evt.accept();
    if (evt.type() != QEvent::Drop) return;
    POINT ptClient = Point(pt);
    ScreenToClient(pCible->hWnd, &ptClient);
    if (const HGLOBAL h = hFichiers(evt.mimeData()->urls(), ptClient))
        PostMessageW(pCible->hWnd, WM_DROPFILES, reinterpret_cast<WPARAM>(h), 0);
}

void CToile::SuitCurseur() const
{
    if (bSansEcran()) return;
    const QPoint pt = QCursor::pos();
    // The frame of a dialog is the desktop's: what lies under it isn't under the mouse.
    const auto bSurCadre = [&](const QWidget* p) {
        return p->isVisible() && p->frameGeometry().contains(pt) && !p->geometry().contains(pt);
    };
    constexpr QPoint NULLEPART(-32000, -32000);
    const bool bCadre = std::ranges::any_of(QApplication::topLevelWidgets(), bSurCadre);
    // The buttons that are really held: a list that dropped down took the release of the one that opened it.
    QMouseEvent evt(QEvent::MouseMove, mapFromGlobal(pt), pt, Qt::NoButton, QGuiApplication::mouseButtons(),
                    QGuiApplication::keyboardModifiers());
    EntreSourisQt(evt, bCadre ? NULLEPART : ptEcran());
}

bool CToile::event(QEvent* pEvt)
{
    if (!IsWindow(m_hWnd)) return QWidget::event(pEvt);
    switch (pEvt->type()) {
    case QEvent::Leave:
        SuitCurseur();
        break;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
    case QEvent::Wheel:
        if (!bRejoueChamp()) EntreSourisQt(*pEvt, ptEcran());
        return true;
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        // What a field didn't want goes on from its window procedure, not from here.
        if (bRejoueChamp()) return pEvt->ignore(), true;
        EntreToucheQt(*pEvt);
        return true;
    case QEvent::DragEnter:
    case QEvent::DragMove:
    case QEvent::Drop:
        Depose(static_cast<QDropEvent&>(*pEvt));
        return true;
    case QEvent::Move:
    case QEvent::Resize:
    case QEvent::WindowStateChange:
        if (!bSansEcran() && pEvt->spontaneous()) EntrePlace(m_hWnd);
        break;
    case QEvent::WindowActivate:
        EntreActivation(m_hWnd);
        break;
    case QEvent::WindowDeactivate:
        EntreActivation(nullptr);
        break;
    default:
        break;
    }
    return QWidget::event(pEvt);
}

// Whoever drags it by its title is told of late: until then the program mustn't take it back.
void CToile::Place(const QRect& rc)
{
    if (isVisible() && rc == m_rcPosee) return;
    m_rcPosee = rc;
    setGeometry(rc);
}

// The desktop's frame stays alive around a window that waits for a dialog: closing it would lose what is typed there.
void CToile::closeEvent(QCloseEvent* pEvt)
{
    pEvt->ignore();
    if (IsWindowEnabled(m_hWnd)) PostMessageW(m_hWnd, WM_SYSCOMMAND, SC_CLOSE, 0);
}

// ---- Keeping the screen in step with the windows ----------------------------------------------------

namespace {
// Raises the window when nothing but its own windows and those on top of all lie before it, and these
// again in front of it.
void LeveToile(const CFenetre& fen)
{
    static std::vector<HWND> s_tabDevant; // what was raised last
    std::vector<HWND> tab;
    for (const CFenetre* p : pBureau()->tabEnfants) {
        if (p->pToile && p->bMontree()) tab.push_back(p->hWnd);
        if (p == &fen) break;
        if (p->bMontree() && !(p->dwExStyle & WS_EX_TOPMOST) && GetAncestor(p->hWnd, GA_ROOTOWNER) != fen.hWnd) return;
    }
    if (bSansEcran() || tab == s_tabDevant) return;
    for (auto it = tab.rbegin(); it != tab.rend(); ++it) pFenetre(*it)->pToile->raise();
    s_tabDevant = std::move(tab);
}

// The canvas is made after that of its owner, which may be shown later.
void CreeToile(CFenetre& fen)
{
    CFenetre* pProprietaire = pFenetre(fen.hProprietaire);
    if (pProprietaire && !pProprietaire->pToile) CreeToile(*pProprietaire);
    fen.pSurface = std::make_shared<CSurface>(fen.rc.size());
    fen.pToile = std::make_unique<CToile>(fen, fen.pSurface);
    ZonesPerimees();
    if (fen.pToile->winId() && pProprietaire)
        fen.pToile->windowHandle()->setTransientParent(pProprietaire->pToile->windowHandle());
}

// The desktop keeps a window before its owner only if that was on the screen first.
void RemontrePossedees(const CFenetre& fen)
{
    for (const CFenetre* p : pBureau()->tabEnfants)
        if (p->hProprietaire == fen.hWnd && p->pToile && p->pToile->isVisible()) {
            p->pToile->hide();
            p->pToile->show();
        }
}
} // namespace

void AccordeToile(CFenetre& fen)
{
    if (!fen.bHautNiveau()) return;
    const bool bMontre = fen.bMontree() && !fen.rc.isEmpty();
    if (!fen.pToile) {
        if (!bMontre) return;
        CreeToile(fen);
    }
    if (fen.pSurface->taille() != fen.rc.size()) fen.pSurface->Redimensionne(fen.rc.size());
    CToile& toile = *fen.pToile;
    AccordeCadre(fen, toile);
    if (!bSansEcran()) toile.setWindowOpacity(fen.nOpacite / 255.0);
    // The desktop knows how much room it leaves to a maximised window, and tells it by an event.
    const bool bMaximisee = (fen.dwStyle & WS_MAXIMIZE) && bCadreSysteme(fen.dwStyle, fen.dwExStyle);
    if (toile.isMaximized() != bMaximisee) toile.setWindowState(bMaximisee ? Qt::WindowMaximized : Qt::WindowNoState);
    if (!bMaximisee) toile.Place(fen.rc);
    const bool bReduite = fen.dwStyle & WS_MINIMIZE, bApparait = bMontre && !toile.isVisible();
    if (bMontre && toile.isMinimized() != bReduite)
        bReduite ? toile.showMinimized() : bMaximisee ? toile.showMaximized() : toile.showNormal();
    else
        toile.setVisible(bMontre);
    if (bApparait && !bSansEcran()) RemontrePossedees(fen);

    if (bMontre) LeveToile(fen);
}

BOOL SetLayeredWindowAttributes(HWND hWnd, COLORREF, BYTE nOpacite, DWORD uFlags)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen || !pFen->bHautNiveau() || uFlags != LWA_ALPHA) return FALSE;
    pFen->nOpacite = nOpacite;
    AccordeToile(*pFen);
    return TRUE;
}

void ActiveToile(CFenetre& fen)
{
    if (fen.pToile && !fen.pToile->isActiveWindow()) fen.pToile->activateWindow();
}

void FocusToile(CFenetre& fen)
{
    QWidget* pCible = fen.pChamp ? fen.pChamp.data() : fen.clRacine().pToile.get();
    if (pCible && !(fen.pChamp && pCible->isAncestorOf(QApplication::focusWidget()))) pCible->setFocus();
}

void CaptureToile(HWND hWnd)
{
    if (bSansEcran()) return; // without a screen no input comes by itself
    static QPointer<QWidget> s_pPrise;
    CFenetre* pFen = pFenetre(hWnd);
    QWidget* pToile = pFen ? pFen->clRacine().pToile.get() : nullptr;
    if (s_pPrise && s_pPrise != pToile) s_pPrise->releaseMouse();
    if (pToile && s_pPrise != pToile) pToile->grabMouse();
    s_pPrise = pToile;
}

// ---- The interface ----------------------------------------------------------------------------------

CInterface::CInterface(int& argc, char** argv)
{
    new QApplication(argc, argv);
#if QT_VERSION >= QT_VERSION_CHECK(6, 8, 0)
    QGuiApplication::styleHints()->setColorScheme(Qt::ColorScheme::Light); // as GetSysColor, on dark desktops, too
#endif
    QApplication::setStyle("Fusion"); // looks alike everywhere
    QApplication::setPalette(QApplication::style()->standardPalette());
    QApplication::setQuitOnLastWindowClosed(false);

    // Message boxes, file dialogs and the menus of fields speak the language of the program.
    auto* pTraducteur = new QTranslator(qApp);
    if (pTraducteur->load("qtbase_fr", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(pTraducteur);

    // A painter that is given an equal font takes this one instead, and no two threads may draw with the same.
    QFont police = policeDeHandle(static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT)));
    police.setKerning(true); // as it is anyway; said here alone, it makes the font equal to none of those that draw
    QApplication::setFont(police);

    OuvreFenetres();
    OuvreMessages();
    DeclareControles();
    DeclareChamps();
}

CInterface::~CInterface()
{
    FermeFenetres();
    FermeMenus();
    FermePressePapiers();
    FermeMessages();
    delete qApp;
}
