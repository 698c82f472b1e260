#pragma once
// The two image services, as the component managers hand them out: each call gives one reference.

#include "platform/live/interface/image_component.h"

IServicePeinture* pGetServicePeintureVivant(); // "MainPnt"
IComposantImage* pGetComposantImageVivant();   // "MainIMG"
