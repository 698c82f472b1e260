/*
 * Makes bitmaps from files and from a module's resources, and declares two exports for
 * Msimg32.dll. LoadImageW reads a file whole through tabLitFichier, or leaves resources to
 * LoadBitmapW; both ways end in a bitmap handle, which is replaced by that of a scaled copy if
 * another size is asked for. Failure shows as an empty vector inside and as a null handle outside.
 */
#include "platform/windows/file.h"
#include "platform/windows/gdi/internal.h"
#include "platform/windows/kernel.h"

#include <span>

// What drawing shares with the kernel: bitmaps from files and resources, and exported functions.

namespace {

std::vector<BYTE> tabLitFichier(LPCWSTR pszFichier)
{
    constexpr LONGLONG NTAILLEMAX = 1 << 30;
    const HANDLE h = CreateFileW(pszFichier, GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr);
    if (h == INVALID_HANDLE_VALUE) return {};
    LONGLONG nTaille = 0;
    DWORD nLus = 0;
    std::vector<BYTE> tab;
    // Without a size, or above the limit, the vector stays empty and so does the result.
    if (GetFileSizeEx(h, &nTaille) && nTaille <= NTAILLEMAX) tab.resize(nTaille);
    if (!ReadFile(h, tab.data(), static_cast<DWORD>(tab.size()), &nLus, nullptr)) nLus = 0;
    CloseHandle(h);
    tab.resize(nLus);
    return tab;
}

} // namespace

HANDLE LoadImageW(HINSTANCE hInstance, LPCWSTR pszName, UINT uType, int cx, int cy, UINT uFlags)
{
    if (uType != IMAGE_BITMAP || !pszName || cx < 0 || cy < 0) return nullptr;
    HBITMAP hBitmap = nullptr;
    if (!(uFlags & LR_LOADFROMFILE))
        hBitmap = LoadBitmapW(hInstance, pszName);
    else if (!IS_INTRESOURCE(pszName))
        hBitmap = hBitmapDepuisDIB(tabLitFichier(pszName));
    const auto* p = pObjet<CBitmapGdi>(hBitmap);
    // Zero keeps that side: 32 by 0 on a bitmap of 16 by 16 gives 32 by 16. A null handle leaves
    // here too.
    if (!p || ((cx == 0 || cx == p->m_nLargeur) && (cy == 0 || cy == p->m_nHauteur))) return hBitmap;
    const QImage image = p->image().scaled(cx ? cx : p->m_nLargeur, cy ? cy : p->m_nHauteur, Qt::IgnoreAspectRatio,
                                           Qt::SmoothTransformation);
    // The scaled image has its own pixels, so the first bitmap can go.
    DeleteObject(hBitmap);
    return hBitmapDepuisImage(image);
}

HBITMAP LoadBitmapW(HINSTANCE hInstance, LPCWSTR pszName)
{
    const std::span<const BYTE> tab = tabRessource(hInstance, pszName, MAKEINTRESOURCEW(RT_BITMAP));
    if (const HBITMAP hBitmap = hBitmapDepuisDIB(tab)) return hBitmap;
    const QImage image = QImage::fromData(tab.data(), static_cast<int>(tab.size())); // other kinds of picture files
    return image.isNull() ? nullptr : hBitmapDepuisImage(image);
}

// Found only once somebody has loaded it, as on the system.
[[maybe_unused]] static const HMODULE s_hMsimg32 =
    DeclareModule({u"Msimg32.dll", {{"AlphaBlend", pfnExport(AlphaBlend)}, {"GradientFill", pfnExport(GradientFill)}}});
