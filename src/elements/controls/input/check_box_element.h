#pragma once

#include "elements/controls/input/selector_base.h"

// One or more boxes that are checked apart from each other.
class CEChampInterrupteur : public CEChampSelecteurInterrupteurBase
{
public:
    static constexpr int TYPE = 5;

    explicit CEChampInterrupteur(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void CreeOptionsDefaut(int nLangue) override { CreeOptionsNumerotees(1, nLangue); }
    void InitialiseNouvelElement() override;
    void RemplitContenuExemple(const CAny& clContenu) override; // the first box is checked, or undetermined
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
