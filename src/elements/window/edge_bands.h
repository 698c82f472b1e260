#pragma once
// What lies along a side of a window.

class CEBase;

// Toolbars, ribbons and what a template adorns the window with: they always follow its size.
bool bTientAuBord(const CEBase& clElement);

// The side along which a control lies from end to end, where it may end at the bands beside it; BORD_LIBRE for none.
int nGetBordBande(const CEBase& clElement);

// How a new shape along a whole side is anchored, so that it goes on reaching from end to end; 0 for any other control.
int nGetAncrageBande(const CEBase& clElement);
