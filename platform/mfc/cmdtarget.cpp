#include "platform/mfc/cmdtarget.h"

#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"

IMPLEMENT_DYNAMIC(CCmdTarget, CObject)

namespace {

const AFX_MSGMAP_ENTRY* pChercheEntree(const AFX_MSGMAP* pCarte, UINT nMessage, int nCode, UINT nID)
{
    for (; pCarte; pCarte = pCarte->pfnGetBaseMap ? pCarte->pfnGetBaseMap() : nullptr)
        for (const AFX_MSGMAP_ENTRY& stEntree : pCarte->tabEntrees)
            if (stEntree.nMessage == nMessage && stEntree.nCode == nCode && nID >= stEntree.nID &&
                nID <= stEntree.nLastID)
                return &stEntree;
    return nullptr;
}

} // namespace

const AFX_MSGMAP* CCmdTarget::GetThisMessageMap()
{
    static const AFX_MSGMAP stCarte{nullptr, {}};
    return &stCarte;
}

BOOL CCmdTarget::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    UINT nMessage = WM_COMMAND;
    AFX_APPEL stAppel{.nID = nID, .nCode = nCode, .pExtra = pExtra};
    if (nCode != CN_UPDATE_COMMAND_UI) {
        if (HIWORD(static_cast<UINT>(nCode)) != 0) nMessage = HIWORD(static_cast<UINT>(nCode));
        stAppel.nCode = LOWORD(static_cast<UINT>(nCode));
    }
    // Notices and updates carry a record that their handlers read.
    if (!pHandlerInfo && !pExtra && (nMessage == WM_NOTIFY || nCode == CN_UPDATE_COMMAND_UI)) return FALSE;

    const AFX_MSGMAP_ENTRY* pEntree = pChercheEntree(GetMessageMap(), nMessage, stAppel.nCode, nID);
    if (!pEntree) return FALSE;
    if (pHandlerInfo) {
        *pHandlerInfo = {this, pEntree};
        return TRUE;
    }
    return pEntree->pfnAppel(this, stAppel);
}

void CCmdTarget::BeginWaitCursor()
{
    if (CWinApp* pApp = AfxGetApp()) pApp->DoWaitCursor(1);
}

void CCmdTarget::EndWaitCursor()
{
    if (CWinApp* pApp = AfxGetApp()) pApp->DoWaitCursor(-1);
}

// ---- Command states -------------------------------------------------------------------------------------------------

void CCmdUI::Enable(BOOL bOn)
{
    m_bEnableChanged = TRUE;
    if (m_pMenu) {
        // An item that opens a submenu keeps its own state: it stands for the whole menu.
        if (!m_pSubMenu) m_pMenu->EnableMenuItem(m_nIndex, MF_BYPOSITION | (bOn ? MF_ENABLED : MF_GRAYED));
    } else if (m_pOther)
        m_pOther->EnableWindow(bOn);
}

void CCmdUI::SetCheck(int nCheck)
{
    if (m_pMenu && !m_pSubMenu) m_pMenu->CheckMenuItem(m_nIndex, MF_BYPOSITION | (nCheck ? MF_CHECKED : MF_UNCHECKED));
}

void CCmdUI::SetRadio(BOOL bOn)
{
    SetCheck(bOn != 0);
    if (!m_pMenu || m_pSubMenu) return;
    MENUITEMINFOW stInfo{};
    stInfo.cbSize = sizeof stInfo;
    stInfo.fMask = MIIM_FTYPE;
    if (!m_pMenu->GetMenuItemInfo(m_nIndex, &stInfo, TRUE)) return;
    stInfo.fType |= MFT_RADIOCHECK;
    m_pMenu->SetMenuItemInfo(m_nIndex, &stInfo, TRUE);
}

void CCmdUI::SetText(LPCWSTR lpszText)
{
    CString clTexte(lpszText);
    if (m_pMenu) {
        if (m_pSubMenu) return;
        CString clAncien; // whose shortcut stays
        m_pMenu->GetMenuString(m_nIndex, clAncien, MF_BYPOSITION);
        if (const int nTouche = clAncien.Find(u'\t'); nTouche >= 0 && clTexte.Find(u'\t') < 0)
            clTexte += clAncien.Mid(nTouche);
        MENUITEMINFOW stInfo{};
        stInfo.cbSize = sizeof stInfo;
        stInfo.fMask = MIIM_STRING;
        stInfo.dwTypeData = clTexte.GetBuffer();
        m_pMenu->SetMenuItemInfo(m_nIndex, &stInfo, TRUE);
    } else if (m_pOther) {
        CString clActuel;
        m_pOther->GetWindowText(clActuel);
        if (clActuel != clTexte) m_pOther->SetWindowText(clTexte);
    }
}

BOOL CCmdUI::DoUpdate(CCmdTarget* pTarget, BOOL bDisableIfNoHndler)
{
    if (!pTarget) return FALSE;
    if (m_nID == 0 || LOWORD(m_nID) == 0xFFFF) return TRUE; // separators and plain texts

    m_bEnableChanged = FALSE;
    const BOOL bResult = pTarget->OnCmdMsg(m_nID, CN_UPDATE_COMMAND_UI, this, nullptr);
    if (bDisableIfNoHndler && !m_bEnableChanged) {
        AFX_CMDHANDLERINFO stInfo;
        Enable(pTarget->OnCmdMsg(m_nID, CN_COMMAND, nullptr, &stInfo));
    }
    return bResult;
}
