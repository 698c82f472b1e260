#pragma once
// A file as one piece, and paths as users tell them.

#include "platform/windows/types.h"

#include <string_view>

class CString;
class CTString;
class CXError;
class CXYBuffer;

// Of up to 2 GB. False, and the buffer untouched, when it can't be read; the error, when there is one, says why.
bool bLitFichierDansBuffer(CXYBuffer& clContenu, const char16_t* pszChemin, CXError* pclErreur = nullptr);
// The file is replaced whole or not at all: a full disk leaves what was there, and no half of the new content.
bool bEcritFichierEntier(const char16_t* pszChemin, std::string_view sContenu, CXError* pclErreur);
bool bEcritFichierEntier(const char16_t* pszChemin, const void* pOctets, std::size_t nTaille, CXError* pclErreur);
void SignaleFichierNonEcrit(const char16_t* pszChemin); // to the user, when whoever wrote it only says that it failed

// Whether a path counts from some folder: it begins neither at a root nor with a drive. So does an empty one.
bool bCheminRelatif(const char16_t* pszChemin);
// The path becomes the way from that folder. False, and it stays, when there is none below the root.
bool bRendCheminRelatif(CTString& sChemin, const char16_t* pszRepertoire);
bool bRendCheminRelatif(CString& sChemin, const char16_t* pszRepertoire);
