#pragma once
// A look of a control is told by a number: its property in bits 0 to 11, its part from bit 12, its state from bit 21.

#include "base/text/shared_text.h"

#include <cstdint>

// Appends "Cadre externe (Survol)", the separator and "Couleur"; without a separator only the property. False, and
// nothing is appended, when part or property has no name.
bool bConstruitNomPropriete(std::uint32_t dwIdentifiant, const CXYString& sSeparateur, CXYString& sNom);
