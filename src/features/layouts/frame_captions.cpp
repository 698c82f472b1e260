/*
 * Finds new controls that lie across the edge of a frame or picture and puts them on the same edge
 * again where that has another place or size.
 */
#include "features/layouts/frame_captions.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "features/layouts/followed_room.h"

void stSURLIGNE::Pose() const
{
    const RECT rcCadre = pclCadre->GetRect(), rcLimite = rcSansMarges(rcIci, rcCadreIci, rcCadre);
    // A caption that begins 8 above the frame does so again; one that begins 5 above the lower
    // line keeps these 5, however high the frame is.
    const LONG y = rcIci.top < rcCadreIci.top ? rcCadre.top + rcIci.top - rcCadreIci.top
                                              : rcCadre.bottom + rcIci.top - rcCadreIci.bottom;
    RECT rc = pcl->GetRect();
    OffsetRect(&rc, rcCadre.left + rcIci.left - rcCadreIci.left - rc.left, y - rc.top);
    bRameneDans(rc, {rcLimite.left, rc.top, rcLimite.right, rc.bottom});
    pcl->Deplace({rc.left, rc.top});
}

std::vector<stSURLIGNE> tabGetSurLignes(const CVoisins& tabNouveaux, const CVoisins& tabTous)
{
    std::vector<stSURLIGNE> tab;
    for (const auto& [pclCadre, rcCadre] : tabTous) {
        if (!bDecor(*pclCadre)) continue;
        for (const auto& [pcl, rc] : tabNouveaux)
            if (bPoseSur(rc, rcCadre) && !bDedans(rc, rcCadre)) tab.push_back({pcl, pclCadre, rc, rcCadre});
    }
    return tab;
}
