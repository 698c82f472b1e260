#pragma once

#include "platform/host/interface/project/external_zone.h"

#include <memory>

std::unique_ptr<IZoneContenuGenerationExterne> pCreeZoneContenuGenerationExterne();
