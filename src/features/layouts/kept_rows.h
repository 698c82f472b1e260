#pragma once
// Rows of controls stay rows, in their order, in the layouts in which a change wasn't made.

#include "platform/windows/types.h"

#include <cstddef>
#include <cstdint>
#include <vector>

class CEBase;
class CPlacesAvant;
class CRangsInseres;

struct stPARTI // what is gone
{
    std::uint64_t qwElement;
    RECT rc, rcIci = {};         // there, and where the change was made
    bool bRangReste = false;     // it leaves no hole of its own here
    std::ptrdiff_t nPanneau = 0; // as below
};

struct stRANG
{
    CEBase* pcl;
    RECT rcIciAvant, rcIci; // in the layout where the change was made
    RECT rcLaAvant, rcLa = {};
    std::size_t nLecture = 0;    // its number in the order of reading here, among all that is there now
    std::ptrdiff_t nPanneau = 0; // on which it lies here; all that lies on none has one number
    bool bTenu = false;          // it belongs to what stays, and doesn't go down with its row
    bool bSeul = false;          // what begins lower beside it doesn't go down with it
};
// In another one, what lay below others there still does, unless the change moved it before them. Rows that were read
// there as here still are. What begins beside one goes down with it. Where a row is gone there, what lies below it
// moves up, unless the change left it in its place below such a row.
void GardeRangs(std::vector<stRANG> tabRangs, std::vector<stPARTI> tabPartis);

// Those of a container, in each of the other layouts. What lies on a side panel has rows of its own.
class CRangsGardes
{
public:
    CRangsGardes(const CEBase& clConteneur, const CPlacesAvant& clAvant, const CRangsInseres& clOrdre); // as it is here
    void MetAEchelle(int nDe, int nVers);
    void Garde() const;
    const std::vector<stRANG>& tabGet() const { return m_tab; }

private:
    const CEBase& m_clConteneur;
    const CPlacesAvant& m_clAvant;
    std::vector<stRANG> m_tab;
    std::vector<stPARTI> m_tabPartis;
};
