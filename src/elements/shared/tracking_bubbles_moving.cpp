#include "elements/shared/tracking_bubbles_moving.h"

bool CBullePourTracker::AfficheDeplacement(const RECT&, const RECT&, SIZE) { return false; }
bool CBullePourTracker::AfficheRedim(int, const RECT&, const RECT&, SIZE, int) { return false; }
void CBullePourTracker::Cache() {}
bool CBullePourTracker::bGereTouche(UINT) { return false; }
