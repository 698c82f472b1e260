#pragma once
// What lies in a container follows its size: each control its anchoring, and what splitters part stays on its side.

#include "platform/windows/types.h"

class CEBase;

void AncreEnfants(CEBase& clConteneur, SIZE ecart); // it grew by that much
