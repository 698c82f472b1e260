#pragma once
// The analysis of windows inside a window of the host: it lists what can be bettered, and betters what stays ticked.

#include "base/text/shared_text.h"

#include <span>

class IAnalyserFenetre
{
public:
    virtual void Attache() = 0; // to the window "ANALYSERFENETRE" that is being shown inside another
    virtual bool bAuMoinsUneCoche() = 0;
    virtual void RetireNonCoches() = 0;
    // Windows of one kind, by their names: eTYPEFENETRE. Those that weren't open are saved and closed, or else shown.
    virtual void Applique(std::span<const CXYString> tabFenetres, int nType, bool bSauve) = 0;
    virtual void Detruit() = 0;

protected:
    virtual ~IAnalyserFenetre() = default;
};
