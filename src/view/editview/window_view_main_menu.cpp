// The window gets a main menu, or loses it.
#include "view/editview/window_view.h"

#include "base/text/multilingual_string_lists.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/properties/property_ids.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/window_property_change.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "module/services/resource_strings.h"
#include "view/menus/menu_bar.h"
#include "view/document/window_document.h"

namespace {
// A window without a menu element and one whose menu has no options both give 0, so the command
// and its update below treat them alike: both offer to add a menu.
int nGetNbOptions(const CEFenetre& clFenetre)
{
    return clFenetre.pGetElementMenu() ? clFenetre.pGetElementMenu()->nGetNbEnfants() : 0;
}

constexpr int MAXIMISEE = 1; // opening mode of a mobile window

// True only when the window has mobile platform rules, those rules demand the maximised mode for a
// menu, and the window does not open that way yet. Either pointer may be null, and the answer is
// then false.
bool bExigeMaximisee(const CEFenetre& clFenetre)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    return pclMobile && pclMobile->bMenuExigeModeMaximise() && clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE) != MAXIMISEE;
}
} // namespace

void CVueFenetre::OnCmdMenuPrincipal()
{
    constexpr UINT LIBELLES = 17045, QUESTION = 6245, SUPPRESSION = 4112, QUESTION_MODE = 11071, AJOUT = 4100;
    CDocFenetre& clDoc = *pGetDocFenetre();
    const CEFenetre& clFenetre = *pGetElementFenetre();
    if (nGetNbOptions(clFenetre) == 0) {
        const CXYString sLibelle =
            CTStringPL::CTStringPLRessource(LIBELLES).sGetTexteLangueRepli(clDoc.nGetLangueCourante());
        CListeFoncs tabAjout;
        // The question comes before anything is executed, so answering no leaves the window as it
        // was. On yes, the mode change goes into the list ahead of the menu, and both are handed
        // over together.
        if (bExigeMaximisee(clFenetre)) {
            if (nMessageHote(m_hWnd, QUESTION_MODE, MB_YESNO) != IDYES) return;
            tabAjout.push_back(std::make_unique<CModifPropFenetre>(PROP_ATTMODEOUVREMOBILE, CAny(MAXIMISEE), 0));
        }
        tabAjout.push_back(std::make_unique<CFoncAjoutMenuPrincipal>(sLibelle));
        // The bar is shown and made active only when the step was carried out and the view has a
        // bar.
        if (eExecuteEnUnPas(clDoc, this, std::move(tabAjout), sTexteRessource(AJOUT)) == eEXECUTION::FAIT && m_pclBarreMenu) {
            AfficheBarreMenu(true);
            m_pclBarreMenu->nFixeActif(true);
        }
        return;
    }
    if (nMessageHote(m_hWnd, QUESTION, MB_YESNO) != IDYES) return;
    CListeFoncs tabFoncs;
    // Each removal aims at index 0, because the options behind it move up once the first is gone.
    // With three options the list holds three removals of index 0; indices 0, 1, 2 would miss one
    // after the first removal. Nothing runs while the list is being built, so the count is read
    // just once, at the start.
    for (int i = nGetNbOptions(clFenetre); i > 0; --i)
        tabFoncs.push_back(std::make_unique<CFoncSupprimeOptionMenu>(clFenetre.pGetElementMenu(), 0));
    CXYString sDescription;
    ChargeChaineDansXYString(SUPPRESSION, sDescription);
    eExecuteEnUnPas(clDoc, this, std::move(tabFoncs), sDescription);
}

void CVueFenetre::OnUpdateMenuPrincipal(CCmdUI* pCmdUI)
{
    constexpr UINT AJOUTER = 4155, SUPPRIMER = 4156;
    const bool bAvec = nGetNbOptions(*pGetElementFenetre()) > 0;
    CXYString sTexte;
    ChargeChaineDansXYString(bAvec ? SUPPRIMER : AJOUTER, sTexte);
    pCmdUI->SetText(sTexte);
    pCmdUI->SetCheck(bAvec);
    constexpr int FONC_MENUPRINCIPAL = 15;
    // Removing needs only a modifiable view. Adding also needs a normal window and, on a mobile
    // platform, a filter verdict of DISPO_OUI; the filter is not consulted when there is a menu or
    // the platform is not mobile.
    CEFenetre& clFenetre = *pGetElementFenetre();
    const bool bCible = bAvec || !clFenetre.bPlateformeMobile() ||
                        stFiltreFoncGlobal(FONC_MENUPRINCIPAL, pGetObjetFenetre(), &clFenetre).dwVerdict == DISPO_OUI;
    pCmdUI->Enable(bModifiable() && bCible && (bAvec || pGetObjetFenetre()->nGetType() == FENETRE_NORMALE));
}
