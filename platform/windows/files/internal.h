// Shared by the sources of file.
#pragma once

#include "platform/windows/types.h"

#include <cerrno>
#include <string>
#include <sys/stat.h>

// Sets the last error that belongs to a failed call on a real file; a missing folder on the way gives 3 and not 2.
void ErreurFichier(int nErrno, const std::string& sReel);

// The full name by the text alone: no "." or "..", backslashes, a drive or a server in front. Empty for an empty name.
std::u16string sCheminComplet(std::u16string_view s);

// False for names on the disk that no path of the system can mean.
bool bNommable(const std::u16string& sNom);

FILETIME stFileTime(const timespec& st);
timespec stTimespec(const FILETIME& ft);

struct stDATES
{
    FILETIME ftCreation, ftAcces, ftEcriture;
};
// False when the file is gone. The creation date is that of the last change where the disk keeps none.
bool bLitDates(const char* pszReel, stDATES& st);
DWORD nAttributs(const struct stat& st);

// What is made in a folder takes over who may write there, whatever this user lets others do elsewhere: colleagues who
// share a folder change each other's files. A folder where everybody keeps his own, such as that for temporary files,
// hands nothing on.
void PrendDroitsDuDossier(int nFd, const std::string& sReel);

// Whether a file could be opened now, as far as its other users allow it; sets error 32 when not.
bool bPartageEffacement(const std::string& sReel);
bool bPartageEcriture(const std::string& sReel);
