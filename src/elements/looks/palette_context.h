#pragma once
// What a style tab lends to the colour lists and image inputs that a visual part has of its own.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CPaletteCouleur;
struct stDOUBLECOULEUR;

struct stCONTEXTEPALETTE
{
    HWND hProprietaire = nullptr; // under which the popup finds the lists; null for the running dialog
    CPaletteCouleur* pclPalette = nullptr;
    std::vector<stDOUBLECOULEUR>* ptabCouleursAjoutees = nullptr; // outlives the part
    CXYString sRepertoireImages{};                                // to which names of pictures are relative
};
