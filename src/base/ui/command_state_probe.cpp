#include "base/ui/command_state_probe.h"

#include "platform/mfc/wnd.h"

CCmdUIGetEnabled::CCmdUIGetEnabled(UINT nCommande)
{
    m_nID = nCommande;
    if (CWnd* pclPrincipale = AfxGetMainWnd())
        DoUpdate(pclPrincipale, TRUE);
    else
        m_bActive = false;
}

void CCmdUIGetEnabled::Enable(BOOL bOn)
{
    m_bActive = bOn;
    m_bEnableChanged = TRUE;
}
