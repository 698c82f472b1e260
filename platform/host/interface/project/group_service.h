#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/project/element_group.h"

#include <memory>

// Makes the groups in which elements travel, and turns them into memory blocks and back.
class IServiceGroupesHote : public IObjetHote
{
public:
    virtual int nGetVersion() = 0;
    virtual std::unique_ptr<IKXGroup> pCreeGroupe() = 0;
    // Writes into the block given, or a new one without. Null when the block given is too small.
    virtual HGLOBAL hEcritGroupe(const IKXGroup& clGroupe, HGLOBAL hBloc) = 0;
    virtual std::unique_ptr<IKXGroup> pLitGroupe(HGLOBAL hBloc) = 0; // null for what is no group
};
