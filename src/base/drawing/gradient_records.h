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

// The stops that a gradient's number of colours leaves out don't count.
bool bMemeDegrade(const stDESCDEGRADE& a, const stDESCDEGRADE& b);
bool bMemeDegradeValeur(const stVALEURDEGRADEE& a, const stVALEURDEGRADEE& b); // absent ones are all alike

// The gradient of a live object. Stops that aren't in use are read as undefined, at position -1.
class IBlocStyle;
using IDegradeObjet = IBlocStyle;
void EcritDegrade(const stDESCDEGRADE& stDegrade, IDegradeObjet& clObjet);
void LitDegrade(const IDegradeObjet& clObjet, stDESCDEGRADE& stDegrade);
stDESCDEGRADE stSansEtapesInutiles(stDESCDEGRADE stDegrade);
