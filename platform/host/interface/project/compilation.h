#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

struct STInfoExplorateur;

// What a project wants checked. The project object offers it beside IProjetHote; without it nothing is left out.
class ICompilationProjet
{
public:
    virtual std::vector<int> tabGetLanguesExclues() = 0;                    // texts in them may be missing
    virtual bool bVerifieAccesBase(const STInfoExplorateur& stElement) = 0; // controls shouldn't read the database
    virtual bool bSourceExterne(const CXYString& sNom) = 0; // only the running program has it, and knows its items
    // What is wrong with the way a condition of SQL is written, for the user; empty when it can be read.
    virtual CXYString sGetErreurCondition(const CXYString& sCondition) = 0;
    virtual SIZE GetTailleEcrans() = 0; // of the smallest screens that windows are shown on; 0 x 0: any

protected:
    virtual ~ICompilationProjet() = default;
};

// What the project's navigator may also know: former names.
class IRenommagesCode
{
public:
    // The name that a variable has now, both names with ":" in front; empty for one that wasn't renamed. The source is
    // an element of the project.
    virtual CXYString sGetNouveauNom(const CXYString& sSource, const CXYString& sVariable) = 0;

protected:
    virtual ~IRenommagesCode() = default;
};
