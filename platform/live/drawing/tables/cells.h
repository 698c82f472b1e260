#pragma once
// What the control of a column shows in one row of its table.

#include "platform/live/drawing/type_routines.h"

struct stLOOKSLIGNE
{
    stTEXTESTYLE stTexte;
    bool bChoisie = false;
    COLORREF clFondPremiere = COULEUR_AUCUNE; // for which the colours of columns were chosen
};
// The ground of a chosen row, or of a chosen cell.
stLOOKSLIGNE stDessineChoix(const stDESSIN& stTable, const RECT& rc, COLORREF clFondPremiere);
void DessineCellule(const stDESSIN& stTable, const CObjetVivant& clColonne, int nLigne, const RECT& rc,
                    const RECT& rcMarges, const stLOOKSLIGNE& stLigne);
