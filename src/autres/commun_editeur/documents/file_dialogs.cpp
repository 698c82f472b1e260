/*
 * Runs file dialogs through the host when there is one, and checks the file chosen for saving an
 * element. DoModal hands the dialog to the host, which can start it with nLance; OnFileNameOK then
 * decides whether the dialog may close.
 */
#include "autres/commun_editeur/documents/file_dialogs.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/project/project.h"

// The framework puts the dot before the extension itself.
CFileDialogSQE::CFileDialogSQE(BOOL bOpenFileDialog, LPCWSTR pszExtension, LPCWSTR pszFichier, DWORD dwOptions,
                               LPCWSTR pszFiltre, CWnd* pclParent)
    : CFileDialog(bOpenFileDialog, pszExtension + (pszExtension && *pszExtension == u'.'), pszFichier,
                  dwOptions | OFN_ENABLESIZING, pszFiltre, pclParent)
{
}

INT_PTR CFileDialogSQE::DoModal()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IProjetHote* pclProjet = pGetProjetCourant();
    const CXYString sDossier = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    // A folder that the caller set is kept. The dialog holds only a pointer, so sDossier has to
    // live until DoModal returns.
    if (!m_ofn.lpstrInitialDir && !sDossier.bEstVide()) m_ofn.lpstrInitialDir = sDossier.sGetChaine();
    return pclHote ? pclHote->nLanceDialogueFichier(*this) : nLance();
}

CFileDialogObjetKX::CFileDialogObjetKX(const CXYString& sNomElement, IProjetHote* pclProjet)
    : CFileDialogSQE(FALSE, nullptr, nullptr, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT | OFN_EXPLORER),
      m_pclProjet(pclProjet),
      m_sNomElement(sNomElement)
{
}

// TRUE refuses the name and keeps the dialog open, FALSE accepts it.
BOOL CFileDialogObjetKX::OnFileNameOK()
{
    constexpr UINT FICHIER_PRIS = 28191, REMPLACER = 28189;
    const CString sChemin = GetPathName(); // with its extension
    if (!bFichierExiste(sChemin)) return FALSE;

    const CXYString sAutre = m_pclProjet ? m_pclProjet->sGetElementDuFichier(sChemin.GetString()) : CXYString();
    // The element's own file isn't refused, only put to the question below.
    if (!sAutre.bEstVide() && nCompareChaine(sAutre, m_sNomElement, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0) {
        IApplicationHote* pclHote = pGetApplicationHote();
        IOptionsHote* pclOptions = pclHote ? pclHote->pGetOptions() : nullptr;
        if (!pclOptions || !pclOptions->bModeAutomatique()) {
            nMessageHote(m_hWnd, FICHIER_PRIS, MB_OK, sAutre.sGetChaine(), sChemin.GetString());
            return TRUE;
        }
        // In automatic mode nobody is there to answer, so the other element leaves the project
        // instead. sAutre is only filled when there is a project, so m_pclProjet isn't null here.
        m_pclProjet->bRetireElement(sAutre);
    }
    return nMessageHote(m_hWnd, REMPLACER, MB_YESNO, sChemin.GetString()) != IDYES;
}
