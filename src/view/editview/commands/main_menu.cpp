// The window gets a main menu, or loses it.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/menus/menu_bar.h"

namespace {
// Toggles the main menu of a window: a window without options gains a menu, one with options loses
// them. The number of options, read through nGetNbOptions, decides the direction both in the
// command and in the handler that sets its text, check mark and availability. The command asks its
// questions first, gathers the changes in a list, then runs that list as one step between
// DebutModification and bFinModification. After an addition it displays the bar and scrolls to it
// if needed.
int nGetNbOptions(const CEFenetre& clFenetre)
{
    // A window without a menu element and one whose menu is empty both give 0, so both are offered
    // the addition.
    return clFenetre.pGetElementMenu() ? clFenetre.pGetElementMenu()->nGetNbEnfants() : 0;
}

constexpr int MAXIMISEE = 1; // opening mode of a mobile window

// False when the platform or its mobile rules are null, so OnCmdMenuPrincipal then asks nothing
// about the opening mode.
bool bExigeMaximisee(const CEFenetre& clFenetre)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    return pclMobile && pclMobile->bMenuExigeModeMaximise() && clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE) != MAXIMISEE;
}

// Of phones, it may lie below all that is seen.
void MontreBarreMenu(CVueFenetre& clVue, const CBarreMenu& clBarre)
{
    // GetWindowRect answers in screen coordinates, hence ScreenToClient before the comparison. The
    // scroll position is added for CentreSur: a bar at client top 700 in a view scrolled by 200
    // gives 900.
    RECT rcBarre, rcVue;
    clBarre.GetWindowRect(&rcBarre);
    clVue.GetClientRect(&rcVue);
    clVue.ScreenToClient(&rcBarre);
    const POINT ptDefile = clVue.GetDeviceScrollPosition();
    if (rcBarre.top < rcVue.top || rcBarre.bottom > rcVue.bottom)
        clVue.CentreSur({rcBarre.left + ptDefile.x, rcBarre.top + ptDefile.y});
}
} // namespace

// In one step of the history. The bar takes its room from the frame of a desktop window, not from its controls: what
// lies in the window stays as it is.
void CVueFenetre::OnCmdMenuPrincipal()
{
    constexpr UINT QUESTION = 6245, SUPPRESSION = 4112, QUESTION_MODE = 11071, AJOUT = 4100;
    CDocFenetre& clDoc = *pGetDocFenetre();
    const CEFenetre& clFenetre = *pGetElementFenetre();
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    if (clContremaitre.eVerifieModifiable() != eEXECUTION::FAIT) return;
    CListeFoncs tabFoncs;
    // Read once, before the change: the tests after the execution must still know which direction
    // was taken.
    const int nAvant = nGetNbOptions(clFenetre);
    if (nAvant == 0) {
        const CXYString sLibelle =
            CTStringPL::CTStringPLRessource(LIBELLES_MENU).sGetTexteLangueRepli(clDoc.nGetLangueCourante());
        if (bExigeMaximisee(clFenetre)) {
            if (nMessageHote(m_hWnd, QUESTION_MODE, MB_YESNO) != IDYES) return;
            tabFoncs.push_back(std::make_unique<CModifPropFenetre>(PROP_ATTMODEOUVREMOBILE, CAny(MAXIMISEE), 0));
        }
        tabFoncs.push_back(std::make_unique<CFoncAjoutMenuPrincipal>(sLibelle));
    } else if (nMessageHote(m_hWnd, QUESTION, MB_YESNO) != IDYES)
        return;
    // With 3 options this queues three deletions at index 0, since the next option moves there
    // once the first is gone. After 0 options the loop doesn't run.
    for (int i = nAvant; i > 0; --i)
        tabFoncs.push_back(std::make_unique<CFoncSupprimeOptionMenu>(clFenetre.pGetElementMenu(), 0));

    // Opened after the questions, so that a refusal leaves no modification begun.
    if (clContremaitre.DebutModification(sTexteRessource(nAvant ? SUPPRESSION : AJOUT)) != eEXECUTION::FAIT) return;
    const bool bEntiere = bMontreEntiere();
    // On PERDU the method leaves before it touches a member of the view again.
    if (eExecuteEnUnPas(clDoc, this, std::move(tabFoncs)) == eEXECUTION::PERDU) return;
    clContremaitre.bFinModification();
    if (bEntiere) ResteEntiere();
    if (nAvant == 0 && m_pclBarreMenu) {
        AfficheBarreMenu(true);
        m_pclBarreMenu->nFixeActif(true);
        MontreBarreMenu(*this, *m_pclBarreMenu);
    }
}

void CVueFenetre::OnUpdateMenuPrincipal(CCmdUI* pCmdUI)
{
    constexpr UINT AJOUTER = 4155, SUPPRIMER = 4156;
    const bool bAvec = nGetNbOptions(*pGetElementFenetre()) > 0;
    CXYString sTexte = sTexteRessource(bAvec ? SUPPRIMER : AJOUTER);
    pCmdUI->SetText(sTexte);
    pCmdUI->SetCheck(bAvec);
    constexpr int FONC_MENUPRINCIPAL = 15;
    CEFenetre& clFenetre = *pGetElementFenetre();
    // The platform filter is consulted just for an addition in a mobile window; a menu that exists
    // can be removed whatever the filter says.
    const bool bCible = bAvec || !clFenetre.bPlateformeMobile() ||
                        stFiltreFoncGlobal(FONC_MENUPRINCIPAL, pGetObjetFenetre(), &clFenetre).dwVerdict == DISPO_OUI;
    pCmdUI->Enable(bModifiable() && bCible && (bAvec || pGetObjetFenetre()->nGetType() == FENETRE_NORMALE));
}
