/*
 * Serves the Windows calls that take file names instead of open handles, by means of POSIX calls.
 * A name goes through sCheminReel to become a real path; calls that change something then ask
 * bEcriturePermise, which may rewrite that path, so it has to run before the system call that uses
 * it. Failures of system calls are turned from errno into the last error by ErreurFichier. A
 * search reads and sorts the names of its folder once, keeps them in a kernel object behind the
 * handle, and looks up dates and sizes as each entry is handed out.
 */
#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace fs = std::filesystem;

constexpr DWORD ERROR_DIRECTORY = 267;

// ---- Attributes and dates -------------------------------------------------------------------------------------------

namespace {
constexpr std::int64_t nSecondes1601 = 11'644'473'600; // from 1601 to 1970

// statx has a timestamp type of its own, with the field names of timespec but other types; the
// template reads either and builds what stFileTime takes.
template <class T>
FILETIME stDate(const T& st)
{
    return stFileTime({.tv_sec = static_cast<time_t>(st.tv_sec), .tv_nsec = st.tv_nsec});
}

// The real name of a file that exists, with what is known of it.
bool bTrouve(LPCWSTR pszChemin, std::string& sReel, struct stat& st)
{
    if (!pszChemin || !*pszChemin) return SetLastError(ERROR_PATH_NOT_FOUND), false;
    sReel = sCheminReel(pszChemin);
    // sCheminReel has already set the last error when it gives nothing.
    if (sReel.empty()) return false;
    if (stat(sReel.c_str(), &st) == 0) return true;
    ErreurFichier(errno, sReel);
    return false;
}

// Reads errno, so the system call has to stand directly in the argument, with nothing after it
// that could change errno.
bool bReussi(int nResultat, const std::string& sReel)
{
    if (nResultat == 0) return true;
    ErreurFichier(errno, sReel);
    return false;
}
} // namespace

FILETIME stFileTime(const timespec& st)
{
    // A FILETIME counts steps of 100 ns from 1601: second 0 of 1970 gives 116,444,736,000,000,000.
    // What is finer than 100 ns is lost.
    const std::int64_t n = (st.tv_sec + nSecondes1601) * 10'000'000 + st.tv_nsec / 100;
    return {static_cast<DWORD>(n), static_cast<DWORD>(n >> 32)};
}

timespec stTimespec(const FILETIME& ft)
{
    // The value is signed so that dates before 1970 come out as negative seconds.
    const auto n = static_cast<std::int64_t>(static_cast<QWORD>(ft.dwHighDateTime) << 32 | ft.dwLowDateTime);
    // The remainder is in steps of 100 ns: 15,000,000 is one second and 5,000,000 steps, hence
    // 500,000,000 ns.
    return {.tv_sec = n / 10'000'000 - nSecondes1601, .tv_nsec = n % 10'000'000 * 100};
}

bool bLitDates(const char* pszReel, stDATES& st)
{
    struct statx stx = {};
    // With no flags statx follows links, as the stat in bTrouve does, so dates and size belong to
    // the same file.
    if (statx(AT_FDCWD, pszReel, 0, STATX_BASIC_STATS | STATX_BTIME, &stx) != 0) return false;
    // Not all file systems keep a date of birth. Without the bit in stx_mask the field means
    // nothing, and the date of the last change stands in.
    const bool bNaissance = stx.stx_mask & STATX_BTIME;
    st = {stDate(bNaissance ? stx.stx_btime : stx.stx_mtime), stDate(stx.stx_atime), stDate(stx.stx_mtime)};
    return true;
}

DWORD nAttributs(const struct stat& st)
{
    // A folder never shows as read-only, whatever its rights; for a file the owner's write bit
    // alone decides, so 0444 and 0464 are both read-only.
    if (S_ISDIR(st.st_mode)) return FILE_ATTRIBUTE_DIRECTORY;
    return FILE_ATTRIBUTE_ARCHIVE | (st.st_mode & S_IWUSR ? 0 : FILE_ATTRIBUTE_READONLY);
}

DWORD GetFileAttributesW(LPCWSTR pszChemin)
{
    std::string sReel;
    struct stat st = {};
    return bTrouve(pszChemin, sReel, st) ? nAttributs(st) : INVALID_FILE_ATTRIBUTES;
}

BOOL GetFileAttributesExW(LPCWSTR pszChemin, int nNiveau, WIN32_FILE_ATTRIBUTE_DATA* pstDonnees)
{
    std::string sReel;
    struct stat st = {};
    if (nNiveau != 0 || !pstDonnees) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    stDATES stDates = {};
    if (!bTrouve(pszChemin, sReel, st) || !bLitDates(sReel.c_str(), stDates)) return FALSE;
    // The size that stat gives for a folder is a matter of the file system, so it is reported as
    // 0.
    const auto nTaille = S_ISDIR(st.st_mode) ? 0 : static_cast<QWORD>(st.st_size);
    *pstDonnees = {nAttributs(st),
                   stDates.ftCreation,
                   stDates.ftAcces,
                   stDates.ftEcriture,
                   static_cast<DWORD>(nTaille >> 32),
                   static_cast<DWORD>(nTaille)};
    return TRUE;
}

// Of the attributes asked for, the read-only bit alone has an effect; the others are accepted and
// dropped.
BOOL SetFileAttributesW(LPCWSTR pszChemin, DWORD nAttributs)
{
    std::string sReel;
    struct stat st = {};
    if (!bTrouve(pszChemin, sReel, st)) return FALSE;
    if (S_ISDIR(st.st_mode)) return TRUE; // the bit means nothing for a folder
    if (!bEcriturePermise(sReel)) return FALSE;
    // Setting the bit takes writing from everybody, clearing it gives writing back to the owner
    // alone: 0664 becomes 0444, then 0644.
    const mode_t nMode = nAttributs & FILE_ATTRIBUTE_READONLY ? st.st_mode & ~mode_t{0222} : st.st_mode | S_IWUSR;
    return bReussi(chmod(sReel.c_str(), nMode & 07777), sReel);
}

// Lets those who may write in a folder also use what is newly made in it. It works on an open
// descriptor, and when something fails the rights simply stay as they were.
void PrendDroitsDuDossier(int nFd, const std::string& sReel)
{
    struct stat st = {}, stDossier = {};
    if (fstat(nFd, &st) != 0 || stat(fs::path(sReel).parent_path().c_str(), &stDossier) != 0) return;
    // A sticky folder, such as the usual /tmp, is open to all without its files being shared, so
    // nothing is taken over from it.
    const mode_t nEcriture = stDossier.st_mode & S_ISVTX ? 0 : stDossier.st_mode & (S_IWGRP | S_IWOTH);
    // Shifting a write bit left gives the read bit, right the execute bit. Under a folder with
    // 0775, nEcriture is 020: a file gets 060, a folder 070.
    const mode_t nDroits = nEcriture | nEcriture << 1 | (S_ISDIR(st.st_mode) ? nEcriture >> 1 : 0); // reads, enters
    // The group has to change first: if that fails, the group bits would open the file to a group
    // other than the folder's. The -1 leaves the owner alone.
    if ((st.st_mode & nDroits) != nDroits && fchown(nFd, static_cast<uid_t>(-1), stDossier.st_gid) == 0)
        fchmod(nFd, (st.st_mode | nDroits) & 07777);
}

int _wstat64(LPCWSTR pszChemin, struct stat* pstStatut)
{
    std::string sReel;
    // The null test must stay first, since the next call binds a reference to *pstStatut.
    return pstStatut && bTrouve(pszChemin, sReel, *pstStatut) ? 0 : -1;
}

// ---- Deleting, moving, copying --------------------------------------------------------------------------------------

BOOL DeleteFileW(LPCWSTR pszChemin)
{
    if (!pszChemin || !*pszChemin) return SetLastError(ERROR_PATH_NOT_FOUND), FALSE;
    std::string sReel = sCheminReel(pszChemin);
    struct stat st = {};
    // lstat looks at a link itself, so one whose target is gone can still be deleted. For the same
    // reason bEcriturePermise is told that the link alone is meant.
    if (sReel.empty() || !bReussi(lstat(sReel.c_str(), &st), sReel) || !bEcriturePermise(sReel, true)) return FALSE;
    // unlink asks for rights on the folder alone; without this test a read-only file would go too.
    if (S_ISDIR(st.st_mode) || !(st.st_mode & S_IWUSR)) return SetLastError(ERROR_ACCESS_DENIED), FALSE;
    // unlink also succeeds on a file that is still open, so bPartageEffacement has to be asked
    // before it.
    return bPartageEffacement(sReel) && bReussi(unlink(sReel.c_str()), sReel);
}

namespace {
// The last part of a name as it was written, which a move may use to change its case alone.
std::string sNomVoulu(const std::string& sReel, LPCWSTR pszChemin)
{
    const std::u16string s = sCheminComplet(pszChemin);
    const std::size_t nFin = s.find_last_not_of(u'\\');
    // For "C:\Data\" nFin is 6 and nDebut 3, which gives "Data" without the backslash at the end.
    const std::size_t nDebut = s.rfind(u'\\', nFin) + 1;
    return sReel.substr(0, sReel.rfind('/') + 1) + s8Bits(s.substr(nDebut, nFin + 1 - nDebut));
}

// A copy beside the destination that then takes its place: a failure leaves what was there.
bool bCopie(const std::string& sSource, const std::string& sDest)
{
    // It lies in the same folder, so that the rename stays within one file system. The process and
    // thread numbers keep copies that run at the same time apart.
    const std::string sProvisoire = sDest + "~" + std::to_string(getpid()) + "-" + std::to_string(GetCurrentThreadId());
    std::error_code eErreur;
    // copy_file refuses a destination that exists, so a remnant with the same numbers has to go
    // first.
    unlink(sProvisoire.c_str());
    fs::copy_file(sSource, sProvisoire, eErreur); // a new file: a link of that name isn't followed
    // copy_file gives the new file the present time, while a Windows copy keeps the date of the
    // last change.
    if (!eErreur) fs::last_write_time(sProvisoire, fs::last_write_time(sSource, eErreur), eErreur);
    if (!eErreur) fs::rename(sProvisoire, sDest, eErreur);
    if (!eErreur) return true;
    ErreurFichier(eErreur.value(), sDest);
    unlink(sProvisoire.c_str());
    return false;
}

// Whether a file that is there may be replaced.
bool bRemplacable(const std::string& sReel, const struct stat& st)
{
    // The rename in the callers would replace a read-only file without asking, so this has to be
    // tested beforehand. Each refusal here sets the last error itself.
    if (S_ISDIR(st.st_mode) || !(st.st_mode & S_IWUSR)) return SetLastError(ERROR_ACCESS_DENIED), false;
    return bPartageEcriture(sReel) && bPartageEffacement(sReel);
}

// What a file holds, or the names in a folder, no longer only in memory. Some file systems can't be asked for it.
bool bSurDisque(const std::string& sReel)
{
    // O_NONBLOCK keeps open from waiting for a writer when the name is a pipe.
    const int nFd = open(sReel.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
    // What can't be opened for reading may still be moved, so this doesn't count as a failure.
    if (nFd < 0) return true;
    const bool bFait = fsync(nFd) == 0 || errno == EINVAL;
    // Before close, which may change errno.
    if (!bFait) ErreurFichier(errno, sReel);
    close(nFd);
    return bFait;
}
} // namespace

BOOL MoveFileExW(LPCWSTR pszSource, LPCWSTR pszDest, DWORD nOptions)
{
    std::string sSource;
    struct stat stSource = {}, stDest = {};
    if (!pszDest || !*pszDest) return SetLastError(ERROR_PATH_NOT_FOUND), FALSE;
    if (!bTrouve(pszSource, sSource, stSource)) return FALSE;
    std::string sDest = sCheminReel(pszDest);
    // rename acts on a link and not on its target, so both names are checked with bLienSeul set.
    if (sDest.empty() || !bEcriturePermise(sSource, true) || !bEcriturePermise(sDest, true) ||
        !bPartageEffacement(sSource))
        return FALSE;

    if (stat(sDest.c_str(), &stDest) == 0) {
        // Moving "a.txt" to "A.TXT" ends here, as sCheminReel finds "a.txt" for both. rename would
        // then do nothing, so the last part is taken as the caller wrote it.
        if (stDest.st_ino == stSource.st_ino && stDest.st_dev == stSource.st_dev)
            sDest = sNomVoulu(sDest, pszDest);
        else if (!(nOptions & MOVEFILE_REPLACE_EXISTING))
            return SetLastError(ERROR_ALREADY_EXISTS), FALSE;
        else if (!bRemplacable(sDest, stDest))
            return FALSE;
    }
    // Else a failure of the power could leave the name with nothing behind it.
    const bool bAttend = nOptions & MOVEFILE_WRITE_THROUGH;
    if (bAttend && !bSurDisque(sSource)) return FALSE;
    if (rename(sSource.c_str(), sDest.c_str()) == 0) {
        // The new name is stored in the folder of the destination, which needs its own sync. The
        // move has happened by now, so a failure here no longer changes the result.
        if (bAttend) bSurDisque(sDest.substr(0, sDest.rfind('/') + 1));
        return TRUE;
    }
    // rename can't cross file systems. The source goes once the copy is in place; if it can't be
    // deleted, both files stay and the call fails.
    if (errno == EXDEV && S_ISREG(stSource.st_mode) && nOptions & MOVEFILE_COPY_ALLOWED)
        return bCopie(sSource, sDest) && bReussi(unlink(sSource.c_str()), sSource);
    ErreurFichier(errno, sDest);
    return FALSE;
}

BOOL MoveFileW(LPCWSTR pszSource, LPCWSTR pszDest) { return MoveFileExW(pszSource, pszDest, MOVEFILE_COPY_ALLOWED); }

BOOL CopyFileW(LPCWSTR pszSource, LPCWSTR pszDest, BOOL bRefuseExistant)
{
    std::string sSource;
    struct stat stSource = {}, stDest = {};
    if (!pszDest || !*pszDest) return SetLastError(ERROR_PATH_NOT_FOUND), FALSE;
    if (!bTrouve(pszSource, sSource, stSource)) return FALSE;
    std::string sDest = sCheminReel(pszDest);
    if (sDest.empty() || !bEcriturePermise(sDest, true)) return FALSE;
    if (!S_ISREG(stSource.st_mode)) return SetLastError(ERROR_ACCESS_DENIED), FALSE;
    // stat looks through a link at the destination, but the rename in bCopie replaces the link
    // itself, which fits the bLienSeul given above.
    if (stat(sDest.c_str(), &stDest) == 0) {
        if (bRefuseExistant) return SetLastError(ERROR_FILE_EXISTS), FALSE;
        // A file can't be copied onto itself, under whichever name. With bRefuseExistant the
        // answer was already ERROR_FILE_EXISTS.
        if (stDest.st_ino == stSource.st_ino && stDest.st_dev == stSource.st_dev)
            return SetLastError(ERROR_SHARING_VIOLATION), FALSE;
        if (!bRemplacable(sDest, stDest)) return FALSE;
    }
    return bCopie(sSource, sDest);
}

BOOL CreateDirectoryW(LPCWSTR pszChemin, void*)
{
    if (!pszChemin || !*pszChemin) return SetLastError(ERROR_PATH_NOT_FOUND), FALSE;
    std::string sReel = sCheminReel(pszChemin);
    if (sReel.empty() || !bEcriturePermise(sReel, true)) return FALSE;
    if (mkdir(sReel.c_str(), 0777) == 0) {
        // O_NOFOLLOW keeps the rights from going to the target of a link of that name. The folder
        // counts as made even if this open fails.
        const int nFd = open(sReel.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
        if (nFd >= 0) PrendDroitsDuDossier(nFd, sReel), close(nFd);
        return TRUE;
    }
    // For mkdir this means that a folder above is missing, so the choice that ErreurFichier makes
    // for ENOENT isn't needed.
    if (errno == ENOENT)
        SetLastError(ERROR_PATH_NOT_FOUND);
    else
        ErreurFichier(errno, sReel);
    return FALSE;
}

BOOL RemoveDirectoryW(LPCWSTR pszChemin)
{
    std::string sReel;
    struct stat st = {};
    // bTrouve follows links, so a link to a folder passes the next test as a folder.
    if (!bTrouve(pszChemin, sReel, st)) return FALSE;
    if (!S_ISDIR(st.st_mode)) return SetLastError(ERROR_DIRECTORY), FALSE;
    if (!bEcriturePermise(sReel, true)) return FALSE;
    // Of a link to a folder only the link goes.
    const bool bLien = lstat(sReel.c_str(), &st) == 0 && S_ISLNK(st.st_mode);
    // rmdir refuses a link as well as a folder that still holds something; the latter is reported
    // as ERROR_DIR_NOT_EMPTY.
    return bReussi(bLien ? unlink(sReel.c_str()) : rmdir(sReel.c_str()), sReel);
}

// ---- Search ---------------------------------------------------------------------------------------------------------

namespace {
// "*" is any text, "?" one character or none before a dot or the end; "name.*" also takes a name without ending.
bool bCorrespond(std::u16string_view sModele, std::u16string_view sNom)
{
    // nEtoile is the last star met and nReprise the end of the text it has taken so far. On a
    // mismatch the star takes one character more: "*.txt" on "a.b.txt" fails at "b", starts again
    // further on and ends at the second dot.
    std::size_t m = 0, n = 0, nEtoile = sModele.npos, nReprise = 0;
    const auto bJoker = [&](std::size_t i) { return i < sModele.size() && (sModele[i] == u'*' || sModele[i] == u'?'); };
    for (;;) {
        // Zero stands for the end of either text, which saves the branches below from testing
        // bounds.
        const char16_t cModele = m < sModele.size() ? sModele[m] : 0;
        const char16_t cNom = n < sNom.size() ? sNom[n] : 0;
        if (!cModele && !cNom) return true;
        if (cModele == u'*') {
            nEtoile = m++;
            nReprise = n;
        } else if (cModele == u'?') {
            m++;
            // Before a dot or the end the name stays where it is: "ab?.txt" also takes "ab.txt".
            n += cNom && cNom != u'.';
        } else if (cModele == u'.' && !cNom && bJoker(m + 1)) {
            // "name.*" on "name": the dot is passed over and the star then takes nothing.
            m++;
        } else if (cModele && towupper(cModele) == towupper(cNom)) {
            m++, n++;
        } else {
            // Without a star, or once it has taken the whole name, nothing is left to try.
            // nReprise grows each time, so the loop ends.
            if (nEtoile == sModele.npos || nReprise >= sNom.size()) return false;
            m = nEtoile + 1;
            n = ++nReprise;
        }
    }
}

// One running search, held by its handle. The names are fixed at the start, so files made later
// don't appear, while dates and attributes are read at each step.
class CRecherche : public CObjetNoyau
{
public:
    CRecherche(std::string sDossier, std::vector<std::string> tabNoms)
        : m_sDossier(std::move(sDossier)), m_tabNoms(std::move(tabNoms))
    {
    }

    // What went since the search began is passed over.
    bool bSuivant(WIN32_FIND_DATAW* pst)
    {
        while (m_nSuivant < m_tabNoms.size()) {
            // The position moves on before the tests, so that an entry passed over isn't tried
            // again.
            const std::string& sNom = m_tabNoms[m_nSuivant++];
            const std::string sReel = m_sDossier + "/" + sNom;
            struct stat st = {};
            stDATES stDates = {};
            const std::u16string s = sLarge(sNom);
            // stat fails on a link without a target, which is thus left out too. The length test
            // leaves room for the closing zero that wcscpy writes.
            if (stat(sReel.c_str(), &st) != 0 || !bLitDates(sReel.c_str(), stDates) || s.size() >= MAX_PATH) continue;
            const auto nTaille = S_ISDIR(st.st_mode) ? 0 : static_cast<QWORD>(st.st_size);
            *pst = {.dwFileAttributes = nAttributs(st),
                    .ftCreationTime = stDates.ftCreation,
                    .ftLastAccessTime = stDates.ftAcces,
                    .ftLastWriteTime = stDates.ftEcriture,
                    .nFileSizeHigh = static_cast<DWORD>(nTaille >> 32),
                    .nFileSizeLow = static_cast<DWORD>(nTaille),
                    .dwReserved0 = 0,
                    .dwReserved1 = 0,
                    .cFileName = {},
                    .cAlternateFileName = {}};
            wcscpy(pst->cFileName, s.c_str());
            return true;
        }
        return false;
    }

private:
    const std::string m_sDossier;
    const std::vector<std::string> m_tabNoms;
    std::size_t m_nSuivant = 0;
};

std::vector<std::string> tabNoms(const std::string& sDossier, const std::u16string& sModele, bool bRacine)
{
    std::vector<std::pair<std::u16string, std::string>> tab; // with the name to sort by
    const auto Ajoute = [&](const std::string& sNom) {
        std::u16string s = sLarge(sNom);
        // Names that Windows can't express, such as "a:b" or "a.", are left out since no call
        // could open them. "." and ".." would fail that test for their dots and are let through by
        // name.
        if (!bNommable(s) && sNom != "." && sNom != "..") return;
        if (sModele != u"*" && !bCorrespond(sModele, s)) return;
        // The capitals serve for sorting alone; names that differ by case only are then put in
        // order by their spelling on the disk.
        CharUpperW(s.data());
        tab.emplace_back(std::move(s), sNom);
    };
    // directory_iterator leaves these two out, and the root of a drive doesn't have them on
    // Windows.
    if (!bRacine) Ajoute("."), Ajoute("..");
    std::error_code eErreur;
    // If the folder can't be opened, the iterator is at its end at once and adds nothing.
    for (const auto& cl : fs::directory_iterator(sDossier, eErreur)) Ajoute(cl.path().filename().string());
    std::ranges::sort(tab);
    std::vector<std::string> tabResultat;
    for (auto& [sCle, sNom] : tab) tabResultat.push_back(std::move(sNom));
    return tabResultat;
}
} // namespace

HANDLE FindFirstFileW(LPCWSTR pszModele, WIN32_FIND_DATAW* pstDonnees)
{
    if (!pszModele || !pstDonnees) return SetLastError(ERROR_INVALID_PARAMETER), INVALID_HANDLE_VALUE;
    std::u16string s = pszModele;
    // Without a separator npos + 1 is 0, so the whole text is the pattern and the current folder
    // is searched. The colon counts for "C:*.txt".
    const std::size_t nSeparateur = s.find_last_of(u"\\/:");
    std::u16string sModele = s.substr(nSeparateur + 1);
    const std::u16string sDossier = nSeparateur == s.npos ? u"." : s.substr(0, nSeparateur + 1);
    if (sModele.empty()) return SetLastError(ERROR_FILE_NOT_FOUND), INVALID_HANDLE_VALUE;
    // On Windows both mean every name, with or without a dot; for "*" tabNoms needs no comparison.
    if (sModele == u"*.*") sModele = u"*";

    const std::string sReel = sCheminReel(sDossier);
    if (sReel.empty()) return INVALID_HANDLE_VALUE;
    struct stat st = {};
    if (stat(sReel.c_str(), &st) != 0 || !S_ISDIR(st.st_mode))
        return SetLastError(ERROR_PATH_NOT_FOUND), INVALID_HANDLE_VALUE;

    // A root such as "C:\" has three characters.
    const bool bRacine = sCheminComplet(sDossier).size() <= 3;
    const auto pcl = std::make_shared<CRecherche>(sReel, tabNoms(sReel, sModele, bRacine));
    // The first entry is read before the handle is made, so a search without a result leaves
    // nothing to close.
    if (!pcl->bSuivant(pstDonnees)) return SetLastError(ERROR_FILE_NOT_FOUND), INVALID_HANDLE_VALUE;
    return hAjouteObjet(pcl);
}

HANDLE FindFirstFileExW(LPCWSTR pszModele, int nNiveau, WIN32_FIND_DATAW* pstDonnees, int nRecherche, void* pFiltre,
                        DWORD)
{
    // Levels 0 and 1 differ in the short name, which bSuivant leaves empty anyway, so both take
    // the same way.
    if (nNiveau < 0 || nNiveau > 1 || nRecherche != 0 || pFiltre)
        return SetLastError(ERROR_INVALID_PARAMETER), INVALID_HANDLE_VALUE;
    return FindFirstFileW(pszModele, pstDonnees);
}

BOOL FindNextFileW(HANDLE h, WIN32_FIND_DATAW* pstDonnees)
{
    const auto pcl = pclObjetDe<CRecherche>(h);
    if (!pcl) return FALSE;
    if (!pstDonnees) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    if (pcl->bSuivant(pstDonnees)) return TRUE;
    // Callers tell the normal end of a search from a failure by this code.
    SetLastError(ERROR_NO_MORE_FILES);
    return FALSE;
}

// The type is tested first, so that a handle of another kind isn't closed by mistake.
BOOL FindClose(HANDLE h) { return pclObjetDe<CRecherche>(h) && CloseHandle(h); }
