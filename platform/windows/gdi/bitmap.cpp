/*
 * Makes bitmaps and carries pixels between them and the layouts of callers, BMP data and Qt
 * images. Whatever its nominal depth, a bitmap holds one 32-bit QRgb per pixel, top row first;
 * pCreeBitmap allocates it and hEnregistre gives it a handle. LitLigne turns a packed row into
 * such pixels and CEcritLigne packs them again, so CreateBitmap, SetDIBits and GetDIBits only
 * choose rows, masks and colour tables. DIB data from elsewhere is checked against its length
 * first and then goes through SetDIBits. bImageLisible judges a picture by its format and, for
 * JPEG, by its number of scans.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cstring>
#include <new>
#include <QFileInfo>
#include <QImageReader>
#include <QtEndian>
#include <span>

// Answers null for a negative size, for too many pixels or when memory is short. An empty size
// becomes one black pixel of depth 1, so callers that copy pixels must test the size they asked
// for, not the one they got.
std::shared_ptr<CBitmapGdi> pCreeBitmap(int nLargeur, int nHauteur, int nBits)
{
    constexpr int64_t NPIXELSMAX = 1 << 27; // half a gigabyte
    if (nLargeur < 0 || nHauteur < 0) return nullptr;
    if (nLargeur == 0 || nHauteur == 0) nLargeur = nHauteur = nBits = 1;
    // Multiplied in 64 bits: 65536 x 65536 would be 0 in 32 bits and pass the test.
    const int64_t nPixels = int64_t{nLargeur} * nHauteur;
    if (nPixels > NPIXELSMAX) return nullptr;
    tPIXELS pPixels = pPrendPixels(static_cast<std::size_t>(nPixels));
    if (!pPixels) return nullptr;
    std::fill_n(pPixels.get(), nPixels, NNOIR);
    return std::make_shared<CBitmapGdi>(std::move(pPixels), nLargeur, nHauteur, nBits);
}

// ---- Rows of pixels -----------------------------------------------------------------------------

namespace {

// Rounds up: 5 gives 8, 33 gives 0. bEnteteValide uses it the other way, to accept only a depth
// that comes back unchanged.
int nProfondeur(int nBits) // the next depth that exists, 0 for none
{
    for (const int n : {1, 4, 8, 16, 24, 32})
        if (nBits <= n) return n;
    return 0;
}

// Bytes of a row, rounded up to nMultiple bytes: 2 for CreateBitmap, 4 for DIBs, 1 for the bare
// pixels. Three pixels of 24 bits are 72 bits; with a multiple of 4 that makes 3 groups of 32
// bits, so 12 bytes.
constexpr int64_t nOctetsLigne(int64_t nLargeur, int nBits, int nMultiple)
{
    const int64_t nBitsMultiple = nMultiple * 8;
    return (nLargeur * nBits + nBitsMultiple - 1) / nBitsMultiple * nMultiple;
}

// Colours of the depths that have a table: black and white, the sixteen of old, a cube of 216.
std::vector<QRgb> tabCouleurs(int nBits)
{
    std::vector<QRgb> tab;
    if (nBits == 1) tab = {NNOIR, NBLANC};
    if (nBits == 4)
        for (int i = 0; i < 16; ++i) {
            // Bits 0, 1 and 2 of the index switch red, green and blue: 1 is dark red (128), 9
            // bright red (255). The two greys break the pattern: 7 has 192, and 8 has 128 although
            // its three bits are 0.
            const int n = i == 7 ? 192 : i < 8 ? 128 : 255;
            tab.push_back(i == 8 ? qRgb(128, 128, 128) : qRgb(i & 1 ? n : 0, i & 2 ? n : 0, i & 4 ? n : 0));
        }
    // Six steps of 51 for each colour, red slowest: 37 gives (51, 0, 51), 215 white. The 40 places
    // left are filled with black below.
    if (nBits == 8)
        for (int i = 0; i < 216; ++i) tab.push_back(qRgb(i / 36 * 51, i / 6 % 6 * 51, i % 6 * 51));
    if (nBits <= 8) tab.resize(size_t{1} << nBits, NNOIR);
    return tab;
}

// The smallest sum of squared differences wins. Between equals the first one does, so black gives
// 0 and not one of the black entries that fill up the table.
int nPlusProche(const std::vector<QRgb>& tab, QRgb n)
{
    const auto nEcart = [n](QRgb c) {
        const int r = qRed(c) - qRed(n), v = qGreen(c) - qGreen(n), b = qBlue(c) - qBlue(n);
        return r * r + v * v + b * b;
    };
    return static_cast<int>(
        std::min_element(tab.begin(), tab.end(), [&](QRgb a, QRgb b) { return nEcart(a) < nEcart(b); }) - tab.begin());
}

// Copied byte for byte to and from the three masks behind a header, so the order red, green, blue
// and the lack of other fields matter.
struct stMASQUES
{
    DWORD nRouge = 0xFF0000, nVert = 0xFF00, nBleu = 0xFF;
};
constexpr stMASQUES MASQUES565{0xF800, 0x07E0, 0x001F}, MASQUES555{0x7C00, 0x03E0, 0x001F};

// The bits of a mask, spread over 0 to 255.
int nComposante(DWORD nPixel, DWORD nMasque)
{
    if (!nMasque) return 0;
    // The lowest set bit gives the shift. For red in MASQUES565 the shift is 11 and nMax 31, so 16
    // becomes 16 * 255 / 31 = 131. 64 bits are needed because a wide mask times 255 overflows 32.
    const int nDecalage = std::countr_zero(nMasque);
    const uint64_t nMax = nMasque >> nDecalage;
    return static_cast<int>(((nPixel & nMasque) >> nDecalage) * uint64_t{255} / nMax);
}
DWORD nDansMasque(int nValeur, DWORD nMasque)
{
    if (!nMasque) return 0;
    const int nDecalage = std::countr_zero(nMasque);
    const uint64_t nMax = nMasque >> nDecalage;
    // Rounds to the nearest, which makes up for what nComposante cut off: 131 gives (131 * 31 +
    // 127) / 255 = 16 again.
    return static_cast<DWORD>((nValeur * nMax + 127) / 255) << nDecalage & nMasque;
}

// Writes one row of pixels in another depth.
class CEcritLigne
{
public:
    CEcritLigne(int nBits, const stMASQUES& masques)
        : m_nBits(nBits), m_masques(masques), m_tabCouleurs(tabCouleurs(nBits))
    {
    }
    void operator()(const QRgb* pPixels, int nLargeur, BYTE* p)
    {
        // The layout is already that of the pixels, and the copy keeps the top byte too.
        if (m_nBits == 32 && m_masques.nRouge == 0xFF0000) {
            std::memcpy(p, pPixels, size_t(nLargeur) * 4);
            return;
        }
        // Indices are or-ed into their bytes below, so old bits must go first. Only the bytes that
        // hold pixels are cleared; padding is the caller's matter.
        if (m_nBits <= 8) std::memset(p, 0, nOctetsLigne(nLargeur, m_nBits, 1));
        for (int x = 0; x < nLargeur; ++x) {
            const QRgb n = pPixels[x];
            if (m_nBits <= 8) {
                // The leftmost pixel has the highest bits. At 4 bits, pixel 0 is shifted by 4 and
                // pixel 1 by 0 in the same byte; at 1 bit, pixel 9 is shifted by 6 in byte 1.
                p[x * m_nBits / 8] |= nIndice(n) << (8 - m_nBits - x * m_nBits % 8);
            } else if (m_nBits == 24) {
                // On a little-endian machine the low three bytes are blue, green, red, the order
                // of a DIB.
                std::memcpy(p + 3 * x, &n, 3);
            } else {
                const DWORD nPixel = nDansMasque(qRed(n), m_masques.nRouge) | nDansMasque(qGreen(n), m_masques.nVert) |
                                     nDansMasque(qBlue(n), m_masques.nBleu);
                std::memcpy(p + x * m_nBits / 8, &nPixel, m_nBits / 8);
            }
        }
    }

private:
    // Searching the table is slow and neighbours are often alike, so the last answer is kept. The
    // first values hold because each table of tabCouleurs begins with black.
    int nIndice(QRgb n)
    {
        if (n != m_nDernier) {
            m_nDernier = n;
            m_nIndice = nPlusProche(m_tabCouleurs, n);
        }
        return m_nIndice;
    }

    const int m_nBits;
    const stMASQUES m_masques;
    const std::vector<QRgb> m_tabCouleurs;
    QRgb m_nDernier = NNOIR;
    int m_nIndice = 0;
};

void LitLigne(const BYTE* p, int nBits, const stMASQUES& masques, const std::vector<QRgb>& tabCouleurs, int nLargeur,
              QRgb* pPixels)
{
    for (int x = 0; x < nLargeur; ++x) {
        if (nBits <= 8) {
            const size_t n = p[x * nBits / 8] >> (8 - nBits - x * nBits % 8) & ((1 << nBits) - 1);
            // A table may be shorter than the depth allows when biClrUsed says so; an index past
            // its end gives black.
            pPixels[x] = n < tabCouleurs.size() ? tabCouleurs[n] : NNOIR;
        } else if (nBits == 24) {
            pPixels[x] = qRgb(p[3 * x + 2], p[3 * x + 1], p[3 * x]);
        } else {
            DWORD n = 0;
            std::memcpy(&n, p + x * nBits / 8, nBits / 8);
            pPixels[x] =
                qRgb(nComposante(n, masques.nRouge), nComposante(n, masques.nVert), nComposante(n, masques.nBleu));
            // qRgb sets the top byte to 255. Here the bits outside the masks take its place, so
            // with the usual masks 0x80112233 comes through unchanged.
            if (nBits == 32)
                pPixels[x] = (pPixels[x] & 0xFFFFFF) | (n & ~(masques.nRouge | masques.nVert | masques.nBleu));
        }
    }
}

// biClrUsed 0 stands for a full table. At 8 bits, 10 colours take 40 bytes, and a count of 300 is
// cut to 256 entries.
size_t nOctetsTable(const BITMAPINFOHEADER& st)
{
    if (st.biBitCount > 8) return 0;
    const size_t nMax = size_t{1} << st.biBitCount;
    return sizeof(RGBQUAD) * (st.biClrUsed ? std::min<size_t>(st.biClrUsed, nMax) : nMax);
}

// True for black and white in either order: one entry is 0 and the sum then forces the other to be
// white. The fourth byte of each is ignored.
bool bNoirEtBlanc(const BYTE* pTable)
{
    DWORD tab[2];
    std::memcpy(tab, pTable, sizeof tab);
    return (tab[0] & 0xFFFFFF) + (tab[1] & 0xFFFFFF) == 0xFFFFFF &&
           ((tab[0] & 0xFFFFFF) == 0 || (tab[1] & 0xFFFFFF) == 0);
}

bool bEnteteValide(const BITMAPINFOHEADER& st)
{
    // Bounds both sides so that std::abs can't overflow on the height and a row's bytes times the
    // height stay far within 64 bits.
    constexpr int NCOTEMAX = 1 << 24;
    const bool bMasques = st.biCompression == BI_BITFIELDS && (st.biBitCount == 16 || st.biBitCount == 32);
    return st.biSize >= sizeof st && st.biWidth > 0 && st.biWidth <= NCOTEMAX && st.biHeight != 0 &&
           st.biHeight >= -NCOTEMAX && st.biHeight <= NCOTEMAX && st.biBitCount > 0 &&
           nProfondeur(st.biBitCount) == st.biBitCount && (st.biCompression == BI_RGB || bMasques);
}

// What the bitmap is like; answers its height.
int nDecrit(const CBitmapGdi& bitmap, BITMAPINFOHEADER& st)
{
    st.biWidth = bitmap.m_nLargeur;
    st.biHeight = bitmap.m_nHauteur;
    st.biPlanes = 1;
    st.biBitCount = static_cast<WORD>(bitmap.m_nBits);
    st.biCompression = bitmap.m_nBits == 16 || bitmap.m_nBits == 32 ? BI_BITFIELDS : BI_RGB;
    st.biXPelsPerMeter = st.biYPelsPerMeter = 0;
    st.biClrUsed = st.biClrImportant = 0;
    st.biSizeImage = static_cast<DWORD>(nOctetsLigne(st.biWidth, st.biBitCount, 4) * st.biHeight);
    return bitmap.m_nHauteur;
}

} // namespace

HBITMAP CreateBitmap(int nWidth, int nHeight, UINT uPlanes, UINT uBits, const void* pBits)
{
    const int nBits = uPlanes == 1 && uBits > 0 && uBits <= 32 ? nProfondeur(static_cast<int>(uBits)) : 0;
    std::shared_ptr<CBitmapGdi> p = nBits ? pCreeBitmap(nWidth, nHeight, nBits) : nullptr;
    // For an empty size the bitmap has one pixel, but the caller's buffer has none to read.
    if (p && pBits && nWidth && nHeight) {
        const int64_t nPas = nOctetsLigne(nWidth, nBits, 2);
        for (int y = 0; y < nHeight; ++y)
            LitLigne(static_cast<const BYTE*>(pBits) + y * nPas, nBits, nBits == 16 ? MASQUES565 : stMASQUES{},
                     tabCouleurs(nBits), nWidth, p->m_pPixels.get() + int64_t{y} * nWidth);
    }
    return static_cast<HBITMAP>(hEnregistre(p));
}

HBITMAP CreateCompatibleBitmap(HDC hDC, int nWidth, int nHeight)
{
    const CDc* p = pDc(hDC);
    return p ? static_cast<HBITMAP>(hEnregistre(pCreeBitmap(nWidth, nHeight, p->nBits()))) : nullptr;
}

// ---- Device-independent bitmaps -----------------------------------------------------------------

int GetDIBits(HDC hDC, HBITMAP hBitmap, UINT uStart, UINT uRows, void* pBits, BITMAPINFO* pInfo, UINT uUsage)
{
    const auto* p = pObjet<CBitmapGdi>(hBitmap);
    if (!p || !pDc(hDC) || !pInfo || pInfo->bmiHeader.biSize < sizeof(BITMAPINFOHEADER) || uUsage != DIB_RGB_COLORS)
        return 0;
    BITMAPINFOHEADER& st = pInfo->bmiHeader;
    // A depth of 0 asks for a description, so this must come before bEnteteValide, which would
    // refuse it.
    if (st.biBitCount == 0) return nDecrit(*p, st);
    if (!bEnteteValide(st)) return 0;
    const int64_t nPas = nOctetsLigne(st.biWidth, st.biBitCount, 4);
    const int nHauteur = std::abs(st.biHeight);
    if (nPas * nHauteur > 0x7FFFFFFF) return 0;
    st.biSizeImage = static_cast<DWORD>(nPas * nHauteur);
    if (!pBits) return nHauteur;

    stMASQUES masques = st.biBitCount == 16 ? MASQUES555 : stMASQUES{};
    auto* pTable = reinterpret_cast<BYTE*>(pInfo) + st.biSize;
    if (st.biCompression == BI_BITFIELDS) {
        if (st.biBitCount == 16) masques = MASQUES565;
        std::memcpy(pTable, &masques, sizeof masques);
    } else if (st.biBitCount <= 8) {
        // The full table is written whatever biClrUsed says: at 8 bits pInfo needs room for 256
        // entries behind its header.
        for (const QRgb n : tabCouleurs(st.biBitCount)) {
            const RGBQUAD rgb{BYTE(qBlue(n)), BYTE(qGreen(n)), BYTE(qRed(n)), 0};
            std::memcpy(pTable, &rgb, sizeof rgb);
            pTable += sizeof rgb;
        }
    }

    // Row uStart is counted from the bottom of a bottom-up image. What the bitmap lacks stays black.
    CEcritLigne ecrit(st.biBitCount, masques);
    // Columns to the right of the bitmap keep this black, since only nCommun pixels are copied
    // over each row.
    std::vector<QRgb> tabLigne(st.biWidth, NNOIR);
    const int nCommun = std::min(st.biWidth, p->m_nLargeur);
    int nLignes = 0;
    // The sum is made in 64 bits, so a huge uRows can't wrap round. Rows go to the start of pBits,
    // whatever uStart is.
    for (int64_t i = uStart; i < std::min<int64_t>(nHauteur, int64_t{uStart} + uRows); ++i, ++nLignes) {
        const int64_t y = st.biHeight > 0 ? p->m_nHauteur - 1 - i : i;
        if (y >= 0 && y < p->m_nHauteur)
            std::copy_n(p->m_pPixels.get() + y * p->m_nLargeur, nCommun, tabLigne.begin());
        else
            std::fill(tabLigne.begin(), tabLigne.end(), NNOIR);
        BYTE* pLigne = static_cast<BYTE*>(pBits) + nLignes * nPas;
        // Must come before the row is written: the last four bytes may also hold pixels, which
        // then overwrite the zeros.
        std::memset(pLigne + nPas - 4, 0, 4); // what pads the row
        ecrit(tabLigne.data(), st.biWidth, pLigne);
    }
    return nLignes;
}

int SetDIBits(HDC, HBITMAP hBitmap, UINT uStart, UINT uRows, const void* pBits, const BITMAPINFO* pInfo, UINT uUsage)
{
    auto* p = pObjet<CBitmapGdi>(hBitmap);
    if (!p || !pBits || !pInfo || uUsage != DIB_RGB_COLORS || !bEnteteValide(pInfo->bmiHeader)) return 0;
    const BITMAPINFOHEADER& st = pInfo->bmiHeader;
    const auto* pTable = reinterpret_cast<const BYTE*>(pInfo) + st.biSize;
    stMASQUES masques = st.biBitCount == 16 ? MASQUES555 : stMASQUES{};
    std::vector<QRgb> tabTable;
    if (st.biCompression == BI_BITFIELDS) std::memcpy(&masques, pTable, sizeof masques);
    if (st.biBitCount <= 8) {
        tabTable.resize(nOctetsTable(st) / sizeof(RGBQUAD));
        for (QRgb& n : tabTable) {
            n = qRgb(pTable[2], pTable[1], pTable[0]);
            pTable += sizeof(RGBQUAD);
        }
    }

    const int64_t nPas = nOctetsLigne(st.biWidth, st.biBitCount, 4);
    const int nHauteur = std::abs(st.biHeight), nCommun = std::min(st.biWidth, p->m_nLargeur);
    int nLignes = 0;
    for (int64_t i = uStart; i < std::min<int64_t>(nHauteur, int64_t{uStart} + uRows); ++i, ++nLignes) {
        const int64_t y = st.biHeight > 0 ? nHauteur - 1 - i : i;
        // Such a row still counts in the answer. An image 4 high going bottom-up into a bitmap 2
        // high skips i = 0 and 1 (y = 3 and 2) and fills the rest.
        if (y >= p->m_nHauteur) continue;
        QRgb* pLigne = p->m_pPixels.get() + y * p->m_nLargeur;
        LitLigne(static_cast<const BYTE*>(pBits) + nLignes * nPas, st.biBitCount, masques, tabTable, nCommun, pLigne);
        // LitLigne may have put any colour into a one-bit bitmap, so its pixels pass through
        // nVersMono before anyone sees them.
        if (p->bMono()) std::transform(pLigne, pLigne + nCommun, pLigne, nVersMono);
    }
    return nLignes;
}

// ---- Pictures from elsewhere --------------------------------------------------------------------

HBITMAP hBitmapDepuisDIB(std::span<const BYTE> tab)
{
    constexpr size_t NENTETEFICHIER = 14;
    DWORD nDebutPixels = 0;
    if (tab.size() >= NENTETEFICHIER && tab[0] == 'B' && tab[1] == 'M') {
        // The file counts its pixel offset from its own start. Taking off the 14 bytes makes it
        // count from the info header, like all that follows; 0 means that no offset is known.
        std::memcpy(&nDebutPixels, &tab[10], 4);
        if (nDebutPixels < NENTETEFICHIER) return nullptr;
        nDebutPixels -= NENTETEFICHIER;
        tab = tab.subspan(NENTETEFICHIER);
    }
    BITMAPINFOHEADER st;
    if (tab.size() < sizeof st) return nullptr;
    std::memcpy(&st, tab.data(), sizeof st);
    if (!bEnteteValide(st) || st.biSize > tab.size()) return nullptr;

    // Masks lie behind the first 40 bytes, within a longer header or after a plain one.
    const bool bMasques = st.biCompression == BI_BITFIELDS;
    const size_t nDebutTable = bMasques ? sizeof st : st.biSize;
    const size_t nTable = bMasques ? sizeof(stMASQUES) : nOctetsTable(st);
    // With masks and a plain header the pixels start at 40 + 12 = 52; with a header of 108 bytes
    // the masks lie inside it and 108 is the larger.
    const size_t nDebut = nDebutPixels ? nDebutPixels : std::max<size_t>(st.biSize, nDebutTable + nTable);
    const int nHauteur = std::abs(st.biHeight);
    const size_t nPixels = static_cast<size_t>(nOctetsLigne(st.biWidth, st.biBitCount, 4)) * nHauteur;
    // nDebut is tested before it is subtracted, so the difference can't wrap below zero.
    if (nDebutTable + nTable > tab.size() || nDebut > tab.size() || nPixels > tab.size() - nDebut) return nullptr;

    // Header and table in one aligned block, as SetDIBits takes them.
    std::vector<BYTE> tabInfo(sizeof(BITMAPINFO) + nTable);
    // Whatever a longer header held beyond 40 bytes is dropped, and SetDIBits looks for the table
    // at biSize.
    st.biSize = sizeof st;
    std::memcpy(tabInfo.data(), &st, sizeof st);
    std::copy_n(tab.data() + nDebutTable, nTable, tabInfo.data() + sizeof st);

    const bool bMono = st.biBitCount == 1 && bNoirEtBlanc(&tabInfo[sizeof st]);
    // One-bit pictures in other colours get 32 bits, since a one-bit bitmap would lose them.
    std::shared_ptr<CBitmapGdi> p = pCreeBitmap(st.biWidth, nHauteur, bMono ? 1 : 32);
    const auto hBitmap = static_cast<HBITMAP>(hEnregistre(p));
    if (hBitmap)
        SetDIBits(nullptr, hBitmap, 0, nHauteur, tab.data() + nDebut, reinterpret_cast<BITMAPINFO*>(tabInfo.data()),
                  DIB_RGB_COLORS);
    return hBitmap;
}

HBITMAP hBitmapDepuisImage(const QImage& image)
{
    std::shared_ptr<CBitmapGdi> p = image.isNull() ? nullptr : pCreeBitmap(image.width(), image.height(), 32);
    if (!p) return nullptr;
    // Remembered so that imageDeBitmap reads the pixels in the same premultiplied form in which
    // they are stored here.
    p->m_bTransparence = image.hasAlphaChannel();
    const QImage source =
        image.convertToFormat(p->m_bTransparence ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    for (int y = 0; y < source.height(); ++y)
        std::memcpy(p->m_pPixels.get() + int64_t{y} * source.width(), source.constScanLine(y),
                    size_t(source.width()) * 4);
    return static_cast<HBITMAP>(hEnregistre(p));
}

QImage imageDeBitmap(HBITMAP hBitmap)
{
    const auto* p = pObjet<CBitmapGdi>(hBitmap);
    if (!p) return {};
    // The copy has pixels of its own and stays good when the bitmap is changed or deleted.
    return p->image(p->m_bTransparence ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32).copy();
}

namespace {
// Each pass goes over the whole picture, however little it adds; pictures that programs write have some ten.
bool bPassesSensees(const QByteArray& jpeg)
{
    constexpr int NPASSESMAX = 300;
    constexpr uchar DEBUT = 0xD8, FIN = 0xD9, PASSE = 0xDA, REPRISE = 0xD0, SEULE = 0x01;
    int nPasses = 0;
    // Four bytes must be left: 0xFF, the marker and two of length. The count stops at 301, enough
    // to refuse the picture.
    for (qsizetype n = 0; (n = jpeg.indexOf('\xFF', n)) >= 0 && n + 4 <= jpeg.size() && nPasses <= NPASSESMAX;) {
        const auto nMarque = static_cast<uchar>(jpeg[++n]);
        if (nMarque == FIN) break;
        if (nMarque == PASSE) ++nPasses;
        // Segments with a length are jumped over, so a preview inside one adds no scans and its
        // end marker doesn't stop the loop. The length includes its own two bytes: marker at 21
        // and length 17 lead to 21 + 1 + 17 = 39.
        if (nMarque > SEULE && nMarque != 0xFF && (nMarque < REPRISE || nMarque > DEBUT))
            n += 1 + qFromBigEndian<quint16>(jpeg.constData() + n + 1);
    }
    return nPasses <= NPASSESMAX;
}
} // namespace

bool bImageLisible(QImageReader& lecteur)
{
    constexpr std::string_view FORMATS[] = {"png", "jpeg", "gif", "bmp", "ico", "svg", "svgz", "webp", "tiff"};
    if (!lecteur.fileName().isEmpty() && !QFileInfo(lecteur.fileName()).isFile()) return false; // a pipe has no end
    const QByteArray format = lecteur.format();
    if (format != "jpeg") return std::ranges::count(FORMATS, format.toStdString()) > 0;
    // Counting scans reads the device to its end, so the position is put back for the reader; if
    // that fails, the picture is refused.
    const qint64 nDebut = lecteur.device()->pos();
    const QByteArray octets = lecteur.device()->readAll();
    return lecteur.device()->seek(nDebut) && bPassesSensees(octets);
}
