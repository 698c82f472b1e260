#pragma once
// What checks of several kinds ask about the elements of a window.

#include "platform/windows/types.h"

class CCompileChampFenBase;
class CEBase;
class CEBaseCommun;
class CEChamp;

constexpr int CIBLE_MONTRE = 0x4000; // beside those of eCIBLEPROJET

bool bDansRepetition(const CEBaseCommun& clElement); // in a column of a table, or in a looper
// A window or the template of one, rather than what is shown inside another window.
bool bFenetreEntiere(const CCompileChampFenBase& cl);

// The star that conditional formats put beside a control, on one of its sides. False without such a format. The
// rectangle is in the coordinates of the control's own.
bool bGetRectEtoile(const CEChamp& clChamp, bool bDroite, RECT& rc);

// ---- Colours

bool bCouleursLisibles(COLORREF clTexte, COLORREF clFond);
