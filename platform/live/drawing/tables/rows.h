#pragma once
// The rows of tables and loopers: how high they are, and where they lie.

#include "platform/live/drawing/type_routines.h"

struct stRANGEE
{
    LONG nTotale; // with margins and line
    LONG nCalcul; // of the results: less than rows that are high for pictures
    RECT rcMarges;
    bool bTrait;
};
stRANGEE stGetRangee(const CObjetVivant& clTable, const CApparence& clApparence);
void EcarteRangees(const stMESURE& st, LONG nRangee, LONG nPlace); // rows below move down, where there are no breaks
void DessineTraitLignes(const stDESSIN& st, const RECT& rc);       // between two rows: a line, or dots

// ---- Rows whose texts need more lines grow, up to the height that was chosen for it.
// The controls of the one that is edited stay where they are put, whatever their texts.
inline bool bRangeeEditee(const CObjetVivant& clZone, int nLigne)
{
    return !nLigne && !clZone.nReglage(REGLAGE_ENCOURS);
}
// By how much, up to that limit, the texts of the controls inside make a row higher.
LONG nMesureAjout(const CObjetVivant& clConteneur, int nLigne, LONG nPlus);
void MesureRangees(const stMESURE& st, std::span<const LONG> tabLargeurs); // of a table with such columns
