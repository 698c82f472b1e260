#pragma once

#include "elements/base/reserved_block_control.h"

// One month, in which people pick a day or a period.
class CEChampCalendrier : public CEChampReserve
{
public:
    static constexpr int TYPE = 47;

    explicit CEChampCalendrier(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseTextesNouvelElement() override;
    void NotifieAgencementCourant(int nLangue) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};

// What the live object names by itself, as days and months, is in that language; 0 leaves it the one that it has.
void FixeLangueDates(const CEBase& clElement, int nLangue);
