#pragma once

#include "platform/windows/types.h"

#include <functional>

class CAgencementEd;
class CEBase;
class CEChamp;

// By how much that layout has a container larger inside than the shown one, which itself learns of its size only when
// it is left.
SIZE GetEcartLa(const CEBase& clConteneur, const CAgencementEd& clAgencement);
// Where that layout has an element, in the lengths of the shown one, if its container is so much larger there.
RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clAgencement, SIZE ecart);
// From its corner to the far edges of its container, 0 without one; in that layout, if one is given.
SIZE GetPlaceAuBord(const CEBase& clElement, const CAgencementEd* pclLa = nullptr);

// A control in another layout of its window, in the lengths of the shown one.
struct stTAILLEAILLEURS
{
    LONG nLargeur = 0, nHauteur = 0, nLargeurLibelle = 0, nX = 0, nY = 0;
};

// What a property does to the size of a control in the shown layout, it does in those that have a size or a place of
// their own for it. What they share is as it is in the shown one, and stays.
void ChangeTaillesAilleurs(CEBase& clElement,
                           const std::function<void(stTAILLEAILLEURS&, const CAgencementEd&)>& fChange);

// A row became larger in all layouts, by as much as the function answers for each. What has a place or a size of its
// own in the others follows it there, too.
void ContenuSuitAilleurs(const CEBase& clRangee, const std::function<SIZE(const CAgencementEd&)>& fEcart);

// Calls it for each other layout that has a size or looks of its own for the control, which is as that one has it
// meanwhile. What the control becomes there, the layout keeps, if asked; a size that they share is the control's.
void ParcourtAilleurs(CEChamp& clChamp, bool bGarde, const std::function<void(const CAgencementEd&)>& fLa);
