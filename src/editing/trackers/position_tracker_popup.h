#pragma once

#include "platform/windows/types.h"

#include <memory>

class CCadreTracker;
class ISaisieTracker;

// The window in which the place and size of a tracked frame are typed; null when it can't be opened.
std::unique_ptr<ISaisieTracker> pCreePopupPositionTracker(CCadreTracker& clTracker, POINT ptSouris);
