#pragma once
// Beside the registry of elements and the naming rules (services 3 and 13): what else windows tell and ask there.

#include "base/text/shared_text.h"

class ILanguesElementsHote
{
public:
    virtual void RetireLangue(int nType, const CXYString& sNom, int nLangue) = 0; // the element has it no more

protected:
    virtual ~ILanguesElementsHote() = default;
};

constexpr int NOM_REFUSE = 2;
class IVerifieNomHote
{
public:
    // Whether something in an element of that type may have the name.
    virtual int nVerifieNom(const CXYString& sNom, int nTypeElement, int nOption) = 0;

protected:
    virtual ~IVerifieNomHote() = default;
};
