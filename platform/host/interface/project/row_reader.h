#pragma once

#include "base/text/shared_text.h"

#include <vector>

// In front of a value that is made of bytes, such as a picture: behind it stands the path of a file that holds them.
constexpr char16_t MARQUE_OCTETS = u'\x1A';

// Of an IFichierGenerique whose rows can be read, such as a query that a window keeps.
class ILecteurLignes
{
public:
    // The first rows, as texts; an item that doesn't exist leaves its place empty.
    virtual std::vector<std::vector<CXYString>> tabGetLignes(const std::vector<CXYString>& tabRubriques,
                                                             int nNbLignes) = 0;

protected:
    virtual ~ILecteurLignes() = default;
};
