#include "objects/platforms/window_platforms.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/application/environment.h"
#include "objects/platforms/platform_rules.h"

CTReference<IPlateforme> pGetPlateformeDefaut()
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pclEnvironnement ? pclEnvironnement->pGetPlateformeDefaut() : nullptr;
}

void CListePlateformePourFenetre::RemplitPourObjet(CObjetKX& clObjet)
{
    m_tabItems.clear();
    IProjetHote* pclProjet = clObjet.pGetProjet();
    if (!pclProjet) return;

    STInfoExplorateur stInfo;
    clObjet.RemplitInfoExplorateur(stInfo);
    IConfigurationProjet* pclCourante = pclProjet->pGetConfigurationCourante();
    for (int i = 0; i < pclProjet->nGetNbConfigurations(); ++i) {
        IConfigurationProjet* pclConfiguration = pclProjet->pGetConfiguration(i);
        if (pclConfiguration && pclConfiguration->bContientElement(stInfo))
            AjouteConfiguration(*pclConfiguration, pclConfiguration == pclCourante);
    }
    if (m_tabItems.empty() && pclCourante) AjouteConfiguration(*pclCourante, true);
}

void CListePlateformePourFenetre::AjouteConfiguration(IConfigurationProjet& clConfiguration, bool bCourante)
{
    for (int i = 0; i < clConfiguration.nGetNbPlateformes(); ++i) {
        const CTReference<IPlateforme> clPlateforme = clConfiguration.pGetPlateforme(i);
        if (bPlateformeEditable(clPlateforme.pclGet())) m_tabItems.push_back({clPlateforme, bCourante});
    }
}
