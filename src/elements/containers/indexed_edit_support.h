#pragma once

#include "elements/base/control_element.h"

// The drop-down calendar of an edit control: a part of that control, which has no caption and no name of its own.
class CESupportCalendrier : public CEChamp
{
public:
    static constexpr int TYPE = 47;

    explicit CESupportCalendrier(CElementSelection* pclParent, IObjetVivant* pclVivant);
    int nGetTypeElement() const override { return TYPE; }
    using CEChamp::pCastCESupportCalendrier;
    CESupportCalendrier* pCastCESupportCalendrier() override { return this; }

    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
