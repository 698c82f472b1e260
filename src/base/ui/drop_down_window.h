#pragma once
// A window that drops down under a button until something is chosen in it, or the user turns away.

#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

constexpr int DEROULE_VALIDE = 1, DEROULE_ANNULE = 2;

// Create it, run its modal loop (RunModalLoop answers one of the two), and let it end. One is open at a time. It keeps
// its size from one time to the next, in the host's settings under the name of its class.
class CDeroule : public CWnd
{
    DECLARE_DYNAMIC(CDeroule)
public:
    ~CDeroule() override;

    // Opens under the anchor, or under its button that runs the command. Without a parent the main window is the
    // parent.
    virtual bool bCree(int cx, int cy, bool bVisible, HWND hAncre, UINT nCommande, HWND hParent = nullptr);
    // For the handler of a button's own message, which tells the bar and the command.
    virtual bool bCreeDepuisMessage(int cx, int cy, bool bVisible, HWND hParent = nullptr);
    virtual void Valide();
    virtual void Annule();
    virtual bool bGardeOuvert() { return false; } // for the time that another window is needed
    virtual void LitTaille(int& cx, int& cy);     // the remembered one, if any
    int nGetResultat() const { return m_nResultat; }

    BOOL PreTranslateMessage(MSG* pMsg) override; // all keys are its own

    void OnActivate(UINT nEtat, CWnd* pclAutre, BOOL bReduite);
    BOOL OnNcActivate(BOOL bActive);
    void OnChar(UINT nCaractere, UINT nRepetitions, UINT nOptions);
    LRESULT OnNcHitTest(POINT pt);
    void OnDestroy();
    void OnCancelMode();
    LRESULT OnFloatStatus(WPARAM wParam, LPARAM lParam);
    void OnGetMinMaxInfo(MINMAXINFO* pstInfo);
    DECLARE_MESSAGE_MAP()

private:
    static LRESULT HookSouris(int nCode, WPARAM wParam, LPARAM lParam);
    void RetireHook();
    void Termine(int nResultat);
    bool bEnBoucle() { return m_hWnd && ContinueModal(); }

    HHOOK m_hHook = nullptr;
    CBrush m_brFond;
    int m_nResultat = DEROULE_ANNULE;
    HWND m_hWndAncre = nullptr;

    static CDeroule* s_pclOuvert;
};

// Where the button of a command lies on the screen; false when the window has none.
bool bGetRectBoutonBarre(HWND hBarre, UINT nCommande, RECT& rc);
