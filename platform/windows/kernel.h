// Time, waitable objects, threads, memory blocks, modules, resources and processes.
#pragma once

#include "platform/windows/types.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

// ---------------------------------------------------------------------------------------------
// Last error, one for each thread.

void SetLastError(DWORD nErreur);
DWORD GetLastError();
UINT SetErrorMode(UINT nMode); // answers the mode before; nothing here ever shows a system box

BOOL GetVersionExW(OSVERSIONINFOW* pstVersion); // 6.1

// ---------------------------------------------------------------------------------------------
// The one clock: tick counts, timers, message times, sleeps and time limits of waits follow it.
//
// Tests call Manuelle(): time then stands still until somebody advances it. A Sleep of that thread advances it at
// once; a wait of that thread that runs into its limit advances it by the limit. Waits of other threads end when either
// this clock or the real one has passed their limit, so that a test can cut them short and none hangs.

class CHorloge
{
public:
    static CHorloge& clGet();

    QWORD nMaintenant() const; // milliseconds since the start; never goes back
    bool bManuelle() const;
    bool bConduite() const; // manual, and by this thread

    void Manuelle();
    void Reelle();                       // runs on from the time reached
    void Avance(QWORD nMillisecondes);   // no effect on a real clock
    void AvanceJusqua(QWORD nInstant);   // an instant that has passed changes nothing
    void FixeDate(const SYSTEMTIME& st); // the universal time that it is now, for a manual clock

private:
    CHorloge() = default;
};

DWORD GetTickCount();
void Sleep(DWORD nMillisecondes);

void GetSystemTime(SYSTEMTIME* pst);
void GetLocalTime(SYSTEMTIME* pst);
DWORD GetTimeZoneInformation(TIME_ZONE_INFORMATION* pstZone); // rules in their day-in-month form
BOOL SystemTimeToFileTime(const SYSTEMTIME* pst, FILETIME* pft);
BOOL FileTimeToSystemTime(const FILETIME* pft, SYSTEMTIME* pst);
BOOL SystemTimeToTzSpecificLocalTime(const TIME_ZONE_INFORMATION* pstZone, const SYSTEMTIME* pst,
                                     SYSTEMTIME* pstLocal); // null: the current zone, the only one taken
BOOL TzSpecificLocalTimeToSystemTime(const TIME_ZONE_INFORMATION* pstZone, const SYSTEMTIME* pstLocal, SYSTEMTIME* pst);

// ---------------------------------------------------------------------------------------------
// Atomic counters: each answers the new value, exchanges the old one.

// ---------------------------------------------------------------------------------------------
// Waitable objects. They have no names: no other program waits for them.

HANDLE CreateEventW(void* pSecurite, BOOL bManuel, BOOL bSignale, LPCWSTR pszNom);
BOOL SetEvent(HANDLE h);

BOOL CloseHandle(HANDLE h); // of any kind, files included

// For all of several objects: takes them together, or none of them.
DWORD WaitForSingleObject(HANDLE h, DWORD nMillisecondes);
DWORD WaitForMultipleObjects(DWORD nNombre, const HANDLE* phObjets, BOOL bTous, DWORD nMillisecondes);

// Called after any object may have become signalled, from the thread that did it. The message pump wakes up by it, and
// tries its objects again with a time limit of 0. One function; an empty one takes it back, and no call outlasts that.
void FixeReveilAttente(std::function<void()> pfn);

// ---------------------------------------------------------------------------------------------
// Threads.

using LPTHREAD_START_ROUTINE = DWORD (*)(void*);
constexpr DWORD CREATE_SUSPENDED = 4;
constexpr DWORD STILL_ACTIVE = 259;

HANDLE CreateThread(void* pSecurite, SIZE_T nPile, LPTHREAD_START_ROUTINE pfn, void* pParametre, DWORD nOptions,
                    DWORD* pnThread);
DWORD ResumeThread(HANDLE h);                                 // lets a suspended thread start
HANDLE OpenThread(DWORD nAcces, BOOL bHerite, DWORD nThread); // null once the thread has ended
BOOL GetExitCodeThread(HANDLE h, DWORD* pnCode);              // STILL_ACTIVE until then
BOOL SetThreadPriority(HANDLE h, int nPriorite);              // without effect
HANDLE GetCurrentThread(); // a constant that means the calling thread; needs no closing
DWORD GetCurrentThreadId();
DWORD GetCurrentProcessId();
// The size is that of the buffer, then the text's: with its zero for a user, without for a computer.
BOOL GetUserNameW(LPWSTR pszNom, DWORD* pnTaille);
BOOL GetComputerNameW(LPWSTR pszNom, DWORD* pnTaille);
int nThreadsEnCours(); // started by CreateThread, and not ended yet

// ---------------------------------------------------------------------------------------------
// Memory blocks. A movable one has a handle that is not its address; data transfer hands those over.

HGLOBAL GlobalAlloc(UINT nOptions, SIZE_T nTaille);
void* GlobalLock(HGLOBAL h);
BOOL GlobalUnlock(HGLOBAL h);  // whether it is still locked
SIZE_T GlobalSize(HGLOBAL h);  // as asked, not rounded up; 0 for what is no block
HGLOBAL GlobalFree(HGLOBAL h); // null when freed, else the handle
HLOCAL LocalAlloc(UINT nOptions, SIZE_T nTaille);
HLOCAL LocalFree(HLOCAL h);

// ---------------------------------------------------------------------------------------------
// Modules. Libraries are linked already, so a module is a name under which exported functions are found. Names ignore
// case, folder and the ending ".dll". It counts as loaded from its first LoadLibraryW to its last FreeLibrary, and
// GetModuleHandleW finds it only in between.

struct stEXPORT
{
    const char* pszNom;
    FARPROC pfn;
};
// Export of any function: {"Execution", pfnExport(Execution)}.
template <class R, class... A>
FARPROC pfnExport(R (*pfn)(A...))
{
    return reinterpret_cast<FARPROC>(pfn);
}

constexpr DWORD DLL_PROCESS_DETACH = 0, DLL_PROCESS_ATTACH = 1;
// Called when the module is loaded and unloaded; answering false to the first refuses the loading.
using PFNENTREEMODULE = BOOL (*)(HINSTANCE, DWORD nRaison, void*);

struct stMODULE
{
    const char16_t* pszNom;                // "kx250vm.dll"
    std::vector<stEXPORT> tabExports{};    // looked up first
    const char* pszBibliotheque = nullptr; // "libkxfen.so": its exported C functions are found by their names
    PFNENTREEMODULE pfnEntree = nullptr;
    bool bCharge = false; // loaded from the start, and never unloaded
};
// Declaring a name again replaces the former declaration; the handle stays.
HMODULE DeclareModule(const stMODULE& stModule);

HMODULE LoadLibraryW(LPCWSTR pszNom);
HMODULE GetModuleHandleW(LPCWSTR pszNom); // null: the program
FARPROC GetProcAddress(HMODULE h, LPCSTR pszNom);
BOOL FreeLibrary(HMODULE h);
DWORD GetModuleFileNameW(HMODULE h, LPWSTR pszChemin, DWORD nMax); // in the program's folder

// ---------------------------------------------------------------------------------------------
// Resources.
//
// Numbered strings are in tables "id<tab>text", with \n \r \t \\ escaped. A module without a table of its own has
// that of the project, strings.tsv; all are read at first use.

// The folder of the strings and other data: the nearest "data" beside or above the program, unless set.
const std::string& sDossierDonnees();

void DeclareChaines(HMODULE h, const std::string& sFichier); // name in the data folder, or a full path
// Copies the text and answers its length, 0 when there is none. With nMax 0 pszTexte is the address of a
// const char16_t* that receives the text itself (which ends with a zero).
int LoadStringW(HINSTANCE h, UINT nId, LPWSTR pszTexte, int nMax);

// Other resources, by type and number or name. What wasn't declared in code is looked for in the data folder, as
// "ressources/TYPE/ID" with any ending; TYPE is a name such as RT_IIMAGE, or the lower-case name of a type below.
constexpr UINT RT_CURSOR = 1, RT_BITMAP = 2, RT_ICON = 3, RT_MENU = 4, RT_DIALOG = 5, RT_STRING = 6, RT_ACCELERATOR = 9,
               RT_RCDATA = 10;
void DeclareRessource(HMODULE h, LPCWSTR pszType, LPCWSTR pszNom, std::vector<BYTE> tabDonnees);

HRSRC FindResourceW(HMODULE h, LPCWSTR pszNom, LPCWSTR pszType);
HGLOBAL LoadResource(HMODULE h, HRSRC hRessource);
const void* LockResource(HGLOBAL hDonnees); // valid for the life of the program
DWORD SizeofResource(HMODULE h, HRSRC hRessource);
std::span<const BYTE> tabRessource(HMODULE h, LPCWSTR pszNom, LPCWSTR pszType); // all four at once; empty when absent

// ---------------------------------------------------------------------------------------------
// Processes.

struct STARTUPINFOW
{
    DWORD cb = 0;
    DWORD dwFlags = 0;
    WORD wShowWindow = 0;
};
constexpr DWORD STARTF_USESHOWWINDOW = 1;
struct PROCESS_INFORMATION
{
    HANDLE hProcess, hThread;
    DWORD dwProcessId, dwThreadId;
};

// Starts the program named, or the first word of the command line; no shell sees either. Fails with error 2 or 3 when
// it doesn't exist, 193 when it is no program.
BOOL CreateProcessW(LPCWSTR pszProgramme, LPWSTR pszCommande, void* pSecuriteProcess, void* pSecuriteThread,
                    BOOL bHerite, DWORD nOptions, void* pEnvironnement, LPCWSTR pszRepertoire,
                    const STARTUPINFOW* pstDemarrage, PROCESS_INFORMATION* pstProcess);
DWORD WaitForInputIdle(HANDLE hProcess, DWORD nMillisecondes); // 0 as soon as it runs: windows of others aren't seen
