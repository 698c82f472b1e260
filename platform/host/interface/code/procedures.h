#pragma once

#include "base/text/shared_text.h"

// The declarations of procedures, for whoever lets the user write them from elsewhere. The project's code browser may
// have it. The holder is a window, or a collection of procedures.
class IProceduresHote
{
public:
    virtual bool bPeutCreer(const CXYString& sPorteur) = 0;
    // Makes a procedure with these parameters, parted by commas. Answers its name; empty when it was refused.
    virtual CXYString sCree(const CXYString& sPorteur, const CXYString& sParametres) = 0;

    // "PROCEDURE Name(parameters)". False for one that there isn't, or that can't be written.
    virtual bool bGetDeclaration(const CXYString& sPorteur, const CXYString& sNom, CXYString& sDeclaration) = 0;
    virtual bool bFixeDeclaration(const CXYString& sPorteur, const CXYString& sNom, const CXYString& sDeclaration) = 0;

protected:
    virtual ~IProceduresHote() = default;
};
