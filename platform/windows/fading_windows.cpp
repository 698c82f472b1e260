#include "platform/windows/user.h"
#include "platform/windows/user/canvas.h"
#include "platform/windows/user/window.h"

#include <QApplication>
#include <QLabel>
#include <QLibrary>
#include <QScreen>
#include <QVariantAnimation>

// Nothing waits for an animation: a window can be used as soon as it comes, and is gone as soon as it goes.

namespace {
constexpr double OPACITE_TOTALE = 255;

// On a desktop of the X protocol a program of its own mixes the windows; without one they all hide what is behind.
bool bMelangeFenetres()
{
    const auto* pEcran = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
    if (!pEcran) return false;
    using PFNATOME = unsigned long (*)(void*, const char*, int);
    using PFNPROPRIETAIRE = unsigned long (*)(void*, unsigned long);
    constexpr int VERSION = 6;
    QLibrary clX(QStringLiteral("X11"), VERSION);
    const auto pfnAtome = reinterpret_cast<PFNATOME>(clX.resolve("XInternAtom"));
    const auto pfnProprietaire = reinterpret_cast<PFNPROPRIETAIRE>(clX.resolve("XGetSelectionOwner"));
    return pfnAtome && pfnProprietaire &&
           pfnProprietaire(pEcran->display(), pfnAtome(pEcran->display(), "_NET_WM_CM_S0", 0));
}

void FixeOpacite(QWidget& cl, double dOpacite)
{
    cl.setWindowOpacity(dOpacite / OPACITE_TOTALE);
    cl.update(); // else the desktop learns of it with the next thing that is drawn
}

// Fast at first, so that a window that takes long to come can be read soon.
template <class F>
const QObject* pAnime(double dDepart, double dFin, DWORD dwDuree, const F& fOpacite)
{
    auto* pAnimation = new QVariantAnimation(qApp);
    pAnimation->setStartValue(dDepart);
    pAnimation->setEndValue(dFin);
    pAnimation->setDuration(static_cast<int>(dwDuree));
    pAnimation->setEasingCurve(QEasingCurve::OutCubic);
    QObject::connect(pAnimation, &QVariantAnimation::valueChanged, pAnimation,
                     [fOpacite](const QVariant& clValeur) { fOpacite(clValeur.toDouble()); });
    fOpacite(dDepart); // a window that is shown now mustn't flash
    pAnimation->start(QAbstractAnimation::DeleteWhenStopped);
    return pAnimation;
}

void Apparait(CFenetre& fen, DWORD dwDuree)
{
    pAnime(0, fen.nOpacite, dwDuree, [hWnd = fen.hWnd](double dOpacite) {
        CFenetre* pFen = pFenetre(hWnd);
        if (!pFen) return;
        pFen->nOpacite = static_cast<BYTE>(dOpacite);
        if (pFen->pToile) FixeOpacite(*pFen->pToile, dOpacite);
    });
}

// A picture of it stays a little longer. Clicks and keys go to what lies below.
void Disparait(const CFenetre& fen, DWORD dwDuree)
{
    const QRect rc = fen.pToile->frameGeometry();
    auto* pImage = new QLabel(nullptr, Qt::ToolTip | Qt::FramelessWindowHint | Qt::WindowTransparentForInput);
    pImage->setAttribute(Qt::WA_ShowWithoutActivating);
    pImage->setPixmap(fen.pToile->screen()->grabWindow(0, rc.x(), rc.y(), rc.width(), rc.height()));
    pImage->setGeometry(rc);
    const QObject* pAnimation =
        pAnime(fen.nOpacite, 0, dwDuree, [pImage](double dOpacite) { FixeOpacite(*pImage, dOpacite); });
    pImage->show();
    QObject::connect(pAnimation, &QObject::destroyed, pImage, &QObject::deleteLater);
}
} // namespace

BOOL AnimateWindow(HWND hWnd, DWORD dwDuree, DWORD dwOptions)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) return FALSE;
    const bool bPart = dwOptions & AW_HIDE;
    const bool bPeuAPeu = dwDuree && (dwOptions & AW_BLEND) && pFen->bHautNiveau() && pFen->bMontree() == bPart &&
                          !bSansEcran() && bMelangeFenetres();
    if (bPeuAPeu && bPart) Disparait(*pFen, dwDuree);
    if (bPeuAPeu && !bPart) Apparait(*pFen, dwDuree);
    ShowWindow(hWnd, bPart ? SW_HIDE : SW_SHOWNA);
    return TRUE;
}
