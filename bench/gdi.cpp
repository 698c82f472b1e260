/*
 * Times drawing through the GDI calls against the same drawing by a QPainter on a QImage: filling,
 * copying, text, and a frame under a broken clip. Measures come in pairs, one ending in Couche and
 * one in Image, and each pair must keep the same sizes, places and colours or its figures don't
 * compare. stFenetre and stImage set up the two targets before the loop, and handles are made and
 * deleted outside it, so only the drawing is timed.
 */
#include "platform/windows/gdi/surface.h"

#include <benchmark/benchmark.h>

// Each measure stands beside the same work done straight on a picture of the same size. The layer
// may cost a third more.

namespace {

constexpr int NLARGEUR = 800, NHAUTEUR = 600;

// A DC over a window's surface, as the editor draws on.
struct stFenetre
{
    std::shared_ptr<CSurface> pSurface = std::make_shared<CSurface>(QSize(NLARGEUR, NHAUTEUR));
    // The function keeps the address of this object, so it must not be copied or moved while the
    // DC lives. It needs pSurface, which is declared first and so is ready.
    HDC hDC = hCreeDCFenetre(nullptr, [this] { return stZONEDC{pSurface, {}, QRegion(0, 0, NLARGEUR, NHAUTEUR), {}}; });
    ~stFenetre() { DetruitDCFenetre(hDC); }
};

struct stImage
{
    QImage image{NLARGEUR, NHAUTEUR, QImage::Format_RGB32};
    // Has to come after the image: it is then made on a finished picture and ends before that
    // picture is destroyed.
    QPainter peintre{&image};
    stImage() { image.fill(Qt::white); }
};

void RemplitCouche(benchmark::State& etat)
{
    stFenetre fen;
    const int n = static_cast<int>(etat.range(0));
    const HBRUSH hBrosse = CreateSolidBrush(RGB(10, 200, 30));
    for (auto _ : etat) {
        // Right and bottom lie outside a RECT, so this covers n by n pixels, just as QRect(3, 5,
        // n, n) does.
        const RECT rc{3, 5, 3 + n, 5 + n};
        FillRect(fen.hDC, &rc, hBrosse);
    }
    DeleteObject(hBrosse);
}
void RemplitImage(benchmark::State& etat)
{
    stImage im;
    const int n = static_cast<int>(etat.range(0));
    const QColor couleur(10, 200, 30);
    for (auto _ : etat) im.peintre.fillRect(QRect(3, 5, n, n), couleur);
}

void CopieCouche(benchmark::State& etat)
{
    stFenetre fen;
    const int n = static_cast<int>(etat.range(0));
    const HDC hMem = CreateCompatibleDC(fen.hDC);
    const HBITMAP hBitmap = CreateCompatibleBitmap(fen.hDC, n, n);
    SelectObject(hMem, hBitmap);
    for (auto _ : etat) BitBlt(fen.hDC, 3, 5, n, n, hMem, 0, 0, SRCCOPY);
    // The DC goes first, since GDI doesn't delete a bitmap that is still selected into one.
    DeleteDC(hMem);
    DeleteObject(hBitmap);
}
void CopieImage(benchmark::State& etat)
{
    stImage im;
    const int n = static_cast<int>(etat.range(0));
    QImage source(n, n, QImage::Format_RGB32);
    source.fill(Qt::black);
    for (auto _ : etat) im.peintre.drawImage(3, 5, source);
}

void TexteCouche(benchmark::State& etat)
{
    stFenetre fen;
    SetBkMode(fen.hDC, TRANSPARENT);
    // From 10 to 300 and from 10 to 40, which is the QRect of 290 by 30 in TexteImage.
    RECT rc{10, 10, 300, 40};
    for (auto _ : etat) DrawTextW(fen.hDC, u"Valider la saisie", -1, &rc, DT_CENTER | DT_SINGLELINE | DT_NOPREFIX);
}
void TexteImage(benchmark::State& etat)
{
    stImage im;
    im.peintre.setFont(policeDeHandle(nullptr));
    const QString sTexte = u"Valider la saisie"_qs;
    for (auto _ : etat) im.peintre.drawText(QRect(10, 10, 290, 30), Qt::AlignHCenter | Qt::TextSingleLine, sTexte);
}

// A frame under a clip of twenty rectangles, as when other windows lie above.
QRegion rgnMorcelee()
{
    QRegion rgn(0, 0, NLARGEUR, NHAUTEUR);
    // Cuts ten holes of 20 by 10 along a diagonal, the last at 360, 270. They all touch the frame
    // that is drawn, so the clip has work to do.
    for (int i = 0; i < 10; ++i) rgn -= QRect(40 * i, 30 * i, 20, 10);
    return rgn;
}
void RegionCouche(benchmark::State& etat)
{
    stFenetre fen;
    const HRGN hRgn = hRgnDepuisRegion(rgnMorcelee());
    for (auto _ : etat) {
        SelectClipRgn(fen.hDC, hRgn);
        Rectangle(fen.hDC, 5, 5, 400, 300);
    }
    DeleteObject(hRgn);
}
void RegionImage(benchmark::State& etat)
{
    stImage im;
    const QRegion rgn = rgnMorcelee();
    for (auto _ : etat) {
        im.peintre.setClipRegion(rgn);
        // What Rectangle(5, 5, 400, 300) paints, by hand: four edges one pixel wide, the far ones
        // at 399 and 299, and the inside of 393 by 293.
        im.peintre.fillRect(QRect(5, 5, 395, 1), Qt::black);
        im.peintre.fillRect(QRect(5, 299, 395, 1), Qt::black);
        im.peintre.fillRect(QRect(5, 6, 1, 293), Qt::black);
        im.peintre.fillRect(QRect(399, 6, 1, 293), Qt::black);
        im.peintre.fillRect(QRect(6, 6, 393, 293), Qt::white);
    }
}

BENCHMARK(RemplitCouche)->Arg(16)->Arg(200);
BENCHMARK(RemplitImage)->Arg(16)->Arg(200);
BENCHMARK(CopieCouche)->Arg(16)->Arg(32)->Arg(200);
BENCHMARK(CopieImage)->Arg(16)->Arg(32)->Arg(200);
BENCHMARK(TexteCouche);
BENCHMARK(TexteImage);
BENCHMARK(RegionCouche);
BENCHMARK(RegionImage);

} // namespace
