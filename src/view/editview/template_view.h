#pragma once

#include "editing/layers/selection_view.h"
#include "editing/transfer/template_drag_drop.h"
#include "platform/mfc/doc.h"

#include <memory>

class CDocFenetre;
class CCalqueInfoGab;
class CDCBitmapIO;
class CDocGabaritChamp;
class CEBase;
class CEFenetre;
class CFoncUtil;

// The view of a style sheet's document: a control for each style, one row for each kind, with their names. The view
// places the controls by itself. The user selects, describes, copies and drags them; what is dropped or pasted becomes
// styles.
//
// Points come in two kinds: device points, in the view's client area, and window points, as the rectangles of elements
// count.
class CVueGabarit : public CScrollView, public IVueSelection, public IVueDepotGabarit
{
    DECLARE_DYNCREATE(CVueGabarit)
public:
    CVueGabarit();
    ~CVueGabarit() override;

    CDocGabaritChamp* pGetDocGabarit() const;
    CEFenetre* pGetElementFenetre() const; // null until the document has one
    CCalqueInfoGab* pGetCalqueInfo() const { return m_pclCalqueInfo.get(); }

    void ConvertitPoint(POINT ptEcran, POINT& ptVue, POINT& ptFenetre) const;
    POINT GetOrigineClient() const;              // of the edited window's client area, in pixels without zoom
    void FixeZoom(int nZoom);                    // in percent; 0 fits the window into the view
    bool pCreeImage(CDCBitmapIO& clImage) const; // all styles with their names; false when the image would be too large

    // ---- For drops
    CView& clGetVue() override { return *this; }
    CDocFenetre* pGetDocFenetre() const override;
    CCalquePoignee* pGetCalqueSelection() const override { return m_pclCalquePoignee.get(); }
    POINT ptFenetre(POINT ptEcran) const override;
    int nGetZoom() const override { return m_nZoom; }
    bool bDepose(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, UINT nFormat) override;
    void DeplaceSelectionVue(int dx, int dy, CEBase* pclParent) override;

    // ---- Framework
    BOOL PreCreateWindow(CREATESTRUCTW& cs) override;
    void OnPrepareDC(CDC* pDC, void* pInfo = nullptr) override;
    void OnInitialUpdate() override;
    void OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView) override;
    void OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint) override;
    void OnDraw(CDC* pDC) override;
    int OnCreate(CREATESTRUCTW* pstCreation);
    void OnDestroy();
    void OnSize(UINT nType, int cx, int cy);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnDraw covers everything

    // ---- Mouse and keyboard. A press on a control waits: it may become a click, or a drag.
    void OnMouseMove(UINT nFlags, POINT pt);
    BOOL OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT nMessage);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnRButtonDown(UINT nFlags, POINT pt);
    void OnRButtonUp(UINT nFlags, POINT pt);
    void OnTimer(UINT_PTR nId);
    void OnContextMenu(CWnd* pWnd, POINT ptEcran); // (-1, -1) stands for the keyboard
    void OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags);

    // ---- Commands
    void OnCouper();
    void OnCopier();
    void OnUpdateSelection(CCmdUI* pCmdUI);
    void OnDupliquer();
    void OnUpdateDupliquer(CCmdUI* pCmdUI);
    void OnColler(UINT nId) { bColle(nId); }
    void OnUpdateColler(CCmdUI* pCmdUI);
    void OnCollageSpecial(UINT nId);
    void OnUpdateCollageSpecial(CCmdUI* pCmdUI);
    void OnSupprimer() { bSupprimeSelection(); }
    void OnSelectionneTout();
    void OnUpdateNonVide(CCmdUI* pCmdUI);
    void OnDescription();
    void OnUpdateDescription(CCmdUI* pCmdUI);
    void OnDescriptionGabarit();
    void OnVoirNoms();
    void OnUpdateVoirNoms(CCmdUI* pCmdUI);
    void OnDecritPartie(UINT nId);
    void OnUpdateDecritPartie(CCmdUI* pCmdUI);
    void OnDepot(UINT nId);
    void OnUpdateDepot(CCmdUI* pCmdUI);
    void OnEchappe();
    BOOL OnZoom(UINT nId);
    void OnUpdateZoom(CCmdUI* pCmdUI);
    void OnZoomPerso();
    void OnZoomBascule() { FixeZoom(m_nZoom == 100 ? 200 : m_nZoom == 200 ? 0 : 100); }
    void OnBoiteZoom();
    void SynchroniseBoiteZoom();
    void OnUpdateIndicateur(CCmdUI* pCmdUI);
    void OnUpdateToujours(CCmdUI* pCmdUI) { pCmdUI->Enable(); }
    DECLARE_MESSAGE_MAP()

protected:
    void Defile(POINT pt) override;

private:
    void OrganiseChamps();
    void CreeCalques();
    void MajTailleScrollGabarit();
    void PositionneCalques();
    RECT rcFenetreEcran() const;
    CEBase* pGetPremier() const;       // the first selected element; null without
    bool bSelectionUtilisable() const; // something is selected, and no parts of controls
    CEBase* pElementSousPoint(POINT pt, DWORD dwOptions) const;
    void Execute(std::unique_ptr<CFoncUtil> pclFonc);
    void RetientClic();
    void AbandonneClic();
    void CommenceGlisser(POINT ptEcran);
    void CopieStyleSurClic(UINT nTouches, POINT pt);
    bool bColle(UINT nId);
    bool bSupprimeSelection();
    POINT ptClient(POINT ptFen) const; // of a point of the edited window
    void RendVisible(POINT ptFen);     // in the middle, when it is out of sight

    int m_nZoom = 100;
    POINT m_ptOrigine{100, 5}; // of the edited window: the margin left of it says what the rows are
    POINT m_ptSouris{};
    POINT m_ptMenu{-1, -1}; // window point of the last context menu, for what is pasted there
    bool m_bClicTraite = false;
    bool m_bAppuiEnAttente = false;
    UINT_PTR m_nTimerAppui = 0;
    POINT m_ptAppui{};
    std::unique_ptr<CCalquePoignee> m_pclCalquePoignee;
    std::unique_ptr<CCalqueInfoGab> m_pclCalqueInfo;
    CGabaritDropTarget m_clCibleDepot{*this};
};
