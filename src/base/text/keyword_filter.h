#pragma once

#include "base/text/shared_text.h"

#include <vector>

// Searches a catalogue for several words. An item fits when each word is somewhere in one of its texts; case and
// accents don't count.
class CFiltreMotsCles
{
public:
    void FixeMotif(const CXYString& sMotif); // words apart by spaces or "*"

    // For each item: DebutElement, its texts, bFinElement.
    void DebutElement() { m_tabRestants = m_tabMots; }
    void Propose(const CXYString& sTexte);
    bool bFinElement() { return m_tabRestants.empty(); }

private:
    std::vector<CXYString> m_tabMots;
    std::vector<CXYString> m_tabRestants; // not found yet in this item
};
