#pragma once
// Plays the animation of a window on a small picture of it, in a dialog.

#include "base/drawing/window_animation.h"
#include "base/errors/error_records.h"
#include "dialogs/fields/control_previews.h"

class CObjetFenetre;

// A small picture of a window, in the middle of its placeholder.
class CImageAnimee : private IMenuApercu
{
public:
    CImageAnimee(CObjetFenetre& clObjet, HWND hParent);
    ~CImageAnimee();

    void Montre(HWND hZone); // at rest
    void Joue(int nType, int nDuree, bool bOuverture, CXError& clErreur);
    void Avance(); // at each turn of the dialog's timer

private:
    SIZE GetTaille(HDC) override { return m_clAnimation.GetTaille(); }
    void Dessine(HDC hdc, const RECT&) override { m_clAnimation.Dessine(hdc); }

    CAnimationFenetre m_clAnimation;
    bool m_bAvance = false; // until it was drawn at rest again
    CStaticAcceuilMenu m_clStatique;
};
