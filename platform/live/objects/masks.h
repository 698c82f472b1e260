#pragma once
// Typed values as controls display them.

#include "base/text/shared_text.h"

class CObjetVivant;
class QLocale;

// A date, time, duration or number in the object's input mask. A text, and a value that isn't in the form in which the
// object stores it, stay as they are.
CXYString sAffiche(const CObjetVivant& clObjet, const CXYString& sValeur);
// The mask in which a control shows its value while nobody types in it. A column has the display mask, and its content
// the other.
std::u16string sMasqueAffiche(const CObjetVivant& clObjet);
// The text with the values between which people may type, "10 … 20" or "≥ 10", where the option asks for them.
CXYString sAvecBornes(const CObjetVivant& clObjet, const CXYString& sTexte, int nOption);
// Dates and times as texts in their order, with a time where the object stores one. They may also be typed in its mask,
// of which the end may be missing.
CXYString sComparable(const CObjetVivant& clObjet, const CXYString& sValeur, bool bTapee);
QLocale clGetLangueDates(const CObjetVivant& clObjet); // in which it names days and months
bool bParleFrancais(const CObjetVivant& clObjet);      // else what it says by itself is in English
const char16_t* pszAujourdhui(const CObjetVivant& clObjet);
// A number as people type it, or as code writes it.
bool bLitNombre(const CXYString& sValeur, double& d);
// The mask as an empty control hints at it; a mask of the project by what it means. While the window runs, only dates
// and times have one.
CXYString sConseilMasque(const CObjetVivant& clObjet);
// The longest text that this mask shows of a date, a time or a duration. Empty for other types.
CXYString sFormeMasque(const CObjetVivant& clObjet, const std::u16string& sMasque);
// A number in that mask, or else as people write it. Other texts stay as they are.
CXYString sAfficheMasque(const CXYString& sMasque, const CXYString& sValeur);
// A measure with that many digits, or as many as stand before the comma: "1 250 000", "0,125".
CXYString sMesure(double d, int nChiffres);
