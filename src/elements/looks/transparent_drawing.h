#pragma once

#include "platform/live/interface/image_component.h"

#include <functional>

// A picture of what is drawn into an empty device context, and nothing where that leaves it alone. It is drawn twice;
// texts that depend on what lies behind them are as on white. Null without an image.
CTReference<IImagePeinture> pDessineTransparent(SIZE taille, const std::function<void(HDC)>& fDessine);
