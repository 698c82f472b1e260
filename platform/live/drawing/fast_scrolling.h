#pragma once
// On phones, what people scroll long lists, tables and loopers with: a thumb that a finger can hold, or letters in the
// place of the bar. A touch there goes to the first row that begins with that letter, or to where it would stand.

#include "platform/windows/types.h"

class CObjetVivant;
struct stDESSIN;

enum eDEFILEMENTRAPIDE
{
    RAPIDE_SANS,
    RAPIDE_CURSEUR,
    RAPIDE_LETTRES
};
eDEFILEMENTRAPIDE eGetDefilementRapide(const CObjetVivant& cl);
void DessineLettres(const stDESSIN& st, const RECT& rc);
int nGetPositionLettre(const CObjetVivant& cl, POINT pt); // to scroll to; -1 beside the letters, or without rows
