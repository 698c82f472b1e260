#pragma once

#include "platform/language/dialogs/dialog_driver.h"

#include <string>
#include <vector>

// All that the controls of an open dialog can tell the program, sent as they send it.

constexpr int BOUTONS_DU_CHAMP = -1; // in place of an event: those that the program puts into a field

struct stENVOI
{
    std::u16string sChamp; // with the internal windows around it
    int nEvenement;
    bool operator==(const stENVOI&) const = default;
};

std::vector<stENVOI> tabEnvois(const CFenetrePilotee& cl);

// False: a person couldn't do that now.
bool bEnvoie(CFenetrePilotee& cl, const stENVOI& st);

// Clicks what accepts a dialog, if it can be.
void Accepte(CFenetrePilotee& cl);
