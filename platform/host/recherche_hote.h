#pragma once

#include "platform/host/interface/recherche_texte_hote.h"

// Texts are found wherever they stand, in either case.
class CRechercheHote : public IRechercheTexteHote
{
public:
    std::unique_ptr<IComparateurTexteHote> pGetComparateur() override;
};
