#include "dialogs/animation/animation_player.h"

#include "base/drawing/saved_dc.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr SIZE REFERENCE{640, 400}, PAS_REFERENCE{320, 200}, APERCU{211, 158};
constexpr COLORREF BLANC = 0xFFFFFF;
constexpr int HALFTONE_ETIRE = 4;

enum eROTATION : int
{
    TOUS_AXES = 0x10,
    AXE_HORIZONTAL = 0x20,
    AXE_VERTICAL = 0x30
};
enum eTRANSPARENCE : int
{
    VARIABLE_REDUITE = 0x100,
    VARIABLE = 0x200,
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
    default:
        return {};
    }
}

} // namespace

// As a window of that size would stand on a small screen; a large one has a larger screen around it.
CImageAnimee::CImageAnimee(CObjetFenetre& clObjet, HWND hParent)
{
    CClientDC clEcran(nullptr);
    const CTReference<IImagePeinture> pclImage = clObjet.pCreeImageFenetre(clEcran, hParent, 0);
    if (!pclImage) return;
    const SIZE tailleFenetre = clObjet.pGetFenetre()->GetTailleFenetre();
    SIZE tailleEcran = REFERENCE;
    while (tailleEcran.cx < tailleFenetre.cx || tailleEcran.cy < tailleFenetre.cy)
        tailleEcran = {tailleEcran.cx + PAS_REFERENCE.cx, tailleEcran.cy + PAS_REFERENCE.cy};
    m_taille = {MulDiv(tailleFenetre.cx, APERCU.cx, tailleEcran.cx),
                MulDiv(tailleFenetre.cy, APERCU.cy, tailleEcran.cy)};
    if (!m_stImage.bCreeDCMemoire(clEcran, m_taille.cx, m_taille.cy)) return;
    CDC& dc = *CDC::FromHandle(m_stImage.hDC);
    dc.FillSolidRect(0, 0, m_taille.cx, m_taille.cy, BLANC);
    pclImage->FixeRectangle({0, 0, m_taille.cx, m_taille.cy});
    pclImage->Dessine(m_stImage.hDC);
}

CImageAnimee::~CImageAnimee()
{
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
}

void CImageAnimee::Montre(HWND hZone)
{
    if (!m_stImage.hDC || !hZone) return;
    m_clStatique.FixeFond(GetSysColor(COLOR_APPWORKSPACE));
    m_clStatique.bCree(this, CWnd::FromHandle(hZone));
}

void CImageAnimee::Dessine(HDC hdc, const RECT&)
{
    if (!m_nType) return Dessine(hdc, ANIMATION_AUCUNE, 1);
    const double dPasse = std::min(1.0, static_cast<double>(GetTickCount() - m_dwDebut) / m_dwDuree);
    Dessine(hdc, m_nType, m_bOuverture ? dPasse : 1 - dPasse);
}

void CImageAnimee::Dessine(HDC hdc, int nType, double dAvance) const
{
    constexpr int HAUTEUR_BANDE = 4;
    const int nEffet = nType & ANIMATION_EFFET, nRotation = nType & ANIMATION_ROTATION;
    const bool bZoom = (nType & ANIMATION_ZOOM) || nEffet == EFFET_OUVERTURESYSTEME;
    const double dZoom = !bZoom ? 1 : nEffet == EFFET_OUVERTURESYSTEME ? 0.8 + 0.2 * dAvance : dAvance;
    const double dTour = std::abs(std::cos((1 - dAvance) * std::numbers::pi));
    const double dEnLargeur = nRotation == AXE_VERTICAL || nRotation == TOUS_AXES ? dTour : 1;
    const double dEnHauteur = nRotation == AXE_HORIZONTAL || nRotation == TOUS_AXES ? dTour : 1;
    const int cx = static_cast<int>(m_taille.cx * dZoom * dEnLargeur),
              cy = static_cast<int>(m_taille.cy * dZoom * dEnHauteur);
    if (cx <= 0 || cy <= 0) return;
    const int x = (m_taille.cx - cx) / 2, y = (m_taille.cy - cy) / 2;
    const int nTransparence =
        nEffet == EFFET_OUVERTURESYSTEME ? static_cast<int>(255 * dAvance) : nOpacite(nType, dAvance);
    const BLENDFUNCTION stMelange{AC_SRC_OVER, 0, static_cast<BYTE>(std::clamp(nTransparence, 0, 255)), 0};
    for (int nHaut = 0; nHaut < m_taille.cy; nHaut += HAUTEUR_BANDE) {
        const int nBas = std::min<int>(nHaut + HAUTEUR_BANDE, m_taille.cy);
        const stBANDE st = stBandeEffet(nEffet, static_cast<double>(nHaut) / m_taille.cy, dAvance);
        const int nLarge = static_cast<int>(cx * st.dLargeur);
        const int yHaut = y + MulDiv(nHaut, cy, m_taille.cy), yBas = y + MulDiv(nBas, cy, m_taille.cy);
        if (nLarge <= 0 || yBas <= yHaut) continue;
        AlphaBlend(hdc, x + (cx - nLarge) / 2 + static_cast<int>(cx * st.dDecalage), yHaut, nLarge, yBas - yHaut,
                   m_stImage.hDC, 0, nHaut, m_taille.cx, nBas - nHaut, stMelange);
    }
}

void CImageAnimee::Joue(int nType, int nDuree, bool bOuverture, CXError& clErreur)
{
    constexpr int NB_EFFETS = 10, UN_EFFET = 0x1000, CENTIEME = 10;
    clErreur.Reinitialise();
    if (nType & ANIMATION_ALEATOIRE) nType = (1 + static_cast<int>(GetTickCount() % NB_EFFETS)) * UN_EFFET;
    m_nType = nType;
    m_bOuverture = bOuverture;
    m_dwDebut = GetTickCount();
    m_dwDuree = static_cast<DWORD>(std::max(nDuree, 1)) * CENTIEME;
    Avance();
}

// Once it has ended, the window stands there again.
void CImageAnimee::Avance()
{
    if (!m_nType || !m_clStatique.m_hWnd) return;
    if (GetTickCount() - m_dwDebut >= m_dwDuree) m_nType = ANIMATION_AUCUNE;
    m_clStatique.Invalidate();
}
