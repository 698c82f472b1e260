/*
 * Runs the MDI main window: its ribbon, docked panes, status line and menus, and the way of keys
 * and commands to the active document. bOuvre loads the frame, during which OnCreate makes the
 * panes and reads their layout; MontreModules later adds what the modules bring, and OnClose
 * writes the layout back. Input passes PreTranslateMessage and commands pass OnCommand, and both
 * first take over what is still being typed. At idle, OnIdleStatut follows the active view, while
 * m_stEditeur holds the active editor, on which the title, buttons and tasks depend.
 */
#include "platform/host/application/main_window.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/host/host_services.h"
#include "base/values/variant_value.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/shell/command_icons.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/fields.h"

#include <algorithm>
#include <cstring>

// Windows allots the number at run time, the same for whoever registers this string. The message
// map therefore needs ON_REGISTERED_MESSAGE with this variable, not ON_MESSAGE with a constant.
static const UINT s_nMsgTermineSaisie = ::RegisterWindowMessageW(u"ValidModifEditInPlace"); // documents send it

IMPLEMENT_DYNAMIC(CFenetreHote, CMDIFrameWnd)

BEGIN_MESSAGE_MAP(CFenetreHote, CMDIFrameWnd)
ON_WM_CREATE()
ON_COMMAND(ID_HOTE_CASCADE, &CFenetreHote::OnCascade)
ON_COMMAND(ID_HOTE_MOSAIQUE, &CFenetreHote::OnMosaique)
ON_COMMAND(ID_HOTE_SUIVANTE, &CFenetreHote::OnSuivante)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_CASCADE, ID_HOTE_SUIVANTE, &CFenetreHote::OnUpdateFenetres)
ON_COMMAND_RANGE(ID_HOTE_FONCTIONNALITES, ID_HOTE_FONCTIONNALITES, &CFenetreHote::OnReglagesProjet)
ON_COMMAND_RANGE(ID_HOTE_ANIMATIONS, ID_HOTE_ANIMATIONS, &CFenetreHote::OnReglagesProjet)
ON_UPDATE_COMMAND_UI(ID_HOTE_FONCTIONNALITES, &CFenetreHote::OnUpdateReglagesProjet)
ON_UPDATE_COMMAND_UI(ID_HOTE_ANIMATIONS, &CFenetreHote::OnUpdateReglagesProjet)
ON_COMMAND(ID_HOTE_COPIESECOURS, &CFenetreHote::OnCopieSecours)
ON_UPDATE_COMMAND_UI(ID_HOTE_COPIESECOURS, &CFenetreHote::OnUpdateCopieSecours)
ON_COMMAND(ID_HOTE_RECHERCHE, &CFenetreHote::OnRecherche)
ON_UPDATE_COMMAND_UI(ID_HOTE_RECHERCHE, &CFenetreHote::OnUpdateRecherche)
ON_COMMAND_RANGE(ID_HOTE_CONFIGURATION, ID_HOTE_DERNIERECONFIGURATION, &CFenetreHote::OnConfiguration)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_CONFIGURATION, ID_HOTE_DERNIERECONFIGURATION, &CFenetreHote::OnUpdateConfigurations)
ON_COMMAND_RANGE(ID_HOTE_ANALYSE, ID_HOTE_ANALYSE, &CFenetreHote::OnVolet)
ON_COMMAND_RANGE(ID_HOTE_CHAMPS, ID_HOTE_DERNIERVOLET, &CFenetreHote::OnVolet)
ON_UPDATE_COMMAND_UI(ID_HOTE_ANALYSE, &CFenetreHote::OnUpdateVolet)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_CHAMPS, ID_HOTE_DERNIERVOLET, &CFenetreHote::OnUpdateVolet)
ON_COMMAND_RANGE(ID_HOTE_PREMIEREFENETRE, ID_HOTE_DERNIEREFENETRE, &CFenetreHote::OnFenetre)
ON_UPDATE_COMMAND_UI_RANGE(ID_HOTE_PREMIEREFENETRE, ID_HOTE_DERNIEREFENETRE, &CFenetreHote::OnUpdateListeFenetres)
ON_WM_CLOSE()
ON_WM_SYSCOLORCHANGE()
ON_WM_INITMENUPOPUP()
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CFenetreHote::OnIdleStatut)
ON_MESSAGE(WM_HOTE_APPELLE, &CFenetreHote::OnAppelle)
ON_REGISTERED_MESSAGE(s_nMsgTermineSaisie, &CFenetreHote::OnTermineSaisie)
END_MESSAGE_MAP()

namespace {
constexpr const char16_t* s_pszPLACE = u"PlaceFenetre"; // of the main window, in the user's settings
constexpr int PLACE_MIN = 300;                          // of it on the screen, each way

// What a command creates, or else the short form of what it does.
std::u16string sNomBouton(std::u16string sTexte)
{
    // Command texts hold a long form, a line break and a short form; what stays is the short one.
    // A text without a break is kept whole.
    if (const std::size_t n = sTexte.find(u'\n'); n != sTexte.npos) sTexte.erase(0, n + 1);
    const CXYString sDebuts(sTexteHote(TEXTEHOTE_DEBUTSCREATION).c_str());
    CXYString sDebut;
    for (int i = 0; sDebuts.bChamp(i, u"|", sDebut); i++) {
        // If "Create a " is among the starts, "Create a window" becomes "Window". A text that
        // equals a start is left alone, since front() needs a character. The first match wins, so
        // a longer start must stand before a shorter one that it begins with.
        if (!sTexte.starts_with(sDebut.sGetChaine()) || sTexte == sDebut.sGetChaine()) continue;
        sTexte.erase(0, sDebut.nGetLongueur());
        sTexte.front() = towupper(sTexte.front());
        break;
    }
    return sTexte;
}
} // namespace

// ---- Main window ----------------------------------------------------------------------------------------------------

CFenetreHote::CFenetreHote(CApplicationHote& clHote)
    : m_clHote(clHote),
      m_clProjet(clHote),
      m_clComparaison(clHote),
      m_clRecherche(clHote),
      m_clProprietes([&clHote](UINT nId) { return clHote.sGetTexteModules(nId); })
{
}

bool CFenetreHote::bOuvre()
{
    // LoadFrame creates the window and so runs OnCreate; a -1 from there makes it fail here. The
    // menu exists only from this point on.
    if (!LoadFrame(IDR_HOTE)) return false;
    m_clHote.PrendMenu(*GetMenu());
    FixeTitre(AfxGetAppName());
    Place();
    return true;
}

void CFenetreHote::FixeTitre(const std::u16string& sTitre)
{
    // Kept without the editor's name, so that FixeEditeur can build the title again: "Shop"
    // becomes "Shop - Reports" while an editor named "Reports" is active.
    m_sTitre = sTitre;
    const CXYString& sEditeur = m_stEditeur.sNom;
    SetTitle((sEditeur.bEstVide() ? sTitre : sTitre + u" - " + sEditeur.sGetChaine()).c_str());
    OnUpdateFrameTitle(TRUE);
}

// With who has the file of the window in front: its tab has no room for that when there are many.
void CFenetreHote::OnUpdateFrameTitle(BOOL bAddToTitle)
{
    BOOL bMaximise = FALSE;
    const CMDIChildWnd* pclActif = MDIGetActive(&bMaximise);
    // Another window came to the front, so the text that the status line shows for the previous
    // one is dropped.
    if (std::exchange(m_pclCadreStatut, pclActif) != pclActif) m_clStatut.FixeTexte(0, nullptr);
    // Only a maximised child puts its document into the frame's title; MFC handles the other
    // cases.
    const CDocument* pclDoc = pclActif && bMaximise && bAddToTitle ? GetActiveDocument() : nullptr;
    if (!pclDoc) return CMDIFrameWnd::OnUpdateFrameTitle(bAddToTitle);
    const CXYString sEtat = m_clHote.clGetEnvironnement().sGetTexteEtat(pclDoc->GetPathName().GetString());
    UpdateFrameTitleForDocument(pclDoc->GetTitle() + sEtat.sGetChaine());
}

// The window stands where it was at the end of the last session, as far as the screen still reaches there. Scripts
// always get the same size, which their pictures and points can count on.
void CFenetreHote::Place()
{
    // Left, top, right and bottom: 1180 by 780 pixels.
    constexpr RECT PLACE{40, 30, 1220, 810};
    RECT rcEcran;
    ::SystemParametersInfoW(SPI_GETWORKAREA, 0, &rcEcran, 0);
    WINDOWPLACEMENT st{sizeof st, 0, SW_SHOWNORMAL, {}, {}, PLACE};
    if (!m_clHote.bSousAutomate()) {
        st.showCmd = SW_SHOWMAXIMIZED;
        CReglagesHote::CValeur clValeur;
        const auto* pOctets = m_clHote.clGetReglages().bLit(s_pszPLACE, nullptr, clValeur)
                                  ? std::get_if<std::vector<BYTE>>(&clValeur)
                                  : nullptr;
        // Saved bytes of another size are ignored, and the default place stays. Otherwise they
        // replace the whole structure, showCmd too.
        if (pOctets && pOctets->size() == sizeof st) std::memcpy(&st, pOctets->data(), sizeof st);
        RECT rc;
        // The window is cut to the work area. On one 1920 wide, a saved left of 1000 and right of
        // 2200 end as 1000 to 1920; a left of 1700 would leave 220, below PLACE_MIN, so the window
        // goes to the top left corner at its default size or that of the screen, if smaller.
        if (!::IntersectRect(&rc, &st.rcNormalPosition, &rcEcran) || rc.nLargeur() < PLACE_MIN ||
            rc.nHauteur() < PLACE_MIN)
            rc = {0, 0, std::min(PLACE.right, rcEcran.right), std::min(PLACE.bottom, rcEcran.bottom)};
        st.rcNormalPosition = rc;
        // A session that ended minimised must not start that way.
        if (st.showCmd != SW_SHOWMAXIMIZED) st.showCmd = SW_SHOWNORMAL;
    }
    SetWindowPlacement(&st);
    ActivateFrame(static_cast<int>(st.showCmd));
}

// Ctrl+Z and its like, and the function keys, mean the document also while a pane or the ribbon has the keyboard. Who
// types there keeps the keys that fields know.
static bool bRaccourciDocument(const MSG& stMsg)
{
    // Saving means the document wherever the keyboard is, even in a cell being edited.
    if (bToucheEnregistrer(stMsg)) return true;
    if (!bToucheCommande(stMsg)) return false;
    if (!bEstChamp(stMsg.hwnd)) return true;
    if (bCelluleEditee(stMsg.hwnd)) return false;
    // F2 and F4 go on to the test by kind of field below, so that fields with text can keep them.
    if (bToucheFonction(stMsg) && stMsg.wParam != VK_F2 && stMsg.wParam != VK_F4) return true;
    constexpr enCHAMP AVEC_TEXTE[] = {enCHAMP::Saisie, enCHAMP::Combo, enCHAMP::Compteur, enCHAMP::Table};
    return std::ranges::count(AVEC_TEXTE, eGenreChamp(stMsg.hwnd)) == 0;
}

// What is typed over a document is taken before a menu, the ribbon or a pane does anything: it is a step of its own.
void CFenetreHote::QuitteVue(HWND hPour)
{
    const CView* pclVue = GetActiveFrame()->GetActiveView();
    const HWND hVue = pclVue ? pclVue->m_hWnd : nullptr, hSaisie = ::GetFocus();
    // True when the message goes to the frame itself or to a child of it outside the view. A
    // dialog is not a child, so its messages do not take the focus from the field.
    const bool bAutour = hPour == m_hWnd || (::IsChild(m_hWnd, hPour) && hPour != hVue && !::IsChild(hVue, hPour));
    // Nothing to do unless a field inside the view has the keyboard. The loop below takes only
    // messages from WM_APP up, the private and registered ones, so waiting keys and clicks are not
    // handled out of turn.
    if (!bAutour || !::IsChild(hVue, hSaisie) || !bEstChamp(hSaisie)) return; // menus are changed there, too
    ::SetFocus(hVue);
    // The field tells its editor that it was left, and that one tells the view.
    for (const HWND h : {hSaisie, hVue})
        for (MSG st; ::IsWindow(h) && ::PeekMessageW(&st, h, WM_APP, 0xFFFF, PM_REMOVE);) ::DispatchMessageW(&st);
}

// What the ribbon is trying goes before anything else can change, save or undo it.
BOOL CFenetreHote::PreTranslateMessage(MSG* pMsg)
{
    switch (pMsg->message) {
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
    case WM_NCLBUTTONDOWN:
    case WM_COMMAND:
    case WM_CLOSE:
        // Only messages from the queue come by here. A command that is sent goes straight to
        // OnCommand, which calls QuitteVue for itself.
        m_clRuban.ArreteEssai();
        QuitteVue(pMsg->hwnd);
        break;
    default:
        break;
    }
    CMDIChildWnd* pclActif = bRaccourciDocument(*pMsg) ? MDIGetActive() : nullptr;
    // A message from inside the active child has already passed that child's PreTranslateMessage
    // on its way up the parents. Only those from elsewhere are handed to it, otherwise it would
    // see them twice.
    const bool bAilleurs = pclActif && !::IsChild(pclActif->m_hWnd, pMsg->hwnd);
    return (bAilleurs && pclActif->PreTranslateMessage(pMsg)) || CMDIFrameWnd::PreTranslateMessage(pMsg);
}

// Any -1 ends the creation of the window. The order counts: the sides must exist before panes are
// put on them, and the panes need their windows, because AjouteVolet is given the handles.
int CFenetreHote::OnCreate(CREATESTRUCTW* pstCreation)
{
    if (CMDIFrameWnd::OnCreate(pstCreation) == -1) return -1;
    if (!m_clStatut.Create(this) || !m_clRuban.Create(this)) return -1;
    m_clRuban.Lit(m_clHote.clGetReglages());
    for (CCoteVolets& clCote : m_tabCotes)
        if (!clCote.Create(this)) return -1;
    if (!m_clDocuments.Create(this) || !m_clChamps.Create(this) || !m_clAnalyse.Create(this) ||
        !m_clProjet.Create(this) || !m_clResultats.Create(this) || !m_clProprietes.Create(this) ||
        !m_clComparaison.Create(this) || !m_clImages.Create(this))
        return -1;
    m_clAnalyse.SetBarStyle(0);
    m_clStatut.FixeTexte(0, nullptr);
    // A pane is known by its menu command, with which MontreVolet, bVoletMontre and OnUpdateVolet
    // look it up on the sides.
    AjouteVolet(enCOTE::Gauche, {ID_HOTE_PROJET, sTexteHote(TEXTESHELL_PROJET), m_clProjet.m_hWnd, true});
    AjouteVolet(enCOTE::Gauche, {ID_HOTE_CHAMPS, sTexteHote(TEXTESHELL_CHAMPS), m_clChamps.m_hWnd, true});
    AjouteVolet(enCOTE::Droite, {ID_HOTE_PROPRIETES, sTexteHote(TEXTESHELL_PROPRIETES), m_clProprietes.m_hWnd, true});
    AjouteVolet(enCOTE::Droite, {ID_HOTE_ANALYSE, sTexteHote(TEXTEANALYSE_TITRE), m_clAnalyse.m_hWnd});
    AjouteVolet(enCOTE::Droite, {ID_HOTE_IMAGES, sTexteHote(TEXTESHELL_IMAGES), m_clImages.m_hWnd});
    AjouteVolet(enCOTE::Bas, {ID_HOTE_RESULTATS, sTexteHote(TEXTESHELL_RESULTATS), m_clResultats.m_hWnd});
    AjouteVolet(enCOTE::Bas, {ID_HOTE_COMPARAISON, sTexteHote(TEXTEOUTILS_COMPARAISON), m_clComparaison.m_hWnd});
    // After the panes are added, so that the saved layout finds them. MontreModules reads it once
    // more for those of the modules.
    for (CCoteVolets& clCote : m_tabCotes) clCote.Lit(m_clHote.clGetReglages());
    // Idle turns follow what others do, also while the user only looks on.
    constexpr UINT TIMER_REGARD = 1, DELAI_REGARD = 2000;
    // The message map has no handler for the timer: its message wakes the loop every two seconds,
    // and the idle turn that follows runs OnIdleStatut.
    if (!m_clHote.bSousAutomate()) SetTimer(TIMER_REGARD, DELAI_REGARD);
    return 0;
}

// Icons last: what updates the commands may add items.
void CFenetreHote::OnInitMenuPopup(CMenu* pclMenu, UINT nIndice, BOOL bSysteme)
{
    CMDIFrameWnd::OnInitMenuPopup(pclMenu, nIndice, bSysteme);
    if (pclMenu && !bSysteme) MetIconesMenu(*pclMenu);
}

// Editors read the colours of the program again.
void CFenetreHote::OnSysColorChange()
{
    CMDIFrameWnd::OnSysColorChange();
    // Without the notification service nobody is told, and the base class has done its part.
    if (auto* pcl = nAppelleApplicationHote<IServiceNotificationHote>(SERVICE_NOTIFICATIONS))
        pcl->DiffuseEvenement({.ullCode = EVENEMENT_ENVIRONNEMENT, .dwSousCode = SOUSCODE_APPARENCE});
}

void CFenetreHote::OnClose()
{
    // Written while the panes and the window still exist, since the base class destroys them. If
    // bTermineEnregistrement refuses, the window stays open and only the settings have been
    // written.
    for (const CCoteVolets& clCote : m_tabCotes) clCote.Ecrit(m_clHote.clGetReglages());
    m_clRuban.Ecrit(m_clHote.clGetReglages());
    WINDOWPLACEMENT st{};
    // Windows needs the length set before the call. Place accepts the bytes only if their number
    // equals this size.
    st.length = sizeof st;
    if (GetWindowPlacement(&st)) {
        const auto* p = reinterpret_cast<const BYTE*>(&st);
        m_clHote.clGetReglages().Ecrit(s_pszPLACE, nullptr, std::vector<BYTE>(p, p + sizeof st));
    }
    if (m_clHote.bTermineEnregistrement()) CMDIFrameWnd::OnClose();
}

// Among the files, above the last group.
void CFenetreHote::MontreOptions(const CModuleHote& clModule)
{
    const CMenu* pclFichier = clModule.nGetCommandeOptions() ? GetMenu()->GetSubMenu(0) : nullptr;
    if (!pclFichier) return;
    // The last group is taken to be a separator and one item. With 10 items that separator is at
    // 8: the options go in at 8, then a new separator at 8 pushes them to 9, which gives
    // separator, options, separator, last item. The insertions below are therefore in reverse
    // order.
    const UINT nPosition = pclFichier->GetMenuItemCount() - 2;
    const std::u16string sTexte = clModule.sGetTexteOptions();
    ::InsertMenuW(pclFichier->m_hMenu, nPosition, MF_BYPOSITION, clModule.nGetCommandeOptions(), sTexte.c_str());
    ::InsertMenuW(pclFichier->m_hMenu, nPosition, MF_BYPOSITION | MF_SEPARATOR, 0, nullptr);
}

void CFenetreHote::MontreModules()
{
    for (const auto& pclModule : CApplicationHote::clGet().clGetModules().tabGetModules()) {
        MontreOptions(*pclModule);
        for (const CModuleHote::stCREATION& st : pclModule->tabGetCreations())
            m_clChamps.Ajoute(pclModule->nGetTitreBoutons(), st.sFamille, st.nCommande, st.sNom);
        for (const UINT nCommande : pclModule->tabGetBoutons()) {
            // A command of 0 has no text and, like one with an empty name, gives no button.
            const std::u16string sNom = nCommande ? sNomBouton(pclModule->sGetTexte(nCommande)) : std::u16string();
            if (!sNom.empty())
                m_clChamps.Ajoute(pclModule->nGetTitreBoutons(), sTexteHote(TEXTEHOTE_OUTILS), nCommande, sNom);
        }
    }
    // The layout read in OnCreate could not place panes that did not exist yet.
    if (!m_tabVoletsModules.empty())
        for (CCoteVolets& clCote : m_tabCotes) clCote.Lit(m_clHote.clGetReglages());
    // The first module that has hands for the ribbon fills it.
    constexpr int MANIPULATEUR_RUBAN = 24;
    for (const auto& pclModule : m_clHote.clGetModules().tabGetModules()) {
        IModuleEditeur* pcl = pclModule->pGetModule();
        void* pManip = pcl ? pcl->pGetObjetParCode(MANIPULATEUR_RUBAN) : nullptr;
        if (!pManip) continue;
        // The pointer comes as void*, so the module must have made it from an IManipRubanEditeur
        // pointer: the cast cannot adjust it.
        m_clRuban.Construit(m_clHote.clGetRuban(),
                            CTReference<IManipRubanEditeur>::Adopte(static_cast<IManipRubanEditeur*>(pManip)));
        break;
    }
    RecalcLayout();
}

// Shows the editor's name, its buttons, its panes of the ribbon, and what it offers to do.
void CFenetreHote::FixeEditeur(const stEDITEURACTIF& st)
{
    // The former state is kept for comparison, so that the title and the tasks are rebuilt only
    // when they change. An empty st, as OnIdleStatut passes it, takes the editor's name out of the
    // title.
    const stEDITEURACTIF stAvant = std::exchange(m_stEditeur, st);
    if (stAvant.sNom != st.sNom) FixeTitre(m_sTitre);
    m_clChamps.FixeEditeur(st.nBoutons);
    m_clRuban.clGetModele().FixeEditeur(st.nBoutons);
    if (stAvant.nTaches == st.nTaches) return;
    // Any module can offer tasks for this editor, so all are asked, in the order in which they are
    // loaded.
    std::vector<stTACHEDOCUMENT> tabTaches;
    for (const auto& pclModule : m_clHote.clGetModules().tabGetModules())
        for (const stTACHE& stTache : pclModule->tabGetTaches(st.nTaches))
            tabTaches.push_back({stTache.nCommande, pclModule->sGetTexte(stTache.nTitre)});
    m_clDocuments.FixeTaches(m_clHote.sGetTexteModules(st.nTaches), std::move(tabTaches));
}

// ---- Panes and windows ----------------------------------------------------------------------------------------------

void CFenetreHote::MontreVolet(UINT nCommande, bool bMontre)
{
    for (CCoteVolets& clCote : m_tabCotes)
        if (clCote.pCherche(nCommande)) clCote.Montre(nCommande, bMontre);
    // Shown with current content at once, not only after the next idle turn.
    if (bMontre && nCommande == ID_HOTE_ANALYSE) m_clAnalyse.Actualise();
}

bool CFenetreHote::bAjouteVoletModule(const stVOLETANCRE& st)
{
    // The command is the first one plus the position in m_tabVoletsModules: the third pane gets
    // the first plus 2. nGetVoletModule and OnUpdateVolet count back the same way, so panes must
    // not be removed or reordered.
    const UINT nCommande = ID_HOTE_PREMIERVOLETMODULE + static_cast<UINT>(m_tabVoletsModules.size());
    auto pclVolet = std::make_unique<CVoletModule>(st);
    // False when the range of commands is used up or the window cannot be created. Nothing was
    // added then, and the next pane gets the same number.
    if (nCommande > ID_HOTE_DERNIERVOLET || !pclVolet->Create(this)) return false;
    // A side other than left or bottom means right.
    const enCOTE eCote = st.eCote == COTEVOLET_GAUCHE ? enCOTE::Gauche
                         : st.eCote == COTEVOLET_BAS  ? enCOTE::Bas
                                                      : enCOTE::Droite;
    // The side gets the handle, while the vector owns the object and keeps it alive.
    AjouteVolet(eCote, {nCommande, st.sTitre, pclVolet->m_hWnd});
    m_tabVoletsModules.push_back(std::move(pclVolet));
    return true;
}

// Returns 0 when no module pane has this identifier.
UINT CFenetreHote::nGetVoletModule(UINT nIdentifiant) const
{
    const auto it = std::ranges::find_if(m_tabVoletsModules,
                                         [=](const auto& pcl) { return pcl->stGet().nIdentifiant == nIdentifiant; });
    return it == m_tabVoletsModules.end()
               ? 0
               : ID_HOTE_PREMIERVOLETMODULE + static_cast<UINT>(it - m_tabVoletsModules.begin());
}

// The editor's dialogs for all controls of the project: what their menus do by themselves, and how they move.
void CFenetreHote::OnReglagesProjet(UINT nCommande)
{
    CEnvironnementHote& clEnvironnement = m_clHote.clGetEnvironnement();
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!pclEditeur || !clEnvironnement.pGetProjetCourant()) return;
    // One flag chooses both the settings file and the dialog. Another command added to the message
    // map for this handler would open the dialog for what controls do by themselves.
    const bool bAnimations = nCommande == ID_HOTE_ANIMATIONS;
    const char16_t* pszFichier = bAnimations ? REGLAGES_ANIMATIONS : REGLAGES_FONCTIONNALITES;
    // Passed on to be run by bChangeReglagesProjet, which hands it the settings to edit. It
    // captures local variables by reference, so it must not outlive this call.
    const auto Change = [&](CKXBuffer& clReglages) {
        return bAnimations ? pclEditeur->bOuvreAnimationsProjet(clReglages, m_hWnd)
                           : pclEditeur->bOuvreFonctionnalitesProjet(clReglages, m_hWnd);
    };
    if (_CXErrorModule355 clErreur; !clEnvironnement.bChangeReglagesProjet(pszFichier, Change, clErreur))
        m_clHote.AfficheErreur(clErreur);
}

void CFenetreHote::OnUpdateReglagesProjet(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(m_clHote.clGetEnvironnement().pGetProjetCourant() != nullptr);
}

// Saving keeps what was there before.
void CFenetreHote::OnCopieSecours()
{
    CReglagesHote& clReglages = m_clHote.clGetReglages();
    // Turns the setting over. One that was never written counts as off, here and in the check
    // mark, so both defaults must stay equal.
    clReglages.Ecrit(REGLAGE_COPIESECOURS, nullptr, clReglages.nLitEntier(REGLAGE_COPIESECOURS, 0) ? 0 : 1);
}
void CFenetreHote::OnUpdateCopieSecours(CCmdUI* pCmdUI)
{
    pCmdUI->SetCheck(m_clHote.clGetReglages().nLitEntier(REGLAGE_COPIESECOURS, 0) != 0);
}

bool CFenetreHote::bVoletMontre(UINT nCommande) const
{
    // Also false for a pane that is on no side.
    return std::ranges::any_of(m_tabCotes, [=](const CCoteVolets& clCote) {
        const CCoteVolets::stVOLET* pst = clCote.pCherche(nCommande);
        return pst && pst->bOuvert;
    });
}

void CFenetreHote::OnUpdateVolet(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(std::ranges::any_of(
        m_tabCotes, [=](const CCoteVolets& clCote) { return clCote.pCherche(pCmdUI->m_nID) != nullptr; }));
    pCmdUI->SetCheck(bVoletMontre(pCmdUI->m_nID));
    // Modules declare theirs in whatever order, and not all in each edition.
    if (pCmdUI->m_nID < ID_HOTE_PREMIERVOLETMODULE) return;
    // With two module panes, the items at 0 and 1 get their titles and the one at 2 is removed.
    // MFC's loop over the menu sees the smaller number of items after the handler and corrects its
    // index, so no item is skipped. Outside a menu there is nothing to remove.
    if (const std::size_t n = pCmdUI->m_nID - ID_HOTE_PREMIERVOLETMODULE; n < m_tabVoletsModules.size())
        pCmdUI->SetText(m_tabVoletsModules[n]->stGet().sTitre.c_str());
    else if (pCmdUI->m_pMenu)
        pCmdUI->m_pMenu->RemoveMenu(pCmdUI->m_nIndex, MF_BYPOSITION);
}

void CFenetreHote::OnFenetre(UINT nCommande)
{
    // The tab may be gone since the menu was filled, so the index is checked. FromHandlePermanent
    // gives the existing window object, not a temporary one.
    if (const int n = static_cast<int>(nCommande - ID_HOTE_PREMIEREFENETRE); n < m_clDocuments.nGetNbOnglets())
        MDIActivate(CWnd::FromHandlePermanent(m_clDocuments.hGetFenetre(n)));
}

// Open windows stand last in their menu, which is filled anew through the first of them each time that it opens.
void CFenetreHote::OnUpdateListeFenetres(CCmdUI* pCmdUI)
{
    const int nFenetre = static_cast<int>(pCmdUI->m_nID - ID_HOTE_PREMIEREFENETRE);
    const int nNombre = std::min<int>(m_clDocuments.nGetNbOnglets(), ID_HOTE_DERNIEREFENETRE - ID_HOTE_PREMIEREFENETRE);
    // Only the first item rebuilds the list. With it at index 5 and three windows open, the items
    // from 6 up are removed, windows 1 and 2 become items 6 and 7, and m_nIndexMax becomes 8.
    if (CMenu* pclMenu = pCmdUI->m_pMenu; pclMenu && nFenetre == 0) {
        while (pclMenu->GetMenuItemCount() > pCmdUI->m_nIndex + 1)
            pclMenu->RemoveMenu(pCmdUI->m_nIndex + 1, MF_BYPOSITION);
        pCmdUI->SetText((nNombre ? m_clDocuments.sGetTitre(0) : sTexteHote(TEXTESHELL_AUCUNEFENETRE)).c_str());
        for (int i = 1; i < nNombre; i++)
            pclMenu->AppendMenu(MF_STRING, ID_HOTE_PREMIEREFENETRE + i, m_clDocuments.sGetTitre(i).c_str());
        // MFC's loop runs up to this value, so the items just appended are updated in the same
        // pass.
        pCmdUI->m_nIndexMax = pclMenu->GetMenuItemCount();
    }
    const CMDIChildWnd* pclActif = MDIGetActive();
    // With no window open, the first item shows the text for that and is disabled, as 0 < 0 is
    // false.
    pCmdUI->Enable(nFenetre < nNombre);
    pCmdUI->SetRadio(nFenetre < nNombre && pclActif && m_clDocuments.hGetFenetre(nFenetre) == pclActif->m_hWnd);
}

void CFenetreHote::OnUpdateRecherche(CCmdUI* pCmdUI) { pCmdUI->Enable(CApplicationHote::pGetProjet() != nullptr); }

void CFenetreHote::OnConfiguration(UINT nCommande)
{
    // The offset in the command range is the index of the configuration, as OnUpdateConfigurations
    // numbers the items.
    if (CProjetHote* pclProjet = CApplicationHote::pGetProjet())
        pclProjet->bFixeConfigurationCourante(static_cast<int>(nCommande - ID_HOTE_CONFIGURATION));
}

// The menu is filled anew through its first item each time that it opens.
void CFenetreHote::OnUpdateConfigurations(CCmdUI* pCmdUI)
{
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    const int nConfiguration = static_cast<int>(pCmdUI->m_nID - ID_HOTE_CONFIGURATION);
    // MFC also calls this for the item that opens the submenu, with the ID of the submenu's first
    // item. m_pSubMenu is then set and m_pMenu is the parent menu, which must not be emptied.
    if (CMenu* pclMenu = pCmdUI->m_pSubMenu ? nullptr : pCmdUI->m_pMenu; pclMenu && pCmdUI->m_nIndex == 0 && pclProjet)
    {
        // The result of RemoveMenu is tested too, otherwise a failure would loop for ever.
        while (pclMenu->GetMenuItemCount() > 0 && pclMenu->RemoveMenu(0, MF_BYPOSITION)) {
        }
        // Configurations beyond the command range are left out; the 1 counts the last command as
        // usable.
        const UINT nNb = std::min(static_cast<UINT>(pclProjet->nGetNbConfigurations()),
                                  ID_HOTE_DERNIERECONFIGURATION - ID_HOTE_CONFIGURATION + 1);
        for (UINT i = 0; i < nNb; ++i)
            pclMenu->InsertMenu(i, MF_BYPOSITION, ID_HOTE_CONFIGURATION + i,
                                pclProjet->sGetNomConfiguration(static_cast<int>(i)).c_str());
        // The loop of MFC has to end at the new number of items, which may be more or fewer than
        // before.
        pCmdUI->m_nIndexMax = nNb;
    }
    pCmdUI->Enable(pclProjet && nConfiguration < pclProjet->nGetNbConfigurations());
    pCmdUI->SetRadio(pclProjet && nConfiguration == pclProjet->nGetConfigurationCourante());
}

// Whether the view or its document would run it now.
static bool bPourDocument(CView& clVue, UINT nCommande)
{
    // Stands in for a menu item: it records whether the command is enabled and changes nothing on
    // the screen.
    struct stETAT : CCmdUI
    {
        // m_bEnableChanged must be set here. Without it DoUpdate takes the command for unanswered
        // and enables it whenever a handler exists, which would undo a refusal.
        void Enable(BOOL bOn) override { m_bEnableChanged = TRUE, bPermise = bOn; }
        void SetCheck(int) override {}
        void SetRadio(BOOL) override {}
        void SetText(LPCWSTR) override {}
        bool bPermise = true;
    } stEtat;
    stEtat.m_nID = nCommande;
    stEtat.DoUpdate(&clVue, TRUE);
    return stEtat.bPermise;
}

// Macros hold what the user does to documents.
BOOL CFenetreHote::OnCommand(WPARAM wParam, LPARAM lParam)
{
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_clHote.pGetEnregistreurMacro());
    const UINT nCommande = LOWORD(wParam);
    // An lParam of 0 means a menu or a shortcut, otherwise it is the handle of the control that
    // notifies. Text typed in a pane is taken first, then text typed over the document, so the
    // command finds both.
    if (!lParam) {
        OnTermineSaisie(0, 0);
        QuitteVue(m_hWnd);
    }
    const auto fLance = [&] { return CMDIFrameWnd::OnCommand(wParam, lParam); };
    if (lParam || !clMacro.bEnregistre()) return fLance();
    CView* pclVue = GetActiveFrame()->GetActiveView();
    AFX_CMDHANDLERINFO stInfo;
    // With stInfo given, OnCmdMsg only looks for a handler and does not run it. The view also asks
    // its document.
    const bool bDocument = pclVue && pclVue->OnCmdMsg(nCommande, CN_COMMAND, nullptr, &stInfo);
    // Recorded only if the view or its document handles the command and has it enabled; those of
    // the frame run unrecorded. The recorder gets fLance instead of it being called here, so that
    // the command does not run twice.
    return bDocument && bPourDocument(*pclVue, nCommande) ? clMacro.bSuitCommande(nCommande, fLance) : fLance();
}

// Calls the function in lParam on the window's thread, with wParam as its argument. When the
// message is posted, what wParam points to must live until then.
LRESULT CFenetreHote::OnAppelle(WPARAM wParam, LPARAM pfn)
{
    if (pfn) reinterpret_cast<void (*)(WPARAM)>(pfn)(wParam);
    return 0;
}

LRESULT CFenetreHote::OnTermineSaisie(WPARAM, LPARAM)
{
    const HWND hChamp = ::GetFocus();
    // Only for fields in panes or the ribbon. Those inside the MDI client belong to documents,
    // which QuitteVue deals with.
    if (!bEstChamp(hChamp) || !::IsChild(m_hWnd, hChamp) || ::IsChild(m_hWndMDIClient, hChamp)) return 0;
    // Asked before the focus goes, since a field that edits in place may be destroyed when it
    // loses it.
    const HWND hVolet = ::GetParent(hChamp);
    ::SetFocus(nullptr);
    for (MSG st; ::IsWindow(hChamp) && ::PeekMessageW(&st, hChamp, WM_APP, 0xFFFF, PM_REMOVE);) // hChamp tells its pane
        ::DispatchMessageW(&st);
    // If nobody took the focus meanwhile, it goes back to the field, or to its pane when the field
    // is gone.
    if (!::GetFocus()) ::SetFocus(::IsWindow(hChamp) ? hChamp : hVolet);
    return 0;
}

// A view that can be zoomed, but shows no zoom by itself.
static void AjouteBoiteZoom(CFrameWnd& clCadre, std::vector<CStatutHote::stVOLET>& tabVolets)
{
    constexpr int LARGEUR = 80;
    AFX_CMDHANDLERINFO stInfo;
    // Only asks whether something on the frame's command route, its active view included, handles
    // the zoom; nothing is run.
    if (!clCadre.OnCmdMsg(CStatutHote::COMMANDE_ZOOM, CN_COMMAND, nullptr, &stInfo)) return;
    const auto& clHote = *static_cast<const CApplicationHote*>(AfxGetApp());
    tabVolets.push_back({CStatutHote::COMMANDE_ZOOM, clHote.sGetTexteModules(CStatutHote::VOLET_ZOOM), LARGEUR});
}

// The panes of the status line are those of the active view's class.
LRESULT CFenetreHote::OnIdleStatut(WPARAM, LPARAM)
{
    m_clDocuments.Actualise();
    m_clAnalyse.Actualise();
    const CView* pclVue = GetActiveFrame()->GetActiveView();
    const CRuntimeClass* pclClasse = pclVue ? pclVue->GetRuntimeClass() : nullptr;
    // pclVue is compared with a class, not with a view. When another kind of view is in front, or
    // none, the editor's name, buttons and tasks are withdrawn.
    if (m_stEditeur.pclVue && m_stEditeur.pclVue != pclClasse) FixeEditeur({});
    // Going between two windows of the same class changes nothing here, so the panes are not
    // rebuilt at each idle turn.
    if (std::exchange(m_pclVueStatut, pclClasse) != pclClasse) {
        std::vector<CStatutHote::stVOLET> tabVolets;
        if (pclVue) tabVolets.push_back({STATUT_LANGUE});
        for (const auto& pclModule : CApplicationHote::clGet().clGetModules().tabGetModules())
            for (const stINDICATEUR& st : pclModule->tabGetIndicateurs(pclClasse))
                if (st.nLargeur > 0) tabVolets.push_back({st.nTexte, pclModule->sGetTexte(st.nTexte), st.nLargeur});
        // A module may have declared a zoom pane of its own, and then no second one is added.
        if (pclVue && !std::ranges::count(tabVolets, CStatutHote::VOLET_ZOOM, &CStatutHote::stVOLET::nCommande))
            AjouteBoiteZoom(*GetActiveFrame(), tabVolets);
        m_clStatut.FixeVolets(tabVolets);
    }
    return 0;
}
