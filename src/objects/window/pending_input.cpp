/*
 * Ends the input still open over a document's views by sending one message first to the main
 * window, then to each view, before an optional hook applies or closes the window's descriptions.
 * Without a hook the answer is true.
 */
#include "objects/window/pending_input.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "base/host/host_services.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/tools/post_it_service.h"

#include <algorithm>

void TermineSaisies(const CDocEdite& clDoc)
{
    ::SendMessageW(hGetFenetrePrincipale(), g_nMsgValidModifEditInPlace, TRUE, 0);
    auto* pclNotes = nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT);
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;) {
        CView* pclVue = clDoc.GetNextView(pos);
        pclVue->SendMessage(g_nMsgValidModifEditInPlace, TRUE);
        if (pclNotes) pclNotes->Garde(pclVue->m_hWnd);
    }
}

bool bTermineSaisiesEtDescriptions(CDocEdite& clDoc)
{
    TermineSaisies(clDoc);
    return !g_pfnAppliqueDescriptions || g_pfnAppliqueDescriptions(clDoc, false);
}

bool bFermeDescriptions(CDocEdite& clDoc)
{
    TermineSaisies(clDoc);
    return !g_pfnAppliqueDescriptions || g_pfnAppliqueDescriptions(clDoc, true);
}

bool bFermeToutesDescriptions()
{
    // Stops at the first document that refuses: those before it have closed their descriptions,
    // those after it are not asked. Documents of another class count as closed.
    return std::ranges::all_of(tabGetDocumentsOuverts(), [](CDocument* pcl) {
        auto* pclDoc = dynamic_cast<CDocEdite*>(pcl);
        return !pclDoc || bFermeDescriptions(*pclDoc);
    });
}
