#pragma once

#include "platform/host/interface/code/object_code.h"

struct STInfoExplorateur;

// The host's service 3: the code of the project's elements.
class IServiceCodeHote
{
public:
    virtual CTReference<ICodeObjet> pCreeCodeObjet(const STInfoExplorateur& stElement) = 0;
    // The element is compiled for speed from now on.
    virtual void CompileOptimisee(const STInfoExplorateur& stElement) = 0;

protected:
    virtual ~IServiceCodeHote() = default;
};
