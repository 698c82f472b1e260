#pragma once
// What people fold and unfold in rows: the branches of hierarchical tables, and details below the rows of others.

#include "platform/live/drawing/tables/records.h"
#include "platform/live/drawing/type_routines.h"

// What rows of tables and loopers have below them in a window that runs, once they are unfolded.
struct stDETAILS
{
    bool bPossibles;
    LONG nHauteur;
    std::u16string sNiveaux;

    explicit stDETAILS(const CObjetVivant& cl);
    LONG n(std::size_t nLigne) const; // 0 below those that aren't
    LONG nTous() const;
};
void DessineDetails(const stDESSIN& st, const RECT& rcPremiere); // an internal window with the values of its row

int nGetColonneArbre(const CObjetVivant& clTable); // which has the signs; -1 without any
// What is clicked in a window that runs to fold and unfold: signs in a column, or else whole rows.
void DisposeNoeuds(const stMESURE& st, const RECT& rcPremiere, const RECT& rcColonne);
void DessineSigneNoeud(const stDESSIN& st, const RECT& rcPlace, bool bOuvert);

// The rows of a table as they are drawn, with their signs. A hierarchical one without records has a sample: an open
// branch, then closed ones.
class CRangeesArbre
{
public:
    explicit CRangeesArbre(const CObjetVivant& clTable);

    int nGetLigne(int nRangee) const;                                                 // the record that it shows
    LONG nDessineNoeud(const stDESSIN& st, const RECT& rcCellule, int nRangee) const; // answers where the text begins

private:
    bool m_bExemple;
    std::vector<stLIGNEVUE> m_tabLignes;
    std::vector<int> m_tabNiveaux;
    int m_nCachees; // in closed branches
};
