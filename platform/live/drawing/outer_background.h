#pragma once
// Some looks only offer an outer frame. The background that is chosen for it is that of the whole control.

#include "platform/live/interface/style_places.h"
#include "platform/live/objects/appearance.h"

inline bool bAvecFondExterne(const CApparence& cl)
{
    const stCADRESTYLE st = cl.stGetCadre(PARTIE_CADREEXTERNE);
    return st.clFond != COULEUR_AUCUNE || st.stDegrade || !st.sImage.bEstVide();
}
