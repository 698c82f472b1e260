#include "platform/host/text_editor.h"

#include "platform/mfc/frame.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/fields.h"
#include "platform/windows/gdi.h"

#include <utility>

// Keys are its own: the program's shortcuts don't take them while somebody types, but for saving. Shift+Enter breaks a
// line.
class CEditeurTexteHote::CSaisie : public CWnd
{
public:
    explicit CSaisie(const stEDITIONENPLACE& st) : m_st(st), m_hPolice(CreateFontIndirectW(&st.stPolice))
    {
        static constexpr UINT s_tabAlignements[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
        const HWND hChamp = hCreeChamp(enCHAMP::Saisie, st.hVue, 0, st.rc, st.bMultiligne ? UINT{CHAMP_MULTILIGNE} : 0);
        if (!hChamp) return;
        SubclassWindow(hChamp);
        SetFont(m_hPolice);
        SetWindowText(st.sTexte);
        bFixeAlignementChamp(hChamp, s_tabAlignements[st.nAlignement]);
        EcouteChamp(hChamp, [this](const stEVTCHAMP& stEvt) {
            if (stEvt.eGenre == enEVTCHAMP::Sortie) Finit(m_st.nMsgValide);
        });
        BringWindowToTop();
        ShowWindow(SW_SHOW);
        SetFocus();
        bSelectionneTexte(hChamp, 0, st.sTexte.nGetLongueur());
    }
    ~CSaisie() override
    {
        if (m_hWnd) DestroyWindow();
        DeleteObject(m_hPolice);
    }

    BOOL PreTranslateMessage(MSG* pMsg) override
    {
        if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
        const bool bEnfonce = pMsg->message == WM_KEYDOWN;
        if (bEnfonce && pMsg->wParam == VK_ESCAPE)
            Finit(m_st.nMsgAnnule);
        else if (bEnfonce && pMsg->wParam == VK_RETURN && !(m_st.bMultiligne && GetKeyState(VK_SHIFT) < 0))
            Finit(m_st.nMsgValide);
        else if (bEnfonce && pMsg->wParam == 'S' && GetKeyState(VK_CONTROL) < 0 && GetKeyState(VK_MENU) >= 0) {
            Finit(m_st.nMsgValide);
            GetTopLevelFrame()->PostMessage(WM_COMMAND, ID_FILE_SAVE);
        } else {
            ::TranslateMessage(pMsg);
            ::DispatchMessageW(pMsg);
        }
        return TRUE;
    }

private:
    void Finit(UINT nMessage)
    {
        if (!std::exchange(m_bFini, true)) ::PostMessageW(m_st.hVue, nMessage, 0, 0);
    }

    const stEDITIONENPLACE m_st;
    const HFONT m_hPolice;
    bool m_bFini = false; // the view knows
};

CEditeurTexteHote::CEditeurTexteHote() = default;
CEditeurTexteHote::~CEditeurTexteHote() = default;

HWND CEditeurTexteHote::hEdite(const stEDITIONENPLACE& st)
{
    m_pclSaisie = std::make_unique<CSaisie>(st);
    if (!m_pclSaisie->m_hWnd) m_pclSaisie.reset();
    return m_pclSaisie ? m_pclSaisie->m_hWnd : nullptr;
}

CXYString CEditeurTexteHote::sGetTexte()
{
    return m_pclSaisie ? CXYString(sTexteChamp(m_pclSaisie->m_hWnd).c_str()) : CXYString();
}

void CEditeurTexteHote::Ferme() { m_pclSaisie.reset(); }
