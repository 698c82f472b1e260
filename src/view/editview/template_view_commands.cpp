// The commands of the view of a style sheet, and its context menu.
#include "view/editview/template_view.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "base/ui/modifier_keys.h"
#include "base/ui/zoom.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/tools/paste_special_dialog.h"
#include "dialogs/tools/zoom_dialog.h"
#include "editing/layers/template_information_layer.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "features/templates/template_element_delete.h"
#include "features/templates/template_paste.h"
#include "modifications/properties/style_copy.h"
#include "module/services/editor_options.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/windows/user.h"
#include "templates/model/style_sheet_file.h"
#include "view/commands/window_document_commands.h"
#include "view/document/template_document.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>

namespace {
constexpr POINT SANS_POINT{-1, -1};
constexpr UINT ID_DESCRIPTION_GABARIT = 33374, ID_EDITION_MENU = 33463, ID_EDITION_SOUSMENU = 33464;

constexpr std::pair<UINT, int> s_tabZooms[] = {
    {ID_ZOOM_200, 200}, {ID_ZOOM_150, 150}, {ID_ZOOM_100, 100}, {ID_ZOOM_75, 75}, {ID_ZOOM_50, 50}};
int nZoomDeCommande(UINT nId) { return std::ranges::find(s_tabZooms, nId, &std::pair<UINT, int>::first)->second; }
} // namespace

// ---- Selection ------------------------------------------------------------------------------------------------------

CEBase* CVueGabarit::pGetPremier() const
{
    return m_pclCalquePoignee ? dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal()) : nullptr;
}

bool CVueGabarit::bSelectionUtilisable() const
{
    return pGetPremier() && std::ranges::none_of(m_pclCalquePoignee->GetSelection(),
                                                 [](const auto* pcl) { return pcl->bTesteEtat(ETAT_INTERNE); });
}

void CVueGabarit::OnUpdateSelection(CCmdUI* pCmdUI)
{
    const bool bChange = pCmdUI->m_nID != ID_COPIER;
    pCmdUI->Enable(bSelectionUtilisable() && (!bChange || pGetDocGabarit()->bEstModifiable()));
}

void CVueGabarit::OnSelectionneTout() { m_pclCalquePoignee->SelectionneTout(); }

void CVueGabarit::OnUpdateNonVide(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetElementFenetre() && pGetElementFenetre()->nGetNbEnfants() > 0);
}

bool CVueGabarit::bSupprimeSelection()
{
    if (!bSelectionUtilisable()) return false;
    Execute(std::make_unique<CSuppGabarit>(tabGetSelection(this)));
    return true;
}

// ---- Clipboard ------------------------------------------------------------------------------------------------------

void CVueGabarit::OnCopier()
{
    if (bSelectionUtilisable())
        Execute(std::make_unique<CFenCopieGabDansPressePapier>(tabGetSelection(this),
                                                               *pGetDocGabarit()->pGetGabaritFile()));
}

void CVueGabarit::OnCouper()
{
    if (!bSelectionUtilisable()) return;
    const CListeElementsBase tabSelection = tabGetSelection(this);
    if (pGetDocGabarit()->bExecuteFoncUtil(
            std::make_unique<CFenCopieGabDansPressePapier>(tabSelection, *pGetDocGabarit()->pGetGabaritFile()), this) ==
        eEXECUTION::FAIT)
        Execute(std::make_unique<CSuppGabarit>(tabSelection, true));
}

void CVueGabarit::OnDupliquer()
{
    constexpr int DECALAGE = 5;
    if (!bSelectionUtilisable()) return;
    const POINT pt = pGetPremier()->GetPosition();
    m_ptMenu = {pt.x + DECALAGE, pt.y + DECALAGE};
    if (pGetDocGabarit()->bExecuteFoncUtil(
            std::make_unique<CFenCopieGabDansPressePapier>(tabGetSelection(this), *pGetDocGabarit()->pGetGabaritFile()),
            this) == eEXECUTION::FAIT)
        bColle(ID_DUPLIQUER);
}

void CVueGabarit::OnUpdateDupliquer(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(bSelectionUtilisable() && pGetDocGabarit()->bEstModifiable());
}

bool CVueGabarit::bColle(UINT nId)
{
    COleDataObject clDonnees;
    CDocGabaritChamp& clDoc = *pGetDocGabarit();
    if (!clDonnees.AttachClipboard() || clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT)
        return false;
    if (nId == ID_COLLER && clDonnees.IsDataAvailable(g_cfFenetreInfoRapide)) {
        GlisseDonnees(clDonnees, DROPEFFECT_COPY | DROPEFFECT_MOVE);
        return true;
    }
    const POINT ptMenu =
        nId == ID_COLLER || nId == ID_COLLAGE_SPECIAL ? SANS_POINT : std::exchange(m_ptMenu, SANS_POINT);
    return bDepose(nullptr, clDonnees, ptMenu == SANS_POINT ? POINT{} : ptMenu, g_cfKXGroup);
}

void CVueGabarit::OnUpdateColler(CCmdUI* pCmdUI)
{
    COleDataObject clDonnees;
    pCmdUI->Enable(pGetElementFenetre() && pGetDocGabarit()->bEstModifiable() && clDonnees.AttachClipboard() &&
                   CGabaritDropTarget::bFormatConnu(clDonnees));
}

void CVueGabarit::OnCollageSpecial(UINT nId)
{
    COleDataObject clDonnees;
    clDonnees.AttachClipboard(); // an empty one offers nothing
    CFCollageSpecial clDialogue(clDonnees, m_hWnd);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    const UINT nFormat = clDialogue.nGetFormat();
    if (nFormat == g_cfKXGroup || nFormat == g_cfFenetreInfoRapide)
        bColle(nId);
    else
        bDepose(nullptr, clDonnees, {}, nFormat);
}

void CVueGabarit::OnUpdateCollageSpecial(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetElementFenetre() && pGetDocGabarit()->bEstModifiable());
}

bool CVueGabarit::bDepose(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, UINT nFormat)
{
    CDocGabaritChamp& clDoc = *pGetDocGabarit();
    if (clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return false;
    stENREGISTREMENTCREATION st;
    if (!bLitCreation(clDonnees, pGetElementFenetre()->pGetPlateforme(), st))
        return clDoc.bExecuteFoncUtil(std::make_unique<CGabaritColleDataObjet>(pclParent, clDonnees, pt, nFormat),
                                      this) == eEXECUTION::FAIT;
    return clDoc.bExecuteFoncUtil(std::make_unique<CGabaritAjouteChamp>(
                                      pclParent, st.nType, RECT{pt.x, pt.y, pt.x + st.nLargeur, pt.y + st.nHauteur}),
                                  this) == eEXECUTION::FAIT;
}

void CVueGabarit::OnDepot(UINT nId) { m_clCibleDepot.Choisit(nId); }
void CVueGabarit::OnUpdateDepot(CCmdUI* pCmdUI) { pCmdUI->Enable(m_clCibleDepot.bOffre(pCmdUI->m_nID)); }

// ---- Descriptions ---------------------------------------------------------------------------------------------------

void CVueGabarit::OnDescription()
{
    if (CEBase* pclElement = pGetPremier()) pGetDocGabarit()->CDocFenetre::OuvreDescription(*pclElement);
}

// Everything about the control, as in a window, is for those who make the editor.
void CVueGabarit::OnUpdateDescription(CCmdUI* pCmdUI)
{
    if (bModeTestDev())
        OnUpdateNonVide(pCmdUI);
    else
        RetireCommande(*pCmdUI, false);
}

void CVueGabarit::OnDescriptionGabarit()
{
    if (CEBase* pclElement = pGetPremier())
        pGetDocGabarit()->OuvreDescription(*pclElement);
    else
        pGetDocGabarit()->DecritFeuille();
}

void CVueGabarit::OnDecritPartie(UINT nId)
{
    CDocGabaritChamp& clDoc = *pGetDocGabarit();
    clDoc.DecritPartie(nId == ID_EDITION_MENU       ? static_cast<CEBase*>(clDoc.pGetMenuPrincipal())
                       : nId == ID_EDITION_SOUSMENU ? static_cast<CEBase*>(clDoc.pGetMenuPopup())
                                                    : static_cast<CEBase*>(clDoc.pGetActionBar()));
}

void CVueGabarit::OnUpdateDecritPartie(CCmdUI* pCmdUI)
{
    const CDocGabaritChamp& clDoc = *pGetDocGabarit();
    pCmdUI->Enable(pCmdUI->m_nID == ID_EDITION_MENU       ? clDoc.pGetMenuPrincipal() != nullptr
                   : pCmdUI->m_nID == ID_EDITION_SOUSMENU ? clDoc.pGetMenuPopup() != nullptr
                                                          : clDoc.pGetActionBar() != nullptr);
}

// ---- Display --------------------------------------------------------------------------------------------------------

void CVueGabarit::OnVoirNoms()
{
    if (m_pclCalqueInfo->dwGetInfos() & INFO_NOMS)
        m_pclCalqueInfo->RetireInfo(INFO_NOMS);
    else
        m_pclCalqueInfo->AjouteInfo(INFO_NOMS);
}

void CVueGabarit::OnUpdateVoirNoms(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(m_pclCalqueInfo && (m_pclCalqueInfo->dwGetInfos() & INFO_NOMS));
}

void CVueGabarit::OnEchappe()
{
    if (COrigineStyle::pGet()) COrigineStyle::Oublie();
    SendMessage(WM_SETCURSOR, reinterpret_cast<WPARAM>(m_hWnd), MAKELPARAM(HTCLIENT, WM_MOUSEMOVE));
}

void CVueGabarit::OnUpdateIndicateur(CCmdUI* pCmdUI)
{
    const CEBase* pclPremier = pGetPremier();
    CXYString sTexte = m_pclCalquePoignee && m_pclCalquePoignee->nGetNbSelection() > 1 ? u"* " : u"";
    sTexte += pclPremier ? pclPremier->sGetNom() : CXYString(GetDocument()->GetTitle());
    pCmdUI->Enable();
    pCmdUI->SetText(sTexte);
}

// ---- Zoom -----------------------------------------------------------------------------------------------------------

// Fitted, it is a multiple of 5.
void CVueGabarit::FixeZoom(int nZoom)
{
    constexpr int BORD = 5, PAS = 5, ZOOM_MAX = 1000;
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!m_pclCalquePoignee || !pclFenetre || nZoom < 0) return;
    if (nZoom == 0) {
        const POINT ptCoin = GetOrigineClient();
        const SIZE taille = pclFenetre->GetTailleFenetre();
        RECT rc;
        GetWindowRect(&rc);
        const int cx = rc.nLargeur() - GetSystemMetrics(SM_CXFRAME), cy = rc.nHauteur() - GetSystemMetrics(SM_CYFRAME);
        nZoom = std::min(MulDiv(100, cx, ptCoin.x + taille.cx + BORD), MulDiv(100, cy, ptCoin.y + taille.cy + BORD));
        nZoom = std::max(nZoom - nZoom % PAS, PAS);
    }
    nZoom = std::min(nZoom, ZOOM_MAX);
    if (nZoom != m_nZoom) {
        m_nZoom = nZoom;
        m_pclCalquePoignee->SetZoom(nZoom);
        m_pclCalqueInfo->SetZoom(nZoom);
        MajTailleScrollGabarit();
        PositionneCalques();
        Invalidate();
    }
    SynchroniseBoiteZoom();
}

void CVueGabarit::SynchroniseBoiteZoom()
{
    if (auto* pclBoite = dynamic_cast<IBoiteZoomHote*>(AfxGetMainWnd())) pclBoite->FixeZoom(nullptr, m_nZoom);
}

void CVueGabarit::OnBoiteZoom()
{
    if (auto* pclBoite = dynamic_cast<IBoiteZoomHote*>(AfxGetMainWnd())) FixeZoom(pclBoite->nGetZoom(nullptr));
}

BOOL CVueGabarit::OnZoom(UINT nId)
{
    FixeZoom(nZoomDeCommande(nId));
    return TRUE;
}

void CVueGabarit::OnUpdateZoom(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetRadio(m_nZoom == nZoomDeCommande(pCmdUI->m_nID));
}

void CVueGabarit::OnZoomPerso()
{
    CFZoomPerso clDialogue(hGetFenetrePrincipale(), m_nZoom);
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) FixeZoom(clDialogue.nGetZoom());
}

// ---- The menu of the right button -----------------------------------------------------------------------------------

POINT CVueGabarit::ptClient(POINT ptFen) const
{
    const POINT ptCoin = GetOrigineClient(), ptDefile = GetDeviceScrollPosition();
    POINT pt{ptFen.x + ptCoin.x, ptFen.y + ptCoin.y};
    ZoomPoint(pt, m_nZoom);
    return {pt.x - ptDefile.x, pt.y - ptDefile.y};
}

void CVueGabarit::RendVisible(POINT ptFen)
{
    RECT rc;
    GetClientRect(&rc);
    const POINT pt = ptClient(ptFen), ptDefile = GetDeviceScrollPosition();
    if (!PtInRect(&rc, pt))
        ScrollToPosition({std::max<LONG>(ptDefile.x + pt.x - rc.right / 2, 0),
                          std::max<LONG>(ptDefile.y + pt.y - rc.bottom / 2, 0)});
}

void CVueGabarit::OnContextMenu(CWnd*, POINT ptEcran)
{
    constexpr UINT MENU_GABARIT = 114;
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    if (ptEcran == SANS_POINT) {
        const CEBase* pclPremier = pGetPremier();
        m_ptMenu = pclPremier ? pclPremier->GetPosition() : POINT{};
        RendVisible(m_ptMenu);
        ptEcran = ptClient(m_ptMenu);
        ClientToScreen(&ptEcran);
    } else {
        POINT pt = ptEcran;
        ScreenToClient(&pt);
        pt = ptFenetre(pt);
        m_pclCalquePoignee->SelectionneAuPoint(nGetTouchesClavier(), pt, SELECTION_CYCLE | SELECTION_LISTE);
        m_ptMenu = pt;
    }

    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU_GABARIT) ||
        !clMenu.bSelectionneSousMenu(std::min(m_pclCalquePoignee->nGetNbSelection(), 2)))
        return;
    clMenu.SetDefaultItem(pGetDocGabarit()->pGetGabaritFile()->bGabaritCreation() ? ID_DESCRIPTION
                                                                                  : ID_DESCRIPTION_GABARIT);
    const CTReference<CCheckDeleteThis> clGarde = pGetDocGabarit()->pGetCheckDeleteThis();
    CFrameWnd* pclCadre = GetParentFrame();
    const UINT nCommande =
        nAfficheMenuContextuel(clMenu, TPM_RETURNCMD | TPM_RIGHTBUTTON, ptEcran.x, ptEcran.y, pclCadre);
    if (!clGarde->bVivant()) return;
    if (nCommande)
        pclCadre->PostMessage(WM_COMMAND, nCommande, reinterpret_cast<LPARAM>(pclCadre->m_hWnd));
    else
        m_ptMenu = SANS_POINT;
}
