/*
 * Wraps the Windows calls that delete, move, copy, list and date files, and builds the recursive
 * work on directories on top of them. The thread's last error is the shared channel: a failing
 * call sets it, nEchec copies it into the caller's record and puts it back, and bVide reads it to
 * tell the end of a listing from a real failure. Code placed between a failing call and the
 * reading of its error must therefore keep that error. A search lives in a CRechercheFichier,
 * which owns the handle and carries the filters from bPremierFichier to bFichierSuivant.
 */
#include "base/files/file_system_operations.h"

#include "base/errors/error_records.h"
#include "base/text/text_helpers.h"
#include "platform/windows/file.h"

#include <string>

namespace {
constexpr UINT nMSG_SUPPRIME = 28123, nMSG_RENOMME = 28124, nMSG_COPIE = 28125, nMSG_REPERTOIRE = 28126,
               nMSG_ATTRIBUTS = 28130;

// Fills the record for the last system error, with a message and the file, or the source and the destination.
template <class... A>
int nEchec(CXError* pclErreur, const char16_t* pszFichier, const char16_t* pszDestination, UINT nIdMessage,
           const A&... a)
{
    // Read before the record is touched, as the calls below may change the last error, and set
    // again at the end for callers that look at it. The result is 0 in both cases, so that a
    // caller can return it as its own failure.
    const DWORD dwErreur = GetLastError();
    if (!bRapporteErreurSysteme(pclErreur)) return 0;
    pclErreur->FixeInfosModule(gstErrorDef, true);
    pclErreur->InsereMessageRes(gstErrorDef, nIdMessage, a...);
    pclErreur->nFixeInfo(EIT_SRCFILE, pszFichier);
    pclErreur->nFixeInfo(EIT_DSTFILE, pszDestination);
    SetLastError(dwErreur);
    return 0;
}

bool bSeparateur(char16_t c) { return c == u'\\' || c == u'/'; }

// Works on the path without separators at its end. The last error tells what went wrong.
bool bCreeNiveau(std::u16string& sChemin, size_t nLongueur, bool bPremierNiveau)
{
    // A drive or a server can't be created. Asked for by itself it is an error; reached from a
    // level below it counts as present, which ends the recursion.
    const auto bRacine = [&] {
        if (bPremierNiveau) SetLastError(ERROR_ACCESS_DENIED);
        return !bPremierNiveau;
    };
    if (sChemin[nLongueur - 1] == u':') return bRacine();
    // The search starts before the last character of this level, so it finds the parent. For
    // "C:\a\b" with nothing there yet, the lengths go 6, 4, 2: "C:" ends the descent, then "C:\a"
    // and "C:\a\b" are created on the way back.
    const size_t nSeparateur = nLongueur > 1 ? sChemin.rfind(u'\\', nLongueur - 2) : std::u16string::npos;
    // In "\\srv\d" the level "\\srv" has its last separator at index 1, right after another one.
    if (nSeparateur == 1 && sChemin[0] == u'\\') return bRacine(); // a server

    const std::u16string sNiveau = sChemin.substr(0, nLongueur);
    const DWORD dwAttributs = GetFileAttributesW(sNiveau.c_str());
    if (dwAttributs != INVALID_FILE_ATTRIBUTES) {
        if (dwAttributs & FILE_ATTRIBUTE_DIRECTORY) return true;
        // A file stands where the directory should be.
        SetLastError(ERROR_ALREADY_EXISTS);
        return false;
    }
    // Parents come first, since CreateDirectoryW makes only the last level. A separator at index 0
    // is the root of the current drive and needs no creating.
    if (nSeparateur != std::u16string::npos && nSeparateur > 0 && !bCreeNiveau(sChemin, nSeparateur, false))
        return false;
    return CreateDirectoryW(sNiveau.c_str(), nullptr);
}

std::u16string sDansRepertoire(const char16_t* pszRepertoire, const char16_t* pszNom)
{
    std::u16string sChemin(pszRepertoire);
    if (!sChemin.empty() && !bSeparateur(sChemin.back())) sChemin += u'\\';
    return sChemin + pszNom;
}

// Deletes what is inside a directory, depth first, up to the first failure. A link to another directory goes at
// the first try, so that nothing outside is touched.
bool bVide(const std::u16string& sRepertoire, int (*pfnSupprime)(const char16_t*, CXError*))
{
    // An empty name would mean the current folder. Nobody wants that, nor a whole drive, to be emptied.
    const std::size_t nFin = sRepertoire.find_last_not_of(u"\\/");
    // "C:\" is caught here as well: its last character that isn't a separator is the colon.
    if (nFin == sRepertoire.npos || sRepertoire[nFin] == u':') {
        SetLastError(ERROR_PATH_NOT_FOUND);
        return false;
    }
    CRechercheFichier stEntree;
    int bEntree = bPremierFichier(sDansRepertoire(sRepertoire.c_str(), u"*.*").c_str(), stEntree, 0, 0);
    for (; bEntree; bEntree = bFichierSuivant(stEntree)) {
        const std::u16string sEntree = sDansRepertoire(sRepertoire.c_str(), stEntree.szNom);
        // RemoveDirectoryW succeeds at once on an empty directory or a link. Only where it fails
        // is the content deleted, and the directory tried a second time.
        const bool bSupprime = stEntree.dwAttributs & FILE_ATTRIBUTE_DIRECTORY
                                   ? bSupprimeRepertoire(sEntree.c_str()) ||
                                         (bVide(sEntree, pfnSupprime) && bSupprimeRepertoire(sEntree.c_str()))
                                   : pfnSupprime(sEntree.c_str(), nullptr) != 0;
        if (!bSupprime) return false;
    }
    // The loop also ends when the listing itself fails. Only these two errors mean that no entry
    // is left; bFichierSuivant keeps the error across the closing of the search for this test.
    const DWORD dwErreur = GetLastError();
    return dwErreur == ERROR_NO_MORE_FILES || dwErreur == ERROR_FILE_NOT_FOUND;
}

// Takes the entry over when its name and attributes are wanted.
bool bGardeEntree(CRechercheFichier& stRecherche, const WIN32_FIND_DATAW& stDonnees)
{
    // The tests come before the first write, so a rejected entry leaves the previous one in
    // stRecherche untouched.
    if (!wcscmp(stDonnees.cFileName, u".") || !wcscmp(stDonnees.cFileName, u"..")) return false;
    if ((stDonnees.dwFileAttributes & stRecherche.dwRequis) != stRecherche.dwRequis) return false;
    if (stDonnees.dwFileAttributes & stRecherche.dwExclus) return false;
    nCopieChaineCapacite(stRecherche.szNom, nTAILLE_CHEMIN, stDonnees.cFileName);
    stRecherche.dwAttributs = stDonnees.dwFileAttributes;
    // Widened before the shift, as shifting a 32-bit value by 32 is undefined. A high part of 1
    // and a low part of 0 give 4294967296 bytes.
    stRecherche.ullTaille = static_cast<ULONGLONG>(stDonnees.nFileSizeHigh) << 32 | stDonnees.nFileSizeLow;
    bFileTimeVersDate(stDonnees.ftCreationTime, stRecherche.stCreation);
    bFileTimeVersDate(stDonnees.ftLastWriteTime, stRecherche.stEcriture);
    return true;
}
} // namespace

bool bRapporteErreurSysteme(CXError* pclErreur)
{
    if (!pclErreur) return false;
    // Taken first, because the calls on the record may change the last error.
    const DWORD dwErreur = GetLastError();
    pclErreur->nFixeErreur(ERREUR_AUCUNE);
    pclErreur->nFixeErreur(ERREUR_FATALE);
    pclErreur->FixeCodeSysteme(dwErreur);
    return true;
}

// ---- Files ---------------------------------------------------------------------------------------------------

int bSupprimeFichier(const char16_t* pszChemin, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    return DeleteFileW(pszChemin) ? 1 : nEchec(pclErreur, pszChemin, nullptr, nMSG_SUPPRIME, pszChemin);
}

int bSupprimeFichierForce(const char16_t* pszChemin, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    if (DeleteFileW(pszChemin)) return 1;
    // Only a refusal of access can come from the read-only attribute; other errors are reported as
    // they are. The attribute is then cleared, the remaining ones are kept, and the second
    // deletion reports its own failure.
    if (GetLastError() != ERROR_ACCESS_DENIED) return nEchec(pclErreur, pszChemin, nullptr, nMSG_SUPPRIME, pszChemin);
    DWORD dwAttributs = 0;
    if (!nLitAttributsFichier(&dwAttributs, pszChemin, pclErreur)) return 0;
    if (!bFixeAttributsFichier(pszChemin, dwAttributs & ~FILE_ATTRIBUTE_READONLY, pclErreur)) return 0;
    return bSupprimeFichier(pszChemin, pclErreur);
}

int bRenommeFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    // Fails when the destination exists, unlike bRemplaceFichier. The Windows call takes the
    // source first, the reverse of the parameters here.
    if (MoveFileW(pszSource, pszDestination)) return 1;
    return nEchec(pclErreur, pszSource, pszDestination, nMSG_RENOMME, pszDestination, pszSource);
}

int bCopieFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    // FALSE lets an existing destination be overwritten.
    if (CopyFileW(pszSource, pszDestination, FALSE)) return 1;
    return nEchec(pclErreur, pszSource, pszDestination, nMSG_COPIE, pszDestination, pszSource);
}

int bRemplaceFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    // Without MOVEFILE_COPY_ALLOWED a move to another volume fails instead of becoming a copy and
    // a deletion, which wouldn't be one step. The write-through flag holds the return back until
    // the move has reached the disk.
    if (MoveFileExW(pszSource, pszDestination, MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH)) return 1;
    return nEchec(pclErreur, pszSource, pszDestination, nMSG_RENOMME, pszDestination, pszSource);
}

int bCheminExiste(const char16_t* pszChemin)
{
    const CModeErreurSilencieux clMode;
    return GetFileAttributesW(pszChemin) != INVALID_FILE_ATTRIBUTES;
}

int bFichierExiste(const char16_t* pszChemin)
{
    DWORD dwAttributs = 0;
    return nLitAttributsFichier(&dwAttributs, pszChemin, nullptr) && !(dwAttributs & FILE_ATTRIBUTE_DIRECTORY);
}

int bRepertoireExiste(const char16_t* pszChemin)
{
    DWORD dwAttributs = 0;
    // INVALID_FILE_ATTRIBUTES has all its bits set, so a missing path would pass for a directory
    // if the result of the reading weren't tested first.
    return nLitAttributsFichier(&dwAttributs, pszChemin, nullptr) && (dwAttributs & FILE_ATTRIBUTE_DIRECTORY);
}

int nLitAttributsFichier(DWORD* pdwAttributs, const char16_t* pszChemin, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    *pdwAttributs = GetFileAttributesW(pszChemin);
    if (*pdwAttributs != INVALID_FILE_ATTRIBUTES) return 1;
    // The system's own text says enough.
    if (bRapporteErreurSysteme(pclErreur)) {
        pclErreur->FixeInfosModule(gstErrorDef, true);
        pclErreur->nFixeInfo(EIT_SRCFILE, pszChemin);
    }
    return 0;
}

int bFixeAttributsFichier(const char16_t* pszChemin, DWORD dwAttributs, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    if (SetFileAttributesW(pszChemin, dwAttributs)) return 1;
    return nEchec(pclErreur, pszChemin, nullptr, nMSG_ATTRIBUTS, dwAttributs, pszChemin);
}

LONGLONG nTailleFichier(const char16_t* pszChemin)
{
    struct stat stStatut;
    if (_wstat64(pszChemin, &stStatut) != 0 || !S_ISREG(stStatut.st_mode)) return -1;
    return stStatut.st_size;
}

int bLitStatutFichier(const char16_t* pszChemin, struct stat* pstStatut)
{
    return bCheminExiste(pszChemin) && _wstat64(pszChemin, pstStatut) == 0;
}

// ---- Directories ---------------------------------------------------------------------------------------------

int bCreeRepertoire(const char16_t* pszChemin, CXError* pclErreur)
{
    const CModeErreurSilencieux clMode;
    std::u16string sChemin(pszChemin ? pszChemin : u"");
    while (!sChemin.empty() && bSeparateur(sChemin.back())) sChemin.pop_back();
    // A null path, an empty one and one made of separators alone all arrive here empty.
    // bCreeNiveau reads the last character without a test, so it must not get them.
    if (sChemin.empty())
        SetLastError(ERROR_PATH_NOT_FOUND);
    else if (sChemin.size() > MAX_PATH)
        SetLastError(ERROR_FILENAME_EXCED_RANGE);
    else if (bCreeNiveau(sChemin, sChemin.size(), true))
        return 1;
    return nEchec(pclErreur, pszChemin, nullptr, nMSG_REPERTOIRE, pszChemin);
}

int bSupprimeRepertoire(const char16_t* pszChemin)
{
    const CModeErreurSilencieux clMode;
    return RemoveDirectoryW(pszChemin);
}

// A read-only file stops the work, because DeleteFileW refuses it. What was deleted before the
// failure stays deleted.
int bVideRepertoire(const char16_t* pszChemin) { return bVide(pszChemin, bSupprimeFichier); }

int bSupprimeArborescence(const char16_t* pszChemin)
{
    return bVideRepertoire(pszChemin) && bSupprimeRepertoire(pszChemin);
}

int bSupprimeArborescenceForce(const char16_t* pszChemin)
{
    return bVide(pszChemin, bSupprimeFichierForce) && bSupprimeRepertoire(pszChemin);
}

CRechercheFichier::~CRechercheFichier() { bFermeRecherche(*this); }

int bPremierFichier(const char16_t* pszMotif, CRechercheFichier& stRecherche, DWORD dwRequis, DWORD dwExclus)
{
    constexpr int nINFO_SIMPLE = 1; // without short names
    const CModeErreurSilencieux clMode;
    // Lets the same record serve for several searches without losing the handle of an earlier one.
    bFermeRecherche(stRecherche);
    stRecherche.dwRequis = dwRequis;
    stRecherche.dwExclus = dwExclus;
    WIN32_FIND_DATAW stDonnees;
    stRecherche.hRecherche = FindFirstFileExW(pszMotif, nINFO_SIMPLE, &stDonnees, 0, nullptr, 0);
    if (stRecherche.hRecherche == INVALID_HANDLE_VALUE) return 0;
    // The first entry is often "." or one that the filters reject, so the search moves on to the
    // first that fits.
    return bGardeEntree(stRecherche, stDonnees) || bFichierSuivant(stRecherche);
}

int bFichierSuivant(CRechercheFichier& stRecherche)
{
    const CModeErreurSilencieux clMode;
    WIN32_FIND_DATAW stDonnees;
    while (FindNextFileW(stRecherche.hRecherche, &stDonnees))
        if (bGardeEntree(stRecherche, stDonnees)) return 1;
    // FindClose may change the last error, and bVide needs the one that ended the listing.
    const DWORD dwErreur = GetLastError();
    bFermeRecherche(stRecherche);
    SetLastError(dwErreur);
    return 0;
}

int bFermeRecherche(CRechercheFichier& stRecherche)
{
    if (stRecherche.hRecherche == INVALID_HANDLE_VALUE) return 1;
    const HANDLE hRecherche = stRecherche.hRecherche;
    // Cleared before the handle is closed, so that the destructor, or a second call after the end
    // of a search, doesn't close it twice.
    stRecherche.hRecherche = INVALID_HANDLE_VALUE;
    return FindClose(hRecherche);
}

// ---- Dates ---------------------------------------------------------------------------------------------------

int bLitDateFichier(const char16_t* pszChemin, stDATEFICHIER& stDate)
{
    constexpr int nNIVEAU_STANDARD = 0;
    const CModeErreurSilencieux clMode;
    WIN32_FILE_ATTRIBUTE_DATA stDonnees;
    return GetFileAttributesExW(pszChemin, nNIVEAU_STANDARD, &stDonnees) &&
           bFileTimeVersDate(stDonnees.ftLastWriteTime, stDate);
}

int bDateVersFileTime(const stDATEFICHIER& st, FILETIME& stTemps)
{
    // The third member of SYSTEMTIME is the day of the week, hence the zero before the day. The
    // null zone below means the one that is set on this machine.
    const SYSTEMTIME stLocal{st.wAnnee, st.wMois, 0, st.wJour, st.wHeure, st.wMinute, st.wSeconde, st.wMilliseconde};
    SYSTEMTIME stUTC;
    return TzSpecificLocalTimeToSystemTime(nullptr, &stLocal, &stUTC) && SystemTimeToFileTime(&stUTC, &stTemps);
}

int bFileTimeVersDate(const FILETIME& stTemps, stDATEFICHIER& stDate)
{
    SYSTEMTIME stUTC, st;
    // The daylight saving rule applied is that of the date itself, not that of today. On failure
    // stDate keeps its old value.
    if (!FileTimeToSystemTime(&stTemps, &stUTC) || !SystemTimeToTzSpecificLocalTime(nullptr, &stUTC, &st)) return 0;
    stDate = {st.wYear, st.wMonth, st.wDay, st.wHour, st.wMinute, st.wSecond, st.wMilliseconds};
    return 1;
}

int nCompareDates(const stDATEFICHIER& stDate1, const stDATEFICHIER& stDate2)
{
    // The order matters: the largest unit comes first and the first difference decides. For 10
    // March and 1 May of one year the months give 5 - 3 = 2, and the days aren't looked at.
    constexpr WORD stDATEFICHIER::*tabChamps[] = {
        &stDATEFICHIER::wAnnee,  &stDATEFICHIER::wMois,    &stDATEFICHIER::wJour,        &stDATEFICHIER::wHeure,
        &stDATEFICHIER::wMinute, &stDATEFICHIER::wSeconde, &stDATEFICHIER::wMilliseconde};
    for (const auto pwChamp : tabChamps)
        if (stDate1.*pwChamp != stDate2.*pwChamp) return stDate2.*pwChamp - stDate1.*pwChamp;
    return 0;
}

// ---- Places --------------------------------------------------------------------------------------------------

int bGetRepertoireTemp(char16_t* pszRepertoire)
{
    const DWORD dwLongueur = GetTempPathW(nTAILLE_CHEMIN, pszRepertoire);
    // Zero is a failure; a buffer that is too small gives the size needed instead of the length.
    return dwLongueur > 0 && dwLongueur <= MAX_PATH;
}

int bGetNomFichierTemp(char16_t* pszFichier, const char16_t* pszRepertoire)
{
    const CModeErreurSilencieux clMode;
    return GetTempFileNameW(pszRepertoire, u"IDF", 0, pszFichier) != 0;
}

int bCreeFichierTemporaire(char16_t* pszFichier)
{
    char16_t szRepertoire[nTAILLE_CHEMIN];
    // GetTempPathW doesn't check that its directory exists, so it is created when missing. The new
    // file belongs to the caller, who has to delete it.
    return bGetRepertoireTemp(szRepertoire) &&
           (bRepertoireExiste(szRepertoire) || bCreeRepertoire(szRepertoire, nullptr)) &&
           bGetNomFichierTemp(pszFichier, szRepertoire);
}

// Drives are folders of this machine: only a path that names its server has a network name.
int bGetCheminUNC(char16_t* pszUNC, const char16_t* pszChemin)
{
    *pszUNC = 0;
    if (bEstCheminDistant(pszChemin) && !bEstCheminUNC(pszChemin)) {
        SetLastError(ERROR_NOT_CONNECTED);
        return 0;
    }
    // wcscpy has no limit of its own; this test keeps the copy within MAX_PATH characters and the
    // final zero.
    if (wcslen(pszChemin) > MAX_PATH) return 0;
    wcscpy(pszUNC, pszChemin);
    return 1;
}

UINT nGetTypeLecteur(const char16_t* pszChemin)
{
    std::u16string sRacine(pszChemin, wcsnlen(pszChemin, MAX_PATH));
    // GetDriveTypeW wants a root with a backslash at its end. "c:\dir\f" is cut to "c:" and
    // becomes "c:\"; a path without a drive is kept whole.
    if (bCommenceParLecteur(pszChemin)) sRacine.resize(2);
    while (!sRacine.empty() && iswspace(sRacine.back())) sRacine.pop_back();
    if (sRacine.empty() || sRacine.back() != u'\\') sRacine += u'\\';
    return GetDriveTypeW(sRacine.c_str());
}

int bEstCheminDistant(const char16_t* pszChemin)
{
    if (bEstCheminUNC(pszChemin)) return 1;
    if (!bCommenceParLecteur(pszChemin)) return 0;
    const UINT nType = nGetTypeLecteur(pszChemin);
    // A drive letter that leads nowhere counts as distant too, which makes bGetCheminUNC answer
    // that it isn't connected.
    return nType == DRIVE_UNKNOWN || nType == DRIVE_NO_ROOT_DIR || nType == DRIVE_REMOTE;
}

int bGetCheminComplet(const char16_t* pszChemin, int nTaille, char16_t* pszComplet)
{
    const DWORD dwLongueur = GetFullPathNameW(pszChemin, nTaille, pszComplet, nullptr);
    // On success the length leaves out the final zero; when the buffer is too small the size
    // needed includes it. A path of 10 characters gives 10 for a buffer of 11, but 11 for a buffer
    // of 10, which fails.
    return dwLongueur > 0 && dwLongueur < static_cast<DWORD>(nTaille);
}
