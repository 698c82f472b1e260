#pragma once

#include "elements/controls/basic/oriented_control.h"

// Two arrow buttons that repeat while they are held.
class CEChampSpin : public CTChampOriente<CEChamp>
{
public:
    static constexpr int TYPE = 11;

    explicit CEChampSpin(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
};
