#pragma once

#include "platform/windows/types.h"

class CEBase;
class CFenPlateformeBase;

// Lengths of a window whose sizes are in the units of its platform: made once, then asked for each of them. The window
// has to outlive it.
class ContexteEchellePlateforme
{
public:
    explicit ContexteEchellePlateforme(const CEBase* pclElement);

    int AppliqueEchelle(int nLongueur) const; // as it is where the window counts in common units

private:
    int m_nUniteTaille = 0;
    const CFenPlateformeBase* m_pclPlateforme = nullptr;
};

// How large texts are in the element's window, in percent; and what comes from one to another keeps its proportions.
int nGetPourcentageTextes(const CEBase* pclElement);
int nGetPourcentageTextes(const CEBase* pclElement, const CFenPlateformeBase* pclPlateforme); // on another platform
void MetAEchelle(CEBase& clElement, int nDe, int nVers);
// A new element, which is described for a screen of single density, as large as the texts around it. What is being made
// itself has no scale until all of it is there.
void MetAEchelleDe(const CEBase* pclAutour, CEBase& clNouveau);
RECT rcAEchelle(const RECT& rc, int nDe, int nVers);

// Where sizes follow the window: that of the element's window as the platform counts, before it is shown larger. Either
// may be null; elsewhere they stay as they are.
void ConvertitTailleEnUnitesPlateforme(const CFenPlateformeBase* pclRegles, int* pnLargeur, int* pnHauteur,
                                       const CEBase* pclElement);
