// The window gets a main menu, or loses it.
#include "view/editview/window_view.h"

#include "base/text/multilingual_string_lists.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/menus/menu_options.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "module/services/resource_strings.h"
#include "view/menus/menu_bar.h"
#include "view/document/window_document.h"

namespace {
int nGetNbOptions(const CEFenetre& clFenetre)
{
    return clFenetre.pGetElementMenu() ? clFenetre.pGetElementMenu()->nGetNbEnfants() : 0;
}
} // namespace

void CVueFenetre::OnCmdMenuPrincipal()
{
    constexpr UINT LIBELLES = 17045, QUESTION = 6245, SUPPRESSION = 4112;
    CDocFenetre& clDoc = *pGetDocFenetre();
    const CEFenetre& clFenetre = *pGetElementFenetre();
    if (nGetNbOptions(clFenetre) == 0) {
        const CXYString sLibelle =
            CTStringPL::CTStringPLRessource(LIBELLES).sGetTexteLangueRepli(clDoc.nGetLangueCourante());
        if (eExecute(std::make_unique<CFoncAjoutMenuPrincipal>(sLibelle)) == eEXECUTION::FAIT && m_pclBarreMenu) {
            AfficheBarreMenu(true);
            m_pclBarreMenu->nFixeActif(true);
        }
        return;
    }
    if (nMessageHote(m_hWnd, QUESTION, MB_YESNO) != IDYES) return;
    CListeFoncs tabFoncs;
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
    pCmdUI->Enable(bModifiable() && (bAvec || pGetObjetFenetre()->nGetType() == FENETRE_NORMALE));
}
