#include "wizards/support/command_state_context.h"

#include "base/ui/dialog_items.h"
#include "elements/base/element.h"
#include "platform/host/interface/code_objet.h"
#include "platform/host/interface/evenements_code.h"

CContexteEtatCommandes::CContexteEtatCommandes(ICodeObjet& clCode)
    : m_clCode(clCode), m_pclEvenements(dynamic_cast<IEvenementsCode*>(&clCode))
{
}

bool CContexteEtatCommandes::bPrepare(const CEBase& clElement)
{
    if (std::exchange(m_pclCourant, &clElement) != &clElement) m_sNom = clElement.NomComplet();
    return !m_sNom.bEstVide();
}

bool CContexteEtatCommandes::bGereElement(const CEBase& clElement)
{
    return m_pclEvenements && bPrepare(clElement) && m_clCode.bNoeudExiste(m_sNom);
}

void CContexteEtatCommandes::FixeEtat(const CEBase& clElement, int nEvenement, bool bOffert)
{
    if (bGereElement(clElement)) m_pclEvenements->OffreEvenement(m_sNom, nEvenement, bOffert);
}

void CContexteEtatCommandes::FixeEtatAvecTexte(const CEBase& clElement, int nEvenement, bool bOffert, UINT nIdTexte)
{
    if (!bGereElement(clElement)) return;
    m_pclEvenements->OffreEvenement(m_sNom, nEvenement, bOffert);
    CXYString sCode;
    const bool bAvecCode = m_clCode.bGetCode(m_sNom, nEvenement, sCode);
    if (bOffert && !bAvecCode)
        m_clCode.FixeCode(m_sNom, nEvenement, sTexteRessource(nIdTexte));
    else if (!bOffert && bAvecCode && sCode == sTexteRessource(nIdTexte))
        m_clCode.bSupprimeCode(m_sNom, nEvenement);
}
