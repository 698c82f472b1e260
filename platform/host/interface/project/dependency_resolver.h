#pragma once

#include "base/text/shared_text.h"

// What the host keeps beside each file that an element depends on.
class IResolveurDependances
{
public:
    virtual DWORD dwGetPremiereValeur(const CXYString& sFichier) = 0;
    virtual DWORD dwGetSecondeValeur(const CXYString& sFichier) = 0;

protected:
    virtual ~IResolveurDependances() = default;
};
