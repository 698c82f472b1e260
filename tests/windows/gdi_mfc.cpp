/*
 * Checks the MFC drawing classes on a small white bitmap in memory: which object owns a handle,
 * how a drag rectangle is drawn and taken away, and how rectangles and sizes come out in pixels.
 * The tests draw on an stToile and compare pixels or whole snapshots of it.
 */
#include "platform/mfc/cstring.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/gdi/surface.h"

#include <gtest/gtest.h>

namespace {

constexpr COLORREF BLANC = RGB(255, 255, 255);

struct stToile
{
    CDC dc;
    CBitmap bitmap;
    stToile(int cx, int cy)
    {
        // A new memory DC holds only a one-pixel bitmap, so the real one must be selected before
        // the fill.
        dc.CreateCompatibleDC(nullptr);
        bitmap.CreateBitmap(cx, cy, 1, 32, nullptr);
        dc.SelectObject(&bitmap);
        dc.FillSolidRect(0, 0, cx, cy, BLANC);
    }
    // The deep copy keeps a snapshot unchanged while drawing goes on.
    QImage image() const { return imageDC(dc).copy(); }
};

} // namespace

TEST(GdiMfc, ChaqueHandleUneFois)
{
    const int nAvant = nNombreObjetsGdi();
    {
        CPen plume(PS_SOLID, 1, 0), vide;
        EXPECT_FALSE(vide.Attach(nullptr));
        EXPECT_EQ(CGdiObject::FromHandle(plume.m_hObject), &plume);
        EXPECT_THROW(CBrush(77, 0), CResourceException);
        // Detach takes the handle out of the map of permanent objects, so FromHandle below has to
        // make a temporary wrapper, and plume has nothing left to delete.
        const HGDIOBJ h = plume.Detach();
        CPen* const pTemp = CPen::FromHandle(static_cast<HPEN>(h)); // nobody's now
        EXPECT_NE(pTemp, &plume);
        EXPECT_EQ(pTemp->m_hObject, h);
        EXPECT_FALSE(plume.DeleteObject());

        stToile toile(4, 4);
        CPen* const pAncienne = toile.dc.SelectObject(pTemp);
        EXPECT_EQ(pAncienne->m_hObject, GetStockObject(BLACK_PEN));
        // Putting the former pen back frees pTemp's pen from the DC before it is deleted.
        EXPECT_EQ(toile.dc.SelectObject(pAncienne), pTemp);
        EXPECT_TRUE(pTemp->DeleteObject());
        // pTemp and pAncienne are temporary wrappers and must not be used after this; toile.dc is
        // permanent and is still found.
        CGdiObject::DeleteTempMap();
        EXPECT_EQ(CDC::FromHandle(toile.dc), &toile.dc);
    }
    EXPECT_EQ(nNombreObjetsGdi(), nAvant);
}

TEST(GdiMfc, RectangleGlisse)
{
    stToile toile(60, 60);
    const QImage avant = toile.image();
    const RECT a{5, 5, 40, 30}, b{8, 9, 50, 44};
    toile.dc.SetWindowOrg(-3, -2); // the frame is in device pixels all the same
    toile.dc.DrawDragRect(&a, {2, 2}, nullptr, {});
    // The corner (5, 5) lies outside b, which starts at (8, 9), so it shows a's frame alone.
    // Inside the two-pixel border, a leaves 31 by 21 pixels from (7, 7).
    EXPECT_NE(toile.image().copy(5, 5, 2, 2), avant.copy(5, 5, 2, 2));
    EXPECT_EQ(toile.image().copy(7, 7, 31, 21), avant.copy(7, 7, 31, 21));
    const QImage unSeul = toile.image();
    toile.dc.DrawDragRect(&b, {2, 2}, &a, {2, 2}); // the former one goes in the same step
    EXPECT_EQ(toile.image().copy(5, 5, 2, 2), avant.copy(5, 5, 2, 2));
    toile.dc.DrawDragRect(&a, {2, 2}, &b, {2, 2});
    EXPECT_EQ(toile.image(), unSeul);
    toile.dc.DrawDragRect(&a, {}, &a, {2, 2}); // only removes
    EXPECT_EQ(toile.image(), avant);
}

TEST(GdiMfc, RectanglesEtMesures)
{
    stToile toile(10, 10);
    toile.dc.SetBkColor(RGB(1, 2, 3));
    toile.dc.Draw3dRect(1, 1, 5, 4, RGB(255, 0, 0), RGB(0, 0, 255));
    // SetBkColor returns the former colour, which shows that Draw3dRect left it as it was.
    EXPECT_EQ(toile.dc.SetBkColor(0), RGB(1, 2, 3));
    EXPECT_EQ(toile.dc.GetPixel(1, 1), RGB(255, 0, 0));
    // The rectangle covers x 1 to 5 and y 1 to 4; the top right and bottom left corners take the
    // second colour.
    EXPECT_EQ(toile.dc.GetPixel(5, 1), RGB(0, 0, 255));
    EXPECT_EQ(toile.dc.GetPixel(1, 4), RGB(0, 0, 255));
    EXPECT_EQ(toile.dc.GetPixel(2, 2), BLANC);
    EXPECT_EQ(toile.dc.GetPixel(6, 1), BLANC);

    SIZE taille{2540, 1270}; // an inch, and half of one
    toile.dc.HIMETRICtoDP(&taille);
    EXPECT_EQ(taille, (SIZE{96, 48}));
    EXPECT_EQ(toile.dc.GetTextExtent(CString(u"abc")), toile.dc.GetTextExtent(u"abcd", 3));
}
