#pragma once

#include "editing/trackers/frame_tracker.h"

#include <span>

RECT RectEnglobantPoints(std::span<const POINT> tabPoints); // empty for none

// Shows that a broken line is selected: a band along it, and a handle on each point. Nothing is dragged by it.
class CMultiPointTracker : public CCadreTracker
{
    DECLARE_CLASSE_RUNTIME(CCadreTracker)
public:
    explicit CMultiPointTracker(std::vector<POINT> tabPoints);

    void FixePoints(std::vector<POINT> tabPoints);
    const std::vector<POINT>& GetPoints() const { return m_tabPoints; }

    void Deplace(POINT pt) override;
    int nTrack(CWnd*, POINT, UINT, CElementSelection*) override { return 2; }
    void Dessine(CDC* pclDC, int nAspect) override;
    int nGetMargeCadre() const override { return -1; }

private:
    std::vector<POINT> RecalculePointsZoom() const;

    std::vector<POINT> m_tabPoints; // in pixels of the edited window
};
