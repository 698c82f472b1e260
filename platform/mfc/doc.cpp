/*
 * Runs the life of documents: a template creates a document and its frame, the document lists its
 * views, and the manager picks the template for a path. Opening goes from the manager through
 * MatchDocType to the template, which makes document and frame before the file is read. Saving
 * goes through DoSave, which asks for a name if needed, to OnSaveDocument. The Add and Remove
 * methods keep the pointers between a document, its views and its template in step. m_bAutoDelete
 * lets a document end with its last view, so opening and closing switch it off while frames may
 * go.
 */
#include "platform/mfc/doc.h"

#include "platform/mfc/wnd_internal.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <utility>

IMPLEMENT_DYNAMIC(CDocument, CCmdTarget)
IMPLEMENT_DYNAMIC(CDocTemplate, CCmdTarget)
IMPLEMENT_DYNAMIC(CMultiDocTemplate, CDocTemplate)
IMPLEMENT_DYNAMIC(CDocManager, CObject)

BEGIN_MESSAGE_MAP(CDocument, CCmdTarget)
ON_COMMAND(ID_FILE_CLOSE, &CDocument::OnFileClose)
ON_COMMAND(ID_FILE_SAVE, &CDocument::OnFileSave)
ON_COMMAND(ID_FILE_SAVE_AS, &CDocument::OnFileSaveAs)
END_MESSAGE_MAP()

namespace {

// Without a backslash ReverseFind gives -1, so Mid starts at 0 and keeps everything; for
// C:\a\b.txt it gives 4 and b.txt remains.
CString clNomFichier(const CString& clChemin) { return clChemin.Mid(clChemin.ReverseFind(u'\\') + 1); }

CString clCheminComplet(LPCWSTR pszChemin)
{
    // Asked without a buffer, the system returns the size needed including the closing zero, 9 for
    // C:\a.txt. 0 means failure, and the path is then kept as given.
    const DWORD nTaille = ::GetFullPathNameW(pszChemin, 0, nullptr, nullptr);
    if (nTaille == 0) return pszChemin;
    CString clComplet;
    ::GetFullPathNameW(pszChemin, nTaille, clComplet.GetBuffer(static_cast<int>(nTaille)), nullptr);
    // Cuts the text at the closing zero, since GetBuffer made it one character longer than the
    // path.
    clComplet.ReleaseBuffer();
    return clComplet;
}

} // namespace

// ---- Documents ------------------------------------------------------------------------------------------------------

CDocument::~CDocument()
{
    // A view may outlive its document, so its pointer back is cleared.
    for (CView* pView : m_tabVues) pView->m_pDocument = nullptr;
    // The call is virtual, so CMultiDocTemplate also takes the document off its list.
    if (m_pDocTemplate) m_pDocTemplate->RemoveDocument(this);
}

void CDocument::SetTitle(LPCWSTR lpszTitle)
{
    m_strTitle = lpszTitle;
    UpdateFrameCounts();
}

void CDocument::SetPathName(LPCWSTR lpszPathName, BOOL bAddToMRU)
{
    // Stored as a full path, because MatchDocType compares it with the full path that the manager
    // passes.
    m_strPathName = clCheminComplet(lpszPathName);
    m_bEmbedded = FALSE;
    SetTitle(clNomFichier(m_strPathName));
    if (bAddToMRU && AfxGetApp()) AfxGetApp()->AddToRecentFileList(m_strPathName);
}

void CDocument::AddView(CView* pView)
{
    m_tabVues.push_back(pView);
    pView->m_pDocument = this;
    OnChangedViewList();
}

void CDocument::RemoveView(CView* pView)
{
    // Removing a view that isn't listed does nothing, so a second removal can't start another
    // close.
    if (!std::erase(m_tabVues, pView)) return;
    pView->m_pDocument = nullptr;
    OnChangedViewList(); // may end this document
}

POSITION CDocument::GetFirstViewPosition() const { return afx::posPremier(m_tabVues); }
CView* CDocument::GetNextView(POSITION& rPosition) const { return afx::pSuivant(m_tabVues, rPosition); }

void CDocument::UpdateAllViews(CView* pSender, LPARAM lHint, CObject* pHint)
{
    for (POSITION pos = GetFirstViewPosition(); pos;) {
        CView* pView = GetNextView(pos);
        if (pView && pView != pSender) pView->OnUpdate(pSender, lHint, pHint);
    }
}

void CDocument::OnChangedViewList()
{
    if (m_tabVues.empty() && m_bAutoDelete) {
        OnCloseDocument();
        // OnCloseDocument may have deleted this object, so no member may be touched after it.
        return;
    }
    UpdateFrameCounts();
}

void CDocument::UpdateFrameCounts()
{
    std::vector<CFrameWnd*> tabCadres; // each once, in the order of their views
    for (const CView* pView : m_tabVues) {
        // A view whose window doesn't exist has no frame to count.
        CFrameWnd* pFrame = ::IsWindow(pView->m_hWnd) ? pView->GetParentFrame() : nullptr;
        if (pFrame && std::find(tabCadres.begin(), tabCadres.end(), pFrame) == tabCadres.end())
            tabCadres.push_back(pFrame);
    }
    // A single frame gets 0; with three frames they get 1, 2 and 3.
    int nNumero = tabCadres.size() > 1 ? 1 : 0;
    for (CFrameWnd* pFrame : tabCadres) pFrame->m_nWindow = nNumero++;
    // A second pass, so that all numbers are set before the first title is rebuilt.
    for (CFrameWnd* pFrame : tabCadres) pFrame->OnUpdateFrameTitle(TRUE);
}

// ---- Opening and closing --------------------------------------------------------------------------------------------

BOOL CDocument::OnNewDocument()
{
    // Derived classes drop their old data here. It comes before the flag is cleared, so that
    // changes marked on the way don't leave the new document modified.
    DeleteContents();
    m_strPathName.Empty();
    SetModifiedFlag(FALSE);
    return TRUE;
}

BOOL CDocument::OnOpenDocument(LPCWSTR)
{
    AfxMessageBox(AFX_IDP_FAILED_TO_OPEN_DOC);
    return FALSE;
}

BOOL CDocument::OnSaveDocument(LPCWSTR)
{
    AfxMessageBox(AFX_IDP_FAILED_TO_SAVE_DOC);
    return FALSE;
}

void CDocument::OnCloseDocument()
{
    // The document's frames take their views along; the last of them must not end the document on the way.
    const BOOL bAutoDelete = std::exchange(m_bAutoDelete, FALSE);
    // Each pass takes the front view off the list, if need be by RemoveView, so the loop ends even
    // when destroying the window left the view listed.
    while (!m_tabVues.empty()) {
        CView* pView = m_tabVues.front();
        CFrameWnd* pFrame = pView->GetParentFrame();
        if (pFrame) PreCloseFrame(pFrame);
        if (pFrame)
            pFrame->DestroyWindow();
        else
            pView->DestroyWindow();
        if (std::find(m_tabVues.begin(), m_tabVues.end(), pView) != m_tabVues.end()) RemoveView(pView);
    }
    m_bAutoDelete = bAutoDelete;
    // Called here and not in the destructor, where the override of a derived class could no longer
    // be reached.
    DeleteContents();
    if (m_bAutoDelete) delete this;
}

BOOL CDocument::CanCloseFrame(CFrameWnd* pFrame)
{
    for (const CView* pView : m_tabVues)
        if (pView->GetParentFrame() != pFrame) return TRUE; // the document stays open in another one
    // No view lives in another frame, so closing this one would close the document, and the user
    // has to be asked.
    return SaveModified();
}

BOOL CDocument::SaveModified()
{
    if (!IsModified()) return TRUE;
    CString clQuestion;
    clQuestion.LoadString(AFX_IDP_ASK_TO_SAVE);
    // The question names the file, or the title as long as there is no path.
    clQuestion.Replace(u"%1", m_strPathName.IsEmpty() ? m_strTitle : clNomFichier(m_strPathName));
    switch (AfxMessageBox(clQuestion, MB_YESNOCANCEL | MB_ICONQUESTION, AFX_IDP_ASK_TO_SAVE)) {
    case IDYES:
        // Yes lets the document close only if the save succeeds: a cancelled name dialog or a
        // failed write gives FALSE and keeps it open.
        return DoFileSave();
    case IDNO:
        return TRUE;
    default:
        return FALSE;
    }
}

BOOL CDocument::DoFileSave()
{
    // Without a file, or with one that can't be written, a name is asked for.
    const DWORD dwAttributs = m_strPathName.IsEmpty() ? INVALID_FILE_ATTRIBUTES : ::GetFileAttributesW(m_strPathName);
    // INVALID_FILE_ATTRIBUTES has all its bits set, so the read-only test also holds for an empty
    // path or a missing file. All three cases pass null, which makes DoSave ask for a name.
    return DoSave(dwAttributs & FILE_ATTRIBUTE_READONLY ? nullptr : m_strPathName.GetString());
}

BOOL CDocument::DoSave(LPCWSTR lpszPathName, BOOL bReplace)
{
    CString clChemin(lpszPathName);
    if (clChemin.IsEmpty()) {
        // The present path becomes the dialog's suggestion.
        clChemin = m_strPathName;
        if (bReplace && clChemin.IsEmpty()) {
            // The title is cut at the first of these characters, which would disturb a file name:
            // Plan#2 suggests Plan, and with the template's extension .txt it becomes Plan.txt.
            clChemin = m_strTitle.SpanExcluding(u"#%;/\\");
            CString clExtension;
            if (m_pDocTemplate && m_pDocTemplate->GetDocString(clExtension, CDocTemplate::filterExt))
                clChemin += clExtension;
        }
        CWinApp* pApp = AfxGetApp();
        if (!pApp || !pApp->m_pDocManager) return FALSE;
        if (!pApp->m_pDocManager->DoPromptFileName(clChemin, bReplace ? AFX_IDS_SAVEFILE : AFX_IDS_SAVEFILECOPY,
                                                   OFN_HIDEREADONLY | OFN_PATHMUSTEXIST | OFN_OVERWRITEPROMPT, FALSE,
                                                   m_pDocTemplate))
            return FALSE;
    }
    const CWaitCursor clAttente;
    // Path and title change only after a successful write, so a failure leaves the document under
    // its old name. With bReplace FALSE a copy is written and the document keeps its own path.
    if (!OnSaveDocument(clChemin)) return FALSE;
    if (bReplace) SetPathName(clChemin);
    return TRUE;
}

BOOL CDocument::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The template gets the command only when the document's own handlers didn't take it.
    return CCmdTarget::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo) ||
           (m_pDocTemplate && m_pDocTemplate->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo));
}

void CDocument::OnFileClose()
{
    // The document may be deleted by this call, so nothing may follow it.
    if (SaveModified()) OnCloseDocument();
}
void CDocument::OnFileSave() { DoFileSave(); }
// A null name makes DoSave ask, even when the document already has a path.
void CDocument::OnFileSaveAs() { DoSave(nullptr); }

// ---- Templates ------------------------------------------------------------------------------------------------------

void CDocTemplate::LoadTemplate()
{
    if (m_strDocStrings.IsEmpty()) m_strDocStrings.LoadString(m_nIDResource);
}

BOOL CDocTemplate::GetDocString(CString& rString, DocStringIndex index) const
{
    CString clTextes(m_strDocStrings);
    // Works before LoadTemplate has run too: the text is then loaded into the local copy, and the
    // member stays as it is.
    if (clTextes.IsEmpty()) clTextes.LoadString(m_nIDResource);
    int nDebut = 0;
    // Steps over index line ends: in A\nB\nC, index 1 leaves nDebut at 2 and yields B. Too few
    // lines give FALSE, whereas an empty line gives TRUE with an empty text.
    for (int i = 0; i < index; i++) {
        const int nFin = clTextes.Find(u'\n', nDebut);
        if (nFin < 0) {
            rString.Empty();
            return FALSE;
        }
        nDebut = nFin + 1;
    }
    rString = clTextes.Mid(nDebut).SpanExcluding(u"\n");
    return TRUE;
}

CDocTemplate::Confidence CDocTemplate::MatchDocType(LPCWSTR lpszPathName, CDocument*& rpDocMatch)
{
    rpDocMatch = nullptr;
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocument* pDoc = GetNextDoc(pos);
        // Letter case is ignored, so the same file typed differently is still recognised as open.
        if (!pDoc || pDoc->GetPathName().CompareNoCase(lpszPathName) != 0) continue;
        rpDocMatch = pDoc;
        return yesAlreadyOpen;
    }
    CString clExtension;
    const CString clChemin(lpszPathName);
    const int nPoint = clChemin.ReverseFind(u'.');
    // The point stays in both texts, so filterExt has to be written as .txt and not as txt.
    if (nPoint >= 0 && GetDocString(clExtension, filterExt) && clExtension.CompareNoCase(clChemin.Mid(nPoint)) == 0)
        return yesAttemptNative;
    // A foreign extension is not refused, only ranked lower, so the manager can still fall back on
    // this template.
    return yesAttemptForeign;
}

void CDocTemplate::AddDocument(CDocument* pDoc) { pDoc->m_pDocTemplate = this; }
void CDocTemplate::RemoveDocument(CDocument* pDoc) { pDoc->m_pDocTemplate = nullptr; }

CDocument* CDocTemplate::CreateNewDocument()
{
    CObject* pObjet = m_pDocClass ? m_pDocClass->CreateObject() : nullptr;
    // An object of another class gives null here; it is then deleted below, as nobody else holds
    // it.
    CDocument* pDoc = DYNAMIC_DOWNCAST(CDocument, pObjet);
    if (pDoc)
        AddDocument(pDoc);
    else
        delete pObjet;
    return pDoc;
}

CFrameWnd* CDocTemplate::CreateNewFrame(CDocument* pDoc, CFrameWnd* pOther)
{
    CObject* pObjet = m_pFrameClass ? m_pFrameClass->CreateObject() : nullptr;
    CFrameWnd* pFrame = DYNAMIC_DOWNCAST(CFrameWnd, pObjet);
    if (!pFrame) {
        delete pObjet;
        return nullptr;
    }
    // Carries the document and the view class through LoadFrame to the place where the view is
    // made.
    CCreateContext stContexte;
    stContexte.m_pCurrentFrame = pOther;
    stContexte.m_pCurrentDoc = pDoc;
    stContexte.m_pNewViewClass = m_pViewClass;
    stContexte.m_pNewDocTemplate = this;
    // A frame that can't be made ends itself.
    return pFrame->LoadFrame(m_nIDResource, WS_OVERLAPPEDWINDOW | FWS_ADDTOTITLE, nullptr, &stContexte) ? pFrame
                                                                                                        : nullptr;
}

void CDocTemplate::InitialUpdateFrame(CFrameWnd* pFrame, CDocument* pDoc, BOOL bMakeVisible)
{
    pFrame->InitialUpdateFrame(pDoc, bMakeVisible);
}

BOOL CDocTemplate::SaveAllModified()
{
    for (POSITION pos = GetFirstDocPosition(); pos;) {
        CDocument* pDoc = GetNextDoc(pos);
        // The first refusal ends the round; documents already saved stay saved.
        if (pDoc && !pDoc->SaveModified()) return FALSE;
    }
    return TRUE;
}

void CDocTemplate::CloseAllDocuments()
{
    for (POSITION pos = GetFirstDocPosition(); pos;)
        if (CDocument* pDoc = GetNextDoc(pos)) pDoc->OnCloseDocument();
}

// ---- Templates of many documents ------------------------------------------------------------------------------------

CMultiDocTemplate::~CMultiDocTemplate()
{
    // Documents may outlive the template. Without a cleared pointer their destructor would call
    // RemoveDocument on a deleted object.
    for (CDocument* pDoc : std::vector(m_tabDocuments)) CDocTemplate::RemoveDocument(pDoc);
    ::DestroyMenu(m_hMenuShared);
    ::DestroyAcceleratorTable(m_hAccelTable);
}

void CMultiDocTemplate::LoadTemplate()
{
    CDocTemplate::LoadTemplate();
    // A second call must not load the menu again, since the first handle would be overwritten and
    // never destroyed.
    if (m_nIDResource == 0 || m_hMenuShared) return;
    const LPCWSTR pszNom = MAKEINTRESOURCEW(m_nIDResource);
    m_hMenuShared = ::LoadMenuW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_MENU)), pszNom);
    m_hAccelTable = ::LoadAcceleratorsW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_ACCELERATOR)), pszNom);
}

void CMultiDocTemplate::AddDocument(CDocument* pDoc)
{
    CDocTemplate::AddDocument(pDoc);
    m_tabDocuments.push_back(pDoc);
}

void CMultiDocTemplate::RemoveDocument(CDocument* pDoc)
{
    CDocTemplate::RemoveDocument(pDoc);
    std::erase(m_tabDocuments, pDoc);
}

POSITION CMultiDocTemplate::GetFirstDocPosition() const { return afx::posPremier(m_tabDocuments); }
CDocument* CMultiDocTemplate::GetNextDoc(POSITION& rPos) const { return afx::pSuivant(m_tabDocuments, rPos); }

void CMultiDocTemplate::SetDefaultTitle(CDocument* pDocument)
{
    CString clTitre;
    // The number is one above the count, so with the name Doc the first document is Doc1. Without
    // a name in the template's text the general untitled text is used, unnumbered.
    if (GetDocString(clTitre, docName) && !clTitre.IsEmpty())
        clTitre.AppendFormat(u"%d", m_nUntitledCount + 1);
    else
        clTitre.LoadString(AFX_IDS_UNTITLED);
    pDocument->SetTitle(clTitre);
}

CFrameWnd* CMultiDocTemplate::CreateNewFrame(CDocument* pDoc, CFrameWnd* pOther)
{
    CFrameWnd* pFrame = CDocTemplate::CreateNewFrame(pDoc, pOther);
    // Only MDI child frames take the shared menu and accelerators; the handles still belong to the
    // template, which destroys them.
    if (CMDIChildWnd* pEnfant = DYNAMIC_DOWNCAST(CMDIChildWnd, pFrame))
        pEnfant->SetHandles(m_hMenuShared, m_hAccelTable);
    return pFrame;
}

CDocument* CMultiDocTemplate::OpenDocumentFile(LPCWSTR lpszPathName, BOOL bMakeVisible)
{
    CDocument* pDoc = CreateNewDocument();
    if (!pDoc) {
        AfxMessageBox(AFX_IDP_FAILED_TO_CREATE_DOC);
        return nullptr;
    }
    // Nothing ends the document while it is being opened; after a failure it goes with its frame.
    const BOOL bAutoDelete = std::exchange(pDoc->m_bAutoDelete, FALSE);
    CFrameWnd* pFrame = CreateNewFrame(pDoc, nullptr);
    if (!pFrame) {
        AfxMessageBox(AFX_IDP_FAILED_TO_CREATE_DOC);
        // There is no frame to take the document along, so it is deleted here; its destructor also
        // takes it off this template's list.
        delete pDoc;
        return nullptr;
    }

    BOOL bOuvert;
    if (lpszPathName) {
        const CWaitCursor clAttente;
        bOuvert = pDoc->OnOpenDocument(lpszPathName);
        // The path is set only once the file has been read, which also gives the title and the
        // entry in the recent files.
        if (bOuvert) pDoc->SetPathName(lpszPathName);
    } else {
        SetDefaultTitle(pDoc);
        // A new document opened invisibly counts as embedded until SetPathName gives it a file.
        pDoc->m_bEmbedded = !bMakeVisible;
        bOuvert = pDoc->OnNewDocument();
        // Counted only on success, so a failed attempt doesn't use up a number.
        if (bOuvert) m_nUntitledCount++;
    }
    if (!bOuvert) {
        // The frame goes first and takes its views along. As m_bAutoDelete is still FALSE, losing
        // them doesn't delete the document, and the next line does so exactly once.
        pFrame->DestroyWindow();
        delete pDoc;
        return nullptr;
    }
    // From here on the document ends with its last view again.
    pDoc->m_bAutoDelete = bAutoDelete;
    InitialUpdateFrame(pFrame, pDoc, bMakeVisible);
    return pDoc;
}

// ---- All templates --------------------------------------------------------------------------------------------------

CDocManager::~CDocManager()
{
    for (CDocTemplate* pTemplate : m_tabTemplates)
        if (pTemplate->m_bAutoDelete) delete pTemplate;
}

void CDocManager::AddDocTemplate(CDocTemplate* pTemplate)
{
    // A template listed twice would be deleted twice by the destructor.
    if (std::find(m_tabTemplates.begin(), m_tabTemplates.end(), pTemplate) != m_tabTemplates.end()) return;
    pTemplate->LoadTemplate();
    m_tabTemplates.push_back(pTemplate);
}

void CDocManager::RemoveDocTemplate(CDocTemplate* pTemplate) { std::erase(m_tabTemplates, pTemplate); }

POSITION CDocManager::GetFirstDocTemplatePosition() const { return afx::posPremier(m_tabTemplates); }
CDocTemplate* CDocManager::GetNextDocTemplate(POSITION& pos) const { return afx::pSuivant(m_tabTemplates, pos); }

CDocument* CDocManager::OpenDocumentFile(LPCWSTR lpszFileName)
{
    const CString clChemin = clCheminComplet(lpszFileName);
    CDocTemplate* pMeilleur = nullptr;
    CDocTemplate::Confidence eMeilleure = CDocTemplate::noAttempt;
    for (CDocTemplate* pTemplate : m_tabTemplates) {
        CDocument* pOuvert = nullptr;
        const CDocTemplate::Confidence eConfiance = pTemplate->MatchDocType(clChemin, pOuvert);
        // The file is already open, so the frame of its first view comes to the front and nothing
        // is loaded again. A document without views is returned just the same.
        if (eConfiance == CDocTemplate::yesAlreadyOpen && pOuvert) {
            POSITION pos = pOuvert->GetFirstViewPosition();
            CFrameWnd* pFrame = pos ? pOuvert->GetNextView(pos)->GetParentFrame() : nullptr;
            if (pFrame) pFrame->ActivateFrame();
            return pOuvert;
        }
        // Only a strictly better answer replaces the best one, so among equals the template added
        // first wins.
        if (eConfiance > eMeilleure) pMeilleur = pTemplate, eMeilleure = eConfiance;
    }
    if (pMeilleur) return pMeilleur->OpenDocumentFile(clChemin);
    AfxMessageBox(AFX_IDP_FAILED_TO_OPEN_DOC);
    return nullptr;
}

BOOL CDocManager::SaveAllModified()
{
    // Stops at the first template that reports FALSE, so the later ones aren't asked.
    return std::all_of(m_tabTemplates.begin(), m_tabTemplates.end(),
                       [](CDocTemplate* p) { return p->SaveAllModified(); });
}

void CDocManager::CloseAllDocuments()
{
    for (CDocTemplate* pTemplate : m_tabTemplates) pTemplate->CloseAllDocuments();
}

BOOL CDocManager::DoPromptFileName(CString& fileName, UINT nIDSTitle, DWORD lFlags, BOOL bOpenFileDialog,
                                   CDocTemplate* pTemplate)
{
    CString clFiltre, clExtension;
    // A given template limits the choice to its own kind; null offers those of all templates.
    for (const CDocTemplate* p : pTemplate ? std::vector{pTemplate} : m_tabTemplates) {
        CString clNom, clExt;
        if (!p->GetDocString(clExt, CDocTemplate::filterExt) || clExt.IsEmpty()) continue;
        p->GetDocString(clNom, CDocTemplate::filterName);
        // Label and pattern come in pairs: the name Text with .txt gives Text|*.txt| in the
        // filter.
        clFiltre += clNom + u"|*" + clExt + u"|";
        // The first extension found becomes the default one, without its point: .txt gives txt.
        if (clExtension.IsEmpty()) clExtension = clExt.Mid(1);
    }
    clFiltre += CString(AfxLoadString(AFX_IDS_ALLFILTER)) + u"|*.*|";

    CFileDialog clDialogue(bOpenFileDialog, clExtension, fileName, lFlags, clFiltre, AfxGetMainWnd());
    // Has to live until DoModal returns, because lpstrTitle merely points into it.
    const std::u16string sTitre = AfxLoadString(nIDSTitle);
    clDialogue.m_ofn.lpstrTitle = sTitre.c_str();
    // After a cancel fileName keeps what the caller put in.
    if (clDialogue.DoModal() != IDOK) return FALSE;
    fileName = clDialogue.GetPathName();
    return TRUE;
}
