/*
 * Shrinks a picture of a window to a small preview and plays its animation there. The constructor
 * draws the window once into the animation's own image; Montre then puts a static control on the
 * placeholder, and that control calls back into this object to paint. Joue starts a run and the
 * dialog's timer carries it on through Avance.
 */
#include "dialogs/animation/animation_player.h"

#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/user.h"

namespace {
constexpr SIZE REFERENCE{640, 400}, PAS_REFERENCE{320, 200}, APERCU{211, 158};
} // namespace

// As a window of that size would stand on a small screen; a large one has a larger screen around it.
CImageAnimee::CImageAnimee(CObjetFenetre& clObjet, HWND hParent)
{
    CClientDC clEcran(nullptr);
    const CTReference<IImagePeinture> pclImage = clObjet.pCreeImageFenetre(clEcran, hParent, 0);
    if (!pclImage) return;
    const SIZE tailleFenetre = clObjet.pGetFenetre()->GetTailleFenetre();
    SIZE tailleEcran = REFERENCE;
    // Both sides grow together until the window fits: 800 x 300 needs 960 x 600, which gives a
    // picture of 176 x 79.
    while (tailleEcran.cx < tailleFenetre.cx || tailleEcran.cy < tailleFenetre.cy)
        tailleEcran = {tailleEcran.cx + PAS_REFERENCE.cx, tailleEcran.cy + PAS_REFERENCE.cy};
    const SIZE taille{MulDiv(tailleFenetre.cx, APERCU.cx, tailleEcran.cx),
                      MulDiv(tailleFenetre.cy, APERCU.cy, tailleEcran.cy)};
    CDC* pclDC = m_clAnimation.pCreeImage(clEcran, taille);
    if (!pclDC) return;
    pclImage->FixeRectangle({0, 0, taille.cx, taille.cy});
    pclImage->Dessine(*pclDC);
}

CImageAnimee::~CImageAnimee()
{
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
}

void CImageAnimee::Montre(HWND hZone)
{
    if (!m_clAnimation.GetTaille().cx || !hZone) return;
    m_clStatique.FixeFond(GetSysColor(COLOR_APPWORKSPACE));
    m_clStatique.bCree(this, CWnd::FromHandle(hZone));
}

void CImageAnimee::Joue(int nType, int nDuree, bool bOuverture, CXError& clErreur)
{
    clErreur.Reinitialise();
    m_clAnimation.Joue(nType, nDuree, bOuverture);
    m_bAvance = true;
    Avance();
}

// Once the animation has ended, the window stands there again.
void CImageAnimee::Avance()
{
    if (!m_bAvance || !m_clStatique.m_hWnd) return;
    // The state is read before repainting, so the turn that finds the animation ended still draws
    // once, at rest.
    m_bAvance = m_clAnimation.bEnCours();
    m_clStatique.Invalidate();
}
