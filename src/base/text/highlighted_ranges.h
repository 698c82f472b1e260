#pragma once
// Shows in the row of a list what a search found in its text.

#include "base/text/shared_text.h"
#include "platform/host/interface/tools/text_search.h"

#include <span>

// Places that overlap or touch become one.
void FusionneChevauchements(CTableauPositionTexte& tabPlaces);
// The places of all groups get that background; the automatic colour marks none.
CXYString sMarqueRangsTexte(const CXYString& sTexte, std::span<const CTableauPositionTexte> tabGroupes,
                            COLORREF nCouleur);
