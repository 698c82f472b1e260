#pragma once

#include "platform/windows/types.h"

class CAgencementEd;
class CEBase;

// By how much that layout has a container larger inside than the shown one, which itself learns of its size only when
// it is left.
SIZE GetEcartLa(const CEBase& clConteneur, const CAgencementEd& clAgencement);
// Where that layout has an element, in the lengths of the shown one, if its container is so much larger there.
RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clAgencement, SIZE ecart);
