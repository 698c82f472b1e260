#pragma once
// The trackers of elements in the window editor: what they drag is attracted by rulers, grid and neighbours.

#include "base/containers/callbacks.h"
#include "editing/trackers/frame_tracker.h"

class CElementSelection;
class CGuide;
class IElemGuide;
class CPositionAuto;
class CVueFenetre;

// The usual frame around a selected element: a border with handles across it.
constexpr UINT STYLE_TRACKER = CRectTracker::hatchedBorder | CRectTracker::resizeInside | CRectTracker::resizeOutside;

class CCadreTrackerFen : public CCadreTracker
{
    DECLARE_CLASSE_RUNTIME(CCadreTracker)
public:
    // Whole: the outside of the element is dragged, and the window itself finds neighbours too.
    CCadreTrackerFen(const RECT& rc, UINT nStyle, bool bEntier, bool bPositionAuto);
    ~CCadreTrackerFen() override;

protected:
    void AjusteDeplacement(RECT& rc) override;
    void AjustePoint(POINT& pt) override;
    void DebutSuivi(int nPoignee) override;
    void FinSuivi() override;
    virtual std::unique_ptr<CPositionAuto> pCreePositionAuto() const; // for the view's edited container

    CVueFenetre* pGetVue() const; // the view over which the mouse drags; null in another window
    CPositionAuto* pGetPositionAuto() const { return m_pclPositionAuto.get(); }
    // Shows what attracts the frame as it stands. Only for frames that aren't drawn by inversion themselves.
    void MontreGuides();

private:
    bool bSuitFenetre() const;
    std::vector<IElemGuide*> tabGetSuivis() const;
    void ChangeGuidesMontres(std::vector<const CGuide*> tabGuides);
    void DessineGuides(CDC& clDC);

    std::unique_ptr<CPositionAuto> m_pclPositionAuto; // while the mouse drags
    std::vector<const CGuide*> m_tabGuidesMontres;
    CTReference<ISimpleCallBack<CDC&>> m_clDessinGuides; // null until something was drawn
    DWORD m_dwCotes = 0;                                 // the sides that the drag moves
    bool m_bEntier, m_bPositionAuto;
};

// Around the repeated pattern of a looper: dotted lines show where it comes back.
class CCadreTrackerPourZR : public CCadreTrackerFen
{
    DECLARE_CLASSE_RUNTIME(CCadreTrackerFen)
public:
    explicit CCadreTrackerPourZR(const RECT& rc);

    // What the looper's live control shows.
    struct stREPETITION
    {
        int nLargeurTotale = 0, nHauteurTotale = 0;
        bool bLignesHorizontales = true;
        bool bChevauche = true; // a pattern counts one pixel more in height
    };
    void InitDepuisZoneRepetee(const stREPETITION& st) { m_stRepetition = st; }
    std::vector<RECT> tabConstruitLignes() const; // each line is a segment, zoomed
    void AjouteLignesARegion(CRgn& clRegion, const CWnd& clSource, const CWnd& clCible, int nZoom);

protected:
    void DessineSupplement(CDC* pclDC, int nAspect) override;

private:
    stREPETITION m_stRepetition;
};
