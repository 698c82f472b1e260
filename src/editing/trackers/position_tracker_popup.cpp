#include "editing/trackers/position_tracker_popup.h"

#include "editing/trackers/frame_tracker.h"

std::unique_ptr<ISaisieTracker> pCreePopupPositionTracker(CCadreTracker&, POINT) { return nullptr; }
