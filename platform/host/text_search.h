#pragma once

#include "platform/host/interface/tools/text_search.h"

// Texts are found wherever they stand, in either case.
class CRechercheHote : public IRechercheTexteHote
{
public:
    std::unique_ptr<IComparateurTexteHote> pGetComparateur() override;
};
