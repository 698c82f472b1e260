#pragma once
// Controls of one container, from top to bottom: what lies near another one is soon found.

#include "platform/windows/types.h"

#include <cstdint>
#include <set>
#include <unordered_set>
#include <utility>
#include <vector>

class CEBase;

// What lay on what before the update, by what identifies both through it: the lower one first.
struct CPoses : std::set<std::pair<std::uint64_t, std::uint64_t>>
{
    // What became higher for what lay on it. Nothing else lies on that.
    std::unordered_set<const CEBase*> m_tabHausses;
};

LONG yMilieu(const CEBase& clConteneur);

class CVoisins
{
public:
    using CElements = std::vector<CEBase*>;
    CVoisins(CElements tab, const CPoses& tabPoses);
    const CElements& tabGet() const { return m_tab; }
    // The lowest row, with the bands below it; these alone where it lies in the upper half of the container.
    CElements tabGetRangBas(const CEBase& clConteneur) const;
    // One that lies across it, but neither in the template nor before the update, and doesn't carry it.
    CEBase* pCouvrant(const CEBase& cl) const;
    CEBase* pCouvrant(const CEBase& cl, const RECT& rc) const; // as if it were there
    CElements tabGetA(const RECT& rc) const;                   // all that lie across that place
    bool bPorte(const CEBase& clDecor, const RECT& rc) const;
    bool bPortait(const CEBase& clAutre, const CEBase& cl) const;
    bool bHausse(const CEBase& cl) const { return m_ptabPoses->m_tabHausses.contains(&cl); }
    bool bDansRang(const CEBase& clBouton) const; // of other buttons
    LONG nGetEcartDessus(const RECT& rc) const;
    LONG yRangDe(const CEBase& cl) const; // where the row begins in which that one of them stands
    // Below that height, with the room that is told, or in a row with one that begins there.
    LONG yRang(LONG y, LONG nEcart) const;

private:
    CElements::const_iterator itDepuis(LONG y) const; // that reach so far down
    CElements::const_iterator itAvant(LONG y) const;
    CElements::const_iterator itRang(const CEBase& cl) const; // the first one of its row

    CElements m_tab;
    const CPoses* m_ptabPoses;
    LONG m_nHauteur = 0; // of the highest
};
