#pragma once
// The procedures that new controls declare for some of their events, so that people only have to fill them.

#include "base/text/shared_text.h"
#include "elements/base/code_events.h"

class CDocEdite;
class CEBase;

// By the control's type, or that of what a column shows. Events that have code already may be left alone.
void EcritCodeParDefaut(CDocEdite& clDoc, const CEBase& clElement, int nType, bool bVidesSeuls);

// Code of an event; nothing without the host's code service.
void EcritCodeEvenement(CDocEdite& clDoc, const CEBase& clElement, int nEvenement, const char16_t* pszCode);

// A text from outside, for code that is written: it can't end the string or the line in which it stands.
CXYString sTexteDansCode(const CXYString& sTexte);
CXYString sNomDansCode(const CXYString& sNom); // between quotes unless it is an identifier
