#pragma once
// What a window has of its own right behind a control, such as the button that searches for a field, stays right behind
// it when an update moves that or makes it longer or shorter. Its buttons before those of the template in a row go
// aside with these; those below a column of buttons go with that, and stay as wide.

#include "platform/windows/types.h"

#include <cstdint>
#include <unordered_set>
#include <utility>
#include <vector>

class CObjetFenetre;

class CVoisinsSuivis
{
public:
    // Before the update. What only stands there because it made room follows nobody.
    explicit CVoisinsSuivis(const CObjetFenetre& clObjet, const std::unordered_set<std::uint64_t>& tabACote = {});
    void Suivent() const; // after it, when rows have followed: where there is room

    enum eCOTE
    {
        DERRIERE,
        DESSOUS,
        DEVANT
    };
    struct stVOISIN // the one that it follows
    {
        std::uint64_t qwAvant;
        LONG nOrdre;  // comes after that of the other one
        eCOTE eCote;  // where it stands
        bool bModele; // the template has it
        bool bAussiLarge;
        SIZE ecart;
        POINT ptPres(const RECT& rcAvant) const; // where it stands if that one is there
    };
    using CListe = std::vector<std::pair<std::uint64_t, stVOISIN>>; // by what identifies them through the update
    const CListe& tabGet() const { return m_tab; }                  // each after the one that it follows

private:
    const CObjetFenetre& m_clObjet;
    CListe m_tab;
};
