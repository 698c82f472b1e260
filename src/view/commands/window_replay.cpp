// The last changes of a window run again on what is selected later.

#include "autres/commun_editeur/undo/command_objects.h"
#include "autres/commun_editeur/undo/replay.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/module_steps.h"
#include "view/document/template_document.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
// Outlines that place of the screen for a moment.
void Marque(const CVueFenetre& clVue, const RECT& rc, const char16_t* pszFenetre)
{
    constexpr int FAMILLE_FENETRES = 1, OUVRE_LIBRE = 11, ARGUMENTS = 5;
    nAppelHoteSetParent(clVue.m_hWnd);
    EmpileKSE(pszFenetre);
    for (const LONG n : {rc.left, rc.top, rc.nLargeur(), rc.nHauteur()}) EmpileKSE(static_cast<int>(n));
    nAppelHoteAppelle(FAMILLE_FENETRES, OUVRE_LIBRE, 0, ARGUMENTS);
}

void MarqueElements(const CVueFenetre& clVue, const CListeElementsBase& tabElements)
{
    constexpr std::size_t ENSEMBLE = 10; // from so many on, one outline surrounds them all
    std::vector<RECT> tabRects;
    for (const CEBase* pclElement : tabElements) {
        RECT rc = pclElement->GetRect();
        if (IsRectEmpty(&rc)) continue;
        clVue.ConvertitRectClient(rc);
        POINT pt{};
        clVue.ClientToScreen(&pt);
        OffsetRect(&rc, pt.x, pt.y);
        tabRects.push_back(rc);
    }
    if (tabElements.size() < ENSEMBLE) {
        for (const RECT& rc : tabRects) Marque(clVue, rc, u"ReplayF4");
        return;
    }
    RECT rcTous{};
    for (const RECT& rc : tabRects) UnionRect(&rcTous, &rcTous, &rc);
    if (!IsRectEmpty(&rcTous)) Marque(clVue, rcTous, u"ReplayF4Multi");
}

class CReplayFoncUtilFen : public CReplayFoncUtil
{
public:
    bool bAccepte(CDocument* pclDoc, CView* pclVue) override
    {
        return DYNAMIC_DOWNCAST(CDocFenetre, pclDoc) && !DYNAMIC_DOWNCAST(CDocGabaritChamp, pclDoc) &&
               (!pclVue || DYNAMIC_DOWNCAST(CVueFenetre, pclVue));
    }

    bool bSelectionModifiable(CView* pclVue) override
    {
        return static_cast<const CVueFenetre*>(pclVue)->bSelectionModifiable();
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

    // Without a selected element that changed, it was the window.
    void AfficheResultat(CDocument* pclDoc, CView* pclVue, CReplayFoncUtilSelection* pclSelection) override
    {
        pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
        const auto* pclChanges = static_cast<CReplayFoncUtilSelectionEBase*>(pclSelection);
        CListeElementsBase tabElements = tabGetSelection(pclVue);
        if (pclChanges)
            std::erase_if(tabElements, [&](const CEBase* pcl) { return !pclChanges->bContientElement(*pcl); });
        if (tabElements.empty()) tabElements.push_back(static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine());
        if (!pGetApplicationHote()->bSousAutomate())
            MarqueElements(static_cast<const CVueFenetre&>(*pclVue), tabElements);
    }
};

const CEtapeModule s_clRejeu(eETAPEMODULE::Vues, [](CEditFenetre&) {
    EnregistreRejoueur(clCreeCompte<CReplayFoncUtilFen>());
    return true;
});
} // namespace
