#pragma once

#include "platform/host/interface/tools/image_chooser.h"

// Images are chosen as any other file is.
class CSelecteurImageHote : public ISelecteurImageHote
{
public:
    bool bChoisit(const stCHOIXIMAGE& stChoix, CXYString& sChemin) override;
};
