#include "view/editview/template_document_factory.h"

#include "base/files/file_type.h"
#include "module/entry/module_object.h"
#include "module/services/module_steps.h"
#include "view/document/template_document.h"
#include "view/editview/template_view.h"
#include "view/frame/ruler_frame.h"

IMPLEMENT_DYNAMIC(CDocGabTemplate, CDocKXTemplate)

namespace {
constexpr UINT RESSOURCE_GABARIT = 4391; // texts and menu
constexpr DWORD TYPE_ANCIENNEFEUILLE = 0x000B0001;
CDocGabTemplate* s_pclModele = nullptr;

const CEtapeModule s_clModele(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) {
    clModule.DeclareModele(std::make_unique<CDocGabTemplate>(), RESSOURCE_GABARIT);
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

// There is no empty sheet to begin with: sheets are made of windows, or copied.
CDocumentObjetKX* CDocGabTemplate::pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                                        bool bEcriture)
{
    if (!pszChemin || !*pszChemin) return nullptr;
    if (nVersion == 0)
        if (CDocumentObjetKX* pclOuvert = bVisible ? pActiveDocumentParChemin(pszChemin)
                                                   : pChercheDocumentParChemin(pszChemin))
            return pclOuvert;
    return CDocKXTemplate::pOuvreOuCreeDocument(pszChemin, nVersion, bVisible, bEcriture);
}

// The window in the document is new each time, and no element of the project to be saved at once.
void CDocGabTemplate::InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible)
{
    CMultiDocTemplate::InitialUpdateFrame(pclCadre, pclDoc, bVisible);
}
