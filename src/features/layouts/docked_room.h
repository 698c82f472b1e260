#pragma once

#include "autres/commun_editeur/undo/command_objects.h"

#include <cstdint>
#include <utility>
#include <vector>

class CEBase;
class CEFenetre;

// What is docked takes or gives back room at the sides of a window.
struct stPLACEDOCK
{
    SIZE debut{}, fin{}; // at the left and the top, at the right and the bottom

    SIZE GetTotal() const { return {debut.cx + fin.cx, debut.cy + fin.cy}; }
    // By how much an element moves. What lies beyond the window stays beyond it.
    SIZE GetDecalage(POINT pt, const RECT& rcFenetre) const;
};

// The layouts that aren't shown make the same room: what has a place of its own there moves by itself, all the rest
// with the shown one, whose window gets its size with TAILLEFENETRE_TOUS. Undo and redo are the same exchange.
class CFoncPlaceDock final : public CFoncUtil
{
public:
    CFoncPlaceDock(const CEFenetre& clFenetre, const stPLACEDOCK& st, const CEBase* pclSauf = nullptr);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString&) override {} // always a part of another change
    std::size_t nGetPoids() override { return CFoncUtil::nGetPoids() + m_tabPlaces.size() * sizeof(stPLACE); }

private:
    struct stPLACE
    {
        std::uint64_t qwAgencement;
        const CEBase* pclElement;
        POINT pt;
    };
    std::vector<std::pair<std::uint64_t, SIZE>> m_tabTailles; // to set next
    std::vector<stPLACE> m_tabPlaces;
};
