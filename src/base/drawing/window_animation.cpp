#include "base/drawing/window_animation.h"

#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr COLORREF BLANC = 0xFFFFFF;

enum eROTATION : int
{
    TOUS_AXES = 0x10,
    AXE_HORIZONTAL = 0x20,
    AXE_VERTICAL = 0x30
};
enum eTRANSPARENCE : int
{
    VARIABLE_REDUITE = 0x100,
    VARIABLE = ANIMATION_FONDU,
    FIXE = 0x300
};
enum eEFFET : int
{
    CYLINDRE = 0x1000,
    VAGUES = 0x2000,
    SPHERE = 0x3000,
    ZIGZAG = 0x4000,
    COINS = 0x5000,
    LIVRE = 0x6000,
    FONTAINE = 0x7000,
    CERCLE = 0x8000,
    FLUIDE = 0x9000
};

int nOpacite(int nType, double dAvance)
{
    switch (nType & ANIMATION_TRANSPARENCE) {
    case VARIABLE_REDUITE:
        return static_cast<int>(255 * (0.3 + 0.5 * dAvance));
    case VARIABLE:
        return static_cast<int>(255 * dAvance);
    case FIXE:
        return 128;
    default:
        return 255;
    }
}

// Where a horizontal strip goes while an effect is under way: a shift and a width, in parts of the picture's width.
struct stBANDE
{
    double dDecalage = 0, dLargeur = 1;
};
stBANDE stBandeEffet(int nEffet, double dLigne, double dAvance)
{
    const double dReste = 1 - dAvance, dOnde = std::sin((dLigne * 3 + dAvance) * 2 * std::numbers::pi);
    const double dCentre = 2 * dLigne - 1; // -1 at the top, 1 at the bottom
    const double dArc = std::sqrt(std::max(0.0, 1 - dCentre * dCentre));
    switch (nEffet) {
    case CYLINDRE:
        return {0, 1 - dReste * std::abs(dCentre) * 0.8};
    case SPHERE:
        return {0, dAvance + dReste * dArc};
    case VAGUES:
    case FLUIDE:
        return {dReste * 0.15 * dOnde, 1};
    case ZIGZAG:
        return {dReste * (static_cast<int>(dLigne * 8) % 2 ? 1 : -1), 1};
    case COINS:
        return {0, std::min(1.0, dAvance + dReste * (1 - std::abs(dCentre)))};
    case LIVRE:
        return {-dReste / 2, dAvance};
    case FONTAINE:
        return {0, std::clamp(dAvance * 2 - (1 - dLigne), 0.0, 1.0)};
    case CERCLE:
        return {0, std::min(1.0, std::abs(dCentre) > dAvance * 1.5 ? 0.0 : dAvance * 1.5)};
    case EFFET_VERSDROITE:
        return {-dReste, 1};
    case EFFET_VERSGAUCHE:
        return {dReste, 1};
    default:
        return {};
    }
}
} // namespace

CDC* CAnimationFenetre::pCreeImage(CDC& clEcran, SIZE taille)
{
    if (!m_stImage.bCreeDCMemoire(clEcran, taille.cx, taille.cy)) return nullptr;
    CDC* pclDC = CDC::FromHandle(m_stImage.hDC);
    pclDC->FillSolidRect(0, 0, taille.cx, taille.cy, BLANC);
    return pclDC;
}

void CAnimationFenetre::Joue(int nType, int nDuree, bool bOuverture)
{
    constexpr int NB_EFFETS = 10, UN_EFFET = 0x1000, CENTIEME = 10;
    if (nType & ANIMATION_ALEATOIRE) nType = (1 + static_cast<int>(GetTickCount() % NB_EFFETS)) * UN_EFFET;
    m_nType = nType;
    m_bOuverture = bOuverture;
    m_dwDebut = GetTickCount();
    m_dwDuree = static_cast<DWORD>(std::max(nDuree, 1)) * CENTIEME;
}

bool CAnimationFenetre::bEnCours() const { return m_nType && GetTickCount() - m_dwDebut < m_dwDuree; }

void CAnimationFenetre::Dessine(HDC hdc) const
{
    if (!bEnCours()) return Dessine(hdc, ANIMATION_AUCUNE, 1);
    const double dPasse = std::min(1.0, static_cast<double>(GetTickCount() - m_dwDebut) / m_dwDuree);
    Dessine(hdc, m_nType, m_bOuverture ? dPasse : 1 - dPasse);
}

void CAnimationFenetre::Dessine(HDC hdc, int nType, double dAvance) const
{
    constexpr int HAUTEUR_BANDE = 4;
    const SIZE taille = GetTaille();
    const int nEffet = nType & ANIMATION_EFFET, nRotation = nType & ANIMATION_ROTATION;
    const bool bZoom = (nType & ANIMATION_ZOOM) || nEffet == EFFET_OUVERTURESYSTEME;
    const double dZoom = !bZoom ? 1 : nEffet == EFFET_OUVERTURESYSTEME ? 0.8 + 0.2 * dAvance : dAvance;
    const double dTour = std::abs(std::cos((1 - dAvance) * std::numbers::pi));
    const double dEnLargeur = nRotation == AXE_VERTICAL || nRotation == TOUS_AXES ? dTour : 1;
    const double dEnHauteur = nRotation == AXE_HORIZONTAL || nRotation == TOUS_AXES ? dTour : 1;
    const int cx = static_cast<int>(taille.cx * dZoom * dEnLargeur),
              cy = static_cast<int>(taille.cy * dZoom * dEnHauteur);
    if (cx <= 0 || cy <= 0) return;
    const int x = (taille.cx - cx) / 2, y = (taille.cy - cy) / 2;
    const int nTransparence =
        nEffet == EFFET_OUVERTURESYSTEME ? static_cast<int>(255 * dAvance) : nOpacite(nType, dAvance);
    const BLENDFUNCTION stMelange{AC_SRC_OVER, 0, static_cast<BYTE>(std::clamp(nTransparence, 0, 255)), 0};
    for (int nHaut = 0; nHaut < taille.cy; nHaut += HAUTEUR_BANDE) {
        const int nBas = std::min<int>(nHaut + HAUTEUR_BANDE, taille.cy);
        const stBANDE st = stBandeEffet(nEffet, static_cast<double>(nHaut) / taille.cy, dAvance);
        const int nLarge = static_cast<int>(cx * st.dLargeur);
        const int yHaut = y + MulDiv(nHaut, cy, taille.cy), yBas = y + MulDiv(nBas, cy, taille.cy);
        if (nLarge <= 0 || yBas <= yHaut) continue;
        AlphaBlend(hdc, x + (cx - nLarge) / 2 + static_cast<int>(cx * st.dDecalage), yHaut, nLarge, yBas - yHaut,
                   m_stImage.hDC, 0, nHaut, taille.cx, nBas - nHaut, stMelange);
    }
}
