#pragma once
// How style sheets, and files of what users changed in running windows, are opened.

#include "autres/commun_editeur/documents/document_template.h"

constexpr DWORD TYPE_FEUILLESTYLE = 0x000B0004; // by which the host knows style sheets

class CDocGabTemplate final : public CDocKXTemplate
{
    DECLARE_DYNAMIC(CDocGabTemplate)
public:
    CDocGabTemplate();
    ~CDocGabTemplate() override;
    static CDocGabTemplate* pGet(); // the host's; null when it doesn't edit

    // The sheet in that file; one that is open comes to the front. Null: the user has been told.
    CDocumentObjetKX* pOuvreOuCreeDocument(const char16_t* pszChemin, int nVersion, bool bVisible,
                                           bool bEcriture) override;
    CDocument* OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible = TRUE) override;
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert) override;
    void InitialUpdateFrame(CFrameWnd* pclCadre, CDocument* pclDoc, BOOL bVisible = TRUE) override;
};

// Files of what users changed aren't edited: opening one offers its changes to the windows of the project.
class CDocKXModifTemplate final : public CMultiDocTemplate
{
    DECLARE_DYNAMIC(CDocKXModifTemplate)
public:
    static constexpr UINT RESSOURCE = 6139;

    CDocKXModifTemplate() : CMultiDocTemplate(RESSOURCE, nullptr, nullptr, nullptr) {}
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*& pclOuvert) override;
    CDocument* OpenDocumentFile(LPCWSTR pszChemin, BOOL bVisible = TRUE) override; // always null
};
