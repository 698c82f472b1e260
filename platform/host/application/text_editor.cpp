/*
 * Lets the user edit a text right where a view shows it, in a field that grows with what is typed.
 * The view opens it with hEdite and then waits for one posted message, either to accept or to
 * cancel. On accepting, it reads the text or the changed languages, and it calls Ferme after that,
 * because the texts go with the field. Meanwhile the field handles its own keys, and with several
 * languages it keeps the text of each while one is shown.
 */
#include "platform/host/application/text_editor.h"

#include "base/text/language_catalogue_numbers.h"
#include "platform/host/application/texts.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/mfc/frame.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/command_keys.h"
#include "platform/windows/fields.h"
#include "platform/windows/gdi.h"

#include <algorithm>
#include <utility>

namespace {
constexpr UINT TEXTE_LANGUE = 44;
constexpr int COTE_DRAPEAU = 16, LARGEUR_BOUTON = 22;
} // namespace

// Keys are its own: the program's shortcuts don't take them while somebody types, but for saving, Tab and F1 to F12,
// which end the typing. Shift+Enter breaks a line. Page Up, Page Down and the flag at the end go from one language of
// the text to the next.
class CEditeurTexteHote::CSaisie : public CWnd
{
public:
    explicit CSaisie(const stEDITIONENPLACE& st)
        : m_st(st), m_hPolice(CreateFontIndirectW(&st.stPolice)), m_tabTextes(st.tabLangues)
    {
        static constexpr UINT s_tabAlignements[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
        const bool bLangues = m_tabTextes.size() > 1;
        RECT rc = st.rc;
        // The button gets room of its own, so the text keeps the width it has in the view.
        if (bLangues) rc.right += LARGEUR_BOUTON;
        const HWND hChamp =
            hCreeChamp(enCHAMP::Saisie, st.hVue, 0, rc,
                       (st.bMultiligne || st.bRTF ? UINT{CHAMP_MULTILIGNE} : 0) | (st.bRTF ? UINT{CHAMP_RICHE} : 0));
        // m_hWnd stays null then, by which hEdite knows that the editor failed.
        if (!hChamp) return;
        SubclassWindow(hChamp);
        SetFont(m_hPolice);
        SetWindowText(st.sTexte);
        // nAlignement must be 0, 1 or 2: it is an index here and a factor in Elargit.
        bFixeAlignementChamp(hChamp, s_tabAlignements[st.nAlignement]);
        // Set after the first text, so that putting it in doesn't call Elargit halfway through the
        // constructor. The function holds this object, so the window must not outlive it.
        EcouteChamp(hChamp, [this](const stEVTCHAMP& stEvt) {
            if (stEvt.eGenre == enEVTCHAMP::Sortie) Finit(m_st.nMsgValide);
            if (stEvt.eGenre == enEVTCHAMP::Accessoire) ChangeLangue(1);
            if (stEvt.eGenre == enEVTCHAMP::Modification) Elargit();
        });
        BringWindowToTop();
        ShowWindow(SW_SHOW);
        SetFocus();
        bSelectionneTexte(hChamp, 0, st.sTexte.nGetLongueur());
        // If the language isn't in the list, the first one is taken as shown.
        const auto it = std::ranges::find(m_tabTextes, st.nLangue, &stTEXTELANGUE::nLangue);
        if (it != m_tabTextes.end()) m_nTexte = static_cast<std::size_t>(it - m_tabTextes.begin());
        if (bLangues) MontreLangue();
        Elargit();
    }
    ~CSaisie() override
    {
        // The window goes first, since it still uses the font.
        if (m_hWnd) DestroyWindow();
        DeleteObject(m_hPolice);
    }

    BOOL PreTranslateMessage(MSG* pMsg) override
    {
        // All keyboard messages are answered with TRUE, which keeps them from the program's
        // shortcuts. That is why the last branch has to translate and dispatch them itself.
        if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
        const bool bEnfonce = pMsg->message == WM_KEYDOWN;
        // AltGr counts as Ctrl with Alt, so a character typed with it must not be taken for
        // Ctrl+W.
        const bool bCtrlW = pMsg->wParam == 'W' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0;
        if (bEnfonce && pMsg->wParam == VK_ESCAPE)
            Finit(m_st.nMsgAnnule);
        else if (m_tabTextes.size() > 1 && bEnfonce && (pMsg->wParam == VK_NEXT || pMsg->wParam == VK_PRIOR))
            ChangeLangue(pMsg->wParam == VK_NEXT ? 1 : -1);
        else if (bEnfonce && pMsg->wParam == VK_RETURN &&
                 !((m_st.bMultiligne || m_st.bRTF) && GetKeyState(VK_SHIFT) < 0))
            Finit(m_st.nMsgValide);
        else if (bToucheEnregistrer(*pMsg)) {
            // The order matters: the view is told to take the text before the frame is told to
            // save.
            Finit(m_st.nMsgValide);
            GetTopLevelFrame()->PostMessage(WM_COMMAND, ID_FILE_SAVE);
        } else if (bEnfonce && ((pMsg->wParam >= VK_F1 && pMsg->wParam <= VK_F12) || pMsg->wParam == VK_TAB || bCtrlW))
        {
            // The key is posted on to the view after the message to accept, so it acts when the
            // typing is over.
            Finit(m_st.nMsgValide);
            ::PostMessageW(m_st.hVue, pMsg->message, pMsg->wParam, pMsg->lParam);
        } else {
            ::TranslateMessage(pMsg);
            ::DispatchMessageW(pMsg);
        }
        return TRUE;
    }

    std::vector<stTEXTELANGUE> tabGetChanges()
    {
        std::vector<stTEXTELANGUE> tab;
        if (m_tabTextes.empty()) return tab;
        // What was typed last is in the window alone until now.
        m_tabTextes[m_nTexte].sTexte = sTexteChamp(m_hWnd).c_str();
        // Both lists have the same languages at the same places, as one began as a copy of the
        // other and only its texts change.
        for (std::size_t i = 0; i < m_tabTextes.size(); ++i)
            if (m_tabTextes[i].sTexte != m_st.tabLangues[i].sTexte) tab.push_back(m_tabTextes[i]);
        return tab;
    }

private:
    // All that is typed is seen, as far as the view reaches. Only texts that are as high as two lines are broken at
    // words.
    void Elargit()
    {
        constexpr int BORDS = 14, ASCENSEUR = 16; // of the field, with room for the next letter
        if (m_st.bRTF) return;
        const std::u16string sTexte = sTexteChamp(m_hWnd);
        const HDC hdc = ::GetDC(m_hWnd);
        const HGDIOBJ hAvant = SelectObject(hdc, m_hPolice);
        TEXTMETRICW tm;
        GetTextMetricsW(hdc, &tm);
        // With letters 16 high, the original rectangle must be at least 32 high for the text to be
        // broken at words.
        const bool bCoupe = m_st.bMultiligne && m_st.rc.nHauteur() >= 2 * tm.tmHeight;
        SIZE taille{};
        // Finds the widest piece that can't be broken: a word if lines break at words, otherwise a
        // whole line. Between two separators the piece is empty and has no width.
        for (std::size_t nDebut = 0; nDebut < sTexte.size();) {
            const std::size_t nFin = std::min(sTexte.find_first_of(bCoupe ? u" \r\n" : u"\r\n", nDebut), sTexte.size());
            SIZE tailleMot{};
            GetTextExtentPoint32W(hdc, sTexte.c_str() + nDebut, static_cast<int>(nFin - nDebut), &tailleMot);
            taille.cx = std::max(taille.cx, tailleMot.cx);
            nDebut = nFin + 1;
        }
        RECT rcVue, rc;
        ::GetClientRect(m_st.hVue, &rcVue);
        // In screen coordinates, so it serves for the size alone; the position is worked out from
        // the rectangle in m_st.
        GetWindowRect(&rc);
        const int nBouton = m_tabTextes.size() > 1 ? LARGEUR_BOUTON : 0;
        // A scroll bar that came with the last letter goes again only where the text has room beside it.
        const int nBords = BORDS + nBouton + (m_st.bMultiligne ? ASCENSEUR : 0);
        // If 150 are wanted where the text had 100, without a button, the field moves left by 0,
        // 25 or 50 for texts at the left, centred or at the right.
        const int nVoulue = std::max<int>(rc.nLargeur(), taille.cx + nBords);
        // Centred texts grow to both sides, those at the right to the left.
        const int nAvantTexte = (nVoulue - nBouton - m_st.rc.nLargeur()) * m_st.nAlignement / 2;
        // The view limits the growth, but the present width is the least, so the field doesn't
        // shrink when text is deleted.
        const int nLargeur = std::max<int>(rc.nLargeur(), std::min<int>(nVoulue, rcVue.right));
        int nHauteur = rc.nHauteur();
        if (m_st.bMultiligne) {
            // DT_CALCRECT draws nothing: it sets the bottom to the height that the text needs at
            // this width.
            RECT rcTexte{0, 0, nLargeur - nBords, 0};
            DrawTextW(hdc, sTexte.c_str(), -1, &rcTexte, DT_CALCRECT | DT_WORDBREAK | DT_NOPREFIX);
            nHauteur = std::max<int>(nHauteur, std::min<int>(rcTexte.bottom + BORDS, rcVue.bottom));
        }
        // At an edge of the view there is room on the other side.
        const int x = std::max(0, std::min<int>(m_st.rc.left - nAvantTexte, rcVue.right - nLargeur)),
                  y = std::max(0, std::min<int>(m_st.rc.top, rcVue.bottom - nHauteur));
        SelectObject(hdc, hAvant);
        ::ReleaseDC(m_hWnd, hdc);
        if (nLargeur > rc.nLargeur() || nHauteur > rc.nHauteur())
            SetWindowPos(nullptr, x, y, nLargeur, nHauteur, SWP_NOZORDER | SWP_NOACTIVATE);
    }
    void ChangeLangue(int nPas)
    {
        const std::size_t nNb = m_tabTextes.size();
        // Kept before the field gets the other text, or what was typed would be lost.
        m_tabTextes[m_nTexte].sTexte = sTexteChamp(m_hWnd).c_str();
        // Adding the number of languages first lets a step back wrap round: with three, going back
        // from 0 gives (0 + 3 - 1) % 3 = 2.
        m_nTexte = (m_nTexte + nNb + static_cast<std::size_t>(nPas)) % nNb;
        SetWindowText(m_tabTextes[m_nTexte].sTexte);
        bSelectionneTexte(m_hWnd, 0, m_tabTextes[m_nTexte].sTexte.nGetLongueur());
        MontreLangue();
        SetFocus();
    }
    void MontreLangue()
    {
        const stTEXTELANGUE& st = m_tabTextes[m_nTexte];
        const std::u16string sDrapeau = sFormate(u"\033B11[%d]", nDrapeauLangue(st.nLangue));
        const CBitmapChamp clDrapeau = clBitmapDeValeur(sDrapeau, {COTE_DRAPEAU, COTE_DRAPEAU});
        bFixeAccessoires(m_hWnd, {{.hImage = clDrapeau, .sBulle = sTexteHote(TEXTE_LANGUE, st.sLangue.sGetChaine())}});
    }
    void Finit(UINT nMessage)
    {
        // Accepting or cancelling may be followed by the loss of focus, which would end the typing
        // a second time; the first message counts. It is posted rather than sent, so this object
        // isn't destroyed while its own method still runs.
        if (!std::exchange(m_bFini, true)) ::PostMessageW(m_st.hVue, nMessage, 0, 0);
    }

    const stEDITIONENPLACE m_st;
    const HFONT m_hPolice;
    std::vector<stTEXTELANGUE> m_tabTextes; // as they stand, but for the one in the field
    std::size_t m_nTexte = 0;
    bool m_bFini = false; // the view knows
};

CEditeurTexteHote::CEditeurTexteHote() = default;
CEditeurTexteHote::~CEditeurTexteHote() = default;

HWND CEditeurTexteHote::hEdite(const stEDITIONENPLACE& st)
{
    // An editor that is still open is destroyed only when the new one has been built.
    m_pclSaisie = std::make_unique<CSaisie>(st);
    if (!m_pclSaisie->m_hWnd) m_pclSaisie.reset();
    return m_pclSaisie ? m_pclSaisie->m_hWnd : nullptr;
}

CXYString CEditeurTexteHote::sGetTexte()
{
    // Without an open field the result is empty, just as for a field without text.
    return m_pclSaisie ? CXYString(sTexteChamp(m_pclSaisie->m_hWnd).c_str()) : CXYString();
}

std::vector<stTEXTELANGUE> CEditeurTexteHote::tabGetChanges()
{
    return m_pclSaisie ? m_pclSaisie->tabGetChanges() : std::vector<stTEXTELANGUE>();
}

// Destroys the window and its font. The texts must have been read by then.
void CEditeurTexteHote::Ferme() { m_pclSaisie.reset(); }
