#pragma once
// The menu "?" by which the users of a program reach its help.

#include "base/text/shared_text.h"

#include <vector>

constexpr int SERVICE_MENUMAINTENANCE = 96;

class IMenuMaintenanceHote
{
public:
    struct stOPTION
    {
        CXYString sLibelle, sCode; // what a click runs
    };
    // What the menu of a window is to hold. Empty: it gets none. When assisted, the user is asked.
    virtual std::vector<stOPTION> tabGetOptions(HWND hParent, bool bAssiste) = 0;

protected:
    virtual ~IMenuMaintenanceHote() = default;
};
