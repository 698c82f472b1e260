#pragma once

#include "platform/windows/types.h"

#include <algorithm>
#include <cmath>

// How light a colour is, from 0 to 255.
constexpr int nGris(COLORREF cl) { return (299 * GetRValue(cl) + 587 * GetGValue(cl) + 114 * GetBValue(cl)) / 1000; }

// How far apart two colours are in lightness, and must be for one to be seen on the other.
constexpr int nEcartGris(COLORREF a, COLORREF b)
{
    return nGris(a) < nGris(b) ? nGris(b) - nGris(a) : nGris(a) - nGris(b);
}
constexpr int ECART_LISIBLE = 90;

// Of light, to the eye, from 0 to 1.
inline double dLuminanceRelative(COLORREF cl)
{
    const auto d = [](BYTE n) { return std::pow(n / 255.0, 2.2); };
    return 0.2126 * d(GetRValue(cl)) + 0.7152 * d(GetGValue(cl)) + 0.0722 * d(GetBValue(cl));
}

// From 1 to 21.
inline double dContraste(COLORREF a, COLORREF b)
{
    const auto [dMin, dMax] = std::minmax({dLuminanceRelative(a), dLuminanceRelative(b)});
    return (dMax + 0.05) / (dMin + 0.05);
}

// Black or white, whichever is seen there.
constexpr COLORREF nTexteSur(COLORREF clFond)
{
    constexpr int SOMBRE = 117; // black and white contrast equally with this grey
    return clFond <= 0xFFFFFF && nGris(clFond) < SOMBRE ? RGB(255, 255, 255) : 0;
}

// Between two colours: so many percent on the way to the other.
constexpr COLORREF clVers(COLORREF cl, COLORREF clAutre, int nPart)
{
    const auto n = [=](int nDe, int nA) { return nDe + (nA - nDe) * nPart / 100; };
    return RGB(n(GetRValue(cl), GetRValue(clAutre)), n(GetGValue(cl), GetGValue(clAutre)),
               n(GetBValue(cl), GetBValue(clAutre)));
}

// The ground of a greyed input area, or of a bar on a dark window.
constexpr COLORREF clVersLeGris(COLORREF cl) { return clVers(cl, RGB(128, 128, 128), 12); }
