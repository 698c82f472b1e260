/*
 * Lets the user choose the arrow of a button and what it triggers: code, a context menu of the
 * window or another window of the project. nInitDialogue fills the table and selects the row that
 * matches m_stFleche, and Valide reads the selection back into it. A row is identified by its menu
 * and window columns, not by its visible text; both are empty for the code row. The chosen type
 * decides whether the table is active, whether the copy option is visible and how the code row is
 * worded.
 */
#include "dialogs/controls/arrow_button_popup.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/environment.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *TYPE = u"SELTypeFleche", *RECOPIE = u"INT_RECOPIEMENU", *ACTIONS = u"THAction";
constexpr const char16_t *TEXTE = u"ColTexte", *MENU = u"ColRetMenu", *FENETRE = u"ColRetFenetre",
                         *GROUPE = u"ColRupture";
constexpr UINT IDS_CODE = 21869, IDS_CODEFLECHE = 21886, IDS_POPUP = 21870, IDS_MENU = 21871, IDS_SANSFLECHE = 21872,
               IDS_ACTION = 21873, IDS_BOUTONFLECHE = 21782, IDS_FLECHESEPAREE = 21783;
constexpr int IMAGES_OBJETS = 121, IMAGE_CODE = 13, IMAGE_MENU = 27, IMAGE_FENETRE = 38;

// The field counts from 1 and the types from one less, which is why nInitDialogue writes nType +
// 1. The clamp brings a value outside the known types back to the nearest one.
int nTypeChoisi() { return std::clamp(nLitValeurChamp(TYPE) - 1, +stFLECHEBOUTON::SANS, +stFLECHEBOUTON::SEPAREE); }
UINT nIdActionParDefaut(int nType) { return nType == stFLECHEBOUTON::SEPAREE ? IDS_CODEFLECHE : IDS_CODE; }
CXYString sLigne(int nImage, const CXYString& sNom)
{
    return sChaineFormatee(u"%s %s", sImageElement(IMAGES_OBJETS, nImage), sNom);
}

template <class T>
std::vector<CXYString> tabTrie(const T& tabNoms)
{
    std::vector<CXYString> tab(tabNoms.begin(), tabNoms.end());
    std::ranges::sort(tab, [](const CXYString& a, const CXYString& b) { return nCompareNomLogique(a, b) < 0; });
    return tab;
}

} // namespace

CFPopupBoutonFleche::CFPopupBoutonFleche(CDocFenetre* pclDoc, const stFLECHEBOUTON& stFleche, HWND hParent)
    : CKXDialogPilot(u"PopupBoutonFleche", hParent), m_pclDocument(pclDoc), m_stFleche(stFleche)
{
}

// Gives the arrow type on one line and the action on the next, or a single text for a type without
// an arrow. A menu wins over a window if both are set; with neither, the default action of the
// type is named and no target follows in angle brackets.
CXYString CFPopupBoutonFleche::sGetResume(const stFLECHEBOUTON& st)
{
    if (st.nType != stFLECHEBOUTON::BOUTON && st.nType != stFLECHEBOUTON::SEPAREE)
        return sTexteRessource(IDS_SANSFLECHE);
    const bool bMenu = !st.sMenu.bEstVide();
    const CXYString& sCible = bMenu ? st.sMenu : st.sFenetre;
    const UINT nIdAction = sCible.bEstVide() ? nIdActionParDefaut(st.nType) : bMenu ? IDS_MENU : IDS_POPUP;
    CXYString sAction;
    bFormateRessourceXY(IDS_ACTION, sAction, sTexteRessource(nIdAction));
    if (!sCible.bEstVide()) sAction = sChaineFormatee(u"%s <%s>", sAction, sCible);
    return sChaineFormatee(u"%s\r\n%s",
                           sTexteRessource(st.nType == stFLECHEBOUTON::BOUTON ? IDS_BOUTONFLECHE : IDS_FLECHESEPAREE),
                           sAction);
}

CKXDialog::tACTIONS CFPopupBoutonFleche::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnSelTypeFleche", &CFPopupBoutonFleche::OnSelTypeFleche},
                                {u"OnSelTableAction", &CFPopupBoutonFleche::OnSelTableAction}});
    return s_cl;
}

void CFPopupBoutonFleche::nInitDialogue()
{
    // The procedure receives the dialog as an untyped pointer, hence the cast. It sets the state
    // of the option whenever the updater asks for it.
    m_clUpdateUI.AjouteProc(RECOPIE, [](void* pDialogue, CKXDialUICmd& clCommande) {
        static_cast<CFPopupBoutonFleche*>(pDialogue)->MajRecopie(clCommande);
    });
    RemplitActions();
    EcritValeurChampEntier(TYPE, m_stFleche.nType + 1);
    EcritValeurChampEntier(RECOPIE, m_stFleche.bRecopieOption);
    // The menu is tried first, and the window only if the menu name is empty, since bSelectionne
    // succeeds for any other name. Row 1 is the code action, because RemplitActions adds it first.
    if (!bSelectionne(IDS_MENU, IMAGE_MENU, m_stFleche.sMenu, MENU) &&
        !bSelectionne(IDS_POPUP, IMAGE_FENETRE, m_stFleche.sFenetre, FENETRE))
        nZoneRepeteeSelectionne(ACTIONS, 1);
    // Run by hand once the rows exist, so that the fields and the code row fit the type just
    // written.
    OnSelTypeFleche();
    CKXDialogPilot::nInitDialogue();
}

// ---- Actions: the code of the click, the menus of the window, the popups of the project -----------------------------

void CFPopupBoutonFleche::RemplitActions()
{
    nZoneRepeteeVide(ACTIONS);
    AjouteAction(IDS_CODE, IMAGE_CODE, sTexteRessource(IDS_CODE), nullptr, false);
    if (!m_pclDocument) return;
    const CEFenetre& clFenetre = *m_pclDocument->pGetElementRacine();
    std::vector<CXYString> tabMenus;
    // Counts on the context menus being the first entries of the window's list.
    for (int i = 0; i < clFenetre.nGetNbMenusContextuels(); ++i)
        tabMenus.push_back(clFenetre.pGetElementListe(i)->sGetNom());
    for (const CXYString& sMenu : tabTrie(tabMenus)) AjouteAction(IDS_MENU, IMAGE_MENU, sMenu, MENU, false);

    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    // The window being edited is not offered as its own popup.
    for (const CXYString& sFenetre : tabTrie(pclProjet->tabGetElements(FENETRE_NORMALE)))
        if (!bMemeNom(sFenetre, clFenetre.sGetNom())) AjouteAction(IDS_POPUP, IMAGE_FENETRE, sFenetre, FENETRE, false);
}

// The column decides where the name is stored. It must be MENU or FENETRE itself, as the pointers
// are compared and not the texts, or null for the code action. A missing action can't pass null,
// because the column may be written by name below.
void CFPopupBoutonFleche::AjouteAction(UINT nIdGroupe, int nImage, const CXYString& sNom, const char16_t* pszColonne,
                                       bool bAbsente)
{
    const CXYString sGroupe = sTexteRessource(nIdGroupe);
    const CXYString sMenu = pszColonne == MENU ? sNom : CXYString();
    const CXYString sFenetre = pszColonne == FENETRE ? sNom : CXYString();
    const CXYString sAbsente = sChaineFormatee(u"\x1BTR%s %s", sNom, sTexteRessource(TEXTE_NONTROUVE)); // in red
    const CXYString sTexte = sLigne(nImage, bAbsente ? sAbsente : sNom);
    // Looks for the first row of the same group, and only for a missing action. If the group has
    // no row yet, the result is below 1 and the action goes to the end like an ordinary one.
    const int nGroupe = bAbsente ? nZoneRepeteeCherche(GROUPE, sGroupe) : 0;
    if (nGroupe < 1) return void(nZoneRepeteeAjouteLigne(ACTIONS, std::array{sTexte, sMenu, sFenetre, sGroupe, sNom}));
    nZoneRepeteeInsere(ACTIONS, u"", nGroupe); // the missing one heads its group
    EcritValeurChampInd(TEXTE, nGroupe, sTexte);
    EcritValeurChampInd(pszColonne, nGroupe, sNom);
    EcritValeurChampInd(GROUPE, nGroupe, sGroupe);
    EcritValeurChampInd(u"ColPourRecherche", nGroupe, sNom);
}

// A menu or window that is no longer there is listed nevertheless, and said to be missing.
bool CFPopupBoutonFleche::bSelectionne(UINT nIdGroupe, int nImage, const CXYString& sNom, const char16_t* pszColonne)
{
    if (sNom.bEstVide()) return false;
    const auto nCherche = [&] {
        for (int i = 1; i <= nZoneRepeteeNombre(ACTIONS); ++i)
            if (bMemeNom(sLitValeurChampInd(pszColonne, i), sNom)) return i;
        return 0;
    };
    if (!nCherche()) AjouteAction(nIdGroupe, nImage, sNom, pszColonne, true);
    // Searches again, because the row may just have been added, at the head of its group or at the
    // end.
    nZoneRepeteeSelectionne(ACTIONS, nCherche());
    return true;
}

void CFPopupBoutonFleche::OnSelTypeFleche()
{
    const int nType = nTypeChoisi();
    ActiveDesactiveChamp(ACTIONS, nType != stFLECHEBOUTON::SANS);
    AfficheMasqueChamp(RECOPIE, nType == stFLECHEBOUTON::SEPAREE);
    MajActionParDefaut();
    // Must follow the change of type, since MajRecopie reads it from the field.
    m_clUpdateUI.nMetAJour();
}

void CFPopupBoutonFleche::MajActionParDefaut()
{
    // Finds the code row by its two empty columns and rewrites only its visible text, so the
    // selection and the group stay as they are.
    for (int i = 1; i <= nZoneRepeteeNombre(ACTIONS); ++i)
        if (sLitValeurChampInd(MENU, i).bEstVide() && sLitValeurChampInd(FENETRE, i).bEstVide())
            EcritValeurChampInd(TEXTE, i, sLigne(IMAGE_CODE, sTexteRessource(nIdActionParDefaut(nTypeChoisi()))));
}

// Copying the option makes sense only for a menu behind a separate arrow; for a window, the code
// action or no selection it is grey.
void CFPopupBoutonFleche::MajRecopie(CKXDialUICmd& clCommande)
{
    const int nLigne = nZoneRepeteeSelection(ACTIONS, 1);
    const bool bMenu = nLigne > 0 && !sLitValeurChampInd(MENU, nLigne).bEstVide();
    clCommande.m_eEtat =
        bMenu && nTypeChoisi() == stFLECHEBOUTON::SEPAREE ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
}

void CFPopupBoutonFleche::Valide()
{
    m_stFleche.nType = nTypeChoisi();
    // Both targets are emptied first, so that a type without an arrow, or no selected row, leaves
    // nothing behind from before. A row fills at most one of the two, and the code row fills
    // neither.
    m_stFleche.sMenu.Vide();
    m_stFleche.sFenetre.Vide();
    if (const int nLigne = nZoneRepeteeSelection(ACTIONS, 1); m_stFleche.nType != stFLECHEBOUTON::SANS && nLigne > 0) {
        m_stFleche.sMenu = sLitValeurChampInd(MENU, nLigne);
        m_stFleche.sFenetre = sLitValeurChampInd(FENETRE, nLigne);
    }
    // For the other types the field is hidden, and the option keeps the value it had.
    if (m_stFleche.nType == stFLECHEBOUTON::SEPAREE) m_stFleche.bRecopieOption = nLitValeurChamp(RECOPIE) != 0;
    CKXDialogPilot::Valide();
}
