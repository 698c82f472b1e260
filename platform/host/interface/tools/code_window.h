#pragma once

#include "platform/host/interface/tools/window_tools.h"

// IEditeurCodeHote is a service of its own.
constexpr int SERVICE_EDITEURCODE = 97;
