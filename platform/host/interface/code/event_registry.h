#pragma once
// What the host's code editor (service 3) learns of the parts of elements: their types, and for which of their events
// developers write code. Elements are told by their kind.

#include "base/text/shared_text.h"

#include <span>

struct stEVENEMENTHOTECODE
{
    int nCode = 0;
    int nEmplacement = 0; // in its menus
    CXYString sTitre{};   // "%1" stands for the name of the part
};

class IRegistreEvenementsHote
{
public:
    virtual void OublieEvenements() = 0;
    virtual void DeclareEvenements(std::span<const stEVENEMENTHOTECODE> tabEvenements) = 0; // all that there are
    // Events of a type of parts, with the titles that they have there.
    virtual void DeclareEvenementsType(int nGenreElement, int nType,
                                       std::span<const stEVENEMENTHOTECODE> tabEvenements) = 0;
    // Default names of such parts begin with the prefix.
    virtual void DeclareTypePartie(int nType, const CXYString& sPrefixe, const CXYString& sNom) = 0;

protected:
    virtual ~IRegistreEvenementsHote() = default;
};
