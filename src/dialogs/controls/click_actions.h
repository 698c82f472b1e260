#pragma once
// What a click does without any code: the host shows and reads its own fields in the window that is current.

class CEBase;
class CObjetFenetre;
class CXYString;
class IEditeurActionsHote;

IEditeurActionsHote* pGetEditeurActions(); // null when the host has none
CXYString sNomCompletFenetre();

// The window's field of the action holds its value by then. A null element has no actions.
void InitialiseChampsAction(CEBase* pclElement, CObjetFenetre* pclObjet, int nEvenement);
