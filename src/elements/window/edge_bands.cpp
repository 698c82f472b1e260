#include "elements/window/edge_bands.h"

#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>

// The side along which it lies from end to end, as people see it; BORD_LIBRE for none.
static int nGetBord(const RECT& rc, const RECT& rcAutour)
{
    constexpr LONG ALIGNES = 2;
    const bool tabTouche[] = {rc.top <= rcAutour.top + ALIGNES, rc.bottom >= rcAutour.bottom - ALIGNES,
                              rc.left <= rcAutour.left + ALIGNES, rc.right >= rcAutour.right - ALIGNES};
    const bool bLargeur = tabTouche[BORD_GAUCHE] && tabTouche[BORD_DROITE],
               bHauteur = tabTouche[BORD_HAUT] && tabTouche[BORD_BAS];
    if (bLargeur == bHauteur) return BORD_LIBRE;
    if (bLargeur) return tabTouche[BORD_HAUT] ? BORD_HAUT : tabTouche[BORD_BAS] ? BORD_BAS : BORD_LIBRE;
    return tabTouche[BORD_GAUCHE] ? BORD_GAUCHE : tabTouche[BORD_DROITE] ? BORD_DROITE : BORD_LIBRE;
}

int nGetAncrageBande(const CEBase& clElement)
{
    constexpr LONG EPAISSEUR = 32; // no control lies on it
    constexpr int ANCRAGES[] = {ANCRAGE_LARGEUR, ANCRAGE_LARGEUR | ANCRAGE_BAS, ANCRAGE_HAUTEUR,
                                ANCRAGE_HAUTEUR | ANCRAGE_DROITE, 0};
    const CEBase* pclParent = clElement.pGetParentBase();
    const SIZE taille = clElement.GetTaille();
    RECT rcAutour;
    if (clElement.nGetTypeElement() != TYPE_FORME || std::min(taille.cx, taille.cy) > EPAISSEUR || !pclParent ||
        !pclParent->bGetRectClient(rcAutour))
        return 0;
    return ANCRAGES[nGetBord(clElement.GetRect(), rcAutour)];
}

bool bSuitBord(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    return nType == TYPE_BARREOUTIL || nType == TYPE_RUBAN || bApporteParGabarit(clElement) ||
           nGetAncrageBande(clElement);
}

void LaisseBandes(std::vector<CEBase*>& tabElements)
{
    const auto bBande = [](const CEBase* pcl) { return bSuitBord(*pcl); };
    if (!std::ranges::all_of(tabElements, bBande)) std::erase_if(tabElements, bBande);
}

RECT rcEntreBandes(const CEBase& clConteneur)
{
    RECT rcAutour{};
    clConteneur.bGetRectClient(rcAutour);
    RECT rcLibre = rcAutour;
    for (const CEBase* pcl : tabGetEnfants(clConteneur)) {
        const RECT rc = pcl->GetRect();
        switch (bSuitBord(*pcl) ? nGetBord(rc, rcAutour) : BORD_LIBRE) {
        case BORD_HAUT:
            rcLibre.top = std::max(rcLibre.top, rc.bottom);
            break;
        case BORD_BAS:
            rcLibre.bottom = std::min(rcLibre.bottom, rc.top);
            break;
        case BORD_GAUCHE:
            rcLibre.left = std::max(rcLibre.left, rc.right);
            break;
        case BORD_DROITE:
            rcLibre.right = std::min(rcLibre.right, rc.left);
            break;
        }
    }
    return rcLibre;
}
