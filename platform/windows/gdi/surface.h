#pragma once

#include "platform/windows/gdi.h"

#include <functional>
#include <memory>
#include <QImage>
#include <QPainter>
#include <QRegion>
#include <span>
#include <string_view>

class QImageReader;

// Where windows, control looks and the painting services meet the device contexts. Only for
// platform/: it names Qt.

// ---- For windows --------------------------------------------------------------------------------

// The picture of a top-level window. Its children's DCs draw into it at any time; what they changed
// is gathered here until the window shows it. Held by the window and by every DC over it, so a DC
// that outlives its window draws into a picture that nobody shows.
class CSurface
{
public:
    explicit CSurface(QSize taille = {}) { Redimensionne(taille); }
    CSurface(const CSurface&) = delete;
    CSurface& operator=(const CSurface&) = delete;

    // The memory moves; the common part of the picture is kept, the rest is black. DCs follow by
    // themselves.
    void Redimensionne(QSize taille);

    QSize taille() const { return m_image.size(); }
    // An image over the same memory, not a copy: valid until the next Redimensionne, never detached.
    QImage image() const;
    unsigned nReallocations() const { return m_nReallocations; }

    void Salit(const QRect& rc); // something was drawn there
    bool bSale() const { return !m_rgnSale.isEmpty(); }
    QRegion rgnPrendSale(); // what was drawn since the last call: give it to QWidget::update

    // Called at the first change after rgnPrendSale, so that an idle pump wakes up. May be empty.
    std::function<void()> fnSalie;

private:
    QImage m_image;
    QRegion m_rgnSale;
    unsigned m_nReallocations = 0;
};

// What a window's DC may draw on, all in pixels of the surface.
struct stZONEDC
{
    std::shared_ptr<CSurface> pSurface; // none: drawing has no effect, measuring and the state work
    QPoint ptOrigine;                   // where the DC's point (0, 0) lies
    QRegion rgnVisible;                 // visible part; for a paint DC, without what needn't be repainted
    QPoint ptEcran;                     // screen coordinates of the surface's first pixel
};
using FNZONEDC = std::function<stZONEDC()>;

// A DC over a window, or over the screen for a null one, in the state of a fresh DC. fnZone is asked
// at the first use, and again after ZonesPerimees and when the surface's memory has moved, so an
// own-DC or any other DC that is kept open follows its window and keeps its state.
// Give it back with DetruitDCFenetre; DeleteDC refuses it.
HDC hCreeDCFenetre(HWND hWnd, FNZONEDC fnZone);
void DetruitDCFenetre(HDC hDC);

// To call after every change of place, size, order, visibility or parent of any window, and after
// a change of an update region that a DC clips to. Cheap: it moves one counter.
void ZonesPerimees();

// ---- For whatever paints with Qt ---------------------------------------------------------------

// A painter on a DC's pixels, clipped as the DC is. No other call may draw on the DC meanwhile.
//
//   CPeintreDC peintre(hDC);
//   if (peintre) style.drawControl(QStyle::CE_PushButton, &option, &*peintre);
class CPeintreDC
{
public:
    enum eREPERE
    {
        LOGIQUE,     // the DC's mapping is the painter's transform: text and control looks
        PERIPHERIQUE // device pixels of the DC, (0, 0) its origin: whatever must meet what the DC draws
    };
    explicit CPeintreDC(HDC hDC, eREPERE eRepere = LOGIQUE);
    ~CPeintreDC();
    CPeintreDC(const CPeintreDC&) = delete;
    CPeintreDC& operator=(const CPeintreDC&) = delete;

    explicit operator bool() const { return m_pPeintre; }
    QPainter& operator*() const { return *m_pPeintre; }
    QPainter* operator->() const { return m_pPeintre; }

private:
    HDC m_hDC;
    QPainter* m_pPeintre = nullptr;
};

// The DC's pixels over the same memory: (0, 0) is the first pixel of the surface or bitmap, and
// ptOrigineDC tells where the DC's origin lies in it. Valid while the DC keeps its bitmap and size.
QImage imageDC(HDC hDC);
QPoint ptOrigineDC(HDC hDC);

QRect rcVersPeripherique(HDC hDC, const RECT& rc); // logical units into device pixels, as the DC draws

// ---- Objects ------------------------------------------------------------------------------------

HBITMAP hBitmapDepuisImage(const QImage& image); // 32 bits; keeps transparency, premultiplied
QImage imageDeBitmap(HBITMAP hBitmap);           // a copy; null for a bad handle
// Pictures come from anybody: whether this one is of a kind that can be chosen, whatever its name says, and has an end.
bool bImageLisible(QImageReader& lecteur);
// A packed DIB, as the clipboard has it, or a whole BMP file; null when cut short or compressed.
HBITMAP hBitmapDepuisDIB(std::span<const BYTE> tabDIB);
QRegion rgnDeHandle(HRGN hRgn);
HRGN hRgnDepuisRegion(const QRegion& rgn);
bool bFixeRegion(HRGN hRgn, const QRegion& rgn); // replaces what the region holds
QFont policeDeHandle(HFONT hFont);               // in logical units, as the DCs use it
// What DrawTextW measures with that font and format, without a DC.
QSize tailleTexte(const LOGFONTW& police, std::u16string_view sTexte, UINT uFormat, int nLargeurMax);
QColor clDepuisCOLORREF(COLORREF cr);

int nNombreObjetsGdi(); // live objects and DCs, stock objects apart: tests look for leaks with it
