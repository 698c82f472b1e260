#pragma once
// How far the buttons turn that change the period of a control.

#include "platform/live/interface/time_controls.h"

// In days; 0 for a month. A planning whose month doesn't fit turns by the weeks that do, so that each day can be seen.
inline int nGetPasBoutons(const IObjetVivant& cl)
{
    constexpr int SEMAINE = 7, MOIS_COURT = 28;
    const int nPas = nGetPasPeriode(cl);
    RECT rcGrille, rcJour;
    if ((nPas && nPas <= SEMAINE) || !cl.bGetRectZone(ZONE_GRILLE, -1, rcGrille) ||
        !cl.bGetRectZone(ZONE_PREMIERJOUR, -1, rcJour))
        return nPas;
    const bool bEnColonnes = cl.nReglage(PROP_ATTMODEAFFPLANNING) != 0;
    const int nVus = static_cast<int>(bEnColonnes ? rcGrille.nHauteur() / std::max<LONG>(rcJour.nHauteur(), 1)
                                                  : rcGrille.nLargeur() / std::max<LONG>(rcJour.nLargeur(), 1));
    if (nVus >= (nPas ? nPas : MOIS_COURT)) return nPas;
    return nVus < SEMAINE ? std::max(nVus, 1) : nVus / SEMAINE * SEMAINE;
}
