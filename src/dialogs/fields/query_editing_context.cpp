#include "dialogs/fields/query_editing_context.h"

#include "platform/mfc/doc.h"
#include "platform/windows/text.h"

CContexteEditionRequeteIntegre::CContexteEditionRequeteIntegre(CDocument& clDoc)
    : m_pclDoc(&clDoc), m_sChemin(clDoc.GetPathName()), m_pclModele(clDoc.GetDocTemplate())
{
}

CDocument* CContexteEditionRequeteIntegre::pChercheDocument() const
{
    for (POSITION pos = m_pclModele ? m_pclModele->GetFirstDocPosition() : nullptr; pos;) {
        CDocument* pclDoc = m_pclModele->GetNextDoc(pos);
        if (m_sChemin.IsEmpty() ? pclDoc == m_pclDoc : _wcsicmp(pclDoc->GetPathName(), m_sChemin) == 0) return pclDoc;
    }
    return nullptr;
}

void CContexteEditionRequeteIntegre::Notifie(bool bFin)
{
    CDocument* pclDoc = pChercheDocument();
    if (!pclDoc) return;
    LRESULT lResultat = 0;
    NMHDR stEntete{nullptr, reinterpret_cast<UINT_PTR>(this), static_cast<UINT>(bFin ? FIN : MODIFIEE)};
    AFX_NOTIFY stNotification{&lResultat, &stEntete};
    pclDoc->OnCmdMsg(COMMANDE, MAKELONG(stEntete.code, WM_NOTIFY), &stNotification, nullptr);
}
