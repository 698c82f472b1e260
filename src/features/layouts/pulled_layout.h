#pragma once
// A layout whose edges are pulled step by step is as if it had got its size at once: it remembers how it was before the
// first step, and how somebody arranged it when it was narrower, see `CAgencementEd::stTIRE`.

#include "features/layouts/layout_state.h"
#include "objects/layouts/layout.h"

#include <cstddef>
#include <vector>

class CDocFenetre;

// Where the way to another size begins: as it was first, or for no wider one as it was arranged.
class CDepartTire
{
public:
    CDepartTire(CDocFenetre& clDoc, LONG nLargeur); // of the shown one, that its client area gets
    bool bIci() const { return m_bArrange && m_nNiveau + 1 == m_tab.size(); }           // as it stands
    const CListeElementsBase& tabGetVenus() const { return m_tab[m_nNiveau].tabVenus; } // since, or from elsewhere
    // Has the layout stand like that, but for what was changed since. What came finds a place there. Answers how much
    // higher than now it has to be.
    LONG nReprend();
    std::vector<CAgencementEd::stTIRE> tabGetTires() const; // after the step

private:
    struct stNIVEAU
    {
        stETATAGENCEMENT stDepart, stArrivee; // of what was there
        CListeElementsBase tabVenus;
        LONG nPlus; // how much higher it was than was chosen
    };
    stNIVEAU stLit(const stETATAGENCEMENT& stIci, std::size_t nNiveau) const;
    stETATAGENCEMENT stGetSuivi() const;
    void PlaceVenus(SIZE ecart) const;

    CDocFenetre& m_clDoc;
    std::vector<stNIVEAU> m_tab;
    std::size_t m_nNiveau;
    bool m_bArrange, m_bChange; // since the last step: places, or anything
    bool m_bSuit;               // it follows its template's updates as nobody had arranged it
};
