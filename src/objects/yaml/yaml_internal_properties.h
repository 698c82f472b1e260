#pragma once
// Blocks of bytes that an object of the text form carries: one line of text that no one edits by hand.

#include "platform/windows/types.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct stBLOCINTERNE
{
    static constexpr std::size_t nMAX = 255; // in one object

    WORD wCle = 0, wSecondeCle = 0;
    std::vector<BYTE> tabOctets;
};

// At most nMAX blocks.
std::string sEmballeBlocs(const std::vector<stBLOCINTERNE>& tabBlocs);
// False, and nothing changed, for what can't be such a text.
bool bDeballeBlocs(std::string_view sTexte, std::vector<stBLOCINTERNE>& tabBlocs);
