#pragma once

#include "platform/windows/types.h"

#include <functional>
#include <span>

// Asks for a colour; false, and the colour unchanged, when the person gives up. The custom colours are shown beside the
// usual ones and may come back changed; without any, the dialog keeps its own. Whoever follows hears of each colour
// tried. With a caption for it, a button gives COULEURDIALOGUE_DEFAUT.
constexpr COLORREF COULEURDIALOGUE_DEFAUT = 0xFBADC0DE;
bool bDialogueCouleur(HWND hProprietaire, COLORREF& cl, std::span<COLORREF> tabCouleursPerso,
                      const std::function<void(COLORREF)>& fSuit = {}, const char16_t* pszDefaut = nullptr);
