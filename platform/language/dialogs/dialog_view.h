#pragma once

#include "platform/language/dialogs/access_keys.h"
#include "platform/windows/fields.h"

#include <map>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class CChampDialogue;
class CFenetreDialogue;

// A part of a window that scrolls by itself: its body, a pane, or a stack that asks for it.
struct stZONE
{
    using tCLE = std::pair<const CChampDialogue*, int>; // control and pane; null for the body

    HWND hWnd = nullptr;
    RECT rc = {};
    SIZE contenu = {};
    SIZE etendue = {}; // the size that the program asked for
    POINT ptDefile = {};
    int nPassage = 0;
};

// Shows any dialog: one layout for all, captions beside their fields, titled sections, panes as tabs, and real fields
// that people use. Places count from the window's corner as if nothing were scrolled. A control gets its place, and its
// field, when it is first seen or asked for.
class CVueDialogue
{
public:
    struct stCHAMPVU
    {
        RECT rc = {}, rcTitre = {};
        std::optional<RECT> rcInitial;
        std::optional<int> tabForcees[4]; // x, y, height, width that the program has set
        int nPassage = 0;                 // the last layout in which it took room
        SIZE tailleAnnoncee = {};
        HWND hWnd = nullptr;
        std::vector<HWND> tabOptions;
    };

    explicit CVueDialogue(CFenetreDialogue& clFenetre);
    ~CVueDialogue();
    CVueDialogue(const CVueDialogue&) = delete;
    CVueDialogue& operator=(const CVueDialogue&) = delete;

    void Cree(HWND hParent);
    void CreeInterne(CChampDialogue& cl);                        // the window that was loaded into that control
    void PlacePopup(CChampDialogue* pclOuvreur, int nPlace = 0); // at that control, or at the mouse
    void OuverteParClic();
    void FixeApparition(DWORD dwDuree)
    {
        m_dwApparition = dwDuree;
    }              // how long it takes to show itself, in milliseconds
    void Montre(); // from then on what changes is shown at the next turn of the message loop
    bool bMontree() const { return m_bMontree; }
    void Detruit();
    HWND hGetFenetre() const { return m_hWnd; }
    HWND hGetChamp(CChampDialogue& cl, int nPartie = 0); // a part is one of several options

    void SignaleChamp(CChampDialogue& cl);
    void SignalePropriete(CChampDialogue& cl, int nPropriete);
    void SignaleTout();              // all controls, and their places
    void SignaleEtats();             // whether controls are seen and can be used
    void Oublie(CChampDialogue& cl); // before the control is destroyed
    void Actualise();                // now
    static void ActualiseToutes();   // all views that wait for it
    std::optional<int> clLitPlace(const CChampDialogue& cl, int nPropriete);
    RECT rcEcran(const CChampDialogue& cl);
    void FixeEtendue(const CChampDialogue& cl, SIZE taille); // over which a stack scrolls
    void FixeFocus(CChampDialogue& cl);
    void FocusNouvellePage(); // of a wizard, from the button that led to it

    // For the layout.
    stCHAMPVU& stGetVu(const CChampDialogue& cl) { return m_tabChamps[&cl]; }
    const CLettresAcces& clGetLettres() const; // of the whole window
    void CommencePlacement() { ++m_nPassage; }
    void AppliquePlaceForcee(const CChampDialogue& cl, RECT& rc);
    void NotePlace(const CChampDialogue& cl, const RECT& rc, bool bAgrandit, bool bCache);
    void NoteZone(const stZONE::tCLE& cle, const RECT& rc, SIZE contenu);
    static void Surveille(CChampDialogue& cl, HWND hWnd); // for the keys, mouse actions and menu of that control
    void Quitte(CChampDialogue& cl);                      // for another field, or for a button

private:
    // The window: dialog_view.cpp
    static LRESULT Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bAction(UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bActive(bool bActive, HWND hAutre);
    bool bSecondClic() const;
    void TraiteTimer(UINT_PTR nId);
    void SuitSouris();
    void BorneTaille(MINMAXINFO& st) const;
    SIZE tailleFenetreIdeale() const;
    void Ajuste();
    bool bGrandit();
    void Programme();
    void InvalidePlaces();
    void Place();
    stCHAMPVU& stGetPlace(const CChampDialogue& cl); // also of a control that isn't seen
    bool bPlace(const stCHAMPVU& st) const { return st.nPassage == m_nPassage; }
    void AnnonceTailles();

    // Zones and painting: dialog_view_zones.cpp
    static LRESULT ProcedureZone(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bTraiteZone(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    std::optional<stZONE::tCLE> cleZoneDe(const CChampDialogue& cl) const; // none: in the window itself
    HWND hGetZone(const stZONE::tCLE& cle);
    HWND hParent(const CChampDialogue& cl); // of its field
    POINT ptOrigine(const std::optional<stZONE::tCLE>& cle);
    RECT rcDansParent(const CChampDialogue& cl, RECT rc);
    void RangeChamp(const CChampDialogue& cl, HWND hWnd, int nApres = 0);
    bool bZoneMontree(const std::optional<stZONE::tCLE>& cle);
    void ActualiseZones();
    void ActualiseZone(const stZONE::tCLE& cle, stZONE& st);
    bool bDefile(HWND hZone, int nBarre, int nVers);
    static void AmeneEnVue(HWND hChamp);
    void Peint(HWND hWnd, const std::optional<stZONE::tCLE>& cle);
    void PeintChamp(HDC hDC, const CChampDialogue& cl, const stCHAMPVU& st, POINT pt);

    // Mouse and keys: dialog_view_input.cpp
    static LRESULT ProcedureChamp(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bAvantChamp(CChampDialogue& cl, HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    static void ApresChamp(CChampDialogue& cl, HWND hWnd, UINT uMsg, LPARAM lParam);
    bool bQuitteChampActif(HWND hBouton); // false: it keeps the focus
    void TraiteGeste(CChampDialogue& cl, int nGeste, POINT pt);
    bool bTouche(CChampDialogue* pclChamp, WPARAM nTouche);
    HWND hVoisine(CChampDialogue& cl, WPARAM nTouche);
    bool bAgitSurListeFiltree(CChampDialogue& cl, WPARAM nTouche);
    void MontreVoletVoisin(CChampDialogue& clOnglet, int nSens);
    bool bSourisSurFond(HWND hWnd, UINT uMsg, LPARAM lParam);
    void ActualiseOnglets(CChampDialogue& cl, HWND hWnd);

    // Fields: dialog_view_fields.cpp
    void CreeChamp(CChampDialogue& cl, stCHAMPVU& st);
    void FocusAuPremier();
    bool bFocusAuPremier();
    void Ecoute(CChampDialogue& cl, HWND hWnd, int nOption);
    void ActualiseChamp(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseOptions(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseLignes(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseColonnes(CChampDialogue& cl, HWND hWnd);
    void ActualiseValeur(CChampDialogue& cl, HWND hWnd);
    void TraiteChamp(CChampDialogue& cl, const stEVTCHAMP& st, int nOption);
    void TraiteValeur(CChampDialogue& cl, const stEVTCHAMP& st);
    void OuvreMenu(CChampDialogue& cl, POINT ptEcran);

    CFenetreDialogue& m_clFenetre;
    HWND m_hWnd = nullptr;
    HWND m_hFocus = nullptr;  // the field that had it last
    HWND m_hRepris = nullptr; // the field that the program gave the focus last; of the outermost window
    bool m_bMontree = false, m_bProgramme = false, m_bToutChange = true;
    bool m_bPlace = false, m_bToutPlace = false; // of the outermost window, which places those inside too
    int m_nPassage = 1;
    RECT m_rcCreation = {};
    SIZE m_tailleAnnoncee = {};
    std::optional<RECT> m_rcAncre; // on the screen, of what a popup stands at
    bool m_bSourisDedans = false;
    DWORD m_dwClic = 0; // when a click opened this popup
    int m_nPlacePopup = 0;
    DWORD m_dwApparition = 0;
    std::unordered_map<const CChampDialogue*, stCHAMPVU> m_tabChamps;
    std::map<stZONE::tCLE, stZONE> m_tabZones;
    CLettresAcces m_clLettres; // of the outermost window
    std::unordered_set<CChampDialogue*> m_tabChanges;
};

void PlaceFenetreDialogue(HWND hWnd, const RECT& rc); // in its parent, unless it is there already
