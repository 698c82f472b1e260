#pragma once
// Names of what elements are bound to.

#include "base/text/shared_text.h"

// "source.name"; a name that is qualified already, or the source's own, stays as it is.
CXYString sGetNomQualifieLiaison(const CXYString& sNom, const CXYString& sSource);
// The name without its source; the name itself when it doesn't begin with it.
CXYString sGetNomSansSource(const CXYString& sSource, const CXYString& sNom);
bool bEstNomQualifie(const CXYString& sNom); // "file.item"
