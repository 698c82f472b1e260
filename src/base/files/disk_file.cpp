/*
 * Reads, writes, moves in and locks a disk file through a Windows handle. m_ullPosition follows
 * the system's file pointer, so an operation that moves the pointer must update it too. Most
 * operations first clear the error record and, on failure, fill it in two steps, DebuteErreur and
 * TermineErreur, between which details may be added; nEchec does both at once. Sizes, cuts and
 * growth are built on nPositionne, and therefore move the pointer. The path outlives closing,
 * which lets nReouvre open the same file again.
 */
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/replacement_file.h"
#include "base/files/streams.h"
#include "base/text/text_helpers.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

namespace {
constexpr UINT nMSG_VIDE = 28001, nMSG_OUVRE_OU_CREE = 28002, nMSG_LIT = 28003, nMSG_FIN = 28004, nMSG_POSITION = 28005,
               nMSG_ECRIT = 28008, nMSG_OUVRE = 28139, nMSG_CREE = 28140, nMSG_VERROUILLE = 28145,
               nMSG_DEVERROUILLE = 28146;

// For other modes the answer is 0, and TermineErreur then adds no message; the record still gets
// the system code and the file's name.
UINT nMessageOuverture(DWORD dwCreation)
{
    switch (dwCreation) {
    case CREATE_ALWAYS:
        return nMSG_CREE;
    case OPEN_EXISTING:
        return nMSG_OUVRE;
    case OPEN_ALWAYS:
        return nMSG_OUVRE_OU_CREE;
    default:
        return 0;
    }
}

// A 64-bit value goes to the lock calls in halves: 0x100000002 gives 2 here and 1 from dwHaut.
DWORD dwBas(ULONGLONG ull) { return static_cast<DWORD>(ull); }
DWORD dwHaut(ULONGLONG ull) { return static_cast<DWORD>(ull >> 32); }
} // namespace

CDiskFile::CDiskFile() = default;
CDiskFile::~CDiskFile() { CDiskFile::Ferme(); }

// ---- Errors --------------------------------------------------------------------------------------------------

void CDiskFile::EffaceErreur() { pGetErreur()->nFixeErreur(ERREUR_AUCUNE); }

// Takes the system code as a parameter because the calls on the record could change the thread's
// last error; callers read it first.
void CDiskFile::DebuteErreur(DWORD dwCodeSysteme)
{
    CXError& clErreur = *pGetErreur();
    clErreur.nFixeErreur(ERREUR_FATALE);
    clErreur.FixeInfosModule(gstErrorDef, true);
    clErreur.FixeCodeSysteme(dwCodeSysteme);
    clErreur.AjouteDebug(u"##(IXStream)-Handle=<%p>##", m_hFichier);
}

template <class... A>
void CDiskFile::TermineErreur(UINT nIdMessage, const A&... a)
{
    if (nIdMessage) pGetErreur()->InsereMessageRes(gstErrorDef, nIdMessage, sNomPourMessage(), a...);
    pGetErreur()->nFixeInfo(EIT_SRCFILE, sNomPourMessage());
}

// Its result is 0 in every case, so that a failing method can return the call itself. Nothing may
// come between the failed system call and this one, or GetLastError could tell of something else.
template <class... A>
int CDiskFile::nEchec(UINT nIdMessage, const A&... a)
{
    DebuteErreur(GetLastError());
    TermineErreur(nIdMessage, a...);
    return 0;
}

// ---- Opening and closing -------------------------------------------------------------------------------------

int CDiskFile::nOuvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
                      BOOL* pbCree)
{
    BOOL bCree = FALSE;
    Ferme();
    EffaceErreur();
    // nReouvre passes this object's own path, which the pointer comparison recognises and leaves
    // alone. A null or empty path also keeps the one from before.
    if (pszChemin && *pszChemin && pszChemin != m_clChemin.pszGetTexte()) m_clChemin.FixeCheminComplet(pszChemin);
    // Must be set before hOuvreSysteme, which takes the access from this field.
    m_dwAcces = dwAcces;
    m_ullPosition = 0;
    m_hFichier = hOuvreSysteme(dwPartage, dwCreation, dwAttributs, &bCree);
    if (pbCree) *pbCree = bCree;
    if (m_hFichier != INVALID_HANDLE_VALUE) return 1;
    // Recording the error may change the last error; the caller is to see the one from the
    // opening.
    const DWORD dwErreur = GetLastError();
    m_dwAcces = 0;
    nEchec(nMessageOuverture(dwCreation));
    SetLastError(dwErreur);
    return 0;
}

HANDLE CDiskFile::hOuvreSysteme(DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs, BOOL* pbCree)
{
    const CModeErreurSilencieux clMode;
    const auto hOuvre = [&](DWORD dwMode) {
        return CreateFileW(m_clChemin, m_dwAcces, dwPartage, nullptr, dwMode, dwAttributs, nullptr);
    };
    // In two tries, which tell whether the file was there.
    if (dwCreation == OPEN_ALWAYS) {
        const HANDLE hFichier = hOuvre(OPEN_EXISTING);
        if (hFichier != INVALID_HANDLE_VALUE) {
            // What CreateFileW itself would leave after OPEN_ALWAYS met an existing file. *pbCree
            // keeps the caller's FALSE here.
            SetLastError(ERROR_ALREADY_EXISTS);
            return hFichier;
        }
    }
    const HANDLE hFichier = hOuvre(dwCreation);
    *pbCree = hFichier != INVALID_HANDLE_VALUE && (dwCreation == OPEN_ALWAYS || dwCreation == CREATE_ALWAYS);
    return hFichier;
}

void CDiskFile::Ferme()
{
    // If the handle can't be closed, all fields stay as they are. After a success the shown name
    // is gone too, so FixeNom must be called after opening, not before. The path and the error
    // record remain.
    if (!bEstOuvert() || !CloseHandle(m_hFichier)) return;
    m_hFichier = INVALID_HANDLE_VALUE;
    m_ullPosition = 0;
    m_dwAcces = 0;
    m_sNomAffiche.clear();
}

int CDiskFile::nReouvre(DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs)
{
    return nOuvre(m_clChemin, dwAcces, dwPartage, dwCreation, dwAttributs);
}

// ---- Reading, writing, moving --------------------------------------------------------------------------------

int CDiskFile::nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits)
{
    EffaceErreur();
    DWORD dwEcrits = 0;
    // Zero bytes succeed without a system call.
    const BOOL bEcrit = dwTaille == 0 || WriteFile(m_hFichier, pDonnees, dwTaille, &dwEcrits, nullptr);
    // Counted even after a failure, since bytes written before it have moved the pointer.
    m_ullPosition += dwEcrits;
    if (pdwEcrits) *pdwEcrits = dwEcrits;
    if (bEcrit) return 1;
    DebuteErreur(GetLastError());
    pGetErreur()->AjouteDebug(u"##(IXStream)-Access=<%x>##", m_dwAcces);
    TermineErreur(nMSG_ECRIT);
    std::u16string sPourquoi = pGetErreur()->sGetMessageSysteme(); // such as a disk that is full
    // System messages end with a line break. If nothing else is in the text, find_last_not_of
    // gives npos, and npos + 1 is 0: the string becomes empty.
    sPourquoi.resize(sPourquoi.find_last_not_of(u"\r\n") + 1);
    pGetErreur()->AjouteLigneMessageNonVide(sPourquoi.c_str());
    return 0;
}

// pdwLus decides what a short read means. With 40 bytes left and 100 asked for, a caller who
// passes it gets 1 and a count of 40; one who passes null gets 0 and an error. In both cases the
// position moves on by 40.
int CDiskFile::nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus)
{
    EffaceErreur();
    const ULONGLONG ullDebut = m_ullPosition;
    DWORD dwTotal = 0;
    BOOL bLu;
    do {
        DWORD dwLus = 0;
        // A read that is resumed after a pending state goes on behind the bytes already there, for
        // what is still wanted.
        bLu = ReadFile(m_hFichier, static_cast<BYTE*>(pDonnees) + dwTotal, dwTaille - dwTotal, &dwLus, nullptr);
        dwTotal += dwLus;
    } while (!bLu && dwTotal < dwTaille &&
             (GetLastError() == ERROR_IO_PENDING || GetLastError() == ERROR_SIGNAL_PENDING));
    m_ullPosition += dwTotal;
    if (pdwLus) *pdwLus = dwTotal;
    if (bLu && (pdwLus || dwTotal == dwTaille)) return 1;

    // When the read itself worked but was too short, the last error says nothing about it, so the
    // code recorded is 0.
    DebuteErreur(bLu ? 0 : GetLastError());
    CXError& clErreur = *pGetErreur();
    clErreur.AjouteDebug(u"##(IXStream)-bExact=<%d>##", pdwLus ? 0 : 1);
    clErreur.AjouteDebug(u"##(IXStream)-A lire=<%u>, lu=<%u>##", dwTaille, dwTotal);
    clErreur.AjouteDebug(u"##(IXStream)-Offset=<%I64u>##", ullDebut);
    TermineErreur(nMSG_LIT);
    return 0;
}

int CDiskFile::nPositionne(LONGLONG llDecalage, int nOrigine)
{
    EffaceErreur();
    LONGLONG llPosition = 0;
    // On failure m_ullPosition keeps its value, as the system's pointer does.
    if (!SetFilePointerEx(m_hFichier, llDecalage, &llPosition, nOrigine)) return nEchec(nMSG_POSITION);
    m_ullPosition = static_cast<ULONGLONG>(llPosition);
    return 1;
}

// Measures by going to the end and back, so the caller's position is the same afterwards. If the
// way back fails the answer is -1 as well.
LONGLONG CDiskFile::nGetTaille()
{
    const ULONGLONG ullPosition = m_ullPosition;
    const LONGLONG llTaille = nVaALaFin();
    if (llTaille < 0 || !nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT)) return -1;
    return llTaille;
}

LONGLONG CDiskFile::nVaALaFin() { return nPositionne(0, nORIGINE_FIN) ? static_cast<LONGLONG>(m_ullPosition) : -1; }

int CDiskFile::nVideTampons()
{
    EffaceErreur();
    return FlushFileBuffers(m_hFichier) ? 1 : nEchec(nMSG_VIDE);
}

// nDepuisFin is 0 to count from the start or 1 from the end: -10 with 1 cuts the last ten bytes.
// The pointer stays at the new end.
int CDiskFile::nFixeFin(LONGLONG llDecalage, int nDepuisFin)
{
    EffaceErreur();
    if (nDepuisFin != 0 && nDepuisFin != 1) return 0;
    if (!nPositionne(llDecalage, nDepuisFin ? nORIGINE_FIN : nORIGINE_DEBUT)) return 0;
    return SetEndOfFile(m_hFichier) ? 1 : nEchec(nMSG_FIN);
}

int CDiskFile::nFixeTaille(ULONGLONG ullAjout)
{
    if (ullAjout == 0) return 1;
    // Grows the file by ullAjout with one written byte: at 100 bytes, an addition of 50 goes to
    // position 149, and the byte there makes the size 150.
    return nPositionne(static_cast<LONGLONG>(ullAjout - 1), nORIGINE_FIN) && nEcrit("", 1);
}

int CDiskFile::nFixeDonneesValides(ULONGLONG ullTaille)
{
    // Must be measured before nFixeFin changes the size.
    const LONGLONG llAvant = nGetTaille();
    const auto llTaille = static_cast<LONGLONG>(ullTaille);
    if (!nFixeFin(llTaille, 0) || ullTaille == 0) return 0;
    if (llAvant >= llTaille) return 1; // the last byte is somebody's
    // The result isn't looked at, because the call needs a privilege that a process often lacks.
    // Writing the last byte extends the valid data to the end either way.
    SetFileValidData(m_hFichier, llTaille);
    return nEcritA(ullTaille - 1, "", 1);
}

// ---- Locks ---------------------------------------------------------------------------------------------------

BOOL CDiskFile::bVerrouille(ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    return LockFile(m_hFichier, dwBas(ullPosition), dwHaut(ullPosition), dwBas(ullTaille), dwHaut(ullTaille));
}

BOOL CDiskFile::bDeverrouille(ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    return UnlockFile(m_hFichier, dwBas(ullPosition), dwHaut(ullPosition), dwBas(ullTaille), dwHaut(ullTaille));
}

int CDiskFile::nVerrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    EffaceErreur();
    if (bVerrouille(ullPosition, ullTaille)) return 1;
    return nEchec(nMSG_VERROUILLE, dwBas(ullPosition), dwBas(ullTaille));
}

int CDiskFile::nDeverrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    EffaceErreur();
    if (bDeverrouille(ullPosition, ullTaille)) return 1;
    return nEchec(nMSG_DEVERROUILLE, dwBas(ullPosition), dwBas(ullTaille));
}

int CDiskFile::nVerrouilleEx(BOOL bVerrouille, BOOL bExclusif)
{
    EffaceErreur();
    OVERLAPPED stDebut{};
    // Both ranges begin at byte 0, so an exclusive lock collides with shared ones. As the system
    // unlocks just the range that was locked, the caller must unlock with the same bExclusif.
    const DWORD dwOctets = bExclusif ? 2 : 1;
    if (!bVerrouille) {
        UnlockFileEx(m_hFichier, 0, dwOctets, 0, &stDebut);
        return 1;
    }
    // Without the flag for failing at once, this waits until the other holders let go.
    if (LockFileEx(m_hFichier, bExclusif ? LOCKFILE_EXCLUSIVE_LOCK : 0, 0, dwOctets, 0, &stDebut)) return 1;
    return nEchec(nMSG_VERROUILLE, 0, 1);
}

// ---- Names ---------------------------------------------------------------------------------------------------

const char16_t* CDiskFile::sGetNom() { return m_clChemin; }

// Changes the name in messages, not the one that sGetNom gives. Null goes back to the path.
int CDiskFile::FixeNom(const char16_t* pszNom)
{
    m_sNomAffiche = pszNom ? pszNom : u"";
    return 1;
}

const char16_t* CDiskFile::sNomPourMessage() { return m_sNomAffiche.empty() ? m_clChemin : m_sNomAffiche.c_str(); }

// Each drive letter is a volume here, so a file's full path tells where on it the file lies.
int CDiskFile::nGetInformationsFichier(char16_t* pszNom)
{
    constexpr std::u16string_view LONG = u"\\\\?\\";
    *pszNom = 0;
    std::u16string_view sChemin = m_clChemin.pszGetTexte();
    if (sChemin.starts_with(LONG)) sChemin.remove_prefix(LONG.size());
    const std::u16string s(sChemin);
    if (!bEstOuvert() || !bCommenceParLecteur(s.c_str()) || nGetTypeLecteur(s.c_str()) != DRIVE_FIXED) return 0;
    nCopieChaineCapacite(pszNom, MAX_PATH, s.c_str());
    return 1;
}

// ---- Parts of files ------------------------------------------------------------------------------------------

int CDiskFile::nExtraitVersFichier(const char16_t* pszChemin, ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    CFichierRemplacant clFichier;
    // The order matters: nothing is created unless the start can be reached, and bTermine is
    // called only once the whole part is copied.
    return nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT) && clFichier.bCree(pszChemin) &&
           nCopieDepuis(clFichier.pGetFlux(), static_cast<LONGLONG>(ullTaille)) && clFichier.bTermine(nullptr);
}

int CDiskFile::nAjouteDepuisFichier(const char16_t* pszChemin, ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    CDiskFile clFichier;
    // The copy writes where this file's pointer stands, so the pointer must be at the end before
    // it begins.
    if (nVaALaFin() < 0) return 0;
    if (!clFichier.nOuvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                          FILE_FLAG_RANDOM_ACCESS))
        return 0;
    return clFichier.nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT) &&
           clFichier.nCopieDepuis(this, static_cast<LONGLONG>(ullTaille));
}
