#pragma once

#include "platform/live/interface/chart.h"

class CAny;

// The series of a chart, and the one that labels its categories. Stored as one value: their number, then the bytes of
// each behind their size, those of the labels last.
class CSeriesGraphe
{
public:
    // An empty value holds none. False when the value is cut short or the engine passed over some of it: what could be
    // read is there, but writing it back would lose the rest.
    bool LitSeries(IObjetGraphe& clGraphe, const CAny& clValeur);
    void EcritSeries(CAny& clValeur) const;
    void FixeType(int nType); // of the chart, which all but trend curves take over

    std::vector<CTReference<ISerie>> m_tabSeries; // in the order in which they are shown
    CTReference<ISerie> m_pEtiquettes;            // may be null
};

CTReference<IObjetGraphe> pGetComposantGraphe(); // null in a host without the engine
// Stored series, drawn as that type. Empty without any, and for those that can't all be read.
CAny clSeriesDuType(const CAny& clSeries, int nType);
