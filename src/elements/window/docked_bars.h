#pragma once
// Where toolbars lie at the sides of a window, while it is edited and while its user moves them.

#include "platform/live/interface/style_places.h"
#include "platform/windows/types.h"

#include <span>

constexpr int BORD_LIBRE = BORD_DROITE + 1; // the bar floats

constexpr bool bBordDebout(int nCote) { return nCote == BORD_GAUCHE || nCote == BORD_DROITE; }

class CEBase;
class CEFenetre;

struct stBARREANCREE
{
    int nCote;
    RECT rc;
};

// The room that one of them leaves; all of it if it floats.
RECT rcSansBarre(RECT rcLibre, const stBARREANCREE& stBarre);

// For those that stand: what those that lie across the window leave of the room for bars.
RECT rcEntreBarresCouchees(RECT rcLibre, std::span<const stBARREANCREE> tabBarres);

// The bar at its side of the free room, beside those already there. One without a size yet takes the whole side.
RECT rcBarreAncree(const stBARREANCREE& stBarre, RECT rcLibre, std::span<const stBARREANCREE> tabAutres);

// The docked bar in an edited window, as if some of the window's bars weren't there.
RECT rcBarreAncreeSans(const CEFenetre& clFenetre, const CEBase& clBarre, const RECT& rc,
                       std::span<const CEBase* const> tabAbsentes);

// The room that all other bars leave.
RECT rcEntreBarresSans(const CEFenetre& clFenetre, std::span<const CEBase* const> tabAbsentes);

// At the top, as wide as docked panels leave room.
RECT rcRuban(const CEFenetre& clFenetre, LONG nHauteur);
