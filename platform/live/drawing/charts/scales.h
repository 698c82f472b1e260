#pragma once
// The scale of the values of a chart.

#include <vector>

struct stECHELLE
{
    double dPlace(double d) const;
    // From one graduation to the next.
    double dEcart() const;
    // At the multiples of a step: that one, or the finest round one of which five are enough. Bounds that nobody
    // chose go to one of them.
    void Gradue(double dPasChoisi, bool bBasChoisi = false, bool bHautChoisi = false);
    void EnDecades(double dPlusPetit); // of the values above 0

    double dMinimum = 0, dMaximum = 0, dPas = 0;
    std::vector<double> tabGraduations;
    bool bSansSigne = false, bLogarithmique = false;
};
