#pragma once
// Tells live windows for which target of the project they are shown.

#include "objects/window/element_window_association.h"
#include "platform/live/interface/simulation_information.h"

#include <vector>

class CEFenetre;
class CGlobalInfoSimulationObj;
class IConfigurationProjet;

// Of one window. The target is looked up once, until the project changes.
class CInfoSimulationObj : public CImplAddRefRelease<IInfoSimulation>
{
public:
    CInfoSimulationObj(const CGlobalInfoSimulationObj& clGlobal, CEFenetre& clFenetre)
        : m_clGlobal(clGlobal), m_clFenetre(clFenetre)
    {
    }

    bool bDisponible() const override { return true; }
    int nGetValeur() override;
    void OublieSource() { m_eCherche = eCHERCHE::JAMAIS; }
    const CEFenetre& clGetFenetre() const { return m_clFenetre; }

private:
    bool bTrouveSource();

    enum class eCHERCHE
    {
        JAMAIS,
        ENVAIN,
        TROUVEE,
    };
    const CGlobalInfoSimulationObj& m_clGlobal;
    CEFenetre& m_clFenetre;
    IConfigurationProjet* m_pclSource = nullptr; // the project's
    eCHERCHE m_eCherche = eCHERCHE::JAMAIS;
};

class CGlobalInfoSimulationObj : public CAssocEtoOClientItem
{
public:
    CGlobalInfoSimulationObj() : CAssocEtoOClientItem(g_pclAssocEtoO) {}
    ~CGlobalInfoSimulationObj() override; // windows that are still there ask nobody any more

    void OnAjouteObjet(CObjetFenetre& clObjet) override; // Enregistre
    void OnRetireObjet(CObjetFenetre& clObjet) override; // Desenregistre
    void ReinitialiseSources();

private:
    std::vector<CTReference<CInfoSimulationObj>> m_tabInfos;
};
