/*
 * Connects a window to the host's editor of click actions. The host is told which field to manage
 * by a key made of the window's name and the property, and receives a context that describes the
 * element, its event and the surrounding window.
 */
#include "dialogs/controls/click_actions.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/type_codes.h"

IEditeurActionsHote* pGetEditeurActions() { return nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE); }

CXYString sNomCompletFenetre()
{
    // The full name is preferred; the current window's name serves when it is empty.
    const CXYString sNom = sLitPropChaineChamp(MAFENETRE, PROP_NOMCOMPLET);
    return sNom.bEstVide() ? sNomFenetreEnCours() : sNom;
}

void InitialiseChampsAction(CEBase* pclElement, CObjetFenetre* pclObjet, int nEvenement)
{
    IEditeurActionsHote* pclEditeur = pGetEditeurActions();
    if (!pclEditeur) return;
    // For a window named FEN the key is "FEN.ATTACTIONCLIC_".
    const CXYString sCle = sChaineFormatee(u"%s.%s", sNomCompletFenetre(), u"ATTACTIONCLIC_");
    if (!pclElement) return pclEditeur->Reinitialise(sCle);
    const CEFenetre* pclFenetre = pclElement->pGetFenetre();
    IEditeurActionsHote::stCONTEXTE stContexte{
        pclFenetre ? pclFenetre->sGetNom() : CXYString(), pclElement->NomComplet(), nEvenement, nullptr, {}};
    // Declared outside the block below because the context keeps its address until Initialise is
    // called. It is gone once this function returns.
    STInfoExplorateur stFenetre{};
    // Without the object, the context has no window information and an empty list of internal
    // windows.
    if (pclObjet) {
        pclObjet->RemplitInfoExplorateur(stFenetre);
        stContexte.pstFenetre = &stFenetre;
        for (int i = 0; const CEBase* pcl = pclObjet->pGetElement(i); ++i)
            if (pcl->nGetTypeElement() == TYPE_FENETREINTERNE) stContexte.tabFenetresInternes.push_back(pcl->sGetNom());
    }
    pclEditeur->Initialise(sCle, stContexte);
}
