#include "description/tabs/window/window_mobile_modes.h"

#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform.h"

#include <algorithm>

int nLigneBarres(const stMODEMOBILE& st)
{
    const bool bSous = st.nMode == OUVERTURE_SOUSBARRE || st.nMode == OUVERTURE_SOUSBARRE2 ||
                       (st.nMode == OUVERTURE_MAXIMISEE && st.nTransparence);
    if (st.bActionBar) return bSous ? BARRES_ACTIONSOUS : BARRES_ACTION;
    if (st.bTitre) return bSous ? BARRES_TITRESOUS : BARRES_TITRE;
    return bSous ? BARRES_AUCUNE : BARRES_SYSTEME;
}

stMODEMOBILE stModeBarres(int nLigne, int nTransparence, bool bSansBarre)
{
    const int nSous = bSansBarre ? OUVERTURE_SOUSBARRE : OUVERTURE_SOUSBARRE2;
    switch (nLigne) {
    case BARRES_AUCUNE:
        return {nTransparence ? OUVERTURE_MAXIMISEE : nSous, false, false, nTransparence};
    case BARRES_ACTIONSOUS:
        return {nSous, true, true, nTransparence};
    case BARRES_ACTION:
        return {OUVERTURE_MAXIMISEE, true, true, nTransparence};
    case BARRES_TITRESOUS:
        return {nTransparence ? OUVERTURE_MAXIMISEE : nSous, true, false, nTransparence};
    case BARRES_TITRE:
        return {OUVERTURE_MAXIMISEE, true, false, nTransparence};
    default:
        return {};
    }
}

SIZE GetTailleUtile(const CEFenetre& clFenetre, const stMODEMOBILE& st, bool bPaysage)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    if (!pclRegles) return clFenetre.GetTailleFenetre();
    IPlateforme& clAppareil = pclRegles->clGetDescription();
    SIZE taille = clAppareil.GetTaille();
    if (bPaysage) std::swap(taille.cx, taille.cy);
    stBARRESECRAN stBarres{bPaysage, 0};
    if (st.nMode != OUVERTURE_SOUSBARRE2 && !st.nTransparence) stBarres.dwBarres = BARRESECRAN_SYSTEME;
    if (st.bActionBar || st.bTitre) stBarres.dwBarres |= st.bActionBar ? BARRESECRAN_ACTION : BARRESECRAN_TITRE;
    for (int i = 0; i < 3; ++i) taille.cy -= clAppareil.nGetHauteurBarre(i, stBarres);
    taille.cy -= clAppareil.nGetHauteurReservee();
    return {std::max<LONG>(taille.cx, 0), std::max<LONG>(taille.cy, 0)};
}

int nCellulesPixels(int nPixels)
{
    const int n = (nPixels + 8) / 74;
    return std::clamp(n + (nPixelsCellules(n) < nPixels), 1, CELLULES_MAX);
}
