#include "objects/dependency_folder.h"

#include "base/files/paths.h"
#include "elements/base/shared_element_base.h"

void AjouteSousChemin(CXYString& sChemin, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (sChemin.bEstVide()) return;
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    const bool bRelatif = !sAncien.bEstVide() && bCheminRelatif(szRelatif, sChemin, sAncien, true);
    const char16_t* pszRelatif = bRelatif ? szRelatif : sChemin.sGetChaine();
    if (sNouveau == u"." || wcsncmp(sNouveau, u".\\", 2) == 0)
        sChemin = CXYString(pszRelatif);
    else if (bCheminAbsolu(szAbsolu, pszRelatif, sNouveau))
        sChemin = szAbsolu;
}

void ChangeDependancesElement(CEBaseCommun& clElement, IModifyRep& clModif)
{
    CListeDepMulti tabFichiers;
    clElement.nListeProprietesFichiers(0, tabFichiers);
    for (stDEPMULTI& stFichier : tabFichiers) {
        if (stFichier.sValeur.bEstVide()) continue;
        clModif.ModifieChemin(stFichier.sValeur);
        clElement.bEcritValeurPropAgencement(stFichier);
    }
}
