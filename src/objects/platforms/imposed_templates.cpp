/*
 * Collects the default template of each mobile platform among the window's configurations, as long
 * as all of those impose one. Platforms that aren't mobile have no say.
 */
#include "objects/platforms/imposed_templates.h"

#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"
#include "templates/model/template_name.h"

std::vector<CXYString> tabGetGabaritsImposes(CObjetFenetre& clObjet)
{
    std::vector<CXYString> tab;
    CListeConfigurations tabConfigurations;
    RemplitConfigurationsElement(tabConfigurations, clObjet, false);
    for (IConfigurationProjet* pcl : tabConfigurations) {
        const auto clRegles = pCreeFenPlateforme(pcl->pGetPlateforme().pclGet());
        // A platform without rules empties the whole answer, including names already collected,
        // just as one with a free choice does below.
        if (!clRegles) return {};
        const CFenPlateformeMobile* pclMobile = clRegles->pGetPlateformeMobile();
        if (!pclMobile) continue;
        if (!pclMobile->bGabaritImpose()) return {};
        tab.push_back(CNomEdition{pclMobile->sGetGabaritDefaut(), CNomEdition::MOBILE}.sAjouteSuffixeProduit());
    }
    return tab;
}
