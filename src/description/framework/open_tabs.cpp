/*
 * Keeps track of the modeless description tabs, from the checks before one is made to its closing.
 * Tabs on one element are listed in opening order with the undo barrier that each one found; the
 * description of a selection is kept apart, by template, and sets no barrier. Registering a tab
 * moves the document's barrier and removing it puts the earlier one back. The window follower
 * closes a document's tabs with it and tells tabs whose element is removed. Closing a tab changes
 * the list, so the loops that close tabs work on copies.
 */
#include "description/framework/open_tabs.h"

#include "base/host/host_services.h"
#include "binding/model/live_data.h"
#include "description/framework/embedded_queries.h"
#include "description/framework/tab_base.h"
#include "editing/layers/non_modal_description.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/pending_input.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_followers.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace {
// One open tab. pLimiteAnnulationPrecedente is the barrier that was in force before this tab set
// its own, to be restored when it goes.
struct stFONGLETBASENONMODALE
{
    CDocFenetre* pclDoc;
    CFOngletBase* pOnglet;
    CFoncUtil* pLimiteAnnulationPrecedente;
};

// Entries are added at the end and erased in place, so the order is that of opening.
// RetireOngletNonModal and the loops that close the newest first rely on it.
std::vector<stFONGLETBASENONMODALE>& tabOnglets()
{
    static std::vector<stFONGLETBASENONMODALE> s_tab;
    return s_tab;
}

bool bEstSelectionMultiple(const CDocFenetre& clDoc, const CKXDialog& clOnglet)
{
    CFDescNonModalSync* pclSelection = CFDescNonModalSync::pGetDescription(clDoc.GetDocTemplate());
    return pclSelection && pclSelection->pGetDialogue() == &clOnglet;
}

// The description of a selection, and the template whose windows it follows: it may stay when the window closes.
std::map<const CFOngletBase*, CDocTemplate*>& tabSelections()
{
    static std::map<const CFOngletBase*, CDocTemplate*> s_tab;
    return s_tab;
}

// Compares addresses only and never reads the tab, so it may be asked about one that has been
// destroyed.
bool bEstOuvert(const CFOngletBase* pclOnglet)
{
    return std::ranges::count(tabOnglets(), pclOnglet, &stFONGLETBASENONMODALE::pOnglet) != 0;
}

class CSuiveurOnglets : public CSuiveurFenetres
{
    void FenetreFermee(CDocFenetre& clDoc) override
    {
        FermeRequetesIntegrees(clDoc);
        FermeOngletsNonModaux(clDoc);
    }

    // The description of a new element begins where those of its type do.
    void ElementCree(CDocFenetre&, CEBase& clElement) override
    {
        CFOngletBase::OublieOngletMemorise(clElement.nGetTypeElement());
    }

    // The element may come back within the same change, so the tab looks later.
    void ElementRetire(CDocFenetre&, CEBase& clElement) override
    {
        // Concerns tabs on the element itself and on anything inside it. Posting leaves the list
        // unchanged during the loop.
        for (const stFONGLETBASENONMODALE& st : tabOnglets())
            if (const CEBase* pcl = st.pOnglet->pGetElement(); pcl == &clElement || pcl->bEstDescendantDe(&clElement))
                PosteActionOnglet(st.pOnglet->pGetHandleInitial(), u"OnElementRetire");
    }
} s_clSuiveur;

// The result is always true, so that a caller can refuse and tell the user in one expression.
bool bRefuse(UINT nIdMessage, const CEBase& clElement)
{
    nMessageHote(hGetDernierePopupActive(), nIdMessage, MB_OK, clElement.sGetNom());
    return true;
}

// An element can't be described while a tab is open below or above it. The calendar of an edit
// control is looked up separately from the descendants.
bool bRefuseParOngletOuvert(CEBase& clElement)
{
    constexpr UINT TEXTE_FILS_OUVERT = 6719, TEXTE_PARENT_OUVERT = 6720;
    CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    if ((clElement.bEstGroupant() && bOngletOuvertSurDescendant(clElement)) ||
        (pclSaisie && pChercheOngletNonModal(pclSaisie->pGetCalendrier())))
        return bRefuse(TEXTE_FILS_OUVERT, clElement);
    return bOngletOuvertSurAncetre(clElement) && bRefuse(TEXTE_PARENT_OUVERT, clElement);
}
} // namespace

// ---- Making a tab ---------------------------------------------------------------------------------------------------

bool bRefuseDescriptionProduit(const char16_t* pszNom)
{
    constexpr UINT TEXTE_PRODUIT = 41148;
    const CXYString sProduit = pGetApplicationHote() ? pGetApplicationHote()->sGetNomProduit() : CXYString();
    CXYString sMessage;
    bFormateRessourceXY(TEXTE_PRODUIT, sMessage, pszNom, sProduit);
    if (g_bModeInterne) sMessage = sChaineFormatee(u"%s\r\nMode Interne !!! Continuer quand même ?", sMessage);
    // With only an OK button the answer is never IDYES, so the result is true. In internal mode,
    // Yes gives false and the description goes on.
    return MessageBoxW(hGetDernierePopupActive(), sMessage, sProduit, g_bModeInterne ? MB_YESNO : MB_OK) != IDYES;
}

std::unique_ptr<CFOngletBase> pCreeOngletDescription(CDocFenetre& clDoc, CEBase& clElement)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const int nType = clElement.nGetTypeElement();
    // These kinds skip the test that the window contains the element; the others must pass it.
    const bool bHorsTable =
        nType == TYPE_BARREMESSAGE || clElement.pCastCESupportCalendrier() || clElement.pCastCESupportTable();
    if ((!bHorsTable && !clObjet.bContientElement(&clElement)) || nType == TYPE_SUPPORTINDICE) return nullptr;
    if (bRefuseParOngletOuvert(clElement)) return nullptr;
    // A message bar is judged by the availability of TYPE_CASE.
    const bool bDisponible = clObjet.bPlateformeDisponible() &&
                             nInfoTypeChamp(nType == TYPE_BARREMESSAGE ? TYPE_CASE : nType, INFOTYPE_UTILISABLE);
    if (!bDisponible && bRefuseDescriptionProduit(clElement.sGetNom())) return nullptr;

    if (g_pclLiveData) g_pclLiveData->bChargeDonneesElements(clElement); // the preview shows these data
    std::unique_ptr<CFOngletBase> pclOnglet = pCreeOnglet({&clDoc, clElement, hGetFenetrePrincipale()});
    if (!pclOnglet)
        nMessageHote(hGetDernierePopupActive(), TEXTE_INDISPONIBLE, MB_OK | MB_ICONINFORMATION);
    else if (clElement.pGetTemplate() && clElement.bTesteEtat(ETAT_FIXE_PAR_MODELE))
        pclOnglet->FixeLectureSeule(true);
    return pclOnglet;
}

// ---- Those that are open --------------------------------------------------------------------------------------------

void EnregistreOngletNonModal(CDocFenetre& clDoc, CFOngletBase& clOnglet)
{
    // Must be tested first: a selection's tab never enters the list, so the searches by element
    // don't find it and undo isn't limited by it.
    if (bEstSelectionMultiple(clDoc, clOnglet)) {
        tabSelections()[&clOnglet] = clDoc.GetDocTemplate();
        return;
    }
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    // The barrier goes at the latest entry, and the call hands back the previous one, which the
    // record keeps.
    tabOnglets().push_back({&clDoc, &clOnglet, clContremaitre.pFixeBarriere(clContremaitre.pGetDerniereEntree())});
}

void RetireOngletNonModal(CFOngletBase& clOnglet)
{
    auto& tab = tabOnglets();
    const auto it = std::ranges::find(tab, &clOnglet, &stFONGLETBASENONMODALE::pOnglet);
    if (it == tab.end()) {
        // The entry leaves the map before the template is told, and the extracted node still holds
        // that template. A tab found in neither place is ignored.
        const auto clSelection = tabSelections().extract(&clOnglet);
        if (clSelection.empty()) return;
        CFDescNonModalSync::FixeDescriptionNonModale(clSelection.mapped(), nullptr);
        if (auto* pclModele = dynamic_cast<CDocFenTemplate*>(clSelection.mapped()))
            pclModele->FixeOngletSelectionMultiple(nullptr);
        return;
    }
    // A later tab keeps its barrier, and will give back the one that this tab found.
    const auto itSuivant = std::ranges::find(it + 1, tab.end(), it->pclDoc, &stFONGLETBASENONMODALE::pclDoc);
    // Say tab A sets its barrier at entry 3 and tab B at entry 8, so B remembers 3. If B closes
    // first, 3 is restored. If A closes first, B takes over what A remembered and the barrier
    // stays at 8; closing B then restores the state from before A.
    if (itSuivant == tab.end())
        it->pclDoc->clGetContremaitre().pFixeBarriere(it->pLimiteAnnulationPrecedente);
    else
        itSuivant->pLimiteAnnulationPrecedente = it->pLimiteAnnulationPrecedente;
    tab.erase(it);
}

// A copy, so the caller may close tabs while going through it.
std::vector<CFOngletBase*> tabGetOngletsNonModaux()
{
    std::vector<CFOngletBase*> tab;
    for (const stFONGLETBASENONMODALE& st : tabOnglets()) tab.push_back(st.pOnglet);
    return tab;
}

CFOngletBase* pChercheOngletNonModal(const CEBase* pclElement)
{
    const auto it =
        std::ranges::find(tabOnglets(), pclElement, [](const auto& st) { return st.pOnglet->pGetElement(); });
    return it == tabOnglets().end() ? nullptr : it->pOnglet;
}

bool bOngletOuvertSurDescendant(const CEBase& clElement)
{
    // The element's own tab doesn't count; bOngletOuvertSurAncetre leaves it out too.
    return clElement.bEstConteneur() && std::ranges::any_of(tabOnglets(), [&](const auto& st) {
               const CEBase* pclDecrit = st.pOnglet->pGetElement();
               return pclDecrit != &clElement && pclDecrit->bEstDescendantDe(&clElement);
           });
}

bool bOngletOuvertSurAncetre(const CEBase& clElement)
{
    return std::ranges::any_of(tabOnglets(), [&](const auto& st) {
        const CEBase* pclDecrit = st.pOnglet->pGetElement();
        return pclDecrit != &clElement && pclDecrit->bEstConteneur() && clElement.bEstDescendantDe(pclDecrit);
    });
}

bool bPreTraiteMessageOnglets(CDocFenetre& clDoc, MSG& stMessage)
{
    // The handles are gathered first, because IsDialogMessageW can run code that opens or closes a
    // tab. The first window that takes the message ends the search.
    std::vector<HWND> tabFenetres;
    for (const stFONGLETBASENONMODALE& st : tabOnglets())
        if (st.pclDoc == &clDoc) tabFenetres.push_back(st.pOnglet->pGetHandleInitial());
    CFDescNonModalSync* pclSelection = CFDescNonModalSync::pGetDescription(clDoc.GetDocTemplate());
    if (CKXDialog* pclDialogue = pclSelection ? pclSelection->pGetDialogue() : nullptr)
        tabFenetres.push_back(pclDialogue->pHandleFenetre());
    return std::ranges::any_of(tabFenetres, [&](HWND hWnd) { return IsDialogMessageW(hWnd, &stMessage); });
}

// Applies the input of the document's tabs and, with bFerme, closes them. The first tab that
// refuses stops everything: those before it stay applied and none is closed. When the document
// can't be modified, nothing is applied and this counts as success.
static bool bAppliqueOngletsNonModaux(CDocEdite& clDoc, bool bFerme)
{
    std::vector<CFOngletBase*> tab;
    for (const stFONGLETBASENONMODALE& st : tabOnglets())
        if (st.pclDoc == &clDoc) tab.push_back(st.pOnglet);
    CFDescNonModalSync* pclSelection = CFDescNonModalSync::pGetDescription(clDoc.GetDocTemplate());
    // One description serves the windows of a template, so it is included only while it is on this
    // document.
    if (pclSelection && pclSelection->pGetDocument() == &clDoc)
        if (auto* pclOnglet = dynamic_cast<CFOngletBase*>(pclSelection->pGetDialogue())) tab.push_back(pclOnglet);
    const bool bFait = !clDoc.bEstModifiable() || std::ranges::all_of(tab, [](CFOngletBase* pclOnglet) {
        const CContexteElementTemporaire clContexte(pclOnglet);
        return pclOnglet->bAppliqueSaisie();
    });
    if (!bFait || !bFerme) return bFait;
    std::vector<HWND> tabFenetres; // the windows go with their tabs
    // Newest first; the tab of a selection was added last and so closes before the others.
    for (CFOngletBase* pclOnglet : tab | std::views::reverse) tabFenetres.push_back(pclOnglet->pGetHandleInitial());
    for (const HWND hWnd : tabFenetres) SendMessageW(hWnd, WM_SYSCOMMAND, SC_CLOSE, -1);
    return true;
}

// The flag itself isn't used: its initialisation installs the function in the global pointer at
// startup.
static const bool s_bDeclare = (g_pfnAppliqueDescriptions = bAppliqueOngletsNonModaux) != nullptr;

void FermeOngletsNonModaux(CDocFenetre& clDoc)
{
    // Works on a copy, as each closing erases from the list. With tabs A, B and C, if closing C
    // also ends B, the copy still names B; bEstOuvert skips it before its pointer is read.
    const std::vector<stFONGLETBASENONMODALE> tab = tabOnglets();
    for (auto it = tab.rbegin(); it != tab.rend(); ++it) {
        if (it->pclDoc != &clDoc || !bEstOuvert(it->pOnglet)) continue;
        SendMessageW(it->pOnglet->pGetHandleInitial(), WM_SYSCOMMAND, SC_CLOSE, -1);
        // Checked again after the message: a tab that closed normally may no longer exist.
        if (!bEstOuvert(it->pOnglet)) continue;
        // The tab's window is gone already, or didn't listen: no tab may outlive its document.
        const CContexteElementTemporaire clContexte(it->pOnglet);
        it->pOnglet->nFermeAvecResultat(DIALOGUE_ANNULE);
        it->pOnglet->nFinDialogue();
    }
}

void EnvoieActionOnglet(HWND hOnglet, const char16_t* pszAction, int nParametre)
{
    // Sent, so the text is read before this returns and may be a temporary one.
    if (IsWindow(hOnglet)) SendMessageW(hOnglet, WM_ACTIONEXTERNE, reinterpret_cast<WPARAM>(pszAction), nParametre);
}

void PosteActionOnglet(HWND hOnglet, const char16_t* pszAction)
{
    if (IsWindow(hOnglet)) PostMessageW(hOnglet, WM_ACTIONEXTERNE, reinterpret_cast<WPARAM>(pszAction), 0);
}
