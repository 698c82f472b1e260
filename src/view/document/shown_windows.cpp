#include "view/document/shown_windows.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>

void RafraichitFenetresQuiMontrent(CObjetFenetre& clSauvee)
{
    constexpr int MONTRENT[] = {CEChampIFrame::TYPE, TYPE_IFRAMEACTIONBAR, TYPE_WIDGET};
    if (clSauvee.nGetType() != FENETRE_INTERNE) return;
    for (CDocument* pclOuvert : tabGetDocumentsOuverts()) {
        auto* pclDoc = dynamic_cast<CDocFenetre*>(pclOuvert);
        const CObjetFenetre* pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : nullptr;
        for (int i = 0; CEBase* pcl = pclObjet ? pclObjet->pGetElement(i) : nullptr; ++i) {
            if (std::ranges::count(MONTRENT, pcl->nGetTypeElement()) == 0) continue;
            pcl->RafraichitContenuInitial();
            pcl->pGetObjetAssocie()->Rafraichit();
        }
    }
}
