#include "base/ui/animation_timer.h"

#include "platform/windows/kernel.h"

#include <algorithm>
#include <cmath>
#include <utility>

bool STAnimation::bDemarreAnimation(int nEtapes, int nDureeTotale, bool bAnimee)
{
    nNbEtapes = bAnimee ? std::max(nEtapes, 1) : 1;
    nDuree = bAnimee ? nDureeTotale : 0;
    nDureeEtape = nDuree / nNbEtapes;
    nEtape = nPourcentage = 0;
    nDebut = nDernier = nDerniereEtape = GetTickCount();
    return true;
}

bool STAnimation::bEtapeSuivanteAnimation()
{
    nPourcentage = MulDiv(100, nEtape, nNbEtapes);
    if (nEtape >= nNbEtapes) return false;
    nDerniereEtape = GetTickCount();
    nEtape = std::max(nEtape + 1, nDuree ? MulDiv(nNbEtapes, static_cast<int>(nDerniereEtape - nDebut), nDuree) : 0);
    return true;
}

bool STAnimation::bEtapeSuivanteAnimationAjustee()
{
    if (nEtape >= nNbEtapes) return false;
    ++nEtape;
    nDerniereEtape = GetTickCount();
    const DWORD nEcoule = nDerniereEtape - std::exchange(nDernier, nDerniereEtape);
    // A step that took no time at all adds none, or the animation might never end.
    if (nEcoule && nEcoule <= static_cast<DWORD>(nDureeEtape)) {
        ++nNbEtapes;
        nDureeEtape -= static_cast<int>(nEcoule);
    }
    return true;
}

int STAnimation::nValeurAnimation(int nValeur, int nCourbe) const
{
    if (nEtape < 0 || nEtape >= nNbEtapes) return nValeur;
    const float f = static_cast<float>(nEtape) / static_cast<float>(nNbEtapes) - 1,
                fValeur = static_cast<float>(nValeur);
    switch (nCourbe) {
    case 0:
    case COURBE_LINEAIRE:
        return MulDiv(nValeur, nEtape, nNbEtapes);
    case COURBE_EN_S:
        return static_cast<int>(nValeur * (std::tanh((nEtape - nNbEtapes * 0.5) / 3.5) + 1) * 0.5);
    case COURBE_RALENTIE:
        return static_cast<int>((f * f * f + 1) * fValeur);
    case COURBE_TRES_RALENTIE:
        return static_cast<int>((f * f * f * f * f + 1) * fValeur);
    default:
        return nValeur;
    }
}
