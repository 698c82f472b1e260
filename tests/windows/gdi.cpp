/*
 * Checks drawing through device contexts by painting on small bitmaps in memory and comparing the
 * pixels with strings, images or worked-out numbers. A canvas owns a bitmap and the DC that holds
 * it; its DC goes to the GDI calls, and its pixels come back as letters or as an image. A guard
 * selects a pen or brush for a scope, so it is declared after the canvas whose DC it uses and
 * undone before that DC goes. Raster operation, colours, origins and clip stay in the DC from one
 * call to the next, so the order of statements within a test matters.
 */
#include "platform/windows/file.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"

#include <array>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

namespace {

// A COLORREF has red in its low byte, while a QRgb is 0xAARRGGBB. These constants therefore
// compare with GetPixel, not with QImage::pixel, where red is 0xFFFF0000.
constexpr COLORREF NOIR = 0, BLANC = RGB(255, 255, 255), ROUGE = RGB(255, 0, 0), VERT = RGB(0, 255, 0),
                   BLEU = RGB(0, 0, 255), MAGENTA = RGB(255, 0, 255);

// A bitmap in a DC of its own, gone at the end of the scope.
class CToileEssai
{
public:
    // The initialisers run in the order of the members: bitmap, DC, then the selection that joins
    // the two. Only after that can the fill reach the bitmap.
    CToileEssai(int cx, int cy, COLORREF crFond = BLANC, int nBits = 32)
        : m_hBitmap(CreateBitmap(cx, cy, 1, nBits, nullptr)),
          m_hDC(CreateCompatibleDC(nullptr)),
          m_hAncien(SelectObject(m_hDC, m_hBitmap))
    {
        Remplit({0, 0, cx, cy}, crFond);
    }
    ~CToileEssai()
    {
        // The DC goes first, because a bitmap that is still selected in a DC cannot be deleted.
        DeleteDC(m_hDC);
        DeleteObject(m_hBitmap);
    }
    operator HDC() const { return m_hDC; }
    HBITMAP hBitmap() const { return m_hBitmap; }

    // Right and bottom are left out, so {1, 0, 3, 1} fills pixels 1 and 2. The rectangle is in
    // logical units and passes through the mapping and the clip that the DC has at that moment.
    void Remplit(const RECT& rc, COLORREF cr)
    {
        const HBRUSH h = CreateSolidBrush(cr);
        FillRect(m_hDC, &rc, h);
        DeleteObject(h);
    }
    // The deep copy makes a snapshot that later drawing on the canvas cannot change, so pictures
    // from before and after can be compared.
    QImage image() const { return imageDC(m_hDC).copy(); }

    // One letter a pixel: '.' white, '#' black, else the first of r, g, b that is set; '?' for others.
    std::string sLigne(int y) const
    {
        std::string s;
        const QImage im = imageDC(m_hDC);
        for (int x = 0; x < im.width(); ++x) {
            // The alpha byte is masked off, so only the colour decides the letter. The constants
            // below are in QRgb order, with red on top.
            const QRgb n = im.pixel(x, y) & 0xFFFFFF;
            s += n == 0xFFFFFF   ? '.'
                 : n == 0        ? '#'
                 : n == 0xFF0000 ? 'r'
                 : n == 0x00FF00 ? 'g'
                 : n == 0x0000FF ? 'b'
                                 : '?';
        }
        return s;
    }
    std::string sTout() const
    {
        std::string s;
        for (int y = 0; y < imageDC(m_hDC).height(); ++y) s += sLigne(y) + "\n";
        return s;
    }

private:
    HBITMAP m_hBitmap;
    HDC m_hDC;
    HGDIOBJ m_hAncien;
};

// Selects an object that it owns, and puts the former one back.
class CChoix
{
public:
    // m_hAncien is declared last, so the selection happens once the DC and the object have been
    // stored.
    CChoix(HDC hDC, HGDIOBJ hObj) : m_hDC(hDC), m_hObj(hObj), m_hAncien(SelectObject(hDC, hObj)) {}
    ~CChoix()
    {
        // Putting the former object back first frees the owned one from the DC, so that it can
        // then be deleted.
        SelectObject(m_hDC, m_hAncien);
        DeleteObject(m_hObj);
    }

private:
    HDC m_hDC;
    HGDIOBJ m_hObj, m_hAncien;
};

// Makes an 8 by 8 two-colour brush, one WORD a row. Rows of a 1-bit bitmap are padded to 16 bits
// and the low byte comes first in memory, so eight pixels use just that byte, its top bit being
// the leftmost pixel. The brush keeps the pattern after the bitmap is deleted.
HBRUSH hBrosseMotif(std::array<WORD, 8> tabLignes)
{
    const HBITMAP h = CreateBitmap(8, 8, 1, 1, tabLignes.data());
    const HBRUSH hBrosse = CreatePatternBrush(h);
    DeleteObject(h);
    return hBrosse;
}
// The 0 bits form the diagonal: 0xEE is 11101110, with zeros at x = 3 and 7; 0xDD has them at 2
// and 6, 0xBB at 1 and 5, 0x77 at 0 and 4. The pattern repeats after four rows.
constexpr std::array<WORD, 8> DIAGONALES{0xEE, 0xDD, 0xBB, 0x77, 0xEE, 0xDD, 0xBB, 0x77};

} // namespace

// Draws each shape on a fresh white 6 by 6 canvas with the default black pen and white brush
// unless the case selects others, and compares the whole picture, so a stray pixel fails as surely
// as a missing one.
TEST(Gdi, LignesEtFormes)
{
    struct stCAS
    {
        const char* pszNom;
        // The lambdas capture nothing, which is what lets them convert to a plain function
        // pointer.
        void (*pfnDessine)(HDC);
        const char* pszAttendu;
    };
    const stCAS tabCas[] = {
        {"a line leaves out its last pixel", [](HDC h) { MoveToEx(h, 1, 1, nullptr), LineTo(h, 4, 1); },
         "......\n.###..\n......\n......\n......\n......\n"},
        {"and backwards its first", [](HDC h) { MoveToEx(h, 4, 1, nullptr), LineTo(h, 1, 1); },
         "......\n..###.\n......\n......\n......\n......\n"},
        {"slanted", [](HDC h) { MoveToEx(h, 0, 0, nullptr), LineTo(h, 6, 3); },
         "##....\n..##..\n....##\n......\n......\n......\n"},
        {"rectangle", [](HDC h) { Rectangle(h, 1, 1, 5, 5); }, "......\n.####.\n.#..#.\n.#..#.\n.####.\n......\n"},
        {"rectangle, null pen",
         [](HDC h) {
             // Rectangle leaves out its right and bottom edge, giving pixels 1 to 4 with a pen.
             // Without a pen it loses one more column and row, so 1 to 3 are filled.
             SelectObject(h, GetStockObject(NULL_PEN)), SelectObject(h, GetStockObject(BLACK_BRUSH)),
                 Rectangle(h, 1, 1, 5, 5);
         },
         "......\n.###..\n.###..\n.###..\n......\n......\n"},
        {"polygon, null pen",
         [](HDC h) {
             // With no outline a polygon fills from 1 up to but not including 4, hence the same 3
             // by 3 block as the rectangle above, although its corners lie at 4 and not at 5.
             const POINT tab[] = {{1, 1}, {4, 1}, {4, 4}, {1, 4}};
             SelectObject(h, GetStockObject(NULL_PEN)), SelectObject(h, GetStockObject(BLACK_BRUSH)),
                 Polygon(h, tab, 4);
         },
         "......\n.###..\n.###..\n.###..\n......\n......\n"},
        {"polygon",
         [](HDC h) {
             // The outline closes by itself and includes its corners, so pixel (5, 0) is black,
             // where a single LineTo would have left out its end.
             const POINT tab[] = {{0, 0}, {5, 0}, {0, 5}};
             SelectObject(h, GetStockObject(NULL_BRUSH)), Polygon(h, tab, 3);
         },
         "######\n#...#.\n#..#..\n#.#...\n##....\n#.....\n"},
        {"ellipse", [](HDC h) { Ellipse(h, 0, 0, 6, 6); }, ".####.\n#....#\n#....#\n#....#\n#....#\n.####.\n"},
        {"upper half of it", [](HDC h) { Arc(h, 0, 0, 6, 6, 6, 3, 0, 3); },
         ".####.\n#....#\n#....#\n......\n......\n......\n"},
        {"dotted, gaps clear",
         [](HDC h) {
             // The background colour is set to red to show that it plays no part in transparent
             // mode: three pixels are drawn and three keep the white ground.
             CChoix choix(h, CreatePen(PS_DOT, 0, 0));
             SetBkMode(h, TRANSPARENT), SetBkColor(h, ROUGE), MoveToEx(h, 0, 0, nullptr), LineTo(h, 6, 0);
         },
         "###...\n......\n......\n......\n......\n......\n"},
        {"dotted, gaps filled",
         [](HDC h) {
             // A new DC is in opaque mode, so the gaps of the same pattern take the background
             // colour.
             CChoix choix(h, CreatePen(PS_DOT, 1, 0));
             SetBkColor(h, ROUGE), MoveToEx(h, 0, 0, nullptr), LineTo(h, 6, 0);
         },
         "###rrr\n......\n......\n......\n......\n......\n"},
        {"thick, with its ends",
         [](HDC h) {
             // A pen of width 3 covers one pixel on either side of y = 3, so rows 2 to 4. Its ends
             // reach one pixel past both points, from x = 0 to 5, so here the end point is
             // covered.
             CChoix choix(h, CreatePen(PS_SOLID, 3, 0));
             MoveToEx(h, 1, 3, nullptr), LineTo(h, 4, 3);
         },
         "......\n......\n######\n######\n######\n......\n"},
        {"frame",
         [](HDC h) {
             // FrameRect draws with a brush, not with the pen, and the frame lies within the
             // rectangle: 0 to 2 on both axes.
             const RECT rc{0, 0, 3, 3};
             FrameRect(h, &rc, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
         },
         "###...\n#.#...\n###...\n......\n......\n......\n"},
    };
    for (const stCAS& cas : tabCas) {
        CToileEssai toile(6, 6);
        cas.pfnDessine(toile);
        EXPECT_EQ(toile.sTout(), cas.pszAttendu) << cas.pszNom;
    }
}

// Slanted lines cover the same pixels in both directions, so what exclusive-or drew goes again.
TEST(Gdi, OuExclusifDeuxFois)
{
    CToileEssai toile(64, 64);
    // Each column has its own colour, so a pixel that is not restored exactly shows up against its
    // neighbours.
    for (int i = 0; i < 64; ++i) toile.Remplit({i, 0, i + 1, 64}, RGB(i * 4, 255 - i, i * i));
    const QImage avant = toile.image();
    SetROP2(toile, R2_XORPEN);
    // White exclusive-or inverts a pixel and black leaves it. The pattern brush has both, through
    // the default text and background colours.
    CChoix plume(toile, CreatePen(PS_SOLID, 1, BLANC)), brosse(toile, hBrosseMotif(DIAGONALES));
    const RECT rcFocus{3, 3, 60, 41};
    const POINT tab[] = {{5, 9}, {50, 3}, {33, 60}};
    const auto dessine = [&] {
        Rectangle(toile, 2, 2, 40, 50);
        Polygon(toile, tab, 3);
        Ellipse(toile, 10, 5, 61, 44);
        DrawFocusRect(toile, &rcFocus);
        // PATINVERT carries its own exclusive-or in the raster code and needs no SetROP2.
        PatBlt(toile, 4, 4, 33, 22, PATINVERT);
    };
    for (int i = 0; i < 7; ++i) MoveToEx(toile, 0, i * 9, nullptr), LineTo(toile, 63, 63 - i * 7);
    dessine();
    // Guards the final comparison, which would also hold if nothing had been drawn at all.
    EXPECT_NE(toile.image(), avant);
    dessine();
    // Lines and shapes come off in another order than they went on. Exclusive-or does not depend
    // on order, so the ground still returns.
    for (int i = 0; i < 7; ++i) MoveToEx(toile, 0, i * 9, nullptr), LineTo(toile, 63, 63 - i * 7);
    EXPECT_EQ(toile.image(), avant);
}

TEST(Gdi, UnBit)
{
    // The low byte of each WORD is the row and its top bit the leftmost pixel: 0xB0 starts with
    // 1011, 0x40 with 0100.
    const WORD tab[] = {0x00B0, 0x0040}; // 1011, 0100
    const HBITMAP hMono = CreateBitmap(4, 2, 1, 1, tab);
    const HDC hMem = CreateCompatibleDC(nullptr);
    SelectObject(hMem, hMono);
    CToileEssai toile(6, 2);
    SetTextColor(toile, ROUGE);
    SetBkColor(toile, BLEU);
    // From one bit to colour, the destination DC supplies both colours. Row 1011 becomes blue,
    // red, blue, blue, placed from x = 1.
    BitBlt(toile, 1, 0, 4, 2, hMem, 0, 0, SRCCOPY);
    EXPECT_EQ(toile.sTout(), ".brbb.\n.rbrr.\n"); // 0 text colour, 1 background colour

    // Back: what has the background colour of the source becomes 1.
    SetBkColor(toile, ROUGE);
    // From colour to one bit, the background colour of the source DC decides. Red is now that
    // colour, so the blue pixel at (0, 0) gives 0 and the red one at (1, 0) gives 1: the inverse
    // of the original bits.
    BitBlt(hMem, 0, 0, 4, 2, toile, 1, 0, SRCCOPY);
    EXPECT_EQ(GetPixel(hMem, 0, 0), NOIR);
    EXPECT_EQ(GetPixel(hMem, 1, 0), BLANC);
    EXPECT_EQ(GetPixel(hMem, 0, 1), BLANC);
    BITMAP st{};
    EXPECT_EQ(GetObjectW(hMono, sizeof st, &st), int(sizeof st));
    EXPECT_EQ(st.bmBitsPixel, 1);
    DeleteDC(hMem);
    DeleteObject(hMono);
}

// A picture without its magenta pixels: mask, AND, and-not, OR.
TEST(Gdi, CopieTransparente)
{
    CToileEssai image(4, 1, MAGENTA), toile(4, 1, VERT), masque(4, 1, BLANC, 1);
    image.Remplit({1, 0, 3, 1}, BLEU);
    SetBkColor(image, MAGENTA);
    // The picture is magenta, blue, blue, magenta. Its background colour is magenta, so the mask
    // gets the bits 1, 0, 0, 1.
    BitBlt(masque, 0, 0, 4, 1, image, 0, 0, SRCCOPY);
    // The mask now has to spread to pure white and black, so that AND keeps or clears whole
    // pixels. The canvas becomes green, black, black, green.
    SetBkColor(toile, BLANC);
    SetTextColor(toile, NOIR);
    BitBlt(toile, 0, 0, 4, 1, masque, 0, 0, SRCAND);
    SetBkColor(image, BLANC);
    SetTextColor(image, NOIR);
    // Clears the picture where the mask is 1, which leaves black, blue, blue, black. Without this
    // step the magenta would be mixed into the green by the OR that follows.
    BitBlt(image, 0, 0, 4, 1, masque, 0, 0, DSTANDNOTSRC);
    BitBlt(toile, 0, 0, 4, 1, image, 0, 0, SRCPAINT);
    EXPECT_EQ(toile.sLigne(0), "gbbg");
}

// The two passes leave the picture alone where the pattern has 1 bits.
TEST(Gdi, HachuresSurImage)
{
    CToileEssai toile(10, 4, VERT);
    CChoix brosse(toile, hBrosseMotif(DIAGONALES));
    SelectObject(toile, GetStockObject(NULL_PEN));
    SetTextColor(toile, ROUGE);
    SetROP2(toile, R2_MASKPEN);
    // Null pen and left-out edges together cover x = 1 to 8 and y = 0 to 3. AND with white keeps
    // the green where the pattern has 1; AND with red turns it black where the pattern has 0.
    Rectangle(toile, 1, 0, 10, 5);
    // With black as background colour the 1 bits add nothing in the OR, while the 0 bits put red
    // on the black that the first pass left. In row 3 that is x = 4 and 8; x = 0 lies outside the
    // rectangle.
    SetBkColor(toile, NOIR);
    SetROP2(toile, R2_MERGEPEN);
    Rectangle(toile, 1, 0, 10, 5);
    EXPECT_EQ(toile.sTout(), "gggrgggrgg\nggrgggrggg\ngrgggrgggg\nggggrgggrg\n");

    // The zeros of row 0 move from 3 and 7 to 4 and 8, and the one that repeats before them lands
    // on 0.
    SetBrushOrgEx(toile, 1, 0, nullptr); // moves the pattern
    SetROP2(toile, R2_COPYPEN);
    SetBkColor(toile, BLANC);
    Rectangle(toile, 0, 0, 11, 2);
    EXPECT_EQ(toile.sLigne(0), "r...r...r.");

    CChoix hachure(toile, CreateHatchBrush(HS_BDIAGONAL, BLEU));
    toile.Remplit({0, 0, 10, 4}, VERT);
    // In transparent mode the spaces between the hatch lines are not painted, so exclusive-or
    // changes only the lines: green with blue gives RGB(0, 255, 255).
    SetBkMode(toile, TRANSPARENT);
    SetROP2(toile, R2_XORPEN);
    Rectangle(toile, 0, 0, 11, 2);
    EXPECT_EQ(toile.sLigne(0).find_first_not_of('g'), 0u); // the hatch alone is combined
    EXPECT_EQ(GetPixel(toile, 0, 0), RGB(0, 255, 255));
}

// Where a pattern begins moves nothing that a painter of the same DC fills later.
TEST(Gdi, DegradesApresUnMotifDecale)
{
    constexpr RECT TOUT{0, 0, 8, 64};
    CToileEssai toile(TOUT.right, TOUT.bottom);
    const auto imgDegrade = [&] {
        QLinearGradient degrade(0, 0, 0, TOUT.bottom);
        degrade.setStops({{0, Qt::white}, {1, Qt::blue}});
        // The painter is a temporary and ends with this statement, before the picture is read on
        // the next line.
        CPeintreDC(toile)->fillRect(0, 0, TOUT.right, TOUT.bottom, degrade);
        return toile.image();
    };
    const QImage imgAvant = imgDegrade();
    const HBRUSH hHachure = CreateHatchBrush(HS_CROSS, ROUGE);
    SetBrushOrgEx(toile, 3, 20, nullptr);
    FillRect(toile, &TOUT, hHachure);
    DeleteObject(hHachure);
    EXPECT_EQ(imgDegrade(), imgAvant);
}

// Runs the 256 raster codes through the eight combinations of pattern, source and destination. Bit
// i of a code is its result for p, s and d, where i = 4p + 2s + d. SRCCOPY has the code 0xCC,
// 11001100, whose set bits 2, 3, 6 and 7 are those where s is 1.
TEST(Gdi, OperationsTernaires)
{
    // Every operation against its own definition, bit by bit.
    CToileEssai source(2, 1, NOIR), toile(8, 1);
    source.Remplit({1, 0, 2, 1}, BLANC);
    for (int nCode = 0; nCode < 256; ++nCode) {
        std::string sObtenu, sAttendu;
        for (int i = 0; i < 8; ++i) {
            const int p = i >> 2 & 1, s = i >> 1 & 1, d = i & 1;
            toile.Remplit({i, 0, i + 1, 1}, d ? BLANC : NOIR);
            SelectObject(toile, GetStockObject(p ? WHITE_BRUSH : BLACK_BRUSH));
            // The code belongs in bits 16 to 23 of the raster operation. Each i has its own
            // destination pixel, filled with d just before.
            BitBlt(toile, i, 0, 1, 1, source, s, 0, DWORD(nCode) << 16);
            sObtenu += GetPixel(toile, i, 0) ? '1' : '0';
            sAttendu += nCode >> i & 1 ? '1' : '0';
        }
        EXPECT_EQ(sObtenu, sAttendu) << nCode;
    }
}

TEST(Gdi, CopiesDecaleesEtEtirees)
{
    CToileEssai toile(6, 1);
    toile.Remplit({0, 0, 1, 1}, ROUGE);
    toile.Remplit({1, 0, 2, 1}, VERT);
    toile.Remplit({2, 0, 3, 1}, BLEU);
    // Source and destination overlap. The copy has to act as if the source were read first; going
    // pixel by pixel from the left would spread red over the whole range.
    BitBlt(toile, 1, 0, 3, 1, toile, 0, 0, SRCCOPY); // over itself
    EXPECT_EQ(toile.sLigne(0), "rrgb..");
    // Pixels 3, 4 and 5 want source x = -1, 0 and 1. There is no -1, so 3 stays blue, and the
    // other two become red.
    BitBlt(toile, 3, 0, 3, 1, toile, -1, 0, SRCCOPY); // what the source lacks stays as it is
    EXPECT_EQ(toile.sLigne(0), "rrgbrr");
    CToileEssai grande(8, 2);
    StretchBlt(grande, 0, 0, 8, 2, toile, 0, 0, 4, 1, SRCCOPY);
    EXPECT_EQ(grande.sTout(), "rrrrggbb\nrrrrggbb\n");
    // A negative width runs leftwards from x = 8 and mirrors the picture.
    StretchBlt(grande, 8, 0, -8, 2, toile, 0, 0, 4, 1, SRCCOPY);
    EXPECT_EQ(grande.sLigne(1), "bbggrrrr");
    // The source would reach from 3 to 43 in a canvas six wide. Unlike BitBlt above, stretching
    // refuses this instead of trimming it.
    EXPECT_FALSE(StretchBlt(grande, 0, 0, 8, 2, toile, 3, 0, 40, 1, SRCCOPY));

    SetStretchBltMode(grande, HALFTONE); // mixes black and white
    CToileEssai damier(4, 2);
    damier.Remplit({0, 0, 2, 2}, NOIR);
    // Eight pixels, four of them black, shrink into one: the mean is 127.5.
    StretchBlt(grande, 0, 0, 1, 1, damier, 0, 0, 4, 2, SRCCOPY);
    EXPECT_NEAR(GetRValue(GetPixel(grande, 0, 0)), 128, 2);
}

// Takes a 3 by 2 bitmap of each depth through header query, pixel read, write into a 32-bit bitmap
// and packed DIB, and expects the same picture at each end.
TEST(Gdi, TaillesEtOctetsDIB)
{
    struct stCAS
    {
        int nBits, nEntete, nOctetsLigne;
    };
    // The header is 40 bytes plus what follows it: 2, 16 or 256 colours of 4 bytes, three 4-byte
    // masks for 16 and 32 bits, nothing for 24. Rows are rounded up to 4 bytes: three pixels of 24
    // bits take 9 and so fill 12.
    for (const stCAS& cas : {stCAS{1, 48, 4}, {4, 104, 4}, {8, 1064, 4}, {16, 52, 8}, {24, 40, 12}, {32, 52, 12}}) {
        SCOPED_TRACE(cas.nBits);
        CToileEssai toile(3, 2, BLANC, cas.nBits);
        toile.Remplit({0, 1, 1, 2}, NOIR); // left pixel of the bottom row, which comes first
        // With a bit count of 0 and no buffer, the call only fills in the header. Its biSizeImage
        // then sizes the pixel buffer below.
        BITMAPINFOHEADER st{};
        st.biSize = sizeof st;
        ASSERT_TRUE(
            GetDIBits(toile, toile.hBitmap(), 0, 0, nullptr, reinterpret_cast<BITMAPINFO*>(&st), DIB_RGB_COLORS));
        EXPECT_EQ(st.biBitCount, cas.nBits);
        EXPECT_EQ(st.biSizeImage, DWORD(2 * cas.nOctetsLigne));

        std::vector<BYTE> tabEntete(cas.nEntete), tabPixels(st.biSizeImage); // a byte beyond either would be reported
        std::memcpy(tabEntete.data(), &st, sizeof st);
        EXPECT_EQ(GetDIBits(toile, toile.hBitmap(), 0, 2, tabPixels.data(),
                            reinterpret_cast<BITMAPINFO*>(tabEntete.data()), DIB_RGB_COLORS),
                  2);
        const HBITMAP hCopie = CreateBitmap(3, 2, 1, 32, nullptr);
        EXPECT_EQ(SetDIBits(nullptr, hCopie, 0, 2, tabPixels.data(), reinterpret_cast<BITMAPINFO*>(tabEntete.data()),
                            DIB_RGB_COLORS),
                  2);
        // QImage equality also compares the formats, so the copy is brought to RGB32 first.
        EXPECT_EQ(imageDeBitmap(hCopie).convertToFormat(QImage::Format_RGB32), toile.image());
        DeleteObject(hCopie);

        // The same bytes as a packed DIB; cut short they give nothing.
        tabEntete.insert(tabEntete.end(), tabPixels.begin(), tabPixels.end());
        const HBITMAP hDIB = hBitmapDepuisDIB(tabEntete);
        EXPECT_EQ(imageDeBitmap(hDIB), toile.image());
        DeleteObject(hDIB);
        tabEntete.pop_back();
        EXPECT_FALSE(hBitmapDepuisDIB(tabEntete));
    }
}

// Reads a bitmap file through a mounted drive letter. The checks are EXPECT and not ASSERT, so a
// failure still reaches the unmounting and the removal of the directory at the end.
TEST(Gdi, FichierBMP)
{
    namespace fs = std::filesystem;
    // The process id keeps runs that happen at the same time out of each other's directory.
    const fs::path dossier = fs::temp_directory_path() / ("gdi" + std::to_string(getpid()));
    fs::create_directory(dossier);
    MonteLecteur(u'G', dossier.string());
    // Two pixels above one another, a byte a pixel, with a table of two colours.
    const BYTE tab[] = {'B', 'M', 70, 0, 0, 0, 0, 0, 0,   0, 62,  0, 0, 0, 40, 0, 0, 0, 1, 0, 0, 0, 2, 0,
                        0,   0,   1,  0, 8, 0, 0, 0, 0,   0, 0,   0, 0, 0, 0,  0, 0, 0, 0, 0, 0, 0, 2, 0,
                        0,   0,   0,  0, 0, 0, 0, 0, 255, 0, 255, 0, 0, 0, 1,  0, 0, 0, 0, 0, 0, 0};
    std::ofstream(dossier / "a.bmp", std::ios::binary).write(reinterpret_cast<const char*>(tab), sizeof tab);
    std::ofstream(dossier / "b.bmp", std::ios::binary).write(reinterpret_cast<const char*>(tab), sizeof tab - 1);
    constexpr UINT NOPTIONS = LR_LOADFROMFILE | LR_DEFAULTSIZE;
    // The file was written as a.bmp and is asked for in capitals: names on the drive are matched
    // regardless of case.
    const auto hBitmap = static_cast<HBITMAP>(LoadImageW(nullptr, u"G:\\A.BMP", IMAGE_BITMAP, 0, 0, NOPTIONS));
    const QImage image = imageDeBitmap(hBitmap);
    EXPECT_EQ(image.size(), QSize(1, 2));
    EXPECT_EQ(image.pixel(0, 0), 0xFFFF0000);
    EXPECT_EQ(image.pixel(0, 1), 0xFF0000FF);
    DeleteObject(hBitmap);
    EXPECT_FALSE(LoadImageW(nullptr, u"G:\\b.bmp", IMAGE_BITMAP, 0, 0, NOPTIONS)); // cut short
    EXPECT_FALSE(LoadImageW(nullptr, u"G:\\absent.bmp", IMAGE_BITMAP, 0, 0, NOPTIONS));
    // The drive table outlives the test, so the letter is released before its directory
    // disappears.
    DemonteLecteurs();
    fs::remove_all(dossier);
}

TEST(Gdi, ModuleDesMelanges)
{
    // Holds only while nothing earlier in the same process keeps the module loaded. The name
    // matches without its extension and in another case.
    EXPECT_FALSE(GetModuleHandleW(u"MSIMG32")); // only once loaded
    const HMODULE h = LoadLibraryW(u"Msimg32.dll");
    EXPECT_EQ(GetModuleHandleW(u"MSIMG32"), h);
    EXPECT_EQ(GetProcAddress(h, "AlphaBlend"), pfnExport(AlphaBlend));
    EXPECT_EQ(GetProcAddress(h, "GradientFill"), pfnExport(GradientFill));
    FreeLibrary(h);
}

// Compares the mapping of a DC with MulDiv, which rounds halves away from zero, so that shapes
// scaled by the DC and by its caller meet on the same pixels.
TEST(Gdi, RepereArronditCommeMulDiv)
{
    CToileEssai toile(10, 10);
    SetViewportOrgEx(toile, 7, -3, nullptr);
    // The extents count only in a scaling mode, so the mode is set before them.
    SetMapMode(toile, MM_ISOTROPIC);
    SetWindowExtEx(toile, 100, 100, nullptr);
    for (const int nZoom : {50, 75, 100, 150, 250, 333}) {
        SetViewportExtEx(toile, nZoom, nZoom, nullptr);
        for (int i = -60; i < 60; ++i) {
            POINT pt{i, i + 1};
            LPtoDP(toile, &pt, 1);
            // At zoom 75 the point (-2, -1) scales to -1.5 and -0.75, which round to -2 and -1;
            // the origin makes that (5, -4). Rounding halves upwards would give 6 for x.
            EXPECT_EQ(pt, (POINT{MulDiv(i, nZoom, 100) + 7, MulDiv(i + 1, nZoom, 100) - 3})) << nZoom << " " << i;
        }
    }
    // The smaller scale counts for both axes, and the state comes back.
    const int nEtat = SaveDC(toile);
    // The scales would be 4 and 2; the isotropic mode uses 2 for both, so 10 becomes 27 and 17
    // with the origin.
    SetViewportExtEx(toile, 400, 200, nullptr);
    POINT pt{10, 10};
    LPtoDP(toile, &pt, 1);
    EXPECT_EQ(pt, (POINT{27, 17}));
    DPtoLP(toile, &pt, 1);
    EXPECT_EQ(pt, (POINT{10, 10}));
    SetMapMode(toile, MM_TEXT);
    SelectClipRgn(toile, nullptr);
    EXPECT_TRUE(RestoreDC(toile, nEtat));
    // The one saved state has just been used up, so there is nothing left to go back to.
    EXPECT_FALSE(RestoreDC(toile, -1));
    SIZE taille;
    GetViewportExtEx(toile, &taille);
    EXPECT_EQ(taille, (SIZE{333, 333}));

    // A shape drawn by the DC meets the one that its caller scales.
    CToileEssai a(40, 40), b(40, 40);
    SetMapMode(a, MM_ISOTROPIC);
    SetWindowExtEx(a, 100, 100, nullptr);
    SetViewportExtEx(a, 150, 150, nullptr);
    // A pen of width 0 stays one pixel wide at every scale. A wider one would grow in the scaled
    // DC alone and spoil the comparison.
    CChoix plumeA(a, CreatePen(PS_SOLID, 0, 0)), plumeB(b, CreatePen(PS_SOLID, 0, 0));
    Rectangle(a, 3, 5, 17, 21);
    Rectangle(b, MulDiv(3, 150, 100), MulDiv(5, 150, 100), MulDiv(17, 150, 100), MulDiv(21, 150, 100));
    EXPECT_EQ(a.sTout(), b.sTout());
}

// Follows a window DC that asks a callback where it may draw. The answer is kept until
// ZonesPerimees declares it stale, while mapping and other state belong to the DC and outlive the
// change.
TEST(Gdi, FenetreGardeEtatEtDecoupe)
{
    auto pSurface = std::make_shared<CSurface>(QSize(20, 10));
    stZONEDC zone{pSurface, {5, 2}, QRegion(5, 2, 10, 6) - QRect(7, 4, 2, 2), {100, 200}};
    int nDemandes = 0, nReveils = 0;
    pSurface->fnSalie = [&] { ++nReveils; };
    // The zone is captured by reference, so the assignment further down changes what the next
    // request returns.
    const HDC hDC = hCreeDCFenetre(nullptr, [&] { return ++nDemandes, zone; });
    // Logical (3, 1) now falls on the window's corner at surface pixel (5, 2): add 2 to x and 1 to
    // y.
    SetWindowOrgEx(hDC, 3, 1, nullptr);
    const RECT rcTout{-100, -100, 100, 100};
    FillRect(hDC, &rcTout, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    EXPECT_EQ(pSurface->image().pixel(5, 2), 0xFFFFFFFF);
    EXPECT_EQ(pSurface->image().pixel(4, 2), 0xFF000000); // outside the window
    EXPECT_EQ(pSurface->image().pixel(7, 4), 0xFF000000); // under another one
    EXPECT_EQ(nDemandes, 1);
    EXPECT_EQ(nReveils, 1);
    EXPECT_EQ(pSurface->rgnPrendSale().boundingRect(), QRect(5, 2, 10, 6));

    // What the DC may change, in screen coordinates.
    const HRGN hRgn = CreateRectRgn(0, 0, 0, 0);
    EXPECT_EQ(GetRandomRgn(hDC, hRgn, SYSRGN), 1);
    EXPECT_EQ(rgnDeHandle(hRgn), zone.rgnVisible.translated(100, 200));
    DeleteObject(hRgn);
    const RECT rcCachee{5, 3, 7, 5}; // logical: pixels 7 to 8, 4 to 5 of the surface
    EXPECT_FALSE(RectVisible(hDC, &rcCachee));

    // The surface is made anew and the window moves: the DC follows, and keeps its state.
    pSurface->Redimensionne({30, 30});
    zone = {pSurface, {10, 10}, QRegion(10, 10, 10, 10), {}};
    // Without this call the DC could go on using the zone that it already fetched.
    ZonesPerimees();
    // The same logical point as the old corner lands on the new one, (10, 10), which shows that
    // the window origin was kept.
    SetPixel(hDC, 3, 1, ROUGE);
    EXPECT_EQ(pSurface->image().pixel(10, 10), 0xFFFF0000);
    EXPECT_EQ(pSurface->image().pixel(5, 2), 0xFFFFFFFF); // the old picture stays
    // A window DC cannot be ended like a memory DC; DetruitDCFenetre is what ends it.
    EXPECT_FALSE(DeleteDC(hDC));
    EXPECT_EQ(GetObjectType(hDC), OBJ_DC);
    DetruitDCFenetre(hDC);
    EXPECT_EQ(GetObjectType(hDC), 0u);
}

TEST(Gdi, Regions)
{
    const HRGN a = CreateRectRgn(0, 0, 10, 10), b = CreateRectRgn(5, 5, 15, 15), c = CreateRectRgn(0, 0, 0, 0);
    EXPECT_EQ(CombineRgn(c, a, b, RGN_OR), COMPLEXREGION);
    EXPECT_TRUE(PtInRegion(c, 14, 14));
    // The point lies in the box around both squares but in neither of them, so a test against the
    // box alone would fail here.
    EXPECT_FALSE(PtInRegion(c, 14, 4));
    // The destination may also be a source.
    EXPECT_EQ(CombineRgn(c, c, b, RGN_DIFF), COMPLEXREGION);
    EXPECT_FALSE(PtInRegion(c, 7, 7));
    EXPECT_EQ(CombineRgn(c, a, a, RGN_DIFF), NULLREGION);
    EXPECT_EQ(CombineRgn(c, a, nullptr, RGN_OR), ERRORREGION);
    EXPECT_EQ(OffsetRgn(a, 5, 5), SIMPLEREGION);
    RECT rc;
    EXPECT_EQ(GetRgnBox(a, &rc), SIMPLEREGION);
    EXPECT_EQ(rc, (RECT{5, 5, 15, 15}));

    // Goes round the same square twice. A ray from inside crosses two edges, which is even and so
    // outside for ALTERNATE; the winding number is 2, not zero, and so inside for WINDING.
    const POINT tabEtoile[] = {{0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}, {10, 0}, {10, 10}, {0, 10}};
    const HRGN hAlterne = CreatePolygonRgn(tabEtoile, 8, ALTERNATE), hPlein = CreatePolygonRgn(tabEtoile, 8, WINDING);
    EXPECT_FALSE(PtInRegion(hAlterne, 5, 5));
    EXPECT_TRUE(PtInRegion(hPlein, 5, 5));
    EXPECT_EQ(GetRgnBox(hPlein, &rc), SIMPLEREGION);
    EXPECT_EQ(rc, (RECT{0, 0, 10, 10}));

    // Clips are in device units, and exclusion goes through the mapping.
    CToileEssai toile(6, 1);
    SetViewportOrgEx(toile, 1, 0, nullptr);
    SetRectRgn(a, 1, 0, 5, 1);
    SelectClipRgn(toile, a);
    // The origin shifts logical 1 to device 2, while the region above stays in device units. Of
    // pixels 1 to 4, number 2 drops out.
    ExcludeClipRect(toile, 1, 0, 2, 1);
    toile.Remplit({-5, 0, 50, 1}, ROUGE);
    EXPECT_EQ(toile.sLigne(0), ".r.rr.");

    // One of several parts counts behind a rectangle and none, too.
    CToileEssai autre(6, 1);
    SetRectRgn(b, 2, 0, 4, 1);
    CombineRgn(c, a, b, RGN_DIFF);
    // Inverts under three clips: pixels 1 to 4, no clip at all, then 1 and 4. Pixels 2 and 3 are
    // inverted twice and end white, 1 and 4 three times, 0 and 5 once.
    for (const HRGN h : {a, HRGN{}, c}) {
        SelectClipRgn(autre, h);
        PatBlt(autre, 0, 0, 6, 1, DSTINVERT);
    }
    EXPECT_EQ(autre.sLigne(0), "##..##");
    for (const HRGN h : {a, b, c, hAlterne, hPlein}) EXPECT_TRUE(DeleteObject(h));
}

// Measures text, draws it and looks for its ink, then measures again with word breaks, a zoom, an
// ellipsis and prefixes.
TEST(Gdi, Texte)
{
    CToileEssai toile(300, 60);
    const LPCWSTR pszTexte = u"Valider la saisie";
    RECT rc{0, 0, 300, 0};
    const int nHauteur = DrawTextW(toile, pszTexte, -1, &rc, DT_CALCRECT | DT_SINGLELINE);
    TEXTMETRICW st;
    GetTextMetricsW(toile, &st);
    EXPECT_EQ(nHauteur, st.tmHeight);
    EXPECT_EQ(rc.bottom, nHauteur);
    EXPECT_GT(rc.right, 20);

    // Nothing is drawn outside what was measured, and its edges are touched.
    SetBkMode(toile, TRANSPARENT);
    // DT_NOCLIP lets ink that exceeds the measured rectangle show, so the scan below can find it.
    DrawTextW(toile, pszTexte, -1, &rc, DT_SINGLELINE | DT_NOCLIP);
    // The limits start crossed over, so a canvas without ink fails the checks that follow.
    int xMin = 300, xMax = 0;
    const QImage image = toile.image();
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 300; ++x)
            if (image.pixel(x, y) != 0xFFFFFFFF) xMin = std::min(xMin, x), xMax = std::max(xMax, x);
    EXPECT_LE(xMin, 2);
    EXPECT_GE(xMax, rc.right - 4);
    EXPECT_LE(xMax, rc.right);

    // Words break in logical units: alike at every zoom. One line wins over word break.
    RECT rcMots{0, 0, rc.right * 2 / 3, 0};
    EXPECT_EQ(DrawTextW(toile, pszTexte, -1, &rcMots, DT_CALCRECT | DT_WORDBREAK), 2 * nHauteur);
    SetMapMode(toile, MM_ISOTROPIC);
    SetWindowExtEx(toile, 100, 100, nullptr);
    SetViewportExtEx(toile, 37, 37, nullptr);
    RECT rcZoom{0, 0, rc.right * 2 / 3, 0};
    DrawTextW(toile, pszTexte, -1, &rcZoom, DT_CALCRECT | DT_WORDBREAK);
    // The zoom of 37 in 100 leaves the measured rectangle alone, since it is in logical units.
    // Measuring in rounded device pixels would shift widths and perhaps the breaks.
    EXPECT_EQ(rcZoom, rcMots);
    EXPECT_EQ(DrawTextW(toile, pszTexte, -1, &rcZoom, DT_CALCRECT | DT_WORDBREAK | DT_SINGLELINE), nHauteur);

    RECT rcCoupe{0, 0, rc.right / 2, nHauteur}, rcPrefixe{}, rcSans{};
    DrawTextW(toile, pszTexte, -1, &rcCoupe, DT_CALCRECT | DT_SINGLELINE | DT_END_ELLIPSIS);
    EXPECT_LE(rcCoupe.right, rc.right / 2);
    DrawTextW(toile, u"&Oui & non", -1, &rcPrefixe, DT_CALCRECT);
    DrawTextW(toile, u"Oui & non", -1, &rcSans, DT_CALCRECT | DT_NOPREFIX);
    // An ampersand before a letter is a mark and takes no width; the one before the space counts
    // as text in both strings.
    EXPECT_EQ(rcPrefixe, rcSans);
}

// On a plain ground, a text that was drawn there before is copied: it looks as if it were drawn anew.
TEST(Gdi, TexteRedessine)
{
    // The second text stacks marks above its letter, so its ink can leave the usual height of a
    // line.
    for (const std::u16string_view sTexte : {u"Âgé jpg", u"\u00C5\u030A\u030A"}) {
        CToileEssai toile(100, 60);
        SetBkMode(toile, TRANSPARENT);
        const auto image = [&](COLORREF crFond, COLORREF crTexte) {
            toile.Remplit({0, 0, 100, 60}, crFond);
            SetTextColor(toile, crTexte);
            ExtTextOutW(toile, 10, 30, 0, nullptr, sTexte.data(), static_cast<UINT>(sTexte.size()), nullptr);
            return toile.image();
        };
        const QImage imageNeuve = image(BLANC, NOIR);
        for (int i = 0; i < 3; i++) EXPECT_EQ(image(BLANC, NOIR), imageNeuve);
        // A change of text colour or ground must not bring back the picture of the former one.
        EXPECT_NE(image(BLANC, ROUGE), imageNeuve);
        EXPECT_NE(image(VERT, NOIR), imageNeuve);
        image(BLANC, NOIR);
        // The clip cuts through the text. The part inside must look as before, and the incomplete
        // drawing must not be what appears once the clip is gone.
        IntersectClipRect(toile, 0, 0, 15, 36);
        EXPECT_EQ(image(BLANC, NOIR).copy(0, 0, 15, 36), imageNeuve.copy(0, 0, 15, 36));
        SelectClipRgn(toile, nullptr);
        EXPECT_EQ(image(BLANC, NOIR), imageNeuve);
    }
}

// Previews are drawn on threads of their own, with the fonts and pens of everybody.
TEST(Gdi, PlusieursFils)
{
    const HFONT hPolice = CreateFontW(15, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, u"Arial");
    std::array<QImage, 5> tabImages;
    const auto dessine = [&](QImage& image) {
        for (int i = 0; i < 20; ++i) {
            CToileEssai toile(120, 40);
            SelectObject(toile, i % 2 ? hPolice : GetStockObject(DEFAULT_GUI_FONT));
            RECT rc{0, 0, 120, 40};
            DrawTextW(toile, u"Fermer la fenêtre", -1, &rc, DT_WORDBREAK | DT_CENTER);
            CChoix brosse(toile, CreateHatchBrush(HS_CROSS, ROUGE));
            Ellipse(toile, 10, 20, 100, 40);
            image = toile.image();
        }
    };
    std::vector<std::thread> tabFils;
    // The index is captured by value, because the loop changes it while the threads run.
    for (int i = 1; i < 5; ++i) tabFils.emplace_back([&, i] { dessine(tabImages[i]); });
    dessine(tabImages[0]);
    // The threads use local variables by reference and the shared font, so they have to end before
    // either goes away.
    for (std::thread& fil : tabFils) fil.join();
    for (const QImage& image : tabImages) EXPECT_EQ(image, tabImages[0]);
    DeleteObject(hPolice);
}

TEST(Gdi, MelangeEtDegrade)
{
    CToileEssai toile(4, 256, NOIR), source(4, 4, BLANC);
    // Vertex colours have 16 bits, so 0xFF00 is a full 255. Over 256 rows red falls to 127.5 at
    // row 128, and blue reaches about 254 at row 255.
    TRIVERTEX tab[] = {{0, 0, 0xFF00, 0, 0, 0}, {4, 256, 0, 0, 0xFF00, 0}};
    GRADIENT_RECT rc{0, 1};
    EXPECT_TRUE(GradientFill(toile, tab, 2, &rc, 1, GRADIENT_FILL_RECT_V));
    EXPECT_EQ(GetPixel(toile, 3, 0), ROUGE);
    EXPECT_NEAR(GetRValue(GetPixel(toile, 0, 128)), 127, 1);
    EXPECT_NEAR(GetBValue(GetPixel(toile, 0, 255)), 254, 1);
    // There are two vertices, so index 2 points past the table.
    rc.LowerRight = 2;
    EXPECT_FALSE(GradientFill(toile, tab, 2, &rc, 1, GRADIENT_FILL_RECT_V));

    toile.Remplit({0, 0, 4, 4}, NOIR);
    EXPECT_TRUE(AlphaBlend(toile, 0, 0, 4, 4, source, 0, 0, 4, 4, {AC_SRC_OVER, 0, 89, 0}));
    EXPECT_NEAR(GetRValue(GetPixel(toile, 1, 1)), 89, 1);
    // Four columns from x = 1 would need a fifth in the source.
    EXPECT_FALSE(AlphaBlend(toile, 0, 0, 4, 4, source, 1, 0, 4, 4, {AC_SRC_OVER, 0, 255, 0}));

    QImage image(4, 4, QImage::Format_ARGB32_Premultiplied); // half of it is clear
    // The colour is premultiplied: 128 is full red at half cover. Blending adds it as it is and
    // keeps 127 of the blue; multiplying by alpha again would give only 64 for red.
    image.fill(qRgba(128, 0, 0, 128));
    const HBITMAP hBitmap = hBitmapDepuisImage(image);
    const HDC hMem = CreateCompatibleDC(toile);
    SelectObject(hMem, hBitmap);
    toile.Remplit({0, 0, 4, 4}, BLEU);
    EXPECT_TRUE(AlphaBlend(toile, 0, 0, 4, 4, hMem, 0, 0, 4, 4, {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA}));
    EXPECT_NEAR(GetRValue(GetPixel(toile, 1, 1)), 128, 1);
    EXPECT_NEAR(GetBValue(GetPixel(toile, 1, 1)), 127, 1);
    DeleteDC(hMem);
    DeleteObject(hBitmap);
}

TEST(Gdi, MauvaisHandlesEtTaillesInsensees)
{
    // The count taken here is compared at the end, so an object left over by a refused call or a
    // deletion shows up.
    const int nAvant = nNombreObjetsGdi();
    for (const int n : {-1, 1 << 30}) EXPECT_FALSE(CreateBitmap(n, n, 1, 32, nullptr));
    EXPECT_FALSE(CreateBitmap(4, 4, 1, 33, nullptr));
    EXPECT_FALSE(CreateBitmap(4, 4, 2, 32, nullptr));
    EXPECT_FALSE(CreateCompatibleBitmap(nullptr, 4, 4));

    const HDC hDC = CreateCompatibleDC(nullptr), hAutre = CreateCompatibleDC(nullptr);
    const HBITMAP hVide = CreateCompatibleBitmap(hDC, 0, 0), hBitmap = CreateBitmap(4, 4, 1, 32, nullptr);
    const HGDIOBJ hPremier = SelectObject(hDC, hVide);
    ASSERT_TRUE(hPremier);
    EXPECT_EQ(SelectObject(hDC, hBitmap), hVide);
    EXPECT_FALSE(SelectObject(hAutre, hBitmap)); // sits in another DC
    EXPECT_EQ(SelectObject(hDC, hPremier), hBitmap);
    // The bitmap is free again once the first DC has let it go. Both fresh DCs hold the same
    // default bitmap, hence the same handle comes back.
    EXPECT_EQ(SelectObject(hAutre, hBitmap), hPremier);

    // Coordinates beyond all measure neither overflow nor last for ever.
    constexpr int N = 0x7FFFFFFF;
    MoveToEx(hAutre, -N, -N, nullptr);
    EXPECT_TRUE(LineTo(hAutre, N, N));
    EXPECT_EQ(GetPixel(hAutre, 2, 2), NOIR);
    // Both origins add up: logical N maps to N + N + N, far outside an int, so the sum needs a
    // wider type or a limit.
    SetViewportOrgEx(hAutre, N, N, nullptr);
    SetWindowOrgEx(hAutre, -N, -N, nullptr);
    const POINT tab[] = {{-N, -N}, {N, -N}, {0, N}};
    EXPECT_TRUE(Polygon(hAutre, tab, 3));
    SetWindowOrgEx(hAutre, 0, 0, nullptr);
    SetViewportOrgEx(hAutre, 0, 0, nullptr);
    EXPECT_TRUE(Polygon(hAutre, tab, 3));
    EXPECT_TRUE(Ellipse(hAutre, -N, -N, N, N));
    EXPECT_TRUE(RoundRect(hAutre, -N, -N, N, N, N, N));
    EXPECT_TRUE(StretchBlt(hAutre, -N, -N, N, N, hAutre, 0, 0, 4, 4, SRCCOPY));
    // The window extent is a divisor in the mapping, so zero is refused.
    EXPECT_FALSE(SetWindowExtEx(hAutre, 0, 5, nullptr));

    const HPEN hPlume = CreatePen(PS_SOLID, 1, ROUGE);
    SelectObject(hAutre, hPlume);
    // The handle is dead at once, as the second deletion and the selection elsewhere show, though
    // the pen itself still serves the DC that holds it.
    EXPECT_TRUE(DeleteObject(hPlume)); // the DC goes on drawing with it
    EXPECT_FALSE(DeleteObject(hPlume));
    EXPECT_FALSE(SelectObject(hDC, hPlume));
    MoveToEx(hAutre, 0, 0, nullptr), LineTo(hAutre, 1, 0);
    EXPECT_EQ(GetPixel(hAutre, 0, 0), ROUGE);

    const auto hFaux = reinterpret_cast<HDC>(uintptr_t{0xDEADBEEF});
    // Three kinds of bad handle: null, an invented value and a living object of another type.
    for (const HDC h : {HDC(nullptr), hFaux, reinterpret_cast<HDC>(hBitmap)}) {
        RECT rc{0, 0, 4, 4};
        EXPECT_FALSE(LineTo(h, 1, 1));
        EXPECT_FALSE(Rectangle(h, 0, 0, 4, 4));
        EXPECT_FALSE(BitBlt(h, 0, 0, 4, 4, hAutre, 0, 0, SRCCOPY));
        EXPECT_FALSE(BitBlt(hAutre, 0, 0, 4, 4, h, 0, 0, SRCCOPY));
        EXPECT_FALSE(DrawTextW(h, u"x", 1, &rc, 0));
        EXPECT_FALSE(SaveDC(h));
        EXPECT_FALSE(DeleteDC(h));
        EXPECT_EQ(GetTextColor(h), CLR_INVALID);
    }
    EXPECT_FALSE(DeleteObject(hAutre));
    EXPECT_TRUE(DeleteObject(GetStockObject(BLACK_PEN))); // stays
    EXPECT_TRUE(GetObjectType(GetStockObject(BLACK_PEN)));
    // The DCs go before the bitmaps, since hAutre still holds hBitmap.
    DeleteDC(hDC);
    DeleteDC(hAutre);
    DeleteObject(hVide);
    DeleteObject(hBitmap);
    EXPECT_EQ(nNombreObjetsGdi(), nAvant);
}
