#pragma once

#include "editing/layers/layers.h"

class CCheckDeleteThis;
class CCorrecteurIHM;
class CVueFenetre;

// Shows over the edited window which controls the corrector's suggestion is about. The view draws it into its own
// image, once the window is there.
class CCalqueCorrecteurIHM final : public CCalque
{
public:
    CCalqueCorrecteurIHM(CVueFenetre& clVue, const CCorrecteurIHM& clCorrecteur); // over the whole view, above all else
    ~CCalqueCorrecteurIHM() override;

    void DessineCalque(CDC* pclDC, bool bMetAJour) override;

private:
    void Dessine(CDC& clDC) { DessineCalque(&clDC, false); }

    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde; // of the view
    const CCorrecteurIHM& m_clCorrecteur;
    CTReference<IDessin> m_clDessin;
};
