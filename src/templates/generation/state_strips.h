#pragma once
// Makes the row of a control's states out of one picture. How many there are, and in which order, depends on the
// control that shows them: its kind stands in the file's name.

#include "styles/values/image_effect_manager.h"
#include "templates/generation/generated_images.h"

using tIMAGE = CManagerImageEffet::tIMAGE;

// Null for pictures that take no effect.
CTReference<CCategorieEffet> pGetCategorieEffet(const stETATGENERATION& st, eTYPEIMAGE eType, const CXYString& sSource);

tIMAGE pCreeImage5Etats(const tIMAGE& clImage, CCategorieEffet* pclCategorie);
tIMAGE pCreeImage5EtatsAnim(const tIMAGE& clImage, CCategorieEffet* pclCategorie);
// The picture itself for a kind of control that needs no other.
tIMAGE pCreeImageSpeciale(const tIMAGE& clImage, const CXYString& sFichier, CCategorieEffet* pclCategorie);
