/*
 * Keeps the combo of context menus, with its popup, in step with the controls of the properties
 * behind it: the menu's name, the merge mode and the automatic features. Remplit rebuilds the
 * combo from those controls. While the popup is open its choices wait in m_stPopup: OnDeroule
 * fills it, OnCreationPopup shows it, OnFermePopup and OnParametres change it, and OnEnroule
 * writes it back to the properties and refills the combo. Editing, adding and pasting share the
 * same end: the menu's view opens and the tab is validated, through Prend when the menu is new.
 */
#include "description/sections/context_menu_section.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "dialogs/controls/application_features_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/pasting_menu_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

namespace {

constexpr const char16_t *COMBO = u"COMBO_MENUCONTEXTUEL", *LISTE_POPUP = u"LISTE_MenuContextuel";
constexpr const char16_t *EDITER = u"MenuCtxPourMenuCtx.OPTEditer", *COLLER = u"MenuCtxPourMenuCtx.OPTColler";
constexpr const char16_t* FUSION = u"gnModeFusionFAA";
constexpr const char16_t *MODE_AFFICHAGE = u"gnModeAffichageFAA", *MENU = u"gsMenuContextuel";
constexpr int AFFICHE_FUSION = 1, AFFICHE_FONCTIONNALITES = 2; // of the popup
// Values of the merge property. The 0 that stCHOIX starts with is none of them, and the popup
// shows it as FUSION_MENUSEUL.
constexpr int FUSION_MENUSEUL = 1, FUSION_MENUAPRES = 2, FUSION_MENUAVANT = 3;
constexpr UINT IDS_MENUAUTOMATIQUE = 7562;

const char16_t* pszChampMenu() { return pszGetNomChampPropriete(PROP_ATTMENUCONTEXTUEL); }
// An empty name and the reserved one both count as no menu: Edite then makes a new one, and
// MajEtat turns the edit option off.
bool bNommeUnMenu(const CXYString& sMenu) { return !sMenu.bEstVide() && !bMemeNom(sMenu, u"<NO CONTEXT MENU>"); }

// The menu that stands for none has no name.
CXYString sVu(const CXYString& sMenu) { return sMenu.bEstVide() ? sTexteRessource(TEXTE_AUCUNEVALEUR) : sMenu; }

// The row for no menu comes first and empty source rows are dropped, so row numbers differ between
// the two lists: a source of "", A, "", B gives that row, A, B. Rows are therefore matched by
// their text.
void CopieLignes(const char16_t* pszSource, const char16_t* pszCible)
{
    nListeVide(pszCible);
    nListeAjoute(pszCible, sVu({}));
    for (int i = 1, nNb = nListeNombre(pszSource); i <= nNb; ++i)
        if (const CXYString sMenu = sLitValeurChampInd(pszSource, i); !sMenu.bEstVide()) nListeAjoute(pszCible, sMenu);
}

void SelectionneOuAjoute(const char16_t* pszListe, const CXYString& sTexte)
{
    // The search answers less than 1 for a text that isn't there. It runs again after the
    // addition, which finds the new row wherever it went.
    if (nListeCherche(pszListe, sTexte) < 1) nListeAjoute(pszListe, sTexte);
    nListeSelectionne(pszListe, nListeCherche(pszListe, sTexte));
}

} // namespace

CSectionMenuContextuel::stCHOIX CSectionMenuContextuel::stLitChoix() const
{
    stCHOIX st;
    st.sMenu = sLitValeurChamp(pszChampMenu());
    // A selected row takes precedence; the control's own value serves when no row is selected.
    if (const int nLigne = nListeSelectionN(pszChampMenu(), 1); nLigne > 0)
        st.sMenu = sLitValeurChampInd(pszChampMenu(), nLigne);
    // Both the control and the property are needed. Otherwise nFusion stays 0, and OnEnroule
    // leaves the property alone.
    st.bAvecFusion = bChampExiste(pszGetNomChampPropriete(PROP_ATTFUSIONMENUCTX)) &&
                     m_clOnglet.pGetElement()->bProprieteExiste(PROP_ATTFUSIONMENUCTX);
    if (st.bAvecFusion) st.nFusion = m_clOnglet.nGetPropriete(PROP_ATTFUSIONMENUCTX);
    if (CAny clValeur; bAvecFonctionnalites() && m_clOnglet.bGetValeurPropriete(PROP_ATTIFAATABLE, clValeur))
        st.clFonctionnalites = CReglagesFAA(clValeur);
    return st;
}

bool CSectionMenuContextuel::bAvecFonctionnalites() const
{
    const CEBase& clElement = *m_clOnglet.pGetElement();
    return clElement.bProprieteExiste(PROP_ATTIFAATABLE) && nTypeFAA(clElement.nGetTypeElement()) != -1 &&
           bChampExiste(pszGetNomChampPropriete(PROP_ATTIFAATABLE));
}

void CSectionMenuContextuel::Remplit()
{
    if (!bChampExiste(COMBO) || !bChampExiste(pszChampMenu())) return;
    const stCHOIX st = stLitChoix();
    const CXYString sAutomatique = sTexteRessource(IDS_MENUAUTOMATIQUE);
    CopieLignes(pszChampMenu(), COMBO);
    // For a menu M, FUSION_MENUAPRES shows the automatic text, " + " and M, and FUSION_MENUAVANT
    // the reverse. Such a text isn't among the copied rows, so it gets a row of its own.
    SelectionneOuAjoute(COMBO, st.nFusion == FUSION_MENUAPRES   ? sChaineFormatee(u"%s + %s", sAutomatique, st.sMenu)
                               : st.nFusion == FUSION_MENUAVANT ? sChaineFormatee(u"%s + %s", st.sMenu, sAutomatique)
                                                                : sVu(st.sMenu));
    EcritPropChamp(COMBO, PROP_ETAT, nLitPropEntierChamp(pszChampMenu(), PROP_ETAT));
    MajEtat();
}

void CSectionMenuContextuel::MajEtat()
{
    if (!bChampExiste(EDITER)) return;
    const bool bPermis = m_clOnglet.pGetDocument() && m_clOnglet.bModifiable();
    ActiveDesactiveChamp(u"MenuCtxPourMenuCtx", bPermis);
    ActiveDesactiveChamp(EDITER, bPermis && bNommeUnMenu(m_clOnglet.sGetPropriete(PROP_ATTMENUCONTEXTUEL)));
    // The paste option shows only if the host has a service for groups. On the next line bPermis
    // is tested first, because it is false without the document that CMenuCopie needs.
    AfficheMasqueChamp(COLLER, nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES) != nullptr);
    ActiveDesactiveChamp(COLLER, bPermis && CMenuCopie(*m_clOnglet.pGetDocument()));
}

// ---- Editing, making and pasting a menu -----------------------------------------------------------------------------

void CSectionMenuContextuel::OnEdite() { Edite(m_clOnglet.sGetPropriete(PROP_ATTMENUCONTEXTUEL)); }

// The tab closes: what it refuses is told before a menu is made or shown.
void CSectionMenuContextuel::Edite(const CXYString& sMenu)
{
    CDocFenetre* pclDoc = m_clOnglet.pGetDocument();
    if (!pclDoc || !m_clOnglet.bNombresAcceptes()) return;
    // Ajoute validates the tab through Prend, and only if the menu was made: after a failed
    // modification the tab stays as it is.
    if (!bNommeUnMenu(sMenu)) return Ajoute(std::make_unique<CFoncAjoutMenuContextuel>());
    if (const CEOptionMenu* pclMenu = pclDoc->pGetElementRacine()->pChercheElementListe(sMenu))
        pclDoc->OuvreVueMenu(pclDoc->nIndiceMenuContextuel(*pclMenu));
    m_clOnglet.Valide();
}

void CSectionMenuContextuel::OnColle()
{
    CDocFenetre* pclDoc = m_clOnglet.pGetDocument();
    if (!pclDoc || !m_clOnglet.bNombresAcceptes()) return;
    if (const CEOptionMenu* pclMenu = CMenuCopie(*pclDoc).pColle()) Prend(*pclMenu);
}

void CSectionMenuContextuel::Ajoute(std::unique_ptr<CFoncUtil> pclAjout)
{
    const CEFenetre& clFenetre = *m_clOnglet.pGetDocument()->pGetElementRacine();
    // The count is taken before the modification, because it is the index that the new menu will
    // have: with three menus, at 0 to 2, the new one is read at 3.
    const int nIndice = clFenetre.nGetNbMenusContextuels();
    if (m_clOnglet.bExecuteModification(std::move(pclAjout))) Prend(*clFenetre.pGetElementListe(nIndice));
}

void CSectionMenuContextuel::Prend(const CEOptionMenu& clMenu)
{
    CDocFenetre& clDoc = *m_clOnglet.pGetDocument();
    const CXYString sMenu = clMenu.sGetNom();
    clDoc.OuvreVueMenu(clDoc.nIndiceMenuContextuel(clMenu));

    CProprieteModifieur& clModifieur = *m_clOnglet.pGetModifieurOnglet();
    const int nType = m_clOnglet.pGetElement()->nGetTypeElement();
    // The tab's own modifier and the current one may be two objects. Both must know the name, and
    // it is added once when they are the same.
    if (m_clOnglet.pGetModifieur() != &clModifieur) m_clOnglet.pGetModifieur()->AjouteNomMenu(sMenu);
    clModifieur.AjouteNomMenu(sMenu);
    // The name is added, then the choices are refilled, then the value is set: in this order the
    // list can hold the menu before it is chosen.
    clModifieur.RemplitChoixPropriete(PROP_ATTMENUCONTEXTUEL, nType, true);
    clModifieur.SetProprieteTexte(PROP_ATTMENUCONTEXTUEL, nType, sMenu);
    Remplit();
    m_clOnglet.Valide();
}

// ---- The popup of the combo -----------------------------------------------------------------------------------------

void CSectionMenuContextuel::OnDeroule() { m_stPopup = stLitChoix(); }

void CSectionMenuContextuel::OnCreationPopup()
{
    // The two flags add up: 3 shows the merge mode and the button of the features, 0 the list of
    // menus alone.
    const int nAffichage =
        (m_stPopup.bAvecFusion ? AFFICHE_FUSION : 0) | (bAvecFonctionnalites() ? AFFICHE_FONCTIONNALITES : 0);
    EcritValeurChampEntier(MODE_AFFICHAGE, nAffichage);
    EcritValeurChamp(MENU, m_stPopup.sMenu);
    CopieLignes(pszChampMenu(), LISTE_POPUP);
    SelectionneOuAjoute(LISTE_POPUP, sVu(m_stPopup.sMenu));
    AfficheMasqueChamp(FUSION, nAffichage & AFFICHE_FUSION);
    EcritValeurChampEntier(FUSION, std::max(m_stPopup.nFusion, FUSION_MENUSEUL));
    AfficheMasqueChamp(u"BTN_FAA", nAffichage & AFFICHE_FONCTIONNALITES);
}

void CSectionMenuContextuel::OnFermePopup()
{
    if (const int nLigne = nListeSelectionN(LISTE_POPUP, 1); nLigne > 0) {
        m_stPopup.sMenu = sLitValeurChampInd(LISTE_POPUP, nLigne);
        // The row for no menu goes back to an empty name, the form that bNommeUnMenu and the
        // property's control work with.
        if (m_stPopup.sMenu == sVu({})) m_stPopup.sMenu.Vide();
        EcritValeurChamp(MENU, m_stPopup.sMenu);
    }
    // Compared with what OnCreationPopup showed, not with what was stored: a mode of 0 was shown
    // as 1, so an untouched 1 leaves the 0 in place.
    if (const int nFusion = nLitValeurChamp(FUSION); nFusion != std::max(m_stPopup.nFusion, FUSION_MENUSEUL))
        m_stPopup.nFusion = nFusion;
}

void CSectionMenuContextuel::OnParametres()
{
    auto* pclProjet = nAppelleApplicationHote<IFonctionnalitesProjetHote>(SERVICE_ENVIRONNEMENT);
    // Without the host's service the dialog starts from default project settings.
    const CReglagesFAA clProjet = pclProjet ? CReglagesFAA(pclProjet->clGetReglagesProjet()) : CReglagesFAA();
    CFFAAChamp clDialogue(m_stPopup.clFonctionnalites, clProjet, m_clOnglet.pGetElement()->nGetTypeElement(),
                          pHandleFenetreEnCours());
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) m_stPopup.clFonctionnalites = clDialogue.clGetReglages();
}

void CSectionMenuContextuel::OnEnroule()
{
    const CContexteElementTemporaire clContexte(&m_clOnglet);
    // The property's control gets the name itself, empty for no menu, not the text that sVu would
    // show.
    SelectionneOuAjoute(pszChampMenu(), m_stPopup.sMenu);
    if (m_stPopup.bAvecFusion) m_clOnglet.SetProprieteEntier(PROP_ATTFUSIONMENUCTX, m_stPopup.nFusion);
    // stLitChoix reads the property again, so features that nobody changed aren't written.
    if (!(m_stPopup.clFonctionnalites == stLitChoix().clFonctionnalites))
        m_clOnglet.SetPropriete(PROP_ATTIFAATABLE, m_stPopup.clFonctionnalites.clGetValeur());
    Remplit();
}
