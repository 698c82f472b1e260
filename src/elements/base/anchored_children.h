#pragma once
// What lies in a container follows its size: each control its anchoring, and what splitters part stays on its side.

#include "platform/windows/types.h"

class CEBase;

void AncreEnfants(CEBase& clConteneur, SIZE ecart); // after the container grew by that much

// The room that the controls have there: those of a looper lie in its row, those of a drawer below its band, also while
// it is closed.
SIZE GetTailleDedans(const CEBase& clConteneur);
