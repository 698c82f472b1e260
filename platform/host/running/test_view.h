#pragma once
// The frame's view of a window that runs: its animations, its size, and what its users do with the mouse and the keys.

#include "base/drawing/window_animation.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_states.h"
#include "platform/host/running/test_document.h"
#include "platform/host/running/windows_above.h"

#include <memory>
#include <optional>

class CVueTest final : public CVueExecution
{
    DECLARE_DYNCREATE(CVueTest)
public:
    void OnInitialUpdate() override;
    void OnDraw(CDC* pDC) override;
    void OnTimer(UINT_PTR nId);
    BOOL PreTranslateMessage(MSG* pMsg) override; // the keys of its menu and buttons, before those of the editor
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnCaptureChanged(CWnd* pclNouvelle);
    BOOL OnMouseWheel(UINT nFlags, short nDelta, POINT ptEcran);
    BOOL OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage);
    INT_PTR OnToolHitTest(POINT pt, TOOLINFOW* pTI) const override; // the tip of the control there
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    void OnKeyDown(UINT nTouche, UINT nFois, UINT nFlags);
    void OnSysChar(UINT nLettre, UINT nFois, UINT nFlags); // Alt and the letter of an option of its menu
    LRESULT OnMesureOption(WPARAM wParam, LPARAM lParam);  // of a menu that is open
    LRESULT OnDessineOption(WPARAM wParam, LPARAM lParam);
    void OnMenuSelect(UINT nOption, UINT nEtat, HMENU hMenu); // the mouse or a key reaches it
    DECLARE_MESSAGE_MAP()

private:
    static constexpr POINT NULLE_PART{-30000, -30000};
    enum eTIMER : UINT_PTR
    {
        TIMER_OUVERTURE = 7302, // while its animation plays
        TIMER_FERMETURE,
        TIMER_VALIDATION,
        TIMER_SORTIE // of the mouse
    };

    CDocTest& clGetDoc() const { return *static_cast<CDocTest*>(GetDocument()); }
    CEditionExecution* pGetEdition() const { return clGetDoc().pGetEdition(); }
    const CObjetFenetre* pGetSource() const { return clGetDoc().clGetSource().pclGet(); }
    struct stDEVANT
    {
        IFenetreVivante* pclFenetre;
        const CObjetFenetre* pclSource;
    };
    stDEVANT stGetDevant() const;        // where the mouse and the keys go: the window that lies over this one, if any
    POINT ptDansFenetre(POINT pt) const; // in that window
    // Null beside all controls. Headers of panes and titles of columns may have texts of their own: one of that
    // property.
    const CObjetVivant* pGetSousSouris(POINT pt, int nTexte = -1) const;

    // ---- Its animations
    bool bAnime(bool bOuverture); // false: the window has no such animation
    void Ferme();

    // ---- Its size
    RECT GetZoneCadre(int nZone, int nIndice) const; // of the window that runs, on the screen; empty without
    void SuitTaille();                               // of the window, which a drawer may change
    RECT GetCadre() const;                           // of the window, in the view
    POINT GetBord(POINT pt) const; // where it can be sized: -1 at its left or upper edge, 1 at the opposite ones
    void Dimensionne(SIZE taille);
    void Etire(POINT pt);
    void Agrandit();
    void OnSize(UINT nType, int cx, int cy);

    // ---- What it does
    bool bFaitAction(const IObjetVivant* pcl, const CObjetFenetre* pclSource); // of a click there; false without one
    bool bFaitDevant(const IObjetVivant* pcl, const CObjetFenetre* pclSource); // the action of one of its controls
    bool bFaitPour(POINT pt, int nGeste); // the button that the control there names for that; false without one
    bool bDeroule(const stTOUCHE& stTouche, const CObjetFenetre* pclSource, POINT pt);
    template <class F>
    bool bOuvreMenu(const F& bChoisie); // what the first option holds that is the one
    bool bCliqueBarre(POINT pt);        // a phone's action bar, or its part below the window; false beside it
    void DecompteValidation();          // of the button that the window presses after a while
    bool bFinitClic(POINT ptEcran);     // the mouse is let go
    void SuitSortie();                  // of the mouse: nothing lies below it then

    // ---- What lies over it
    CFenetreDessus::stDESSOUS stGetDessous() const
    {
        return {m_hWnd, *pGetFenetre(), pGetSource(), clGetDoc().nGetLangue()};
    }
    bool bTireCoulissante(POINT ptEcran); // false: the mouse doesn't do that
    bool bCliqueACote(POINT ptEcran);     // of the one over this one; false without

    struct stETIRE
    {
        POINT ptBord, ptDebut;
        RECT rc; // as it was
    };
    std::optional<stETIRE> m_stEtire; // while an edge follows the mouse
    std::unique_ptr<CFenetreDessus> m_pclDessus;
    SIZE m_tailleAvant{}; // before it filled the work area
    POINT m_ptAvant{};    // of the frame around it, then
    CFenetresInternesExecution m_clInternes;
    CAnimationFenetre m_clAnimation; // while the window comes or goes
    CEtatsExecution m_clEtats;
    mutable CXYString m_sBulle;   // the tip that is shown
    int m_nSecondes = 0;          // until the window presses a button
    POINT m_ptAppui = NULLE_PART; // where the mouse went down, on the screen: a click ends there
};
