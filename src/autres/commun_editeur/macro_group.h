#pragma once

#include "base/text/shared_text.h"

#include <vector>

// A change without a command of its own, which a macro makes by a group of other commands.
class IGroupeMacro
{
public:
    struct stPAS
    {
        const char16_t* pszCommande;
        CXYString sParametres;
    };
    virtual const std::vector<stPAS>& tabGetPas() const = 0;

protected:
    ~IGroupeMacro() = default;
};
