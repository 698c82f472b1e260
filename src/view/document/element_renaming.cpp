#include "view/document/element_renaming.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"

void CTraiteRenommageElementDependant::AjouteRenommage(CEBase& clElement, const CXYString& sNom)
{
    m_tabElements.push_back({&clElement, sNom});
}

bool CTraiteRenommageElementDependant::bPris(const CEBase& clElement, const CXYString& sNom) const
{
    for (int i = 0; i < m_clConteneur.nGetNbEnfants(); ++i) {
        const CEBase* pcl = m_clConteneur.pGetEnfantBase(i);
        if (pcl != &clElement && bMemeNom(pcl->sGetNom(), sNom)) return true;
    }
    return false;
}

std::unique_ptr<CFoncUtil> CTraiteRenommageElementDependant::pCreeModifSuivante()
{
    while (m_nSuivant < m_tabElements.size()) {
        stELEMARENOMMER st = m_tabElements[m_nSuivant++];
        CXYString sNom = st.sNom;
        if (st.eEtat != eETAT::PROVISOIRE && bPris(*st.pclElement, sNom)) {
            const bool bReporte = st.eEtat == eETAT::NOUVEAU;
            st.eEtat = bReporte ? eETAT::REPORTE : eETAT::PROVISOIRE;
            m_tabElements.push_back(st);
            if (bReporte) continue;
            for (int n = 1; bPris(*st.pclElement, sNom); ++n)
                sNom = sChaineFormatee(u"%sTemp%d", st.sNom.sGetChaine(), n);
        }
        return pCreeModifPropChamp(*st.pclElement, PROP_NOM, CAny(sNom.sGetChaine()), 0);
    }
    m_tabElements.clear();
    m_nSuivant = 0;
    return nullptr;
}
