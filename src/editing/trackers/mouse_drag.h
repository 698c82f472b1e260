#pragma once
// A drag without a frame: what is dragged shows by itself where the mouse is.

#include "platform/windows/types.h"

#include <functional>

class CVueFenetre;
class CWnd;

CVueFenetre* pGetVueFenetreParente(CWnd* pclFenetre); // the view that it lies in; null without

enum class eGLISSE
{
    LACHE,  // let go
    ANNULE, // by Escape or another click; also when the button isn't down, or another window has the mouse
    PERDU   // the view went meanwhile, and its elements may have gone with it
};

// Follows the left button over a layer of a view. Points are in pixels of the edited window; the rectangle that the
// function answers for each is drawn again at once.
eGLISSE eSuitSouris(CWnd* pclCalque, const std::function<RECT(POINT)>& fBouge);
