// Opening the description of an element, of the window and of a selection.

#include "base/host/host_services.h"
#include "description/framework/embedded_queries.h"
#include "description/framework/open_tabs.h"
#include "description/framework/stacked_tabs.h"
#include "description/framework/tab_base.h"
#include "dialogs/fields/query_editing_context.h"
#include "editing/layers/non_modal_description.h"
#include "elements/base/element.h"
#include "module/services/editor_options.h"
#include "platform/host/interface/project/window_client.h"
#include "templates/model/window_rad_information.h"
#include "view/commands/window_document_commands.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
// Changes are applied only when the dialog ends with DIALOGUE_VALIDE. OuvreSuite runs after either
// outcome, so it can't count on the changes having been made.
void DecritEnModal(CFOngletBase& clOnglet)
{
    if (clOnglet.nOuvreModal() == DIALOGUE_VALIDE) clOnglet.bAppliqueModifications();
    clOnglet.OuvreSuite();
}
} // namespace

// A non-modal tab already open on this element is activated instead of opening a second one.
// Otherwise the option decides: zero leads to the stacked tabs, anything else to the modal dialog.
// When no tab can be created for the element, the call ends without effect.
void CDocFenetre::OuvreDescription(CEBase& clElement)
{
    if (CFOngletBase* pclOuvert = pChercheOngletNonModal(&clElement))
        SetActiveWindow(pclOuvert->pHandleFenetre());
    else if (!nGetOptionOngletModal())
        CGestionnaireOngletsEmpiles::clGet().OuvreDescription(clElement, *this);
    else if (const std::unique_ptr<CFOngletBase> pclOnglet = pCreeOngletDescription(*this, clElement))
        DecritEnModal(*pclOnglet);
}

void CDocFenetre::OuvreDescriptionFenetre()
{
    CObjetFenetre& clObjet = *pGetObjetFenetre();
    const CGabaritInfo* pclInfo = clObjet.pGetGabaritInfo();
    // The client is fetched only when the window's template information carries
    // GABARITINFO_DEPUISGABARIT. In all other cases the pointer stays null and the tab below
    // describes the window.
    IClientFenetre* pclClient =
        pclInfo && (pclInfo->dwGetDrapeaux() & GABARITINFO_DEPUISGABARIT) ? pGetClient() : nullptr;
    if (pclClient && pclClient->bDecritFenetre(hGetFenetrePrincipale())) return;
    if (!clObjet.bPlateformeDisponible() && bRefuseDescriptionProduit(clObjet.sGetNom())) return;
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pCreeOnglet({this, *clObjet.pGetElementPrincipal(), hGetFenetrePrincipale()});
    if (!pclOnglet) return SignaleIndisponible();
    DecritEnModal(*pclOnglet);
    // The tab outlives its dialog, so its request for the list of models can still be read here,
    // once the changes have been applied.
    if (pclOnglet->bDemandeListeModeles()) OnListeModeles(*this);
}

void CDocFenetre::OuvreOngletSelectionMultiple(const CElementSelectionArrayEx& tabElements)
{
    if (CFDescNonModalSync* pclOuvert = CFDescNonModalSync::pGetDescription(GetDocTemplate())) {
        SetActiveWindow(pclOuvert->pGetDialogue()->pHandleFenetre());
        // The selection is stored before the refresh is asked for, so that the refresh finds the
        // new elements.
        pclOuvert->MemoriseSelection(tabElements);
        return pclOuvert->DemandeRafraichissement(this);
    }
    if (!g_pfnOngletSelectionMultiple) return SignaleIndisponible();
    std::unique_ptr<CFOngletBase> pclOnglet = g_pfnOngletSelectionMultiple(*this, tabElements, hGetFenetrePrincipale());
    auto& clModele = static_cast<CDocFenTemplate&>(*GetDocTemplate());
    // Both registrations take raw pointers and come before the std::move below, which leaves
    // pclOnglet empty. The cast gives null for a tab that isn't a synchronised description.
    CFDescNonModalSync::FixeDescriptionNonModale(&clModele, dynamic_cast<CFDescNonModalSync*>(pclOnglet.get()));
    clModele.FixeOngletSelectionMultiple(pclOnglet.get());
    // Ownership has gone with the move, so after a failed opening the template must drop its
    // pointer to the tab.
    if (!CFOngletBase::bOuvreAutonome(std::move(pclOnglet))) clModele.FixeOngletSelectionMultiple(nullptr);
}

void CDocFenetre::OnRequeteIntegreeFermee(NMHDR* pstNotification, LRESULT*)
{
    OublieRequeteIntegree(*this, pstNotification->idFrom, pstNotification->code == CContexteEditionRequeteIntegre::FIN);
}
