/*
 * Declares the radio button control on top of the shared selector base.
 */
#pragma once

#include "elements/base/reserved_block.h"
#include "elements/controls/input/selector_base.h"

// Options of which one is chosen.
class CEChampSelecteur : public CTAvecBlocReserve<CEChampSelecteurInterrupteurBase>
{
public:
    static constexpr int TYPE = 6;

    explicit CEChampSelecteur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // Called once for each language; later calls caption the same two options again.
    void CreeOptionsDefaut(int nLangue) override { CreeOptionsNumerotees(2, nLangue); }
};
