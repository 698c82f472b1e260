#include "view/editview/commands/cells.h"

#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/drawer_control_element.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "modifications/parts/dockable_panel_commands.h"
#include "modifications/parts/layout_cell_commands.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr POINT SANS_POINT{-1, -1};

CEChampLayout* pGetLayout(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    return dynamic_cast<CEChampLayout*>(tabSelection.empty() ? clVue.pGetElementUnique() : tabSelection.front());
}

CEBase* pGetCelluleContexte(CVueFenetre& clVue)
{
    const CEChampLayout* pclLayout = clVue.GetDernierClic() == SANS_POINT ? nullptr : pGetLayout(clVue);
    return pclLayout ? pclLayout->pChercheCelluleSousPoint(clVue.GetDernierClic()) : nullptr;
}

bool bExecute(CVueFenetre& clVue, std::unique_ptr<CFoncUtil> pclFonc)
{
    return clVue.pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), &clVue) == eEXECUTION::FAIT;
}

bool bChangeable(CVueFenetre& clVue, const CEBase* pclElement)
{
    return pclElement && !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) && !clVue.bModeGabarit() &&
           clVue.pGetDocFenetre()->bEstModifiable();
}

void RetireOption(CCmdUI& clEtat)
{
    clEtat.Enable(FALSE);
    if (clEtat.m_pMenu) clEtat.m_pMenu->DeleteMenu(clEtat.m_nIndex, MF_BYPOSITION);
}

void DeplaceCellule(CVueFenetre& clVue, bool bVersFin)
{
    if (CEBase* pclCellule = pGetCelluleContexte(clVue))
        bExecute(clVue, std::make_unique<CFoncCelluleLayoutDeplace>(*pclCellule, bVersFin));
}

void DeplaceVoletPanneauDockable(CVueFenetre& clVue, bool bVersFin)
{
    if (auto* pclPanneau = dynamic_cast<CEChampPanneauDockable*>(clVue.pGetElementUnique()))
        bExecute(clVue, std::make_unique<CFoncVoletPanneauDockableDeplace>(pclPanneau, bVersFin));
}
} // namespace

// ---- Cells ----------------------------------------------------------------------------------------------------------

void OnInsererCellule(CVueFenetre& clVue)
{
    CEChampLayout* pclLayout = pGetLayout(clVue);
    if (!pclLayout) return;
    const CEBase* pclCellule = pGetCelluleContexte(clVue);
    bExecute(clVue, std::make_unique<CFoncCelluleLayoutInsere>(*pclLayout, pclCellule ? pclCellule->nIndiceDansParent()
                                                                                      : pclLayout->nGetNbEnfants()));
}

void OnSupprimerCellule(CVueFenetre& clVue)
{
    CEBase* pclCellule = pGetCelluleContexte(clVue);
    if (pclCellule && bExecute(clVue, std::make_unique<CFoncCelluleLayoutSupprime>(*pclCellule)))
        clVue.FixeDernierClic(SANS_POINT);
}

void OnCelluleVersDebut(CVueFenetre& clVue) { DeplaceCellule(clVue, false); }
void OnCelluleVersFin(CVueFenetre& clVue) { DeplaceCellule(clVue, true); }

void OnUpdateInsererCellule(CVueFenetre& clVue, CCmdUI& clEtat)
{
    clEtat.Enable(bChangeable(clVue, pGetLayout(clVue)));
}

void OnUpdateSupprimerCellule(CVueFenetre& clVue, CCmdUI& clEtat)
{
    clEtat.Enable(pGetCelluleContexte(clVue) && bChangeable(clVue, pGetLayout(clVue)));
}

void OnUpdateDeplaceCellule(CVueFenetre& clVue, CCmdUI& clEtat, bool bVertical, bool bVersFin)
{
    const CEChampLayout* pclLayout = pGetLayout(clVue);
    if (!pclLayout || pclLayout->bColonne() != bVertical) return RetireOption(clEtat);
    const CEBase* pclCellule = pGetCelluleContexte(clVue);
    clEtat.Enable(pclCellule && bChangeable(clVue, pclLayout) &&
                  pclLayout->pGetCellule(pclCellule->nIndiceDansParent() + (bVersFin ? 1 : -1)));
}

// ---- Panels and drawers ---------------------------------------------------------------------------------------------

void OnVoletPanneauVersDebut(CVueFenetre& clVue) { DeplaceVoletPanneauDockable(clVue, false); }
void OnVoletPanneauVersFin(CVueFenetre& clVue) { DeplaceVoletPanneauDockable(clVue, true); }

void OnUpdateDeplaceVoletPanneauDockable(CVueFenetre& clVue, CCmdUI& clEtat, bool bVertical, bool bVersFin)
{
    const auto* pclPanneau = dynamic_cast<CEChampPanneauDockable*>(clVue.pGetElementUnique());
    if (!pclPanneau) return clEtat.Enable(FALSE);
    const IChampPanneauDockable& clDock = pclPanneau->clGetDock();
    if (clDock.bVoletsEmpiles() != bVertical) return RetireOption(clEtat);
    clEtat.Enable(bChangeable(clVue, pclPanneau) && clDock.pGetVolet(clDock.nGetVoletCourant() + (bVersFin ? 1 : -1)));
}

void BasculeTiroir(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    const auto it = std::ranges::find(tabSelection, CEChampTiroir::TYPE, &CEBase::nGetTypeElement);
    if (it == tabSelection.end()) return;
    const CAny clOuvert((*it)->nLitProp(PROP_VALEURINITIALE) == 0 ? 1 : 0);
    if (bExecute(clVue, pCreeModifPropChamp(**it, PROP_VALEURINITIALE, clOuvert, 0)))
        clVue.GetDocument()->UpdateAllViews(nullptr);
}
