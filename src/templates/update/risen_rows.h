#pragma once
// A row of a template goes up in a window that has something of its own above it.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

struct stMONTEE
{
    CEBase* pcl;
    RECT rcAvant, rcIci; // before the update and now, in lengths of the window
    bool bPropre;        // the template doesn't place it
    LONG nVersRang = 0;  // how much further up the row has gone in which it stood
    RECT rc = rcIci;     // where it goes
};
// What it would cover or pass goes up with its own row, what stood in it follows, and the lists above these become
// lower. Where there is no room for that, it passes, and only buttons that stood in it follow; or else these stay, too,
// and so does the rest if that doesn't help.
void MonteAvecRangs(std::vector<stMONTEE> tab, const RECT& rcClient);
