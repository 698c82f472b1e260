#pragma once
// Draws the text of a row as its marks ask: images, colours, fonts, swatches, and parts placed apart.

#include "platform/windows/types.h"

#include <string>

class QPainter;

bool bMarquesVisibles(const std::u16string& s); // more than a hidden value
// With the painter's pen and font where no mark says otherwise. Alignment: DT_LEFT, DT_CENTER or DT_RIGHT.
void DessineMarques(QPainter& peintre, const RECT& rc, const std::u16string& s, UINT uAlignement = 0);
SIZE tailleMarques(const std::u16string& s); // in the dialogs' font
