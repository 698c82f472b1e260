#pragma once

#include "base/text/code_names.h"

class CAny;

// Of the code of a project element: all that it has, its procedures included.
class INomsCode
{
public:
    virtual bool bRemplaceNoms(const CNouveauNom& fNouveau) = 0; // whether anything changed

protected:
    virtual ~INomsCode() = default;
};

// Of SERVICE_CODE: the same for what a click does without code.
class INomsActionHote
{
public:
    virtual bool bRemplaceElement(CAny& clAction, const CNouveauNom& fNouveau) = 0;

protected:
    virtual ~INomsActionHote() = default;
};
