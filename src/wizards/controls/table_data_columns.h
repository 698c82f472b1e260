#pragma once
// New tables and loopers show what their wizard was told to: each item of a file, or member of an array, becomes a
// column or a control. All of it consists of steps of the document.

#include "base/text/shared_text.h"
#include "binding/tree/binding_item.h"

#include <functional>
#include <memory>
#include <vector>

class CDocEdite;
class CEBase;
class CEChampTableBase;
class IFilterFoncEd;

// An item that a path leads to, and what the source tells of it.
struct stRUBRIQUELIEE
{
    stRUBRIQUELIEE(CGestionElementLiaison& clGestion, const CXYString& sChemin);
    explicit operator bool() const { return bool(clRubrique); }
    int nGetIndice() const;    // of one element of an array; else 0
    CXYString sGetNom() const; // with that index
    // By the description that its controls have in common; null when there is none.
    std::unique_ptr<CEBase> pCreeModele(CDocEdite& clDoc, CEBase& clParent) const;
    int nGetType(const std::function<bool(int)>& bAccepte) const; // the first control that is accepted; -1 without

    CXYString sChemin;
    CTReference<IRubriqueGenerique> clRubrique;
};

// The control is the table's own, or the combo that drops it. Each column has the title at its place when that is
// another than the item's. False when the document refused a column.
bool bAjouteColonnesRubriques(CDocEdite& clDoc, CEBase& clChamp, CEChampTableBase& clTable,
                              CGestionElementLiaison& clGestion, IFilterFoncEd* pclFiltre,
                              const std::vector<CXYString>& tabChemins, const std::vector<CXYString>& tabTitres);
bool bAjouteColonnesMembres(CDocEdite& clDoc, CEBase& clChamp, CEChampTableBase& clTable,
                            CGestionElementLiaison& clGestion, const std::vector<CXYString>& tabChemins);
CEBase* pAjouteColonne(CDocEdite& clDoc, CEChampTableBase& clTable, int nType, int nSousType, const CXYString& sNom);

// For a control that the code goes through a file for: the calls that read it.
void EcritCodeParcours(CDocEdite& clDoc, const CEBase& clChamp);
