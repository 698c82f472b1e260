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
std::uint64_t nNouvelIdentifiantGabarit(eNUMEROTATION eMode, std::uint64_t qwIdentifiant); // the same for another one
