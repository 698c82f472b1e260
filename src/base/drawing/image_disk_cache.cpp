/*
 * Keeps pictures as files in a folder of the user's internet cache, and deletes those that were
 * not used for a while. A key becomes a path, and each read or write touches the file's times and
 * schedules a cleaning. When that falls due, it starts a thread of lowest priority, which compares
 * the times with a limit. The folder's path is set only in the constructor, so the thread reads it
 * without a lock.
 */
#include "base/drawing/image_disk_cache.h"

#include "base/files/file_system_operations.h"
#include "base/files/replacement_file.h"
#include "platform/windows/file.h"
#include "platform/windows/shell.h"

#include <sys/stat.h>

namespace {

constexpr long long JOURS_MAXI = 30;

long long nSecondesMaintenant()
{
    constexpr long long UNITES_SECONDE = 10'000'000, SECONDES_1601_1970 = 11'644'473'600;
    SYSTEMTIME st;
    FILETIME ft;
    GetSystemTime(&st);
    SystemTimeToFileTime(&st, &ft);
    // FILETIME counts units of 100 ns from 1601; the result counts seconds from 1970, like the
    // st_mtime it is compared with.
    return ((static_cast<long long>(ft.dwHighDateTime) << 32) | ft.dwLowDateTime) / UNITES_SECONDE - SECONDES_1601_1970;
}

template <class F>
void PourChaqueFichier(LPCWSTR pszRepertoire, bool bRecursif, F fn)
{
    CParseDir cl;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int b = cl.nPremier(pszRepertoire, u"*.*", bRecursif, szChemin, nTAILLE_CHEMIN, false); b;
         b = cl.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (!fn(static_cast<LPCWSTR>(szChemin))) return;
}

} // namespace

// The order of the members matters: m_clNettoyage is declared after m_clThread and so destroyed
// before it, and can't start a thread that is gone. The folder's path outlives both.
CCacheDiskImage::CCacheDiskImage(PFNCLE pfnCle)
    : m_pfnCle(std::move(pfnCle)),
      m_clThread([this](CProcThread& clThread) { return nNettoie(clThread); }, THREAD_PRIORITY_LOWEST),
      m_clNettoyage([this] { m_clThread.Demarre(); })
{
    char16_t szCache[nTAILLE_CHEMIN];
    // On failure m_sRepertoire stays empty: reads and writes then return false and no cleaning is
    // scheduled.
    if (!SHGetSpecialFolderPathW(nullptr, szCache, CSIDL_INTERNET_CACHE, TRUE)) return;
    CCheminLong clChemin(szCache);
    clChemin.AjouteChemin(u"NVX_CacheImageChampMetierFEN");
    clChemin.AjouteChemin(u"Cache");
    m_sRepertoire = clChemin.pszGetTexte();
}

CString CCacheDiskImage::sGetCheminFichier(LPCWSTR pszCle) const
{
    const CString sNom = m_pfnCle ? m_pfnCle(pszCle) : CString(pszCle);
    // A separator or a colon in the name, as in a/b, gives an empty path, which the callers take
    // as no entry.
    if (m_sRepertoire.IsEmpty() || sNom.IsEmpty() || sNom.FindOneOf(u"\\/:") >= 0) return {};
    return m_sRepertoire + u"\\" + sNom;
}

bool CCacheDiskImage::bLitImage(LPCWSTR pszCle, CString& sChemin)
{
    const CString sFichier = sGetCheminFichier(pszCle);
    // Touching opens the file without creating it, so this is also the test that it exists.
    if (sFichier.IsEmpty() || !bToucheFichier(sFichier)) return false;
    sChemin = sFichier;
    return true;
}

bool CCacheDiskImage::bEcritImage(LPCWSTR pszCle, const CSimpleBuffer& clImage, CString& sChemin)
{
    const CString sFichier = sGetCheminFichier(pszCle);
    if (sFichier.IsEmpty() || !bCreeRepertoire(m_sRepertoire, nullptr)) return false;
    CFichierRemplacant clFichier;
    if (!clFichier.bCree(sFichier) || !clFichier.pGetFlux()->nEcrit(clImage.pGetDonnees(), clImage.nGetTaille()) ||
        !clFichier.bTermine(nullptr) || !bToucheFichier(sFichier))
        return false;
    sChemin = sFichier;
    return true;
}

bool CCacheDiskImage::bToucheFichier(const CString& sChemin)
{
    constexpr DWORD ECRIT_ATTRIBUTS = 0x100;
    const HANDLE hFichier = CreateFileW(sChemin, ECRIT_ATTRIBUTS, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                        OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (hFichier == INVALID_HANDLE_VALUE) return false;
    SYSTEMTIME st;
    FILETIME ft;
    GetSystemTime(&st);
    SystemTimeToFileTime(&st, &ft);
    // The creation time stays as it is; the last write time is the one that nNettoie looks at.
    const bool bFait = SetFileTime(hFichier, nullptr, &ft, &ft) != FALSE;
    CloseHandle(hFichier);
    ProgrammeNettoyage();
    return bFait;
}

void CCacheDiskImage::ProgrammeNettoyage()
{
    constexpr UINT CINQ_MINUTES = 300'000;
    if (!m_sRepertoire.IsEmpty()) m_clNettoyage.Programme(CINQ_MINUTES);
}

UINT CCacheDiskImage::nNettoie(CProcThread& clThread)
{
    const long long nLimite = nSecondesMaintenant() - JOURS_MAXI * 86400;
    // Old files are collected first and deleted afterwards, so that deletions don't disturb the
    // enumeration. Both steps ask for each file whether the thread must stop.
    std::vector<CString> tabAnciens;
    PourChaqueFichier(m_sRepertoire, false, [&](LPCWSTR pszChemin) {
        struct stat st;
        if (bLitStatutFichier(pszChemin, &st) && st.st_mtime < nLimite) tabAnciens.emplace_back(pszChemin);
        return !clThread.bDoitArreter();
    });
    if (clThread.bDoitArreter()) return 1;
    for (const CString& sChemin : tabAnciens) {
        if (clThread.bDoitArreter()) return 2;
        bSupprimeFichier(sChemin, nullptr);
    }
    return 0;
}

void CCacheDiskImage::Vide()
{
    m_clNettoyage.Annule();
    if (m_sRepertoire.IsEmpty()) return;
    const CDossierClos clClos(static_cast<LPCWSTR>(m_sRepertoire)); // links may show other folders there
    // The comma makes the function give true even after a failed deletion, so the remaining files
    // are still tried.
    PourChaqueFichier(m_sRepertoire, true,
                      [](LPCWSTR pszChemin) { return bSupprimeFichierForce(pszChemin, nullptr), true; });
}
