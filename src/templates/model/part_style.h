#pragma once
// Styles in the document of a sheet: of menus and action bars, which are no controls, and what a style is beside its
// looks.

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"

#include <utility>
#include <vector>

struct CGabaritChamp;
class CEBase;
class CEOptionMenu;
class IApparence;

constexpr int RAD_MENUPRINCIPAL = 31, RAD_MENUPOPUP = 32;

CTReference<IApparence> clGetApparence(const CEBase& clPartie); // null for an element without looks
void PrendAspectPartie(CGabaritChamp& clStyle, const CEBase& clPartie);
bool bDonneAspectPartie(const CGabaritChamp& clStyle, CEBase& clPartie); // false for damaged looks, or another type's
// All options of a menu look alike; on devices only those of the first level have looks.
void PrendLooksDuMenu(CEOptionMenu& clOption);
// The properties that a bar takes beside its looks.
std::vector<std::pair<int, CAny>> tabGetValeursPartie(const CGabaritChamp& clStyle);
