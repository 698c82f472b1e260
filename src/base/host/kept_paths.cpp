#include "base/host/kept_paths.h"

#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "platform/host/interface/project/project.h"

namespace {
// A path that was typed may begin at the root, without a drive.
CXYString sAvecLecteur(const CXYString& sAbsolu)
{
    CCheminLong clChemin;
    clChemin.FixeCheminComplet(sAbsolu);
    return clChemin.pszGetTexte();
}
} // namespace

CXYString sCheminGarde(const CXYString& sFichier, const CXYString& sDossier)
{
    if (sDossier.bEstVide() || bCheminRelatif(sFichier)) return sFichier;
    IProjetHote* pclProjet = pGetProjetCourant();
    const CXYString sProjet = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    const bool bEnsemble = !sProjet.bEstVide() && bCheminDansRepertoire(sProjet, sDossier);
    char16_t szRelatif[nTAILLE_CHEMIN];
    return bCheminDansRepertoire(bEnsemble ? sProjet : sDossier, sFichier) &&
                   bCheminRelatif(szRelatif, sAvecLecteur(sFichier), sDossier, true)
               ? CXYString(szRelatif)
               : sFichier;
}

CXYString sCheminDepuisGarde(const CXYString& sFichier, const CXYString& sDossier)
{
    if (!bCheminRelatif(sFichier)) return sAvecLecteur(sFichier);
    CCheminLong clChemin(sDossier);
    clChemin.AjouteChemin(sFichier);
    clChemin.FixeCheminComplet(clChemin);
    return clChemin.pszGetTexte();
}
