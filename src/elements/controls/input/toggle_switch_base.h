#pragma once
// The toggle switch and its options, as the editors of windows and of pages share them.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"

// A position of the knob. Clicks go to the switch.
class CEOptionInterrupteurABasculeCommun : public CTAvecBlocReserve<CEPartieVivante>
{
public:
    static constexpr int TYPE = 133;

    void AdopteObjetOption(IObjetVivant* pclOption) { AdopteVivant(pclOption); }

protected:
    CEOptionInterrupteurABasculeCommun(CElementSelection* pclParent, IObjetVivant* pclVivant);
};

class CEChampInterrupteurABasculeCommun : public CTElementConteneur<CEChamp>
{
public:
    bool bAccepteEnfantType(int) const override { return false; }
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS&) const override { return nullptr; }

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

protected:
    using CTElementConteneur::CTElementConteneur;
    eListeVivante eGetListeEnfants() const override { return eListeVivante::OPTIONS; }
};
