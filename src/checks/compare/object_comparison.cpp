/*
 * Saves an element after a comparison has changed it, by one of two roads. If a document of the
 * template shows this very object, the document saves itself; otherwise the object rereads its
 * file state and writes the file directly. Both roads first pass through bPrepareSauvegarde, which
 * can refuse.
 */
#include "checks/compare/object_comparison.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/tools/element_tools.h"

CDocKXTemplate* pGetDocKXTemplate(CDocTemplate* pclModele) { return DYNAMIC_DOWNCAST(CDocKXTemplate, pclModele); }

bool CDiffObjetKX::bApresModification(CObjetKX& clObjet)
{
    // Holds a reference for the whole call, so the object outlives whatever the save does to its
    // document.
    const CTReference<CObjetKX> clGarde(&clObjet);
    const CDocKXTemplate* pclModele = pGetDocKXTemplate(pGetModeleDocument(clObjet));
    CDocumentObjetKX* pclDoc = pclModele ? pclModele->pChercheDocumentParNomLogique(clObjet.sGetNom()) : nullptr;
    if (pclDoc && pclDoc->pGetObjet() != &clObjet) pclDoc = nullptr; // a namesake from another folder
    if (!bPrepareSauvegarde(clObjet)) return false;
    if (pclDoc) return pclDoc->DoFileSave();

    // Noted before the file is touched: at the end the file is released only if it wasn't held on
    // entry.
    const bool bDetenu = clObjet.bDetientEcriture();
    bool bChange;
    if (!clObjet.nRelitFichier(false, bChange)) return false;
    // Somebody else has written the file since it was read: theirs isn't to be lost.
    const bool bEcrit = !bChange && clObjet.bEcritFichier();
    // Reached only after a successful write; a host without the service is skipped.
    if (auto* pclElements = bEcrit ? nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE) : nullptr)
        pclElements->Enregistre(clObjet.nGetType(), clObjet.sGetNom());
    if (!bDetenu) clObjet.bLibereFichier();
    return bEcrit;
}

void CDiffObjetKX::MemoriseRepertoire(const CXYString& sChemin)
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sChemin);
    if (auto* pclComparateur = nAppelleApplicationHote<IComparateurHote>(SERVICE_COMPARATEUR))
        pclComparateur->FixeRepertoire(clRepertoire.pszGetTexte());
}
