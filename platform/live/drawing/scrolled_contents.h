#pragma once
// Contents that may be larger than their control: the bars that scroll them, and where they begin.

#include "platform/live/drawing/type_routines.h"

// Takes the room of the bars from the rectangle, and answers what adds their zones: they lie above all others.
std::function<void()> fPlaceAscenseurs(const stMESURE& st, RECT& rc, bool bH, bool bV);
// Answers where a content of that size begins, with the bars that it needs taken off the view.
POINT ptPlaceContenu(const stMESURE& st, RECT& rcVue, SIZE taille);
void DessineAscenseurs(const stDESSIN& st);

inline RECT rcDansCadre(const CApparence& clApparence, const RECT& rcCorps)
{
    const int nCadre = nGetEpaisseurCadre(clApparence.stGetCadre(PARTIE_CADREINTERNE));
    return rcGonfle(rcCorps, -nCadre, -nCadre);
}
