#pragma once

#include "elements/base/reserved_block_control.h"

// Items as nested rectangles, each as large as its value.
class CEChampTreeMap final : public CEChampReserve
{
public:
    static constexpr int TYPE = 74;

    explicit CEChampTreeMap(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

private:
    void InitialiseChamp(bool bNouveau) override;
};
