/*
 * Switches optional events of elements on and off in a window's code and adds or removes the code
 * that such events begin with. The methods that take an element go through bPrepare, which keeps
 * the full name of the last one, so a run of calls for the same element builds it once.
 * TransmetObjet also relies on that kept name to find the code under the old name after a rename.
 */
#include "elements/base/optional_events.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/code_events.h"
#include "platform/host/interface/code/object_code.h"

bool bEstCodeVide(const CXYString& sCode)
{
    // Empty code counts as blank too.
    return std::u16string_view(sCode).find_first_not_of(u"\t\n\v\f\r \x1B\u00A0") == std::u16string_view::npos;
}

CContexteEtatCommandes::CContexteEtatCommandes(ICodeObjet& clCode)
    : m_pclCode(&clCode), m_pclEvenements(dynamic_cast<IEvenementsCode*>(&clCode))
{
}

CContexteEtatCommandes::CContexteEtatCommandes(const CEBase& clElement)
{
    CObjetFenetre* pclObjet = clElement.pGetObjetFenetre();
    m_pclCode = pclObjet && pclObjet->bContientElement(&clElement) ? pclObjet->pGetCodeDeclaration() : nullptr;
    // A dynamic_cast of null gives null, so an element outside a window leaves both pointers null.
    m_pclEvenements = dynamic_cast<IEvenementsCode*>(m_pclCode);
}

bool CContexteEtatCommandes::bPrepare(const CEBase& clElement)
{
    // Elements are told apart by address: the name isn't built again, even after a rename, until
    // another element has been asked for.
    if (std::exchange(m_pclCourant, &clElement) != &clElement) m_sNom = clElement.NomComplet();
    return !m_sNom.bEstVide();
}

bool CContexteEtatCommandes::bGereElement(const CEBase& clElement)
{
    return m_pclEvenements && bPrepare(clElement) && m_pclCode->bNoeudExiste(m_sNom);
}

void CContexteEtatCommandes::FixeEtat(const CEBase& clElement, int nEvenement, bool bOffert)
{
    if (bGereElement(clElement)) m_pclEvenements->OffreEvenement(m_sNom, nEvenement, bOffert);
}

void CContexteEtatCommandes::FixeEtatAvecTexte(const CEBase& clElement, int nEvenement, bool bOffert, UINT nIdTexte,
                                               const char16_t* pszSuite)
{
    if (!bGereElement(clElement)) return;
    m_pclEvenements->OffreEvenement(m_sNom, nEvenement, bOffert);
    CXYString sCode, sDebut = sTexteRessource(nIdTexte);
    // String and suffix together must be the same when the event is offered and when it is
    // withdrawn, or the comparison below no longer recognises the untouched code.
    sDebut.nAjoute(pszSuite);
    m_pclCode->bGetCode(m_sNom, nEvenement, sCode);
    if (bOffert && bEstCodeVide(sCode)) // what the user wrote stays
        m_pclCode->FixeCode(m_sNom, nEvenement, sDebut);
    else if (!bOffert && sCode == sDebut)
        m_pclCode->bSupprimeCode(m_sNom, nEvenement);
}

const CXYString* CContexteEtatCommandes::psGetNom(const CEBase& clElement)
{
    return bPrepare(clElement) ? &m_sNom : nullptr;
}

void CContexteEtatCommandes::TransmetPaire(const CEBase& clElement, int nGenre)
{
    if (bGereElement(clElement)) m_pclEvenements->FixeGenre(m_sNom, nGenre);
}

void CContexteEtatCommandes::TransmetPaire2(const CEBase& clElement, int nGenre, int nType)
{
    if (bGereElement(clElement)) m_pclEvenements->FixeContenu(m_sNom, nGenre, nType);
}

void CContexteEtatCommandes::TransmetObjet(const CEBase& clElement, ULONGLONG ullIdentifiant, const CEBase& clObjet)
{
    // Needs only the code object, not its event interface, so it doesn't go through bGereElement.
    if (!m_pclCode || !bPrepare(clElement)) return;
    m_pclCode->RenommeNoeud(m_sNom, clObjet.NomComplet());
    m_pclCode->DeclareNoeud(clObjet.NomComplet(), ullIdentifiant);
    // The kept name is now out of date; this forces the next call to build it again, even for the
    // same element.
    m_pclCourant = nullptr;
}
