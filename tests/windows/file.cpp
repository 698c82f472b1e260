/*
 * Runs Windows file, folder, lock, mapping, ini and shell calls on a POSIX system and checks both
 * their results and the error codes they leave. The fixture builds a new folder for each test and
 * mounts drives on it. The calls under test use drive names, while Ecrit, sLit and std::filesystem
 * reach the same files by their host paths, so one side verifies the other. An error code has to
 * be read right after the call that sets it, before another call can replace it.
 */
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {
// Drive C: is a folder of this test, and D: one inside it.
class Fichiers : public testing::Test
{
protected:
    void SetUp() override
    {
        // The process number keeps runs at the same time out of each other's folder.
        m_clRacine = fs::temp_directory_path() / ("fichiers" + std::to_string(GetCurrentProcessId()));
        fs::create_directories(m_clRacine / "Projet" / "Données");
        MonteLecteur(u'C', m_clRacine.string());
        // A lower-case letter mounts the drive as well: the tests reach it as D:.
        MonteLecteur(u'd', (m_clRacine / "Projet").string());
    }
    void TearDown() override
    {
        // The drives are released before the folder they stand on is removed.
        DemonteLecteurs();
        fs::remove_all(m_clRacine);
    }

    void Ecrit(const char* pszNom, const std::string& sContenu) const
    {
        // The stream is a temporary, so the file is written and closed when the statement ends.
        // The folder must exist, since a failure isn't reported.
        std::ofstream(m_clRacine / pszNom, std::ios::binary) << sContenu;
    }
    // A file that is missing reads as empty, so existence has to be checked apart.
    std::string sLit(const char* pszNom) const
    {
        std::ifstream clFichier(m_clRacine / pszNom, std::ios::binary);
        return {std::istreambuf_iterator<char>(clFichier), {}};
    }

    fs::path m_clRacine;
};

// Sharing is 3 by default, for reading and writing but not for deletion.
HANDLE hOuvre(LPCWSTR psz, DWORD nAcces, DWORD nPartage = 3, DWORD nCreation = OPEN_EXISTING)
{
    return CreateFileW(psz, nAcces, nPartage, nullptr, nCreation, FILE_ATTRIBUTE_NORMAL, nullptr);
}

// Result of an opening: 0 when it succeeds.
DWORD nErreurOuverture(LPCWSTR psz, DWORD nAcces, DWORD nPartage = 3, DWORD nCreation = OPEN_EXISTING)
{
    const HANDLE h = hOuvre(psz, nAcces, nPartage, nCreation);
    // The code is taken before CloseHandle or anything else could change it.
    if (h == INVALID_HANDLE_VALUE) return GetLastError();
    CloseHandle(h);
    return 0;
}

std::string sComplet(LPCWSTR psz)
{
    char16_t sz[400];
    return GetFullPathNameW(psz, 400, sz, nullptr) ? s8Bits(sz) : "";
}

// Lists the names found, with a slash after folders and a blank after each, as in "./ ../ Données/
// ". When nothing is found it returns the error code as text, so "2" in a table means no file and
// "3" no path.
std::string sCherche(LPCWSTR pszModele)
{
    std::string s;
    WIN32_FIND_DATAW st;
    const HANDLE h = FindFirstFileW(pszModele, &st);
    if (h == INVALID_HANDLE_VALUE) return std::to_string(GetLastError());
    // FindFirstFileW has already filled in the first entry, so the loop adds before it asks for
    // the next.
    do s += s8Bits(st.cFileName) + (st.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY ? "/ " : " ");
    while (FindNextFileW(h, &st));
    // Makes sure that the list ended because it was complete and not through another error.
    EXPECT_EQ(GetLastError(), ERROR_NO_MORE_FILES);
    EXPECT_TRUE(FindClose(h));
    return s;
}
} // namespace

TEST_F(Fichiers, NamesBecomeFullByTheirText)
{
    // Relative names start from here. The results keep "projet" as typed, although the folder is
    // "Projet", because the disk isn't consulted.
    EXPECT_TRUE(SetCurrentDirectoryW(u"C:\\projet"));
    // In the first case the first ".." removes "a", the second has nothing left to remove at the
    // root, and "." vanishes, which leaves C:\b\c. Blanks and dots at the end of a part are
    // dropped too. For a network name, server and share form the root, so ".." stops there.
    const std::pair<LPCWSTR, const char*> tabCas[] = {
        {u"C:\\a\\..\\..\\b\\.\\c", "C:\\b\\c"},
        {u"a.txt", "C:\\projet\\a.txt"},
        {u"..\\a", "C:\\a"},
        {u"\\a/b\\", "C:\\a\\b\\"},
        {u"C:a", "C:\\projet\\a"},
        {u"D:a", "D:\\a"},
        {u"C:\\", "C:\\"},
        {u"C:\\a. . \\b.", "C:\\a\\b"},
        {u"\\\\srv\\part\\..\\x", "\\\\srv\\part\\x"},
        {u"\\\\?\\C:\\a\\..\\b", "\\\\?\\C:\\b"},
        {u"", ""},
    };
    for (const auto& [psz, pszAttendu] : tabCas) EXPECT_EQ(sComplet(psz), pszAttendu);
    char16_t sz[6], *pszFichier = nullptr;
    // The name has 9 characters, too many for the buffer, and the result is the room needed with
    // the null: 10. A name that fits returns its length without the null, 5 in the next case.
    EXPECT_EQ(GetFullPathNameW(u"C:\\abcdef", 6, sz, &pszFichier), 10u);
    EXPECT_EQ(GetFullPathNameW(u"C:\\ab", 6, sz, &pszFichier), 5u);
    // The file part begins behind "C:\", at index 3.
    EXPECT_EQ(pszFichier, sz + 3);

    Ecrit("Projet/Données/Été.txt", "x");
    // Here the disk decides: parts that exist get their real case, and those that don't are kept
    // as typed, like "nouveau" in the next case.
    EXPECT_EQ(sCheminReel(u"c:\\PROJET\\DONNÉES\\ÉTÉ.TXT"), m_clRacine / "Projet/Données/Été.txt");
    EXPECT_EQ(sCheminReel(u"C:\\..\\..\\projet\\nouveau\\X.txt"), m_clRacine / "Projet/nouveau/X.txt");
    // The folder can be reached through C: and through D:, and the deeper mount wins.
    EXPECT_EQ(s8Bits(sCheminSysteme((m_clRacine / "Projet/Données").string())), "D:\\Données");
    EXPECT_EQ(s8Bits(sCheminSysteme("/")), "");
    const std::string sRacine = m_clRacine.string();
    // Only the paths inside the text change. The full stop that ends the sentence stays, and so
    // does "Fin\", which names no drive.
    EXPECT_EQ(s8Bits(sAvecCheminsReels(u"De C:\\a\\b en C:\\c\\d.\nFin\\")),
              "De " + sRacine + "/a/b en " + sRacine + "/c/d.\nFin\\");
    for (const auto& [psz, nErreur] :
         {std::pair(u"X:\\a", ERROR_PATH_NOT_FOUND), std::pair(u"\\\\srv\\p\\a", ERROR_PATH_NOT_FOUND),
          std::pair(u"C:\\a?b", ERROR_INVALID_NAME)})
    {
        EXPECT_EQ(sCheminReel(psz), "");
        EXPECT_EQ(GetLastError(), nErreur);
    }
    EXPECT_EQ(GetDriveTypeW(u"C:\\"), DRIVE_FIXED);
    EXPECT_EQ(GetDriveTypeW(u"Z:\\"), DRIVE_NO_ROOT_DIR);
}

TEST_F(Fichiers, CreationModesLeaveTheirErrors)
{
    // Each row tries one creation mode on a file that is absent and on one that is there.
    // Truncating without write access and the unknown mode 6 are refused in both cases.
    const struct
    {
        DWORD nCreation, nAcces;
        DWORD nAbsent, nPresent; // error of the opening
        const char* pszReste;    // of the file that was there
    } tabCas[] = {
        {CREATE_NEW, GENERIC_WRITE, 0, ERROR_FILE_EXISTS, "ancien"},
        {CREATE_ALWAYS, GENERIC_WRITE, 0, 0, ""},
        {OPEN_EXISTING, GENERIC_READ, ERROR_FILE_NOT_FOUND, 0, "ancien"},
        {OPEN_ALWAYS, GENERIC_READ, 0, 0, "ancien"},
        {TRUNCATE_EXISTING, GENERIC_WRITE, ERROR_FILE_NOT_FOUND, 0, ""},
        {TRUNCATE_EXISTING, GENERIC_READ, ERROR_INVALID_PARAMETER, ERROR_INVALID_PARAMETER, "ancien"},
        {6, GENERIC_READ, ERROR_INVALID_PARAMETER, ERROR_INVALID_PARAMETER, "ancien"},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nCreation);
        // An earlier row may have created the absent file or emptied the present one, so both are
        // put back.
        fs::remove(m_clRacine / "absent");
        Ecrit("present", "ancien");
        EXPECT_EQ(nErreurOuverture(u"C:\\absent", st.nAcces, 3, st.nCreation), st.nAbsent);
        // The file must exist exactly when the opening succeeded.
        EXPECT_EQ(fs::exists(m_clRacine / "absent"), st.nAbsent == 0);
        EXPECT_EQ(nErreurOuverture(u"C:\\PRESENT", st.nAcces, 3, st.nCreation), st.nPresent);
        EXPECT_EQ(sLit("present"), st.pszReste);
    }
    // Opened directly because nErreurOuverture gives 0 on success and would hide this code, which
    // OPEN_ALWAYS leaves when the file was already there. CloseHandle must not disturb it.
    CloseHandle(hOuvre(u"C:\\present", GENERIC_READ, 3, OPEN_ALWAYS));
    EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
    // A missing folder gives another code than a missing file.
    EXPECT_EQ(nErreurOuverture(u"C:\\aucun\\x", GENERIC_READ), ERROR_PATH_NOT_FOUND);
    EXPECT_EQ(nErreurOuverture(u"C:\\aucun\\x", GENERIC_WRITE, 3, CREATE_ALWAYS), ERROR_PATH_NOT_FOUND);
    EXPECT_EQ(nErreurOuverture(u"C:\\Projet", GENERIC_READ), ERROR_ACCESS_DENIED);
    EXPECT_EQ(nErreurOuverture(nullptr, GENERIC_READ), ERROR_PATH_NOT_FOUND);
}

TEST_F(Fichiers, ShareModesHoldBetweenHandlesAndProcesses)
{
    constexpr DWORD R = GENERIC_READ, W = GENERIC_WRITE;
    // Both openings must agree: each one's access has to be allowed by the other's sharing. A
    // writer and a reader that both share only reading therefore clash, as the reader doesn't
    // allow the writer. In the last row, access 0x100 neither reads nor writes and passes beside a
    // handle that shares nothing.
    const struct
    {
        DWORD nAcces1, nPartage1, nAcces2, nPartage2;
        bool bPermis;
    } tabCas[] = {{R, 1, R, 1, true},  {R, 1, W, 3, false},        {R, 3, W, 3, true},
                  {W, 1, R, 1, false}, {W, 1, R, 3, true},         {W, 1, W, 3, false},
                  {R, 0, R, 3, false}, {R | W, 3, R | W, 3, true}, {W, 0, 0x100, 0, true}};
    Ecrit("a", "x");
    for (const auto& st : tabCas) {
        SCOPED_TRACE(testing::Message() << (&st - tabCas));
        const HANDLE h = hOuvre(u"C:\\a", st.nAcces1, st.nPartage1);
        const DWORD nAttendu = st.bPermis ? 0 : ERROR_SHARING_VIOLATION;
        EXPECT_EQ(nErreurOuverture(u"C:\\A", st.nAcces2, st.nPartage2), nAttendu);
        // Repeats the second opening from another process, as the rule has to hold there too.
        const pid_t nPid = fork();
        if (!nPid) {
            CloseHandle(h); // the copy of the handle; the other process still holds the file
            // The error code travels as exit status, which holds only 0 to 255; a sharing
            // violation, 32, fits. With _exit the child skips the test program's own cleanup.
            _exit(static_cast<int>(nErreurOuverture(u"C:\\a", st.nAcces2, st.nPartage2)));
        }
        int nStatut = 0;
        // Waiting comes before CloseHandle, so the child has tried while the file was still held.
        waitpid(nPid, &nStatut, 0);
        EXPECT_EQ(static_cast<DWORD>(WEXITSTATUS(nStatut)), nAttendu);
        CloseHandle(h);
        // Opening with no sharing at all succeeds only if neither process left anything behind.
        EXPECT_EQ(nErreurOuverture(u"C:\\a", R | W, 0), 0u);
    }
    const HANDLE h = hOuvre(u"C:\\a", GENERIC_READ);
    // Sharing for reading and writing doesn't include deletion, so an open handle blocks both
    // deleting and moving.
    EXPECT_FALSE(DeleteFileW(u"C:\\a"));
    EXPECT_EQ(GetLastError(), ERROR_SHARING_VIOLATION);
    EXPECT_FALSE(MoveFileW(u"C:\\a", u"C:\\b"));
    CloseHandle(h);
    EXPECT_TRUE(DeleteFileW(u"C:\\a"));
}

TEST_F(Fichiers, ReadsWritesAndMoves)
{
    const HANDLE h = hOuvre(u"C:\\a", GENERIC_READ | GENERIC_WRITE, 0, CREATE_NEW);
    DWORD n = 0;
    EXPECT_TRUE(WriteFile(h, "0123456789", 10, &n, nullptr));
    EXPECT_EQ(n, 10u);
    LONGLONG nPosition = 0;
    // Three back from the end of 10 bytes is position 7. The read asks for 8 and gets the 3 that
    // are left.
    EXPECT_TRUE(SetFilePointerEx(h, -3, &nPosition, FILE_END));
    EXPECT_EQ(nPosition, 7);
    char sz[8] = {};
    EXPECT_TRUE(ReadFile(h, sz, 8, &n, nullptr));
    EXPECT_EQ(std::string(sz, n), "789");
    EXPECT_TRUE(ReadFile(h, sz, 8, &n, nullptr)); // at the end: success, and nothing read
    EXPECT_EQ(n, 0u);

    EXPECT_FALSE(SetFilePointerEx(h, -1, nullptr, FILE_BEGIN));
    EXPECT_EQ(GetLastError(), ERROR_NEGATIVE_SEEK);
    SetFilePointerEx(h, 4, nullptr, FILE_BEGIN);
    // Cuts the file at the current position, 4, which leaves "0123".
    EXPECT_TRUE(SetEndOfFile(h));
    EXPECT_TRUE(FlushFileBuffers(h));
    LONGLONG nTaille = 0;
    EXPECT_TRUE(GetFileSizeEx(h, &nTaille));
    EXPECT_EQ(nTaille, 4);
    CloseHandle(h);
    EXPECT_EQ(sLit("a"), "0123");
    // A handle that has been closed is recognised, and the call fails with a code.
    EXPECT_FALSE(ReadFile(h, sz, 1, &n, nullptr));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);

    const HANDLE hLecture = hOuvre(u"C:\\a", GENERIC_READ);
    EXPECT_FALSE(WriteFile(hLecture, "x", 1, &n, nullptr));
    EXPECT_EQ(GetLastError(), ERROR_ACCESS_DENIED);
    EXPECT_FALSE(ReadFile(hLecture, nullptr, 1, &n, nullptr));
    CloseHandle(hLecture);
}

TEST_F(Fichiers, RangesAreHeldAgainstOtherHandles)
{
    Ecrit("a", "x");
    // Locks belong to handles: these two lie in one process and still hold against each other.
    const HANDLE h1 = hOuvre(u"C:\\a", GENERIC_READ), h2 = hOuvre(u"C:\\a", GENERIC_READ);
    OVERLAPPED st = {};
    EXPECT_TRUE(LockFileEx(h1, 0, 0, 1, 0, &st));
    EXPECT_TRUE(LockFileEx(h2, 0, 0, 1, 0, &st)); // both shared
    // LockFile asks for an exclusive range, and bytes 0 and 1 overlap the shared lock of h1.
    EXPECT_FALSE(LockFile(h2, 0, 0, 2, 0));
    EXPECT_EQ(GetLastError(), ERROR_LOCK_VIOLATION);
    // A range is released only as it was taken: h2 holds one byte, not two.
    EXPECT_FALSE(UnlockFile(h2, 0, 0, 2, 0));
    EXPECT_EQ(GetLastError(), ERROR_NOT_LOCKED);
    EXPECT_TRUE(UnlockFileEx(h2, 0, 1, 0, &st));
    EXPECT_FALSE(LockFile(h2, 0, 0, 2, 0)) << "the other handle still holds it";

    // Without LOCKFILE_FAIL_IMMEDIATELY the call blocks until h1 lets go, so it needs a thread of
    // its own.
    std::thread clAttend([&] { // waits until it is free
        OVERLAPPED stDebut = {};
        EXPECT_TRUE(LockFileEx(h2, LOCKFILE_EXCLUSIVE_LOCK, 0, 2, 0, &stDebut));
    });
    // Gives the thread time to start waiting. If it comes late, it finds the range free and the
    // test passes all the same.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_TRUE(UnlockFile(h1, 0, 0, 1, 0));
    clAttend.join();
    // Even a shared lock fails now, since the thread left h2 with an exclusive one.
    EXPECT_FALSE(LockFileEx(h1, LOCKFILE_FAIL_IMMEDIATELY, 0, 1, 0, &st));
    CloseHandle(h2); // gives back what it holds
    // The two halves make an offset close to the top of 64 bits: a range may lie far beyond the
    // end of the file.
    EXPECT_TRUE(LockFile(h1, 0xFFFFFFF0, 0xFFFFFFFF, 1, 0));
    CloseHandle(h1);
}

TEST_F(Fichiers, AreDeletedMovedAndCopied)
{
    Ecrit("a", "aaa");
    Ecrit("b", "bb");
    EXPECT_FALSE(MoveFileW(u"C:\\a", u"C:\\b"));
    EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
    // TRUE forbids replacing a file that exists, FALSE allows it.
    EXPECT_FALSE(CopyFileW(u"C:\\a", u"C:\\b", TRUE));
    EXPECT_TRUE(CopyFileW(u"C:\\a", u"C:\\b", FALSE));
    EXPECT_EQ(sLit("b"), "aaa");
    EXPECT_TRUE(MoveFileW(u"C:\\a", u"C:\\A")); // only the case changes
    EXPECT_TRUE(fs::exists(m_clRacine / "A"));
    EXPECT_TRUE(MoveFileExW(u"C:\\A", u"C:\\b", MOVEFILE_REPLACE_EXISTING));
    // The file went to C:\b in the move above, so its old name finds nothing.
    EXPECT_FALSE(MoveFileW(u"C:\\A", u"C:\\c"));
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);

    EXPECT_TRUE(SetFileAttributesW(u"C:\\b", FILE_ATTRIBUTE_READONLY));
    EXPECT_TRUE(GetFileAttributesW(u"C:\\b") & FILE_ATTRIBUTE_READONLY);
    EXPECT_FALSE(DeleteFileW(u"C:\\b"));
    EXPECT_EQ(GetLastError(), ERROR_ACCESS_DENIED);
    EXPECT_EQ(nErreurOuverture(u"C:\\b", GENERIC_WRITE), ERROR_ACCESS_DENIED);
    // Setting the normal attribute lifts the write protection, and the deletion that failed before
    // now works.
    EXPECT_TRUE(SetFileAttributesW(u"C:\\b", FILE_ATTRIBUTE_NORMAL));
    EXPECT_TRUE(DeleteFileW(u"C:\\b"));
    EXPECT_EQ(GetFileAttributesW(u"C:\\b"), INVALID_FILE_ATTRIBUTES);

    EXPECT_TRUE(CreateDirectoryW(u"C:\\dossier", nullptr));
    EXPECT_FALSE(CreateDirectoryW(u"C:\\DOSSIER", nullptr));
    EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
    EXPECT_FALSE(CreateDirectoryW(u"C:\\x\\y", nullptr));
    EXPECT_EQ(GetLastError(), ERROR_PATH_NOT_FOUND);
    EXPECT_FALSE(DeleteFileW(u"C:\\dossier"));
    // With a file inside, the folder can't be removed.
    Ecrit("dossier/f", "");
    EXPECT_FALSE(RemoveDirectoryW(u"C:\\dossier"));
    EXPECT_EQ(GetLastError(), ERROR_DIR_NOT_EMPTY);

    char16_t sz[MAX_PATH];
    // Only three letters of the prefix are used, so "IDFX" gives a name beginning with "IDF". With
    // 0 as number the call chooses a free name and creates the file, which is why its attributes
    // can be read.
    const UINT n = GetTempFileNameW(u"C:\\dossier", u"IDFX", 0, sz);
    EXPECT_NE(n, 0u);
    EXPECT_TRUE(s8Bits(sz).starts_with("C:\\dossier\\IDF")) << s8Bits(sz);
    EXPECT_NE(GetFileAttributesW(sz), INVALID_FILE_ATTRIBUTES);
    EXPECT_EQ(GetTempFileNameW(u"C:\\aucun", u"IDF", 0, sz), 0u);
}

// Colleagues with accounts of their own share a folder: what one makes there, the others may change.
TEST_F(Fichiers, TakeOverWhoMayWriteInTheirFolder)
{
    // This mask takes group writing away from new files, so where it appears, it was taken over
    // from the folder. The former mask is put back at the end.
    const mode_t nAvant = umask(022);
    // Group writing is taken over from a folder with 0775. It isn't from 0755, which lacks it, nor
    // from 01777, which has it together with the sticky bit.
    for (const auto& [nDossier, bAutres] : {std::pair{0775, true}, {0755, false}, {01777, false}}) {
        ASSERT_EQ(chmod((m_clRacine / "Projet").c_str(), static_cast<mode_t>(nDossier)), 0);
        ASSERT_EQ(nErreurOuverture(u"C:\\Projet\\liste.tsv", GENERIC_WRITE, 3, CREATE_NEW), 0u);
        ASSERT_TRUE(CreateDirectoryW(u"C:\\Projet\\images", nullptr));
        for (const char* psz : {"Projet/liste.tsv", "Projet/images"}) {
            EXPECT_EQ((fs::status(m_clRacine / psz).permissions() & fs::perms::group_write) != fs::perms::none,
                      bAutres);
            // Removed so that the next round creates both anew, as CREATE_NEW demands.
            fs::remove(m_clRacine / psz);
        }
    }
    umask(nAvant);
}

TEST_F(Fichiers, KeepTheirDates)
{
    Ecrit("a", "x");
    // The third field is the day of the week: 16 May 2020 was a Saturday, 6. It must be right, as
    // the comparison below covers the whole structure, milliseconds included.
    const SYSTEMTIME st = {2020, 5, 6, 16, 1, 2, 3, 4};
    FILETIME ft;
    SystemTimeToFileTime(&st, &ft);
    const HANDLE h = hOuvre(u"C:\\a", 0x100, FILE_SHARE_READ);
    // A null pointer leaves the creation time alone.
    EXPECT_TRUE(SetFileTime(h, nullptr, &ft, &ft));
    CloseHandle(h);
    WIN32_FILE_ATTRIBUTE_DATA stDonnees;
    EXPECT_TRUE(GetFileAttributesExW(u"C:\\a", 0, &stDonnees));
    SYSTEMTIME stLue;
    FileTimeToSystemTime(&stDonnees.ftLastWriteTime, &stLue);
    EXPECT_EQ(std::memcmp(&st, &stLue, sizeof st), 0);
    EXPECT_EQ(stDonnees.nFileSizeLow, 1u);
}

TEST_F(Fichiers, SearchTakesPatterns)
{
    for (const char* psz : {"b.txt", "A.TXT", "c.tar.gz", "sans", "abc"}) Ecrit(psz, "");
    // Results come sorted without regard to case. "*.*" also takes names without a dot, and
    // "sans.*" finds "sans". The entries "." and ".." appear in a folder but not at the root of a
    // drive.
    const std::pair<LPCWSTR, const char*> tabCas[] = {
        {u"C:\\*.txt", "A.TXT b.txt "},
        {u"C:\\*.*", "A.TXT abc b.txt c.tar.gz Projet/ sans "},
        {u"C:\\sans.*", "sans "},
        {u"C:\\?.txt", "A.TXT b.txt "},
        {u"C:\\*.gz", "c.tar.gz "},
        {u"C:\\a??", "abc "},
        {u"C:\\PROJET", "Projet/ "},
        {u"C:\\projet\\*", "./ ../ Données/ "},
        {u"C:\\*.x", "2"},
        {u"C:\\aucun\\*", "3"},
        {u"C:\\", "2"},
    };
    for (const auto& [pszModele, pszAttendu] : tabCas) EXPECT_EQ(sCherche(pszModele), pszAttendu) << s8Bits(pszModele);
    EXPECT_FALSE(FindClose(INVALID_HANDLE_VALUE));
}

TEST_F(Fichiers, ChangesSignalTheirFolder)
{
    const HANDLE h = FindFirstChangeNotificationW(u"C:\\projet", TRUE, FILE_NOTIFY_CHANGE_FILE_NAME);
    ASSERT_NE(h, INVALID_HANDLE_VALUE);
    EXPECT_EQ(WaitForSingleObject(h, 30), WAIT_TIMEOUT);
    // A file beside the watched folder must not signal it.
    Ecrit("ailleurs", "");
    EXPECT_EQ(WaitForSingleObject(h, 30), WAIT_TIMEOUT);
    // The second file lies one folder deeper and counts because the watch includes subfolders.
    for (const char* psz : {"Projet/un", "Projet/Données/deux"}) {
        Ecrit(psz, "x");
        // The long limit is only for a slow machine; the wait ends as soon as the signal comes.
        EXPECT_EQ(WaitForSingleObject(h, 20'000), WAIT_OBJECT_0) << psz;
        EXPECT_EQ(WaitForSingleObject(h, 0), WAIT_OBJECT_0) << "it stays signalled";
        // Arms the watch again. Only file names are watched, so the content written by Ecrit must
        // not signal a second time.
        EXPECT_TRUE(FindNextChangeNotification(h));
        EXPECT_EQ(WaitForSingleObject(h, 30), WAIT_TIMEOUT);
    }
    EXPECT_TRUE(FindCloseChangeNotification(h));
    EXPECT_EQ(FindFirstChangeNotificationW(u"C:\\aucun", FALSE, 1), INVALID_HANDLE_VALUE);
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
}

TEST(MemoirePartagee, GoesWithItsLastHandle)
{
    // The process number keeps the name apart from that of another run.
    const std::u16string sNom = u"Local\\essai/" + sLarge(std::to_string(GetCurrentProcessId()));
    EXPECT_EQ(OpenFileMappingW(0, FALSE, sNom.c_str()), nullptr);
    // INVALID_HANDLE_VALUE asks for memory without a file behind it, here 8 bytes.
    const HANDLE h = CreateFileMappingW(INVALID_HANDLE_VALUE, nullptr, PAGE_READWRITE, 0, 8, sNom.c_str());
    auto* p = static_cast<char*>(MapViewOfFile(h, FILE_MAP_ALL_ACCESS, 0, 0, 8));
    ASSERT_NE(p, nullptr);
    std::strcpy(p, "abc");
    // Creating under a name in use succeeds and opens the same memory; only the error code tells
    // the difference.
    const HANDLE h2 = CreateFileMappingW(INVALID_HANDLE_VALUE, nullptr, PAGE_READWRITE, 0, 8, sNom.c_str());
    EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
    // A size of 0 maps the whole of it, while 9 bytes out of 8 are refused below.
    const void* p2 = MapViewOfFile(h2, FILE_MAP_READ, 0, 0, 0);
    EXPECT_STREQ(static_cast<const char*>(p2), "abc");
    EXPECT_EQ(MapViewOfFile(h2, FILE_MAP_READ, 0, 0, 9), nullptr);
    EXPECT_TRUE(UnmapViewOfFile(p2));
    EXPECT_FALSE(UnmapViewOfFile(p2));
    CloseHandle(h2);

    CloseHandle(h);
    const HANDLE h3 = OpenFileMappingW(0, FALSE, sNom.c_str()); // the view still holds it
    EXPECT_NE(h3, nullptr);
    CloseHandle(h3);
    // The last view was all that still held the memory, so its name is gone afterwards.
    EXPECT_TRUE(UnmapViewOfFile(p));
    EXPECT_EQ(OpenFileMappingW(0, FALSE, sNom.c_str()), nullptr);
    EXPECT_EQ(CreateFileMappingW(INVALID_HANDLE_VALUE, nullptr, PAGE_READWRITE, 0, 0, nullptr), nullptr);
}

TEST_F(Fichiers, IniKeepsWhatItDoesNotChange)
{
    Ecrit("a.ini", "; note\r\n[Un]\r\nNombre = -12abc\r\nTexte=\"a b\"\r\n\r\n[DEUX]\r\nvide=\r\n");
    // Reads through a name in another case, with "defaut" as the sign of a missing key. A null key
    // or section returns a list of names with a null after each; n counts those nulls, and they
    // become bars to be compared.
    const auto sCle = [](LPCWSTR pszSection, LPCWSTR pszCle, DWORD nMax = 100) {
        char16_t sz[100];
        const DWORD n = GetPrivateProfileStringW(pszSection, pszCle, u"defaut", sz, nMax, u"C:\\A.INI");
        std::u16string s(sz, n);
        std::ranges::replace(s, u'\0', u'|');
        return s8Bits(s);
    };
    // Reading stops at the first character that is no digit, so "-12abc" gives -12.
    EXPECT_EQ(static_cast<int>(GetPrivateProfileIntW(u"UN", u"nombre", 5, u"C:\\a.ini")), -12);
    EXPECT_EQ(static_cast<int>(GetPrivateProfileIntW(u"un", u"absent", -1, u"C:\\a.ini")), -1);
    EXPECT_EQ(static_cast<int>(GetPrivateProfileIntW(u"un", u"nombre", -1, u"C:\\b.ini")), -1);
    EXPECT_EQ(GetProfileIntW(u"windows", u"DragScrollInset", 11), 11u);
    EXPECT_EQ(sCle(u"un", u"texte"), "a b");
    // Room for 3 characters holds two and the null.
    EXPECT_EQ(sCle(u"un", u"texte", 3), "a ");
    // A key without a value is empty and doesn't fall back on the default.
    EXPECT_EQ(sCle(u"deux", u"vide"), "");
    EXPECT_EQ(sCle(u"deux", u"texte"), "defaut");
    EXPECT_EQ(sCle(u"un", nullptr), "Nombre|Texte|");
    EXPECT_EQ(sCle(nullptr, nullptr), "Un|DEUX|");

    // An existing key is replaced where it stands and takes the new spelling. A new key goes
    // behind the last one of its section, before the blank line, and a new section goes to the
    // end. A null value removes the key, a null key the whole section.
    EXPECT_TRUE(WritePrivateProfileStringW(u"un", u"TEXTE", u"été", u"C:\\a.ini"));
    EXPECT_TRUE(WritePrivateProfileStringW(u"un", u"neuf", u"1", u"C:\\a.ini"));
    EXPECT_TRUE(WritePrivateProfileStringW(u"trois", u"x", u"2", u"C:\\a.ini"));
    EXPECT_TRUE(WritePrivateProfileStringW(u"deux", nullptr, nullptr, u"C:\\a.ini"));
    EXPECT_TRUE(WritePrivateProfileStringW(u"un", u"nombre", nullptr, u"C:\\a.ini"));
    // The comment and the line ends are untouched, and the accented letters take one byte each.
    EXPECT_EQ(sLit("a.ini"), "; note\r\n[Un]\r\nTEXTE=\xE9t\xE9\r\nneuf=1\r\n\r\n[trois]\r\nx=2\r\n");
    // A line break in a value would start a line of its own and here add a section, so it is
    // refused.
    EXPECT_FALSE(WritePrivateProfileStringW(u"un", u"x", u"1\n[autre]", u"C:\\a.ini"));
    EXPECT_TRUE(WritePrivateProfileStringW(u"un", u"grec", u"\u03B1", u"C:\\a.ini")); // needs a wider encoding
    EXPECT_EQ(sCle(u"un", u"grec"), "\u03B1");
    // The older value still reads correctly after the change of encoding.
    EXPECT_EQ(sCle(u"un", u"texte"), "été");
}

TEST_F(Fichiers, ShellKnowsFoldersDocumentsAndDrops)
{
    char16_t sz[MAX_PATH];
    EXPECT_TRUE(SHGetSpecialFolderPathW(nullptr, sz, CSIDL_LOCAL_APPDATA, TRUE));
    EXPECT_NE(GetFileAttributesW(sz), INVALID_FILE_ATTRIBUTES);
    EXPECT_TRUE(sCheminReel(sz).starts_with(m_clRacine.string())) << "outside the drives of the test";

    std::u16string sOuvert;
    FixeOuvreDocument([&](const std::u16string& sVerbe, const std::u16string& sFichier) {
        sOuvert = sVerbe + u" " + sFichier;
        return true;
    });
    Ecrit("a.txt", "");
    // ShellExecuteW returns a number above 32 for success and an error code otherwise.
    const auto nOuvre = [](LPCWSTR psz) {
        return reinterpret_cast<ULONG_PTR>(ShellExecuteW(nullptr, u"edit", psz, nullptr, nullptr, SW_SHOW));
    };
    EXPECT_GT(nOuvre(u"C:\\x\\..\\a.txt"), 32u);
    // The opener gets the full name, with "x\.." already resolved.
    EXPECT_EQ(s8Bits(sOuvert), "edit C:\\a.txt");
    EXPECT_EQ(nOuvre(u"C:\\absent.txt"), ERROR_FILE_NOT_FOUND);
    // The opener refers to a local string and must not outlive this test.
    FixeOuvreDocument({});

    const std::u16string tab[] = {u"C:\\a.txt", u"C:\\b"};
    const auto hDrop = static_cast<HDROP>(hCreeListeFichiers(tab, {3, 4}));
    // The index 0xFFFFFFFF asks for the number of files.
    EXPECT_EQ(DragQueryFileW(hDrop, 0xFFFFFFFF, nullptr, 0), 2u);
    // Without a buffer the call returns the length without the null: "C:\a.txt" has 8 characters.
    EXPECT_EQ(DragQueryFileW(hDrop, 0, nullptr, 0), 8u);
    EXPECT_EQ(DragQueryFileW(hDrop, 1, sz, MAX_PATH), 4u);
    EXPECT_EQ(s8Bits(sz), "C:\\b");
    EXPECT_EQ(DragQueryFileW(hDrop, 2, sz, MAX_PATH), 0u);
    POINT pt;
    EXPECT_TRUE(DragQueryPoint(hDrop, &pt));
    EXPECT_EQ(pt, (POINT{3, 4}));
    GlobalFree(hDrop);
    // A list that has been freed counts as empty.
    EXPECT_EQ(DragQueryFileW(hDrop, 0xFFFFFFFF, nullptr, 0), 0u);

    // GHND clears the block, so the offset to the names reads as 0 and no file may be counted.
    const auto hTronque = static_cast<HDROP>(GlobalAlloc(GHND, 22)); // says nothing of where its names begin
    EXPECT_EQ(DragQueryFileW(hTronque, 0xFFFFFFFF, nullptr, 0), 0u);
    GlobalFree(hTronque);
}
