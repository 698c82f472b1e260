#pragma once
// Tooltips that the program shows and moves itself. Their tool has the flag TTF_TRACK.

#include "platform/windows/types.h"

#include <string_view>

constexpr UINT TTF_ABSOLUTE = 0x80;       // the place is the tip's corner on the screen
constexpr UINT TTM_TRACKACTIVATE = 0x411; // wParam: show it; lParam: its tool
constexpr UINT TTM_TRACKPOSITION = 0x412; // lParam: the screen point

// Before a text in HTML, which any tip shows with its looks.
constexpr std::u16string_view BULLE_MISEENFORME = u"<qt>";
