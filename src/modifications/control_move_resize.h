#pragma once
// Command that changes the place and size of one element.

#include "platform/windows/types.h"

#include <memory>

class CEBase;
class CFoncUtil;

// What the change does besides.
constexpr DWORD CHANGETAILLE_CONTENU = 0x2;       // the inside of a container follows
constexpr DWORD CHANGETAILLE_AGENCEMENTS = 0x200; // other layouts of the window keep what they have, if they should

// With an inner frame when one is given. Null when no such command can be made: nothing changes then.
std::unique_ptr<CFoncUtil> pCreeChangePosTailleChamp(CEBase& clElement, const RECT& rc, const RECT* prcInterne,
                                                     DWORD dwMode);
