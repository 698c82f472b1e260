#pragma once

#include "platform/host/interface/application/host_object.h"

#include <memory>
#include <vector>

struct stPOSITIONTEXTE
{
    std::size_t nDebut, nLongueur;
};
using CTableauPositionTexte = std::vector<stPOSITIONTEXTE>;

// Finds what a user typed into a filter, as the host's own searches do.
class IComparateurTexteHote
{
public:
    virtual ~IComparateurTexteHote() = default;
    // The places, in order and apart from one another.
    virtual CTableauPositionTexte pCompare(const char16_t* pszTexte, const char16_t* pszCherche) = 0;
};

// The host's service 79.
class IRechercheTexteHote : public IObjetHote
{
public:
    virtual std::unique_ptr<IComparateurTexteHote> pGetComparateur() = 0;
};
