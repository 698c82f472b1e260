/*
 * Adds a locked shape as a title bar across the top of a new window and shrinks the free rectangle
 * by it. The shape is named, coloured and sized while the function still owns it; then the window
 * takes it over, and it is given its layouts and registered in the window object. If the shape or
 * the window is missing, nothing is added and the rectangle stays unchanged.
 */
#include "wizards/windows/mobile_top_bar.h"

#include "elements/base/element_factory.h"
#include "elements/controls/basic/shape_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"

void AjouteBarreSuperieure(CObjetFenetre& clObjet, const CFenPlateformeBase& clRegles, RECT& rcLibre)
{
    constexpr UINT TEXTE_NOM = 11008;
    constexpr int FORME_BARRE = 3, HAUTEUR_NORMALE = 22;
    constexpr int COULEUR_TITRE = static_cast<int>(0xF2000000);
    std::unique_ptr<CEBase> pclBarre(CreeEChampSelonType(CEForme::TYPE, nullptr, nullptr, true));
    CEFenetre* pclFenetre = clObjet.pGetFenetre();
    if (!pclBarre || !pclFenetre) return;
    CXYString sNom = sTexteRessource(TEXTE_NOM);
    clObjet.NommeElementUnique(*pclBarre, sNom);
    pclBarre->bEcritProp(PROP_ATTTYPEFORME, FORME_BARRE);
    pclBarre->bEcritProp(PROP_COULEURFOND, COULEUR_TITRE);

    const int nBarre = clRegles.clGetDescription().nGetHauteurBarre(1, {false, BARRESECRAN_TITRE});
    RECT rc = rcLibre;
    // A platform that gives no height for its title bar gets 22.
    rc.bottom = rc.top + (nBarre ? nBarre : HAUTEUR_NORMALE);
    InflateRect(&rc, 1, 1); // the edge of the bar stays outside
    pclBarre->ModifieRect(rc);
    pclBarre->bModifieEtat(ETAT_VERROUILLE, true);

    // From here the window owns the shape, so no exit may delete it.
    CEBase& cl = *pclBarre.release(); // the window's
    cl.FixeParent(pclFenetre);
    pclFenetre->AjouteEnfant(&cl, -1);
    cl.CopieAgencementsDe(*pclFenetre);
    cl.InitialiseValeursAgencement(false, true);
    clObjet.AjouteElementRecursif(&cl);
    // Uses the enlarged rectangle: from a top of 0, a bar of 22 leaves 23 as the new top.
    rcLibre.top = rc.bottom;
}
