#pragma once
// How a picture of a window comes and goes.

#include "base/drawing/double_buffered_painting.h"

// Bits of an animation. A random one has no others.
constexpr int ANIMATION_AUCUNE = 0, ANIMATION_ZOOM = 0x1, ANIMATION_ALEATOIRE = 0x2, ANIMATION_ROTATION = 0x70,
              ANIMATION_TRANSPARENCE = 0x300, ANIMATION_EFFET = 0xF000;
constexpr int EFFET_OUVERTURESYSTEME = 0xA000;                                               // goes with nothing else
constexpr int ANIMATION_FONDU = 0x200, EFFET_VERSDROITE = 0xB000, EFFET_VERSGAUCHE = 0xC000; // animations of phones

class CAnimationFenetre
{
public:
    CDC* pCreeImage(CDC& clEcran, SIZE taille); // white, to draw the window on; null: that failed
    SIZE GetTaille() const { return {m_stImage.nLargeur, m_stImage.nHauteur}; }
    void Joue(int nType, int nDuree, bool bOuverture); // from the beginning, in hundredths of a second
    bool bEnCours() const;
    void Dessine(HDC hdc) const; // as it is now; the window itself while nothing plays

private:
    void Dessine(HDC hdc, int nType, double dAvance) const;

    STDCMemoire m_stImage;
    int m_nType = ANIMATION_AUCUNE;
    bool m_bOuverture = true;
    DWORD m_dwDebut = 0, m_dwDuree = 0;
};
