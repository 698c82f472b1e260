#pragma once

#include "base/text/shared_text.h"

// What people use of the editors: the host's service 88.
class IStatistiquesHote
{
public:
    virtual void Evenement(const CXYString& sNom, const CXYString& sValeur) = 0;

protected:
    virtual ~IStatistiquesHote() = default;
};
