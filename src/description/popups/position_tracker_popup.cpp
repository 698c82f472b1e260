/*
 * Answers no tracker for any frame or point: callers get null.
 */
#include "description/popups/position_tracker_popup.h"

#include "editing/selection_frame_tracker.h"

std::unique_ptr<ISaisieTracker> pCreePopupPositionTracker(CCadreTracker&, POINT) { return nullptr; }
