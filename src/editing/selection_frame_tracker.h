#pragma once
// The frame with handles around a selected element, by which the mouse moves and resizes it.

#include "platform/windows/types.h"

class CDC;
class CElementSelection;
class CWnd;

// What an element asks of its tracker. Rectangles and points are in pixels of the edited window; the tracker scales
// them by its zoom, in percent.
class CCadreTracker
{
public:
    CCadreTracker() = default;
    CCadreTracker(const CCadreTracker&) = delete;
    CCadreTracker& operator=(const CCadreTracker&) = delete;
    virtual ~CCadreTracker() = default;

    virtual void FixeRect(const RECT& rcLogique) = 0;
    virtual RECT GetRect() const = 0; // after a drag the new one
    virtual void FixeZoom(int nZoom) = 0;
    virtual void FixeDPI(int nDPI) = 0;
    virtual void FixeTaillePoignee(int nTaille) = 0; // at 96 dots per inch
    virtual bool bEnSuivi() const = 0;               // the mouse drags it now

    virtual RECT GetRectVrai() const = 0;     // zoomed, with the handles
    virtual int nGetMargeCadre() const = 0;   // how far the frame lies outside the rectangle; -1: it fills it
    virtual int nHitTest(POINT pt) const = 0; // handle 0 to 7, 8 for the frame, -1 for nothing
    virtual bool bFixeCurseur(CWnd* pclFenetre, UINT nZoneTouchee, POINT ptDecalage) = 0;
    // The look replaces that of every handle; 1 leaves each its own.
    virtual void Dessine(CDC* pclDC, int nAspect) = 0;
    // Follows the mouse until the button is let go: 1 changed, 2 or 3 unchanged. The element may adjust each step.
    virtual int nTrack(CWnd* pclFenetre, POINT pt, UINT nOptions, CElementSelection* pclClient) = 0;
};
