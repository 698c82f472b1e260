/*
 * Tells live windows the mode of the project configuration they are shown for. One global object
 * follows window objects as they come and go, and hands a live window that can take it an
 * information object of its own. That object looks up its configuration when first asked and keeps
 * the answer; project events make all of them forget it. Module steps create the global object,
 * subscribe to the events and take both down at the end.
 */
#include "view/document/simulation_information.h"

#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/project/configuration.h"

#include <algorithm>
#include <memory>

namespace {
std::unique_ptr<CGlobalInfoSimulationObj> s_pclGlobal;
std::vector<int> s_tabAbonnements;

void SurEvenement(const stEVENEMENTHOTE&)
{
    if (s_pclGlobal) s_pclGlobal->ReinitialiseSources();
}

const CEtapeModule s_clCree(eETAPEMODULE::Vues, [](CEditFenetre&) {
    s_pclGlobal = std::make_unique<CGlobalInfoSimulationObj>();
    return true;
});
const CEtapeModule s_clDebut(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (g_pclComposante17)
        s_tabAbonnements = {g_pclComposante17->nAbonneClasse(SurEvenement, CLASSE_PROJET),
                            g_pclComposante17->nAbonne(SurEvenement, EVENEMENT_PROJETOUVERT | EVENEMENT_PROJETFERME |
                                                                         EVENEMENT_PROJETMODIFIE)};
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) {
    // The exchange empties the list while its numbers are cancelled, so none is cancelled twice.
    // Subscriptions end before the object that their handler uses is deleted.
    for (const int n : std::exchange(s_tabAbonnements, {}))
        if (g_pclComposante17 && n) g_pclComposante17->Desabonne(n);
    s_pclGlobal.reset();
    return true;
});

IFenetreSimulee* pGetVivante(const CEFenetre& clFenetre)
{
    return dynamic_cast<IFenetreSimulee*>(clFenetre.pGetFenetreVivante());
}
} // namespace

int CInfoSimulationObj::nGetValeur() { return bTrouveSource() ? m_pclSource->nGetMode() : 0; }

// The configuration in use when it has the window; else the first that has it; else the one in use all the same.
bool CInfoSimulationObj::bTrouveSource()
{
    if (m_eCherche != eCHERCHE::JAMAIS) return m_eCherche == eCHERCHE::TROUVEE;
    // Noted before the search, so that an early return counts as a failed search and isn't
    // repeated until OublieSource. The pointer may be out of date after that call, but nGetValeur
    // reads it only once this method has returned true.
    m_eCherche = eCHERCHE::ENVAIN;
    CObjetFenetre* pclObjet = m_clGlobal.pCherche(&m_clFenetre);
    if (!pclObjet) return false;
    CListeConfigurations tab;
    RemplitConfigurationsElement(tab, *pclObjet, true);
    m_pclSource = pGetConfigurationCourante();
    if (!tab.empty() && !std::ranges::count(tab, m_pclSource)) m_pclSource = tab.front();
    if (m_pclSource) m_eCherche = eCHERCHE::TROUVEE;
    return m_pclSource != nullptr;
}

CGlobalInfoSimulationObj::~CGlobalInfoSimulationObj()
{
    // The information objects are released with the list, so live windows must let go of them
    // first.
    for (const auto& cl : m_tabInfos)
        if (IFenetreSimulee* pclVivante = pGetVivante(cl->clGetFenetre())) pclVivante->FixeInfoSimulation(nullptr);
}

void CGlobalInfoSimulationObj::OnAjouteObjet(CObjetFenetre& clObjet)
{
    IFenetreSimulee* pclVivante = clObjet.pGetFenetre() ? pGetVivante(*clObjet.pGetFenetre()) : nullptr;
    if (!pclVivante) return;
    m_tabInfos.push_back(clCreeCompte<CInfoSimulationObj>(*this, *clObjet.pGetFenetre()));
    pclVivante->FixeInfoSimulation(m_tabInfos.back().pclGet());
}

void CGlobalInfoSimulationObj::OnRetireObjet(CObjetFenetre& clObjet)
{
    // Compares addresses: an object without a window gives null, which matches no entry.
    const auto it =
        std::ranges::find(m_tabInfos, clObjet.pGetFenetre(), [](const auto& cl) { return &cl->clGetFenetre(); });
    if (it == m_tabInfos.end()) return;
    if (IFenetreSimulee* pclVivante = pGetVivante(*clObjet.pGetFenetre())) pclVivante->FixeInfoSimulation(nullptr);
    m_tabInfos.erase(it);
}

void CGlobalInfoSimulationObj::ReinitialiseSources()
{
    for (const auto& cl : m_tabInfos) cl->OublieSource();
}
