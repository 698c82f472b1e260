/*
 * Edits the groups of a window, assigns the selected controls to groups and toggles a group from a
 * menu. The menu's placeholder is replaced by one item for each listed group, with an id made of a
 * fixed base and the group's index. The toggle handler takes the base off again and looks the name
 * up in a freshly read list, so the list must keep its order between the two.
 */
#include "view/editview/commands/groups.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "dialogs/arrange/groups_dialog.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/zones.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr UINT ID_EDITE_GROUPES = 33240, ID_ASSOCIE = 33401, ID_LISTE_GROUPES = 33627, ID_PREMIER_GROUPE = 40000;
constexpr UINT NB_GROUPES_MENU = 40, NB_GROUPES_COLONNE = 20;

void OnEditerGroupes(CVueFenetre& clVue)
{
    CGroupeArrayState clEtat;
    clEtat.InitDepuisFenetre(*clVue.pGetObjetFenetre());
    CFGroupe clDialogue(clEtat, *clVue.pGetDocFenetre(), true, false, hGetFenetrePrincipale());
    clDialogue.nOuvreModal();
    // Selecting waits until the dialog has closed, and is done only if it left a name.
    if (!clDialogue.m_sGroupeASelectionner.bEstVide()) bSelectionneGroupe(clVue, clDialogue.m_sGroupeASelectionner);
}

void OnAssocierSelection(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    CGroupeArrayState clEtat;
    clEtat.InitDepuisFenetre(*clVue.pGetObjetFenetre());
    // The group lists of all selected controls are gathered in one state; the flag is true for the
    // first control, which starts the series.
    for (const CEBase* pcl : tabSelection) clEtat.AjouteListe(pcl->sLitProp(PROP_GROUPE), pcl == tabSelection.front());
    CFGroupe clDialogue(clEtat, *clVue.pGetDocFenetre(), false, false, hGetFenetrePrincipale());
    clDialogue.m_bDiffere = true;
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    CListeFoncs tabFoncs;
    // The dialog's own change comes first, so that it runs in the same step as the change to the
    // controls and ahead of it.
    if (clDialogue.m_pclFonc) tabFoncs.push_back(std::move(clDialogue.m_pclFonc));
    if (clEtat.bModifie()) tabFoncs.push_back(std::make_unique<CModifGroupeChamp>(tabSelection, clEtat));
    CXYString sTexte;
    tabFoncs.back()->sGetDescription(sTexte);
    eExecuteEnUnPas(*clVue.pGetDocFenetre(), &clVue, std::move(tabFoncs), sTexte);
}

void OnBasculeGroupe(CVueFenetre& clVue, UINT nId)
{
    // Id 40000 gives index 0 and id 40003 the fourth group. An index beyond the groups the window
    // has now does nothing.
    const UINT nGroupe = nId - ID_PREMIER_GROUPE;
    const std::vector<CXYString> tabGroupes = tabGetGroupesFenetre(*clVue.pGetObjetFenetre());
    if (nGroupe < tabGroupes.size())
        clVue.pGetDocFenetre()->bExecuteFoncUtil(
            std::make_unique<CBasculeGroupe>(tabGetSelection(&clVue), tabGroupes[nGroupe]), &clVue);
}

bool bPeutEditerSelection(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    // One internal control is enough to block the command for the whole selection.
    return !tabSelection.empty() && !clVue.bModeGabarit() && clVue.bSelectionModifiable() &&
           std::ranges::none_of(tabSelection, &CEBase::bEstInterne);
}

// The groups take the place of the command; a bullet marks those that only a part of the selection belongs to.
void OnUpdateListeGroupes(CVueFenetre& clVue, CCmdUI& clEtat)
{
    std::vector<CXYString> tabGroupes = tabGetGroupesFenetre(*clVue.pGetObjetFenetre());
    // In MFC, m_pMenu is null when the update is not for a menu, and m_pSubMenu is set for an item
    // that opens a popup. Neither gives a place to insert items.
    CMenu* pclMenu = clEtat.m_pSubMenu ? nullptr : clEtat.m_pMenu;
    if (!pclMenu || tabGroupes.empty() || clVue.bModeGabarit()) return RetireCommande(clEtat, true);
    // The cap also keeps the ids of the items inside the range registered for OnBasculeGroupe.
    tabGroupes.resize(std::min<std::size_t>(tabGroupes.size(), NB_GROUPES_MENU));
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    UINT nPosition = clEtat.m_nIndex;
    pclMenu->DeleteMenu(nPosition, MF_BYPOSITION);
    // No separator is needed at the top of the menu or right after another one. When one is added,
    // nPosition moves past it.
    if (nPosition > 0 && !(pclMenu->GetMenuState(nPosition - 1, MF_BYPOSITION) & MF_SEPARATOR))
        pclMenu->InsertMenu(nPosition++, MF_BYPOSITION | MF_SEPARATOR);
    for (UINT i = 0; i < tabGroupes.size(); ++i, ++nPosition) {
        const auto nMembres = std::ranges::count_if(tabSelection, [&](const CEBase* pcl) {
            return bChercheGroupeDansListe(pcl->sLitProp(PROP_GROUPE), tabGroupes[i]);
        });
        // With 25 groups, indexes 0 to 19 fill the first column and 20 to 24 the second. Greying
        // is done here because the update loop passes over the new items.
        const UINT nOptions = MF_BYPOSITION | (nMembres ? MF_CHECKED : 0) |
                              (i == NB_GROUPES_COLONNE ? MF_MENUBARBREAK : 0) |
                              (bPeutEditerSelection(clVue) ? 0 : MF_GRAYED);
        pclMenu->InsertMenu(nPosition, nOptions, ID_PREMIER_GROUPE + i, tabGroupes[i]);
        // A radio range of one item turns its check mark into a bullet. With three controls
        // selected, one or two members give a bullet, three a check mark.
        if (nMembres && nMembres < std::ssize(tabSelection))
            CheckMenuRadioItem(pclMenu->m_hMenu, nPosition, nPosition, nPosition, MF_BYPOSITION);
    }
    // MFC's loop goes on after m_nIndex, so it must stand on the last item inserted, and the
    // maximum must count the new items. The flag keeps MFC from disabling the item for want of a
    // handler.
    clEtat.m_nIndex = nPosition - 1;
    clEtat.m_nIndexMax = pclMenu->GetMenuItemCount();
    clEtat.m_bEnableChanged = TRUE;
}
} // namespace

bool bSelectionneGroupe(CVueFenetre& clVue, const CXYString& sGroupe)
{
    CListeElementsBase tabMembres;
    if (!bElementsDuGroupe(*clVue.pGetObjetFenetre(), sGroupe, tabMembres)) return false;
    clVue.AmeneAuPremierPlan(*tabMembres.front());
    SelectionneElements(&clVue, tabMembres);
    return true;
}

namespace {
void SiEditable(CVueFenetre& clVue, CCmdUI& clCommande) { clCommande.Enable(bPeutEditerSelection(clVue)); }

// ID_LISTE_GROUPES has no run handler, since its item is replaced or removed when the menu is
// updated.
const CCommandesVue s_clCommandes{
    Commande<OnEditerGroupes, SiChamps>(ID_EDITE_GROUPES), Commande<OnAssocierSelection, SiEditable>(ID_ASSOCIE),
    Commande<OnBasculeGroupe, SiEditable>(Plage(ID_PREMIER_GROUPE, ID_PREMIER_GROUPE + NB_GROUPES_MENU)),
    Commande<nullptr, OnUpdateListeGroupes>(ID_LISTE_GROUPES)};
} // namespace
