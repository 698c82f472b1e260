#pragma once

#include "platform/windows/types.h"

// The small window that follows a drag and tells its place, size and distance. One at most is shown.
class CBullePourTracker
{
public:
    // On the screen, in pixels of the edited window, and what has changed since the start. False: none could be opened.
    static bool AfficheDeplacement(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage);
    static bool AfficheRedim(int nPoignee, const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage, int nOptions);
    static void Cache();
    static bool bGereTouche(UINT nTouche); // true: the key was for the bubble
};
