#include "base/drawing/bitmap_utilities.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/files/replacement_file.h"
#include "platform/windows/kernel.h"

#include <array>
#include <cstring>

namespace {

constexpr WORD BITS_PIXEL = 24;
using tENTETEFICHIER = std::array<BYTE, 14>;

tENTETEFICHIER tabEnteteFichier(DWORD nEntete, DWORD nPixels)
{
    tENTETEFICHIER tab{'B', 'M'};
    const DWORD nDebut = tab.size() + nEntete;
    for (int i = 0; i < 4; ++i) {
        tab[2 + i] = static_cast<BYTE>((nDebut + nPixels) >> 8 * i);
        tab[10 + i] = static_cast<BYTE>(nDebut >> 8 * i);
    }
    return tab;
}

// The header with its colours, or its masks.
DWORD nTailleEnteteDIB(const BITMAPINFOHEADER& st)
{
    constexpr DWORD SANS_COMPRESSION = 0;
    const DWORD nMots = st.biBitCount <= 8 ? 1u << st.biBitCount : st.biCompression == SANS_COMPRESSION ? 0 : 3;
    return sizeof st + 4 * nMots;
}

} // namespace

DWORD nLargeurLigneDIB(int nLargeur, int nBitsPixel, int nPlans)
{
    return (static_cast<DWORD>(nLargeur) * nBitsPixel * nPlans + 31) / 32 * 4;
}

HGLOBAL hDIBDepuisBitmap(HBITMAP hBitmap, HDC hDC, bool bEnteteFichier)
{
    BITMAP stBitmap{};
    if (!GetObjectW(hBitmap, sizeof stBitmap, &stBitmap)) return nullptr;
    const DWORD nPixels = nLargeurLigneDIB(stBitmap.bmWidth, BITS_PIXEL) * stBitmap.bmHeight;
    BITMAPINFO stInfo{};
    stInfo.bmiHeader = {
        sizeof stInfo.bmiHeader, stBitmap.bmWidth, stBitmap.bmHeight, 1, BITS_PIXEL, 0, nPixels, 0, 0, 0, 0};
    const tENTETEFICHIER tabFichier = tabEnteteFichier(sizeof stInfo.bmiHeader, nPixels);
    const std::size_t nAvant = bEnteteFichier ? tabFichier.size() : 0;

    const HGLOBAL hBloc = GlobalAlloc(GMEM_MOVEABLE | GMEM_ZEROINIT, nAvant + sizeof stInfo.bmiHeader + nPixels);
    if (!hBloc) return nullptr;
    auto* pOctets = static_cast<BYTE*>(GlobalLock(hBloc));
    std::memcpy(pOctets, tabFichier.data(), nAvant);
    std::memcpy(pOctets + nAvant, &stInfo.bmiHeader, sizeof stInfo.bmiHeader);
    const int nLignes =
        GetDIBits(hDC, hBitmap, 0, stBitmap.bmHeight, pOctets + nAvant + sizeof stInfo.bmiHeader, &stInfo, 0);
    GlobalUnlock(hBloc);
    return nLignes == stBitmap.bmHeight ? hBloc : GlobalFree(hBloc);
}

bool bEcritDIB(const char16_t* pszChemin, HGLOBAL hDIB)
{
    if (GlobalSize(hDIB) < sizeof(BITMAPINFOHEADER)) return false;
    const auto* pst = static_cast<const BITMAPINFOHEADER*>(GlobalLock(hDIB));
    const DWORD nEntete = nTailleEnteteDIB(*pst);
    const DWORD nPixels =
        pst->biSizeImage ? pst->biSizeImage
                         : nLargeurLigneDIB(pst->biWidth, pst->biBitCount, pst->biPlanes) * std::abs(pst->biHeight);
    const tENTETEFICHIER tabFichier = tabEnteteFichier(nEntete, nPixels);
    CFichierRemplacant clFichier;
    const bool bEcrit = std::size_t{nEntete} + nPixels <= GlobalSize(hDIB) && clFichier.bCree(pszChemin) &&
                        clFichier.pGetFlux()->nEcrit(tabFichier.data(), tabFichier.size()) &&
                        clFichier.pGetFlux()->nEcrit(pst, nEntete + nPixels) && clFichier.bTermine(nullptr);
    GlobalUnlock(hDIB);
    return bEcrit;
}

void DessineTransparent(HDC hDC, HBITMAP hBitmap, int xSource, int ySource, const RECT& rc)
{
    constexpr COLORREF MAGENTA = 0xFF00FF, BLANC = 0xFFFFFF;
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    const HDC hSource = CreateCompatibleDC(nullptr), hMasque = CreateCompatibleDC(hDC);
    const HBITMAP hBitmapMasque = CreateBitmap(cx, cy, 1, 1, nullptr);
    const HGDIOBJ hAvantSource = SelectObject(hSource, hBitmap), hAvantMasque = SelectObject(hMasque, hBitmapMasque);
    SetBkColor(hSource, MAGENTA);
    BitBlt(hMasque, 0, 0, cx, cy, hSource, xSource, ySource, SRCCOPY);

    // Inverted twice by the picture, the target only keeps it where the mask has cleared it in between.
    const COLORREF clFond = SetBkColor(hDC, BLANC), clTexte = SetTextColor(hDC, 0);
    BitBlt(hDC, rc.left, rc.top, cx, cy, hSource, xSource, ySource, SRCINVERT);
    BitBlt(hDC, rc.left, rc.top, cx, cy, hMasque, 0, 0, SRCAND);
    BitBlt(hDC, rc.left, rc.top, cx, cy, hSource, xSource, ySource, SRCINVERT);
    SetBkColor(hDC, clFond);
    SetTextColor(hDC, clTexte);

    SelectObject(hSource, hAvantSource);
    SelectObject(hMasque, hAvantMasque);
    DeleteObject(hBitmapMasque);
    DeleteDC(hSource);
    DeleteDC(hMasque);
}
