#include "objects/platforms/window_platforms.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/application/environment.h"
#include "objects/platforms/platform_rules.h"

#include <algorithm>

CTReference<IPlateforme> pGetPlateformeDefaut()
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pclEnvironnement ? pclEnvironnement->pGetPlateformeDefaut() : nullptr;
}

namespace {
// Those that hold the object; without any, the current one.
std::vector<IConfigurationProjet*> tabGetConfigurations(CObjetKX& clObjet)
{
    std::vector<IConfigurationProjet*> tab;
    IProjetHote* pclProjet = clObjet.pGetProjet();
    if (!pclProjet) return tab;
    STInfoExplorateur stInfo;
    clObjet.RemplitInfoExplorateur(stInfo);
    for (int i = 0; i < pclProjet->nGetNbConfigurations(); ++i)
        if (IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i); pcl && pcl->bContientElement(stInfo))
            tab.push_back(pcl);
    if (IConfigurationProjet* pcl = pclProjet->pGetConfigurationCourante(); pcl && tab.empty()) tab.push_back(pcl);
    return tab;
}
} // namespace

void CListePlateformePourFenetre::RemplitPourObjet(CObjetKX& clObjet)
{
    m_tabItems.clear();
    IProjetHote* pclProjet = clObjet.pGetProjet();
    const std::vector<IConfigurationProjet*> tab = tabGetConfigurations(clObjet);
    for (IConfigurationProjet* pcl : tab) AjouteConfiguration(*pcl, pcl == pclProjet->pGetConfigurationCourante());
    // None of them has a platform to design for: that of the current one counts.
    IConfigurationProjet* pclCourante = pclProjet ? pclProjet->pGetConfigurationCourante() : nullptr;
    if (m_tabItems.empty() && pclCourante && !std::ranges::count(tab, pclCourante)) AjouteConfiguration(*pclCourante, true);
}

bool bConfigurationsEnMaterialDesign(CObjetKX& clObjet)
{
    constexpr DWORD CIBLE_ANDROID = 0x40;
    return std::ranges::all_of(tabGetConfigurations(clObjet), [](IConfigurationProjet* pcl) {
        return !(pcl->nGetMasque() & CIBLE_ANDROID) || pcl->bMaterialDesign();
    });
}

void CListePlateformePourFenetre::AjouteConfiguration(IConfigurationProjet& clConfiguration, bool bCourante)
{
    for (int i = 0; i < clConfiguration.nGetNbPlateformes(); ++i) {
        const CTReference<IPlateforme> clPlateforme = clConfiguration.pGetPlateforme(i);
        if (bPlateformeEditable(clPlateforme.pclGet())) m_tabItems.push_back({clPlateforme, bCourante});
    }
}
