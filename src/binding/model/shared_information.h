#pragma once
// What all controls of an item have in common: the description that the analysis keeps for them, or else what the item
// itself tells: its caption, its type, its mask and its note.

#include "platform/host/interface/project/database.h"

#include <memory>

class CEBase;
class IFicheInfosPartagees;

// What shows the caption of a control: a check box has it beside its only box.
CEBase& clPorteurLibelle(CEBase& clElement);

// A control by that description; null when the analysis keeps none. Type -1: the described one.
std::unique_ptr<CEBase> pCreeElementInfoPartagee(IAnalyseGenerique& clAnalyse, IRubriqueGenerique& clRubrique,
                                                 int nType, CEBase* pclParent);

// All that is as it was read, whatever the analysis becomes.
class CDescriptionPartagee
{
public:
    CDescriptionPartagee() = default; // of no item
    CDescriptionPartagee(IAnalyseGenerique* pclAnalyse, const CXYString& sRubrique);
    // A control like the given one, as the item describes it; null when there is no such item.
    std::unique_ptr<CEBase> pCreeModele(CEBase& clElement) const;

private:
    CTReference<IRubriqueGenerique> m_clRubrique;
    std::shared_ptr<IFicheInfosPartagees> m_pclFiche; // null: nobody has described its controls
};
