#pragma once

#include "platform/mfc/cmdtarget.h"
#include "platform/mfc/collections.h"
#include "platform/mfc/cstring.h"
#include "platform/mfc/object.h"

#include <exception>
#include <memory>

class CDocManager;
class CDocTemplate;
class CDocument;

// ---- Threads --------------------------------------------------------------------------------------------------------

using AFX_THREADPROC = UINT (*)(LPVOID);

class CWinThread : public CCmdTarget
{
    DECLARE_DYNAMIC(CWinThread)
public:
    CWinThread() = default;
    CWinThread(AFX_THREADPROC pfnThreadProc, LPVOID pParam) : m_pfnThreadProc(pfnThreadProc), m_pThreadParams(pParam) {}
    ~CWinThread() override;

    BOOL CreateThread(DWORD dwCreateFlags = 0, UINT nStackSize = 0);
    DWORD ResumeThread();
    BOOL SetThreadPriority(int nPriority);

    virtual BOOL InitInstance() { return FALSE; }
    virtual int ExitInstance() { return m_nCodeFin; }

    // The message loop, until a quit message.
    virtual int Run();
    // Takes one message and handles it; FALSE for a quit message. Before it waits for one it does the
    // idle work.
    BOOL PumpMessage();
    virtual BOOL PreTranslateMessage(MSG* pMsg);
    virtual BOOL OnIdle(LONG lCount); // TRUE asks for another turn, with the next count

    BOOL m_bAutoDelete = TRUE; // deletes itself when the thread ends; without it the owner does
    HANDLE m_hThread = nullptr;
    DWORD m_nThreadID = 0;
    CWnd* m_pMainWnd = nullptr;

protected:
    int m_nCodeFin = 0;

    void TravailleOisif(); // until a message waits, or there is nothing more to do

private:
    static DWORD nLance(LPVOID pThread);

    LONG m_nToursOisifs = 0; // since the last message; -1 when there is nothing more to do
    AFX_THREADPROC m_pfnThreadProc = nullptr;
    LPVOID m_pThreadParams = nullptr;
};

// Runs the function on a thread of its own. Null when none could be made.
CWinThread* AfxBeginThread(AFX_THREADPROC pfnThreadProc, LPVOID pParam, int nPriority = THREAD_PRIORITY_NORMAL,
                           UINT nStackSize = 0, DWORD dwCreateFlags = 0);

// ---- The application object -----------------------------------------------------------------------------------------

// The program makes one; it is AfxGetApp() for everybody until it goes.
class CWinApp : public CWinThread
{
    DECLARE_DYNAMIC(CWinApp)
public:
    explicit CWinApp(LPCWSTR lpszAppName = nullptr);
    ~CWinApp() override;

    void AddDocTemplate(CDocTemplate* pTemplate); // takes it over
    POSITION GetFirstDocTemplatePosition() const;
    CDocTemplate* GetNextDocTemplate(POSITION& pos) const;
    virtual CDocument* OpenDocumentFile(LPCWSTR lpszFileName);
    virtual BOOL SaveAllModified(); // FALSE when somebody refused
    void CloseAllDocuments();

    virtual void AddToRecentFileList(LPCWSTR lpszPathName) { (void)lpszPathName; }

    virtual int DoMessageBox(LPCWSTR lpszPrompt, UINT nType, UINT nIDPrompt);
    virtual void DoWaitCursor(int nCode); // 1 begins, -1 ends, 0 shows it again
    virtual void SetStatusText(LPCWSTR lpszText) { (void)lpszText; }

    // What left a handler. The base reports it to the user; it doesn't end the program.
    virtual void ProcessException(std::exception_ptr pException);

    int Run() override;
    BOOL OnIdle(LONG lCount) override;

    HCURSOR LoadStandardCursor(UINT nIDCursor) const;

    CString m_strAppName;
    int m_nCmdShow = -1; // how the main window first shows; -1: as usual
    std::unique_ptr<CDocManager> m_pDocManager;

    void OnFileNew();
    void OnFileOpen();
    void OnAppExit();
    DECLARE_MESSAGE_MAP()

private:
    std::exception_ptr m_pExceptionEnAttente;
    int m_nAttentes = 0;
    HCURSOR m_hCurseurAvantAttente = nullptr;
};

CWinThread* AfxGetThread();
CWinApp* AfxGetApp();  // null when there is none
CWnd* AfxGetMainWnd(); // likewise
LPCWSTR AfxGetAppName();

// The hourglass for as long as the object lives.
class CWaitCursor
{
public:
    CWaitCursor();
    ~CWaitCursor();
    CWaitCursor(const CWaitCursor&) = delete;
    CWaitCursor& operator=(const CWaitCursor&) = delete;
};

// ---- Modules and resources ------------------------------------------------------------------------------------------

// What an extension keeps about itself. One static record each.
struct AFX_EXTENSION_MODULE
{
    BOOL bInitialized = FALSE;
    HMODULE hModule = nullptr;
    HMODULE hResource = nullptr;
};

BOOL AfxInitExtensionModule(AFX_EXTENSION_MODULE& stModule, HMODULE hModule);
void AfxTermExtensionModule(AFX_EXTENSION_MODULE& stModule, BOOL bAll = FALSE);

// Puts an extension in front of the resource chain. Made with new; the extension's end removes it.
class CDynLinkLibrary
{
public:
    explicit CDynLinkLibrary(AFX_EXTENSION_MODULE& stModule, BOOL bSystem = FALSE);

    HMODULE m_hModule;
    HMODULE m_hResource;
    BOOL m_bSystem; // looked through after all the others
};

HINSTANCE AfxGetInstanceHandle();
HINSTANCE AfxGetResourceHandle();
void AfxSetResourceHandle(HINSTANCE hInstance);
// The module that has the resource: the current one, then the extensions, then the program.
HINSTANCE AfxFindResourceHandle(LPCWSTR lpszName, LPCWSTR lpszType);
std::u16string AfxLoadString(UINT nID); // empty when nobody has it
