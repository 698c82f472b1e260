#pragma once
// A layout whose edges are pulled step by step is as if it had got its size at once: it remembers how it was before the
// first step, see `CAgencementEd::stTIRE`.

#include "features/layouts/layout_state.h"
#include "objects/layouts/layout.h"

#include <vector>

class CDocFenetre;

// How the shown one was then, but for what was changed since.
class CDepartTire
{
public:
    explicit CDepartTire(CDocFenetre& clDoc);                            // what had made room for others has it again
    const CListeElementsBase& tabGetVenus() const { return m_tabVenus; } // since, or into another container
    // Has the layout stand like that. What came finds a place there: answers how much higher it became for that.
    LONG nReprend();
    const stETATAGENCEMENT& stGet() const { return m_stDepart; }

private:
    void Lit(const stETATAGENCEMENT& stIci);
    void PlaceVenus(SIZE ecart) const;

    CDocFenetre& m_clDoc;
    SIZE m_taille;                            // of the client area when it was found
    stETATAGENCEMENT m_stDepart, m_stArrivee; // of what was there
    CListeElementsBase m_tabVenus;
};

std::vector<CAgencementEd::stTIRE> tabGetTires(const CDocFenetre& clDoc, const stETATAGENCEMENT& stDepart);
