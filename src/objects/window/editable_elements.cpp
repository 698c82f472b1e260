#include "objects/window/editable_elements.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/project.h"

#include <algorithm>
#include <vector>

IElementEditableDansProduitCourant::eEDITABLE
CElementEditableDansProduitCourant::nEstEditable(const CXYString& sElement, int nType)
{
    constexpr int VERSION_AVEC_GENRES = 19;
    if (nType == FENETRE_INTERNE || nType == FENETRE_MODELECHAMPS) return EDITABLE_OUI;
    if (nType != FENETRE_NORMALE && nType != FENETRE_MODELE) return EDITABLE_SANSOBJET;
    IProjetHote* pclProjet = pGetProjetCourant();
    std::vector<IConfigurationProjet*> tab;
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i)
        tab.push_back(pclProjet->pGetConfiguration(i));

    const auto bSansFenetres = [](IConfigurationProjet* pcl) {
        return pcl->nGetVersion() >= VERSION_AVEC_GENRES && !pcl->bAccepteGenre(0);
    };
    if (!m_bRestreint) m_bRestreint = std::ranges::any_of(tab, bSansFenetres);
    if (!*m_bRestreint || !pclProjet) return EDITABLE_OUI;

    const STInfoExplorateur stElement{.pszNom = sElement, .dwType = static_cast<DWORD>(nType)};
    std::erase_if(tab, bSansFenetres);
    if (IConfigurationProjet* pclCourante = pclProjet->pGetConfigurationCourante())
        tab.insert(tab.begin(), pclCourante);
    const auto bContient = [&](IConfigurationProjet* pcl) { return pcl->bContientElement(stElement); };
    return std::ranges::any_of(tab, bContient) ? EDITABLE_OUI : EDITABLE_NON;
}
