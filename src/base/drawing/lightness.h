#pragma once

#include "platform/windows/types.h"

#include <algorithm>
#include <cmath>

// How light a colour is, from 0 to 255.
constexpr int nGris(COLORREF cl) { return (299 * GetRValue(cl) + 587 * GetGValue(cl) + 114 * GetBValue(cl)) / 1000; }

// How far apart two are in that, and must be for one to be seen on the other.
constexpr int nEcartGris(COLORREF a, COLORREF b)
{
    return nGris(a) < nGris(b) ? nGris(b) - nGris(a) : nGris(a) - nGris(b);
}
constexpr int ECART_LISIBLE = 90, ECART_VISIBLE = 60; // for what nobody chose; for chosen colours
constexpr int ECART_PERDU = 40; // for accents and the greys of second lines, which are pale on light grounds on purpose

// Of light, to the eye, from 0 to 1.
inline double dLuminanceRelative(COLORREF cl)
{
    const auto d = [](BYTE n) { return std::pow(n / 255.0, 2.2); };
    return 0.2126 * d(GetRValue(cl)) + 0.7152 * d(GetGValue(cl)) + 0.0722 * d(GetBValue(cl));
}

// How well letters of one colour can be read on the other, from 1 to 21.
constexpr double BIEN_LUE = 4;
inline double dContraste(COLORREF a, COLORREF b)
{
    const auto [dMin, dMax] = std::minmax({dLuminanceRelative(a), dLuminanceRelative(b)});
    return (dMax + 0.05) / (dMin + 0.05);
}

// Letters are as easy to read on one as on the other, such as stripes, or a button below the mouse.
constexpr bool bFondsPareils(COLORREF a, COLORREF b)
{
    constexpr int PAREILS = 20;
    return a == b || (std::max(a, b) <= 0xFFFFFF && nEcartGris(a, b) < PAREILS);
}

// Black or white, whichever is seen there.
constexpr COLORREF nTexteSur(COLORREF clFond)
{
    constexpr int SOMBRE = 117; // both are equally far from it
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

// What has a hue, such as the blue of links or the red of what is wrong, rather than a tinted grey.
constexpr bool bVive(COLORREF cl, int nVive = 90)
{
    const auto [nMin, nMax] = std::minmax({GetRValue(cl), GetGValue(cl), GetBValue(cl)});
    return nMax - nMin >= nVive;
}

// White is usual on vivid grounds, such as orange, but lost on bright green and cyan: to the eye these are paler.
constexpr bool bBlancPerdu(COLORREF clFond)
{
    constexpr int PALE = 175;
    return (2 * GetRValue(clFond) + 7 * GetGValue(clFond) + GetBValue(clFond)) / 10 >= PALE;
}

// Whether letters are lost there. On grounds that aren't pale, lightness tells too little of dark and coloured ones,
// and of those that nobody chose.
inline bool bPerduSur(COLORREF cl, COLORREF clFond, int nEcart = ECART_PERDU)
{
    const bool bAuxYeux = !bBlancPerdu(clFond) && (nTexteSur(clFond) || bVive(cl) || nEcart == ECART_LISIBLE);
    return nEcartGris(cl, clFond) < nEcart || (bAuxYeux && dContraste(cl, clFond) < BIEN_LUE);
}

// The same for letters that were made for another ground. They may be pale on light grounds, on purpose, but not when
// they come from a dark one.
inline bool bPerduAilleurs(COLORREF cl, COLORREF clFondPrevu, COLORREF clFond)
{
    if (nTexteSur(clFond) == nTexteSur(clFondPrevu)) return bPerduSur(cl, clFond);
    return bVive(cl) ? dContraste(cl, clFond) < BIEN_LUE : bPerduSur(cl, clFond, ECART_VISIBLE);
}

// What isn't painted counts as white.
constexpr bool bPresqueBlanche(COLORREF cl)
{
    return cl > 0xFFFFFF || std::min({GetRValue(cl), GetGValue(cl), GetBValue(cl)}) >= 0xF0;
}

// That of special days was made for the looks' other days. Among white ones it stays; on any other ground that somebody
// chose, free days and hours are a tint of that. Today's only gives way where it would glare, or be a hole.
constexpr COLORREF clFondJour(COLORREF clJour, COLORREF clAutres, COLORREF clChoisi, bool bAujourdhui)
{
    if (std::max(clJour, clChoisi) > 0xFFFFFF) return clJour;
    const bool bTeinte = !bAujourdhui && !(bPresqueBlanche(clAutres) && bPresqueBlanche(clChoisi));
    const bool bContraire = nTexteSur(clChoisi) != nTexteSur(clJour) && (nTexteSur(clChoisi) || nTexteSur(clAutres));
    return bTeinte || bContraire ? clVersLeGris(clChoisi) : clJour;
}
