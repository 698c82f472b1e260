#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/tools/file_dialog.h"
#include "platform/mfc/wnd.h"

class IProjetHote;

// A file dialog that the host runs, when and how it likes.
class CFileDialogSQE : public CFileDialog, public IFileDialogSQE
{
public:
    explicit CFileDialogSQE(BOOL bOpenFileDialog, LPCWSTR pszExtension = nullptr, LPCWSTR pszFichier = nullptr,
                            DWORD dwOptions = OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, LPCWSTR pszFiltre = nullptr,
                            CWnd* pclParent = nullptr);

    INT_PTR DoModal() override;

    int nGetVersion() override { return 1; }
    bool bGetIndicateur() override { return m_bIndicateur; }
    void ActiveIndicateur() override { m_bIndicateur = true; }
    INT_PTR nLance() override { return CFileDialog::DoModal(); }
    OPENFILENAMEW& GetOFN() override { return m_ofn; }

private:
    bool m_bIndicateur = false;
};

// Asks where to save an element. A file that belongs to another element of the project isn't taken; any other that
// exists only when the user says so.
class CFileDialogObjetKX : public CFileDialogSQE
{
public:
    CFileDialogObjetKX(const CXYString& sNomElement, IProjetHote* pclProjet);

    BOOL OnFileNameOK() override;

private:
    IProjetHote* m_pclProjet;
    CXYString m_sNomElement;
};
