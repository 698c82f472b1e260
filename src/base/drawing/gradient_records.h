#pragma once
// Gradients, as dialogs and elements exchange them.

#include "platform/windows/types.h"

struct stDESCDEGRADE
{
    COLORREF cl1 = 0, cl2 = 0;
    COLORREF clEtape1 = 0, clEtape2 = 0; // between the two
    int nAngle = 0;
    int nGenre = 0; // how many colours: 2 to 4
    int nPositionEtape1 = 0, nPositionEtape2 = 0;
};

struct stVALEURDEGRADEE : stDESCDEGRADE
{
    bool bPresent = false;
};
