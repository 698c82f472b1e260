#pragma once
// Operations on files and directories by their names. They answer non-zero for success; those that take an error
// record explain a failure in it, the others leave the system's last error. No system message box appears.

#include "base/files/paths.h"
#include "platform/windows/kernel.h"
#include "platform/windows/types.h"

class CXError;

// Keeps the system's message boxes away while it lives. The last error survives its end.
class CModeErreurSilencieux
{
public:
    CModeErreurSilencieux() : m_nMode(SetErrorMode(SEM_FAILCRITICALERRORS | SEM_NOOPENFILEERRORBOX)) {}
    ~CModeErreurSilencieux()
    {
        const DWORD dwErreur = GetLastError();
        SetErrorMode(m_nMode);
        SetLastError(dwErreur);
    }
    CModeErreurSilencieux(const CModeErreurSilencieux&) = delete;
    CModeErreurSilencieux& operator=(const CModeErreurSilencieux&) = delete;

private:
    UINT m_nMode;
};

// Local time.
struct stDATEFICHIER
{
    WORD wAnnee = 0, wMois = 0, wJour = 0, wHeure = 0, wMinute = 0, wSeconde = 0, wMilliseconde = 0;
};

// A search under way, and the entry that it found last.
struct CRechercheFichier
{
    CRechercheFichier() = default;
    CRechercheFichier(const CRechercheFichier&) = delete;
    CRechercheFichier& operator=(const CRechercheFichier&) = delete;
    ~CRechercheFichier();

    HANDLE hRecherche = INVALID_HANDLE_VALUE;
    DWORD dwRequis = 0; // attributes that an entry must all have
    DWORD dwExclus = 0; // attributes of which it may have none
    char16_t szNom[nTAILLE_CHEMIN] = {};
    DWORD dwAttributs = 0;
    ULONGLONG ullTaille = 0;
    stDATEFICHIER stCreation, stEcriture;
};

// Puts the last system error into the record, if there is one. Answers whether there is.
bool bRapporteErreurSysteme(CXError* pclErreur);

// ---- Files ---------------------------------------------------------------------------------------------------

int bSupprimeFichier(const char16_t* pszChemin, CXError* pclErreur);
int bSupprimeFichierForce(const char16_t* pszChemin, CXError* pclErreur); // a read-only file too
int bRenommeFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur);
int bCopieFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur);
// Puts the source in the place of the destination in one step: at no time is there less than one of the two.
int bRemplaceFichier(const char16_t* pszDestination, const char16_t* pszSource, CXError* pclErreur);

int bCheminExiste(const char16_t* pszChemin);
int bFichierExiste(const char16_t* pszChemin);
int bRepertoireExiste(const char16_t* pszChemin);
int nLitAttributsFichier(DWORD* pdwAttributs, const char16_t* pszChemin, CXError* pclErreur);
int bFixeAttributsFichier(const char16_t* pszChemin, DWORD dwAttributs, CXError* pclErreur);
LONGLONG nTailleFichier(const char16_t* pszChemin); // -1 for what isn't a file
int bLitStatutFichier(const char16_t* pszChemin, struct stat* pstStatut);

// ---- Directories ---------------------------------------------------------------------------------------------

int bCreeRepertoire(const char16_t* pszChemin, CXError* pclErreur); // with every missing parent
int bSupprimeRepertoire(const char16_t* pszChemin);
int bVideRepertoire(const char16_t* pszChemin);
int bSupprimeArborescence(const char16_t* pszChemin);
int bSupprimeArborescenceForce(const char16_t* pszChemin); // read-only files too

// Entries "." and ".." never come. A search that ends closes itself.
int bPremierFichier(const char16_t* pszMotif, CRechercheFichier& stRecherche, DWORD dwRequis, DWORD dwExclus);
int bFichierSuivant(CRechercheFichier& stRecherche);
int bFermeRecherche(CRechercheFichier& stRecherche);

// ---- Dates ---------------------------------------------------------------------------------------------------

int bLitDateFichier(const char16_t* pszChemin, stDATEFICHIER& stDate); // of the last writing
int bDateVersFileTime(const stDATEFICHIER& stDate, FILETIME& stTemps);
int bFileTimeVersDate(const FILETIME& stTemps, stDATEFICHIER& stDate);
int nCompareDates(const stDATEFICHIER& stDate1, const stDATEFICHIER& stDate2); // second less first; 0 when equal

// ---- Places. Buffers hold nTAILLE_CHEMIN characters. ---------------------------------------------------------

int bGetRepertoireTemp(char16_t* pszRepertoire);
int bGetNomFichierTemp(char16_t* pszFichier, const char16_t* pszRepertoire); // makes the file, empty
int bCreeFichierTemporaire(char16_t* pszFichier);
int bGetCheminUNC(char16_t* pszUNC, const char16_t* pszChemin);
UINT nGetTypeLecteur(const char16_t* pszChemin);
int bEstCheminDistant(const char16_t* pszChemin);
int bGetCheminComplet(const char16_t* pszChemin, int nTaille, char16_t* pszComplet);
