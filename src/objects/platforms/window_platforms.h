#pragma once
// The platforms that a window of a project is made for.

#include "platform/host/interface/project/platform.h"

#include <vector>

class CObjetKX;
class IConfigurationProjet;

struct CListePlateformePourFenetreItem
{
    CTReference<IPlateforme> clPlateforme;
    bool bCourante = false; // of the project's current configuration
};

class CListePlateformePourFenetre
{
public:
    // Those of the configurations that hold the object; without any, those of the current one.
    void RemplitPourObjet(CObjetKX& clObjet);
    const std::vector<CListePlateformePourFenetreItem>& GetItems() const { return m_tabItems; }

private:
    void AjouteConfiguration(IConfigurationProjet& clConfiguration, bool bCourante);

    std::vector<CListePlateformePourFenetreItem> m_tabItems;
};

// All the Android configurations that hold the object, or else the current one. True without any.
bool bConfigurationsEnMaterialDesign(CObjetKX& clObjet);

// The host's; null without a project environment.
CTReference<IPlateforme> pGetPlateformeDefaut();
