#pragma once
// Test runs: the window that was saved runs in a frame of its own, and its users may change it.

#include "dialogs/animation/animation_player.h"
#include "platform/host/interface/tools/test_run.h"
#include "platform/host/running/run_time_edition.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_windows.h"

#include <functional>
#include <memory>
#include <optional>

class CDocTest;
class CObjetVivant;

// The environment's part of it. The next run, and whatever closes the project, ends this one, with all its windows.
class CTestsHote : public IEnvironnementTest
{
public:
    bool bModeProjet() override;
    bool bTestEnCours() override { return m_pclDoc != nullptr; }
    int nLance(ILanceGo& clLance) override;
    int nLanceProjet(const IInfoGo& clInfo) override;
    int nLanceElement(const CXYString& sChemin, DWORD dwType, DWORD dwOptions) override;
    CTReference<IInterfaceAddRefRelease> pMontreInternes(IFenetreVivante& clFenetre, CObjetFenetre& clSource,
                                                         int nLangue) override;

    bool bPeutRelancer() const { return m_clLance && m_clLance->nGetResultat() != 0; }
    void Relance();
    void LanceProjet();                        // from its first window on
    void TermineTest();                        // closes it; what was changed is offered to the editor
    void AbandonneTest();                      // only closes it
    void OublieTest() { m_clLance = nullptr; } // with its project

protected:
    CTestsHote();
    ~CTestsHote();

private:
    friend class CDocTest;
    int nOuvre(const CXYString& sChemin);
    void Annonce(bool bDebut);
    void TestFerme(const CDocTest& clDoc); // its frame closes
    static void ApresFermeture(WPARAM);

    const std::unique_ptr<CMultiDocTemplate> m_pclModele; // nobody opens files with it
    CTReference<ILanceGo> m_clLance;
    CDocTest* m_pclDoc = nullptr;
    bool m_bAnnonce = false; // the modules know that something runs
};

class CDocTest final : public CDocExecution
{
    DECLARE_DYNCREATE(CDocTest)
public:
    BOOL OnOpenDocument(LPCWSTR lpszPathName) override;
    void OnCloseDocument() override;
    BOOL SaveModified() override { return TRUE; }
    CEditionExecution* pGetEdition() const { return m_pclEdition.get(); }
    void GardeModifications() const; // into the file of the run
    const CTReference<CObjetFenetre>& clGetSource() const { return m_clSource; }

    bool bExecute(const IObjetVivant& cl, int nEvenement);     // false for code that a run doesn't know
    void SuitChoix(POINT pt);                                  // the looper there ticks the rows that are chosen
    void FixeAppareil(IPlateforme& clAppareil, DWORD dwTenue); // before it is opened
    CTestsHote* m_pclTests = nullptr;

private:
    CTReference<IFenetreVivante> clLit(const char16_t* pszChemin, int& nLangue, CXError& clErreur) override;
    void PrendPlateforme();
    int nChoisitAgencement(const IAgencementsVivants& clAgencements) const; // that suits the device
    void PrendAppareil();
    void Initialise(const IObjetVivant& clConteneur);
    void CocheRangees(IObjetVivant& clListe);
    SIZE GetTailleUtile() const;
    CXYString sGetFichier() const;

    CTReference<CObjetFenetre> m_clSource; // null: a file that the editor doesn't know
    CTReference<IPlateforme> m_clAppareil; // null: as large as the window says
    SIZE m_tailleAppareil{};
    std::unique_ptr<CEditionExecution> m_pclEdition;
    std::u16string m_sDebut;
};

class CVueTest final : public CVueExecution
{
    DECLARE_DYNCREATE(CVueTest)
public:
    CVueTest();
    ~CVueTest() override;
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
    void OnMenuSelect(UINT nOption, UINT nEtat, HMENU hMenu);      // the mouse or a key reaches it
    bool bOuvreSous(const CXYString& sPopup, const RECT& rcChamp); // that lies there on the screen; false without it
    bool bChangeInterne(const CXYString& sChamp, const CXYString& sInterne); // the window that a control shows
    DECLARE_MESSAGE_MAP()

private:
    RECT GetZoneCadre(int nZone, int nIndice) const; // of the window that runs, on the screen; empty without
    template <class F>
    bool bOuvreMenu(const F& bChoisie); // what the first option holds that is the one
    bool bAnime(bool bOuverture);       // false: the window has no such animation
    void Ferme();
    void DecompteValidation();     // of the button that the window presses after a while
    void SuitTaille();             // of the window, which a drawer may change
    RECT GetCadre() const;         // of the window, in the view
    POINT GetBord(POINT pt) const; // where it can be sized: -1 at its left or upper edge, 1 at the opposite ones
    void Dimensionne(SIZE taille);
    void Etire(POINT pt);
    void Agrandit();
    void OnSize(UINT nType, int cx, int cy);
    CEditionExecution* pGetEdition() const { return static_cast<CDocTest*>(GetDocument())->pGetEdition(); }
    struct stDEVANT
    {
        IFenetreVivante* pclFenetre;
        const CObjetFenetre* pclSource;
    };
    stDEVANT stGetDevant() const; // where the mouse and the keys go: the window that lies over this one, if any
    bool bFaitDevant(const IObjetVivant* pcl, const CObjetFenetre* pclSource); // the action of one of its controls
    POINT ptDansFenetre(POINT pt) const;                                       // that one
    // Null beside all controls. Headers of panes and titles of columns may have texts of their own: one of that
    // property.
    const CObjetVivant* pGetSousSouris(POINT pt, int nTexte = -1) const;
    struct stETAT // that a control has, in a row of the loopers around it
    {
        CTReference<IObjetVivant> clChamp;
        std::u16string sRangees;
        int nEtat = 0;

        explicit operator bool() const { return clChamp.pclGet() != nullptr; }
        bool operator==(const stETAT& st) const
        {
            return clChamp.pclGet() == st.clChamp.pclGet() && sRangees == st.sRangees && nEtat == st.nEtat;
        }
        void Montre() const;
    };
    stETAT stGetEtat(POINT pt, int nEtat) const; // of the control there
    void PrendFocus(stETAT st);
    void AvanceFocus(bool bArriere);             // as the Tab key does
    bool bVaALaLettre(UINT nLettre);             // to the control whose caption marks it; false without one
    bool bFaitPour(POINT pt, int nGeste);        // the button that the control there names for that; false without one
    void MontreEtat(POINT pt, bool bAppuye);     // of the button there, in the window's own points
    void SuitSortie();                           // of the mouse: nothing lies below it then
    void MontreMessage(const CObjetVivant* pcl); // else that of the focus, in the bar's first cell
    void CliqueBout(bool bDroite);               // the button at an end of a phone's action bar
    void Coulisse(bool bDroite);                 // the sliding window of that side
    // fPlace says where, for the size that it has. False: the project has no such window.
    bool bMontreDessus(const CXYString& sFenetre, HWND hwnd, const std::function<RECT(SIZE)>& fPlace);
    bool bMontreDessus(const CTReference<IFenetreVivante>& clMontree, const CTReference<CObjetFenetre>& clSource,
                       HWND hwnd, const std::function<RECT(SIZE)>& fPlace);
    bool bOuvreGalerie(const stTOUCHE& stTouche); // false: nothing there is enlarged by a click
    bool bTireCoulissante(POINT ptEcran);         // false: the mouse doesn't do that
    bool bCliqueACote(POINT ptEcran);             // of the one over this one; false without

    struct stETIRE
    {
        POINT ptBord, ptDebut;
        RECT rc; // as it was
    };
    std::optional<stETIRE> m_stEtire; // while an edge follows the mouse
    struct stDESSUS;
    std::unique_ptr<stDESSUS> m_pclDessus; // lies over the window
    SIZE m_tailleAvant{};                  // before it filled the work area
    POINT m_ptAvant{};                     // of the frame around it, then
    CFenetresInternesExecution m_clInternes;
    CAnimationFenetre m_clAnimation;       // while the window comes or goes
    stETAT m_stSurvole;                    // the button below the mouse
    stETAT m_stFocus;                      // was clicked last
    mutable CXYString m_sBulle;            // the tip that is shown
    int m_nSecondes = 0;                   // until the window presses a button
    std::optional<CXYString> m_sTexteCase; // of the message bar, while no control has a message
};

// Without the samples that the editor shows: what is empty says nothing of itself.
void MetEnCours(IObjetVivant& clObjet);
void MetEnCours(IFenetreVivante& clFenetre); // with its menus
