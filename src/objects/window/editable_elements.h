#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <optional>

// Whether an element of the project may be edited in the configuration that the project is set to.
class IElementEditableDansProduitCourant : public IInterfaceAddRefRelease
{
public:
    enum eEDITABLE
    {
        EDITABLE_NON,
        EDITABLE_OUI,
        EDITABLE_SANSOBJET // the type isn't one of the window editor's
    };
    virtual eEDITABLE nEstEditable(const CXYString& sElement, int nType) = 0;
};

class CElementEditableDansProduitCourant : public CImplAddRefRelease<IElementEditableDansProduitCourant>
{
public:
    eEDITABLE nEstEditable(const CXYString& sElement, int nType) override;

private:
    std::optional<bool> m_bRestreint; // a configuration of the project has no windows; asked once
};
