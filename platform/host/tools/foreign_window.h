#pragma once
// A window that isn't the editor's, from a table: something to capture. Lines of fields between tabs:
//   fenetre  x y width height  title
//   menu     state path        "&Fichier/&Ouvrir": parents come first, "-" is a separator
//   CLASS    style extended-style x y width height text [parent line]
// Numbers may be hexadecimal. A class that nobody has is a plain coloured area.

#include "platform/windows/types.h"

#include <string>

// Null for a file that can't be read, or names no window. It goes when the program ends.
HWND hOuvreFenetreEtrangere(const std::u16string& sFichier);
