#include "view/editview/template_document_factory.h"

#include "base/errors/error_records.h"
#include "base/files/file_type.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "platform/host/interface/application/environment.h"
#include "view/document/template_document.h"
#include "view/document/test_run_changes.h"
#include "view/editview/template_view.h"
#include "view/frame/ruler_frame.h"

IMPLEMENT_DYNAMIC(CDocGabTemplate, CDocKXTemplate)
IMPLEMENT_DYNAMIC(CDocKXModifTemplate, CMultiDocTemplate)

namespace {
constexpr UINT RESSOURCE_GABARIT = 4391; // texts and menu
constexpr DWORD TYPE_ANCIENNEFEUILLE = 0x000B0001;
CDocGabTemplate* s_pclModele = nullptr;

const CEtapeModule s_clModele(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) {
    clModule.DeclareModele(std::make_unique<CDocGabTemplate>(), RESSOURCE_GABARIT);
    if (!g_bModeMobile) clModule.DeclareModele(std::make_unique<CDocKXModifTemplate>(), CDocKXModifTemplate::RESSOURCE);
    return true;
});
} // namespace

CDocGabTemplate::CDocGabTemplate()
    : CDocKXTemplate(RESSOURCE_GABARIT, RUNTIME_CLASS(CDocGabaritChamp), RUNTIME_CLASS(CMDIRulerChildFrame),
                     RUNTIME_CLASS(CVueGabarit), TYPE_FEUILLESTYLE)
{
    s_pclModele = this;
}

CDocGabTemplate::~CDocGabTemplate()
{
    if (s_pclModele == this) s_pclModele = nullptr;
}

CDocGabTemplate* CDocGabTemplate::pGet() { return s_pclModele; }

CDocTemplate::Confidence CDocGabTemplate::MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert)
{
    const Confidence eConfiance = CDocKXTemplate::MatchDocType(pszChemin, pclOuvert);
    if (eConfiance != noAttempt) return eConfiance;
    return dwLitTypeFichier(pszChemin) == TYPE_ANCIENNEFEUILLE ? yesAttemptForeign : noAttempt;
}

CDocument* CDocGabTemplate::OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible)
{
    return pOuvreOuCreeDocument(pszChemin, 0, bVisible, true);
}

// No sheet begins empty: sheets are made of windows, or copied.
CDocumentObjetKX* CDocGabTemplate::pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                                        bool bEcriture)
{
    if (!pszChemin || !*pszChemin) return nullptr;
    if (nVersion == 0)
        if (CDocumentObjetKX* pclOuvert =
                bVisible ? pActiveDocumentParChemin(pszChemin) : pChercheDocumentParChemin(pszChemin))
            return pclOuvert;
    return CDocKXTemplate::pOuvreOuCreeDocument(pszChemin, nVersion, bVisible, bEcriture);
}

// The window in the document is new each time, and no element of the project to be saved at once.
void CDocGabTemplate::InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible)
{
    CMultiDocTemplate::InitialUpdateFrame(pclCadre, pclDoc, bVisible);
}

// ---- What users changed ---------------------------------------------------------------------------------------------

CDocTemplate::Confidence CDocKXModifTemplate::MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert)
{
    const Confidence eConfiance = CMultiDocTemplate::MatchDocType(pszChemin, pclOuvert);
    if (eConfiance == yesAlreadyOpen) return eConfiance;
    for (const char16_t* pszExtension : {u".kxmodif", u".kxnote"})
        if (_wcsicmp(pGetExtension(pszChemin), pszExtension) == 0) return yesAttemptNative;
    return eConfiance == yesAttemptNative ? maybeAttemptNative : noAttempt;
}

CDocument* CDocKXModifTemplate::OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible)
{
    constexpr UINT SANS_MODIFICATION = 40971;
    if (!pszChemin || !pGetProjetCourant()) return nullptr;
    _CXErrorModule355 clErreur;
    CListeRecupModif tab;
    const int nNombre = [&] {
        const CWaitCursor clAttente;
        return nRecupereModificationsFichier(tab, pszChemin, clErreur);
    }();
    if (nNombre > 0 && g_pfnProposeModifs)
        g_pfnProposeModifs(tab);
    else if (bVisible && clErreur.bErreur())
        pGetApplicationHote()->AfficheErreur(clErreur);
    else if (bVisible)
        nMessageHote(hGetDernierePopupActive(), SANS_MODIFICATION, MB_OK | MB_ICONINFORMATION);
    return nullptr;
}
