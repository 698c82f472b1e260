/*
 * Translates between the way a window stores how it opens on a device and the rows of a list of
 * bars, and works out the size that a choice leaves. nLigneBarres goes from the stored mode to the
 * row, stModeBarres back; several modes share a row, so going there and back may change the mode.
 * GetTailleUtile combines the platform's rules with margins measured on the live window.
 */
#include "description/tabs/window/window_mobile_modes.h"

#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

int nLigneBarres(const stMODEMOBILE& st)
{
    // Full screen counts as showing the system's bar if that bar is transparent. An action bar
    // takes precedence over a title: {3, true, true, 0} is row 4, and with transparency 1 row 3.
    const bool bSysteme = st.nMode == OUVERTURE_AVECMENU || st.nMode == OUVERTURE_BARRESYSTEME ||
                          (st.nMode == OUVERTURE_PLEINECRAN && st.nTransparence);
    if (st.bActionBar) return bSysteme ? BARRES_SYSTEMEACTION : BARRES_ACTION;
    if (st.bTitre) return bSysteme ? BARRES_SYSTEMETITRE : BARRES_TITRE;
    return bSysteme ? BARRES_SYSTEME : BARRES_AUCUNE;
}

stMODEMOBILE stGetMode(const CEFenetre& clFenetre)
{
    return {clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE), clFenetre.nLitProp(PROP_ATTBARREDETITRE) != 0,
            clFenetre.nLitProp(PROP_ATTACTIONBAR) != 0, clFenetre.nLitProp(PROP_ATTTRANSPBARRESYSTEME)};
}

stMODEMOBILE stModeBarres(int nLigne, int nTransparence, bool bMenu)
{
    const int nSous = bMenu ? OUVERTURE_AVECMENU : OUVERTURE_BARRESYSTEME;
    switch (nLigne) {
    case BARRES_SYSTEME:
        // A transparent system bar has the window beneath it, hence full screen: row 2 with
        // transparency 1 gives mode 3, which nLigneBarres reads as row 2 again.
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

namespace {
// The live window knows how high a bar is that it doesn't have yet.
RECT GetMargesAvecBarres(IFenetreVivante& cl, const stMODEMOBILE& st, int nSurChamps)
{
    IObjetVivant& clBarre = *cl.pGetActionBar();
    const int nSurChampsAvant = clBarre.nReglage(PROP_ATTACTIONBARSURCHAMPS);
    clBarre.FixeReglage(PROP_ATTACTIONBARSURCHAMPS, nSurChamps);
    // The settings are borrowed for one measurement and put back before returning, so the live
    // window ends as it was.
    const int nTitre = cl.nReglage(PROP_ATTBARREDETITRE), nActionBar = cl.nReglage(PROP_ATTACTIONBAR);
    cl.FixeReglage(PROP_ATTBARREDETITRE, st.bTitre);
    cl.FixeReglage(PROP_ATTACTIONBAR, st.bActionBar);
    const RECT rc = cl.GetMargesCadre();
    cl.FixeReglage(PROP_ATTBARREDETITRE, nTitre);
    cl.FixeReglage(PROP_ATTACTIONBAR, nActionBar);
    clBarre.FixeReglage(PROP_ATTACTIONBARSURCHAMPS, nSurChampsAvant);
    return rc;
}
} // namespace

SIZE GetTailleUtile(const CEFenetre& clFenetre, const stMODEMOBILE& st, bool bPaysage, int nSurChamps)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    if (!pclMobile) return clFenetre.GetTailleFenetre();
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    stCadre.nModeOuverture = st.nMode;
    stCadre.bIndicateurFenetre = st.bTitre;
    stCadre.bActionBar = st.bActionBar;
    stCadre.nStyleActionBar = nSurChamps;
    stCadre.nOrientation = bPaysage ? stCadre.PAYSAGE : 0;
    const SIZE taille = pclMobile->GetTailleUtile(stCadre, false);
    const RECT rc =
        GetMargesAvecBarres(*clFenetre.pGetFenetreVivante(), st, nSurChamps); // a window counts its own bars in
    return {taille.cx + rc.left + rc.right, taille.cy + rc.top + rc.bottom};
}

int nCellulesPixels(int nPixels)
{
    // Rounds up to whole cells: 140 pixels are 2 cells exactly, 141 give 2 from the division and
    // become 3. Results are held between 1 and CELLULES_MAX, so 0 pixels give 1.
    const int n = (nPixels + 8) / 74;
    return std::clamp(n + (nPixelsCellules(n) < nPixels), 1, CELLULES_MAX);
}
