#pragma once
// The events of elements for which developers write code. Plain data, from data/evenements.tsv and
// data/titres_evenements.tsv.

#include "base/text/shared_text.h"

#include <span>
#include <string>
#include <vector>

constexpr int EVENEMENT_INITIALISATION = 14, EVENEMENT_CLIC = 18, EVENEMENT_SELECTION = 33;
constexpr int EVENEMENT_MENU = 32; // an option of a menu is chosen

struct stEVENEMENTCODE
{
    int nCode = 0;               // from 0x10000 on those that are messages of the system
    int tabRangs[2] = {-1, -1};  // its place among what the code editor offers on the desktop and on phones; -1: none
    bool tabEditions[2] = {};    // whether there is one at all
    std::u16string tabTitres[2]; // with "%1" for the name of the element
    std::vector<int> tabTypes;   // that have it, in rising order
    std::vector<std::pair<int, std::u16string>> tabTitresTypes; // those that call it another way
};

// In the order in which they are offered.
std::span<const stEVENEMENTCODE> tabGetEvenementsCode();

// In the edition that runs. Type -1: any.
int nIndexEvenement(int nCode);                          // its place, -1 without
bool bEvenementApplicable(int nCode);                    // true for one that isn't known
CXYString sGetTitreEvenement(int nCode, int nType = -1); // empty for one that isn't known
std::vector<int> tabGetEvenementsType(int nType);
