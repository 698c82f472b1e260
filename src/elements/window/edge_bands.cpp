#include "elements/window/edge_bands.h"

#include "elements/base/element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>

constexpr LONG TOUCHE = 2; // a side

// The side along which it lies from end to end, as people see it; BORD_LIBRE for none.
static int nGetBord(const RECT& rc, const RECT& rcAutour)
{
    const bool tabTouche[] = {rc.top <= rcAutour.top + TOUCHE, rc.bottom >= rcAutour.bottom - TOUCHE,
                              rc.left <= rcAutour.left + TOUCHE, rc.right >= rcAutour.right - TOUCHE};
    const bool bLargeur = tabTouche[BORD_GAUCHE] && tabTouche[BORD_DROITE],
               bHauteur = tabTouche[BORD_HAUT] && tabTouche[BORD_BAS];
    if (bLargeur == bHauteur) return BORD_LIBRE;
    if (bLargeur) return tabTouche[BORD_HAUT] ? BORD_HAUT : tabTouche[BORD_BAS] ? BORD_BAS : BORD_LIBRE;
    return tabTouche[BORD_GAUCHE] ? BORD_GAUCHE : tabTouche[BORD_DROITE] ? BORD_DROITE : BORD_LIBRE;
}

// What is left when each child takes the side that `nBord` says.
template <class F>
static RECT rcReste(const CEBase& clConteneur, const F& nBord)
{
    RECT rcLibre{};
    clConteneur.bGetRectClient(rcLibre);
    for (const CEBase* pcl : tabGetEnfants(clConteneur)) rcLibre = rcSansBarre(rcLibre, {nBord(*pcl), pcl->GetRect()});
    return rcLibre;
}

// With bBute it may end at bands that end at others themselves, as one beside a panel that begins below a header.
static int nGetBordBande(const CEBase& clElement, bool bBute)
{
    constexpr int BORDENT[] = {TYPE_FORME, TYPE_IMAGE, TYPE_LIBELLE, TYPE_BARREOUTIL, TYPE_RUBAN};
    const CEBase* pclParent = clElement.pGetParentBase();
    RECT rcAutour;
    if (!pclParent || !pclParent->bGetRectClient(rcAutour)) return BORD_LIBRE;
    const RECT rc = clElement.GetRect(), rcDebout{rcAutour.left, rc.top, rcAutour.right, rc.bottom},
               rcCouche{rc.left, rcAutour.top, rc.right, rcAutour.bottom};
    int nBord = nGetBord(rc, rcAutour);
    if (nBord == BORD_LIBRE && rc.left <= rcAutour.left + TOUCHE && rc.right >= rcAutour.right - TOUCHE)
        nBord = nGetBord(rc, rcReste(*pclParent, [&](const CEBase& cl) {
                             const int nType = cl.nGetTypeElement();
                             return nType == TYPE_BARREOUTIL || nType == TYPE_RUBAN ? nGetBord(cl.GetRect(), rcAutour)
                                                                                    : int{BORD_LIBRE};
                         }));
    for (const bool bDebout : {true, false})
        if (nBord == BORD_LIBRE && nGetBord(rc, bDebout ? rcDebout : rcCouche) != BORD_LIBRE)
            nBord = nGetBord(rc, rcReste(*pclParent, [&](const CEBase& cl) {
                                 if (!std::ranges::count(BORDENT, cl.nGetTypeElement())) return int{BORD_LIBRE};
                                 const int nAutre = bBute ? nGetBordBande(cl, false) : nGetBord(cl.GetRect(), rcAutour);
                                 return bBordDebout(nAutre) != bDebout ? nAutre : int{BORD_LIBRE};
                             }));
    return nBord;
}

int nGetBordBande(const CEBase& clElement)
{
    const int nBord = nGetBordBande(clElement, false);
    return nBord == BORD_LIBRE ? nGetBordBande(clElement, true) : nBord;
}

int nGetAncrageBande(const CEBase& clElement)
{
    constexpr int ANCRAGES[] = {ANCRAGE_LARGEUR, ANCRAGE_LARGEUR | ANCRAGE_BAS, ANCRAGE_HAUTEUR,
                                ANCRAGE_HAUTEUR | ANCRAGE_DROITE, 0};
    const int nType = clElement.nGetTypeElement();
    const CEBase* pclParent = clElement.pGetParentBase();
    const bool bTitre = (nType == TYPE_LIBELLE || nType == TYPE_IMAGE) && pclParent && pclParent->pCastCEFenetre();
    return nType == TYPE_FORME || bTitre ? ANCRAGES[nGetBordBande(clElement)] : 0;
}

bool bTientAuBord(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    return nType == TYPE_BARREOUTIL || nType == TYPE_RUBAN || bApporteParGabarit(clElement);
}
