#pragma once
// An update of a template reaches the other layouts as if they only then got their size: one that nobody has arranged
// is made anew. So is one in which somebody has moved up to half of the controls, and these stay moved by as much;
// unless something is covered or out of sight then, or the update concerns just these.

#include "features/layouts/layout_state.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <vector>

class CAgencementEd;
class CDocFenetre;

class CAgencementsRefaits
{
public:
    explicit CAgencementsRefaits(CDocFenetre& clDoc, std::uint64_t qwReference); // before the update
    // After it, which was made in that one. False if one of the others has to be arranged otherwise: then none has
    // changed.
    bool bRefait(CDocFenetre& clDoc, std::uint64_t qwReference) const;

private:
    struct stAVANT
    {
        std::uint64_t qwAgencement = 0;
        LONG nHauteur = 0;
        bool bIntact = false;
        stETATAGENCEMENT stIci = {}, stNeuf = {}; // as it was, and as a new one would have been, if it isn't
        bool bPeuChange = false;                  // up to half have been moved
    };
    bool bChangeBouges(const CDocFenetre& clDoc) const;
    const stAVANT& stCherche(const CAgencementEd& clAgencement) const;

    std::vector<stAVANT> m_tab;
    stETATAGENCEMENT m_stReference;
};
