#include "elements/window/edge_bands.h"

#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>

int nGetBord(const RECT& rc, const RECT& rcAutour)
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

// What stands ends at the headers and footers.
static RECT rcSousEntetes(const CEBase& clParent, const RECT& rcAutour)
{
    RECT rcLibre = rcAutour;
    for (const CEBase* pcl : tabGetEnfants(clParent)) {
        const int nType = pcl->nGetTypeElement(), nBord = nGetBord(pcl->GetRect(), rcAutour);
        if (!bBordDebout(nBord) && (nType == TYPE_FORME || nType == TYPE_BARREOUTIL || nType == TYPE_RUBAN))
            rcLibre = rcSansBarre(rcLibre, {nBord, pcl->GetRect()});
    }
    return rcLibre;
}

int nGetAncrageBande(const CEBase& clElement)
{
    constexpr int ANCRAGES[] = {ANCRAGE_LARGEUR, ANCRAGE_LARGEUR | ANCRAGE_BAS, ANCRAGE_HAUTEUR,
                                ANCRAGE_HAUTEUR | ANCRAGE_DROITE, 0};
    const CEBase* pclParent = clElement.pGetParentBase();
    RECT rcAutour;
    if (clElement.nGetTypeElement() != TYPE_FORME || !pclParent || !pclParent->bGetRectClient(rcAutour)) return 0;
    const RECT rc = clElement.GetRect();
    if (nGetBord(rc, rcAutour) == BORD_LIBRE &&
        bBordDebout(nGetBord(rc, {rcAutour.left, rc.top, rcAutour.right, rc.bottom})))
        rcAutour = rcSousEntetes(*pclParent, rcAutour);
    return ANCRAGES[nGetBord(rc, rcAutour)];
}

bool bSuitBord(const CEBase& clElement)
{
    constexpr LONG EPAISSEUR = 32; // no control lies on it
    const int nType = clElement.nGetTypeElement();
    const SIZE taille = clElement.GetTaille();
    return nType == TYPE_BARREOUTIL || nType == TYPE_RUBAN || bApporteParGabarit(clElement) ||
           (std::min(taille.cx, taille.cy) <= EPAISSEUR && nGetAncrageBande(clElement));
}

bool bFondEtire(const CEBase& clElement)
{
    const int nAncrage = nGetAncrageBande(clElement);
    return nAncrage == ANCRAGE_LARGEUR || nAncrage == ANCRAGE_HAUTEUR;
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
    for (const CEBase* pcl : tabGetEnfants(clConteneur))
        if (bSuitBord(*pcl)) rcLibre = rcSansBarre(rcLibre, {nGetBord(pcl->GetRect(), rcAutour), pcl->GetRect()});
    return rcLibre;
}
