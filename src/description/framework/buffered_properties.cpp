#include "description/framework/buffered_properties.h"

#include "elements/base/shared_element_base.h"
#include "elements/properties/property_modifier.h"

#include <algorithm>
#include <stdexcept>

namespace {
const CAny& clSansValeur()
{
    static const CAny s_cl = [] {
        CAny cl;
        cl.FixeNul();
        return cl;
    }();
    return s_cl;
}

std::optional<stPROPCONNUE> stGetPropriete(const CProprieteModifieur& clModifieur, int nId, const char16_t* pszChamp)
{
    if (pszChamp) return clModifieur.stGetProprieteDans(nId, pszChamp);
    const stPROPCONNUE* pst = clModifieur.pGetProprieteDisponible(nId);
    return pst ? std::optional(*pst) : std::nullopt;
}
} // namespace

const CInfoChampBuff::stINFOBUFF& CInfoChampBuff::stGetSlot(int nIndice) const
{
    if (nIndice < 0 || nIndice >= std::ssize(m_tabSlots)) throw std::invalid_argument("CInfoChampBuff");
    return m_tabSlots[nIndice];
}

const CAny& CInfoChampBuff::pGetValeur(int nIndice) const
{
    const CAny* pcl = std::get_if<CAny>(&stGetSlot(nIndice));
    return pcl ? *pcl : clSansValeur();
}

const CInfoChampBuff::CValeurs& CInfoChampBuff::pGetValeursAgencements(int nIndice) const
{
    static const CValeurs s_tabVide;
    const CValeurs* ptab = std::get_if<CValeurs>(&stGetSlot(nIndice));
    return ptab ? *ptab : s_tabVide;
}

const CAny& CInfoChampBuff::pGetValeurAgencement(int nIndice, int nLangue) const
{
    const CValeurs& tab = pGetValeursAgencements(nIndice);
    const auto it = std::ranges::find(tab, nLangue, &stANYMULTI::nLangue);
    return it != tab.end() ? it->clValeur : pGetValeur(nIndice);
}

bool CInfoChampBuff::bAValeur(int nIndice) const
{
    return std::holds_alternative<CAny>(stGetSlot(nIndice)) || !pGetValeursAgencements(nIndice).empty();
}

int CInfoChampBuff::nGetEntier(int nIndice) const
{
    const CAny& cl = pGetValeur(nIndice);
    return cl.bEstNul() || cl.bEstVide() ? 0 : cl.nVersEntier();
}

CXYString CInfoChampBuff::sGetTexte(int nIndice, int nLangue) const
{
    const CAny& cl = pGetValeurAgencement(nIndice, nLangue);
    return cl.bEstNul() ? CXYString() : cl.sVersTexte();
}

void CInfoChampBuff::VideSlot(int nIndice)
{
    stGetSlot(nIndice) = bParAgencement(nIndice) ? stINFOBUFF(CValeurs()) : stINFOBUFF();
}

void CInfoChampBuff::CopieValeurs(const CInfoChampBuff& clSource)
{
    for (int i = 0; i < std::ssize(m_tabSlots); ++i) m_tabSlots[i] = clSource.stGetSlot(i);
}

// ---- As properties --------------------------------------------------------------------------------------------------

CInfoChampBuff::CValeurs CInfoChampBuff::tabGetValeurs(int nIndice) const
{
    const CAny* pcl = std::get_if<CAny>(&stGetSlot(nIndice));
    return pcl ? CValeurs{{0, *pcl}} : pGetValeursAgencements(nIndice);
}

void CInfoChampBuff::FixeValeurs(int nIndice, CValeurs tabValeurs)
{
    if (tabValeurs.size() == 1 && tabValeurs.front().nLangue == 0)
        SetValeur(nIndice, tabValeurs.front().clValeur);
    else if (!tabValeurs.empty())
        SetValeursAgencements(nIndice, std::move(tabValeurs));
}

void CInfoChampBuff::LitElement(int nIndice, const CProprieteModifieur& clModifieur, int nId,
                                const CEBaseCommun& clElement)
{
    if (const stPROPCONNUE* pst = pGetProprieteConnue(nId))
        FixeValeurs(nIndice, clModifieur.tabLitValeursElement(*pst, clElement.nGetTypeElement(), clElement));
    else if (CAny clValeur; clElement.LitPropElement(nId, clValeur))
        SetValeur(nIndice, clValeur);
}

void CInfoChampBuff::EcritChamp(int nIndice, CProprieteModifieur& clModifieur, int nId, int nType,
                                const char16_t* pszChamp)
{
    const std::optional<stPROPCONNUE> stProp = stGetPropriete(clModifieur, nId, pszChamp);
    if (stProp) clModifieur.AfficheValeurs(*stProp, nType, bAValeur(nIndice) ? tabGetValeurs(nIndice) : CValeurs(1));
}

void CInfoChampBuff::LitChamp(int nIndice, CProprieteModifieur& clModifieur, int nId, int nType,
                              const char16_t* pszChamp)
{
    const std::optional<stPROPCONNUE> stProp = stGetPropriete(clModifieur, nId, pszChamp);
    CValeurs tab;
    if (!stProp || !clModifieur.bLitValeurs(*stProp, nType, tab, false)) return;
    FixeValeurs(nIndice, std::move(tab));
}

void CInfoChampBuff::ListeDifferences(int nIndice, int nId, const CEBaseCommun& clElement, std::vector<int>& tabIds,
                                      CValeurs& tabValeurs) const
{
    CProprieteModifieur::CollecteModificationsValeurs(nId, clElement, tabGetValeurs(nIndice), tabIds, tabValeurs);
}

CInfoColonne::CInfoColonne(int nNb) : CInfoChampBuff(nNb)
{
    static int s_nSuivant = 0;
    m_nNumeroSerie = s_nSuivant++;
}
