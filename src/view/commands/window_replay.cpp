// The last changes of a window run again on what is selected later.

#include "autres/commun_editeur/undo/command_objects.h"
#include "editing/layers/layers.h"
#include "elements/base/element.h"
#include "autres/commun_editeur/undo/replay.h"
#include "modifications/common/selected_elements.h"
#include "module/services/module_steps.h"
#include "view/editview/window_view.h"
#include "view/document/window_document.h"

namespace {
class CReplayFoncUtilFen : public CReplayFoncUtil
{
public:
    bool bAccepte(CDocument* pclDoc, CView* pclVue) override
    {
        return DYNAMIC_DOWNCAST(CDocFenetre, pclDoc) && (!pclVue || DYNAMIC_DOWNCAST(CVueFenetre, pclVue));
    }

    CTReference<CReplayFoncUtilSelection> pNouvelleSelection() override
    {
        return clCreeCompte<CReplayFoncUtilSelectionEBase>();
    }

    CTReference<CReplayFoncUtilSelection> pCreeSelection(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue) override
    {
        CTReference<CReplayFoncUtilSelection> clSelection = pNouvelleSelection();
        return clFonc.bConcerneRejeu(*clSelection, pclDoc, pclVue, *this) ? clSelection : nullptr;
    }

    // What stays selected shows what was changed.
    void ApresReplayIncomplet(CDocument* pclDoc, CView* pclVue, CReplayFoncUtilSelection* pclSelection) override
    {
        pclDoc->UpdateAllViews(nullptr, 1);
        const auto* pclChanges = static_cast<CReplayFoncUtilSelectionEBase*>(pclSelection);
        if (!pclChanges) return;
        auto& clVue = static_cast<CVueFenetre&>(*pclVue);
        CElementSelectionArrayEx tabChanges;
        for (CEBase* pclElement : tabGetSelection(pclVue))
            if (pclChanges->bContientElement(*pclElement)) tabChanges.Add(pclElement);
        if (tabChanges.GetSize() > 0) clVue.bModifieSelection(tabChanges, SELECTION_LISTE | SELECTION_SEUL);
    }
};

const CEtapeModule s_clRejeu(eETAPEMODULE::Vues, [](CEditFenetre&) {
    EnregistreRejoueur(clCreeCompte<CReplayFoncUtilFen>());
    return true;
});
} // namespace
