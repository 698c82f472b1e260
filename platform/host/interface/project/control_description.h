#pragma once
// A control that another part of the host describes: as an element of a group, with texts to put into it.

#include "base/text/multilingual_string_lists.h"

#include <vector>

class IKXGroup;

class IDescriptionChamp
{
public:
    virtual IKXGroup& clGetGroupe() = 0;

    // 0 the caption, 1 the initial content, 2 the message-bar text.
    struct stTEXTE
    {
        int nCode = 0;
        CTStringPL clTextes;
    };
    virtual std::vector<stTEXTE> tabGetTextes() = 0;
    virtual void FixeTextes(const stTEXTE&) {} // as the editor found them in the element, for those that keep them

protected:
    virtual ~IDescriptionChamp() = default;
};
