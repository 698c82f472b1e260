#pragma once

#include "base/text/shared_text.h"
#include "platform/mfc/wnd.h"

#include <memory>
#include <vector>

class CDocFenetre;
class CElementSelection;
class CEOptionMenu;
class CFoncUtil;
class CVueMenu;
class IEditeurTexteEnPlace;

// The options of a menu of the edited window, shown over it so that they can be changed in their place. The menu that
// the selected option opens has a bar of its own, and so on: a chain, of which the view owns the first.
//
// A bar keeps no element, since undo may take any away: it finds its menu through the view, or through the selection
// of the bar before it. A bar that is closed is only hidden, so that it survives what its own commands do.
class CBarreMenu : public CWnd
{
public:
    // What ExecuteAction does.
    enum eACTION
    {
        ACTION_AUCUNE = 0,
        ACTION_PRECEDENTE = 1,
        ACTION_SUIVANTE = 2,
        ACTION_REMONTE = 3,
        ACTION_ENTRE = 4,
        ACTION_OUVRE = 5, // the submenu, without giving it the keyboard
        ACTION_FERME = 6, // the submenu that is open
        ACTION_AJOUTEAPRES = 7,
        ACTION_AJOUTEAVANT = 8,
        ACTION_SUPPRIME = 9,
        ACTION_EDITE = 10,
        ACTION_DESCRIPTION = 11,
        ACTION_SOUSMENU = 12,
        ACTION_SEPARATEUR = 14,
        ACTION_ASSISTANTAIDE = 15,
        ACTION_OUVREAIDE = 16,
        ACTION_CODE = 32840
    };

    explicit CBarreMenu(CVueMenu& clVue, CBarreMenu* pclDessus = nullptr); // hidden; the first shows the view's menu
    ~CBarreMenu() override;

    CEOptionMenu* pGetMenu() const;
    CEOptionMenu* pGetOptionSelectionnee() const;
    CEOptionMenu* pGetOptionTravaillee() const; // in the chain that begins here, while the user works in it
    CBarreMenu* pGetSousBarre() const { return m_bSousBarre ? m_pclSousBarre.get() : nullptr; } // the open submenu

    // ---- Place. Rectangles are without zoom.
    void Place();                          // after any change of the menu, of the zoom or of the view's scrolling
    RECT GetRectContenu() const;           // in the view, with the menus that are open
    RECT GetRectOption(int nIndice) const; // in the bar
    int nOptionSousPoint(POINT pt) const;  // of the client area; -1 for none

    // ---- Selection and keyboard
    void bSelectionneOption(int nIndice);
    bool bSelectionneElement(const CElementSelection& clElement); // at any depth: the menus before it open
    void SuitModification(const CElementSelection& clElement);    // selects it, if the user works in the menu
    bool nFixeActif(bool bActif);                                 // the chain is worked in; answers whether it was
    void ReprendFocus();                                          // from the view, while the chain is worked in
    bool bDoubleClic(); // on what opened the chain: means the selected option; false when nothing is worked in
    int nActionTouche(UINT nTouche) const;
    void ExecuteAction(int nAction);
    // What the ribbon, the menus and the shortcuts ask of the selection is about the option that the user works on, if
    // there is one; as a view's OnCmdMsg.
    bool bTraiteCommande(UINT nId, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);

    BOOL PreTranslateMessage(MSG* pMsg) override;
    INT_PTR OnToolHitTest(POINT pt, TOOLINFOW* pTI) const override;
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    LRESULT OnPrintClient(WPARAM wParam, LPARAM lParam);
    LRESULT OnNcHitTest(POINT ptEcran);
    void OnSetFocus(CWnd* pclAvant);
    void OnKillFocus(CWnd* pclApres);
    void OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags);
    void OnChar(UINT nChar, UINT nRepCnt, UINT nFlags);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnTimer(UINT_PTR nId);
    void OnContextMenu(CWnd* pWnd, POINT ptEcran);
    void OnEditeLibelle() { ExecuteAction(ACTION_EDITE); }
    LRESULT OnValidModifEditInPlace(WPARAM wParam, LPARAM lParam);
    LRESULT OnAnnuleModifEditInPlace(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr UINT_PTR TIMER_EDITION = 25209;
    enum class eEDITION
    {
        AUCUNE,
        LIBELLE, // of the selected option
        NOUVELLE // in a gap at the selection: the menu gets the option once it has a text
    };

    CDocFenetre& clDoc() const;
    CBarreMenu& clPremiere() { return m_pclDessus ? m_pclDessus->clPremiere() : *this; }
    bool bHorizontale() const;
    int nPlacement() const;      // of the menu of a phone: 1 above its window, 2 below; 0 for others
    bool bEnBas() const;         // the menus that the bar opens lie above it
    bool bDansActionBar() const; // the menu that the button of an action bar opens
    bool bLookXP() const;        // flat, as on phones
    int nGetNbOptions() const;
    CEOptionMenu* pGetOptionCase(int nCase) const; // null for the gap
    bool bChaineALeFocus();
    const CBarreMenu* pGetBarreTravaillee() const; // the bar that holds the option; null while the user works elsewhere
    CBarreMenu* pGetBarreEnEdition();              // from this one on; null when nothing is typed

    std::vector<SIZE> tabMesureOptions() const;
    SIZE DisposeHorizontal();
    SIZE DisposeVertical();
    POINT GetPosition(SIZE taille) const;
    RECT rcBascule() const;
    void Dessine(CDC& clDC);
    void DessineFond(CDC& clDC) const;
    void DessineBascule(CDC& clDC) const;
    void OuvreSousBarre();
    void FermeSousBarre();

    void OuvreSousMenu();
    void Entre();
    void Remonte();
    void EditeLibelle();
    void EditeNouvelle(int nIndice);
    void DemarreEdition(eEDITION eEdition, const CXYString& sTexte);
    void ValideEdition();
    void AnnuleEdition();
    eEDITION eFermeEditeur();
    void ModifieLibelle(const CXYString& sTexte);
    bool bAjouteOption(int nIndice, const CXYString& sLibelle, bool bSeparateur);

    void Execute(std::unique_ptr<CFoncUtil> pclFonc);
    bool bCommandePossible(UINT nId, const CEOptionMenu* pclOption) const;
    void ExecuteCommande(UINT nId, CEOptionMenu* pclOption); // without an option it is about the menu
    void CommandeModele(UINT nId, CEOptionMenu& clOption);   // of an option that a template brought
    void EditeAction(CEOptionMenu& clOption);
    void InsereSeparateur();
    void TransformeEnSousMenu();
    void SupprimeOption();
    void Colle(int nIndice);
    void OuvreCode(const CEOptionMenu& clElement) const;
    void OuvreMenuAide() const;
    void EditeMenuAide() const;

    CVueMenu& m_clVue;
    CBarreMenu* const m_pclDessus;
    std::unique_ptr<CBarreMenu> m_pclSousBarre;
    bool m_bSousBarre = false;

    RECT m_rc{};                  // in the view
    std::vector<RECT> m_tabCases; // the options, and the gap among them
    bool m_bDeborde = false;      // wider than the window: a button at the end shows the rest,
    bool m_bEtendue = false;      // and has done so

    int m_nSelection = 0;
    int m_nSelectionSauvee = 0;
    int m_nDernierClic = -1;
    bool m_bActive = false; // of the first bar, for the chain: the selection is shown and follows the mouse
    POINT m_ptSouris{-1, -1};

    eEDITION m_eEdition = eEDITION::AUCUNE;
    std::unique_ptr<IEditeurTexteEnPlace> m_pclEditeur;
};
