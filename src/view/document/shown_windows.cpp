/*
 * After an internal window is saved, goes through the open window documents and has action bars,
 * and elements that name an internal window, rebuild their content and redraw.
 */
#include "view/document/shown_windows.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

void RafraichitFenetresQuiMontrent(CObjetFenetre& clSauvee)
{
    if (clSauvee.nGetType() != FENETRE_INTERNE) return;
    for (CDocument* pclOuvert : tabGetDocumentsOuverts()) {
        // A document of another kind gives null here, and the inner loop then ends before its
        // first step.
        auto* pclDoc = dynamic_cast<CDocFenetre*>(pclOuvert);
        const CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
        for (int i = 0; CEBase* pcl = pclObjet ? pclObjet->pGetElement(i) : nullptr; ++i) {
            if (pcl->nGetTypeElement() != TYPE_IFRAMEACTIONBAR && pcl->sLitProp(PROP_ATTFENETREINTERNE).bEstVide())
                continue;
            pcl->RafraichitContenuInitial();
            pcl->pGetObjetAssocie()->Rafraichit();
        }
    }
}
