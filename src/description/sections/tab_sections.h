#pragma once
// The sections that tabs share. A tab makes them when it first needs one.

#include "description/sections/context_menu_section.h"
#include "description/sections/preview_section.h"
#include "description/sections/style_section.h"

struct stSECTIONSONGLET : CSectionStyle, CSectionApercu, CSectionMenuContextuel
{
    explicit stSECTIONSONGLET(CFOngletBase& clOnglet)
        : CSectionStyle(clOnglet), CSectionApercu(clOnglet), CSectionMenuContextuel(clOnglet)
    {
    }
};
