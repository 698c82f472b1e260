#pragma once

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CXError;

// A component that has a window edited and keeps it by itself: saving the window is its business. It asks the user
// whatever it needs to know; after a failure the error says why.
class IClientFenetre : public IInterfaceAddRefRelease
{
public:
    virtual bool bEnregistre(HWND hParent, CXError& clErreur) = 0;
    virtual bool bEnregistreSous(HWND hParent, CXError& clErreur) = 0;
    virtual bool bDecritFenetre(HWND /*hParent*/) { return false; } // false: the editor does, in its own dialog
    virtual bool bLanceTest(HWND /*hParent*/, CXError& /*clErreur*/) { return false; } // false: the host is to run it
};
