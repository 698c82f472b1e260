// The style sheets of templates, and the styles in them.

#include "module/interface/window_editor_interface.h"

#include "base/files/paths.h"
#include "base/host/editor_routines.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"
#include "templates/update/project_update.h"
#include "templates/update/template_update_context.h"

#include <algorithm>

CTReference<CGabaritFile> CEditeurFenetreInterf::pCreeFichierGabarit(const CXYString& sChemin)
{
    CTReference<CGabaritFile> clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    clFeuille->NouvelIdentifiant();
    return clFeuille;
}

bool CEditeurFenetreInterf::bChargeStyle(CGabaritFile& clFeuille) { return clFeuille.bCharge(); }

CContextReactualisationTemplate* CEditeurFenetreInterf::pCreeContexteReactualisation()
{
    return clCreeCompte<CContextReactualisationTemplate>().pclDetache();
}

bool CEditeurFenetreInterf::ReactualiseModeles() { return CReactualisationTemplate().bMajTousModeles(false, true); }

bool CEditeurFenetreInterf::bChargeFichierStyleGabarit(CXYString& sChemin)
{
    CCheminLong clFeuille(sChemin);
    clFeuille.ChangeExtension(u".sty");
    if (!pGetGabaritManager()->pGetFeuilleLue(clFeuille.pszGetTexte())) return false;
    sChemin = clFeuille.pszGetTexte();
    return true;
}

DWORD CEditeurFenetreInterf::nAjouteChampAuGabarit(CGabaritFile& clFeuille, CObjetFenetre& clObjet, CEBase& clElement,
                                                   const CXYString& sNom, bool bPrefere)
{
    auto* pclChamp = dynamic_cast<CEChamp*>(&clElement);
    if (!pclChamp) return 0;
    const SIZE taille = clElement.GetTailleDefaut(clElement.pGetPlateformeElement());
    clElement.ModifieRect({0, 0, taille.cx, taille.cy});
    RecalculeTailleElement(clObjet, &clElement);

    CGabaritChamp clStyle;
    clStyle.PrendChamp(*pclChamp, clFeuille.GetRepertoireFichier());
    clStyle.sNom = sNom;
    clStyle.bPrefere = bPrefere;
    return clFeuille.AjouteChamp(std::move(clStyle)).dwIdentifiant;
}

bool CEditeurFenetreInterf::bGetNomGabaritDuStyle(ULONGLONG ullStyle, DWORD dwGabarit, CXYString& sNom,
                                                  CXYString* psLibelle)
{
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(ullStyle);
    const CGabaritChamp* pclStyle = clFeuille ? clFeuille->pGetGabaritParIdentifiant(dwGabarit) : nullptr;
    if (!pclStyle) return false;
    const bool bTraduit = !psLibelle && nExtraitNombreChaineRessource() && !pclStyle->sAutreNom.bEstVide();
    sNom = bTraduit ? pclStyle->sAutreNom : pclStyle->sNom;
    if (psLibelle) *psLibelle = pclStyle->sAutreNom;
    return true;
}

bool CEditeurFenetreInterf::bAppliqueModeleChampParNom(CObjetFenetre& clObjet, CEBase& clElement,
                                                       const CXYString& sModele)
{
    if (!bAppliqueGabaritParNom(clElement, sModele)) return false;
    MontreChangement(clObjet);
    return true;
}
