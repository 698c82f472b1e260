#pragma once
// A binding of an element follows what has another name, or loses what is gone, and can be undone.

#include "base/text/shared_text.h"

#include <memory>

class CFoncUtil;
class CGetSetPropLiaisonFichier;

// Null when the binding stays as it is.
std::unique_ptr<CFoncUtil> pCreeModifRenomme(CGetSetPropLiaisonFichier& clLiaison, const CXYString& sAncien,
                                             const CXYString& sNouveau);
std::unique_ptr<CFoncUtil> pCreeModifSupprime(CGetSetPropLiaisonFichier& clLiaison, const CXYString& sNom);
