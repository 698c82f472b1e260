
/*
 * Turns the one selected control into a control of another type. A constant table pairs each
 * command id with a source type, a target type and, in some rows, a test on the control. The
 * update handler enables a command when a row fits the control and the document, the mode and the
 * control itself allow it. The run handler looks up the row by the same function, then gives the
 * document a transformation to execute.
 */
#include "conversion/controls/type_change.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/common/selected_elements.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <initializer_list>

namespace {
// Named because MajEtat treats this command apart from the others.
constexpr UINT ID_POTENTIOMETRE = 33652;

bool bVersBasculePossible(const CEBase& clInterrupteur) { return clInterrupteur.nGetNbEnfants() == 1; }

// A tree of rows has no breaks, isn't read straight from its files, and always runs downwards.
bool bVersHierarchiquePossible(const CEBase& clTable)
{
    // The cast is unchecked: it relies on this test standing in the TYPE_TABLE row alone, where
    // the type is matched before the test is called.
    const auto& clBase = static_cast<const CEChampTableBase&>(clTable);
    return !clTable.nLitProp(PROP_ATTSOURCEREMPLISSAGE) && clTable.nLitProp(PROP_VERTICAL) != 0 &&
           !clBase.pGetRupture(0, true);
}

// Either condition alone still lets the control be converted; it is refused when both hold.
bool bPropre(const CEBase& clElement) { return !clElement.bACalque() || !clElement.bHeriteDeGabarit(); }

struct stCONVERSION
{
    UINT nId;
    int nDe, nVers;
    // Asked by MajEtat before it enables the command; null when the row adds no condition.
    bool (*pfnPossible)(const CEBase&) = nullptr;
};
// The id and the source type together pick the row, so a pair of them must occur once. Id 33338,
// for example, leads from TYPE_SELECTEUR to TYPE_INTERRUPTEUR or back, depending on the control.
constexpr stCONVERSION s_tabConversions[] = {
    {33338, TYPE_SELECTEUR, TYPE_INTERRUPTEUR},
    {33338, TYPE_INTERRUPTEUR, TYPE_SELECTEUR},
    {35976, TYPE_INTERRUPTEUR, TYPE_BASCULE, bVersBasculePossible},
    {35976, TYPE_BASCULE, TYPE_INTERRUPTEUR},
    {33644, TYPE_COMBO, TYPE_COMBOTABLE},
    {33644, TYPE_COMBOTABLE, TYPE_COMBO},
    {ID_POTENTIOMETRE, TYPE_POTAR, TYPE_POTARROT},
    {ID_POTENTIOMETRE, TYPE_POTARROT, TYPE_POTAR},
    {34773, TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, bVersHierarchiquePossible},
    {34773, TYPE_TABLEHIERARCHIQUE, TYPE_TABLE},
    {34753, TYPE_TABLE, TYPE_ZONEREPETEE, bPropre},
    {34753, TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE, bPropre},
    {35210, TYPE_LISTEIMAGE, TYPE_ZONEREPETEE, bPropre},
    {35541, TYPE_SAISIE, TYPE_LIBELLE, bPropre},
};

// What the command does to that control; null when it is of none of its types.
const stCONVERSION* pstGetConversion(const CEBase& clElement, UINT nId)
{
    const auto* pst = std::ranges::find_if(s_tabConversions, [&](const stCONVERSION& st) {
        return st.nId == nId && st.nDe == clElement.nGetTypeElement();
    });
    return pst == std::end(s_tabConversions) ? nullptr : pst;
}

void Transforme(CVueFenetre& clVue, UINT nId)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    const stCONVERSION* pst = tabSelection.empty() ? nullptr : pstGetConversion(*tabSelection.front(), nId);
    if (pst)
        clVue.pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CFoncTransforme>(*tabSelection.front(), pst->nVers),
                                                 &clVue);
}

void MajEtat(CVueFenetre& clVue, CCmdUI& clEtat)
{
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    if (clEtat.m_nID == ID_POTENTIOMETRE && clDoc.bPlateformeMobileDocument()) return RetireCommande(clEtat, false);
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    const stCONVERSION* pst =
        tabSelection.size() == 1 ? pstGetConversion(*tabSelection.front(), clEtat.m_nID) : nullptr;
    // The test of pst must come first: it is null unless exactly one control is selected, which is
    // what makes the later calls of front() valid.
    clEtat.Enable(pst && !clVue.bModeGabarit() && clDoc.bEstModifiable() &&
                  !tabSelection.front()->bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
                  bPeutChangerDeType(*tabSelection.front()) &&
                  (!pst->pfnPossible || pst->pfnPossible(*tabSelection.front())));
}

const CCommandesVue s_clCommandes{CommandesDe<Transforme, MajEtat>(s_tabConversions)};
} // namespace
