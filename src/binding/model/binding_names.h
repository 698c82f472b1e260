#pragma once
// Names of what elements are bound to.

#include "base/text/shared_text.h"

#include <string_view>

class IRubriqueGenerique;

// "source.name"; a name that is qualified already, or the source's own, stays as it is.
CXYString sGetNomQualifieLiaison(const CXYString& sNom, const CXYString& sSource);
// The name without its source; the name itself when it doesn't begin with it.
CXYString sGetNomSansSource(const CXYString& sSource, const CXYString& sNom);
// The name itself, or something below it; neither case and accents count, nor a ":" in front.
bool bDesigneNom(std::u16string_view sChemin, std::u16string_view sNom);
bool bEstNomQualifie(const CXYString& sNom); // "file.item"

// What binds a control to an item of a file; of an array, its first element.
CXYString sLiaisonRubrique(const CXYString& sFichier, IRubriqueGenerique& clRubrique);
