#pragma once
// Shipped templates share a file between the editions. Each edition adds its own number to the identifier in the file;
// older windows have the plain one.

#include <cstdint>

enum eNUMEROTATION
{
    NUMEROTATION_BUREAU = 0,
    NUMEROTATION_MOBILE = 1,
};

bool bIdentifiantGabaritRenumerote(std::uint64_t qwIdentifiant);
// The new number of a template that was renumbered; others keep theirs.
std::uint64_t nNouvelIdentifiantGabarit(eNUMEROTATION eMode, std::uint64_t qwIdentifiant);
