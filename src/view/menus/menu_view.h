#pragma once

#include "elements/selection/selection_array.h"
#include "platform/mfc/doc.h"

#include <memory>

class CBarreMenu;
class CCalque;
class CDocFenetre;
class CEBase;
class CObjetFenetre;

// What the user wants clicks in edited windows to do.
struct stREGLAGESCLIC
{
    UINT nCommandeDoubleClic = 32900; // description of the selection
    bool bEditionSimpleClic = true;   // a click on what is selected edits its caption
    bool bAdapteTaille = false;       // a control follows the size of the caption while it is typed
    bool bRenomme = true;             // and takes its name from it
};

// Shows a menu of the edited window. By itself, in a frame of its own, for any menu but the main one; the view of the
// window builds on it and shows the main menu above the window.
class CVueMenu : public CScrollView
{
    DECLARE_DYNCREATE(CVueMenu)
public:
    CVueMenu();
    ~CVueMenu() override;

    static constexpr int MENU_AUCUN = -2, MENU_PRINCIPAL = -1; // from 0 on, the others of the window

    // Read when the first view is made; the options dialog changes them.
    static stREGLAGESCLIC& stGetReglagesClic();

    CDocFenetre* pGetDocFenetre() const;
    CObjetFenetre* pGetObjetFenetre() const; // null while the document has none
    int nGetZoom() const { return m_nZoom; } // in percent

    int nGetMenu() const { return m_nMenu; }
    CBarreMenu* pGetBarreMenu() const { return m_pclBarreMenu.get(); } // null without a menu
    void ChangeMenu(int nMenu, bool bMontreApres); // a main menu that a mobile action bar holds waits for its button
    void FermeMenu();

    // ---- What each kind of view answers for itself

    virtual CEBase* pGetElementCourant(); // what is edited now; null without a window
    virtual void SelectionneElement(CElementSelection* /*pclElement*/, DWORD /*dwOptions*/) {}
    virtual bool bModifieSelection(const CElementSelectionArrayEx& /*tabElements*/, DWORD /*dwOptions*/)
    {
        return false;
    }
    void MajTailleScroll();
    virtual POINT GetMargeMenu() { return {10, 10}; } // where the menu goes, in pixels of the window
    void ReplaceBarreMenu();
    void AfficheBarreMenu(bool bAffiche);
    virtual void RecalculeDisposition(UINT /*nRaison*/) {} // the frame has another size: SIZE_MAXIMIZED and the like
    virtual SIZE GetTailleContenu();                       // of all that can be scrolled to, in pixels of the screen
    virtual void AssureVisible(CElementSelection* /*pclElement*/) {}
    virtual bool bGetTailleFenetre(SIZE& taille); // what a picture of the view needs; false when there is nothing
    virtual bool bDessineDansDC(HDC hdc);

    // ---- Framework. One unit of the device context is a pixel of the window, at every zoom.
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
    void OnPrepareDC(CDC* pDC, void* pInfo = nullptr) override;
    void OnInitialUpdate() override;
    void OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView) override;
    void OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint) override;
    void OnDraw(CDC*) override {}

    void OnSize(UINT nType, int cx, int cy);
    BOOL OnEraseBkgnd(CDC* pDC);
    void OnContextMenu(CWnd* pWnd, POINT pt);
    void OnHScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar);
    void OnVScroll(UINT nSBCode, UINT nPos, CWnd* pScrollBar);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    BOOL OnCommandeMenu(UINT nId);
    BOOL OnFerme(); // a context menu that is edited alone; its window stays open
    void OnUpdateCommandeMenu(CCmdUI* pCmdUI) { pCmdUI->Enable(m_pclBarreMenu != nullptr); }
    void OnUpdateCode(CCmdUI* pCmdUI); // the user has the right to edit the window's code
    void OnUpdateMenuAide(CCmdUI* pCmdUI);
    LRESULT OnDescUndo(WPARAM wParam, LPARAM lParam);
    LRESULT OnDescRedo(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

protected:
    void PlaceCalque(CWnd& clCalque); // over everything that can be scrolled to
    int nZoomSelonEcran();            // the zoom that shows a window as large as on any other screen

    int m_nZoom = 100;
    int m_nMenu = MENU_AUCUN;
    std::unique_ptr<CBarreMenu> m_pclBarreMenu;
    std::unique_ptr<CCalque> m_pclCalqueMenu;
};
