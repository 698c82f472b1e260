/*
 * Maps values to places from 0 to 1 and chooses the graduations. Gradue or EnDecades must first
 * set bounds that differ, since dPlace divides by their distance; EnDecades also switches dPlace
 * to logarithms.
 */
#include "platform/live/drawing/charts/scales.h"

#include <algorithm>
#include <cmath>

double stECHELLE::dPlace(double d) const
{
    // From 1 to 1000, 10 lies at 1/3. Values below the minimum are raised to it, which keeps 0 and
    // negatives out of the logarithm.
    return std::clamp(bLogarithmique ? std::log(std::max(d, dMinimum) / dMinimum) / std::log(dMaximum / dMinimum)
                                     : (d - dMinimum) / (dMaximum - dMinimum),
                      0., 1.);
}

double stECHELLE::dEcart() const
{
    return tabGraduations.size() < 2 ? 1 : dPlace(tabGraduations[1]) - dPlace(tabGraduations[0]);
}

void stECHELLE::EnDecades(double dPlusPetit)
{
    constexpr double NB_MAX = 20;
    const double dPremiere = std::floor(std::log10(dPlusPetit));
    // From 30 to 2500 there are 3 decades, 10 to 10000.
    const int nDecades = static_cast<int>(std::clamp(std::ceil(std::log10(dMaximum) - dPremiere), 1., NB_MAX));
    tabGraduations.clear();
    for (int i = 0; i <= nDecades; i++) tabGraduations.push_back(std::pow(10, dPremiere + i));
    dMinimum = tabGraduations.front();
    dMaximum = tabGraduations.back();
    bLogarithmique = true;
}

void stECHELLE::Gradue(double dPasChoisi, bool bBasChoisi, bool bHautChoisi)
{
    constexpr double NB_MIN = .1, NB_MAX = 40, MARGE_CALCUL = 1e-9;
    if (!std::isfinite(dMaximum - dMinimum)) dMinimum = dMaximum = 0;
    if (dMaximum <= dMinimum) dMaximum = dMinimum + std::max(1., std::fabs(dMinimum) / 1000);
    const double dEtendue = dMaximum - dMinimum, dNombre = dEtendue / dPasChoisi;
    const double dUnite = std::pow(10, std::floor(std::log10(dEtendue)) - 1);
    dPas = 100 * dUnite;
    // A range of 73 has unit 1; 20 is the last step that fits, as 5 * 10 is too short.
    for (const int n : {50, 20, 10, 5, 2})
        if (dEtendue <= 5 * n * dUnite) dPas = n * dUnite;
    // A step of 0 gives an infinite count and is refused here.
    if (dNombre >= NB_MIN && dNombre <= NB_MAX) dPas = dPasChoisi;
    // The margin absorbs rounding: .3 / .1 falls just below 3.
    const double dPremiere = std::floor(dMinimum / dPas + MARGE_CALCUL),
                 dDerniere = std::ceil(dMaximum / dPas - MARGE_CALCUL);
    if (!bBasChoisi) dMinimum = dPremiere * dPas;
    if (!bHautChoisi) dMaximum = dDerniere * dPas;
    tabGraduations.clear();
    for (int i = 0; i <= std::min(dDerniere - dPremiere, NB_MAX + 1); i++)
        if (const double d = (dPremiere + i) * dPas, dMarge = MARGE_CALCUL * dPas;
            d >= dMinimum - dMarge && d <= dMaximum + dMarge)
            tabGraduations.push_back(d);
}
