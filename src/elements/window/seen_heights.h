#pragma once
// Controls become higher, one by one or together, and others make room. A window remembers where all stood: once those
// controls are as high as then, and nothing else was changed in between, all may stand there again.

#include "elements/base/control_element.h"

#include <cstdint>
#include <optional>
#include <span>
#include <unordered_set>
#include <utility>
#include <vector>

class CHauteursVues
{
public:
    struct stHAUTEUR
    {
        std::uint64_t qwElement;
        LONG y, nHauteur;
        int nRangee; // of a looper
        CEChamp::stPOUSSEE stPoussee;
        bool operator==(const stHAUTEUR& st) const
        {
            return qwElement == st.qwElement && y == st.y && nHauteur == st.nHauteur && nRangee == st.nRangee;
        }
    };
    using CEtat = std::vector<stHAUTEUR>; // of the window and its controls, containers first

    // The controls have their new heights, each with the place that it had; the others haven't made room yet. Answers
    // where all stood when they were as high.
    std::optional<CEtat> clCherche(CEFenetre& clFenetre, std::span<const std::pair<CEBase*, RECT>> tabChanges);
    void Note(CEFenetre& clFenetre); // once all have made room

    // For the window's file: how it was first, and is now, if nothing has been moved since.
    struct stFICHE
    {
        std::uint64_t qwElement;
        LONG y, nHauteur;
        int nRangee;
        short nEtat, nChange; // whether it became higher or lower
    };
    std::vector<stFICHE> tabGetFiches(CEFenetre& clFenetre) const;
    void Reprend(std::span<const stFICHE> tabFiches);

private:
    std::vector<CEtat> m_tab; // each followed the one before it
    std::unordered_set<std::uint64_t> m_tabChanges;
};
