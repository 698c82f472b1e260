#pragma once

#include <vector>

class IProjetHote;

// What a project may also be: one that uses components. These are projects of their own, and aren't changed from here.
// A window of one is named after both: "Component.Window".
class IComposantsProjet
{
public:
    virtual std::vector<IProjetHote*> tabGetComposants() = 0; // lent

protected:
    virtual ~IComposantsProjet() = default;
};
