#pragma once
// The chart engine, which the host hands out as "GrfGate". What the bytes of a series mean is its own business.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <span>
#include <vector>

struct stSERIE
{
    CXYString sNom;
    int nTypeSource = 0; // 0 filled by the program, 2 a file, 3 an array, 4 a list, 5 a column, 7 a trend
    CXYString tabSources[3];
    int nType = -1;    // as charts number theirs; -1: that of the chart
    int nCouleur = -1; // -1: the chart chooses
    CXYString sImage;
};

class ISerie : public IInterfaceAddRefRelease
{
public:
    virtual stSERIE& stGetReglages() = 0;
    virtual std::vector<std::uint8_t> tabSerialise() const = 0;
};

// The labels of the categories are a series, too.
class IObjetGraphe : public IInterfaceAddRefRelease
{
public:
    virtual CTReference<ISerie> pCreeSerie() = 0;
    virtual CTReference<ISerie> pCreeSerieDepuisBloc(std::span<const std::uint8_t> tabOctets) = 0; // null: no series
};
