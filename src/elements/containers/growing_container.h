#pragma once
// Containers that become larger for what they hold.

#include "platform/windows/types.h"

#include <utility>

class CEBase;

// The control that grows with it, such as the tab control around a pane; none for those that keep their size.
CEBase* pGetQuiGrandit(CEBase& clConteneur);

// The rows of a looper and the lines of a multi-line zone have an extent of their own: the property that makes it hold
// what lies there, too, with its new value; 0 when there is nothing to do, and for other containers.
std::pair<int, int> GetRangeeAvec(const CEBase& clConteneur, const RECT& rc, LONG nMarge);
