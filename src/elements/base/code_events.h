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
    int nCode = 0;               // from 0x10000 on a message of the system
    int tabRangs[2] = {-1, -1};  // the event's place in the code editor, on the desktop and on phones; -1: none
    bool tabEditions[2] = {};    // whether the edition has the event at all
    std::u16string tabTitres[2]; // with "%1" for the name of the element
    std::vector<int> tabTypes;   // the types that have the event, in rising order
    std::vector<std::pair<int, std::u16string>> tabTitresTypes; // titles of types that call it another way
};

// All events, in the order in which they are offered.
std::span<const stEVENEMENTCODE> tabGetEvenementsCode();

// The event in the edition that runs. Type -1: any.
int nIndexEvenement(int nCode);                          // the event's place, -1 without
bool bEvenementApplicable(int nCode);                    // true for an unknown event
CXYString sGetTitreEvenement(int nCode, int nType = -1); // empty for an unknown event
std::vector<int> tabGetEvenementsType(int nType);
