/*
 * Walks the application's document templates and the documents of each, and returns them in one
 * list of borrowed pointers, empty when there is no application object.
 */
#include "autres/commun_editeur/documents/open_documents.h"

#include "platform/mfc/core.h"
#include "platform/mfc/doc.h"

std::vector<CDocument*> tabGetDocumentsOuverts()
{
    std::vector<CDocument*> tab;
    const CWinApp* pclProgramme = AfxGetApp();
    for (POSITION pos = pclProgramme ? pclProgramme->GetFirstDocTemplatePosition() : nullptr; pos;) {
        const CDocTemplate* pclModele = pclProgramme->GetNextDocTemplate(pos);
        for (POSITION posDoc = pclModele->GetFirstDocPosition(); posDoc;) tab.push_back(pclModele->GetNextDoc(posDoc));
    }
    return tab;
}
