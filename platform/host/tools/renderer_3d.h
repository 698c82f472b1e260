/*
 * Offers the function that makes the renderer of a 3D scene.
 */
#pragma once

#include "platform/host/interface/tools/renderer_3d.h"

#include <memory>

std::unique_ptr<IObjetHote> pCreeRendu3D();
