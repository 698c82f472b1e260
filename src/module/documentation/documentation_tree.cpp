#include "module/documentation/documentation_tree.h"

#include "module/services/resource_strings.h"

#include <stdexcept>

CDossierDescBase::CDossierDescBase(IDossierDesc* pclParent, DWORD dwCategories, UINT nTitre, const char16_t* pszNom)
    : m_sNom(pszNom), m_pclParent(pclParent), m_dwCategories(dwCategories)
{
    if (nTitre) ChargeChaineDansXYString(nTitre, m_sTitre);
}

IDossierDesc* CDossierDescBase::pGetFils(int nIndice)
{
    if (nIndice < 0 || nIndice >= nGetNbFils()) throw std::invalid_argument("Section of a documentation");
    return m_tabFils[static_cast<std::size_t>(nIndice)].pclGet();
}

void CDossierDescBase::AjouteFils(IDossierDesc* pclFils)
{
    m_tabFils.push_back(CTReference<IDossierDesc>::Adopte(pclFils));
    pclFils->bInitialise();
}

void CDossierOption::Verifie(bool bDedans)
{
    if (!bDedans) throw std::invalid_argument("Option of a documentation");
}

int CDossierOption::nAjouteOption(const char16_t* pszCle)
{
    constexpr UINT TEXTE_DETAILLEE = 14558;
    stOPTION st{1, {}, pszCle};
    ChargeChaineDansXYString(TEXTE_DETAILLEE, st.sLibelle);
    m_tabOptions.push_back(std::move(st));
    return nGetNombre() - 1;
}

DWORD CDossierOption::nGetValeur(int nIndice, CXYString* psLibelle, CXYString* psCle) const
{
    Verifie(nIndice >= 0 && nIndice < nGetNombre());
    const stOPTION& st = m_tabOptions[static_cast<std::size_t>(nIndice)];
    if (psLibelle) *psLibelle = st.sLibelle;
    if (psCle) *psCle = st.sCle;
    return st.dwValeur;
}

void CDossierOption::FixeValeur(int nIndice, DWORD dwValeur)
{
    Verifie(nIndice >= 0 && nIndice < nGetNombre());
    m_tabOptions[static_cast<std::size_t>(nIndice)].dwValeur = dwValeur;
}
