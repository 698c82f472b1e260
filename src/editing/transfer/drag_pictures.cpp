/*
 * Makes small previews with inverted colours from pictures that come with a drag or a group, and
 * works out an outline for objects of other programs. Both preview functions get their bitmap from
 * hCreeBitmap, which checks the bytes first; one stretches it to the size asked for, the other
 * centres it in a fixed square. On false or an empty result there is nothing to show.
 */
#include "editing/transfer/drag_pictures.h"

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "editing/transfer/clipboard_copy.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"

#include <cstring>

namespace {
// Neither preview function tests this, so a caller that wants to respect it has to ask
// bApercuGlisser first.
bool s_bApercu = true;

// A packed picture from outside as a bitmap; null for what is none.
HBITMAP hCreeBitmap(HDC hDC, const std::vector<BYTE>& tab)
{
    // At this limit and 32 bits a picture takes 131068 * 32767 = 4294705156 bytes, which still
    // fits an unsigned 32-bit size.
    constexpr int COTE_MAX = 32767;
    constexpr std::size_t MASQUES = 12; // behind the header, when there is room for them
    BITMAPINFOHEADER st;
    if (tab.size() < sizeof st + MASQUES) return nullptr;
    std::memcpy(&st, tab.data(), sizeof st);
    const bool bVrai = st.biSize == sizeof st && (st.biBitCount == 24 || st.biBitCount == 32);
    if (!bVrai || st.biWidth <= 0 || st.biHeight <= 0 || st.biWidth > COTE_MAX || st.biHeight > COTE_MAX)
        return nullptr;
    // Rows are padded to 4 bytes: 5 pixels of 24 bits are 120 bits, which makes 16 bytes a row.
    const std::size_t nImage = (std::size_t{st.biBitCount} * st.biWidth + 31) / 32 * 4 * st.biHeight;
    // The subtraction can't wrap, because the first test has made sure of the header and 12 bytes
    // more.
    if (tab.size() - sizeof st < nImage) return nullptr;
    // For a picture of 48 bytes, a block of 100 leaves 12 over, so the pixels are read from byte
    // 52; a block of 96 leaves 8, and they are read from byte 40.
    const std::size_t nEntreDeux = tab.size() - sizeof st - nImage >= MASQUES ? MASQUES : 0;
    const HBITMAP hBitmap = CreateCompatibleBitmap(hDC, st.biWidth, st.biHeight);
    SetDIBits(hDC, hBitmap, 0, st.biHeight, tab.data() + sizeof st + nEntreDeux,
              reinterpret_cast<const BITMAPINFO*>(tab.data()), DIB_RGB_COLORS);
    return hBitmap;
}
} // namespace

bool bApercuGlisser() { return s_bApercu; }
void FixeApercuGlisser(bool bAffiche) { s_bApercu = bAffiche; }

bool bPrendApercuGlisser(STDCMemoire& stApercu, CWnd& clVue, COleDataObject& clDonnees, SIZE taille)
{
    constexpr int SURFACE_MAX = 256'000;
    // Widened before multiplying, so that large sides can't overflow. 640 by 400 just passes, 641
    // by 400 doesn't. The format is asked for last, and nothing is fetched until all of this
    // holds.
    if (taille.cx <= 0 || taille.cy <= 0 || std::int64_t{taille.cx} * taille.cy > SURFACE_MAX ||
        !clDonnees.IsDataAvailable(CF_DIB))
        return false;
    CClientDC clDC(&clVue);
    CBitmap clImage;
    // clImage owns the bitmap from here on and deletes it on every return. A null one makes Attach
    // fail.
    if (!clImage.Attach(hCreeBitmap(clDC, tabLitDonnees(clDonnees, CF_DIB)))) return false;
    BITMAP st;
    clImage.GetBitmap(&st);
    CDC clSource;
    clSource.CreateCompatibleDC(&clDC);
    const HGDIOBJ hAvant = ::SelectObject(clSource, clImage);
    const bool bCree = stApercu.bCreeDCMemoire(clDC, taille.cx, taille.cy);
    SetStretchBltMode(stApercu.hDC, HALFTONE); // the preview is as large as the zoom makes the control
    if (bCree)
        StretchBlt(stApercu.hDC, 0, 0, taille.cx, taille.cy, clSource, 0, 0, st.bmWidth, st.bmHeight, NOTSRCCOPY);
    ::SelectObject(clSource, hAvant);
    return bCree;
}

bool bPrendApercuGroupe(STDCMemoire& stApercu, CWnd& clVue, const IKXGroup& clGroupe)
{
    constexpr int COTE = 48;
    constexpr std::size_t ENTETE = 14;                   // of the file, before the picture itself
    constexpr COLORREF MAGENTA_INVERSE = RGB(0, 255, 0); // transparent
    const BYTE* pOctets = nullptr;
    CSimpleBuffer clFichier;
    // Stops at the first match, and has to: pOctets points into clFichier, which reading another
    // entry would fill anew.
    for (int i = 0; !pOctets && i < clGroupe.nGetNbEntrees(); ++i) {
        if (!clGroupe.bLitDonnee(i, DONNEEGROUPE_FICHIER, clFichier) || clFichier.nGetTaille() <= ENTETE) continue;
        const auto* p = static_cast<const BYTE*>(clFichier.pGetDonnees());
        if (p[0] == 'B' && p[1] == 'M') pOctets = p; // other files go with controls, too
    }
    if (!pOctets) return false;
    CClientDC clDC(&clVue);
    CBitmap clImage;
    if (!clImage.Attach(hCreeBitmap(clDC, {pOctets + ENTETE, pOctets + clFichier.nGetTaille()}))) return false;
    BITMAP st;
    clImage.GetBitmap(&st);
    if (!stApercu.bCreeDCMemoire(clDC, COTE, COTE)) return false;
    CDC clSource;
    clSource.CreateCompatibleDC(&clDC);
    const HGDIOBJ hAvant = ::SelectObject(clSource, clImage);
    PatBlt(stApercu.hDC, 0, 0, COTE, COTE, BLACKNESS); // white, inverted
    // A picture of 32 by 32 lands at (8, 8). One of 64 by 64 starts at (-8, -8) and loses 8 pixels
    // on each side.
    BitBlt(stApercu.hDC, (COTE - st.bmWidth) / 2, (COTE - st.bmHeight) / 2, st.bmWidth, st.bmHeight, clSource, 0, 0,
           NOTSRCCOPY);
    ::SelectObject(clSource, hAvant);
    // The colours are inverted by now, so magenta shows up as pure green. It becomes 0, the same
    // as the background. Index 100 is column 4 of row 2.
    for (int i = 0; i < COTE * COTE; ++i)
        if (GetPixel(stApercu.hDC, i % COTE, i / COTE) == MAGENTA_INVERSE)
            SetPixelV(stApercu.hDC, i % COTE, i / COTE, 0);
    return true;
}

// The outline of an object of another program, which tells its size in hundredths of a millimetre.
std::optional<CInfoRapide> clContourObjetOLE(CWnd& clVue, COleDataObject& clDonnees)
{
    struct stDESCRIPTEUR
    {
        // The fields follow the beginning of OLE's OBJECTDESCRIPTOR, so their order and sizes must
        // stay; whatever comes behind these 40 bytes is ignored.
        DWORD dwTaille;
        BYTE tabClasse[16];
        DWORD dwAspect;
        LONG nLargeur, nHauteur, nPriseX, nPriseY;
    } st;
    constexpr int PAR_POUCE = 2540;
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfObjectDescriptor);
    if (tab.size() < sizeof st) return {};
    std::memcpy(&st, tab.data(), sizeof st);
    if (st.nLargeur <= 0 || st.nHauteur <= 0) return {};
    CClientDC clDC(&clVue);
    // At 96 pixels per inch, an object of 5080 by 2540 held at (2540, 1270) becomes 192 by 96 held
    // at (96, 48), hence the outline {-96, -48, 96, 48}.
    const auto nPixels = [&](LONG n, int nAxe) { return MulDiv(n, clDC.GetDeviceCaps(nAxe), PAR_POUCE); };
    return CInfoRapide({nPixels(st.nLargeur, LOGPIXELSX), nPixels(st.nHauteur, LOGPIXELSY)},
                       {nPixels(st.nPriseX, LOGPIXELSX), nPixels(st.nPriseY, LOGPIXELSY)}, -1, false);
}
