#pragma once

#include "platform/mfc/gdi.h"
#include "platform/mfc/ole.h"
#include "view/deletion_guard.h"
#include "view/menu_view.h"
#include "view/view_tooltip_control.h"

class CCalqueInfoChamp;
class CCalquePoigneeFenetre;
class CEFenetre;
class CFrameFenetre;
class CRegle;

// The grid of the view: what moves keeps to it; it is drawn with both bits, and over the controls with all three.
constexpr DWORD GRILLE_AIMANTE = 0x1, GRILLE_DESSINEE = 0x2, GRILLE_DESSUS = 0x4;

// The editing surface of one window. The live window, a hidden child, draws the controls; layers over it show the
// selection and what else the user wants to know. Several views may show a window, each in a layout of its own: one at
// a time, the window element's current view, has the live window.
//
// Points come in three kinds: device points, in the view's client area; view points, the same without zoom; window
// points, which count from the corner of the edited window's client area, as the rectangles of elements do.
class CVueFenetre : public CVueMenu
{
    DECLARE_DYNCREATE(CVueFenetre)
public:
    CVueFenetre();
    ~CVueFenetre() override;

    // ---- What it shows. Null until the document has a window, the layers until the view's initial update.

    CEFenetre* pGetElementFenetre() const;     // root of the tree, with the live window
    virtual CEBase* pGetElementRacine() const; // what the user takes for the window
    CEBase* pGetElementCourant() override;     // what is edited now: the root, or a container entered by the user
    CEBase* pGetElementUnique();               // the one element that commands are about, if there is just one
    CCalquePoigneeFenetre* pGetCalquePoignee() const { return m_pclCalquePoignee.get(); }
    CCalqueInfoChamp* pGetCalqueInfo() const { return m_pclCalqueInfo.get(); }
    CFrameFenetre* pGetFrameFenetre() const; // null outside one
    CTReference<CCheckDeleteThis> pGetCheckDeleteThis() const { return m_clCheckDeleteThis; }
    bool bVueCourante() const; // has the live window
    bool bActive() const { return m_bActive; }

    // ---- Selection

    void SelectionneElement(CElementSelection* pclElement, DWORD dwOptions) override;
    bool bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions) override;

    // ---- Points and rectangles

    POINT ConvertitFenetreVersVue() const;      // where window point (0, 0) lies, unscrolled
    POINT ConvertitFenetreVersEcranVue() const; // the same in device pixels
    void ConvertitPointVue(POINT ptEcran, POINT& ptVue, POINT& ptFenetre) const;
    POINT ptFenetre(POINT ptEcran) const;
    void ConvertitRectClient(RECT& rc) const;                            // of an element, to the client area
    bool bGetRectElement(CElementSelection* pclElement, RECT& rc) const; // the same; false when it isn't shown
    void RedessineZoneAvecEnfants(RECT rc);                              // a rectangle of the window
    void ModifieEtatEtRedessine(CElementSelection& clElement, DWORD dwMasque, bool bActive);

    // ---- Zoom and the place of the window in the view

    void FixeZoom(int nZoom); // in percent, 1000 at most; 0 fits the window into the view
    void AppliqueBoiteZoom(int nZoom);
    void SynchroniseBoiteZoom();                     // tells the host what the zoom is
    POINT GetOrigine() const { return m_ptOrigine; } // of the window's corner, in its own pixels
    int nGetMarge() const { return m_nMarge; }
    void DecaleOrigineFenetre(int dx, int dy, bool bRedessine);
    void FixeOrigineFenetre(int x, int y, bool bRedessine);
    void CentreSur(POINT ptVue);
    void DisposeFenetre(); // centred, or in the corner with a frame that fits
    void AdapteFenetre();
    void AdapteMax(); // the frame takes all the room there is
    void RecalculeDisposition(UINT nRaison) override;

    // ---- Scrolling

    SIZE GetTailleContenu() override;
    RECT GetRectVisible() const;
    void MajDefilementVue();
    void PlaceCalques();
    void AssureVisible(CElementSelection* pclElement) override;
    void DefileDe(int dx, int dy);
    void DeplaceVueALaMain(); // until the mouse button is let go

    // ---- What is shown over the window, grid and snapping

    bool bAffiche(DWORD dwInfos) const; // INFO_NOMS and the like
    void BasculeAffichage(DWORD dwInfos);
    DWORD dwGetEtatGrille() const { return m_dwGrille; }
    void FixeEtatGrille(DWORD dwEtat);
    // To the guides of the rulers, if asked for and near enough, else to the grid.
    void MagnetiseRect(RECT& rcSortie, const RECT& rc, bool bGuides);
    void MagnetisePoint(POINT& ptSortie, POINT pt, bool bGuides);
    bool bFixeElementBulle(CEBase* pclElement, bool bActive); // false when the tip is about it already

    // ---- Planes

    int nGetPlan() const { return m_nPlan; }
    void FixePlan(int nPlan, bool bRafraichit);      // 0 to 999
    static bool bCompteDansPlans(CEBase& clElement); // for the commands that look for used planes

    // ---- Mouse and timers

    void DemarreTimerRafraichissement(bool bDemande);
    void ArreteTimerRafraichissement();
    POINT GetDernierClic() const { return m_ptDernierClic; } // window point of the last context menu, else (-1, -1)
    void FixeDernierClic(POINT pt) { m_ptDernierClic = pt; }

    // ---- Drawing

    bool bGetTailleFenetre(SIZE& taille) override;
    bool bDessineDansDC(HDC hdc) override;
    POINT GetMargeMenu() override;
    static bool bOmbreAffichee();
    static void FixeOmbre(bool bAffichee);

    // ---- Framework

    BOOL PreCreateWindow(CREATESTRUCTW& cs) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    BOOL OnScrollBy(SIZE sizeScroll, BOOL bDoScroll = TRUE) override;
    void OnInitialUpdate() override;
    void OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView) override;
    void OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint) override;
    void OnDraw(CDC* pDC) override;

    int OnCreate(CREATESTRUCTW* pstCreation);
    void OnDestroy();
    void OnSize(UINT nType, int cx, int cy);
    BOOL OnEraseBkgnd(CDC*) { return TRUE; } // OnDraw covers everything

    static constexpr UINT WM_PLACEMENT = WM_USER + 1; // posted once the window may have another size
    LRESULT OnPlacement(WPARAM wParam, LPARAM lParam);

    BOOL OnCmdZoom(UINT nId);
    void OnUpdateZoom(CCmdUI* pCmdUI);
    void OnZoomBascule();
    BOOL OnZoomPas(UINT nId);
    void OnUpdateZoomPas(CCmdUI* pCmdUI);
    void OnUpdateAdapteFenetre(CCmdUI* pCmdUI);
    BOOL OnCmdAffichage(UINT nId);
    void OnUpdateAffichage(CCmdUI* pCmdUI);
    BOOL OnCycleAffichage(UINT nId);
    void OnGrille();
    void OnUpdateGrille(CCmdUI* pCmdUI);
    BOOL OnCmdPlan(UINT nId);
    BOOL OnRenumerotePlans(UINT nId);
    void OnUpdateRenumerotePlans(CCmdUI* pCmdUI) { pCmdUI->Enable(m_nPlan != 0); }
    void OnPlansVidesModeles();
    void OnUpdatePlansVidesModeles(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

protected:
    void Defile(POINT pt) override;

    // Shared by the handlers of mouse, keyboard, menus and commands.
    POINT m_ptDernierClic{-1, -1};
    bool m_bPopupOuvert = false;
    bool m_bIgnoreRelachement = false; // of the left button: the press was dealt with
    bool m_bRafraichissementDemande = false;
    UINT_PTR m_nTimerRafraichissement = 0;

private:
    void CreeFenetreLive();
    void CreeCalques();
    void RelieRegles();
    void CreeBulle();
    void DevientCourante();
    void Active();
    void Desactive(const CView* pclActivee);
    void SignaleHote(bool bActive);

    bool bGrilleVisible(const CEFenetre& clFenetre) const;
    void DessineFond(CDC& clDC);
    void DessineOmbreFenetre(CDC& clDC, const RECT& rcFenetre);
    RECT rcFenetreEcran() const; // the whole edited window, in the client area
    RECT rcADessiner(LPARAM lHint, const CObject* pHint);
    void Redessine(const RECT* prc = nullptr);

    int nZoomAjuste() const;
    int nPositionApres(int nBar, int nPlus, bool bDefile, bool& bAgrandie);
    int nPlanUtilise(bool bSuivant) const;
    int nDernierPlanUtilise() const;

    DWORD m_dwGrille = GRILLE_DESSINEE;
    int m_nPlan = 0;
    int m_nMarge = 15; // around the window, in its own pixels: the same on the screen at every zoom
    POINT m_ptOrigine{15, 15};
    POINT m_ptDerniereOrigine{15, 15}; // at the last update
    bool m_bPlacementDemande = false;
    bool m_bDisposee = false;
    bool m_bCentre;
    bool m_bActive = false;
    DWORD m_dwDebutExtension = 0; // when a drag first went past an edge without scroll bar; 0: it didn't
    COleDropTarget m_clCibleDepot;
    CToolTipCtrlVue m_clBulle;
    CEBase* m_pclElementBulle = nullptr;
    const CTReference<CCheckDeleteThis> m_clCheckDeleteThis;
    std::unique_ptr<CCalquePoigneeFenetre> m_pclCalquePoignee;
    std::unique_ptr<CCalqueInfoChamp> m_pclCalqueInfo;
};
