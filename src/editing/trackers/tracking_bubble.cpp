#include "editing/trackers/tracking_bubble.h"

bool CBullePourTracker::AfficheDeplacement(const RECT&, const RECT&, SIZE) { return false; }
bool CBullePourTracker::AfficheRedim(int, const RECT&, const RECT&, SIZE, int) { return false; }
void CBullePourTracker::Cache() {}
bool CBullePourTracker::bGereTouche(UINT) { return false; }
