#pragma once
// Toolbars of a window that runs follow the mouse, to the sides where they may be docked.

#include "elements/window/docked_bars.h"

#include <functional>
#include <vector>

class CObjetVivant;

bool bBarreAncree(const CObjetVivant& cl); // or a ribbon

class CGlisseBarre
{
public:
    CGlisseBarre(CObjetVivant& clBarre, POINT pt); // where it is held
    void Va(POINT pt);
    // The function is told what the bar, gone from its old side, leaves to the window before and after; then the same
    // for its new one.
    void Lache(const std::function<void(const RECT&, const RECT&)>& fFaitPlace) const;

private:
    int nGetCote(POINT pt) const;
    std::vector<stBARREANCREE> tabGetAutres() const; // toolbars that are docked
    RECT GetPlace(int nCote) const;
    bool bDebout(int nCote) const { return nCote == BORD_LIBRE ? m_bLibreDebout : bBordDebout(nCote); }
    SIZE DisposeChamps(bool bVertical) const; // the room that they take

    CObjetVivant* m_pclBarre;
    const CObjetVivant& m_clFenetre;
    const POINT m_ptPrise;
    const stBARREANCREE m_stDebut;
    bool m_bLibreDebout = false;
    LONG m_nMarge = 0; // what the bar is thicker than its controls
};
