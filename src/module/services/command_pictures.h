#pragma once

#include "platform/host/interface/application/module_host.h"

#include <span>
#include <vector>

// Texts under which the host knows the editor's buttons with its panes of the ribbon, and its list of tasks.
constexpr UINT TEXTE_CHAMPSEDITEUR = 2549, TEXTE_TACHES = 5074;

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
