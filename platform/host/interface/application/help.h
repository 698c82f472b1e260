#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

// The host's help.
class IAideHote : public IObjetHote
{
public:
    virtual bool bAffiche(LPCWSTR pszSujet) = 0; // false: there is no such page
};
