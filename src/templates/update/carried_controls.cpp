/*
 * Takes out of a list the controls that lie on a decor, remembers their offset and the decor's
 * size, and later moves and stretches them after it; the elements must live until Suivent has run.
 */
#include "templates/update/carried_controls.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "features/layouts/followed_room.h"

#include <algorithm>
#include <functional>
#include <utility>

CPortes::CPortes(std::vector<CEBase*>& tabPropres)
{
    std::vector<std::pair<RECT, CEBase*>> tabDecors; // the outermost first
    for (CEBase* pcl : tabPropres)
        if (bFond(*pcl)) tabDecors.emplace_back(pcl->GetRect(), pcl);
    std::ranges::sort(tabDecors, std::greater(),
                      [](const auto& st) { return st.first.nLargeur() * st.first.nHauteur(); });
    std::erase_if(tabPropres, [&](CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        for (const auto& [rcDecor, pclDecor] : tabDecors) {
            // An equal rectangle is skipped, so a decor never carries itself, nor do two of the
            // same size carry each other. The largest match wins, as the list is sorted by area.
            if (rc == rcDecor || !bDedans(rc, rcDecor)) continue;
            m_tab.push_back({pcl, pclDecor, {rc.left - rcDecor.left, rc.top - rcDecor.top}, rcDecor.GetTaille()});
            return true;
        }
        return false;
    });
}

void CPortes::Suivent() const
{
    // With an offset of 10, 20, a decor now at 100, 50 puts the control at 110, 70; if the decor
    // grew from 200 to 260 in width, the anchoring gets 60.
    for (const auto& [pcl, pclDecor, decalage, avant] : m_tab) {
        const POINT pt = pclDecor->GetPosition();
        const SIZE taille = pclDecor->GetTaille();
        pcl->Deplace({pt.x + decalage.cx, pt.y + decalage.cy});
        pcl->AppliqueAncrage(taille.cx - avant.cx, taille.cy - avant.cy);
    }
}
