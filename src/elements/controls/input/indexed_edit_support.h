#pragma once

#include "elements/base/control_element.h"

// Stands for an array of edits in the windows that have one; it is neither seen nor selected.
class CESupportChampIndice final : public CEChamp
{
public:
    static constexpr int TYPE = 21;

    explicit CESupportChampIndice(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bCreeFenetre(HWND hwndParent) override { return CEBase::bCreeFenetre(hwndParent); }
    bool LitPropEtendue(int nId, CAny& clValeur) const override { return CEBase::LitPropEtendue(nId, clValeur); }
    bool bEcritPropType(int nId, const CAny& clValeur) override { return CEBase::bEcritPropType(nId, clValeur); }
};
