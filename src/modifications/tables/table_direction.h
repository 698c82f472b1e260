#pragma once
// Turned round, the columns of a table lie under each other, as high as a line, and its records side by side, as wide
// as a text.

class CDocEdite;
class CEChampTableBase;
class CEColonneDeTable;

struct stTAILLESTABLE
{
    int nColonne, nRangee, nTitre;
};
stTAILLESTABLE stTaillesSelonSens(const CEChampTableBase& clTable, int nColonnes, bool bVertical);
// Turned back, a column is as wide as it was. A new one is null.
int nLargeurSelonSens(const CEColonneDeTable* pclColonne, const stTAILLESTABLE& st, bool bVertical);
bool bRetailleSelonSens(CDocEdite& clDoc, CEChampTableBase& clTable); // as a part of the change that turned it
