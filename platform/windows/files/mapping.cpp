#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"
#include "platform/windows/text.h"

#include <cctype>
#include <fcntl.h>
#include <map>
#include <sys/mman.h>
#include <unistd.h>

namespace {
// A block of shared memory is a file in memory. Whoever has it open holds a shared lock on it, so that the last one
// can tell that it is the last and take the name away, and a block left behind by a crash isn't taken for a living one.
class CMemoire : public CObjetNoyau
{
public:
    CMemoire(int nFd, std::string sNom, SIZE_T nTaille) : m_nFd(nFd), m_sNom(std::move(sNom)), m_nTaille(nTaille) {}
    ~CMemoire() override;

    int nFd() const { return m_nFd; }
    SIZE_T nTaille() const { return m_nTaille; }

private:
    const int m_nFd;
    const std::string m_sNom; // empty without a name
    const SIZE_T m_nTaille;
};

bool bVerrou(int nFd, short nGenre, bool bAttend = false)
{
    struct flock st = {};
    st.l_type = nGenre;
    st.l_whence = SEEK_SET;
    st.l_len = 1;
    return fcntl(nFd, bAttend ? F_OFD_SETLKW : F_OFD_SETLK, &st) == 0;
}

CMemoire::~CMemoire()
{
    if (!m_sNom.empty() && bVerrou(m_nFd, F_WRLCK)) shm_unlink(m_sNom.c_str());
    close(m_nFd);
}

// Letters and digits as they are, all else by its code: no name can be a path.
std::string sNomMemoire(LPCWSTR pszNom)
{
    std::string s = "/editeur-" + std::to_string(getuid()) + "-";
    for (const char c : s8Bits(pszNom))
        s += std::isalnum(static_cast<unsigned char>(c)) ? std::string(1, c) : sFormate("%%%02X", static_cast<BYTE>(c));
    return s;
}

// Whether the name still stands for the file that was opened under it.
bool bEncoreNomme(int nFd, const std::string& sNom)
{
    struct stat stOuvert = {}, stNomme = {};
    const int n = shm_open(sNom.c_str(), O_RDWR, 0);
    const bool bMeme =
        n >= 0 && fstat(n, &stNomme) == 0 && fstat(nFd, &stOuvert) == 0 && stNomme.st_ino == stOuvert.st_ino;
    if (n >= 0) close(n);
    return bMeme;
}

SIZE_T nTailleFichier(int nFd)
{
    struct stat st = {};
    return fstat(nFd, &st) == 0 ? static_cast<SIZE_T>(st.st_size) : 0;
}

// Opens the living block of that name, or with a size makes a new one; null when there is neither.
std::shared_ptr<CMemoire> pclOuvreNommee(const std::string& sNom, SIZE_T nTaille)
{
    for (;;) {
        const int nFd = shm_open(sNom.c_str(), O_RDWR | (nTaille ? O_CREAT : 0), 0600);
        if (nFd < 0) return ErreurFichier(errno, sNom), nullptr;
        if (bVerrou(nFd, F_WRLCK)) { // nobody has it: new, or left behind
            if (nTaille && bEncoreNomme(nFd, sNom)) {
                const bool bPret = ftruncate(nFd, 0) == 0 && ftruncate(nFd, static_cast<off_t>(nTaille)) == 0;
                auto pcl = std::make_shared<CMemoire>(nFd, sNom, nTaille);
                if (!bPret) return SetLastError(ERROR_NOT_ENOUGH_MEMORY), nullptr;
                bVerrou(nFd, F_RDLCK);
                SetLastError(ERROR_SUCCESS);
                return pcl;
            }
            if (!nTaille) shm_unlink(sNom.c_str());
        } else if (bVerrou(nFd, F_RDLCK, true) && bEncoreNomme(nFd, sNom)) {
            SetLastError(ERROR_ALREADY_EXISTS);
            return std::make_shared<CMemoire>(nFd, sNom, nTailleFichier(nFd));
        }
        close(nFd); // the last user was just leaving: look again
        if (!nTaille && access(("/dev/shm" + sNom).c_str(), F_OK) != 0)
            return SetLastError(ERROR_FILE_NOT_FOUND), nullptr;
    }
}

struct stVUE
{
    SIZE_T nTaille;
    std::shared_ptr<CMemoire> pcl; // a view keeps its block
};

struct stVUES
{
    std::mutex clVerrou;
    std::map<const void*, stVUE> tab;
};

stVUES& stVues()
{
    static stVUES& s_st = *new stVUES;
    return s_st;
}
} // namespace

HANDLE CreateFileMappingW(HANDLE hFichier, void*, DWORD nProtection, DWORD nTailleHaut, DWORD nTaille, LPCWSTR pszNom)
{
    const SIZE_T n = static_cast<SIZE_T>(nTailleHaut) << 32 | nTaille;
    constexpr SIZE_T nMax = SIZE_T{1} << 40;
    if (hFichier != INVALID_HANDLE_VALUE || nProtection != PAGE_READWRITE || !n || n > nMax)
        return SetLastError(ERROR_INVALID_PARAMETER), nullptr;
    if (pszNom && *pszNom) {
        const auto pcl = pclOuvreNommee(sNomMemoire(pszNom), n);
        const DWORD nErreur = GetLastError();
        const HANDLE h = pcl ? hAjouteObjet(pcl) : nullptr;
        SetLastError(nErreur);
        return h;
    }
    const int nFd = memfd_create("partage", MFD_CLOEXEC);
    if (nFd < 0) return SetLastError(ERROR_NOT_ENOUGH_MEMORY), nullptr;
    auto pcl = std::make_shared<CMemoire>(nFd, std::string(), n);
    if (ftruncate(nFd, static_cast<off_t>(n)) != 0) return SetLastError(ERROR_NOT_ENOUGH_MEMORY), nullptr;
    return hAjouteObjet(std::move(pcl));
}

HANDLE OpenFileMappingW(DWORD, BOOL, LPCWSTR pszNom)
{
    if (!pszNom || !*pszNom) return SetLastError(ERROR_INVALID_NAME), nullptr;
    const auto pcl = pclOuvreNommee(sNomMemoire(pszNom), 0);
    return pcl ? hAjouteObjet(pcl) : nullptr;
}

void* MapViewOfFile(HANDLE h, DWORD nAcces, DWORD nOffsetHaut, DWORD nOffset, SIZE_T nTaille)
{
    const auto pcl = pclObjetDe<CMemoire>(h);
    if (!pcl) return nullptr;
    const SIZE_T nDebut = static_cast<SIZE_T>(nOffsetHaut) << 32 | nOffset;
    if (nDebut >= pcl->nTaille() || nTaille > pcl->nTaille() - nDebut)
        return SetLastError(ERROR_ACCESS_DENIED), nullptr;
    if (!nTaille) nTaille = pcl->nTaille() - nDebut;
    const int nProtection = PROT_READ | (nAcces & FILE_MAP_WRITE ? PROT_WRITE : 0);
    void* p = mmap(nullptr, nTaille, nProtection, MAP_SHARED, pcl->nFd(), static_cast<off_t>(nDebut));
    if (p == MAP_FAILED)
        return SetLastError(errno == EINVAL ? ERROR_INVALID_PARAMETER : ERROR_NOT_ENOUGH_MEMORY), nullptr;
    const std::lock_guard clGarde(stVues().clVerrou);
    stVues().tab[p] = {nTaille, pcl};
    return p;
}

BOOL UnmapViewOfFile(const void* pVue)
{
    std::unique_lock clGarde(stVues().clVerrou);
    const auto noeud = stVues().tab.extract(pVue);
    clGarde.unlock();
    if (noeud.empty()) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    munmap(const_cast<void*>(pVue), noeud.mapped().nTaille);
    return TRUE;
}
