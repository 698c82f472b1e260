#pragma once
// Input masks and memorised formats of typed values: examples of what people type, and what a type starts with. Types
// are those of the property PROP_TYPESAISIE. A mask is a number for texts, and a text for all other types.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

// A value that fits the mask. Numbers come without grouping and with "." before the decimals; the separators are those
// that the mask is written with. False when there is none.
bool bExempleMasque(int nTypeSaisie, const CAny& clMasque, char16_t cMilliers, char16_t cDecimal, CXYString& sExemple);
// Of dates, times and durations only.
bool bExempleFormatMemorise(int nTypeSaisie, const CXYString& sFormat, CXYString& sExemple);

CAny clMasqueDefaut(int nTypeSaisie, bool bEuro);
const char16_t* sFormatMemoriseDefaut(int nTypeSaisie); // empty for types without one
