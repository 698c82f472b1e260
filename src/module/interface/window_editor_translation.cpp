// Windows and sheets whose texts the host's translation tool asks for, by their names.

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "module/interface/template_translation.h"
#include "module/interface/window_editor_interface.h"
#include "module/interface/window_translation.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/update/project_update.h"
#include "view/document/window_document.h"

namespace {
// Null when the host does not offer the service, so each caller tests it before opening anything.
ITraductionHote* pGetTraduction() { return nAppelleApplicationHote<ITraductionHote>(SERVICE_TRADUCTION); }

// Null when the translation of templates is switched off or the file does not exist; the manager
// is asked only after both tests.
CTReference<CGabaritFile> pGetFeuille(const CXYString& sChemin)
{
    return bTraductionGabaritsActive() && bFichierExiste(sChemin) ? pGetGabaritManager()->pGetFeuilleLue(sChemin)
                                                                  : nullptr;
}

CTReference<IObjetForTraduction> pCreeTextes(const CTReference<CGabaritFile>& clFeuille)
{
    // Adopte takes over the reference that the new object starts with, so it must not be released
    // separately.
    return CTReference<IObjetForTraduction>::Adopte(new CObjetForTraductionGabarit(clFeuille));
}
} // namespace

bool CEditeurFenetreInterf::bExporteTextesFenetre(const CXYString& sNom, int nLangue)
{
    ITraductionHote* pclHote = pGetTraduction();
    const CTReference<CObjetFenetre> clObjet = pclHote ? pOuvreObjet(sNom, {}, false) : nullptr;
    if (!clObjet) return false;
    return pCreeObjetTraduction(*clObjet)->bExporteTextes(sNom, nLangue, *pclHote);
}

int CEditeurFenetreInterf::nImporteTextesFenetre(const CXYString& sNom, int nLangue)
{
    ITraductionHote* pclHote = pGetTraduction();
    const CTReference<CObjetFenetre> clObjet = pclHote ? pOuvreObjet(sNom, {}, true) : nullptr;
    CDocFenetre* const pclDoc = clObjet ? pGetDocument(*clObjet) : nullptr;
    // All refusals come before the first change: the file must be held for writing, and an open
    // document must be able to close its descriptions.
    if (!clObjet || !clObjet->bDetientEcriture() || (pclDoc && !bFermeDescriptions(*pclDoc))) return 0;
    const CTReference<IObjetForTraduction> clTextes = pCreeObjetTraduction(*clObjet);
    clTextes->bAjouteLangue(nLangue);
    if (pclDoc) pclDoc->pGetListeLangues()->nAjouteLangue(nLangue); // to be shown
    // Adding the language may already mark the object as modified. The mark is cleared so that
    // GetModifie below tells only whether texts were put back.
    clTextes->bRazModifie();
    const int nFait = clTextes->bReintegreTextes(sNom, nLangue, *pclHote);
    // Texts equal to those already there change nothing, so neither a refresh nor a save is
    // needed.
    if (!nFait || !clTextes->GetModifie()) return nFait;
    MontreChangement(*clObjet);
    // The version is read before the save replaces the file, since the windows to update are those
    // that match this older one. A window that is not a template gets 0, which skips the update.
    const stMODELEVU stAvant{sNom, clObjet->bEstModele() ? nVersionFichierModele(sNom, clObjet->nGetType()) : 0};
    const int nSauve = nSauveObjet(*clObjet);
    // Whoever was up to date with the template shows its texts, too.
    if (nSauve && stAvant.dwVersion) CReactualisationTemplate().bMajModelesModifies({&stAvant, 1});
    // The result is that of the save; how the update of the other windows went does not show in
    // it.
    return nSauve;
}

CTReference<IObjetForTraduction> CEditeurFenetreInterf::pCreeObjetTraduction(CObjetFenetre& clObjet)
{
    return CTReference<IObjetForTraduction>::Adopte(clObjet.pCreeObjetTraduction());
}

int CEditeurFenetreInterf::nExporteTextesGabarit(const CXYString& sChemin, int nLangue)
{
    ITraductionHote* pclHote = pGetTraduction();
    const CTReference<CGabaritFile> clFeuille = pclHote ? pGetFeuille(sChemin) : nullptr;
    // The result is 1 or 0, and 0 also covers a missing service or sheet.
    return clFeuille && pCreeTextes(clFeuille)->bExporteTextes({}, nLangue, *pclHote);
}

int CEditeurFenetreInterf::nImporteTextesGabarit(const CXYString& sChemin, int nLangue)
{
    ITraductionHote* pclHote = pGetTraduction();
    const CTReference<CGabaritFile> clFeuille = pclHote ? pGetFeuille(sChemin) : nullptr;
    if (!clFeuille) return 0;
    const CTReference<IObjetForTraduction> clTextes = pCreeTextes(clFeuille);
    const int nFait = clTextes->bReintegreTextes({}, nLangue, *pclHote);
    _CXErrorModule355 clErreur;
    // The sheet is saved only if texts were put back and changed something. Then the result is
    // that of the save, otherwise that of the import.
    return nFait && clTextes->GetModifie() ? clFeuille->bEnregistre(clErreur) : nFait;
}
