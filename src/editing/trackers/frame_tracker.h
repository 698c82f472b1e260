#pragma once
// The frame with handles around a selected element, by which the mouse moves and resizes it.

#include "base/containers/runtime_object.h"
#include "base/drawing/hatched_frame_painter.h"
#include "editing/trackers/tracker_drawing.h"
#include "platform/mfc/frame.h"

#include <climits>
#include <memory>
#include <utility>
#include <vector>

class CElementSelection;

// Handles: 0 to 3 the corners from the top left one clockwise, 4 to 7 the sides from the top one clockwise, 8 the
// middle, by which the frame is moved, -1 nothing.

// ---- Options of a tracker ------------------------------------------------------------------------------------------

constexpr DWORD TRACKER_ASPECT = 0x7;     // look: 0 no handles, 1 filled, 2 on white, 3 and 4 on grey; only 1 is hit
constexpr DWORD TRACKER_POIGNEES = 0xFF0; // bit 4 + n: handle n exists
constexpr DWORD TRACKER_BOUGE_X = 0x1000, TRACKER_BOUGE_Y = 0x2000; // directions in which the frame moves
constexpr DWORD TRACKER_BOUGE_TOUJOURS = 0x4000;                    // moves even when the caller doesn't allow it
// The greatest size doesn't limit that side, but attracts it, and so do the snap sizes.
constexpr DWORD TRACKER_AIMANT_HAUT = 0x10000, TRACKER_AIMANT_DROITE = 0x20000, TRACKER_AIMANT_BAS = 0x40000,
                TRACKER_AIMANT_GAUCHE = 0x80000;
constexpr DWORD TRACKER_BORD_POIGNEES = 0x100000;      // the border resizes between the handles too
constexpr DWORD TRACKER_BORD_DEPLACE = 0x200000;       // the border outside the rectangle moves the frame
constexpr DWORD TRACKER_COTES_ACTIFS = 0x400000;       // only sides with a handle are drawn
constexpr DWORD TRACKER_PAS_SUR_TOUCHE = 0x800000;     // the step needs Shift or Alt; else these switch it off
constexpr DWORD TRACKER_PROPORTIONNEL = 0x1000000;     // always keeps its proportions
constexpr DWORD TRACKER_COINS_DEPLACENT = 0x2000000;   // corners move the frame
constexpr DWORD TRACKER_COINS_PROP_TOUCHE = 0x4000000; // corners keep the proportions with Shift or Alt,
constexpr DWORD TRACKER_COINS_PROP = 0x8000000;        // or without them

// Keys that are down while the mouse drags.
constexpr DWORD SUIVI_MAJ = 0x1, SUIVI_ALT = 0x2, SUIVI_CTRL = 0x4;
DWORD dwGetTouchesSuivi();

// On the host's status line: a text of the module, or none with 0; and any text in one of its panes.
void AfficheMessageStatut(UINT nIdTexte);
void AfficheTexteStatut(int nVolet, LPCWSTR pszTexte);

// Left and top first.
constexpr void NormaliseRect(RECT& rc)
{
    if (rc.left > rc.right) std::swap(rc.left, rc.right);
    if (rc.top > rc.bottom) std::swap(rc.top, rc.bottom);
}

// How a drag is begun: the key flags of the mouse message.
constexpr UINT SUIVI_SAISIE = MK_RBUTTON; // the user types the place instead of dragging
constexpr UINT SUIVI_DEPLACE = MK_SHIFT;  // the frame may be moved by its middle

// A small window in which the user types where the frame goes.
class ISaisieTracker
{
public:
    static constexpr UINT WM_SAISIE = WM_USER + 25; // posted to the window: a value is there; wParam: place it again

    virtual ~ISaisieTracker() = default;
    virtual HWND hGetFenetre() const = 0;
    virtual void Place(CWnd& clVue, POINT ptOrigine, bool bAvecCurseur) = 0; // beside the handle that is dragged
    virtual void AfficheValeurs() = 0;
    // Where the mouse would be for the values typed, pushed on by some pixels where rounding swallows a change.
    virtual POINT ptGetSouris(int nPousse) = 0;
};

// ---- Tracker -------------------------------------------------------------------------------------------------------

// Rectangles and points that owners give and get are in pixels of the edited window; the framework's rectangle and what
// the hooks see are scaled by the zoom.
class CCadreTracker : public CRectTracker, public CKXRuntimeObject
{
    DECLARE_CLASSE_RUNTIME(CKXRuntimeObject)
public:
    // A size to which resizing snaps, in pixels of the edited window.
    struct STInfoMagnetisme
    {
        int nLargeur, nHauteur;
        bool bEnsemble; // snapping one direction sets the other
        bool operator==(const STInfoMagnetisme&) const = default;
    };

    CCadreTracker(const RECT& rc, UINT nStyle);
    CCadreTracker(const CCadreTracker&) = delete;
    CCadreTracker& operator=(const CCadreTracker&) = delete;

    // ---- Place
    const RECT& GetRect() const { return m_rcLogique; } // after a drag the new one
    virtual void FixeRect(const RECT& rc);
    virtual void Deplace(POINT pt);
    virtual void FixeTaille(SIZE taille);
    int nGetZoom() const { return m_nZoom; } // in percent
    virtual void FixeZoom(int nZoom);
    virtual void FixeDPI(int nDPI);
    void FixeTaillePoignee(int nTaille); // at 96 dots per inch

    // ---- Settings
    DWORD dwGetOptions() const { return m_dwOptions; }
    DWORD nModifieDrapeauxEtat(DWORD dwBits, DWORD dwMasque); // the bits of the mask; answers the new word
    void FixeTailleMax(SIZE taille) { m_tailleMax = taille; }
    void AjouteTailleMagnetique(const STInfoMagnetisme& st); // once
    void VideTaillesMagnetiques() { m_tabMagnetisme.clear(); }
    // Sizes are a multiple of the step, but for the base.
    void FixePas(SIZE taillePas, SIZE tailleBase = {})
    {
        m_taillePas = taillePas;
        m_taillePasBase = tailleBase;
    }
    void FixeDecalageAffiche(SIZE taille) { m_tailleAffichee = taille; } // added to the sizes that the user reads
    void FixeDonneesGraphiques(CTReference<CCadreTrackerGraphicData> cl) { m_clDonnees = std::move(cl); }
    const CCadreTrackerGraphicData& clGetDonneesGraphiques() const;

    // ---- Mouse
    bool bEnSuivi() const { return m_bEnSuivi; }
    int nGetPoigneeSuivie() const { return m_nPoignee; }
    // Follows the mouse until the button is let go: 1 changed, else 2 for a move and for nothing, 3 for a resize. The
    // element may adjust each step.
    virtual int nTrack(CWnd* pclFenetre, POINT pt, UINT nOptions, CElementSelection* pclClient);
    virtual int nHitTest(POINT pt) const; // inside the frame -1: that belongs to the elements
    // For the mouse as it stands. The origin is what lies in the window's corner, zoomed.
    virtual bool bFixeCurseur(CWnd* pclFenetre, UINT nZoneTouchee, POINT ptOrigine) const;
    virtual void GetRectPoignee(int nPoignee, RECT& rc) const; // zoomed

    // ---- Drawing
    // The look replaces that of every handle; 1 leaves each its own. Nothing while the mouse drags.
    virtual void Dessine(CDC* pclDC, int nAspect);
    RECT GetRectVrai() const; // zoomed, with the handles
    // How far the drawing goes outside the rectangle; -1: it fills it too.
    virtual int nGetMargeCadre() const;

    void DrawTrackerRect(const RECT* prc, CWnd* pclDecoupe, CDC* pclDC, CWnd* pclFenetre) override;
    void AdjustRect(int nPoignee, RECT* prc) override;
    UINT GetHandleMask() const override;

protected:
    // ---- Drawing
    void DessineCadre(CDC* pclDC, int nAspect); // draws also while the mouse drags
    virtual void DessinePoignees(CDC* pclDC, int nAspect);
    virtual void DessineSupplement(CDC* /*pclDC*/, int /*nAspect*/) {}
    int nGetAspectPoignee(int nPoignee, int nAspect) const; // 0: there is none
    virtual void DessineRectGlisse(CDC* pclDC, RECT rc, SIZE tailleBord, RECT rcDernier, SIZE tailleDernier);

    // ---- A drag: its start and end, then each step
    virtual void DebutSuivi(int /*nPoignee*/) {}
    virtual void FinSuivi() {}
    virtual void DebutPoignee(int /*nPoignee*/, POINT /*pt*/) {}              // the coordinates that the mouse modifies
    virtual bool bSuitPoint(int /*nPoignee*/, POINT /*pt*/) { return false; } // true: the rectangle is set already
    virtual void AvantEffacementFinal() {}
    virtual void AjusteDeplacement(RECT& /*rc*/) {} // snapping of moves
    virtual void AjustePoint(POINT& /*pt*/) {}      // snapping of corners and sides
    virtual bool bReglesActives(DWORD dwTouches) const { return !(dwTouches & (SUIVI_MAJ | SUIVI_ALT)); }
    virtual bool bReglesActivesDeplacement(DWORD dwTouches) const { return !(dwTouches & (SUIVI_MAJ | SUIVI_ALT)); }
    virtual void AfficheTailleStatut(const RECT& rc);
    virtual void AfficheBulle(CWnd* pclFenetre, CDC* pclDC);
    virtual int nGetInfoBulle() const { return 0; }
    virtual std::unique_ptr<ISaisieTracker> pCreeSaisie(POINT pt); // null: typing isn't possible

    virtual int nHitTestHandles(POINT pt) const; // handles and border are zoomed
    virtual int nHitTestBordure(POINT pt) const;
    virtual int nNormaliseHit(int nPoignee) const { return nPoignee; } // the handle whose cursor is shown
    virtual int nTrackHandle(int nPoignee, CWnd* pclFenetre, POINT pt, CWnd* pclDecoupe);
    virtual int nResultatInchange(int nPoignee, int /*nBoucle*/) const { return nPoignee == hitMiddle ? 2 : 3; }

    CElementSelection* pGetClient() const { return m_pclClient; }
    CWnd* pGetFenetreParente() const { return m_pclParent; } // of the window in which the mouse drags
    const RECT& GetRectDebut() const { return m_rcDebut; }   // zoomed
    RECT GetRectSuivi() const;                               // where the drag stands, in pixels of the edited window

private:
    struct stSUIVI;
    POINT ptGetExact(CWnd* pclFenetre, POINT pt) const; // zoomed
    bool bEtape(stSUIVI& stSuivi, POINT pt, bool bRelache);
    void Redessine(stSUIVI& stSuivi);
    void EffaceFinal(stSUIVI& stSuivi);
    void Annule(stSUIVI& stSuivi); // the frame is where it was
    void SuitSouris(stSUIVI& stSuivi);
    bool bSuitTouche(stSUIVI& stSuivi, const MSG& stMessage);
    void SuitSaisie(stSUIVI& stSuivi);
    void AppliqueSaisie(stSUIVI& stSuivi, bool bReplace);
    bool bDefile(CWnd* pclFenetre, POINT pt);

    void AjusteCote(int nCote, int nPoignee, RECT& rc, bool bRegles, bool bPas);
    void GardeProportions(int nPoignee, RECT& rc) const;
    bool bPasActif(DWORD dwTouches) const;
    UINT nGetIdConseil(int nPoignee, bool bRegles, bool bPas) const;

    CDessinCadreHachure m_clHachure;
    CTReference<CCadreTrackerGraphicData> m_clDonnees; // null: the usual colours
    RECT m_rcLogique;
    RECT m_rcDebut{};
    int m_nZoom = 100;
    int m_nDPI = 96;
    int m_nTaillePoignee = 4;
    DWORD m_dwOptions = 0;
    SIZE m_tailleMax{INT_MAX, INT_MAX};
    SIZE m_taillePas{1, 1}, m_taillePasBase{};
    SIZE m_tailleAffichee{};
    std::vector<STInfoMagnetisme> m_tabMagnetisme;

    // While the mouse drags
    bool m_bEnSuivi = false;
    int m_nPoignee = hitNothing;
    CElementSelection* m_pclClient = nullptr;
    CWnd* m_pclParent = nullptr;
    std::unique_ptr<ISaisieTracker> m_pclSaisie;
    UINT m_nDefilement = 0xFFFF; // where the view scrolls, as CView::OnScroll takes it
    DWORD m_dwDernierDefilement = 0, m_dwDelaiDefilement = 0;
};
