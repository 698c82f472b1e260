#include "elements/window/docked_bars.h"

#include "base/drawing/nested_rectangles.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <vector>

RECT rcSansBarre(RECT rcLibre, const stBARREANCREE& stBarre)
{
    constexpr LONG RECT::*COTES[] = {&RECT::top, &RECT::bottom, &RECT::left, &RECT::right};
    const auto& [nCote, rc] = stBarre;
    if (nCote < BORD_HAUT || nCote >= BORD_LIBRE) return rcLibre;
    const bool bAuDebut = nCote == BORD_HAUT || nCote == BORD_GAUCHE;
    const LONG nFin = rc.*COTES[bAuDebut ? nCote + 1 : nCote - 1];
    LONG& nLibre = rcLibre.*COTES[nCote];
    nLibre = bAuDebut ? std::max(nLibre, nFin) : std::min(nLibre, nFin);
    return rcLibre;
}

RECT rcEntreBarresCouchees(RECT rcLibre, std::span<const stBARREANCREE> tabBarres)
{
    for (const stBARREANCREE& st : tabBarres)
        if (!bBordDebout(st.nCote)) rcLibre = rcSansBarre(rcLibre, st);
    return rcLibre;
}

RECT rcBarreAncree(const stBARREANCREE& stBarre, RECT rcLibre, std::span<const stBARREANCREE> tabAutres)
{
    constexpr LONG SANS_TAILLE = 10, EPAISSEUR = 34;
    auto [nCote, rc] = stBarre;
    const bool bCouchee = !bBordDebout(nCote);
    if (!bCouchee) rcLibre = rcEntreBarresCouchees(rcLibre, tabAutres);
    std::vector<RECT> tabVoisines; // at its side
    for (const auto& [nAutreCote, rcAutre] : tabAutres)
        if (nAutreCote == nCote) tabVoisines.push_back(rcAutre);
    if (rc.nLargeur() <= SANS_TAILLE && rc.nHauteur() <= SANS_TAILLE)
        rc = {rcLibre.left, rcLibre.top, bCouchee ? rcLibre.right : rcLibre.left + EPAISSEUR,
              bCouchee ? rcLibre.top + EPAISSEUR : rcLibre.bottom};
    else if (bCouchee) { // along its side it stays inside
        rc.right = std::min(rc.right, rc.left + rcLibre.nLargeur());
        OffsetRect(&rc, std::max(std::min<LONG>(rcLibre.right - rc.right, 0), rcLibre.left - rc.left), 0);
    } else {
        rc.bottom = std::min(rc.bottom, rc.top + rcLibre.nHauteur());
        OffsetRect(&rc, 0, std::max(std::min<LONG>(rcLibre.bottom - rc.bottom, 0), rcLibre.top - rc.top));
    }

    const auto Place = [&](LONG nRetrait) { // from the side
        const SIZE tabDecalages[] = {{0, rcLibre.top + nRetrait - rc.top},
                                     {0, rcLibre.bottom - nRetrait - rc.bottom},
                                     {rcLibre.left + nRetrait - rc.left, 0},
                                     {rcLibre.right - nRetrait - rc.right, 0}};
        OffsetRect(&rc, tabDecalages[nCote].cx, tabDecalages[nCote].cy);
        return std::ranges::none_of(tabVoisines, [&](const RECT& rcAutre) { return bSeCroisent(rc, rcAutre); });
    };
    std::vector<LONG> tabRetraits{0};
    for (const RECT& rcAutre : tabVoisines) {
        const LONG tab[] = {rcAutre.bottom - rcLibre.top, rcLibre.bottom - rcAutre.top, rcAutre.right - rcLibre.left,
                            rcLibre.right - rcAutre.left};
        tabRetraits.push_back(tab[nCote]);
    }
    std::ranges::sort(tabRetraits);
    if (std::ranges::none_of(tabRetraits, Place)) Place(0);
    return rc;
}
