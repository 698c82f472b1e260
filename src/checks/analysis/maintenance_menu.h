#pragma once
// The menu "?" of a window, which the host fills.

class CDocFenetre;
class CEFenetre;

bool bPeutAjouterMenuMaintenance(const CEFenetre& clFenetre); // the window's main menu lacks it
// Adds the menu as one step for undo. False when it wasn't added.
bool AjouteMenuMaintenance(CDocFenetre& clDoc, bool bAssiste);
