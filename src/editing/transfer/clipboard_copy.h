#pragma once

#include "base/text/shared_text.h"

class COleDataSource;

// Takes over the maker's reference. What the source offers is rendered at once, for it may change or go. False while
// another program has the clipboard.
bool bMetDansPressePapier(COleDataSource* pclSource);
bool bCopieTexte(const CXYString& sTexte);
CXYString sLitTextePressePapier(); // empty when it holds none
