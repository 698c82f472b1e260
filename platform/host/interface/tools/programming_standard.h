#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

constexpr int SERVICE_NORMEPROGRAMMATION = 91; // IServiceNormeProgrammation

// The programming standard that an element follows. Modules keep its bytes without reading them.
class IServiceNormeProgrammation : public IObjetHote
{
public:
    // Over that window. False, and unchanged, when the user gives up.
    virtual bool bEdite(const CXYString& sElement, CXYBuffer& clNorme, HWND hParent) = 0;
};
