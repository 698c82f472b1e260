/*
 * Draws a status bar, keeps its texts in step with the commands of the frame, and lets the user
 * edit a value in place. Pane 0 holds the message, and the panes after it each show the value of a
 * command. OnUpdateCmdUI asks the command targets for those values, and DoPaint lays the panes out
 * from the right and records the rectangles that the mouse handlers test. A typed value or a
 * chosen zoom isn't applied here: the command is sent to the frame, and can read the value back
 * through sGetValeur or nGetZoom while it is being handled.
 */
#include "platform/host/shell/status_line.h"

#include "platform/host/application/application.h"
#include "platform/host/interface/application/typed_status.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/shell/command_icons.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <utility>

BEGIN_MESSAGE_MAP(CStatutHote, CControlBar)
ON_WM_LBUTTONDOWN()
ON_WM_SETCURSOR()
ON_MESSAGE(CStatutHote::WM_VALIDE, &CStatutHote::OnValide)
ON_MESSAGE(CStatutHote::WM_ANNULE, &CStatutHote::OnAnnule)
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_STATUT = 0xE801;
constexpr int HAUTEUR = 24, MARGE = 8, FLECHE = 16;
constexpr int ZOOMS[] = {500, 200, 150, 100, 75, 50, 25};

// What is shown at rest while the view has no text for that.
std::u16string sReposHote()
{
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    const bool bMacro = pclHote && pclHote->pGetEnregistreurMacro()->bEnregistre();
    return sTexteHote(bMacro ? UINT{TEXTESHELL_ENREGISTREMENT} : UINT{TEXTEHOTE_PRET});
}

// What the command targets say of a command.
struct stETATCOMMANDE : CCmdUI
{
    // The query runs in the constructor, so the object already holds the answer once it is built.
    // TRUE asks for a command without a handler to be disabled, which makes its pane read-only.
    stETATCOMMANDE(CFrameWnd* pclCible, UINT nCommande)
    {
        m_nID = nCommande;
        DoUpdate(pclCible, TRUE);
    }
    void Enable(BOOL bOn) override
    {
        bPossible = bOn;
        // MFC reads this flag after the update handler: left unset, it would enable the command by
        // the mere presence of a handler, over the answer just given.
        m_bEnableChanged = TRUE;
    }
    void SetCheck(int) override {}
    void SetRadio(BOOL) override {}
    void SetText(LPCWSTR pszTexte) override { sTexte = pszTexte; }

    bool bPossible = true;
    std::u16string sTexte;
};
} // namespace

BOOL CStatutHote::Create(CFrameWnd* pclCadre)
{
    SetBarStyle(CBRS_ALIGN_BOTTOM | CBRS_BORDER_TOP);
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_3DFACE));
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{}, pclCadre,
                    ID_STATUT);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CStatutHote::FixeTexte(int nVolet, LPCWSTR pszTexte)
{
    if (nVolet < 0 || nVolet >= nGetNbVolets()) return;
    std::u16string sTexte = pszTexte ? pszTexte : u"";
    // Pane 0 is never left blank while there is a text at rest: a null or empty text brings that
    // one back.
    if (sTexte.empty() && nVolet == 0) sTexte = m_sRepos;
    // The update passes here for each pane even when nothing moved; without this test each pass
    // would repaint the bar.
    if (m_tabVolets[nVolet].sTexte == sTexte) return;
    m_tabVolets[nVolet].sTexte = std::move(sTexte);
    Invalidate();
}

void CStatutHote::FixeVolets(const std::vector<stVOLET>& tabVolets)
{
    // A field still open would belong to a pane that is about to go. Pane 0 survives the resize
    // with its current text.
    OnAnnule(0, 0);
    m_tabVolets.resize(1);
    m_tabVolets.insert(m_tabVolets.end(), tabVolets.begin(), tabVolets.end());
    Invalidate();
}

// While the mouse is held, the panes are those of what it does.
void CStatutHote::OnUpdateCmdUI(CFrameWnd* pclCible, BOOL)
{
    std::u16string sRepos = stETATCOMMANDE(pclCible, STATUT_REPOS).sTexte;
    const bool bDeLaVue = !sRepos.empty(); // told at once; other texts only in place of what was shown at rest
    if (!bDeLaVue) sRepos = sReposHote();
    if (m_sRepos != sRepos) {
        // Compared before m_sRepos is replaced. If the pane shows "Saved" while the text at rest
        // goes from "Ready" to "Recording", "Saved" stays, and the new text appears at the next
        // reset. If it shows "Ready", it changes now.
        const bool bMontre = bDeLaVue || m_tabVolets[0].sTexte == m_sRepos;
        m_sRepos = std::move(sRepos);
        if (bMontre) FixeTexte(0, nullptr);
    }
    for (int i = 1; i < nGetNbVolets() && !::GetCapture(); i++) {
        stVOLET& st = m_tabVolets[i];
        const stETATCOMMANDE stEtat(pclCible, st.nCommande);
        std::u16string sTexte = stEtat.sTexte;
        if (st.nCommande == COMMANDE_ZOOM) sTexte = sLarge(std::to_string(m_nZoom));
        // The bare value is kept beside the dressed text: it is what the field opens with and what
        // OnValide compares.
        st.sValeur = sTexte;
        // The arrow, and whether an empty pane is drawn at all, depend on this state, so a change
        // needs a repaint even when the text stays the same.
        if (std::exchange(st.bModifiable, stEtat.bPossible) != stEtat.bPossible) Invalidate();
        // With the form "Zoom %1%%" and the value 150, n is 5, the rest "%%" loses one sign, and
        // the pane shows "Zoom 150%". An empty value skips the form, so no label stands alone.
        if (const std::size_t n = st.sForme.find(u"%1"); n != st.sForme.npos && !sTexte.empty()) {
            std::u16string sSuite = st.sForme.substr(n + 2);
            if (sSuite.starts_with(u"%%")) sSuite.erase(0, 1);
            sTexte = st.sForme.substr(0, n) + sTexte + sSuite;
        }
        FixeTexte(i, sTexte.c_str());
    }
}

CXYString CStatutHote::sGetValeur(UINT nCommande)
{
    // While a field is open its command gets the typed text, not yet the stored value. Number 0
    // never matches a pane and gives an empty text.
    if (nCommande && nCommande == m_nCommandeSaisie) return m_clSaisie.sGetTexte();
    const auto it = std::ranges::find(m_tabVolets, nCommande, &stVOLET::nCommande);
    return nCommande && it != m_tabVolets.end() ? CXYString(it->sValeur.c_str()) : CXYString();
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

SIZE CStatutHote::CalcFixedLayout(BOOL, BOOL) { return {32767, HAUTEUR}; }

void CStatutHote::DoPaint(CDC* pDC)
{
    CControlBar::DoPaint(pDC);
    RECT rc;
    GetClientRect(&rc);
    rc.top++;
    pDC->SetBkMode(TRANSPARENT);
    const auto Ecrit = [&](stVOLET& st, int nGauche, int nDroite) {
        st.rc = {nGauche, rc.top, nDroite, rc.bottom};
        const int nFleche = bAvecListe(st) ? FLECHE : 0;
        if (nFleche) DessineIcone(*pDC, {nDroite - FLECHE, rc.top, nDroite, rc.bottom}, u"menu-down", FLECHE);
        RECT rcTexte{nGauche + MARGE, rc.top, nDroite - std::max(nFleche, MARGE), rc.bottom};
        pDC->DrawText(st.sTexte.c_str(), -1, &rcTexte, DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS);
    };
    int nDroite = rc.right;
    // From right to left, so that pane 0 gets the width that is left. The list must hold at least
    // pane 0, or size() - 1 would wrap around.
    for (std::size_t i = m_tabVolets.size() - 1; i > 0; i--) {
        stVOLET& st = m_tabVolets[i];
        // A pane that is skipped keeps an empty rectangle, which no click can hit.
        st.rc = {};
        if (st.sTexte.empty() && !st.bModifiable) continue; // nothing to say or to change
        const SIZE taille = pDC->GetTextExtent(st.sTexte.c_str(), static_cast<int>(st.sTexte.size()));
        const int nVoulue = static_cast<int>(taille.cx) + MARGE + (bAvecListe(st) ? FLECHE : MARGE) + 1;
        // A text of 50 pixels asks for 50 + 8 + 16 + 1 = 75 with a list, 67 without. In a bar 900
        // wide, a request counts for at most 300. The width only grows, so the panes don't shift
        // as values get shorter.
        st.nLargeur = std::max(st.nLargeur, std::min(nVoulue, rc.nLargeur() / 3)); // long names leave the rest in view
        const int nGauche = nDroite - st.nLargeur;
        pDC->FillSolidRect(nGauche, rc.top + 3, 1, rc.nHauteur() - 6, ::GetSysColor(COLOR_BTNSHADOW));
        Ecrit(st, nGauche, nDroite);
        nDroite = nGauche;
    }
    Ecrit(m_tabVolets[0], 0, nDroite);
}

// ---- The zoom box ---------------------------------------------------------------------------------------------------

bool CStatutHote::bAvecListe(const stVOLET& st)
{
    return st.bModifiable && (st.nCommande == VOLET_ZOOM || st.nCommande == COMMANDE_ZOOM);
}

void CStatutHote::OuvreZooms(const RECT& rcVolet)
{
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    const auto Ajoute = [&](int nZoom, const std::u16string& sTexte) {
        // The number is the zoom plus one: 150 becomes 151, and the fitted zoom, 0, becomes 1,
        // which keeps it apart from the 0 of a cancelled menu.
        clMenu.AppendMenu(MF_STRING | (nZoom == m_nZoom ? MF_CHECKED : 0), static_cast<UINT>(nZoom + 1),
                          sTexte.c_str());
    };
    for (const int nZoom : ZOOMS) Ajoute(nZoom, sLarge(std::to_string(nZoom)) + u" %");
    clMenu.AppendMenu(MF_SEPARATOR);
    Ajoute(0, sTexteHote(TEXTESHELL_ZOOMAJUSTE));
    // Read before the menu opens: the rectangle lies in the list of panes, which may change while
    // the menu handles messages.
    POINT pt{rcVolet.left, rcVolet.top};
    ClientToScreen(&pt);
    const int nChoix = ::TrackPopupMenu(clMenu, TPM_RETURNCMD | TPM_BOTTOMALIGN, pt.x, pt.y, 0, m_hWnd, nullptr);
    if (nChoix <= 0) return;
    // The choice holds only during the SendMessage, where nGetZoom returns it; a posted command
    // would find -1 and read the pane instead.
    m_nZoomChoisi = nChoix - 1;
    GetParentFrame()->SendMessage(WM_COMMAND, MAKEWPARAM(COMMANDE_ZOOM, ZOOM_CHOISI), reinterpret_cast<LPARAM>(m_hWnd));
    m_nZoomChoisi = -1;
}

int CStatutHote::nGetZoom()
{
    if (m_nZoomChoisi >= 0) return m_nZoomChoisi;
    constexpr int ZOOM_MAX = 1000;
    int nZoom = 0;
    const CXYString sTexte = sGetValeur(COMMANDE_ZOOM);
    for (const char16_t c : std::u16string_view(sTexte.sGetChaine())) {
        if (c < u'0' || c > u'9') break;
        // Capped at each digit, so a long number can't overflow: "99999" gives 1000. "150 %" gives
        // 150, and a text that doesn't start with a digit gives 0.
        nZoom = std::min(nZoom * 10 + (c - u'0'), ZOOM_MAX);
    }
    return nZoom;
}

// Nothing is redrawn here; the next OnUpdateCmdUI puts the number in its pane.
void CStatutHote::FixeZoom(int nZoom) { m_nZoom = nZoom; }

// ---- Editing --------------------------------------------------------------------------------------------------------

const CStatutHote::stVOLET* CStatutHote::pGetVoletModifiable(POINT pt) const
{
    const auto it = std::ranges::find_if(
        m_tabVolets, [&](const stVOLET& st) { return st.nCommande && st.bModifiable && ::PtInRect(&st.rc, pt); });
    return it == m_tabVolets.end() ? nullptr : &*it;
}

BOOL CStatutHote::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    if (pclFenetre != this || !pGetVoletModifiable(pt)) return CControlBar::OnSetCursor(pclFenetre, nZone, nMessage);
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_IBEAM)));
    return TRUE;
}

void CStatutHote::OnLButtonDown(UINT, POINT pt)
{
    const stVOLET* pst = pGetVoletModifiable(pt);
    if (!pst) return;
    // The last 16 pixels open the list, the rest of the pane opens the field.
    if (bAvecListe(*pst) && pt.x >= pst->rc.right - FLECHE) return OuvreZooms(pst->rc);
    stEDITIONENPLACE st;
    st.hVue = m_hWnd;
    st.nMsgValide = WM_VALIDE;
    st.nMsgAnnule = WM_ANNULE;
    st.rc = {pst->rc.left + 1, pst->rc.top + 1, pst->rc.right, pst->rc.bottom - 1};
    ::GetObjectW(::GetStockObject(DEFAULT_GUI_FONT), sizeof st.stPolice, &st.stPolice);
    st.sTexte = pst->sValeur.c_str();
    // If no field could be opened the number stays 0, and both OnValide and OnAnnule then do
    // nothing.
    m_nCommandeSaisie = m_clSaisie.hEdite(st) ? pst->nCommande : 0;
}

// The command reads the field, and gives the keyboard back to its view.
LRESULT CStatutHote::OnValide(WPARAM, LPARAM)
{
    if (!m_nCommandeSaisie) return 0;
    CFrameWnd* pclCadre = GetParentFrame();
    const UINT nCommande = m_nCommandeSaisie;
    const bool bChange = std::ranges::any_of(m_tabVolets, [&](const stVOLET& st) {
        return st.nCommande == nCommande && m_clSaisie.sGetTexte() != st.sValeur.c_str();
    });
    // Sent before the field is closed, because sGetValeur takes the typed text from it. An
    // unchanged value sends no command.
    if (bChange) pclCadre->SendMessage(WM_COMMAND, nCommande);
    return OnAnnule(0, 0);
}

LRESULT CStatutHote::OnAnnule(WPARAM, LPARAM)
{
    // The number is cleared before closing, so a message that arrives during Ferme, or a second
    // call after the command has replaced the panes, ends here.
    if (!std::exchange(m_nCommandeSaisie, 0)) return 0;
    m_clSaisie.Ferme();
    CFrameWnd* pclCadre = GetParentFrame();
    CFrameWnd* pclActif = pclCadre ? pclCadre->GetActiveFrame() : nullptr;
    if (CView* pclVue = pclActif ? pclActif->GetActiveView() : nullptr) pclVue->SetFocus();
    return 0;
}
