/*
 * Links the editors, which hand over the panes that they want shown, with the bar that shows them,
 * and answers whether the current project builds for computers or for mobiles. Each side may be
 * absent, before it is given and after Libere, so the calls to the bar test it first.
 */
#include "platform/host/ribbon/ribbon_service.h"
#include "base/host/host_services.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/project.h"

#include "platform/host/ribbon/ribbon_bar.h"
#include "platform/host/ribbon/ribbon_list.h"

void CRubanHote::Libere()
{
    // Cleared before the bar is emptied, so that a call arriving meanwhile finds no bar.
    CBarreRuban* pclBarre = std::exchange(m_pclBarre, nullptr);
    if (pclBarre) pclBarre->Vide();
    m_clVolets = nullptr; // the controller of the styles ends before their window
    if (pclBarre) pclBarre->FermeGalerie();
}

// The buttons follow at the next idle turn.
void CRubanHote::Notifie(int nCode, int, int)
{
    if (m_pclBarre) m_pclBarre->Perime(nCode);
    // An empty message: it only wakes the message loop, whose idle turn then comes.
    if (CWnd* pclFenetre = AfxGetMainWnd()) pclFenetre->PostMessage(WM_NULL);
}

void CRubanHote::MontreVolet(int nIdentifiant, int nVolet)
{
    if (m_pclBarre && m_clVolets && m_clVolets->bGereIdentifiant(nIdentifiant)) m_pclBarre->MontreVolet(nVolet);
}

CTReference<IPopupListeRuban> CRubanHote::clCreeListe() { return clCreeCompte<CListeRuban>(); }
IKXDialChamp* CRubanHote::pGetGalerieStyles() { return m_pclBarre ? m_pclBarre->pGetGalerieStyles() : nullptr; }

// A project without configurations builds for computers, as does none at all.
bool CRubanHote::bAvecChampsPrets(bool bMobile)
{
    constexpr DWORD CIBLES_MOBILES = 0xC0; // Android, iOS
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    IProjetHote* pclProjet = pclProjets ? pclProjets->pGetProjetCourant() : nullptr;
    const int nNombre = pclProjet ? pclProjet->nGetNbConfigurations() : 0;
    // A mask of 0x40 or 0x80 counts as mobile, and a project with both kinds answers true to both
    // questions.
    for (int i = 0; i < nNombre; ++i)
        if (((pclProjet->pGetConfiguration(i)->nGetMasque() & CIBLES_MOBILES) != 0) == bMobile) return true;
    return nNombre == 0 && !bMobile;
}
