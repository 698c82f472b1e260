#pragma once
// A file as one piece, and paths as users tell them.

#include "platform/windows/types.h"

class CString;
class CTString;
class CXError;
class CXYBuffer;

// Of up to 2 GB. False, and the buffer untouched, when it can't be read; the error, when there is one, says why.
bool bLitFichierDansBuffer(CXYBuffer& clContenu, const char16_t* pszChemin, CXError* pclErreur = nullptr);

// Whether a path counts from some folder: it begins neither at a root nor with a drive. So does an empty one.
bool bCheminRelatif(const char16_t* pszChemin);
// The path becomes the way from that folder. False, and it stays, when there is none below the root.
bool bRendCheminRelatif(CTString& sChemin, const char16_t* pszRepertoire);
bool bRendCheminRelatif(CString& sChemin, const char16_t* pszRepertoire);
