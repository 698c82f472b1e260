#pragma once
// Fonts that a program brings along: they count as installed, for this program alone.

#include "platform/windows/types.h"

#include <string>
#include <vector>

// The bytes of a font file. Null, and none counted, for what is no font.
HANDLE AddFontMemResourceEx(const void* pOctets, DWORD dwTaille, void* pReserve, DWORD* pdwNombre);
BOOL RemoveFontMemResourceEx(HANDLE hPolices);
std::vector<std::u16string> tabGetFamillesPolices(HANDLE hPolices); // by which LOGFONTW names them
