/*
 * Declares the service that gives out the window patterns, read at the first request and kept from
 * then on.
 */
#pragma once

#include "platform/host/interface/project/patterns.h"

// The patterns of data/modeles.tsv.
class CModelesHote final : public IServiceModelesHote
{
public:
    int nGetVersion() override { return VERSION; }
    const std::vector<stMODELERAD>& tabGetModeles() override;

private:
    std::vector<stMODELERAD> m_tabModeles;
    bool m_bLus = false;
};
