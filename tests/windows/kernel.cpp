/*
 * Checks the kernel calls: waits, events, threads, the clock, dates, memory, modules, resources
 * and processes. Tests that need a second thread run it through CTravail, whose destructor waits
 * for it, so an inner scope marks the point where its work is done. The clock and the TZ variable
 * are shared by the whole process; a test that changes them must put them back before it ends.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <atomic>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

namespace {
constexpr DWORD nCourt = 30;    // a wait that should run out
constexpr DWORD nLong = 20'000; // one that shouldn't

// Runs a function on a thread of the system's and waits for it where the scope
// ends.
class CTravail
{
public:
    // m_pfn is filled before CreateThread runs, because the thread may call it at once. The thread
    // holds this object's address, so the object has to stay where it is until the destructor's
    // wait returns.
    explicit CTravail(std::function<void()> pfn) : m_pfn(std::move(pfn))
    {
        m_h = CreateThread(nullptr, 0, Execute, this, 0, &m_nThread);
    }
    ~CTravail()
    {
        // A thread that hangs shows up as a failed check after 20 seconds.
        EXPECT_EQ(WaitForSingleObject(m_h, nLong), WAIT_OBJECT_0);
        CloseHandle(m_h);
    }
    HANDLE h() const { return m_h; }
    DWORD nThread() const { return m_nThread; }

private:
    static DWORD Execute(void* p)
    {
        static_cast<CTravail*>(p)->m_pfn();
        // An arbitrary exit code, which the thread test looks for with GetExitCodeThread.
        return 7;
    }
    std::function<void()> m_pfn;
    DWORD m_nThread = 0;
    HANDLE m_h = nullptr;
};
} // namespace

TEST(Attente, TakesAllObjectsTogetherOrNone)
{
    // The first event is manual and unset, the second automatic and set. A wait for both must time
    // out and still leave the second one set.
    const HANDLE tab[] = {CreateEventW(nullptr, TRUE, FALSE, nullptr), CreateEventW(nullptr, FALSE, TRUE, nullptr)};
    EXPECT_EQ(WaitForMultipleObjects(2, tab, TRUE, nCourt), WAIT_TIMEOUT);
    EXPECT_EQ(WaitForSingleObject(tab[1], 0), WAIT_OBJECT_0) << "a failed wait took the automatic event";
    EXPECT_EQ(WaitForSingleObject(tab[1], 0), WAIT_TIMEOUT);
    {
        const CTravail clAttend([&] { EXPECT_EQ(WaitForMultipleObjects(2, tab, TRUE, nLong), WAIT_OBJECT_0); });
        // One event alone must not end the wait; only the second SetEvent completes the pair.
        SetEvent(tab[1]);
        SetEvent(tab[0]);
    }
    // The wait for both used up the automatic event, while the manual one stays set and so gives
    // index 0 below.
    EXPECT_EQ(WaitForSingleObject(tab[1], 0), WAIT_TIMEOUT);
    EXPECT_EQ(WaitForMultipleObjects(2, tab, FALSE, 0), WAIT_OBJECT_0);
    for (const HANDLE h : tab) CloseHandle(h);
}

TEST(Attente, RefusesWhatIsNoObject)
{
    for (const HANDLE h : {HANDLE{}, INVALID_HANDLE_VALUE, reinterpret_cast<HANDLE>(0x1234567)}) {
        // Clears the error left by the round before, so that the code checked below comes from
        // this wait.
        SetLastError(0);
        EXPECT_EQ(WaitForSingleObject(h, 0), WAIT_FAILED);
        EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);
        EXPECT_FALSE(SetEvent(h));
        EXPECT_FALSE(CloseHandle(h));
    }
    EXPECT_EQ(WaitForMultipleObjects(0, nullptr, FALSE, 0), WAIT_FAILED);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
    const HANDLE h = CreateEventW(nullptr, TRUE, TRUE, nullptr);
    EXPECT_TRUE(CloseHandle(h));
    // A handle that was valid once is refused too after it has been closed.
    EXPECT_FALSE(CloseHandle(h));
}

TEST(Attente, WakesThePump)
{
    // Atomic, since the callback may run on the thread that sets the event.
    std::atomic<int> nReveils = 0;
    FixeReveilAttente([&] { nReveils++; });
    const HANDLE h = CreateEventW(nullptr, TRUE, FALSE, nullptr);
    // The object has no name, so it is destroyed at the end of this statement. That waits for the
    // thread, and the event is set before the callback is removed on the next line.
    CTravail([&] { SetEvent(h); });
    FixeReveilAttente({});
    const int nAvant = nReveils;
    EXPECT_GE(nAvant, 1);
    SetEvent(h);
    // With the callback removed, setting the event again must not count.
    EXPECT_EQ(nReveils, nAvant);
    CloseHandle(h);
}

TEST(Thread, CanBeAskedWhetherItLives)
{
    DWORD nThread = 0, nCode = 0;
    {
        const HANDLE hFin = CreateEventW(nullptr, TRUE, FALSE, nullptr);
        const CTravail cl([&] { WaitForSingleObject(hFin, nLong); });
        nThread = cl.nThread();
        const HANDLE h = OpenThread(0, FALSE, nThread);
        EXPECT_NE(h, nullptr);
        EXPECT_TRUE(GetExitCodeThread(h, &nCode));
        EXPECT_EQ(nCode, STILL_ACTIVE);
        // Up to here the thread is held by hFin, which makes STILL_ACTIVE certain. Once the wait
        // below succeeds the thread has ended, so hFin can be closed before cl is destroyed.
        SetEvent(hFin);
        EXPECT_EQ(WaitForSingleObject(h, nLong), WAIT_OBJECT_0);
        EXPECT_TRUE(GetExitCodeThread(h, &nCode));
        EXPECT_EQ(nCode, 7u);
        CloseHandle(h);
        CloseHandle(hFin);
    }
    while (const HANDLE h = OpenThread(0, FALSE, nThread)) { // the system may still be clearing it away
        // Closed on each round, or every try would leave another open handle behind.
        CloseHandle(h);
        std::this_thread::yield();
    }
    EXPECT_EQ(OpenThread(0, FALSE, nThread), nullptr);
    const HANDLE hPrincipal = OpenThread(0, FALSE, GetCurrentThreadId());
    EXPECT_TRUE(CloseHandle(hPrincipal));
    EXPECT_TRUE(SetThreadPriority(GetCurrentThread(), THREAD_PRIORITY_IDLE));
}

TEST(Horloge, StandsStillUntilMoved)
{
    CHorloge& cl = CHorloge::clGet();
    // Real time, which the manual clock doesn't touch. The last check uses it to show that the
    // minute of Sleep and the ten-minute wait were not really spent.
    const auto tDebut = std::chrono::steady_clock::now();
    cl.Manuelle();
    const DWORD nDepart = GetTickCount();
    Sleep(60'000);
    // On the manual clock Sleep itself moves the time, by exactly the amount asked for. The
    // unsigned difference also holds if the counter wraps.
    EXPECT_EQ(GetTickCount() - nDepart, 60'000u);
    cl.FixeDate({2024, 3, 0, 31, 0, 30, 0, 0});
    // 00:30 on 31 March 2024 plus 90 minutes is 02:00 on the same day, a Sunday, which counts as
    // 0.
    cl.Avance(90 * 60'000);
    SYSTEMTIME st;
    GetSystemTime(&st);
    EXPECT_EQ(st.wHour, 2);
    EXPECT_EQ(st.wDayOfWeek, 0);
    {
        const HANDLE h = CreateEventW(nullptr, TRUE, FALSE, nullptr);
        std::atomic<bool> bFini = false;
        const CTravail clAttend([&] { // a limit of ten minutes runs out when the test says so
            EXPECT_EQ(WaitForSingleObject(h, 600'000), WAIT_TIMEOUT);
            bFini = true;
        });
        // The thread may not be waiting yet when the clock first moves, and time that passed
        // before the wait doesn't count towards its limit. So the clock is moved again until the
        // thread reports its end.
        while (!bFini) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            cl.Avance(600'000);
        }
        CloseHandle(h);
    }
    const DWORD nFin = GetTickCount();
    cl.Reelle();
    // The manual clock ran far ahead of real time, yet going back must not make the tick count
    // fall.
    EXPECT_GE(GetTickCount(), nFin);
    EXPECT_LT(std::chrono::steady_clock::now() - tDebut, std::chrono::seconds(15));
}

TEST(Dates, FollowTheZone)
{
    const char* pszAvant = getenv("TZ");
    // Copied, because setenv may overwrite what getenv returned; afterwards pszAvant only tells
    // whether TZ was set at all.
    const std::string sAvant = pszAvant ? pszAvant : "";
    CHorloge::clGet().Manuelle();
    CHorloge::clGet().FixeDate({2024, 7, 0, 14, 10, 0, 0, 0});
    // One hour east of UTC, with summer time from the last Sunday of March to the last Sunday of
    // October. Week 5 means the last one, and the first change is at 2 o'clock as no hour is
    // given.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    TIME_ZONE_INFORMATION st;
    EXPECT_EQ(GetTimeZoneInformation(&st), TIME_ZONE_ID_DAYLIGHT);
    // Bias is what must be added to local time to get UTC, in minutes, so it is negative east of
    // Greenwich. In July both biases apply: 10:00 UTC is 12:00 local.
    EXPECT_EQ(st.Bias, -60);
    EXPECT_EQ(st.DaylightBias, -60);
    EXPECT_EQ(st.DaylightDate.wMonth, 3);
    EXPECT_EQ(st.DaylightDate.wDay, 5);
    EXPECT_EQ(st.DaylightDate.wDayOfWeek, 0);
    EXPECT_EQ(st.DaylightDate.wHour, 2);
    EXPECT_EQ(st.StandardDate.wMonth, 10);
    EXPECT_EQ(st.StandardDate.wHour, 3);
    SYSTEMTIME stLocal, stUniversel;
    GetLocalTime(&stLocal);
    EXPECT_EQ(stLocal.wHour, 12);
    EXPECT_TRUE(TzSpecificLocalTimeToSystemTime(nullptr, &stLocal, &stUniversel));
    EXPECT_EQ(stUniversel.wHour, 10);
    setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
    GetTimeZoneInformation(&st);
    EXPECT_EQ(st.Bias, 300);
    EXPECT_EQ(st.DaylightDate.wDay, 2);
    EXPECT_EQ(st.StandardDate.wDay, 1);
    setenv("TZ", "UTC", 1);
    EXPECT_EQ(GetTimeZoneInformation(&st), TIME_ZONE_ID_UNKNOWN);
    pszAvant ? setenv("TZ", sAvant.c_str(), 1) : unsetenv("TZ");
    tzset();
    CHorloge::clGet().Reelle();

    FILETIME ft;
    const SYSTEMTIME stDate = {1999, 12, 5, 31, 23, 59, 58, 999};
    EXPECT_TRUE(SystemTimeToFileTime(&stDate, &ft));
    EXPECT_TRUE(FileTimeToSystemTime(&ft, &stLocal));
    // The weekday is worked out anew from the file time, so the 5 for Friday has to be right for
    // all the bytes to match.
    EXPECT_EQ(std::memcmp(&stDate, &stLocal, sizeof stDate), 0);
    // 2023 is no leap year, so 29 February doesn't exist.
    const SYSTEMTIME stFausse = {2023, 2, 0, 29, 0, 0, 0, 0};
    EXPECT_FALSE(SystemTimeToFileTime(&stFausse, &ft));
}

TEST(Memoire, KeepsSizesAndContent)
{
    const HGLOBAL h = GlobalAlloc(GHND, 10);
    EXPECT_EQ(GlobalSize(h), 10u);
    std::strcpy(static_cast<char*>(GlobalLock(h)), "bonjour");
    // GlobalUnlock returns FALSE when the lock count falls to zero, which is success here.
    EXPECT_FALSE(GlobalUnlock(h));
    EXPECT_STREQ(static_cast<char*>(GlobalLock(h)), "bonjour");
    // GlobalFree returns null on success and the handle on failure, as the second call shows.
    EXPECT_EQ(GlobalFree(h), nullptr);
    EXPECT_EQ(GlobalFree(h), h);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);
    EXPECT_EQ(GlobalLock(h), nullptr);

    const HLOCAL p = LocalAlloc(LPTR, 4);
    // Fixed memory has no separate handle: locking gives back the same pointer.
    EXPECT_EQ(GlobalLock(p), p);
    EXPECT_EQ(LocalFree(p), nullptr);
    EXPECT_EQ(GlobalAlloc(GMEM_MOVEABLE, ~SIZE_T{0}), nullptr);
    EXPECT_EQ(GetLastError(), ERROR_NOT_ENOUGH_MEMORY);
}

namespace {
int s_nEntrees = 0;
BOOL bEntree(HINSTANCE, DWORD nRaison, void*)
{
    // Loading adds 1 and any other reason 10, so the sum tells which calls came: 1 after loading,
    // 11 after unloading.
    s_nEntrees += nRaison == DLL_PROCESS_ATTACH ? 1 : 10;
    return TRUE;
}
int nDouble(int n) { return 2 * n; }
} // namespace

TEST(Modules, AreFoundOnlyWhileLoaded)
{
    DeclareModule({.pszNom = u"Essai32.dll", .tabExports = {{"nDouble", pfnExport(nDouble)}}, .pfnEntree = bEntree});
    EXPECT_EQ(GetModuleHandleW(u"essai32"), nullptr);
    // Folder, case and a missing extension make no difference to which module is found; names of
    // exports, below, do depend on case.
    const HMODULE h = LoadLibraryW(u"C:\\Programme\\ESSAI32");
    ASSERT_NE(h, nullptr);
    EXPECT_EQ(LoadLibraryW(u"essai32.DLL"), h);
    EXPECT_EQ(GetModuleHandleW(u"Essai32.dll"), h);
    EXPECT_EQ(reinterpret_cast<int (*)(int)>(GetProcAddress(h, "nDouble"))(21), 42);
    EXPECT_EQ(GetProcAddress(h, "ndouble"), nullptr);
    EXPECT_EQ(GetLastError(), ERROR_PROC_NOT_FOUND);
    EXPECT_EQ(GetProcAddress(h, reinterpret_cast<LPCSTR>(3)), nullptr);
    // The module was loaded twice, so the first FreeLibrary only lowers the count and the second
    // calls the entry point.
    EXPECT_TRUE(FreeLibrary(h));
    EXPECT_EQ(s_nEntrees, 1);
    EXPECT_TRUE(FreeLibrary(h));
    EXPECT_EQ(s_nEntrees, 11);
    EXPECT_FALSE(FreeLibrary(h));
    EXPECT_EQ(GetModuleHandleW(u"essai32"), nullptr);
    EXPECT_EQ(LoadLibraryW(u"absente.dll"), nullptr);
    EXPECT_EQ(GetLastError(), ERROR_MOD_NOT_FOUND);

    // No exports are listed here; the function comes from the system's shared library.
    DeclareModule({.pszNom = u"calcul.dll", .pszBibliotheque = "libm.so.6"});
    const FARPROC pfn = GetProcAddress(LoadLibraryW(u"calcul"), "sqrt");
    ASSERT_NE(pfn, nullptr);
    EXPECT_EQ(reinterpret_cast<double (*)(double)>(pfn)(9.0), 3.0);
}

TEST(Ressources, StringsComeByNumber)
{
    char16_t sz[100];
    EXPECT_GT(LoadStringW(nullptr, 28139, sz, 100), 0);
    EXPECT_EQ(s8Bits(sz), "Impossible d'ouvrir le fichier <%1!s!>.");
    // The size includes the terminator: five places hold four characters.
    EXPECT_EQ(LoadStringW(nullptr, 28139, sz, 5), 4);
    EXPECT_EQ(s8Bits(sz), "Impo");
    const char16_t* psz = nullptr;
    // With size 0 LoadStringW copies nothing and stores a pointer to the text itself, hence the
    // cast of &psz.
    const int n = LoadStringW(nullptr, 28190, reinterpret_cast<char16_t*>(&psz), 0);
    EXPECT_EQ(n, static_cast<int>(wcslen(psz)));
    EXPECT_NE(wcsstr(psz, u".\r\nLa"), nullptr);
    EXPECT_EQ(LoadStringW(nullptr, 999'999, sz, 100), 0);

    DeclareRessource(nullptr, MAKEINTRESOURCEW(RT_MENU), MAKEINTRESOURCEW(114), {1, 2, 3});
    // "#114" written as text names the same resource as the number 114.
    EXPECT_EQ(tabRessource(nullptr, u"#114", MAKEINTRESOURCEW(RT_MENU)).size(), 3u);
    EXPECT_TRUE(tabRessource(nullptr, MAKEINTRESOURCEW(114), u"RT_IIMAGE").empty());
    EXPECT_TRUE(tabRessource(nullptr, u"../strings", u"..").empty());
    EXPECT_EQ(GetLastError(), ERROR_RESOURCE_NAME_NOT_FOUND);
}

TEST(Processus, StartsProgramsWithoutAShell)
{
    const auto clDossier = std::filesystem::temp_directory_path() / ("essai " + std::to_string(GetCurrentProcessId()));
    std::filesystem::create_directory(clDossier);
    const auto nLance = [&](std::u16string sCommande) {
        // CreateProcessW may write into the command line, so the lambda takes its own copy of the
        // string.
        PROCESS_INFORMATION st;
        if (!CreateProcessW(nullptr, sCommande.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr, nullptr, &st))
            return GetLastError();
        EXPECT_EQ(WaitForInputIdle(st.hProcess, 100), 0u);
        EXPECT_EQ(WaitForSingleObject(st.hProcess, nLong), WAIT_OBJECT_0);
        CloseHandle(st.hProcess);
        CloseHandle(st.hThread);
        return ERROR_SUCCESS;
    };
    const std::u16string sDossier = sLarge(clDossier.string());
    // The quoted name must arrive as one argument, unexpanded. The file's exact name shows that
    // nothing split it at the semicolon or space or replaced $HOME.
    EXPECT_EQ(nLance(u"touch \"" + sDossier + u"/a;b $HOME\""), ERROR_SUCCESS);
    EXPECT_TRUE(std::filesystem::exists(clDossier / "a;b $HOME"));
    EXPECT_EQ(nLance(u"C:\\aucun\\programme.exe x"), ERROR_PATH_NOT_FOUND);
    EXPECT_EQ(nLance(u"programme_absent x"), ERROR_FILE_NOT_FOUND);
    // The file that touch made exists but is empty, so it is found and yet can't be run.
    EXPECT_EQ(nLance(u"\"" + sDossier + u"/a;b $HOME\""), ERROR_BAD_EXE_FORMAT);
    std::filesystem::remove_all(clDossier);
}
