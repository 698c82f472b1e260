// The user's folders, documents opened by their own program, lists of dropped files.
#pragma once

#include "platform/windows/types.h"

#include <functional>
#include <span>
#include <string>

constexpr int CSIDL_PERSONAL = 5, CSIDL_APPDATA = 0x1A, CSIDL_LOCAL_APPDATA = 0x1C, CSIDL_INTERNET_CACHE = 0x20;

// pszChemin has room for 260 characters; no backslash at the end. False for a folder that doesn't exist, unless it may
// be made.
BOOL SHGetSpecialFolderPathW(HWND hWnd, LPWSTR pszChemin, int nDossier, BOOL bCree);

// Opens a file, or a web address, with the program that the user has for it. Verbs are "open" (or null) and "edit".
// The answer, taken as a number, is above 32 on success, else an error code.
HINSTANCE ShellExecuteW(HWND hWnd, LPCWSTR pszVerbe, LPCWSTR pszFichier, LPCWSTR pszParametres, LPCWSTR pszRepertoire,
                        int nAffichage);
// Takes over the opening of documents, so that tests start no program; an empty function gives it back.
using PFNOUVREDOCUMENT = std::function<bool(const std::u16string& sVerbe, const std::u16string& sFichier)>;
void FixeOuvreDocument(PFNOUVREDOCUMENT pfn);

// The memory block of CF_HDROP and WM_DROPFILES: full names, and where they were dropped.
HGLOBAL hCreeListeFichiers(std::span<const std::u16string> tabChemins, POINT ptDepot = {});
// File 0xFFFFFFFF asks for their number. Without a buffer answers the length of the name, else what was copied.
UINT DragQueryFileW(HDROP hDrop, UINT nFichier, LPWSTR pszChemin, UINT nMax);
BOOL DragQueryPoint(HDROP hDrop, POINT* ppt);
