/*
 * Plays recorded steps on a document: a function takes its parameters from clCommande or its
 * elements from the selection in pclVue, builds the matching change and hands it over to bExecute.
 * Changes that read their own parameters go through bJoue instead, which initialises them first.
 * What cannot be found, or a wrong count where it is checked, gives false before anything is
 * executed. Nothing is kept here between calls, and each change belongs to the document's
 * execution once it is passed on.
 */
#include "view/commands/recorded_steps.h"

#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/controls/basic/shape_element.h"
#include "features/arrange/guide_features.h"
#include "features/templates/rad_zone_element.h"
#include "features/templates/template_controls.h"
#include "features/templates/template_element_delete.h"
#include "features/templates/template_paste.h"
#include "features/templates/template_zones.h"
#include "modifications/clipboard/paste_content.h"
#include "modifications/common/named_element.h"
#include "modifications/common/recorded_rectangle.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/line_geometry.h"
#include "modifications/parts/dockable_panel_commands.h"
#include "modifications/parts/multi_line_zone.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/partial_style_copy.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/window_rad_information.h"
#include "view/document/template_document.h"
#include "view/editview/window_view.h"

namespace {
bool bExecute(CDocUndoRedo& clDoc, std::unique_ptr<CFoncUtil> pclFonc, CView* pclVue)
{
    // Only FAIT counts as success; whatever else the execution answers becomes false for the
    // macro.
    return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
}

// A change that reads its parameters by itself.
template <class T>
bool bJoue(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue, std::unique_ptr<T> pclFonc)
{
    // The order matters: pclFonc is moved away by bExecute, so it has to be initialised before. If
    // that fails, it is destroyed here without having been executed.
    return pclFonc->bInitialiseDepuisPilote(clCommande, &clDoc, pclVue) && bExecute(clDoc, std::move(pclFonc), pclVue);
}

CGabaritFile* pGetFeuille(CDocUndoRedo& clDoc)
{
    // Null for a document of another kind, which is how the steps for sheets refuse to run in a
    // window.
    const auto* pclDoc = dynamic_cast<const CDocGabaritChamp*>(&clDoc);
    return pclDoc ? pclDoc->pGetGabaritFile() : nullptr;
}
} // namespace

// ---- Guides: (of the horizontal ruler, position)
// ---------------------------------------------------------------------

template <class T>
static bool bJoueGuide(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    // Exactly two parameters are required, since both go into the change unconditionally. T
    // decides whether the guide is created or removed; (1, 50) means position 50 on the horizontal
    // ruler.
    return clCommande.nGetNbParametre() == 2 &&
           bExecute(clDoc,
                    std::make_unique<T>(clCommande.nGetParametreEntier(0) != 0, clCommande.nGetParametreEntier(1)),
                    pclVue);
}

bool bJoueCreeGuide(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoueGuide<CFoncCreeGuide>(clDoc, clCommande, pclVue);
}

bool bJoueSupprimeGuide(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoueGuide<CFoncSupprimeGuide>(clDoc, clCommande, pclVue);
}

// (of the horizontal ruler, from the start, from the end)
bool bJoueMarges(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const std::vector<ICadreAvecRegles*> tabCadres = tabGetCadresAvecRegles(clDoc);
    // Checked before front() is used below: a document without a frame with rulers has no margins
    // to start from.
    if (clCommande.nGetNbParametre() != 3 || tabCadres.empty()) return false;
    const bool bHorizontale = clCommande.nGetParametreEntier(0) != 0;
    const CRegleBar::stMARGES stMarges{clCommande.nGetParametreEntier(1), clCommande.nGetParametreEntier(2)};
    // The change gets the present margins as well as the new ones. The present ones are read from
    // the first frame only, on the ruler that the first parameter chooses.
    return bExecute(
        clDoc,
        std::make_unique<CFoncDepGuide>(
            bHorizontale, tabCadres.front()->clGetRegles().clGetBarre(bHorizontale).stGetMarges(), stMarges),
        pclVue);
}

// ---- The pattern of a window ----------------------------------------------------------------------------------------

// (Size(...)[, options])
bool bJoueTailleFenetreGabarit(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    SIZE taille;
    // The size has no value until bGetParametreTaille has filled it, so it must stay on the left
    // of the && that builds the change.
    return clCommande.bGetParametreTaille(0, taille) &&
           bExecute(
               clDoc,
               std::make_unique<CChangeTailleGabarit>(taille, static_cast<DWORD>(clCommande.nGetParametreEntier(1))),
               pclVue);
}

// (kind, anchoring, zone) of the selected control
bool bJoueInfoBaseGabarit(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    // The change applies to one control: with none or several selected, nothing is executed.
    if (clCommande.nGetNbParametre() != 3 || tabSelection.size() != 1) return false;
    return bExecute(clDoc,
                    std::make_unique<CFoncModifInfoBaseGabarit>(
                        *tabSelection.front(), clCommande.nGetParametreEntier(0), clCommande.nGetParametreEntier(1),
                        clCommande.nGetParametreEntier(2)),
                    pclVue);
}

// (Point(...)), (Size(...)) or (Rect(...)) of the selected zone, or of the one whose number follows
bool bJoueTailleZone(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    // The selected zone is found through the handle layer, which only a window view has; a null
    // pclVue ends here too.
    const auto* pclVueFenetre = DYNAMIC_DOWNCAST(CVueFenetre, pclVue);
    if (!pclVueFenetre) return false;
    CElementSelection* pclElement = pclVueFenetre->pGetCalquePoignee()->pGetPrincipal();
    if (clCommande.nGetNbParametre() > 1) {
        CGabaritInfo& clInfo = *pclVueFenetre->pGetObjetFenetre()->pGetGabaritInfo();
        const int nNumero = clCommande.nGetParametreEntier(1);
        // Cleared so that an unknown number fails below, rather than resizing whatever zone
        // happens to be selected.
        pclElement = nullptr;
        // The number is compared with the zone's own nNumero and not with its index; the loop
        // stops at the first match.
        for (int i = 0; i < clInfo.nGetNbEnfants() && !pclElement; ++i)
            if (clInfo.clGetZone(i).nNumero == nNumero) pclElement = clInfo.pGetEnfant(i);
    }
    // Gives null for no element as well as for a selected element that is no zone, so one test
    // covers both.
    auto* pclZone = dynamic_cast<CEZoneRad*>(pclElement);
    if (!pclZone) return false;
    // Starts from the zone's present rectangle, since a Point or a Size alone tells only half of
    // the new one.
    RECT rc = pclZone->GetRect();
    return bLitRectEnregistre(clCommande, 0, rc) &&
           bExecute(clDoc, std::make_unique<CChangePosTailleZoneRAD>(*pclZone, rc), pclVue);
}

// ---- Controls -------------------------------------------------------------------------------------------------------

// (control[, format])
bool bJoueColleContenu(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CEBase* pclElement = pPrendElementNomme(clCommande, 0, clDoc);
    // -1 stands for a control that was not found, so the one test for a negative property also
    // guards the use of *pclElement below.
    const int nPropriete = pclElement ? nGetProprieteColle(pclElement->nGetTypeElement()) : -1;
    return nPropriete >= 0 &&
           bJoue(clDoc, clCommande, pclVue, std::make_unique<CFoncColleDataObjetModif>(*pclElement, nPropriete));
}

bool bJoueCopiePartielleStyle(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoue(clDoc, clCommande, pclVue, std::make_unique<CCopiePartielStyleChamp>());
}

// (Rect(...), Rect(...)[, line]): the ends of its edges
bool bJoueTailleLigne(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    RECT rcBord, rcFin;
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    // A control given as third parameter goes before the selection, and if it is not found the
    // selection does not stand in for it. Without that parameter exactly one control must be
    // selected.
    CEBase* pclElement = clCommande.nGetNbParametre() > 2 ? pPrendElementNomme(clCommande, 2, clDoc)
                         : tabSelection.size() == 1       ? tabSelection.front()
                                                          : nullptr;
    auto* pclLigne = dynamic_cast<CEForme*>(pclElement);
    if (!pclLigne || !clCommande.bGetParametreRect(0, rcBord) || !clCommande.bGetParametreRect(1, rcFin)) return false;
    // The two rectangles are no areas but carry two points each. With rcBord 10, 10, 110, 12 and
    // rcFin 10, 14, 110, 16 (left, top, right, bottom) the corners are (10,10), (110,12), (10,14)
    // and (110,16), in this order.
    const CQuadrilatere tab{POINT{rcBord.left, rcBord.top},
                            {rcBord.right, rcBord.bottom},
                            {rcFin.left, rcFin.top},
                            {rcFin.right, rcFin.bottom}};
    return bExecute(clDoc, std::make_unique<CChangePosTailleLigne>(*pclLigne, tab), pclVue);
}

// (to the end) of the selected panel's tab
bool bJoueVoletPanneau(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    // Null unless exactly one element is selected and it is a dockable panel; front() is not
    // called on an empty selection.
    auto* pclPanneau = tabSelection.size() == 1 ? dynamic_cast<CEChampPanneauDockable*>(tabSelection.front()) : nullptr;
    return pclPanneau && bExecute(clDoc,
                                  std::make_unique<CFoncVoletPanneauDockableDeplace>(
                                      pclPanneau, clCommande.nGetParametreEntier(0) != 0),
                                  pclVue);
}

bool bJoueTailleRupture(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoue(clDoc, clCommande, pclVue, std::make_unique<CChangeTailleRupture>());
}

// (property, value[, control[, language]])
bool bJoueProprieteEuro(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CListeElementsBase tabElements = tabGetSelection(pclVue);
    // Tested by its text and not by the number of parameters, so an empty third one still means
    // the selection.
    if (!clCommande.sGetParametre(2).bEstVide()) {
        CEBase* pclElement = pPrendElementNomme(clCommande, 2, clDoc);
        if (!pclElement) return false;
        // The named control replaces the whole selection, so that the others selected keep their
        // value.
        tabElements = {pclElement};
    }
    // The property is fixed here as PROP_ATTEURO; only the value is taken from the parameters.
    return !tabElements.empty() && bExecute(clDoc,
                                            pCreeModifPropChampMulti(std::move(tabElements), PROP_ATTEURO,
                                                                     CAny(clCommande.nGetParametreEntier(1)), 0),
                                            pclVue);
}

// ---- Styles of a sheet ----------------------------------------------------------------------------------------------

bool bJoueAjouteStyle(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoue(clDoc, clCommande, pclVue, std::make_unique<CGabaritAjouteChamp>());
}

bool bJoueColleStyles(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bJoue(clDoc, clCommande, pclVue, std::make_unique<CGabaritColleDataObjet>());
}

bool bJoueSupprimeStyles(CDocUndoRedo& clDoc, IPiloteCommande&, CView* pclVue)
{
    CListeElementsBase tabSelection = tabGetSelection(pclVue);
    // The selection is tested before it is moved into the change; an empty one gives false without
    // a step.
    return !tabSelection.empty() && bExecute(clDoc, std::make_unique<CSuppGabarit>(std::move(tabSelection)), pclVue);
}

bool bJoueCopieStyles(CDocUndoRedo& clDoc, IPiloteCommande&, CView* pclVue)
{
    const CGabaritFile* pclFeuille = pGetFeuille(clDoc);
    // Copying runs through bExecute like the changes do, though it needs a sheet and hands on the
    // selection without testing for an empty one.
    return pclFeuille &&
           bExecute(clDoc, std::make_unique<CFenCopieGabDansPressePapier>(tabGetSelection(pclVue), *pclFeuille),
                    pclVue);
}

// (new templates begin as this one, protected); without the second one that stays.
bool bJoueInfoFeuille(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CGabaritFile* pclFeuille = pGetFeuille(clDoc);
    if (!pclFeuille || clCommande.nGetNbParametre() < 1) return false;
    // On a protected sheet, (1) leaves the protection and (1, 0) takes it off.
    const bool bProtege =
        clCommande.nGetNbParametre() > 1 ? clCommande.nGetParametreEntier(1) != 0 : pclFeuille->bProtege();
    return bExecute(
        clDoc,
        std::make_unique<CFoncModifInfoGabaritFile>(*pclFeuille, clCommande.nGetParametreEntier(0) != 0, bProtege),
        pclVue);
}
