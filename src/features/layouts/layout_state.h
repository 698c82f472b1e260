#pragma once
// Where the controls of a window stand in one of its layouts, how large they are, and how they are anchored.

#include "base/values/variant_value.h"
#include "modifications/common/selected_elements.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <map>
#include <utility>

class CAgencementEd;
class CDocFenetre;

struct stETATAGENCEMENT
{
    SIZE taille;                                       // of the client area
    std::map<std::pair<std::uint64_t, int>, CAny> tab; // by control and property
    bool operator==(const stETATAGENCEMENT& st) const;

    static CListeElementsBase tabGetElements(const CDocFenetre& clDoc);
    static stETATAGENCEMENT stLit(const CDocFenetre& clDoc); // the shown one
    // What somebody has moved between these two stays as far from where it is in this one, and what he sized as large.
    stETATAGENCEMENT stDecale(const stETATAGENCEMENT& stIci, const stETATAGENCEMENT& stAvant) const;
    // That layout takes it. What all have in common is shared again.
    void DonneA(CDocFenetre& clDoc, CAgencementEd& clAgencement) const;
};
