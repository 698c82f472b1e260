#pragma once

#include "platform/windows/types.h"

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
