#include "platform/host/ribbon/ribbon_service.h"

#include "platform/host/ribbon/ribbon_bar.h"
#include "platform/host/ribbon/ribbon_list.h"

void CRubanHote::Libere()
{
    CBarreRuban* pclBarre = std::exchange(m_pclBarre, nullptr);
    if (pclBarre) pclBarre->Vide();
    m_clVolets = nullptr; // the controller of the styles ends before their window
    if (pclBarre) pclBarre->FermeGalerie();
}

// The buttons follow at the next idle turn.
void CRubanHote::Notifie(int nCode, int, int)
{
    if (m_pclBarre) m_pclBarre->Perime(nCode);
    if (CWnd* pclFenetre = AfxGetMainWnd()) pclFenetre->PostMessage(WM_NULL);
}

CTReference<IPopupListeRuban> CRubanHote::clCreeListe() { return clCreeCompte<CListeRuban>(); }
IKXDialChamp* CRubanHote::pGetGalerieStyles() { return m_pclBarre ? m_pclBarre->pGetGalerieStyles() : nullptr; }
