#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/windows/text.h"

// Shows one message of a module to the user.
class IServiceMessageHote : public IObjetHote
{
public:
    virtual void Prepare(int nMode) = 0;
    // The text is a string resource of the module, with numbered inserts. Gives the button pressed (IDYES, IDNO...).
    virtual int nAffiche(HWND hParent, LPCWSTR pszModule, UINT nOptions, UINT nIdMessage,
                         CListeArguments clArguments) = 0;
};
