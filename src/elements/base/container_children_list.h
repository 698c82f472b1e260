#pragma once
// The ordered, owned children of an element. Their order is also their stacking: index i has altitude i + 1.

#include "base/containers/arrays.h"

class CEBase;
class CElementSelection;

class CEConteneur
{
public:
    CEConteneur() = default;
    CEConteneur(const CEConteneur&) = delete;
    CEConteneur& operator=(const CEConteneur&) = delete;
    // Destroys the children, first to last, each after it left the list.
    virtual ~CEConteneur();

    CEBase* pGetFils(int nIndice) const
    {
        return nIndice >= 0 && nIndice < nGetNbFils() ? m_tabFils[nIndice] : nullptr;
    }
    int nGetNbFils() const { return m_tabFils.nGetNb(); }
    int nIndiceFils(const CElementSelection* pclFils) const;

    // Index -1, or past the end, appends.
    void AjouteFils(CEBase* pclFils, int nIndice);
    int nRetireFils(CElementSelection* pclFils); // former index, -1 for a stranger
    int nDeplaceFils(CEBase* pclFils, int nIndice);
    void EchangeFils(int i, int j);
    void AjouteFilsATableau(CTTableauPtr<CEBase>& tabSortie) const;
    void GetBornesFils(int* pnPremier, int* pnDernier) const;

protected:
    // Told after the change; -1 when the child was appended. Containers keep their live object in step here.
    virtual void OnFilsAjoute(CEBase*, int) {}
    virtual void OnFilsRetire(CEBase*, int) {}

    CTTableauPtr<CEBase> m_tabFils{20};
};
