// The commands on the style of the selected controls.

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "elements/base/control_element.h"
#include "features/templates/template_style_commands.h"
#include "module/services/module_state.h"
#include "objects/window/pending_input.h"
#include "platform/host/interface/application/environment.h"
#include "styles/dialogs/style_chooser.h"
#include "styles/dialogs/style_operations.h"
#include "styles/dialogs/style_override_removal.h"
#include "styles/refresh/refresh_items.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
void EditeSurchargesStyle(CDocFenetre& clDoc, CEChamp& clChamp)
{
    const stSTYLESUIVI st(clChamp);
    if (!st.pclStyle) return;
    // The dialog works on a copy of the overrides, so cancelling leaves the control as it was.
    CListeSurchargeStyle clGardees;
    clGardees.Copie(clChamp.clGetSurchargesStyle());
    CFEditStyleHeritage clDialogue(clChamp, clGardees, *st.clFeuille, *st.pclStyle, AfxGetMainWnd()->GetSafeHwnd());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    // The overrides that are kept go in first, then the style is applied again. Both run as one
    // step, so a single undo takes back the two together.
    tabChangements.push_back(std::make_unique<CFoncChangeIDGabaritChamp>(clChamp, clGardees));
    tabChangements.push_back(std::make_unique<CFoncChangeGabaritChamp>(
        clChamp, *st.clFeuille, *st.pclStyle, dwOptionsSansSurcharges(clChamp.clGetSurchargesStyle(), clGardees)));
    CXYString sDescription;
    // The step is named after its last change, the one of the style. This has to be read before
    // the list is moved away.
    tabChangements.back()->sGetDescription(sDescription);
    eExecuteEnUnPas(clDoc, nullptr, std::move(tabChangements), sDescription);
}

// The control takes the style that it follows as that is in its sheet.
void ReprendStyle(CDocFenetre& clDoc, CEChamp& clChamp, DWORD dwOptions)
{
    // A control that follows no style is left alone.
    if (const stSTYLESUIVI st(clChamp); st.pclStyle)
        clDoc.bExecuteFoncUtil(
            std::make_unique<CFoncChangeGabaritChamp>(clChamp, *st.clFeuille, *st.pclStyle, dwOptions),
            clDoc.pGetVueFenetre());
}

void SupprimeSurchargesStyle(CDocFenetre& clDoc, CEChamp& clChamp)
{
    // An empty list means that no override is kept. The two bits that would preserve overrides or
    // the picture are cleared as well, so the style replaces them.
    ReprendStyle(clDoc, clChamp,
                 dwOptionsSansSurcharges(clChamp.clGetSurchargesStyle(), {}) &
                     ~(GABARIT_GARDESURCHARGES | GABARIT_GARDEIMAGE));
}

void MajStyleProjet(CDocFenetre& clDoc, CEChamp& clChamp)
{
    constexpr UINT TEXTE_STYLESUPPRIME = 15806;
    const stSTYLESUIVI stAvant(clChamp);
    // The tests run from left to right and stop at the first that fails: the user is asked before
    // the sheet is made ready for writing, and the descriptions are closed last.
    if (!stAvant.pclStyle || !bConfirmeMajStyle() || !bPeutModifierFeuille(*stAvant.clFeuille, true) ||
        !bFermeToutesDescriptions())
        return;
    const stSTYLESUIVI st(clChamp); // checking the sheet out may have changed it
    if (!st.pclStyle) nMessageHote(hGetDernierePopupActive(), TEXTE_STYLESUPPRIME, MB_OK);
    if (!st.pclStyle) return;
    // The steps below act on the document and its views; the guard tells at the end whether the
    // document is still there to be closed off.
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    // A copy, since bRemplaceStyle changes the style in its place. The step further down needs
    // both the former and the new state.
    const CGabaritChamp clAvant = *st.pclStyle;
    // Opens a modification that groups all that follows. If it is refused nothing has been changed
    // yet, and there is nothing to close.
    if (clDoc.clGetContremaitre().DebutModification(CFoncMajStyle::sTexte(clAvant)) != eEXECUTION::FAIT) return;
    // Only what was chosen for the control goes into the style, not what it has of the style as that was before.
    if (st.bChange(clChamp)) ReprendStyle(clDoc, clChamp, GABARIT_USUEL | GABARIT_GARDESURCHARGES);
    // Once the style has taken over the control's look, the control follows it again, this time
    // without asking to keep its overrides.
    if (bRemplaceStyle(*st.clFeuille, *st.pclStyle, clChamp)) {
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncMajStyle>(*st.clFeuille, clAvant, *st.pclStyle),
                               clDoc.pGetVueFenetre());
        ReprendStyle(clDoc, clChamp, GABARIT_USUEL);
        ReactualiseStylesOuverts(REAC_STYLEPROJETSEUL);
    }
    // Closes the modification whether or not the style was replaced, as it was opened in both
    // cases.
    if (clGarde->bVivant()) clDoc.clGetContremaitre().bFinModification();
}

bool bPermise(UINT nCommande, const CEBase& clElement, bool bModifiable)
{
    const CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    // An override counts only on a control that follows a style, so bSurcharge implies bLie.
    const bool bLie = stSTYLESUIVI(clElement).pclStyle, bSurcharge = bLie && clLien.nGetNb() > 0;
    const bool bProjet = pGetProjetCourant();
    switch (nCommande) {
    case ID_EDITE_SURCHARGES:
    case ID_SUPPRIME_SURCHARGES:
        return bSurcharge && bModifiable;
    // Making a style changes no control that merely follows one, so bModifiable isn't asked. It is
    // offered where there is something new to store: no style yet, or a style with overrides.
    case ID_AJOUTE_STYLE:
        return bProjet && (!bLie || bSurcharge);
    case ID_DISSOCIE_STYLE:
        return bLie && bModifiable;
    case ID_UTILISATIONS_STYLE:
        return bProjet && bLie;
    // Offered only if the style comes from the project's own sheet, which is told by comparing
    // identifiers. Without overrides, or if the control can't be changed, the sheet isn't even
    // asked for.
    case ID_MAJ_STYLE: {
        const CTReference<CGabaritFile> clProjet =
            bSurcharge && bModifiable ? pGetGabaritManager()->pGetFeuilleStyle() : nullptr;
        return clProjet && clProjet->qwGetIdentifiant() == clLien.GetGabarit().qwStyle;
    }
    // Commands without a condition of their own, such as ID_EDITE_STYLE, need only a control that
    // accepts styles.
    default:
        return true;
    }
}

// Null when the command isn't offered for the first selected element.
CEChamp* pGetChampCommande(CVueFenetre& clVue, UINT nCommande)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    // Only the first selected element decides; others are ignored. An empty selection or an
    // element that is no control gives null.
    CEChamp* pclChamp = tabSelection.empty() ? nullptr : tabSelection.front()->pCastCEChamp();
    if (!pclChamp || !pclChamp->bAccepteStyle()) return nullptr;
    const bool bModifiable = clVue.pGetDocFenetre()->bEstModifiable() && !pclChamp->bTesteEtat(ETAT_FIXE_PAR_MODELE);
    return bPermise(nCommande, *pclChamp, bModifiable) ? pclChamp : nullptr;
}
} // namespace

void CVueFenetre::CommandeSurchargeStyle(UINT nCommande)
{
    constexpr int VOLET_STYLE = 8;
    CDocFenetre& clDoc = *pGetDocFenetre();
    // Tested again when the command runs, with the same rule that sets its state in the menu.
    CEChamp* pclChamp = pGetChampCommande(*this, nCommande);
    if (!pclChamp) return;
    const CListeSurchargeStyle::stGABARIT& st = pclChamp->clGetSurchargesStyle().GetGabarit();
    switch (nCommande) {
    case ID_EDITE_SURCHARGES:
        return EditeSurchargesStyle(clDoc, *pclChamp);
    case ID_SUPPRIME_SURCHARGES:
        return SupprimeSurchargesStyle(clDoc, *pclChamp);
    case ID_AJOUTE_STYLE:
        bCreeStyleDepuisChamp(clDoc, *pclChamp, bSelectionModifiable());
        break;
    case ID_DISSOCIE_STYLE:
        eExecute(std::make_unique<CFoncDissocieGabaritChamp>(*pclChamp));
        break;
    case ID_UTILISATIONS_STYLE:
        return MontreUtilisationsStyle(clDoc, st.qwStyle, st.dwA);
    case ID_MAJ_STYLE:
        return MajStyleProjet(clDoc, *pclChamp);
    case ID_EDITE_STYLE:
        // The pane to open is a request shared by all descriptions. It is set just before this one
        // opens and withdrawn right after, or the next description would open on the same pane.
        CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::VOLET, VOLET_STYLE);
        clDoc.OuvreDescription(*pclChamp);
        return CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::AUCUNE);
    }
}

// What doesn't apply to the control leaves the menu.
void CVueFenetre::OnUpdateSurchargeStyle(CCmdUI* pCmdUI)
{
    const bool bOfferte = pGetChampCommande(*this, pCmdUI->m_nID) != nullptr;
    pCmdUI->Enable(bOfferte);
    // With nothing selected the entry stays in the menu, greyed; so does ID_EDITE_STYLE in any
    // case.
    if (!bOfferte && nGetNbSelection() > 0 && pCmdUI->m_nID != ID_EDITE_STYLE) RetireCommande(*pCmdUI, true);
}

void CVueFenetre::ChoisitStyle()
{
    const CListeElementsBase tabSelection = tabGetSelection(this);
    // Without a selection there is nothing to apply a style to, so the command opens the styles of
    // the window instead.
    if (tabSelection.empty()) return EditeStylesUtilises();
    CFSelStyle clChoix(tabSelection, pGetGabaritFenetre(*tabSelection.front()), GetSafeHwnd());
    const CPlanSelStyle& clPlan = clChoix.clGetPlan();
    std::unique_ptr<CFoncUtil> pclChangement;
    if (clChoix.nOuvreModal() == DIALOGUE_VALIDE)
        pclChangement =
            std::make_unique<CFoncChangeGabaritChamp>(tabSelection, clPlan.pGetFichierSelectionne(),
                                                      *clPlan.pGetGabaritChampSelectionne(), clChoix.dwGetOptions());
    // Runs after a cancel too: the updates collected in the dialog are still carried out, while
    // the change is then null.
    ExecuteAvecMajs(*pGetDocFenetre(), clChoix.tabPrendMajs(), std::move(pclChangement));
}

void CVueFenetre::OnUpdateChoisitStyle(CCmdUI* pCmdUI)
{
    const CListeElementsBase tab = tabGetSelection(this);
    const auto bMemeType = [&](const CEBase* pcl) { return pcl->nGetTypeElement() == tab.front()->nGetTypeElement(); };
    // The test for an empty selection stands before the first use of front(). Every selected
    // element must be of the same type as the first, since one style is applied to them all.
    pCmdUI->Enable(!bModeGabarit() && !tab.empty() && bSelectionModifiable() && tab.front()->bAccepteStyle() &&
                   std::ranges::all_of(tab, bMemeType));
}

void CVueFenetre::EditeStylesUtilises() { pGetDocFenetre()->EditeStyleFenetre(); }
