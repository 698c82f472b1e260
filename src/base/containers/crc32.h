#pragma once

#include "platform/windows/types.h"

// The CRC-32 that zlib computes (reflected polynomial 0xEDB88320). 0 for no bytes.
DWORD nCalculeCRC32(const void* pOctets, int nTaille);
