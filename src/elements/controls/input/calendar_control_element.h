#pragma once

#include "elements/base/reserved_block_control.h"

// A month, in which people pick a day or a period.
class CEChampCalendrier : public CEChampReserve
{
public:
    static constexpr int TYPE = 47;

    explicit CEChampCalendrier(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseTextesNouvelElement() override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
