#pragma once

#include "platform/windows/types.h"

// A window that shows the progress of a long operation. Destroying it closes the window.
class IJaugeHote
{
public:
    virtual ~IJaugeHote() = default;

    virtual void FixeImage(LPCWSTR pszImage, int nDelai) = 0;
    virtual void FixeEtape(LPCWSTR pszEtape) = 0; // a text, the number of one (MAKEINTRESOURCEW), or null for none
    virtual void Avance(int nEtapes) = 0;
    virtual void Complete() = 0; // shows every step as made
};
