// Commands of the view on what a template brought.

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/template_update_feature.h"
#include "modifications/clipboard/copy.h"
#include "modifications/common/selected_elements.h"
#include "platform/host/interface/tools/element_tools.h"
#include "templates/dialogs/inheritance_override_editor.h"
#include "templates/model/template_layer_places.h"
#include "templates/model/template_layers.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/zones.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
// What the context menu was opened on: a control that isn't overridden can't be selected. Else what is selected, before
// any control of a template that it covers; else the window, when it follows a template.
CEBase* pGetChampModeleContexte(CVueFenetre& clVue)
{
    // The point {-1, -1} stands for no click, in which case both searches by position are skipped.
    const POINT pt = clVue.GetDernierClic();
    const bool bClic = pt != POINT{-1, -1};
    // Accepts an element that has a template and isn't marked ETAT_LIE_MODELE. Null is refused, so
    // the results of the casts and hit tests below can be passed in directly.
    const auto bSuit = [](const CEBase* pcl) {
        return pcl && pcl->pGetTemplate() && !pcl->bTesteEtat(ETAT_LIE_MODELE);
    };
    // The element under the click goes before the selection, because the menu may have been opened
    // on a control that the selection can't hold.
    if (bClic)
        if (auto* pcl = dynamic_cast<CEBase*>(
                clVue.pGetElementCourant()->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES));
            bSuit(pcl))
            return &clGetProprietaire(*pcl);
    if (CEBase* pcl = clVue.pGetElementUnique(); pcl && pGetTemplateSuivi(*pcl)) return &clGetProprietaire(*pcl);
    // Reached when neither the click nor the selection gave an element. The layers of the
    // templates are tested one after the other, and the first that has a suitable control under
    // the point wins.
    if (bClic)
        for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clVue.pGetObjetFenetre()))
            if (CEBase* pcl = nullptr; nTestePoint(*cl, pt, &pcl) != POINTMODELE_HORS && bSuit(pcl))
                return &clGetProprietaire(*pcl);
    CEBase* pclRacine = clVue.pGetElementRacine();
    return pclRacine && pGetTemplateSuivi(*pclRacine) ? &clGetProprietaire(*pclRacine) : nullptr;
}

// Execute calls this with the element that pGetChampModeleContexte found; the view isn't needed.
void OnOuvrirModele(CVueFenetre&, CEBase& clElement) { OuvreDocumentModele(*pGetTemplateSuivi(clElement)); }

// The control is another one afterwards.
void OnMajDepuisModele(CVueFenetre& clVue, CEBase& clElement)
{
    // The name is noted before the update, since clElement may no longer be used once the control
    // has been replaced.
    const CXYString sNom = sNomDistinct(clElement, clVue.pGetElementFenetre());
    // The update can destroy the view. The guard outlives it and is asked before clVue is used
    // again.
    const CTReference<CCheckDeleteThis> clGarde = clVue.pGetCheckDeleteThis();
    if (clVue.pGetDocFenetre()->bExecuteFoncUtil(pCreeFoncMaj(*pGetTemplateSuivi(clElement)), &clVue) !=
            eEXECUTION::FAIT ||
        !clGarde->bVivant())
        return;
    // Some instances may have taken the change, and one not.
    if (CXError& clErreur = clVue.pGetDocFenetre()->clGetErreur(); clErreur.bErreur())
        pGetApplicationHote()->AfficheErreur(clErreur);
    // Found again by name, and selected again if the window still has a control of that name.
    // Otherwise the selection is left alone.
    if (CEBase* pcl = clVue.pGetObjetFenetre()->pChercheElementParNom(sNom, true)) SelectionneElement(&clVue, *pcl);
}

// Does nothing for a control where bHeriteDeGabarit already holds; for another, the override runs
// as a modification of the document.
void OnSurchargerChamp(CVueFenetre& clVue, CEBase& clElement)
{
    if (!clElement.bHeriteDeGabarit())
        clVue.pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CFoncSurchargeChamp>(clElement), &clVue);
}

void OnDescriptionChampModele(CVueFenetre& clVue, CEBase& clElement)
{
    clVue.pGetDocFenetre()->OuvreDescription(clElement);
}

void OnCopierChampModele(CVueFenetre& clVue, CEBase& clElement)
{
    CopieElementDansPressePapier(*clVue.pGetDocFenetre(), &clElement);
}

// The window itself only stands in for what is selected in it.
void OnCodeChampModele(CVueFenetre& clVue, CEBase& clElement)
{
    if (&clElement == clVue.pGetElementFenetre())
        clVue.OuvreCodeSelection(false);
    else
        clVue.OuvreCode({clElement.NomComplet()}, false);
}

// Compares a control with another that the host lets the user pick, or two selected controls with each other.
void CompareChamps(CVueFenetre& clVue)
{
    // Works with one or two selected elements, as bComparable demands before the command is
    // enabled. The host service may be missing, and then nothing happens.
    auto* pclComparateur = nAppelleApplicationHote<IComparateurHote>(SERVICE_COMPARATEUR);
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    if (!pclComparateur || tabSelection.empty()) return;
    // With one element, front and back are the same, so both names are equal and the second
    // description goes unused. The strings are locals of the function so that they last until the
    // comparison has been called.
    const CXYString tabNoms[] = {tabSelection.front()->NomComplet(), tabSelection.back()->NomComplet()};
    STInfoExplorateur tabInfos[2];
    for (int i = 0; i < 2; ++i) {
        clVue.pGetObjetFenetre()->RemplitInfoExplorateur(tabInfos[i]);
        tabInfos[i].pszNom = tabNoms[i];
    }
    if (tabSelection.size() == 1)
        pclComparateur->Compare(tabInfos[0]);
    else
        pclComparateur->CompareDeux(tabInfos[0], tabInfos[1]);
}

// Tests the same service as CompareChamps, so the command is greyed where the host offers no
// comparison. A selection of 0 or of 3 elements is refused too.
bool bComparable(CVueFenetre& clVue)
{
    const std::size_t nNb = tabGetSelection(&clVue).size();
    return (nNb == 1 || nNb == 2) && nAppelleApplicationHote<IComparateurHote>(SERVICE_COMPARATEUR);
}

// The last argument narrows the dialog to the selected element; it is null when bElementSeul is
// false, and also when no single element is selected.
void ListeSurcharges(CVueFenetre& clVue, bool bElementSeul)
{
    CEBase* pclElement = clVue.pGetElementUnique();
    CFEditHeritage(*clVue.pGetDocFenetre(), hGetDernierePopupActive(), pclElement, bElementSeul ? pclElement : nullptr)
        .nOuvreModal();
}

// Refuses a selection inside a control, and a window whose storage state is ETAT_JAMAIS_ECRIT.
bool bCopiable(CVueFenetre& clVue)
{
    return !clVue.bSelectionInterne() && clVue.pGetObjetFenetre()->nEtatStockage() != ETAT_JAMAIS_ECRIT;
}

// One row describes a command for both Execute and MajEtat, so what is enabled and what is run
// follow the same functions.
struct stCOMMANDE
{
    UINT nId;
    // Called with the element from pGetChampModeleContexte. Null for commands that don't look for
    // one, and the search is then skipped.
    void (*pfnSurElement)(CVueFenetre& clVue, CEBase& clElement);
    void (*pfnSans)(CVueFenetre& clVue); // where there is none; may be null
    // When true, MajEtat also wants a modifiable document and a window with at least one template.
    bool bModifie;
    bool (*pfnPossible)(CVueFenetre& clVue) = nullptr; // null: always
};
// The order of the rows is free, as they are looked up by number. Command 34867 shows both
// branches: with an element it opens the description, without one the list of templates.
constexpr stCOMMANDE s_tabCommandes[] = {
    {34707, OnOuvrirModele, nullptr, false},
    {33950, OnMajDepuisModele, nullptr, true},
    {34720, OnSurchargerChamp, nullptr, true},
    {34867, OnDescriptionChampModele, [](CVueFenetre& clVue) { OnListeModeles(*clVue.pGetDocFenetre()); }, false},
    {34864, OnCopierChampModele, nullptr, false, bCopiable},
    {34784, OnCodeChampModele, [](CVueFenetre& clVue) { clVue.OuvreCodeSelection(false); }, false},
    {34738, nullptr, [](CVueFenetre& clVue) { ListeSurcharges(clVue, false); }, true},
    {34739, nullptr, [](CVueFenetre& clVue) { ListeSurcharges(clVue, true); }, false},
    {35698, nullptr, CompareChamps, false, bComparable},
};

// The number must be in the table, because the result of the search is dereferenced without a
// test. The commands are registered from the same table, which keeps this true.
const stCOMMANDE& stGetCommande(UINT nId) { return *std::ranges::find(s_tabCommandes, nId, &stCOMMANDE::nId); }

void Execute(CVueFenetre& clVue, UINT nId)
{
    // The element is searched for again at execution instead of being kept from MajEtat. For 34707
    // without an element neither branch applies, and nothing is done.
    const stCOMMANDE& st = stGetCommande(nId);
    if (CEBase* pclElement = st.pfnSurElement ? pGetChampModeleContexte(clVue) : nullptr)
        st.pfnSurElement(clVue, *pclElement);
    else if (st.pfnSans)
        st.pfnSans(clVue);
}

void MajEtat(CVueFenetre& clVue, CCmdUI& clCommande)
{
    // For 34720, a click on a suitable control sets bElement, but the command stays grey while the
    // view is in template mode, the document is locked or the window has no template. For 34738,
    // pfnSans makes up for the missing element.
    const stCOMMANDE& st = stGetCommande(clCommande.m_nID);
    const bool bElement = st.pfnSurElement && pGetChampModeleContexte(clVue);
    clCommande.Enable((bElement || st.pfnSans) && !clVue.bModeGabarit() && (!st.pfnPossible || st.pfnPossible(clVue)) &&
                      (!st.bModifie ||
                       (clVue.pGetDocFenetre()->bEstModifiable() && clVue.pGetObjetFenetre()->nGetNbTemplates() > 0)));
}

// Built from the table itself, so a new row brings its number along with both handlers.
const CCommandesVue s_clCommandes{CommandesDe<Execute, MajEtat>(s_tabCommandes)};
} // namespace
