#pragma once
// The coloured heads, feet and side panels of a template, and its toolbars, come and go, as with the first template
// that a window follows, and become thicker or thinner: what the window has of its own between them keeps its place in
// that room, and so does what one of its layouts has elsewhere than the template. Where that can't give way, the window
// becomes larger; later it gives back what it grew by, and no more.

#include "platform/windows/types.h"
#include "templates/update/lists_at_foot.h"

#include <cstdint>
#include <unordered_map>

class CEBase;
class CTemplateBase;

class CPlaceEntreBandes
{
public:
    explicit CPlaceEntreBandes(CEBase& clRacine); // before an update
    void Suit(CTemplateBase& clNouveau) const;    // after it

private:
    struct stPLACES
    {
        SIZE cede;                                    // how much less its own controls need
        RECT rcAutour, rcLibre;                       // the window, and the room between them
        std::unordered_map<std::uint64_t, RECT> tab;  // its controls, by what identifies them through the update
        stLISTESPIED stListes;                        // the foot stays with the end of the room
        const RECT* pGetRect(const CEBase& cl) const; // null for a new one
    };
    stPLACES stLit() const;
    RECT rcGetAvant(const stPLACES& st) const;
    SIZE Suit(const stPLACES& st, SIZE plus, SIZE cede) const; // by how much the window grows

    CEBase& m_clRacine;
    std::unordered_map<std::uint64_t, stPLACES> m_tab; // by layout
};
