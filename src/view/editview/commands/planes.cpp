// The commands on planes that ask the user.
#include "view/editview/window_view.h"

#include "base/values/plane_numbers.h"
#include "dialogs/arrange/planes_dialogs.h"
#include "dialogs/arrange/planes_editor.h"
#include "editing/layers/window_handle_layer.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

// Assigns the selected elements to planes, and edits the list of planes, by way of modal dialogs.
// Their answers are applied through the document or by the dialog itself, and the view then moves
// to a plane that shows the result.
void CVueFenetre::OnVersPlan()
{
    CListeElementsBase tabSelection = tabGetSelection(this);
    if (tabSelection.empty()) return;
    CFVersPlan clDialogue(*pGetObjetFenetre(), tabSelection, AfxGetMainWnd()->GetSafeHwnd());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    // No plane chosen becomes the list {0}, so front() below has a value to read.
    const std::vector<int> tabPlans = clDialogue.tabGetPlans().empty() ? std::vector{0} : clDialogue.tabGetPlans();
    // The selection is moved out here, after the dialog has finished with it.
    auto pclModif = std::make_unique<CModifPropChamp>(std::move(tabSelection), PROP_PLAN, clEcritPlans(tabPlans), 0);
    if (pGetDocFenetre()->bExecuteFoncUtil(std::move(pclModif), this) == eEXECUTION::FAIT)
        FixePlan(tabPlans.front(), false);
}

void CVueFenetre::OnEditePlans()
{
    CFEditeListePlan clDialogue(*pGetDocFenetre(), AfxGetMainWnd()->GetSafeHwnd());
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) {
        m_pclCalquePoignee->RafraichitEtatCommandes(); // what was selected may be on a plane that isn't shown
        clDialogue.ExecuteModifications();
    }
    // Tested outside the validation, so a plane picked for display is shown even if the dialog was
    // cancelled; a negative number means none.
    if (clDialogue.nGetPlanAAfficher() >= 0) FixePlan(clDialogue.nGetPlanAAfficher(), true);
}
