#pragma once
// The records that the rows of tables and loopers stand for.

#include "platform/live/objects/live_object_impl.h"

// The item of a looper or of a column that stands for the whole row, as one that is chosen does; null for samples.
const CObjetVivant* pGetItemLigne(const CObjetVivant& cl, int nLigne);
// The item of a column whose cell lies there, or the column whose title does; null beside all.
IObjetVivant* pGetCelluleSousPoint(const CObjetVivant& clTable, POINT pt);
// What hangs below rows only suits those that lie across.
bool bAvecDetails(const CObjetVivant& cl);
// A character for each row, as in REGLAGE_NIVEAUXLIGNES, also where nobody unfolded any details yet.
std::u16string sGetNiveauxLignes(const CObjetVivant& clTable);

// The rows of a hierarchical table that lie below no closed branch; all of one whose rows have details to unfold.
struct stLIGNEVUE
{
    int nLigne, nNiveau;
    bool bBranche, bOuverte;
};
std::vector<stLIGNEVUE> tabGetLignesVues(std::u16string_view sNiveaux, bool bDetails);
std::vector<stLIGNEVUE> tabGetLignesVues(const CObjetVivant& clTable);
int nGetNbEnregistrements(const CObjetVivant& clTable); // of those that are seen
