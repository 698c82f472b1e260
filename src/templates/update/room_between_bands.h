#pragma once
// The coloured heads, feet and side panels of a template become thicker or thinner, and its toolbars come and go: what
// a window has of its own between them keeps its place in that room, and so does what one of its layouts has elsewhere
// than the template. For its own, the window becomes larger or smaller, but not smaller than its template.

#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_map>

class CEBase;

class CPlaceEntreBandes
{
public:
    explicit CPlaceEntreBandes(CEBase& clRacine); // before an update
    void Suit(SIZE tailleModele) const;           // after it

private:
    struct stPLACES
    {
        SIZE taille;                                  // of the window, with its frame
        RECT rcAutour, rcLibre;                       // the window, and the room between them
        std::unordered_map<std::uint64_t, RECT> tab;  // its controls, by what identifies them through the update
        const RECT* pGetRect(const CEBase& cl) const; // null for a new one
    };
    template <class F>
    void DansChaqueAgencement(const F& f) const;
    stPLACES stLit() const;
    RECT rcGetAvant(const stPLACES& st) const;
    void Suit(const stPLACES& st, SIZE moindre) const;

    CEBase& m_clRacine;
    std::unordered_map<std::uint64_t, stPLACES> m_tab; // by layout
};
