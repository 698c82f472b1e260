#pragma once

#include "platform/host/interface/selecteur_image_hote.h"

// Images are chosen as any other file is.
class CSelecteurImageHote : public ISelecteurImageHote
{
public:
    bool bChoisit(const stCHOIXIMAGE& stChoix, CXYString& sChemin) override;
};
