/*
 * Builds the ribbon's panes from the host's and the editor's descriptions, keeps the state of
 * their buttons and carries out clicks. Construit gathers panes, groups and buttons; Active
 * completes a pane when it first comes to the front, bActualise then refreshes it, and bExecute
 * relies on the states found there. A pane with a negative code isn't the editor's, and the editor
 * isn't asked about it. Work that looks up controls by name is done inside a CDansVolet.
 */
#include "platform/host/ribbon/ribbon_model.h"

#include "base/ui/command_state_probe.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/shell/command_icons.h"
#include "platform/language/dialogs/runtime_objects.h"
#include "platform/language/interface/engine.h"
#include "platform/language/runtime/data_library.h"
#include "platform/language/runtime/executor.h"
#include "platform/mfc/doc.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <utility>

namespace {
constexpr int ELEMENT_HOTE = 1, ELEMENT_EDITEUR = 2; // of the product's library
constexpr UINT ID_STATUT_ZOOM = 33829, MENU_HOTE = 129;
constexpr int FORME_HAUTE = 100;

// The number that a name ends with: "WMCOMMAND_ID_EDIT_CUT_57635".
UINT nCommandeDuNom(const std::u16string& sNom)
{
    // Zero means "no command" throughout the model; names of another kind, or without an
    // underscore, end up there too.
    if (!sNom.starts_with(u"WM")) return 0;
    const std::size_t n = sNom.rfind(u'_');
    return n == sNom.npos ? 0 : static_cast<UINT>(nEntier32De(sNom.substr(n + 1)));
}

bool bDocumentOuvert()
{
    auto* pclCadre = dynamic_cast<CFrameWnd*>(AfxGetMainWnd());
    return pclCadre && pclCadre->GetActiveFrame()->GetActiveView();
}

// Whether anybody would run the command. Without an editor nobody can tell.
bool bCommandeConnue(UINT nCommande)
{
    // With a handler info to fill, OnCmdMsg only looks for a handler and doesn't call it.
    AFX_CMDHANDLERINFO stInfo;
    return AfxGetMainWnd()->OnCmdMsg(nCommande, CN_COMMAND, nullptr, &stInfo);
}

// What the command targets say of a command.
struct stETAT : CCmdUI
{
    explicit stETAT(UINT nCommande)
    {
        m_nID = nCommande;
        // Runs the whole update at once, so the answers are in the fields when the constructor
        // ends. TRUE disables a command that has no handler.
        DoUpdate(AfxGetMainWnd(), TRUE);
    }
    void Enable(BOOL bOn) override
    {
        bPossible = bOn;
        // Tells DoUpdate that a handler has decided; otherwise it would set the state again from
        // whether a handler exists.
        m_bEnableChanged = TRUE;
    }
    void SetCheck(int n) override { nCoche = n; }
    void SetRadio(BOOL bOn) override { nCoche = bOn != 0; }
    void SetText(LPCWSTR psz) override { sTexte = psz; }

    bool bPossible = true;
    int nCoche = 0;
    std::u16string sTexte;
};
} // namespace

bool stGROUPERUBAN::bVisible() const { return std::ranges::any_of(tabBoutons, &stBOUTONRUBAN::bVisible); }

// Such groups come and go with the state of their first button, see bActualise.
bool stGROUPERUBAN::bContextuel() const { return sNom.starts_with(u"FEN_Rgp_Contextuel") || sNom == u"FEN_Rgp_Style"; }

// While it lives, the names of controls are those of the pane's window.
class CModeleRuban::CDansVolet
{
public:
    CDansVolet(const CModeleRuban& cl, const CVoletRubanHote& clVolet)
        : m_clVolets(*cl.m_clVolets),
          m_pAvant(m_clVolets.ModifieContexteElement(static_cast<CElementDialogue*>(clVolet.m_pclFenetre)))
    {
    }
    ~CDansVolet() { m_clVolets.RestaureContexteElement(m_pAvant); }
    CDansVolet(const CDansVolet&) = delete;
    CDansVolet& operator=(const CDansVolet&) = delete;

private:
    // Has to stay before m_pAvant: members are initialised in the order of declaration, and the
    // initialiser of m_pAvant calls through this one.
    IVoletsRubanEditeur& m_clVolets;
    void* m_pAvant;
};

// ---- Building -------------------------------------------------------------------------------------------------------

void CModeleRuban::Vide()
{
    // The panes go first, since their groups and buttons hold plain pointers to fields of the
    // ribbon.
    m_tabVolets.clear();
    m_clRuban = nullptr;
    m_clManip = nullptr;
    m_clVolets = nullptr;
}

// The program's own window has the ribbon; the editor's panes move into it.
void CModeleRuban::Construit(CTReference<IVoletsRubanEditeur> clVolets, CTReference<IManipRubanEditeur> clManip)
{
    Vide();
    m_clVolets = std::move(clVolets);
    m_clManip = std::move(clManip);
    auto* pclPasserelle = static_cast<IPasserelleLangage*>(pGetPasserelleLangage());
    IBibliothequeDonnees* pclDonnees = clGetBibliotheques().pOuvre(1, 0, 22, 1, u"VMData", 0, nullptr);
    CXYBuffer clOctets;
    const IObjetLangage::CRef clFenetre = pclPasserelle->clCree(GENREOBJET_FENETRE);
    // Any failure leaves a model without panes and with a null m_clRuban, which the other methods
    // have to allow for.
    if (!m_clManip || !m_clVolets || !pclDonnees || pclDonnees->nLitElement(ELEMENT_HOTE, clOctets) != 0 ||
        !pclPasserelle->bCharge(*clFenetre, clOctets.pGetDonnees(), clOctets.nGetLongueur()))
        return;
    m_clRuban = clFenetre->clGetEnfant(0);
    // This changes the number of panes, so the loop below asks for it afresh and meets the
    // inserted ones too.
    m_clManip->nInsereVoletsVMData(m_clRuban.pclGet(), m_clRuban->nGetNbVolets(), ELEMENT_EDITEUR);

    for (int i = 0; i < m_clRuban->nGetNbVolets(); i++) {
        CVoletRubanHote& clVolet = m_tabVolets.emplace_back();
        const IObjetLangage::CRef clObjet = m_clRuban->clGetVolet(i);
        const auto& clPane = static_cast<CObjetDialogue&>(*clObjet);
        clVolet.m_sTitre = clPane.sGetTitre();
        clVolet.m_pclFenetre = clPane.pclGetFenetreDialogue();
        // The name of the window tells the editor's panes from the host's. Their codes count from
        // 0, their numbers from 1: number 3 becomes code 2.
        if (clVolet.m_pclFenetre->sNom() == m_clVolets->pszGetNomRuban())
            clVolet.m_nCode = clPane.nGetNumeroVolet() - 1;
        // A button joins the group added last, so each group has to be reported before its
        // buttons.
        m_clManip->ParcourtVolet(
            m_clRuban.pclGet(), i,
            [](void* p, const CXYString&, int nType, IObjetLangage& clObjet) {
                auto& cl = *static_cast<CVoletRubanHote*>(p);
                CChampDialogue& clChamp = *static_cast<CObjetDialogue&>(clObjet).pclGetChamp();
                if (nType == GENREOBJET_GROUPERUBAN)
                    cl.m_tabGroupes.push_back({&clChamp, clChamp.sNom(), clChamp.sTitre()});
                else
                    cl.m_tabGroupes.back().tabBoutons.push_back({&clChamp, clChamp.sNom(), clChamp.sTitre()});
            },
            &clVolet, true);
    }
}

bool CModeleRuban::bDisponible(const CVoletRubanHote& cl) const
{
    if (cl.m_nCode < 0) return true;
    // Without an editor, or with one that the interface doesn't handle, its panes aren't there,
    // and bVoletDisponible isn't called.
    const bool bEditeur = m_nEditeur && m_clVolets->bGereIdentifiant(static_cast<int>(m_nEditeur));
    return bEditeur && bDocumentOuvert() && m_clVolets->bVoletDisponible(cl.m_nCode);
}

// What only the editor knows of a button is asked when its pane is first in front.
void CModeleRuban::Prepare(CVoletRubanHote& clVolet, stBOUTONRUBAN& st)
{
    const stDESCCHAMP& stDesc = st.pclChamp->stGetDescription();
    const CObjetDialogue clObjet(clVolet.m_pclFenetre->shared_from_this(), st.pclChamp);
    st.nCommande = nCommandeDuNom(st.sNom);
    st.bGalerie = clObjet.nGetType() == GENREOBJET_FENETREINTERNE;
    st.bGrand = clObjet.stGetStyle().nForme == FORME_HAUTE;
    st.sIcone = stDesc.sGetMot(u"icon");
    st.sAction = stDesc.sGetMot(u"run");
    st.sBulle = sTexteDe(st.pclChamp->clLit(PROP_BULLE, 0));
    // With neither a command in its name nor an action, such a button has nothing to run, so a
    // click anywhere on it opens what it has.
    st.bOuvreToujours = !st.sNom.starts_with(u"WMCOMMAND") && st.sAction.empty();
    if (st.bGalerie) return;

    auto pclMenu = std::make_unique<CSubMenuEx>();
    // The host's own menu, found by the button's name, goes before the editor's, which is asked
    // only where there is none.
    const int nSousMenu = pclMenu->LoadMenu(MENU_HOTE) ? pclMenu->nChercheSousMenu(st.sNom.c_str()) : -1;
    if (nSousMenu < 0 || !pclMenu->bSelectionneSousMenu(nSousMenu)) {
        pclMenu = std::make_unique<CSubMenuEx>();
        if (!m_clVolets->bGetMenuBouton(clVolet.m_nCode, st.sNom.c_str(), *pclMenu)) pclMenu.reset();
    }
    if (pclMenu) {
        FusionneMenus(*pclMenu);
        st.pclMenu = std::move(pclMenu);
        return;
    }
    // Opened only to learn whether there is one, and let go at once; bExecute asks for a new one
    // at each click. Buttons with a menu never get here.
    const CTReference<IPopupKSBarreBouton> clPopup = clGetPopup(clVolet, st);
    st.bPopup = static_cast<bool>(clPopup);
}

// Some items only say where the editor puts a menu that several places share.
void CModeleRuban::FusionneMenus(CMenu& clMenu) const
{
    constexpr std::u16string_view FUSION = u"FUSION_";
    // From the last to the first: deleting and merging shift only the items behind, so the
    // positions still to be visited stay right.
    for (int i = static_cast<int>(clMenu.GetMenuItemCount()) - 1; i >= 0; i--) {
        CString clTexte;
        clMenu.GetMenuString(static_cast<UINT>(i), clTexte, MF_BYPOSITION);
        if (!std::u16string_view(clTexte.GetString()).starts_with(FUSION)) continue;
        clMenu.DeleteMenu(static_cast<UINT>(i), MF_BYPOSITION);
        // The shared menu takes the very position that the marker had, and the marker's text says
        // which one.
        m_clVolets->nFusionneMenu(clMenu, clTexte.GetString(), i);
    }
}

CTReference<IPopupKSBarreBouton> CModeleRuban::clGetPopup(const CVoletRubanHote& clVolet, const stBOUTONRUBAN& st)
{
    if (clVolet.m_nCode < 0) return nullptr;
    return CTReference<IPopupKSBarreBouton>::Adopte(
        m_clVolets->pOuvrePopupBouton(clVolet.m_nCode, st.sNom.c_str(), st.nCommande));
}

void CModeleRuban::Active(CVoletRubanHote& cl)
{
    const CDansVolet clDans(*this, cl);
    // The mark is set before the work, so the preparation isn't started twice. The editor's
    // InitialiseVolet comes once all buttons are prepared, and before the first ActiveVolet.
    if (!std::exchange(cl.m_bInitialise, true)) {
        for (stGROUPERUBAN& stGroupe : cl.m_tabGroupes)
            for (stBOUTONRUBAN& st : stGroupe.tabBoutons) Prepare(cl, st);
        if (cl.m_nCode >= 0) m_clVolets->InitialiseVolet(cl.m_nCode);
    }
    if (cl.m_nCode >= 0) m_clVolets->ActiveVolet(cl.m_nCode);
}

void CModeleRuban::Evenement(const CVoletRubanHote& cl, int nEvenement)
{
    if (cl.m_nCode < 0) return;
    const CDansVolet clDans(*this, cl);
    m_clVolets->EvenementVolet(cl.m_nCode, nEvenement, 0, 0);
}

void CModeleRuban::FinVolet(const CVoletRubanHote& cl)
{
    if (cl.m_nCode >= 0) m_clVolets->FinVolet(cl.m_nCode);
}

// The editor's hands choose the pane on which the button stands, as its window tells: the answer is its index.
int CModeleRuban::nVoletDuBouton(HWND hBarre, const std::u16string& sBouton)
{
    if (m_tabVolets.empty() || !m_clManip) return -1;
    const CDansVolet clDans(*this, m_tabVolets.back()); // whence the ribbon's own window is found, too
    if (!m_clManip->bMontreChampRuban(hBarre, sBouton.c_str(), {})) return -1;
    // The ribbon's value counts panes from 1, so 3 gives index 2, and 0 gives -1 like a failure.
    return nLitValeurChamp(m_clRuban->sGetNom()) - 1;
}

IPorteurVivant* CModeleRuban::pGetPorteur() const
{
    // Null until Construit has succeeded, and again after Vide.
    return m_clRuban ? pclGetPorteur(*static_cast<CObjetDialogue&>(*m_clRuban).pclGetChamp()) : nullptr;
}

// ---- States ---------------------------------------------------------------------------------------------------------

// A button is there when something stands behind it, and enabled when that can run or open now.
bool CModeleRuban::bActualiseBouton(stBOUTONRUBAN& st) const
{
    // Copies, not references, so the comparison at the end sees what this call has changed and the
    // caller knows whether to lay out or paint again.
    const auto tabAvant = std::tuple(st.bVisible, st.bActif, st.nCoche, st.sTexte, st.sRaison);
    const bool bPermis = st.pclChamp->nGetEtat() == ETAT_ACTIF;
    // Once known, a button stays known. While it isn't, the question is put again each time, as a
    // handler may turn up later.
    if (!st.bConnu) st.bConnu = st.bGalerie || st.bOuvre() || !st.sAction.empty() || bCommandeConnue(st.nCommande);
    // Without an editor the unknown ones are shown all the same, since nobody can tell then.
    st.bVisible = (st.bConnu || !m_nEditeur) && st.pclChamp->bVisible();
    st.bActif = false;
    if (st.bGalerie) {
        st.bActif = true;
    } else {
        if (st.nCommande) {
            const stETAT stEtat(st.nCommande);
            st.bActif = stEtat.bPossible;
            st.nCoche = stEtat.nCoche;
            // A text that starts with a line break explains why the command can't run: "\nNothing
            // selected" is a reason, "100" isn't.
            const bool bRaison = !stEtat.bPossible && stEtat.sTexte.find_first_of(u"\r\n") == 0; // goes below the tip
            st.sRaison = bRaison ? stEtat.sTexte : std::u16string();
            // An empty answer leaves the last figure standing; "100" becomes "100 %".
            if (st.nCommande == ID_STATUT_ZOOM && !stEtat.sTexte.empty()) st.sTexte = stEtat.sTexte + u" %";
        }
        // Some commands say that they can always run, though what they act on isn't there.
        if (!st.bActif && st.pclMenu && bDocumentOuvert()) st.bActif = bMenuACommandeActive(*st.pclMenu);
        // For buttons without a command: a popup or a bare action is enough. One with a menu
        // depends on the line above, thus on an open document and an active command in that menu.
        if (!st.nCommande && (st.bPopup || (!st.sAction.empty() && !st.pclMenu))) st.bActif = true;
        // The field's own state has the last word, except for galleries, which stay active.
        st.bActif &= bPermis;
    }
    return tabAvant != std::tuple(st.bVisible, st.bActif, st.nCoche, st.sTexte, st.sRaison);
}

bool CModeleRuban::bActualise(CVoletRubanHote& cl)
{
    const CDansVolet clDans(*this, cl);
    // The editor goes first, as the buttons then read fields that it may just have changed.
    if (cl.m_nCode >= 0) m_clVolets->MajVolet(cl.m_nCode);
    bool bChange = false;
    for (stGROUPERUBAN& stGroupe : cl.m_tabGroupes) {
        // The |= calls bActualiseBouton for every button, even after a change was found; || would
        // skip the rest.
        for (stBOUTONRUBAN& st : stGroupe.tabBoutons) bChange |= bActualiseBouton(st);
        if (!stGroupe.bContextuel()) continue;
        // So a contextual group needs at least one button.
        const bool bUtile = stGroupe.tabBoutons.front().bActif; // the first button tells for all
        if (stGroupe.pclChamp->bVisible() == bUtile) continue;
        stGroupe.pclChamp->Ecrit(PROP_VISIBLE, 0, bUtile);
        // Once more, because bVisible was read before the group was shown or hidden.
        for (stBOUTONRUBAN& st : stGroupe.tabBoutons) bChange |= bActualiseBouton(st);
    }
    return bChange;
}

// ---- Clicks ---------------------------------------------------------------------------------------------------------

// A copy: some items make room for lists of what the window has now.
void CModeleRuban::OuvreMenu(const stBOUTONRUBAN& st, const RECT& rc) const
{
    CMenuEx clMenu;
    if (st.pclMenu && clMenu.CreatePopupMenu() && clMenu.bCopieMenu(*st.pclMenu, -1))
        nAfficheMenuContextuel(clMenu.m_hMenu, 0, rc.left, rc.bottom, AfxGetMainWnd());
}

// False means that nothing was started. Otherwise the order is: what drops down, if the click asks
// for it, then the action, then the command.
bool CModeleRuban::bExecute(CVoletRubanHote& clVolet, stBOUTONRUBAN& st, bool bFleche, const RECT& rc)
{
    if (!st.bVisible || !st.bActif) return false;
    // Asked anew, since bActif may be true only because of the menu. If the command can't run but
    // its menu has an active item, a click beside the arrow opens the menu too, provided there is
    // no action.
    const bool bCommande = st.nCommande && stETAT(st.nCommande).bPossible;
    const bool bOuvre = st.bOuvre() && (bFleche || st.bOuvreToujours || (!bCommande && st.sAction.empty()));
    if (bOuvre) {
        if (st.pclMenu) return OuvreMenu(st, rc), true;
        if (m_clPopupOuvert && m_clPopupOuvert->bOccupe()) return false;
        const CTReference<IPopupKSBarreBouton> clPopup = clGetPopup(clVolet, st);
        // A popup that is missing or has nothing to show still counts as a click dealt with.
        if (!clPopup || !clPopup->bCreePopup(AfxGetMainWnd()->m_hWnd)) return true;
        // nAffiche can run a message loop of its own, in which another popup may open. The one
        // before is kept and put back, so that the busy test above sees the right one afterwards.
        const CTReference<IPopupKSBarreBouton> clAvant = std::exchange(m_clPopupOuvert, clPopup);
        clPopup->nAffiche(rc);
        m_clPopupOuvert = clAvant;
        return true;
    }
    if (!st.sAction.empty()) {
        const CDansVolet clDans(*this, clVolet);
        // The action opens the button's menu when there is nothing to run.
        const std::u16string sProcedure = u"KXFEN_RubanEditeur." + st.sNom;
        // Declared anew at each click, so that the menu opens at the present rectangle, which is
        // copied. The button is held by reference and has to live as long as the procedure can be
        // called.
        CExecuteur::clGet().DeclareProcedure(sProcedure, [this, &st, rc](const CAppelLangage&) {
            OuvreMenu(st, rc);
            return tVALEUR();
        });
        return m_clVolets->bExecuteActionVolet(clVolet.m_nCode, st.sAction.c_str(), sProcedure.c_str());
    }
    // Posted, so the command runs after the click has been dealt with; true only says that it was
    // queued.
    return bCommande && AfxGetMainWnd()->PostMessage(WM_COMMAND, st.nCommande);
}
