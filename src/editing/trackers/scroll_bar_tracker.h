#pragma once
// The scroll bars that some controls show in the editor, and the mouse on them.

#include "elements/containers/live_scroll_bar.h"

class CDC;
class CFenetreAscenseur;
class CVueFenetre;
class CWnd;

// A press on a scroll bar. Until it is let go, dotted frames around the control and its content take the place of the
// handles.
class CAscenceurTracker
{
public:
    explicit CAscenceurTracker(const CAscenseurVivant& clAscenseur) : m_clAscenseur(clAscenseur) {}

    // The point is in pixels of the edited window; beside the bar nothing happens. False when the view went meanwhile.
    bool Suit(CWnd* pclCalque, POINT pt);
    static void DessineCadres(CDC& clDC, const RECT& rcElement, const RECT& rcContenu);

protected:
    ~CAscenceurTracker() = default;
    virtual RECT GetRectElement() const = 0;
    virtual RECT GetRectContenu() const = 0;

private:
    bool bTransmet(CVueFenetre& clVue, const CFenetreAscenseur& clBarre, POINT ptBarre);

    CAscenseurVivant m_clAscenseur;
};
