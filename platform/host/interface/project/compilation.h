#pragma once

#include <vector>

struct STInfoExplorateur;

// What a project wants checked. The project object offers it beside IProjetHote; without it nothing is left out.
class ICompilationProjet
{
public:
    virtual std::vector<int> tabGetLanguesExclues() = 0; // their texts may be missing
    virtual bool bVerifieAccesBase(const STInfoExplorateur& stElement) = 0; // controls shouldn't read the database

protected:
    virtual ~ICompilationProjet() = default;
};
