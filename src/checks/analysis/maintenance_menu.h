#pragma once
// The menu "?" of a window, which the host fills.

class CDocFenetre;
class CEFenetre;

bool bPeutAjouterMenuMaintenance(const CEFenetre& clFenetre); // it has a main menu without it
// As one step for undo. False when it wasn't added.
bool AjouteMenuMaintenance(CDocFenetre& clDoc, bool bAssiste);
