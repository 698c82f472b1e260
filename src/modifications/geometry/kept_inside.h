#pragma once
// What is inside a window while its frame and its bars change.

#include "features/layouts/layout_parameters.h"

class CDocEdite;

// Made before the change, which leaves what is inside as large as it was. On phones, a page that is as high as the bars
// leave it stays so in each of its layouts, and what is anchored follows; it scrolls where that has no room. A popup
// that becomes a page fills the screen, too.
class CGardeInterieur
{
public:
    explicit CGardeInterieur(CDocEdite& clDoc);
    void Retablit() const; // once the change is made: the window gets another size, as a change of its own

private:
    CDocEdite& m_clDoc;
    const SIZE m_taille;
    const std::vector<stAGENCEMENTPLEIN> m_tabPleins;
};
