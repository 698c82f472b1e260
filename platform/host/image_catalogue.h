#pragma once

#include "platform/host/interface/tools/description_tools.h"

// The pictures that come with the program: strips of square states. The chosen one is copied beside the project's others.
class CCatalogueImagesHote : public ICatalogueImagesHote
{
public:
    bool bChoisit(HWND hParent, stCHOIX& stChoix) override;
};
