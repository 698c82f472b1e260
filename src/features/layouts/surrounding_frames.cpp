#include "features/layouts/surrounding_frames.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "features/layouts/followed_room.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

void Entourent(const std::vector<stENTOURE>& tab)
{
    for (const stENTOURE& stCadre : tab) {
        if (stCadre.pcl->nGetTypeElement() != TYPE_FORME || !stCadre.pcl->bTesteEtat(ETAT_VISIBLE)) continue;
        const RECT rcCadre = stCadre.pcl->GetRect();
        LONG yIci = 0, yLa = 0;
        bool bPlusBas = stCadre.bVenu;
        std::vector<CEBase*> tabAutres;
        for (const stENTOURE& st : tab) {
            if (&st == &stCadre || !st.pcl->bTesteEtat(ETAT_VISIBLE)) continue;
            const bool bDehorsLa = stCadre.rcLaAvant && st.rcLaAvant && !bDedans(*st.rcLaAvant, *stCadre.rcLaAvant);
            if (bDehorsLa || !bDedans(st.rcIci, stCadre.rcIci)) {
                tabAutres.push_back(st.pcl);
                continue;
            }
            const LONG y = st.pcl->GetRect().bottom;
            bPlusBas = bPlusBas || !st.rcLaAvant || y > st.rcLaAvant->bottom;
            yIci = std::max(yIci, st.rcIci.bottom);
            yLa = std::max(yLa, y);
        }
        const LONG nPlus = yLa + std::min(stCadre.rcIci.bottom - yIci, MARGE) - rcCadre.bottom;
        if (!bPlusBas || !yLa || nPlus <= 0) continue;
        stCadre.pcl->ModifieTaille({rcCadre.nLargeur(), rcCadre.nHauteur() + nPlus}, true);
        nDescend(*stCadre.pcl, tabAutres, nPlus);
    }
}
