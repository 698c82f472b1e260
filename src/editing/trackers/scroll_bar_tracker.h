#pragma once
// The scroll bars that some controls show in the editor, and the mouse on them.

#include "platform/windows/types.h"

class CDC;
class CFenetreAscenseur;
class CVueFenetre;
class CWnd;
class IObjetVivant;

// A scroll bar of a live control, whether it is shown or not. Points count from the control's corner; positions are
// pixels of the content.
class CAscenseurVivant
{
public:
    CAscenseurVivant(IObjetVivant& clVivant, bool bVertical) : m_clVivant(clVivant), m_bVertical(bVertical) {}

    bool bGetRect(RECT& rc) const; // false while it isn't shown
    int nGetEpaisseur() const;     // also while the bar isn't shown
    int nGetPage() const;
    int nGetMax() const;
    int nGetPosition() const;
    void FixePosition(int nPosition);                                   // within its range
    int nPartieSousPoint(POINT pt) const;                               // an ePARTIEASCENSEUR; -1 beside it
    int nPositionApresGlisse(int nDepart, POINT ptDe, POINT ptA) const; // of the thumb
    void Clique(POINT pt); // a line or a page further; the thumb comes with its middle to the point

private:
    int nLong(POINT pt) const { return m_bVertical ? pt.y : pt.x; }
    int nLongueur(const RECT& rc) const { return m_bVertical ? rc.nHauteur() : rc.nLargeur(); }
    int nGetZone() const;
    RECT rcGetPartie(int nPartie) const; // empty without it

    IObjetVivant& m_clVivant;
    const bool m_bVertical;
};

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
