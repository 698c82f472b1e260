#pragma once

#include "base/text/shared_text.h"

void NormaliseEspaces(CXYString& sTexte); // words apart by one space each, without punctuation
