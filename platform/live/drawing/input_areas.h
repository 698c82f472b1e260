#pragma once
// The areas in which texts are typed: what fields and combos have in common, and labels in part.

#include "platform/live/drawing/type_routines.h"

constexpr int MARGETEXTE = 3; // between a frame and the text in it

RECT rcZoneSaisie(const stDESSIN& st);   // draws its frame, and answers the room for the text in it
RECT rcBoutonSaisie(const stMESURE& st); // a button at its right end, inside its frame
void DessineEtoiles(const stDESSIN& st); // beside the control, where a rule asks for them
// Hints may stand elsewhere than what is typed.
stTEXTESTYLE stGetTexteSaisi(const stDESSIN& st, int nPartie, const RECT& rc, const CXYString& sTexte);
bool bLibelleEnConseil(const CObjetVivant& cl); // the caption may stand in place of the hint
// Until the control has a value, that caption is read, not a sample or the first row.
bool bLibelleAvantExemple(const CObjetVivant& cl);
CXYString sTexteLibelle(const CObjetVivant& cl); // which a label shows
// How a text ends that doesn't fit. A line that isn't on the left would lose its beginning, and a number become another
// one: dots tell that something is missing.
int nOptionEllipse(const CObjetVivant& cl, const stTEXTESTYLE& stTexte, const CXYString& sLigne, const RECT& rc);
