#include "elements/looks/control_pictures.h"

#include "base/drawing/nine_image_record.h"
#include "base/files/paths.h"
#include "base/host/kept_paths.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/image_component.h"

namespace {
CXYString sGetCheminFenetre(const CEBase& clElement) // also for a copy that only its preview shows
{
    IObjetVivant* pcl = clElement.pGetObjetAssocie();
    while (pcl && pcl->pGetParent()) pcl = pcl->pGetParent();
    const IFenetreVivante* pclFenetre = pcl ? pcl->pCastFenetre() : nullptr;
    return pclFenetre ? pclFenetre->sGetChemin() : CXYString();
}
} // namespace

CXYString sCheminImageGarde(const CEBase& clElement, const CXYString& sAbsolu)
{
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sGetCheminFenetre(clElement));
    return sCheminGarde(sAbsolu, clDossier.pszGetTexte());
}

CXYString sCheminImage(const CEBase& clElement, const CXYString& sImage)
{
    const CXYString sFenetre = sGetCheminFenetre(clElement);
    if (sFenetre.bEstVide() || sImage.bEstVide() || sImage[0] == u'\\' || sImage[0] == u'/' ||
        bCommenceParLecteur(sImage))
        return sImage;
    CCheminLong clChemin;
    clChemin.AffecteRepertoire(sFenetre);
    clChemin.AjouteChemin(sImage);
    return clChemin.pszGetTexte();
}

bool bGetTailleImage(const CXYString& sChemin, SIZE& taille)
{
    if (!g_pclImageMain || sChemin.bEstVide()) return false;
    const auto clImage = CTReference<IImagePeinture>::Adopte(g_pclImageMain->pChargeFichier(sChemin, nullptr));
    if (!clImage) return false;
    taille = {clImage->nGetLargeur(), clImage->nGetHauteur()};
    return taille.cx > 0 && taille.cy > 0;
}

void EffaceTripletPropriete(CEBase& clElement, int nPropriete)
{
    const CFenPlateformeBase* pclPlateforme = clElement.pGetPlateformeElement();
    auto stDecor = stLitEnregistrement<stDECOR9IMAGE>(clElement.LitPropValeur(nPropriete));
    if (pclPlateforme && pclPlateforme->bEffaceTriplet(stDecor))
        clElement.bEcritPropBase(nPropriete, clEcritEnregistrement(stDecor));
}

CXYString sCheminPasse(const CXYString& sImage, const CXYString& sRepertoire)
{
    const char16_t* pszNom = pGetNomFichier(sImage);
    if (!*pszNom) return {};
    if (sRepertoire.bEstVide() || bCheminDansRepertoire(sRepertoire, sImage)) return sImage;
    CCheminLong clChemin(sRepertoire);
    clChemin.AjouteChemin(pszNom);
    return clChemin.pszGetTexte();
}
