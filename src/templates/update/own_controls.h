#pragma once
// What a window has of its own, or keeps of its template, lies on nothing that an update brings or moves: it goes
// further down, with its row and what lies below it. Where there is no room for that, its lists and tabs become
// lower, as far as what they hold stays whole, or else those of the template above it, or it goes beside in its line,
// or else the window becomes higher.

#include "platform/windows/types.h"

#include <functional>
#include <unordered_map>

class CEBase;
class CObjetFenetre;

class CChampsPropres
{
public:
    // Before the update, in the layout in which it is made. The function tells what stays the window's.
    CChampsPropres(const CObjetFenetre& clObjet, const std::function<bool(const CEBase&)>& bPropre);
    void Cedent(const CObjetFenetre& clObjet) const; // after it

private:
    // With the room that is usual above them. 0: it lies on something of the template's, as it was meant to.
    std::unordered_map<const CEBase*, LONG> m_tab;
};
