/*
 * Serves the host's ribbon for the window editor: tells which panes apply, sets their buttons by
 * what can run now, and answers a click with a posted command, a menu or a popup. The host holds
 * one CVoletsRubanCtxFen, declared at the module's Declarations step, and calls it from then on.
 * Button states are worked out again at each MajVolet from the active view and from probes of
 * commands. Popups that other code supplies come through the function pointers of
 * clGetPopupsRuban, and a null pointer there means that the feature is absent. The styles gallery
 * needs InitialiseVolet first; until then its events are dropped.
 */
#include "view/ribbon/contextual_panes.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/ui/command_state_probe.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/entry/module_object.h"
#include "module/services/command_pictures.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/tools/text_translation.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/menus/menu_view.h"
#include "view/ribbon/creation_galleries.h"
#include "view/ribbon/ribbon_popups.h"

#include <algorithm>

namespace {
constexpr UINT MENU_BOUTONS = 22706, MENU_FUSIONS = 22632;
constexpr UINT ID_PLANS = 35868, ID_ASSOCIE_GROUPE = 33401, ID_EDITE_GROUPES = 33240, ID_IMAGE = 32899,
               ID_SAISIE = 32772, ID_AJOUTE_AGENCEMENT = 35501, ID_DECRIT_AGENCEMENT = 35502;

// Probes one command for its enabled state. Buttons, galleries and actions in this code test
// through here, so a button and its click agree on what can run.
bool bCommandePossible(UINT nCommande) { return CCmdUIGetEnabled(nCommande).bActive(); }

// True means that the command was possible and has been queued, not that it has run: PostMessage
// returns at once and the main window handles WM_COMMAND later, after the ribbon's own call has
// ended. Callers use false to try something else.
bool bExecuteSiPossible(UINT nCommande)
{
    if (!bCommandePossible(nCommande)) return false;
    ::PostMessageW(AfxGetMainWnd()->m_hWnd, WM_COMMAND, nCommande, 0);
    return true;
}

// Without a window in front, the edition of the host decides.
bool bCibleMobile()
{
    const CVueFenetre* pclVue = pGetVueFenetreActive();
    // A mobile edition settles it without asking the document; in another edition, a window made
    // for a mobile platform still counts as mobile.
    return bEditionMobile() || (pclVue && pclVue->pGetDocFenetre()->bPlateformeMobileDocument());
}

// Items may be for one edition alone, "[06]Action Bar", or for developers.
void AdapteMenu(CMenuEx& clMenu)
{
    // Edition 6 gives "[06]", four characters, which is the PREFIXE cut off below.
    const CXYString sEdition = sChaineFormatee(u"[%02d]", CodeProduitHote);
    constexpr std::u16string_view INTERNE = u"###INTERNE###";
    constexpr std::size_t PREFIXE = 4;
    // Goes from the last entry to the first, since removing one shifts the positions of those
    // after it.
    for (int i = static_cast<int>(clMenu.GetMenuItemCount()) - 1; i >= 0; --i) {
        CString clTexte;
        clMenu.GetMenuString(static_cast<UINT>(i), clTexte, MF_BYPOSITION);
        const std::u16string s(clTexte.GetString());
        // In internal mode such an entry fails this test and the next one too, as it begins with
        // '#', so it stays with its text unchanged.
        if (s.starts_with(INTERNE) && !g_bModeInterne)
            clMenu.nSupprimeElement(static_cast<UINT>(i));
        else if (s.starts_with(u'[') && s.find(u']') == PREFIXE - 1) {
            // The closing bracket was found at index 3, so this is an edition mark. With edition
            // 6, "[06]Action Bar" becomes "Action Bar"; with edition 0 the mark sought is "[00]"
            // and the entry is removed. Text without a mark is left alone.
            if (s.starts_with(sEdition.sGetChaine()))
                clMenu.bFixeTexte(static_cast<UINT>(i), s.substr(PREFIXE).c_str());
            else
                clMenu.nSupprimeElement(static_cast<UINT>(i));
        }
    }
}
} // namespace

// Null when there is no active view or when it is of another kind.
CVueMenu* pGetVueMenuActive() { return dynamic_cast<CVueMenu*>(pGetVueActive()); }

stPOPUPSRUBAN& clGetPopupsRuban()
{
    // Built at the first call, so code that fills in its pointers during start-up finds it ready
    // whatever the order of the files.
    static stPOPUPSRUBAN s_st;
    return s_st;
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

bool CVoletsRubanCtxFen::bVoletDisponible(int nVolet)
{
    // The two creation panes exclude each other, as both ask bCibleMobile. A pane number that
    // isn't listed is available.
    switch (nVolet) {
    case VOLET_CREATION:
        return !bCibleMobile();
    case VOLET_CREATIONMOBILE:
        return bCibleMobile();
    case VOLET_INTERNE:
        return g_bModeInterne;
    default:
        return true;
    }
}

void CVoletsRubanCtxFen::InitialiseVolet(int nVolet)
{
    // The contextual groups start hidden and only the drag and drop group starts visible.
    if (nVolet == VOLET_MODIFICATION) {
        for (const char16_t* psz :
             {u"FEN_Rgp_ContextuelEx", u"FEN_Rgp_ContextuelImage", u"FEN_Rgp_ContextuelMultiSel", u"FEN_Rgp_Style"})
            MasqueChamp(psz);
        AfficheChamp(u"FEN_Rgp_OperationDnd");
    }
    // Built once. If the host has no ribbon or no gallery yet, the pointer stays null and the next
    // initialisation tries again.
    if (nVolet == VOLET_STYLES && !m_pclStyles) {
        auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN);
        IKXDialChamp* pclGalerie = pclRuban ? pclRuban->pGetGalerieStyles() : nullptr;
        if (!pclGalerie) return;
        m_pclStyles = std::make_unique<CFDCListeStyleRuban>(pclGalerie);
        m_pclStyles->Reinitialise();
    }
    if (nVolet == VOLET_FENETRE) {
        // The button tries fields for several languages on texts of its own: for those who develop the editor.
        AfficheMasqueChampSiExiste(u"WMCOMMAND_IDC_FEN_TESTEXTERNEPV_35652",
                                   g_bModeInterne && nAppelleApplicationHote(SERVICE_TRADUCTION));
    }
}

void CVoletsRubanCtxFen::ActiveVolet(int nVolet)
{
    if (nVolet != VOLET_MODIFICATION && nVolet != VOLET_STYLES) return;
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_SELECTION, 0, 0);
    constexpr int TOUTE = 100; // the gallery takes what the other groups leave
    // This runs for either pane, so the field is looked for before its property is written.
    if (bChampExiste(u"FEN_Rgp_Style_Style")) EcritPropChamp(u"FEN_Rgp_Style_Style", PROP_TAUXANCRAGELARGEUR, TOUTE);
}

// A button is enabled when something that it lists can be created.
void CVoletsRubanCtxFen::MajBoutonsGalerie(int nGalerie)
{
    static constexpr const char16_t* BUREAU[] = {
        u"KXFEN_Btn_Temps",        u"KXFEN_Btn_TableAssocie",  u"KXFEN_Btn_ZoneRepetee",
        u"KXFEN_Btn_VideoCapture", u"KXFEN_Btn_OngletAssocie", u"KXFEN_Btn_Potentiometre",
        u"KXFEN_Btn_Ascenseur",    u"KXFEN_Btn_Bureautique",   u"KXFEN_Btn_Disposition"};
    static constexpr const char16_t* MOBILE[] = {u"KXFEN_Btn_Temps06",        u"KXFEN_Btn_TableAssocie06",
                                                 u"KXFEN_Btn_Liste06",        u"KXFEN_Btn_OngletAssocie06",
                                                 u"KXFEN_Btn_Disposition_06", u"KXFEN_Btn_LecteurPDF_06"};
    const bool bMobile = nGalerie == GALERIE_MOBILE;
    // Builds the gallery that a click would open, merely to read its commands. Button and popup
    // thus share one table, and an entry added there counts here at once. Without a list the
    // commands stay empty and the button is disabled.
    const auto MajBoutonGalerie = [&](const char16_t* pszBouton) {
        if (!bChampExiste(pszBouton)) return;
        std::vector<UINT> tabCommandes;
        if (const auto clListe = clCreeGalerie(nGalerie, pszBouton)) clListe->GetCommandes(tabCommandes);
        ActiveDesactiveChamp(pszBouton, std::ranges::any_of(tabCommandes, bCommandePossible));
    };
    // The arrays differ in length, nine names against six, so one is turned into a span to give
    // both branches a common type.
    std::ranges::for_each(bMobile ? std::span<const char16_t* const>(MOBILE) : BUREAU, MajBoutonGalerie);
    // Three conditions in this order: a catalogue function is registered, it returns something for
    // this side, and the image command can run. The pointer must be tested before it is called.
    const auto pfnCatalogue = clGetPopupsRuban().pfnCatalogueImageAnime;
    ActiveDesactiveChampSiExiste(bMobile ? u"KXFEN_Btn_ImageAnimee" : u"KXFEN_Btn_ImageAnimee00",
                                 pfnCatalogue && !pfnCatalogue(bMobile).bEstVide() && bCommandePossible(ID_IMAGE));
    // Ready-made entries hold any controls: the button goes with a common one.
    ActiveDesactiveChampSiExiste(bMobile ? u"KXFEN_Btn_Prefa06" : u"KXFEN_Btn_Prefa00", bCommandePossible(ID_IMAGE));
}

// Goes by the document in front alone, unlike bCibleMobile: a mobile edition without a window
// hides these buttons. Both names are tried whichever pane is updated, and one that doesn't exist
// is passed over.
void CVoletsRubanCtxFen::MajApercuAppareil() const
{
    const CVueFenetre* pclVue = pGetVueFenetreActive();
    const bool bMobile = pclVue && pclVue->pGetDocFenetre()->bPlateformeMobileDocument();
    for (const char16_t* psz :
         {u"WMCOMMAND_FENETRE_IDC_FEN_PANELVISUDEVICE_35675", u"WMCOMMAND_IDC_FEN_PANELVISUDEVICE_35675"})
        AfficheMasqueChampSiExiste(psz, bMobile);
}

void CVoletsRubanCtxFen::MajVolet(int nVolet)
{
    switch (nVolet) {
    case VOLET_CREATION:
        return MajBoutonsGalerie(GALERIE_BUREAU);
    case VOLET_CREATIONMOBILE:
        return MajBoutonsGalerie(GALERIE_MOBILE);
    case VOLET_MODIFICATION:
        // Being able to ungroup is enough to enable the button. OnGrouperSelection then can't post
        // ID_GROUPE and falls back on the action's parameter.
        ActiveDesactiveChampSiExiste(u"FEN_Btn_GrouperSelection",
                                     bCommandePossible(ID_GROUPE) || bCommandePossible(ID_DEGROUPE));
        return MajApercuAppareil();
    case VOLET_ALIGNEMENT:
        // The callback fills the menu with bGetMenuBouton, so the state is judged on entries
        // already sorted for the edition and the internal mode.
        for (const char16_t* psz : {u"FEN_Btn_AlignementCaler", u"FEN_Btn_AlignementEtendre"})
            ActiveChampSelonMenu(psz, [=, this](CSubMenuEx& clMenu) { bGetMenuBouton(VOLET_ALIGNEMENT, psz, clMenu); });
        return;
    case VOLET_STYLES: // another kind of document in front has no selection to tell of
        if (m_pclStyles) m_pclStyles->Rafraichit(false);
        return;
    case VOLET_FENETRE: {
        constexpr const char16_t* MISE_A_JOUR = u"WMCOMMAND_IDC_FEN_TPL_MAJVERS_34673";
        const CVueFenetre* pclVue = pGetVueFenetreActive();
        const auto* pclModele =
            pclVue ? dynamic_cast<CDocKXTemplate*>(pclVue->pGetDocFenetre()->GetDocTemplate()) : nullptr;
        // Without a window, or with another class of document template, the kind is -1 and the
        // update button is not for this document.
        const int nGenre = pclModele ? nGenreDeType(static_cast<int>(pclModele->nGetTypeDocument())) : -1;
        const bool bModele = nGenre == GENRE_MODELE || nGenre == GENRE_MODELECHAMPS;
        // Touches the field only when its visibility has to change, as this runs at each update of
        // the pane.
        if (bChampExiste(MISE_A_JOUR) && bChampVisible(MISE_A_JOUR) != bModele)
            AfficheMasqueChamp(MISE_A_JOUR, bModele);
        // One of the two commands is enough to show the group and enable its button.
        const bool bVues = bCommandePossible(ID_AJOUTE_AGENCEMENT) || bCommandePossible(ID_DECRIT_AGENCEMENT);
        AfficheMasqueChampSiExiste(u"FEN_Rgp_MultiVues", bVues);
        ActiveDesactiveChampSiExiste(u"FEN_Btn_Multivues", bVues);
        AfficheMasqueChampSiExiste(u"FEN_Btn_ParametreTlm", clGetPopupsRuban().pfnTelemetrie != nullptr);
        return MajApercuAppareil();
    }
    default:
        return;
    }
}

void* CVoletsRubanCtxFen::ModifieContexteElement(void* pContexte)
{
    // Without the executor there is no context to change and the answer is null.
    // RestaureContexteElement makes the same test, so the two calls stay paired while the
    // executor's state holds.
    return bExecuteurCharge() ? pAppelHoteModifieContexteElement(pContexte) : nullptr;
}

void* CVoletsRubanCtxFen::RestaureContexteElement(void* pContexte)
{
    return bExecuteurCharge() ? pAppelHoteRestaureContexteElement(pContexte) : nullptr;
}

bool CVoletsRubanCtxFen::bGereIdentifiant(int nIdentifiant)
{
    return nIdentifiant == static_cast<int>(TEXTE_CHAMPSEDITEUR);
}

void CVoletsRubanCtxFen::EvenementVolet(int nVolet, int nEvenement, int, int)
{
    if (nVolet != VOLET_STYLES || !m_pclStyles) return;
    // A change of selection passes false, an explicit refresh passes true; other events are
    // ignored.
    if (nEvenement == RUBAN_SELECTION || nEvenement == RUBAN_ACTUALISE)
        m_pclStyles->Rafraichit(nEvenement == RUBAN_ACTUALISE);
}

void CVoletsRubanCtxFen::FinVolet(int nVolet)
{
    // The object itself is kept, so a later InitialiseVolet for this pane finds it and builds
    // nothing new.
    if (nVolet == VOLET_STYLES && m_pclStyles) m_pclStyles->clGetListe().AttendFin();
}

// ---- Menus and popups -----------------------------------------------------------------------------------------------

// A menu for the host's edition comes before the one for all.
bool CVoletsRubanCtxFen::bGetMenuBouton(int, const CXYString& sBouton, CSubMenuEx& clMenu)
{
    CXYString sNom = sNomCourtBouton(sBouton);
    // These two buttons share one submenu, stored under the shorter name.
    if (bMemeNom(sNom, u"FEN_Btn_GroupeModification")) sNom = u"FEN_Btn_Groupe";
    if (!clMenu.LoadMenu(MENU_BOUTONS)) return false;
    // For edition 6 and FEN_Btn_Groupe this looks for "[06]FEN_Btn_Groupe", then for the bare
    // name.
    int nPosition = clMenu.nChercheSousMenu(sChaineFormatee(u"[%02d]%s", CodeProduitHote, sNom.sGetChaine()));
    if (nPosition < 0) nPosition = clMenu.nChercheSousMenu(sNom);
    if (nPosition < 0 || !clMenu.bSelectionneSousMenu(nPosition)) {
        // On failure the loaded menu is destroyed, so the caller isn't left with the resource that
        // holds the menus of the other buttons.
        clMenu.DestroyMenu();
        return false;
    }
    // Must follow the selection of the submenu: it filters the entries of the menu at hand, which
    // before were the submenus.
    AdapteMenu(clMenu);
    return true;
}

// Copies the named submenu into the caller's menu at nPosition and returns how many entries it
// holds, or 0 when nothing was added, so the caller can count on from there.
int CVoletsRubanCtxFen::nFusionneMenu(CMenu& clMenu, const CXYString& sNom, int nPosition)
{
    CMenuEx clFusions;
    if (!clFusions.LoadMenu(MENU_FUSIONS)) return 0;
    const int nSousMenu = clFusions.nChercheSousMenu(sNom);
    const CMenu* pclSousMenu = nSousMenu < 0 ? nullptr : clFusions.GetSubMenu(nSousMenu);
    if (!pclSousMenu) return 0;
    CMenuEx clCible;
    clCible.Attach(clMenu.m_hMenu);
    const bool bCopie = clCible.bCopieMenu(*pclSousMenu, nPosition);
    // The handle is only borrowed. Without Detach, the destructor of clCible would destroy the
    // caller's menu.
    clCible.Detach();
    return bCopie ? static_cast<int>(pclSousMenu->GetMenuItemCount()) : 0;
}

IPopupKSBarreBouton* CVoletsRubanCtxFen::pOuvrePopupBouton(int nVolet, const CXYString& sBouton, UINT nCommande)
{
    // Built-in galleries come first. The pane number serves as gallery number here, so
    // VOLET_CREATIONMOBILE and GALERIE_MOBILE must agree for the mobile galleries to be found.
    if (const auto clGalerie = clCreeGalerie(nVolet, sBouton)) return clGalerie->Affiche();
    const stPOPUPSRUBAN& st = clGetPopupsRuban();
    const CXYString sNom = sNomCourtBouton(sBouton);
    // A popup that nobody registered gives null instead of a call through a null pointer.
    const auto pOuvre = [](auto pfn, auto... arg) { return pfn ? pfn(arg...) : nullptr; };
    if (bMemeNom(sNom, u"KXFEN_Btn_ImageAnimee")) return pOuvre(st.pfnDerouleImageAnimee, true);
    if (bMemeNom(sNom, u"KXFEN_Btn_ImageAnimee00")) return pOuvre(st.pfnDerouleImageAnimee, false);
    if (bMemeNom(sNom, u"KXFEN_Btn_Prefa00")) return pOuvre(st.pfnChampPrefa, false);
    if (bMemeNom(sNom, u"KXFEN_Btn_Prefa06")) return pOuvre(st.pfnChampPrefa, true);
    // Only for the input command outside the mobile pane. When this popup gives null, the general
    // one below still gets its turn.
    if (nVolet != VOLET_CREATIONMOBILE && nCommande == ID_SAISIE)
        if (IPopupKSBarreBouton* pcl = pOuvre(st.pfnChampPrefaCommande, false, nCommande)) return pcl;
    return pOuvre(st.pfnDerouleBouton, nCommande);
}

// ---- Actions --------------------------------------------------------------------------------------------------------

CSubKXToucheMap::CTable CVoletsRubanCtxFen::pGetTable() const
{
    using C = CVoletsRubanCtxFen;
    // Binds action names to handlers. The table is static, so what is returned stays valid after
    // the call.
    static constexpr stTOUCHE s_tab[] = {Touche<&C::OnPlan>(u"FEN_BtnPlan"), Touche<&C::OnGroupe>(u"FEN_BtnGroupe"),
                                         Touche<&C::OnGrouperSelection>(u"FEN_BtnGrouperSelection"),
                                         Touche<&C::OnTelemetrie>(u"FEN_OnParametreTlm")};
    return s_tab;
}

bool CVoletsRubanCtxFen::bExecuteActionVolet(int, const CXYString& sAction, const CXYString& sParametre)
{
    // The handlers take no argument, so the parameter waits in the member while one runs and is
    // cleared afterwards. An action that isn't in the table returns false.
    m_sParametre = sParametre;
    const bool bConnue = bExecuteTouche(sAction);
    m_sParametre = CXYString();
    return bConnue;
}

// What the button does when its command can't run now: it opens its menu.
void CVoletsRubanCtxFen::ExecuteParametre() const
{
    constexpr int TRAITEMENT_OUVRE = 161;
    if (!m_sParametre.bEstVide()) nExecuteProcedureEx(m_sParametre, TRAITEMENT_OUVRE);
}

void CVoletsRubanCtxFen::OnPlan()
{
    if (!bExecuteSiPossible(ID_PLANS)) ExecuteParametre();
}

void CVoletsRubanCtxFen::OnGroupe()
{
    // Stops at the first command that can run, so at most one is posted: associating with a group
    // goes before editing the groups.
    if (!bExecuteSiPossible(ID_ASSOCIE_GROUPE) && !bExecuteSiPossible(ID_EDITE_GROUPES)) ExecuteParametre();
}

void CVoletsRubanCtxFen::OnGrouperSelection()
{
    if (!bExecuteSiPossible(ID_GROUPE)) ExecuteParametre();
}

void CVoletsRubanCtxFen::OnTelemetrie()
{
    CVueFenetre* pclVue = pGetVueFenetreActive();
    if (const auto pfn = clGetPopupsRuban().pfnTelemetrie; pfn && pclVue) pfn(*pclVue);
}

// ---- Start ----------------------------------------------------------------------------------------------------------

namespace {
// Returns true on each path: having no ribbon, or another edition, is no failure of this step.
bool bDeclareRuban(CEditFenetre&)
{
    constexpr BYTE PRODUIT_BUREAU = 0, PRODUIT_MOBILE = 6;
    if (CodeProduitHote != PRODUIT_BUREAU && CodeProduitHote != PRODUIT_MOBILE) return true;
    auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN);
    // The reference made here ends with the statement, so the object lives on only through the one
    // that the host takes during DeclareVolets.
    if (pclRuban) pclRuban->DeclareVolets(*clCreeCompte<CVoletsRubanCtxFen>());
    return true;
}
const CEtapeModule s_clRuban(eETAPEMODULE::Declarations, bDeclareRuban);
} // namespace
