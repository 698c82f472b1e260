#pragma once
// A control that holds other controls right in its body, on any planes.

#include "elements/base/control_element.h"

std::vector<CEBase*> tabGetEnfants(const CEBase& clConteneur);

class CEChampConteneur : public CTElementConteneur<CEChamp>
{
public:
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // of the body that shows all its controls; false without

protected:
    CEChampConteneur(CElementSelection* pclParent, IObjetVivant* pclVivant) : CTElementConteneur(pclParent, pclVivant)
    {
    }
    void ReconstruitSousElements() override;
};

// For controls whose caption isn't what they are about: a new one doesn't show it.
void CacheLibelle(CEChamp& clChamp);
