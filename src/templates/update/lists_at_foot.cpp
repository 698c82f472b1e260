/*
 * Climbs from the lower edge of a free area through what stands at the foot, and collects the
 * controls just above it that have height to spare, with their highest lower side and smallest
 * spare height.
 */
#include "templates/update/lists_at_foot.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"

#include <algorithm>
#include <functional>
#include <vector>

bool bSuitHauteur(const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & (ANCRAGE_BAS | ANCRAGE_HAUTEUR); }

stLISTESPIED stGetListesPied(const CEBase& clConteneur, const RECT& rcLibre, bool bAncrees)
{
    std::vector<CEBase*> tab = tabGetEnfants(clConteneur);
    std::erase_if(tab, [&](const CEBase* pcl) { return !bAPlace(*pcl) || !bDedans(pcl->GetRect(), rcLibre); });
    // The lowest come first, as y only moves up: the foot has to raise it before what ends above
    // is measured.
    std::ranges::sort(tab, std::greater(), [](const CEBase* pcl) { return pcl->GetRect().bottom; });
    // Where none is found, both limits stay SANS_LIMITE.
    stLISTESPIED st{.tab = {}, .y = SANS_LIMITE, .nJeu = SANS_LIMITE};
    LONG y = rcLibre.bottom;
    for (const CEBase* pcl : tab) {
        const RECT rc = pcl->GetRect();
        if (!pcl->bACalque() && rc.bottom < y - 3 * MARGE) continue;
        // What reaches below y stands beside the foot and counts as part of it, even with height
        // to spare.
        const bool bReste = rc.bottom > y || pcl->bACalque() || (!bAncrees && bSuitHauteur(*pcl));
        if (const LONG nJeu = bReste ? 0 : nGetJeu(*pcl)) {
            st.tab.insert(pcl->qwGetIdentifiantUnique());
            st.y = std::min(st.y, rc.bottom);
            st.nJeu = std::min(st.nJeu, nJeu);
        } else
            y = std::min(y, rc.top);
    }
    return st;
}
