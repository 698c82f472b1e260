#pragma once
// Items of the database that have captions in several languages.

#include "base/text/multilingual_string_lists.h"

// What some items of the host offer beside IRubriqueGenerique.
class IRubriqueMultilingue
{
public:
    virtual CTStringPL clGetLibelles() = 0; // empty: the same caption for everybody

protected:
    virtual ~IRubriqueMultilingue() = default;
};
