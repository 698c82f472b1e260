#pragma once
// The titles of a table's columns, some of which may share a wider one above them.

#include "base/values/column_header_grid.h"
#include "platform/live/drawing/tables/columns.h"

// The cells of the titles. The last row holds those of the columns, unless a wider cell covers them, and is as high as
// turned titles and time scales need.
struct stTITRES
{
    CGrilleSurEntete clGrille;
    LONG nRangee, nAjout = 0;

    stTITRES(const CObjetVivant& clTable, const CApparence& clApparence);

    int nGetLignes() const { return std::max(1, clGrille.nGetLignes()); }
    LONG nGetDebut(int nLigne) const { return nLigne * nRangee + (nLigne < nGetLignes() ? 0 : nAjout); }
    LONG nGetBandeau() const { return nGetDebut(nGetLignes()); }
    int nGetLignePropre(int nColonne) const; // the row where the column's own title begins; -1 when it has none
    int nGetLigneTitre(int nColonne) const;  // where the mouse finds it
};

// With what the mouse takes to make titles and columns larger.
void DisposeTitres(const stMESURE& st, const stTITRES& stTitres, const CCote& clCote,
                   std::span<const stZONEDISPOSEE> tabVisibles);
void DessineTitres(const stDESSIN& st, const stTITRES& stTitres, const CColonnesDessinees& clColonnes);
// Of a column's title, the data that it shows and the results below them.
LONG nGetLargeurTextes(const CObjetVivant& clColonne);
// Of a text on their ground: its colour suits that, or was chosen.
stTEXTESTYLE stGetTexteTitre(const stDESSIN& st, const RECT& rc);
int nOptionsTitre(const stDESSIN& st, int nOptions = 0);
