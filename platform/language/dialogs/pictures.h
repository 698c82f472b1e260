#pragma once

#include "platform/language/runtime/values.h"
#include "platform/windows/types.h"

// The picture that a value stands for, a file's name or its bytes; null for none. The caller deletes it.
HBITMAP hImageDeValeur(const tVALEUR& clValeur);
