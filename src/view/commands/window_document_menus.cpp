// The menus of an open window, and the views in which they are edited.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/text/text_helpers.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"
#include "view/menus/menu_view.h"

#include <algorithm>
#include <numeric>

namespace {
// The main menu comes with its first option, and goes with its last.
bool bSeuleDuMenuPrincipal(const CEOptionMenu& clOption)
{
    // The answer depends on the option being attached to its parent: OptionEntre asks after
    // inserting it, SupprimeOptionMenu before taking it out.
    const CEOptionMenu* pclParent = clOption.pGetOptionMenuParent();
    return pclParent == clOption.pGetFenetre()->pGetElementMenu() && pclParent->nGetNbEnfants() == 1;
}

// The window's template has looks for its menu, which all options share.
void AppliqueStyleMenu(CEOptionMenu& clOption)
{
    // Without a template, or without a default style for the main menu in it, the option keeps its
    // look.
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(clOption);
    const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetChampParDefaut(RAD_MENUPRINCIPAL) : nullptr;
    if (pclStyle) bDonneAspectPartie(*pclStyle, clOption);
}

CXYString sNomDepuisLibelle(const CXYString& sLibelle)
{
    std::u16string sTexte = sLibelle.sGetChaine();
    // The ampersands that mark shortcut letters have no place in a name: &Ouvrir gives Ouvrir,
    // which is then made valid.
    std::erase(sTexte, u'&');
    if (sTexte.empty() || sTexte == u"-") return {}; // a separator
    const CXYString sNom = sNomElementValide(sTexte.c_str());
    // Without a naming service the valid name is used with no prefix.
    return g_pclServiceNom ? g_pclServiceNom->sAjoutePrefixe(NOMMAGE_CHAMP, NOMMAGE_OPTIONMENU, sNom) : sNom;
}
} // namespace

// ---- Context menus -------------------------------------------------------------------------------------------

std::unique_ptr<CEOptionMenu> CDocFenetre::pCreeMenuContextuel(const CXYString& sNom)
{
    // The menu is built for this window but isn't in its list yet. The caller owns it until it
    // passes it to AjouteMenuContextuel.
    CEFenetre& clFenetre = *pGetElementRacine();
    auto pclMenu = std::make_unique<CEOptionMenu>(&clFenetre);
    pclMenu->FixeNom(sNom);
    pclMenu->CopiePropAgencementDe(clFenetre, PROP_ATTMENUOFFICEXP, PROP_ATTMENUOFFICEXP);
    return pclMenu;
}

void CDocFenetre::AjouteMenuContextuel(std::unique_ptr<CEOptionMenu> pclMenu, ICodeDetache* pclCode, int nIndice)
{
    // The reference is taken before the move and stays good afterwards, because the window's list
    // then owns the menu.
    CEOptionMenu& clMenu = *pclMenu;
    m_clObjetFenetre->NommeElementUnique(clMenu, clMenu.sGetNom());
    pGetElementRacine()->AjouteMenuContextuelListe(std::move(pclMenu), nIndice);
    m_clObjetFenetre->AjouteElementRecursif(&clMenu, pclCode);
    // The menus from the new index on have moved back by one, so their views must follow: after an
    // insertion at 1, a view of menu 1 shows menu 2. The index is looked up after the insertion,
    // when the menu has its final place.
    for (CVueMenu* pclVue : tabGetVuesMenu())
        if (pclVue->nGetMenu() >= nIndiceMenuContextuel(clMenu)) pclVue->ChangeMenu(pclVue->nGetMenu() + 1, false);
    ElementEntre(clMenu);
}

std::unique_ptr<CEOptionMenu> CDocFenetre::SupprimeMenuContextuel(CEOptionMenu& clMenu,
                                                                  CTReference<ICodeDetache>* pclCode)
{
    const int nIndice = nIndiceMenuContextuel(clMenu);
    // A menu that isn't in the window's list has no index and is left as it is.
    if (nIndice < 0) return nullptr;
    // Views know their menu by its index: its own closes, and those of the menus behind it follow.
    for (CVueMenu* pclVue : tabGetVuesMenu())
        if (pclVue->nGetMenu() == nIndice) pclVue->GetParentFrame()->DestroyWindow();
    // The menu is detached while it is still in the list, and its code goes to the caller through
    // pclCode.
    DetacheElement(clMenu, pclCode);
    // The release gives up ownership without deleting the menu, which the last line hands to the
    // caller.
    pGetElementRacine()->pRetireMenuContextuelListe(&clMenu).release();
    // The views are collected again because the loop above destroyed some. After menu 1 has gone,
    // a view of menu 3 shows menu 2.
    for (CVueMenu* pclVue : tabGetVuesMenu())
        if (pclVue->nGetMenu() > nIndice) pclVue->ChangeMenu(pclVue->nGetMenu() - 1, false);
    return std::unique_ptr<CEOptionMenu>(&clMenu);
}

int CDocFenetre::nIndiceMenuContextuel(const CEOptionMenu& clMenu) const
{
    return pGetElementRacine()->nIndiceMenuContextuelListe(&clMenu);
}

// The list itself keeps its order; what is sorted is a set of indices into it. Menus named
// Fichier, aide and Edition give 1, 2, 0.
std::vector<int> CDocFenetre::TrieMenusContextuels() const
{
    const CEFenetre& clFenetre = *pGetElementRacine();
    std::vector<int> tabIndices(static_cast<std::size_t>(clFenetre.nGetNbMenusContextuels()));
    std::iota(tabIndices.begin(), tabIndices.end(), 0);
    std::ranges::sort(tabIndices, [&](int a, int b) {
        return nCompareChaine(clFenetre.pGetElementListe(a)->sGetNom(), clFenetre.pGetElementListe(b)->sGetNom(),
                              COMPARE_SANS_CASSE) < 0;
    });
    return tabIndices;
}

// ---- Options -------------------------------------------------------------------------------------------------

bool CDocFenetre::nTransformeEnSousMenu(CEOptionMenu& clOption, CXYString& sCode)
{
    // The change is made by the parent, which knows the option by its index. An option without a
    // parent isn't changed, and the answer is false.
    CEOptionMenu* pclParent = clOption.pGetOptionMenuParent();
    if (pclParent) pclParent->TransformeEnSousMenu(pclParent->nIndiceEnfant(&clOption), sCode);
    return pclParent != nullptr;
}

bool CDocFenetre::nTransformeEnOptionSimple(CEOptionMenu& clOption, const CXYString& sCode)
{
    CEOptionMenu* pclParent = clOption.pGetOptionMenuParent();
    if (pclParent) pclParent->TransformeEnOption(pclParent->nIndiceEnfant(&clOption), sCode);
    return pclParent != nullptr;
}

void CDocFenetre::OptionEntre(CEOptionMenu& clOption, ICodeDetache* pclCode)
{
    // The first option brings the whole main menu into the window. The menu is then entered in
    // place of the option, which the recursive call reaches as its child.
    const bool bPremiere = bSeuleDuMenuPrincipal(clOption);
    CEBase& clNouveau = bPremiere ? *clOption.pGetOptionMenuParent() : clOption;
    m_clObjetFenetre->AjouteElementRecursif(&clNouveau, pclCode);
    ElementEntre(clNouveau);
    pGetElementRacine()->MajApresModifMenu();
}

CEOptionMenu* CDocFenetre::nInsereNouvelleOptionMenu(CEOptionMenu& clParent, int nIndice, const CXYString& sLibelle)
{
    CEFenetre& clFenetre = *pGetElementRacine();
    const int nNumero = clFenetre.nNouvelIdMenu();
    // Without a free number nothing has been changed yet, and the caller gets null.
    if (nNumero < 0) return nullptr;
    const CEOptionMenu* const pclMenu = clFenetre.pGetElementMenu();
    // An empty main menu is prepared before its first option arrives: its layouts are matched to
    // the document's languages, the window's current one is selected, and outside mobile platforms
    // the template's look is applied.
    if (&clParent == pclMenu && clParent.nGetNbEnfants() == 0) {
        clParent.SynchroniseAgencements(m_clListeLangue, false);
        clParent.nSelectionneAgencement(clFenetre.nGetAgencementCourant());
        if (!bPlateformeMobileDocument()) AppliqueStyleMenu(clParent);
    }
    CEOptionMenu* pclOption = clParent.pAjouteSousOption(nIndice, sLibelle, nNumero);
    PrendLooksDuMenu(*pclOption);
    // A separator passes an empty name here.
    m_clObjetFenetre->NommeElementUnique(*pclOption, sNomDepuisLibelle(sLibelle));
    OptionEntre(*pclOption, nullptr);
    return pclOption;
}

void CDocFenetre::nInsereOptionMenu(CEOptionMenu& clParent, int nIndice, std::unique_ptr<CEOptionMenu> pclOption,
                                    ICodeDetache* pclCode)
{
    // Kept because pclOption is empty after the move; the parent owns the option from then on.
    CEOptionMenu& clOption = *pclOption;
    clParent.InsereSousOption(std::move(pclOption), nIndice);
    OptionEntre(clOption, pclCode);
}

std::unique_ptr<CEOptionMenu> CDocFenetre::SupprimeOptionMenu(CEOptionMenu& clParent, int nIndice,
                                                              CTReference<ICodeDetache>* pclCode)
{
    CEOptionMenu* pclOption = clParent.pGetOption(nIndice);
    if (!pclOption) return nullptr;
    // Must be worked out before the removal, which changes the number of children that it rests
    // on.
    const bool bDerniere = bSeuleDuMenuPrincipal(*pclOption);
    // When the last option goes, the whole menu is detached below, so the option's own departure
    // is announced here while its full name can still be formed.
    if (bDerniere) DiffuseEvenementElement(EVENEMENT_RETIRE, pclOption->NomComplet());
    DetacheElement(bDerniere ? clParent : *pclOption, pclCode);
    std::unique_ptr<CEOptionMenu> pclRetiree = clParent.pRetireSousOption(nIndice);
    pGetElementRacine()->MajApresModifMenu();
    return pclRetiree;
}

// ---- Views ---------------------------------------------------------------------------------------------------

std::vector<CVueMenu*> CDocFenetre::tabGetVuesMenu() const
{
    // The pointers are copied into a list first, so that callers can close frames while they go
    // through it without disturbing the document's own walk over its views.
    std::vector<CVueMenu*> tabVues;
    for (POSITION pos = GetFirstViewPosition(); pos;)
        if (auto* pclVue = DYNAMIC_DOWNCAST(CVueMenu, GetNextView(pos))) tabVues.push_back(pclVue);
    return tabVues;
}

void CDocFenetre::OuvreVueMenu(int nMenu)
{
    constexpr UINT RESSOURCE_FENETRES = 190;
    std::vector<CView*> tabVues;
    for (CVueMenu* pclVue : tabGetVuesMenu())
        if (pclVue->nGetMenu() == nMenu) tabVues.push_back(pclVue);
    // The window's own view also serves for the main menu. It is added last, so a menu view that
    // already shows it is preferred.
    if (nMenu == CVueMenu::MENU_PRINCIPAL && pGetVueFenetre()) tabVues.push_back(pGetVueFenetre());
    for (CView* pclVue : tabVues) {
        CFrameWnd* pclCadre = pclVue->GetParentFrame();
        // A view without a frame can't be brought forward, so the next candidate is tried. If none
        // is left, a new frame is made.
        if (!pclCadre) continue;
        pclCadre->ActivateFrame();
        pclCadre->SetActiveView(pclVue);
        pclVue->SetFocus();
        return;
    }
    CCreateContext stContexte{
        .m_pNewViewClass = RUNTIME_CLASS(CVueMenu), .m_pCurrentDoc = this, .m_pNewDocTemplate = GetDocTemplate()};
    auto* pclCadre = new CFrameFenetre; // the frame ends itself, also when it can't be made
    if (!pclCadre->LoadFrame(RESSOURCE_FENETRES, WS_OVERLAPPEDWINDOW | FWS_ADDTOTITLE, nullptr, &stContexte)) return;
    if (auto* pclModele = DYNAMIC_DOWNCAST(CMultiDocTemplate, GetDocTemplate()))
        pclCadre->SetHandles(pclModele->m_hMenuShared, pclModele->m_hAccelTable);
    pclCadre->InitialUpdateFrame(this, TRUE);
    // The view exists only once the frame has been loaded, so the menu it is to show is chosen
    // here.
    if (auto* pclVue = DYNAMIC_DOWNCAST(CVueMenu, pclCadre->GetActiveView())) pclVue->ChangeMenu(nMenu, false);
    pclCadre->OnUpdateFrameTitle(TRUE); // with the name of that menu
}

void CDocFenetre::OuvreMenuContextuel(const CXYString& sNom)
{
    // A name that no context menu bears is ignored.
    if (const CEOptionMenu* pclMenu = pGetElementRacine()->pChercheElementListe(sNom))
        OuvreVueMenu(nIndiceMenuContextuel(*pclMenu));
}
