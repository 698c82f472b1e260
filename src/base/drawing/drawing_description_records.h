#pragma once
// What to draw: brushes and lines for the painting service, a picture cut into nine, and a rectangle kept as its place
// and size.

#include "base/text/dates_and_colours.h"
#include "platform/windows/types.h"

#include <array>

class CKXBuffer;

struct CBrosse
{
    COLORREF cl = COULEUR_AUTOMATIQUE;
    BYTE nOpacite = 255;
};

struct stDescTrait
{
    int nEpaisseur = 1; // pixels
    COLORREF cl = COULEUR_AUTOMATIQUE;
    BYTE nOpacite = 255;
};

// The picture behind a control, cut by four margins: the corners keep their size, the rest follows the control's.
struct stDecor9Image
{
    DWORD nMargeGauche = 30, nMargeDroite = 30, nMargeHaut = 20, nMargeBas = 50;
    DWORD nModeLargeur = 1, nModeHauteur = 1, nModeCentre = 1;
    std::array<DWORD, 9> tabZonesVisibles{1, 1, 1, 1, 1, 1, 1, 1, 1}; // row after row
    // The values from here on aren't stored.
    COLORREF cl = COULEUR_TRANSPARENT;
    int nIndice = -1;
    double dEchelleX = 1, dEchelleY = 1;

    void FixeMarges(DWORD nGauche, DWORD nHaut, DWORD nDroite, DWORD nBas);
    void FixeZonesVisibles(const std::array<DWORD, 9>& tab) { tabZonesVisibles = tab; }
};

void EcritDecor9ImageBuffer(CKXBuffer& clBuffer, const stDecor9Image& stDecor);
void LitDecor9ImageBuffer(CKXBuffer& clBuffer, stDecor9Image& stDecor); // throws at the end of the content

struct stRectPositionTaille
{
    int x = 0, y = 0, nLargeur = 0, nHauteur = 0;

    constexpr stRectPositionTaille() = default;
    constexpr explicit stRectPositionTaille(const RECT& rc) { FixeCotes(rc.left, rc.top, rc.right, rc.bottom); }
    constexpr stRectPositionTaille(POINT pt, int nLargeurRect, int nHauteurRect)
        : x(pt.x), y(pt.y), nLargeur(nLargeurRect), nHauteur(nHauteurRect)
    {
    }

    constexpr void FixeCotes(int nGauche, int nHaut, int nDroite, int nBas)
    {
        *this = {{nGauche, nHaut}, nDroite - nGauche, nBas - nHaut};
    }
    constexpr RECT GetRect() const { return {x, y, x + nLargeur, y + nHauteur}; }
    // Edges belong to it: rectangles that only touch meet.
    constexpr bool bIntersecte(const stRectPositionTaille& st) const
    {
        return st.x <= x + nLargeur && st.x + st.nLargeur >= x && st.y <= y + nHauteur && st.y + st.nHauteur >= y;
    }
    constexpr bool bContientPoint(POINT pt) const
    {
        return x <= pt.x && pt.x <= x + nLargeur && y <= pt.y && pt.y <= y + nHauteur;
    }
    constexpr void Gonfle(int dx, int dy) { *this = {{x - dx, y - dy}, nLargeur + 2 * dx, nHauteur + 2 * dy}; }
    constexpr void DecaleX(int dx) { x += dx; }
    constexpr void FixeX(int nX) { x = nX; }
};
using STRectPosTaille = stRectPositionTaille;
