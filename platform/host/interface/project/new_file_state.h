#pragma once

#include "platform/windows/types.h"

// Set in the state of a file that nobody else has yet. One of that name may be another's.
constexpr DWORD ETATSOURCE_A_AJOUTER = 0x1000;
