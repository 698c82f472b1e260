#pragma once

#include "platform/language/valeur_langage.h"
#include "platform/windows/types.h"

// The picture that a value stands for, a file's name or its bytes; null for none. The caller deletes it.
HBITMAP hImageDeValeur(const tVALEUR& clValeur);

// The help of a control as people read it: it is written in parts, each with a tag that isn't shown.
std::u16string sTexteSimpleBulle(const std::u16string& sBulle);
