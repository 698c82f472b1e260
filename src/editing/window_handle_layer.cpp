#include "editing/window_handle_layer.h"

#include "autres/commun_editeur/document_template.h"
#include "base/ui/host_services.h"
#include "platform/host/interface/service_selection_hote.h"
#include "view/window_document.h"

namespace {
int nGetReference(const CDocFenetre& clDoc)
{
    const auto* pclModele = DYNAMIC_DOWNCAST(CDocKXTemplate, clDoc.GetDocTemplate());
    return pclModele ? static_cast<int>(pclModele->nGetTypeDocument()) : 0;
}
} // namespace

CCalquePoigneeFenetre::CCalquePoigneeFenetre(CDocFenetre& clDoc, CWnd* pclVue)
    : CCalquePoignee(true, nAppelleApplicationHote<IObservateurSelection>(SERVICE_CODE), nGetReference(clDoc), pclVue)
{
}
