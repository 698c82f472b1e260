#pragma once

#include "editing/layers/control_information_layer.h"

#include <vector>

// Over the document of a style sheet: the name of each style above its control, and in the margin what the controls of
// each row are.
class CCalqueInfoGab final : public CCalqueInfoChamp
{
public:
    using CCalqueInfoChamp::CCalqueInfoChamp;

    // Where the rows begin, in rising order, and at last where they end; a text of the module for each row.
    void FixePositionsBandes(std::vector<int> tabPositions) { m_tabPositions = std::move(tabPositions); }
    void FixeLibellesBandes(std::vector<UINT> tabLibelles) { m_tabLibelles = std::move(tabLibelles); }
    const std::vector<int>& tabGetPositionsBandes() const { return m_tabPositions; }

    void DessineCalque(CDC* pclDC, bool bMetAJour) override;

private:
    void DessineNomsZones(CDC& clDC) const;
    void DessineBandes(CDC& clDC) const;

    std::vector<int> m_tabPositions;
    std::vector<UINT> m_tabLibelles;
};
