// Files by the names of the system: drive letters, backslashes, case ignored.
#pragma once

#include "platform/windows/types.h"

#include <string>
#include <string_view>
#include <sys/stat.h>

// ---------------------------------------------------------------------------------------------
// Drives. Each letter stands for a folder, and no name leads out of it. Without any call C: is the root of the disk;
// tests mount a folder of their own.

void MonteLecteur(char16_t cLettre, const std::string& sDossier); // replaces what the letter stood for
void DemonteLecteurs();                                           // back to the beginning: C: alone

// The real name behind a name of the system, found whatever the case of its parts; for what doesn't exist yet, the name
// it would get. Empty for an invalid name or a letter without a folder (last error 3, 15 or 123).
std::string sCheminReel(std::u16string_view sChemin);
// The system's name of a real file, by the drive whose folder is nearest above it; empty when none is.
std::u16string sCheminSysteme(std::string_view sCheminReel);
// Whether a file lies in a folder, or would: by their full names, and once more behind all links. False for an empty
// name, and where it can't be told.
bool bDansDossier(std::u16string_view sDossier, std::u16string_view sChemin);
// A text for people: the files that it names by a drive are named as they know them.
std::u16string sAvecCheminsReels(std::u16string_view sTexte);

// ---------------------------------------------------------------------------------------------
// Folders that somebody else may have filled. While one is closed, nothing is written, made or removed through a link
// that leads from it to the outside (error 5). While some are all that there is, nothing is anywhere else.

class CDossierClos
{
public:
    explicit CDossierClos(std::u16string_view sDossier, bool bSeul = false);
    ~CDossierClos();
    CDossierClos(const CDossierClos&) = delete;
    CDossierClos& operator=(const CDossierClos&) = delete;

private:
    const std::string m_sReel;
    const bool m_bSeul;
};

// For who writes a file by its real name, which is then the one behind all links: they may change the next moment. A
// link that is replaced or removed itself may lead anywhere.
bool bEcriturePermise(std::string& sReel, bool bLienSeul = false);

// ---------------------------------------------------------------------------------------------
// Names

// Answers the length, or the room needed (with the zero) when nMax is too small; 0 for an empty name.
DWORD GetFullPathNameW(LPCWSTR pszChemin, DWORD nMax, LPWSTR pszComplet, LPWSTR* ppszFichier);
BOOL SetCurrentDirectoryW(LPCWSTR pszRepertoire);
DWORD GetTempPathW(DWORD nMax, LPWSTR pszRepertoire); // ends with a backslash
// With number 0 the file is made, empty, under a name that nobody has. Answers the number, 0 on failure.
UINT GetTempFileNameW(LPCWSTR pszRepertoire, LPCWSTR pszPrefixe, UINT nNumero, LPWSTR pszFichier);
UINT GetDriveTypeW(LPCWSTR pszRacine); // DRIVE_FIXED for a mounted letter

// ---------------------------------------------------------------------------------------------
// Open files. CloseHandle of kernel.h closes them. Share modes hold between all handles of this process, and between
// processes that open files by these functions.

constexpr DWORD FILE_FLAG_OPEN_REPARSE_POINT = 0x00200000; // a link of that name isn't followed, but refused
HANDLE CreateFileW(LPCWSTR pszChemin, DWORD nAcces, DWORD nPartage, void* pSecurite, DWORD nCreation, DWORD nOptions,
                   HANDLE hModele);
BOOL ReadFile(HANDLE h, void* pTampon, DWORD nOctets, DWORD* pnLus, OVERLAPPED* pstPosition);
BOOL WriteFile(HANDLE h, const void* pTampon, DWORD nOctets, DWORD* pnEcrits, OVERLAPPED* pstPosition);
BOOL SetFilePointerEx(HANDLE h, LONGLONG nOffset, LONGLONG* pnPosition, DWORD nOrigine);
BOOL SetEndOfFile(HANDLE h);
BOOL SetFileValidData(HANDLE h, LONGLONG nTaille);
BOOL FlushFileBuffers(HANDLE h); // down to the disk
DWORD GetFileSize(HANDLE h, DWORD* pnHaut);
BOOL GetFileSizeEx(HANDLE h, LONGLONG* pnTaille);
BOOL SetFileTime(HANDLE h, const FILETIME* pstCreation, const FILETIME* pstAcces, const FILETIME* pstEcriture);

// Ranges are held against other handles, of this process and of others, but don't hinder reading and writing. A range
// is given back as it was taken.
BOOL LockFile(HANDLE h, DWORD nOffset, DWORD nOffsetHaut, DWORD nLongueur, DWORD nLongueurHaut);
BOOL UnlockFile(HANDLE h, DWORD nOffset, DWORD nOffsetHaut, DWORD nLongueur, DWORD nLongueurHaut);
// Waits, unless LOCKFILE_FAIL_IMMEDIATELY is set.
BOOL LockFileEx(HANDLE h, DWORD nOptions, DWORD nReserve, DWORD nLongueur, DWORD nLongueurHaut, OVERLAPPED* pstOffset);
BOOL UnlockFileEx(HANDLE h, DWORD nReserve, DWORD nLongueur, DWORD nLongueurHaut, OVERLAPPED* pstOffset);

// ---------------------------------------------------------------------------------------------
// Files by name

BOOL DeleteFileW(LPCWSTR pszChemin); // a read-only file refuses with error 5; of a link only the link goes
BOOL MoveFileW(LPCWSTR pszSource, LPCWSTR pszDest);
BOOL MoveFileExW(LPCWSTR pszSource, LPCWSTR pszDest, DWORD nOptions); // replaces in one step when asked to
BOOL CopyFileW(LPCWSTR pszSource, LPCWSTR pszDest, BOOL bRefuseExistant);
DWORD GetFileAttributesW(LPCWSTR pszChemin);
BOOL GetFileAttributesExW(LPCWSTR pszChemin, int nNiveau, WIN32_FILE_ATTRIBUTE_DATA* pstDonnees);
BOOL SetFileAttributesW(LPCWSTR pszChemin, DWORD nAttributs); // only the read-only bit is kept
BOOL CreateDirectoryW(LPCWSTR pszChemin, void* pSecurite);
BOOL RemoveDirectoryW(LPCWSTR pszChemin);
int _wstat64(LPCWSTR pszChemin, struct stat* pstStatut); // 0, or -1

// ---------------------------------------------------------------------------------------------
// Search: names in their order, case ignored, with "." and ".." as the system gives them.

HANDLE FindFirstFileW(LPCWSTR pszModele, WIN32_FIND_DATAW* pstDonnees);
HANDLE FindFirstFileExW(LPCWSTR pszModele, int nNiveau, WIN32_FIND_DATAW* pstDonnees, int nRecherche, void* pFiltre,
                        DWORD nOptions);
BOOL FindNextFileW(HANDLE h, WIN32_FIND_DATAW* pstDonnees);
BOOL FindClose(HANDLE h);

// Changes in a folder: a handle to wait for. Asking for the next change clears it.
HANDLE FindFirstChangeNotificationW(LPCWSTR pszRepertoire, BOOL bSousRepertoires, DWORD nFiltre);
BOOL FindNextChangeNotification(HANDLE h);
BOOL FindCloseChangeNotification(HANDLE h);

// ---------------------------------------------------------------------------------------------
// Memory shared by name between processes; it goes with its last handle. Only INVALID_HANDLE_VALUE as file.

HANDLE CreateFileMappingW(HANDLE hFichier, void* pSecurite, DWORD nProtection, DWORD nTailleHaut, DWORD nTaille,
                          LPCWSTR pszNom);
HANDLE OpenFileMappingW(DWORD nAcces, BOOL bHerite, LPCWSTR pszNom);
void* MapViewOfFile(HANDLE h, DWORD nAcces, DWORD nOffsetHaut, DWORD nOffset, SIZE_T nTaille);
BOOL UnmapViewOfFile(const void* pVue);

// ---------------------------------------------------------------------------------------------
// INI files: sections and keys ignore case. Numbers are decimal, cut at the first character that is no digit.

UINT GetPrivateProfileIntW(LPCWSTR pszSection, LPCWSTR pszCle, int nDefaut, LPCWSTR pszFichier);
// A null key lists the keys of the section, a null section all sections, each ended by a zero and the list by another.
DWORD GetPrivateProfileStringW(LPCWSTR pszSection, LPCWSTR pszCle, LPCWSTR pszDefaut, LPWSTR pszValeur, DWORD nMax,
                               LPCWSTR pszFichier);
// A null value removes the key, a null key the section.
BOOL WritePrivateProfileStringW(LPCWSTR pszSection, LPCWSTR pszCle, LPCWSTR pszValeur, LPCWSTR pszFichier);
// The system's own profile: C:\Windows\win.ini, where there is one.
UINT GetProfileIntW(LPCWSTR pszSection, LPCWSTR pszCle, int nDefaut);
