#pragma once
// What the host shows of an editor as long as one of its views is the active one. The application is this too:
// dynamic_cast gives it, or null.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

struct CRuntimeClass;

struct stEDITEURACTIF
{
    const CRuntimeClass* pclVue = nullptr; // of its views
    CXYString sNom{};                      // for the title of the program; empty: none
    UINT nBoutons = 0; // text under which the module declared its buttons and its panes of the ribbon
    UINT nTaches = 0;  // and its list of tasks; 0 for none
};

class IEditeurActifHote
{
public:
    virtual void FixeEditeurActif(const stEDITEURACTIF& st) = 0;

protected:
    virtual ~IEditeurActifHote() = default;
};
