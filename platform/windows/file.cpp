/*
 * Carries out the Win32 calls for files with POSIX descriptors. CreateFileW resolves the path,
 * checks the creation mode, opens the file, places the marks of the share mode and only then
 * empties it, and hands out a handle to a CFichier. The other calls get that object back through
 * pclFichier, which also checks the access asked for at opening. Marks and locked ranges are both
 * locks of the system on the same file: ranges stay below nDebutMarques and marks begin there, so
 * the two don't meet.
 */
#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"

#include <algorithm>
#include <fcntl.h>
#include <unistd.h>
#include <vector>

// ---- Share modes ----------------------------------------------------------------------------------------------------
//
// Each open file holds shared locks on bytes far beyond any content, one for each thing that it does or denies. They
// belong to the open file and not to the process, so one rule serves for this process and for others, and they vanish
// with whoever held them.

namespace {
// off_t ends at 2^63 - 1, so the marks fit above 2^62. The system allows locks beyond the end of a
// file.
constexpr off_t nDebutMarques = off_t{1} << 62;

// Bit i of a mask stands for the byte nDebutMarques + i, so a new mark needs the next bit and a
// higher nNbMarques.
enum eMARQUE : DWORD
{
    Lit = 1,
    Ecrit = 2,
    RefuseLecture = 4,
    RefuseEcriture = 8,
    RefuseEffacement = 16
};
constexpr int nNbMarques = 5;

struct flock stVerrou(short nGenre, off_t nDebut, off_t nLongueur)
{
    // The zeros matter: the F_OFD commands refuse a lock whose l_pid isn't 0.
    struct flock st = {};
    st.l_type = nGenre;
    st.l_whence = SEEK_SET;
    st.l_start = nDebut;
    st.l_len = nLongueur;
    return st;
}

// Asks whether an exclusive lock could be placed, without placing it. A shared lock of another
// open file is enough to prevent that, while the marks held through nFd itself don't count. The
// system writes F_UNLCK into l_type when nothing is in the way.
bool bMarqueAilleurs(int nFd, DWORD nMarques)
{
    for (int i = 0; i < nNbMarques; i++) {
        if (!(nMarques >> i & 1)) continue;
        struct flock st = stVerrou(F_WRLCK, nDebutMarques + i, 1);
        if (fcntl(nFd, F_OFD_GETLK, &st) == 0 && st.l_type != F_UNLCK) return true;
    }
    return false;
}

// Answers false when somebody else's use and this one exclude each other.
bool bPoseMarques(int nFd, DWORD nMarques)
{
    const auto Pose = [&](short nGenre) {
        for (int i = 0; i < nNbMarques; i++) {
            struct flock st = stVerrou(nGenre, nDebutMarques + i, 1);
            if (nMarques >> i & 1) fcntl(nFd, F_OFD_SETLK, &st);
        }
    };
    // Each use is opposed to its denial. Reading while sharing only reading holds Lit,
    // RefuseEcriture and RefuseEffacement, 1 + 8 + 16 = 25, and looks for RefuseLecture and Ecrit,
    // 4 + 2 = 6: a writer elsewhere makes it fail.
    DWORD nContraires = 0;
    if (nMarques & Lit) nContraires |= RefuseLecture;
    if (nMarques & Ecrit) nContraires |= RefuseEcriture;
    if (nMarques & RefuseLecture) nContraires |= Lit;
    if (nMarques & RefuseEcriture) nContraires |= Ecrit;
    // Marks are placed before looking. If two opened at once and both looked first, neither would
    // see the other; this way at least one of them does.
    Pose(F_RDLCK);
    if (!bMarqueAilleurs(nFd, nContraires)) return true;
    Pose(F_UNLCK);
    return false;
}

bool bSansMarque(const std::string& sReel, DWORD nMarques)
{
    // O_NONBLOCK keeps the open from waiting when the path is a pipe without a writer.
    const int nFd = open(sReel.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
    if (nFd < 0) return true;
    const bool bLibre = !bMarqueAilleurs(nFd, nMarques);
    // Closing drops no marks of this process, as these locks belong to the other open files. With
    // ordinary POSIX locks it would release them all.
    close(nFd);
    if (!bLibre) SetLastError(ERROR_SHARING_VIOLATION);
    return bLibre;
}
} // namespace

bool bPartageEffacement(const std::string& sReel) { return bSansMarque(sReel, RefuseEffacement); }
bool bPartageEcriture(const std::string& sReel) { return bSansMarque(sReel, RefuseEcriture); }

// ---- Open files -----------------------------------------------------------------------------------------------------

namespace {
class CFichier : public CObjetNoyau
{
public:
    CFichier(int nFd, std::string sReel, DWORD nAcces, bool bEfface)
        : m_nFd(nFd), m_sReel(std::move(sReel)), m_nAcces(nAcces), m_bEfface(bEfface)
    {
    }
    ~CFichier() override
    {
        // The name goes while the marks are still held; closing the descriptors then releases
        // marks and ranges.
        if (m_bEfface) unlink(m_sReel.c_str());
        if (m_nFdVerrous >= 0) close(m_nFdVerrous);
        close(m_nFd);
    }

    int nFd() const { return m_nFd; }
    const std::string& sReel() const { return m_sReel; }
    bool bAcces(DWORD nAcces) const { return (m_nAcces & nAcces) != 0; }

    bool bVerrouille(off_t nDebut, off_t nLongueur, bool bExclusif, bool bAttend);
    bool bDeverrouille(off_t nDebut, off_t nLongueur);

private:
    struct stPLAGE
    {
        off_t nDebut, nLongueur;
        bool bExclusif;
    };

    const int m_nFd;
    const std::string m_sReel;
    const DWORD m_nAcces;
    const bool m_bEfface; // when closed

    // Guards the list of ranges and the opening of m_nFdVerrous, which stays -1 until the first
    // lock.
    std::mutex m_clVerrou;
    std::vector<stPLAGE> m_tabPlages;
    int m_nFdVerrous = -1;
};

// An exclusive lock needs a file open for writing, which the handle itself may not be.
int nOuvrePourVerrous(int nFd)
{
    // Opening through /proc gives a new open file with its own access mode, even after a rename;
    // dup would share the old one. If only reading is possible, shared locks still work.
    const std::string s = "/proc/self/fd/" + std::to_string(nFd);
    const int n = open(s.c_str(), O_RDWR | O_CLOEXEC);
    return n >= 0 ? n : open(s.c_str(), O_RDONLY | O_CLOEXEC);
}

bool CFichier::bVerrouille(off_t nDebut, off_t nLongueur, bool bExclusif, bool bAttend)
{
    {
        const std::lock_guard clGarde(m_clVerrou);
        // Locks of one open file don't collide in the system, so the list is searched first.
        // Ranges that only touch don't overlap: 0 to 9 and a range from 10 on may both be
        // exclusive. bPlage keeps the sums from overflowing.
        const bool bHeurte = std::ranges::any_of(m_tabPlages, [&](const stPLAGE& st) {
            return st.nDebut < nDebut + nLongueur && nDebut < st.nDebut + st.nLongueur && (bExclusif || st.bExclusif);
        });
        if (bHeurte) return SetLastError(ERROR_LOCK_VIOLATION), false; // a file's own locks collide, too
        if (m_nFdVerrous < 0) m_nFdVerrous = nOuvrePourVerrous(m_nFd);
    }
    struct flock st = stVerrou(bExclusif ? F_WRLCK : F_RDLCK, nDebut, nLongueur);
    int n = 0;
    // The mutex is free during the wait, so another thread can unlock a range of this handle. A
    // signal that interrupts the wait starts it again.
    while ((n = fcntl(m_nFdVerrous, bAttend ? F_OFD_SETLKW : F_OFD_SETLK, &st)) < 0 && errno == EINTR) {
    }
    if (n < 0) {
        SetLastError(errno == EAGAIN || errno == EACCES ? ERROR_LOCK_VIOLATION : ERROR_ACCESS_DENIED);
        return false;
    }
    const std::lock_guard clGarde(m_clVerrou);
    m_tabPlages.push_back({nDebut, nLongueur, bExclusif});
    return true;
}

bool CFichier::bDeverrouille(off_t nDebut, off_t nLongueur)
{
    const std::lock_guard clGarde(m_clVerrou);
    // Start and length must both match a held range; part of one can't be unlocked. Of two equal
    // ranges one goes and the other stays.
    const auto it = std::ranges::find_if(
        m_tabPlages, [&](const stPLAGE& st) { return st.nDebut == nDebut && st.nLongueur == nLongueur; });
    if (it == m_tabPlages.end()) return SetLastError(ERROR_NOT_LOCKED), false;
    m_tabPlages.erase(it);
    // With shared ranges 0 to 9 and 5 to 14, releasing the first frees 5 to 9 for both, which the
    // loop takes back for the second.
    struct flock stLibre = stVerrou(F_UNLCK, nDebut, nLongueur);
    fcntl(m_nFdVerrous, F_OFD_SETLK, &stLibre);
    for (const stPLAGE& st : m_tabPlages) { // the system merges shared ranges that overlap: take the others again
        struct flock stReste = stVerrou(st.bExclusif ? F_WRLCK : F_RDLCK, st.nDebut, st.nLongueur);
        fcntl(m_nFdVerrous, F_OFD_SETLK, &stReste);
    }
    return true;
}

// Checks what the creation mode says of a file that exists or doesn't; 0 when it may go on.
DWORD nRefusCreation(DWORD nCreation, DWORD nAcces, const struct stat* pst)
{
    if (nCreation < CREATE_NEW || nCreation > TRUNCATE_EXISTING) return ERROR_INVALID_PARAMETER;
    if (nCreation == TRUNCATE_EXISTING && !(nAcces & GENERIC_WRITE)) return ERROR_INVALID_PARAMETER;
    if (!pst) return 0;
    if (nCreation == CREATE_NEW) return ERROR_FILE_EXISTS;
    // CREATE_ALWAYS empties an existing file even when no writing was asked for, so it needs a
    // writable one.
    const bool bModifie = nAcces & GENERIC_WRITE || nCreation == CREATE_ALWAYS;
    // The owner's write bit plays the part of the read-only attribute. It is tested here because
    // root could open the file all the same.
    if (!S_ISREG(pst->st_mode) || (bModifie && !(pst->st_mode & S_IWUSR))) return ERROR_ACCESS_DENIED;
    return 0;
}

DWORD nMarques(DWORD nAcces, DWORD nPartage)
{
    DWORD n = 0;
    if (nAcces & GENERIC_READ) n |= Lit;
    if (nAcces & GENERIC_WRITE) n |= Ecrit;
    if (!n) return 0; // looking at dates and attributes disturbs nobody
    if (!(nPartage & FILE_SHARE_READ)) n |= RefuseLecture;
    if (!(nPartage & FILE_SHARE_WRITE)) n |= RefuseEcriture;
    if (!(nPartage & FILE_SHARE_DELETE)) n |= RefuseEffacement;
    return n;
}
} // namespace

HANDLE CreateFileW(LPCWSTR pszChemin, DWORD nAcces, DWORD nPartage, void*, DWORD nCreation, DWORD nOptions, HANDLE)
{
    if (!pszChemin || !*pszChemin) return SetLastError(ERROR_PATH_NOT_FOUND), INVALID_HANDLE_VALUE;
    std::string sReel = sCheminReel(pszChemin);
    if (sReel.empty()) return INVALID_HANDLE_VALUE;

    struct stat st = {};
    const bool bExistait = stat(sReel.c_str(), &st) == 0;
    if (const DWORD nErreur = nRefusCreation(nCreation, nAcces, bExistait ? &st : nullptr))
        return SetLastError(nErreur), INVALID_HANDLE_VALUE;

    const bool bCree = nCreation == CREATE_NEW || nCreation == CREATE_ALWAYS || nCreation == OPEN_ALWAYS;
    // A mode that may create counts as writing, so even OPEN_ALWAYS for reading alone has to pass
    // bEcriturePermise.
    const bool bEcrit = bCree || nAcces & GENERIC_WRITE;
    if (bEcrit && !bEcriturePermise(sReel, nOptions & FILE_FLAG_OPEN_REPARSE_POINT)) return INVALID_HANDLE_VALUE;
    const bool bTronque = bExistait && (nCreation == CREATE_ALWAYS || nCreation == TRUNCATE_EXISTING);
    // Writing opens in both directions, since a shared mark needs a descriptor that can read;
    // pclFichier still holds the handle to the access asked for. O_EXCL makes CREATE_NEW fail if
    // the file has appeared since the stat.
    const int nModeOuverture = (nAcces & GENERIC_WRITE || bTronque || (bCree && !bExistait) ? O_RDWR : O_RDONLY) |
                               (bCree ? O_CREAT : 0) | (nCreation == CREATE_NEW ? O_EXCL : 0) |
                               (bEcrit || nOptions & FILE_FLAG_OPEN_REPARSE_POINT ? O_NOFOLLOW : 0) | O_CLOEXEC |
                               O_NONBLOCK;
    int nFd = open(sReel.c_str(), nModeOuverture, 0666);
    if (nFd < 0 && errno == EACCES && nModeOuverture & O_RDWR)
        nFd = open(sReel.c_str(), (nModeOuverture & ~O_RDWR) | O_WRONLY, 0666);
    if (nFd < 0) return ErreurFichier(errno, sReel), INVALID_HANDLE_VALUE;

    const bool bEfface = (nOptions & FILE_FLAG_DELETE_ON_CLOSE) != 0;
    if (!bPoseMarques(nFd, nMarques(nAcces, nPartage)))
        return close(nFd), SetLastError(ERROR_SHARING_VIOLATION), INVALID_HANDLE_VALUE;
    // O_TRUNC would have emptied the file before the marks were checked, and a refused opening
    // would have cost its content.
    if (bTronque && ftruncate(nFd, 0) != 0) {
        ErreurFichier(errno, sReel);
        return close(nFd), INVALID_HANDLE_VALUE;
    }
    // The descriptor is already open, so this handle can still write into a file that is now
    // read-only.
    if (!bExistait && nOptions & FILE_ATTRIBUTE_READONLY)
        fchmod(nFd, 0444);
    else if (!bExistait)
        PrendDroitsDuDossier(nFd, sReel);
    const HANDLE h = hAjouteObjet(std::make_shared<CFichier>(nFd, sReel, nAcces, bEfface));
    // Set on success, too: the caller learns from it whether the file was there before.
    SetLastError(bExistait && bCree ? ERROR_ALREADY_EXISTS : ERROR_SUCCESS);
    return h;
}

// ---- Reading, writing, moving ---------------------------------------------------------------------------------------

namespace {
std::shared_ptr<CFichier> pclFichier(HANDLE h, DWORD nAcces)
{
    auto pcl = pclObjetDe<CFichier>(h);
    if (!pcl || !nAcces || pcl->bAcces(nAcces)) return pcl;
    SetLastError(ERROR_ACCESS_DENIED);
    return nullptr;
}

// Widened before the shift, as a DWORD can't be shifted by 32. High 1 and low 5 give 4294967301.
off_t nOffset(DWORD nBas, DWORD nHaut) { return static_cast<off_t>(static_cast<QWORD>(nHaut) << 32 | nBas); }

// Moves bytes until all are through, the end is reached or an error comes.
template <class F>
BOOL bTransfere(const CFichier& cl, DWORD nOctets, DWORD* pnFaits, F fTransfere)
{
    DWORD nFaits = 0;
    // 1 stands for going on, both at the start and after an interrupted call. A result of 0 ends
    // the loop as a success with fewer bytes than asked for, which is how a read tells the end of
    // the file.
    ssize_t n = 1;
    while (nFaits < nOctets && n > 0) {
        n = fTransfere(nFaits, nOctets - nFaits);
        if (n < 0 && errno == EINTR)
            n = 1;
        else if (n > 0)
            nFaits += static_cast<DWORD>(n);
    }
    if (n < 0) ErreurFichier(errno, cl.sReel());
    if (pnFaits) *pnFaits = nFaits;
    return n >= 0;
}
} // namespace

BOOL ReadFile(HANDLE h, void* pTampon, DWORD nOctets, DWORD* pnLus, OVERLAPPED* pstPosition)
{
    if (pnLus) *pnLus = 0;
    const auto pcl = pclFichier(h, GENERIC_READ);
    if (!pcl) return FALSE;
    if (!pTampon && nOctets) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    auto* p = static_cast<char*>(pTampon);
    return bTransfere(*pcl, nOctets, pnLus, [&](DWORD nFaits, DWORD nReste) {
        // Without a position the file pointer is used and moves on; pread leaves it where it is.
        if (!pstPosition) return read(pcl->nFd(), p + nFaits, nReste);
        return pread(pcl->nFd(), p + nFaits, nReste, nOffset(pstPosition->Offset, pstPosition->OffsetHigh) + nFaits);
    });
}

BOOL WriteFile(HANDLE h, const void* pTampon, DWORD nOctets, DWORD* pnEcrits, OVERLAPPED* pstPosition)
{
    if (pnEcrits) *pnEcrits = 0;
    const auto pcl = pclFichier(h, GENERIC_WRITE);
    if (!pcl) return FALSE;
    if (!pTampon && nOctets) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    const auto* p = static_cast<const char*>(pTampon);
    return bTransfere(*pcl, nOctets, pnEcrits, [&](DWORD nFaits, DWORD nReste) {
        if (!pstPosition) return write(pcl->nFd(), p + nFaits, nReste);
        // A short write goes on where it stopped: at position 100, with 30 of 50 bytes done, the
        // next call writes 20 at 130.
        return pwrite(pcl->nFd(), p + nFaits, nReste, nOffset(pstPosition->Offset, pstPosition->OffsetHigh) + nFaits);
    });
}

BOOL SetFilePointerEx(HANDLE h, LONGLONG nDeplacement, LONGLONG* pnPosition, DWORD nOrigine)
{
    const auto pcl = pclFichier(h, 0);
    if (!pcl) return FALSE;
    if (nOrigine > FILE_END) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    const off_t n = lseek(pcl->nFd(), nDeplacement, static_cast<int>(nOrigine)); // the origins have the same numbers
    if (n < 0) return SetLastError(errno == EINVAL ? ERROR_NEGATIVE_SEEK : ERROR_INVALID_HANDLE), FALSE;
    if (pnPosition) *pnPosition = n;
    return TRUE;
}

BOOL SetEndOfFile(HANDLE h)
{
    const auto pcl = pclFichier(h, GENERIC_WRITE);
    if (!pcl) return FALSE;
    const off_t nFin = lseek(pcl->nFd(), 0, SEEK_CUR);
    struct stat st = {};
    // A longer file has its room on the disk from then on: what is written into it can't fail for lack of it.
    int nErreur = fstat(pcl->nFd(), &st) == 0 && nFin > st.st_size
                      ? posix_fallocate(pcl->nFd(), st.st_size, nFin - st.st_size)
                      : 0;
    // With a size of 100 and the pointer at 300, 200 bytes were reserved from 100 on. When the
    // pointer lies before the end, this call alone shortens the file.
    if (!nErreur && ftruncate(pcl->nFd(), nFin) != 0) nErreur = errno;
    if (!nErreur) return TRUE;
    // A failed extension may have left the file longer, so it goes back to its old size.
    if (nFin > st.st_size && ftruncate(pcl->nFd(), st.st_size) != 0) nErreur = errno;
    ErreurFichier(nErreur, pcl->sReel());
    return FALSE;
}

BOOL SetFileValidData(HANDLE h, LONGLONG nTaille)
{
    LONGLONG nReelle = 0;
    if (!pclFichier(h, GENERIC_WRITE) || !GetFileSizeEx(h, &nReelle)) return FALSE;
    if (nTaille < 0 || nTaille > nReelle) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    return TRUE; // what was never written reads as zeros here
}

BOOL FlushFileBuffers(HANDLE h)
{
    const auto pcl = pclFichier(h, GENERIC_WRITE);
    if (!pcl) return FALSE;
    if (fsync(pcl->nFd()) == 0) return TRUE;
    ErreurFichier(errno, pcl->sReel());
    return FALSE;
}

BOOL GetFileSizeEx(HANDLE h, LONGLONG* pnTaille)
{
    const auto pcl = pclFichier(h, 0);
    struct stat st = {};
    if (!pcl || !pnTaille || fstat(pcl->nFd(), &st) != 0) return FALSE;
    *pnTaille = st.st_size;
    return TRUE;
}

DWORD GetFileSize(HANDLE h, DWORD* pnHaut)
{
    LONGLONG nTaille = 0;
    if (!GetFileSizeEx(h, &nTaille)) return INVALID_FILE_SIZE;
    if (pnHaut) *pnHaut = static_cast<DWORD>(nTaille >> 32);
    // A size whose low half equals INVALID_FILE_SIZE looks like a failure; the cleared error tells
    // the two apart.
    if (static_cast<DWORD>(nTaille) == INVALID_FILE_SIZE) SetLastError(ERROR_SUCCESS);
    return static_cast<DWORD>(nTaille);
}

BOOL SetFileTime(HANDLE h, const FILETIME*, const FILETIME* pstAcces, const FILETIME* pstEcriture)
{
    const auto pcl = pclFichier(h, 0);
    if (!pcl) return FALSE;
    // UTIME_OMIT leaves a time as it is. The creation time is ignored.
    const timespec stInchange = {0, UTIME_OMIT};
    const timespec tab[2] = {pstAcces ? stTimespec(*pstAcces) : stInchange,
                             pstEcriture ? stTimespec(*pstEcriture) : stInchange};
    if (futimens(pcl->nFd(), tab) == 0) return TRUE;
    ErreurFichier(errno, pcl->sReel());
    return FALSE;
}

// ---- Ranges ---------------------------------------------------------------------------------------------------------

namespace {
// Ranges end where the marks of the share modes begin. False for an empty range.
bool bPlage(DWORD nDebut, DWORD nDebutHaut, DWORD nLongueur, DWORD nLongueurHaut, off_t& nOffsetPlage, off_t& nTaille)
{
    const QWORD nLimite = static_cast<QWORD>(nDebutMarques);
    // A range that reaches too far is cut and not refused: offset 10 with the greatest length
    // becomes 2^62 - 10 bytes and ends just before the marks. The offset stops at the limit less
    // one, so that at least one byte is left for the length.
    const QWORD n = std::min(static_cast<QWORD>(nDebutHaut) << 32 | nDebut, nLimite - 1);
    nOffsetPlage = static_cast<off_t>(n);
    nTaille = static_cast<off_t>(std::min(static_cast<QWORD>(nLongueurHaut) << 32 | nLongueur, nLimite - n));
    if (!nTaille) SetLastError(ERROR_INVALID_PARAMETER);
    return nTaille != 0;
}
} // namespace

BOOL LockFileEx(HANDLE h, DWORD nOptions, DWORD, DWORD nLongueur, DWORD nLongueurHaut, OVERLAPPED* pstOffset)
{
    const auto pcl = pclFichier(h, 0);
    off_t nDebut = 0, nTaille = 0;
    if (!pcl) return FALSE;
    if (!pstOffset) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    if (!bPlage(pstOffset->Offset, pstOffset->OffsetHigh, nLongueur, nLongueurHaut, nDebut, nTaille)) return FALSE;
    // Waiting concerns other open files; a range that collides with one of this handle is refused
    // at once.
    return pcl->bVerrouille(nDebut, nTaille, nOptions & LOCKFILE_EXCLUSIVE_LOCK,
                            !(nOptions & LOCKFILE_FAIL_IMMEDIATELY));
}

BOOL UnlockFileEx(HANDLE h, DWORD, DWORD nLongueur, DWORD nLongueurHaut, OVERLAPPED* pstOffset)
{
    if (!pstOffset) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    return UnlockFile(h, pstOffset->Offset, pstOffset->OffsetHigh, nLongueur, nLongueurHaut);
}

BOOL LockFile(HANDLE h, DWORD nOffset, DWORD nOffsetHaut, DWORD nLongueur, DWORD nLongueurHaut)
{
    OVERLAPPED st = {.Internal = 0, .InternalHigh = 0, .Offset = nOffset, .OffsetHigh = nOffsetHaut, .hEvent = nullptr};
    // The older call has no options: it locks exclusively and doesn't wait.
    return LockFileEx(h, LOCKFILE_EXCLUSIVE_LOCK | LOCKFILE_FAIL_IMMEDIATELY, 0, nLongueur, nLongueurHaut, &st);
}

BOOL UnlockFile(HANDLE h, DWORD nOffset, DWORD nOffsetHaut, DWORD nLongueur, DWORD nLongueurHaut)
{
    const auto pcl = pclFichier(h, 0);
    off_t nDebut = 0, nTaille = 0;
    if (!pcl || !bPlage(nOffset, nOffsetHaut, nLongueur, nLongueurHaut, nDebut, nTaille)) return FALSE;
    return pcl->bDeverrouille(nDebut, nTaille);
}
