#pragma once

// Stands for a line break within the text of a recorded step, which is one line of a script.
constexpr char16_t SAUT_DANS_TEXTE = 0x2028;
