#include "checks/audit/disabled_finding_kinds.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/text/multilingual_string_lists.h"
#include "checks/audit/spelling_check.h"
#include "checks/audit/style_template_checks.h"
#include "checks/audit/unused_groups_check.h"
#include "checks/audit/window_checks.h"
#include "elements/base/element.h"
#include "features/arrange/group_features.h"
#include "objects/window/window_object.h"

#include <algorithm>

namespace {
template <class T, int GENRE>
constexpr STTypeDesactivation stType()
{
    return {GENRE, [] { return CTReference<CDesactivationBase>(clCreeCompte<T>()); }};
}

DWORD dwEmpreinte(const CXYString& sTexte)
{
    DWORD dw = 5381;
    for (const char16_t c : std::u16string_view(sTexte.sGetChaine())) dw = dw * 33 + c;
    return dw;
}
} // namespace

const STTypeDesactivation CDesactivationOrtho::TYPE = stType<CDesactivationOrtho, 0>();
const STTypeDesactivation CDesactivationAmeliorationIHM::TYPE{
    2, [] { return CTReference<CDesactivationBase>(clCreeCompte<CDesactivationAmeliorationIHM>(0)); }};
const STTypeDesactivation CDesactivationGroupeInnutilise::TYPE = stType<CDesactivationGroupeInnutilise, 3>();
const STTypeDesactivation CDesactivationStyleDissocie::TYPE = stType<CDesactivationStyleDissocie, 4>();
const STTypeDesactivation CDesactivationGrandePolice::TYPE = stType<CDesactivationGrandePolice, 9>();

bool bLitTexteLangue(const CEBase& clElement, int nPropriete, int nLangue, CXYString& sTexte)
{
    CAny clValeur;
    if (!clElement.LitPropAgencement(nPropriete, nLangue, clValeur)) return false;
    const char16_t* pszTexte = nullptr;
    clValeur.nGetChaineW(&pszTexte);
    sTexte = pszTexte;
    return true;
}

// ---- Spelling -------------------------------------------------------------------------------------------------------

void CDesactivationOrtho::Initialise(int nPropriete, int nLangue, const CXYString& sTexte)
{
    m_nPropriete = nPropriete;
    m_nLangue = nLangue;
    m_dwEmpreinte = dwEmpreinte(sTexte);
}

// The shortcut behind the caption of a menu option isn't spelled, so the stored text is without it.
bool CDesactivationOrtho::bEstObsolete(CObjetFenetre&, CEBase& clElement) const
{
    CXYString sTexte;
    if (!bLitTexteLangue(clElement, m_nPropriete, m_nLangue, sTexte)) return true;
    CTStringPL clTextes;
    clTextes.AjouteLangue(m_nLangue, sTexte);
    TronqueLibelleAvantTabulation(clElement, m_nPropriete, clTextes);
    return dwEmpreinte(clTextes.clGetElement(0).m_clTexte.pszGetChaine()) != m_dwEmpreinte;
}

bool CDesactivationOrtho::bEgal(const CDesactivationBase& clAutre) const
{
    const auto& cl = static_cast<const CDesactivationOrtho&>(clAutre);
    return cl.m_nPropriete == m_nPropriete && cl.m_nLangue == m_nLangue;
}

void CDesactivationOrtho::EcritChamps(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(m_nPropriete).EcritEntier(m_nLangue).EcritEntier(m_dwEmpreinte);
}

void CDesactivationOrtho::LitChamps(CKXBuffer& clBuffer)
{
    clBuffer.LitEntier(m_nPropriete).LitEntier(m_nLangue).LitEntier(m_dwEmpreinte);
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

bool CDesactivationGroupeInnutilise::bEstObsolete(CObjetFenetre& clObjet, CEBase&) const
{
    return !bGroupeExiste(clObjet, m_sGroupe) || bGroupeUtilise(clObjet, m_sGroupe);
}

bool CDesactivationGroupeInnutilise::bEgal(const CDesactivationBase& clAutre) const
{
    return bMemeNom(static_cast<const CDesactivationGroupeInnutilise&>(clAutre).m_sGroupe, m_sGroupe);
}

void CDesactivationGroupeInnutilise::EcritChamps(CKXBuffer& clBuffer) const { clBuffer.EcritTexte(m_sGroupe); }

void CDesactivationGroupeInnutilise::LitChamps(CKXBuffer& clBuffer)
{
    if (!clBuffer.bLitXYString(m_sGroupe)) throw CErreurLectureBuffer();
}

// ---- Styles ---------------------------------------------------------------------------------------------------------

bool CDesactivationStyleDissocie::bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const
{
    return !bStyleDissocie(clObjet, clElement);
}

// ---- Improvements ---------------------------------------------------------------------------------------------------

bool CDesactivationAmeliorationIHM::bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const
{
    return !bAmeliorationApplicable(m_nAmelioration, clObjet, clElement);
}

bool CDesactivationAmeliorationIHM::bEgal(const CDesactivationBase& clAutre) const
{
    return static_cast<const CDesactivationAmeliorationIHM&>(clAutre).m_nAmelioration == m_nAmelioration;
}

void CDesactivationAmeliorationIHM::EcritChamps(CKXBuffer& clBuffer) const { clBuffer.EcritEntier(m_nAmelioration); }
void CDesactivationAmeliorationIHM::LitChamps(CKXBuffer& clBuffer) { clBuffer.LitEntier(m_nAmelioration); }
