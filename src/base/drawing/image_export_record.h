#pragma once

#include "platform/windows/types.h"

// How an image hands out the bytes of a file.
struct stInfoAppelHote
{
    DWORD dwTaille = sizeof(stInfoAppelHote);
    int nIndice = -1;
    COLORREF clTransparente = 0xFF00FF;
    int nLargeur = 0, nHauteur = 0; // 0: the image's own
    int nTransparence = 2;          // 2: clTransparente is transparent
    WORD wOpacite = 255;
};
