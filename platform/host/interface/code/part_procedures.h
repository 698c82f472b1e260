#pragma once

#include "base/text/shared_text.h"

#include <vector>

// Of the code of a project element: the procedures that one of its parts has for itself.
class IProceduresPartie
{
public:
    virtual std::vector<CXYString> tabGetProcedures(const CXYString& sPartie) = 0;
    virtual CXYString sCreeProcedure(const CXYString& sPartie) = 0; // answers its name
    virtual bool bSupprimeProcedure(const CXYString& sPartie, const CXYString& sNom) = 0;

protected:
    virtual ~IProceduresPartie() = default;
};
