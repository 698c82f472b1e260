#pragma once
// Controls that are there only to show a style.

#include <memory>

class CEBase;
class CEChamp;

// A new control gets what its looks need to be seen: panes, a column, options, a value.
void RemplitChampExemple(CEBase& clElement);
// A filled sample control, of no window and of the same sort as the model; null for a type that can't be made.
std::unique_ptr<CEChamp> pCreeChampApercu(int nType, const CEBase* pclModele = nullptr);
