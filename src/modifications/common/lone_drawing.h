#pragma once

class CEBase;

// Whether the picture of its window only changes where the control is when it comes or moves.
bool bSeuleSaPlaceChange(const CEBase& clElement);
