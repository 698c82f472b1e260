#include "objects/layouts/saved_layout_values.h"

#include "elements/base/element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

CTReference<CAgencementSaveSurcharge> CAgencementSaveSurcharge::pCree(CEBase& clElement)
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    if (!pclManager || !pclManager->bAAgencements() || !bGardeParAgencement(&clElement)) return nullptr;
    const auto clValeurs = clCreeCompte<CAgencementSaveSurcharge>();
    return clValeurs->nCapture(clElement) ? clValeurs : nullptr;
}

int CAgencementSaveSurcharge::nCapture(CEBase& clElement)
{
    m_tab.clear();
    CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    if (!pclManager) return 0;
    pclManager->MemoriseValeurs(clElement);
    for (const int nId : tabGetProprietesAgencement()) {
        if (!pclManager->bEstDissociee(clElement, nId)) continue;
        for (const auto& cl : pclManager->tabGetAgencements())
            if (CAny clValeur; bLitSurcharge(cl->clGetExec(), clElement, nId, clValeur))
                m_tab.push_back({cl->qwGetIdentifiant(), nId, std::move(clValeur)});
        pclManager->AnnuleDissociation(clElement, nId);
    }
    return static_cast<int>(m_tab.size());
}

// The styles were in step when they were taken: none has to be carried to the other layouts.
int CAgencementSaveSurcharge::nRestaure(CEBase& clElement) const
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    int nNb = 0;
    for (const auto& st : m_tab) {
        const CAgencementEd* pcl = pclManager ? pclManager->pChercheAgencement(st.qwAgencement) : nullptr;
        if (!pcl) continue;
        pcl->clGetExec().FixeValeur(clElement.pGetObjetAssocie(), st.nId, st.clValeur);
        if (st.nId == PROP_VISIBLEINITIAL) MajEtatVisibilite(clElement);
        ++nNb;
    }
    return nNb;
}
