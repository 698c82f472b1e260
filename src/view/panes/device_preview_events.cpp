// What the preview of devices hears of: the edited windows, the project, the end of the program.

#include "module/entry/module_object.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/application/notifications.h"
#include "view/document/window_followers.h"
#include "view/panes/device_preview_pane.h"

// While no pane is open this has no effect; an open one treats the call as a notification of the
// host.
void RafraichitPanelVisu()
{
    if (auto* pcl = pGetPanelVisu()) pcl->OnNotifHotePanel();
}

namespace {
// The pane is looked up at each event rather than kept, because it can be closed and opened again
// during the life of this object.
class CSuitFenetres : public CSuiveurFenetres
{
    void FenetreActualisee(CDocFenetre& clDoc) override
    {
        if (auto* pcl = pGetPanelVisu()) pcl->OnFenetreActivee(clDoc);
    }
    void ContenuChange(CDocFenetre& clDoc) override
    {
        if (auto* pcl = pGetPanelVisu()) pcl->OnContenuChange(clDoc);
    }
    void FenetreEnregistree(CDocFenetre& clDoc) override
    {
        if (auto* pcl = pGetPanelVisu()) pcl->OnDocumentSauvePanel(clDoc);
    }
    void FenetreFermee(CDocFenetre& clDoc) override
    {
        if (auto* pcl = pGetPanelVisu()) pcl->OnDocumentFerme(clDoc);
    }
};

// Lives from the Evenements step to the FinPanneaux step, and stays empty outside editor mode.
std::unique_ptr<CSuitFenetres> s_pclSuiveur;
int s_nAbonnement = 0;

void SurEvenementProjet(const stEVENEMENTHOTE& st)
{
    CFPanelVisuDevice* pcl = pGetPanelVisu();
    if (!pcl) return;
    // The closed bit is tested before the modified one, so an event with both stops the pane. What
    // is neither counts as an opened project and rebuilds the list.
    if (st.ullCode & EVENEMENT_PROJETFERME)
        pcl->ArreteTout();
    else if (st.ullCode & EVENEMENT_PROJETMODIFIE)
        pcl->OnProjetModifie();
    else
        pcl->Reinitialise();
}

const CEtapeModule s_clDebut(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (!g_bModeEditeur) return true;
    s_pclSuiveur = std::make_unique<CSuitFenetres>();
    if (g_pclComposante17)
        s_nAbonnement = g_pclComposante17->nAbonne(SurEvenementProjet, EVENEMENT_PROJETOUVERT | EVENEMENT_PROJETFERME |
                                                                           EVENEMENT_PROJETMODIFIE);
    return true;
});

// Windows of the desktop have no devices.
const CEtapeModule s_clOuvre(eETAPEMODULE::PanelVisu, [](CEditFenetre&) {
    if (bEditionMobile()) OuvrePanelVisu();
    return true;
});

const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre& clModule) {
    constexpr int FIN_PROGRAMME = 3;
    // Noted before FermePanelVisu below, after which the answer would be 0 whatever the user had
    // left open.
    if (clModule.nGetRaisonFin() == FIN_PROGRAMME && bEditionMobile()) FixeOuvrePanelVisu(pGetPanelVisu() ? 1 : 0);
    // The exchange leaves 0 behind, so the same subscription is not cancelled twice.
    if (const int n = std::exchange(s_nAbonnement, 0); n && g_pclComposante17) g_pclComposante17->Desabonne(n);
    s_pclSuiveur.reset();
    FermePanelVisu();
    return true;
});
} // namespace
