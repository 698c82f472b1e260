#include "description/tabs/window/window_mobile_modes.h"

#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"

#include <algorithm>

int nLigneBarres(const stMODEMOBILE& st)
{
    const bool bSysteme = st.nMode == OUVERTURE_AVECMENU || st.nMode == OUVERTURE_BARRESYSTEME ||
                          (st.nMode == OUVERTURE_PLEINECRAN && st.nTransparence);
    if (st.bActionBar) return bSysteme ? BARRES_SYSTEMEACTION : BARRES_ACTION;
    if (st.bTitre) return bSysteme ? BARRES_SYSTEMETITRE : BARRES_TITRE;
    return bSysteme ? BARRES_SYSTEME : BARRES_AUCUNE;
}

stMODEMOBILE stModeBarres(int nLigne, int nTransparence, bool bMenu)
{
    const int nSous = bMenu ? OUVERTURE_AVECMENU : OUVERTURE_BARRESYSTEME;
    switch (nLigne) {
    case BARRES_SYSTEME:
        return {nTransparence ? OUVERTURE_PLEINECRAN : nSous, false, false, nTransparence};
    case BARRES_SYSTEMEACTION:
        return {nSous, true, true, nTransparence};
    case BARRES_ACTION:
        return {OUVERTURE_PLEINECRAN, true, true};
    case BARRES_SYSTEMETITRE:
        return {nTransparence ? OUVERTURE_PLEINECRAN : nSous, true, false, nTransparence};
    case BARRES_TITRE:
        return {OUVERTURE_PLEINECRAN, true, false};
    default:
        return {};
    }
}

SIZE GetTailleUtile(const CEFenetre& clFenetre, const stMODEMOBILE& st, bool bPaysage)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (!pclMobile) return clFenetre.GetTailleFenetre();
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    stCadre.nModeOuverture = st.nMode;
    stCadre.bIndicateurFenetre = st.bTitre;
    stCadre.bActionBar = st.bActionBar;
    stCadre.nOrientation = bPaysage ? stCadre.PAYSAGE : 0;
    const SIZE taille = pclMobile->GetTailleUtile(stCadre, false);
    RECT rc = clFenetre.GetMargesCadre(); // a window counts its own bars in
    if (clFenetre.bAvecActionBar() && !st.bActionBar)
        rc.top = std::max<LONG>(rc.top - clFenetre.pGetActionBar()->GetRect().nHauteur(), 0);
    return {taille.cx + rc.left + rc.right, taille.cy + rc.top + rc.bottom};
}

int nCellulesPixels(int nPixels)
{
    const int n = (nPixels + 8) / 74;
    return std::clamp(n + (nPixelsCellules(n) < nPixels), 1, CELLULES_MAX);
}
