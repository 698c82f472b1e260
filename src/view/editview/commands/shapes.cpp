/*
 * Creates a separator in a toolbar and a link between two selected controls of the active view.
 * Both commands work out the parent and the place from the selection and then hand the creation to
 * the document's bCreeChamp. The separator's state uses the same test as the command itself, so
 * the two can't disagree.
 */
#include "view/editview/commands/shapes.h"

#include "base/host/host_services.h"
#include "dialogs/controls/link_creation_window.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/controls/basic/shape_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "platform/live/interface/shapes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
CEBarreOutil* pGetBarreSelectionnee(CVueFenetre* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    // Exactly one element must be selected, outside template mode and open to change.
    if (tabSelection.size() != 1 || pclVue->bModeGabarit() || !pclVue->bSelectionModifiable()) return nullptr;
    auto* pclBarre = dynamic_cast<CEBarreOutil*>(tabSelection[0]);
    // The bar itself may be selected, or an element that stands directly in one.
    return pclBarre ? pclBarre : dynamic_cast<CEBarreOutil*>(tabSelection[0]->pGetParentBase());
}

bool bSelectionLiable(CVueFenetre& clVue)
{
    return tabGetSelection(&clVue).size() == 2 && tabExtremitesSelectionnees(clVue).back();
}
} // namespace

void InsereSeparateurBarreOutil(CDocFenetre& clDoc, UINT)
{
    constexpr SIZE TAILLE{8, 8};
    CVueFenetre* pclVue = pGetVueFenetreActive(clDoc);
    CEBarreOutil* pclBarre = pGetBarreSelectionnee(pclVue);
    if (!pclBarre) return;
    bool bApres;
    const POINT pt = pclVue->GetDernierClic(); // by which a macro finds the place again
    const int nIndice = pclBarre->nIndiceElementSousPoint(pt, bApres);
    // bApres counts as 0 or 1: index 3 with a click behind the element gives 3 + 1 + 2 = 6.
    clDoc.bCreeChamp(pclBarre, {CEForme::TYPE, FORME_SEPARATEUR, TAILLE, GENRE_PLACEDANSBARRE, nIndice + bApres + 2},
                     pt);
}

void EtatSeparateurBarreOutil(CDocFenetre& clDoc, CCmdUI& clEtat)
{
    clEtat.Enable(pGetBarreSelectionnee(pGetVueFenetreActive(clDoc)) != nullptr);
}

void CreeLienEntreChamps(CDocFenetre& clDoc, UINT)
{
    CVueFenetre* pclVue = pGetVueFenetreActive(clDoc);
    if (!pclVue) return;
    // The dialog opens only if the selection doesn't fit yet. It is tested again after a
    // confirmation, since the link needs two ends that can be joined.
    if (!bSelectionLiable(*pclVue) &&
        (CFCreationChampFil(*pclVue, hGetFenetrePrincipale()).nChoisit() != DIALOGUE_VALIDE ||
         !bSelectionLiable(*pclVue)))
        return;
    // Read after the dialog, which may have changed the selection. The first end gives the link
    // its parent and the platform for its default size.
    const CListeElementsBase tabExtremites = tabGetSelection(pclVue);
    const SIZE taille =
        GetTailleDefautTypeCreation(CEChampLienGraphique::TYPE, -1, tabExtremites[0]->pGetPlateformeElement());
    clDoc.bCreeChamp(tabExtremites[0]->pGetParentBase(),
                     {CEChampLienGraphique::TYPE, -1, taille, GENRE_LIEN, tabExtremites}, {});
}
