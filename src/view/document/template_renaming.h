#pragma once

#include "base/text/shared_text.h"

class CObjetFenetre;

// A template has another name and another file now: the elements of the project that follow it go on doing so. Those
// that are open keep the changes that the user hasn't saved.
void PropageCheminModele(const CObjetFenetre& clModele, const CXYString& sAncienChemin);

// An element has another name now: what opens or shows it in the other windows of the project does so under that name.
// The user sees which of them can't be changed.
void PropageNomElement(const CXYString& sAncien, const CXYString& sNouveau);
