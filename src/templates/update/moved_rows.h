#pragma once
// What a template puts into a row that the window has moved goes along with its neighbour there, through all updates.
// What went down for the window's own fields stays below them as long as the template leaves it where it is.

#include "platform/windows/types.h"

#include <deque>
#include <unordered_map>

struct CMajChampElem;

class CRangsDeplaces
{
public:
    explicit CRangsDeplaces(const std::deque<CMajChampElem>& tabElems); // before an update
    void Suivent() const;                                               // after it

private:
    bool bDeplace(const CMajChampElem& cl) const; // by the window
    bool bSuit(const CMajChampElem& cl) const;
    void NoteDescendus();

    const std::deque<CMajChampElem>& m_tabElems;
    std::unordered_map<const CMajChampElem*, SIZE> m_tab;           // how far each was from where the template has it
    std::unordered_map<const CMajChampElem*, POINT> m_tabDescendus; // for the window's own, and where to
};

// In a window that is higher or lower than the template, buttons stay beside those that follow its lower side, and on
// the band that does so, although nobody anchored them.
void RestentEnRang(const std::deque<CMajChampElem>& tabElems);
