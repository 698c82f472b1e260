#pragma once
// Gives a new pivot table what its wizard has chosen, each a step of the document's.

#include "wizards/controls/olap_header_chaining.h"

class CDocEdite;
class CEChampTableOLAP;

struct stMESUREOLAP
{
    int nCalcul = 0;
    CAttSourceRubVarProc_SourceMesure clSource{};
    bool bMonetaire = false; // the item holds amounts
    CXYString sLibelle{};    // what is computed, for the user
};

// In place of all that the table has. False when a header can't be described; the user knows.
bool bGenereTableOlap(CDocEdite& clDoc, CEChampTableOLAP& clTable, const CXYString& sSource,
                      const std::vector<stMESUREOLAP>& tabMesures, const CChainageEntetesOlap& clEntetes);
