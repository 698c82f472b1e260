#pragma once
// Toolbars of a window that runs follow the mouse, to the sides where they may be docked.

#include "elements/window/docked_bars.h"

#include <vector>

class CObjetVivant;

class CGlisseBarre
{
public:
    CGlisseBarre(CObjetVivant& clBarre, POINT pt); // where it is held
    void Va(POINT pt);

private:
    int nGetCote(POINT pt) const;
    bool bDebout(int nCote) const { return nCote == BORD_LIBRE ? m_bLibreDebout : bBordDebout(nCote); }
    SIZE DisposeChamps(bool bVertical) const; // the room that they take

    CObjetVivant* m_pclBarre;
    const POINT m_ptPrise;
    const stBARREANCREE m_stDebut;
    RECT m_rcLibre{};
    std::vector<stBARREANCREE> m_tabAutres;
    bool m_bLibreDebout = false;
    LONG m_nMarge = 0; // what the bar is thicker than its controls
};
