/*
 * Fills vertical gradients through a system function looked up at run time, and makes a picture
 * with transparency from two renderings of one drawing. For the picture, both bitmaps are read as
 * 32-bit pixels, combined pixel by pixel into colour and opacity, and handed to a new image of the
 * painting service.
 */
#include "base/drawing/gradient_fill.h"

#include "platform/windows/kernel.h"

#include <vector>

namespace {

using PFNDEGRADE = BOOL (*)(HDC, TRIVERTEX*, ULONG, void*, ULONG, ULONG);

// Looked up once; a system without it isn't asked again.
PFNDEGRADE pfnGetDegrade()
{
    static const auto s_pfn = [] {
        // The library is not released, so the pointer stays valid for later calls.
        const HMODULE hModule = LoadLibraryW(u"Msimg32.dll");
        return hModule ? reinterpret_cast<PFNDEGRADE>(GetProcAddress(hModule, "GradientFill")) : nullptr;
    }();
    return s_pfn;
}

TRIVERTEX stSommet(int x, int y, COLORREF cl)
{
    // GradientFill takes 16-bit components, with the byte in the upper half: 0x80 becomes 0x8000.
    const auto nComposante = [](BYTE n) { return static_cast<WORD>(n << 8); };
    return {x, y, nComposante(GetRValue(cl)), nComposante(GetGValue(cl)), nComposante(GetBValue(cl)), 0};
}

struct stPIXEL
{
    BYTE nBleu, nVert, nRouge, nOpacite;
};

// The rows from the top, of the bitmap that is selected: it is taken out meanwhile.
std::vector<stPIXEL> tabLitPixels(HDC hDC, SIZE taille)
{
    std::vector<stPIXEL> tabPixels(static_cast<size_t>(taille.cx) * taille.cy);
    BITMAPINFO stInfo{};
    stInfo.bmiHeader.biSize = sizeof stInfo.bmiHeader;
    stInfo.bmiHeader.biWidth = taille.cx;
    // A negative height makes GetDIBits give the top row first.
    stInfo.bmiHeader.biHeight = -taille.cy;
    stInfo.bmiHeader.biPlanes = 1;
    stInfo.bmiHeader.biBitCount = 32;
    // GetDIBits wants a bitmap that no device context holds, so a placeholder takes its place; the
    // original must be back before the placeholder can be deleted.
    const HBITMAP hVide = CreateCompatibleBitmap(hDC, 0, 0);
    const HGDIOBJ hBitmap = SelectObject(hDC, hVide);
    GetDIBits(hDC, static_cast<HBITMAP>(hBitmap), 0, taille.cy, tabPixels.data(), &stInfo, DIB_RGB_COLORS);
    SelectObject(hDC, hBitmap);
    DeleteObject(hVide);
    return tabPixels;
}

// A pixel that shows the same on both is opaque, one that shows the background isn't there.
stPIXEL stCompose(const stPIXEL& stNoir, const stPIXEL& stBlanc)
{
    // The less the background shows through, the more opaque: 51 on black and 204 on white give 1
    // - 153 / 255 = 0.4, and dividing 51 by that gives back the drawing's own 127.
    const auto dOpacite = [](BYTE nNoir, BYTE nBlanc) { return 1.0 - (nBlanc - nNoir) / 255.0; };
    const double dRouge = dOpacite(stNoir.nRouge, stBlanc.nRouge);
    const double dVert = dOpacite(stNoir.nVert, stBlanc.nVert);
    const double dBleu = dOpacite(stNoir.nBleu, stBlanc.nBleu);
    // One channel without opacity is enough to make the pixel transparent, and this returns before
    // a division by 0.
    if (dRouge <= 0 || dVert <= 0 || dBleu <= 0) return {stNoir.nBleu, stNoir.nVert, stNoir.nRouge, 0};
    const auto nOctet = [](double d) { return static_cast<BYTE>(d < 255 ? d : 255); };
    return {nOctet(stNoir.nBleu / dBleu), nOctet(stNoir.nVert / dVert), nOctet(stNoir.nRouge / dRouge),
            nOctet((dRouge + dVert + dBleu) / 3 * 255)};
}

} // namespace

bool bRemplitDegradeVertical(CDC* pclDC, const RECT& rc, COLORREF clHaut, COLORREF clBas)
{
    const PFNDEGRADE pfnDegrade = pfnGetDegrade();
    if (!pfnDegrade) return false;
    TRIVERTEX tabSommets[] = {stSommet(rc.left, rc.top, clHaut), stSommet(rc.right, rc.bottom, clBas)};
    GRADIENT_RECT stCoins{0, 1};
    pfnDegrade(pclDC ? pclDC->GetSafeHdc() : nullptr, tabSommets, 2, &stCoins, 1, GRADIENT_FILL_RECT_V);
    return true;
}

CTReference<IImagePeinture> pTransformeBitmap(IServicePeinture& clService, SIZE taille, HDC hDCSurNoir, HDC hDCSurBlanc)
{
    auto pclImage = CTReference<IImagePeinture>::Adopte(clService.pclCreeImage());
    // Checked before the pixels are read, as the size becomes the length of a vector.
    if (!pclImage || taille.cx <= 0 || taille.cy <= 0) return nullptr;
    std::vector<stPIXEL> tabPixels = tabLitPixels(hDCSurNoir, taille);
    const std::vector<stPIXEL> tabSurBlanc = tabLitPixels(hDCSurBlanc, taille);
    for (size_t i = 0; i < tabPixels.size(); ++i) tabPixels[i] = stCompose(tabPixels[i], tabSurBlanc[i]);
    return pclImage->ChargePixels(tabPixels.data(), taille) ? pclImage : nullptr;
}
