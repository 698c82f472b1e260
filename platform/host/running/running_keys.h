#pragma once
// What keys and letters mean to the controls of a window that runs.

#include "platform/live/interface/live_window.h"

class CObjetFenetre;

// Greyed: by itself, because it stands in something that is, or as a conditional format greys or hides it.
bool bInactif(const IObjetVivant& cl);
bool bSaLettre(const IObjetVivant& cl, UINT nLettre); // the letter that "&" marks in the caption
// The option of a menu, or of what it unfolds, that has this shortcut.
const IObjetVivant* pOptionRaccourci(const CObjetFenetre* pclSource, const IObjetVivant& clMenu, int nRaccourci);
// The button in sight that a key runs: its own, that of its caption, or the one that its role has.
const IObjetVivant* pBoutonTouche(const CObjetFenetre* pclSource, const IObjetVivant& clConteneur, int nTouche);
// The control that the Tab key reaches from there; null when there is none.
IObjetVivant* pGetSuivant(const IObjetVivant& clFenetre, const IObjetVivant* pclFocus, bool bArriere);
// The control that has the key, or whose caption, option or pane marks its letter; that pane comes to the front. Null
// without one.
IObjetVivant* pVaALaTouche(const CObjetFenetre* pclSource, const IObjetVivant& clFenetre, int nTouche);
void DefileTexte(IObjetVivant& clSaisie, UINT nTouche); // of a field in which nobody types
