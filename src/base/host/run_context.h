#pragma once
// What the test program is told of a ready-made control: its folder, and the elements that it is made of.

#include "base/buffers/growable_buffer.h"
#include "base/text/shared_text.h"

#include <vector>

class CKXBuffer;

struct CElementChampMetier
{
    CXYString sNom;
    DWORD dwType = 0;
    std::vector<BYTE> tabOctets; // of a window: its live description; else the file
};

struct STContexteGoMetier
{
    CXYString sDossier, sBibliotheque;
    std::vector<CElementChampMetier> tabElements;

    // In a block of shared memory, which lives as long as the object.
    bool bPartage(const char16_t* pszNom, CMemoirePartagee& clBloc) const;
    bool bRecoit(const char16_t* pszNom); // false for what is no such block
};
