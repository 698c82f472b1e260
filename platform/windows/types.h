/*
 * Lets code written against the Win32 API build on fixed-width standard types. Small functions
 * pack coordinates, colours and resource numbers into message-sized values and take them apart
 * again. The rectangle helpers share one half-open rule and one test for emptiness, on which
 * intersection and union rest, and treat a null pointer as an ordinary failure. Many structures
 * carry a size, mask or flag field that says which other members count, and most have no default
 * values, so they must be cleared or filled before use. Constants are either codes to compare or
 * bits to combine, and the two mustn't be mixed.
 */
#pragma once
// Value types, handles, structures and constants of the windowing system.
// Everything is a type or a constant: no macro, and no include beyond the standard library.

#include <cstddef>
#include <cstdint>

// ---- Scalars -------------------------------------------------------------------------------------------------------

using BYTE = uint8_t;
using WORD = uint16_t;
using DWORD = uint32_t;
using QWORD = uint64_t;
using BOOL = int;
using INT = int;
using UINT = unsigned int;
using SHORT = int16_t;
using LONG = int32_t;
using ULONG = uint32_t;
using LONGLONG = int64_t;
using ULONGLONG = uint64_t;
using WCHAR = char16_t;
using INT_PTR = intptr_t;
using UINT_PTR = uintptr_t;
using LONG_PTR = intptr_t;
using ULONG_PTR = uintptr_t;
using DWORD_PTR = uintptr_t;
using SIZE_T = size_t;
using WPARAM = UINT_PTR;
using LPARAM = LONG_PTR;
using LRESULT = LONG_PTR;
using HRESULT = int32_t;
using COLORREF = DWORD; // 0x00BBGGRR; the high byte carries this program's own colour codes
using ATOM = WORD;
using LCID = DWORD;
using LANGID = WORD;

using LPVOID = void*;
using LPCSTR = const char*;
using LPWSTR = char16_t*;
using LPCWSTR = const char16_t*;

// BOOL is an int, and any value but 0 means true. Test it directly: a flag test such as n & 4
// yields 4, which isn't equal to TRUE.
constexpr BOOL TRUE = 1;
constexpr BOOL FALSE = 0;
// A waiting time. WAIT_FAILED and INVALID_FILE_SIZE have the same bits but are results.
constexpr DWORD INFINITE = 0xFFFFFFFF;
// Counts the terminating zero, so a path in such a buffer has at most 259 characters.
constexpr int MAX_PATH = 260;

// Failures are negative. The three drag codes below are positive and thus successes too, so a drag
// that was cancelled is told from a drop only by comparing the exact value.
constexpr HRESULT S_OK = 0;
constexpr HRESULT DRAGDROP_S_DROP = 0x00040100;
constexpr HRESULT DRAGDROP_S_CANCEL = 0x00040101;
constexpr HRESULT DRAGDROP_S_USEDEFAULTCURSORS = 0x00040102;

// ---- Handles: each a pointer to a type of its own, so that they don't mix -------------------------------------------

using HANDLE = void*;
using HWND = struct HWND__*;
using HMENU = struct HMENU__*;
using HACCEL = struct HACCEL__*;
using HCURSOR = struct HCURSOR__*;
using HICON = HCURSOR;
using HINSTANCE = struct HINSTANCE__*;
using HMODULE = HINSTANCE;
using HRSRC = struct HRSRC__*;
using HGLOBAL = HANDLE;
using HLOCAL = HANDLE;
using HDC = struct HDC__*;
using HGDIOBJ = void*;
using HBITMAP = struct HBITMAP__*;
using HBRUSH = struct HBRUSH__*;
using HPEN = struct HPEN__*;
using HFONT = struct HFONT__*;
using HRGN = struct HRGN__*;
using HHOOK = struct HHOOK__*;
using HDROP = struct HDROP__*;
using HKL = struct HKL__*;

// All bits set, and so different from null. File functions report failure with this value while
// many other functions that create handles use null; the test must fit the function. It can't be
// constexpr because of the cast from a number to a pointer.
inline const HANDLE INVALID_HANDLE_VALUE = reinterpret_cast<HANDLE>(~uintptr_t{0});

using FARPROC = void (*)();
using WNDPROC = LRESULT (*)(HWND, UINT, WPARAM, LPARAM);
using TIMERPROC = void (*)(HWND, UINT, UINT_PTR, DWORD);
using HOOKPROC = LRESULT (*)(int, WPARAM, LPARAM);
using WNDENUMPROC = BOOL (*)(HWND, LPARAM);

// ---- Words, colours and numbers -------------------------------------------------------------------------------------

constexpr WORD LOWORD(uint64_t n) { return static_cast<WORD>(n & 0xFFFF); }
// Takes bits 16 to 31 and drops those above, so a 64-bit WPARAM can be passed whole.
constexpr WORD HIWORD(uint64_t n) { return static_cast<WORD>((n >> 16) & 0xFFFF); }
constexpr BYTE LOBYTE(uint64_t n) { return static_cast<BYTE>(n & 0xFF); }
// Bits 8 to 15, even of a wider number: 0x12345678 gives 0x56.
constexpr BYTE HIBYTE(uint64_t n) { return static_cast<BYTE>((n >> 8) & 0xFF); }
constexpr DWORD MAKELONG(int nBas, int nHaut)
{
    // The cast to WORD stops a negative low half from spreading its sign over the high one: (-1,
    // 2) gives 0x0002FFFF. The high half becomes a DWORD before the shift, since shifting 0x8000
    // by 16 would leave the range of int.
    return static_cast<WORD>(nBas) | (static_cast<DWORD>(static_cast<WORD>(nHaut)) << 16);
}
constexpr WORD MAKEWORD(int nBas, int nHaut)
{
    // Each half is cut to eight bits: (0x34, 0x12) gives 0x1234, and 300 would count as 44.
    return static_cast<WORD>(static_cast<BYTE>(nBas) | (static_cast<BYTE>(nHaut) << 8));
}
// Passes through an unsigned DWORD, so on 64 bits the upper half is zero: (-1, -1) gives
// 0xFFFFFFFF and not -1. Compare the halves, not the whole, with negative numbers.
constexpr LPARAM MAKELPARAM(int nBas, int nHaut) { return static_cast<LPARAM>(MAKELONG(nBas, nHaut)); }
constexpr WPARAM MAKEWPARAM(int nBas, int nHaut) { return static_cast<WPARAM>(MAKELONG(nBas, nHaut)); }
// The cast to int16_t restores the sign, which matters on a screen left of the main one: 0xFFF6
// gives -10, where LOWORD alone would give 65526.
constexpr int GET_X_LPARAM(LPARAM l) { return static_cast<int16_t>(LOWORD(static_cast<uint64_t>(l))); }
constexpr int GET_Y_LPARAM(LPARAM l) { return static_cast<int16_t>(HIWORD(static_cast<uint64_t>(l))); }
// The high half is signed: 0xFF88 gives -120, one notch towards the user.
constexpr int GET_WHEEL_DELTA_WPARAM(WPARAM w) { return static_cast<int16_t>(HIWORD(w)); }

// A resource or class is named by a text or by a 16-bit number in the place of its address.
inline LPCWSTR MAKEINTRESOURCEW(UINT n) { return reinterpret_cast<LPCWSTR>(static_cast<uintptr_t>(LOWORD(n))); }
// Ask this before reading such a text, since a number isn't an address that can be followed. Null
// answers true as well, as number 0.
inline bool IS_INTRESOURCE(LPCWSTR psz) { return (reinterpret_cast<uintptr_t>(psz) >> 16) == 0; }

constexpr COLORREF RGB(int r, int g, int b)
{
    // Red takes the lowest byte: (255, 128, 0) gives 0x000080FF. Components are cut to eight bits,
    // so 256 counts as 0, and the high byte stays zero.
    return static_cast<BYTE>(r) | (static_cast<DWORD>(static_cast<BYTE>(g)) << 8) |
           (static_cast<DWORD>(static_cast<BYTE>(b)) << 16);
}
constexpr BYTE GetRValue(COLORREF c) { return LOBYTE(c); }
constexpr BYTE GetGValue(COLORREF c) { return LOBYTE(c >> 8); }
// The colour codes in the high byte don't reach the components, but they do count when two
// COLORREF are compared as numbers.
constexpr BYTE GetBValue(COLORREF c) { return LOBYTE(c >> 16); }

// a * b / c over 64 bits, rounded to the nearest integer, halves away from zero;
// -1 when c is zero or the result doesn't fit in 32 bits.
constexpr int MulDiv(int a, int b, int c)
{
    if (c == 0) return -1;
    // Widened before the multiplication: the product of two 32-bit numbers always fits in 64 bits.
    const int64_t nProduit = static_cast<int64_t>(a) * b;
    const int64_t nDiviseur = c;
    const bool bNegatif = (nProduit < 0) != (nDiviseur < 0);
    // The division is done on magnitudes, so that rounding is the same on both sides of zero.
    // Subtracting from an unsigned 0 gives the magnitude without signed overflow.
    const uint64_t u = nProduit < 0 ? 0 - static_cast<uint64_t>(nProduit) : static_cast<uint64_t>(nProduit);
    const uint64_t d = nDiviseur < 0 ? 0 - static_cast<uint64_t>(nDiviseur) : static_cast<uint64_t>(nDiviseur);
    // Half the divisor is added before dividing: for 7 * 1 / 2, (7 + 1) / 2 gives 4, and -7 gives
    // -4. For 4 * 1 / 3, (4 + 1) / 3 gives 1.
    const uint64_t q = (u + d / 2) / d;
    // With this limit the negation below can't overflow. -1 can also be a true result, as for -1 *
    // 1 / 1, so it doesn't prove failure by itself.
    if (q > 0x7FFFFFFF) return -1;
    return bNegatif ? -static_cast<int>(q) : static_cast<int>(q);
}

// ---- Geometry: right and bottom lie outside -------------------------------------------------------------------------

struct POINT
{
    // The zeros make a variable declared without a value the origin. Most structures further down
    // have no such defaults and hold leftovers until they are filled.
    LONG x = 0, y = 0;
    bool operator==(const POINT&) const = default;
};
struct SIZE
{
    LONG cx = 0, cy = 0;
    bool operator==(const SIZE&) const = default;
};
struct RECT
{
    // {10, 20, 110, 70} is 100 wide and 50 high and holds the columns 10 to 109.
    LONG left = 0, top = 0, right = 0, bottom = 0;
    // Negative when the edges are crossed; nothing here puts them back in order.
    constexpr LONG nLargeur() const { return right - left; }
    constexpr LONG nHauteur() const { return bottom - top; }
    constexpr SIZE GetTaille() const { return {nLargeur(), nHauteur()}; }
    // Compares the four edges, so two empty rectangles in different places aren't equal.
    bool operator==(const RECT&) const = default;
};

inline BOOL SetRect(RECT* prc, int l, int t, int r, int b)
{
    if (!prc) return FALSE;
    *prc = {l, t, r, b};
    return TRUE;
}
inline BOOL SetRectEmpty(RECT* prc) { return SetRect(prc, 0, 0, 0, 0); }
// Null, a side of zero length and crossed edges all count as empty. IntersectRect and UnionRect
// lean on this to accept null sources.
inline BOOL IsRectEmpty(const RECT* prc) { return !prc || prc->right <= prc->left || prc->bottom <= prc->top; }
inline BOOL CopyRect(RECT* prcDst, const RECT* prcSrc)
{
    if (!prcDst || !prcSrc) return FALSE;
    *prcDst = *prcSrc;
    return TRUE;
}
// Two null pointers aren't equal: both rectangles must exist.
inline BOOL EqualRect(const RECT* prc1, const RECT* prc2) { return prc1 && prc2 && *prc1 == *prc2; }
inline BOOL OffsetRect(RECT* prc, int dx, int dy)
{
    if (!prc) return FALSE;
    *prc = {prc->left + dx, prc->top + dy, prc->right + dx, prc->bottom + dy};
    return TRUE;
}
inline BOOL InflateRect(RECT* prc, int dx, int dy)
{
    // Both sides move, so the width changes by twice dx. A negative value shrinks and may cross
    // the edges: {10, 10, 20, 20} with -6 becomes {16, 16, 14, 14}, which IsRectEmpty recognises.
    if (!prc) return FALSE;
    *prc = {prc->left - dx, prc->top - dy, prc->right + dx, prc->bottom + dy};
    return TRUE;
}
inline BOOL PtInRect(const RECT* prc, POINT pt)
{
    // Left and top belong to the rectangle, right and bottom don't, so a point on the common edge
    // of two neighbours lies in only one of them.
    return prc && pt.x >= prc->left && pt.x < prc->right && pt.y >= prc->top && pt.y < prc->bottom;
}
// An empty intersection leaves an empty rectangle at the origin and answers false.
inline BOOL IntersectRect(RECT* prcDst, const RECT* prc1, const RECT* prc2)
{
    if (!prcDst) return FALSE;
    // Also keeps null sources from being followed below.
    if (IsRectEmpty(prc1) || IsRectEmpty(prc2)) return SetRectEmpty(prcDst), FALSE;
    // Built apart from the destination, which may be one of the two sources. The greater left and
    // top and the smaller right and bottom remain: {0, 0, 10, 10} and {5, 5, 20, 20} give {5, 5,
    // 10, 10}.
    const RECT rc{prc1->left > prc2->left ? prc1->left : prc2->left, prc1->top > prc2->top ? prc1->top : prc2->top,
                  prc1->right < prc2->right ? prc1->right : prc2->right,
                  prc1->bottom < prc2->bottom ? prc1->bottom : prc2->bottom};
    // Sources that are apart give crossed edges, and neighbours that only touch give a side of 0.
    if (IsRectEmpty(&rc)) return SetRectEmpty(prcDst), FALSE;
    *prcDst = rc;
    return TRUE;
}
// An empty rectangle adds nothing to a union.
inline BOOL UnionRect(RECT* prcDst, const RECT* prc1, const RECT* prc2)
{
    if (!prcDst) return FALSE;
    // Without these tests, an empty rectangle at the origin would stretch the union: with {50, 50,
    // 60, 60}, it would begin at 0 and not at 50.
    const bool bVide1 = IsRectEmpty(prc1), bVide2 = IsRectEmpty(prc2);
    if (bVide1 && bVide2) return SetRectEmpty(prcDst), FALSE;
    if (bVide1) return CopyRect(prcDst, prc2);
    if (bVide2) return CopyRect(prcDst, prc1);
    *prcDst = {prc1->left < prc2->left ? prc1->left : prc2->left, prc1->top < prc2->top ? prc1->top : prc2->top,
               prc1->right > prc2->right ? prc1->right : prc2->right,
               prc1->bottom > prc2->bottom ? prc1->bottom : prc2->bottom};
    // The result is the smallest rectangle around both and may cover points that lie in neither.
    return TRUE;
}

// ---- Time -----------------------------------------------------------------------------------------------------------

struct SYSTEMTIME
{
    // Months count from 1 and days of the week from 0, Sunday. Nothing here says whether the time
    // is local or universal; the caller must know.
    WORD wYear, wMonth, wDayOfWeek, wDay, wHour, wMinute, wSecond, wMilliseconds;
};
struct FILETIME
{
    // Two halves of a count of 100-nanosecond steps since 1601. Join them with shifts and not
    // through a 64-bit pointer: the structure is only aligned to four bytes.
    DWORD dwLowDateTime, dwHighDateTime;
};
struct TIME_ZONE_INFORMATION
{
    // In minutes, to be added to local time to reach universal time. In France it is -60, and
    // summer time adds a DaylightBias of -60: 14:00 less 120 minutes is 12:00.
    LONG Bias;
    WCHAR StandardName[32];
    // With a year of 0 this is a yearly rule and not a date: wDay then counts the occurrences of
    // wDayOfWeek in the month, 5 being the last.
    SYSTEMTIME StandardDate;
    LONG StandardBias;
    WCHAR DaylightName[32];
    SYSTEMTIME DaylightDate;
    LONG DaylightBias;
};
constexpr DWORD TIME_ZONE_ID_INVALID = 0xFFFFFFFF, TIME_ZONE_ID_UNKNOWN = 0, TIME_ZONE_ID_STANDARD = 1,
                TIME_ZONE_ID_DAYLIGHT = 2;

// ---- Drawing --------------------------------------------------------------------------------------------------------

constexpr int LF_FACESIZE = 32;
struct LOGFONTW
{
    // A negative height asks for the size of the characters, a positive one for the whole line
    // cell. Ten points at 96 dots per inch are -MulDiv(10, 96, 72), that is -13.
    LONG lfHeight, lfWidth, lfEscapement, lfOrientation, lfWeight;
    BYTE lfItalic, lfUnderline, lfStrikeOut, lfCharSet;
    BYTE lfOutPrecision, lfClipPrecision, lfQuality, lfPitchAndFamily;
    // The zero at the end counts, which leaves 31 characters for the name.
    WCHAR lfFaceName[LF_FACESIZE];
};
// 5 * 4 bytes of numbers, 8 single bytes and 32 * 2 for the name. A field added or resized stops
// the build here.
static_assert(sizeof(LOGFONTW) == 92);

struct TEXTMETRICW
{
    // tmHeight is tmAscent plus tmDescent. The internal leading is already part of it; the
    // external one must be added to get from one line to the next.
    LONG tmHeight, tmAscent, tmDescent, tmInternalLeading, tmExternalLeading, tmAveCharWidth, tmMaxCharWidth, tmWeight,
        tmOverhang, tmDigitizedAspectX, tmDigitizedAspectY;
    WCHAR tmFirstChar, tmLastChar, tmDefaultChar, tmBreakChar;
    BYTE tmItalic, tmUnderlined, tmStruckOut, tmPitchAndFamily, tmCharSet;
};
using FONTENUMPROCW = int (*)(const LOGFONTW*, const TEXTMETRICW*, DWORD, LPARAM);

struct LOGPEN
{
    UINT lopnStyle;
    // Only x is used as the width.
    POINT lopnWidth;
    COLORREF lopnColor;
};
struct LOGBRUSH
{
    UINT lbStyle;
    COLORREF lbColor;
    // Its meaning follows lbStyle: an HS_ number for BS_HATCHED, a bitmap handle for BS_PATTERN.
    // That's why it is as wide as a pointer.
    ULONG_PTR lbHatch;
};
struct BITMAP
{
    // Go from row to row by bmWidthBytes and not by the width in pixels, since rows are padded.
    LONG bmType, bmWidth, bmHeight, bmWidthBytes;
    WORD bmPlanes, bmBitsPixel;
    LPVOID bmBits;
};
struct BITMAPINFOHEADER
{
    // Must hold the size of the header, by which readers tell its kind.
    DWORD biSize;
    // A positive height means that the bottom row comes first, a negative one the top row. Rows
    // are padded to four bytes: 5 pixels of 24 bits take 15 bytes and occupy 16.
    LONG biWidth, biHeight;
    WORD biPlanes, biBitCount;
    DWORD biCompression, biSizeImage;
    LONG biXPelsPerMeter, biYPelsPerMeter;
    DWORD biClrUsed, biClrImportant;
};
static_assert(sizeof(BITMAPINFOHEADER) == 40);
struct RGBQUAD
{
    // Blue comes first, the reverse of COLORREF. Pure red, 0x000000FF, copied byte for byte from a
    // little-endian COLORREF, would turn blue.
    BYTE rgbBlue, rgbGreen, rgbRed, rgbReserved;
};
struct BITMAPINFO
{
    BITMAPINFOHEADER bmiHeader;
    // Stands for a table of any length that follows the header. For 256 colours, reserve 40 + 256
    // * 4 = 1064 bytes; sizeof covers only one entry.
    RGBQUAD bmiColors[1];
};
struct BLENDFUNCTION
{
    // With AC_SRC_ALPHA, the colours must already be multiplied by their alpha: full red at alpha
    // 128 is stored as 128. A SourceConstantAlpha of 255 adds no fading of its own.
    BYTE BlendOp, BlendFlags, SourceConstantAlpha, AlphaFormat;
};
struct TRIVERTEX
{
    LONG x, y;
    // Sixteen bits for each channel: an 8-bit value goes into the high byte, 0x80 as 0x8000.
    WORD Red, Green, Blue, Alpha;
};
struct GRADIENT_RECT
{
    // Indexes into the array of TRIVERTEX passed along, not coordinates.
    ULONG UpperLeft, LowerRight;
};
struct PAINTSTRUCT
{
    // Valid from BeginPaint to EndPaint only; both calls must get the same structure.
    HDC hdc;
    BOOL fErase;
    RECT rcPaint;
};

// Bits 16 to 23 are the truth table of the operation, with source 0xCC and destination 0xAA: their
// "and" is 0x88, as in SRCAND, their "exclusive or" 0x66, as in SRCINVERT, and the destination
// without the source 0x22, as in DSTANDNOTSRC.
constexpr DWORD SRCCOPY = 0x00CC0020, SRCPAINT = 0x00EE0086, SRCAND = 0x008800C6, SRCINVERT = 0x00660046,
                NOTSRCCOPY = 0x00330008, PATINVERT = 0x005A0049, DSTINVERT = 0x00550009, BLACKNESS = 0x00000042,
                DSTANDNOTSRC = 0x00220326; // the destination where the source is 0

// Each code is its truth table plus 1, with the pen as 12 and the destination as 10: "exclusive
// or" gives 6, so R2_XORPEN is 7. Drawing twice with that one restores the picture.
constexpr int R2_BLACK = 1, R2_NOTMERGEPEN = 2, R2_MASKNOTPEN = 3, R2_NOTCOPYPEN = 4, R2_MASKPENNOT = 5, R2_NOT = 6,
              R2_XORPEN = 7, R2_NOTMASKPEN = 8, R2_MASKPEN = 9, R2_NOTXORPEN = 10, R2_NOP = 11, R2_MERGENOTPEN = 12,
              R2_COPYPEN = 13, R2_MERGEPENNOT = 14, R2_MERGEPEN = 15, R2_WHITE = 16;

constexpr int BLACKONWHITE = 1, HALFTONE = 4;
constexpr int TRANSPARENT = 1, OPAQUE = 2;
constexpr int MM_TEXT = 1, MM_ISOTROPIC = 7, MM_ANISOTROPIC = 8;
// NULLREGION is a success with an empty result. Only ERRORREGION, 0, means failure, so a plain
// test for true accepts empty regions.
constexpr int ERRORREGION = 0, NULLREGION = 1, SIMPLEREGION = 2, COMPLEXREGION = 3;
// RGN_DIFF keeps the first region less the second, so the order of the sources matters. SYSRGN
// shares its number but isn't a way of combining.
constexpr int RGN_AND = 1, RGN_OR = 2, RGN_XOR = 3, RGN_DIFF = 4, RGN_COPY = 5, SYSRGN = 4;
constexpr int ALTERNATE = 1, WINDING = 2;

// Pen styles are numbers and not bits: PS_DOT must be found by comparing, not with "and".
constexpr UINT PS_SOLID = 0, PS_DASH = 1, PS_DOT = 2, PS_DASHDOTDOT = 4, PS_NULL = 5, PS_INSIDEFRAME = 6;
constexpr UINT BS_SOLID = 0, BS_NULL = 1, BS_HATCHED = 2, BS_PATTERN = 3;
constexpr int HS_HORIZONTAL = 0, HS_VERTICAL = 1, HS_FDIAGONAL = 2, HS_BDIAGONAL = 3, HS_CROSS = 4, HS_DIAGCROSS = 5;

// Indexes of objects that the system owns; the handles they give needn't be deleted.
constexpr int WHITE_BRUSH = 0, LTGRAY_BRUSH = 1, GRAY_BRUSH = 2, DKGRAY_BRUSH = 3, BLACK_BRUSH = 4, NULL_BRUSH = 5,
              WHITE_PEN = 6, BLACK_PEN = 7, NULL_PEN = 8, SYSTEM_FONT = 13, DEFAULT_GUI_FONT = 17;

constexpr UINT OBJ_PEN = 1, OBJ_BRUSH = 2, OBJ_DC = 3, OBJ_FONT = 6, OBJ_BITMAP = 7, OBJ_REGION = 8, OBJ_MEMDC = 10;
// With BI_BITFIELDS, three colour masks follow the header, before the pixels.
constexpr DWORD BI_RGB = 0, BI_BITFIELDS = 3;
constexpr UINT DIB_RGB_COLORS = 0;
constexpr BYTE AC_SRC_OVER = 0, AC_SRC_ALPHA = 1;
constexpr ULONG GRADIENT_FILL_RECT_V = 1;
constexpr int HORZRES = 8, VERTRES = 10, BITSPIXEL = 12, PLANES = 14, LOGPIXELSX = 88, LOGPIXELSY = 90;

// DT_LEFT is 0 and can't be tested with "and". DT_VCENTER and DT_BOTTOM need DT_SINGLELINE, and
// DT_CALCRECT changes the rectangle to the measured size without drawing.
constexpr UINT DT_LEFT = 0, DT_CENTER = 1, DT_RIGHT = 2, DT_VCENTER = 4, DT_BOTTOM = 8, DT_WORDBREAK = 0x10,
               DT_SINGLELINE = 0x20, DT_EXPANDTABS = 0x40, DT_NOCLIP = 0x100, DT_CALCRECT = 0x400, DT_NOPREFIX = 0x800,
               DT_PATH_ELLIPSIS = 0x4000, DT_END_ELLIPSIS = 0x8000, DT_WORD_ELLIPSIS = 0x40000;
constexpr UINT ETO_OPAQUE = 2, ETO_CLIPPED = 4;

constexpr int FW_NORMAL = 400, FW_BOLD = 700;
constexpr BYTE ANSI_CHARSET = 0, DEFAULT_CHARSET = 1, SYMBOL_CHARSET = 2, SHIFTJIS_CHARSET = 128, HANGUL_CHARSET = 129,
               GB2312_CHARSET = 134, CHINESEBIG5_CHARSET = 136, VIETNAMESE_CHARSET = 163, HEBREW_CHARSET = 177,
               ARABIC_CHARSET = 178, RUSSIAN_CHARSET = 204;
constexpr DWORD TRUETYPE_FONTTYPE = 4;

// Some names share a number, such as COLOR_BTNFACE and COLOR_3DFACE; a switch can't list both.
constexpr int COLOR_ACTIVECAPTION = 2, COLOR_INACTIVECAPTION = 3, COLOR_MENU = 4, COLOR_WINDOW = 5,
              COLOR_WINDOWFRAME = 6, COLOR_WINDOWTEXT = 8, COLOR_APPWORKSPACE = 12, COLOR_HIGHLIGHT = 13,
              COLOR_HIGHLIGHTTEXT = 14, COLOR_BTNFACE = 15, COLOR_3DFACE = 15, COLOR_BTNSHADOW = 16,
              COLOR_3DSHADOW = 16, COLOR_GRAYTEXT = 17, COLOR_BTNTEXT = 18, COLOR_BTNHIGHLIGHT = 20,
              COLOR_3DHIGHLIGHT = 20, COLOR_3DDKSHADOW = 21, COLOR_3DLIGHT = 22, COLOR_INFOTEXT = 23, COLOR_INFOBK = 24;

// ---- Messages -------------------------------------------------------------------------------------------------------

struct MSG
{
    // Null for a message posted to the thread and not to a window; dispatching alone would lose
    // it.
    HWND hwnd;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    DWORD time;
    // In screen coordinates, while lParam of most mouse messages is relative to the client area.
    POINT pt;
};

// The FIRST and LAST names bound ranges for filters: keys run from 0x0100 to 0x0109, the mouse
// from 0x0200 to 0x020A. They repeat other numbers, so WM_KEYFIRST and WM_KEYDOWN can't both be
// cases of one switch. From WM_USER up, the meaning depends on the window's class; from WM_APP up,
// numbers are for the program's own use.
constexpr UINT WM_NULL = 0x0000, WM_CREATE = 0x0001, WM_DESTROY = 0x0002, WM_MOVE = 0x0003, WM_SIZE = 0x0005,
               WM_ACTIVATE = 0x0006, WM_SETFOCUS = 0x0007, WM_KILLFOCUS = 0x0008, WM_ENABLE = 0x000A,
               WM_SETREDRAW = 0x000B, WM_SETTEXT = 0x000C, WM_GETTEXT = 0x000D, WM_GETTEXTLENGTH = 0x000E,
               WM_PAINT = 0x000F, WM_CLOSE = 0x0010, WM_QUIT = 0x0012, WM_ERASEBKGND = 0x0014,
               WM_SYSCOLORCHANGE = 0x0015, WM_SHOWWINDOW = 0x0018, WM_ACTIVATEAPP = 0x001C, WM_CANCELMODE = 0x001F,
               WM_SETCURSOR = 0x0020, WM_MOUSEACTIVATE = 0x0021, WM_GETMINMAXINFO = 0x0024, WM_SETFONT = 0x0030,
               WM_GETFONT = 0x0031, WM_WINDOWPOSCHANGING = 0x0046, WM_WINDOWPOSCHANGED = 0x0047, WM_COPYDATA = 0x004A,
               WM_NOTIFY = 0x004E, WM_CONTEXTMENU = 0x007B, WM_STYLECHANGED = 0x007D, WM_NCCREATE = 0x0081,
               WM_NCDESTROY = 0x0082, WM_NCCALCSIZE = 0x0083, WM_NCHITTEST = 0x0084, WM_NCPAINT = 0x0085,
               WM_NCACTIVATE = 0x0086, WM_GETDLGCODE = 0x0087, WM_NCMOUSEMOVE = 0x00A0, WM_NCLBUTTONDOWN = 0x00A1,
               WM_NCLBUTTONUP = 0x00A2, WM_NCLBUTTONDBLCLK = 0x00A3, WM_KEYFIRST = 0x0100, WM_KEYDOWN = 0x0100,
               WM_KEYUP = 0x0101, WM_CHAR = 0x0102, WM_SYSKEYDOWN = 0x0104, WM_SYSKEYUP = 0x0105, WM_SYSCHAR = 0x0106,
               WM_KEYLAST = 0x0109, WM_COMMAND = 0x0111, WM_SYSCOMMAND = 0x0112, WM_TIMER = 0x0113, WM_HSCROLL = 0x0114,
               WM_VSCROLL = 0x0115, WM_INITMENU = 0x0116, WM_INITMENUPOPUP = 0x0117, WM_MENUSELECT = 0x011F,
               WM_CTLCOLOREDIT = 0x0133, WM_CTLCOLORLISTBOX = 0x0134, WM_CTLCOLORBTN = 0x0135,
               WM_CTLCOLORSTATIC = 0x0138, WM_MOUSEFIRST = 0x0200, WM_MOUSEMOVE = 0x0200, WM_LBUTTONDOWN = 0x0201,
               WM_LBUTTONUP = 0x0202, WM_LBUTTONDBLCLK = 0x0203, WM_RBUTTONDOWN = 0x0204, WM_RBUTTONUP = 0x0205,
               WM_RBUTTONDBLCLK = 0x0206, WM_MBUTTONDOWN = 0x0207, WM_MBUTTONUP = 0x0208, WM_MBUTTONDBLCLK = 0x0209,
               WM_MOUSEWHEEL = 0x020A, WM_MOUSELAST = 0x020A, WM_PARENTNOTIFY = 0x0210, WM_ENTERMENULOOP = 0x0211,
               WM_EXITMENULOOP = 0x0212, WM_SIZING = 0x0214, WM_CAPTURECHANGED = 0x0215, WM_MOVING = 0x0216,
               WM_MDIACTIVATE = 0x0222, WM_ENTERSIZEMOVE = 0x0231, WM_EXITSIZEMOVE = 0x0232, WM_DROPFILES = 0x0233,
               WM_CUT = 0x0300, WM_COPY = 0x0301, WM_PASTE = 0x0302, WM_CLEAR = 0x0303, WM_UNDO = 0x0304,
               WM_RENDERFORMAT = 0x0305, WM_PRINT = 0x0317, WM_PRINTCLIENT = 0x0318, WM_INITIALUPDATE = 0x0364,
               WM_IDLEUPDATECMDUI = 0x036A, WM_FLOATSTATUS = 0x036D, WM_USER = 0x0400, WM_APP = 0x8000;

// The system uses the low four bits of wParam itself: mask with 0xFFF0 before comparing, so that
// 0xF032 is recognised as SC_MAXIMIZE.
constexpr UINT SC_MINIMIZE = 0xF020, SC_MAXIMIZE = 0xF030, SC_CLOSE = 0xF060, SC_RESTORE = 0xF120;
constexpr UINT SIZE_RESTORED = 0, SIZE_MINIMIZED = 1, SIZE_MAXIMIZED = 2;
// Found in the low half of WM_ACTIVATE's wParam. The high half tells whether the window is
// minimized, so compare LOWORD and not the whole.
constexpr UINT WA_INACTIVE = 0, WA_ACTIVE = 1, WA_CLICKACTIVE = 2;
constexpr UINT MA_ACTIVATE = 1, MA_ACTIVATEANDEAT = 2, MA_NOACTIVATE = 3, MA_NOACTIVATEANDEAT = 4;
constexpr UINT PM_NOREMOVE = 0, PM_REMOVE = 1;
constexpr DWORD PRF_CHECKVISIBLE = 1, PRF_NONCLIENT = 2, PRF_CLIENT = 4, PRF_ERASEBKGND = 8, PRF_CHILDREN = 0x10,
                PRF_OWNED = 0x20;
constexpr UINT DLGC_WANTARROWS = 1, DLGC_WANTTAB = 2, DLGC_WANTALLKEYS = 4, DLGC_WANTCHARS = 0x80;

// The eight sizing edges and corners are consecutive, from HTLEFT to HTBOTTOMRIGHT, so a range
// test from 10 to 17 finds them. The two negative codes need a signed type.
constexpr int HTERROR = -2, HTTRANSPARENT = -1, HTNOWHERE = 0, HTCLIENT = 1, HTCAPTION = 2, HTSYSMENU = 3, HTMENU = 5,
              HTHSCROLL = 6, HTVSCROLL = 7, HTMINBUTTON = 8, HTMAXBUTTON = 9, HTLEFT = 10, HTRIGHT = 11, HTTOP = 12,
              HTTOPLEFT = 13, HTTOPRIGHT = 14, HTBOTTOM = 15, HTBOTTOMLEFT = 16, HTBOTTOMRIGHT = 17, HTBORDER = 18,
              HTCLOSE = 20;

constexpr UINT MK_LBUTTON = 1, MK_RBUTTON = 2, MK_SHIFT = 4, MK_CONTROL = 8, MK_MBUTTON = 0x10, MK_ALT = 0x20;
// One notch. Finer wheels send less at a time, so fractions must be added up: three turns of 40
// make one notch.
constexpr int WHEEL_DELTA = 120;

// Numbers of keys, not of characters: VK_DELETE is 46, which as a character is a full stop. They
// belong with WM_KEYDOWN and not with WM_CHAR. The function keys are consecutive, so key number n
// is VK_F1 + n - 1.
constexpr int VK_LBUTTON = 1, VK_RBUTTON = 2, VK_MBUTTON = 4, VK_BACK = 8, VK_TAB = 9, VK_RETURN = 13, VK_SHIFT = 16,
              VK_CONTROL = 17, VK_MENU = 18, VK_PAUSE = 19, VK_CAPITAL = 20, VK_ESCAPE = 27, VK_SPACE = 32,
              VK_PRIOR = 33, VK_NEXT = 34, VK_END = 35, VK_HOME = 36, VK_LEFT = 37, VK_UP = 38, VK_RIGHT = 39,
              VK_DOWN = 40, VK_INSERT = 45, VK_DELETE = 46, VK_LWIN = 91, VK_APPS = 93, VK_NUMPAD0 = 96,
              VK_MULTIPLY = 106, VK_ADD = 107, VK_SUBTRACT = 109, VK_DECIMAL = 110, VK_DIVIDE = 111, VK_F1 = 112,
              VK_F2 = 113, VK_F3 = 114, VK_F4 = 115, VK_F5 = 116, VK_F6 = 117, VK_F7 = 118, VK_F8 = 119, VK_F9 = 120,
              VK_F10 = 121, VK_F11 = 122, VK_F12 = 123, VK_OEM_PLUS = 187, VK_OEM_MINUS = 189;

// ---- Windows --------------------------------------------------------------------------------------------------------

constexpr DWORD WS_POPUP = 0x80000000, WS_CHILD = 0x40000000, WS_MINIMIZE = 0x20000000, WS_VISIBLE = 0x10000000,
                WS_DISABLED = 0x08000000, WS_CLIPSIBLINGS = 0x04000000, WS_CLIPCHILDREN = 0x02000000,
                WS_MAXIMIZE = 0x01000000, WS_CAPTION = 0x00C00000, WS_BORDER = 0x00800000, WS_DLGFRAME = 0x00400000,
                WS_VSCROLL = 0x00200000, WS_HSCROLL = 0x00100000, WS_SYSMENU = 0x00080000, WS_THICKFRAME = 0x00040000,
                WS_MINIMIZEBOX = 0x00020000, WS_TABSTOP = 0x00010000, WS_MAXIMIZEBOX = 0x00010000,
                WS_OVERLAPPEDWINDOW = 0x00CF0000;
constexpr DWORD WS_EX_DLGMODALFRAME = 1, WS_EX_NOPARENTNOTIFY = 4, WS_EX_TOPMOST = 8, WS_EX_ACCEPTFILES = 0x10,
                WS_EX_TRANSPARENT = 0x20, WS_EX_MDICHILD = 0x40, WS_EX_TOOLWINDOW = 0x80, WS_EX_CLIENTEDGE = 0x200,
                WS_EX_CONTROLPARENT = 0x10000, WS_EX_STATICEDGE = 0x20000, WS_EX_NOACTIVATE = 0x08000000;
constexpr DWORD FWS_ADDTOTITLE = 0x8000, FWS_PREFIXTITLE = 0x4000, FWS_SNAPTOBARS = 0x2000;
constexpr UINT CS_VREDRAW = 1, CS_HREDRAW = 2, CS_DBLCLKS = 8, CS_OWNDC = 0x20;

struct CREATESTRUCTW
{
    // The last argument of the window's creation, handed on unchanged; the usual way to give a
    // window its object in WM_NCCREATE.
    LPVOID lpCreateParams;
    HINSTANCE hInstance;
    HMENU hMenu;
    HWND hwndParent;
    // Height before width and y before x, the reverse of WINDOWPOS: set these by name and not by
    // position.
    int cy, cx, y, x;
    // Signed, while the WS_ constants are unsigned. With WS_POPUP, the top bit, it is negative, so
    // cast it to DWORD before comparing.
    LONG style;
    // The class may be a number in place of a text: ask IS_INTRESOURCE before reading it.
    LPCWSTR lpszName, lpszClass;
    DWORD dwExStyle;
};
struct WNDCLASSW
{
    UINT style;
    WNDPROC lpfnWndProc;
    int cbClsExtra, cbWndExtra;
    HINSTANCE hInstance;
    HICON hIcon;
    HCURSOR hCursor;
    // May also hold a system colour number plus 1, cast to a handle: COLOR_WINDOW is passed as 6.
    // The 1 keeps colour 0 apart from null, which means no background.
    HBRUSH hbrBackground;
    LPCWSTR lpszMenuName, lpszClassName;
};
struct WINDOWPOS
{
    HWND hwnd, hwndInsertAfter;
    int x, y, cx, cy;
    // SWP_ bits that say which members count: x and y mean nothing with SWP_NOMOVE, nor cx and cy
    // with SWP_NOSIZE.
    UINT flags;
};
struct WINDOWPLACEMENT
{
    // length must be set to the structure's size before it is passed to the system.
    UINT length, flags, showCmd;
    POINT ptMinPosition, ptMaxPosition;
    // The place that the window returns to when restored, even while it is maximized or minimized.
    RECT rcNormalPosition;
};
struct MINMAXINFO
{
    // Arrives filled with the system's defaults, so a handler of WM_GETMINMAXINFO changes only the
    // limits that it cares about.
    POINT ptReserved, ptMaxSize, ptMaxPosition, ptMinTrackSize, ptMaxTrackSize;
};
struct NMHDR
{
    // This header opens each notification structure. Read it first through lParam, and cast to the
    // longer type only once code has told which one it is.
    HWND hwndFrom;
    UINT_PTR idFrom;
    UINT code;
};
struct MOUSEHOOKSTRUCT
{
    POINT pt;
    HWND hwnd;
    UINT wHitTestCode;
    ULONG_PTR dwExtraInfo;
};
struct SCROLLINFO
{
    // fMask holds SIF_ bits. Members without their bit are neither read nor filled.
    UINT cbSize, fMask;
    int nMin, nMax;
    // The page shortens the way of the thumb: the last position is nMax - nPage + 1, so 0 to 99
    // with a page of 10 ends at 90.
    UINT nPage;
    // nTrackPos has 32 bits, while the scroll messages carry only 16; long ranges must read the
    // position here during a drag.
    int nPos, nTrackPos;
};
struct NONCLIENTMETRICSW
{
    UINT cbSize;
    int iBorderWidth, iScrollWidth, iScrollHeight, iCaptionWidth, iCaptionHeight;
    LOGFONTW lfCaptionFont, lfSmCaptionFont, lfMenuFont, lfStatusFont, lfMessageFont;
};

// These four are places in the stacking order, not windows, and have a meaning only where a window
// to insert after is expected.
inline const HWND HWND_TOP = nullptr;
inline const HWND HWND_BOTTOM = reinterpret_cast<HWND>(uintptr_t{1});
inline const HWND HWND_TOPMOST = reinterpret_cast<HWND>(~uintptr_t{0});
inline const HWND HWND_NOTOPMOST = reinterpret_cast<HWND>(~uintptr_t{1});
// The smallest int, a mark and not a coordinate: test for it before adding a width to it.
constexpr int CW_USEDEFAULT = static_cast<int>(0x80000000);

// The NO bits switch things off, so a call with flags 0 moves, sizes, restacks and activates the
// window.
constexpr UINT SWP_NOSIZE = 1, SWP_NOMOVE = 2, SWP_NOZORDER = 4, SWP_NOREDRAW = 8, SWP_NOACTIVATE = 0x10,
               SWP_FRAMECHANGED = 0x20, SWP_SHOWWINDOW = 0x40, SWP_HIDEWINDOW = 0x80, SWP_NOOWNERZORDER = 0x200,
               SWP_NOSENDCHANGING = 0x400;
constexpr UINT RDW_INVALIDATE = 1, RDW_INTERNALPAINT = 2, RDW_ERASE = 4, RDW_VALIDATE = 8, RDW_NOCHILDREN = 0x40,
               RDW_ALLCHILDREN = 0x80, RDW_UPDATENOW = 0x100, RDW_ERASENOW = 0x200, RDW_FRAME = 0x400;
constexpr int SW_HIDE = 0, SW_SHOWNORMAL = 1, SW_SHOWMINIMIZED = 2, SW_SHOWMAXIMIZED = 3, SW_SHOWNOACTIVATE = 4,
              SW_SHOW = 5, SW_MINIMIZE = 6, SW_SHOWMINNOACTIVE = 7, SW_SHOWNA = 8, SW_RESTORE = 9;
// Negative numbers are the system's own values; offsets from 0 up address the extra bytes that the
// class asked for with cbWndExtra.
constexpr int GWL_WNDPROC = -4, GWL_HINSTANCE = -6, GWL_ID = -12, GWL_STYLE = -16, GWL_EXSTYLE = -20,
              GWL_USERDATA = -21, GWLP_WNDPROC = GWL_WNDPROC, GWLP_USERDATA = GWL_USERDATA;
constexpr UINT GW_HWNDFIRST = 0, GW_HWNDLAST = 1, GW_HWNDNEXT = 2, GW_HWNDPREV = 3, GW_OWNER = 4, GW_CHILD = 5;
constexpr UINT GA_PARENT = 1, GA_ROOT = 2, GA_ROOTOWNER = 3;

constexpr int SB_HORZ = 0, SB_VERT = 1, SB_CTL = 2, SB_BOTH = 3;
// Horizontal bars use the same codes, with "up" for left. SB_THUMBTRACK comes during a drag,
// SB_THUMBPOSITION when it ends.
constexpr int SB_LINEUP = 0, SB_LINEDOWN = 1, SB_PAGEUP = 2, SB_PAGEDOWN = 3, SB_THUMBPOSITION = 4, SB_THUMBTRACK = 5,
              SB_TOP = 6, SB_BOTTOM = 7, SB_ENDSCROLL = 8;
// SIF_ALL is 1 + 2 + 4 + 16. SIF_DISABLENOSCROLL isn't part of it and must be added by hand.
constexpr UINT SIF_RANGE = 1, SIF_PAGE = 2, SIF_POS = 4, SIF_DISABLENOSCROLL = 8, SIF_TRACKPOS = 16, SIF_ALL = 23;

constexpr int SM_CXSCREEN = 0, SM_CYSCREEN = 1, SM_CXVSCROLL = 2, SM_CYHSCROLL = 3, SM_CYCAPTION = 4, SM_CXBORDER = 5,
              SM_CYBORDER = 6, SM_CXDLGFRAME = 7, SM_CYDLGFRAME = 8, SM_CXICON = 11, SM_CYICON = 12, SM_CXCURSOR = 13,
              SM_CYCURSOR = 14, SM_CYMENU = 15, SM_CXMIN = 28, SM_CYMIN = 29, SM_CXFRAME = 32, SM_CYFRAME = 33,
              SM_CXDOUBLECLK = 36, SM_CYDOUBLECLK = 37, SM_CXEDGE = 45, SM_CYEDGE = 46, SM_CXSMICON = 49,
              SM_CYSMICON = 50, SM_CYSMCAPTION = 51, SM_CXMENUCHECK = 71, SM_CYMENUCHECK = 72, SM_CXDRAG = 68,
              SM_CYDRAG = 69, SM_CXVIRTUALSCREEN = 78, SM_CYVIRTUALSCREEN = 79;
constexpr UINT SPI_GETNONCLIENTMETRICS = 41, SPI_GETWORKAREA = 48, SPI_GETANIMATION = 72, SPI_SETANIMATION = 73,
               SPI_GETWHEELSCROLLLINES = 104;
// A hook acts only on HC_ACTION or above; a negative code must go straight to the next hook.
constexpr int WH_MOUSE = 7, HC_ACTION = 0;

// ---- Menus ----------------------------------------------------------------------------------------------------------

struct MENUITEMINFOW
{
    // fMask holds MIIM_ bits that say which members are read or filled, so a member set without
    // its bit has no effect.
    UINT cbSize, fMask, fType, fState, wID;
    HMENU hSubMenu;
    HBITMAP hbmpChecked, hbmpUnchecked;
    ULONG_PTR dwItemData;
    LPWSTR dwTypeData;
    // When a text is asked for, this is the room on entry and the length on return. Set it again
    // before each query, or the next text is cut to the length of the last.
    UINT cch;
    HBITMAP hbmpItem;
};
struct TPMPARAMS
{
    UINT cbSize;
    RECT rcExclude;
};
struct ACCEL
{
    BYTE fVirt;
    // With FVIRTKEY in fVirt, key is a VK_ number; without it, a character.
    WORD key, cmd;
};
// Those equal to 0 are the absence of another bit: an item is enabled when neither MF_GRAYED nor
// MF_DISABLED is set, and MF_STRING can't be tested with "and".
constexpr UINT MF_BYCOMMAND = 0, MF_BYPOSITION = 0x400, MF_ENABLED = 0, MF_GRAYED = 1, MF_DISABLED = 2, MF_STRING = 0,
               MF_BITMAP = 4, MF_UNCHECKED = 0, MF_CHECKED = 8, MF_POPUP = 0x10, MF_MENUBARBREAK = 0x20,
               MF_HILITE = 0x80, MF_OWNERDRAW = 0x100, MF_SEPARATOR = 0x800, MF_DEFAULT = 0x1000;
constexpr UINT MFT_STRING = 0, MFT_BITMAP = 4, MFT_MENUBARBREAK = 0x20, MFT_MENUBREAK = 0x40, MFT_OWNERDRAW = 0x100,
               MFT_RADIOCHECK = 0x200, MFT_SEPARATOR = 0x800;
// MFS_GRAYED joins MF_GRAYED and MF_DISABLED, so a test with "and" is true if either is set.
constexpr UINT MFS_GRAYED = 3, MFS_CHECKED = 8, MFS_DEFAULT = 0x1000;
constexpr UINT MIIM_STATE = 1, MIIM_ID = 2, MIIM_SUBMENU = 4, MIIM_CHECKMARKS = 8, MIIM_TYPE = 0x10, MIIM_DATA = 0x20,
               MIIM_STRING = 0x40, MIIM_BITMAP = 0x80, MIIM_FTYPE = 0x100;
// With TPM_RETURNCMD, the menu answers with the chosen command and not with success. 0 then means
// that nothing was chosen, so no command may be 0.
constexpr UINT TPM_RIGHTBUTTON = 2, TPM_LEFTALIGN = 0, TPM_CENTERALIGN = 4, TPM_RIGHTALIGN = 8, TPM_VCENTERALIGN = 0x10,
               TPM_BOTTOMALIGN = 0x20, TPM_NONOTIFY = 0x80, TPM_RETURNCMD = 0x100;
constexpr BYTE FVIRTKEY = 1, FSHIFT = 4, FCONTROL = 8, FALT = 0x10;

// ---- Message boxes and dialogs --------------------------------------------------------------------------------------

constexpr int IDOK = 1, IDCANCEL = 2, IDABORT = 3, IDRETRY = 4, IDIGNORE = 5, IDYES = 6, IDNO = 7;
// Three fields in one number: buttons in the lowest hexadecimal digit, icon in the next, default
// button in the third. 0x123 asks Yes, No or Cancel with a question mark and the second button as
// default. MB_ICONWARNING contains the bits of two other icons, so mask with 0xF0 and compare.
constexpr UINT MB_OK = 0, MB_OKCANCEL = 1, MB_ABORTRETRYIGNORE = 2, MB_YESNOCANCEL = 3, MB_YESNO = 4,
               MB_RETRYCANCEL = 5, MB_ICONHAND = 0x10, MB_ICONSTOP = 0x10, MB_ICONERROR = 0x10, MB_ICONQUESTION = 0x20,
               MB_ICONEXCLAMATION = 0x30, MB_ICONWARNING = 0x30, MB_ICONINFORMATION = 0x40, MB_DEFBUTTON2 = 0x100,
               MB_DEFBUTTON3 = 0x200, MB_TASKMODAL = 0x2000;

struct OPENFILENAMEW
{
    DWORD lStructSize;
    HWND hwndOwner;
    HINSTANCE hInstance;
    LPCWSTR lpstrFilter; // pairs "text\0pattern\0", ended by an empty text
    LPWSTR lpstrCustomFilter;
    // nFilterIndex counts the pairs from 1, not from 0.
    DWORD nMaxCustFilter, nFilterIndex;
    // Read as the first proposal and then overwritten with the answer, so it must begin with a
    // zero when there is nothing to propose.
    LPWSTR lpstrFile;
    // Room in characters, with the final zero. With several files in the Explorer style, the
    // buffer holds the folder and then each name, all ended by zeros, so it must be much longer
    // than one path.
    DWORD nMaxFile;
    LPWSTR lpstrFileTitle;
    DWORD nMaxFileTitle;
    LPCWSTR lpstrInitialDir, lpstrTitle;
    DWORD Flags;
    // Places within the path: for C:\a\b.txt, the name begins at 5 and the extension, after its
    // dot, at 7.
    WORD nFileOffset, nFileExtension;
    LPCWSTR lpstrDefExt;
    LPARAM lCustData;
};
constexpr DWORD OFN_OVERWRITEPROMPT = 2, OFN_HIDEREADONLY = 4, OFN_ALLOWMULTISELECT = 0x200, OFN_PATHMUSTEXIST = 0x800,
                OFN_FILEMUSTEXIST = 0x1000, OFN_EXPLORER = 0x80000, OFN_NOREADONLYRETURN = 0x8000,
                OFN_ENABLESIZING = 0x800000;

// ---- Controls -------------------------------------------------------------------------------------------------------

constexpr DWORD SS_CENTER = 1, SS_RIGHT = 2, SS_ICON = 3, SS_BLACKRECT = 4, SS_ETCHEDFRAME = 0x12, SS_BITMAP = 0xE,
                SS_NOPREFIX = 0x80, SS_NOTIFY = 0x100, SS_SUNKEN = 0x1000;
constexpr DWORD ES_MULTILINE = 4, ES_PASSWORD = 0x20, ES_READONLY = 0x800;
constexpr UINT EM_GETSEL = 0xB0, EM_SETSEL = 0xB1, EM_LIMITTEXT = 0xC5, EM_GETMARGINS = 0xD4;
// Notification codes arrive in the high half of WM_COMMAND's wParam, with the control's number in
// the low half.
constexpr WORD EN_SETFOCUS = 0x100, EN_KILLFOCUS = 0x200, EN_CHANGE = 0x300;
// A menu command has the same 0 in the high half; a control is known by its handle in lParam.
constexpr WORD BN_CLICKED = 0;
constexpr DWORD LBS_NOTIFY = 1, LBS_MULTIPLESEL = 8, LBS_NOINTEGRALHEIGHT = 0x100, LBS_EXTENDEDSEL = 0x800;
constexpr UINT LB_ADDSTRING = 0x180, LB_RESETCONTENT = 0x184, LB_SETSEL = 0x185, LB_SETCURSEL = 0x186,
               LB_GETSEL = 0x187, LB_GETCURSEL = 0x188, LB_GETTEXT = 0x189, LB_GETTEXTLEN = 0x18A, LB_GETCOUNT = 0x18B,
               LB_GETTOPINDEX = 0x18E, LB_SETTOPINDEX = 0x197, LB_GETITEMRECT = 0x198, LB_SETCARETINDEX = 0x19E,
               LB_GETCARETINDEX = 0x19F, LB_SETITEMHEIGHT = 0x1A0, LB_GETITEMHEIGHT = 0x1A1, LB_ITEMFROMPOINT = 0x1A9;
// The answer of LB_GETCURSEL when nothing is selected: check it before using the result as an
// index.
constexpr int LB_ERR = -1;
constexpr WORD LBN_SELCHANGE = 1, LBN_DBLCLK = 2, LBN_SETFOCUS = 4, LBN_KILLFOCUS = 5;

struct TOOLINFOW
{
    UINT cbSize, uFlags;
    HWND hwnd;
    // A number chosen by the owner or, with TTF_IDISHWND, a window handle; hence the width of a
    // pointer. In the latter case rect isn't used.
    UINT_PTR uId;
    RECT rect;
    HINSTANCE hinst;
    LPWSTR lpszText;
    LPARAM lParam;
};
struct NMTTDISPINFOW
{
    NMHDR hdr;
    // May point to szText or to a longer text elsewhere, which must then outlive the handler,
    // since the tip reads it afterwards.
    LPWSTR lpszText;
    WCHAR szText[80];
    HINSTANCE hinst;
    UINT uFlags;
    LPARAM lParam;
};
constexpr UINT TTS_NOPREFIX = 2;
constexpr UINT TTF_IDISHWND = 1, TTF_TRACK = 0x20;
// All are WM_USER plus a small number, 0x401 being WM_USER + 1, so they make sense only when sent
// to a tooltip.
constexpr UINT TTM_ACTIVATE = 0x401, TTM_SETDELAYTIME = 0x403, TTM_RELAYEVENT = 0x407, TTM_GETTOOLCOUNT = 0x40D,
               TTM_WINDOWFROMPOINT = 0x410, TTM_SETMAXTIPWIDTH = 0x418, TTM_POP = 0x41C, TTM_ADDTOOLW = 0x432,
               TTM_DELTOOLW = 0x433, TTM_NEWTOOLRECTW = 0x434, TTM_UPDATETIPTEXTW = 0x439, TTM_UPDATE = 0x41D;
constexpr UINT TTDT_AUTOMATIC = 0, TTDT_RESHOW = 1, TTDT_AUTOPOP = 2, TTDT_INITIAL = 3;
// The notification code is unsigned in NMHDR, so -530 becomes 0xFFFFFDEE here; compared without
// the cast, signs would mix.
constexpr UINT TTN_NEEDTEXTW = static_cast<UINT>(-530);
// A mark in the place of a text, by which the tip asks for it with TTN_NEEDTEXTW each time. It
// must never be read as an address.
inline const LPWSTR LPSTR_TEXTCALLBACKW = reinterpret_cast<LPWSTR>(~uintptr_t{0});
constexpr UINT TCM_GETITEMCOUNT = 0x1304;

// ---- Cursors (numbers of the system's own shapes) -------------------------------------------------------------------

constexpr UINT IDC_ARROW = 32512, IDC_IBEAM = 32513, IDC_WAIT = 32514, IDC_CROSS = 32515, IDC_UPARROW = 32516,
               IDC_SIZENWSE = 32642, IDC_SIZENESW = 32643, IDC_SIZEWE = 32644, IDC_SIZENS = 32645, IDC_SIZEALL = 32646,
               IDC_NO = 32648, IDC_HAND = 32649, IDC_APPSTARTING = 32650, IDC_HELP = 32651;

// ---- Clipboard and data transfer ------------------------------------------------------------------------------------

using CLIPFORMAT = WORD;
// Fixed formats only. Those registered by name at run time are numbered from 0xC000, which still
// fits in CLIPFORMAT.
constexpr UINT CF_TEXT = 1, CF_BITMAP = 2, CF_METAFILEPICT = 3, CF_SYLK = 4, CF_DIF = 5, CF_TIFF = 6, CF_OEMTEXT = 7,
               CF_DIB = 8, CF_PALETTE = 9, CF_PENDATA = 10, CF_RIFF = 11, CF_WAVE = 12, CF_UNICODETEXT = 13,
               CF_ENHMETAFILE = 14, CF_HDROP = 15, CF_LOCALE = 16;
constexpr DWORD DVASPECT_CONTENT = 1;
constexpr DWORD TYMED_NULL = 0, TYMED_HGLOBAL = 1, TYMED_GDI = 16;
using DROPEFFECT = DWORD;
// DROPEFFECT_SCROLL is added to another effect: 0x80000001 is a copy while scrolling. Remove that
// bit before comparing.
constexpr DROPEFFECT DROPEFFECT_NONE = 0, DROPEFFECT_COPY = 1, DROPEFFECT_MOVE = 2, DROPEFFECT_LINK = 4,
                     DROPEFFECT_SCROLL = 0x80000000;
// GMEM_MOVEABLE gives a handle that must be locked to get an address; with LPTR, the handle is the
// address. GHND is 2 + 0x40, movable and cleared.
constexpr UINT GMEM_MOVEABLE = 2, GMEM_ZEROINIT = 0x40, GHND = 0x42, LMEM_ZEROINIT = 0x40, LPTR = 0x40;

// ---- Kernel and files -----------------------------------------------------------------------------------------------

constexpr DWORD ERROR_SUCCESS = 0, ERROR_FILE_NOT_FOUND = 2, ERROR_PATH_NOT_FOUND = 3, ERROR_ACCESS_DENIED = 5,
                ERROR_INVALID_HANDLE = 6, ERROR_NOT_ENOUGH_MEMORY = 8, ERROR_BAD_FORMAT = 11, ERROR_INVALID_DRIVE = 15,
                ERROR_NO_MORE_FILES = 18, ERROR_WRITE_PROTECT = 19, ERROR_SHARING_VIOLATION = 32,
                ERROR_LOCK_VIOLATION = 33, ERROR_HANDLE_EOF = 38, ERROR_FILE_EXISTS = 80, ERROR_INVALID_PARAMETER = 87,
                ERROR_DISK_FULL = 112, ERROR_CALL_NOT_IMPLEMENTED = 120, ERROR_INSUFFICIENT_BUFFER = 122,
                ERROR_INVALID_NAME = 123, ERROR_MOD_NOT_FOUND = 126, ERROR_PROC_NOT_FOUND = 127,
                ERROR_NEGATIVE_SEEK = 131, ERROR_DIR_NOT_EMPTY = 145, ERROR_NOT_LOCKED = 158,
                ERROR_SIGNAL_PENDING = 162, ERROR_ALREADY_EXISTS = 183, ERROR_BAD_EXE_FORMAT = 193,
                ERROR_FILENAME_EXCED_RANGE = 206, ERROR_NOT_OWNER = 288, ERROR_IO_PENDING = 997,
                ERROR_INVALID_WINDOW_HANDLE = 1400, ERROR_INVALID_MENU_HANDLE = 1401, ERROR_CLASS_ALREADY_EXISTS = 1410,
                ERROR_CLASS_DOES_NOT_EXIST = 1411, ERROR_RESOURCE_NAME_NOT_FOUND = 1815, ERROR_NOT_CONNECTED = 2250;

// Waiting for several objects answers WAIT_OBJECT_0 plus the index of the one that ended the wait,
// so compare with a range and not with WAIT_OBJECT_0 alone.
constexpr DWORD WAIT_OBJECT_0 = 0, WAIT_TIMEOUT = 258, WAIT_FAILED = 0xFFFFFFFF, MAXIMUM_WAIT_OBJECTS = 64;
constexpr DWORD QS_ALLINPUT = 0x04FF;
constexpr int THREAD_PRIORITY_IDLE = -15, THREAD_PRIORITY_LOWEST = -2, THREAD_PRIORITY_NORMAL = 0;
constexpr UINT SEM_FAILCRITICALERRORS = 1, SEM_NOOPENFILEERRORBOX = 0x8000;

constexpr DWORD GENERIC_READ = 0x80000000, GENERIC_WRITE = 0x40000000, FILE_SHARE_READ = 1, FILE_SHARE_WRITE = 2,
                FILE_SHARE_DELETE = 4;
// One of these, never a combination. CREATE_NEW fails if the file exists and CREATE_ALWAYS empties
// it; OPEN_ALWAYS keeps its content, and TRUNCATE_EXISTING fails if it's missing.
constexpr DWORD CREATE_NEW = 1, CREATE_ALWAYS = 2, OPEN_EXISTING = 3, OPEN_ALWAYS = 4, TRUNCATE_EXISTING = 5;
// INVALID_FILE_ATTRIBUTES has all bits set, so each test with "and" succeeds on it: a missing file
// would pass for a directory. Compare with it first.
constexpr DWORD FILE_ATTRIBUTE_READONLY = 1, FILE_ATTRIBUTE_HIDDEN = 2, FILE_ATTRIBUTE_DIRECTORY = 0x10,
                FILE_ATTRIBUTE_ARCHIVE = 0x20, FILE_ATTRIBUTE_NORMAL = 0x80, INVALID_FILE_ATTRIBUTES = 0xFFFFFFFF,
                FILE_FLAG_SEQUENTIAL_SCAN = 0x08000000, FILE_FLAG_RANDOM_ACCESS = 0x10000000,
                FILE_FLAG_DELETE_ON_CLOSE = 0x04000000;
// INVALID_FILE_SIZE may also be the low half of a true size; only the last error tells the two
// apart.
constexpr DWORD FILE_BEGIN = 0, FILE_END = 2, INVALID_FILE_SIZE = 0xFFFFFFFF;
constexpr DWORD LOCKFILE_FAIL_IMMEDIATELY = 1, LOCKFILE_EXCLUSIVE_LOCK = 2;
// Without MOVEFILE_REPLACE_EXISTING, a move onto an existing file fails. MOVEFILE_COPY_ALLOWED
// lets a file change volume by a copy and a deletion, which is no longer a single step.
constexpr DWORD MOVEFILE_REPLACE_EXISTING = 1, MOVEFILE_COPY_ALLOWED = 2, MOVEFILE_WRITE_THROUGH = 8;
constexpr DWORD PAGE_READWRITE = 4, FILE_MAP_WRITE = 2, FILE_MAP_READ = 4, FILE_MAP_ALL_ACCESS = 0xF001F;
constexpr DWORD FILE_NOTIFY_CHANGE_FILE_NAME = 1, FILE_NOTIFY_CHANGE_DIR_NAME = 2, FILE_NOTIFY_CHANGE_ATTRIBUTES = 4,
                FILE_NOTIFY_CHANGE_SIZE = 8, FILE_NOTIFY_CHANGE_LAST_WRITE = 0x10;
constexpr UINT DRIVE_UNKNOWN = 0, DRIVE_NO_ROOT_DIR = 1, DRIVE_FIXED = 3, DRIVE_REMOTE = 4;

struct WIN32_FIND_DATAW
{
    DWORD dwFileAttributes;
    FILETIME ftCreationTime, ftLastAccessTime, ftLastWriteTime;
    // The high half comes first. Widen it to 64 bits before shifting: 5 GiB is a high half of 1
    // and a low half of 0x40000000.
    DWORD nFileSizeHigh, nFileSizeLow, dwReserved0, dwReserved1;
    // The name alone, without its folder. A listing also contains "." and "..", which a recursive
    // walk must skip or it never ends.
    WCHAR cFileName[MAX_PATH];
    WCHAR cAlternateFileName[14];
};
struct WIN32_FILE_ATTRIBUTE_DATA
{
    DWORD dwFileAttributes;
    FILETIME ftCreationTime, ftLastAccessTime, ftLastWriteTime;
    DWORD nFileSizeHigh, nFileSizeLow;
};
struct OVERLAPPED
{
    ULONG_PTR Internal, InternalHigh;
    // Two halves of a 64-bit position in the file. The structure must stay where it is until the
    // operation is over, since the system writes to it meanwhile.
    DWORD Offset, OffsetHigh;
    HANDLE hEvent;
};
struct OSVERSIONINFOW
{
    // The first member must hold the structure's size before the call.
    DWORD dwOSVersionInfoSize, dwMajorVersion, dwMinorVersion, dwBuildNumber, dwPlatformId;
    WCHAR szCSDVersion[128];
};

// ---- Texts ----------------------------------------------------------------------------------------------------------

constexpr UINT CP_ACP = 0, CP_UTF8 = 65001;
// The cache in text_locale.cpp uses the three NORM_ flags as an index from 0 to 7; a new one or
// other values would need a larger array there. The LCMAP_ bits lie apart, so that LCMapStringW
// can take both kinds in one number.
constexpr DWORD NORM_IGNORECASE = 1, NORM_IGNORENONSPACE = 2, NORM_IGNORESYMBOLS = 4, LCMAP_LOWERCASE = 0x100,
                LCMAP_UPPERCASE = 0x200;
// Subtract CSTR_EQUAL to get a sign as strcmp gives it. "Greater" is 3, and 0 is a failure and not
// equality.
constexpr int CSTR_LESS_THAN = 1, CSTR_EQUAL = 2;
// CompareStringW treats both defaults as French, number 1036.
constexpr LCID LOCALE_USER_DEFAULT = 0x400, LOCALE_SYSTEM_DEFAULT = 0x800, LOCALE_FRENCH = 1036;
// With FORMAT_MESSAGE_ALLOCATE_BUFFER, the caller passes the address of a pointer and frees the
// text with LocalFree. System messages need FORMAT_MESSAGE_IGNORE_INSERTS when no arguments are
// passed, since a %1 in them would look for one.
constexpr DWORD FORMAT_MESSAGE_ALLOCATE_BUFFER = 0x100, FORMAT_MESSAGE_IGNORE_INSERTS = 0x200,
                FORMAT_MESSAGE_FROM_STRING = 0x400, FORMAT_MESSAGE_FROM_SYSTEM = 0x1000;

// ---- Identifiers of the application framework -----------------------------------------------------------------------

constexpr UINT ID_FILE_NEW = 57600, ID_FILE_OPEN = 57601, ID_FILE_CLOSE = 57602, ID_FILE_SAVE = 57603,
               ID_FILE_SAVE_AS = 57604, ID_EDIT_CLEAR = 57632, ID_EDIT_COPY = 57634, ID_EDIT_CUT = 57635,
               ID_EDIT_PASTE = 57637, ID_EDIT_UNDO = 57643, ID_EDIT_REDO = 57644, ID_APP_EXIT = 57665,
               AFX_IDW_PANE_FIRST = 0xE900;
