// Commands on the parts of things: cells of the message bar, columns of tables, panes, the inside of a control.
#include "view/editview/window_view.h"

#include "editing/layers/control_information_layer.h"
#include "editing/layers/foreground_control.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/multi_pane_controls.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/selection/view_hints.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/menus/message_bar_cells.h"
#include "modifications/parts/panes.h"
#include "modifications/tables/columns.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>
#include <numeric>

namespace {

// Handles commands on parts of the selection: message bar cells, table columns, panes and editing
// inside one control. Handlers locate the part from the last click or the selection, check that it
// exists and hand a modification object to the view for execution, while their update counterparts
// apply matching limits on position and count. Cell and column commands go through ExecuteIci,
// which forgets the click afterwards. Editing inside a control instead moves the root of two
// layers to that control and hides its siblings until the mode is left.
struct stGENRECOLONNE
{
    UINT nId;
    // Both go unchanged to CFoncColonneInsere. The rows of type 2 are told apart by subtypes 0 to
    // 4; the others carry -1.
    int nType, nSousType;
    bool bMobile; // the mobile edition has it too
};
// Has a name because OnUpdateInsereColonne sets an extra condition for this kind.
constexpr UINT ID_COLONNE_GANTT = 35467;
// Serves for registering the commands and for finding the kind again from the number, so a column
// kind is added by a single row.
constexpr stGENRECOLONNE s_tabGenres[] = {{33202, 2, 0, true},    {33361, 2, 1, true},
                                          {33362, 2, 4, true},    {33363, 2, 2, true},
                                          {33364, 2, 3, true},    {33210, 3, -1, true},
                                          {33212, 14, -1, true},  {33220, 5, -1, true},
                                          {33490, 8, -1, true},   {34957, 10, -1, true},
                                          {34958, 40, -1, false}, {35229, 85, -1, false},
                                          {35789, 23, -1, false}, {ID_COLONNE_GANTT, 110, -1, false}};

// The number must be in s_tabGenres, since the result is dereferenced without a test; the
// insertion commands are registered from that same table.
const stGENRECOLONNE& stGenreColonne(UINT nId) { return *std::ranges::find(s_tabGenres, nId, &stGENRECOLONNE::nId); }

// Where parts are stacked, left and right are up and down.
void DitHautOuBas(CCmdUI& clCommande, bool bVersFin)
{
    constexpr UINT TEXTE_HAUT = 15453, TEXTE_BAS = 15454;
    CXYString sTexte;
    // Outside a menu, or if the string can't be loaded, the command keeps its text.
    if (clCommande.m_pMenu && ChargeChaineDansXYString(bVersFin ? TEXTE_BAS : TEXTE_HAUT, sTexte))
        clCommande.SetText(sTexte);
}

// Takes an index from 0, negative meaning no part. Of 3 parts, index 0 can go towards the end
// alone, index 2 towards the start alone, and index 1 both ways.
bool bPeutDeplacer(int nIndice, int nNombre, bool bVersFin)
{
    return nIndice >= 0 && (bVersFin ? nIndice + 1 < nNombre : nIndice > 0);
}
} // namespace

void CVueFenetre::ExecuteIci(std::unique_ptr<CFoncUtil> pclFonc)
{
    // The click is forgotten after the execution, as it located the part. After PERDU the member
    // isn't touched, since the view may be gone. A null function just forgets the click.
    if (!pclFonc || eExecute(std::move(pclFonc)) != eEXECUTION::PERDU) m_ptDernierClic = {-1, -1};
}

// ---- Cells of the message bar ---------------------------------------------------------------------------------------

int CVueFenetre::nCaseBarreMessageContexte() const
{
    // Gives -1 when there is no window element or no message bar, which the callers treat like a
    // click outside the cells.
    const CEBarreMessage* pclBarre = pGetElementFenetre() ? pGetElementFenetre()->pGetBarreMessage() : nullptr;
    return pclBarre ? pclBarre->nCaseSousPoint(m_ptDernierClic) : -1;
}

void CVueFenetre::OnCmdEditerBarreMessage()
{
    CEBarreMessage* pclBarre = pGetElementFenetre()->pGetBarreMessage();
    const int nCase = nCaseBarreMessageContexte();
    // Without a cell under the click, the description of the bar as a whole is opened.
    if (pclBarre) pGetDocFenetre()->OuvreDescription(nCase < 0 ? *pclBarre : *pclBarre->pGetEnfantBase(nCase));
}

void CVueFenetre::OnCmdCodeCase()
{
    // The cell must be read before the click is cleared, because nCaseBarreMessageContexte relies
    // on that point.
    const int nCase = nCaseBarreMessageContexte();
    m_ptDernierClic = {-1, -1};
    if (nCase >= 0) OuvreCode({pGetElementFenetre()->pGetBarreMessage()->pGetEnfant(nCase)->NomComplet()}, false);
}

void CVueFenetre::OnCmdCase(UINT nId)
{
    const int nCase = nCaseBarreMessageContexte();
    if (nCase < 0) return ExecuteIci(nullptr);
    // The new layout is written as a list of the old indexes. With 3 cells and the click on cell
    // 1, inserting gives 0, NOUVELLE, 1, 2; deleting gives 0, 2; moving right gives 0, 2, 1.
    const int nNb = pGetElementFenetre()->pGetBarreMessage()->nGetNbEnfants();
    std::vector<int> tabCases(static_cast<size_t>(nNb));
    std::iota(tabCases.begin(), tabCases.end(), 0);
    // The iterator is used by a single branch, so the insertion or deletion that invalidates it
    // does no harm.
    const auto itCase = tabCases.begin() + nCase;
    if (nId == ID_CASE_INSERE)
        tabCases.insert(itCase, CFoncBarreMessage::NOUVELLE);
    else if (nId == ID_CASE_SUPPRIME)
        tabCases.erase(itCase);
    else if (bPeutDeplacer(nCase, nNb, nId == ID_CASE_DROITE))
        std::iter_swap(itCase, itCase + (nId == ID_CASE_DROITE ? 1 : -1));
    else
        return ExecuteIci(nullptr);
    // The whole list goes into one modification, whichever of the branches built it.
    ExecuteIci(std::make_unique<CFoncBarreMessage>(std::move(tabCases)));
}

void CVueFenetre::OnUpdateCase(CCmdUI* pCmdUI)
{
    const CEBarreMessage* pclBarre = pGetElementFenetre() ? pGetElementFenetre()->pGetBarreMessage() : nullptr;
    // Without a bar the count is 0 and the cell -1, so the cases below need no null test of their
    // own.
    const int nNombre = pclBarre ? pclBarre->nGetNbEnfants() : 0, nCase = nCaseBarreMessageContexte();
    switch (pCmdUI->m_nID) {
    case ID_DESCRIPTION_CASE:
        return pCmdUI->Enable(nNombre > 0);
    case ID_CASE_CODE:
        return nCase < 0 ? pCmdUI->Enable(FALSE) : OnUpdateCode(pCmdUI);
    case ID_CASE_INSERE:
        return OnUpdateModifiable(pCmdUI);
    // The last cell can't be deleted.
    case ID_CASE_SUPPRIME:
        return pCmdUI->Enable(nNombre > 1 && bModifiable());
    default:
        return pCmdUI->Enable(bPeutDeplacer(nCase, nNombre, pCmdUI->m_nID == ID_CASE_DROITE) && bModifiable());
    }
}

// ---- Columns --------------------------------------------------------------------------------------------------------

// The selected column, or the one of the selected table that the context menu was opened on.
CVueFenetre::stCOLONNE CVueFenetre::LocaliseColonne() const
{
    CEBase* pclElement = pGetPremier();
    if (!pclElement) return {};
    // From a selected column the table is its parent; otherwise the selected element must itself
    // be a table. If the cast fails, the empty result tells the callers that there is nothing to
    // act on.
    const bool bColonne = pclElement->nGetTypeElement() == TYPE_COLONNE;
    CEChampTableBase* pclTable = (bColonne ? pclElement->pGetParentBase() : pclElement)->pCastCEChampTableBase();
    if (!pclTable) return {};
    // May be null when the table is selected and the click is on no column. The table is still
    // returned, so that an insertion remains possible.
    CEBase* pclColonne = bColonne ? pclElement : pclTable->pGetSousElementSousPoint(m_ptDernierClic);
    return {pclTable, pclColonne, pclTable->nIndiceColonne(pclColonne)};
}

void CVueFenetre::OnCmdColonne(UINT nId)
{
    // Needs an actual column, unlike OnInsereColonne, which can do with the table alone.
    CEBase* pclColonne = LocaliseColonne().pclColonne;
    if (!pclColonne) return;
    if (nId == ID_COLONNE_SUPPRIME)
        ExecuteIci(std::make_unique<CFoncColonneSupprime>(*pclColonne));
    else
        ExecuteIci(std::make_unique<CFoncColonneDeplace>(*pclColonne, nId == ID_COLONNE_DROITE));
}

void CVueFenetre::OnUpdateColonne(CCmdUI* pCmdUI)
{
    const stCOLONNE st = LocaliseColonne();
    if (!st.pclColonne) return pCmdUI->Enable(FALSE);
    const bool bSupprime = pCmdUI->m_nID == ID_COLONNE_SUPPRIME, bVersFin = pCmdUI->m_nID == ID_COLONNE_DROITE;
    const int nNombre = st.pclTable->pCastCEChampTableBase()->nGetNbColonnes();
    // A table fixed by its template keeps its columns. Deleting requires at least 2 of them, and
    // moving follows the limits of bPeutDeplacer.
    pCmdUI->Enable(bModifiable() && !st.pclTable->bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
                   (bSupprime ? nNombre > 1 : bPeutDeplacer(st.nIndice, nNombre, bVersFin)));
    // With PROP_VERTICAL at 0 the columns are stacked, so the two moves are named up and down.
    if (!bSupprime && !st.pclTable->nLitProp(PROP_VERTICAL)) DitHautOuBas(*pCmdUI, bVersFin);
}

// Taken from the rows of s_tabGenres, which guarantees that stGenreColonne finds the numbers the
// handlers receive.
static const CCommandesVue s_clCommandes{
    CommandesDe<&CVueFenetre::OnInsereColonne, &CVueFenetre::OnUpdateInsereColonne>(s_tabGenres)};

void CVueFenetre::OnInsereColonne(UINT nId)
{
    const stCOLONNE st = LocaliseColonne();
    if (!st.pclTable) return;
    const stGENRECOLONNE& stGenre = stGenreColonne(nId);
    // The new column takes the index of the one found, or goes after the last when none was. In a
    // table of 4 columns, a click on column 1 gives position 1 and no column gives 4.
    const int nPosition = st.nIndice < 0 ? st.pclTable->pCastCEChampTableBase()->nGetNbColonnes() : st.nIndice;
    // The execution may destroy the view, so a counted guard is kept on the stack and asked before
    // the selection is read.
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    ExecuteIci(std::make_unique<CFoncColonneInsere>(*st.pclTable, nPosition, stGenre.nType, stGenre.nSousType));
    if (clGarde->bVivant() && nGetNbSelection()) AssureVisible(pGetPremier());
}

// Menus of the mobile edition lack the kinds that it doesn't have.
void CVueFenetre::OnUpdateInsereColonne(CCmdUI* pCmdUI)
{
    // A kind missing from the mobile edition is taken out of a menu; where there is no menu,
    // bAbsente greys the command further down.
    const bool bAbsente = g_bModeMobile && !stGenreColonne(pCmdUI->m_nID).bMobile;
    if (bAbsente && pCmdUI->m_pMenu) {
        pCmdUI->m_pMenu->DeleteMenu(pCmdUI->m_nIndex, MF_BYPOSITION);
        return;
    }
    const CEBase* pclTable = LocaliseColonne().pclTable;
    // Type 0 stands in for no table, and then bTable is false. This test comes first in bPossible,
    // which keeps the later uses of pclTable from meeting null.
    const int nType = pclTable ? pclTable->nGetTypeElement() : 0;
    const bool bTable = nGetNbSelection() == 1 && (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE);
    const bool bPossible = bTable && bModifiable() && !pclTable->bTesteEtat(ETAT_FIXE_PAR_MODELE) && !bAbsente &&
                           (pCmdUI->m_nID != ID_COLONNE_GANTT || pclTable->nLitProp(PROP_VERTICAL));
    // CCmdUI::Enable leaves an entry with a submenu untouched, so this entry is set by its
    // position.
    if (pCmdUI->m_pSubMenu && pCmdUI->m_pMenu) // what opens them all
        pCmdUI->m_pMenu->EnableMenuItem(pCmdUI->m_nIndex, MF_BYPOSITION | (bPossible ? MF_ENABLED : MF_GRAYED));
    else
        pCmdUI->Enable(bPossible);
}

void CVueFenetre::OnSelectionneColonnes()
{
    CEBase* pclTable = pGetPremier();
    // The count is tested first: with an empty selection pclTable is null and must not be used.
    if (nGetNbSelection() != 1 || !pclTable->pCastCEChampTableBase()) return;
    CElementSelectionArrayEx tabColonnes;
    // Children that aren't columns are passed over, and so are columns whose PROP_VISIBLEINITIAL
    // is 0.
    for (int i = 0; i < pclTable->nGetNbEnfants(); ++i)
        if (CEBase* pcl = pclTable->pGetEnfantBase(i);
            pcl->nGetTypeElement() == TYPE_COLONNE && pcl->nLitProp(PROP_VISIBLEINITIAL))
            tabColonnes.Add(pcl);
    // GetKeyState is negative while the key is held, so this call is made when Ctrl is up.
    if (GetKeyState(VK_CONTROL) >= 0) m_pclCalquePoignee->RafraichitEtatCommandes();
    bModifieSelection(tabColonnes, SELECTION_AJOUTE | SELECTION_LISTE | SELECTION_SEUL);
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

CEChampAvecVolet* CVueFenetre::pGetChampAvecVolet() const
{
    return pGetPremier() ? pGetPremier()->pCastCEChampAvecVolet() : nullptr;
}

void CVueFenetre::OnCmdVolet(UINT nId)
{
    CEChampAvecVolet* pclChamp = pGetChampAvecVolet();
    CEVoletBase* pclVolet = pclChamp ? pclChamp->pGetVoletCourant() : nullptr;
    // The new pane takes the index of the current one, or 0 if there is none. Insertion is tested
    // first because it needs just the control, while deleting and moving need a current pane.
    if (pclChamp && nId == ID_VOLET_INSERE)
        eExecute(std::make_unique<CFoncVoletBaseInsere>(*pclChamp, pclVolet ? pclVolet->nIndiceDansParent() : 0));
    else if (pclVolet && nId == ID_VOLET_SUPPRIME)
        eExecute(std::make_unique<CFoncVoletBaseSupprime>(*pclVolet));
    else if (pclVolet)
        eExecute(std::make_unique<CFoncVoletBaseDeplace>(*pclVolet, nId == ID_VOLET_DROITE));
}

void CVueFenetre::OnUpdateVolet(CCmdUI* pCmdUI)
{
    constexpr int ENTETES_A_GAUCHE = 2; // and those after it
    const CEChampAvecVolet* pclChamp = pGetChampAvecVolet();
    if (!pclChamp || !bModifiable() || pclChamp->bTesteEtat(ETAT_FIXE_PAR_MODELE)) return pCmdUI->Enable(FALSE);
    if (pCmdUI->m_nID == ID_VOLET_INSERE) return pCmdUI->Enable();
    const int nNombre = pclChamp->nGetNbEnfants();
    // The minimum comes from the control, so the number of panes that must remain can differ
    // between controls.
    if (pCmdUI->m_nID == ID_VOLET_SUPPRIME) return pCmdUI->Enable(nNombre > pclChamp->nNbVoletsMin());
    const bool bVersFin = pCmdUI->m_nID == ID_VOLET_DROITE;
    // PROP_VALEUR counts panes from 1 and bPeutDeplacer from 0. The third of 3 panes has index 2
    // and can't go further towards the end.
    pCmdUI->Enable(bPeutDeplacer(pclChamp->nLitProp(PROP_VALEUR) - 1, nNombre, bVersFin));
    if (pclChamp->nGetPositionVolets() >= ENTETES_A_GAUCHE) DitHautOuBas(*pCmdUI, bVersFin);
}

void CVueFenetre::OnVoletVoisin(UINT nId)
{
    CEChampAvecVolet* pclChamp = pGetChampAvecVolet();
    // Numbers start at 1 and the indexes of pGetVolet at 0. From pane 2 the next one is number 3,
    // fetched with index 2; a null pane ends the command without a change.
    const int nNumero = pclChamp ? pclChamp->nLitProp(PROP_VALEUR) + (nId == ID_VOLET_SUIVANT ? 1 : -1) : 0;
    if (!pclChamp || !pclChamp->pGetVolet(nNumero - 1)) return;
    // The pane is shown directly, without eExecute, and the views are then told to refresh.
    pclChamp->SelectionneVolet(nNumero);
    GetDocument()->UpdateAllViews(nullptr);
}

// The command names the pane that it would show.
void CVueFenetre::OnUpdateVoletSuivantPrecedent(CCmdUI* pCmdUI)
{
    constexpr UINT TEXTE_SUIVANT = 23109, TEXTE_PRECEDENT = 23110;
    constexpr int LONGUEUR_MAX = 19, LONGUEUR_COUPEE = 17;
    const bool bSuivant = pCmdUI->m_nID == ID_VOLET_SUIVANT;
    const CEChampAvecVolet* pclChamp = pGetChampAvecVolet();
    // Computed as in OnVoletVoisin, so the command is enabled exactly when that method would find
    // a pane.
    const int nNumero = pclChamp ? pclChamp->nLitProp(PROP_VALEUR) + (bSuivant ? 1 : -1) : 0;
    const CEVoletBase* pclVolet = pclChamp ? pclChamp->pGetVolet(nNumero - 1) : nullptr;
    pCmdUI->Enable(pclVolet != nullptr);
    if (!pclVolet) return;
    CXYString sTexte, sLibelle = pclVolet->sLitProp(PROP_LIBELLE);
    ChargeChaineDansXYString(bSuivant ? TEXTE_SUIVANT : TEXTE_PRECEDENT, sTexte);
    // The number stays in the numbering from 1: the third of 5 panes reads (3/5).
    sTexte.nAjouteFormate(u" (%d/%d)", nNumero, pclChamp->nGetNbEnfants());
    // A label of 19 characters stays whole. One of 20 or more is cut to 17 and given three dots,
    // which makes 20.
    if (sLibelle.nGetLongueur() > LONGUEUR_MAX) {
        sLibelle.Tronque(LONGUEUR_COUPEE);
        sLibelle += u"...";
    }
    if (!sLibelle.bEstVide()) sTexte.nAjouteFormate(u"  \"%s\"", sLibelle.sGetChaine());
    pCmdUI->SetText(sTexte);
}

// What shows it already stays as it is.
void CVueFenetre::AmeneAuPremierPlan(CEBase& clElement)
{
    // An element on a hidden pane has its panes shown first, before the work on the order of the
    // controls starts.
    if (bSurVoletCache(clElement)) {
        MontreVoletsDe(clElement);
        Redessine();
    }
    // The function passed to FixeApplication must be set before MetAuPremierPlan. It captures
    // locals by reference, which still exist as both calls end within this method.
    CChampPremierPlan clPremierPlan(*pGetObjetFenetre());
    clPremierPlan.FixeApplication([&](const CChampPremierPlan::STChampProp& st) {
        // The view changes plane just when the element isn't on the one shown. The answer is true
        // in both cases, so that this property counts as handled.
        if (st.nPropriete == PROP_PLAN) {
            if (!std::ranges::count(tabGetPlansCommuns(clElement), m_nPlan)) FixePlan(st.nValeur, false);
            return true;
        }
        return st.pclElement->pCastCEChampAvecVolet() != nullptr; // the pane of the element is shown
    });
    clPremierPlan.MetAuPremierPlan(clElement);
}

// ---- Working inside one control -------------------------------------------------------------------------------------

bool CVueFenetre::BasculeModeEditionSpecifique()
{
    // Returns false when the control can't be edited inside, is fixed by its template or belongs
    // to a locked document, so the caller knows that nothing happened.
    CEBase* pclElement = pGetCible();
    if (!pGetDocFenetre()->bEstModifiable() || pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) ||
        !pclElement->nGetEditionSpecifique())
        return false;
    // A control already in this mode leaves it. A spreadsheet opens its own content editing
    // instead of going through EntreModeEditionSpecifique.
    if (pclElement->bModeEditionInterne())
        QuitteModeEditionSpecifique(*pclElement);
    else if (auto* pclTableur = dynamic_cast<CEChampTableur*>(pclElement))
        pclTableur->EditeContenu(*this);
    else
        EntreModeEditionSpecifique(*pclElement);
    return true;
}

void CVueFenetre::OnUpdateEditionSpecifique(CCmdUI* pCmdUI)
{
    const CEBase* pclElement = pGetCible();
    pCmdUI->Enable(pclElement && pclElement->nGetEditionSpecifique() && !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) &&
                   pGetDocFenetre()->bEstModifiable());
}

// Only one control at a time is edited like this.
void CVueFenetre::EntreModeEditionSpecifique(CEBase& clElement)
{
    // A current element other than the root means that another control is still being edited.
    // Leaving it first shows its siblings again, before those of the new one are hidden.
    if (pGetElementCourant() != pGetElementRacine()) QuitteModeEditionSpecifique(*pGetElementCourant());
    m_pclCalqueInfo->SetElement(&clElement);
    m_pclCalqueInfo->AjouteInfo(INFO_CADREEDITION);
    // Both layers must have the same root: one draws the editing frame, the other takes the
    // selection.
    m_pclCalquePoignee->FixeRacine(&clElement);
    m_pclCalquePoignee->FixeFenetreSelectionnable(true);
    m_pclCalquePoignee->RafraichitEtatCommandes();
    clElement.FixeModeEditionInterne(true);
    MasqueFreresEditionSpecifique(clElement, false);
    GetDocument()->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

void CVueFenetre::QuitteModeEditionSpecifique(CEBase& clElement)
{
    // The layers return to the root before the control is selected, since the selection must be
    // made in the window and no longer inside the control.
    RevientALaFenetre();
    SelectionneElement(&clElement, SELECTION_REMPLACE);
    clElement.FixeModeEditionInterne(false);
    MasqueFreresEditionSpecifique(clElement, true);
    GetDocument()->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

// Undoes just the part of EntreModeEditionSpecifique that concerns the layers;
// QuitteModeEditionSpecifique deals with the flag of the control and its siblings.
void CVueFenetre::RevientALaFenetre()
{
    m_pclCalqueInfo->SetElement(pGetElementRacine());
    m_pclCalqueInfo->RetireInfo(INFO_CADREEDITION);
    m_pclCalquePoignee->FixeRacine(pGetElementRacine());
    m_pclCalquePoignee->RafraichitEtatCommandes();
}

// Hides or shows the controls beside clElement, then climbs to the parent and does the same there,
// up to the root. For a control inside a container, its neighbours there go first, then the
// neighbours of the container. A null parent ends the climb.
void CVueFenetre::MasqueFreresEditionSpecifique(const CEBase& clElement, bool bMontre)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    if (!pclParent) return;
    for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) {
        CEBase* pcl = pclParent->pGetEnfantBase(i);
        // Hiding takes the sibling controls that aren't internal. Showing brings back just those
        // with ETAT_VISIBLE, so a control without that state remains hidden after the mode is
        // left.
        if (pcl != &clElement && pcl->bEstChamp() && !pcl->bEstInterne() && (!bMontre || pcl->bTesteEtat(ETAT_VISIBLE)))
            pcl->bEcritProp(PROP_VISIBLE, bMontre);
    }
    if (pclParent != pGetElementRacine()) MasqueFreresEditionSpecifique(*pclParent, bMontre);
}
