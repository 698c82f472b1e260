#include "elements/properties/property_modifier.h"

#include "features/filters/feature_filters.h"
#include "module/services/module_state.h"

CProprieteModifieur::CProprieteModifieur(int nLangue, const CListeLangue* pclLangues)
    : m_tabBoutons(tabNomsBoutons()), m_tabMenus(tabNomsMenus())
{
    FixeLangue(nLangue, pclLangues);
}

CProprieteModifieur::~CProprieteModifieur() = default;

CProprieteModifieur::CListeNoms& CProprieteModifieur::tabNomsBoutons()
{
    static CListeNoms s_tab;
    return s_tab;
}

CProprieteModifieur::CListeNoms& CProprieteModifieur::tabNomsMenus()
{
    static CListeNoms s_tab;
    return s_tab;
}

void CProprieteModifieur::FixeLangue(int nLangue, const CListeLangue* pclLangues)
{
    m_nLangue = nLangue;
    m_pclLangues = pclLangues;
    m_clLangueSeule.Vide();
    if (!pclLangues && nLangue != 0) m_clLangueSeule.nAjouteLangue(nLangue);
}

void CProprieteModifieur::FixeFiltre(IFilterFoncEd* pclFiltre)
{
    m_clFiltre = CTReference<IFilterFoncEd>(pclFiltre);
    m_dwDrapeauxFiltre = 0;
    if (pclFiltre) pclFiltre->FixeCollecteComplete(true); // the window tells which targets lack a property
}

const stPROPCONNUE* CProprieteModifieur::pGetProprieteDisponible(int nId) const
{
    const bool bMobile = m_bMobile.value_or(g_bModeMobile);
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    return pst && (pst->wProduit & (bMobile ? PRODUIT_MOBILE : PRODUIT_BUREAU)) ? pst : nullptr;
}
