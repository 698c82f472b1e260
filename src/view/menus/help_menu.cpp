// What the option "?" of the main menu drops down: a menu of an internal window, which projects may lack.
#include "view/menus/menu_bar.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "module/services/window_kinds.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/maintenance_menu.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <vector>

namespace {
// Both names serve as keys: the window is looked for in the project and among documents by the
// first, its menu by the second. They are created under the same names, which is how later calls
// find them again.
constexpr const char16_t *FENETRE = u"FI_MenuHKorvexHelp", *MENU = u"MENU_KorvexHelp";

// Gives null when the window has no menu of that name, which is how EditeMenuAide knows that it
// must add one.
CEOptionMenu* pChercheMenuAide(const CDocFenetre& clDoc)
{
    for (CEBase* pcl : clDoc.pGetElementRacine()->tabGetMenusEtBarre())
        if (pcl->sGetNom() == MENU) return pcl->pCastCEOptionMenu();
    return nullptr;
}

// The option "?" itself; null without one.
CEOptionMenu* pGetOptionAide(const CDocFenetre& clDoc)
{
    const CEOptionMenu* pclMenu = clDoc.pGetElementRacine()->pGetElementMenu();
    for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i)
        if (CEOptionMenu* pcl = pclMenu->pGetOption(i); pcl->sGetNom() == u"KorvexHelp") return pcl;
    return nullptr;
}

// An empty one begins with what the host proposes.
std::vector<CXYString> tabDemandeOptions(const CEOptionMenu* pclMenu,
                                         const std::vector<IMenuMaintenanceHote::stOPTION>& tabHote)
{
    // An answer that begins with this character counts as no answer.
    constexpr char16_t ABANDON = 4;
    constexpr const char16_t* QUESTION = u"Options du menu '?', une par ligne";
    CXYString sTexte;
    for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i)
        sTexte.nAjouteFormate(u"%s\r\n", pclMenu->pGetOption(i)->sLitProp(PROP_LIBELLE).sGetChaine());
    if (sTexte.bEstVide())
        for (const auto& st : tabHote) sTexte.nAjouteFormate(u"%s\r\n", st.sLibelle.sGetChaine());
    // Any result but 0 counts as an empty text. The caller takes an empty list as "change
    // nothing", so clearing the text doesn't remove the options.
    sTexte = nExecuteProcedure(u"SQ_pszSaisieTexteLong", QUESTION, sTexte) == 0 ? pszResultatTexte() : u"";
    std::vector<CXYString> tab;
    if (sTexte.bEstVide() || *sTexte.sGetChaine() == ABANDON) return tab;
    CXYString sLigne;
    // Splits at line feeds, drops carriage returns and skips blank lines: "A", a line of spaces
    // and "B" give two options. Spaces around a text are kept.
    for (int i = 0; sTexte.bChamp(i, u"\n", sLigne); ++i) {
        std::u16string s = sLigne.sGetChaine();
        std::erase(s, u'\r');
        if (s.find_first_not_of(u" \t") != s.npos) tab.emplace_back(s.c_str());
    }
    return tab;
}

// Compares whole texts, starting at nDepuis so that options already settled aren't found again.
// Gives -1 when there is none.
int nCherche(const CEOptionMenu& clMenu, const CXYString& sLibelle, int nDepuis)
{
    for (int i = nDepuis; i < clMenu.nGetNbEnfants(); ++i)
        if (clMenu.pGetOption(i)->sLitProp(PROP_LIBELLE) == sLibelle) return i;
    return -1;
}

// Options that keep their text keep their code, too. Everything is one step.
void Accorde(CDocFenetre& clDoc, CEOptionMenu& clMenu, const std::vector<CXYString>& tabVoulues,
             const std::vector<IMenuMaintenanceHote::stOPTION>& tabHote)
{
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    // Opens the group that makes one step of all the commands below. If it is refused nothing
    // changes; once it is open, the code must reach bFinModification.
    if (clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return;
    // Before each turn the first i options are already as wanted. From A, B, C to B, D: B is found
    // at 1, so A goes; D isn't found and is inserted at 1, which gives B, D, C; the last loop then
    // removes C.
    for (int i = 0; i < std::ssize(tabVoulues); ++i) {
        const int nPresente = nCherche(clMenu, tabVoulues[i], i);
        // Each removal moves the following options up, so the index stays i while n only counts.
        for (int n = i; n < nPresente; ++n)
            clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeOptionMenu>(&clMenu, i), nullptr);
        if (nPresente >= 0) continue;
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncAjoutOptionMenu>(&clMenu, i, tabVoulues[i]), nullptr);
        // Only an added option gets the host's code, and only if its text is exactly one that the
        // host proposes.
        const auto it = std::ranges::find(tabHote, tabVoulues[i], &IMenuMaintenanceHote::stOPTION::sLibelle);
        if (it != tabHote.end()) EcritCodeEvenement(clDoc, *clMenu.pGetOption(i), EVENEMENT_MENU, it->sCode);
    }
    // What is left beyond the wanted options is removed from the end, so no other index moves.
    while (clMenu.nGetNbEnfants() > std::ssize(tabVoulues))
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeOptionMenu>(&clMenu, clMenu.nGetNbEnfants() - 1), nullptr);
    clContremaitre.bFinModification();
    // Views are told once, after the group is closed, and not after each command.
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU);
}
} // namespace

void CBarreMenu::OuvreMenuAide() const
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    IProjetHote* pclProjet = clDoc().pGetProjet();
    if (!pclModele || !pclProjet) return;
    // Looks among the documents as well as in the project, so a window known to either one counts.
    // With neither, the user is first asked for the options, and EditeMenuAide opens the menu
    // itself.
    if (!pclProjet->nGetTypeElement(FENETRE) && !pclModele->pChercheDocumentParNomLogique(FENETRE))
        return EditeMenuAide();
    if (CDocFenetre* pclDoc = pclModele->pOuvreDocument(OUVERTURE_NOM, FENETRE)) pclDoc->OuvreMenuContextuel(MENU);
}

// The menu of the internal window, which stays open, gets the options that the window has.
void CBarreMenu::EditeMenuAide() const
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    CDocFenetre& clFenetre = clDoc();
    IProjetHote* pclProjet = clFenetre.pGetProjet();
    if (!pclModele || !pclProjet) return;
    const bool bExiste = pclProjet->nGetTypeElement(FENETRE) || pclModele->pChercheDocumentParNomLogique(FENETRE);
    // The name is the same in both cases; only the mode differs, between opening the window that
    // exists and making one under that name.
    CDocFenetre* pclDoc = pclModele->pOuvreDocument(bExiste ? OUVERTURE_NOM : OUVERTURE_NOMMEE, FENETRE);
    if (!pclDoc || !pclDoc->bPeutModifier()) return;
    // Kept from before the menu is added, because afterwards a new menu can't be told from an old
    // one.
    const bool bNouveau = !pChercheMenuAide(*pclDoc);
    if (bNouveau) pclDoc->bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(MENU), nullptr);
    // Looked for again, since the command gives back no pointer here; null means that it wasn't
    // added.
    CEOptionMenu* pclMenu = pChercheMenuAide(*pclDoc);
    if (!pclMenu) return;

    auto* pclHote = nAppelleApplicationHote<IMenuMaintenanceHote>(SERVICE_MENUMAINTENANCE);
    std::vector<IMenuMaintenanceHote::stOPTION> tabHote;
    // Without the host's service the list stays empty: nothing is proposed and no code is filled
    // in.
    if (pclHote) tabHote = pclHote->tabGetOptions(hGetFenetrePrincipale(), false);
    CEOptionMenu* pclOption = pGetOptionAide(clFenetre);
    // The question starts from the option "?" of the edited window if it has one, else from the
    // menu that was already there. For a menu just added it gets null, so that the host's options
    // are proposed.
    const std::vector<CXYString> tabVoulues = tabDemandeOptions(pclOption  ? pclOption
                                                                : bNouveau ? nullptr
                                                                           : pclMenu,
                                                                tabHote);
    // Giving up leaves the internal window open, with its menu if one was just added.
    if (tabVoulues.empty()) return;
    Accorde(*pclDoc, *pclMenu, tabVoulues, tabHote);
    // The same list goes into the edited window, through its own document, so each of the two
    // documents has its own step to undo.
    if (pclOption) Accorde(clFenetre, *pclOption, tabVoulues, tabHote);
    pclDoc->OuvreMenuContextuel(MENU);
}
