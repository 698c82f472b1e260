#pragma once
// The procedures that new controls declare for some of their events, so that people only have to fill them.

class CDocFenetre;
class CEBase;

// By the control's type, or that of what a column shows. Events that have code already may be left alone.
void EcritCodeParDefaut(CDocFenetre& clDoc, const CEBase& clElement, int nType, bool bVidesSeuls);

constexpr int EVENEMENT_INITIALISATION = 14, EVENEMENT_CLIC = 18, EVENEMENT_SELECTION = 33;

// Code of an event; nothing without the host's code service.
void EcritCodeEvenement(CDocFenetre& clDoc, const CEBase& clElement, int nEvenement, const char16_t* pszCode);
