#pragma once
// What the host's tools do with an open window. A host may have none of them.

#include "base/text/shared_text.h"

struct STInfoExplorateur;

constexpr int SERVICE_DOCUMENTATION = 24;

// Of service 3.
class IEditeurCodeHote
{
public:
    static constexpr int TOUS_EVENEMENTS = -1;
    virtual void OuvreCode(const STInfoExplorateur& stElement, const CXYString& sPartie, int nEvenement) = 0;

protected:
    virtual ~IEditeurCodeHote() = default;
};

// Of service 3: compiles an element, and shows what was found.
class ICompilateurHote
{
public:
    virtual void Compile(const STInfoExplorateur& stElement) = 0;

protected:
    virtual ~ICompilateurHote() = default;
};

class IDocumentationHote
{
public:
    virtual void Imprime(const STInfoExplorateur& stElement, const CXYString& sTitre) = 0;

protected:
    virtual ~IDocumentationHote() = default;
};
