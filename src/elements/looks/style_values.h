#pragma once
// The looks of a control by their style identifiers, through the style object of its type.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"
#include "templates/model/style_override_entries.h"

#include <vector>

class CAny;
class CEBase;

std::vector<DWORD> tabGetProprietesStyle(int nType); // without their ways of access; none for a type without looks

// What a style gives to controls of that type besides their looks, or takes from them: the colours for all their parts.
// A button's pictures are among its looks.
std::vector<int> tabGetProprietesDuStyle(int nType);

// False for an element without looks, and for a look that it doesn't have.
bool bLitProprieteStyleChamp(const CEBase& clElement, DWORD dwPropriete, CAny& clValeur);
bool bEcritProprieteStyleChamp(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur, CAny* pclAvant = nullptr);
// The element keeps that look against its style, which gives it this value. Null when it follows none, or keeps the
// look already.
CTReference<CStyleSurchargeElem> pAjouteStyleSurchargeElem(CEBase& clElement, DWORD dwPropriete, const CAny& clDuStyle);
// Keeps a look against the style that is as the style gives it.
void GardeAspect(CEBase& clElement, DWORD dwPropriete);

// The look behind a property of the element, such as its colour; 0 when there is none.
DWORD nIdentifiantStyleElement(const CEBase& clElement, int nPropriete);
// The name of the look's part, the separator, and that of its attribute; empty for a look that has none.
CXYString sGetNomProprieteStyle(int nType, DWORD dwPropriete, const char16_t* pszSeparateur);
