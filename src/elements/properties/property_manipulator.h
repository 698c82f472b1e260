#pragma once
// Lets the host name the properties of windows as the editor does.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

class IManipPropEd : public IInterfaceAddRefRelease
{
public:
    virtual bool bEstDisponible() = 0;
    virtual CXYString sGetLibellePropriete(int nReserve, int nId) = 0; // empty for an unknown property
};

class CManipPropEd : public CImplInterfaceAddRefRelease<IManipPropEd>
{
public:
    bool bEstDisponible() override { return true; }
    CXYString sGetLibellePropriete(int nReserve, int nId) override;
};
