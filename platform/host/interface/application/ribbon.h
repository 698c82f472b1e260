#pragma once

#include "platform/host/interface/application/host_object.h"

constexpr int RUBAN_SELECTION = 5; // another selection
constexpr int RUBAN_ACTUALISE = 6;

// The band of commands above the documents.
class IRubanHote : public IObjetHote
{
public:
    virtual void Notifie(int nCode, int nParam1, int nParam2) = 0;
};
