// The window follows what changed elsewhere in the project.
#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "view/document/window_document.h"

namespace {
// A change that is made takes care of those that it calls for.
void AppliqueInduites(CDocFenetre& clDoc, ISynModification& clOrigine)
{
    for (int i = 0; ISynModification* pcl = clOrigine.pGetModification(i); ++i) {
        const bool bIci = pcl->nGetTypeCible() == clDoc.nGetTypeElement() && pcl->bAssocieDocument(clDoc);
        std::unique_ptr<CFoncUtil> pclFonc = bIci ? pcl->pCreeFonc() : nullptr;
        if (!pclFonc || !clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr)) AppliqueInduites(clDoc, *pcl);
    }
}
} // namespace

void CDocFenetre::AppliqueModificationsPropagees(IListeSynModification& clListe)
{
    for (int i = 0; ISynModification* pcl = clListe.pGetModification(i); ++i) AppliqueInduites(*this, *pcl);
}
