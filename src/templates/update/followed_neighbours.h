#pragma once
// What a window has of its own right behind a control, such as the button that searches for a field, stays right behind
// it when an update moves that or makes it longer or shorter.

#include "platform/windows/types.h"

#include <cstdint>
#include <vector>

class CObjetFenetre;

class CVoisinsSuivis
{
public:
    explicit CVoisinsSuivis(const CObjetFenetre& clObjet); // before the update
    void Suivent() const;                                  // after it, when rows have followed: where there is room

private:
    struct stVOISIN // by what identifies them through the update
    {
        std::uint64_t qwPropre, qwAvant;
        LONG x;
        SIZE ecart;
    };

    const CObjetFenetre& m_clObjet;
    std::vector<stVOISIN> m_tab; // from the left to the right
};
