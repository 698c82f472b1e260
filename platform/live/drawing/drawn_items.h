#pragma once
// Rows, branches, appointments and the like, of which users choose some while the window runs. They are hit where they
// are drawn.

#include "platform/windows/types.h"

class CObjetVivant;
class IObjetVivant;

// Asked as the item is drawn there; null for a sample. A style that is being edited shows the first one as chosen.
bool bItemChoisi(const CObjetVivant& cl, HDC hdc, const RECT& rc, const IObjetVivant* pclItem, bool bPremier = false);
IObjetVivant* pGetItemSousPoint(const CObjetVivant& cl, POINT pt); // null beside all
