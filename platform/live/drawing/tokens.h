#pragma once
// Tokens of a field: each part of its text, up to the end of its line or a separator, is in a pill of its own.

#include "platform/live/drawing/type_routines.h"

bool bAvecJetons(const CObjetVivant& cl, int nPartie);
void DessineJetons(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte);
LONG nGetHauteurJetons(const CObjetVivant& cl, const CXYString& sTexte, const LOGFONTW& stPolice, LONG nLargeur);
LONG nGetLargeurJetons(const CObjetVivant& cl, const CXYString& sTexte, const LOGFONTW& stPolice); // in one line
