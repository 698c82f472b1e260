#pragma once
// The columns of tables. They stand side by side or one under the other; both are worked out as distances along the
// edge of the titles and from it.

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/type_routines.h"

#include <limits>
#include <numeric>

constexpr int PRISE_SEPARATEUR = 3; // reach of a separator on each side, where the mouse takes it

bool bColonnesCouchees(const CObjetVivant& clTable); // side by side, below their titles
inline CCote clCoteTitres(const CObjetVivant& clTable, const RECT& rc)
{
    return {bColonnesCouchees(clTable) ? CCote::HAUT : CCote::GAUCHE, rc};
}
const CObjetVivant* pGetContenu(const CObjetVivant& clColonne); // the control that draws its cells; null without one
CXYString sDansColonne(const CObjetVivant* pclContenu, const CXYString& sValeur); // in the mask of that control
bool bSurPlusieursLignes(const CObjetVivant& clColonne, const CObjetVivant& clContenu);
LONG nGetLargeurColonne(const CObjetVivant& clColonne); // 0 for a hidden one
// Of all columns, the widest of which gives up some of its width.
std::vector<LONG> tabGetLargeurs(const CObjetVivant& clTable, LONG nCede);
// The first one leaves room for a band beside the rows; 0 without.
LONG nGetSelecteur(const CApparence& clApparence);
// How many columns stay in sight while the others scroll, as long as these have room beside them.
int nGetColonnesFixes(const CObjetVivant& clTable, LONG nLongueur);
// Answers those that are in sight, the fixed ones last: they lie over the others.
std::vector<stZONEDISPOSEE> tabDisposeColonnes(const stMESURE& st, const CCote& clCote,
                                               std::span<const LONG> tabLargeurs);

// The columns that are drawn, and the places in them.
class CColonnesDessinees
{
public:
    explicit CColonnesDessinees(const stDESSIN& st, int nNb = std::numeric_limits<int>::max()); // the first ones

    const CCote& clGetCote() const { return m_clCote; }
    int nGetNb() const { return static_cast<int>(m_tabPlaces.size()); }
    const CObjetVivant& clGet(int i) const { return m_clTable.clGet(eListeVivante::COLONNES, i); }
    RECT rcBande(LONG y, LONG yFin) const { return m_clCote.rc(0, m_clCote.nLongueur(), y, yFin); }
    // From one column to another, both included.
    RECT rcCellule(int nDe, int nA, LONG y, LONG yFin) const;

private:
    const CObjetVivant& m_clTable;
    const CCote m_clCote;
    std::vector<RECT> m_tabPlaces;
};
