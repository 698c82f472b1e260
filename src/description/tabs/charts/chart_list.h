#pragma once
// The kinds of charts that people choose from when they create one, each with its picture.

#include <vector>

struct stTYPEGRAPHELISTE
{
    int nType; // as elements keep it
    const char16_t* pszImage;
    unsigned nDescription, nGroupe; // texts
    bool bMobile;                   // also for phones
};
std::vector<const stTYPEGRAPHELISTE*> tabGetTypesGraphe(bool bMobile);
