#include "base/drawing/rectangles.h"

void DessineRectangleHdc(HDC hDC, int nGauche, int nHaut, int nDroite, int nBas)
{
    if (GetROP2(hDC) == R2_COPYPEN) {
        Rectangle(hDC, nGauche, nHaut, nDroite, nBas);
        return;
    }
    const POINT tabCoins[] = {{nGauche, nHaut}, {nDroite - 1, nHaut}, {nDroite - 1, nBas - 1}, {nGauche, nBas - 1}};
    Polygon(hDC, tabCoins, 4);
}
