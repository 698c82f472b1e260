#pragma once

#include "elements/base/control_element.h"
#include "platform/live/interface/property_ids.h"

// A control that stands up when it is made taller than wide, and lies down again when it no longer is.
template <class BASE>
class CTChampOriente : public BASE
{
public:
    bool bOrientationSelonForme() const override { return true; }
    void ModifieRect(const RECT& rc) override
    {
        const bool bDebout = bEstDebout();
        BASE::ModifieRect(rc);
        if (bEstDebout() != bDebout) this->bEcritPropBase(PROP_VERTICAL, CAny(bDebout ? 0 : 1));
    }

protected:
    using BASE::BASE;

private:
    bool bEstDebout() const { return this->GetTaille().cy > this->GetTaille().cx; }
};
