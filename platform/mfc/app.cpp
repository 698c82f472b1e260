#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/mfc/wnd_internal.h"
#include "platform/windows/desk.h"
#include "platform/windows/kernel.h"

#include <utility>

IMPLEMENT_DYNAMIC(CWinApp, CWinThread)

BEGIN_MESSAGE_MAP(CWinApp, CWinThread)
ON_COMMAND(ID_APP_EXIT, &CWinApp::OnAppExit)
END_MESSAGE_MAP()

namespace {

CWinApp* g_pApp = nullptr;

} // namespace

CWinApp* AfxGetApp() { return g_pApp; }

CWnd* AfxGetMainWnd() { return g_pApp ? g_pApp->m_pMainWnd : nullptr; }

LPCWSTR AfxGetAppName() { return g_pApp ? g_pApp->m_strAppName.GetString() : u""; }

CWinApp::CWinApp(LPCWSTR lpszAppName) : m_strAppName(lpszAppName)
{
    m_bAutoDelete = FALSE;
    g_pApp = this;
    bureau::FixePompe([this] { return PumpMessage() != FALSE; }, [this] { TravailleOisif(); });
    FixeTraiteException([this](std::exception_ptr pException) {
        // No exception may pass from here: the one that nobody wants waits for the next message.
        try {
            ProcessException(pException);
        } catch (...) {
            m_pExceptionEnAttente = std::current_exception();
        }
    });
}

CWinApp::~CWinApp()
{
    if (g_pApp != this) return;
    bureau::FixePompe({}, {});
    FixeTraiteException({});
    m_pDocManager.reset();
    afx::VideFenetresTemporaires();
    afx::VideMenusTemporaires();
    g_pApp = nullptr;
}

int CWinApp::Run()
{
    for (bool bContinue = true; bContinue;) {
        try {
            bContinue = PumpMessage();
            if (m_pExceptionEnAttente) std::rethrow_exception(std::exchange(m_pExceptionEnAttente, nullptr));
        } catch (...) {
            ProcessException(std::current_exception());
        }
    }
    return ExitInstance();
}

void CWinApp::ProcessException(std::exception_ptr pException)
{
    if (bureau::bEnCours()) std::rethrow_exception(pException); // whoever drives the program wants to know
    try {
        std::rethrow_exception(pException);
    } catch (const std::exception& e) {
        AfxMessageBox(CString(e.what()), MB_OK | MB_ICONSTOP);
    }
}

// ---- Idle work ------------------------------------------------------------------------------------------------------

BOOL CWinApp::OnIdle(LONG lCount)
{
    if (lCount <= 0) afx::MetAJourCadres();
    if (lCount == 1) {
        afx::VideFenetresTemporaires();
        afx::VideMenusTemporaires();
        CGdiObject::DeleteTempMap();
    }
    return CWinThread::OnIdle(lCount);
}

// ---- Documents ------------------------------------------------------------------------------------------------------

void CWinApp::AddDocTemplate(CDocTemplate* pTemplate)
{
    if (!m_pDocManager) m_pDocManager = std::make_unique<CDocManager>();
    m_pDocManager->AddDocTemplate(pTemplate);
}

POSITION CWinApp::GetFirstDocTemplatePosition() const
{
    return m_pDocManager ? m_pDocManager->GetFirstDocTemplatePosition() : nullptr;
}

CDocTemplate* CWinApp::GetNextDocTemplate(POSITION& pos) const
{
    return m_pDocManager ? m_pDocManager->GetNextDocTemplate(pos) : nullptr;
}

CDocument* CWinApp::OpenDocumentFile(LPCWSTR lpszFileName)
{
    return m_pDocManager ? m_pDocManager->OpenDocumentFile(lpszFileName) : nullptr;
}

BOOL CWinApp::SaveAllModified() { return !m_pDocManager || m_pDocManager->SaveAllModified(); }

void CWinApp::CloseAllDocuments()
{
    if (m_pDocManager) m_pDocManager->CloseAllDocuments();
}

void CWinApp::OnFileNew()
{
    POSITION pos = GetFirstDocTemplatePosition();
    if (CDocTemplate* pTemplate = pos ? GetNextDocTemplate(pos) : nullptr) pTemplate->OpenDocumentFile(nullptr);
}

void CWinApp::OnFileOpen()
{
    CString clChemin;
    if (m_pDocManager && m_pDocManager->DoPromptFileName(clChemin, AFX_IDS_OPENFILE,
                                                         OFN_HIDEREADONLY | OFN_FILEMUSTEXIST, TRUE, nullptr))
        OpenDocumentFile(clChemin);
}

void CWinApp::OnAppExit()
{
    if (m_pMainWnd) m_pMainWnd->SendMessage(WM_CLOSE);
}

// ---- What the user sees ---------------------------------------------------------------------------------------------

int CWinApp::DoMessageBox(LPCWSTR lpszPrompt, UINT nType, UINT)
{
    const HWND hWndActive = ::GetActiveWindow();
    const HWND hWndPrincipale = m_pMainWnd ? m_pMainWnd->m_hWnd : nullptr;
    // Hourglass and box don't go together.
    if (m_nAttentes > 0) ::SetCursor(m_hCurseurAvantAttente);
    const int nBouton = ::MessageBoxW(hWndActive ? hWndActive : hWndPrincipale, lpszPrompt, m_strAppName, nType);
    DoWaitCursor(0);
    return nBouton;
}

int AfxMessageBox(LPCWSTR lpszText, UINT nType, UINT nIDHelp)
{
    if (g_pApp) return g_pApp->DoMessageBox(lpszText, nType, nIDHelp);
    return ::MessageBoxW(::GetActiveWindow(), lpszText, nullptr, nType);
}

int AfxMessageBox(UINT nIDPrompt, UINT nType, UINT nIDHelp)
{
    CString clTexte;
    clTexte.LoadString(nIDPrompt);
    return AfxMessageBox(clTexte, nType, nIDHelp ? nIDHelp : nIDPrompt);
}

void CWinApp::DoWaitCursor(int nCode)
{
    const int nAvant = m_nAttentes;
    m_nAttentes = std::max(0, m_nAttentes + nCode);
    if (m_nAttentes > 0) {
        const HCURSOR hAvant = ::SetCursor(LoadStandardCursor(IDC_WAIT));
        if (nAvant == 0) m_hCurseurAvantAttente = hAvant;
    } else if (nAvant > 0)
        ::SetCursor(m_hCurseurAvantAttente);
}

CWaitCursor::CWaitCursor()
{
    if (g_pApp) g_pApp->DoWaitCursor(1);
}

CWaitCursor::~CWaitCursor()
{
    if (g_pApp) g_pApp->DoWaitCursor(-1);
}

HCURSOR CWinApp::LoadStandardCursor(UINT nIDCursor) const
{
    return ::LoadCursorW(nullptr, MAKEINTRESOURCEW(nIDCursor));
}
