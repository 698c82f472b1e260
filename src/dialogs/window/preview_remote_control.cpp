/*
 * Opens a live copy of the edited window in a popup next to the dialog and changes its plane on
 * request. nInitDialogue copies the document's window, minimises the main window, creates the
 * popup and shows the document's current plane. nFinDialogue restores the main window and destroys
 * the popup. CApercu owns that popup and holds the copy; a non-null m_pclApercu is what counts as
 * open. Plane changes go through OnPlan, which reads the number from the PLAN field.
 */
#include "dialogs/window/preview_remote_control.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* PLAN = u"SAISIE1";
constexpr int PLAN_MAX = 999;
} // namespace

// The live window as it runs, but for its code.
class CFTelecommande::CApercu : public CWnd
{
public:
    explicit CApercu(CTReference<CObjetFenetre> clObjet) : m_clObjet(std::move(clObjet)) {}
    ~CApercu() override
    {
        // The live window goes first, since it was created on this popup's handle.
        clFenetre().pGetFenetreVivante()->DetruitFenetre();
        DestroyWindow();
    }

    // On the side of the remote control that has room for it; without any, that one makes room at the edge of the
    // screen.
    bool bCree(HWND hParent)
    {
        constexpr int ECART = 8;
        // The properties must be set before the live window is created on them at the end.
        PrepareOuverture();
        const SIZE taille = clFenetre().GetTailleFenetre();
        RECT rc{};
        ::GetWindowRect(hParent, &rc);
        POINT pt{rc.right + ECART, rc.top};
        const int cxEcran = GetSystemMetrics(SM_CXSCREEN);
        // On a screen 1920 wide with the dialog from 1500 to 1800, a window 800 wide doesn't fit
        // at 1808 and goes to 692. One 1600 wide would start at -108, so it goes to 0 and the
        // dialog moves to 1620.
        if (pt.x + taille.cx > cxEcran) pt.x = rc.left - ECART - taille.cx;
        if (pt.x < 0) {
            pt.x = 0;
            ::SetWindowPos(hParent, nullptr, cxEcran - rc.nLargeur(), rc.top, 0, 0,
                           SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        }
        // The inner max keeps the upper bound from falling below 0, which std::clamp doesn't
        // allow: a window taller than the screen starts at its top.
        pt.y = std::clamp<LONG>(pt.y, 0, std::max<LONG>(GetSystemMetrics(SM_CYSCREEN) - taille.cy, 0));
        // For a WS_POPUP window, hParent becomes the owner, which OnWndMsg looks up to close the
        // dialog. The live window is created only once the popup has a handle.
        return CreateEx(0, nullptr, m_clObjet->sGetNom(), WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, pt.x, pt.y,
                        taille.cx, taille.cy, hParent, nullptr) &&
               clFenetre().pGetFenetreVivante()->bCreeFenetre(m_hWnd, true);
    }
    void MontrePlan(int nPlan)
    {
        clFenetre().bEcritProp(PROP_PLAN, nPlan);
        ::InvalidateRect(clFenetre().pGetHwnd(), nullptr, TRUE);
    }

private:
    // The button of the window that is shown closes all.
    BOOL OnWndMsg(UINT nMessage, WPARAM wParam, LPARAM lParam, LRESULT* pResultat) override
    {
        const POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
        RECT rc;
        // The close is posted, not sent, so that this handler has returned before closing can
        // delete the object it runs on.
        if (nMessage == WM_LBUTTONDOWN && clFenetre().pGetFenetreVivante()->bGetRectZone(HTCLOSE, -1, rc) &&
            PtInRect(&rc, pt))
            ::PostMessageW(::GetWindow(m_hWnd, GW_OWNER), WM_SYSCOMMAND, SC_CLOSE, 0);
        return CWnd::OnWndMsg(nMessage, wParam, lParam, pResultat);
    }
    // The window opens neither hidden nor full-screen, nor where it was closed last.
    void PrepareOuverture() const
    {
        if (!clFenetre().bPlateformeMobile()) clFenetre().bEcritProp(PROP_ATTMODEOUVREDESKTOP, 0);
        clFenetre().bEcritProp(PROP_VISIBLEINITIAL, 1);
        clFenetre().bEcritProp(PROP_ATTSAUVEPOSITIONFEN, 0);
    }
    CEFenetre& clFenetre() const { return *m_clObjet->pGetFenetre(); }

    // Keeps the copy alive as long as the popup that shows it.
    const CTReference<CObjetFenetre> m_clObjet;
};

namespace {
// Comes back to the front with the program.
class CFenSubClass : public CWnd
{
    BOOL OnWndMsg(UINT nMessage, WPARAM wParam, LPARAM lParam, LRESULT* pResultat) override
    {
        // wParam is nonzero when the program is being activated and zero when it loses the
        // activation.
        if (nMessage == WM_ACTIVATEAPP && wParam) ::BringWindowToTop(m_hWnd);
        return CWnd::OnWndMsg(nMessage, wParam, lParam, pResultat);
    }
};

// The editor makes room for the window meanwhile.
void ReduitEditeur(bool bReduit)
{
    CWnd* pclPrincipale = AfxGetMainWnd();
    // Nothing happens when the main window is already in the wanted state, so a repeated call
    // doesn't disturb it.
    if (pclPrincipale && pclPrincipale->IsIconic() != bReduit)
        pclPrincipale->ShowWindow(bReduit ? SW_SHOWMINNOACTIVE : SW_RESTORE);
}
} // namespace

CFTelecommande::CFTelecommande(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"TELECOMMANDE", hParent), m_clDoc(clDoc)
{
    m_bPilotage = false; // the remote control stays open beside a script
    m_pclSousClasse = std::make_unique<CFenSubClass>();
}

CFTelecommande::~CFTelecommande()
{
    // After nFinDialogue m_pclApercu is null, so a dialog that was closed in the usual way isn't
    // ended twice.
    if (bOuverte()) CFTelecommande::nFinDialogue();
}

HWND CFTelecommande::hGetApercu() const { return m_pclApercu ? m_pclApercu->m_hWnd : nullptr; }

CFTelecommande::tACTIONS CFTelecommande::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"PLAN", &CFTelecommande::OnPlan},
                                                                    {u"PLANPLUS", &CFTelecommande::OnPlanPlus},
                                                                    {u"PLANMOINS", &CFTelecommande::OnPlanMoins}});
    return s_cl;
}

void CFTelecommande::nInitDialogue()
{
    const CWaitCursor clAttente;
    const CTReference<CObjetFenetre> clCopie = pCopieFenetre(m_clDoc);
    if (!clCopie) return Annule();
    m_pclApercu = std::make_unique<CApercu>(clCopie);
    ReduitEditeur(true);
    // Windows hides the windows owned by one that is minimised; this shows the dialog again
    // without activating it.
    ShowWindow(pHandleFenetre(), SW_SHOWNA);
    if (!m_pclApercu->bCree(pHandleFenetre())) return Annule();
    // Needs the popup, because OnPlan uses m_pclApercu without testing it.
    MontrePlan(m_clDoc.pGetElementRacine()->nGetPlanCourant());
    CKXDialogPilot::nInitDialogue();
}

void CFTelecommande::nFinDialogue()
{
    ReduitEditeur(false);
    m_pclApercu.reset();
    CKXDialogPilot::nFinDialogue();
}

void CFTelecommande::MontrePlan(int nPlan)
{
    EcritValeurChampEntier(PLAN, std::clamp(nPlan, 0, PLAN_MAX));
    OnPlan();
}

void CFTelecommande::OnPlan() { m_pclApercu->MontrePlan(std::clamp(nLitValeurChamp(PLAN), 0, PLAN_MAX)); }

// The limit is applied before the addition, so a huge typed number can't overflow; 999 gives 1000,
// which MontrePlan brings back to 999.
void CFTelecommande::OnPlanPlus() { MontrePlan(std::min(nLitValeurChamp(PLAN), PLAN_MAX) + 1); }

// A typed 0 or negative number counts as 1 here and so gives plane 0.
void CFTelecommande::OnPlanMoins() { MontrePlan(std::max(nLitValeurChamp(PLAN), 1) - 1); }
