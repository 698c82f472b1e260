#pragma once
// Where the controls of a window stood in each layout before a change that concerns all of them.

#include "features/layouts/kept_rows.h"
#include "modifications/geometry/narrowed_rows.h"
#include "platform/windows/types.h"

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class CEBase;
class CEFenetre;

struct stLIGNES // in which buttons stood as the layout had them when it became narrow, or further to the right
{
    std::size_t nNumero;
    eSENS eSens; // here
    RECT rc;
    LONG dx;
};

class CPlacesAvant
{
public:
    CPlacesAvant(CEFenetre& clFenetre, std::uint64_t qwReference);    // the change is made in that layout
    std::vector<CEBase*> tabGetAppauvris(CEFenetre& clFenetre) const; // containers from which something is gone
    // What the window has of its own, where all layouts share its place, and that went aside in the current one for
    // what came: in the others it comes anew, too.
    std::vector<CEBase*> tabOublieEcartes(CEFenetre& clFenetre, const std::vector<CEBase*>& tabVenus);
    // In the current layout.
    const RECT* pCherche(const CEBase& clElement) const; // none for what is new, or wasn't seen
    std::vector<stPARTI> tabGetPartis(const CEBase& clConteneur) const;
    const stLIGNES* pChercheLignes(const CEBase& clBouton) const; // none where somebody has arranged them otherwise
    void Pose(const CEBase& clElement, const RECT& rc);           // as if it had stood there
    // Those that left these lines.
    void Oublie(const CEBase& clConteneur, std::size_t nLignes, const std::unordered_set<std::uint64_t>& tabRestes);

private:
    struct stPLACE
    {
        std::uint64_t qwConteneur;
        RECT rc;
        bool bBande = false; // at a side: when it goes, others have moved there already
        std::optional<stLIGNES> clLignes = {};
    };
    using CPlaces = std::unordered_map<std::uint64_t, stPLACE>;
    static std::uint64_t qwIci(const CEBase& clElement);
    const CPlaces& tabIci(const CEBase& clElement) const;
    void NoteLignes(const CRangsRetrecis& clRangs, CPlaces& tab);

    std::unordered_map<std::uint64_t, CPlaces> m_tab;
};
