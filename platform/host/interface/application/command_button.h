#pragma once
// A small button with the picture of a command, for places that no toolbar reaches.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

constexpr int FABRIQUE_BOUTONCOMMANDE = 3; // the button's number in the host's factory

class IBoutonCommande : public IObjetHote
{
public:
    // The parent runs the command. False when there can be no such button.
    virtual bool bCree(HWND hParent, UINT nCommande, const CXYString& sBulle) = 0;
    virtual void Place(const RECT& rc) = 0; // in its client area
};
