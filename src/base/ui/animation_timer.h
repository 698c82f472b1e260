#pragma once
// Drives a small animation in steps, by the real time: steps that come late are skipped.

#include "platform/windows/types.h"

enum eCOURBEANIMATION
{
    COURBE_LINEAIRE = 1,
    COURBE_EN_S = 2,
    COURBE_RALENTIE = 3,
    COURBE_TRES_RALENTIE = 4,
};

struct STAnimation
{
    void InitialiseAnimation() { *this = {}; }
    bool bDemarreAnimation(int nEtapes, int nDureeTotale, bool bAnimee = true); // else one step that takes no time
    bool bEtapeSuivanteAnimation();                                             // false once it is done
    bool bEtapeSuivanteAnimationAjustee();                // adds a step where one was faster than it should be
    int nValeurAnimation(int nValeur, int nCourbe) const; // the part of it that the current step has reached

    int nNbEtapes = 0, nDuree = 0, nEtape = -1, nDureeEtape = 0;
    DWORD nDebut = 0, nDernier = 0, nDerniereEtape = 0;
    int nPourcentage = 0;
};
