#pragma once

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "editing/layers/selection_view.h"
#include "platform/mfc/gdi.h"
#include "view/editview/view_tooltip_control.h"
#include "view/menus/menu_view.h"

#include <vector>

class CAny;
class CCalqueInfoChamp;
class CCalquePoigneeFenetre;
class CEChampAvecVolet;
class CEFenetre;
class CFenetreDropTarget;
class CFoncUtil;
class CFrameFenetre;
class COleDataObject;
class CRegle;
class CTrackingIDClientBase;
class CVue3D;
class CEditionCadreVue;
class IEditeurTexteEnPlace;
enum class eEXECUTION;
struct stCREATIONCHAMP;
struct stDEPMULTI;
struct stREQUETEDISTANTE;

// The grid of the view: what moves keeps to it; it is drawn with both bits, and over the controls with all three.
constexpr DWORD GRILLE_AIMANTE = 0x1, GRILLE_DESSINEE = 0x2, GRILLE_DESSUS = 0x4;

// The editing surface of one window. The live window, a hidden child, draws the controls; layers over it show the
// selection and what else the user wants to know. Several views may show a window, each in a layout of its own: one at
// a time, the window element's current view, has the live window.
//
// Points come in three kinds: device points, in the view's client area; view points, the same without zoom; window
// points, which count from the corner of the edited window's client area, as the rectangles of elements do.
class CVueFenetre : public CVueMenu, public IVueFenetre
{
    DECLARE_DYNCREATE(CVueFenetre)
public:
    CVueFenetre();
    ~CVueFenetre() override;

    // ---- What it shows. Null until the document has a window, the layers until the view's initial update.

    CEFenetre* pGetElementFenetre() const; // root of the tree, with the live window
    CEBase* pGetElementRacine() const override;
    CEBase* pGetElementCourant() override; // what is edited now: the root, or a container entered by the user
    CEBase* pGetElementUnique() override;
    CCalquePoigneeFenetre* pGetCalquePoignee() const { return m_pclCalquePoignee.get(); }
    CCalquePoignee* pGetCalqueSelection() const override;
    CCalqueInfoChamp* pGetCalqueInfo() const { return m_pclCalqueInfo.get(); }
    CFrameFenetre* pGetFrameFenetre() const; // null outside one
    CTReference<CCheckDeleteThis> pGetCheckDeleteThis() const { return m_clCheckDeleteThis; }
    bool bVueCourante() const; // has the live window
    bool bActive() const { return m_bActive; }
    bool bModeGabarit() const; // the zones of the window's pattern are edited, not its controls
    void EntreModeEditionZones(CGabaritInfo& clInfo) override;
    void EntreModeEditionChamps(CGabaritInfo& clInfo) override;

    // ---- Selection

    void SelectionneElement(CElementSelection* pclElement, DWORD dwOptions) override;
    bool bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions) override;
    bool bSelectionneSousPoint(UINT nTouches, DWORD dwMode, POINT pt); // as a click there does; true: it changed
    int nSelectionneParTracker(); // by a rectangle from where the mouse is: 1 done, 0 nothing, -1 the button is up
    bool bSelectionContientBarreOutil() const;
    void SignaleSelection();           // to the host, whose macros tell it
    bool bSelectionModifiable() const; // neither the document nor a selected element is locked
    bool bSelectionInterne() const;    // parts of controls are selected
    void DeselectionneInternes();
    void DeselectionneInternesEtSpeciaux();     // what the mouse doesn't drag: parts, links and docked panes
    void DeselectionneIssusDeModele();          // what a template brought
    void DeselectionneCaches(bool bInvisibles); // what other panes hide, and with true what the layout hides
    void SelectionneSuivantTab(bool bArriere);
    // Undoable; pclParent is the container that they go into, null for the one below them.
    void DeplaceSelectionClavier(int dx, int dy, DWORD dwOptions, CEBase* pclParent = nullptr); // DEPLACE_ values
    void RedimensionneSelectionClavier(int dx, int dy, bool bContenu);
    void DeplaceRedimensionneChampUnique(int dx, int dy, SIZE taille, DWORD dwOptions, CEBase* pclParent);
    void AmeneAuPremierPlan(CEBase& clElement); // shows the plane of the element, and the panes that it lies on

    // ---- Elements that lie one over the other. False: there are fewer than two at that window point.

    bool bChoisitChampSuperpose(POINT ptClient, POINT pt);
    void bOuvrePopupProfondeur(POINT ptEcran, const CElementSelectionArrayEx& tabElements);
    void OnCmdChampsSuperposes();

    // ---- The window in space, in place of the flat view

    bool bMode3DActif() const;
    void Bascule3D();
    void OnAnimation3D();
    void OnUpdate3D(CCmdUI* pCmdUI);

    // ---- Working inside one control, while those around it are hidden

    bool BasculeModeEditionSpecifique(); // of the first selected element; false when it has none
    void EntreModeEditionSpecifique(CEBase& clElement);
    void QuitteModeEditionSpecifique(CEBase& clElement);

    // ---- Clipboard and drops

    bool bCopieSelection(); // without one, the container that is edited, or the window
    // Makes controls of dropped or pasted data, with the corner there. Format 0: the richest. False: none came.
    bool CreeChampsDepuisDonnees(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, const SIZE* ptaille = nullptr,
                                 UINT nFormat = 0, bool bMagnetise = true);

    // ---- For other tools of the host. All are undoable; false when nothing was written, or chosen.

    void SelectionneChampsParNom(const std::vector<CXYString>& tabNoms);
    bool bEcritProprieteChamps(const stREQUETEDISTANTE& stRequete);
    bool bEcritProprieteElements(const std::vector<CEBase*>& tabElements, int nPropriete, const CAny& clValeur);
    bool bChoisitCouleur(const stREQUETEDISTANTE& stRequete, CAny& clValeur);
    bool bChoisitImage(const stREQUETEDISTANTE& stRequete, CAny& clValeur);

    // ---- Points and rectangles

    POINT ConvertitFenetreVersVue() const;      // where window point (0, 0) lies, unscrolled
    POINT ConvertitFenetreVersEcranVue() const; // where window point (0, 0) lies, in device pixels
    void ConvertitPointVue(POINT ptEcran, POINT& ptVue, POINT& ptFenetre) const;
    POINT ptFenetre(POINT ptEcran) const;
    void ConvertitRectClient(RECT& rc) const;                            // of an element, to the client area
    bool bGetRectElement(CElementSelection* pclElement, RECT& rc) const; // false when it isn't shown
    void RedessineZoneAvecEnfants(RECT rc);                              // a rectangle of the window
    void ModifieEtatEtRedessine(CElementSelection& clElement, DWORD dwMasque, bool bActive);

    // ---- Zoom and the place of the window in the view

    void FixeZoom(int nZoom);                        // in percent, 1000 at most; 0 fits the window into the view
    void AppliqueBoiteZoom(HWND hBoite);             // takes what the user has put into that box of the host
    void SynchroniseBoiteZoom();                     // tells the host what the zoom is
    POINT GetOrigine() const { return m_ptOrigine; } // of the window's corner, in its own pixels
    int nGetMarge() const { return m_nMarge; }
    void DecaleOrigineFenetre(int dx, int dy, bool bRedessine);
    void FixeOrigineFenetre(int x, int y, bool bRedessine);
    void CentreSur(POINT ptVue);
    void DisposeFenetre(); // centred, or in the corner with a frame that fits
    void AdapteFenetre();
    bool bMontreEntiere() const { return !(GetStyle() & (WS_HSCROLL | WS_VSCROLL)); }
    void ResteEntiere(); // the frame grows if it must
    void AdapteMax();    // the frame takes all the room there is
    void RecalculeDisposition(UINT nRaison) override;

    // ---- Scrolling

    SIZE GetTailleContenu() override;
    RECT GetRectVisible() const;
    void MajDefilementVue();
    void PlaceCalques();
    void AssureVisible(CElementSelection* pclElement) override;
    void DefileDe(int dx, int dy) override;
    void DeplaceVueALaMain(); // until the mouse button is let go

    // ---- What is shown over the window, grid and snapping

    bool bAffiche(DWORD dwInfos) const; // INFO_NOMS and the like
    void BasculeAffichage(DWORD dwInfos);
    DWORD dwGetEtatGrille() const { return m_dwGrille; }
    void FixeEtatGrille(DWORD dwEtat);
    int nGetPositionAuto() const; // magnetism and its guides: the stored option, unless the view has its own
    void FixePositionAuto(int nOptions) { m_nPositionAuto = nOptions; }
    void MagnetiseRect(RECT& rcSortie, const RECT& rc, bool bGuides) override;
    void MagnetisePoint(POINT& ptSortie, POINT pt, bool bGuides) override;
    bool bFixeElementBulle(CEBase* pclElement, bool bActive); // false when the tip is about it already

    // ---- Planes

    int nGetPlan() const override { return m_nPlan; }
    void FixePlan(int nPlan, bool bRafraichit) override;
    static bool bCompteDansPlans(CEBase& clElement); // for the commands that look for used planes

    // ---- Layouts. In a split frame the holder of the view knows which one it shows.

    void SelectionneSonAgencement();         // right before it takes the live window
    bool bDessineAutreAgencement(CDC& clDC); // false when it shows the current one
    void OnAgencement(UINT nId);             // makes one, or describes it
    void OnUpdateAgencement(CCmdUI* pCmdUI);
    void DissocieProprieteAgencement(UINT nId);
    void OnUpdateDissocieProprieteAgencement(CCmdUI* pCmdUI);
    void OnVisibiliteAgencement(UINT nId);
    void OnUpdateVisibiliteAgencement(CCmdUI* pCmdUI);

    // ---- Mouse, keyboard and timers. A press on something that can be selected waits: it may become a click, a double
    // click or a drag. A press on handles, inner parts or an empty place is dealt with at once.

    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnRButtonDown(UINT nFlags, POINT pt);
    void OnRButtonUp(UINT nFlags, POINT pt);
    void OnMouseMove(UINT nFlags, POINT pt);
    BOOL OnMouseWheel(UINT nFlags, short zDelta, POINT ptEcran);
    BOOL OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT nMessage);
    void OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags);
    void OnSysKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags);
    void OnTimer(UINT_PTR nId);

    void DemarreTimerRafraichissement(bool bDemande);
    void ArreteTimerRafraichissement();
    POINT GetDernierClic() const { return m_ptDernierClic; } // window point of the last context menu, else (-1, -1)
    void FixeDernierClic(POINT pt) { m_ptDernierClic = pt; }

    void ExecuteSurClic(std::unique_ptr<CFoncUtil> pclFonc);

    // ---- The menu of the right button; (-1, -1) stands for the keyboard

    void OnContextMenu(CWnd* pWnd, POINT ptEcran);
    // Shows it, and answers the command chosen, 0 for none. The element is null for several; the context is the part of
    // a template that the menu is about instead.
    UINT ConstruitMenuContextuel(CEBase* pclElement, int nGenre, POINT ptEcran, POINT pt,
                                 CEBase* pclContexte = nullptr);
    void PosteCommande(UINT nCommande); // to the frame, as if chosen in a menu

    // ---- Tips, and what other windows ask of the view

    CEBase* pElementSousPointEcran(POINT pt); // null beside everything
    BOOL OnToolTipTexte(NMHDR* pNMHDR, LRESULT* pResult);
    LRESULT OnHitTestPipette(WPARAM wParam, LPARAM lParam);
    LRESULT OnSelecteurChampNouveau(WPARAM wParam, LPARAM lParam);
    LRESULT OnFichierModifie(WPARAM wParam, LPARAM lParam);
    LRESULT OnEditeChamp(WPARAM wParam, LPARAM lParam); // describes the element that lParam points at
    // A command of alignment that the asker runs and takes back by himself: a CTrackingIDClientBase with one reference,
    // 1 when it can't run now, 0 for any other command.
    LRESULT OnTrackingID(WPARAM wParam, LPARAM lParam);

    // ---- Texts typed in their place: the part under a window point, or the first one

    void EditeLibelle(const POINT* ppt);
    void OnEditeLibelle() { EditeLibelle(nullptr); }
    void OnUpdateEditeLibelle(CCmdUI* pCmdUI);
    LRESULT OnValidModifEditInPlace(WPARAM wParam, LPARAM lParam);
    LRESULT OnAnnuleModifEditInPlace(WPARAM wParam, LPARAM lParam);
    void AdapteTailleChamp(CEBase& clElement); // to the control's content
    void OnAdapteTaille();
    void OnUpdateAdapteTaille(CCmdUI* pCmdUI);

    // ---- Drawing

    bool bGetTailleFenetre(SIZE& taille) override;
    bool bDessineDansDC(HDC hdc) override;
    POINT GetMargeMenu() override;
    static bool bOmbreAffichee();

    // The window is about to get another content: nothing of the former one is held. Then the new one is shown.
    void QuitteContenu();
    void MontreContenu();
    void RelieRegles() override;

    // ---- Framework

    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;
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
    void OnZoomPerso();
    void OnBoiteZoom() { AppliqueBoiteZoom(nullptr); }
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
    void OnVersPlan();
    void OnEditePlans();
    void OnPlansVidesModeles();
    void OnUpdatePlansVidesModeles(CCmdUI* pCmdUI);

    // ---- Commands on the selection, and the rules that they share: something selected that may be changed, or more

    void OnUpdateSelection(CCmdUI* pCmdUI);
    void OnUpdateSelectionMultiple(CCmdUI* pCmdUI);
    void OnUpdateModifiable(CCmdUI* pCmdUI); // the window may be changed
    void OnUpdateFenetreNonVide(CCmdUI* pCmdUI);
    void OnUpdateFenetreNonVideModifiable(CCmdUI* pCmdUI);
    void OnUpdateSelectionSansBarreOutil(CCmdUI* pCmdUI);
    void OnCmdSelectionnerTout();
    void OnCmdSupprimer();
    void OnEchappe();
    void OnCmdRafraichitAffichage();
    void OnDeplaceSelection(UINT nId);
    BOOL OnAligne(UINT nId); // FALSE for other commands
    void OnUpdateAligne(CCmdUI* pCmdUI);
    void OnDernierAlignement();
    void OnAlignementPerso();
    void OnAssocieVolet(UINT nId);
    void OnOrdreZ(UINT nId);
    void OnOrdreNavigationSelection();
    void OnOrdreNavigationAuto();
    void OnGroupe();
    void OnUpdateGroupe(CCmdUI* pCmdUI);
    void OnDegroupe();
    void OnUpdateDegroupe(CCmdUI* pCmdUI);
    void OnBasculeEtat(UINT nId);
    void OnUpdateBasculeEtat(CCmdUI* pCmdUI);
    void OnOptionGlisser(UINT nId);
    void OnUpdateOptionGlisser(CCmdUI* pCmdUI);
    void OnEditionSpecifique() { BasculeModeEditionSpecifique(); }
    void OnUpdateEditionSpecifique(CCmdUI* pCmdUI);

    // ---- Descriptions, code, anchoring, pictures and looks

    void OnCmdDescription();
    void OnUpdateToujours(CCmdUI* pCmdUI) { pCmdUI->Enable(); }
    void OnCmdDescriptionMulti();
    void OnCmdDescriptionColonnes();
    void OnUpdateDescriptionColonnes(CCmdUI* pCmdUI);
    void OnCmdDescriptionFils();
    void OnCmdDescriptionParent();
    void DescriptionSurOnglet(int nPropriete); // of the selection, opened on the control of that property
    void OuvreCode(const std::vector<CXYString>& tabNoms, bool bTous);
    void OuvreCodeSelection(bool bTous);
    void OnCmdCodeSelection() { OuvreCodeSelection(false); }
    void OnCmdTousLesCodes() { OuvreCodeSelection(true); }
    void OnCmdAbonnement();
    void OnCmdAncrage();
    void OnCmdAncrageNonModal();
    void OnCmdSelectionnerImage();
    void OnUpdateSelectionnerImage(CCmdUI* pCmdUI);
    void OnCmdEditerImage();
    void OnUpdateEditerImage(CCmdUI* pCmdUI);
    void OnCmdOptionsEdition();
    void ReproduitStyle(); // the next clicks give the looks of the selected control to others
    void OnUpdateReproduitStyle(CCmdUI* pCmdUI);
    void ChoisitStyle();
    void OnUpdateChoisitStyle(CCmdUI* pCmdUI);
    void EditeStylesUtilises();
    void CommandeSurchargeStyle(UINT nCommande);
    void OnUpdateSurchargeStyle(CCmdUI* pCmdUI);

    // ---- The cell of the message bar, the column and the pane that a context menu was opened on

    int nCaseBarreMessageContexte() const; // -1 on none
    void OnCmdEditerBarreMessage();
    void OnCmdCodeCase();
    void OnCmdCase(UINT nId);
    void OnUpdateCase(CCmdUI* pCmdUI);
    void OnCmdColonne(UINT nId);
    void OnUpdateColonne(CCmdUI* pCmdUI);
    void OnInsereColonne(UINT nId);
    void OnUpdateInsereColonne(CCmdUI* pCmdUI);
    void OnSelectionneColonnes();
    void OnCmdVolet(UINT nId);
    void OnUpdateVolet(CCmdUI* pCmdUI);
    void OnVoletVoisin(UINT nId);
    void OnUpdateVoletSuivantPrecedent(CCmdUI* pCmdUI);

    // ---- Notes on the window: a new one at the point of the context menu, and what their windows tell

    void OnNouvellePersoNote();
    void OnUpdateNouvellePersoNote(CCmdUI* pCmdUI);
    LRESULT OnAttachePersoNote(WPARAM wParam, LPARAM lParam);
    LRESULT OnSupprimePersoNote(WPARAM wParam, LPARAM lParam);
    LRESULT OnDeplacePersoNote(WPARAM wParam, LPARAM lParam);
    void RafraichitPersoNotes(); // as the host has them now
    void ReplacePersoNotes();    // after scrolling and zooming

    // ---- The window gets a main menu, or loses it

    void OnCmdMenuPrincipal();
    void OnUpdateMenuPrincipal(CCmdUI* pCmdUI);

    // ---- Clipboard, and the menu that ends a drag with the right button

    void OnCmdCouper();
    void OnCmdCopier() { bCopieSelection(); }
    void OnUpdateCopier(CCmdUI* pCmdUI);
    void OnCmdDupliquer();
    void OnUpdateDupliquer(CCmdUI* pCmdUI);
    void OnCmdDupliquerIndice();
    void OnUpdateDupliquerIndice(CCmdUI* pCmdUI);
    void OnCmdColler(UINT nId);
    void OnUpdateColler(CCmdUI* pCmdUI);
    void OnCmdCollageSpecial(UINT nId);
    void OnUpdateCollageSpecial(CCmdUI* pCmdUI);
    void OnCmdDepot(UINT nId);
    void OnUpdateDepot(CCmdUI* pCmdUI);

    // ---- Name, place and size of the selection, zoom and plane, for the host's status line
    void OnUpdateIndicateur(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

protected:
    void Defile(POINT pt) override;

    // By a click, or by a key: Enter or Space.
    void DemarreEditionSelection(UINT nTouche, bool bSouris);

    // Shared by the handlers of mouse, keyboard, menus and commands.
    POINT m_ptDernierClic{-1, -1};
    bool m_bPopupOuvert = false;
    bool m_bIgnoreRelachement = false; // of the left button: the press was dealt with
    bool m_bRafraichissementDemande = false;
    bool m_bContenuAFaire = false; // the controls don't show their sample content yet
    UINT_PTR m_nTimerRafraichissement = 0;

private:
    struct stCLIC
    {
        bool bEnAttente = false; // a press waits, with its button down
        UINT_PTR nTimer = 0;
        POINT pt{};                   // where the button was pressed, in the client area
        UINT nTouches = 0;            // of the release that came while the press waited
        bool bRelachementVu = false;  // of a press that was dealt with: a double click is a new press then
        bool bEditionRefusee = false; // the document refused the text typed last: the next click doesn't edit
    };
    struct stTEXTEEDITE
    {
        CEBase* pclElement = nullptr;
        int nPropriete = 0;
    };
    void RetientClic();
    void AbandonneClic();
    void TermineClic();
    bool bClicPoignee(UINT nTouches, POINT pt);
    bool bClicCadreFenetre(POINT pt);
    bool bClicElement(UINT nTouches, POINT pt);
    bool bClicBarreMenu();
    bool bOuvreMenuActionBar(POINT pt);
    void ClicZones(POINT pt);
    CElementSelectionArrayEx tabGetSuperposes(POINT pt);
    CEBase* pGetCibleStyle(POINT pt);
    static void ActualiseCurseur(); // without waiting for the mouse to move
    void CopieStyleSurClic(UINT nTouches, POINT pt);
    void QuestionMenuPrincipal(POINT pt);
    int nGetCurseur(POINT pt);
    bool bEditeTitreColonneSurClic(UINT nTouches, POINT pt);
    void ClicEspaceVide(UINT nTouches, POINT ptEcran);
    void FermeDepuisCadre();
    void SignaleRafraichissement();
    void DemarreGlisserDeposer(POINT ptAppui);
    CEBase* pElementMenu(POINT pt, CEBase*& pclContexte);
    bool bClicDroitElement(CEBase& clElement, POINT pt);
    int nGetNbSelection() const;
    CEBase* pGetPremier() const;       // the first selected element; null without
    CEBase* pGetCible();               // the first selected element, or else what is edited
    bool bSelectionChangeable() const; // whole controls that may be changed are selected
    bool bModifiable() const;
    eEXECUTION eExecute(std::unique_ptr<CFoncUtil> pclFonc); // the view may be gone after PERDU
    void ExecuteIci(std::unique_ptr<CFoncUtil> pclFonc);     // and the point of the context menu is forgotten
    bool bCollagePossible();
    POINT ptPrendCollage(UINT nId);
    void AligneNouveauxChamps(int nType, int nAvant);
    bool bGetImage(stDEPMULTI& stImage, bool bEdition);
    bool bChoisitFichierImage(CEBase& clElement, CXYString& sChemin);
    CXYString sGetDossierImages();
    void RevientALaFenetre();
    void OublieElementsPartis();
    void SuitGuides();
    void MasqueFreresEditionSpecifique(const CEBase& clElement, bool bMontre);
    struct stCOLONNE
    {
        CEBase* pclTable = nullptr;
        CEBase* pclColonne = nullptr;
        int nIndice = -1;
    };
    stCOLONNE LocaliseColonne() const;
    CEChampAvecVolet* pGetChampAvecVolet() const;
    template <class F>
    void Deselectionne(const F& fConcerne);
    std::vector<CEBase*> tabGetColonnesASupprimer() const;
    std::vector<CElementSelection*> tabGetSelectionEtat(bool bConteneurs) const;
    bool bToucheElements(UINT nTouche);
    bool bToucheFleche(UINT nTouche, UINT nRepetition, bool bDeplace);

    void CreeFenetreLive();
    void CreeCalques();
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
    int m_nPositionAuto = -1;
    int m_nPlan = 0;
    int m_nMarge = 15; // around the window, in its own pixels: the same on the screen at every zoom
    POINT m_ptOrigine{15, 15};
    POINT m_ptDerniereOrigine{15, 15}; // asked for: controls beside the window push it
    bool m_bPlacementDemande = false;
    bool m_bDisposee = false;
    bool m_bCentre;
    bool m_bActive = false;
    DWORD m_dwDebutExtension = 0; // when a drag first went past an edge without scroll bar; 0: it didn't
    const std::unique_ptr<CFenetreDropTarget> m_pclCibleDepot;
    CToolTipCtrlVue m_clBulle;
    CEBase* m_pclElementBulle = nullptr;
    CXYString m_sBulle;
    const CTReference<CCheckDeleteThis> m_clCheckDeleteThis;
    std::unique_ptr<CCalquePoigneeFenetre> m_pclCalquePoignee;
    std::unique_ptr<CCalqueInfoChamp> m_pclCalqueInfo;
    POINT m_ptSouris{}; // of the last press or move, in the client area
    stCLIC m_stClic;
    std::unique_ptr<IEditeurTexteEnPlace> m_pclEditeurTexte; // once something was typed
    std::unique_ptr<CEditionCadreVue> m_pclEditionCadre;     // for as long as the view has its window
    std::unique_ptr<CVue3D> m_pclVue3D;                      // once 3D was asked for
    stTEXTEEDITE m_stTexteEdite;                             // the text that is being edited
};

CVueFenetre* pGetVueFenetreActive();                       // the view in which the user works; null without
CVueFenetre* pGetVueFenetreActive(const CDocument& clDoc); // the active view, when it shows that document
void EnregistreClic(POINT pt); // a click that a control took for itself, in the macro that the user records
