#pragma once

class CDocEdite;
class CDocFenetre;
class CEBase;
class CXYString;

// The host makes a report that prints the control. Its name; empty without one.
CXYString sCreeEtatSurChamp(CDocEdite& clDoc, const CEBase& clElement);

// A button that prints the control through a new report; it is made at once, or held by the mouse.
void CreeBoutonEtat(CDocFenetre& clDoc, const CEBase& clImprime, bool bGlisser);
