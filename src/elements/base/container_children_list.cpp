#include "elements/base/container_children_list.h"

#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <memory>

CEConteneur::~CEConteneur()
{
    while (nGetNbFils() > 0) {
        const std::unique_ptr<CEBase> pclFils(m_tabFils[0]);
        m_tabFils.nSupprime(0);
    }
}

int CEConteneur::nIndiceFils(const CElementSelection* pclFils) const
{
    for (int i = 0; i < nGetNbFils(); ++i)
        if (m_tabFils[i] == pclFils) return i;
    return -1;
}

void CEConteneur::AjouteFils(CEBase* pclFils, int nIndice)
{
    if (nIndice < 0 || nIndice >= nGetNbFils()) nIndice = -1;
    m_tabFils.Insere(pclFils, nIndice < 0 ? nGetNbFils() : nIndice);
    OnFilsAjoute(pclFils, nIndice);
}

int CEConteneur::nRetireFils(CElementSelection* pclFils)
{
    const int nIndice = nIndiceFils(pclFils);
    if (nIndice < 0) return -1;
    CEBase* pcl = m_tabFils[nIndice];
    m_tabFils.nSupprime(nIndice);
    OnFilsRetire(pcl, nIndice);
    return nIndice;
}

int CEConteneur::nDeplaceFils(CEBase* pclFils, int nIndice)
{
    const int nAncien = nIndiceFils(pclFils);
    if (nAncien < 0) return -1;
    m_tabFils.nSupprime(nAncien);
    m_tabFils.Insere(pclFils, nIndice >= 0 && nIndice < nGetNbFils() ? nIndice : nGetNbFils());
    pclFils->bEcritProp(PROP_ZORDER, nIndiceFils(pclFils) + 1);
    return nAncien;
}

void CEConteneur::EchangeFils(int i, int j) { m_tabFils.EchangeElements(i, j); }

void CEConteneur::AjouteFilsATableau(CTTableauPtr<CEBase>& tabSortie) const
{
    tabSortie.PrevoitAjouts(nGetNbFils());
    for (CEBase* pclFils : m_tabFils) tabSortie.Ajoute(pclFils);
}

void CEConteneur::GetBornesFils(int* pnPremier, int* pnDernier) const
{
    if (pnPremier) *pnPremier = 0;
    if (pnDernier) *pnDernier = nGetNbFils() - 1;
}
