#pragma once
// The reports that come with a generated template: the master's, in the template's colours and with its pictures.

#include "templates/generation/generation_state.h"

class CTStringPL;

void GenereEtats(stETATGENERATION& st);
// The pictures become those of the template; a language without one takes the first. False when there is none.
bool bRenommeImagesTexte(const stETATGENERATION& st, CTStringPL& clTextes);
