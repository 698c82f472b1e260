#pragma once

#include "platform/host/interface/application/module_host.h"

#include <span>
#include <vector>

// The pictures of the editor's commands, under the number that its buttons name them by.
constexpr int TABLE_IMAGESCOMMANDES = 17003;
std::span<const stIMAGECOMMANDE> tabImagesCommandes();

enum eGROUPEBOUTON
{
    GROUPE_PRINCIPAL = 1, // on the toolbar
    GROUPE_AUTRE = 2,     // in its drop-down of further control types
};

// The buttons of a group that this edition of the host has.
std::vector<stBOUTONDEFAUT> tabBoutonsDefaut(eGROUPEBOUTON eGroupe, bool bMobile);
