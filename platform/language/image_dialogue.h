#pragma once

#include "platform/language/valeur_langage.h"
#include "platform/windows/types.h"

// The picture that a value stands for, a file's name or its bytes; null for none. The caller deletes it.
HBITMAP hImageDeValeur(const tVALEUR& clValeur);
