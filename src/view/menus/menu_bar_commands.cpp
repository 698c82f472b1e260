// The menu of the right button on a menu's options, and what its commands do.
#include "view/menus/menu_bar.h"

#include "base/host/editor_interface.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/menus.h"
#include "base/ui/zoom.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/properties/property_ids.h"
#include "elements/window/menu_option_elements.h"
#include "elements/base/default_event_code.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/menus/pasting_menu_options.h"
#include "module/entry/module_object.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/window_tools.h"
#include "view/editview/window_view_commands.h"
#include "view/menus/menu_view.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <array>

namespace {
constexpr UINT ID_DECRIT_OPTION = 33819, ID_DECRIT_MENU = 33818, ID_COPIE_OPTION = 57634, ID_COUPE_OPTION = 57635,
               ID_COLLE_AVANT = 33150, ID_COLLE_APRES = 33151, ID_MONTE = 34581, ID_DESCEND = 34582,
               ID_AJOUTE_APRES = 33163, ID_AJOUTE_AVANT = 33143, ID_INSERE_SEPARATEUR = 33145, ID_SOUSMENU = 33146;

bool bSimple(const CEOptionMenu* pclOption)
{
    return pclOption && !pclOption->bASousMenu() && !pclOption->nLitProp(PROP_ATTMENUSEPARATEUR);
}

bool bCopie(CEBase* pclOption)
{
    return bMetDansPressePapier(new COleMenuDataSource({&pclOption, 1}));
}

// An option that opens a menu has no code. The question's first lines are its title and its buttons.
bool bAcceptePerteCode(CObjetFenetre& clObjet, const CEOptionMenu& clOption)
{
    constexpr int COPIER = 1, PERDRE = 2;
    CXYString sCode, sQuestion;
    ICodeObjet* pclCode = clObjet.pGetObjetCode();
    if (!pclCode || !pclCode->bGetCode(clOption.NomComplet(), EVENEMENT_CLIC, sCode) ||
        std::u16string_view(sCode.sGetChaine()).find_first_not_of(u" \t\r\n") == std::u16string_view::npos)
        return true;
    bFormateRessourceXY(19730, sQuestion, clOption.sGetNom().sGetChaine());
    std::array<CXYString, 4> tabLignes;
    const char16_t* pszMessage = sQuestion.sGetChaine();
    for (int i = 0; CXYString & sLigne : tabLignes)
        if (sQuestion.bChamp(i++, u"\n", sLigne)) pszMessage += sLigne.nGetLongueur() + 1;
    const int nReponse = nQuestion(tabLignes[0], pszMessage, std::span(tabLignes).subspan(1), ICONE_QUESTION);
    return nReponse == PERDRE || (nReponse == COPIER && bCopieTexte(sCode));
}
} // namespace

void CBarreMenu::OnContextMenu(CWnd* pWnd, POINT ptEcran)
{
    constexpr UINT RESSOURCE = 4014;
    CSubMenuEx clMenu;
    if (!pGetMenu() || pGetBarreEnEdition() || !clMenu.LoadMenu(RESSOURCE) || !clMenu.bSelectionneSousMenu(0)) return;
    KillTimer(TIMER_EDITION);
    int nCible = m_nSelection;
    if (ptEcran == POINT{-1, -1}) { // by the keyboard
        ptEcran = {GetRectOption(nCible).left, GetRectOption(nCible).bottom};
        ZoomPoint(ptEcran, m_clVue.nGetZoom());
        ClientToScreen(&ptEcran);
    } else {
        POINT pt = ptEcran;
        ScreenToClient(&pt);
        nCible = pWnd == &m_clVue ? -1 : nOptionSousPoint(pt);
    }
    if (nCible >= 0) bSelectionneOption(nCible);
    SetFocus();

    const CEOptionMenu* pclOption = pGetOptionCase(nCible);
    for (int i = 0; i < static_cast<int>(clMenu.GetMenuItemCount()); ++i)
        if (const UINT nId = clMenu.GetMenuItemID(i); nId && !bCommandePossible(nId, pclOption))
            clMenu.EnableMenuItem(nId, MF_GRAYED);
    const UINT nDouble = CVueMenu::stGetReglagesClic().nCommandeDoubleClic;
    clMenu.SetDefaultItem(nDouble != ID_DESCRIPTION ? nDouble : pclOption ? ID_DECRIT_OPTION : ID_DECRIT_MENU);
    const HWND hWnd = m_hWnd;
    // Owned by the bar: a frame would judge the commands by the selected controls.
    const UINT nId =
        TrackPopupMenuEx(clMenu.m_hMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, hWnd, nullptr);
    if (::IsWindow(hWnd) && pGetMenu()) ExecuteCommande(nId, pGetOptionCase(nCible));
}

bool CBarreMenu::bCommandePossible(UINT nId, const CEOptionMenu* pclOption) const
{
    if (nId == ID_CODE) return bSimple(pclOption);
    if (nId == ID_COPIE_OPTION || nId == ID_DECRIT_OPTION) return pclOption;
    if (!clDoc().bEstModifiable()) return false;
    switch (nId) {
    case ID_DECRIT_MENU:
        return m_clVue.nGetMenu() != CVueMenu::MENU_PRINCIPAL;
    case ID_SOUSMENU:
        return bSimple(pclOption) && !pclOption->bACalque();
    case ID_EDITELIBELLE:
        return pclOption && !pclOption->nLitProp(PROP_ATTMENUSEPARATEUR);
    case ID_SUPPRIMER:
    case ID_COUPE_OPTION: // a whole menu keeps one option
        return pclOption && !pclOption->bACalque() && (m_pclDessus || nGetNbOptions() > 1);
    case ID_INSERE_SEPARATEUR:
        return pclOption && !bHorizontale();
    case ID_AJOUTE_APRES:
        return pclOption || bHorizontale();
    case ID_MONTE:
        return pclOption && m_nSelection > 0;
    case ID_DESCEND:
        return pclOption && m_nSelection < nGetNbOptions() - 1;
    case ID_COLLE_AVANT:
    case ID_COLLE_APRES: {
        COleDataObject clDonnees;
        return clDonnees.AttachClipboard() && clDonnees.IsDataAvailable(g_cfFenetreMenuRapide);
    }
    default:
        return pclOption;
    }
}

void CBarreMenu::ExecuteCommande(UINT nId, CEOptionMenu* pclOption)
{
    switch (nId) {
    case ID_DESCRIPTION:
    case ID_DECRIT_OPTION:
        return clDoc().OuvreDescription(pclOption ? *pclOption : *pGetMenu());
    case ID_DECRIT_MENU:
        return clDoc().OuvreDescription(*pGetMenu()->pGetOptionRacine());
    case ID_CODE:
        return OuvreCode(pclOption ? *pclOption : *pGetMenu());
    case ID_EDITELIBELLE:
        return EditeLibelle();
    case ID_COPIE_OPTION:
    case ID_COUPE_OPTION:
        if (bCopie(pclOption) && nId == ID_COUPE_OPTION) SupprimeOption();
        return;
    case ID_COLLE_AVANT:
        return Colle(std::max(m_nSelection, 0));
    case ID_COLLE_APRES:
        return Colle(m_nSelection + 1);
    case ID_MONTE:
    case ID_DESCEND:
        return Execute(std::make_unique<CFoncZOrder>(CListeElementsBase{pclOption},
                                                     nId == ID_MONTE ? ORDRE_RECULE : ORDRE_AVANCE));
    case ID_AJOUTE_APRES:
        return EditeNouvelle(pclOption ? m_nSelection + 1 : nGetNbOptions());
    case ID_AJOUTE_AVANT:
        return EditeNouvelle(m_nSelection);
    case ID_INSERE_SEPARATEUR:
        return InsereSeparateur();
    case ID_SOUSMENU:
        return TransformeEnSousMenu();
    case ID_SUPPRIMER:
        return SupprimeOption();
    }
}

void CBarreMenu::Execute(std::unique_ptr<CFoncUtil> pclFonc)
{
    FermeSousBarre();
    clDoc().bExecuteFoncUtil(std::move(pclFonc), &m_clVue);
}

// Before the selected option, which stays so.
void CBarreMenu::InsereSeparateur()
{
    constexpr UINT LIBELLES = 17083;
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    if (!pclOption) return;
    FermeSousBarre();
    const CXYString sLibelle =
        CTStringPL::CTStringPLRessource(LIBELLES).sGetTexteLangueRepli(clDoc().nGetLangueCourante());
    if (bAjouteOption(m_nSelection, sLibelle, true)) bSelectionneElement(*pclOption);
}

// The option changes when it gets the first one below it: until then there is nothing to undo.
void CBarreMenu::TransformeEnSousMenu()
{
    const CEOptionMenu* pclOption = pGetOptionSelectionnee();
    if (!bSimple(pclOption) || !bAcceptePerteCode(*clDoc().pGetObjetFenetre(), *pclOption)) return;
    OuvreSousBarre();
    m_pclSousBarre->EditeNouvelle(0);
}

void CBarreMenu::SupprimeOption()
{
    if (bCommandePossible(ID_SUPPRIMER, pGetOptionSelectionnee()))
        Execute(std::make_unique<CFoncSupprimeOptionMenu>(pGetMenu(), m_nSelection));
}

void CBarreMenu::Colle(int nIndice)
{
    COleDataObject clDonnees;
    if (clDonnees.AttachClipboard()) Execute(std::make_unique<CMenuColleDataObjet>(*pGetMenu(), clDonnees, nIndice));
}

void CBarreMenu::OuvreCode(const CEOptionMenu& clElement) const
{
    auto* pclEditeur = nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_CODE);
    if (!pclEditeur) return SignaleIndisponible();
    STInfoExplorateur stFenetre;
    clDoc().pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
    pclEditeur->OuvreCode(stFenetre, clElement.NomComplet(), 0);
}
