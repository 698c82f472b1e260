#pragma once
// A control that is made for an item of the data takes the settings that suit the item's type.

#include "base/text/shared_text.h"

class CAny;
class CEBase;
class IRubriqueGenerique;

struct stDescriptionRubrique
{
    int nType = 0;
    int nTaille = 0; // of the input
    CXYString sLibelle{};
    int nEntiers = 0, nDecimales = 0; // digits; none where the data don't tell
    int nDimension = 1;
    int nGenreMemo = 1;  // eGENREMEMO, of a binary memo
    CXYString sMasque{}; // the item's own; empty for that of its type
};
stDescriptionRubrique RemplitDepuisRubrique(IRubriqueGenerique& clRubrique);

// All three answer -1 for a type without defaults; the last one as its value.
int nGetCategorieType(int nType, int& nTaille); // the input type, and the size that it forces or -1
int nGetIdFormatMemoriseType(int nType);        // of its string, 0 without
bool bGetMasqueDefautType(int nType, const CEBase& clElement, CAny& clMasque);

// ---- What an item gives to the controls that edit it
CAny clMasqueSource(const stDescriptionRubrique& stRubrique, const CEBase& clElement);
// How numbers of that type of input are shown that come from an item; empty for other types and bindings.
CXYString sMasqueLie(const CEBase& clElement, int nTypeSaisie, const CXYString& sLiaison);
CXYString sFormatMemoriseSource(const stDescriptionRubrique& stRubrique);
// Of texts in characters, of numbers in digits, and of dates that of their stored form.
int nTailleSource(const stDescriptionRubrique& stRubrique, const CEBase& clElement);
int nTailleMasqueSaisie(int nTypeSaisie, const CXYString& sMasque);                  // in the same units
void AppliqueTypeSource(const stDescriptionRubrique& stRubrique, CEBase& clElement); // input type, masks, size and side

// For a control or a column that is new: nothing is recorded.
void AppliqueDescriptionRubrique(const stDescriptionRubrique& stRubrique, CEBase& clElement);
void AppliqueMasqueSaisie(const stDescriptionRubrique& stRubrique, CEBase& clElement);
