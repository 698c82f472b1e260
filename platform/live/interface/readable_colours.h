#pragma once
// Whether a text can be read on its ground, and which colour can.

#include "base/drawing/gradient_records.h"
#include "base/text/dates_and_colours.h"
#include "platform/live/interface/appearance.h"

#include <cstdlib>

constexpr int ECART_LISIBLE = 90, ECART_VISIBLE = 60; // for what nobody chose; for chosen colours

// How light it is, from 0 to 255.
constexpr int nGris(COLORREF cl) { return (GetRValue(cl) * 299 + GetGValue(cl) * 587 + GetBValue(cl) * 114) / 1000; }

// Black or white, whichever is seen there.
constexpr COLORREF nTexteSur(COLORREF clFond)
{
    constexpr int SOMBRE = 117; // black and white are equally far from it
    return clFond <= 0xFFFFFF && nGris(clFond) < SOMBRE ? RGB(255, 255, 255) : 0;
}

// The colour, unless it would be lost there.
inline COLORREF clLisibleSur(COLORREF cl, COLORREF clFond, int nEcart = ECART_LISIBLE)
{
    if (cl > 0xFFFFFF) cl = 0; // as texts without one are drawn
    const int nEclat = nGris(cl) - nGris(clFond);
    const bool bSombres = nEclat < 0 && nEcart == ECART_LISIBLE && nTexteSur(clFond);
    return clFond <= 0xFFFFFF && (bSombres || std::abs(nEclat) < nEcart) ? nTexteSur(clFond) : cl;
}

// As it is painted; COULEUR_AUCUNE for none.
inline COLORREF nPeinte(COLORREF cl)
{
    const COLORREF clResolue = nResoutCouleur(cl);
    return clResolue > 0xFFFFFF ? COULEUR_AUCUNE : clResolue;
}

// Texts on a gradient, and what can only have one colour, go by the one in its midst.
inline COLORREF clMilieu(const stDESCDEGRADE& st)
{
    const COLORREF clAvant = nPeinte(st.nGenre > 2 ? st.clEtape1 : st.cl1),
                   clApres = nPeinte(st.nGenre > 3   ? st.clEtape2
                                     : st.nGenre > 2 ? st.clEtape1
                                                     : st.cl2);
    if (clAvant > 0xFFFFFF || clApres > 0xFFFFFF) return COULEUR_AUCUNE;
    return (clAvant & clApres) + ((clAvant ^ clApres) & 0xFEFEFE) / 2; // of each of the three parts
}
