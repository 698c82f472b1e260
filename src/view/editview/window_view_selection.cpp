// Commands on the selected elements: deleted, moved, lined up, grouped, laid one over the other, locked.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "description/framework/open_tabs.h"
#include "dialogs/arrange/custom_alignment_dialog.h"
#include "dialogs/arrange/pane_choice_dialog.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/layers/change_preview.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/drag_pictures.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/base/element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/selection/view_hints.h"
#include "features/arrange/alignment_feature.h"
#include "features/arrange/drawing_order_command.h"
#include "features/arrange/grouping_ungrouping.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/properties/style_copy.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>
#include <map>
#include <optional>

namespace {

// Precondition: nId has an entry in tab. The result of the search is dereferenced untested, so
// each command that a handler below receives needs its row in the table of that handler.
template <class T, std::size_t N>
const T& stDeCommande(const T (&tab)[N], UINT nId)
{
    return *std::ranges::find(tab, nId, &T::nId);
}

// Selected groups of ribbons that the deletion of their ribbon doesn't take along.
CListeElementsBase tabGetRegroupements(const CCalquePoignee& clCalque)
{
    // A copy, because SupprimeDescendants takes elements out and the live selection has to stay as
    // it is.
    CElementSelectionArrayEx tabSelection;
    tabSelection.Copy(clCalque.GetSelection());
    tabSelection.SupprimeDescendants();
    CListeElementsBase tabGroupes = tabGetElements(tabSelection);
    std::erase_if(tabGroupes, [](CEBase* pcl) { return !pcl->pCastCERegroupementRuban(); });
    return tabGroupes;
}
} // namespace

// ---- When they may run ----------------------------------------------------------------------------------------------

CCalquePoignee* CVueFenetre::pGetCalqueSelection() const { return m_pclCalquePoignee.get(); }

// Without the layer nothing counts as selected, so tests that ask for the count first don't touch
// the null pointer.
int CVueFenetre::nGetNbSelection() const { return m_pclCalquePoignee ? m_pclCalquePoignee->nGetNbSelection() : 0; }

CEBase* CVueFenetre::pGetPremier() const
{
    return m_pclCalquePoignee ? dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal()) : nullptr;
}

CEBase* CVueFenetre::pGetCible()
{
    // Commands aimed at one element take the principal selected one, or what is being edited when
    // there is none; pGetPremier also gives null for a selected part that isn't a CEBase.
    CEBase* pclPremier = pGetPremier();
    return pclPremier ? pclPremier : pGetElementCourant();
}

eEXECUTION CVueFenetre::eExecute(std::unique_ptr<CFoncUtil> pclFonc)
{
    return pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
}

bool CVueFenetre::bModifiable() const { return !bModeGabarit() && pGetDocFenetre()->bEstModifiable(); }

bool CVueFenetre::bSelectionChangeable() const
{
    return nGetNbSelection() > 0 && !bModeGabarit() && bSelectionModifiable() && !bSelectionInterne();
}

bool CVueFenetre::bSelectionContientBarreOutil() const
{
    // Uses the layer without a test, so callers have to check bSelectionChangeable() first, which
    // is false without a layer.
    return std::ranges::count(m_pclCalquePoignee->GetSelection(), TYPE_BARREOUTIL, &CElementSelection::nGetType);
}

void CVueFenetre::OnUpdateSelection(CCmdUI* pCmdUI)
{
    // Some parts of controls can be deleted by themselves.
    const bool bParties = pCmdUI->m_nID == ID_SUPPRIMER && !bModeGabarit() && bSelectionModifiable() &&
                          !(tabGetColonnesASupprimer().empty() && tabGetRegroupements(*m_pclCalquePoignee).empty());
    // bSelectionChangeable() refuses a selection of inner parts, so deleting has its own
    // condition: at least one column or ribbon group that OnCmdSupprimer can remove by itself.
    pCmdUI->Enable(bParties || bSelectionChangeable());
}

void CVueFenetre::OnUpdateSelectionSansBarreOutil(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(bSelectionChangeable() && !bSelectionContientBarreOutil());
}

void CVueFenetre::OnUpdateSelectionMultiple(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(nGetNbSelection() > 1 && bSelectionChangeable());
}

void CVueFenetre::OnUpdateModifiable(CCmdUI* pCmdUI) { pCmdUI->Enable(bModifiable()); }

void CVueFenetre::OnUpdateFenetreNonVide(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(!bModeGabarit() && pGetElementRacine()->nGetNbEnfants() > 0);
}

void CVueFenetre::OnUpdateFenetreNonVideModifiable(CCmdUI* pCmdUI)
{
    if (bSelectionModifiable())
        OnUpdateFenetreNonVide(pCmdUI);
    else
        pCmdUI->Enable(FALSE);
}

// ---- Selecting and deleting -----------------------------------------------------------------------------------------

template <class F>
void CVueFenetre::Deselectionne(const F& fConcerne)
{
    // Runs from the end, because RetireElement shortens the selection and would make a loop that
    // counts up skip elements.
    for (int i = nGetNbSelection(); i-- > 0;)
        if (CElementSelection* pcl = m_pclCalquePoignee->pGetSelection(i); fConcerne(*pcl))
            m_pclCalquePoignee->RetireElement(pcl, true, true);
}

// A column that was selected would stay beside the tables, and the window beside its controls, where nothing suits
// both.
void CVueFenetre::OnCmdSelectionnerTout()
{
    Deselectionne(
        [this](const CElementSelection& cl) { return cl.bTesteEtat(ETAT_INTERNE) || &cl == pGetElementRacine(); });
    m_pclCalquePoignee->SelectionneTout();
}

void CVueFenetre::DeselectionneInternes()
{
    Deselectionne([](const CElementSelection& cl) { return cl.bTesteEtat(ETAT_INTERNE); });
}

void CVueFenetre::DeselectionneInternesEtSpeciaux()
{
    Deselectionne([](const CElementSelection& cl) {
        return cl.bTesteEtat(ETAT_INTERNE) || cl.nGetType() == TYPE_LIENGRAPHIQUE ||
               cl.nGetType() == TYPE_PANNEAUDOCKABLE;
    });
}

// Keys would change what nobody sees.
void CVueFenetre::DeselectionneCaches(bool bInvisibles)
{
    const int nAvant = nGetNbSelection();
    Deselectionne([&](const CElementSelection& cl) {
        // An element on a hidden pane goes in any case, one without the visible state only when
        // bInvisibles asks for it. The cast holds because the kind is tested just before.
        return (bInvisibles && !cl.bTesteEtat(ETAT_VISIBLE)) ||
               (cl.nGetGenre() == GENRE_ELEMENT && bSurVoletCache(static_cast<const CEBase&>(cl)));
    });
    if (nAvant && !nGetNbSelection()) m_pclCalquePoignee->RafraichitEtatCommandes();
}

void CVueFenetre::DeselectionneIssusDeModele()
{
    Deselectionne([](const CElementSelection& cl) { return cl.bACalque(); });
}

// Selected columns that the deletion of their table doesn't take along. The last one of a table stays.
CListeElementsBase CVueFenetre::tabGetColonnesASupprimer() const
{
    CElementSelectionArrayEx tabSelection;
    tabSelection.Copy(m_pclCalquePoignee->GetSelection());
    tabSelection.SupprimeDescendants();
    CListeElementsBase tabColonnes = tabGetElements(tabSelection);
    std::map<const CEBase*, int> tabParties; // by table
    // The counter rises only for columns, since the type is tested first, and each table has its
    // own. With three columns, all selected, the counts 1 and 2 pass and 3 reaches the number of
    // children, so the last selected column is kept out of the list.
    std::erase_if(tabColonnes, [&](const CEBase* pcl) {
        const CEBase* pclTable = pcl->pGetParentBase();
        return pcl->nGetTypeElement() != TYPE_COLONNE || ++tabParties[pclTable] >= pclTable->nGetNbEnfants();
    });
    return tabColonnes;
}

void CVueFenetre::OnCmdSupprimer()
{
    constexpr UINT ID_ACTIONBAR = 35320;
    if (!nGetNbSelection() || !bSelectionModifiable()) return;
    if (pGetCible()->nGetTypeElement() == TYPE_ACTIONBAR) { // the window has it, or not
        GetDocument()->OnCmdMsg(ID_ACTIONBAR, CN_COMMAND, nullptr, nullptr);
        return;
    }
    // What comes from a template is taken out first. Columns and ribbon groups are then collected
    // before DeselectionneInternes drops inner parts from the selection; in the other order both
    // lists could come back empty.
    DeselectionneIssusDeModele();
    const CListeElementsBase tabColonnes = tabGetColonnesASupprimer(),
                             tabGroupes = tabGetRegroupements(*m_pclCalquePoignee);
    DeselectionneInternes();
    constexpr UINT TEXTE_FILS_DECRIT = 6718;
    // Comes before any step is built: one open tab on a descendant stops the whole deletion.
    for (const CListeElementsBase& tabElements : {tabGetSelection(this), tabColonnes})
        for (const CEBase* pcl : tabElements)
            if (bOngletOuvertSurDescendant(*pcl)) {
                nMessageHote(m_hWnd, TEXTE_FILS_DECRIT, MB_OK, pcl->sGetNom());
                return;
            }
    CListeFoncs tabFoncs;
    if (nGetNbSelection()) tabFoncs.push_back(std::make_unique<CSuppChamp>(tabGetSelection(this)));
    // One step per column, each with the columns still to go: A, B and C give the steps {A, B, C},
    // {B, C} and {C}.
    for (std::size_t i = 0; i < tabColonnes.size(); ++i)
        tabFoncs.push_back(std::make_unique<CFoncColonneSupprime>(std::span(tabColonnes).subspan(i)));
    if (!tabGroupes.empty()) tabFoncs.push_back(std::make_unique<CSuppRegroupement>(tabGroupes));
    const bool bPlusieurs = tabFoncs.size() > 1;
    const CXYString sTexte = sTexteRessource(TEXTE_SUPPRESSIONSELECTION);
    std::optional<CGroupeDeMacro> clMacro;
    // The group has to span the execution below, so it lives in an optional at function level. It
    // is opened only for several steps without ribbon groups and closes when the function ends.
    if (bPlusieurs && tabGroupes.empty()) clMacro.emplace(*pGetDocFenetre(), sTexte);
    if (eExecuteEnUnPas(*pGetDocFenetre(), this, std::move(tabFoncs), sTexte) == eEXECUTION::FAIT && bPlusieurs)
        GetDocument()->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

// Ends the view in space, what the next click would do, or the work inside a control.
void CVueFenetre::OnEchappe()
{
    // One call ends one thing, the first that is active: the view in space, then what the next
    // click would do, then the inner editing, then an open list. What comes later needs another
    // call.
    if (bMode3DActif())
        Bascule3D();
    else if (COrigineStyle::pGet()) {
        COrigineStyle::Oublie();
        ActualiseCurseur();
    } else if (CEBase* pclCourant = pGetElementCourant(); pclCourant->bModeEditionInterne())
        QuitteModeEditionSpecifique(*pclCourant); // whatever is selected in it
    else if (auto* pclCombo = dynamic_cast<CEChampComboBase*>(pGetPremier()); pclCombo && pclCombo->bFermeListe())
        GetDocument()->UpdateAllViews(nullptr);
}

// ---- Places ---------------------------------------------------------------------------------------------------------

void CVueFenetre::OnDeplaceSelection(UINT nId)
{
    struct stPAS
    {
        UINT nId;
        int dx, dy;
    };
    static constexpr stPAS s_tabPas[] = {
        {ID_DEPLACE_HAUT, 0, -1}, {ID_DEPLACE_BAS, 0, 1}, {ID_DEPLACE_DROITE, 1, 0}, {ID_DEPLACE_GAUCHE, -1, 0}};
    const stPAS& st = stDeCommande(s_tabPas, nId);
    DeplaceSelectionClavier(st.dx, st.dy, DEPLACE_AGENCEMENTS);
}

BOOL CVueFenetre::OnAligne(UINT nId)
{
    std::unique_ptr<CFoncUtil> pclFonc = pCreeFoncAlignement(nId, tabGetSelection(this));
    // FALSE lets the command go on to other handlers; TRUE below ends its routing even when the
    // step itself fails, since the result isn't looked at.
    if (!pclFonc) return FALSE;
    eExecute(std::move(pclFonc));
    return TRUE;
}

void CVueFenetre::OnUpdateAligne(CCmdUI* pCmdUI)
{
    const stCOMMANDEALIGNEMENT* pst = pChercheCommandeAlignement(pCmdUI->m_nID);
    if (!pst) return pCmdUI->Enable(FALSE);
    // An alignment that needs several elements asks for more than one selected; the others share
    // the rule of the ordinary commands.
    if (pst->nNbMin > 1)
        OnUpdateSelectionMultiple(pCmdUI);
    else
        OnUpdateSelection(pCmdUI);
}

void CVueFenetre::OnDernierAlignement() { eExecute(std::make_unique<CFoncAlign>(tabGetSelection(this))); }

void CVueFenetre::OnAlignementPerso()
{
    if (bSelectionChangeable()) CAlgoPerso(hGetFenetrePrincipale(), *this, tabGetSelection(this)).nOuvreModal();
}

LRESULT CVueFenetre::OnTrackingID(WPARAM wParam, LPARAM)
{
    // Three kinds of answer: 0 for an identifier that is no alignment, 1 when the selection
    // doesn't allow it now, otherwise the address of a client object. An address from new is
    // neither 0 nor 1, so they can't be confused.
    constexpr LRESULT PAS_MAINTENANT = 1;
    const auto nId = static_cast<UINT>(wParam);
    const stCOMMANDEALIGNEMENT* pst = pChercheCommandeAlignement(nId);
    if (!pst) return 0;
    if (nGetNbSelection() < pst->nNbMin || !bSelectionChangeable()) return PAS_MAINTENANT;
    std::unique_ptr<CFoncUtil> pclFonc = pCreeFoncAlignement(nId, tabGetSelection(this));
    if (!pclFonc) return PAS_MAINTENANT;
    // Converted to the base class before it becomes a number, so the receiver has to cast it back
    // to that same type. No pointer is kept here: the object belongs to whoever gets the answer.
    CTrackingIDClientBase* pclClient = new CTrackingIDClientFonc(std::move(pclFonc), *this);
    return reinterpret_cast<LRESULT>(pclClient);
}

void CVueFenetre::OnAssocieVolet(UINT nId)
{
    if (!bSelectionChangeable()) return;
    const CListeElementsBase tabSelection = tabGetSelection(this);
    CFVersOngletMulti clDialogue(nId == ID_VERS_ONGLET, *pGetObjetFenetre(), tabSelection, hGetFenetrePrincipale());
    // The selection was taken before the dialog opened, and the same list serves to fill it and to
    // apply its choice.
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.AppliqueAssociation(*pGetDocFenetre(), tabSelection);
}

void CVueFenetre::OnOrdreZ(UINT nId)
{
    struct stORDRE
    {
        UINT nId;
        eORDREDESSIN eOrdre;
    };
    static constexpr stORDRE s_tabOrdres[] = {{ID_ZORDER_DEVANT, ORDRE_DEVANT},
                                              {ID_ZORDER_DERRIERE, ORDRE_DERRIERE},
                                              {ID_ZORDER_MOINS, ORDRE_RECULE},
                                              {ID_ZORDER_PLUS, ORDRE_AVANCE}};
    eExecute(std::make_unique<CFoncZOrder>(tabGetSelection(this), stDeCommande(s_tabOrdres, nId).eOrdre));
}

// ---- Order of the keyboard ------------------------------------------------------------------------------------------

// A window that keeps the order by itself stops doing so.
void CVueFenetre::OnOrdreNavigationSelection()
{
    CDocFenetre& clDoc = *pGetDocFenetre();
    // Two steps in turn: only after the new order has been carried out is the automatic order
    // switched off. When the first fails, the window keeps its setting.
    if (clDoc.bExecuteFoncUtil(std::make_unique<CModifTabOrder>(tabGetSelection(this)), this) == eEXECUTION::FAIT &&
        bOrdreNavAutomatique(clDoc))
        clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_ATTORDREAUTO, CAny(0), 0), this);
}

// Of the first selected element when it is a container, or else of what is edited.
void CVueFenetre::OnOrdreNavigationAuto()
{
    auto* pclConteneur = dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal());
    if (!pclConteneur || !pclConteneur->bEstConteneur()) pclConteneur = pGetElementCourant();
    eExecute(std::make_unique<CModifTabOrderAuto>(*pclConteneur, nGetSensTabOrder()));
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

void CVueFenetre::OnGroupe() { eExecute(std::make_unique<CGroupeSelection>(tabGetSelection(this))); }

void CVueFenetre::OnUpdateGroupe(CCmdUI* pCmdUI) { pCmdUI->Enable(nGetNbSelection() > 1 && bModifiable()); }

void CVueFenetre::OnDegroupe() { eExecute(std::make_unique<CDegroupeSelection>(tabGetSelection(this))); }

void CVueFenetre::OnUpdateDegroupe(CCmdUI* pCmdUI)
{
    // The count comes first, as a selection of 0 has no principal element to ask.
    pCmdUI->Enable(nGetNbSelection() > 0 && m_pclCalquePoignee->pGetPrincipal()->bEstGroupe() && bModifiable());
}

// ---- States, which aren't part of the window's history --------------------------------------------------------------

namespace {
struct stETATCOMMANDE
{
    UINT nId;
    DWORD dwEtat;
    bool bConteneurs; // only those that controls can be dropped into
};
constexpr stETATCOMMANDE s_tabEtats[] = {{ID_ENCADRE, ETAT_CALQUE_4, false},
                                         {ID_VISIBLE, ETAT_VISIBLE, false},
                                         {ID_VERROUILLE, ETAT_VERROUILLE, false},
                                         {ID_DEVERROUILLE, ETAT_VERROUILLE, false},
                                         {ID_JAMAIS_PARENT, ETAT_ACTIF, true}};
} // namespace

std::vector<CElementSelection*> CVueFenetre::tabGetSelectionEtat(bool bConteneurs) const
{
    std::vector<CElementSelection*> tab;
    // With bConteneurs, elements without ETAT_CONTENEUR_SIGNALE are passed over, so the command
    // may find nothing to act on although something is selected.
    for (CElementSelection* pcl : m_pclCalquePoignee->GetSelection())
        if (!bConteneurs || pcl->bTesteEtat(ETAT_CONTENEUR_SIGNALE)) tab.push_back(pcl);
    return tab;
}

// The first element decides for all.
void CVueFenetre::OnBasculeEtat(UINT nId)
{
    const stETATCOMMANDE& st = stDeCommande(s_tabEtats, nId);
    const std::vector<CElementSelection*> tab = tabGetSelectionEtat(st.bConteneurs);
    if (tab.empty()) return;
    // Read once before the loop, which changes the first element too. If the first of three is
    // locked and the others aren't, all three end up unlocked.
    const bool bActive = !tab.front()->bTesteEtat(st.dwEtat);
    for (CElementSelection* pcl : tab) ModifieEtatEtRedessine(*pcl, st.dwEtat, bActive);
    GetDocument()->UpdateAllViews(nullptr);
}

// In a menu, a state that only some have shows another mark than one that all have.
static void MarqueMelange(const CCmdUI& clCommande, bool bMelange)
{
    MENUITEMINFOW st{};
    // Windows rejects the structure unless its size is filled in.
    st.cbSize = sizeof st;
    st.fMask = MIIM_FTYPE;
    // m_pMenu is null when the command is updated for a toolbar, and a command that stands for a
    // whole submenu has no mark of its own; both are left alone.
    CMenu* pclMenu = clCommande.m_pSubMenu ? nullptr : clCommande.m_pMenu;
    if (!pclMenu || !pclMenu->GetMenuItemInfo(clCommande.m_nIndex, &st, TRUE)) return;
    // Only this bit changes; the other type bits are written back as they were read.
    st.fType = bMelange ? st.fType | MFT_RADIOCHECK : st.fType & ~MFT_RADIOCHECK;
    pclMenu->SetMenuItemInfo(clCommande.m_nIndex, &st, TRUE);
}

void CVueFenetre::OnUpdateBasculeEtat(CCmdUI* pCmdUI)
{
    constexpr int INDETERMINE = 2;
    const stETATCOMMANDE& st = stDeCommande(s_tabEtats, pCmdUI->m_nID);
    const std::vector<CElementSelection*> tab = tabGetSelectionEtat(st.bConteneurs);
    pCmdUI->Enable(!tab.empty());
    if (tab.empty()) return;
    const auto nActifs = std::ranges::count_if(tab, [&](const auto* pcl) { return pcl->bTesteEtat(st.dwEtat); });
    // Of three elements, 1 or 2 that have the state make a mixture, 0 or 3 don't.
    const bool bMelange = nActifs != 0 && nActifs != std::ssize(tab);
    // Called for an even state as well, to take away the mark that an earlier mixture left in the
    // menu. A menu item knows no third check state, which is why SetCheck alone isn't enough.
    MarqueMelange(*pCmdUI, bMelange);
    pCmdUI->SetCheck(bMelange ? INDETERMINE : nActifs != 0);
}

// ---- What drags do --------------------------------------------------------------------------------------------------

namespace {
// Pairs how an option is read with how it is written, so one handler and one update serve every
// row. Plain function pointers suffice, because the lambdas in the table capture nothing.
struct stOPTIONGLISSER
{
    UINT nId;
    bool (*pfnLit)();
    void (*pfnFixe)(bool);
};
// The option in the middle is read as a number, which its lambda reduces to on or off.
constexpr stOPTIONGLISSER s_tabOptionsGlisser[] = {
    {ID_GARDE_PARENT, bGardeParent, FixeGardeParent},
    {ID_BULLE_GLISSER, [] { return nGetOptionBulleDnd() != 0; }, [](bool b) { FixeOptionBulleDnd(b); }},
    {ID_APERCU_GLISSER, bApercuGlisser, FixeApercuGlisser}};
} // namespace

void CVueFenetre::OnOptionGlisser(UINT nId)
{
    const stOPTIONGLISSER& st = stDeCommande(s_tabOptionsGlisser, nId);
    // Toggles from the value in force, read at the moment of the command, so no copy of the option
    // is kept here.
    st.pfnFixe(!st.pfnLit());
}

void CVueFenetre::OnUpdateOptionGlisser(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(stDeCommande(s_tabOptionsGlisser, pCmdUI->m_nID).pfnLit());
}
