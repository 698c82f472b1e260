#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <span>

class IFFContextGen;

constexpr int FABRIQUE_IMAGE = 8; // the chooser's number in the host's factory

// What the user may choose among.
struct stCHOIXIMAGE
{
    HWND hwndParent = nullptr;
    std::span<const CXYString> tabRepertoires; // where images are looked for first
    IFFContextGen* pclContexte = nullptr;      // the targets that they are for; null for all
    bool bChampImage = false;                  // for an image control, which also shows what others don't
};

// Lets the user choose an image file.
class ISelecteurImageHote : public IObjetHote
{
public:
    // The path is the present one, then the chosen one. False, and unchanged, when the user gives up.
    virtual bool bChoisit(const stCHOIXIMAGE& stChoix, CXYString& sChemin) = 0;
};
