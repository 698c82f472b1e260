#pragma once

#include "elements/controls/input/toggle_switch_base.h"

// A knob that slides between two positions, each with a caption and looks of its own.
class CEChampInterrupteurABascule : public CEChampInterrupteurABasculeCommun
{
public:
    static constexpr int TYPE = 132;

    explicit CEChampInterrupteurABascule(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
};
