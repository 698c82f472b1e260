#pragma once

#include "base/text/code_names.h"

class CAny;

// Of the code of a project element: all that it has, its procedures included.
class INomsCode
{
public:
    virtual bool bRemplaceNoms(const CNouveauNom& fNouveau) = 0; // whether anything changed
    // A part of this element, or of another that parts of this one may show. Taken back, each text is as it was.
    virtual bool bRenommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar = {}) = 0;
    virtual bool bNommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar = {}) const = 0;

protected:
    virtual ~INomsCode() = default;
};

// Of SERVICE_CODE: the same for what a click does without code.
class INomsActionHote
{
public:
    virtual bool bRemplaceElement(CAny& clAction, const CNouveauNom& fNouveau) = 0;
    virtual bool bRemplaceChamp(CAny& clAction, const CNouveauNom& fNouveau) = 0; // of the window that it changes

protected:
    virtual ~INomsActionHote() = default;
};
