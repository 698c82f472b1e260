#pragma once

#include "base/text/shared_text.h"

class ICodeObjet;

// Of the code of a project element: its parts may follow those of a template. What a part has no code of its own for is
// the template's, as it was when the part last took it.
class ICodeModele
{
public:
    virtual void SuitCode(const CXYString& sPartie, ICodeObjet& clModele, const CXYString& sPartieModele) = 0;
    virtual void OublieCodePropre(const CXYString& sPartie) = 0; // everything is the template's again
    virtual void QuitteCode(const CXYString& sPartie) = 0;       // what the part shows now becomes its own
    virtual void VideCode(const CXYString& sPartie) = 0;         // the part has no code any more

protected:
    virtual ~ICodeModele() = default;
};
