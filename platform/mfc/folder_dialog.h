#pragma once

#include "platform/mfc/wnd.h"

constexpr DWORD FOS_PICKFOLDERS = 0x20; // in the flags of a file dialog

// Asks for a folder that exists.
class CFolderPickerDialog : public CFileDialog
{
public:
    explicit CFolderPickerDialog(LPCWSTR pszFolder = nullptr, CWnd* pParentWnd = nullptr)
        : CFileDialog(TRUE, nullptr, nullptr, FOS_PICKFOLDERS, nullptr, pParentWnd), m_clDossier(pszFolder)
    {
        if (!m_clDossier.IsEmpty()) m_ofn.lpstrInitialDir = m_clDossier;
        m_ofn.lpstrTitle = u"Choisir un dossier";
    }

private:
    const CString m_clDossier;
};
