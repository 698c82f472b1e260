#pragma once
// The sections that tabs share. A tab makes them when it first needs one.

#include "description/framework/context_menu_section.h"
#include "description/framework/preview_section.h"
#include "description/framework/style_section.h"

struct stSECTIONSONGLET : CSectionStyle, CSectionApercu, CSectionMenuContextuel
{
    explicit stSECTIONSONGLET(CFOngletBase& clOnglet)
        : CSectionStyle(clOnglet), CSectionApercu(clOnglet), CSectionMenuContextuel(clOnglet)
    {
    }
};
