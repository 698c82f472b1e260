#pragma once

#include "base/text/shared_text.h"

#include <cstdint>

class CEBase;

// What the host's explorer and code editor learn of one element.
struct stDECLARATIONELEMENT
{
    int nTypeObjetHote = 0;
    std::uint16_t wDrapeaux = 0;
    int nNbVolets = 0;
    std::uint64_t qwIdentifiant = 0;
    CEBase* pclElement = nullptr;
};

class ICollecteurDeclaration
{
public:
    virtual void Declare(const CXYString& sNom, const stDECLARATIONELEMENT& stElement) = 0;

protected:
    virtual ~ICollecteurDeclaration() = default;
};
